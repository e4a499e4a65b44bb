// The tonic maker's shop: a wall of green boards under a long brass lamp, shelves of walnut, bottles, and the sign with
// the level's name. All of it is painted once for each size of the window.
import { rng } from '../base/chance.ts';
import { downward, sideways, withStops } from '../base/gradients.ts';
import { castShadow, copy, type Paint, picture, pictures, pixelRatio } from '../base/pictures.ts';
import type { Rect } from '../kit/input.ts';
import { cutPlank, plankOf } from '../shared/paint/grain.ts';
import { type Bottle, paintBottle } from './bottles.ts';
import type { Layout } from './layout.ts';

type Context = CanvasRenderingContext2D;

const BRASS = { 0: '#ffe6a0', 0.4: '#e8b04a', 1: '#7a4a14' } as const;
const WALNUT = { light: '#a8673a', dark: '#5a2f1b' } as const;
/** The lamp, as shares of the width. */
const LAMP = { from: 0.275, to: 0.725 } as const;

// ---- The wall ----

function paintBoards(c: Context, W: number, H: number): void {
  const random = rng(12);
  const boards = Math.max(6, Math.round(W / (0.148 * H)));
  const wide = W / boards;
  c.fillStyle = downward(c, 0, H, { 0: '#33705a', 0.5: '#2b6454', 1: '#1d4c48' });
  c.fillRect(0, 0, W, H);
  for (let board = 0; board < boards; board += 1) {
    const x = board * wide;
    c.fillStyle =
      random() < 0.5 ? `rgba(0,18,20,${0.16 * random()})` : `rgba(150,210,180,${0.07 * random()})`;
    c.fillRect(x, 0, wide, H);
    // Its grain: fine strokes of the brush and of the wood, most of them long.
    for (let stroke = 0; stroke < 0.42 * wide; stroke += 1) {
      const [from, long] = [random() * H * 0.8 - 0.2 * H, (0.3 + random()) * H];
      const isDark = random() < 0.6;
      c.fillStyle = isDark
        ? `rgba(2,24,26,${0.04 + 0.16 * random()})`
        : `rgba(190,235,205,${0.02 + 0.06 * random()})`;
      c.fillRect(x + random() * wide, from, 0.6 + 1.6 * random(), long);
    }
    c.fillStyle = sideways(c, x - 3, x + 5, {
      0: 'rgba(0,10,14,0.1)',
      0.4: 'rgba(0,10,14,0.75)',
      1: 'rgba(170,225,190,0.16)',
    });
    c.fillRect(x - 3, 0, 8, H);
  }
}

/** Warm light that falls from the lamp, by so much. */
function paintLight(c: Context, W: number, H: number, strength: number): void {
  c.save();
  c.translate(W / 2, -0.02 * H);
  c.scale(0.5 * W, 0.92 * H);
  const light = c.createRadialGradient(0, 0, 0, 0, 0, 1);
  c.fillStyle = withStops(light, {
    0: `rgba(255,204,112,${0.62 * strength})`,
    0.3: `rgba(255,196,100,${0.42 * strength})`,
    0.62: `rgba(240,186,90,${0.17 * strength})`,
    1: 'rgba(230,180,90,0)',
  });
  c.fillRect(-2, 0, 4, 2);
  c.restore();
}

function paintLamp(c: Context, W: number, H: number): void {
  const [x, w, h] = [LAMP.from * W, (LAMP.to - LAMP.from) * W, 0.009 * H];
  castShadow(c, 'rgba(255,214,130,0.95)', 0.05 * H);
  c.fillStyle = '#fff6d8';
  Kit.roundRect(c, x + 0.012 * W, h - 2, w - 0.024 * W, 0.75 * h + 2, 4);
  c.fill();
  c.shadowColor = 'transparent';
  Kit.roundRect(c, x, -h, w, 2 * h, 5);
  c.fillStyle = downward(c, 0, h, { 0: '#f6c765', 0.5: '#e8b04a', 1: '#9a6420' });
  c.fill();
}

