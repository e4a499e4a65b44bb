// Free tiles go into a tray of seven. Three of one picture clear away; a full tray loses, an empty heap wins.
import { type Random, shuffle } from '../base/chance.ts';
import { type Flags, type Heap, heapOf, isCovered } from '../shared/layers/heap.ts';
import { buildHeap, KINDS, levelOf } from './levels.ts';

export const SLOTS = 7;

export type BoostId = 'undo' | 'shuffle' | 'hint';
export type Boosts = Record<BoostId, number>;
export const BOOSTS: Readonly<Boosts> = { undo: 3, shuffle: 2, hint: 3 };

interface Snapshot {
  alive: number[];
  /** Tiles, those of one picture side by side. */
  tray: number[];
  icons: number[];
}

export interface Game extends Snapshot {
  readonly level: number;
  readonly heap: Heap;
  boosts: Boosts;
  isRescued: boolean;
  picks: number;
  history: Snapshot[];
}

const MOST_HISTORY = 40;

export const isFree = (heap: Heap, tile: number, alive: Flags): boolean =>
  Boolean(alive[tile]) && !isCovered(heap, tile, alive);

export function freeTiles(heap: Heap, alive: Flags): number[] {
  const free: number[] = [];
  for (let tile = 0; tile < alive.length; tile += 1) if (isFree(heap, tile, alive)) free.push(tile);
  return free;
}

/** A set of three that has begun: so many of its tiles are still missing. */
interface OpenSet {
  icon: number;
  need: number;
}

const ADDING = 0.55;

/**
 * Plays the heap through with free tiles at random and gives them their pictures on the way, so that every set gets
 * complete. `fresh` has a picture for each set still to begin; the other tiles keep theirs.
 */
export function assign(
  { heap, alive, icons }: Pick<Game, 'heap' | 'alive' | 'icons'>,
  begun: readonly OpenSet[],
  fresh: readonly number[],
  cap: number,
  random: Random,
): number[] {
  const given = [...icons];
  const left = Uint8Array.from(alive);
  const waiting = shuffle([...fresh], random);
  const sets = begun.map((set) => ({ ...set }));
  const any = <Item>(items: readonly Item[]) => items[Math.floor(random() * items.length)]!;
  let inTray = sets.reduce((sum, { need }) => sum + 3 - need, 0);
  for (let free = freeTiles(heap, left); free.length; free = freeTiles(heap, left)) {
    const tile = any(free);
    left[tile] = 0;
    const canBegin = waiting.length > 0 && inTray < cap;
    inTray += 1;
    if (!sets.length || (canBegin && random() >= ADDING)) {
      const icon = waiting.pop()!;
      given[tile] = icon;
      sets.push({ icon, need: 2 });
      continue;
    }
    const set = any(sets);
    given[tile] = set.icon;
    set.need -= 1;
    if (set.need) continue;
    sets.splice(sets.indexOf(set), 1);
    inTray -= 3;
  }
  return given;
}

export function deal(level: number, random: Random): Game {
  const heap = heapOf(buildHeap(level, random));
  const { kinds, cap } = levelOf(level);
  const chosen = shuffle([...Array(KINDS).keys()], random).slice(0, kinds);
  const alive = heap.places.map(() => 1);
  const sets = Array.from({ length: alive.length / 3 }, (_, set) => chosen[set % kinds]!);
  const icons = assign({ heap, alive, icons: alive.map(() => 0) }, [], sets, cap, random);
  return begin({ level, heap, icons });
}

/** All tiles back on the heap, with their pictures as they are now. */
export const begin = ({ level, heap, icons }: Pick<Game, 'level' | 'heap' | 'icons'>): Game => ({
  level,
  heap,
  icons,
  alive: icons.map(() => 1),
  tray: [],
  boosts: { ...BOOSTS },
  isRescued: false,
  picks: 0,
  history: [],
});

const snapshot = ({ alive, tray, icons }: Snapshot): Snapshot => ({
  alive: [...alive],
  tray: [...tray],
  icons: [...icons],
});

export const isWon = ({ alive, tray }: Snapshot): boolean => !tray.length && !alive.includes(1);
export const isLost = ({ tray }: Snapshot): boolean => tray.length >= SLOTS;

interface Taken {
  /** How full the tray was with the new tile. */
  filled: number;
  /** Three that went away, and where the first of them lay. */
  cleared?: { tiles: number[]; at: number };
}

/** Takes a free tile. */
export function take(game: Game, tile: number): Taken {
  const { alive, icons, tray, history } = game;
  history.push(snapshot(game));
  if (history.length > MOST_HISTORY) history.shift();
  alive[tile] = 0;
  game.picks += 1;
  const isAlike = (other: number) => icons[other] === icons[tile];
  const last = tray.findLastIndex(isAlike);
  tray.splice(last < 0 ? tray.length : last + 1, 0, tile);
  const filled = tray.length;
  const at = tray.findIndex(isAlike);
  if (tray.filter(isAlike).length < 3) return { filled };
  return { filled, cleared: { tiles: tray.splice(at, 3), at } };
}

/** Goes back so many steps, or as many as there are. */
function goBack(game: Game, steps: number): boolean {
  const before = game.history.splice(-steps)[0];
  if (before) Object.assign(game, before);
  return before !== undefined;
}

export const undo = (game: Game): boolean => goBack(game, 1);

export function rescue(game: Game): void {
  game.isRescued = true;
  goBack(game, 3);
}

const countsOf = (tiles: readonly number[], icons: readonly number[]): Map<number, number> => {
  const counts = new Map<number, number>();
  for (const tile of tiles) counts.set(icons[tile]!, (counts.get(icons[tile]!) ?? 0) + 1);
  return counts;
};

/** The tiles on the heap change their pictures among themselves. */
export function reshuffle(game: Game, random: Random): void {
  const { alive, tray, icons } = game;
  game.history.push(snapshot(game));
  const open = [...countsOf(tray, icons)].map(([icon, count]) => ({ icon, need: 3 - count }));
  const onHeap = countsOf(
    [...alive.keys()].filter((tile) => alive[tile]),
    icons,
  );
  const fresh = [...onHeap].flatMap(([icon, count]) => {
    const owed = open.find((set) => set.icon === icon)?.need ?? 0;
    return Array<number>((count - owed) / 3).fill(icon);
  });
  game.icons = assign(game, open, fresh, SLOTS - 1, random);
}

export function starsFor({ boosts, isRescued }: Game): number {
  const spent = BOOSTS.undo + BOOSTS.shuffle + BOOSTS.hint - boosts.undo - boosts.shuffle - boosts.hint;
  const helps = spent + (isRescued ? 2 : 0);
  return helps === 0 ? 3 : helps <= 2 ? 2 : 1;
}
