// The top story under the picture.
import { h } from '../../frame/dom.ts';
import type { InfoData } from '../data.ts';
import { fadeTo, inTurn, type Panel } from '../panel.ts';
import type { Story } from './headlines.ts';

/** Seconds that a story stays. */
const TURN = 12;
/**
 * Used when the list is missing or empty: inTurn then indexes with NaN and gives undefined.
 */
const NONE: Story = { title: 'Parlune Dudav', source: '' };

/**
 * Since update comes every second, the comparison with `shown` keeps fadeTo from restarting its
 * animation. With three stories at second 30, floor(30 / 12) % 3 picks index 2.
 */
export function storyBand(data: InfoData): Panel {
  const words = h('div.story-words');
  let shown = '';
  return {
    element: h('div.info-story', h('span.story-mark'), words),
    update() {
      const { title, source } = inTurn(data.stories ?? [], data, TURN) ?? NONE;
      if (shown === title + source) return;
      shown = title + source;
      fadeTo(
        words,
        h('div.story', h('bdi.story-title.two-lines', h('span', title)), h('span.story-source', source)),
      );
    },
  };
}
