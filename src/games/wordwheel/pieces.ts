// What can be held in the hand: letter tiles, the balls on the wheel, and coins.

import { downward, type Stops, withStops } from '../base/gradients.ts';
import { castShadow, copy, pictures } from '../base/pictures.ts';
import { starPath } from '../shared/paint/glints.ts';

type Context = CanvasRenderingContext2D;
export type Material = 'found' | 'hint' | 'word' | 'bad' | 'again';

/**
 * An outline is optional; paintTile strokes it under the letter only where a material has one.
 */
interface Look {
  /** Top, middle, bottom and side. */
  face: readonly [string, string, string, string];
  ink: string;
  outline?: string;
}

const IVORY = ['#fffdf6', '#f5ead6', '#d9c6a6', '#9c845e'] as const;
const TILE: Record<Material, Look> = {
  found: {
    face: ['#ffe08a', '#ffa83a', '#e8650f', '#a8400a'],
    ink: '#ffffff',
    outline: 'rgba(140,40,0,0.75)',
  },
  hint: { face: IVORY, ink: '#d9480f' },
  word: { face: IVORY, ink: '#3b1d5e' },
  bad: {
    face: ['#ff9aa8', '#ff4d6d', '#c81e43', '#7d0f28'],
    ink: '#ffffff',
    outline: 'rgba(120,0,20,0.6)',
  },
  again: { face: ['#fff2a8', '#ffd23f', '#e0a400', '#8a6200'], ink: '#5a3a00' },
};

const tiles = pictures(400);
const kept = pictures(60);
/**
 * Called when the window is resized, so that pictures made for the former sizes are not kept.
 */
export function clearPieces(): void {
  tiles.clear();
  kept.clear();
}

/** Room round a tile for its shadow, as a share of its size. */
const MARGIN = 0.2;

/**
 * Paints from back to front in a square of side s whose corner is the origin: the dark side, the
 * face above it, a light edge, the gloss and then the letter.
 */
function paintTile(c: Context, s: number, { face, ink, outline }: Look, letter: string): void {
  const [top, middle, bottom, side] = face;
  const [edge, r, deep] = [0.04 * s, 0.18 * s, 0.08 * s];
  const w = s - 2 * edge;
  castShadow(c, 'rgba(0,0,0,0.45)', 0.09 * s, 0.05 * s);
  // The side is the same shape as the face but lies 8% lower, so just a strip of it stays visible
  // at the foot, which gives the tile its thickness.
  Kit.roundRect(c, edge, edge + deep, w, w - deep, r);
  c.fillStyle = side;
  c.fill();
  // Only the lowest shape casts the shadow. Left on, it would also fall from the face, the gloss
  // and the letter.
  c.shadowColor = 'transparent';
  Kit.roundRect(c, edge, edge, w, w - deep, r);
  c.fillStyle = downward(c, edge, s - deep, { 0: top, 0.45: middle, 1: bottom });
  c.fill();
  Kit.roundRect(c, edge + 0.03 * s, edge + 0.03 * s, w - 0.06 * s, w - deep - 0.06 * s, 0.8 * r);
  c.strokeStyle = 'rgba(255,255,255,0.45)';
  c.lineWidth = 0.022 * s;
  c.stroke();
  Kit.roundRect(c, edge + 0.09 * s, edge + 0.06 * s, w - 0.18 * s, 0.15 * s, 0.075 * s);
  c.fillStyle = 'rgba(255,255,255,0.34)';
  c.fill();
  c.beginPath();
  c.arc(0.2 * s, 0.19 * s, 0.03 * s, 0, 2 * Math.PI);
  c.fillStyle = 'rgba(255,255,255,0.9)';
  c.fill();
  c.font = `700 ${0.62 * s}px ${Kit.FONT}`;
  c.textAlign = 'center';
  c.textBaseline = 'middle';
  c.lineJoin = 'round';
  // The outline goes first and the fill covers its inner half, so the letter keeps its full
  // weight.
  if (outline) {
    c.lineWidth = 0.09 * s;
    c.strokeStyle = outline;
    c.strokeText(letter, s / 2, 0.49 * s);
  }
  c.fillStyle = ink;
  c.fillText(letter, s / 2, 0.49 * s);
}

/** With its middle at (x, y); squashed about its foot. */
export function drawTile(
  c: Context,
  material: Material,
  x: number,
  y: number,
  size: number,
  letter: string,
  sx = 1,
  sy = 1,
): void {
  // In steps: what changes its size in each frame would need a picture for each.
  const side = Math.max(4, 4 * Math.round(size / 4));
  const m = MARGIN * side;
  // The name holds material and letter, while the size travels in the width and height. The
  // painter is shifted by the margin, so the shadow has room on all sides.
  const made = tiles.get(`${material} ${letter}`, side + 2 * m, side + 2 * m, (p) => {
    p.translate(m, m);
    paintTile(p, side, TILE[material], letter);
  });
  // At rest the picture is copied in its own size; only a squashed or stretched tile has to be
  // scaled.
  if (sx === 1 && sy === 1) {
    copy(c, made, x - side / 2 - m, y - side / 2 - m);
    return;
  }
  const [w, h] = [(side + 2 * m) * sx, (side + 2 * m) * sy];
  c.drawImage(made, x - w / 2, y + 0.45 * size - (0.95 * side + m) * sy, w, h);
}

