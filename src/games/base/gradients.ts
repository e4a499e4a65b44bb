// Gradients from a table of their colours.

type Context = CanvasRenderingContext2D;

/** Colours by their place, from 0 to 1. */
export type Stops = Readonly<Record<number, string>>;

export function withStops(gradient: CanvasGradient, stops: Stops): CanvasGradient {
  for (const [place, colour] of Object.entries(stops)) gradient.addColorStop(Number(place), colour);
  return gradient;
}

export const downward = (c: Context, top: number, bottom: number, stops: Stops): CanvasGradient =>
  withStops(c.createLinearGradient(0, top, 0, bottom), stops);

export const sideways = (c: Context, left: number, right: number, stops: Stops): CanvasGradient =>
  withStops(c.createLinearGradient(left, 0, right, 0), stops);
