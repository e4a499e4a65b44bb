// What is heard and seen when something happens on the board. Behind the menu it all happens in silence.

import { NOTES } from '../base/notes.ts';
import type { Point } from '../kit/input.ts';
import type { Layout } from './layout.ts';
import type { Kind } from './physics.ts';

/**
 * Turns what happens in a match into tones, noises, bursts, shakes and floating words. Places come
 * in board units and become pixels through the layout, which is asked for again at each drawing,
 * while words are sized and shifted in its word unit. Behind the menu most callbacks stop before
 * doing anything, but a potted coin still shows its bursts. The only state kept between calls is
 * the time of the last contact that was heard.
 */
export const ACCENT = '#ffb347';

const BURSTS: Readonly<Record<Kind, string>> = { 0: '#fff3d6', 1: '#8a7a6c', 2: '#ff4d6d', 9: '#5ef2e0' };
/** Seconds between two contacts that are heard. */
const APART = 0.028;

const { tone, noise, sfx, clamp } = Kit;

export function openEffects(layout: () => Layout, isDemo: () => boolean) {
  // Lets the very first contact pass the `APART` test.
  let lastClick = Number.NEGATIVE_INFINITY;

  function float(words: string, at: Point, size: number, color: string, more = {}, dx = 0, dy = 0): void {
    if (isDemo()) return;
    const { px, py, k, fu } = layout();
    // With px 100, k 6 and fu 20, x 50 moved by a dx of 2.4 lands at 100 + 300 + 48 = 448.
    const spot = { x: px + at.x * k + dx * fu, y: py + at.y * k + dy * fu };
    Kit.float(words, spot.x, spot.y, { color, size: size * fu, ...more });
  }
  const aloud = (play: () => void) => {
    if (!isDemo()) play();
  };
  /** Towards the middle of the board. */
  const inwards = ({ x, y }: Point) => ({ dx: x < 50 ? 1 : -1, dy: y < 50 ? 1 : -1 });

  return {
    started(): void {
      tone(660, { type: 'triangle', dur: 0.1, vol: 0.18 });
      tone(990, { type: 'triangle', dur: 0.12, vol: 0.12, at: 0.08 });
      float('Pocket all 9 coins!', { x: 50, y: 30 }, 1.5, ACCENT, { big: true, life: 1.8 });
    },
    refused: () =>
      aloud(() => {
        sfx.nope();
        float('Move the striker off the coin', { x: 50, y: 73 }, 0.9, '#ff8a8a');
      }),
    shot: (p: number) =>
      aloud(() => {
        // `p` runs from 0 to 1, so the volume goes from 0.12 to 0.37 and the tone below starts
        // between 260 and 380.
        noise({ dur: 0.07, vol: 0.12 + 0.25 * p, freq: 2600, q: 0.8 });
        tone(260 + 120 * p, { type: 'triangle', dur: 0.07, vol: 0.2, slide: 0.6 });
      }),
    click(speed: number, isWall: boolean): void {
      const now = performance.now() / 1000;
      // A dropped contact leaves `lastClick` as it was. If it moved it, a steady rattle would
      // silence itself.
      if (isDemo() || now - lastClick < APART) return;
      lastClick = now;
      // Below a speed of about 5 the loudness stays at 0.03, and from 68 up it stays at 0.4.
      const v = clamp(speed / 170, 0.03, 0.4);
      if (isWall) {
        noise({ type: 'lowpass', dur: 0.09, vol: 0.7 * v, freq: 380, q: 0.8 });
        tone(110, { dur: 0.09, vol: 0.6 * v, slide: 0.7 });
      } else {
        tone(2000 + 700 * Math.random(), { type: 'triangle', dur: 0.035, vol: 0.55 * v });
        noise({ dur: 0.04, vol: 0.45 * v, freq: 4200, q: 1.4 });
      }
    },
    foul: (at: Point) =>
      aloud(() => {
        sfx.nope();
        Kit.shake(8, 0.3);
        float('Foul!', at, 1.3, '#ff6b6b', { life: 1.3 }, 0, -1);
      }),
    /** `nth` of this shot, from 1. */
    potted(kind: Kind, at: Point, nth: number): void {
      const { px, py, k } = layout();
      const spot = { x: px + at.x * k, y: py + at.y * k };
      // The bursts come before the demo test, so they are seen behind the menu too.
      Kit.burst(spot.x, spot.y, BURSTS[kind], 16, 0.7);
      Kit.burst(spot.x, spot.y, ACCENT, 6, 0.5);
      if (isDemo()) return;
      noise({ type: 'lowpass', dur: 0.16, vol: 0.28, freq: 320, q: 0.7 });
      tone(420, { dur: 0.22, vol: 0.28, slide: 0.45 });
      // The first coin takes index 4, the second 6, the third 8, and from the fourth on it stays
      // at 9.
      const note = NOTES[Math.min(9, 2 + 2 * nth)]!;
      tone(note, { type: 'triangle', dur: 0.3, vol: 0.16, at: 0.12 });
      tone(2 * note, { dur: 0.2, vol: 0.06, at: 0.12 });
      const { dx, dy } = inwards(at);
      if (kind === 2) {
        sfx.chime();
        float('Queen!', at, 1.4, '#ff6b81', { life: 1.3 }, 2.4 * dx, 1.6 * dy);
      } else float('+1', at, 1.2, '#fff3d6', {}, 1.6 * dx, 1.2 * dy);
      if (nth < 2) return;
      // A second coin reads index 0 and a third index 1; later ones run past the list and take the
      // fallback.
      const words = ['Double!', 'Triple!'][nth - 2] ?? 'Super shot!';
      float(words, { x: 50, y: 38 }, 1.7, ACCENT, { big: true, life: 1.3 });
      Kit.shake(5, 0.25);
    },
    returned: (at: Point) =>
      aloud(() => {
        float('A coin goes back', at, 0.9, '#ffb0a0', { life: 1.3 }, 0, -1.6);
        tone(300, { type: 'triangle', dur: 0.18, vol: 0.16, slide: 1.6 });
      }),
    nothing: () => aloud(() => tone(220, { dur: 0.12, vol: 0.06 })),
    meter: () => tone(440, { type: 'triangle', dur: 0.08, vol: 0.14, slide: 1.5 }),
  };
}

export type Effects = ReturnType<typeof openEffects>;
