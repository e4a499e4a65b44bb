// The signs that the games write in colour, on a grid of 24. `node scripts/signs.js` makes their font of them.
// A layer is a filled outline, or a line when it has a width; the light comes from the upper left.
/** @typedef {import('./signfont.js').Layer} Layer */

const INK = '#2b1457';
/**
 * Five tones of one colour, from the brightest to the darkest. The functions below take a whole
 * set and use GOLD as the pattern for its type, so a set needs these same five keys. The third
 * medal and the burst bring sets of their own.
 */
const GOLD = { glint: '#fff3b8', light: '#ffe06b', plain: '#ffc42e', low: '#f09a16', deep: '#b9650a' };
const ROSE = { glint: '#ffc2cd', light: '#ff8094', plain: '#f9476a', low: '#d42a52', deep: '#94143c' };
const SKY = { glint: '#d8f3ff', light: '#8fdcff', plain: '#43b4f7', low: '#2380dc', deep: '#174f9e' };
const LEAF = { glint: '#d3ffd9', light: '#86efa4', plain: '#38cf74', low: '#1ba259', deep: '#0e6b3e' };
const STEEL = { glint: '#ffffff', light: '#e4e9f7', plain: '#b9c3de', low: '#8893b8', deep: '#545f86' };

/**
 * Two half circles, since an SVG arc that ends where it began draws nothing. circle(12, 15, 7.6)
 * starts at its leftmost point, 4.4 15, goes 15.2 to the right over the top and 15.2 back below.
 * It closes itself, so several can be joined with + and share a layer.
 */
const circle = (/** @type {number} */ x, /** @type {number} */ y, /** @type {number} */ r) =>
  `M${x - r} ${y}a${r} ${r} 0 1 1 ${2 * r} 0a${r} ${r} 0 1 1 ${-2 * r} 0z`;
/**
 * Takes x, y, width, height and corner radius, in this order; what is left out counts as 0. The
 * radius may be at most half the shorter side, or the straight pieces turn negative and the
 * outline folds over itself.
 */
const box = (/** @type {number[]} */ ...sides) => {
  const [x = 0, y = 0, w = 0, h = 0, r = 0] = sides;
  // Runs clockwise from the left end of the upper edge, each straight piece shortened by two
  // corners. box(6.6, 2.2, 2, 4.4, 1) starts at 7.6 2.2; its upper and lower edges have length 0
  // and its sides 2.4, which leaves a bar with round ends.
  return `M${x + r} ${y}h${w - 2 * r}a${r} ${r} 0 0 1 ${r} ${r}v${h - 2 * r}a${r} ${r} 0 0 1 ${-r} ${r}h${2 * r - w}a${r} ${r} 0 0 1 ${-r} ${-r}v${2 * r - h}a${r} ${r} 0 0 1 ${r} ${-r}z`;
};

/** A star cut like a stone: each ray has a light and a dark side. */
function star(/** @type {typeof GOLD} */ tones, rays = 5, outer = 10.6, inner = 4.9, cx = 12, cy = 12.6) {
  // The corner of that number, clockwise from the top: even steps are tips, odd ones the notches
  // between them. Step -1 works too: its remainder is -1, which still counts as odd, and with five
  // rays it gives the same corner as step 9.
  const at = (/** @type {number} */ step) => {
    // A full turn has two steps per ray. Taking off a quarter turn puts step 0 straight up,
    // because y grows downwards: with the default sizes, at(0) is 12.00 2.00 and at(1) is 14.88
    // 8.64.
    const angle = (Math.PI * step) / rays - Math.PI / 2;
    const r = step % 2 ? inner : outer;
    // Rounded here, for the outline and the sides alike, so that both use exactly the same
    // corners.
    return `${(cx + r * Math.cos(angle)).toFixed(2)} ${(cy + r * Math.sin(angle)).toFixed(2)}`;
  };
  const steps = Array.from({ length: 2 * rays }, (_, step) => step);
  const around = `M${steps.map(at).join('L')}z`;
  // Half a ray: a triangle of the centre, the tip, and the notch before it (way -1) or after it
  // (way 1). The two halves share the edge from centre to tip.
  const half = (/** @type {number} */ step, /** @type {number} */ way) =>
    `M${cx} ${cy}L${at(step)}L${at(step + way)}z`;
  /** The rays' sides by the light that they get, the brightest first. @type {[string, string, string, string]} */
  const sides = ['', '', '', ''];
  for (let ray = 0; ray < 2 * rays; ray += 2) {
    for (const way of [-1, 1]) {
      // The direction in which this half faces: midway between its tip and its notch, then turned
      // 0.9 (about 52 degrees) further from the ray's middle. With five rays the two halves thus
      // differ by 139 degrees; without the turn it would be 36, and they would look much alike.
      const angle = (Math.PI * (ray + way / 2)) / rays - Math.PI / 2 + way * 0.9;
      // Close to 1 when the half faces the light, which comes from the angle -2.2, up and to the
      // left; close to -1 when it faces away.
      const lit = Math.cos(angle + 2.2);
      // Joins all halves of similar brightness into one path. In the star of five rays, the left
      // half of the top ray gets 0.83 and goes into the first group; its right half gets -0.27 and
      // goes into the third.
      sides[lit > 0.55 ? 0 : lit > 0 ? 1 : lit > -0.6 ? 2 : 3] += half(ray, way);
    }
  }
  // From back to front: the plain fill covers the inner half of the dark line, and the outer 0.75
  // stays as an edge. A group without halves has no path, and its layer is dropped; with five rays
  // that is the light one, as no half gets a value between 0 and 0.55.
  return /** @type {Layer[]} */ ([
    [tones.deep, around, 1.5],
    [tones.plain, around],
    [tones.glint, sides[0]],
    [tones.light, sides[1]],
    [tones.plain, sides[2]],
    [tones.low, sides[3]],
  ]).filter(([, path]) => path);
}

