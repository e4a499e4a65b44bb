// What lies and moves on the board, and the lines that show where a shot will lead.
import type { Point } from '../kit/input.ts';
import type { Layout } from './layout.ts';
import type { Match } from './match.ts';
import { type Piece, STRIKER_R, trace } from './physics.ts';
import { drawPiece, drawShadow } from './pieces.ts';

/**
 * Draws one frame of the pieces and the aiming lines, reading the match without changing it.
 * `drawGame` works from the bottom up: falling pieces, shadows, aiming lines, coins, then the
 * striker with its rings. Board units become pixels through the layout. The `t` passed in drives
 * the marching dots and pulsing rings, while the match's own clock times returning coins and the
 * refusal blink. The line helpers put the alpha back to 1 and clear their dashes, so what is drawn
 * next starts clean.
 */
type Context = CanvasRenderingContext2D;

const CYAN = '#5ef2ff';
/** Round what is white on the pale wood. */
const EDGE = '#4a220e';

export const powerColor = (p: number): string =>
  p < 0.45 ? '#3bdc84' : p < 0.75 ? '#ffd23f' : p < 0.9 ? '#ff9f1c' : '#ff3b5c';

/**
 * Sets the alpha outright instead of multiplying it, and leaves the dash pattern alone, which
 * `dashed` relies on.
 */
const ring = (c: Context, { x, y }: Point, r: number, wide: number, style: string, alpha = 1) => {
  c.beginPath();
  c.arc(x, y, r, 0, 2 * Math.PI);
  c.lineWidth = wide;
  c.strokeStyle = style;
  c.globalAlpha = alpha;
  c.stroke();
  c.globalAlpha = 1;
};

/** Dots that march to its end. */
function dotted(
  c: Context,
  from: Point,
  to: Point,
  colour: string,
  wide: number,
  alpha: number,
  t: number,
): void {
  c.lineCap = 'round';
  // A dash of almost no length with round caps becomes a dot as wide as the line.
  c.setLineDash([0.01, 2.6 * wide]);
  // A falling offset moves the dots from `from` towards `to`.
  c.lineDashOffset = -8 * wide * t;
  c.beginPath();
  c.moveTo(from.x, from.y);
  c.lineTo(to.x, to.y);
  // The same path is stroked twice, the dark one wider. The pattern was set from `wide` for both,
  // so each dot sits in the middle of its dark rim.
  for (const [width, style, shown] of [
    [1.8 * wide, EDGE, 0.55 * alpha],
    [wide, colour, alpha],
  ] as const) {
    c.lineWidth = width;
    c.strokeStyle = style;
    c.globalAlpha = shown;
    c.stroke();
  }
  c.globalAlpha = 1;
  c.setLineDash([]);
}

function dashed(c: Context, at: Point, k: number, alpha: number): void {
  c.setLineDash([0.9 * k, 0.6 * k]);
  ring(c, at, STRIKER_R * k, Math.max(4, 0.75 * k), EDGE, 0.6 * alpha);
  ring(c, at, STRIKER_R * k, Math.max(2, 0.4 * k), '#ffffff', Math.min(1, 1.5 * alpha));
  c.setLineDash([]);
}

const along = ({ x, y }: Point, way: Point, far: number): Point => ({
  x: x + way.x * far,
  y: y + way.y * far,
});

function drawAim(c: Context, layout: Layout, play: Match, t: number): void {
  const { match } = play;
  const { px, py, k } = layout;
  const at = ({ x, y }: Point): Point => ({ x: px + x * k, y: py + y * k });
  const { striker, coins, aim } = match;
  const way = { x: Math.cos(aim), y: Math.sin(aim) };
  // Traced with the striker's radius, so `end` is where its centre is when the rims touch, not the
  // point of contact.
  const met = trace(coins, striker, way, STRIKER_R);
  const end = along(striker, way, met.far);
  const colour = play.overlapsCoin(striker.x) ? '#ff6b6b' : '#ffffff';
  // The line starts just outside the striker's rim. With a nearer contact it would run backwards.
  if (met.far > 1.3 * STRIKER_R)
    dotted(c, at(along(striker, way, 1.3 * STRIKER_R)), at(end), colour, Math.max(3, 0.75 * k), 0.95, t);
  if (!met.coin) {
    // A mirror image: only the part of the way that runs into the cushion changes its sign.
    const back = met.axis === 'x' ? { x: -way.x, y: way.y } : { x: way.x, y: -way.y };
    const far = Math.min(30, trace(coins, end, back, STRIKER_R).far);
    dotted(c, at(end), at(along(end, back, far)), '#ffffff', Math.max(2.5, 0.6 * k), 0.45, t);
    dashed(c, at(end), k, 0.4);
    return;
  }
  const { coin } = met;
  dashed(c, at(end), k, 0.55);
  const reach = coin.r + STRIKER_R;
  // At contact the centres are exactly `reach` apart, so this division gives a unit vector. It is
  // the line along which `meet` pushes the coin.
  const n = { x: (coin.x - end.x) / reach, y: (coin.y - end.y) / reach };
  // From 9 units at no power to 25 at full. While no power is being set it stays at 18.6.
  const long = 9 + 16 * (match.charging || match.pulling ? match.power : 0.6);
  const tip = along(coin, n, long);
  dotted(c, at(along(coin, n, 1.3 * coin.r)), at(tip), CYAN, Math.max(3, 0.7 * k), 0.95, t);
  const head = Math.atan2(n.y, n.x);
  const point = at(tip);
  c.beginPath();
  c.moveTo(point.x + 1.6 * k * n.x, point.y + 1.6 * k * n.y);
  for (const turn of [2.5, -2.5])
    c.lineTo(point.x + 1.6 * k * Math.cos(head + turn), point.y + 1.6 * k * Math.sin(head + turn));
  c.closePath();
  c.fillStyle = CYAN;
  c.fill();
  // Takes away the part of the way that points at the coin; what is left is where the striker
  // slips aside. For way (0, -1) and n (0.6, -0.8), `straight` is 0.8 and `aside` (-0.48, -0.36),
  // of size 0.6.
  const straight = way.x * n.x + way.y * n.y;
  const aside = { x: way.x - straight * n.x, y: way.y - straight * n.y };
  const size = Math.hypot(aside.x, aside.y);
  // In a nearly head-on hit almost nothing is left, and dividing by it would give a meaningless
  // direction.
  if (size > 0.05) {
    const off = along(end, { x: aside.x / size, y: aside.y / size }, 0.6 * long);
    dotted(c, at(end), at(off), '#ffffff', Math.max(2, 0.45 * k), 0.35, t);
  }
  ring(c, at(coin), (coin.r + 0.7) * k, Math.max(2, 0.4 * k), CYAN, 0.5 + 0.25 * Math.sin(8 * t));
}

