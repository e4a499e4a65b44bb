// What the player holds: a piece that keys move over the board, or one that a pointer drags.
import { clamp } from '../base/numbers.ts';
import type { Key3D } from '../three/input.ts';
import { type Game, shapeOf } from './rules.ts';

/** After the three slots of the tray, the highlight reaches the menu button. */
export const MENU = 3;

export interface Hand {
  /** A slot, or the menu button. */
  focus: number;
  /** By keys: the cell of its top left corner. */
  held?: { slot: number; row: number; column: number } | undefined;
  /** By a pointer, and where on the board that is, once it has moved. */
  dragged?: { slot: number; pointer: number; at?: { x: number; z: number } } | undefined;
}

/** What a key did. For "drop" and "leave" the game has to follow. */
export type Press = 'focused' | 'taken' | 'moved' | 'returned' | 'drop' | 'leave';

/** Scene units: the board's middle is 0, a cell is 1. */
const EDGE = 3.5;
const LAST = 7;

export function letGo(hand: Hand): void {
  hand.held = hand.dragged = undefined;
}

/** After a drop or a deal the highlight never stays on an empty slot. */
export function refocus(hand: Hand, { tray }: Game): void {
  if (hand.focus === MENU || tray[hand.focus]) return;
  hand.focus = Math.max(
    0,
    tray.findIndex((piece) => piece),
  );
}

function take(hand: Hand, game: Game, slot: number): void {
  const { w, h } = shapeOf(game.tray[slot]!);
  const row = Math.max(0, 4 - Math.ceil((h - 1) / 2) - 1);
  hand.held = { slot, row, column: Math.max(0, 4 - Math.ceil((w - 1) / 2)) };
}

export function press(hand: Hand, game: Game, key: Key3D): Press {
  const { held } = hand;
  if (!held) {
    if (key === 'ok') {
      if (hand.focus === MENU) return 'leave';
      take(hand, game, hand.focus);
      return 'taken';
    }
    const ring = [...game.tray.keys()].filter((slot) => game.tray[slot]).concat(MENU);
    const step = key === 'left' || key === 'up' ? -1 : 1;
    hand.focus = ring[(ring.indexOf(hand.focus) + step + ring.length) % ring.length] as number;
    return 'focused';
  }
  if (key === 'ok') return 'drop';
  const { w, h } = shapeOf(game.tray[held.slot]!);
  if (key === 'down' && held.row + h > LAST) {
    letGo(hand);
    return 'returned';
  }
  held.column = clamp(held.column + Number(key === 'right') - Number(key === 'left'), 0, LAST + 1 - w);
  held.row = Math.max(0, held.row + Number(key === 'down') - Number(key === 'up'));
  return 'moved';
}

export interface Carried {
  slot: number;
  /** The middle of the piece. */
  x: number;
  z: number;
  /** Where it would go. */
  row: number;
  column: number;
}

/** The piece that is on its way over the board, if there is one. */
export function carried({ held, dragged }: Hand, { tray }: Game): Carried | undefined {
  const { slot } = dragged ?? held ?? {};
  const piece = tray[slot ?? -1];
  if (slot === undefined || !piece) return undefined;
  const { w, h } = shapeOf(piece);
  const [across, along] = [(w - 1) / 2, (h - 1) / 2];
  if (held) {
    return { ...held, x: held.column + across - EDGE, z: held.row + along - EDGE };
  }
  if (!dragged?.at) return undefined;
  const { x, z } = dragged.at;
  return { slot, x, z, row: Math.round(z + EDGE - along), column: Math.round(x + EDGE - across) };
}
