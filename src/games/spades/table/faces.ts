// The cards: faces as drawings, and the back as a picture for style sheets.
import { withStops } from '../../base/gradients.ts';
import { make } from '../../shared/page/elements.ts';
import { SHAPES } from '../../shared/table/suits.ts';
import { type Card, cname, RN, type Suit } from '../cards.ts';
import { isCourt } from './courts.ts';
import { SHAPE_OF } from './inks.ts';

/**
 * Cards are built as elements with their drawing inside, in units of 104 by 150, which the painted
 * back shares. face() joins the middle of a card with its two corner marks, and cardHTML() wraps
 * them in a tag. Large pictures aren't in the markup: a court card names a style variable after
 * its id, the back is "--back", and these must be set on a style that the card inherits.
 */
export const CARD = { w: 104, h: 150 } as const;

/** Places of the pips in their box, from its upper left corner at (0, 0) to (1, 1). */
const CORNERS = [
  [0, 0],
  [1, 0],
  [0, 1],
  [1, 1],
] as const;
const SIDES = [
  [0, 0.5],
  [1, 0.5],
] as const;
const QUARTERS = [
  [0, 1 / 3],
  [1, 1 / 3],
  [0, 2 / 3],
  [1, 2 / 3],
] as const;
/**
 * The middle pips of the ten lie halfway between rows: 1/6 is between 0 and 1/3, and 5/6 between
 * 2/3 and 1.
 */
const PIPS: Readonly<Record<number, readonly (readonly [x: number, y: number])[]>> = {
  2: [
    [0.5, 0],
    [0.5, 1],
  ],
  3: [
    [0.5, 0],
    [0.5, 0.5],
    [0.5, 1],
  ],
  4: CORNERS,
  5: [...CORNERS, [0.5, 0.5]],
  6: [...CORNERS, ...SIDES],
  7: [...CORNERS, ...SIDES, [0.5, 0.25]],
  8: [...CORNERS, ...SIDES, [0.5, 0.25], [0.5, 0.75]],
  9: [...CORNERS, ...QUARTERS, [0.5, 0.5]],
  10: [...CORNERS, ...QUARTERS, [0.5, 1 / 6], [0.5, 5 / 6]],
};
/**
 * Margins, not a size: the pips' middles lie between (35, 25) and (69, 125).
 */
const BOX = { x: 35, y: 25 };
const PIP = 20;

/** A suit's sign round that point. */
const sign = (suit: Suit, x: number, y: number, size: number, turned = false) =>
  `<path transform="translate(${x} ${y}) scale(${(turned ? -0.48 : 0.48) * size})" d="${SHAPES[SHAPE_OF[suit]]}" fill="url(#ink-${suit})"/>`;

/**
 * Pips below the middle are upside down; those at exactly 0.5 stay upright. A three has them at y
 * = 25, 75 and 125, and only the last is turned. Ranks without a layout give an empty text.
 */
const pips = ({ s, r }: Card) =>
  (PIPS[r] ?? [])
    .map(([x, y]) =>
      sign(s, BOX.x + x * (CARD.w - 2 * BOX.x), BOX.y + y * (CARD.h - 2 * BOX.y), PIP, y > 0.5),
    )
    .join('');

/** The ace of spades has the maker's mark. */
const ACE_OF_SPADES = `
  <g fill="none" stroke="#b8862b"><circle cx="52" cy="75" r="42" stroke-width="1.6"/>
  <circle cx="52" cy="75" r="38.500" stroke-width="1.5" stroke-dasharray="0 4" stroke-linecap="round"/></g>
  ${sign('s', 52, 69, 62)}<text class="maker" x="53" y="108">TELVORA</text>`;

function middle(card: Card): string {
  if (card.r === 14) return card.s === 's' ? ACE_OF_SPADES : sign(card.s, 52, 75, 50);
  return pips(card);
}

function face(card: Card): string {
  const name = RN(card.r);
  // A name of two characters is squeezed to 21 units to fit the corner.
  const narrow = name.length > 1 ? ' textLength="21" lengthAdjust="spacingAndGlyphs"' : '';
  const index = `<text class="index" x="14" y="23"${narrow}>${name}</text>${sign(card.s, 14, 34.5, 15)}`;
  const picture = isCourt(card.r) ? `<i class="court" style="background-image:var(--${card.id})"></i>` : '';
  return `${picture}<svg class="face" viewBox="0 0 104 150" aria-hidden="true">${middle(card)}
    ${index}<g transform="rotate(180 52 75)">${index}</g></svg>`;
}

