// Dizi Zade: two paddles and a ball, to seven points against the TV. Joins the match, its arena, keys and pointer.

import { drawPaused } from '../shared/arcade/signs.ts';
import { heldKeys } from '../shared/screens/held.ts';
import { type Screen, startScreens } from '../shared/screens/screens.ts';
import { toWhole } from '../shared/screens/stored.ts';
import { openEffects } from './effects.ts';
import { DIM, openHall } from './hall.ts';
import { type Layout, layOut } from './layout.ts';
import { drawGame, drawHud } from './look.ts';
import { openMatch } from './match.ts';
import { levelMenu } from './menu.ts';
import { clearPieces } from './pieces.ts';
import { LEVELS } from './rules.ts';
import { drawOver, drawServe, levelButton, READY_S, totalWins } from './screens.ts';

type Context = CanvasRenderingContext2D;

const ID = 'dizizade';
const { store } = Kit;

/**
 * `Object` turns a stored null or plain value into something that can be looked into without an
 * error.
 */
const kept = Object(store.get<unknown>(`${ID}.wins`, {}));
const countOf = (id: string) => Math.max(0, toWhole(kept[id]));
/**
 * Counted up in place: the menu holds this same object and shows its numbers.
 */
const wins = { easy: countOf('easy'), normal: countOf('normal'), hard: countOf('hard') };
let rally = Math.max(0, toWhole(store.get<unknown>(`${ID}.rally`, 0)));
/**
 * Held within LEVELS, because a stored number is used as a place in it.
 */
let chosen = Kit.clamp(toWhole(store.get<unknown>(`${ID}.level`, 1)), 0, LEVELS.length - 1);

/**
 * Replaced at every resize, so others get a function that reads it and not the value.
 */
let layout: Layout;
const drawHall = openHall(() => layout);
let isPaused = false;
/** The height that the paddle follows, until an arrow is pressed. */
let touchY: number | undefined;
let isDragging = false;

// A remote may never tell that a key was let go: what is repeated is soon missed.
const held = heldKeys({ lostAfter: ({ presses }) => (presses > 1 ? 0.36 : 0.75) });

/**
 * The match needs the effects and the effects need the match's clock. The functions put off
 * reading `play` until they are called, which has to be after the match is opened.
 */
const effects = openEffects(
  () => layout,
  () => play?.match.t ?? 0,
  () => play?.match.demo ?? true,
);
const play = openMatch({
  random: Math.random,
  effects,
  isAutoplay: /autoplay/i.test(window.location.hash),
  hand: {
    touchY: () => touchY,
    // Both arrows together cancel out.
    way: () => (held.get('down') ? 1 : 0) - (held.get('up') ? 1 : 0),
  },
  longest: () => rally,
  rallied(count) {
    rally = count;
    store.set(`${ID}.rally`, count);
  },
  // A defeat stores nothing. A win counts for the level played, while the record is the sum over
  // the levels.
  ended(hasWon) {
    if (!hasWon) return;
    wins[play.match.level.id] += 1;
    store.set(`${ID}.wins`, wins);
    Kit.record(ID, totalWins(wins));
  },
});
const { match } = play;

/**
 * Clears the pause and the pointer along with the match, so that nothing held in the last one
 * steers the next.
 */
function begin(demo: boolean): void {
  isPaused = isDragging = false;
  touchY = undefined;
  play.reset(demo, chosen);
}

function start(): void {
  // The level is saved when a match starts, not while the player moves along the cards.
  store.set(`${ID}.level`, chosen);
  begin(false);
  effects.start();
  screens.show('play');
}

function toMenu(): void {
  begin(true);
  screens.show('menu');
}

function choose(level: number): void {
  chosen = level;
  match.level = LEVELS[level]!;
}

/** The hall with the court in it. Everybody is on somebody's side. */
function drawPlace(c: Context): void {
  const { wave, side } = effects.seen;
  // −1 is the player's side, on the left; undefined until the match is over.
  const won = match.state === 'over' ? (match.won ? -1 : 1) : undefined;
  drawHall(c, { wave, point: { side: -side.side, t: side.t }, won }, match.t, screens.shown === 'menu');
}

const draw = (c: Context): void => drawGame(c, layout, play, effects);

function update(dt: number): void {
  // Comes before the check for a pause, so the clock and the fading go on. It also comes before
  // `play.update`, which measures its waits by this clock.
  play.show(dt);
  if (isPaused) return;
  play.update(dt);
  effects.step();
}

const menu = levelMenu({
  wins,
  longest: () => rally,
  level: () => chosen,
  choose,
  start,
  behind(c) {
    c.globalAlpha = DIM;
    draw(c);
    c.globalAlpha = 1;
  },
  update,
});

function resume(): void {
  isPaused = false;
  play.waitAgain();
  Kit.sfx.pick();
}

/**
 * For the first moments after the end, presses are ignored, so that one meant for the last rally
 * does not leave the result.
 */
const isReady = () => match.t - match.markT > READY_S;

const game: Screen = {
  key(key, repeat) {
    // Before the check for repeats, so a held arrow takes the paddle back from the pointer, too.
    if (key === 'up' || key === 'down') touchY = undefined;
    // An arrow is often held when the match ends: only a new press leads on.
    if (repeat) return;
    if (match.state === 'over') {
      if (!isReady()) return;
      if (key === 'ok') start();
      else if (key !== 'restart' && key !== 'undo') {
        Kit.sfx.move();
        toMenu();
      }
    } else if (key === 'restart') start();
    else if (isPaused) {
      if (key === 'ok' || key === 'left' || key === 'right') resume();
    } else if (key === 'ok' && match.state === 'serve') play.launch();
    else if (key === 'ok' && match.state === 'play') {
      isPaused = true;
      Kit.sfx.move();
    }
  },
  down(p) {
    if (match.state === 'over') {
      if (!isReady()) return;
      // The button leads to the menu; a tap anywhere else starts another match.
      if (Kit.hit([levelButton(layout)], p) === 0) toMenu();
      else start();
      return;
    }
    if (isPaused) {
      resume();
      return;
    }
    if (match.state === 'serve') play.launch();
    isDragging = true;
    // From pixels to units of the court: with `ay` 40 and a scale of 6, a touch at 310 is the
    // height 45, the middle.
    touchY = (p.y - layout.ay) / layout.s;
  },
  move({ y }) {
    if (isDragging) touchY = (y - layout.ay) / layout.s;
  },
  up() {
    // The height stays, so the paddle still travels to where the finger was last.
    isDragging = false;
  },
  hidden() {
    // A finished match has nothing to pause, and its result stays on show.
    isPaused = match.state !== 'over';
  },
  update,
  draw(c) {
    draw(c);
    drawHud(c, layout, play);
  },
  drawOver(c) {
    if (isPaused) {
      const words = Kit.touchFirst() ? 'Tap to carry on' : 'OK to carry on  ·  Back for games';
      drawPaused(c, 7.4 * layout.s, '#22e6ff', words);
    } else if (match.state === 'over') drawOver(c, layout, play, wins, rally);
    else if (match.state === 'serve') drawServe(c, layout, play);
  },
};

Kit.onResize((W, H) => {
  layout = layOut(W, H);
  // The kept pictures were painted for the old scale.
  clearPieces();
});

// `begin` and not `toMenu`, since `screens` does not exist until the next line.
begin(true);
const screens = startScreens({ menu, play: game }, 'menu', drawPlace);
// Reports the wins stored from before, if there are any.
if (totalWins(wins)) Kit.record(ID, totalWins(wins));
