// Zazu Rido: four pads play a tune, and the player repeats it. Joins the game with remote, touch and mouse.
import { now } from '../base/clock.ts';
import { copy, picture } from '../base/pictures.ts';
import { fetchSigns } from '../shared/paint/texts.ts';
import { type Outcome, openOutcome } from '../shared/screens/outcome.ts';
import { type Screen, startScreens } from '../shared/screens/screens.ts';
import { toWhole } from '../shared/screens/stored.ts';
import { openEffects } from './effects.ts';
import { openGame } from './game.ts';
import { type Layout, layOut, padAt } from './layout.ts';
import { openNotes } from './notes.ts';
import { buildWheel, type Wheel } from './pads.ts';
import { paintPlace } from './place.ts';
import { PADS } from './rules.ts';
import { drawCards, drawPause, drawStatus, endingOf } from './screens.ts';
import { drawTubes } from './tubes.ts';
import { drawWheel, paintPads } from './wheel.ts';

const ID = 'zazurido';
/** So long after the last resize the window has its size. */
const CALM_S = 0.2;

/**
 * Has no value until the first resize, so the effects are given a function that reads it when they
 * need it.
 */
let layout: Layout;
let sizedAt = 0;
let ending: Outcome;
let painted: { layout: Layout; wheel: Wheel; place: HTMLCanvasElement } | undefined;

/** The pictures take a moment to paint: while the window is being resized, the last ones are stretched. */
function current(): NonNullable<typeof painted> {
  // The first picture is painted at once. Later a new layout object, not a changed one, marks the
  // old picture as stale, so every resize has to make its own.
  if (!painted || (painted.layout !== layout && now() - sizedAt > CALM_S)) {
    const { W, H } = layout;
    const wheel = buildWheel(layout);
    const paint = (c: CanvasRenderingContext2D) => {
      paintPlace(c, layout);
      paintPads(c, layout, wheel);
    };
    painted = { layout, wheel, place: picture(W, H, paint, undefined, false) };
  }
  return painted;
}

const report = (best: number) => {
  // A best of zero means that nothing has been achieved yet, and it is not reported.
  if (best > 0) Kit.record(ID, best);
};
const notes = openNotes();
/**
 * `game` is created further down, out of these very effects. The functions put off reading it
 * until a note is played.
 */
const effects = openEffects(
  () => layout,
  notes,
  () => game.order,
);
const play = openGame({
  random: Math.random,
  best: Math.max(0, toWhole(Kit.store.get<unknown>(`${ID}.best`, 0))),
  keep(best) {
    Kit.store.set(`${ID}.best`, best);
    report(best);
  },
  effects: {
    ...effects,
    // Must stand after the spread to replace the plain effect, which it still calls. The panel is
    // made here, from the final score, for the keys, presses and drawing of the state 'over'.
    over() {
      effects.over();
      report(game.best);
      ending = openOutcome({ ...endingOf(game), again: play.start });
    },
  },
});
const { game } = play;

const screen: Screen = {
  key(key, repeat) {
    const pad = PADS.findIndex(({ name }) => name === key);
    // Comes first, so that in a pause an arrow only resumes and is not taken for an answer, and a
    // restart does nothing.
    if (game.state === 'paused') {
      if (key === 'ok' || pad >= 0) play.resume();
    } else if (key === 'restart') {
      if (game.state !== 'menu') play.start();
    } else if (repeat) return;
    else if (pad >= 0) play.pressPad(pad);
    else if (key === 'ok' && game.state === 'menu') play.start();
    else if (game.state === 'over') ending.key(key, repeat);
  },
  down(p) {
    if (game.state === 'paused') play.resume();
    else if (game.state === 'over') ending.down(p);
    else {
      const pad = padAt(layout, p);
      // Compared with undefined because the top pad is number 0, which would count as false.
      if (pad === 'dial') {
        if (game.state === 'menu') play.start();
      } else if (pad !== undefined) play.pressPad(pad);
    }
  },
  hidden: play.pause,
  update(dt) {
    play.update(dt);
    notes.step(dt);
  },
  draw(c, t) {
    // Everything up to the restore is drawn in the sizes of the painted layout and stretched as a
    // whole: from 1000 to 1200 wide, by 1.2. So wheel, words and background still fit together
    // during a resize.
    const { layout: last, wheel, place } = current();
    const { W, H } = layout;
    // A shake of the picture shows what lies beyond its edge.
    const { e, f } = c.getTransform();
    if (e || f) {
      c.lineWidth = 40;
      c.strokeStyle = '#1d0b06';
      c.strokeRect(0, 0, W, H);
    }
    c.save();
    if (last !== layout) c.scale(W / last.W, H / last.H);
    copy(c, place, 0, 0);
    drawTubes(c, last, game, t);
    drawWheel(c, last, wheel, game, t);
    drawStatus(c, last, game);
    drawCards(c, last, game);
    notes.draw(c, 1.5 * last.u);
    c.restore();
    if (!game.redFlash) return;
    c.fillStyle = `rgba(255,30,60,${0.35 * game.redFlash})`;
    // Reaches 30 pixels beyond each edge, so a shaken picture is still tinted all over.
    c.fillRect(-30, -30, W + 60, H + 60);
  },
  drawOver(c, t) {
    if (game.state === 'paused') drawPause(c, layout, game);
    else if (game.state === 'over') ending.draw(c, t);
  },
};

Kit.onResize((W, H) => {
  layout = layOut(W, H);
  sizedAt = now();
});
startScreens(
  { screen },
  'screen',
  () => {},
  () => ({ x: Kit.W - 35, y: 33, size: 50 }),
);
// Tells of the stored best at the start too, not only when a game changes it.
report(game.best);
fetchSigns('🎉');
