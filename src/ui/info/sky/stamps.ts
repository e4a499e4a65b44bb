// What keeps its look while it moves is painted once, on a sheet of its own, and stamped on each picture after
// that: up to eight pictures move at a time, beside a channel that plays.

/** A picture's canvas, in a space of 100 x 100. */
export interface Sky {
  pen: CanvasRenderingContext2D;
  /** The canvas's pixels for each unit of that space. */
  scale: number;
}

export type Pen = CanvasRenderingContext2D | OffscreenCanvasRenderingContext2D;

/** A part of a picture, in a measure of its own: a cloud's is its width, a ball's its radius. */
export interface Stamp {
  left: number;
  top: number;
  right: number;
  bottom: number;
  paint(pen: Pen): void;
}

/** Finer than the screen, so that a part that moves by less than a pixel doesn't shimmer. */
const FINER = 2;
/** More are left over from windows of other sizes. */
const MOST_SHEETS = 100;

const sheets = new Map<Stamp, Map<number, ImageBitmap>>();
let count = 0;

function sheetOf(stamp: Stamp, scale: number): ImageBitmap {
  const known = sheets.get(stamp)?.get(scale);
  if (known) return known;
  if (count >= MOST_SHEETS) {
    sheets.clear();
    count = 0;
  }
  const { left, top, right, bottom } = stamp;
  const canvas = new OffscreenCanvas(Math.ceil((right - left) * scale), Math.ceil((bottom - top) * scale));
  const pen = canvas.getContext('2d');
  if (pen) {
    pen.scale(scale, scale);
    pen.translate(-left, -top);
    stamp.paint(pen);
  }
  const sheet = canvas.transferToImageBitmap();
  sheets.set(stamp, (sheets.get(stamp) ?? new Map()).set(scale, sheet));
  count += 1;
  return sheet;
}

/** Puts the stamp's origin at a place of the picture; `size` is the length of its measure there. */
export function press({ pen, scale }: Sky, stamp: Stamp, x: number, y: number, size: number): void {
  const fine = size * scale * FINER;
  const sheet = sheetOf(stamp, fine);
  const unit = size / fine;
  pen.drawImage(sheet, x + stamp.left * size, y + stamp.top * size, sheet.width * unit, sheet.height * unit);
}

export const TURN = 2 * Math.PI;

export function disc(pen: Pen, x: number, y: number, radius: number): void {
  pen.beginPath();
  pen.arc(x, y, radius, 0, TURN);
  pen.fill();
}

type Stops = readonly (readonly [place: number, colour: string])[];

function withStops(gradient: CanvasGradient, stops: Stops): CanvasGradient {
  for (const [place, colour] of stops) gradient.addColorStop(place, colour);
  return gradient;
}

/** Light that spreads from a point to a circle round another. */
export const spread = (
  pen: Pen,
  [fromX, fromY, fromRadius]: readonly [number, number, number],
  [x, y, radius]: readonly [number, number, number],
  stops: Stops,
): CanvasGradient => withStops(pen.createRadialGradient(fromX, fromY, fromRadius, x, y, radius), stops);

export const blend = (
  pen: Pen,
  [fromX, fromY]: readonly [number, number],
  [x, y]: readonly [number, number],
  stops: Stops,
): CanvasGradient => withStops(pen.createLinearGradient(fromX, fromY, x, y), stops);
