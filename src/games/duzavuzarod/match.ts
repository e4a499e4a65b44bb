// A game of ten frames: every seat bowls its whole frame in turn. Stand, aim, set the power; then the pins decide.
import type { Random } from '../base/chance.ts';
import { evenSteps } from '../base/steps.ts';
import type { Player } from '../shared/seats/seats.ts';
import type { Sports } from '../shared/sports/sports.ts';
import { planAI, SKILLS } from './bowler.ts';
import {
  ballAt,
  isCalm,
  isStanding,
  type LaneBall,
  type LanePin,
  launch,
  type Noises,
  PIT_Z,
  REACH,
  rackPins,
  smallStep,
  stepPhysics,
  type Throw,
} from './physics.ts';
import { FRAMES, type FrameState, frameState, totalOf } from './rules.ts';

/**
 * One row of the score. `startTurn` adds an empty list to `frames` for every frame begun, and
 * `finishRoll` appends the pins each ball knocked over to the current one.
 */
export interface Seat {
  player: Player;
  frames: number[][];
  /** Where it stood last, and its spin. */
  startX: number;
  spin: number;
}

export interface Word {
  text: string;
  colour: string;
  /** A strike or a spare. */
  big: boolean;
  /** What the hall's sign does: it turns to gold, or its bulbs run round. */
  sign?: 'gold' | 'runs';
  /**
   * Seconds on show. `finishRoll` starts it at 0 and `play` adds to it.
   */
  t: number;
}

/** Seconds. */
const [ROLL_MOST, SETTLES, SETTLE_MOST, BIG_S, WORD_S, SKIPS] = [9, 0.9, 3.5, 2.2, 1.6, 0.6] as const;
/** Of what rolls and falls. */
const STEP = 1 / 360;
/**
 * Metres a key press shifts the ball, and the furthest spin either way. From the middle ten
 * presses reach 0.4, and the eleventh is cut to `REACH`, 0.425.
 */
const [MOVE, MOST_SPIN] = [0.04, 3] as const;
/** Past this place of the ball the pins are seen from near, and the seconds until they are. The ball is in sight there. */
const [NEAR_FROM, FADE_S] = [11.5, 0.25] as const;
/** So many pins are worth a cheer. */
const MANY = 7;
const PAPER = ['#ff6a4d', '#28c3b4', '#ffeccb', '#ffc14d'] as const;

/**
 * `ended` gets all seats that share the best total, so a tie hands over several.
 */
interface Options {
  sports: Pick<Sports, 'announce' | 'isAnnouncing' | 'state'>;
  random: Random;
  ended(winners: readonly Seat[]): void;
}

