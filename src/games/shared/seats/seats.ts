// Who plays: people and computer players, at most one strength for all of the latter. Chosen in the menu, stored, and
// read back safely.
import { toWhole } from '../screens/stored.ts';

export interface Player {
  /** 0 for the first. */
  seat: number;
  name: string;
  colour: string;
  /** The computer plays it: the screens call it the TV. */
  tv: boolean;
}

/** What a seat's name may depend on. */
interface Sitting {
  seat: number;
  tv: boolean;
  /** Its number among the people, or among the computer players, from 1. */
  nth: number;
  people: number;
}

/** "You" alone among computer players, numbers otherwise. */
const plainName = ({ seat, tv, nth, people }: Sitting): string =>
  tv ? `TV ${nth}` : people === 1 ? 'You' : `Player ${seat + 1}`;

/** The players of a game that begins. */
export function seated(
  tvs: readonly boolean[],
  colours: readonly string[],
  nameOf: (sitting: Sitting) => string = plainName,
): Player[] {
  const people = tvs.filter((tv) => !tv).length;
  return tvs.map((tv, seat) => {
    const nth = tvs.slice(0, seat + 1).filter((other) => other === tv).length;
    return { seat, tv, colour: colours[seat] ?? '#fff', name: nameOf({ seat, tv, nth, people }) };
  });
}

/** The only person in the game is spoken to. */
export const isAlone = (players: readonly Player[], { tv }: Player): boolean =>
  !tv && players.filter((player) => !player.tv).length === 1;

export const SKILLS = ['Beginner', 'Normal', 'Hard'] as const;

interface Choice {
  count: number;
  /** For all seats that there can be: those beyond the count keep their choice. */
  tvs: boolean[];
}

interface SeatOptions {
  id: string;
  least: number;
  most: number;
  /** How many play at first; `least` when none is given. */
  usual?: number;
  /** False refuses a change: nobody could play then, for instance. */
  allows?(tvs: readonly boolean[]): boolean;
  /** How the seats lie in the storage, where that is not { n, tv }. */
  stored?: { read(value: unknown): Partial<Choice>; write(choice: Choice): unknown };
}

const isList = (value: unknown): value is unknown[] => Array.isArray(value);

const PLAIN: NonNullable<SeatOptions['stored']> = {
  read(value) {
    const { n, tv } = Object(value);
    return { count: toWhole(n), ...(isList(tv) ? { tvs: tv.map(Boolean) } : {}) };
  },
  write: ({ count, tvs }) => ({ n: count, tv: tvs }),
};

/** For two seats their number needn't be kept. */
export const TWO_SEATS: SeatOptions['stored'] = {
  read: (value) => ({ ...PLAIN.read(value), count: 2 }),
  write: ({ tvs }) => ({ tv: tvs }),
};

export interface Seats {
  readonly least: number;
  readonly most: number;
  readonly count: number;
  /** One for each seat in play. */
  readonly tvs: readonly boolean[];
  /** An index into `SKILLS`. */
  readonly skill: number;
  /** These answer false when nothing has changed. They store nothing. */
  setCount(count: number): boolean;
  toggle(seat: number): boolean;
  setSkill(skill: number): boolean;
  save(): void;
  saveSkill(): void;
}

export function openSeats({
  id,
  least,
  most,
  usual = least,
  allows = () => true,
  stored = PLAIN,
}: SeatOptions): Seats {
  const { clamp, store } = Kit;
  const found = stored.read(store.get<unknown>(`${id}.setup`, null));
  let count = clamp(found.count || usual, least, most);
  // A person and computer players, until somebody chose otherwise.
  const tvs = Array.from({ length: most }, (_, seat) => (found.tvs ? Boolean(found.tvs[seat]) : seat > 0));
  let skill = clamp(toWhole(store.get<unknown>(`${id}.skill`, 0)), 0, SKILLS.length - 1);
  const playing = () => tvs.slice(0, count);
  const mend = () => {
    if (!allows(playing())) tvs[0] = false;
  };
  mend();

  return {
    least,
    most,
    get count() {
      return count;
    },
    get tvs() {
      return playing();
    },
    get skill() {
      return skill;
    },
    setCount(wanted) {
      const before = count;
      count = clamp(wanted, least, most);
      mend();
      return count !== before;
    },
    toggle(seat) {
      tvs[seat] = !tvs[seat];
      if (allows(playing())) return true;
      tvs[seat] = !tvs[seat];
      return false;
    },
    setSkill(wanted) {
      const before = skill;
      skill = clamp(wanted, 0, SKILLS.length - 1);
      return skill !== before;
    },
    save: () => store.set(`${id}.setup`, stored.write({ count, tvs })),
    saveSkill: () => store.set(`${id}.skill`, skill),
  };
}

export interface Party {
  /** So many play at least. */
  readonly least: number;
  readonly people: number;
  readonly tvs: number;
  setPeople(people: number): boolean;
  setTvs(tvs: number): boolean;
  /** People take the first seats. */
  seats(): boolean[];
  save(): void;
}

/** For games that only ask how many people and how many computer players take part, at most four together. */
export function openParty(id: string, least = 1): Party {
  const { clamp, store } = Kit;
  const MOST = 4;
  const found = Object(store.get<unknown>(`${id}.setup`, { people: 1, tv: 1 }));
  let people = clamp(toWhole(found.people) || 1, 1, MOST);
  const limited = (wanted: number) => clamp(wanted, Math.max(0, least - people), MOST - people);
  let tvs = limited(toWhole(found.tv));
  return {
    least,
    get people() {
      return people;
    },
    get tvs() {
      return tvs;
    },
    setPeople(wanted) {
      const before = people;
      people = clamp(wanted, 1, MOST);
      tvs = limited(tvs);
      return people !== before;
    },
    setTvs(wanted) {
      const before = tvs;
      tvs = limited(wanted);
      return tvs !== before;
    },
    seats: () => Array.from({ length: people + tvs }, (_, seat) => seat >= people),
    save: () => store.set(`${id}.setup`, { people, tv: tvs }),
  };
}
