// The end of a game for several: who won, everybody's place, and what can be done now.
import type { Point, Rect } from '../../kit/input.ts';
import { outlined } from '../paint/pills.ts';
import { write } from '../paint/texts.ts';
import { choices } from '../screens/choices.ts';
import { endPanel, panelRect, SPRING_S } from '../screens/panel.ts';
import type { Player } from './seats.ts';

type Context = CanvasRenderingContext2D;

export interface Ranked {
  player: Player;
  /** With the place in it; otherwise a medal stands before the player's name. */
  label?: string;
  /** At the right end of the row. */
  value: string;
  note?: string;
  won?: boolean;
}

export interface Scored {
  player: Player;
  value: number;
}

export interface ResultsOptions {
  title: string;
  /** Of the winner; of nobody in a tie. */
  colour?: string;
  /** Under the title, in gold: what has been reached. */
  record: string;
  /** A line in gold under the ranking, where the record says something else. */
  foot?: string;
  /** Best first; or the scores of two side by side, on their pieces. */
  ranking?: readonly Ranked[];
  scores?: readonly Scored[];
  /** A person won: it rains paper. */
  cheers?: boolean;
  draw(c: Context, player: Player, x: number, y: number, size: number): void;
  /** Seconds until the panel comes up, and until a press counts. */
  comes?: number;
  ready?: number;
  again(): void;
  menu(): void;
  /** What its two buttons say. */
  labels?: readonly [again: string, menu: string];
  /** A press beside the buttons plays again, too. */
  takesAny?: boolean;
  /** Drawn under the title, from its left end to its right one; `age` is the seconds since the panel has come. */
  underTitle?(c: Context, from: number, to: number, y: number, age: number): void;
  /** In place of a ranking: a sheet so wide and high, on a canvas of 1080. Its drawing gets its upper left corner. */
  sheet?: { w: number; h: number; draw(c: Context, x: number, y: number, u: number): void };
}

export interface Results {
  key(key: string, repeat: boolean): void;
  down(p: Point): void;
  update(dt: number): void;
  draw(c: Context, t: number): void;
}

const ARROWS: readonly string[] = ['left', 'right', 'up', 'down'];
/** So many letters fit beside the name. */
const SHORT_NOTE = 12;
const PLACES = ['🥇', '🥈', '🥉', '4th'] as const;

/** "{name} wins!", and the same for the only person and for the computer. */
export const winnerTitle = ({ name, tv }: Player, isAlone: boolean): string =>
  tv ? `${name} (TV) wins` : isAlone ? 'You win!' : `${name} wins!`;

type DrawPiece = ResultsOptions['draw'];

function drawRanking(c: Context, { x, y, w }: Rect, u: number, ranking: readonly Ranked[], draw: DrawPiece) {
  for (const [place, { player, label, value, note, won }] of ranking.entries()) {
    const middle = y + (232 + 78 * place) * u;
    Kit.roundRect(c, x + 60 * u, middle - 33 * u, w - 120 * u, 66 * u, 33 * u);
    c.fillStyle = won ? 'rgba(255,210,63,0.3)' : 'rgba(255,255,255,0.1)';
    c.fill();
    const left = x + (label ? 106 : 174) * u;
    if (!label) write(c, PLACES[place] ?? '', x + 108 * u, middle, { size: 40 * u });
    draw(c, player, left, middle, 50 * u);
    const name = label ?? `${player.name}${player.tv ? ' 📺' : ''}`;
    const words = { size: 36 * u, font: Kit.FONT };
    const quiet = { size: 25 * u, weight: 600, colour: 'rgba(255,255,255,0.8)' };
    write(c, value, x + w - 92 * u, middle, { ...words, align: 'right', room: 260 * u });
    // A long note has a line of its own, under the name.
    const isLong = note !== undefined && note.length > SHORT_NOTE;
    const line = middle - (isLong ? 12 * u : 0);
    write(c, name, left + 42 * u, line, { ...words, align: 'left', room: 330 * u });
    if (isLong) write(c, note, left + 42 * u, middle + 19 * u, { ...quiet, align: 'left', room: 500 * u });
    else if (note) write(c, note, x + w - 340 * u, middle, { ...quiet, align: 'right', room: 170 * u });
  }
}

