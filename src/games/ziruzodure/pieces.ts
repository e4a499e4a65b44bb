// The pieces of the scene, painted once for each size: balloons, the basket, the pal's head, clouds.
import { downward, sideways, withStops } from '../base/gradients.ts';
import { castShadow, pictures } from '../base/pictures.ts';

type Context = CanvasRenderingContext2D;

/**
 * All the painters below share this store. A key names what is painted and the size goes in beside
 * it, so anything else that changes the look must be part of the key, as the colour is for a
 * balloon.
 */
const kept = pictures(60);

/**
 * Starts a new path and leaves it current, so the caller can fill it, clip to it, or do both. The
 * radii run from the middle, and the turn is in radians.
 */
function oval(c: Context, x: number, y: number, rx: number, ry: number, turn = 0): void {
  c.beginPath();
  c.ellipse(x, y, rx, ry, turn, 0, 2 * Math.PI);
}

/**
 * Everything is measured from the middle (r, 1.05 r). The body reaches from 0.03 r to 2.07 r, and
 * the knot goes down to 2.25 r, so both fit the picture's 2.6 r. The knot comes first because the
 * body has to cover its upper end.
 */
function paintBalloon(c: Context, r: number, colour: string): void {
  const { shade, rgba } = Kit;
  const [x, y] = [r, 1.05 * r];
  c.beginPath();
  c.moveTo(x - 0.04 * r, y + 0.98 * r);
  c.lineTo(x - 0.17 * r, y + 1.2 * r);
  c.quadraticCurveTo(x, y + 1.12 * r, x + 0.17 * r, y + 1.2 * r);
  c.lineTo(x + 0.04 * r, y + 0.98 * r);
  c.fillStyle = shade(colour, -0.3);
  c.fill();
  oval(c, x, y, 0.88 * r, 1.02 * r);
  const body = c.createRadialGradient(
    x - 0.32 * r,
    y - 0.42 * r,
    0.05 * r,
    x - 0.1 * r,
    y - 0.1 * r,
    1.2 * r,
  );
  c.fillStyle = withStops(body, { 0: shade(colour, 0.6), 0.45: colour, 1: shade(colour, -0.4) });
  c.fill();
  // Filling doesn't use up a path, so the clip below takes the body's oval again, and the glow can
  // be painted as a plain rectangle without spilling over the edge.
  c.save();
  c.clip();
  // The evening sun shines through the far side.
  const through = c.createRadialGradient(x + 0.45 * r, y + 0.62 * r, 0, x + 0.45 * r, y + 0.62 * r, 0.62 * r);
  c.fillStyle = withStops(through, { 0: rgba(shade(colour, 0.55), 0.6), 1: rgba(colour, 0) });
  c.fillRect(0, 0, 2 * r, 2.2 * r);
  c.restore();
  oval(c, x - 0.38 * r, y - 0.46 * r, 0.13 * r, 0.27 * r, 0.55);
  c.fillStyle = 'rgba(255,255,255,0.85)';
  c.fill();
  oval(c, x - 0.56 * r, y - 0.06 * r, 0.05 * r, 0.08 * r, 0.2);
  c.fillStyle = 'rgba(255,255,255,0.6)';
  c.fill();
}

/** 2 r × 2.6 r; its middle is (r, 1.05 r). */
export const balloonPicture = (colour: string, r: number) =>
  kept.get(`balloon ${colour}`, 2 * r, 2.6 * r, (c) => paintBalloon(c, r, colour));

/** The wicker between the rim and the base, narrower at its foot. */
function basketBody(c: Context, w: number): void {
  // The rim is laid over the top edge later. The foot at 0.61 w leaves 0.05 w free at the bottom
  // of a picture 0.66 w high.
  const [top, foot] = [0.05 * w, 0.61 * w];
  c.beginPath();
  c.moveTo(0.05 * w, top);
  c.lineTo(0.95 * w, top);
  c.quadraticCurveTo(0.93 * w, 0.4 * w, 0.84 * w, 0.55 * w);
  c.quadraticCurveTo(0.81 * w, foot, 0.74 * w, foot);
  c.lineTo(0.26 * w, foot);
  c.quadraticCurveTo(0.19 * w, foot, 0.16 * w, 0.55 * w);
  c.quadraticCurveTo(0.07 * w, 0.4 * w, 0.05 * w, top);
  c.closePath();
}

