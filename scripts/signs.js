// Makes the fonts of the signs that stand inside texts (stars, arrows, a calendar, the weather): the window's, which
// look like its icons, and the games', many of them in colour. Run it after changing a drawing: node scripts/signs.js
import { load } from './build.js';
import { BOLD_SIGNS, PICTURES, SIGNS } from './gamesigns.js';
import { writeFont } from './signfont.js';

/**
 * The fill attribute is what sets these apart from the drawings of open(), which carry no paint of
 * their own. currentColor names no fixed colour, so the markup leaves the choice to whoever uses
 * it.
 */
const solid = (/** @type {string} */ path) => `<path fill="currentColor" d="${path}"/>`;
/**
 * A bare path: how thick its line gets is not settled here but by the stroke handed to writeFont,
 * which lets one drawing serve a thin and a heavy font.
 */
const open = (/** @type {string} */ path) => `<path d="${path}"/>`;
/**
 * Shared by the filled stars and the outlined one, so they keep the same shape. It mirrors around
 * x = 12: the side points lie at 4.4 and 19.6, the feet at 7.3 and 16.7. Move a point on one side
 * and its partner has to move too.
 */
const STAR = 'M12 4.4l2.3 4.9 5.3.7-3.9 3.7 1 5.3L12 16.4 7.3 19l1-5.3L4.4 10l5.3-.7z';
/**
 * The outline closes with z, so other signs can append a sun behind it, as long as the added part
 * begins with its own M. The flat base lies at y = 19.2.
 */
const CLOUD = 'M7.4 19.2a4.3 4.3 0 0 1-.5-8.6 5.6 5.6 0 0 1 10.8 1.3 3.7 3.7 0 0 1-.3 7.3z';
/**
 * The same outline as CLOUD, 4.2 higher: after the first point everything is relative, so only the
 * start differs, 15 instead of 19.2. That leaves room below for rain, whose drops run from 18.4 to
 * 20.8. A change to the cloud's shape has to be made in both.
 */
const HIGH_CLOUD = 'M7.4 15a4.3 4.3 0 0 1-.5-8.6 5.6 5.6 0 0 1 10.8 1.3 3.7 3.7 0 0 1-.3 7.3z';
/** The horizon with the sun on it; above it there is room for an arrow. */
const HALF_SUN = 'M2.8 19h18.4M6.6 19a5.4 5.4 0 0 1 10.8 0M12 3.4v4.8M3.6 12.2l1.5 1M20.4 12.2l-1.5 1';
/**
 * A rounded square from 3.6 to 20.4 both ways, centred on 12: each corner takes 3.9, so the
 * straight edges run from 7.5 to 16.5. The empty box, the ticked one and the die all build on it,
 * so their outlines match; tick and dots follow as subpaths of their own.
 */
const BOX =
  'M7.5 3.6h9a3.9 3.9 0 0 1 3.9 3.9v9a3.9 3.9 0 0 1-3.9 3.9h-9a3.9 3.9 0 0 1-3.9-3.9v-9a3.9 3.9 0 0 1 3.9-3.9z';

