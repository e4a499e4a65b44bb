// The numbered balls, and the glass drum in which they whirl.
import { downward, withStops } from '../base/gradients.ts';
import { copy, pictures } from '../base/pictures.ts';
import { write } from '../shared/paint/texts.ts';
import { DRUM } from './places.ts';

type Context = CanvasRenderingContext2D;

const COLOURS = [
  '#ff4d6d',
  '#ff9f1c',
  '#ffd23f',
  '#2ed573',
  '#1fc8db',
  '#3d8bff',
  '#9b6bff',
  '#ff5fc8',
  '#ff7a45',
] as const;
export const colourOf = (number: number): string => COLOURS[Math.min(8, Math.floor(number / 10))]!;

const kept = pictures(60);

function paintBall(c: Context, colour: string, r: number): void {
  const { shade } = Kit;
  const middle = r + 4;
  c.translate(middle, middle);
  const disc = (x: number, y: number, size: number) => {
    c.beginPath();
    c.arc(x, y, size, 0, 2 * Math.PI);
  };
  const light = c.createRadialGradient(-0.35 * r, -0.4 * r, 0.1 * r, 0, 0, r);
  c.fillStyle = withStops(light, { 0: shade(colour, 0.55), 0.45: colour, 1: shade(colour, -0.5) });
  disc(0, 0, r);
  c.fill();
  c.fillStyle = downward(c, -0.6 * r, 0.6 * r, { 0: '#ffffff', 1: '#e9e2f4' });
  disc(0, 0, 0.6 * r);
  c.fill();
  c.lineWidth = 0.045 * r;
  c.strokeStyle = shade(colour, -0.2);
  disc(0, 0, 0.53 * r);
  c.stroke();
  c.fillStyle = 'rgba(255,255,255,0.7)';
  c.beginPath();
  c.ellipse(-0.42 * r, -0.66 * r, 0.24 * r, 0.11 * r, -0.6, 0, 2 * Math.PI);
  c.fill();
}

const sphere = (colour: string, r: number) =>
  kept.get(colour, 2 * r + 8, 2 * r + 8, (c) => paintBall(c, colour, r));

/** `full` is the radius at which its picture is painted: one that grows is copied smaller. */
export function drawBall(c: Context, number: number, x: number, y: number, r: number, full = r): void {
  const made = sphere(colourOf(number), full);
  if (r === full) copy(c, made, x - r - 4, y - r - 4);
  else {
    const half = (r * (full + 4)) / full;
    c.drawImage(made, x - half, y - half, 2 * half, 2 * half);
  }
  const size = (number > 9 ? 0.62 : 0.72) * r;
  write(c, String(number), x, y + 0.03 * r, { size, font: Kit.FONT, colour: '#1d1338' });
}

const SMALL = 20;

interface Drum {
  /** The balls whirl when one is drawn. */
  kick(): void;
  update(dt: number): void;
  draw(c: Context): void;
}

export function openDrum(random: () => number): Drum {
  const balls = Array.from({ length: 22 }, (_, place) => ({
    start: 6.28 * random(),
    far: random(),
    speed: 0.5 + random(),
    colour: COLOURS[place % COLOURS.length]!,
  }));
  let [spin, boost] = [0, 0];
  const { x, y, r } = DRUM;

  function paintGlass(c: Context): void {
    c.translate(r + 10, r + 10);
    const disc = () => {
      c.beginPath();
      c.arc(0, 0, r, 0, 2 * Math.PI);
    };
    disc();
    const glass = c.createRadialGradient(-0.3 * r, -0.4 * r, 0.2 * r, 0, 0, r);
    const stops = { 0: 'rgba(255,255,255,0.2)', 0.6: 'rgba(255,255,255,0.02)', 1: 'rgba(190,150,255,0.34)' };
    c.fillStyle = withStops(glass, stops);
    c.fill();
    c.lineWidth = 7;
    c.strokeStyle = downward(c, -r, r, { 0: '#fff0b0', 0.5: '#ffd56b', 1: '#b47a1d' });
    c.stroke();
    c.fillStyle = 'rgba(255,255,255,0.42)';
    c.beginPath();
    c.ellipse(-0.45 * r, -0.58 * r, 0.26 * r, 0.1 * r, -0.7, 0, 2 * Math.PI);
    c.fill();
  }

  return {
    kick() {
      boost = 1.4;
    },
    update(dt) {
      spin += dt * (0.6 + 3 * boost);
      boost = Math.max(0, boost - dt);
    },
    draw(c) {
      const lowest = y + r - 26;
      c.fillStyle = 'rgba(20,4,40,0.55)';
      c.beginPath();
      c.arc(x, y, r, 0, 2 * Math.PI);
      c.fill();
      for (const { start, far, speed, colour } of balls) {
        const angle = start + spin * speed;
        const away = (0.22 + 0.52 * far) * r;
        const top = Math.min(lowest, y + 0.9 * away * Math.sin(angle) + 0.15 * r);
        copy(c, sphere(colour, SMALL), x + away * Math.cos(angle) - SMALL - 4, top - SMALL - 4);
      }
      copy(c, kept.get('glass', 2 * r + 20, 2 * r + 20, paintGlass), x - r - 10, y - r - 10);
      c.lineWidth = 4;
      c.strokeStyle = 'rgba(255,213,107,0.45)';
      c.beginPath();
      c.ellipse(x, y, r - 2, 0.3 * r, 0.4 * Math.sin(0.4 * spin), 0, 2 * Math.PI);
      c.stroke();
    },
  };
}
