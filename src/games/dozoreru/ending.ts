// The panels at the end of a level: the stars of a win, and the two ways on after a loss.
import { now } from '../base/clock.ts';
import { drawHeadline, endSize, openWinPanel } from '../shared/layers/ending.ts';
import { goldPill } from '../shared/layers/head.ts';
import { pill } from '../shared/paint/pills.ts';
import { write } from '../shared/paint/texts.ts';
import { endPanel } from '../shared/screens/panel.ts';
import { choicesOf, type Layout } from './layout.ts';
import { RESCUE, type Round } from './round.ts';

/**
 * Draws the panel that belongs to the round's `won` or `lost`, and nothing while neither is set.
 * Both carry the time at which their panel is due, so the age passed on is negative until then.
 * The places of the two choices come from `choicesOf`, which the pointer code also asks, so what
 * is drawn and what can be hit agree.
 */
type Context = CanvasRenderingContext2D;

const drawWin = openWinPanel({
  title: 'Heap cleared!',
  lines: ['Cleared with a little help', 'Well played!', 'Perfect: no helpers used!'],
  fill: ['#c8702e', '#6a2c10'],
  ink: '#fff1c2',
});
/**
 * In the order of RESCUE and AGAIN, as the place in this list is the number of the choice.
 */
const CHOICES = ['↶  Rescue', '⟳  Try again'] as const;

export function drawEnding(c: Context, layout: Layout, { game, won, lost }: Round, t: number): void {
  if (won) drawWin(c, now() - won.at, won);
  if (!lost) return;
  const { isRescued, level } = game;
  const size = endSize(0.8);
  const { w, h } = size;
  endPanel(c, now() - lost.at, { w, h, fill: ['#7a4a8a', '#341642'], rim: '#f6d27a' }, () => {
    const [x, y] = [layout.W / 2, layout.H / 2];
    drawHeadline(c, size, level, { top: '#5a6ad8', bottom: '#2a3488' });
    Kit.title(c, 'The tray is full', x, y - 0.22 * h, Math.round(0.12 * h), { color: '#ffd9f0' });
    const words = isRescued
      ? 'No rescue left. Try the level again!'
      : 'Put the last 3 tiles back, or start again?';
    write(c, words, x, y - 0.05 * h, { size: Math.round(0.066 * h), weight: 600, room: 0.9 * w });
    for (const [choice, rect] of choicesOf(layout).entries()) {
      const off = choice === RESCUE && isRescued;
      const label = CHOICES[choice]!;
      // Touch has no highlight, and a spent rescue is never shown in gold.
      if (choice === lost.choice && !off && !Kit.touchFirst()) goldPill(c, rect, label);
      else pill(c, rect, label, { off, t });
    }
  });
}
