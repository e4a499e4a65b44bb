// A level in play: swaps, clears, falls, cascades, the payout of the moves left over, and what is stored when.
import type { Random } from '../base/chance.ts';
import { after } from '../base/clock.ts';
import { sounds, spark } from './effects.ts';
import { type Layout, middleOf } from './layout.ts';
import { KINDS, type Level, levelOf, starsFor } from './levels.ts';
import {
  allMoves,
  type Board,
  CELLS,
  cellAt,
  clearOf,
  columnOf,
  drop,
  type Flash,
  findGroups,
  freshKinds,
  type Group,
  type Move,
  moveWorks,
  N,
  pairOf,
  RAINBOW,
  reshuffled,
  rowOf,
  type Special,
  type Stone,
} from './rules.ts';
import { readGame, readLevel, type SavedGame, saveGame, saveLevel, saveStars } from './saved.ts';

/** Seconds. */
export const [SWAP_S, CLEAR_S, SHUFFLE_S, DIE_S, FLASH_S, HINT_S] = [0.17, 0.24, 0.6, 0.3, 0.45, 6] as const;
/** Seconds until the level's banner leaves by itself. */
export const BANNER_STAYS_S = 2.3;
/** Cells a second, and a second more. */
const [FALL, FASTEST] = [70, 20] as const;
/**
 * Any time minus this is infinite, so an effect timed from it counts as long over.
 */
const NEVER = Number.NEGATIVE_INFINITY;
const PRAISE = [
  ['Nice!', '#3bceac'],
  ['Great!', '#4ea8de'],
  ['Brilliant!', '#ffd23f'],
  ['Fantastic!', '#ff9f1c'],
  ['Dazzling!', '#ff6bd6'],
] as const;

/**
 * A piece's index on the board says where it belongs; x and y merely follow. Rules read the index,
 * so a swap or fall counts before it is seen to end.
 */
export interface Piece extends Stone {
  /** Where it is seen, in cells; its cell when it is at rest. */
  x: number;
  y: number;
  speed: number;
  landedAt: number;
  bornAt: number;
  /** Where a shuffle took it from. */
  from?: { x: number; y: number };
}

/**
 * The one state that the rules change and the drawing reads. All its times are on the round's own
 * clock, `time`, which moves on in update alone.
 */
export interface Round {
  time: number;
  number: number;
  level: Level;
  board: Board<Piece>;
  score: number;
  /** The score on the screen, on its way to the real one. */
  shown: number;
  moves: number;
  /**
   * One count for each of the level's goals, in the same order.
   */
  progress: number[];
  /**
   * 0 at rest, 1 for the clear that a move makes, and one more for each clear that the falling
   * stones bring about.
   */
  chain: number;
  /**
   * A good move runs swap, clear, fall, and back to clear while new lines form, then idle. A met
   * goal leads to bonus and done, a board without moves to shuffle and then idle.
   */
  phase: 'idle' | 'swap' | 'clear' | 'fall' | 'shuffle' | 'bonus' | 'done';
  since: number;
  swap?: { move: Move; isBack: boolean };
  /**
   * These have left the board already and are kept for drawing. Their `at` may lie ahead, when a
   * blast reaches them later.
   */
  dying: { piece: Piece; cell: number; at: number; hasBurst: boolean }[];
  flashes: (Flash & { at: number })[];
  cursor: number;
  held?: number;
  hint?: Move;
  refused: { cell: number; at: number };
  /** When the score last grew. */
  bumpedAt: number;
  bannerAt: number;
  result?: { won: boolean; at: number; stars: number };
}

export type RoundPlay = ReturnType<typeof openRound>;

/**
 * The rainbow has no entry among the kinds, so it must be caught before the lookup.
 */
export const colourOf = ({ kind }: Stone): string => (kind === RAINBOW ? '#ffffff' : KINDS[kind]!.colour);
export const goalsMet = ({ level, progress }: Round): boolean =>
  level.goals.every(({ need }, goal) => progress[goal]! >= need);
/** The level on the screen: the next one's number is stored already while this one pays out. */
export const shownNumber = ({ number, phase }: Round): number =>
  phase === 'bonus' || phase === 'done' ? number - 1 : number;

/**
 * Whatever shapes the board draws from `random`; the choice of a hint and the place of payout
 * sparks use Math.random. As hints depend on time, drawing them from `random` would change the
 * stones that follow.
 */
