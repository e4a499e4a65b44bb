// Lines of text on a canvas: each is made smaller when it would be wider than its room.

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
