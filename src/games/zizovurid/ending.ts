// The panel after a puzzle: solved, or out of tries.

import { now } from '../base/clock.ts';
import type { Point, Rect } from '../kit/input.ts';
import { outlined, pill } from '../shared/paint/pills.ts';
import { counted, write } from '../shared/paint/texts.ts';
import { endPanel, hitsOnPanel } from '../shared/screens/panel.ts';
import { type Game, isRight, type Kept } from './game.ts';
import { DIFFS } from './maker.ts';
import { unit } from './menu.ts';
import { fmt } from './panel.ts';
import { HINTS } from './saved.ts';
import { C } from './tiles.ts';

/** Nobody means the panel by a press that was still for the grid. */
const DEAF_S = 1.8;
/**
 * Seconds from the end of the puzzle until the panel comes. Both are shorter than DEAF_S, so the
 * panel is seen for 0.5 s after a win, or 0.2 s after a loss, before a press counts.
 */
const COMES_S = { won: 1.3, lost: 1.6 };

const age = ({ endT }: Game) => now() - endT;
/**
 * The state is not looked at, and endT is 0 until a puzzle ends, so the answer means something
 * only when the game is won or lost.
 */
export const takesPress = (game: Game): boolean => age(game) >= DEAF_S;

const panelSize = () => ({ w: Math.min(0.86 * Kit.W, 7.2 * unit()), h: 5.4 * unit() });
const comesAfter = ({ state }: Game) => (state === 'won' ? COMES_S.won : COMES_S.lost);

/**
 * In units its top is 0.36 * 5.4 = 1.94 below the middle of the canvas and its bottom 2.44, within
 * the 2.7 of half the panel's height. Drawing and hit test both use this one rectangle.
 */
function button(): Rect {
  const [w, h] = [3.6 * unit(), 0.5 * unit()];
  return { x: (Kit.W - w) / 2, y: Kit.H / 2 + 0.36 * panelSize().h, w, h };
}

/** True on the button that leads to the difficulties. */
export const hitsMenu = (game: Game, p: Point): boolean =>
  hitsOnPanel(button(), age(game) - comesAfter(game), p);

/**
 * `since` is negative until the panel is due; it goes to endPanel as it is, and the callback
 * paints the contents.
 */
export function drawEnding(c: CanvasRenderingContext2D, game: Game, kept: Kept): void {
  const { w, h } = panelSize();
  const u = unit();
  const since = age(game) - comesAfter(game);
  const won = game.state === 'won';
  const { icon, name, id } = DIFFS[game.diffIx]!;
  const [x, y] = [Kit.W / 2, Kit.H / 2];
  const room = 0.9 * w;
  const dim = 'rgba(214,228,255,0.75)';
  const look = won
    ? ({ fill: ['#2f5f9e', '#142c54'], rim: C.gold, rays: '#ffd9a0' } as const)
    : ({ fill: ['#4a3a6a', '#1a1836'], rim: '#ff9db0' } as const);
  endPanel(c, since, { w, h, ...look }, () => {
    if (won) {
      // The time counts up from zero for one second, beginning 0.3 s after the panel comes.
      const shown = game.time * Kit.ease.out(Kit.clamp(since - 0.3, 0, 1));
      outlined(c, 'Solved!', x, y - 0.36 * h, 0.8 * u, { bottom: C.peach });
      write(c, `⏱ ${fmt(shown)}`, x, y - 0.14 * h, {
        size: 0.85 * u,
        weight: 800,
        colour: '#ffe9a8',
        room,
      });
      // Without a new best there is surely an older time to show, because win() stores one
      // whenever none is kept.
      const record = game.newBest
        ? `🎉 New best time on ${name}!`
        : `👑 Best ${fmt(kept.bestTimes[id])} on ${name}`;
      write(c, record, x, y + 0.04 * h, { size: 0.3 * u, room });
      const facts = `👑 Wins: ${kept.wins}   ·   ✕ ${counted(game.mistakes, 'mistake')}   ·   💡 ${counted(HINTS - game.hints, 'hint')}`;
      write(c, facts, x, y + 0.15 * h, { size: 0.24 * u, colour: dim, room });
    } else {
      // Hinted cells are among these, and as they hold the right digit they count as right.
      const open = game.given.flatMap((isGiven, i) => (isGiven ? [] : [i]));
      const right = open.filter((i) => isRight(game, i)).length;
      outlined(c, 'Out of tries', x, y - 0.34 * h, 0.75 * u, { bottom: '#ffb3c4' });
      write(c, '3 mistakes. The answer is on the board.', x, y - 0.14 * h, { size: 0.3 * u, room });
      write(c, `You got ${right} of ${open.length} squares right`, x, y, { size: 0.27 * u, room });
      const facts = `${icon} ${name}  ·  ⏱ ${fmt(game.time)}  ·  👑 Wins: ${kept.wins}`;
      write(c, facts, x, y + 0.12 * h, { size: 0.24 * u, colour: dim, room });
    }
    // The lines below stay pale until a press counts. Multiplying keeps the alpha that is already
    // in force.
    c.globalAlpha *= takesPress(game) ? 1 : 0.4;
    const isTouch = Kit.touchFirst();
    const again = isTouch ? 'Tap for a new puzzle' : 'OK  new puzzle';
    write(c, again, x, y + 0.28 * h, { size: 0.34 * u, colour: '#a8f0ff', weight: 800 });
    pill(c, button(), isTouch ? 'Change difficulty' : 'Arrows  change difficulty');
  });
}
