// The discs, and the light that lies round the winning ones.
import { withStops } from '../base/gradients.ts';
import { copy, pictures } from '../base/pictures.ts';
import type { Drawn } from '../shared/paint/icon.ts';
import type { Side } from './rules.ts';
import { SIDES } from './ways.ts';

type Context = CanvasRenderingContext2D;

const kept = pictures(40);
export const clearDiscs = (): void => kept.clear();

/**
 * The light colour holds for the first half of the way from the upper left, then runs into the
 * dark one. Swapping the two colours makes a ring look sunk instead of raised.
 */
function ring(c: Context, m: number, r: number, width: number, light: string, dark: string): void {
  const edge = c.createLinearGradient(m - r, m - r, m + r, m + r);
  c.strokeStyle = withStops(edge, { 0: light, 0.5: light, 1: dark });
  c.lineWidth = width;
  c.beginPath();
  c.arc(m, m, r, 0, 2 * Math.PI);
  c.stroke();
}

/** A heavy counter of coloured metal under clear lacquer. */
function paintDisc(c: Context, s: number, colour: string): void {
  const m = s / 2;
  const { shade, rgba } = Kit;
  const circle = (r: number) => {
    c.beginPath();
    c.arc(m, m, r, 0, 2 * Math.PI);
  };
  circle(0.49 * s);
  c.fillStyle = shade(colour, -0.6);
  c.fill();
  // A milled edge.
  c.strokeStyle = shade(colour, -0.1);
  c.lineWidth = 0.03 * s;
  // Notch and gap together take 0.042 of the size, which gives about 72 notches round the edge.
  c.setLineDash([0.022 * s, 0.02 * s]);
  circle(0.48 * s);
  c.stroke();
  // The rings below are stroked on the same canvas and would come out dashed without this.
  c.setLineDash([]);
  const body = c.createRadialGradient(0.34 * s, 0.28 * s, 0, m, m, 0.48 * s);
  c.fillStyle = withStops(body, { 0: shade(colour, 0.35), 0.45: colour, 1: shade(colour, -0.35) });
  circle(0.47 * s);
  c.fill();
  // Turned metal shines in beams that run from its middle.
  const beams = c.createConicGradient(0.6, m, m);
  // The clear colour is the same hue at opacity 0, so the beams fade without changing their tint.
  // The two bright stops lie half a turn apart and form one streak through the middle.
  const [bright, none] = [rgba(shade(colour, 0.5), 0.42), rgba(shade(colour, 0.5), 0)];
  c.fillStyle = withStops(beams, {
    0: none,
    0.12: bright,
    0.26: none,
    0.5: none,
    0.62: bright,
    0.76: none,
    1: none,
  });
  // Fills the circle of the body once more; its path is still the current one.
  c.fill();
  ring(c, m, 0.445 * s, 0.02 * s, rgba(shade(colour, 0.65), 0.9), rgba(shade(colour, -0.6), 0.7));
  // The raised ring round a sunk middle.
  ring(c, m, 0.325 * s, 0.035 * s, rgba(shade(colour, 0.55), 0.95), rgba(shade(colour, -0.5), 0.85));
  // Light and dark change places here, which makes the step down to the middle.
  ring(c, m, 0.295 * s, 0.022 * s, rgba(shade(colour, -0.55), 0.75), rgba(shade(colour, 0.5), 0.8));
  const middle = c.createLinearGradient(m, 0.2 * s, m, 0.8 * s);
  c.fillStyle = withStops(middle, { 0: rgba(shade(colour, -0.35), 0.65), 1: rgba(colour, 0.5) });
  circle(0.285 * s);
  c.fill();
  c.save();
  // Moves, tilts and flattens the canvas, so that a round gradient becomes a slanted oval shine at
  // the upper left.
  c.translate(0.35 * s, 0.27 * s);
  c.rotate(-0.7);
  c.scale(1, 0.5);
  const shine = c.createRadialGradient(0, 0, 0, 0, 0, 0.16 * s);
  c.fillStyle = withStops(shine, {
    0: 'rgba(255,255,255,0.95)',
    0.4: 'rgba(255,255,255,0.5)',
    1: 'rgba(255,255,255,0)',
  });
  c.beginPath();
  c.arc(0, 0, 0.16 * s, 0, 2 * Math.PI);
  c.fill();
  c.restore();
}

/** The size that it is painted in is the one that it is mostly shown in: `scale` is for the moment. */
export function drawDisc(c: Context, colour: string, x: number, y: number, size: number, scale = 1): void {
  // Whole pixels let sizes that differ by a fraction share one picture.
  const s = Math.round(size);
  const made = kept.get(`disc ${colour}`, s, s, (p) => paintDisc(p, s, colour));
  // An unscaled disc is copied as it is. Otherwise the picture is stretched about its centre: 80
  // pixels at a scale of 0.5 are drawn 40 wide, from 20 left of x. At 0 or below nothing is drawn.
  if (scale === 1) copy(c, made, x - s / 2, y - s / 2);
  else if (scale > 0) c.drawImage(made, x - (s * scale) / 2, y - (s * scale) / 2, s * scale, s * scale);
}

export function drawGlow(c: Context, colour: string, x: number, y: number, size: number, scale = 1): void {
  const s = Math.round(size);
  const made = kept.get(`glow ${colour}`, s, s, (p) => {
    const m = s / 2;
    p.fillStyle = withStops(p.createRadialGradient(m, m, 0, m, m, m), {
      0: Kit.rgba(colour, 0.75),
      0.5: Kit.rgba(colour, 0.34),
      1: Kit.rgba(colour, 0),
    });
    // The gradient is fully clear at the edge of the circle, so the corners of this square don't
    // show.
    p.fillRect(0, 0, s, s);
  });
  if (scale === 1) copy(c, made, x - s / 2, y - s / 2);
  else c.drawImage(made, x - (s * scale) / 2, y - (s * scale) / 2, s * scale, s * scale);
}

/** A star with eight points, turned by an angle. */
export function drawTwinkle(c: Context, x: number, y: number, size: number, angle: number): void {
  if (size < 1) return;
  c.save();
  c.translate(x, y);
  c.rotate(angle);
  c.beginPath();
  for (let point = 0; point < 16; point += 1) {
    // Every fourth corner is a long tip, the even ones between are short tips, and the odd ones
    // are the notches. A size of 20 gives radii of 10, 5.5 and 1.6.
    const far = (size / 2) * (point % 2 ? 0.16 : point % 4 ? 0.55 : 1);
    const turn = (point * Math.PI) / 8;
    c.lineTo(far * Math.cos(turn), far * Math.sin(turn));
  }
  c.fillStyle = '#fff';
  c.fill();
  c.restore();
}

export const discIcon =
  (side: Side): Drawn =>
  (c, x, y, size) =>
    drawDisc(c, SIDES[side].colour, x, y, 0.9 * size);
