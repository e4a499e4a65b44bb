// The faces of those at the table, and the shields of the tiers.
import { gradient, LIGHTS } from '../../shared/page/drawings.ts';
import { make } from '../../shared/page/elements.ts';
import type { Tier } from '../progress.ts';
import type { Kind } from '../seats.ts';
import { lines, pictureOf } from './pictures.ts';

/** The same on both sides of the middle. */
const both = (half: string) => `${half}<g transform="matrix(-1 0 0 1 100 0)">${half}</g>`;

/**
 * Draws the left eye and lets both() mirror it about x = 50, so x must be the middle of the left
 * one: 35 puts the other at 65. The radii follow size: with 6 the white is 6 by 6.6, the iris 4.08
 * and the pupil 2.52. The small offsets don't follow it. Since they are mirrored too, both pupils
 * sit 1 towards the nose, at 36 and 64.
 */
const eyes = (y: number, iris: string, size = 6, x = 35) =>
  both(`<ellipse cx="${x}" cy="${y}" rx="${size}" ry="${1.1 * size}" fill="#fff"/>
    <circle cx="${x + 1}" cy="${y + 0.5}" r="${0.68 * size}" fill="${iris}"/><circle cx="${x + 1}" cy="${y + 0.5}" r="${0.42 * size}" fill="#17110d"/>
    <circle cx="${x - 0.7}" cy="${y - 1.6}" r="${0.24 * size}" fill="#fff"/>`);

