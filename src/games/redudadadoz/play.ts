// Chess: against the TV at three levels, or two people on one remote. Joins the match, the menu and the storage.
import { squareAt, stepFrom } from '../shared/boards/squares.ts';
import type { Drawn } from '../shared/paint/icon.ts';
import { arrows, type Card, cardMenu } from '../shared/screens/cards.ts';
import { type Outcome, openOutcome } from '../shared/screens/outcome.ts';
import { type Screen, startScreens } from '../shared/screens/screens.ts';
import { clearPictures, drawBoard } from './board.ts';
import { type Game, moveNumber, TWO_PEOPLE, vsTv } from './game.ts';
import { type Layout, layOut } from './layout.ts';
import { openMatch } from './match.ts';
import { pieces } from './pieces.ts';
import { drawPromotion, promotionAt } from './promotion.ts';
import { KING, QUEEN } from './rules.ts';
import { ID, readGame, readKept, saveGame, saveMode, saveWin } from './saved.ts';
import { drawSide, helpRect } from './side.ts';
import { LEVELS } from './tv.ts';

/**
 * One record for the whole program: saving a win or a mode goes through it, and the menu reads its
 * counts from it.
 */
const kept = readKept();
let layout: Layout;
/**
 * While this is set the game is over, and all keys but undo, and all taps, go to it.
 */
let ending: Outcome | undefined;
/** A game that was left shows only once it is taken up. */
let isEmpty = readGame() !== null;

/**
 * The layout is passed as a function because every resize replaces it.
 */
const match = openMatch(kept.mode, { layout: () => layout, moved });
/**
 * The match changes this object in place, so the reference holds across new and resumed games.
 */
const { state } = match;

const bothKings: Drawn = (c, x, y, size) => {
  pieces.icon(c, KING, x - 0.24 * size, y, 0.9 * size);
  pieces.icon(c, -KING, x + 0.24 * size, y, 0.9 * size);
};

// ---- The end of a game ----

const REASONS = {
  mate: 'Checkmate',
  stalemate: 'Stalemate',
  material: 'Not enough pieces left to mate',
  repetition: 'Same position three times',
  fifty: '50 moves without a capture or pawn move',
} as const;

/**
 * The match calls this after each move, once the result is known. Saving comes before the early
 * return, so that a finished game reaches the storage step too.
 */
function moved(game: Game): void {
  const { result, mode } = game;
  saveGame(game);
  if (!result) return;
  const tv = vsTv(game);
  // 1 for White, -1 for Black, 0 for a draw. A mate with -1 is 'lost' against the TV, but 'won'
  // with the title "Black wins!" between two people.
  const winner = result.kind === 'mate' ? result.winner : 0;
  const outcome = !winner ? 'draw' : tv && winner < 0 ? 'lost' : 'won';
  // Must come before the outcome is opened, whose line shows the count with this win in it.
  if (tv && outcome === 'won') saveWin(kept, mode);
  const title = {
    draw: 'Draw',
    lost: 'The TV wins',
    won: tv ? 'You win!' : `${winner > 0 ? 'White' : 'Black'} wins!`,
  }[outcome];
  ending = openOutcome({
    title,
    outcome,
    lines: [REASONS[result.kind], ...(tv ? [`🏆  Wins vs TV: ${kept.wins}`] : [])],
    icon: winner ? pieces.iconOf(winner * KING) : bothKings,
    sounds: 0.7,
    comes: 1.2,
    again: () => start(mode),
    menu: toMenu,
  });
}

// ---- The menu ----

const ACCENTS = ['#7ee08a', '#ffb547', '#ff6b6b'] as const;

const playSign: Drawn = (c, x, y, size) => {
  const r = 0.3 * size;
  c.beginPath();
  c.moveTo(x - 0.75 * r, y - r);
  c.lineTo(x + r, y);
  c.lineTo(x - 0.75 * r, y + r);
  c.closePath();
  // The outline in the same colour, with round joins, is what rounds the triangle's corners.
  c.lineJoin = 'round';
  c.lineWidth = 0.3 * r;
  c.strokeStyle = '#4fd1c5';
  c.fillStyle = '#4fd1c5';
  c.stroke();
  c.fill();
};

/**
 * A level's place in LEVELS is also its mode, and two people come right after, so without a stored
 * game the card's index equals the mode.
 */
