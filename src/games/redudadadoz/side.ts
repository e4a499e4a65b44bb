// What stands round the board: the players with what they have taken, whose turn it is, and the list of moves.
import type { Rect } from '../kit/input.ts';
import { drawPlayerCard, thinkingDots } from '../shared/boards/players.ts';
import { outlined } from '../shared/paint/pills.ts';
import { write } from '../shared/paint/texts.ts';
import { type Game, moveNumber, tvTurn, vsTv } from './game.ts';
import type { Layout } from './layout.ts';
import { pieces } from './pieces.ts';
import { KING, VALUE } from './rules.ts';
import { LEVELS } from './tv.ts';

type Context = CanvasRenderingContext2D;

const GOLD = '#f2c14e';
const MINT = '#9ff0d0';
const TINT = 'rgba(60,110,190,0.2)';
const EDGE = 'rgba(150,185,255,0.3)';

/** In pawns, as players count. */
const material = (kinds: readonly number[]): number =>
  kinds.reduce((sum, kind) => sum + Math.floor(VALUE[kind]! / 100), 0);

/**
 * The mode is an index into `LEVELS`; a mode beyond them has no TV, and both sides go by their
 * colours. Against the TV the person has White.
 */
function nameOf({ mode }: Game, isWhite: boolean): string {
  const level = LEVELS[mode];
  if (!level) return isWhite ? 'White' : 'Black';
  return isWhite ? 'You' : `TV · ${level.name}`;
}

/** What a side has taken, the best first, packed as closely as need be; then how far it is ahead. */
function drawTaken(c: Context, game: Game, isWhite: boolean, { x, y, w, h }: Rect, u: number): void {
  // `caps` holds White's takings first; they are swapped for Black so that `own` is what this side
  // took.
  const [own, other] = isWhite ? game.caps : [game.caps[1], game.caps[0]];
  const kinds = own.toSorted((a, b) => b - a);
  const size = Math.min(0.56 * u, 0.95 * h);
  const lead = material(own) - material(other);
  const groups = new Set(kinds).size;
  // Pieces stand half their size apart, or closer when the row is short; 0.7 `u` is kept free for
  // the lead. The 0.45 for each group pays for the wider gaps between kinds, and the 1 avoids
  // dividing by 0 or less when there are few pieces.
  const step = Math.min(0.5 * size, (w - size - 0.7 * u) / Math.max(1, kinds.length - 1 + 0.45 * groups));
  let at = x + size / 2;
  const places = kinds.map((kind, place) => {
    // A queen and two pawns are placed at 0, 1.45 and 2.45 steps from the first, so equal pieces
    // overlap more than different ones.
    if (place > 0) at += kind === kinds[place - 1] ? step : 1.45 * step;
    return at;
  });
  if (kinds.length) {
    Kit.roundRect(c, x - 0.05 * u, y + (h - size) / 2, at - x + 0.5 * size + 0.1 * u, size, 0.16 * u);
    c.fillStyle = isWhite ? 'rgba(240,214,168,0.42)' : 'rgba(0,0,0,0.25)';
    c.fill();
  }
  for (const [place, kind] of kinds.entries()) {
    // The kinds have no sign, and what White has taken is Black's, hence below 0.
    pieces.icon(c, isWhite ? -kind : kind, places[place]!, y + h / 2, size);
  }
  // Only the side ahead shows a number. A rook against a bishop is 5 − 3, written as +2; here `at`
  // is the middle of the last piece.
  if (lead <= 0) return;
  write(c, `+${lead}`, at + 0.62 * size, y + h / 2, { size: 0.32 * u, colour: MINT, align: 'left' });
}

function drawPlayer(c: Context, layout: Layout, game: Game, isWhite: boolean, t: number): void {
  const { u, players } = layout;
  // The comparison with 0 binds first: it tells whether White is to move, and that is matched with
  // this card's side. After a result neither card is active.
  const isActive = !game.result && game.pos.side > 0 === isWhite;
  const doing = tvTurn(game) ? `thinking${thinkingDots(t)}` : vsTv(game) ? 'your move' : 'to move';
  // Spreading `false` adds nothing, so a card that isn't active has no `doing` at all.
  const card = {
    name: nameOf(game, isWhite),
    icon: pieces.iconOf(isWhite ? KING : -KING),
    ground: isWhite ? '#7d5a37' : '#d9c096',
    tint: TINT,
    isActive,
    ...(isActive && { doing }),
  };
  // Black's card is first in `players`. The card gives back the row in which the taken pieces are
  // then drawn, so it has to come before them.
  const row = drawPlayerCard(c, players[isWhite ? 1 : 0], u, card, t);
  drawTaken(c, game, isWhite, row, u);
}

