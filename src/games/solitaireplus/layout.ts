// Where everything lies on the board, in its own pixels.
import { type Card, COLUMNS, type Game, type Pile, pile } from './deals.ts';
import { canDrop } from './rules.ts';

export interface Layout {
  W: number;
  H: number;
  /** A card's width and height. */
  cw: number;
  ch: number;
  gap: number;
  x0: number;
  topY: number;
  tabY: number;
  /** The left edges of the seven columns. */
  colX: readonly number[];
}

const SMALLEST = 34;
const LARGEST = 140;
const TALL = 1.4;
const FOOT = 6;
/** Steps down a column, in shares of the card's height. */
const STEP = { down: 0.11, up: 0.26, leastUp: 0.12 };
const LEAST_SQUEEZE = 0.45;
/** Cards that the remote has picked up lie higher, by this share of their width. */
export const HELD_UP = 0.08;
/** The stock grows up and to the right by so much with every eight cards. */
const [LAYER, LAYER_CARDS] = [1.2, 8];

export function measure(W: number, H: number): Layout {
  const cw = Math.max(SMALLEST, Math.min(W / 7.5, H / 4.6, LARGEST));
  const ch = TALL * cw;
  const gap = Math.min((W - 7 * cw) / 8, 0.3 * cw);
  const x0 = (W - 7 * cw - 6 * gap) / 2;
  const topY = Math.max(6, gap / 2);
  const tabY = topY + ch + Math.max(10, 0.2 * cw);
  const colX = COLUMNS.map(({ index }) => x0 + index * (cw + gap));
  return { W, H, cw, ch, gap, x0, topY, tabY, colX };
}

/** The steps after a card that lies face down and after one that lies face up. */
export function colOffsets({ H, ch, tabY }: Layout, cards: readonly Card[]): { down: number; up: number } {
  const closed = cards.filter(({ up }) => !up).length;
  const open = cards.length - closed;
  const [down, up] = [STEP.down * ch, STEP.up * ch];
  const room = H - FOOT - tabY - ch;
  const need = closed * down + Math.max(0, open - 1) * up;
  if (need <= room) return { down, up };
  const squeezed = down * Math.max(LEAST_SQUEEZE, room / need);
  const left = (room - closed * squeezed) / Math.max(1, open - 1);
  return { down: squeezed, up: Math.min(up, Math.max(STEP.leastUp * ch, left)) };
}

/** How far down a card its rank and suit reach, in shares of its width. */
const PRINT = 0.28;

/** The size of a card's rank and suit: 1, or what the next card of a squeezed column leaves free of them. */
export const printOf = (layout: Layout, cards: readonly Card[], index: number): number =>
  index === cards.length - 1 ? 1 : Math.min(1, colOffsets(layout, cards).up / (PRINT * layout.cw));

/** The same for the covered cards of the waste: a ten just fits beside the next one. */
export const WASTE_PRINT = 0.78;

export interface Place {
  x: number;
  y: number;
  /** Which card lies over which. */
  level: number;
}

/** Where the top row's piles lie: the foundations, the waste, a gap, the stock. */
export const placeOf = ({ colX, topY, tabY }: Layout, { kind, index }: Pile): { x: number; y: number } => {
  const column = { stock: 6, waste: 4, found: index, tab: index }[kind];
  return { x: colX[column] as number, y: kind === 'tab' ? tabY : topY };
};

export function cardPos(layout: Layout, game: Game, at: Pile, index: number): Place {
  const cards = pile(game, at);
  const { x, y } = placeOf(layout, at);
  if (at.kind === 'stock') {
    const raised = LAYER * Math.floor(index / LAYER_CARDS);
    return { x: x + raised, y: y - raised, level: 10 + index };
  }
  if (at.kind === 'waste') {
    const shown = game.draw === 3 ? Math.min(3, cards.length) : 1;
    const aside = Math.max(0, shown - 1 - (cards.length - 1 - index));
    return { x: x + 0.3 * layout.cw * aside, y, level: 100 + index };
  }
  if (at.kind === 'found') return { x, y, level: 200 + index };
  const { down, up } = colOffsets(layout, cards);
  const lower = cards.slice(0, index).reduce((sum, card) => sum + (card.up ? up : down), 0);
  return { x, y: y + lower, level: 400 + index };
}

/** The pile that a run dropped with its corner at (x, y) covers most, of those that take it. */
export function dropPlace(
  layout: Layout,
  game: Game,
  run: readonly Card[],
  { x, y }: { x: number; y: number },
  targets: readonly Pile[],
): Pile | undefined {
  const { cw, ch } = layout;
  let most = 0;
  let best: Pile | undefined;
  for (const to of targets) {
    if (!canDrop(game, run, to)) continue;
    const place = placeOf(layout, to);
    const top = cardPos(layout, game, to, Math.max(0, pile(game, to).length - 1));
    const across = Math.min(x, place.x) + cw - Math.max(x, place.x);
    const along = Math.min(y + ch, top.y + ch) - Math.max(y, place.y);
    const overlap = Math.max(0, across) * Math.max(0, along);
    if (overlap <= most) continue;
    most = overlap;
    best = to;
  }
  return best;
}
