// What stands beside the road and lies on it: palms, street lamps and coins; smoke and flames.

import { downward, sideways, withStops } from '../base/gradients.ts';
import { castShadow } from '../base/pictures.ts';
import { starPath } from '../shared/paint/glints.ts';
import { type Thing, thing } from './sized.ts';

/**
 * Paints the roadside pictures in fixed coordinates, once for each call of paintScenery. That
 * function hands a size, an anchor point and a painter to thing(), which runs the painter, keeps
 * smaller copies and adds the result to the list that paintAhead walks. The painters' numbers are
 * tied to the sizes given there, so the two must change together. Kit isn't imported, so it has to
 * exist as a global before the painters run.
 */
type Context = CanvasRenderingContext2D;

/** Where the trunk's middle is, so far up from its foot to its top. */
const trunkAt = (up: number) => ({ x: 160 - 26 * up + 52 * up * up, y: 460 - 0.78 * 460 * up });

/** A leaf with its fingers hanging down. */
function frond(c: Context, x: number, y: number, reach: number, rise: number, fall: number): void {
  // The quadratic curve of the leaf's rib, with (x + reach / 2, y − rise) as its control point.
  // The stroke further down draws the same curve, so a change to one must be made to both.
  const at = (t: number) => {
    const u = 1 - t;
    return {
      x: x + 2 * u * t * 0.5 * reach + t * t * reach,
      y: y - 2 * u * t * rise + t * t * fall,
    };
  };
  const side = Math.sign(reach);
  c.beginPath();
  for (let finger = 1; finger <= 22; finger += 1) {
    const t = finger / 22;
    // Neighbouring fingers are 1/22 ≈ 0.045 apart, but each base reaches back 0.055, so they
    // overlap and leave no gaps along the rib.
    const [from, to] = [at(t - 0.055), at(t)];
    // Fingers are longest before the middle and short at the tip: 46 where t is 0.425, about 6
    // where t is 1.
    const long = 46 * Math.sin(Math.PI * Math.min(0.96, 0.16 + 0.8 * t));
    c.moveTo(from.x, from.y - 1.5);
    c.lineTo(to.x, to.y);
    c.lineTo(to.x + side * (6 + 14 * t), to.y + long);
    c.closePath();
  }
  c.fillStyle = downward(c, y - rise, y + fall + 40, { 0: '#1d5a63', 0.4: '#123f4c', 1: '#0a2233' });
  c.fill();
  c.beginPath();
  c.moveTo(x, y);
  c.quadraticCurveTo(x + 0.5 * reach, y - rise, x + reach, y + fall);
  c.lineWidth = 4;
  c.strokeStyle = '#0d2f3b';
  c.stroke();
  c.lineWidth = 1.8;
  c.strokeStyle = 'rgba(255,178,140,0.75)';
  c.translate(0, -2);
  c.stroke();
  c.translate(0, 2);
}

/**
 * The trunk starts at (160, 460), which is the foot that paintScenery gives, and ends at about
 * (186, 101), where the leaves are attached.
 */
