// One field from its first tile to its end: what happens when, with its sounds and sparks.

import { now } from '../base/clock.ts';
import { NOTES } from '../base/notes.ts';
import { center, type Layout } from './layout.ts';
import { chain, chord, type Field, type Level, newField, reveal, safeTiles, toggleFlag } from './rules.ts';
import { type BestTimes, ID } from './saved.ts';
import { breakTile } from './splinters.ts';

/** Times are the game's own, in seconds. */
export interface Round {
  field: Field;
  state: 'play' | 'boom' | 'won' | 'over';
  won: boolean;
  newBestTime: boolean;
  /** Seconds of play. */
  elapsed: number;
  /** When the celebration of a win begins. */
  cheersFrom: number;
  /** When the last flag was planted. */
  liftedAt: number;
  /** When the explosions or the celebration end. */
  endT: number;
  hitCell: number;
  /** When a tile shows as open: an opening spreads like a ripple. */
  openAt: Float64Array;
  /** Its chips have flown. */
  popped: Uint8Array;
  /** When a flag was planted, or will be. */
  flagAt: Float64Array;
  /** When a mine goes off; 0 for one that doesn't. */
  boomAt: Float64Array;
  boomDone: Uint8Array;
  flashes: { x: number; y: number; t: number; r: number }[];
}

interface Kept {
  wins: number;
  readonly bestTimes: BestTimes;
}

export const GOLD = '#ffd23f';

/** The ripple: seconds for each ring, and for all of them. */
const RING_S = 0.035;
const RIPPLE_S = 0.7;
/** The mines after the first: the wait, the time between two and for all, and the smoke afterwards. */
const CHAIN = { wait: 0.55, gap: 0.13, all: 2.2, after: 0.9 };
const CHEERS_S = 2.2;
const FLASH_S = 0.4;
const TICK_S = 0.045;

export const clock = (seconds: number): string =>
  `${Math.floor(seconds / 60)}:${String(Math.floor(seconds) % 60).padStart(2, '0')}`;

export function openRound(level: Level, isTall: boolean): Round {
  const field = newField(level, isTall);
  const count = field.mine.length;
  return {
    field,
    state: 'play',
    won: false,
    newBestTime: false,
    elapsed: 0,
    cheersFrom: 0,
    liftedAt: -9,
    endT: 0,
    hitCell: -1,
    openAt: new Float64Array(count),
    popped: new Uint8Array(count),
    flagAt: new Float64Array(count),
    boomAt: new Float64Array(count),
    boomDone: new Uint8Array(count),
    flashes: [],
  };
}

export interface RoundPlay {
  readonly round: Round;
  begin(level: Level, isTall: boolean): void;
  /** What a tap does: opens a tile, opens round a number, or lifts a flag. */
  dig(tile: number): void;
  /** What a hold does. */
  plant(tile: number): void;
  update(dt: number): void;
}

interface Options {
  layout(): Layout;
  kept: Kept;
  chance(): number;
  /** The cursor can't do that. */
  refuse(): void;
}

