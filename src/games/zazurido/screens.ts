// The words on the plate and the cards, the pause and the end of a game.

import { copy, pictures } from '../base/pictures.ts';
import type { Rect } from '../kit/input.ts';
import { drawPaused } from '../shared/arcade/signs.ts';
import { scaledAt } from '../shared/paint/motion.ts';
import { outlined } from '../shared/paint/pills.ts';
import { write } from '../shared/paint/texts.ts';
import type { OutcomeOptions } from '../shared/screens/outcome.ts';
import { ACCENT, type Game, type State } from './game.ts';
import type { Layout } from './layout.ts';
import { pace } from './rules.ts';

type Context = CanvasRenderingContext2D;

/** Printed on paper. */
export const INK = '#3a140a';
export const RED = '#b3301c';

/**
 * The double spaces matter: the one after ◀ is where a narrow card breaks the line.
 */
const HELP = {
  menu: ['OK  start', 'Arrows  try the pads', 'Back  games menu'],
  play: ['▲ ▶ ▼ ◀  press the pads', 'in the same order', 'Back  games menu'],
  touch: ['Tap the pads', 'in the same order'],
} as const;
const RULES = ['Watch the pads light up', 'then repeat them.', 'One more every round!'] as const;

/** What is asked of the player now, and its colour. */
function statusOf({ stateT, nopeT, typed, order }: Game): Partial<Record<State, readonly [string, string]>> {
  return {
    show: [stateT - nopeT < 0.8 ? 'Watch first…' : 'Watch…', 'rgba(220,240,255,0.95)'],
    input: [`Your turn  ${typed + 1} / ${order.length}`, ACCENT],
    good: ['Nice!', '#7dffb8'],
    fail: ['Wrong pad!', '#ff6b80'],
  };
}

export function drawStatus(c: Context, { status, u }: Layout, game: Game): void {
  const [x, y] = [status.x + status.w / 2, status.y + status.h / 2];
  // Leaves 0.8 u free at each end of the plate for its round corners.
  const room = status.w - 1.6 * u;
  if (game.state === 'menu') {
    outlined(c, 'ZAZU RIDO', x, y, 1.35 * u, { top: '#e8fbff', bottom: ACCENT, room });
    return;
  }
  const said = statusOf(game)[game.state];
  if (!said) return;
  const [words, colour] = said;
  // The words spring up in the first 0.3 seconds of a state and then stay at full size, as the
  // share is capped at 1.
  scaledAt(c, x, y, Kit.ease.back(Math.min(1, game.stateT / 0.3)), () =>
    write(c, words, 0, 0, { size: 1.15 * u, colour, font: Kit.FONT, room }),
  );
}

/** The middle of a card, across, and a place down it. */
const on = ({ x, y, w, h }: Rect, share: number) => [x + w / 2, y + share * h] as const;

const kept = pictures(6);

/**
 * The lines are written once into a picture and then only copied. The key therefore names what
 * changes the writing, the unit and the words; the place on the window is left out, and the card
 * is moved to 0, 0 for the painting.
 */
function drawLines(c: Context, card: Rect, u: number, lines: readonly string[]): void {
  const { x, y, w, h } = card;
  copy(
    c,
    kept.get(`${u} ${lines}`, w, h, (p) => writeLines(p, { x: 0, y: 0, w, h }, u, lines)),
    x,
    y,
  );
}

function writeLines(c: Context, card: Rect, u: number, lines: readonly string[]): void {
  // On a narrow card the arrows get a line of their own.
  const rows = card.w < 6.5 * u ? lines.flatMap((line) => line.split(/(?<=◀) {2}/)) : lines;
  // The rows share 78 percent of the height, centred on the middle: three of them stand at 0.24,
  // 0.5 and 0.76.
  const step = 0.78 / rows.length;
  for (const [row, line] of rows.entries()) {
    const colour = line.startsWith('Back') ? RED : INK;
    const place = on(card, 0.5 + (row - (rows.length - 1) / 2) * step);
    write(c, line, ...place, { size: 0.56 * u, colour, room: card.w - 0.9 * u });
  }
}

