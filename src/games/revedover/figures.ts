// The player, the ghosts, dots and fruit: painted once for each size, then copied.
import { withStops } from '../base/gradients.ts';
import { copies, copy, pictures } from '../base/pictures.ts';
import { GHOSTS, SCARED } from './ghosts.ts';
import type { FruitKind, Way } from './maze.ts';

type Context = CanvasRenderingContext2D;

/**
 * One store for every figure here. Keys must therefore differ between figures, and clearFigures
 * empties it for all of them at once.
 */
const kept = pictures(90);
export const clearFigures = (): void => kept.clear();

/**
 * Only lays the path and drops the one before it; the caller sets the colour and fills.
 */
const disc = (c: Context, x: number, y: number, r: number) => {
  c.beginPath();
  c.arc(x, y, r, 0, 2 * Math.PI);
};

/** Paints into a square about its middle; `s` is its side. */
type Painter = (c: Context, s: number) => void;

/** `size` is what it is drawn at, `baked` what it is painted for. */
function put(
  c: Context,
  key: string,
  x: number,
  y: number,
  baked: number,
  size: number,
  paint: Painter,
): void {
  // Leaves before a picture is asked for, so a figure that has shrunk to nothing costs nothing.
  if (size < 1) return;
  // The picture depends on baked alone, so a figure can swell or shrink without a new one for each
  // size. With baked 40.3 the side is 40: a size of 40.8 is copied at 40, a size of 44 is
  // stretched from the same picture.
  const side = Math.round(baked);
  const made = kept.get(key, side, side, (p) => {
    p.translate(side / 2, side / 2);
    paint(p, side);
  });
  // Less than a pixel larger or smaller, it is copied as it is: that is far quicker.
  if (Math.abs(size - side) < 1) copy(c, made, x - side / 2, y - side / 2);
  else c.drawImage(made, x - size / 2, y - size / 2, size, size);
}

/**
 * The bright spot sits up and to the left, which gives all round figures the same light. The
 * gradient ends at 1.05 r, so the rim of a disc of radius r stops just short of the darkest tone.
 */
const lit = (c: Context, x: number, y: number, r: number, colour: string) =>
  withStops(c.createRadialGradient(x - 0.35 * r, y - 0.4 * r, 0.05 * r, x, y, 1.05 * r), {
    0: Kit.shade(colour, 0.55),
    0.5: colour,
    1: Kit.shade(colour, -0.42),
  });

/**
 * The size is also what it is baked for, so a glow is copied without stretching, but each new
 * rounded size needs another picture. The colour is part of the key for the same reason: it is
 * painted in.
 */
export const drawGlow = (c: Context, colour: string, x: number, y: number, size: number): void =>
  put(c, `glow ${colour}`, x, y, size, size, (p, s) => {
    // Fades to nothing at half the side, so the corners of the filled square do not show.
    p.fillStyle = withStops(p.createRadialGradient(0, 0, 0, 0, 0, s / 2), {
      0: Kit.rgba(colour, 0.6),
      0.5: Kit.rgba(colour, 0.2),
      1: Kit.rgba(colour, 0),
    });
    p.fillRect(-s / 2, -s / 2, s, s);
  });

function paintDot(p: Context, s: number): void {
  p.fillStyle = withStops(p.createRadialGradient(0, 0, 0, 0, 0, s / 2), {
    0: 'rgba(255,214,170,0.6)',
    1: 'rgba(255,190,140,0)',
  });
  p.fillRect(-s / 2, -s / 2, s, s);
  disc(p, 0, 0, 0.16 * s);
  p.fillStyle = withStops(p.createRadialGradient(-0.04 * s, -0.05 * s, 0, 0, 0, 0.17 * s), {
    0: '#ffffff',
    0.7: '#fff0d2',
    1: '#f2c592',
  });
  p.fill();
}

interface Dot {
  x: number;
  y: number;
  size: number;
}

/** There are more than a hundred of them: each has a picture of its size, in steps of a pixel. */
export function drawDots(c: Context, dots: readonly Dot[]): void {
  // Inside this callback, put is the one handed over by copies, which takes a finished picture and
  // its corner. It hides the function of the same name above.
  copies(c, (put) => {
    for (const { x, y, size } of dots) {
      // At least one pixel, so even the smallest dot has a picture with a side. Here small ones
      // are still drawn, while the other figures vanish below a size of 1.
      const side = Math.max(1, Math.round(size));
      const made = kept.get('dot', side, side, (p) => {
        p.translate(side / 2, side / 2);
        paintDot(p, side);
      });
      put(made, x - side / 2, y - side / 2);
    }
  });
}

/**
 * Takes baked apart from size, so that an orb can change its size from one picture.
 */
