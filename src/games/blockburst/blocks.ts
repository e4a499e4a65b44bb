// Blocks and gems, each painted once for its colour and size.
import { downward, withStops } from '../base/gradients.ts';
import { castShadow, copies, picture } from '../base/pictures.ts';
import { type Piece, shapeOf } from './rules.ts';
import { COLORS, GEMS } from './shapes.ts';

type Context = CanvasRenderingContext2D;

/** A block of coloured glass, lit from within; one whose lamp is out is dull all over. */
function paintBlock(c: Context, size: number, colour: string): void {
  const { shade } = Kit;
  const isLit = (COLORS as readonly string[]).includes(colour);
  const [left, top, wide, r] = [0.035 * size, 0.025 * size, 0.93 * size, 0.19 * size];
  const [high, thick] = [0.875 * size, 0.065 * size];
  // Its side is seen below the face.
  Kit.roundRect(c, left, top, wide, high + thick, r);
  c.fillStyle = downward(c, top, top + high + thick, {
    0: shade(colour, -0.2),
    0.8: shade(colour, -0.5),
    1: shade(colour, -0.66),
  });
  c.fill();
  const [x, y, far] = [0.5 * size, 0.54 * size, 0.66 * size];
  Kit.roundRect(c, left, top, wide, high, r);
  c.fillStyle = withStops(c.createRadialGradient(x, y, 0, x, y, far), {
    0: shade(colour, isLit ? 0.72 : 0.16),
    0.32: shade(colour, isLit ? 0.42 : 0.1),
    0.66: colour,
    1: shade(colour, -0.24),
  });
  c.fill();
  const edge = 0.028 * size;
  Kit.roundRect(c, left + edge, top + edge, wide - 2 * edge, high - 2 * edge, r - edge);
  c.lineWidth = edge;
  c.strokeStyle = downward(c, top, top + high, {
    0: `rgba(255,255,255,${isLit ? 0.85 : 0.4})`,
    0.3: 'rgba(255,255,255,0.28)',
    1: 'rgba(255,255,255,0.4)',
  });
  c.stroke();
  Kit.roundRect(c, 0.13 * size, 0.085 * size, 0.74 * size, 0.2 * size, 0.1 * size);
  c.fillStyle = downward(c, 0.085 * size, 0.285 * size, {
    0: `rgba(255,255,255,${isLit ? 0.6 : 0.25})`,
    1: 'rgba(255,255,255,0.08)',
  });
  c.fill();
  c.beginPath();
  c.ellipse(0.235 * size, 0.175 * size, 0.055 * size, 0.038 * size, 0, 0, 2 * Math.PI);
  c.fillStyle = `rgba(255,255,255,${isLit ? 0.97 : 0.5})`;
  c.fill();
}

/** What a block flashes with. */
function paintFlash(c: Context, size: number): void {
  Kit.roundRect(c, 0.035 * size, 0.025 * size, 0.93 * size, 0.94 * size, 0.19 * size);
  c.fillStyle = '#fff';
  c.fill();
}

