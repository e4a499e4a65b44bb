// The board as it stands under the lamp: a frame of blue enamel with steel rims round its holes, on a table of dark
// polished stone that mirrors it. Painted once for each size of the window.
import { rng } from '../base/chance.ts';
import { downward, sideways, withStops } from '../base/gradients.ts';
import { castShadow, copy, picture } from '../base/pictures.ts';
import { holeAt, type Layout } from './layout.ts';
import { COLS, ROWS } from './rules.ts';

type Context = CanvasRenderingContext2D;

/**
 * Drawn from back to front the order is table, inside, discs, face. Each function copies a
 * finished picture to its place on the page, so calling them for every frame costs little.
 */
export interface BoardPictures {
  /** Under the discs. */
  inside(c: Context): void;
  /** Over them; they show through its holes. */
  face(c: Context): void;
  /** Behind all. */
  table(c: Context): void;
}

const BLUE = '#2f5bff';
/** As shares of a cell. */
const HOLE = 0.39;
/**
 * Added to the hole's radius: 0.39 + 0.045 = 0.435 of a cell. It must stay below 0.5, or the rims
 * of neighbouring holes would overlap.
 */
const RIM = 0.045;
const CORNER = 0.4;
const DEPTH = 0.16;
/**
 * In cells: how wide a foot is, how far it reaches below the board, and how far it stands in from
 * the board's side.
 */
const FOOT = { w: 1.2, h: 0.36, at: 0.5 };

const holes = (layout: Layout, each: (x: number, y: number) => void): void => {
  for (let row = 0; row < ROWS; row += 1) {
    for (let column = 0; column < COLS; column += 1) {
      const { x, y } = holeAt(layout, column, row);
      each(x, y);
    }
  }
};

/**
 * Only lays the path and drops the one before; the caller fills or strokes it.
 */
const circle = (c: Context, x: number, y: number, r: number): void => {
  c.beginPath();
  c.arc(x, y, r, 0, 2 * Math.PI);
};

function paintFeet(c: Context, { board, cell }: Layout): void {
  const { x, y, w, h } = board;
  // The feet begin a little above the board's lower edge, so that no gap shows between them. With
  // a cell of 100 they start 10 pixels above that edge, are 46 high and end 36 below it.
  const top = y + h - 0.1 * cell;
  for (const left of [x + FOOT.at * cell, x + w - (FOOT.at + FOOT.w) * cell]) {
    const wide = FOOT.w * cell;
    const high = (0.1 + FOOT.h) * cell;
    c.beginPath();
    c.moveTo(left + 0.16 * cell, top);
    c.lineTo(left + wide - 0.16 * cell, top);
    c.lineTo(left + wide, top + high - 0.05 * cell);
    c.quadraticCurveTo(left + wide, top + high, left + wide - 0.06 * cell, top + high);
    c.lineTo(left + 0.06 * cell, top + high);
    c.quadraticCurveTo(left, top + high, left, top + high - 0.05 * cell);
    c.closePath();
    c.fillStyle = downward(c, top, top + high, {
      0: '#0d1c60',
      0.55: '#2346c4',
      0.8: '#3d69ff',
      1: '#142a86',
    });
    c.fill();
  }
}

/** A small round screw head with its slot. */
function paintScrew(c: Context, x: number, y: number, r: number, angle: number): void {
  circle(c, x, y, 1.25 * r);
  c.fillStyle = 'rgba(4,10,50,0.5)';
  c.fill();
  const steel = c.createLinearGradient(x - r, y - r, x + r, y + r);
  c.fillStyle = withStops(steel, { 0: '#ffffff', 0.35: '#c6cede', 0.7: '#6f7a94', 1: '#aab4c8' });
  circle(c, x, y, r);
  c.fill();
  c.strokeStyle = 'rgba(20,26,50,0.75)';
  c.lineWidth = 0.28 * r;
  c.beginPath();
  // Half of the slot to either side of the middle; 0.66 of the radius keeps its ends within the
  // head.
  const [dx, dy] = [0.66 * r * Math.cos(angle), 0.66 * r * Math.sin(angle)];
  c.moveTo(x - dx, y - dy);
  c.lineTo(x + dx, y + dy);
  c.stroke();
}

/**
 * Paints from back to front: the side, the front, the light on it, rims and screws. The holes are
 * cut only after that, because cutting takes away everything painted so far, and their inner
 * shadows come last, or they would be cut out too.
 */
