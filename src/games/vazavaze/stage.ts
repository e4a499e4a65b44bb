// The studio behind the show: a blue wall, a lit floor, and four beams that sweep it.
import { downward, sideways, withStops } from '../base/gradients.ts';
import { picture } from '../base/pictures.ts';
import { stretched } from '../base/stretched.ts';

type Context = CanvasRenderingContext2D;

/** Where a beam hangs, as a share of the width; how it leans, in radians; how fast it swings, and from where. */
const BEAMS = [
  { x: 0.08, a: 0.55, sp: 0.5, ph: 0 },
  { x: 0.92, a: -0.55, sp: 0.45, ph: 2 },
  { x: 0.3, a: 0.2, sp: 0.7, ph: 4 },
  { x: 0.7, a: -0.2, sp: 0.6, ph: 1 },
] as const;
const [BEAM_W, BEAM_H] = [160, 400] as const;
const STRIPS = 14;
const FLOOR = 0.8;

const stretch = stretched({ coarse: 4, every: 0, parts: 3 });
/**
 * Both pictures are painted on first use and then kept, so a frame only has to copy them.
 */
let beam: HTMLCanvasElement | undefined;
let stage: HTMLCanvasElement | undefined;

/**
 * The beam widens from 16 at the top to 160 at the bottom and fades out downwards.
 */
function paintBeam(c: Context): void {
  c.beginPath();
  c.moveTo(72, 0);
  c.lineTo(88, 0);
  c.lineTo(BEAM_W, BEAM_H);
  c.lineTo(0, BEAM_H);
  c.fillStyle = downward(c, 0, BEAM_H, { 0: 'rgba(255,244,214,0.55)', 1: 'rgba(255,244,214,0)' });
  c.fill();
  // From here on, painting only keeps what is already there, in proportion to the new alpha. The
  // gradient across thus softens the slanted sides without adding colour.
  c.globalCompositeOperation = 'destination-in';
  const sides = { 0: 'rgba(0,0,0,0)', 0.35: '#000', 0.65: '#000', 1: 'rgba(0,0,0,0)' };
  c.fillStyle = sideways(c, 0, BEAM_W, sides);
  c.fillRect(0, 0, BEAM_W, BEAM_H);
}

/**
 * The layers go from back to front: wall, strips, glow, floor, pool of light, and last the
 * vignette, which darkens all of them.
 */
function paintStage(c: Context, w: number, h: number): void {
  c.fillStyle = downward(c, 0, h, { 0: '#0a1a52', 0.55: '#06103a', 1: '#020619' });
  c.fillRect(0, 0, w, h);
  for (let strip = 0; strip < STRIPS; strip += 1) {
    c.fillStyle = strip % 2 ? 'rgba(80,120,255,0.035)' : 'rgba(0,0,0,0.06)';
    c.fillRect((strip * w) / STRIPS, 0, w / STRIPS, 0.78 * h);
  }
  const glow = c.createRadialGradient(w / 2, 0.32 * h, 0, w / 2, 0.32 * h, 0.5 * w);
  c.fillStyle = withStops(glow, { 0: 'rgba(70,120,255,0.32)', 1: 'rgba(70,120,255,0)' });
  c.fillRect(0, 0, w, h);

  c.fillStyle = downward(c, FLOOR * h, h, { 0: '#0d1f5c', 1: '#030820' });
  c.fillRect(0, FLOOR * h, w, h);
  c.fillStyle = 'rgba(150,190,255,0.22)';
  c.fillRect(0, Math.round(FLOOR * h), w, 1);
  c.save();
  c.translate(w / 2, 0.92 * h);
  // Squashing the canvas turns the round gradient into a flat ellipse on the floor: at a width of
  // 1920 it reaches 806 sideways but only 129 up and down.
  c.scale(1, 0.16);
  const pool = c.createRadialGradient(0, 0, 0, 0, 0, 0.42 * w);
  c.fillStyle = withStops(pool, { 0: 'rgba(255,236,190,0.45)', 1: 'rgba(255,236,190,0)' });
  c.fillRect(-w / 2, -w / 2, w, w);
  c.restore();

  // At 1920 by 1080 the darkening starts 324 from the centre and would be full at 1440. The
  // corners are about 1101 away, so they get roughly 70% of it.
  const [inner, outer] = [0.3 * Math.min(w, h), 0.75 * Math.max(w, h)];
  const vignette = c.createRadialGradient(w / 2, h / 2, inner, w / 2, h / 2, outer);
  c.fillStyle = withStops(vignette, { 0: 'rgba(0,0,8,0)', 1: 'rgba(0,0,8,0.6)' });
  c.fillRect(0, 0, w, h);
}

function paint(c: Context, t: number): void {
  // All measures come from the canvas that is passed in, which may be smaller than the screen.
  const { width: w, height: h } = c.canvas;
  beam ??= picture(BEAM_W, BEAM_H, paintBeam, 1);
  // The still part is painted again only when the size changes. Before the first painting the
  // width is undefined, which also differs, so `stage.height` isn't read then.
  if (stage?.width !== w || stage.height !== h) {
    stage = picture(
      w,
      h,
      (p) => {
        // The grain that the engine gives gradients would show as a grid once it is stretched.
        p.filter = 'blur(1px)';
        p.drawImage(
          picture(w, h, (q) => paintStage(q, w, h), 1, false),
          0,
          0,
        );
      },
      1,
      false,
    );
  }
  c.drawImage(stage, 0, 0);
  // Beams add their light to the wall and to each other where they cross. The mode has to be set
  // back after the loop, or later drawing on this canvas would add up too.
  c.globalCompositeOperation = 'lighter';
  const long = 1.15 * h;
  const wide = 0.42 * long;
  for (const { x, a, sp, ph } of BEAMS) {
    c.save();
    c.translate(x * w, -0.04 * h);
    // The origin is the point where the beam hangs, so it swings around its top. The first one
    // leans 0.33 on average and swings 0.28 to either side.
    c.rotate(0.6 * a + 0.28 * Math.sin(sp * t + ph));
    // It breathes between 0.17 and 0.27, out of step with the others through `ph`.
    c.globalAlpha = 0.22 + 0.05 * Math.sin(0.9 * t + ph);
    c.drawImage(beam, -wide / 2, 0, wide, long);
    c.restore();
  }
  c.globalCompositeOperation = 'source-over';
}

export function drawStage(c: Context, t: number): void {
  stretch(c, Kit, t, (small) => paint(small, t));
}
