// One line of text on a canvas, made smaller when it would be wider than its room.

export interface TextOptions {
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
