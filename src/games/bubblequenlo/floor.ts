// The wooden lane with its rails and the name board at its far end, and what is on it.

import { downward, type Stops, withStops } from '../base/gradients.ts';
import { copies, copy, picture, pictures } from '../base/pictures.ts';
import { softLight } from '../shared/paint/glints.ts';
import { outlined } from '../shared/paint/pills.ts';
import { drawBall, putBall, putStar } from './balls.ts';
import { BOMB, marbles, pointOf, RAINBOW, ROCKET, WIDE } from './grid.ts';
import { type Lane, onScreen, RADIUS } from './lane.ts';
import { colourOf, POP_S, type Round, type RoundPlay } from './round.ts';

type Context = CanvasRenderingContext2D;

const PLANKS = 6;
/**
 * One for each plank; woodOf reads them by plank number, so there must be no fewer than PLANKS.
 */
const TONES = [0, -0.07, 0.05, -0.03, 0.07, -0.09] as const;
const MAPLE = '#c98a4b';
const FAR = -0.7;
const RAIL = 0.8;
const LAP = 0.05;

/**
 * Lays the path of a rectangle given in lane units. Just the four corners go through onScreen, and
 * straight lines join them; filling or stroking is left to the caller.
 */
function strip(c: Context, lane: Lane, left: number, right: number, far: number, near: number): void {
  c.beginPath();
  for (const [x, y] of [
    [left, far],
    [right, far],
    [right, near],
    [left, near],
  ] as const) {
    const at = onScreen(lane, { x, y });
    c.lineTo(at.x, at.y);
  }
  c.closePath();
}

const kept = pictures(2 * PLANKS);

/**
 * A plank's colours from the far end, which lies in the dusk, to the window's foot. They are a pattern: a gradient over
 * so much of the window takes several times as long.
 */
function woodOf(c: Context, { top, H }: Lane, plank: number): CanvasPattern {
  const { shade } = Kit;
  const tone = TONES[plank]!;
  // Painted one over the other: the solid maple first, then the violet dusk, which is densest at
  // the far end.
  const layers: readonly Stops[] = [
    { 0: shade(MAPLE, tone - 0.5), 0.5: shade(MAPLE, tone - 0.12), 1: shade(MAPLE, tone + 0.08) },
    { 0: 'rgba(34,8,70,0.62)', 0.45: 'rgba(34,8,70,0.16)', 1: 'rgba(34,8,70,0.05)' },
  ];
  const colours = kept.get(`wood ${plank}`, 8, H, (p) => {
    for (const stops of layers) {
      p.fillStyle = downward(p, top, H, stops);
      p.fillRect(0, 0, 8, H);
    }
  });
  const wood = c.createPattern(colours, 'repeat-x')!;
  // The picture may hold more pixels than the 8 units asked for. If it is 16 wide, the scale of
  // 0.5 brings it back to 8, and its height to H; without this the colours would not end at the
  // window's foot.
  const scale = 8 / colours.width;
  wood.setTransform({ a: scale, d: scale });
  return wood;
}

/** The light in which the player stands. */
function drawPool(c: Context, { cx, base, unit }: Lane): void {
  const r = 0.5 * unit * WIDE;
  const pool = kept.get('pool', 2 * r, 2 * r, (p) => {
    p.fillStyle = withStops(p.createRadialGradient(r, r, 0, r, r, r), {
      0: 'rgba(255,214,150,0.4)',
      1: 'rgba(255,200,130,0)',
    });
    p.fillRect(0, 0, 2 * r, 2 * r);
  });
  copy(c, pool, cx - r, base - r);
}

