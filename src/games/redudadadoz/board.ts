// Draws the board and all that stands, lies and flies on it.
import { type BoardLook, paintBoard } from '../shared/boards/wood.ts';
import { now } from '../shared/clock.ts';
import { withStops } from '../shared/gradients.ts';
import { copy, pictures } from '../shared/pictures.ts';
import { slab, slabs } from '../shared/slab.ts';
import { write } from '../shared/texts.ts';
import { type Layout, sqXY } from './layout.ts';
import { type Flight, type MatchState, POP_S } from './match.ts';
import { clearPieces, drawPiece } from './pieces.ts';
import { kingOf, PAWN, type Square } from './rules.ts';

type Context = CanvasRenderingContext2D;

const boards = slabs();
const kept = pictures(12);

export function clearPictures(): void {
  boards.clear();
  kept.clear();
  clearPieces();
}

const WOODS = {
  light: { light: '#f6e3bd', dark: '#cfa66b' },
  dark: { light: '#a2683f', dark: '#5d3219' },
  frame: { light: '#6b4127', dark: '#2c180c' },
} as const;

function paintPlain(c: Context, { cs, fr }: Layout): void {
  const look: BoardLook = { frame: fr, square: cs, woods: WOODS, inlay: '#d9a648' };
  paintBoard(c, look);
  const letters = { size: 0.5 * fr, weight: 800, colour: 'rgba(246,214,150,0.85)' };
  for (let place = 0; place < 8; place += 1) {
    const middle = (place + 0.5) * cs;
    write(c, 'abcdefgh'.charAt(place), middle, 8 * cs + 0.54 * fr, letters);
    write(c, String(8 - place), -0.54 * fr, middle, letters);
  }
}

/** A soft round light, as wide as that. */
function glow(c: Context, colour: string, x: number, y: number, size: number): void {
  const side = Math.round(size);
  const made = kept.get(colour, side, side, (p) => {
    const half = side / 2;
    p.fillStyle = withStops(p.createRadialGradient(half, half, 0, half, half, half), {
      0: `rgba(${colour},0.95)`,
      0.45: `rgba(${colour},0.55)`,
      1: `rgba(${colour},0)`,
    });
    p.fillRect(0, 0, side, side);
  });
  copy(c, made, x - side / 2, y - side / 2);
}

function tint(c: Context, layout: Layout, square: Square, colour: string): void {
  const { x, y } = sqXY(layout, square);
  c.fillStyle = colour;
  c.fillRect(x, y, layout.cs, layout.cs);
}

function drawMarks(c: Context, layout: Layout, { game, sel, flights }: MatchState, t: number): void {
  const { last, check, pos, result } = game;
  if (last) for (const square of [last.from, last.to]) tint(c, layout, square, 'rgba(255,200,64,0.38)');
  if (sel >= 0 && !result) tint(c, layout, sel, 'rgba(64,224,208,0.5)');
  if (!check || flights.length) return;
  const { x, y } = sqXY(layout, kingOf(pos, pos.side));
  const { cs } = layout;
  c.globalAlpha = 0.7 + 0.3 * Math.sin(6 * t);
  glow(c, '255,52,40', x + cs / 2, y + 0.55 * cs, 1.4 * cs);
  c.globalAlpha = 1;
}

const SHAKE_S = 0.3;

function drawResting(c: Context, layout: Layout, state: MatchState): void {
  const { game, cursor, sel, nopeT, flights, pops } = state;
  const { cs } = layout;
  const time = now();
  const waiting = new Set(pops.filter(({ lands }) => time < lands).map(({ at }) => at));
  const bound = new Set([...flights.map(({ to }) => to), ...waiting]);
  for (const [square, piece] of game.pos.b.entries()) {
    const { x, y } = sqXY(layout, square);
    const pop = pops.find(({ at }) => at === square);
    if (pop && time < pop.lands) drawPiece(c, pop.piece, x, y, cs);
    if (piece === 0 || square === sel || bound.has(square)) continue;
    const refused = time - nopeT;
    const aside = square === cursor && refused < SHAKE_S ? 0.06 * cs * Math.sin(60 * refused) : 0;
    drawPiece(c, piece, x + aside, y, cs);
  }
  for (const { at, piece, lands } of pops) {
    const age = (time - lands) / POP_S;
    if (age < 0) continue;
    const { x, y } = sqXY(layout, at);
    drawPiece(c, piece, x, y, cs, { scale: 1 + 0.5 * Kit.ease.out(age), alpha: 1 - age });
  }
}

