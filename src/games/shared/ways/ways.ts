// The ways to play a game for two: against the computer at three strengths, or two people with one remote. Which one
// was played last, and how often a person has beaten each strength.
import { readStored, whole } from '../screens/stored.ts';

export type Level = 'easy' | 'normal' | 'hard';

export interface Way {
  id: Level | 'duo';
  name: string;
  icon: string;
  tip: string;
}

const USUAL = 1;

export interface Ways<One extends Way> {
  readonly all: readonly One[];
  /** The index of the highlighted one. */
  chosen: number;
  /** Keeps the highlighted one for the next visit, and returns it. */
  keep(): One;
  /** How often each strength was beaten. */
  readonly won: Readonly<Record<Level, number>>;
  add(level: Level): void;
  readonly total: number;
}

export function openWays<One extends Way>(id: string, all: readonly One[]): Ways<One> {
  const [mode, winsBy] = [`${id}.mode`, `${id}.winsBy`];
  const stored: Partial<Record<Level, unknown>> = Object(Kit.store.get<unknown>(winsBy, {}));
  const isCount = whole(0);
  const read = (level: Level) => (isCount(stored[level]) ? stored[level] : 0);
  const won = { easy: read('easy'), normal: read('normal'), hard: read('hard') };
  let chosen = Kit.clamp(readStored(mode, whole(), USUAL), 0, all.length - 1);
  return {
    all,
    get chosen() {
      return chosen;
    },
    set chosen(index) {
      chosen = (index + all.length) % all.length;
    },
    keep() {
      Kit.store.set(mode, chosen);
      return all[chosen]!;
    },
    won,
    add(level) {
      won[level] += 1;
      Kit.store.set(winsBy, won);
    },
    get total() {
      return won.easy + won.normal + won.hard;
    },
  };
}
