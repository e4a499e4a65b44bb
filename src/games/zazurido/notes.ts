// White notes that rise from a pressed pad, and fly to the score when the whole sequence was repeated.
import { clamp, lerp } from '../base/numbers.ts';
import { castShadow, copies, pictures } from '../base/pictures.ts';
import type { Point } from '../kit/input.ts';

type Context = CanvasRenderingContext2D;

interface Note {
  from: Point;
  /** Where it flies; without it, it rises and fades. */
  to?: Point;
  colour: string;
  /** Seconds; below 0 it hasn't begun. */
  age: number;
  life: number;
  lean: number;
}

const RISE_S = 0.9;
const FLIGHT_S = 0.75;
const kept = pictures(16);
/** From −0.5 to 0.5, in few steps: a note's picture is turned once, not in each frame. */
const anyLean = () => Math.round(2 * Math.random()) / 2 - 0.5;

/** An eighth note, leaning as its flight leans; its picture is two sizes wide and high. */
const noteOf = (colour: string, size: number, lean: number): HTMLCanvasElement =>
  kept.get(`${colour} ${lean}`, 2 * size, 2 * size, (c) => {
    c.translate(size, size);
    c.rotate(0.45 * lean);
    c.translate(-0.18 * size, 0.42 * size);
    c.fillStyle = c.strokeStyle = '#fff';
    c.lineWidth = 0.1 * size;
    c.lineCap = c.lineJoin = 'round';
    castShadow(c, colour, 0.3 * size);
    // Drawn twice: its light is stronger so.
    for (let time = 0; time < 2; time += 1) {
      c.beginPath();
      c.ellipse(0, 0, 0.27 * size, 0.19 * size, -0.35, 0, 2 * Math.PI);
      c.fill();
      c.beginPath();
      c.moveTo(0.23 * size, -0.08 * size);
      c.lineTo(0.23 * size, -0.98 * size);
      c.quadraticCurveTo(0.36 * size, -0.7 * size, 0.62 * size, -0.62 * size);
      c.stroke();
    }
  });

export function openNotes() {
  let all: Note[] = [];
  return {
    rise(from: Point, colour: string): void {
      all.push({ from, colour, age: 0, life: RISE_S, lean: anyLean() });
    },
    /** One after another, from each of these places. */
    fly(places: readonly (Point & { colour: string })[], to: Point): void {
      for (const [nth, { x, y, colour }] of places.entries()) {
        all.push({ from: { x, y }, to, colour, age: -0.05 * nth, life: FLIGHT_S, lean: anyLean() });
      }
    },
    step(dt: number): void {
      for (const note of all) note.age += dt;
      all = all.filter(({ age, life }) => age < life);
    },
    draw(c: Context, size: number): void {
      if (!all.length) return;
      copies(c, (put) => {
        for (const { from, to, colour, age, life, lean } of all) {
          if (age < 0) continue;
          const k = age / life;
          let { x, y } = from;
          if (to) {
            const eased = Kit.ease.inOut(k);
            x = lerp(x, to.x, eased);
            y = lerp(y, to.y, eased) - (1.5 + 2 * lean) * size * Math.sin(Math.PI * k);
          } else {
            x += size * (0.5 * lean + 0.3 * Math.sin(5 * k + 6 * lean));
            y -= 2.4 * size * Kit.ease.out(k);
          }
          c.globalAlpha = clamp(to ? 6 * (1 - k) : 2 * (1 - k), 0, 1);
          put(noteOf(colour, size, lean), x - size, y - size);
        }
      });
      c.globalAlpha = 1;
    },
  };
}

export type Notes = ReturnType<typeof openNotes>;
