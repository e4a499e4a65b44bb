// A run: the rider on the board, three lanes, ever faster, to the first hit. Time is an argument, and whatever shall be
// seen or heard is told as it happens.
import type { Random } from '../base/chance.ts';
import { DEPTHS, type Item, LANES, type Obstacle, POWER_UPS, POWERS, type Power, spawnRow } from './road.ts';

/**
 * Metres per second, and what each second of play adds: top speed is reached after 58 s.
 */
const [START_SPEED, TOP_SPEED, FASTER] = [17, 46, 0.5];
const IDLE_SPEED = 14;
const GRAVITY = 32;
/**
 * Against the gravity above, a jump peaks at about 11.5² / 64 = 2.07 m and lasts some 0.72 s.
 */
const JUMP = 11.5;
const DIVE = -18;
const SLIDE_S = 0.65;
/** Below it the rider stands on the road. */
const ON_ROAD = 0.05;
const FIRST_ROWS = 8;
const FIRST_ROW_Z = -40;
/**
 * New rows are placed until the next one would lie beyond this z.
 */
const FILLED_TO = -170;
const BEHIND = 12;
const DISTRICT_M = 1000;
const OBSTACLE_POINTS = 25;

/**
 * 'ok' does the same as 'up': both end in the jump branch of act.
 */
export type Action = 'left' | 'right' | 'up' | 'ok' | 'down';

/** What happens in a run, for eyes and ears. */
export type Happening =
  | { what: 'lane' }
  | { what: 'jump' }
  | { what: 'slide' }
  | { what: 'coin'; x: number; y: number; z: number }
  | { what: 'power'; kind: Power; x: number; y: number; z: number }
  | { what: 'passed'; kind: Obstacle }
  | { what: 'shield lost' }
  | { what: 'district' }
  | { what: 'crash' };

export interface Run {
  readonly chance: Random;
  readonly tell: (happening: Happening) => void;
  state: 'title' | 'play' | 'dead';
  speed: number;
  distance: number;
  score: number;
  coins: number;
  /** Coins in a row, and the seconds that the row still lasts. */
  combo: number;
  comboLeft: number;
  lane: number;
  x: number;
  /** Leans into a change of lanes. */
  tilt: number;
  height: number;
  rise: number;
  /** Seconds left of each. */
  slide: number;
  powers: Record<Power, number>;
  grace: number;
  deadFor: number;
  district: number;
  nextRow: number;
  /**
   * Changed in place by every step and not sorted by z, since a row's coins lie before and behind
   * it.
   */
  items: Item[];
  /** What the last frame moved the road by, and how fast that was. */
  step: number;
  pace: number;
}

export function resetRush(chance: Random, tell: Run['tell'], state: Run['state'] = 'title'): Run {
  const run: Run = {
    ...{ chance, tell, state, speed: START_SPEED, distance: 0, score: 0, coins: 0, combo: 0, comboLeft: 0 },
    ...{ lane: 1, x: 0, tilt: 0, height: 0, rise: 0, slide: 0, grace: 0, deadFor: 0 },
    powers: { magnet: 0, shield: 0, double: 0 },
    ...{ district: 0, nextRow: FIRST_ROW_Z, items: [], step: 0, pace: 0 },
  };
  // Placed at once, because the road does not move on the title. Eight rows of at least 20 m each
  // take nextRow to -200 or further, so the first steps of play add none.
  for (let row = 0; row < FIRST_ROWS; row += 1) placeRow(run);
  return run;
}

function placeRow(run: Run): void {
  run.nextRow = spawnRow(run.items, run.nextRow, run.distance, run.chance);
}

export function act(run: Run, action: Action): void {
  if (run.state !== 'play') return;
  if (action === 'left' || action === 'right') {
    const lane = run.lane + (action === 'left' ? -1 : 1);
    // Tests the index: -1 and 3 are not in the array, so a move off the road changes and tells
    // nothing.
    if (!(lane in LANES)) return;
    run.lane = lane;
    run.tell({ what: 'lane' });
  } else if (action === 'down') {
    run.slide = SLIDE_S;
    // In the air the slide timer starts at once and the rider is thrown down, so they land with
    // part of the slide left.
    if (run.height > ON_ROAD) run.rise = DIVE;
    run.tell({ what: 'slide' });
  } else if (run.height < ON_ROAD) {
    run.rise = JUMP;
    // A jump ends a slide, so the two cannot be combined to get under a beam.
    run.slide = 0;
    run.tell({ what: 'jump' });
  }
}

/**
 * After a crash the road slows evenly and stands still after half a second: at 0.25 s it runs at
 * half speed.
 */
const paceOf = ({ state, speed, deadFor }: Run): number =>
  state === 'title' ? IDLE_SPEED : state === 'play' ? speed : speed * Math.max(0, 1 - 2 * deadFor);

function runOn(run: Run, dt: number): void {
  run.speed = Math.min(TOP_SPEED, run.speed + FASTER * dt);
  run.distance += run.step;
  run.score += run.step * (run.powers.double > 0 ? 2 : 1);
  if (run.comboLeft > 0) {
    run.comboLeft -= dt;
    if (run.comboLeft <= 0) run.combo = 0;
  }
  for (const power of POWERS) run.powers[power] = Math.max(0, run.powers[power] - dt);
  run.grace = Math.max(0, run.grace - dt);
  // Compared with the last known district, so each change is told once and not in every frame.
  const district = Math.floor(run.distance / DISTRICT_M);
  if (district === run.district) return;
  run.district = district;
  run.tell({ what: 'district' });
}

