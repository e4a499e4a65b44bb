/*
 * Checks the rules of the climb with no screen or sound: how the shaft is built, how Dez moves,
 * what carries or hurts, how the floor rises and how the worlds change. The helper open sets up a
 * climb in a chosen state among chosen pieces; run then steps it frame by frame, moving the view
 * along as the game does, and told collects what the rules report, in order. A test sets its
 * state, kicks if need be, runs, and compares climb and told. The tests of the shaft itself call
 * generateTo directly and need no climb.
 */
import { describe, expect, it } from 'vitest';
import { generateTo, type Ledge, type Piece, type Shaft } from './chunks.ts';
import { type Climb, continueClimb, followDez, type Happening, kick, newClimb, stepClimb } from './rules.ts';
import { centreX, halfGap, wallX } from './shaft.ts';

/** A climb in a shaft where only these pieces stand, with what it tells. */
function open(changes: Partial<Climb> = {}, ...pieces: Partial<Piece>[]) {
  const climb = newClimb(1, false);
  // Pieces are live and shown unless a test says otherwise. An empty piece has no type and so
  // stands for nothing at all.
  const objects = pieces.map((piece) => ({ live: true, shown: true, ...piece }) as Piece);
  // A cursor this high makes the shaft count as built already, so that stepping adds no pieces of
  // its own. The changes come last and can override even this.
  Object.assign(climb, { objects, cursor: 10_000, ...changes });
  const told: Happening[] = [];
  const tell = (what: Happening) => void told.push(what);
  // Kept across calls of run, so that time goes on when a test runs in several stretches.
  let clock = 0;
  function run(seconds: number, until = () => false, fps = 60): void {
    // The condition is asked before each frame, so one that holds at the start runs none. A time
    // of 1/60 at 60 frames a second is exactly one step.
    for (let frame = 0; frame < seconds * fps && !until(); frame += 1) {
      clock += 1 / fps;
      stepClimb(climb, 1 / fps, clock, tell);
      followDez(climb, 1 / fps, false);
    }
  }
  return { climb, told, run, kick: () => kick(climb, tell) };
}

/**
 * Its top lies at y + h, here 20.21, and a timer of -1 means that it has not begun to crumble.
 */
const ledge = (more: Partial<Ledge>): Partial<Ledge> => ({
  ...{ t: 'ledge', side: -1, x: 0, y: 20, w: 0.75, h: 0.21, rock: false, crumble: false, timer: -1, fall: 0 },
  ...more,
});
/** In the middle of the shaft, far above the ground. */
const inAir = (y: number, more: Partial<Climb> = {}): Partial<Climb> => ({
  ...{ mode: 'air', x: 0, y, height: 3, view: y, floor: y - 15 },
  ...more,
});

describe('the shaft', () => {
  const shaftOf = (seed: number): Shaft => ({ seed, cursor: 0, objects: [] });

  it('is the same whether it is made at once or bit by bit', () => {
    const [atOnce, slowly] = [shaftOf(77), shaftOf(77)];
    generateTo(atOnce, 500);
    // Steps of 0.7 end at 499.8, so the call after the loop brings both shafts to the same limit.
    for (let limit = 0; limit <= 500; limit += 0.7) generateTo(slowly, limit);
    generateTo(slowly, 500);
    expect(slowly).toEqual(atOnce);
  });

  // Looks through 119 shafts, each built up to 460 metres, and keeps the lowest and highest place
  // of each kind. Spikes are judged by their lower end, and ledges and saws are split into their
  // sorts.
  it('brings each danger at its height', () => {
    const lowest: Record<string, number> = {};
    const highest: Record<string, number> = {};
    const note = (what: string, y: number) => {
      lowest[what] = Math.min(y, lowest[what] ?? y);
      highest[what] = Math.max(y, highest[what] ?? y);
    };
    for (let seed = 1; seed < 120; seed += 1) {
      const shaft = shaftOf(seed * 7919);
      generateTo(shaft, 460);
      for (const piece of shaft.objects) {
        if (piece.t === 'spikes') note('spikes', piece.y0);
        else if (piece.t === 'ledge')
          note(piece.rock ? 'rock' : piece.crumble ? 'crumbling' : 'ledge', piece.y);
        else note(piece.t === 'saw' && piece.amp ? 'moving saw' : piece.t, piece.y);
      }
    }
    // Chunks begin every 4.4 metres.
    expect(lowest.gem).toBeLessThan(4.4);
    // The lowest heights met over just these seeds, compared to about two decimals. A change in
    // how the shaft is drawn from its seed can move them even if no rule about heights has
    // changed.
    const first = {
      spikes: 9.4,
      rock: 19.2,
      saw: 10.8,
      ledge: 10.2,
      power: 24.2,
      crumbling: 27.8,
      bird: 33,
      'moving saw': 107.6,
    };
    // The name goes into both arrays, so that a failure tells which danger is meant.
    for (const [what, height] of Object.entries(first))
      expect([what, lowest[what]]).toEqual([what, expect.closeTo(height)]);
    // The shafts reach 460 metres, so this shows that power-ups stop coming well below their top.
    expect(highest.power).toBeLessThan(212.2);
  });
});

