// Ruduz Ivid: join the pairs of dots with pipes until they fill the board. Joins the level with keys and pointer.
import type { GameKey, Pointer } from '../kit/input.ts';
import { glints } from '../shared/paint/glints.ts';
import { fetchSigns } from '../shared/paint/texts.ts';
import { BUTTONS, drawIconButtons } from '../shared/screens/buttons.ts';
import { type Outcome, openOutcome } from '../shared/screens/outcome.ts';
import { type Screen, startScreens } from '../shared/screens/screens.ts';
import type { Direction } from './board.ts';
import { resultOf } from './ending.ts';
import { drawHead, drawIntro, drawTip } from './head.ts';
import { cellAt, type Layout, layOut, middleOf, moveCursor } from './layout.ts';
import { drawCursor, openPipes } from './pipes.ts';
import { openRound } from './round.ts';
import { ID } from './saved.ts';
import { drawTunnel } from './tunnel.ts';

/** Cells that a pipe can grow by in one movement of the pointer. */
const MOST_STEPS = 24;

/**
 * Unset until the first relayout, which is why openRound gets a function that reads it and not the
 * value.
 */
let layout: Layout;
/**
 * True from a press on a dot or a pipe until the pointer is lifted. Without it, a pipe held with
 * the remote would follow the pointer too.
 */
let isDragging = false;
/** The cursor's frame, which glides after it. */
let frame = { x: 0, y: 0 };

const sparks = glints({
  most: 160,
  points: 5,
  inner: 0.38,
  speed: [40, 220],
  up: 40,
  fall: 250,
  life: [0.45, 0.9],
  glow: 'own',
});
const pipes = openPipes();
let ending: Outcome | undefined;
/**
 * relayout and end read round, which is set only on the next line, so neither may be called before
 * openRound has returned.
 */
const play = openRound({ sparks, layout: () => layout, changed: relayout, won: end });
const { round } = play;

/**
 * With 0 for comes, ready is 0 as well, so the panel of a level won earlier is there and takes
 * keys at once. After a fresh win they are 0.7 and 1.
 */
function end(comes = 0.7): void {
  ending = openOutcome({ ...resultOf(round), comes, ready: comes && 1, again: play.next });
}

const cells = () => round.game.owner.length;
const onButton = () => round.cursor >= cells();

/**
 * The new layout comes first, as the frame's place is read from it. The pipes drop their pictures,
 * which were painted for the old cell size. The frame jumps here and does not glide; with the
 * cursor on a button it waits at cell 0, because a button has no cell.
 */
function relayout(): void {
  layout = layOut(Kit.W, Kit.H, round.game.puzzle.N);
  pipes.clear();
  frame = middleOf(layout, onButton() ? 0 : round.cursor);
}

function press(index: number): void {
  const button = BUTTONS[index];
  // A button's id is also the name of the method of play that it calls, so a new button needs a
  // method of that name.
  if (button) play[button.id]();
}

function ok(): void {
  // A pipe in hand comes first, so OK lets it go wherever the cursor is.
  if (round.game.held !== undefined) play.letGo();
  else if (onButton()) press(round.cursor - cells());
  else play.grab(round.cursor);
}

/** From one cell to its neighbour. */
const WAYS: readonly (readonly [direction: Direction, rows: number, columns: number])[] = [
  ['up', -1, 0],
  ['down', 1, 0],
  ['left', 0, -1],
  ['right', 0, 1],
];

/** Row and column of the pipe's head, seen from there. */
function headTo(cell: number): [rows: number, columns: number] {
  const { N } = round.game.puzzle;
  // Needs a colour in hand with at least one cell laid, which the callers make sure of. On a board
  // 5 wide, cell 8 seen from a head at 6 is [0, 2].
  const head = round.game.paths[round.game.held!]!.at(-1)!;
  return [Math.floor(cell / N) - Math.floor(head / N), (cell % N) - (head % N)];
}

/**
 * Takes back one cell by stepping from the head to the cell before it, just as the opposite arrow
 * would. With nothing in hand, or only one cell laid, nothing happens.
 */
function undo(): void {
  const { held, paths } = round.game;
  const before = held === undefined ? undefined : paths[held]!.at(-2);
  if (before === undefined) return;
  const [rows, columns] = headTo(before);
  const way = WAYS.find(([, down, right]) => down === rows && right === columns);
  if (way) play.step(way[0]);
}