function paintFace(c: Context, layout: Layout): void {
  const { board, cell, pad } = layout;
  const { x, y, w, h } = board;
  const { shade, roundRect } = Kit;
  const r = CORNER * cell;
  // Its thickness, seen from a little above.
  c.save();
  castShadow(c, 'rgba(0,0,0,0.55)', 0.3 * cell, 0.1 * cell);
  roundRect(c, x, y + DEPTH * cell, w, h, r);
  c.fillStyle = sideways(c, x, x + w, { 0: '#1b3aae', 0.5: '#132a86', 1: '#0a1650' });
  c.fill();
  c.restore();
  roundRect(c, x, y, w, h, r);
  c.fillStyle = downward(c, y, y + h, { 0: shade(BLUE, 0.22), 0.45: BLUE, 1: shade(BLUE, -0.42) });
  c.fill();

  c.save();
  // Clips to the rounded front, whose path is still the current one after the fill. A new path
  // begun in between would change what the light falls on.
  c.clip();
  // The lamp stands at the upper left.
  const lamp = c.createRadialGradient(x + 0.22 * w, y + 0.05 * h, 0, x + 0.22 * w, y + 0.05 * h, 1.2 * w);
  c.fillStyle = withStops(lamp, {
    0: 'rgba(255,244,220,0.55)',
    0.28: 'rgba(200,220,255,0.2)',
    0.6: 'rgba(120,150,255,0)',
    1: 'rgba(2,6,40,0.42)',
  });
  c.fillRect(x, y, w, h);
  // What the enamel mirrors of the room.
  c.beginPath();
  c.moveTo(x, y);
  c.lineTo(x + w, y);
  c.lineTo(x + w, y + 0.1 * h);
  c.bezierCurveTo(x + 0.6 * w, y + 0.13 * h, x + 0.3 * w, y + 0.3 * h, x, y + 0.34 * h);
  c.fillStyle = downward(c, y, y + 0.34 * h, { 0: 'rgba(255,255,255,0.26)', 1: 'rgba(255,255,255,0.06)' });
  c.fill();
  c.restore();

  // A raised rim.
  for (const [inset, light, width] of [
    [0.025, 1, 0.05],
    [0.115, -1, 0.022],
  ] as const) {
    // The radius shrinks by the same amount as the frame, which keeps the corners parallel. With a
    // cell of 100 the insets of 2.5 and 11.5 turn the radius of 40 into 37.5 and 28.5. The outer
    // line is bright at the top and the inner one dark, so the band between them looks raised.
    const at = inset * cell;
    roundRect(c, x + at, y + at, w - 2 * at, h - 2 * at, r - at);
    const edge = c.createLinearGradient(x, y, x + 0.6 * w, y + h);
    const [bright, dark] = ['rgba(225,235,255,0.85)', 'rgba(4,10,60,0.6)'];
    c.strokeStyle = withStops(
      edge,
      light > 0 ? { 0: bright, 1: dark } : { 0: dark, 1: 'rgba(190,205,255,0.4)' },
    );
    c.lineWidth = width * cell;
    c.stroke();
  }
  for (const [index, [sx, sy]] of [
    [x, y],
    [x + w, y],
    [x, y + h],
    [x + w, y + h],
  ].entries()) {
    const inset = 0.9 * pad;
    // The corners are counted from the upper left, row by row: odd numbers lie on the right and
    // those above 1 at the bottom, and there the inset has to point back into the board.
    const across = index % 2 ? -inset : inset;
    paintScrew(c, sx! + across, sy! + (index > 1 ? -inset : inset), 0.07 * cell, 0.7 + 1.1 * index);
  }

  holes(layout, (cx, cy) => {
    const reach = (HOLE + RIM) * cell;
    const steel = c.createLinearGradient(cx - reach, cy - reach, cx + reach, cy + reach);
    c.fillStyle = withStops(steel, {
      0: '#0b1a60',
      0.35: '#2c4cc8',
      0.6: '#7d9bff',
      0.85: '#e6eeff',
      1: '#9db4ff',
    });
    circle(c, cx, cy, reach);
    c.fill();
  });
  // From here a fill erases, as strongly as it is opaque. The colour still set is the gradient of
  // the last steel rim, which is opaque throughout, so the holes become fully transparent.
  c.globalCompositeOperation = 'destination-out';
  holes(layout, (cx, cy) => {
    circle(c, cx, cy, HOLE * cell);
    c.fill();
  });
  // Without this the shadows below would erase as well.
  c.globalCompositeOperation = 'source-over';
  // The wall of each hole throws its shadow on what lies behind.
  holes(layout, (cx, cy) => {
    // The clear middle is moved to the right and down, so the dark part gathers at the upper left,
    // under the edge nearest to the lamp. The circle is a hundredth of a cell wider than the hole,
    // to leave no light seam.
    const [sx, sy] = [cx + 0.07 * cell, cy + 0.1 * cell];
    const shadow = c.createRadialGradient(sx, sy, 0.28 * cell, sx, sy, 0.52 * cell);
    c.fillStyle = withStops(shadow, { 0: 'rgba(2,4,24,0)', 0.5: 'rgba(2,4,24,0.22)', 1: 'rgba(2,4,24,0.7)' });
    circle(c, cx, cy, (HOLE + 0.01) * cell);
    c.fill();
  });
}

