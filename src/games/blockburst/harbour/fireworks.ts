// Fireworks: each opens in twelve steps, and every step is painted once for its colour and size.
import { now } from '../../base/clock.ts';
import { withStops } from '../../base/gradients.ts';
import { copy, pictures } from '../../base/pictures.ts';

type Context = CanvasRenderingContext2D;

export const LIGHTS = ['#ff9df0', '#ffd27a', '#8fe4ff', '#c3a2ff'] as const;
const STEPS = 12;
/** Two rings of strands: how many, how far they reach, and where the first one points. */
const RINGS = [
  { strands: 20, far: 1, turn: 0.1 },
  { strands: 14, far: 0.62, turn: 0.3 },
] as const;

/** Round (0, 0), at that share of its life. */
function paintFirework(c: Context, r: number, colour: string, k: number): void {
  // Full strength up to 0.55 of the life, then falling. At the last step, k = 11.5 / 12 ≈ 0.96,
  // about 0.18 is left.
  const fading = k < 0.55 ? 1 : 1 - (k - 0.55) / 0.5;
  c.fillStyle = withStops(c.createRadialGradient(0, 0, 0, 0, 0, r), {
    0: Kit.rgba(colour, 0.5 * (1 - k) ** 1.5),
    0.6: Kit.rgba(colour, 0.16 * (1 - k)),
    1: Kit.rgba(colour, 0),
  });
  c.fillRect(-r, -r, 2 * r, 2 * r);
  c.lineCap = 'round';
  const dot = Math.max(1.3, 0.019 * r);
  for (const { strands, far, turn } of RINGS) {
    for (let strand = 0; strand < strands; strand += 1) {
      const angle = turn + (2 * Math.PI * strand) / strands;
      // A sine instead of chance: each strand must have the same length in all twelve steps, or it
      // would jump between them.
      const long = 0.9 + 0.1 * Math.sin(7 * strand + 1);
      // The point of a strand at a share of its flight. The fall grows with the square of the
      // share, so strands start straight and droop later.
      const at = (share: number) => {
        const reach = 0.86 * r * far * long * Kit.ease.out(share);
        return [reach * Math.cos(angle), reach * Math.sin(angle) + 0.12 * r * share ** 2] as const;
      };
      const now = 0.18 + 0.82 * k;
      // The trail grows from 0.2 to 0.4 of the flight as k goes from 0 to 1. The middle point only
      // bends the curve, which need not pass through it.
      const [tip, middle, tail] = [at(now), at(now - 0.1 - 0.12 * k), at(Math.max(0, now - 0.2 - 0.2 * k))];
      const line = c.createLinearGradient(...tail, ...tip);
      c.strokeStyle = withStops(line, {
        0: Kit.rgba(colour, 0),
        1: Kit.rgba(Kit.shade(colour, 0.25), 0.95 * fading),
      });
      c.lineWidth = Math.max(1.4, 0.017 * r);
      c.beginPath();
      c.moveTo(...tail);
      c.quadraticCurveTo(...middle, ...tip);
      c.stroke();
      c.beginPath();
      c.arc(...tip, 2.4 * dot, 0, 2 * Math.PI);
      c.fillStyle = Kit.rgba(colour, 0.28 * fading);
      c.fill();
      c.beginPath();
      c.arc(...tip, dot, 0, 2 * Math.PI);
      c.fillStyle = `rgba(255,255,255,${fading})`;
      c.fill();
    }
  }
}

/**
 * Shared by everything that opens fireworks. Four colours in twelve steps make 48 pictures for one
 * size.
 */
const baked = pictures(150, false);

interface Firework {
  x: number;
  y: number;
  /** Radius, in page pixels. */
  r: number;
  /** Which of the lights. */
  light: number;
  /** Seconds until it opens. */
  wait?: number;
  /**
   * Seconds from opening to the end, 1.3 unless given.
   */
  life?: number;
  alpha?: number;
}

export function openFireworks() {
  let all: (Required<Firework> & { at: number })[] = [];
  return {
    // Includes those still waiting to open, and finished ones until the next `draw` drops them.
    get count() {
      return all.length;
    },
    launch({ wait = 0, life = 1.3, alpha = 1, ...firework }: Firework): void {
      // The wait becomes a fixed moment on the clock here, so nothing has to be counted down from
      // frame to frame.
      all.push({ ...firework, wait, life, alpha, at: now() + wait });
    },
    clear(): void {
      all = [];
    },
    draw(c: Context): void {
      if (!all.length) return;
      const time = now();
      const { globalAlpha } = c;
      for (const { x, y, r, light, life, alpha, at } of all) {
        // With a life of 1.3 s, 0.5 s after opening gives 4.6, so step 4. A firework that still
        // waits has a negative step and is passed over.
        const step = Math.floor(((time - at) / life) * STEPS);
        if (step < 0 || step >= STEPS) continue;
        const colour = LIGHTS[light % LIGHTS.length]!;
        // Rounding the radius first keeps the side even and lets nearly equal sizes share their
        // pictures.
        const side = 2 * Math.round(r);
        const made = baked.get(`${colour} ${step}`, side, side, (p) => {
          p.translate(side / 2, side / 2);
          // Painted for the middle of its step, so k is never quite 0 or 1.
          paintFirework(p, side / 2, colour, (step + 0.5) / STEPS);
        });
        // Multiplied by the caller's own alpha, which is put back after the loop.
        c.globalAlpha = globalAlpha * alpha;
        copy(c, made, x - side / 2, y - side / 2);
      }
      c.globalAlpha = globalAlpha;
      // Waiting ones stay too, as their age is below zero.
      all = all.filter(({ at, life }) => time - at < life);
    },
  };
}
export type Fireworks = ReturnType<typeof openFireworks>;