/** Each on its ground, from the light tone above to the dark one. */
const FACES: Readonly<Record<Kind, readonly [above: string, below: string, face: string]>> = {
  you: [
    '#bfe9ff',
    '#4aa3df',
    `<path d="M50 24C49 17 51 12 56 8l4 3c-4 3-5 7-4.5 13z" fill="#7a4a20"/>
    <path d="M56 17C62 6 76 4 86 9 82 20 68 25 56 17Z" fill="url(#leaf)"/>${lines('#1e7a34', 1.2, 'M58 16.5C66 15 75 12 83 9.5')}
    <circle cx="50" cy="57" r="36" fill="url(#ball-orange)"/>
    <g fill="#d96a06" opacity=".45"><circle cx="30" cy="36" r="1.3"/><circle cx="70" cy="37" r="1.3"/><circle cx="62" cy="29" r="1.2"/><circle cx="40" cy="30" r="1.2"/><circle cx="76" cy="70" r="1.3"/><circle cx="24" cy="70" r="1.3"/><circle cx="66" cy="84" r="1.2"/><circle cx="36" cy="84" r="1.2"/></g>
    ${both('<ellipse cx="27" cy="66" rx="6.5" ry="4.5" fill="#ff5d5d" opacity=".55"/>')}
    ${eyes(53, '#4b2a12', 6.5)}
    <path d="M36 67Q50 71 64 67 62 81 50 81T36 67Z" fill="#7a1f16"/><path d="M41 77.5Q50 72 59 77.5 55 81 50 81T41 77.5Z" fill="#ff7d7d"/>`,
  ],
  parrot: [
    '#ffe9a8',
    '#f0a93a',
    `<path d="M43 20C35 12 38 3 49 0 48 7 51 9 58 4 59 11 61 13 67 11 64 18 61 20 58 22Z" fill="url(#ball-green)"/>
    <path d="M4 112C6 84 26 76 50 76S94 84 96 112Z" fill="url(#ball-green)"/>
    <path d="M50 12C24 12 11 30 12 52 13 72 28 85 50 85S87 72 88 52C89 30 76 12 50 12Z" fill="url(#ball-green)"/>
    <path d="M19 71C32 88 68 88 81 71 82 75 82 78 81 81 68 96 32 96 19 81 18 78 18 75 19 71Z" fill="url(#ball-red)"/>
    ${both('<path d="M41 35C31 27 17 33 17 47 17 60 30 66 40 60Z" fill="#fffdf4"/>')}
    ${lines('#e88a8a', 1.2, 'M20 53q5 4 10 4M23 58q4 2.5 8 2.5M80 53q-5 4-10 4M77 58q-4 2.5-8 2.5')}
    ${eyes(45, '#f0a020', 6.2, 30.5)}
    <path d="M38.5 42C41 33 59 33 61.5 42 64 55 59 66 52 74 51 76 49 76 48 74 41 66 36 55 38.5 42Z" fill="url(#ball-beak)"/>
    ${lines('#a64a06', 1.3, 'M39.5 55Q50 60 60.5 55')}<g fill="#8a3c05"><circle cx="45.5" cy="42.5" r="1.4"/><circle cx="54.5" cy="42.5" r="1.4"/></g>`,
  ],
  tiger: [
    '#d5f0c4',
    '#4f9a5b',
    `${both('<circle cx="23" cy="27" r="13" fill="url(#ball-tiger)"/><circle cx="24" cy="28" r="7.5" fill="#fff1dc"/><path d="M12 20a13 13 0 0 1 11-6l-1 6z" fill="#2a1a12"/>')}
    <path d="M50 17C28 17 13 34 13 57 13 80 30 92 50 92S87 80 87 57C87 34 72 17 50 17Z" fill="url(#ball-tiger)"/>
    ${both('<path d="M13.5 50 29 54 14 59ZM15.5 66 29 66 19 74.5ZM24 33.5 33 40 20.5 40Z" fill="#2a1a12"/><path d="M35 37q-10 0-10 12 0 7 9 7t11-8z" fill="#fff1dc"/>')}
    <path d="M46.5 17.2h7L50 34ZM37 19.5l6.5-1.7L45.5 30ZM63 19.5l-6.5-1.7L54.5 30Z" fill="#2a1a12"/>
    <path d="M50 59C40 57 28 62 30 74 32 84 42 87 50 87S68 84 70 74C72 62 60 57 50 59Z" fill="#fff8ec"/>
    ${eyes(48, '#e8a51c', 6)}
    <path d="M42.5 60.5Q50 57 57.5 60.5 56 67 50 68.5 44 67 42.5 60.5Z" fill="#e0697a"/>
    ${lines('#4a2a1c', 1.8, 'M50 68.5v4.5M38 73Q44 79 50 73 56 79 62 73')}
    ${lines('#fff', 1, 'M33 70 17 67M33 74 18 76M67 70 83 67M67 74 82 76')}`,
  ],
  elephant: [
    '#ffe0c2',
    '#d98452',
    `${both('<path d="M30 34C14 22 2 34 4 52 6 70 20 78 31 68Z" fill="url(#ball-grey)"/><path d="M28 41C17 32 9 40 10.5 52 12 64 21 69 28 63Z" fill="#f2a6a6"/>')}
    <path d="M50 18C31 18 22 32 23 50 24 64 32 72 40 74H60C68 72 76 64 77 50 78 32 69 18 50 18Z" fill="url(#ball-grey)"/>
    ${both('<path d="M37.5 68C33 73 30 79 32 86 37 83 41 77 42.5 71Z" fill="#fff9ea"/>')}
    <path d="M40 54C40 70 41 80 46 88 50 95 60 96 64 90 66 86 62 83 59 86 56 88 55 84 56 78 58 70 60 62 60 54Z" fill="url(#ball-grey)"/>
    ${lines('#6a7684', 1.2, 'M41.5 63Q50 66 58.5 63M42 70Q50 73 57 70M44 77.5Q50 80 55.5 77.5')}
    ${eyes(47, '#4b3320', 5.4)}
    ${lines('#5f6b78', 1.8, 'M28 38.5Q33 35 38 37.5M72 38.5Q67 35 62 37.5')}
    <path d="M30 25C30 10 40 5 50 5S70 10 70 25Q50 17 30 25Z" fill="url(#ball-red)"/>
    <path d="M29 22.5Q50 14 71 22.5L70.5 28Q50 19.5 29.5 28Z" fill="url(#gilt-band)"/><circle cx="50" cy="6" r="4.2" fill="url(#gilt)"/>`,
  ],
  fox: [
    '#d9d2ff',
    '#6a5bc0',
    `${both('<path d="M15 52C10 34 11 16 17 5 29 11 39 21 43 32Z" fill="url(#ball-fox)"/><path d="M19 40C15 30 16 20 19 13.5 27 18 33 25 36 32Z" fill="#3a2018"/>')}
    <path d="M50 25C32 25 17 38 10 60 22 66 32 80 42 89 47 93 53 93 58 89 68 80 78 66 90 60 83 38 68 25 50 25Z" fill="url(#ball-fox)"/>
    ${both('<path d="M10 60C22 55 37 57 44 70 46 76 47 80 50 84V92C47 92 44.5 91 42 89 32 80 22 66 10 60Z" fill="#fffaf0"/>')}
    <path d="M50 27 45 46 50 60 55 46Z" fill="#ffc58a" opacity=".5"/>
    ${lines('#2a1610', 3, 'M25 54Q32 46.5 40 54M75 54Q68 46.5 60 54')}${lines('#2a1610', 1.6, 'M25 54l-3.5-2M75 54l3.5-2')}
    <path d="M43.5 77Q50 73 56.5 77 55 84 50 85.5 45 84 43.5 77Z" fill="#1d120e"/><ellipse cx="48" cy="77.8" rx="2" ry="1" fill="#fff" opacity=".6"/>`,
  ],
  falcon: [
    '#cfe6f5',
    '#5b86a8',
    `<path d="M50 10C25 10 12 28 13 52 14 78 30 96 50 96S86 78 87 52C88 28 75 10 50 10Z" fill="url(#ball-falcon)"/>
    ${lines('#4a2c17', 2, 'M35 17l4 7M50 13v8M65 17l-4 7M27 25l5 6M73 25l-5 6')}
    <path d="M50 42C38 30 20 38 20 55 20 76 34 92 50 92S80 76 80 55C80 38 62 30 50 42Z" fill="#fff0d2"/>
    ${both('<path d="M24 58C28 66 29 74 27 81 21 75 18 66 19 57Z" fill="#5a3820"/><path d="M38 84q3-3 6 0M32 77q3-3 6 0M44 90q3-3 6 0" fill="none" stroke="#b98d5c" stroke-width="1.8" stroke-linecap="round"/><circle cx="34.5" cy="51" r="10" fill="#f7c52e"/>')}
    ${eyes(51, '#7a4a1a', 7)}
    <path d="M17 38 46 46.5 45 51.5 19 46ZM83 38 54 46.5 55 51.5 81 46Z" fill="#4a2c17"/>
    <path d="M41 56Q50 50 59 56 60 66 52 76 50 78.5 48 76 40 66 41 56Z" fill="url(#ball-yellow)"/><path d="M46.5 70Q50 67 53.5 70 53 75 50 78 47 75 46.5 70Z" fill="#4a3a2a"/>`,
  ],
};

