/*
 * Checks the rules without a page: time, chance and listeners are handed to `openGame`, and pieces
 * and rows are written straight into its state. `fall` sets up such a game, `act` plays a string
 * of signs and `run` lets time pass. What came of it is read from `shown`, a picture of the rows,
 * and from `told`, the events in their order.
 */
import { describe, expect, it } from 'vitest';
import { rng } from '../base/chance.ts';
import { COLS, type Game, type Listener, openGame, ROWS } from './rules.ts';

const [LONG, SQUARE, TEE] = [0, 1, 2];

/** A game in which these pieces fall onto these rows, "#" for a filled cell. Time goes in hundredths of a second. */
function fall(pieces: readonly number[], rows: readonly string[] = [], more: Partial<Game> = {}) {
  let time = 0;
  const told: string[] = [];
  const listener: Listener = {
    filled: (rows, points) => void told.push(`${rows.length}: ${points}`),
    emptied: (points) => void told.push(`all: ${points}`),
    beaten: () => void told.push('best'),
    ended: () => void told.push('end'),
  };
  const play = openGame({ best: more.best ?? 0, random: rng(1), now: () => time, listeners: [listener] });
  // The same object that the rules work on, without its `Readonly`, so what is written here takes
  // effect in the game.
  const state = play.game as Game;
  play.fresh();
  // `fresh` has already brought in a piece from the bag, and these follow it. The two long ones
  // keep the queue at three even for a single piece.
  state.queue = [...pieces, LONG, LONG];
  // Out of the way, so that the first of ours comes in.
  play.hardDrop();
  const filled = rows.flatMap((row) => [...row].map((sign) => (sign === '#' ? 1 : 0)));
  // The given rows lie at the bottom, with empty ones above. The new board also wipes out the
  // piece that was just dropped, as the score of 0 does its points.
  const board = [...Array<number>(COLS * ROWS - filled.length).fill(0), ...filled];
  Object.assign(state, { score: 0, ...more, board });

  return {
    state,
    told,
    /** "<" and ">" move, "^" turns, "v" lowers, "!" drops. */
    act(moves: string): void {
      for (const sign of moves) {
        if (sign === '^') play.rotate();
        else if (sign === 'v') play.softStep();
        else if (sign === '!') play.hardDrop();
        else play.move(sign === '<' ? -1 : 1);
      }
    },
    run(seconds: number, softHeld = false): void {
      // Rounded, because 0.07 * 100 is a little over 7 and would give an eighth step.
      for (let step = 0; step < Math.round(seconds * 100); step += 1) {
        time += 0.01;
        play.step(0.01, softHeld);
      }
    },
    /** All rows that hold something, the falling piece as "o". */
    shown(): string[] {
      const signs: string[] = state.board.map((cell) => (cell ? '#' : '.'));
      const { cells, x, y } = state.cur ?? { cells: [], x: 0, y: 0 };
      for (const [column, row] of cells) if (y + row >= 0) signs[(y + row) * COLS + x + column] = 'o';
      const lines = Array.from({ length: ROWS }, (_, row) => signs.slice(row * COLS, (row + 1) * COLS));
      return lines.map((line) => line.join('')).filter((line) => /[#o]/.test(line));
    },
  };
}

it('deals each piece once in seven', () => {
  const { game, fresh, hardDrop } = openGame({ best: 0, random: rng(5), now: () => 0, listeners: [] });
  for (let round = 0; round < 20; round += 1) {
    fresh();
    const dealt = [game.cur!.k, ...game.queue];
    // The falling piece and the queue make four; each drop brings one more into the queue's last
    // place, so three drops show all seven.
    while (dealt.length < 7) {
      hardDrop();
      dealt.push(game.queue[2]!);
    }
    expect([...dealt].sort()).toEqual([0, 1, 2, 3, 4, 5, 6]);
  }
});

const FLOOR = 'v'.repeat(ROWS);

// At the wall, the upright piece stands in column 0 with its box at x = −2; the kicks −1, 1 and −2
// fail before 2 puts it into columns 0 to 3. On the floor the T needs one row up, which a kick
// gives; the long piece needs two, and no kick goes that far.
it.each([
  ['where there is room', TEE, '^', ['....o.....', '....oo....', '....o.....']],
  ['away from a wall', LONG, 'vv^<<<<<<<^', ['oooo......']],
  ['up from the floor by one row', TEE, `${FLOOR}^`, ['....o.....', '....oo....', '....o.....']],
  ['not at all where it would take two', LONG, `${FLOOR}^`, ['...oooo...']],
  ['in its place when it is square', SQUARE, '^^', ['....oo....', '....oo....']],
])('turns a piece %s', (_, piece, moves, shown) => {
  const game = fall([piece]);
  game.act(moves);
  expect(game.shown()).toEqual(shown);
});

describe('a piece that rests', () => {
  /** Whether the piece is still the player's after a time. */
  const after = (game: ReturnType<typeof fall>, seconds: number, softHeld = false) => {
    const { cur } = game.state;
    game.run(seconds, softHeld);
    return game.state.cur === cur;
  };

  it('locks after half a second, or a quarter while it is pushed down', () => {
    const [slow, fast] = [fall([TEE]), fall([TEE])];
    for (const game of [slow, fast]) game.act(FLOOR);
    expect([after(slow, 0.48), after(slow, 0.04)]).toEqual([true, false]);
    expect([after(fast, 0.24, true), after(fast, 0.02, true)]).toEqual([true, false]);
  });

  it('gets its time again with a move, fifteen times', () => {
    const game = fall([TEE]);
    game.act(FLOOR);
    for (let moves = 0; moves < 15; moves += 1) {
      expect(after(game, 0.45)).toBe(true);
      game.act(moves % 2 ? '<' : '>');
    }
    expect(after(game, 0.45)).toBe(true);
    // The sixteenth move gives no time back: 0.45 + 0.06 is over half a second.
    game.act('<');
    expect(after(game, 0.06)).toBe(false);
  });

  it('takes what it has rested along to a lower place', () => {
    // A ledge under its left half only.
    const game = fall([SQUARE], ['#####.....']);
    game.act(FLOOR);
    expect(after(game, 0.4)).toBe(true);
    // Past the ledge there is room below, so the move doesn't set the rest back to 0: 0.4 + 0.08
    // stays under 0.5, and 0.04 more passes it.
    game.act('>v');
    expect([after(game, 0.08), after(game, 0.04)]).toEqual([true, false]);
  });
});

describe('full rows', () => {
  const MOST = '#########.';
  /** What was told while these pieces fell, each row cleared before the next one. */
  function play(game: ReturnType<typeof fall>, ...moves: string[]): string[] {
    for (const each of moves) {
      game.act(each);
      game.run(0.4);
    }
    return game.told;
  }

  it('go, also with another one between them', () => {
    const game = fall([LONG, SQUARE], ['#.........', MOST, '.########.', MOST]);
    expect(play(game, '^>>>>!')).toEqual(['2: 300']);
    expect(game.shown()).toEqual(['....oo....', '....oo....', '#........#', '.#########']);
  });

  it('pay more in a run, which ends with a piece that clears none', () => {
    const game = fall([LONG, LONG, LONG, SQUARE, LONG], Array(4).fill('######....'));
    const told = play(game, '>>>!', '>>>!', '>>>!', '<<<<!', '>>>!');
    expect(told).toEqual(['1: 100', '1: 150', '1: 200', '1: 100']);
  });

  it('raise the level, and an empty well pays by the new one', () => {
    const game = fall([LONG], Array(4).fill(MOST), { lines: 6 });
    // Four rows pay 800 at level 1. They make 10 lines, and so level 2, before the empty well is
    // paid: 2000 * 2.
    expect(play(game, '^>>>>!')).toEqual(['4: 800', 'all: 4000']);
    expect(game.state).toMatchObject({ lines: 10, level: 2 });
  });

  it.each([
    [120, 1],
    [0, 0],
  ])('tell of a new best score once, and only where there was one: %i', (best, times) => {
    const game = fall([LONG, LONG], Array(3).fill('######....'), { best });
    expect(play(game, '>>>!', '>>>!').filter((words) => words === 'best')).toHaveLength(times);
    expect(game.state.best).toBe(game.state.score);
  });

  it('count for nothing when the piece sticks out of the well', () => {
    // Turned, the long piece stands in column 5 from row −1 to row 2 and can't fall. It fills row
    // 2, but its part above the well ends the game before full rows are looked for.
    const game = fall([LONG], ['#####.####', ...Array(17).fill('.....#....')]);
    game.act('^!');
    expect(game.told).toEqual(['end']);
    expect(game.state.lines).toBe(0);
  });
});
