// The glass jar with its red line, the saucer over it, and the critters in it.

import { downward, sideways, withStops } from '../base/gradients.ts';
import { castShadow, copy, pictures } from '../base/pictures.ts';
import { softLight } from '../shared/paint/glints.ts';
import { drawCritter, HELD } from './critters.ts';
import { type Layout, onPage, RAIL } from './layout.ts';
import { LINE, type Match, type MatchPlay, READY_S, YOUNG_S } from './match.ts';
import { type Ball, JAR_H, JAR_W } from './physics.ts';
import { PIECES } from './pieces.ts';
import { radiusOf } from './saved.ts';

type Context = CanvasRenderingContext2D;

/**
 * Seconds that a flash lasts.
 */
export const FLASH_S = 0.45;
/**
 * Place and radius are in the jar's units; `at` is in match time, the clock drawFlashes compares
 * it with.
 */
export interface Flash {
  x: number;
  y: number;
  r: number;
  colour: string;
  at: number;
}

const kept = pictures(6);
/** In the jar's units. */
const [WALL, LIP, ROOM] = [14, 34, 30] as const;

/** In the jar's units, from its inner corner. */
function shell(c: Context, inset = 0): void {
  // Only lays the path; the callers fill, clip or stroke it. It begins 34 units above the jar's
  // inner corner and ends one wall below its floor.
  const top = -LIP + 0.6 * inset;
  Kit.roundRect(
    c,
    -WALL + inset,
    top,
    JAR_W + 2 * WALL - 2 * inset,
    JAR_H + WALL - inset - top,
    30 - 0.6 * inset,
  );
}

function paintBack(c: Context): void {
  castShadow(c, 'rgba(0,4,24,0.6)', 30, 14);
  shell(c);
  c.fillStyle = sideways(c, -WALL, JAR_W + WALL, {
    0: 'rgba(150,200,255,0.26)',
    0.14: 'rgba(90,140,230,0.1)',
    0.86: 'rgba(90,140,230,0.1)',
    1: 'rgba(150,200,255,0.26)',
  });
  c.fill();
  // Only the glass body casts a shadow. Without this the streak and the glow would cast one too.
  c.shadowColor = 'transparent';
  Kit.roundRect(c, 0.62 * JAR_W, 0.1 * JAR_H, 0.08 * JAR_W, 0.75 * JAR_H, 17);
  c.fillStyle = 'rgba(200,225,255,0.05)';
  c.fill();
  const glow = c.createRadialGradient(JAR_W / 2, JAR_H, 20, JAR_W / 2, JAR_H, 0.6 * JAR_W);
  c.fillStyle = withStops(glow, { 0: 'rgba(120,180,255,0.22)', 1: 'rgba(120,180,255,0)' });
  c.fillRect(0, 0.6 * JAR_H, JAR_W, 0.4 * JAR_H);
}

