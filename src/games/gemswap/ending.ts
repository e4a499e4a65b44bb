// The ribbon that names a level when it begins, and the panel when it is won or lost.

import { outlined, pill } from '../shared/paint/pills.ts';
import { ribbon } from '../shared/paint/ribbon.ts';
import { write } from '../shared/paint/texts.ts';
import { endPanel, panelRect } from '../shared/screens/panel.ts';
import { spark } from './effects.ts';
import type { Layout } from './layout.ts';
import { sentenceOf } from './levels.ts';
import { BANNER_STAYS_S, type Round, shownNumber } from './round.ts';
import { drawGoalSign, drawStar, lineOf } from './side.ts';

/**
 * Paints the banner that slides across the board at the start of a level, and the panel that
 * covers the screen once the round has a result. Both work from the round's time, so they need no
 * timers. The one thing remembered is how many stars have been announced, so that each sparks and
 * sounds once. It is reset by a draw without a result, so draw has to be called during play too,
 * not just at the end.
 */
type Context = CanvasRenderingContext2D;

const [IN_S, OUT_S] = [0.45, 0.5] as const;
const RED = { top: '#f04560', bottom: '#a01030' } as const;
const BLUE = { top: '#7088e8', bottom: '#2c3f94' } as const;

export function drawBanner(c: Context, { W, B, cell, y }: Layout, round: Round): void {
  const age = round.time - round.bannerAt;
  // A result removes the banner at once, so that it never shows together with the panel.
  if (age > BANNER_STAYS_S + OUT_S || round.result) return;
  const come = Kit.ease.back(Math.min(1, age / IN_S));
  const gone = Kit.clamp((age - BANNER_STAYS_S) / OUT_S, 0, 1);
  const [w, h] = [Math.min(0.9 * W, 1.2 * B), 1.15 * cell];
  // It comes in from 0.6 of the width left of the middle and leaves to the right by 0.4, fading on
  // the way.
  const [x, middle] = [W / 2 - (1 - come) * 0.6 * W + gone * 0.4 * W, y + B / 2];
  c.save();
  c.globalAlpha = 1 - gone;
  const plate = { x: x - 0.45 * w, y: middle + 0.2 * h, w: 0.9 * w, h: 0.8 * h };
  Kit.roundRect(c, plate.x, plate.y, plate.w, plate.h, 0.3 * h);
  c.fillStyle = 'rgba(34,10,54,0.92)';
  c.fill();
  c.lineWidth = 3;
  c.strokeStyle = '#e9b84c';
  c.stroke();
  ribbon(c, x, middle - 0.35 * h, 0.72 * w, h, RED);
  outlined(c, `Level ${round.number}`, x, middle - 0.46 * h, 0.56 * h, { top: '#ffffff', bottom: '#fff3c0' });
  const size = 0.38 * h;
  write(c, sentenceOf(round.level), x, middle + 0.62 * h, { size, weight: 600, room: 0.84 * w });
  c.restore();
}

export function openEnding() {
  /** The stars that have landed. */
  let landed = 0;

  function drawStars(c: Context, age: number, stars: number, x: number, y: number, h: number): void {
    for (const place of [0, 1, 2]) {
      const isMiddle = place === 1;
      const size = Math.round((isMiddle ? 0.32 : 0.26) * h);
      const [left, top] = [x + (place - 1) * 0.31 * h, y - (isMiddle ? 0.05 * h : 0)];
      drawStar(c, left, top, size, false);
      // Each star begins 0.28 s after the one before and takes 0.35 s: the third starts at 1.26 s
      // and is full at 1.61 s. Until then, or if it wasn't earned, only the empty star below it
      // shows.
      const k = Kit.clamp((age - 0.7 - 0.28 * place) / 0.35, 0, 1);
      if (place >= stars || !k) continue;
      const grown = Kit.ease.back(k);
      c.save();
      c.translate(left, top);
      if (k < 1) {
        c.scale(grown, grown);
        c.rotate(0.8 * (1 - k));
      }
      drawStar(c, 0, 0, size, true);
      c.restore();
      // Passed once for each star, in the first frame that shows it. Without the count, sparks and
      // tone would repeat in every frame.
      if (place < landed) continue;
      landed = place + 1;
      spark(left, top, '#ffd23f', 14);
      Kit.tone(880 + 220 * place, { type: 'triangle', dur: 0.2, vol: 0.12 });
    }
  }

  function drawGoals(c: Context, { level, progress }: Round, x: number, y: number, h: number): void {
    for (const [place, goal] of level.goals.entries()) {
      // Centres the row whatever its length: one goal sits at x, two lie 0.275 h to either side.
      const at = x + (place - (level.goals.length - 1) / 2) * 0.55 * h;
      drawGoalSign(c, goal, at - 0.12 * h, y, 0.18 * h);
      write(c, lineOf(goal, progress[place]!), at, y, { size: 0.09 * h, font: Kit.FONT, align: 'left' });
      if (goal.kind !== undefined)
        write(c, 'still to go', at, y + 0.12 * h, { size: 0.048 * h, weight: 600 });
    }
  }

  return {
    draw(c: Context, round: Round, t: number): void {
      const { result } = round;
      if (!result) {
        // Makes the stars of the next result spark and sound again.
        landed = 0;
        return;
      }
      const { W, H } = Kit;
      const age = round.time - result.at;
      const { won, stars } = result;
      const [w, h] = [Math.min(0.84 * W, 0.9 * H), Math.min(0.62 * H, 0.62 * W)];
      const fill = won ? (['#6a2a9c', '#2a0c48'] as const) : (['#35408c', '#141a44'] as const);
      // The panel starts 0.3 s after the result, but the stars inside count from the result
      // itself. A lost round spreads false here, which adds no rays.
      endPanel(c, age - 0.3, { w, h, fill, ...(won && { rays: '#ffe08a' }) }, () => {
        const { y } = panelRect({ w, h });
        const middle = H / 2;
        ribbon(c, W / 2, y + 0.01 * h, 0.74 * w, 0.19 * h, won ? RED : BLUE);
        const title = won ? `Level ${shownNumber(round)} complete!` : 'Out of moves!';
        outlined(c, title, W / 2, y - 0.01 * h, 0.1 * h, { bottom: '#fff3c0', room: 0.68 * w });
        if (won) {
          drawStars(c, age, stars, W / 2, middle - 0.12 * h, h);
          const gold = { top: '#fff6c8', bottom: '#ffc93a' };
          outlined(c, String(round.score), W / 2, middle + 0.16 * h, 0.13 * h, gold);
        } else {
          drawGoals(c, round, W / 2, middle - 0.12 * h, h);
          write(c, `Score ${round.score}`, W / 2, middle + 0.16 * h, { size: 0.08 * h, font: Kit.FONT });
        }
        // The first letter is kept apart because its case depends on the words before it: "Tap:
        // next level", but "OK  ·  Next level".
        const next = won ? 'ext level' : 'ry again';
        const [touch, key] = won ? ['n', 'N'] : ['t', 'T'];
        const words = Kit.touchFirst() ? `Tap: ${touch}${next}` : `OK  ·  ${key}${next}`;
        const button = { x: W / 2 - 0.29 * w, y: middle + 0.28 * h, w: 0.58 * w, h: 0.15 * h };
        pill(c, button, words, { on: true, focus: true, t, colour: '#ffb627', ink: '#3a1c00' });
      });
    },
  };
}
