// The field with its bricks, balls and paddle, and the line of scores above it.
import { outlined } from '../shared/paint/pills.ts';
import { write } from '../shared/paint/texts.ts';
import type { Layout } from './layout.ts';
import type { Match } from './match.ts';
import { CW, drawBall, drawBrick, drawCapsule, drawCracks, drawDot, drawPaddle } from './pieces.ts';
import { BH, BR, BW, POWERS, PY } from './rules.ts';

type Context = CanvasRenderingContext2D;

function drawBricks(c: Context, { match }: Match): void {
  const { back, out } = Kit.ease;
  for (const { x, y, hp, max, color, flash, born, v } of match.bricks) {
    const age = match.t - born;
    // A brick may have its birth still ahead, and until then it is not drawn. So bricks can come
    // in one after another.
    if (age <= 0) continue;
    const a = Math.min(1, age / 0.4);
    // In its first 0.4 s a brick falls into place from 40 units above. It is fully opaque after
    // half that time.
    const [cx, cy] = [x + BW / 2, y + BH / 2 - (1 - out(a)) * 40];
    c.globalAlpha = Math.min(1, 2 * a);
    // The easing swings past full size on its way, so a finished brick gets exactly 1.
    drawBrick(c, color, max, cx, cy, a < 1 ? back(a) : 1);
    if (hp < max) drawCracks(c, v, max - hp, cx, cy);
    // White over the brick, fading as `flash` goes down to 0. It lies at the final place, without
    // the fall.
    if (flash) {
      c.globalAlpha = 0.75 * flash;
      Kit.roundRect(c, x, y, BW, BH, 8);
      c.fillStyle = '#fff';
      c.fill();
    }
  }
  c.globalAlpha = 1;
}

function drawBalls(c: Context, play: Match, t: number): void {
  const { match } = play;
  const color = match.powers.has('slow') ? '#9fd8ff' : '#3de6ff';
  for (const { x, y, stuck, trail } of match.balls) {
    // The last spot of the trail is left out. The others grow larger and stronger towards it: of
    // five, the first has k = 0.2 and the fourth 0.8.
    for (const [i, spot] of trail.slice(0, -1).entries()) {
      const k = (i + 1) / trail.length;
      c.globalAlpha = 0.45 * k;
      drawDot(c, color, spot.x, spot.y, 2 * BR * (0.4 + 0.6 * k));
    }
    c.globalAlpha = 1;
    drawBall(c, color, x, y);
    // Only a ball that still sticks to the paddle in a running game shows where it will fly.
    if (!stuck || match.demo || match.state !== 'play') continue;
    const angle = play.aimAngle();
    c.fillStyle = '#fff';
    for (let i = 1; i <= 6; i += 1) {
      // The dots stand 26 units apart and move out by 60 units a second. The remainder brings them
      // back after exactly one gap, so the row seems to flow on without a jump.
      const far = 18 + 26 * i + ((60 * t) % 26);
      c.globalAlpha = 0.85 - 0.12 * i;
      c.beginPath();
      // The angle is counted from straight up: 0 points to the top, and positive angles lean to
      // the right.
      c.arc(x + far * Math.sin(angle), y - far * Math.cos(angle), 4.5 - 0.4 * i, 0, 2 * Math.PI);
      c.fill();
    }
    c.globalAlpha = 1;
  }
}

/** How long each power still lasts. */
function drawTimers(c: Context, { match }: Match): void {
  let left = 22;
  for (const [type, time] of match.powers) {
    const { color, time: full } = POWERS[type];
    drawCapsule(c, type, left + 0.4 * CW, 38, 0.8);
    const x = left + 0.8 * CW + 10;
    // First the pale full length, then the time that is left over it: half the time gives 45 of 90
    // units.
    for (const [wide, style] of [
      [90, 'rgba(255,255,255,0.22)'],
      [(90 * time) / full, color],
    ] as const) {
      Kit.roundRect(c, x, 34, wide, 8, 4);
      c.fillStyle = style;
      c.fill();
    }
    // The capsule, a gap of 10, the bar of 90 and 20 more before the next power.
    left += 0.8 * CW + 120;
  }
}

/** In units of the field. */
export function drawField(c: Context, play: Match, t: number): void {
  const { match } = play;
  drawBricks(c, play);
  for (const { x, y, life, max, color } of match.rings) {
    // Runs from 0 to 1 over the life of a ring: its radius goes from 14 to 74, its line from 6 to
    // 1, and it fades out.
    const k = life / max;
    c.beginPath();
    c.arc(x, y, 14 + 60 * Kit.ease.out(k), 0, 2 * Math.PI);
    c.globalAlpha = 1 - k;
    c.lineWidth = 5 * (1 - k) + 1;
    c.strokeStyle = color;
    c.stroke();
  }
  c.globalAlpha = 1;
  for (const { x, y, type, t: age } of match.caps) drawCapsule(c, type, x, y, 1 + 0.06 * Math.sin(8 * age));
  const { paddle } = match;
  const { w, left } = play.paddleNow();
  const squash = 0.12 * match.paddleBump;
  // After a lost ball the paddle flickers between 0.2 and 0.8. Otherwise it blinks while `left` is
  // below 2.5.
  if (match.state === 'lost') c.globalAlpha = 0.5 + 0.3 * Math.sin(18 * t);
  else if (left < 2.5 && Math.sin(20 * t) < 0) c.globalAlpha = 0.7;
  drawPaddle(c, w, paddle.x, PY + 6 * squash, paddle.w, squash);
  c.globalAlpha = 1;
  drawBalls(c, play, t);
  if (!match.demo) drawTimers(c, play);
}

export function drawScores(c: Context, { W, fx, fw, top, hs }: Layout, { match }: Match, best: number): void {
  const y = top / 2;
  c.save();
  // The origin moves to the left end of the score, so that the bump makes it grow from there and
  // not from the corner of the page.
  c.translate(Math.max(fx + 4, 0), y);
  const k = 1 + 0.15 * match.bump;
  if (k !== 1) c.scale(k, k);
  outlined(c, String(Math.round(match.shown)), 0, 0, hs, { bottom: '#7df3ff', align: 'left' });
  c.restore();
  write(c, `Level ${match.level}`, W / 2, y - 0.16 * hs, { size: 0.55 * hs, font: Kit.FONT });
  write(c, match.name, W / 2, y + 0.36 * hs, { size: 0.34 * hs, colour: '#a9c4ff' });
  // Keeps 70 pixels free at the right edge of the page, even where the field reaches further.
  const right = Math.min(fx + fw, W - 70);
  // Once the running score passes the best one, the crown counts on with it.
  const words = `👑 ${Math.max(best, match.score)}`;
  const look = { size: 0.48 * hs, colour: '#ffd23f', align: 'right' } as const;
  write(c, words, right, y, look);
  // Measured with the font that the context holds after the words are written, so nothing that
  // sets another font may come between. The lives stand to the left of this width.
  const wide = c.measureText(words).width;
  const ls = 0.62 * hs;
  for (let i = 0; i < 3; i += 1) {
    // The lives go out from the right: with 2 left, the third ball is dim.
    c.globalAlpha = i < match.lives ? 1 : 0.18;
    const x = right - wide - 0.6 * hs - (2 - i) * 0.95 * ls - ls / 2;
    drawBall(c, '#ff4dd8', x, y, (2 * ls) / (6 * BR));
  }
  c.globalAlpha = 1;
}
