// A wooden table in the sun: planks, a plant, a cup of tea and fairy lights; the quilted cloth and the tray on it.

import { rng } from '../base/chance.ts';
import { downward, sideways, withStops } from '../base/gradients.ts';
import { castShadow } from '../base/pictures.ts';
import type { Point, Rect } from '../kit/input.ts';
import { leaf } from '../shared/layers/brush.ts';
import { cutPlank, plankOf, type Wood } from '../shared/paint/grain.ts';
import type { Layout } from './layout.ts';

type Context = CanvasRenderingContext2D;

/**
 * Painters start their own random streams from this fixed number, so a repaint at the same size
 * gives the same table, and one more draw in one painter does not change the others.
 */
const SEED = 11;
const TABLE: Wood = { light: '#a06a3e', dark: '#6a3f20' };
const TRAY: Wood = { light: '#9c5f30', dark: '#5c3015' };
const [ROWS, BULBS] = [7, 14];
const BULB_COLOURS = ['#ffd27a', '#ff9a7a', '#a8e6ff', '#c8ff9a'] as const;

interface Bulb extends Point {
  colour: string;
}

/**
 * One and a half waves across the width. With H = 1000 the wire is at 22 on the left edge, sinks
 * to 34 at W / 6 and rises to 10 in the middle. The wire and its bulbs both use this, so they stay
 * together.
 */
const wireAt = (x: number, W: number, H: number) => 0.022 * H + 0.012 * H * Math.sin((3 * Math.PI * x) / W);

export const bulbsOf = (W: number, H: number): Bulb[] =>
  Array.from({ length: BULBS }, (_, bulb) => {
    // Each bulb sits in the middle of its equal share: W = 1400 gives 50, 150 and so on up to
    // 1350.
    const x = ((bulb + 0.5) * W) / BULBS;
    return { x, y: wireAt(x, W, H), colour: BULB_COLOURS[bulb % 4]! };
  });

function paintPlanks(c: Context, W: number, H: number): void {
  const random = rng(SEED);
  const from = plankOf(TABLE, SEED);
  const high = H / ROWS;
  for (let row = 0; row < ROWS; row += 1) {
    const y = row * high;
    // Boards of their own length, so that the joints are staggered.
    for (let x = -0.4 * random() * W; x < W; ) {
      // A board takes 0.34 to 0.54 of the width. The loop's header has no step; adding w at its
      // end moves on to the next joint.
      const w = W * (0.34 + 0.2 * random());
      cutPlank(c, from, [x, y, w, high], random, false);
      // A faint tint, light or dark by chance, sets neighbouring boards apart.
      c.fillStyle = `rgba(${random() < 0.5 ? '255,214,160' : '60,24,4'},${0.12 * random()})`;
      c.fillRect(x, y, w, high);
      c.fillStyle = 'rgba(40,16,2,0.6)';
      c.fillRect(x, y, 2, high);
      x += w;
    }
    // Laid over the whole row after its boards: light along the upper edge, shade along the lower,
    // so that the planks look rounded.
    c.fillStyle = downward(c, y, y + high, {
      0: 'rgba(255,232,190,0.16)',
      0.2: 'rgba(255,232,190,0)',
      0.8: 'rgba(40,16,2,0)',
      1: 'rgba(40,16,2,0.28)',
    });
    c.fillRect(0, y, W, high);
    c.fillStyle = 'rgba(36,14,2,0.75)';
    c.fillRect(0, y + high - 3, W, 3);
  }
}

