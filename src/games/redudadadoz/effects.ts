// What is heard and seen when a piece lands.
import { middleOf, type Square, type Squares } from '../shared/boards/squares.ts';
import type { Game } from './game.ts';
import { kingOf } from './rules.ts';

/**
 * One kind is chosen per move, in the order mate, check, promo, capture, castle, move. A promotion
 * that gives check therefore arrives as 'check' and skips the "Promoted!" burst.
 */
export type MoveSound = 'mate' | 'check' | 'promo' | 'capture' | 'castle' | 'move';

const GOLD = '#f2c14e';

const clack = (vol: number, freq: number, at = 0) => Kit.noise({ dur: 0.06, vol, freq, q: 1.4, at });

function crash(): void {
  Kit.tone(720, { type: 'square', dur: 0.08, vol: 0.06, slide: 0.5 });
  Kit.noise({ dur: 0.18, vol: 0.14, freq: 3200, q: 0.6, sweep: 0.4 });
  Kit.shake(5, 0.2);
}

const SOUNDS: Readonly<Record<MoveSound, () => void>> = {
  // Silent here because landing knocks for every kind before it looks into this table.
  move() {},
  capture: crash,
  // A second knock for the rook, whose flight starts 0.08 after the king's and lasts as long.
  castle: () => clack(0.22, 900, 0.09),
  promo: () => Kit.sfx.chime(),
  check() {
    Kit.tone(988, { type: 'square', dur: 0.09, vol: 0.07, at: 0.05 });
    Kit.tone(1318, { type: 'square', dur: 0.14, vol: 0.07, at: 0.14 });
  },
  mate() {
    crash();
    Kit.shake(12, 0.4);
    Kit.tone(110, { type: 'sawtooth', dur: 0.35, vol: 0.12, slide: 0.5 });
  },
};

export function landing(
  layout: Squares,
  { pos }: Game,
  sound: MoveSound,
  to: Square,
  taken?: { piece: number; at: Square },
): void {
  const { cs } = layout;
  clack(0.28, 1100);
  Kit.tone(190, { type: 'triangle', dur: 0.09, vol: 0.25, slide: 0.6 });
  SOUNDS[sound]();
  // Check outranks capture, so the crash has to be added; mate and capture already bring their
  // own.
  if (sound === 'check' && taken) crash();
  if (taken) {
    // The square of the taken piece need not be `to`: in en passant the pawn stands elsewhere.
    const { x, y } = middleOf(layout, taken.at);
    Kit.burst(x, y, taken.piece > 0 ? '#f3e6c9' : '#3b4560', 16, 0.8);
    Kit.burst(x, y, GOLD, 8, 0.6);
  }
  if (sound === 'promo') {
    const { x, y } = middleOf(layout, to);
    Kit.burst(x, y, GOLD, 22, 0.9);
    Kit.float('Promoted!', x, y - 0.5 * cs, { color: GOLD, size: 0.42 * cs });
  } else if (sound === 'check') {
    // The move is already applied, so pos.side is the side that now stands in check.
    const { x, y } = middleOf(layout, kingOf(pos, pos.side));
    Kit.float('Check!', x, y - 0.5 * cs, { color: '#ff6b6b', size: 0.48 * cs });
  }
}
