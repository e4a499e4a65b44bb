// Zizo Vuzo: two sides drop discs into an upright board until four stand in a row. Joins the match, the menu over its
// demo, and the end.
import { after, now } from '../base/clock.ts';
import { helpLine } from '../shared/paint/texts.ts';
import { cardMenu } from '../shared/screens/cards.ts';
import { type Outcome, openOutcome } from '../shared/screens/outcome.ts';
import { type Screen, startScreens } from '../shared/screens/screens.ts';
import { readStored, whole } from '../shared/screens/stored.ts';
import { openWays } from '../shared/ways/ways.ts';
import { type BoardPictures, paintBoard } from './board.ts';
import { clearDiscs, discIcon } from './discs.ts';
import { bounce, end, glint, sayStart, sounds } from './effects.ts';
import { columnUnder, type Layout, layOut } from './layout.ts';
import { drawBoard, waitingHeight } from './look.ts';
import { openMatch } from './match.ts';
import { resultOf } from './results.ts';
import { drawSide } from './side.ts';
import { WAYS } from './ways.ts';

const ID = 'fourdrop';
/**
 * The key under which the wins against the computer are stored; all ways against it share this
 * count.
 */
const WINS = `${ID}.wins`;
/** Seconds from the end of a game to its panel. */
const SHOWN_S = { won: 1.8, draw: 1 };
const GLINT_S = 0.12;
/** Then the score has counted up. The winning line shines on, but behind the panel. */
const CALM_S = 1;

/**
 * Has to come before openMatch, which is given the chosen way.
 */
const ways = openWays(ID, WAYS);
let wins = readStored(WINS, whole(0), 0);
/**
 * Layout and pictures are set in the resize handler below and replaced with each new size. Code
 * that runs later therefore reads these variables anew instead of keeping a copy.
 */
let layout: Layout;
let pictures: BoardPictures;
/**
 * Set while the panel is open. Keys and taps then go to it, and the glints stop.
 */
let results: Outcome | undefined;
let nextGlint = 0;
/**
 * The score as it is shown, Red's then Gold's. It glides after match.tally, where the same two
 * stand one place further on, behind the draws.
 */
const scores: [number, number] = [0, 0];

const play = openMatch({
  way: WAYS[ways.chosen]!,
  random: Math.random,
  // Asked at each drop, since the height depends on the current layout.
  height: () => waitingHeight(layout),
  on: {
    drop: sounds.drop,
    bounce: (falling) => bounce(layout, falling),
    refuse: Kit.sfx.nope,
    end: ended,
  },
});
const { match } = play;

/**
 * Called by the match once the tally and the next beginner are settled, and not for the demo. Only
 * a win of side 1 against the computer counts, and it is stored at once, before the panel appears.
 */
function ended(): void {
  const { way, winner } = match;
  const before = wins;
  if (winner === 1 && way.id !== 'duo') {
    wins += 1;
    Kit.store.set(WINS, wins);
    ways.add(way.id);
    Kit.record(ID, wins);
  }
  end(layout, match);
  // The delay leaves the winning line in view; a draw has none and waits only 1 s.
  after(winner ? SHOWN_S.won : SHOWN_S.draw, () => {
    results = openOutcome({
      ...resultOf(match, wins, wins > before),
      calm: CALM_S,
      again: start,
      menu: toMenu,
    });
  });
}

function start(): void {
  results = undefined;
  play.start(ways.keep());
  // An empty tally means a new score, so the shown one jumps to 0 instead of counting down from
  // the last.
  if (!match.tally.some(Boolean)) scores.fill(0);
  sounds.start();
  sayStart(layout, match);
  screens.show('play');
}

function toMenu(): void {
  results = undefined;
  // The reset leaves tally and firstTurn alone, so whoever picks the same way again goes on with
  // the same score.
  play.reset(true);
  screens.show('menu');
}

// ---- The menu ----

const menu = cardMenu({
  title: 'ZIZO VUZO',
  letters: { bottom: '#ffc27a' },
  beside: [discIcon(1), discIcon(2)],
  cards: () =>
    ways.all.map((way) => ({
      ...way,
      foot: way.id === 'duo' ? 'Red vs Gold' : `👑 ${ways.won[way.id]} won`,
      choose: start,
    })),
  first: () => ways.chosen,
  moved(place) {
    ways.chosen = place;
  },
  tap: 'Tap a way to play',
  feet: () => [['Line up four discs: across, up or slanted', `👑 ${wins} wins vs the TV`]],
  // The menu draws the same match as the game does; toMenu has turned it into the demo.
  behind: (c, t) => drawBoard(c, layout, pictures, play, t),
  veil: 'rgba(24,10,5,0.8)',
  update: play.update,
});

// ---- The game ----

const game: Screen = {
  // The order of the checks matters. An open panel takes all keys, then a person must be on turn.
  // Left and right may repeat while held, but a held OK must not drop disc after disc.
  key(key, repeat) {
    if (results) {
      results.key(key, repeat);
      return;
    }
    if (!play.isPersons()) return;
    if (key === 'left' || key === 'right') {
      if (play.choose(match.cursor + (key === 'left' ? -1 : 1))) Kit.sfx.move();
    } else if (repeat) return;
    else if (key === 'restart') start();
    else if (key === 'ok' || key === 'down') play.drop(match.cursor);
  },
  down(p) {
    if (results) {
      results.down(p);
      return;
    }
    const column = columnUnder(layout, p);
    // A column below zero means that the tap missed the board.
    if (!play.isPersons() || column < 0) return;
    play.choose(column);
    play.drop(column);
  },
  move(p) {
    const column = columnUnder(layout, p);
    // A mouse chooses by hovering. Touch is left out, as a tap chooses and drops in one, and
    // during a fall the choice stays put.
    if (!p.touch && !results && play.isPersons() && !match.falling && column >= 0) play.choose(column);
  },
  update(dt) {
    play.update(dt);
    for (const side of [0, 1] as const) {
      const gap = match.tally[side + 1]! - scores[side];
      // At 60 frames a second a tenth of the gap closes each frame. Below 0.02 it closes at once,
      // or the score would only creep towards the whole number.
      scores[side] += Math.abs(gap) < 0.02 ? gap : gap * Math.min(1, 6 * dt);
    }
    if (match.winner && !results && now() > nextGlint) {
      nextGlint = now() + GLINT_S;
      glint(layout, match);
    }
  },
  draw(c, t) {
    drawBoard(c, layout, pictures, play, t);
    drawSide(c, layout, play, scores, wins, t);
    // The help goes away once two discs lie, and is not shown where touch comes first.
    if (!Kit.touchFirst() && play.isPersons() && match.moves < 2) {
      const help = '◀ ▶ choose a column  ·  OK drops  ·  Back for games';
      // The board's feet stand behind it.
      helpLine(c, help, Kit.H - 0.28 * layout.cell, 0.28 * layout.cell, 'rgba(24,10,5,0.8)');
    }
  },
  drawOver: (c, t) => results?.draw(c, t),
};

// The layout comes first, because the board's pictures are painted from it.
Kit.onResize((W, H) => {
  layout = layOut(W, H);
  clearDiscs();
  pictures = paintBoard(layout, W, H);
});
play.reset(true);
const screens = startScreens({ menu, play: game }, 'menu', (c, t) =>
  Kit.background(c, t, '#3d1a0e', '#0e0503', 'rgba(255,140,50,0.1)'),
);
// Reports the stored wins at the start too, unless there are none.
if (wins) Kit.record(ID, wins);