/** A cut stone seen from the side: the table on top, the girdle, the point. */
function paintGem(c: Context, size: number, colour: string): void {
  const at = (x: number, y: number) => [x * size, y * size] as const;
  const [left, right, point] = [at(0.12, 0.4), at(0.88, 0.4), at(0.5, 0.9)];
  const top = [at(0.3, 0.16), at(0.5, 0.16), at(0.7, 0.16)] as const;
  const girdle = [at(0.34, 0.4), at(0.66, 0.4)] as const;
  const shape = (...points: (readonly [number, number])[]) => {
    c.beginPath();
    for (const [x, y] of points) c.lineTo(x, y);
    c.closePath();
  };
  castShadow(c, 'rgba(0,0,20,0.55)', 0.08 * size, 0.03 * size);
  shape(left, top[0], top[2], right, point);
  c.fillStyle = colour;
  c.fill();
  c.shadowColor = 'transparent';
  const facets: [string, (readonly [number, number])[]][] = [
    [Kit.shade(colour, 0.62), [top[0], top[2], girdle[1], girdle[0]]],
    [Kit.shade(colour, 0.38), [left, top[0], girdle[0]]],
    [Kit.shade(colour, 0.12), [right, top[2], girdle[1]]],
    [Kit.shade(colour, 0.2), [left, girdle[0], point]],
    [Kit.shade(colour, -0.08), [girdle[0], girdle[1], point]],
    [Kit.shade(colour, -0.36), [girdle[1], right, point]],
  ];
  c.lineJoin = 'round';
  for (const [fill, points] of facets) {
    shape(...points);
    c.fillStyle = fill;
    c.fill();
    c.lineWidth = 0.012 * size;
    c.strokeStyle = 'rgba(255,255,255,0.5)';
    c.stroke();
  }
  shape(left, top[0], top[2], right, point);
  c.lineWidth = 0.035 * size;
  c.strokeStyle = 'rgba(255,255,255,0.92)';
  c.stroke();
  c.fillStyle = '#fff';
  shape(
    at(0.36, 0.2),
    at(0.4, 0.27),
    at(0.47, 0.3),
    at(0.4, 0.33),
    at(0.36, 0.4),
    at(0.32, 0.33),
    at(0.25, 0.3),
    at(0.32, 0.27),
  );
  c.fill();
}

/** Pictures by their size, and then by what they show. */
const baked = new Map<number, Map<string | number, HTMLCanvasElement>>();

function bake(what: string | number, size: number, paint: (c: Context) => void): HTMLCanvasElement {
  const ofSize = baked.get(size) ?? new Map<string | number, HTMLCanvasElement>();
  const made = ofSize.get(what) ?? picture(size, size, paint);
  baked.set(size, ofSize.set(what, made));
  return made;
}

/** For a window of another size. */
export const clearBlocks = (): void => baked.clear();

export const blockPicture = (colour: string, size: number): HTMLCanvasElement =>
  bake(colour, size, (c) => paintBlock(c, size, colour));

/** Pictures of a block that bursts: to turn one anew for each cell and frame would take longer than all else. */
const BURST_STEPS = 24;

/**
 * From 0, a whole block, to 1: it turns, shrinks to a tenth, fades, and flashes as it starts. The picture shrinks
 * with it.
 */
export function burstPicture(colour: string, size: number, share: number): HTMLCanvasElement {
  const step = Math.round(share * BURST_STEPS);
  if (step <= 0) return blockPicture(colour, size);
  const k = step / BURST_STEPS;
  const [turn, scale] = [1.2 * k, 1 - 0.9 * k];
  const side = Math.min(1, scale * (Math.cos(turn) + Math.sin(turn))) * size;
  return bake(`${colour} ${step} ${size}`, side, (c) => {
    c.translate(side / 2, side / 2);
    c.rotate(turn);
    c.scale(scale, scale);
    c.globalAlpha = 1 - k ** 3;
    c.drawImage(blockPicture(colour, size), -size / 2, -size / 2, size, size);
    c.globalAlpha = Math.max(0, 0.9 - 1.5 * k);
    c.drawImage(flashPicture(size), -size / 2, -size / 2, size, size);
  });
}

export const flashPicture = (size: number): HTMLCanvasElement =>
  bake('flash', size, (c) => paintFlash(c, size));

export const gemPicture = (kind: number, size: number): HTMLCanvasElement =>
  bake(kind, size, (c) => paintGem(c, size, GEMS[kind] ?? GEMS[0]));

/** A gem's share of the block that it sits on. */
export const GEM_SIZE = 0.86;

/** A piece with the top left corner of its box at (x, y). Another colour takes the place of its own when given. */
export function drawPiece(
  c: Context,
  piece: Piece,
  x: number,
  y: number,
  cell: number,
  colour: string = COLORS[piece.colour]!,
): void {
  copies(c, (put) => {
    for (const [index, [row, column]] of shapeOf(piece).cells.entries()) {
      const [left, top] = [x + column * cell, y + row * cell];
      put(blockPicture(colour, cell), left, top);
      if (piece.gem?.at !== index) continue;
      const size = GEM_SIZE * cell;
      put(gemPicture(piece.gem.g, size), left + (cell - size) / 2, top + (cell - size) / 2);
    }
  });
}