describe('Dez', () => {
  it('kicks off to the right, clings to the wall there and slides down to the ground', () => {
    const { climb, told, run, kick } = open();
    kick();
    run(1, () => climb.mode === 'wall');
    // Dez's middle stays 0.55 from the wall, so x is 3.4 - 0.55 = 2.85. On the ground the same
    // 0.55 is the height.
    expect([climb.side, climb.x, told]).toEqual([1, expect.closeTo(3.4 - 0.55), ['jump', 'stick']]);
    run(9);
    expect([climb.mode, climb.y]).toEqual(['ground', 0.55]);
  });

  // Both heights are taken where Dez meets the other wall. Holding must gain over 1.2 metres,
  // while four times the frames may change the height by less than 0.3.
  it('jumps higher while the button is held, by the same at any frame rate', () => {
    const reached = (held: boolean, fps: number) => {
      const { climb, run, kick } = open(inAir(5, { mode: 'wall', side: -1, x: wallX(-1, 5) + 0.55 }));
      climb.held = held;
      kick();
      run(1, () => climb.mode === 'wall', fps);
      return climb.y;
    };
    expect(reached(true, 60) - reached(false, 60)).toBeGreaterThan(1.2);
    expect(Math.abs(reached(true, 240) - reached(true, 60))).toBeLessThan(0.3);
  });

  it('turns back once in each jump', () => {
    const { climb, told, run, kick } = open();
    kick();
    run(0.1);
    kick();
    expect([climb.vx, climb.vy]).toEqual([-9.5, expect.any(Number)]);
    // The second turn in the same jump: speed stays and nothing more is told.
    kick();
    expect([climb.vx, told]).toEqual([-9.5, ['jump', 'turn']]);
  });

  it('flies a rocket up the middle, whatever stands there and whatever is pressed', () => {
    // Stands in the middle, ten metres above the rocket, so the flight must pass it.
    const saw = { t: 'saw', x: 0, y: 30, by: 30, amp: 0, spd: 1, ph: 0, r: 0.95 } as const;
    const { climb, told, run, kick } = open(
      inAir(20, { side: 1 }),
      { t: 'power', kind: 'rocket', x: 0, y: 20 },
      saw,
    );
    // Long enough to take the rocket, so that the kick after it comes during the flight. That kick
    // leaves no trace in told.
    run(0.1);
    kick();
    run(2);
    expect([climb.mode, climb.x, told]).toEqual([
      'rocket',
      expect.closeTo(centreX(climb.y), 0),
      [{ power: 'rocket' }],
    ]);
    run(1, () => climb.mode !== 'rocket');
    // The climb began with side 1, and the flight ends with a push to the left, away from that
    // side, and upward.
    expect([climb.mode, climb.vx, climb.vy]).toEqual(['air', -5.7, 6]);
    expect(climb.y - 20).toBeGreaterThan(32);
  });
});

describe('a ledge', () => {
  it('carries Dez, and a crumbling one breaks even if Dez has left', () => {
    const piece = ledge({ crumble: true });
    const { climb, told, run, kick } = open(inAir(22), piece);
    run(1, () => climb.mode === 'ledge');
    // The ledge's top is at 20.21 and Dez's middle 0.55 above it, so 20.76.
    expect([climb.y, told]).toEqual([expect.closeTo(20 + 0.21 + 0.55), ['land']]);
    // Dez leaves after 0.4 seconds. The ledge still holds at 0.65 and is broken at 0.85, so its
    // time runs on without him. It stays shown, to be seen falling.
    run(0.4);
    kick();
    expect(climb.vx).toBe(9.5);
    run(0.25);
    expect(climb.objects[0]?.live).toBe(true);
    run(0.2);
    expect(climb.objects[0]).toMatchObject({ live: false, shown: true });
  });

  it.each([
    ['from below it stops a jump', { y: 18.9, vy: 15 }, 'bump', { vx: 0 }],
    [
      'from beside it throws Dez back',
      { x: -1.5, y: 20, vx: 9.5, vy: 2 },
      undefined,
      { vx: expect.closeTo(-3.8) },
    ],
  ])('%s', (_, start, heard, after) => {
    const { climb, told, run } = open(inAir(20, start), ledge({}));
    // Hitting the side tells nothing, so the turned speed must end the run there; otherwise the
    // first report does.
    run(1, () => told.length > 0 || climb.vx < 0);
    expect([told[0], climb]).toEqual([heard, expect.objectContaining(after)]);
  });
});

