// Plays Klondike with open cards: looks for moves that win a deal. The best position found so far is always played on
// first; when that leads nowhere, it begins again and values positions a little differently.
import { rng } from '../src/chance.ts';
import { type DrawMode, isRed, newState, rank, suit, winningDeal } from '../src/games/solitaireplus/deals.ts';
import { proveLine, type Step, winsBy } from '../src/games/solitaireplus/lines.ts';

interface Column {
  /** The lowest card first. */
  cards: readonly number[];
  /** How many of them still lie face down. */
  down: number;
}

interface Position {
  /** The highest rank at home, by suit. */
  home: readonly number[];
  columns: readonly Column[];
  /** Stock and waste together, in the order in which they are drawn, and how many of them lie in the waste. */
  pack: readonly number[];
  drawn: number;
}

interface Node {
  position: Position;
  cost: number;
  depth: number;
  step?: Step;
  before?: Node;
}

/** What makes a position look far from won. */
interface Weights {
  hidden: number;
  away: number;
  packed: number;
  buried: number;
  depth: number;
}

const fits = (card: number, on: number) => isRed(card) !== isRed(on) && rank(on) === rank(card) + 1;

function begin(seed: number, draw: DrawMode): Position {
  const { tab, stock } = newState(seed, draw);
  return {
    home: [0, 0, 0, 0],
    columns: tab.map((cards) => ({ cards: cards.map(({ id }) => id), down: cards.length - 1 })),
    pack: stock.map(({ id }) => id).reverse(),
    drawn: 0,
  };
}

/** For each card that drawing can bring to the top of the waste: how many then lie there. */
function reachable({ pack, drawn }: Position, draw: DrawMode): number[] {
  const most = pack.length;
  if (draw === 1) return pack.map((_, index) => index + 1);
  const counts = new Set<number>();
  if (drawn) counts.add(drawn);
  for (const from of [drawn, 0]) {
    for (let count = from + draw; count < most; count += draw) counts.add(count);
  }
  if (most) counts.add(most);
  return [...counts];
}

/** Two positions of the same name go on in the same way. */
function nameOf({ home, columns, pack, drawn }: Position, draw: DrawMode): string {
  const names = columns.map(({ cards, down }) =>
    String.fromCharCode(...(down ? [100 + down, cards[0]! + 200] : []), ...cards.slice(down)),
  );
  const isFresh = draw === 1 || drawn % draw === 0 || drawn === pack.length;
  return `${String.fromCharCode(isFresh ? 0 : drawn, ...home)}${names.sort().join('|')}`;
}

function costOf({ home, columns, pack }: Position, depth: number, weights: Weights): number {
  let hidden = 0;
  let buried = 0;
  for (const { cards, down } of columns) {
    hidden += down;
    for (let low = 0; low < down; low += 1) {
      const card = cards[low]!;
      // A card that waits for this one, and lies on it.
      for (let high = low + 1; high < cards.length; high += 1) {
        if (suit(cards[high]!) === suit(card) && cards[high]! > card) buried += 1;
      }
    }
  }
  const away = 52 - home.reduce((sum, count) => sum + count, 0);
  return (
    weights.hidden * hidden +
    weights.away * away +
    weights.packed * pack.length +
    weights.buried * buried +
    weights.depth * depth
  );
}

function* follow(position: Position, draw: DrawMode): Generator<[step: Step, next: Position]> {
  const { home, columns, pack } = position;
  const goesHome = (card: number) => home[suit(card)] === rank(card) - 1;
  const withHome = (card: number, by = 1) =>
    home.map((count, index) => (index === suit(card) ? count + by : count));
  const replace = (changes: Readonly<Record<number, Column>>) =>
    columns.map((column, index) => changes[index] ?? column);
  const without = ({ cards, down }: Column, from: number): Column => ({
    cards: cards.slice(0, from),
    down: Math.min(down, Math.max(0, from - 1)),
  });
  const withMore = ({ cards, down }: Column, more: readonly number[]): Column => ({
    cards: [...cards, ...more],
    down,
  });
  const empty = columns.findIndex(({ cards }) => !cards.length);
  const takers = (card: number, not = -1) =>
    columns.flatMap(({ cards }, index) => {
      const takes = cards.length ? fits(card, cards.at(-1)!) : rank(card) === 13 && index === empty;
      return takes && index !== not ? [index] : [];
    });

  /** No card still on the table needs to lie on it. */
  const isSafe = (card: number) =>
    rank(card) < 3 ||
    home.every((count, index) => isRed(13 * index) === isRed(card) || count >= rank(card) - 1);
  const tops = columns.flatMap(({ cards }, index) =>
    cards.length && goesHome(cards.at(-1)!) ? [{ card: cards.at(-1)!, index }] : [],
  );
  const safe = tops.find(({ card }) => isSafe(card));
  for (const { card, index } of safe ? [safe] : tops) {
    const column = columns[index]!;
    yield [
      { card },
      {
        ...position,
        home: withHome(card),
        columns: replace({ [index]: without(column, column.cards.length - 1) }),
      },
    ];
  }
  if (safe) return;

  for (const [index, column] of columns.entries()) {
    const { cards, down } = column;
    for (let from = down; from < cards.length; from += 1) {
      // Part of a run goes only when that frees a card for home; a whole one with nothing below it makes room.
      if (from > down && !goesHome(cards[from - 1]!)) continue;
      const card = cards[from]!;
      for (const to of takers(card, index)) {
        if (from === 0 && !columns[to]!.cards.length) continue;
        const moved = withMore(columns[to]!, cards.slice(from));
        yield [
          { card, column: to },
          { ...position, columns: replace({ [index]: without(column, from), [to]: moved }) },
        ];
      }
    }
  }

  for (const count of reachable(position, draw)) {
    const card = pack[count - 1]!;
    const left = { pack: pack.filter((other) => other !== card), drawn: count - 1 };
    if (goesHome(card)) yield [{ card }, { ...position, ...left, home: withHome(card) }];
    for (const to of takers(card)) {
      const columns = replace({ [to]: withMore(position.columns[to]!, [card]) });
      yield [
        { card, column: to },
        { ...position, ...left, columns },
      ];
    }
  }

  for (const [index, count] of home.entries()) {
    if (count < 3) continue;
    const card = 13 * index + count - 1;
    for (const to of takers(card)) {
      if (!columns[to]!.cards.length) continue;
      const moved = withMore(columns[to]!, [card]);
      yield [
        { card, column: to },
        { ...position, home: withHome(card, -1), columns: replace({ [to]: moved }) },
      ];
    }
  }
}

