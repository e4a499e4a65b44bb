// Pictures painted once and copied every frame: blur and gradients cost too much to be drawn sixty times a second.

/** Finer pixels than these nobody sees from a sofa, but each frame pays for them. */
const MOST_PIXELS = 2;

/** How much larger than the page the game draws just now: see `zoomed`. */
let zoom = 1;

/** Device pixels for each page pixel, on the canvas and in every picture painted for it. */
export const pixelRatio = (): number => Math.min(window.devicePixelRatio || 1, MOST_PIXELS) * zoom;

/** The device pixels in each page pixel of a picture made here. */
const ratios = new WeakMap<HTMLCanvasElement, number>();

export type Paint = (c: CanvasRenderingContext2D) => void;

/**
 * A picture of w × h page pixels. The paint function draws in page pixels, too. One without see-through parts is
 * copied in half the time.
 */
export function picture(
  w: number,
  h: number,
  paint: Paint,
  ratio = pixelRatio(),
  alpha = true,
): HTMLCanvasElement {
  const made = document.createElement('canvas');
  // An empty picture can't be copied.
  made.width = Math.max(1, Math.ceil(w * ratio));
  made.height = Math.max(1, Math.ceil(h * ratio));
  const c = made.getContext('2d', { alpha }) as CanvasRenderingContext2D;
  c.scale(ratio, ratio);
  paint(c);
  ratios.set(made, ratio);
  return made;
}

/** Whether a context draws at that scale, and straight. It tells its own scale with seven digits only. */
const drawsAt = ({ a, b, c, d }: DOMMatrix, scale: number): boolean =>
  Math.max(Math.abs(a - scale), Math.abs(d - scale), Math.abs(b), Math.abs(c)) < 1e-6 * scale;

/**
 * Copies a picture with its top left corner at (x, y), moved to whole device pixels: without a graphics card that
 * costs a tenth of a copy that falls between them. Where the context is turned or scaled, the copy follows it.
 */
export function copy(c: CanvasRenderingContext2D, from: HTMLCanvasElement, x: number, y: number): void {
  const ratio = ratios.get(from) ?? 1;
  const m = c.getTransform();
  if (!drawsAt(m, ratio)) {
    c.drawImage(from, x, y, from.width / ratio, from.height / ratio);
    return;
  }
  if (m.a === 1 && Number.isInteger(m.e) && Number.isInteger(m.f)) {
    c.drawImage(from, Math.round(x), Math.round(y));
    return;
  }
  c.setTransform(1, 0, 0, 1, Math.round(m.e + x * ratio), Math.round(m.f + y * ratio));
  c.drawImage(from, 0, 0);
  c.setTransform(m);
}

/**
 * Covers the canvas with a picture made for it, also while all of it shakes: no edge is left bare. One made for another
 * size of the window is stretched.
 */
export function cover(c: CanvasRenderingContext2D, from: HTMLCanvasElement): void {
  const { width, height } = c.canvas;
  const m = c.getTransform();
  const put = () => {
    if (from.width === width && from.height === height) copy(c, from, 0, 0);
    else c.drawImage(from, 0, 0, width / m.a, height / m.d);
  };
  if (m.e || m.f) {
    c.setTransform(m.a, 0, 0, m.d, 0, 0);
    put();
    c.setTransform(m);
  }
  put();
}

/** Puts a picture's top left corner at (x, y), at another width and height when one is given. */
type Put = (from: HTMLCanvasElement, x: number, y: number, size?: number) => void;

/** Many copies in a row, as `copy` makes them. Nothing else may be drawn meanwhile. */
export function copies(c: CanvasRenderingContext2D, work: (put: Put) => void): void {
  const m = c.getTransform();
  const ratio = pixelRatio();
  if (!drawsAt(m, ratio)) {
    work((from, x, y, size = from.width / ratio) => c.drawImage(from, x, y, size, size));
    return;
  }
  c.setTransform(1, 0, 0, 1, 0, 0);
  work((from, x, y, size) => {
    const [left, top] = [Math.round(m.e + x * ratio), Math.round(m.f + y * ratio)];
    if (size === undefined || Math.ceil(size * ratio) === from.width) c.drawImage(from, left, top);
    else c.drawImage(from, m.e + x * ratio, m.f + y * ratio, size * ratio, size * ratio);
  });
  c.setTransform(m);
}

/** For drawings in other units than page pixels: pictures asked for meanwhile fit the pixels of the canvas, as ever. */
export function zoomed(scale: number, draw: () => void): void {
  const before = zoom;
  zoom = scale;
  try {
    draw();
  } finally {
    zoom = before;
  }
}

/** How much larger a context draws than its own pixels, also when it is turned. */
export const scaleOf = (c: CanvasRenderingContext2D): number => {
  const { a, b } = c.getTransform();
  return Math.hypot(a, b);
};

