// What a panel waits for: a golden button with the key to press, or the word to tap, and what comes then.
import type { Rect } from '../../kit/input.ts';
import { write } from '../paint/texts.ts';

interface OkPill {
  /** What OK does, and how that is said to a finger. */
  ok: string;
  tap: string;
  t: number;
}

const INK = '#2b1600';

export function drawOkPill(c: CanvasRenderingContext2D, rect: Rect, { ok, tap, t }: OkPill): void {
  const { x, y, w, h } = rect;
  Kit.button(c, rect, '', { focus: true, t });
  const [middle, room] = [y + h / 2, 0.88 * w];
  if (Kit.touchFirst()) {
    write(c, tap, x + w / 2, middle, { size: 0.42 * h, colour: INK, room });
    return;
  }
  c.font = `700 ${0.42 * h}px ${Kit.UI}`;
  const words = c.measureText(ok).width / (0.42 * h);
  const size = Math.min(0.42 * h, room / (words + 2.6));
  const [cap, gap] = [2.1 * size, 0.5 * size];
  const left = x + (w - cap - gap - words * size) / 2;
  Kit.roundRect(c, left, middle - 0.72 * size, cap, 1.44 * size, 0.35 * size);
  c.fillStyle = INK;
  c.fill();
  write(c, 'OK', left + cap / 2, middle + 0.03 * size, { size: 0.86 * size, colour: '#ffe9a8', weight: 800 });
  write(c, ok, left + cap + gap, middle, { size, colour: INK, align: 'left' });
}