/** The node of the lowest cost comes first. */
function openQueue() {
  const heap: Node[] = [];
  const swap = (a: number, b: number) => {
    [heap[a], heap[b]] = [heap[b]!, heap[a]!];
  };
  return {
    add(node: Node) {
      let at = heap.push(node) - 1;
      for (let parent = (at - 1) >> 1; at && heap[at]!.cost < heap[parent]!.cost; parent = (at - 1) >> 1) {
        swap(at, parent);
        at = parent;
      }
    },
    take(): Node | undefined {
      const first = heap[0];
      const last = heap.pop();
      if (!heap.length || !last) return first;
      heap[0] = last;
      for (let at = 0; ; ) {
        const left = 2 * at + 1;
        const right = left + 1;
        let least = at;
        if (left < heap.length && heap[left]!.cost < heap[least]!.cost) least = left;
        if (right < heap.length && heap[right]!.cost < heap[least]!.cost) least = right;
        if (least === at) return first;
        swap(at, least);
        at = least;
      }
    },
  };
}

function stepsTo(node: Node): Step[] {
  const steps: Step[] = [];
  for (let at: Node | undefined = node; at?.step; at = at.before) steps.push(at.step);
  return steps.reverse();
}

interface Search {
  /** Nothing when none was found: the deal may be lost, or only hard. */
  steps?: Step[];
  /** How many positions it looked at: a measure of how hard the deal is. */
  seen: number;
}

/** Looks at so many positions, then at as many again with other weights, for each of the attempts. */
function search(seed: number, draw: DrawMode, attempts: number, most: number): Search {
  const random = rng(seed);
  const about = (value: number) => value * (0.4 + 1.2 * random());
  const start = begin(seed, draw);
  let total = 0;
  for (let attempt = 0; attempt < attempts; attempt += 1) {
    const plain: Weights = { hidden: 5, away: 2, packed: 1, buried: 2, depth: 0.15 };
    const weights = attempt
      ? (Object.fromEntries(
          Object.entries(plain).map(([name, value]) => [name, about(value)]),
        ) as unknown as Weights)
      : plain;
    const queue = openQueue();
    const seen = new Set([nameOf(start, draw)]);
    queue.add({ position: start, cost: 0, depth: 0 });
    for (let node = queue.take(); node && seen.size < most; node = queue.take()) {
      const { position, depth } = node;
      const hidden = position.columns.some(({ down }) => down);
      if (!hidden && (draw === 1 || !position.pack.length)) {
        return { steps: stepsTo(node), seen: total + seen.size };
      }
      if (position.home.every((count) => count === 13)) {
        return { steps: stepsTo(node), seen: total + seen.size };
      }
      for (const [step, next] of follow(position, draw)) {
        const name = nameOf(next, draw);
        if (seen.has(name)) continue;
        seen.add(name);
        queue.add({
          position: next,
          cost: costOf(next, depth + 1, weights) + 0.01 * random(),
          depth: depth + 1,
          step,
          before: node,
        });
      }
    }
    total += seen.size;
    // All that can be reached was seen.
    if (seen.size < most) break;
  }
  return { seen: total };
}

/** The line that wins the deal of that step, proved by the game's rules. */
export function find(
  step: number,
  draw: DrawMode,
  attempts: number,
  most: number,
): { line?: string; seen: number } {
  const seed = winningDeal(step, draw);
  const { steps, seen } = search(seed, draw, attempts, most);
  const line = steps && proveLine(seed, draw, steps);
  if (line !== undefined && !winsBy(seed, draw, line)) throw new Error(`${line} doesn't win deal ${seed}`);
  return { line, seen };
}
