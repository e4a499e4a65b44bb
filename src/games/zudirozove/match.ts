// A game of bricks: levels, lives, chains and what falls out of the bricks. The same game plays itself behind the menu.
import type { Random } from '../base/chance.ts';
import type { Effects } from './effects.ts';
import {
  type Ball,
  BH,
  BR,
  type Brick,
  BW,
  buildLevel,
  type Contacts,
  FH,
  FW,
  LEVELS,
  nameOf,
  type Paddle,
  PH,
  POWER_IDS,
  POWERS,
  type Power,
  PW,
  PY,
  REST_Y,
  speedFor,
  stepBall,
} from './rules.ts';

/** Seconds without a ball, and between two levels. */
const [LOST_S, CLEAR_S] = [1.1, 2.4] as const;
/**
 * A split adds no ball beyond 8, a broken brick drops a capsule with a chance of 0.13, and a ball
 * remembers its last 8 places.
 */
const [MOST_BALLS, DROPS, TRAIL] = [8, 0.13, 8] as const;

export interface Capsule {
  x: number;
  y: number;
  type: Power;
  t: number;
}

/**
 * A circle that spreads where something broke or was caught. Its life counts seconds up from 0,
 * and show drops the ring once life is past max.
 */
export interface Ring {
  x: number;
  y: number;
  life: number;
  max: number;
  color: string;
}

/** Where the player wants the paddle: a place, or a way. */
export interface Hand {
  /** None while the keys rule. */
  pointerX(): number | undefined;
  /**
   * -1 is left, 1 is right and 0 is no key; read only when pointerX gives none.
   */
  way(): -1 | 0 | 1;
}

interface Options {
  random: Random;
  effects: Effects;
  hand: Hand;
  best(): number;
  /** A new best. */
  reached(score: number): void;
}

/**
 * The caller runs show and then update in each frame: show moves match.t on, and the waits in
 * update are measured against it. The match object stays the same for good, but its lists, paddle
 * and powers are replaced, so read them afresh instead of keeping them.
 */
