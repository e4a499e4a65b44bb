// Checkers: against the TV at three strengths, or two people on one remote. Joins the match, the menu and the storage.
import { squareAt, stepFrom } from '../shared/boards/squares.ts';
import type { Drawn } from '../shared/paint/icon.ts';
import { fetchSigns, write } from '../shared/paint/texts.ts';
import { type Card, cardMenu } from '../shared/screens/cards.ts';
import { type Outcome, openOutcome } from '../shared/screens/outcome.ts';
import { type Screen, startScreens } from '../shared/screens/screens.ts';
import { clearPictures, drawBoard } from './board.ts';
import { type Layout, layOut } from './layout.ts';
import { openMatch } from './match.ts';
import { MODES } from './modes.ts';
import { kingIcon, pieces } from './pieces.ts';
import type { Side } from './rules.ts';
import { ID, readKept, saveWin } from './saved.ts';
import { drawSide, piecesOf, statusLine } from './side.ts';

const kept = readKept();
let layout: Layout;
let ending: Outcome | undefined;

/**
 * The index was clamped when it was read, so there is a mode for it. The layout goes in as a
 * function because each resize replaces it.
 */
const match = openMatch(MODES[kept.modeIx]!, { layout: () => layout, ended });
/**
 * Can be taken once, as a new game refills this object and doesn't replace it.
 */
const { state } = match;

// ---- The cursor, which glides after its square ----

const cursor = { x: 0, y: 0 };
/**
 * Column and row in cells, not pixels: square 40 pulls toward x 0, y 5. A share of 1 puts the
 * cursor there at once.
 */
function glide(share: number): void {
  cursor.x += ((state.cursor & 7) - cursor.x) * share;
  cursor.y += ((state.cursor >> 3) - cursor.y) * share;
}

function start(modeIx = kept.modeIx): void {
  kept.modeIx = modeIx;
  Kit.store.set(`${ID}.mode`, modeIx);
  match.newGame(MODES[modeIx]!);
  ending = undefined;
  glide(1);
  Kit.sfx.pick();
  screens.show('play');
}

/**
 * Begins a new game at once, which calls off a TV answer under way and puts a fresh board behind
 * the menu.
 */
function toMenu(): void {
  match.newGame(state.mode);
  ending = undefined;
  screens.show('menu');
}

function ended(winner: Side): void {
  const { mode, board } = state;
  const tv = mode.depth > 0;
  // With two people somebody at the remote has won, so the outcome is never shown as lost.
  const won = !tv || winner > 0;
  // Before the lines below are made, since they show the new count.
  if (tv && won) saveWin(kept, mode);
  const left = `${piecesOf(board, winner)} pieces left on the board`;
  ending = openOutcome({
    title: statusLine(match),
    outcome: won ? 'won' : 'lost',
    lines: tv
      ? [won ? `${mode.name} beaten! 🎉` : 'So close — try again!', `👑 Wins: ${kept.wins}`]
      : [left, '2 Players · Red vs Black'],
    icon: won ? kingIcon(winner) : pieces.iconOf(winner),
    sounds: 0.5,
    comes: 1.2,
    // Wrapped so that no argument from the caller can be taken for a mode.
    again: () => start(),
    menu: toMenu,
  });
}

// ---- The menu ----

/** In colour, all of them. */
const SIGNS = '"Game Emoji", sans-serif';

/**
 * Made anew on each call, so the counts of wins are current. The place in MODES is the index that
 * start stores.
 */
const cards = (): Card[] =>
  MODES.map(({ id, name, tip, icon, accent, depth }, place) => {
    // Red on the left, and on the right its opponent: the sign for the TV's strength, or a black
    // man.
    const both: Drawn = (c, x, y, size) => {
      pieces.icon(c, 1, x - 0.24 * size, y, 0.62 * size);
      if (depth) write(c, icon, x + 0.27 * size, y, { size: 0.44 * size, font: SIGNS });
      else pieces.icon(c, -1, x + 0.26 * size, y, 0.62 * size);
    };
    const foot = depth ? `🏆 ${kept.winsBy[id]} won` : 'Red vs Black';
    return { name, tip, accent, icon: both, foot, choose: () => start(place) };
  });

const menu = cardMenu({
  title: 'CHECKERS',
  letters: { top: '#fff3cf', bottom: '#e0a630' },
  beside: [kingIcon(1), kingIcon(-1)],
  cards,
  first: () => kept.modeIx,
  tap: 'Tap how you want to play',
  feet: () => [
    `👑 Wins against the TV: ${kept.wins}`,
    ['Jumps are a must', 'reach the far side to be crowned'],
  ],
  behind: (c, t) => drawBoard(c, layout, match, { cursor, isMenu: true, t }),
  veil: 'rgba(5,10,14,0.8)',
});

const game: Screen = {
  key(key, repeat) {
    // Undo leads to the menu as an arrow does.
    if (ending) ending.key(key === 'undo' ? 'left' : key, repeat);
    else if (key === 'restart') start();
    else if (key === 'ok') {
      // A held key must not pick up a piece and at once press again.
      if (!repeat) match.press();
    } else if (key !== 'undo') match.point(stepFrom(state.cursor, key));
  },
  // A tap moves the cursor and presses OK in one go, so touch follows the same rules as the keys.
  down(p) {
    const square = squareAt(layout, p);
    if (ending) ending.down(p);
    else if (square >= 0) {
      match.point(square);
      match.press();
    }
  },
  update(dt) {
    // At 60 frames a second this covers a third of what is left each time. The limit of 1 keeps a
    // frame longer than 0.05 s from overshooting.
    glide(Math.min(1, 20 * dt));
    match.update();
  },
  draw(c, t) {
    drawBoard(c, layout, match, { cursor, isMenu: false, t });
    drawSide(c, layout, match, kept.wins, t);
  },
  drawOver: (c, t) => ending?.draw(c, t),
};

Kit.onResize((W, H) => {
  layout = layOut(W, H);
  // The pictures of the board were made for the old size.
  clearPictures();
});
const screens = startScreens({ menu, play: game }, 'menu', (c, t) =>
  Kit.background(c, t, '#14263a', '#060b12', 'rgba(255,170,80,0.07)'),
);
fetchSigns('🙂😎🧠🏆👑🎉');
if (kept.wins) Kit.record(ID, kept.wins);
