// Jack, queen and king: three small portraits, each in red for hearts and diamonds and in blue for spades and clubs.
import { withStops } from '../base/gradients.ts';
import { picture } from '../base/pictures.ts';

/**
 * Draws court cards from lists of path strings and keeps each finished canvas for reuse. On the
 * first request for a rank and colour, portrait has paintPortrait lay down a ground with rays,
 * then hair, body, head and front parts, and last a gold frame. The lists' order is the stacking
 * order, and all coordinates are in the portrait's own units of 100 by 112. Callers share the
 * stored canvas, so drawing on it would change that card everywhere.
 */
type Context = CanvasRenderingContext2D;

/** A portrait's own units. */
const [WIDE, HIGH] = [100, 112] as const;
/** As fine as the largest card on the largest screen needs it. */
const FINE = 3;

/** Drawn in this order: a path with the light and the dark end of its colour, or as a line of that width. */
type Part = readonly [path: string, light: string, dark?: string, line?: number];

/**
 * A circle needs two half arcs, since an arc that ends where it starts draws nothing. It opens
 * with an absolute move, so several dots can be joined into one path.
 */
const dot = (x: number, y: number, r: number) =>
  `M${x - r} ${y}a${r} ${r} 0 1 0 ${2 * r} 0a${r} ${r} 0 1 0 ${-2 * r} 0`;

/**
 * Spread into a part, a pair fills its light and dark places.
 */
const GOLD = ['#ffe78f', '#d98c12'] as const;
const SKIN = ['#f8caa0', '#d9935f'] as const;

/** The coat's colours stand for "coat" and "deep". */
const COATS = {
  red: { coat: ['#e8284a', '#9c0b28'], ground: ['#fff0dc', '#f7b78c'] },
  black: { coat: ['#3f6fdd', '#182f7c'], ground: ['#eef4ff', '#9fb9f2'] },
} as const;

/**
 * The same outline comes twice, first filled and then as a line of 1.3. The band and the jewels
 * follow, as they lie on top.
 */
const CROWN: readonly Part[] = [
  ['M29 33 25 12 38 21 50 6 62 21 75 12 71 33Q50 26 29 33Z', '#ffd34a', '#c87404'],
  ['M29 33 25 12 38 21 50 6 62 21 75 12 71 33Q50 26 29 33Z', '#8f5206', undefined, 1.3],
  ['M29.5 33Q50 26 70.5 33L70 27.5Q50 20.5 30 27.5Z', '#ffe98f', '#e2930f'],
  [`${dot(25, 11.5, 3.2)}${dot(50, 5.5, 3.5)}${dot(75, 11.5, 3.2)}`, '#ffe27a', '#d98a0c'],
  [dot(50, 25.8, 2.6), '#ff5470', '#c40f30'],
  [`${dot(38, 27.2, 2)}${dot(62, 27.2, 2)}`, '#4a8cf5', '#1d58c8'],
];

/**
 * Hair is painted behind the body and the head, front over the face. That is how beard, fringe and
 * crown cover skin.
 */
const FIGURES: Readonly<Record<number, { hair: readonly Part[]; front: readonly Part[] }>> = {
  11: {
    hair: [['M27 38C20 52 22 68 32 73H68C78 68 80 52 73 38Z', '#a4602c', '#66340f']],
    front: [
      ['M31 50C29 36 38 33 50 33S71 36 69 50C64 42 56 41 47 42 40 42 35 44 31 50Z', '#a4602c', '#7b4216'],
      ['M66 23C70 8 82 0 93 3 93 14 84 25 69 29Z', '#ffffff', '#cdd8f2'],
      ['M68 27Q78 16 91 5', '#a8b6da', undefined, 1],
      ['M25 35C20 19 36 10 52 11 69 12 81 22 75 35Q50 25 25 35Z', 'coat', 'deep'],
      ['M25 34Q50 24 75 34L74 40Q50 31 26 40Z', ...GOLD],
    ],
  },
  12: {
    hair: [
      [
        'M50 19C29 19 22 36 22 53 22 68 13 76 15 88 25 95 37 91 41 84H59C63 91 75 95 85 88 87 76 78 68 78 53 78 36 71 19 50 19Z',
        '#6a3b22',
        '#35180b',
      ],
    ],
    front: [
      ['M50 31C40 34 34 41 31 56 26 40 35 25 50 25S74 40 69 56C66 41 60 34 50 31Z', '#6a3b22', '#45210f'],
      [`${dot(30, 62, 2.2)}${dot(70, 62, 2.2)}`, ...GOLD],
      ...CROWN,
    ],
  },
  13: {
    hair: [['M28 34C22 46 24 64 32 68H68C76 64 78 46 72 34Z', '#6e4126', '#3c1e0d']],
    front: [
      [
        'M30 48C33 58 37 61 43 59Q50 56 57 59C63 61 67 58 70 48 74 72 66 91 50 92 34 91 26 72 30 48Z',
        '#7d4b2b',
        '#432310',
      ],
      ['M43 66.5Q50 71 57 66.5 50 63.5 43 66.5Z', '#e5626a', '#b83a48'],
      ['M40 63Q45 58.5 50 62 55 58.5 60 63', '#54301a', undefined, 2.4],
      ...CROWN,
    ],
  },
};

