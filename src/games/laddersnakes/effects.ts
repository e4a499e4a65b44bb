// What is heard, and what flies and floats over the board.

import type { Random } from '../base/chance.ts';
import { NOTES } from '../base/notes.ts';
import { type Layout, onPage } from './layout.ts';
import { LAST, middleOf, type Point } from './rules.ts';

const { tone, noise } = Kit;
const GOLD = '#ffd23f';
/**
 * Capped at the ninth note: a hop counts to 6 at most, but a long ladder has more than 8 rungs,
 * and those above the eighth repeat the top note.
 */
const noteOf = (place: number) => NOTES[Math.min(8, place)]!;

/**
 * Unset until place() has run. The floats, the bursts and the dice number read it, so place() must
 * come before the first of them in a match with sound.
 */
let layout: Layout;
/** Called whenever things have found other places. */
export function place(now: Layout): void {
  layout = now;
}

/** So many squares above a point. */
function float(words: string, at: Point, up: number, color: string, size: number, life: number): void {
  // Page y grows downwards, so going up is subtracted. Size is in squares as well: 0.6 on a 60
  // pixel square gives 36.
  const { x, y } = onPage(layout, at);
  Kit.float(words, x, y - up * layout.cell, { color, size: size * layout.cell, life });
}
function burst(at: Point, colour: string, count: number, speed: number): void {
  const { x, y } = onPage(layout, at);
  Kit.burst(x, y, colour, count, speed);
}

export const effects = {
  start: (): void => tone(660, { type: 'triangle', dur: 0.1, vol: 0.18 }),
  turn(again: boolean): void {
    const [first, second] = again ? [880, 1320] : [620, 930];
    tone(first, { type: 'triangle', dur: 0.12, vol: 0.14, slide: 1.3 });
    tone(second, { dur: 0.12, vol: 0.06, at: 0.06 });
  },
  roll(random: Random): void {
    noise({ dur: 0.08, vol: 0.18, freq: 2400, q: 1.5 });
    // Start and loudness of four knocks. The gaps shrink from 0.2 to 0.13 s while the sound fades,
    // and the last knock falls before the roll ends at ROLL_S.
    for (const [at, vol] of [
      [0.18, 0.16],
      [0.38, 0.13],
      [0.55, 0.1],
      [0.68, 0.07],
    ] as const) {
      // The pitches come from the match's own random source, eight numbers a roll. A demo skips
      // this effect, so the same seed runs differently there.
      noise({ dur: 0.05, vol, freq: 1800 + 900 * random(), q: 2, at });
      tone(320 + 120 * random(), { type: 'triangle', dur: 0.04, vol: vol / 2, at });
    }
  },
  dice(value: number): void {
    // The dice lie in the tray, whose place is already in page pixels, so this goes to Kit.float
    // directly and not through float().
    const { x, y, size } = layout.dice;
    const color = value === 6 ? GOLD : '#ffffff';
    Kit.float(String(value), x, y - 1.05 * size, { color, size: 0.75 * layout.cell, life: 0.9 });
    tone(value === 6 ? 1046 : 700, { type: 'triangle', dur: 0.14, vol: 0.18, slide: 1.2 });
  },
  tooFar(at: Point, left: number): void {
    float(`Need ${left}!`, at, 0.8, '#ff9fb0', 0.6, 1.3);
    Kit.sfx.nope();
  },
  hop(at: Point, count: number): void {
    burst({ x: at.x, y: at.y + 0.25 }, '#ffffff', 3, 0.25);
    // The count runs from 1 to the number thrown, so the notes rise with each hop. The factor 0.75
    // keeps them below the rungs of a ladder.
    tone(0.75 * noteOf(count), { type: 'triangle', dur: 0.08, vol: 0.16 });
    noise({ dur: 0.04, vol: 0.06, freq: 900 });
  },
  ladder(at: Point): void {
    float('Ladder!', at, 0.7, GOLD, 0.62, 1.1);
    tone(523, { type: 'triangle', dur: 0.1, vol: 0.14 });
  },
  rung: (rung: number): void => tone(noteOf(rung), { type: 'triangle', dur: 0.08, vol: 0.12 }),
  top(at: Point): void {
    burst(at, GOLD, 16, 0.7);
    Kit.sfx.chime();
  },
  snake(at: Point, lasts: number): void {
    float('Sssnake!', at, 0.7, '#b8ff6a', 0.62, 1.1);
    Kit.shake(6, 0.25);
    // Both sounds are cut to the length of the slide, so a longer snake hisses longer, and both
    // end just before the tail.
    noise({ dur: 0.8 * lasts, vol: 0.07, freq: 5200, q: 3, sweep: 0.6 });
    tone(980, { dur: 0.9 * lasts, vol: 0.14, attack: 0.03, slide: 0.22 });
  },
  tail(at: Point): void {
    burst(at, '#9fe36a', 12, 0.6);
    tone(160, { dur: 0.2, vol: 0.3, slide: 0.6 });
  },
  six: (at: Point): void => float('Six! Roll again', at, 0.75, GOLD, 0.55, 1.2),
  goal(colour: string): void {
    burst(middleOf(LAST), colour, 30, 1.1);
    burst(middleOf(LAST), GOLD, 20, 0.9);
  },
};
