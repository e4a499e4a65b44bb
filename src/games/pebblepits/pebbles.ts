// The pebbles themselves: where each lies in its pit or store, and how it hops to the next. Places are in board units:
// the board is 8 wide and 2 high.
import type { Random } from '../base/chance.ts';
import { now } from '../base/clock.ts';
import { isStore, ownerOf, type Pits } from './rules.ts';

export const COLOURS = [
  '#ff5d73',
  '#4da3ff',
  '#ffd23f',
  '#3ddc97',
  '#b388ff',
  '#ff9f43',
  '#5ce1e6',
  '#f78fb3',
] as const;

export interface Spot {
  x: number;
  y: number;
}

/** The middle of a pit or a store. */
export function spotOf(i: number): Spot {
  if (isStore(i)) return { x: ownerOf(i) ? 0.5 : 7.5, y: 1 };
  return ownerOf(i) ? { x: 13.5 - i, y: 0.5 } : { x: 1.5 + i, y: 1.5 };
}

interface Hop {
  from: Spot;
  /** By the game's clock; it lies still until then. */
  at: number;
  lasts: number;
  high: number;
  landed?: (() => void) | undefined;
}

export interface Pebble {
  colour: string;
  /** Where it lies, or where it is on its way to, and its number there. */
  pit: number;
  slot: number;
  /** No two lie quite alike. */
  aside: Spot;
  hop?: Hop | undefined;
}

const [LAYER, STORE_LAYER, STORE_ROW] = [14, 33, 3] as const;
/** Seeds in a sunflower are as far apart as can be. */
const GOLDEN = 2.39996;

export function restOf({ pit, slot, aside }: Pebble): Spot {
  const { x, y } = spotOf(pit);
  if (isStore(pit)) {
    const [layer, at] = [Math.floor(slot / STORE_LAYER), slot % STORE_LAYER];
    const row = Math.floor(at / STORE_ROW);
    // The store narrows towards its ends: the first and the last row still lie within its rim.
    const across = 0.15 * ((at % STORE_ROW) - 1) + (row % 2 ? 0.035 : -0.035) - 0.02 * layer;
    return { x: x + across + 0.5 * aside.x, y: 1.525 - 0.105 * row - 0.05 * layer + 0.5 * aside.y };
  }
  const [layer, at] = [Math.floor(slot / LAYER), slot % LAYER];
  const angle = GOLDEN * at + 1.1 * layer;
  const far = at ? Math.min(0.27, 0.13 + 0.04 * Math.sqrt(at)) : 0;
  return {
    x: x + Math.cos(angle) * far + aside.x,
    y: y + Math.sin(angle) * far + aside.y - 0.05 * layer,
  };
}

/** Where it is now, how high above the board, and whether it flies. */
export function positionOf(pebble: Pebble): Spot & { high: number; flies: boolean } {
  const { hop } = pebble;
  const rest = restOf(pebble);
  if (!hop) return { ...rest, high: 0, flies: false };
  const k = Kit.clamp((now() - hop.at) / hop.lasts, 0, 1);
  const e = Kit.ease.inOut(k);
  return {
    x: Kit.lerp(hop.from.x, rest.x, e),
    y: Kit.lerp(hop.from.y, rest.y, e),
    high: Math.sin(Math.PI * k) * hop.high,
    flies: k > 0,
  };
}

export function openPebbles(random: Random, speed: number) {
  let all: Pebble[] = [];
  const belonging = (i: number) => all.filter(({ pit }) => pit === i);
  const aside = () => 0.05 * random() - 0.025;

  return {
    get all(): readonly Pebble[] {
      return all;
    },

    lay(pits: Pits): void {
      all = [];
      for (const [pit, count] of pits.entries()) {
        for (let slot = 0; slot < count; slot += 1) {
          const colour = COLOURS[(5 * all.length + pit) % COLOURS.length]!;
          all.push({ colour, pit, slot, aside: { x: aside(), y: aside() } });
        }
      }
    },

    /** Those that lie there, the highest first. */
    lying: (i: number): Pebble[] =>
      belonging(i)
        .filter(({ hop }) => !hop)
        .sort((a, b) => b.slot - a.slot),
    /** How many lie there; those on their way don't count yet. */
    countIn: (i: number): number => all.reduce((sum, { pit, hop }) => sum + (pit === i && !hop ? 1 : 0), 0),

    /** Seconds of the game. */
    hop(pebble: Pebble, to: number, delay: number, lasts: number, landed?: () => void): void {
      const { x, y } = positionOf(pebble);
      const slot = belonging(to).filter((other) => other !== pebble).length;
      const high = 0.45 + 0.15 * random();
      const hop = { from: { x, y }, at: now() + delay / speed, lasts: lasts / speed, high, landed };
      Object.assign(pebble, { pit: to, slot, hop });
    },

    /** Brings those to rest whose hop is over. */
    update(): void {
      for (const pebble of all) {
        const { hop } = pebble;
        if (!hop || now() < hop.at + hop.lasts) continue;
        pebble.hop = undefined;
        hop.landed?.();
      }
    },
  };
}
