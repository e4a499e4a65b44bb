// At the near end of the lane: the player with the marbles left, the baskets, the parrot with the goal, the boosters.

import { downward, sideways, withStops } from '../base/gradients.ts';
import { castShadow, copy, pictures } from '../base/pictures.ts';
import { softLight } from '../shared/paint/glints.ts';
import { outlined, pill } from '../shared/paint/pills.ts';
import { write } from '../shared/paint/texts.ts';
import { drawBall, drawStar } from './balls.ts';
import { basketAt, boosterAt, type Lane } from './lane.ts';
import { BASKET_HOLDS, BOOSTERS, colourOf, type Round, type RoundPlay, STAR_S } from './round.ts';

type Context = CanvasRenderingContext2D;

const kept = pictures(24);
const [HOT, WARM, MINT, SOFT] = ['#ff4f9a', '#ffb21f', '#38f2b0', 'rgba(236,232,255,0.78)'] as const;
const LAST = 5;

// ---- The player ----

export function drawShooter(c: Context, { shooter, wide }: Lane, play: RoundPlay, t: number): void {
  const { round } = play;
  const { x, y, r } = shooter;
  // The parts that stay the same are kept as a picture; ring and count change with the shots and
  // are drawn over it. The disc of 1.1 r in a half side of 1.5 r leaves room for the shadow.
  const pad = kept.get('pad', 3 * r, 3 * r, (p) => {
    p.translate(1.5 * r, 1.5 * r);
    castShadow(p, 'rgba(0,0,0,0.55)', 20, 8);
    p.beginPath();
    p.arc(0, 0, 1.1 * r, 0, 2 * Math.PI);
    const dark = p.createRadialGradient(-0.3 * r, -0.4 * r, 0, 0, 0, 1.1 * r);
    p.fillStyle = withStops(dark, { 0: '#4b2a90', 1: '#1a0b40' });
    p.fill();
    // Without this the rim would cast a second shadow onto the disc.
    p.shadowColor = 'transparent';
    p.lineWidth = 0.14 * r;
    p.strokeStyle = 'rgba(255,255,255,0.14)';
    p.stroke();
  });
  copy(c, pad, x - 1.5 * r, y - 1.5 * r);
  const isLast = round.shots <= LAST;
  // With 18 of 24 shots left the share is 0.75, and the ring runs three quarters round, clockwise
  // from the top. The clamp keeps it to one turn when there are more shots than fullShots, and the
  // 1 avoids a division by zero.
  const share = Kit.clamp(round.shots / Math.max(1, round.fullShots), 0, 1);
  c.lineCap = 'round';
  c.lineWidth = 0.15 * r;
  c.strokeStyle = sideways(c, x - r, x + r, isLast ? { 0: '#ff3b5c', 1: '#ff8a1f' } : { 0: HOT, 1: WARM });
  c.beginPath();
  c.arc(x, y, 1.1 * r, -Math.PI / 2, -Math.PI / 2 + 2 * Math.PI * share);
  if (share > 0) c.stroke();
  const count = { bottom: isLast ? '#ff8fa3' : '#e8dcff' };
  outlined(c, String(round.shots), x, y - 0.02 * r, 0.84 * r, count);
  write(c, 'LEFT', x, y + 0.63 * r, { size: 0.46 * r, colour: SOFT });

  const kind = play.readyKind();
  // While a marble is flying drawFlying shows it, so none waits here.
  if (!round.flying) {
    // Aiming slides the marble sideways on a level line, by 1.25 r times the sine of the angle;
    // the bob of 0.04 r is all that moves it up or down.
    const [bx, by] = [x + 1.25 * r * Math.sin(round.angle), y - 1.25 * r + 0.04 * r * Math.sin(3 * t)];
    c.globalAlpha = 0.6;
    softLight(c, colourOf(kind), bx, by, 2.5 * r);
    c.globalAlpha = 1;
    drawBall(c, kind, bx, by, 0.66 * r);
  }
  const next = { x: x + (wide ? 1.6 : 1.35) * r, y: y + 0.45 * r };
  c.save();
  c.translate(next.x, next.y);
  // The turn is about the disc's own centre, half a turn at a swapped of 1, so the marble stays in
  // place and just its highlights go round.
  c.rotate(Math.PI * round.swapped);
  c.beginPath();
  c.arc(0, 0, 0.55 * r, 0, 2 * Math.PI);
  c.fillStyle = 'rgba(24,12,60,0.72)';
  c.fill();
  c.lineWidth = 2;
  c.strokeStyle = 'rgba(255,255,255,0.4)';
  c.stroke();
  drawBall(c, round.queue[1], 0, 0, 0.38 * r);
  c.restore();
  outlined(c, 'NEXT', next.x, next.y + 0.84 * r, 0.46 * r, { bottom: '#e8dcff' });
  // An index for which there is no booster means that none is armed; then the name plate, drawn
  // last, is left out.
  const armed = BOOSTERS[round.armed];
  if (!armed) return;
  const plate = { x: x - 1.5 * r, y: y - 3.2 * r, w: 3 * r, h: 0.95 * r };
  pill(c, plate, armed.name.toUpperCase(), { on: true, focus: true, t, colour: HOT });
}

