// The TV guide section: channels down the side, three hours across, from the current half-hour to a day ahead.
import { mostDigits, onChange, state, visibleChannels } from '../channels/channels.ts';
import { brand } from '../channels/own.ts';
import type { Channel } from '../channels/playlist.ts';
import { button, h, toast } from '../frame/dom.ts';
import { focus, type Key } from '../frame/nav.ts';
import { message, openSection } from '../frame/section.ts';
import { NOT_KEPT } from '../frame/store.ts';
import { MINUTE, timeText } from '../frame/util.ts';
import { aboutProgramme, cellAt, cellBeside, isOnNow, momentOf } from './cells.ts';
import { AHEAD_MS, HALF_HOUR, MAX_LATER, SLOTS, toggleReminder, windowStart } from './guide.ts';
import { channelWords, type DrawnCell, type GuideRows, guideRows } from './rows.ts';
import { loadNewer, loadSources, type ProgrammesOf } from './sources.ts';
import { STEP, WINDOW_MS } from './windows.ts';

export { startReminders } from './reminders.ts';

interface GuideOptions {
  /** Called after the guide has closed itself, to watch the channel. */
  onWatch(channel: Channel): void;
  /** Called however the guide closes. */
  onClose(): void;
}

/** Where the viewer is in the day. */
interface Place {
  now: number;
  /** Half-hours by which the window begins after the current one. */
  later: number;
  /** The highlight's time of day: up and down it goes along it. */
  moment: number;
  /** The cell that had the highlight last. */
  last: DrawnCell | undefined;
}

