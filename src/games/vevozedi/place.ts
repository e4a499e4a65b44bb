// The frozen lake in the evening: the snow with what stands in it, the bank round the field and the open water. All of
// it is one picture, into which the field is painted as it opens.
import { nextRandom } from '../base/chance.ts';
import { CORNER_FOOT } from '../base/corner.ts';
import { downward, sideways, withStops } from '../base/gradients.ts';
import { castShadow, copy, picture, pictures, pixelRatio } from '../base/pictures.ts';
import type { Rect } from '../kit/input.ts';
import { cutPlank, plankOf } from '../shared/paint/grain.ts';
import type { Layout } from './layout.ts';
import { paintPenguinShadow, type Stand } from './penguin.ts';
import { paintFir, paintSledge, paintSnowCap, paintWarning } from './scenery.ts';

type Context = CanvasRenderingContext2D;

/** The bank's edges round the field, in tiles: where the water ends, and where the snow is flat again. */
const [SHORE, BANK] = [0.15, 0.46] as const;

const grounds = pictures(1, false);

function paintGround(c: Context, w: number, h: number): void {
  const light = c.createLinearGradient(0, 0, 0.86 * w, 1.1 * h);
  c.fillStyle = withStops(light, {
    0: '#f3c7a2',
    0.14: '#c99a9b',
    0.3: '#8f78a4',
    0.52: '#55609f',
    0.76: '#2f427f',
    1: '#1d2f63',
  });
  c.fillRect(0, 0, w, h);
  // The sun itself is low behind the firs.
  const sun = c.createRadialGradient(0, 0, 0, 0, 0, 0.5 * w);
  c.fillStyle = withStops(sun, {
    0: 'rgba(255,240,226,0.75)',
    0.3: 'rgba(255,214,180,0.3)',
    1: 'rgba(255,200,170,0)',
  });
  c.fillRect(0, 0, w, h);
  // Drifts: each bright towards the sun and blue behind its back.
  const state = { seed: 41 };
  for (let drift = 0; drift < 16; drift += 1) {
    const [x, y] = [nextRandom(state) * w, (0.06 + 0.94 * nextRandom(state)) * h];
    const r = (0.1 + 0.14 * nextRandom(state)) * Math.max(w, h);
    c.save();
    c.translate(x, y);
    c.scale(1, 0.34);
    for (const [down, colour] of [
      [0.34, '28,34,98'],
      [0, '255,238,236'],
    ] as const) {
      const soft = c.createRadialGradient(0, down * r, 0, 0, down * r, r);
      c.fillStyle = withStops(soft, {
        0: `rgba(${colour},0.2)`,
        0.6: `rgba(${colour},0.09)`,
        1: `rgba(${colour},0)`,
      });
      c.fillRect(-r, -2 * r, 2 * r, 4 * r);
    }
    c.restore();
  }
}

/** Soft light needs no detail: it is painted small and stretched. */
const COARSE = 0.2;

function paintSnowfield(c: Context, w: number, h: number): void {
  const small = picture(w, h, (p) => paintGround(p, w, h), COARSE);
  c.imageSmoothingQuality = 'high';
  c.drawImage(small, 0, 0, w, h);
  const state = { seed: 83 };
  // Snow glitters here and there.
  for (let speck = 0; speck < 260; speck += 1) {
    c.fillStyle = `rgba(255,250,246,${0.08 + 0.34 * nextRandom(state) ** 3})`;
    const r = 0.5 + 1.3 * nextRandom(state);
    c.beginPath();
    c.arc(nextRandom(state) * w, nextRandom(state) * h, r, 0, 2 * Math.PI);
    c.fill();
  }
}

