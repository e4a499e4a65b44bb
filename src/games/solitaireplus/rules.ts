// The rules of Klondike: which cards may go where, what a move changes and scores, and what could be done next.
import {
  type Card,
  COLUMNS,
  FOUNDATIONS,
  type Game,
  isRed,
  type Pile,
  pile,
  rank,
  samePile,
  suit,
  TARGETS,
  WASTE,
} from './deals.ts';

const POINTS = { toFoundation: 10, wasteToColumn: 5, offFoundation: -15, turned: 5, turnedWaste: -100 };

/** Shorter wins earn no bonus. */
const BONUS_FROM_S = 30;
const BONUS = 700_000;

export interface Move {
  from: Pile;
  /** The lowest card that goes, with all that lie on it. */
  index: number;
  to: Pile;
}

const addPoints = (game: Game, points: number) => {
  game.score = Math.max(0, game.score + points);
};

export function movable(game: Game, from: Pile, index: number): boolean {
  const cards = pile(game, from);
  if (!cards[index]?.up || from.kind === 'stock') return false;
  return from.kind === 'tab' || index === cards.length - 1;
}

/** A run of cards, the lowest first. */
export function canDrop(game: Game, run: readonly Card[], to: Pile): boolean {
  const [first] = run;
  if (!first || to.kind === 'stock' || to.kind === 'waste') return false;
  const top = pile(game, to).at(-1);
  if (to.kind === 'found') {
    if (run.length > 1) return false;
    return top
      ? suit(top.id) === suit(first.id) && rank(first.id) === rank(top.id) + 1
      : rank(first.id) === 1;
  }
  if (!top) return rank(first.id) === 13;
  return top.up && isRed(top.id) !== isRed(first.id) && rank(top.id) === rank(first.id) + 1;
}

export interface Moved {
  /** How far the score rose or fell. */
  gain: number;
  /** A card of the column that they left was turned up. */
  turned: boolean;
}

/** Nothing changes when the cards may not go there. */
export function moveRun(game: Game, { from, index, to }: Move): Moved | undefined {
  const source = pile(game, from);
  if (!movable(game, from, index) || !canDrop(game, source.slice(index), to)) return undefined;
  const before = game.score;
  pile(game, to).push(...source.splice(index));
  if (to.kind === 'found') addPoints(game, POINTS.toFoundation);
  else if (from.kind === 'waste') addPoints(game, POINTS.wasteToColumn);
  else if (from.kind === 'found') addPoints(game, POINTS.offFoundation);
  const left = from.kind === 'tab' ? source.at(-1) : undefined;
  const turned = left?.up === false;
  if (left && turned) {
    left.up = true;
    addPoints(game, POINTS.turned);
  }
  game.started = true;
  game.moves += 1;
  return { gain: game.score - before, turned };
}

/** Turns cards from the stock, or the waste over when the stock is empty. */
export function drawCards(game: Game): 'drawn' | 'turned over' | undefined {
  const { stock, waste, draw } = game;
  if (!stock.length && !waste.length) return undefined;
  game.started = true;
  game.moves += 1;
  if (stock.length) {
    for (const card of stock.splice(-draw).reverse()) waste.push({ ...card, up: true });
    return 'drawn';
  }
  for (const card of waste.splice(0).reverse()) stock.push({ ...card, up: false });
  if (draw === 1) addPoints(game, POINTS.turnedWaste);
  return 'turned over';
}

export const isComplete = (game: Game): boolean => game.found.every((cards) => cards.length === 13);

export const timeBonus = (seconds: number): number =>
  seconds < BONUS_FROM_S ? 0 : Math.round(BONUS / seconds);

const topOf = (game: Game, from: Pile): number => pile(game, from).length - 1;

const firstFoundation = (game: Game, run: readonly Card[]): Pile | undefined =>
  FOUNDATIONS.find((to) => canDrop(game, run, to));

