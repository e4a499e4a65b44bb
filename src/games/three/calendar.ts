// The calendar of a 3D game's daily puzzles: a screen of page elements, a month at a time.
import { type Book, dayKey, MONTHS, today } from '../base/days.ts';
import { monthDays } from '../shared/page/month.ts';
import './calendar.css';
import { calendarFocus, type Key3D } from './input.ts';
import type { Screens } from './screens.ts';
import type { Sound3D } from './sounds.ts';

export interface CalendarOptions {
  screens: Screens;
  sound: Sound3D;
  book: Book;
  heading: string;
  /** What there is to play each day, and what for. */
  about: string;
  /** Both close the calendar, as does whatever else begins a game or shows the title. */
  play(day: string): void;
  back(): void;
}

export interface DailyCalendar {
  /** Then keys belong to `key`. */
  readonly shown: boolean;
  /** In place of the title or the end: the month of that day, or of today. */
  open(day?: string): void;
  close(): void;
  key(key: Key3D): void;
}

/** What was hidden can't have the highlight at once. */
const FOCUS_AFTER_MS = 30;

const markup = (heading: string) => `
  <div class="screen hide" id="daily">
    <h2>${heading}</h2>
    <div class="month">
      <div class="turn">
        <button id="calPrev">‹</button><b id="calMonth"></b><button id="calNext">›</button>
      </div>
      <div id="calGrid"></div>
    </div>
    <p id="calInfo"></p>
    <div class="row">
      <button class="btn" id="calPlay"></button><button class="btn alt" id="calBack">BACK</button>
    </div>
  </div>`;

export function makeCalendar(options: CalendarOptions): DailyCalendar {
  const { screens, sound, book, heading, about, play, back } = options;
  document.body.insertAdjacentHTML('beforeend', markup(heading));
  const $ = (id: string) => screens.$(id) as HTMLButtonElement;
  let shown = false;
  let [year, month] = [0, 0];

  function fill(focus: string): void {
    const now = today();
    const cup = book.monthFull(year, month) ? '🏆 ' : '';
    $('calMonth').textContent = `${cup}${MONTHS[month]} ${year}`;
    $('calNext').disabled = dayKey(new Date(year, month, 1)).slice(0, 7) >= now.slice(0, 7);

    $('calGrid').replaceChildren(...monthDays(book, year, month, play));

    const cups = book.trophies().length;
    const counts = [
      `🏆 ${cups} ${cups === 1 ? 'TROPHY' : 'TROPHIES'}`,
      `🔥 ${book.streak()} IN A ROW`,
      `✓ ${book.count()} WON`,
    ];
    $('calInfo').replaceChildren(counts.join(' · '), document.createElement('br'), about);
    $('calPlay').textContent = book.done(now) ? 'PLAY TODAY AGAIN' : 'PLAY TODAY';
    setTimeout(() => {
      if (shown) $($(focus).disabled ? 'calPlay' : focus).focus();
    }, FOCUS_AFTER_MS);
  }

  function turn(months: number, focus: string): void {
    const first = new Date(year, month + months, 1);
    [year, month] = [first.getFullYear(), first.getMonth()];
    fill(focus);
  }

  $('calPrev').addEventListener('click', () => turn(-1, 'calPrev'));
  $('calNext').addEventListener('click', () => turn(1, 'calNext'));
  $('calPlay').addEventListener('click', () => play(today()));
  $('calBack').addEventListener('click', back);

  return {
    get shown() {
      return shown;
    },
    open(day = today()) {
      [year, month] = [Number(day.slice(0, 4)), Number(day.slice(5, 7)) - 1];
      screens.hideScreens();
      $('daily').classList.remove('hide');
      shown = true;
      fill('calPlay');
    },
    close() {
      $('daily').classList.add('hide');
      shown = false;
    },
    key: (key) => calendarFocus(key, sound),
  };
}
