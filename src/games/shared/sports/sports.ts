// What stands round darts, golf and bowling: people and computer players in up to four seats, three strengths, the menu
// over the game, the banner before each turn, and the results. The game brings its rules and pictures, and what it does
// otherwise than the others in a record. ../../zarozove/ is a whole example.
import type { Point } from '../../kit/input.ts';
import { write } from '../paint/texts.ts';
import { type Screen, type ScreenKey, startScreens } from '../screens/screens.ts';
import type { SpeakerPlace } from '../screens/speaker.ts';
import { toWhole } from '../screens/stored.ts';
import { readAuto } from '../seats/auto.ts';
import { drawBanner } from '../seats/banner.ts';
import { type MenuOptions, type MenuRow, setupMenu } from '../seats/menu.ts';
import { openResults, type Results, type ResultsOptions } from '../seats/results.ts';
import { listRow, partyRows } from '../seats/rows.ts';
import { isAlone, openParty, type Player, SKILLS, seated } from '../seats/seats.ts';

type Context = CanvasRenderingContext2D;

const COLOURS = ['#ff4d6d', '#3d8bff', '#2ed573', '#ffc312'] as const;

/** Seconds until OK may end a banner; of the banner that stays after its turn has begun; of its way out. */
const [READ_S, SHOWN_S, FADES_AT] = [0.35, 1.4, 1.04] as const;
/** Seconds until a game that plays itself goes on, from the menu and from the results. */
const [BEGINS_S, AGAIN_S] = [1, 3] as const;

/** One of several things, chosen in the menu and kept at once. */
export interface Kept {
  readonly at: number;
  /** False when it is the same as before. */
  choose(at: number): boolean;
}

export function openKept(key: string, count: number): Kept {
  let at = Kit.clamp(toWhole(Kit.store.get<unknown>(key, 0)), 0, count - 1);
  return {
    get at() {
      return at;
    },
    choose(next) {
      if (next === at) return false;
      at = next;
      Kit.store.set(key, at);
      return true;
    },
  };
}

interface SportsOptions extends Pick<MenuOptions, 'title' | 'how' | 'colours' | 'ornament' | 'badge'> {
  id: string;
  /** What has been reached, for whoever shows the game. */
  record(): number;
  /** The colour of what is chosen. */
  accent: string;
  /** Rows of the game's own, under that of the strengths. */
  rows?: readonly MenuRow[];
  /** The line under the last row, for a strength. */
  tip(skill: number): string;
  /** A seat's sign. */
  icon(c: Context, colour: string, x: number, y: number, size: number): void;
  /** What the computer is said to be doing: "throwing". */
  doing: string;
  /**
   * Seconds of a turn's banner, for a person and for the computer; where it comes to rest, clear of the next move, and
   * its unit when it has less room than usual.
   */
  banner: { person: number; tv: number; place(): Point & { unit?: number } };
  /** A held OK ends a banner. */
  takesHeld?: boolean;
  results: Pick<ResultsOptions, 'comes' | 'ready'>;
  speaker?: SpeakerPlace;
}

/** What the game does. It is asked only between the banner of a turn and the end of the game, except where it says so. */
export interface SportsGame {
  layOut(W: number, H: number): void;
  start(players: readonly Player[], skill: number): void;
  /** The menu is back: what lies behind it is put in order. */
  leave(): void;
  /** In every state, so that what moves comes to rest. */
  update(dt: number): void;
  /** In every state, too. */
  draw(c: Context, t: number): void;
  key(key: ScreenKey, repeat: boolean): void;
  /** True when the press was for a place on the screen. Any other one counts as OK. */
  down?(p: Point): boolean;
}

interface Ending extends Pick<ResultsOptions, 'record' | 'ranking' | 'sheet'> {
  winners: readonly Player[];
  /** When only one seat has played. */
  alone: string;
}