/**
 * The outermost flame; the brighter ones have to stay inside it. Its base is half a circle of
 * radius 7.2, from 19.2 back to 4.8, and reaches down to 21. The last curve ends on the starting
 * point, so z adds no edge.
 */
const FLAME =
  'M12.6 1.6c.6 3.6 6.6 6 6.6 12.2a7.2 7.2 0 0 1-14.4 0c0-3.2 1.8-5 2.8-7.2 1.2.6 1.8 1.4 2 2.6 1.8-2 2.8-4.6 3-7.6z';
/**
 * Each lobe is an arc between points 10.28 apart, so its radius must be at least 5.14; SVG would
 * enlarge a smaller one. The brighter layer of the heart repeats the left lobe, from 2 8.4 to 12
 * 6, and has to change along with it.
 */
const HEART = 'M12 20.6C4.6 15.4 2 12 2 8.4A5.3 5.3 0 0 1 12 6a5.3 5.3 0 0 1 10 2.4c0 3.6-2.6 7-10 12.2z';
/**
 * The body of both loudspeakers, mirrored about y = 12. Each of the two signs lays a lighter upper
 * half over it that copies these numbers and is cut off at 12, so a change here has to be made in
 * those paths as well.
 */
const DROP = 'M4 9.4h3.6L13.4 4.6v14.8L7.6 14.6H4a1 1 0 0 1-1-1v-3.2a1 1 0 0 1 1-1z';

/**
 * The ribbons come first so that the disc covers their lower ends; they stay blue and red whatever
 * the tones. The dark disc is larger and sits lower than the plain one, so its rim is 0.4 wide at
 * the top and 0.8 at the bottom. The digit is drawn as a line and should fit the light disc, which
 * spans 6.7 to 17.3 across and 9.5 to 20.1 down.
 */
const medal = (/** @type {typeof GOLD} */ tones, /** @type {string} */ digit) =>
  /** @type {Layer[]} */ ([
    [SKY.low, 'M6 1.8h5l3.4 7.6-4.6 2.4z'],
    [ROSE.plain, 'M18 1.8h-5L9.6 9.4l4.6 2.4z'],
    [tones.deep, circle(12, 15, 7.6)],
    [tones.plain, circle(12, 14.8, 7)],
    [tones.light, circle(12, 14.8, 5.3)],
    [tones.glint, 'M7.8 13.2a4.8 4.8 0 0 1 4.2-3.2l-1.4 2.4z'],
    [tones.deep, digit, 1.5],
  ]);

/**
 * x is the middle of the figure. The shoulders reach 6 to each side, so x has to lie between 6 and
 * 18 to stay on the grid. The tones colour only the shoulders; the head is gold in any case. When
 * two stand together, the one in front must be listed last: at 16 and 8.4 they overlap from 10 to
 * 14.4.
 */
const person = (/** @type {number} */ x, /** @type {typeof GOLD} */ tones) =>
  /** @type {Layer[]} */ ([
    [tones.low, `M${x - 6} 21.4c0-5 2.6-7.6 6-7.6s6 2.6 6 7.6z`],
    [tones.plain, `M${x - 5.6} 20.2c.4-4 2.6-5.8 5.6-5.8 1.6 0 2.6.4 3.4 1.2-3.6.4-4.6 2-5 4.6z`],
    [GOLD.low, circle(x, 8.6, 4.5)],
    [GOLD.light, circle(x - 0.4, 8.2, 3.9)],
  ]);

