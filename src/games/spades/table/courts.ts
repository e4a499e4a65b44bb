// King, queen and jack: half a figure each, in the colour of its suit. A card shows it twice, once upside down.
import { LIGHTS } from '../../shared/page/drawings.ts';
import type { Suit } from '../../shared/table/deck.ts';
import { SHAPES } from '../../shared/table/suits.ts';
import { lines } from './pictures.ts';

/** Cloth of the suit's colour, with its light and its folds. */
const cloth = (path: string) =>
  `<path d="${path}" fill="currentColor"/><path d="${path}" fill="url(#cloth)"/>`;

/**
 * The lower edge lies at y = 63, the middle of a card 126 high. There the robe meets its
 * upside-down copy, so a shorter one would leave a gap across the card.
 */
const ROBE = 'M1 63C1.5 50 7 43.5 19 40.5L30 45 41 40.5C53 43.5 58.5 50 59 63Z';

/** From the shoulders down: folds, a brocade panel with lozenges, and the gold of its hems. */
const robe = `
  ${cloth(ROBE)}
  <g opacity=".3">${lines('#000', 0.9, 'M12 46C10.5 51 10 57 10 63M48 46C49.5 51 50 57 50 63')}</g>
  <path d="M20.5 43 30 47.5 39.5 43 37.5 63h-15z" fill="#fff" opacity=".16"/>
  ${lines('url(#gilt)', 1.5, 'M20 41.5C21 49 21.7 56 22 63M40 41.5C39 49 38.3 56 38 63')}
  <path d="M30 49.5l2.6 3.6L30 56.7l-2.6-3.6zM30 58.5l2.6 3.6L30 65.7l-2.6-3.6z" fill="url(#gilt)"/>
  ${lines('url(#gilt)', 1.1, 'M2.3 57C5 55 8 54.5 11 55M57.7 57C55 55 52 54.5 49 55')}`;

/**
 * Each figure puts it between robe and face: it hides the robe's neckline, and the neck then lies
 * over it.
 */
const collar = `
  <path d="M18.5 41.5C21 37 26 36 30 36s9 1 11.5 5.5C38.5 45 34.5 46.6 30 49.4 25.5 46.6 21.5 45 18.5 41.5Z" fill="url(#linen)"/>
  ${lines('#b9ab98', 0.5, 'M22.5 40.5l2 4M26.5 39.5l1.2 6M33.5 39.5l-1.2 6M37.5 40.5l-2 4')}`;

/**
 * Even about x = 30, the middle of the card: 21.8 and 38.2 are 8.2 to either side. Eyes, brows,
 * hair and the king's beard have numbers of their own and don't follow when this outline changes.
 */
const FACE = 'M21.8 20C21.8 12 38.2 12 38.2 20L37.9 26C37.4 32.5 33.2 36.3 30 36.3S22.6 32.5 22.1 26Z';

/**
 * The part that the three figures share. The neck comes first so that the chin covers its upper
 * end. There is no mouth: each figure adds one afterwards. The brow is a colour, the lid the width
 * of the line over the eyes, from 0.6 for the king to 0.95 for the queen.
 */
const face = (brow: string, lid: number) => `
  <path d="M26.3 32h7.4v7.5C32 41.2 28 41.2 26.3 39.5z" fill="#d89a70"/>
  <path d="${FACE}" fill="url(#skin)"/>
  <g fill="#fff"><ellipse cx="26.3" cy="23.6" rx="1.9" ry="1.25"/><ellipse cx="33.7" cy="23.6" rx="1.9" ry="1.25"/></g>
  <g fill="#2b1a12"><circle cx="26.5" cy="23.7" r="1.05"/><circle cx="33.5" cy="23.7" r="1.05"/></g>
  <g fill="#fff"><circle cx="26.15" cy="23.3" r=".35"/><circle cx="33.15" cy="23.3" r=".35"/></g>
  ${lines('#3a2217', lid, 'M24.2 23.2Q26.2 21.5 28.3 23.1M31.7 23.1Q33.8 21.5 35.8 23.2')}
  ${lines(brow, 0.95, 'M23.9 20.8Q26 19.3 28.4 20.3M31.6 20.3Q34 19.3 36.1 20.8')}
  ${lines('#b97a50', 0.7, 'M30.3 22.5Q30.9 25.5 31.2 27 30.3 27.9 29.3 27.5')}`;

