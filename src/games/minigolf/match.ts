// Nine holes: each seat plays a hole to its end before the next one tees off. Aim, then stop the power meter.

import type { Random } from '../base/chance.ts';
import { evenSteps } from '../base/steps.ts';
import type { FloatOptions } from '../kit/effects.ts';
import type { Point } from '../kit/input.ts';
import type { Player } from '../shared/seats/seats.ts';
import type { Sports } from '../shared/sports/sports.ts';
import { HOLES, PAR_TOTAL } from './holes.ts';
import {
  advance,
  type Ball,
  type Event,
  launchSpeed,
  type Outcome,
  type Shot,
  SKILLS,
  simulate,
} from './physics.ts';
import { openPlan } from './planner.ts';

/**
 * Holes are played in order and `finished` rises once for each, in sink or endBall, so the first
 * `finished` entries of `strokes` are always set.
 */
export interface Seat {
  player: Player;
  /** For each hole begun; penalties count. */
  strokes: (number | undefined)[];
  /** So many holes are behind the player. */
  finished: number;
}

/**
 * Counts the hole in play too, and holes not yet begun as 0.
 */
export const totalOf = ({ strokes }: Seat): number => strokes.reduce<number>((sum, n) => sum + (n ?? 0), 0);
/** Against par, by the holes that are behind the player: the one in play counts only then. */
export const againstPar = ({ strokes, finished }: Seat): number =>
  HOLES.slice(0, finished).reduce((sum, { par }, at) => sum + strokes[at]! - par, 0);

/** What lies over the game while it is shown. */
type Phase = 'intro' | 'banner' | 'aim' | 'meter' | 'roll' | 'sinking' | 'next' | 'done' | 'card';

export const INTRO_S = 2.2;
/** Seconds. */
const [LONGEST_ROLL, SINKS, DROPS, NEXT, GIVES_UP] = [14, 1.5, 0.35, 0.35, 1.4] as const;
/**
 * Seconds a TV player aims at the least before its meter starts.
 */
const THINKS = 1.3;
/** Of the ball's way. */
const STEP = 1 / 240;

interface Options {
  sports: Pick<Sports, 'announce' | 'isAnnouncing' | 'state'>;
  random: Random;
  /** Floats words over a point of the field. Sizes are in the layout's unit. */
  say(words: string, at: Point, options: FloatOptions & { size: number }): void;
  burst(at: Point, colour: string, count: number, speed: number): void;
  /** Another hole lies there now. */
  laid(): void;
  ended(winners: readonly Seat[], counts: boolean): void;
}

/**
 * A turn goes from banner to aim, meter and roll. From there `next` leads back to aim, while
 * `sinking` and `done` pass on to the next seat. After the last seat comes the card, then the next
 * hole's intro. The `match` object is changed in place, so whoever draws it can hold on to it.
 */
