// Snake Rush: a snake that grows with every apple and gets faster and faster. Joins a run, its player and what is drawn.

import { after, now } from '../base/clock.ts';
import type { Direction } from '../kit/input.ts';
import { cardMenu } from '../shared/screens/cards.ts';
import { type Outcome, openOutcome } from '../shared/screens/outcome.ts';
import { type Screen, startScreens } from '../shared/screens/screens.ts';
import { readStored, record, toWhole, whole } from '../shared/screens/stored.ts';
import { effects } from './effects.ts';
import { drawFood } from './food.ts';
import { drawOpenEdge } from './garden.ts';
import { layOut } from './layout.ts';
import { cardsOf, drawPaperCard, drawPlank, INKS, LETTERS, TIPS } from './menu.ts';
import { openMotion } from './motion.ts';
import { drawBasketful, drawButterfly, drawNewBlossoms, drawRays } from './place/life.ts';
import { openPlace } from './place/place.ts';
import { boardFor, demoThink, type Listener, MODES, openRun, rocksOf } from './rules.ts';
import { drawBar, drawPaused, drawReady, OVER_S, resultOf } from './screens.ts';
import { drawSnake, headOf } from './snake.ts';
import { openSwipe } from './swipe.ts';

const ID = 'snakerush';
const READY_S = 2.2;

const isBest = record({ classic: whole(0), wrap: whole(0), maze: whole(0) });
let best = readStored(`${ID}.best`, isBest, { classic: 0, wrap: 0, maze: 0 });
const topBest = () => Math.max(...Object.values(best));
let modeIx = Kit.clamp(toWhole(Kit.store.get<unknown>(`${ID}.mode`, 0)), 0, MODES.length - 1);
const mode = () => MODES[modeIx]!.id;

/** When the snake was told to get ready, and when it crashed. */
let readyT = 0;
let deathT = 0;
/** When the run passed the best before it. */
let beatenT = 0;

// ---- The run, of a player or of the snake by itself behind the menu ----

const parts = { run: () => snake.run, layout: () => layout };
const seen = effects(parts);
const player: Listener = {
  ...seen,
  raised(score) {
    best = { ...best, [snake.run.mode]: score };
    Kit.store.set(`${ID}.best`, best);
    Kit.record(ID, topBest());
  },
  beaten() {
    seen.beaten?.();
    beatenT = now();
  },
  died() {
    seen.died?.();
    deathT = now();
    Kit.record(ID, topBest());
    screens.show('dying');
  },
};
/** Behind the menu nothing is heard, and nothing flies over the cards. */
const demo: Listener = { died: () => begin(demo) };

const newRun = (listener: Listener) =>
  openRun({
    // The snake behind the menu runs over a lawn without rocks.
    mode: listener === demo && mode() === 'maze' ? 'classic' : mode(),
    board: boardFor(Kit.W, Kit.H),
    best: best[mode()],
    random: Math.random,
    now,
    listener,
  });
let snake = newRun(demo);
let layout = layOut(Kit.W, Kit.H, snake.run);
const motion = openMotion();
const gardens = openPlace();

function begin(listener: Listener): void {
  snake = newRun(listener);
  layout = layOut(Kit.W, Kit.H, snake.run);
  motion.reset();
}

function start(): void {
  Kit.store.set(`${ID}.mode`, modeIx);
  Kit.tone(660, { type: 'triangle', dur: 0.1, vol: 0.18 });
  readyT = now();
  begin(player);
  screens.show('ready');
}

function toMenu(): void {
  begin(demo);
  screens.show('menu');
}

function choose(next: number): void {
  modeIx = next;
  begin(demo);
}

// ---- Keys and fingers while a player runs ----

function turn(way: Direction): void {
  if (screens.shown === 'paused') screens.show('play');
  if (snake.turn(way) && screens.shown === 'ready') screens.show('play');
}

