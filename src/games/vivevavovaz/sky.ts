// The evening behind the road: the sky with its striped sun, the ground, two ridges of hills, and the haze between.
import { downward, withStops } from '../base/gradients.ts';
import { copy, picture } from '../base/pictures.ts';
import { OVERHANG, view } from './view.ts';

type Context = CanvasRenderingContext2D;

/** Cut across its lower half, the sky shows through; the first cuts lie above the hills. */
function paintSun(c: Context, r: number): void {
  c.translate(r + 2, r + 2);
  c.beginPath();
  c.arc(0, 0, r, 0, 2 * Math.PI);
  c.fillStyle = downward(c, -r, r, {
    0: '#fffbc4',
    0.28: '#ffe066',
    0.55: '#ffab3d',
    0.8: '#ff5f8a',
    1: '#ff3fa0',
  });
  c.fill();
  c.globalCompositeOperation = 'destination-out';
  for (let band = 0; band < 7; band += 1) {
    c.fillRect(-r - 2, r * (0.14 * band - 0.42), 2 * r + 4, r * (0.02 + 0.016 * band));
  }
}

/** Long thin clouds, lit from below. */
function paintClouds(c: Context, W: number, HY: number): void {
  for (const [x, y, w, h, light] of [
    [0.13, 0.5, 0.3, 0.016, 0.34],
    [0.24, 0.56, 0.22, 0.012, 0.5],
    [0.8, 0.44, 0.34, 0.018, 0.3],
    [0.9, 0.62, 0.24, 0.014, 0.55],
    [0.04, 0.7, 0.2, 0.012, 0.5],
    [0.66, 0.3, 0.16, 0.01, 0.2],
  ] as const) {
    c.save();
    c.translate(x * W, y * HY);
    c.scale(1, (h * HY) / (w * W));
    const half = (w * W) / 2;
    c.fillStyle = withStops(c.createRadialGradient(0, 0, 0, 0, 0, half), {
      0: `rgba(255,150,170,${light})`,
      0.6: `rgba(230,90,170,${0.5 * light})`,
      1: 'rgba(200,60,170,0)',
    });
    c.fillRect(-half, -half, 2 * half, 2 * half);
    c.restore();
  }
}

function drawSky(c: Context): void {
  const { W, H, HY } = view;
  c.fillStyle = downward(c, 0, HY, {
    0: '#0b0630',
    0.26: '#2b0d5c',
    0.54: '#7a1a86',
    0.76: '#e03f7d',
    0.9: '#ff8a5c',
    1: '#ffd09a',
  });
  c.fillRect(-OVERHANG, -OVERHANG, W + 2 * OVERHANG, HY + OVERHANG + 2);
  const reach = 0.45 * HY;
  for (let star = 0; star < 90; star += 1) {
    const [x, y] = [Math.random() * W, Math.random() * reach];
    c.fillStyle = `rgba(255,246,255,${0.25 + 0.6 * Math.random() * (1 - y / reach)})`;
    const size = () => (Math.random() < 0.15 ? 2.5 : 1.5);
    c.fillRect(x, y, size(), size());
  }
  paintClouds(c, W, HY);
  const [x, y, r] = [W / 2, HY - 0.035 * H, 0.16 * H];
  c.fillStyle = withStops(c.createRadialGradient(x, y, 0.6 * r, x, y, 2.2 * r), {
    0: 'rgba(255,205,130,0.85)',
    0.3: 'rgba(255,150,120,0.42)',
    1: 'rgba(255,100,140,0)',
  });
  c.fillRect(x - 2.2 * r, y - 2.2 * r, 4.4 * r, 4.4 * r);
  const sun = picture(2 * r + 4, 2 * r + 4, (p) => paintSun(p, r));
  copy(c, sun, x - r - 2, y - r - 2);
}

/** The sky down to the horizon and the ground under it: one picture that nothing shows through. */
function paintBackdrop(c: Context): void {
  const { W, H, HY } = view;
  c.translate(OVERHANG, OVERHANG);
  drawSky(c);
  c.fillStyle = downward(c, HY, H, { 0: '#7a3560', 0.1: '#56275a', 0.4: '#341a4a', 1: '#1c0d33' });
  c.fillRect(-OVERHANG, HY, W + 2 * OVERHANG, H - HY + OVERHANG);
}

