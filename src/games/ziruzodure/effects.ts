// What is heard, flies and is said at each moment.
import { balloonAt, basketAt, type Layout, tileX } from './layout.ts';
import type { Effects, Run } from './run.ts';

/**
 * Turns the events of a run into sounds, sparks, floating words and shakes, as one object of type
 * Effects. Places are worked out when an event happens, from the layout and run of that moment.
 */
const { tone, noise, sfx } = Kit;
const NOTES = [523.25, 587.33, 659.25, 783.99, 880, 1046.5, 1174.66, 1318.51, 1567.98, 1760] as const;
const GOLD = '#ffd166';

/**
 * Takes functions rather than values, so that effects after a resize or in a new run don't use
 * outdated places.
 */
export function openEffects(layout: () => Layout, run: () => Run): Effects {
  /** Over the balloons, so far above the water. */
  const say = (words: string, color: string, size: number, up: number, life: number) => {
    const { wide, sx, sc, waterY } = layout();
    // In a tall window the streak stands there.
    const free = wide ? up : up - 0.11;
    Kit.float(words, sx, waterY - free * sc, { color, size: size * sc, life, big: true });
  };
  return {
    next: sfx.pick,
    move: sfx.move,
    refused: sfx.nope,
    lost: sfx.over,
    inflate(delay) {
      for (let nth = 0; nth < 7; nth += 1) {
        // Seven rising tones from 320 to 590, 0.07 seconds apart; the last starts 0.42 seconds
        // after the delay.
        tone(320 + 45 * nth, { dur: 0.12, vol: 0.05, slide: 1.6, at: delay + 0.07 * nth });
      }
    },
    start: () => tone(660, { type: 'triangle', dur: 0.1, vol: 0.18 }),
    sound() {
      // Switched before the sound is played, so that it is the new setting that applies to it.
      Kit.toggleMute();
      sfx.move();
    },
    right: () => tone(NOTES[2], { type: 'triangle', dur: 0.08, vol: 0.12 }),
    face(tile, nth) {
      // Each further letter sounds higher, up to the last of the ten notes, which then repeats.
      const note = NOTES[Math.min(9, nth)]!;
      tone(note, { type: 'triangle', dur: 0.16, vol: 0.16 });
      tone(2 * note, { dur: 0.1, vol: 0.04 });
      // The tile gives the place, while nth gives just the pitch.
      Kit.burst(tileX(layout(), tile), layout().tileY, GOLD, 10, 0.7);
    },
    pop(slot) {
      noise({ type: 'highpass', freq: 2600, q: 0.6, dur: 0.09, vol: 0.4 });
      tone(520, { type: 'triangle', dur: 0.16, vol: 0.14, slide: 0.35 });
      const { x, y } = balloonAt(layout(), run(), slot);
      // The slot must have an entry in the run's balloons, for its colour is read here.
      const { color } = run().balloons[slot]!;
      Kit.burst(x, y, color, 22, 1.1);
      Kit.burst(x, y, '#ffffff', 6, 0.7);
      Kit.float('POP!', x, y, { color, size: 0.9 * layout().br, life: 0.8 });
      Kit.shake(6, 0.25);
    },
    lastBalloon: () => say('Last balloon!', '#ff7a7a', 0.06, 0.62, 1.4),
    party(isNewBest) {
      sfx.win();
      Kit.confetti(140);
      say('Rescued!', GOLD, 0.09, 0.66, 1.6);
      // Stands lower than the line above, 0.54 against 0.66, so that the two don't start on top of
      // each other.
      if (isNewBest) say('New best streak!', '#9ff0c8', 0.05, 0.54, 1.8);
    },
    splash() {
      noise({ type: 'lowpass', freq: 1400, q: 0.5, dur: 0.5, vol: 0.35, sweep: 0.2 });
      tone(200, { dur: 0.3, vol: 0.2, slide: 0.5 });
      const { x } = basketAt(layout(), run());
      // The spray follows the basket sideways but starts at the water's surface, however deep the
      // basket is.
      Kit.burst(x, layout().waterY, '#c9f6ff', 30, 1.3);
      Kit.burst(x, layout().waterY, '#4cc9f0', 22, 1);
      Kit.shake(10, 0.4);
    },
  };
}