/** @type {Record<string, readonly Layer[]>} */
export const PICTURES = {
  '👑': [
    [GOLD.deep, 'M2.6 6.6L7.4 10.6 12 3.2l4.6 7.4 4.8-4L19.6 20.6H4.4z', 1.4],
    [GOLD.plain, 'M2.6 6.6L7.4 10.6 12 3.2l4.6 7.4 4.8-4L19.6 17H4.4z'],
    [GOLD.glint, 'M12 3.2L7.4 10.6 12 15.6zM2.6 6.6l4.8 4L5.4 15.4z'],
    [GOLD.light, 'M7.4 10.6L12 15.6 4.4 17zM21.4 6.6l-4.8 4 2 5z'],
    [GOLD.low, 'M16.6 10.6L12 15.6 19.6 17z'],
    [GOLD.low, 'M4.2 16.4h15.6l-.4 4.4H4.6z'],
    [GOLD.light, 'M4.3 16.4h15.4l-.1 1H4.4z'],
    [ROSE.plain, circle(12, 18.8, 1.3)],
    [SKY.plain, circle(7.6, 18.8, 1) + circle(16.4, 18.8, 1)],
  ],
  '⭐': star(GOLD),
  '🏆': [
    [GOLD.low, 'M7 5.4H3.4c0 4 1.6 6.6 5 7M17 5.4h3.6c0 4-1.6 6.6-5 7', 2],
    [GOLD.deep, 'M6.4 2.4h11.2v6.4c0 3.8-2.2 6-5.6 6s-5.6-2.2-5.6-6zM10.6 14h2.8v4h-2.8z', 1],
    [GOLD.plain, 'M6.4 2.4h11.2v6.4c0 3.8-2.2 6-5.6 6s-5.6-2.2-5.6-6z'],
    [GOLD.glint, 'M7.6 3.6h2.6v9.2c-1.8-.8-2.6-2.2-2.6-4.2z'],
    [GOLD.light, 'M10.2 3.6h2.4v10c-.9 0-1.7-.2-2.4-.8z'],
    [GOLD.low, 'M15.4 3.6h2.2v5.2c0 2.4-.9 4.2-2.2 5.2zM10.8 14.8h2.4v3.4h-2.4z'],
    ['#7b4bd0', box(6.6, 18, 10.8, 4.2, 1)],
    [ROSE.plain, box(9.2, 19.2, 5.6, 1.7, 0.6)],
  ],
  '🔥': [
    [ROSE.low, FLAME],
    [
      '#ff7a2e',
      'M12 5.6c.8 3 5.2 5 5.2 9a5.6 5.6 0 0 1-10.8.4c.2-2 1.2-3.4 2-4.6.8.6 1.2 1.2 1.4 2 1.2-1.8 2-4 2.2-6.8z',
    ],
    [
      GOLD.plain,
      'M12.4 11c.4 2 3 2.8 3 5.4a3.6 3.6 0 0 1-7 .6c0-1.6.8-2.4 1.4-3.2.5.3.8.8.9 1.3.8-1 1.4-2.4 1.7-4.1z',
    ],
    [GOLD.glint, 'M12.2 15.4c.2 1 1.4 1.4 1.4 2.6a1.8 1.8 0 0 1-3.5.2c.9-.5 1.7-1.4 2.1-2.8z'],
  ],
  '🔊': [
    [SKY.light, 'M16 8.6a4.8 4.8 0 0 1 0 6.8M18.6 5.6a9 9 0 0 1 0 12.8', 2],
    [STEEL.plain, DROP],
    [STEEL.glint, 'M4 9.4h3.6L13.4 4.6v7.4H3v-1.6a1 1 0 0 1 1-1z'],
  ],
  '🔇': [
    [STEEL.low, DROP],
    [STEEL.plain, 'M4 9.4h3.6L13.4 4.6v7.4H3v-1.6a1 1 0 0 1 1-1z'],
    [ROSE.plain, 'M16.4 9.2l5 5.6M21.4 9.2l-5 5.6', 2.3],
  ],
  '📅': [
    [STEEL.low, box(2.6, 4, 18.8, 17.6, 3.4)],
    ['#fff8ea', box(2.6, 4, 18.8, 16.6, 3.4)],
    [ROSE.plain, 'M6 4h12a3.4 3.4 0 0 1 3.4 3.4v2.8H2.6V7.4A3.4 3.4 0 0 1 6 4z'],
    [ROSE.light, 'M6 4h12a3.4 3.4 0 0 1 3.2 2.2H2.8A3.4 3.4 0 0 1 6 4z'],
    [STEEL.glint, box(6.6, 2.2, 2, 4.4, 1) + box(15.4, 2.2, 2, 4.4, 1)],
    [
      STEEL.low,
      [5.6, 10.6, 15.6].map((x) => box(x, 12.2, 2.8, 2.6, 0.7)).join('') + box(5.6, 16.2, 2.8, 2.6, 0.7),
    ],
    [ROSE.plain, box(10.6, 16.2, 2.8, 2.6, 0.7)],
  ],
  '🔒': [
    [STEEL.low, 'M7.4 11V7.6a4.6 4.6 0 0 1 9.2 0V11', 3],
    [STEEL.light, 'M7 11V7.6a4.8 4.8 0 0 1 4-4.7', 1.2],
    [GOLD.deep, box(3.8, 10, 16.4, 12, 3)],
    [GOLD.plain, box(3.8, 10, 16.4, 11, 3)],
    [GOLD.light, 'M6.8 10h10.4a3 3 0 0 1 3 3v1.4C14.6 13 9.4 13 3.8 16.4V13a3 3 0 0 1 3-3z'],
    [INK, `${circle(12, 14.8, 1.9)}M11 15.6h2l.7 3.4h-3.4z`],
  ],
  '🎉': [
    [GOLD.low, 'M7.6 8.4l8 8L2.6 21.4z'],
    [GOLD.light, 'M7.6 8.4l3 3-8 10z'],
    [ROSE.plain, 'M6 12.8l5.4 5.2-2.6 1L5 15.4z'],
    [SKY.plain, 'M12 8.6c.2-3 1.8-3.4 1.4-6.2', 1.8],
    [LEAF.plain, 'M15.4 12c2.4-.6 3.4.8 6 0', 1.8],
    [ROSE.light, 'M14.4 9.6c2-.6 1.8-3 4.6-3.6', 1.8],
    [GOLD.glint, circle(8.8, 4.6, 1.3) + circle(20.6, 16.4, 1.3)],
    [ROSE.plain, box(17, 1.8, 2.4, 2.4, 0.5)],
    [SKY.light, box(16.6, 18.8, 2.4, 2.4, 0.5)],
  ],
  '📺': [
    [STEEL.plain, 'M8 2.2l4 4 4-4', 1.7],
    [STEEL.deep, 'M7 21.6l1.4-3M17 21.6l-1.4-3', 2],
    [STEEL.deep, box(1.8, 5.6, 20.4, 14.4, 3)],
    [STEEL.light, box(1.8, 5.6, 20.4, 13.4, 3)],
    [SKY.low, box(3.8, 7.5, 16.4, 9.6, 1.6)],
    [
      SKY.plain,
      'M5.4 7.5h13.2a1.6 1.6 0 0 1 1.6 1.6v2L9.6 17.1H5.4a1.6 1.6 0 0 1-1.6-1.6V9.1a1.6 1.6 0 0 1 1.6-1.6z',
    ],
    [SKY.light, 'M5.4 7.5h7l-8.6 7V9.1a1.6 1.6 0 0 1 1.6-1.6z'],
  ],
  '🙂': [
    [GOLD.deep, circle(12, 12.2, 10)],
    [GOLD.plain, circle(12, 11.8, 9.6)],
    [GOLD.light, circle(11, 10.4, 7.6)],
    [INK, circle(8.5, 9.8, 1.4) + circle(15.5, 9.8, 1.4)],
    [INK, 'M7.6 14.2c1.2 2 2.6 2.8 4.4 2.8s3.2-.8 4.4-2.8', 1.7],
  ],
  '😎': [
    [GOLD.deep, circle(12, 12.2, 10)],
    [GOLD.plain, circle(12, 11.8, 9.6)],
    [GOLD.light, circle(11, 10.4, 7.6)],
    [
      INK,
      'M2.6 8h18.8v1.5h-1c0 3-1.2 4.4-3.7 4.4s-3.7-1.5-4.1-3.8h-1.2c-.4 2.3-1.6 3.8-4.1 3.8s-3.7-1.4-3.7-4.4h-1z',
    ],
    [SKY.light, 'M5.2 9.2h3l-2.2 2.8c-.6-.6-.8-1.6-.8-2.8zM14 9.2h3l-2.2 2.8c-.6-.6-.8-1.6-.8-2.8z'],
    [INK, 'M8.4 15.8c1 1.2 2.2 1.7 3.6 1.7s2.6-.5 3.6-1.7', 1.6],
  ],
  '👥': [...person(16, SKY), ...person(8.4, ROSE)],
  '💡': [
    [
      GOLD.low,
      'M12 1.8a7.4 7.4 0 0 0-4.4 13.4c1 .8 1.4 1.6 1.4 2.8h6c0-1.2.4-2 1.4-2.8A7.4 7.4 0 0 0 12 1.8z',
    ],
    [
      GOLD.light,
      'M12 1.8a7.4 7.4 0 0 0-4.4 13.4c1 .8 1.4 1.6 1.4 2.8h2.6c.8-6 5-6.6 6.8-12A7.4 7.4 0 0 0 12 1.8z',
    ],
    [GOLD.glint, 'M11.4 3.4a6 6 0 0 0-5 6.4c2.2-.8 4-3 5-6.4z'],
    [STEEL.plain, box(8.8, 18, 6.4, 2.2, 0.8)],
    [STEEL.low, box(9.4, 20.4, 5.2, 1.9, 0.9)],
  ],
  '💥': [
    ...star(
      { ...ROSE, plain: '#ff6a3c', light: '#ff8a4c', glint: '#ffb070', low: '#e2432f', deep: '#a8202c' },
      9,
      11,
      6.4,
      12,
      12,
    ),
    ...star(GOLD, 7, 6.4, 3.6, 12, 12),
  ],
  '⏱': [
    [STEEL.plain, 'M12 5V2.4M9.8 2.2h4.4M18.4 6l1.6-1.6', 2.2],
    [STEEL.deep, circle(12, 13.6, 8.6)],
    [STEEL.light, circle(12, 13.4, 8.2)],
    ['#ffffff', circle(12, 13.4, 6.2)],
    [ROSE.glint, 'M12 13.4V7.2a6.2 6.2 0 0 1 5.4 3.1z'],
    [ROSE.plain, 'M12 13.4l4.4-2.6', 1.8],
    [INK, circle(12, 13.4, 1.3)],
  ],
  '❓': [
    [ROSE.deep, 'M7.4 8.2a4.7 4.7 0 1 1 6.8 4.4c-1.6.9-2.2 1.6-2.2 3.4', 5],
    [ROSE.plain, 'M7.4 8.2a4.7 4.7 0 1 1 6.8 4.4c-1.6.9-2.2 1.6-2.2 3.4', 3.6],
    [ROSE.light, 'M7.2 7.8a4.7 4.7 0 0 1 4.8-4.4', 1.2],
    [ROSE.deep, circle(12, 20.4, 2.4)],
    [ROSE.plain, circle(12, 20.2, 1.9)],
  ],
  '🥇': medal(GOLD, 'M10.8 13.2l1.6-1.2v5.8'),
  '🥈': medal(STEEL, 'M10 13.4c.2-2 4-2 4 .2 0 1.6-3 2.2-4 4.2h4'),
  '🥉': medal(
    { glint: '#ffe0c2', light: '#f0a672', plain: '#d9824a', low: '#b4602e', deep: '#7c3d18' },
    'M10.2 12.4h3.6l-2.2 2.2c3.4-.2 3 3.4.2 3.4-.9 0-1.5-.3-2-.9',
  ),
  '🎲': [
    [STEEL.deep, 'M12 1.8L21.4 6.8V17L12 22.2 2.6 17V6.8z', 1],
    ['#ffffff', 'M12 1.8L21.4 6.8 12 11.8 2.6 6.8z'],
    [STEEL.light, 'M2.6 6.8L12 11.8V22.2L2.6 17z'],
    [STEEL.plain, 'M21.4 6.8L12 11.8V22.2L21.4 17z'],
    [ROSE.plain, 'M9.8 6.8a2.2 1.2 0 1 1 4.4 0a2.2 1.2 0 1 1-4.4 0z'],
    [
      INK,
      `${circle(5.4, 11.4, 1)}${circle(9.2, 17.2, 1)}${circle(18.6, 11.2, 0.95)}${circle(16.7, 14.5, 0.95)}${circle(14.7, 17.8, 0.95)}`,
    ],
  ],
  '🎯': [
    [ROSE.deep, circle(11.4, 13, 9.4)],
    [ROSE.plain, circle(11.4, 12.6, 9.4)],
    ['#ffffff', circle(11.4, 12.6, 6.8)],
    [ROSE.plain, circle(11.4, 12.6, 4.4)],
    ['#ffffff', circle(11.4, 12.6, 1.9)],
    [SKY.deep, 'M11.6 12.4L18 6', 1.7],
    [SKY.plain, 'M17 7l.4-3.4L20.6.8l.6 2 2 .6L20.4 6.6z'],
  ],
  '🗺': [
    [LEAF.plain, 'M2 5.6l6.6-2.2v15L2 20.6z'],
    [LEAF.light, 'M8.6 3.4l6.8 2.2v15l-6.8-2.2z'],
    [LEAF.plain, 'M15.4 5.6L22 3.4v15l-6.6 2.2z'],
    [SKY.light, 'M8.6 10.4l6.8 1.6v4.6l-6.8-1.6zM2 9.6l3.4-1.2v3L2 12.6z'],
    [ROSE.plain, 'M4.4 16.4l2.6-2 3.6 1 3-3.6 2.6.4', 1.2],
    [ROSE.plain, 'M18.6 13c-1.8-2-2.6-3.2-2.6-4.4a2.6 2.6 0 0 1 5.2 0c0 1.2-.8 2.4-2.6 4.4z'],
    ['#ffffff', circle(18.6, 8.6, 1)],
  ],
  '❤': [
    [ROSE.low, HEART],
    [
      ROSE.plain,
      'M12 19C5.6 14.2 2 11.8 2 8.4A5.3 5.3 0 0 1 12 6a5.3 5.3 0 0 1 9.8 1C20.4 12 15 12.6 12 19z',
    ],
    [ROSE.light, 'M4 9.4C3.6 6.6 5.4 5 7.4 5c-.4 1.8-1.4 3.4-3.4 4.4z'],
  ],
  '💎': [
    [SKY.deep, 'M6 3.4h12L22.4 9 12 21.6 1.6 9z', 1],
    [SKY.plain, 'M6 3.4h12L22.4 9 12 21.6 1.6 9z'],
    [SKY.glint, 'M6 3.4h3.4L7.6 9h-6zM9.4 3.4h5.2L12 9z'],
    [SKY.light, 'M9.4 3.4L7.6 9H12zM14.6 3.4L12 9h4.4zM7.6 9h8.8L12 21.6z'],
    [SKY.low, 'M16.4 9h6L12 21.6z'],
  ],
  '🍎': [
    ['#7a4a22', 'M12.2 7.2c0-2 .6-3.6 2-4.8', 1.6],
    [LEAF.plain, 'M13.4 5.4c1-2.8 3.4-3.8 6.4-3.4-.4 3-2.8 4.6-6.4 3.4z'],
    [
      ROSE.low,
      'M12 7.6c2-1.4 3.4-1.4 4.6-1.2 3 .4 4.8 2.8 4.8 6.2 0 4.6-3.2 9.4-6.2 9.4-1.4 0-2-.6-3.2-.6s-1.8.6-3.2.6c-3 0-6.2-4.8-6.2-9.4 0-3.4 1.8-5.8 4.8-6.2 1.2-.2 2.6-.2 4.6 1.2z',
    ],
    [
      ROSE.plain,
      'M12 7.6c2-1.4 3.4-1.4 4.6-1.2 1.4.2 2.4.8 3.2 1.8-.4 7-3 11.6-9.4 13.2-.6.2-1 .6-1.6.6-3 0-6.2-4.8-6.2-9.4 0-3.4 1.8-5.8 4.8-6.2 1.2-.2 2.6-.2 4.6 1.2z',
    ],
    [ROSE.glint, 'M4.8 12.6c-.2-2.4.8-4 2.8-4.2-.4 1.6-1.2 3-2.8 4.2z'],
  ],
  '🎈': [
    [STEEL.plain, 'M12 18.4c-1.8 1.4 1.6 2.4 0 4.4', 1.1],
    [ROSE.deep, 'M10.2 19.2l1.2-2.4h1.2l1.2 2.4z'],
    [ROSE.low, 'M12 1.4c4.5 0 7.5 3.4 7.5 7.6 0 4.7-3.9 8.6-7.5 8.6S4.5 13.7 4.5 9c0-4.2 3-7.6 7.5-7.6z'],
    [ROSE.plain, 'M11.4 1.8c4 0 6.4 3 6.4 6.8 0 4-3.2 7.2-6.6 7.2-3.4 0-6.2-3-6.2-7 0-3.8 2.6-7 6.4-7z'],
    [ROSE.glint, 'M10.2 3.6c-2.4.6-3.8 2.6-3.6 5.2.8-2.2 2-3.8 3.6-5.2z', 1],
  ],
  '⛰': [
    [STEEL.low, 'M9 20.6L16.4 8l6.2 12.6z', 1],
    [STEEL.deep, 'M16.4 8l6.2 12.6h-5.4l.6-5.8z'],
    [STEEL.low, 'M1.6 20.6L9.2 3.8l8.4 16.8z', 1],
    [STEEL.plain, 'M1.6 20.6L9.2 3.8l1 7-1.8 4.2 1 5.6z'],
    [STEEL.glint, 'M9.2 3.8l3.6 7.2-2-.8-1.6 1.8-1.6-1.6-1.7 1zM16.4 8l2.2 4.4-1.6-.4-1.2 1.2-1-1.6z'],
    [LEAF.low, 'M1.2 21.4c2.6-2.6 5-3 7.6-1.6 3.2-1.8 8.4-2.4 14 1.6z'],
  ],
  '🚩': [
    [STEEL.light, 'M6 3v18.6', 2.2],
    [ROSE.low, 'M7 3.2L20.8 8.4 7 14z'],
    [ROSE.plain, 'M7 3.2L20.8 8.4 7 9.6z'],
    [GOLD.plain, circle(6, 2.6, 1.7)],
  ],
  '💣': [
    ['#a9793c', 'M15.6 7.8c1-2.6 2.6-3.4 4.2-3', 1.8],
    [GOLD.light, 'M20.4 1.6l.5 1.9 2-.2-1.3 1.5 1.3 1.5-2-.1-.5 1.9-.7-1.8-1.9.5 1.1-1.6L17.8 3.7l1.9.2z'],
    ['#232a52', circle(10.6, 14, 8.4)],
    ['#4d5790', circle(9.8, 13.2, 6.8)],
    ['#232a52', 'M13.2 6.2l3.2 2.4-1.8 2.4-3.2-2.4z'],
    ['#8f9ad0', 'M5 12.4a5 5 0 0 1 3.8-4.2c-.4 1.8-1.6 3.4-3.8 4.2z'],
  ],
  '⚡': [
    [GOLD.deep, 'M13.6 1.4L4 13.6h6.4L8.8 22.6 20 9.4h-7z', 1],
    [GOLD.plain, 'M13.6 1.4L4 13.6h6.4L8.8 22.6 20 9.4h-7z'],
    [GOLD.glint, 'M13.6 1.4L4 13.6h3.6L12 6z'],
  ],
  '🛡': [
    [SKY.deep, 'M12 1.8l8.6 3v6.4c0 5.4-3.4 9-8.6 11.2-5.2-2.2-8.6-5.8-8.6-11.2V4.8z', 1.4],
    [SKY.plain, 'M12 1.8l8.6 3v6.4c0 5.4-3.4 9-8.6 11.2-5.2-2.2-8.6-5.8-8.6-11.2V4.8z'],
    [SKY.light, 'M12 1.8v20.6c-5.2-2.2-8.6-5.8-8.6-11.2V4.8z'],
    [SKY.glint, 'M12 5.2v6.4H5.8V7.2z'],
  ],
  '🧲': [
    [ROSE.deep, 'M3.4 3.4h5.8v8.2a2.8 2.8 0 0 0 5.6 0V3.4h5.8v8.2a8.6 8.6 0 0 1-17.2 0z', 1.4],
    [ROSE.plain, 'M3.4 3.4h5.8v8.2a2.8 2.8 0 0 0 5.6 0V3.4h5.8v8.2a8.6 8.6 0 0 1-17.2 0z'],
    [ROSE.light, 'M3.4 7.6h2.2v4c0 3 1.6 5.4 4 6.4l-.6 1.8a8.6 8.6 0 0 1-5.6-8.2z'],
    [STEEL.light, 'M3.4 3.4h5.8v4.2H3.4zM14.8 3.4h5.8v4.2h-5.8z'],
  ],
  '🚀': [
    [GOLD.plain, 'M9 16.6h6L12 23z'],
    [ROSE.low, 'M7.4 10.8L3 16.4v4l5.4-3zM16.6 10.8l4.4 5.6v4l-5.4-3z'],
    [STEEL.deep, 'M12 1.2c3.6 3 5 6.6 5 10.6v5.4H7v-5.4c0-4 1.4-7.6 5-10.6z', 1],
    [STEEL.light, 'M12 1.2c3.6 3 5 6.6 5 10.6v5.4H7v-5.4c0-4 1.4-7.6 5-10.6z'],
    [STEEL.glint, 'M12 1.2v16H7v-5.4c0-4 1.4-7.6 5-10.6z'],
    [ROSE.plain, 'M12 1.2c1.8 1.6 3 3.2 3.8 5H8.2c.8-1.8 2-3.4 3.8-5z'],
    [SKY.deep, circle(12, 10.6, 2.4)],
    [SKY.light, circle(12, 10.6, 1.7)],
  ],
  '🎮': [
    [
      SKY.deep,
      'M7 6.4h10c3.4 0 5.4 4.6 5.4 9 0 3.6-3.6 4.4-5.4 1.6l-1-1.6H8l-1 1.6c-1.8 2.8-5.4 2-5.4-1.6 0-4.4 2-9 5.4-9z',
    ],
    [
      SKY.plain,
      'M7 5.6h10c3.4 0 5.4 4.6 5.4 9 0 3.6-3.6 4.4-5.4 1.6l-1-1.6H8l-1 1.6c-1.8 2.8-5.4 2-5.4-1.6 0-4.4 2-9 5.4-9z',
    ],
    ['#ffffff', 'M7.6 8.4v4.4M5.4 10.6h4.4', 1.7],
    [GOLD.light, circle(17.8, 9, 1.2)],
    [ROSE.light, circle(15.6, 11.6, 1.2)],
  ],
};

