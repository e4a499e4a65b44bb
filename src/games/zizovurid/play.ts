// Zizovu Rid: every row, column and box of the grid holds the digits 1 to 9. Joins the puzzle with keys and pointer.

import { after, now } from '../base/clock.ts';
import { guarded } from '../base/guard.ts';
import type { GameKey } from '../kit/input.ts';
import { fetchSigns, write } from '../shared/paint/texts.ts';
import { cardMenu } from '../shared/screens/cards.ts';
import { type Outcome, openOutcome } from '../shared/screens/outcome.ts';
import { type Screen, startScreens } from '../shared/screens/screens.ts';
import { drawFalling, drawRain } from './blossoms.ts';
import { drawBoard, drawTable } from './board.ts';
import { isWrong, type Kept, locked, openGame } from './game.ts';
import { placeOf } from './garden.ts';
import { aboveGrid, cellAt, cellCenter, centred, type Layout, layOut } from './layout.ts';
import { DIFFS, RC } from './maker.ts';
import { BESIDE, cardsOf, drawTileCard, feetOf, INKS, resultOf } from './menu.ts';
import { drawPanel } from './panel.ts';
import { CLEAR, drawPicker, entryAt, HINT, PICK_N, type Picker } from './ring.ts';
import { ID, readSaved } from './saved.ts';
import { C, clearTiles } from './tiles.ts';

/**
 * Read once at the start and then shared: the play, the menu, the panel and the results all work
 * from this one object.
 */
const kept: Kept = readSaved();
let layout: Layout = layOut(16, 9);
/**
 * The cell and the words are asked for as functions, so they follow `layout` when a resize
 * replaces it.
 */
const play = openGame({
  kept,
  cell: (i) => ({ ...cellCenter(layout, i), cs: layout.cs }),
  words: () => aboveGrid(layout),
});
/**
 * Undefined while the ring is closed. Keys and taps go to the ring as long as it is set.
 */
let picker: Picker | undefined;
/** The digit that was put last, less one: the ring opens on it. */
let lastPick = 0;
/**
 * Set once a game has ended. While it is set it takes all keys and taps of the play screen, so a
 * new game must clear it.
 */
let results: Outcome | undefined;
/** The highlight as it is drawn, in cells: it glides after the cursor. */
const drawn = { x: 0, y: 0 };

/**
 * Puts the highlight on the cursor at once. It must run after the game has been replaced, or it
 * would take the old game's cursor and the highlight would glide across the grid.
 */
function jump(): void {
  const [row, column] = RC(play.game.cursor);
  Object.assign(drawn, { x: column, y: row });
}

function newGame(diffIx: number): void {
  play.newGame(diffIx);
  picker = undefined;
  results = undefined;
  jump();
  screens.show('play');
}

/**
 * Needs a game in `kept.game`; the card for it is offered from the same object.
 */
function resume(): void {
  play.resume(kept.game!);
  picker = undefined;
  jump();
  screens.show('play');
}

function toMenu(): void {
  picker = undefined;
  results = undefined;
  play.demo();
  screens.show('menu');
}

const tick = () => Kit.tone(880, { dur: 0.04, vol: 0.05 });

const STEPS: Partial<Record<GameKey, readonly [dx: number, dy: number]>> = {
  left: [-1, 0],
  right: [1, 0],
  up: [0, -1],
  down: [0, 1],
};

function moveCursor([dx, dy]: readonly [number, number]): void {
  const [row, column] = RC(play.game.cursor);
  // Adding 9 before the remainder keeps it from going negative, so the cursor leaves one edge and
  // enters at the opposite one. Up from cell 4: row (0 − 1 + 9) % 9 = 8, cell 9 × 8 + 4 = 76.
  play.game.cursor = 9 * ((row + dy + 9) % 9) + ((column + dx + 9) % 9);
  tick();
}

