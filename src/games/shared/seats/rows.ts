// The rows of the menu that many games have: how many play, who, how strong the computer is, and one of several things.
import type { MenuRow } from './menu.ts';
import { type Party, type Seats, SKILLS } from './seats.ts';

type Context = CanvasRenderingContext2D;

interface ListOptions {
  label: string | (() => string);
  tip?(): string;
  /** One may depend on another row. */
  names: readonly (string | (() => string))[];
  colours?: readonly string[];
  /** The place of the one chosen. */
  at(): number;
  /** False when it is the same as before. */
  choose(place: number): boolean;
  off?(place: number): boolean;
}

/** One of several things. */
export function listRow({ label, tip, names, colours = [], at, choose, off }: ListOptions): MenuRow {
  return {
    label: typeof label === 'string' ? () => label : label,
    ...(tip && { tip }),
    choices: () =>
      names.map((name, place) => ({
        label: typeof name === 'string' ? name : name(),
        on: place === at(),
        off: off?.(place) ?? false,
        ...(colours[place] && { colour: colours[place] }),
      })),
    at,
    step(by) {
      const next = at() + by;
      return next >= 0 && next < names.length && !off?.(next) && choose(next);
    },
    take(place) {
      if (off?.(place)) return false;
      choose(place);
      return true;
    },
  };
}

/** How many play. */
export const countRow = (seats: Seats, label: string, changed: () => void = () => {}): MenuRow =>
  listRow({
    label,
    names: Array.from({ length: seats.most - seats.least + 1 }, (_, place) => String(seats.least + place)),
    at: () => seats.count - seats.least,
    choose(place) {
      const isNew = seats.setCount(seats.least + place);
      if (isNew) changed();
      return isNew;
    },
  });

/** Who plays each seat. The highlight goes among them; a press gives the seat to the other kind. */
export function seatsRow(
  seats: Seats,
  looks: readonly {
    name: string;
    colour: string;
    draw(c: Context, x: number, y: number, size: number): void;
  }[],
  changed: () => void = () => {},
  label?: string,
): MenuRow {
  let at = 0;
  const place = () => Math.min(at, seats.count - 1);
  return {
    label: () =>
      label ??
      (Kit.touchFirst()
        ? `Tap a ${seats.most === 2 ? 'side' : 'player'} to switch Person / TV`
        : 'Who plays?  ◀ ▶ pick  ·  OK switches Person / TV'),
    choices: () =>
      seats.tvs.map((tv, seat) => {
        const { name, colour, draw } = looks[seat]!;
        return { label: name, colour, seat: { tv, draw } };
      }),
    at: place,
    step(by) {
      const next = place() + by;
      if (next < 0 || next >= seats.count) return false;
      at = next;
      return true;
    },
    take(seat) {
      at = seat;
      const isDone = seats.toggle(seat);
      if (isDone) changed();
      return isDone;
    },
    takesOk: true,
  };
}

const SKILL_COLOURS = ['#20c46a', '#3d8bff', '#ff4d6d'] as const;

/** How strong the computer plays. */
export const skillRow = (seats: Seats, tips: readonly string[], changed: () => void): MenuRow =>
  listRow({
    label: 'Skill',
    tip: () => tips[seats.skill] ?? '',
    names: SKILLS,
    colours: SKILL_COLOURS,
    at: () => seats.skill,
    choose(skill) {
      const isNew = seats.setSkill(skill);
      if (isNew) changed();
      return isNew;
    },
  });

/** How many people and how many computer players there are. */
export const partyRows = (party: Party, colour: string): MenuRow[] => [
  listRow({
    label: '🙂 People',
    names: ['1', '2', '3', '4'],
    colours: [colour, colour, colour, colour],
    at: () => party.people - 1,
    choose: (at) => party.setPeople(at + 1),
  }),
  listRow({
    label: '📺 TV players',
    names: ['0', '1', '2', '3'],
    colours: [colour, colour, colour, colour],
    at: () => party.tvs,
    choose: (at) => party.setTvs(at),
    off: (at) => at < party.least - party.people || at > 4 - party.people,
  }),
];
