// The panel beside the board: both players with the pieces they have left, and what is going on between them.
import type { Rect } from '../kit/input.ts';
import { drawPlayerCard, thinkingDots } from '../shared/boards/players.ts';
import { outlined } from '../shared/paint/pills.ts';
import { write } from '../shared/paint/texts.ts';
import type { Layout } from './layout.ts';
import type { Match } from './match.ts';
import { crownIcon, pieces } from './pieces.ts';
import type { Board, Side } from './rules.ts';

type Context = CanvasRenderingContext2D;

const GOLD = '#ffcf4a';
const TINT = 'rgba(150,92,44,0.28)';
/**
 * Each side starts with three rows of four.
 */
const MOST = 12;

const sideName = (side: Side): string => (side > 0 ? 'Red' : 'Black');
export const piecesOf = (board: Board, side: Side): number =>
  board.filter((piece) => piece * side > 0).length;

/**
 * Serves both the panel and the title of the outcome. The winner is looked at first, because side
 * has already passed to the loser when a game ends.
 */
export function statusLine({ state, tvTurn }: Match): string {
  const { mode, side, winner } = state;
  if (winner !== undefined) {
    if (!mode.depth) return `${sideName(winner)} wins!`;
    return winner > 0 ? 'You win!' : 'The TV wins';
  }
  if (tvTurn()) return 'TV is thinking';
  return mode.depth ? 'Your move' : `${sideName(side)}'s move`;
}

/** Black's card is the upper one, or the left one below a board. */
function cardRect({ side: panel, wide, cs }: Layout, side: Side): Rect {
  const isRed = side > 0;
  if (wide) {
    // The panel is as high as the board, 16 half cells. Two cards of at most 3.52 leave 4.48 free
    // on either side of the middle for the text.
    const h = Math.min(0.22 * panel.h, 0.4 * panel.w);
    return { ...panel, y: isRed ? panel.y + panel.h - h : panel.y, h };
  }
  // Two cards of 0.485 leave a gap of 0.03 of the width between them.
  const w = 0.485 * panel.w;
  // The card starts 1.2 cells down, beneath the status line, so taking off 1.3 keeps it 0.1 of a
  // cell inside the panel.
  const h = Math.min(1.9 * cs, panel.h - 1.3 * cs);
  return { x: isRed ? panel.x + panel.w - w : panel.x, y: panel.y + 1.2 * cs, w, h };
}

function drawPlayer(c: Context, layout: Layout, { state, tvTurn }: Match, side: Side, t: number): void {
  const { mode, board, winner } = state;
  const count = piecesOf(board, side);
  const isActive = winner === undefined && state.side === side;
  const name = mode.depth ? (side > 0 ? 'You' : 'TV') : sideName(side);
  // Reaches the card only if it is the active one, so it needn't ask whose card this is.
  const doing = tvTurn() ? `thinking${thinkingDots(t)}` : mode.depth ? 'your move' : 'to move';
  const card = {
    name: `${name} · ${count}`,
    icon: pieces.iconOf(side),
    ground: side > 0 ? '#ead0a0' : '#d9c096',
    tint: TINT,
    isActive,
    ...(isActive && { doing }),
  };
  const row = drawPlayerCard(c, cardRect(layout, side), 0.95 * layout.cs, card, t);
  const step = row.w / MOST;
  // Goes through all the places and not just the pieces left, so lost ones stay as faint marks and
  // the row keeps its spacing.
  for (let place = 0; place < MOST; place += 1) {
    c.globalAlpha = place < count ? 1 : 0.16;
    pieces.icon(c, side, row.x + (place + 0.5) * step, row.y + row.h / 2, Math.min(1.15 * step, row.h));
  }
  // Without this, what is drawn next would be as faint as the last lost piece.
  c.globalAlpha = 1;
}

const HELP = {
  touch: ['Tap a piece', 'then tap a glowing dot'],
  keys: ['Arrows  move', 'OK  pick · OK on a dot  move', 'Back  games menu'],
} as const;

export function drawSide(c: Context, layout: Layout, match: Match, wins: number, t: number): void {
  const { side: panel, cs, wide } = layout;
  const { mode, partial, side, winner } = match.state;
  const x = panel.x + panel.w / 2;
  const line = statusLine(match);
  drawPlayer(c, layout, match, -1, t);
  drawPlayer(c, layout, match, 1, t);
  // A narrow window has room for the cards and the status line only; the rest is for the side
  // panel.
  if (!wide) {
    write(c, line, x, panel.y + 0.6 * cs, { size: 0.5 * cs, font: Kit.FONT });
    return;
  }
  // Everything below is placed from the panel's middle, in units of half a cell.
  const [middle, u, room] = [panel.y + panel.h / 2, 0.5 * cs, 0.95 * panel.w];
  const bottom = side > 0 ? '#ff9a8a' : '#c8d0e8';
  outlined(c, line, x, middle - 3.1 * u, 1.15 * u, { top: '#fff6dc', bottom, room });
  // Meant for a person to move, so it stays away during the TV's turn and after the end.
  if (winner === undefined && !match.tvTurn() && match.mustJump()) {
    const [w, h] = [0.7 * panel.w, 0.95 * u];
    // Swings between 0.7 and 1, so the sign pulses but never fades out.
    c.globalAlpha = 0.85 + 0.15 * Math.sin(5 * t);
    Kit.roundRect(c, x - w / 2, middle - 2.3 * u, w, h, h / 2);
    c.fillStyle = '#ffb347';
    c.fill();
    c.globalAlpha = 1;
    const must = partial.length ? 'Keep jumping!' : 'You must jump!';
    write(c, must, x, middle - 1.82 * u, { size: 0.58 * u, weight: 800, colour: '#3a1c04' });
  }
  if (mode.depth) {
    const words = `Wins: ${wins}`;
    // Set before measuring, as the width depends on the font in force.
    c.font = `700 ${0.75 * u}px ${Kit.UI}`;
    // A width in pixels here, hiding the layout's flag of the same name within this block. Half of
    // it puts the crown at the left end of the words.
    const wide = c.measureText(words).width;
    crownIcon(c, x - wide / 2 - 0.1 * u, middle - 0.45 * u, 1.4 * u);
    write(c, words, x + 0.7 * u, middle - 0.4 * u, { size: 0.75 * u, colour: GOLD });
    const against = { size: 0.45 * u, weight: 500, colour: 'rgba(255,255,255,0.75)' };
    write(c, `vs TV · ${mode.name}`, x, middle + 0.4 * u, against);
  } else write(c, '2 Players', x, middle - 0.2 * u, { size: 0.65 * u, colour: GOLD });
  const quiet = { size: 0.5 * u, weight: 500, colour: 'rgba(255,255,255,0.62)', room };
  // The lines stand 0.75 apart from 1.6 down; a third one at 3.1 is still clear of Red's card.
  for (const [place, help] of HELP[Kit.touchFirst() ? 'touch' : 'keys'].entries()) {
    write(c, help, x, middle + (1.6 + 0.75 * place) * u, quiet);
  }
}
