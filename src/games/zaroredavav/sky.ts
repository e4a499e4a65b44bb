// Space behind the field: coloured clouds that drift, three layers of stars, a planet with a ring and a moon.
import { type Random, rng } from '../base/chance.ts';
import { downward, withStops } from '../base/gradients.ts';
import { pictures } from '../base/pictures.ts';
import { stretched } from '../base/stretched.ts';
import { paintGlint } from '../shared/paint/glints.ts';
import { disc, gloss, glow, highlight, put, sprite } from './art.ts';
import type { Layout } from './layout.ts';
import { FW } from './rules.ts';

type Context = CanvasRenderingContext2D;

const CLOUDS = ['#5a2fe0', '#b02ad0', '#1f62e0', '#2f3fd0', '#e0389a'] as const;
/** Soft light needs few pixels: the clouds are painted so many times smaller. */
const COARSE = 4;
const stretch = stretched({ coarse: COARSE, every: 0.12, parts: 6 });
const kept = pictures(4);

/** A band across the sky, denser in its middle, with dark dust in it. */
function paintClouds(c: Context, w: number, h: number): void {
  // A fixed seed: after a change of size the same clouds are painted again, as places are shares
  // of w and h.
  const random = rng(17);
  const puff = (colour: string, alpha: number, spread: number, size: number) => {
    // The one number u sets both x and y, so the band rises from 0.86 h at the left to 0.14 h at
    // the right; u 0.5 lands in the middle.
    const u = random();
    // Three random numbers added up gather round 1.5, so most puffs fall near the band's line and
    // few reach 1.5 spreads away.
    const off = (random() + random() + random() - 1.5) * spread;
    const [x, y] = [w * u, h * (0.86 - 0.72 * u + off)];
    const r = Math.min(w, h) * size * (0.5 + random());
    const cloud = c.createRadialGradient(x, y, 0, x, y, r);
    c.fillStyle = withStops(cloud, { 0: Kit.rgba(colour, alpha), 1: Kit.rgba(colour, 0) });
    c.fillRect(x - r, y - r, 2 * r, 2 * r);
  };
  c.filter = 'blur(2px)';
  // Here overlapping puffs add their light. The order matters: the wide coloured ones come first,
  // then a narrow pale core.
  c.globalCompositeOperation = 'lighter';
  for (let at = 0; at < 110; at += 1) puff(CLOUDS[at % CLOUDS.length]!, 0.085, 0.42, 0.2);
  for (let at = 0; at < 40; at += 1) puff('#8fb4ff', 0.07, 0.16, 0.08);
  // Back to plain painting before the dust: added as light, its near-black would hardly show, and
  // it has to darken what is there.
  c.globalCompositeOperation = 'source-over';
  for (let at = 0; at < 46; at += 1) puff('#04051a', 0.3, 0.2, 0.07);
  c.filter = 'none';
}

export function drawSpace(c: Context, t: number): void {
  const { W, H } = Kit;
  stretch(c, { W, H }, t, (small) => {
    // These are the sizes of the small canvas, not of the page; all below is measured in them.
    const { width: w, height: h } = small.canvas;
    const deep = kept.get(
      'deep',
      w,
      h,
      (p) => {
        p.fillStyle = downward(p, 0, h, { 0: '#0d1240', 1: '#02030d' });
        p.filter = 'blur(3px)';
        // The rectangle reaches 20 pixels past each edge, so the blur does not fade the borders of
        // the picture.
        p.fillRect(-20, -20, w + 40, h + 40);
      },
      1,
    );
    const [wide, high] = [Math.round(1.16 * w), Math.round(1.16 * h)];
    const clouds = kept.get('clouds', wide, high, (p) => paintClouds(p, wide, high), 1);
    small.drawImage(deep, 0, 0);
    small.globalAlpha = 0.85 + 0.15 * Math.sin(0.21 * t);
    // The clouds are 1.16 times the canvas, and the offset swings between 0 and −0.16 of it. At
    // the far end of the swing the picture runs from −0.16 w to 1.0 w, so no bare edge shows. A
    // wider drift needs a larger picture.
    small.drawImage(clouds, -0.08 * w * (1 + Math.sin(0.043 * t)), -0.08 * h * (1 + Math.cos(0.057 * t)));
    small.globalAlpha = 1;
  });
}

