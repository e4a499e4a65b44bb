// Blocks and gems, each painted once for its colour and size.
import { copy, pictures } from '../shared/pictures.ts';
import type { Piece } from './rules.ts';
import { shapeOf } from './rules.ts';
import { COLORS, GEMS } from './shapes.ts';

type Context = CanvasRenderingContext2D;

const baked = pictures(240);

function paintBlock(c: Context, size: number, colour: string): void {
  const [gap, r] = [0.035 * size, 0.2 * size];
  const side = size - 2 * gap;
  const body = c.createLinearGradient(0, gap, 0, gap + side);
  body.addColorStop(0, Kit.shade(colour, 0.35));
  body.addColorStop(0.5, colour);
  body.addColorStop(1, Kit.shade(colour, -0.35));
  Kit.roundRect(c, gap, gap, side, side, r);
  c.fillStyle = body;
  c.fill();
  c.save();
  c.clip();
  const gloss = c.createLinearGradient(0, gap, 0, gap + 0.42 * side);
  gloss.addColorStop(0, 'rgba(255,255,255,0.62)');
  gloss.addColorStop(1, 'rgba(255,255,255,0.06)');
  c.fillStyle = gloss;
  Kit.roundRect(c, gap + 0.09 * side, gap + 0.07 * side, 0.82 * side, 0.34 * side, 0.15 * size);
  c.fill();
  // Light from below, as glass has it.
  const low = c.createLinearGradient(0, gap + 0.7 * side, 0, gap + side);
  low.addColorStop(0, 'rgba(255,255,255,0)');
  low.addColorStop(1, 'rgba(255,255,255,0.16)');
  c.fillStyle = low;
  c.fillRect(gap, gap + 0.7 * side, side, 0.3 * side);
  c.restore();
  c.lineWidth = Math.max(1.2, 0.045 * size);
  c.strokeStyle = Kit.shade(colour, -0.5);
  const edge = c.lineWidth / 2;
  Kit.roundRect(c, gap + edge, gap + edge, side - 2 * edge, side - 2 * edge, r - edge);
  c.stroke();
  c.beginPath();
  c.arc(0.27 * size, 0.25 * size, 0.055 * size, 0, 2 * Math.PI);
  c.fillStyle = 'rgba(255,255,255,0.95)';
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
  c.save();
  c.shadowColor = 'rgba(0,0,20,0.55)';
  c.shadowBlur = 0.08 * size * c.getTransform().a;
  c.shadowOffsetY = 0.03 * size * c.getTransform().a;
  shape(left, top[0], top[2], right, point);
  c.fillStyle = colour;
  c.fill();
  c.restore();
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

/** A block with its top left corner at (x, y). */
export function drawBlock(c: Context, x: number, y: number, size: number, colour: string): void {
  copy(
    c,
    baked.get(colour, size, size, (p) => paintBlock(p, size, colour)),
    x,
    y,
  );
}

/** A gem round a middle. */
export function drawGem(c: Context, x: number, y: number, size: number, kind: number): void {
  const colour = GEMS[kind] ?? GEMS[0];
  copy(
    c,
    baked.get(`gem ${colour}`, size, size, (p) => paintGem(p, size, colour)),
    x - size / 2,
    y - size / 2,
  );
}

export const GEM_SIZE = 0.86;

/** A piece with the top left corner of its box at (x, y). Another colour takes the place of its own when given. */
export function drawPiece(
  c: Context,
  piece: Piece,
  x: number,
  y: number,
  cell: number,
  colour: string = COLORS[piece.colour] ?? '',
): void {
  for (const [index, [row, column]] of shapeOf(piece).cells.entries()) {
    const [left, top] = [x + column * cell, y + row * cell];
    drawBlock(c, left, top, cell, colour);
    if (piece.gem?.at === index) {
      drawGem(c, left + cell / 2, top + cell / 2, GEM_SIZE * cell, piece.gem.g);
    }
  }
}

export const clearBlocks = (): void => baked.clear();
