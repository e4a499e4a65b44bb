// The guide's rows on the screen: a channel's name, and its programmes as cells, each as long as it lasts.
import { brand } from '../channels/own.ts';
import type { Channel } from '../channels/playlist.ts';
import { type Child, h } from '../frame/dom.ts';
import { longList } from '../frame/long-list.ts';
import { focus } from '../frame/nav.ts';
import { type Cell, cellsOf, isOnNow } from './cells.ts';
import { reminderId, reminders } from './guide.ts';
import type { ProgrammesOf } from './sources.ts';
import { createWindows, WINDOW_MS } from './windows.ts';

/** A row with the space below it. */
const ROW_PIXELS = 90;

/** A cell on the screen, and what it shows. */
export interface DrawnCell {
  element: HTMLElement;
  channel: Channel;
  cell: Cell;
  /** It shows the sign of a reminder. */
  isBelled: boolean;
}

export interface GuideRows {
  element: HTMLElement;
  /** Takes newer programmes, which the next drawing shows. */
  renew(programmesOf: ProgrammesOf): void;
  /** Shows the window that begins at `from`, as things stand now. */
  draw(from: number, now: number): void;
  first(): Channel | undefined;
  /** The cell with the highlight. */
  lit(): DrawnCell | undefined;
  /** The cell beside another one in its row. */
  beside(cell: DrawnCell, by: 1 | -1): DrawnCell | undefined;
  /** The channel of the row above or below. */
  channelBeside(cell: DrawnCell, by: 1 | -1): Channel | undefined;
  /** Highlights the cell that is chosen from a channel's row. */
  highlight(channel: Channel, choose: (cells: readonly Cell[]) => number): void;
  destroy(): void;
}

export const channelWords = ({ number, name }: Channel, cls = 'bdi'): Child => [
  number > 0 && [h('b', number), '  '],
  h(cls, h('span', brand(name))),
];

export function guideRows(
  channels: readonly Channel[],
  /** None while they load. */
  programmesOf: ProgrammesOf | undefined,
  press: (cell: DrawnCell) => void,
): GuideRows {
  let windows = createWindows(channels, programmesOf ?? (() => []));
  const scroller = h('div.scroll.guide-rows');
  /** The cells of each row that is built, by the channel's address. */
  const rows = new Map<string, DrawnCell[]>();
  const drawn = new WeakMap<Element, DrawnCell>();
  let from = 0;
  let now = 0;
  /** The programmes with a reminder. */
  let belled: ReadonlySet<string> = new Set();

  const list = longList<Channel>({
    element: scroller,
    keyOf: ({ url }) => url,
    sizes: () => () => ROW_PIXELS,
    build(channel) {
      const row = h(
        'div.guide-row',
        h('div.guide-channel', channelWords(channel, 'bdi.two-lines')),
        h('div.guide-cells'),
      );
      fill(row, channel);
      return row;
    },
    update: fill,
  });

  function fill(row: HTMLElement, channel: Channel): void {
    if (row.dataset.from !== String(from)) {
      row.dataset.from = String(from);
      const cells = cellsOf(windows.programmes(channel, from), from, from + WINDOW_MS);
      const made = cells.map((cell) => makeCell(channel, cell));
      rows.set(channel.url, made);
      row.lastElementChild?.replaceChildren(...made.map(({ element }) => element));
    }
    for (const one of rows.get(channel.url) ?? []) mark(one);
  }

  function makeCell(channel: Channel, cell: Cell): DrawnCell {
    const percent = (ms: number) => `${(ms / WINDOW_MS) * 100}%`;
    const element = h(
      'button.guide-cell',
      {
        type: 'button',
        focus: true,
        style: { left: percent(cell.from - from), width: percent(cell.to - cell.from) },
        on: { click: () => press(made) },
      },
      h('span.guide-title', { dir: 'auto' }, cell.programme?.title ?? (programmesOf ? 'Live' : '')),
    );
    const made = { element, channel, cell, isBelled: false };
    drawn.set(element, made);
    return made;
  }

  function mark(one: DrawnCell): void {
    const { element, channel, cell } = one;
    const { programme } = cell;
    element.classList.toggle('on', isOnNow(cell, now));
    const isBelled =
      programme !== undefined && belled.has(reminderId({ url: channel.url, start: programme.start }));
    if (isBelled === one.isBelled) return;
    one.isBelled = isBelled;
    const title = element.firstElementChild!;
    if (isBelled) title.prepend('🔔 ');
    else title.firstChild?.remove();
  }

  return {
    element: scroller,
    renew(newer) {
      windows.stop();
      windows = createWindows(channels, newer);
      for (const row of scroller.querySelectorAll<HTMLElement>('.guide-row')) row.dataset.from = '';
    },
    draw(nextFrom, nextNow) {
      from = nextFrom;
      now = nextNow;
      belled = new Set(reminders(now).map(reminderId));
      list.show(windows.order(from));
      windows.prepare(from);
    },
    first: () => windows.order(from)[0],
    lit: () => drawn.get(document.activeElement ?? scroller),
    beside(cell, by) {
      const row = rows.get(cell.channel.url) ?? [];
      return row[row.indexOf(cell) + by];
    },
    channelBeside: ({ channel }, by) => windows.order(from)[list.placeOf(channel.url) + by],
    highlight({ url }, choose) {
      // Brings the row into view, and builds it when it was too far away.
      list.highlight(list.placeOf(url));
      const row = rows.get(url) ?? [];
      focus(row[choose(row.map(({ cell }) => cell))]?.element);
    },
    destroy() {
      windows.stop();
      list.destroy();
    },
  };
}