function paintSun(c: Context, W: number, H: number): void {
  c.save();
  // Light is added to the wood instead of covering it. The restore at the end brings normal
  // blending back for the painters that follow.
  c.globalCompositeOperation = 'lighter';
  const far = 0.7 * Math.max(W, H);
  const glow = c.createRadialGradient(0.45 * W, 0.4 * H, 0, 0.45 * W, 0.4 * H, far);
  c.fillStyle = withStops(glow, { 0: 'rgba(255,196,110,0.3)', 1: 'rgba(255,180,90,0)' });
  c.fillRect(0, 0, W, H);
  for (const beam of [0, 1, 2, 3]) {
    // The beams start 0.13 of the width apart and end 0.25 apart, and each widens from 0.05 to
    // 0.13 on its way down, so they fan out to the right.
    const [from, to] = [(0.02 + 0.13 * beam) * W, (0.24 + 0.25 * beam) * W];
    c.beginPath();
    c.moveTo(from, 0);
    c.lineTo(from + 0.05 * W, 0);
    c.lineTo(to + 0.13 * W, H);
    c.lineTo(to, H);
    c.fillStyle = downward(c, 0, H, { 0: 'rgba(255,226,160,0.16)', 1: 'rgba(255,226,160,0)' });
    c.fill();
  }
  c.restore();
}

/** Its foot's middle is at (x, y). */
function paintPlant(c: Context, x: number, y: number, high: number): void {
  const random = rng(SEED);
  const [w, pot] = [0.42 * high, 0.36 * high];
  c.save();
  c.translate(x, y);
  // The shadow on the table: a round glow that the rectangle cuts flat above and below.
  c.fillStyle = withStops(c.createRadialGradient(0.1 * w, 0, 0, 0.1 * w, 0, w), {
    0: 'rgba(30,10,0,0.6)',
    1: 'rgba(30,10,0,0)',
  });
  c.fillRect(-w, -0.5 * w, 2.4 * w, w);
  // Long dark leaves behind, short light ones in front.
  for (const [row, colour] of ['#256b34', '#38914a', '#5cb860'].entries()) {
    const count = 7 - row;
    for (let index = 0; index < count; index += 1) {
      // Runs from -0.5 for the leftmost leaf to 0.5 for the rightmost. The rows have 7, 6 and 5
      // leaves, so the divisor is never zero.
      const aside = index / (count - 1) - 0.5;
      // Straight up is -π / 2. The back row spreads over 2.7 radians and the front row over 2.1,
      // with up to 0.08 of chance either way.
      const angle = -Math.PI / 2 + aside * (2.7 - 0.3 * row) + 0.16 * (random() - 0.5);
      // The outermost leaves are 15 percent shorter than a middle one, which gives the plant a
      // round outline.
      const long = high * (0.58 - 0.09 * row + 0.08 * random()) * (1 - 0.3 * Math.abs(aside));
      castShadow(c, 'rgba(0,20,0,0.45)', 9, 4);
      leaf(c, 0.5 * w * aside, -0.95 * pot, long, angle, Kit.shade(colour, 0.12 * (random() - 0.5)));
    }
  }
  // The pot comes after the leaves because they start a little below its upper edge; it hides
  // their ends.
  castShadow(c, 'rgba(30,10,0,0.5)', 14, 6);
  c.beginPath();
  c.moveTo(-0.5 * w, -pot);
  c.lineTo(0.5 * w, -pot);
  c.lineTo(0.36 * w, -0.04 * pot);
  c.quadraticCurveTo(0, 0.1 * pot, -0.36 * w, -0.04 * pot);
  c.closePath();
  const clay = { 0: '#a8522a', 0.3: '#e8946a', 0.6: '#c66a3e', 1: '#7a3214' };
  c.fillStyle = sideways(c, -0.5 * w, 0.5 * w, clay);
  c.fill();
  Kit.roundRect(c, -0.57 * w, -1.08 * pot, 1.14 * w, 0.26 * pot, 0.07 * pot);
  c.fillStyle = sideways(c, -0.57 * w, 0.57 * w, clay);
  c.fill();
  c.restore();
}

