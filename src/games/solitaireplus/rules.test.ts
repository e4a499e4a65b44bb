/*
 * Checks deals, moves, the stock, hints and the automatic finish on small tables written as text.
 * A string lists a pile from its lowest card to its top, and a question mark marks a card that
 * lies face down. Games are built from such strings and piles are turned back into them, so
 * results read like the tables. Moves and draws change the game they are given, so some tests copy
 * or print its state first.
 */
import { expect, it } from 'vitest';
import {
  allPiles,
  COLUMNS,
  type DrawMode,
  FOUNDATIONS,
  newState,
  pile,
  WASTE,
  WIN,
  winningDeal,
} from './deals.ts';
import proofs from './lines.json';
import { winsBy } from './lines.ts';
import { position, suitUpTo, words } from './position.ts';
import {
  bestPlace,
  canAuto,
  drawCards,
  findMoves,
  isStuck,
  moveRun,
  openFinish,
  timeBonus,
} from './rules.ts';

it('deals the same table for the same number', () => {
  const tops = (seed: number) => newState(seed, 1).tab.map((cards) => words(cards.slice(-1)));
  expect(tops(7920)).toEqual(['9♠', 'J♠', 'Q♣', 'Q♠', '5♦', '10♠', 'Q♦']);
  expect(tops(1)).toEqual(['7♦', 'A♦', 'A♥', '4♣', '10♠', 'Q♦', '5♦']);
  const { tab, stock } = newState(7920, 3);
  expect(words(tab[6]!)).toBe('K♠? 6♠? J♣? 5♠? 10♣? 5♥? Q♦');
  // The stock is drawn from its end, so its last three cards reversed stand in the order of
  // drawing, and stock[0] comes last.
  expect(words([...stock.slice(-3).reverse(), stock[0]!])).toBe('A♦? J♥? K♥? 6♥?');
});

it.each([
  { draw: 1, length: 600, first: [1, 3, 4, 5, 6], last: 909 },
  { draw: 3, length: 400, first: [1, 2, 3, 5, 6], last: 657 },
] as const)('wins every deal of the list for draw $draw by its line', ({ draw, length, first, last }) => {
  const lines: Readonly<Record<string, string>> = proofs[draw];
  // Whole-number keys come out of an object in ascending order, so WIN must list its deals by
  // ascending step.
  const steps = Object.keys(lines).map(Number);
  expect(WIN[draw]).toEqual(steps.map((step) => winningDeal(step, draw)));
  expect([steps.length, steps.slice(0, 5), steps.at(-1)]).toEqual([length, first, last]);
  // Keeps the steps whose line fails, so a failure names them.
  expect(steps.filter((step) => !winsBy(winningDeal(step, draw), draw, lines[step]!))).toEqual([]);
});

// The last value is the change in score, undefined for a refused move. The first case earns 10 for
// the foundation and 5 for the 9♣ turned up. With 10 points, a card back from home costs only 10,
// as the score stops at 0.
it.each([
  ['a card from a column home', { tab: ['9♣? A♠'] }, 'tab 0 1', 'found 2', 15],
  ['the same from the waste', { waste: '5♥ A♠' }, 'waste 0 1', 'found 0', 10],
  ['an ace from place to place', { found: ['A♠'] }, 'found 0 0', 'found 3', 10],
  ['a card from the waste onto a column', { waste: '5♥', tab: ['6♠'] }, 'waste 0 0', 'tab 0', 5],
  ['a run from column to column', { tab: ['9♣ 5♥ 4♠', '6♠'] }, 'tab 0 1', 'tab 1', 0],
  ['a card back from home', { score: 20, found: ['A♥ 2♥'], tab: ['3♠'] }, 'found 0 1', 'tab 0', -15],
  ['the same with few points', { score: 10, found: ['A♥ 2♥'], tab: ['3♠'] }, 'found 0 1', 'tab 0', -10],
  ['a king into an empty column', { tab: ['2♠? K♥ Q♠'] }, 'tab 0 1', 'tab 3', 5],
  ['no queen into an empty column', { tab: ['2♠? Q♥'] }, 'tab 0 1', 'tab 3', undefined],
  ['no card on its own colour', { tab: ['5♥', '6♦'] }, 'tab 0 0', 'tab 1', undefined],
  ['no two cards home at once', { found: ['A♠'], tab: ['3♥ 2♠ A♥'] }, 'tab 0 1', 'found 0', undefined],
  ['no other suit on a foundation', { found: ['A♠'], tab: ['2♣'] }, 'tab 0 0', 'found 0', undefined],
  ['no hidden card', { tab: ['5♥? 4♠', '6♠'] }, 'tab 0 0', 'tab 1', undefined],
  [
    'no card from under the top of the waste',
    { waste: '5♥ 9♠', tab: ['6♠'] },
    'waste 0 0',
    'tab 0',
    undefined,
  ],
] as const)('moves %s', (_, piles, source, target, gain) => {
  const find = (name: string) => allPiles.find(({ kind, index }) => name.startsWith(`${kind} ${index}`))!;
  const game = position(piles);
  const before = structuredClone(game);
  // The last character of the source is the card's index, so these tables work only with indexes
  // of one digit.
  const moved = moveRun(game, { from: find(source), index: Number(source.at(-1)), to: find(target) });
  expect(moved?.gain).toBe(gain);
  if (!moved) expect(game).toEqual(before);
  else
    expect(allPiles.flatMap((at) => pile(game, at)).length).toBe(
      allPiles.flatMap((at) => pile(before, at)).length,
    );
});

