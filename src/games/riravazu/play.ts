// Rir Avazu: stacks of discs on a floating honeycomb; same colours hop together, and ten on top burst. Joins the round,
// its keys, its pointer and its look.

import { copy, pictures } from '../base/pictures.ts';
import { paintGlint } from '../shared/paint/glints.ts';
import { drawMotes } from '../shared/paint/motes.ts';
import { type Outcome, openOutcome } from '../shared/screens/outcome.ts';
import { type Screen, startScreens } from '../shared/screens/screens.ts';
import { clearDiscs } from './discs.ts';
import { glitter } from './effects.ts';
import { drawFront, resultOf } from './front.ts';
import { OVERHANG, paintScene } from './island.ts';
import { cellAt, type Layout, layOut, slotAt } from './layout.ts';
import { BUTTON, openRound } from './round.ts';
import { HORIZON } from './sunset.ts';
import { drawTable } from './table.ts';

type Context = CanvasRenderingContext2D;

/**
 * Replaced on a resize. The round gets it through a function, so that a turn under way goes on
 * with the new one.
 */
let layout: Layout;
let scene: HTMLCanvasElement;
/**
 * While it is set, keys and presses go to it instead of the round.
 */
let ending: Outcome | undefined;
const round = openRound(
  Math.random,
  () => layout,
  () => {
    // Called from the end of the last turn, when score, level and best score are settled.
    ending = openOutcome({ ...resultOf(round), again });
  },
);

function again(): void {
  ending = undefined;
  round.begin();
  Kit.sfx.pick();
}

/** A stack on its way from the tray with the pointer down. */
let drag: { hasMoved: boolean } | undefined;

/**
 * The layout comes first, as the scene is painted from it.
 */
function relayout(W: number, H: number): void {
  layout = layOut(W, H);
  clearDiscs();
  scene = paintScene(layout);
}

const glimmers = pictures(4);
const between = (low: number, high: number) => low + Math.random() * (high - low);
/** Places as shares of the canvas; for glimmers from the horizon down, in widths of the sun's path. */
const GLIMMERS = Array.from({ length: 12 }, () => ({
  x: between(-1, 1),
  y: between(0.02, 0.5),
  phase: between(0, 6),
  speed: between(0.6, 1.6),
}));
const MOTES = Array.from({ length: 18 }, () => ({
  x: Math.random(),
  y: Math.random(),
  rise: between(6, 20),
  phase: between(0, 6),
  size: between(3, 8),
}));

/** Light on the water, and motes that rise in it. */
function drawLight(c: Context, t: number): void {
  const { W, H, R } = layout;
  const size = Math.round(0.8 * R);
  const star = glimmers.get('star', size, size, (p) => paintGlint(p, size / 2, size / 2, 0.38 * size));
  c.save();
  c.globalCompositeOperation = 'lighter';
  for (const { x, y, phase, speed } of GLIMMERS) {
    // The sixth power makes short flashes with long dark between them: a sine of 0.5 gives about
    // 0.016, which is skipped below.
    const alpha = Math.max(0, Math.sin(1.6 * speed * t + phase)) ** 6;
    if (alpha < 0.02) continue;
    c.globalAlpha = alpha;
    copy(c, star, W / 2 + x * 0.42 * W - size / 2, (HORIZON + y * (1 - HORIZON)) * H - size / 2);
  }
  c.restore();
  // A mote that leaves at the top comes in again at the bottom. The remainder keeps its sign in
  // JavaScript, so H is added and the remainder taken again: with H at 1000, a height of -150
  // becomes 850.
  drawMotes(
    c,
    MOTES.map(({ x, y, rise, phase, size }) => ({
      colour: '#ffc27a',
      x: x * W + 20 * Math.sin(0.5 * t + phase),
      y: (((y * H - rise * t) % H) + H) % H,
      size: 4 * size,
      alpha: 0.35 + 0.3 * Math.sin(2 * t + phase),
    })),
  );
}

const play: Screen = {
  // The order of the cases matters: the panel at the end takes all keys, and a restart can be
  // asked for with a stack in the hand. After that, the keys steer a held stack or else move the
  // focus.
  key(key, repeat) {
    if (ending) ending.key(key, repeat);
    else if (key === 'restart') round.pressButton(repeat);
    else if (key === 'undo') return;
    else if (round.held()) {
      if (key !== 'ok') round.steer(key);
      // A held key must not set the next stack down, too: nothing takes it back.
      else if (!repeat) round.place();
    } else if (key !== 'ok') round.moveFocus(key);
    else if (round.focus === BUTTON) round.pressButton(repeat);
    else if (!repeat) round.lift(round.focus);
  },
  down(p) {
    if (ending) {
      ending.down(p);
      return;
    }
    const slot = slotAt(layout, p);
    const cell = cellAt(layout, p);
    if (Kit.hit([layout.button], p) === 0) {
      round.focusButton();
      round.pressButton();
    } else if (slot >= 0 && round.game.tray[slot] && !round.busy) {
      // A held stack is still in its slot of the tray, so pressing that slot puts it back, and
      // pressing another full slot just changes which one is held.
      if (round.held() && round.focus === slot) round.putBack();
      else if (round.lift(slot)) drag = { hasMoved: false };
    } else if (cell >= 0 && round.held()) {
      round.point(cell);
      round.place();
    }
  },
  move(p) {
    const cell = cellAt(layout, p);
    // No drag is needed here: a stack that was lifted by key or tap follows the pointer, too.
    if (!round.held() || cell < 0 || cell === round.cursor) return;
    round.point(cell);
    if (drag) drag.hasMoved = true;
  },
  up(p, cancelled) {
    const cell = cellAt(layout, p);
    // A tap on a slot leaves the stack in the hand for a second tap on a cell. Only a drag that
    // has come to another cell sets it down on release.
    const isDropped = drag?.hasMoved && !cancelled && cell >= 0 && round.held();
    drag = undefined;
    if (!isDropped) return;
    round.point(cell);
    round.place();
  },
  update(dt) {
    round.update(dt);
    glitter.step(dt);
  },
  draw(c, t) {
    drawLight(c, t);
    drawTable(c, layout, round, t);
    drawFront(c, layout, round, t);
    glitter.draw(c);
  },
  drawOver: (c, t) => ending?.draw(c, t),
};

Kit.onResize(relayout);
startScreens({ play }, 'play', (c) => copy(c, scene, -OVERHANG, -OVERHANG));