/**
 * Shoulders and lapels run past the portrait's edges on purpose; the clip trims them.
 */
const BODY: readonly Part[] = [
  ['M-2 114C2 94 16 84 37 78H63C84 84 98 94 102 114Z', 'coat', 'deep'],
  ['M36 77 50 114 64 77Z', '#ffffff', '#d9deea'],
  ['M37 76 50 112 44 116 27 80ZM63 76 50 112 56 116 73 80Z', ...GOLD],
];
/**
 * The ears come before the face, which covers their inner halves: the left one spans 26.3 to 34.7
 * and the face begins at 31. The white glints must follow the eyes.
 */
const HEAD: readonly Part[] = [
  ['M42 66H58V78Q50 87 42 78Z', '#dc9a68', '#b8703f'],
  [`${dot(30.5, 53, 4.2)}${dot(69.5, 53, 4.2)}`, ...SKIN],
  ['M31 50C31 34 40 29 50 29S69 34 69 50C69 65 60 75 50 75S31 65 31 50Z', ...SKIN],
  [`${dot(37.5, 60, 4.2)}${dot(62.5, 60, 4.2)}`, 'rgba(240,84,84,0.34)'],
  [`${dot(42, 52.5, 2.7)}${dot(58, 52.5, 2.7)}`, '#2a1710'],
  [`${dot(41.2, 51.5, 0.9)}${dot(57.2, 51.5, 0.9)}`, '#ffffff'],
  ['M37.5 46.5Q42 43.5 46 46M54 46Q58 43.5 62.5 46.5', '#4a2814', undefined, 1.7],
  ['M50 54Q47.8 59 50.8 59.5', '#b8703f', undefined, 1.5],
  ['M44 65Q50 70.5 56 65', '#9c2f34', undefined, 2],
];

function paintPortrait(c: Context, rank: number, { coat, ground }: (typeof COATS)['red' | 'black']): void {
  c.beginPath();
  c.roundRect(0, 0, WIDE, HIGH, 8);
  // The clip is never undone, so everything after it, the frame included, keeps to the rounded
  // corners.
  c.clip();
  c.fillStyle = withStops(c.createRadialGradient(50, 46, 10, 50, 56, 76), { 0: ground[0], 1: ground[1] });
  c.fillRect(0, 0, WIDE, HIGH);
  c.fillStyle = 'rgba(255,255,255,0.42)';
  // Eighteen rays, 20 degrees apart and about 9 wide, so the gaps are slightly wider than the
  // rays. A length of 99 passes the farthest corner, which is some 80 from the centre.
  for (let ray = 0; ray < 18; ray += 1) {
    const angle = (Math.PI * ray) / 9;
    c.beginPath();
    c.moveTo(50, 50);
    for (const side of [-0.08, 0.08])
      c.lineTo(50 + 99 * Math.cos(angle + side), 50 + 99 * Math.sin(angle + side));
    c.fill();
  }
  // The rank must be 11, 12 or 13; another one has no figure and throws here.
  const { hair, front } = FIGURES[rank]!;
  const own: Readonly<Record<string, string>> = { coat: coat[0], deep: coat[1] };
  // A missing or undefined dark end falls back to the light one, which gives a flat colour. Line
  // parts write undefined to reach the fourth place.
  for (const [path, light, dark = light, line] of [...hair, ...BODY, ...HEAD, ...front]) {
    const shape = new Path2D(path);
    // The gradient spans the whole portrait, not the single part, so the light falls from the
    // upper left on all of them and a small part shows just a slice of its range.
    const colour = withStops(c.createLinearGradient(24, 4, 74, 110), {
      0.1: own[light] ?? light,
      0.9: own[dark] ?? dark,
    });
    // Without a width the path is filled.
    if (line) {
      Object.assign(c, { strokeStyle: colour, lineWidth: line, lineCap: 'round' });
      c.stroke(shape);
    } else {
      c.fillStyle = colour;
      c.fill(shape);
    }
  }
  c.beginPath();
  // Set in by half the line's width, so the stroke's outer edge meets the portrait's edge and the
  // clip doesn't halve it.
  c.roundRect(1.2, 1.2, WIDE - 2.4, HIGH - 2.4, 7);
  c.lineWidth = 2.4;
  c.strokeStyle = withStops(c.createLinearGradient(0, 0, WIDE, HIGH), {
    0: '#f6cf63',
    0.5: '#c98a1e',
    1: '#f0c050',
  });
  c.stroke();
}

const painted = new Map<string, HTMLCanvasElement>();

/** For a jack (11), a queen (12) or a king (13). */
export function portrait(rank: number, isRed: boolean): HTMLCanvasElement {
  // A red jack is kept under "11true", so hearts and diamonds share one picture.
  const key = `${rank}${isRed}`;
  const found =
    painted.get(key) ??
    picture(WIDE, HIGH, (c) => paintPortrait(c, rank, COATS[isRed ? 'red' : 'black']), FINE);
  // On a hit this stores the same canvas again, which changes nothing.
  painted.set(key, found);
  return found;
}
