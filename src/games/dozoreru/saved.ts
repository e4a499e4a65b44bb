// The level reached and the game in its middle.
import { heapOf } from '../shared/layers/heap.ts';
import { flag, list, optional, readStored, record, whole } from '../shared/screens/stored.ts';
import { KINDS } from './levels.ts';
import { BOOSTS, begin, type Game, isLost } from './rules.ts';

export const ID = 'dozoreru';
const [LEVEL, GAME] = [`${ID}.level`, `${ID}.game`] as const;

const isIcon = whole(0, KINDS - 1);
/**
 * Each tray entry holds its picture beside its tile, so that readGame can check one against the
 * other. The optional fields get their defaults there.
 */
const isGame = record({
  level: whole(1),
  P: list(record({ x: whole(0, 40), y: whole(0, 40), z: whole(0, 9) })),
  icons: list(isIcon),
  alive: list(whole(0, 1)),
  tray: list(record({ icon: isIcon, tile: whole(0) })),
  boosts: optional(
    record({
      undo: whole(0, BOOSTS.undo),
      shuffle: whole(0, BOOSTS.shuffle),
      hint: whole(0, BOOSTS.hint),
    }),
  ),
  rescueUsed: optional(flag),
  picks: optional(whole(0)),
});

export const readLevel = (): number => readStored(LEVEL, whole(1), 1);
export const saveLevel = (level: number): void => Kit.store.set(LEVEL, level);

/** Or some tiles could never be cleared. */
function areInThrees(icons: readonly number[]): boolean {
  const counts: number[] = Array(KINDS).fill(0);
  for (const icon of icons) counts[icon]! += 1;
  return counts.every((count) => count % 3 === 0);
}

export function readGame(level: number): Game | undefined {
  const saved = readStored(GAME, isGame);
  if (saved?.level !== level) return undefined;
  const { P, icons, alive, boosts = { ...BOOSTS }, rescueUsed: isRescued = false, picks = 0 } = saved;
  const tray = saved.tray.map(({ tile }) => tile);
  // Each tray tile must be off the heap, occur once and show the picture saved with it; a tile
  // number out of range fails, as alive gives undefined there. The threes are checked over all
  // tiles, which a restart puts back, and over those still on the heap or in the tray. A game with
  // an empty heap is not resumed.
  const isWhole =
    icons.length === P.length &&
    alive.length === P.length &&
    alive.includes(1) &&
    new Set(tray).size === tray.length &&
    saved.tray.every(({ icon, tile }) => alive[tile] === 0 && icons[tile] === icon) &&
    areInThrees(icons) &&
    areInThrees(icons.filter((_, tile) => alive[tile] || tray.includes(tile)));
  if (!isWhole) return undefined;
  // The history from begin is empty, so no undo reaches back past loading. Boosts, rescue and
  // picks stay as saved even when the level starts over.
  const game = { ...begin({ level, heap: heapOf(P), icons }), boosts, isRescued, picks };
  // A level that was lost begins anew.
  return isLost({ alive, tray, icons }) ? game : { ...game, alive, tray };
}

/**
 * The history is left out of what is stored.
 */
export const saveGame = ({ level, heap, icons, alive, tray, boosts, isRescued, picks }: Game): void =>
  Kit.store.set(GAME, {
    level,
    P: heap.places,
    icons,
    alive,
    tray: tray.map((tile) => ({ icon: icons[tile], tile })),
    boosts,
    rescueUsed: isRescued,
    picks,
  });
export const forgetGame = (): void => Kit.store.set(GAME, null);
