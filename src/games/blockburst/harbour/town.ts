// The town on the quay: hills behind it, houses with lit windows, and a tower. All of it is painted once.
import type { Random } from '../../base/chance.ts';
import { downward, sideways, withStops } from '../../base/gradients.ts';

type Context = CanvasRenderingContext2D;

export interface Window {
  /**
   * The middle of the window, not its left edge.
   */
  x: number;
  /** How wide its light lies on the water. */
  w: number;
}

const EAVES = 'rgba(255,190,116,0.62)';

/** A ridge from side to side, so high at most. */
export function paintHills(
  c: Context,
  width: number,
  foot: number,
  high: number,
  colours: readonly [string, string],
  turn: number,
): void {
  c.beginPath();
  c.moveTo(0, foot);
  for (let x = 0; x <= width; x += 8) {
    const at = (6.2 * x) / width + turn;
    // The shares add up to 1 at most and to 0.1 at least, so the ridge stays between the foot and
    // the full height. The turn shifts the waves, which gives another ridge for the same size.
    const share = 0.55 + 0.28 * Math.sin(at) + 0.13 * Math.sin(2.7 * at + 1) + 0.04 * Math.sin(9 * at);
    c.lineTo(x, foot - high * share);
  }
  c.lineTo(width, foot);
  c.fillStyle = downward(c, foot - high, foot, { 0: colours[0], 1: colours[1] });
  c.fill();
}

/** A roof that swings up at both ends; its eaves lie at y. */
function paintRoof(c: Context, x: number, y: number, w: number, high: number, out: number): void {
  const [left, right] = [x - out, x + w + out];
  const lift = 0.28 * high;
  c.beginPath();
  c.moveTo(left, y - lift);
  c.quadraticCurveTo(x + 0.06 * w, y - 0.42 * high, x + 0.2 * w, y - high);
  c.lineTo(x + 0.8 * w, y - high);
  c.quadraticCurveTo(x + 0.94 * w, y - 0.42 * high, right, y - lift);
  c.quadraticCurveTo(x + w, y, x + 0.8 * w, y);
  c.lineTo(x + 0.2 * w, y);
  c.quadraticCurveTo(x, y, left, y - lift);
  c.fillStyle = downward(c, y - high, y, { 0: '#3a1a63', 1: '#170a35' });
  c.fill();
  // Follows the lower edge once more as an open path, so that the light falls on the eaves and not
  // on the ridge.
  c.beginPath();
  c.moveTo(left, y - lift);
  c.quadraticCurveTo(x, y, x + 0.2 * w, y);
  c.lineTo(x + 0.8 * w, y);
  c.quadraticCurveTo(x + w, y, right, y - lift);
  c.strokeStyle = EAVES;
  c.lineWidth = Math.max(1.2, 0.045 * high);
  c.stroke();
}

/**
 * An unlit window is a flat dark pane. A lit one first spreads a glow one and a half times its
 * height from the middle, over whatever is painted already, and then puts the pane and its bars on
 * top.
 */
function paintWindow(c: Context, x: number, y: number, w: number, h: number, isLit: boolean): void {
  if (!isLit) {
    c.fillStyle = 'rgba(10,4,32,0.55)';
    c.fillRect(x, y, w, h);
    return;
  }
  const [cx, cy, far] = [x + w / 2, y + h / 2, 1.5 * h];
  c.fillStyle = withStops(c.createRadialGradient(cx, cy, 0, cx, cy, far), {
    0: 'rgba(255,176,92,0.34)',
    1: 'rgba(255,176,92,0)',
  });
  c.fillRect(cx - far, cy - far, 2 * far, 2 * far);
  c.fillStyle = downward(c, y, y + h, { 0: '#ffe0a0', 0.45: '#ffc071', 1: '#ee8a44' });
  c.fillRect(x, y, w, h);
  c.fillStyle = '#6a2f3a';
  c.fillRect(cx - 0.05 * w, y, 0.1 * w, h);
  c.fillRect(x, y + 0.32 * h, w, 0.05 * h);
}

