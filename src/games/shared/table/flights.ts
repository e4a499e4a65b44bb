// Things that fly from one place to another and do something when they land: cards, tiles, counters.

export interface Spot {
  x: number;
  y: number;
  /** Radians. */
  turn?: number;
  scale?: number;
}

interface Flight<Thing> {
  thing: Thing;
  /** Asked for in each frame, so that they hold when the window changes. */
  from(): Spot;
  to(): Spot;
  /** Seconds. */
  lasts: number;
  /** How high it rises on its way, in page pixels, and how far it turns. */
  rise?: number;
  spin?: number;
  /** It is turned over on its way. */
  turnsOver?: boolean;
  landed?(): void;
}

/** Where a thing is now. */
export interface Flying extends Required<Spot> {
  /** 1 is flat, 0 is edge on. */
  open: number;
  /** It shows what it shows at the end. */
  isOver: boolean;
}

export interface Flights<Thing> {
  readonly count: number;
  /** Whether such a thing is on its way. */
  has(test: (thing: Thing) => boolean): boolean;
  start(flight: Flight<Thing>): void;
  update(dt: number): void;
  /** In the order in which they set off. */
  draw(each: (thing: Thing, at: Flying) => void): void;
  /** They belong to a game that is over: nothing lands. */
  clear(): void;
}

export function openFlights<Thing>(): Flights<Thing> {
  let all: (Flight<Thing> & { age: number })[] = [];
  return {
    get count() {
      return all.length;
    },
    has: (test) => all.some(({ thing }) => test(thing)),
    start: (flight) => void all.push({ ...flight, age: 0 }),
    update(dt) {
      for (const flight of all) flight.age += dt;
      const arrived = all.filter(({ age, lasts }) => age >= lasts);
      if (!arrived.length) return;
      all = all.filter(({ age, lasts }) => age < lasts);
      for (const { landed } of arrived) landed?.();
    },
    draw(each) {
      for (const { thing, from, to, lasts, age, rise = 0, spin = 0, turnsOver = false } of all) {
        const k = Kit.ease.inOut(Math.min(1, age / lasts));
        const hop = Math.sin(Math.PI * k);
        const [a, b] = [from(), to()];
        each(thing, {
          x: Kit.lerp(a.x, b.x, k),
          y: Kit.lerp(a.y, b.y, k) - rise * hop,
          turn: Kit.lerp(a.turn ?? 0, b.turn ?? 0, k) + spin * hop,
          scale: Kit.lerp(a.scale ?? 1, b.scale ?? 1, k) * (1 + 0.12 * hop),
          open: turnsOver ? Math.abs(Math.cos(Math.PI * k)) : 1,
          isOver: !turnsOver || k >= 0.5,
        });
      }
    },
    clear() {
      all = [];
    },
  };
}
