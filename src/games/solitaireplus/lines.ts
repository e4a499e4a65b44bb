// A line of play: the moves that win a deal, written down, so that anyone can play them again. A letter is a card; the
// digit behind it is the column that it goes to with all that lie on it, and without a digit it goes home. A card of the
// stock is drawn first. The line ends where the rest goes home by itself.
import { COLUMNS, type DrawMode, type Game, newState, type Pile, pile } from './deals.ts';
import { bestPlace, canAuto, drawCards, moveRun } from './rules.ts';

const LETTERS = 'ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz';

export interface Step {
  card: number;
  /** Home without it. */
  column?: number;
}

const writeLine = (steps: readonly Step[]): string =>
  steps.map(({ card, column = '' }) => `${LETTERS[card]}${column}`).join('');

const readLine = (line: string): Step[] =>
  (line.match(/[A-Za-z]\d?/g) ?? []).map((step) => ({
    card: LETTERS.indexOf(step[0] as string),
    column: step[1] ? Number(step[1]) : undefined,
  }));

/** Draws until the card lies on top of the waste, for two passes at the most. */
function fetchCard(game: Game, card: number): void {
  const most = 2 * (game.stock.length + game.waste.length) + 2;
  for (let draws = 0; draws < most && game.waste.at(-1)?.id !== card; draws += 1) drawCards(game);
}

function findCard(game: Game, card: number): { from: Pile; index: number } | undefined {
  const onTable = [...COLUMNS, ...[0, 1, 2, 3].map((index): Pile => ({ kind: 'found', index }))];
  for (const from of onTable) {
    const index = pile(game, from).findIndex(({ id }) => id === card);
    if (index >= 0) return { from, index };
  }
  fetchCard(game, card);
  return game.waste.at(-1)?.id === card
    ? { from: { kind: 'waste', index: 0 }, index: game.waste.length - 1 }
    : undefined;
}

/** False when the rules refuse it. */
function playStep(game: Game, { card, column }: Step): boolean {
  const found = findCard(game, card);
  if (!found) return false;
  const to = column === undefined ? bestPlace(game, found.from, found.index) : COLUMNS[column];
  if (!to || (column === undefined && to.kind !== 'found')) return false;
  return Boolean(moveRun(game, { ...found, to }));
}

/** Plays the deal by its line, as a player would. Whether it is won. */
export function winsBy(seed: number, draw: DrawMode, line: string): boolean {
  const game = newState(seed, draw);
  return readLine(line).every((step) => playStep(game, step)) && canAuto(game);
}

/** The shortest beginning of these steps that wins; nothing when the rules refuse one of them. */
export function proveLine(seed: number, draw: DrawMode, steps: readonly Step[]): string | undefined {
  const game = newState(seed, draw);
  for (const [index, step] of steps.entries()) {
    if (!playStep(game, step)) return undefined;
    if (canAuto(game)) return writeLine(steps.slice(0, index + 1));
  }
  return undefined;
}
