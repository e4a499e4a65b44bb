// What moves in the town: vehicles in the car park, on the road and at the stops, the queue, and those who walk over.
import { wallNow } from '../base/clock.ts';
import { goldRing } from '../shared/paint/highlight.ts';
import { smoke } from './effects.ts';
import { type Layout, queuePlace } from './layout.ts';
import { drawPerson } from './people.ts';
import type { Round } from './round.ts';
import { occupancy, WAYS, wayOut } from './rules.ts';
import { type Figure, FULL_S, SHAKE_S, WALK_S } from './show.ts';
import { drawVehicle } from './vehicles.ts';

/**
 * Draws one frame of the moving things from the state of the round and changes nothing in that
 * round. Painting goes from the ground up: the way of the highlighted vehicle, then the vehicles
 * layer by layer, then the queue, then whoever is walking over, so later parts cover earlier ones.
 * Two times are in play: `t`, handed in, drives the endless swaying and hopping, while `wallNow()`
 * is compared with the moments stored in the figures and walkers to see how far a shake, jolt or
 * walk has come.
 */
type Context = CanvasRenderingContext2D;

/** In the order in which they are drawn. */
const LAYERS: readonly (readonly Figure['state'][])[] = [
  ['lot', 'bump'],
  ['stop', 'full'],
  ['drive', 'leave'],
];
const JOLT_S = 0.28;

/** The way that the highlighted vehicle would take, as far as it gets. */
function drawWay(c: Context, { c: cell, lot }: Layout, { lv, state }: Round, v: number, t: number): void {
  const { dir, r, c: column } = lv.vs[v]!;
  const { clear, free } = wayOut(lv, occupancy(lv, state.inLot), v);
  const [down, right] = WAYS[dir];
  const [x, y] = [lot.x + (column + 0.5) * cell, lot.y + (r + 0.5) * cell];
  // Measured from the middle of the vehicle's own cell. With cells of 40 px and 3 free ones, a
  // clear way ends 156 px out and a blocked one 140 px out, in the middle of the last free cell.
  const end = (free + (clear ? 0.9 : 0.5)) * cell;
  c.save();
  c.beginPath();
  c.moveTo(x + 0.45 * cell * right, y + 0.45 * cell * down);
  c.lineTo(x + end * right, y + end * down);
  c.lineCap = 'round';
  c.setLineDash([0.12 * cell, 0.16 * cell]);
  // The offset falls as time goes on, which makes the dashes run away from the vehicle.
  c.lineDashOffset = -1.2 * cell * t;
  // The path stays current after a stroke, so the same line is drawn twice: a wide, faint glow
  // first, the bright core on top.
  for (const [width, ink] of [
    [0.24, clear ? 'rgba(90,255,160,0.35)' : 'rgba(255,70,100,0.4)'],
    [0.11, clear ? '#c4ffd8' : '#ff8c9c'],
  ] as const) {
    c.lineWidth = width * cell;
    c.strokeStyle = ink;
    c.stroke();
  }
  c.restore();
}

function drawFocus(c: Context, { c: cell }: Layout, { x, y, a }: Figure, len: number, t: number): void {
  const [long, across] = [(len - 0.16) * cell + 12, 0.76 * cell + 12];
  // The ring is never rotated. Its sides are swapped instead when the vehicle points up or down.
  const [w, h] = Math.abs(Math.sin(a)) > 0.5 ? [across, long] : [long, across];
  goldRing(c, { x: x - w / 2, y: y - h / 2, w, h }, 0.26 * cell, t);
}

/** It swells when it is full, and dips a little whenever somebody gets on. */
function sizeOf({ state, t, joltedAt }: Figure, wall: number): number {
  // Half a sine wave: 1 at the start, 1.1 halfway, 1 again at the end. The cap on the time holds
  // it at 1 afterwards, where the sine would otherwise swing on below zero.
  if (state === 'full') return 1 + 0.1 * Math.sin(Math.min(1, t / FULL_S) * Math.PI);
  const age = wall - joltedAt;
  return state === 'stop' && age < JOLT_S ? 1 - 0.045 * Math.sin((Math.PI * age) / JOLT_S) : 1;
}

function drawVehicles(c: Context, layout: Layout, round: Round, focused: number, t: number): void {
  const { c: cell } = layout;
  const wall = wallNow();
  for (const layer of LAYERS) {
    // The index is shared: figure `v` belongs to vehicle `v` of the level.
    for (const [v, figure] of round.show.figures.entries()) {
      if (!layer.includes(figure.state)) continue;
      const vehicle = round.lv.vs[v]!;
      // Compares the array itself, not its contents, which works because the loop hands out the
      // very elements of `LAYERS`.
      const isParked = layer === LAYERS[0];
      const since = wall - figure.shakenAt;
      // A quick sideways tremble that fades evenly to nothing at `SHAKE_S`, so the vehicle ends
      // exactly on its place without a jump.
      const off = since < SHAKE_S ? 0.06 * cell * Math.sin(70 * since) * (1 - since / SHAKE_S) : 0;
      const at = { x: figure.x + off, y: figure.y, a: figure.a };
      const isFocused = v === focused && figure.state === 'lot';
      if (isFocused) drawFocus(c, layout, figure, vehicle.len, t);
      // The highlighted size sways between 1.035 and 1.065 and so never equals 1, which sends it
      // down the branch of `drawVehicle` that scales in the frame.
      const size = isFocused ? 1.05 + 0.015 * Math.sin(5 * t) : sizeOf(figure, wall);
      drawVehicle(c, vehicle, at, cell, isParked ? 'arrow' : figure.filled, size);
    }
    // After the standing vehicles and before the driving ones, so that smoke covers the former and
    // passes beneath the latter.
    if (layer.includes('stop')) smoke.draw(c);
  }
}

