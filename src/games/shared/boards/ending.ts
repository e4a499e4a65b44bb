// The result of a board game: who won and why, with the winner on top of the panel, and what comes next.

import { after, now } from '../../base/clock.ts';
import type { Point, Rect } from '../../kit/input.ts';
import { outlined, pill } from '../paint/pills.ts';
import { write } from '../paint/texts.ts';
import { endPanel, hitsOnPanel, panelRect } from '../screens/panel.ts';
import type { Icon } from './menu.ts';

type Context = CanvasRenderingContext2D;

interface EndingOptions {
  title: string;
  /** Nobody wins a draw. */
  outcome: 'won' | 'lost' | 'draw';
  /** Why, and what has been reached. */
  lines: readonly string[];
  icon: Icon;
  /** Seconds from the last move to the sound of the result. */
  soundsAfter: number;
  again(): void;
  menu(): void;
}

export interface Ending {
  key(key: string, repeat: boolean): void;
  down(p: Point): void;
  draw(c: Context, t: number): void;
}

/** After the last move one looks at the board first; and nobody means the panel by a press that came too early. */
const [COMES_S, READY_S] = [1.2, 1.7];

const LOOKS = {
  won: { fill: ['#6a4522', '#26140a'], rim: '#f2c14e', rays: '#ffd9a0' },
  draw: { fill: ['#3f4a66', '#141a2a'], rim: '#c9d4ee' },
  lost: { fill: ['#4b2a2c', '#170c10'], rim: '#ff8a80' },
} as const;
const LETTERS = {
  won: { top: '#fff3cf', bottom: '#e0a630' },
  draw: { top: '#ffffff', bottom: '#b9c8ea' },
  lost: { top: '#ffd6d6', bottom: '#ff6b6b' },
} as const;

const SOUNDS = {
  won() {
    Kit.sfx.win();
    Kit.confetti(140);
  },
  draw: () => Kit.sfx.chime(),
  lost: () => Kit.sfx.over(),
} as const;

export function openEnding(options: EndingOptions): Ending {
  const { title, outcome, lines, icon, soundsAfter, again, menu } = options;
  const since = now();
  after(soundsAfter, SOUNDS[outcome]);
  const age = () => now() - since;
  const sizes = () => {
    const u = Math.min(Kit.W / 9.6, Kit.H / 9);
    return { u, w: 8.4 * u, h: (4 + 0.62 * lines.length) * u };
  };
  const button = (): Rect => {
    const { u, w, h } = sizes();
    const panel = panelRect({ w, h });
    return { x: Kit.W / 2 - 2.6 * u, y: panel.y + h - 0.98 * u, w: 5.2 * u, h: 0.66 * u };
  };
  const toMenu = () => {
    Kit.sfx.move();
    menu();
  };

  return {
    key(key, repeat) {
      if (age() < READY_S || repeat) return;
      if (key === 'ok') again();
      else if (key !== 'restart') toMenu();
    },
    down(p) {
      if (age() < READY_S) return;
      if (hitsOnPanel(button(), age() - COMES_S, p)) toMenu();
      else again();
    },
    draw(c, t) {
      const { u, w, h } = sizes();
      const x = Kit.W / 2;
      const { y } = panelRect({ w, h });
      const room = 0.9 * w;
      endPanel(c, age() - COMES_S, { w, h, ...LOOKS[outcome] }, () => {
        icon(c, x, y - 0.25 * u, 1.9 * u);
        outlined(c, title, x, y + 1.4 * u, 0.95 * u, { ...LETTERS[outcome], room });
        for (const [place, line] of lines.entries()) {
          const look = place === 0 ? { size: 0.36 * u } : { size: 0.38 * u, colour: '#f2c14e' };
          write(c, line, x, y + (2.2 + 0.62 * place) * u, { ...look, room });
        }
        const isTouch = Kit.touchFirst();
        c.globalAlpha *= age() < READY_S ? 0.4 : 0.9 + 0.1 * Math.sin(4 * t);
        const next = isTouch ? 'Tap to play again' : 'OK  play again';
        write(c, next, x, y + h - 1.36 * u, { size: 0.42 * u, colour: '#9ff0ff' });
        pill(c, button(), isTouch ? 'Other ways to play' : 'Arrows  other ways to play');
      });
    },
  };
}