function drawPace(c: Context, card: Rect, u: number, steps: number): void {
  // A first sequence of one step gives 7 percent, and from 16 steps on it is 100, as the pads get
  // no quicker after that.
  const share = pace(steps);
  write(c, `Speed ${share}%`, ...on(card, 0.36), { size: 0.74 * u, colour: INK });
  const [x, y] = on(card, 0.62);
  const [long, high] = [card.w - 2 * u, 0.42 * u];
  const meter = (w: number, fill: string | CanvasGradient) => {
    Kit.roundRect(c, x - long / 2, y, w, high, high / 2);
    c.fillStyle = fill;
    c.fill();
  };
  meter(long, '#cdb48e');
  // Never shorter than it is high, or the round ends would not fit a small share.
  meter(Math.max(high, (long * share) / 100), RED);
}

/** It jumps twice when there is a new best. */
const jumpOf = ({ newBestT }: Game): number =>
  newBestT < 1.2 ? Math.abs(Math.sin((newBestT / 0.6) * Math.PI)) * (1 - newBestT / 1.6) : 0;

export function drawCards(c: Context, { cards, u }: Layout, game: Game): void {
  // Inside this function `pace` is the card and hides the imported function of that name, which
  // only drawPace calls.
  const { score, best, pace, help } = cards;
  const label = { size: 0.68 * u, colour: RED, weight: 800 };
  const number = { size: 2.05 * u, colour: INK, font: Kit.FONT };
  write(c, 'SCORE', ...on(score, 0.25), label);
  scaledAt(c, ...on(score, 0.62), 1 + 0.2 * game.bump, () =>
    write(c, String(Math.round(game.shown)), 0, 0, number),
  );
  write(c, 'BEST', ...on(best, 0.25), label);
  const [x, y] = on(best, 0.62);
  // At 0.3 seconds the crown is 0.73 u up, at 0.9 only 0.39 u, and from 1.2 it rests.
  write(c, '👑', x - 1.15 * u, y - 0.9 * u * jumpOf(game), { size: 1.25 * u });
  // Smaller than the score and held to 2.6 u, because the crown needs the left part of the card.
  write(c, String(game.best), x + 0.95 * u, y, { ...number, size: 1.85 * u, room: 2.6 * u });
  const isMenu = game.state === 'menu';
  // Where touch comes first, the same words serve the menu and the game, since no keys need
  // naming.
  if (help) drawLines(c, help, u, HELP[Kit.touchFirst() ? 'touch' : isMenu ? 'menu' : 'play']);
  // A layout may do without this card, just as without the help; score and best are always there.
  if (!pace) return;
  if (isMenu) drawLines(c, pace, u, RULES);
  else drawPace(c, pace, u, game.order.length);
}

export function drawPause(c: Context, { u }: Layout, { pausedFrom }: Game): void {
  // Only a showing starts again from its first pad, so only then is the player told. The text for
  // touch leaves it out.
  const again = pausedFrom === 'show' ? ' (the pads play again)' : '';
  drawPaused(c, 1.65 * u, ACCENT, Kit.touchFirst() ? 'Tap to carry on' : `OK to carry on${again}`);
}

/** What the panel says when a game is over. */
export const endingOf = ({ score, best, newBest }: Game) =>
  ({
    outcome: 'over',
    title: 'Wrong pad!',
    figure: String(score),
    lines: [
      `${score === 1 ? 'step' : 'steps'} remembered`,
      newBest ? { words: '🎉 New best score!', isNew: true } : `👑 Best ${best}`,
    ],
    look: {
      fill: ['#7a3a1f', '#2a0f07'],
      rim: '#f2c14e',
      letters: { bottom: '#ff9a86' },
      ...(newBest && { rays: '#ffd23f' }),
    },
    // Until then a press was meant for the pads.
    ready: 0.9,
  }) satisfies Omit<OutcomeOptions, 'again'>;
