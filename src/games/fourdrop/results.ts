// The panel at the end of a game: who won, the score, and what can be done now.

import { now } from '../base/clock.ts';
import type { Point, Rect } from '../kit/input.ts';
import { outlined, pill } from '../shared/paint/pills.ts';
import { write } from '../shared/paint/texts.ts';
import { endPanel, hitsOnPanel } from '../shared/screens/panel.ts';
import { drawDisc } from './discs.ts';
import type { Layout } from './layout.ts';
import type { Match } from './match.ts';
import { isAgainstTv, SIDES } from './ways.ts';

type Context = CanvasRenderingContext2D;

interface Words {
  title: string;
  line: string;
  score: string;
  next: string;
}

/** Discs of the winner. */
const discs = ({ moves }: Match) => Math.ceil(moves / 2);

function wordsFor(match: Match, wins: number, isNewWin: boolean): Words {
  const { way, winner, tally, firstTurn } = match;
  const [, red, gold] = tally;
  if (isAgainstTv(way)) {
    return {
      title: ["It's a draw", 'You win!', 'The TV wins'][winner]!,
      line: ['The board is full', `🎉 ${way.name} beaten in ${discs(match)} moves`, 'So close! Try again'][
        winner
      ]!,
      score: `You ${red}  –  ${gold} TV`,
      next: `👑 Wins vs TV: ${wins}${isNewWin ? '  (+1)' : ''}`,
    };
  }
  return {
    title: winner ? `${SIDES[winner].name} wins!` : "It's a draw",
    line: winner ? `Four in a row in ${discs(match)} moves` : 'The board is full',
    score: `Red ${red}  –  ${gold} Gold`,
    next: `${SIDES[firstTurn].name} starts next`,
  };
}

/** Seconds until a press counts: whoever dropped the last disc may still be pressing. */
const READY_S = 2.2;

export interface Results {
  readonly isReady: boolean;
  /** Whether a press means the other ways to play. */
  isMenu(p: Point): boolean;
  draw(c: Context, t: number): void;
}

export function openResults(layout: () => Layout, match: Match, wins: number, isNewWin: boolean): Results {
  const since = now();
  const age = () => now() - since;
  const words = wordsFor(match, wins, isNewWin);
  const size = () => {
    const { cell } = layout();
    return { w: Math.min(0.86 * Kit.W, 7.4 * cell), h: 4.9 * cell };
  };
  const button = (): Rect => {
    const { cell } = layout();
    const [w, h] = [4.2 * cell, 0.5 * cell];
    return { x: (Kit.W - w) / 2, y: Kit.H / 2 + 0.385 * size().h - h / 2, w, h };
  };
  const colour = match.winner ? SIDES[match.winner].colour : '#ffc21a';
  const cheers = match.winner !== 0 && !(isAgainstTv(match.way) && match.winner === 2);

  return {
    get isReady() {
      return age() > READY_S;
    },
    isMenu: (p) => hitsOnPanel(button(), age(), p),
    draw(c, t) {
      const { cell } = layout();
      const { w, h } = size();
      const panel = { w, h, fill: ['#4a2114', '#170a06'] as const, rim: colour };
      endPanel(c, age(), cheers ? { ...panel, rays: Kit.shade(colour, 0.4) } : panel, () => {
        const [x, top] = [Kit.W / 2, (Kit.H - h) / 2];
        const room = 0.9 * w;
        if (match.winner) drawDisc(c, colour, x, top, 0.95 * cell);
        outlined(c, words.title, x, top + 0.98 * cell, 0.8 * cell, { bottom: Kit.shade(colour, 0.35), room });
        write(c, words.line, x, top + 1.62 * cell, { size: 0.34 * cell, weight: 600, room });
        write(c, words.score, x, top + 2.17 * cell, { size: 0.46 * cell, weight: 800, room });
        write(c, words.next, x, top + 2.7 * cell, { size: 0.3 * cell, colour: '#ffe27a', room });
        const touch = Kit.touchFirst();
        c.globalAlpha = age() > READY_S ? 1 : 0.4;
        const again = { x: x - 2.1 * cell, y: top + 3.08 * cell, w: 4.2 * cell, h: 0.72 * cell };
        Kit.button(c, again, touch ? 'Tap to play again' : 'OK  play again', { focus: true, t });
        pill(c, button(), touch ? 'Other ways to play' : 'Arrows  other ways to play');
        c.globalAlpha = 1;
      });
    },
  };
}
