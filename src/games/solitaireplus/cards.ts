// What the cards look like: the page's drawings, a card as a page element, and a card on a canvas.
import { icon, LIGHTS, suitSymbol } from '../shared/page/drawings.ts';
import { make } from '../shared/page/elements.ts';
import type { Suit } from '../shared/table/deck.ts';
import { drawSuit } from '../shared/table/suits.ts';
import { isRed, RANKS, rank, suit } from './deals.ts';

const INK = { red: '#e8364a', black: '#1b2236' };

/** Spades, hearts, diamonds, clubs, by the numbers that shapes go by. */
const SHAPE_OF: readonly Suit[] = [3, 0, 1, 2];

/** The suits "s0" to "s3" and the crown. Drawings on the page refer to them by these names. */
export const SYMBOLS = `${LIGHTS}
  ${SHAPE_OF.map((shape, index) => suitSymbol(`s${index}`, shape)).join('')}
  <symbol id="crown" viewBox="0 0 60 28">
    <path d="M8 22 3.6 7.4 17.4 14.6 30 3 42.6 14.6 56.4 7.4 52 22z" fill="url(#gilt)"/>
    <path d="M30 3 42.6 14.6 56.4 7.4 52 22H30z" fill="#8a4a00" opacity=".18"/>
    <path d="M7.6 21.4h44.8l-.8 5.4a1 1 0 0 1-1 .8H9.4a1 1 0 0 1-1-.8z" fill="url(#gilt-band)"/>
    <g fill="#fff0b0"><circle cx="3.4" cy="6.4" r="2.2"/><circle cx="30" cy="2.6" r="2.5"/><circle cx="56.6" cy="6.4" r="2.2"/></g>
    <ellipse cx="30" cy="24.4" rx="3.2" ry="1.9" fill="#e32547"/>
    <g fill="#2f74e8"><ellipse cx="18.4" cy="24.4" rx="2.3" ry="1.5"/><ellipse cx="41.6" cy="24.4" rx="2.3" ry="1.5"/></g>
    <g fill="#fff" opacity=".75"><circle cx="29" cy="23.8" r=".6"/><circle cx="17.7" cy="24" r=".45"/><circle cx="40.9" cy="24" r=".45"/></g>
  </symbol>`;

/** Both sides of a card. */
function cardHtml(id: number): string {
  const label = RANKS[rank(id)] as string;
  const own = `s${suit(id)}`;
  const middle =
    rank(id) > 10
      ? `<div class="court">${icon('crown', 'crown')}<b>${label}</b>${icon(own, 'sign')}</div>`
      : icon(own, 'big');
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
  c.font = `800 ${0.34 * w}px Outfit, system-ui, sans-serif`;
  c.textBaseline = 'top';
  c.fillText(RANKS[rank(id)] as string, 0.06 * w, 0.02 * w);
  const shape = SHAPE_OF[suit(id)] as Suit;
  drawSuit(c, shape, 0.805 * w, 0.185 * w, 0.125 * w);
  drawSuit(c, shape, 0.5 * w, h - 0.39 * w, 0.29 * w);
  c.restore();
}