export function openMatch({ random, effects, hand, best, reached }: Options) {
  const match = {
    state: 'play' as 'play' | 'lost' | 'clear' | 'over',
    demo: true,
    bricks: [] as Brick[],
    balls: [] as Ball[],
    caps: [] as Capsule[],
    rings: [] as Ring[],
    paddle: { x: FW / 2, vx: 0, w: PW } as Paddle,
    /** The powers that hold now, each with the seconds that it still lasts. */
    powers: new Map<Power, number>(),
    lives: 3,
    level: 1,
    get name() {
      return nameOf(this.level);
    },
    score: 0,
    broken: 0,
    /** The score as it is shown; from 1 to 0 after a hit and after the paddle was met. */
    shown: 0,
    bump: 0,
    paddleBump: 0,
    newBest: false,
    /** Seconds since the page opened; when the state began; when the ball was put on the paddle. */
    t: 0,
    markT: 0,
    hintT: 0,
  };
  // Bricks broken since a ball last met the paddle, counted over all balls together. Only a broken
  // brick counts, not one that was merely hit.
  let chain = 0;
  // The best when this game began. At 0 there was nothing to beat, so no new best is announced,
  // though the score is still kept.
  let startBest = 0;
  // The demo launches by itself once match.t is more than 0.9 s past this.
  let demoLaunchT = 0;

  const holding = () => [...match.powers.keys()].map((type) => POWERS[type]);
  // The level's speed times the pace of each power that holds; a power without a pace counts as 1.
  const target = () => holding().reduce((speed, { pace = 1 }) => speed * pace, speedFor(match.level));
  /** The paddle's width now, or soon, and the seconds that it still has it. */
  function paddleNow(): { w: number; left: number } {
    // If several powers set a width, the one that has been in the map longest wins.
    const [wide] = [...match.powers].filter(([type]) => POWERS[type].paddle);
    return wide ? { w: POWERS[wide[0]].paddle!, left: wide[1] } : { w: PW, left: Number.POSITIVE_INFINITY };
  }
  /** The aim sweeps by itself: the player chooses the moment. */
  const aimAngle = () => 0.55 * Math.sin(2.1 * match.t);

  function newBall(): void {
    match.balls = [{ x: match.paddle.x, y: REST_Y, dx: 0, dy: -1, s: 0, stuck: true, trail: [] }];
    chain = 0;
    match.hintT = match.t;
  }

  function launch(): boolean {
    const resting = match.balls.filter(({ stuck }) => stuck);
    if (!resting.length) return false;
    // One angle for all resting balls, measured from straight up. At the widest aim, 0.55, dx is
    // about 0.52 and dy about -0.85, so a launch goes upward.
    const angle = aimAngle();
    for (const ball of resting)
      Object.assign(ball, { dx: Math.sin(angle), dy: -Math.cos(angle), s: target(), stuck: false });
    effects.launch();
    return true;
  }

  function reset(demo: boolean): void {
    Object.assign(match, {
      state: 'play',
      demo,
      level: demo ? 1 + Math.floor(LEVELS * random()) : 1,
      lives: 3,
      score: 0,
      shown: 0,
      bump: 0,
      broken: 0,
      newBest: false,
      powers: new Map(),
      caps: [],
      rings: [],
      paddle: { x: FW / 2, vx: 0, w: PW },
    });
    // Taken now, because best() itself rises during the game as soon as checkBest reports a higher
    // score.
    startBest = best();
    match.bricks = buildLevel(match.level, match.t);
    newBall();
    demoLaunchT = match.t;
  }

  function enter(state: typeof match.state): void {
    match.state = state;
    match.markT = match.t;
  }

  // ---- Points ----

  function checkBest(): void {
    // The demo never sets a best, and a score that only equals the best isn't reported.
    if (match.demo || match.score <= best()) return;
    if (!match.newBest && startBest > 0) {
      match.newBest = true;
      effects.newBest();
    }
    reached(match.score);
  }

  // Runs in the middle of a ball's step, from hitBrick, so moveBall and play must stop when they
  // hear of it. Effects get the balls before the list is emptied. Powers stay, and their time
  // stands still until play runs again.
  function levelClear(): void {
    effects.cleared(match.level, match.balls);
    match.balls = [];
    match.caps = [];
    if (match.demo) {
      match.level += 1;
      match.bricks = buildLevel(match.level, match.t);
      newBall();
      // Lying 0.6 s ahead, this makes the demo wait 1.5 s in all before it launches into the new
      // level.
      demoLaunchT = match.t + 0.6;
      return;
    }
    match.score += 100 * match.level;
    enter('clear');
    checkBest();
  }

  function nextLevel(): void {
    match.level += 1;
    match.bricks = buildLevel(match.level, match.t);
    newBall();
    enter('play');
    effects.level(match.level);
  }

  // True means that the last brick went and levelClear has already emptied or replaced
  // match.balls; the caller must not go on with the old ones.
  function hitBrick(at: number): boolean {
    const brick = match.bricks[at]!;
    const [x, y] = [brick.x + BW / 2, brick.y + BH / 2];
    brick.hp -= 1;
    brick.flash = 1;
    match.bump = 1;
    if (brick.hp > 0) {
      match.score += 5;
      effects.hit(x, y);
      checkBest();
      return false;
    }
    match.bricks.splice(at, 1);
    chain += 1;
    match.broken += 1;
    // Every four bricks of a chain raise the factor by one, up to 5: bricks 1 to 4 count once, 5
    // to 8 twice, from 17 on five times. The sixth brick of a chain with max 3 gives 10 * 3 * 2 =
    // 60 points.
    const times = 1 + Math.min(4, Math.floor((chain - 1) / 4));
    const points = 10 * brick.max * times;
    match.score += points;
    effects.broken({ x, y, color: brick.color, max: brick.max, chain, times, points });
    match.rings.push({ x, y, life: 0, max: 0.35, color: brick.color });
    // True at chain 5, 9, 13, 17, where the factor rises, and at every fourth brick after that,
    // though it stays 5.
    if (chain >= 5 && (chain - 1) % 4 === 0) effects.combo(times);
    if (random() < DROPS && match.caps.length < 2)
      match.caps.push({ x, y, type: POWER_IDS[Math.floor(POWER_IDS.length * random())]!, t: 0 });
    checkBest();
    if (match.bricks.length) return false;
    levelClear();
    return true;
  }

  // ---- Power-ups ----

  function split(): void {
    if (match.balls.every(({ stuck }) => stuck)) launch();
    // The filtered list is a copy, so balls pushed here aren't split in turn. At most two moving
    // balls give two more each: one becomes three, two become six.
    for (const ball of match.balls.filter(({ stuck }) => !stuck).slice(0, 2)) {
      const from = Math.atan2(ball.dx, -ball.dy);
      for (const turn of [-0.45, 0.45]) {
        if (match.balls.length >= MOST_BALLS) return;
        const angle = from + turn;
        // The copies go upward even when their ball falls. From a ball falling straight down they
        // leave with dy of about -0.9 and dx of about 0.43 to either side.
        const way = { dx: Math.sin(angle), dy: -Math.abs(Math.cos(angle)) };
        // A trail of its own, since the spread would otherwise share one array between the balls.
        match.balls.push({ ...ball, ...way, trail: [] });
      }
    }
  }

  function catchPower({ type, x }: Capsule): void {
    const { color, time, splits } = POWERS[type];
    // Caught again, a power starts over with its full time; the rest isn't added.
    if (time) match.powers.set(type, time);
    if (splits) split();
    match.rings.push({ x, y: PY, life: 0, max: 0.4, color });
    effects.power(type, x);
    if (match.demo) return;
    match.score += 50;
    checkBest();
  }

  function fall(dt: number): void {
    match.caps = match.caps.filter((cap) => {
      cap.t += dt;
      cap.y += 230 * dt;
      const isLevel = cap.y + 15 >= PY - PH / 2 && cap.y - 15 <= PY + PH / 2;
      // The capsule's middle may lie 30 beyond the paddle's end: with a paddle 176 wide, up to 118
      // from its middle.
      const isCaught = isLevel && Math.abs(cap.x - match.paddle.x) <= match.paddle.w / 2 + 30;
      if (isCaught) catchPower(cap);
      return !isCaught && cap.y <= FH + 30;
    });
  }

  // ---- The paddle ----

  /** Under the lowest ball that falls, and a little beside its middle, so that the balls come back in many ways. */
  function demoTarget(): number {
    const { balls, paddle, t } = match;
    const moving = balls.filter(({ stuck }) => !stuck);
    const falling = moving.filter(({ dy }) => dy > 0).sort((a, b) => b.y - a.y);
    // The lowest falling ball comes first, then any that moves. With none moving, the paddle sways
    // 200 to either side of the middle.
    const ball = falling[0] ?? moving[0];
    return ball ? ball.x + 0.3 * paddle.w * Math.sin(0.7 * t) : FW / 2 + 200 * Math.sin(t);
  }

  function movePaddle(dt: number): void {
    const { paddle } = match;
    // The width eases towards its goal. Here and below, the limit of 1 keeps a long frame from
    // overshooting.
    paddle.w += (paddleNow().w - paddle.w) * Math.min(1, 10 * dt);
    const wanted = hand.pointerX();
    if (match.demo) {
      paddle.vx = Kit.clamp(8 * (demoTarget() - paddle.x), -900, 900);
      paddle.x += paddle.vx * dt;
    } else if (wanted === undefined) {
      const way = hand.way();
      // Without a key the paddle brakes faster (22) than it gathers speed with one (14).
      paddle.vx += (1150 * way - paddle.vx) * Math.min(1, dt * (way ? 14 : 22));
      paddle.x += paddle.vx * dt;
    } else {
      const by = (Kit.clamp(wanted, 0, FW) - paddle.x) * Math.min(1, 18 * dt);
      paddle.x += by;
      // The speed follows from the way really moved, because stepBall gets it with the paddle. The
      // lower bound prevents a division by zero when dt is 0.
      paddle.vx = by / Math.max(dt, 0.001);
    }
    const held = Kit.clamp(paddle.x, paddle.w / 2, FW - paddle.w / 2);
    // Speed is dropped only when it pushes into the wall; a paddle already moving away keeps it.
    if (held !== paddle.x && Math.sign(paddle.x - held) === Math.sign(paddle.vx)) paddle.vx = 0;
    paddle.x = held;
  }

  // ---- The balls ----

  const contacts: Contacts = {
    wall: effects.wall,
    brick: hitBrick,
    paddle({ x }) {
      chain = 0;
      match.paddleBump = 1;
      effects.paddle(x);
    },
  };

  /** True when the level ended meanwhile: the balls are others now. */
  function moveBall(ball: Ball, dt: number): boolean {
    if (ball.stuck) {
      Object.assign(ball, { x: match.paddle.x, y: REST_Y, trail: [] });
      return false;
    }
    ball.s += (target() - ball.s) * Math.min(1, 3 * dt);
    const far = ball.s * dt;
    // No step is longer than 6, so that a fast ball can't jump over what it should hit. At speed
    // 600 and 1/60 s the way is 10, done in two steps of 5.
    const steps = Math.max(1, Math.ceil(far / 6));
    for (let step = 0; step < steps; step += 1)
      if (stepBall(ball, far / steps, match.bricks, match.paddle, contacts)) return true;
    ball.trail.push({ x: ball.x, y: ball.y });
    if (ball.trail.length > TRAIL) ball.trail.shift();
    return false;
  }

  function ballLost(): void {
    if (match.demo) {
      newBall();
      demoLaunchT = match.t;
      return;
    }
    // Only play after the demo costs a life. A lost ball also takes all powers and falling
    // capsules, and at 0 lives the game is over.
    match.lives -= 1;
    Object.assign(match, { powers: new Map(), caps: [] });
    effects.lost();
    enter(match.lives ? 'lost' : 'over');
    if (match.lives) return;
    effects.over();
    // The best is reported once more at the end, even when this game didn't beat it.
    if (best() > 0) reached(best());
  }

  function play(dt: number): void {
    // Setting a key that is there keeps its place in the map, and a map allows deleting during the
    // loop.
    for (const [type, left] of match.powers) {
      if (left > dt) match.powers.set(type, left - dt);
      else match.powers.delete(type);
    }
    if (match.demo && match.t - demoLaunchT > 0.9) launch();
    // Goes through a copy, since the list may be replaced on the way. When the level ended, the
    // rest of the frame is skipped: the old balls and capsules no longer count.
    for (const ball of [...match.balls].reverse()) if (moveBall(ball, dt)) return;
    // A ball is lost when it is three radii below the field. This comes before fall, so a capsule
    // can't be caught in the frame that loses the last ball.
    match.balls = match.balls.filter(({ y }) => y <= FH + 3 * BR);
    if (match.balls.length) fall(dt);
    else ballLost();
  }

  reset(true);

  return {
    match,
    launch,
    aimAngle,
    paddleNow,
    hasResting: () => match.balls.some(({ stuck }) => stuck),
    start(): void {
      reset(false);
      effects.start();
    },
    /** What only shows, and time itself: it also passes while the game stands still. */
    show(dt: number): void {
      match.t += dt;
      match.shown += (match.score - match.shown) * Math.min(1, 10 * dt);
      // Easing alone would never quite arrive, so the last half point is jumped.
      if (Math.abs(match.score - match.shown) < 0.5) match.shown = match.score;
      match.bump = Math.max(0, match.bump - 3 * dt);
      match.paddleBump = Math.max(0, match.paddleBump - 5 * dt);
      for (const brick of match.bricks) brick.flash = Math.max(0, brick.flash - 5 * dt);
      for (const ring of match.rings) ring.life += dt;
      match.rings = match.rings.filter(({ life, max }) => life <= max);
    },
    update(dt: number): void {
      if (match.state === 'over') return;
      // The paddle also moves while a ball is lost or a level is cleared; balls, capsules and
      // powers wait.
      movePaddle(dt);
      const since = match.t - match.markT;
      if (match.state === 'clear') {
        if (since > CLEAR_S) nextLevel();
      } else if (match.state === 'lost') {
        if (since <= LOST_S) return;
        newBall();
        enter('play');
      } else play(dt);
    },
  };
}

export type Match = ReturnType<typeof openMatch>;
