// What a heap of tiles sounds like, and what sparkles over it.
import { after } from '../../base/clock.ts';
import { glints } from '../paint/glints.ts';

export const sparkles = glints({
  most: 200,
  points: 4,
  inner: 0.3,
  speed: [80, 380],
  up: 80,
  fall: 260,
  life: [0.45, 0.95],
  glow: '#fff0b0',
});

export const sparkle = (x: number, y: number, n: number, speed = 1): void =>
  sparkles.burst(x, y, n, { colour: '#fffbe6', size: [5, 15], speed });

export const sounds = {
  hint(): void {
    Kit.tone(1318, { dur: 0.25, vol: 0.12 });
    Kit.tone(1760, { dur: 0.3, vol: 0.08, at: 0.08 });
  },
  shuffle(): void {
    Kit.noise({ dur: 0.45, vol: 0.12, freq: 1800, q: 0.6, sweep: 2 });
    for (let tick = 0; tick < 6; tick += 1) {
      Kit.tone(500 + 90 * tick, { type: 'triangle', dur: 0.05, vol: 0.06, at: 0.06 * tick });
    }
  },
};

/** So many seconds after the last tile is gone. */
export function cheer(seconds: number): void {
  after(seconds, () => {
    Kit.sfx.win();
    Kit.confetti(160);
    Kit.shake(8, 0.4);
  });
}
