// A board of carrom for one: shots from the baseline until all nine coins have fallen, in as few as possible.

import type { Random } from '../base/chance.ts';
import { evenSteps } from '../base/steps.ts';
import type { Point } from '../kit/input.ts';
import type { Effects } from './effects.ts';
import {
  advance,
  BASE_MAX,
  BASE_MIN,
  BASE_Y,
  body,
  COIN_R,
  type Events,
  freeSpot,
  type Kind,
  layCoins,
  type Piece,
  STRIKER_R,
} from './physics.ts';

/** The aim always leads up the board. */
const [AIM_MIN, AIM_MAX] = [-Math.PI + 0.12, -0.12] as const;
const [MIN_SPEED, MAX_SPEED] = [22, 270] as const;
/** Seconds. */
const [STILL_S, FALL_S, GLIDE_S, METER_S] = [0.15, 0.6, 0.35, 0.8] as const;
/** Of what rolls. */
const STEP = 1 / 240;
const [FIRST_DEMO, NEXT_DEMO, DEMO_SHOTS] = [1.2, 1.1, 6] as const;

interface Falling {
  b: Piece;
  pocket: Point;
  ox: number;
  oy: number;
  t: number;
  spin: 1 | -1;
}

interface Glide extends Point {
  /** How much of it shows at first: nothing after a fall. */
  alpha: number;
  t: number;
}

interface Options {
  random: Random;
  effects: Effects;
  cleared(): void;
}

