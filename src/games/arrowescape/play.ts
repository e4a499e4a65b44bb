// Doviv Uvedor: send the arrows off the board, each when its way is clear. Joins the board with keys and pointer.

import { fetchSigns } from '../shared/paint/texts.ts';
import { BUTTONS, drawIconButtons } from '../shared/screens/buttons.ts';
import { type Outcome, openOutcome } from '../shared/screens/outcome.ts';
import { type Screen, startScreens } from '../shared/screens/screens.ts';
import { drawCity, stepCity } from './city.ts';
import { drawEffects } from './effects.ts';
import { resultOf } from './ending.ts';
import { drawBanner, drawHead, drawHelp } from './head.ts';
import { moveCursor } from './layout.ts';
import { openRound } from './round.ts';
import { arrowAt } from './rules.ts';
import { ID } from './saved.ts';
import { focusedId, openTable } from './table.ts';

/**
 * Joins one round to the screen: keys and presses become calls on the round, each frame steps it,
 * and drawing reads its state. While it is 'playing', input goes to the board, otherwise to the
 * outcome panel if one is open. The round opens that panel through its callback, and the panel
 * leads back through goOn.
 */
let ending: Outcome | undefined;
/**
 * The callback uses `round`, which is only declared below. That works because the round calls it
 * from fire or update, never while it is being opened.
 */
const play = openRound(Math.random, () => {
  ending = openOutcome({ ...resultOf(round), again: goOn });
});
const { round } = play;
const table = openTable();

/** The next board, or the same one again. */
function goOn(): void {
  ending = undefined;
  if (round.state === 'won') play.next();
  else play.restart();
}

function press(button: number): void {
  // The ids of BUTTONS must name methods of the round that need no argument, in the order of
  // layout.buttons.
  play[BUTTONS[button]!.id]();
}

const game: Screen = {
  key(key, repeat) {
    const { cursor } = round;
    // Between the last arrow's start and its exit the state is 'won' but no panel is open, so keys
    // do nothing then.
    if (round.state !== 'playing') ending?.key(key, repeat);
    else if (key === 'restart') play.restart();
    else if (key === 'undo') play.hint();
    else if (key !== 'ok') {
      const next = moveCursor(round.game, round.layout, cursor, key);
      // moveCursor returns the very same object when there is nowhere to go, so comparing identity
      // is enough.
      if (next === cursor) return;
      play.moveTo(next);
      Kit.sfx.move();
    } else if (repeat) return;
    else if (cursor.kind === 'btn') press(cursor.i);
    else play.fire(focusedId(round));
  },
  down(p) {
    if (round.state !== 'playing') {
      ending?.down(p);
      return;
    }
    const { cs, bx, by, buttons } = round.layout;
    const i = Kit.hit(buttons, p);
    if (i >= 0) {
      play.moveTo({ kind: 'btn', i });
      press(i);
      return;
    }
    // With bx 100 and cs 50, a press at x 230 is in column 2.
    const [r, c] = [Math.floor((p.y - by) / cs), Math.floor((p.x - bx) / cs)];
    const id = arrowAt(round.game, r, c);
    if (id < 0) return;
    play.moveTo({ kind: 'cell', r, c });
    play.fire(id);
  },
  update(dt) {
    stepCity(dt);
    play.update(dt);
  },
  draw(c, t) {
    const { cursor, layout, state } = round;
    const isLit = cursor.kind === 'btn' && state === 'playing' && !Kit.touchFirst();
    drawHead(c, round);
    table.draw(c, round, t, play.busy);
    drawEffects(c);
    drawIconButtons(c, layout.buttons, isLit ? cursor.i : -1, t, '#ffd23f');
    drawHelp(c, round, t);
  },
  drawOver(c, t) {
    drawBanner(c, round);
    ending?.draw(c, t);
  },
};

Kit.onResize(play.resize);
startScreens({ game }, 'game', drawCity);
fetchSigns('⭐');
// At level 5 four levels are done, so 4 is recorded; at level 1 there is nothing to record.
if (round.level > 1) Kit.record(ID, round.level - 1);
