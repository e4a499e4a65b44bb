// Zad-Ovu-Vir Izor: X and O on nine squares, in matches to three rounds. Joins the match, the menu over its demo, and
// the panel after each round.

import { now } from '../base/clock.ts';
import { withStops } from '../base/gradients.ts';
import type { Point } from '../kit/input.ts';
import { outlined } from '../shared/paint/pills.ts';
import { cardMenu } from '../shared/screens/cards.ts';
import { type Screen, type ScreenKey, startScreens } from '../shared/screens/screens.ts';
import { openWays } from '../shared/ways/ways.ts';
import { endRound, sounds } from './effects.ts';
import { boardShift, cellAt, type Layout, layOut, offsetOf, resultPanel, SMALL } from './layout.ts';
import { drawBoard, SWEEP, sweepAt, type View } from './look.ts';
import { openMatch, TO_WIN } from './match.ts';
import { drawCat, drawPeople, updatePeople } from './people.ts';
import { clearPictures, drawMark } from './pictures.ts';
import { drawCables, drawRods, openPlace } from './place.ts';
import { drawResult, isMenuPressed, panelReady } from './results.ts';
import { clearSigns, drawSigns } from './signs.ts';
import { addSparkles, clearSparkles, drawSparkles, isRoomForSparkles, moveSparkles } from './sparkles.ts';
import { COL, WAYS } from './ways.ts';

type Context = CanvasRenderingContext2D;

const ID = 'threerow';
const POP_S = 0.45;
/** From the end of a round until the board makes room for the panel, and for how long. */
const SHRINK = { after: 0.9, for: 0.45 };
const BACK_S = 0.22;
/** The light goes from one side to the other in that time. */
const LIGHT_S = 0.3;

const ways = openWays(ID, WAYS);
/**
 * Set only by the resize handler near the end. The callbacks above it in time read it when they
 * run, so they get the newest layout and must not run before the first resize call.
 */
let layout: Layout;
/**
 * Clock time of the last try on a taken square, handed to drawBoard.
 */
let refusedAt = -9;
/** Whose side is lit: from 0 for X to 1 for O. */
let light = 0;
/** Where the cursor is shown, in columns and rows. */
const shown: Point = { x: 1, y: 1 };

/**
 * Both callbacks use `match`, which is declared only after this call returns, so openMatch must
 * not call endRound before then.
 */
const play = openMatch({
  way: WAYS[ways.chosen]!,
  random: Math.random,
  // Marks of the menu's demo sparkle like real ones but stay silent.
  place(square, player, demo) {
    addSparkles(offsetOf(layout, square), COL[player], 7, 0.5 * layout.cell, layout.cell);
    if (!demo) sounds.place(player);
  },
  endRound() {
    const { way, winner } = match;
    // Counts single rounds won by X against the TV, not whole matches. Rounds between two people
    // never count.
    if (winner === 1 && way.id !== 'duo') {
      ways.add(way.id);
      Kit.record(ID, ways.total);
    }
    // Calls the imported endRound: a method in an object literal does not bring its own name into
    // scope, so this is no recursion.
    endRound(match);
  },
});
const { match } = play;
/**
 * Gets a function instead of the layout, because each resize replaces the object.
 */
const place = openPlace(() => layout);

/**
 * Reached from a menu card, the restart key and the end of a match. It uses `screens`, a constant
 * made at the end of the module, so it may only run after that.
 */
function startMatch(): void {
  play.startMatch(ways.keep());
  clearSparkles();
  sounds.start();
  screens.show('play');
}

function toMenu(): void {
  Kit.sfx.move();
  play.toMenu(WAYS[ways.chosen]!);
  screens.show('menu');
}

function goOn(): void {
  // With a match winner the next press opens a new match in the chosen mode; otherwise the tally
  // goes on into the next round.
  if (match.matchWinner) startMatch();
  else {
    play.nextRound();
    sounds.round();
  }
}

// ---- The board ----

/** How far the board makes room for the panel, from 0 to 1. With the next round it comes back. */
function resultK(): number {
  const { state, round, startedAt, endedAt } = match;
  if (state === 'result') {
    // For a round that ended at 10 s, the board starts to shrink at 10.9 s and is small at 11.35
    // s. Presses already count from 11.1 s, while it still moves.
    return Kit.ease.inOut(Kit.clamp((now() - endedAt - SHRINK.after) / SHRINK.for, 0, 1));
  }
  // Round 1 follows no panel, so it has nothing to come back from and stays at 0, as does the
  // menu.
  return state === 'play' && round > 1 ? 1 - Kit.ease.out(Math.min(1, (now() - startedAt) / BACK_S)) : 0;
}

