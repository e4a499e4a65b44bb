// Blossoms in the air: one now and then beside the table, a few when a row, a column or a box is right, and a rain of
// them for a solved puzzle.
import { now } from '../base/clock.ts';
import { copy, pictures } from '../base/pictures.ts';
import { paintGlint } from '../shared/paint/glints.ts';
import { DONE_S, type Game } from './game.ts';
import type { Layout } from './layout.ts';
import { paintBlossom } from './lemons.ts';
import { RC } from './maker.ts';

type Context = CanvasRenderingContext2D;

const kept = pictures(6);

function put(c: Context, x: number, y: number, r: number, turn: number): void {
  const size = Math.round(2.8 * r);
  const made = kept.get('blossom', size, size, (p) => {
    p.translate(size / 2, size / 2);
    paintBlossom(p, r);
  });
  c.save();
  c.translate(x, y);
  c.rotate(turn);
  c.drawImage(made, -size / 2, -size / 2, size, size);
  c.restore();
}

const EVERY_S = 9;

/** Beside the table, on its left or its right. */
export function drawFalling(c: Context, t: number, { bx, panel, wide }: Layout): void {
  const { W, H } = Kit;
  const turn = Math.floor(t / EVERY_S);
  const k = (t % EVERY_S) / 6;
  const [left, right] = [bx, W - panel.x - panel.w];
  if (k > 1 || !turn || !wide || Math.min(left, right) < 0.04 * H) return;
  const x = turn % 2 ? 0.5 * left : W - 0.5 * right;
  const sway = 0.3 * Math.min(left, right) * Math.sin(5 * k + turn);
  put(c, x + sway, (1.1 * k - 0.05) * H, 0.021 * H, 2.4 * k + turn);
}

/** A golden frame round each row, column or box that was just completed, with blossoms that leave its corners. */
export function drawDone(c: Context, { gx, gy, cs }: Layout, { done, state }: Game): void {
  if (state === 'won') return;
  const star = kept.get('glint', cs, cs, (p) => paintGlint(p, cs / 2, cs / 2, 0.36 * cs));
  for (const { cells, at } of done) {
    const k = (now() - at) / DONE_S;
    if (k >= 1) continue;
    const [first, last] = [RC(cells[0]!), RC(cells.at(-1)!)];
    const [left, top] = [gx + first[1] * cs, gy + first[0] * cs];
    const [right, bottom] = [gx + (last[1] + 1) * cs, gy + (last[0] + 1) * cs];
    const fade = Math.min(1, 6 * k, 2.5 * (1 - k));
    c.globalAlpha = fade;
    c.strokeStyle = '#ffdf92';
    c.lineWidth = 0.055 * cs;
    Kit.roundRect(c, left, top, right - left, bottom - top, 0.06 * cs);
    c.stroke();
    for (let place = 0; place < 8; place += 1) {
      const share = (place * 0.37 + 0.21 + 0.05 * k) % 1;
      const isUpright = place % 2 === 0;
      const x = isUpright ? (place % 4 ? left : right) : left + share * (right - left);
      const y = isUpright ? top + share * (bottom - top) : place % 4 === 1 ? top : bottom;
      c.globalAlpha = fade * Math.abs(Math.sin(9 * k + place));
      copy(c, star, x - cs / 2, y - cs / 2);
    }
    // They glide along the joints, where no digit stands.
    c.globalAlpha = Math.min(1, 3 * (1 - k));
    const far = 1.6 * cs * Kit.ease.out(k);
    for (const [x, y, way] of [
      [left, top, -1],
      [left, bottom, -1],
      [right, top, 1],
      [right, bottom, 1],
    ] as const) {
      put(c, x + way * far, y, 0.2 * cs, way * 3 * k + y);
    }
    c.globalAlpha = 1;
  }
}

const RAIN = 70;
const RAIN_S = 5;

export function drawRain(c: Context, { state, endT }: Game): void {
  const age = now() - endT - 0.4;
  if (state !== 'won' || age < 0 || age > RAIN_S) return;
  const { W, H } = Kit;
  for (let place = 0; place < RAIN; place += 1) {
    const own = (place * 0.618) % 1;
    const k = (age - 1.6 * ((place * 0.37) % 1)) / (2 + 1.2 * own);
    if (k <= 0 || k >= 1) continue;
    const x = ((place * 0.7548) % 1) * W + 0.03 * W * Math.sin(4 * k + place);
    put(c, x, (1.2 * k - 0.1) * H, (0.016 + 0.012 * own) * H, 3 * k * (place % 2 ? 1 : -1) + place);
  }
}
