// Neon pictures of all that the field has, in its units: painted once for a window, then copied.
import { downward, sideways, withStops } from '../base/gradients.ts';
import { castShadow, copy, pictures } from '../base/pictures.ts';
import { BH, BR, BW, PH, POWERS, type Power } from './rules.ts';

type Context = CanvasRenderingContext2D;

/**
 * Room round a picture for its glow; without it the shadow would be cut off at the canvas edge.
 */
const [BPAD, PPAD] = [12, 18] as const;
export const CW = 74;
export const CH = 32;
/**
 * Pictures are found by name, so the name must hold everything that changes the look, or a wrong
 * one is copied.
 */
const kept = pictures(120);
/**
 * Called when the window changes, so that the pictures are painted anew for the new scale.
 */
export const clearPieces = (): void => kept.clear();

/** About its middle. */
const put = (
  c: Context,
  made: HTMLCanvasElement,
  x: number,
  y: number,
  w: number,
  h: number,
  size = 1,
): void => {
  // In its own size the picture is simply copied; any other size is stretched about the same
  // middle.
  if (size === 1) copy(c, made, x - w / 2, y - h / 2);
  else c.drawImage(made, x - (w * size) / 2, y - (h * size) / 2, w * size, h * size);
};

function paintBrick(c: Context, color: string, max: number): void {
  const { roundRect, shade } = Kit;
  c.translate(BPAD, BPAD);
  // Bricks that take several hits are darker: their stops become 0.04, -0.32 and -0.68 instead of
  // 0.36, 0 and -0.36.
  const dark = max > 1 ? -0.32 : 0;
  roundRect(c, 0, 0, BW, BH, 8);
  c.fillStyle = downward(c, 0, BH, {
    0: shade(color, 0.36 + dark),
    0.5: shade(color, dark),
    1: shade(color, dark - 0.36),
  });
  castShadow(c, color, 9);
  c.fill();
  // Only the body glows. Left on, the shadow would also fall from the rim, the rivets and the
  // shine.
  c.shadowColor = 'transparent';
  // The rim is 1.5 for max 1, 3 for max 2 and 4.5 for max 3; the table ends there, so a higher max
  // needs an entry.
  const rim = max > 1 ? [0, 3, 4.5][max - 1]! : 1.5;
  c.lineWidth = rim;
  c.strokeStyle =
    max > 1 ? downward(c, 0, BH, { 0: '#ffffff', 0.5: '#aab6cc', 1: '#5d6b84' }) : 'rgba(255,255,255,0.7)';
  // A stroke lies half on each side of its path, so the path is moved in by half the rim and the
  // brick keeps its size.
  roundRect(c, rim / 2, rim / 2, BW - rim, BH - rim, 8 - rim / 2);
  c.stroke();
  // Max 2 has one row of rivets at half height, max 3 has two rows; each row has one at either
  // end.
  const rivets = max === 2 ? [BH / 2] : max === 3 ? [9, BH - 9] : [];
  for (const y of rivets)
    for (const x of [10, BW - 10]) {
      const metal = c.createRadialGradient(x - 1, y - 1.2, 0.4, x, y, 3.6);
      c.fillStyle = withStops(metal, { 0: '#ffffff', 0.5: '#b4bfd2', 1: '#4d5a70' });
      c.beginPath();
      c.arc(x, y, 3.6, 0, 2 * Math.PI);
      c.fill();
    }
  roundRect(c, 4, 3, BW - 8, 0.4 * BH, 6);
  c.fillStyle = downward(c, 0, 0.42 * BH, { 0: 'rgba(255,255,255,0.5)', 1: 'rgba(255,255,255,0.08)' });
  c.fill();
}

/** `size` is 1 for a brick in its place. */
export function drawBrick(c: Context, color: string, max: number, x: number, y: number, size: number): void {
  // The padding is equal on all sides, so the picture's middle is still the brick's middle.
  const [w, h] = [BW + 2 * BPAD, BH + 2 * BPAD];
  const made = kept.get(`brick ${color} ${max}`, w, h, (p) => paintBrick(p, color, max));
  put(c, made, x, y, w, h, size);
}