function paintWall(c: Context, W: number, H: number): void {
  paintBoards(c, W, H);
  paintLight(c, W, H, 0.92);
  // Away from the lamp it is dark.
  const dusk = { 0: 'rgba(3,16,24,0.66)', 0.22: 'rgba(3,16,24,0.16)', 0.5: 'rgba(3,16,24,0)' };
  c.fillStyle = sideways(c, 0, W, { ...dusk, 0.78: 'rgba(3,16,24,0.16)', 1: 'rgba(3,16,24,0.66)' });
  c.fillRect(0, 0, W, H);
  c.fillStyle = downward(c, 0.45 * H, H, { 0: 'rgba(3,16,24,0)', 1: 'rgba(3,16,24,0.3)' });
  c.fillRect(0, 0, W, H);
  paintLamp(c, W, H);
}

// ---- What stands on it ----

/** How thick a shelf is: what one sees of its upper side, and its front. */
export const shelfHigh = (H: number) => ({ top: 0.019 * H, front: 0.033 * H });

export function paintBracket(c: Context, x: number, y: number, h: number): void {
  const w = 0.44 * h;
  Kit.roundRect(c, x - w / 2, y, w, h, 0.12 * h);
  castShadow(c, 'rgba(0,8,12,0.7)', 0.16 * h, 0.06 * h);
  c.fillStyle = sideways(c, x - w / 2, x + w / 2, { 0: '#8a5c1e', 0.35: '#d9a548', 1: '#6b4210' });
  c.fill();
  c.shadowColor = 'transparent';
  for (const place of [0.27, 0.75]) {
    c.beginPath();
    c.arc(x, y + place * h, 0.085 * h, 0, 2 * Math.PI);
    c.fillStyle = '#f3dca0';
    c.fill();
    c.strokeStyle = 'rgba(60,32,4,0.8)';
    c.lineWidth = 0.035 * h;
    c.stroke();
  }
}

/** A board of walnut whose front edge is w wide; y is where its upper side meets the wall. */
export function paintShelf(c: Context, x: number, y: number, w: number, H: number): void {
  const { top, front } = shelfHigh(H);
  const random = rng(Math.round(y));
  // Its shadow on the wall is softer towards its ends.
  const [under, deep] = [y + top + front, 0.062 * H];
  c.fillStyle = downward(c, under, under + deep, { 0: 'rgba(0,8,12,0.2)', 1: 'rgba(0,8,12,0)' });
  for (let step = 0; step < 5; step += 1) {
    const aside = (0.2 + step) * 0.014 * H;
    c.fillRect(x + aside, under, w - 2 * aside, deep);
  }
  const inset = 0.75 * top;
  c.save();
  c.beginPath();
  c.moveTo(x + inset, y);
  c.lineTo(x + w - inset, y);
  c.lineTo(x + w, y + top);
  c.lineTo(x, y + top);
  c.clip();
  const wood = plankOf(WALNUT, 21);
  for (let at = x; at < x + w; at += 0.42 * H) {
    cutPlank(c, wood, [at, y, Math.min(0.42 * H, x + w - at) + 1, top], random, false);
  }
  c.fillStyle = downward(c, y, y + top, {
    0: 'rgba(40,14,4,0.4)',
    0.4: 'rgba(255,190,110,0.1)',
    1: 'rgba(255,200,120,0.24)',
  });
  c.fillRect(x, y, w, top);
  c.restore();
  c.save();
  Kit.roundRect(c, x, y + top, w, front, 0.14 * front);
  c.clip();
  for (let at = x; at < x + w; at += 0.5 * H) {
    cutPlank(c, wood, [at, y + top, Math.min(0.5 * H, x + w - at) + 1, front], random, false);
  }
  c.fillStyle = downward(c, y + top, y + top + front, {
    0: 'rgba(255,206,140,0.34)',
    0.08: 'rgba(74,34,16,0.3)',
    0.5: 'rgba(62,28,14,0.42)',
    1: 'rgba(24,8,6,0.78)',
  });
  c.fillRect(x, y + top, w, front);
  c.restore();
  // The lamp reaches its middle, not its ends.
  c.beginPath();
  c.moveTo(x + inset, y);
  c.lineTo(x + w - inset, y);
  c.lineTo(x + w, y + top);
  c.lineTo(x + w, y + top + front);
  c.lineTo(x, y + top + front);
  c.lineTo(x, y + top);
  c.fillStyle = sideways(c, x, x + w, {
    0: 'rgba(4,8,14,0.55)',
    0.3: 'rgba(4,8,14,0)',
    0.7: 'rgba(4,8,14,0)',
    1: 'rgba(4,8,14,0.55)',
  });
  c.fill();
}

