// What is heard, bursts and floats at each moment of a game. The game behind the menu is silent and says nothing.

import { after } from '../base/clock.ts';
import { NOTES } from '../base/notes.ts';
import { silentDemo } from '../shared/arcade/silentdemo.ts';
import type { Layout } from './layout.ts';
import { type Ball, POWERS, type Power, PY, REST_Y } from './rules.ts';

const PALE = '#c9f4ff';

/**
 * What the end of one brick needs: its place in units of the field, `chain` for the pitch of the
 * note, `times` and `points` for the words, and `max` for the strength of the shake.
 */
interface Broken {
  x: number;
  y: number;
  color: string;
  /** The hits that it took. */
  max: number;
  chain: number;
  times: number;
  points: number;
}

const { tone, noise, sfx } = Kit;

/**
 * Both arguments are functions and are asked at each effect, so a resize or a change between demo
 * and game counts at once. Places come in units of the field and become pixels here: fx + x × S.
 */
export function openEffects(layout: () => Layout, isDemo: () => boolean) {
  const burst = (x: number, y: number, color: string, n: number, speed: number) => {
    // The test for the demo sits in here, so the methods below may burst before they ask it
    // themselves. `float` has no such test, and its callers must ask first.
    if (isDemo()) return;
    const { fx, fy, S } = layout();
    // On a small field the sparks slow down with the scale, but not below 0.7 of their speed.
    Kit.burst(fx + x * S, fy + y * S, color, n, speed * Math.max(0.7, S));
  };
  const float = (words: string, x: number, y: number, color: string, size: number, more = {}) => {
    const { fx, fy, S } = layout();
    Kit.float(words, fx + x * S, fy + y * S, { color, size: size * S, ...more });
  };
  /** On the page, in sizes of the line above the field. */
  const call = (words: string, y: number, color: string, size: number, life: number, x = 0.5) => {
    // The place is a share of the page: x is 0.5 unless given, which is the middle, and y = 0.42
    // lies a little above it.
    const { W, H, hs } = layout();
    Kit.float(words, x * W, y * H, { color, size: size * hs, life, big: true });
  };
  const aloud = silentDemo(isDemo);

  return {
    start: aloud(() => {
      tone(660, { type: 'triangle', dur: 0.1, vol: 0.18 });
      tone(990, { type: 'triangle', dur: 0.12, vol: 0.14, at: 0.07 });
    }),
    launch: aloud(() => {
      noise({ dur: 0.18, vol: 0.1, freq: 900, sweep: 4 });
      tone(520, { type: 'triangle', dur: 0.1, vol: 0.14, slide: 1.8 });
    }),
    wall: aloud(() => tone(420, { type: 'triangle', dur: 0.04, vol: 0.07 })),
    paddle(x: number): void {
      burst(x, REST_Y + 11, PALE, 4, 0.4);
      if (isDemo()) return;
      tone(220, { dur: 0.12, vol: 0.32, slide: 1.6 });
      noise({ dur: 0.04, vol: 0.06, freq: 1800 });
    },
    hit(x: number, y: number): void {
      burst(x, y, '#dfefff', 5, 0.5);
      if (isDemo()) return;
      tone(1400, { type: 'square', dur: 0.05, vol: 0.05 });
      tone(2100, { dur: 0.12, vol: 0.07 });
    },
    broken({ x, y, color, max, chain, times, points }: Broken): void {
      burst(x, y, color, 16, 0.9);
      burst(x, y, '#ffffff', 4, 0.6);
      if (isDemo()) return;
      // Each further brick of a chain sounds the next note, up to index 9. A chain of 14 stays on
      // that last one, so the index cannot run past it.
      const note = NOTES[Math.min(9, chain)]!;
      tone(note, { type: 'triangle', dur: 0.14, vol: 0.2, slide: 1.3 });
      // The same note an octave higher, a moment later.
      tone(2 * note, { dur: 0.08, vol: 0.06, at: 0.03 });
      noise({ dur: 0.12, vol: 0.12, freq: 3500, q: 0.8, sweep: 0.5 });
      // The words grow with the factor: size 33 in white at ×1, 42 in pink at ×4.
      float(`+${points}`, x, y, times > 1 ? '#ff7ad0' : '#ffffff', 30 + 3 * times);
      // A brick that took more hits shakes the page harder: 4 for one hit, 6 for three.
      Kit.shake(3 + max, 0.12);
    },
    combo: aloud((times: number) =>
      float(`Combo ×${times}!`, 600, 396, '#ff7ad0', 54, { life: 1.1, big: true }),
    ),
    power(type: Power, x: number): void {
      const { label, color } = POWERS[type];
      // Bursts at the height of the paddle, with the name of the power 70 units above it.
      burst(x, PY, color, 14, 0.8);
      if (isDemo()) return;
      sfx.chime();
      float(`${label}!`, x, PY - 70, color, 40, { life: 1.2 });
    },
    newBest: aloud(() => {
      const { fx, top, hs } = layout();
      // In pixels of the page, not units of the field, because it belongs to the line of scores:
      // just below the score at its left end. So it goes to Kit directly and not through `float`.
      const at = { x: fx + 6 + 2.2 * hs, y: top / 2 + 1.1 * hs };
      Kit.float('New best!', at.x, at.y, { color: '#ffd23f', size: 0.75 * hs, life: 1.6, big: true });
    }),
    cleared(level: number, balls: readonly Ball[]): void {
      // Every ball still in play bursts where it is.
      for (const { x, y } of balls) burst(x, y, PALE, 12, 0.8);
      if (isDemo()) return;
      sfx.win();
      Kit.confetti(90);
      call(`Level ${level} clear!`, 0.42, '#7df3ff', 1.2, 1.8);
      // Only tells of the bonus, 300 after level 3; no points are added here, so the number must
      // agree with the rules.
      call(`+${100 * level} bonus`, 0.56, '#ffd23f', 0.8, 1.8);
    },
    level: aloud((level: number) => call(`Level ${level}`, 0.62, '#ffffff', 1.1, 1.4)),
    lost: aloud(() => {
      noise({ type: 'lowpass', dur: 0.35, vol: 0.3, freq: 160, q: 0.8 });
      tone(300, { type: 'sawtooth', dur: 0.45, vol: 0.1, slide: 0.35 });
      Kit.shake(16, 0.45);
    }),
    over: aloud(() => after(0.5, sfx.over)),
  };
}

export type Effects = ReturnType<typeof openEffects>;
