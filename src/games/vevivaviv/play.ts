// Carrom for one: clear the board in as few shots as you can. Joins the match, its board, keys and pointer.

import { after, forget } from '../base/clock.ts';
import type { Point } from '../kit/input.ts';
import { outlined, pill } from '../shared/paint/pills.ts';
import { write } from '../shared/paint/texts.ts';
import { heldKeys } from '../shared/screens/held.ts';
import { type Outcome, openOutcome } from '../shared/screens/outcome.ts';
import { type Screen, startScreens } from '../shared/screens/screens.ts';
import { openReached } from '../shared/seats/wins.ts';
import { type Board, makeBoard } from './board.ts';
import { ACCENT, openEffects } from './effects.ts';
import { type Layout, layOut, speakerAt, toWorld } from './layout.ts';
import { drawGame } from './look.ts';
import { openMatch } from './match.ts';
import { BASE_Y, STRIKER_R } from './physics.ts';
import { drawPanels } from './side.ts';

type Context = CanvasRenderingContext2D;

const ID = 'vevivaviv';
const SIDEWAYS: readonly string[] = ['left', 'right'];
const ARROWS = ['left', 'right', 'up', 'down'] as const;
/** Units and radians of a single press. */
const [STEP, TURN] = [0.7, 0.025] as const;

const best = openReached(ID, 'best');
let layout: Layout;
let board: Board;
let isPaused = false;
let isNewBest = false;
let ending: Outcome | undefined;
let drag: 'pull' | 'slide' | 'aim' | undefined;
let tickIn = 0;

/**
 * Both arguments are functions because `layout` has no value yet and `play` is declared only
 * below; calling the second one before that line has run would throw.
 */
const effects = openEffects(
  () => layout,
  () => play.match.demo,
);
const play = openMatch({ random: Math.random, effects, cleared: won });
const { match } = play;

/**
 * Serves the menu, the restart key and the result panel alike, so whatever a game leaves behind in
 * this module's own state has to be cleared here.
 */
function start(): void {
  forget();
  drag = undefined;
  isPaused = false;
  play.start();
  effects.started();
  screens.show('play');
}

/**
 * The record must be settled before `resultOf` runs, since that reads both `isNewBest` and
 * `best.count`. With a best of 12, a board cleared in 10 stores 10 and is called new, while 12
 * again is not, for only fewer shots count. Without a stored best any result is a record.
 */
function won(): void {
  isNewBest = !best.count || match.shots < best.count;
  if (isNewBest) best.set(match.shots);
  after(0.25, Kit.sfx.win);
  Kit.confetti(140);
  ending = openOutcome({ ...resultOf(match.shots), again: start });
  screens.show('won');
}

// ---- Arrows: a press moves a little, a hold glides faster and faster ----

const canAim = () => screens?.shown === 'play' && match.phase === 'aim' && !isPaused;
const signOf = (key: string) => (key === 'left' || key === 'up' ? -1 : 1);

/**
 * Deals with the single press; `glide` takes over once the same key has been down for 0.2 seconds.
 */
const held = heldKeys({
  lostAfter: (_, tells) => (tells ? 5 : 0.6),
  pressed(key) {
    if (!canAim()) return;
    if (SIDEWAYS.includes(key)) {
      // The tone hangs on the returned value, so a press that does not move the striker stays
      // silent.
      if (play.moveStriker(signOf(key) * STEP)) Kit.tone(900, { type: 'triangle', dur: 0.03, vol: 0.05 });
    } else if (key === 'up' || key === 'down') {
      if (play.turnAim(signOf(key) * TURN)) Kit.tone(1300, { dur: 0.025, vol: 0.04 });
    }
  },
});

/**
 * Runs each frame. After 0.2 seconds the ramp climbs from 0 to 1 within 0.9 more: a key held for
 * 0.65 seconds gives 0.5, so the striker glides at 31 units a second, halfway between 14 and 48.
 */
