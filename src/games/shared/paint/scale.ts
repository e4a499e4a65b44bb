/** Sizes in page pixels that suit a small canvas grow with a large one: it is seen from as far away. */
export const canvasScale = (W = Kit.W, H = Kit.H): number => Math.max(1, Math.min(W, H) / 720);