/** A plate in a frame of brass that hangs on two rods. */
export function paintSign(c: Context, { x, y, w, h }: Rect): void {
  for (const place of [0.15, 0.85]) {
    c.fillStyle = '#c08a3a';
    c.fillRect(x + place * w - 2, 0, 4, y + 4);
  }
  const r = 0.16 * h;
  castShadow(c, 'rgba(0,10,14,0.6)', 0.16 * h, 0.07 * h);
  Kit.roundRect(c, x, y, w, h, r);
  c.fillStyle = withStops(c.createLinearGradient(x, y, x + 0.4 * w, y + h), BRASS);
  c.fill();
  c.shadowColor = 'transparent';
  const rim = Math.max(3, 0.035 * h);
  Kit.roundRect(c, x + rim, y + rim, w - 2 * rim, h - 2 * rim, r - rim);
  c.fillStyle = downward(c, y, y + h, { 0: '#174145', 0.5: '#0f3033', 1: '#0b2428' });
  c.fill();
  const line = 0.11 * h;
  Kit.roundRect(c, x + line, y + line, w - 2 * line, h - 2 * line, 0.6 * r);
  c.strokeStyle = 'rgba(232,190,110,0.34)';
  c.lineWidth = Math.max(1, 0.012 * h);
  c.stroke();
}

/** Where a button will lie: dark glass with a rim of brass. */
export function paintButtonPlate(c: Context, { x, y, w, h }: Rect): void {
  Kit.roundRect(c, x, y, w, h, Math.min(h / 2, 22));
  castShadow(c, 'rgba(0,10,14,0.5)', 10, 4);
  c.fillStyle = downward(c, y, y + h, { 0: '#1d4b4b', 1: '#0a2a2e' });
  c.fill();
  c.shadowColor = 'transparent';
  c.strokeStyle = 'rgba(232,186,96,0.85)';
  c.lineWidth = 3;
  c.stroke();
}

// ---- The pictures ----

const walls = pictures(1, false);

/** The wall with what `paint` puts on it. Nothing shows through, so that it is copied fast. */
export function onWall(paint: Paint): HTMLCanvasElement {
  const { W, H } = Kit;
  const wall = walls.get('wall', W, H, (c) => paintWall(c, W, H));
  return picture(
    W,
    H,
    (c) => {
      copy(c, wall, 0, 0);
      paint(c);
    },
    undefined,
    false,
  );
}

/** The last picture of that kind, for as long as nothing changes that it shows. */
export function lastOf() {
  let last: { key: string; made: HTMLCanvasElement } | undefined;
  // Bottles have words on them.
  document.fonts.addEventListener('loadingdone', () => {
    last = undefined;
  });
  return (parts: readonly unknown[], make: () => HTMLCanvasElement): HTMLCanvasElement => {
    const key = [Kit.W, Kit.H, pixelRatio(), ...parts].join();
    if (last?.key !== key) last = { key, made: make() };
    return last.made;
  };
}

const bare = lastOf();
/** The wall alone, behind the menu and the calendar. */
export const drawWall = (c: Context): void =>
  copy(
    c,
    bare([], () => onWall(() => {})),
    0,
    0,
  );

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

const shops = [lastOf(), lastOf()] as const;

function paintShop(c: Context, layout: Layout): void {
  const { W, H } = Kit;
  paintSign(c, signRect());
  const isSingle = layout.shelves.length === 1;
  for (const [row, { x, y, w }] of layout.shelves.entries()) {
    paintShelf(c, x - w / 2, y, w, H);
    const { top, front } = shelfHigh(H);
    for (const place of [0.088, 0.912]) {
      paintBracket(c, x + (place - 0.5) * w, y + top + front, 0.056 * H);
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