function drawScores(c: Context, { x, y, w }: Rect, u: number, scores: readonly Scored[], draw: DrawPiece) {
  const line = y + 270 * u;
  for (const [place, { player, value }] of scores.entries()) {
    const middle = x + w / 2 + (place ? 190 : -190) * u;
    draw(c, player, middle, line, 124 * u);
    outlined(c, String(value), middle, line, 60 * u, { bottom: '#fff2c4' });
    const name = `${player.name}${player.tv ? ' (TV)' : ''}`;
    write(c, name, middle, line + 94 * u, { size: 32 * u, font: Kit.FONT, room: 340 * u });
  }
  write(c, '–', x + w / 2, line, { size: 60 * u, colour: 'rgba(255,255,255,0.7)' });
}

/** A button in its colour while the highlight is on it. */
const lit = (colour: string) =>
  ({ hi: [Kit.shade(colour, 0.3), Kit.shade(colour, -0.22)], ink: '#fff' }) as const;

export function openResults(options: ResultsOptions): Results {
  const { title, colour = '#6c7bff', record, ranking = [], scores, cheers = false, sheet } = options;
  const { comes = 0.4, ready = 1.2 } = options;
  const { labels: [again, menu] = ['↻  Play again', '☰  Menu'] } = options;
  let age = 0;
  const size = () => {
    const body = sheet?.h ?? (scores ? 228 : 78 + 78 * ranking.length);
    const wide = Math.max(900, (sheet?.w ?? 0) + 80);
    const u = Math.min(Kit.W / (wide + 100), Kit.H / Math.max(1080, body + 400));
    return { u, w: wide * u, h: (322 + body) * u };
  };
  /** There are two buttons: every arrow leads to the other one. */
  let isOnMenu = false;
  const placesOfButtons = () => {
    const { u, w, h } = size();
    const { x, y } = panelRect({ w, h });
    return [0, 1].map((place) => ({
      x: x + w / 2 + (place ? 18 : -318) * u,
      y: y + h - 122 * u,
      w: 300 * u,
      h: 84 * u,
    }));
  };
  const buttons = choices(
    [
      { label: again, act: options.again, ...lit('#20c46a') },
      {
        label: menu,
        ...lit('#3d8bff'),
        act() {
          Kit.sfx.move();
          options.menu();
        },
      },
    ],
    placesOfButtons,
  );

  return {
    key(key, repeat) {
      if (age < ready || repeat) return;
      if (key === 'ok') buttons.key(key);
      else if (ARROWS.includes(key)) {
        buttons.key(isOnMenu ? 'left' : 'right');
        isOnMenu = !isOnMenu;
      }
    },
    down(p) {
      if (age < ready) return;
      if (options.takesAny && Kit.hit(placesOfButtons(), p) < 0) options.again();
      else buttons.down(p);
    },
    update(dt) {
      age += dt;
      if (cheers && age > 1 && Math.random() < 0.5 * dt) Kit.confetti(30);
    },
    draw(c, t) {
      const { u, w, h } = size();
      const fill = [Kit.shade(colour, -0.42), Kit.shade(colour, -0.8)] as const;
      const rays = cheers ? { rays: Kit.shade(colour, 0.5) } : {};
      endPanel(c, age - comes, { w, h, fill, ...rays }, () => {
        const panel = panelRect({ w, h });
        const { y } = panel;
        outlined(c, title, Kit.W / 2, y + 82 * u, 84 * u, { room: 0.9 * w });
        if (options.underTitle) {
          c.font = `700 ${84 * u}px ${Kit.FONT}`;
          const half = Math.min(0.9 * w, c.measureText(title).width) / 2;
          options.underTitle(c, Kit.W / 2 - half, Kit.W / 2 + half, y + 130 * u, age - comes - SPRING_S);
        }
        write(c, record, Kit.W / 2, y + (options.underTitle ? 170 : 158) * u, {
          size: 34 * u,
          colour: '#ffd23f',
          room: 0.9 * w,
        });
        if (sheet) sheet.draw(c, panel.x + (w - sheet.w * u) / 2, y + 200 * u, u);
        else if (scores) drawScores(c, panel, u, scores, options.draw);
        else drawRanking(c, panel, u, ranking, options.draw);
        const { foot } = options;
        if (foot) write(c, foot, Kit.W / 2, y + h - 166 * u, { size: 32 * u, colour: '#ffd23f' });
        c.globalAlpha = age < ready ? 0.45 : 1;
        buttons.draw(c, t);
        c.globalAlpha = 1;
      });
    },
  };
}
