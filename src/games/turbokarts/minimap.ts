// The small map of the track with a dot for each kart. The track is painted once, then copied.
import type { Course } from './course.ts';
import { KART_COLORS, type Race } from './race.ts';

const SIZE = 240;
const EDGE = 20;

export interface Minimap {
  drawMinimapBase(course: Course): void;
  draw(race: Race): void;
}

export function makeMinimap(canvas: HTMLCanvasElement): Minimap {
  canvas.width = canvas.height = SIZE;
  const c = canvas.getContext('2d') as CanvasRenderingContext2D;
  const base = document.createElement('canvas');
  base.width = base.height = SIZE;
  // Set by drawMinimapBase and read by across and down, so the dots land on the track as painted;
  // it has to run for each new course before draw.
  let [left, top, scale] = [0, 0, 1];
  const across = (x: number) => EDGE + (x - left) * scale;
  const down = (z: number) => EDGE + (z - top) * scale;

  return {
    drawMinimapBase({ samples }) {
      const [xs, zs] = [samples.map(({ x }) => x), samples.map(({ z }) => z)];
      left = Math.min(...xs);
      top = Math.min(...zs);
      // One scale for both directions keeps the shape: a course 400 m by 300 gets 200 / 400 = 0.5,
      // so it fills 200 by 150 pixels from the upper left.
      scale = (SIZE - 2 * EDGE) / Math.max(Math.max(...xs) - left, Math.max(...zs) - top);
      const b = base.getContext('2d') as CanvasRenderingContext2D;
      b.clearRect(0, 0, SIZE, SIZE);
      b.beginPath();
      for (const { x, z } of samples) b.lineTo(across(x), down(z));
      b.closePath();
      b.lineJoin = 'round';
      for (const [width, colour] of [
        [14, 'rgba(0,0,0,0.45)'],
        [6, 'rgba(255,255,255,0.9)'],
      ] as const) {
        // The same path is stroked twice, wide and dark first, so that 4 pixels stay as a rim on
        // each side of the white line.
        b.lineWidth = width;
        b.strokeStyle = colour;
        b.stroke();
      }
    },
    draw({ karts }) {
      c.clearRect(0, 0, SIZE, SIZE);
      c.drawImage(base, 0, 0);
      // The player's last, on top.
      for (let index = karts.length - 1; index >= 0; index -= 1) {
        const { x = 0, z = 0 } = karts[index] ?? {};
        c.beginPath();
        // Seven radians is more than a full turn, so the circle closes. Index 0, the player, gets
        // the larger dot.
        c.arc(across(x), down(z), index ? 8 : 11, 0, 7);
        c.fillStyle = KART_COLORS[index] as string;
        c.fill();
        if (index) continue;
        c.lineWidth = 3;
        c.strokeStyle = '#ffffff';
        c.stroke();
      }
    },
  };
}
