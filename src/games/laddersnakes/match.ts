// A game in play: rolls, hops, climbs and slides. While the menu is open, one runs by itself behind it, without a sound.
import type { Random } from '../base/chance.ts';
import type { Player } from '../shared/seats/seats.ts';
import { type Throw, thrown } from '../shared/table/dice.ts';
import { effects } from './effects.ts';
import {
  along,
  LADDERS,
  LAST,
  type Ladder,
  lengthOf,
  type Point,
  restOf,
  SNAKES,
  type Snake,
} from './rules.ts';

/** Seconds. */
export const ROLL_S = 0.85;

/**
 * x and y are in squares of the board, not in pixels; onPage turns them into pixels. They trail
 * behind the square the pawn counts as standing on.
 */
export interface Pawn extends Point {
  /** A pulse that dies away, from 1. */
  bump: number;
}

/** What the pawn of the player to move does. */
type Motion = { age: number; lasts: number; from: Point } & (
  | { kind: 'hop'; to: Point }
  | { kind: 'settle'; to: Point }
  | { kind: 'ladder'; ladder: Ladder; rungs: number; rung: number }
  | { kind: 'snake'; snake: Snake }
);

export interface Match {
  /** It runs behind the menu. */
  isDemo: boolean;
  /**
   * Runs on from game to game, as start() leaves it alone. landedAt and the hiss times are
   * readings of this clock.
   */
  time: number;
  players: readonly Player[];
  /**
   * By seat, like players and pawns. 0 until the first hop, then up to LAST; during a hop or a
   * jump it still holds the square being left.
   */
  squares: number[];
  pawns: Pawn[];
  turn: number;
  /**
   * The usual round is await, roll, one hop for each point, jump on a ladder or snake, after, and
   * then await or won. A throw that is too high goes from roll straight to after.
   */
  phase: 'await' | 'roll' | 'hop' | 'jump' | 'after' | 'won';
  since: number;
  dice: number;
  throw?: Throw;
  landedAt: number;
  motion?: Motion;
  /** "You need exactly 3". */
  notice: string;
  /** Since the turn began. */
  turnAge: number;
}

/** The snakes, by their heads, and when each began to show its tongue because of a pawn. */
export const hissedAt = new Map<number, number>();

export type MatchPlay = ReturnType<typeof openMatch>;

/**
 * Nothing moves by itself: update() drives every step. start() must come before press() or
 * update(), because there are no players until then. The winner is reported once a game, and not
 * for a demo.
 */