/** Whether it changed anything: before the start there is nothing to pause. */
function flipPause(): void {
  if (screens.shown === 'play') screens.show('paused');
  else if (screens.shown === 'paused') screens.show('play');
}

document.addEventListener('visibilitychange', () => {
  if (document.hidden && screens.shown === 'play') flipPause();
});

const swipe = openSwipe({ turn, tap: flipPause });

// ---- The screens ----

/** The garden is behind all of them, and a finger may be lifted on any: the snake can crash under it. */
const garden = {
  up: swipe.up,
  update(dt: number): void {
    const { shown } = screens;
    snake.fade();
    if (shown === 'ready' && now() - readyT > READY_S) screens.show('play');
    if (shown === 'dying' && now() - deathT > OVER_S) screens.show('over');
    if (shown === 'menu') snake.advance(dt, demoThink);
    else if (screens.shown === 'play') snake.advance(dt);
    motion.update(dt, snake.run);
  },
  draw(c: CanvasRenderingContext2D, t: number): void {
    const { run } = snake;
    const isMenu = screens.shown === 'menu';
    if (!isMenu) {
      drawBasketful(c, layout, run);
      drawButterfly(c, layout, t);
      if (run.mode === 'wrap') drawOpenEdge(c, layout, t);
      if (run.newBest) drawNewBlossoms(c, layout, now() - beatenT);
    }
    drawRays(c, layout, () => headOf(run), now() - run.lastEat);
    drawFood(c, layout, run, t);
    drawSnake(c, layout, run, {
      angle: motion.angle,
      dead: run.isOver ? now() - deathT : undefined,
      isBlinking: motion.isBlinking,
      tongue: motion.tongue,
    });
    if (!isMenu) drawBar(c, layout, run, motion.shown);
  },
};

const running: Screen = {
  ...garden,
  key(key, repeat) {
    if (key === 'restart') {
      if (!repeat) start();
    } else if (key === 'ok') {
      if (screens.shown === 'play') Kit.sfx.move();
      if (screens.shown === 'paused') Kit.sfx.pick();
      flipPause();
    } else if (key !== 'undo') turn(key);
  },
  ...swipe,
};

const menu: Screen = {
  up: swipe.up,
  ...cardMenu({
    title: 'SNAKE RUSH',
    letters: LETTERS,
    cards: () => cardsOf(best, start),
    first: () => modeIx,
    moved: choose,
    tap: 'Tap a way to play',
    feet: () => [TIPS],
    inks: INKS,
    paper: drawPaperCard,
    shelf: drawPlank,
    strip: 'rgba(20,40,6,0.92)',
    behind: garden.draw,
    update: garden.update,
  }),
};

let ending: Outcome;
const over: Screen = {
  ...garden,
  enter() {
    ending = openOutcome({
      ...resultOf(snake.run),
      again: start,
      menu: toMenu,
    });
  },
  key: (key, repeat) => ending.key(key, repeat),
  down: (p) => ending.down(p),
  drawOver: (c, t) => ending.draw(c, t),
};

Kit.onResize((W, H) => {
  layout = layOut(W, H, snake.run);
});
const screens = startScreens(
  {
    menu,
    ready: { ...running, drawOver: (c) => drawReady(c, layout, now() - readyT) },
    play: running,
    paused: { ...running, drawOver: (c) => drawPaused(c, layout) },
    dying: { ...garden, key() {}, down() {} },
    over,
  },
  'menu',
  (c) => {
    if (screens.shown === 'menu') gardens.drawBlurred(c, layout);
    else gardens.draw(c, layout, snake.run);
  },
);
// Only now has the window a size, which the board's shape follows.
begin(demo);
if (topBest()) Kit.record(ID, topBest());
// The gardens are painted while nobody waits for them, the chosen one first.
for (const [place, { id }] of [...MODES.slice(modeIx), ...MODES.slice(0, modeIx)].entries()) {
  after(0.7 + 0.5 * place, () => gardens.prepare(layout, { mode: id, rocks: rocksOf(id, layout) }));
}
