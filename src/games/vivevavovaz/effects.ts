// What is heard and what flies up when something happens.
import { now } from '../base/clock.ts';
import { type Run, ZP } from './rules.ts';
import { type Coin, LANES, type Vehicle } from './traffic.ts';
import { sxAt, syAt, view } from './view.ts';
import { CYAN, GOLD } from './words.ts';

/**
 * Nine rising frequencies. The sounds pick them by place, so the order matters more than the
 * single values.
 */
const NOTES = [523.25, 587.33, 659.25, 783.99, 880, 1046.5, 1174.66, 1318.51, 1567.98] as const;
/**
 * The index is capped at the top, so a long chain stays on the last note: index 13 still gives
 * 1567.98. There is no lower cap, and the callers here start at 3.
 */
const note = (index: number): number => NOTES[Math.min(NOTES.length - 1, index)]!;

const { tone, noise, burst, float, shake } = Kit;
const blip = (freq: number, vol: number, dur = 0.08) => tone(freq, { type: 'triangle', dur, vol });

/** Of two close calls at once, one on each side, the second is written above the first. */
const lastCall = { at: -9, up: 0 };
/**
 * Gives the extra height for one message and remembers it, so it must be called once for each call
 * that is written. Calls at 5.0, 5.0 and 5.3 seconds get 0, 2.2 and 0, as a raised one is followed
 * by a low one.
 */
function roomForCall(): number {
  const up = now() - lastCall.at < 0.8 && !lastCall.up ? 2.2 : 0;
  Object.assign(lastCall, { at: now(), up });
  return up;
}

/**
 * play.ts spreads this object into the happenings of its world, and also picks members by the
 * words that tryBoost() returns, so a renamed member loses its sound there. No member uses `this`,
 * which is why they still work after the spread.
 */
export const effects = {
  start: () => blip(660, 0.15, 0.1),
  pause: () => blip(440, 0.1),
  resume: () => blip(660, 0.1),
  refused: () => blip(220, 0.08),
  /** 3, 2, 1 and off. */
  count: (step: number) => (step < 3 ? blip(520, 0.18, 0.14) : blip(1040, 0.18, 0.3)),
  lane: () => noise({ dur: 0.16, vol: 0.07, freq: 700, q: 0.8, sweep: 2.5 }),
  edge: () => tone(160, { type: 'square', dur: 0.06, vol: 0.05 }),

  boost() {
    const { W, H, u } = view;
    noise({ dur: 0.7, vol: 0.2, freq: 300, q: 0.7, sweep: 8 });
    tone(180, { type: 'sawtooth', dur: 0.6, vol: 0.08, slide: 3 });
    shake(7, 0.35);
    float('BOOST!', W / 2, H / 2, { color: CYAN, size: 1.6 * u, life: 1.1, big: true });
  },
  boostEnds: () => tone(300, { dur: 0.3, vol: 0.08, slide: 0.5 }),
  full() {
    // Notes 783.99, 1046.5 and 1318.51 start at 0, 0.06 and 0.12, as a quick run upwards and not
    // as one chord.
    for (const [index, at] of [3, 5, 7].entries()) tone(note(at), { dur: 0.2, vol: 0.1, at: 0.06 * index });
  },

  /** In the demo it is seen, but not heard. */
  coin(run: Run, { lane }: Coin) {
    const { u } = view;
    const isDemo = run.phase === 'demo';
    // The place comes from the coin's lane and not from the car's `px`, which may lie between two
    // lanes during a change.
    const [x, y] = [sxAt(run, LANES[lane]!, ZP), syAt(ZP) - 2.6 * u];
    burst(x, y, GOLD, isDemo ? 6 : 10, 0.6);
    if (isDemo) return;
    float('+50', x, y - 0.4 * u, { color: GOLD, size: 0.8 * u, life: 0.8 });
    // The count picks one of four places, 4 to 7, so coins in a row climb from 880 to 1318.51 and
    // then begin again at 880.
    const freq = note(4 + (run.coinsGot % 4));
    tone(freq, { type: 'square', dur: 0.06, vol: 0.06 });
    tone(1.5 * freq, { dur: 0.16, vol: 0.12, at: 0.05 });
  },
  nearMiss(run: Run, points: number) {
    const { u } = view;
    const [x, y] = [sxAt(run, run.px, ZP), syAt(ZP) - (4.2 + roomForCall()) * u];
    // The number shown stops at 5, as the points do, while `chain` itself may grow further.
    const words = run.chain > 1 ? `Close call ×${Math.min(run.chain, 5)}!` : 'Close call!';
    float(words, x, y, { color: '#ff8de3', size: 0.95 * u, life: 1 });
    float(`+${points}`, x, y + 0.95 * u, { color: '#ffffff', size: 0.7 * u, life: 0.9 });
    noise({ dur: 0.25, vol: 0.12, freq: 1800, q: 0.6, sweep: 0.3 });
    // A chain of 1 sounds 880, and one of 5 reaches the last note. From there on note() keeps it
    // at the top.
    tone(note(3 + run.chain), { type: 'triangle', dur: 0.14, vol: 0.12, at: 0.05 });
  },
  smash(run: Run, car: Vehicle) {
    const { u } = view;
    const [x, y] = [sxAt(run, LANES[car.lane]!, ZP + 0.5), syAt(ZP) - 2 * u];
    burst(x, y, '#ffb347', 18, 1.1);
    burst(x, y, CYAN, 10, 0.9);
    shake(10, 0.3);
    float('SMASH! +150', x, y - 1.6 * u, { color: CYAN, size: 0.9 * u, life: 0.9 });
    noise({ dur: 0.3, vol: 0.28, freq: 900, q: 0.6, sweep: 0.3 });
    tone(120, { type: 'square', dur: 0.15, vol: 0.12, slide: 0.5 });
  },
  crash(run: Run) {
    // Here the car's own `px` counts, since it can be hit halfway between two lanes.
    const [x, y] = [sxAt(run, run.px, ZP), syAt(ZP) - 2.6 * view.u];
    burst(x, y, '#ffb347', 34, 1.5);
    burst(x, y, '#fff3b0', 18, 1.2);
    burst(x, y, '#ff4f6d', 12, 1);
    shake(22, 0.6);
    noise({ type: 'lowpass', dur: 0.6, vol: 0.4, freq: 400, q: 0.5, sweep: 0.2 });
    noise({ dur: 0.25, vol: 0.2, freq: 4000, q: 0.8 });
    tone(90, { type: 'sawtooth', dur: 0.5, vol: 0.14, slide: 0.4 });
  },
  newBest() {
    const { W, u } = view;
    float('New best!', W - 4 * u, 2.7 * u, { color: GOLD, size: 0.8 * u, life: 1.6, big: true });
    tone(note(5), { dur: 0.2, vol: 0.12 });
    tone(note(7), { dur: 0.3, vol: 0.12, at: 0.08 });
  },
};
