// The TV guide section: channels down the side, three hours across, from the current half-hour to a day ahead.
import { state, visibleChannels } from '../channels/channels.ts';
import { brand } from '../channels/own.ts';
import type { Channel } from '../channels/playlist.ts';
import { button, h, toast } from '../frame/dom.ts';
import { longList } from '../frame/long-list.ts';
import { focus, type Key } from '../frame/nav.ts';
import { loading, message, openSection } from '../frame/section.ts';
import { MINUTE, timeText } from '../frame/util.ts';
import { aboutProgramme, type Cell, cellAt, cellBeside, cellsOf, isOnNow } from './cells.ts';
import {
  AHEAD_MS,
  HALF_HOUR,
  MAX_LATER,
  reminderId,
  reminders,
  SLOTS,
  toggleReminder,
  windowStart,
} from './guide.ts';
import { loadSources, type ProgrammesOf } from './sources.ts';
import { createWindows, WINDOW_MS, type Windows } from './windows.ts';

export { startReminders } from './reminders.ts';

/** How far one press moves the window, in half-hours. */
const STEP = 2;
/** A row with the space below it. */
const ROW_PIXELS = 90;

interface GuideOptions {
  /** Called after the guide has closed itself, to watch the channel. */
  onWatch(channel: Channel): void;
  /** Called however the guide closes. */
  onClose(): void;
}

/** A cell on the screen, and what it shows. */
interface Drawn {
  element: HTMLElement;
  channel: Channel;
  cell: Cell;
  /** It shows the sign of a reminder. */
  isBelled: boolean;
}

const nameOf = ({ number, name }: Channel) => [number > 0 && [h('b', number), '  '], h('bdi', brand(name))];

