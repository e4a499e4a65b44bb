// The tonic maker's shop: what stands where behind the tubes and behind the menu. All of it is painted once for each
// size of the window.
import { copy, picture } from '../../base/pictures.ts';
import type { Rect } from '../../kit/input.ts';
import type { Layout } from '../layout.ts';
import { type Bottle, paintBottle } from './bottles.ts';
import { drawCat } from './cat.ts';
import { paintBracket, paintButtonPlate, paintShelf, paintSign, shelfHigh } from './fittings.ts';
import { lastOf, onWall, paintLight } from './wall.ts';

type Context = CanvasRenderingContext2D;

/** The sign under the lamp. */
export function signRect(): Rect {
  const { W, H } = Kit;
  if (W < H) return { x: 0.18 * W, y: 0.045 * H, w: 0.64 * W, h: 0.094 * H };
  const w = Math.min(0.6 * W, Math.max(0.28 * W, 0.5 * H));
  return { x: (W - w) / 2, y: 0.028 * H, w, h: 0.124 * H };
}

/** On the upper or the only shelf, and on the lower one; x is a share of the width, the height of the window's. */
const BOTTLES: readonly (readonly (Bottle & { x: number })[])[] = [
  [
    { x: 0.113, h: 0.225, shape: 'round', colour: '#5d2f8f', label: 'III' },
    { x: 0.887, h: 0.2, shape: 'wide', colour: '#9a4f1e', label: 'VII' },
  ],
  [
    { x: 0.102, h: 0.18, shape: 'wide', colour: '#23647c', label: '' },
    { x: 0.167, h: 0.235, shape: 'tall', colour: '#9c2347', label: 'V' },
    { x: 0.813, h: 0.228, shape: 'tall', colour: '#2c7d3e', label: 'II' },
  ],
];

interface CatPlace {
  x: number;
  y: number;
  h: number;
}

/** From the first tube of a row to its last. */
function spanOf({ tubes, tw, shelves }: Layout, row: number): readonly [number, number] {
  const perRow = Math.ceil(tubes.length / shelves.length);
  const own = tubes.slice(row * perRow, (row + 1) * perRow).map(({ x }) => x);
  return [Math.min(...own) - 0.7 * tw, Math.max(...own) + 0.7 * tw];
}

/** On the lower shelf, at its right end; nowhere when the tubes need that room. */
export function catPlace(layout: Layout): CatPlace | undefined {
  const { W, H } = Kit;
  const h = 0.22 * H;
  const x = 0.887 * W;
  const row = layout.shelves.length - 1;
  const [, right] = spanOf(layout, row);
  if (x - 0.3 * h < right) return undefined;
  return { x, y: layout.shelves[row]!.y + 0.5 * shelfHigh(H).top, h };
}

/** Beside the cards of the menu, or below them in a tall window; as in `BOTTLES`. */
const FRONT = {
  wide: [{ x: 0.058, h: 0.225, shape: 'round', colour: '#5d2f8f', label: 'III' }],
  tall: [
    { x: 0.16, h: 0.2, shape: 'wide', colour: '#9a4f1e', label: 'VII' },
    { x: 0.33, h: 0.235, shape: 'tall', colour: '#9c2347', label: 'V' },
    { x: 0.5, h: 0.225, shape: 'round', colour: '#5d2f8f', label: 'III' },
  ],
} as const;

const front = lastOf();

/** The shop behind the menu and the calendar. */
export function drawFront(c: Context): void {
  const { W, H } = Kit;
  const isWide = W > 1.05 * H;
  const size = isWide ? H : 0.5 * H;
  const y = (isWide ? 0.915 : 0.93) * H;
  const { top, front: edge } = shelfHigh(size);
  const made = front([], () =>
    onWall((p) => {
      paintShelf(p, 0.015 * W, y, 0.97 * W, size);
      for (const x of [0.09, 0.91]) paintBracket(p, x * W, y + top + edge, 0.056 * size);
      for (const bottle of FRONT[isWide ? 'wide' : 'tall']) {
        p.save();
        p.translate(bottle.x * W, y + 0.42 * top);
        paintBottle(p, { ...bottle, h: bottle.h * size });
        p.restore();
      }
    }),
  );
  copy(c, made, 0, 0);
  drawCat(c, { x: (isWide ? 0.938 : 0.8) * W, y: y + 0.5 * top, h: 0.215 * size });
}

const shops = [lastOf(), lastOf()] as const;

function paintShop(c: Context, layout: Layout): void {
  const { W, H } = Kit;
  paintSign(c, signRect());
  const isSingle = layout.shelves.length === 1;
  const { top, front: edge } = shelfHigh(H);
  for (const [row, { x, y, w }] of layout.shelves.entries()) {
    paintShelf(c, x - w / 2, y, w, H);
    for (const place of [0.088, 0.912]) {
      paintBracket(c, x + (place - 0.5) * w, y + top + edge, 0.056 * H);
    }
    const [left, right] = spanOf(layout, row);
    for (const bottle of BOTTLES[isSingle ? 1 : row]!) {
      const half = 0.3 * bottle.h * H;
      const at = bottle.x * W;
      if (at + half > left && at - half < right) continue;
      c.save();
      c.translate(at, y + 0.42 * top);
      paintBottle(c, { ...bottle, h: bottle.h * H });
      c.restore();
    }
  }
  for (const button of layout.buttons) paintButtonPlate(c, button);
}

/** The shop behind the tubes. When a level is done, the lamp is a third brighter. */
export function drawShop(c: Context, layout: Layout, isBright: boolean): void {
  const { W, H } = Kit;
  const parts = [layout.tubes.length, layout.tw];
  const plain = shops[0](parts, () => onWall((p) => paintShop(p, layout)));
  if (!isBright) {
    copy(c, plain, 0, 0);
    return;
  }
  const bright = shops[1](parts, () =>
    picture(
      W,
      H,
      (p) => {
        copy(p, plain, 0, 0);
        p.globalCompositeOperation = 'lighter';
        paintLight(p, W, H, 0.34);
      },
      undefined,
      false,
    ),
  );
  copy(c, bright, 0, 0);
}
