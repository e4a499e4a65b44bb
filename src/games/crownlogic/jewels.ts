// What is made of gold and cut stones: crowns, crosses and stars.

import { downward, withStops } from '../base/gradients.ts';
import { castShadow, pictures } from '../base/pictures.ts';
import { starPath } from '../shared/paint/glints.ts';
import { gem } from '../shared/paint/gold.ts';

/**
 * Makes the pictures of crowns, crosses and stars, kept by kind and size, so that drawing a mark
 * is mostly a matter of copying. The crown is painted in a square of side 1 and scaled up, while
 * cross and star reckon in pixels from their size. All of them are built in layers, the dark and
 * wide ones first, so that a rim stays visible round the lighter ones on top.
 */
type Context = CanvasRenderingContext2D;

const kept = pictures(80);

/** The tips of the crown, and the dips between them. */
const TIPS = [
  [0.13, 0.3],
  [0.5, 0.14],
  [0.87, 0.3],
] as const;

/**
 * Only lays the path; paintCrown then strokes, fills and clips with it. Its three points end just
 * below the centres of the pearls in TIPS, which cover them.
 */
function crownBody(c: Context): void {
  c.beginPath();
  c.moveTo(0.2, 0.82);
  c.lineTo(0.13, 0.33);
  c.quadraticCurveTo(0.25, 0.52, 0.33, 0.53);
  c.quadraticCurveTo(0.43, 0.42, 0.5, 0.17);
  c.quadraticCurveTo(0.57, 0.42, 0.67, 0.53);
  c.quadraticCurveTo(0.75, 0.52, 0.87, 0.33);
  c.lineTo(0.8, 0.82);
  c.quadraticCurveTo(0.5, 0.91, 0.2, 0.82);
  c.closePath();
}

function paintCrown(c: Context): void {
  c.lineJoin = 'round';
  c.fillStyle = withStops(c.createRadialGradient(0.5, 0.5, 0, 0.5, 0.5, 0.5), {
    0: 'rgba(0,0,0,0.55)',
    0.6: 'rgba(0,0,0,0.3)',
    1: 'rgba(0,0,0,0)',
  });
  // The round gradient is squashed to 0.22 of its height, which makes a flat shadow on the ground
  // between 0.78 and 1, behind the foot of the crown.
  c.save();
  c.translate(0, 0.78);
  c.scale(1, 0.22);
  c.fillRect(0, 0, 1, 1);
  c.restore();
  // The velvet inside, seen between the points.
  c.beginPath();
  c.moveTo(0.21, 0.7);
  c.quadraticCurveTo(0.24, 0.36, 0.5, 0.34);
  c.quadraticCurveTo(0.76, 0.36, 0.79, 0.7);
  c.closePath();
  c.fillStyle = downward(c, 0.34, 0.7, { 0: '#e0364f', 1: '#6d0b20' });
  c.fill();
  crownBody(c);
  // Half of this line lies inside the outline and is covered by the gold, so a rim of about 0.037
  // is left: some 3 pixels on a crown of 84.
  c.lineWidth = 0.075;
  c.strokeStyle = '#5a2c00';
  c.stroke();
  c.fillStyle = withStops(c.createLinearGradient(0.12, 0.2, 0.88, 0.75), {
    0: '#fff6cf',
    0.25: '#ffd75a',
    0.5: '#f6b325',
    0.66: '#ffe48c',
    0.85: '#d98c14',
    1: '#a75e08',
  });
  c.fill();
  c.save();
  // Keeps the two streaks of shine within the gold. The restore after them lifts the clip, or the
  // lower edge of the band would be cut off.
  c.clip();
  c.beginPath();
  c.moveTo(0.19, 0.4);
  c.lineTo(0.255, 0.8);
  c.moveTo(0.475, 0.3);
  c.quadraticCurveTo(0.46, 0.45, 0.4, 0.56);
  c.lineWidth = 0.035;
  c.lineCap = 'round';
  c.strokeStyle = 'rgba(255,255,255,0.75)';
  c.stroke();
  c.restore();
  // The band.
  c.beginPath();
  c.moveTo(0.185, 0.68);
  c.quadraticCurveTo(0.5, 0.77, 0.815, 0.68);
  c.lineTo(0.8, 0.835);
  c.quadraticCurveTo(0.5, 0.925, 0.2, 0.835);
  c.closePath();
  c.fillStyle = downward(c, 0.68, 0.92, { 0: '#fff0b0', 0.3: '#ffc93c', 1: '#9c5606' });
  c.fill();
  c.lineWidth = 0.022;
  c.strokeStyle = '#5a2c00';
  c.stroke();
  gem(c, 0.3, 0.775, 0.05, '#e8304a');
  // The middle stone sits lower than its neighbours because the band sags in the middle.
  gem(c, 0.5, 0.8, 0.066, '#2f7df0');
  gem(c, 0.7, 0.775, 0.05, '#22b866');
  for (const [x, y] of TIPS) {
    c.beginPath();
    c.arc(x, y, 0.062, 0, 2 * Math.PI);
    // The bright centre is moved up and to the left, which makes the flat disc look like a pearl.
    c.fillStyle = withStops(c.createRadialGradient(x - 0.02, y - 0.025, 0, x, y, 0.065), {
      0: '#ffffff',
      0.55: '#fff4dc',
      1: '#c9a271',
    });
    c.fill();
    c.lineWidth = 0.018;
    c.strokeStyle = '#5a2c00';
    c.stroke();
  }
}

