// What stands beside a board: the players' cards.
import type { Rect } from '../../kit/input.ts';
import { write } from '../paint/texts.ts';
import type { Player } from './seats.ts';

type Context = CanvasRenderingContext2D;

export interface Card {
  player: Player;
  /** Who sits there: under the name, or behind it when the card is a single line. */
  who: string;
  isLine?: boolean;
  score: number | string;
  isMoving: boolean;
  /** From 1 to 0 after something that the player is glad of. */
  lit: number;
  /** The player's piece. */
  draw(c: Context, x: number, y: number, size: number): void;
}

/** A card narrower than so many heights has its lines under each other. */
const TIGHT = 3;

export function drawCard(
  c: Context,
  { x, y, w, h }: Rect,
  { player, who, isLine = false, score, isMoving, lit, draw }: Card,
  t: number,
): void {
  const { name, colour, tv } = player;
  c.save();
  c.translate(x + w / 2, y + h / 2);
  if (lit > 0) c.scale(1 + 0.04 * lit, 1 + 0.04 * lit);
  c.translate(-w / 2, -h / 2);
  Kit.glass(c, 0, 0, w, h, 0.28 * h, {
    tint: Kit.rgba(colour, 0.35),
    edge: Kit.rgba(colour, 0.6),
    ...(isMoving && { glow: colour }),
    t,
  });
  if (isLine) {
    const size = 0.6 * h;
    draw(c, 0.25 * h + size / 2, h / 2, size);
    const words = { font: Kit.FONT, size: 0.36 * h };
    write(c, `${name}  ·  ${who}`, 1.05 * h, 0.52 * h, { ...words, align: 'left', room: 0.52 * w });
    write(c, String(score), w - 0.35 * h, 0.52 * h, { ...words, align: 'right', room: 0.3 * w });
  } else if (w < TIGHT * h) {
    draw(c, 0.36 * h, 0.36 * h, 0.48 * h);
    write(c, String(score), w - 0.2 * h, 0.37 * h, { size: 0.46 * h, font: Kit.FONT, align: 'right' });
    const words = `${name} ${tv ? '📺' : '🙂'}`;
    write(c, words, w / 2, 0.78 * h, { size: 0.24 * h, font: Kit.FONT, room: 0.88 * w });
  } else {
    const piece = 0.62 * h;
    draw(c, 0.18 * h + piece / 2, h / 2, piece);
    const left = 0.34 * h + piece;
    const room = w - left - 0.9 * h;
    write(c, name, left, 0.36 * h, { size: 0.3 * h, font: Kit.FONT, align: 'left', room });
    const quiet = { size: 0.2 * h, weight: 600, colour: 'rgba(255,255,255,0.85)' };
    write(c, who, left, 0.71 * h, { ...quiet, align: 'left', room });
    write(c, String(score), w - 0.28 * h, 0.52 * h, { size: 0.52 * h, font: Kit.FONT, align: 'right' });
  }
  c.restore();
}
