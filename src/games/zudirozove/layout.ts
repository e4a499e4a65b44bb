// The field under its line of scores, as large as fits.
export interface Layout {
  W: number;
  H: number;
  /** Pixels to a unit of the field, its corner and its size. */
  S: number;
  fx: number;
  fy: number;
  fw: number;
  fh: number;
  /** The height of the line above it, and of its words. */
  top: number;
  hs: number;
}

export function layOut(W: number, H: number): Layout {
  const top = (W > H ? 0.11 : 0.09) * H;
  const S = Math.min((0.95 * W) / 1200, (H - top - 0.025 * H) / 720);
  const [fw, fh] = [1200 * S, 720 * S];
  return {
    W,
    H,
    S,
    fw,
    fh,
    fx: Math.round((W - fw) / 2),
    fy: Math.round(top + (H - top - 0.025 * H - fh) / 2),
    top,
    hs: Math.min(0.52 * top, W > H ? 46 * Math.max(0.6, S) : 0.058 * W),
  };
}
