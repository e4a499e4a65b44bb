// Five dice on the felt: thrown, kept, let go.
import type { Random } from '../base/chance.ts';
import { type Attitude, atRest, type Throw, thrown } from '../shared/table/dice.ts';
import { restOf } from './layout.ts';
import { DICE } from './rules.ts';

/**
 * Holds the dice and moves them. A throw settles each value at once and gives the die a flight
 * towards it; update then carries the flight forward and drops it on landing, which is how
 * isRolling turns false. Dice without a flight slide to the place that fits whether they are held.
 * idle replaces update's motion with a gentle rocking and also ends flights and holds.
 */
interface Flight {
  /** Below 0 it is still in the hand. */
  age: number;
  lasts: number;
  x: number;
  y: number;
  path: Throw;
  /**
   * Bounces already heard, so each sounds once.
   */
  bounces: number;
}

export interface Die {
  value: number;
  held: boolean;
  x: number;
  y: number;
  /** Above the felt. */
  lift: number;
  attitude: Attitude;
  spin: number;
  flight?: Flight;
}

const HIGHEST = 190;
const between = (random: Random, low: number, high: number) => low + (high - low) * random();

export type Dice = ReturnType<typeof openDice>;

export function openDice(random: Random) {
  const all: Die[] = Array.from({ length: DICE }, (_, place) => {
    const [value, spin] = [1 + Math.floor(6 * random()), between(random, -0.3, 0.3)];
    return { value, spin, held: false, ...restOf(place, false), lift: 0, attitude: atRest(value, spin) };
  });
  let time = 0;

  function fly(die: Die, place: number, dt: number): void {
    const flight = die.flight!;
    flight.age += dt;
    if (flight.age < 0) return;
    const k = Math.min(1, flight.age / flight.lasts);
    const gone = Kit.ease.out(k);
    // Looked up in every frame, so the die lands in the right row even if held changes on the way.
    const end = restOf(place, die.held);
    die.x = Kit.lerp(flight.x, end.x, gone);
    die.y = Kit.lerp(flight.y, end.y, gone);
    die.lift = HIGHEST * flight.path.height(k);
    die.attitude = flight.path.at(k);
    // Steps up at 0.4 and 0.8 of the flight, which gives two knocks, the second softer. The small
    // addend keeps rounding from delaying a step.
    const bounces = Math.floor(2.5 * k + 0.0001);
    if (bounces > flight.bounces && k < 1) Kit.noise({ dur: 0.04, vol: 0.12 * (1 - k), freq: 1800, q: 2 });
    flight.bounces = bounces;
    if (k < 1) return;
    delete die.flight;
    Kit.tone(170 + 12 * place, { dur: 0.06, vol: 0.12 });
  }

  return {
    all,
    get values() {
      return all.map(({ value }) => value);
    },
    get isRolling() {
      return all.some(({ flight }) => flight);
    },
    free(): void {
      for (const die of all) die.held = false;
    },
    /** Throws those that nobody keeps. */
    roll(): void {
      for (let click = 0; click < 7; click += 1) {
        const at = 0.06 * click + between(random, 0, 0.03);
        Kit.noise({ dur: 0.04, vol: 0.12, freq: between(random, 2200, 4400), q: 3, at });
      }
      // The place counts only the dice thrown. With two of five kept, the others start after 0,
      // 0.06 and 0.12 seconds, without gaps.
      for (const [place, die] of all.filter(({ held }) => !held).entries()) {
        die.value = 1 + Math.floor(6 * random());
        die.spin = between(random, -0.3, 0.3);
        die.flight = {
          age: -0.06 * place,
          lasts: between(random, 0.95, 1.2),
          x: between(random, 980, 1060),
          y: between(random, 760, 800),
          path: thrown(die.value, die.spin, random),
          bounces: 0,
        };
      }
    },
    update(dt: number): void {
      for (const [place, die] of all.entries()) {
        if (die.flight) fly(die, place, dt);
        else {
          const end = restOf(place, die.held);
          // At 60 frames a second a die covers a fifth of what is left in each frame. The limit of
          // 1 keeps it from overshooting after a long frame.
          const k = Math.min(1, 12 * dt);
          die.x += (end.x - die.x) * k;
          die.y += (end.y - die.y) * k;
        }
      }
    },
    /** Before a game they rock where they lie. */
    idle(dt: number): void {
      time += dt;
      for (const [place, die] of all.entries()) {
        delete die.flight;
        die.held = false;
        const { x, y } = restOf(place, false);
        const attitude = atRest(die.value, die.spin + 0.25 * Math.sin(0.7 * time + 1.3 * place));
        Object.assign(die, { x, y: y + 4 * Math.sin(1.4 * time + place), lift: 0, attitude });
      }
    },
  };
}
