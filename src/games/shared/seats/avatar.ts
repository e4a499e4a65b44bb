// The sign of who plays a seat: a person or the TV, on the seat's colour.
import { downward } from '../../base/gradients.ts';
import { copy, pictures } from '../../base/pictures.ts';
import type { Player } from './seats.ts';

type Context = CanvasRenderingContext2D;

const kept = pictures(24);

/** A person or the computer, in white. */
function drawWho(c: Context, tv: boolean, x: number, y: number, r: number): void {
  c.fillStyle = c.strokeStyle = 'rgba(255,255,255,0.95)';
  // Offsets and size are fractions of r, so the sign keeps its proportions at any size.
  const disc = (dx: number, dy: number, size: number) => {
    c.beginPath();
    c.arc(x + dx * r, y + dy * r, size * r, 0, 2 * Math.PI);
    c.fill();
  };
  if (!tv) {
    disc(0, -0.22, 0.28);
    c.beginPath();
    // From π to 2π is the upper half, as y grows downward: shoulders from 0.13 r to a flat edge at
    // 0.47 r below the middle.
    c.ellipse(x, y + 0.47 * r, 0.5 * r, 0.34 * r, 0, Math.PI, 2 * Math.PI);
    c.fill();
    return;
  }
  c.lineWidth = 0.12 * r;
  c.lineCap = 'round';
  Kit.roundRect(c, x - 0.5 * r, y - 0.42 * r, r, 0.68 * r, 0.14 * r);
  c.stroke();
  c.beginPath();
  c.moveTo(x - 0.22 * r, y + 0.48 * r);
  c.lineTo(x + 0.22 * r, y + 0.48 * r);
  c.stroke();
  for (const side of [-1, 1]) disc(0.18 * side, -0.08, 0.08);
}

export function drawAvatar(
  c: Context,
  { colour, tv }: Pick<Player, 'colour' | 'tv'>,
  x: number,
  y: number,
  size: number,
): void {
  // The painter depends on colour, tv and size alone; anything else it came to draw would have to
  // join the key.
  const made = kept.get(`${colour} ${tv}`, size, size, (p) => {
    const r = size / 2;
    p.beginPath();
    // Half the rim's width lies outside this circle: 0.94 r + 0.045 r = 0.985 r, so the rim isn't
    // cut off at the picture's edge.
    p.arc(r, r, 0.94 * r, 0, 2 * Math.PI);
    p.fillStyle = downward(p, 0, size, { 0: Kit.shade(colour, 0.3), 1: Kit.shade(colour, -0.3) });
    p.fill();
    p.lineWidth = 0.09 * r;
    p.strokeStyle = '#fff';
    p.stroke();
    drawWho(p, tv, r, r, 0.84 * r);
  });
  copy(c, made, x - size / 2, y - size / 2);
}