/** The pipe follows the pointer cell by cell, however fast that is. */
function follow(p: Pointer): void {
  const cell = cellAt(layout, p);
  for (let left = MOST_STEPS; cell >= 0 && left && round.game.held !== undefined; left -= 1) {
    // Worked out anew for each step, because the head has moved. From 6 to 13 on a board 5 wide it
    // is [1, 2], [1, 1], [1, 0]: right, right, down. The longer way goes first, and a tie goes
    // across.
    const [rows, columns] = headTo(cell);
    if (!rows && !columns) return;
    const isAcross = Math.abs(columns) >= Math.abs(rows);
    const way = isAcross ? (columns > 0 ? 'right' : 'left') : rows > 0 ? 'down' : 'up';
    // A refused step ends the chase, as the next try would be the same one. The loop also ends
    // when a step leaves no pipe in hand.
    if (!play.step(way)) return;
  }
}

/**
 * The keys left out of the type are handled before, so that what remains can be passed on as a
 * direction.
 */
function arrow(key: Exclude<GameKey, 'ok' | 'undo' | 'restart' | 'mute'>): void {
  if (round.game.held !== undefined) {
    play.step(key);
    return;
  }
  const next = moveCursor(layout, round.cursor, key);
  // At an edge the cursor stays where it is, and then there is no sound either.
  if (next === round.cursor) return;
  play.moveTo(next);
  Kit.sfx.move();
}

const game: Screen = {
  key(key, repeat) {
    // Once the level is won, every key goes to the panel, restart and undo included.
    if (round.won) ending?.key(key, repeat);
    else if (key === 'restart') play.restart();
    else if (key === 'ok') {
      // Held on "Hint", it would solve the whole level.
      if (!repeat) ok();
    } else if (key === 'undo') undo();
    else arrow(key);
  },
  down(p) {
    if (round.won) {
      ending?.down(p);
      return;
    }
    const button = Kit.hit(layout.buttons, p);
    if (button >= 0) {
      // The cursor goes along to the button, so that the remote carries on from there.
      play.moveTo(cells() + button);
      press(button);
      return;
    }
    const cell = cellAt(layout, p);
    if (cell < 0) return;
    // A pipe still held from the remote is let go before the cursor leaves it for another cell.
    play.letGo();
    play.moveTo(cell);
    const { puzzle, owner } = round.game;
    // A dot or a laid pipe can be taken up and dragged. An empty cell just gets the cursor.
    isDragging = puzzle.dots[cell]! >= 0 || owner[cell]! >= 0;
    if (isDragging) play.grab(cell);
  },
  move(p) {
    if (isDragging) follow(p);
  },
  up() {
    // A press on a button or an empty cell began no drag, so lifting the pointer there lets
    // nothing go.
    if (isDragging) play.letGo();
    isDragging = false;
  },
  update(dt) {
    sparks.step(dt);
    // The frame keeps its last place while the cursor is on a button, and glides on from there
    // afterwards.
    if (onButton()) return;
    const to = middleOf(layout, round.cursor);
    // The share of the remaining way covered in this frame: about 0.43 at 60 frames a second. The
    // cap at 1 keeps a long frame from carrying it past the cell.
    const k = Math.min(1, 26 * dt);
    frame.x += (to.x - frame.x) * k;
    frame.y += (to.y - frame.y) * k;
  },
  draw(c, t) {
    const showsCursor = !round.won && !Kit.touchFirst();
    pipes.draw(c, layout, round, t);
    if (showsCursor && !onButton()) drawCursor(c, layout, round, t, frame);
    drawHead(c, layout, round);
    // On the board the difference is negative, such as 3 − 25, so it is the index of no button.
    drawIconButtons(c, layout.buttons, showsCursor ? round.cursor - cells() : -1, t);
    sparks.draw(c);
    if (round.won) return;
    drawTip(c, layout, round);
    drawIntro(c, layout, round);
  },
  drawOver(c, t) {
    if (round.won) ending?.draw(c, t);
  },
};

// A width of 0 is passed over, since the cells would have no size.
Kit.onResize((W) => {
  if (W) relayout();
});
startScreens({ game }, 'game', drawTunnel);
// A level that was won before says so again.
if (round.won) end(0);
fetchSigns('⭐');
// The record is the number of levels behind the player, so on level 1 there is none to report.
if (round.level > 1) Kit.record(ID, round.level - 1);
