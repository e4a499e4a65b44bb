// A match of darts: seats in turn, three darts each. A dart flies to where two swinging lines were stopped.

import { bell, type Random } from '../base/chance.ts';
import type { FloatOptions } from '../kit/effects.ts';
import type { Point } from '../kit/input.ts';
import type { Player } from '../shared/seats/seats.ts';
import type { Sports } from '../shared/sports/sports.ts';
import {
  BULL_NEXT,
  counts,
  type Hit,
  leftAfter,
  MAX_ROUNDS,
  type Plan,
  planClock,
  planCountDown,
  SKILLS,
  scoreAt,
  spotOf,
} from './rules.ts';

/** Millimetres that the aiming lines swing from the middle. */
const SWING = 195;
/** The computer's line is stopped so close to what it aims at. */
const NEAR = 4;
/** Seconds. */
const [TAKES_OK, AIMS, FLIGHT, LANDED, LANDED_TV, OVER_TURN, BUST, SKIPS] = [
  0.15, 0.6, 0.32, 0.9, 0.75, 1.5, 1.8, 0.6,
] as const;

const [GOLD, PINK, RED, GREEN] = ['#ffd23f', '#ffb3c0', '#ff5c7a', '#7dffb0'] as const;

export interface Seat {
  player: Player;
  /** Points still to score, and the number to hit next. */
  rem: number;
  /**
   * Runs from 1 to 20, then 21 for the bull; 22 means done. In a count-down it stays at 1.
   */
  next: number;
  /** What its card shows: it runs to the true number. */
  shown: number;
  /** From 1 to 0 after a dart that counts. */
  bump: number;
  /** The darts of each turn. */
  hist: string[][];
}

/**
 * Its x and y are millimetres from the middle of the bull, as scoreAt takes them.
 */
export interface Dart extends Point {
  s: Hit;
  /** Seconds since it landed. */
  t: number;
}

interface Options {
  sports: Pick<Sports, 'announce' | 'isAnnouncing' | 'state'>;
  random: Random;
  /** Floats words over a point of the board. Sizes are in the layout's unit. */
  say(words: string, at: Point | 'top', options: FloatOptions & { size: number }): void;
  sparks(at: Point): void;
  ended(winners: readonly Seat[], byRounds: boolean): void;
}

const nextName = (next: number) => (next >= BULL_NEXT ? 'Bull' : String(next));

/**
 * Runs as a chain of phases. A turn rests until its announcement calls startAim; then come aimX,
 * aimY, fly and landed, and back to aimX until three darts are thrown. A third dart or a bust
 * leads to turnEnd, and from there to the next seat. Keys and the computer move it on by lockX and
 * lockY, the clock in update does the rest, and `over` parks it in rest.
 */