describe('what hurts', () => {
  const spikes = { t: 'spikes', side: -1, y0: 19, y1: 22 } as const;
  const onWall = inAir(20, { mode: 'wall', side: -1 });
  const bird = { t: 'bird', x: 0, y: 20, spd: 0, ph: 0, r: 0.45 } as const;

  // Each case runs a single frame. Spikes reach Dez in the air at 1 metre from the wall and no
  // longer at 1.2, which pins the limit between them. In the last case the height of 300 fits
  // world 2, so that no change of world is reported beside the death.
  it.each([
    ['spikes on the wall that Dez holds', onWall, spikes, 'SPIKED!'],
    ['none on the other wall', { ...onWall, side: 1 }, spikes, undefined],
    ['spikes close to the wall, in the air', inAir(20, { x: wallX(-1, 20) + 1 }), spikes, 'SPIKED!'],
    ['none further in', inAir(20, { x: wallX(-1, 20) + 1.2 }), spikes, undefined],
    ['a bird', inAir(20, { x: centreX(20) }), bird, 'BONK!'],
    ['what has risen', inAir(20, { floor: 19.9 }), {}, 'WATER!'],
    ['in another world', inAir(20, { floor: 19.9, world: 2, height: 300 }), {}, 'LAVA!'],
  ] as const)('%s', (_, start, piece, cause) => {
    const { climb, told, run } = open(start as Partial<Climb>, piece);
    run(1 / 60);
    expect([told, climb.over]).toEqual(cause ? [[{ death: cause }], true] : [[], false]);
  });

  it('takes the shield first, and lets Dez ride on the floor for a moment', () => {
    const { climb, told, run } = open(inAir(20, { floor: 19.9, shield: true }));
    // The floor is already above Dez at the start, so without the grace he would be lost at once.
    // The run after it shows that the shield helps a single time.
    run(1.1);
    expect([told, climb.over, climb.y > climb.floor]).toEqual([['shield lost'], false, true]);
    run(3, () => climb.over);
    expect(told.at(-1)).toEqual({ death: 'WATER!' });
  });

  it('lets the ground catch a fall until the floor has reached it', () => {
    const falls = (floor: number) => {
      const { climb, run } = open({ ...inAir(2), view: 4, floor });
      run(1);
      return climb.over ? 'over' : climb.mode;
    };
    // The ground is at 0: with the floor a metre below it Dez lands, with the floor just above it
    // the fall ends the climb.
    expect([falls(-1), falls(0.1)]).toEqual(['ground', 'over']);
  });

  it('rises faster the higher Dez has been, but never before the climb has begun', () => {
    const rise = (height: number) => {
      const { climb, run } = open({ mode: 'ground', height });
      run(1);
      // The floor starts at -8, so this is how far it rose in one second.
      return climb.floor + 8;
    };
    // At a height of 3 the floor still waits; at 100 it rises 0.85 metres a second. At 312.5 it
    // reaches 1.7, and 900 gives no more.
    const rises = [3, 100, 312.5, 900].map(rise);
    expect(rises).toEqual([0, 0.85, 1.7, 1.7].map((speed) => expect.closeTo(speed, 2)));
  });
});

it('goes on once where it ended, with the dangers there cleared away', () => {
  // The two runs differ only in their lower ends, 32.8 and 33. Dez ended at 20, and the clearing
  // must take the first and leave the second.
  const near = { t: 'spikes', side: 1, y0: 32.8, y1: 34 } as const;
  const far = { ...near, y0: 33 };
  const { climb, run } = open(inAir(20, { floor: 19.9, gems: 3 }), near, far);
  run(1 / 60);
  continueClimb(climb);
  expect(climb.objects.map(({ live }) => live)).toEqual([false, true]);
  // The gems go back to 0 because the game has banked them when the climb ended.
  expect(climb).toMatchObject({ over: false, continued: true, mode: 'wall', side: -1, gems: 0 });
  expect(climb.y - climb.floor).toBeGreaterThanOrEqual(12);
  run(2.4);
  expect(climb.over).toBe(false);
});

it('passes through the worlds, and only the daily climb comes back to the first', () => {
  const passes = (daily: boolean) => {
    const { climb, told, run } = open({ daily });
    // Just below 120 nothing is told; from there a new world comes every 120 metres. At 480 the
    // daily climb returns to world 0, while the other stays in world 3 and tells nothing.
    for (const height of [119.9, 120, 240, 360, 480]) {
      climb.height = height;
      run(1 / 60);
    }
    return told.map((what) => (what as { world: number }).world);
  };
  expect([passes(false), passes(true)]).toEqual([
    [1, 2, 3],
    [1, 2, 3, 0],
  ]);
});

it('leaves behind what has sunk out of sight', () => {
  const { climb, run } = open();
  // Undoes the high cursor from open, so that this climb does build its shaft. Immunity keeps the
  // dangers on the way from ending it.
  climb.cursor = 0;
  climb.immune = true;
  for (let y = 0; y < 600; y += 3) {
    // Carries Dez up 3 metres a frame, faster than any jump, so that pieces are made above and
    // dropped below.
    Object.assign(climb, { mode: 'ground', y, view: y });
    run(1 / 60);
  }
  expect(climb.objects.length).toBeLessThan(260);
  // Even at 600 metres the walls must leave at least 2.5 metres on either side of the middle.
  expect(halfGap(600)).toBeGreaterThanOrEqual(2.5);
});