/** Light at the feet of whoever gets on next, and an arrow above: the colour to be served. */
function drawFirst(c: Context, x: number, y: number, cell: number, t: number): void {
  const [foot, top] = [y + 0.36 * cell, y - 0.62 * cell + 0.05 * cell * Math.sin(5 * t)];
  c.beginPath();
  c.ellipse(x, foot, 0.34 * cell, 0.13 * cell, 0, 0, 2 * Math.PI);
  c.fillStyle = 'rgba(255,224,102,0.55)';
  c.fill();
  c.lineWidth = 0.045 * cell;
  c.strokeStyle = '#ffe066';
  c.stroke();
  c.beginPath();
  c.moveTo(x - 0.17 * cell, top - 0.2 * cell);
  c.lineTo(x + 0.17 * cell, top - 0.2 * cell);
  c.lineTo(x, top + 0.04 * cell);
  c.closePath();
  c.fillStyle = '#ffe066';
  c.fill();
  c.strokeStyle = 'rgba(60,30,0,0.8)';
  c.stroke();
}

function drawQueue(c: Context, layout: Layout, { lv, show }: Round, t: number): void {
  const { c: cell, stops, stopW, queueY, font } = layout;
  const end = stops.at(-1)! + stopW / 2;
  const shown: number[] = [];
  for (let who = show.front; who < lv.queue.length; who += 1) {
    // Keeps the last 0.9 cells free for the badge with the number of those who do not fit.
    if (queuePlace(layout, who - show.slid).x > end - 0.9 * cell) break;
    shown.push(who);
  }
  // Counts on `shown` being an unbroken run from the front. With 40 in the queue, the front at 12
  // and 9 shown, the badge reads +19.
  const hidden = lv.queue.length - show.front - shown.length;
  // From the back, so that each stands before the one behind.
  for (const who of shown.reverse()) {
    const place = who - show.front;
    // The first one hops high and without a pause. The others make small hops with rests between,
    // each 0.9 out of step with the neighbour, so that a wave runs along the queue.
    const hop = place ? Math.max(0, Math.sin(3 * t + 0.9 * place)) * 0.25 : Math.abs(Math.sin(6 * t));
    // The place counts from `slid`, not from `front`, so the drawn position can differ from the
    // rank that decides who is first.
    const { x } = queuePlace(layout, who - show.slid);
    if (!place) drawFirst(c, x, queueY, cell, t);
    drawPerson(c, lv.queue[who]!, who, x, queueY + 0.36 * cell, cell, hop);
  }
  if (!hidden) return;
  const [w, h, x] = [0.96 * cell, 0.6 * cell, end - 0.45 * cell];
  Kit.roundRect(c, x - w / 2, queueY - h / 2, w, h, h / 2);
  c.fillStyle = 'rgba(16,42,30,0.9)';
  c.fill();
  c.font = `700 ${Math.min(1.05 * font, 0.44 * cell)}px ${Kit.FONT}`;
  c.textAlign = 'center';
  c.textBaseline = 'middle';
  c.fillStyle = '#ffffff';
  c.fillText(`+${hidden}`, x, queueY + 2);
}

function drawWalkers(c: Context, { c: cell }: Layout, { show }: Round): void {
  const wall = wallNow();
  for (const { v, colour, who, from, since } of show.walkers) {
    // The goal is read afresh in each frame, so a walker still arrives if the vehicle has moved
    // meanwhile.
    const { x, y } = show.figures[v]!;
    const k = Kit.clamp((wall - since) / WALK_S, 0, 1);
    const e = Kit.ease.inOut(k);
    const lift = 0.6 * cell * Math.sin(Math.PI * k);
    const size = 1 - 0.5 * k;
    c.save();
    // The origin is moved to the feet before scaling, so the person shrinks towards that point.
    // The 0.36 cells match the height at which `drawQueue` sets the feet.
    c.translate(Kit.lerp(from.x, x, e), Kit.lerp(from.y + 0.36 * cell, y + 0.2 * cell, e) - lift);
    c.scale(size, size);
    drawPerson(c, colour, who, 0, 0, cell, Math.sin(Math.PI * k));
    c.restore();
  }
}

/** `focused` is the vehicle that the highlight is on, or −1. */
export function drawStreet(c: Context, layout: Layout, round: Round, focused: number, t: number): void {
  // With −1 there is no such figure, and the optional access skips the way.
  if (round.show.figures[focused]?.state === 'lot') drawWay(c, layout, round, focused, t);
  drawVehicles(c, layout, round, focused, t);
  drawQueue(c, layout, round, t);
  drawWalkers(c, layout, round);
}
