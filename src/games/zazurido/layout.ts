// Where the wheel, the glass tubes and the cards stand, in a wide and in a tall window, and which pad lies under a
// point.
import type { Point, Rect } from '../kit/input.ts';

export interface Layout {
  /** Cards stand beside the wheel, not above it. */
  wide: boolean;
  W: number;
  H: number;
  /** The ring's radii, its middle, and the gap between two pads. */
  ro: number;
  ri: number;
  cx: number;
  cy: number;
  gap: number;
  /** What all words are measured in. */
  u: number;
  /** The tubes' arch round the wheel: its middle line's radius, and how wide the glass is. */
  arch: { r: number; w: number };
  /** What the paper cards show; in a tall window there are only the first two. */
  cards: { score: Rect; best: Rect; pace?: Rect; help?: Rect };
  /** The plate with what is asked of the player. */
  status: Rect;
}

/** Of the ring's radius: the arch's middle line, the glass, and the chrome on each side of it. */
const ARCH = { r: 1.26, w: 0.16, rail: 0.045 };

export const railOf = ({ w }: Layout['arch']): number => (w * ARCH.rail) / ARCH.w;

const about = (x: number, y: number, w: number, h: number): Rect => ({ x: x - w / 2, y: y - h / 2, w, h });

function layOutWide(W: number, H: number): Layout {
  // The tubes and a card find their room beside the wheel.
  const ro = Math.min(0.39 * H, 0.235 * W);
  const [cx, cy] = [W / 2, 0.54 * H];
  const arch = { r: ARCH.r * ro, w: ARCH.w * ro };
  const u = Math.min(H, 0.56 * W) / 22;
  const side = W / 2 - arch.r - arch.w / 2 - ARCH.rail * ro;
  const w = Math.min(8 * u, side - 0.5 * u);
  const [left, right] = [side / 2, W - side / 2];
  const [upper, lower] = [cy - 0.53 * ro, cy + 0.32 * ro];
  return {
    wide: true,
    W,
    H,
    ro,
    ri: 0.42 * ro,
    cx,
    cy,
    gap: 0.055 * ro,
    u,
    arch,
    cards: {
      score: about(left, upper, w, 4.3 * u),
      best: about(right, upper, w, 4.3 * u),
      pace: about(left, lower, w, 3.9 * u),
      help: about(right, lower, w, 3.9 * u),
    },
    status: about(cx, Math.max(0.053 * H, cy - arch.r), 1.45 * ro, 2.2 * u),
  };
}

function layOutTall(W: number, H: number): Layout {
  const ro = Math.min(0.378 * W, 0.275 * H);
  const u = Math.min(W, 0.56 * H) / 18;
  const arch = { r: 1.21 * ro, w: 0.13 * ro };
  const card = { w: Math.min(0.42 * W, 8 * u), h: 3.8 * u };
  const row = Math.max(0.095 * H, 60 + card.h / 2);
  // The crown stays under the cards.
  const crown = arch.r + arch.w / 2 + railOf(arch);
  const [cx, cy] = [W / 2, Math.max(0.49 * H, row + card.h / 2 + 0.3 * u + crown)];
  return {
    wide: false,
    W,
    H,
    ro,
    ri: 0.42 * ro,
    cx,
    cy,
    gap: 0.055 * ro,
    u,
    arch,
    cards: {
      score: about(0.26 * W, row, card.w, card.h),
      best: about(0.74 * W, row, card.w, card.h),
    },
    status: about(cx, cy + 1.3 * ro, 1.7 * ro, 2.2 * u),
  };
}

/** Below it there is no room for cards beside the wheel. */
const WIDE = 1.25;

export const layOut = (W: number, H: number): Layout => (W / H > WIDE ? layOutWide(W, H) : layOutTall(W, H));

/** The direction in which a pad lies, in radians. */
export const angleOf = (pad: number): number => (Math.PI / 2) * (pad - 1);

export function padCentre({ cx, cy, ro, ri }: Layout, pad: number): Point {
  const far = (ro + ri) / 2;
  return { x: cx + far * Math.cos(angleOf(pad)), y: cy + far * Math.sin(angleOf(pad)) };
}

/** A point of the arch: `share` goes from its foot, below the window, to the crown; `side` is −1 for the left half. */
export function onArch({ cx, cy, H, arch: { r } }: Layout, side: number, share: number): Point {
  const [leg, bow] = [H - cy, (Math.PI / 2) * r];
  const along = share * (leg + bow);
  if (along < leg) return { x: cx + side * r, y: H - along };
  const angle = (along - leg) / r;
  return { x: cx + side * r * Math.cos(angle), y: cy - r * Math.sin(angle) };
}

/** The diagonals part the pads, so that a press between two of them counts, too. */
export function padAt({ cx, cy, ro, ri }: Layout, { x, y }: Point): number | 'dial' | undefined {
  const [dx, dy] = [x - cx, y - cy];
  const far = Math.hypot(dx, dy);
  if (far < ri) return 'dial';
  if (far > 1.1 * ro) return undefined;
  if (Math.abs(dy) > Math.abs(dx)) return dy < 0 ? 0 : 2;
  return dx > 0 ? 1 : 3;
}
