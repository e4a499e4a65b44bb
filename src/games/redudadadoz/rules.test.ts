/*
 * Checks the rules of chess, the way moves are written, the end of a game and the computer player,
 * all from positions given as text. `read` builds such a position, `moveOf` finds a legal move by
 * its written form, and `applyMove` then plays it on a game whose record is compared. Move
 * generation is tested by counting: `count` makes and takes back moves on one shared position, so
 * that must come out unchanged. `choose` runs the computer player's generator to its end with a
 * seeded chance and a clock made for the test.
 */
import { describe, expect, it } from 'vitest';
import { rng } from '../base/chance.ts';
import { applyMove, newGame, replay } from './game.ts';
import {
  clonePos,
  gen,
  inCheck,
  legal,
  type Move,
  make,
  newPos,
  type Position,
  sanOf,
  unmake,
} from './rules.ts';
import { chooseMove, LEVELS } from './tv.ts';

/** A position as chess players write it: the rows from above, the side to move, castling, en passant. */
function read(text: string): Position {
  const [rows = '', side = 'w', castling = '-', passed = '-'] = text.split(' ');
  const p = newPos();
  // Only the board is emptied. The kings' squares are still those of the start until a king is
  // read, and `half` stays 0, for the text's counters aren't read.
  p.b.fill(0);
  let square = 0;
  // The slashes can go, since each row fills exactly 8 squares and the count runs on from a8.
  for (const sign of rows.replaceAll('/', '')) {
    if (/\d/.test(sign)) square += Number(sign);
    else {
      // The leading space makes the index equal the kind: 1 for a pawn up to 6 for a king.
      const kind = ' pnbrqk'.indexOf(sign.toLowerCase());
      const isWhite = sign !== sign.toLowerCase();
      p.b[square] = isWhite ? kind : -kind;
      if (kind === 6) p.ks[isWhite ? 0 : 1] = square;
      square += 1;
    }
  }
  p.side = side === 'w' ? 1 : -1;
  // The place in 'KQkq' is the bit, so 'kq' gives 4 + 8 = 12.
  p.castle = [...'KQkq'].reduce((all, right, bit) => all | (castling.includes(right) ? 1 << bit : 0), 0);
  // For d6 this is 8 × (8 − 6) + 3 = 19.
  p.ep = passed === '-' ? -1 : 8 * (8 - Number(passed[1])) + 'abcdefgh'.indexOf(passed.charAt(0));
  return p;
}

