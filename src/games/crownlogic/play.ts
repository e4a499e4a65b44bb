// Crown Logic: one crown in every row, column and colour, and none that touch. Joins the board with keys and pointer.

import { fetchSigns } from '../shared/paint/texts.ts';
import { type Screen, startScreens } from '../shared/screens/screens.ts';
import { drawBoard } from './board.ts';
import { drawEffects, stepEffects } from './effects.ts';
import { drawBanner, openPanel } from './ending.ts';
import { drawHall } from './hall.ts';
import { cellAt } from './layout.ts';
import { openRound } from './round.ts';
import { ID } from './saved.ts';
import { drawCard, drawSide, drawTip } from './side.ts';

/**
 * `round` stays the same object and is changed in place, so what is drawn from it is current.
 * Changes go through the functions in `play`.
 */
const { round, ...play } = openRound();
const panel = openPanel();

/** What the highlight stands on. */
function act(): void {
  // Buttons are numbered on from the cells: with N = 5, place 26 is button 1, the hint.
  const { cursor, P } = round;
  const button = cursor.at - P.N ** 2;
  if (button < 0) play.cycle(cursor.at);
  else play.press(button);
}

const board: Screen = {
  key(key, repeat) {
    // Holding the key down must not cycle a mark again and again. Such repeats match no branch
    // below, while repeated arrow keys still move the highlight.
    const isFresh = key === 'ok' && !repeat;
    if (round.won) {
      if (isFresh && play.isReady()) play.next();
    } else if (isFresh) act();
    else if (key === 'undo') play.undo();
    else if (key === 'restart') play.restart();
    else if (key !== 'ok') play.move(key);
  },
  down(p) {
    if (round.won) {
      if (play.isReady()) play.next();
      return;
    }
    const { layout, P } = round;
    const button = Kit.hit(layout.buttons, p);
    const at = button < 0 ? cellAt(layout, p) : P.N ** 2 + button;
    if (at < 0) return;
    // `act` reads the cursor, so the highlight has to move first.
    play.moveTo(at);
    act();
  },
  update(dt) {
    play.update(dt);
    stepEffects(dt);
  },
  draw(c, t) {
    // Later calls paint over earlier ones, so the card lies beneath the board and the tip on top.
    drawCard(c, round);
    drawBoard(c, t, round);
    drawSide(c, t, round);
    drawEffects(c, t);
    drawTip(c, t, round);
  },
  drawOver(c) {
    drawBanner(c, round);
    panel.draw(c, round);
  },
};

Kit.onResize(play.resize);
startScreens({ board }, 'board', drawHall);
fetchSigns('💡⏱');
// Being on level 4 means that level 3 is done; on level 1 there is nothing to report.
if (round.level > 1) Kit.record(ID, round.level - 1);
