// What is heard, and what flies and floats over the water.
import type { Point } from '../kit/input.ts';

/**
 * Turns the events of a battle into sound, sparks and floating words by way of Kit, and keeps no
 * state. Points are in pixels; cell sets how far above its square a word appears, and u how large
 * it is.
 */
const { tone, noise, burst } = Kit;

export const sounds = {
  turn: (): void => tone(620, { type: 'triangle', dur: 0.12, vol: 0.12, slide: 1.3 }),
  whistle: (): void => tone(1500, { dur: 0.5, vol: 0.06, slide: 0.45 }),
  place(): void {
    tone(220, { type: 'triangle', dur: 0.12, vol: 0.2, slide: 0.7 });
    noise({ dur: 0.18, vol: 0.12, freq: 900 });
  },
};

export const say = {
  splash({ x, y }: Point, u: number, cell: number): void {
    noise({ dur: 0.5, vol: 0.28, freq: 1400, q: 0.7, sweep: 0.3 });
    tone(300, { dur: 0.2, vol: 0.12, slide: 0.5 });
    burst(x, y, '#bfe8ff', 18, 0.7);
    burst(x, y, '#ffffff', 10, 0.5);
    Kit.float('Splash', x, y - 0.6 * cell, { color: '#bfe8ff', size: 0.7 * u });
  },
  // Says no word itself: the match follows it with hit or sunk at the same square.
  boom({ x, y }: Point): void {
    noise({ type: 'lowpass', dur: 0.7, vol: 0.5, freq: 500, q: 0.6, sweep: 0.3 });
    tone(90, { dur: 0.5, vol: 0.45, slide: 0.4 });
    burst(x, y, '#ffb020', 24, 1.1);
    burst(x, y, '#ff4d00', 16, 0.8);
    burst(x, y, '#5a5a66', 8, 0.5);
    Kit.shake(10, 0.35);
  },
  hit: ({ x, y }: Point, u: number, cell: number): void =>
    Kit.float('Hit!', x, y - 0.6 * cell, { color: '#ff9f5a', size: 0.9 * u }),
  sunk(name: string, { x, y }: Point, parts: readonly Point[], u: number, cell: number): void {
    // Sparks on every square of the ship, not only on the one that was hit.
    for (const part of parts) burst(part.x, part.y, '#ff7a1a', 10, 0.8);
    // Four falling notes, 0.12 s apart: the first at 0.15 s, the last at 0.51 s.
    for (const [place, note] of [392, 330, 262, 196].entries())
      tone(note, { type: 'square', dur: 0.22, vol: 0.07, at: 0.15 + 0.12 * place });
    Kit.float(`Sunk! ${name}`, x, y - cell, { color: '#ffd23f', size: u, life: 1.8, big: true });
  },
};