/** A cup on its saucer, seen from above and in front. */
function paintCup(c: Context, x: number, y: number, w: number): void {
  const oval = (cy: number, rx: number, ry: number, fill: string | CanvasGradient) => {
    c.beginPath();
    c.ellipse(0, cy, rx, ry, 0, 0, 2 * Math.PI);
    c.fillStyle = fill;
    c.fill();
  };
  c.save();
  c.translate(x, y);
  castShadow(c, 'rgba(30,10,0,0.55)', 18, 8);
  // The gradient spans the piece's own width, so the bright spot lies 30 percent in from the left
  // on saucer, cup and rim alike.
  const china = (r: number) => sideways(c, -r, r, { 0: '#e8dccb', 0.3: '#ffffff', 1: '#bfae98' });
  oval(0.3 * w, 0.82 * w, 0.3 * w, china(0.82 * w));
  // The saucer alone casts a shadow on the table; the cup's shade on it is the faint oval that
  // follows.
  c.shadowColor = 'transparent';
  oval(0.28 * w, 0.6 * w, 0.2 * w, 'rgba(120,90,60,0.25)');
  c.beginPath();
  // The handle is drawn before the cup, whose body then covers its inner part.
  c.ellipse(0.55 * w, -0.08 * w, 0.17 * w, 0.15 * w, 0.3, 0, 2 * Math.PI);
  c.lineWidth = 0.08 * w;
  c.strokeStyle = '#e2d4c0';
  c.stroke();
  c.beginPath();
  c.moveTo(-0.5 * w, -0.25 * w);
  c.bezierCurveTo(-0.5 * w, 0.2 * w, -0.3 * w, 0.36 * w, 0, 0.36 * w);
  c.bezierCurveTo(0.3 * w, 0.36 * w, 0.5 * w, 0.2 * w, 0.5 * w, -0.25 * w);
  c.closePath();
  c.fillStyle = china(0.5 * w);
  c.fill();
  c.save();
  // The cup's outline is still the current path. Clipping to it ends the coloured band at the
  // walls, as its ellipse reaches 0.54 w and the cup at most 0.5 w.
  c.clip();
  c.beginPath();
  c.ellipse(0, -0.12 * w, 0.54 * w, 0.17 * w, 0, 0, Math.PI);
  c.lineWidth = 0.09 * w;
  c.strokeStyle = '#12a3a0';
  c.stroke();
  c.restore();
  oval(-0.25 * w, 0.5 * w, 0.15 * w, china(0.5 * w));
  const tea = c.createRadialGradient(-0.1 * w, -0.27 * w, 0, 0, -0.24 * w, 0.44 * w);
  // The tea is narrower than the opening under it, which leaves a ring of china as the rim.
  oval(-0.235 * w, 0.44 * w, 0.115 * w, withStops(tea, { 0: '#d98a3a', 1: '#7a3a10' }));
  c.restore();
}

/** Leafy sprigs that hang into both upper corners. */
function paintSprigs(c: Context, W: number, size: number): void {
  const random = rng(SEED + 1);
  for (const side of [1, -1]) {
    for (let sprig = 0; sprig < 9; sprig += 1) {
      c.save();
      c.translate(side > 0 ? 0 : W, -0.02 * size);
      // A scale of -1 mirrors the right-hand corner. The random stream runs on from the first
      // side, so the two corners are not exact mirror images.
      c.scale(side, 1);
      // Nine sprigs from 0.12 to 1.36 radians, from almost level to almost straight down.
      c.rotate(0.12 + 0.155 * sprig);
      const long = size * (0.13 + 0.1 * random());
      c.lineWidth = 0.003 * size;
      c.strokeStyle = '#2c5c2a';
      c.beginPath();
      c.moveTo(0, 0);
      c.lineTo(long, 0);
      c.stroke();
      castShadow(c, 'rgba(20,10,0,0.4)', 6, 5);
      // Starting at step 2 keeps the stem bare near the corner; step 7 puts the last pair of
      // leaves on the tip.
      for (let step = 2; step <= 7; step += 1) {
        const colour = ['#2f7a35', '#479a44', '#6bb455'][(sprig + step) % 3]!;
        for (const up of [-1, 1]) leaf(c, (step / 7) * long, 0, 0.045 * size, 0.75 * up, colour);
      }
      c.restore();
    }
  }
}

