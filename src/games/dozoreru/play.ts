// Dozo Reru: a heap of tiles goes into a tray of seven, three alike at a time. Joins the round, its keys, its pointer
// and its look.
import { BUTTON, targetAt } from '../shared/layers/cursor.ts';
import { sparkles } from '../shared/layers/sounds.ts';
import { type Screen, startScreens } from '../shared/screens/screens.ts';
import { openBoard } from './board.ts';
import { choicesOf, type Layout, layOut } from './layout.ts';
import { AGAIN, BUTTONS, openRound, RESCUE } from './round.ts';
import { isFree } from './rules.ts';

/**
 * Connects input, round and board. Keys and pointer end in calls on `play`, which changes the
 * round; the board then draws from that same object. `relayout` measures the canvas for the
 * present heap, and has to run again whenever either of them changes.
 */
let layout: Layout;
const board = openBoard();

function relayout(): void {
  layout = layOut(Kit.W, Kit.H, play.round.game.heap.places);
  board.layOut(layout);
  play.tray.settle();
}

/**
 * The two functions are only handed over here. `layout` is still unset, and `relayout` reads
 * `play`, which has no value until `openRound` returns.
 */
const play = openRound(Math.random, () => layout, relayout);
const { round } = play;

/** A tile or a button. */
function choose(target: number): void {
  // Numbers from BUTTON on stand for buttons, lower ones for tiles.
  if (target < BUTTON) play.pick(target);
  else play.press(BUTTONS[target - BUTTON]!.id);
}

const game: Screen = {
  key(key, repeat) {
    const { won, lost, cursor } = round;
    const isArrow = key !== 'ok' && key !== 'undo' && key !== 'restart';
    // A long press must not fill the tray.
    if (repeat && !isArrow) return;
    if (won) {
      if (key === 'ok') play.goOn();
    } else if (lost) {
      if (key === 'ok') play.choose(lost.choice);
      else if (key === 'left') play.turnTo(RESCUE);
      else if (key === 'right') play.turnTo(AGAIN);
    } else if (key === 'undo') play.press('undo');
    else if (key === 'restart') play.retry();
    else if (isArrow) play.move(key);
    else choose(cursor);
  },
  down(p) {
    if (round.won) {
      play.goOn();
      return;
    }
    if (round.lost) {
      const choice = Kit.hit(choicesOf(layout), p);
      if (choice >= 0) play.choose(choice);
      return;
    }
    const { heap, alive } = round.game;
    const { size, buttons } = layout;
    const at = targetAt({ heap, alive, cornerOf: play.corner, w: size, h: size, buttons }, p);
    if (at < 0) return;
    // A covered tile does not get the highlight, but still goes to `choose`, so that `pick` can
    // refuse it visibly.
    if (at >= BUTTON || isFree(heap, at, alive)) round.cursor = at;
    choose(at);
  },
  update(dt) {
    play.update(dt);
    sparkles.step(dt);
  },
  draw: (c, t) => board.draw(c, play, t),
  drawOver: (c, t) => board.drawOver(c, play, t),
};

Kit.onResize(relayout);
startScreens({ play: game }, 'play', board.drawBehind);
