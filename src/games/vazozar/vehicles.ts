// Toy cars and buses as they are seen from above. Those that stand straight are copies of pictures; only the few that
// turn just now are turned in the frame.
import { downward, type Stops, sideways } from '../base/gradients.ts';
import { castShadow, copy, pictures } from '../base/pictures.ts';
import { COLOURS, type Vehicle } from './rules.ts';

/**
 * Draws a vehicle at any place, angle and size by copying pictures that are kept under a key. The
 * painters work in units of a cell, with the vehicle facing right round the origin, and build it
 * from the bottom up: wheels and body, glass, roof, then the arrow or the seats. `drawVehicle`
 * scales and turns that space and picks one of two ways. A vehicle standing straight at its plain
 * size is one finished picture with its shadow; otherwise shadow and body are two pictures, turned
 * in the frame.
 */
type Context = CanvasRenderingContext2D;

const kept = pictures(260);
export const clearVehicles = (): void => kept.clear();

/** All in cells, facing right, round the middle. */
const HALF_W = 0.38;
/**
 * Free space round the vehicle in its picture. The shadow has to fit in here together with its
 * offset, or it would be cut off at the edge.
 */
const MARGIN = 0.26;
/**
 * Applied before any rotation, so the shadow falls the same way on the screen whichever way the
 * vehicle points.
 */
const [SHADOW_X, SHADOW_Y] = [0.07, 0.11] as const;
const QUARTER = Math.PI / 2;

/** What is on the roof: an arrow while it is parked, else its seats, so many taken. */
export type Roof = 'arrow' | number;

/**
 * Sets a path only, even about the long axis. A list of radii starts at the rear left corner and
 * goes round by the front, so the bodies here are rounder in front.
 */
function box(c: Context, x0: number, x1: number, half: number, r: number | number[]): void {
  c.beginPath();
  c.roundRect(x0, -half, x1 - x0, 2 * half, r);
}

function paintBody(c: Context, half: number, colour: string): void {
  const { shade } = Kit;
  c.fillStyle = '#151a26';
  // The wheels come before the body, which hides all but the outer 0.035 of them.
  for (const x of [-half + 0.24, half - 0.52]) {
    for (const y of [-HALF_W - 0.035, HALF_W - 0.085]) {
      c.beginPath();
      c.roundRect(x, y, 0.3, 0.12, 0.04);
      c.fill();
    }
  }
  box(c, -half, half, HALF_W, [0.16, 0.26, 0.26, 0.16]);
  const paint: Stops = {
    0: shade(colour, -0.12),
    0.1: shade(colour, 0.42),
    0.26: shade(colour, 0.16),
    0.55: colour,
    0.86: shade(colour, -0.24),
    1: shade(colour, -0.5),
  };
  c.fillStyle = downward(c, -HALF_W, HALF_W, paint);
  c.fill();
  c.lineWidth = 0.035;
  c.strokeStyle = shade(colour, -0.62);
  c.stroke();
  // The bonnet falls away to the front, the boot to the back.
  c.save();
  // The body is still the current path, so the light and dark ends keep to its rounded corners.
  c.clip();
  c.fillStyle = sideways(c, -half, half, {
    0: 'rgba(0,0,0,0.3)',
    0.09: 'rgba(0,0,0,0)',
    0.88: 'rgba(255,255,255,0)',
    0.95: 'rgba(255,255,255,0.28)',
    1: 'rgba(0,0,0,0.12)',
  });
  c.fillRect(-half, -HALF_W, 2 * half, 2 * HALF_W);
  c.restore();
  for (const side of [-1, 1]) {
    c.beginPath();
    c.ellipse(half - 0.07, side * 0.235, 0.05, 0.085, 0.25 * side, 0, 2 * Math.PI);
    c.fillStyle = '#fff8d6';
    c.fill();
    c.lineWidth = 0.018;
    c.strokeStyle = shade(colour, -0.55);
    c.stroke();
    c.beginPath();
    c.roundRect(-half + 0.025, side * 0.24 - 0.075, 0.05, 0.15, 0.02);
    c.fillStyle = '#ff2f46';
    c.fill();
  }
}

/** Dark glass round the cabin, with light on the windscreen. */
function paintGlass(c: Context, x0: number, x1: number, half: number): void {
  box(c, x0, x1, half, [0.12, 0.2, 0.2, 0.12]);
  c.fillStyle = sideways(c, x0, x1, { 0: '#33496b', 0.3: '#18243a', 0.75: '#1d2c46', 1: '#8cc4ea' });
  c.fill();
  c.save();
  c.clip();
  c.fillStyle = 'rgba(255,255,255,0.4)';
  c.beginPath();
  // On an empty path the first `lineTo` only sets the starting point, so no `moveTo` is needed.
  for (const [x, y] of [
    [x1 - 0.3, -0.02],
    [x1 - 0.3, -0.12],
    [x1, -0.22],
    [x1, -0.08],
  ] as const)
    c.lineTo(x, y);
  c.fill();
  c.restore();
}