function paintLane(c: Context, lane: Lane): void {
  const near = lane.depth + 8;
  // The rails reach under the planks, so that nothing shines through between them.
  c.fillStyle = downward(c, lane.top, lane.H, { 0: '#26110f', 1: '#6a3a22' });
  for (const [left, right] of [
    [-RAIL, LAP],
    [WIDE - LAP, WIDE + RAIL],
  ] as const) {
    strip(c, lane, left, right, FAR, near);
    c.fill();
  }
  strip(c, lane, -RAIL, WIDE + RAIL, FAR, near);
  c.lineWidth = 2;
  c.strokeStyle = 'rgba(255,214,170,0.4)';
  c.stroke();
  const w = WIDE / PLANKS;
  for (let plank = 0; plank < PLANKS; plank += 1) {
    // A plank runs LAP under the next, which is painted over it, so no gap opens at the seam. The
    // last has no neighbour and stops at WIDE.
    strip(c, lane, plank * w, Math.min(WIDE, (plank + 1) * w + LAP), FAR, near);
    c.fillStyle = woodOf(c, lane, plank);
    c.fill();
  }
  c.lineCap = 'butt';
  for (let plank = 0; plank < PLANKS; plank += 1) {
    // Seams, grain, and the joints that show how the lane rolls by.
    for (let line = 0; line < 7; line += 1) {
      const x = plank * w + (line * w) / 7 + (line ? 0.1 * Math.sin(5 * plank + line) : 0);
      const [a, b] = [onScreen(lane, { x, y: FAR }), onScreen(lane, { x, y: near })];
      c.beginPath();
      c.moveTo(a.x, a.y);
      c.lineTo(b.x, b.y);
      c.lineWidth = line ? 1.2 : 2.4;
      c.strokeStyle = line ? 'rgba(70,30,8,0.2)' : 'rgba(50,18,4,0.6)';
      c.stroke();
    }
    // The first joints lie at 3, 15, 10.2, 5.4, 17.4 and 12.6, so that they do not line up across
    // the planks; more follow every 11 units.
    for (let y = 3 + 2.4 * ((plank * 5) % 7); y < near; y += 11) {
      const [a, b] = [onScreen(lane, { x: plank * w, y }), onScreen(lane, { x: (plank + 1) * w, y })];
      c.beginPath();
      c.moveTo(a.x, a.y);
      c.lineTo(b.x, b.y);
      c.lineWidth = 1 + 2 * a.scale;
      c.strokeStyle = 'rgba(50,18,4,0.55)';
      c.stroke();
    }
  }
  drawPool(c, lane);
  for (const [left, right] of [
    [0, 0.45],
    [WIDE - 0.45, WIDE],
  ] as const) {
    strip(c, lane, left, right, FAR, near);
    c.fillStyle = 'rgba(24,6,30,0.3)';
    c.fill();
  }
  const [a, b] = [onScreen(lane, { x: -RAIL, y: FAR }), onScreen(lane, { x: WIDE + RAIL, y: FAR })];
  const high = 1.3 * lane.unit * a.scale;
  Kit.roundRect(c, a.x, a.y - high, b.x - a.x, high, Math.min(10, 0.3 * high));
  c.fillStyle = downward(c, a.y - high, a.y, { 0: '#4a1c86', 1: '#1e0a48' });
  c.fill();
  c.lineWidth = 2.5;
  c.strokeStyle = 'rgba(255,79,154,0.85)';
  c.stroke();
  const look = { top: '#ffffff', bottom: '#ffb3d6', room: 0.9 * (b.x - a.x) };
  // In steps, so that it is copied while the lane rolls by.
  const size = Math.max(10, Math.round(1.16 * high) / 2);
  outlined(c, 'BUBBLE QUENLO', lane.cx, a.y - 0.48 * high, size, look);
}

let painted: { key: string; made: HTMLCanvasElement } | undefined;

/** While the lane rolls by it is painted anew; at rest it is a picture. */
export function drawFloor(c: Context, lane: Lane, isRolling: boolean): void {
  if (isRolling) {
    paintLane(c, lane);
    return;
  }
  // One picture is held at a time, and a new size or depth replaces it. Depths that agree to three
  // places count as the same.
  const key = `${lane.W} ${lane.H} ${lane.depth.toFixed(3)}`;
  if (painted?.key !== key) {
    painted = { key, made: picture(lane.W, lane.H, (p) => paintLane(p, lane)) };
  }
  copy(c, painted.made, 0, 0);
}

