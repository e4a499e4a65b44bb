// A match to seven points against the TV. The same match plays itself behind the menu.
import type { Random } from '../base/chance.ts';
import type { Effects } from './effects.ts';
import {
  aimError,
  aiStep,
  type Ball,
  CX,
  FH,
  FW,
  heldIn,
  LEVELS,
  openMind,
  PX,
  START_SPEED,
  stepBall,
  WIN,
} from './rules.ts';

/**
 * Units a second at full speed: the keys aim for this, and a pointer may drive the paddle at 1.4
 * times as much.
 */
const YOU_SPEED = 140;
/** Seconds: of the wait before a serve, and after a goal; shorter behind the menu. */
const WAITS = { serve: [1.6, 0.8], goal: [1.1, 0.8] } as const;
/**
 * TRAIL counts ball positions, one for each update in play, so the tail spans more time at a lower
 * frame rate. The other two are places in LEVELS.
 */
const [TRAIL, NORMAL, HARD] = [14, 1, 2] as const;

/** What the player wants of the paddle. */
export interface Hand {
  /** The height that it follows; none while the keys rule. */
  touchY(): number | undefined;
  way(): number;
}

interface Options {
  random: Random;
  effects: Effects;
  hand: Hand;
  /** The computer plays the player's paddle, too. */
  isAutoplay: boolean;
  /** The longest rally of all. */
  longest(): number;
  rallied(count: number): void;
  ended(hasWon: boolean): void;
}

/**
 * Runs the match as a small state machine: serve, play, goal, then serve again or over. The caller
 * has to call `show` as well as `update`, since `show` is what advances the clock that the waits
 * in `update` are measured against. Everything shown lives in the one `match` object, which is
 * changed in place so that those who hold it see the new values.
 */