export const drawOrb = (c: Context, x: number, y: number, baked: number, size: number): void =>
  put(c, 'orb', x, y, baked, size, (p, s) => {
    p.fillStyle = withStops(p.createRadialGradient(0, 0, 0.1 * s, 0, 0, s / 2), {
      0: 'rgba(255,110,220,0.75)',
      1: 'rgba(255,90,210,0)',
    });
    p.fillRect(-s / 2, -s / 2, s, s);
    disc(p, 0, 0, 0.21 * s);
    p.fillStyle = lit(p, 0, 0, 0.21 * s, '#ff7ad9');
    p.fill();
  });

/** Facing right; frame 0 is a closed mouth, 7 the widest. */
export const drawMuncher = (
  c: Context,
  frame: number,
  x: number,
  y: number,
  baked: number,
  size: number,
): void =>
  put(c, `muncher ${frame}`, x, y, baked, size, (p, s) => {
    const r = 0.44 * s;
    // Half the opening of the mouth, as an angle: 0 for frame 0 and 0.8 radians, about 46 degrees,
    // for frame 7. The arc runs from the lower lip round the back to the upper one.
    const half = (0.8 * frame) / 7;
    p.beginPath();
    // The corner of the mouth lies a little behind the middle. In frame 0 both lips fall on one
    // line from here to the rim, so the outline still shows a closed mouth.
    p.moveTo(-0.08 * r, 0);
    p.arc(0, 0, r, half, 2 * Math.PI - half);
    p.closePath();
    p.fillStyle = lit(p, 0, 0, r, '#ffd21f');
    p.fill();
    p.lineWidth = 0.03 * s;
    p.lineJoin = 'round';
    p.strokeStyle = '#b3640a';
    p.stroke();
    p.beginPath();
    p.ellipse(-0.42 * r, -0.58 * r, 0.26 * r, 0.13 * r, -0.7, 0, 2 * Math.PI);
    p.fillStyle = 'rgba(255,255,255,0.75)';
    p.fill();
    // The cheek sinks as the jaw drops: from 0.2 r below the middle when shut to 0.4 r when
    // widest.
    disc(p, -0.1 * r, 0.2 * r + 0.25 * r * half, 0.14 * r);
    p.fillStyle = 'rgba(255,120,120,0.55)';
    p.fill();
    const [ex, ey] = [0.14 * r, -0.52 * r];
    // Painted in this order, each smaller disc over the last: the white, the pupil, then a gleam
    // on it.
    for (const [dx, dy, wide, colour] of [
      [0, 0, 0.19, '#ffffff'],
      [0.05, 0, 0.12, '#1d1430'],
      [0.09, -0.05, 0.045, '#ffffff'],
    ] as const) {
      disc(p, ex + dx * r, ey + dy * r, wide * r);
      p.fillStyle = colour;
      p.fill();
    }
  });

/**
 * Lays the outline only, for the caller to fill or stroke: up the left side, over a half circle,
 * down the right side and back along the hem.
 */
function ghostPath(c: Context, s: number, frame: number): void {
  const [r, top, foot] = [0.4 * s, -0.42 * s, 0.35 * s];
  c.beginPath();
  c.moveTo(-r, foot);
  c.lineTo(-r, top + r);
  c.arc(0, top + r, r, Math.PI, 2 * Math.PI);
  c.lineTo(r, foot);
  // Four scallops of half a radius each, from right to left. Long and short ones take turns, and
  // frame swaps them: in frame 0 the first and third hang down, in frame 1 the second and fourth.
  // Only whether frame is odd or even matters, so two frames make the walk.
  for (let scallop = 0; scallop < 4; scallop += 1) {
    const [from, to] = [r - (scallop * r) / 2, r - ((scallop + 1) * r) / 2];
    const down = (scallop + frame) % 2 === 0 ? 0.46 * s : 0.32 * s;
    c.quadraticCurveTo((from + to) / 2, down, to, foot);
  }
  c.closePath();
}

/**
 * Leaves out the eyes, because the two kinds of ghost have different ones. The fill and the
 * outline both use the path from ghostPath, so no new path may begin between them.
 */
function paintGhost(p: Context, s: number, frame: number, colour: string): void {
  ghostPath(p, s, frame);
  p.fillStyle = lit(p, 0, 0, 0.5 * s, colour);
  p.fill();
  p.lineWidth = 0.025 * s;
  p.strokeStyle = Kit.shade(colour, -0.5);
  p.stroke();
  p.beginPath();
  p.ellipse(-0.17 * s, -0.28 * s, 0.11 * s, 0.055 * s, -0.6, 0, 2 * Math.PI);
  p.fillStyle = 'rgba(255,255,255,0.7)';
  p.fill();
}

