// The card of a player beside a board: who it is, whose turn it is, and room for a row of pieces.
import type { Rect } from '../../kit/input.ts';
import type { Drawn } from '../paint/icon.ts';
import { write } from '../paint/texts.ts';

const GOLD = '#f2c14e';

export interface PlayerCard {
  name: string;
  /** Under the name while it is this player's turn. */
  doing?: string;
  icon: Drawn;
  /** What the player's piece lies on. */
  ground: string;
  tint: string;
  isActive: boolean;
}

/** The TV's dots come and go while it thinks. */
export const thinkingDots = (t: number): string => '.'.repeat(1 + (Math.floor(3 * t) % 3));

/** Returns the room for the row: under the name, or beside it when the card is a long bar. */
export function drawPlayerCard(
  c: CanvasRenderingContext2D,
  { x, y, w, h }: Rect,
  u: number,
  { name, doing = '', icon, ground, tint, isActive }: PlayerCard,
  t: number,
): Rect {
  const look = { tint, edge: 'rgba(220,225,255,0.28)' };
  Kit.glass(c, x, y, w, h, 0.3 * u, isActive ? { ...look, glow: GOLD, t } : look);
  const isBar = w > 4 * h;
  const disc = Math.min((isBar ? 0.8 : 0.62) * h, 1.05 * u);
  const [cx, cy] = [x + 0.22 * u + disc / 2, y + 0.1 * h + disc / 2];
  c.beginPath();
  c.arc(cx, cy, disc / 2, 0, 2 * Math.PI);
  c.fillStyle = ground;
  c.fill();
  c.lineWidth = 0.05 * u;
  c.strokeStyle = isActive ? GOLD : 'rgba(255,255,255,0.35)';
  c.stroke();
  icon(c, cx, cy - 0.02 * disc, 0.86 * disc);

  const left = cx + disc / 2 + 0.2 * u;
  const room = (isBar ? x + 0.45 * w : x + w - 0.15 * u) - left;
  const words = { align: 'left', room } as const;
  write(c, name, left, cy - (doing ? 0.2 * disc : 0), { ...words, size: 0.36 * u, font: Kit.FONT });
  write(c, doing, left, cy + 0.24 * disc, { ...words, size: 0.27 * u, colour: GOLD });
  return isBar
    ? { x: x + 0.46 * w, y, w: 0.52 * w, h }
    : { x: x + 0.25 * u, y: y + 0.1 * h + disc, w: w - 0.45 * u, h: 0.88 * h - disc };
}
