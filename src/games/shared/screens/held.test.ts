/*
 * Checks which way counts as held while keys go down, repeat, come up or fall silent. Each test
 * gets a freshly opened page and takes `heldKeys` from it; `work` then plays key events and
 * waiting times in order and answers with the latest of left and right. Time passes only through
 * the page's `run`, so a hold of 60 seconds is just a number here.
 */
import { afterEach, beforeEach, describe, expect, it } from 'vitest';
import { type GamePage, openGame } from '../../../../test/gamepage.ts';
import type { HeldKeys, heldKeys } from './held.ts';

let page: GamePage;
let make: typeof heldKeys;
beforeEach(async () => {
  // Loaded inside the callback; the import above is of types only and runs nothing.
  page = await openGame('held', {}, async () => {
    make = (await import('./held.ts')).heldKeys;
  });
});
afterEach(() => page.close());

/** Presses and lets go: "+ArrowLeft" at first, "*ArrowLeft" again by itself, "-ArrowLeft"; numbers are seconds. */
function work(held: HeldKeys, ...steps: (string | number)[]) {
  for (const step of steps) {
    if (typeof step === 'number') page.run(step);
    else if (step.startsWith('-')) page.up(step.slice(1));
    else page.down(step.slice(1), step.startsWith('*'));
  }
  return held.latest('left', 'right');
}

describe('the way that the player steers', () => {
  it.each([
    ['the key pressed last counts', ['+ArrowLeft', 0.1, '+ArrowRight'], 'right'],
    ['the other one takes over again', ['+ArrowLeft', 0.1, '+ArrowRight', 0.1, '-ArrowRight'], 'left'],
    [
      'the last press counts where no release is told',
      ['+ArrowLeft', 0.1, '+ArrowRight', 0.1, '+ArrowLeft'],
      'left',
    ],
    ['nothing once all are let go', ['+ArrowLeft', 0.1, '-ArrowLeft'], undefined],
    ['a long hold goes on without any repeat', ['+ArrowLeft', 60], 'left'],
  ])('%s', (_, steps, way) => expect(work(make(), ...steps)).toBe(way));

  it('ends where a remote never tells of the release, and starts anew with the next press', () => {
    // One press lasts 0.75 s, so 0.7 still counts. After the repeat the limit is 0.35: 0.3 holds,
    // 0.4 doesn't.
    const held = make({ lostAfter: ({ presses }) => (presses > 1 ? 0.35 : 0.75) });
    expect(work(held, '+ArrowLeft', 0.7)).toBe('left');
    expect(work(held, '*ArrowLeft', 0.3)).toBe('left');
    expect(work(held, 0.1)).toBeUndefined();
    work(held, '*ArrowLeft');
    expect(held.get('left')?.presses).toBe(2);
  });

  it('goes on where a remote lets a held key go with every repeat', () => {
    // The first release ends the hold at once. After the second, 0.09 s lies within the grace of
    // 0.11 and 0.14 s beyond it.
    const held = make({ grace: (since) => (since < 0.26 ? 0.11 : 0) });
    expect(work(held, '+ArrowLeft', 0.1, '-ArrowLeft')).toBeUndefined();
    expect(work(held, 0.05, '+ArrowLeft', 0.05, '-ArrowLeft', 0.09)).toBe('left');
    expect(work(held, 0.05)).toBeUndefined();
  });
});

it('leaves the game once a press, however long it is and however many listen to the keys', () => {
  make();
  make();
  page.down('Escape');
  page.down('Escape', true);
  // Compares the whole list, so a second message from the repeat or the other listener would fail.
  expect(page.messages).toEqual([{ ririrIrez: 'exit' }]);
});