export function openMatch({ sports, random, say, sparks, ended }: Options) {
  const { tone, noise, sfx } = Kit;
  const match = {
    seats: [] as Seat[],
    cur: 0,
    round: 1,
    skill: 0,
    /** Count-down, or round the clock. */
    mode: 0,
    phase: 'rest' as 'rest' | 'aimX' | 'aimY' | 'fly' | 'landed' | 'turnEnd',
    phaseT: 0,
    aimX: 0,
    darts: [] as Dart[],
    /** The dart in the air: where it lands, and how far it has come. */
    flight: undefined as (Point & { t: number }) | undefined,
    turnMsg: undefined as { text: string; colour: string; bust?: boolean } | undefined,
    /** From 1 to 0 after a dart has landed. */
    boardPulse: 0,
  };
  // Seconds that the present line has swung, and the random phase it began with. Both are set anew
  // for each line.
  let swingT = 0;
  let swingPh = 0;
  // What the seat had before its first dart: a bust returns to it, and the turn's score is counted
  // from it.
  let turnStartRem = 0;
  // Where the computer wants this dart; undefined while a person throws, which keeps stepAI idle.
  let ai: Point | undefined;

  const seat = () => match.seats[match.cur]!;
  const skill = () => SKILLS[match.skill]!;
  const isClock = () => match.mode === 1;
  // A sine, so the line is slowest at its ends and fastest over the middle. With phase 0 and a
  // period of 3.6 s it stands at 195 mm after 0.9 s, past the doubles, which end at 170.
  const swingVal = () => SWING * Math.sin((2 * Math.PI * swingT) / skill().period + swingPh);

  const plan = ({ rem, next }: Seat): Plan => (isClock() ? planClock(next) : planCountDown(rem, match.skill));

  // Every waiting time is measured from here, so a phase must be changed through this and not by
  // hand, or it would inherit the old phase's time.
  function enter(phase: typeof match.phase): void {
    match.phase = phase;
    match.phaseT = 0;
  }

  function swing(phase: 'aimX' | 'aimY'): void {
    enter(phase);
    swingT = 0;
    swingPh = 2 * Math.PI * random();
  }

  // ---- A turn ----

  function startTurn(): void {
    // The old darts may go now: nextTurn has already put their labels into the seat's history.
    match.darts = [];
    match.turnMsg = undefined;
    match.flight = undefined;
    const { player, rem, next } = seat();
    turnStartRem = rem;
    // Nothing in update moves a resting match on; only the callback given to announce does.
    enter('rest');
    const wanted = next >= BULL_NEXT ? 'the bull' : next;
    sports.announce(player, isClock() ? `Aim for ${wanted}` : `${rem} to go`, startAim);
  }

  function startAim(): void {
    swing('aimX');
    // Planned again for each dart, since the one before may have changed what is left or wanted.
    ai = seat().player.tv ? planAI() : undefined;
  }

  function planAI(): Point {
    const { n, ring } = plan(seat());
    // At the lowest strength a planned treble becomes the single of the same number: for 21 left
    // the plan is T7, and the computer aims at the broad 7.
    const spot = spotOf(n, match.skill === 0 && ring === 'T' ? 'S' : ring);
    // Keeps the target 2 mm inside the swing, so that the line does pass over it however large the
    // error drawn.
    const reach = SWING - 2;
    const near = (value: number) => Kit.clamp(value + bell(random) * skill().aiErr, -reach, reach);
    return { x: near(spot.x), y: near(spot.y) };
  }

  function lockX(): void {
    // The line must be read before swing() resets its time and phase.
    match.aimX = swingVal();
    swing('aimY');
    tone(700, { type: 'triangle', dur: 0.05, vol: 0.12 });
  }

  function lockY(): void {
    const tremble = () => 1.6 * bell(random) * skill().wobble;
    const y = swingVal();
    // The landing point is settled at the moment of the throw; the flight only shows the way
    // there. Each axis gets its own tremble.
    match.flight = { x: match.aimX + tremble(), y: y + tremble(), t: 0 };
    enter('fly');
    noise({ dur: 0.25, vol: 0.08, type: 'highpass', freq: 2500, q: 0.6, sweep: 0.5 });
  }

  function stepAI(): void {
    if (!ai || match.phaseT < AIMS) return;
    const isX = match.phase === 'aimX';
    const isNear = Math.abs(swingVal() - (isX ? ai.x : ai.y)) <= NEAR;
    // The line can leap over the target between two updates: at a period of 1.7 s it crosses the
    // middle at about 720 mm/s, or 14 mm in 0.02 s, while the window is 8 mm wide. After four
    // swings it is therefore stopped wherever it is.
    if (!isNear && swingT <= 4 * skill().period) return;
    if (!isX) lockY();
    else {
      lockX();
      // Replaces the stopped value with the exact target, so it must come after lockX, which
      // writes aimX itself. The level line keeps the place where it was stopped.
      match.aimX = ai.x;
    }
  }

  // ---- A dart lands ----

  function nameOf({ ring, label, n }: Hit): string {
    if (ring === 'miss') return 'Miss!';
    if (ring === 'bull') return 'ZAROZOVE!';
    return ring === 'treble' ? `Treble ${n}!` : ring === 'double' ? `Double ${n}!` : label;
  }

  function land(): void {
    const { x, y } = match.flight!;
    match.flight = undefined;
    const s = scoreAt(x, y);
    const dart: Dart = { x, y, s, t: 0 };
    match.darts.push(dart);
    match.boardPulse = 1;
    noise({ dur: 0.05, vol: 0.3, freq: 700, q: 1.2 });
    tone(150, { dur: 0.1, vol: 0.3, slide: 0.6 });
    if (s.ring === 'bull' || s.ring === 'treble') {
      sparks(dart);
      sfx.chime();
    }
    // Must come before the scoring, which may move on at once: a bust enters turnEnd and a win
    // enters rest, and either would be overwritten here.
    enter('landed');
    if (isClock()) landClock(dart);
    else landCountDown(dart);
  }

  function landCountDown(dart: Dart): void {
    const { s } = dart;
    const player = seat();
    const left = leftAfter(player.rem, s, skill().doubleOut);
    const isGold = s.mult > 1 || s.n === 25;
    const color = s.v === 0 ? PINK : isGold ? GOLD : '#ffffff';
    if (left === undefined) {
      // A bust takes back the whole turn, not just the last dart, and ends it even when darts
      // remain. From 101, a T20 leaves 41; a bull then goes below zero and the seat has 101 again.
      player.rem = turnStartRem;
      match.turnMsg = { text: 'BUST!', colour: RED, bust: true };
      say(nameOf(s), dart, { color, size: 0.7, life: 1 });
      sfx.nope();
      Kit.shake(6, 0.25);
      enter('turnEnd');
      return;
    }
    player.rem = left;
    player.bump = 1;
    say(s.v ? `${nameOf(s)}  −${s.v}` : nameOf(s), dart, { color, size: 0.7, life: 1.1 });
    if (left === 0) over([player], false);
  }

  function landClock(dart: Dart): void {
    const { s } = dart;
    const player = seat();
    // Named before `next` goes up, since the words below speak of the number just hit.
    const wanted = nextName(player.next);
    if (!counts(player.next, s)) {
      const words = s.v ? `${s.label} · need ${wanted}` : 'Miss!';
      say(words, dart, { color: PINK, size: 0.62, life: 1.1 });
      return;
    }
    // One step for any bed of the number: a treble counts no more than a single.
    player.next += 1;
    player.bump = 1;
    tone(880, { type: 'triangle', dur: 0.12, vol: 0.14 });
    if (player.next > BULL_NEXT) {
      say('ZAROZOVE!', dart, { color: GREEN, size: 0.8, life: 1.1 });
      over([player], false);
    } else say(`Hit ${wanted}!`, dart, { color: GREEN, size: 0.62, life: 1.1 });
  }

  function afterLanded(): void {
    if (match.darts.length < 3) {
      startAim();
      return;
    }
    const { rem, next } = seat();
    // A bust never gets here, as it skips the landed phase's end, so this is the sum of three
    // darts that counted.
    const scored = turnStartRem - rem;
    if (isClock()) match.turnMsg = { text: `Next target: ${nextName(next)}`, colour: '#ffffff' };
    else
      match.turnMsg = {
        text: scored ? `Scored ${scored}` : 'No score',
        colour: scored >= 100 ? GOLD : '#ffffff',
      };
    if (!isClock() && scored >= 100) {
      const words = scored === 180 ? 'ONE HUNDRED AND EIGHTY!' : 'Ton!';
      say(words, 'top', { color: GOLD, size: 1.1, life: 1.6, big: true });
      sfx.win();
    }
    enter('turnEnd');
  }

  function nextTurn(): void {
    // Has to precede the change of `cur`, or the darts would go to the next seat's history.
    seat().hist.push(match.darts.map(({ s }) => s.label));
    match.cur = (match.cur + 1) % match.seats.length;
    if (match.cur === 0) match.round += 1;
    if (match.round <= MAX_ROUNDS) {
      startTurn();
      return;
    }
    // The last seat has thrown in the last round. Everyone who shares the best standing wins.
    const best = Math.max(...match.seats.map(standing));
    over(
      match.seats.filter((one) => standing(one) === best),
      true,
    );
  }

  /** The higher, the better. */
  const standing = ({ rem, next }: Seat) => (isClock() ? next : -rem);

  function over(winners: readonly Seat[], byRounds: boolean): void {
    enter('rest');
    ended(winners, byRounds);
  }

  // ---- Time and keys ----

  function settle(dt: number): void {
    match.boardPulse = Math.max(0, match.boardPulse - 4 * dt);
    for (const one of match.seats) {
      one.bump = Math.max(0, one.bump - 2.5 * dt);
      const target = isClock() ? one.next : one.rem;
      // The cap at 1 keeps a long frame from carrying the number past its target: from 0.125 s on
      // it simply arrives.
      one.shown += (target - one.shown) * Math.min(1, 8 * dt);
      if (Math.abs(target - one.shown) < 0.05) one.shown = target;
    }
    for (const dart of match.darts) dart.t += dt;
  }

  return {
    match,
    seat,
    swingVal,
    plan,
    /** Best first; equal ones keep their seats' order. */
    ranking: () => [...match.seats].sort((a, b) => standing(b) - standing(a)),
    start(players: readonly Player[], skillAt: number, mode: number): void {
      // The strength must be stored first, because skill() on the next line reads it for the
      // starting points.
      Object.assign(match, { skill: skillAt, mode, cur: 0, round: 1, boardPulse: 0 });
      const { start } = skill();
      match.seats = players.map((player) => ({
        player,
        rem: start,
        next: 1,
        shown: mode ? 1 : start,
        bump: 0,
        hist: [],
      }));
      startTurn();
    },
    clear(): void {
      match.darts = [];
      match.seats = [];
      match.flight = undefined;
      enter('rest');
    },
    // Ignored on a computer's turn. A turn's end can be skipped after 0.6 s, and a line takes a
    // press only once it has swung for more than 0.15 s, so a hasty double press can't stop both
    // lines.
    press(): void {
      if (seat().player.tv) return;
      if (match.phase === 'turnEnd' && match.phaseT > SKIPS) nextTurn();
      else if (swingT <= TAKES_OK) return;
      else if (match.phase === 'aimX') lockX();
      else if (match.phase === 'aimY') lockY();
    },
    update(dt: number): void {
      // Runs even when the match stands still, so that cards finish counting after the end and
      // during announcements.
      settle(dt);
      if (sports.state !== 'play' || sports.isAnnouncing) return;
      match.phaseT += dt;
      const { phase, phaseT } = match;
      if (phase === 'aimX' || phase === 'aimY') {
        // Time goes on before the computer looks, as stepAI judges the line by swingT.
        swingT += dt;
        stepAI();
      } else if (phase === 'fly') {
        match.flight!.t = Math.min(1, phaseT / FLIGHT);
        if (phaseT >= FLIGHT) land();
      } else if (phase === 'landed') {
        if (phaseT > (seat().player.tv ? LANDED_TV : LANDED)) afterLanded();
      } else if (phase === 'turnEnd') {
        if (phaseT > (match.turnMsg?.bust ? BUST : OVER_TURN)) nextTurn();
      }
    },
  };
}

export type Match = ReturnType<typeof openMatch>;
