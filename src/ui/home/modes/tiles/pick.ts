// The box that chooses a channel for one picture of a grid.
import type { Channel } from '../../../channels/playlist.ts';
import { dialog, focusButton, h } from '../../../frame/dom.ts';
import { focus } from '../../../frame/nav.ts';

/**
 * Counted after the search filter, so a channel further down the list turns up once the words
 * narrow it.
 */
const MOST_ROWS = 150;

export function pickFor(channels: readonly Channel[], choose: (channel: Channel) => void): void {
  const list = h('div.scroll.channel-picks');
  const field = h('input', {
    type: 'text',
    focus: true,
    placeholder: 'Search channels',
    spellcheck: 'false',
    on: { input: draw },
  });

  function draw(): void {
    const wanted = field.value.trim().toLowerCase();
    // An empty field matches every name, since each string includes the empty one, so the box
    // opens with the first 150 channels.
    const found = channels.filter(({ name }) => name.toLowerCase().includes(wanted)).slice(0, MOST_ROWS);
    list.replaceChildren(
      ...found.map((channel) =>
        focusButton(
          'row.pick',
          () => {
            close();
            choose(channel);
          },
          h('span', channel.number > 0 && `${channel.number}  `, h('bdi', channel.name)),
        ),
      ),
    );
    list.scrollTop = 0;
  }

  // Fills the list before the box opens. The rows use `close`, which has no value yet here, but
  // only when pressed.
  draw();
  const close = dialog({
    title: 'Change this picture',
    wide: true,
    body: [field, list],
    buttons: [{ label: 'Cancel' }],
  });
  focus(field);
}
