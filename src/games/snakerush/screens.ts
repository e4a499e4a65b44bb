// What lies over the garden: the score while the snake runs, and the result after it.

import { now } from '../base/clock.ts';
import { outlined } from '../shared/paint/pills.ts';
import { counted, helpLine, write } from '../shared/paint/texts.ts';
import type { OutcomeOptions } from '../shared/screens/outcome.ts';
import { GOLD, PINK } from './effects.ts';
import { drawIcon } from './icons.ts';
import type { Layout } from './layout.ts';
import { COMBO_T, MODES, type Run } from './rules.ts';

type Context = CanvasRenderingContext2D;

const GOLDEN = { top: '#fff6c8', bottom: '#ffb703' } as const;
const GREEN = { top: '#ffffff', bottom: '#9ff0c8' } as const;
/** Words on the terrace. */
const CREAM = '#fff3dc';
/** Under words on the lawn: a snake or an apple may lie there. */
const STRIP = 'rgba(8,28,6,0.85)';

/** What the remote's Back does. */
const back = (): string => (Kit.standalone ? 'Back to exit' : 'Back for games');

function dim(c: Context, alpha: number): void {
  c.fillStyle = `rgba(2,16,11,${alpha})`;
  c.fillRect(-20, -20, Kit.W + 40, Kit.H + 40);
}

// ---- While it runs ----

export function drawBar(c: Context, { bar }: Layout, run: Readonly<Run>, shown: number): void {
  const { mode, mult, apples, best, lastEat, isOver } = run;
  const { y, left, right, size } = bar;
  // Is 1 at the bite and 0 a third of a second later: after 0.1 seconds it is 0.7, which draws the
  // score 1.14 times as large.
  const bump = Math.max(0, 1 - 3 * (now() - lastEat));
  c.save();
  // Moving the origin first lets the number swell around its own place instead of around the
  // canvas corner.
  c.translate(left + 1.2 * size, y);
  c.scale(1 + 0.2 * bump, 1 + 0.2 * bump);
  outlined(c, String(Math.round(shown)), 0, 0, size, { ...GOLDEN, room: 2.3 * size });
  c.restore();

  // The share of the combo time that is left: 1.5 seconds after a meal it is 1 - 1.5 / 4.5, about
  // 0.67. The multiplier itself keeps its old value until the next meal, so without the test for
  // open it would stay on show after it has lapsed.
  const open = 1 - (now() - lastEat) / COMBO_T;
  if (mult >= 2 && open > 0 && !isOver) {
    const x = left + 2.5 * size;
    write(c, `×${mult}`, x, y - 0.12 * size, { size: 0.6 * size, colour: PINK, align: 'left' });
    // The dark track goes first at full width, and the pink rest is painted over it from the same
    // left end.
    for (const [share, colour] of [
      [1, 'rgba(30,10,0,0.7)'],
      [open, PINK],
    ] as const) {
      c.fillStyle = colour;
      c.fillRect(x, y + 0.26 * size, 1.4 * size * share, 0.12 * size);
    }
  }

  const { name } = MODES.find(({ id }) => id === mode)!;
  const small = 0.52 * size;
  // The font has to be set before the name is measured, since the icon's place follows from that
  // width.
  c.font = `700 ${small}px ${Kit.UI}`;
  const wide = c.measureText(name).width;
  drawIcon(c, mode, Kit.W / 2 - wide / 2 - 0.2 * small, y, 1.1 * small);
  write(c, name, Kit.W / 2 + 0.6 * small, y, { size: small, colour: CREAM });
  const counts = { size: 0.48 * size, colour: CREAM, align: 'right' } as const;
  write(c, `🍎 ${apples}    👑 ${best}`, right, y, counts);
}

export function drawReady(c: Context, { bx, by, bw, bh, cs }: Layout, age: number): void {
  c.fillStyle = 'rgba(2,16,11,0.35)';
  c.fillRect(bx, by, bw, bh);
  const x = bx + bw / 2;
  // Each word pops up within 0.3 seconds, and the remainder starts this anew at 1.2, when Go!
  // takes over. At an age of 1.35 the second word is halfway through its easing.
  const size = 1.6 * cs * Kit.ease.back(Math.min(1, (age % 1.2) / 0.3));
  // Leaves the word out while it would be a pixel high or less.
  if (size > 1) {
    c.save();
    c.translate(x, by + 0.32 * bh);
    // The letters are laid out at full size and only scaled, so the outline grows along with them.
    c.scale(size / (1.6 * cs), size / (1.6 * cs));
    outlined(c, age < 1.2 ? 'Get ready' : 'Go!', 0, 0, 1.6 * cs, { bottom: '#3ddc84' });
    c.restore();
  }
  const words = Kit.touchFirst() ? 'Swipe to steer' : `Arrows steer  ·  OK pauses  ·  ${back()}`;
  helpLine(c, words, by + 0.68 * bh, 0.6 * cs, STRIP);
}

export function drawPaused(c: Context, { cs, by, bh }: Layout): void {
  // Darkens the whole canvas, unlike the ready screen, which shades the board alone. It must come
  // before the words, or it would dim them too.
  dim(c, 0.6);
  outlined(c, 'Paused', Kit.W / 2, 0.42 * Kit.H, 1.8 * cs, GREEN);
  const words = Kit.touchFirst() ? 'Tap or swipe to carry on' : `OK or an arrow to carry on  ·  ${back()}`;
  // Over the hedge: the snake stays in sight.
  helpLine(c, words, by + bh + 0.1 * cs, 0.62 * cs, STRIP);
}

// ---- After it ----

/** Seconds from the crash until the result shows. */
export const OVER_S = 1.1;

/** What the panel at the end says. */
export const resultOf = ({ score, best, newBest, apples, body }: Readonly<Run>) =>
  ({
    outcome: 'over',
    title: 'Ouch!',
    figure: String(score),
    lines: [
      newBest ? { words: '🎉 New best score!', isNew: true } : `👑 Best ${best}`,
      `🍎 ${counted(apples, 'apple')}  ·  ${body.length} long`,
    ],
    look: {
      fill: ['#47913a', '#143c16'],
      rim: GOLD,
      letters: { bottom: '#d6f59a' },
      ...(newBest && { rays: '#fff3a8' }),
    },
  }) satisfies Partial<OutcomeOptions>;
