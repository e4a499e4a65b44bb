// Vivevav Ovaz: a night's drive through the traffic. Joins the run, its road, the keys and the screens.
import { after, now, wallNow } from '../base/clock.ts';
import { fetchSigns } from '../shared/paint/texts.ts';
import { heldKeys } from '../shared/screens/held.ts';
import { type Screen, type ScreenKey, startScreens } from '../shared/screens/screens.ts';
import { openReached } from '../shared/seats/wins.ts';
import { effects } from './effects.ts';
import { boostBtn, drawHud } from './hud.ts';
import { drawCountdown, drawGo, drawMenu, drawOver, drawPause } from './panels.ts';
import { begin, type Run, resetRun, settle, steer, step, tryBoost, type World } from './rules.ts';
import { clearSmoke, drawWorld, layout, stepSmoke } from './world.ts';

const ID = 'vivevavovaz';
/** Seconds after a crash. */
const [RESULTS, AGAIN] = [1.5, 2.2] as const;
/** A held key changes lanes again so long after the first time, and after each further one. */
const [FIRST, NEXT] = [0.32, 0.18] as const;

const best = openReached(ID, 'best');
const { random } = Math;
/**
 * start() puts a new object here, so the functions below read the variable afresh each time and
 * must not keep the old run.
 */
let run: Run = resetRun('demo', random);
let isNewBest = false;
let crashedAt = 0;

const drivesItself = () => window.location.hash === '#auto';

const world: World = {
  random,
  on: {
    ...effects,
    // It stands after the spread and so replaces the plain effect, which it calls itself.
    // `crashedAt` is set here because the crash screen and the results both count their time from
    // it.
    crash() {
      effects.crash(run);
      crashedAt = now();
      after(0.8, Kit.sfx.over);
      // An equal score sets no record.
      if (run.score > best.count) {
        isNewBest = true;
        best.set(run.score);
      }
    },
  },
};

function start(): void {
  // The old run's `bgX` is handed on, so the background goes on from where it was.
  run = resetRun('ready', random, run.bgX);
  isNewBest = false;
  clearSmoke();
  effects.start();
  screens.show('ready');
}

function pause(): void {
  effects.pause();
  screens.show('paused');
}

function resume(): void {
  // A pause during the countdown leaves the phase at 'ready'. begin() then starts the drive at
  // once, without the rest of the count.
  if (run.phase === 'ready') begin(run);
  effects.resume();
  screens.show('play');
}

function boost(): void {
  // The answer is the name of an effect, 'boost' or 'refused', or undefined while a boost is
  // already running, and then nothing is heard.
  const done = tryBoost(run);
  if (done) effects[done]();
}

/** When a held key may change lanes again, on the clock on the wall. */
const again = { left: 0, right: 0 };

/**
 * The next time is set before the screen is checked, so a key pressed elsewhere also starts its
 * wait. A press at 10.00 allows the next change at 10.32, and then at 10.50.
 */
function turn(way: 'left' | 'right', wait: number): void {
  again[way] = wallNow() + wait;
  if (screens.shown !== 'ready' && screens.shown !== 'play') return;
  effects[steer(run, way === 'left' ? -1 : 1) ? 'lane' : 'edge']();
}

/** Some remotes repeat a held key as new presses, and some never tell that it was let go. */
function hold(key: ScreenKey): boolean {
  if (key !== 'left' && key !== 'right') return false;
  // Right after a real press the time set by turn() is still ahead, so the same press does not
  // change lanes twice. The steering keys count as dealt with even while waiting.
  if (wallNow() >= again[key]) turn(key, NEXT);
  return true;
}

heldKeys({
  pressed(key) {
    if (key === 'left' || key === 'right') turn(key, FIRST);
  },
});

/**
 * Shared by the screens on which the road moves. The address is read each frame, so the car's own
 * driving can be switched while the page is open.
 */
function drive(dt: number): void {
  settle(run, dt);
  world.auto = drivesItself();
  step(run, dt, world);
  stepSmoke(run, dt);
}