// ---- The baskets ----

function paintJar(c: Context, w: number, h: number, part: 'back' | 'front'): void {
  const r = 0.22 * w;
  if (part === 'back') {
    Kit.roundRect(c, 0, 0, w, h, r);
    c.fillStyle = 'rgba(26,14,66,0.55)';
    c.fill();
    return;
  }
  Kit.roundRect(c, 1, 1, w - 2, h - 2, r);
  c.lineWidth = 2.5;
  c.strokeStyle = 'rgba(226,240,255,0.75)';
  c.stroke();
  Kit.roundRect(c, 5, 8, 0.26 * w, h - 16, 0.1 * w);
  c.fillStyle = sideways(c, 5, 5 + 0.26 * w, { 0: 'rgba(255,255,255,0.42)', 1: 'rgba(255,255,255,0)' });
  c.fill();
  Kit.roundRect(c, -0.05 * w, -0.12 * w, 1.1 * w, 0.19 * w, 0.09 * w);
  c.fillStyle = downward(c, -0.12 * w, 0.07 * w, { 0: '#ff9cc8', 1: '#d62a78' });
  c.fill();
}

export function drawBaskets(c: Context, lane: Lane, round: Round): void {
  const w = Math.round(lane.basket);
  const h = Math.round(0.95 * w);
  for (const [index, { count, glow }] of round.baskets.entries()) {
    const at = basketAt(lane, index);
    const [x, y] = [at.x - w / 2, at.y - 0.55 * h];
    if (glow > 0) {
      c.globalAlpha = 0.8 * glow;
      softLight(c, MINT, at.x, at.y, 2.4 * w);
      c.globalAlpha = 1;
    }
    // The order makes the jar look filled: the dark back, then the marbles, then the glass and rim
    // over them.
    for (const part of ['back', 'front'] as const) {
      const jar = kept.get(part, 1.2 * w, 1.2 * h, (p) => {
        // The rim stands 0.05 w out at the sides and 0.12 w above the jar. Moving it in by 0.1 w
        // and 0.15 w keeps that inside the picture; the copy below takes the same amounts off
        // again.
        p.translate(0.1 * w, 0.15 * w);
        paintJar(p, w, h, part);
      });
      if (part === 'front') {
        // A full basket shows 14 marbles and a half full one 7, whatever BASKET_HOLDS is.
        const shown = Math.round((14 * count) / BASKET_HOLDS);
        for (let ball = 0; ball < shown; ball += 1) {
          const [column, row] = [ball % 4, Math.floor(ball / 4)];
          // Four to a row, odd rows shifted by half a step. Their last marble would stand at 0.9 w
          // and is held at 0.86 w, which keeps its radius of 0.11 w within the glass.
          const left = x + 0.2 * w + 0.2 * w * column + (row % 2 ? 0.1 * w : 0);
          // Steps of 3 mix the colours without chance, so that a marble keeps its colour from
          // frame to frame: with 7 colours the order is 0, 3, 6, 2, 5, 1, 4.
          const kind = round.colours[(3 * ball) % round.colours.length]!;
          drawBall(c, kind, Math.min(left, x + 0.86 * w), y + h - 0.14 * w - 0.17 * w * row, 0.11 * w);
        }
      }
      copy(c, jar, x - 0.1 * w, y - 0.15 * w);
    }
    const bar = { x: at.x - 0.4 * w, y: y + h + 8, w: 0.8 * w };
    const fill = (wide: number, colour: string) => {
      Kit.roundRect(c, bar.x, bar.y, wide, 7, 3.5);
      c.fillStyle = colour;
      c.fill();
    };
    fill(bar.w, 'rgba(26,14,66,0.6)');
    // Under 7 the bar would be narrower than its two round ends of 3.5. An empty basket gets no
    // fill at all.
    if (count) fill(Math.max(7, (bar.w * count) / BASKET_HOLDS), MINT);
  }
  for (const { from, to, kind, age, lasts } of round.flights) {
    const k = Kit.ease.inOut(Kit.clamp(age / lasts, 0, 1));
    // The sine is 0 at both ends and 1 in the middle, so the marble rises in an arch by up to 0.12
    // of the window's height.
    const y = Kit.lerp(from.y, to.y, k) - 0.12 * lane.H * Math.sin(Math.PI * k);
    drawBall(c, kind, Kit.lerp(from.x, to.x, k), y, 0.12 * w);
  }
}

