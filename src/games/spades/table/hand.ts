// The viewer's cards, held like a fan. One has the highlight and stands out.
import { make } from '../../shared/page/elements.ts';
import type { Card } from '../cards.ts';
import type { Game } from '../match.ts';
import { legal } from '../rules.ts';
import { CARD, cardHTML } from './faces.ts';
import { handIndex, handPlace, type Place, type Point } from './places.ts';

const DEAL_STEP_MS = 55;
const HINT_MS = 2600;
/** How far the highlighted card stands out. */
const RISE = 28;

export interface HandView {
  /** The cards as buttons, from left to right. */
  readonly cards: readonly HTMLButtonElement[];
  renderHand(): void;
  /** What comes next is dealt, not just there. */
  deal(): void;
  /** Gives the highlight to a card that can be played, unless one has it. */
  focus(): void;
  /** Where the card's middle is. */
  find(id: string): Place | undefined;
  mark(id: string): void;
}

export function makeHand(
  stage: HTMLElement,
  game: () => Game,
  /** Where on the stage the pointer is. */
  pointAt: (event: PointerEvent) => Point,
): HandView {
  const area = make('div', { className: 'hand' });
  stage.append(area);
  /** All cards that were ever held: each is drawn once. */
  const pack = new Map<string, HTMLButtonElement>();
  let cards: HTMLButtonElement[] = [];
  let isDealt = false;
  let hinted: number | undefined;

  const focused = () => cards.indexOf(document.activeElement as HTMLButtonElement);
  const playable = () => cards.filter((card) => card.classList.contains('playable'));

  function take(card: Card): HTMLButtonElement {
    const button = pack.get(card.id) ?? cardHTML('button', card);
    pack.set(card.id, button);
    return button;
  }

  function lay(card: HTMLElement, index: number): void {
    const { x, y, turn } = handPlace(index, cards.length, CARD.w);
    Object.assign(card.style, { translate: `${x}px ${y}px`, rotate: `${turn}deg` });
    card.style.setProperty('--place', String(index));
  }

  function renderHand(): void {
    const { h, isPlaying } = game();
    const own = h?.hands[0] ?? [];
    const lost = focused();
    const before = cards;
    cards = own.map(take);
    for (const card of before) if (!cards.includes(card)) card.remove();
    const allowed = new Set(h && isPlaying ? legal(h, 0).map(({ id }) => id) : []);
    for (const [index, card] of cards.entries()) {
      const isNew = !card.isConnected;
      if (isNew) area.append(card);
      lay(card, index);
      card.classList.toggle('playable', allowed.has(card.dataset.id as string));
      card.classList.toggle('dim', isPlaying && !allowed.has(card.dataset.id as string));
      if (!isNew) continue;
      card.style.setProperty('--late', `${DEAL_STEP_MS * index}ms`);
      card.classList.toggle('dealt', isDealt);
    }
    isDealt = false;
    // The neighbour gets the highlight of a card that was played.
    if (lost >= 0 && focused() < 0) cards[Math.min(lost, cards.length - 1)]?.focus();
    // OK may come as soon as the cards show that it is the viewer's turn.
    if (isPlaying && focused() >= 0) focus();
  }

  function focus(): void {
    const current = cards[focused()];
    const fitting = playable();
    if (current && (!fitting.length || fitting.includes(current))) return;
    const from = current ? cards.indexOf(current) : 0;
    const away = (card: HTMLButtonElement) => Math.abs(cards.indexOf(card) - from);
    const [nearest = cards[0]] = fitting.sort((a, b) => away(a) - away(b));
    nearest?.focus();
  }

  area.addEventListener('click', ({ target }) => {
    const card = (target as Element).closest<HTMLElement>('.card');
    if (card?.dataset.id) game().tryPlay(card.dataset.id);
  });
  // A card that stands out covers its neighbour. So the strips of the fan say which one the mouse is on.
  stage.addEventListener('pointermove', (event) => {
    if (event.pointerType !== 'mouse' || !area.contains(event.target as Node)) return;
    const card = cards[handIndex(pointAt(event), cards.length, CARD.w) ?? -1];
    if (card?.classList.contains('playable')) card.focus();
  });

  return {
    get cards() {
      return cards;
    },
    renderHand,
    deal() {
      for (const card of cards) card.remove();
      cards = [];
      isDealt = true;
    },
    focus,
    find(id) {
      const index = cards.findIndex((card) => card.dataset.id === id);
      if (index < 0) return undefined;
      const { x, y, turn } = handPlace(index, cards.length, CARD.w);
      const rise = index === focused() ? RISE : 0;
      return { x: x + CARD.w / 2, y: y + CARD.h / 2 - rise, turn };
    },
    mark(id) {
      const card = cards.find((own) => own.dataset.id === id);
      for (const other of cards) other.classList.toggle('hint', other === card);
      card?.focus();
      clearTimeout(hinted);
      hinted = window.setTimeout(() => card?.classList.remove('hint'), HINT_MS);
    },
  };
}
