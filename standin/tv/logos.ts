// Logos for channels that nobody has drawn one for: a shape, a colour and the name's first letters.
import { chanceOf } from './chance.ts';

const COLOURS = ['#ff5a3c', '#ffb02e', '#2fc4b2', '#4aa3ff', '#8f5bff', '#e84393', '#58b368', '#d8252e'];

/**
 * The place is a ready pair of x and y attributes. The text is anchored in its middle, so x is the
 * centre of the letters and not their left edge.
 */
const text = (place: string, size: number, fill: string, letters: string) =>
  `<text ${place} font-family="Figtree,Arial,sans-serif" font-size="${size}" font-weight="800" fill="${fill}" text-anchor="middle">${letters}</text>`;

/**
 * All are drawn for a box of 64 by 44 and take the same three arguments, so that drawLogo can call
 * whichever it picks. The first has no use for the second colour.
 */
const SHAPES: readonly ((colour: string, other: string, letters: string) => string)[] = [
  (colour, _, letters) =>
    `<rect x="3" y="5" width="58" height="34" rx="8" fill="${colour}"/>${text('x="32" y="30"', 22, '#14141a', letters)}`,
  (colour, other, letters) =>
    `<circle cx="32" cy="22" r="20" fill="${colour}"/><path d="M12 22a20 20 0 0 0 40 0z" fill="${other}" opacity=".55"/>${text('x="32" y="29"', 19, '#fff', letters)}`,
  (colour, other, letters) =>
    `${text('x="32" y="29"', 28, colour, letters)}<rect x="10" y="35" width="44" height="4" rx="2" fill="${other}"/>`,
  (colour, other, letters) =>
    `<path d="M4 38 18 6h42L46 38z" fill="${colour}"/><path d="M4 38 18 6h8L12 38z" fill="${other}"/>${text('x="36" y="29"', 19, '#fff', letters)}`,
  (colour, other, letters) =>
    `<path d="M32 2 52 13v18L32 42 12 31V13z" fill="${colour}"/><path d="M32 2 52 13v18L32 42z" fill="${other}" opacity=".45"/>${text('x="32" y="29"', 18, '#fff', letters)}`,
  (colour, other, letters) =>
    `<circle cx="14" cy="22" r="9" fill="${other}"/><circle cx="14" cy="22" r="4" fill="#fff"/>${text('x="42" y="30"', 22, colour, letters)}`,
];

/**
 * The name is the only input: it seeds the colours and the shape and gives the letters. The draws
 * are made in a fixed order, first colour, second colour, shape, so a draw added in between would
 * change the logos.
 */
export function drawLogo(name: string): string {
  const chance = chanceOf(name);
  const colour = chance.pick(COLOURS);
  // The first colour is taken out before the second pick, which leaves seven; otherwise a shape
  // could lose its second part against the first.
  const other = chance.pick(COLOURS.filter((one) => one !== colour));
  // Takes the first letter or digit of each word, in whatever script, and keeps two: "Great Lakes
  // One" gives "GL" and "Lehar 24" gives "L2". A word of signs alone adds nothing, which also
  // keeps characters such as "&" and "<" out of the markup.
  const letters = name
    .split(/\s+/)
    .map((word) => /[\p{L}\p{N}]/u.exec(word)?.[0] ?? '')
    .join('')
    .slice(0, 2)
    .toUpperCase();
  // The size is three times the box, so the proportions stay as drawn.
  return `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 64 44" width="192" height="132">${chance.pick(SHAPES)(colour, other, letters)}</svg>`;
}