/**
 * Takes the middle of the fist; fingers and cuff are placed from there. At y = 51.3, which all
 * three figures use, the cuff ends near 58.8 and so stays above the cut at 63. Each figure draws
 * it last, over the thing it holds.
 */
const hand = (x: number, y: number) => `
  <ellipse cx="${x}" cy="${y}" rx="3.9" ry="3.3" fill="url(#skin)"/>
  ${lines('#c58a60', 0.5, `M${x - 2.6} ${y - 0.9}h4.6M${x - 2.8} ${y + 0.6}h4.8`)}
  <path d="M${x - 4.6} ${y + 3}q4.6 2.2 9.2 0v3.4q-4.6 2.2-9.2 0z" fill="url(#linen)"/>`;

/**
 * The parts are painted in the order they stand, so moving a line changes what covers what. The
 * hair goes behind the robe, the beard over the face, and the mouth after the beard, which would
 * otherwise hide it. The sword's middle, x = 50.6, is also that of the hand.
 */
const king = `
  <path d="M20 17C16.5 25 17.5 34 21.5 40h17C42.5 34 43.5 25 40 17Z" fill="url(#brown)"/>
  ${robe}${collar}${face('#5f3618', 0.6)}
  <path d="M21.9 25.5C21.5 36.5 25 45.5 30 47.5 35 45.5 38.5 36.5 38.1 25.5 36.8 29.5 34 29.6 30 29.3 26 29.6 23.2 29.5 21.9 25.5Z" fill="url(#brown)"/>
  ${lines('#4c2a10', 0.5, 'M25 33C25.3 37 26.5 41 28.3 44M30 34.5v11M35 33C34.7 37 33.5 41 31.7 44')}
  <path d="M28 31.3q2 1.5 4 0-.6 1.9-2 1.9t-2-1.9z" fill="#b5373c"/>
  <path d="M30 28.7C28 27 24.8 27.9 23.4 31 26.4 31.9 28.8 31.4 30 30 31.2 31.4 33.6 31.9 36.6 31 35.2 27.9 32 27 30 28.7Z" fill="#70401c"/>
  <path d="M20 17.5 17.8 6.8 24 11.3 30 2.8 36 11.3 42.2 6.8 40 17.5Z" fill="url(#gilt)"/>
  <path d="M30 2.8 36 11.3 42.2 6.8 40 17.5H30z" fill="#8a4a00" opacity=".2"/>
  <path d="M19.6 14.3Q30 12 40.4 14.3L40 18.6Q30 16.3 20 18.6Z" fill="url(#gilt-band)"/>
  <g fill="#fff3c4"><circle cx="17.8" cy="6.3" r="1.3"/><circle cx="30" cy="2.4" r="1.5"/><circle cx="42.2" cy="6.3" r="1.3"/></g>
  <ellipse cx="30" cy="15.1" rx="1.9" ry="1.5" fill="#e0213f"/>
  <g fill="#2f6fe4"><ellipse cx="24.4" cy="15.7" rx="1.4" ry="1.15"/><ellipse cx="35.6" cy="15.7" rx="1.4" ry="1.15"/></g>
  <path d="M48.7 6 50.6 2.5 52.5 6V46h-3.8z" fill="url(#steel)"/>
  ${lines('#7b8796', 0.5, 'M50.6 5v40')}
  <path d="M44.5 45.3q6.1-2 12.2 0v2.5q-6.1-1.5-12.2 0z" fill="url(#gilt)"/>
  ${hand(50.6, 51.3)}`;

/**
 * One petal, turned by 0, 72, 144, 216 and 288 degrees about the point (0, 0) where it starts. The
 * flower therefore has its middle at the origin, and the queen puts it in place with a single
 * translate. Through cloth() it takes the colour of the suit.
 */
