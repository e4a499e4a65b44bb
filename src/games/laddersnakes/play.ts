// Snakes & Ladders: two to four pawns race to square 100. Joins the match, the menu over its demo, and the end.
import { outlined } from '../shared/paint/pills.ts';
import type { Slab } from '../shared/paint/slab.ts';
import { write } from '../shared/paint/texts.ts';
import { type Screen, startScreens } from '../shared/screens/screens.ts';
import { drawBanner } from '../shared/seats/banner.ts';
import { type Finish, openFinish } from '../shared/seats/finish.ts';
import { setupMenu } from '../shared/seats/menu.ts';
import { partyRows } from '../shared/seats/rows.ts';
import { openParty, type Player, seated } from '../shared/seats/seats.ts';
import { openWins } from '../shared/seats/wins.ts';
import { makeBoard } from './board.ts';
import { effects, place } from './effects.ts';
import { type Layout, layOut } from './layout.ts';
import { openMatch } from './match.ts';
import { drawPawn, drawPawns, drawTongues } from './pawns.ts';
import { drawSide } from './side.ts';

type Context = CanvasRenderingContext2D;

const ID = 'laddersnakes';
const SEATS = [
  { name: 'Red', colour: '#ff4757' },
  { name: 'Blue', colour: '#3d8bff' },
  { name: 'Green', colour: '#2ed573' },
  { name: 'Yellow', colour: '#ffc312' },
] as const;
/**
 * Counted on turnAge, which every new turn sets back to 0, also the extra one after a six.
 */
const BANNER_S = 1.25;

const party = openParty(ID, 2);
const wins = openWins(ID);
/**
 * won is a function declaration further down, so it can be handed over before its place in the
 * file.
 */
const play = openMatch(Math.random, won);
/**
 * Taken once and kept: each new game is written into this same object.
 */
const { match } = play;
let layout: Layout;
let board: Slab;
let finish: Finish | undefined;

const playersOf = (tvs: readonly boolean[]) =>
  seated(
    tvs,
    SEATS.map(({ colour }) => colour),
    ({ seat }) => SEATS[seat]!.name,
  );

function relayout(): void {
  // On the first call there is no layout yet, so cell is undefined and the board gets made. Later
  // the board is made again only when the size of a square changes; a mere shift reuses it.
  const { cell } = layout ?? {};
  layout = layOut(Kit.W, Kit.H, match.players.length);
  place(layout);
  if (layout.cell !== cell) board = makeBoard(layout.cell);
}

/**
 * The menu's background is a game between four TV players. play.start comes before relayout,
 * because the number of player cards depends on the players.
 */
function demo(): void {
  finish = undefined;
  play.start(playersOf([true, true, true, true]), true);
  relayout();
}

/**
 * Also serves as playing again from the end panel. finish is cleared first, or that panel would go
 * on taking the keys and lying over the new game.
 */
function start(): void {
  party.save();
  finish = undefined;
  effects.start();
  play.start(playersOf(party.seats()), false);
  relayout();
  screens.show('play');
}

// ---- The end ----

function titleOf({ name, tv }: Player): string {
  if (tv) return `${name} (TV) wins`;
  return play.isAlone() ? 'You win!' : `${name} wins!`;
}

function won(winner: Player): void {
  // A win by any person counts and is cheered, whoever else plays; a win by a TV adds nothing.
  const cheers = !winner.tv;
  Kit.confetti(160);
  Kit.shake(8, 0.3);
  Kit.sfx.win();
  if (cheers) wins.add();
  finish = openFinish({
    size() {
      // One unit is the same both ways and follows the tighter side: at 1920 by 1080 it is
      // min(1.92, 1) = 1, and the panel is 860 by 760.
      const u = Math.min(Kit.W / 1000, Kit.H / 1080);
      return { w: 860 * u, h: 760 * u, u };
    },
    colour: winner.colour,
    cheers,
    comes: 0.6,
    draw(c, { x, y, w }, u, t) {
      const size = 190 * u;
      const hop = 30 * u * Math.abs(Math.sin(4 * t));
      drawPawn(c, winner.colour, x + (w - size) / 2, y + 36 * u - hop, size);
      outlined(c, titleOf(winner), x + w / 2, y + 306 * u, 100 * u, { room: 0.9 * w });
      const words = cheers ? '🎉 Straight to square 100!' : 'So close! Try again?';
      write(c, words, x + w / 2, y + 400 * u, { size: 42 * u, room: 0.9 * w });
      const gold = { top: '#fff6c2', bottom: '#ffb703' };
      outlined(c, `👑 Wins: ${wins.count}`, x + w / 2, y + 506 * u, 56 * u, gold);
    },
    again: start,
    menu() {
      // The demo is started before the menu shows, so the finished game is not seen behind it.
      demo();
      screens.show('menu');
    },
  });
}

