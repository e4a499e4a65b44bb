// What lies about in the garden: a straw hat, a basket for the apples, and a butterfly that visits the flowers.
import { withStops } from '../../base/gradients.ts';
import { castShadow } from '../../base/pictures.ts';

/**
 * Paints the hat, the basket and a butterfly's wing, each from layers laid one over the other,
 * with sizes as shares of r or s. disc lays the path for the round parts and lit gives them a
 * light that falls from the upper left, which is why the shadows go to the lower right. Both hat
 * and basket set their shadow inside a save and restore, so that only the bottom layer throws one.
 */
type Context = CanvasRenderingContext2D;

/**
 * Begins a new path and leaves it open for the caller to fill or stroke; a path laid before is
 * lost.
 */
const disc = (c: Context, x: number, y: number, r: number) => {
  c.beginPath();
  c.arc(x, y, r, 0, 2 * Math.PI);
};
/**
 * The bright spot sits up and to the left. The outer circle is 1.15 r, larger than the disc, so
 * the rim darkens without reaching the full dark colour.
 */
const lit = (c: Context, x: number, y: number, r: number, light: string, plain: string, dark: string) =>
  withStops(c.createRadialGradient(x - 0.4 * r, y - 0.45 * r, 0.1 * r, x, y, 1.15 * r), {
    0: light,
    0.55: plain,
    1: dark,
  });

export function paintHat(c: Context, x: number, y: number, r: number): void {
  c.save();
  castShadow(c, 'rgba(74,44,10,0.45)', 0.12 * r, 0.16 * r);
  // Reads the offset that castShadow has just set, so it has to follow that call. Equal offsets
  // send the shadow diagonally.
  c.shadowOffsetX = c.shadowOffsetY;
  disc(c, x, y, r);
  c.fillStyle = lit(c, x, y, r, '#fff0b0', '#eecb70', '#c9963c');
  c.fill();
  c.restore();
  c.lineWidth = 0.018 * r;
  // Rings on the brim from 0.54 r to 0.94 r, light and dark by turns; the middle is left to the
  // band and the crown.
  for (let ring = 0; ring < 9; ring += 1) {
    disc(c, x, y, (0.54 + 0.05 * ring) * r);
    c.strokeStyle = ring % 2 ? 'rgba(156,104,26,0.4)' : 'rgba(255,248,206,0.55)';
    c.stroke();
  }
  c.strokeStyle = 'rgba(255,246,200,0.5)';
  c.beginPath();
  for (let straw = 0; straw < 72; straw += 1) {
    // A straw every 5 degrees, each slanted by 0.04 radians so that the brim looks plaited.
    const angle = (Math.PI * straw) / 36;
    c.moveTo(x + 0.54 * r * Math.cos(angle), y + 0.54 * r * Math.sin(angle));
    c.lineTo(x + 0.98 * r * Math.cos(angle + 0.04), y + 0.98 * r * Math.sin(angle + 0.04));
  }
  c.stroke();
  c.fillStyle = 'rgba(110,66,10,0.3)';
  // The crown's shade on the brim; the band painted next covers all but its lower right edge.
  disc(c, x + 0.08 * r, y + 0.1 * r, 0.54 * r);
  c.fill();
  disc(c, x, y, 0.53 * r);
  c.fillStyle = lit(c, x, y, 0.53 * r, '#ff9d8c', '#ec6f62', '#c04a44');
  c.fill();
  for (const [dx, dy, turn] of [
    [0.47, 0.7, 0.5],
    [0.62, 0.55, -0.1],
  ] as const) {
    c.save();
    c.translate(x + dx * r, y + dy * r);
    c.rotate(turn + 0.6);
    Kit.roundRect(c, -0.2 * r, -0.065 * r, 0.4 * r, 0.13 * r, 0.03 * r);
    c.fillStyle = '#e5675b';
    c.fill();
    c.restore();
  }
  // The knot goes on after the ribbon's two ends and hides where they begin.
  disc(c, x + 0.38 * r, y + 0.42 * r, 0.1 * r);
  c.fillStyle = '#b8433e';
  c.fill();
  // The crown is set off to the upper left, so the band shows unevenly: about 0.03 r wide there
  // and 0.15 r at the lower right.
  const [cx, cy] = [x - 0.04 * r, y - 0.05 * r];
  disc(c, cx, cy, 0.44 * r);
  c.fillStyle = lit(c, cx, cy, 0.44 * r, '#fff6c8', '#f0cf78', '#cf9c42');
  c.fill();
  c.lineWidth = 0.016 * r;
  for (const share of [0.1, 0.19, 0.28, 0.37]) {
    disc(c, cx, cy, share * r);
    c.strokeStyle = 'rgba(150,100,24,0.35)';
    c.stroke();
  }
}

