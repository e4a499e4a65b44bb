// Zuruzu Zoru: two players sow pebbles round a board and gather them in their stores.
import { readAuto } from '../shared/seats/auto.ts';
import { startBoardGame } from '../shared/seats/boardgame.ts';
import { openSeats, TWO_SEATS } from '../shared/seats/seats.ts';
import { type Layout, layOut, pitAt, placeOf } from './layout.ts';
import { clearPictures, drawBoard, drawPebble } from './look.ts';
import { openMatch } from './match.ts';
import { COLOURS } from './pebbles.ts';
import { columnOf, movesOf } from './rules.ts';
import { drawSide } from './side.ts';

type Context = CanvasRenderingContext2D;

const ID = 'pebblepits';
/**
 * The place in this list is the seat's number: seat 0 has the near row, seat 1 the far one, as in
 * rules.ts.
 */
const SIDES = [
  { name: 'Amber', note: 'near side', colour: '#ffae3b' },
  { name: 'Jade', note: 'far side', colour: '#2fd39a' },
].map((side) => ({
  ...side,
  draw: (c: Context, x: number, y: number, size: number) => drawPebble(c, side.colour, x, y, size),
}));
const SEAT_COLOURS = SIDES.map(({ colour }) => colour);

const auto = readAuto(8);
const seats = openSeats({ id: ID, least: 2, most: 2, stored: TWO_SEATS });
/**
 * Set by `layOut` below. Whatever reads it must run after that, which is why `placeOf` is wrapped
 * in a function instead of being bound to a layout here.
 */
let layout: Layout;

/**
 * The match and the board game need each other. `ended` names `game` before it exists, which works
 * because it is looked up only when the call comes; a call while this line runs would throw.
 */
const play = openMatch({
  speed: auto.speed,
  random: Math.random,
  placeOf: (spot) => placeOf(layout, spot),
  ended: () => game.end(play.scores()),
});
const { match, turns, pebbles } = play;

const game = startBoardGame({
  id: ID,
  auto,
  seats,
  sides: SIDES,
  title: 'Zuruzu Zoru',
  how: 'Sow pebbles round the board. End in your store to go again. Most pebbles wins!',
  tips: [
    'A relaxed TV  ·  a star marks pits that give an extra turn',
    'The TV grabs extra turns and captures',
    'The TV looks several moves ahead',
  ],
  colours: { panel: ['#7a4a26', '#2c1508'], rim: '#ffcf8a', title: '#ffcf8a' },
  /** Three pebbles that bounce one after the other. */
  ornament(c, side, x, y, size, t) {
    // Shifts both the colours and the beat, so the two ornaments differ: the left one takes
    // colours 0, 3 and 6, the other 1, 4 and 7.
    const last = side < 0 ? 0 : 1;
    for (let i = 0; i < 3; i += 1) {
      // The absolute value turns the wave into bounces: `up` touches 0 and springs back. Each
      // pebble is 0.8 ahead of the one before.
      const up = Math.abs(Math.sin(3 * t + 0.8 * i + last));
      const colour = COLOURS[(3 * i + last) % COLOURS.length]!;
      drawPebble(c, colour, x + side * (i - 0.7) * 0.48 * size, y + (0.16 - 0.4 * up) * size, 0.44 * size);
    }
  },
  turns,
  begin: play.start,
  layOut() {
    layout = layOut(Kit.W, Kit.H);
    clearPictures();
  },
  key(key) {
    if (key === 'ok') play.chooseCursor();
    else if (key === 'left' || key === 'right') play.move(key);
  },
  down(p) {
    // A press needs a player whose turn it is; the seat tells `pitAt` whose pits are meant.
    const pit = pitAt(layout, turns.player!.seat, p);
    // Pit 0 is a pit like the others, so the test is for a negative number, not for a falsy one.
    if (pit >= 0) play.chooseAt(pit);
  },
  update: pebbles.update,
  background: (c, t) => Kit.background(c, t, '#3a2216', '#120804', 'rgba(255,190,120,0.10)'),
  draw(c, t, isIdle) {
    drawBoard(c, layout, play, SEAT_COLOURS, t);
    if (!isIdle) drawSide(c, layout, play, game.wins, t);
  },
  banner() {
    const { x, y, w, h } = layout.cards[0];
    return { x: x + w / 2, y: y + h / 2, unit: 0.72 * layout.u };
  },
  tie: { title: "It's a draw!", colour: '#b07a48' },
  // Scores are looked up by seat, not by the player's place in the list.
  results: (players, scores) => ({
    scores: players.map((player) => ({ player, value: scores[player.seat]! })),
  }),
});

Object.assign(window, {
  /** What lies on the board, for whoever watches over the page or plays on it from outside. */
  __game() {
    // Before a game there is no player, and seat 0 stands in.
    const seat = turns.player?.seat ?? 0;
    // `movesOf` goes from the left, so this is the rightmost pit that still holds pebbles, or
    // undefined when the row is empty.
    const goal = movesOf(match.pits, seat).at(-1);
    return {
      state: game.state,
      turn: seat,
      human: turns.player?.tv === false && !turns.isBusy,
      stores: play.scores(),
      cur: { x: match.columns[seat], y: 0 },
      goal: goal === undefined || !match.players.length ? null : { x: columnOf(goal), y: 0 },
    };
  },
});
