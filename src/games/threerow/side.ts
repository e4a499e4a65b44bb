// Beside the board: the players' cards with their rounds, the line about the match, and whose turn it is.

import { now } from '../base/clock.ts';
import type { Rect } from '../kit/input.ts';
import { outlined } from '../shared/paint/pills.ts';
import { write } from '../shared/paint/texts.ts';
import { type Layout, PAD } from './layout.ts';
import { type MatchPlay, TO_WIN } from './match.ts';
import { drawMark, drawPanel } from './pictures.ts';
import type { Player } from './rules.ts';
import { COL, isAgainstTv, nameOf } from './ways.ts';

type Context = CanvasRenderingContext2D;

const PINK = 'rgba(255,225,216,0.78)';

/** From 1 to 0 after a round: for its winner, or for the draws. */
const pulseOf = ({ match }: MatchPlay, whose: 0 | Player): number =>
  match.state === 'result' && match.winner === whose ? Math.max(0, 1 - 2.5 * (now() - match.endedAt)) : 0;

/**
 * Leaves its path on the context, so a caller can still stroke the same circle.
 */
function circle(c: Context, x: number, y: number, r: number, fill: string): void {
  c.beginPath();
  c.arc(x, y, r, 0, 2 * Math.PI);
  c.fillStyle = fill;
  c.fill();
}

/** One for each round that wins the match. */
function drawPips(
  c: Context,
  x: number,
  y: number,
  gap: number,
  r: number,
  won: number,
  colour: string,
): void {
  // `x` is the middle of the first pip, and the row runs to the right from there.
  for (let pip = 0; pip < TO_WIN; pip += 1) {
    const isWon = pip < won;
    circle(c, x + pip * gap, y, r, isWon ? colour : 'rgba(255,255,255,0.2)');
    if (!isWon) continue;
    c.lineWidth = 0.3 * r;
    c.strokeStyle = '#fff';
    // Rings the circle just filled, whose path is still the current one.
    c.stroke();
  }
}

function drawPlayerCard(
  c: Context,
  { wide, cards }: Layout,
  play: MatchPlay,
  player: Player,
  t: number,
): void {
  const { match } = play;
  const { x, y, w, h }: Rect = cards[player - 1]!;
  const colour = COL[player];
  // Active means to move in a running round. Lit also covers the winner while the result shows, so
  // after a draw neither card is lit.
  const isActive = match.state === 'play' && match.turn === player;
  const isLit = isActive || (match.state === 'result' && match.winner === player);
  // Falls from 1 to 0 within 0.4 s of the end of the round.
  const pulse = pulseOf(play, player);
  const name = nameOf(match.way, player);
  const won = match.tally[player];
  c.save();
  // From here on, the card's middle is the origin, so scaling grows it evenly and all places below
  // are offsets from the middle.
  c.translate(x + w / 2, y + h / 2);
  // The card to move breathes between 1.03 and 1.05. The pulse comes only after a round, when no
  // card is active, so the two never add up.
  const scale = (isActive ? 1.04 + 0.01 * Math.sin(4 * t) : 1) + 0.06 * pulse;
  if (scale !== 1) c.scale(scale, scale);
  // Dims the waiting player during play only; the restore at the end takes it back.
  if (match.state === 'play' && !isActive) c.globalAlpha = 0.62;
  if (isLit) {
    Kit.roundRect(c, -w / 2 - 3, -h / 2 - 3, w + 6, h + 6, 0.12 * Math.min(w, h) + 3);
    c.lineWidth = 4 + 2 * Math.sin(6 * t);
    c.strokeStyle = Kit.rgba(colour, 0.45);
    c.stroke();
  }
  drawPanel(c, -w / 2, -h / 2, w, h, isLit ? colour : 'rgba(255,200,180,0.25)');
  // Beside a wide board the card is a column, with mark, name, number and pips below each other.
  // Otherwise it is a strip with the mark left and the number right, measured mostly by its
  // height.
  if (wide) {
    drawMark(c, player, 0, -0.27 * h, 0.38 * h);
    write(c, name, 0, -0.045 * h, { size: Math.min(0.085 * h, 0.13 * w), weight: 900, room: 0.86 * w });
    // Three dots hop one after another while the TV is choosing; the strip has no room for them.
    if (isActive && play.tvPlays()) {
      for (const dot of [-1, 0, 1]) {
        const up = Math.max(0, Math.sin(5 * t - 0.8 * dot));
        circle(c, 0.06 * w * dot, 0.045 * h - 0.02 * h * up, 0.012 * h, '#fff');
      }
    }
    // A save of its own keeps the pulse on the number, so the pips below do not swell with it.
    c.save();
    c.translate(0, 0.17 * h);
    c.scale(1 + 0.4 * pulse, 1 + 0.4 * pulse);
    outlined(c, String(won), 0, 0, 0.2 * h, { bottom: colour });
    c.restore();
    drawPips(c, -0.2 * w, 0.34 * h, 0.2 * w, 0.03 * h, won, colour);
  } else {
    // Name and pips start here, clear of the mark, which ends at 0.68 of the height from the left
    // edge.
    const left = -w / 2 + 0.7 * h;
    drawMark(c, player, -w / 2 + 0.37 * h, 0, 0.62 * h);
    write(c, name, left, -0.2 * h, { size: 0.17 * h, weight: 900, align: 'left', room: w - 0.8 * h });
    outlined(c, String(won), w / 2 - 0.28 * h, 0.13 * h, 0.34 * h, { bottom: colour });
    drawPips(c, left + 0.045 * h, 0.13 * h, 0.15 * h, 0.045 * h, won, colour);
  }
  c.restore();
}

