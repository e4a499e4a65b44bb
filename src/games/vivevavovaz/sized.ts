// Things that come nearer. Each is painted once, large, and then scaled. Without a graphics card that takes ten times
// as long as a straight copy: there, they are kept in steps of their size.
import { copy, type Paint, picture } from '../base/pictures.ts';
import { drawsByProcessor } from '../base/processor.ts';
import { view } from './view.ts';

type Context = CanvasRenderingContext2D;

interface Form {
  w: number;
  h: number;
  /** The point that it is placed by, in shares of its width and height. */
  foot: readonly [x: number, y: number];
  /** The largest width that is often seen, in focal lengths. */
  widest: number;
}

export interface Thing extends Form {
  /** Each half as wide as the one before, so that nothing is scaled to less than half. */
  halves: readonly HTMLCanvasElement[];
  steps: HTMLCanvasElement[];
}

const FINE = 2;
const SMALLEST_HALF = 12;
const STEP = 1.08;
/** What is smaller is scaled in no time. */
const SMALLEST_STEP = 40;
/** Pixels painted ahead with each frame: few enough that nobody feels it. */
const AHEAD = 250_000;

const keepsSteps = drawsByProcessor();
const things: Thing[] = [];

/** A smaller one of the same picture. */
const smaller = (from: HTMLCanvasElement, w: number, h: number) =>
  picture(
    w,
    h,
    (c) => {
      c.imageSmoothingQuality = 'high';
      c.drawImage(from, 0, 0, w, h);
    },
    1,
  );

export function thing(form: Form, paint: Paint): Thing {
  let half = picture(form.w, form.h, paint, FINE);
  const halves = [half];
  while (half.width > 2 * SMALLEST_HALF) {
    half = smaller(half, half.width / 2, half.height / 2);
    halves.push(half);
  }
  const made = { ...form, halves, steps: [] };
  things.push(made);
  return made;
}

const levelOf = (w: number) => Math.round(Math.log(w / SMALLEST_STEP) / Math.log(STEP));

function stepOf(thing: Thing, level: number): HTMLCanvasElement {
  const w = SMALLEST_STEP * STEP ** level;
  const made = thing.steps[level] ?? smaller(thing.halves[0]!, w, (w * thing.h) / thing.w);
  thing.steps[level] = made;
  return made;
}

/** Puts its foot at (x, y). */
export function place(c: Context, thing: Thing, x: number, y: number, w: number): void {
  const [across, down] = thing.foot;
  if (keepsSteps && w >= SMALLEST_STEP && w <= 1.03 * thing.widest * view.F) {
    const made = stepOf(thing, levelOf(w));
    copy(c, made, x - across * made.width, y - down * made.height);
    return;
  }
  const { halves } = thing;
  const pixels = w * c.getTransform().a;
  const from = halves.findLast((half) => half.width >= pixels) ?? halves[0]!;
  const h = (w * thing.h) / thing.w;
  c.drawImage(from, x - across * w, y - down * h, w, h);
}

/** The focal length for which all steps are there. */
let readyFor = 0;

/** Paints some of the steps that will be needed. */
export function paintAhead(): void {
  if (!keepsSteps || view.F <= readyFor) return;
  let left = AHEAD;
  for (const thing of things) {
    for (let level = levelOf(thing.widest * view.F); level >= 0; level -= 1) {
      if (thing.steps[level]) continue;
      if (left <= 0) return;
      const { width, height } = stepOf(thing, level);
      left -= width * height;
    }
  }
  readyFor = view.F;
}