export function paintBasket(c: Context, x: number, y: number, r: number): void {
  c.save();
  castShadow(c, 'rgba(74,44,10,0.5)', 0.12 * r, 0.16 * r);
  c.shadowOffsetX = c.shadowOffsetY;
  disc(c, x, y, r);
  c.fillStyle = lit(c, x, y, r, '#e7a860', '#b8702f', '#7c4517');
  c.fill();
  c.restore();
  // Woven: short strands, one over the other.
  const strands = 30;
  for (const [row, far] of [0.78, 0.9].entries()) {
    for (let strand = 0; strand < strands; strand += 1) {
      // The outer row is turned by half a strand, 6 degrees, so its strands sit between those of
      // the inner one.
      const angle = (2 * Math.PI * (strand + 0.5 * row)) / strands;
      c.save();
      c.translate(x + far * r * Math.cos(angle), y + far * r * Math.sin(angle));
      // Along the rim, plus a slant of 0.25 radians that makes neighbours overlap like weaving.
      c.rotate(angle + Math.PI / 2 + 0.25);
      Kit.roundRect(c, -0.095 * r, -0.05 * r, 0.19 * r, 0.1 * r, 0.045 * r);
      // The colours alternate all the way round only because the number of strands is even.
      c.fillStyle = (strand + row) % 2 ? '#d89450' : '#bd7834';
      c.fill();
      c.lineWidth = 0.012 * r;
      c.strokeStyle = 'rgba(86,44,10,0.7)';
      c.stroke();
      c.restore();
    }
  }
  disc(c, x, y, 0.69 * r);
  // The light patch lies to the lower right, where light from the upper left would strike inside a
  // hollow.
  c.fillStyle = withStops(c.createRadialGradient(x + 0.1 * r, y + 0.14 * r, 0.1 * r, x, y, 0.7 * r), {
    0: '#5c3216',
    0.7: '#3b1d0a',
    1: '#241004',
  });
  c.fill();
  disc(c, x, y, 0.69 * r);
  c.lineWidth = 0.035 * r;
  c.strokeStyle = '#6e3c12';
  c.stroke();
}

/** Where the apples lie in it, in its radius: the last ones on top. */
export const IN_BASKET = [
  [-0.32, -0.3],
  [0.06, -0.38],
  [0.36, -0.16],
  [-0.4, 0.1],
  [0.32, 0.24],
  [-0.14, 0.36],
  [-0.12, -0.04],
  [0.14, 0.06],
  [0.02, -0.2],
] as const;

/** One wing, from the body at (0, 0) to the right; the other one is its mirror. */
export function paintWing(c: Context, s: number): void {
  for (const [x, y, rx, ry, turn, colour] of [
    [0.42, 0.26, 0.34, 0.24, 0.7, '#ffab2e'],
    [0.5, -0.22, 0.48, 0.3, -0.5, '#ff7a18'],
  ] as const) {
    // The lower wing comes first in the list, so the upper one overlaps it, outline included.
    c.beginPath();
    c.ellipse(x * s, y * s, rx * s, ry * s, turn, 0, 2 * Math.PI);
    c.fillStyle = colour;
    c.fill();
    c.lineWidth = 0.08 * s;
    c.strokeStyle = '#8a3206';
    c.stroke();
  }
  // Both spots lie on the upper wing and have to come after it.
  disc(c, 0.68 * s, -0.3 * s, 0.1 * s);
  c.fillStyle = '#fff0bd';
  c.fill();
  disc(c, 0.42 * s, -0.14 * s, 0.07 * s);
  c.fillStyle = '#ffd34d';
  c.fill();
}
