// Zudir Ozove: a paddle, a ball and neon bricks. Joins the game, its field, keys and pointer.

import { forget } from '../base/clock.ts';
import { downward } from '../base/gradients.ts';
import { zoomed } from '../base/pictures.ts';
import type { Pointer } from '../kit/input.ts';
import { drawPaused } from '../shared/arcade/signs.ts';
import { type Slab, slab } from '../shared/paint/slab.ts';
import { heldKeys } from '../shared/screens/held.ts';
import { type Outcome, openOutcome } from '../shared/screens/outcome.ts';
import { type Screen, startScreens } from '../shared/screens/screens.ts';
import { openReached } from '../shared/seats/wins.ts';
import { openEffects } from './effects.ts';
import { type Layout, layOut } from './layout.ts';
import { drawField, drawScores } from './look.ts';
import { openMatch } from './match.ts';
import { clearPieces, paintField } from './pieces.ts';
import { drawHint, drawLost, drawMenu, resultOf } from './screens.ts';

type Context = CanvasRenderingContext2D;

const ID = 'zudirozove';
/** Room for the light round the field, and how far a finger moves before it drags: pixels. */
const [GLOW, DRAGS] = [24, 12] as const;

/** Its colours at the top and at the bottom. */
const WALL = { 0: '#141d5c', 1: '#05071c' } as const;

const best = openReached(ID, 'best');
let layout: Layout;
let field: Slab;
let isPaused = false;
let ending: Outcome | undefined;
/** The field's place that the paddle follows, until an arrow is pressed. */
let pointerX: number | undefined;
/**
 * Where the press began. One that never moves more than 12 pixels launches the ball when it ends;
 * a drag only steers.
 */
let press: { x: number; isDrag: boolean } | undefined;

// Some remotes let a held key go and press it again each time.
const held = heldKeys({ grace: (since) => (since < 0.26 ? 0.11 : 0) });

/**
 * Both are passed as functions because neither is there yet: the layout comes with onResize, and
 * play is made below with these effects.
 */
const effects = openEffects(
  () => layout,
  () => play.match.demo,
);
const play = openMatch({
  random: Math.random,
  effects,
  hand: {
    pointerX: () => pointerX,
    way() {
      // With both arrows held, the one pressed last decides.
      const key = held.latest('left', 'right');
      return key ? (key === 'left' ? -1 : 1) : 0;
    },
  },
  best: () => best.count,
  reached: best.set,
});
const { match } = play;

function start(): void {
  ending = undefined;
  forget();
  isPaused = false;
  // Without this the paddle would run to where the pointer was in the game before.
  pointerX = press = undefined;
  play.start();
  screens.show('play');
}

/**
 * With the field at pixel 100 and a scale of 0.5, pixel 300 is place 400 in the field.
 */
const toField = (x: number) => (x - layout.fx) / layout.S;

function draw(c: Context, t: number): void {
  const { fx, fy, S } = layout;
  // The field's picture is in pixels and goes down before the scaling; all after it is in field
  // units.
  field(c, fx, fy);
  c.save();
  c.translate(fx, fy);
  c.scale(S, S);
  zoomed(S, () => drawField(c, play, t));
  c.restore();
}

const menu: Screen = {
  key(key, repeat) {
    if (key === 'ok' && !repeat) start();
  },
  down: start,
  // The match opens as a demo, so the same two calls let it play itself here.
  update(dt) {
    play.show(dt);
    play.update(dt);
  },
  draw,
  drawOver: (c, t) => drawMenu(c, layout, best.count, t),
};

function resume(): void {
  isPaused = false;
}

const game: Screen = {
  key(key, repeat) {
    // Stands before all the returns, so an arrow takes over from the pointer even when paused or
    // repeated.
    if (key === 'left' || key === 'right') pointerX = undefined;
    if (ending) ending.key(key, repeat);
    if (ending || repeat) return;
    if (isPaused) {
      if (key === 'restart' || key === 'undo') return;
      // The key that ends the pause does nothing else: it doesn't launch a ball too.
      resume();
      Kit.sfx.pick();
    } else if (key === 'restart') start();
    else if ((key === 'ok' || key === 'up') && match.state === 'play') play.launch();
  },
  down(p: Pointer) {
    const { x } = p;
    if (ending) {
      ending.down(p);
      return;
    }
    if (isPaused) {
      // No press is noted, so lifting the finger after this tap doesn't launch.
      resume();
      return;
    }
    press = { x, isDrag: false };
    pointerX = toField(x);
  },
  move({ x, touch }) {
    // A mouse steers without a button held; a finger has to have pressed first.
    if (isPaused || match.state === 'over' || (!press && touch)) return;
    if (press && Math.abs(x - press.x) > DRAGS) press.isDrag = true;
    pointerX = toField(x);
  },
  up() {
    if (press && !press.isDrag && !isPaused && match.state === 'play') play.launch();
    press = undefined;
  },
  hidden() {
    // A finished game has nothing to pause, and its ending stays in view.
    isPaused = match.state !== 'over';
  },
  update(dt) {
    play.show(dt);
    if (!isPaused) play.update(dt);
    // The ending is opened once, in the first frame after the game is over, and dropped when a new
    // game runs.
    if (match.state !== 'over') ending = undefined;
    else ending ??= openOutcome({ ...resultOf(play, best.count), again: start });
  },
  draw(c, t) {
    draw(c, t);
    drawScores(c, layout, play, best.count);
  },
  drawOver(c, t) {
    // Only one of these is shown at a time, and the pause goes before the others.
    if (isPaused) {
      const words = Kit.touchFirst() ? 'Tap to carry on' : 'OK to carry on  ·  Back for games';
      drawPaused(c, layout.hs, '#7df3ff', words);
    } else if (ending) ending.draw(c, t);
    else if (match.state === 'lost') drawLost(c, layout, play);
    else if (match.state === 'play' && play.hasResting()) drawHint(c, layout, play, t);
  },
};

Kit.onResize((W, H) => {
  layout = layOut(W, H);
  // The kept pictures belong to the old scale and must go before anything is drawn in the new one.
  clearPieces();
  const { fy, fw, fh, S } = layout;
  field = slab(fw, fh, GLOW, (c) => {
    // The wall behind it hardly shines through: what moves there isn't missed.
    c.fillStyle = downward(c, -fy, H - fy, WALL);
    c.fillRect(0, 0, fw, fh);
    paintField(c, fw, fh, S);
  });
});

const screens = startScreens({ menu, play: game }, 'menu', (c, t) =>
  Kit.background(c, t, WALL[0], WALL[1], 'rgba(120,110,255,0.14)'),
);
// A best from earlier is reported at the start; with none, nothing is sent.
if (best.count) Kit.record(ID, best.count);