function paintWire(c: Context, W: number, H: number): void {
  c.beginPath();
  // The first lineTo after beginPath only sets the starting point. Going on to W + 12 puts the
  // last point beyond the right edge, whatever the width.
  for (let x = 0; x <= W + 12; x += 12) c.lineTo(x, wireAt(x, W, H));
  c.lineWidth = 2.5;
  c.strokeStyle = '#2a1a10';
  c.stroke();
  for (const { x, y, colour } of bulbsOf(W, H)) {
    Kit.roundRect(c, x - 3, y - 2, 6, 7, 2);
    c.fillStyle = '#2a1a10';
    c.fill();
    c.beginPath();
    c.ellipse(x, y + 10, 6, 8, 0, 0, 2 * Math.PI);
    c.fillStyle = withStops(c.createRadialGradient(x - 2, y + 7, 0, x, y + 10, 8), { 0: '#fff', 1: colour });
    c.fill();
  }
}

/**
 * Paints from back to front. The darkening towards the edges comes after the planks, sun, plant,
 * cup and sprigs but before the wire, so the bulbs keep their full brightness.
 */
export function paintTable(c: Context, W: number, H: number): void {
  const size = Math.min(W, H);
  paintPlanks(c, W, H);
  paintSun(c, W, H);
  paintPlant(c, 0.08 * W, 0.97 * H, 0.34 * size);
  paintCup(c, 0.925 * W, 0.86 * H, 0.13 * size);
  paintSprigs(c, W, size);
  const dim = c.createRadialGradient(W / 2, H / 2, 0.4 * size, W / 2, H / 2, 0.72 * Math.max(W, H));
  c.fillStyle = withStops(dim, { 0: 'rgba(30,10,0,0)', 1: 'rgba(30,10,0,0.62)' });
  c.fillRect(0, 0, W, H);
  paintWire(c, W, H);
}

function paintCloth(c: Context, { x, y, w, h }: Rect, size: number): void {
  const r = 0.3 * size;
  c.save();
  castShadow(c, 'rgba(25,8,0,0.65)', 0.3 * size, 0.1 * size);
  Kit.roundRect(c, x, y, w, h, r);
  const [cx, cy] = [x + w / 2, y + h / 2];
  const body = c.createRadialGradient(cx, cy, 0, cx, cy, 0.6 * Math.hypot(w, h));
  c.fillStyle = withStops(body, { 0: '#528a70', 0.5: '#3d6e5a', 1: '#28503f' });
  c.fill();
  c.restore();
  c.save();
  // The current path is not part of what save and restore handle, so this still clips to the
  // cloth's outline traced above. A new path in between would break the weave and the seams.
  c.clip();
  c.lineWidth = 1;
  c.strokeStyle = 'rgba(255,255,255,0.04)';
  c.beginPath();
  for (let at = x; at < x + w; at += 4) {
    c.moveTo(at, y);
    c.lineTo(at, y + h);
  }
  c.stroke();
  // A seam is a dark line with light beside it.
  for (const [off, colour] of [
    [0, 'rgba(10,36,26,0.4)'],
    [2, 'rgba(220,255,236,0.16)'],
  ] as const) {
    c.strokeStyle = colour;
    c.lineWidth = 2;
    c.beginPath();
    // The seams slant by 45 degrees, so they must start a cloth's height beyond either side to
    // fill the lower corners: with h = 300, the one that starts at x - 300 reaches x at the
    // bottom. The clip cuts off the rest.
    for (let at = x - h; at < x + w + h; at += 0.9 * size) {
      c.moveTo(at + off, y);
      c.lineTo(at + off + h, y + h);
      c.moveTo(at + off, y);
      c.lineTo(at + off - h, y + h);
    }
    c.stroke();
  }
  c.restore();
  Kit.roundRect(c, x + 9, y + 9, w - 18, h - 18, r - 7);
  c.setLineDash([10, 7]);
  c.lineWidth = 2.5;
  c.strokeStyle = 'rgba(255,244,214,0.75)';
  c.stroke();
  // Without this reset the border below would be dashed as well.
  c.setLineDash([]);
  // Moved in by half its line width, so that the border's outer edge meets the cloth's edge.
  Kit.roundRect(c, x + 1.5, y + 1.5, w - 3, h - 3, r);
  c.lineWidth = 3;
  c.strokeStyle = '#1d3c2f';
  c.stroke();
}

