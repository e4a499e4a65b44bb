// Colours written as "#rgb" or "#rrggbb": lighter, darker, see-through; and the game's own.

const HEX = /^#(?:[\da-f]{3}|[\da-f]{6})$/i;

export const isHex = (colour: string): boolean => HEX.test(colour);

function parts(colour: string): [number, number, number] {
  const digits = colour.length === 4 ? colour.replace(/[\da-f]/gi, '$&$&') : colour;
  const value = Number.parseInt(digits.slice(1), 16);
  return [(value >> 16) & 255, (value >> 8) & 255, value & 255];
}

/** Towards white for a positive amount, towards black for a negative one; always as "#rrggbb". */
export function shade(colour: string, amount: number): string {
  const aim = amount > 0 ? 255 : 0;
  const share = Math.min(1, Math.abs(amount));
  const mixed = parts(colour).map((part) => Math.round(part + (aim - part) * share));
  return `#${mixed.map((part) => part.toString(16).padStart(2, '0')).join('')}`;
}

export const rgba = (colour: string, alpha: number): string => `rgba(${parts(colour).join(',')},${alpha})`;

const DEEPEST = 52;

/** The colour at the depth of a shadow: its brightest part is always the same. "rgb(…)" is taken, too. */
export function deepened(colour: string): string {
  const found = isHex(colour) ? parts(colour) : (colour.match(/\d+/g) ?? []).slice(0, 3).map(Number);
  const brightest = Math.max(...found);
  if (found.length < 3 || !brightest) return '#161024';
  const scaled = found.map((part) => Math.round((part * DEEPEST) / brightest));
  return `#${scaled.map((part) => part.toString(16).padStart(2, '0')).join('')}`;
}
