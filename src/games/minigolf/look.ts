// What moves on a course, drawn with every frame: water, bumpers, the gate, the ball and its aim, blades, the flag.

import { withStops } from '../base/gradients.ts';
import { copy, pictures } from '../base/pictures.ts';
import type { Point } from '../kit/input.ts';
import { outlined } from '../shared/paint/pills.ts';
import { write } from '../shared/paint/texts.ts';
import { BR, type Gate, gateY, type Hole, type Mill, millAngle } from './holes.ts';
import { type Layout, toS } from './layout.ts';
import type { Match } from './match.ts';
import { HUB } from './scenery.ts';

type Context = CanvasRenderingContext2D;

/**
 * Balls and bumpers share this store, so their keys start with different words. A key has to name
 * whatever changes the picture apart from its size.
 */
const kept = pictures(60);

/** A dimpled ball about its middle. */
export function drawGolfBall(c: Context, colour: string, x: number, y: number, size: number): void {
  // Whole pixels for the picture's sides. The copy below is centred with this rounded value too,
  // not with `size`, or the ball would sit slightly off.
  const side = Math.round(size);
  const made = kept.get(`ball ${colour}`, side, side, (p) => {
    const r = side / 2;
    p.beginPath();
    p.arc(r, r, 0.94 * r, 0, 2 * Math.PI);
    const fill = p.createRadialGradient(0.66 * r, 0.55 * r, 0.05 * r, r, r, 0.96 * r);
    p.fillStyle = withStops(fill, {
      0: '#ffffff',
      0.28: Kit.shade(colour, 0.4),
      0.7: colour,
      1: Kit.shade(colour, -0.45),
    });
    p.fill();
    p.save();
    // The outermost dimples reach to about 0.97 r while the ball ends at 0.94 r, so the clip has
    // to cut them off.
    p.clip();
    p.fillStyle = 'rgba(0,0,0,0.12)';
    for (let dimple = 0; dimple < 26; dimple += 1) {
      // Turning by about the golden angle and growing with the square root spreads the dimples
      // evenly, without visible rows. The last one lies 0.89 r from the middle.
      const [angle, far] = [2.4 * dimple, 0.9 * r * Math.sqrt((dimple + 0.5) / 26)];
      p.beginPath();
      p.arc(r + far * Math.cos(angle), r + far * Math.sin(angle), 0.075 * r, 0, 2 * Math.PI);
      p.fill();
    }
    p.restore();
    p.fillStyle = 'rgba(255,255,255,0.75)';
    p.beginPath();
    p.ellipse(0.66 * r, 0.5 * r, 0.2 * r, 0.12 * r, -0.6, 0, 2 * Math.PI);
    p.fill();
  });
  copy(c, made, x - side / 2, y - side / 2);
}

function bumperSprite(size: number, isHot: boolean): HTMLCanvasElement {
  const side = Math.round(size);
  return kept.get(`bump ${isHot}`, side, side, (p) => {
    const r = side / 2;
    const rings: readonly (readonly [number, string])[] = isHot
      ? [
          [0.98, '#fff3b0'],
          [0.8, '#ff5fa8'],
          [0.5, '#ffffff'],
        ]
      : [
          [0.98, '#ffffff'],
          [0.8, '#ff3d7f'],
          [0.5, '#ffd9e8'],
        ];
    // From the widest ring inwards, as each disc covers the middle of the one before. In another
    // order the smaller ones would vanish.
    for (const [share, colour] of rings) {
      const fill = p.createRadialGradient(0.7 * r, 0.6 * r, 0, r, r, share * r);
      p.fillStyle = withStops(fill, { 0: Kit.shade(colour, 0.4), 0.6: colour, 1: Kit.shade(colour, -0.32) });
      p.beginPath();
      p.arc(r, r, share * r, 0, 2 * Math.PI);
      p.fill();
    }
    p.fillStyle = 'rgba(255,255,255,0.7)';
    p.beginPath();
    p.ellipse(0.72 * r, 0.56 * r, 0.26 * r, 0.14 * r, -0.5, 0, 2 * Math.PI);
    p.fill();
  });
}

// ---- The course ----

