// What stands round a game for the whole family: the menu with its seats, the turn's banner, the cover while the remote
// is passed on, the results, the sound's switch, and play that goes on by itself. The game brings its rules and draws
// its table on the stage. ../../dicefive/ is a whole example.
import type { GameKey, Point } from '../../kit/input.ts';
import { type Screen, startScreens } from '../screens/screens.ts';
import { readStored, table, text } from '../screens/stored.ts';
import { readAuto } from '../seats/auto.ts';
import { type Banner, drawBanner } from '../seats/banner.ts';
import { type Cover, openCover } from '../seats/cover.ts';
import { setupMenu } from '../seats/menu.ts';
import { openResults, type Results } from '../seats/results.ts';
import { countRow, listRow, seatsRow, skillRow } from '../seats/rows.ts';
import { isAlone, openSeats, type Player, seated } from '../seats/seats.ts';
import { openWins } from '../seats/wins.ts';
import { token } from './look.ts';
import { fit, onStage, type Size, stage, stageScale, toPage, toStage } from './stage.ts';

type Context = CanvasRenderingContext2D;

const COLOURS = ['#ff4d6d', '#3d8bff', '#2ed573', '#ffb627'] as const;
const SEATS = COLOURS.length;

/** Seconds: of the banner, until a player may act under it, and until a game that plays itself goes on. */
const [BANNER_S, BUSY_S, FIRST_S, AGAIN_S] = [1.5, 0.55, 0.4, 2.5] as const;

/** A choice of the game's own in the menu. */
interface Extra {
  key: string;
  label: string;
  /** What is stored for each, and what each is called. The first one holds until somebody chooses. */
  values: readonly string[];
  names: readonly string[];
  tip?(value: string, skill: number): string;
}

interface FamilyOptions {
  id: string;
  title: string;
  how: string;
  least: number;
  /** Top, bottom and glow, or what covers the canvas before each drawing. */
  background: readonly [string, string, string] | ((c: Context, t: number) => void);
  /** The stage in a window that is taller than wide, when the game is laid out for it. */
  tall?: Size;
  colours: { panel: readonly [string, string]; title: string };
  /** One for each skill. */
  tips: readonly string[];
  extras?: readonly Extra[];
  /** What has been reached so far. */
  badge(wins: number): string;
  /** Where the banner comes to rest, and where the speaker stands, on the stage. Without an x it is in the middle. */
  bannerX?: number;
  bannerY: number;
  /** The banner's size on the stage, when it has less room than usual: a share of its usual height there. */
  bannerSize?: number;
  speaker: Point;
}

export interface FamilyGame {
  start(): void;
  /** With every frame, in the menu and behind the results, too. Faster when it plays by itself. */
  update(dt: number): void;
  draw(c: Context, t: number): void;
  /** These come only while the game is on and no cover hides it. OK that is held comes once. */
  key(key: Exclude<GameKey, 'mute' | 'restart' | 'undo'>, repeat: boolean): void;
  /** A press on the stage. */
  down(p: Point): void;
}

export interface Ranking {
  player: Player;
  score: number;
  note?: string;
}

export interface Family {
  readonly state: 'menu' | 'play' | 'over';
  readonly players: readonly Player[];
  /** 0 to 2. */
  readonly skill: number;
  /** It plays by itself, for whoever watches over it. */
  readonly isAuto: boolean;
  /** The banner has just come up: nobody acts. */
  readonly isAnnouncing: boolean;
  extra(key: string): string;
  announce(player: Player, more?: string): void;
  /** At once when nobody has to look away; otherwise when the player has the remote. */
  passTo(player: Player, then: () => void): void;
  isAlone(player: Player): boolean;
  addWin(): void;
  /** Best first. */
  end(title: string, more: string, ranking: readonly Ranking[]): void;
  /** Starts the page. */
  open(game: FamilyGame): void;
}

const lineOf = ({ name, tv }: Player) =>
  tv ? `${name} is playing` : name === 'You' ? 'Your turn!' : `${name}'s turn`;

const nameOf = ({ seat, tv, people }: { seat: number; tv: boolean; people: number }) =>
  tv ? `TV ${seat + 1}` : people === 1 ? 'You' : `Player ${seat + 1}`;

const drawToken = (c: Context, { colour }: Pick<Player, 'colour'>, x: number, y: number, size: number) =>
  token(c, x, y, 0.42 * size, colour);

