// Darts: from the side as a sign, and from the front as they stick in the board.
import { withStops } from '../base/gradients.ts';
import { copy, pictures } from '../base/pictures.ts';

type Context = CanvasRenderingContext2D;

const kept = pictures(32);

function paintIcon(c: Context, colour: string, s: number): void {
  // The dart is drawn lying along the x axis, with its point at 0 and its flight ending at 0.98 s.
  // The move and the turn set the point at the lower left and the flight at the upper right.
  c.translate(0.15 * s, 0.85 * s);
  c.rotate(-Math.PI / 4);
  // Shading across the dart's thickness: the first colour is the bright line at 0.4, the second
  // lies at the upper edge, and a darker shade of it at the lower one.
  const across = (from: string, to: string, half: number) =>
    withStops(c.createLinearGradient(0, -half, 0, half), { 0: to, 0.4: from, 1: Kit.shade(to, -0.5) });
  c.lineCap = 'round';
  c.beginPath();
  c.moveTo(0.2 * s, -0.018 * s);
  c.lineTo(0, 0);
  c.lineTo(0.2 * s, 0.018 * s);
  c.fillStyle = '#e6eaf0';
  c.fill();
  // The shaft begins at 0.5 s but the barrel, painted next, ends at 0.54 s, so it hides the joint.
  Kit.roundRect(c, 0.5 * s, -0.025 * s, 0.26 * s, 0.05 * s, 0.02 * s);
  c.fillStyle = '#2b2e35';
  c.fill();
  Kit.roundRect(c, 0.18 * s, -0.06 * s, 0.36 * s, 0.12 * s, 0.05 * s);
  c.fillStyle = across('#ffffff', '#a9b0bd', 0.06 * s);
  c.fill();
  c.strokeStyle = 'rgba(40,46,58,0.55)';
  c.lineWidth = 0.012 * s;
  for (let groove = 0; groove < 5; groove += 1) {
    const x = (0.27 + 0.045 * groove) * s;
    c.beginPath();
    c.moveTo(x, -0.055 * s);
    c.lineTo(x, 0.055 * s);
    c.stroke();
  }
  c.beginPath();
  c.moveTo(0.7 * s, 0);
  c.lineTo(0.8 * s, -0.16 * s);
  c.lineTo(0.98 * s, -0.12 * s);
  c.lineTo(0.94 * s, 0);
  c.lineTo(0.98 * s, 0.12 * s);
  c.lineTo(0.8 * s, 0.16 * s);
  c.closePath();
  // The two stops close to the middle make a sharp change of tone there, like a fold.
  c.fillStyle = withStops(c.createLinearGradient(0, -0.16 * s, 0, 0.16 * s), {
    0: Kit.shade(colour, 0.35),
    0.49: colour,
    0.51: Kit.shade(colour, -0.25),
    1: Kit.shade(colour, -0.45),
  });
  c.fill();
  c.strokeStyle = 'rgba(255,255,255,0.65)';
  c.lineWidth = 0.012 * s;
  c.stroke();
}

/** About its middle. */
export function dartIcon(c: Context, colour: string, x: number, y: number, size: number): void {
  const s = Math.round(size);
  const made = kept.get(colour, s, s, (p) => paintIcon(p, colour, s));
  copy(c, made, x - s / 2, y - s / 2);
}

/** From its point at (0, 0) towards whoever looks, a little down and to the right. */
function paintStuck(c: Context, colour: string, s: number): void {
  c.lineCap = 'round';
  // Places are given as shares of s, but the width in pixels, so that callers can set a least
  // width for small darts.
  const line = (x0: number, y0: number, x1: number, y1: number, wide: number, style: string) => {
    c.beginPath();
    c.moveTo(x0 * s, y0 * s);
    c.lineTo(x1 * s, y1 * s);
    c.lineWidth = wide;
    c.strokeStyle = style;
    c.stroke();
  };
  c.fillStyle = 'rgba(0,0,0,0.36)';
  c.beginPath();
  c.ellipse(0.42 * s, 0.74 * s, 0.4 * s, 0.16 * s, 0.95, 0, 2 * Math.PI);
  c.fill();
  line(0, 0, 0.12, 0.16, Math.max(2, 0.05 * s), '#eef1f5');
  // A wide dark line with a narrower light one over it leaves a dark outline round the barrel.
  line(0.12, 0.16, 0.3, 0.4, Math.max(3, 0.13 * s), '#565c68');
  line(0.12, 0.16, 0.3, 0.4, Math.max(2, 0.09 * s), '#9aa2b0');
  line(0.12, 0.14, 0.28, 0.36, Math.max(1, 0.03 * s), '#f4f6fa');
  line(0.3, 0.4, 0.4, 0.53, Math.max(2, 0.06 * s), '#25272d');
  // Four wings round the shaft's end.
  const [x, y] = [0.42 * s, 0.56 * s];
  const wing = (angle: number, long: number, fill: string) => {
    c.save();
    c.translate(x, y);
    c.rotate(angle);
    c.beginPath();
    c.moveTo(0, 0);
    c.quadraticCurveTo(0.1 * s, -0.13 * s, long * s, -0.09 * s);
    c.lineTo((long + 0.03) * s, 0.07 * s);
    c.quadraticCurveTo(0.12 * s, 0.09 * s, 0, 0);
    c.fillStyle = fill;
    c.fill();
    c.strokeStyle = Kit.shade(colour, -0.4);
    c.lineWidth = Math.max(1, 0.02 * s);
    c.stroke();
    c.restore();
  };
  // The angles are in radians: 2.39 is −0.75 plus half a turn, and the next two add a quarter
  // turn, which makes a cross. The different shades tell the wings apart.
  wing(-0.75, 0.34, Kit.shade(colour, 0.12));
  wing(2.39, 0.34, Kit.shade(colour, -0.18));
  wing(2.39 + Math.PI / 2, 0.34, Kit.shade(colour, 0.05));
  wing(-0.75 + Math.PI / 2, 0.34, Kit.shade(colour, -0.28));
  // A shorter fifth piece, painted last, points along the dart itself: its end at (0.42, 0.56)
  // lies at about 0.93 from the point.
  wing(0.93, 0.2, Kit.shade(colour, 0.3));
  c.fillStyle = '#fff';
  c.beginPath();
  c.arc(x, y, 0.035 * s, 0, 2 * Math.PI);
  c.fill();
}

/** A dart in the board, its point at (x, y); R is the board's radius. One in the air is larger. */
export function drawStuck(c: Context, x: number, y: number, colour: string, R: number, scale = 1): void {
  const s = 0.2 * R * scale;
  // A dart in flight is painted afresh each time, so the sizes it passes through do not fill the
  // store of pictures.
  if (scale !== 1) {
    c.save();
    c.translate(x, y);
    paintStuck(c, colour, s);
    c.restore();
    return;
  }
  // Room above and to the left of the point, or the round end of its line would be cut off.
  const margin = 0.2 * s;
  const side = Math.ceil(1.5 * s);
  // The icons are kept in the same store under the bare colour, so the word in front keeps the two
  // apart.
  const made = kept.get(`stuck ${colour}`, side, side, (p) => {
    p.translate(margin, margin);
    paintStuck(p, colour, s);
  });
  // Taking the margin off again puts the dart's point, not the picture's corner, at (x, y).
  copy(c, made, x - margin, y - margin);
}