export function openRoundPlay(first: Level, { layout, kept, chance, refuse }: Options): RoundPlay {
  let round = openRound(first, false);
  let lastTick = 0;
  let tickN = 0;
  /** The tile at which the last opening began. */
  let pressed = -1;
  /** When the celebration begins; 0 when there is none to come. */
  let cheersAt = 0;

  const middle = (tile: number) => center(layout(), round.field, tile);

  function blast(tile: number, isBig: boolean): void {
    const { x, y } = middle(tile);
    const at = now();
    round.boomDone[tile] = 1;
    round.popped[tile] = 1;
    if (!round.field.open[tile]) round.openAt[tile] = at;
    round.field.open[tile] = 1;
    const sparks = isBig
      ? ([
          ['#ffb347', 30, 1.4],
          ['#ff4d4d', 18, 1.1],
          ['#3a3f55', 12, 0.8],
        ] as const)
      : ([
          ['#ffb347', 9, 0.7],
          ['#ff4d4d', 5, 0.6],
          ['#3a3f55', 4, 0.8],
        ] as const);
    for (const [colour, count, speed] of sparks) Kit.burst(x, y, colour, count, speed);
    round.flashes.push({ x, y, t: at, r: (isBig ? 2.6 : 1.4) * layout().cs });
    if (isBig) {
      Kit.shake(18, 0.5);
      Kit.noise({ type: 'lowpass', freq: 220, q: 0.7, dur: 0.6, vol: 0.4, sweep: 0.4 });
      Kit.tone(120, { type: 'sawtooth', dur: 0.5, vol: 0.14, slide: 0.4 });
    } else {
      Kit.shake(5, 0.15);
      Kit.noise({
        type: 'lowpass',
        freq: 300 + 200 * Math.random(),
        q: 0.8,
        dur: 0.22,
        vol: 0.16,
        sweep: 0.5,
      });
    }
  }

  function explode(tile: number): void {
    const at = now();
    const others = chain(round.field, tile);
    const gap = Math.min(CHAIN.gap, CHAIN.all / Math.max(1, others.length));
    round.state = 'boom';
    round.hitCell = tile;
    for (const [place, other] of others.entries()) round.boomAt[other] = at + CHAIN.wait + place * gap;
    round.endT = at + CHAIN.wait + others.length * gap + CHAIN.after;
    blast(tile, true);
    Kit.record(ID, kept.wins);
  }

  function win(delay: number): void {
    const at = now();
    const { field } = round;
    const { id } = field.level;
    round.state = 'won';
    round.won = true;
    round.endT = at + delay + CHEERS_S;
    cheersAt = at + delay + 0.25;
    round.cheersFrom = at + delay;
    kept.wins += 1;
    Kit.store.set(`${ID}.wins`, kept.wins);
    Kit.record(ID, kept.wins);
    const time = Math.round(round.elapsed);
    const best = kept.bestTimes[id];
    if (!best || time < best) {
      round.newBestTime = best > 0;
      kept.bestTimes[id] = Math.max(1, time);
      Kit.store.set(`${ID}.best`, kept.bestTimes);
    }
    // The last flags drop by themselves, once the ripple is through.
    for (const tile of field.mine.keys()) {
      if (!field.mine[tile] || field.flag[tile]) continue;
      toggleFlag(field, tile);
      round.flagAt[tile] = at + delay + 0.2 + 0.5 * Math.random();
    }
  }

  function openTile(tile: number): void {
    const { field } = round;
    const outcome = reveal(field, tile, chance);
    if ('hit' in outcome) {
      explode(tile);
      return;
    }
    const { opened } = outcome;
    if (!opened.length) return;
    pressed = tile;
    const deepest = Math.max(1, ...opened.map(({ ring }) => ring));
    const perRing = Math.min(RING_S, RIPPLE_S / deepest);
    for (const { tile: one, ring } of opened) round.openAt[one] = now() + ring * perRing;
    const delay = deepest * perRing;
    if (opened.length > 1) Kit.noise({ freq: 3000, q: 0.6, vol: 0.05, dur: 0.25 + delay, sweep: 0.5 });
    Kit.tone(420, { type: 'triangle', dur: 0.08, vol: 0.2, slide: 1.6 });
    tickN = 0;
    if (field.opened === safeTiles(field)) win(delay);
  }

  function digRound(tile: number): void {
    const { field } = round;
    const near = chord(field, tile);
    const hit = near.find((one) => field.mine[one]);
    if (!near.length) refuse();
    else if (hit !== undefined) explode(hit);
    else for (const one of near) if (round.state === 'play') openTile(one);
  }

  function turnFlag(tile: number): void {
    toggleFlag(round.field, tile);
    if (round.field.flag[tile]) {
      round.flagAt[tile] = now();
      round.liftedAt = now();
      Kit.tone(980, { type: 'triangle', dur: 0.06, vol: 0.12 });
      // As it lands.
      Kit.tone(180, { dur: 0.16, vol: 0.35, slide: 0.5, at: 0.18 });
      Kit.noise({ freq: 2500, q: 0.7, dur: 0.06, vol: 0.1, at: 0.18 });
    } else {
      const { x, y } = middle(tile);
      Kit.burst(x, y, '#ff5a6e', 5);
      Kit.tone(700, { type: 'triangle', dur: 0.08, vol: 0.14, slide: 0.6 });
    }
  }

  /** Tiles whose turn in the ripple has come break; the ticks climb the scale with it. */
  function ripple(): void {
    const at = now();
    const { field, openAt, popped } = round;
    let hasPopped = false;
    for (const tile of field.open.keys()) {
      if (!field.open[tile] || popped[tile] || openAt[tile]! > at) continue;
      popped[tile] = 1;
      hasPopped = true;
      const { x, y } = middle(tile);
      breakTile(x, y, layout().cs, tile === pressed);
    }
    if (!hasPopped || at - lastTick <= TICK_S) return;
    lastTick = at;
    Kit.tone(0.75 * NOTES[Math.min(NOTES.length - 1, tickN)]!, { dur: 0.07, vol: 0.06 });
    tickN += 1;
  }

  function cheer(): void {
    cheersAt = 0;
    const { bx, by, bw, bh, cs } = layout();
    Kit.sfx.win();
    Kit.confetti(150);
    Kit.float('Cleared!', bx + bw / 2, by + 0.42 * bh, { color: GOLD, size: 1.6 * cs, life: 1.6, big: true });
  }

  return {
    get round() {
      return round;
    },
    begin(level, isTall) {
      round = openRound(level, isTall);
      cheersAt = 0;
    },
    dig(tile) {
      if (round.state !== 'play') return;
      if (round.field.flag[tile]) turnFlag(tile);
      else if (round.field.open[tile]) digRound(tile);
      else openTile(tile);
    },
    plant(tile) {
      if (round.state !== 'play') return;
      if (round.field.open[tile]) refuse();
      else turnFlag(tile);
    },
    update(dt) {
      const at = now();
      if (round.state === 'play' && round.field.placed) round.elapsed += dt;
      ripple();
      if (cheersAt && at >= cheersAt) cheer();
      if (round.state === 'boom') {
        for (const [tile, due] of round.boomAt.entries()) {
          if (due && due <= at && !round.boomDone[tile] && !round.field.flag[tile]) blast(tile, false);
        }
      }
      if ((round.state === 'boom' || round.state === 'won') && at >= round.endT) {
        if (round.state === 'boom') Kit.sfx.over();
        round.state = 'over';
      }
      round.flashes = round.flashes.filter(({ t }) => at - t < FLASH_S);
    },
  };
}
