// The board: coloured squares in a wooden frame, and the ladders and snakes on it. Painted once for each size.
import { downward, withStops } from '../base/gradients.ts';
import { castShadow } from '../base/pictures.ts';
import { type Slab, slab } from '../shared/paint/slab.ts';
import { write } from '../shared/paint/texts.ts';
import { LADDERS, LAST, type Ladder, middleOf, type Point, SNAKES, type Snake } from './rules.ts';

type Context = CanvasRenderingContext2D;

const SIDE = 10;
const CELLS = ['#ffe08a', '#ffb4c8', '#9fe3ff', '#b8f2a0', '#d9bcff'] as const;
const DUSK = 'rgba(40,14,70,0.3)';

/**
 * Without `spots` the marks are bands across the body.
 */
interface Skin {
  body: string;
  dark: string;
  mark: string;
  spots?: boolean;
}

const SKINS: readonly Skin[] = [
  { body: '#7bd84f', dark: '#3c8f22', mark: '#f6ff7a' },
  { body: '#b36bff', dark: '#6a2fc0', mark: '#ffd1f4', spots: true },
  { body: '#ff8a3d', dark: '#b84a10', mark: '#fff0a8' },
  { body: '#ff5fa8', dark: '#b3205f', mark: '#ffe3f0', spots: true },
  { body: '#22c7c0', dark: '#0f7a76', mark: '#d6fffb' },
  { body: '#ff5252', dark: '#a8141c', mark: '#ffe08a', spots: true },
];

// All of these draw in squares, from the board's corner.

function paintFrame(c: Context): void {
  castShadow(c, 'rgba(0,0,0,0.5)', 0.35, 0.14);
  Kit.roundRect(c, -0.28, -0.28, SIDE + 0.56, SIDE + 0.56, 0.45);
  c.fillStyle = downward(c, 0, SIDE, { 0: '#ffd27a', 1: '#e88a2c' });
  c.fill();
  // Only the fill casts the shadow; left on, the strokes below would cast it again.
  c.shadowColor = 'transparent';
  c.lineWidth = 0.05;
  c.strokeStyle = '#a8561a';
  c.stroke();
  Kit.roundRect(c, -0.2, -0.2, SIDE + 0.4, SIDE + 0.4, 0.38);
  c.lineWidth = 0.03;
  c.strokeStyle = 'rgba(255,244,200,0.75)';
  c.stroke();
}

function paintCell(c: Context, square: number): void {
  const { x, y } = middleOf(square);
  const [column, row] = [x - 0.5, y - 0.5];
  // The index changes by 1 to the side, by 2 up or down and by 1 or 3 across a corner, so with
  // five colours no two touching squares look the same.
  const base = CELLS[(column + 2 * row) % CELLS.length]!;
  const { shade } = Kit;
  const isLit = (column + row) % 2 === 0;
  const tones = isLit ? { 0: shade(base, 0.35), 1: base } : { 0: shade(base, 0.15), 1: shade(base, -0.08) };
  c.fillStyle = downward(c, row, row + 1, tones);
  if (square === LAST) {
    // The radius of 0.75 reaches just past the square's corners, about 0.71 from its middle, so
    // the gradient runs through the whole square.
    const gold = c.createRadialGradient(x, y, 0.05, x, y, 0.75);
    c.fillStyle = withStops(gold, { 0: '#fff6c2', 1: '#ffb703' });
  }
  c.fillRect(column, row, 1, 1);
  c.fillStyle = 'rgba(255,255,255,0.6)';
  c.fillRect(column, row, 1, 0.035);
  c.fillStyle = 'rgba(60,30,90,0.16)';
  c.fillRect(column, row + 0.965, 1, 0.035);
  c.fillRect(column + 0.975, row, 0.025, 1);
  if (square === LAST) write(c, '👑', x, y + 0.12, { size: 0.5 });
  const colour = square === LAST ? '#8a4b00' : 'rgba(52,22,92,0.62)';
  write(c, String(square), column + 0.08, row + 0.2, { size: 0.27, weight: 900, align: 'left', colour });
}

function paintStart(c: Context): void {
  const { x, y } = middleOf(0);
  castShadow(c, 'rgba(0,0,0,0.45)', 0.2, 0.08);
  c.beginPath();
  c.arc(x, y, 0.62, 0, 2 * Math.PI);
  const light = c.createRadialGradient(x - 0.2, y - 0.25, 0.05, x, y, 0.62);
  c.fillStyle = withStops(light, { 0: '#9dffcb', 1: '#16a35c' });
  c.fill();
  c.shadowColor = 'transparent';
  c.lineWidth = 0.05;
  c.strokeStyle = '#0b6a38';
  c.stroke();
  write(c, 'START', x, y - 0.8, { size: 0.24, weight: 900 });
}

/**
 * `off` moves the whole line without changing its direction: ladders use it for the shadow below a
 * rail and the light along it.
 */
