// A game in play: rolls, moves, pins sent back, and the order in which the colours finish.
import type { Random } from '../base/chance.ts';
import { type Throw, thrown } from '../shared/table/dice.ts';
import { say, sounds } from './effects.ts';
import {
  type Board,
  COLOURS,
  choosePin,
  freshBoard,
  HOME,
  isFinished,
  movable,
  type PinAt,
  type Point,
  placeOf,
  progressOf,
  START,
  type Way,
  wayOf,
  YARD,
} from './rules.ts';

/** Seconds: of a hop, of a roll, of a pin's flight home, and until a person's turn goes on by itself. */
export const [HOP_S, ROLL_S, FLY_S, LIMIT_S] = [0.15, 0.75, 0.75, 20] as const;
/** For so long a pin that was sent back is dizzy. */
const DIZZY_S = 1.6;

interface Mover extends Way {
  hops: number;
  /** Into the present hop. */
  age: number;
}

interface Caught extends PinAt {
  /** The colour that caught it. */
  by: number;
  from: Point;
  age: number;
}

export interface Match {
  /** Seconds since the game began. */
  time: number;
  people: number;
  board: Board;
  turn: number;
  phase: 'roll' | 'rolling' | 'pick' | 'moving' | 'wait';
  since: number;
  /** How long the computer thinks this time. */
  think: number;
  dice: number;
  throw?: Throw;
  landedAt: number;
  movable: readonly number[];
  at: number;
  /** Since when that pin is the chosen one. */
  chosenAt: number;
  mover?: Mover;
  /** On their way back to the yard, or dizzy there. */
  caught: Caught[];
  /** Colours in the order in which they finished, and when each did. */
  ranks: number[];
  finishedAt: (number | undefined)[];
}

export type MatchPlay = ReturnType<typeof openMatch>;