/**
 * What pulses or swings does so in these steps of its size or its turn, in radians: there is a picture for each, which is
 * copied as it is. One that is stretched or turned in every frame takes ten times as long.
 */
export const stepped = (scale: number): number => Math.round(200 * scale) / 200;

/** The scale of a context, where it is a step above or below that of the page. */
function stepOf(c: CanvasRenderingContext2D): number | undefined {
  const m = c.getTransform();
  const plain = pixelRatio();
  const scale = plain * stepped(m.a / plain);
  return drawsAt(m, scale) ? scale : undefined;
}

/** A context's scale doesn't reach its shadows by itself. */
export function castShadow(c: CanvasRenderingContext2D, colour: string, blur: number, down = 0): void {
  const scale = scaleOf(c);
  c.shadowColor = colour;
  c.shadowBlur = blur * scale;
  c.shadowOffsetY = down * scale;
}

export interface Pictures {
  /** The picture of that name and size; painted when it is asked for the first time. */
  get(key: string, w: number, h: number, paint: Paint, ratio?: number): HTMLCanvasElement;
  /**
   * The same, but none at the first time: what changes its size or its words with every frame isn't worth a
   * picture, and the caller paints it in its place.
   */
  again(key: string, w: number, h: number, paint: Paint, ratio?: number): HTMLCanvasElement | undefined;
  /** For pictures of a size that won't be asked for again. */
  clear(): void;
}

/**
 * A cache of pictures by key and size, made once for a page. The picture asked for longest ago makes room when
 * there are too many.
 */
export function pictures(most = 200, hasWords = true): Pictures {
  const kept = new Map<string, HTMLCanvasElement>();
  const seen = new Set<string>();
  const nameOf = (key: string, w: number, h: number, ratio: number) => `${key}|${w}|${h}|${ratio}`;

  function get(key: string, w: number, h: number, paint: Paint, ratio = pixelRatio()): HTMLCanvasElement {
    const name = nameOf(key, w, h, ratio);
    const found = kept.get(name) ?? picture(w, h, paint, ratio);
    kept.delete(name);
    kept.set(name, found);
    if (kept.size > most) kept.delete(kept.keys().next().value as string);
    return found;
  }

  function clear(): void {
    kept.clear();
    seen.clear();
  }
  // Pictures with words in them are painted again.
  if (hasWords) document.fonts.addEventListener('loadingdone', clear);

  return {
    get,
    clear,
    again(key, w, h, paint, ratio = pixelRatio()) {
      const name = nameOf(key, w, h, ratio);
      if (kept.has(name) || seen.delete(name)) return get(key, w, h, paint, ratio);
      if (seen.size >= most) seen.clear();
      seen.add(name);
      return undefined;
    },
  };
}

/** Copies what `paint` draws from (0, 0) on. The same key and size must always mean the same picture. */
type Stamp = (c: CanvasRenderingContext2D, key: string, place: Place, paint: Paint) => void;

interface Place {
  x: number;
  y: number;
  w: number;
  h: number;
}

/** Copies what `paint` draws at that place, turned round (0, 0), from a picture of its own for each turn. */
export function copyTurned(
  c: CanvasRenderingContext2D,
  kept: Pictures,
  key: string,
  { x, y, w, h }: Place,
  turn: number,
  paint: Paint,
): void {
  const [cos, sin] = [Math.cos(turn), Math.sin(turn)];
  const corners = [
    [x, y],
    [x + w, y],
    [x, y + h],
    [x + w, y + h],
  ] as const;
  const across = corners.map(([x, y]) => x * cos - y * sin);
  const down = corners.map(([x, y]) => x * sin + y * cos);
  const [left, top] = [Math.floor(Math.min(...across)), Math.floor(Math.min(...down))];
  const [wide, high] = [Math.max(...across) - left, Math.max(...down) - top];
  const made = kept.get(`${key} ${turn}`, wide, high, (p) => {
    p.translate(-left, -top);
    p.rotate(turn);
    paint(p);
  });
  copy(c, made, left, top);
}

/** A cache of things that are drawn in many places, with room round each for its shadow and its light. */
export function stamps(most: number, margin: number): Stamp {
  const kept = pictures(most);
  return (c, key, { x, y, w, h }, paint) => {
    // Where the context is drawn larger than the page, the picture needs finer pixels.
    const ratio = scaleOf(c) > 1.5 * pixelRatio() ? 2 : (stepOf(c) ?? pixelRatio());
    const within = (p: CanvasRenderingContext2D) => {
      p.translate(margin, margin);
      paint(p);
    };
    const made = kept.again(key, w + 2 * margin, h + 2 * margin, within, ratio);
    if (made) {
      copy(c, made, x - margin, y - margin);
      return;
    }
    c.save();
    c.translate(x, y);
    paint(c);
    c.restore();
  };
}
