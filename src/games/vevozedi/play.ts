// Mine Field: open every tile that hides no mine. Joins the field with the keys, the pointer and the menu.

import { after, now } from '../base/clock.ts';
import type { GameKey, Point } from '../kit/input.ts';
import { fetchSigns } from '../shared/paint/texts.ts';
import { cardMenu } from '../shared/screens/cards.ts';
import { type Outcome, openOutcome } from '../shared/screens/outcome.ts';
import { type Screen, startScreens } from '../shared/screens/screens.ts';
import { drawField, drawLake, drawShimmer } from './field.ts';
import { center, isTall, type Layout, layOut, tileAt } from './layout.ts';
import { drawFish, drawFlakes, drawGlints, swim } from './life.ts';
import { type Cursor, drawBar, drawCursor, drawHold } from './look.ts';
import { BESIDE, cardsOf, drawIceCard, feetOf, INKS, resultOf } from './menu.ts';
import { drawPenguin, type Mood } from './penguin.ts';
import { paintAhead, plankRect, standing } from './place.ts';
import { openRoundPlay } from './round.ts';
import { LEVELS, newField } from './rules.ts';
import { ID, readSaved } from './saved.ts';
import { drawSplinters } from './splinters.ts';

/** So long a press lasts that plants a flag. */
const HOLD_S = 0.45;
/** The ring shows from here on: a short press needs none. */
const RING_S = 0.08;
/** A finger that slides further than this, in tiles, means something else. */
const SLIDE = 0.6;

interface Press {
  t: number;
  cell: number;
  /** It has planted its flag. */
  done: boolean;
  /** Where the finger or the mouse went down; none for a key. */
  from?: Point;
}

const kept = readSaved();
const cursor: Cursor = { tile: 0, x: 0, y: 0, bump: 0 };
let layout: Layout;
let press: Press | undefined;
let results: Outcome | undefined;

const refuse = () => {
  Kit.sfx.nope();
  cursor.bump = 1;
};
const level = () => LEVELS[kept.levelIx]!;
const play = openRoundPlay(level(), { layout: () => layout, kept, chance: Math.random, refuse });

function relayout(): void {
  layout = layOut(Kit.W, Kit.H, play.round.field);
}

function placeCursor(tile: number): void {
  const { cols } = play.round.field;
  Object.assign(cursor, { tile, x: tile % cols, y: Math.floor(tile / cols) });
}

/** An empty field of the size chosen. */
function reset(): void {
  play.begin(level(), isTall(Kit.W, Kit.H));
  press = undefined;
  results = undefined;
  const { cols, rows } = play.round.field;
  placeCursor(Math.floor(rows / 2) * cols + Math.floor(cols / 2));
  relayout();
}

function start(): void {
  Kit.store.set(`${ID}.level`, kept.levelIx);
  reset();
  Kit.tone(660, { type: 'triangle', dur: 0.1, vol: 0.18 });
  screens.show('play');
}

function toMenu(): void {
  reset();
  screens.show('menu');
}

/** A short OK or a tap. */
function shortPress(): void {
  play.dig(cursor.tile);
}

const STEPS: Partial<Record<GameKey, readonly [dx: number, dy: number]>> = {
  left: [-1, 0],
  right: [1, 0],
  up: [0, -1],
  down: [0, 1],
};

function moveCursor([dx, dy]: readonly [number, number]): void {
  const { cols, rows } = play.round.field;
  const [x, y] = [(cursor.tile % cols) + dx, Math.floor(cursor.tile / cols) + dy];
  if (x < 0 || x >= cols || y < 0 || y >= rows) {
    cursor.bump = 1;
    return;
  }
  cursor.tile = y * cols + x;
  Kit.sfx.move();
}

/** How the penguin takes what happens on the field. */
function mood(): Mood {
  const { won, hitCell, cheersFrom, openAt, liftedAt } = play.round;
  const eyes = center(layout, play.round.field, cursor.tile);
  if (hitCell >= 0) return { is: 'afraid', since: openAt[hitCell]!, liftedAt, eyes };
  if (won && now() > cheersFrom) return { is: 'happy', since: cheersFrom, liftedAt, eyes };
  return { is: 'calm', since: 0, liftedAt, eyes };
}

/** What lives round the lake. */
function drawBeside(c: CanvasRenderingContext2D, t: number): void {
  const { cs, bx, by, bw, bh } = layout;
  drawGlints(c, t, layout, play.round);
  drawPenguin(c, standing(layout).penguin, mood());
  const field = { x: bx - 0.5 * cs, y: by - 0.5 * cs, w: bw + cs, h: bh + cs };
  drawFlakes(c, t, [field, plankRect(layout)]);
}

