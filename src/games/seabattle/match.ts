// A game in play: who places or fires, the shell in the air, what it hits, and whose view may be seen.
import type { Random } from '../base/chance.ts';
import { type Cover, openCover } from '../shared/seats/cover.ts';
import type { Player } from '../shared/seats/seats.ts';
import { openTurns } from '../shared/seats/turns.ts';
import { say, sounds } from './effects.ts';
import { chooseSquare } from './gunner.ts';
import { centreOf, type Layout } from './layout.ts';
import {
  autoPlace,
  indexOf,
  isSunk,
  newSide,
  nextLength,
  SHIP_NAMES,
  type Side,
  type Square,
  shoot,
  squaresOf,
} from './rules.ts';

/** Seconds. */
export const [SHELL_S, AIM_S, RING_S] = [0.6, 0.75, 1.4] as const;

export interface Match {
  /** Seconds since the game began; faster in a game that plays itself. */
  time: number;
  skill: number;
  players: readonly Player[];
  sides: Side[];
  /** Who places or fires. */
  at: number;
  phase: 'idle' | 'placing' | 'battle' | 'over';
  winner: number;
  /** Among several people: whose sea may be seen. */
  revealed: number;
  cover?: Cover;
  /** The computer's aim on its way, and a shell on its way. */
  aiming?: { from: Square; to: Square; since: number };
  shell?: { by: number; to: Square; since: number };
  /** On the sea of that side. */
  rings: { side: number; square: Square; colour: string; since: number }[];
  message: { text: string; until: number };
}

interface MatchOptions {
  speed: number;
  random: Random;
  layout(): Layout;
  /** A person begins to place ships. */
  placing(): void;
  ended(winner: Player): void;
}

export type MatchPlay = ReturnType<typeof openMatch>;

export function openMatch({ speed, random, layout, placing, ended }: MatchOptions) {
  const match: Match = {
    time: 0,
    skill: 0,
    players: [],
    sides: [],
    at: 0,
    phase: 'idle',
    winner: -1,
    revealed: -1,
    rings: [],
    message: { text: '', until: 0 },
  };
  /** The shot after a hit comes sooner. */
  let isAgain = false;

  const people = () => match.players.filter(({ tv }) => !tv);
  const isShared = () => people().length > 1;
  const other = (side: number) => 1 - side;
  const message = (text: string, seconds = 2.4) => {
    match.message = { text, until: match.time + seconds * speed };
  };

  /** Whose own sea lies at the left: the only person's, or that of who has the remote. */
  function viewer(): number {
    const [first] = people();
    if (isShared()) return match.revealed;
    return first?.seat ?? 0;
  }
  /** On which of the two places a side's sea lies. */
  const seaOf = (side: number): 0 | 1 => (side === (viewer() < 0 ? match.at : viewer()) ? 0 : 1);

  const turns = openTurns<Square>({
    speed,
    pace: {
      banner: 0.95,
      keysWait: 0.95,
      computerWaits: 0.95,
      think() {
        const seconds = isAgain ? 0.5 + 0.3 * random() : (match.skill ? 0.6 : 0.8) * (0.8 + 0.5 * random());
        return 0.4 * seconds;
      },
      pause: AIM_S,
    },
    banner: ({ tv, colour }) => ({ colour, text: tv ? 'TV is aiming…' : 'Your turn - fire!' }),
    choose({ seat }, found) {
      const { size, marks } = match.sides[seat]!;
      const afloat = match.sides[other(seat)]!.ships.filter((ship) => !isSunk(ship)).map(
        ({ length }) => length,
      );
      return found(chooseSquare(match.skill, { size, marks, afloat }, random) ?? null);
    },
    aim(to) {
      match.aiming = { from: match.sides[match.at]!.aim, to, since: match.time };
    },
    act: fire,
  });

  /** Hides everything until that player has the remote. */
  function pass(seat: number, plea: string, then: () => void): void {
    match.revealed = -1;
    match.message.until = 0;
    match.cover = openCover(
      match.players[seat]!,
      () => {
        delete match.cover;
        match.revealed = seat;
        then();
      },
      plea,
    );
  }

  function place(): void {
    const seat = match.players.findIndex(({ tv }, seat) => !tv && !match.sides[seat]!.ships.length);
    if (seat < 0) {
      match.phase = 'battle';
      begin(0);
      return;
    }
    match.at = seat;
    match.phase = 'placing';
    placing();
    if (isShared()) pass(seat, 'Time to hide your ships - everyone else, look away!', () => {});
  }

  function begin(seat: number): void {
    match.at = seat;
    isAgain = false;
    const player = match.players[seat]!;
    if (isShared()) {
      pass(seat, 'Everyone else, look away from the screen!', () => turns.begin(player, true));
      return;
    }
    sounds.turn();
    turns.begin(player);
  }

  function fire(to: Square): void {
    const side = match.sides[match.at]!;
    if (side.marks[indexOf(side.size, to)]) return;
    side.aim = to;
    delete match.aiming;
    match.shell = { by: match.at, to, since: match.time };
    sounds.whistle();
    turns.after(SHELL_S, land);
  }

  function land(): void {
    const { by, to } = match.shell!;
    delete match.shell;
    const { u, cell } = layout();
    const foe = other(by);
    const on = (square: Square) => centreOf(layout(), seaOf(foe), square);
    const shot = shoot(match.sides[by]!, match.sides[foe]!, to);
    match.rings.push({
      side: foe,
      square: to,
      colour: shot.hit ? '255,170,60' : '200,240,255',
      since: match.time,
    });
    if (!shot.hit) {
      say.splash(on(to), u, cell);
      turns.after(1.1, () => begin(foe));
      return;
    }
    const name = SHIP_NAMES[shot.hit.length]!;
    say.boom(on(to));
    if (shot.sunk) say.sunk(name, on(to), squaresOf(shot.hit).map(on), u, cell);
    else say.hit(on(to), u, cell);
    if (shot.won) {
      turns.after(1.4, () => finish(by));
      return;
    }
    const player = match.players[by]!;
    message(player.tv ? `The TV hit your ${name}! It fires again` : 'A hit! Fire again', 2);
    isAgain = true;
    turns.after(shot.sunk ? 1.3 : 0.9, () => turns.begin(player, true));
  }

  function finish(winner: number): void {
    turns.stop();
    Object.assign(match, { phase: 'over', winner, revealed: isShared() ? winner : -1 });
    ended(match.players[winner]!);
  }

  return {
    match,
    turns,
    message,
    viewer,
    seaOf,
    fire,
    /** The side that places or fires. */
    side: () => match.sides[match.at]!,
    /** The placing player is done. */
    placed(): void {
      if (nextLength(match.sides[match.at]!) !== undefined) return;
      Kit.sfx.chime();
      // What was said about placing doesn't hold any more.
      match.message.until = 0;
      place();
    },
    start(players: readonly Player[], skill: number): void {
      turns.stop();
      delete match.cover;
      delete match.shell;
      delete match.aiming;
      const sides = players.map(() => newSide(skill));
      for (const { seat, tv } of players) if (tv) autoPlace(sides[seat]!, random);
      Object.assign(match, { time: 0, skill, players, sides, winner: -1, revealed: -1, rings: [] });
      match.message = { text: '', until: 0 };
      place();
    },
    stop(): void {
      turns.stop();
      delete match.cover;
      match.phase = 'idle';
    },
    update(dt: number): void {
      match.time += dt * speed;
      match.rings = match.rings.filter(({ since }) => match.time - since < RING_S);
      match.cover?.update(dt);
      if (match.phase === 'battle' && !match.cover) turns.update(dt);
    },
  };
}
