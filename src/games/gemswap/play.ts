// Gem Swap: two neighbours change places, and lines of three burst. Joins the round, its keys, its pointer and its look.

import { copy, picture } from '../base/pictures.ts';
import type { Point } from '../kit/input.ts';
import type { Slab } from '../shared/paint/slab.ts';
import { write } from '../shared/paint/texts.ts';
import { type Screen, startScreens } from '../shared/screens/screens.ts';
import { drawBoard, makeTray } from './board.ts';
import { openDust } from './dust.ts';
import { glitter } from './effects.ts';
import { drawBanner, openEnding } from './ending.ts';
import { paintHall } from './hall.ts';
import { BUTTONS, cellUnder, type Layout, layOut } from './layout.ts';
import { openRound } from './round.ts';
import { columnOf, isOnBoard, N, rowOf } from './rules.ts';
import { ID } from './saved.ts';
import { drawSide, paintPanel } from './side.ts';
import { clearStones } from './stones.ts';

type Context = CanvasRenderingContext2D;

/** The hall reaches beyond the canvas, so that a shake shows no edge. */
const OVERHANG = 20;

/**
 * A size of 0 by 0 would make the ratio of the sides NaN, so 1 stands in until the first resize.
 */
let layout: Layout = layOut(Kit.W || 1, Kit.H || 1);
let hall: HTMLCanvasElement;
let tray: Slab;
/**
 * The layout goes in as a function because relayout replaces the object; the round would otherwise
 * keep placing its effects by the old one.
 */
const play = openRound(Math.random, () => layout);
const { round } = play;
const ending = openEnding();
const drawDust = openDust(Math.random);
/** The button that the highlight is on; −1 while it is on the board. */
let focus = -1;
/**
 * Set when a press picks a gem up, and cleared by the first swap it tries, so one press swaps once
 * at most.
 */
let drag: { cell: number; from: Point } | undefined;

/**
 * The new layout must be in place first, since the tray and the hall are made from it.
 */
function relayout(W: number, H: number): void {
  layout = layOut(W, H);
  clearStones();
  tray = makeTray(layout);
  const paint = (c: Context) => {
    paintHall(c, W + 2 * OVERHANG, H + 2 * OVERHANG);
    c.translate(OVERHANG, OVERHANG);
    for (const { x, y, w, h } of [...layout.panels, ...layout.buttons]) paintPanel(c, x, y, w, h);
  };
  // A window of 1920 by 1080 gets a picture of 1960 by 1120, drawn 20 to the left and above, so
  // panels still match the layout.
  hall = picture(W + 2 * OVERHANG, H + 2 * OVERHANG, paint, undefined, false);
}

/**
 * Rows first, then columns. The names double as the test for whether a key is an arrow.
 */
const STEPS = { left: [0, -1], right: [0, 1], up: [-1, 0], down: [1, 0] } as const;
type Arrow = keyof typeof STEPS;

/** The neighbour that way; none beyond the board's edge. */
function beside(cell: number, key: Arrow): number | undefined {
  // Going by row and column keeps an edge an edge: right of cell 7 is column 8, which is off the
  // board, while 7 + 1 would be the next row's first cell.
  const [down, right] = STEPS[key];
  const [row, column] = [rowOf(cell) + down, columnOf(cell) + right];
  return isOnBoard(row, column) ? row * N + column : undefined;
}

const press = (button: number) => (BUTTONS[button]?.id === 'hint' ? play.hint() : play.restart());

function move(to: () => void): void {
  to();
  Kit.sfx.move();
}

function buttonKey(key: string): void {
  if (key === 'ok') {
    press(focus);
    return;
  }
  // In a wide window the buttons stand one above the other to the right of the board, in a tall
  // one side by side below it. The way back to the board turns accordingly.
  const [back, next, out] = layout.wide ? ['up', 'down', 'left'] : ['left', 'right', 'up'];
  // Any other key leaves the place unchanged, and a step past either end finds no button, so both
  // do nothing.
  const to = focus + (key === next ? 1 : key === back ? -1 : 0);
  if (key === out) {
    move(() => {
      focus = -1;
      const { cursor } = round;
      // The cursor enters at the edge next to the buttons. From cell 19, row 2 and column 3, it
      // goes to 23 when wide and to 59 when tall.
      round.cursor = layout.wide ? rowOf(cursor) * N + N - 1 : (N - 1) * N + columnOf(cursor);
    });
  } else if (to !== focus && BUTTONS[to]) move(() => (focus = to));
}