/** Far to near. The speed is in heights of the page a second. */
export const LAYERS = [
  { count: 80, speed: 0.012, size: 1.2, alpha: 0.45, colour: '#9fb0ff' },
  { count: 50, speed: 0.03, size: 1.9, alpha: 0.7, colour: '#cfe0ff' },
  { count: 26, speed: 0.07, size: 2.8, alpha: 0.95, colour: '#ffffff' },
] as const;

/** How far the ship is from the middle, from −1 to 1: what is near moves against it. */
const lean = (shipX: number) => shipX / (FW / 2) - 1;

export function openStars(random: Random) {
  const layers = LAYERS.map((look) => ({
    ...look,
    stars: Array.from({ length: look.count }, () => ({ x: random(), y: random() })),
  }));
  // Star places are shares of the page from 0 to 1, shared by step and draw, so a new window size
  // needs no new stars.
  return {
    step(dt: number, warp: number): void {
      for (const { speed, stars } of layers)
        for (const star of stars) {
          // At warp 1 the stars fall 17 times as fast.
          star.y += speed * (1 + 16 * warp) * dt;
          // The part by which it overshot is kept, so the flow stays even, and a new x keeps the
          // pattern from repeating.
          if (star.y > 1) [star.x, star.y] = [random(), star.y - 1];
        }
    },
    draw(c: Context, layer: 0 | 1 | 2, { W, H, U }: Layout, shipX: number, warp: number): void {
      const { speed, size, alpha, colour, stars } = layers[layer]!;
      // Nearer layers shift more: with the ship halfway to the right on a page 1000 wide, the
      // three move 6, 12 and 18 pixels to the left.
      const shift = lean(shipX) * W * 0.012 * (layer + 1);
      const streak = warp * speed * H * 1.2;
      const side = size * U;
      c.globalAlpha = alpha;
      // The nearest stars are glints only while the warp is low; above that they become streaks
      // like the others.
      if (layer === 2 && warp < 0.1) {
        const glint = sprite('glint', 6 * side, 6 * side, (p) => paintGlint(p, 0, 0, 36, 0.75));
        // Adding W before the remainder brings a star pushed off the left back in at the right: 0
        // − 10 on a width of 1000 gives 990.
        for (const { x, y } of stars) put(c, glint, (x * W - shift + W) % W, y * H);
        c.globalAlpha = 1;
        return;
      }
      c.fillStyle = colour;
      // The streak reaches upwards from the star, which is where it came from.
      for (const { x, y } of stars) c.fillRect((x * W - shift + W) % W, y * H - streak, side, side + streak);
      c.globalAlpha = 1;
    },
  };
}

const TILT = -0.32;
/** How flat the ring looks, and its inner and outer edge. */
const [FLAT, INNER, OUTER] = [0.2, 33, 48] as const;

/** One half of the ring: the far one passes behind the ball. */
function paintRing(c: Context, side: -1 | 1): void {
  c.save();
  c.rotate(TILT);
  c.beginPath();
  // With side −1 the height is negative, so the clip takes the half above the ring's long axis. It
  // is set after the turn, so the cut follows the tilt.
  c.rect(-50, 0, 100, side * 50);
  c.clip();
  c.scale(1, FLAT);
  // Inside INNER the gradient holds its first stop, which is fully clear. That makes the hole,
  // although a whole disc is filled below.
  const dust = c.createRadialGradient(0, 0, INNER, 0, 0, OUTER);
  c.fillStyle = withStops(dust, {
    0: 'rgba(120,90,220,0)',
    0.1: 'rgba(140,100,226,0.3)',
    0.34: 'rgba(186,116,226,0.5)',
    0.4: 'rgba(90,50,150,0.1)',
    0.46: 'rgba(226,140,224,0.62)',
    0.7: 'rgba(246,176,232,0.72)',
    0.82: 'rgba(190,110,210,0.5)',
    0.88: 'rgba(90,50,150,0.12)',
    0.93: 'rgba(220,140,226,0.42)',
    1: 'rgba(220,140,226,0)',
  });
  disc(c, 0, 0, OUTER);
  c.fill();
  c.restore();
}

/**
 * Each row has the band's height on the ball and its thickness, both in radii, then its colour and
 * alpha.
 */
const BANDS = [
  [-0.66, 0.12, '255,170,236', 0.2],
  [-0.38, 0.2, '90,30,170', 0.3],
  [-0.1, 0.1, '255,170,236', 0.24],
  [0.14, 0.22, '90,30,170', 0.28],
  [0.42, 0.14, '255,150,226', 0.22],
  [0.7, 0.12, '90,30,170', 0.3],
] as const;

