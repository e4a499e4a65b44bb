// A match as it is seen: paddles, the ball with its tail of light, and the scores.
import { neonText } from '../shared/arcade/signs.ts';
import { write } from '../shared/paint/texts.ts';
import { drawCore, drawGlow, drawPaddle } from './arena.ts';
import { CYAN, type Effects, MAG, YELLOW } from './effects.ts';
import { type Layout, onPage } from './layout.ts';
import { ENDS, type Match } from './match.ts';
import { BR, MAX_SPEED, START_SPEED, WIN } from './rules.ts';

type Context = CanvasRenderingContext2D;

/** The faster, the hotter. */
const BALL_COLORS = ['#c9fbff', '#fff36b', '#ffa63d', '#ff5a5a'] as const;

function drawBall(c: Context, layout: Layout, { match }: Match): void {
  const { ball, trail, state } = match;
  const k = Kit.clamp((ball.speed - START_SPEED) / (MAX_SPEED - START_SPEED), 0, 1);
  const colour = BALL_COLORS[Math.min(3, Math.floor(4 * k))]!;
  const size = 2 * BR * layout.s;
  const glow = Math.round(3.2 * size);
  const isWaiting = state === 'serve';
  c.globalCompositeOperation = 'lighter';
  for (const [i, spot] of trail.slice(0, -1).entries()) {
    const a = (i + 1) / trail.length;
    const at = onPage(layout, spot.x, spot.y);
    c.globalAlpha = 0.45 * a;
    drawGlow(c, colour, at.x, at.y, glow, glow * (0.35 + 0.55 * a));
  }
  c.globalAlpha = 1;
  if (ball.live || isWaiting) {
    const at = onPage(layout, ball.x, ball.y);
    const pulse = isWaiting ? 1 + 0.15 * Math.sin(10 * match.t) : 1;
    drawGlow(c, colour, at.x, at.y, glow, 1.1 * glow * pulse);
    c.globalCompositeOperation = 'source-over';
    drawCore(c, at.x, at.y, size, pulse);
  }
  c.globalCompositeOperation = 'source-over';
}

function drawLights(c: Context, layout: Layout, { seen }: Effects, now: number): void {
  const { ax, ay, aw, ah, s } = layout;
  const { side, t, color } = seen.side;
  const age = now - t;
  if (age < 0.7) {
    c.fillStyle = Kit.rgba(color, 0.28 * (1 - age / 0.7));
    Kit.roundRect(c, side > 0 ? ax + aw / 2 : ax, ay, aw / 2, ah, 4 * s);
    c.fill();
  }
  c.globalCompositeOperation = 'lighter';
  for (const { x, y, t: at, color: colour } of seen.flashes) {
    const k = Kit.clamp(1 - (now - at) / 0.4, 0, 1);
    const place = onPage(layout, x, y);
    c.globalAlpha = k;
    drawGlow(c, colour, place.x, place.y, 14 * s, 14 * s * (1.2 - 0.4 * k));
  }
  c.globalCompositeOperation = 'source-over';
  for (const { x, y, t: at, color: colour, size } of seen.rings) {
    if (now < at) continue;
    const k = Kit.clamp((now - at) / 0.6, 0, 1);
    const place = onPage(layout, x, y);
    c.beginPath();
    c.arc(place.x, place.y, s * size * Kit.ease.out(k) + 1, 0, 2 * Math.PI);
    c.globalAlpha = 1 - k;
    c.lineWidth = Math.max(1.5, 0.8 * s * (1 - k));
    c.strokeStyle = colour;
    c.stroke();
  }
  c.globalAlpha = 1;
}

export function drawGame(c: Context, layout: Layout, play: Match, effects: Effects): void {
  const { match } = play;
  drawLights(c, layout, effects, match.t);
  drawPaddle(c, layout, ENDS.you, match.py, CYAN, match.sqP, -1);
  drawPaddle(c, layout, ENDS.tv, match.cy, MAG, match.sqC, 1);
  drawBall(c, layout, play);
}

function drawPips(
  c: Context,
  x: number,
  y: number,
  r: number,
  step: number,
  won: number,
  colour: string,
): void {
  for (let pip = 0; pip < WIN; pip += 1) {
    c.beginPath();
    c.arc(x + pip * step, y, r, 0, 2 * Math.PI);
    c.fillStyle = c.strokeStyle = colour;
    if (pip < won) c.fill();
    else {
      c.globalAlpha = 0.45;
      c.lineWidth = 2;
      c.stroke();
      c.globalAlpha = 1;
    }
  }
}

export function drawHud(c: Context, layout: Layout, { match }: Match): void {
  const { W, H, top, s, ax, aw } = layout;
  const isTall = H > W;
  const y = (isTall ? 0.36 : 0.5) * top;
  const size = isTall ? Math.min(0.5 * top, 0.17 * W) : 0.62 * top;
  const gap = Math.max(size, 14 * s);
  for (const [side, points, bump, colour] of [
    [-1, match.you, match.bumpYou, CYAN],
    [1, match.tv, match.bumpTv, MAG],
  ] as const) {
    c.save();
    c.translate(W / 2 + side * gap, y);
    if (bump) c.scale(1 + 0.35 * bump, 1 + 0.35 * bump);
    neonText(c, String(points), 0, 0, size, colour);
    c.restore();
  }
  const pale = 'rgba(255,255,255,0.75)';
  if (match.rally >= 2 && match.state === 'play') {
    write(c, 'RALLY', W / 2, y - 0.2 * size, { size: 0.2 * size, colour: pale });
    write(c, String(match.rally), W / 2, y + 0.14 * size, {
      size: 0.4 * size,
      font: Kit.FONT,
      colour: YELLOW,
    });
  } else {
    write(c, 'FIRST', W / 2, y - 0.16 * size, { size: 0.18 * size, colour: pale });
    write(c, `TO ${WIN}`, W / 2, y + 0.12 * size, { size: 0.22 * size, colour: pale });
  }
  // In a tall window the names stand under the points.
  const small = isTall ? 0.052 * W : Math.max(18, 0.2 * top);
  const line = isTall ? 0.87 * top : y;
  const [l, r] = [ax + 2 * s, ax + aw - 2 * s];
  write(c, '🎮 YOU', l, line - 0.55 * small, { size: small, colour: CYAN, align: 'left' });
  write(c, `TV · ${match.level.name} 📺`, r, line - 0.55 * small, {
    size: small,
    colour: MAG,
    align: 'right',
  });
  const pip = 0.2 * small;
  drawPips(c, l + pip, line + 0.6 * small, pip, 0.6 * small, match.you, CYAN);
  drawPips(c, r - pip, line + 0.6 * small, pip, -0.6 * small, match.tv, MAG);
}
