// The row above the question: score, streak, how far the round is, and the best.
import { scaledAt } from '../shared/paint/motion.ts';
import { outlined } from '../shared/paint/pills.ts';
import { write } from '../shared/paint/texts.ts';
import { GOLD, GREEN, type Quiz, RED } from './round.ts';
import { CATS } from './rules.ts';

type Context = CanvasRenderingContext2D;

/**
 * Draws `shown`, not the score itself, rounded because it may lie between whole points.
 */
function drawScore(c: Context, t: number, { layout, shown, bump, streak, state }: Quiz): void {
  const { u, top, score } = layout;
  const words = String(Math.round(shown));
  const label = { size: 20 * u, colour: 'rgba(180,200,255,0.85)', weight: 800, align: 'left' } as const;
  write(c, 'SCORE', score.x, top - 30 * u, label);
  // A `bump` of 1 swells the number by 22% from its left end, so it stays lined up with the label.
  scaledAt(c, score.x, top + 4 * u, 1 + 0.22 * bump, () =>
    outlined(c, words, 0, 0, 46 * u, { top: '#fff6c2', bottom: '#ffb703', align: 'left' }),
  );
  if (streak < 2 || state === 'results') return;
  // Measures the digits at the size they are drawn in, so that the streak moves right as the score
  // gets longer.
  c.font = `700 ${46 * u}px ${Kit.FONT}`;
  const x = score.x + c.measureText(words).width + 36 * u;
  Kit.roundRect(c, x - 6 * u, top - 20 * u, 98 * u, 44 * u, 22 * u);
  c.fillStyle = 'rgba(255,110,40,0.22)';
  c.fill();
  c.lineWidth = 2;
  c.strokeStyle = 'rgba(255,150,60,0.7)';
  c.stroke();
  // The flame grows with the streak up to 6, where it rests at 1.18, and flickers by 0.06 around
  // that.
  const flicker = 1 + 0.06 * Math.sin(14 * t) + 0.03 * Math.min(streak, 6);
  scaledAt(c, x + 20 * u, top + u, flicker, () => write(c, '🔥', 0, 0, { size: 30 * u }));
  const number = { top: '#ffe1a8', bottom: '#ff7a1a', align: 'left' } as const;
  outlined(c, `×${streak}`, x + 42 * u, top + 2 * u, 30 * u, number);
}

function drawProgress(c: Context, t: number, { layout, round, num, results, state }: Quiz): void {
  const { u, W, top, wide } = layout;
  const count = round.length;
  const y = top + (wide ? -8 : 44) * u;
  for (let dot = 0; dot < count; dot += 1) {
    // Centred on the window for any count: five dots lie at -60, -30, 0, 30 and 60 units.
    const x = W / 2 + (dot - (count - 1) / 2) * 30 * u;
    const result = results[dot];
    // An undefined result means not answered yet. As soon as one is in, the ring goes and the dot
    // turns green or red, even while `num` still points at it.
    const isNow = dot === num && state !== 'results' && result === undefined;
    c.beginPath();
    c.arc(x, y, 9 * u, 0, 2 * Math.PI);
    c.fillStyle = result === undefined ? (isNow ? GOLD : 'rgba(120,145,230,0.3)') : result ? GREEN : RED;
    c.fill();
    if (!isNow) continue;
    c.beginPath();
    c.arc(x, y, 14 * u, 0, 2 * Math.PI);
    c.lineWidth = 3 * u;
    c.strokeStyle = Kit.rgba(GOLD, 0.4 + 0.3 * Math.sin(6 * t));
    c.stroke();
  }
  if (!wide) return;
  // Keeps the number from passing the count if `num` goes beyond the last question.
  const line = `Question ${Math.min(num + 1, count)} of ${count}`;
  write(c, line, W / 2, y + 30 * u, { size: 20 * u, colour: 'rgba(210,225,255,0.85)', weight: 800 });
}

export function drawHud(c: Context, t: number, quiz: Quiz): void {
  const { W, u, top } = quiz.layout;
  drawScore(c, t, quiz);
  drawProgress(c, t, quiz);
  // A running score above the stored best of this category shows as the best at once.
  const best = Math.max(quiz.bests[CATS[quiz.catIx]!.id]!, quiz.score);
  write(c, `👑 ${best}`, W - 80 * u, top, { size: 28 * u, colour: '#ffd76a', weight: 900, align: 'right' });
}
