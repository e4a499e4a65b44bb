// What is heard and seen as discs are placed and turned over.

import { NOTES } from '../base/notes.ts';
import type { Point } from '../kit/input.ts';

const { tone, noise } = Kit;

export const sounds = {
  edge: (): void => tone(200, { dur: 0.05, vol: 0.06 }),
  placed(): void {
    tone(170, { dur: 0.14, vol: 0.4, slide: 0.6 });
    noise({ dur: 0.05, vol: 0.12, freq: 1800 });
  },
  /** The farther from the disc that was placed, the higher. */
  turned(ring: number, discs: number): void {
    const pitch = NOTES[Math.min(NOTES.length - 1, 2 + ring)]!;
    tone(pitch, { type: 'triangle', dur: 0.07, vol: Math.min(0.2, 0.09 * Math.sqrt(discs)), slide: 1.4 });
  },
};

const MANY = 5;

/** At the middle of the square. */
export function cheer({ x, y }: Point, cell: number, colour: string, flips: number, isCorner: boolean): void {
  sounds.placed();
  Kit.burst(x, y, colour, 10, 0.5);
  if (flips >= MANY) {
    Kit.float(`${flips} flips!`, x, y - 0.42 * cell, { color: colour, size: 0.4 * cell });
    Kit.shake(4, 0.2);
  }
  if (!isCorner) return;
  Kit.float('Corner!', x, y - 0.92 * cell, { color: '#ffe36b', size: 0.42 * cell });
  Kit.sfx.chime();
}