export const crownPic = (size: number): HTMLCanvasElement =>
  kept.get('crown', size, size, (c) => {
    // One unit is now the whole picture, so line widths in paintCrown are shares of the size too.
    c.scale(size, size);
    paintCrown(c);
  });

export const crossPic = (size: number): HTMLCanvasElement =>
  kept.get('cross', size, size, (c) => {
    const [low, high] = [0.28 * size, 0.72 * size];
    c.lineCap = 'round';
    // The dark stroke is twice as wide and a little lower, and comes first, so it shows as a rim
    // and shadow round the pale one. At size 50 they are 7.5 and 3.75 wide.
    for (const [width, colour, down] of [
      [0.15, 'rgba(26,6,30,0.72)', 0.012],
      [0.075, '#fff3dc', 0],
    ] as const) {
      c.beginPath();
      c.moveTo(low, low + down * size);
      c.lineTo(high, high + down * size);
      // Both arms belong to one path and are stroked together, so the half-transparent dark does
      // not get darker where they cross.
      c.moveTo(high, low + down * size);
      c.lineTo(low, high + down * size);
      c.lineWidth = width * size;
      c.strokeStyle = colour;
      c.stroke();
    }
  });

/** A star of the win: of gold, or the dark place where one would be. */
export const starPic = (size: number, isFull: boolean): HTMLCanvasElement =>
  kept.get(`star ${isFull}`, size, size, (c) => {
    const [m, r] = [size / 2, 0.42 * size];
    c.lineJoin = 'round';
    // Lays a five-pointed star whose inner corners lie at 0.52 of its radius. The share shrinks it
    // about the same centre.
    const star = (share: number) => starPath(c, m, 0.53 * size, 5, share * r, 0.52 * share * r);
    if (!isFull) {
      star(1);
      c.fillStyle = 'rgba(30,4,16,0.6)';
      c.fill();
      c.lineWidth = 0.035 * size;
      c.strokeStyle = 'rgba(255,190,150,0.32)';
      c.stroke();
      return;
    }
    castShadow(c, 'rgba(0,0,0,0.5)', 0.05 * size, 0.03 * size);
    star(1);
    c.lineWidth = 0.09 * size;
    c.strokeStyle = '#7a3d00';
    c.stroke();
    // The rim alone casts the shadow. Left on, it would fall from the gold onto the rim as well.
    c.shadowColor = 'transparent';
    c.fillStyle = downward(c, m - r, m + r, { 0: '#fff1a8', 0.45: '#ffc62e', 1: '#e08a0a' });
    c.fill();
    // A smaller star over the first leaves the deeper gold as a bevel. Its gradient still spans
    // the full height, so only the middle part of those colours is seen.
    star(0.66);
    c.fillStyle = downward(c, m - r, m + r, { 0: '#fffbe0', 0.5: '#ffe27a', 1: '#ffb81f' });
    c.fill();
    c.beginPath();
    c.ellipse(m - 0.12 * size, m - 0.06 * size, 0.05 * size, 0.025 * size, -0.7, 0, 2 * Math.PI);
    c.fillStyle = 'rgba(255,255,255,0.95)';
    c.fill();
  });