/** The move that is written so. */
function moveOf(p: Position, san: string): Move {
  const moves = legal(p);
  // `sanOf` leaves out the sign for check or mate, so it is cut from the text before comparing.
  const found = moves.find((move) => sanOf(p, move, moves) === san.replace(/[+#]$/, ''));
  if (found === undefined) throw new Error(`No ${san} among ${moves.map((move) => sanOf(p, move, moves))}`);
  return found;
}

function count(p: Position, depth: number): number {
  if (depth === 0) return 1;
  // Kept before `make`, which turns `p.side` round: the king to look at is that of the side that
  // has just moved.
  const { side } = p;
  let sum = 0;
  for (const move of gen(p, [], 0)) {
    make(p, move);
    // `gen` also gives moves that leave the own king in check; they are dropped here, but must
    // still be taken back.
    if (!inCheck(p, side)) sum += count(p, depth - 1);
    unmake(p, move);
  }
  return sum;
}

// The published counts of all ways to play on.
it.each([
  ['rnbqkbnr/pppppppp/8/8/8/8/PPPPPPPP/RNBQKBNR w KQkq', [20, 400, 8902, 197281]],
  ['r3k2r/p1ppqpb1/bn2pnp1/3PN3/1p2P3/2N2Q1p/PPPBBPPP/R3K2R w KQkq', [48, 2039, 97862, 4085603]],
  ['8/2p5/3p4/KP5r/1R3p1k/8/4P1P1/8 w', [14, 191, 2812, 43238]],
  ['r3k2r/Pppp1ppp/1b3nbN/nP6/BBP1P3/q4N2/Pp1P2PP/R2Q1RK1 w kq', [6, 264, 9467, 422333]],
  ['rnbq1k1r/pp1Pbppp/2p5/8/2B5/8/PPP1NnPP/RNBQK2R w KQ', [44, 1486, 62379, 2103487]],
  ['r4rk1/1pp1qppp/p1np1n2/2b1p1B1/2B1P1b1/P1NP1N2/1PP1QPPP/R4RK1 w', [46, 2079, 89890, 3894594]],
])('finds every way to play on from %s', (text, counts) => {
  const p = read(text);
  // The copy has its own board and an empty `st`, so the comparison below also shows that each
  // `make` was matched by an `unmake`.
  const before = { ...clonePos(p) };
  expect(counts.map((_, depth) => count(p, depth + 1))).toEqual(counts);
  expect(p).toEqual(before);
});

// Each case needs a different form: the file is enough for Nbd2, the rank for R1e2. Qh4e1 needs
// both, as the queen on h1 shares its file and the one on e4 its rank.
it.each([
  ['8/8/8/8/8/5N1k/8/1N2K3 w', 'Nbd2'],
  ['4r2k/8/8/4R3/8/8/8/4R2K w', 'R1e2'],
  ['6k1/8/8/8/4Q2Q/8/8/K6Q w', 'Qh4e1'],
  ['4k3/8/8/3pP3/8/8/8/4K3 w - d6', 'exd6'],
  ['3r3k/4P1pp/8/8/8/8/8/K7 w', 'exd8=Q#'],
  ['r3k3/8/8/8/8/8/8/4K3 b q', 'O-O-O'],
  ['5k2/8/8/8/8/8/8/4K2R w K', 'O-O+'],
])('in %s writes %s', (text, san) => {
  const game = { ...newGame(3), pos: read(text) };
  applyMove(game, moveOf(game.pos, san));
  expect(game.sans).toEqual([san]);
});

describe('the end of a game', () => {
  // Two bishops left on the board are not a draw, so that case expects no result. With `half` at
  // 99 the next quiet move reaches 100, and mate still goes before the draw.
  const cases: [string, string, string | undefined, number?][] = [
    ['6k1/5ppp/8/8/8/8/8/R3K3 w', 'Ra8#', 'mate'],
    ['k7/8/1K6/8/8/8/8/2Q5 w', 'Qc7', 'stalemate'],
    ['k7/8/8/8/8/8/3p4/3NK3 w', 'Kxd2', 'material'],
    ['k1b5/8/8/8/8/8/3p4/2B1K3 w', 'Kxd2', undefined],
    ['k7/8/8/8/8/8/8/R3K3 w', 'Rb1', 'fifty', 99],
    ['6k1/5ppp/8/8/8/8/8/R3K3 w', 'Ra8#', 'mate', 99],
  ];
  it.each(cases)('after %s %s: %s', (text, san, kind, half = 0) => {
    const game = { ...newGame(3), pos: { ...read(text), half } };
    applyMove(game, moveOf(game.pos, san));
    expect(game.result?.kind).toBe(kind);
  });

  it('comes when a position has come for the third time, and nothing is replayed after it', () => {
    const game = newGame(3);
    const round = ['Nf3', 'Nf6', 'Ng1', 'Ng8'];
    for (const san of [...round, ...round, ...round]) {
      // Once there is a result, the rest of the rounds is skipped.
      if (!game.result) applyMove(game, moveOf(game.pos, san));
    }
    expect([game.result, game.moves.length]).toEqual([{ kind: 'repetition' }, 9]);
    expect(replay(3, [...game.moves, ...game.moves]).moves).toEqual(game.moves);
    // As moves, 1 and 2 go from b8 and c8 to a8, where Black's own rook stands, so replaying keeps
    // just the three moves before them.
    expect(replay(3, [...game.moves.slice(0, 3), 1, 2]).moves).toEqual(game.moves.slice(0, 3));
  });
});

describe('the TV', () => {
  function choose(text: string, level: number, spent = () => 0): string {
    const p = read(text);
    // With `spent` at 0 the budget is never used up, so depth alone ends the search; the fixed
    // seed makes the choice repeatable.
    const search = chooseMove(p, LEVELS[level]!, { random: rng(5), spent });
    let step = search.next();
    // The steps on the way carry no value; the move comes with the one that is done.
    while (!step.done) step = search.next();
    // `p` still shows the position before the move, for the search works on a clone.
    return sanOf(p, step.value, legal(p));
  }

  it.each([
    ['mates at once', 'r5k1/8/8/8/8/8/5PPP/6K1 b', 1, 'Ra1'],
    ['mates in two', '6k1/8/8/8/8/7r/r7/4K3 b', 2, 'Rh1'],
    ['takes what hangs', '3qk3/8/8/8/3Q4/8/8/K7 b', 0, 'Qxd4'],
  ])('%s', (_, text, level, san) => {
    expect(choose(text, level)).toEqual(san);
  });

  it('answers with its best move so far when time runs out', () => {
    let time = 0;
    // Each look at the clock costs 200, so a budget of 1250 is passed at the seventh, at 1400,
    // which is below the limit of 2500 checked at the end.
    const hurried = () => (time += 200);
    const text = 'r3k2r/p1ppqpb1/bn2pnp1/3PN3/1p2P3/2N2Q1p/PPPBBPPP/R3K2R b KQkq';
    expect(choose(text, 2, hurried)).toMatch(/\w/);
    expect(time).toBeLessThan(2 * LEVELS[2]!.budget);
  });
});
