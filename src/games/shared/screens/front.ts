// What stands before a game with several ways to play: the menu with a card for each, and the calendar of the daily
// puzzles, which lies over it.
import type { CalendarOptions } from '../../kit/calendar.ts';
import { type Card, type CardMenuOptions, cardMenu } from './cards.ts';
import { moved } from './choices.ts';
import { dailyCard } from './daily.ts';
import type { Screen } from './screens.ts';

/** In the order of their cards. */
export const WAYS = ['classic', 'adv', 'daily'] as const;
export type Way = (typeof WAYS)[number];

export type { Card as FrontCard } from './cards.ts';

interface FrontOptions extends Omit<CalendarOptions, 'onClose'> {
  name: string;
  /** All cards but the daily one. Asked for whenever the menu comes up. */
  cards(): readonly Card[];
  /** What else the menu may have. */
  menu?: Partial<CardMenuOptions>;
  show(screen: 'menu' | 'calendar'): void;
}

interface Front {
  screens: { menu: Screen; calendar: Screen };
  /** Back to the menu, to the card of what was played. */
  openMenu(from: Way): void;
  /** At the month of that day, or at the present one. */
  openCalendar(day?: string): void;
}

export function openFront({ name, cards, menu: more, show, ...days }: FrontOptions): Front {
  const daily = (): Card => ({ ...dailyCard(days.book), choose: () => openCalendar() });
  const menu = cardMenu({
    title: name,
    head: () => (Kit.touchFirst() ? 'Tap a card to play' : 'Arrows choose  ·  OK play'),
    ...more,
    leads: moved,
    atOnce: true,
    cards: () => [...cards(), daily()],
  });

  function toMenu(): void {
    Kit.sfx.move();
    show('menu');
  }
  // The calendar's own button for the way back has made its sound.
  const calendar = Kit.daily.calendar({ ...days, onClose: () => show('menu') });

  function openCalendar(day?: string): void {
    calendar.open(day);
    Kit.sfx.pick();
    show('calendar');
  }

  return {
    screens: {
      menu,
      calendar: {
        key(key, repeat) {
          // The press that opened it would also choose a day.
          if (key !== 'ok' || !repeat) calendar.key(key);
        },
        down: calendar.down,
        back: toMenu,
        draw(c, t) {
          menu.drawResting(c, t);
          calendar.draw(c, t);
        },
      },
    },
    openMenu(from) {
      menu.point(WAYS.indexOf(from));
      toMenu();
    },
    openCalendar,
  };
}
