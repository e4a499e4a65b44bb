// A race of three laps between the player and five computer drivers: the grid, the countdown, the drivers' minds, boosts,
// laps, places and the end. Time and chance are arguments, and whatever shall be seen or heard is told as it happens.

import type { Random } from '../base/chance.ts';
import { clamp } from '../base/numbers.ts';
import { type Course, headingOf, makeCourse, SAMPLES, sampleAt } from './course.ts';
import {
  type Controls,
  driveKart,
  type ItemBox,
  type Kart,
  LAPS,
  partKarts,
  type TellDriving,
} from './driving.ts';
import { TRACKS, type Track } from './tracks.ts';

/** One for each kart. The first is the player's. */
export const KART_COLORS = ['#1f6bff', '#ff2b4b', '#2bd16b', '#ffc21f', '#b35cff', '#ff8a1f'] as const;

const COUNTDOWN_S = 3.5;
const [ITEM_BOOST_S, COMPUTER_BOOST_S] = [1.8, 1.5];
/** A computer driver looks so many samples ahead. */
const AHEAD = 12;
const BOX_PLACES = [0.22, 0.5, 0.78];
const BOX_LANES = [-3.5, 0, 3.5];

export type Happening =
  | 'count'
  | 'go'
  | 'boost'
  | 'item'
  | 'touch'
  | 'finish'
  | { turbo: 'mini' | 'super' }
  /** The lap that begins. */
  | { lap: number }
  | { box: ItemBox };

export interface Race {
  state: 'title' | 'count' | 'race' | 'over';
  /** Its place in the list of tracks. */
  trackIndex: number;
  track: Track;
  course: Course;
  boxes: ItemBox[];
  karts: Kart[];
  /** Seconds: since the page loaded, until the start, and since it. */
  clock: number;
  countdown: number;
  time: number;
  /** When the player last came over the line forward, and the fastest lap; 0 without one. */
  lapMark: number;
  bestLap: number;
  /** The player has asked for the boost. */
  wantsBoost: boolean;
  chance: Random;
  tell: (what: Happening) => void;
  /** What a kart tells while it drives. */
  hear: TellDriving;
}

export interface PlayerControls extends Controls {
  /** The computer drives the player's kart. */
  auto: boolean;
}

export function setTrack(race: Pick<Race, 'trackIndex' | 'track' | 'course' | 'boxes'>, index: number): void {
  const track = TRACKS[index] as Track;
  const course = makeCourse(track);
  const boxes = BOX_PLACES.flatMap((share) => {
    const { x, z, nx, nz } = sampleAt(course, Math.floor(SAMPLES * share));
    return BOX_LANES.map((lane) => ({ x: x + lane * nx, z: z + lane * nz, t: 0 }));
  });
  Object.assign(race, { trackIndex: index, track, course, boxes });
}

export function newRace(trackIndex: number, chance: Random, tell: Race['tell']): Race {
  const karts = KART_COLORS.map((_, i): Kart => {
    const still = { x: 0, z: 0, h: 0, spd: 0, idx: 0, lap: -1, prog: 0, boostT: 0, driftT: 0, drifting: 0 };
    return { i, ...still, steer: 0, finished: false, time: 0, lane: 0, skill: 1, item: false };
  });
  const times = { clock: 0, countdown: 0, time: 0, lapMark: 0, bestLap: 0 };
  const race = { state: 'title', karts, ...times, wantsBoost: false, chance, tell } as Race;
  race.hear = (kart, what) => {
    if (what === 'line') crossLine(race, kart);
    else if ('box' in what) {
      tell({ box: what.box });
      if (what.got && kart.i === 0) tell('item');
    } else if (kart.i === 0) tell(what);
  };
  setTrack(race, trackIndex);
  placeGrid(race);
  return race;
}

/** Two by two behind the line. The player starts last. */
export function placeGrid({ karts, course, chance }: Race): void {
  for (const kart of karts) {
    const side = kart.i % 2 ? 1 : -1;
    const idx = SAMPLES - 6 - 5 * Math.floor(kart.i / 2);
    const { x, z, nx, nz, tx, tz } = sampleAt(course, idx);
    Object.assign(kart, { x: x + 2.6 * side * nx, z: z + 2.6 * side * nz, h: headingOf(tx, tz), idx });
    Object.assign(kart, { spd: 0, lastIdx: undefined, lap: -1, prog: 0, boostT: 0, driftT: 0, drifting: 0 });
    Object.assign(kart, { steer: 0, finished: false, time: 0, item: false, lane: 7 * chance() - 3.5 });
    kart.skill = 0.9 + 0.012 * kart.i + 0.02 * chance();
  }
  const [player, last] = [playerOf({ karts }), karts.at(-1) as Kart];
  const { x, z, idx } = player;
  Object.assign(player, { x: last.x, z: last.z, idx: last.idx });
  Object.assign(last, { x, z, idx });
  for (const kart of karts) kart.prog = kart.idx - SAMPLES;
  // Of the two in the last row.
  player.prog -= 1;
}

