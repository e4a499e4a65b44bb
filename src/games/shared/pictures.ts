// Pictures painted once and copied every frame: blur and gradients cost too much to be drawn sixty times a second.

/** Finer pixels than these nobody sees from a sofa, but each frame pays for them. */
const MOST_PIXELS = 2;

/** Device pixels for each page pixel, on the canvas and in every picture painted for it. */
export const pixelRatio = (): number => Math.min(window.devicePixelRatio || 1, MOST_PIXELS);

export type Paint = (c: CanvasRenderingContext2D) => void;

/** A picture of w × h page pixels. The paint function draws in page pixels, too. */
export function picture(w: number, h: number, paint: Paint, ratio = pixelRatio()): HTMLCanvasElement {
  const made = document.createElement('canvas');
  // An empty picture can't be copied.
  made.width = Math.max(1, Math.ceil(w * ratio));
  made.height = Math.max(1, Math.ceil(h * ratio));
  const c = made.getContext('2d') as CanvasRenderingContext2D;
  c.scale(ratio, ratio);
  paint(c);
  return made;
}

export interface Pictures {
  /** The picture of that name and size; painted when it is asked for the first time. */
  get(key: string, w: number, h: number, paint: Paint): HTMLCanvasElement;
  /** For a new window size, or when a font has arrived. */
  clear(): void;
}

/** A cache of pictures by key and size. The one asked for longest ago makes room when there are too many. */
export function pictures(most = 200): Pictures {
  const kept = new Map<string, HTMLCanvasElement>();
  return {
    get(key, w, h, paint) {
      const name = `${key}|${Math.round(w)}|${Math.round(h)}`;
      const found = kept.get(name) ?? picture(w, h, paint);
      kept.delete(name);
      kept.set(name, found);
      if (kept.size > most) kept.delete(kept.keys().next().value as string);
      return found;
    },
    clear: () => kept.clear(),
  };
}