/** The same cracks for a brick in every frame: they only grow. */
function paintCracks(c: Context, v: number, damage: number): void {
  // Cracks reach 14 to 30 after the first hit and 22 to 38 later, before the stretching below.
  const [lines, long] = damage === 1 ? [3, 14] : [6, 22];
  // The same lines twice: dark first, then thin and light, one unit lower and to the right, which
  // gives the crack an edge.
  for (const [shift, wide, style] of [
    [0, 2.4, 'rgba(10,6,24,0.85)'],
    [1, 1, 'rgba(255,255,255,0.6)'],
  ] as const) {
    // The seed is set anew in each pass, so both draw the same route. The 13 matters for v 0: from
    // a state of 0 every number would be 0.
    let state = 97 * v + 13;
    const next = () => {
      // The product stays far below the limit for exact integers in a number. With v 0 the state
      // goes from 13 to 218491, which gives 0.491.
      state = (state * 16807) % 2147483647;
      return (state % 1000) / 1000;
    };
    c.beginPath();
    for (let line = 0; line < lines; line += 1) {
      // The lines are spread evenly round the circle, each turned by up to 0.8 radians so that
      // they don't look like a star.
      const way = (2 * Math.PI * line) / lines + 0.8 * next();
      const segments = 3 + Math.floor(2 * next());
      const reach = long + 16 * next();
      // The start moves with v: at 30 % of the width for 0, 50 % for 1 and 70 % for 2.
      let [x, y] = [BW * (0.3 + 0.2 * v) + shift, 0.45 * BH + shift];
      c.moveTo(x, y);
      for (let segment = 0; segment < segments; segment += 1) {
        const turned = way + 0.9 * (next() - 0.5);
        // Stretched sideways here and flattened below, so that cracks run more along the brick
        // than across it.
        x += ((Math.cos(turned) * reach) / segments) * 1.4;
        y += ((Math.sin(turned) * reach) / segments) * 0.8;
        c.lineTo(x, y);
      }
    }
    c.lineWidth = wide;
    c.strokeStyle = style;
    c.stroke();
  }
}

export function drawCracks(c: Context, v: number, damage: number, x: number, y: number): void {
  const made = kept.get(`crack ${v} ${damage}`, BW, BH, (p) => {
    Kit.roundRect(p, 0, 0, BW, BH, 8);
    // Long cracks would otherwise run out over the brick's round corners.
    p.clip();
    paintCracks(p, v, damage);
  });
  put(c, made, x, y, BW, BH);
}

export function drawBall(c: Context, color: string, x: number, y: number, size = 1): void {
  // The glow reaches three radii from the middle, so the picture is six wide.
  const side = 6 * BR;
  const made = kept.get(`ball ${color}`, side, side, (p) => {
    const r = side / 2;
    p.fillStyle = withStops(p.createRadialGradient(r, r, 0.6 * BR, r, r, r), {
      0: Kit.rgba(color, 0.55),
      0.5: Kit.rgba(color, 0.16),
      1: Kit.rgba(color, 0),
    });
    p.fillRect(0, 0, side, side);
    p.beginPath();
    p.arc(r, r, BR, 0, 2 * Math.PI);
    // The bright spot sits up and to the left of the middle, which makes the disc look round.
    p.fillStyle = withStops(p.createRadialGradient(r - 4, r - 4, 1, r, r, BR), {
      0: '#ffffff',
      0.4: Kit.shade(color, 0.5),
      1: color,
    });
    p.fill();
  });
  put(c, made, x, y, side, side, size);
}

/**
 * One small picture per colour serves every width; it is stretched to the size asked for.
 */
export function drawDot(c: Context, color: string, x: number, y: number, wide: number): void {
  const side = 2 * BR;
  const made = kept.get(`dot ${color}`, side, side, (p) => {
    p.fillStyle = withStops(p.createRadialGradient(BR, BR, 0, BR, BR, BR), {
      0: Kit.rgba(color, 0.9),
      1: Kit.rgba(color, 0),
    });
    p.fillRect(0, 0, side, side);
  });
  c.drawImage(made, x - wide / 2, y - wide / 2, wide, wide);
}

/** A paddle of that make, drawn as wide and as flat as it is now. */
export function drawPaddle(c: Context, make: number, x: number, y: number, w: number, squash: number): void {
  const [full, high] = [make + 2 * PPAD, PH + 2 * PPAD];
  // Named by the make alone: widths in between, while the paddle grows or shrinks, are stretched
  // from this picture and need none of their own.
  const made = kept.get(`paddle ${make}`, full, high, (p) => {
    p.translate(PPAD, PPAD);
    Kit.roundRect(p, 0, 0, make, PH, PH / 2);
    p.fillStyle = downward(p, 0, PH, { 0: '#c8fbff', 0.4: '#3de6ff', 1: '#0f7fae' });
    castShadow(p, '#3de6ff', 14);
    p.fill();
    p.shadowColor = 'transparent';
    p.save();
    // The coloured ends are plain rectangles, and the clip gives them the paddle's round shape. It
    // is lifted again before the outline is drawn.
    p.clip();
    for (const left of [0, make - 30]) {
      p.fillStyle = downward(p, 0, PH, { 0: '#ffc0e6', 0.4: '#ff4dd8', 1: '#a01a80' });
      p.fillRect(left, 0, 30, PH);
      p.fillStyle = 'rgba(255,255,255,0.55)';
      // The light seam lies on the inner edge of each end: at 29 on the left, just before the
      // block on the right.
      p.fillRect(left ? left - 1 : 29, 0, 2, PH);
    }
    p.restore();
    Kit.roundRect(p, 8, 3, make - 16, 6, 3);
    p.fillStyle = 'rgba(255,255,255,0.6)';
    p.fill();
    Kit.roundRect(p, 0.75, 0.75, make - 1.5, PH - 1.5, PH / 2);
    p.lineWidth = 1.5;
    p.strokeStyle = 'rgba(255,255,255,0.85)';
    p.stroke();
  });
  // Squashed by 0.2, the picture is 6 % wider and 20 % flatter, about the same middle.
  const [wide, tall] = [(w + 2 * PPAD) * (1 + 0.3 * squash), high * (1 - squash)];
  if (Math.abs(wide - full) < 0.5 && !squash) copy(c, made, x - full / 2, y - high / 2);
  else c.drawImage(made, x - wide / 2, y - tall / 2, wide, tall);
}

