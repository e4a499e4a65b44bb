// A level in play: aiming, the marble on its way, what falls into the baskets, boosters, and how the level ends.
import type { Random } from '../base/chance.ts';
import { canvasScale } from '../shared/paint/scale.ts';
import {
  BOMB,
  type Cell,
  dropLoose,
  frontRow,
  type Grid,
  groupOf,
  land,
  marbleAt,
  marbles,
  type Path,
  pierce,
  pointOf,
  RAINBOW,
  type Removed,
  ROCKET,
  restOf,
  roll,
  STEP,
  STONE,
  touched,
  trace,
  WIDE,
} from './grid.ts';
import { basketAt, GAP, type Lane, look, onLane, onScreen } from './lane.ts';
import { anyColour, buildLevel, COLOURS } from './levels.ts';
import { type Kept, save } from './saved.ts';

/** Units a second; radians. */
const SPEED = 30;
/**
 * Angle 0 points straight up the lane. At 75 degrees the upward part of the direction is still cos
 * 75° = 0.26, so the widest shot keeps climbing instead of rolling from wall to wall.
 */
const WIDEST = (75 * Math.PI) / 180;
const TURN = (1.2 * Math.PI) / 180;
/**
 * Tested after a step's marbles are counted, so a last step that takes several can pass it. The
 * rocket's tip quotes the same number.
 */
const MOST_PIERCED = 16;
export const BASKET_HOLDS = 30;
/** Seconds. */
export const [POP_S, STAR_S] = [0.16, 0.9] as const;
const PRAISE = ['Great!', 'Super!', 'Amazing!', 'Fantastic!', 'Shabash!'] as const;
const GOLD = '#ffd23f';

/**
 * The place in this list is the booster's identity: `round.armed`, the saved stock in
 * `kept.boosters` and the turn of the basket gifts all use it. Reordering would hand a player's
 * saved stock to other boosters.
 */
export const BOOSTERS = [
  { name: 'Rainbow', tip: 'Matches any colour', kind: RAINBOW },
  { name: 'Bomb', tip: 'Blasts everything around it', kind: BOMB },
  { name: 'Paint', tip: 'Turns your marble the colour you aim at', kind: undefined },
  { name: 'Rocket', tip: 'Flies straight through up to 16 marbles', kind: ROCKET },
] as const;
/**
 * Place of Paint in BOOSTERS, the one entry without a kind, because it is used at once and not
 * shot. It has to move with that entry.
 */
const PAINT = 2;

/**
 * Position in lane units; `onScreen` converts it at each use, so these marbles stay put in the
 * lane while the view glides.
 */
interface Moving {
  x: number;
  y: number;
  kind: number;
  star: boolean;
  /** Below 0 it is still to come. */
  age: number;
}
/**
 * Unlike Moving, both ends are screen points. `basket` is settled at take-off, so a marble still
 * counts for the basket it set out for even if another one is being filled by then.
 */
interface Flight {
  from: { x: number; y: number };
  to: { x: number; y: number };
  kind: number;
  age: number;
  lasts: number;
  basket: number;
}

export interface Round {
  number: number;
  name: string;
  grid: Grid;
  colours: readonly number[];
  stars: number;
  /**
   * Counted when a star's marble leaves the grid, not when its flight ends, so a win does not wait
   * for the animation.
   */
  freed: number;
  shots: number;
  /** What the ring of shots is full with. */
  fullShots: number;
  score: number;
  /** Ready, and the next one. */
  queue: [number, number];
  angle: number;
  /** A booster's index, or −1. */
  armed: number;
  /**
   * Absent while nothing is on its way; its presence blocks firing, swapping and arming. `vx` and
   * `vy` hold a direction of length 1, and the speed comes from `fly`.
   */
  flying?: {
    x: number;
    y: number;
    vx: number;
    vy: number;
    kind: number;
    pierced: number;
    trail: { x: number; y: number }[];
  };
  pops: Moving[];
  rolling: (Moving & { vx: number; vy: number })[];
  flights: Flight[];
  starFlights: { from: { x: number; y: number }; age: number }[];
  baskets: { count: number; glow: number }[];
  /** From 1 to 0 after a swap. */
  swapped: number;
  hasExtra: boolean;
  /** The outcome is decided and comes in so many seconds. */
  outcome?: { won: boolean; left: number };
}

