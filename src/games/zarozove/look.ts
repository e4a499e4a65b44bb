// The game over its wall: what to aim at, the swinging lines, and darts in the board and in the air.
import { withStops } from '../base/gradients.ts';
import { write } from '../shared/paint/texts.ts';
import { drawStuck } from './darts.ts';
import type { Layout } from './layout.ts';
import type { Match } from './match.ts';
import { ORDER, type Plan, R_D0, R_D1, R_EDGE, R_OUTER, R_T0, R_T1, SKILLS, scoreAt } from './rules.ts';

type Context = CanvasRenderingContext2D;

const YELLOW = '#ffe36b';
/**
 * A twentieth of the circle in radians, 18 degrees: one number's wedge.
 */
const SECTOR = Math.PI / 10;

/** Begins a new path: what a good player aims at. */
function segPath(c: Context, { cx, cy, k }: Layout, { n, ring }: Plan): void {
  c.beginPath();
  if (n === 25) {
    c.arc(cx, cy, R_OUTER * k, 0, 2 * Math.PI);
    return;
  }
  // A single lights its whole wedge, from the outer bull to the outer edge of the doubles, with
  // the treble and double beds inside it.
  const [from, to] = ring === 'T' ? [R_T0, R_T1] : ring === 'D' ? [R_D0, R_D1] : [R_OUTER, R_D1];
  // Canvas angles start at the right while ORDER starts at the top, hence the quarter turn taken
  // off. The 6 has index 5: 5 × 18 − 90 = 0 degrees, straight to the right.
  const middle = ORDER.indexOf(n) * SECTOR - Math.PI / 2;
  c.arc(cx, cy, to * k, middle - SECTOR / 2, middle + SECTOR / 2);
  // The inner arc runs backwards, so that the outline goes round the bed instead of crossing
  // itself.
  c.arc(cx, cy, from * k, middle + SECTOR / 2, middle - SECTOR / 2, true);
  c.closePath();
}

/** The hand trembles on the screen only. */
const tremor = (wobble: number, t: number, j: number) =>
  0.5 * wobble * (Math.sin(7.3 * t + j) + 0.6 * Math.sin(4.1 * t + 2.3 * j));

/** A line across the board with an arrowhead beyond each end. */
function aimingLine(c: Context, { cx, cy, R, u }: Layout, at: number, isUpright: boolean, colour: string) {
  const reach = 1.05 * R;
  c.save();
  c.translate(cx, cy);
  // After this quarter turn the line's own x axis points down the screen, so a positive `at` lies
  // below the middle, just as y does in the rules.
  if (!isUpright) c.rotate(Math.PI / 2);
  c.beginPath();
  c.moveTo(at, -reach);
  c.lineTo(at, reach);
  // One path is stroked three times, widest and faintest first, or the glow would cover the white
  // core.
  for (const [wide, style] of [
    [18, Kit.rgba(colour, 0.22)],
    [10, Kit.rgba(colour, 0.5)],
    [4, '#ffffff'],
  ] as const) {
    c.lineWidth = wide;
    c.strokeStyle = style;
    c.stroke();
  }
  c.fillStyle = '#fff';
  for (const side of [-1, 1]) {
    const tip = side * (reach + 0.06 * u);
    c.beginPath();
    c.moveTo(at, tip);
    c.lineTo(at - 0.24 * u, tip + side * 0.42 * u);
    c.lineTo(at + 0.24 * u, tip + side * 0.42 * u);
    c.fill();
  }
  c.restore();
}

/**
 * While x is being chosen only the upright line shows. After that x stays as a dashed line, the
 * level line swings, and a ring marks where they cross.
 */
