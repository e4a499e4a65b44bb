// The words round the wheel, the pause and the end of a game.
import { drawPaused } from '../shared/arcade/signs.ts';
import { scaledAt } from '../shared/paint/motion.ts';
import { outlined, pill } from '../shared/paint/pills.ts';
import { write } from '../shared/paint/texts.ts';
import { endPanel } from '../shared/screens/panel.ts';
import { ACCENT, type Game, type State } from './game.ts';
import type { Layout } from './layout.ts';
import { pace } from './rules.ts';

type Context = CanvasRenderingContext2D;

const GOLD = { top: '#fff6c2', bottom: '#ffb703' };
const LABEL = { colour: 'rgba(180,220,255,0.7)', weight: 800 };
const SOFT = { colour: 'rgba(255,255,255,0.6)', weight: 700 };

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

export function drawStatus(c: Context, { wide, status, u, cy, ro, W }: Layout, game: Game): void {
  const { x, y } = status;
  if (game.state === 'menu') {
    const size = Math.min(2.1 * u, 0.8 * (cy - 1.1 * ro));
    // Below the wheel it is higher than the lines that follow it there.
    outlined(c, 'ZAZU RIDO', x, wide ? y : y + 0.25 * size, size, { top: '#e8fbff', bottom: ACCENT });
    return;
  }
  const said = statusOf(game)[game.state];
  if (!said) return;
  const [words, colour] = said;
  scaledAt(c, x, y, Kit.ease.back(Math.min(1, game.stateT / 0.3)), () =>
    write(c, words, 0, 0, { size: 1.15 * u, colour, font: Kit.FONT, room: 0.9 * W }),
  );
}

function drawPace(c: Context, x: number, y: number, u: number, steps: number): void {
  const share = pace(steps);
  write(c, `Speed ${share}%`, x, y, { size: 0.72 * u, ...SOFT });
  const meter = (w: number, fill: string | CanvasGradient) => {
    Kit.roundRect(c, x - 3 * u, y + 0.8 * u, w, 0.35 * u, 0.17 * u);
    c.fillStyle = fill;
    c.fill();
  };
  meter(6 * u, 'rgba(255,255,255,0.12)');
  meter(Math.max(0.35 * u, (6 * u * share) / 100), ACCENT);
}

export function drawHud(c: Context, { wide, hudL, hudR, cy, ro, u }: Layout, game: Game): void {
  const [score, best] = [String(Math.round(game.shown)), `👑 ${game.best}`];
  if (!wide) {
    for (const [{ x, y }, label, number, size] of [
      [hudL, 'SCORE', score, 1.6],
      [hudR, 'BEST', best, 1.2],
    ] as const) {
      write(c, label, x, y - 0.9 * u, { size: 0.6 * u, ...LABEL });
      outlined(c, number, x, y + 0.3 * u, size * u, GOLD);
    }
    return;
  }
  const room = 0.92 * (hudL.x * 2);
  const lines = (x: number, words: readonly string[]) => {
    for (const [row, line] of words.entries()) {
      write(c, line, x, cy + 0.35 * ro + 1.1 * row * u, { size: 0.72 * u, ...SOFT, room });
    }
  };
  write(c, 'SCORE', hudL.x, hudL.y - 1.6 * u, { size: 0.8 * u, ...LABEL });
  scaledAt(c, hudL.x, hudL.y, 1 + 0.2 * game.bump, () => outlined(c, score, 0, 0, 2.6 * u, GOLD));
  write(c, 'BEST', hudR.x, hudR.y - 1.6 * u, { size: 0.8 * u, ...LABEL });
  outlined(c, best, hudR.x, hudR.y, 1.7 * u, GOLD);
  const isMenu = game.state === 'menu';
  lines(hudR.x, HELP[Kit.touchFirst() ? 'touch' : isMenu ? 'menu' : 'play']);
  if (isMenu) lines(hudL.x, RULES);
  else drawPace(c, hudL.x, cy + 0.35 * ro, u, game.order.length);
}

export const drawPause = (c: Context, { u }: Layout): void =>
  drawPaused(
    c,
    1.65 * u,
    ACCENT,
    Kit.touchFirst() ? 'Tap to carry on' : 'OK to carry on (the pads play again)',
  );

export function drawOver(c: Context, { W, H, u }: Layout, game: Game, isReady: boolean): void {
  const { score, best, newBest, stateT } = game;
  const [w, h] = [Math.min(0.86 * W, 17 * u), 11.5 * u];
  const rays = newBest ? { rays: '#ffd23f' } : {};
  endPanel(c, stateT, { w, h, fill: ['#22408f', '#0a1640'], ...rays }, () => {
    const line = (share: number) => H / 2 + share * h;
    const room = 0.9 * w;
    outlined(c, 'Wrong pad!', W / 2, line(-0.34), 1.7 * u, { bottom: '#ff8aa0', room });
    outlined(c, String(score), W / 2, line(-0.08), 2.9 * u, GOLD);
    const steps = `${score === 1 ? 'step' : 'steps'} remembered`;
    write(c, steps, W / 2, line(0.08), { size: 0.75 * u, colour: 'rgba(255,255,255,0.75)' });
    const record = newBest ? '🎉 New best score!' : `👑 Best ${best}`;
    write(c, record, W / 2, line(0.2), { size: 0.9 * u, weight: 800, room });
    c.globalAlpha = isReady ? 1 : 0.4;
    const again = Kit.touchFirst() ? 'Tap to play again' : 'OK  play again';
    const button = { x: W / 2 - 4.5 * u, y: line(0.3), w: 9 * u, h: 1.6 * u };
    pill(c, button, again, { on: true, colour: '#3fc4ea', ink: '#04203a' });
    c.globalAlpha = 1;
  });
}
