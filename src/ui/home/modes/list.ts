// The list mode: one channel in a large picture, the channel list beside it.
import { find, listSection, next, startRound, state, visibleChannels } from '../../channels/channels.ts';
import type { Channel } from '../../channels/playlist.ts';
import { reload } from '../../channels/sources.ts';
import { focusButton, h, toast } from '../../frame/dom.ts';
import { icon } from '../../frame/icons.ts';
import { longList } from '../../frame/long-list.ts';
import { focus, type Key } from '../../frame/nav.ts';
import { favoriteMenu, logo } from '../common.ts';
import { ownOverlay } from '../overlay.ts';
import type { Mode, ModeContext } from './mode.ts';
import { preview } from './preview.ts';

/** Letters that surely fit on a row's two lines. */
const SHORT_NAME = 18;

/** A line of the list: a channel, or the heading above the channels that follow. */
type Line = { heading: string; above: string } | { channel: Channel };

const keyOf = (line: Line) => ('channel' in line ? line.channel.url : `heading ${line.above}`);

function linesOf(channels: readonly Channel[]): Line[] {
  const lines: Line[] = [];
  let last: string | undefined;
  for (const channel of channels) {
    const heading = listSection(channel);
    if (heading && heading !== last) lines.push({ heading, above: channel.url });
    last = heading;
    lines.push({ channel });
  }
  return lines;
}

function noneText(): string {
  const query = state.query.trim();
  return query ? `No channel called "${query}"` : 'No channels here yet.';
}

/** How the channels will come after all. */
const hopeText = () =>
  state.error
    ? 'Your channels come by themselves as soon as they can be loaded. Press Enter to try now.'
    : '';

const sameChannels = (a: readonly Channel[], b: readonly Channel[]) =>
  a.length === b.length && a.every(({ url }, place) => url === b[place]?.url);

