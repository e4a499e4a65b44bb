// What is heard and seen besides the pieces: landings, captures, crownings and refusals.
import type { Point } from '../kit/input.ts';
import { middleOf, type Square, type Squares } from '../shared/boards/squares.ts';

const GOLD = '#ffcf4a';

/**
 * The burst starts a quarter of a cell below the square's middle, so it shows at the foot of the
 * piece.
 */
export function landed(layout: Squares, at: Square): void {
  Kit.noise({ dur: 0.07, vol: 0.22, freq: 900, q: 1.4 });
  Kit.tone(210, { dur: 0.1, vol: 0.3, slide: 0.7 });
  const { x, y } = middleOf(layout, at);
  Kit.burst(x, y + 0.25 * layout.cs, 'rgba(255,230,190,0.8)', 4, 0.3);
}

/**
 * Only the sign of the piece picks the colour, so a king bursts like a man of its side.
 */
export function captured({ x, y }: Point, piece: number): void {
  Kit.tone(620, { type: 'triangle', dur: 0.14, vol: 0.2, slide: 1.9 });
  Kit.noise({ dur: 0.12, vol: 0.14, freq: 3000, q: 0.8, sweep: 0.4 });
  Kit.burst(x, y, piece > 0 ? '#e0343f' : '#7d8496', 16, 0.8);
  Kit.burst(x, y, '#ffffff', 5, 0.6);
  Kit.shake(5, 0.2);
}

export function crowned(layout: Squares, at: Square): void {
  // The index sets the start, so the tones begin at 0, 0.07, 0.14 and 0.21, and with a length of
  // 0.4 they overlap.
  for (const [note, freq] of [784, 988, 1175, 1568].entries()) {
    Kit.tone(freq, { type: 'triangle', dur: 0.4, vol: 0.13, at: 0.07 * note });
  }
  const { x, y } = middleOf(layout, at);
  const { cs } = layout;
  Kit.burst(x, y, GOLD, 18, 0.9);
  Kit.float('King!', x, y - 0.7 * cs, { color: GOLD, size: 0.6 * cs, life: 1.3 });
}

export function refused(layout: Squares, at: Square, why: string): void {
  Kit.sfx.nope();
  // An empty reason gives the sound alone, which is what the match asks for by default.
  if (!why) return;
  const { x, y } = middleOf(layout, at);
  const { cs } = layout;
  Kit.float(why, x, y - 0.6 * cs, { color: '#ffb347', size: 0.42 * cs });
}