/** @param {Record<string, string>} icons @returns {Record<string, string>} */
const drawings = (icons) => ({
  '★': solid(STAR),
  '⭐': solid(STAR),
  '☆': open(STAR),
  '←': open('M19.8 12H4.6M11 5.4 4.4 12l6.6 6.6'),
  '✓': open('M4.6 12.6l4.9 4.9L19.4 7'),
  '✕': icons.close ?? '',
  '☐': open(BOX),
  '☑': open(`${BOX}M8.2 12.3l2.7 2.7 5-5.6`),
  '▶': solid('M8 5.4l10 6.6-10 6.6z'),
  '◀': solid('M16 5.4L6 12l10 6.6z'),
  '▲': solid('M5.4 16.2L12 7l6.6 9.2z'),
  '▼': solid('M5.4 7.8L12 17l6.6-9.2z'),
  '❚': solid('M10.2 6.2h3.6v11.6h-3.6z'),
  '■': solid('M9 7h6a2 2 0 0 1 2 2v6a2 2 0 0 1-2 2H9a2 2 0 0 1-2-2V9a2 2 0 0 1 2-2z'),
  '▸': solid('M9.6 7.6l6.2 4.4-6.2 4.4z'),
  '⇅': open('M8 19.6V4.6M4.4 8.2L8 4.6l3.6 3.6M16 4.4v15M12.4 15.8l3.6 3.6 3.6-3.6'),
  '⇄': open('M4.4 8h15M15.8 4.4L19.4 8l-3.6 3.6M19.6 16h-15M8.2 12.4L4.6 16l3.6 3.6'),
  '☰': open('M4 6.6h16M4 12h16M4 17.4h16'),
  '▦': icons.gridView ?? '',
  '⌫': open(
    'M8.6 5.6h9.6a2.8 2.8 0 0 1 2.8 2.8v7.2a2.8 2.8 0 0 1-2.8 2.8H8.6L2.8 12zM11.6 9.8l4.4 4.4M16 9.8l-4.4 4.4',
  ),
  '📅': open(
    'M6.2 5h11.6a3 3 0 0 1 3 3v9.6a3 3 0 0 1-3 3H6.2a3 3 0 0 1-3-3V8a3 3 0 0 1 3-3zM3.4 10h17.2M8 2.8v3.6M16 2.8v3.6',
  ),
  '🕘': open('M3 12a9 9 0 1 1 18 0a9 9 0 1 1-18 0zM12 6.6V12H8'),
  '🔔': open(
    'M12 3.4a6 6 0 0 0-6 6v3.4l-1.8 3.8h15.6L18 12.8V9.4a6 6 0 0 0-6-6zM9.8 20.2a2.6 2.6 0 0 0 4.4 0',
  ),
  '🔕': open(
    'M8 5.2a6 6 0 0 1 10 4.2v3.4l.9 1.9M15.6 16.6H4.2L6 12.8V9.4c0-.6.1-1.200.3-1.8M9.8 20.2a2.6 2.6 0 0 0 4.4 0M3.4 3.4l17.2 17.2',
  ),
  '💬': open(
    'M6.400 4.400h11.2a2.8 2.8 0 0 1 2.8 2.8v7a2.8 2.8 0 0 1-2.8 2.8h-5.400l-4.400 3.600v-3.600H6.400a2.8 2.8 0 0 1-2.8-2.8v-7a2.8 2.8 0 0 1 2.8-2.8zM8 9h8M8 12.400h5',
  ),
  '📍': open(
    'M12 21c-3.900-4.300-6.600-7.500-6.600-11a6.6 6.6 0 0 1 13.200 0c0 3.500-2.700 6.700-6.600 11zM9.700 9.900a2.3 2.3 0 1 1 4.600 0a2.3 2.3 0 1 1-4.600 0z',
  ),
  '◂': solid('M14.400 7.600l-6.200 4.400 6.200 4.400z'),
  '📁': open(
    'M5.8 4.6h3.4l2.4 2.8h6.6a2.8 2.8 0 0 1 2.8 2.8v6.6a2.8 2.8 0 0 1-2.8 2.8H5.8A2.8 2.8 0 0 1 3 16.8V7.4a2.8 2.8 0 0 1 2.8-2.8z',
  ),
  '🔍': icons.search ?? '',
  '🔊': icons.soundOn ?? '',
  '🔇': icons.soundOff ?? '',
  '📺': icons.tv ?? '',
  '📻': icons.radio ?? '',
  '🌐': icons.browser ?? '',
  '⚙': icons.settings ?? '',
  '🔀': open(
    'M3 17h2.6c4.6 0 6.4-10 11.2-10h3.6M17.2 3.8L20.4 7l-3.2 3.2M3 7h2.6c1.6 0 2.8 1 3.8 2.5M13 14.5c1 1.5 2.2 2.5 3.8 2.5h3.6M17.2 13.8l3.2 3.2-3.2 3.2',
  ),
  '🎬': open(
    'M3 10.4h18v7.2a3 3 0 0 1-3 3H6a3 3 0 0 1-3-3zM3 10.4l-.6-3.2L19.6 3.6l.6 3.2zM8.4 6l3 2.6M13.8 4.9l3 2.6',
  ),
  '🎲': open(`${BOX}M8.3 8.3h.1M15.6 8.3h.1M12 12h.1M8.3 15.6h.1M15.6 15.6h.1`),
  '⟳': open('M19.6 12a7.6 7.6 0 1 1-2.4-5.5l2.4 2.3M19.8 4.2v4.8H15'),
  '⌂': open('M4.2 11.2L12 4.4l7.8 6.8v6.2a2.4 2.4 0 0 1-2.4 2.4H6.6a2.4 2.4 0 0 1-2.4-2.4z'),
  '🦉': open(
    'M4.4 3.6c1.6 1.7 4.2 2.2 7.6 2.2s6-.5 7.6-2.2v9.6a7.6 7.6 0 0 1-15.2 0zM6 10.4a2.7 2.7 0 1 1 5.4 0a2.7 2.7 0 1 1-5.4 0zM12.6 10.4a2.7 2.7 0 1 1 5.4 0a2.7 2.7 0 1 1-5.4 0zM8.7 10.4h.1M15.3 10.4h.1M10.6 14.6L12 16.6l1.4-2z',
  ),
  '📷': open(
    'M8.4 7.2L9.9 4.8h4.2l1.5 2.4h2.6a2.8 2.8 0 0 1 2.8 2.8v6.8a2.8 2.8 0 0 1-2.8 2.8H5.8A2.8 2.8 0 0 1 3 16.8V10a2.8 2.8 0 0 1 2.8-2.8zM8.4 13.2a3.6 3.6 0 1 1 7.2 0a3.6 3.6 0 1 1-7.2 0z',
  ),
  '✎': open('M4.4 19.6l1-4.4L16 4.6a2 2 0 0 1 2.8 0l.6.6a2 2 0 0 1 0 2.8L8.8 18.6zM14 6.6l3.4 3.4'),
  '＋': open('M12 4.6v14.8M4.6 12h14.8'),
  '⏭': open('M5 5.8l8.6 6.2L5 18.2zM18.4 5.4v13.2'),
  '🌙': open('M20 14.4A8.4 8.4 0 1 1 9.6 4a6.8 6.8 0 0 0 10.4 10.4z'),
  '☀': open(
    'M7.8 12a4.2 4.2 0 1 1 8.4 0a4.2 4.2 0 1 1-8.4 0zM12 2.8v1.8M12 19.4v1.8M2.8 12h1.8M19.4 12h1.8M5.5 5.5l1.2 1.2M17.3 17.3l1.2 1.2M18.5 5.5l-1.2 1.2M6.7 17.3l-1.2 1.2',
  ),
  '☁': open(CLOUD),
  '🌤': open(`${CLOUD}M15.6 6.2a3.6 3.6 0 0 1 5 4.6M17.4 1.9v.6M22 4.6l-.5.5M23 9.4h-.4`),
  '🌥': open(`${CLOUD}M15.6 6.2a3.6 3.6 0 0 1 5 4.6`),
  '🌫': open('M4 6.4h12M8 11h12M4 15.6h16M7 20.2h8'),
  '🌧': open(`${HIGH_CLOUD}M8 18.4l-1 2.4M12.4 18.4l-1 2.4M16.8 18.4l-1 2.4`),
  '🌦': open(`${HIGH_CLOUD}M9.6 18.4l-1 2.4M15 18.4l-1 2.4M17.4 3.4a3.4 3.4 0 0 1 4 4.6`),
  '⛈': open(`${HIGH_CLOUD}M12.6 16.6l-2.4 3h3.4l-2 2.6`),
  '❄': open('M12 3v18M4.2 7.5l15.6 9M19.8 7.5l-15.6 9M9.8 4.6L12 6.8l2.2-2.2M9.8 19.4l2.2-2.2 2.2 2.2'),
  '🌅': open(`${HALF_SUN}M9 6.2l3-3 3 3`),
  '🌇': open(`${HALF_SUN}M9 5.4l3 3 3-3`),
  '☔': open(
    'M3.2 13.6a8.8 8.8 0 0 1 17.6 0zM12 4.8V3.4M12 13.6v4.8a2.3 2.3 0 0 0 4.6 0M4.2 3.2l-.8 2M20.4 3.2l-.8 2',
  ),
  '😎': '<path d="M3 12a9 9 0 1 1 18 0a9 9 0 1 1-18 0zM8.6 16.2c2 1.5 4.8 1.5 6.8 0M3.4 9.6h17.2"/><path fill="currentColor" d="M6.4 9.6h4.2v1a2.1 2.1 0 0 1-4.2 0zM13.4 9.6h4.2v1a2.1 2.1 0 0 1-4.2 0z"/>',
  '💧': open('M12 3.6c3.2 3.8 6 7.2 6 10.8a6 6 0 0 1-12 0c0-3.6 2.8-7 6-10.8z'),
  '⚠': open(
    'M10.4 5a1.9 1.9 0 0 1 3.2 0l7 12a1.9 1.9 0 0 1-1.6 2.9H5A1.9 1.9 0 0 1 3.4 17zM12 9.6v4.3M12 16.8h.1',
  ),
  '☪': solid(
    'M14.2 18.3A7.4 7.4 0 1 1 14.2 5.7a6.3 6.3 0 1 0 0 12.6zM18 9.6l.7 1.6 1.7.2-1.3 1.1.4 1.7-1.5-.9-1.5.9.4-1.7-1.3-1.1 1.7-.2z',
  ),
  '●': solid('M7.6 12a4.4 4.4 0 1 1 8.8 0a4.4 4.4 0 1 1-8.8 0z'),
  '○': open('M7.6 12a4.4 4.4 0 1 1 8.8 0a4.4 4.4 0 1 1-8.8 0z'),
  '৳': open(
    'M7.4 6.6c.3-2 3.4-2.3 4.1-.2.4 1.2.4 2.6.4 4v5c0 2.8 1.1 4.2 2.9 4.2 2.3 0 3.4-2.4 3.2-5.2-.2-2-1.4-3-2.8-2.6M7.4 11h7.4',
  ),
  '🌡': open('M9.4 13.4V5.6a2.6 2.6 0 0 1 5.2 0v7.8a4.4 4.4 0 1 1-5.2 0zM12 9v8'),
});