export function drawMarbles(c: Context, lane: Lane, round: Round, t: number): void {
  const size = RADIUS * lane.unit;
  // The marbles at rest are put in one batch. Stars are put on their own rather than by putBall's
  // last argument, since their size swings by 8 %, with row and column shifting the phase so that
  // they do not all pulse together.
  copies(c, (put) => {
    for (const { row, column, marble } of marbles(round.grid)) {
      const { x, y, scale } = onScreen(lane, pointOf({ row, column }));
      putBall(put, marble.kind, x, y, size * scale);
      if (marble.star) putStar(put, x, y, size * scale * (1 + 0.08 * Math.sin(4 * t + row + column)));
    }
  });
  for (const pop of round.pops) {
    const { x, y, scale } = onScreen(lane, pop);
    // An age below 0 counts as 0, which shows the marble whole and without a ring. Halfway, at
    // 0.5, it is 1.15 times its size at an alpha of 0.65, and the ring is at 1.6 radii.
    const k = Kit.clamp(pop.age / POP_S, 0, 1);
    const r = size * scale;
    c.globalAlpha = 1 - 0.7 * k;
    drawBall(c, pop.kind, x, y, r * (1 + 0.3 * k), pop.star);
    c.globalAlpha = 0.8 * (1 - k);
    if (k > 0) {
      c.beginPath();
      c.arc(x, y, r * (1 + 1.2 * k), 0, 2 * Math.PI);
      c.lineWidth = 0.3 * r * (1 - k) + 1;
      c.strokeStyle = colourOf(pop.kind);
      c.stroke();
    }
    c.globalAlpha = 1;
  }
  for (const ball of round.rolling) {
    const { x, y, scale } = onScreen(lane, ball);
    drawBall(c, ball.kind, x, y, size * scale, ball.star);
  }
}

const TINTS: Readonly<Record<number, string>> = {
  [ROCKET]: '#ff6a3d',
  [BOMB]: '#ffb21f',
  [RAINBOW]: '#ffffff',
};

/** Dots that march along the marble's way, and a ring where it will lie. */
export function drawAim(c: Context, lane: Lane, play: RoundPlay, t: number): void {
  const { round } = play;
  if (round.flying || round.outcome) return;
  const { path, cell } = play.preview();
  const kind = play.readyKind();
  const colour = TINTS[kind] ?? colourOf(kind);
  // The way along the path to the next dot. It starts 1.3 units out and grows by 1.8 for each 1 of
  // t, wrapping at the spacing of 0.62: by then a dot has reached the place of the one ahead, so
  // the march has no jump.
  let next = 1.3 + ((1.8 * t) % 0.62);
  let count = 0;
  c.save();
  c.globalCompositeOperation = 'lighter';
  for (const [place, to] of path.points.entries()) {
    const from = path.points[place - 1];
    if (!from) continue;
    const long = Math.hypot(to.x - from.x, to.y - from.y);
    for (; next < long; next += 0.62, count += 1) {
      const k = next / long;
      const at = onScreen(lane, { x: Kit.lerp(from.x, to.x, k), y: Kit.lerp(from.y, to.y, k) });
      // Dots fade as the count grows and stay at 0.25 from a count of 30 on.
      c.globalAlpha = Math.max(0.25, 1 - 0.025 * count);
      softLight(c, colour, at.x, at.y, 5.6 * Math.max(1.5, 0.11 * lane.unit * at.scale));
    }
    // Carries the spacing round the bend: on a stretch of 5 units, dots from 1.3 on end with next
    // at 5.02, so the first on the following stretch is 0.02 in.
    next -= long;
  }
  c.restore();
  // With no cell to rest in there are dots but no ring.
  if (!cell) return;
  const at = onScreen(lane, pointOf(cell));
  const r = 0.5 * lane.unit * at.scale * (1 + 0.06 * Math.sin(6 * t));
  for (const [width, ink] of [
    [8, Kit.rgba(colour, 0.4)],
    [3, '#ffffff'],
  ] as const) {
    c.beginPath();
    c.arc(at.x, at.y, r, 0, 2 * Math.PI);
    c.lineWidth = width;
    c.strokeStyle = ink;
    c.stroke();
  }
}

export function drawFlying(c: Context, lane: Lane, { flying }: Round): void {
  if (!flying) return;
  const colour = colourOf(flying.kind);
  for (const [place, point] of flying.trail.entries()) {
    // Later points of the trail are stronger and wider: in a trail of 10, number 0 is invisible
    // and number 5 has an alpha of 0.25.
    const share = place / flying.trail.length;
    const { x, y, scale } = onScreen(lane, point);
    c.globalAlpha = 0.5 * share;
    softLight(c, colour, x, y, 1.2 * lane.unit * scale * (0.4 + 0.6 * share));
  }
  c.globalAlpha = 1;
  const { x, y, scale } = onScreen(lane, flying);
  drawBall(c, flying.kind, x, y, RADIUS * lane.unit * scale);
}
