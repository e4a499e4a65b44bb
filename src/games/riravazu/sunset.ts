// The sea at sunset that the island floats in.
import { nextRandom } from '../base/chance.ts';
import { downward, withStops } from '../base/gradients.ts';

/**
 * Paints the whole sunset in one call of paintSunset, layer over layer from the back: sky with
 * stars, sun, clouds, isles and palms, then the sea. Sizes come from W and H, so the picture can
 * be painted for any canvas. The sky and the sea draw their chance from one shared state that
 * starts at SEED in each call, so the number and order of draws in the sky decide where the waves
 * fall. The painters also hand canvas state on: the palms take their colour from the isles.
 */
type Context = CanvasRenderingContext2D;

const SEED = 7;
/** The horizon, as a share of the height. */
export const HORIZON = 0.5;

/**
 * Each star takes three draws, 330 in all, before the sea takes its first. Another number of stars
 * therefore moves every wave too.
 */
function paintSky(c: Context, W: number, H: number, random: () => number): void {
  const horizon = HORIZON * H;
  c.fillStyle = downward(c, 0, horizon, {
    0: '#150b3c',
    0.3: '#46208a',
    0.55: '#9a3199',
    0.76: '#ec5f7c',
    0.91: '#ffa05a',
    1: '#ffd98a',
  });
  // One pixel more than the sky needs, so that no seam shows at the horizon; the sea covers it
  // later.
  c.fillRect(0, 0, W, horizon + 1);
  for (let star = 0; star < 110; star += 1) {
    // k sets both height and light: at 0 a star stands at the top with alpha 0.9, and towards 1 it
    // nears 0.55 of the way down to the horizon and fades out.
    const [x, k] = [W * random(), random()];
    const r = (0.5 + 1.3 * random()) * Math.max(1, H / 1000);
    c.beginPath();
    c.arc(x, 0.55 * horizon * k, r, 0, 2 * Math.PI);
    c.fillStyle = `rgba(255,244,225,${0.9 * (1 - k)})`;
    c.fill();
  }
}

function paintSun(c: Context, W: number, H: number): void {
  const horizon = HORIZON * H;
  const r = 0.37 * Math.min(H, W);
  // The middle lies a little below the horizon. At 1920 by 1080, r is 399.6 and y is 540 + 39.96 =
  // 579.96, so 0.9 of a radius stands above the water.
  const [x, y] = [W / 2, horizon + 0.1 * r];
  c.save();
  c.beginPath();
  c.rect(0, 0, W, horizon);
  // Keeps the glow and the disc off the lower half, as the circle itself reaches below the
  // horizon.
  c.clip();
  const far = Math.max(2.4 * r, 0.42 * W);
  c.fillStyle = withStops(c.createRadialGradient(x, y, 0.6 * r, x, y, far), {
    0: 'rgba(255,226,150,0.85)',
    0.25: 'rgba(255,170,110,0.4)',
    1: 'rgba(255,120,120,0)',
  });
  c.fillRect(0, 0, W, horizon);
  c.beginPath();
  c.arc(x, y, r, 0, 2 * Math.PI);
  c.fillStyle = downward(c, y - r, horizon, { 0: '#fff3b0', 0.3: '#ffd765', 1: '#ff8a4a' });
  c.fill();
  // Narrows the first clip to the disc, whose path is still the current one, so the stripes can be
  // plain rectangles. The restore below lifts both clips.
  c.clip();
  c.fillStyle = 'rgba(236,92,120,0.75)';
  // The stripes get thinner as they climb: the first starts 0.1 r above the horizon and is 0.065 r
  // high, the fourth starts at 0.61 r and is 0.026 r high.
  for (let stripe = 0; stripe < 4; stripe += 1)
    c.fillRect(x - r, horizon - r * (0.1 + 0.17 * stripe), 2 * r, r * (0.065 - 0.013 * stripe));
  c.restore();
}

function paintCloud(c: Context, x: number, y: number, size: number): void {
  // Middle and radii of each puff, as shares of the cloud's size.
  const puffs = [
    [-1.1, 0.12, 0.62, 0.2],
    [-0.5, -0.08, 0.7, 0.34],
    [0.1, -0.2, 0.76, 0.42],
    [0.7, -0.02, 0.66, 0.3],
    [1.25, 0.12, 0.5, 0.17],
  ] as const;
  c.save();
  c.beginPath();
  for (const [dx, dy, rx, ry] of puffs) {
    // Starts at the ellipse's own first point, or a line would join it to the puff before.
    c.moveTo(x + (dx + rx) * size, y + dy * size);
    c.ellipse(x + dx * size, y + dy * size, rx * size, ry * size, 0, 0, 2 * Math.PI);
  }
  c.fillStyle = downward(c, y - 0.6 * size, y + 0.35 * size, {
    0: 'rgba(126,70,176,0.85)',
    0.5: 'rgba(214,96,150,0.85)',
    1: 'rgba(255,170,140,0.9)',
  });
  // One fill for all puffs: filled one by one, the translucent colours would add up where they
  // overlap.
  c.fill();
  c.clip();
  // Rounder where the last light touches each of its heads.
  for (const [dx, dy, rx, ry] of puffs) {
    const [px, py, r] = [x + dx * size, y + (dy - 0.25 * ry) * size, rx * size];
    c.fillStyle = withStops(c.createRadialGradient(px, py, 0, px, py, r), {
      0: 'rgba(255,190,200,0.3)',
      1: 'rgba(255,190,200,0)',
    });
    c.fillRect(px - r, py - r, 2 * r, 2 * r);
  }
  c.restore();
}

