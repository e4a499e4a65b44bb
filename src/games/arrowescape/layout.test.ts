/*
 * Checks that the four direction keys can lead the cursor to everything that can be picked. From
 * each cell of each arrow it follows moveCursor until no new cursor turns up, on three shapes of
 * screen.
 */
import { expect, it } from 'vitest';
import { type Cursor, layOut, moveCursor } from './layout.ts';
import { type Arrow, arrowAt, type Cell, play } from './rules.ts';

// What was left of a board, from the tails to the heads.
const LEFT = ['6,11 6,12 5,12', '3,13 3,12 3,11 4,11 5,11 5,10 5,9 6,9', '0,15', '0,3'];

it.each([
  [1920, 1080],
  [1024, 768],
  [320, 900],
])('leads from each cell of an arrow to every other arrow and button at %i × %i', (W, H) => {
  const cellsOf = (words: string) => words.split(' ').map((cell) => cell.split(',').map(Number) as Cell);
  const arrows = LEFT.map((words): Arrow => ({ cells: cellsOf(words), dir: 0, color: 0 }));
  const game = play({ R: 10, C: 16, arrows });
  const layout = layOut(W, H, game.board);
  const nameOf = (at: Cursor) =>
    at.kind === 'btn' ? `button ${at.i}` : `arrow ${arrowAt(game, at.r, at.c)}`;
  for (const [r, c] of arrows.flatMap(({ cells }) => cells)) {
    const reached = new Map<string, Cursor>([['', { kind: 'cell', r, c }]]);
    // A Map's iterator also visits entries added during the loop, so this is the whole search;
    // setting a known key again adds no visit.
    for (const at of reached.values()) {
      for (const key of ['left', 'right', 'up', 'down']) {
        const next = moveCursor(game, layout, at, key);
        reached.set(JSON.stringify(next), next);
      }
    }
    // Names are counted, not cursors, as an arrow has several cells: four arrows and two buttons
    // make 6.
    expect(new Set([...reached.values()].map(nameOf)).size, `${r},${c}`).toBe(LEFT.length + 2);
  }
});
