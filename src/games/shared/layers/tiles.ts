// The pictures of a game's tiles: free, held down, on the way between both, and turning over. Each is painted once.

import { copy, pictures } from '../../base/pictures.ts';
import type { Rect } from '../../kit/input.ts';

type Context = CanvasRenderingContext2D;

export interface TileLook {
  /** Its upper side, from the tile's corner; r rounds it. */
  face: Rect & { r: number };
  /** What it takes with its sides and its shadow, from the corner on; and the room to the left and above. */
  w: number;
  h: number;
  margin: number;
  /** What lies over the face of a tile that is held down, as a hex colour, and how strong. */
  shade: readonly [colour: string, alpha: number];
  paint(c: Context, kind: number): void;
}

export interface Tiles {
  readonly face: TileLook['face'];
  /**
   * With its corner at (x, y). `dark` goes from 0 to 1 for one that is held down; `wide` is less than 1 while it
   * turns over.
   */
  draw(c: Context, kind: number, x: number, y: number, dark?: number, wide?: number): void;
}

/** Between free and held down, and from its full width to none. */
const [DARK_STEPS, WIDE_STEPS] = [4, 8];

export function openTiles({ face, w, h, margin, shade, paint }: TileLook): Tiles {
  const kept = pictures(1000);
  const [wide, high] = [w + margin, h + margin];
  const middle = margin + face.x + face.w / 2;

  const free = (kind: number) =>
    kept.get(`${kind}`, wide, high, (c) => {
      c.translate(margin, margin);
      paint(c, kind);
    });
  const darkened = (kind: number, step: number) =>
    step
      ? kept.get(`${kind} ${step}`, wide, high, (c) => {
          copy(c, free(kind), 0, 0);
          Kit.roundRect(c, margin + face.x, margin + face.y, face.w, face.h, face.r);
          c.fillStyle = Kit.rgba(shade[0], (shade[1] * step) / DARK_STEPS);
          c.fill();
        })
      : free(kind);
  const narrowed = (kind: number, dark: number, step: number) =>
    step < WIDE_STEPS
      ? kept.get(`${kind} ${dark} ${step}`, (wide * step) / WIDE_STEPS, high, (c) => {
          c.scale(step / WIDE_STEPS, 1);
          copy(c, darkened(kind, dark), 0, 0);
        })
      : darkened(kind, dark);

  return {
    face,
    draw(c, kind, x, y, dark = 0, width = 1) {
      const step = Math.round(width * WIDE_STEPS);
      if (!step) return;
      const made = narrowed(kind, Math.round(dark * DARK_STEPS), step);
      copy(c, made, x - margin + middle * (1 - step / WIDE_STEPS), y - margin);
    },
  };
}