export function openMatch({ sports, random, say, burst, laid, ended }: Options) {
  const { tone, noise, sfx, clamp } = Kit;
  const match = {
    seats: [] as Seat[],
    skill: 0,
    holeIx: 0,
    cur: 0,
    phase: 'intro' as Phase,
    phaseT: 0,
    /** Drives the windmill and the gate. */
    gclock: 0,
    ball: { x: 0, y: 0, vx: 0, vy: 0, lipped: false } as Ball,
    aim: 0,
    meterT: 0,
    /** From 0 to 1 while the ball drops. */
    sinkAnim: 0,
    /** The way that a beginner's ball would take. */
    guidePath: [] as Point[],
    guideEnd: undefined as Shot | undefined,
    /** From 1 to 0 after each bumper was hit. */
    bumpGlow: [] as number[],
  };
  // Where the ball lay before the latest shot. A splash puts it back there.
  let lastShot: Point = { x: 0, y: 0 };
  const rolling = evenSteps(STEP);
  /** The clock of the rolling ball, which goes in steps. */
  let rollClock = 0;
  // Seconds until the guide is worked out anew. Setting it to 0 makes that happen in the next
  // frame.
  let guideT = 0;
  // Set only while a TV player aims or runs its meter. The power stays 0 until the plan is ready.
  let ai: { plan: ReturnType<typeof openPlan>; fireAt: number; power: number } | undefined;

  const hole = () => HOLES[match.holeIx]!;
  const skill = () => SKILLS[match.skill]!;
  const seat = () => match.seats[match.cur]!;
  const strokes = () => seat().strokes[match.holeIx] ?? 0;
  const addStroke = () => {
    seat().strokes[match.holeIx] = strokes() + 1;
  };

  function meterVal(): number {
    // Up and down once in each period of the meter: with a period of 2 s it reads 0.5 after 0.5 s,
    // 1 after 1 s and 0.5 again after 1.5 s.
    const m = (match.meterT / skill().meter) % 1;
    return m < 0.5 ? 2 * m : 2 - 2 * m;
  }

  // Phases have to change through here, as the waits in play() and press() count from a phaseT of
  // 0.
  function enter(phase: Phase): void {
    match.phase = phase;
    match.phaseT = 0;
  }

  // ---- Holes and turns ----

  function startHole(): void {
    match.cur = 0;
    // One entry for each bumper, since tell() and the drawing find them by the bumper's index.
    match.bumpGlow = hole().bumpers.map(() => 0);
    laid();
    enter('intro');
    sfx.chime();
  }

  function startTurn(): void {
    const { tee, cup } = hole();
    seat().strokes[match.holeIx] = 0;
    match.ball = { x: tee[0], y: tee[1], vx: 0, vy: 0, lipped: false };
    match.aim = Math.atan2(cup[1] - tee[1], cup[0] - tee[0]);
    match.sinkAnim = 0;
    ai = undefined;
    enter('banner');
    // The phase stays `banner` until the announcement calls toAim.
    sports.announce(seat().player, '', toAim);
  }

  // Runs before every shot, not just the first. The aim is kept from the last shot, and only
  // startTurn points it at the cup.
  function toAim(): void {
    enter('aim');
    guideT = 0;
    if (!seat().player.tv) return;
    const fireAt = match.gclock + THINKS;
    // The plan is made for the clock's reading at fireAt, not for now, because the mill and the
    // gate will have moved on by then.
    ai = { fireAt, power: 0, plan: openPlan(hole(), skill(), match.ball, fireAt, random) };
  }

  function startMeter(): void {
    enter('meter');
    match.meterT = 0;
    tone(500, { type: 'triangle', dur: 0.06, vol: 0.12 });
  }

  function shoot(wanted: number): void {
    const power = clamp(wanted, 0.02, 1);
    const speed = launchSpeed(power);
    const { ball, aim } = match;
    // A copy, because the line after it and the roll change the ball itself.
    lastShot = { x: ball.x, y: ball.y };
    Object.assign(ball, { vx: speed * Math.cos(aim), vy: speed * Math.sin(aim), lipped: false });
    addStroke();
    ai = undefined;
    rolling.begin();
    // The roll starts from the clock that the mill and the gate are drawn with, then goes on in
    // its own even steps.
    rollClock = match.gclock;
    enter('roll');
    noise({ dur: 0.05, vol: 0.25, freq: 3200, q: 1.2 });
    tone(280 + 200 * power, { type: 'triangle', dur: 0.08, vol: 0.22, slide: 0.7 });
  }

  function nextPlayer(): void {
    match.cur += 1;
    if (match.cur < match.seats.length) {
      startTurn();
      return;
    }
    // Back to the last seat, so that seat() still finds one while the card is shown.
    match.cur = match.seats.length - 1;
    enter('card');
  }

  function nextHole(): void {
    if (match.holeIx + 1 < HOLES.length) {
      match.holeIx += 1;
      startHole();
      return;
    }
    const least = Math.min(...match.seats.map(totalOf));
    // Everyone who shares the lowest total wins.
    const winners = match.seats.filter((one) => totalOf(one) === least);
    // A lone player has no one to beat and must finish within the par of all holes, which is 28.
    const isGood = match.seats.length > 1 || least <= PAR_TOTAL;
    ended(winners, isGood && winners.some(({ player }) => !player.tv));
  }

  // ---- The ball ----

  function tell(event: Event): void {
    const { ball } = match;
    if (event.k === 'wall') {
      const { v } = event;
      tone(180 + 8 * Math.min(v, 20), { type: 'triangle', dur: 0.06, vol: clamp(v / 30, 0.04, 0.22) });
      noise({ dur: 0.03, vol: clamp(v / 40, 0.03, 0.15), freq: 900 });
    } else if (event.k === 'bump') {
      const [x, y] = hole().bumpers[event.i]!;
      // update() takes off 3 a second, so the glow is gone after a third of a second.
      match.bumpGlow[event.i] = 1;
      tone(520, { dur: 0.18, vol: 0.2, slide: 1.8 });
      burst({ x, y }, '#ff9fd0', 8, 0.4);
    } else {
      tone(900, { type: 'triangle', dur: 0.05, vol: 0.12 });
      say('Too fast!', { x: ball.x, y: ball.y - 1 }, { color: '#ffe36b', size: 0.5, life: 0.9 });
    }
  }

  function sink(): void {
    const { ball } = match;
    const n = strokes();
    const diff = n - hole().par;
    const named = { [-1]: 'Birdie!', 0: 'Par', 1: 'Bogey' }[diff];
    // The ace is asked for first, or on a par 3 it would read as an eagle. There 2 shots give
    // Birdie!, and 5 fall through the names to "5 shots".
    const word = n === 1 ? 'HOLE IN ONE!' : diff <= -2 ? 'Eagle!' : (named ?? `${n} shots`);
    const color = diff < 0 ? '#ffd23f' : diff === 0 ? '#7dffb0' : '#ffffff';
    const at = { x: ball.x, y: ball.y };
    say(word, { x: at.x, y: at.y - 1.6 }, { color, size: n === 1 ? 1.1 : 0.8, big: n === 1, life: 1.6 });
    tone(1046, { dur: 0.12, vol: 0.18, at: 0.12 });
    for (const from of [0.02, 0.07, 0.12])
      noise({ dur: 0.04, vol: 0.18, freq: 2200 + 800 * random(), q: 3, at: from });
    if (diff <= 0) sfx.chime();
    if (n === 1) {
      Kit.confetti(140);
      Kit.shake(8, 0.3);
      sfx.win();
    }
    burst(at, seat().player.colour, 24, 0.9);
    burst(at, '#ffffff', 14, 0.6);
    // Counted as soon as the ball drops, so againstPar has this hole while the ball is still
    // sinking.
    seat().finished += 1;
    enter('sinking');
  }

  function splash(at: Point): void {
    addStroke();
    noise({ dur: 0.5, vol: 0.3, freq: 900, q: 0.8, sweep: 0.3 });
    tone(300, { dur: 0.3, vol: 0.15, slide: 0.4 });
    burst(at, '#7fd6ff', 22, 0.7);
    say('Splash! +1', { x: at.x, y: at.y - 1 }, { color: '#7fd6ff', size: 0.7, life: 1.3 });
    // Puts back only x and y; endBall has already stopped the ball.
    Object.assign(match.ball, lastShot);
  }

  function endBall(outcome: Outcome): void {
    const { ball } = match;
    const at = { x: ball.x, y: ball.y };
    // Before the limit is looked at, so a ball sunk with the last shot allowed keeps its real
    // count.
    if (outcome === 'sunk') {
      sink();
      return;
    }
    ball.vx = ball.vy = 0;
    // The penalty must be added before the limit is checked, as it can be what ends the hole.
    if (outcome === 'water') splash(at);
    const { maxStrokes } = skill();
    if (strokes() < maxStrokes) {
      enter('next');
      return;
    }
    // A splash on the last shot goes one over. With a limit of 8, the eighth shot and its penalty
    // make 9, which is set back to 8.
    seat().strokes[match.holeIx] = maxStrokes;
    seat().finished += 1;
    const above = { x: at.x, y: at.y - 1.4 };
    say(`Max ${maxStrokes} shots`, above, { color: '#ffb3c0', size: 0.62, life: 1.4 });
    sfx.nope();
    enter('done');
  }

  function roll(dt: number): void {
    const { ball } = match;
    const events: Event[] = [];
    rolling.run(dt, () => {
      const outcome = advance(ball, hole(), skill(), STEP, rollClock, events);
      rollClock += STEP;
      // splice empties the list as it is read, so that no event is told again in the next step.
      for (const event of events.splice(0)) tell(event);
      const isResting = !ball.vx && !ball.vy;
      // The time limit ends a roll that neither sinks nor comes to rest. The ball then stays where
      // it is and is played from there.
      const isOver = outcome !== undefined || isResting || match.phaseT > LONGEST_ROLL;
      if (isOver) endBall(outcome);
      // Tells the stepper whether to go on. After endBall the phase is no longer `roll`, so no
      // further step may move the ball.
      return !isOver;
    });
  }

  // ---- Aiming ----

  function updateGuide(dt: number): void {
    if (skill().guide || seat().player.tv) {
      match.guidePath = [];
      return;
    }
    guideT -= dt;
    if (guideT > 0) return;
    // A simulated shot for every frame would be a lot of work, so the guide is renewed about 20
    // times a second.
    guideT = 0.05;
    const { ball, aim, gclock } = match;
    // While the meter runs the guide shows the shot as it would go now. Before that it assumes a
    // power of 0.45 and a start 0.6 s ahead.
    const [power, at] = match.phase === 'meter' ? [Math.max(0.05, meterVal()), gclock] : [0.45, gclock + 0.6];
    match.guidePath = [];
    match.guideEnd = simulate(hole(), skill(), ball.x, ball.y, aim, power, at, match.guidePath);
  }

  function stepAI(dt: number): void {
    if (!ai) return;
    if (match.phase === 'aim') {
      // Asked again in every frame until it has an answer, and the aim stands still until then.
      const planned = ai.plan();
      if (!planned) return;
      ai.power = planned.power;
      const off = planned.angle - match.aim;
      // Sine and arctangent bring the difference into -π to π, so the aim turns the short way.
      // From 3 to -3 is 0.28 and not -6.
      const d = Math.atan2(Math.sin(off), Math.cos(off));
      match.aim += d * Math.min(1, 6 * dt);
      // Both have to hold: the time the plan was made for has come, and the aim is as good as
      // there. It is then set exactly.
      if (match.gclock < ai.fireAt || Math.abs(d) >= 0.01) return;
      match.aim = planned.angle;
      startMeter();
      return;
    }
    const { meter } = skill();
    // Shoots on the first way up with the planned power, not the reading, which has already run a
    // little past it. The 0.02 leaves room for a frame that lands just after the top.
    if (match.meterT < meter / 2 + 0.02 && meterVal() >= ai.power) shoot(ai.power);
    else if (match.meterT > 3 * meter) shoot(meterVal());
  }

  function press(): void {
    const { phase, phaseT } = match;
    // The waits here and at the card keep a press meant for the phase before from skipping this
    // one. Both screens can be skipped even if a TV player's seat is the current one.
    if (phase === 'intro' && phaseT > 0.4) startTurn();
    else if (phase === 'card' && phaseT > 0.6) nextHole();
    else if (seat().player.tv) return;
    else if (phase === 'aim') startMeter();
    else if (phase === 'meter' && match.meterT > 0.08) shoot(meterVal());
  }

  // Radians for each press. As y points down, a positive turn goes clockwise on the screen.
  const TURNS: Readonly<Record<string, number>> = { left: -0.03, right: 0.03, up: -0.006, down: 0.006 };

  function play(dt: number): void {
    match.phaseT += dt;
    // Read once, so a phase entered during this frame gets its first step in the next one.
    const { phase, phaseT } = match;
    if (phase === 'intro') {
      if (phaseT > INTRO_S) startTurn();
    } else if (phase === 'aim' || phase === 'meter') {
      if (phase === 'meter') match.meterT += dt;
      updateGuide(dt);
      stepAI(dt);
    } else if (phase === 'roll') roll(dt);
    else if (phase === 'sinking') {
      match.sinkAnim = Math.min(1, phaseT / DROPS);
      if (phaseT > SINKS) nextPlayer();
    } else if (phase === 'next') {
      if (phaseT > NEXT) toAim();
    } else if (phase === 'done') {
      if (phaseT > GIVES_UP) nextPlayer();
    } else if (phase === 'card' && phaseT > (match.seats.some(({ player }) => !player.tv) ? 4.5 : 3))
      nextHole();
  }

  return {
    match,
    hole,
    skill,
    seat,
    meterVal,
    press,
    startMeter,
    /** A person may aim now. */
    isAiming: () => match.phase === 'aim' && !seat().player.tv,
    start(players: readonly Player[], skillAt: number): void {
      match.seats = players.map((player) => ({ player, strokes: HOLES.map(() => undefined), finished: 0 }));
      // Must come before startHole, which reads the hole's index to set up the glows.
      Object.assign(match, { skill: skillAt, holeIx: 0, gclock: 0 });
      startHole();
    },
    /** Back to the first hole, which lies behind the menu. */
    clear(): void {
      Object.assign(match, { seats: [], holeIx: 0, cur: 0, bumpGlow: hole().bumpers.map(() => 0) });
      laid();
    },
    turn(key: string, repeat: boolean): void {
      const by = TURNS[key];
      if (by === undefined) return;
      // A held key turns faster only with the coarse steps: 0.03 becomes 0.045, while 0.006 stays
      // as it is for fine aiming.
      match.aim += by * (repeat && Math.abs(by) > 0.01 ? 1.5 : 1);
      guideT = 0;
      if (!repeat) tone(820, { type: 'triangle', dur: 0.025, vol: 0.05 });
    },
    aimAt({ x, y }: Point): void {
      match.aim = Math.atan2(y - match.ball.y, x - match.ball.x);
      guideT = 0;
    },
    update(dt: number): void {
      if (sports.state === 'over') return;
      // Runs on through banners and announcements too, so the mill and the gate don't freeze while
      // play waits.
      match.gclock += dt;
      match.bumpGlow = match.bumpGlow.map((glow) => Math.max(0, glow - 3 * dt));
      if (sports.state === 'play' && !sports.isAnnouncing) play(dt);
    },
  };
}

export type Match = ReturnType<typeof openMatch>;
