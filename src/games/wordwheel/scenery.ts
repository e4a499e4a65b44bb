// The evening behind it all: a sun that sets behind hills, drifting clouds and fireflies.
import { rng } from '../base/chance.ts';
import { downward, withStops } from '../base/gradients.ts';
import { copy, picture } from '../base/pictures.ts';
import { drawMotes } from '../shared/paint/motes.ts';
import { drawRays } from '../shared/paint/rays.ts';

/**
 * Paints an evening landscape behind the game and moves a few things over it. Sky, sun and hills
 * become one still picture and the clouds three more, all kept until the width or height in Kit
 * changes, so that a frame mostly copies pictures. On top of the copy, drawScenery adds what
 * depends on the time t: turning rays and drifting clouds. Fireflies have a call of their own, so
 * the caller decides what lies beneath them. The still pictures draw their chance from fixed
 * seeds, the fireflies from Math.random.
 */
type Context = CanvasRenderingContext2D;

/**
 * One generator serves the sky and then the hills in turn, so one more or one fewer random() call
 * in paintSky changes the shape of each hill and the place of its trees.
 */
const SEED = 4242;
/**
 * x is a share of the width, y and r are shares of the height.
 */
const SUN = { x: 0.62, y: 0.66, r: 0.06 };

/** From the farthest to the nearest: where each lies, its colours, and its trees. */
const HILLS = [
  { base: 0.64, wave: 0.05, top: '#a8577f', foot: '#6d3a72', rim: '#ffb98a', trees: 0 },
  { base: 0.72, wave: 0.045, top: '#6b3a78', foot: '#43265f', rim: '#f08f86', trees: 0 },
  { base: 0.8, wave: 0.04, top: '#3c5a52', foot: '#1c3140', rim: '#c9a06a', trees: 14 },
  { base: 0.9, wave: 0.035, top: '#234a3a', foot: '#0c1f26', rim: '#8fae62', trees: 10 },
] as const;

/**
 * Circles as x, y and radius, in shares of the tree's height from its foot, with up negative. The
 * top one ends at 0.68 + 1.08 × 0.27 ≈ 0.97, just under the full height.
 */
const CROWN = [
  [0, -0.68, 0.27],
  [-0.15, -0.5, 0.21],
  [0.15, -0.5, 0.21],
] as const;

function paintTree(c: Context, x: number, y: number, h: number, dark: string, lit: string): void {
  c.fillStyle = dark;
  c.fillRect(x - 0.035 * h, y - 0.5 * h, 0.07 * h, 0.53 * h);
  // Rounder and lighter towards the sun.
  const side = x < SUN.x * Kit.W ? 1 : -1;
  for (const [share, colour] of [
    [1, dark],
    [0.78, Kit.rgba(lit, 0.16)],
    [0.5, Kit.rgba(lit, 0.2)],
  ] as const) {
    // Each smaller layer moves up and towards the sun. At share 0.5 the shift is 0.375 of the
    // radius, so sideways the light ends at 0.875 of it, inside the dark edge.
    const off = (1 - share) * 0.75;
    c.fillStyle = colour;
    c.beginPath();
    for (const [dx, dy, r] of CROWN) {
      const [px, py] = [x + (dx + side * off * r) * h, y + (dy - off * r) * h];
      // Starts a new outline at the ellipse's rightmost point; otherwise a line from the last
      // circle would join the fill. One fill for all three keeps the translucent colours from
      // doubling where circles overlap.
      c.moveTo(px + share * r * h, py);
      c.ellipse(px, py, share * r * h, 1.08 * share * r * h, 0, 0, 2 * Math.PI);
    }
    c.fill();
  }
}

/**
 * Trees come first and the hill's body over them, which hides the feet of the trunks. The crest is
 * stroked last.
 */
