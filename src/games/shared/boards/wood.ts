// Boards of inlaid wood under a lamp, for games on eight by eight squares.
import { rng } from '../../base/chance.ts';
import { downward, withStops } from '../../base/gradients.ts';
import { castShadow } from '../../base/pictures.ts';
import { cutPlank, plankOf, type Wood } from '../paint/grain.ts';

type Context = CanvasRenderingContext2D;

const MAPLE: Wood = { light: '#f6e3bd', dark: '#cfa66b' };
const WALNUT: Wood = { light: '#a2683f', dark: '#5d3219' };
const FRAME: Wood = { light: '#6b4127', dark: '#2c180c' };
/** Let into the frame. */
const BRASS = '#d9a648';

/** Round eight squares by eight that begin at (0, 0). */
export function paintFrame(
  c: Context,
  square: number,
  frame: number,
  random: () => number,
  wood: Wood = FRAME,
): void {
  const side = 8 * square + 2 * frame;
  const { roundRect } = Kit;
  roundRect(c, -frame, -frame, side, side, 0.5 * frame);
  c.fillStyle = wood.dark;
  castShadow(c, 'rgba(0,0,0,0.75)', 0.9 * frame, 0.4 * frame);
  c.fill();
  c.shadowColor = 'transparent';
  c.save();
  c.clip();
  const planks = plankOf(wood, 5);
  // Four planks, mitred at the corners.
  for (let turn = 0; turn < 4; turn += 1) {
    c.save();
    c.translate(4 * square, 4 * square);
    c.rotate((turn * Math.PI) / 2);
    c.beginPath();
    const half = side / 2;
    for (const [x, y] of [
      [-half, -half],
      [half, -half],
      [half - frame, frame - half],
      [frame - half, frame - half],
    ] as const)
      c.lineTo(x, y);
    c.clip();
    cutPlank(c, planks, [-half, -half, side, frame], random, false);
    // The lamp stands at the upper left.
    c.fillStyle = `rgba(${turn === 0 || turn === 3 ? '255,214,160,0.1' : '0,0,0,0.24'})`;
    c.fillRect(-half, -half, side, frame);
    c.restore();
  }
  c.restore();
  c.strokeStyle = 'rgba(255,226,180,0.35)';
  c.lineWidth = Math.max(1, 0.04 * frame);
  roundRect(c, 1.5 - frame, 1.5 - frame, side - 3, side - 3, 0.48 * frame);
  c.stroke();
  // Its shine runs across the metal.
  const metal = c.createLinearGradient(-frame, -frame, side, side);
  const [bright, plain, deep] = [Kit.shade(BRASS, 0.5), BRASS, Kit.shade(BRASS, -0.45)];
  c.strokeStyle = withStops(metal, { 0: plain, 0.16: bright, 0.34: plain, 0.6: deep, 0.78: plain, 1: deep });
  c.lineWidth = Math.max(1.5, 0.07 * frame);
  const inset = 0.1 * frame;
  c.strokeRect(-inset, -inset, 8 * square + 2 * inset, 8 * square + 2 * inset);
}

/** From the corner of the first square on; the frame lies round them. A light square is at the top left. */
export function paintBoard(c: Context, square: number, frame: number): void {
  const side = 8 * square;
  const random = rng(7);
  paintFrame(c, square, frame, random);
  for (let place = 0; place < 64; place += 1) {
    const [row, column] = [place >> 3, place & 7];
    const isDark = (row + column) % 2 === 1;
    const box = [column * square, row * square, square, square] as const;
    cutPlank(c, isDark ? plankOf(WALNUT, 3) : plankOf(MAPLE, 11), box, random, isDark);
    // Each piece of veneer takes the light in its own way.
    c.fillStyle =
      random() < 0.5 ? `rgba(255,235,200,${0.09 * random()})` : `rgba(30,12,0,${0.12 * random()})`;
    c.fillRect(...box);
    // A fine joint, lit on one side.
    c.fillStyle = 'rgba(40,18,4,0.35)';
    c.fillRect(box[0] + square - 1, box[1], 1, square);
    c.fillRect(box[0], box[1] + square - 1, square, 1);
    c.fillStyle = 'rgba(255,240,210,0.16)';
    c.fillRect(box[0], box[1], square, 1);
  }
  const lamp = c.createRadialGradient(0.26 * side, 0.16 * side, 0, 0.26 * side, 0.16 * side, 1.12 * side);
  c.fillStyle = withStops(lamp, {
    0: 'rgba(255,226,168,0.3)',
    0.35: 'rgba(255,214,150,0.1)',
    0.6: 'rgba(40,16,4,0.06)',
    1: 'rgba(16,5,0,0.46)',
  });
  c.fillRect(0, 0, side, side);
  // The frame stands a little higher than the squares.
  const edge = 0.12 * square;
  c.fillStyle = downward(c, 0, edge, { 0: 'rgba(0,0,0,0.42)', 1: 'rgba(0,0,0,0)' });
  c.fillRect(0, 0, side, edge);
  const aside = c.createLinearGradient(0, 0, edge, 0);
  c.fillStyle = withStops(aside, { 0: 'rgba(0,0,0,0.42)', 1: 'rgba(0,0,0,0)' });
  c.fillRect(0, 0, edge, side);
}
