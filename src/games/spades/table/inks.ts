// The colours of the suits. The page's style knows them by the suits' letters, and the pictures of the court cards by
// their cards' ids: "--h" and "--h13".
import type { Suit as Shape } from '../../shared/table/deck.ts';
import { SUITS, type Suit } from '../cards.ts';
import { COURTS, court } from './courts.ts';
import { pictureOf } from './pictures.ts';

export const SHAPE_OF: Readonly<Record<Suit, Shape>> = { s: 3, h: 0, d: 1, c: 2 };

const [BLACK, RED] = ['#171b26', '#d61f3c'];
const SUITHEX = {
  four: { s: BLACK, h: RED, d: '#1d5fd6', c: '#0f8a45' },
  two: { s: BLACK, h: RED, d: RED, c: BLACK },
} as const;

/** For signs on the page: each in its colour, lit from the upper left. */
export const INKS = `<defs>${SUITS.map((suit) => {
  const stop = (at: number, colour: string) => `<stop offset="${at}" style="stop-color:${colour}"/>`;
  const mixed = (other: string) => `color-mix(in srgb, var(--${suit}) 76%, ${other})`;
  return `<linearGradient id="ink-${suit}" x2="1" y2="1">${stop(0, mixed('#fff'))}${stop(0.5, `var(--${suit})`)}${stop(1, mixed('#000'))}</linearGradient>`;
}).join('')}</defs>`;

/** Four colours, or red and black. All cards on the page change at once. */
export function inkSuits(kind: keyof typeof SUITHEX): void {
  const { style } = document.documentElement;
  for (const suit of SUITS) {
    const colour = SUITHEX[kind][suit];
    style.setProperty(`--${suit}`, colour);
    for (const rank of COURTS) {
      const picture = pictureOf(`${suit}${rank}${colour}`, () => court(rank, SHAPE_OF[suit], colour));
      style.setProperty(`--${suit}${rank}`, `url(${picture})`);
    }
  }
}