export function openMatch(random: Random, ended: () => void) {
  const match: Match = {
    time: 0,
    people: 1,
    board: freshBoard(),
    turn: 0,
    phase: 'wait',
    since: 0,
    think: 0.6,
    dice: 6,
    landedAt: Number.NEGATIVE_INFINITY,
    movable: [],
    at: -1,
    chosenAt: 0,
    caught: [],
    ranks: [],
    finishedAt: [],
  };
  /** The one step that is to come. */
  let later: { left: number; step(): void } | undefined;

  const isPerson = (colour: number) => colour < match.people;
  const labelOf = (colour: number) =>
    isPerson(colour) ? (match.people === 1 ? 'You' : `Player ${colour + 1}`) : 'TV';
  const enter = (phase: Match['phase']) => Object.assign(match, { phase, since: 0 });
  const wait = (left: number, step: () => void) => {
    enter('wait');
    later = { left, step };
  };

  function begin(colour: number): void {
    Object.assign(match, { turn: colour, movable: [], at: -1, think: 0.6 * (0.7 + 0.6 * random()) });
    enter('roll');
    if (isPerson(colour)) sounds.turn();
  }

  function next(): void {
    let colour = match.turn;
    do colour = (colour + 1) % COLOURS.length;
    while (match.ranks.includes(colour));
    begin(colour);
  }

  function roll(): void {
    if (match.phase !== 'roll') return;
    match.dice = 1 + Math.floor(6 * random());
    match.throw = thrown(match.dice, 0.9 * (random() - 0.5), random);
    enter('rolling');
    sounds.rattle(random);
  }

  const choose = (pin: number) => Object.assign(match, { at: pin, chosenAt: match.time });

  function rolled(): void {
    const { board, turn, dice } = match;
    match.landedAt = match.time;
    sounds.dice();
    if (dice === 6) say.six(turn);
    match.movable = movable(board, turn, dice);
    if (!match.movable.length) {
      say.stuck(turn);
      wait(0.8, next);
      return;
    }
    choose(choosePin(board, turn, dice, random));
    // Where there is nothing to choose, the pin moves by itself.
    const isPlain = match.movable.length === 1 || match.movable.every((pin) => board[turn]![pin] === YARD);
    if (isPlain) wait(isPerson(turn) ? 0.35 : 0.45, () => move(match.at));
    else enter('pick');
  }

  function move(pin: number): void {
    if (!match.movable.includes(pin)) return;
    const { board, turn, dice } = match;
    match.mover = { ...wayOf(board, turn, pin, dice), hops: 0, age: 0 };
    match.caught = match.caught.filter((other) => other.colour !== turn || other.pin !== pin);
    Object.assign(match, { movable: [], at: -1 });
    enter('moving');
    Kit.sfx.pick();
  }

  function hop(dt: number): void {
    const mover = match.mover!;
    mover.age += dt;
    while (mover.age >= HOP_S) {
      mover.age -= HOP_S;
      mover.hops += 1;
      sounds.hop(mover.hops);
      if (mover.hops === mover.path.length) {
        arrived(mover);
        return;
      }
    }
  }

  function arrived({ colour, pin, target, path, victims }: Mover): void {
    const { board, dice } = match;
    board[colour]![pin] = target;
    delete match.mover;
    const at = path.at(-1)!;
    for (const rival of victims) {
      board[rival.colour]![rival.pin] = YARD;
      match.caught.push({ ...rival, by: colour, from: at, age: 0 });
    }
    if (victims.length) say.caught(colour, at, victims);
    if (target === HOME)
      say.home(colour, at, board[colour]!.filter((progress) => progress === HOME).length - 1);
    if (target === START) say.out(colour, at);
    if (isFinished(board, colour)) finished(colour);
    else if (dice === 6 || victims.length || target === HOME) {
      wait(0.55, () => {
        say.again(colour);
        begin(colour);
      });
    } else wait(0.3, next);
  }

  function finished(colour: number): void {
    match.ranks.push(colour);
    match.finishedAt[colour] = match.time;
    say.finished(colour, match.ranks.length, isPerson(colour));
    const left = COLOURS.filter((other) => !match.ranks.includes(other));
    if (left.length <= 1 || !left.some(isPerson)) wait(1.2, end);
    else wait(0.9, next);
  }

  function end(): void {
    const left = COLOURS.filter((colour) => !match.ranks.includes(colour));
    left.sort((a, b) => progressOf(match.board, b) - progressOf(match.board, a));
    match.ranks.push(...left);
    ended();
  }

  function fly(dt: number): void {
    for (const rival of match.caught) {
      const isFlying = rival.age < FLY_S;
      rival.age += dt;
      const { colour, pin, age } = rival;
      if (isFlying && age >= FLY_S) say.backInYard(colour, placeOf(colour, pin, YARD));
    }
    match.caught = match.caught.filter(({ age }) => age < FLY_S + DIZZY_S);
  }

  return {
    match,
    isPerson,
    labelOf,
    roll,
    move,
    /** To the next pin that may move, round and round. */
    step(by: -1 | 1): void {
      const { length } = match.movable;
      choose(match.movable[(match.movable.indexOf(match.at) + by + length) % length]!);
      Kit.sfx.move();
    },
    /** The move that is being made, or would be with the chosen pin. */
    way(): Way | undefined {
      const { mover, board, turn, at, dice } = match;
      return mover ?? (at < 0 ? undefined : wayOf(board, turn, at, dice));
    },
    /** An empty board, for the menu. */
    clear(): void {
      later = undefined;
      delete match.mover;
      Object.assign(match, {
        board: freshBoard(),
        ranks: [],
        finishedAt: [],
        caught: [],
        movable: [],
        at: -1,
      });
    },
    start(people: number): void {
      this.clear();
      Object.assign(match, { people, time: 0, landedAt: Number.NEGATIVE_INFINITY });
      sounds.start();
      begin(0);
    },
    update(dt: number): void {
      match.time += dt;
      match.since += dt;
      fly(dt);
      const { phase, since, turn, think } = match;
      const isMine = isPerson(turn);
      if (phase === 'wait') {
        if (!later || since < later.left) return;
        const { step } = later;
        later = undefined;
        step();
      } else if (phase === 'roll') {
        if (since > (isMine ? LIMIT_S : think)) roll();
      } else if (phase === 'rolling') {
        if (since >= ROLL_S) rolled();
      } else if (phase === 'pick') {
        if (since > (isMine ? LIMIT_S : 0.8 * think)) move(match.at);
      } else hop(dt);
    },
  };
}