export const playerOf = ({ karts }: Pick<Race, 'karts'>): Kart => karts[0] as Kart;

export function startRace(race: Race): void {
  setTrack(race, race.trackIndex);
  placeGrid(race);
  Object.assign(race, { state: 'count', countdown: COUNTDOWN_S, time: 0, lapMark: 0, bestLap: 0 });
  race.wantsBoost = false;
}

/** 1 to 6. Who is in the goal keeps the place. */
export function placeOf({ karts }: Pick<Race, 'karts'>, kart: Kart): number {
  let place = 1;
  for (const other of karts) {
    if (other === kart) continue;
    const isAhead =
      other.finished === kart.finished
        ? kart.finished
          ? other.time < kart.time
          : other.prog > kart.prog
        : other.finished;
    if (isAhead) place += 1;
  }
  return place;
}

function crossLine(race: Race, kart: Kart): void {
  const isPlayer = kart.i === 0;
  if (isPlayer && kart.lap >= 1 && kart.lap <= LAPS) {
    const lapTime = race.time - race.lapMark;
    if (race.time > 1 && (!race.bestLap || lapTime < race.bestLap)) race.bestLap = lapTime;
    race.lapMark = race.time;
    if (kart.lap < LAPS) race.tell({ lap: kart.lap + 1 });
  }
  if (kart.finished || kart.lap < LAPS) return;
  kart.finished = true;
  kart.time = race.time;
  if (!isPlayer) return;
  race.state = 'over';
  race.tell('finish');
}

/** The leader waits a little, and who has fallen behind catches up. */
function keepNear(race: Race, kart: Kart, dt: number): void {
  const behind = (playerOf(race).prog - kart.prog) / SAMPLES;
  const change = behind > 0.15 ? 0.02 : behind < -0.25 ? -0.02 : 0;
  kart.skill = clamp(kart.skill + change * dt, 0.86, 1.02);
}

const mind: Controls = { steer: 0, drift: false, brake: false };

function aiDrive(race: Race, kart: Kart, dt: number): void {
  const { x, z, nx, nz } = sampleAt(race.course, kart.idx + AHEAD);
  const lane = kart.lane + 1.5 * Math.sin(0.3 * race.clock + kart.i);
  const left = headingOf(x + lane * nx - kart.x, z + lane * nz - kart.z) - kart.h;
  const turn = Math.atan2(Math.sin(left), Math.cos(left));
  if (kart.i) {
    keepNear(race, kart, dt);
    if (kart.item && race.chance() < 0.3 * dt) {
      kart.item = false;
      kart.boostT = COMPUTER_BOOST_S;
    }
  }
  mind.steer = clamp(-2.2 * turn, -1, 1);
  mind.drift = Math.abs(turn) > 0.35 && kart.i % 2 === 0;
  driveKart(race, kart, dt, mind, race.hear);
}

function countDown(race: Race, dt: number): void {
  const before = Math.ceil(race.countdown);
  race.countdown -= dt;
  if (race.countdown <= 0) {
    race.state = 'race';
    race.tell('go');
  } else if (Math.ceil(race.countdown) !== before) race.tell('count');
}

function useBoost(race: Race): void {
  const player = playerOf(race);
  if (race.wantsBoost && player.item) {
    player.item = false;
    player.boostT = ITEM_BOOST_S;
    race.tell('boost');
  }
  race.wantsBoost = false;
}

/** One frame, in every state. */
export function raceFrame(race: Race, dt: number, controls: PlayerControls): void {
  race.clock += dt;
  for (const box of race.boxes) if (box.t > 0) box.t -= dt;
  if (race.state === 'count') countDown(race, dt);
  else if (race.state !== 'title') {
    if (race.state === 'race') race.time += dt;
    useBoost(race);
    for (const kart of race.karts) {
      if (kart.i || kart.finished || controls.auto) aiDrive(race, kart, dt);
      else driveKart(race, kart, dt, controls, race.hear);
    }
    if (partKarts(race.karts)) race.tell('touch');
  }
}

/** The big text over the start. */
export function countText({ state, countdown, time }: Race): string {
  if (state === 'race') return time < 0.6 ? 'GO!' : '';
  if (state !== 'count' || countdown > 3) return '';
  return countdown > 0.5 ? String(Math.ceil(countdown)) : 'GO!';
}
