/*
 * Plays the rules frame by frame, with seeded chance and without a scene or a real clock. A helper
 * builds a run, collects what it tells and steps it at 60 frames a second, calling a hook before
 * each step through which a test can act. Single rules are tried on a road of a few placed items,
 * while a simple automatic player rides the generated one. The last test leaves the run aside and
 * measures many generated rows against the expected averages.
 */
import { describe, expect, it } from 'vitest';
import { chanceOf } from '../base/chance.ts';
import { type Item, LANES, type Obstacle, spawnRow } from './road.ts';
import { type Action, act, type Happening, type Run, resetRush, stepRush } from './rules.ts';

/** A run with what it tells; its road is as it comes, or only what a test puts there. */
function play(changes: Partial<Run> = {}, ...items: Item[]) {
  const told: Happening['what'][] = [];
  const run = resetRush(chanceOf('test'), ({ what }) => void told.push(what), 'play');
  // Rows are added only while nextRow is above -170, so a place this far off keeps the road to the
  // given items.
  if (items.length) Object.assign(run, { items, nextRow: -1e9 });
  Object.assign(run, changes);
  return {
    run,
    told,
    go(seconds: number, each = (): unknown => undefined) {
      // Stops early once the run is dead; what comes after a crash has to be stepped by hand.
      for (let frame = 0; frame < seconds * 60 && run.state === 'play'; frame += 1) {
        each();
        stepRush(run, 1 / 60);
      }
    },
  };
}

const obstacle = (kind: Obstacle, z = -17, lane = 1): Item => ({
  ...{ type: 'obs', kind, lane, x: LANES[lane]!, y: 0, z, passed: false },
});
const coin = (lane: number, z: number, y = 1): Item => ({ type: 'coin', lane, x: LANES[lane]!, y, z });

/** Looks at the next row as a player does: to a free lane if there is one beside, else over it or under it. */
function drive(run: Run): void {
  // The nearest row that still matters. A wall can be hit until its z is 2, so a row counts until
  // 2.1, and the player does not swerve into a wall that is half past.
  let row = Number.NEGATIVE_INFINITY;
  for (const { type, z } of run.items) if (type === 'obs' && z < 2.1) row = Math.max(row, z);
  const inLane = (lane: number) =>
    run.items.find((item) => item.type === 'obs' && item.z === row && item.lane === lane) as
      | Extract<Item, { type: 'obs' }>
      | undefined;
  // A lane's distance plus what stands in it. A free lane beside costs 1 and beats staying behind
  // a barrier at 1.5, but one two lanes away costs 2, so the barrier is jumped.
  const cost = (lane: number) => {
    const kind = inLane(lane)?.kind;
    return Math.abs(lane - run.lane) + (kind === 'wall' ? 9 : kind ? 1.5 : 0);
  };
  // Starts from the present lane and moves only for a lower cost, so a tie does not make the
  // player swing to and fro.
  const best = [0, 1, 2].reduce((best, lane) => (cost(lane) < cost(best) ? lane : best), run.lane);
  if (best !== run.lane) act(run, best < run.lane ? 'left' : 'right');
  const here = inLane(run.lane);
  // Jumps and slides wait until the row is 0.2 s away: 3.4 m at speed 17, 9.2 m at 46.
  if (!here || row < -0.2 * run.speed) return;
  if (here.kind === 'barrier') act(run, 'up');
  else if (here.kind === 'beam' && run.slide < 0.1) act(run, 'down');
}