function viewOf(k: number): View {
  // At k = 0 the board has its full size and place; at k = 1 it has the scale SMALL and is moved
  // up by the whole boardShift.
  const scale = 1 - (1 - SMALL) * k;
  return { x: layout.x, y: layout.y - k * boardShift(layout, Kit.H, SMALL), scale };
}

function drawTable(c: Context): void {
  const view = viewOf(resultK());
  const { scale } = view;
  const isNew = match.state === 'play' && match.round === 1;
  // Only the first round pops up from nothing. Later rounds grow back through resultK, so the two
  // movements never multiply.
  const pop = isNew ? Kit.ease.back(Kit.clamp((now() - match.startedAt) / POP_S, 0, 1)) : 1;
  drawBoard(c, layout, { ...view, scale: scale * pop }, play, shown, refusedAt);
  // The sparkles get the scale without the pop.
  drawSparkles(c, view, scale);
}

/** Sparks follow the sweep over the winning line, and later glint along it. */
function sparkle(dt: number): void {
  const { winLine, winner, endedAt, state } = match;
  if (!winLine || !winner || !isRoomForSparkles()) return;
  const { cell } = layout;
  const k = (now() - endedAt - SWEEP.after) / SWEEP.for;
  // Runs a little past 1 so that the end of the line gets its sparks too; the position itself is
  // held at 1.
  if (k > 0 && k < 1.05) {
    const at = sweepAt(layout, winLine, Math.min(1, k));
    addSparkles(at, COL[winner], state === 'menu' ? 1 : 3, 0.9 * cell, cell);
  }
  // Makes about six glints a second at any frame rate: at 60 frames a second the chance is 6 / 60
  // = 0.1 for each frame.
  if (state === 'menu' || Math.random() >= 6 * dt) return;
  const { x, y } = offsetOf(layout, winLine[Math.floor(3 * Math.random())]!);
  // Up to 0.3 of a cell to either side of the square's middle.
  const aside = () => 0.6 * (Math.random() - 0.5) * cell;
  addSparkles({ x: x + aside(), y: y + aside() }, '#ffffff', 1, 0.15 * cell, cell);
}

/**
 * Used by both the menu and the game, so the demo behind the menu moves by the same steps.
 */
function update(dt: number): void {
  play.update();
  // Covers a share of the way that is left: 0.3 of it at 60 frames a second. The cap keeps a slow
  // frame from carrying the cursor past its square.
  const k = Math.min(1, 18 * dt);
  shown.x += ((match.cursor % 3) - shown.x) * k;
  shown.y += (Math.floor(match.cursor / 3) - shown.y) * k;
  moveSparkles(dt);
  sparkle(dt);
  const { state, winner, turn } = match;
  // After a won round the winner's side stays lit; after a draw and during play it is the side to
  // move.
  const aim = (state === 'result' && winner ? winner : turn) === 2 ? 1 : 0;
  // The aim is always one end of the clamp, so the light lands on it exactly and then rests, since
  // the sign becomes 0.
  light = Kit.clamp(light + (Math.sign(aim - light) * dt) / LIGHT_S, 0, 1);
}

// ---- The menu ----

/** The name in one line, its second half in the light of both players, between their marks. */
function drawTitle(c: Context, x: number, y: number, size: number, room: number, t: number): void {
  const [first, second] = ['ZAD-OVU-VIR ', 'IZOR'] as const;
  c.font = `700 ${size}px ${Kit.FONT}`;
  const full = c.measureText(first + second).width;
  // Shrinks the title only when it is too wide: 800 wide in a room of 600 gives k = 0.75, so size
  // 40 is drawn at 30.
  const k = Math.min(1, room / full);
  const [left, letter] = [x - (k * full) / 2, k * size];
  outlined(c, first, left, y, letter, { bottom: '#ffb59a', align: 'left' });
  // Measuring goes by the current font, so the drawn size has to be set before the second word's
  // start is found.
  c.font = `700 ${letter}px ${Kit.FONT}`;
  const from = left + c.measureText(first).width;
  outlined(c, second, from, y, letter, { bottom: '#ffb59a', align: 'left' });
  const light = c.createLinearGradient(from, 0, left + k * full, 0);
  // Swings between 0.05 and 0.95. At exactly 0 or 1 this stop would take the place of a player's
  // colour at that end.
  const middle = 0.05 + 0.45 * (Math.sin(1.5 * t) + 1);
  c.textAlign = 'left';
  c.textBaseline = 'middle';
  c.fillStyle = withStops(light, { 0: COL[1], [middle]: '#fff3c4', 1: COL[2] });
  c.fillText(second, from, y);
  const beside = (k * full) / 2 + 0.85 * letter;
  const bob = 0.04 * letter * Math.sin(2.2 * t);
  drawMark(c, 1, x - beside, y - bob, Math.round(1.5 * letter));
  drawMark(c, 2, x + beside, y + bob, Math.round(1.5 * letter));
}