function boardKey(key: string): void {
  const { held, cursor } = round;
  if (key === 'ok') {
    // Putting a gem down works in any phase, picking one up by key only at rest.
    if (held !== undefined) play.letGo();
    else if (round.phase === 'idle') play.pick(cursor);
    return;
  }
  if (!(key in STEPS)) return;
  const to = beside(held ?? cursor, key as Arrow);
  // At the edge the target is undefined; trySwap then refuses, and the gem stays held.
  if (held !== undefined) play.trySwap(held, to);
  else if (to !== undefined) move(() => (round.cursor = to));
  else if (key === (layout.wide ? 'right' : 'down')) {
    // To the button on that side.
    const isFirst = (layout.wide ? rowOf(cursor) : columnOf(cursor)) < N / 2;
    // Rows 0 to 3, or columns in a tall window, lead to the first button, the rest to the second.
    move(() => (focus = isFirst ? 0 : 1));
  }
}

const game: Screen = {
  key(key, repeat) {
    // Held, OK would pick a gem up and put it down by turns, and begin a level that nobody has seen.
    if (repeat && !(key in STEPS)) return;
    if (round.result) {
      if (key === 'ok') play.goOn();
    } else if (key === 'restart') play.restart();
    else if (key !== 'undo') {
      // Comes before the key is handled, so that even a key that changes nothing restarts the wait
      // for a hint and sends the banner off.
      play.touch();
      if (focus >= 0) buttonKey(key);
      else boardKey(key);
    }
  },
  down(p) {
    if (round.result) {
      play.goOn();
      return;
    }
    const button = Kit.hit(layout.buttons, p);
    const cell = cellUnder(layout, p);
    if (button >= 0) {
      focus = button;
      press(button);
    } else if (cell >= 0) {
      focus = -1;
      play.touch();
      delete round.hint;
      const { held } = round;
      const isNear =
        held !== undefined && (Object.keys(STEPS) as Arrow[]).some((key) => beside(held, key) === cell);
      // With a gem held, a press on a neighbour swaps, on the gem itself puts it down, and
      // anywhere else on the board picks another one.
      if (isNear) play.trySwap(held, cell);
      else if (held === cell) play.letGo();
      else {
        round.cursor = cell;
        play.pick(cell);
        drag = { cell, from: p };
      }
    }
  },
  move(p) {
    // If the gem was swapped or put down by other means, the rest of the drag counts for nothing.
    if (!drag || round.held !== drag.cell) return;
    const [dx, dy] = [p.x - drag.from.x, p.y - drag.from.y];
    if (Math.max(Math.abs(dx), Math.abs(dy)) < 0.45 * layout.cell) return;
    // The longer way decides, and a tie counts as vertical: 50 to the left and 30 down is a swap
    // to the left.
    const key: Arrow = Math.abs(dx) > Math.abs(dy) ? (dx < 0 ? 'left' : 'right') : dy < 0 ? 'up' : 'down';
    play.trySwap(drag.cell, beside(drag.cell, key));
    drag = undefined;
  },
  // The gem stays held after a short press, so a second press on a neighbour can still swap it.
  up() {
    drag = undefined;
  },
  update(dt) {
    play.update(dt);
    glitter.step(dt);
  },
  draw(c, t) {
    drawBoard(c, layout, tray, round, focus < 0, t);
    drawSide(c, layout, round, focus, t);
    if (layout.wide && !round.result) {
      const words =
        round.held === undefined
          ? 'Arrows move  ·  OK picks a gem  ·  Arrow swaps  ·  Back exits'
          : 'Arrow = swap with that gem  ·  OK = put it down';
      // 0.028 of the height, between 18 and 30: a height of 1080 gives 30, one of 600 gives 18.
      const size = Math.max(18, Math.min(0.028 * layout.H, 30));
      const y = 0.52 * (layout.y - layout.frame);
      c.font = `600 ${size}px ${Kit.UI}`;
      // Measured after the font is set, as the width depends on it; one letter size is added at
      // each end.
      const w = c.measureText(words).width + 2 * size;
      Kit.roundRect(c, (layout.W - w) / 2, y - 0.85 * size, w, 1.7 * size, 0.85 * size);
      c.fillStyle = 'rgba(24,6,40,0.82)';
      c.fill();
      write(c, words, layout.W / 2, y, { size, weight: 600, colour: '#fff0d8' });
    }
    drawBanner(c, layout, round);
  },
  drawOver(c, t) {
    ending.draw(c, round, t);
    glitter.draw(c);
  },
};

Kit.onResize(relayout);
startScreens({ play: game }, 'play', (c, t) => {
  copy(c, hall, -OVERHANG, -OVERHANG);
  drawDust(c, t);
});
// The stored number is that of the level to play, so the last one finished is one less. On level 1
// there is nothing to record.
if (round.number > 1) Kit.record(ID, round.number - 1);