/**
 * The id must be a place in GHOSTS, which gives the colour. The eyes are not part of this picture:
 * drawEyes adds them, so no extra pictures are needed for each way a ghost can look.
 */
export const drawGhost = (c: Context, id: number, frame: number, x: number, y: number, size: number): void =>
  put(c, `ghost ${id} ${frame}`, x, y, size, size, (p, s) => {
    paintGhost(p, s, frame, GHOSTS[id]!.color);
    p.fillStyle = 'rgba(255,255,255,0.18)';
    for (const side of [-1, 1]) {
      disc(p, side * 0.25 * s, 0.1 * s, 0.05 * s);
      p.fill();
    }
  });

export const drawScared = (
  c: Context,
  frame: number,
  isWhite: boolean,
  x: number,
  y: number,
  size: number,
): void =>
  put(c, `scared ${frame} ${isWhite}`, x, y, size, size, (p, s) => {
    // A broad pale line goes down first. The body then covers its inner half, and what is left
    // outside is a rim that sets the ghost off from the dark ground.
    ghostPath(p, s, frame);
    p.lineWidth = 0.085 * s;
    p.lineJoin = 'round';
    p.strokeStyle = 'rgba(206,217,255,0.9)';
    p.stroke();
    paintGhost(p, s, frame, isWhite ? '#f1f4ff' : SCARED);
    p.fillStyle = p.strokeStyle = isWhite ? '#ff3d55' : '#ffd3e4';
    for (const side of [-1, 1]) {
      disc(p, side * 0.14 * s, -0.1 * s, 0.055 * s);
      p.fill();
    }
    p.beginPath();
    // Seven points from -0.24 to 0.24 of the side, low and high in turn, make a wavering mouth
    // that begins and ends low. After beginPath the first lineTo only sets the start.
    for (let tooth = 0; tooth < 7; tooth += 1)
      p.lineTo((-0.24 + 0.08 * tooth) * s, (tooth % 2 ? 0.09 : 0.16) * s);
    p.lineWidth = 0.04 * s;
    p.lineJoin = p.lineCap = 'round';
    p.stroke();
  });

/** Two eyes that look that way. */
export function drawEyes(c: Context, x: number, y: number, s: number, way: Way): void {
  // Painted straight onto the canvas at each call, not kept. The whole eye moves a little with the
  // way and the pupil moves further: with way.x at 1, the right eye is centred at 0.19 s and its
  // pupil at 0.24 s.
  for (const side of [-1, 1]) {
    const [ex, ey] = [x + (0.15 * side + 0.04 * way.x) * s, y + (-0.08 + 0.04 * way.y) * s];
    c.beginPath();
    c.ellipse(ex, ey, 0.105 * s, 0.13 * s, 0, 0, 2 * Math.PI);
    c.fillStyle = '#fff';
    c.fill();
    disc(c, ex + 0.05 * way.x * s, ey + 0.06 * way.y * s, 0.06 * s);
    c.fillStyle = '#1b2a7a';
    c.fill();
  }
}

// ---- Fruit ----

function ball(c: Context, x: number, y: number, r: number, colour: string): void {
  disc(c, x, y, r);
  c.fillStyle = lit(c, x, y, r, colour);
  c.fill();
  c.beginPath();
  c.ellipse(x - 0.36 * r, y - 0.46 * r, 0.24 * r, 0.14 * r, -0.6, 0, 2 * Math.PI);
  c.fillStyle = 'rgba(255,255,255,0.7)';
  c.fill();
}

/**
 * Grows from its foot at x, y for the given length, towards the angle turn. Negative angles point
 * upwards to the right, as y runs down. The save and restore keep that turn from whatever is
 * painted next.
 */
function leaf(c: Context, x: number, y: number, long: number, turn: number): void {
  c.save();
  c.translate(x, y);
  c.rotate(turn);
  c.beginPath();
  c.moveTo(0, 0);
  c.quadraticCurveTo(0.5 * long, -0.45 * long, long, 0);
  c.quadraticCurveTo(0.5 * long, 0.35 * long, 0, 0);
  c.fillStyle = '#58c24a';
  c.fill();
  c.restore();
}

/**
 * Takes exactly three points, as shares of the side: the start, the one it bends towards, and the
 * end. The type allows other lengths, but with fewer the unpacking throws.
 */
function stem(c: Context, points: readonly (readonly [number, number])[], s: number, colour: string): void {
  const [[x0, y0], [cx, cy], [x1, y1]] = points as [[number, number], [number, number], [number, number]];
  c.beginPath();
  c.moveTo(x0 * s, y0 * s);
  c.quadraticCurveTo(cx * s, cy * s, x1 * s, y1 * s);
  c.lineWidth = 0.05 * s;
  c.lineCap = 'round';
  c.strokeStyle = colour;
  c.stroke();
}

