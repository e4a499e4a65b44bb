// The panel at the end of a round: who scores, and what everybody had left.
import type { Family } from '../shared/family/family.ts';
import { plate, token } from '../shared/family/look.ts';
import { VH, VW } from '../shared/family/stage.ts';
import { outlined } from '../shared/paint/pills.ts';
import { counted, write } from '../shared/paint/texts.ts';
import { type Match, type MatchPlay, PANEL_S } from './match.ts';
import { drawTile } from './tiles.ts';

type Context = CanvasRenderingContext2D;

const WIDE = 1500;

function titleOf({ outcome }: Match, { players }: Family): string {
  const winner = players[outcome!.winner ?? -1];
  if (!winner) return 'Blocked! Nobody scores';
  return outcome!.out ? `${winner.name} went out!` : `Blocked! ${winner.name} has the lightest hand`;
}

export function drawEnding(c: Context, { match, target }: MatchPlay, family: Family, t: number): void {
  const { outcome } = match;
  if (match.phase !== 'round' || !outcome) return;
  const { winner, points, totals, age } = outcome;
  const a = Math.min(1, age / 0.4);
  c.fillStyle = `rgba(4,10,24,${0.6 * a})`;
  c.fillRect(-VW, -VH, 3 * VW, 3 * VH);
  const { players } = family;
  const high = 300 + 110 * players.length;
  const [x, y] = [(VW - WIDE) / 2, (VH - high) / 2];
  const k = Kit.ease.back(a);
  c.save();
  if (k !== 1) {
    c.translate(VW / 2, VH / 2);
    c.scale(k, k);
    c.translate(-VW / 2, -VH / 2);
  }
  const colour = players[winner ?? -1]?.colour ?? '#5a6b8a';
  const look = { top: Kit.shade(colour, -0.35), bottom: Kit.shade(colour, -0.8), rim: '#ffd23f', line: 4 };
  plate(c, x, y, WIDE, high, { r: 46, ...look });
  outlined(c, titleOf(match, family), VW / 2, y + 70, 62, { room: 1400 });
  const gained = `+${counted(points, 'point')} (the dots left in the other hands)`;
  if (winner !== undefined) write(c, gained, VW / 2, y + 136, { size: 32, colour: '#fff2c4' });
  for (const [seat, { name, colour }] of players.entries()) {
    const top = y + 190 + 110 * seat;
    const middle = top + 48;
    Kit.roundRect(c, x + 40, top, WIDE - 80, 96, 26);
    c.fillStyle = seat === winner ? 'rgba(255,210,63,0.24)' : 'rgba(255,255,255,0.08)';
    c.fill();
    token(c, x + 92, middle, 24, colour);
    write(c, name, x + 134, middle, { size: 34, weight: 800, align: 'left', room: 230 });
    const hand = match.hands[seat]!;
    const step = Math.min(42, 700 / Math.max(1, hand.length));
    for (const [place, { a: first, b: second }] of hand.entries()) {
      drawTile(c, x + 390 + step * place, top + 14, 34, 68, { first, second });
    }
    if (!hand.length)
      write(c, 'no tiles left!', x + 390, middle, { size: 30, align: 'left', colour: '#7dffb0' });
    write(c, counted(totals[seat]!, 'dot'), x + WIDE - 190, middle, { size: 28, align: 'right' });
    const number = { size: 50, font: Kit.FONT, align: 'right', colour: '#ffe066' } as const;
    write(c, String(match.scores[seat]), x + WIDE - 76, middle, number);
  }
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
  write(c, go, VW / 2, y + high - 42, { size: 36, colour: '#bfe9ff' });
  c.restore();
}