export function openMatch({ sports, random, ended }: Options) {
  const { tone, noise, sfx, clamp } = Kit;
  // Changed in place and handed out as it is, so whoever holds it sees the present state. Its
  // `pins` and `ball` are replaced at each rack and reset, though: read them through `match`
  // instead of keeping them.
  const match = {
    seats: [] as Seat[],
    skill: 0,
    cur: 0,
    frameIx: 0,
    phase: 'position' as 'position' | 'aim' | 'power' | 'roll' | 'result',
    phaseT: 0,
    pins: rackPins() as LanePin[],
    ball: ballAt(0) as LaneBall,
    startX: 0,
    spin: 0,
    /** The locked aim in degrees, and the last power. */
    aimDeg: 0,
    power: 0,
    word: undefined as Word | undefined,
    /** From 0, seen from behind the bowler, to 1, seen from near the pins. */
    near: 0,
  };
  const rolling = evenSteps(STEP);
  // Clocks of the single phases, in seconds. Each is set back when its phase begins, so the arrow
  // starts in the middle and the power at nothing.
  let aimT = 0;
  let powT = 0;
  let rollT = 0;
  let settleT = 0;
  let demoT = 0;
  // Counted at release; `finishRoll` subtracts what is left from it.
  let standingAtStart = 10;
  /** The ball finds ten pins that were just set up. */
  let isFresh = true;
  // What the rules say after the last ball. `finishRoll` writes it and `afterResult` acts on it
  // once the word has been shown.
  let next: FrameState = { isOver: false, racksAgain: false };
  // The computer's throw. It stays undefined in a person's turn and until `toPosition` has run,
  // and `play` then leaves `stepAI` out.
  let ai: Throw | undefined;

  const noises: Noises = {
    bumper: () => tone(240, { type: 'triangle', dur: 0.08, vol: 0.15 }),
    pit: () => noise({ dur: 0.2, vol: 0.12, freq: 300, q: 0.6 }),
    clatter(v) {
      noise({ dur: 0.05, vol: clamp(v / 18, 0.04, 0.22), freq: 1800 + 1500 * random(), q: 2.5 });
      if (v > 2) tone(700 + 300 * random(), { type: 'triangle', dur: 0.05, vol: 0.06 });
    },
  };

  const skill = () => SKILLS[match.skill]!;
  const seat = () => match.seats[match.cur]!;
  const isPerson = () => !seat().player.tv;
  const balls = () => seat().frames[match.frameIx] ?? [];

  // A sine: 0 at first, `aimMax` to the right after a quarter of the period, as far to the left
  // after three quarters.
  const aimNow = () => skill().aimMax * Math.sin((2 * Math.PI * aimT) / skill().aimPeriod);
  function powNow(): number {
    // Up and down in a straight line: a quarter through the period gives 0.5, half gives 1, three
    // quarters gives 0.5 again.
    const m = (powT / skill().powPeriod) % 1;
    return m < 0.5 ? 2 * m : 2 - 2 * m;
  }

  function enter(phase: typeof match.phase): void {
    match.phase = phase;
    match.phaseT = 0;
  }

  function rack(): void {
    // New pins have a `drop` of 0, and `update` sets them down within a third of a second.
    match.pins = rackPins();
    isFresh = true;
  }

  function resetBall(): void {
    // A new ball, not just a moved one: `launch` sets speed and spin but leaves `gone`, `gutter`,
    // `hitPins` and `roll` as they were.
    match.ball = ballAt(match.startX);
  }

  // ---- A turn ----

  function startTurn(): void {
    const one = seat();
    // The list must be there before the first ball ends, as `balls` would otherwise hand
    // `finishRoll` a throwaway array and the count would be lost.
    one.frames.push([]);
    Object.assign(match, { startX: one.startX, spin: one.spin, word: undefined });
    ai = undefined;
    rack();
    resetBall();
    enter('position');
    sports.announce(one.player, `Frame ${match.frameIx + 1} of ${FRAMES}`, toPosition);
  }

  function toPosition(): void {
    enter('position');
    // Planned from the pins as they are now, so racking or clearing away has to come first.
    ai = isPerson() ? undefined : planAI(match.pins, match.skill, random);
  }

  function lockPosition(): void {
    // Kept with the seat, so its next frame begins from the same place with the same spin.
    Object.assign(seat(), { startX: match.startX, spin: match.spin });
    enter('aim');
    aimT = 0;
    tone(560, { type: 'triangle', dur: 0.06, vol: 0.12 });
  }

  function lockAim(): void {
    match.aimDeg = aimNow();
    enter('power');
    powT = 0;
    tone(700, { type: 'triangle', dur: 0.06, vol: 0.12 });
  }

  function release(power: number): void {
    match.power = clamp(power, 0, 1);
    launch(match.ball, match.aimDeg, match.power, match.spin);
    // Before the ball moves: on a second ball with three pins left this is 3, not 10.
    standingAtStart = match.pins.filter(isStanding).length;
    rollT = settleT = 0;
    rolling.begin();
    enter('roll');
    noise({ dur: 0.12, vol: 0.2, freq: 400, q: 0.8 });
    tone(90, { dur: 0.25, vol: 0.3, slide: 0.8 });
  }

  // ---- What a ball has done ----

  function wordFor(knocked: number, left: number): Omit<Word, 't'> {
    // An empty deck is a strike only on a fresh rack. Ten pins knocked over by the second ball,
    // after a first that hit none, make a spare, because `afterResult` has cleared `isFresh`.
    if (!left && isFresh) {
      Kit.confetti(120, PAPER);
      Kit.shake(10, 0.35);
      sfx.win();
      return { text: 'STRIKE!', colour: '#ffd23f', big: true, sign: 'gold' };
    }
    if (!left) {
      Kit.confetti(60, PAPER);
      sfx.chime();
      return { text: 'SPARE!', colour: '#7dffb0', big: true, sign: 'runs' };
    }
    if (!knocked) {
      if (match.ball.gutter) sfx.nope();
      return { text: match.ball.gutter ? 'Gutter ball' : 'Missed!', colour: '#ffb3c0', big: false };
    }
    tone(660, { type: 'triangle', dur: 0.12, vol: 0.12 });
    const word = { text: knocked === 1 ? '1 pin' : `${knocked} pins`, colour: '#ffffff', big: false };
    return knocked < MANY ? word : { ...word, sign: 'runs' };
  }

  function finishRoll(): void {
    const left = match.pins.filter(isStanding).length;
    const knocked = standingAtStart - left;
    // The count goes in before the rules are asked, since they judge the list including this ball.
    balls().push(knocked);
    next = frameState(balls(), match.frameIx);
    match.word = { ...wordFor(knocked, left), t: 0 };
    enter('result');
  }

  function afterResult(): void {
    match.word = undefined;
    if (!next.isOver) {
      if (next.racksAgain) rack();
      else {
        // The frame goes on with the pins that are left. Fallen ones are cleared away; standing
        // ones stay where they were pushed but lose their speed, so none creeps on while the next
        // ball is aimed.
        isFresh = false;
        for (const pin of match.pins) {
          pin.gone ||= pin.down;
          pin.vx = pin.vz = 0;
        }
      }
      resetBall();
      toPosition();
      return;
    }
    match.cur = (match.cur + 1) % match.seats.length;
    // Back at seat 0, everybody has bowled this frame. With two seats the turns run 0, 1, and then
    // 0 in the next frame.
    if (!match.cur) match.frameIx += 1;
    if (match.frameIx < FRAMES) {
      startTurn();
      return;
    }
    // The index has just run past the end; this keeps it on a real frame after the game.
    match.frameIx = FRAMES - 1;
    const best = Math.max(...match.seats.map(({ frames }) => totalOf(frames)));
    ended(match.seats.filter(({ frames }) => totalOf(frames) === best));
  }

  // ---- Keys ----

  function moveStart(by: number, repeat: boolean): void {
    const x = clamp(match.startX + by, -REACH, REACH);
    if (x === match.startX) {
      // A held key at the edge would otherwise sound with every repeat.
      if (!repeat) sfx.nope();
      return;
    }
    match.startX = match.ball.x = x;
    tone(820, { type: 'triangle', dur: 0.025, vol: 0.05 });
  }

  function turnSpin(by: number): void {
    const spin = clamp(match.spin + by, -MOST_SPIN, MOST_SPIN);
    if (spin === match.spin) sfx.nope();
    else sfx.move();
    match.spin = spin;
  }

  function key(name: string, repeat: boolean): void {
    // Keys do nothing in the computer's turn, not even to skip its result. For a person, the short
    // waits on `aimT` and `powT` below keep one hasty double press from locking two things.
    if (!isPerson()) return;
    const { phase, phaseT } = match;
    if (phase === 'position') {
      if (name === 'left' || name === 'right') {
        moveStart(name === 'left' ? -MOVE : MOVE, repeat);
        return;
      }
      // Holding a key moves the ball, but spin and locking need a fresh press each time.
      if (repeat) return;
      if (name === 'ok') lockPosition();
      else if (name === 'up' || name === 'down') turnSpin(name === 'up' ? 1 : -1);
    } else if (name !== 'ok' || repeat) return;
    else if (phase === 'aim' && aimT > 0.15) lockAim();
    else if (phase === 'power' && powT > 0.1) release(powNow());
    else if (phase === 'result' && phaseT > SKIPS) afterResult();
  }

  // ---- The computer ----

  function setUp(plan: Throw, dt: number): void {
    const off = plan.startX - match.startX;
    if (Math.abs(off) > 0.001) {
      // At most 0.6 metres a second, and no further than what is missing, so it can't overshoot
      // and swing to and fro.
      match.startX += Math.sign(off) * Math.min(Math.abs(off), 0.6 * dt);
      match.ball.x = match.startX;
    } else if (match.spin !== plan.spin) {
      if (match.phaseT <= 0.5) return;
      // One whole step at a time until both are equal, so the plan's spin must be a whole number
      // of steps away.
      match.spin += Math.sign(plan.spin - match.spin);
      // Back to 0.3, not 0: the next step comes 0.2 seconds later, and the lock 0.6 seconds after
      // the last one.
      match.phaseT = 0.3;
    } else if (match.phaseT > 0.9) lockPosition();
  }

  function stepAI(plan: Throw, dt: number): void {
    const { aimMax, aimPeriod, powPeriod } = skill();
    if (match.phase === 'position') setUp(plan, dt);
    else if (match.phase === 'aim') {
      // Waits until the arrow swings within a twentieth of `aimMax` of the plan. If that is missed
      // for three periods it locks anyway, so a turn can't hang.
      const isNear = aimT > 0.5 && Math.abs(aimNow() - plan.angle) < 0.05 * aimMax;
      if (!isNear && aimT <= 3 * aimPeriod) return;
      lockAim();
      // The arrow was only near the plan when it stopped; the throw takes the planned angle
      // itself.
      match.aimDeg = plan.angle;
    } else if (match.phase === 'power') {
      // Stops while the power climbs, as a person would seem to, and releases with the exact
      // planned value. Three periods are the limit here, too.
      const isRising = (powT / powPeriod) % 1 < 0.5;
      if ((isRising && powNow() >= plan.power) || powT > 3 * powPeriod) release(plan.power);
    }
  }

  // ---- Time ----

  const moveCamera = (by: number) => {
    match.near = clamp(match.near + by / FADE_S, 0, 1);
  };

  function roll(dt: number): void {
    const { ball, pins } = match;
    if (ball.gone || ball.z > NEAR_FROM) moveCamera(dt);
    // Steps of one fixed size, so a throw's outcome doesn't hang on how long a picture takes.
    // `settleT` begins to count once the ball has passed the pins; `rollT` ends a roll that takes
    // too long to get there.
    rolling.run(dt, () => {
      smallStep(ball, pins, STEP, skill().bumpers, noises);
      rollT += STEP;
      if (ball.gone || ball.z > PIT_Z) settleT += STEP;
      const isSettled = settleT > SETTLES && isCalm(pins);
      // When no pin stands any more, nobody waits until the last one lies still.
      const isOver = isSettled || settleT > SETTLE_MOST || rollT > ROLL_MOST || !pins.some(isStanding);
      // Ends the phase but leaves ball and pins in place, so they can go on falling during the
      // result.
      if (isOver) finishRoll();
      return !isOver;
    });
  }

  /** A ball now and then behind the menu. It makes no sound. */
  function demo(dt: number): void {
    const silent: Noises = { bumper() {}, pit() {}, clatter() {} };
    const { ball } = match;
    demoT += dt;
    const isRolling = !ball.gone && ball.vz > 0;
    // Goes on after the ball has dropped into the pit, so the pins can finish falling. A ball at
    // rest on the line isn't stepped and waits for the next start.
    if (isRolling || ball.gone) stepPhysics(ball, match.pins, dt, skill().bumpers, silent);
    if (!isRolling && demoT > 3.5) {
      demoT = 0;
      match.pins = rackPins();
      // Already set down, so the new rack stands there at once.
      for (const pin of match.pins) pin.drop = 1;
      match.ball = Object.assign(ballAt(0.05), { vx: 0.01, vz: 8, spin: -1 });
    }
  }

  function play(dt: number): void {
    match.phaseT += dt;
    if (match.word) match.word.t += dt;
    if (ai) stepAI(ai, dt);
    // Read after `stepAI`, which may just have changed the phase; the new phase's clock then gets
    // this `dt`.
    const { phase, phaseT } = match;
    if (phase === 'aim') aimT += dt;
    else if (phase === 'power') powT += dt;
    else if (phase === 'roll') roll(dt);
    else if (phase === 'result') {
      // The count is made, but pins still in motion come to rest under the word.
      rolling.run(dt, () => {
        smallStep(match.ball, match.pins, STEP, skill().bumpers, noises);
        return true;
      });
      if (phaseT > (match.word?.big ? BIG_S : WORD_S)) afterResult();
    }
  }

  return {
    match,
    seat,
    skill,
    aimNow,
    powNow,
    key,
    /** In `aim` the arrow swings; in `power` it is locked. */
    angle: () => (match.phase === 'aim' ? aimNow() : match.phase === 'power' ? match.aimDeg : 0),
    start(players: readonly Player[], skillAt: number): void {
      match.seats = players.map((player) => ({ player, frames: [], startX: 0, spin: 0 }));
      Object.assign(match, { skill: skillAt, cur: 0, frameIx: 0, near: 0 });
      startTurn();
    },
    /** Pins and ball as they lie behind the menu. */
    clear(skillAt: number): void {
      // Without seats there is nobody whose turn it is, so `seat` must not be used until `start`
      // has filled them.
      Object.assign(match, { seats: [], word: undefined, startX: 0, spin: 0, skill: skillAt, near: 0 });
      rack();
      for (const pin of match.pins) pin.drop = 1;
      resetBall();
      demoT = 0;
    },
    /** A whole throw at once, for whoever tries out the lane. */
    roll(thrown: Throw): number {
      rack();
      Object.assign(match, { startX: thrown.startX, spin: thrown.spin, aimDeg: thrown.angle });
      resetBall();
      release(thrown.power);
      // Ten seconds in sixtieths, each cut into six by `stepPhysics`: the same 1/360 as in play.
      // Needs no seats, since it records nothing.
      for (let step = 0; step < 600; step += 1)
        stepPhysics(match.ball, match.pins, 1 / 60, skill().bumpers, noises);
      return match.pins.filter((pin) => !isStanding(pin)).length;
    },
    update(dt: number): void {
      // In every state, so pins are set down during an announcement and behind the menu as well.
      for (const pin of match.pins) {
        pin.drop = Math.min(1, pin.drop + 3 * dt);
        if (pin.down) pin.fell += dt;
      }
      if (sports.state === 'menu') demo(dt);
      if (sports.state !== 'play') return;
      if (!sports.isAnnouncing) play(dt);
      // Outside the play check, so the view travels back while the next bowler is being announced.
      if (match.phase !== 'roll' && match.phase !== 'result') moveCamera(-dt);
    },
  };
}

export type Match = ReturnType<typeof openMatch>;