function paintHill(c: Context, W: number, H: number, index: number, random: () => number): void {
  const { base, wave, top, foot, rim, trees } = HILLS[index]!;
  const phases = [6 * random(), 6 * random(), 6 * random()] as const;
  const heightAt = (x: number) => {
    // On a narrow screen the waves are stretched to 1.3 heights, so the hills don't crowd into
    // spikes: 400 × 800 divides by 1040, and k ends near 0.38.
    const k = x / Math.max(W, 1.3 * H);
    const sum =
      Math.sin(5 * k + phases[0]) + 0.5 * Math.sin(11 * k + phases[1]) + 0.18 * Math.sin(27 * k + phases[2]);
    // The sum stays within ±1.68, so the crest strays at most 1.12 waves from its base: for the
    // farthest hill, between 0.584 and 0.696 of the height.
    return (base - (wave * sum) / 1.5) * H;
  };
  const ridge = () => {
    c.beginPath();
    // Runs past both edges so that the ends of the stroke stay out of sight. The first lineTo of
    // an empty path acts as a moveTo.
    for (let x = -20; x <= W + 20; x += 8) c.lineTo(x, heightAt(x));
  };
  for (let tree = 0; tree < trees; tree += 1) {
    // Each tree keeps to the middle 70% of its own strip, so neighbours never share a spot. With
    // 14 trees on 1400, the first stands between 15 and 85.
    const x = (W * (tree + 0.15 + 0.7 * random())) / trees;
    const h = H * (0.045 + 0.035 * random()) * (index === 3 ? 1.5 : 1);
    paintTree(c, x, heightAt(x) + 0.05 * h, h, foot, rim);
  }
  ridge();
  c.lineTo(W + 20, H + 20);
  c.lineTo(-20, H + 20);
  c.fillStyle = downward(c, (base - wave) * H, Math.min(1, base + 0.22) * H, { 0: top, 1: foot });
  c.fill();
  // A fresh path with the crest alone: stroking the filled one would also line the sides and the
  // bottom.
  ridge();
  c.strokeStyle = withStops(c.createRadialGradient(SUN.x * W, base * H, 0, SUN.x * W, base * H, 0.6 * W), {
    0: rim,
    0.4: Kit.rgba(rim, 0.5),
    1: Kit.rgba(rim, 0.12),
  });
  c.lineWidth = Math.max(1.5, 0.0035 * H);
  c.stroke();
}

function paintSky(c: Context, W: number, H: number, random: () => number): void {
  c.fillStyle = downward(c, 0, 0.74 * H, {
    0: '#1a1046',
    0.28: '#43246f',
    0.52: '#8a3a80',
    0.74: '#d76478',
    0.9: '#f79b72',
    1: '#ffc487',
  });
  c.fillRect(0, 0, W, H);
  for (let star = 0; star < 110; star += 1) {
    const y = 0.45 * random();
    // Stars fade towards the horizon: halfway down their band, at y = 0.225, half of the
    // brightness is left, and at 0.45 none.
    c.fillStyle = `rgba(255,244,224,${(0.35 + 0.6 * random()) * (1 - y / 0.45)})`;
    c.beginPath();
    c.arc(random() * W, y * H, (0.0006 + 0.0014 * random()) * H, 0, 2 * Math.PI);
    c.fill();
  }
  const [x, y] = [SUN.x * W, SUN.y * H];
  c.fillStyle = withStops(c.createRadialGradient(x, y, 0, x, y, 0.75 * H), {
    0: 'rgba(255,232,170,0.85)',
    0.12: 'rgba(255,200,130,0.5)',
    0.4: 'rgba(255,150,110,0.2)',
    1: 'rgba(255,140,110,0)',
  });
  c.fillRect(0, 0, W, H);
  drawRays(c, { x, y, reach: 0.8 * H, count: 14, colour: '#ffe0a8', alpha: 0.13 });
  c.fillStyle = withStops(c.createRadialGradient(x, y, 0, x, y, SUN.r * H), {
    0: '#fffdf0',
    0.7: '#fff0bd',
    1: '#ffdd8f',
  });
  c.beginPath();
  c.arc(x, y, SUN.r * H, 0, 2 * Math.PI);
  c.fill();
}

function paintLandscape(c: Context, W: number, H: number): void {
  const random = rng(SEED);
  paintSky(c, W, H, random);
  for (const index of HILLS.keys()) {
    paintHill(c, W, H, index, random);
    // The haze goes on after the second hill, so it veils the two far ones and leaves the two with
    // trees clear. Its gradient is transparent at both ends, which hides the edges of the
    // rectangle.
    if (index !== 1) continue;
    c.fillStyle = downward(c, 0.66 * H, 0.84 * H, {
      0: 'rgba(255,196,160,0)',
      0.55: 'rgba(255,186,160,0.34)',
      1: 'rgba(255,180,160,0)',
    });
    c.fillRect(0, 0.66 * H, W, 0.18 * H);
  }
  // Darkens the edges. A corner lies half a diagonal from the middle, 0.81 of r, which is about
  // 70% of the way from 0.35 r, so it gets an alpha near 0.43.
  const r = 0.62 * Math.hypot(W, H);
  c.fillStyle = withStops(c.createRadialGradient(W / 2, 0.5 * H, 0.35 * r, W / 2, 0.5 * H, r), {
    0: 'rgba(16,4,34,0)',
    1: 'rgba(16,4,34,0.62)',
  });
  c.fillRect(0, 0, W, H);
}

