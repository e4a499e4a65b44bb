// The discs: black stone on one side, mother of pearl on the other. Each view of one that turns over is a picture.
import { withStops } from '../base/gradients.ts';
import { copy, pictures } from '../base/pictures.ts';
import { type Colour, DARK, otherOf } from './rules.ts';

type Context = CanvasRenderingContext2D;

const STONES = {
  1: {
    face: { 0: '#7d78a4', 0.3: '#37345a', 0.7: '#1a1830', 1: '#0a0914' },
    edge: '#0b0a16',
    dish: ['rgba(0,0,0,0.55)', 'rgba(190,180,255,0.4)'],
    ring: 'rgba(155,140,255,0.75)',
    gloss: 0.42,
  },
  2: {
    face: { 0: '#ffffff', 0.45: '#f7f1e4', 0.8: '#ded3bd', 1: '#b3a78e' },
    edge: '#a3977f',
    dish: ['rgba(120,100,60,0.4)', 'rgba(255,255,255,0.9)'],
    ring: 'rgba(233,170,50,0.85)',
    gloss: 0.9,
  },
} as const;

const kept = pictures(160);
export const clearDiscs = (): void => kept.clear();

/** In radii: its thickness, and the room round it in a picture. */
const THICK = 0.17;
const ROOM = 1.16;

/** Round (0, 0), with a radius of 1. */
function paintFace(c: Context, colour: Colour): void {
  const { face, dish, ring, gloss } = STONES[colour];
  const circle = (r: number, x = 0, y = 0) => {
    c.beginPath();
    c.arc(x, y, r, 0, 2 * Math.PI);
  };
  circle(1);
  c.fillStyle = withStops(c.createRadialGradient(-0.34, -0.42, 0, 0, 0, 1), face);
  c.fill();
  // A dish is cut into it: its upper edge lies in the shade, its lower one in the light.
  for (const [side, ink] of dish.entries()) {
    const shift = side ? 0.018 : -0.018;
    circle(0.71, shift, shift);
    c.lineWidth = 0.045;
    c.strokeStyle = ink;
    c.stroke();
  }
  circle(0.71);
  c.lineWidth = 0.04;
  c.strokeStyle = ring;
  c.stroke();
  c.save();
  c.rotate(-0.65);
  c.scale(1, 0.42);
  c.fillStyle = withStops(c.createRadialGradient(0, -1.45, 0, 0, -1.45, 0.46), {
    0: `rgba(255,255,255,${gloss})`,
    0.6: `rgba(255,255,255,${0.45 * gloss})`,
    1: 'rgba(255,255,255,0)',
  });
  circle(0.46, 0, -1.45);
  c.fill();
  c.restore();
  // The felt's light comes back from below.
  c.beginPath();
  c.arc(0, 0, 0.95, 0.15 * Math.PI, 0.62 * Math.PI);
  c.lineWidth = 0.045;
  c.strokeStyle = colour === DARK ? 'rgba(130,190,170,0.34)' : 'rgba(255,255,255,0.5)';
  c.stroke();
}

/** Round (0, 0), with a radius of 1, turned by so much from the side of that colour. */
function paintDisc(c: Context, from: Colour, turn: number): void {
  const [across, aside] = [Math.abs(Math.cos(turn)), Math.sin(turn)];
  const top = Math.cos(turn) >= 0 ? from : otherOf(from);
  const [dx, dy] = [THICK * aside * (top === from ? 1 : -1), -0.5 * THICK * across];
  const LAYERS = 10;
  for (let layer = 0; layer <= LAYERS; layer += 1) {
    const k = layer / LAYERS - 0.5;
    c.beginPath();
    c.ellipse(dx * k, dy * k, Math.max(0.015, across), 1, 0, 0, 2 * Math.PI);
    c.fillStyle = STONES[k < 0 ? otherOf(top) : top].edge;
    c.fill();
  }
  c.save();
  c.translate(dx / 2, dy / 2);
  c.scale(Math.max(0.015, across), 1);
  paintFace(c, top);
  c.restore();
}

const STEPS = 16;

/** A disc at (x, y), turned over by so much of a half turn. */
export function drawDisc(c: Context, from: Colour, x: number, y: number, size: number, turned = 0): void {
  const s = Math.round(size * ROOM);
  const step = Math.round(turned * STEPS);
  const made = kept.get(`${from} ${step}`, s, s, (p) => {
    p.translate(s / 2, s / 2);
    p.scale(size / 2, size / 2);
    paintDisc(p, from, (Math.PI * step) / STEPS);
  });
  copy(c, made, x - s / 2, y - s / 2);
}

/** On the felt below a disc that is so high above it, in its radii. */
export function drawShadow(c: Context, x: number, y: number, size: number, high = 0): void {
  const s = Math.round(1.5 * size);
  const made = kept.get('shadow', s, s, (p) => {
    p.translate(s / 2, s / 2);
    p.fillStyle = withStops(p.createRadialGradient(0, 0, 0, 0, 0, 0.62 * size), {
      0: 'rgba(2,24,12,0.75)',
      0.7: 'rgba(2,24,12,0.6)',
      0.82: 'rgba(2,24,12,0.32)',
      1: 'rgba(2,24,12,0)',
    });
    p.fillRect(-s / 2, -s / 2, s, s);
  });
  copy(c, made, x + (0.05 + 0.2 * high) * size - s / 2, y + (0.08 + 0.25 * high) * size - s / 2);
}
