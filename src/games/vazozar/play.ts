// Vaz Ozar: vehicles leave a crowded car park and pick up a queue of passengers, colour by colour. Joins the round, its
// keys, its pointer and its look.

import { copy } from '../base/pictures.ts';
import type { Point } from '../kit/input.ts';
import { type Screen, startScreens } from '../shared/screens/screens.ts';
import { glitter, smoke } from './effects.ts';
import { drawFront, endButtons, openEnding } from './front.ts';
import { type Layout, layOut } from './layout.ts';
import { clearPeople } from './people.ts';
import { openRound } from './round.ts';
import { occupancy } from './rules.ts';
import { drawStreet } from './street.ts';
import { paintTown } from './town.ts';
import { clearVehicles } from './vehicles.ts';

let layout: Layout;
let town: HTMLCanvasElement;
/**
 * The layout goes in as a function because relayout replaces it, and nothing has set it yet at
 * this point.
 */
const round = openRound(Math.random, () => layout, relayout);
const drawEnding = openEnding();

function relayout(): void {
  layout = layOut(Kit.W, Kit.H, round.lv);
  clearVehicles();
  clearPeople();
  town = paintTown(layout);
  // Last, because the figures take their places from the new layout. One that was still moving
  // jumps to where the rules have it.
  round.snap();
}

/** The parked vehicle under a point, or −1. */
function vehicleAt({ x, y }: Point): number {
  const { lot, c } = layout;
  const grid = occupancy(round.lv, round.state.inLot);
  // A point outside the car park finds no cell and gives −1, also where the index is negative.
  // With c at 40 and lot.x at 100, an x of 185 falls in column 2.
  return grid[Math.floor((y - lot.y) / c)]?.[Math.floor((x - lot.x) / c)] ?? -1;
}

const play: Screen = {
  key(key, repeat) {
    const result = round.result();
    if (!result) {
      if (key === 'undo') round.undo();
      else if (key === 'restart') round.press('restart', repeat);
      else if (key === 'ok') round.press(round.focus, repeat);
      else round.moveFocus(key);
      // The press that drove the last one out may still be held.
    } else if (repeat || !round.isReady()) return;
    else if (result === 'won') {
      if (key === 'ok') round.next();
    } else if (key === 'left' || key === 'right') round.choose(round.choice === 'undo' ? 'restart' : 'undo');
    else if (key === 'undo') round.undo();
    else if (key === 'ok') round[round.choice]();
  },
  down(p) {
    const result = round.result();
    const button = Kit.hit(result ? endButtons() : layout.buttons, p);
    const item = (['undo', 'restart'] as const)[button];
    if (result) {
      if (!round.isReady()) return;
      // After a win a tap anywhere goes on; a stuck level needs a tap on one of its two buttons.
      if (result === 'won') round.next();
      else if (item) round[item]();
      return;
    }
    const v = vehicleAt(p);
    // A button goes before a vehicle under the same point.
    if (item) round.tap(item);
    else if (v >= 0) round.tap(v);
  },
  update(dt) {
    round.update(dt);
    glitter.step(dt);
    smoke.step(dt);
  },
  draw(c, t) {
    const isShown = !round.result() && !Kit.touchFirst();
    // With the highlight on a button, or not shown at all, the street gets −1 for no vehicle.
    drawStreet(c, layout, round, isShown && typeof round.focus === 'number' ? round.focus : -1, t);
    drawFront(c, layout, round, isShown, t);
    glitter.draw(c);
  },
  drawOver: (c, t) => drawEnding(c, round, t),
};

Kit.onResize(relayout);
startScreens({ play }, 'play', (c) => copy(c, town, 0, 0));
// Puts the figures in place, which reads the layout, so one must be set by now.
round.begin();