function paintRoof(c: Context, x0: number, x1: number, half: number, colour: string): void {
  const { shade } = Kit;
  c.save();
  castShadow(c, 'rgba(0,0,0,0.45)', 0.06, 0.02);
  box(c, x0, x1, half, 0.12);
  c.fillStyle = downward(c, -half, half, { 0: shade(colour, 0.4), 0.4: shade(colour, 0.12), 1: colour });
  c.fill();
  // Ends the shadow before the thin bright edge is stroked, which would otherwise cast one of its
  // own.
  c.restore();
  c.lineWidth = 0.02;
  c.strokeStyle = shade(colour, 0.5);
  box(c, x0 + 0.02, x1 - 0.02, half - 0.02, 0.1);
  c.stroke();
}

function paintCar(c: Context, colour: string): void {
  for (const side of [-1, 1]) {
    c.beginPath();
    c.ellipse(0.36, side * 0.405, 0.075, 0.05, 0.5 * side, 0, 2 * Math.PI);
    c.fillStyle = Kit.shade(colour, -0.35);
    c.fill();
  }
  // Half of 1.84 cells: on its two cells the car leaves 0.08 free at each end, as the bus does on
  // its three. The mirrors were painted before, so the body covers their inner parts.
  paintBody(c, 0.92, colour);
  paintGlass(c, -0.68, 0.54, 0.32);
  paintRoof(c, -0.47, 0.29, 0.275, colour);
}

function paintBus(c: Context, colour: string): void {
  for (const side of [-1, 1]) {
    c.beginPath();
    c.roundRect(1.14, side * 0.4 - 0.045, 0.14, 0.09, 0.04);
    c.fillStyle = '#20283a';
    c.fill();
  }
  paintBody(c, 1.42, colour);
  paintGlass(c, -1.3, 1.33, 0.34);
  // Five windows along each side.
  c.fillStyle = Kit.shade(colour, -0.12);
  // Six posts make five windows. Each goes right across the vehicle, and the roof painted next
  // leaves only the ends in sight.
  for (let post = 0; post <= 5; post += 1) c.fillRect(-1.14 + 0.42 * post, -0.34, 0.055, 0.68);
  paintRoof(c, -1.2, 1.08, 0.275, colour);
  c.lineWidth = 0.035;
  c.strokeStyle = 'rgba(255,255,255,0.75)';
  for (const y of [-0.215, 0.215]) {
    c.beginPath();
    c.moveTo(0.5, y);
    c.lineTo(1, y);
    c.stroke();
  }
  c.beginPath();
  c.roundRect(-1.02, -0.15, 0.34, 0.3, 0.06);
  c.fillStyle = Kit.shade(colour, -0.22);
  c.fill();
  c.lineWidth = 0.02;
  c.strokeStyle = 'rgba(255,255,255,0.5)';
  c.stroke();
}

function paintArrow(c: Context, len: number): void {
  // On the longer roof the arrow sits further forward, between the hatch at the back and the two
  // stripes in front.
  const x = len === 3 ? 0.12 : -0.04;
  c.beginPath();
  c.moveTo(x - 0.1, -0.15);
  c.lineTo(x + 0.07, 0);
  c.lineTo(x - 0.1, 0.15);
  c.lineCap = 'round';
  c.lineJoin = 'round';
  for (const [width, ink] of [
    [0.15, 'rgba(0,0,0,0.28)'],
    [0.09, '#ffffff'],
  ] as const) {
    c.lineWidth = width;
    c.strokeStyle = ink;
    c.stroke();
  }
}

function paintSeats(c: Context, len: number, taken: number, colour: string): void {
  const disc = (x: number, y: number, r: number, ink: string) => {
    c.beginPath();
    c.arc(x, y, r, 0, 2 * Math.PI);
    c.fillStyle = ink;
    c.fill();
  };
  for (let seat = 0; seat < 2 * len; seat += 1) {
    // Seats go in pairs from the back to the front, and those numbered below `taken` are filled.
    // On a bus, seat 3 is in the middle row: x = −0.03, y = 0.135.
    const x = -0.03 + (Math.floor(seat / 2) - (len - 1) / 2) * 0.27;
    const y = (seat % 2 ? 0.5 : -0.5) * 0.27;
    if (seat >= taken) {
      disc(x, y, 0.105, 'rgba(255,255,255,0.45)');
      disc(x, y, 0.09, '#1b2233');
      continue;
    }
    disc(x, y, 0.115, '#ffffff');
    disc(x, y, 0.092, Kit.shade(colour, -0.16));
    // A head in a cap, its peak to the front.
    disc(x + 0.022, y, 0.058, '#ffe2c8');
    disc(x - 0.008, y, 0.056, Kit.shade(colour, 0.3));
  }
}