function drawStatus(c: Context, { u, status, players }: Layout, game: Game): void {
  // Nobody is to move once there is a result, so nothing is written.
  if (game.result) return;
  const { x, y } = status;
  const room = players[0].w;
  const turn = tvTurn(game)
    ? 'TV is thinking'
    : vsTv(game)
      ? 'Your move'
      : `${game.pos.side > 0 ? 'White' : 'Black'} to move`;
  // Check takes the place of the turn; the number of the move stays below it in both cases.
  if (game.check) outlined(c, 'Check!', x, y - 0.2 * u, 0.6 * u, { top: '#ffe1e1', bottom: '#ff5a5a', room });
  else write(c, turn, x, y - 0.2 * u, { size: 0.42 * u, font: Kit.FONT, room });
  const colour = 'rgba(255,255,255,0.65)';
  write(c, `Move ${moveNumber(game.moves)}`, x, y + 0.34 * u, { size: 0.28 * u, weight: 500, colour });
}

const HELP = {
  touch: ['Tap a piece,', 'then tap where it goes', 'Tap here for the menu'],
  keys: ['Arrows  move the cursor', 'OK  pick up / put down', 'Back  save and leave'],
} as const;

/** The help under the list of moves. On a touch screen it leads to the menu. */
export const helpRect = ({ moves, u }: Layout): Rect | undefined =>
  moves && { ...moves, y: moves.y + moves.h - 1.5 * u, h: 1.5 * u };

function drawMoves(c: Context, layout: Layout, game: Game): void {
  const { moves: box, u } = layout;
  const help = helpRect(layout);
  // `helpRect` gives nothing when the layout has no list, so this also settles the type for what
  // follows.
  if (!box || !help) return;
  const { x, y, w, h } = box;
  Kit.glass(c, x, y, w, h, 0.3 * u, { tint: TINT, edge: EDGE });
  write(c, 'Moves', x + 0.3 * u, y + 0.42 * u, {
    size: 0.36 * u,
    font: Kit.FONT,
    colour: GOLD,
    align: 'left',
  });
  const { sans } = game;
  const [top, high] = [y + 0.85 * u, 0.42 * u];
  const rows = Math.ceil(sans.length / 2);
  // The rows end where the help begins. In a box 10 `u` high, 7.65 `u` remain for rows of 0.42,
  // which makes 18; at least one is kept however low the box is.
  const most = Math.max(1, Math.floor((help.y - top) / high));
  // The newest rows are kept: of 20 with room for 18, the list starts with move 3.
  const first = Math.max(0, rows - most);
  const column = (w - 0.5 * u) / 2.4;
  const quiet = { size: 0.25 * u, weight: 500, colour: 'rgba(255,255,255,0.6)' };
  for (let row = first; row < rows; row += 1) {
    const middle = top + (row - first + 0.5) * high;
    // The stripe goes by the number of the move, not by its place, so it stays with its move when
    // older rows drop out.
    if (row % 2 === 0) {
      c.fillStyle = 'rgba(255,255,255,0.05)';
      c.fillRect(x + 0.1 * u, middle - high / 2, w - 0.2 * u, high);
    }
    write(c, `${row + 1}.`, x + 0.6 * u, middle, { ...quiet, align: 'right' });
    for (const side of [0, 1]) {
      // White's half-moves have even places and Black's odd ones: row 2 shows places 4 and 5.
      const move = 2 * row + side;
      const san = sans[move];
      // After White's move the last row has no answer yet.
      if (!san) continue;
      const left = x + 0.78 * u + side * column;
      const isLast = move === sans.length - 1;
      if (isLast) {
        Kit.roundRect(c, left - 0.1 * u, middle - 0.45 * high, column - 0.08 * u, 0.9 * high, 0.45 * high);
        c.fillStyle = 'rgba(242,193,78,0.28)';
        c.fill();
      }
      const look = isLast ? { weight: 800, colour: '#ffe7a8' } : { weight: 600, colour: '#d9e4ff' };
      write(c, san, left, middle, { ...look, size: 0.28 * u, align: 'left', room: column - 0.25 * u });
    }
  }
  // Before the first move the empty list says who begins.
  if (!rows) {
    const begin = vsTv(game) ? 'You play White' : 'White moves first';
    write(c, begin, x + w / 2, top + 0.6 * u, { ...quiet, size: 0.29 * u });
  }
  c.fillStyle = 'rgba(255,255,255,0.18)';
  c.fillRect(help.x + 0.3 * u, help.y, help.w - 0.6 * u, 1);
  // The lines are 0.4 `u` apart from 0.35 on, so the third, at 1.15, still fits in the 1.5 `u` of
  // the help.
  for (const [line, words] of HELP[Kit.touchFirst() ? 'touch' : 'keys'].entries()) {
    write(c, words, x + w / 2, help.y + (0.35 + 0.4 * line) * u, { ...quiet, room: w - 0.4 * u });
  }
}

/**
 * The cards are drawn in every layout, the status and the list only in a wide one.
 */
export function drawSide(c: Context, layout: Layout, game: Game, t: number): void {
  drawPlayer(c, layout, game, false, t);
  drawPlayer(c, layout, game, true, t);
  if (!layout.wide) return;
  drawStatus(c, layout, game);
  drawMoves(c, layout, game);
}