/** Flecks for each thousand square pixels. */
const FLECKS = 9;

function paintTable(c: Context, W: number, H: number): void {
  c.fillStyle = downward(c, 0, H, { 0: '#4a2c1d', 0.12: '#34190f', 1: '#150805' });
  c.fillRect(0, 0, W, H);
  const random = rng(7);
  // The number of flecks grows with the area, so they look equally dense in each window: 1000 ×
  // 500 pixels get 4500.
  for (let fleck = (FLECKS * W * H) / 1000; fleck > 0; fleck -= 1) {
    // The cube makes small flecks far more frequent: sizes run from 1 to 4, yet a draw of 0.5
    // gives only 1.375.
    const size = 1 + 3 * random() ** 3;
    c.fillStyle = random() < 0.4 ? 'rgba(255,205,160,0.13)' : 'rgba(10,3,0,0.3)';
    // Flattened: the table is seen from its edge.
    c.fillRect(W * random(), H * random(), 1.8 * size, 0.7 * size);
  }
  const lamp = c.createRadialGradient(0.42 * W, 0, 0, 0.42 * W, 0, 0.6 * W);
  c.fillStyle = withStops(lamp, {
    0: 'rgba(255,190,120,0.4)',
    0.5: 'rgba(255,150,80,0.1)',
    1: 'rgba(255,140,70,0)',
  });
  c.fillRect(0, 0, W, H);
  // Its back edge catches the light.
  c.fillStyle = sideways(c, 0, W, {
    0: 'rgba(255,200,150,0)',
    0.42: 'rgba(255,220,180,0.7)',
    1: 'rgba(255,200,150,0)',
  });
  c.fillRect(0, 0, W, 2);
}

export function paintBoard(layout: Layout, W: number, H: number): BoardPictures {
  const { board, cell, pad } = layout;
  const { x, y, w, h } = board;
  // Room round the board for what paintFace draws beyond it: the side, 0.16 of a cell deep, and
  // the shadow.
  const margin = Math.round(cell / 2);
  // The inside has square corners and must hide behind the round ones of the face. With a cell of
  // 100 its corner lies 14 pixels in from both edges, about 37 from the centre of the rounding,
  // whose radius is 40.
  const inset = Math.round(0.5 * pad);
  const inside = picture(
    w - 2 * inset,
    h - 2 * inset,
    (c) => {
      c.fillStyle = downward(c, 0, h, { 0: '#0a0f2e', 1: '#151d4d' });
      c.fillRect(0, 0, w, h);
    },
    undefined,
    false,
  );
  const face = picture(w + 2 * margin, h + 2 * margin, (c) => {
    // Lets paintFace work in page pixels although the picture starts a margin before the board.
    c.translate(margin - x, margin - y);
    paintFace(c, layout);
  });

  // Beyond the canvas on every side, so that a shake shows no edge.
  const over = 20;
  // The table's back edge lies a little above the board's lower edge, so the board seems to stand
  // on it and not at its end.
  const back = Math.round(y + h - 0.55 * cell);
  const table = picture(
    W + 2 * over,
    Math.max(1, H + over - back),
    (c) => {
      c.translate(over, -back);
      c.save();
      // Undoes the shift for a moment, as paintTable counts from the picture's own corner while
      // all that follows uses page pixels.
      c.translate(-over, back);
      paintTable(c, W + 2 * over, H + over - back);
      c.restore();
      const floor = y + h + FOOT.h * cell;
      // The board upside down, fainter towards the front.
      c.save();
      c.beginPath();
      c.rect(-over, floor, W + 2 * over, H);
      c.clip();
      c.globalAlpha = 0.22;
      // Together with the next line this turns y into 2 · floor − y. The floor itself stays where
      // it is, and a point 30 pixels above it lands 30 below, so the feet meet their own
      // reflection.
      c.translate(0, 2 * floor);
      c.scale(1, -1);
      paintFeet(c, layout);
      // The mirror image reuses the two pictures made above, so they have to exist before the
      // table is painted.
      copy(c, inside, x + inset, y + inset);
      copy(c, face, x - margin, y - margin);
      c.restore();
      const front = downward(c, floor, floor + 3 * cell, { 0: 'rgba(26,12,7,0)', 1: 'rgba(26,12,7,0.95)' });
      c.fillStyle = front;
      c.fillRect(-over, floor, W + 2 * over, H + over - floor);
      c.save();
      castShadow(c, 'rgba(0,0,0,0.8)', 0.2 * cell, 0.04 * cell);
      paintFeet(c, layout);
      c.restore();
      paintFeet(c, layout);
    },
    undefined,
    false,
  );
  return {
    inside: (c) => copy(c, inside, x + inset, y + inset),
    face: (c) => copy(c, face, x - margin, y - margin),
    table: (c) => copy(c, table, -over, back),
  };
}