/** Where a tap sends those cards: home, else onto a column with cards, else into an empty one. */
export function bestPlace(game: Game, from: Pile, index: number): Pile | undefined {
  const run = pile(game, from).slice(index);
  const home = from.kind === 'found' ? undefined : firstFoundation(game, run);
  if (home) return home;
  const others = COLUMNS.filter((to) => !samePile(to, from) && canDrop(game, run, to));
  const isWholeColumn = from.kind === 'tab' && index === 0;
  return others.find((to) => pile(game, to).length) ?? (isWholeColumn ? undefined : others[0]);
}

/** The waste's and the columns' top cards that a foundation takes, each with the first one that does. */
const movesHome = (game: Game): Move[] =>
  [WASTE, ...COLUMNS].flatMap((from) => {
    const index = topOf(game, from);
    const to = firstFoundation(game, pile(game, from).slice(-1));
    return to ? [{ from, index, to }] : [];
  });

/** Onto the first other column that takes them. */
function moveAcross(game: Game, from: Pile, index: number, mayBeEmpty = true): Move[] {
  const run = pile(game, from).slice(index);
  const to = COLUMNS.find(
    (to) => !samePile(to, from) && canDrop(game, run, to) && (mayBeEmpty || pile(game, to).length > 0),
  );
  return to ? [{ from, index, to }] : [];
}

/** All moves worth a hint but the draw, the best first. */
export function findMoves(game: Game): Move[] {
  const columns = COLUMNS.map((from) => ({
    from,
    cards: pile(game, from),
    lowest: pile(game, from).findIndex(({ up }) => up),
  })).filter(({ lowest }) => lowest >= 0);
  return [
    ...movesHome(game),
    ...columns.flatMap(({ from, lowest }) => moveAcross(game, from, lowest, lowest > 0)),
    ...moveAcross(game, WASTE, topOf(game, WASTE)),
    // What lies on a card that could go home.
    ...columns.flatMap(({ from, cards, lowest }) =>
      cards.flatMap((_, index) =>
        index > lowest && firstFoundation(game, cards.slice(index - 1, index))
          ? moveAcross(game, from, index)
          : [],
      ),
    ),
  ];
}

/** No move on the table, an empty stock, and a waste without any card that fits somewhere. */
export const isStuck = (game: Game): boolean =>
  !findMoves(game).length &&
  !game.stock.length &&
  !game.waste.some((card) => TARGETS.some((to) => canDrop(game, [card], to)));

/** Nothing is hidden in the columns any more. */
export const isOpen = (game: Game): boolean => game.tab.every((cards) => cards.every(({ up }) => up));

/** The rest can go home by itself. With three cards at a draw, one that is needed may never come to the top. */
export const canAuto = (game: Game): boolean =>
  !game.won && !isComplete(game) && isOpen(game) && finishes(structuredClone(game));

/** The lowest card that can go home; without one the stock is next. */
const nextHome = (game: Game): Move | undefined => {
  const rankOf = ({ from, index }: Move) => rank((pile(game, from)[index] as Card).id);
  return movesHome(game).sort((a, b) => rankOf(a) - rankOf(b))[0];
};

/**
 * Sends the cards home, step by step: each call does one. False once there is nothing left to do, also when a whole pass
 * of the stock has brought no card that fits.
 */
export function openFinish(game: Game, act: { move(move: Move): void; draw(): void }): () => boolean {
  let turns = 0;
  return () => {
    const move = nextHome(game);
    if (move) {
      turns = 0;
      act.move(move);
      return true;
    }
    if (!game.stock.length) turns += 1;
    if (turns > 1 || !(game.stock.length || game.waste.length)) return false;
    act.draw();
    return true;
  };
}

/** Plays it to its end. */
function finishes(game: Game): boolean {
  const step = openFinish(game, { move: (move) => moveRun(game, move), draw: () => drawCards(game) });
  while (!isComplete(game)) if (!step()) return false;
  return true;
}
