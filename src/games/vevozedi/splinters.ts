// What a tile breaks into. It is gone soon: the numbers of the neighbours lie below.
import { now } from '../base/clock.ts';
import { shardSprite } from './sprites.ts';

/**
 * Where a splinter starts, in page pixels, and its speed in page pixels a second. It is never
 * changed: drawSplinters works out each position from the age.
 */
interface Splinter {
  x: number;
  y: number;
  vx: number;
  vy: number;
  turn: number;
  size: number;
  kind: number;
}

interface Break {
  x: number;
  y: number;
  at: number;
  cs: number;
  splinters: readonly Splinter[];
}

const LIFE_S = 0.4;
/** The tile that was pressed, and each one that opens with it. */
const [MANY, FEW] = [17, 4] as const;

/**
 * Finished breaks are dropped when the next tile breaks; until then drawSplinters skips them.
 */
let breaks: Break[] = [];

export function breakTile(x: number, y: number, cs: number, isPressed: boolean): void {
  const count = isPressed ? MANY : FEW;
  const splinters = Array.from({ length: count }, (_, kind): Splinter => {
    // Every splinter has its own slice of the circle and flies within the first 0.8 of it, so they
    // spread to all sides without an even pattern. With four, a slice is 90 degrees and the spread
    // 72.
    const way = (2 * Math.PI * (kind + 0.8 * Math.random())) / count;
    const fast = (isPressed ? 1.6 + 1.9 * Math.random() : 1 + Math.random()) * cs;
    return {
      x: x + 0.3 * cs * Math.cos(way),
      y: y + 0.3 * cs * Math.sin(way),
      vx: fast * Math.cos(way),
      vy: fast * Math.sin(way) - 0.8 * cs,
      turn: 8 * (Math.random() - 0.5),
      size: (isPressed ? 0.16 + 0.26 * Math.random() : 0.1 + 0.14 * Math.random()) * cs,
      kind: kind % 4,
    };
  });
  breaks = [...breaks.filter(({ at }) => now() - at < LIFE_S), { x, y, at: now(), cs, splinters }];
}

export function drawSplinters(c: CanvasRenderingContext2D): void {
  for (const { x, y, at, cs, splinters } of breaks) {
    const age = now() - at;
    const k = age / LIFE_S;
    if (k >= 1) continue;
    // The number of splinters tells the pressed tile from the rest, so MANY and FEW must differ.
    // Only the pressed one gets the widening ring.
    if (splinters.length === MANY) {
      c.strokeStyle = `rgba(226,248,255,${0.75 * (1 - k)})`;
      c.lineWidth = 0.07 * cs * (1 - 0.6 * k);
      c.beginPath();
      c.arc(x, y, (0.55 + 0.55 * Kit.ease.out(k)) * cs, 0, 2 * Math.PI);
      c.stroke();
    }
    // Stays at full strength for two thirds of the life, then fades to nothing.
    c.globalAlpha = Math.min(1, 3 * (1 - k));
    for (const one of splinters) {
      const size = one.size * (1 - 0.35 * k);
      c.save();
      // The fall grows with the square of the age. After 0.4 s it is 0.72 of a tile, which
      // outweighs the upward push of 0.32 given at the start.
      c.translate(one.x + one.vx * age, one.y + one.vy * age + 4.5 * cs * age * age);
      c.rotate(one.turn * age + one.kind);
      // One picture size for each tile size, stretched to the splinter: asking for the random
      // sizes themselves would fill the store with pictures.
      c.drawImage(shardSprite(one.kind, Math.round(0.4 * cs)), -size / 2, -size / 2, size, size);
      c.restore();
    }
    c.globalAlpha = 1;
  }
}
