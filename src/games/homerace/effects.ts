// What is heard, and what flies and floats over the board.

import type { Random } from '../base/chance.ts';
import { NOTES } from '../base/notes.ts';
import { dicePoint, homeMark, type Layout, onSeat, SEAT } from './layout.ts';
import { type PinAt, type Point, TINTS } from './rules.ts';

const { tone, noise } = Kit;
const GOLD = '#ffd23f';

/**
 * Unset until place has run. What say shows is placed through it, so place must come first; sounds
 * does without it.
 */
let layout: Layout;
/** Called whenever things have found other places. */
export function place(now: Layout): void {
  layout = now;
}

/**
 * Turns squares of the board into pixels of the page: with cell 40 and board.x 100, an x of 3
 * becomes 220.
 */
const onPage = ({ x, y }: Point): Point => ({
  x: layout.board.x + x * layout.cell,
  y: layout.board.y + y * layout.cell,
});
/** Words for a player rise before its pouf: its face, its name and its die stay free. */
const atFeet = (colour: number): Point => onSeat(layout, colour, { x: SEAT.feet.x, y: 322 });
const float = (words: string, { x, y }: Point, color: string, cells: number, more = {}) =>
  Kit.float(words, x, y, { color, size: cells * layout.cell, ...more });

export const sounds = {
  start(): void {
    tone(660, { type: 'triangle', dur: 0.1, vol: 0.18 });
    tone(990, { type: 'triangle', dur: 0.12, vol: 0.12, at: 0.08 });
  },
  turn: (): void => tone(880, { dur: 0.18, vol: 0.1 }),
  // Takes two random numbers for each click, twelve in all, from the source that match.ts also
  // rolls with; another number of clicks would shift later rolls of a seeded game. The last click
  // starts before 0.48 s and the low knock at 0.62 s, inside the 0.75 s of a roll.
  rattle(random: Random): void {
    for (let click = 0; click < 6; click += 1) {
      const at = 0.09 * click + 0.03 * random();
      noise({ dur: 0.04, vol: 0.14, freq: 2400 + 2000 * random(), q: 3, at });
    }
    tone(200, { type: 'triangle', dur: 0.08, vol: 0.12, at: 0.62 });
  },
  dice(): void {
    noise({ dur: 0.05, vol: 0.2, freq: 1600, q: 1.5 });
    tone(130, { dur: 0.12, vol: 0.3, slide: 0.6 });
  },
  // The count starts at 1, for 0 would look up NOTES[-1]. The note changes up to the ninth hop and
  // then stays at index 8.
  hop: (count: number): void =>
    tone(NOTES[Math.min(8, count - 1)]! * 0.75, { type: 'triangle', dur: 0.07, vol: 0.13, slide: 1.3 }),
};

export const say = {
  six(colour: number): void {
    const { x, y } = dicePoint(layout, colour);
    Kit.burst(x, y, GOLD, 16, 0.7);
    for (const [place, note] of [1046.5, 1174.66, 1318.51].entries())
      tone(note, { type: 'triangle', dur: 0.14, vol: 0.12, at: 0.05 * place });
  },
  stuck(colour: number): void {
    float('No move', atFeet(colour), '#c9d6ff', 0.75);
    // rolled plays sounds.dice in the same step, and its thud lasts 0.12 s; these two tones begin
    // as that ends.
    tone(140, { type: 'square', dur: 0.12, vol: 0.08, at: 0.12 });
    tone(110, { type: 'square', dur: 0.14, vol: 0.08, at: 0.2 });
  },
  caught(colour: number, at: Point, rivals: readonly PinAt[]): void {
    const { x, y } = onPage(at);
    // The victims stood on the square where the mover arrived, so their bursts share one point,
    // one for each pin in its own colour.
    for (const rival of rivals) Kit.burst(x, y, TINTS[rival.colour]!, 18, 0.9);
    Kit.burst(x, y, '#ffffff', 14, 0.8);
    Kit.shake(12, 0.4);
    noise({ type: 'lowpass', dur: 0.25, vol: 0.3, freq: 300, q: 0.8 });
    tone(220, { type: 'square', dur: 0.12, vol: 0.12, slide: 2.2 });
    tone(880, { type: 'triangle', dur: 0.18, vol: 0.14, at: 0.1, slide: 0.5 });
    const words = rivals.length > 1 ? 'Double knock!' : 'Knocked out!';
    float(words, { x, y: y - 1.6 * layout.cell }, TINTS[colour]!, 0.9);
  },
  backInYard(colour: number, at: Point): void {
    const { x, y } = onPage(at);
    Kit.burst(x, y, TINTS[colour]!, 8, 0.4);
    tone(300, { dur: 0.1, vol: 0.12, slide: 0.6 });
  },
  /** `count` of its pins were there before. */
  home(colour: number, at: Point, count: number): void {
    const { x, y } = onPage(at);
    // The count before this pin is also the index of its place: with two home already, the mark
    // lies at 288 + 2 * 36.5 = 361 units.
    const mark = homeMark(layout, colour, count);
    Kit.burst(mark.x, mark.y, GOLD, 12, 0.5);
    Kit.burst(x, y, TINTS[colour]!, 20, 0.9);
    Kit.burst(x, y, GOLD, 14, 0.7);
    Kit.sfx.chime();
    float('Home!', { x, y: y - 1.6 * layout.cell }, GOLD, 0.9);
  },
  out(colour: number, at: Point): void {
    const { x, y } = onPage(at);
    Kit.burst(x, y, TINTS[colour]!, 10, 0.5);
  },
  again(colour: number): void {
    float('Roll again!', atFeet(colour), '#9ff0ff', 0.7);
  },
  finished(colour: number, place: number, isPerson: boolean): void {
    // Places count from 1, and only 1 to 3 have an entry. A fourth never gets here: after the
    // third finisher one colour is left, and end in match.ts ranks it without a call.
    const [words, tint] = [
      ['1st!', GOLD],
      ['2nd!', '#e8eefc'],
      ['3rd!', '#ff9f5a'],
    ][place - 1] as [string, string];
    float(words, atFeet(colour), tint, 1.3, { big: true, life: 1.6 });
    if (!isPerson) Kit.sfx.chime();
    else {
      Kit.confetti(place === 1 ? 140 : 70);
      Kit.sfx.win();
    }
  },
};
