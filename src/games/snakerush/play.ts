// Snake Rush: a snake that grows with every apple and gets faster and faster. Joins a run, its player and what is drawn.

import { now } from '../base/clock.ts';
import type { Direction } from '../kit/input.ts';
import { type Screen, startScreens } from '../shared/screens/screens.ts';
import { readStored, record, toWhole, whole } from '../shared/screens/stored.ts';
import { demoEffects, effects } from './effects.ts';
import { drawFood } from './food.ts';
import { drawGarden } from './garden.ts';
import { cardRects, layOut } from './layout.ts';
import { openMotion } from './motion.ts';
import { boardFor, demoThink, type Listener, MODES, openRun } from './rules.ts';
import {
  AGAIN_S,
  drawBar,
  drawMenu,
  drawOver,
  drawPaused,
  drawReady,
  menuButton,
  OVER_S,
} from './screens.ts';
import { drawSnake } from './snake.ts';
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
  died() {
    seen.died?.();
    deathT = now();
    Kit.record(ID, topBest());
    screens.show('dying');
  },
};
const demo: Listener = { ...demoEffects(parts), died: () => begin(demo) };

const newRun = (listener: Listener) =>
  openRun({
    mode: mode(),
    board: boardFor(Kit.W, Kit.H),
    best: best[mode()],
    random: Math.random,
    now,
    listener,
  });
let snake = newRun(demo);
let layout = layOut(Kit.W, Kit.H, snake.run);
const motion = openMotion();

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
  modeIx = (next + MODES.length) % MODES.length;
  Kit.sfx.move();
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
    drawGarden(c, layout, run, t);
    drawFood(c, layout, run, t);
    drawSnake(c, layout, run, {
      angle: motion.angle,
      dead: run.isOver ? now() - deathT : undefined,
      isBlinking: motion.isBlinking,
      tongue: motion.tongue,
    });
    if (screens.shown !== 'menu') drawBar(c, layout, run, motion.shown);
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
  ...garden,
  key(key) {
    if (key === 'ok') start();
    else if (key === 'left' || key === 'up') choose(modeIx - 1);
    else if (key === 'right' || key === 'down') choose(modeIx + 1);
  },
  down(p) {
    const card = Kit.hit(cardRects(layout, Kit.W, Kit.H, MODES.length), p);
    if (card === modeIx) start();
    else if (card >= 0) choose(card);
  },
  drawOver: (c, t) =>
    drawMenu(
      c,
      layout,
      modeIx,
      MODES.map(({ id }) => best[id]),
      t,
    ),
};

const canGoOn = () => now() - deathT >= AGAIN_S;
const over: Screen = {
  ...garden,
  key(key) {
    if (!canGoOn() || key === 'undo' || key === 'restart') return;
    if (key === 'ok') start();
    else {
      Kit.sfx.move();
      toMenu();
    }
  },
  down(p) {
    if (!canGoOn()) return;
    if (Kit.hit([menuButton(layout)], p) >= 0) toMenu();
    else start();
  },
  drawOver: (c, t) => drawOver(c, layout, snake.run, now() - deathT, t),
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
  (c, t) => Kit.background(c, t, '#0f3b2e', '#04130f', 'rgba(80,255,170,0.08)'),
);
// Only now has the window a size, which the board's shape follows.
begin(demo);
if (topBest()) Kit.record(ID, topBest());