function paintPalm(c: Context): void {
  for (let ring = 0; ring < 22; ring += 1) {
    const up = ring / 21;
    const { x, y } = trunkAt(up);
    const half = 15 - 7 * up;
    // Rings lie about 17 apart and are 22 high, so each covers the joint with the one below. The
    // half width shrinks from 15 to 8.
    Kit.roundRect(c, x - half, y - 17, 2 * half, 22, 5);
    const tone = ring % 2 ? '#3b1c40' : '#2b1233';
    c.fillStyle = sideways(c, x - half, x + half, { 0: '#170820', 0.6: tone, 1: Kit.shade(tone, 0.25) });
    c.fill();
    c.fillStyle = 'rgba(255,160,130,0.35)';
    c.fillRect(x + half - 3, y - 13, 2.5, 13);
  }
  // Grass hides where it grows out of the ground.
  c.fillStyle = '#1b1030';
  for (let blade = -7; blade <= 7; blade += 1) {
    const lean = 5 * blade;
    c.beginPath();
    c.moveTo(160 + 3 * blade - 5, 460);
    c.lineTo(160 + 3 * blade + 5, 460);
    // The remainder keeps its sign: odd blades on the right stand 5 higher and odd ones on the
    // left 5 lower, which makes the tuft uneven.
    c.lineTo(160 + 3 * blade + lean, 460 - 26 + Math.abs(blade) * 1.6 - 5 * (blade % 2));
    c.fill();
  }
  const { x, y } = trunkAt(1);
  // A negative fall ends the leaf above the crown. Later leaves cover earlier ones.
  for (const [reach, rise, fall] of [
    [-104, 12, 92],
    [104, 10, 96],
    [-142, 52, 44],
    [132, 54, 48],
    [-108, 84, -8],
    [98, 88, -2],
    [30, 104, -46],
  ] as const)
    frond(c, x, y, reach, rise, fall);
  // The nuts come after the leaves and hide the point where these meet.
  for (const [dx, dy] of [
    [-10, 7],
    [9, 9],
    [0, 15],
  ] as const) {
    c.beginPath();
    c.arc(x + dx, y + dy, 9, 0, 2 * Math.PI);
    c.fillStyle = withStops(c.createRadialGradient(x + dx - 3, y + dy - 4, 1, x + dx, y + dy, 9), {
      0: '#a8603f',
      1: '#2a0f1f',
    });
    c.fill();
  }
}

/** On the left of the road; its mirror image stands on the right. */
function paintLamp(c: Context): void {
  const [x, y] = [213, 46];
  // Its light in the evening air.
  c.save();
  c.translate(x, y);
  // Stretches the round glow to a tall one. The rectangle begins at the lamp's height, so no light
  // is painted above it.
  c.scale(1, 3.2);
  c.fillStyle = withStops(c.createRadialGradient(0, 0, 0, 0, 6, 46), {
    0: 'rgba(255,214,140,0.5)',
    0.4: 'rgba(255,190,110,0.17)',
    1: 'rgba(255,170,90,0)',
  });
  c.fillRect(-47, 0, 94, 60);
  c.restore();
  c.fillStyle = sideways(c, 20, 32, { 0: '#140a22', 0.45: '#5b4170', 1: '#1a0d2a' });
  // The post's middle is at 26, a tenth of the picture's width, which is the foot's share in
  // paintScenery.
  c.fill(new Path2D('M20 34H32V384L38 420H14L20 384Z'));
  c.lineCap = 'round';
  for (const [wide, tone] of [
    [9, '#1a0d2a'],
    [3, '#7a5a8c'],
  ] as const) {
    c.lineWidth = wide;
    c.strokeStyle = tone;
    c.stroke(new Path2D('M26 62C30 26 84 16 190 34'));
  }
  c.fillStyle = downward(c, 26, 46, { 0: '#6d5580', 1: '#1b0e2c' });
  c.fill(new Path2D('M176 36Q182 26 206 28Q242 32 246 44H176Z'));
  castShadow(c, '#ffc46b', 26);
  Kit.roundRect(c, 184, 42, 58, 9, 4.5);
  c.fillStyle = '#fff3cf';
  c.fill();
  // The second fill lays the shadow down again, which makes the glow stronger.
  c.fill();
  c.shadowColor = 'transparent';
}

