// Beside the board: who plays and how far everybody is, and the die on its tray.
import { downward } from '../base/gradients.ts';
import { castShadow, copy, pictures } from '../base/pictures.ts';
import { outlined } from '../shared/paint/pills.ts';
import { write } from '../shared/paint/texts.ts';
import { atRest, drawDie } from '../shared/table/dice.ts';
import type { Layout } from './layout.ts';
import { type MatchPlay, ROLL_S } from './match.ts';
import { drawPawn } from './pawns.ts';
import { LAST } from './rules.ts';

/**
 * Paints one frame of what stands beside the board: a card for each player, the die on its tray
 * with a line of text and, in a wide layout, a title and the count of wins. drawSide is the way
 * in; it reads the match without setting anything in it and hands the same layout and play state
 * to its helpers. Cards and tray take their backgrounds from one cache of painted plates, while
 * text, pawns and die are painted anew each time.
 */
type Context = CanvasRenderingContext2D;

const kept = pictures(20);
const MARGIN = 20;

/**
 * An unlit plate ignores its colour, so the tray can pass the word 'tray' as a mere key; lit, that
 * word would reach Kit.shade as a colour. The picture is larger by MARGIN on each side to hold the
 * shadow, and copying it at minus MARGIN brings the plate's own corner back to the origin.
 */
function plate(c: Context, w: number, h: number, cell: number, colour: string, isLit: boolean): void {
  const made = kept.get(`${colour} ${isLit}`, w + 2 * MARGIN, h + 2 * MARGIN, (p) => {
    p.translate(MARGIN, MARGIN);
    castShadow(p, 'rgba(0,0,0,0.4)', 14, 5);
    Kit.roundRect(p, 0, 0, w, h, 0.2 * cell);
    const tones = isLit
      ? { 0: Kit.shade(colour, 0.1), 1: Kit.shade(colour, -0.45) }
      : { 0: '#2450ad', 1: '#132d6e' };
    p.fillStyle = downward(p, 0, h, tones);
    p.fill();
    // The fill has cast its shadow by now; left on, the outline would cast another.
    p.shadowColor = 'transparent';
    p.lineWidth = isLit ? 4 : 2;
    p.strokeStyle = isLit ? '#ffffff' : 'rgba(255,255,255,0.25)';
    p.stroke();
  });
  copy(c, made, -MARGIN, -MARGIN);
}

function drawCard(c: Context, layout: Layout, play: MatchPlay, seat: number, isOn: boolean): void {
  const { match } = play;
  const { x, y, w, h } = layout.cards[seat]!;
  const { name, colour, tv } = match.players[seat]!;
  const isNow = isOn && seat === match.turn;
  const square = match.squares[seat]!;
  c.save();
  // The origin moves to the card's middle for the scaling and then back to its corner, so a bump
  // swells the card evenly on all sides, to 1.05 times its size at bump 1.
  c.translate(x + w / 2, y + h / 2);
  const k = isNow ? 1 + 0.05 * match.pawns[seat]!.bump : 1;
  if (k !== 1) c.scale(k, k);
  c.translate(-w / 2, -h / 2);
  plate(c, w, h, layout.cell, colour, isNow);
  drawPawn(c, colour, 0.04 * h, 0.02 * h, 0.94 * h);
  const left = 1.06 * h;
  write(c, name, left, 0.34 * h, { size: 0.36 * h, font: Kit.FONT, align: 'left', room: w - 2 * h });
  const tag = tv ? '📺 TV' : play.isAlone() ? 'You' : `Player ${seat + 1}`;
  const quiet = { size: 0.25 * h, align: 'left', colour: 'rgba(255,255,255,0.85)' } as const;
  write(c, tag, left, 0.72 * h, { ...quiet, room: 1.6 * h });
  write(c, square ? String(square) : '–', w - 0.2 * h, 0.38 * h, {
    size: 0.48 * h,
    font: Kit.FONT,
    align: 'right',
  });
  if (layout.wide) {
    // The tag has room up to 1.06h + 1.6h = 2.66h, so the bar starts clear of it at 2.75h and ends
    // 0.15h before the right edge.
    const bar = { x: 2.75 * h, w: w - 2.9 * h, h: 0.1 * h };
    const strip = (wide: number, fill: string) => {
      Kit.roundRect(c, bar.x, 0.76 * h, wide, bar.h, bar.h / 2);
      c.fillStyle = fill;
      c.fill();
    };
    strip(bar.w, 'rgba(0,0,0,0.35)');
    // Never shorter than it is high, which keeps the ends round and leaves a dot for a pawn on
    // square 0. Square 50 fills half the bar.
    strip(Math.max(bar.h, (bar.w * square) / LAST), isNow ? '#ffffff' : colour);
  }
  c.restore();
}

