// Makes the boards of Ruduz Ivid: node scripts/pipes.js
// Pipes are laid at random until they cover the board, and those boards are kept that reason alone solves, so that
// none has a second answer. Of many thousands it takes few: easy ones first, and none that looks like another.
import { writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { load } from './build.js';
import { rate } from './pipelogic.js';
import { ROOT } from './root.js';

const FILE = join(ROOT, 'src/games/colorlink/bank.json');
const SEED = 20270115;
const SHORTEST_PIPE = 3;
/** Boards to choose from, for each one that is taken. */
const CHOICE = 60;
/** Of those that are as hard as wanted, the one least like the others is taken. */
const CLOSE = 24;

/** For each size: its first board, how many there are, their counts of colours, and how hard the last one is. */
const SIZES = [
  { N: 5, first: 'AaaaaBbcCADbCEedBdDedddEe', boards: 25, colours: [5, 4], hardest: 10 },
  { N: 6, first: 'ABCDddabccCdabDdddabbBeEaFfEeFaAffff', boards: 30, colours: [6, 5], hardest: 30 },
  {
    N: 7,
    first: 'aAbbbCDaBbEbcdaFfebcdAGfebcdggFEBcdgHhcccdgGHCDdd',
    boards: 35,
    colours: [8, 7, 6],
    hardest: 70,
  },
  {
    N: 8,
    first: 'aABCccDdaEbbFccdaeEbfGCdaaabfggdhHAbffgdhBbbDFGdhIiiddddhhHiiiiI',
    boards: 40,
    colours: [9, 8, 7],
    hardest: 140,
  },
  {
    N: 9,
    first: 'aAbBcccDdAEbFCFcGdeebfffcgDeHbbbCcgGehhHbbbbbeIiiiiiibeEjjjjjIbKJjBbbjJbkkkkKbbbb',
    boards: 50,
    colours: [11, 10, 9, 8],
    hardest: 260,
  },
];

const { rng } = await load('src/chance.ts');
const random = rng(SEED);
const below = (/** @type {number} */ count) => Math.floor(random() * count);

/** @typedef {{ letters: string, effort: number, bends: number, joints: Set<string>[] }} Board */

/** Each cell's neighbours. @param {number} N */
const neighbours = (N) =>
  Array.from({ length: N * N }, (_, cell) => [
    ...(cell >= N ? [cell - N] : []),
    ...(cell < N * (N - 1) ? [cell + N] : []),
    ...(cell % N ? [cell - 1] : []),
    ...(cell % N < N - 1 ? [cell + 1] : []),
  ]);

/** Pipes that cover the whole board and never run beside themselves; nothing when a gap is left. @param {number} N */
function layPipes(N) {
  const near = neighbours(N);
  /** @type {number[]} */
  const owner = Array(N * N).fill(-1);
  const room = (/** @type {number} */ cell) => near[cell]?.filter((other) => owner[other] === -1).length ?? 0;
  /** The cell that is the first in that order. */
  const first = (/** @type {number[]} */ cells, /** @type {(cell: number) => number} */ order) =>
    cells.map((cell) => ({ cell, at: order(cell) })).sort((a, b) => a.at - b.at)[0]?.cell;
  /** @type {number[][]} */
  const pipes = [];
  for (;;) {
    // The tightest corners first, or they would be left over.
    const free = [...owner.keys()].filter((cell) => owner[cell] === -1);
    const start = first(free, (cell) => room(cell) + random());
    if (start === undefined) return pipes;
    const id = pipes.length;
    const pipe = [start];
    owner[start] = id;
    const longest = SHORTEST_PIPE + below(1 + random() * 2.4 * N);
    // It grows at one end, and then at the other.
    for (let end = 0; end < 2; end += 1) {
      while (pipe.length < longest) {
        const open = near[pipe.at(-1) ?? 0]?.filter(
          (cell) => owner[cell] === -1 && near[cell]?.filter((other) => owner[other] === id).length === 1,
        );
        const next = first(open ?? [], (cell) => room(cell) + 1.6 * random());
        if (next === undefined) break;
        owner[next] = id;
        pipe.push(next);
      }
      pipe.reverse();
    }
    if (pipe.length < SHORTEST_PIPE) return undefined;
    pipes.push(pipe);
  }
}

/** The board as the game reads it: a letter for each cell, in upper case where the pipe ends. */
function write(/** @type {number} */ N, /** @type {number[][]} */ pipes) {
  // Not always red in the corner.
  const order = pipes.map((pipe) => ({ pipe, at: random() })).sort((a, b) => a.at - b.at);
  /** @type {string[]} */
  const letters = Array(N * N).fill('');
  for (const [colour, { pipe }] of order.entries()) {
    const letter = String.fromCharCode(97 + colour);
    for (const cell of pipe) letters[cell] = letter;
    for (const end of [0, -1]) letters[pipe.at(end) ?? 0] = letter.toUpperCase();
  }
  return letters.join('');
}

/** @returns {Board | undefined} */
function judge(/** @type {number} */ N, /** @type {string} */ letters) {
  const dots = [...letters].map((letter) => (letter < 'a' ? letter.charCodeAt(0) - 65 : -1));
  const effort = rate(N, dots);
  if (effort === undefined) return undefined;
  const low = letters.toLowerCase();
  const isJoined = (/** @type {number} */ a, /** @type {number} */ b) => low[a] === low[b];
  const near = neighbours(N);
  const bends = dots.filter((dot, cell) => {
    const [a = 0, b = 0] = near[cell]?.filter((other) => isJoined(cell, other)) ?? [];
    return dot < 0 && Math.abs(a - b) !== 2 && Math.abs(a - b) !== 2 * N;
  }).length;
  // The board turned and mirrored in all eight ways: it is the same to the eye.
  const joints = [0, 1, 2, 3, 4, 5, 6, 7].map((turn) => {
    const placed = (/** @type {number} */ cell) => {
      let [row, column] = [Math.floor(cell / N), cell % N];
      if (turn & 4) [row, column] = [column, row];
      return N * (turn & 2 ? N - 1 - row : row) + (turn & 1 ? N - 1 - column : column);
    };
    return new Set(
      near.flatMap((others, cell) =>
        others
          .filter((other) => other > cell && isJoined(cell, other))
          .map((other) => {
            const [a, b] = [placed(cell), placed(other)];
            return `${Math.min(a, b)} ${Math.max(a, b)}`;
          }),
      ),
    );
  });
  return { letters, effort, bends, joints };
}

/** The share of its pipes that a board has in common with another one, whichever way that is turned. */
const likeness = (/** @type {Board} */ a, /** @type {Board} */ b) =>
  Math.max(
    ...b.joints.map((joints) => [...(a.joints[0] ?? [])].filter((joint) => joints.has(joint)).length),
  ) / (a.joints[0]?.size ?? 1);

const harder = (/** @type {Board} */ a, /** @type {Board} */ b) => a.effort - b.effort || a.bends - b.bends;

/** @param {(typeof SIZES)[number]} size */
function choose({ N, first, boards, colours, hardest }) {
  const opening = judge(N, first);
  if (!opening) throw new Error(`The first board of ${N} × ${N} has no single answer`);
  /** @type {Map<number, Board[]>} */
  const found = new Map(colours.map((count) => [count, []]));
  const enough = Math.ceil((CHOICE * boards) / colours.length);
  while ([...found.values()].some(({ length }) => length < enough)) {
    const pipes = layPipes(N);
    const pool = pipes && found.get(pipes.length);
    if (!pool || pool.length >= enough) continue;
    const board = judge(N, write(N, pipes));
    if (board && harder(opening, board) <= 0 && board.effort <= hardest) pool.push(board);
  }
  const taken = [opening];
  for (let place = 1; place < boards; place += 1) {
    // Slowly harder at first, then faster.
    const aim = opening.effort + (hardest - opening.effort) ** (place / (boards - 1)) - 1;
    const pool = found.get(colours[place % colours.length] ?? 0) ?? [];
    pool.sort((a, b) => Math.abs(a.effort - aim) - Math.abs(b.effort - aim) || a.bends - b.bends);
    const [best] = pool
      .slice(0, CLOSE)
      .map((board) => ({ board, like: Math.max(...taken.map((other) => likeness(board, other))) }))
      .sort((a, b) => a.like - b.like);
    if (!best) throw new Error('Too few boards');
    pool.splice(pool.indexOf(best.board), 1);
    taken.push(best.board);
  }
  taken.sort(harder);
  const efforts = taken.map(({ effort }) => effort);
  console.log(`${N} × ${N}: ${boards} boards, ${efforts.join(' ')}`);
  return taken.map(({ letters }) => letters);
}

const bank = SIZES.flatMap(choose);
writeFileSync(FILE, `${JSON.stringify(bank, null, 2)}\n`);