interface RoundOptions {
  random: Random;
  kept: Kept;
  lane(): Lane;
  ended(won: boolean): void;
}

export type RoundPlay = ReturnType<typeof openRound>;

export const colourOf = (kind: number): string => COLOURS[kind] ?? '#ffffff';

export function openRound({ random, kept, lane, ended }: RoundOptions) {
  // Filled by `begin` and refilled in place for later levels, so a reference to it stays good for
  // as long as the play does.
  const round = {} as Round;
  // Shots in a row that popped something. A landing without a pop sets it back to 0; a rocket
  // leaves it as it was.
  let combo = 0;
  /** The basket that fills now. */
  let filling = 0;
  let aim: { key: string; path: Path; cell: Cell | undefined } | undefined;
  // Stands in the preview's key for the contents of the grid. `begin` and `resolve` raise it; a
  // new way of changing the grid must do so too, or the preview keeps showing an old path.
  let version = 0;
  let isOver = false;

  const newColour = () => anyColour(round.grid, round.colours[0]!, random);
  const start = () => ({ x: WIDE / 2, y: lane().depth });
  // The depth that keeps the player GAP below the foremost row. An empty grid has no front row and
  // gives GAP alone.
  const home = () => {
    const front = frontRow(round.grid);
    return GAP + (front < 0 ? 0 : pointOf({ row: front, column: 0 }).y);
  };
  const float = (words: string, x: number, y: number, color: string, size: number, more = {}) =>
    Kit.float(words, x, y, { color, size: size * canvasScale(), ...more });

  function begin(): void {
    const { grid, name, colours, stars, shots } = buildLevel(kept.level);
    // Assigning the new values below would not remove these optional fields, and a leftover
    // outcome would stop `fire` from shooting in the new level.
    for (const key of ['flying', 'outcome'] as const) delete round[key];
    Object.assign(round, {
      number: kept.level,
      name,
      grid,
      colours,
      stars,
      freed: 0,
      shots,
      fullShots: shots,
    });
    Object.assign(round, {
      score: 0,
      angle: 0,
      armed: -1,
      pops: [],
      rolling: [],
      flights: [],
      starFlights: [],
    });
    Object.assign(round, { swapped: 0, hasExtra: false });
    // The baskets are emptied, but `filling` is kept, so the new level goes on with the basket
    // whose turn it was.
    round.baskets = [0, 1, 2].map(() => ({ count: 0, glow: 0 }));
    // Has to follow the assignments above, since `newColour` reads the grid and the colours from
    // `round`.
    round.queue = [newColour(), newColour()];
    combo = 0;
    isOver = false;
    version += 1;
    look(lane(), home());
  }

  // ---- Aiming ----

  function preview(): { path: Path; cell: Cell | undefined } {
    const isRocket = BOOSTERS[round.armed]?.kind === ROCKET;
    // The rounding lets tiny differences share one trace: depths 12.3456 and 12.3458 both read
    // 12.346. Lane depth belongs in the key because the start of the path moves with it.
    const key = `${round.angle.toFixed(4)} ${version} ${isRocket} ${lane().depth.toFixed(3)}`;
    if (aim?.key !== key) {
      const path = trace(round.grid, start(), round.angle, isRocket);
      aim = { key, path, cell: isRocket ? undefined : restOf(round.grid, path.points.at(-1)!) };
    }
    return aim;
  }

  /** The angle that pops most, for whoever plays from outside; chance decides between equals. */
  function bestAim(): number {
    const kind = round.queue[0];
    let [best, most] = [0, 0];
    // 101 angles, up to about 72 degrees to either side and so within WIDEST. The odd limit 1.2501
    // makes up for rounding in the repeated sums, which might otherwise lose the last angle.
    for (let angle = -1.25; angle <= 1.2501; angle += 0.025) {
      const cell = restOf(round.grid, trace(round.grid, start(), angle, false).points.at(-1)!);
      if (!cell) continue;
      const row = round.grid[cell.row]!;
      const before = row[cell.column] ?? null;
      // The marble is put into the real grid for the count and taken out straight after, so
      // nothing may leave the loop between these two steps.
      row[cell.column] = { kind, star: false };
      const { length } = groupOf(round.grid, cell, (marble) => marble.kind === kind);
      row[cell.column] = before;
      // A group of 3 scores 30 and a group of 2 scores 2, so a shot that pops beats one that does
      // not. The random part stays below 1 and settles ties without overturning a bigger group.
      const score = (length >= 3 ? 10 : 1) * length + random();
      if (score > most) [best, most] = [angle, score];
    }
    return best;
  }

  const readyKind = (): number => BOOSTERS[round.armed]?.kind ?? round.queue[0];

  function fire(): void {
    if (round.flying || round.shots <= 0 || round.outcome) return;
    const kind = readyKind();
    // A booster costs one from the stock and leaves both the queue and the shots alone. `kind` was
    // read above because disarming changes what `readyKind` answers.
    if (round.armed >= 0) {
      kept.boosters[round.armed]! -= 1;
      save(kept);
      round.armed = -1;
    } else {
      round.queue = [round.queue[1], newColour()];
      round.shots -= 1;
    }
    const { angle } = round;
    round.flying = { ...start(), vx: Math.sin(angle), vy: -Math.cos(angle), kind, pierced: 0, trail: [] };
    Kit.sfx.pick();
  }

  // ---- What leaves the lane ----

  function toBasket(from: { x: number; y: number }, kind: number, star: boolean): void {
    const { x, y } = basketAt(lane(), filling);
    const to = { x: x + (random() - 0.5) * 0.4 * lane().basket, y };
    round.flights.push({ from, to, kind, age: 0, lasts: 0.55 + 0.25 * random(), basket: filling });
    if (star) round.starFlights.push({ from, age: 0 });
  }

  // The 30th marble sets the count back to 0 and earns a booster. Gifts go round by `rewards`,
  // which is saved: 5 gifts so far make 5 % 4 = 1, a Bomb, and the turn carries on after a
  // restart.
  function intoBasket(index: number): void {
    const basket = round.baskets[index]!;
    basket.count += 1;
    if (basket.count < BASKET_HOLDS) return;
    Object.assign(basket, { count: 0, glow: 1 });
    const gift = kept.rewards % BOOSTERS.length;
    kept.rewards += 1;
    kept.boosters[gift]! += 1;
    save(kept);
    // Late marbles can fill an earlier basket again after the turn has moved on. Without this test
    // they would make the turn skip a basket.
    if (index === filling) filling = (filling + 1) % round.baskets.length;
    // Where the win card lies, nothing may fly over its buttons.
    if (isOver) return;
    const { x, y } = basketAt(lane(), index);
    const { basket: w } = lane();
    float(`+1 ${BOOSTERS[gift]!.name}`, x, y - w, '#7fffd4', 30, { life: 1.4 });
    Kit.burst(x, y - 0.3 * w, GOLD, 24);
    Kit.sfx.chime();
  }

  // The marbles are already off the grid; this turns them into moving ones and counts them. Three
  // popped and four dropped give 30 + 80 = 110 points. A delay becomes a negative age, so they set
  // off one after another.
  function leave({ popped, dropped }: { popped: readonly Removed[]; dropped: readonly Removed[] }): void {
    for (const { marble, delay, ...cell } of popped) {
      round.pops.push({ ...pointOf(cell), kind: marble.kind, star: marble.star, age: -delay });
    }
    for (const { marble, delay, ...cell } of dropped) {
      const [vx, vy] = [1.2 * (random() - 0.5), 2 + 2 * random()];
      round.rolling.push({ ...pointOf(cell), vx, vy, kind: marble.kind, star: marble.star, age: -delay });
    }
    round.score += 10 * popped.length + 20 * dropped.length;
    round.freed += [...popped, ...dropped].filter(({ marble }) => marble.star).length;
  }

  // ---- After a shot ----

  /** What is queued must still be on the lane. */
  function resolve(): void {
    version += 1;
    const left = new Set([...marbles(round.grid)].map(({ marble }) => marble.kind));
    round.queue = round.queue.map((kind) => (left.has(kind) ? kind : newColour())) as Round['queue'];
    // The win is tested first, so a last shot that frees the final star wins although no shots are
    // left.
    if (round.freed >= round.stars || frontRow(round.grid) < 0) round.outcome = { won: true, left: 1.1 };
    else if (round.shots <= 0) round.outcome = { won: false, left: 1.2 };
  }

  function landed(cell: Cell, kind: number): void {
    const at = onScreen(lane(), pointOf(cell));
    // `fire` has already moved the queue on, so `queue[0]` is the marble to be shot next, not the
    // one landing.
    const landing = land(round.grid, cell, kind, round.queue[0]);
    leave(landing);
    const { W, H } = lane();
    const { count, dropped } = landing;
    const all = count + dropped.length;
    if (kind === BOMB) {
      Kit.shake(16, 0.4);
      Kit.burst(at.x, at.y, '#ffb21f', 40, 1.6);
    }
    if (kind === BOMB || !count) Kit.sfx.drop();
    combo = count ? combo + 1 : 0;
    if (count) {
      Kit.sfx.clear(Math.min(4, Math.floor(all / 6)), combo - 1);
      // `all` of 12 to 17 gives the first word, 18 to 35 the second, and 72 or more the last.
      // Below 12 the word is picked but not shown.
      const praise = PRAISE[Math.min(4, Math.floor(all / 18))]!;
      if (all >= 12) float(praise, W / 2, 0.38 * H, GOLD, 56, { life: 1.2, big: true });
      if (dropped.length) float(`+${20 * dropped.length}`, at.x, at.y - 30, '#7fffd4', 30);
    }
    resolve();
  }

  function fly(dt: number): void {
    const { flying } = round;
    if (!flying) return;
    // The way of one frame is cut into pieces of at most STEP, so that a slow frame cannot carry
    // the marble past another without touching it. The tiny limit drops what rounding leaves over.
    for (let left = SPEED * dt; left > 1e-9 && round.flying; left -= STEP) {
      if (roll(flying, Math.min(STEP, left))) Kit.sfx.move();
      if (flying.kind === ROCKET) drill(flying);
      else if (flying.y <= 0.5 || touched(round.grid, flying)) {
        delete round.flying;
        // With no free cell to rest in, the marble is lost, yet `resolve` must still run to decide
        // whether that was the last shot.
        const cell = restOf(round.grid, flying);
        if (cell) landed(cell, flying.kind);
        else resolve();
      }
    }
    if (round.flying) flying.trail = [...flying.trail.slice(-7), { x: flying.x, y: flying.y }];
  }

  // Loose marbles are dropped when the rocket ends, not on the way, so those left hanging can
  // still be pierced. It ends at the top or once its count is full, and `resolve` runs that once.
  function drill(flying: NonNullable<Round['flying']>): void {
    const popped = pierce(round.grid, flying);
    flying.pierced += popped.length;
    leave({ popped, dropped: [] });
    if (flying.y > 0.5 && flying.pierced < MOST_PIERCED) return;
    const { x, y } = onScreen(lane(), flying);
    Kit.burst(x, y, '#ff6a3d', 30, 1.3);
    Kit.shake(10, 0.3);
    delete round.flying;
    leave({ popped: [], dropped: dropLoose(round.grid) });
    Kit.sfx.clear(3, 1);
    resolve();
  }

  // ---- Movement ----

  function runPops(dt: number): void {
    for (const pop of round.pops) {
      const before = pop.age;
      pop.age += dt;
      const at = onScreen(lane(), pop);
      // True in the one frame where the age passes 0, so each marble bursts once.
      if (before <= 0 && pop.age > 0)
        Kit.burst(at.x, at.y, pop.kind < 0 ? '#bbbbbb' : colourOf(pop.kind), 6, 0.6 * at.scale + 0.3);
      if (pop.age <= POP_S) continue;
      toBasket({ x: at.x, y: at.y }, pop.kind, pop.star);
      if (pop.star) Kit.sfx.chime();
    }
    round.pops = round.pops.filter(({ age }) => age <= POP_S);
  }

  function runRolling(dt: number): void {
    const end = lane().depth - 2.2;
    for (const ball of round.rolling) {
      ball.age += dt;
      if (ball.age < 0) continue;
      ball.vy += 14 * dt;
      ball.y += ball.vy * dt;
      ball.x = Kit.clamp(ball.x + ball.vx * dt, 0.5, WIDE - 0.5);
      if (ball.y <= end) continue;
      const { x, y } = onScreen(lane(), ball);
      toBasket({ x, y }, ball.kind, ball.star);
    }
    // Keeps exactly those that the loop did not send to a basket. If the two tests differed, a
    // marble could be sent twice or vanish uncounted.
    round.rolling = round.rolling.filter(({ age, y }) => age < 0 || y <= end);
  }

  function runFlights(dt: number): void {
    for (const flight of [...round.flights, ...round.starFlights]) flight.age += dt;
    const arrived = round.flights.filter(({ age, lasts }) => age >= lasts);
    round.flights = round.flights.filter(({ age, lasts }) => age < lasts);
    round.starFlights = round.starFlights.filter(({ age }) => age < STAR_S);
    for (const { basket } of arrived) {
      intoBasket(basket);
      if (random() < 0.3) Kit.sfx.move();
    }
  }

  begin();

  return {
    round,
    begin,
    preview,
    bestAim,
    readyKind,
    fire,
    turn(way: -1 | 1, isHeld: boolean): void {
      round.angle = Kit.clamp(round.angle + way * TURN * (isHeld ? 2 : 1), -WIDEST, WIDEST);
    },
    /** At a point of the screen; what lies beside the player is no aim. */
    aimAt(p: { x: number; y: number }): void {
      const { base, shooter, depth } = lane();
      if (p.y > base - 0.5 * shooter.r) return;
      const { x, y } = onLane(lane(), p);
      // Measured from straight up, hence the sideways part first: a point 3 to the right and 3
      // ahead gives 45 degrees.
      round.angle = Kit.clamp(Math.atan2(x - WIDE / 2, depth - y), -WIDEST, WIDEST);
    },
    swap(): void {
      if (round.flying || round.armed >= 0) return;
      round.queue = [round.queue[1], round.queue[0]];
      round.swapped = 1;
      Kit.sfx.move();
    },
    /** Arms a booster, or puts it back; paint is used at once. */
    arm(index: number): void {
      if (round.flying) return;
      const { cx, base, shooter } = lane();
      const refuse = (words: string, colour = '#ffffff') => {
        Kit.sfx.nope();
        float(words, cx, base - 3 * shooter.r, colour, 26);
      };
      if (round.armed === index) {
        round.armed = -1;
        Kit.sfx.move();
      } else if (!kept.boosters[index]) refuse(`No ${BOOSTERS[index]!.name} left`, GOLD);
      else if (index !== PAINT) {
        round.armed = index;
        Kit.sfx.pick();
      } else {
        const { touches } = trace(round.grid, start(), round.angle, false);
        // `touches` is missing when the path meets no marble. The result is compared with
        // undefined because kind 0 is a colour too.
        const kind = touches && marbleAt(round.grid, touches)!.kind;
        if (kind === undefined) refuse('Aim at a marble first');
        else if (kind === STONE) refuse('Aim at a coloured marble');
        else {
          round.queue[0] = kind;
          kept.boosters[index]! -= 1;
          save(kept);
          const at = onScreen(lane(), start());
          Kit.burst(at.x, at.y, colourOf(kind), 18);
          Kit.sfx.chime();
        }
      }
    },
    /** Once in a level, for who has run out. */
    addShots(count: number): void {
      round.hasExtra = true;
      round.shots += count;
      round.fullShots = Math.max(round.fullShots, round.shots);
      delete round.outcome;
      isOver = false;
    },
    /** `isOn`: neither won nor lost yet. */
    update(dt: number, isOn: boolean): void {
      round.swapped = Math.max(0, round.swapped - 4 * dt);
      for (const basket of round.baskets) basket.glow = Math.max(0, basket.glow - 1.5 * dt);
      const target = home();
      const { depth } = lane();
      const rest = target - depth;
      // Covers about 95% of the way in a second, whatever the frame rate. The jump at the end
      // stops an endless approach, which would keep changing the preview's key.
      look(lane(), Math.abs(rest) < 0.002 ? target : depth + rest * (1 - Math.exp(-3 * dt)));
      fly(dt);
      runPops(dt);
      runRolling(dt);
      runFlights(dt);
      // Marbles go on moving above even when `isOn` is false; just the countdown to the outcome
      // stands still.
      if (!round.outcome || !isOn) return;
      round.outcome.left -= dt;
      if (round.outcome.left > 0) return;
      const { won } = round.outcome;
      // It stays decided, so that nothing is shot under the card.
      round.outcome.left = Number.POSITIVE_INFINITY;
      // Set before the call, since `ended` may lead to `begin` or `addShots`, which clear it; set
      // afterwards, it would mute the baskets in the level that follows.
      isOver = true;
      ended(won);
    },
  };
}