/** A card that lies somewhere, or a button for one that can be played. */
export function cardHTML<Tag extends 'div' | 'button'>(
  tag: Tag,
  card: Card,
  marks = '',
): HTMLElementTagNameMap[Tag] {
  // The drawing is hidden from screen readers, so the card's name has to come from this label.
  const element = make(tag, { className: `card ${card.s} ${marks}`, ariaLabel: cname(card) } as object);
  element.innerHTML = face(card);
  element.dataset.id = card.id;
  return element;
}

const NAVY = { 0: '#31498f', 0.5: '#1d2f6b', 1: '#111c47' };
const GOLD = '#e0b04a';
const CELL = 10;

/**
 * Leaves its last translate and scale in force, so the context can't be painted on again without a
 * reset. Of the two saves, the outer one ends the clip to the blue field and the inner one the
 * slanted grid.
 */
function paintBack(c: CanvasRenderingContext2D): void {
  const { w, h } = CARD;
  const frame = (inset: number, r: number) => {
    c.beginPath();
    c.roundRect(inset, inset, w - 2 * inset, h - 2 * inset, r);
  };
  frame(0, 9);
  c.fillStyle = '#fbf6e9';
  c.fill();
  c.save();
  frame(6, 5);
  c.fillStyle = withStops(c.createLinearGradient(0, 0, w, h), NAVY);
  c.fill();
  c.clip();
  c.save();
  c.translate(w / 2, h / 2);
  c.rotate(Math.PI / 4);
  c.strokeStyle = 'rgba(224,176,74,0.5)';
  c.lineWidth = 0.7;
  c.fillStyle = GOLD;
  // From the middle to a corner is about 91.3, so a grid reaching 100 each way covers the card
  // even when turned by 45 degrees.
  for (let x = -100; x <= 100; x += CELL) {
    for (let y = -100; y <= 100; y += CELL) {
      c.strokeRect(x, y, CELL, CELL);
      c.beginPath();
      c.arc(x + CELL / 2, y + CELL / 2, 1.1, 0, 2 * Math.PI);
      c.fill();
    }
  }
  c.restore();
  c.fillStyle = withStops(c.createRadialGradient(30, 30, 0, 30, 30, 110), {
    0: 'rgba(255,255,255,0.3)',
    1: 'rgba(255,255,255,0)',
  });
  c.fillRect(0, 0, w, h);
  c.restore();
  c.strokeStyle = GOLD;
  for (const [inset, width] of [
    [8, 1.6],
    [11.5, 0.8],
  ] as const) {
    frame(inset, 4);
    c.lineWidth = width;
    c.stroke();
  }
  c.translate(w / 2, h / 2);
  c.beginPath();
  c.arc(0, 0, 23, 0, 2 * Math.PI);
  c.fillStyle = '#0e1737';
  c.fill();
  c.lineWidth = 1.8;
  c.stroke();
  c.beginPath();
  c.arc(0, 0, 19.5, 0, 2 * Math.PI);
  c.lineCap = 'round';
  // Dashes of length 0 with round ends become dots, as wide as the line, 3.2 apart.
  c.setLineDash([0, 3.2]);
  c.stroke();
  c.scale(12.5, 12.5);
  c.fillStyle = '#f0c866';
  c.fill(new Path2D(SHAPES[3]));
}

/**
 * Gives the style's variable "--back" the picture. Only by a short name: each card with it on its back would have to read
 * the whole picture as text.
 */
export function nameBack(style: CSSStyleDeclaration): void {
  // Two pixels a unit, 208 by 300, keep the back sharp on dense screens.
  const scale = 2;
  const canvas = make('canvas', { width: scale * CARD.w, height: scale * CARD.h });
  const c = canvas.getContext('2d');
  if (!c) return;
  c.scale(scale, scale);
  paintBack(c);
  // The answer comes later: "--back" isn't set yet when nameBack() returns.
  canvas.toBlob((picture) => {
    if (picture) style.setProperty('--back', `url(${URL.createObjectURL(picture)})`);
  });
}