/** A coin on its way round its upright axis, from 0 to 1 for half a turn. */
function paintCoin(c: Context, turn: number): void {
  const [cos, sin] = [Math.cos(Math.PI * turn), Math.sin(Math.PI * turn)];
  // Edge-on, at a turn of 0.5, the cosine is practically 0; the lower limit keeps a thin sliver
  // visible.
  const flat = Math.max(0.06, Math.abs(cos));
  const thick = 13 * sin;
  const side = cos < 0 ? -1 : 1;
  const disc = (x: number, r: number) => {
    c.beginPath();
    c.ellipse(x, 64, r * flat, r, 0, 0, 2 * Math.PI);
  };
  // Its edge, as far as it shows.
  for (let layer = 0; layer <= 12; layer += 1) {
    // Thirteen discs side by side make the edge. The last one lies exactly where the face is
    // painted afterwards: 57.5 for a turn of 0.5.
    disc(64 + side * thick * (0.5 - layer / 12), 58);
    c.fillStyle = layer % 2 ? '#b06a08' : '#8f5206';
    c.fill();
  }
  const x = 64 - (side * thick) / 2;
  disc(x, 58);
  c.fillStyle = downward(c, 6, 122, { 0: '#fff6b8', 0.3: '#ffd84a', 0.7: '#f5a81c', 1: '#c97708' });
  c.fill();
  c.lineWidth = 4;
  c.strokeStyle = '#c27a0c';
  c.stroke();
  disc(x, 44);
  c.lineWidth = 3;
  c.strokeStyle = 'rgba(176,104,8,0.75)';
  c.stroke();
  c.save();
  c.translate(x, 66);
  // Squeezes the star as much as the discs, so that it turns with the face.
  c.scale(flat, 1);
  starPath(c, 0, 2, 5, 32, 14);
  c.fillStyle = 'rgba(150,84,4,0.6)';
  c.fill();
  starPath(c, 0, 0, 5, 32, 14);
  c.fillStyle = '#fff8d6';
  c.fill();
  c.restore();
}

function paintFlame(c: Context): void {
  c.fillStyle = downward(c, 0, 128, {
    0: '#ffffff',
    0.18: '#d6fbff',
    0.42: 'rgba(60,220,255,0.95)',
    0.7: 'rgba(255,60,200,0.75)',
    1: 'rgba(255,60,200,0)',
  });
  c.fill(new Path2D('M14 0H50C66 34 60 62 32 128C4 62 -2 34 14 0Z'));
}

/**
 * Steps run from 0 to 0.9. A full half turn would look the same as step 0, so it is left out and
 * the sequence can repeat.
 */
const COIN_STEPS = 10;
/** What stands nearer than this has nearly faded out, and grows no more. */
export const NEAR = 6;

export interface Scenery {
  palm: Thing;
  lampL: Thing;
  lampR: Thing;
  /** Half a turn, in steps. */
  coins: readonly Thing[];
  puff: Thing;
  flame: Thing;
}

/**
 * A widest of 0 keeps the flame out of the stepped copies: place() then scales it directly, and
 * paintAhead finds no level to paint.
 */
export const paintScenery = (): Scenery => ({
  palm: thing({ w: 320, h: 460, foot: [0.5, 1], widest: 1.5 / NEAR }, paintPalm),
  lampL: thing({ w: 260, h: 420, foot: [0.1, 1], widest: 1 / NEAR }, paintLamp),
  lampR: thing({ w: 260, h: 420, foot: [0.9, 1], widest: 1 / NEAR }, (c) => {
    // Mirrors about the picture's middle: the post at 26 comes to 234, which is 0.9 of the width
    // and so matches the foot.
    c.translate(260, 0);
    c.scale(-1, 1);
    paintLamp(c);
  }),
  coins: Array.from({ length: COIN_STEPS }, (_, step) =>
    thing({ w: 128, h: 128, foot: [0.5, 0.5], widest: 0.3 / 3 }, (c) => paintCoin(c, step / COIN_STEPS)),
  ),
  puff: thing({ w: 64, h: 64, foot: [0.5, 0.5], widest: 0.12 }, (c) => {
    c.fillStyle = withStops(c.createRadialGradient(32, 32, 0, 32, 32, 32), {
      0: 'rgba(176,164,196,0.62)',
      0.5: 'rgba(150,138,176,0.34)',
      1: 'rgba(130,118,160,0)',
    });
    // The gradient is transparent at the square's edge, so no corners show.
    c.fillRect(0, 0, 64, 64);
  }),
  flame: thing({ w: 64, h: 128, foot: [0.5, 0], widest: 0 }, paintFlame),
});
