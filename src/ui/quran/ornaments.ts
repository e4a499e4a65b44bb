// The section's drawings: one eight-pointed star in several sizes, and what stands on the covers of its books.
import { h } from '../frame/dom.ts';

/** The outline of two squares, one on its corner, as wide as the radius says, round the middle of the drawing. */
function star(radius: number): string {
  // Sixteen corners, 22.5 degrees apart: the even ones are the tips, the odd ones the notches
  // where the sides of the squares cross.
  const points = Array.from({ length: 16 }, (_, corner) => {
    // A side lies radius × √½ from the middle, and a notch is 22.5 degrees away from the nearest
    // point of that side, hence the division by the cosine. For radius 48 the notches are about
    // 36.74 from the middle.
    const length = corner % 2 ? (radius * Math.SQRT1_2) / Math.cos(Math.PI / 8) : radius;
    // Starts at the top and goes clockwise, as y grows downwards in SVG. With radius 48 the first
    // two points are 50 2 and about 64.06 16.06.
    const angle = (corner * Math.PI) / 8;
    return `${(50 + length * Math.sin(angle)).toFixed(2)} ${(50 - length * Math.cos(angle)).toFixed(2)}`;
  });
  return `M${points.join('L')}z`;
}

/**
 * The markup is put in as it stands, so it has to be valid SVG, with its coordinates in the given
 * viewBox. Screen readers pass over the drawing; whatever it means must be said in words beside
 * it.
 */
const drawing = (cls: string, viewBox: string, markup: string) =>
  h(`span.${cls}`, { html: `<svg viewBox="${viewBox}" aria-hidden="true">${markup}</svg>` });

/** Round a surah's number, and beside the verse on the home screen. */
export const starSign = (cls = 'quran-star') =>
  drawing(cls, '0 0 100 100', `<path d="${star(48)}"/><path d="M16 16h68v68h-68zM50 2 98 50 50 98 2 50z"/>`);

/**
 * Radius 46 puts the tips at 4 and 96, which leaves room for a line's width inside the viewBox.
 */
export const smallStar = () =>
  drawing('quran-small-star', '0 0 100 100', `<path d="${star(46)}"/><circle cx="50" cy="50" r="16"/>`);

/**
 * Has its own colours, where the pictures on the covers take currentColor. Later paths are painted
 * over earlier ones, so the open book has to come last.
 */
export const logo = () =>
  drawing(
    'quran-logo',
    '0 0 100 100',
    `<path fill="#1c7f66" stroke="#3fae90" stroke-width="2" d="${star(49)}"/><path fill="none" stroke="#f3e6bd" stroke-opacity=".55" stroke-width="1.6" d="${star(39)}"/><path fill="#f3e6bd" fill-opacity=".2" stroke="#fbf4dc" stroke-width="4" stroke-linejoin="round" d="M50 39c-6-4.6-14-6-23-5v27c9-1 17 .4 23 5 6-4.6 14-6 23-5V34c-9-1-17 .4-23 5zM50 39v27"/>`,
  );

/**
 * Drawn for a viewBox of 64 by 64, which cover supplies. Fills follow the text colour at a fifth
 * of its strength; the lines name no colour, so that has to come from the styles around them. The
 * strokes .01 long in the first picture are dots, visible through their line caps.
 */
