// The panels of a board that is cleared, and of one that is lost.
import { now } from '../base/clock.ts';
import { ribbon } from '../shared/paint/ribbon.ts';
import { canvasScale } from '../shared/paint/scale.ts';
import { counted, write } from '../shared/paint/texts.ts';
import { drawOkPill } from '../shared/screens/okpill.ts';
import { endPanel, panelRect } from '../shared/screens/panel.ts';
import { landingStars } from '../shared/screens/stars.ts';
import type { Round } from './round.ts';
import { starsFor } from './rules.ts';

type Context = CanvasRenderingContext2D;

const PANEL_S = 0.3;
const LANDING = { first: 0.35, next: 0.22, notes: [880, 1100, 1320] } as const;

const LOOKS = {
  won: {
    panel: { fill: ['#2b4fb8', '#111c58'], rim: '#7ef9ff', rays: '#7ef9ff' },
    cloth: { top: '#19b8e8', bottom: '#2a4fd0', seam: '#c9f8ff' },
    words: 'BOARD CLEARED!',
    ink: '#d9fbff',
  },
  failed: {
    panel: { fill: ['#7a1f4a', '#2a0c2c'], rim: '#ff6b81' },
    cloth: { top: '#e8395c', bottom: '#8c1440', seam: '#ffc2cd' },
    words: 'OUT OF HEARTS',
    ink: '#ffe0e4',
  },
} as const;

export function openEnding() {
  let landing: { endT: number; stars: ReturnType<typeof landingStars> } | undefined;

  function drawWon(
    c: Context,
    { game, endT }: Readonly<Round>,
    age: number,
    x: number,
    y: number,
    h: number,
  ): void {
    const { mistakes, hints } = game;
    if (landing?.endT !== endT) landing = { endT, stars: landingStars(starsFor(mistakes), LANDING) };
    landing.stars.draw(c, age, x, y - 0.12 * h, 0.25 * h);
    const facts = `${counted(mistakes, 'bump')}  ·  ${counted(hints, 'hint')}`;
    write(c, mistakes ? facts : 'No bumps. Perfect run!', x, y + 0.12 * h, { size: 0.08 * h });
  }

  return (c: Context, t: number, round: Readonly<Round>): void => {
    const { state, anims, endT } = round;
    if (state === 'playing' || (state === 'won' && anims.length)) return;
    const age = now() - endT - (state === 'won' ? PANEL_S : 0);
    const { panel, cloth, words, ink } = LOOKS[state];
    const k = canvasScale();
    const [w, h] = [Math.min(0.84 * Kit.W, 580 * k), Math.min(0.6 * Kit.H, 380 * k)];
    endPanel(c, age, { w, h, ...panel }, () => {
      const { y: top } = panelRect({ w, h });
      const [x, y] = [Kit.W / 2, top + h / 2];
      ribbon(c, x, top, 0.78 * w, 0.2 * h, cloth);
      Kit.title(c, words, x, top - 0.015 * h, Math.min(0.1 * h, 0.075 * w), { color: ink });
      if (state === 'won') drawWon(c, round, age, x, y, h);
      else {
        c.save();
        c.translate(x, y - 0.11 * h);
        c.rotate(-0.12);
        write(c, '♥', 0, 0, { size: 0.36 * h, colour: 'rgba(255,190,205,0.6)' });
        write(c, '♥', 0, 0, { size: 0.3 * h, colour: '#3a0f30' });
        c.restore();
        write(c, 'Look for an arrow with a clear way out.', x, y + 0.13 * h, {
          size: 0.07 * h,
          room: 0.9 * w,
        });
      }
      const pill = { x: x - 0.31 * w, y: y + 0.25 * h, w: 0.62 * w, h: 0.15 * h };
      const next = { ok: 'Next level', tap: 'Tap for the next level' };
      const again = { ok: 'Try again', tap: 'Tap to try again' };
      drawOkPill(c, pill, { ...(state === 'won' ? next : again), t });
    });
  };
}
