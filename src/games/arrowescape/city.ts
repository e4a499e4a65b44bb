// Behind the board: a city of neon at night, by a sun that has half set. Cars fly over it, and motes of light rise.
import { rng } from '../base/chance.ts';
import { downward, sideways, withStops } from '../base/gradients.ts';
import { cover, picture } from '../base/pictures.ts';
import { softLight } from '../shared/paint/glints.ts';
import { forWindow } from '../shared/paint/ground.ts';
import { drawMotes } from '../shared/paint/motes.ts';

/**
 * Splits the scene into a still picture and the few things that move. `paintCity` paints the
 * picture from back to front: sky, sun, three rows of buildings, floor, and a darkening over it
 * all. Its random numbers come from a fixed seed, so the same canvas size gives the same city
 * again. Motes and cars are kept as shares of the canvas; `stepCity` moves them, and `drawCity`
 * lays them over the picture.
 */
type Context = CanvasRenderingContext2D;

const HORIZON = 0.64;
const NEON = ['#2ef2ff', '#ff4fd8', '#b26bff', '#ffd84a'] as const;

/** From the back to the front: heights as shares of the canvas, the share of lit windows, and the walls' colour. */
const ROWS = [
  { low: 0.12, high: 0.3, lit: 0.12, wall: ['#3a2a78', '#6d2d86'], window: '#c98cff' },
  { low: 0.08, high: 0.24, lit: 0.22, wall: ['#221b57', '#40206a'], window: '#ffb0e6' },
  { low: 0.05, high: 0.17, lit: 0.3, wall: ['#0f1038', '#1b1248'], window: '#ffe08a' },
] as const;

/**
 * The colours take turns through the list, while places, speeds and sizes differ with each load. A
 * mote rises by 0.006 to 0.022 of the canvas height per second.
 */
const motes = Array.from({ length: 34 }, (_, index) => ({
  x: Math.random(),
  y: Math.random(),
  rise: 0.006 + 0.016 * Math.random(),
  size: 4 + 10 * Math.random(),
  phase: 6 * Math.random(),
  colour: NEON[index % NEON.length]!,
}));
/** Places and speeds are shares of the canvas. */
const cars = [0, 1, 2, 3].map((index) => ({
  x: Math.random(),
  y: 0.2 + 0.25 * Math.random(),
  speed: (0.025 + 0.04 * Math.random()) * (index % 2 ? -1 : 1),
  colour: index % 2 ? '#ff4fd8' : '#7ef9ff',
}));

function paintSky(c: Context, random: () => number, horizon: number): void {
  const { W } = Kit;
  const sky = { 0: '#070a2c', 0.4: '#1a1458', 0.72: '#54207e', 0.92: '#c23c8e', 1: '#ff7a8a' };
  c.fillStyle = downward(c, 0, horizon, sky);
  c.fillRect(0, 0, W, horizon);
  for (let star = 0; star < 220; star += 1) {
    // The exponent crowds the stars towards the top, and none starts lower than three quarters of
    // the way to the horizon.
    const [x, y] = [random() * W, random() ** 1.4 * 0.75 * horizon];
    // The cube keeps most stars small: a draw of 0.5 gives about 0.76, and only draws near 1 come
    // close to 1.9.
    const r = 0.6 + 1.3 * random() ** 3;
    c.fillStyle = `rgba(226,232,255,${0.25 + 0.65 * random()})`;
    c.fillRect(x, y, 2 * r, 2 * r);
  }
  const reach = 0.62 * W;
  const glow = { 0: 'rgba(255,120,190,0.6)', 0.5: 'rgba(255,80,190,0.2)', 1: 'rgba(255,80,190,0)' };
  c.fillStyle = withStops(c.createRadialGradient(W / 2, horizon, 0, W / 2, horizon, reach), glow);
  c.fillRect(0, 0, W, horizon);
}

/** Half a disc on the horizon, cut by stripes that get thicker downwards. */
function paintSun(c: Context, horizon: number): void {
  const { W, H } = Kit;
  const r = 0.36 * Math.min(W, H);
  c.save();
  // This path collects the bands that stay visible. The stripes are the gaps between them, where
  // the sky shows through.
  c.beginPath();
  let from = horizon - r;
  for (let stripe = 1; stripe <= 7; stripe += 1) {
    const k = stripe / 8;
    // Measured from the sun's top, the first stripe begins at about 0.39 r and the seventh at 0.91
    // r, which leaves a thin last band above the horizon.
    const at = horizon - r + r * (0.3 + 0.7 * k);
    const thick = r * (0.008 + 0.035 * k);
    c.rect(W / 2 - r, from, 2 * r, at - from);
    from = at + thick;
  }
  c.rect(W / 2 - r, from, 2 * r, Math.max(0, horizon - from));
  // The clip has to be set before the next `beginPath` drops the bands; `restore` lifts it again.
  c.clip();
  c.beginPath();
  c.arc(W / 2, horizon, r, Math.PI, 0);
  c.fillStyle = downward(c, horizon - r, horizon, {
    0: '#fff0a0',
    0.4: '#ffb24a',
    0.75: '#ff5c7c',
    1: '#ff3aa8',
  });
  c.fill();
  c.restore();
}