function paintTray(c: Context, { tray, slots }: Layout): void {
  const { x, y, w, h } = tray;
  const r = 0.24 * h;
  c.save();
  castShadow(c, 'rgba(25,8,0,0.7)', 0.2 * h, 0.08 * h);
  Kit.roundRect(c, x, y, w, h, r);
  c.fillStyle = '#7a4420';
  c.fill();
  c.restore();
  c.save();
  c.clip();
  const random = rng(SEED);
  const from = plankOf(TRAY, SEED + 2);
  // Each board is one pixel wider than its third, so no gap shows at the joints; the clip trims
  // the last one.
  for (let part = 0; part < 3; part += 1)
    cutPlank(c, from, [x + (part * w) / 3, y, w / 3 + 1, h], random, false);
  c.fillStyle = downward(c, y, y + h, {
    0: 'rgba(255,214,150,0.3)',
    0.3: 'rgba(255,214,150,0)',
    1: 'rgba(30,8,0,0.5)',
  });
  c.fillRect(x, y, w, h);
  c.restore();
  Kit.roundRect(c, x + 3, y + 3, w - 6, h - 6, r - 3);
  c.lineWidth = 3;
  c.strokeStyle = 'rgba(255,214,160,0.45)';
  c.stroke();
  for (const slot of slots) {
    Kit.roundRect(c, slot.x - 2, slot.y - 2, slot.w + 4, slot.h + 4, 0.18 * slot.w);
    c.fillStyle = '#3a1c0c';
    c.fill();
    c.save();
    c.clip();
    castShadow(c, 'rgba(0,0,0,0.85)', 0.14 * slot.w, 0.06 * slot.w);
    // This frame lies wholly outside the hole: its line is 12 wide around a path 8 beyond the
    // slot, so it covers 2 to 14 outside, and the hole ends at 2. Along the sides just its shadow
    // falls inside the clip, which makes the slot look sunken.
    Kit.roundRect(c, slot.x - 8, slot.y - 8, slot.w + 16, slot.h + 16, 0.2 * slot.w);
    c.lineWidth = 12;
    c.strokeStyle = '#2a1206';
    c.stroke();
    c.restore();
    // The frame has replaced the path, so the hole is traced again for its bright edge.
    Kit.roundRect(c, slot.x - 2, slot.y - 2, slot.w + 4, slot.h + 4, 0.18 * slot.w);
    c.lineWidth = 1.5;
    c.strokeStyle = 'rgba(255,220,170,0.3)';
    c.stroke();
  }
  const [stud, inset] = [0.05 * h, 0.1 * h];
  for (const cx of [x + inset, x + w - inset]) {
    for (const cy of [y + inset, y + h - inset]) {
      c.beginPath();
      c.arc(cx, cy, stud, 0, 2 * Math.PI);
      // The bright centre is moved to the upper left, so the studs look domed.
      const brass = c.createRadialGradient(cx - 0.4 * stud, cy - 0.4 * stud, 0, cx, cy, stud);
      c.fillStyle = withStops(brass, { 0: '#fff3b8', 0.5: '#e0a83a', 1: '#7a4a08' });
      c.fill();
    }
  }
}

/** The tray's lid: light from the upper left. */
export function paintGlass(c: Context, w: number, h: number): void {
  Kit.roundRect(c, 4, 4, w - 8, h - 8, 0.2 * h);
  // The stops at 0.16 and 0.17 almost coincide, so the light jumps from 0.1 to 0.2 there and gives
  // the reflection a sharp slanting edge. The lid is drawn from the origin; the caller has to
  // place it.
  c.fillStyle = withStops(c.createLinearGradient(0, 0, 0.5 * w, 1.4 * h), {
    0: 'rgba(255,255,255,0.26)',
    0.16: 'rgba(255,255,255,0.1)',
    0.17: 'rgba(255,255,255,0.2)',
    0.34: 'rgba(255,255,255,0)',
  });
  c.fill();
  c.fillStyle = 'rgba(255,255,255,0.4)';
  c.fillRect(0.2 * h, 4, w - 0.4 * h, 1.5);
}

/** What lies on the table, for one heap. */
export function paintSetting(c: Context, layout: Layout): void {
  // The cloth goes first, as the tray lies on it.
  paintCloth(c, layout.cloth, layout.size);
  paintTray(c, layout);
}
