// What moves on the court: rubber bats, the ball, and the lights round them, painted once for a window.

import { sideways, withStops } from '../base/gradients.ts';
import { castShadow, copy, pictures } from '../base/pictures.ts';
import type { Layout } from './layout.ts';
import { BR, PH, PT } from './rules.ts';

type Context = CanvasRenderingContext2D;

const kept = pictures(60);
/**
 * The keys name a shape and a colour but no size, so the pictures are dropped whenever the window,
 * and with it the scale, changes.
 */
export const clearPieces = (): void => kept.clear();

/** One lamp hangs over the middle; shadows fall to the lower right, in units. */
const SHADOW = { x: 1.1, y: 1.5 } as const;

/** A round light; the caller adds it to the picture. */
export function drawGlow(c: Context, colour: string, x: number, y: number, size: number): void {
  // A whole number of pixels for the picture; half of it is taken off again below to centre the
  // light on `x`, `y`.
  const side = Math.round(size);
  const made = kept.get(`glow ${colour}`, side, side, (p) => {
    const r = side / 2;
    p.fillStyle = withStops(p.createRadialGradient(r, r, 0, r, r, r), {
      0: colour,
      0.25: Kit.rgba(colour, 0.5),
      1: Kit.rgba(colour, 0),
    });
    p.fillRect(0, 0, side, side);
  });
  copy(c, made, x - side / 2, y - side / 2);
}

/** A white ball with a rim in the colour of its speed, and its shadow. */
export function drawBall(
  c: Context,
  { s }: Layout,
  x: number,
  y: number,
  colour: string,
  scale: number,
): void {
  const r = BR * s;
  // The shadow is drawn afresh each time and keeps its size, while `scale` applies to the ball
  // alone.
  c.fillStyle = 'rgba(8,4,30,0.5)';
  c.beginPath();
  c.ellipse(x + 1.2 * SHADOW.x * s, y + 1.1 * SHADOW.y * s, 0.98 * r, 0.86 * r, 0, 0, 2 * Math.PI);
  c.fill();
  // About two spare pixels on each side keep the smooth edge from being cut off.
  const side = Math.round(2 * r + 4);
  const made = kept.get(`ball ${colour}`, side, side, (p) => {
    const m = side / 2;
    p.beginPath();
    p.arc(m, m, r, 0, 2 * Math.PI);
    // The bright spot sits up and to the left, opposite to where the shadow falls.
    const light = p.createRadialGradient(m - 0.3 * r, m - 0.35 * r, 0, m, m, r);
    p.fillStyle = withStops(light, {
      0: '#ffffff',
      0.62: '#fffdf8',
      0.86: Kit.shade(colour, 0.45),
      1: colour,
    });
    p.fill();
  });
  // At scale 1 the picture goes down as it is; any other scale stretches it about its centre.
  if (scale === 1) copy(c, made, x - side / 2, y - side / 2);
  else c.drawImage(made, x - (side * scale) / 2, y - (side * scale) / 2, side * scale, side * scale);
}

/** The tail of light behind the ball: it narrows and fades towards where the ball came from. */
export function drawTail(
  c: Context,
  spots: readonly { x: number; y: number }[],
  colour: string,
  r: number,
): void {
  const [tip, head] = [spots[0], spots.at(-1)];
  // A tail shorter than `r` is skipped. That also covers a lone spot, whose length is 0, so the
  // division by `spots.length - 1` below is not by zero.
  if (!tip || !head || Math.hypot(head.x - tip.x, head.y - tip.y) < r) return;
  c.globalCompositeOperation = 'lighter';
  // Four layers, from wide and faint to narrow and strong. They add up, which makes the core the
  // brightest.
  for (const [wide, strength] of [
    [1.2, 0.2],
    [0.92, 0.34],
    [0.66, 0.5],
    [0.36, 0.8],
  ] as const) {
    const light = c.createLinearGradient(tip.x, tip.y, head.x, head.y);
    c.fillStyle = withStops(light, { 0: Kit.rgba(colour, 0), 1: Kit.rgba(colour, strength) });
    const edge = spots.map((spot, at) => {
      // The direction at a spot is taken from its two neighbours; the ends use themselves in place
      // of the missing one.
      const next = spots[Math.min(at + 1, spots.length - 1)]!;
      const before = spots[Math.max(at - 1, 0)]!;
      // Neighbours on the same place would give 0, and 1 avoids dividing by it.
      const far = Math.hypot(next.x - before.x, next.y - before.y) || 1;
      // From 0 at the oldest spot to full at the ball: with `r` 10 and 14 spots, the widest layer
      // goes from 0 to 12 on either side.
      const half = (wide * r * at) / (spots.length - 1);
      const [dx, dy] = [((next.y - before.y) / far) * half, ((before.x - next.x) / far) * half];
      return { left: { x: spot.x + dx, y: spot.y + dy }, right: { x: spot.x - dx, y: spot.y - dy } };
    });
    c.beginPath();
    for (const { left } of edge) c.lineTo(left.x, left.y);
    // Out along one side and back along the other closes the shape. Reversing in place is fine
    // because `edge` is built anew for each layer.
    for (const { right } of edge.reverse()) c.lineTo(right.x, right.y);
    c.fill();
  }
  c.globalCompositeOperation = 'source-over';
}