function line(c: Context, a: Point, b: Point, width: number, colour: string, off = { x: 0, y: 0 }): void {
  c.beginPath();
  c.moveTo(a.x + off.x, a.y + off.y);
  c.lineTo(b.x + off.x, b.y + off.y);
  c.lineWidth = width;
  c.strokeStyle = colour;
  c.stroke();
}

function paintLadder(c: Context, { a, b }: Ladder): void {
  const long = Math.hypot(b.x - a.x, b.y - a.y);
  const [ux, uy] = [(b.x - a.x) / long, (b.y - a.y) / long];
  // Turns a place on the ladder into board coordinates: `along` runs from a towards b, `aside` at
  // a right angle to that. The two ends must differ, or the division by their distance yields no
  // direction.
  const at = (along: number, aside: number): Point => ({
    x: a.x + ux * along - uy * aside,
    y: a.y + uy * along + ux * aside,
  });
  const rails = [-0.2, 0.2].map((aside) => [at(-0.18, aside), at(long + 0.18, aside)] as const);
  c.lineCap = 'round';
  for (const [foot, top] of rails) line(c, foot, top, 0.14, DUSK, { x: 0.08, y: 0.12 });
  // The loop below includes its upper end, so one rung more is drawn than this number. For a
  // length of 3 it is 7: eight rungs, 3.36 / 8 = 0.42 apart, the first at 0.03 and the last at
  // 2.97.
  const rungs = Math.max(2, Math.round(long / 0.42));
  for (let rung = 0; rung <= rungs; rung += 1) {
    const along = -0.18 + ((long + 0.36) * (rung + 0.5)) / (rungs + 1);
    line(c, at(along, -0.2), at(along, 0.2), 0.11, '#7a3f12');
    line(c, at(along, -0.19), at(along, 0.19), 0.06, '#e2a056');
  }
  // The rails come after the rungs to cover their ends. Each is three strokes, from wide and dark
  // to thin and light, which makes it look round.
  for (const [foot, top] of rails) {
    line(c, foot, top, 0.15, '#6b3510');
    line(c, foot, top, 0.09, '#c47a35');
    line(c, foot, top, 0.025, 'rgba(255,232,190,0.75)', { x: -0.02, y: -0.01 });
  }
}

/** Which way the snake looks, as a vector of length 1. */
export function facing({ spine }: Snake): Point {
  // The neck is taken four points down the spine, so that the direction doesn't hang on one tiny
  // step. The two points must not coincide.
  const [head, neck] = [spine[0]!, spine[4]!];
  const far = Math.hypot(head.x - neck.x, head.y - neck.y);
  return { x: (head.x - neck.x) / far, y: (head.y - neck.y) / far };
}

/** The body's two edges, from the neck to the tail. */
function edgesOf({ spine }: Snake): readonly [Point[], Point[]] {
  const edges: [Point[], Point[]] = [[], []];
  for (const [index, { x, y }] of spine.entries()) {
    const t = index / (spine.length - 1);
    // The direction at a point is taken from its two neighbours; at either end the point itself
    // stands in for the missing one. Where both coincide, `|| 1` avoids dividing by zero.
    const [before, behind] = [spine[Math.max(0, index - 1)]!, spine[Math.min(spine.length - 1, index + 1)]!];
    const far = Math.hypot(behind.x - before.x, behind.y - before.y) || 1;
    // Half the body's width: about 0.19 at the head, 0.21 shortly behind it and 0.055 at the tail.
    // The narrowing towards the head ends at t = 0.08, where its factor has reached 1.002, so no
    // step shows in the edge.
    const half = (0.2 * (1 - 0.85 * t) + 0.025) * (t < 0.08 ? 0.85 + 1.9 * t : 1);
    const [nx, ny] = [(-(behind.y - before.y) / far) * half, ((behind.x - before.x) / far) * half];
    edges[0].push({ x: x + nx, y: y + ny });
    edges[1].push({ x: x - nx, y: y - ny });
  }
  return edges;
}

