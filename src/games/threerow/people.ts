// The two who play, at both sides of the board, and the cat on the sign. Who is to move leans forward; they follow the
// cursor with their eyes, fear two in a row, and take each round to heart.

import { now } from '../base/clock.ts';
import { castShadow, copy, pictures } from '../base/pictures.ts';
import type { Point, Rect } from '../kit/input.ts';
import { type CastMember, castMember, type Face, type Pose } from '../shared/cast/cast.ts';
import { type Layout, offsetOf } from './layout.ts';
import type { MatchPlay } from './match.ts';
import { free, lineOf, otherPlayer, type Player } from './rules.ts';
import { isAgainstTv } from './ways.ts';

type Context = CanvasRenderingContext2D;

const BODIES: Readonly<Record<Player, string>> = { 1: '#f0523f', 2: '#1a9c9c' };
/** After a round's end: until they see it, and how long a jump takes. */
const [SEEN_S, JUMP_S] = [0.35, 0.5];
/** Who is to move leans forward by so much, in radians, as the light comes on. */
const LEAN = 0.055;
/** The TV looks at a square for that long. */
const GLANCE_S = 0.28;

let cast: { tv: boolean; members: Record<Player, CastMember> } | undefined;

function membersFor({ match }: MatchPlay): Record<Player, CastMember> {
  const tv = isAgainstTv(match.way);
  if (cast?.tv !== tv)
    cast = { tv, members: { 1: castMember(false, BODIES[1]), 2: castMember(tv, BODIES[2]) } };
  return cast.members;
}

/** That player's next mark could win. */
const threatens = ({ match }: MatchPlay, player: Player): boolean =>
  free(match.board).some((square) => lineOf(match.board.with(square, player)) !== undefined);

function moodOf(play: MatchPlay, player: Player): [Face, Pose] {
  const { match } = play;
  if (match.state === 'result') {
    const since = now() - match.endedAt - SEEN_S;
    if (since < 0) return ['smile', 'down'];
    if (!match.winner) return ['think', 'shrug'];
    if (match.winner === player) return ['joy', 'up'];
    return [since < 1.4 ? 'shock' : 'worry', 'head'];
  }
  if (threatens(play, otherPlayer(player))) return ['worry', 'down'];
  if (threatens(play, player)) return ['sly', 'down'];
  return [match.turn === player && play.tvPlays() ? 'think' : 'smile', 'down'];
}

export function updatePeople(play: MatchPlay, dt: number): void {
  const members = membersFor(play);
  for (const player of [1, 2] as const) {
    members[player].feel(...moodOf(play, player));
    members[player].update(dt);
  }
}

/** How high the winner of the round is in the air, from 0 to 1: two jumps, and more for a whole match. */
function jumpOf({ match }: MatchPlay, player: Player): number {
  const since = now() - match.endedAt - SEEN_S;
  if (match.state !== 'result' || match.winner !== player || since < 0) return 0;
  const long = match.matchWinner ? since % (4 * JUMP_S) : since;
  return long < 2 * JUMP_S ? Math.abs(Math.sin((Math.PI * long) / JUMP_S)) : 0;
}

/** What everybody looks at: the cursor, or a square that the TV weighs up. */
function seenAt({ match, tvPlays }: MatchPlay, { x, y }: Layout, layout: Layout): Point {
  const squares = free(match.board);
  const weighed = squares[Math.floor(now() / GLANCE_S) % Math.max(1, squares.length)];
  const at = offsetOf(layout, match.state === 'play' && tvPlays() ? (weighed ?? 4) : match.cursor);
  return { x: x + at.x, y: y + at.y };
}

/** Short lines fly off from who jumps. */
function drawCheer(c: Context, { x, y }: Point, size: number, height: number): void {
  c.lineCap = 'round';
  c.lineWidth = 0.018 * size;
  c.strokeStyle = `rgba(255,222,160,${0.9 * height})`;
  c.beginPath();
  for (const side of [-1, 1]) {
    for (const [from, up, turn] of [
      [0.37, 0.72, 0.6],
      [0.42, 0.5, 0.08],
      [0.37, 0.28, -0.5],
    ] as const) {
      const [out, long] = [(from + 0.06 * height) * size, 0.075 * size];
      c.moveTo(x + side * out, y - up * size);
      c.lineTo(x + side * (out + long * Math.cos(turn)), y - up * size - long * Math.sin(turn));
    }
  }
  c.stroke();
}

/**
 * `light` goes from 0 for X's side to 1 for O's. Where the panel of a round's end needs their ground, both go up beside
 * the board, `up` of the way.
 */