// With draw 3 the second draw takes the two cards that are left. The last pass turns the waste
// over and counts as a move; with draw 1 it also costs 100, which takes 40 points down to 0.
it.each([
  [1, ['A♠', 'A♠ 2♠', 'A♠ 2♠ 3♠', 'A♠ 2♠ 3♠ 4♠', 'A♠ 2♠ 3♠ 4♠ 5♠', ''], 0],
  [3, ['A♠ 2♠ 3♠', 'A♠ 2♠ 3♠ 4♠ 5♠', ''], 40],
] as const)('turns the stock by %i, and the waste back into the same order', (draw, passes, score) => {
  const game = position({ draw, score: 40, stock: '5♠? 4♠? 3♠? 2♠? A♠?' });
  const before = words(game.stock);
  for (const waste of passes) {
    drawCards(game);
    expect(words(game.waste)).toBe(waste);
  }
  expect([words(game.stock), game.score, game.moves]).toEqual([before, score, passes.length]);
  expect(drawCards(position({}))).toBeUndefined();
});

it('sends a tapped card home first, then onto cards, then into a free column', () => {
  const place = (piles: Parameters<typeof position>[0], from = COLUMNS[0]!, index = 0) => {
    const to = bestPlace(position(piles), from, index);
    return to && `${to.kind} ${to.index}`;
  };
  expect(place({ found: ['A♠'], tab: ['2♠', '3♥'] })).toBe('found 0');
  expect(place({ tab: ['9♠? 2♠', '', '5♥', '3♥'] }, COLUMNS[0], 1)).toBe('tab 3');
  expect(place({ tab: ['9♠? K♠'] }, COLUMNS[0], 1)).toBe('tab 1');
  // A king that is a whole column stays, since another empty column would gain nothing.
  expect(place({ tab: ['K♠'] })).toBeUndefined();
  expect(place({ found: ['A♠', 'A♥'], tab: ['2♥'] }, FOUNDATIONS[0])).toBe('tab 0');
  // Other foundations are empty, but a card that is home is offered columns only.
  expect(place({ found: ['A♠'] }, FOUNDATIONS[0])).toBeUndefined();
});

// The last move takes A♦ off a 2♣ that could go home; A♦ fits on the 2♣ of the first column.
it('lists the moves home, whole runs, the waste, and what frees a card, in this order', () => {
  const game = position({
    found: ['A♣'],
    waste: '9♦',
    tab: ['7♠? 2♣', '8♠? 6♥ 5♠', '7♣', '10♣', '3♦ 2♣ A♦', '2♥', '4♠? K♦'],
  });
  // The second two of clubs stands for any card that waits under another.
  game.tab[4]![1]!.id = 39 + 1;
  const list = findMoves(game).map(
    ({ from, index, to }) => `${from.kind} ${from.index}.${index} ${to.kind} ${to.index}`,
  );
  expect(list).toEqual([
    'tab 0.1 found 0',
    'tab 4.2 found 1',
    'tab 1.1 tab 2',
    'waste 0.0 tab 3',
    'tab 4.2 tab 0',
  ]);
});

it('knows when nothing is left', () => {
  const stuck = { tab: ['9♠', '9♣'], waste: '4♥ 4♦' };
  expect(isStuck(position(stuck))).toBe(true);
  expect(isStuck(position({ ...stuck, stock: '4♥?' }))).toBe(false);
  // The 8♥ lies under the 4♦ but fits on a black nine, and any card of the waste counts, not just
  // its top.
  expect(isStuck(position({ ...stuck, waste: '8♥ 4♦' }))).toBe(false);
});

it.each<[DrawMode, boolean]>([
  [1, true],
  [3, false],
])('finishes by itself with draw %i only where every card can be reached', (draw, wins) => {
  // The queen of spades is never the third card.
  const game = position({
    draw,
    stock: 'K♠? Q♠? J♥?',
    found: [suitUpTo('♠', 11), suitUpTo('♥', 10), suitUpTo('♦', 13), suitUpTo('♣', 13)],
    tab: ['K♥ Q♥'],
  });
  expect(canAuto(game)).toBe(wins);
  const step = openFinish(game, { move: (move) => moveRun(game, move), draw: () => drawCards(game) });
  // Draw 3 gives up at the fourth call: draw, turn over, draw, then the stock is empty for the
  // second time without a card going home. Draw 1 is done after eight, so 30 calls are plenty.
  const steps = Array.from({ length: 30 }, step);
  expect(steps.at(-1)).toBe(false);
  expect(game.found.every((cards) => cards.length === 13)).toBe(wins);
  expect(pile(game, WASTE).length + game.stock.length > 0).toBe(!wins);
});

it('pays for speed', () => {
  // The limit itself earns a bonus: 700000 / 30 rounds to 23333.
  expect([29, 30, 120].map(timeBonus)).toEqual([0, 23333, 5833]);
});