function paintBasket(c: Context, w: number): void {
  basketBody(c, w);
  // This flat brown remains visible as the dark gaps between the canes. The same path then serves
  // as the clip for the weave and its shading.
  c.fillStyle = '#8a5426';
  c.fill();
  c.save();
  c.clip();
  // Canes go over and under the posts by turns.
  const [rows, columns] = [8, 11];
  // Eight rows of 0.075 w run from 0.05 w to 0.65 w, a little past the foot at 0.61 w; the clip
  // trims the last one.
  const [high, wide] = [(0.6 * w) / rows, w / columns];
  for (let row = 0; row < rows; row += 1) {
    // Odd rows are shifted right by half a cane. Column −1 thus straddles the left edge there,
    // from −0.5 to 0.5 of a cane, while in even rows it lies wholly outside the picture.
    for (let column = -1; column < columns; column += 1) {
      const x = (column + (row % 2 ? 0.5 : 0)) * wide;
      const y = 0.05 * w + row * high;
      Kit.roundRect(c, x + 0.03 * wide, y + 0.06 * high, 0.94 * wide, 0.86 * high, 0.4 * high);
      c.fillStyle = downward(c, y, y + high, { 0: '#f0bb74', 0.5: '#cf8d45', 1: '#8f5524' });
      c.fill();
    }
  }
  // Dark at both sides and lightest at about a quarter of the width, which makes the flat weave
  // look round.
  const round = {
    0: 'rgba(50,20,0,0.5)',
    0.28: 'rgba(255,230,180,0.16)',
    0.6: 'rgba(60,25,0,0)',
    1: 'rgba(50,20,0,0.6)',
  };
  c.fillStyle = sideways(c, 0.05 * w, 0.95 * w, round);
  c.fillRect(0, 0, w, w);
  // A second pass darkens the weave under the rim and towards the foot. Both passes fill more than
  // the basket and rely on the clip.
  c.fillStyle = downward(c, 0.1 * w, 0.62 * w, {
    0: 'rgba(40,15,0,0.35)',
    0.2: 'rgba(40,15,0,0)',
    0.6: 'rgba(40,15,0,0)',
    1: 'rgba(40,15,0,0.55)',
  });
  c.fillRect(0, 0, w, w);
  c.restore();
  // Set only after the restore, which would otherwise take the shadow away again before the rim is
  // filled.
  castShadow(c, 'rgba(40,15,0,0.5)', 0.03 * w, 0.015 * w);
  Kit.roundRect(c, 0.005 * w, 0.005 * w, 0.99 * w, 0.11 * w, 0.055 * w);
  c.fillStyle = downward(c, 0, 0.12 * w, { 0: '#ffd99a', 0.4: '#d9974d', 1: '#8a5022' });
  c.fill();
  // Without this, each of the strokes below would cast a shadow of its own.
  c.shadowColor = 'transparent';
  c.save();
  c.clip();
  c.lineWidth = 0.012 * w;
  c.strokeStyle = 'rgba(90,45,10,0.45)';
  // Each stroke leans right by 0.06 w, and the next begins 0.062 w further on, so they follow one
  // another like a wound cord. The first starts left of the rim, and the clip cuts off what sticks
  // out.
  for (let x = -0.02 * w; x < w; x += 0.062 * w) {
    c.beginPath();
    c.moveTo(x, 0.12 * w);
    c.lineTo(x + 0.06 * w, 0);
    c.stroke();
  }
  c.restore();
}

/** w × 0.66 w. */
export const basketPicture = (w: number) => kept.get('basket', w, 0.66 * w, (c) => paintBasket(c, w));

/**
 * Only the right ear is described; a side of −1 mirrors it. The inner ear is the same shape at
 * 0.56 of the size, shrunk about the ear's own origin. The outer tip lands at (0.82 r, −1.32 r)
 * from the head's middle, just inside the picture's 1.4 r above it.
 */
