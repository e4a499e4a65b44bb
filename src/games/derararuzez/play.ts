// Dera Raruzez: pairs of free tiles go, until the table is empty. Joins the round, its keys, its pointer and its look.
import { BUTTON, targetAt } from '../shared/layers/cursor.ts';
import { sparkles } from '../shared/layers/sounds.ts';
import { type Screen, startScreens } from '../shared/screens/screens.ts';
import { openBoard } from './board.ts';
import { type Layout, layOut } from './layout.ts';
import { BUTTONS, openRound } from './round.ts';

let layout: Layout;
const board = openBoard();

function relayout(): void {
  layout = layOut(Kit.W, Kit.H, play.round.table.setup.heap.places);
  board.layOut(layout);
}

const play = openRound(Math.random, () => layout, relayout);
const { round } = play;

/** A tile or a button. */
function choose(target: number): void {
  if (target < BUTTON) play.pick(target);
  else play.press(BUTTONS[target - BUTTON]!.id);
}

const game: Screen = {
  key(key, repeat) {
    const isArrow = key !== 'ok' && key !== 'undo' && key !== 'restart';
    // A long press must not pick and drop a tile by turns, or spend one help after the other.
    if (repeat && !isArrow) return;
    if (round.won) {
      if (key === 'ok') play.goOn();
    } else if (key === 'undo' || key === 'restart') play.press(key);
    else if (isArrow) play.move(key);
    else choose(round.cursor);
  },
  down(p) {
    if (round.won) {
      play.goOn();
      return;
    }
    const { setup, alive, free } = round.table;
    const { tw: w, th: h, buttons } = layout;
    const at = targetAt({ heap: setup.heap, alive, cornerOf: play.corner, w, h, buttons }, p);
    if (at >= BUTTON || free[at]) round.cursor = at;
    if (at >= 0) choose(at);
  },
  update(dt) {
    play.update(dt);
    sparkles.step(dt);
  },
  draw: (c, t) => board.draw(c, play, t),
  drawOver: (c) => board.drawOver(c, play),
};

Kit.onResize(relayout);
startScreens({ play: game }, 'play', board.drawBehind);