interface Hills {
  seed: number;
  /** A share of the strip's. */
  height: number;
  /** From the ridge down to the horizon. */
  tones: readonly [string, string];
  rim: string;
}

/** Waves that fit the strip a whole number of times, so that its two ends meet. */
function drawHills(c: Context, w: number, h: number, { seed, height, tones, rim }: Hills): void {
  const waves = [
    [2 + (seed % 2), 0.45, seed],
    [5, 0.25, 2.1 * seed],
    [9 + seed, 0.16, 0.7 * seed],
    [17, 0.07, 1.3 * seed],
  ] as const;
  const ridge = new Path2D();
  for (let x = 0; x < w + 4; x += 4) {
    const v = waves.reduce((sum, [k, amp, ph]) => sum + amp * Math.sin((2 * Math.PI * k * x) / w + ph), 0);
    ridge.lineTo(x, h - h * height * (0.55 + 0.5 * v));
  }
  const body = new Path2D(ridge);
  body.lineTo(w + 4, h);
  body.lineTo(0, h);
  c.fillStyle = downward(c, 0.2 * h, h, tones);
  c.fill(body);
  c.lineJoin = 'round';
  c.lineWidth = 2;
  c.strokeStyle = rim;
  c.stroke(ridge);
}

/** So much of a strip's height is empty above its highest hill: that part isn't copied. */
const aboveHills = (h: number, { height }: Hills): number =>
  Math.max(0, Math.floor(h * (1 - 1.02 * height)) - 2);

const RIDGES = [
  {
    parallax: 0.35,
    share: 0.2,
    hills: { seed: 3, height: 0.55, tones: ['#6a2c74', '#a8487c'], rim: 'rgba(255,200,160,0.55)' },
  },
  {
    parallax: 0.7,
    share: 0.13,
    hills: { seed: 5, height: 0.7, tones: ['#2a1045', '#4d1c58'], rim: 'rgba(255,110,180,0.85)' },
  },
] as const;

let backdrop: HTMLCanvasElement;
let strips: HTMLCanvasElement[];
let haze: HTMLCanvasElement;
let glare: HTMLCanvasElement;

export function bakeSky(): void {
  const { W, H } = view;
  backdrop = picture(W + 2 * OVERHANG, H + 2 * OVERHANG, paintBackdrop, undefined, false);
  const tile = Math.round(1.5 * W);
  strips = RIDGES.map(({ share, hills }) => {
    const high = share * H;
    const above = aboveHills(high, hills);
    return picture(tile, high - above, (c) => {
      c.translate(0, -above);
      drawHills(c, tile, high, hills);
    });
  });
  const [w, h] = [W + 2 * OVERHANG, 0.09 * H];
  haze = picture(w, h, (c) => {
    c.fillStyle = downward(c, 0, h, {
      0: 'rgba(255,190,150,0.8)',
      0.25: 'rgba(255,150,150,0.38)',
      1: 'rgba(255,120,160,0)',
    });
    c.fillRect(0, 0, w, h);
  });
  const [long, deep] = [0.5 * W, 0.26 * H];
  glare = picture(long, deep, (c) => {
    c.translate(long / 2, 0);
    c.scale(1, (2 * deep) / long);
    c.fillStyle = withStops(c.createRadialGradient(0, 0, 0, 0, 0, long / 2), {
      0: 'rgba(255,176,120,0.6)',
      0.35: 'rgba(255,120,130,0.28)',
      1: 'rgba(255,90,150,0)',
    });
    c.fillRect(-long / 2, 0, long, long / 2);
  });
}

/** The hills slide with the road's bend, the near ones twice as fast. */
export function drawBackdrop(c: Context, bgX: number): void {
  const { W, H, HY } = view;
  copy(c, backdrop, -OVERHANG, -OVERHANG);
  const tile = Math.round(1.5 * W);
  for (const [index, { parallax, share, hills }] of RIDGES.entries()) {
    const top = HY - share * H + 1 + aboveHills(share * H, hills);
    const moved = (((bgX * parallax) % tile) + tile) % tile;
    const first = moved < OVERHANG ? -moved - tile : -moved;
    for (let x = first; x < W + OVERHANG; x += tile) copy(c, strips[index]!, x, top);
  }
}

/** The haze along the horizon, and the sun's light on the road. */
export function drawHaze(c: Context): void {
  copy(c, haze, -OVERHANG, view.HY - 1);
  copy(c, glare, 0.25 * view.W, view.HY);
}