export function openFamily(options: FamilyOptions): Family {
  const { id, extras = [] } = options;
  const auto = readAuto(4);
  const wins = openWins(id);
  const seats = openSeats({
    id,
    least: options.least,
    most: SEATS,
    usual: 2,
    // Whoever is alone is a person.
    allows: (tvs) => tvs.length > 1 || !tvs[0],
    stored: {
      read(value) {
        const { n, tv } = Object(value);
        const isWhole = Array.isArray(tv) && tv.length === SEATS;
        return { count: Math.trunc(Number(n)) || 0, ...(isWhole && { tvs: tv.map(Boolean) }) };
      },
      write: ({ count, tvs }) => ({ n: count, tv: tvs }),
    },
  });
  const chosen = readStored(`${id}.opts`, table(text), {});
  const optionOf = ({ key, values }: Extra) => {
    const value = chosen[key];
    return value !== undefined && values.includes(value) ? value : values[0]!;
  };

  let game: FamilyGame;
  let players: readonly Player[] = [];
  let banner: { shown: Banner; age: number } | undefined;
  let cover: Cover | undefined;
  let results: Results | undefined;
  /** Seconds since the menu or the results came up. */
  let waited = 0;

  function start(): void {
    seats.save();
    seats.saveSkill();
    Kit.store.set(`${id}.opts`, Object.fromEntries(extras.map((extra) => [extra.key, optionOf(extra)])));
    const wanted = Kit.clamp(auto.seats || Math.max(2, seats.count), options.least, SEATS);
    players = seated(auto.on ? COLOURS.slice(0, wanted).map(() => true) : seats.tvs, COLOURS, nameOf);
    banner = cover = results = undefined;
    Kit.tone(660, { type: 'triangle', dur: 0.1, vol: 0.18 });
    Kit.tone(990, { type: 'triangle', dur: 0.12, vol: 0.12, at: 0.08 });
    screens.show('play');
    game.start();
  }

  function toMenu(): void {
    banner = cover = results = undefined;
    screens.show('menu');
  }

  const menu = setupMenu({
    title: options.title,
    how: options.how,
    badge: () => options.badge(wins.count),
    rows: [
      countRow(seats, 'Players'),
      seatsRow(
        seats,
        COLOURS.map((colour, seat) => ({
          name: `Seat ${seat + 1}`,
          colour,
          draw: (c, x, y, size) => drawToken(c, { colour }, x, y, size),
        })),
        undefined,
        'Seats  ·  OK: Person / TV',
      ),
      skillRow(seats, options.tips, () => {}),
      ...extras.map((extra) => {
        const { key, label, values, names, tip } = extra;
        const at = () => values.indexOf(optionOf(extra));
        return listRow({
          label,
          names,
          at,
          ...(tip && { tip: () => tip(optionOf(extra), seats.skill) }),
          choose(place) {
            const isNew = place !== at();
            chosen[key] = values[place]!;
            return isNew;
          },
        });
      }),
    ],
    start: { act: start },
    colours: { ...options.colours, rim: '#ffd65a' },
    keys: '▲▼ choose  ·  ◀ ▶ change  ·  OK play  ·  Back for games',
  });

  const menuScreen: Screen = {
    ...menu,
    enter() {
      waited = 0;
      menu.enter?.();
    },
    update(dt) {
      game.update(dt * auto.speed);
      waited += dt;
      if (auto.on && waited > FIRST_S) start();
    },
    draw: (c, t) => onStage(c, () => game.draw(c, t)),
    drawOver: menu.draw,
  };

  const play: Screen = {
    key(key, repeat) {
      if (results) results.key(key, repeat);
      else if (cover) cover.key(key, repeat);
      else if (key !== 'restart' && key !== 'undo' && !(key === 'ok' && repeat)) game.key(key, repeat);
    },
    down(p) {
      if (results) results.down(p);
      else if (cover) cover.down(p);
      else game.down(toStage(p));
    },
    update(dt) {
      if (banner) {
        banner.age += dt * auto.speed;
        if (banner.age >= BANNER_S) banner = undefined;
      }
      cover?.update(dt);
      results?.update(dt);
      game.update(dt * auto.speed);
      waited += dt;
      if (auto.on && results && waited > AGAIN_S) start();
    },
    draw(c, t) {
      // Behind the cover nothing is drawn at all.
      if (!cover) onStage(c, () => game.draw(c, t));
    },
    drawOver(c, t) {
      if (banner && !results) {
        const at = toPage({ x: options.bannerX ?? stage().w / 2, y: options.bannerY });
        drawBanner(c, banner.shown, banner.age, BANNER_S, at, (options.bannerSize ?? 0) * stageScale());
      }
      results?.draw(c, t);
      cover?.draw(c, t);
    },
  };

  let screens: ReturnType<typeof startScreens<'menu' | 'play'>>;

  return {
    get state() {
      return screens.shown === 'menu' ? 'menu' : results ? 'over' : 'play';
    },
    get players() {
      return players;
    },
    get skill() {
      return seats.skill;
    },
    isAuto: auto.on,
    get isAnnouncing() {
      return banner !== undefined && banner.age < BUSY_S;
    },
    extra: (key) => optionOf(extras.find((extra) => extra.key === key)!),
    announce(player, more) {
      const draw = (c: Context, x: number, y: number, size: number) => drawToken(c, player, x, y, size);
      const shown = { text: lineOf(player), colour: player.colour, draw, ...(more && { more }) };
      banner = { shown, age: 0 };
      if (player.tv) Kit.tone(440, { type: 'triangle', dur: 0.1, vol: 0.08, slide: 1.2 });
      else {
        Kit.tone(620, { type: 'triangle', dur: 0.12, vol: 0.14, slide: 1.3 });
        Kit.tone(930, { dur: 0.14, vol: 0.07, at: 0.07 });
      }
    },
    passTo(player, then) {
      if (player.tv || isAlone(players, player)) {
        then();
        return;
      }
      Kit.sfx.chime();
      const ready = () => {
        cover = undefined;
        then();
      };
      cover = openCover(player, ready, 'Everyone else, please look away');
    },
    isAlone: (player) => isAlone(players, player),
    addWin: wins.add,
    end(title, more, ranking) {
      waited = 0;
      Kit.sfx.win();
      Kit.confetti(160);
      results = openResults({
        title,
        colour: (ranking[0]?.player ?? players[0]!).colour,
        record: more,
        ranking: ranking.map(({ player, score, note }, place) => ({
          player,
          value: String(score),
          won: place === 0,
          ...(note && { note }),
        })),
        cheers: true,
        comes: 0,
        draw: drawToken,
        labels: ['Play again', 'Menu'],
        again: start,
        menu: toMenu,
      });
    },
    open(opened) {
      game = opened;
      Kit.onResize((W, H) => fit(W, H, options.tall));
      const { background } = options;
      screens = startScreens(
        { menu: menuScreen, play },
        'menu',
        typeof background === 'function' ? background : (c, t) => Kit.background(c, t, ...background),
        () => toPage(options.speaker),
      );
    },
  };
}
