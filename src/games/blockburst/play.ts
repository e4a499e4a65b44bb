// Zavid Irazi: pieces go onto a board, and full lines burst. Joins the game in play, the player's hand and the screens.

import { now } from '../base/clock.ts';
import { openHook } from '../base/hook.ts';
import { fits } from '../shared/blocks/board.ts';
import { fadeInOut } from '../shared/paint/motion.ts';
import { write } from '../shared/paint/texts.ts';
import { type FrontCard, openFront } from '../shared/screens/front.ts';
import { type Screen, startScreens } from '../shared/screens/screens.ts';
import { blockPicture, clearBlocks, gemPicture } from './blocks.ts';
import { boardView } from './board.ts';
import { openCheers } from './effects.ts';
import { type Ending, openEnding } from './ending.ts';
import { drawFrame } from './frame.ts';
import { openHand, pieceAt } from './hand.ts';
import { openHarbour } from './harbour/harbour.ts';
import { drawHud, goalAt } from './hud.ts';
import { type Layout, layOut } from './layout.ts';
import { isOn, openRounds } from './round.ts';
import { shapeOf } from './rules.ts';
import { type Mode, openProgress, resumedGame } from './saved.ts';
import { COLORS } from './shapes.ts';
import { drawAim, drawDragged, drawTray } from './tray.ts';

type Context = CanvasRenderingContext2D;

const HINT_S = 5;

const progress = openProgress();
const board = boardView();
const harbour = openHarbour();
/**
 * Replaced as a whole when the window changes. The other parts get a function that returns it,
 * since a layout they kept would go stale.
 */
let layout: Layout = layOut(Kit.W, Kit.H);
let ending: Ending | undefined;

/**
 * The callbacks use hands, ways and screens, which are set further down. That works because
 * openRounds doesn't call them itself; no game may begin before those are set.
 */
const rounds = openRounds({
  progress,
  board,
  cheers: openCheers(() => layout, harbour),
  layout: () => layout,
  changed() {
    hands.toTray();
    // A round sets its end before it calls this, so the panel opens with the move that ends the
    // game. After a retry or a revival without an end, this clears it.
    ending = round.end && openEnding({ ...ways, round, end: round.end, progress, layout: () => layout });
  },
});
/**
 * The same object for as long as the page lives, so it can be handed around. Its game is replaced
 * by every move and has to be read from it each time.
 */
const { round } = rounds;

function play(mode: Mode): void {
  rounds.play(mode);
  screens.show('play');
}

/**
 * Leaving saves the game before the menu opens, and keeps the mode, which the menu is then given.
 */
function toMenu(): void {
  rounds.leave();
  front.openMenu(round.mode.kind);
}

const hands = openHand({ round, layout: () => layout, place: rounds.place, toMenu });
const { hand } = hands;

// ---- Before the game ----

function drawBlocksIcon(c: Context, x: number, y: number, size: number): void {
  // Four blocks meet at (x, y): for a size of 100 each is 42 wide, and the first begins 42 to the
  // left and above.
  const cell = Math.round(0.42 * size);
  for (const [index, colour] of [COLORS[0], COLORS[2], COLORS[3], COLORS[5]].entries()) {
    const [left, top] = [x - cell + (index % 2) * cell, y - cell + Math.floor(index / 2) * cell];
    c.drawImage(blockPicture(colour, cell), left, top, cell, cell);
  }
}

function cards(): FrontCard[] {
  // The same question is asked in rounds.play, so the card offers to continue just when choosing
  // it would take up the old game.
  const left = resumedGame({ kind: 'classic' });
  return [
    {
      name: 'Classic',
      tip: 'Endless: beat your best',
      foot: left ? `▶ Continue · ${left.score}` : `👑 Best ${progress.best()}`,
      icon: drawBlocksIcon,
      choose: () => play({ kind: 'classic' }),
    },
    {
      name: 'Adventure',
      tip: 'Burst the gems in each level',
      foot: `Level ${progress.level()}`,
      icon: (c, x, y, size) => c.drawImage(gemPicture(0, size), x - size / 2, y - size / 2, size, size),
      // Reads the level when the card is chosen, so a level won since the card was made counts.
      choose: () => play({ kind: 'adv', level: progress.level() }),
    },
  ];
}

