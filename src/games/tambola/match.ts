// A game in play: the calls, the marks on the tickets, and who claims which prize first.
import type { Random } from '../base/chance.ts';
import { shuffle } from '../base/chance.ts';
import type { Family } from '../shared/family/family.ts';
import { burst, float } from '../shared/family/stage.ts';
import type { Player } from '../shared/seats/seats.ts';
import { cellPlace, claimPlace, middleOf, ticketPlaces } from './places.ts';
import { earns, FULL_HOUSE, type Grid, HIGHEST, makeGrid, numbersOf, PRIZES } from './rules.ts';
import { say } from './speech.ts';

/** Seconds: all of it, its way in and its way out. */
export const TOAST_S = 2.4;

/** Seconds that a refused claim is explained. */
export const REFUSED_S = 1.1;

/** Seconds, one for each skill: from call to call, and how long the computer looks for a number at the least and most. */
export const GAPS = [6.2, 4.6, 3.4] as const;
const LOOKS = [
  [1.6, 4.2],
  [0.7, 1.6],
  [0.12, 0.3],
] as const;
const [READY_S, FIRST_S, PAUSE_S] = [3, 3.2, 2.6] as const;
const PINK = '#ffb3c1';

export interface Ticket {
  player: Player;
  grid: Grid;
  /** With the moment of each mark. */
  marked: Map<number, number>;
  points: number;
  won: string[];
  /** How many numbers had been called when a claim was refused. */
  refusedAt: number;
}

export interface Match {
  /** Seconds since the game began. */
  time: number;
  tickets: Ticket[];
  called: number[];
  calledAt: number;
  winners: (Ticket | undefined)[];
  /** The moment when each prize was won. */
  wonAt: (number | undefined)[];
  /** Seconds until the next call. */
  wait: number;
  /** Since when the game has been over. */
  endedAt?: number;
  /** When a claim was refused last. */
  refusedAt: number;
  toast?: { text: string; more: string; ticket: Ticket; at: number };
}

interface MatchOptions {
  family: Family;
  random: Random;
  ended(): void;
}

export type MatchPlay = ReturnType<typeof openMatch>;

