// The card of a game's daily puzzles: the day, and how the player stands.
import type { Book } from '../../base/days.ts';
import { write } from '../paint/texts.ts';
import type { Card } from './cards.ts';

type Context = CanvasRenderingContext2D;

/** A leaf of a calendar with the present day of the month. */
function drawCalendarLeaf(c: Context, x: number, y: number, size: number): void {
  const [w, h] = [0.82 * size, 0.88 * size];
  const [left, top] = [x - w / 2, y - h / 2];
  c.save();
  Kit.roundRect(c, left, top, w, h, 0.12 * size);
  c.fillStyle = '#fff6e4';
  c.fill();
  // Keeps the red strip and its shadow inside the rounded corners; the restore below lifts it
  // before the number is written.
  c.clip();
  c.fillStyle = '#ff4d6d';
  c.fillRect(left, top, w, 0.27 * h);
  c.fillStyle = 'rgba(0,0,0,0.12)';
  c.fillRect(left, top + 0.27 * h, w, 0.025 * h);
  c.fillStyle = 'rgba(255,255,255,0.85)';
  for (const side of [-1, 1]) {
    c.beginPath();
    c.arc(x + side * 0.24 * w, top + 0.135 * h, 0.045 * size, 0, 2 * Math.PI);
    c.fill();
  }
  c.restore();
  // The strip takes the upper 0.27 of the leaf, so the number sits below the middle to look
  // centred on the paper. The day is read from the local clock at each drawing.
  write(c, String(new Date().getDate()), x, y + 0.15 * h, {
    size: 0.48 * size,
    font: Kit.FONT,
    colour: '#3b1d5e',
  });
}

export function dailyCard(book: Book): Omit<Card, 'choose'> {
  const { today, prettyDay } = Kit.daily;
  const streak = book.streak();
  const done = book.done(today());
  // Unfinished today, a streak of 1 gives "1 day in a row" and 0 gives "New puzzle!". Once done,
  // the streak is added only from 2 on, as 1 would say no more than the tick.
  const run = streak > 0 ? `🔥 ${streak} ${streak === 1 ? 'day' : 'days'} in a row` : 'New puzzle!';
  return {
    name: 'Daily challenge',
    tip: `${prettyDay(today())} · a new puzzle every day`,
    foot: done ? `✓ Done today${streak > 1 ? ` · 🔥 ${streak}` : ''}` : run,
    done,
    icon: drawCalendarLeaf,
  };
}