function paintBody(c: Context, snake: Snake, { body, dark, mark, spots }: Skin): void {
  const { spine } = snake;
  const [left, right] = edgesOf(snake);
  const outline = (off = 0) => {
    c.beginPath();
    // Down the left edge and back up the right one, as one closed shape. The right edge is copied
    // first because `reverse` works in place, and the code below still reads it from head to tail.
    for (const { x, y } of [...left, ...[...right].reverse()]) c.lineTo(x + off, y + 1.4 * off);
    c.closePath();
  };
  c.lineJoin = 'round';
  outline(0.1);
  c.fillStyle = DUSK;
  c.fill();
  outline();
  c.fillStyle = body;
  c.fill();
  c.save();
  // Clips to the body outlined just before, so that marks and shading can't spill over its edge.
  // `restore` lifts the clip again.
  c.clip();
  c.fillStyle = mark;
  if (spots) {
    // The spots shrink along the body, from a radius of about 0.071 at point 5 to 0.026 at point
    // 65. With the bands, which read up to point 66, this means a spine needs at least 67 points.
    for (let place = 5; place < 67; place += 5) {
      const { x, y } = spine[place]!;
      c.beginPath();
      c.arc(x, y, 0.075 * (1 - (0.7 * place) / 70), 0, 2 * Math.PI);
      c.fill();
    }
  } else {
    for (let place = 4; place < 68; place += 6) {
      c.beginPath();
      // The corners go round the band; left, right, left, right would cross it into a bow tie.
      for (const { x, y } of [left[place]!, right[place]!, right[place + 2]!, left[place + 2]!])
        c.lineTo(x, y);
      c.fill();
    }
  }
  // It is round: dark at one edge, a light along the other.
  const run = (points: readonly Point[], width: number, colour: string) => {
    c.beginPath();
    for (const { x, y } of points) c.lineTo(x, y);
    c.lineWidth = width;
    c.strokeStyle = colour;
    c.stroke();
  };
  // The stroke is centred on the edge and the clip hides its outer half, so about 0.05 of it
  // shows.
  run(right, 0.1, Kit.rgba(dark, 0.55));
  run(
    left.map(({ x, y }, place) => ({
      x: Kit.lerp(x, spine[place]!.x, 0.45),
      y: Kit.lerp(y, spine[place]!.y, 0.45),
    })),
    0.04,
    'rgba(255,255,255,0.5)',
  );
  c.restore();
  // The strokes above have replaced the path, so the outline is built anew. Drawn after the clip
  // is lifted, it keeps its full width.
  outline();
  c.lineWidth = 0.035;
  c.strokeStyle = dark;
  c.stroke();
}

function paintHead(c: Context, snake: Snake, { body, dark }: Skin): void {
  const { x, y } = snake.spine[0]!;
  const way = facing(snake);
  const r = 0.27;
  // Offsets and size are shares of the head's radius, not squares.
  const disc = (dx: number, dy: number, size: number, colour: string) => {
    c.beginPath();
    c.arc(x + dx * r, y + dy * r, size * r, 0, 2 * Math.PI);
    c.fillStyle = colour;
    c.fill();
  };
  // The skull sits a little forward of the spine's first point and turns with the snake. Eyes,
  // cheeks and mouth are placed by the screen instead, so the face stays upright whichever way the
  // snake looks; only eyes and pupils shift towards that way.
  const [hx, hy] = [x + 0.25 * r * way.x, y + 0.25 * r * way.y];
  c.beginPath();
  c.ellipse(hx, hy, 1.12 * r, 0.95 * r, Math.atan2(way.y, way.x), 0, 2 * Math.PI);
  const light = c.createRadialGradient(hx - 0.3 * r, hy - 0.4 * r, 0.02, hx, hy, 1.15 * r);
  c.fillStyle = withStops(light, { 0: Kit.shade(body, 0.45), 1: body });
  c.fill();
  c.lineWidth = 0.035;
  c.strokeStyle = dark;
  c.stroke();
  for (const side of [-1, 1]) {
    const dx = 0.42 * side + 0.15 * way.x;
    disc(dx, -0.3, 0.39, dark);
    disc(dx, -0.3, 0.34, '#ffffff');
    disc(dx + 0.1 * way.x, -0.3 + 0.1 * way.y, 0.18, '#1b1035');
    disc(dx + 0.1 * way.x - 0.06, -0.38 + 0.1 * way.y, 0.07, '#ffffff');
    disc(0.62 * side, 0.2, 0.14, 'rgba(255,110,150,0.55)');
  }
  c.beginPath();
  // Angles grow clockwise on a canvas, so this is the lower part of the circle: a smile.
  c.arc(x, y + 0.12 * r, 0.34 * r, 0.2 * Math.PI, 0.8 * Math.PI);
  c.lineWidth = 0.028;
  c.lineCap = 'round';
  c.strokeStyle = '#3a1230';
  c.stroke();
}

function paintBoard(c: Context, cell: number): void {
  // From here one unit is one square, line widths included, so the painting fits every cell size.
  c.scale(cell, cell);
  paintFrame(c);
  c.save();
  Kit.roundRect(c, 0, 0, SIDE, SIDE, 0.22);
  c.clip();
  for (let square = 1; square <= LAST; square += 1) paintCell(c, square);
  // The rounded clip is for the squares only; the start pad and whatever reaches over the edge
  // must not be cut.
  c.restore();
  paintStart(c);
  for (const ladder of LADDERS) paintLadder(c, ladder);
  // Snakes lie over the ladders, and each is finished before the next, so its head covers its own
  // neck. Skins repeat from the seventh snake on.
  for (const [index, snake] of SNAKES.entries()) {
    const skin = SKINS[index % SKINS.length]!;
    paintBody(c, snake, skin);
    paintHead(c, snake, skin);
  }
}

/** With the pad at its left. */
export const makeBoard = (cell: number): Slab =>
  slab(SIDE * cell, SIDE * cell, 1.7 * cell, (c) => paintBoard(c, cell));
