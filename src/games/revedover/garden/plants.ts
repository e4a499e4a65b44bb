// What grows in the garden: leaves, small flowers, ivy and the tops of trees. Painted into pictures, never in a frame.
import type { Random } from '../../base/chance.ts';
import { withStops } from '../../base/gradients.ts';

type Context = CanvasRenderingContext2D;

export function leaf(c: Context, x: number, y: number, long: number, turn: number, colour: string): void {
  c.beginPath();
  c.ellipse(x, y, long, 0.46 * long, turn, 0, 2 * Math.PI);
  c.fillStyle = colour;
  c.fill();
}

/** Five petals round a golden middle. */
export function flower(c: Context, x: number, y: number, r: number, turn: number, colour: string): void {
  const petals = (far: number, size: number) => {
    c.beginPath();
    for (let petal = 0; petal < 5; petal += 1) {
      const angle = turn + (2 * Math.PI * petal) / 5;
      const [px, py] = [x + far * r * Math.cos(angle), y + far * r * Math.sin(angle)];
      c.moveTo(px + size * r, py);
      c.arc(px, py, size * r, 0, 2 * Math.PI);
    }
    c.fill();
  };
  c.fillStyle = 'rgba(0,10,20,0.35)';
  c.beginPath();
  c.arc(x + 0.15 * r, y + 0.25 * r, 1.05 * r, 0, 2 * Math.PI);
  c.fill();
  c.fillStyle = Kit.shade(colour, -0.22);
  petals(0.6, 0.46);
  c.fillStyle = colour;
  petals(0.56, 0.38);
  c.beginPath();
  c.arc(x, y, 0.34 * r, 0, 2 * Math.PI);
  c.fillStyle = '#ffc93c';
  c.fill();
}

/** The top of a tree, seen from above; the moon stands at the upper left. */
export function crown(c: Context, x: number, y: number, r: number, u: number, random: Random): void {
  const shadow = c.createRadialGradient(
    x + 0.14 * r,
    y + 0.2 * r,
    0.5 * r,
    x + 0.14 * r,
    y + 0.2 * r,
    1.25 * r,
  );
  c.fillStyle = withStops(shadow, { 0: 'rgba(2,10,24,0.75)', 1: 'rgba(2,10,24,0)' });
  c.fillRect(x - 1.4 * r, y - 1.4 * r, 2.8 * r, 2.8 * r);
  const tones = ['#0c2f33', '#123f3d', '#1a5348', '#236a54', '#30805f', '#469a6f'] as const;
  c.beginPath();
  c.arc(x, y, 0.86 * r, 0, 2 * Math.PI);
  c.fillStyle = '#0d3033';
  c.fill();
  const count = Math.round((5.5 * r * r) / (15 * u) ** 2);
  for (let place = 0; place < count; place += 1) {
    // From the rim to the middle: what lies higher lies over the rest.
    const far = (1 - place / count) ** 0.6;
    const angle = 2 * Math.PI * random();
    // Twigs: the rim is no circle.
    const reach = r * far * (0.9 + 0.1 * Math.sin(5 * angle + r) + 0.07 * Math.sin(11 * angle));
    const [lx, ly] = [reach * Math.cos(angle), reach * Math.sin(angle)];
    const light = 0.5 - 0.36 * ((lx + ly) / r) + 0.2 * (1 - far) + 0.34 * (random() - 0.5);
    const tone = tones[Kit.clamp(Math.floor(6 * light), 0, 5)]!;
    leaf(c, x + lx, y + ly, (9 + 7 * random()) * u, angle + 1.2 * (random() - 0.5), tone);
  }
}

/** Along a corner of a slab, from (x, y) up and aside; `way` is 1 to the right and −1 to the left. */
export function ivy(
  c: Context,
  x: number,
  y: number,
  long: number,
  way: number,
  u: number,
  random: Random,
): void {
  const tones = ['#14512f', '#1c6b3b', '#2a8a4b', '#3da35a'] as const;
  const count = 34;
  for (let place = 0; place < count; place += 1) {
    const share = Math.abs((2 * place) / count - 1) ** 1.1;
    const isUp = place < count / 2;
    const off = () => 13 * u * (random() - 0.5);
    const [px, py] = isUp
      ? [x + off(), y - 0.95 * long * share + off()]
      : [x + way * long * share + off(), y + off()];
    leaf(c, px + 2 * u, py + 3 * u, 10 * u, 3 * random(), 'rgba(0,8,14,0.4)');
    leaf(c, px, py, (7.5 + 4 * random()) * u, 6 * random(), tones[Math.floor(4 * random())]!);
  }
}