function paintFront(c: Context): void {
  c.save();
  // The clip rounds off the straight strips of wall and floor at the jar's corners.
  shell(c);
  c.clip();
  // Only the thickness of the glass.
  for (const [x, w] of [
    [-WALL, WALL],
    [JAR_W, WALL],
  ] as const) {
    const edge = { 0: 'rgba(220,238,255,0.62)', 0.45: 'rgba(160,200,255,0.14)', 1: 'rgba(220,238,255,0.42)' };
    c.fillStyle = sideways(c, x, x + w, edge);
    c.fillRect(x, -LIP, w, JAR_H + LIP + WALL);
  }
  c.fillStyle = downward(c, JAR_H, JAR_H + WALL, {
    0: 'rgba(200,228,255,0.55)',
    1: 'rgba(130,180,255,0.28)',
  });
  c.fillRect(-WALL, JAR_H, JAR_W + 2 * WALL, WALL);
  c.restore();
  // The path is laid again after the restore: inside the clip, the outer half of the line would be
  // cut away.
  shell(c);
  c.lineWidth = 2.5;
  c.strokeStyle = 'rgba(226,242,255,0.65)';
  c.stroke();
  for (const [x, w, alpha] of [
    [10, 9, 0.34],
    [26, 4, 0.22],
    [JAR_W - 20, 7, 0.2],
  ] as const) {
    Kit.roundRect(c, x, 20, w, 0.72 * JAR_H, w / 2);
    c.fillStyle = downward(c, 20, 0.75 * JAR_H, {
      0: `rgba(255,255,255,${alpha})`,
      1: 'rgba(255,255,255,0)',
    });
    c.fill();
  }
  // Sticks out 1.6 × 14 = 22.4 units on either side of the inner jar, more than the wall of 14,
  // and so needs the room that drawGlass leaves.
  const lip = { x: -1.6 * WALL, w: JAR_W + 3.2 * WALL, h: 1.4 * WALL };
  Kit.roundRect(c, lip.x, -LIP - 0.4 * WALL, lip.w, lip.h, lip.h / 2);
  c.fillStyle = downward(c, -LIP, -LIP + lip.h, {
    0: 'rgba(240,248,255,0.75)',
    0.5: 'rgba(140,190,255,0.3)',
    1: 'rgba(220,238,255,0.55)',
  });
  c.fill();
  c.lineWidth = 1.5;
  c.strokeStyle = 'rgba(255,255,255,0.6)';
  c.stroke();
}

/**
 * Back and front are separate pictures so that the critters can be drawn between them. Each is
 * painted once in the jar's units, with the origin moved in by wall, lip and room: 44 from the
 * left and 64 from the top. The copy then goes the same distance back.
 */
function drawGlass(c: Context, { x, y, S }: Layout, part: 'back' | 'front'): void {
  const [left, top] = [-WALL - ROOM, -LIP - ROOM];
  const [w, h] = [JAR_W - 2 * left, JAR_H + WALL + ROOM - top];
  const made = kept.get(part, w * S, h * S, (p) => {
    p.scale(S, S);
    p.translate(-left, -top);
    if (part === 'back') paintBack(p);
    else paintFront(p);
  });
  copy(c, made, x + left * S, y + top * S);
}

function drawLine(c: Context, { x, y, S }: Layout, { danger, overAt }: Match, t: number): void {
  // It flashes only while there is danger and the match still runs; after the end it stays at an
  // even 0.5.
  const isFlashing = danger > 0 && overAt === undefined;
  // Swings between 0.3 and 1, nearly three times a second.
  const strength = isFlashing ? 0.65 + 0.35 * Math.sin(18 * t) : 0.5;
  const top = y + LINE * S;
  c.save();
  c.globalAlpha = strength;
  c.fillStyle = 'rgba(255,60,90,0.22)';
  c.fillRect(x, top - 7 * S, JAR_W * S, 14 * S);
  c.setLineDash([16 * S, 10 * S]);
  c.lineWidth = Math.max(2, 3 * S);
  c.strokeStyle = '#ff5a78';
  c.beginPath();
  c.moveTo(x, top);
  c.lineTo(x + JAR_W * S, top);
  c.stroke();
  c.restore();
}

/**
 * Drawn in a box of 120 by 60 with its middle at x 60, which drawDropper relies on when it places
 * the copy.
 */
function paintSaucer(c: Context): void {
  c.beginPath();
  c.ellipse(60, 28, 26, 22, 0, Math.PI, 2 * Math.PI);
  c.closePath();
  c.fillStyle = downward(c, 6, 28, { 0: 'rgba(226,246,255,0.95)', 1: 'rgba(110,180,255,0.45)' });
  c.fill();
  c.lineWidth = 1.5;
  c.strokeStyle = 'rgba(255,255,255,0.8)';
  c.stroke();
  // Set after the dome, so that only the metal disc casts a shadow.
  castShadow(c, 'rgba(0,0,20,0.5)', 8, 3);
  c.beginPath();
  c.ellipse(60, 34, 56, 14, 0, 0, 2 * Math.PI);
  c.fillStyle = downward(c, 20, 48, { 0: '#f2f6ff', 0.4: '#aab6d6', 0.7: '#5c678e', 1: '#2c3454' });
  c.fill();
  c.shadowColor = 'transparent';
  c.lineWidth = 1.5;
  c.strokeStyle = '#262d4c';
  c.stroke();
  for (const [place, colour] of ['#ff6bd6', '#ffe14d', '#4dff9c', '#4db8ff', '#ff6bd6'].entries()) {
    const x = 20 + 20 * place;
    // The lights follow the rim's curve: the middle one lies at 38, the outer ones at 38 - 0.0028
    // × 1600 = 33.5.
    const y = 38 - 0.0028 * (x - 60) ** 2;
    const glow = c.createRadialGradient(x, y, 0, x, y, 7);
    c.fillStyle = withStops(glow, { 0: '#ffffff', 0.35: colour, 1: Kit.rgba(colour, 0) });
    c.beginPath();
    c.arc(x, y, 7, 0, 2 * Math.PI);
    c.fill();
  }
}