function paintBuilding(
  c: Context,
  random: () => number,
  row: (typeof ROWS)[number],
  { x, w, h, foot }: { x: number; w: number; h: number; foot: number },
): void {
  const unit = Math.max(1, Kit.H / 1080);
  const top = foot - h;
  // Compares the object itself, so a copy of the row would lose its signs.
  const isFront = row === ROWS[2];
  c.fillStyle = downward(c, top, foot, { 0: row.wall[0], 1: row.wall[1] });
  c.fillRect(x, top, w, h);
  // The roof and the mast take the wall's gradient, which is still set; above `top` it goes on in
  // its first colour.
  if (random() < 0.3) {
    c.beginPath();
    c.moveTo(x, top);
    c.lineTo(x + w / 2, top - 0.45 * w);
    c.lineTo(x + w, top);
    c.fill();
  }
  if (random() < 0.35) {
    const tall = (18 + 22 * random()) * unit;
    c.fillRect(x + w / 2 - unit, top - tall, 2 * unit, tall);
    softLight(c, '#ff3045', x + w / 2, top - tall, 18 * unit);
  }
  const [step, pane] = [11 * unit, 5 * unit];
  for (let wy = top + step; wy < foot - step; wy += 1.35 * step) {
    for (let wx = x + 0.6 * step; wx < x + w - pane; wx += step) {
      // A dark window uses up one random number and a lit one three. Changing the share of lit
      // windows therefore also changes all buildings painted afterwards.
      if (random() >= row.lit) continue;
      c.fillStyle = Kit.rgba(random() < 0.2 ? '#7ef9ff' : row.window, 0.35 + 0.5 * random());
      c.fillRect(wx, wy, pane, 1.3 * pane);
    }
  }
  // The sunset on its edge.
  c.fillStyle = 'rgba(255,90,200,0.4)';
  c.fillRect(x + w - 1.5 * unit, top, 1.5 * unit, h);
  // Only the front row draws a number here, as the test for the row comes first.
  if (!isFront || random() >= 0.22) return;
  const colour = NEON[Math.floor(random() * NEON.length)]!;
  const [sx, sy, sw, sh] = [x + 0.3 * w, top + 0.14 * h, 0.4 * w, Math.min(0.5 * h, 90 * unit)];
  c.fillStyle = 'rgba(6,6,30,0.8)';
  c.fillRect(sx, sy, sw, sh);
  for (const [width, alpha] of [
    [8, 0.18],
    [4, 0.3],
    [1.6, 1],
  ] as const) {
    // Wide faint strokes under a narrow full one look like a glowing tube.
    c.lineWidth = width * unit;
    c.strokeStyle = Kit.rgba(colour, alpha);
    c.strokeRect(sx, sy, sw, sh);
  }
  c.fillStyle = Kit.shade(colour, 0.4);
  for (let sign = 0; sign < 3; sign += 1)
    c.fillRect(sx + 0.3 * sw, sy + sh * (0.2 + 0.25 * sign), 0.4 * sw, 0.09 * sh);
}