function openPicker(): void {
  const { game } = play;
  const i = game.cursor;
  if (locked(game, i)) {
    play.nope(i);
    return;
  }
  // On a wrong digit the ring opens at that digit, otherwise at the last one put. The start time
  // drives its opening movement.
  picker = { sel: isWrong(game, i) ? game.grid[i]! - 1 : lastPick, t0: now() };
  Kit.sfx.pick();
}

function place(digit: number): void {
  // Asked before the digit goes in, because a right digit closes its cell to further changes. A
  // digit pressed on a locked cell is not remembered for the ring.
  if (!locked(play.game, play.game.cursor)) lastPick = digit - 1;
  play.place(digit);
}

function pickerApply(sel: number): void {
  // Closed first, so that each choice, even one that changes nothing, leaves the ring shut.
  picker = undefined;
  if (sel === CLEAR) play.clearCell();
  else if (sel === HINT) play.useHint();
  else place(sel + 1);
}

function ringKey(key: GameKey, ring: Picker): void {
  if (key === 'left' || key === 'right') {
    // A step left is 10 steps right among 11 entries: from 0 it goes to (0 + 10) % 11 = 10, the
    // hint.
    ring.sel = (ring.sel + (key === 'left' ? PICK_N - 1 : 1)) % PICK_N;
    Kit.sfx.move();
  } else if (key === 'up' || key === 'down') {
    picker = undefined;
    Kit.tone(500, { dur: 0.08, vol: 0.08, slide: 0.7 });
  } else if (key === 'ok') pickerApply(ring.sel);
}

const menu = cardMenu({
  title: 'ZIZOVU RID',
  letters: { bottom: C.peach },
  beside: BESIDE,
  cards: () => cardsOf(kept, { resume, begin: newGame }),
  // At the game that was left, or else at its difficulty.
  first: () => (kept.game ? 0 : play.game.diffIx),
  feet: () => feetOf(kept.wins),
  // The game behind the cards is the one in `play`, drawn with a layout of its own in the middle.
  behind(c) {
    const middle = centred(layout);
    drawBoard(c, middle, play.game, drawn, drawTable(c, middle, play.game));
  },
  veil: 'rgba(20,8,26,0.66)',
  strip: 'rgba(20,10,34,0.82)',
  paper: drawTileCard,
  inks: INKS,
  update: play.update,
});

const isPlaying = () => play.game.state === 'play';

function drawHint(c: CanvasRenderingContext2D): void {
  const foot = layout.by + layout.bs;
  const band = Kit.H - foot;
  const help = Kit.touchFirst()
    ? 'Tap a square, tap again to pick a number'
    : 'Arrows move  ·  OK pick a number  ·  1-9 fill  ·  0 clear  ·  Back for games';
  const words = picker ? '◀ ▶ choose  ·  OK put it  ·  ▲ ▼ close' : help;
  // On a dark strip: the floor under it is full of light and shadow.
  const [x, y] = [layout.bx + layout.bs / 2, foot + 0.53 * band];
  const size = Math.max(12, 0.4 * band);
  c.font = `600 ${size}px ${Kit.UI}`;
  // The font has to be set before the words are measured. The strip is never wider than the grid,
  // and the words get a little less room than the strip.
  const w = Math.min(layout.bs, c.measureText(words).width + 2 * size);
  Kit.roundRect(c, x - w / 2, y - 0.82 * size, w, 1.64 * size, 0.82 * size);
  c.fillStyle = 'rgba(36,8,12,0.78)';
  c.fill();
  write(c, words, x, y + 1, { size, weight: 600, room: w - 1.4 * size });
}

/**
 * Input goes to the first that applies: the results, then nothing if no game is being played, then
 * the ring, then the grid.
 */