/** Houses along the whole quay. Gives the windows whose light reaches the water. */
export function paintHouses(c: Context, width: number, foot: number, u: number, random: Random): Window[] {
  const lit: Window[] = [];
  // The first house begins outside the left edge and the last may go past the right one, so
  // neither end of the quay shows a gap.
  for (let x = -30 * u; x < width; ) {
    const w = (118 + 92 * random()) * u;
    // One to four floors, the fourth being rarer: it takes a draw above 3 / 3.4, about 0.88.
    const floors = 1 + Math.floor(3.4 * random());
    const floor = 62 * u;
    const high = floors * floor + 26 * u;
    const top = foot - high;
    const tone = random();
    c.fillStyle = downward(c, top, foot, {
      0: tone < 0.5 ? '#33165a' : '#2a1352',
      1: tone < 0.5 ? '#1a0b3a' : '#150932',
    });
    c.fillRect(x, top, w, high);
    c.fillStyle = 'rgba(150,84,190,0.2)';
    c.fillRect(x, top, 0.05 * w, high);
    // Two to four windows for the widths drawn above. A house 150 units wide has three, with their
    // middles at 25, 75 and 125.
    const count = Math.max(2, Math.floor(w / (46 * u)));
    const wide = 22 * u;
    for (let row = 0; row < floors; row += 1) {
      for (let place = 0; place < count; place += 1) {
        const isLit = random() < 0.62;
        const left = x + ((place + 0.5) * w) / count - wide / 2;
        paintWindow(c, left, top + 20 * u + row * floor, wide, 32 * u, isLit);
        // Lit windows of every floor go in, so two above each other give the same x twice.
        if (isLit) lit.push({ x: left + wide / 2, w: wide });
      }
    }
    // Comes after the walls and hangs 6 units below their top, which hides the upper edge.
    paintRoof(c, x, top + 6 * u, w, (34 + 18 * random()) * u, 15 * u);
    x += w + (random() < 0.3 ? 22 * u : 3 * u);
  }
  return lit;
}

/** A tower with a roof over every floor, and its middle at x. */
export function paintTower(c: Context, x: number, foot: number, u: number): void {
  const tiers = 6;
  let y = foot;
  // Goes from the ground up, with y as the foot of the next floor. The widths shrink from 92 to
  // 44.5 units and the heights from 58 to 38.
  for (let tier = 0; tier < tiers; tier += 1) {
    const w = (92 - 9.5 * tier) * u;
    const h = (58 - 4 * tier) * u;
    c.fillStyle = sideways(c, x - w / 2, x + w / 2, { 0: '#5a2366', 0.5: '#3a184f', 1: '#1f0d3c' });
    c.fillRect(x - w / 2, y - h, w, h);
    const wide = 0.17 * w;
    for (const side of [-1, 0, 1]) {
      paintWindow(c, x + 0.29 * side * w - wide / 2, y - 0.66 * h, wide, 0.5 * h, true);
    }
    y -= h;
    paintRoof(c, x - w / 2, y + 3 * u, w, 21 * u, 17 * u);
    // The roof's ridge is 18 units above the old y, so the next floor begins 4 units below it, and
    // no sky shows between them.
    y -= 14 * u;
  }
  c.beginPath();
  c.moveTo(x - 3 * u, y);
  c.lineTo(x, y - 46 * u);
  c.lineTo(x + 3 * u, y);
  c.fillStyle = '#d99a4a';
  c.fill();
}

/** A boat with a round roof, so long, on the water at y. */
export function paintBoat(c: Context, x: number, y: number, long: number): void {
  // Turns shares of the boat's length into a point, with up counted from the waterline: for a
  // length of 200, (-0.24, 0.08) is 48 to the left and 16 above.
  const at = (across: number, up: number) => [x + across * long, y - up * long] as const;
  c.fillStyle = 'rgba(5,2,20,0.5)';
  c.beginPath();
  c.ellipse(x, y + 0.03 * long, 0.5 * long, 0.05 * long, 0, 0, 2 * Math.PI);
  c.fill();
  c.beginPath();
  c.moveTo(...at(-0.24, 0.08));
  c.bezierCurveTo(...at(-0.22, 0.34), ...at(0.16, 0.34), ...at(0.18, 0.08));
  c.fillStyle = sideways(c, x - 0.24 * long, x + 0.18 * long, {
    0: '#4c2140',
    0.75: '#a85a3c',
    1: '#efa257',
  });
  c.fill();
  c.strokeStyle = 'rgba(20,6,30,0.55)';
  c.lineWidth = 0.012 * long;
  for (const rib of [-0.14, -0.04, 0.06]) {
    c.beginPath();
    c.moveTo(...at(rib, 0.08));
    c.quadraticCurveTo(...at(rib + 0.01, 0.2), ...at(rib + 0.03, 0.262));
    c.stroke();
  }
  c.beginPath();
  c.moveTo(...at(-0.56, 0.17));
  c.quadraticCurveTo(...at(-0.3, 0.06), ...at(0, 0.07));
  c.quadraticCurveTo(...at(0.3, 0.06), ...at(0.56, 0.17));
  c.quadraticCurveTo(...at(0.42, -0.04), ...at(0.26, -0.045));
  c.lineTo(...at(-0.26, -0.045));
  c.quadraticCurveTo(...at(-0.42, -0.04), ...at(-0.56, 0.17));
  c.fillStyle = downward(c, y - 0.17 * long, y + 0.04 * long, { 0: '#7c3a3a', 0.5: '#3c1a38', 1: '#12072a' });
  c.fill();
  c.strokeStyle = EAVES;
  c.lineWidth = 0.012 * long;
  // Only the upper edge of the hull is traced again, so the light runs along the rim.
  c.beginPath();
  c.moveTo(...at(-0.56, 0.17));
  c.quadraticCurveTo(...at(-0.3, 0.06), ...at(0, 0.07));
  c.quadraticCurveTo(...at(0.3, 0.06), ...at(0.56, 0.17));
  c.stroke();
}
