// The panel of a level that is solved.
import { now } from '../base/clock.ts';
import { ribbon } from '../shared/paint/ribbon.ts';
import { write } from '../shared/paint/texts.ts';
import { endPanel, panelRect } from '../shared/screens/panel.ts';
import { landingStars } from '../shared/screens/stars.ts';
import { FIRST_STAR_S, NEXT_STAR_S, PANEL_S, panelSize, type Round } from './round.ts';
import { starsFor } from './rules.ts';

type Context = CanvasRenderingContext2D;

const LOOK = { fill: ['#26338f', '#10153f'], rim: '#7ef9ff', rays: '#9b7bff' } as const;

export function openEnding() {
  let shown: { wonAt: number; stars: ReturnType<typeof landingStars> } | undefined;

  return (c: Context, t: number, { game, wonAt, nextN }: Readonly<Round>): void => {
    const age = now() - wonAt - PANEL_S;
    const { w, h } = panelSize();
    if (shown?.wonAt !== wonAt) {
      const landing = { first: FIRST_STAR_S - PANEL_S - 0.2, next: NEXT_STAR_S };
      shown = { wonAt, stars: landingStars(starsFor(game.hints), landing) };
    }
    const { stars } = shown;
    endPanel(c, age, { w, h, ...LOOK }, () => {
      const { y } = panelRect({ w, h });
      const [x, middle] = [Kit.W / 2, y + h / 2];
      ribbon(c, x, y, 0.8 * w, 0.21 * h, { top: '#14b4e6', bottom: '#b52fd6', seam: '#c9f8ff' });
      Kit.title(c, game.hints ? 'Level complete!' : 'Perfect!', x, y - 0.015 * h, 0.115 * h, {
        color: '#d9fbff',
      });
      stars.draw(c, age, x, middle - 0.12 * h, 0.225 * h);
      const used = `${game.hints} ${game.hints === 1 ? 'hint' : 'hints'} used`;
      const room = 0.9 * w;
      write(c, game.hints ? used : 'Solved with no hints', x, middle + 0.13 * h, { size: 0.075 * h, room });
      const { N } = game.puzzle;
      const next = nextN > N ? `Next: a bigger ${nextN} × ${nextN} board!` : `Next: ${nextN} × ${nextN}`;
      write(c, next, x, middle + 0.24 * h, { size: 0.065 * h, weight: 500, colour: '#bfe6ff', room });
      const { globalAlpha } = c;
      c.globalAlpha = globalAlpha * (0.85 + 0.15 * Math.sin(4 * t));
      const press = Kit.touchFirst() ? 'Tap for the next level' : 'Press OK for the next level';
      write(c, press, x, middle + 0.38 * h, { size: 0.08 * h, colour: '#ffe45c', room });
      c.globalAlpha = globalAlpha;
    });
  };
}
