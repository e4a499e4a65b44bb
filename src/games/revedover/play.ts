// Reve Dover: eat every dot, dodge the ghosts. Joins the game, its maze, keys and pointer.
import type { Point } from '../kit/input.ts';
import { drawPaused } from '../shared/arcade/signs.ts';
import { type Screen, startScreens } from '../shared/screens/screens.ts';
import { toWhole } from '../shared/screens/stored.ts';
import { openEffects } from './effects.ts';
import { clearFigures } from './figures.ts';
import { DIFFS } from './ghosts.ts';
import { type Layout, layOut } from './layout.ts';
import { drawMaze } from './look.ts';
import { openMatch } from './match.ts';
import { D } from './maze.ts';
import { drawMenu, drawOver, READY_S, skillRects } from './screens.ts';
import { drawHud } from './side.ts';
import { mazePicture } from './walls.ts';

type Context = CanvasRenderingContext2D;

const ID = 'revedover';
/** Pixels that a finger moves to steer. */
const SWIPE = 24;
const { store } = Kit;

const kept = Object(store.get<unknown>(`${ID}.bests`, {}));
/** Before there were skills, one best was kept: it counts for Normal. */
const older = toWhole(store.get<unknown>(`${ID}.best`, 0));
const bestOf = (id: string, fallback: number) => Math.max(0, id in kept ? toWhole(kept[id]) : fallback);
const bests = {
  beginner: bestOf('beginner', 0),
  normal: bestOf('normal', older),
  hard: bestOf('hard', 0),
  pro: bestOf('pro', 0),
};
const topBest = () => Math.max(...Object.values(bests));

let layout: Layout;
let walls: readonly HTMLCanvasElement[];
let isPaused = false;
let swipe: (Point & { moved: boolean }) | undefined;
/** Seconds since the menu came up. */
let menuAge = 0;

const effects = openEffects(
  () => layout,
  () => play.match.demo,
);
const play = openMatch({
  random: Math.random,
  effects,
  best: () => bests[play.diff().id],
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
  play.start();
  screens.show('play');
}

function choose(index: number): void {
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
    if (key === 'ok' && !repeat) start();
    else if (key === 'left' || key === 'up') choose(match.diffIx - 1);
    else if (key === 'right' || key === 'down') choose(match.diffIx + 1);
  },
  down(p) {
    const skill = Kit.hit(skillRects(layout), p);
    if (skill >= 0 && skill !== match.diffIx) choose(skill);
    else start();
  },
  update(dt) {
    menuAge += dt;
    play.show(dt);
    play.update(dt);
  },
  draw: (c, t) => drawMaze(c, layout, play, walls, t),
  drawOver: (c, t) => drawMenu(c, layout, play, menuAge, t),
};

const isReady = () => match.t - match.markT > READY_S;

function toMenu(): void {
  Kit.sfx.move();
  play.toMenu();
  screens.show('menu');
}

const game: Screen = {
  key(key, repeat) {
    // A held arrow steers on, and does nothing else: it is often held when the game ends.
    if (repeat && (isPaused || match.state === 'over' || !(key in D))) return;
    if (match.state === 'over') {
      if (!isReady()) return;
      if (key === 'ok') start();
      else if (key !== 'restart' && key !== 'undo') toMenu();
    } else if (key === 'restart') start();
    else if (key === 'ok') {
      if (isPaused) resume();
      else if (match.state === 'play') pause();
    } else if (key !== 'undo') {
      isPaused = false;
      play.steer(D[key]);
    }
  },
  down({ x, y }) {
    if (match.state !== 'over') swipe = { x, y, moved: false };
    else if (isReady()) start();
  },
  move({ x, y }) {
    if (!swipe) return;
    const [dx, dy] = [x - swipe.x, y - swipe.y];
    if (Math.hypot(dx, dy) < SWIPE) return;
    isPaused = false;
    if (Math.abs(dx) > Math.abs(dy)) play.steer(dx > 0 ? D.right : D.left);
    else play.steer(dy > 0 ? D.down : D.up);
    swipe = { x, y, moved: true };
  },
  up() {
    if (swipe && !swipe.moved && match.state === 'play') {
      if (isPaused) resume();
      else pause();
    }
    swipe = undefined;
  },
  hidden() {
    isPaused ||= match.state === 'play';
    play.flushBest();
  },
  update(dt) {
    play.show(dt);
    if (!isPaused) play.update(dt);
  },
  draw(c: Context, t) {
    drawMaze(c, layout, play, walls, t);
    drawHud(c, layout, play, t);
  },
  drawOver(c, t) {
    if (isPaused) {
      const words = Kit.touchFirst()
        ? 'Tap or swipe to carry on'
        : 'OK or an arrow to carry on  ·  Back for games';
      drawPaused(c, 1.19 * layout.cs, '#9fe8ff', words);
    } else if (match.state === 'over') drawOver(c, layout, play, t);
  },
};

Kit.onResize((W, H) => {
  layout = layOut(W, H);
  clearFigures();
  walls = [mazePicture(layout, false), mazePicture(layout, true)];
});
// What was reached last is kept, too, when the player leaves.
window.addEventListener('pagehide', play.flushBest);

play.pick(Kit.clamp(toWhole(store.get<unknown>(`${ID}.skill`, 0)), 0, DIFFS.length - 1));
play.toMenu();
const screens = startScreens({ menu, play: game }, 'menu', (c, t) =>
  Kit.background(c, t, '#0e1650', '#03050f', 'rgba(56,189,248,0.08)'),
);
if (topBest()) Kit.record(ID, topBest());
