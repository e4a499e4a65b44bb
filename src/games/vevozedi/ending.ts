// The result of a field: how it went, and what comes next.

import { now } from '../base/clock.ts';
import type { Point, Rect } from '../kit/input.ts';
import { outlined, pill } from '../shared/paint/pills.ts';
import { write } from '../shared/paint/texts.ts';
import { endPanel, hitsOnPanel } from '../shared/screens/panel.ts';
import { unit } from './menu.ts';
import { clock, GOLD, type Round } from './round.ts';
import { safeTiles } from './rules.ts';

/** Nobody means the result by a press that was still for the field. */
const DEAF_S = 0.9;

/**
 * `endT` has to come from the same clock as `now`, for the panel, the button and the delay all
 * count from this age.
 */
const age = ({ endT }: Round) => now() - endT;
export const takesPress = (round: Round): boolean => age(round) >= DEAF_S;

/**
 * Worked out afresh on each call, so a resized window needs no care. Drawing and hit testing share
 * it, which keeps the button where it is seen.
 */
const panelSize = () => {
  const u = unit();
  return { u, w: Math.min(0.88 * Kit.W, 15 * u), h: 10.5 * u };
};

function pillRect(): Rect {
  const { u, h } = panelSize();
  // The button runs from 3.78 to 4.98 units below the middle, inside the panel's lower edge at
  // 5.25.
  return { x: Kit.W / 2 - 4.2 * u, y: Kit.H / 2 + 0.36 * h, w: 8.4 * u, h: 1.2 * u };
}

/** True on the button that leads to the sizes. */
export const hitsMenu = (round: Round, p: Point): boolean => hitsOnPanel(pillRect(), age(round), p);

export function drawEnding(
  c: CanvasRenderingContext2D,
  round: Round,
  { wins, best }: { wins: number; best: number },
): void {
  const { u, w, h } = panelSize();
  const { field, won } = round;
  const [x, y] = [Kit.W / 2, Kit.H / 2];
  const room = 0.9 * w;
  const look = won
    ? ({ fill: ['#1c5f83', '#0a2b40'], rim: GOLD, rays: '#7fe3ff' } as const)
    : ({ fill: ['#4a2440', '#170d1c'], rim: '#ff5a6e' } as const);
  endPanel(c, age(round), { w, h, ...look }, () => {
    const time = clock(round.elapsed);
    if (won) {
      outlined(c, 'Field cleared!', x, y - 0.36 * h, 1.5 * u, { room });
      outlined(c, time, x, y - 0.13 * h, 2.1 * u, { bottom: GOLD });
      const record = round.newBestTime ? '🎉 New best time!' : `⏱ Best ${clock(best)}`;
      write(c, record, x, y + 0.06 * h, { size: 0.8 * u, room });
    } else {
      // Rounded down, so a lost field with a tile still to open does not claim 100%: 249 of 250
      // gives 99.
      const share = Math.floor((100 * field.opened) / safeTiles(field));
      outlined(c, 'Boom!', x, y - 0.36 * h, 1.7 * u, { bottom: '#ff9a9a' });
      outlined(c, `${share}%`, x, y - 0.13 * h, 2.1 * u);
      write(c, `of the field cleared  ·  ⏱ ${time}`, x, y + 0.06 * h, { size: 0.75 * u, room });
    }
    const { icon, name } = field.level;
    const colour = 'rgba(255,255,255,0.8)';
    write(c, `${icon} ${name}   ·   🏆 Wins: ${wins}`, x, y + 0.17 * h, { size: 0.65 * u, colour, room });
    // Multiplied rather than set, so that an alpha already in force still counts. The prompt and
    // the button below stay faint until `takesPress` is true.
    c.globalAlpha *= takesPress(round) ? 1 : 0.4;
    const isTouch = Kit.touchFirst();
    const again = isTouch ? 'Tap to play again' : 'OK  play again';
    write(c, again, x, y + 0.29 * h, { size: 0.85 * u, colour: '#9be8ff', weight: 800 });
    pill(c, pillRect(), isTouch ? 'Choose another size' : 'Arrows  choose another size');
  });
}