/** Rings that spread on the water. */
function drawGlints(c: Context, layout: Layout, { water }: Hole, t: number): void {
  c.strokeStyle = '#ffffff';
  c.lineWidth = 0.05 * layout.k;
  for (const [index, [x, y, rx, ry]] of water.entries())
    for (let ring = 0; ring < 5; ring += 1) {
      // The five rings of a pond are a fifth of a cycle apart, and a cycle lasts 1 / 0.35, about
      // 2.9 s. The index keeps two ponds out of step.
      const phase = (0.35 * t + ring / 5 + 0.3 * index) % 1;
      const angle = 2.4 * ring + index;
      const at = toS(layout, { x: x + 0.55 * rx * Math.cos(angle), y: y + 0.5 * ry * Math.sin(angle) });
      // The sine is 0 at both ends of the cycle, so a ring is invisible when it jumps back to its
      // smallest size.
      c.globalAlpha = 0.55 * Math.sin(Math.PI * phase);
      c.beginPath();
      c.ellipse(at.x, at.y, 0.6 * phase * layout.k, 0.25 * phase * layout.k, 0, 0, 2 * Math.PI);
      c.stroke();
    }
  c.globalAlpha = 1;
}

function drawGate(c: Context, { ox, oy, k }: Layout, gate: Gate, clock: number): void {
  const [x, top, h] = [ox + gate.x * k, oy + (gateY(gate, clock) - gate.len / 2) * k, gate.len * k];
  const w = 0.64 * k;
  // The bar's top is drawn this much higher than its footprint. The dark shape reaches from there
  // down to the ground, and what the lighter top leaves uncovered looks like its front.
  const lifted = 0.5 * k;
  c.fillStyle = 'rgba(0,24,10,0.35)';
  Kit.roundRect(c, x - w / 2 + 0.2 * k, top + 0.25 * k, w, h, 0.2 * k);
  c.fill();
  Kit.roundRect(c, x - w / 2, top - lifted, w, h + lifted, 0.2 * k);
  c.fillStyle = '#4b2488';
  c.fill();
  c.save();
  Kit.roundRect(c, x - w / 2, top - lifted, w, h, 0.2 * k);
  c.fillStyle = '#8a4be0';
  c.fill();
  c.clip();
  c.strokeStyle = '#ffd23f';
  c.lineWidth = 0.2 * k;
  c.beginPath();
  // A stripe climbs as it goes right and is w higher at the bar's middle than at its start, so the
  // loop runs on by w past the bar's end. The clip trims what sticks out.
  for (let stripe = 0.2 * k; stripe < h + w; stripe += 0.55 * k) {
    c.moveTo(x - w, top - lifted + stripe);
    c.lineTo(x + w, top - lifted + stripe - 2 * w);
  }
  c.stroke();
  c.restore();
}

function drawBlades(c: Context, layout: Layout, mill: Mill, clock: number): void {
  const { k } = layout;
  const { x, y } = toS(layout, { x: mill.x, y: mill.y + mill.d / 2 - HUB });
  c.save();
  c.translate(x, y);
  // millBlocked takes the same angle from millAngle, so the blades hang before the tunnel when it
  // says so, as long as both get the same clock.
  c.rotate(millAngle(mill, clock));
  // Each pass ends with a quarter turn, which sets up the next blade. The count of four must match
  // the quarter turns in millBlocked.
  for (let blade = 0; blade < 4; blade += 1) {
    c.fillStyle = '#7a4a20';
    c.fillRect(0, -0.06 * k, 2.4 * k, 0.12 * k);
    c.fillStyle = blade % 2 ? '#ffffff' : '#ffd23f';
    c.fillRect(0.72 * k, -0.04 * k, 1.68 * k, 0.56 * k);
    c.strokeStyle = 'rgba(90,50,14,0.55)';
    c.lineWidth = 0.045 * k;
    c.beginPath();
    // Five bars, 0.42 apart, span the sail from 0.72 to 2.4 with one on either end.
    for (let bar = 0; bar <= 4; bar += 1) {
      c.moveTo((0.72 + 0.42 * bar) * k, -0.04 * k);
      c.lineTo((0.72 + 0.42 * bar) * k, 0.52 * k);
    }
    c.moveTo(0.72 * k, 0.24 * k);
    c.lineTo(2.4 * k, 0.24 * k);
    c.stroke();
    c.rotate(Math.PI / 2);
  }
  // Drawn after the blades to cover their inner ends, the larger disc first.
  for (const [r, colour] of [
    [0.3, '#a3341f'],
    [0.17, '#ffcf6b'],
  ] as const) {
    c.beginPath();
    c.arc(0, 0, r * k, 0, 2 * Math.PI);
    c.fillStyle = colour;
    c.fill();
  }
  c.restore();
}

