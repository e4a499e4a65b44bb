// The icons that only the radio's page has.
import { drawing } from '../../frame/icons.ts';

/**
 * The shape takes the text colour of whatever holds the icon, so a control that changes colour
 * changes its icon too.
 */
const solid = (path: string) => `<path fill="currentColor" d="${path}"/>`;
/**
 * Shared by both hearts, so the outline stays put when one replaces the other: heart fills it at
 * 16 percent, heartFull completely.
 */
const HEART =
  'M12 20.2C5.6 15.6 3 12.400 3 8.900a4.700 4.700 0 0 1 9-1.900 4.700 4.700 0 0 1 9 1.900c0 3.500-2.600 6.700-9 11.300z';

/**
 * Each value is inner SVG markup that icon() hands to drawing(). The keys are kept as literal
 * types, so they are also the names that icon() accepts: a renamed key fails at compile time
 * wherever it is still asked for.
 */
const DRAWINGS = {
  pin: '<path fill="currentColor" fill-opacity=".16" d="M12 21.200c-4.300-4.400-6.600-7.800-6.600-11a6.600 6.600 0 0 1 13.200 0c0 3.200-2.300 6.600-6.600 11z"/><circle cx="12" cy="10.200" r="2.400"/>',
  speech:
    '<path fill="currentColor" fill-opacity=".16" d="M6 4h12a3 3 0 0 1 3 3v7.500a3 3 0 0 1-3 3h-6.500L7 21v-3.500H6a3 3 0 0 1-3-3V7a3 3 0 0 1 3-3z"/><path d="M7.500 8.800h9M7.500 12.600h5.500"/>',
  note: '<path d="M9 17.500V5.500l11-2v12"/><circle fill="currentColor" fill-opacity=".16" cx="6" cy="17.500" r="3"/><circle fill="currentColor" fill-opacity=".16" cx="17" cy="15.500" r="3"/>',
  heart: `<path fill="currentColor" fill-opacity=".16" d="${HEART}"/>`,
  heartFull: solid(HEART),
  play: solid('M8 5.200l10.600 6.800L8 18.800z'),
  pause: solid('M7.200 5.500h2.600v13H7.200zM14.200 5.500h2.600v13h-2.600z'),
  previous: `<path d="M6.500 6v12"/>${solid('M17.500 6.200v11.600L9.600 12z')}`,
  next: `<path d="M17.500 6v12"/>${solid('M6.500 6.200v11.600l7.900-5.800z')}`,
  moon: '<path fill="currentColor" fill-opacity=".16" d="M20 14.400A8.400 8.400 0 1 1 9.600 4a6.800 6.800 0 0 0 10.400 10.400z"/>',
  full: '<path d="M4 9V6.500A2.500 2.500 0 0 1 6.500 4H9M15 4h2.500A2.500 2.500 0 0 1 20 6.500V9M20 15v2.500a2.500 2.500 0 0 1-2.500 2.500H15M9 20H6.500A2.500 2.500 0 0 1 4 17.500V15"/>',
  bars: '<path d="M5 19v-5M9.700 19V9M14.300 19v-7M19 19V5"/>',
  check: '<path d="M4.600 12.600l4.900 4.900L19.400 7"/>',
} as const;

/**
 * Takes only the keys of the table, so no lookup can miss.
 */
export const icon = (name: keyof typeof DRAWINGS) => drawing(DRAWINGS[name]);