const petals = Array.from({ length: 5 }, (_, place) => {
  const petal = 'M0 0C-3.6-1.8-3.3-6.2 0-6.4 3.3-6.2 3.6-1.8 0 0Z';
  return `<g transform="rotate(${72 * place})">${cloth(petal)}</g>`;
}).join('');

/**
 * Her hair comes in two parts: the back before the robe, so that the shoulders cover it, and the
 * front after the face, so that it frames the forehead. The crown has to follow the front part.
 * Stem and leaves come before the flower, which hides the stem's upper end.
 */
const queen = `
  <path d="M30 9C18.5 9 15.8 19 17 29 17.7 36 15.5 40 13.8 44.5 19 47.5 41 47.5 46.2 44.5 44.5 40 42.3 36 43 29 44.2 19 41.5 9 30 9Z" fill="url(#dark)"/>
  ${lines('#6d4632', 0.6, 'M19.5 20C18.3 28 20 34 17.5 42M40.5 20C41.7 28 40 34 42.5 42')}
  ${robe}${collar}${face('#38221a', 0.95)}
  <g fill="#f0808a" opacity=".38"><circle cx="24.3" cy="28" r="2"/><circle cx="35.7" cy="28" r="2"/></g>
  <path d="M27.6 31.2Q28.9 30.2 30 30.8 31.1 30.2 32.4 31.2 30 34 27.6 31.2Z" fill="#cf2c45"/>
  <path d="M30 11.5C22.5 11.5 20 18.5 21 27 24.5 24.5 28.5 20.5 30 15.5 31.5 20.5 35.5 24.5 39 27 40 18.5 37.5 11.5 30 11.5Z" fill="url(#dark)"/>
  <path d="M22.5 12.3 21.3 5 26.2 8 30 2 33.8 8 38.7 5 37.5 12.3Q30 10.2 22.5 12.3Z" fill="url(#gilt)"/>
  <path d="M22.3 10.8Q30 8.7 37.7 10.8L37.4 13.6Q30 11.4 22.6 13.6Z" fill="url(#gilt-band)"/>
  <g fill="#fff3c4"><circle cx="21.3" cy="4.6" r="1"/><circle cx="30" cy="1.9" r="1.2"/><circle cx="38.7" cy="4.6" r="1"/></g>
  <ellipse cx="30" cy="10.7" rx="1.6" ry="1.35" fill="#e0213f"/>
  ${lines('url(#gilt)', 0.9, 'M24 42.5Q30 48.5 36 42.5')}<circle cx="30" cy="46.7" r="1.5" fill="#e0213f"/>
  ${lines('#2f8f46', 1.3, 'M9.5 31C9 38 10.5 44 11 50')}
  <path d="M9.7 41C5.5 40.5 4 37.5 3.8 35 7.5 35.2 9.6 37.5 9.7 41ZM10.2 45C13.5 44 15.3 41.5 15.4 39 12 39.5 10.2 41.8 10.2 45Z" fill="#3aa655"/>
  <g transform="translate(9.5 27)">${petals}<circle r="2.1" fill="url(#gilt)"/></g>
  ${hand(11, 51.3)}`;

/**
 * The feather is drawn before the cap, which covers its root near x = 38. The staff runs from x =
 * 14.3 to 16.5, and the hand is set at its middle, 15.4. It reaches down to 63, so it goes on in
 * the card's other half without a break.
 */
