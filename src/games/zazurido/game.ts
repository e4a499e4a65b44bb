// A game as it goes: the sequence is shown, the player repeats it, and it grows by a step. Knows no page: what is
// heard and seen at each moment is handed in.
import type { Random } from '../base/chance.ts';
import { PADS, speed } from './rules.ts';

export type State = 'menu' | 'show' | 'input' | 'good' | 'fail' | 'over' | 'paused';

export interface Effects {
  start(): void;
  resume(): void;
  note(pad: number, seconds: number): void;
  burst(pad: number, count: number): void;
  repeated(length: number): void;
  newBest(): void;
  wrong(pad: number): void;
  over(): void;
}

interface Parts {
  random: Random;
  effects: Effects;
  best: number;
  /** The best has risen. */
  keep(best: number): void;
}

interface Ripple {
  /** Seconds; below 0 it hasn't begun. */
  t: number;
  colour: string;
}

export const ACCENT = '#5ee7ff';
export const RIPPLE_S = 0.9;
const GOOD_S = 0.85;
const FAIL_S = 1.6;
const LONG_AGO = -9;
/** The pad that was due lights up in every second of these. */
const BLINK_S = 0.22;
const BLINKS = 6;

export function openGame({ random, effects, best, keep }: Parts) {
  const game = {
    state: 'menu' as State,
    stateT: 0,
    pausedFrom: undefined as 'show' | 'input' | undefined,
    order: [] as number[],
    /** Steps shown, and steps repeated. */
    step: 0,
    typed: 0,
    score: 0,
    /** The score as it is displayed. */
    shown: 0,
    best,
    bestAtStart: best,
    newBest: false,
    showClock: 0,
    litFor: 0,
    gapFor: 0,
    wrongPad: -1,
    rightPad: -1,
    failT: 0,
    /** When a pad was pressed too early. */
    nopeT: LONG_AGO,
    demoT: 0,
    demoPad: 0,
    /** For each pad: its light, the seconds until it fades, and how far it is pushed in. */
    glow: PADS.map(() => 0),
    hold: PADS.map(() => 0),
    press: PADS.map(() => 0),
    bump: 0,
    dialPop: 0,
    redFlash: 0,
    ripples: [] as Ripple[],
    /** Seconds since a sequence was repeated, and since that first beat the best. */
    repeatedT: Infinity,
    newBestT: Infinity,
  };
  const addPad = () => void game.order.push(Math.floor(random() * PADS.length));

  function setState(state: State): void {
    game.state = state;
    game.stateT = 0;
  }

  function light(pad: number, seconds: number): void {
    game.glow[pad] = game.press[pad] = 1;
    game.hold[pad] = seconds;
  }

  /** Shows the sequence from its first step. */
  function beginShow(delay: number): void {
    const { lit, gap } = speed(game.order.length);
    Object.assign(game, { step: 0, typed: 0, showClock: -delay, litFor: lit, gapFor: gap, nopeT: LONG_AGO });
    setState('show');
  }

  function start(): void {
    game.order = [];
    addPad();
    Object.assign(game, { score: 0, shown: 0, newBest: false, wrongPad: -1, rightPad: -1 });
    game.bestAtStart = game.best;
    beginShow(0.9);
    effects.start();
  }

  function roundDone(): void {
    const { order } = game;
    game.score = order.length;
    game.bump = game.dialPop = 1;
    game.repeatedT = 0;
    const colours = [PADS[order.at(-1)!]!.colour, ACCENT, '#ffffff'];
    game.ripples.push(...colours.map((colour, nth) => ({ t: -0.12 * nth, colour })));
    effects.repeated(game.score);
    if (game.score > game.best) {
      // The first game on a device has nothing to beat.
      if (!game.newBest && game.bestAtStart > 0) {
        game.newBest = true;
        game.newBestT = 0;
        effects.newBest();
      }
      game.best = game.score;
      keep(game.best);
    }
    addPad();
    setState('good');
  }

  function fail(pad: number): void {
    game.wrongPad = pad;
    game.rightPad = game.order[game.typed]!;
    game.failT = 0;
    game.redFlash = 1;
    game.glow[pad] = game.hold[pad] = 0;
    effects.wrong(pad);
    setState('fail');
  }

  function pressPad(pad: number): void {
    if (game.state === 'menu') {
      light(pad, 0.22);
      effects.note(pad, 0.22);
      effects.burst(pad, 6);
    } else if (game.state === 'show') game.nopeT = game.stateT;
    else if (game.state === 'input') {
      light(pad, 0.2);
      if (pad !== game.order[game.typed]) {
        fail(pad);
        return;
      }
      effects.note(pad, 0.22);
      effects.burst(pad, 8);
      game.typed += 1;
      if (game.typed === game.order.length) roundDone();
    }
  }

  /** What each state does with a frame; the others wait for the player. */
  const steps: Partial<Record<State, (dt: number) => void>> = {
    menu(dt) {
      game.demoT += dt;
      if (game.demoT <= 0.55) return;
      game.demoT = 0;
      const pad = (game.demoPad + 1) % PADS.length;
      game.demoPad = pad;
      game.glow[pad] = Math.max(0.55, game.glow[pad]!);
      game.hold[pad] = 0.15;
    },
    show(dt) {
      game.showClock += dt;
      if (game.showClock < 0) return;
      const nth = Math.floor(game.showClock / (game.litFor + game.gapFor));
      if (nth >= game.order.length) {
        game.typed = 0;
        setState('input');
      } else if (nth >= game.step) {
        game.step = nth + 1;
        light(game.order[nth]!, game.litFor);
        effects.note(game.order[nth]!, game.litFor);
      }
    },
    good() {
      if (game.stateT > GOOD_S) beginShow(0.15);
    },
    fail(dt) {
      game.failT += dt;
      const blink = Math.floor(game.failT / BLINK_S);
      if (blink < BLINKS && blink % 2 === 0 && game.hold[game.rightPad]! <= 0) {
        game.glow[game.rightPad] = 1;
        game.hold[game.rightPad] = 0.16;
      }
      if (game.failT <= FAIL_S) return;
      setState('over');
      effects.over();
    },
  };

  function fade(dt: number): void {
    const { glow, hold, press } = game;
    for (const pad of PADS.keys()) {
      if (hold[pad]! > 0) hold[pad]! -= dt;
      else glow[pad] = Math.max(0, glow[pad]! - 6 * dt);
      press[pad] = Math.max(0, press[pad]! - 5 * dt);
    }
    game.bump = Math.max(0, game.bump - 3 * dt);
    game.dialPop = Math.max(0, game.dialPop - 2.5 * dt);
    game.redFlash = Math.max(0, game.redFlash - 1.6 * dt);
    game.repeatedT += dt;
    game.newBestT += dt;
    for (const ripple of game.ripples) ripple.t += dt;
    game.ripples = game.ripples.filter(({ t }) => t <= RIPPLE_S);
  }

  return {
    game,
    start,
    pressPad,
    pause(): void {
      const { state } = game;
      if (state !== 'show' && state !== 'input' && state !== 'good') return;
      game.pausedFrom = state === 'input' ? 'input' : 'show';
      game.glow.fill(0);
      game.hold.fill(0);
      setState('paused');
    },
    /** A showing begins anew; the player's turn goes on where it was. */
    resume(): void {
      if (game.pausedFrom === 'input') setState('input');
      else beginShow(0.7);
      game.pausedFrom = undefined;
      effects.resume();
    },
    update(dt: number): void {
      game.stateT += dt;
      game.shown += (game.score - game.shown) * Math.min(1, 8 * dt);
      if (Math.abs(game.score - game.shown) < 0.05) game.shown = game.score;
      fade(dt);
      steps[game.state]?.(dt);
    },
  };
}

export type Game = ReturnType<typeof openGame>['game'];