/**
 * Uses the fill and stroke colours that the caller has set, and leaves its line cap and width
 * behind.
 */
function paintPalm(c: Context, x: number, y: number, size: number, lean: number): void {
  const [tx, ty] = [x + lean * size, y - size];
  c.lineCap = 'round';
  c.lineWidth = 0.075 * size;
  c.beginPath();
  c.moveTo(x, y);
  c.quadraticCurveTo(x + 0.2 * lean * size, y - 0.6 * size, tx, ty);
  c.stroke();
  for (const [dx, dy] of [
    [-0.62, 0.14],
    [-0.5, -0.18],
    [-0.12, -0.32],
    [0.34, -0.26],
    [0.62, 0],
    [0.5, 0.3],
    [-0.34, 0.36],
  ] as const) {
    const [ex, ey] = [tx + dx * size, ty + dy * size];
    c.beginPath();
    c.moveTo(tx, ty);
    c.quadraticCurveTo(tx + 0.5 * dx * size, ty + (dy - 0.3) * size, ex, ey);
    // Comes back by a lower curve than it went out by, 0.12 instead of 0.3 above; the sliver
    // between the two is the leaf.
    c.quadraticCurveTo(tx + 0.5 * dx * size, ty + (dy - 0.12) * size, tx, ty);
    c.fill();
  }
}

function paintIsles(c: Context, W: number, H: number): void {
  // Slightly under the horizon. The sea is painted later and cuts the isles off level, with no gap
  // beneath them.
  const y = HORIZON * H + 0.002 * H;
  const unit = 0.1 * Math.min(H, W);
  const ink = '#41205f';
  c.fillStyle = ink;
  c.strokeStyle = ink;
  for (const [x, wide, high] of [
    [0.12 * W, 1.9, 0.42],
    [0.2 * W, 1.1, 0.22],
    [0.88 * W, 1.5, 0.34],
    [0.8 * W, 0.9, 0.16],
  ] as const) {
    c.beginPath();
    c.moveTo(x - wide * unit, y);
    c.bezierCurveTo(
      x - 0.6 * wide * unit,
      y - high * unit,
      x - 0.2 * wide * unit,
      y - 1.3 * high * unit,
      x,
      y - high * unit,
    );
    c.quadraticCurveTo(x + 0.6 * wide * unit, y - 0.9 * high * unit, x + wide * unit, y);
    c.closePath();
    c.fill();
  }
  paintPalm(c, 0.1 * W, y - 0.38 * unit, 0.9 * unit, -0.2);
  paintPalm(c, 0.125 * W, y - 0.36 * unit, 0.68 * unit, 0.3);
  paintPalm(c, 0.89 * W, y - 0.28 * unit, 0.8 * unit, 0.22);
}

function paintSea(c: Context, W: number, H: number, random: () => number): void {
  const horizon = HORIZON * H;
  const deep = H - horizon;
  c.fillStyle = downward(c, horizon, H, {
    0: '#ffc08a',
    0.08: '#f58a86',
    0.28: '#b5508f',
    0.6: '#5b2f83',
    1: '#1d1247',
  });
  c.fillRect(0, horizon, W, deep);
  c.lineCap = 'round';
  for (let wave = 0; wave < 90; wave += 1) {
    // The power crowds the waves towards the horizon: a draw of 0.5 gives about 0.33. A greater k
    // is nearer to the viewer, so the wave is longer, higher and thicker, but fainter.
    const k = random() ** 1.6;
    const [x, y, long] = [W * random(), horizon + deep * k, (0.02 + 0.07 * k) * W];
    c.beginPath();
    c.moveTo(x, y);
    c.quadraticCurveTo(x + long / 2, y - (1 + 5 * k) * (H / 1080), x + long, y);
    c.lineWidth = (1 + 2 * k) * (H / 1080);
    c.strokeStyle = `rgba(255,190,205,${0.28 - 0.14 * k})`;
    c.stroke();
  }
  // The sun's path.
  for (let stroke = 0; stroke < 90; stroke += 1) {
    const k = random();
    // Shorter towards the viewer: at H 1080 from 42 to 168 pixels at the horizon, and 0.45 of that
    // at k = 1.
    const long = 0.13 * H * (1 - 0.55 * k) * (0.3 + 0.9 * random());
    const x = W / 2 + (random() - 0.5) * 0.14 * H * (1 - 0.4 * k);
    Kit.roundRect(c, x - long / 2, horizon + 2 + 0.9 * deep * k, long, (1.5 + 4 * k) * (H / 1080), 4);
    c.fillStyle = `rgba(255,236,170,${0.75 * (1 - k) + 0.08})`;
    c.fill();
  }
}

export function paintSunset(c: Context, W: number, H: number): void {
  const state = { seed: SEED };
  const random = () => nextRandom(state);
  paintSky(c, W, H, random);
  paintSun(c, W, H);
  const unit = 0.1 * Math.min(H, W);
  for (const [x, y, size] of [
    [0.17, 0.15, 1.15],
    [0.86, 0.11, 1.25],
    [0.36, 0.27, 0.62],
    [0.69, 0.31, 0.68],
  ] as const)
    paintCloud(c, x * W, y * H, size * unit);
  // Must come before the sea, which hides the isles' lower edge.
  paintIsles(c, W, H);
  paintSea(c, W, H, random);
}