/** `isFocused`: the arrows move it. */
function drawDropper(c: Context, layout: Layout, { match }: MatchPlay, isFocused: boolean, t: number): void {
  // Draws from back to front: rail, aiming line, beam, light, saucer, then the held critter.
  // `hover` goes into both the saucer and the critter, so they bob as one while the rail stays
  // still.
  const { S } = layout;
  const r = radiusOf(match.held) * S;
  const { x, y: rail } = onPage(layout, { x: match.x, y: RAIL });
  const hover = 3 * S * Math.sin(3 * t);
  const held = rail + 16 * S + r + hover;
  const floor = layout.y + JAR_H * S;
  Kit.roundRect(c, layout.x - 10 * S, rail - 2 * S, (JAR_W + 20) * S, 4 * S, 2 * S);
  c.fillStyle = 'rgba(190,215,255,0.25)';
  c.fill();
  // Goes from 0 right after a drop to 1 when the next critter is ready. At 0 only rail, aiming
  // line and saucer show.
  const k = Kit.clamp((match.time - match.droppedAt) / READY_S, 0, 1);
  c.fillStyle = downward(c, held, floor, { 0: 'rgba(180,230,255,0.5)', 1: 'rgba(180,230,255,0.04)' });
  c.fillRect(x - 2 * S, held, 4 * S, floor - held);
  if (k > 0) {
    c.beginPath();
    c.moveTo(x - 16 * S, rail);
    c.lineTo(x + 16 * S, rail);
    c.lineTo(x + 1.1 * r, held + r);
    c.lineTo(x - 1.1 * r, held + r);
    c.closePath();
    c.fillStyle = downward(c, rail, held + r, { 0: 'rgba(160,240,255,0.5)', 1: 'rgba(160,240,255,0.06)' });
    c.fill();
  }
  // Light and ring mark what the arrows move, so they are left out where touch comes first.
  const isLit = isFocused && !Kit.touchFirst();
  if (isLit) {
    c.globalAlpha = 0.5 + 0.2 * Math.sin(6 * t);
    softLight(c, '#ffd23f', x, rail, 150 * S);
    c.globalAlpha = 1;
  }
  const saucer = kept.get('saucer', 120 * S, 60 * S, (p) => {
    p.scale(S, S);
    paintSaucer(p);
  });
  copy(c, saucer, x - 60 * S, rail - 37 * S + hover);
  if (k <= 0) return;
  // Grows in with a little swing. At the end it is exactly 1, which drawCritter needs to use a
  // kept picture.
  const scale = k < 1 ? Kit.ease.back(k) : 1;
  drawCritter(c, match.held, x, held, r, {
    turn: 0.08 * Math.sin(2 * t),
    scale,
    lies: HELD - match.held,
  });
  // The ring appears only when the critter is ready to fall.
  if (!isLit || k < 1) return;
  c.beginPath();
  c.arc(x, held, r + 7, 0, 2 * Math.PI);
  c.lineWidth = 3.5 + Math.sin(7 * t);
  c.strokeStyle = '#ffd23f';
  c.stroke();
}

