// By these one knows where one is: the ghosts' vault in the middle, and ponds and roses where nobody can go.
import { rng } from '../../base/chance.ts';
import { downward, withStops } from '../../base/gradients.ts';
import { castShadow } from '../../base/pictures.ts';
import { DOORC, HOME } from '../maze.ts';

/**
 * Paints the fixed sights of the maze into whatever context it is handed, with all sizes counted
 * in cells and multiplied by the cell size `cs`. Both garden plots start from the same stone kerb,
 * which leaves a clip behind, so water and roses may be drawn carelessly up to its edge. The vault
 * is built in layers from the shadow up, and each layer hides the untidy ends of the one below.
 * Nothing is remembered between calls.
 */
type Context = CanvasRenderingContext2D;

/** The walls round the ghosts' home are of stone. */
export const isVault = (x: number, y: number): boolean =>
  Math.abs(x - HOME.x) <= 2 && Math.abs(y - HOME.y) <= 1;

/** The corners of the four blocks that nobody can enter, in cells. */
export const PLOTS = [
  { x: 0.36, y: 6.34, kind: 'pond' },
  { x: 15.34, y: 6.34, kind: 'roses' },
  { x: 0.36, y: 10.34, kind: 'roses' },
  { x: 15.34, y: 10.34, kind: 'pond' },
] as const;
/**
 * The size of a plot in cells. With its corner at x 0.36, a plot ends at 3.66.
 */
const [WIDE, HIGH] = [3.3, 2.3];

/** A kerb of stone; what is painted next stays inside. */
function plot(c: Context, x: number, y: number, cs: number, ground: CanvasGradient): void {
  // The clip set at the end outlives this function, so the caller must save before the call and
  // restore after its own painting.
  const [w, h, r] = [WIDE * cs, HIGH * cs, 0.52 * cs];
  castShadow(c, 'rgba(0,4,16,0.7)', 0.16 * cs, 0.07 * cs);
  Kit.roundRect(c, x, y, w, h, r);
  c.fillStyle = withStops(c.createLinearGradient(x, y, x + w, y + h), { 0: '#c3c8ea', 1: '#7d82ac' });
  c.fill();
  // Otherwise the ground, and all that the caller paints later, would cast the same shadow.
  c.shadowColor = 'transparent';
  const edge = 0.14 * cs;
  // The radius shrinks by the width of the kerb, from 0.52 to 0.38 cells, so that the kerb is
  // equally thick round the corners.
  Kit.roundRect(c, x + edge, y + edge, w - 2 * edge, h - 2 * edge, r - edge);
  c.fillStyle = ground;
  c.fill();
  c.clip();
}

export function paintPond(c: Context, x: number, y: number, cs: number): void {
  const [w, h] = [WIDE * cs, HIGH * cs];
  c.save();
  plot(
    c,
    x,
    y,
    cs,
    withStops(c.createLinearGradient(x, y, x + w, y + h), { 0: '#3f7fae', 0.5: '#265a90', 1: '#15305f' }),
  );
  // From shares of the plot to pixels: 0.5 and 0.5 is its middle.
  const at = (across: number, down: number) => [x + across * w, y + down * h] as const;
  c.strokeStyle = 'rgba(190,222,255,0.3)';
  c.lineWidth = 0.035 * cs;
  // Three rings on the water, flattened to 0.62 of their width. The widest reaches 0.28 * 3.3,
  // about 0.92 cells, from its middle.
  for (const r of [0.1, 0.19, 0.28]) {
    c.beginPath();
    c.ellipse(...at(0.66, 0.56), r * w, 0.62 * r * w, 0, 0, 2 * Math.PI);
    c.stroke();
  }
  // The moon looks in.
  const [mx, my] = at(0.27, 0.36);
  const r = 0.27 * cs;
  // The glow starts under the moon's own disc, at 0.6 of its radius, and has faded to nothing at
  // 2.4, well inside the square that is filled.
  c.fillStyle = withStops(c.createRadialGradient(mx, my, 0.6 * r, mx, my, 2.4 * r), {
    0: 'rgba(255,250,220,0.45)',
    1: 'rgba(255,250,220,0)',
  });
  c.fillRect(mx - 3 * r, my - 3 * r, 6 * r, 6 * r);
  c.beginPath();
  c.arc(mx, my, r, 0, 2 * Math.PI);
  c.fillStyle = '#fff6d4';
  c.fill();
  for (const [across, down, size, turn] of [
    [0.82, 0.3, 0.25, 0.4],
    [0.5, 0.78, 0.24, -0.6],
    [0.86, 0.76, 0.2, 2.4],
  ] as const) {
    const [px, py] = at(across, down);
    for (const [off, colour] of [
      [0.05, 'rgba(0,14,34,0.5)'],
      [0, '#2f9a63'],
    ] as const) {
      c.beginPath();
      c.moveTo(px, py + off * cs);
      // An arc of 5.5 out of 6.28 radians that starts from the middle leaves a notch of about 45
      // degrees, turned by `turn`. The dark copy, a little lower, comes first and serves as
      // shadow.
      c.arc(px, py + off * cs, size * cs, turn, turn + 5.5);
      c.fillStyle = colour;
      c.fill();
    }
    c.beginPath();
    c.arc(px - 0.06 * cs, py - 0.06 * cs, 0.6 * size * cs, 2.6, 4.4);
    c.strokeStyle = 'rgba(170,240,190,0.5)';
    c.stroke();
  }
  const [fx, fy] = at(0.5, 0.75);
  c.fillStyle = '#ffd0e8';
  for (let petal = 0; petal < 6; petal += 1) {
    c.beginPath();
    c.ellipse(fx, fy, 0.13 * cs, 0.05 * cs, (Math.PI * petal) / 3, 0, 2 * Math.PI);
    c.fill();
  }
  c.restore();
}

