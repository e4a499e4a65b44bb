// A crown of points that open outward, each with a ball on its tip.
import type { Carving } from './carving.ts';

interface Coronet {
  points: number;
  /** The heights of its foot and of its tips. */
  low: number;
  high: number;
  /** The radii there. */
  foot: number;
  rim: number;
  ball: number;
}

export function coronet(c: Carving, { points, low, high, foot, rim, ball }: Coronet): void {
  const tall = high - low;
  const isCut = (angle: number, h: number) => {
    const off = 2 * Math.abs((((angle * points) / (2 * Math.PI)) % 1) - 0.5);
    return h > low + tall * (0.55 + 0.45 * off);
  };
  c.turn(
    [
      [foot, low],
      [foot + 0.22 * (rim - foot), low + 0.3 * tall],
      [rim, high],
      [rim - 0.03, high],
      [0.9 * foot, low + 0.3 * tall],
      [0, low + 0.25 * tall],
    ],
    isCut,
  );
  for (let point = 0; point < points; point += 1) {
    const angle = (2 * Math.PI * point) / points;
    c.ball(rim * Math.sin(angle), high + 0.01, rim * Math.cos(angle), ball);
  }
}