const sizes = cardMenu({
  title: 'MINE FIELD',
  letters: { top: '#e6fbff', bottom: '#3cc4e6' },
  beside: BESIDE,
  cards: () => cardsOf(kept.bestTimes, start),
  first: () => kept.levelIx,
  // The field behind the cards has the size of the one chosen.
  moved(place) {
    kept.levelIx = place;
    reset();
  },
  tap: 'Tap a size to play',
  feet: () => feetOf(kept.wins),
  behind(c, t) {
    drawShimmer(c, layout, play.round, t);
    drawBeside(c, t);
  },
  veil: 'rgba(8,14,48,0.5)',
  strip: 'rgba(12,18,60,0.78)',
  paper: drawIceCard,
  inks: INKS,
});
const menu: Screen = {
  ...sizes,
  // One press for one size: a held arrow goes no further.
  key(key, repeat) {
    if (!repeat) sizes.key(key, repeat);
  },
};

const isPlaying = () => play.round.state === 'play';

/** The press that is under way has lasted long enough for a flag. */
function plantByHold(): void {
  if (!press || press.done || now() - press.t < HOLD_S) return;
  press.done = true;
  if (cursor.tile === press.cell) play.plant(press.cell);
}

const game: Screen = {
  key(key, repeat) {
    const step = STEPS[key];
    if (results) results.key(key, repeat);
    else if (!isPlaying()) return;
    else if (key === 'restart') start();
    else if (step) {
      press = undefined;
      moveCursor(step);
    } else if (key === 'ok' && !repeat) {
      // The release of the last press was lost.
      if (press && !press.done) shortPress();
      press = isPlaying() ? { t: now(), cell: cursor.tile, done: false } : undefined;
    }
  },
  release(key) {
    if (key !== 'ok' || !press || press.from) return;
    const { done } = press;
    press = undefined;
    if (!done && isPlaying()) shortPress();
  },
  down(p) {
    if (results) {
      results.down(p);
      return;
    }
    const tile = tileAt(layout, play.round.field, p);
    if (!isPlaying() || tile < 0) return;
    placeCursor(tile);
    press = { t: now(), cell: tile, done: false, from: { x: p.x, y: p.y } };
  },
  move(p) {
    if (!press?.from) return;
    if (Math.hypot(p.x - press.from.x, p.y - press.from.y) > SLIDE * layout.cs) press = undefined;
  },
  up(_p, cancelled) {
    if (!press?.from) return;
    const { done } = press;
    press = undefined;
    if (!done && !cancelled && isPlaying()) shortPress();
  },
  update(dt) {
    if (!isPlaying()) press = undefined;
    plantByHold();
    cursor.bump = Math.max(0, cursor.bump - 4 * dt);
    const { cols } = play.round.field;
    const k = Math.min(1, 20 * dt);
    cursor.x += ((cursor.tile % cols) - cursor.x) * k;
    cursor.y += (Math.floor(cursor.tile / cols) - cursor.y) * k;
    play.update(dt);
    swim(play.round, dt);
    const { round } = play;
    if (round.state !== 'over' || results) return;
    const best = kept.bestTimes[round.field.level.id];
    results = openOutcome({ ...resultOf(round, kept.wins, best), again: start, menu: toMenu });
  },
  draw(c, t) {
    const { round } = play;
    drawFish(c, layout, round);
    drawField(c, layout, round);
    drawBeside(c, t);
    drawBar(c, layout, round, kept.wins);
    drawSplinters(c);
    if (!isPlaying()) return;
    drawCursor(c, layout, cursor, t);
    const share = press ? (now() - press.t - RING_S) / (HOLD_S - RING_S) : 0;
    if (press && !press.done && press.cell === cursor.tile && share > 0 && !round.field.open[press.cell]) {
      drawHold(c, layout, center(layout, round.field, press.cell), Math.min(1, share));
    }
  },
  drawOver: (c, t) => results?.draw(c, t),
};

document.addEventListener('visibilitychange', () => {
  if (document.hidden) press = undefined;
});
Kit.canvas.addEventListener('contextmenu', (event) => event.preventDefault());
Kit.onResize((W, H) => {
  const { field } = play.round;
  const { cols } = isTall(W, H) ? { cols: field.level.rows } : field.level;
  // A field that is begun keeps its shape.
  if (!field.placed && cols !== field.cols) reset();
  else relayout();
});
reset();
const screens = startScreens({ menu, play: game }, 'menu', (c) => drawLake(c, layout, play.round));
fetchSigns('💣⏱🏆🚩🌱💎🔥🎉');
if (kept.wins) Kit.record(ID, kept.wins);
// The lakes of the other sizes are painted while nobody waits for them.
for (const [place, size] of LEVELS.entries()) {
  after(0.8 + 0.3 * place, () => {
    const { W, H } = Kit;
    paintAhead(layOut(W, H, newField(size, isTall(W, H))));
  });
}
