// The highlight's way among places on the canvas: an arrow takes it to the nearest place that way, and by arrows it
// comes from every place to every other.

interface Point {
  x: number;
  y: number;
}

export interface Ways {
  /** What lies aside counts so many times. */
  sideWeight: number | ((from: number, to: number, direction: string) => number);
  /** Nobody goes there. */
  isOff?(place: number): boolean;
  /** Nobody goes there from here. */
  isBarred?(from: number, to: number, direction: string): boolean;
  /** What lies no farther than this that way doesn't count. */
  beyond?: number;
  /** Places with the same number are one thing: nobody goes about on it, and it is reached with any of them. */
  thingOf?(place: number): number;
}

type Step = (from: number, direction: string) => number;

const AWAY: Readonly<Record<string, readonly [x: number, y: number]>> = {
  left: [-1, 0],
  right: [1, 0],
  up: [0, -1],
  down: [0, 1],
};
const DIRECTIONS = Object.keys(AWAY);

/** The place with the least of `far`, or the one that the highlight is on. */
function least(
  places: readonly Point[],
  from: number,
  far: (to: number, x: number, y: number) => number,
): number {
  const { x: left, y: top } = places[from]!;
  let [best, shortest] = [from, Number.POSITIVE_INFINITY];
  for (let to = 0; to < places.length; to += 1) {
    if (to === from) continue;
    const { x, y } = places[to]!;
    const long = far(to, x - left, y - top);
    if (long < shortest) [best, shortest] = [to, long];
  }
  return best;
}

/** Whether everything can be reached from everywhere. */
function joinsAll(places: readonly number[], step: Step, thingOf: Ways['thingOf']): boolean {
  const [there, back] = [new Map<number, number[]>(), new Map<number, number[]>()];
  for (const place of places) for (const ways of [there, back]) ways.set(place, []);
  for (const from of places) {
    for (const direction of DIRECTIONS) {
      const to = step(from, direction);
      there.get(from)!.push(to);
      back.get(to)?.push(from);
    }
  }
  const joins = (ways: ReadonlyMap<number, readonly number[]>, from: Iterable<number>) => {
    const reached = new Set(from);
    for (const place of reached) for (const beside of ways.get(place) ?? []) reached.add(beside);
    return reached.size >= places.length;
  };
  // Where each place is a thing of its own, it is enough that the first one leads everywhere, and everywhere to it.
  if (!thingOf) return [there, back].every((ways) => joins(ways, places.slice(0, 1)));
  const things = new Set(places.map(thingOf));
  return [...things].every((thing) =>
    joins(
      back,
      places.filter((place) => thingOf(place) === thing),
    ),
  );
}

/** A turn so slight that it only decides between places at the same distance, always in the same sense. */
const TURN = 1e-3;

/**
 * The place that is nearest that way, or the same one when there is none. As a rule what lies straight ahead comes
 * first. Where that leaves a place that no arrow leads to, all that lies within an eighth of a turn of the arrow
 * counts by its distance across and down alone: then each arrow towards a place shortens that distance to it, whatever
 * it stops at on the way, and so every place is reached.
 */
export function nearest(
  places: readonly Point[],
  current: number,
  direction: string,
  { sideWeight, isOff = () => false, isBarred = () => false, beyond = 1, thingOf }: Ways,
): number {
  const weight = typeof sideWeight === 'number' ? () => sideWeight : sideWeight;
  const isOpen = (from: number, to: number, way: string) =>
    !isOff(to) && !isBarred(from, to, way) && (!thingOf || thingOf(from) !== thingOf(to));
  const straight: Step = (from, way) => {
    const [dx, dy] = AWAY[way] ?? [0, 0];
    return least(places, from, (to, x, y) => {
      const ahead = x * dx + y * dy;
      if (ahead <= beyond || !isOpen(from, to, way)) return Number.POSITIVE_INFINITY;
      return ahead + weight(from, to, way) * (Math.abs(x * dy) + Math.abs(y * dx));
    });
  };
  const near: Step = (from, way) => {
    const [dx, dy] = AWAY[way] ?? [0, 0];
    return least(places, from, (to, across, down) => {
      const [x, y] = [across + TURN * down, down - TURN * across];
      const [ahead, aside] = [x * dx + y * dy, Math.abs(x * dy) + Math.abs(y * dx)];
      return ahead > aside && isOpen(from, to, way) ? ahead + aside : Number.POSITIVE_INFINITY;
    });
  };
  const all = [...places.keys()].filter((place) => !isOff(place));
  return (joinsAll(all, straight, thingOf) ? straight : near)(current, direction);
}