/** It leans away from a ball that is near. */
function drawFlag(
  c: Context,
  layout: Layout,
  cup: Hole['cup'],
  colour: string,
  number: number,
  lean: number,
  t: number,
) {
  const { k } = layout;
  const foot = toS(layout, { x: cup[0], y: cup[1] });
  // Only the top moves, by up to 0.6 units at a lean of 1. The foot stays in the cup.
  const top = { x: foot.x + 0.6 * lean * k, y: foot.y - 2.6 * k };
  c.lineCap = 'round';
  const pole = (to: Point, wide: number, style: string) => {
    c.beginPath();
    c.moveTo(foot.x, foot.y);
    c.lineTo(to.x, to.y);
    c.lineWidth = wide;
    c.strokeStyle = style;
    c.stroke();
  };
  pole({ x: foot.x + 1.5 * k, y: foot.y + 0.6 * k }, 0.1 * k, 'rgba(0,24,10,0.3)');
  // The grey line is wider than the white one over it and shows as a thin outline on both sides.
  pole(top, 0.13 * k, '#5d6670');
  pole(top, 0.08 * k, '#ffffff');
  // `s` runs from 0 at the pole to 1 at the free end. The swing grows with it, so the cloth stays
  // fixed to the pole, and the - 4 * s makes the wave travel outwards.
  const wave = (s: number) => 0.12 * s * Math.sin(6 * t - 4 * s) * k;
  const [long, high] = [1.5 * k, 0.95 * k];
  c.beginPath();
  c.moveTo(top.x, top.y);
  // Out along the upper edge, then back along the lower one, to give a single closed shape. The
  // cloth narrows to 0.68 of its height at the end, and the 0.001 allows for rounding in the
  // repeated sums.
  for (let s = 0.1; s <= 1.001; s += 0.1) c.lineTo(top.x + s * long, top.y + 0.16 * s * high + wave(s));
  for (let s = 1; s >= -0.001; s -= 0.1) c.lineTo(top.x + s * long, top.y + high - 0.16 * s * high + wave(s));
  c.closePath();
  c.fillStyle = colour;
  c.fill();
  c.lineWidth = 0.05 * k;
  c.strokeStyle = 'rgba(255,255,255,0.7)';
  c.stroke();
  // The number takes the wave from about its own place on the cloth, so it rides along with it.
  write(c, String(number), top.x + 0.42 * long, top.y + 0.52 * high + wave(0.4), {
    size: 0.66 * k,
    font: Kit.FONT,
  });
}

// ---- The ball and its aim ----

const dot = (c: Context, x: number, y: number, r: number) => {
  c.beginPath();
  c.arc(x, y, r, 0, 2 * Math.PI);
  c.fill();
};

/**
 * Needs a path with at least one point, which drawAim checks before the call. The first point is
 * left out, and the last gets a larger dot whose colour tells how the shot would end.
 */
function drawGuide(c: Context, layout: Layout, { match }: Match): void {
  const { k } = layout;
  const { guidePath: path, guideEnd } = match;
  const n = path.length - 1;
  c.fillStyle = '#ffffff';
  for (let i = 1; i < n; i += 1) {
    const { x, y } = toS(layout, path[i]!);
    // The dots fade along the way but stay above 0.25. With n = 20 the first has about 0.92 and
    // the last small one 0.35.
    c.globalAlpha = 0.25 + 0.7 * (1 - i / (n + 2));
    dot(c, x, y, 0.11 * k);
  }
  c.globalAlpha = 1;
  const end = toS(layout, path[n]!);
  const isIn = guideEnd?.outcome === 'sunk';
  c.fillStyle = isIn ? '#ffd23f' : guideEnd?.outcome === 'water' ? '#7fd6ff' : '#ffffff';
  dot(c, end.x, end.y, 0.2 * k);
  // Beside the flag's pole.
  if (isIn) outlined(c, 'In!', end.x - 1.1 * k, end.y - 1.1 * k, k, { bottom: '#ffd23f' });
}

function drawAim(c: Context, layout: Layout, play: Match, t: number): void {
  const { match } = play;
  const { k } = layout;
  const { x, y } = toS(layout, match.ball);
  const { player } = play.seat();
  const [dx, dy] = [Math.cos(match.aim), Math.sin(match.aim)];
  const { guide } = play.skill();
  // The simulated path is for a person whose skill has no guide length. Everyone else gets a
  // straight row of dots, as does that person until the first path has been worked out.
  if (!guide && !player.tv && match.guidePath.length > 1) drawGuide(c, layout, play);
  else {
    const long = guide || 5;
    c.fillStyle = '#ffffff';
    // In each half second the dots move on by exactly their spacing of 0.5, so the jump back to
    // the start can't be seen.
    for (let far = 0.7 + 0.5 * ((2 * t) % 1); far < long; far += 0.5) {
      c.globalAlpha = 0.95 * (1 - far / long);
      dot(c, x + far * k * dx, y + far * k * dy, 0.11 * k);
    }
    c.globalAlpha = 1;
  }
  c.beginPath();
  c.moveTo(x + 1.05 * k * dx, y + 1.05 * k * dy);
  // The two back corners lie 0.55 along the aim and 0.3 to either side of it; (-dy, dx) is the aim
  // turned by a quarter.
  for (const side of [-1, 1])
    c.lineTo(x + (0.55 * dx - 0.3 * side * dy) * k, y + (0.55 * dy + 0.3 * side * dx) * k);
  c.closePath();
  c.fillStyle = player.colour;
  c.fill();
  c.lineJoin = 'round';
  c.lineWidth = 0.07 * k;
  c.strokeStyle = '#fff';
  c.stroke();
}

