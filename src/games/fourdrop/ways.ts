// The ways to play, and what the two sides are called and coloured in each.
import type { Way } from '../shared/ways/ways.ts';
import type { Side } from './rules.ts';
import type { Level } from './tv.ts';

export interface FourWay extends Way, Level {}

export const WAYS: readonly FourWay[] = [
  { id: 'easy', name: 'Easy', icon: '🙂', tip: 'A relaxed TV', depth: 2, slip: 0.35 },
  { id: 'normal', name: 'Normal', icon: '🤖', tip: 'Thinks 4 moves ahead', depth: 4, slip: 0 },
  { id: 'hard', name: 'Hard', icon: '🔥', tip: 'Thinks 7 moves ahead', depth: 7, slip: 0 },
  { id: 'duo', name: '2 Players', icon: '👥', tip: 'Pass the remote', depth: 0, slip: 0 },
];

/** Both sides of the game behind the menu play like this. */
export const DEMO = WAYS[0]!;

export const isAgainstTv = ({ id }: FourWay): boolean => id !== 'duo';

interface Look {
  name: string;
  colour: string;
  /** Of words about this side. */
  ink: string;
}
export const SIDES: Readonly<Record<Side, Look>> = {
  1: { name: 'Red', colour: '#ff3355', ink: '#ff8da1' },
  2: { name: 'Gold', colour: '#ffc21a', ink: '#ffe27a' },
};

export const nameOf = (way: FourWay, side: Side): string =>
  isAgainstTv(way) ? (side === 1 ? 'You' : 'TV') : SIDES[side].name;
