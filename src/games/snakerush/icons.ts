// The three ways to play as small pictures: a wall, a way through, a rock.
import { rng } from '../base/chance.ts';
import { downward, withStops } from '../base/gradients.ts';
import { copy, pictures } from '../base/pictures.ts';
import { paintRock } from './garden.ts';
import type { Mode } from './rules.ts';

/**
 * Gives out a square picture for each mode, with its middle on the point asked for. drawIcon looks
 * up a picture by mode and rounded size, and hands over the matching painter from PAINT to fill
 * it. The painters work in a square of side s whose corner is at (0, 0), with their lengths as
 * shares of s.
 */
type Context = CanvasRenderingContext2D;

function paintWall(c: Context, s: number): void {
  const gap = 0.035 * s;
  // Three rows and two gaps fill 0.84 of the side. With s = 100 a gap is 3.5 and a row 25.67 high,
  // so the last one ends at 92.
  const high = (0.84 * s - 2 * gap) / 3;
  Kit.roundRect(c, 0.04 * s, 0.04 * s, 0.92 * s, 0.92 * s, 0.1 * s);
  c.fillStyle = '#4a2018';
  c.fill();
  const bricks = [
    [0, 0.56],
    [0.56, 0.44],
    [0, 0.3],
    [0.3, 0.7],
    [0, 0.56],
    [0.56, 0.44],
  ] as const;
  for (const [place, [from, wide]] of bricks.entries()) {
    const y = 0.08 * s + Math.floor(place / 2) * (high + gap);
    // Only a row's left brick (from = 0) gives up the gap. With s = 100 the first one runs from 8
    // to 51.54 and its neighbour from 55.04 to 92.
    const [x, w] = [0.08 * s + from * 0.84 * s, wide * 0.84 * s - (from ? 0 : gap)];
    Kit.roundRect(c, x, y, w, high, 0.05 * s);
    c.fillStyle = downward(c, y, y + high, { 0: '#ff9468', 0.25: '#e8623c', 1: '#a93a20' });
    c.fill();
    Kit.roundRect(c, x + 0.04 * s, y + 0.03 * s, w - 0.08 * s, 0.045 * s, 0.02 * s);
    c.fillStyle = 'rgba(255,255,255,0.35)';
    c.fill();
  }
}

/** Arms of light that turn into the dark. */
function paintWay(c: Context, s: number): void {
  const m = s / 2;
  c.fillStyle = withStops(c.createRadialGradient(m, m, 0, m, m, 0.48 * s), {
    0: '#06182c',
    0.55: '#0d4a80',
    0.92: '#36c2f5',
    1: '#b9f1ff',
  });
  c.beginPath();
  c.arc(m, m, 0.47 * s, 0, 2 * Math.PI);
  c.fill();
  c.lineCap = 'round';
  for (let arm = 0; arm < 4; arm += 1) {
    for (let step = 0; step < 16; step += 1) {
      const angle = (k: number) => (Math.PI * arm) / 2 + 2.6 * k;
      const [a, b] = [step / 16, (step + 1) / 16];
      const r = (k: number) => (0.42 - 0.36 * k) * s;
      c.beginPath();
      c.moveTo(m + r(a) * Math.cos(angle(a)), m + r(a) * Math.sin(angle(a)));
      c.lineTo(m + r(b) * Math.cos(angle(b)), m + r(b) * Math.sin(angle(b)));
      // Width and strength fall with every step, and one stroke can have only one of each, so each
      // of the 16 steps is a path of its own.
      c.lineWidth = (0.085 - 0.06 * a) * s;
      c.strokeStyle = arm % 2 ? `rgba(150,235,255,${0.85 - 0.5 * a})` : `rgba(255,255,255,${0.95 - 0.5 * a})`;
      c.stroke();
    }
  }
}

const PAINT: Readonly<Record<Mode, (c: Context, s: number) => void>> = {
  classic: paintWall,
  wrap: paintWay,
  maze(c, s) {
    // Brings the point (s, s) to the middle of the picture.
    c.translate(-0.5 * s, -0.5 * s);
    paintRock(c, s, rng(3));
  },
};

const icons = pictures(12);

/** With its middle at the point. */
export function drawIcon(c: Context, mode: Mode, x: number, y: number, size: number): void {
  const s = Math.round(size);
  copy(
    c,
    icons.get(mode, s, s, (p) => PAINT[mode](p, s)),
    x - s / 2,
    y - s / 2,
  );
}
