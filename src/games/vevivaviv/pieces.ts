// Coins and the striker. Their printed faces turn as they slide; the light on them stays where it is.

import { withStops } from '../base/gradients.ts';
import { copy, pictures } from '../base/pictures.ts';
import { starPath } from '../shared/paint/glints.ts';
import type { Kind, Piece } from './physics.ts';

/**
 * Paints coins and the striker out of prepared pictures: a face for each kind, and a gloss and a
 * shadow that all kinds share. `drawFace` turns the face about its centre and then lays the gloss
 * over it unturned. `drawPiece` and `drawShadow` work out the diameter in pixels from the piece's
 * radius and add scale and alpha. Shadows are drawn by a separate call, so the caller can lay them
 * all down before the pieces.
 */
type Context = CanvasRenderingContext2D;

/**
 * The `Record` over `Kind` makes a new kind fail to compile until it has its colours here.
 */
const LOOKS: Readonly<Record<Kind, { base: string; ring: string; notch: string }>> = {
  0: { base: '#f3e4c4', ring: '#c4a678', notch: '#b08a55' },
  1: { base: '#2c2420', ring: '#5d4f45', notch: '#80705f' },
  2: { base: '#e3263b', ring: '#ff9aa4', notch: '#99101f' },
  9: { base: '#13a99a', ring: '#e9fffb', notch: '#0a6b61' },
};

const kept = pictures(24);

const disc = (c: Context, x: number, y: number, r: number) => {
  c.beginPath();
  c.arc(x, y, r, 0, 2 * Math.PI);
};

/**
 * Paints around (0, 0), so the caller has to move the origin to the middle first, as `faceSprite`
 * does.
 */
function paintStriker(c: Context, R: number, ring: string): void {
  disc(c, 0, 0, 0.86 * R);
  c.lineWidth = 0.16 * R;
  c.strokeStyle = ring;
  c.stroke();
  starPath(c, 0, 0, 5, 0.5 * R, 0.2 * R);
  c.fillStyle = '#ffd23f';
  c.fill();
  c.lineWidth = 0.04 * R;
  c.strokeStyle = '#a36a00';
  c.stroke();
  // This ring is stroked with the thin line width left from the star's outline.
  disc(c, 0, 0, 0.64 * R);
  c.strokeStyle = 'rgba(255,255,255,0.85)';
  c.stroke();
}

function paintCoin(c: Context, R: number, kind: Kind): void {
  const { ring, notch } = LOOKS[kind];
  c.strokeStyle = ring;
  c.lineWidth = 0.08 * R;
  for (const share of [0.74, 0.42]) {
    disc(c, 0, 0, share * R);
    c.stroke();
  }
  c.strokeStyle = notch;
  c.beginPath();
  // Twelve notches, 30 degrees apart, gathered in one path and stroked once.
  for (let angle = 0; angle < 12; angle += 1) {
    const [x, y] = [Math.cos((angle * Math.PI) / 6), Math.sin((angle * Math.PI) / 6)];
    c.moveTo(0.8 * R * x, 0.8 * R * y);
    c.lineTo(0.93 * R * x, 0.93 * R * y);
  }
  c.stroke();
  const isQueen = kind === 2;
  // The rings and notches look the same after every twelfth of a turn; the dot off the centre is
  // what shows a plain coin turning. The queen's lies in the middle.
  disc(c, isQueen ? 0 : 0.18 * R, 0, (isQueen ? 0.22 : 0.08) * R);
  c.fillStyle = isQueen ? '#ffd23f' : notch;
  c.fill();
}

const faceSprite = (kind: Kind, d: number) =>
  kept.get(`face ${kind}`, d, d, (c) => {
    const R = d / 2;
    c.translate(R, R);
    // Half a pixel short of the edge, so that the smoothed rim isn't cut off by the picture's
    // border.
    disc(c, 0, 0, R - 0.5);
    c.fillStyle = LOOKS[kind].base;
    c.fill();
    if (kind === 9) paintStriker(c, R, LOOKS[9].ring);
    else paintCoin(c, R, kind);
  });