/** `side` is −1 for the player's. At a hit it bulges and leaps towards the ball. */
export function drawPaddle(
  c: Context,
  { s, ax, ay }: Layout,
  x: number,
  y: number,
  colour: string,
  q: number,
  side: number,
) {
  // The padding leaves room in the picture for the shadow and the glow, which reach past the rod.
  const [w, h, pad] = [PT * s, PH * s, Math.round(5 * s)];
  const [full, high] = [w + 2 * pad, h + 2 * pad];
  const made = kept.get(`paddle ${colour}`, full, high, (p) => {
    p.translate(pad, pad);
    const rod = () => Kit.roundRect(p, 0, 0, w, h, w / 2);
    Kit.roundRect(p, SHADOW.x * s, SHADOW.y * s, w, h, w / 2);
    p.fillStyle = 'rgba(6,4,28,0.45)';
    p.fill();
    rod();
    castShadow(p, colour, pad);
    p.fillStyle = colour;
    p.fill();
    // Otherwise every later fill would cast the shadow again.
    p.shadowColor = 'transparent';
    const [dark, light] = [Kit.shade(colour, -0.34), Kit.shade(colour, 0.2)];
    p.fillStyle = sideways(p, 0, w, { 0: dark, 0.35: light, 0.65: colour, 1: dark });
    p.fill();
    Kit.roundRect(p, 0.38 * w, 0.12 * h, 0.24 * w, 0.76 * h, 0.12 * w);
    p.fillStyle = 'rgba(255,255,255,0.9)';
    p.fill();
    // Two bands of dark rubber.
    p.fillStyle = '#2a2446';
    for (const at of [0.14, 0.82]) p.fillRect(0, at * h, w, 0.042 * h);
    // The fill of the inner strip replaced the path, so the outline has to be laid again before
    // the stroke.
    rod();
    p.lineWidth = 0.34 * s;
    p.strokeStyle = '#ffffff';
    p.stroke();
  });
  // With `side` −1 the shift is to the right, towards the court: 0.8 units at `q` 1.
  const [px, py] = [ax + x * s - side * q * 0.8 * s, ay + y * s];
  // Its light lies on the floor.
  const { globalAlpha } = c;
  c.globalCompositeOperation = 'lighter';
  // Multiplies the caller's alpha instead of replacing it, so a dimmed drawing stays dimmed; it is
  // put back right after.
  c.globalAlpha = globalAlpha * (0.3 + 0.3 * q);
  drawGlow(c, colour, px, py, 34 * s);
  c.globalAlpha = globalAlpha;
  c.globalCompositeOperation = 'source-over';
  if (!q) copy(c, made, px - full / 2, py - high / 2);
  else {
    // At `q` 1 the paddle is 1.7 times as wide and 0.82 times as high, about the same centre.
    const [wide, tall] = [full * (1 + 0.7 * q), high * (1 - 0.18 * q)];
    c.drawImage(made, px - wide / 2, py - tall / 2, wide, tall);
  }
}

const FLARE = 46;

/** Where the ball went in: a burst of light with long rays. `k` goes from 0 to 1. */
export function drawFlare(c: Context, { s }: Layout, x: number, y: number, colour: string, k: number): void {
  const side = Math.round(FLARE * s);
  const made = kept.get(`flare ${colour}`, side, side, (p) => {
    const m = side / 2;
    p.translate(m, m);
    p.fillStyle = withStops(p.createRadialGradient(0, 0, 0, 0, 0, m), {
      0: '#ffffff',
      0.14: 'rgba(255,255,255,0.95)',
      0.3: Kit.rgba(colour, 0.55),
      0.6: Kit.rgba(colour, 0.16),
      1: Kit.rgba(colour, 0),
    });
    p.fillRect(-m, -m, side, side);
    const ray = withStops(p.createRadialGradient(0, 0, 0, 0, 0, m), {
      0: 'rgba(255,255,255,0.9)',
      1: Kit.rgba(colour, 0),
    });
    p.fillStyle = ray;
    for (let at = 0; at < 18; at += 1) {
      // The remainder runs through 0, 2, 4, 1, 3, which gives rays of uneven length, from 0.55 to
      // the full radius, without any chance in it.
      const long = m * (0.55 + 0.45 * (((at * 7) % 5) / 4));
      // The turns add up. Each is 20 degrees with a small shift of −, 0 or +, which cancels out
      // over three rays, so 18 of them still close the circle.
      p.rotate((2 * Math.PI) / 18 + 0.06 * ((at % 3) - 1));
      p.beginPath();
      p.moveTo(0, -0.018 * side);
      p.lineTo(long, 0);
      p.lineTo(0, 0.018 * side);
      p.fill();
    }
  });
  const grown = side * (0.6 + 0.5 * Kit.ease.out(k));
  const { globalAlpha } = c;
  c.globalCompositeOperation = 'lighter';
  // `k` must not pass 1: a negative number to the power 1.5 is NaN. Halfway, about 0.35 of the
  // light is left.
  c.globalAlpha = globalAlpha * (1 - k) ** 1.5;
  c.drawImage(made, x - grown / 2, y - grown / 2, grown, grown);
  c.globalAlpha = globalAlpha;
  c.globalCompositeOperation = 'source-over';
}