/**
 * The numbers are shares of the filled shape's own box, so the light falls from the upper left on
 * a large head and a small ear alike. The id gets "ball-" in front, and the fills in FACES must
 * use that full name: a shape whose gradient can't be found isn't painted. The first stop has no
 * offset and so lies at 0.
 */
const round = (id: string, light: string, middle: string, dark: string) =>
  `<radialGradient id="ball-${id}" cx=".36" cy=".26" r=".8"><stop stop-color="${light}"/><stop offset=".5" stop-color="${middle}"/><stop offset="1" stop-color="${dark}"/></radialGradient>`;

/**
 * Laid over the finished face, outside the group that shrinks it, so it has the same place in each
 * portrait. It turns about its own middle, (31, 20), and the turn doesn't shift it.
 */
const SHINE = `<ellipse cx="31" cy="20" rx="17" ry="9" fill="#fff" opacity=".34" transform="rotate(-32 31 20)"/>`;

/**
 * Each portrait carries the whole set, though its face uses only a few of them. An SVG shown
 * through an img element can't reach definitions in the page around it, so whatever a face names
 * has to be inside. The gilt fills aren't defined here and rest on LIGHTS.
 */
const TONES = `${LIGHTS}<defs>
    ${round('orange', '#ffd25e', '#fb9a1e', '#d9620a')}${round('green', '#8fe36a', '#35b04a', '#16783a')}
    ${round('tiger', '#ffc061', '#f58a1f', '#cf5f0c')}${round('grey', '#d5dde6', '#9aa7b5', '#66727f')}
    ${round('fox', '#ffb066', '#ee7321', '#b9480c')}${round('falcon', '#b98452', '#835331', '#4d2d18')}
    ${round('beak', '#ffc870', '#f58a1f', '#c65a08')}${round('yellow', '#ffe88a', '#f8c120', '#c98208')}
    ${round('red', '#ff8080', '#d8303c', '#931a28')}${gradient('leaf', { 0: '#7fd86a', 1: '#1f8a3c' }, true)}
  </defs>`;