/** Signs in the colour of their text that look as in the window, only bolder. */
export const BOLD_SIGNS = '★☆✓✕▶◀▲▼▸☰⇄🔀⌫';

/**
 * Names neither fill nor stroke, so the element around it has to set them; by SVG's defaults the
 * path would be filled black and have no line.
 */
const line = (/** @type {string} */ path) => `<path d="${path}"/>`;
const shape = (/** @type {string} */ path) => `<path fill="currentColor" d="${path}"/>`;
/**
 * Left open, without a z: down from 4.6 12.8 to 9.6 17.8, then up to 19.6 6.4. Closing it would
 * draw a third side.
 */
const TICK = 'M4.6 12.8l5 5L19.6 6.4';
/**
 * The second M lifts the pen, so these are two separate strokes, which cross at 12 12, the middle
 * of the grid.
 */
const CROSS = 'M5.6 5.6l12.8 12.8M18.4 5.6L5.6 18.4';
/**
 * The large-arc flag sends the arc the long way round and leaves a gap on the right, between 8.4
 * and 12.6. The second part is the arrowhead; its corner at 19.8 8.6 sits beside the start of the
 * arc, so the two have to move together.
 */
const ROUND = 'M19.4 8.4A8.4 8.4 0 1 0 20.4 12.6M19.8 3.6v5h-5';