/** Dark on the capsule, about its middle. */
const ICONS: Readonly<Record<Power, (c: Context) => void>> = {
  wide(c) {
    c.moveTo(-20, 0);
    c.lineTo(20, 0);
    for (const side of [-1, 1]) {
      c.moveTo(side * 12, -7);
      c.lineTo(side * 20, 0);
      c.lineTo(side * 12, 7);
    }
    c.stroke();
  },
  multi(c) {
    for (const [x, y] of [
      [-14, 3],
      [0, -4],
      [14, 3],
    ] as const) {
      // Each circle starts a line of its own; without this move, arc would join it to the one
      // before.
      c.moveTo(x + 5.5, y);
      c.arc(x, y, 5.5, 0, 2 * Math.PI);
    }
    c.fill();
  },
  slow(c) {
    c.moveTo(-9, -10);
    c.lineTo(9, -10);
    c.lineTo(-9, 10);
    c.lineTo(9, 10);
    c.closePath();
    c.stroke();
    // A new path for the sand, or the fill would cover the whole glass as well.
    c.beginPath();
    c.moveTo(0, 2);
    c.lineTo(6, 9);
    c.lineTo(-6, 9);
    c.fill();
  },
};

export function drawCapsule(c: Context, type: Power, x: number, y: number, size = 1): void {
  const [w, h] = [CW + 2 * BPAD, CH + 2 * BPAD];
  const { color } = POWERS[type];
  const made = kept.get(`capsule ${type}`, w, h, (p) => {
    p.translate(BPAD, BPAD);
    Kit.roundRect(p, 0, 0, CW, CH, 16);
    p.fillStyle = downward(p, 0, CH, { 0: Kit.shade(color, 0.5), 0.5: color, 1: Kit.shade(color, -0.3) });
    castShadow(p, color, 10);
    p.fill();
    p.shadowColor = 'transparent';
    Kit.roundRect(p, 8, 3, CW - 16, 9, 5);
    p.fillStyle = 'rgba(255,255,255,0.55)';
    p.fill();
    Kit.roundRect(p, 1, 1, CW - 2, CH - 2, 15);
    p.lineWidth = 2;
    p.strokeStyle = '#fff';
    p.stroke();
    // The icons draw about 0, 0. They also rely on the colours, line style and open path that are
    // set here before the call.
    p.translate(CW / 2, CH / 2);
    p.lineWidth = 3.4;
    p.lineJoin = p.lineCap = 'round';
    p.strokeStyle = p.fillStyle = '#10142e';
    p.beginPath();
    ICONS[type](p);
  });
  put(c, made, x, y, w, h, size);
}

/** The field itself, in pixels: dark glass with a grid, a line of neon round it, and red where balls get lost. */
export function paintField(c: Context, w: number, h: number, S: number): void {
  const { roundRect } = Kit;
  roundRect(c, 0, 0, w, h, 18 * S);
  c.fillStyle = downward(c, 0, h, { 0: 'rgba(16,24,78,0.82)', 1: 'rgba(6,9,34,0.9)' });
  c.fill();
  c.save();
  // Keeps the grid and the light inside the round corners. It is lifted before the neon line,
  // whose glow has to spread outside.
  c.clip();
  c.strokeStyle = 'rgba(110,160,255,0.1)';
  c.lineWidth = 1;
  c.beginPath();
  // Starting one cell in leaves the left edge to the neon line; the rows below do the same at the
  // top.
  for (let x = 60 * S; x < w; x += 60 * S) {
    c.moveTo(x, 0);
    c.lineTo(x, h);
  }
  for (let y = 60 * S; y < h; y += 60 * S) {
    c.moveTo(0, y);
    c.lineTo(w, y);
  }
  c.stroke();
  const glow = c.createRadialGradient(w / 2, h, 0, w / 2, h, 0.6 * w);
  c.fillStyle = withStops(glow, {
    0: 'rgba(61,230,255,0.3)',
    0.5: 'rgba(100,80,255,0.1)',
    1: 'rgba(0,0,0,0)',
  });
  c.fillRect(0, 0, w, h);
  c.restore();
  c.fillStyle = 'rgba(255,61,90,0.6)';
  c.fillRect(4, h - 5 * S, w - 8, 4 * S);
  const neon = sideways(c, 0, w, { 0: '#3de6ff', 0.5: '#a45bff', 1: '#ff4dd8' });
  roundRect(c, 0, 0, w, h, 18 * S);
  c.strokeStyle = neon;
  castShadow(c, '#3de6ff', 16);
  c.lineWidth = 3;
  c.stroke();
  c.shadowColor = 'transparent';
  c.lineWidth = 1;
  c.strokeStyle = 'rgba(255,255,255,0.7)';
  // Strokes the same path again, thin and white, after the shadow was turned off: a bright core in
  // the neon.
  c.stroke();
}