export function openRound(random: Random, layout: () => Layout) {
  const number = readLevel();
  const round: Round = {
    time: 0,
    number,
    level: levelOf(number),
    board: [],
    score: 0,
    shown: 0,
    moves: 0,
    progress: [],
    chain: 0,
    phase: 'fall',
    since: 0,
    dying: [],
    flashes: [],
    cursor: cellAt(3, 3),
    refused: { cell: -1, at: NEVER },
    bumpedAt: NEVER,
    bannerAt: 0,
  };
  // How long the present clear lasts; clear sets it anew each time, as blasts with delays need
  // longer.
  let clearS = 0;
  let idle = 0;
  let paid = 0;

  // Entering the phase that is already on restarts its clock, which the swap back relies on.
  const enter = (phase: Round['phase']) => Object.assign(round, { phase, since: 0 });
  const piece = (kind: number, special: Special, x: number, y: number): Piece => ({
    kind,
    special,
    x,
    y,
    speed: 0,
    landedAt: NEVER,
    bornAt: NEVER,
  });
  /** Cells over the board. */
  const over = (x: number, y: number) => ({ x: layout().x + x * layout().B, y: layout().y + y * layout().B });

  /** A new board rains in, from the bottom up and from the left. */
  function fill(stones: readonly Stone[]): void {
    round.board = stones.map(({ kind, special }, cell) => {
      const [row, column] = [rowOf(cell), columnOf(cell)];
      // The bottom left stone falls 9.15 cells and the top right one 11.04, so they land one after
      // the other.
      return piece(kind, special, column, row - 9 - 0.15 * (8 - row) - 0.12 * column);
    });
    // A new board goes through the same landing as any other, so it is checked for lines and for
    // possible moves before play starts.
    enter('fall');
  }

  function save(): void {
    // A finished round must not be resumed, so its stored game is removed.
    if (round.result) {
      saveGame(null);
      return;
    }
    const cells = Array.from({ length: N }, (_, row) =>
      Array.from({ length: N }, (__, column): [number, Special] => {
        const stone = round.board[cellAt(row, column)];
        // An empty cell is stored as kind 0 without a special.
        return [stone?.kind ?? 0, stone?.special ?? null];
      }),
    );
    const cursor = { r: rowOf(round.cursor), c: columnOf(round.cursor) };
    const { number: level, score, moves: movesLeft, progress: prog } = round;
    saveGame({ level, score, movesLeft, prog, cursor, cells });
  }

  // Takes the level from round.number, so a change of number has to come before this call. Score,
  // moves, progress and board are left to the caller.
  function clean(): void {
    delete round.swap;
    delete round.held;
    delete round.hint;
    delete round.result;
    round.level = levelOf(round.number);
    Object.assign(round, { chain: 0, dying: [], flashes: [], bannerAt: round.time });
    idle = 0;
  }

  function begin(): void {
    clean();
    const { level } = round;
    Object.assign(round, { score: 0, shown: 0, moves: level.moves, progress: level.goals.map(() => 0) });
    fill(freshKinds(level.kinds, random).map((kind) => ({ kind, special: null })));
    // Stored at once, so that reopening the page brings back this board rather than a new one.
    save();
  }

  function restore({ score, movesLeft, prog, cursor, cells }: SavedGame): void {
    clean();
    const within = (value: number) => Kit.clamp(value, 0, N - 1);
    // The shown score starts at the real one; from 0 it would count up again on each return.
    Object.assign(round, { score, shown: score, moves: movesLeft, progress: prog });
    round.cursor = cellAt(within(cursor.r), within(cursor.c));
    // Rows laid end to end give the same order as the cell numbers, which fill relies on.
    fill(cells.flat().map(([kind, special]) => ({ kind, special })));
  }

  // ---- A move ----

  function refuse(cell: number): void {
    // A cell of −1 means that no single stone is refused; the swap back uses it for the sound.
    round.refused = { cell, at: round.time };
    Kit.sfx.nope();
  }

  /** `to` is undefined beyond the board's edge. */
  function trySwap(from: number, to: number | undefined): void {
    if (round.phase !== 'idle' || round.result) return;
    if (to === undefined) {
      // Leaves before the held gem is let go, so the player can try another direction.
      refuse(from);
      return;
    }
    delete round.held;
    delete round.hint;
    idle = 0;
    const { board } = round;
    // The stones change places on the board at once, while their x and y stay behind for runSwap
    // to bring over.
    [board[from], board[to]] = [board[to]!, board[from]!];
    round.swap = { move: [from, to], isBack: false };
    enter('swap');
    sounds.swap();
  }

  // Runs at the end of both the swap and the swap back. Only the first looks for a match, so a
  // refused swap cannot bounce for ever.
  function swapped(): void {
    const { move, isBack } = round.swap!;
    const [from, to] = move;
    const { board } = round;
    for (const cell of move) Object.assign(board[cell]!, { x: columnOf(cell), y: rowOf(cell) });
    delete round.swap;
    round.cursor = to;
    if (isBack) {
      enter('idle');
      return;
    }
    // A special pair is looked for first, and if there is one, ordinary lines are not sought.
    const pair = pairOf(board, move, random);
    const groups = pair ? [] : findGroups(board);
    if (pair) {
      // Has to precede clear, which works out the blasts from the specials on the board.
      for (const { cell, special } of pair.turned) board[cell]!.special = special;
      flash(pair.flashes, 0);
      if (pair.sort === 'all' || pair.sort === 'kind') sounds.rainbow();
      if (pair.sort === 'lines' || pair.sort === 'both') sounds.line();
      if (pair.sort === 'bombs' || pair.sort === 'both') sounds.bomb();
      const shakes = {
        all: [16, 0.6],
        bombs: [14, 0.5],
        lines: [10, 0.4],
        both: [10, 0.4],
        kind: [0, 0],
      } as const;
      Kit.shake(...shakes[pair.sort]);
    } else if (!groups.length) {
      // The same move is run again after the stones are exchanged back, so the animation shows the
      // way home. No move has been taken off yet.
      [board[from], board[to]] = [board[to]!, board[from]!];
      round.swap = { move, isBack: true };
      enter('swap');
      refuse(-1);
      return;
    }
    // The first place where a move is spent. The chain must be 1 before clear, which multiplies
    // the points by it.
    round.moves -= 1;
    round.chain = 1;
    clear(groups, pair?.cells, pair?.spent, pair ? undefined : move);
  }

  const flash = (flashes: readonly Flash[], delay: number) =>
    void round.flashes.push(...flashes.map((one) => ({ ...one, at: round.time + delay })));

  // Empties the cells that clearOf names, counts them towards goals and score, and puts the newly
  // made specials in. The stones vanish from the board at once; the clear phase then leaves time
  // to see them go.
  function clear(
    groups: readonly Group[],
    extra?: readonly number[],
    spent?: readonly number[],
    move?: Move,
  ): void {
    const { board, time, chain, level } = round;
    const { cells, made, blasts, bonus } = clearOf(board, groups, extra, spent, move);
    for (const { special, delay, flashes } of blasts) {
      flash(flashes, delay);
      if (special === 'bomb') sounds.bomb();
      else if (special === 'rainbow') sounds.rainbow();
      else sounds.line();
      if (special !== 'rainbow') Kit.shake(special === 'bomb' ? 8 : 5, 0.3);
    }
    let [count, x, y] = [0, 0, 0];
    for (const [cell, delay] of cells) {
      const stone = board[cell];
      if (!stone) continue;
      round.dying.push({ piece: stone, cell, at: time + delay, hasBurst: false });
      for (const [goal, { kind }] of level.goals.entries())
        if (kind === stone.kind) round.progress[goal]! += 1;
      // Emptied before the made stones are placed below; the other way round, a new special could
      // be wiped out along with its line.
      board[cell] = null;
      count += 1;
      x += columnOf(cell) + 0.5;
      y += rowOf(cell) + 0.5;
    }
    for (const { cell, kind, special } of made) {
      board[cell] = { ...piece(kind, special, columnOf(cell), rowOf(cell)), bornAt: time + 0.12 };
    }
    if (made.length) sounds.made();
    // Three stones bring 60 points in a move's first clear and 120 in the second, plus any bonus.
    gain(20 * count * chain + bonus);
    if (count) {
      // The middle of the cleared stones as a share of the board: columns 2 to 4 add up to 10.5,
      // and 10.5 / 3 / 8 is 0.4375.
      const at = over(x / count / N, y / count / N);
      const points = 20 * count * chain + bonus;
      Kit.float(`+${points}`, at.x, at.y, { color: '#fff6c2', size: 0.48 * layout().cell });
      Kit.sfx.clear(Math.min(4, Math.floor(count / 3)), chain - 1);
    }
    // A chain of 2 gets the first word, one of 6 or more the last. A chain of 1 gives index −1 and
    // so no praise.
    const praise = PRAISE[Math.min(chain, PRAISE.length + 1) - 2];
    if (praise) shout(praise[0], 0.42, 0.11, praise[1], 1.2);
    // Lasts until the most delayed stone has had its time; the 0 covers a clear without cells.
    clearS = CLEAR_S + Math.max(0, ...cells.values());
    enter('clear');
  }

  /** Big words over the board. */
  function shout(words: string, y: number, size: number, color: string, life: number): void {
    const at = over(0.5, y);
    Kit.float(words, at.x, at.y, { color, size: size * layout().B, life, big: true });
  }

  function gain(points: number): void {
    round.score += points;
    round.bumpedAt = round.time;
    // What the moves left over bring is for the stars only.
    if (round.phase === 'bonus') return;
    // A goal of points mirrors the whole score instead of adding to it, so it cannot drift from
    // it.
    for (const [goal, { kind }] of round.level.goals.entries())
      if (kind === undefined) round.progress[goal] = round.score;
  }

  function fall(dt: number): void {
    let isMoving = false;
    for (const [cell, stone] of round.board.entries()) {
      if (!stone) continue;
      const end = rowOf(cell);
      if (stone.y >= end) continue;
      // From rest, the top speed of 20 cells a second is reached after about 0.29 seconds.
      stone.speed = Math.min(FASTEST, stone.speed + FALL * dt);
      stone.y += stone.speed * dt;
      if (stone.y < end) isMoving = true;
      else {
        // Set to the exact row, as a long frame may carry a stone past it.
        Object.assign(stone, { y: end, speed: 0, landedAt: round.time });
        sounds.land(round.time);
      }
    }
    // Lines are sought once every stone has landed. Checking sooner would make the outcome depend
    // on the frame rate.
    if (isMoving) return;
    const groups = findGroups(round.board);
    if (groups.length) {
      round.chain += 1;
      clear(groups);
    } else endTurn();
  }

  // ---- After a move ----

  function endTurn(): void {
    // The resting phase is the default; a met goal or a shuffle replaces it below. After a loss it
    // stays, and the result blocks further moves.
    enter('idle');
    round.chain = 0;
    idle = 0;
    // Looked at before the moves left, so a goal met with the last move is a win.
    if (goalsMet(round)) {
      enter('bonus');
      paid = 0;
      shout('Goal complete!', 0.45, 0.1, '#9ff0a0', 1.4);
      Kit.sfx.chime();
      // Stored before the payout, so closing the page during it does not lose the win. From here
      // until the next level begins, the level just played is number − 1.
      round.number += 1;
      saveLevel(round.number);
      saveGame(null);
      Kit.record('gemswap', round.number - 1);
      return;
    }
    if (!round.moves) {
      round.result = { won: false, at: round.time, stars: 0 };
      after(0.3, Kit.sfx.over);
    } else if (!allMoves(round.board).length) shuffle();
    // After a loss the result is already set, so this removes the stored game; after a shuffle it
    // stores the new order.
    save();
  }

  function shuffle(): void {
    round.board = reshuffled(round.board, round.level.kinds, random);
    // The stones still have their old x and y here, which become the start of their way to the new
    // cells.
    for (const stone of round.board) if (stone) stone.from = { x: stone.x, y: stone.y };
    enter('shuffle');
    shout('No moves left - shuffle!', 0.5, 0.07, '#7fe3ff', 1.4);
    sounds.shuffle();
  }

  function runShuffle(): void {
    const k = Kit.ease.inOut(Math.min(1, round.since / SHUFFLE_S));
    for (const [cell, stone] of round.board.entries()) {
      if (!stone?.from) continue;
      stone.x = Kit.lerp(stone.from.x, columnOf(cell), k);
      // Lifts each stone on an arc, highest at 0.6 of a cell halfway.
      stone.y = Kit.lerp(stone.from.y, rowOf(cell), k) - 0.6 * Math.sin(Math.PI * k);
      if (k === 1) delete stone.from;
    }
    if (k === 1) enter('idle');
  }

  /** The moves left over pay one after the other. */
  function payOut(): void {
    // The first move pays after 0.9 seconds, then one every 0.15: at 1.05, 1.2 and so on, and at
    // most one in an update.
    if (round.moves && round.since > 0.9 + 0.15 * paid) {
      paid += 1;
      round.moves -= 1;
      gain(250);
      const cell = Math.floor(CELLS * Math.random());
      const at = middleOf(layout(), cell);
      const stone = round.board[cell];
      if (stone) spark(at.x, at.y, colourOf(stone), 8);
      Kit.float('+250', at.x, at.y, { color: '#ffd23f', size: 0.42 * layout().cell });
      sounds.coin(round.moves);
    } else if (!round.moves && round.since > Math.max(1.4, 0.9 + 0.15 * (paid - 1) + 0.65)) {
      // Comes 0.65 seconds after the last payment fell due, and not before 1.4: ten moves paid end
      // the phase after 2.9 seconds. The stars count the payout too.
      const stars = starsFor(round.level, round.score);
      round.result = { won: true, at: round.time, stars };
      saveStars(round.number - 1, stars);
      enter('done');
      Kit.sfx.win();
      Kit.confetti(140);
    }
  }

  function wait(dt: number): void {
    if (round.result) return;
    idle += dt;
    // The wait goes on counting while a gem is held, so a hint may come as soon as it is put down
    // by key.
    if (idle <= HINT_S || round.hint || round.held !== undefined) return;
    hint();
  }

  function hint(): void {
    const moves = allMoves(round.board);
    const move = moves[Math.floor(moves.length * Math.random())];
    if (move) round.hint = move;
    idle = 0;
  }

  function runSwap(): void {
    const { move } = round.swap!;
    // Held at 1, so a long frame cannot carry the stones past their cells.
    const k = Kit.ease.inOut(Math.min(1, round.since / SWAP_S));
    for (const [place, cell] of move.entries()) {
      const other = move[1 - place]!;
      const stone = round.board[cell]!;
      stone.x = Kit.lerp(columnOf(other), columnOf(cell), k);
      stone.y = Kit.lerp(rowOf(other), rowOf(cell), k);
    }
    if (round.since >= SWAP_S) swapped();
  }

  const sendBannerOff = () => {
    // The smaller of the two times keeps a banner that has already left from coming back: begun at
    // 10, it stays at 10 when touched at 20, but goes to 8.7 when touched at 11.
    round.bannerAt = Math.min(round.bannerAt, round.time - BANNER_STAYS_S);
  };

  const game = readGame(number);
  if (game) restore(game);
  else begin();

  return {
    round,
    trySwap,
    /** Somebody plays: the banner, which lies over the board, makes room. */
    touch(): void {
      idle = 0;
      sendBannerOff();
    },
    pick(cell: number): void {
      round.held = cell;
      Kit.sfx.pick();
    },
    letGo(): void {
      delete round.held;
      Kit.sfx.move();
    },
    hint(): void {
      if (round.phase !== 'idle' || round.result) return;
      hint();
      Kit.sfx.pick();
    },
    restart(): void {
      // During the payout the number is already the next level's, so beginning anew would skip the
      // rest of the payout and the stars.
      if (round.result || round.phase === 'bonus') return;
      begin();
      // The level is known.
      sendBannerOff();
      Kit.sfx.pick();
    },
    /** From the panel at the end. */
    goOn(): void {
      // The short wait keeps a key or press meant for the board from closing the panel unseen.
      // After a win begin takes the next level, after a loss the same one.
      if (!round.result || round.time - round.result.at < 0.9) return;
      begin();
      Kit.sfx.pick();
    },
    works: (move: Move) => moveWorks(round.board, ...move),
    update(dt: number): void {
      round.time += dt;
      round.since += dt;
      const left = round.score - round.shown;
      // Covers a share of the gap each frame, about 13% at 60 frames a second, and closes it below
      // half a point. The cap at 1 stops a long frame from overshooting.
      round.shown += Math.abs(left) < 0.5 ? left : left * Math.min(1, 8 * dt);
      const many = round.dying.length > 30;
      for (const one of round.dying) {
        if (one.hasBurst || round.time < one.at) continue;
        one.hasBurst = true;
        const { x, y } = middleOf(layout(), one.cell);
        spark(x, y, colourOf(one.piece), many ? 1 : 3, 0.8);
        Kit.burst(x, y, colourOf(one.piece), many ? 1 : 3, 0.7);
      }
      // A stone whose time lies ahead gives a negative age and so stays in the list.
      round.dying = round.dying.filter(({ at }) => round.time - at < DIE_S);
      round.flashes = round.flashes.filter(({ at }) => round.time - at < FLASH_S);
      // Read once, so a phase entered during this update gets its first step in the next.
      const { phase } = round;
      if (phase === 'swap') runSwap();
      else if (phase === 'fall') fall(dt);
      else if (phase === 'shuffle') runShuffle();
      else if (phase === 'bonus') payOut();
      else if (phase === 'idle') wait(dt);
      else if (phase === 'clear' && round.since >= clearS) {
        // New stones start above the board in their final order: with 3 missing, those for rows 0,
        // 1 and 2 start at −3.3, −2.3 and −1.3.
        drop(round.board, (row, column, missing) =>
          piece(Math.floor(round.level.kinds * random()), null, column, row - missing - 0.3),
        );
        enter('fall');
      }
    },
  };
}