export function openMatch({ family, random, ended }: MatchOptions) {
  const match: Match = {
    time: 0,
    tickets: [],
    called: [],
    calledAt: 0,
    winners: PRIZES.map(() => undefined),
    wonAt: [],
    wait: 0,
    refusedAt: Number.NEGATIVE_INFINITY,
  };
  let pool: number[] = [];
  let later: { left: number; act(): void }[] = [];
  let isOver = true;

  const marksItself = ({ tv }: Player) =>
    tv || family.skill === 0 || family.isAuto || family.extra('mark') === 'auto';
  const isByHand = ({ player }: Ticket) => !marksItself(player);
  const placeOf = (ticket: Ticket) => ticketPlaces(family.players)[match.tickets.indexOf(ticket)]!;
  const isReady = () => match.time >= READY_S;
  const after = (left: number, act: () => void) => void later.push({ left, act });

  /** What falls due in one frame comes in reverse order: the lower seat's claim, scheduled last, is the first. */
  function runLater(dt: number): void {
    for (const step of later) step.left -= dt;
    const due = later.filter(({ left }) => left <= 0);
    later = later.filter(({ left }) => left > 0);
    for (const { act } of due.reverse()) act();
  }

  function call(): void {
    const number = pool.pop();
    if (number === undefined) return;
    match.called.push(number);
    match.calledAt = match.time;
    match.wait = GAPS[family.skill]!;
    Kit.noise({ dur: 0.45, vol: 0.08, freq: 900, q: 1.2, sweep: 2 });
    Kit.tone(420, { type: 'triangle', dur: 0.16, vol: 0.16, slide: 1.6, at: 0.42 });
    Kit.tone(880, { dur: 0.22, vol: 0.1, at: 0.5 });
    if (!family.isAuto) say(number);
    const [least, most] = LOOKS[family.skill]!;
    for (const ticket of match.tickets) {
      const { player, grid } = ticket;
      if (!marksItself(player) || !grid.flat().includes(number)) continue;
      after(player.tv ? 0.8 + Kit.lerp(least, most, random()) : 0.9, () => mark(ticket, number));
    }
  }

  function mark(ticket: Ticket, number: number): void {
    if (match.endedAt !== undefined || ticket.marked.has(number)) return;
    const { player, grid } = ticket;
    ticket.marked.set(number, match.time);
    const row = grid.findIndex((numbers) => numbers.includes(number));
    const cell = middleOf(cellPlace(placeOf(ticket), row, grid[row]!.indexOf(number)));
    const isOwn = isByHand(ticket);
    burst(cell, isOwn || player.tv ? player.colour : '#ffe066', isOwn ? 14 : 10, 0.6);
    Kit.tone(200, { dur: 0.1, vol: 0.22, slide: 0.6 });
    Kit.noise({ dur: 0.05, vol: 0.1, freq: 900 });
    if (!isOwn) after(player.tv ? 0.35 : 0.15, () => claim(ticket));
  }

  const marksOf = ({ marked }: Ticket) => new Set(marked.keys());

  /** The prizes that the ticket's marks win now. */
  const claimable = (ticket: Ticket): number[] => {
    const marks = marksOf(ticket);
    return [...PRIZES.keys()].filter(
      (prize) => !match.winners[prize] && earns(ticket.grid, marks, PRIZES[prize]!),
    );
  };

  /** True when it won something. */
  function claim(ticket: Ticket): boolean {
    const prizes = match.endedAt === undefined ? claimable(ticket) : [];
    if (!prizes.length) return false;
    const { name, colour } = ticket.player;
    let points = 0;
    for (const prize of prizes) {
      match.winners[prize] = ticket;
      match.wonAt[prize] = match.time;
      points += PRIZES[prize]!.points;
      ticket.won.push(PRIZES[prize]!.name);
    }
    ticket.points += points;
    const text = `${prizes.map((prize) => PRIZES[prize]!.name).join(' + ')}!`;
    match.toast = { text, more: `${name}  +${points}`, ticket, at: match.time };
    Kit.sfx.win();
    const middle = middleOf(placeOf(ticket));
    burst(middle, colour, 30, 1.2);
    burst(middle, '#ffd23f', 20, 1);
    Kit.shake(8, 0.3);
    if (prizes.includes(FULL_HOUSE)) {
      match.endedAt = match.time;
      Kit.confetti(120);
    }
    return true;
  }

  return {
    match,
    isByHand,
    isReady,
    claimable,
    /** Neither the game nor its last moment is over. */
    isOn: () => family.state === 'play' && match.endedAt === undefined,
    start(): void {
      later = [];
      pool = shuffle(
        Array.from({ length: HIGHEST }, (_, place) => place + 1),
        random,
      );
      isOver = false;
      delete match.endedAt;
      delete match.toast;
      Object.assign(match, {
        time: 0,
        refusedAt: Number.NEGATIVE_INFINITY,
        called: [],
        wait: FIRST_S,
        winners: PRIZES.map(() => undefined),
        wonAt: [],
        tickets: family.players.map((player) => ({
          player,
          grid: makeGrid(random),
          marked: new Map(),
          points: 0,
          won: [],
          refusedAt: -1,
        })),
      });
    },
    update(dt: number): void {
      if (isOver) return;
      match.time += dt;
      if (match.toast && match.time - match.toast.at > TOAST_S) delete match.toast;
      runLater(dt);
      if (match.endedAt !== undefined) {
        if (match.time - match.endedAt <= PAUSE_S) return;
        isOver = true;
        ended();
        return;
      }
      match.wait -= dt;
      if (match.wait > 0) return;
      if (pool.length) call();
      else if (!later.length) match.endedAt = match.time;
    },
    /** A person marks a number. */
    press(ticket: Ticket, row: number, column: number): void {
      const number = ticket.grid[row]![column]!;
      if (ticket.marked.has(number)) Kit.tone(300, { type: 'triangle', dur: 0.05, vol: 0.06 });
      else if (match.called.includes(number)) mark(ticket, number);
      else {
        Kit.sfx.nope();
        const { x, y } = middleOf(cellPlace(placeOf(ticket), row, column));
        float('Not called yet', { x, y: y - 40 }, { size: 36, color: PINK, instead: true });
      }
    },
    /** A person claims. After a refusal, only once another number has been called. */
    claim(ticket: Ticket): void {
      const isLocked = ticket.refusedAt === match.called.length;
      if (!isLocked && claim(ticket)) return;
      ticket.refusedAt = match.called.length;
      match.refusedAt = match.time;
      Kit.sfx.nope();
      const button = claimPlace(placeOf(ticket));
      const [words, size] = isLocked ? ['Wait for the next number', 34] : ['Not yet!', 46];
      float(
        String(words),
        { x: middleOf(button).x, y: button.y - 10 },
        {
          size: Number(size),
          color: PINK,
          life: REFUSED_S,
          instead: true,
        },
      );
    },
    /** The next number comes at once, unless one has only just been called. */
    hurry(): void {
      if (!isReady() || match.wait <= 1.2 || match.time - match.calledAt <= 1 || !match.called.length) return;
      match.wait = 0.01;
      Kit.sfx.pick();
    },
    left: ({ grid, marked }: Ticket): number => numbersOf(grid).length - marked.size,
  };
}