/** A closed line round the field, so many tiles outside it, and as uneven as snow. */
function roundField(c: Context, { bx, by, bw, bh, cs }: Layout, out: number, rough: number): void {
  const corner = 0.16 + 0.3 * out;
  const sides = [
    [bx - out * cs, by - out * cs, 1, 0, bw],
    [bx + bw + out * cs, by - out * cs, 0, 1, bh],
    [bx + bw + out * cs, by + bh + out * cs, -1, 0, bw],
    [bx - out * cs, by + bh + out * cs, 0, -1, bh],
  ] as const;
  const points = sides.flatMap(([x, y, dx, dy, side], turn) => {
    const long = side + 2 * out * cs;
    const steps = Math.round(long / (0.8 * cs));
    return Array.from({ length: steps + 1 }, (_, step): readonly [number, number] => {
      const isEnd = step === 0 || step === steps;
      const along = Kit.clamp((step * long) / steps, corner * cs, long - corner * cs);
      const push = isEnd ? 0 : rough * cs * Math.sin(2.3 * step + 1.9 * turn + 40 * out);
      return [x + dx * along + dy * push, y + dy * along - dx * push];
    });
  });
  c.beginPath();
  for (const [place, [x, y]] of points.entries()) {
    const [nextX, nextY] = points[(place + 1) % points.length]!;
    const middle = [(x + nextX) / 2, (y + nextY) / 2] as const;
    if (place) c.quadraticCurveTo(x, y, ...middle);
    else c.moveTo(...middle);
  }
  const [x, y] = points[0]!;
  c.quadraticCurveTo(x, y, (x + points[1]![0]) / 2, (y + points[1]![1]) / 2);
  c.closePath();
}

/** A shadow along the path that is drawn: a blur of that size would take too long for a press of a key. */
function softEdge(c: Context, colour: string, wide: number, down: number): void {
  c.save();
  c.translate(0, down);
  c.strokeStyle = colour;
  for (let step = 1; step <= 6; step += 1) {
    c.lineWidth = (wide * step) / 6;
    c.stroke();
  }
  c.restore();
}

function paintBank(c: Context, layout: Layout): void {
  const { W, H } = Kit;
  const { bx, by, bw, bh, cs } = layout;
  roundField(c, layout, BANK, 0.045);
  softEdge(c, 'rgba(14,18,66,0.1)', 0.5 * cs, 0.1 * cs);
  const snow = c.createLinearGradient(bx - cs, by - cs, bx + bw, by + bh);
  c.fillStyle = withStops(snow, { 0: '#fff3e4', 0.22: '#f3ecf4', 0.55: '#ccd6f6', 1: '#93a7e0' });
  c.fill();
  c.save();
  c.clip();
  // The outer edge rolls off.
  roundField(c, layout, BANK, 0.045);
  c.strokeStyle = 'rgba(70,88,170,0.2)';
  c.lineWidth = 0.12 * cs;
  c.stroke();
  roundField(c, layout, SHORE + 0.035, 0.03);
  c.strokeStyle = 'rgba(255,255,255,0.75)';
  c.lineWidth = 0.05 * cs;
  c.stroke();
  c.restore();

  roundField(c, layout, SHORE, 0.03);
  c.save();
  c.clip();
  c.fillStyle = withStops(c.createLinearGradient(bx, by, bx + bw, by + bh), { 0: '#11567a', 1: '#072546' });
  c.fillRect(0, 0, W, H);
  // The bank's shadow on the water.
  roundField(c, layout, SHORE, 0.03);
  softEdge(c, 'rgba(1,12,34,0.3)', 0.42 * cs, 0.03 * cs);
  paintRipples(c, layout);
  c.restore();
}

function paintRipples(c: Context, { bx, by, bw, bh, cs }: Layout): void {
  const state = { seed: 977 };
  c.lineCap = 'round';
  for (let ripple = 0; ripple < (0.5 * bw * bh) / cs ** 2; ripple += 1) {
    const [x, y] = [bx + nextRandom(state) * bw, by + nextRandom(state) * bh];
    const long = (0.3 + 0.5 * nextRandom(state)) * cs;
    c.strokeStyle = `rgba(150,214,246,${0.1 + 0.16 * nextRandom(state)})`;
    c.lineWidth = 0.022 * cs;
    c.beginPath();
    c.moveTo(x, y);
    c.quadraticCurveTo(x + 0.6 * long, y + 0.1 * cs, x + long, y - 0.16 * cs);
    c.stroke();
  }
  c.fillStyle = 'rgba(190,230,255,0.13)';
  const line = Math.max(1, Math.round(0.018 * cs));
  for (let x = bx; x <= bx + bw; x += cs) c.fillRect(Math.round(x - line / 2), by, line, bh);
  for (let y = by; y <= by + bh; y += cs) c.fillRect(bx, Math.round(y - line / 2), bw, line);
}

