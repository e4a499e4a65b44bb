// The days of a month as buttons, for the calendar of a game's daily challenge.
import { type Book, dayKey, monthLength, prettyDay, today } from '../../base/days.ts';
import { make } from './elements.ts';

const WEEKDAYS = ['Mo', 'Tu', 'We', 'Th', 'Fr', 'Sa', 'Su'];

/** For a grid of seven columns: the weekdays' names, then each day, marked "won" and "today". What is to come is off. */
export function monthDays(
  book: Book,
  year: number,
  month: number,
  play: (day: string) => void,
): HTMLElement[] {
  const now = today();
  const days = Array.from({ length: monthLength(year, month) }, (_, index) => {
    const day = dayKey(new Date(year, month, index + 1));
    const isWon = book.done(day);
    return make(
      'button',
      {
        className: `day${isWon ? ' won' : ''}${day === now ? ' today' : ''}`,
        ariaLabel: `${prettyDay(day)}${isWon ? ', won' : ''}`,
        disabled: day > now,
        onclick: () => play(day),
      },
      isWon ? '✓' : String(index + 1),
    );
  });
  // Weeks begin on Monday.
  days[0]?.style.setProperty('grid-column-start', String(((new Date(year, month, 1).getDay() + 6) % 7) + 1));
  return [...WEEKDAYS.map((name) => make('span', {}, name)), ...days];
}