/** `isTurned`: its left side lies away from the light, so its right side is painted as the bright one. */
function paint(c: Context, { len, color }: Vehicle, roof: Roof, isTurned: boolean): void {
  const colour = COLOURS[color]!;
  // Mirrors everything across the long axis, which moves the bright side over without a second set
  // of colours. The two seats of a row change sides with it.
  if (isTurned) c.scale(1, -1);
  // Any length but 2 gets the bus, whose measures are fixed for three cells.
  if (len === 2) paintCar(c, colour);
  else paintBus(c, colour);
  if (roof === 'arrow') paintArrow(c, len);
  else paintSeats(c, len, roof, colour);
}

/** Soft at its edge, and the same whichever way it is turned. */
function paintShadow(c: Context, len: number): void {
  c.fillStyle = 'rgba(8,16,20,0.1)';
  // Six faint layers, each 0.03 larger all round than the last. They add up to about 47% in the
  // middle (1 − 0.9⁶) and only 10% at the outermost edge, which gives softness without a blur.
  for (let step = 0; step < 6; step += 1) {
    const grown = 0.03 * (step - 2.5);
    box(c, -len / 2 + 0.08 - grown, len / 2 - 0.08 + grown, HALF_W + grown, 0.2 + grown);
    c.fill();
  }
}

/**
 * True between an eighth and five eighths of a turn, which takes in pointing down and pointing
 * left, but not right or up.
 */
const isAwayFromLight = (angle: number) => Math.cos(angle) < Math.sin(angle);

/** Round that point, so many cells of that size long. */
export function drawVehicle(
  c: Context,
  vehicle: Vehicle,
  { x, y, a }: { x: number; y: number; a: number },
  cell: number,
  roof: Roof,
  scale = 1,
): void {
  const { len, color } = vehicle;
  const [w, h] = [(len + 2 * MARGIN) * cell, (1 + 2 * MARGIN) * cell];
  const isTurned = isAwayFromLight(a);
  const quarter = Math.round(a / QUARTER);
  // Nearly straight counts as straight. Any other size goes the second way even when straight, so
  // a swelling vehicle does not need a new picture for each size.
  if (scale === 1 && Math.abs(a - quarter * QUARTER) < 0.01) {
    const isUpright = quarter % 2 !== 0;
    const [across, down] = isUpright ? [h, w] : [w, h];
    // In JavaScript the remainder keeps its sign, so it is brought into 0 to 3: −1 becomes 3, and
    // 5 becomes 1.
    const key = `${color} ${len} ${roof} ${((quarter % 4) + 4) % 4}`;
    const made = kept.get(key, across, down, (p) => {
      p.translate(across / 2, down / 2);
      p.scale(cell, cell);
      p.save();
      p.translate(SHADOW_X, SHADOW_Y);
      p.rotate(quarter * QUARTER);
      paintShadow(p, len);
      p.restore();
      p.rotate(quarter * QUARTER);
      paint(p, vehicle, roof, isTurned);
    });
    copy(c, made, x - across / 2, y - down / 2);
    return;
  }
  // Colour and roof do not matter to the shadow, so all vehicles of one length share it.
  const shadow = kept.get(`shadow ${len}`, w, h, (p) => {
    p.translate(w / 2, h / 2);
    p.scale(cell, cell);
    paintShadow(p, len);
  });
  const body = kept.get(`turning ${color} ${len} ${roof} ${isTurned}`, w, h, (p) => {
    p.translate(w / 2, h / 2);
    p.scale(cell, cell);
    paint(p, vehicle, roof, isTurned);
  });
  for (const [made, dx, dy] of [
    [shadow, SHADOW_X * cell, SHADOW_Y * cell],
    [body, 0, 0],
  ] as const) {
    // The offset is added to the position outside the rotation, so here too the shadow keeps its
    // direction on the screen.
    c.save();
    c.translate(x + dx, y + dy);
    c.rotate(a);
    if (scale !== 1) c.scale(scale, scale);
    copy(c, made, -w / 2, -h / 2);
    c.restore();
  }
}