export function listMode(context: ModeContext): Mode {
  const picture = h('div.picture.list-picture', { focus: true, on: { click: openSelected } });
  const scroller = h('div.scroll.list-channels');
  const root = h('div.list-mode', picture, scroller);
  context.content.append(root);

  let selected: Channel | undefined;
  let shown: readonly Channel[] = [];
  let lines: readonly Line[] = [];
  /** All channels, as they were when the rows were drawn; none while the viewer waits for others. */
  let loaded: readonly Channel[] | undefined = state.channels;
  /** What each row shows now. */
  const drawn = new WeakMap<HTMLElement, { channel: Channel; isFavorite: boolean }>();

  const live = preview(picture, context);
  const overlay = ownOverlay(picture, live.player);
  /** In the picture's place while there is no channel. The line beside the chips says why there is none. */
  const hope = h('p');
  picture.append(h('div.list-waiting', icon('tv'), hope));

  const list = longList<Line>({
    element: scroller,
    keyOf,
    sizes() {
      const style = getComputedStyle(scroller);
      const pixels = (name: string) => Number.parseFloat(style.getPropertyValue(name));
      const [row, heading] = [pixels('--row-size'), pixels('--heading-size')];
      return (line) => ('channel' in line ? row : heading);
    },
    build(line) {
      if (!('channel' in line)) return h('div.heading', line.heading);
      const row = focusButton('channel', () => select(drawn.get(row)?.channel));
      fill(row, line.channel);
      return row;
    },
    update(element, line) {
      if ('channel' in line) fill(element, line.channel);
      else element.textContent = line.heading;
    },
  });

  /** In place of the rows, when the chips and the search leave none. */
  const none = h('p.list-none.quiet');
  scroller.append(none);

  function fill(row: HTMLElement, channel: Channel): void {
    row.classList.toggle('on', channel.url === selected?.url);
    const before = drawn.get(row);
    const isFavorite = state.favorites.has(channel.url);
    if (before?.channel === channel && before.isFavorite === isFavorite) return;
    drawn.set(row, { channel, isFavorite });
    row.dataset.url = channel.url;
    const { number, name } = channel;
    const isSameLogo = before?.channel.logo === channel.logo && before?.channel.name === name;
    row.replaceChildren(
      // A logo that is there already must not load again: it would blink.
      (isSameLogo && row.firstElementChild) || logo(channel),
      h('span.channel-number', number > 0 && h('span', number), isFavorite && h('span.channel-star', '★')),
      name.length > SHORT_NAME
        ? h('bdi.channel-name.two-lines', h('span', name))
        : h('bdi.channel-name', name),
    );
  }

  function draw(): void {
    const hadHighlight = list.highlighted() >= 0;
    const byItself = loaded !== undefined && loaded !== state.channels;
    loaded = state.loading ? undefined : state.channels;
    const before = shown;
    shown = visibleChannels();
    if (shown !== before) {
      lines = linesOf(shown);
      // With the number that its row has now.
      selected = shown.find(({ url }) => url === selected?.url) ?? selected;
    }
    const isOther = !sameChannels(before, shown);
    if (isOther && before.length && !byItself) scroller.scrollTop = 0;
    list.show(lines, byItself);
    if (hadHighlight && !lines.length) focus(picture);
    none.textContent = shown.length || !state.channels.length ? '' : noneText();
    if (isOther) list.highlight(list.highlighted());
  }

  function select(channel: Channel | undefined): void {
    if (!channel) return;
    const isOther = channel.url !== selected?.url;
    selected = channel;
    if (isOther || !live.player.channel || live.player.hasGivenUp) live.play(channel);
    list.show(lines);
    overlay.draw();
  }

  /** The channel watched last, also when the chips hide it, else the first that is shown. */
  function startChannel(): Channel | undefined {
    const last = state.lastWatchedId;
    // The view's own copy has the number that the viewer sees.
    return (last && (shown.find(({ url }) => url === last) ?? find(last))) || shown[0];
  }

  function openSelected(): void {
    if (selected) context.openChannel(selected);
    else if (state.error) {
      void reload();
      toast('Loading the channels…');
    }
  }

  const firstRow = () => lines.findIndex((line) => 'channel' in line);

  function focusFirst(): void {
    const current = list.placeOf(selected?.url ?? '');
    const place = current < 0 ? firstRow() : current;
    if (place < 0) focus(picture);
    else list.highlight(place, 'middle');
  }

  /** To the next row that way, past headings; past the last row there is nothing. */
  function step(from: number, by: 1 | -1): void {
    let place = from + by;
    while (lines[place] && !('channel' in lines[place]!)) place += by;
    if (lines[place]) list.highlight(place);
    // The heading above the first row comes into view with it.
    if (place === firstRow()) scroller.scrollTop = 0;
  }

  function rowKey(key: Key, place: number): boolean {
    if (key === 'up' && place === firstRow()) context.toChips();
    else if (key === 'up') step(place, -1);
    else if (key === 'down') step(place, 1);
    else if (key === 'left') focus(picture);
    else if (key === 'okhold') {
      const line = lines[place];
      // Its row moves or goes, and the channel keys follow the list as it shows.
      if (line && 'channel' in line) favoriteMenu(find(line.channel.url) ?? line.channel, startRound);
    }
    // To the right there are only chips that have scrolled out of sight.
    else return key === 'right';
    return true;
  }

  function pictureKey(key: Key): boolean {
    if (key === 'up') context.toChips();
    else if (key === 'right') focusFirst();
    else return false;
    return true;
  }

  const mode: Mode = {
    refresh() {
      draw();
      if (!selected) select(startChannel());
      picture.classList.toggle('waiting', !selected);
      hope.textContent = hopeText();
    },
    focusFirst,
    setSound: live.setSound,
    key(key) {
      if (key === 'chup' || key === 'chdown') {
        select(next(selected, key === 'chup' ? -1 : 1));
        return true;
      }
      const place = list.highlighted();
      return place < 0 ? pictureKey(key) : rowKey(key, place);
    },
    pause: live.pause,
    resume(last) {
      draw();
      select(last ?? selected ?? startChannel());
      focusFirst();
    },
    destroy() {
      overlay.destroy();
      live.destroy();
      list.destroy();
      root.remove();
    },
  };
  mode.refresh();
  return mode;
}
