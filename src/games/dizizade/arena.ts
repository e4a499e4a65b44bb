// The arena and what glows in it: painted once for a window, then copied.
import { downward, sideways, withStops } from '../base/gradients.ts';
import { castShadow, copy, picture, pictures } from '../base/pictures.ts';
import { CYAN, MAG } from './effects.ts';
import type { Layout } from './layout.ts';
import { PH, PT } from './rules.ts';

/**
 * Paints the arena, round lights, the ball's core and the paddles with canvas paths. The arena
 * comes back as one canvas with a margin of GLOW pixels on all sides, so it has to be placed that
 * much further up and to the left. Lights, cores and paddles share one store, which is asked by
 * name and size and handed a painter for that size. The copy onto the page then moves, stretches
 * or squashes the piece without painting it anew.
 */
type Context = CanvasRenderingContext2D;

/** Pixels round the arena for the light of its rim. */
export const GLOW = 24;
const kept = pictures(60);
export const clearPieces = (): void => kept.clear();

/**
 * Counts in pixels from the arena's own corner, so the origin must lie there and the rounded
 * outline must be the clip: the fills and the grid run right up to the edges.
 */
function paintInside(c: Context, { s, aw, ah }: Layout): void {
  const halves = [
    { x: 0, w: aw / 2, stops: { 0: Kit.rgba(CYAN, 0.2), 1: Kit.rgba(CYAN, 0) } },
    { x: aw / 2, w: aw / 2, stops: { 0: Kit.rgba(MAG, 0), 1: Kit.rgba(MAG, 0.2) } },
  ];
  for (const { x, w, stops } of halves) {
    c.fillStyle = sideways(c, x, x + w, stops);
    c.fillRect(x, 0, w, ah);
  }
  c.strokeStyle = 'rgba(170,130,255,0.13)';
  c.lineWidth = 1;
  c.beginPath();
  for (let x = 0; x <= 160; x += 10) {
    c.moveTo(x * s, 0);
    c.lineTo(x * s, ah);
  }
  // Starting at 5 puts a line on y = 45, as the upright ones put one on x = 80, so the grid
  // crosses in the exact middle.
  for (let y = 5; y < 90; y += 10) {
    c.moveTo(0, y * s);
    c.lineTo(aw, y * s);
  }
  c.stroke();
  c.strokeStyle = 'rgba(220,200,255,0.55)';
  castShadow(c, '#b98bff', 10);
  c.lineWidth = Math.max(2, 0.5 * s);
  c.setLineDash([3 * s, 2.4 * s]);
  c.beginPath();
  c.moveTo(aw / 2, 2 * s);
  c.lineTo(aw / 2, ah - 2 * s);
  c.stroke();
  // Back to a solid line, or the circle would be dashed as well.
  c.setLineDash([]);
  c.beginPath();
  c.arc(aw / 2, ah / 2, 12 * s, 0, 2 * Math.PI);
  c.stroke();
  c.beginPath();
  c.arc(aw / 2, ah / 2, 1.1 * s, 0, 2 * Math.PI);
  c.fillStyle = '#e9dcff';
  c.fill();
  c.shadowColor = 'transparent';
}

export const bakeArena = (layout: Layout): HTMLCanvasElement => {
  const { s, aw, ah } = layout;
  return picture(aw + 2 * GLOW, ah + 2 * GLOW, (c) => {
    c.translate(GLOW, GLOW);
    const shape = () => Kit.roundRect(c, 0, 0, aw, ah, 4 * s);
    shape();
    c.fillStyle = downward(c, 0, ah, { 0: 'rgba(30,14,72,0.86)', 1: 'rgba(10,5,32,0.92)' });
    c.fill();
    // The clip keeps the inside within the round corners; it is lifted again before the rim, whose
    // light has to spread into the margin.
    c.save();
    c.clip();
    paintInside(c, layout);
    c.restore();
    // The rim is stroked once per half: the first clip ends at aw / 2 and the second begins there,
    // so the colours meet in the middle without mixing.
    for (const [x, colour] of [
      [-GLOW, CYAN],
      [aw / 2, MAG],
    ] as const) {
      c.save();
      c.beginPath();
      c.rect(x, -GLOW, aw / 2 + GLOW, ah + 2 * GLOW);
      c.clip();
      // The clip's rectangle has replaced the current path, and `restore` brings no path back, so
      // the outline is traced again for each stroke.
      shape();
      c.strokeStyle = colour;
      castShadow(c, colour, 18);
      c.lineWidth = Math.max(3, 0.7 * s);
      c.stroke();
      c.restore();
    }
    shape();
    c.lineWidth = Math.max(1, 0.2 * s);
    c.strokeStyle = 'rgba(255,255,255,0.85)';
    c.stroke();
  });
};

