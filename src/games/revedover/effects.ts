// What is heard, bursts and floats at each moment. The game behind the menu is silent and says nothing.
import { silentDemo } from '../shared/arcade/silentdemo.ts';
import { SCARED } from './ghosts.ts';
import { cellXY, type Layout } from './layout.ts';
import { type Cell, FRUIT_AT, MH, MW } from './maze.ts';
import type { Trail } from './trail.ts';

const GOLD = '#ffd23f';

const { tone, noise, sfx } = Kit;

/**
 * Layout comes in as a function and is read anew at each effect, so words and bursts follow a maze
 * that has changed its size or place. Most effects are wrapped in aloud. Those for orb, ghost and
 * fruit test isDemo themselves.
 */
export function openEffects(layout: () => Layout, isDemo: () => boolean, trail: Trail) {
  let isLow = false;
  const aloud = silentDemo(isDemo);
  /** Behind the menu there are none: they would fly over its words. */
  const burst = (at: Cell, color: string, n: number, speed: number) => {
    if (isDemo()) return;
    const { x, y } = cellXY(layout(), at);
    Kit.burst(x, y, color, n, speed);
  };
  // The size is given in cells, so words grow with the maze: 0.9 in a maze with cells of 40 gives
  // 36.
  const float = (words: string, at: Cell, color: string, size: number, life: number) => {
    const { x, y } = cellXY(layout(), at);
    Kit.float(words, x, y, { color, size: size * layout().cs, life });
  };
  /** In the middle of the maze, so far down. */
  const call = (words: string, down: number, color: string, size: number, life: number) => {
    const { mx, my, mw, mh, cs } = layout();
    Kit.float(words, mx + mw / 2, my + down * mh, { color, size: size * cs, life, big: true });
  };
  /** On the lawn beside the maze, or below it: the game goes on meanwhile. */
  const tell = (words: string, row: number, color: string) => {
    const { W, H, wide, mx, my, mh, cs } = layout();
    // Row 0 and row 1 keep two messages apart. When wide, both are centred in the room left of the
    // maze, at 0.855 and 0.925 of the height. Otherwise they stand 1.2 and 2.6 cells below the
    // maze, held back by the bottom edge of the window.
    const [x, y] = wide
      ? [mx / 2, (0.855 + 0.07 * row) * H]
      : [W / 2, Math.min(H - 0.7 * cs, my + mh + (1.2 + 1.4 * row) * cs)];
    Kit.float(words, x, y, { color, size: 1.15 * cs, life: 1.8, big: true });
  };

  return {
    ready: aloud(() => {
      for (const [at, note] of [523.25, 659.25, 783.99, 1046.5].entries())
        tone(note, { type: 'triangle', dur: 0.18, vol: 0.13, at: 0.1 * at });
    }),
    dot: aloud(() => {
      // Flips before it chooses, so the first dot takes 330, the next 470, and so on in turn.
      isLow = !isLow;
      const [freq, slide] = isLow ? [330, 1.5] : [470, 0.65];
      tone(freq, { type: 'triangle', dur: 0.075, vol: 0.12, slide });
    }),
    orb({ x, y }: Cell): void {
      burst({ x, y }, '#ff9fe0', 22, 1);
      // The burst above needs no test of its own place here, as it tests for the demo itself. All
      // that follows would be heard or seen, so it stops here.
      if (isDemo()) return;
      tone(180, { type: 'sawtooth', dur: 0.45, vol: 0.06, slide: 5 });
      tone(360, { type: 'triangle', dur: 0.45, vol: 0.12, slide: 3 });
      noise({ dur: 0.4, vol: 0.06, freq: 800, sweep: 5 });
      Kit.shake(5, 0.2);
      // On the hedges next to it, where nobody goes.
      float('Power!', { x: Kit.clamp(x, 1.5, MW - 2.5), y: y < MH / 2 ? 0 : 12 }, '#ff9fe0', 0.9, 1.1);
    },
    ghost(at: Cell, points: number, combo: number): void {
      burst(at, SCARED, 18, 1);
      burst(at, '#ffffff', 8, 0.7);
      if (isDemo()) return;
      trail.light();
      Kit.shake(7, 0.25);
      float(`+${points}`, at, '#9fd0ff', 0.9 + 0.1 * combo, 1.1);
      // Three steps of 1.26 make about an octave. With a combo of 1 the notes are about 504, 635,
      // 800 and 1008; each further combo starts one step higher.
      for (let i = 0; i < 4; i += 1)
        tone(400 * 1.26 ** (i + combo), { type: 'square', dur: 0.08, vol: 0.05, at: 0.04 * i });
      tone(1100 + 200 * combo, { type: 'triangle', dur: 0.3, vol: 0.12, slide: 1.8, at: 0.12 });
    },
    fruit(points: number): void {
      burst(FRUIT_AT, '#ff4d5e', 16, 0.9);
      burst(FRUIT_AT, '#7ce06a', 8, 0.7);
      if (isDemo()) return;
      sfx.chime();
      float(`+${points}`, FRUIT_AT, GOLD, 1, 1.2);
    },
    extra: aloud(() => {
      // Each step of 1.122 is about a whole tone: five notes climb from 880 to about 1395.
      for (let i = 0; i < 5; i += 1) tone(880 * 1.122 ** i, { dur: 0.15, vol: 0.12, at: 0.07 * i });
      tell('Extra life!', 0, '#7dffb0');
    }),
    newBest: aloud(() => tell('New best!', 1, GOLD)),
    cleared: aloud(() => {
      sfx.win();
      Kit.confetti(110);
      call('Level clear!', 0.4, '#7df3ff', 1.5, 2);
    }),
    level: aloud((level: number) => call(`Level ${level}`, 0.4, GOLD, 1.5, 1.6)),
    died: aloud(() => {
      Kit.shake(12, 0.45);
      tone(780, { type: 'triangle', dur: 1.1, vol: 0.16, slide: 0.18 });
      tone(392, { type: 'square', dur: 0.9, vol: 0.04, slide: 0.25, at: 0.1 });
      // Starts at 0.95, just before the two falling tones end, so that no gap is heard.
      noise({ type: 'lowpass', dur: 0.5, vol: 0.12, freq: 400, q: 0.8, at: 0.95 });
    }),
    over: aloud(sfx.over),
  };
}

export type Effects = ReturnType<typeof openEffects>;
