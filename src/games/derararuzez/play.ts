// Dera Raruzez: pairs of free tiles go, until the table is empty. Joins the round, its keys, its pointer and its look.
import { BUTTON } from '../shared/layers/cursor.ts';
import { topmost } from '../shared/layers/heap.ts';
import { sparkles } from '../shared/layers/sounds.ts';
import { type Screen, startScreens } from '../shared/screens.ts';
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

const game: Screen = {
  key(key) {
    if (round.won) {
      if (key === 'ok') play.goOn();
    } else if (key === 'undo' || key === 'restart') play.press(key);
    else if (key !== 'ok') play.move(key);
    else if (round.cursor < BUTTON) play.pick(round.cursor);
    else play.press(BUTTONS[round.cursor - BUTTON]!.id);
  },
  down(p) {
    if (round.won) {
      play.goOn();
      return;
    }
    const button = Kit.hit(layout.buttons, p);
    if (button >= 0) {
      round.cursor = BUTTON + button;
      play.press(BUTTONS[button]!.id);
      return;
    }
    const { setup, alive, free } = round.table;
    const { tw: w, th: h } = layout;
    const tile = topmost(setup.heap, alive, (one) => Kit.hit([{ ...play.corner(one), w, h }], p) === 0);
    if (tile < 0) return;
    if (free[tile]) round.cursor = tile;
    play.pick(tile);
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
