// What a match sounds like, and what flies about when a disc lands or a game ends.
import { after } from '../base/clock.ts';
import { centreOf, holeAt, type Layout } from './layout.ts';
import type { Falling, Match } from './match.ts';
import { ROWS, type Side } from './rules.ts';
import { isAgainstTv, nameOf, SIDES } from './ways.ts';

export const sounds = {
  start: (): void => Kit.tone(660, { type: 'triangle', dur: 0.1, vol: 0.18 }),
  drop: (side: Side): void =>
    Kit.tone(side === 1 ? 700 : 560, { type: 'triangle', dur: 0.08, vol: 0.12, slide: 0.6 }),
};

export const sayStart = ({ board, cell }: Layout, { way, turn }: Match): void => {
  const name = nameOf(way, turn);
  // The two special names need wording of their own; any other name fits the last form.
  const text = name === 'You' ? 'You start' : name === 'TV' ? 'The TV starts' : `${name} starts`;
  const look = { color: SIDES[turn].ink, size: 0.6 * cell, life: 1.2, big: true };
  Kit.float(text, Kit.W / 2, board.y + 0.45 * board.h, look);
};

/**
 * The first bounce is loud and throws sparks, later ones are only heard, and more softly. The
 * pitch rises with the row number, so a disc that falls further sounds higher: row 3 gives 170 +
 * 54 = 224.
 */
export function bounce(layout: Layout, { column, row, side, bounces }: Readonly<Falling>): void {
  const vol = bounces === 1 ? 0.4 : 0.15;
  Kit.tone(170 + 18 * row, { dur: 0.12, vol, slide: 0.6 });
  Kit.noise({ dur: 0.05, vol: 0.35 * vol, freq: 2200 + 200 * row, q: 1.5 });
  if (bounces > 1) return;
  const { x, y } = holeAt(layout, column, row);
  Kit.burst(x, y + 0.3 * layout.cell, Kit.rgba(SIDES[side].colour, 0.9), 6, 0.35);
  // Only a disc that reaches the floor of the board shakes the picture, not one that lands on
  // another.
  if (row === ROWS - 1) Kit.shake(3, 0.12);
}

/**
 * A draw has no winner and ends with the chime alone. Everything after that return relies on a
 * winning side and its line.
 */
export function end(layout: Layout, { way, winner, winLine }: Match): void {
  if (!winner) {
    Kit.sfx.chime();
    return;
  }
  const { colour, ink } = SIDES[winner];
  // Against the TV, side 2 is the TV's, so its win gets the sound of a loss and no confetti.
  const isTvs = isAgainstTv(way) && winner === 2;
  if (isTvs) {
    Kit.shake(6, 0.3);
    after(0.25, Kit.sfx.over);
  } else {
    Kit.shake(10, 0.35);
    Kit.sfx.win();
    after(0.3, () => Kit.confetti(140));
  }
  for (const cell of winLine) {
    const { x, y } = centreOf(layout, cell);
    Kit.burst(x, y, '#ffffff', 10, 0.8);
    Kit.burst(x, y, colour, 12, 1);
  }
  const name = nameOf(way, winner);
  const text = name === 'You' ? 'Four in a row!' : `${name} got four!`;
  const { x, y, w } = layout.board;
  const look = { color: ink, size: 0.75 * layout.cell, life: 1.5, big: true };
  Kit.float(text, x + w / 2, y - 0.55 * layout.cell, look);
}

/** A sparkle somewhere along the winning line. */
export function glint(layout: Layout, { winLine }: Match): void {
  const cell = winLine[Math.floor(Math.random() * winLine.length)];
  // Without a winning line the index is 0 and the cell undefined, so nothing sparkles.
  if (cell === undefined) return;
  const { x, y } = centreOf(layout, cell);
  // Called once for each axis: up to a quarter of a cell either way from the centre.
  const aside = () => (Math.random() - 0.5) * 0.5 * layout.cell;
  Kit.burst(x + aside(), y + aside(), Math.random() < 0.5 ? '#ffffff' : '#fff2a8', 3, 0.35);
}
