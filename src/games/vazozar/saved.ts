// The level reached and its game in the middle. A game is taken back only when the rules could have led to it.
import { list, oneOf, optional, readStored, record, whole } from '../shared/screens/stored.ts';
import { COLOURS, cellsOf, type Level, replay, seatsOf } from './rules.ts';

export const ID = 'vazozar';
const [LEVEL, GAME] = [`${ID}.level`, `${ID}.game`] as const;
/** Cells along a side: more can't be seen. */
const LONGEST = 12;

const isColour = whole(0, COLOURS.length - 1);
const isGame = record({
  level: whole(1),
  lv: record({
    rows: whole(1, LONGEST),
    cols: whole(1, LONGEST),
    vs: list(
      record({
        len: oneOf(2, 3),
        dir: oneOf('up', 'down', 'left', 'right'),
        r: whole(0, LONGEST),
        c: whole(0, LONGEST),
        color: isColour,
      }),
    ),
    queue: list(isColour),
  }),
  moves: optional(list(whole(0))),
  undos: optional(whole(0)),
});

interface Game {
  lv: Level;
  moves: number[];
  undos: number;
}

/** Vehicles in cells of their own, and a seat for everybody. */
function isSound({ rows, cols, vs, queue }: Level): boolean {
  const cells = vs.flatMap(cellsOf);
  const isInside = cells.every(([r, c]) => r >= 0 && r < rows && c >= 0 && c < cols);
  const places = new Set(cells.map(([r, c]) => r * cols + c));
  const fits = COLOURS.every((_, colour) => {
    const seats = vs.reduce((sum, vehicle) => sum + (vehicle.color === colour ? seatsOf(vehicle) : 0), 0);
    return queue.filter((one) => one === colour).length <= seats;
  });
  return isInside && places.size === cells.length && fits && queue.length > 0;
}

export const readLevel = (fallback = 1): number => readStored(LEVEL, whole(1), fallback);
export const saveLevel = (level: number): void => Kit.store.set(LEVEL, level);

/** Only that of this level. */
export function readGame(level: number): Game | null {
  const game = readStored(GAME, isGame);
  if (game?.level !== level || !isSound(game.lv)) return null;
  const { lv, moves = [], undos = 0 } = game;
  return replay(lv, moves) ? { lv, moves, undos } : null;
}
export const saveGame = (level: number, { lv, moves, undos }: Game): void =>
  Kit.store.set(GAME, { level, lv, moves, undos });
