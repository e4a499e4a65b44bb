// Where the cards lie on the canvas.
import type { Point } from '../kit/input.ts';

/** A card's width over its height. */
export const RATIO = 0.78;
const GAP = 0.14;

export interface Layout {
  cols: number;
  top: number;
  cw: number;
  ch: number;
  gap: number;
  bx: number;
  by: number;
  bw: number;
  bh: number;
}

/** What the menu and the panel are counted in. In a tall window it grows with the height, while the width has room. */
export const unit = () => Math.max(Math.min(Kit.W, 1.6 * Kit.H), Math.min(1.5 * Kit.W, Kit.H)) / 30;

export function layOut(W: number, H: number, [cols, rows]: readonly [number, number]): Layout {
  const top = Math.max(64, 0.13 * H);
  const room = H - top - 0.05 * H;
  const cw = Math.max(
    1,
    Math.min((0.92 * W) / (cols + GAP * (cols - 1)), room / (rows / RATIO + GAP * (rows - 1)), 0.2 * H),
  );
  const [ch, gap] = [cw / RATIO, GAP * cw];
  const [bw, bh] = [cols * cw + (cols - 1) * gap, rows * ch + (rows - 1) * gap];
  return { cols, top, cw, ch, gap, bx: (W - bw) / 2, by: top + (room - bh) / 2, bw, bh };
}

/** The middle of a card. */
export const cardXY = ({ cols, cw, ch, gap, bx, by }: Layout, card: number): Point => ({
  x: bx + (card % cols) * (cw + gap) + cw / 2,
  y: by + Math.floor(card / cols) * (ch + gap) + ch / 2,
});

/** The card at a point, with half the gap round it, or −1. */
export function cardAt(layout: Layout, count: number, p: Point): number {
  const { cw, ch, gap } = layout;
  for (let card = 0; card < count; card += 1) {
    const { x, y } = cardXY(layout, card);
    if (Math.abs(p.x - x) <= (cw + gap) / 2 && Math.abs(p.y - y) <= (ch + gap) / 2) return card;
  }
  return -1;
}