function paintCloud(c: Context, w: number, h: number, seed: number): void {
  const random = rng(seed);
  c.fillStyle = downward(c, 0.1 * h, 0.85 * h, {
    0: 'rgba(255,232,226,0.62)',
    0.5: 'rgba(240,170,186,0.5)',
    1: 'rgba(214,110,150,0.28)',
  });
  // Blurs the single fill below. The puffs keep clear of the sides, the first starting no further
  // left than 0.07 w, which leaves room for the soft edge.
  c.filter = `blur(${Math.round(0.035 * h)}px)`;
  c.beginPath();
  const puff = (x: number, y: number, r: number) => {
    c.moveTo(x + r, y);
    c.arc(x, y, r, 0, 2 * Math.PI);
  };
  for (let index = 0; index < 6; index += 1) {
    puff(w * (0.16 + 0.136 * index), h * (0.64 + 0.04 * random()), h * (0.13 + 0.05 * random()));
  }
  for (let index = 0; index < 3; index += 1) {
    puff(w * (0.32 + 0.17 * index), h * (0.45 + 0.06 * random()), h * (0.21 + 0.07 * random()));
  }
  c.fill();
  c.filter = 'none';
}

interface Scenery {
  W: number;
  H: number;
  land: HTMLCanvasElement;
  clouds: readonly { made: HTMLCanvasElement; w: number; y: number; speed: number }[];
}
let kept: Scenery | undefined;

function scenery(): Scenery {
  const { W, H } = Kit;
  // Both sizes must match; a change of either repaints the land and all the clouds.
  if (kept?.W === W && kept.H === H) return kept;
  const clouds = [0, 1, 2].map((k) => {
    const w = (0.42 + 0.08 * k) * H;
    const made = picture(w, w / 2, (c) => paintCloud(c, w, w / 2, 77 + 13 * k));
    // Lower clouds are larger and faster, which makes them seem nearer: speeds 6, 10 and 14 per
    // unit of t.
    return { made, w, y: (0.06 + 0.1 * k) * H, speed: 6 + 4 * k };
  });
  kept = { W, H, land: picture(W, H, (c) => paintLandscape(c, W, H), undefined, false), clouds };
  return kept;
}

const fireflies = Array.from({ length: 16 }, () => ({
  x: Math.random(),
  y: 0.3 + 0.7 * Math.random(),
  s: 0.3 + 0.7 * Math.random(),
  p: 6 * Math.random(),
}));

export function drawScenery(c: Context, t: number): void {
  const { W, H, land, clouds } = scenery();
  copy(c, land, 0, 0);
  c.save();
  // They shine up from behind the hills.
  c.beginPath();
  // Cuts the rays off at the height of the sun's centre, so none fall on the land below. The
  // restore lifts this before the clouds are drawn.
  c.rect(0, 0, W, SUN.y * H);
  c.clip();
  const alpha = 0.2 + 0.07 * Math.sin(0.8 * t);
  drawRays(c, {
    x: SUN.x * W,
    y: SUN.y * H,
    reach: 0.24 * H,
    count: 14,
    colour: '#ffe9b8',
    alpha,
    turn: 0.05 * t,
  });
  c.restore();
  for (const [k, { made, w, y, speed }] of clouds.entries()) {
    // A cloud travels from fully off the left edge to one cloud width past the right, so its jump
    // back isn't seen. With W 1000 and w 400 it runs from -400 to 1400.
    const span = W + 2 * w;
    copy(c, made, ((0.37 * k * span + t * speed) % span) - w, y);
  }
}

/**
 * One number, s, sets both pace and size, so larger ones drift faster. The alpha swings between 0
 * and 0.7, so each goes out completely now and then.
 */
export function drawFireflies(c: Context, t: number): void {
  drawMotes(
    c,
    fireflies.map(({ x, y, s, p }) => ({
      colour: '#ffd98a',
      x: ((x + 0.01 * t * s) % 1) * Kit.W + 20 * Math.sin(0.7 * t + p),
      y: y * Kit.H + 16 * Math.cos(0.5 * t + p),
      size: 10 + 16 * s,
      alpha: 0.35 + 0.35 * Math.sin(2 * t + 3 * p),
    })),
  );
}
