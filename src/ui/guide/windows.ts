// The guide's three hours at any place of the day, remembered: working out what an own channel shows takes a
// moment, so the hours next to those on the screen are made ready while nobody presses a key.
import { isMine } from '../channels/own.ts';
import type { Channel } from '../channels/playlist.ts';
import { HALF_HOUR, type Programme, SLOTS } from './guide.ts';
import type { ProgrammesOf } from './sources.ts';

export const WINDOW_MS = SLOTS * HALF_HOUR;
/** How far one press moves the window, in half-hours. */
export const STEP = 2;
/** What an idle moment must still have for one more channel. */
const LEAST_MS = 4;

interface Windows {
  programmes(channel: Channel, from: number): Programme[];
  /** Own channels first, then those with programmes, then the rest. */
  order(from: number): readonly Channel[];
  /** Gets the windows next to this one ready in idle moments; a new call takes the place of the last. */
  prepare(from: number): void;
  stop(): void;
}

export function createWindows(channels: readonly Channel[], programmesOf: ProgrammesOf): Windows {
  const known = new Map<number, Map<Channel, Programme[]>>();
  const orders = new Map<number, readonly Channel[]>();
  let idle = 0;

  function programmes(channel: Channel, from: number): Programme[] {
    const window = known.get(from) ?? new Map<Channel, Programme[]>();
    known.set(from, window);
    const found = window.get(channel) ?? programmesOf(channel, from, from + WINDOW_MS);
    window.set(channel, found);
    return found;
  }

  function order(from: number): readonly Channel[] {
    let made = orders.get(from);
    if (!made) {
      const ranks = channels.map((one) => (isMine(one) ? 0 : programmes(one, from).length ? 1 : 2));
      made = [0, 1, 2].flatMap((rank) => channels.filter((_, place) => ranks[place] === rank));
      orders.set(from, made);
    }
    return made;
  }

  function* steps(froms: readonly number[]): Generator<undefined> {
    for (const from of froms) {
      for (const channel of channels) {
        programmes(channel, from);
        yield;
      }
      order(from);
    }
  }

  return {
    programmes,
    order,
    prepare(from) {
      cancelIdleCallback(idle);
      const work = steps([STEP, -STEP, 1].map((by) => from + by * HALF_HOUR));
      const go = (deadline: IdleDeadline) => {
        while (deadline.timeRemaining() > LEAST_MS) if (work.next().done) return;
        idle = requestIdleCallback(go);
      };
      idle = requestIdleCallback(go);
    },
    stop: () => cancelIdleCallback(idle),
  };
}
