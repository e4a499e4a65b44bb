// The match in play: the pits, the pebbles in them, whose turn it is, and what happens one after the other in a move.
import type { Random } from '../base/chance.ts';
import { now } from '../base/clock.ts';
import { think } from '../base/thinking.ts';
import type { Player } from '../shared/seats/seats.ts';
import { soundStart, soundTurn } from '../shared/seats/sounds.ts';
import { openTurns, turnBanner } from '../shared/seats/turns.ts';
import { type Place, say } from './effects.ts';
import { openPebbles, spotOf } from './pebbles.ts';
import {
  COLUMNS,
  columnOf,
  firstPits,
  isStore,
  landsIn,
  movesOf,
  ownerOf,
  ownPit,
  type Pits,
  pitOf,
  type SowResult,
  STORE,
  sow,
} from './rules.ts';
import { tvPick } from './tv.ts';

/** Seconds of the game: from pebble to pebble, and how long each hops. */
interface Pour {
  gap: number;
  hop: number;
}
const SOWN: Pour = { gap: 0.2, hop: 0.3 };
const TAKEN: Pour = { gap: 0.05, hop: 0.45 };
const BANKED: Pour = { gap: 0.06, hop: 0.5 };
/** Until the last of so many has landed. */
const lasting = ({ gap, hop }: Pour, pebbles: number) => gap * Math.max(0, pebbles - 1) + hop;
/** To see how the pebbles lie: after a sowing, and before the next turn. */
const [SETTLE_S, TURN_S] = [0.12, 0.15] as const;
/** At least so long after a capture, and for the last pebbles. */
const [CAPTURE_S, LAST_S] = [0.75, 1.3] as const;
const FIRST_COLUMN = 2;

interface Match {
  skill: number;
  /** As they were before the move that is being sown. */
  pits: Pits;
  players: readonly Player[];
  /** Each seat's highlight. */
  columns: [number, number];
  begunAt: number;
  isOver: boolean;
}

interface MatchParts {
  speed: number;
  random: Random;
  /** Where a point of the board is on the canvas. */
  placeOf(spot: { x: number; y: number }): Place;
  ended(): void;
}

export function openMatch({ speed, random, placeOf, ended }: MatchParts) {
  const match: Match = {
    skill: 0,
    pits: firstPits(),
    players: [],
    columns: [0, 0],
    begunAt: 0,
    isOver: true,
  };
  const pebbles = openPebbles(random, speed);
  pebbles.lay(match.pits);
  const at = (i: number) => placeOf(spotOf(i));

  const turns = openTurns<number>({
    speed,
    pace: {
      banner: 1,
      keysWait: 0.4,
      computerWaits: 0.6,
      think: () => (match.skill === 2 ? 0.6 : 0.75) * (0.8 + 0.5 * random()),
      pause: 0.45,
    },
    banner: (player) => turnBanner(player, match.players),
    choose: ({ seat }, found) => think(tvPick(match.pits, seat, match.skill, random), found),
    aim(pit) {
      match.columns[ownerOf(pit) as 0 | 1] = columnOf(pit);
    },
    act: choose,
  });

  /** The pit under the seat's highlight. */
  const chosenOf = (seat: number) => pitOf(seat, match.columns[seat]!);

  function begin(player: Player, again = false): void {
    const { seat } = player;
    const column = match.columns[seat]!;
    const far = (pit: number) => Math.abs(columnOf(pit) - column);
    const nearest = movesOf(match.pits, seat).reduce((best, pit) => (far(pit) < far(best) ? pit : best));
    match.columns[seat as 0 | 1] = columnOf(nearest);
    match.begunAt = now();
    if (!again) soundTurn();
    turns.begin(player, again);
  }

  /** They hop to the store of one seat, or each to that of its own side. Returns how long that takes. */
  function store(from: readonly number[], pour: Pour, seat?: number): number {
    const moving = from.flatMap((pit) => pebbles.lying(pit));
    for (const [n, pebble] of moving.entries()) {
      pebbles.hop(pebble, STORE[seat ?? ownerOf(pebble.pit)]!, pour.gap * n, pour.hop);
    }
    return moving.length ? lasting(pour, moving.length) : 0;
  }

  /** The last pebble has landed. */
  function settle(player: Player, { b, last, extra, cap, end }: SowResult): void {
    let wait = 0;
    if (extra) say.again(at(last), player.colour);
    if (cap) {
      say.captured(at(last), player.colour, cap.n);
      wait = Math.max(CAPTURE_S, store([cap.pit, cap.opp], TAKEN, player.seat));
    }
    const go = () => {
      match.pits = b;
      begin(extra ? player : match.players[1 - player.seat]!, extra);
    };
    turns.after(wait + TURN_S, end ? () => bank(b) : go);
  }

  /** One side is empty: the other keeps what it has. */
  function bank(b: Pits): void {
    const lasts = store(
      [...b.keys()].filter((pit) => !isStore(pit)),
      BANKED,
    );
    if (lasts) say.last(placeOf({ x: 4, y: 1 }));
    turns.after(Math.max(LAST_S, lasts + SETTLE_S), () => {
      match.pits = b;
      match.isOver = true;
      ended();
    });
  }

  function choose(pit: number): void {
    const player = turns.player;
    if (!player || turns.isBusy || !ownPit(player.seat, pit) || !match.pits[pit]) {
      Kit.sfx.nope();
      return;
    }
    const result = sow(match.pits, pit, player.seat);
    Kit.sfx.pick();
    const sown = pebbles.lying(pit);
    for (const [n, to] of result.path.entries()) {
      pebbles.hop(sown[n]!, to, SOWN.gap * n, SOWN.hop, () =>
        say.landed(n, to === STORE[player.seat], at(to)),
      );
    }
    turns.after(lasting(SOWN, sown.length) + SETTLE_S, () => settle(player, result));
  }

  return {
    match: match as Readonly<Match>,
    pebbles: pebbles as Pick<typeof pebbles, 'all' | 'countIn' | 'update'>,
    turns,
    chosenOf,

    start(players: readonly Player[], skill: number): void {
      turns.stop();
      const columns = [FIRST_COLUMN, FIRST_COLUMN];
      Object.assign(match, { skill, players, pits: firstPits(), columns, isOver: false });
      pebbles.lay(match.pits);
      soundStart();
      begin(players[0]!);
    },

    move(key: string): void {
      const { seat } = turns.player!;
      const column = match.columns[seat]! + (key === 'left' ? -1 : 1);
      if (column < 0 || column >= COLUMNS) {
        say.edge();
        return;
      }
      match.columns[seat as 0 | 1] = column;
      Kit.sfx.move();
    },
    chooseCursor: () => choose(chosenOf(turns.player!.seat)),
    chooseAt(pit: number): void {
      match.columns[ownerOf(pit) as 0 | 1] = columnOf(pit);
      choose(pit);
    },

    /** Where the last pebble would land, from each pit of that seat that holds some. */
    landings: (seat: number) =>
      movesOf(match.pits, seat).map((pit) => ({ pit, last: landsIn(match.pits, pit, seat) })),
    scores: () => STORE.map((store) => match.pits[store]!),
  };
}
export type MatchPlay = ReturnType<typeof openMatch>;
