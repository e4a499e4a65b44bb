// What is heard and seen over the table as cards fly, land and do what they do.
import { type Card, isRed, SUITS, type Suit } from '../shared/table/deck.ts';
import type { Spot } from '../shared/table/flights.ts';
import { EIGHT } from './rules.ts';

const { tone, noise } = Kit;

/**
 * Only seat-independent cues live here; the ones tied to a spot on the table are in `feel`, which
 * plays its own tones or calls these.
 */
export const sounds = {
  swish: (): void => noise({ dur: 0.14, vol: 0.12, freq: 3200, q: 0.7, sweep: 0.45, type: 'highpass' }),
  slap(): void {
    noise({ dur: 0.07, vol: 0.22, freq: 900, q: 0.8, type: 'lowpass' });
    tone(170, { dur: 0.08, vol: 0.18, slide: 0.6 });
  },
  give: (): void => noise({ dur: 0.05, vol: 0.08, freq: 4200, q: 1.2 }),
  turn(): void {
    tone(620, { type: 'triangle', dur: 0.12, vol: 0.12, slide: 1.3 });
    tone(930, { dur: 0.12, vol: 0.06, at: 0.07 });
  },
  // Five rising notes whose starts lie 0.05 apart while each lasts 0.2, so they run into one
  // another: the fifth starts at 0.2.
  magic(): void {
    for (const [step, note] of [523, 659, 784, 1047, 1319].entries()) {
      tone(note, { type: 'triangle', dur: 0.2, vol: 0.1, at: 0.05 * step });
    }
  },
  reshuffle: (): void => noise({ dur: 0.4, vol: 0.1, freq: 2500, q: 0.6 }),
  noMatch: (): void => tone(220, { type: 'triangle', dur: 0.12, vol: 0.1 }),
};

/** Sizes follow the canvas. */
const unit = () => Math.min(Kit.W / 20, Kit.H / 18);
/**
 * `down` and `size` count in units, so texts keep their distance from a seat or pile at any window
 * size. On a canvas of 1920 by 1080 the unit is min(96, 60) = 60: size 0.8 gives 48, and `down` 2
 * puts the text 120 below the spot. A negative `down` puts it above.
 */
const say = ({ x, y }: Spot, text: string, color: string, down: number, size = 0.8, life = 1.1) =>
  Kit.float(text, x, y + down * unit(), { color, size: size * unit(), life });

export const feel = {
  // An eight always bursts in gold and with more sparks, since a choice of suit follows it; other
  // cards burst in the colour passed in, which `land` takes from the player.
  landed(pile: Spot, { rank }: Card, colour: string): void {
    sounds.slap();
    if (rank === EIGHT) Kit.burst(pile.x, pile.y, '#ffd23f', 26);
    else Kit.burst(pile.x, pile.y, colour, 10, 0.6);
  },
  lastCard(seat: Spot): void {
    say(seat, 'Last card!', '#ffd23f', 2, 0.7);
    tone(1046, { type: 'triangle', dur: 0.2, vol: 0.12 });
  },
  named: (pile: Spot, suit: Suit): void =>
    say(pile, `${SUITS[suit]}!`, isRed(suit) ? '#ff6b81' : '#c9d6ff', -2.8, 0.9),
  reversed(pile: Spot): void {
    say(pile, 'Reverse!', '#b388ff', 2.8);
    tone(500, { type: 'triangle', dur: 0.18, vol: 0.12, slide: 1.6 });
    tone(800, { type: 'triangle', dur: 0.18, vol: 0.1, slide: 0.6, at: 0.12 });
  },
  // Stays longer than the default 1.1, as `drawsTwo` does.
  skipped(seat: Spot): void {
    say(seat, 'Skipped!', '#9ff0ff', 2, 0.8, 1.4);
    tone(880, { type: 'triangle', dur: 0.1, vol: 0.12, slide: 0.5 });
  },
  drawsTwo(seat: Spot): void {
    say(seat, '+2 cards!', '#ff9f5a', 2, 0.8, 1.4);
    tone(330, { type: 'square', dur: 0.1, vol: 0.08 });
    tone(220, { type: 'square', dur: 0.14, vol: 0.08, at: 0.1 });
  },
};
