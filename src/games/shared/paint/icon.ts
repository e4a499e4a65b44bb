// A sign on a card or a panel: written, or drawn by the game.
import { write } from './texts.ts';

type Context = CanvasRenderingContext2D;

/** Draws round the middle of a square with sides of that size. */
export type Drawn = (c: Context, x: number, y: number, size: number) => void;
export type Icon = string | Drawn;

export function drawIcon(c: Context, icon: Icon, x: number, y: number, size: number): void {
  if (typeof icon === 'string') write(c, icon, x, y, { size: 0.8 * size });
  else icon(c, x, y, size);
}