/** Returns what closes the guide. */
export function openGuide({ onWatch, onClose }: GuideOptions): () => void {
  let channels: readonly Channel[] = [];
  const place: Place = { now: Date.now(), later: 0, moment: 0, last: undefined };
  const from = () => windowStart(place.now, place.later);

  const section = openSection({ title: '📅 TV Guide', cls: 'guide', onKey: useKey, onClose: end });
  const earlier = button('◀', () => shift(-STEP), 'icon');
  const further = button('▶', () => shift(STEP), 'icon');
  earlier.title = 'Earlier';
  further.title = 'Later';
  section.actions.append(earlier, further);
  section.sub.textContent = "Enter on what's on now to watch. Enter on a later show for a reminder.";
  const times = h('div.guide-times');
  let rows: GuideRows | undefined;
  let isLoading = true;
  const timer = setInterval(() => {
    place.now = Date.now();
    draw();
    if (!isLoading) void loadNewer(channels, place.now).then(renew);
  }, MINUTE);
  const stopListening = onChange(() => {
    if (channels.length || !state.channels.length) return;
    // It had the highlight for want of anything else.
    section.backButton.blur();
    load();
  });
  draw();
  load();

  function load(): void {
    const visible = visibleChannels();
    channels = visible.length ? visible : state.channels;
    if (!channels.length) {
      section.body.replaceChildren(
        message('No channels yet. Once the channel list loads, the guide shows what is on.'),
      );
      focus(section.backButton);
      return;
    }
    section.root.style.setProperty('--digits', String(mostDigits(channels)));
    loadSources(channels, place.now).then(start);
    requestAnimationFrame(() => rows ?? start());
  }

  /** Without programmes the channels stand there already, to be watched. */
  function start(programmesOf?: ProgrammesOf): void {
    if (!section.root.isConnected) return;
    const before = document.activeElement;
    const channel = (rows?.lit() ?? place.last)?.channel;
    rows?.destroy();
    place.last = undefined;
    isLoading = !programmesOf;
    rows = guideRows(channels, programmesOf, press);
    rows.element.addEventListener('focusin', () => {
      place.last = rows?.lit();
      if (place.last) place.moment = momentOf(place.last.cell, place.now);
      speak();
    });
    section.body.replaceChildren(times, rows.element);
    draw();
    if (section.head.contains(before)) return;
    rows.highlight(channel ?? rows.first()!, (cells) => cellAt(cells, place.now));
  }

  /** The guide goes on where the viewer is. */
  function renew(programmesOf: ProgrammesOf | undefined): void {
    if (!programmesOf || !section.root.isConnected) return;
    rows?.renew(programmesOf);
    draw();
  }

  function end(): void {
    clearInterval(timer);
    stopListening();
    rows?.destroy();
    onClose();
  }

  // ---- Drawing ----

  /** Shows the window; the lit cell keeps the highlight, or hands it to that moment's cell in its row. */
  function draw(moment?: number): void {
    earlier.disabled = place.later === 0;
    further.disabled = place.later >= MAX_LATER;
    if (!rows) return;
    times.replaceChildren(
      ...Array.from({ length: SLOTS }, (_, slot) => h('span', timeText(from() + slot * HALF_HOUR))),
    );
    // What lies over the guide gives the highlight back, and the cell it came from may be gone by then.
    const isCovered = !section.root.contains(document.activeElement);
    const lit = rows.lit() ?? (isCovered ? place.last : undefined);
    rows.draw(from(), place.now);
    if (lit && !lit.element.isConnected) {
      rows.highlight(lit.channel, (cells) => {
        const same = cells.findIndex(({ programme }) => programme?.start === lit.cell.programme?.start);
        if (moment === undefined && same >= 0) return same;
        // After a night yesterday's programme hands it to what is on now.
        return cellAt(cells, moment ?? Math.max(lit.cell.from, place.now));
      });
    }
    speak();
  }

  /** Describes the lit cell under the guide's name. */
  function speak(): void {
    const lit = rows?.lit();
    if (!lit) return;
    if (isLoading) {
      section.sub.textContent = 'Loading the guide…';
      return;
    }
    const { programme } = lit.cell;
    if (!programme) {
      section.sub.replaceChildren(h('span', channelWords(lit.channel), ': live. Enter to watch.'));
      return;
    }
    const [words, hint] = aboutProgramme(programme, place.now, lit.isBelled);
    const title = h('span.guide-speech', h('bdi.line', programme.title), h('span', words));
    section.sub.replaceChildren(title, h('span', hint));
  }

  function shift(by: number, moment?: number): void {
    const next = Math.max(0, Math.min(MAX_LATER, place.later + by));
    if (next === place.later) return;
    place.later = next;
    const isOnButton = section.actions.contains(document.activeElement);
    draw(moment);
    // A button that can't go on hands the highlight to the other one.
    if (isOnButton && earlier.disabled) focus(further);
    if (isOnButton && further.disabled) focus(earlier);
  }

  // ---- Keys ----

  function press({ channel, cell }: DrawnCell): void {
    const { programme } = cell;
    if (!programme || isOnNow(cell, place.now)) {
      section.close();
      onWatch(channel);
    } else if (programme.start > place.now) {
      const { url, name, number } = channel;
      const isSet = toggleReminder({ url, channel: brand(name), number, ...programme });
      if (isSet === undefined) toast(NOT_KEPT);
      else
        toast(
          isSet ? `🔔 We'll remind you at ${timeText(programme.start - AHEAD_MS)}` : 'Reminder taken off',
        );
      draw();
    }
  }

  /** Along the row; past its ends the window moves. */
  function across(lit: DrawnCell, by: 1 | -1): boolean {
    // Whoever presses on while the programmes are on their way means the next one, not another hour.
    if (isLoading) return true;
    const next = rows?.beside(lit, by);
    if (next) focus(next.element);
    else if (by > 0 && place.later < MAX_LATER) shift(STEP, from() + WINDOW_MS);
    else if (by < 0 && place.later > 0) shift(-STEP, from() - 1);
    else return false;
    return true;
  }

  /** To the row above or below, at the same time of day. */
  function along(lit: DrawnCell, by: 1 | -1): boolean {
    const { moment } = place;
    const next = rows?.channelBeside(lit, by);
    if (next) rows?.highlight(next, (cells) => cellBeside(cells, moment));
    // A long programme begins earlier: that must not count for the next row.
    place.moment = moment;
    return Boolean(next) || by > 0;
  }

  function useKey(key: Key): boolean {
    const lit = rows?.lit();
    if (lit) {
      if (key === 'left' || key === 'right') return across(lit, key === 'left' ? -1 : 1);
      return (key === 'up' || key === 'down') && along(lit, key === 'up' ? -1 : 1);
    }
    if (key !== 'down' || !place.last) return false;
    const { channel, cell } = place.last;
    rows?.highlight(channel, (cells) => cellAt(cells, cell.from));
    return true;
  }

  return section.close;
}
