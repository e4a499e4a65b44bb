// What is heard, bursts and glows at each moment. The match behind the menu is silent and says nothing.
import { NOTES } from '../base/notes.ts';
import { type Layout, onPage } from './layout.ts';
import { type Ball, BR, FH, FW } from './rules.ts';

/**
 * Turns the moments of a match into sounds, sparks, floating words and short-lived marks. Rings,
 * flashes, the last goal and the wave are stored in `seen`, in arena units and with the time at
 * which they begin, for the drawing code to read; sparks and words are converted to page pixels
 * and go to Kit at once. Layout, clock and demo state come in as functions, so that each call asks
 * for their present values. Serves, walls, hits and goals leave their marks in a demo too, but
 * return before their sounds.
 */
export const CYAN = '#22e6ff';
export const MAG = '#ff2bd6';
export const YELLOW = '#ffe14d';

interface Ring {
  x: number;
  y: number;
  /** When it begins. */
  t: number;
  color: string;
  /**
   * The radius that it grows to, in units of the arena; the drawing multiplies it by s.
   */
  size: number;
}

interface Flash {
  x: number;
  y: number;
  t: number;
  color: string;
}

const { tone, noise, sfx } = Kit;

export function openEffects(layout: () => Layout, now: () => number, isDemo: () => boolean) {
  const seen = {
    rings: [] as Ring[],
    flashes: [] as Flash[],
    /** The half in which the last goal fell, and how high: −1 is the player's. */
    side: { side: 0, y: 0, t: -9, color: CYAN },
    /** When a wave of raised arms last set off round the hall. */
    wave: -9,
  };
  // Far enough in the past that a touch at time 0 is already heard.
  let wallTick = -9;

  const colourOf = (isYou: boolean) => (isYou ? CYAN : MAG);
  // With `later` the beginning lies ahead: `step` keeps such a ring, since its age is negative,
  // and the drawing skips it until its time has come.
  const ring = (x: number, y: number, color: string, size: number, later = 0) =>
    void seen.rings.push({ x, y, color, size, t: now() + later });
  const flash = (x: number, y: number, color: string) => void seen.flashes.push({ x, y, color, t: now() });
  /** Behind the menu there are none: they would fly over its cards. */
  const burst = (x: number, y: number, color: string, n: number, speed: number) => {
    if (isDemo()) return;
    const at = onPage(layout(), x, y);
    Kit.burst(at.x, at.y, color, n, speed);
  };
  const float = (words: string, x: number, y: number, color: string, size: number, more = {}) => {
    const at = onPage(layout(), x, y);
    Kit.float(words, at.x, at.y, { color, size: size * layout().s, ...more });
  };

  return {
    seen,
    /** What has faded is forgotten. */
    step(): void {
      // These limits equal the times that drawLights takes to fade a ring and a flash. If a fade
      // there gets longer, its limit must grow too, or the mark vanishes halfway.
      seen.rings = seen.rings.filter(({ t }) => now() - t <= 0.6);
      seen.flashes = seen.flashes.filter(({ t }) => now() - t <= 0.4);
    },
    start(): void {
      tone(660, { type: 'triangle', dur: 0.1, vol: 0.18 });
      tone(990, { type: 'triangle', dur: 0.12, vol: 0.12, at: 0.08 });
    },
    serve({ x, y }: Ball): void {
      ring(x, y, '#ffffff', 10);
      if (isDemo()) return;
      noise({ dur: 0.25, vol: 0.1, freq: 800, q: 0.8, sweep: 4 });
      tone(440, { type: 'triangle', dur: 0.12, vol: 0.12, slide: 1.6 });
    },
    wall(x: number, isTop: boolean, speed: number): void {
      // The height has to be exactly 0 or FH, because that is how drawLights recognises a hit on
      // the boards.
      flash(x, isTop ? 0 : FH, colourOf(x < FW / 2));
      // Touches less than 0.05 s after the last one heard stay silent, though each has left its
      // flash.
      if (isDemo() || now() - wallTick < 0.05) return;
      wallTick = now();
      tone(320 + speed, { type: 'triangle', dur: 0.05, vol: 0.08 });
    },
    hit({ x, y }: Ball, isYou: boolean, rally: number): void {
      const color = colourOf(isYou);
      // The point of the ball that touches the paddle: its left edge at the player's, its right
      // edge at the other's.
      const face = x + (isYou ? -BR : BR);
      ring(x, y, color, 6);
      flash(face, y, color);
      burst(face, y, color, 10, 0.55);
      if (rally % 10 === 0) seen.wave = now();
      if (isDemo()) return;
      // The note climbs after every second hit and stays at the tenth from a rally of 18 on; a
      // rally of 7 takes index 3.
      const note = NOTES[Math.min(9, Math.floor(rally / 2))]!;
      tone(isYou ? note : 0.75 * note, { type: 'square', dur: 0.08, vol: 0.09, slide: 1.25 });
      tone(2 * note, { dur: 0.1, vol: 0.06, at: 0.02 });
    },
    rally(count: number): void {
      noise({ dur: 0.3, vol: 0.07, freq: 600, q: 0.8, sweep: 5 });
      // On the board round the court: the ball flies on below it.
      float(`Rally ×${count}!`, FW / 2, -2.2, YELLOW, 5.6, { life: 1.2, big: true });
    },
    goal(isYours: boolean, height: number): void {
      const color = colourOf(isYours);
      // The goal is on the beaten side, so the right edge when the player scores. The height is
      // clamped to keep the marks at the court's edge even if the ball was beyond it.
      const [x, y] = [isYours ? FW : 0, Kit.clamp(height, 0, FH)];
      seen.side = { side: isYours ? 1 : -1, y, t: now(), color };
      burst(x, y, color, 46, 1.4);
      burst(x, y, '#ffffff', 16, 1.1);
      ring(x, y, color, 30);
      ring(x, y, '#ffffff', 20, 0.12);
      if (isDemo()) return;
      noise({ type: 'lowpass', dur: 0.5, vol: 0.32, freq: 220, q: 0.7, sweep: 0.4 });
      if (isYours) {
        // Each note starts 0.08 s after the one before, while that one still sounds, so they run
        // into a chord.
        for (const [freq, dur, vol, at] of [
          [523, 0.15, 0.18, 0],
          [784, 0.2, 0.18, 0.08],
          [1046, 0.3, 0.16, 0.16],
        ] as const)
          tone(freq, { type: 'triangle', dur, vol, at });
        float('GOAL!', FW / 2, FH / 2, CYAN, 20, { life: 1.1, big: true });
        Kit.confetti(70);
      } else {
        tone(220, { type: 'sawtooth', dur: 0.35, vol: 0.1, slide: 0.5 });
        float('TV scores', 40, FH / 2, MAG, 8, { life: 1.1, big: true });
      }
      Kit.shake(isYours ? 14 : 18, 0.45);
    },
    matchPoint: () => float('Match point!', FW / 2, 70.2, YELLOW, 6, { life: 1.3 }),
    over(hasWon: boolean): void {
      if (!hasWon) {
        sfx.over();
        return;
      }
      sfx.win();
      Kit.confetti(140);
    },
  };
}

/**
 * Taken from the returned object, so that a method added there is in the type at once.
 */
export type Effects = ReturnType<typeof openEffects>;