export function paintRoses(c: Context, x: number, y: number, cs: number): void {
  c.save();
  plot(c, x, y, cs, downward(c, y, y + HIGH * cs, { 0: '#3d2738', 1: '#241523' }));
  // The seed is fixed here, so the places of the roses do not depend on the caller.
  const random = rng(17);
  for (let row = 0; row < 3; row += 1)
    for (let place = 0; place < 6; place += 1) {
      // The middle row is shifted by 0.2 cells. Its last rose stands near 0.36 + 2.8 + 0.2 = 3.36,
      // beyond the width of 3.3, and the clip cuts it at the kerb.
      const px = x + (0.36 + 0.56 * place + 0.2 * (row % 2) + 0.1 * (random() - 0.5)) * cs;
      const py = y + (0.5 + 0.66 * row + 0.12 * (random() - 0.5)) * cs;
      const r = (0.2 + 0.04 * random()) * cs;
      for (let side = 0; side < 5; side += 1) {
        // 1.26 is about a fifth of a full turn, so five leaves go once round; each row starts one
        // radian further.
        const angle = 1.26 * side + row;
        c.beginPath();
        c.ellipse(
          px + 0.9 * r * Math.cos(angle),
          py + 0.9 * r * Math.sin(angle),
          0.62 * r,
          0.34 * r,
          angle,
          0,
          2 * Math.PI,
        );
        c.fillStyle = side % 2 ? '#17573a' : '#207247';
        c.fill();
      }
      // From the largest disc to the smallest, each moved a little more to the upper left, so that
      // the inner ones stay visible.
      for (const [share, colour, off] of [
        [1, '#a92b63', 0],
        [0.76, '#d24a83', -0.06],
        [0.48, '#f07aa8', -0.1],
        [0.22, '#ffb6d0', -0.12],
      ] as const) {
        c.beginPath();
        c.arc(px + off * r, py + off * r, share * r, 0, 2 * Math.PI);
        c.fillStyle = colour;
        c.fill();
      }
    }
  c.restore();
}

/** Of pale stone, with violet light inside and a gap for its gate. */
export function paintVault(c: Context, cs: number): void {
  // The middle across is HOME.x - 1.9 + 2.4, which is HOME.x + 0.5, the middle of the home cell.
  const [x, y] = [(HOME.x - 1.9) * cs, (HOME.y - 0.96) * cs];
  const [w, h, r] = [4.8 * cs, 2.85 * cs, 0.32 * cs];
  const deep = 0.12 * cs;
  castShadow(c, 'rgba(0,0,10,0.85)', 0.35 * cs, 0.16 * cs);
  Kit.roundRect(c, x, y, w, h, r);
  c.fillStyle = '#565c86';
  c.fill();
  c.shadowColor = 'transparent';
  // The pale face is shorter by `deep`, and the dark stone that shows below it looks like the
  // slab's thickness.
  Kit.roundRect(c, x, y, w, h - deep, r);
  c.fillStyle = withStops(c.createLinearGradient(x, y, x + w, y + h), {
    0: '#d8dbf7',
    0.5: '#aeb2d8',
    1: '#8489b6',
  });
  c.fill();
  const inside = { x: (HOME.x - 1.16) * cs, y: (HOME.y - 0.24) * cs, w: 3.32 * cs, h: 1.46 * cs };
  c.save();
  // The path is still that of the pale face, so joints drawn down to `y + h` end above the dark
  // edge.
  c.clip();
  c.strokeStyle = 'rgba(66,70,112,0.6)';
  c.lineWidth = Math.max(1, 0.035 * cs);
  c.beginPath();
  // Eight joints 0.533 cells apart part 4.8 cells into nine stones; those below are shifted by
  // about half a stone.
  for (let joint = 1; joint < 9; joint += 1) {
    const across = x + joint * 0.533 * cs;
    c.moveTo(across, y);
    c.lineTo(across, inside.y);
    c.moveTo(across + 0.26 * cs, inside.y + inside.h);
    c.lineTo(across + 0.26 * cs, y + h);
  }
  // These lines run right across the room as well. The violet painted afterwards covers them
  // there.
  for (const share of [0.33, 0.67]) {
    c.moveTo(x, inside.y + share * inside.h);
    c.lineTo(x + w, inside.y + share * inside.h);
  }
  c.stroke();
  c.restore();
  const [mx, my] = [inside.x + inside.w / 2, inside.y + 0.6 * inside.h];
  const violet = withStops(c.createRadialGradient(mx, my, 0, mx, my, 0.62 * inside.w), {
    0: '#6a56c8',
    0.5: '#3c2f86',
    1: '#1d1240',
  });
  c.fillStyle = violet;
  Kit.roundRect(c, inside.x, inside.y, inside.w, inside.h, 0.16 * cs);
  c.fill();
  c.fillStyle = '#1d1240';
  // The gap must come after the room and the stone. It reaches a pixel beyond the wall above and
  // below, and two on each side, so no thin line of stone is left.
  c.fillRect(DOORC.x * cs - 2, y - 1, cs + 4, inside.y - y + 2);
  Kit.roundRect(c, inside.x, inside.y, inside.w, inside.h, 0.16 * cs);
  c.lineWidth = 0.05 * cs;
  c.strokeStyle = downward(c, inside.y, inside.y + inside.h, {
    0: 'rgba(8,4,30,0.7)',
    1: 'rgba(208,190,255,0.5)',
  });
  c.stroke();
}
