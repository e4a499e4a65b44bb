// Reve Dover: eat every dot, dodge the ghosts. Joins the game, its maze, keys and pointer.
import type { Point } from '../kit/input.ts';
import { drawPaused } from '../shared/arcade/signs.ts';
import { type Outcome, openOutcome } from '../shared/screens/outcome.ts';
import { type Screen, startScreens } from '../shared/screens/screens.ts';
import { toWhole } from '../shared/screens/stored.ts';
import { openEffects } from './effects.ts';
import { clearFigures } from './figures.ts';
import { drawFireflies } from './garden/fireflies.ts';
import { openGarden } from './garden/garden.ts';
import { DIFFS } from './ghosts.ts';
import { type Layout, layOut } from './layout.ts';
import { drawMaze, isBlossom } from './look.ts';
import { openMatch } from './match.ts';
import { D } from './maze.ts';
import { drawMenu, hiddenBy, resultOf, skillRects } from './screens.ts';
import { drawHud } from './side.ts';
import { openTrail } from './trail.ts';

type Context = CanvasRenderingContext2D;

const ID = 'revedover';
/** Pixels that a finger moves to steer. */
const SWIPE = 24;
/** Seconds after the menu came up, the first garden is painted. */
const AHEAD_S = 0.7;
const { store } = Kit;

/**
 * `Object` turns null into an empty object and wraps a plain number or string, on which the `in`
 * below would throw.
 */
const kept = Object(store.get<unknown>(`${ID}.bests`, {}));
/** Before there were skills, one best was kept: it counts for Normal. */
const older = toWhole(store.get<unknown>(`${ID}.best`, 0));
/**
 * A stored entry wins over the fallback, even when it is 0, and a negative one becomes 0.
 */
const bestOf = (id: string, fallback: number) => Math.max(0, id in kept ? toWhole(kept[id]) : fallback);
const bests = {
  beginner: bestOf('beginner', 0),
  normal: bestOf('normal', older),
  hard: bestOf('hard', 0),
  pro: bestOf('pro', 0),
};
const topBest = () => Math.max(...Object.values(bests));

let layout: Layout;
const garden = openGarden();
const trail = openTrail();
let ending: Outcome | undefined;
let isPaused = false;
let swipe: (Point & { moved: boolean }) | undefined;
/** Seconds since the menu came up. */
let menuAge = 0;

/**
 * Passed as functions because `layout` changes with the window and `play` is declared further
 * down: reading `play` before that line has run would throw.
 */
const effects = openEffects(
  () => layout,
  () => play.match.demo,
  trail,
);
const play = openMatch({
  random: Math.random,
  effects,
  best: () => bests[play.diff().id],
  // The new best goes into `bests` first, since both the saved object and `topBest` are read from
  // there. The record is the highest of all skills, not the one just reached.
  keep(best) {
    bests[play.diff().id] = best;
    store.set(`${ID}.bests`, bests);
    Kit.record(ID, topBest());
  },
});
const { match } = play;

function start(): void {
  isPaused = false;
  swipe = undefined;
  ending = undefined;
  play.start();
  screens.show('play');
}

function choose(index: number): void {
  // Runs round at both ends: with four skills, −1 becomes 3 and 4 becomes 0.
  const at = (index + DIFFS.length) % DIFFS.length;
  play.pick(at);
  store.set(`${ID}.skill`, at);
  Kit.sfx.move();
}

function pause(): void {
  isPaused = true;
  Kit.sfx.move();
}
function resume(): void {
  isPaused = false;
  Kit.sfx.pick();
}

const menu: Screen = {
  enter() {
    menuAge = 0;
  },
  key(key, repeat) {
    // A held OK must not start a game, but held arrows go on through the skills.
    if (key === 'ok' && !repeat) start();
    else if (key === 'left' || key === 'up') choose(match.diffIx - 1);
    else if (key === 'right' || key === 'down') choose(match.diffIx + 1);
  },
  down(p) {
    // A tap on another skill picks it; a tap on the one already picked, or anywhere else, starts
    // the game.
    const skill = Kit.hit(skillRects(layout), p);
    if (skill >= 0 && skill !== match.diffIx) choose(skill);
    else start();
  },
  update(dt) {
    // So that OK begins at once.
    if (menuAge < AHEAD_S && menuAge + dt >= AHEAD_S) garden.prepare(1);
    // Added after the check above, so that the moment is crossed in a single frame: 0.69 + 0.02
    // passes 0.7, and the next frame already begins beyond it.
    menuAge += dt;
    play.show(dt);
    play.update(dt);
  },
  draw: (c, t) => drawMaze(c, layout, play, trail, t, hiddenBy(layout, menuAge)),
  drawOver: (c, t) => drawMenu(c, layout, play, menuAge, t),
};

