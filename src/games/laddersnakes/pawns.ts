// The pawns, with a face each, and the snakes' tongues.
import { sideways, withStops } from '../base/gradients.ts';
import { copy, pictures } from '../base/pictures.ts';
import { facing } from './board.ts';
import { type Layout, onPage } from './layout.ts';
import { hissedAt, type MatchPlay } from './match.ts';
import { restOf, SNAKES } from './rules.ts';

type Context = CanvasRenderingContext2D;

const kept = pictures(40);

/**
 * Everything is drawn in a square of side 1 and scaled up, line widths too. Foot, body, head and
 * face follow from back to front, each covering part of the one before.
 */
function paintPawn(c: Context, colour: string, size: number): void {
  const { shade } = Kit;
  c.scale(size, size);
  c.lineJoin = 'round';
  // Strokes whatever path is current, so it has to follow the fill and come before the next
  // beginPath.
  const edge = () => {
    c.lineWidth = 0.028;
    c.strokeStyle = shade(colour, -0.6);
    c.stroke();
  };
  const across = { 0: shade(colour, -0.25), 0.35: shade(colour, 0.35), 0.6: colour, 1: shade(colour, -0.45) };
  c.beginPath();
  c.ellipse(0.5, 0.86, 0.31, 0.09, 0, 0, 2 * Math.PI);
  c.fillStyle = sideways(c, 0.19, 0.81, across);
  c.fill();
  edge();
  c.beginPath();
  c.moveTo(0.39, 0.44);
  c.quadraticCurveTo(0.4, 0.7, 0.2, 0.84);
  c.quadraticCurveTo(0.5, 0.96, 0.8, 0.84);
  c.quadraticCurveTo(0.6, 0.7, 0.61, 0.44);
  c.closePath();
  c.fillStyle = sideways(c, 0.2, 0.8, across);
  c.fill();
  edge();
  c.fillStyle = 'rgba(255,255,255,0.4)';
  c.beginPath();
  c.ellipse(0.41, 0.68, 0.03, 0.1, 0.25, 0, 2 * Math.PI);
  c.fill();
  c.beginPath();
  c.arc(0.5, 0.3, 0.21, 0, 2 * Math.PI);
  const light = c.createRadialGradient(0.42, 0.2, 0.02, 0.5, 0.3, 0.22);
  c.fillStyle = withStops(light, { 0: shade(colour, 0.6), 0.5: colour, 1: shade(colour, -0.35) });
  c.fill();
  edge();
  for (const side of [-1, 1]) {
    const x = 0.5 + 0.075 * side;
    c.fillStyle = '#fff';
    c.beginPath();
    c.ellipse(x, 0.28, 0.05, 0.062, 0, 0, 2 * Math.PI);
    c.fill();
    c.fillStyle = '#1b1035';
    c.beginPath();
    c.arc(x + 0.008, 0.29, 0.027, 0, 2 * Math.PI);
    c.fill();
  }
  c.beginPath();
  // Angles run clockwise on a canvas, so from 0.15 to 0.85 of a half turn the arc passes through
  // the bottom and makes a smile.
  c.arc(0.5, 0.35, 0.06, 0.15 * Math.PI, 0.85 * Math.PI);
  c.lineWidth = 0.022;
  c.lineCap = 'round';
  c.strokeStyle = '#1b1035';
  c.stroke();
  c.fillStyle = 'rgba(255,255,255,0.75)';
  c.beginPath();
  c.ellipse(0.4, 0.165, 0.05, 0.028, -0.6, 0, 2 * Math.PI);
  c.fill();
}

/** In a square whose upper left corner is at (x, y). */
export function drawPawn(c: Context, colour: string, x: number, y: number, size: number): void {
  copy(
    c,
    kept.get(colour, size, size, (p) => paintPawn(p, colour, size)),
    x,
    y,
  );
}

/**
 * The prefix keeps the glow apart from the pawn, which is kept in the same store under the bare
 * colour.
 */
const glow = (colour: string, size: number) =>
  kept.get(`glow ${colour}`, size, 0.6 * size, (p) => {
    // The uneven scale flattens the round gradient into an ellipse that fills the picture.
    p.scale(size, 0.6 * size);
    const light = p.createRadialGradient(0.5, 0.5, 0, 0.5, 0.5, 0.5);
    p.fillStyle = withStops(light, {
      0: Kit.rgba(colour, 0.25),
      0.6: Kit.rgba(Kit.shade(colour, 0.3), 0.8),
      1: Kit.rgba(colour, 0),
    });
    p.fillRect(0, 0, 1, 1);
  });

