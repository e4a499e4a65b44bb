// What stands before a game with several ways to play: the menu with a card for each, and the calendar of the daily
// puzzles, which lies over it.
import type { CalendarOptions } from '../../kit/calendar.ts';
import { moved } from './choices.ts';
import { cardRects, dailyCard, drawMenu, type ModeCard } from './menu.ts';
import type { Screen } from './screens.ts';

/** In the order of their cards. */
export const WAYS = ['classic', 'adv', 'daily'] as const;
export type Way = (typeof WAYS)[number];

export interface FrontCard extends ModeCard {
  choose(): void;
}

interface FrontOptions extends Omit<CalendarOptions, 'onClose'> {
  name: string;
  /** All cards but the daily one. Asked for whenever the menu comes up. */
  cards(): readonly FrontCard[];
  show(screen: 'menu' | 'calendar'): void;
}

interface Front {
  screens: { menu: Screen; calendar: Screen };
  /** Back to the menu, to the card of what was played. */
  openMenu(from: Way): void;
  /** At the month of that day, or at the present one. */
  openCalendar(day?: string): void;
}

export function openFront({ name, cards, show, ...options }: FrontOptions): Front {
  let shown: readonly FrontCard[] = [];
  let focus = 0;

  function toMenu(): void {
    Kit.sfx.move();
    show('menu');
  }
  // The calendar's own button for the way back has made its sound.
  const calendar = Kit.daily.calendar({ ...options, onClose: () => show('menu') });

  function openCalendar(day?: string): void {
    calendar.open(day);
    Kit.sfx.pick();
    show('calendar');
  }

  function choose(index: number): void {
    focus = index;
    shown[index]?.choose();
  }

  const menu: Screen = {
    enter() {
      shown = [...cards(), { ...dailyCard(options.book), choose: () => openCalendar() }];
    },
    key(key) {
      if (key === 'ok') choose(focus);
      else focus = moved(cardRects(shown.length), focus, key);
    },
    down(p) {
      const card = Kit.hit(cardRects(shown.length), p);
      if (card >= 0) choose(card);
    },
    draw: (c, t) => drawMenu(c, t, { title: name, cards: shown, focus }),
  };

  return {
    screens: {
      menu,
      calendar: {
        key: calendar.key,
        down: calendar.down,
        back: toMenu,
        draw(c, t) {
          drawMenu(c, t, { title: name, cards: shown, focus, active: false });
          calendar.draw(c, t);
        },
      },
    },
    openMenu(from) {
      focus = WAYS.indexOf(from);
      toMenu();
    },
    openCalendar,
  };
}