/** The plank above the field, on which its figures stand. */
export function plankRect({ by, cs }: Layout): Rect {
  const { W, H } = Kit;
  const foot = by - (BANK + 0.12) * cs;
  const w = Math.min(Math.max(0.52 * W, 0.94 * H), 0.86 * W);
  const h = Math.min(0.07 * H, 0.1 * w, foot - 0.02 * H);
  // In a narrow window it hangs below the corner that isn't the game's.
  const isUnderCorner = (W - w) / 2 < 132;
  const top = isUnderCorner ? Math.max(CORNER_FOOT + 0.2 * h, (foot - h) / 2) : 0.42 * (foot - h) + 0.008 * H;
  return { x: (W - w) / 2, y: Math.min(top, foot - h), w, h };
}

/** Room round the plank for its shadow and its snow. */
const MARGIN = 24;
const planks = pictures(4, false);

function plankOn(layout: Layout): HTMLCanvasElement {
  const plank = plankRect(layout);
  const { x, y, w, h } = plank;
  return planks.get(`plank ${y}`, w + 2 * MARGIN, y + h + MARGIN, (p) => {
    p.translate(MARGIN - x, 0);
    paintPlank(p, plank);
  });
}

export const drawPlank = (c: Context, layout: Layout): void =>
  copy(c, plankOn(layout), plankRect(layout).x - MARGIN, 0);

function paintPlank(c: Context, { x, y, w, h }: Rect): void {
  const state = { seed: 5 };
  for (const place of [0.07, 0.93]) {
    const at = x + place * w;
    c.fillStyle = sideways(c, at - 4, at + 4, { 0: '#c99460', 0.5: '#8d5a36', 1: '#4a2a1b' });
    c.fillRect(at - 0.05 * h, -20, 0.1 * h, y + 24);
  }
  c.save();
  Kit.roundRect(c, x, y, w, h, 0.18 * h);
  castShadow(c, 'rgba(12,12,50,0.6)', 0.3 * h, 0.12 * h);
  c.fillStyle = '#5a3020';
  c.fill();
  c.shadowColor = 'transparent';
  c.clip();
  const wood = plankOf({ light: '#7c4a2c', dark: '#3c1d14' }, 11);
  cutPlank(c, wood, [x, y, w, h], () => nextRandom(state), false);
  c.fillStyle = downward(c, y, y + h, {
    0: 'rgba(20,6,10,0.45)',
    0.35: 'rgba(20,6,10,0)',
    1: 'rgba(20,6,10,0.42)',
  });
  c.fillRect(x, y, w, h);
  Kit.roundRect(c, x, y, w, h, 0.18 * h);
  c.strokeStyle = downward(c, y, y + h, { 0: '#3a1c12', 1: '#c98a52' });
  c.lineWidth = 0.05 * h;
  c.stroke();
  c.restore();
  c.save();
  c.translate(x - 0.04 * h, y - 0.02 * h);
  paintSnowCap(c, w + 0.08 * h, 0.2 * h, 7);
  c.restore();
}

/** Where the snow below the field is flat again. */
export const bankFoot = ({ by, bh, cs }: Layout): number => by + bh + BANK * cs;

interface Standing {
  penguin: Stand;
  /** Beside a narrow field only the penguin and the sledge have room, below it. */
  isBelow: boolean;
  side: number;
}