/** Where the piece picked up may go: a dot, or a ring round what it would take. */
function drawTargets(
  c: Context,
  layout: Layout,
  { game, cursor, sel, targets }: MatchState,
  t: number,
): void {
  const { b } = game.pos;
  const { cs } = layout;
  const isPawn = Math.abs(b[sel] ?? 0) === PAWN;
  for (const target of targets) {
    const { x, y } = sqXY(layout, target);
    const takes = b[target] !== 0 || (isPawn && (target & 7) !== (sel & 7));
    const isAimed = target === cursor;
    const [width, r] = takes ? [0.08, 0.43] : [0, isAimed ? 0.2 : 0.15];
    c.beginPath();
    c.arc(x + cs / 2, y + cs / 2, r * cs, 0, 2 * Math.PI);
    const colour = isAimed ? '#ffd75a' : '#0f6b66';
    if (takes) {
      c.lineWidth = (width + 0.035) * cs;
      c.strokeStyle = 'rgba(255,255,255,0.55)';
      c.stroke();
      c.lineWidth = width * cs;
      c.strokeStyle = colour;
      c.stroke();
    } else {
      c.fillStyle = colour;
      c.fill();
      c.lineWidth = (0.025 + (isAimed ? 0.01 * Math.sin(6 * t) : 0)) * cs;
      c.strokeStyle = 'rgba(255,255,255,0.7)';
      c.stroke();
    }
  }
}

/** The piece picked up hovers over all the others. */
function drawHeld(c: Context, layout: Layout, { game, sel, selT }: MatchState): void {
  const piece = game.pos.b[sel];
  if (!piece) return;
  const { x, y } = sqXY(layout, sel);
  drawPiece(c, piece, x, y, layout.cs, { lift: 0.35 + 0.25 * Math.sin(6 * (now() - selT)) });
}

function drawFlight(c: Context, layout: Layout, { from, to, piece, starts, lasts }: Flight): void {
  const k = Kit.ease.inOut(Kit.clamp((now() - starts) / lasts, 0, 1));
  const [a, b] = [sqXY(layout, from), sqXY(layout, to)];
  const hop = Math.sin(Math.PI * k);
  const pose = { lift: 0.9 * hop, scale: 1 + 0.08 * hop };
  drawPiece(c, piece, Kit.lerp(a.x, b.x, k), Kit.lerp(a.y, b.y, k), layout.cs, pose);
}

function drawCursor(c: Context, layout: Layout, cursor: Square, isOn: boolean, t: number): void {
  const { cs } = layout;
  const { x, y } = sqXY(layout, cursor);
  const ring = (inset: number, width: number, colour: string) => {
    Kit.roundRect(c, x + inset * cs, y + inset * cs, (1 - 2 * inset) * cs, (1 - 2 * inset) * cs, 0.14 * cs);
    c.lineWidth = width * cs;
    c.strokeStyle = colour;
    c.stroke();
  };
  const pulse = 0.07 + 0.01 * Math.sin(6 * t);
  ring(0.05, pulse + 0.045, `rgba(24,10,2,${isOn ? 0.75 : 0.25})`);
  ring(0.05, pulse, isOn ? '#ffcf3f' : 'rgba(255,255,255,0.45)');
  if (isOn) ring(0.05, 0.02, 'rgba(255,255,255,0.9)');
}

/** Without a game it is empty. `isAsked` is true while a person is to move. */
export function drawBoard(
  c: Context,
  layout: Layout,
  state: MatchState | undefined,
  { isPlaying, isAsked, t }: { isPlaying: boolean; isAsked: boolean; t: number },
): void {
  const { ix, iy, cs, fr } = layout;
  const board = boards.get('board', `${cs}`, () =>
    slab(8 * cs, 8 * cs, 2.4 * fr, (p) => paintPlain(p, layout)),
  );
  board(c, ix, iy);
  if (!state) return;
  drawMarks(c, layout, state, t);
  drawResting(c, layout, state);
  if (isPlaying) drawTargets(c, layout, state, t);
  for (const flight of state.flights) drawFlight(c, layout, flight);
  if (isPlaying && !Kit.touchFirst()) drawCursor(c, layout, state.cursor, isAsked, t);
  drawHeld(c, layout, state);
}
