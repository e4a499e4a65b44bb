// Where everything stands: the head, the mat with its tiles, and the buttons under it.
import type { Point, Rect } from '../kit/input.ts';
import { buttonsOf, type Head, headOf } from '../shared/layers/head.ts';
import type { Place } from '../shared/layers/heap.ts';

export interface Layout {
  W: number;
  H: number;
  head: Head;
  buttons: readonly Rect[];
  /** A tile's face, and how much higher each layer stands. */
  tw: number;
  th: number;
  e: number;
  /** Where the tile at (0, 0) on the lowest layer has its corner. */
  ox: number;
  oy: number;
  mat: Rect;
}

const TALL = 1.22;
const WIDEST = 132;

export function layOut(W: number, H: number, places: readonly Place[]): Layout {
  const head = headOf(W, H, {
    high: [0.075, 36, 80],
    top: 0.022,
    level: 3.4,
    left: 3.1,
    bar: 0.26,
    down: 0.62,
  });
  const buttons = buttonsOf(W, H, 4, { high: [0.08, 42, 84], wide: [0.19, 3.3], gap: 0.38, foot: 0.07 });
  const [top, bottom] = [0.135 * H, buttons[0]!.y - 0.035 * H];
  const most = (of: (place: Place) => number) => Math.max(...places.map(of));
  const [across, down, layers] = [
    most(({ x }) => x + 2) / 2,
    most(({ y }) => y + 2) / 2,
    most(({ z }) => z + 1),
  ];
  const tw = Math.min(
    (0.84 * W) / (across + 0.15 * layers + 0.6),
    (bottom - top) / (TALL * down + 0.15 * layers + 0.55),
    WIDEST,
  );
  const [th, e] = [TALL * tw, 0.15 * tw];
  const [w, h] = [across * tw + e * layers, down * th + e * layers];
  const layout = {
    W,
    H,
    head,
    buttons,
    tw,
    th,
    e,
    ox: (W - w) / 2 + e * (layers - 1),
    oy: top + (bottom - top - h) / 2 + e * (layers - 1),
    mat: { x: 0, y: 0, w: 0, h: 0 },
  };
  const corners = places.map((place) => cornerOf(layout, place));
  const [xs, ys] = [corners.map(({ x }) => x), corners.map(({ y }) => y)];
  const room = 0.32 * tw;
  const [x, y] = [Math.min(...xs) - room, Math.min(...ys) - room];
  layout.mat = {
    x,
    y,
    w: Math.max(...xs) + tw + e + room - x,
    h: Math.max(...ys) + th + e + room - y,
  };
  return layout;
}

type Measures = Pick<Layout, 'tw' | 'th' | 'e' | 'ox' | 'oy'>;

/** The upper left of a tile's face. Each layer stands higher and further left. */
export const cornerOf = ({ tw, th, e, ox, oy }: Measures, { x, y, z }: Place): Point => ({
  x: ox + (x * tw) / 2 - z * e,
  y: oy + (y * th) / 2 - z * e,
});
