// The player's hand on the play screen: the remote's highlight among the pieces, and the piece that was taken to the
// board or is being dragged there.

import { now } from '../base/clock.ts';
import type { Pointer } from '../kit/input.ts';
import { fits, lines, places } from '../shared/blocks/board.ts';
import type { ScreenKey } from '../shared/screens/screens.ts';
import type { Glow } from './board.ts';
import type { Layout } from './layout.ts';
import { isOn, type Round } from './round.ts';
import { N, type Piece, shapeOf } from './rules.ts';
import { COLORS } from './shapes.ts';

/** A piece rides this many cells above the finger. */
export const LIFT = 1.8;

/** Where the piece in hand would land. */
interface Aim {
  piece: Piece;
  row: number;
  column: number;
  fits: boolean;
  /** The lines that it would fill, in its colour. */
  glow: Glow | undefined;
}

export interface Hand {
  where: 'menu' | 'tray' | 'board';
  slot: number;
  /** The cell of the taken piece's top left corner, kept for the next one, and where it is drawn on its way. */
  row: number;
  column: number;
  shown: { row: number; column: number };
  drag: Pointer | undefined;
  aim: Aim | undefined;
  refusedAt: number;
}

/** The remote's arrows, as seen from the tray. */
const WAYS = {
  wide: { back: 'up', on: 'down', board: 'left', away: 'right' },
  narrow: { back: 'left', on: 'right', board: 'up', away: 'down' },
} as const;

interface HandParts {
  round: Readonly<Round>;
  layout(): Layout;
  place(slot: number, row: number, column: number): boolean;
  toMenu(): void;
}

/** The slot's piece, unless it is on the board already. */
export function pieceAt({ game }: Readonly<Round>, slot: number): Piece | undefined {
  const piece = game.tray[slot];
  return piece?.used ? undefined : piece;
}

export function openHand({ round, layout, place, toMenu }: HandParts) {
  const hand: Hand = {
    where: 'tray',
    slot: 0,
    row: 2,
    column: 2,
    shown: { row: 2, column: 2 },
    drag: undefined,
    aim: undefined,
    refusedAt: Number.NEGATIVE_INFINITY,
  };
  const ways = () => WAYS[layout().wide ? 'wide' : 'narrow'];

  function toTray(slot = round.game.tray.findIndex(({ used }) => !used)): void {
    hand.where = 'tray';
    hand.slot = Math.max(0, slot);
    hand.drag = undefined;
    hand.aim = undefined;
  }

  function aimAt(piece: Piece, row: number, column: number): void {
    const { grid } = round.game;
    const shape = shapeOf(piece);
    const isFit = fits(grid, shape, row, column);
    const glow = isFit
      ? { lines: lines(grid, shape, row, column), colour: COLORS[piece.colour]! }
      : undefined;
    hand.aim = { piece, row, column, fits: isFit, glow };
  }

  function moveTo(piece: Piece, row: number, column: number): void {
    hand.row = row;
    hand.column = column;
    aimAt(piece, row, column);
  }

  function drop(row: number, column: number): void {
    if (!place(hand.slot, row, column)) hand.refusedAt = now();
  }

  /** Over the cell where the last piece was, or the nearest one where this piece fits. */
  function toBoard(): void {
    const piece = pieceAt(round, hand.slot);
    if (!piece) return;
    const shape = shapeOf(piece);
    const row = Kit.clamp(hand.row, 0, N - shape.h);
    const column = Kit.clamp(hand.column, 0, N - shape.w);
    const farFrom = ([r, c]: readonly [number, number]) => Math.abs(r - row) + Math.abs(c - column);
    const [nearest = [row, column] as const] = [...places(round.game.grid, shape)].sort(
      (a, b) => farFrom(a) - farFrom(b),
    );
    moveTo(piece, ...nearest);
    hand.shown = { row: hand.row, column: hand.column };
    hand.where = 'board';
    Kit.sfx.pick();
  }

  function trayKey(key: ScreenKey): void {
    const { back, on, board } = ways();
    const left = [0, 1, 2].filter((slot) => pieceAt(round, slot));
    if (key === back || key === on) {
      // The Menu button stands between the last piece and the first.
      const stops = [...left, undefined];
      const place = stops.indexOf(hand.where === 'menu' ? undefined : hand.slot);
      const slot = stops.at((place + (key === on ? 1 : -1)) % stops.length);
      if (slot === undefined) hand.where = 'menu';
      else toTray(slot);
      Kit.sfx.move();
    } else if (hand.where === 'menu') {
      if (key === 'ok') toMenu();
    } else if (key === 'ok' || key === board) toBoard();
  }

  function boardKey(key: ScreenKey, repeat: boolean): void {
    const piece = pieceAt(round, hand.slot);
    if (!piece) return;
    if (key === 'ok') {
      drop(hand.row, hand.column);
      return;
    }
    if (key === 'undo') return;
    const { w, h } = shapeOf(piece);
    const row = hand.row + Number(key === 'down') - Number(key === 'up');
    const column = hand.column + Number(key === 'right') - Number(key === 'left');
    const isOnBoard = row >= 0 && column >= 0 && row + h <= N && column + w <= N;
    if (isOnBoard) moveTo(piece, row, column);
    else if (key === ways().away && !repeat) toTray(hand.slot);
    else return;
    Kit.sfx.move();
  }

  function dragTo(piece: Piece, p: Pointer): void {
    const { w, h } = shapeOf(piece);
    const { bx, by, cs } = layout();
    const lift = p.touch ? LIFT * cs : 0;
    const row = Math.round((p.y - lift - by) / cs - h / 2);
    const column = Math.round((p.x - bx) / cs - w / 2);
    hand.drag = p;
    if (hand.aim?.row !== row || hand.aim.column !== column) aimAt(piece, row, column);
  }

  return {
    hand: hand as Readonly<Hand>,
    toTray,
    /** A held arrow goes on as far as the board's edge: only a new press leads off it. */
    key(key: ScreenKey, repeat: boolean): void {
      // A piece that was being dragged goes back.
      if (hand.drag) toTray(hand.slot);
      if (hand.where === 'board') boardKey(key, repeat);
      else trayKey(key);
    },
    down(p: Pointer): void {
      const slot = Kit.hit(layout().slots, p);
      const piece = pieceAt(round, slot);
      if (!piece) return;
      toTray(slot);
      dragTo(piece, p);
      Kit.sfx.pick();
    },
    move(p: Pointer): void {
      const piece = pieceAt(round, hand.slot);
      if (hand.drag && piece) dragTo(piece, p);
    },
    up(p: Pointer, cancelled?: boolean): void {
      const piece = pieceAt(round, hand.slot);
      if (!hand.drag || !piece) return;
      dragTo(piece, p);
      const { aim } = hand;
      toTray(hand.slot);
      const isPutBack = !aim?.fits && Kit.hit(layout().slots, p) >= 0;
      if (cancelled || !aim || isPutBack || !isOn(round)) return;
      // The next piece goes to the board where this one was put.
      if (aim.fits) Object.assign(hand, { row: aim.row, column: aim.column });
      drop(aim.row, aim.column);
    },
    update(dt: number): void {
      const near = Math.min(1, 22 * dt);
      hand.shown.row += (hand.row - hand.shown.row) * near;
      hand.shown.column += (hand.column - hand.shown.column) * near;
    },
  };
}
