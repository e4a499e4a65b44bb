// The table: the places and the cards as page elements, and how they move, turn, and are dealt.
import { icon } from '../shared/page/drawings.ts';
import { make } from '../shared/page/elements.ts';
import { openTimers } from '../shared/page/timers.ts';
import { buildCards } from './cards.ts';
import { allPiles, COLUMNS, type Pile, pile, STOCK, samePile } from './deals.ts';
import {
  cardPos,
  colOffsets,
  HELD_UP,
  type Layout,
  measure,
  placeOf,
  printOf,
  WASTE_PRINT,
} from './layout.ts';
import type { Held, Match } from './match.ts';
import { type Point, popScore, scatter } from './sparkle.ts';

/** Cards on their way lie over all that rest. */
const [TRAVELLING, DRAGGED] = [3000, 4000];
const TRAVEL_MS = 230;
const DEAL = { ms: 1500, firstMs: 40, stepMs: 38, turnMs: 200 };

export interface Table {
  readonly layout: Layout;
  render(instant?: boolean): void;
  /** New card elements, dealt one by one, or in place at once. */
  open(dealt: boolean): void;
  /** After a change of size or typeface. During a deal it waits for its end. */
  refresh(): void;
  /** Where a card was drawn last. */
  find(card: number): Held;
  /** Cards follow the pointer, the lowest with its corner at (x, y). */
  drag(at: Held, x: number, y: number): void;
  /** They may go to their places with the next drawing. */
  endDrag(): void;
  shake(from: Pile, index: number): void;
  mark(held: readonly Held[], places: readonly Pile[]): void;
  clearMarks(): void;
  /** The points that it earned fly to where the score stands. */
  landed(to: Pile, gain: number, score: Point): void;
  /** The card has left for the celebration. */
  hide(card: number): void;
}

const TURN_OVER =
  '<svg viewBox="0 0 24 24" aria-hidden="true"><path d="M19.4 13a7.5 7.5 0 1 1-1.9-6.1l1.7 1.7M19.6 3.6v5h-5"/></svg>';

function buildSlots(board: HTMLElement): Map<string, HTMLElement> {
  const slots = new Map<string, HTMLElement>();
  for (const at of allPiles) {
    const inside = { stock: TURN_OVER, waste: '', found: icon(`s${at.index}`), tab: '<b>K</b>' }[at.kind];
    const slot = make('div', { className: `slot ${at.kind}`, innerHTML: inside });
    slots.set(`${at.kind}${at.index}`, slot);
    board.append(slot);
  }
  return slots;
}

/** Begins an animation of the style sheet, also one that has run already. */
function play(element: HTMLElement, name: string): void {
  if (element.classList.contains(name)) {
    element.classList.remove(name);
    void element.offsetWidth;
  }
  element.classList.add(name);
}

