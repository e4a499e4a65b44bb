// Lines of text on a canvas: each is made smaller when it would be wider than its room.

/** "1 round", "2 rounds"; `words` is for those that take more than an s. */
export const counted = (count: number, word: string, words = `${word}s`): string =>
  `${count} ${count === 1 ? word : words}`;

interface TextOptions {
  size: number;
  colour?: string;
  weight?: number;
  font?: string;
  align?: CanvasTextAlign;
  /** The widest that the line may be. */
  room?: number;
}

/** y is the middle of the line. */
export function write(
  c: CanvasRenderingContext2D,
  words: string,
  x: number,
  y: number,
  { size, colour = '#fff', weight = 700, font = Kit.UI, align = 'center', room }: TextOptions,
): void {
  c.font = `${weight} ${size}px ${font}`;
  c.textAlign = align;
  c.textBaseline = 'middle';
  c.fillStyle = colour;
  const width = room === undefined ? 0 : c.measureText(words).width;
  if (room !== undefined && width > room) c.font = `${weight} ${(size * room) / width}px ${font}`;
  c.fillText(words, x, y);
}

/** What the keys do now, on a dark strip; y is its middle. */
export function helpLine(
  c: CanvasRenderingContext2D,
  words: string,
  y: number,
  size: number,
  ground: string,
): void {
  const { W } = Kit;
  c.font = `600 ${size}px ${Kit.UI}`;
  const w = Math.min(0.96 * W, c.measureText(words).width + 2 * size);
  Kit.roundRect(c, (W - w) / 2, y - 0.9 * size, w, 1.8 * size, 0.9 * size);
  c.fillStyle = ground;
  c.fill();
  write(c, words, W / 2, y + 1, { size, weight: 600, room: w - 1.2 * size });
}

interface FitOptions {
  /** The largest size, and how small it may get, as a share of it. */
  size: number;
  smallest?: number;
  /** The room across and down, in page pixels, and for so many lines. */
  room: number;
  high?: number;
  most?: number;
  weight?: number;
  font?: string;
}

interface Fitted {
  lines: readonly string[];
  size: number;
}

const SHRINK = 0.93;
/** Of the size, from line to line. */
export const LINE = 1.15;
const MOST_KEPT = 400;
const fitted = new Map<string, Fitted>();

/** Breaks a text at its blanks into lines, at the largest size that fits. What never fits is as small as it may be. */
export function fitLines(c: CanvasRenderingContext2D, words: string, options: FitOptions): Fitted {
  const { smallest = 0.1, room, high = Infinity, most = Infinity, weight = 700, font = Kit.UI } = options;
  const key = [words, options.size, room, high, most, weight, font].join('|');
  const known = fitted.get(key);
  if (known) return known;

  const parts = words.split(' ');
  let lines: string[] = [];
  let size = options.size;
  for (; size > smallest * options.size; size *= SHRINK) {
    c.font = `${weight} ${size}px ${font}`;
    lines = [];
    for (const part of parts) {
      const longer = lines.length ? `${lines.at(-1)} ${part}` : part;
      if (lines.length && c.measureText(longer).width <= room) lines[lines.length - 1] = longer;
      else lines.push(part);
    }
    const widest = Math.max(...lines.map((line) => c.measureText(line).width));
    if (widest <= room && lines.length <= most && lines.length * size * LINE <= high) break;
  }
  if (fitted.size >= MOST_KEPT) fitted.clear();
  // Another typeface has other widths.
  if (!fitted.size) document.fonts.addEventListener('loadingdone', () => fitted.clear(), { once: true });
  fitted.set(key, { lines, size });
  return { lines, size };
}

/** Three stars, so many of them won. The empty sign is drawn smaller than the full one, so it gets a larger size. */
export function writeStars(
  c: CanvasRenderingContext2D,
  won: number,
  x: number,
  y: number,
  size: number,
): void {
  for (const place of [0, 1, 2]) {
    const isWon = place < won;
    const look = isWon ? { size } : { size: 1.28 * size, colour: 'rgba(255,226,130,0.7)', weight: 500 };
    write(c, isWon ? '⭐' : '☆', x + (place - 1) * 1.2 * size, y, look);
  }
}

/** The signs in colour come from a font that is fetched in parts: these are there when they are first written. */
export const fetchSigns = (signs: string): void =>
  void document.fonts.load('20px "Game Emoji"', signs).catch(() => {});