const COVERS = {
  kids: '<circle fill="currentColor" fill-opacity=".2" cx="32" cy="17" r="11.5"/><path d="M21 13.500c4.5 0 7.5-2 9-6.3 2 4.3 6 6 12.5 5.3"/><path d="M27.5 21.500q4.5 4 9 0M17 37c1.5-4.5 5-6.6 10-7M47 37c-1.5-4.5-5-6.6-10-7"/><path fill="currentColor" fill-opacity=".2" d="M32 42c-5-3.5-13-4.5-23-3.500V56c10-1 18 0 23 3.5 5-3.5 13-4.5 23-3.500V38.500c-10-1-18 0-23 3.500zM32 42v17.5"/><path stroke-width="2.8" d="M28.2 17h.01M35.8 17h.01"/>',
  read: '<path fill="currentColor" fill-opacity=".2" d="M32 13c-7-4.5-16-5.5-27-4.500V41c11-1 20 0 27 4.5 7-4.5 16-5.5 27-4.500V8.500C48 7.5 39 8.5 32 13zM32 13v32.5"/><path stroke-opacity=".6" d="M12.5 18c5-.2 9 .7 12.5 2.500M12.5 27c5-.2 9 .7 12.5 2.500M51.5 18c-5-.2-9 .7-12.5 2.500M51.5 27c-5-.2-9 .7-12.5 2.5"/><path d="M17 60l15-10.500L47 60"/>',
  hifz: '<g fill="currentColor" fill-opacity=".2"><path d="M30.5 13c0-3.5-2.7-6-6-6-3.5 0-6 2.4-6.2 5.6-3.7.4-6.3 3.2-6.3 6.8 0 1.2.3 2.4.9 3.4-3.3 1.5-5.3 4.6-5.3 8.2 0 3.4 1.8 6.3 4.5 7.9-.3.9-.5 1.8-.5 2.8 0 4.1 3.1 7.4 7.1 7.7.8 3.4 3.6 5.6 6.7 5.6 3 0 5.1-2.4 5.1-5.400z"/><path d="M33.5 13c0-3.5 2.7-6 6-6 3.5 0 6 2.4 6.2 5.6 3.7.4 6.3 3.2 6.3 6.8 0 1.2-.3 2.4-.9 3.4 3.3 1.5 5.3 4.6 5.3 8.2 0 3.4-1.8 6.3-4.5 7.9.3.9.5 1.8.5 2.8 0 4.1-3.1 7.4-7.1 7.7-.8 3.4-3.6 5.6-6.7 5.6-3 0-5.1-2.4-5.1-5.400z"/></g><path d="M18.3 12.600c.2 2.6 1.7 4.4 4 5M12.9 22.800c1.3 1.3 3 2 4.9 1.900M12.1 38.900c1.6.5 3.3.4 4.9-.4M23 30.500c-.3 3.4 1.5 5.8 4.5 6.300M18.7 49.400c-.2-2.7 1-4.7 3.3-5.700M45.7 12.600c-.2 2.6-1.7 4.4-4 5M51.1 22.800c-1.3 1.3-3 2-4.9 1.900M51.9 38.900c-1.6.5-3.3.4-4.9-.4M41 30.500c.3 3.4-1.5 5.8-4.5 6.300M45.3 49.400c.2-2.7-1-4.7-3.3-5.7"/>',
  namaz:
    '<path fill="currentColor" fill-opacity=".2" d="M19.5 37c-4-8 2-15 12.5-21 10.5 6 16.5 13 12.5 21z"/><path d="M32 16v-4M33.5 3.200a4.3 4.3 0 1 0 2.3 6.8 3.6 3.6 0 0 1-2.3-6.800z"/><g fill="currentColor" fill-opacity=".2"><path d="M15 37h34v20H15z"/><path d="M4.5 29h7v28h-7zM4.5 29c0-4 2-6.5 3.5-9 1.5 2.5 3.5 5 3.5 9M52.5 29h7v28h-7zM52.5 29c0-4 2-6.5 3.5-9 1.5 2.5 3.5 5 3.5 9"/></g><path d="M27 57v-8c0-3.5 2.8-5.5 5-7 2.2 1.5 5 3.5 5 7v8M2.5 36h11M50.5 36h11M0 57h64"/>',
} as const;

/**
 * Taken from the keys above, so a picture added there is a valid name at once. A name used for a
 * book on the home screen must be a word to translate as well, since its title is looked up by it.
 */
export type Cover = keyof typeof COVERS;

/** The stepped corner of a cover's frame, drawn for the upper left one. */
const CORNER = 'M2 44h9v-9l14-14V11h10V2M2 50h15V38l11-11V17h12V2';

/** A book's cloth with its ornaments, and its picture in the middle. */
export const cover = (name: Cover): HTMLElement =>
  h(
    'span.book-cover',
    h(
      'span.book-frame',
      [0, 1, 2, 3].map(() => drawing('book-corner', '0 0 52 52', `<path d="${CORNER}"/>`)),
    ),
    drawing('book-star', '0 0 100 100', `<path d="${star(49)}"/><path d="${star(46.5)}"/>`),
    drawing('book-picture', '0 0 64 64', COVERS[name]),
  );

/**
 * A ribbon with rounded upper corners: its two lower points are at 20.5 and the notch between them
 * at 16, of 24. Its fill takes the colour of the text around it.
 */
export const bookmark = () =>
  drawing(
    'quran-bookmark',
    '0 0 24 24',
    '<path fill="currentColor" fill-opacity=".16" d="M8 3.500h8A2.5 2.5 0 0 1 18.5 6v14.500L12 16l-6.5 4.500V6A2.5 2.5 0 0 1 8 3.500z"/>',
  );