/**
 * Signs that borrow an icon take its markup from the window's source, so this has to be loaded
 * before drawings() runs. An icon name that is absent there raises no error in drawings(): its
 * sign gets empty markup.
 */
const { DRAWINGS } = await load('src/ui/frame/icons.ts');
const signs = drawings(DRAWINGS);
// The advances are keyed by the sign itself. The bar is only 3.6 wide, from 10.2 to 13.8, and has
// the smallest; both circles share 0.66, so swapping a full one for an empty one keeps the text in
// place.
writeFont('src/ui/frame/look/signs.otf', {
  name: 'Signs',
  stroke: 1.9,
  signs,
  advances: { '❚': 0.42, '৳': 0.64, '●': 0.66, '○': 0.66 },
});
/**
 * Picks by the sign, the key of each entry. One that BOLD_SIGNS names but drawings() lacks is left
 * out without an error.
 */
const bold = Object.fromEntries(Object.entries(signs).filter(([sign]) => BOLD_SIGNS.includes(sign)));
// SIGNS is spread last, so where both have a sign, the games' own drawing replaces the window's.
// The borrowed ones keep their paths and differ from the window's font by the stroke, 2.7 against
// 1.9.
writeFont('src/games/base/signs.otf', {
  name: 'Game Signs',
  stroke: 2.7,
  signs: { ...bold, ...SIGNS },
  pictures: PICTURES,
});
// Ends the process even if something loaded above still holds it open. Neither writeFont call is
// awaited, so this has to stay last, and work they left pending would be cut off here.
process.exit();