/** Where the penguin stands: beside the field, or in the corner below it. */
export function standing(layout: Layout): Standing {
  const { W, H } = Kit;
  const side = layout.bx - BANK * layout.cs;
  const below = H - bankFoot(layout);
  const beside = Math.min(0.3 * H, 1.38 * side);
  const under = Math.min(0.86 * below, 0.13 * W);
  if (beside >= under) {
    return { penguin: { x: side - 0.385 * beside, y: 0.915 * H, h: beside }, isBelow: false, side };
  }
  return { penguin: { x: 0.46 * under, y: H - 0.06 * below, h: under }, isBelow: true, side };
}

/** x is a share of the room beside the field, y of the window, and the height is one of the window, too. */
const FIRS = {
  left: [
    [0.66, 0.235, 0.2],
    [0.2, 0.31, 0.28],
    [0.06, 0.6, 0.25],
  ],
  right: [
    [0.26, 0.24, 0.19],
    [0.8, 0.37, 0.29],
  ],
} as const;

const firs = pictures(12, false);

/** With its foot at (x, y), and room for its long shadow. */
function putFir(c: Context, x: number, y: number, h: number): void {
  const high = Math.round(h);
  const made = firs.get('fir', 1.4 * high, 1.6 * high, (p) => {
    p.translate(0.4 * high, 1.1 * high);
    paintFir(p, high);
  });
  copy(c, made, x - 0.4 * high, y - 1.1 * high);
}

function paintSides(c: Context, layout: Layout): void {
  const { W, H } = Kit;
  const { penguin, isBelow, side } = standing(layout);
  const put = (x: number, y: number, paint: () => void) => {
    c.save();
    c.translate(x, y);
    paint();
    c.restore();
  };
  if (isBelow) {
    put(penguin.x, penguin.y, () => paintPenguinShadow(c, penguin.h));
    put(W - 0.62 * penguin.h, penguin.y, () => paintSledge(c, 0.9 * penguin.h));
    return;
  }
  // Wide sides hold more than one little wood.
  const woods = Math.max(1, Math.round(side / (0.3 * H)));
  const wood = side / woods;
  const size = Math.min(1, wood / (0.2 * H));
  for (let place = 0; place < woods; place += 1) {
    const far = place * wood;
    const shift = (((woods - 1 - place) * 5) % 3) * 0.05 * H;
    for (const [x, y, h] of FIRS.left) putFir(c, far + x * wood, y * H + shift, h * H * size);
    const right = W - side + (woods - 1 - place) * wood;
    for (const [x, y, h] of FIRS.right) putFir(c, right + x * wood, y * H + shift, h * H * size);
  }
  put(penguin.x, penguin.y, () => paintPenguinShadow(c, penguin.h));
  const middle = W - side + 0.5 * wood;
  put(middle - 0.01 * H, 0.66 * H, () => paintWarning(c, 0.25 * H * size));
  put(middle + 0.02 * wood, 0.915 * H, () => paintSledge(c, Math.min(0.215 * H, 0.8 * wood)));
}

interface Place {
  key: string;
  made: HTMLCanvasElement;
}
/** One for each size of the field: in the menu they come up by turns. */
let places: readonly Place[] = [];

/** All that stands still but the field's tiles, as large as the canvas. Nothing shows through it. */
export function placeOf(layout: Layout): HTMLCanvasElement {
  const { W, H } = Kit;
  const key = [W, H, pixelRatio(), ...Object.values(layout)].join();
  const found = places.find((place) => place.key === key);
  if (found) return found.made;
  const ground = grounds.get('ground', W, H, (c) => paintSnowfield(c, W, H));
  const made = picture(
    W,
    H,
    (c) => {
      copy(c, ground, 0, 0);
      paintSides(c, layout);
      paintBank(c, layout);
    },
    undefined,
    false,
  );
  places = [{ key, made }, ...places.slice(0, 2)];
  return made;
}

/** Before the first press that needs them: both take longer than a frame. */
export function paintAhead(layout: Layout): void {
  placeOf(layout);
  plankOn(layout);
}
