// The moves as they are seen: vehicles drive, wait for a stop, fill up and leave; passengers walk. The rules have long
// decided all of it. The show only follows, and `snap` puts everything where the rules have it.
import type { Point } from '../kit/input.ts';
import { glitter, smoke, sounds } from './effects.ts';
import { homeOf, type Layout, queuePlace } from './layout.ts';
import { exitPath, headingOn, lengthFrom, rounded } from './road.ts';
import { COLOURS, type Event, type Level, type State, seatsOf, WAYS, type WayOut } from './rules.ts';

/** Seconds. */
export const [WALK_S, SHAKE_S, FULL_S] = [0.3, 0.35, 0.35] as const;
const [OUT_S, BACK_S, BUMP_S] = [0.16, 0.3, 0.5] as const;
const [WALK_GAP_S, PATIENCE_S] = [0.075, 0.9] as const;
const NEVER = Number.NEGATIVE_INFINITY;
const AWAY = -9999;
/** The radius of a corner, in cells. */
const TURN = 0.8;

export interface Figure {
  state: 'lot' | 'bump' | 'drive' | 'stop' | 'full' | 'leave' | 'gone';
  x: number;
  y: number;
  /** Radians, 0 to the right, growing clockwise. */
  a: number;
  /** Seats taken, and passengers on their way to the others. */
  filled: number;
  incoming: number;
  path: Point[];
  /** The point of the path that was reached last. */
  seg: number;
  /** Page pixels a second. */
  speed: number;
  /** The angle at which it stands at its stop. */
  face: number;
  /** The stop that it holds on the screen, or −1. */
  stop: number;
  /** Seconds in this state. */
  t: number;
  bump?: { reach: number; blocker: number; hasHit: boolean };
  waited: number;
  /** On the wall's clock: when another one bumped into it, and when somebody last got on. */
  shakenAt: number;
  joltedAt: number;
}

interface Walker {
  v: number;
  colour: number;
  /** Their number in the queue. */
  who: number;
  from: Point;
  since: number;
}

const turnTo = (from: number, to: number) => Math.atan2(Math.sin(to - from), Math.cos(to - from));

/** It has come as far as it can without a stop. */
const isParkedOnLane = ({ state, stop, seg, path }: Figure) =>
  state === 'drive' && stop < 0 && seg >= path.length - 1;