function drawBall(c: Context, layout: Layout, play: Match, t: number): void {
  const { match, hole } = play;
  const { k } = layout;
  const { phase, ball, sinkAnim } = match;
  const { player } = play.seat();
  const isAiming = phase === 'aim' || phase === 'meter';
  if (isAiming) drawAim(c, layout, play, t);
  const isSinking = phase === 'sinking';
  const e = isSinking ? Kit.ease.out(sinkAnim) : 0;
  const [cx, cy] = hole().cup;
  // The match leaves the ball where it dropped in. The slide to the middle of the cup happens only
  // in the drawing.
  const slide = isSinking ? sinkAnim : 0;
  const at = toS(layout, { x: Kit.lerp(ball.x, cx, slide), y: Kit.lerp(ball.y, cy, slide) });
  // A diameter of 0.728 units, 1.3 times what the ball's radius gives, so it looks larger than the
  // size it collides with.
  const size = 2.6 * BR * k;
  if (!player.tv && (isAiming || phase === 'banner')) {
    const r = size * (0.82 + 0.12 * Math.sin(6 * t));
    c.beginPath();
    c.arc(at.x, at.y, r, 0, 2 * Math.PI);
    c.lineWidth = 0.09 * k;
    c.strokeStyle = player.colour;
    c.stroke();
  }
  // By the end of the drop the ball is down to 0.15 of its opacity and 0.55 of its size.
  c.globalAlpha = 1 - 0.85 * e;
  if (!isSinking) {
    c.fillStyle = 'rgba(0,24,10,0.4)';
    c.beginPath();
    c.ellipse(at.x + 0.12 * k, at.y + 0.17 * k, 0.5 * size, 0.42 * size, 0, 0, 2 * Math.PI);
    c.fill();
  }
  drawGolfBall(c, player.colour, at.x, at.y, size * (1 - 0.45 * e));
  c.globalAlpha = 1;
}

/** `isOn`: a ball is in play. */
export function drawLive(c: Context, layout: Layout, play: Match, isOn: boolean, t: number): void {
  const { match } = play;
  const { k } = layout;
  const hole = play.hole();
  drawGlints(c, layout, hole, t);
  for (const [index, [x, y, r]] of hole.bumpers.entries()) {
    const glow = match.bumpGlow[index] ?? 0;
    // Fetched at the resting size even while it glows, so the swelling needs no new picture for
    // each frame. drawImage stretches it instead, by up to 1.15.
    const made = bumperSprite(2 * r * k, glow > 0.3);
    const size = 2 * r * k * (1 + 0.15 * glow);
    const at = toS(layout, { x, y: y - 0.15 });
    if (glow) c.drawImage(made, at.x - size / 2, at.y - size / 2, size, size);
    else copy(c, made, at.x - r * k, at.y - r * k);
  }
  if (hole.gate) drawGate(c, layout, hole.gate, match.gclock);
  const hasBall = isOn && match.phase !== 'intro' && match.phase !== 'card';
  if (hasBall) drawBall(c, layout, play, t);
  // After the ball, so that the blades pass over it.
  if (hole.mill) drawBlades(c, layout, hole.mill, match.gclock);
  if (hasBall && match.phase === 'sinking') return;
  const away = Math.hypot(match.ball.x - hole.cup[0], match.ball.y - hole.cup[1]);
  // Upright from 3 units away, 0.5 at 1.5 units and 1 right at the cup.
  const lean = hasBall ? Kit.clamp(1 - away / 3, 0, 1) : 0;
  // `isOn` has to be asked first: with no seats, as after clear(), seat() gives undefined and
  // reading its player would throw.
  const colour = isOn ? play.seat().player.colour : '#ff4d6d';
  drawFlag(c, layout, hole.cup, colour, match.holeIx + 1, lean, t);
}
