/*
 * Checks the rules without a screen: level sizes, dealt heaps, whole games played along the hints,
 * and the tray's order, clearing and rescue. Dealt games draw on one shared random stream, so what
 * a later test gets depends on the draws before it. The tray tests use small hand-made rows
 * instead, where tile numbers and pictures can be followed by eye.
 */
import { expect, it } from 'vitest';
import { rng } from '../base/chance.ts';
import { heapOf } from '../shared/layers/heap.ts';
import { bestMove } from './hint.ts';
import { levelOf } from './levels.ts';
import {
  begin,
  deal,
  type Game,
  isLost,
  isWon,
  rescue,
  reshuffle,
  SLOTS,
  starsFor,
  take,
  undo,
} from './rules.ts';

const random = rng(12);

/** The pictures that there are, sorted. */
const pictures = ({ icons, alive }: Game) => icons.filter((_, tile) => alive[tile]).sort((a, b) => a - b);

/** Tiles side by side with these pictures. */
const row = (...icons: number[]): Game =>
  begin({ level: 1, heap: heapOf(icons.map((_, tile) => ({ x: 2 * tile, y: 0, z: 0 }))), icons });
function taken(game: Game, ...tiles: number[]): number[] {
  for (const tile of tiles) take(game, tile);
  return game.tray.map((tile) => game.icons[tile]!);
}

it('grows from 18 tiles in two layers to 126 in six, with 14 pictures', () => {
  const sizes = [1, 3, 4, 5, 9, 14, 18, 19, 80].map((level) => Object.values(levelOf(level)).join(' '));
  expect(sizes).toEqual([
    '18 2 4 5 3 2',
    '30 2 5 5 4 4',
    '36 3 5 5 5 4',
    '42 3 5 7 5 4',
    '66 4 5 9 8 5',
    '96 6 5 11 12 5',
    '120 6 5 11 14 5',
    '126 6 5 11 14 5',
    '126 6 5 11 14 5',
  ]);
});

it('heaps up whole sets of three, and nothing floats', () => {
  for (let level = 1; level < 40; level += 1) {
    const { heap, icons } = deal(level, random);
    const { target } = levelOf(level);
    expect(icons.length % 3).toBe(0);
    expect(icons.length).toBeGreaterThan(0.8 * target);
    expect(icons.length).toBeLessThanOrEqual(target);
    // Collects tiles above the bottom layer that have nothing under them; tiles with z = 0 are
    // exempt.
    expect(heap.places.filter(({ z }, tile) => z && !heap.below[tile]!.length)).toEqual([]);
    const sets = icons.reduce((counts, icon) => counts.with(icon, counts[icon]! + 1), Array(14).fill(0));
    // A picture that was not dealt counts 0 and passes too.
    expect(sets.filter((count) => count % 3)).toEqual([]);
  }
});

it.each([1, 4, 9, 15])('wins level %i along its hints, with a shuffle on the way', (level) => {
  const game = deal(level, random);
  while (!isWon(game)) {
    if (game.picks === 7 && game.history.length === 7) {
      const before = pictures(game);
      reshuffle(game, random);
      expect(pictures(game)).toEqual(before);
    }
    take(game, bestMove(game)!);
    expect(isLost(game)).toBe(false);
  }
});

it('keeps tiles of one picture side by side, and clears three before the tray counts as full', () => {
  const game = row(0, 1, 0, 2, 1, 3, 4, 0, 0);
  expect(taken(game, 0, 1, 2)).toEqual([0, 0, 1]);
  expect(taken(game, 3, 4, 5)).toEqual([0, 0, 1, 1, 2, 3]);
  // Tile 7 goes in behind tiles 0 and 2 and makes the tray seven long. The three leave within the
  // same call, so four remain and the game is not lost.
  expect(take(game, 7)).toEqual({ filled: SLOTS, cleared: { tiles: [0, 2, 7], at: 0 } });
  expect([game.tray, isLost(game)]).toEqual([[1, 4, 3, 5], false]);
  undo(game);
  expect([game.tray, game.alive[7]]).toEqual([[0, 2, 1, 4, 3, 5], 1]);
});

it('takes three picks back for a rescue, and counts it as two helps', () => {
  const game = row(0, 1, 2, 3, 4, 5, 6);
  taken(game, 0, 1, 2, 3, 4, 5, 6);
  expect(isLost(game)).toBe(true);
  rescue(game);
  // Seven picks less three leave four tiles. The rescue weighs two helps, hence two stars; one
  // undo on top makes three helps, hence one star.
  expect([game.tray, starsFor(game)]).toEqual([[0, 1, 2, 3], 2]);
  game.boosts.undo -= 1;
  expect(starsFor(game)).toBe(1);
});
