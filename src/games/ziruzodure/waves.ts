// The water's three waves, from the horizon to the front. Only their crests are drawn anew in each frame.
import type { Layout } from './layout.ts';

export interface Wave {
  /** How far below the surface, how high and how long, in units of the scene. */
  down: number;
  amp: number;
  len: number;
  speed: number;
  color: string;
  crest?: string;
}
export const BACK: Wave = { down: 0, amp: 0.006, len: 0.09, speed: 0.9, color: 'rgba(120,220,235,0.55)' };
export const FRONT: readonly Wave[] = [
  {
    down: 0.035,
    amp: 0.008,
    len: 0.12,
    speed: -1.1,
    color: 'rgba(19,128,159,0.82)',
    crest: 'rgba(190,245,255,0.5)',
  },
  {
    down: 0.075,
    amp: 0.006,
    len: 0.07,
    speed: 1.4,
    color: 'rgba(7,70,105,0.6)',
    crest: 'rgba(120,215,240,0.3)',
  },
];

/** Below all crests, and below the basket afloat: from there on the water never changes. A whole pixel, or a seam shows. */
export const stillFrom = ({ waterY, sc }: Layout): number => Math.ceil(waterY + 0.092 * sc);