// ---- The screens ----

/** One pawn for each who will play. */
function drawParty(c: Context, x: number, y: number, w: number, u: number, t: number): void {
  const players = playersOf(party.seats());
  const [size, apart] = [104 * u, 190 * u];
  for (const { seat, name, colour, tv } of players) {
    // Centred around the middle: three players stand at -190, 0 and 190 units, two at -95 and 95.
    const middle = x + w / 2 + (seat - (players.length - 1) / 2) * apart;
    // The seat shifts the wave, so the pawns bob one after another.
    drawPawn(c, colour, middle - size / 2, y + 6 * u * Math.sin(4 * t + seat), size);
    const words = tv ? `${name} TV` : party.people === 1 ? 'You' : name;
    write(c, words, middle, y + 122 * u, { size: 28 * u });
  }
}

const menu = setupMenu({
  title: 'Snakes & Ladders',
  how: 'Climb the ladders, dodge the snakes, first to 100 wins!',
  badge: () => `👑 Wins: ${wins.count}`,
  first: 'rows',
  rows: partyRows(party, '#ffb627'),
  preview: { high: 156, draw: (c, { x, y, w }, u, t) => drawParty(c, x, y, w, u, t) },
  start: { act: start },
  colours: { panel: ['#2f5fd0', '#132a6e'], rim: '#ffd23f', title: '#9fd8ff' },
  keys: '▲▼ choose  ·  ◀ ▶ change  ·  OK play  ·  Back for games',
});

/**
 * Later layers cover earlier ones: pawns stand over the tongues, and the panel comes last. isOn is
 * false behind the menu and once the end panel is open.
 */
function drawGame(c: Context, isOn: boolean, t: number): void {
  board(c, layout.x, layout.y);
  drawTongues(c, layout, play);
  drawPawns(c, layout, play, t);
  drawSide(c, layout, play, wins.count, isOn, t);
}

/**
 * play.update can be passed on by itself, as it works on the match it closes over and not on this.
 */
const menuScreen: Screen = {
  ...menu,
  update: play.update,
  draw: (c, t) => drawGame(c, false, t),
  drawOver: menu.draw,
};

function bannerOf({ seat, name, colour, tv }: Player) {
  const text = tv ? `${name} (TV) plays` : play.isAlone() ? 'Your turn!' : `${name}'s turn!`;
  const draw = (c: Context, x: number, y: number, size: number) =>
    drawPawn(c, SEATS[seat]!.colour, x - size / 2, y - size / 2, size);
  return { text, colour, draw };
}

const game: Screen = {
  key(key, repeat) {
    // While the end panel is open it takes all keys and presses. Otherwise a held key rolls only
    // once, so it can't run on into the next turn.
    if (finish) finish.key(key, repeat);
    else if (key === 'ok' && !repeat) play.press();
  },
  down(p) {
    if (finish) finish.down(p);
    else play.press();
  },
  update(dt) {
    // This may end the game and open the end panel, which then gets its first step in the same
    // frame.
    play.update(dt);
    finish?.update(dt);
    // The chance grows with the frame's length, so it comes to about 0.8 bursts a second at any
    // frame rate, starting one second after the panel opens.
    if (finish && finish.age > 1 && Math.random() < 0.8 * dt) Kit.confetti(40);
  },
  draw: (c, t) => drawGame(c, !finish, t),
  drawOver(c, t) {
    const { banner } = layout;
    if (!finish && match.turnAge < BANNER_S)
      drawBanner(c, bannerOf(match.players[match.turn]!), match.turnAge, BANNER_S, banner, banner.unit);
    finish?.draw(c, t);
  },
};

// Has to come before the screens start: it makes the players, the layout and the board that the
// first drawing needs. It doesn't touch screens, which has no value yet at this point.
demo();
Kit.onResize(relayout);
const screens = startScreens({ menu: menuScreen, play: game }, 'menu', (c, t) =>
  Kit.background(c, t, '#1f63c9', '#081b4a', 'rgba(120,200,255,0.12)'),
);
if (wins.count) Kit.record(ID, wins.count);