/** And those that only games have. */
export const SIGNS = {
  '✔': line(TICK),
  '✗': line(CROSS),
  '✖': line(CROSS),
  '⬆': line('M12 20V4.8M5.2 11.4L12 4.6l6.8 6.8'),
  '◯': line('M3.6 12a8.4 8.4 0 1 1 16.8 0a8.4 8.4 0 1 1-16.8 0z'),
  '＋': line('M12 4.6v14.8M4.6 12h14.8'),
  '⟳': line(ROUND),
  '↻': line(ROUND),
  '↶': line('M4.2 9.2h10a5.2 5.2 0 0 1 0 10.4H8M8.6 4.6L4 9.2l4.6 4.6'),
  '↩': line('M4.2 9.2h10a5.2 5.2 0 0 1 0 10.4H8M8.6 4.6L4 9.2l4.6 4.6'),
  '♥': shape(
    'M12 19.6C5.6 15.2 3.4 12.2 3.4 9a4.5 4.5 0 0 1 8.6-1.8A4.5 4.5 0 0 1 20.6 9c0 3.2-2.2 6.2-8.6 10.6z',
  ),
  '♦': shape('M12 3.8L18.8 12 12 20.2 5.2 12z'),
  '◆': shape('M12 3.8L18.8 12 12 20.2 5.2 12z'),
  '♠': shape(
    'M12 3.6c3 4 7.6 6 7.6 10a3.8 3.8 0 0 1-6.4 2.6l1.2 4.2H9.6l1.2-4.2A3.8 3.8 0 0 1 4.4 13.6c0-4 4.6-6 7.6-10z',
  ),
  '♣': shape(
    'M12 3.6a3.7 3.7 0 0 1 3 5.9 3.8 3.8 0 1 1-1.7 6.9l1.1 4H9.6l1.1-4A3.8 3.8 0 1 1 9 9.5a3.7 3.7 0 0 1 3-5.9z',
  ),
  '●': shape('M4.6 12a7.4 7.4 0 1 1 14.8 0a7.4 7.4 0 1 1-14.8 0z'),
};