function paintEar(c: Context, r: number, side: number): void {
  c.save();
  c.scale(side, 1);
  for (const [grown, colour] of [
    [1, '#ef8540'],
    [0.56, '#ffb3a6'],
  ] as const) {
    c.save();
    c.translate(0.62 * r, -0.78 * r);
    c.scale(grown, grown);
    c.beginPath();
    c.moveTo(-0.42 * r, 0.1 * r);
    c.quadraticCurveTo(-0.02 * r, -0.42 * r, 0.2 * r, -0.54 * r);
    c.quadraticCurveTo(0.38 * r, -0.1 * r, 0.3 * r, 0.46 * r);
    c.closePath();
    c.fillStyle = colour;
    c.fill();
    c.restore();
  }
  c.restore();
}

function paintHead(c: Context, r: number): void {
  // From here on, (0, 0) is the head's middle. The ears are painted before the head, so that it
  // covers their lower ends.
  c.translate(1.3 * r, 1.4 * r);
  for (const side of [-1, 1]) paintEar(c, r, side);
  oval(c, 0, 0, r, 0.96 * r);
  const fur = c.createRadialGradient(-0.35 * r, -0.45 * r, 0.1 * r, 0, 0, 1.15 * r);
  c.fillStyle = withStops(fur, { 0: '#ffc48a', 0.45: '#ffa052', 1: '#dd6f2c' });
  c.fill();
  c.save();
  // The outer stripes begin at −0.94 r, slightly above the head's edge at that place, and their
  // round caps reach further still. The clip cuts them off along the fur.
  c.clip();
  c.strokeStyle = 'rgba(196,88,28,0.75)';
  c.lineWidth = 0.1 * r;
  c.lineCap = 'round';
  for (const [x, long] of [
    [-0.24, 0.24],
    [0, 0.34],
    [0.24, 0.24],
  ] as const) {
    c.beginPath();
    c.moveTo(x * r, -0.94 * r);
    // The lower end lies at 0.8 of the upper x, so the outer stripes lean inwards: from 0.24 r to
    // 0.192 r. The middle one is longest and ends at −0.56 r, the others at −0.66 r.
    c.lineTo(0.8 * x * r, (-0.9 + long) * r);
    c.stroke();
  }
  oval(c, 0, 0.46 * r, 0.56 * r, 0.4 * r);
  c.fillStyle = 'rgba(255,240,220,0.92)';
  c.fill();
  c.restore();
  // The blush is translucent and comes after the pale muzzle, whose sides it slightly overlaps.
  for (const side of [-1, 1]) {
    oval(c, 0.64 * side * r, 0.3 * r, 0.17 * r, 0.11 * r);
    c.fillStyle = 'rgba(255,110,110,0.45)';
    c.fill();
  }
  c.beginPath();
  c.moveTo(-0.1 * r, 0.17 * r);
  c.quadraticCurveTo(0, 0.13 * r, 0.1 * r, 0.17 * r);
  c.quadraticCurveTo(0.07 * r, 0.27 * r, 0, 0.28 * r);
  c.quadraticCurveTo(-0.07 * r, 0.27 * r, -0.1 * r, 0.17 * r);
  c.fillStyle = '#f0647a';
  c.fill();
}

/** 2.6 r × 2.6 r; the head's middle is (1.3 r, 1.4 r). Eyes and mouth aren't on it. */
export const headPicture = (r: number) => kept.get('head', 2.6 * r, 2.6 * r, (c) => paintHead(c, r));

function paintCloud(c: Context, w: number): void {
  // Three circles and a rounded bar form one path with a single fill, so no seams show where they
  // overlap and one gradient runs through the whole cloud.
  c.beginPath();
  for (const [x, y, r] of [
    [0.3, 0.29, 0.13],
    [0.5, 0.2, 0.18],
    [0.7, 0.28, 0.14],
  ] as const) {
    // Moves to where the arc starts, at angle 0. Otherwise a line would join each circle to the
    // one before and become part of the filled shape.
    c.moveTo((x + r) * w, y * w);
    c.arc(x * w, y * w, r * w, 0, 2 * Math.PI);
  }
  c.roundRect(0.06 * w, 0.27 * w, 0.88 * w, 0.17 * w, 0.085 * w);
  c.fillStyle = downward(c, 0.04 * w, 0.44 * w, { 0: '#ffffff', 0.55: '#fdeef0', 1: '#f3c3cb' });
  c.fill();
}

/** w × 0.5 w. */
export const cloudPicture = (w: number) => kept.get('cloud', w, 0.5 * w, (c) => paintCloud(c, w));