export function makeTable(board: HTMLElement, match: () => Match, dealSound: () => void): Table {
  const slots = buildSlots(board);
  const slotOf = ({ kind, index }: Pile) => slots.get(`${kind}${index}`) as HTMLElement;
  const timers = openTimers();
  const isCalm = matchMedia('(prefers-reduced-motion: reduce)');
  let cards: HTMLElement[] = [];
  let loc: Held[] = [];
  let layout = measure(0, 0);
  /** Pixels of the screen for one of the board. */
  let ratio = 1;
  let dragged: Held | undefined;
  /** Cards on their way, each with the number of its journey. */
  const travelling = new Map<number, number>();
  let journeys = 0;
  /** Cards that still lie on the stock while the others are dealt. */
  const undealt = new Set<number>();
  let dealing = false;
  let isStale = false;

  /** On whole pixels of the screen, where letters are sharp. */
  function place(element: HTMLElement, x: number, y: number): void {
    const snap = (value: number) => Math.round(value * ratio) / ratio;
    const transform = `translate3d(${snap(x)}px, ${snap(y)}px, 0)`;
    if (element.style.transform !== transform) element.style.transform = transform;
  }

  function size(): void {
    const { clientWidth: W, clientHeight: H } = board;
    const scale = (window.devicePixelRatio * board.getBoundingClientRect().width) / W || 1;
    if (W === layout.W && H === layout.H && scale === ratio) return;
    layout = measure(W, H);
    ratio = scale;
    board.style.setProperty('--cw', `${layout.cw}px`);
    for (const at of allPiles) {
      const { x, y } = placeOf(layout, at);
      place(slotOf(at), x, y);
    }
  }

  const posOf = ({ from, index }: Held) => cardPos(layout, match().game, from, index);
  const runOf = ({ from, index }: Held) =>
    pile(match().game, from)
      .slice(index)
      .map(({ id }) => cards[id] as HTMLElement);

  /** Over all others until it has arrived. */
  function lift(id: number, order: number): void {
    journeys += 1;
    const journey = journeys;
    travelling.set(id, journey);
    const card = cards[id] as HTMLElement;
    card.style.zIndex = String(TRAVELLING + order);
    timers.after(TRAVEL_MS, () => {
      if (travelling.get(id) !== journey) return;
      travelling.delete(id);
      card.style.zIndex = String(posOf(loc[id] as Held).level);
    });
  }

  function draw(instant: boolean): void {
    board.classList.toggle('instant', instant);
    size();
    const { game, held } = match();
    const before = loc;
    loc = [];
    for (const at of allPiles) {
      const own = pile(game, at);
      for (const [index, { id, up }] of own.entries()) {
        const card = cards[id] as HTMLElement;
        const here: Held = { from: at, index };
        loc[id] = here;
        const isHeld = Boolean(held && samePile(held.from, at) && index >= held.index);
        const turnsUp = up && !card.classList.contains('up');
        card.classList.toggle('up', up);
        card.classList.toggle('flat', at.kind !== 'tab' && index < own.length - 1);
        card.classList.toggle('held', isHeld);
        const isCovered = at.kind === 'waste' && index < own.length - 1;
        const print = at.kind === 'tab' ? printOf(layout, own, index) : isCovered ? WASTE_PRINT : 1;
        card.style.setProperty('--print', String(print));
        if (turnsUp && !instant) play(card, 'flip');
        if (dragged && samePile(dragged.from, at) && index >= dragged.index) continue;
        const { x, y, level } = posOf(here);
        if (instant) travelling.delete(id);
        else if (before[id] && !samePile(before[id].from, at)) lift(id, index);
        if (!travelling.has(id)) card.style.zIndex = String(level);
        place(card, x, isHeld ? y - HELD_UP * layout.cw : y);
      }
    }
    slotOf(STOCK).classList.toggle('empty', !game.stock.length);
    if (instant) requestAnimationFrame(() => board.classList.remove('instant'));
  }

  function endDeal(): void {
    dealing = false;
    if (isStale) draw(true);
    isStale = false;
  }

  /** Row by row from the stock; open cards turn over on their way. */
  function dealAnim(): void {
    draw(true);
    const { tab } = match().game;
    const order = COLUMNS.flatMap((_, row) => COLUMNS.slice(row).map(({ index }) => tab[index]![row]!));
    const stock = placeOf(layout, STOCK);
    dealing = true;
    for (const [turn, { id, up }] of order.entries()) {
      const card = cards[id] as HTMLElement;
      undealt.add(id);
      card.classList.remove('up');
      // The first to go lies on top.
      card.style.zIndex = String(TRAVELLING + order.length - turn);
      place(card, stock.x, stock.y);
      timers.after(DEAL.firstMs + DEAL.stepMs * turn, () => {
        undealt.delete(id);
        const { x, y } = posOf(loc[id] as Held);
        lift(id, order.length - turn);
        place(card, x, y);
        if (turn % 3 === 0) dealSound();
        if (!up) return;
        timers.after(DEAL.turnMs, () => {
          card.classList.add('up');
          play(card, 'flip');
        });
      });
    }
    timers.after(DEAL.ms, endDeal);
  }

  return {
    get layout() {
      return layout;
    },
    render(instant = false) {
      if (undealt.size) {
        // Somebody plays on already: the rest is dealt at once.
        timers.drop();
        undealt.clear();
        travelling.clear();
        dealing = isStale = false;
      }
      draw(instant);
    },
    open(dealt) {
      timers.drop();
      undealt.clear();
      travelling.clear();
      for (const card of cards) card.remove();
      [cards, loc, dragged, dealing, isStale] = [buildCards(), [], undefined, false, false];
      board.append(...cards);
      if (dealt) dealAnim();
      else draw(true);
    },
    refresh() {
      if (dealing) isStale = true;
      else draw(true);
    },
    find: (card) => loc[card] as Held,
    drag(at, x, y) {
      dragged = at;
      const own = pile(match().game, at.from);
      const step = at.from.kind === 'tab' ? colOffsets(layout, own).up : 0;
      for (const [order, card] of runOf(at).entries()) {
        card.classList.add('drag');
        card.style.zIndex = String(DRAGGED + order);
        place(card, x, y + order * step);
      }
    },
    endDrag() {
      if (!dragged) return;
      for (const [order, card] of runOf(dragged).entries()) {
        card.classList.remove('drag');
        lift(Number(card.dataset.card), order);
      }
      dragged = undefined;
    },
    shake(from, index) {
      for (const card of runOf({ from, index })) play(card, 'shake');
    },
    mark([moving, target], places) {
      for (const card of moving ? runOf(moving) : []) card.classList.add('hint');
      if (target) for (const card of runOf(target)) card.classList.add('hint');
      for (const at of places) slotOf(at).classList.add('hint');
    },
    clearMarks() {
      for (const marked of board.querySelectorAll('.hint')) marked.classList.remove('hint');
    },
    landed(to, gain, score) {
      const { x, y } = posOf({ from: to, index: Math.max(0, pile(match().game, to).length - 1) });
      const { cw, ch } = layout;
      const middle = { x: x + cw / 2, y: y + ch / 2 };
      if (gain > 0) popScore(board, gain, middle, score);
      if (to.kind !== 'found') return;
      for (const card of runOf({ from: to, index: pile(match().game, to).length - 1 })) play(card, 'landed');
      if (!isCalm.matches) scatter(board, middle, layout);
    },
    hide: (card) => cards[card]?.classList.add('gone'),
  };
}