/** A round light; the caller adds it to the picture. */
export function drawGlow(
  c: Context,
  colour: string,
  x: number,
  y: number,
  baked: number,
  size = baked,
): void {
  // Rounded, so that sizes of 39.8 and 40.3 ask for the same picture of 40 pixels. `size`
  // stretches just the copy.
  const side = Math.round(baked);
  const made = kept.get(`glow ${colour}`, side, side, (p) => {
    const r = side / 2;
    p.fillStyle = withStops(p.createRadialGradient(r, r, 0, r, r, r), {
      0: colour,
      0.25: Kit.rgba(colour, 0.55),
      1: Kit.rgba(colour, 0),
    });
    p.fillRect(0, 0, side, side);
  });
  c.drawImage(made, x - size / 2, y - size / 2, size, size);
}

export function drawCore(c: Context, x: number, y: number, size: number, scale: number): void {
  const side = Math.round(size);
  const made = kept.get('ball', side, side, (p) => {
    const r = side / 2;
    p.beginPath();
    p.arc(r, r, r - 0.5, 0, 2 * Math.PI);
    // The bright end of the gradient lies up and to the left of the middle, which makes the disc
    // look like a ball lit from there.
    const light = p.createRadialGradient(0.7 * r, 0.6 * r, 0, r, r, r);
    p.fillStyle = withStops(light, { 0: '#ffffff', 0.5: '#f7f0ff', 1: '#c9b2f2' });
    p.fill();
  });
  const wide = size * scale;
  c.drawImage(made, x - wide / 2, y - wide / 2, wide, wide);
}

/** `side` is −1 for the player's. At a hit it bulges and leaps towards the ball. */
export function drawPaddle(
  c: Context,
  layout: Layout,
  x: number,
  y: number,
  colour: string,
  q: number,
  side: number,
) {
  const { s, ax, ay } = layout;
  const [w, h, pad] = [PT * s, PH * s, Math.round(4 * s)];
  const [full, high] = [w + 2 * pad, h + 2 * pad];
  const made = kept.get(`paddle ${colour}`, full, high, (p) => {
    p.translate(pad, pad);
    Kit.roundRect(p, 0, 0, w, h, w / 2);
    p.fillStyle = colour;
    castShadow(p, colour, 0.9 * pad);
    // Two fills lay the glow down twice and make it stronger. The shadow is then off before the
    // shading goes on.
    p.fill();
    p.fill();
    p.shadowColor = 'transparent';
    const [dark, light] = [Kit.shade(colour, -0.3), Kit.shade(colour, 0.45)];
    p.fillStyle = sideways(p, 0, w, { 0: dark, 0.45: light, 1: dark });
    p.fill();
    Kit.roundRect(p, 0.36 * w, 0.5 * w, 0.28 * w, h - w, 0.14 * w);
    p.fillStyle = 'rgba(255,255,255,0.85)';
    p.fill();
  });
  // The leap goes against `side`: the player's paddle moves right and the other one left, by 0.8
  // units when q is 1.
  const [px, py] = [ax + x * s - side * q * 0.8 * s, ay + y * s];
  if (!q) copy(c, made, px - full / 2, py - high / 2);
  else {
    // At q = 1 the copy is 1.7 times as wide and 0.82 times as high, about the same centre.
    const [wide, tall] = [full * (1 + 0.7 * q), high * (1 - 0.18 * q)];
    c.drawImage(made, px - wide / 2, py - tall / 2, wide, tall);
  }
}
