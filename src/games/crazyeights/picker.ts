// After an 8: four large cards, of which one names the next suit.

import { downward } from '../base/gradients.ts';
import type { Rect } from '../kit/input.ts';
import { outlined } from '../shared/paint/pills.ts';
import { write } from '../shared/paint/texts.ts';
import { isRed, SUITS, type Suit } from '../shared/table/deck.ts';
import { inkOf, inkSuit } from '../shared/table/suits.ts';

type Context = CanvasRenderingContext2D;

/**
 * Measured anew on each call because Kit.W and Kit.H change with the window. The smaller ratio
 * wins, so the panel of 17.6 by 7.2 units fits a wide screen as well as a tall one.
 */
const unit = () => Math.min(Kit.W / 20, Kit.H / 18);

/**
 * The pointer test in play.ts uses these same rectangles, so what is seen is what is hit, and a
 * place in the array is the suit's number. Four cards and three gaps take 4 * 3.7 + 3 * 0.35 =
 * 15.85 units, within the panel's 17.6.
 */
export function suitRects(): Rect[] {
  const u = unit();
  const [w, h, gap] = [3.7 * u, 3.9 * u, 0.35 * u];
  const left = (Kit.W - 4 * w - 3 * gap) / 2;
  return SUITS.map((_, suit) => ({ x: left + suit * (w + gap), y: Kit.H / 2 - 1.25 * u, w, h }));
}

export function drawPicker(c: Context, marked: Suit, t: number): void {
  const { W, H } = Kit;
  const u = unit();
  c.fillStyle = Kit.rgba(Kit.shade(Kit.dark, -0.6), 0.6);
  c.fillRect(-20, -20, W + 40, H + 40);
  const [w, h] = [17.6 * u, 7.2 * u];
  const top = H / 2 - 3.7 * u;
  Kit.roundRect(c, (W - w) / 2, top, w, h, 0.6 * u);
  c.fillStyle = downward(c, top, top + h, { 0: '#1f6b4a', 1: '#0b2e20' });
  c.fill();
  c.lineWidth = 4;
  c.strokeStyle = '#ffd23f';
  c.stroke();
  outlined(c, 'Wild 8! Pick the next suit', W / 2, top + 1.15 * u, 0.95 * u, { room: 0.92 * w });
  for (const [place, rect] of suitRects().entries()) {
    const suit = place as Suit;
    // Where touch comes first there is no mark, since a tap names its suit at once.
    const isMarked = suit === marked && !Kit.touchFirst();
    c.save();
    c.translate(rect.x + rect.w / 2, rect.y + rect.h / 2);
    // The origin is already the card's centre, so it swells evenly to all sides, between 1.045 and
    // 1.075.
    if (isMarked) c.scale(1.06 + 0.015 * Math.sin(5 * t), 1.06 + 0.015 * Math.sin(5 * t));
    const [x, y] = [-rect.w / 2, -rect.h / 2];
    Kit.roundRect(c, x, y, rect.w, rect.h, 0.4 * u);
    c.fillStyle = downward(c, y, -y, { 0: '#ffffff', 1: isRed(suit) ? '#fbe3dc' : '#dfe6f6' });
    c.fill();
    c.lineWidth = isMarked ? 7 : 2;
    c.strokeStyle = isMarked ? '#ffd23f' : 'rgba(0,0,0,0.25)';
    c.stroke();
    inkSuit(c, suit, 0, -0.12 * rect.h, 0.29 * rect.h);
    write(c, SUITS[suit], 0, 0.36 * rect.h, { size: 0.5 * u, colour: inkOf(suit), font: Kit.FONT });
    c.restore();
  }
}
