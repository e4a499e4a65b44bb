// What is heard and what sparkles.
import { sparkles } from '../shared/paint/glints.ts';

export const COLOURS = [
  '#ff4d6d',
  '#ffd23f',
  '#3bceac',
  '#4e7cff',
  '#b26bff',
  '#ff9f1c',
  '#22d3ee',
  '#ff6bd6',
] as const;

export const glitter = sparkles('#ffe9c0');

/** The discs of one hop sound a rising run. */
export const landed = (disc: number): void =>
  Kit.tone(420 + 45 * disc, { type: 'triangle', dur: 0.07, vol: 0.13 });
