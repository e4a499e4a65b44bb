// The panel after a level: its stars land one by one.

import { now } from '../base/clock.ts';
import type { Point, Rect } from '../kit/input.ts';
import { outlined, pill } from '../shared/paint/pills.ts';
import { write } from '../shared/paint/texts.ts';
import { endPanel, hitsOnPanel } from '../shared/screens/panel.ts';
import { landingStars } from '../shared/screens/stars.ts';
import { unit } from './layout.ts';
import type { Round } from './round.ts';
import { LEVELS } from './rules.ts';

/** Nobody means the panel by a press that was still for the cards. */
const DEAF_S = 1;
/** The stars go on up the scale of the pairs. */
const LANDING = { first: 0.33, next: 0.28, notes: [880, 1174.66, 1567.98] } as const;

const age = ({ clearT }: Round) => now() - clearT;
export const takesPress = (round: Round): boolean => age(round) >= DEAF_S;
export const isLast = ({ level }: Round) => level === LEVELS.length - 1;

const panelSize = () => ({ w: Math.min(0.9 * Kit.W, 15 * unit()), h: Math.min(0.86 * Kit.H, 11 * unit()) });

function button(): Rect {
  const [w, h] = [6.5 * unit(), 0.95 * unit()];
  return { x: (Kit.W - w) / 2, y: Kit.H / 2 + 0.38 * panelSize().h, w, h };
}

/** True on the button that leads to the levels. */
export const hitsMenu = (round: Round, p: Point): boolean => hitsOnPanel(button(), age(round), p);

let stars: { of: Round; row: ReturnType<typeof landingStars> } | undefined;

export function drawClear(c: CanvasRenderingContext2D, round: Round): void {
  const { w, h } = panelSize();
  const u = unit();
  const [x, y] = [Kit.W / 2, Kit.H / 2];
  const since = age(round);
  if (stars?.of !== round) stars = { of: round, row: landingStars(round.earned, LANDING) };
  const { row } = stars;
  const look = { w, h, fill: ['#1c6678', '#07202b'], rays: '#ffe08a' } as const;
  endPanel(c, since, look, () => {
    const title = isLast(round) ? 'All levels done!' : `Level ${round.level + 1} clear!`;
    outlined(c, title, x, y - 0.37 * h, 1.25 * u, { bottom: '#9beeff', room: 0.9 * w });
    row.draw(c, since, x, y - 0.13 * h, 2 * u);
    outlined(c, String(round.score), x, y + 0.1 * h, 1.2 * u, { top: '#fff7c9', bottom: '#ffb52e' });
    const record = round.newBest ? '  ·  🎉 new record' : '';
    const facts = `${round.moves} moves  ·  best combo ×${Math.max(1, round.bestCombo)}${record}`;
    write(c, facts, x, y + 0.22 * h, { size: 0.55 * u, room: 0.9 * w });
    c.globalAlpha *= takesPress(round) ? 1 : 0.4;
    const isTouch = Kit.touchFirst();
    const next = isLast(round) ? 'play again' : 'next level';
    const words = `${isTouch ? 'Tap for' : 'OK '} ${next}`;
    write(c, words, x, y + 0.32 * h, { size: 0.68 * u, colour: '#a8f3ff', weight: 800 });
    pill(c, button(), isTouch ? 'Choose a level' : 'Arrows  choose a level');
  });
}