export function openMatch({ random, effects, hand, isAutoplay, longest, rallied, ended }: Options) {
  const match = {
    state: 'serve' as 'serve' | 'play' | 'goal' | 'over',
    demo: true,
    level: LEVELS[NORMAL]!,
    you: 0,
    tv: 0,
    rally: 0,
    longest: 0,
    newRally: false,
    won: false,
    ball: { x: FW / 2, y: FH / 2, vx: 0, vy: 0, speed: START_SPEED, live: false } as Ball,
    /** The paddles' heights and speeds: the player's and the computer's. */
    py: FH / 2,
    pv: 0,
    cy: FH / 2,
    cv: 0,
    /** From 1 to 0 after a hit, and after a point. */
    sqP: 0,
    sqC: 0,
    bumpYou: 0,
    bumpTv: 0,
    trail: [] as { x: number; y: number }[],
    /** Seconds since the page opened, and when the state began. */
    t: 0,
    markT: 0,
  };
  // The left mind steers the player's paddle in the demo and in autoplay; the right one steers the
  // TV's.
  let [left, right] = [openMind(), openMind()];
  let serveDir: -1 | 1 = 1;

  const either = () => (random() < 0.5 ? -1 : 1);

  // Every change of state has to pass here, because the waits count from `markT`.
  function enter(state: typeof match.state): void {
    match.state = state;
    match.markT = match.t;
  }

  function toServe(): void {
    Object.assign(match.ball, { x: FW / 2, y: FH / 2, vx: 0, vy: 0, speed: START_SPEED, live: false });
    match.trail = [];
    match.rally = 0;
    enter('serve');
  }

  // The clock `t` is left running, and `toServe` marks the new start on it. The rally and the ball
  // are cleared there, too.
  function reset(demo: boolean, level: number): void {
    Object.assign(match, {
      demo,
      level: LEVELS[level],
      you: 0,
      tv: 0,
      longest: 0,
      newRally: false,
      won: false,
      py: FH / 2,
      pv: 0,
      cy: FH / 2,
      cv: 0,
    });
    [left, right] = [openMind(), openMind()];
    serveDir = either();
    toServe();
  }

  function launch(): void {
    // The slope is at most 0.35 of the speed, about 20 degrees. `vx` then makes up the rest, so
    // the ball starts at 84 whatever the angle: with `vy` at 29.4, `vx` is 78.7.
    const vy = (2 * random() - 1) * 0.35 * START_SPEED;
    const vx = serveDir * Math.sqrt(START_SPEED ** 2 - vy ** 2);
    Object.assign(match.ball, { vx, vy, live: true });
    left.off = aimError(random, match.level);
    right.off = aimError(random, match.level);
    enter('play');
    effects.serve(match.ball);
  }

  function hit(isYou: boolean): void {
    match.rally += 1;
    if (isYou) match.sqP = 1;
    else match.sqC = 1;
    // The side that must answer gets a new error, and a timer of 0 makes it decide on its next
    // step instead of sitting out the rest of its `think` time.
    const other = isYou ? right : left;
    other.off = aimError(random, match.level);
    other.t = 0;
    effects.hit(match.ball, isYou, match.rally);
    // The demo gets the effects above but leaves the longest rally alone.
    if (match.demo) return;
    if (match.rally >= 5 && match.rally % 5 === 0) effects.rally(match.rally);
    match.longest = Math.max(match.longest, match.rally);
    // With a best of 12, hits 13 and 14 both report, so the record is kept even while the rally is
    // still going on.
    if (match.rally <= longest()) return;
    match.newRally = true;
    rallied(match.rally);
  }

  const isDecided = () => match.you === WIN || match.tv === WIN;

  function goal(isYours: boolean): void {
    match.ball.live = false;
    match.trail = [];
    effects.goal(isYours, match.ball.y);
    // The next serve flies towards the side that has just scored: −1 sends it left, to the player.
    serveDir = isYours ? -1 : 1;
    if (isYours) {
      match.you += 1;
      match.bumpYou = 1;
    } else {
      match.tv += 1;
      match.bumpTv = 1;
    }
    enter('goal');
    if (match.demo) {
      // At seven points the demo starts again from nil, so it never gets to 'over'.
      if (isDecided()) match.you = match.tv = 0;
      return;
    }
    // Announced at 6 to 3, and again at 6 to 4 if the TV scores next. The second test leaves out a
    // match just lost 6 to 7.
    if (match.you === WIN - 1 && match.tv < WIN) effects.matchPoint();
    if (!isDecided()) return;
    // The result is reported as the last ball goes in, while 'over' waits for the pause after the
    // goal.
    match.won = match.you === WIN;
    ended(match.won);
  }

  // ---- The paddles ----

  function movePlayer(dt: number): void {
    const wanted = hand.touchY();
    if (match.demo || isAutoplay) {
      const level = LEVELS[match.demo ? NORMAL : HARD]!;
      // In autoplay the Hard level gets 30 on top of its 46, so 76 units a second.
      [match.py, match.pv] = aiStep(left, match.py, -1, level, match.ball, dt, match.demo ? 0 : 30);
    } else if (wanted === undefined) {
      const way = hand.way() * YOU_SPEED;
      // The speed closes a share of the gap in each frame, faster when stopping than when
      // starting. From rest at 1/60 s that is 16/60 of 140, about 37. The limit of 1 keeps a long
      // frame from overshooting.
      match.pv += (way - match.pv) * Math.min(1, dt * (way ? 16 : 22));
      if (!way && Math.abs(match.pv) < 1) match.pv = 0;
      const to = match.py + match.pv * dt;
      match.py = heldIn(to);
      // Stopped by the edge, the paddle must not keep its speed, since `bounce` passes part of it
      // on to the ball.
      if (match.py !== to) match.pv = 0;
    } else {
      const most = 1.4 * YOU_SPEED;
      // The speed falls with the distance left, so the paddle settles instead of jumping; the cap
      // of 196 holds from 14 units away.
      match.pv = Kit.clamp(14 * (wanted - match.py), -most, most);
      match.py = heldIn(match.py + match.pv * dt);
    }
  }

  function moveTv(dt: number): void {
    const level = match.demo ? LEVELS[NORMAL]! : match.level;
    // It gets quicker as it nears its victory.
    const extra = match.demo ? 0 : 2.5 * match.tv;
    [match.cy, match.cv] = aiStep(right, match.cy, 1, level, match.ball, dt, extra);
  }

  const contacts = {
    wall: (x: number, isTop: boolean) => effects.wall(x, isTop, match.ball.speed),
    hit,
  };

  reset(true, NORMAL);

  return {
    match,
    launch,
    reset,
    toServe,
    /** What only shows, and time itself: it also passes while the game stands still. */
    show(dt: number): void {
      match.t += dt;
      // The bumps fade in 0.4 s and the two values of a hit in 0.2 s.
      match.bumpYou = Math.max(0, match.bumpYou - 2.5 * dt);
      match.bumpTv = Math.max(0, match.bumpTv - 2.5 * dt);
      match.sqP = Math.max(0, match.sqP - 5 * dt);
      match.sqC = Math.max(0, match.sqC - 5 * dt);
    },
    /** The wait before a serve begins again. */
    waitAgain(): void {
      // The clock runs on during a pause; without this a serve would be overdue the moment play
      // resumes.
      if (match.state === 'serve') match.markT = match.t;
    },
    update(dt: number): void {
      // Nothing moves after the end; `reset` is the way out.
      if (match.state === 'over') return;
      // Paddles move before the ball, so contacts use this frame's places and speeds. They also
      // move during the waits.
      movePlayer(dt);
      moveTv(dt);
      const since = match.t - match.markT;
      const at = match.demo ? 1 : 0;
      if (match.state === 'serve') {
        if (since > WAITS.serve[at]) launch();
      } else if (match.state === 'goal') {
        if (since <= WAITS.goal[at]) return;
        if (match.demo || !isDecided()) toServe();
        else {
          enter('over');
          effects.over(match.won);
        }
      } else {
        // The match itself is handed over as the paddles, as it has the same four fields.
        const scorer = stepBall(match.ball, match, dt, contacts);
        if (scorer) {
          goal(scorer === 'you');
          return;
        }
        match.trail.push({ x: match.ball.x, y: match.ball.y });
        // The oldest goes first, so `spots[0]` in `drawTail` is the far tip.
        if (match.trail.length > TRAIL) match.trail.shift();
      }
    },
  };
}

export type Match = ReturnType<typeof openMatch>;
export const ENDS = { you: PX, tv: CX } as const;