// ---- The parrot ----

function paintParrot(c: Context, isBlinking: boolean): void {
  const oval = (
    x: number,
    y: number,
    rx: number,
    ry: number,
    turn: number,
    fill: string | CanvasGradient,
  ) => {
    c.beginPath();
    c.ellipse(x, y, rx, ry, turn, 0, 2 * Math.PI);
    c.fillStyle = fill;
    c.fill();
  };
  // Painted from back to front: feet and tail, body, wing, head, beak and eye. Later parts cover
  // the edges of earlier ones, so the order matters.
  const green = downward(c, -0.6, 0.6, { 0: '#7df07a', 0.5: '#2fb84e', 1: '#137038' });
  for (const x of [-0.14, 0.12]) oval(x, 0.58, 0.1, 0.06, 0, '#ffb21f');
  oval(0.36, 0.42, 0.12, 0.4, -0.5, '#0f6a8a');
  oval(0, 0, 0.42, 0.56, 0, green);
  oval(-0.08, 0.16, 0.25, 0.34, 0, '#d8f7a0');
  oval(0.24, 0.06, 0.2, 0.4, -0.3, downward(c, -0.3, 0.5, { 0: '#2fa8d8', 1: '#0d5a8a' }));
  oval(-0.1, -0.5, 0.34, 0.33, 0, downward(c, -0.85, -0.2, { 0: '#a8f78a', 1: '#3cc458' }));
  c.beginPath();
  c.arc(-0.08, -0.42, 0.32, 0.25 * Math.PI, 0.75 * Math.PI);
  c.lineWidth = 0.08;
  c.strokeStyle = '#ff4f7a';
  c.stroke();
  c.beginPath();
  c.moveTo(0, -0.82);
  c.quadraticCurveTo(0.08, -1.06, 0.28, -1);
  c.quadraticCurveTo(0.14, -0.92, 0.12, -0.78);
  c.fillStyle = '#ff4f7a';
  c.fill();
  c.beginPath();
  c.moveTo(-0.36, -0.58);
  c.quadraticCurveTo(-0.78, -0.56, -0.66, -0.2);
  c.quadraticCurveTo(-0.48, -0.32, -0.34, -0.34);
  c.closePath();
  c.fillStyle = sideways(c, -0.75, -0.3, { 0: '#ff5a2a', 1: '#ffb54a' });
  c.fill();
  oval(-0.16, -0.56, 0.13, 0.14, 0, '#ffffff');
  // A blink flattens the pupil to a thin line and drops its glint; the white stays.
  oval(-0.19, -0.55, 0.07, isBlinking ? 0.015 : 0.08, 0, '#1b1035');
  if (!isBlinking) oval(-0.215, -0.585, 0.025, 0.025, 0, '#ffffff');
}