/** Returns what closes the guide. */
export function openGuide({ onWatch, onClose }: GuideOptions): () => void {
  const visible = visibleChannels();
  const channels = visible.length ? visible : state.channels;
  let windows: Windows | undefined;
  let now = Date.now();
  let later = 0;
  let from = windowStart(now);

  const section = openSection({ title: '📅 TV Guide', cls: 'guide', onKey: useKey, onClose: end });
  const earlier = button('◀', () => shift(-STEP), 'icon');
  const further = button('▶', () => shift(STEP), 'icon');
  earlier.title = 'Earlier';
  further.title = 'Later';
  section.actions.append(earlier, further);
  section.sub.textContent = "Enter on what's on now to watch. Enter on a later show for a reminder.";
  section.body.append(loading('Loading the guide…'));
  const timer = setInterval(() => {
    now = Date.now();
    draw();
  }, MINUTE);

  const times = h('div.guide-times');
  const scroller = h('div.scroll.guide-rows');
  /** The cells of each row that is built, by the channel's address. */
  const rows = new Map<string, Drawn[]>();
  const drawn = new WeakMap<Element, Drawn>();
  /** The cell that had the highlight last. */
  let last: Drawn | undefined;
  /** The programmes with a reminder. */
  let belled: ReadonlySet<string> = new Set();

  const list = longList<Channel>({
    element: scroller,
    keyOf: ({ url }) => url,
    sizes: () => () => ROW_PIXELS,
    build(channel) {
      const row = h('div.guide-row', h('div.guide-channel', nameOf(channel)), h('div.guide-cells'));
      fill(row, channel);
      return row;
    },
    update: fill,
  });
  scroller.addEventListener('focusin', ({ target }) => {
    last = drawn.get(target as Element);
    speak();
  });
  draw();
  loadSources(channels, now).then(start);

  function start(programmesOf: ProgrammesOf): void {
    if (!section.root.isConnected) return;
    if (!channels.length) {
      section.body.replaceChildren(
        message('No channels yet. Once the channel list loads, the guide shows what is on.'),
      );
      focus(section.backButton);
      return;
    }
    windows = createWindows(channels, programmesOf);
    section.body.replaceChildren(times, scroller);
    draw();
    toCell(windows.order(from)[0]!, () => 0);
  }

  function end(): void {
    clearInterval(timer);
    windows?.stop();
    list.destroy();
    onClose();
  }

  // ---- Drawing ----

  /** Shows the window; the lit cell keeps the highlight, or hands it to that moment's cell in its row. */
  function draw(moment?: number): void {
    from = windowStart(now, later);
    earlier.disabled = later === 0;
    further.disabled = later >= MAX_LATER;
    if (!windows) return;
    belled = new Set(reminders(now).map(reminderId));
    times.replaceChildren(
      ...Array.from({ length: SLOTS }, (_, slot) => h('span', timeText(from + slot * HALF_HOUR))),
    );
    // What lies over the guide gives the highlight back, and the cell it came from may be gone by then.
    const isCovered = !section.root.contains(document.activeElement);
    const lit = litCell() ?? (isCovered ? last : undefined);
    list.show(windows.order(from));
    if (lit && !lit.element.isConnected) {
      toCell(lit.channel, (cells) => {
        const same = cells.findIndex(({ programme }) => programme?.start === lit.cell.programme?.start);
        return moment === undefined && same >= 0 ? same : cellAt(cells, moment ?? lit.cell.from);
      });
    }
    speak();
    windows.prepare(...[STEP, -STEP, 1].map((by) => from + by * HALF_HOUR));
  }

  function fill(row: HTMLElement, channel: Channel): void {
    const { url } = channel;
    const place = row.lastElementChild!;
    if (row.dataset.from !== String(from)) {
      row.dataset.from = String(from);
      const cells = cellsOf(windows?.programmes(channel, from) ?? [], from, from + WINDOW_MS);
      rows.set(
        url,
        cells.map((cell) => makeCell(channel, cell)),
      );
      place.replaceChildren(...rows.get(url)!.map(({ element }) => element));
    }
    for (const one of rows.get(url) ?? []) mark(one);
  }

  function makeCell(channel: Channel, cell: Cell): Drawn {
    const percent = (ms: number) => `${(ms / WINDOW_MS) * 100}%`;
    const element = h(
      'button.guide-cell',
      {
        type: 'button',
        focus: true,
        style: { left: percent(cell.from - from), width: percent(cell.to - cell.from) },
        on: { click: () => press(made) },
      },
      h('span.guide-title', { dir: 'auto' }, cell.programme?.title ?? 'Live'),
    );
    const made = { element, channel, cell, isBelled: false };
    drawn.set(element, made);
    return made;
  }

  function mark(one: Drawn): void {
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

  /** Describes the lit cell under the guide's name. */
  function speak(): void {
    const lit = litCell();
    if (!lit) return;
    const { programme } = lit.cell;
    const words = programme
      ? [h('bdi.line', programme.title), aboutProgramme(programme, now, lit.isBelled)]
      : [nameOf(lit.channel), ': live. Enter to watch.'];
    section.sub.replaceChildren(h('span', words));
  }

  // ---- The highlight ----

  function litCell(): Drawn | undefined {
    return drawn.get(document.activeElement ?? scroller);
  }

  function toCell({ url }: Channel, choose: (cells: readonly Cell[]) => number): void {
    // Brings the row into view, and builds it when it was too far away.
    list.highlight(list.placeOf(url));
    const row = rows.get(url) ?? [];
    focus(row[choose(row.map(({ cell }) => cell))]?.element);
  }

  function shift(by: number, moment?: number): void {
    const next = Math.max(0, Math.min(MAX_LATER, later + by));
    if (next === later) return;
    later = next;
    const isOnButton = section.actions.contains(document.activeElement);
    draw(moment);
    // A button that can't go on hands the highlight to the other one.
    if (isOnButton && earlier.disabled) focus(further);
    if (isOnButton && further.disabled) focus(earlier);
  }

  // ---- Keys ----

  function press({ channel, cell }: Drawn): void {
    const { programme } = cell;
    if (!programme || isOnNow(cell, now)) {
      section.close();
      onWatch(channel);
    } else if (programme.start > now) {
      const { url, name, number } = channel;
      const isSet = toggleReminder({ url, channel: brand(name), number, ...programme });
      toast(isSet ? `🔔 We'll remind you at ${timeText(programme.start - AHEAD_MS)}` : 'Reminder taken off');
      draw();
    }
  }

  /** Along the row; past its ends the window moves. */
  function across(lit: Drawn, by: 1 | -1): boolean {
    const row = rows.get(lit.channel.url) ?? [];
    const next = row[row.indexOf(lit) + by];
    if (next) focus(next.element);
    else if (by > 0 && later < MAX_LATER) shift(STEP, from + WINDOW_MS);
    else if (by < 0 && later > 0) shift(-STEP, from - 1);
    else return false;
    return true;
  }

  /** To the row above or below, at the same time of day. */
  function along(lit: Drawn, by: 1 | -1): boolean {
    const next = windows?.order(from)[list.placeOf(lit.channel.url) + by];
    if (next) toCell(next, (cells) => cellBeside(cells, lit.cell));
    return Boolean(next) || by > 0;
  }

  function useKey(key: Key): boolean {
    const lit = litCell();
    if (lit) {
      if (key === 'left' || key === 'right') return across(lit, key === 'left' ? -1 : 1);
      return (key === 'up' || key === 'down') && along(lit, key === 'up' ? -1 : 1);
    }
    if (key !== 'down' || !last) return false;
    const { channel, cell } = last;
    toCell(channel, (cells) => cellAt(cells, cell.from));
    return true;
  }

  return section.close;
}
