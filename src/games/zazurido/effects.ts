// What is heard, flies and is said at each moment.
import { after } from '../base/clock.ts';
import { ACCENT, type Effects } from './game.ts';
import { type Layout, padCentre } from './layout.ts';
import type { Notes } from './notes.ts';
import { FASTER, PADS, WORDS } from './rules.ts';

/**
 * Turns the moments of a game into sounds, sparks, flying notes and floating words. The game calls
 * these methods as things happen; they hold no state of their own. Layout and order are passed as
 * functions and asked at each call, because the window can change size and each new game replaces
 * its order array.
 */
const { tone, noise, sfx } = Kit;
const GOLD = '#ffd23f';
/** Seconds. Words on the pads are gone when the next sequence begins to light them; the second one comes later. */
const [SAID_S, LATE_S] = [1, 0.25] as const;
/** More would be a swarm. */
const MOST_NOTES = 10;

export function openEffects(layout: () => Layout, notes: Notes, order: () => readonly number[]): Effects {
  // The burst method below calls this helper, not itself; wrong uses it directly to get red sparks
  // without a rising note.
  const burst = (pad: number, colour: string, count: number, speed: number) => {
    const { x, y } = padCentre(layout(), pad);
    Kit.burst(x, y, colour, count, speed);
  };
  return {
    start: sfx.pick,
    resume: sfx.pick,
    over: sfx.over,
    // Three tones sound together: the pad's note, its octave above and its octave below. For 0.22
    // seconds they last 0.34, 0.204 and 0.16.
    note(pad, seconds) {
      const { note } = PADS[pad]!;
      tone(note, { type: 'triangle', dur: seconds + 0.12, vol: 0.24, attack: 0.012 });
      tone(2 * note, { dur: 0.7 * seconds + 0.05, vol: 0.06, attack: 0.01 });
      tone(note / 2, { dur: 0.5 * seconds + 0.05, vol: 0.08, attack: 0.01 });
    },
    burst(pad, count) {
      burst(pad, PADS[pad]!.colour, count, 0.7);
      notes.rise(padCentre(layout(), pad), PADS[pad]!.colour);
    },
    repeated(length) {
      const { x, y, w, h } = layout().cards.score;
      // The game calls this before it adds the next pad, so the order is exactly what was
      // repeated. Of 14 steps the last ten fly; a shorter sequence flies whole.
      const played = order().slice(-MOST_NOTES);
      notes.fly(
        played.map((pad) => ({ ...padCentre(layout(), pad), colour: PADS[pad]!.colour })),
        { x: x + w / 2, y: y + 0.6 * h },
      );
      for (const [nth, note] of [1046.5, 1318.51, 1567.98].entries()) {
        tone(note, { dur: 0.22, vol: 0.09, at: 0.12 + 0.06 * nth });
      }
      noise({ type: 'highpass', dur: 0.3, vol: 0.05, freq: 6000, q: 0.5, sweep: 0.5, at: 0.1 });
      const { cx, cy, ro } = layout();
      // A length without an entry gives undefined, and no word appears.
      const word = WORDS[length];
      if (word) Kit.float(word, cx, cy - 0.62 * ro, { color: GOLD, size: 0.2 * ro, life: SAID_S, big: true });
      if (!FASTER.includes(length)) return;
      // The layout is read anew, as the window may have changed during the delay. Starting 0.25
      // seconds late and living 0.75, this word ends together with the first.
      after(LATE_S, () => {
        const { cx, cy, ro } = layout();
        const life = SAID_S - LATE_S;
        Kit.float('Faster!', cx, cy + 0.62 * ro, { color: ACCENT, size: 0.14 * ro, life, big: true });
      });
    },
    newBest() {
      const { cards, u } = layout();
      const { x, y, w, h } = cards.best;
      Kit.float('New best!', x + w / 2, y + h + u, { color: GOLD, size: 1.1 * u, life: 1.6, big: true });
      Kit.confetti(60);
    },
    wrong(pad) {
      // The two pitches lie 5 Hz apart, so they beat against each other and sound rough.
      tone(98, { type: 'sawtooth', dur: 0.55, vol: 0.16, attack: 0.01 });
      tone(103, { type: 'square', dur: 0.55, vol: 0.09, attack: 0.01 });
      noise({ dur: 0.35, vol: 0.14, freq: 260, q: 0.8 });
      Kit.shake(14, 0.45);
      burst(pad, '#ff3b4e', 22, 1.1);
    },
  };
}