function drawTopLine(c: Context, layout: Layout, play: MatchPlay): void {
  const { wide, unit, size, y } = layout;
  const { round, way, tally } = play.match;
  // `y` is the board's middle, so on a wide screen this is halfway between the screen's top and
  // the padded board, a little lower.
  const middle = wide ? (y - (0.5 + PAD) * size) / 2 + 0.1 * unit : 0.07 * Kit.H;
  const room = 0.8 * Kit.W;
  write(c, `Round ${round}`, Kit.W / 2, middle - 0.55 * unit, { size: 1.15 * unit, weight: 900, room });
  const line = `${way.icon} ${way.name}   ·   Draws ${tally[0]}   ·   First to ${TO_WIN}`;
  // After a draw the whole line swells by up to a quarter, then settles within 0.4 s.
  const grown = 0.68 * unit * (1 + 0.25 * pulseOf(play, 0));
  write(c, line, Kit.W / 2, middle + 0.65 * unit, { size: grown, colour: PINK, room });
}

function drawStatus(c: Context, { unit, size, y }: Layout, { match }: MatchPlay, t: number): void {
  const { way, turn } = match;
  const words = isAgainstTv(way)
    ? turn === 1
      ? 'Your turn'
      : 'TV is thinking…'
    : `${nameOf(way, turn)}  ·  ${turn === 1 ? 'X' : 'O'} to play`;
  const text = { size: 0.85 * unit, weight: 800 };
  // The font must be set before the words are measured, or the pill would not fit them.
  c.font = `${text.weight} ${text.size}px ${Kit.UI}`;
  const h = 1.5 * unit;
  const w = c.measureText(words).width + 2.4 * unit;
  const x = Kit.W / 2;
  // Halfway between the padded board's lower edge and the bottom of the screen, slightly raised.
  const middle = (y + (0.5 + PAD) * size + Kit.H) / 2 - 0.15 * unit;
  Kit.roundRect(c, x - w / 2, middle - h / 2, w, h, h / 2);
  c.fillStyle = Kit.rgba(COL[turn], 0.18);
  c.fill();
  c.lineWidth = 2;
  c.strokeStyle = Kit.rgba(COL[turn], 0.75);
  c.stroke();
  circle(c, x - w / 2 + 0.5 * h, middle, 0.16 * h * (1 + 0.25 * Math.sin(5 * t)), COL[turn]);
  // Moved right of the middle to leave room for the beating dot at the left end.
  write(c, words, x + 0.18 * h, middle, text);
}

/** `calm` goes from 1 to 0 while the board makes room for the panel. */
export function drawSide(c: Context, layout: Layout, play: MatchPlay, calm: number, t: number): void {
  for (const player of [1, 2] as const) drawPlayerCard(c, layout, play, player, t);
  // The line about the match fades out as the panel comes, and its alpha is put back by hand so
  // later drawing stays opaque.
  if (calm > 0) {
    c.globalAlpha = calm;
    drawTopLine(c, layout, play);
    c.globalAlpha = 1;
  }
  if (play.match.state === 'play') drawStatus(c, layout, play, t);
}
