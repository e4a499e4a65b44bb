// Deep space behind the jar: a band of coloured clouds, stars, a planet with a ring, and now and then a shooting star.
import { rng } from '../base/chance.ts';
import { withStops } from '../base/gradients.ts';
import { copies, pictures } from '../base/pictures.ts';
import { paintGlint } from '../shared/paint/glints.ts';

/**
 * Draws the sky in two layers. `paintSpace` paints the still backdrop from a fixed seed, so the
 * same size gives the same picture. `openSky` sets up the moving part and returns a function to
 * call in each frame, which adds twinkling glints and at times a shooting star. The glints and the
 * current shooting star live in that closure, so the sky is opened once and the returned function
 * used again and again.
 */
type Context = CanvasRenderingContext2D;

const CLOUDS = ['#7a3cff', '#ff3cc8', '#2ad4ff', '#3c6bff'] as const;
const SEED = 7;

function paintPlanet(c: Context, x: number, y: number, r: number): void {
  // The glow starts inside the edge, at 0.9 r, so that no gap shows between it and the body
  // painted over it.
  const air = c.createRadialGradient(x, y, 0.9 * r, x, y, 1.25 * r);
  c.fillStyle = withStops(air, { 0: 'rgba(130,160,255,0.4)', 1: 'rgba(130,160,255,0)' });
  c.fillRect(x - 1.3 * r, y - 1.3 * r, 2.6 * r, 2.6 * r);
  c.save();
  c.beginPath();
  c.arc(x, y, r, 0, 2 * Math.PI);
  const body = c.createRadialGradient(x - 0.5 * r, y - 0.55 * r, 0.1 * r, x, y, 1.1 * r);
  c.fillStyle = withStops(body, { 0: '#8a9cf0', 0.4: '#4a50b8', 0.8: '#1c1a58', 1: '#0b0a2c' });
  c.fill();
  // The stripes are rectangles as wide as the planet, so the clip cuts them to the disc. The
  // restore below lifts clip and tilt before the ring, which reaches beyond the disc.
  c.clip();
  c.translate(x, y);
  c.rotate(-0.3);
  for (let band = -4; band < 5; band += 1) {
    // For odd bands below zero the remainder is -1, which also counts as true, so the colours
    // alternate all the way.
    c.fillStyle = band % 2 ? 'rgba(255,255,255,0.06)' : 'rgba(10,6,50,0.14)';
    c.fillRect(-r, band * 0.21 * r, 2 * r, 0.12 * r);
  }
  c.restore();
  c.beginPath();
  // The ring is drawn in two halves: this faint upper one looks far away, the stronger lower one
  // passes in front.
  c.ellipse(x, y, 1.6 * r, 0.35 * r, -0.3, Math.PI, 2 * Math.PI);
  c.lineWidth = 0.07 * r;
  c.strokeStyle = 'rgba(200,190,255,0.28)';
  c.stroke();
  c.beginPath();
  c.ellipse(x, y, 1.6 * r, 0.35 * r, -0.3, 0, Math.PI);
  c.strokeStyle = 'rgba(226,216,255,0.75)';
  c.stroke();
}