const PEARL: Stops = { 0: '#ffffff', 0.45: '#f3ecff', 0.8: '#cdbdf0', 1: '#8f78c8' };
const GOLD: Stops = { 0: '#fffbe0', 0.4: '#ffdc6a', 0.78: '#ff9d1f', 1: '#b84e00' };

/** A ball of the wheel with its letter; `grown` swells it for a moment. */
export function drawBall(
  c: Context,
  x: number,
  y: number,
  r: number,
  letter: string,
  isGold: boolean,
  grown: number,
): void {
  // Whole radii keep small changes of the wheel's size from asking for a new picture.
  const radius = Math.round(r);
  // The dark halo fades out at 1.15 radii, so 1.35 leaves it uncut at the picture's border.
  const half = 1.35 * radius;
  const made = kept.get(`ball ${letter} ${isGold}`, 2 * half, 2 * half, (p) => {
    p.translate(half, half);
    p.fillStyle = withStops(p.createRadialGradient(0, 0, 0.5 * radius, 0, 0, 1.15 * radius), {
      0: 'rgba(12,0,30,0.6)',
      0.7: 'rgba(12,0,30,0.4)',
      1: 'rgba(12,0,30,0)',
    });
    p.fillRect(-half, -half + 0.12 * radius, 2 * half, 2 * half);
    // The inner circle sits up and to the left of the ball's middle, which puts the highlight
    // there and the darkest colour along the rim.
    const light = p.createRadialGradient(-0.3 * radius, -0.38 * radius, 0, 0, 0, 1.02 * radius);
    p.fillStyle = withStops(light, isGold ? GOLD : PEARL);
    p.beginPath();
    p.arc(0, 0, radius, 0, 2 * Math.PI);
    p.fill();
    p.beginPath();
    // Canvas angles run clockwise from the right, so this arc is the lower part of the ball: a rim
    // of reflected light.
    p.arc(0, 0, 0.86 * radius, 0.18 * Math.PI, 0.82 * Math.PI);
    p.strokeStyle = isGold ? 'rgba(255,240,190,0.6)' : 'rgba(255,255,255,0.65)';
    p.lineWidth = 0.07 * radius;
    p.lineCap = 'round';
    p.stroke();
    p.beginPath();
    p.ellipse(-0.28 * radius, -0.64 * radius, 0.34 * radius, 0.15 * radius, -0.38, 0, 2 * Math.PI);
    p.fillStyle = 'rgba(255,255,255,0.85)';
    p.fill();
    p.font = `700 ${1.15 * radius}px ${Kit.FONT}`;
    p.textAlign = 'center';
    p.textBaseline = 'middle';
    p.lineJoin = 'round';
    if (isGold) {
      p.lineWidth = 0.16 * radius;
      p.strokeStyle = '#7a3300';
      p.strokeText(letter, 0, 0.08 * radius);
    }
    p.fillStyle = isGold ? '#ffffff' : '#3b1d6e';
    p.fillText(letter, 0, 0.08 * radius);
  });
  // Swelling is done by scaling the finished picture about its middle, so a moment's growth needs
  // no picture of its own.
  if (grown === 1) copy(c, made, x - half, y - half);
  else c.drawImage(made, x - half * grown, y - half * grown, 2 * half * grown, 2 * half * grown);
}

export function drawCoin(c: Context, x: number, y: number, r: number): void {
  const half = 1.2 * r;
  const made = kept.get('coin', 2 * half, 2 * half, (p) => {
    p.translate(half, half);
    // The coin is stacked from shrinking discs: dark rim, bright face, and a centre whose gradient
    // runs the other way, darker at the top, so that it looks sunken.
    const disc = (far: number, fill: string | CanvasGradient) => {
      p.beginPath();
      p.arc(0, 0, far, 0, 2 * Math.PI);
      p.fillStyle = fill;
      p.fill();
    };
    castShadow(p, 'rgba(0,0,0,0.45)', 0.14 * r, 0.08 * r);
    disc(r, '#a85f00');
    // The shadow belongs to the rim alone; the discs and the star above it must not cast one.
    p.shadowColor = 'transparent';
    disc(0.93 * r, downward(p, -r, r, { 0: '#fff2a0', 0.5: '#ffc928', 1: '#e08c00' }));
    disc(0.73 * r, downward(p, -r, r, { 0: '#e29a0a', 1: '#ffd95a' }));
    starPath(p, 0, 0.03 * r, 5, 0.56 * r, 0.27 * r);
    p.lineJoin = 'round';
    p.lineWidth = 0.1 * r;
    p.strokeStyle = '#a85f00';
    p.stroke();
    p.fillStyle = downward(p, -0.5 * r, 0.5 * r, { 0: '#fffbd0', 1: '#ffd23f' });
    p.fill();
  });
  copy(c, made, x - half, y - half);
}