export function drawPeople(
  c: Context,
  layout: Layout,
  play: MatchPlay,
  light: number,
  up: number,
  panel: Rect,
): void {
  const members = membersFor(play);
  const { match } = play;
  const look = seenAt(play, layout, layout);
  const { figure, players } = layout;
  const rise = layout.wide || panel.x > players[0].x + 0.45 * figure ? 0 : up;
  const beside = (Kit.W - 0.75 * layout.size) / 4;
  for (const player of [1, 2] as const) {
    const side = player === 1 ? 1 : -1;
    const [dim, jump] = [player === 1 ? light : 1 - light, jumpOf(play, player)];
    const from = players[player - 1] as Point;
    const scale = Kit.lerp(1, Math.min(1, (1.7 * beside) / figure), rise);
    const at = {
      x: Kit.lerp(from.x, side > 0 ? beside : Kit.W - beside, rise),
      y: Kit.lerp(from.y, panel.y - 4, rise),
    };
    c.save();
    c.translate(at.x, at.y);
    if (scale !== 1) c.scale(scale, scale);
    c.fillStyle = `rgba(4,1,10,${0.62 - 0.25 * jump})`;
    c.beginPath();
    c.ellipse(0, 0.01 * figure, (0.34 - 0.06 * jump) * figure, 0.045 * figure, 0, 0, 2 * Math.PI);
    c.fill();
    const y = -0.11 * figure * jump;
    if (jump) drawCheer(c, { x: 0, y }, figure, jump);
    const isMoving = match.state === 'play' && match.turn === player;
    const lean = jump ? -0.05 : isMoving ? LEAN * (1 - dim) : 0;
    members[player].draw(c, {
      x: 0,
      y,
      size: figure,
      legs: true,
      turn: side * lean,
      look: { x: (look.x - at.x) / scale, y: (look.y - at.y) / scale },
      dim: 0.5 * dim,
    });
    c.restore();
  }
}

// ---- The cat ----

const kept = pictures(4);
/** The cat's height, as a share of its sign's. */
const CAT = 0.48;
const [CAT_W, CAT_H, RIM] = [96, 142, 16];

/** In units: it sits on (0, 0). */
function paintCat(c: Context): void {
  c.beginPath();
  c.moveTo(-43, 0);
  c.bezierCurveTo(-58, -40, -42, -66, -22, -75);
  c.bezierCurveTo(-38, -90, -36, -108, -35, -140);
  c.lineTo(-15, -126);
  c.quadraticCurveTo(-4, -129, 5, -126);
  c.lineTo(24, -140);
  c.bezierCurveTo(25, -108, 26, -90, 14, -76);
  c.bezierCurveTo(42, -58, 46, -30, 43, 0);
  c.closePath();
  castShadow(c, '#22e3cf', 12);
  c.fillStyle = '#07040d';
  c.fill();
  c.shadowColor = 'transparent';
  c.lineWidth = 1.6;
  c.strokeStyle = 'rgba(40,220,205,0.75)';
  c.stroke();
}

/** The cat sits on O's sign, watches the game and swings its tail. */
export function drawCat(c: Context, layout: Layout, play: MatchPlay): void {
  const sign = layout.signs[1];
  const scale = ((layout.wide ? CAT : 0.42) * sign.h) / CAT_H;
  const at = { x: sign.x + 0.83 * sign.w, y: sign.y + 2 };
  const t = now();
  const look = seenAt(play, layout, layout);
  const [w, h] = [(CAT_W + 2 * RIM) * scale, (CAT_H + 2 * RIM) * scale];
  const made = kept.get('cat', w, h, (p) => {
    p.scale(scale, scale);
    p.translate(CAT_W / 2 + RIM, CAT_H + RIM);
    paintCat(p);
  });
  copy(c, made, at.x - w / 2, at.y - (CAT_H + RIM) * scale);
  c.save();
  c.translate(at.x, at.y);
  c.scale(scale, scale);
  const swing = Math.sin(1.3 * t) + 0.3 * Math.sin(3.1 * t);
  c.lineCap = 'round';
  c.lineWidth = 13;
  c.strokeStyle = '#07040d';
  c.beginPath();
  c.moveTo(38, -6);
  c.bezierCurveTo(66, -4, 66 + 4 * swing, 34, 50 + 14 * swing, 62);
  c.stroke();
  const isBlinking = t % 5.3 < 0.16;
  const away = Math.max(60, Math.hypot(look.x - at.x, look.y - at.y));
  for (const x of [-18, 8]) {
    c.fillStyle = '#b8d46a';
    c.beginPath();
    c.ellipse(x, -103, 6.5, isBlinking ? 1 : 7.5, 0, 0, 2 * Math.PI);
    c.fill();
    if (isBlinking) continue;
    c.fillStyle = '#0a0612';
    c.beginPath();
    const [dx, dy] = [(3.4 * (look.x - at.x)) / away, (2 * (look.y - at.y)) / away];
    c.ellipse(x + dx, -103 + dy, 2, 5.6, 0, 0, 2 * Math.PI);
    c.fill();
  }
  c.restore();
}