function paintFloor(c: Context, horizon: number): void {
  const { W, H } = Kit;
  c.fillStyle = downward(c, horizon, H, { 0: '#5a1c78', 0.25: '#24125a', 1: '#080726' });
  c.fillRect(0, horizon, W, H - horizon);
  // From here on light adds up, so lines get brighter where they cross.
  c.globalCompositeOperation = 'lighter';
  const line = (fromX: number, fromY: number, toX: number, toY: number, strength: number) => {
    for (const [width, alpha] of [
      [5, 0.1],
      [1.5, 0.4],
    ] as const) {
      c.lineWidth = width;
      c.strokeStyle = Kit.rgba('#ff4fd8', alpha * strength);
      c.beginPath();
      c.moveTo(fromX, fromY);
      c.lineTo(toX, toY);
      c.stroke();
    }
  };
  for (let ray = -24; ray <= 24; ray += 1) {
    // The rays start 0.012 W apart and end 0.11 W apart, which makes the floor run into the
    // distance. The outer ones leave the canvas at the sides.
    line(W / 2 + 0.012 * ray * W, horizon, W / 2 + 0.11 * ray * W, H, 0.8);
  }
  for (let cross = 1; cross <= 16; cross += 1) {
    // The power crowds the lines near the horizon: the eighth of 16 is only about 23% of the way
    // down.
    const y = horizon + (H - horizon) * (cross / 16) ** 2.1;
    line(0, y, W, y, 0.35 + 0.65 * (cross / 16));
  }
  // The sun on the wet ground.
  const shine = { 0: 'rgba(255,130,170,0.4)', 1: 'rgba(255,90,190,0)' };
  const r = 0.5 * (H - horizon);
  c.save();
  c.translate(W / 2, horizon);
  // Stretches the round glow into a wide ellipse. The origin lies on the horizon, and only the
  // half below it is filled.
  c.scale(1.6 * (W / H), 1);
  c.fillStyle = withStops(c.createRadialGradient(0, 0, 0, 0, 0, r), shine);
  c.fillRect(-r, 0, 2 * r, r);
  c.restore();
  // Without this the edge below, and later the dusk, would add light instead of covering.
  c.globalCompositeOperation = 'source-over';
  const edge = { 0: 'rgba(255,120,220,0.2)', 0.5: '#ffd0f4', 1: 'rgba(255,120,220,0.2)' };
  c.fillStyle = sideways(c, 0, W, edge);
  c.fillRect(0, horizon - 1.5, W, 3);
}

function paintCity(c: Context): void {
  const { W, H } = Kit;
  const random = rng(2026);
  // A whole number, so that sky and floor meet without a blurred seam.
  const horizon = Math.round(HORIZON * H);
  paintSky(c, random, horizon);
  paintSun(c, horizon);
  for (const row of ROWS) {
    // Starts left of the canvas and ends right of it, so that no gap shows at the sides. The body
    // moves `x` on by the building's width and a small random gap.
    for (let x = -0.02 * W; x < 1.02 * W; ) {
      const w = Math.round((0.022 + 0.05 * random()) * W);
      const h = (row.low + (row.high - row.low) * random()) * H;
      paintBuilding(c, random, row, { x, w, h, foot: horizon });
      x += w + Math.round(random() * 0.006 * W);
    }
    // Each haze lies over its own row and those behind it. The last row gets three layers and the
    // front row one, which makes far buildings look paler.
    const haze = { 0: 'rgba(255,90,190,0)', 1: 'rgba(255,100,190,0.2)' };
    c.fillStyle = downward(c, horizon - 0.2 * H, horizon, haze);
    c.fillRect(0, horizon - 0.2 * H, W, 0.2 * H);
  }
  paintFloor(c, horizon);
  // The corners are half a diagonal from the middle, so they reach about 0.81 of this radius and
  // don't get the full darkness of the last stop.
  const far = 0.62 * Math.hypot(W, H);
  const dusk = { 0: 'rgba(5,6,30,0.25)', 0.6: 'rgba(5,6,30,0.3)', 1: 'rgba(4,4,24,0.82)' };
  c.fillStyle = withStops(c.createRadialGradient(W / 2, H / 2, 0, W / 2, H / 2, far), dusk);
  c.fillRect(0, 0, W, H);
}

const city = forWindow(() => picture(Kit.W, Kit.H, paintCity, undefined, false));

export function stepCity(dt: number): void {
  for (const mote of motes) {
    mote.y -= mote.rise * dt;
    // Starts again just below the bottom edge at a new place; its speed, size and colour stay.
    if (mote.y < -0.05) Object.assign(mote, { x: Math.random(), y: 1.05 });
  }
  for (const car of cars) {
    car.x += car.speed * dt;
    // The tenth of the width on both sides hides the jump, as the streak is only 0.035 W long.
    if (car.x > 1.1) car.x = -0.1;
    else if (car.x < -0.1) car.x = 1.1;
  }
}

export function drawCity(c: Context, t: number): void {
  const { W, H } = Kit;
  cover(c, city());
  drawMotes(
    c,
    motes.map(({ x, y, size, phase, colour }) => ({
      colour,
      x: x * W,
      y: y * H,
      size: 2 * size,
      alpha: 0.25 + 0.25 * Math.sin(1.3 * t + phase),
    })),
  );
  c.globalCompositeOperation = 'lighter';
  for (const { x, y, speed, colour } of cars) {
    const long = 0.035 * W;
    c.globalAlpha = 0.5;
    c.fillStyle = colour;
    // The streak trails behind the car: to the left of one that flies right, and to the right of
    // one that flies left.
    c.fillRect(x * W - (speed > 0 ? long : 0), y * H - 1, long, 2);
    c.globalAlpha = 0.9;
    softLight(c, colour, x * W, y * H, 18);
  }
  // Both settings would otherwise carry over into whatever is drawn next on this context.
  c.globalAlpha = 1;
  c.globalCompositeOperation = 'source-over';
}
