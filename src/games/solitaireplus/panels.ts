// The panels over the table: the question before a new game, the calendar, the win, the records, the settings.
import { dayKey, MONTHS, prettyDay, today } from '../base/days.ts';
import { make } from '../shared/page/elements.ts';
import { alongLines, BACK, nearestElement, WAYS } from '../shared/page/focus.ts';
import { monthDays } from '../shared/page/month.ts';
import { sheetButton as button, openSheets } from '../shared/page/sheets.ts';
import { counted } from '../shared/paint/texts.ts';
import { dailySeed } from './deals.ts';
import { fmt, type Match } from './match.ts';
import type { Saved } from './saved.ts';
import { settingsParts } from './settings.ts';

/** The way of the highlight: what lies aside counts so many times, what lies level with it not at all. */
const [SIDEWAYS, BEYOND_PX] = [2.5, 2];

/**
 * Serves as heading and as the sheet's label, by which `dropQuestion` recognises the question.
 */
const QUESTION = 'Start a new game?';

export interface Panels {
  readonly isOpen: boolean;
  key(event: KeyboardEvent): void;
  /** Asks first when a game is under way. */
  askNew(action?: () => void, label?: string): void;
  /** The game that it is about has been won meanwhile. */
  dropQuestion(): void;
  showDaily(): void;
  showWin(): void;
  showStats(): void;
  showSettings(): void;
}

const title = (text: string, className = '') => make('h2', { className }, text);

const facts = (rows: readonly (readonly [name: string, value: string | number, className?: string])[]) =>
  make(
    'dl',
    {},
    ...rows.map(([name, value, className = '']) =>
      make('div', { className }, make('dt', {}, name), make('dd', {}, String(value))),
    ),
  );

/**
 * Builds each panel afresh from the live records and the current game when it is shown, and hands
 * it to one set of sheets. Buttons close the panel before they act on the match, and keys are
 * taken by `key` while a panel is open.
 */
