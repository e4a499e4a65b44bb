// Colours written as "#rgb" or "#rrggbb": lighter, darker, see-through.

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