function glide(dt: number): void {
  for (const key of ARROWS) {
    const hold = held.get(key);
    const age = hold ? performance.now() / 1000 - hold.since : 0;
    if (age < 0.2 || !canAim()) continue;
    const ramp = Math.min(1, (age - 0.2) / 0.9);
    const isAside = SIDEWAYS.includes(key);
    if (isAside) play.moveStriker(signOf(key) * dt * Kit.lerp(14, 48, ramp));
    else play.turnAim(signOf(key) * dt * Kit.lerp(0.35, 1.5, ramp));
    // One countdown serves the four keys, so two keys held together make it tick twice as fast.
    tickIn -= dt;
    if (tickIn > 0) continue;
    tickIn = 0.09;
    Kit.tone(isAside ? 900 : 1300, { type: 'triangle', dur: 0.025, vol: 0.035 });
  }
}

// ---- The pointer: pull the striker back, slide it, or show where to ----

function grab(p: Point): void {
  if (!play.isReady()) return;
  // A touch takes over from a power meter that was started with OK.
  match.charging = false;
  const at = toWorld(layout, p);
  const { x, y } = match.striker;
  // The striker is tested first because it can lie within the strip round the base line, where a
  // touch would otherwise count as a slide.
  if (Math.hypot(at.x - x, at.y - y) < 2.4 * STRIKER_R) drag = 'pull';
  else if (Math.abs(at.y - BASE_Y) < 7) drag = 'slide';
  else drag = 'aim';
  // Sliding and aiming follow the first touch at once; a pull waits until the pointer moves.
  if (drag !== 'pull') pullTo(p);
}

function pullTo(p: Point): void {
  // Moves also arrive with no drag under way, and the phase may have changed since the grab.
  if (!drag || match.phase !== 'aim') return;
  const at = toWorld(layout, p);
  // `moveStriker` takes a distance, not a place: with the pointer at 60 and the striker at 52 it
  // gets 8.
  if (drag === 'slide') play.moveStriker(at.x - match.striker.x);
  else if (drag === 'aim') play.aimAt(at);
  else play.pull(at);
}

function letGo(isCancelled: boolean): void {
  // A pull of 0.03 or less counts as a change of mind, as does a cancelled touch.
  if (drag === 'pull' && match.pulling && !isCancelled && match.power > 0.03) play.shoot(match.power);
  match.pulling = false;
  // Without a drag the power is left alone, so a stray release does not disturb it.
  if (drag && match.phase === 'aim') match.power = 0;
  drag = undefined;
}

// ---- The screens ----

function drawBoard(c: Context, state: 'menu' | 'play' | 'won', t: number): void {
  board.draw(c, layout.ox + board.inset, layout.oy + board.inset);
  drawGame(c, layout, play, state, t);
  drawPanels(c, layout, play, state, best.count);
}

const orange = { on: true, colour: '#ff9a2e', ink: '#3a1a04' } as const;

function drawMenu(c: Context, t: number): void {
  const { px, py, k, S, fu } = layout;
  const [x, y] = [px + 50 * k, py + 90 * k];
  const [w, h] = [Math.min(0.6 * S, 11 * fu), 2.2 * fu];
  const words = Kit.touchFirst() ? 'Tap to play' : 'OK  to play';
  pill(c, { x: x - w / 2, y: y - h / 2, w, h }, words, { ...orange, focus: true, t });
  const line = 'Pocket all 9 coins in as few shots as you can';
  const size = 0.85 * fu;
  // The font has to be set before the text is measured. As `room` leaves out the padding of 1.6
  // sizes, the plate behind the line is at most 0.9 of `S` wide.
  c.font = `700 ${size}px ${Kit.UI}`;
  const room = 0.9 * S - 1.6 * size;
  const wide = Math.min(room, c.measureText(line).width) + 1.6 * size;
  Kit.roundRect(c, x - wide / 2, py + 10 * k - size, wide, 2 * size, size);
  c.fillStyle = 'rgba(30,12,4,0.78)';
  c.fill();
  write(c, line, x, py + 10 * k + 1, { size, colour: '#fff3d6', room });
}