function cards(): Card[] {
  const stored = readGame();
  const all: Card[] = LEVELS.map(({ name, tip, icon }, level) => ({
    name,
    tip,
    accent: ACCENTS[level]!,
    icon: pieces.iconOf(icon),
    foot: `🏆 ${kept.levelWins[level]}`,
    choose: () => start(level),
  }));
  all.push({
    name: '2 Players',
    tip: 'Take turns',
    accent: '#b8c7ff',
    icon: bothKings,
    choose: () => start(TWO_PEOPLE),
  });
  if (stored) {
    // Undefined for two people, whose mode lies one past the last level.
    const level = LEVELS[stored.mode];
    // Going in front moves every other card up by one, which is why the menu starts at 0 when a
    // game is stored.
    all.unshift({
      name: 'Continue',
      tip: `${level ? `vs TV · ${level.name}` : '2 players'} · move ${moveNumber(stored.moves)}`,
      accent: '#4fd1c5',
      icon: playSign,
      choose: resume,
    });
  }
  return all;
}

function start(mode: number): void {
  saveMode(kept, mode);
  match.start(mode);
  isEmpty = false;
  // Replaces the stored game at once, even before the first move.
  saveGame(state.game);
  play();
}

/**
 * The stored moves are replayed as far as they are legal, and the result is written back, so an
 * illegal tail is gone afterwards. With nothing stored, or a game already over, it returns to the
 * menu.
 */
function resume(): void {
  const stored = readGame();
  const goesOn = stored !== null && match.resume(stored);
  isEmpty = false;
  saveGame(state.game);
  if (goesOn) play();
  else toMenu();
}

function play(): void {
  ending = undefined;
  screens.show('play');
}

function toMenu(): void {
  // Cancels the TV's thinking and the flights, but keeps the game, so it can be continued from its
  // last saved move.
  match.leave();
  ending = undefined;
  screens.show('menu');
}

const menu = cardMenu({
  title: 'CHESS',
  letters: { top: '#fff3cf', bottom: '#e0a630' },
  beside: [pieces.iconOf(KING), pieces.iconOf(-QUEEN)],
  cards,
  // A game that was left comes first.
  first: () => (readGame() ? 0 : kept.mode),
  // It stops at both ends.
  leads(cards, from, arrow) {
    Kit.sfx.move();
    return Kit.clamp(from + (arrow === 'left' || arrow === 'up' ? -1 : 1), 0, cards.length - 1);
  },
  head: () => `🏆  Wins vs TV: ${kept.wins}`,
  feet: () => [
    Kit.touchFirst() ? 'Tap a card to play' : `${arrows()}  choose   ·   OK  play   ·   Back  games menu`,
  ],
  behind: (c, t) =>
    drawBoard(c, layout, isEmpty ? undefined : state, { isPlaying: false, isAsked: false, t }),
  veil: 'rgba(4,9,19,0.8)',
});

// ---- The game ----

const game: Screen = {
  // The order matters: an ending takes the keys first, then an open promotion. During a promotion
  // left and right choose, OK takes the piece, restart does nothing, and other keys call
  // promote(-1), which finds no move and only closes the choice.
  key(key, repeat) {
    const { promo } = state;
    if (key === 'undo') return;
    if (ending) ending.key(key, repeat);
    else if (key === 'ok') {
      // A held OK would otherwise pick the piece up and put it down over and over.
      if (repeat) return;
      if (promo) match.promote(promo.ix);
      else match.ok();
    } else if (key === 'restart') {
      if (!promo) toMenu();
    } else if (!promo) match.point(stepFrom(state.cursor, key));
    else if (key === 'left' || key === 'right') match.choose(promo.ix + (key === 'left' ? -1 : 1));
    else match.promote(-1);
  },
  down(p) {
    const help = helpRect(layout);
    const square = squareAt(layout, p);
    if (ending) ending.down(p);
    else if (state.promo) match.promote(promotionAt(layout, p));
    else if (help && Kit.touchFirst() && Kit.hit([help], p) === 0) toMenu();
    else if (square >= 0) {
      // ok acts on the cursor's square, so the cursor has to move first.
      match.point(square);
      match.ok();
    }
  },
  update: () => match.update(),
  draw(c, t) {
    const isAsked = !match.isTvThinking;
    drawBoard(c, layout, state, { isPlaying: !ending, isAsked, t });
    drawSide(c, layout, state.game, t);
  },
  drawOver(c, t) {
    drawPromotion(c, layout, state, t);
    ending?.draw(c, t);
  },
};

// Drawing and taps read `layout`, so it has to be set before the first frame.
Kit.onResize((W, H) => {
  layout = layOut(W, H);
  clearPictures();
});
/**
 * start, resume and toMenu end up using this constant, so none of them may run before this line.
 */
const screens = startScreens({ menu, play: game }, 'menu', (c, t) =>
  Kit.background(c, t, '#13305a', '#050b18', 'rgba(255,190,90,0.07)'),
);
// Nothing is reported while there are no wins.
if (kept.wins) Kit.record(ID, kept.wins);
