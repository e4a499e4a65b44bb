// The evening sky with the sun half in the water, painted once for each size of the window.
import { downward, withStops } from '../base/gradients.ts';
import { copy, picture } from '../base/pictures.ts';
import type { Layout } from './layout.ts';
import { BACK, FRONT, stillFrom } from './waves.ts';

/**
 * Paints sky, sun, hills and water into one picture, then copies that picture in each frame.
 * drawBackdrop makes it on the first call and again when the width or height differs. paint works
 * in window coordinates and goes from back to front, so that the hills cover the sun's glow and
 * the water colours come last.
 */
type Context = CanvasRenderingContext2D;

/** Beyond the canvas on every side, so that a shake shows no edge. */
const OVERHANG = 20;

/** Land on the horizon: how far it rises at each point of the width, as a share of its highest. */
const HILLS = [
  {
    colour: 'rgba(196,134,160,0.75)',
    high: 0.075,
    rise: (x: number) => 0.5 + 0.3 * Math.sin(9 * x) + 0.2 * Math.sin(23 * x + 1),
  },
  {
    colour: 'rgba(116,92,146,0.8)',
    high: 0.05,
    // By its amplitudes this can sink to −0.3; paint cuts such stretches off at the waterline.
    rise: (x: number) => 0.35 + 0.45 * Math.sin(6 * x + 4) + 0.2 * Math.sin(31 * x),
  },
] as const;

/**
 * The light has faded to nothing at distance r, so a square of side 2r holds it completely.
 */
function glow(c: Context, x: number, y: number, r: number, colour: string, alpha: number): void {
  const light = c.createRadialGradient(x, y, 0, x, y, r);
  c.fillStyle = withStops(light, {
    0: Kit.rgba(colour, alpha),
    0.4: Kit.rgba(colour, 0.4 * alpha),
    1: Kit.rgba(colour, 0),
  });
  c.fillRect(x - r, y - r, 2 * r, 2 * r);
}

function paint(c: Context, layout: Layout): void {
  const { W, H, sc, waterY, sunX } = layout;
  const [left, wide] = [-OVERHANG, W + 2 * OVERHANG];
  c.fillStyle = downward(c, 0, waterY, { 0: '#0d2b5a', 0.42: '#3c70b4', 0.74: '#d98fa6', 1: '#ffd9ae' });
  c.fillRect(left, -OVERHANG, wide, waterY + OVERHANG);
  c.save();
  c.beginPath();
  c.rect(left, -OVERHANG, wide, waterY + OVERHANG);
  // Keeps the lower part of the sun and its glow out of the water.
  c.clip();
  glow(c, sunX, waterY, 0.45 * Math.max(W, waterY), '#ffe2a0', 0.75);
  const r = 0.085 * sc;
  const y = waterY - 0.24 * r;
  c.beginPath();
  c.arc(sunX, y, r, 0, 2 * Math.PI);
  c.fillStyle = downward(c, y - r, y + r, { 0: '#fffbe0', 0.5: '#ffe08a', 1: '#ff9d4a' });
  c.fill();
  for (const { colour, high, rise } of HILLS) {
    c.beginPath();
    c.moveTo(left, waterY);
    for (let x = left; x <= W + OVERHANG; x += 6) {
      // The land leaves the sun's way free.
      const free = Math.min(1, Math.max(0, Math.abs(x - sunX) / sc - 0.14) / 0.3);
      // The land is flat within 0.14 of sc from the sun and has its full height from 0.44 on; at
      // 0.29 it has half. The outer Math.max keeps negative rises at the waterline.
      c.lineTo(x, waterY - Math.max(0, rise(x / sc)) * free * high * sc);
    }
    c.lineTo(W + OVERHANG, waterY);
    c.fillStyle = colour;
    c.fill();
  }
  c.restore();
  c.fillStyle = downward(c, waterY, H, { 0: '#7fdce0', 0.25: '#2792b4', 1: '#0b3a63' });
  c.fillRect(left, waterY, wide, H - waterY + OVERHANG);
  c.save();
  c.beginPath();
  c.rect(left, waterY, wide, H - waterY + OVERHANG);
  c.clip();
  glow(c, sunX, waterY, 0.25 * W, '#ffdf9c', 0.6);
  c.restore();
  const still = stillFrom(layout);
  // The order counts: a later colour covers or tints the ones before it.
  for (const { color } of [BACK, ...FRONT]) {
    c.fillStyle = color;
    c.fillRect(left, still, wide, H - still + OVERHANG);
  }
}

/**
 * Width and height are enough as a key for the measures paint reads itself: layOut derives sc,
 * waterY and sunX from these two, whatever the word's length.
 */
let baked: { W: number; H: number; made: HTMLCanvasElement } | undefined;

export function drawBackdrop(c: Context, layout: Layout): void {
  const { W, H } = layout;
  // With nothing baked yet the first comparison is already true, so baked.H is not read.
  if (baked?.W !== W || baked.H !== H) {
    const made = picture(
      W + 2 * OVERHANG,
      H + 2 * OVERHANG,
      (p) => {
        p.translate(OVERHANG, OVERHANG);
        paint(p, layout);
      },
      undefined,
      false,
    );
    baked = { W, H, made };
  }
  // Undoes the shift made while painting, so that the overhang lies outside the canvas.
  copy(c, baked.made, -OVERHANG, -OVERHANG);
}
