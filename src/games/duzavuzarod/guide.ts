// What shows a bowler where the ball will go.
import type { Match } from './match.ts';
import { BALL_R, pathOf, type Spot, START_Z } from './physics.ts';
import { proj, type View } from './view.ts';

/**
 * Draws the aiming help on the lane: a ring at the ball's start, dots along its computed way, and
 * an arrow for the angle. The way appears only for a person whose skill has a guide of 0, and the
 * arrow only once the position is settled. Points that can't be projected are left out.
 */
type Context = CanvasRenderingContext2D;

function drawPath(c: Context, view: View, path: readonly Spot[]): void {
  for (const [index, { x, z, gutter }] of path.entries()) {
    const at = proj(view, x, 0.01, z);
    if (!at) continue;
    c.globalAlpha = 0.85 - (0.4 * index) / path.length;
    c.fillStyle = gutter ? '#ff7a8a' : '#ffffff';
    c.beginPath();
    c.ellipse(at.x, at.y, Math.max(2.5, 0.03 * at.s), Math.max(1.5, 0.012 * at.s), 0, 0, 2 * Math.PI);
    c.fill();
  }
  c.globalAlpha = 1;
}

function drawArrow(
  c: Context,
  view: View,
  startX: number,
  angle: number,
  long: number,
  colour: string,
): void {
  const aim = (angle * Math.PI) / 180;
  // Turns arrow coordinates into lane coordinates: along follows the aim, aside goes square to it,
  // and the tail starts 0.3 past the foul line. With a length of 6 the head reaches from 5.4 to
  // 6.9 along.
  const at = (along: number, aside: number) =>
    proj(
      view,
      startX + along * Math.sin(aim) + aside * Math.cos(aim),
      0.01,
      0.3 + along * Math.cos(aim) - aside * Math.sin(aim),
    );
  c.beginPath();
  for (const [along, aside] of [
    [0, -0.05],
    [long - 0.6, -0.035],
    [long - 0.6, -0.15],
    [long + 0.9, 0],
    [long - 0.6, 0.15],
    [long - 0.6, 0.035],
    [0, 0.05],
  ] as const) {
    const point = at(along, aside);
    if (point) c.lineTo(point.x, point.y);
  }
  c.closePath();
  c.lineJoin = 'round';
  // Widest and faintest first, so that the white line ends on top of its glow.
  for (const [wide, style] of [
    [14, Kit.rgba(colour, 0.25)],
    [8, Kit.rgba(colour, 0.45)],
    [3, '#ffffff'],
  ] as const) {
    c.lineWidth = wide;
    c.strokeStyle = style;
    c.stroke();
  }
}

export function drawGuide(c: Context, view: View, play: Match): void {
  const { match } = play;
  const { phase, startX, spin } = match;
  const { player } = play.seat();
  const { guide, bumpers } = play.skill();
  if (phase === 'position') {
    const at = proj(view, startX, 0, START_Z);
    if (at) {
      c.beginPath();
      c.ellipse(at.x, at.y, 1.6 * BALL_R * at.s, 0.5 * BALL_R * at.s, 0, 0, 2 * Math.PI);
      c.lineWidth = 5;
      c.strokeStyle = player.colour;
      c.stroke();
    }
  }
  const angle = play.angle();
  if (!guide && !player.tv) {
    const path: Spot[] = [];
    // Before the power meter runs there is no power to show, so the way is worked out with 0.6.
    pathOf({ startX, angle, spin, power: phase === 'power' ? play.powNow() : 0.6 }, bumpers, path);
    drawPath(c, view, path);
  }
  if (phase === 'position') return;
  drawArrow(c, view, startX, angle, guide || 4, player.colour);
  // drawArrow leaves its outline as the current path, and this fills it; a beginPath in between
  // would lose the arrow.
  c.fillStyle = phase === 'aim' ? player.colour : '#ffffff';
  c.fill();
}