export function drawMascot(c: Context, { shooter, basket, wide, base }: Lane, round: Round, t: number): void {
  const s = 0.95 * basket;
  const bob = 0.03 * s * Math.sin(2.4 * t);
  const x = Math.max(0.2 * s, shooter.x - shooter.r * (wide ? 2.6 : 1.9) - 1.2 * s);
  const y = base + 0.15 * s + bob;
  const bubble = { w: 2.3 * s, h: 0.82 * s };
  // The bubble keeps at least 8 from the window's left edge, even where the parrot stands further
  // left. Its height comes from y, so it bobs along with the parrot.
  const middle = { x: Math.max(x - 0.15 * bubble.w, bubble.w / 2 + 8), y: y - 1.55 * s };
  Kit.roundRect(c, middle.x - bubble.w / 2, middle.y - bubble.h / 2, bubble.w, bubble.h, bubble.h / 2);
  c.fillStyle = 'rgba(30,14,74,0.86)';
  c.fill();
  c.lineWidth = 2.5;
  c.strokeStyle = 'rgba(255,255,255,0.4)';
  c.stroke();
  // The star flights below end at this same point and size, so a star that arrives covers this one
  // exactly.
  const star = { x: middle.x - 0.46 * bubble.w + 0.55 * bubble.h, y: middle.y };
  drawStar(c, star.x, star.y, 0.58 * bubble.h);
  const isDone = round.freed >= round.stars;
  write(c, `${round.freed}/${round.stars}`, middle.x + 0.14 * bubble.w, middle.y, {
    size: 0.54 * bubble.h,
    font: Kit.FONT,
    colour: isDone ? MINT : '#fff',
  });
  // Shut for 0.12 out of every 4 of t. Open and shut are two kept pictures, and the bob just moves
  // them.
  const isBlinking = t % 4 < 0.12;
  const parrot = kept.get(`parrot ${isBlinking}`, 2 * s, 2.1 * s, (p) => {
    p.translate(s, 1.15 * s);
    p.scale(s, s);
    paintParrot(p, isBlinking);
  });
  copy(c, parrot, x + 0.35 * s - s, y - 1.15 * s);
  for (const { from, age } of round.starFlights) {
    const k = Kit.ease.inOut(Kit.clamp(age / STAR_S, 0, 1));
    const top = Kit.lerp(from.y, star.y, k) - 60 * Math.sin(Math.PI * k);
    drawStar(c, Kit.lerp(from.x, star.x, k), top, Kit.lerp(22, 0.58 * bubble.h, k));
  }
}

// ---- The boosters ----

function drawIcon(c: Context, index: number, x: number, y: number, r: number, ready: number): void {
  const { kind } = BOOSTERS[index]!;
  // Compared with undefined, since a kind of 0 is a colour and would count as false. A booster
  // without a kind is a blot and a handle in the colour of the ready marble.
  if (kind !== undefined) {
    drawBall(c, kind, x, y, r);
    return;
  }
  const colour = colourOf(ready);
  c.beginPath();
  c.ellipse(x - 0.2 * r, y + 0.25 * r, 0.66 * r, 0.5 * r, -0.3, 0, 2 * Math.PI);
  c.fillStyle = colour;
  c.fill();
  c.lineWidth = 2;
  c.strokeStyle = Kit.shade(colour, -0.5);
  c.stroke();
  c.lineCap = 'round';
  for (const [width, ink, from] of [
    [0.26, '#fff0d8', 0.75],
    [0.34, colour, 0.2],
  ] as const) {
    c.beginPath();
    c.moveTo(x + from * r, y - from * r);
    c.lineTo(x + 0.12 * r, y - 0.08 * r);
    c.lineWidth = width * r;
    c.strokeStyle = ink;
    c.stroke();
  }
}