/** The own channels' signs, on a grid of 24, by a word in their logo's name. */
const SIGNS: readonly (readonly [RegExp, colours: string, path: string])[] = [
  [
    /drama|foreign/,
    '#e8476a #8e1f5c',
    'M12 20C5 15 3 11.500 3 8.500A4.500 4.500 0 0 1 12 7a4.500 4.500 0 0 1 9 1.500c0 3-2 6.500-9 11.500z',
  ],
  [
    /music|sufi|hits|gurbani/,
    '#9a5cff #4b2bb5',
    'M9 18V5l11-2v13M9 18a3 3 0 1 1-6 0 3 3 0 0 1 6 0zm11-2a3 3 0 1 1-6 0 3 3 0 0 1 6 0z',
  ],
  [
    /cooking/,
    '#ff9a3d #d1491c',
    'M4 10h16v5a5 5 0 0 1-5 5H9a5 5 0 0 1-5-5zM2 10h20M9 6.500c0-1.500 1-1.500 1-3M14 6.500c0-1.500 1-1.500 1-3',
  ],
  [/shayari|kavi/, '#2fc4b2 #12655f', 'M20 4C12 4 7 9 6 17l-2 3M20 4c0 6-4 11-11 11M9 12h6'],
  [/trailers/, '#4aa3ff #1d4fae', 'M8 5l11 7-11 7z'],
  [
    /comedy/,
    '#ffc531 #e07b12',
    'M12 3a9 9 0 1 1 0 18 9 9 0 0 1 0-18zM8 14c1.500 3 6.500 3 8 0M9 9.500v.2M15 9.500v.2',
  ],
  [
    /kids/,
    '#5ecb6b #1f8a58',
    'M12 2.500a6 6 0 0 1 3 11.200L12 16l-3-2.300A6 6 0 0 1 12 2.500zM12 16c0 2-2 2-1 5.500',
  ],
  [
    /teens/,
    '#ff6fae #b52b87',
    'M12 3l2.700 6 6.300.600-4.800 4.200 1.500 6.200-5.700-3.300L6.300 20l1.500-6.200L3 9.600 9.300 9z',
  ],
  [
    /auto/,
    '#6d7b95 #2a3244',
    'M3 16v-3l2-1 2-5h9l3 5 2 1v3zM9 16a2 2 0 1 1-4 0 2 2 0 0 1 4 0zm10 0a2 2 0 1 1-4 0 2 2 0 0 1 4 0z',
  ],
  [/travel/, '#33b5e5 #14618f', 'M2 19L9 7l4 6 2-3 7 9zM17 4.500v.2'],
  [
    /sports/,
    '#f2553d #a31f2a',
    'M12 3a9 9 0 1 1 0 18 9 9 0 0 1 0-18zM6 5.500c4 4 4 9 0 13M18 5.500c-4 4-4 9 0 13',
  ],
  [/wrestling/, '#d9a441 #7b4a12', 'M2 9h4l2-2h8l2 2h4v6h-4l-2 2H8l-2-2H2zM12 9.500v5'],
  [
    /news/,
    '#e33b3b #8d1220',
    'M4 5h13v12a2 2 0 0 0 2 2H6a2 2 0 0 1-2-2zM17 9h3v8a2 2 0 0 1-1 2M7.500 9h6M7.500 12.500h6M7.500 16H11',
  ],
];
/**
 * The sign for names that match none of the words above.
 */
const FILM = 'M3 9h18v11H3zM3 9l1-5 17 1-1 4M8 4.300 6.500 9M13 4.600 11.500 9M18 4.900 16.500 9';

/** An own channel's logo, by its file's name: "plc-dramas". */
export function drawOwnLogo(file: string): string {
  // The first match wins, and a word counts anywhere in the name: "plc-hindidramas" finds "drama".
  // For a name that holds two of the words, the order of the list decides. The fallback has the
  // same three places as a row, so it can be taken apart in the same way.
  const [, colours, path] = SIGNS.find(([word]) => word.test(file)) ?? ['', '#e5383b #7a1030', FILM];
  // Both colours share one string, parted by a single space: the top of the gradient, then the
  // bottom.
  const [top, bottom] = colours.split(' ');
  // The sign's grid of 24 is scaled by 1.25 to 30 and moved by 7, which leaves an equal margin on
  // each side: 7 + 30 + 7 = 44. The stroke grows with it, from 1.8 to 2.25.
  return `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 44 44" width="176" height="176"><linearGradient id="g" x2="0" y2="1"><stop stop-color="${top}"/><stop offset="1" stop-color="${bottom}"/></linearGradient><rect width="44" height="44" rx="11" fill="url(#g)"/><path transform="translate(7 7) scale(1.25)" d="${path}" fill="#ffffff30" stroke="#fff" stroke-width="1.800" stroke-linecap="round" stroke-linejoin="round"/></svg>`;
}
