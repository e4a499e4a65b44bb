// Behind the board: a tunnel of neon light, with frames and sparks that fly out of its depth.

import { withStops } from '../base/gradients.ts';
import { cover, type Paint, picture } from '../base/pictures.ts';
import { forWindow } from '../shared/paint/ground.ts';
import { drawMotes } from '../shared/paint/motes.ts';

type Context = CanvasRenderingContext2D;

const [CYAN, MAGENTA] = ['#22e6ff', '#ff3fd8'] as const;
const FRAMES = 18;
const MOTES = 34;

/**
 * Drawn by lot once. Where a spark is follows from these values and the time alone, so nothing is
 * moved on from picture to picture.
 */
const motes = Array.from({ length: MOTES }, () => ({
  angle: 2 * Math.PI * Math.random(),
  phase: Math.random(),
  speed: 0.5 + Math.random(),
}));

/**
 * Worked out at each call from the size at hand. The painted tunnel and the moving parts share it,
 * so all come out of one point.
 */
const vanishing = () => ({ x: Kit.W / 2, y: 0.46 * Kit.H });

/** A line of neon: its light, and the thin bright thread in it. */
function neon(c: Context, colour: string, width: number, strength: number, path: Paint): void {
  // Three strokes on each other, the widest the faintest: width 1.6 gives 14.4, 6.4 and 1.6. The
  // path is built anew for each, so the callback must do nothing but add to it.
  for (const [wide, alpha] of [
    [9, 0.1],
    [4, 0.2],
    [1, 0.8],
  ] as const) {
    c.lineWidth = wide * width;
    c.strokeStyle = Kit.rgba(colour, alpha * strength);
    c.beginPath();
    path(c);
    c.stroke();
  }
}

function paintTunnel(c: Context): void {
  const { W, H } = Kit;
  const { x, y } = vanishing();
  const far = Math.hypot(W, H) / 2;
  const all = [0, 0, W, H] as const;
  const air = { 0: '#3c1a78', 0.25: '#1d0d4c', 0.6: '#0b0626', 1: '#050312' };
  c.fillStyle = withStops(c.createRadialGradient(x, y, 0, x, y, far), air);
  c.fillRect(...all);

  // From here on colours add up to light. It must be set back before the dusk is laid on, which
  // could not darken anything in this mode.
  c.globalCompositeOperation = 'lighter';
  // Ends of the rays round the edge: 17 along the top, 17 along the bottom, 8 on either side. The
  // corners belong to top and bottom, so the sides leave them out.
  const rays = [
    ...Array.from({ length: 17 }, (_, ray) => [(W * ray) / 16, 0]),
    ...Array.from({ length: 17 }, (_, ray) => [(W * ray) / 16, H]),
    ...Array.from({ length: 8 }, (_, ray) => [0, (H * (ray + 1)) / 9]),
    ...Array.from({ length: 8 }, (_, ray) => [W, (H * (ray + 1)) / 9]),
  ] as [number, number][];
  for (const [toX, toY] of rays) {
    const colour = toY > y ? CYAN : MAGENTA;
    const fade = c.createLinearGradient(x, y, toX, toY);
    c.strokeStyle = withStops(fade, {
      0: Kit.rgba(colour, 0),
      0.3: Kit.rgba(colour, 0.05),
      1: Kit.rgba(colour, 0.26),
    });
    c.lineWidth = 1.5;
    c.beginPath();
    c.moveTo(x, y);
    c.lineTo(x + 1.1 * (toX - x), y + 1.1 * (toY - y));
    c.stroke();
  }
  for (let frame = 0; frame < FRAMES; frame += 1) {
    // Each frame is 0.8 times the one before, which looks like equal distances in depth. The first
    // is 1.1 times the window, so its lines fall just outside; further in they get thinner and
    // fainter too.
    const k = 0.8 ** frame;
    const [w, h] = [1.1 * W * k, 1.1 * H * k];
    neon(c, frame % 2 ? MAGENTA : CYAN, 0.6 + 1.6 * k, 0.12 + 0.6 * k, () =>
      c.rect(x - w / 2, y - h / 2, w, h),
    );
  }
  for (const [toX, toY] of [
    [0, 0],
    [W, 0],
    [0, H],
    [W, H],
  ] as const) {
    neon(c, toY ? CYAN : MAGENTA, 1.6, 0.5, () => {
      // Starts 6% of the way out, which leaves the middle to the glow.
      c.moveTo(x + 0.06 * (toX - x), y + 0.06 * (toY - y));
      c.lineTo(x + 1.1 * (toX - x), y + 1.1 * (toY - y));
    });
  }
  const glow = { 0: 'rgba(255,214,255,0.75)', 0.2: 'rgba(190,110,255,0.35)', 1: 'rgba(90,40,200,0)' };
  c.fillStyle = withStops(c.createRadialGradient(x, y, 0, x, y, 0.3 * far), glow);
  c.fillRect(...all);
  c.globalCompositeOperation = 'source-over';

  // The game stands before it: it must not shine as brightly as the pipes.
  const dusk = { 0: 'rgba(4,3,16,0.1)', 0.6: 'rgba(4,3,16,0.25)', 1: 'rgba(3,2,12,0.6)' };
  c.fillStyle = withStops(c.createRadialGradient(x, y, 0, x, y, 1.05 * far), dusk);
  c.fillRect(...all);
}

const tunnel = forWindow(() => picture(Kit.W, Kit.H, paintTunnel, undefined, false));

export function drawTunnel(c: Context, t: number): void {
  const { W, H } = Kit;
  const { x, y } = vanishing();
  cover(c, tunnel());

  c.globalCompositeOperation = 'lighter';
  for (const ring of [0, 1, 2]) {
    // Runs from 0 to 1 in about 5.6 seconds, the three rings a third apart. The time must not be
    // negative: the remainder would be too, and its power not a number.
    const f = (0.18 * t + ring / 3) % 1;
    // The power makes a ring creep far away and rush when near: halfway through it has about a
    // quarter of the window's size, at the end 1.15 times. Its light starts at 0, so it doesn't
    // pop up.
    const s = 1.15 * f ** 2.2;
    c.lineWidth = 1 + 2 * f;
    c.strokeStyle = Kit.rgba(ring === 1 ? MAGENTA : CYAN, 0.4 * f);
    c.strokeRect(x - (W * s) / 2, y - (H * s) / 2, W * s, H * s);
  }
  c.globalCompositeOperation = 'source-over';
  drawMotes(
    c,
    motes.map(({ angle, phase, speed }) => {
      // A spark of speed 1 takes about 8.3 seconds for its way, and the phase spreads them along
      // it. The square of f below speeds it up as it comes near.
      const f = (phase + 0.12 * t * speed) % 1;
      const d = 0.75 * f * f * Math.max(W, H);
      return {
        colour: '#bfe0ff',
        x: x + d * Math.cos(angle),
        y: y + 0.7 * d * Math.sin(angle),
        size: 6 + 18 * f,
        alpha: 0.8 * f,
      };
    }),
  );
}
