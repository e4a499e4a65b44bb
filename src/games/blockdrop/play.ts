// Block Drop: pieces fall into a well, full rows go, and it all gets faster. Joins the rules, the arrows, the pointer
// and what is drawn.

import { now } from '../base/clock.ts';
import type { Direction } from '../kit/input.ts';
import { type Outcome, openOutcome } from '../shared/screens/outcome.ts';
import { type Screen, startScreens } from '../shared/screens/screens.ts';
import { readStored, whole } from '../shared/screens/stored.ts';
import { effects } from './effects.ts';
import { clearJewels } from './jewels.ts';
import { layOut } from './layout.ts';
import { openMotion } from './motion.ts';
import { openGame } from './rules.ts';
import { drawMenu, drawPaused, resultOf } from './screens.ts';
import { clearCards, drawDrifting, drawSide, drift } from './side.ts';
import { openArrows, openDrag } from './steering.ts';
import { clearWells, drawWell, type Scene } from './well.ts';

const ID = 'blockdrop';
const BEST = `${ID}.best`;

/**
 * The best score as last read or written; `settled` compares with it, so that the store is written
 * only when the best has risen.
 */
let recorded = readStored(BEST, whole(0), 0);
let layout = layOut(Kit.W, Kit.H);
let ending: Outcome | undefined;
/** When the last game ended, and when the down arrow was pressed last. */
let overT = 0;
let softT = 0;

const moving = openMotion();
/**
 * The listeners are told in this order. They name `play`, `arrows` and `screens`, which don't
 * exist yet at this point; that holds because `openGame` tells nothing until `fresh` is called.
 */
const play = openGame({
  best: recorded,
  // Looked up anew each time: ./bench.ts has a chance of its own.
  random: () => Math.random(),
  now,
  listeners: [
    moving.listener,
    effects({ game: () => play.game, layout: () => layout }),
    {
      // Told after each lock and each clear, whether or not the best has changed, and at the end
      // of a game before `ended`.
      settled() {
        const { best } = play.game;
        if (best <= recorded) return;
        recorded = best;
        Kit.store.set(BEST, best);
        Kit.record(ID, best);
      },
      ended() {
        overT = now();
        arrows.releaseAll();
        // Made before the screen is shown, as `over` hands its keys, pointer and drawing to it.
        ending = openOutcome({ ...resultOf(play.game), again: start });
        screens.show('over');
      },
    },
  ],
});

function start(): void {
  screens.show('play');
  play.fresh();
}

function resume(): void {
  Kit.sfx.pick();
  screens.show('play');
}

// ---- Arrows and fingers ----

const ACTS: Readonly<Record<Direction, () => void>> = {
  left: () => play.move(-1),
  right: () => play.move(1),
  up: play.rotate,
  // The sound is for a step that was made; the time is kept also when the piece already rests.
  down() {
    if (play.softStep()) Kit.tone(380, { dur: 0.04, vol: 0.05 });
    softT = now();
  },
};
// Made before the screens, so that an arrow which ends a pause does nothing else.
const arrows = openArrows((way) => {
  if (screens.shown === 'paused') resume();
  else if (screens.shown === 'play') ACTS[way]();
});
const drag = openDrag({ cell: () => layout.cs, ...play });
const isSoft = () => screens.shown === 'play' && arrows.isHeld('down');

// Coming back into view doesn't go on with the game: the player must end the pause. Held arrows
// are let go, so that none goes on working after it.
document.addEventListener('visibilitychange', () => {
  if (!document.hidden || screens.shown !== 'play') return;
  arrows.releaseAll();
  screens.show('paused');
});

// ---- The screens ----

const scene = (): Scene => ({
  layout,
  play,
  motion: moving.motion,
  softSince: isSoft() ? softT : undefined,
  overT: screens.shown === 'over' ? overT : undefined,
  isOn: screens.shown === 'play',
});

/** The well and the cards are behind every screen. */
const behind = {
  // What counts up or fades moves on during a pause too, but the rules take a step on the play
  // screen alone. `follow` comes last, because it brings the drawn piece nearer to the place that
  // this step gave it.
  update(dt: number): void {
    drift(dt);
    moving.update(dt, play.game);
    if (screens.shown === 'play') {
      arrows.repeat(play.move);
      play.step(dt, isSoft());
    }
    moving.follow(dt, play.game);
  },
  draw(c: CanvasRenderingContext2D, t: number): void {
    const isMenu = screens.shown === 'menu';
    drawDrifting(c, layout.cs, isMenu ? 0.28 : 0.1);
    drawWell(c, scene(), t);
    drawSide(c, scene(), !isMenu);
  },
};

const menu: Screen = {
  ...behind,
  key(key, repeat) {
    if (key === 'ok' && !repeat) start();
  },
  down: start,
  drawOver: (c, t) => drawMenu(c, scene(), t),
};

const game: Screen = {
  ...behind,
  enter: drag.stop,
  // A held key repeats, so without the check one long press would drop piece after piece.
  key(key, repeat) {
    if (key === 'restart' && !repeat) start();
    else if (key === 'ok' && !repeat) play.hardDrop();
  },
  ...drag,
};

const paused: Screen = {
  ...behind,
  key(key) {
    if (key === 'ok') resume();
  },
  down: resume,
  drawOver: (c) => drawPaused(c, scene()),
};

const over: Screen = {
  ...behind,
  key: (key, repeat) => ending?.key(key, repeat),
  down: (p) => ending?.down(p),
  drawOver: (c, t) => ending?.draw(c, t),
};

// Jewels are painted for one cell size, so those of the old layout are of no more use.
Kit.onResize((W, H) => {
  layout = layOut(W, H);
  clearJewels();
  clearCards();
  clearWells();
});
const screens = startScreens({ menu, play: game, paused, over }, 'menu', (c, t) =>
  Kit.background(c, t, '#16215c', '#050818', 'rgba(70,120,255,0.3)'),
);
// A best score of 0 is not reported.
if (recorded) Kit.record(ID, recorded);
