// Whose turn it is, and what time does to it: the banner, the steps that follow a move, and the computer's rhythm. It
// waits while the banner can be read, thinks, shows what it is about to do, and does it.
import type { Point } from '../../kit/input.ts';
import { type Banner, drawBanner } from './banner.ts';
import { isAlone, type Player } from './seats.ts';

/** Seconds. */
export interface Pace {
  /** The banner is there for so long; a person's keys wait for the first part of it, and the computer for another. */
  banner: number;
  keysWait: number;
  computerWaits: number;
  think(): number;
  /** Between showing what it is about to do and doing it. */
  pause: number;
}

/** Whose turn it is, in words. */
export function turnBanner(player: Player, players: readonly Player[]): Banner {
  const { name, colour, tv } = player;
  const whose = isAlone(players, player) ? 'Your turn!' : `${name}'s turn`;
  return { text: tv ? `${name} (TV) plays` : whose, colour };
}

interface TurnOptions<Move> {
  pace: Pace;
  /** A game that plays itself is faster. */
  speed?: number;
  banner(player: Player): Banner;
  /**
   * Finds the computer's move, at once or later; null when it has none. A search that takes long (../../base/thinking.ts)
   * answers what cancels it.
   */
  choose(player: Player, found: (move: Move | null) => undefined): (() => void) | undefined;
  /** Shows what it is about to do: the highlight goes there. */
  aim?(move: Move): void;
  act(move: Move): void;
}

export interface Turns {
  readonly player: Player | undefined;
  /** `again` is for another move of the same player, without a banner. */
  begin(player: Player, again?: boolean): void;
  /** Another banner than that of a turn, for so many seconds. */
  announce(banner: Banner, seconds: number): void;
  /** What follows a move after a moment. Nobody moves meanwhile. */
  after(seconds: number, step: () => void): void;
  /** A person may act now. A tap needn't wait for the banner. */
  takes(input: 'key' | 'tap'): boolean;
  /** Steps are under way. */
  readonly isBusy: boolean;
  /** The computer shows what it is about to do. */
  readonly isAiming: boolean;
  /** Call it only while a game is on. */
  update(dt: number): void;
  /** `unit` as for a banner with less room than usual. */
  drawBanner(c: CanvasRenderingContext2D, at: Point, unit?: number): void;
  /** The game is over or left: nothing of it comes any more. */
  stop(): void;
}

export function openTurns<Move>({
  pace,
  speed = 1,
  banner: bannerOf,
  choose,
  aim,
  act,
}: TurnOptions<Move>): Turns {
  let player: Player | undefined;
  let banner: Banner | undefined;
  let lasts = pace.banner;
  let age = 0;
  let steps: { left: number; step(): void }[] = [];
  /** The computer thinks, searches, has a move in mind, or is done. */
  let stage: 'thinks' | 'searches' | 'aims' | 'done' = 'done';
  let left = 0;
  let move: Move | null = null;
  let cancel: (() => void) | undefined;
  /** An answer that comes after its turn has ended is dropped. */
  let turn = 0;

  function endTurn(): void {
    turn += 1;
    cancel?.();
    cancel = undefined;
    move = null;
  }

  function announce(next: Banner, seconds: number): void {
    [banner, lasts, age] = [next, seconds, 0];
  }

  function search(): void {
    const asked = turn;
    stage = 'searches';
    const canceller = choose(player!, (found) => {
      if (asked !== turn) return;
      move = found;
      stage = found === null ? 'done' : 'aims';
      left = pace.pause;
      if (found !== null) aim?.(found);
    });
    if (asked === turn) cancel = canceller;
  }

  function runSteps(dt: number): void {
    for (const waiting of steps) waiting.left -= dt;
    const due = steps.filter(({ left }) => left <= 0);
    steps = steps.filter(({ left }) => left > 0);
    for (const { step } of due) step();
  }

  return {
    get player() {
      return player;
    },
    get isBusy() {
      return steps.length > 0;
    },
    get isAiming() {
      return stage === 'aims';
    },
    begin(next, again = false) {
      endTurn();
      player = next;
      stage = next.tv ? 'thinks' : 'done';
      left = pace.think();
      if (!again) announce(bannerOf(next), pace.banner);
    },
    announce,
    after: (seconds, step) => void steps.push({ left: seconds, step }),
    takes: (input) =>
      player?.tv === false &&
      !steps.length &&
      (input === 'tap' || !banner || age >= Math.min(pace.keysWait, pace.banner)),
    update(dt) {
      const fast = dt * speed;
      age += fast;
      if (steps.length) {
        runSteps(fast);
        return;
      }
      if (stage === 'done' || stage === 'searches' || (banner && age < pace.computerWaits)) return;
      left -= fast;
      if (left > 0) return;
      if (stage === 'thinks') search();
      else if (move !== null) {
        const chosen = move;
        [move, stage] = [null, 'done'];
        act(chosen);
      }
    },
    drawBanner(c, at, unit) {
      if (banner) drawBanner(c, banner, age / speed, lasts / speed, at, unit);
    },
    stop() {
      endTurn();
      steps = [];
      banner = undefined;
      player = undefined;
      stage = 'done';
    },
  };
}