function drawDice(
  c: Context,
  { dice: { x, y, size } }: Layout,
  { match }: MatchPlay,
  isMine: boolean,
  t: number,
): void {
  const isRolling = match.phase === 'roll' && match.throw !== undefined;
  const k = isRolling ? Math.min(1, match.since / ROLL_S) : 1;
  const isWaiting = isMine && match.phase === 'await';
  // In a roll the throw gives the height. While a person is awaited the die hops by up to 0.08 of
  // its size, and as the sway below uses the same 3t without the absolute value, it leans the
  // other way on every second hop.
  const lift = isRolling
    ? 0.9 * size * match.throw!.height(k)
    : isWaiting
      ? 0.08 * size * Math.abs(Math.sin(3 * t))
      : 0;
  const attitude = isRolling
    ? match.throw!.at(k)
    : atRest(match.dice, isWaiting ? 0.06 * Math.sin(3 * t) : 0);
  // The higher the die, the smaller and fainter its shadow: lifted by its own size, far is 1 / 2.5
  // = 0.4.
  const far = 1 / (1 + (1.5 * lift) / size);
  c.beginPath();
  c.ellipse(x, y + 0.66 * size, 0.72 * size * far, 0.17 * size * far, 0, 0, 2 * Math.PI);
  c.fillStyle = `rgba(4,10,40,${0.42 * far})`;
  c.fill();
  const age = match.time - match.landedAt;
  // For 0.3 seconds after landing the die flattens and recovers, at 0.15 seconds 1.12 wide and
  // 0.88 high.
  const squash = age < 0.3 ? 0.12 * Math.sin((Math.PI * age) / 0.3) : 0;
  c.save();
  c.translate(x, y - lift);
  c.scale(1 + squash, 1 - squash);
  drawDie(c, attitude, 0, 0, size);
  c.restore();
}

function lineOf(play: MatchPlay, isMine: boolean, isOn: boolean): string {
  const { match, who } = play;
  const player = match.players[match.turn]!;
  // The order of the tests matters: a demo has no winner to name, and once the game is over the
  // phase no longer counts. The winner is read from match.turn, so the turn must stay with that
  // player.
  if (match.isDemo) return 'Who is playing?';
  if (!isOn) return `${who(player)} won!`;
  if (match.phase === 'await')
    return isMine ? (Kit.touchFirst() ? 'Tap to roll' : 'Press OK to roll') : 'TV is rolling…';
  if (match.phase === 'roll') return 'Rolling…';
  return match.notice || `${who(player)} rolled ${match.dice}`;
}

/** `isOn`: a game is being played. */
export function drawSide(
  c: Context,
  layout: Layout,
  play: MatchPlay,
  wins: number,
  isOn: boolean,
  t: number,
): void {
  const { match } = play;
  const { wide, cell, side, tray } = layout;
  if (wide) {
    const title = { align: 'left', bottom: '#9fd8ff', room: side.w } as const;
    outlined(c, 'Snakes & Ladders', side.x, side.y + 0.5 * cell, 0.6 * cell, title);
  }
  for (const seat of match.players.keys()) drawCard(c, layout, play, seat, isOn);
  c.save();
  c.translate(tray.x, tray.y);
  plate(c, tray.w, tray.h, cell, 'tray', false);
  c.restore();
  // Also false when no game is on, which stops the hopping die and the pulsing line.
  const isMine = isOn && !match.players[match.turn]!.tv;
  drawDice(c, layout, play, isMine, t);
  const isAsked = isMine && match.phase === 'await';
  c.globalAlpha = isAsked ? 0.85 + 0.15 * Math.sin(5 * t) : 1;
  write(c, lineOf(play, isMine, isOn), tray.x + tray.w / 2, tray.y + tray.h - 0.45 * cell, {
    size: 0.42 * cell,
    font: Kit.FONT,
    colour: isAsked ? '#ffe36b' : '#fff',
    room: 0.92 * tray.w,
  });
  // Nothing here saves the context, so the pulse has to be undone by hand for whatever is painted
  // next.
  c.globalAlpha = 1;
  if (!wide) return;
  const gold = { top: '#fff6c2', bottom: '#ffb703' };
  outlined(c, `👑 Wins: ${wins}`, tray.x + tray.w / 2, tray.y + tray.h + 0.55 * cell, 0.5 * cell, gold);
}
