import { expect, it } from 'vitest';
import { rng } from '../base/chance.ts';
import {
  addTube,
  adventureDeal,
  type Board,
  begin,
  canPour,
  classicDeal,
  coloursOf,
  dailyDeal,
  type Game,
  pourCount,
  pourOver,
  solvable,
  starsFor,
  undo,
} from './rules.ts';

const game = (tubes: Board, hid = tubes.map(() => 0)): Game => begin({ tubes, hid });

it('pours the top colour, as far as it is shown and finds room', () => {
  const cases: [a: number[], b: number[], hidden: number, count: number | false][] = [
    [[1, 2, 2], [2], 0, 2],
    [[1, 2, 2], [0, 1, 2], 0, 1],
    [[2, 2, 2], [], 2, 1],
    [[1, 2], [1], 0, false],
    [[1], [1, 1, 1, 1], 0, false],
    [[], [1], 0, false],
  ];
  for (const [a, b, hidden, count] of cases) {
    expect(canPour(a, b) && pourCount(a, b, hidden)).toBe(count);
  }
});

it('brings hidden units to light one by one, and shows what is complete', () => {
  const first = pourOver(game([[3, 1, 1, 1], [1]], [3, 0]), 0, 1);
  expect(first).toMatchObject({ revealed: true, completed: false, game: { moves: 1, hid: [2, 0] } });
  const second = pourOver(first.game, 0, 1);
  const third = pourOver(second.game, 0, 1);
  expect(third).toMatchObject({
    revealed: true,
    completed: true,
    game: { tubes: [[3], [1, 1, 1, 1]], hid: [0, 0] },
  });
});

it('takes back pours and the extra tube, which is given once', () => {
  const start = game([[1, 2], [2]]);
  const wider = addTube(start)!;
  expect(wider.tubes).toHaveLength(3);
  expect(addTube(wider)).toBeNull();
  const poured = pourOver(wider, 0, 1).game;
  const back = undo(undo(poured)!)!;
  expect(back).toMatchObject({ tubes: start.tubes, hid: start.hid, moves: 0, extraUsed: true });
  expect(undo(back)).toBeNull();
});

it('finds out which boards have no way', () => {
  expect(solvable([[0, 1, 0, 1], [1, 0, 1, 0], [], []])).toBe(true);
  expect(
    solvable([
      [0, 1, 0, 1],
      [1, 0, 1, 0],
    ]),
  ).toBe(false);
});

it('makes the same levels on every machine, each as hard as its number says', () => {
  // Kept from the first build: a change here would give every player another level.
  expect(adventureDeal(1).tubes).toEqual([[1, 2, 0, 1], [2, 2, 0, 1], [0, 0, 1, 2], [], []]);
  const sizes = (deals: { hid: readonly number[] }[]) =>
    deals.map((deal) => [coloursOf(deal as never), Math.max(...deal.hid)]);
  expect(sizes([1, 4, 7, 8, 9, 30].map(adventureDeal))).toEqual([
    [3, 0],
    [4, 0],
    [5, 0],
    [5, 3],
    [5, 0],
    [10, 0],
  ]);
  expect(sizes(['2026-05-01', '2026-05-02', '2026-05-03'].map(dailyDeal))).toEqual([
    [7, 3],
    [8, 0],
    [6, 3],
  ]);
  expect(sizes([1, 2, 18, 99].map((level) => classicDeal(level, rng(level))))).toEqual([
    [3, 0],
    [4, 0],
    [12, 0],
    [12, 0],
  ]);
  expect([7, 11, 12].map((moves) => starsFor(moves, 3))).toEqual([3, 2, 1]);
});
