// Vaza Vaze: a quiz show. Joins the round with remote, touch and mouse.

import { fetchSigns } from '../shared/paint/texts.ts';
import { type Outcome, openOutcome } from '../shared/screens/outcome.ts';
import { type Screen, type ScreenKey, startScreens } from '../shared/screens/screens.ts';
import { drawAnswers, drawFlyers } from './answers.ts';
import { drawHall } from './hall.ts';
import { drawHud } from './hud.ts';
import { layOut } from './layout.ts';
import { drawMenu } from './menu.ts';
import { drawPeople } from './people.ts';
import { drawQuestion } from './question.ts';
import { drawPause, resultOf } from './results.ts';
import { openRound } from './round.ts';
import { moveCursor, type Way } from './rules.ts';
import { sounds } from './sounds.ts';

/**
 * Input handlers, `update` and the drawing functions share this one `quiz` object, so a change
 * made by `start` or `lockIn` shows at the next draw without being passed along.
 */
const { quiz, start, lockIn, toMenu, update } = openRound();
/** The panel at the end of a round. */
let ending: Outcome | undefined;

const wayOf = (key: ScreenKey): Way | undefined =>
  key === 'left' || key === 'right' || key === 'up' || key === 'down' ? key : undefined;

function moveInMenu(way: Way): void {
  const { cols, rows } = quiz.layout;
  quiz.menuCursor = moveCursor(quiz.menuCursor, way, cols, rows);
  Kit.sfx.move();
}

function moveToAnswer(way: Way): void {
  const { wide } = quiz.layout;
  // In one column, sideways counts as up and down.
  const along = way === 'left' ? 'up' : way === 'right' ? 'down' : way;
  // The same slot has different neighbours in each layout: from slot 1, down leads to 3 in the two
  // by two grid, but to 2 in the single column.
  quiz.cursor = wide ? moveCursor(quiz.cursor, way, 2, 2) : moveCursor(quiz.cursor, along, 1, 4);
  sounds.cursor(quiz.cursor);
}

const game: Screen = {
  key(key, repeat) {
    if (ending) {
      ending.key(key, repeat);
      return;
    }
    const way = wayOf(key);
    // A key that is held down must not answer the next question.
    const isOk = key === 'ok' && !repeat;
    // This comes before the pause check, so a held OK or an unrelated key doesn't end the pause.
    if (!way && !isOk) return;
    const { state } = quiz;
    // The press that ends a pause is used up by it: it neither moves the cursor nor locks an
    // answer.
    if (quiz.paused) {
      quiz.paused = false;
      Kit.sfx.pick();
    } else if (state === 'menu') {
      if (way) moveInMenu(way);
      else start();
    } else if (state === 'intro' || state === 'ask') {
      if (way) moveToAnswer(way);
      else lockIn(quiz.cursor);
    }
  },
  down(p) {
    const { state, layout } = quiz;
    if (ending) ending.down(p);
    else if (quiz.paused) quiz.paused = false;
    else if (state === 'menu') {
      // Touching a card that isn't highlighted only highlights it; a touch on the highlighted one
      // starts the round.
      const card = Kit.hit(layout.cards, p);
      if (card < 0) return;
      if (card === quiz.menuCursor) start();
      else {
        quiz.menuCursor = card;
        Kit.sfx.move();
      }
    } else {
      // The place in `layout.btn` is also the answer's slot. `lockIn` ignores it outside `ask`, so
      // a touch while the card still turns has no effect.
      const slot = Kit.hit(layout.btn, p);
      if (slot >= 0) lockIn(slot);
    }
  },
  hidden() {
    if (quiz.state !== 'menu' && quiz.state !== 'results') quiz.paused = true;
  },
  update(dt) {
    update(dt);
    // It runs after the round's own update, so the panel opens in the frame that reaches
    // `results`. `??=` keeps that one panel until `start` or `toMenu` changes the state.
    if (quiz.state !== 'results') ending = undefined;
    else ending ??= openOutcome({ ...resultOf(quiz), again: start, menu: toMenu });
  },
  draw(c, t) {
    drawHall(c, t, quiz);
    if (!ending) drawPeople(c, quiz);
    if (quiz.state === 'menu') {
      drawMenu(c, t, quiz);
      return;
    }
    drawHud(c, t, quiz);
    if (quiz.state === 'results') return;
    drawQuestion(c, t, quiz);
    drawAnswers(c, t, quiz);
    drawFlyers(c, quiz);
  },
  drawOver(c, t) {
    if (quiz.paused) drawPause(c, quiz);
    if (!ending) return;
    ending.draw(c, t);
    // The panel leaves them room: they stand in the light.
    drawPeople(c, quiz);
  },
};

Kit.onResize((W, H) => {
  // A width or height of zero keeps the last usable layout.
  if (W && H) quiz.layout = layOut(W, H);
});
startScreens(
  { game },
  'game',
  () => {},
  () => {
    const { W, u } = quiz.layout;
    return { x: W - 36 * u, y: 36 * u, size: 52 * u };
  },
);
fetchSigns('🏏🌍🔬🕌');