export function makePanels(
  root: HTMLElement,
  saved: Saved,
  match: Match,
  toast: (text: string) => void,
  /** The table's colours have changed. */
  applyPrefs: () => void,
): Panels {
  const { stats, days } = saved;
  // The function can be handed over before its declaration because it is hoisted, but it must not
  // run until `sheets` has been assigned.
  const sheets = openSheets(root, closePanel);

  function closePanel(): void {
    sheets.close();
  }

  /** Closes the panel first: what follows may open another. */
  const closing = (action: () => void) => () => {
    closePanel();
    action();
  };

  // Without a game at stake, untouched or already won, the action runs at once and no question
  // appears.
  function askNew(action: () => void = match.newDeal, label = 'New game'): void {
    const { started, won } = match.game;
    if (!started || won) {
      closing(action)();
      return;
    }
    const parts = [
      title(QUESTION),
      make('p', { className: 'lead' }, 'This game will count as lost.'),
      button(label, closing(action), true),
      button('Keep playing', closePanel),
    ];
    sheets.open(parts, { label: QUESTION });
  }

  function playDaily(day: string): void {
    const { daily, won } = match.game;
    // The day's deal is on the table already. Dealing it again would count the present attempt as
    // lost, so the panel just makes way for it.
    if (daily === day && !won) {
      closePanel();
      toast(`Daily challenge · ${prettyDay(day)}`);
    } else {
      // Draw one whatever the settings say, so that the day's deal is the same for everyone.
      askNew(() => match.startGame(dailySeed(day), false, { daily: day, draw: 1 }), 'Play the daily deal');
    }
  }

  // Turning the month builds the whole panel again, so `focus` names the button that gets the
  // highlight in place of the one that was pressed.
  function showDaily(
    year = new Date().getFullYear(),
    month = new Date().getMonth(),
    focus: 'play' | 'before' | 'after' = 'play',
  ): void {
    const now = today();
    const turn = (by: number, way: 'before' | 'after') => () => {
      // Date carries months over the year: month -1 of 2027 becomes December 2026.
      const first = new Date(year, month + by, 1);
      showDaily(first.getFullYear(), first.getMonth(), way);
    };
    const buttons = {
      before: make(
        'button',
        { className: 'turn-month', ariaLabel: 'Previous month', onclick: turn(-1, 'before') },
        '‹',
      ),
      after: make(
        'button',
        { className: 'turn-month', ariaLabel: 'Next month', onclick: turn(1, 'after') },
        '›',
      ),
      play: button(
        days.done(now) ? "Play today's deal again" : "Play today's deal",
        () => playDaily(now),
        true,
      ),
    };
    // Compares year and month as text, which sorts like time because the month has two digits. In
    // January 2027 the page "2027-01" is the last one; "2026-12" can still be turned.
    buttons.after.disabled = dayKey(new Date(year, month, 1)).slice(0, 7) >= now.slice(0, 7);
    const cup = days.monthFull(year, month) ? '🏆 ' : '';
    const counts = [
      `🏆 ${counted(days.trophies().length, 'trophy', 'trophies')}`,
      `🔥 ${counted(days.streak(), 'day')} in a row`,
      `✓ ${days.count()} won`,
    ];
    const about =
      'One deal a day, the same for everyone, always winnable. Win every day of a month for its trophy.';
    const parts = [
      title('Daily challenge'),
      make(
        'div',
        { className: 'month' },
        buttons.before,
        make('b', {}, `${cup}${MONTHS[month]} ${year}`),
        buttons.after,
      ),
      make('div', { className: 'days' }, ...monthDays(days, year, month, playDaily)),
      make('p', { className: 'counts' }, counts.join(' · ')),
      make('p', { className: 'about' }, about),
      buttons.play,
      button('Close', closePanel),
    ];
    // On reaching the current month the forward button is disabled and can't take the focus, so
    // the highlight goes to the play button.
    sheets.open(parts, {
      label: 'Daily challenge',
      focus: buttons[focus].disabled ? buttons.play : buttons[focus],
    });
  }

  function showWin(): void {
    const { game } = match;
    // `final` falls back to `score`, which therefore has to stand before it in this pattern.
    const { daily, win, trophy, score, bonus = 0, final = score, time, moves } = game;
    // Months count from 0 here: "2027-01-31" gives "01" and so 0. Without a daily deal the value
    // isn't used.
    const month = daily ? Number(daily.slice(5, 7)) - 1 : 0;
    const heading = !daily ? 'You won!' : trophy ? '🏆 Month complete!' : 'Daily challenge won!';
    // The number of a winning deal is compared with undefined because 0 is the first of them,
    // shown as #1.
    const words = daily
      ? `${trophy ? `${MONTHS[month]} trophy won. ` : ''}${prettyDay(daily)} is ticked on your calendar.`
      : win === undefined
        ? ''
        : `Winning deal #${win + 1} done`;
    const rows = [
      facts([
        ['Score', score],
        ['Time bonus', bonus],
        ['Total', final, 'total'],
      ]),
      facts([
        ['Time', fmt(time)],
        ['Moves', moves],
        ['Best score', stats.best],
      ]),
    ];
    const parts = [
      title(heading, daily ? 'won' : 'won large'),
      ...(words ? [make('p', { className: 'lead' }, words)] : []),
      make('div', { className: 'columns' }, ...rows),
      button(daily ? 'New game' : 'Play again', closing(match.newDeal), true),
      ...(daily ? [button('Calendar', () => showDaily(Number(daily.slice(0, 4)), month))] : []),
    ];
    sheets.open(parts, { label: heading });
  }

  function showStats(): void {
    const { played, won, best, fastest } = stats;
    // Before the first game this gives 0 instead of dividing by zero; one win in three games gives
    // 33.
    const rate = played ? Math.round((100 * won) / played) : 0;
    const rows = facts([
      ['Games played', played],
      ['Games won', won],
      ['Win rate', `${rate}%`],
      ['Best score', best],
      ['Fastest win', fastest ? fmt(fastest) : '-'],
    ]);
    sheets.open([title('Your records'), rows, button('Close', closePanel, true)], { label: 'Your records' });
  }

  function showSettings(): void {
    const parts = settingsParts(saved, match, toast, applyPrefs);
    sheets.open([title('Settings'), ...parts, button('Done', closePanel, true)], { label: 'Settings' });
  }

  // Back closes the panel, Enter and space press the highlighted button, and arrows move the
  // highlight. A key that is none of these returns early and keeps its usual effect in the
  // browser.
  function key(event: KeyboardEvent): void {
    const buttons = sheets.buttons();
    const current = buttons.find((button) => button === document.activeElement);
    const way = WAYS[event.key];
    if (BACK.includes(event.key)) closePanel();
    else if (event.key === 'Enter' || event.key === ' ') {
      // The press that has opened the panel may still be held.
      if (!event.repeat) current?.click();
    } else if (!way) return;
    else if (!current) buttons[0]?.focus();
    else if (sheets.shown?.querySelector('.choices')) alongLines(buttons, current, way).focus();
    else {
      const next = nearestElement(buttons, current, way, SIDEWAYS, BEYOND_PX);
      // One step back is written as length - 1 to keep the remainder positive: of four buttons,
      // the one before index 0 is (0 + 3) % 4 = 3.
      const step = way === 'right' || way === 'down' ? 1 : buttons.length - 1;
      const other = buttons[(buttons.indexOf(current) + step) % buttons.length];
      // When nothing lies that way the search gives back the current button, and the highlight
      // goes on in list order, round the ends.
      (next === current ? other : next)?.focus();
    }
    // Otherwise Enter would press the focused button a second time by the browser's own handling.
    event.preventDefault();
  }

  return {
    get isOpen() {
      return sheets.shown !== undefined;
    },
    key,
    askNew,
    dropQuestion() {
      // Looks at the label so that any other open panel stays.
      if (sheets.shown?.ariaLabel === QUESTION) closePanel();
    },
    // Wrapped so that an argument from a caller, such as a click event, can't be taken for the
    // year.
    showDaily: () => showDaily(),
    showWin,
    showStats,
    showSettings,
  };
}