function drawFalling(c: Context, { px, py, k }: Layout, { match }: Match): void {
  for (const { b, pocket, ox, oy, t, spin } of match.sinking) {
    const e = Kit.clamp(t / 0.55, 0, 1);
    // Pieces stay in the list until the match settles, so those that have finished falling are
    // skipped.
    if (e >= 1) continue;
    const ee = Kit.ease.inOut(e);
    // The offset from the pocket turns by up to 4.5 radians while `left` shrinks it to nothing,
    // which makes a spiral.
    const [cos, sin] = [Math.cos(spin * ee * 4.5), Math.sin(spin * ee * 4.5)];
    const left = 1 - ee;
    const x = px + (pocket.x + left * (ox * cos - oy * sin)) * k;
    const y = py + (pocket.y + left * (ox * sin + oy * cos)) * k;
    // Draws a copy, so the piece's own `rot` stays untouched. Halfway, at e 0.5, it has 0.725 of
    // its size and 0.75 of its alpha.
    drawPiece(c, { ...b, rot: b.rot + 12 * t }, x, y, k, 1 - 0.55 * e, 1 - e * e);
  }
}

/** Round the striker: it can be shot, and how hard. */
function drawReady(c: Context, at: Point, k: number, play: Match, t: number): void {
  const { match } = play;
  const colour = play.overlapsCoin(match.striker.x) ? '#ff4d4d' : '#5ef2e0';
  const [r, wide] = [(STRIKER_R + 1 + 0.25 * Math.sin(5 * t)) * k, Math.max(2, 0.45 * k)];
  ring(c, at, r, wide, colour, 0.45 + 0.2 * Math.sin(5 * t));
  if (!match.charging && !match.pulling) return;
  ring(c, at, 5.3 * k, 0.9 * k, 'rgba(20,8,2,0.6)');
  c.beginPath();
  const from = -Math.PI / 2;
  // Clockwise from the top, with at least a hundredth of the circle so that zero power still
  // shows.
  c.arc(at.x, at.y, 5.3 * k, from, from + 2 * Math.PI * Math.max(0.01, match.power));
  c.lineCap = 'round';
  c.lineWidth = 0.9 * k;
  c.strokeStyle = powerColor(match.power);
  c.stroke();
}

export function drawGame(
  c: Context,
  layout: Layout,
  play: Match,
  state: 'menu' | 'play' | 'won',
  t: number,
): void {
  const { match } = play;
  const { px, py, k } = layout;
  const at = ({ x, y }: Point): Point => ({ x: px + x * k, y: py + y * k });
  const popScale = ({ born }: Piece) => {
    // Pieces laid out at the start have `born` at -9, so they are past the half second at once and
    // don't pop up.
    const a = match.t - born;
    return a < 0.5 ? Math.max(0.01, Kit.ease.back(a / 0.5)) : 1;
  };
  drawFalling(c, layout, play);
  const { striker, glide } = match;
  const g = glide ? Kit.ease.out(glide.t) : 1;
  const own = at(striker);
  const start = glide ? at(glide) : own;
  // In the match the striker already stands on the baseline; `glide` only holds where it came
  // from.
  const place = { x: Kit.lerp(start.x, own.x, g), y: Kit.lerp(start.y, own.y, g) };
  const alpha = glide ? Kit.lerp(glide.alpha, 1, g) : 1;
  const isShown = striker.on && state !== 'won';
  const coins = match.coins.filter(({ on }) => on).map((coin) => ({ coin, ...at(coin) }));
  // All shadows come before any coin, so none falls on top of a neighbour.
  for (const { coin, x, y } of coins) drawShadow(c, coin, x, y, k, popScale(coin));
  if (isShown) drawShadow(c, striker, place.x, place.y, k, 1, alpha);
  const isReady = state === 'play' && play.isReady();
  if (isReady) drawAim(c, layout, play, t);
  for (const { coin, x, y } of coins) drawPiece(c, coin, x, y, k, popScale(coin));
  if (!isShown) return;
  if (isReady) drawReady(c, place, k, play, t);
  drawPiece(c, striker, place.x, place.y, k, 1, alpha);
  // Blinks about three times a second for 1.2 seconds after a refused shot.
  if (state === 'play' && match.t - match.blockedT < 1.2 && Math.sin(20 * match.t) > 0)
    ring(c, place, 3.5 * k, 4, '#ff4d4d');
}
