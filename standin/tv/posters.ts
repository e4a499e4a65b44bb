// Posters for films that nobody has painted one for: a simple scene in a few colours, and the title.
import { type Chance, chanceOf } from './chance.ts';

/**
 * Many coordinates in the scenes are plain numbers that fit 408 by 612, such as 204 for the centre
 * and 612 for the lower edge, so a change here alone would leave figures and title out of place.
 */
const WIDTH = 408;
const HEIGHT = 612;

/** Dark, middle, light and one that stands out. */
type Colours = readonly [string, string, string, string];

/**
 * Rows are read by position. The first three colours of the picked row also make the background,
 * from dark at the top to light at the bottom; the fourth goes to the scene alone.
 */
const COLOURS: readonly Colours[] = [
  ['#101b3b', '#2f4f8f', '#9cc4ee', '#ffd166'],
  ['#2b0f2f', '#8c2f5e', '#f2a07b', '#ffe3b3'],
  ['#0f2f2c', '#1f7a68', '#a9dcc0', '#ff8552'],
  ['#3a1408', '#b5471b', '#f6b95a', '#fff1d0'],
  ['#1c1330', '#5b3f9e', '#c9b3f5', '#7ff0d0'],
  ['#14261a', '#4d7c3a', '#d9e39a', '#e8413c'],
  ['#24100f', '#a3202f', '#f29a8a', '#fff0e6'],
  ['#0b1d2a', '#127a9c', '#b8ecf2', '#ff5d73'],
  ['#2a2118', '#8a6a42', '#ecd9b0', '#2f8f9d'],
  ['#15151c', '#4a4a5c', '#c7c7d6', '#f7c531'],
];

/**
 * Gives one closed path: a curve from the left edge to the right, then down and back along the
 * bottom, so everything below the curve is filled. With top 350, height 60 and shift 0 it starts
 * at 350, is pulled up towards 290 and down towards 410, and ends at 350 again.
 */
const wave = (top: number, height: number, shift: number) =>
  `M0 ${top}C${90 + shift} ${top - height} ${170 + shift} ${top + height} 260 ${top - height / 3}S380 ${top - height} ${WIDTH} ${top}V${HEIGHT}H0z`;

/**
 * These give bare shapes without an svg element round them; drawPoster lays them over the
 * background and under the title. Shapes written later cover earlier ones, so their order is their
 * depth.
 */
const SCENES: readonly ((colours: Colours, chance: Chance) => string)[] = [
  // Hills under a low sun, and somebody on the way.
  ([dark, middle, light, bright], chance) => {
    const x = 90 + chance.below(230);
    return `<circle cx="${x}" cy="300" r="${50 + chance.below(50)}" fill="${bright}"/><path d="${wave(350, 60, chance.below(60))}" fill="${light}" opacity=".55"/><path d="${wave(410, 50, chance.below(60))}" fill="${middle}"/><path d="${wave(480, 34, chance.below(60))}" fill="${dark}"/><g fill="${dark}"><circle cx="${x}" cy="436" r="6"/><path d="M${x - 6} 444h12l3 34h-18z"/></g>`;
  },
  // A town at night.
  ([dark, middle, , bright], chance) => {
    // Houses stand 48 apart but are 50 wide, so no gap shows between them. The first begins at -10
    // and the ninth ends at 374 + 50 = 424, past both edges of the picture.
    const houses = Array.from({ length: 9 }, (_, index) => {
      const [x, top] = [index * 48 - 10, 300 + chance.below(150)];
      // Two columns and three rows: window 3 falls in the right column, 28 from the wall, and one
      // row down, 52 below the roof. An unlit window is just an empty string.
      const windows = Array.from({ length: 6 }, (_, row) =>
        chance.percent(55)
          ? `<path d="M${x + 10 + (row % 2) * 18} ${top + 18 + Math.floor(row / 2) * 34}h9v14h-9z" fill="${bright}"/>`
          : '',
      );
      return `<path d="M${x} ${top}h50v${HEIGHT - top}h-50z" fill="${index % 2 ? dark : middle}"/>${windows.join('')}`;
    });
    return `<circle cx="${80 + chance.below(250)}" cy="${190 + chance.below(50)}" r="40" fill="${bright}"/>${houses.join('')}`;
  },
  // A boat on still water.
  ([dark, middle, light, bright], chance) => {
    const x = 110 + chance.below(130);
    return `<path d="M0 380h${WIDTH}v${HEIGHT}H0z" fill="${middle}"/><path d="M0 380 120 250l70 80 60-50 158 100z" fill="${dark}" opacity=".7"/><path d="M${x} 430h130l-26 30h-78z" fill="${dark}"/><path d="M${x + 62} 425V320l52 95z" fill="${bright}"/><path d="M${x + 10} 480h100M${x + 34} 500h60M${x + 50} 520h30" stroke="${light}" stroke-width="4" opacity=".6"/>`;
  },
  // Rings round a single point.
  ([, , light, bright], chance) => {
    const [x, y] = [120 + chance.below(170), 270 + chance.below(90)];
    const rings = Array.from(
      { length: 8 },
      (_, ring) =>
        `<circle cx="${x}" cy="${y}" r="${36 + ring * 30}" fill="none" stroke="${light}" stroke-width="3" opacity="${(1 - ring / 9).toFixed(2)}"/>`,
    );
    return `${rings.join('')}<circle cx="${x}" cy="${y}" r="20" fill="${bright}"/>`;
  },
  // A lit doorway.
  ([dark, middle, light, bright], chance) => {
    const x = 110 + chance.below(70);
    // Frame and opening share the centre line x + 88: the frame runs from x - 16 to x + 192 and
    // the light from x to x + 176, which leaves the same edge of 16 on both sides.
    return `<path d="M${x - 16} ${HEIGHT}V330c0-70 60-100 104-124 44 24 104 54 104 124v282z" fill="${dark}"/><path d="M${x} ${HEIGHT}V336c0-58 50-84 88-106 38 22 88 48 88 106v276z" fill="${bright}"/><path d="M${x + 88} 230v382" stroke="${middle}" stroke-width="4"/><g fill="${dark}"><circle cx="${x + 60}" cy="470" r="15"/><path d="M${x + 40} 490h40l8 122h-56z"/></g><path d="M0 590h${WIDTH}v30H0z" fill="${light}" opacity=".25"/>`;
  },
  // A road into the distance.
  ([dark, middle, light, bright], chance) => {
    const x = 150 + chance.below(110);
    return `<path d="M0 360h${WIDTH}v${HEIGHT}H0z" fill="${middle}"/><path d="M0 360 90 280l80 80 70-110 168 110z" fill="${dark}" opacity=".55"/><path d="M${x - 5} 360h10l150 260H${x - 190}z" fill="${dark}"/><path d="M${x} 372v18m-4 22v30m-8 28v44m-12 30v60" stroke="${light}" stroke-width="6"/><circle cx="${x - 9}" cy="366" r="5" fill="${bright}"/><circle cx="${x + 9}" cy="366" r="5" fill="${bright}"/>`;
  },
  // Two people, one in front of the other.
  ([dark, middle, light, bright], chance) => {
    // The figure is drawn upwards from its own zero point, which the shift puts on the lower edge,
    // so a larger scale makes it taller without lifting it off the ground.
    const person = (x: number, scale: number, colour: string) =>
      `<g transform="translate(${x} 612) scale(${scale})" fill="${colour}"><ellipse cy="-236" rx="46" ry="58"/><path d="M-22-200h44v44h-44zM-120 0c0-110 40-158 120-158S120-110 120 0z"/></g>`;
    const side = chance.percent(50) ? 1 : -1;
    return `<circle cx="204" cy="345" r="150" fill="${bright}" opacity=".85"/>${person(204 + side * 80, 1, middle)}${person(204 - side * 64, 1.18, dark)}<path d="M0 604h${WIDTH}v8H0z" fill="${light}"/>`;
  },
];

