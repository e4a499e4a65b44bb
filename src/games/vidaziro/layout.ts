// The measures of the stage. A wide window holds 32 × 18 units; a tall one is 22 units wide, so that its words stay large.

export interface Layout {
  W: number;
  H: number;
  u: number;
  /** The card with the word: its middle and its size. */
  cardY: number;
  card: { w: number; h: number };
}

export function layOut(W: number, H: number): Layout {
  const isTall = H > W;
  const u = isTall ? Math.min(W / 22, H / 26) : Math.min(W / 32, H / 18);
  const card = isTall ? { w: 0.9 * W, h: 8.6 * u } : { w: Math.min(0.62 * W, 20 * u), h: 6.6 * u };
  return { W, H, u, cardY: 0.47 * H, card };
}
