// The panel at the end of a round: who scores, and what everybody had left.
import type { Family } from '../shared/family/family.ts';
import { plate, token } from '../shared/family/look.ts';
import { stage } from '../shared/family/stage.ts';
import { outlined } from '../shared/paint/pills.ts';
import { counted, write } from '../shared/paint/texts.ts';
import { type Match, type MatchPlay, PANEL_S } from './match.ts';
import { drawTile } from './tiles.ts';

/**
 * Paints the result of a round over the table: a dark veil, a plate that springs open, one row for
 * each player and a line that says how to go on. It reads the match's outcome and changes nothing.
 * The outcome's age drives both the opening and the moment when the last line starts to pulse.
 */
type Context = CanvasRenderingContext2D;

/** The panel's width, and how far in from its left edge the tiles begin. */
const [WIDE, TILES_AT] = [1500, 390] as const;

function titleOf({ outcome }: Match, { players }: Family): string {
  // A blocked round may have no winner. Index −1 then finds no player, while seat 0 still counts
  // as a winner because `??` only replaces null and undefined.
  const winner = players[outcome!.winner ?? -1];
  if (!winner) return 'Blocked! Nobody scores';
  const { name } = winner;
  if (outcome!.out) return `${name} went out!`;
  return `Blocked! ${name} ${name === 'You' ? 'have' : 'has'} the lightest hand`;
}

export function drawEnding(c: Context, { match, target }: MatchPlay, family: Family, t: number): void {
  const { outcome } = match;
  // An age of zero or less means that the panel isn't due yet.
  if (match.phase !== 'round' || !outcome || outcome.age <= 0) return;
  const { winner, points, totals, age } = outcome;
  const a = Math.min(1, age / 0.4);
  c.fillStyle = `rgba(4,10,24,${0.6 * a})`;
  const { w: W, h: H } = stage();
  c.fillRect(-W, -H, 3 * W, 3 * H);
  const { players } = family;
  const wide = Math.min(WIDE, W - 40);
  const tilesAt = wide < WIDE ? 290 : TILES_AT;
  const high = 300 + 110 * players.length;
  const [x, y] = [(W - wide) / 2, (H - high) / 2];
  const k = Kit.ease.back(a);
  c.save();
  // Scaling happens about the stage's middle: move it to the origin, scale, move back.
  if (k !== 1) {
    c.translate(W / 2, H / 2);
    c.scale(k, k);
    c.translate(-W / 2, -H / 2);
  }
  const colour = players[winner ?? -1]?.colour ?? '#5a6b8a';
  const look = { top: Kit.shade(colour, -0.35), bottom: Kit.shade(colour, -0.8), rim: '#ffd23f', line: 4 };
  plate(c, x, y, wide, high, { r: 46, ...look });
  outlined(c, titleOf(match, family), W / 2, y + 70, 62, { room: wide - 100 });
  const gained = `+${counted(points, 'point')} (the dots left in the other hands)`;
  // Compared with undefined, since the winner may be seat 0.
  if (winner !== undefined)
    write(c, gained, W / 2, y + 136, { size: 32, colour: '#fff2c4', room: wide - 80 });
  for (const [seat, { name, colour }] of players.entries()) {
    const top = y + 190 + 110 * seat;
    const middle = top + 48;
    Kit.roundRect(c, x + 40, top, wide - 80, 96, 26);
    c.fillStyle = seat === winner ? 'rgba(255,210,63,0.24)' : 'rgba(255,255,255,0.08)';
    c.fill();
    token(c, x + 92, middle, 24, colour);
    write(c, name, x + 134, middle, { size: 34, weight: 800, align: 'left', room: tilesAt - 160 });
    const hand = match.hands[seat]!;
    // Tiles are 34 wide and 42 apart until the row fills up. With the full 1500 there is room for
    // 700, so 20 tiles stand 35 apart and 21 begin to overlap. The `Math.max` keeps an empty hand
    // from dividing by zero.
    const step = Math.min(42, (wide - tilesAt - 410) / Math.max(1, hand.length));
    for (const [place, { a: first, b: second }] of hand.entries()) {
      drawTile(c, x + tilesAt + step * place, top + 14, 34, 68, { first, second });
    }
    if (!hand.length)
      write(c, 'no tiles left!', x + tilesAt, middle, { size: 30, align: 'left', colour: '#7dffb0' });
    write(c, counted(totals[seat]!, 'dot'), x + wide - 190, middle, { size: 28, align: 'right' });
    const number = { size: 50, font: Kit.FONT, align: 'right', colour: '#ffe066' } as const;
    write(c, String(match.scores[seat]), x + wide - 76, middle, number);
  }
  // Faint until `PANEL_S`, then swinging between 0.5 and 1. The `restore` below takes the alpha
  // back.
  c.globalAlpha = age < PANEL_S ? 0.35 : 0.75 + 0.25 * Math.sin(5 * t);
  const isLast = Math.max(...match.scores) >= target();
  const touch = Kit.touchFirst();
  const go = isLast
    ? touch
      ? 'Tap for the results'
      : 'OK: see who won'
    : touch
      ? 'Tap for the next round'
      : 'OK: next round';
  write(c, go, W / 2, y + high - 42, { size: 36, colour: '#bfe9ff' });
  c.restore();
}