const jack = `
  <path d="M20.5 15C17.5 22 18 31 19.5 37 23 39.5 37 39.5 40.5 37 42 31 42.5 22 39.5 15Z" fill="url(#dark)"/>
  ${robe}${collar}${face('#38221a', 0.7)}
  <path d="M27.3 31.2Q30 33.5 32.7 31.2" fill="none" stroke="#b5373c" stroke-width="1" stroke-linecap="round"/>
  <path d="M21.3 17.5C21.8 21 21.4 25 21.8 28.5 19.5 27 19 20 21.3 17.5ZM38.7 17.5C38.2 21 38.6 25 38.2 28.5 40.5 27 41 20 38.7 17.5ZM21.5 17.5C24 20.5 27 18.5 30 18.5S36 20.5 38.5 17.5Z" fill="url(#dark)"/>
  <path d="M38 13C42 12.5 46 9.5 48.5 4.5 50.5 3 53.5 2.5 55.5 3.5 54.5 11 47 16.5 38 15.5Z" fill="url(#linen)"/>
  ${lines('#a89c8c', 0.5, 'M38.5 14.3C45 13.5 50 9.5 54 4.5M44 13l3.5 1M47 11l4 .6M49.5 8.8l3.8-.2')}
  ${cloth('M19.3 15.5C17 7.5 24.5 3 31 3.5 39 4 43.5 9 40.7 15.5 34 13 26 13 19.3 15.5Z')}
  <path d="M19.3 13.7Q30 10.8 40.7 13.7L40.5 17.6Q30 14.7 19.5 17.6Z" fill="url(#gilt-band)"/>
  <path d="M14.3 13h2.2v50h-2.2z" fill="#7b4a22"/>
  <path d="M15.4 1C18 5 18.4 9 16.7 13h-2.6C12.4 9 12.8 5 15.4 1Z" fill="url(#steel)"/>
  <path d="M13.3 12.6h4.2v2.4h-4.2z" fill="url(#gilt)"/>
  ${hand(15.4, 51.3)}`;

/**
 * Runs from the upper left to the lower right of the filled shape's box: the start isn't given and
 * is (0, 0) by default.
 */
const tones = (id: string, light: string, dark: string) =>
  `<linearGradient id="${id}" x2="1" y2="1"><stop stop-color="${light}"/><stop offset="1" stop-color="${dark}"/></linearGradient>`;

/**
 * The keys are ranks, and both the type Court and isCourt() follow from them.
 */
const FIGURES = { 11: jack, 12: queen, 13: king } as const;
type Court = keyof typeof FIGURES;
/**
 * Repeats the keys of FIGURES by hand. The type refuses a rank that has no figure, but doesn't
 * notice one left out.
 */
export const COURTS: readonly Court[] = [11, 12, 13];
/**
 * The number is looked up as a key, so 12 finds "12", while 10 and 14 find nothing. It returns a
 * plain boolean and doesn't narrow the type: a caller with any number still has to make it a Court
 * for court().
 */
export const isCourt = (rank: number): boolean => rank in FIGURES;

/** The tones of skin, hair and metal, and the light on cloth. */
const TONES = `${LIGHTS}<defs>
    <linearGradient id="cloth" x2="1" y2="1">
      <stop stop-color="#fff" stop-opacity=".34"/><stop offset=".5" stop-color="#fff" stop-opacity=".08"/>
      <stop offset=".55" stop-color="#000" stop-opacity=".04"/><stop offset="1" stop-color="#000" stop-opacity=".36"/>
    </linearGradient>
    ${tones('skin', '#ffe8cf', '#e6ab80')}${tones('linen', '#fff', '#dcd2c3')}${tones('steel', '#fbfdff', '#9fb0c2')}
    ${tones('brown', '#a4662f', '#5f3414')}${tones('dark', '#5a3a2b', '#24140e')}
  </defs>`;

/** The picture of a court card as a drawing of its own. */
export const court = (rank: Court, suit: Suit, colour: string): string =>
  `<svg xmlns="http://www.w3.org/2000/svg" width="62" height="128" viewBox="-1 -1 62 128" color="${colour}">${TONES}
    <clipPath id="upper"><path d="M0 0h60v63H0z"/></clipPath>
    <rect width="60" height="126" rx="3" fill="currentColor" opacity=".09"/>
    <g id="half" clip-path="url(#upper)">${FIGURES[rank]}
      <path transform="translate(8.25 8.25) scale(4.6)" d="${SHAPES[suit]}" fill="currentColor"/>
    </g>
    <use href="#half" transform="rotate(180 30 63)"/>
    <path d="M0 63h60" stroke="currentColor" stroke-width=".8"/>
    <rect x="1.6" y="1.6" width="56.8" height="122.8" rx="2" fill="none" stroke="#d9a536" stroke-width=".9"/>
    <rect width="60" height="126" rx="3" fill="none" stroke="currentColor" stroke-width="1.1"/>
  </svg>`;
