// Pairs of free tiles with the same face go. A tile is free when nothing lies on it and it is open to one side.
// Faces are dealt backwards, so that a way through always exists.
import { type Random, shuffle } from '../base/chance.ts';
import {
  countOf,
  type Flags,
  type Heap,
  heapOf,
  isAnyLeft,
  isCovered,
  relatives,
} from '../shared/layers/heap.ts';
import { designOf } from './designs.ts';

export type Pair = readonly [number, number];

/** 27 numbers, nine in each colour, and then ten pictures. */
export const FACES = 37;

export interface Setup {
  readonly name: string;
  readonly heap: Heap;
  /** For each tile its neighbours on either side, also those half a row off. */
  readonly leftOf: readonly (readonly number[])[];
  readonly rightOf: readonly (readonly number[])[];
}

interface Snapshot {
  faces: number[];
  alive: number[];
}

export interface Table extends Snapshot {
  readonly level: number;
  readonly setup: Setup;
  /** As they were dealt. */
  start: number[];
  history: Snapshot[];
  /** Hints and shuffles. */
  helps: number;
  /** Pairs in an order that cleared the table when it was dealt or last solved. */
  way: readonly Pair[];
  /** Worked out with every change. */
  free: boolean[];
  isStuck: boolean;
}

export function setUp(level: number): Setup {
  const { name, places } = designOf(level);
  const beside = (off: number) =>
    relatives(places, (a, b) => a.z === b.z && a.x - b.x === off && Math.abs(a.y - b.y) < 2);
  return { name, heap: heapOf(places), leftOf: beside(-2), rightOf: beside(2) };
}

export const isFree = ({ heap, leftOf, rightOf }: Setup, tile: number, alive: Flags): boolean =>
  Boolean(alive[tile]) &&
  !isCovered(heap, tile, alive) &&
  !(isAnyLeft(leftOf[tile]!, alive) && isAnyLeft(rightOf[tile]!, alive));

export function freeTiles(setup: Setup, alive: Flags): number[] {
  const free: number[] = [];
  for (let tile = 0; tile < alive.length; tile += 1) if (isFree(setup, tile, alive)) free.push(tile);
  return free;
}

const ATTEMPTS = 200;
/** How much chance mixes the layers: tiles two layers apart always come highest first. */
const MIXING = 1.1;

/** An order in which all tiles come off, two at a time; none when it led into a dead end. */
function wayThrough(setup: Setup, alive: Flags, random: Random): Pair[] | undefined {
  const left = Uint8Array.from(alive);
  const pairs: Pair[] = [];
  for (let count = countOf(left); count; count -= 2) {
    const free = freeTiles(setup, left)
      .map((tile) => ({ tile, rank: setup.heap.places[tile]!.z + MIXING * random() }))
      .sort((a, b) => b.rank - a.rank);
    if (free.length < 2) return undefined;
    // From high up, or a lonely stack is left at the end.
    const other = 1 + Math.floor(random() * Math.min(free.length - 1, 4));
    const pair: Pair = [free[0]!.tile, free[other]!.tile];
    for (const tile of pair) left[tile] = 0;
    pairs.push(pair);
  }
  return pairs;
}

interface Deal {
  /** −1 for tiles that are not in play. */
  faces: number[];
  way: readonly Pair[];
}

/** Gives each pair of tiles a face so that all can be cleared; none when these tiles never can. */
function solvableFaces(
  setup: Setup,
  alive: Flags,
  pairFaces: readonly number[],
  random: Random,
): Deal | undefined {
  for (let attempt = 0; attempt < ATTEMPTS; attempt += 1) {
    const way = wayThrough(setup, alive, random);
    if (!way) continue;
    const mixed = shuffle([...pairFaces], random);
    const faces: number[] = Array(alive.length).fill(-1);
    for (const [index, pair] of way.entries()) for (const tile of pair) faces[tile] = mixed[index]!;
    return { faces, way };
  }
  return undefined;
}

