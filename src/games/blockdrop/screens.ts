// What lies over the well before, between and after the games.
import { now } from '../base/clock.ts';
import { outlined } from '../shared/paint/pills.ts';
import { write } from '../shared/paint/texts.ts';
import { endPanel } from '../shared/screens/panel.ts';
import { GOLD } from './effects.ts';
import { jewel } from './jewels.ts';
import { SHAPES } from './rules.ts';
import { countedLines } from './side.ts';
import { GRAY_S, type Scene } from './well.ts';

/**
 * `Kit` is not imported by this module: it is taken as a global that has to be there before these
 * functions are called.
 */
type Context = CanvasRenderingContext2D;

/**
 * Centres a box of `w` by `h` across the page, with its middle `down` below the page's middle.
 */
const middleButton = (down: number, w: number, h: number) => ({
  x: (Kit.W - w) / 2,
  y: Kit.H / 2 + down - h / 2,
  w,
  h,
});

export function drawMenu(c: Context, { layout: { cs }, play: { game } }: Scene, t: number): void {
  const [w, h] = [Math.min(0.9 * Kit.W, 19 * cs), Math.min(0.8 * Kit.H, 15 * cs)];
  const touch = Kit.touchFirst();
  endPanel(c, now(), { w, h, fill: ['#2c3c8e', '#0d1440'], rim: '#22e0ff' }, () => {
    const [x, room] = [Kit.W / 2, 0.9 * w];
    // Heights are shares of the panel's own height, counted from the page's middle, so the rows
    // keep their places at any size.
    const at = (share: number) => Kit.H / 2 + share * h;
    // A seventh of the row is not all its due: seven stones 1.15 apart span 7.9 stones, so `w /
    // 10` keeps them within 0.79 of the panel.
    const stone = Math.min(1.1 * cs, w / 10);
    for (const [place, { color }] of SHAPES.entries()) {
      // Each stone runs 0.7 radians ahead of the one to its left, so the hop travels along the row
      // like a wave.
      const hop = 0.15 * stone * Math.sin(3 * t + 0.7 * place);
      // Place 3 falls on the middle, which centres a row of seven.
      const left = x + (place - 3) * 1.15 * stone - stone / 2;
      c.drawImage(jewel(color, stone), left, at(-0.36) + hop - stone / 2, stone, stone);
    }
    Kit.title(c, 'BLOCK DROP', x, at(-0.17), Math.min(2.3 * cs, w / 7), { color: '#6fe9ff' });
    // A best of 0 counts as none yet, and an invitation takes its place.
    const best = game.best
      ? { words: `👑 Best ${game.best}`, colour: GOLD }
      : { words: 'Stack the jewels, clear the lines', colour: '#fff' };
    write(c, best.words, x, at(-0.02), { size: 0.8 * cs, colour: best.colour, room });
    // The button's middle lies where `at(0.15)` would be, as both count from the page's middle.
    const button = middleButton(0.15 * h, Math.min(0.6 * w, 9 * cs), 1.6 * cs);
    Kit.button(c, button, touch ? 'Tap to play' : 'OK  Play', { focus: true, t });
    const how = touch
      ? 'Drag to move  ·  tap to rotate  ·  flick down to drop'
      : '◀ ▶ move  ·  ▲ rotate  ·  ▼ soft drop  ·  OK hard drop';
    write(c, how, x, at(0.33), { size: 0.6 * cs, room });
    const quiet = { size: 0.55 * cs, weight: 600, colour: 'rgba(255,255,255,0.7)', room };
    write(c, 'Clear 4 rows at once for a TETRA!', x, at(0.42), quiet);
  });
}

export function drawPaused(c: Context, { layout: { cs } }: Scene): void {
  c.fillStyle = 'rgba(4,7,24,0.66)';
  // The shade reaches 20 beyond every edge, so the page stays covered even when the canvas is
  // shifted a little.
  c.fillRect(-20, -20, Kit.W + 40, Kit.H + 40);
  outlined(c, 'Paused', Kit.W / 2, 0.42 * Kit.H, 2 * cs, { bottom: '#9fd8ff' });
  const words = Kit.touchFirst() ? 'Tap to carry on' : 'OK or an arrow to carry on  ·  Back for games';
  write(c, words, Kit.W / 2, 0.56 * Kit.H, { size: 0.7 * cs, room: 0.92 * Kit.W });
}

/** What the panel after a game says. */
export const resultOf = ({ score, best, newBest, level, lines }: Scene['play']['game']) =>
  ({
    outcome: 'over',
    title: 'Topped out!',
    figure: String(score),
    lines: [
      newBest ? { words: '🎉 New best score!', isNew: true } : `👑 Best ${best}`,
      `Level ${level}  ·  ${countedLines(lines)}`,
    ],
    // The stack turns grey first.
    comes: GRAY_S,
    ready: 1.4,
  }) as const;
