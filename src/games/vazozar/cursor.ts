// The highlight's way among the parked vehicles and the two buttons.
import { nearest } from '../base/nearest.ts';
import type { Point } from '../kit/input.ts';
import { homeOf, type Layout } from './layout.ts';
import type { Level } from './rules.ts';

/** A parked vehicle or a button. */
export type Focus = number | 'undo' | 'restart';

/** What lies further aside than ahead by this isn't that way. */
const ASIDE = 2.2;

export function movedOn(
  layout: Layout,
  { vs }: Level,
  parked: readonly number[],
  focus: Focus,
  key: string,
): Focus {
  const middle = (place: number): Point => {
    const { x, y, w, h } = layout.buttons[place]!;
    return { x: x + w / 2, y: y + h / 2 };
  };
  const items: (Point & { item: Focus })[] = [
    ...parked.map((v) => ({ ...homeOf(layout, vs[v]!), item: v })),
    { ...middle(0), item: 'undo' },
    { ...middle(1), item: 'restart' },
  ];
  const at = items.findIndex(({ item }) => item === focus);
  const to = nearest(items, Math.max(0, at), key, {
    sideWeight: 2,
    isBarred(from, to, way) {
      const [dx, dy] = [Math.abs(items[to]!.x - items[from]!.x), Math.abs(items[to]!.y - items[from]!.y)];
      return way === 'left' || way === 'right' ? dy > ASIDE * dx : dx > ASIDE * dy;
    },
    beyond: 2,
  });
  return items[to]!.item;
}
