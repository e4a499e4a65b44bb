// Vaza Vaze: a quiz show. Joins the round with remote, touch and mouse.

import { fetchSigns } from '../shared/paint/texts.ts';
import { type Screen, type ScreenKey, startScreens } from '../shared/screens/screens.ts';
import { drawAnswers, drawFlyers } from './answers.ts';
import { drawHud } from './hud.ts';
import { layOut } from './layout.ts';
import { drawMenu } from './menu.ts';
import { drawQuestion } from './question.ts';
import { drawPause, drawResults } from './results.ts';
import { openRound, READY_S } from './round.ts';
import { moveCursor, type Way } from './rules.ts';
import { sounds } from './sounds.ts';
import { drawStage } from './stage.ts';

const { quiz, start, lockIn, toMenu, update } = openRound();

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
  quiz.cursor = wide ? moveCursor(quiz.cursor, way, 2, 2) : moveCursor(quiz.cursor, along, 1, 4);
  sounds.cursor(quiz.cursor);
}

function leaveResults(): void {
  Kit.sfx.move();
  toMenu();
}

const game: Screen = {
  key(key, repeat) {
    const way = wayOf(key);
    // A key that is held down must not answer the next question.
    const isOk = key === 'ok' && !repeat;
    if (!way && !isOk) return;
    const { state, phaseT } = quiz;
    if (quiz.paused) {
      quiz.paused = false;
      Kit.sfx.pick();
    } else if (state === 'menu') {
      if (way) moveInMenu(way);
      else start();
    } else if (state === 'results') {
      if (phaseT < READY_S || repeat) return;
      if (way) leaveResults();
      else start();
    } else if (state === 'intro' || state === 'ask') {
      if (way) moveToAnswer(way);
      else lockIn(quiz.cursor);
    }
  },
  down(p) {
    const { state, layout, phaseT } = quiz;
    if (quiz.paused) quiz.paused = false;
    else if (state === 'menu') {
      const card = Kit.hit(layout.cards, p);
      if (card < 0) return;
      if (card === quiz.menuCursor) start();
      else {
        quiz.menuCursor = card;
        Kit.sfx.move();
      }
    } else if (state === 'results') {
      if (phaseT < READY_S) return;
      if (Kit.hit([layout.menuBtn], p) === 0) leaveResults();
      else start();
    } else {
      const slot = Kit.hit(layout.btn, p);
      if (slot >= 0) lockIn(slot);
    }
  },
  hidden() {
    if (quiz.state !== 'menu' && quiz.state !== 'results') quiz.paused = true;
  },
  update,
  draw(c, t) {
    if (quiz.state === 'menu') {
      drawMenu(c, t, quiz);
      return;
    }
    drawHud(c, t, quiz);
    if (quiz.state === 'results') drawResults(c, t, quiz);
    else {
      drawQuestion(c, t, quiz);
      drawAnswers(c, t, quiz);
      drawFlyers(c, quiz);
    }
  },
  drawOver(c) {
    if (quiz.paused) drawPause(c, quiz);
  },
};

Kit.onResize((W, H) => {
  if (W && H) quiz.layout = layOut(W, H);
});
startScreens({ game }, 'game', drawStage, () => {
  const { W, u } = quiz.layout;
  return { x: W - 36 * u, y: 36 * u, size: 52 * u };
});
fetchSigns('🏏🌍🔬🕌');
