// What is kept of the three ways to play: progress, and one game in progress for each.
import { flag, list, optional, readStored, record, table, text, whole } from '../shared/screens/stored.ts';
import {
  adventureDeal,
  type Board,
  begin,
  CAP,
  classicDeal,
  coloursOf,
  type Deal,
  dailyDeal,
  type Game,
  starsFor,
} from './rules.ts';

export const ID = 'colorpour';

export type Mode =
  { kind: 'classic'; level: number } | { kind: 'adv'; level: number } | { kind: 'daily'; day: string };

interface Adventure {
  /** The highest level open. */
  next: number;
  /** The best stars of each level won. */
  stars: Record<string, number>;
}

interface DayWin {
  moves: number;
  stars: number;
}

const KEYS = { classic: `${ID}.game`, adv: `${ID}.advGame`, daily: `${ID}.dailyGame` } as const;

const isBoard = list(list(whole(0, 11)));
const isHidden = list(whole(0, CAP - 1));
const isStored = record({
  level: optional(whole(1)),
  day: optional(text),
  start: isBoard,
  startHid: optional(isHidden),
  tubes: isBoard,
  hid: optional(isHidden),
  moves: optional(whole(0)),
  extraUsed: optional(flag),
});

const unitsOf = (tubes: Board) =>
  tubes
    .flat()
    .sort((a, b) => a - b)
    .join();
const fits = ({ tubes, hid }: Deal) =>
  tubes.every(({ length }, place) => length <= CAP && hid[place]! <= Math.max(0, length - 1)) &&
  hid.length === tubes.length;

const isSame = (mode: Mode, stored: { level?: number | undefined; day?: string | undefined }) =>
  mode.kind === 'daily' ? stored.day === mode.day : stored.level === mode.level;

/** The game that was left, when it is this mode's and whole. */
function resumed(mode: Mode): Game | null {
  const stored = readStored(KEYS[mode.kind], isStored);
  if (!stored || !isSame(mode, stored)) return null;
  const none = (tubes: Board) => tubes.map(() => 0);
  const start = { tubes: stored.start, hid: stored.startHid ?? none(stored.start) };
  const now = { tubes: stored.tubes, hid: stored.hid ?? none(stored.tubes) };
  const isWhole =
    fits(start) && fits(now) && stored.tubes.length > 0 && unitsOf(start.tubes) === unitsOf(now.tubes);
  if (!isWhole) return null;
  return {
    ...begin(start),
    ...now,
    moves: stored.moves ?? 0,
    extraUsed: stored.extraUsed ?? now.tubes.length > start.tubes.length,
  };
}

function fresh(mode: Mode): Game {
  switch (mode.kind) {
    case 'classic':
      return begin(classicDeal(mode.level, Math.random));
    case 'adv':
      return begin(adventureDeal(mode.level));
    case 'daily':
      return begin(dailyDeal(mode.day));
  }
}

export function openGame(mode: Mode): { game: Game; isResumed: boolean } {
  const game = resumed(mode);
  return { game: game ?? fresh(mode), isResumed: game !== null };
}

export function saveGame(mode: Mode, game: Game | null): void {
  if (!game) {
    Kit.store.set(KEYS[mode.kind], null);
    return;
  }
  const { start, tubes, hid, moves, extraUsed } = game;
  const hidden = mode.kind === 'classic' ? {} : { startHid: start.hid, hid, extraUsed };
  const named = mode.kind === 'daily' ? { day: mode.day } : { level: mode.level };
  Kit.store.set(KEYS[mode.kind], { ...named, start: start.tubes, tubes, moves, ...hidden });
}

const isAdventure = record({ next: whole(1), stars: table(whole(1, 3)) });

export function openProgress() {
  const book = Kit.daily.book<DayWin>(ID);
  let level = readStored(`${ID}.level`, whole(1), 1);
  const adventure: Adventure = readStored(`${ID}.adv`, isAdventure, { next: 1, stars: {} });
  if (level > 1) Kit.record(ID, level - 1);

  return {
    book,
    /** The Classic level to play now. */
    level: () => level,
    nextLevel(): void {
      level += 1;
      Kit.store.set(`${ID}.level`, level);
    },
    open: () => adventure.next,
    starsOf: (of: number) => adventure.stars[of] ?? 0,
    allStars: () => Object.values(adventure.stars).reduce((sum, stars) => sum + stars, 0),
    /** Writes a win down; answers its stars, and whether it completed a month. */
    won(mode: Mode, { moves, start }: Game): { stars: number; trophy: boolean } {
      const stars = starsFor(moves, coloursOf(start));
      if (mode.kind === 'daily') return { stars, trophy: book.mark(mode.day, { moves, stars }) };
      if (mode.kind === 'classic') Kit.record(ID, mode.level);
      else {
        adventure.stars[mode.level] = Math.max(stars, adventure.stars[mode.level] ?? 0);
        adventure.next = Math.max(adventure.next, mode.level + 1);
        Kit.store.set(`${ID}.adv`, adventure);
      }
      return { stars, trophy: false };
    },
  };
}

export type Progress = ReturnType<typeof openProgress>;
