// Gold, cut stones set in it, and a gilded frame for a board. Painted into pictures, never in a frame.
import { type Stops, withStops } from '../../base/gradients.ts';
import { castShadow } from '../../base/pictures.ts';

type Context = CanvasRenderingContext2D;

const GOLD: Stops = {
  0: '#fff3c4',
  0.18: '#f5c94a',
  0.42: '#a8670c',
  0.6: '#ffe28a',
  0.8: '#c88a1a',
  1: '#6e3c00',
};

export const goldGrad = (c: Context, x0: number, y0: number, x1: number, y1: number): CanvasGradient =>
  withStops(c.createLinearGradient(x0, y0, x1, y1), GOLD);

/** A stone with eight sides, in a setting of its own dark colour. */
export function gem(c: Context, x: number, y: number, r: number, colour: string): void {
  // Corners lie at odd multiples of 22.5 degrees, so flat sides face up, down, left and right.
  // Index 8 lands on corner 0 again, which closes the last facet.
  const corner = (index: number, far: number) => {
    const angle = (Math.PI * (2 * index + 1)) / 8;
    return [x + far * Math.cos(angle), y + far * Math.sin(angle)] as const;
  };
  const eight = (far: number) => {
    c.beginPath();
    for (let index = 0; index < 8; index += 1) c.lineTo(...corner(index, far));
    c.closePath();
  };
  for (let index = 0; index < 8; index += 1) {
    c.beginPath();
    for (const [at, far] of [
      [index, r],
      [index + 1, r],
      [index + 1, 0.55 * r],
      [index, 0.55 * r],
    ] as const) {
      c.lineTo(...corner(at, far));
    }
    // The light comes from the upper left.
    const lit = Math.cos((Math.PI * (index + 1)) / 4 + 0.75 * Math.PI);
    // The facet's middle points at (index + 1) · 45 degrees. With y running down, index 4 points
    // at 225, the upper left: cos(360) = 1, shade 0.42. Index 0, opposite, gets -0.42.
    c.fillStyle = Kit.shade(colour, 0.42 * lit);
    c.fill();
  }
  // Slightly wider than the facets' inner edge at 0.55 r, so the flat top overlaps them and leaves
  // no gap.
  eight(0.58 * r);
  c.fillStyle = Kit.shade(colour, 0.32);
  c.fill();
  eight(r);
  c.lineWidth = 0.14 * r;
  c.strokeStyle = Kit.shade(colour, -0.6);
  c.stroke();
  c.beginPath();
  c.arc(x - 0.22 * r, y - 0.26 * r, 0.15 * r, 0, 2 * Math.PI);
  c.fillStyle = 'rgba(255,255,255,0.95)';
  c.fill();
}

/** Round a square board of side B with its corner at (0, 0); `fw` is the frame's width. */
export function goldFrame(c: Context, B: number, fw: number): void {
  const side = B + 2 * fw;
  // The corner radius shrinks with the inset, which keeps the lines parallel round the bends.
  const round = (inset: number) =>
    Kit.roundRect(c, inset - fw, inset - fw, side - 2 * inset, side - 2 * inset, 0.5 * fw - 0.5 * inset);
  castShadow(c, 'rgba(0,0,0,0.75)', 34, 14);
  // This fills the whole square, the board's area included, so the board has to be painted
  // afterwards.
  round(0);
  c.fillStyle = goldGrad(c, -fw, -fw, B + fw, B + fw);
  c.fill();
  // Otherwise each line and bead below would cast the shadow too.
  c.shadowColor = 'transparent';
  for (const [at, colour, width] of [
    [0.06, '#fff3c4', 0.05],
    [0.2, '#7a4204', 0.06],
    [0.27, '#ffe9a0', 0.04],
    [0.8, '#6b3802', 0.07],
  ] as const) {
    round(at * fw);
    c.strokeStyle = colour;
    c.lineWidth = Math.max(1, width * fw);
    c.stroke();
  }
  // Rounding down keeps beads at least 0.6 fw apart: B = 600 and fw = 50 give 20 steps of 30, so
  // 21 beads a side.
  const beads = Math.floor(B / (0.6 * fw));
  for (let bead = 0; bead <= beads; bead += 1) {
    const at = (bead * B) / beads;
    for (const [x, y] of [
      [at, -fw / 2],
      [at, B + fw / 2],
      [-fw / 2, at],
      [B + fw / 2, at],
    ] as const) {
      c.beginPath();
      // The dark disc is larger and lower, so its top edge meets the light one's and it shows
      // mostly beneath.
      c.arc(x, y + 0.03 * fw, 0.115 * fw, 0, 2 * Math.PI);
      c.fillStyle = '#7a4204';
      c.fill();
      c.beginPath();
      c.arc(x, y, 0.085 * fw, 0, 2 * Math.PI);
      c.fillStyle = '#fff0b4';
      c.fill();
    }
  }
  for (const [x, y] of [
    [-fw / 2, -fw / 2],
    [B + fw / 2, -fw / 2],
    [-fw / 2, B + fw / 2],
    [B + fw / 2, B + fw / 2],
  ] as const) {
    // Wider than half the frame, so the discs jut out and cover the beads at the ends of each row.
    const r = 0.72 * fw;
    castShadow(c, 'rgba(0,0,0,0.5)', 8, 3);
    c.beginPath();
    c.arc(x, y, r, 0, 2 * Math.PI);
    c.fillStyle = goldGrad(c, x - r, y - r, x + r, y + r);
    c.fill();
    c.shadowColor = 'transparent';
    c.lineWidth = 0.05 * fw;
    c.strokeStyle = '#5a2c00';
    c.stroke();
    gem(c, x, y, 0.46 * fw, '#d92a4a');
  }
}