function deal(setup: Setup, random: Random): Deal {
  const count = setup.heap.places.length;
  const pairs = count / 2;
  const kinds = Math.min(FACES, Math.max(4, Math.ceil(pairs / 2)));
  const pool = shuffle([...Array(FACES).keys()], random).slice(0, kinds);
  const pairFaces = Array.from({ length: pairs }, (_, pair) => pool[pair % kinds]!);
  for (;;) {
    const dealt = solvableFaces(setup, Array(count).fill(1), pairFaces, random);
    if (dealt) return dealt;
  }
}

/** The first two free tiles that match. */
export function anyPair({ free, faces }: Pick<Table, 'free' | 'faces'>): Pair | undefined {
  const first = new Map<number, number>();
  for (const [tile, face] of faces.entries()) {
    if (!free[tile]) continue;
    const twin = first.get(face);
    if (twin !== undefined) return [twin, tile];
    first.set(face, tile);
  }
  return undefined;
}

export const isCleared = ({ alive }: Snapshot): boolean => !alive.includes(1);

function refresh(table: Table): void {
  table.free = table.alive.map((_, tile) => isFree(table.setup, tile, table.alive));
  table.isStuck = !isCleared(table) && !anyPair(table);
}

const snapshot = ({ faces, alive }: Snapshot): Snapshot => ({ faces: [...faces], alive: [...alive] });

/** A table as it was left; without one, a new deal. */
export function openTable(
  level: number,
  random: Random,
  left?: Pick<Table, 'start' | 'faces' | 'alive'>,
): Table {
  const setup = setUp(level);
  const { faces: start, way } = left ? { faces: left.start, way: [] } : deal(setup, random);
  const { faces, alive } = left ?? { faces: [...start], alive: start.map(() => 1) };
  const table = { level, setup, start, faces, alive, way, history: [], helps: 0, free: [], isStuck: false };
  refresh(table);
  return table;
}

/** The same deal once more. */
export function restart(table: Table): void {
  const { start } = table;
  Object.assign(table, { faces: [...start], alive: start.map(() => 1), history: [], helps: 0 });
  refresh(table);
}

/** Two different free tiles with the same face. */
export function takePair(table: Table, pair: Pair): void {
  table.history.push(snapshot(table));
  for (const tile of pair) table.alive[tile] = 0;
  refresh(table);
}

export function undo(table: Table): boolean {
  const before = table.history.pop();
  if (!before) return false;
  Object.assign(table, before);
  refresh(table);
  return true;
}

/** New faces for the tiles in play, from the same ones. */
function redealt(setup: Setup, { faces, alive }: Snapshot, random: Random): Deal | undefined {
  const inPlay = faces.filter((_, tile) => alive[tile]).sort((a, b) => a - b);
  return solvableFaces(
    setup,
    alive,
    inPlay.filter((_, place) => place % 2 === 0),
    random,
  );
}

/**
 * Deals the tiles in play anew. When they can't come off whatever their faces (two left in one stack, say), it goes
 * back to the last table that can be cleared. Says what it did.
 */
export function reshuffle(table: Table, random: Random): 'shuffled' | 'steppedBack' | undefined {
  const { setup, history } = table;
  let dealt = redealt(setup, table, random);
  let done: 'shuffled' | 'steppedBack' = 'shuffled';
  for (let step = history.length - 1; !dealt && step >= 0; step -= 1) {
    dealt = redealt(setup, history[step]!, random);
    if (!dealt) continue;
    Object.assign(table, snapshot(history[step]!));
    history.length = step;
    done = 'steppedBack';
  }
  if (!dealt) return undefined;
  const { faces, way } = dealt;
  history.push(snapshot(table));
  table.way = way;
  table.faces = table.faces.map((face, tile) => (table.alive[tile] ? faces[tile]! : face));
  table.helps += 1;
  refresh(table);
  return done;
}

export const starsFor = (helps: number): number => (helps === 0 ? 3 : helps <= 2 ? 2 : 1);
