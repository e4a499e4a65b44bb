// Mouse, touch and pen on the board: a tap sends a card to its best place, a drag lays it where it is dropped.
import { type Pile, pile, samePile, TARGETS } from './deals.ts';
import { dropPlace } from './layout.ts';
import type { Held, Match } from './match.ts';
import { movable } from './rules.ts';
import type { Table } from './table.ts';

/** A press that moves no farther is a tap. */
const TAP_PX = 6;

interface Point {
  x: number;
  y: number;
}

interface CardPress {
  at: Held;
  start: Point;
  /** From the card's corner to the pointer. */
  grab: Point;
  isDrag: boolean;
}

export interface Pointer {
  /** Forgets the press. Cards that were dragged go back. */
  cancel(): void;
}

export function listenToPointer(
  board: HTMLElement,
  match: Match,
  table: Table,
  /** Any press on the board. */
  pressed: () => void,
): Pointer {
  let pd: CardPress | 'stock' | undefined;

  function pointOf({ clientX, clientY }: PointerEvent): Point {
    const { left, top, width } = board.getBoundingClientRect();
    const scale = width / board.clientWidth || 1;
    return { x: (clientX - left) / scale, y: (clientY - top) / scale };
  }

  function pressAt(event: PointerEvent): typeof pd {
    const target = event.target as Element;
    const card = target.closest<HTMLElement>('.card');
    if (!card) return target.closest('.slot.stock') ? 'stock' : undefined;
    const at = table.find(Number(card.dataset.card));
    if (at.from.kind === 'stock') return 'stock';
    if (!movable(match.game, at.from, at.index)) return undefined;
    const start = pointOf(event);
    // Where it shows now: it may still be on its way.
    const { left, top } = card.getBoundingClientRect();
    const corner = pointOf({ clientX: left, clientY: top } as PointerEvent);
    return { at, start, grab: { x: start.x - corner.x, y: start.y - corner.y }, isDrag: false };
  }

  function drop({ at, grab }: CardPress, point: Point): void {
    const run = pile(match.game, at.from).slice(at.index);
    const corner = { x: point.x - grab.x, y: point.y - grab.y };
    const targets = TARGETS.filter((to: Pile) => !samePile(to, at.from));
    const to = dropPlace(table.layout, match.game, run, corner, targets);
    if (!to || !match.moveCards(at.from, at.index, to)) table.render();
  }

  function cancel(): void {
    const wasDrag = typeof pd === 'object' && pd.isDrag;
    pd = undefined;
    if (!wasDrag) return;
    table.endDrag();
    table.render();
  }

  board.addEventListener('pointerdown', (event) => {
    if (!event.isPrimary || event.button) return;
    pressed();
    if (match.isLocked) return;
    pd = pressAt(event);
    if (pd) board.setPointerCapture(event.pointerId);
  });
  board.addEventListener('pointermove', (event) => {
    if (typeof pd !== 'object' || !event.isPrimary) return;
    const { x, y } = pointOf(event);
    if (!pd.isDrag) {
      if (Math.hypot(x - pd.start.x, y - pd.start.y) <= TAP_PX) return;
      pd.isDrag = true;
      match.pickUp();
    }
    table.drag(pd.at, x - pd.grab.x, y - pd.grab.y);
  });
  board.addEventListener('pointerup', (event) => {
    if (!event.isPrimary) return;
    const press = pd;
    pd = undefined;
    if (press === 'stock') match.draw();
    else if (press?.isDrag) {
      table.endDrag();
      drop(press, pointOf(event));
    } else if (press) match.smartMove(press.at.from, press.at.index);
  });
  board.addEventListener('pointercancel', cancel);
  return { cancel };
}
