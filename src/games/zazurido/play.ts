// Zazu Rido: four pads play a tune, and the player repeats it. Joins the game with remote, touch and mouse.
import { now } from '../base/clock.ts';
import { scaledAt } from '../shared/paint/motion.ts';
import { fetchSigns } from '../shared/paint/texts.ts';
import { type Screen, startScreens } from '../shared/screens/screens.ts';
import { toWhole } from '../shared/screens/stored.ts';
import { openEffects } from './effects.ts';
import { openGame } from './game.ts';
import { type Layout, layOut, padAt } from './layout.ts';
import { buildWheel, type Wheel } from './pads.ts';
import { PADS } from './rules.ts';
import { drawHud, drawOver, drawPause, drawStatus } from './screens.ts';
import { drawWheel } from './wheel.ts';

const ID = 'zazurido';
/** So long after the last resize the window has its size. */
const CALM_S = 0.2;

let layout: Layout;
let sizedAt = 0;
let painted: { layout: Layout; wheel: Wheel } | undefined;

/** The wheel takes a moment to paint: while the window is being resized, the last one is stretched. */
function showWheel(c: CanvasRenderingContext2D, t: number): void {
  if (!painted || (painted.layout !== layout && now() - sizedAt > CALM_S)) {
    painted = { layout, wheel: buildWheel(layout) };
  }
  const { layout: last, wheel } = painted;
  if (last === layout) {
    drawWheel(c, layout, wheel, game, t);
    return;
  }
  scaledAt(c, layout.cx, layout.cy, layout.ro / last.ro, () => {
    c.translate(-last.cx, -last.cy);
    drawWheel(c, last, wheel, game, t);
  });
}

const report = (best: number) => {
  if (best > 0) Kit.record(ID, best);
};
const effects = openEffects(() => layout);
const play = openGame({
  random: Math.random,
  best: Math.max(0, toWhole(Kit.store.get<unknown>(`${ID}.best`, 0))),
  keep(best) {
    Kit.store.set(`${ID}.best`, best);
    report(best);
  },
  effects: {
    ...effects,
    over() {
      effects.over();
      report(game.best);
    },
  },
});
const { game } = play;

const screen: Screen = {
  key(key, repeat) {
    const pad = PADS.findIndex(({ name }) => name === key);
    if (game.state === 'paused') {
      if (key === 'ok' || pad >= 0) play.resume();
    } else if (key === 'restart') {
      if (game.state !== 'menu') play.start();
    } else if (repeat) return;
    else if (pad >= 0) play.pressPad(pad);
    else if (key === 'ok' && game.state === 'menu') play.start();
    else if (key === 'ok' && game.state === 'over') play.again();
  },
  down(p) {
    if (game.state === 'paused') play.resume();
    else if (game.state === 'over') play.again();
    else {
      const pad = padAt(layout, p);
      if (pad === 'dial') {
        if (game.state === 'menu') play.start();
      } else if (pad !== undefined) play.pressPad(pad);
    }
  },
  hidden: play.pause,
  update: play.update,
  draw(c, t) {
    showWheel(c, t);
    drawStatus(c, layout, game);
    drawHud(c, layout, game);
    if (!game.redFlash) return;
    c.fillStyle = `rgba(255,30,60,${0.35 * game.redFlash})`;
    c.fillRect(-30, -30, layout.W + 60, layout.H + 60);
  },
  drawOver(c) {
    if (game.state === 'paused') drawPause(c, layout);
    else if (game.state === 'over') drawOver(c, layout, game, play.isReady());
  },
};

Kit.onResize((W, H) => {
  layout = layOut(W, H);
  sizedAt = now();
});
startScreens(
  { screen },
  'screen',
  (c, t) => Kit.background(c, t, '#0c1a4a', '#02040e', 'rgba(70,170,255,0.09)'),
  () => ({ x: Kit.W - 35, y: 33, size: 50 }),
);
report(game.best);
fetchSigns('🎉');