const planetSprite = (p: number): HTMLCanvasElement =>
  sprite('planet', 1.8 * p, p, (c) => {
    const r = 20;
    // Only the lit side has air that shows.
    const air = c.createRadialGradient(-0.13 * r, -0.16 * r, 0.9 * r, -0.13 * r, -0.16 * r, 1.2 * r);
    c.fillStyle = withStops(air, {
      0: 'rgba(150,120,255,0.4)',
      0.4: 'rgba(140,110,255,0.14)',
      1: 'rgba(140,110,255,0)',
    });
    c.fillRect(-1.39 * r, -1.39 * r, 2.78 * r, 2.78 * r);
    // The far half comes before the ball, which covers part of it, and the near half after the
    // ball. Swapped, the ring would seem to lean the other way.
    paintRing(c, -1);
    disc(c, 0, 0, r);
    const ball = c.createRadialGradient(-0.4 * r, -0.45 * r, 0.2 * r, -0.3 * r, -0.35 * r, 1.45 * r);
    c.fillStyle = withStops(ball, { 0: '#7a55cc', 0.5: '#5a3aa8', 1: '#0a0524' });
    c.fill();
    c.save();
    // The clip uses the ball's path again, so no new path may begin between the disc above and
    // this line.
    c.clip();
    c.rotate(TILT);
    // A canvas filter counts in real pixels and ignores the scale, so the blur is tied to the
    // picture's size.
    c.filter = `blur(${0.006 * p}px)`;
    for (const [y, high, colour, alpha] of BANDS) {
      // Bands bend with the ball.
      c.beginPath();
      c.ellipse(0, (y - 0.1) * r, 1.3 * r, 0.24 * r, 0, 0, Math.PI);
      c.lineWidth = high * r;
      c.strokeStyle = `rgba(${colour},${alpha})`;
      c.stroke();
    }
    c.beginPath();
    // The near ring's shadow on the ball: half an ellipse of 40, about midway between the ring's
    // two edges and just as flat.
    c.ellipse(0, -0.06 * r, 40, 40 * FLAT, 0, 0, Math.PI);
    c.lineWidth = 3.4;
    c.strokeStyle = 'rgba(10,4,40,0.5)';
    c.stroke();
    c.filter = 'none';
    // The tilt is undone before the shade, so that the light falls from the upper left as on the
    // ball's own gradient.
    c.rotate(-TILT);
    const night = c.createRadialGradient(-0.55 * r, -0.6 * r, 0.1 * r, -0.35 * r, -0.4 * r, 1.5 * r);
    c.fillStyle = withStops(night, {
      0: 'rgba(214,190,255,0.34)',
      0.3: 'rgba(120,80,200,0.1)',
      0.62: 'rgba(12,6,46,0.62)',
      1: 'rgba(5,3,24,0.97)',
    });
    c.fillRect(-r, -r, 2 * r, 2 * r);
    c.restore();
    paintRing(c, 1);
  });

const moonSprite = (m: number): HTMLCanvasElement =>
  sprite('moon', m, m, (c) => {
    disc(c, 0, 0, 48);
    gloss(c, '#5fb8d8', 0, 0, 48, 0);
    for (const [x, y, r] of [
      [-12, 14, 11],
      [18, -8, 8],
      [12, 26, 5.5],
    ] as const) {
      disc(c, x, y, r, 0.9 * r);
      c.fillStyle = 'rgba(18,66,100,0.5)';
      c.fill();
      c.lineWidth = 1.6;
      c.strokeStyle = 'rgba(190,236,255,0.4)';
      c.beginPath();
      c.ellipse(x, y, r, 0.9 * r, 0, 0.1 * Math.PI, 0.8 * Math.PI);
      c.stroke();
    }
    highlight(c, -20, -24, 10, 5);
  });

export function drawPlanets(c: Context, { W, H, U }: Layout, shipX: number, t: number): void {
  // Half the shift of the farthest stars, and the moon below takes half of that again, so both
  // seem very far away.
  const par = lean(shipX) * W * 0.006;
  const p = Math.round(0.5 * Math.min(W, H));
  put(c, planetSprite(p), 0.83 * W - par, 0.7 * H + 8 * U * Math.sin(0.08 * t));
  const m = Math.round(0.09 * Math.min(W, H));
  const [x, y] = [0.12 * W - 0.5 * par, 0.26 * H];
  // The glow goes under the moon, so it shows only as a halo outside the disc.
  glow(c, '#7ae0ff', x, y, 2.2 * m, 0.85);
  put(c, moonSprite(m), x, y);
}