const menu = cardMenu({
  title: 'ZAD-OVU-VIR IZOR',
  drawTitle,
  cards: () =>
    WAYS.map((way) => ({
      ...way,
      foot: way.id === 'duo' ? 'X vs O on one TV' : `👑 ${ways.won[way.id]} wins`,
      done: way.id === 'duo',
      choose: startMatch,
    })),
  first: () => ways.chosen,
  moved(place) {
    ways.chosen = place;
  },
  tap: 'Tap how you want to play',
  feet: () => [
    [`First to ${TO_WIN} rounds wins the match`, 'who starts swaps each round'],
    ...(ways.total ? [`👑 ${ways.total} wins against the TV`] : []),
  ],
  pairs: true,
  behind(c) {
    // Back to front: rods, board, then the dark square that keeps the cards readable.
    drawRods(c, layout, viewOf(0));
    drawTable(c);
    // The lane stays in sight; the board, behind the words, only just.
    const { x, y, size } = layout;
    c.fillStyle = 'rgba(12,6,24,0.78)';
    Kit.roundRect(c, x - 0.516 * size, y - 0.516 * size, 1.032 * size, 1.032 * size, 0.086 * size);
    c.fill();
  },
  veil: 'rgba(10,4,22,0.42)',
  update,
});

// ---- The game ----

function tryPlace(): void {
  if (!play.humanTurn()) return;
  // An empty square is 0, so any mark counts as taken; the try is refused without losing the turn.
  if (match.board[match.cursor]) {
    Kit.sfx.nope();
    refusedAt = now();
  } else play.place(match.cursor);
}

const MOVES: Partial<Record<ScreenKey, readonly [number, number]>> = {
  left: [-1, 0],
  right: [1, 0],
  up: [0, -1],
  down: [0, 1],
};

function moveCursor([right, down]: readonly [number, number]): void {
  const [column, row] = [(match.cursor % 3) + right, Math.floor(match.cursor / 3) + down];
  // Without this check, a step right from square 5 would give column 3 in row 1, which is index 6:
  // the start of the next row.
  if (Math.min(column, row) < 0 || Math.max(column, row) > 2) {
    sounds.edge();
    return;
  }
  play.aim(3 * row + column);
  Kit.sfx.move();
}

const game: Screen = {
  key(key, repeat) {
    const move = MOVES[key];
    // Only the cursor runs on while a key is held: the press that began the match must not place a mark, too.
    if (repeat && !(move && match.state === 'play')) return;
    if (key === 'restart') startMatch();
    else if (match.state === 'play') {
      if (key === 'ok') tryPlace();
      else if (move) moveCursor(move);
    } else if (panelReady(match)) {
      if (key === 'ok') goOn();
      else if (move) toMenu();
    }
  },
  down(p) {
    if (match.state === 'play') {
      const square = cellAt(layout, p);
      // Also stops a press during the TV's turn from moving the cursor.
      if (square < 0 || !play.humanTurn()) return;
      play.aim(square);
      tryPlace();
    } else if (panelReady(match)) {
      // Everywhere but on "Change mode" a press goes on, even beside the panel.
      if (isMenuPressed(layout, match, ways.total, p)) toMenu();
      else goOn();
    }
  },
  move(p) {
    const square = cellAt(layout, p);
    // Only a pointer that can hover aims by moving; a finger aims and places in one press.
    if (!p.touch && match.state === 'play' && square >= 0) play.aim(square);
  },
  update(dt) {
    // This is the module's update, not the method around it.
    update(dt);
    updatePeople(play, dt);
  },
  draw(c, t) {
    const k = resultK();
    drawRods(c, layout, viewOf(k));
    drawCables(c, layout, viewOf(k));
    drawSigns(c, layout, play, light, 1 - k, t);
    drawCat(c, layout, play);
    drawTable(c);
    drawPeople(c, layout, play, light, k, resultPanel(layout, Kit.W, Kit.H));
    if (match.state === 'result') drawResult(c, layout, match, ways.total, t);
  },
};

Kit.onResize((W, H) => {
  layout = layOut(W, H);
  // Kept pictures were painted for the old sizes, so they go when the layout changes.
  clearPictures();
  clearSigns();
});
// Puts the match into its menu state before the first menu frame is drawn.
play.toMenu(WAYS[ways.chosen]!);
const screens = startScreens({ menu, play: game }, 'menu', (c) => place.draw(c, light));
if (ways.total) Kit.record(ID, ways.total);