function drawPause(c: Context): void {
  const { W, H, fu } = layout;
  c.fillStyle = 'rgba(14,6,2,0.6)';
  c.fillRect(-20, -20, W + 40, H + 40);
  outlined(c, 'Paused', W / 2, 0.44 * H, 2.4 * fu, { bottom: ACCENT });
  write(c, 'Press any key to carry on', W / 2, 0.56 * H, { size: fu, colour: 'rgba(255,255,255,0.85)' });
}

/** What the panel of a cleared board says. */
const resultOf = (shots: number) =>
  ({
    outcome: 'won',
    title: 'Board cleared!',
    figure: String(shots),
    lines: [
      shots === 1 ? 'shot' : 'shots',
      isNewBest ? { words: '🎉 New best!', isNew: true } : `👑 Best ${best.count} shots`,
    ],
    look: { fill: ['#7a3d1c', '#2a1207'], rim: ACCENT, rays: '#ffd23f', letters: { bottom: '#ffd9a0' } },
    comes: 0.5,
    ready: 1.2,
  }) as const;

// An OK that is still held shoots, but it starts no game.
const menuScreen: Screen = {
  key(key, repeat) {
    if (key === 'ok' && !repeat) start();
  },
  down: start,
  // The match keeps running behind the menu.
  update(dt) {
    play.show(dt);
    play.update(dt);
  },
  draw: (c, t) => drawBoard(c, 'menu', t),
  drawOver: drawMenu,
};

const playScreen: Screen = {
  key(key, repeat) {
    // The key that ends a pause does nothing else, not even restart. A touch, by contrast, ends
    // the pause and grabs in one go.
    if (isPaused) isPaused = false;
    else if (key === 'restart') {
      if (!repeat) start();
    } else if (key === 'ok') play.press();
  },
  down(p) {
    isPaused = false;
    grab(p);
  },
  move: pullTo,
  up: (_, isCancelled = false) => letGo(isCancelled),
  hidden() {
    isPaused = true;
  },
  // `glide` is called during a pause too, but `canAim` is false then, so held keys move nothing.
  update(dt) {
    play.show(dt);
    glide(dt);
    if (!isPaused) play.update(dt);
  },
  draw: (c, t) => drawBoard(c, 'play', t),
  drawOver(c) {
    if (isPaused) drawPause(c);
  },
};

/**
 * `ending` is set in `won` before this screen is shown; the optional calls cover the time before
 * the first win. Only `play.show` runs here, so the match itself is not advanced.
 */
const wonScreen: Screen = {
  key: (key, repeat) => ending?.key(key, repeat),
  down: (p) => ending?.down(p),
  update: (dt) => play.show(dt),
  draw: (c, t) => drawBoard(c, 'won', t),
  drawOver: (c, t) => ending?.draw(c, t),
};

Kit.onResize((W, H) => {
  // The board is built from the layout, so the layout comes first.
  layout = layOut(W, H);
  board = makeBoard(layout);
});

/**
 * Declared apart from its value: if `canAim` is called while `startScreens` is still running, it
 * finds undefined instead of throwing.
 */
let screens: ReturnType<typeof startScreens<'menu' | 'play' | 'won'>>;
screens = startScreens(
  { menu: menuScreen, play: playScreen, won: wonScreen },
  'menu',
  (c, t) => Kit.background(c, t, '#3a1c0c', '#0e0603', 'rgba(255,150,60,0.10)'),
  () => speakerAt(layout),
);
if (best.count) Kit.record(ID, best.count);

// The function is taken off `play` and called on its own by the test, so it has to work without
// `this`.
if (window.location.hash === '#autotest')
  Object.assign(window, { __carrom: { clearAllBut: play.clearAllBut } });