const glossSprite = (d: number) =>
  kept.get('gloss', d, d, (c) => {
    const R = d / 2;
    disc(c, R, R, R - 0.5);
    // The light sits up and to the left, which is why the gloss can't be part of the face that
    // turns.
    const light = c.createRadialGradient(0.66 * R, 0.6 * R, 0.1 * R, R, R, R);
    c.fillStyle = withStops(light, {
      0: 'rgba(255,255,255,0.42)',
      0.5: 'rgba(255,255,255,0.04)',
      0.82: 'rgba(0,0,0,0.06)',
      1: 'rgba(0,0,0,0.5)',
    });
    c.fill();
    c.lineWidth = 1;
    c.strokeStyle = 'rgba(0,0,0,0.5)';
    c.stroke();
    c.beginPath();
    c.ellipse(0.66 * R, 0.5 * R, 0.34 * R, 0.17 * R, -0.6, 0, 2 * Math.PI);
    c.fillStyle = 'rgba(255,255,255,0.62)';
    c.fill();
  });

const shadowSprite = (d: number) =>
  kept.get('shadow', 1.5 * d, 1.5 * d, (c) => {
    const r = 0.75 * d;
    c.fillStyle = withStops(c.createRadialGradient(r, r, 0.3 * d, r, r, r), {
      0: 'rgba(40,16,2,0.62)',
      0.5: 'rgba(40,16,2,0.34)',
      1: 'rgba(40,16,2,0)',
    });
    // Fills the whole square, yet no corner shows, because the gradient has faded to nothing at
    // `r`.
    c.fillRect(0, 0, 2 * r, 2 * r);
  });

/** d is its diameter in pixels. At its full size it lies on whole pixels, so that its light is copied as it is. */
export function drawFace(c: Context, kind: Kind, x: number, y: number, d: number, rot = 0, size = d): void {
  // A coin that pops up starts at a hundredth of its size, which can be less than a pixel.
  if (size < 1) return;
  const isWhole = size === d;
  const [left, top] = isWhole ? [Math.round(x - d / 2), Math.round(y - d / 2)] : [x - size / 2, y - size / 2];
  c.save();
  c.translate(left + size / 2, top + size / 2);
  c.rotate(rot);
  // The picture is made at the full diameter `d` and stretched to `size`, so a growing or sinking
  // piece needs no new picture for each frame.
  c.drawImage(faceSprite(kind, d), -size / 2, -size / 2, size, size);
  c.restore();
  if (isWhole) copy(c, glossSprite(d), left, top);
  else c.drawImage(glossSprite(d), left, top, size, size);
}

/**
 * A whole number of pixels, shared by all coins: 2.3 at k 6 gives 27.6, so 28.
 */
const wideOf = ({ r }: Piece, k: number) => Math.round(2 * r * k);

export function drawPiece(
  c: Context,
  piece: Piece,
  x: number,
  y: number,
  k: number,
  scale = 1,
  alpha = 1,
): void {
  const d = wideOf(piece, k);
  const { globalAlpha } = c;
  // Multiplies the alpha already set by the caller, and puts it back afterwards.
  c.globalAlpha = globalAlpha * alpha;
  drawFace(c, piece.kind, x, y, d, piece.rot, d * scale);
  c.globalAlpha = globalAlpha;
}

export function drawShadow(
  c: Context,
  piece: Piece,
  x: number,
  y: number,
  k: number,
  scale = 1,
  alpha = 1,
): void {
  const d = wideOf(piece, k);
  const size = 1.5 * d * scale;
  const { globalAlpha } = c;
  c.globalAlpha = globalAlpha * alpha;
  // Shifted right and further down, away from the light.
  const [left, top] = [x + 0.1 * d - size / 2, y + 0.16 * d - size / 2];
  if (scale === 1) copy(c, shadowSprite(d), left, top);
  else c.drawImage(shadowSprite(d), left, top, size, size);
  c.globalAlpha = globalAlpha;
}