describe('a run', () => {
  it('can be ridden by whoever looks at the next row: a minute without a hit, and on through all districts', () => {
    const minutes = Array.from({ length: 10 }, (_, seed) => {
      const { run, go } = play();
      Object.assign(
        run,
        resetRush(chanceOf(`ride ${seed}`), () => {}, 'play'),
      );
      go(60, () => drive(run));
      return run.state;
    });
    // At least eight of ten rides must last, as this player looks one row ahead and may be caught
    // by the row after it.
    expect(minutes.filter((state) => state === 'play').length).toBeGreaterThan(7);

    const { run, go } = play();
    go(120, () => {
      drive(run);
      // Renewed before every step, so each hit costs a shield and not the run, and the ride surely
      // reaches the far districts.
      run.powers.shield = 9;
    });
    // Top speed comes after (46 - 17) / 0.5 = 58 s and about 1830 m; the other 62 s at 46 bring it
    // to some 4680 m, which is district 4.
    expect([run.state, run.speed, run.district]).toEqual(['play', 46, 4]);
    expect(run.items.length).toBeLessThan(150);
    expect(run.coins).toBeGreaterThan(50);
  });

  it('ends at the first obstacle for whoever does nothing, and comes to rest', () => {
    const { run, told, go } = play();
    go(60);
    expect([run.state, told.at(-1), Number.isInteger(run.score)]).toEqual(['dead', 'crash', true]);
    const { coins, distance } = run;
    for (let frame = 0; frame < 60; frame += 1) stepRush(run, 1 / 60);
    expect([run.pace, run.coins, run.distance]).toEqual([0, coins, distance]);
  });

  it.each<[Obstacle, Action | undefined, string]>([
    ['barrier', 'up', 'passed'],
    ['barrier', 'down', 'crash'],
    ['beam', 'down', 'passed'],
    ['beam', 'up', 'crash'],
    ['wall', 'up', 'crash'],
    ['wall', 'down', 'crash'],
    ['wall', 'left', 'lane'],
    ['barrier', undefined, 'crash'],
  ])('%s, %s: %s', (kind, action, end) => {
    const { run, told, go } = play({}, obstacle(kind));
    go(1.2, () => {
      // A step is a little under 0.3 m here and the window is 0.3 m wide, so at least one frame
      // falls into it.
      if (action && run.items[0] && Math.abs(run.items[0].z + 5) < 0.15) act(run, action);
    });
    expect(told.at(-1)).toBe(end);
    // Only an obstacle that was jumped or slid under pays 25; going round the wall pays nothing
    // beyond the distance.
    expect(Math.floor(run.score)).toBe(Math.floor(run.distance + (end === 'passed' ? 25 : 0)));
  });

  it('a jump begins on the road only, a dive brings down and slides on', () => {
    // The far coin is never reached. It is there so that the run gets no rows of its own.
    const { run, told, go } = play({}, coin(0, -500));
    act(run, 'up');
    go(0.3);
    // In the air this must do nothing, which is why only one jump is told below.
    act(run, 'up');
    const { height } = run;
    act(run, 'down');
    go(0.15);
    expect([told, height > 1.8, run.height, run.slide > 0.4]).toEqual([['jump', 'slide'], true, 0, true]);
    act(run, 'left');
    // There is no lane left of 0, so this is neither done nor told: three happenings, not four.
    act(run, 'left');
    expect([run.lane, told.length]).toEqual([0, 3]);
  });

  it('a shield takes one hit and gives a second of grace, without points', () => {
    // The first wall takes the shield. The barrier 9 m behind it is met within the second of
    // grace, and the last wall long after it.
    const walls = [obstacle('wall', -5), obstacle('barrier', -14), obstacle('wall', -60)];
    const { run, told, go } = play({}, ...walls);
    run.powers.shield = 5;
    go(9);
    expect([told, run.state]).toEqual([['shield lost', 'crash'], 'dead']);
    expect(run.score).toBe(Math.floor(run.distance));
  });

  it('draws coins of every lane with the magnet, and pays double', () => {
    // Made anew for each run, because stepping moves the items themselves.
    const coins = () => [coin(0, -10), coin(1, -12), coin(2, -14)];
    const plain = play({}, ...coins());
    plain.go(2);
    // The coin in the rider's lane is taken after about 0.65 s and its row lasts 1.2 s, so the
    // combo is over by 2 s.
    expect([plain.run.coins, plain.run.combo]).toEqual([1, 0]);
    const rich = play({}, ...coins());
    Object.assign(rich.run.powers, { magnet: 9, double: 9 });
    rich.go(1.5);
    expect([rich.run.coins, Math.round(rich.run.score - 2 * rich.run.distance)]).toEqual([3, 60]);
  });

  it('tells of each kilometre, and a power-up of the same kind starts over', () => {
    const power: Item = { type: 'power', kind: 'magnet', lane: 1, x: 0, y: 1.2, z: -1 };
    // The first step of 0.28 m crosses 1000 m and also brings the power-up within reach. The
    // district is told first because distance is counted before the road moves.
    const { run, told, go } = play({ distance: 999.9, height: 2 }, power);
    run.powers.magnet = 4;
    go(0.1);
    expect([told, run.district, Math.round(run.powers.magnet)]).toEqual([['district', 'power'], 1, 9]);
  });
});

it.each([
  [0, 23, 0.25],
  [3000, 17, 0.7],
])('after %i m rows come every %i m, and leave a lane free', (distance, apart, withTwo) => {
  const chance = chanceOf('rows');
  const [rows, kinds] = [2000, { barrier: 0, beam: 0, wall: 0 }];
  let [z, two, powers] = [0, 0, 0];
  for (let row = 0; row < rows; row += 1) {
    const items: Item[] = [];
    z = spawnRow(items, z, distance, chance);
    const blocked = items.filter((item) => item.type === 'obs');
    for (const { kind } of blocked) kinds[kind] += 1;
    two += blocked.length - 1;
    powers += items.filter(({ type }) => type === 'power').length;
    expect(new Set(blocked.map(({ lane }) => lane)).size).toBe(blocked.length);
    expect([1, 2]).toContain(blocked.length);
  }
  const all = kinds.barrier + kinds.beam + kinds.wall;
  // The gap is 20 to 26 m at the start and 14 to 20 m at the hardest, hence 23 and 17 on average.
  // One digit in closeTo allows 0.05, none allows 0.5. Power-ups are not placed at distance 0.
  expect([-z / rows, two / rows, kinds.barrier / all, powers / rows]).toEqual([
    expect.closeTo(apart, 0),
    expect.closeTo(withTwo, 1),
    expect.closeTo(0.4, 1),
    distance ? expect.closeTo(0.12, 1) : 0,
  ]);
});
