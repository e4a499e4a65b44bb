// The choice of what a pawn becomes, over the middle of the board.

import { now } from '../base/clock.ts';
import type { Point, Rect } from '../kit/input.ts';
import { write } from '../shared/paint/texts.ts';
import type { Layout } from './layout.ts';
import type { MatchState } from './match.ts';
import { pieces } from './pieces.ts';
import { promotionOf } from './rules.ts';

const GOLD = '#f2c14e';
/** In squares. */
const [WIDE, HIGH, BOX, STEP] = [6.2, 2.6, 1.25, 1.45] as const;

/**
 * A board is 8 squares wide, so 4 is its middle: the panel starts 4 − 3.1 = 0.9 squares from the
 * left edge and 4 − 1.3 = 2.7 from the top.
 */
const panel = ({ ix, iy, cs }: Layout): Rect => ({
  x: ix + (4 - WIDE / 2) * cs,
  y: iy + (4 - HIGH / 2) * cs,
  w: WIDE * cs,
  h: HIGH * cs,
});

function boxes(layout: Layout): Rect[] {
  const { x, y, h } = panel(layout);
  const { cs } = layout;
  const side = BOX * cs;
  // The last box ends at 0.3 + 3 × 1.45 + 1.25 = 5.9 squares, which leaves the same 0.3 at the
  // right of the 6.2 as at the left.
  return [0, 1, 2, 3].map((ix) => ({ x: x + (0.3 + STEP * ix) * cs, y: y + 0.36 * h, w: side, h: side }));
}

/** The place of the piece under a point, or −1. */
export const promotionAt = (layout: Layout, p: Point): number => Kit.hit(boxes(layout), p);

export function drawPromotion(
  c: CanvasRenderingContext2D,
  layout: Layout,
  { promo, game }: MatchState,
  t: number,
): void {
  if (!promo) return;
  const { ix, iy, cs } = layout;
  c.save();
  c.fillStyle = 'rgba(8,4,2,0.55)';
  c.fillRect(ix, iy, 8 * cs, 8 * cs);
  // The clamp holds the growth at its end once 0.3 has passed on the clock.
  const k = Kit.ease.back(Kit.clamp((now() - promo.since) / 0.3, 0, 1));
  const [cx, cy] = [ix + 4 * cs, iy + 4 * cs];
  // Moving to the centre, scaling and moving back keeps the middle of the board in place. The
  // shade is drawn before this, so it covers the whole board from the first frame.
  c.translate(cx, cy);
  c.scale(k, k);
  c.translate(-cx, -cy);
  const { x, y, w, h } = panel(layout);
  Kit.roundRect(c, x, y, w, h, 0.25 * cs);
  c.fillStyle = '#14264a';
  c.fill();
  Kit.glass(c, x, y, w, h, 0.25 * cs, { tint: 'rgba(90,140,220,0.25)', edge: GOLD });
  write(c, 'Promote your pawn to', cx, y + 0.18 * h, { size: 0.34 * cs, font: Kit.FONT });
  for (const [place, box] of boxes(layout).entries()) {
    const isChosen = place === promo.ix;
    const look = isChosen ? { tint: 'rgba(242,193,78,0.4)', glow: GOLD, t } : {};
    Kit.glass(c, box.x, box.y, box.w, box.h, 0.16 * cs, look);
    const up = isChosen ? (0.06 + 0.03 * Math.sin(5 * t)) * cs : 0;
    // Boxes follow the order of `promo.moves`; the side gives the sign, so a queen for Black is
    // −5.
    const piece = promotionOf(promo.moves[place]!) * game.pos.side;
    pieces.icon(c, piece, box.x + box.w / 2, box.y + box.h / 2 - up, 1.15 * cs);
  }
  c.restore();
}
