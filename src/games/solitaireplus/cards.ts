// What the cards look like: the page's drawings, a card as a page element, and a card on a canvas.
import { gradient, icon, LIGHTS, suitSymbol } from '../shared/page/drawings.ts';
import { make } from '../shared/page/elements.ts';
import type { Suit } from '../shared/table/deck.ts';
import { drawSuit, INK } from '../shared/table/suits.ts';
import { isRed, RANKS, rank, suit } from './deals.ts';
import { portrait } from './portraits.ts';

/** Spades, hearts, diamonds, clubs, by the numbers that shapes go by. */
const SHAPE_OF: readonly Suit[] = [3, 0, 1, 2];

/** The suits "s0" to "s3" and a gold star. Drawings on the page refer to them by these names. */
export const SYMBOLS = `${LIGHTS}
  <defs>${gradient('star-gold', { 0: '#fff0a0', 0.4: '#ffce3a', 1: '#f59a10' }, true)}</defs>
  ${SHAPE_OF.map((shape, index) => suitSymbol(`s${index}`, shape)).join('')}
  <symbol id="gold-star" viewBox="0 0 24 24">
    <path d="M12 2.2l3 6.2 6.8.9-4.95 4.7 1.2 6.8L12 17.5l-6.05 3.3 1.2-6.8L2.2 9.3l6.8-.9z" fill="url(#star-gold)" stroke="#a85f08" stroke-width="1.3" stroke-linejoin="round"/>
    <path d="M12 4.6l1.9 4.7-1.9 4.6-6.8-3.7 4.6-.7z" fill="#fff" opacity=".35"/>
  </symbol>`;

const isCourt = (id: number) => rank(id) > 10;

/** One for each court card, taken along from game to game. */
const pictures = new Map<number, HTMLImageElement>();
function pictureOf(id: number): HTMLImageElement {
  const found =
    pictures.get(id) ??
    make('img', {
      className: 'court',
      alt: '',
      draggable: false,
      src: portrait(rank(id), isRed(id)).toDataURL(),
    });
  pictures.set(id, found);
  return found;
}

/** Both sides of a card. */
function cardHtml(id: number): string {
  const label = RANKS[rank(id)] as string;
  const own = `s${suit(id)}`;
  const middle = isCourt(id) ? '' : icon(own, 'big');
  return `<div class="turn">
      <div class="face ${isRed(id) ? 'red' : 'black'}">
        <b class="rank${label.length > 1 ? ' wide' : ''}">${label}</b>${icon(own, 'small')}${middle}
      </div>
      <div class="back"></div>
    </div>`;
}

/** The 52 cards as elements, by their numbers. */
export const buildCards = (): HTMLElement[] =>
  Array.from({ length: 52 }, (_, id) => {
    const card = make('div', { className: 'card', innerHTML: cardHtml(id) });
    card.dataset.card = String(id);
    if (isCourt(id)) card.querySelector('.face')?.append(pictureOf(id));
    return card;
  });

/** A face-up card with its upper left corner at (x, y), w wide. */
export function drawCardCanvas(
  c: CanvasRenderingContext2D,
  id: number,
  x: number,
  y: number,
  w: number,
): void {
  const h = 1.4 * w;
  c.save();
  c.translate(x, y);
  c.beginPath();
  c.roundRect(0.5, 0.5, w - 1, h - 1, 0.08 * w);
  c.fillStyle = '#fff';
  c.fill();
  c.lineWidth = 1;
  c.strokeStyle = 'rgba(10,16,30,0.35)';
  c.stroke();
  c.fillStyle = isRed(id) ? INK.red : INK.black;
  c.font = `800 ${0.31 * w}px Outfit, system-ui, sans-serif`;
  c.textBaseline = 'top';
  c.fillText(RANKS[rank(id)] as string, 0.07 * w, 0.01 * w);
  const shape = SHAPE_OF[suit(id)] as Suit;
  drawSuit(c, shape, 0.815 * w, 0.155 * w, 0.1 * w);
  if (isCourt(id)) c.drawImage(portrait(rank(id), isRed(id)), 0.08 * w, 0.38 * w, 0.84 * w, 0.94 * w);
  else drawSuit(c, shape, 0.5 * w, h - 0.39 * w, 0.29 * w);
  c.restore();
}