function moveRider(run: Run, dt: number): void {
  const off = LANES[run.lane]! - run.x;
  run.x += off * Math.min(1, 14 * dt);
  run.tilt += (-0.25 * off - run.tilt) * Math.min(1, 10 * dt);
  // Speed changes before height, so a jump begun by act lifts the rider in the next step already.
  run.rise -= GRAVITY * dt;
  run.height = Math.max(0, run.height + run.rise * dt);
  // On the road the fall is forgotten. Otherwise gravity would keep adding to it while the rider
  // stands.
  if (!run.height) run.rise = 0;
  run.slide = Math.max(0, run.slide - dt);
}

function crashRunner(run: Run): void {
  if (run.powers.shield > 0) {
    run.powers.shield = 0;
    // A wall stays in reach for 4 m, many frames long. Without grace the next frame would hit the
    // same wall again, now without a shield.
    run.grace = 1;
    run.tell({ what: 'shield lost' });
    return;
  }
  run.state = 'dead';
  run.deadFor = 0;
  run.score = Math.floor(run.score);
  run.tell({ what: 'crash' });
}

function drawCoin(run: Run, coin: Item, dt: number): void {
  if (run.powers.magnet <= 0 || coin.z <= -25 || coin.z >= 1) return;
  const near = Math.min(1, 8 * dt);
  coin.x += (run.x - coin.x) * near;
  coin.y += (run.height + 1 - coin.y) * near;
  // This pull comes on top of the road's own movement, so drawn coins arrive sooner than the road
  // would bring them.
  coin.z -= coin.z * Math.min(1, 4 * dt);
}

/** Whether the rider takes it. */
function takes(run: Run, item: Item, dt: number): boolean {
  const { x, y, z } = item;
  if (item.type === 'coin') {
    drawCoin(run, item, dt);
    // Measured from 1 m above the board. The top coin over a barrier is at 2.6, so it takes a
    // height of more than 0.5.
    const up = item.y - (run.height + 1);
    if (Math.abs(item.z) >= 0.8 || Math.abs(item.x - run.x) >= 0.9 || Math.abs(up) >= 1.1) return false;
    run.coins += 1;
    run.combo += 1;
    run.comboLeft = 1.2;
    run.score += run.powers.double > 0 ? 20 : 10;
    run.tell({ what: 'coin', x: item.x, y: item.y, z: item.z });
    return true;
  }
  if (item.type !== 'power' || Math.abs(z) >= 0.9 || Math.abs(x - run.x) >= 1) return false;
  // Set and not added: a second one of the same kind fills the time up again.
  run.powers[item.kind] = POWER_UPS[item.kind].seconds;
  run.tell({ what: 'power', kind: item.kind, x, y, z });
  return true;
}

/**
 * A barrier needs height, a beam needs a slide close to the road, and a wall is cleared by
 * neither.
 */
function clears({ height, slide }: Run, kind: Obstacle): boolean {
  if (kind === 'barrier') return height >= 0.95;
  return kind === 'beam' && slide > 0 && height <= 0.5;
}

function meet(run: Run, item: Item): void {
  if (item.type !== 'obs' || run.grace > 0) return;
  const { kind, x, z } = item;
  // Half the depth plus 0.5 for the rider: 0.725 for a barrier or beam, 2 for a wall. Across, 1.15
  // is less than half the 2.4 between lanes, so the rider is never in reach of two lanes at once.
  if (Math.abs(z) >= DEPTHS[kind] / 2 + 0.5 || Math.abs(x - run.x) >= 1.15) return;
  // Asked in every frame of the overlap, so landing too early on a barrier still crashes after its
  // points were given.
  if (!clears(run, kind)) crashRunner(run);
  else if (!item.passed) {
    item.passed = true;
    run.score += OBSTACLE_POINTS;
    run.tell({ what: 'passed', kind });
  }
}

/** Moves the road, and closes the gaps that taken and left items leave in its list. */
function moveRoad(run: Run, dt: number): void {
  const { items, step } = run;
  // Items that stay are written back over those that go, in one pass and without a new array.
  let kept = 0;
  for (const item of items) {
    item.z += step;
    // Asked again for each item, because a crash can end play in the middle of the loop; the rest
    // then only move.
    if (run.state === 'play') {
      if (takes(run, item, dt)) continue;
      meet(run, item);
    }
    if (item.z > BEHIND) continue;
    items[kept] = item;
    kept += 1;
  }
  items.length = kept;
  // The next place travels with the road, else the gap to the last row would grow with every step.
  run.nextRow += step;
  while (run.nextRow > FILLED_TO) placeRow(run);
}

/**
 * Pace and step come first because distance and road both use them. The rider moves before the
 * road, so that hits are judged at their new place. On the title only the rider is updated, and
 * pace and step still serve whoever draws.
 */
export function stepRush(run: Run, dt: number): void {
  run.pace = paceOf(run);
  run.step = run.pace * dt;
  if (run.state === 'play') runOn(run, dt);
  else if (run.state === 'dead') run.deadFor += dt;
  moveRider(run, dt);
  if (run.state !== 'title') moveRoad(run, dt);
}