/** `focus` is the booster that the highlight is on, or −1. */
export function drawBoosters(
  c: Context,
  lane: Lane,
  round: Round,
  stock: readonly number[],
  focus: number,
  _t: number,
): void {
  const { wide, booster: s, W, H } = lane;
  if (!wide) {
    c.fillStyle = downward(c, H - 1.3 * s, H, {
      0: 'rgba(14,8,44,0)',
      0.35: 'rgba(14,8,44,0.75)',
      1: 'rgba(14,8,44,0.9)',
    });
    c.fillRect(-20, H - 1.3 * s, W + 40, 1.3 * s + 20);
  }
  for (const [index, { name, tip }] of BOOSTERS.entries()) {
    const { x, y } = boosterAt(lane, index);
    const isFocused = focus === index;
    const isLit = isFocused || round.armed === index;
    const side = Math.round(s * (isFocused ? 1.07 : 1));
    // Which booster it is does not matter to the plate, so those with the same state and size
    // share a picture. The margin of 20 on each side holds the glow of 18.
    const plate = kept.get(`booster ${isLit} ${round.armed === index}`, side + 40, side + 40, (p) => {
      p.translate(20, 20);
      if (isLit) castShadow(p, round.armed === index ? WARM : HOT, 18);
      Kit.roundRect(p, 0, 0, side, side, 0.28 * side);
      p.fillStyle = downward(p, 0, side, { 0: 'rgba(96,62,170,0.95)', 1: 'rgba(34,16,84,0.95)' });
      p.fill();
      p.shadowColor = 'transparent';
      p.lineWidth = isLit ? 5 : 2;
      p.strokeStyle = isLit ? sideways(p, 0, side, { 0: HOT, 1: WARM }) : 'rgba(255,255,255,0.35)';
      p.stroke();
    });
    copy(c, plate, x - side / 2 - 20, y - side / 2 - 20);
    drawIcon(c, index, x, y - 0.02 * side, 0.28 * side, round.queue[0]);
    const count = stock[index] ?? 0;
    const badge = {
      x: x + side / 2 - 0.34 * side,
      y: y - side / 2 - 0.1 * side,
      w: 0.44 * side,
      h: 0.3 * side,
    };
    Kit.roundRect(c, badge.x, badge.y, badge.w, badge.h, badge.h / 2);
    c.fillStyle = count ? '#12a06c' : '#6d6380';
    c.fill();
    write(c, String(count), badge.x + badge.w / 2, badge.y + 0.53 * badge.h, {
      size: 0.74 * badge.h,
      weight: 800,
    });
    if (wide) {
      const right = x - 0.68 * s;
      const look = {
        size: 0.24 * s,
        weight: 800,
        align: 'right',
        colour: isLit ? '#ffd166' : '#fff',
      } as const;
      write(c, name, right, y - 0.1 * s, look);
      write(c, `key ${index + 1}`, right, y + 0.16 * s, { size: 0.215 * s, align: 'right', colour: SOFT });
    }
    if (!isFocused) continue;
    const words = `${tip}  ·  OK to use`;
    const size = (wide ? 0.215 : 0.2) * s;
    // measureText goes by the font set on the context, so this has to come first; otherwise the
    // bubble would be sized for other letters.
    c.font = `700 ${size}px ${Kit.UI}`;
    const w = c.measureText(words).width + 1.6 * size;
    // On a wide lane the tip ends left of the icon. On a narrow one it stays 8 inside the window:
    // 200 wide in a window of 400, an icon at 350 has its tip centred at 292.
    const at = wide
      ? { x: x - 0.62 * s - w / 2, y: y + 0.62 * s }
      : { x: Kit.clamp(x, w / 2 + 8, W - w / 2 - 8), y: H - 1.5 * s };
    Kit.roundRect(c, at.x - w / 2, at.y - 0.9 * size, w, 1.8 * size, 0.9 * size);
    c.fillStyle = 'rgba(20,8,54,0.9)';
    c.fill();
    write(c, words, at.x, at.y, { size });
  }
}
