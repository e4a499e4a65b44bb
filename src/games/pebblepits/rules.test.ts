/*
 * Checks the rules on boards written out by hand, then the computer player built on them. The
 * sowings are compared pebble by pebble with the expected path, capture and stores. The computer
 * is tried on single positions and in whole games against a weaker self.
 */
import { describe, expect, it } from 'vitest';
import { rng } from '../base/chance.ts';
import { firstPits, landsIn, movesOf, type Pits, STORE, sow } from './rules.ts';
import { tvPick } from './tv.ts';

/** The near pits from the left, their store, then the far pits from the right, and theirs. */
const pits = (near: number[], store: number, far: number[], farStore: number): Pits => [
  ...near,
  store,
  ...far,
  farStore,
];
const NONE = [0, 0, 0, 0, 0, 0];

describe('a sowing', () => {
  it.each([
    ['ends in the store, for another turn', 0, 2, [3, 4, 5, 6], true],
    ['ends in the far store', 1, 9, [10, 11, 12, 13], true],
    ['goes on to the other side', 1, 10, [11, 12, 13, 0], false],
  ])('%s', (_, seat, pit, path, extra) => {
    const a = firstPits();
    const result = sow(a, pit, seat);
    expect([result.path, result.extra, result.cap, result.end]).toEqual([path, extra, undefined, false]);
    // `landsIn` must agree with the end of the path, and the board handed in must stay as it was.
    expect([landsIn(a, pit, seat), a]).toEqual([path.at(-1), firstPits()]);
  });

  // Thirteen pebbles from pit 0 skip place 13 and end where they began. Pit 0 was emptied first,
  // so the last one lies alone; with the 2 opposite that makes 3, and the store goes from 1 to 4.
  it('passes the other store, comes round to its own pit, and takes what lies opposite', () => {
    const result = sow(pits([13, 0, 0, 0, 0, 0], 0, [1, 1, 1, 1, 1, 1], 0), 0, 0);
    expect(result.path).toEqual([1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11, 12, 0]);
    expect(result.cap).toEqual({ pit: 0, opp: 12, n: 3 });
    expect(result.b).toEqual(pits([0, 1, 1, 1, 1, 1], 4, [2, 2, 2, 2, 2, 0], 0));
  });

  // Pit 0 ends in the empty pit 1, but 11 opposite holds nothing, so the pebble stays there. Pit 2
  // ends in pit 3, which already held two.
  it('takes nothing where the opposite pit is empty, or where the last pit wasn’t', () => {
    const a = pits([1, 0, 1, 2, 0, 0], 0, [4, 0, 3, 3, 0, 1], 0);
    for (const pit of [0, 2]) expect(sow(a, pit, 0)).toMatchObject({ extra: false, end: false });
    expect([sow(a, 0, 0).cap, sow(a, 2, 0).cap, sow(a, 0, 0).b[1]]).toEqual([undefined, undefined, 1]);
  });

  // In the first case the last near pebble makes 21 and the far side keeps its 7, so 27; the end
  // overrides the extra turn. In the second, 4 + 1 are captured and the 3 still in pit 5 are
  // added: 10 + 5 + 3 = 18.
  it.each([
    ['its own row', pits([0, 0, 0, 0, 0, 1], 20, [0, 5, 0, 0, 2, 0], 20), 5, [21, 27]],
    ['the other row by a capture', pits([0, 1, 0, 0, 0, 3], 10, [0, 0, 0, 4, 0, 0], 30), 1, [18, 30]],
  ])('ends the game when it empties %s, also in the store', (_, a, pit, stores) => {
    const { b, end, extra } = sow(a, pit, 0);
    expect([end, extra, b]).toEqual([true, false, pits(NONE, stores[0]!, NONE, stores[1]!)]);
  });
});

describe('the computer', () => {
  const pick = (a: Pits, seat: number, skill: number, random = rng(1)): number | null => {
    const search = tvPick(a, seat, skill, random);
    // The yields are mere pauses; the chosen pit comes as the return value, with `done`.
    for (;;) {
      const { done, value } = search.next();
      if (done) return value as number | null;
    }
  };

  it('would rather take many than go again for one', () => {
    // Pit 0 captures 5, which counts twice: 10. Pit 5 brings 1 and another turn: 4. Chance adds
    // less than 0.8, so no seed can turn that round.
    const a = pits([1, 0, 0, 0, 0, 1], 0, [0, 0, 0, 1, 4, 1], 0);
    for (const seed of [1, 2, 3]) expect(pick(a, 0, 1, rng(seed))).toBe(0);
    for (const skill of [0, 1, 2]) expect(pick(pits(NONE, 1, [1, 0, 0, 0, 0, 0], 1), 0, skill)).toBeNull();
  });

  it('wins the more, the farther it looks', () => {
    const random = rng(6);
    const won = [0, 0];
    for (let game = 0; game < 30; game += 1) {
      let [a, seat] = [firstPits(), 0];
      for (;;) {
        // The farther-looking player changes seats with every game, so beginning favours neither.
        const { b, extra, end } = sow(a, pick(a, seat, seat === game % 2 ? 2 : 1, random)!, seat);
        a = b;
        if (end) break;
        if (!extra) seat = 1 - seat;
        // A sowing that empties a row ends the game, so whoever is next must have a pit to sow.
        expect(movesOf(a, seat)).not.toEqual([]);
      }
      const ahead = a[STORE[(game % 2) as 0 | 1]]! - a[STORE[game % 2 ? 0 : 1]]!;
      // A draw counts for neither.
      if (ahead) won[ahead > 0 ? 0 : 1]! += 1;
    }
    expect(won[0]).toBeGreaterThan(3 * won[1]!);
  });
});