export function openShow(layout: () => Layout, wall: () => number) {
  let level: Level = { rows: 1, cols: 1, vs: [], queue: [] };
  let figures: Figure[] = [];
  /** The vehicle at each stop on the screen, or −1: it stays there for longer than in the rules. */
  let held: number[] = [];
  /** Out of the car park and without a stop, in the order in which they drove. */
  let waiting: number[] = [];
  let boards: Extract<Event, { type: 'board' }>[] = [];
  let leaves: number[] = [];
  let walkers: Walker[] = [];
  /** The front of the queue on the screen, and the same as the queue slides forward. */
  let front = 0;
  let slid = 0;

  const colourOf = (v: number) => COLOURS[level.vs[v]!.color]!;

  function snap(to: Level, { inLot, stops, left, qi }: State): void {
    level = to;
    figures = level.vs.map((vehicle, v) => {
      const stop = stops.indexOf(v);
      const place = inLot[v]
        ? homeOf(layout(), vehicle)
        : stop >= 0
          ? { x: layout().stops[stop]!, y: layout().stopY, a: 0 }
          : { x: AWAY, y: AWAY, a: 0 };
      return {
        ...place,
        state: inLot[v] ? 'lot' : stop >= 0 ? 'stop' : 'gone',
        filled: seatsOf(vehicle) - left[v]!,
        incoming: 0,
        path: [],
        seg: 0,
        speed: 0,
        face: 0,
        stop,
        t: 0,
        waited: 0,
        shakenAt: NEVER,
        joltedAt: NEVER,
      };
    });
    held = [...stops];
    [waiting, boards, leaves, walkers] = [[], [], [], []];
    front = qi;
    slid = qi;
  }

  function sendToStop(v: number, stop: number): void {
    const { c, laneY, stopY, stops } = layout();
    const figure = figures[v]!;
    const from = figure.path.at(-1)!;
    const x = stops[stop]!;
    const side = x >= from.x ? 1 : -1;
    if (isParkedOnLane(figure)) figure.speed = 2 * c;
    // On from where it is just now.
    const path = [{ x: figure.x, y: figure.y }, ...figure.path.slice(figure.seg + 1)];
    if (Math.abs(x - from.x) > 2.4 * c)
      path.push({ x: x - side * 2.3 * c, y: laneY }, { x: x - side * 0.8 * c, y: stopY });
    path.push({ x, y: stopY });
    figure.path = rounded(path, TURN * c);
    Object.assign(figure, { seg: 0, face: side > 0 ? 0 : Math.PI, stop });
    held[stop] = v;
  }

  /** Nobody jumps the line. */
  function assignStops(): void {
    while (waiting.length && held.includes(-1)) sendToStop(waiting.shift()!, held.indexOf(-1));
  }

  /** Nose first along the path; into a stop it draws level with the kerb. */
  function steer(figure: Figure, len: number, dt: number): void {
    const { c, laneY, stopY } = layout();
    const ahead = headingOn(figure.path, figure.seg, figure, 0.3 * len * c);
    const inBay = figure.stop < 0 ? 0 : Kit.clamp((1.5 * (laneY - figure.y)) / (laneY - stopY), 0, 1);
    const wanted = ahead + turnTo(ahead, figure.face) * inBay;
    figure.a += turnTo(figure.a, wanted) * Math.min(1, 22 * dt);
  }

  /** Answers whether the end of its path is reached. */
  function follow(v: number, figure: Figure, dt: number): boolean {
    const { c } = layout();
    const { path } = figure;
    const end = path.length - 1;
    // It brakes for its stop.
    const fastest = figure.stop < 0 ? 15 * c : 2.5 * c + 7 * lengthFrom(path, figure.seg, figure);
    figure.speed = Math.min(15 * c, fastest, figure.speed + 45 * c * dt);
    let left = figure.speed * dt;
    while (left > 0 && figure.seg < end) {
      const to = path[figure.seg + 1]!;
      const far = Math.hypot(to.x - figure.x, to.y - figure.y);
      if (far <= left) {
        Object.assign(figure, { x: to.x, y: to.y, seg: figure.seg + 1 });
        left -= far;
        continue;
      }
      figure.x += ((to.x - figure.x) * left) / far;
      figure.y += ((to.y - figure.y) * left) / far;
      left = 0;
    }
    steer(figure, level.vs[v]!.len, dt);
    return figure.seg >= end;
  }

  /** Another one is close ahead and goes the same way. Who has a stop drives past those who wait for one. */
  function isBehind(v: number): boolean {
    const { c } = layout();
    const { x, y, a, state, stop } = figures[v]!;
    const isStopless = state === 'drive' && stop < 0;
    const [fx, fy] = [Math.cos(a), Math.sin(a)];
    return figures.some((other, o) => {
      if (o === v || (other.state !== 'drive' && other.state !== 'leave')) return false;
      if (isParkedOnLane(other) && !isStopless) return false;
      if (Math.cos(other.a - a) < 0.4) return false;
      const [dx, dy] = [other.x - x, other.y - y];
      const ahead = dx * fx + dy * fy;
      const gap = ((level.vs[v]!.len + level.vs[o]!.len) / 2 + 0.3) * c;
      return ahead > 0 && ahead < gap && Math.abs(dy * fx - dx * fy) < 0.6 * c;
    });
  }

  /** True while it stands still for another one; it never waits for ever. */
  function yields(v: number, dt: number): boolean {
    const figure = figures[v]!;
    if (!isBehind(v)) {
      figure.waited = 0;
      return false;
    }
    // Without a stop there is nowhere to go in a hurry.
    if (figure.state === 'leave' || figure.stop >= 0) figure.waited += dt;
    if (figure.waited > PATIENCE_S) return false;
    figure.speed = Math.min(figure.speed, 2 * layout().c);
    return true;
  }

  const enter = (figure: Figure, state: Figure['state']) => Object.assign(figure, { state, t: 0 });

  const steps: Partial<Record<Figure['state'], (v: number, figure: Figure, dt: number) => void>> = {
    bump(v, figure) {
      const { c, font } = layout();
      const { t } = figure;
      const bump = figure.bump!;
      const vehicle = level.vs[v]!;
      const [down, right] = WAYS[vehicle.dir];
      const home = homeOf(layout(), vehicle);
      const k =
        t < OUT_S
          ? Kit.ease.out(t / OUT_S)
          : Math.max(0, 1 - Kit.ease.inOut(Math.min(1, (t - OUT_S) / BACK_S)));
      figure.x = home.x + right * bump.reach * k;
      figure.y = home.y + down * bump.reach * k;
      if (t >= OUT_S && !bump.hasHit) {
        bump.hasHit = true;
        figures[bump.blocker]!.shakenAt = wall();
        sounds.honk();
        Kit.float('Blocked!', figure.x, figure.y - 0.6 * c, {
          color: '#ff8a8a',
          size: 1.05 * font,
          life: 0.8,
        });
      }
      if (t > BUMP_S) {
        Object.assign(enter(figure, 'lot'), home);
        delete figure.bump;
      }
    },
    drive(v, figure, dt) {
      const { c } = layout();
      const tail = 0.5 * level.vs[v]!.len * c;
      const isWaiting = isParkedOnLane(figure);
      if (Math.random() < (isWaiting ? 4 : 15) * dt)
        smoke.puff(figure.x - tail * Math.cos(figure.a), figure.y - tail * Math.sin(figure.a), 0.13 * c);
      if (yields(v, dt) || !follow(v, figure, dt) || figure.stop < 0) return;
      enter(figure, 'stop');
      figure.joltedAt = wall();
      sounds.arrive();
    },
    stop(_, figure, dt) {
      figure.a += turnTo(figure.a, figure.face) * Math.min(1, 10 * dt);
    },
    full(_, figure) {
      if (figure.t <= FULL_S) return;
      const { c, laneY, W } = layout();
      const side = Math.cos(figure.a) >= 0 ? 1 : -1;
      enter(figure, 'leave');
      held[figure.stop] = -1;
      const { x, y } = figure;
      const path = [
        { x, y },
        { x: x + side * 2.6 * c, y: laneY },
        { x: side > 0 ? W + 3 * c : -3 * c, y: laneY },
      ];
      Object.assign(figure, { path, seg: 0, speed: 3 * c, stop: -1, waited: 0 });
      assignStops();
      sounds.pullAway();
    },
    leave(v, figure, dt) {
      if (!yields(v, dt) && follow(v, figure, dt)) enter(figure, 'gone');
    },
  };

  function startWalker(): void {
    const next = boards[0];
    if (!next || figures[next.v]!.state !== 'stop') return;
    const last = walkers.at(-1);
    if (last && wall() - last.since <= WALK_GAP_S) return;
    boards.shift();
    const from = queuePlace(layout(), next.p - slid);
    walkers.push({ v: next.v, colour: level.queue[next.p]!, who: next.p, from, since: wall() });
    figures[next.v]!.incoming += 1;
    front = next.p + 1;
  }

  function seatWalkers(): void {
    const { c } = layout();
    // Asked once: who arrives between two looks at the clock would never be seated.
    const now = wall();
    const isThere = ({ since }: Walker) => now - since >= WALK_S;
    for (const { v } of walkers.filter(isThere)) {
      const figure = figures[v]!;
      figure.incoming -= 1;
      figure.filled += 1;
      figure.joltedAt = now;
      glitter.burst(figure.x, figure.y, 2, {
        colour: colourOf(v),
        size: [0.12 * c, 0.24 * c],
        speed: 0.4,
      });
      sounds.seat(figure.filled);
    }
    walkers = walkers.filter((walker) => !isThere(walker));
  }

  function fillUp(): void {
    const { c, font } = layout();
    leaves = leaves.filter((v) => {
      const figure = figures[v]!;
      const { state, incoming, x, y } = figure;
      if (state !== 'stop' || incoming || boards.some((board) => board.v === v)) return true;
      enter(figure, 'full');
      const colour = colourOf(v);
      Kit.sfx.chime();
      Kit.float('Full!', x, y - 0.7 * c, { color: colour, size: 1.1 * font, life: 0.9 });
      Kit.burst(x, y, colour, 8, 0.6);
      glitter.burst(x, y, 8, { colour: '#fff3b0', size: [0.14 * c, 0.3 * c], speed: 0.8 });
      Kit.light(x, y, colour, { w: 4.4 * c, life: 0.45 });
      return false;
    });
  }

  return {
    snap,
    bump(v: number, { free, blocker }: WayOut): void {
      const { c } = layout();
      enter(figures[v]!, 'bump').bump = { reach: (free + 0.12) * c, blocker, hasHit: false };
      sounds.rollOut();
    },
    drive(v: number, events: readonly Event[]): void {
      const figure = enter(figures[v]!, 'drive');
      const path = rounded(exitPath(layout(), level.vs[v]!), TURN * layout().c);
      Object.assign(figure, { path, seg: 0, speed: 2 * layout().c, face: 0, stop: -1 });
      waiting.push(v);
      assignStops();
      sounds.start();
      for (const event of events) {
        if (event.type === 'board') boards.push(event);
        else if (event.type === 'leave') leaves.push(event.v);
      }
    },
    update(dt: number): void {
      slid += (front - slid) * Math.min(1, 12 * dt);
      for (const [v, figure] of figures.entries()) {
        figure.t += dt;
        steps[figure.state]?.(v, figure, dt);
      }
      startWalker();
      seatWalkers();
      fillUp();
    },
    isBusy: (): boolean =>
      boards.length + leaves.length + walkers.length > 0 ||
      figures.some(({ state }) => state !== 'lot' && state !== 'stop' && state !== 'gone'),
    get figures(): readonly Readonly<Figure>[] {
      return figures;
    },
    get walkers(): readonly Readonly<Walker>[] {
      return walkers;
    },
    get front() {
      return front;
    },
    get slid() {
      return slid;
    },
    stopsHeld: (): number => held.filter((v) => v >= 0).length,
  };
}

export type Show = ReturnType<typeof openShow>;