/** What a finger does beside the boost button. */
const tapSide = (x: number) => turn(x < Kit.W / 2 ? 'left' : 'right', 0);

const driving: Omit<Screen, 'key' | 'down'> = {
  update: drive,
  draw: (c, t) => drawHud(c, run, best.count, t),
};
const standing = { ...driving, update: (dt: number) => settle(run, dt) };

const menu: Screen = {
  update: drive,
  draw() {},
  drawOver: (c, t) => drawMenu(c, best.count, now(), t),
  key(key, repeat) {
    if (key === 'ok' && !repeat) start();
  },
  down: start,
};

const ready: Screen = {
  ...driving,
  update(dt) {
    drive(dt);
    if (run.phase === 'play') screens.show('play');
  },
  drawOver: (c) => drawCountdown(c, run),
  key(key, repeat) {
    // hold() has to come before the check for repeats, because a held steering key lives by them.
    // The other keys need a fresh press.
    if (hold(key) || repeat) return;
    if (key === 'down') pause();
    if (key === 'restart') start();
  },
  down(p) {
    // During the countdown a touch on the boost button does nothing, so it does not steer by
    // mistake.
    if (Kit.hit([boostBtn()], p) < 0) tapSide(p.x);
  },
  hidden: pause,
};

const play: Screen = {
  ...ready,
  update(dt) {
    drive(dt);
    // Leaves at once after a crash, so no boost or record message follows from the same frame.
    if (run.phase === 'crash') {
      screens.show('crash');
      return;
    }
    if (drivesItself() && run.meter >= 1) boost();
    // The message comes once for each run, and not when there is no earlier record. Rounding
    // matches the display: with a best of 40 a score of 40.4 is not yet new, and 40.5 is.
    if (isNewBest || !best.count || Math.round(run.score) <= best.count) return;
    isNewBest = true;
    effects.newBest();
  },
  drawOver: (c) => drawGo(c, run),
  key(key, repeat) {
    if (!repeat && (key === 'ok' || key === 'up')) boost();
    else ready.key(key, repeat);
  },
  down(p) {
    if (Kit.hit([boostBtn()], p) < 0) tapSide(p.x);
    else boost();
  },
};

const paused: Screen = {
  ...standing,
  drawOver: drawPause,
  key(key, repeat) {
    // Steering keys do not end the pause, since a thumb may still be on them.
    if (key !== 'left' && key !== 'right' && !repeat) resume();
  },
  down: resume,
};

const crash: Screen = {
  ...driving,
  update(dt) {
    // The rules go on after the crash until the results come up, so the car and the traffic do not
    // freeze at the moment of impact.
    drive(dt);
    if (now() - crashedAt > RESULTS) screens.show('over');
  },
  key() {},
  down() {},
};

const isReady = () => now() - crashedAt > AGAIN;

const over: Screen = {
  ...standing,
  update(dt) {
    settle(run, dt);
    stepSmoke(run, dt);
  },
  drawOver(c, t) {
    // The results come up RESULTS seconds after the crash, so their age starts near 0 and their
    // opening movement is seen whole.
    const age = now() - crashedAt - RESULTS;
    drawOver(c, run, { best: best.count, isNewBest, age, isReady: isReady() }, t);
  },
  key(key, repeat) {
    if (key === 'ok' && !repeat && isReady()) start();
  },
  down() {
    if (isReady()) start();
  },
};

fetchSigns('🪙🛣️💥🎉👑⚡');
Kit.onResize(layout);
/**
 * Functions above use `screens` before this line, which works because they run only once a screen
 * or a key calls them. None of them may be called while the file is still loading.
 */
const screens = startScreens(
  { menu, ready, play, paused, crash, over },
  'menu',
  (c, t) => drawWorld(c, run, screens.shown === 'over', t),
  () => ({ x: Kit.W - 34, y: 32 }),
);
if (best.count > 0) Kit.record(ID, best.count);