export function openMatch({ random, effects, cleared }: Options) {
  const { clamp } = Kit;
  const match = {
    coins: [] as Piece[],
    striker: body(50, BASE_Y, 9),
    sinking: [] as Falling[],
    /** The coins that have fallen, oldest first. */
    tray: [] as { kind: Kind; t: number }[],
    shots: 0,
    phase: 'aim' as 'aim' | 'moving',
    demo: true,
    aim: -Math.PI / 2,
    glide: undefined as Glide | undefined,
    /** Seconds of this board. */
    t: 0,
    /** The power meter swings. */
    charging: false,
    /** The striker is being pulled back. */
    pulling: false,
    power: 0,
    /** When a shot was last refused. */
    blockedT: -9,
    /** The count as it is shown, and from 1 to 0 after a shot. */
    shownShots: 0,
    bump: 0,
  };
  const rolling = evenSteps(STEP);
  let potThisShot = 0;
  let strikerIn = false;
  let stillT = 0;
  let chargeT = 0;
  let lastBaseX = 50;
  let demoWait = 0;
  let demoShots = 0;

  const live = () => match.coins.filter(({ on }) => on);

  /** A striker there would lie on a coin. */
  const overlapsCoin = (x: number) =>
    match.coins.some((coin) => coin.on && Math.hypot(coin.x - x, coin.y - BASE_Y) < COIN_R + STRIKER_R + 0.1);

  const direction = (to: Point) =>
    clamp(Math.atan2(to.y - match.striker.y, to.x - match.striker.x), AIM_MIN, AIM_MAX);

  function aimAtNearest(): number {
    const { x, y } = match.striker;
    const ahead = live().filter((coin) => coin.y <= y - 1);
    const far = (coin: Piece) => Math.hypot(coin.x - x, coin.y - y);
    if (!ahead.length) return -Math.PI / 2;
    return direction(ahead.reduce((best, coin) => (far(coin) < far(best) ? coin : best)));
  }

  function reset(demo: boolean): void {
    Object.assign(match, {
      demo,
      coins: layCoins(random),
      striker: body(50, BASE_Y, 9, 6 * random()),
      sinking: [],
      tray: [],
      glide: undefined,
      shots: 0,
      shownShots: 0,
      bump: 0,
      charging: false,
      pulling: false,
      phase: 'aim',
      power: 0,
    });
    potThisShot = demoShots = 0;
    strikerIn = false;
    demoWait = FIRST_DEMO;
    match.aim = aimAtNearest();
  }

  function shoot(p: number): void {
    if (match.phase !== 'aim' || match.glide) return;
    match.charging = false;
    if (overlapsCoin(match.striker.x)) {
      match.blockedT = match.t;
      effects.refused();
      return;
    }
    const speed = MIN_SPEED + p * (MAX_SPEED - MIN_SPEED);
    Object.assign(match.striker, { vx: Math.cos(match.aim) * speed, vy: Math.sin(match.aim) * speed });
    Object.assign(match, { phase: 'moving', pulling: false });
    stillT = potThisShot = 0;
    strikerIn = false;
    rolling.begin();
    effects.shot(p);
    if (match.demo) return;
    match.shots += 1;
    match.bump = 1;
  }

  // ---- Pieces that roll and fall ----

  const events: Events = {
    click: effects.click,
    sink(b, pocket) {
      const [ox, oy] = [b.x - pocket.x, b.y - pocket.y];
      match.sinking.push({ b, pocket, ox, oy, t: 0, spin: b.vx * oy - b.vy * ox > 0 ? -1 : 1 });
      Object.assign(b, { on: false, vx: 0, vy: 0 });
      if (b.kind === 9) {
        strikerIn = true;
        effects.foul(pocket);
        return;
      }
      potThisShot += 1;
      match.tray.push({ kind: b.kind, t: match.t });
      effects.potted(b.kind, pocket, potThisShot);
    },
  };

  /** After a foul the coin that fell last goes back, or another one of its kind. */
  function returnCoin(): void {
    const { kind } = match.tray.at(-1) ?? {};
    const coin = match.coins.findLast((one) => !one.on && one.kind === kind);
    if (!coin) return;
    match.tray.pop();
    const spot = freeSpot(match.coins, 50, 50);
    Object.assign(coin, spot, { vx: 0, vy: 0, on: true, born: match.t });
    effects.returned(spot);
  }

  /** The nearest place on the baseline where the striker lies on no coin. */
  function placeOnBase(wanted: number): number {
    if (!overlapsCoin(wanted)) return wanted;
    for (let d = 0.5; d < 60; d += 0.5)
      for (const x of [wanted - d, wanted + d])
        if (x >= BASE_MIN && x <= BASE_MAX && !overlapsCoin(x)) return x;
    return wanted;
  }

  function settle(): void {
    match.phase = 'aim';
    match.sinking = [];
    if (strikerIn) returnCoin();
    else if (!potThisShot && match.shots) effects.nothing();
    if (!live().length && !match.demo) {
      cleared();
      return;
    }
    const { x, y, on } = match.striker;
    match.glide = { x, y, alpha: on ? 1 : 0, t: 0 };
    const base = placeOnBase(clamp(on ? x : lastBaseX, BASE_MIN, BASE_MAX));
    Object.assign(match.striker, { x: base, y: BASE_Y, vx: 0, vy: 0, on: true });
    match.aim = aimAtNearest();
    demoWait = NEXT_DEMO;
  }

  function roll(dt: number): void {
    const pieces = [match.striker, ...match.coins];
    const moves = () => pieces.some(({ on, vx, vy }) => on && (vx || vy));
    rolling.run(dt, () => {
      advance(
        pieces.filter(({ on }) => on),
        STEP,
        events,
      );
      return moves();
    });
    if (moves() || match.sinking.some(({ t }) => t < FALL_S)) stillT = 0;
    else stillT += dt;
    if (stillT > STILL_S) settle();
  }

  // ---- The board plays by itself behind the menu ----

  function demoShot(): void {
    const targets = live().filter(({ y }) => y < BASE_Y - 6);
    if (!targets.length || demoShots >= DEMO_SHOTS) {
      reset(true);
      return;
    }
    let x = 0;
    for (let tries = 0; tries < 20; tries += 1) {
      x = BASE_MIN + (BASE_MAX - BASE_MIN) * random();
      if (!overlapsCoin(x)) break;
    }
    Object.assign(match.striker, { x, y: BASE_Y });
    lastBaseX = x;
    const target = targets[Math.floor(random() * targets.length)]!;
    match.aim = clamp(direction(target) + 0.08 * (random() - 0.5), AIM_MIN, AIM_MAX);
    demoShots += 1;
    shoot(demoShots === 1 ? 0.95 : 0.45 + 0.5 * random());
  }

  reset(true);

  return {
    match,
    shoot,
    overlapsCoin,
    isReady: () => match.phase === 'aim' && !match.glide,
    start(): void {
      reset(false);
      Object.assign(match, { t: 0, blockedT: -9 });
    },
    /** Along the baseline; false at its end. */
    moveStriker(by: number): boolean {
      const x = clamp(match.striker.x + by, BASE_MIN, BASE_MAX);
      if (x === match.striker.x) return false;
      match.striker.x = lastBaseX = x;
      return true;
    },
    /** False when the aim can't turn further. */
    turnAim(by: number): boolean {
      const aim = clamp(match.aim + by, AIM_MIN, AIM_MAX);
      if (aim === match.aim) return false;
      match.aim = aim;
      return true;
    },
    aimAt(at: Point): void {
      if (at.y < match.striker.y) match.aim = direction(at);
    },
    /** OK: the meter starts, or the shot goes off. */
    press(): void {
      if (match.phase !== 'aim' || match.glide) return;
      if (match.charging) shoot(match.power);
      else if (overlapsCoin(match.striker.x)) shoot(0);
      else {
        Object.assign(match, { charging: true, power: 0 });
        chargeT = 0;
        effects.meter();
      }
    },
    /** From the pointer to the striker: the shot goes that way, the stronger the further. */
    pull(from: Point): void {
      const [dx, dy] = [match.striker.x - from.x, match.striker.y - from.y];
      const far = Math.hypot(dx, dy);
      match.pulling = far > 2;
      match.power = match.pulling ? clamp((far - 2) / 28, 0, 1) : 0;
      // Pulled up the board, it goes as flat as it can to the side that it is pulled from.
      if (match.pulling) match.aim = clamp(Math.atan2(Math.min(dy, -1e-6), dx), AIM_MIN, AIM_MAX);
    },
    /** What is shown goes on, also while the game stands still. */
    show(dt: number): void {
      match.t += dt;
      match.shownShots += (match.shots - match.shownShots) * Math.min(1, 10 * dt);
      if (Math.abs(match.shots - match.shownShots) < 0.05) match.shownShots = match.shots;
      match.bump = Math.max(0, match.bump - 3 * dt);
    },
    update(dt: number): void {
      if (match.glide) {
        match.glide.t += dt / GLIDE_S;
        if (match.glide.t >= 1) match.glide = undefined;
      }
      if (match.charging) {
        chargeT += dt;
        const u = (chargeT / METER_S) % 2;
        match.power = u < 1 ? u : 2 - u;
      }
      for (const falling of match.sinking) falling.t += dt;
      if (match.phase === 'moving') roll(dt);
      else if (match.demo && !match.glide) {
        demoWait -= dt;
        if (demoWait <= 0) demoShot();
      }
    },
    /** Takes all coins but the first few off the board, for whoever tries out its end. */
    clearAllBut(n: number): void {
      for (const coin of match.coins.slice(n)) {
        if (coin.on) match.tray.push({ kind: coin.kind, t: match.t });
        coin.on = false;
      }
    },
  };
}

export type Match = ReturnType<typeof openMatch>;
