// The level in play: what is lifted, poured and pressed, what that does to the board and to what is kept.
import { after, forget, now } from '../base/clock.ts';
import { COLORS, type Layer, layersOf } from './glass.ts';
import { type Layout, layOut } from './layout.ts';
import { type Pour, startPour, stepPour } from './pouring.ts';
import { addTube, begin, canPour, full, type Game, pourOver, solved, undo } from './rules.ts';
import { type Mode, openGame, type Progress, saveGame } from './saved.ts';
import { burstSeal, stepSparks } from './seal.ts';

export type ButtonId = 'undo' | 'restart' | 'extra' | 'menu';

export interface Win {
  at: number;
  stars: number;
  /** It completed a month. */
  trophy: boolean;
}

export interface Round {
  mode: Mode;
  game: Game;
  /** What each tube holds, as it is drawn. */
  layers: readonly (readonly Layer[])[];
  layout: Layout;
  /** The remote's place: the tubes come first, then the buttons. */
  cursor: number;
  /** The lifted tube, or −1, and how far each one stands above its place, from 0 to 1. */
  lifted: number;
  lifts: number[];
  pour: Pour | undefined;
  /** When each tube was filled with one colour; none for those that were so from the start. */
  sealed: Record<number, number>;
  /** A tube, or −1 for a button. */
  refused: { tube: number; at: number };
  /** When a second extra tube was asked for. */
  explainedAt: number;
  /** Long ago for a level that was taken up again. */
  startedAt: number;
  win: Win | undefined;
}

export interface RoundParts {
  progress: Progress;
  toMenu(): void;
  /** Called when a level has begun and when it is won. */
  changed(): void;
}

export function openRounds({ progress, toMenu, changed }: RoundParts) {
  const round: Round = {
    mode: { kind: 'classic', level: progress.level() },
    game: begin({ tubes: [[]], hid: [0] }),
    layers: [[]],
    layout: layOut(1, Kit.W, Kit.H),
    cursor: 0,
    lifted: -1,
    lifts: [],
    pour: undefined,
    sealed: {},
    refused: { tube: -1, at: Number.NEGATIVE_INFINITY },
    explainedAt: Number.NEGATIVE_INFINITY,
    startedAt: Number.NEGATIVE_INFINITY,
    win: undefined,
  };

  function resize(): void {
    round.layout = layOut(round.game.tubes.length, Kit.W, Kit.H);
  }

  function show(game: Game): void {
    const before = round.game.tubes.length;
    round.game = game;
    round.layers = layersOf(game);
    if (game.tubes.length === before) return;
    // A cursor on a button stays on it.
    if (round.cursor >= before) round.cursor += game.tubes.length - before;
    resize();
  }

  function enter(game: Game, isResumed: boolean): void {
    forget();
    show(game);
    Object.assign(round, {
      cursor: 0,
      lifted: -1,
      lifts: [],
      pour: undefined,
      sealed: {},
      startedAt: isResumed ? Number.NEGATIVE_INFINITY : now(),
      win: undefined,
    } satisfies Partial<Round>);
    if (!isResumed) saveGame(round.mode, game);
    changed();
    Kit.sfx.pick();
  }

  function play(mode: Mode): void {
    round.mode = mode;
    const { game, isResumed } = openGame(mode);
    enter(game, isResumed);
  }

  function refuse(tube = -1): void {
    round.refused = { tube, at: now() };
    Kit.sfx.nope();
  }

  function celebrate(): void {
    round.win = { at: now(), ...progress.won(round.mode, round.game) };
    after(0.25, () => {
      Kit.sfx.win();
      Kit.confetti(160);
    });
    changed();
  }

  /** The liquid has arrived. */
  function commit({ from, to, colour }: Pour): void {
    const { game, revealed, completed } = pourOver(round.game, from, to);
    show(game);
    const { tubes, th } = round.layout;
    const [source, target] = [tubes[from]!, tubes[to]!];
    if (revealed) {
      Kit.float('!', source.x, source.y, { color: COLORS[game.tubes[from]!.at(-1)!]! });
      Kit.tone(1320, { dur: 0.12, vol: 0.12 });
      Kit.tone(1760, { dur: 0.16, vol: 0.12, at: 0.06 });
    }
    if (completed) {
      round.sealed[to] = now();
      burstSeal(target, round.layout);
      Kit.sfx.chime();
      Kit.burst(target.x, target.y + th / 2, colour, 26);
    }
    if (solved(game.tubes)) celebrate();
    // The panel of a win comes up here.
    else if (completed) Kit.float('✔', target.x, target.y, { color: colour });
    saveGame(round.mode, round.win ? null : game);
  }

  const actions: Readonly<Record<ButtonId, () => void>> = {
    undo() {
      const before = undo(round.game);
      if (!before) {
        refuse();
        return;
      }
      show(before);
      round.lifted = -1;
      saveGame(round.mode, before);
      Kit.sfx.move();
    },
    restart: () => enter(begin(round.game.start), false),
    extra() {
      const wider = addTube(round.game);
      if (!wider) {
        round.explainedAt = now();
        refuse();
        return;
      }
      show(wider);
      saveGame(round.mode, wider);
      Kit.sfx.chime();
    },
    menu: toMenu,
  };

  return {
    round: round as Readonly<Round>,
    resize,
    play,
    press(id: ButtonId): void {
      if (!round.pour) actions[id]();
    },
    moveTo(cursor: number): void {
      round.cursor = cursor;
    },

    /** The player chose a tube: to lift it, to put it down, or to pour into it. */
    select(index: number): void {
      const { game, lifted, pour, win } = round;
      const tube = game.tubes[index];
      if (pour || win || !tube) return;
      const source = game.tubes[lifted];
      if (index === lifted) {
        round.lifted = -1;
        Kit.sfx.move();
      } else if (source && canPour(source, tube)) {
        round.pour = startPour(game, lifted, index);
        round.lifted = -1;
      } else if (tube.length && !full(tube)) {
        round.lifted = index;
        Kit.sfx.pick();
      } else refuse(index);
    },

    /** A pour that has not arrived is not made. */
    leave(): void {
      if (!round.win) saveGame(round.mode, round.game);
      forget();
      round.lifted = -1;
      round.pour = undefined;
    },

    update(dt: number): void {
      const { lifts, lifted, pour, game } = round;
      stepSparks(dt);
      for (const index of game.tubes.keys()) {
        const lift = lifts[index] ?? 0;
        lifts[index] = lift + (Number(index === lifted) - lift) * Math.min(1, 16 * dt);
      }
      if (!pour || !stepPour(pour, dt, commit)) return;
      round.pour = undefined;
      // The tube stands where it was lifted to, and comes down from there.
      lifts[pour.from] = 1;
    },
  };
}
