/*
 * Checks how presses and finger moves become orders to the falling piece, by writing each order as
 * one sign and comparing the whole string. Every test opens a page of its own, whose clock moves
 * only as the test runs it, so the rhythm of held arrows and the speed of a flick come out the
 * same each time.
 */
import { afterEach, beforeEach, expect, it } from 'vitest';
import { type GamePage, openGame } from '../../../test/gamepage.ts';
import type * as Steering from './steering.ts';

let page: GamePage;
let steering: typeof Steering;
beforeEach(async () => {
  page = await openGame('steering', {}, async () => {
    // Loaded once the page is being opened; the import at the top is of types alone and runs
    // nothing.
    steering = await import('./steering.ts');
  });
});
afterEach(() => page.close());

/**
 * Presses and lets go: "+ArrowLeft" at first, "*ArrowLeft" as the keyboard repeats it, "-ArrowLeft"; numbers are
 * seconds. Gives what the piece was told to do.
 */
function hold(...steps: (string | number)[]): string {
  let told = '';
  const signs = { left: '<', right: '>', up: '^', down: 'v' };
  const arrows = steering.openArrows((way) => {
    told += signs[way];
  });
  for (const step of steps) {
    if (typeof step === 'number') {
      // Time passes in frames of a sixtieth, with `repeat` asked after each, so 0.12 seconds are 7
      // frames.
      for (let frame = 0; frame < Math.round(60 * step); frame += 1) {
        page.run(1 / 60);
        arrows.repeat((side) => {
          told += side < 0 ? '<' : '>';
          // There is room at every step, so the piece never waits at a wall here.
          return true;
        });
      }
    } else if (step.startsWith('-')) page.up(step.slice(1));
    else page.down(step.slice(1), step.startsWith('*'));
  }
  return told;
}

it.each([
  ['once for a short press', ['+ArrowLeft', 0.12, '-ArrowLeft', 0.5], '<'],
  ['again after a moment, then quickly', ['+ArrowLeft', 0.18, '+ArrowUp', 0.2], '<<^<<<<'],
  [
    'in its own rhythm, whatever the keyboard repeats',
    ['+ArrowLeft', 0.1, '*ArrowLeft', 0.03, '*ArrowLeft', 0.05],
    '<<',
  ],
  [
    'to the side pressed last, and not back by itself',
    ['+ArrowLeft', 0.1, '+ArrowRight', 0.1, '-ArrowRight', 0.3, '*ArrowLeft'],
    '<><',
  ],
  ['a quarter turn for each press', ['+ArrowUp', 0.3, '*ArrowUp', 0.3, '-ArrowUp', '+ArrowUp'], '^^'],
  ['until its release must have been lost', ['+ArrowRight', 5], '>'.repeat(12)],
])('moves the piece %s', (_, steps, told) => expect(hold(...steps)).toBe(told));

// A step is 0.9 of a cell, here 27. Moving 40 sideways gives one step and 100 down gives three; at
// 100 in half a second that is too slow to drop. The flick covers 130 in 50 milliseconds: four
// steps, then the drop on release.
it.each([
  ['turns with a tap', [[0, 0, 0.4]], '^'],
  [
    'follows sideways and down',
    [
      [40, 0, 0.1],
      [40, 100, 0.4],
    ],
    '>vvv',
  ],
  ['drops with a flick', [[0, 130, 0.05]], 'vvvv!'],
  [
    'stays where a drag comes back',
    [
      [40, 0, 0.1],
      [-5, 0, 0.1],
    ],
    '><',
  ],
] as const)('a finger on cells of 30: the piece %s', (_, ways, told) => {
  let heard = '';
  const tell = (sign: string) => () => {
    heard += sign;
  };
  const drag = steering.openDrag({
    cell: () => 30,
    move: (side) => tell(side < 0 ? '<' : '>')(),
    softStep: tell('v'),
    hardDrop: tell('!'),
    rotate: tell('^'),
  });
  drag.down({ x: 500, y: 500 });
  let at = { x: 500, y: 500 };
  for (const [x, y, seconds] of ways) {
    // The clock runs before the finger moves, so these seconds count towards its speed.
    page.run(seconds);
    at = { x: 500 + x, y: 500 + y };
    drag.move(at);
  }
  drag.up(at);
  expect(heard).toBe(told);
});
