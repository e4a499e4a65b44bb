// Drawings that a page keeps as symbols, to be used by their names: the suits, lit from the upper left, and gold.
import type { Suit } from '../table/deck.ts';
import { SHAPES } from '../table/suits.ts';

/** A gradient's markup: its colours by their places from 0 to 1, downward or from the upper left. */
export function gradient(id: string, colours: Readonly<Record<number, string>>, slanting = false): string {
  const stops = Object.entries(colours).map(
    ([at, colour]) => `<stop offset="${at}" stop-color="${colour}"/>`,
  );
  const [x, y] = [Number(slanting), 1];
  return `<linearGradient id="${id}" x1="0" y1="0" x2="${x}" y2="${y}">${stops.join('')}</linearGradient>`;
}

/** What lights and shades a shape of any colour when it is laid over it, "lit"; and the gold of crowns, "gilt". */
export const LIGHTS = `<defs>
    <linearGradient id="lit" x1="0" y1="0" x2="1" y2="1">
      <stop offset="0" stop-color="#fff" stop-opacity=".3"/>
      <stop offset=".45" stop-color="#fff" stop-opacity=".06"/>
      <stop offset=".6" stop-color="#000" stop-opacity=".03"/>
      <stop offset="1" stop-color="#000" stop-opacity=".26"/>
    </linearGradient>
    ${gradient('gilt', { 0: '#fff3bd', 0.45: '#ffcb42', 1: '#c67a0c' })}
    ${gradient('gilt-band', { 0: '#ffe58a', 0.5: '#f2ab1f', 1: '#a8620a' })}
  </defs>`;

/** A suit in the colour of its surroundings. */
export function suitSymbol(id: string, suit: Suit): string {
  const path = `<path transform="translate(50 50) scale(48)" d="${SHAPES[suit]}"`;
  return `<symbol id="${id}" viewBox="0 0 100 100">${path} fill="currentColor"/>${path} fill="url(#lit)"/></symbol>`;
}

export const icon = (name: string, className = ''): string =>
  `<svg class="${className}" aria-hidden="true"><use href="#${name}"/></svg>`;

/** Signs of buttons, as lines on a grid of 24. */
export const SIGNS = {
  trophy:
    '<path d="M7 3.5h10v6a5 5 0 0 1-10 0zM7 5.2H3.8v1.3A3.6 3.6 0 0 0 7.2 10M17 5.2h3.2v1.3a3.6 3.6 0 0 1-3.4 3.5M12 14.6v3M8 20.5c.4-1.8 1.8-2.9 4-2.9s3.6 1.1 4 2.9z"/>',
  star: '<path fill="currentColor" d="M12 3.2l2.7 5.6 6.1.8-4.5 4.2 1.1 6.1L12 17l-5.4 2.9 1.1-6.1L3.2 9.6l6.1-.8z"/>',
  sliders:
    '<path d="M3.5 7.5h8.3M17.2 7.5h3.3M3.5 16.5h3.3M12.2 16.5h8.3"/><circle cx="14.5" cy="7.5" r="2.7"/><circle cx="9.5" cy="16.5" r="2.7"/>',
  bulb: '<path d="M9.2 17.2h5.6M10 20.5h4M12 3.2a6.2 6.2 0 0 0-3.7 11.2c.6.5.9 1.2.9 2v.8h5.6v-.8c0-.8.3-1.5.9-2A6.2 6.2 0 0 0 12 3.2z"/>',
};
