// The board: one piece of wood with the pits and the stores carved into it.
import { downward, withStops } from '../base/gradients.ts';
import { castShadow } from '../base/pictures.ts';
import { type Slab, slab } from '../shared/paint/slab.ts';
import { spotOf } from './pebbles.ts';
import { isStore, STORE } from './rules.ts';
import { paintWood } from './wood.ts';

type Context = CanvasRenderingContext2D;

/** In board units: round the pits, how thick the board is, and the room round it for its shadow. */
export const PAD = 0.36;
const THICK = 0.12;
const AROUND = 0.4;
const [PIT, STORE_WIDE, STORE_HIGH] = [0.4, 0.38, 0.86] as const;

const OAK = { tones: { 0: '#c98a55', 0.45: '#a56735', 1: '#74411c' }, fibre: '#3c1a07' } as const;
const CARVED = { tones: { 0: '#6f3c1a', 1: '#8a5229' }, fibre: '#2a1203' } as const;

function paintBody(c: Context, cell: number): void {
  const pad = PAD * cell;
  const [w, h, r] = [8 * cell + 2 * pad, 2 * cell + 2 * pad, 0.6 * cell];
  c.save();
  c.translate(-pad, -pad);
  Kit.roundRect(c, 0, THICK * cell, w, h, r);
  c.fillStyle = downward(c, h - 0.5 * cell, h + THICK * cell, { 0: '#4f2a10', 1: '#220f04' });
  castShadow(c, 'rgba(0,0,0,0.65)', 0.3 * cell, 0.1 * cell);
  c.fill();
  c.shadowColor = 'transparent';
  Kit.roundRect(c, 0, 0, w, h, r);
  c.save();
  c.clip();
  const knots = [
    [0.27, 0.48],
    [0.71, 0.52],
  ] as const;
  paintWood(c, w, h, { ...OAK, fine: 0.05 * cell, knots, seed: 12 });
  const sheen = c.createRadialGradient(0.3 * w, 0, 0, 0.3 * w, 0, 0.75 * w);
  c.fillStyle = withStops(sheen, { 0: 'rgba(255,226,170,0.34)', 1: 'rgba(255,226,170,0)' });
  c.fillRect(0, 0, w, h);
  c.restore();
  for (const [inset, ink] of [
    [0.02, 'rgba(255,228,180,0.6)'],
    [0.05, 'rgba(60,26,8,0.35)'],
  ] as const) {
    const at = inset * cell;
    Kit.roundRect(c, at, at, w - 2 * at, h - 2 * at, r - at);
    c.lineWidth = 0.025 * cell;
    c.strokeStyle = ink;
    c.stroke();
  }
  c.restore();
}

/** A line of inlay in its seat's colour along each row. */
function paintInlay(c: Context, cell: number, colours: readonly string[]): void {
  c.lineCap = 'round';
  for (const [seat, colour] of colours.entries()) {
    const y = (seat ? -0.55 * PAD : 2 + 0.55 * PAD) * cell;
    for (const [ink, width, down] of [
      ['rgba(50,20,5,0.7)', 0.055, -0.008],
      [colour, 0.035, 0],
    ] as const) {
      c.beginPath();
      c.moveTo(1.15 * cell, y + down * cell);
      c.lineTo(6.85 * cell, y + down * cell);
      c.lineWidth = width * cell;
      c.strokeStyle = ink;
      c.stroke();
    }
  }
}

function paintHole(c: Context, i: number, cell: number): void {
  const { x, y } = spotOf(i);
  const [rx, ry] = (isStore(i) ? [STORE_WIDE, STORE_HIGH] : [PIT, PIT]).map((r) => r * cell) as [
    number,
    number,
  ];
  const oval = (grow = 0) => c.ellipse(0, 0, rx + grow, ry + grow, 0, 0, 2 * Math.PI);
  c.save();
  c.translate(x * cell, y * cell);
  // The rounded edge: in the light below, in the shade above.
  const rim = 0.035 * cell;
  c.beginPath();
  oval(rim);
  c.fillStyle = downward(c, -ry - rim, ry + rim, {
    0: 'rgba(60,26,8,0.8)',
    0.5: 'rgba(150,96,52,0.6)',
    1: 'rgba(255,222,170,0.85)',
  });
  c.fill();
  c.beginPath();
  oval();
  c.save();
  c.clip();
  // Fibres as long as the board's own, of which only a part shows.
  c.translate(-rx, -ry);
  paintWood(c, 8 * cell, 2 * ry, { ...CARVED, fine: 0.045 * cell, seed: 20 + i });
  c.translate(rx, ry);
  // Deepest in the middle, and its lower wall catches the light.
  c.save();
  c.scale(1, ry / rx);
  c.fillStyle = withStops(c.createRadialGradient(-0.1 * rx, -0.16 * rx, 0, 0, 0.04 * rx, 1.05 * rx), {
    0: 'rgba(20,7,0,0.62)',
    0.55: 'rgba(24,9,0,0.5)',
    0.85: 'rgba(40,16,2,0.2)',
    1: 'rgba(255,200,140,0.12)',
  });
  c.fillRect(-rx, -rx, 2 * rx, 2 * rx);
  c.restore();
  // The upper edge throws its shadow inside.
  c.beginPath();
  c.rect(-2 * rx, -2 * ry, 4 * rx, 4 * ry);
  oval();
  c.fillStyle = '#120500';
  castShadow(c, 'rgba(10,3,0,0.85)', 0.16 * cell, 0.09 * cell);
  c.fill('evenodd');
  c.restore();
  c.restore();
}

/** With the board's corner at (0, 0); the colours are those of the seats. */
export const makeBoard = (cell: number, colours: readonly string[]): Slab =>
  slab(8 * cell, 2 * cell, Math.ceil((PAD + AROUND) * cell), (c) => {
    paintBody(c, cell);
    paintInlay(c, cell, colours);
    for (let i = 0; i <= STORE[1]; i += 1) paintHole(c, i, cell);
  });
