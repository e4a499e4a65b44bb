// The end of a round: its stars, its score, and the ways on. And the page that waits for the player.

import { outlined, pill } from '../shared/paint/pills.ts';
import { write } from '../shared/paint/texts.ts';
import { endPanel } from '../shared/screens/panel.ts';
import { star } from './pieces.ts';
import { GOLD, NEXT_STAR_S, type Quiz, READY_S, STAR_S } from './round.ts';
import { CATS, starsFor } from './rules.ts';

type Context = CanvasRenderingContext2D;

const TITLES = ['Better luck next time', 'Well played!', 'Great show!', 'Superstar!'] as const;
/** A new best is told after the stars have begun. */
const NEWS_S = 1.2;

function drawStars(c: Context, t: number, { layout, phaseT, correct }: Quiz): void {
  const won = starsFor(correct);
  layout.starPos.forEach(({ x, y }, place) => {
    const age = phaseT - STAR_S - NEXT_STAR_S * place;
    const size = place === 1 ? layout.starSize : layout.starSize / 1.15;
    c.save();
    c.translate(x, y);
    c.rotate(0.06 * Math.sin(2 * t + place));
    star(c, false, size);
    if (place < won && age > 0) {
      const k = Kit.ease.elastic(Kit.clamp(age / 0.6, 0, 1));
      c.scale(k, k);
      star(c, true, size);
    }
    c.restore();
  });
}

function bestLine({ newBest, phaseT, catIx, bests }: Quiz): string {
  if (newBest && phaseT > NEWS_S) return '🎉 New best score!';
  const { id, name, icon } = CATS[catIx]!;
  return `👑 Best ${bests[id]}  ·  ${icon} ${name}`;
}

export function drawResults(c: Context, t: number, quiz: Quiz): void {
  const { layout, phaseT, correct, round, shown, newBest, bestStreak } = quiz;
  const { W, H, u, panel, menuBtn } = layout;
  const stars = starsFor(correct);
  const { h } = panel;
  const at = (share: number) => H / 2 + share * h;
  const isTouch = Kit.touchFirst();
  const isReady = phaseT >= READY_S;
  const look = { ...panel, fill: ['#22378c', '#0a123a'], rim: GOLD, ...(stars && { rays: GOLD }) } as const;
  endPanel(c, phaseT, look, () => {
    const title = { top: '#fff', bottom: '#9fc3ff', room: 0.9 * panel.w };
    outlined(c, TITLES[stars]!, W / 2, at(-0.4), (stars ? 56 : 44) * u, title);
    drawStars(c, t, quiz);
    write(c, `${correct} of ${round.length} right`, W / 2, at(0), { size: 32 * u, weight: 800 });
    const score = { top: '#fff6c2', bottom: '#ffb703' };
    outlined(c, String(Math.round(shown)), W / 2, at(0.12), 72 * u, score);
    const colour = newBest ? '#ffd76a' : 'rgba(220,230,255,0.9)';
    write(c, bestLine(quiz), W / 2, at(0.23), { size: 26 * u, weight: 800, colour, room: 0.9 * panel.w });
    if (bestStreak > 1) {
      write(c, `🔥 Best streak ${bestStreak}`, W / 2, at(0.3), { size: 24 * u, colour: '#ffb27a' });
    }
    const again = { x: W / 2 - 170 * u, y: at(0.355), w: 340 * u, h: 60 * u };
    const words = isTouch ? 'Tap to play again' : 'OK  play again';
    pill(c, again, words, { on: true, focus: isReady, off: !isReady, t, colour: GOLD, ink: '#3a2200' });
  });
  c.globalAlpha = Kit.clamp(phaseT / 0.45, 0, 1);
  pill(c, menuBtn, isTouch ? 'Other categories' : 'Arrows  other categories', { off: !isReady });
  c.globalAlpha = 1;
}

export function drawPause(c: Context, { layout }: Quiz): void {
  const { W, H, u } = layout;
  c.fillStyle = 'rgba(2,6,25,0.72)';
  c.fillRect(-20, -20, W + 40, H + 40);
  outlined(c, 'Paused', W / 2, 0.42 * H, 90 * u, { bottom: GOLD });
  const words = Kit.touchFirst() ? 'Tap to carry on' : 'OK to carry on  ·  Back for games';
  write(c, words, W / 2, 0.56 * H, { size: 34 * u, colour: 'rgba(255,255,255,0.85)', room: 0.92 * W });
}