export interface Sports {
  readonly state: 'menu' | 'play' | 'over';
  /** It plays by itself: no record counts. */
  readonly isAuto: boolean;
  /** A turn's banner is there, and the turn hasn't begun. */
  readonly isAnnouncing: boolean;
  /** The row of the strengths, chosen in the menu. */
  readonly skill: Kept;
  /** Shows whose turn it is, then begins it. */
  announce(player: Player, more: string, then: () => void): void;
  end(ending: Ending): void;
  /** Starts the page. */
  open(game: SportsGame): void;
}

const nameOf = ({ tv, nth, people, tvs }: { tv: boolean; nth: number; people: number; tvs: number }) =>
  tv ? (tvs === 1 ? 'TV' : `TV ${nth}`) : people === 1 ? 'You' : `Player ${nth}`;

const playersOf = (tvs: readonly boolean[]): Player[] => {
  const computers = tvs.filter(Boolean).length;
  return seated(tvs, COLOURS, (sitting) => nameOf({ ...sitting, tvs: computers }));
};

export function openSports(options: SportsOptions): Sports {
  const { id, icon, accent, banner } = options;
  const auto = readAuto(4);
  const speed = auto.on || /fast/i.test(window.location.hash) ? 4 : 1;
  const party = openParty(id);
  const skill = openKept(`${id}.skill`, SKILLS.length);

  let game: SportsGame;
  let players: readonly Player[] = [];
  let results: Results | undefined;
  let turn: { player: Player; more: string; then(): void; age: number; begun?: number } | undefined;
  /** Seconds of the game on a screen. */
  let shown = 0;

  function start(): void {
    if (!auto.on) party.save();
    results = turn = undefined;
    shown = 0;
    players = playersOf(
      auto.on ? Array.from({ length: Kit.clamp(auto.seats || 3, 1, 4) }, () => true) : party.seats(),
    );
    Kit.tone(660, { type: 'triangle', dur: 0.1, vol: 0.18 });
    screens.show('play');
    game.start(players, skill.at);
  }

  function toMenu(): void {
    results = turn = undefined;
    game.leave();
    screens.show('menu');
  }

  function begin(): void {
    if (!turn || turn.begun !== undefined) return;
    turn.begun = turn.age;
    turn.then();
  }

  // ---- The menu ----

  const own = options.rows ?? [];
  const rows: MenuRow[] = [
    ...partyRows(party, accent),
    listRow({
      label: '🎯 Skill',
      names: SKILLS,
      colours: SKILLS.map(() => accent),
      at: () => skill.at,
      choose: skill.choose,
    }),
    ...own,
  ];
  rows.push({ ...rows.pop()!, tip: () => options.tip(skill.at) });

  /** A sign for each who will play. */
  function drawParty(c: Context, x: number, y: number, w: number, u: number, t: number): void {
    const seats = playersOf(party.seats());
    for (const player of seats) {
      const middle = x + w / 2 + (player.seat - (seats.length - 1) / 2) * 180 * u;
      icon(c, player.colour, middle, y + (44 + 5 * Math.sin(4 * t + player.seat)) * u, 74 * u);
      write(c, player.name, middle, y + 104 * u, { size: 28 * u });
    }
  }

  const menu = setupMenu({
    ...options,
    first: 'rows',
    rows,
    preview: { high: 128, draw: (c, { x, y, w }, u, t) => drawParty(c, x, y, w, u, t) },
    start: { act: start },
    keys: '▲ ▼ choose  ·  ◀ ▶ change  ·  OK play  ·  Back for games',
  });

  /** The game goes faster in more steps, not in longer ones. */
  function run(dt: number, after: () => void): void {
    for (let step = 0; step < speed; step += 1) {
      shown += dt;
      game.update(dt);
      after();
    }
  }

  const menuScreen: Screen = {
    ...menu,
    enter() {
      shown = 0;
      menu.enter?.();
    },
    // Here a key that is held moves one step.
    key(key, repeat) {
      if (!repeat) menu.key(key, repeat);
    },
    update(dt) {
      run(dt, () => {
        if (auto.on && shown > BEGINS_S && screens.shown === 'menu') start();
      });
    },
    draw: (c, t) => game.draw(c, t),
    drawOver: menu.draw,
  };

  // ---- Play ----

  function lineOf(player: Player): string {
    if (player.tv) return `${player.name} is ${options.doing}`;
    return isAlone(players, player) ? 'Your turn!' : `${player.name}'s turn!`;
  }

  function drawTurn(c: Context): void {
    if (!turn) return;
    const { player, more, age, begun } = turn;
    const isAsked = begun === undefined && !player.tv;
    const asks = more ? `${more}  ·  press OK` : 'Press OK';
    const line = isAsked ? asks : more;
    const draw = (p: Context, x: number, y: number, size: number) => icon(p, player.colour, x, y, size);
    const shown = { text: lineOf(player), colour: player.colour, draw, ...(line && { more: line }) };
    // It stays while the turn waits, and goes after it has begun.
    const stays = Math.min(age, FADES_AT);
    const past = begun === undefined ? stays : age - Math.max(0, begun - FADES_AT);
    const at = banner.place();
    drawBanner(c, shown, past, SHOWN_S, at, at.unit);
  }

  const isWaiting = () => turn !== undefined && turn.begun === undefined;

  function press(key: ScreenKey, repeat: boolean): void {
    if (!isWaiting()) {
      game.key(key, repeat);
      return;
    }
    const isAllowed = !repeat || (options.takesHeld ?? false);
    if (key === 'ok' && isAllowed && !turn!.player.tv && turn!.age > READ_S) begin();
  }

  const play: Screen = {
    key(key, repeat) {
      if (results) results.key(key, repeat);
      else press(key, repeat);
    },
    down(p) {
      if (results) results.down(p);
      else if (isWaiting() || !game.down?.(p)) press('ok', false);
    },
    update(dt) {
      results?.update(dt);
      run(dt, () => {
        if (results) {
          if (auto.on && shown > AGAIN_S) start();
          return;
        }
        if (!turn) return;
        turn.age += dt;
        if (turn.age > (turn.player.tv ? banner.tv : banner.person)) begin();
      });
    },
    draw: (c, t) => game.draw(c, t),
    drawOver(c, t) {
      if (!results) drawTurn(c);
      results?.draw(c, t);
    },
  };

  let screens: ReturnType<typeof startScreens<'menu' | 'play'>>;

  function titleOf(winners: readonly Player[], alone: string): string {
    const [winner] = winners;
    if (players.length === 1 || !winner) return alone;
    if (winners.length > 1) return "It's a tie!";
    if (winner.tv) return `${winner.name} wins`;
    return isAlone(players, winner) ? 'You win!' : `${winner.name} wins!`;
  }

  return {
    get state() {
      return screens.shown === 'menu' ? 'menu' : results ? 'over' : 'play';
    },
    isAuto: auto.on,
    get isAnnouncing() {
      return isWaiting();
    },
    skill,
    announce(player, more, then) {
      turn = { player, more, then, age: 0 };
      Kit.tone(620, { type: 'triangle', dur: 0.12, vol: 0.14, slide: 1.3 });
      Kit.tone(930, { dur: 0.12, vol: 0.06, at: 0.06 });
    },
    end({ winners, alone, ...shownThere }) {
      const cheers = auto.on || winners.some(({ tv }) => !tv);
      turn = undefined;
      shown = 0;
      Kit.confetti(170);
      Kit.shake(6, 0.3);
      if (cheers) Kit.sfx.win();
      else Kit.sfx.over();
      results = openResults({
        ...options.results,
        ...shownThere,
        title: titleOf(winners, alone),
        ...(winners.length === 1 && { colour: winners[0]!.colour }),
        cheers,
        labels: ['▶  Play again', 'Menu'],
        takesAny: true,
        draw: (c, { colour }, x, y, size) => icon(c, colour, x, y, size),
        again: start,
        menu: toMenu,
      });
    },
    open(opened) {
      game = opened;
      Kit.onResize(game.layOut);
      const speaker = options.speaker ?? (() => ({ x: Kit.W - 34, y: Kit.H - 34 }));
      screens = startScreens({ menu: menuScreen, play }, 'menu', () => {}, speaker);
      const reached = options.record();
      if (reached > 0) Kit.record(id, reached);
    },
  };
}
