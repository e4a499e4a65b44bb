// The ways to play, and what the two players are called and coloured in each.
import type { Way } from '../shared/ways/ways.ts';
import type { Player } from './rules.ts';

export const WAYS: readonly Way[] = [
  { id: 'easy', name: 'Easy', icon: '🙂', tip: 'A relaxed TV' },
  { id: 'normal', name: 'Normal', icon: '😎', tip: 'Sharp, but slips' },
  { id: 'hard', name: 'Hard', icon: '🤖', tip: 'Never makes a mistake' },
  { id: 'duo', name: '2 Players', icon: '👥', tip: 'Pass the remote' },
];

export const COL: Readonly<Record<Player, string>> = { 1: '#ff6a3d', 2: '#3ce8d4' };
/** The light of a draw. */
export const GOLD = '#ffd27a';

export const isAgainstTv = ({ id }: Way): boolean => id !== 'duo';

export const nameOf = (way: Way, player: Player): string =>
  isAgainstTv(way) ? (player === 1 ? 'YOU' : 'TV') : `PLAYER ${player}`;
