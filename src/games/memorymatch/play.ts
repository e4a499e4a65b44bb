// Dirudu Zazod: find the pairs among cards that lie face down. Joins the cards with keys, pointer and menu.
import { forget } from '../base/clock.ts';
import { fetchSigns } from '../shared/paint/texts.ts';
import { type Outcome, openOutcome } from '../shared/screens/outcome.ts';
import { type Screen, startScreens } from '../shared/screens/screens.ts';
import { clearCards } from './cards.ts';
import { isLast, resultOf } from './ending.ts';
import { cardAt, type Layout, layOut } from './layout.ts';
import { drawBoard, drawHelp, drawHud } from './look.ts';
import { drawMenu, tileAt } from './menu.ts';
import { openRound } from './round.ts';
import { FACES, LEVELS } from './rules.ts';
import { ID, readSaved, unlocked } from './saved.ts';

/**
 * One object for the whole game: the round raises best and stars in it, and menu and board read
 * them from here.
 */
const kept = readSaved();
let layout: Layout = layOut(16, 9, LEVELS[0]!);
let ending: Outcome | undefined;
/**
 * The layout goes in as a function because relayout replaces the variable; a plain value would
 * leave the round with the first one.
 */
const play = openRound({
  layout: () => layout,
  kept,
  cleared(round) {
    ending = openOutcome({ ...resultOf(round), again: goOn, menu: toMenu });
  },
});
let pick = unlocked(kept);

function relayout(): void {
  layout = layOut(Kit.W, Kit.H, LEVELS[play.round.level]!);
  clearCards();
}

/**
 * play.start comes before relayout, which takes the grid from the new round's level, and announce
 * comes after it, since its words are placed by the layout.
 */
function startLevel(level: number): void {
  ending = undefined;
  play.start(level);
  relayout();
  play.announce();
  screens.show('play');
}

function toMenu(): void {
  forget();
  ending = undefined;
  // A level just cleared may have unlocked the next one, so the choice is taken anew.
  pick = unlocked(kept);
  screens.show('menu');
}

function goOn(): void {
  Kit.sfx.pick();
  startLevel(isLast(play.round) ? 0 : play.round.level + 1);
}

const isArrow = (key: string) => key === 'left' || key === 'right' || key === 'up' || key === 'down';

const menu: Screen = {
  key(key, repeat) {
    if (repeat && !isArrow(key)) return;
    if (key === 'ok') {
      Kit.sfx.pick();
      startLevel(pick);
      return;
    }
    if (!isArrow(key)) return;
    const step = key === 'left' || key === 'up' ? -1 : 1;
    // With two levels done, pick runs from 0 to 2. A step past either end changes nothing, and
    // only the one past the upper end is answered with the nope sound.
    const next = Kit.clamp(pick + step, 0, unlocked(kept));
    if (next !== pick) Kit.sfx.move();
    else if (step > 0) Kit.sfx.nope();
    pick = next;
  },
  // The first tap on an unlocked tile chooses it, a second one starts it. A tap beside the tiles
  // gives a negative level and is dropped.
  down(p) {
    const level = tileAt(p);
    if (level < 0) return;
    if (level > unlocked(kept)) Kit.sfx.nope();
    else if (level === pick) {
      Kit.sfx.pick();
      startLevel(level);
    } else {
      pick = level;
      Kit.sfx.move();
    }
  },
  draw: (c, t) => drawMenu(c, t, pick, kept),
};

const game: Screen = {
  key(key, repeat) {
    const { round } = play;
    // An open ending takes the keys before the round does, so nothing turns or restarts behind it;
    // down does the same for taps.
    if (ending) {
      ending.key(key, repeat);
      return;
    }
    if (repeat && !isArrow(key)) return;
    if (key === 'restart') startLevel(round.level);
    else if (key === 'ok') play.flip(round.cursor);
    else if (isArrow(key)) play.move(key);
  },
  down(p) {
    const { round } = play;
    if (ending) {
      ending.down(p);
      return;
    }
    const card = cardAt(layout, round.cards.length, p);
    if (card < 0) return;
    // Set even if flip then refuses the card, so that the arrows go on from the last tap.
    round.cursor = card;
    play.flip(card);
  },
  update: play.update,
  draw(c, t) {
    drawBoard(c, layout, play.round, t);
    drawHud(c, layout, play.round, kept.best);
    if (play.round.state === 'play') drawHelp(c, layout, play.round);
  },
  drawOver: (c, t) => ending?.draw(c, t),
};

Kit.onResize(relayout);
const screens = startScreens({ menu, play: game }, 'menu', (c, t) =>
  Kit.background(c, t, '#0c3a48', '#030d14', 'rgba(100,230,255,0.08)'),
);
fetchSigns(`${FACES.map(({ e }) => e).join('')}👑🔒⭐🎉`);
if (kept.best) Kit.record(ID, kept.best);
