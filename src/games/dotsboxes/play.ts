// Dots & Boxes: two to four players close boxes with lines.
import { readAuto } from '../shared/seats/auto.ts';
import { startBoardGame } from '../shared/seats/boardgame.ts';
import { countRow } from '../shared/seats/rows.ts';
import { openSeats, SKILLS, seated } from '../shared/seats/seats.ts';
import { drawDesk } from './desk.ts';
import { lineUnder, middleOf, type Places, placeBoard } from './layout.ts';
import { clearPictures, drawBoard, drawChip, type View } from './look.ts';
import { openMatch } from './match.ts';
import { underline } from './pens.ts';
import { lineAt } from './rules.ts';
import { countedBoxes, drawSide } from './side.ts';

const ID = 'dotsboxes';
const SIDES = [
  { name: 'Red', colour: '#e8233f' },
  { name: 'Blue', colour: '#1f7ae8' },
  { name: 'Green', colour: '#17a355' },
  { name: 'Orange', colour: '#f08a00' },
].map((side) => ({
  ...side,
  draw: (c: CanvasRenderingContext2D, x: number, y: number, size: number) => drawChip(c, side, x, y, size),
}));

const auto = readAuto(12);
const seats = openSeats({ id: ID, least: 2, most: SIDES.length });
/**
 * Set by layOut only; the match and the drawing read it through this variable, so they see the
 * newest places after each layout.
 */
let places: Places;

const play = openMatch({
  speed: auto.speed,
  random: Math.random,
  layout: () => places,
  // `game` is declared further down: it is looked up when a match ends, not here, and must not be
  // needed earlier.
  ended: () => game.end(play.scores()),
});
const { match, turns } = play;
// Comes before startBoardGame, because layOut needs a board size and a number of players.
play.fill(
  seated(
    [true, true],
    SIDES.map(({ colour }) => colour),
    ({ seat }) => SIDES[seat]!.name,
  ),
  seats.skill,
);

// ---- The highlight, which glides after the cursor ----

const view: View = { x: 0, y: 0, across: true };
const aim = () => middleOf(match.board.size, lineAt(match.board.size, match.cursor));

const game = startBoardGame({
  id: ID,
  auto,
  seats,
  sides: SIDES,
  title: 'Dots & Boxes',
  how: 'Draw lines between dots. Close a box to win it and go again!',
  tips: [
    '4 × 4 boxes  ·  a relaxed TV  ·  free boxes glow',
    '5 × 5 boxes  ·  the TV grabs every free box',
    '6 × 6 boxes  ·  a careful TV that hates giving boxes away',
  ],
  rows: { first: [countRow(seats, 'How many players?')] },
  colours: { panel: ['#17707c', '#06303a'], rim: '#ffd95e', title: '#ffe9a8' },
  turns,
  begin(players, skill) {
    play.start(players, skill);
    // The highlight starts at the cursor instead of gliding there from the last game's place.
    Object.assign(view, aim(), { across: match.cursor.across });
  },
  layOut() {
    places = placeBoard(Kit.W, Kit.H, match.board.size, match.players.length);
    clearPictures();
  },
  key(key) {
    // Undo and restart stop here: moveCursor takes each key other than left, right and up for
    // down.
    if (key === 'ok') play.playCursor();
    else if (key !== 'undo' && key !== 'restart') play.move(key);
  },
  down(p) {
    const line = lineUnder(places, p);
    if (line >= 0) play.playAt(line);
  },
  update(dt) {
    const { x, y } = aim();
    // A share of the way left: at 1/60 s it is 0.27, and from 1/16 s on it is 1, so a slow frame
    // lands on the line and never beyond it.
    const k = Math.min(1, 16 * dt);
    view.x += (x - view.x) * k;
    view.y += (y - view.y) * k;
    view.across = match.cursor.across;
  },
  background: (c) => drawDesk(c, places),
  draw(c, t, isIdle) {
    drawBoard(c, places, play, isIdle || match.isOver ? undefined : view, t);
    if (!isIdle) drawSide(c, places, play, SKILLS[match.skill]!, game.wins);
  },
  tie: { title: "It's a tie!" },
  comes: 0.3,
  /** Best first; equal scores in the order of the seats. */
  results(players, scores) {
    // Sorted as a copy, since seats index into both `players` and `scores`.
    const ranking = [...players].sort((a, b) => scores[b.seat]! - scores[a.seat]!);
    const best = scores[ranking[0]!.seat];
    // Scores of 6, 6 and 4 have their best twice, so `won` is false: no row is marked and no title
    // underlined.
    const won = scores.filter((score) => score === best).length === 1;
    return {
      ranking: ranking.map(({ seat, name, tv }, place) => ({
        player: players[seat]!,
        label: `${place + 1}.  ${name}${tv ? ' (TV)' : ''}`,
        value: countedBoxes(scores[seat]!),
        won: won && !place,
      })),
      ...(won && {
        // The stroke is finished at an age of 0.7; the pen fades from 0.77 and is gone at 0.98.
        underTitle: (c, from, to, y, age) =>
          underline(c, players[ranking[0]!.seat]!.colour, from, to, y, age / 0.7),
      }),
    };
  },
});