function toMenu(): void {
  Kit.sfx.move();
  ending = undefined;
  play.toMenu();
  screens.show('menu');
}

const game: Screen = {
  key(key, repeat) {
    // A held arrow steers on, and does nothing else: it is often held when the game ends.
    if (repeat && (isPaused || ending || !(key in D))) return;
    if (ending) ending.key(key, repeat);
    else if (key === 'restart') start();
    else if (key === 'ok') {
      if (isPaused) resume();
      else if (match.state === 'play') pause();
    } else if (key !== 'undo') {
      // An arrow also ends a pause, and without the sound that `resume` makes.
      isPaused = false;
      play.steer(D[key]);
    }
  },
  down(p) {
    if (ending) ending.down(p);
    else swipe = { x: p.x, y: p.y, moved: false };
  },
  move({ x, y }) {
    if (!swipe) return;
    const [dx, dy] = [x - swipe.x, y - swipe.y];
    if (Math.hypot(dx, dy) < SWIPE) return;
    isPaused = false;
    // The longer side decides, and a tie counts as up or down. A move of 20 right and 15 up is 25
    // pixels long, enough to steer, and goes right.
    if (Math.abs(dx) > Math.abs(dy)) play.steer(dx > 0 ? D.right : D.left);
    else play.steer(dy > 0 ? D.down : D.up);
    // Measuring starts again from here, so one long drag can steer several times. `moved` keeps
    // the lifting of the finger from counting as a tap.
    swipe = { x, y, moved: true };
  },
  up() {
    // Without a `swipe` nothing happens: the finger that started the game from the menu went down
    // before this screen was shown, and lifting it must not pause.
    if (swipe && !swipe.moved && match.state === 'play') {
      if (isPaused) resume();
      else pause();
    }
    swipe = undefined;
  },
  hidden() {
    // A pause that is already on stays on, and outside of 'play' none begins.
    isPaused ||= match.state === 'play';
    play.flushBest();
  },
  update(dt) {
    // Goes on during a pause, while the game itself stands still.
    play.show(dt);
    if (!isPaused) play.update(dt);
    garden.step(dt);
    // The next hedges are painted while this maze is in blossom.
    if (match.state === 'clear') garden.prepare(match.level + 1);
    // The state stays 'over' from frame to frame, so `??=` opens the panel once and keeps it.
    // `start` and `toMenu` have to clear `ending`, or the next game over would show the old panel.
    if (match.state === 'over') ending ??= openOutcome({ ...resultOf(play), again: start, menu: toMenu });
  },
  draw(c: Context, t) {
    drawMaze(c, layout, play, trail, t);
    drawHud(c, layout, play, t);
  },
  drawOver(c, t) {
    if (isPaused) {
      const words = Kit.touchFirst()
        ? 'Tap or swipe to carry on'
        : 'OK or an arrow to carry on  ·  Back for games';
      drawPaused(c, 1.19 * layout.cs, '#9fe8ff', words);
    }
    if (!ending) return;
    ending.draw(c, t);
    if (match.newBest)
      drawFireflies(c, ending.age, 0.5 * Math.min(layout.W, 0.86 * layout.H), layout.cs / 48);
  },
};

Kit.onResize((W, H) => {
  // Has to come before the garden is resized, which takes the new layout.
  layout = layOut(W, H);
  clearFigures();
  garden.resize(layout);
});
// What was reached last is kept, too, when the player leaves.
window.addEventListener('pagehide', play.flushBest);

// A stored skill beyond the list is brought back into it, so that there is an entry in DIFFS to
// pick.
play.pick(Kit.clamp(toWhole(store.get<unknown>(`${ID}.skill`, 0)), 0, DIFFS.length - 1));
play.toMenu();
const screens = startScreens({ menu, play: game }, 'menu', (c) =>
  garden.draw(c, match.level, !match.demo, isBlossom(play)),
);
if (topBest()) Kit.record(ID, topBest());