const game: Screen = {
  key(key, repeat) {
    const step = STEPS[key];
    // The press that opens the ring would also put its number: a mistake for holding OK a moment too long.
    if (key === 'ok' && repeat) return;
    if (results) results.key(key, repeat);
    else if (!isPlaying()) return;
    else if (picker) ringKey(key, picker);
    else if (key === 'ok') openPicker();
    else if (step) moveCursor(step);
  },
  down(p) {
    if (results) {
      results.down(p);
      return;
    }
    if (!isPlaying()) return;
    if (picker) {
      const entry = entryAt(layout, play.game, picker, p);
      // A tap beside the entries only closes the ring; it does not also choose the cell under it.
      if (entry >= 0) pickerApply(entry);
      else picker = undefined;
      return;
    }
    const cell = cellAt(layout, p);
    if (cell < 0) return;
    // The first tap on a cell moves the cursor there, and a second one opens the ring.
    if (cell === play.game.cursor) openPicker();
    else {
      play.game.cursor = cell;
      tick();
    }
  },
  update(dt) {
    play.update(dt);
    // Comes after the play's own update, so the results open in the same frame in which the game
    // ends. The check on `results` makes them open once.
    if (!isPlaying() && !results) {
      const again = () => newGame(play.game.diffIx);
      results = openOutcome({ ...resultOf(play.game, kept), again, menu: toMenu });
    }
    const [row, column] = RC(play.game.cursor);
    // The highlight covers a share of the way that is left: about 0.27 at 60 frames a second.
    // After a slow frame of 0.1 s it would be 1.6, and the limit of 1 keeps it from shooting past
    // the cursor.
    const k = Math.min(1, 16 * dt);
    drawn.x += (column - drawn.x) * k;
    drawn.y += (row - drawn.y) * k;
  },
  draw(c, t) {
    drawBoard(c, layout, play.game, drawn, drawTable(c, layout, play.game));
    drawFalling(c, t, layout);
    drawPanel(c, layout, play.game, picker, kept);
    if (!isPlaying()) return;
    if (layout.wide) drawHint(c);
    if (picker) drawPicker(c, layout, play.game, picker);
  },
  drawOver(c, t) {
    drawRain(c, play.game);
    results?.draw(c, t);
  },
};

/** The remote's digits; the kit knows only its other keys. */
function digitOf({ key, keyCode }: KeyboardEvent): number | undefined {
  if (/^\d$/.test(key)) return Number(key);
  // For keys that come without a digit as their name: codes 48 to 57 are the upper row and 96 to
  // 105 the number pad, so 53 and 101 both give 5.
  if (keyCode >= 48 && keyCode <= 57) return keyCode - 48;
  return keyCode >= 96 && keyCode <= 105 ? keyCode - 96 : undefined;
}

addEventListener(
  'keydown',
  guarded((event: KeyboardEvent) => {
    const digit = digitOf(event);
    if (digit === undefined) return;
    event.preventDefault();
    // A held digit acts once, but its repeats are still kept from the browser, since the default
    // is prevented above.
    if (event.repeat) return;
    if (screens.shown === 'menu') {
      // Digits start a difficulty straight from the menu, 1 for the first. Others, 0 among them,
      // do nothing there.
      if (digit >= 1 && digit <= DIFFS.length) newGame(digit - 1);
    } else if (isPlaying()) {
      // A digit key goes past the ring and closes it, so OK cannot put a second number afterwards.
      picker = undefined;
      if (digit) place(digit);
      else play.clearCell();
    }
  }),
);
document.addEventListener('visibilitychange', () => {
  // A hidden page may be ended without any further event, so this can be the last chance to keep
  // the game.
  if (document.hidden && isPlaying()) play.save();
});
Kit.onResize((W, H) => {
  layout = layOut(W, H);
  // The pictures of the tiles are kept by tint and place, not by size, so after a resize the old
  // ones would come back at the wrong size.
  clearTiles();
});
// The table covers the whole canvas.
const screens = startScreens({ menu, play: game }, 'menu', () => {});
fetchSigns('🔢👑💡🌱🌊🔥🎉⏱❤');
if (kept.wins) Kit.record(ID, kept.wins);
// The table beside its panel is painted while nobody waits for it.
after(0.8, () => placeOf(layout, true));