/**
 * Makes a painter for a round fruit in one colour. Orange and apple use it as it is; the melon
 * calls it and adds stripes.
 */
function withStem(colour: string): Painter {
  return (c, s) => {
    ball(c, 0, 0.08 * s, 0.34 * s, colour);
    stem(
      c,
      [
        [0, -0.2],
        [0.01, -0.3],
        [0.06, -0.4],
      ],
      s,
      '#7a4a1d',
    );
    leaf(c, 0.03 * s, -0.28 * s, 0.24 * s, -0.3);
  };
}

/**
 * Each painter works about the middle of its square and in shares of s, as put expects. A new
 * FruitKind does not compile until it has one here.
 */
const PAINTERS: Readonly<Record<FruitKind, Painter>> = {
  cherry(c, s) {
    stem(
      c,
      [
        [-0.18, 0.08],
        [-0.1, -0.2],
        [0.1, -0.38],
      ],
      s,
      '#4f9a3a',
    );
    stem(
      c,
      [
        [0.2, 0.14],
        [0.2, -0.14],
        [0.1, -0.38],
      ],
      s,
      '#4f9a3a',
    );
    // After the stems, so that the fruits cover their lower ends. The leaf comes last, over the
    // point where both stems meet.
    ball(c, -0.19 * s, 0.19 * s, 0.2 * s, '#ff2f4a');
    ball(c, 0.19 * s, 0.23 * s, 0.2 * s, '#ff2f4a');
    leaf(c, 0.1 * s, -0.37 * s, 0.26 * s, 0.2);
  },
  berry(c, s) {
    c.beginPath();
    // Starts at the tip below, goes up the left side to the notch at the top and comes back down
    // the right.
    c.moveTo(0, 0.42 * s);
    c.bezierCurveTo(-0.5 * s, 0.1 * s, -0.42 * s, -0.32 * s, 0, -0.18 * s);
    c.bezierCurveTo(0.42 * s, -0.32 * s, 0.5 * s, 0.1 * s, 0, 0.42 * s);
    c.fillStyle = lit(c, 0, 0.05 * s, 0.42 * s, '#ff3550');
    c.fill();
    c.fillStyle = '#ffe27a';
    for (let seed = 0; seed < 8; seed += 1) {
      const [x, y] = [
        [-0.2, -0.04],
        [0, 0],
        [0.2, -0.04],
        [-0.12, 0.1],
        [0.12, 0.1],
        [0, 0.2],
        [-0.05, 0.3],
        [0.08, 0.27],
      ][seed]!;
      c.beginPath();
      c.ellipse(x! * s, y! * s, 0.018 * s, 0.032 * s, 0, 0, 2 * Math.PI);
      c.fill();
    }
    for (const turn of [-2.7, -2, -1.1, -0.4]) leaf(c, 0, -0.17 * s, 0.24 * s, turn);
  },
  orange: withStem('#ff9a1f'),
  apple: withStem('#9be34a'),
  melon(c, s) {
    withStem('#4cc257')(c, s);
    c.strokeStyle = 'rgba(14,92,38,0.7)';
    c.lineWidth = 0.05 * s;
    // The control point lies well outside, but a curve goes only half as far: 1.7 times 0.26 bends
    // the stripe out to about 0.22 s, inside the fruit's radius of 0.34 s.
    for (const bend of [-0.26, 0, 0.26]) {
      c.beginPath();
      c.moveTo(0, -0.24 * s);
      c.quadraticCurveTo(1.7 * bend * s, 0.08 * s, 0, 0.4 * s);
      c.stroke();
    }
  },
  grapes(c, s) {
    stem(
      c,
      [
        [0, -0.24],
        [0.01, -0.34],
        [0.08, -0.42],
      ],
      s,
      '#7a4a1d',
    );
    // Rows from top to bottom, so each lower grape overlaps those above it.
    for (const [x, y] of [
      [-0.22, -0.14],
      [0, -0.16],
      [0.22, -0.14],
      [-0.22, 0.05],
      [0, 0.04],
      [0.22, 0.05],
      [-0.11, 0.21],
      [0.11, 0.21],
      [0, 0.36],
    ] as const)
      ball(c, x * s, y * s, 0.125 * s, '#9b4de0');
    leaf(c, 0.04 * s, -0.3 * s, 0.26 * s, -0.1);
  },
};

/**
 * Without a size it is drawn at the size it was baked for and so is not stretched. The kind itself
 * is the key, so a fruit may not share its name with another figure, such as orb or dot.
 */
export const drawFruit = (
  c: Context,
  kind: FruitKind,
  x: number,
  y: number,
  baked: number,
  size = baked,
): void => put(c, kind, x, y, baked, size, PAINTERS[kind]);