function drawBall(c: Context, layout: Layout, match: Match, ball: Ball, t: number): void {
  const { S } = layout;
  const { level, id, angle, spin, r, vx, vy } = ball;
  const { x, y } = onPage(layout, ball);
  // `full` is the level's own radius and ball.r the present one. The picture is made at full size
  // and scaled by r / full, so a growing ball needs no new picture at each size.
  const full = radiusOf(level);
  const born = (match.time - ball.joined) / 0.35;
  const hit = (match.time - ball.landed) / 0.25;
  // Rises and falls once in 0.25 s after a landing, with a peak of 0.14 times the impact half-way.
  const squash = hit < 1 ? 0.14 * Math.sin(Math.PI * hit) * ball.impact : 0;
  const isStill = Math.abs(vx) + Math.abs(vy) < 20;
  // When the match is over all sleep. Before that a still ball shuts its eyes for 0.15 s in every
  // 4, and the id shifts the moment so they don't blink together.
  const isAsleep = match.overAt !== undefined || (isStill && (t + 0.83 * id) % 4 < 0.15);
  // A ball that has just come in is above the line by nature, so it is marked only once it is
  // older than YOUNG_S.
  const isHigh = match.danger > 0 && match.time - ball.born > YOUNG_S && ball.y - r < LINE;
  if (level === 10) {
    c.globalAlpha = 0.45 + 0.15 * Math.sin(3 * t);
    softLight(c, '#ffb020', x, y, 3.6 * full * S);
    c.globalAlpha = 1;
  }
  // Moved down by what the squash takes off, so the ball keeps touching the ground: with r 50 and
  // squash 0.1 the half height is 45 and the middle sinks by 5.
  drawCritter(c, level, x, y + squash * r * S, full * S, {
    turn: angle,
    scale: (r / full) * (born < 1 ? 1 + 0.14 * Math.sin(Math.PI * born) : 1),
    wide: 1 + squash,
    flat: 1 - squash,
    isAsleep,
    ...(isStill && Math.abs(spin) < 0.02 && { lies: id }),
  });
  if (!isHigh || match.overAt !== undefined) return;
  c.globalAlpha = 0.35 + 0.3 * Math.sin(18 * t);
  softLight(c, '#ff3050', x, y, 3 * r * S);
  c.globalAlpha = 1;
}

function drawFlashes(c: Context, layout: Layout, flashes: readonly Flash[], time: number): void {
  const { S } = layout;
  c.save();
  c.globalCompositeOperation = 'lighter';
  for (const flash of flashes) {
    // The flash's age as a share of its life. Old ones are skipped here but not removed; that is
    // left to the owner of the list.
    const k = (time - flash.at) / FLASH_S;
    if (k >= 1) continue;
    const { x, y } = onPage(layout, flash);
    const r = flash.r * S;
    c.globalAlpha = 1 - k;
    softLight(c, flash.colour, x, y, 4.4 * r);
    softLight(c, '#ffffff', x, y, 4 * r * (1 - k));
    c.beginPath();
    // The ring widens from 0.8 to 1.4 of the radius while its line thins to one pixel.
    c.arc(x, y, r * (0.8 + 0.6 * k), 0, 2 * Math.PI);
    c.lineWidth = 10 * S * (1 - k) + 1;
    c.strokeStyle = '#fff';
    c.stroke();
  }
  c.restore();
}

export function drawJar(
  c: Context,
  layout: Layout,
  play: MatchPlay,
  flashes: readonly Flash[],
  isFocused: boolean,
  t: number,
): void {
  // The order makes the depth: critters lie before the back glass and the red line, and behind the
  // front glass with its reflections. The dropper disappears when the match is over.
  const { match, world } = play;
  drawGlass(c, layout, 'back');
  drawLine(c, layout, match, t);
  if (!play.isOver()) drawDropper(c, layout, play, isFocused, t);
  for (const ball of world.balls) drawBall(c, layout, match, ball, t);
  drawFlashes(c, layout, flashes, match.time);
  drawGlass(c, layout, 'front');
}

/**
 * Drops the kept glass and saucer, which are then painted anew when next drawn.
 */
export const clearGlass = (): void => kept.clear();
export const nameOf = (level: number): string => PIECES[level]!.name;
