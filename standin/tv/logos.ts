// Logos for channels that nobody has drawn one for: a shape, a colour and the name's first letters.
import { chanceOf } from './chance.ts';

const COLOURS = [
  '#ff5a3c',
  '#ffb02e',
  '#2fc4b2',
  '#4aa3ff',
  '#8f5bff',
  '#e84393',
  '#58b368',
  '#d8252e',
  '#f4f4f6',
];

const text = (place: string, size: number, fill: string, letters: string) =>
  `<text ${place} font-family="Figtree,Arial,sans-serif" font-size="${size}" font-weight="800" fill="${fill}" text-anchor="middle">${letters}</text>`;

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

export function drawLogo(name: string): string {
  const chance = chanceOf(name);
  const colour = chance.pick(COLOURS);
  const other = chance.pick(COLOURS.filter((one) => one !== colour));
  const letters = name
    .split(/\s+/)
    .map((word) => /[\p{L}\p{N}]/u.exec(word)?.[0] ?? '')
    .join('')
    .slice(0, 2)
    .toUpperCase();
  return `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 64 44" width="192" height="132">${chance.pick(SHAPES)(colour, other, letters)}</svg>`;
}
