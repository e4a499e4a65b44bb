// Word Wheel: words from a ring of letters fill a crossword. Joins the level with remote, touch and mouse.

import { now } from '../base/clock.ts';
import type { Point } from '../kit/input.ts';
import { fetchSigns } from '../shared/paint/texts.ts';
import { type Screen, startScreens } from '../shared/screens/screens.ts';
import { drawBanner, drawEnding } from './ending.ts';
import { drawGrid } from './grid.ts';
import { drawHud, drawTip } from './hud.ts';
import { BUTTONS } from './layout.ts';
import { clearPieces } from './pieces.ts';
import { openRound, sparks } from './round.ts';
import { ID } from './saved.ts';
import { drawFireflies, drawScenery } from './scenery.ts';
import { drawFlyers, drawWheel, drawWord } from './wheel.ts';

/** Nobody means the next level by a press that was still for the word. */
const DEAF_S = 0.9;

/**
 * The round is one live object that the methods in play change in place, so drawing and input read
 * it afresh and need no copy.
 */
const { round, ...play } = openRound();
/** How many letters the finger has added, less those it took back; none while it is up. */
let dragged: number | undefined;

/**
 * A level that was already solved when the game opened has its win set one second back, so there
 * the first press counts at once.
 */
function nextLevel(): void {
  if (now() - round.wonT > DEAF_S) play.next();
}

function moveFocus(to: number): void {
  play.focus(to);
  Kit.sfx.move();
}

/**
 * Focus below the number of letters is a slot of the wheel; beyond it order gives undefined and
 * the rest picks the button. The test is against undefined because letter 0 is a valid one.
 */
function act(): void {
  const { focus, order } = round;
  const letter = order[focus];
  if (letter === undefined) play.press(BUTTONS[focus - order.length]!.id);
  else play.addLetter(letter);
}

/**
 * Focus holds a slot, not a letter, so the letter is looked up in the present order.
 */
const focusLetter = (letter: number) => play.focus(round.order.indexOf(letter));

function isOnWord({ x, y }: Point): boolean {
  const { word, layout } = round;
  const { tileS, tilesY, wheel } = layout;
  // Reaches a little past the tiles: for three letters it is 2.4 tile sizes, while the outermost
  // tile ends at about 1.6.
  const half = (word.length + 1) * 0.6 * tileS;
  return word.length > 0 && Math.abs(y - tilesY) < tileS && Math.abs(x - wheel.x) < half;
}

const game: Screen = {
  key(key) {
    const { won, focus, order, word } = round;
    const slots = order.length;
    // Slots and buttons form one ring. Adding places before the remainder keeps a step left from 0
    // positive: with four letters, (0 + 7 − 1) % 7 = 6, the last button.
    const places = slots + BUTTONS.length;
    if (won) {
      if (key === 'ok') nextLevel();
    } else if (key === 'left') moveFocus((focus + places - 1) % places);
    else if (key === 'right') moveFocus((focus + 1) % places);
    else if (key === 'ok') act();
    else if (key === 'undo') play.removeLetter();
    else if (key === 'restart') play.clear();
    else if (key === 'down') {
      // With letters spelled, down and up enter or take back; only with an empty word do they move
      // between wheel and buttons.
      if (word.length) play.submit();
      else if (focus < slots) moveFocus(slots);
    } else if (key === 'up') {
      if (word.length) play.removeLetter();
      else if (focus >= slots) moveFocus(0);
    }
  },
  down(p) {
    dragged = undefined;
    const { won, layout, word, order } = round;
    if (won) {
      nextLevel();
      return;
    }
    const button = Kit.hit(layout.buttons, p);
    if (button >= 0) {
      play.focus(order.length + button);
      play.press(BUTTONS[button]!.id);
      return;
    }
    const letter = play.letterAt(p);
    if (letter < 0) {
      if (isOnWord(p)) play.submit();
      return;
    }
    focusLetter(letter);
    // Tapping the last letter again takes it back and starts no swipe.
    if (word.at(-1) === letter) play.removeLetter();
    else {
      // Has to be asked before addLetter, which pushes into this same array. A letter already used
      // further back starts no swipe either, and addLetter refuses it with a sound.
      if (!word.includes(letter)) dragged = 1;
      play.addLetter(letter);
    }
  },
  move(p) {
    if (dragged === undefined) return;
    const { word } = round;
    const letter = play.letterAt(p);
    if (letter < 0) return;
    if (!word.includes(letter)) {
      play.addLetter(letter);
      dragged += 1;
    } else if (word.at(-2) === letter) {
      play.removeLetter();
      dragged -= 1;
    } else return;
    focusLetter(letter);
  },
  up(_, cancelled) {
    const added = dragged ?? 0;
    dragged = undefined;
    // One added letter counts as a tap and stays, so words can also be tapped together. Going from
    // A to B and back to A leaves a count of 1 and enters nothing.
    if (!cancelled && added > 1) play.submit();
  },
  update: play.update,
  draw(c, t) {
    drawHud(c, t, round);
    drawGrid(c, t, round);
    drawWheel(c, t, round);
    drawWord(c, round);
    drawFlyers(c, round);
    drawFireflies(c, t);
    sparks.draw(c);
  },
  drawOver(c, t) {
    drawBanner(c, round);
    drawTip(c, round);
    drawEnding(c, t, round);
  },
};

// Pictures are dropped and positions worked out anew, since both depend on the window's size.
Kit.onResize(() => {
  clearPieces();
  play.resize();
});
startScreens({ game }, 'game', drawScenery);
fetchSigns('💡');
// Reports the last finished level again at the start; on level 1 there is none yet.
if (round.number > 1) Kit.record(ID, round.number - 1);