function drawAim(c: Context, layout: Layout, play: Match, t: number): void {
  const { match, swingVal } = play;
  const { cx, cy, R, k, u } = layout;
  const { player } = play.seat();
  const { wobble } = SKILLS[match.skill]!;
  const isX = match.phase === 'aimX';
  // The tremor goes into the drawn position alone: match.aimX stays as it was locked, and lockY
  // draws its own random tremble for the throw.
  const x = (isX ? swingVal() : match.aimX) + tremor(wobble, t, 1);
  if (isX) {
    aimingLine(c, layout, x * k, true, player.colour);
    return;
  }
  const y = swingVal() + tremor(wobble, t, 2);
  c.beginPath();
  c.setLineDash([12, 8]);
  c.moveTo(cx + x * k, cy - 1.05 * R);
  c.lineTo(cx + x * k, cy + 1.05 * R);
  c.lineWidth = 3;
  c.strokeStyle = Kit.rgba(Kit.shade(player.colour, 0.3), 0.95);
  c.stroke();
  // Dashes stay set on the context, so without this the aiming line and the ring would be dashed
  // too.
  c.setLineDash([]);
  aimingLine(c, layout, y * k, false, player.colour);
  const [px, py] = [cx + x * k, cy + y * k];
  for (const [r, wide, style] of [
    [0.45 * u + 4, 5, 'rgba(0,0,0,0.4)'],
    [0.45 * u, 4, player.colour],
    [0.45 * u + 4, 2, '#ffffff'],
  ] as const) {
    c.beginPath();
    c.arc(px, py, r, 0, 2 * Math.PI);
    c.lineWidth = wide;
    c.strokeStyle = style;
    c.stroke();
  }
  // Only a person at the lowest strength is told which bed lies under the crossing.
  if (match.skill > 0 || player.tv) return;
  const { label } = scoreAt(x, y);
  const [lx, ly] = [px + 0.95 * u, py - 0.6 * u];
  // The font must be set before measureText, which measures in the current one.
  c.font = `700 ${0.5 * u}px ${Kit.UI}`;
  const wide = c.measureText(label).width + 0.4 * u;
  Kit.roundRect(c, lx - wide / 2, ly - 0.4 * u, wide, 0.8 * u, 0.4 * u);
  c.fillStyle = 'rgba(20,10,5,0.82)';
  c.fill();
  write(c, label, lx, ly + 1, { size: 0.5 * u, colour: YELLOW });
}

export function drawPlay(c: Context, layout: Layout, play: Match, isAnnouncing: boolean, t: number): void {
  const { match } = play;
  const { W, H, cx, cy, R, k, u } = layout;
  const { player } = play.seat();
  if (match.boardPulse > 0) {
    c.beginPath();
    c.arc(cx, cy, R, 0, 2 * Math.PI);
    c.fillStyle = `rgba(255,224,150,${0.08 * match.boardPulse})`;
    c.fill();
  }
  const isAiming = match.phase === 'aimX' || match.phase === 'aimY';
  // The announcement counts too, so the target is already lit before the first line swings.
  if (!player.tv && SKILLS[match.skill]!.hint && (isAiming || isAnnouncing)) {
    segPath(c, layout, play.plan(play.seat()));
    c.fillStyle = `rgba(255,240,150,${0.25 + 0.12 * Math.sin(5 * t)})`;
    c.fill();
    c.lineWidth = 3;
    c.strokeStyle = YELLOW;
    c.stroke();
  }
  for (const { x, y, t: age } of match.darts) {
    // Both lines reach 195 mm, so a dart thrown at their corners lands about 276 mm out. Beyond
    // 256 mm it isn't drawn.
    if (Math.hypot(x, y) > R_EDGE + 30) continue;
    // The factor (0.25 − age) lets the quiver die down to nothing just as it ends, without a jump.
    const quiver = age < 0.25 ? Math.sin(60 * age) * (0.25 - age) * 0.5 * u : 0;
    drawStuck(c, cx + x * k + quiver, cy + y * k, player.colour, R);
  }
  if (isAiming) drawAim(c, layout, play, t);
  const { flight } = match;
  if (!flight) return;
  const e = Kit.ease.out(flight.t);
  const x = Kit.lerp(0.6 * W, cx + flight.x * k, e);
  // The sine is zero at both ends of the way, so the arc lifts only the flight between and the
  // dart still comes down exactly on its landing point.
  const y = Kit.lerp(1.1 * H, cy + flight.y * k, e) - Math.sin(e * Math.PI) * 0.25 * R;
  // The air that it leaves behind.
  const air = c.createLinearGradient(x, y, x + 0.05 * W, y + 0.3 * R);
  c.strokeStyle = withStops(air, { 0: 'rgba(255,255,255,0.28)', 1: 'rgba(255,255,255,0)' });
  c.lineWidth = 0.03 * R;
  c.beginPath();
  c.moveTo(x, y);
  c.lineTo(x + 0.05 * W, y + 0.3 * R);
  c.stroke();
  // The last argument falls from 3.201 to 1.001 as e goes from 0 to 1.
  drawStuck(c, x, y, player.colour, R, 1.001 + 2.2 * (1 - e));
}
