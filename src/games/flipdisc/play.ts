// Devu Ziru: two players place discs and turn over those of the other that they trap.
import { readAuto } from '../shared/seats/auto.ts';
import { startBoardGame } from '../shared/seats/boardgame.ts';
import type { MenuRow } from '../shared/seats/menu.ts';
import { openSeats, TWO_SEATS } from '../shared/seats/seats.ts';
import { drawDisc } from './discs.ts';
import { type Places, placeBoard } from './layout.ts';
import { clearPictures, drawBoard, spotOf, squareAt, type View } from './look.ts';
import { discOf, openMatch } from './match.ts';
import { DARK, N } from './rules.ts';
import { drawSide } from './side.ts';

type Context = CanvasRenderingContext2D;

const ID = 'flipdisc';
/**
 * The place in this list is the seat, and discOf makes the disc's colour from the seat; in another
 * order, names and discs would no longer match.
 */
const SIDES = [
  { name: 'Dark', note: 'goes first', colour: '#9b8cff' },
  { name: 'Light', colour: '#ffc94d' },
].map((side, seat) => ({
  ...side,
  draw: (c: Context, x: number, y: number, size: number) => drawDisc(c, discOf({ seat }), x, y, size),
}));

const auto = readAuto(12);
const seats = openSeats({ id: ID, least: 2, most: 2, stored: TWO_SEATS });

// ---- The dots on legal squares: beginners always have them ----

let wantsDots = Kit.store.get<unknown>(`${ID}.hints`, true) !== false;
/**
 * Skill 0 overrules the wish without changing it, so a stored Off counts again as soon as a higher
 * skill is chosen.
 */
const hasDots = () => wantsDots || !seats.skill;
/**
 * Tells whether the choice was taken; at skill 0 it is refused and nothing is stored.
 */
function setDots(wanted: boolean): boolean {
  if (!seats.skill) return false;
  wantsDots = wanted;
  Kit.store.set(`${ID}.hints`, wanted);
  return true;
}
const dotsRow: MenuRow = {
  label: () => (seats.skill ? 'Show legal moves as dots?' : 'Move dots  (always on for Beginner)'),
  // Place 0 is On and place 1 is Off, so !place is the value that a choice stands for.
  choices: () =>
    ['On', 'Off'].map((label, place) => ({
      label,
      colour: '#c08a3e',
      on: hasDots() === !place,
      off: !seats.skill && place === 1,
    })),
  at: () => (hasDots() ? 0 : 1),
  step: (by) => setDots(by < 0),
  take: (place) => setDots(!place),
};

// ---- The match ----

let places: Places;
/**
 * Both callbacks read variables that are set further down: spotOf needs places from layOut, and
 * ended needs game. They may run only once a match is played; fill, called right below, uses
 * neither.
 */
const play = openMatch({
  speed: auto.speed,
  random: Math.random,
  spotOf: (square) => spotOf(places, square),
  ended: () => game.end(play.scores()),
});
const { match, turns } = play;
play.fill();

const view: View = { column: 0, row: 0 };
const cursor = (): View => ({ column: match.cursor % N, row: Math.floor(match.cursor / N) });

const game = startBoardGame({
  id: ID,
  auto,
  seats,
  sides: SIDES,
  title: 'Devu Ziru',
  how: 'Trap a line of the other colour to flip it to yours. Most discs wins!',
  tips: [
    'The TV picks any move  ·  move dots and flip previews',
    'The TV grabs the biggest flip it can see',
    'The TV thinks 3 moves ahead and hunts corners',
  ],
  rows: { last: [dotsRow] },
  colours: { panel: ['#2a5a41', '#0e2619'], rim: '#d9b26a', title: '#ffd98a' },
  /** A disc that turns, showing one side after the other. */
  ornament(c, side, x, y, size, t) {
    // Counts half turns from 0 up to 2, with the right-hand ornament half a half turn ahead. At
    // 1.25 the light side has begun a quarter of its way back to the dark one.
    const turned = ((2.2 * t + (side < 0 ? 0 : Math.PI / 2)) / Math.PI) % 2;
    drawDisc(c, turned < 1 ? DARK : 2, x, y, 0.92 * size, turned % 1);
  },
  turns,
  begin(players, skill) {
    play.start(players, skill);
    // Comes after start, which puts the cursor on its first square; the highlight then stands
    // there at once instead of gliding over from the last game.
    Object.assign(view, cursor());
  },
  layOut() {
    places = placeBoard(Kit.W, Kit.H);
    // A new layout may change the size of the squares, on which the pictures depend.
    clearPictures();
  },
  key(key) {
    if (key === 'ok') play.placeCursor();
    else if (key !== 'undo' && key !== 'restart') play.move(key);
  },
  down(p) {
    const square = squareAt(places, p);
    if (square >= 0) play.placeAt(square);
  },
  update(dt) {
    const { column, row } = cursor();
    // Capped at 1, so that a long frame lands on the cursor and does not shoot past it: 0.1
    // seconds would give 1.6. At 60 frames a second the highlight covers about a quarter of the
    // rest each time.
    const k = Math.min(1, 16 * dt);
    view.column += (column - view.column) * k;
    view.row += (row - view.row) * k;
  },
  background: (c, t) => Kit.background(c, t, '#24361f', '#0a1209', 'rgba(255,220,140,0.10)'),
  draw(c, t, isIdle) {
    // Leaving out the view hides dots, marks and highlight behind the menu and once the match is
    // over.
    drawBoard(c, places, play, isIdle || match.isOver ? undefined : view, hasDots(), t);
    if (!isIdle) drawSide(c, places, play, hasDots(), game.wins, t);
  },
  banner: () => places.banner,
  tie: { title: "It's a draw!", colour: '#5f9c7c' },
  comes: 0.5,
  // Scores are listed dark first, in the order of the seats, so a seat serves as the index.
  results: (players, scores) => ({
    scores: players.map((player) => ({ player, value: scores[player.seat]! })),
  }),
});

// The goal is the first legal square, or null while no disc may be placed, as between two turns.
// Without a player, turn falls back to 0 and human is false.
Object.assign(window, {
  /** What stands on the board, for whoever watches over the page or plays on it from outside. */
  __game: () => ({
    state: game.state,
    turn: turns.player?.seat ?? 0,
    human: turns.player?.tv === false,
    scores: play.scores(),
    cur: { x: match.cursor % N, y: Math.floor(match.cursor / N) },
    goal: match.legal[0] === undefined ? null : { x: match.legal[0] % N, y: Math.floor(match.legal[0] / N) },
    vstep: 1,
    hstep: 1,
  }),
});
