// Ziru Zodure: guess the word before the balloons pop. Joins the run with remote, typed letters, touch and mouse.
import { guarded } from '../base/guard.ts';
import { fetchSigns } from '../shared/paint/texts.ts';
import { type Screen, type ScreenKey, startScreens } from '../shared/screens/screens.ts';
import { toWhole } from '../shared/screens/stored.ts';
import { drawKeyboard, drawWord } from './board.ts';
import { openEffects } from './effects.ts';
import { type Layout, layOut } from './layout.ts';
import { KEYS, openRun, type Run } from './run.ts';
import { drawScene } from './scene.ts';
import { drawHelp, drawMenu, drawResult, drawTop, hidesKeyboard, speakerAt } from './screens.ts';
import { LIST } from './words.ts';

const ID = 'ziruzodure';
const WAYS: Partial<Record<ScreenKey, readonly [down: number, right: number]>> = {
  up: [-1, 0],
  down: [1, 0],
  left: [0, -1],
  right: [0, 1],
};

let layout: Layout;

const play = openRun({
  random: Math.random,
  effects: openEffects(
    () => layout,
    (): Run => play.run,
  ),
  best: Math.max(0, toWhole(Kit.store.get<unknown>(`${ID}.best`, 0))),
  keep(best) {
    Kit.store.set(`${ID}.best`, best);
    Kit.record(ID, best);
  },
  dealt: () => lay(Kit.W, Kit.H),
});
const { run } = play;
/** OK is held since it brought the word. */
let isHeldOver = false;

function lay(W: number, H: number): void {
  if (W && H) layout = layOut(W, H, run.cur.word.length);
}

const screen: Screen = {
  key(key, repeat) {
    const way = WAYS[key];
    if (run.state !== 'play') {
      if (key !== 'ok') return;
      play.goOn();
      isHeldOver = true;
    } else if (way) play.move(...way);
    else if (key === 'ok') {
      // A long press on "Start" must not cost a balloon.
      isHeldOver &&= repeat;
      if (!isHeldOver) play.guess(KEYS[run.cr]![run.cc]!);
    }
  },
  down(p) {
    if (run.state !== 'play') {
      play.goOn();
      return;
    }
    const key = KEYS.join('')[Kit.hit(layout.keys, p)];
    if (key) play.pick(key);
  },
  update: play.update,
  draw(c, t) {
    drawScene(c, layout, run, t);
    drawTop(c, layout, run);
    if (run.state === 'menu') {
      drawMenu(c, layout, run, t);
      return;
    }
    drawWord(c, layout, run);
    if (!hidesKeyboard(run)) drawKeyboard(c, layout, run, t);
    if (run.state === 'play') drawHelp(c, layout);
  },
  drawOver(c, t) {
    if (run.state === 'won' || run.state === 'over') drawResult(c, layout, run, t, play.isReady());
  },
};

// Before the kit's own listener, for which some letters are keys of the remote: while a word lies on the board, a
// letter is a letter.
window.addEventListener(
  'keydown',
  guarded((event: KeyboardEvent) => {
    const isLetter = /^[a-z]$/i.test(event.key) && !event.ctrlKey && !event.altKey && !event.metaKey;
    if (!isLetter || run.state === 'menu' || run.state === 'over') return;
    event.preventDefault();
    event.stopImmediatePropagation();
    if (!event.repeat) play.pick(event.key.toUpperCase());
  }),
  true,
);
Kit.onResize(lay);
startScreens({ screen }, 'screen', () => {}, speakerAt);
if (run.best > 0) Kit.record(ID, run.best);
fetchSigns(`🔤🌊💦${LIST.map(({ icon }) => icon).join('')}`);