export function paintSpace(c: Context, W: number, H: number): void {
  // All that follows draws from this one source in order, so an extra call early on moves every
  // later cloud and star.
  const random = rng(SEED);
  const deep = c.createLinearGradient(0, 0, W, H);
  c.fillStyle = withStops(deep, { 0: '#101c4a', 0.5: '#0a1030', 1: '#04061a' });
  c.fillRect(0, 0, W, H);
  c.save();
  c.globalCompositeOperation = 'lighter';
  for (let puff = 0; puff < 70; puff += 1) {
    const u = random();
    // `u` leads the band from lower left to upper right: the middle line runs from 0.85 H down to
    // 0.15 H as u goes from 0 to 1, and the waves bend it.
    const x = W * (0.1 + 0.9 * u) + 0.12 * W * Math.sin(9 * u);
    const y = H * (0.85 - 0.7 * u) + 0.12 * H * Math.cos(7 * u + puff);
    const r = Math.min(W, H) * (0.08 + 0.22 * random());
    const colour = CLOUDS[puff % CLOUDS.length]!;
    const cloud = c.createRadialGradient(x, y, 0, x, y, r);
    c.fillStyle = withStops(cloud, { 0: Kit.rgba(colour, 0.085), 1: Kit.rgba(colour, 0) });
    c.fillRect(x - r, y - r, 2 * r, 2 * r);
  }
  c.restore();
  for (let star = 0; star < 420; star += 1) {
    const [x, y] = [W * random(), H * random()];
    const isLarge = random() > 0.92;
    const r = isLarge ? 1.6 + 1.4 * random() : 0.6 + 0.9 * random();
    c.fillStyle = `rgba(${200 + 55 * random()},${215 + 40 * random()},255,${0.4 + 0.6 * random()})`;
    c.beginPath();
    c.arc(x, y, r, 0, 2 * Math.PI);
    c.fill();
    // Small stars stay below 1.5, so only large ones, from 1.6 up to 3, can get a halo, and of
    // those just the ones from 2 upwards.
    if (r < 2) continue;
    const halo = c.createRadialGradient(x, y, 0, x, y, 5 * r);
    c.fillStyle = withStops(halo, { 0: 'rgba(190,210,255,0.4)', 1: 'rgba(190,210,255,0)' });
    c.fillRect(x - 5 * r, y - 5 * r, 10 * r, 10 * r);
  }
  const small = Math.min(W, H);
  paintPlanet(c, 0.9 * W, 0.9 * H, 0.3 * small);
  const moon = { x: 0.07 * W, y: 0.8 * H, r: 0.05 * small };
  const grey = c.createRadialGradient(
    moon.x - 0.4 * moon.r,
    moon.y - 0.4 * moon.r,
    0,
    moon.x,
    moon.y,
    moon.r,
  );
  c.fillStyle = withStops(grey, { 0: '#e6e8f4', 0.6: '#8a90b0', 1: '#2c3050' });
  c.beginPath();
  c.arc(moon.x, moon.y, moon.r, 0, 2 * Math.PI);
  c.fill();
  const far = 0.62 * Math.hypot(W, H);
  // Darkens towards the corners. A corner is 0.5 diagonals from the middle, between the inner
  // 0.248 and the outer 0.62, so it gets about two thirds of the full 0.7.
  const dusk = c.createRadialGradient(W / 2, H / 2, 0.4 * far, W / 2, H / 2, far);
  c.fillStyle = withStops(dusk, { 0: 'rgba(2,4,18,0)', 1: 'rgba(2,4,18,0.7)' });
  c.fillRect(0, 0, W, H);
}

const glints = pictures(40, false);

/** Their sizes go in steps of half a pixel, so that they are copied and not painted. */
function glintOf(size: number): HTMLCanvasElement {
  // A size of 3.2 becomes 3, in a picture 8 pixels wide. The sizes asked for run from 0.5 to 9.5,
  // so there are at most 19 pictures.
  const s = Math.round(2 * size) / 2;
  const side = Math.ceil(2.6 * s);
  return glints.get(`${s}`, side, side, (c) => paintGlint(c, side / 2, side / 2, s));
}

export function openSky(random: () => number) {
  const stars = Array.from({ length: 34 }, () => ({
    x: random(),
    y: random(),
    size: 0.5 + random(),
    phase: 6 * random(),
    rate: 1 + 2 * random(),
  }));
  let shooting: { x: number; y: number; at: number } | undefined;
  return (c: Context, t: number): void => {
    const { W, H } = Kit;
    c.globalCompositeOperation = 'lighter';
    c.globalAlpha = 0.8;
    copies(c, (put) => {
      for (const { x, y, size, phase, rate } of stars) {
        const bright = 0.5 + 0.5 * Math.sin(rate * t + phase);
        // Skipping dim stars also keeps the size from rounding to 0, which would ask for an empty
        // picture.
        if (bright <= 0.12) continue;
        const s = (2 + 5 * size) * bright;
        put(glintOf(s), x * W - 1.3 * s, y * H - 1.3 * s);
      }
    });
    c.globalAlpha = 1;
    c.globalCompositeOperation = 'source-over';
    // The chance is taken per frame: at 60 frames a second, one comes about every four seconds.
    // While one flies, no number is drawn.
    if (!shooting && random() < 0.004) shooting = { x: 0.7 * W * random(), y: 0.4 * H * random(), at: t };
    if (!shooting) return;
    // `k` runs from 0 to 1 over 0.8 of `t`; halfway, the star has moved 0.15 W across and is half
    // faded.
    const k = (t - shooting.at) / 0.8;
    if (k >= 1) shooting = undefined;
    else {
      const [x, y] = [shooting.x + 0.3 * W * k, shooting.y + 0.15 * H * k];
      const tail = c.createLinearGradient(x - 120, y - 60, x, y);
      c.strokeStyle = withStops(tail, { 0: 'rgba(255,255,255,0)', 1: `rgba(255,255,255,${1 - k})` });
      c.lineWidth = 2.5;
      c.beginPath();
      c.moveTo(x - 120, y - 60);
      c.lineTo(x, y);
      c.stroke();
    }
  };
}