export function openMatch(random: Random, won: (winner: Player) => void) {
  const match: Match = {
    isDemo: true,
    time: 0,
    players: [],
    squares: [],
    pawns: [],
    turn: 0,
    phase: 'await',
    since: 0,
    dice: 1,
    landedAt: Number.NEGATIVE_INFINITY,
    notice: '',
    turnAge: 0,
  };
  let hopsLeft = 0;
  let pause = 0;

  const player = () => match.players[match.turn]!;
  const pawn = () => match.pawns[match.turn]!;
  const isAlone = () => match.players.filter(({ tv }) => !tv).length === 1;
  const who = ({ name, tv }: Player) => (tv ? `${name} (TV)` : isAlone() ? 'You' : name);
  // The match is changed in place and never replaced, so a caller may hold on to it. Phases change
  // through here so that since starts again from 0.
  const enter = (phase: Match['phase']) => Object.assign(match, { phase, since: 0 });
  const rest = (seat: number) => restOf(match.squares, seat);
  /** Behind the menu nothing is heard, and nothing flies. */
  const tell = (effect: () => void) => {
    if (!match.isDemo) effect();
  };
  const after = (seconds: number) => {
    pause = seconds;
    enter('after');
  };

  // The turn must already be set, because the pulse goes to the pawn of whoever moves now.
  function begin(again: boolean): void {
    Object.assign(match, { notice: '', turnAge: 0 });
    pawn().bump = 1;
    enter('await');
    tell(() => effects.turn(again));
  }

  function roll(): void {
    if (match.phase !== 'await') return;
    // The value takes the first number drawn, before the tumbling takes its own; the tests count
    // on that order. A draw of 0.5 gives 1 + floor(3) = 4.
    match.dice = 1 + Math.floor(6 * random());
    match.throw = thrown(match.dice, 0, random);
    enter('roll');
    tell(() => effects.roll(random));
  }

  function landed(): void {
    const { dice, squares, turn } = match;
    match.landedAt = match.time;
    tell(() => effects.dice(dice));
    // From 97 there are 3 left: a 4 leaves the pawn where it is, while a 3 brings it home. A six
    // that is too high still earns another roll in finishMove.
    const left = LAST - squares[turn]!;
    if (dice > left) {
      const name = who(player());
      match.notice = `${name} need${name === 'You' ? '' : 's'} exactly ${left}`;
      tell(() => effects.tooFar(pawn(), left));
      after(1.1);
      return;
    }
    hopsLeft = dice;
    hop();
  }

  function hop(): void {
    // The target is worked out as if the hop were done, so the pawn heads for its own spot in a
    // square it may have to share. The real square changes only in hopped().
    const next = match.squares.map((square, seat) => (seat === match.turn ? square + 1 : square));
    const to = restOf(next, match.turn);
    match.motion = { kind: 'hop', age: 0, lasts: match.isDemo ? 0.2 : 0.24, from: { ...pawn() }, to };
    enter('hop');
  }

  function hopped(to: Point): void {
    match.squares[match.turn]! += 1;
    hopsLeft -= 1;
    Object.assign(pawn(), { x: to.x, y: to.y, bump: 0.6 });
    // hopsLeft has just gone down, so the first hop counts as 1 and the last as the number thrown.
    tell(() => effects.hop(to, match.dice - hopsLeft));
    if (hopsLeft) hop();
    else arrived();
  }

  function arrived(): void {
    const square = match.squares[match.turn]!;
    // Looked up only after the last hop, so a ladder or snake that is merely passed does nothing.
    // The end of a jump is not looked up again.
    const ladder = LADDERS.find(({ from }) => from === square);
    const snake = SNAKES.find(({ from }) => from === square);
    const from = { ...pawn() };
    if (ladder) {
      const long = Math.hypot(ladder.b.x - ladder.a.x, ladder.b.y - ladder.a.y);
      // A ladder 3 squares long has round(6.6) = 7 rungs and takes 0.45 + 0.48 = 0.93 s to climb.
      const rungs = Math.max(3, Math.round(2.2 * long));
      match.motion = { kind: 'ladder', age: 0, lasts: 0.45 + 0.16 * long, from, ladder, rungs, rung: 0 };
      tell(() => effects.ladder(ladder.a));
    } else if (snake) {
      const lasts = 0.6 + 0.14 * lengthOf(snake.spine);
      match.motion = { kind: 'snake', age: 0, lasts, from, snake };
      hissedAt.set(snake.from, match.time);
      tell(() => effects.snake(snake.a, lasts));
    } else {
      delete match.motion;
      after(match.isDemo ? 0.25 : 0.4);
      return;
    }
    enter('jump');
  }

  function jumped(to: number, isLadder: boolean): void {
    // The new square has to be in place before rest() is asked, or the pawn would settle at the
    // end it came from. Settling takes 0.18 s and fits within the pause of 0.45 s.
    match.squares[match.turn] = to;
    const end = rest(match.turn);
    match.motion = { kind: 'settle', age: 0, lasts: 0.18, from: { ...pawn() }, to: end };
    if (!isLadder) pawn().bump = 1;
    tell(() => (isLadder ? effects.top(end) : effects.tail(end)));
    after(0.45);
  }

  function finishMove(): void {
    delete match.motion;
    const { squares, turn, dice, players } = match;
    // Winning is tested before the six, so a six that lands on 100 ends the game instead of giving
    // another roll.
    if (squares[turn] === LAST) {
      effects.goal(player().colour);
      enter('won');
      if (!match.isDemo) won(player());
    } else if (dice === 6) {
      tell(() => effects.six(pawn()));
      begin(true);
    } else {
      // Has to change before begin(), which pulses the pawn of the player to move.
      match.turn = (turn + 1) % players.length;
      begin(false);
    }
  }

  function runMotion(dt: number): void {
    const { motion, phase } = match;
    if (!motion) return;
    motion.age += dt;
    if (motion.kind === 'ladder') {
      // Whole rungs passed so far: halfway up 7 rungs gives floor(3.5) = 3. A long frame may pass
      // several, and then only the highest sounds.
      const rung = Math.floor(Math.min(1, motion.age / motion.lasts) * motion.rungs);
      if (rung > motion.rung) tell(() => effects.rung(rung));
      motion.rung = rung;
    }
    if (motion.age < motion.lasts) return;
    // Each branch replaces or ends the motion. What is left over of dt is dropped, so one update
    // finishes one motion at most; a finished settle is simply removed.
    if (phase === 'hop' && motion.kind === 'hop') hopped(motion.to);
    else if (motion.kind === 'ladder') jumped(motion.ladder.to, true);
    else if (motion.kind === 'snake') jumped(motion.snake.to, false);
    else delete match.motion;
  }

  /** Where the pawn is on its way. */
  function shown(motion: Motion): Point {
    const k = Math.min(1, motion.age / motion.lasts);
    const mix = (a: Point, b: Point, part: number) => ({
      x: Kit.lerp(a.x, b.x, part),
      y: Kit.lerp(a.y, b.y, part),
    });
    if (motion.kind === 'hop' || motion.kind === 'settle') return mix(motion.from, motion.to, k);
    // A snake carries the pawn along its spine from the head, whatever spot it stood on. On a
    // ladder the first sixth of the time also draws it to the foot.
    const eased = Kit.ease.inOut(k);
    if (motion.kind === 'snake') return along(motion.snake.spine, eased);
    // To the ladder's foot first.
    return mix(mix(motion.from, motion.ladder.a, Math.min(1, 6 * k)), motion.ladder.b, eased);
  }

  function movePawns(dt: number): void {
    for (const [seat, pawn] of match.pawns.entries()) {
      // A full pulse is gone in 0.4 s, the 0.6 of a hop in 0.24 s.
      pawn.bump = Math.max(0, pawn.bump - 2.5 * dt);
      const moving = seat === match.turn && match.motion;
      const to = moving ? shown(moving) : rest(seat);
      // The moving pawn is put exactly on its path. The others glide to their spots when a square
      // fills or empties, half the way in a step of 0.05 s; the cap stops a long frame from
      // overshooting.
      const k = moving ? 1 : Math.min(1, 10 * dt);
      pawn.x += (to.x - pawn.x) * k;
      pawn.y += (to.y - pawn.y) * k;
    }
  }

  function start(players: readonly Player[], isDemo: boolean): void {
    const squares = players.map(() => 0);
    // Pawns are set right on their spots, so they don't glide in from the last game. The dice
    // value here is just for show until the first roll.
    Object.assign(match, {
      isDemo,
      players,
      squares,
      pawns: players.map((_, seat) => ({ ...restOf(squares, seat), bump: 0 })),
      turn: 0,
      dice: 1 + Math.floor(6 * random()),
    });
    delete match.motion;
    begin(false);
  }

  return {
    match,
    who,
    isAlone,
    start,
    /** A person rolls. */
    press(): void {
      if (!player().tv) roll();
    },
    update(dt: number): void {
      match.time += dt;
      match.since += dt;
      match.turnAge += dt;
      // The phase is read once, so a step that enters a new phase waits for the next update to act
      // on it.
      const { phase, since, isDemo } = match;
      if (phase === 'await') {
        if (player().tv && since > (isDemo ? 0.45 : 0.95)) roll();
      } else if (phase === 'roll') {
        if (since >= ROLL_S) landed();
      } else if (phase === 'won') {
        if (isDemo && since > 2.5) start(match.players, true);
      } else {
        runMotion(dt);
        // Read afresh, since runMotion may have entered this phase a moment ago.
        if (match.phase === 'after' && match.since >= pause) finishMove();
      }
      movePawns(dt);
    },
  };
}
