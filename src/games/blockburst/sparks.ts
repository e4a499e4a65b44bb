// What a burst block leaves: sparks that shoot up from it, and now and then a small firework over an empty cell.
import { now } from '../base/clock.ts';
import { copies, pictures } from '../base/pictures.ts';
import { paintGlint } from '../shared/paint/glints.ts';
import { openFireworks } from './harbour/fireworks.ts';
import type { Layout } from './layout.ts';
import type { Game } from './rules.ts';

type Context = CanvasRenderingContext2D;

const LIFE_S = 0.55;
/** So many cells up, at most. */
const REACH = 1.15;
/** A firework for every third block, as long as the board has room above it. */
const EVERY = 3;
/** At once. */
const [MOST, MOST_FIREWORKS] = [60, 10];

interface Spark {
  /** In cells. */
  row: number;
  column: number;
  aside: number;
  up: number;
  at: number;
  colour: string;
}

const baked = pictures(8, false);

export function openSparks() {
  let all: Spark[] = [];
  let blocks = 0;
  const fireworks = openFireworks();

  return {
    clear(): void {
      all = [];
      fireworks.clear();
    },
    /** From the middle of a cell that is burst just now. */
    fly(row: number, column: number, colour: string, { grid }: Game, { bx, by, cs }: Layout): void {
      const at = now();
      for (const side of all.length < MOST ? [-1, 1] : []) {
        const [aside, up] = [side * (0.1 + 0.3 * Math.random()), REACH * (0.6 + 0.4 * Math.random())];
        all.push({ row: row + 0.5, column: column + 0.5, aside, up, at, colour: Kit.shade(colour, 0.45) });
      }
      blocks += 1;
      if (blocks % EVERY || fireworks.count >= MOST_FIREWORKS) return;
      const high = [1, 2, 3].map((up) => row - up).find((above) => grid[above]?.[column] === -1);
      if (high === undefined) return;
      const [x, y] = [bx + (column + 0.5) * cs, by + (high + 0.4) * cs];
      fireworks.launch({ x, y, r: Math.round(0.62 * cs), light: blocks / EVERY, wait: 0.2, life: 0.8 });
    },
    draw(c: Context, { bx, by, cs }: Layout): void {
      fireworks.draw(c);
      if (!all.length) return;
      const time = now();
      const side = 2 * Math.round(0.2 * cs);
      const star = baked.get('star', side, side, (p) => paintGlint(p, side / 2, side / 2, side / 2.6));
      const { globalAlpha } = c;
      const thick = 0.042 * cs;
      // Each is a turned rectangle: that takes a fraction of a line's time.
      const { a: scale, e, f } = c.getTransform();
      const tips = all.map(({ row, column, aside, up, at, colour }) => {
        const k = (time - at) / LIFE_S;
        const place = (share: number) =>
          [bx + (column + aside * share) * cs, by + (row - up * share) * cs] as const;
        const [tip, tail] = [place(Kit.ease.out(k)), place(Kit.ease.out(Math.max(0, k - 0.42)))];
        c.globalAlpha = globalAlpha * (1 - k) * 0.9;
        c.fillStyle = colour;
        const [dx, dy] = [tip[0] - tail[0], tip[1] - tail[1]];
        const long = Math.hypot(dx, dy) || 1;
        const [cos, sin] = [(scale * dx) / long, (scale * dy) / long];
        c.setTransform(cos, sin, -sin, cos, e + scale * tail[0], f + scale * tail[1]);
        c.fillRect(0, -thick / 2, long, thick);
        return [...tip, k] as const;
      });
      c.setTransform(scale, 0, 0, scale, e, f);
      copies(c, (put) => {
        for (const [x, y, k] of tips) {
          c.globalAlpha = globalAlpha * Math.min(1, 2.4 * (1 - k));
          put(star, x - side / 2, y - side / 2);
        }
      });
      c.globalAlpha = globalAlpha;
      all = all.filter(({ at }) => time - at < LIFE_S);
    },
  };
}
