// A board game for several seats, from its menu to its end and back: the seats and strengths that are kept, the menu
// over the board, turns, results and wins. The game itself sets up its board, takes keys and presses, and draws.
import type { Point } from '../../kit/input.ts';
import { type Screen, type ScreenKey, startScreens } from '../screens/screens.ts';
import type { Auto } from './auto.ts';
import { type MenuOptions, type MenuRow, setupMenu } from './menu.ts';
import { openResults, type Results, type ResultsOptions, winnerTitle } from './results.ts';
import { seatsRow, skillRow } from './rows.ts';
import { isAlone, type Player, type Seats, seated } from './seats.ts';
import type { Turns } from './turns.ts';
import { openWins } from './wins.ts';

type Context = CanvasRenderingContext2D;

/** A seat of the game, whoever takes it. */
export interface Side {
  name: string;
  colour: string;
  /** Stands after its name in the menu. */
  note?: string;
  /** Its piece. */
  draw(c: Context, x: number, y: number, size: number): void;
}

interface BoardGame extends Pick<MenuOptions, 'title' | 'how' | 'colours' | 'ornament'> {
  id: string;
  auto: Auto;
  seats: Seats;
  sides: readonly Side[];
  /** What each strength means. */
  tips: readonly string[];
  /** Rows of the menu before and after those of the seats and the strength. */
  rows?: { first?: readonly MenuRow[]; last?: readonly MenuRow[] };
  turns: Turns;
  begin(players: readonly Player[], skill: number): void;
  layOut(): void;
  /** Only from a person whose turn it is. */
  key(key: ScreenKey): void;
  down(p: Point): void;
  update?(dt: number): void;
  background(c: Context, t: number): void;
  /** `isIdle`: it lies behind the menu. */
  draw(c: Context, t: number, isIdle: boolean): void;
  /**
   * Where the banner comes to rest, clear of the board, and its unit when it has less room than usual. A game without it
   * says in its own way whose turn it is.
   */
  banner?(): Point & { unit?: number };
  /** The results when nobody has won. */
  tie: { title: string; colour?: string };
  /** How the scores are shown. */
  results(
    players: readonly Player[],
    scores: readonly number[],
  ): Pick<ResultsOptions, 'ranking' | 'scores' | 'underTitle'>;
  /** Seconds until the results come up. */
  comes?: number;
}

/** Real seconds, for games that play themselves. */
const [BEGINS_S, NEXT_S] = [0.5, 2.5] as const;

export function startBoardGame(game: BoardGame) {
  const { id, auto, seats, sides, turns } = game;
  const wins = openWins(id);
  const colours = sides.map(({ colour }) => colour);
  let players: readonly Player[] = [];
  let results: Results | undefined;
  /** Seconds on a screen. */
  let shown = 0;

  function start(): void {
    if (!auto.on) seats.save();
    seats.saveSkill();
    results = undefined;
    const tvs = seats.tvs.map((tv) => auto.on || tv);
    players = seated(tvs, colours, ({ seat }) => sides[seat]!.name);
    game.begin(players, seats.skill);
    game.layOut();
    screens.show('play');
  }

  function toMenu(): void {
    turns.stop();
    results = undefined;
    screens.show('menu');
  }

  const menu = setupMenu({
    ...game,
    badge: () => `👑 Wins: ${wins.count}`,
    rows: [
      ...(game.rows?.first ?? []),
      seatsRow(
        seats,
        sides.map(({ name, note, ...look }) => ({ ...look, name: note ? `${name} · ${note}` : name })),
      ),
      skillRow(seats, game.tips, seats.saveSkill),
      ...(game.rows?.last ?? []),
    ],
    start: { act: start },
  });

  const menuScreen: Screen = {
    ...menu,
    enter() {
      shown = 0;
      menu.enter?.();
    },
    update(dt) {
      shown += dt;
      if (auto.on && shown > BEGINS_S) start();
    },
    draw: (c, t) => game.draw(c, t, true),
    drawOver: menu.draw,
  };

  const play: Screen = {
    enter() {
      shown = 0;
    },
    key(key, repeat) {
      if (results) results.key(key, repeat);
      // The press that began the game may still be held.
      else if (turns.takes('key') && !(key === 'ok' && repeat)) game.key(key);
    },
    down(p) {
      if (results) results.down(p);
      else if (turns.takes('tap')) game.down(p);
    },
    update(dt) {
      if (!results) {
        // What has just come to rest may be what a step of the turn waits for.
        game.update?.(dt);
        turns.update(dt);
        return;
      }
      results.update(dt);
      shown += dt;
      if (auto.on && shown > NEXT_S) start();
    },
    draw: (c, t) => game.draw(c, t, false),
    drawOver(c, t) {
      const at = game.banner?.();
      if (at) turns.drawBanner(c, at, at.unit);
      results?.draw(c, t);
    },
  };

  Kit.onResize(game.layOut);
  const screens = startScreens({ menu: menuScreen, play }, 'menu', game.background);
  if (wins.count) Kit.record(id, wins.count);

  return {
    get state() {
      return screens.shown === 'menu' ? 'menu' : results ? 'over' : 'play';
    },
    get wins() {
      return wins.count;
    },
    /** The game has ended with these scores, by seat. Only a person's win counts. */
    end(scores: readonly number[]): void {
      turns.stop();
      shown = 0;
      const best = Math.max(...scores);
      const first = players.filter(({ seat }) => scores[seat] === best);
      const winner = first.length === 1 ? first[0] : undefined;
      const cheers = winner?.tv === false;
      if (cheers) {
        wins.add();
        Kit.confetti(160);
        Kit.sfx.win();
      } else if (winner && players.some(({ tv }) => !tv)) Kit.sfx.over();
      else Kit.sfx.chime();
      results = openResults({
        ...(winner
          ? { title: winnerTitle(winner, isAlone(players, winner)), colour: winner.colour }
          : game.tie),
        record: `${cheers ? '🎉 New win!  ' : ''}👑 Wins: ${wins.count}`,
        ...game.results(players, scores),
        cheers,
        ...(game.comes !== undefined && { comes: game.comes }),
        draw: (c, { seat }, x, y, size) => sides[seat]!.draw(c, x, y, size),
        again: start,
        menu: toMenu,
      });
    },
  };
}