const FONTS = [
  'font-family="Georgia,DejaVu Serif,serif" font-weight="700"',
  'font-family="Figtree,Segoe UI,Arial,sans-serif" font-weight="800"',
  'font-family="Figtree,Segoe UI,Arial,sans-serif" font-weight="300" letter-spacing="1"',
];

const LINE = 13;

/**
 * Fills lines greedily and never splits a word. "The Paper Boat Club" becomes "The Paper" and
 * "Boat Club", since 9 + 4 is no longer below 13. An empty title still gives one empty line.
 */
function linesOf(title: string): string[] {
  const lines: string[] = [];
  for (const word of title.split(' ')) {
    const last = lines.at(-1);
    // The sum leaves out the joining space, so 12 letters make a line of 13, the longest that
    // joining can give. A longer single word keeps a line to itself.
    if (last !== undefined && last.length + word.length < LINE) lines[lines.length - 1] = `${last} ${word}`;
    else lines.push(word);
  }
  return lines;
}

/**
 * Titles go into the markup as text, where a bare ampersand or angle bracket would break the XML.
 * Quotes may stay, because no title is put into an attribute.
 */
const escaped = (text: string) => text.replace(/[&<>]/g, (sign) => `&#${sign.charCodeAt(0)};`);

export function drawPoster(title: string): string {
  const chance = chanceOf(title);
  const colours = chance.pick(COLOURS);
  const [dark, middle, light] = colours;
  const scene = chance.pick(SCENES)(colours, chance);
  const lines = linesOf(title);
  const longest = Math.max(...lines.map((line) => line.length), 10);
  // Long lines shrink the type: 13 letters give 560 / 13, so 43. Short titles stop at 54, or at 42
  // from three lines on, so that the block does not grow too far down into the scene.
  const size = Math.floor(Math.min(lines.length > 2 ? 42 : 54, 560 / longest));
  const text = lines
    .map(
      (line, index) => `<tspan x="204" y="${76 + size * 0.6 + index * size * 1.08}">${escaped(line)}</tspan>`,
    )
    .join('');
  return `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 ${WIDTH} ${HEIGHT}" width="${WIDTH}" height="${HEIGHT}"><linearGradient id="s" x2="0" y2="1"><stop stop-color="${dark}"/><stop offset=".55" stop-color="${middle}"/><stop offset="1" stop-color="${light}"/></linearGradient><path d="M0 0h${WIDTH}v${HEIGHT}H0z" fill="url(#s)"/>${scene}<text ${chance.pick(FONTS)} font-size="${size}" fill="#fff" text-anchor="middle">${text}</text></svg>`;
}
