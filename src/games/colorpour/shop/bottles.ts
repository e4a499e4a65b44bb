// Old bottles of tonic, darker than anything that is played with.
import { downward, sideways } from '../../base/gradients.ts';
import { write } from '../../shared/paint/texts.ts';

/**
 * Paints one bottle from back to front: shadow on the shelf, empty glass, tonic, rim, cork and, if
 * there is one, the label. All measures are shares of the height, with y running upwards as
 * negative numbers from the foot. The outline serves three ends, as the fill of the glass, as the
 * clip for the tonic and as the stroke of the rim.
 */
type Context = CanvasRenderingContext2D;

export interface Bottle {
  /** Page pixels, with its cork. */
  h: number;
  shape: 'round' | 'wide' | 'tall';
  colour: string;
  label: string;
}

/** Half the width of the body and of the neck, and where the shoulders begin and end, as shares of the height. */
const SHAPES = {
  round: { body: 0.25, neck: 0.075, low: 0.56, high: 0.74, full: 0.5 },
  wide: { body: 0.3, neck: 0.085, low: 0.52, high: 0.76, full: 0.5 },
  tall: { body: 0.185, neck: 0.065, low: 0.54, high: 0.72, full: 0.56 },
} as const;

/**
 * Lays the path only, and leaves it open across the mouth. Fill and clip close it by themselves,
 * while the stroke leaves a gap there that the cork covers. For a round bottle 200 high, b is 50
 * and n is 15, the neck is straight from -186 to -148 and the sides begin at -102.
 */
function outline(
  c: Context,
  h: number,
  { body, neck, low, high }: (typeof SHAPES)['round' | 'wide' | 'tall'],
): void {
  const [b, n] = [body * h, neck * h];
  c.beginPath();
  c.moveTo(-n, -0.93 * h);
  c.lineTo(-n, -high * h);
  c.bezierCurveTo(-n, -0.9 * low * h - 0.1 * high * h, -b, -low * h - 0.02 * h, -b, -low * h + 0.05 * h);
  c.lineTo(-b, -0.04 * h);
  c.quadraticCurveTo(-b, 0, -b + 0.04 * h, 0);
  c.lineTo(b - 0.04 * h, 0);
  c.quadraticCurveTo(b, 0, b, -0.04 * h);
  c.lineTo(b, -low * h + 0.05 * h);
  c.bezierCurveTo(b, -low * h - 0.02 * h, n, -0.9 * low * h - 0.1 * high * h, n, -high * h);
  c.lineTo(n, -0.93 * h);
}

/** Its foot stands at (0, 0). */
export function paintBottle(c: Context, { h, shape, colour, label }: Bottle): void {
  const form = SHAPES[shape];
  const [b, n] = [form.body * h, form.neck * h];
  c.fillStyle = 'rgba(0,6,10,0.55)';
  c.beginPath();
  c.ellipse(0, 0.005 * h, 1.08 * b, 0.035 * h, 0, 0, 2 * Math.PI);
  c.fill();
  outline(c, h, form);
  c.fillStyle = 'rgba(10,34,40,0.5)';
  c.fill();
  // The tonic and its shades are plain rectangles as wide as the body; the clip cuts them to the
  // glass. It must be undone before the rim, or the outer half of that stroke would be lost.
  c.save();
  c.clip();
  const { shade, rgba } = Kit;
  c.fillStyle = sideways(c, -b, b, {
    0: shade(colour, -0.55),
    0.35: shade(colour, 0.04),
    0.65: shade(colour, -0.12),
    1: shade(colour, -0.66),
  });
  c.fillRect(-b, -form.full * h, 2 * b, form.full * h);
  c.fillStyle = rgba(shade(colour, 0.4), 0.75);
  c.fillRect(-b, -form.full * h, 2 * b, Math.max(1.5, 0.012 * h));
  c.fillStyle = downward(c, -0.3 * h, 0, { 0: 'rgba(0,6,14,0)', 1: 'rgba(0,6,14,0.45)' });
  c.fillRect(-b, -0.3 * h, 2 * b, 0.3 * h);
  c.fillStyle = 'rgba(220,240,235,0.2)';
  Kit.roundRect(c, -0.8 * b, -0.52 * h, 0.13 * b, 0.42 * h, 0.06 * b);
  c.fill();
  c.restore();
  // The highlight has laid a path of its own since, so the outline is laid again.
  outline(c, h, form);
  c.strokeStyle = 'rgba(178,212,208,0.5)';
  c.lineWidth = Math.max(1.5, 0.011 * h);
  c.stroke();
  // The cork reaches from -h down to -0.87 h and so overlaps the open ends of the neck at -0.93 h.
  Kit.roundRect(c, -0.95 * n, -h, 1.9 * n, 0.13 * h, 0.02 * h);
  c.fillStyle = sideways(c, -n, n, { 0: '#7c4c2a', 0.4: '#a8703f', 1: '#5a331b' });
  c.fill();
  if (!label) return;
  const [w, high] = [1.18 * b, 0.225 * h];
  Kit.roundRect(c, -w / 2, -0.42 * h, w, high, 0.018 * h);
  c.fillStyle = sideways(c, -w / 2, w / 2, { 0: '#ad9a78', 0.5: '#c4b18c', 1: '#8d7a5c' });
  c.fill();
  c.strokeStyle = 'rgba(70,42,16,0.75)';
  c.lineWidth = Math.max(1, 0.008 * h);
  c.stroke();
  // The text is centred on the paper, which runs from -0.42 h to -0.195 h.
  write(c, label, 0, -0.42 * h + high / 2, { size: 0.13 * h, colour: '#4a2f1c', room: 0.84 * w });
}
