// The glazed tiles of the table: cream with a digit, in the tints that lead the eye, with ornaments in their corners.
import { downward, withStops } from '../base/gradients.ts';
import { pictures } from '../base/pictures.ts';

type Context = CanvasRenderingContext2D;

export const C = {
  given: '#14264f',
  entered: '#0f62dc',
  wrong: '#e5484d',
  hint: '#c77700',
  reveal: '#8b97ad',
  coral: '#ff7a45',
  peach: '#ffd9c2',
  gold: '#ffc94d',
  mint: '#5fe3c0',
} as const;

export const JOINT = '#123070';
const TINTS = { plain: '#fbf8ee', near: '#dfeafb', equal: '#a9cbf7', wrong: '#ffc4c0' } as const;
export type Tint = keyof typeof TINTS;

const kept = pictures(260);
export const clearTiles = (): void => kept.clear();

/** A cell with its joints: 2 px between two tiles, 6 px between the boxes. `column` and `row` are those in the box. */
export const tileSprite = (tint: Tint, column: number, row: number, cs: number) =>
  kept.get(`${tint}${column}${row}`, cs, cs, (c) => {
    c.fillStyle = JOINT;
    c.fillRect(0, 0, cs, cs);
    const [thin, thick] = [Math.max(0.5, 0.0105 * cs), Math.max(1.5, 0.032 * cs)];
    const [left, top] = [column ? thin : thick, row ? thin : thick];
    const [w, h] = [cs - left - (column < 2 ? thin : thick), cs - top - (row < 2 ? thin : thick)];
    const r = 0.075 * cs;
    const colour = TINTS[tint];
    Kit.roundRect(c, left, top, w, h, r);
    const glaze = c.createLinearGradient(left, top, left + w, top + h);
    c.fillStyle = withStops(glaze, { 0: Kit.shade(colour, 0.5), 0.4: colour, 1: Kit.shade(colour, -0.075) });
    c.fill();
    c.save();
    c.clip();
    // The sky lies on the glaze as a bright bow.
    c.beginPath();
    c.arc(left + w, top + h, 1.04 * cs, Math.PI, 1.5 * Math.PI);
    c.lineTo(0, 0);
    c.lineTo(0, cs);
    c.fillStyle = 'rgba(255,255,255,0.5)';
    c.fill();
    c.lineWidth = 0.045 * cs;
    Kit.roundRect(c, left, top, w, h, r);
    const rim = c.createLinearGradient(left, top, left + w, top + h);
    c.strokeStyle = withStops(rim, {
      0: 'rgba(255,255,255,0.95)',
      0.46: 'rgba(255,255,255,0.3)',
      0.56: 'rgba(96,92,84,0.1)',
      1: 'rgba(70,76,100,0.42)',
    });
    c.stroke();
    c.restore();
  });

export const digitSprite = (digit: number, colour: string, size: number, weight: number) =>
  kept.get(`${digit} ${colour} ${weight}`, size, size, (c) => {
    c.font = `${weight} ${0.68 * size}px ${Kit.UI}`;
    c.textAlign = 'center';
    c.textBaseline = 'middle';
    c.fillStyle = colour;
    c.fillText(String(digit), size / 2, 0.54 * size);
  });

/** How far the ornaments are: they grow in gold in so many steps, and turn blue in as many more. */
export const ORNAMENT_STEPS = 6;

/** In the corner at (0, 0), for a tile whose side is 1. */
function paintCorner(c: Context, grown: number): void {
  c.lineWidth = 0.05;
  c.beginPath();
  c.arc(0, 0, 0.135 * grown, 0, Math.PI / 2);
  c.stroke();
  c.save();
  c.rotate(Math.PI / 4);
  c.beginPath();
  c.ellipse(0.27 * grown, 0, 0.085 * grown, 0.042 * grown, 0, 0, 2 * Math.PI);
  c.fill();
  c.restore();
}

/** An ornament in each corner of a w × h tile, as large as suits a square one with that side. */
export function paintOrnaments(
  c: Context,
  [w, h]: readonly [number, number],
  side: number,
  colour: string,
  grown = 1,
): void {
  c.fillStyle = colour;
  c.strokeStyle = colour;
  for (const [x, y] of [
    [0, 0],
    [w, 0],
    [0, h],
    [w, h],
  ] as const) {
    c.save();
    c.translate(x, y);
    c.scale(x ? -side : side, y ? -side : side);
    paintCorner(c, grown);
    c.restore();
  }
}

/** `step` goes to twice the number of steps. */
export const ornamentSprite = (step: number, cs: number) =>
  kept.get(`ornament ${step}`, cs, cs, (c) => {
    const grown = Math.min(1, step / ORNAMENT_STEPS);
    const blue = Math.max(0, step / ORNAMENT_STEPS - 1);
    Kit.roundRect(c, 0.025 * cs, 0.025 * cs, 0.95 * cs, 0.95 * cs, 0.07 * cs);
    c.clip();
    c.globalAlpha = 0.9 * (1 - blue);
    if (blue < 1) paintOrnaments(c, [cs, cs], cs, '#e9a400', grown);
    c.globalAlpha = 0.5 * blue;
    if (blue) paintOrnaments(c, [cs, cs], cs, '#4a86dc', grown);
  });

export type KeyKind = 'plain' | 'lit' | 'done';

/** A tile of the panel; its number and what is missing are written on it. */
export const keySprite = (kind: KeyKind, w: number, h: number) =>
  kept.get(`key ${kind}`, w + 12, h + 14, (c) => {
    c.translate(6, 4);
    const r = 0.12 * h;
    if (kind === 'done') {
      Kit.roundRect(c, 0, 0, w, h, r);
      c.fillStyle = 'rgba(150,190,255,0.24)';
      c.fill();
      return;
    }
    Kit.roundRect(c, 0, 4, w, h, r);
    c.fillStyle = 'rgba(6,16,48,0.45)';
    c.fill();
    Kit.roundRect(c, 0, 0, w, h, r);
    c.fillStyle =
      kind === 'lit'
        ? downward(c, 0, h, { 0: '#ffa377', 0.5: '#ff7a45', 1: '#ea5a24' })
        : downward(c, 0, h, { 0: '#ffffff', 0.5: '#f6f4ee', 1: '#d7dcea' });
    c.fill();
    Kit.roundRect(c, 1.5, 1.5, w - 3, h - 3, r - 1.5);
    c.strokeStyle = downward(c, 0, h, { 0: 'rgba(255,255,255,0.95)', 1: 'rgba(60,80,130,0.25)' });
    c.lineWidth = 2;
    c.stroke();
  });
