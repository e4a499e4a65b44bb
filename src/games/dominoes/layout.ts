// Where everything stands on the stage: the far edge with the rivals, the cloth, and what lies before the player. Once
// for wide windows and once for tall ones.
import type { Point, Rect } from '../kit/input.ts';
import { type Size, stage } from '../shared/family/stage.ts';

export interface Layout {
  /** Where the garden wall ends and the table begins. */
  edge: number;
  cloth: Rect;
  /** How far a row of the line may reach; a corner stands half a tile beyond it. */
  reach: readonly [left: number, right: number];
  /**
   * Where the arms turn at the cloth's edge: down, away from the banner. On a narrow cloth they would meet there, so one
   * turns up.
   */
  turns: readonly ['up' | 'down', 'down'];
  /** The middle of the line that says what to do. */
  help: Point;
  /** In front of the player: the rack with the hand, upright, and what stands beside it. */
  rack: Rect;
  held: { w: number; h: number; y: number };
  boneyard: Rect;
  card: Rect;
  draw: Rect;
  glass: Point;
  speaker: Point;
  banner: number;
  /** Where the rivals' cases stand, and how large they are; a card lies beside each, or before it. */
  rivals: { y: number; size: number; card: Rect };
}

const WIDE: Layout = {
  edge: 158,
  cloth: { x: 38, y: 205, w: 1844, h: 562 },
  reach: [76, 1844],
  turns: ['down', 'down'],
  help: { x: 960, y: 814 },
  rack: { x: 480, y: 898, w: 960, h: 182 },
  held: { w: 96, h: 192, y: 866 },
  boneyard: { x: 36, y: 828, w: 336, h: 234 },
  card: { x: 1552, y: 846, w: 330, h: 82 },
  draw: { x: 1592, y: 950, w: 250, h: 96 },
  glass: { x: 1717, y: 1064 },
  speaker: { x: 1862, y: 808 },
  banner: 294,
  rivals: { y: 188, size: 240, card: { x: 196, y: 112, w: 326, h: 74 } },
};

export const TALL_STAGE: Size = { w: 1080, h: 1920 };
const TALL: Layout = {
  edge: 286,
  cloth: { x: 24, y: 492, w: 1032, h: 894 },
  reach: [78, 1002],
  turns: ['up', 'down'],
  help: { x: 540, y: 1424 },
  rack: { x: 40, y: 1514, w: 1000, h: 200 },
  held: { w: 100, h: 200, y: 1490 },
  boneyard: { x: 24, y: 1732, w: 330, h: 174 },
  card: { x: 720, y: 1740, w: 336, h: 82 },
  draw: { x: 412, y: 1774, w: 250, h: 96 },
  glass: { x: 540, y: 1890 },
  speaker: { x: 1036, y: 44 },
  banner: 640,
  rivals: { y: 308, size: 330, card: { x: -158, y: 400, w: 316, h: 74 } },
};

export const layout = (): Layout => (stage().w > stage().h ? WIDE : TALL);

/** A tile's face and the wood that shows below it are parts of this front strip of the rack. */
export const LEDGE = 22;

/** The place of a tile in a hand of so many. */
export function heldPlace(index: number, count: number): Rect {
  const { rack, held } = layout();
  const step = count > 1 ? Math.min(142, (rack.w - 60 - held.w) / (count - 1)) : 0;
  return { x: rack.x + rack.w / 2 - (step * (count - 1) + held.w) / 2 + step * index, ...held };
}

/** The tile of the hand under a point, the leftmost where they overlap, or −1. */
export const heldUnder = ({ x, y }: Point, count: number): number =>
  Array.from({ length: count }, (_, index) => heldPlace(index, count)).findIndex(
    (rect) => x >= rect.x && x <= rect.x + rect.w && y >= rect.y - 30 && y <= rect.y + rect.h,
  );

/** Where it says what is played for: in the corner of the cloth that the line reaches last. */
export function goalPlace(): Point {
  const { x, y } = layout().cloth;
  return { x: x + 132, y: y + (stage().w > stage().h ? 90 : 56) };
}

interface RivalPlace extends Point {
  size: number;
  card: Rect;
}

/** The place of a rival among so many at the far edge. */
export function rivalPlace(index: number, count: number): RivalPlace {
  const { w, h } = stage();
  const { y, size, card } = layout().rivals;
  const slot = w / count;
  const isWide = w > h;
  const middle = slot * (index + 0.5);
  // Alone, a rival sits in the middle; otherwise figure and card share the slot.
  const x = isWide && count > 1 ? middle - 140 : middle;
  const shrunk = isWide ? size : Math.min(size, 0.62 * slot);
  const left = isWide && count > 2 ? 148 : card.x;
  const wide = Math.min(card.w, isWide ? slot / 2 + 128 - left : slot - 24);
  return { x, y, size: shrunk, card: { x: isWide ? x + left : x - wide / 2, y: card.y, w: wide, h: card.h } };
}