const front = openFront({
  name: 'Zavid Irazi',
  cards,
  book: progress.book,
  title: 'Daily challenge',
  accent: ['#ffd23f', '#ff9f1c'],
  panel: ['#43209a', '#1b0b52'],
  menu: {
    letters: { top: '#fff3c9', bottom: '#ffb52e' },
    strip: 'rgba(10,4,34,0.62)',
    inks: { head: '#efe6ff' },
    paper: (c, rect, _card, isLit) => drawFrame(c, rect, 0.05 * Math.min(rect.w, rect.h), isLit),
    room: 0.86,
  },
  onPlay: (day) => play({ kind: 'daily', day }),
  show: (name) => screens.show(name),
});
/**
 * Needs the front's calendar and so comes after it, though changed above already uses it, once a
 * game has ended.
 */
const ways = { revive: rounds.revive, retry: rounds.retry, toMenu, openCalendar: front.openCalendar };

// ---- The game ----

function drawHint(c: Context): void {
  const age = now() - round.startedAt;
  const { goals, score } = round.game;
  // The hint goes with the first points. A game taken up again began infinitely long ago and gets
  // none. In a narrow window the goals' chips stand where it would be.
  if (age > HINT_S || score || !isOn(round) || (goals && !layout.wide)) return;
  const text = goals
    ? 'Burst rows and columns holding gems to fill the goals!'
    : 'Fill a row or a column to burst it!';
  c.globalAlpha = fadeInOut(age, HINT_S);
  const [x, y] = [layout.bx + layout.B / 2, layout.by - 0.56 * layout.cs];
  const size = Math.min(32 * layout.k, 0.34 * layout.cs);
  // The font has to be set before the text is measured, or the width would be that of another
  // font.
  c.font = `600 ${size}px ${Kit.UI}`;
  const w = Math.min(0.98 * Kit.W, c.measureText(text).width + 1.6 * size);
  Kit.roundRect(c, x - w / 2, y - 0.85 * size, w, 1.7 * size, 0.85 * size);
  c.fillStyle = 'rgba(10,4,34,0.8)';
  c.fill();
  write(c, text, x, y, { size, colour: '#ffe9a8', weight: 600, room: w - 1.2 * size });
  // Otherwise the fade would carry over to the end panel, which is drawn next.
  c.globalAlpha = 1;
}

const game: Screen = {
  key(key, repeat) {
    // Held, it would play the game by itself.
    if (key === 'ok' && repeat) return;
    // While the end panel is up it takes all the keys and presses, so neither the hand nor the
    // restart key gets them.
    if (ending) ending.key(key);
    else if (key === 'restart') rounds.retry();
    else hands.key(key, repeat);
  },
  down(p) {
    if (ending) ending.down(p);
    else if (Kit.hit([layout.menu], p) >= 0) toMenu();
    else hands.down(p);
  },
  move: hands.move,
  up: hands.up,
  back: toMenu,
  update(dt) {
    rounds.update(dt);
    hands.update(dt);
  },
  // Later things lie on top: flights cross the board, and the dragged piece covers the tray. The
  // hint and the end panel follow in drawOver.
  draw(c, t) {
    drawHud(c, layout, round, progress.best(), hand.where === 'board');
    Kit.button(c, layout.menu, layout.menu.w > 70 ? '☰  Menu' : '☰', {
      focus: hand.where === 'menu' && isOn(round) && !Kit.touchFirst(),
      t,
      size: 24,
    });
    // A won game has an end as well, so the time is passed on for a lost one only.
    board.draw(c, layout, round.game, hand.aim?.glow, round.game.over ? round.end?.at : undefined);
    drawAim(c, layout, hand);
    board.drawFlights(c, layout, (kind) => goalAt(layout, kind, round.game.goals?.length ?? 0));
    drawTray(c, layout, round, hand);
    drawDragged(c, layout, hand);
  },
  drawOver(c) {
    drawHint(c);
    ending?.draw(c);
  },
};

// These are functions because a move puts a new game into the round; a value read here once would
// stay that of the first game.
openHook(
  '__bb',
  {
    screen: () => screens.shown,
    mode: () => round.mode.kind,
    over: () => round.game.over,
    won: () => round.game.won,
    goals: () => round.game.goals,
    revived: () => round.game.revived,
    score: () => round.game.score,
    tray: () => round.game.tray,
  },
  {
    place: rounds.place,
    fits(slot: number, row: number, column: number) {
      const piece = pieceAt(round, slot);
      return piece !== undefined && fits(round.game.grid, shapeOf(piece), row, column);
    },
  },
);

Kit.onResize((W, H) => {
  layout = layOut(W, H);
  harbour.resize(W, H);
  clearBlocks();
});
/**
 * The front's screens are spread first, so the game takes the name play whatever they contain.
 */
const screens = startScreens({ ...front.screens, play: game }, 'menu', harbour.draw);
