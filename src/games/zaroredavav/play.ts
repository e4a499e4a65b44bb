// Zarore Davav: a ship, four shields and wave after wave of aliens. Joins the game, its field, keys and pointer.
import type { GameKey } from '../kit/input.ts';
import { drawPaused } from '../shared/arcade/signs.ts';
import { fetchSigns } from '../shared/paint/texts.ts';
import { heldKeys } from '../shared/screens/held.ts';
import { type Outcome, openOutcome } from '../shared/screens/outcome.ts';
import { type Screen, startScreens } from '../shared/screens/screens.ts';
import { openReached } from '../shared/seats/wins.ts';
import { clearArt } from './art.ts';
import { openEffects } from './effects.ts';
import { type Layout, layOut } from './layout.ts';
import { drawField } from './look.ts';
import { openMatch } from './match.ts';
import { drawBanner, drawHud, drawMenu, resultOf } from './screens.ts';
import { drawPlanets, drawSpace, openStars } from './sky.ts';

const ID = 'zaroredavav';

const best = openReached(ID, 'best');
const stars = openStars(Math.random);
/** A window out of sight may have no size yet, and the game behind the menu plays all the same. */
let layout: Layout = layOut(960, 600);
let ending: Outcome | undefined;

const held = heldKeys();
/** Pressed since the last frame: a key that was let go as quickly counts, too. */
const tapped = new Set<GameKey>();
/** With both arrows held, the one pressed last rules. */
let lastDir: -1 | 0 | 1 = 0;
Kit.onKeys((key, repeat) => {
  if (repeat) return;
  tapped.add(key);
  if (key === 'left' || key === 'right') lastDir = key === 'left' ? -1 : 1;
});
const isHeld = (key: GameKey) => tapped.has(key) || held.get(key) !== undefined;

/** A finger or the mouse, in units of the field. It steers and shoots. */
const pointer = { on: false, x: 80 };
const follow = (x: number) => {
  pointer.x = (x - layout.ox) / layout.s;
};

const match = openMatch({
  random: Math.random,
  effects: openEffects(
    () => layout,
    () => match.game.state === 'menu',
  ),
  hand: {
    pointerX: () => (pointer.on ? pointer.x : undefined),
    way() {
      const [left, right] = [isHeld('left'), isHeld('right')];
      if (left && right) return lastDir;
      return left ? -1 : right ? 1 : 0;
    },
    fires: () => pointer.on || isHeld('ok'),
  },
  best,
});
const { game } = match;
match.toMenu();

function resume(): void {
  match.resume();
  // The press that goes on with the game doesn't shoot as well.
  held.drop('ok');
  tapped.clear();
}

function toMenu(): void {
  Kit.settle();
  match.toMenu();
}

const screen: Screen = {
  key(key, repeat) {
    const { state } = game;
    if (ending) ending.key(key, repeat);
    if (ending || repeat) return;
    if (state === 'menu') {
      if (key === 'ok') match.start();
    } else if (key === 'restart') {
      if (state !== 'dying') match.start();
    } else if (state === 'paused') {
      if (key === 'ok' || key === 'up') resume();
    } else if (key === 'up') match.pause();
  },
  down(p) {
    const { state } = game;
    if (state === 'menu') match.start();
    else if (state === 'paused') resume();
    else if (ending) ending.down(p);
    else {
      pointer.on = true;
      follow(p.x);
    }
  },
  move({ x }) {
    if (pointer.on) follow(x);
  },
  up() {
    pointer.on = false;
  },
  hidden() {
    pointer.on = false;
    match.pause();
  },
  update(dt) {
    match.update(dt);
    if (game.state !== 'over') ending = undefined;
    else ending ??= openOutcome({ ...resultOf(game, best.count), again: match.start, menu: toMenu });
    tapped.clear();
    stars.step(dt, game.warp);
  },
  draw(c, t) {
    const { x } = game.ship;
    stars.draw(c, 0, layout, x, game.warp);
    drawPlanets(c, layout, x, t);
    stars.draw(c, 1, layout, x, game.warp);
    stars.draw(c, 2, layout, x, game.warp);
    drawField(c, game, layout, t);
    const { state } = game;
    if (state === 'menu') drawMenu(c, game, best.count, layout, t);
    else drawHud(c, game, best.count, layout, t);
    if (state === 'intro') drawBanner(c, game, layout);
  },
  drawOver(c, t) {
    if (ending) ending.draw(c, t);
    else if (game.state === 'paused') {
      const words = Kit.touchFirst() ? 'Tap to carry on' : 'OK or ▲ to carry on  ·  Back for games';
      drawPaused(c, 56 * layout.U, '#7ae0ff', words);
    }
  },
};

Kit.onResize((W, H) => {
  if (!W || !H) return;
  layout = layOut(W, H);
  clearArt();
});

fetchSigns('👑🎉🌊👾⚠');
startScreens({ screen }, 'screen', drawSpace, () => {
  const { W, U } = layout;
  return { x: W - 36 * U, y: 36 * U, size: 52 * U };
});
if (best.count) Kit.record(ID, best.count);