/**
 * Paints from back to front: the ground, the face, the shine, all cut to one disc. The face is
 * shrunk to 0.9 and then moved by (5, 6), so its point (50, 50) lands at (50, 51). Shapes may run
 * past the edge: the parrot's body goes down to 112, which becomes 106.8, and the disc cuts it
 * off.
 */
function draw(kind: Kind): string {
  const [above, below, face] = FACES[kind];
  // The namespace is required because this text is loaded as a picture of its own, not parsed as
  // part of an HTML page. For the same reason the ids "ground" and "disc" can be the same in each
  // portrait without clashing.
  return `<svg xmlns="http://www.w3.org/2000/svg" width="100" height="100" viewBox="0 0 100 100">${TONES}
    <defs>${gradient('ground', { 0: above, 1: below })}<clipPath id="disc"><circle cx="50" cy="50" r="50"/></clipPath></defs>
    <g clip-path="url(#disc)"><path d="M0 0h100v100H0z" fill="url(#ground)"/>
      <g transform="translate(5 6) scale(.9)">${face}</g>${SHINE}</g>
  </svg>`;
}

/** A picture of who sits there. */
export const avatar = (kind: Kind): HTMLImageElement =>
  make('img', { className: 'avatar', src: pictureOf(kind, () => draw(kind)), alt: '' });

/**
 * Lies in a box of 90 by 100 and is even about x = 45: its upper corners, 6 and 84, are 39 to
 * either side. Rim and field both use it, but the pale sheen in shield() repeats its upper edge by
 * hand and has to be changed with it.
 */
const SHIELD = 'M45 3C56 10 70 13 84 12 87 44 78 76 45 97 12 76 3 44 6 12 20 13 34 10 45 3Z';
/**
 * Has just the two tones that shield() takes from a tier, so it can't stand in for a Tier
 * elsewhere.
 */
const NO_TIER = { light: '#b9b2a4', dark: '#8c8578' };

/** The shield of a tier, or an empty one; with a label on a ribbon across its foot. */
export function shield(tier: Tier | undefined, label = ''): HTMLElement {
  // Only the colours fall back. The emblem below asks for the tier itself, so an empty shield has
  // none.
  const { light, dark } = tier ?? NO_TIER;
  // Unlike the portraits, this drawing becomes part of the page, so "#ss" and "#lit" are looked up
  // there and must be defined in it. The colour set here is inherited by what the use element
  // brings in.
  const emblem = tier
    ? `<svg x="22" y="20" width="46" height="46" color="${dark}"><use href="#ss"/></svg>`
    : '';
  // The test is on the text, so "0" gets a ribbon and an empty label none. The two dark tails come
  // first, as the band from x = 7 to 83 has to cover their inner ends.
  const ribbon = label
    ? '<path d="M0 70h12v18H0l4-9zM90 70H78v18h12l-4-9z" fill="#7a2238"/><path d="M7 67h76v18H7z" fill="#a3324a"/>'
    : '';
  // The same outline is painted twice, dark and then light at 0.84 about (45, 50), which leaves
  // the dark one showing as a rim. The top, for instance, moves from y = 3 to 10.52. The
  // transforms apply from right to left: to the origin, shrink, and back.
  const picture = `<svg viewBox="0 0 90 100" aria-hidden="true">
    <path d="${SHIELD}" fill="${dark}"/><path d="${SHIELD}" fill="url(#lit)"/>
    <g transform="translate(45 50) scale(.84) translate(-45 -50)"><path d="${SHIELD}" fill="${light}"/><path d="${SHIELD}" fill="url(#lit)"/>
    <path d="M45 3C56 10 70 13 84 12 84.5 20 84.5 26 83.5 33 60 30 30 40 8 56 5 42 5 26 6 12 20 13 34 10 45 3Z" fill="#fff" opacity=".22"/></g>
    ${emblem}${ribbon}</svg>`;
  const badge = make('span', { className: 'shield', innerHTML: picture });
  // Added after the drawing, since setting innerHTML later would wipe it out. It stands outside
  // the SVG, which is hidden from screen readers, so the label can still be read aloud.
  if (label) badge.append(make('b', {}, label));
  return badge;
}