/** How high a pawn is in the air, in squares, and how much wider than high it is. */
function poseOf({ match }: MatchPlay, seat: number): { lift: number; squash: number } {
  const { bump } = match.pawns[seat]!;
  // A full pulse swells from 0 to 0.1 and sinks back, with no jerk at either end. A hop lands with
  // bump 0.6, which is 0.095 at once: the pawn is squashed on touching down and then recovers.
  const bounce = 0.1 * Math.sin(Math.PI * bump);
  if (match.phase === 'won' && match.turn === seat)
    return { lift: 0.5 * Math.abs(Math.sin(5 * match.time)), squash: bounce };
  const { motion } = match;
  if (!motion || match.turn !== seat || motion.kind === 'settle') return { lift: 0, squash: bounce };
  const k = Math.min(1, motion.age / motion.lasts);
  if (motion.kind === 'hop') {
    // Crouching before take-off: 1 at the start of the hop, 0 once 15% is over. At k = 0.06 it is
    // 0.6, which adds 0.078 to the squash.
    const start = Math.max(0, (0.15 - k) / 0.15);
    return { lift: 0.55 * Math.sin(Math.PI * k), squash: 0.13 * start + bounce };
  }
  if (motion.kind === 'snake') return { lift: 0.05, squash: bounce };
  return { lift: 0.12 + 0.08 * Math.abs(Math.sin(18 * motion.age)), squash: bounce };
}

export function drawPawns(c: Context, layout: Layout, play: MatchPlay, t: number): void {
  const { match } = play;
  const { cell } = layout;
  if (match.phase !== 'won') {
    // Under all pawns: it would lie over the foot of the one behind.
    const { x, y } = onPage(layout, match.pawns[match.turn]!);
    // Pulses between 0.6 and 1. It must go back to 1 afterwards, or the pawns would be drawn faded
    // as well.
    c.globalAlpha = 0.8 + 0.2 * Math.sin(5 * t);
    // The glow is 1.3 squares wide and 0.78 high, so these offsets centre it 0.22 of a square
    // below the pawn's point, around its foot.
    copy(c, glow(match.players[match.turn]!.colour, 1.3 * cell), x - 0.65 * cell, y - 0.17 * cell);
    c.globalAlpha = 1;
  }
  // Pawns lower on the board are drawn later and stand in front. The keys are sorted in a copy, so
  // the seats keep their order.
  const order = [...match.pawns.keys()].sort((a, b) => match.pawns[a]!.y - match.pawns[b]!.y);
  for (const seat of order) {
    const { colour } = match.players[seat]!;
    const { x, y } = onPage(layout, match.pawns[seat]!);
    const isMoving = seat === match.turn && match.motion !== undefined;
    // Pawns sharing a square shrink to fit beside each other, but the one on the move keeps its
    // full size.
    const size = cell * (restOf(match.squares, seat).crowd > 1 && !isMoving ? 0.78 : 0.98);
    const { lift, squash } = poseOf(play, seat);
    c.beginPath();
    // The shadow stays on the ground and narrows as the pawn rises: at the top of a hop, 0.55 up,
    // its half width drops from 0.3 to about 0.22 of the size.
    c.ellipse(x, y + 0.3 * size, size * (0.3 - Math.min(0.12, 0.15 * lift)), 0.09 * size, 0, 0, 2 * Math.PI);
    c.fillStyle = 'rgba(40,14,70,0.3)';
    c.fill();
    const foot = y + 0.38 * size - lift * cell;
    c.save();
    // With the origin at the foot, squashing widens and lowers the pawn while the foot stays where
    // it stands.
    c.translate(x, foot);
    if (Math.abs(squash) > 0.004) c.scale(1 + squash, 1 - squash);
    drawPawn(c, colour, -size / 2, -0.92 * size, size);
    c.restore();
  }
}

/** The snakes show their tongues now and then, and whenever they catch somebody. */
export function drawTongues(c: Context, layout: Layout, { match }: MatchPlay): void {
  const { cell } = layout;
  c.lineCap = 'round';
  c.strokeStyle = '#ff3b6b';
  for (const snake of SNAKES) {
    // From 3 to 6 seconds between showings, depending on the head's square, so the snakes don't
    // all keep the same beat.
    const every = 3 + (snake.from % 4);
    const caught = match.time - (hissedAt.get(snake.from) ?? Number.NEGATIVE_INFINITY);
    // A catch takes over from the regular beat for one whole period, so the tongue comes out at
    // once and not again straight after. Otherwise the head's square shifts the beat: at time 0
    // the snake on 99 has 168.3 % 6 = 0.3 and is showing its tongue.
    const age = caught < every ? caught : (match.time + 1.7 * snake.from) % every;
    if (age > 0.45) continue;
    const way = facing(snake);
    const head = snake.spine[0]!;
    const mouth = onPage(layout, { x: head.x + 0.3 * way.x, y: head.y + 0.3 * way.y });
    // Grows from 0.12 to 0.4 of a square in the middle of the 0.45 s and draws back again.
    const long = cell * (0.12 + 0.28 * Math.sin((Math.PI * age) / 0.45));
    const tip = { x: mouth.x + long * way.x, y: mouth.y + long * way.y };
    c.lineWidth = 0.05 * cell;
    c.beginPath();
    c.moveTo(mouth.x, mouth.y);
    c.lineTo(tip.x, tip.y);
    // Each prong goes 0.08 forward and 0.06 to one side. (-way.y, way.x) is the direction turned
    // by a right angle, so the fork fits any way the snake faces.
    for (const side of [-1, 1]) {
      c.moveTo(tip.x, tip.y);
      c.lineTo(
        tip.x + cell * (0.08 * way.x - 0.06 * side * way.y),
        tip.y + cell * (0.08 * way.y + 0.06 * side * way.x),
      );
    }
    c.stroke();
  }
}
