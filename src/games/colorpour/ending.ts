// The panel of a level that is won: its stars, and where to go from here.

import { now } from '../base/clock.ts';
import type { Point } from '../kit/input.ts';
import { write } from '../shared/paint/texts.ts';
import { type Choice, choices } from '../shared/screens/choices.ts';
import { centredRow, endPanel, panelRect } from '../shared/screens/panel.ts';
import { landingStars } from '../shared/screens/stars.ts';
import type { Round, Win } from './round.ts';

type Context = CanvasRenderingContext2D;

/**
 * Taken off the time since the win, so the age that the panel and the stars are drawn with is
 * below zero for the first 0.6 seconds.
 */
const PANEL_S = 0.6;
/** Until then no key counts, so that none is taken that was meant for the game. */
const DEAF_S = 0.9;

export interface EndingParts {
  round: Readonly<Round>;
  win: Win;
  nextLevel(): void;
  playLevel(level: number): void;
  openMap(): void;
  openCalendar(day: string): void;
  toMenu(): void;
}

/**
 * Classic gets no buttons, since openEnding takes OK or a tap anywhere as the wish to go on. The
 * other kinds return exactly two each, the count that openEnding lays its row out for.
 */
function buttonsOf({ round: { mode }, ...parts }: EndingParts): Choice[] {
  switch (mode.kind) {
    case 'classic':
      return [];
    case 'adv':
      return [
        { label: `Level ${mode.level + 1}  ▶`, act: () => parts.playLevel(mode.level + 1) },
        { label: '🗺  Level map', act: parts.openMap },
      ];
    case 'daily':
      return [
        { label: '📅  Calendar', act: () => parts.openCalendar(mode.day) },
        { label: '☰  Menu', act: parts.toMenu },
      ];
  }
}

export function openEnding(parts: EndingParts) {
  const { win, nextLevel } = parts;
  const { mode, game } = parts.round;
  // Worked out anew at each call, so that the panel follows a resized canvas. On 1920 × 1080 the
  // width is min(1728, 864) = 864 and the height about 536.
  const size = () => {
    const w = Math.min(0.9 * Kit.W, 0.8 * Kit.H);
    return { w, h: 0.62 * w };
  };
  // Two buttons and their gap take 0.43 + 0.04 + 0.43 = 0.9 of the panel's width. The row is
  // placed from the same size as the panel, so the two stay together.
  const buttons = choices(buttonsOf(parts), () => {
    const { w, h } = size();
    return centredRow(2, panelRect({ w, h }).y + 0.74 * h, 0.43 * w, 0.17 * h, 0.04 * w);
  });
  const stars = landingStars(win.stars);
  const isClassic = mode.kind === 'classic';
  const isDeaf = () => now() - win.at < DEAF_S;
  const won = mode.kind === 'daily' ? 'Daily challenge done!' : 'Level complete!';
  const head = win.trophy ? '🏆 Month complete!' : won;
  // Relies on the month's two digits standing at places 5 and 6 of the day: '2024-03-09' gives
  // '03', and so index 2.
  const month = mode.kind === 'daily' ? Kit.daily.MONTHS[Number(mode.day.slice(5, 7)) - 1] : '';
  const moves = `${game.moves} moves${win.trophy ? ` · ${month} trophy won` : ''}`;

  return {
    key(key: string): void {
      if (isDeaf()) return;
      if (!isClassic) buttons.key(key);
      else if (key === 'ok') nextLevel();
    },
    down(p: Point): void {
      if (isDeaf()) return;
      // Any point will do, as classic has no buttons to hit.
      if (isClassic) nextLevel();
      else buttons.down(p);
    },
    draw(c: Context, t: number): void {
      const { w, h } = size();
      const age = now() - win.at - PANEL_S;
      const look = { fill: ['#25676a', '#0c2f35'], rim: '#e8b04a', rays: '#ffd88a' } as const;
      endPanel(c, age, { w, h, ...look }, () => {
        const { y } = panelRect({ w, h });
        const room = 0.88 * w;
        Kit.title(c, head, Kit.W / 2, y + 0.17 * h, Math.min(0.13 * h, 0.085 * w));
        stars.draw(c, age, Kit.W / 2, y + 0.4 * h, 0.22 * h);
        write(c, moves, Kit.W / 2, y + 0.6 * h, { size: 0.075 * h, room });
        if (!isClassic) {
          buttons.draw(c, t);
          return;
        }
        const next = Kit.touchFirst() ? 'Tap for the next level' : 'Press OK for the next level';
        write(c, next, Kit.W / 2, y + 0.82 * h, { size: 0.07 * h, weight: 500, room, colour: '#ffe9a8' });
      });
    },
  };
}
export type Ending = ReturnType<typeof openEnding>;
