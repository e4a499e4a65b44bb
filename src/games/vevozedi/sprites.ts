// The pictures of Mine Field, each as large as a tile: blocks of ice, what lies on open water, numbers, mines and flags.
import { rng } from '../base/chance.ts';
import { downward, sideways, withStops } from '../base/gradients.ts';
import { castShadow, type Pictures, pictures } from '../base/pictures.ts';

type Context = CanvasRenderingContext2D;

/** Enough for all three sizes of the field, so that the menu goes from one to the next without painting. */
const kept: Pictures = pictures(160);

/** A square picture, painted in sizes of one unit a side. */
const sprite = (name: string, size: number, paint: (c: Context, s: number) => void) =>
  kept.get(name, size, size, (c) => paint(c, size));

/**
 * Indexed by the number itself, so the first place is a filler. A tile has at most eight
 * neighbours, which makes 8 the last one.
 */
const NUM_COLORS = [
  '',
  '#4fc3ff',
  '#62e889',
  '#ff6b7a',
  '#c49bff',
  '#ffb84d',
  '#3ee8d6',
  '#ff8ad8',
  '#eef2ff',
] as const;

const ICE = { 0: '#f1fcff', 0.3: '#cdf2ff', 0.7: '#a2e2f9', 1: '#6cc5ea' } as const;
/** The side of a block that faces the player, as a share of a tile: it shows where water lies below. */
const FRONT = 0.14;
/**
 * The upper face takes this share of the height; the strip below it is the block's front edge.
 */
const FACE = 0.95;
/**
 * Must stay divisible by 3: iceSprite names a picture by kind % KINDS but lays snow by kind % 3.
 * With 12, kinds 3 and 15 share one picture and agree that it has snow.
 */
const KINDS = 12;

/**
 * Works in shares of the tile and multiplies by s only when drawing. So the draws from chance
 * don't depend on the size, and a kind keeps its cracks at every size.
 */
function paintCracks(c: Context, s: number, chance: () => number): void {
  c.lineJoin = 'round';
  c.lineCap = 'round';
  // One block in five has no crack; the others have one or two.
  const cracks = chance() < 0.8 ? 1 + Math.floor(2 * chance()) : 0;
  for (let crack = 0; crack < cracks; crack += 1) {
    // From an edge inwards, in a few straight pieces.
    let [x, y] = chance() < 0.5 ? [chance(), chance() < 0.5 ? 0 : FACE] : [chance() < 0.5 ? 0 : 1, chance()];
    // Heads for the middle of the tile, up to 0.6 radians off, so that a crack doesn't run
    // straight out again.
    let way = Math.atan2(0.5 - y, 0.5 - x) + 1.2 * (chance() - 0.5);
    const points = [[x, y]];
    for (let piece = 0; piece < 3; piece += 1) {
      const long = 0.1 + 0.14 * chance();
      x += long * Math.cos(way);
      y += long * Math.sin(way);
      // Bends by 0.6 to 1.3 radians to either side, enough for a visible corner at each joint.
      way += (chance() < 0.5 ? -1 : 1) * (0.6 + 0.7 * chance());
      points.push([x, y]);
    }
    // The dark line goes first, a little to the lower right, and the white one over it: the crack
    // seems to have depth.
    for (const [shift, colour] of [
      [0.012, 'rgba(30,110,170,0.22)'],
      [0, 'rgba(255,255,255,0.7)'],
    ] as const) {
      c.strokeStyle = colour;
      c.lineWidth = 0.014 * s;
      c.beginPath();
      // On an empty path the first lineTo only sets the starting point, so no moveTo is needed.
      for (const [px, py] of points) c.lineTo((px! + shift) * s, (py! + shift) * s);
      c.stroke();
    }
  }
  for (let bubble = 0; bubble < 4; bubble += 1) {
    const r = (0.012 + 0.018 * chance()) * s;
    c.beginPath();
    c.arc((0.12 + 0.76 * chance()) * s, (0.2 + 0.65 * chance()) * s, r, 0, 2 * Math.PI);
    c.fillStyle = 'rgba(255,255,255,0.42)';
    c.fill();
  }
}

/**
 * Covers the upper edge with a wavy border that hangs down by 0.03 to 0.2 of the tile. Its square
 * corners rely on the clip that iceSprite has set.
 */
function paintSnow(c: Context, s: number, chance: () => number): void {
  const [low, middle, end] = [0.1 + 0.1 * chance(), 0.08 + 0.12 * chance(), 0.03 + 0.1 * chance()];
  c.beginPath();
  c.moveTo(0, 0);
  c.lineTo(0, (low + 0.05) * s);
  c.quadraticCurveTo(0.14 * s, (low + 0.08) * s, 0.28 * s, low * s);
  c.quadraticCurveTo(0.44 * s, (middle - 0.05) * s, 0.6 * s, middle * s);
  c.quadraticCurveTo(0.8 * s, (middle + 0.04) * s, s, end * s);
  c.lineTo(s, 0);
  castShadow(c, 'rgba(40,110,170,0.55)', 0.03 * s, 0.014 * s);
  c.fillStyle = '#ffffff';
  c.fill();
  c.shadowColor = 'transparent';
}

/** A block of ice seen from above and a little from the front. */
export const iceSprite = (kind: number, size: number) =>
  sprite(`ice${kind % KINDS}`, size, (c, s) => {
    // Seeded by the same remainder as the name, so a kind painted again at another size gets the
    // same cracks and bubbles.
    const chance = rng(kind % KINDS);
    const [x, w, r] = [0.012 * s, 0.976 * s, 0.13 * s];
    // The front reaches far up under the face, which is painted over it. Only the strip below FACE
    // stays in sight, and that is where its gradient runs.
    Kit.roundRect(c, x, 0.3 * s, w, 0.7 * s, 0.1 * s);
    c.fillStyle = downward(c, FACE * s, s, { 0: '#4ea6d6', 1: '#1c6398' });
    c.fill();
    Kit.roundRect(c, x, 0.012 * s, w, (FACE - 0.012) * s, r);
    c.fillStyle = withStops(c.createLinearGradient(0.1 * s, 0, 0.85 * s, FACE * s), ICE);
    c.fill();
    c.save();
    // Light, cracks, snow and rim all stay within the rounded face from here on.
    c.clip();
    // Two panes of light lie across it.
    c.fillStyle = 'rgba(255,255,255,0.2)';
    for (const [from, wide] of [
      [0.34, 0.2],
      [0.62, 0.07],
    ] as const) {
      c.beginPath();
      c.moveTo((from + 0.42) * s, 0);
      c.lineTo((from + wide + 0.42) * s, 0);
      c.lineTo((from + wide - 0.22) * s, s);
      c.lineTo((from - 0.22) * s, s);
      c.fill();
    }
    paintCracks(c, s, chance);
    if (kind % 3 === 0) paintSnow(c, s, chance);
    // A rim that is worn round: bright towards the sun, dark away from it.
    c.lineWidth = 0.07 * s;
    // The path has to be made anew, since the cracks and the snow began others. Half of the stroke
    // falls outside the clip, so the rim shows 0.035 of a tile wide.
    Kit.roundRect(c, x, 0.012 * s, w, (FACE - 0.012) * s, r);
    const rim = c.createLinearGradient(0.2 * s, 0, 0.8 * s, FACE * s);
    c.strokeStyle = withStops(rim, {
      0: 'rgba(255,255,255,0.85)',
      0.45: 'rgba(255,255,255,0.15)',
      0.6: 'rgba(24,104,164,0.12)',
      1: 'rgba(18,88,150,0.5)',
    });
    c.stroke();
    c.restore();
  });

/** What the ice above, to the left and between them throws on an open tile: its front, and its shadow. */
export const shadeSprite = (above: boolean, left: boolean, corner: boolean, size: number) =>
  sprite(`shade${above}${left}${corner}`, size, (c, s) => {
    // The name holds all three flags, so each combination is kept as a picture of its own. What no
    // ice shades stays clear, and the water below shows through.
    const deep = 'rgba(1,12,34,0.72)';
    const none = 'rgba(1,12,34,0)';
    if (left) {
      c.fillStyle = sideways(c, 0, 0.2 * s, { 0: deep, 1: none });
      c.fillRect(0, 0, 0.2 * s, s);
    }
    if (above) {
      // The shadow starts where the front of the block above ends, at 0.14 of the tile.
      const from = FRONT * s;
      c.fillStyle = downward(c, from, from + 0.24 * s, { 0: deep, 1: none });
      c.fillRect(0, from, s, 0.24 * s);
      c.fillStyle = deep;
      // Dark ground behind the front, seen at its two rounded lower corners.
      c.fillRect(0, 0, s, from);
      c.beginPath();
      // Starts above the picture, so that its upper corners are cut off and only the lower ones
      // look round.
      c.roundRect(0.012 * s, -0.2 * s, 0.976 * s, (0.2 + FRONT) * s, 0.1 * s);
      c.fillStyle = downward(c, 0, from, { 0: '#58aedb', 0.25: '#3a8fc4', 1: '#14507f' });
      c.fill();
      c.strokeStyle = 'rgba(190,236,255,0.3)';
      c.lineWidth = 0.012 * s;
      c.stroke();
    } else if (corner && !left) {
      // A block that touches only at the corner throws a quarter circle. With ice above or to the
      // left, the shadows painted for those take its place.
      const r = 0.26 * s;
      c.fillStyle = withStops(c.createRadialGradient(0, 0, 0, 0, 0, r), { 0: deep, 1: none });
      c.fillRect(0, 0, r, r);
    }
  });

export const numSprite = (number: number, size: number) =>
  sprite(`n${number}`, size, (c, s) => {
    const colour = NUM_COLORS[number] ?? '#ffffff';
    c.font = `700 ${0.72 * s}px ${Kit.FONT}`;
    c.textAlign = 'center';
    c.textBaseline = 'middle';
    c.lineJoin = 'round';
    c.lineWidth = 0.13 * s;
    c.strokeStyle = '#04182f';
    // The outline goes first: the fill then covers its inner half, and the digit keeps its full
    // weight.
    c.strokeText(String(number), s / 2, 0.56 * s);
    c.fillStyle = downward(c, 0.28 * s, 0.82 * s, {
      0: Kit.shade(colour, 0.5),
      0.5: colour,
      1: Kit.shade(colour, -0.12),
    });
    c.fillText(String(number), s / 2, 0.56 * s);
  });

/**
 * Painted from back to front: shadow, spikes, ball, red light, glint. The spikes start at 0.18 of
 * the tile, inside the ball's radius of 0.28, so no joint shows; they end at 0.4, short of the
 * tile's edge.
 */
export const mineSprite = (size: number) =>
  sprite('mine', size, (c, s) => {
    const m = s / 2;
    c.fillStyle = 'rgba(1,10,28,0.5)';
    c.beginPath();
    c.ellipse(0.55 * s, 0.6 * s, 0.36 * s, 0.32 * s, 0, 0, 2 * Math.PI);
    c.fill();
    c.strokeStyle = '#8b9bc0';
    c.lineWidth = 0.08 * s;
    c.lineCap = 'round';
    for (let spike = 0; spike < 8; spike += 1) {
      const [dx, dy] = [Math.cos((spike * Math.PI) / 4), Math.sin((spike * Math.PI) / 4)];
      c.beginPath();
      c.moveTo(m + 0.18 * s * dx, m + 0.18 * s * dy);
      c.lineTo(m + 0.4 * s * dx, m + 0.4 * s * dy);
      c.stroke();
    }
    // The bright centre sits to the upper left of the ball's middle, which makes the disc look
    // round.
    const ball = c.createRadialGradient(0.4 * s, 0.38 * s, 0, m, m, 0.28 * s);
    c.fillStyle = withStops(ball, { 0: '#c9d4ee', 0.35: '#626f94', 1: '#171d33' });
    c.beginPath();
    c.arc(m, m, 0.28 * s, 0, 2 * Math.PI);
    c.fill();
    c.fillStyle = '#ff4d5e';
    c.beginPath();
    c.arc(m, m, 0.07 * s, 0, 2 * Math.PI);
    c.fill();
    c.fillStyle = 'rgba(255,255,255,0.85)';
    c.beginPath();
    c.ellipse(0.4 * s, 0.37 * s, 0.06 * s, 0.035 * s, -0.7, 0, 2 * Math.PI);
    c.fill();
  });

/** A red flag on a wooden pole in a tile of s × s, stuck into a little snow or not. */
export function paintFlag(c: Context, s: number, hasSnow = true): void {
  // Everything hangs on this line: the pole, the inner edge of the cloth and the knob. paintSledge
  // in the scenery counts on the pole's place and foot as well, so moving them moves the flags
  // there.
  const pole = 0.4 * s;
  // The snow lies round 0.8 of the height and the pole ends at 0.81, so the foot stands in it.
  if (hasSnow) {
    c.fillStyle = 'rgba(10,50,96,0.42)';
    c.beginPath();
    c.ellipse(0.6 * s, 0.8 * s, 0.24 * s, 0.065 * s, 0.06, 0, 2 * Math.PI);
    c.fill();
    c.fillStyle = downward(c, 0.74 * s, 0.86 * s, { 0: '#ffffff', 1: '#d4e6fb' });
    c.beginPath();
    c.ellipse(pole, 0.8 * s, 0.15 * s, 0.055 * s, 0, 0, 2 * Math.PI);
    c.fill();
  }
  Kit.roundRect(c, pole - 0.034 * s, 0.08 * s, 0.068 * s, 0.73 * s, 0.03 * s);
  const wood = { 0: '#d49a5f', 0.45: '#a2683c', 1: '#4f2c1b' };
  c.fillStyle = sideways(c, pole - 0.034 * s, pole + 0.034 * s, wood);
  c.fill();
  c.beginPath();
  c.moveTo(pole + 0.034 * s, 0.1 * s);
  c.bezierCurveTo(0.58 * s, 0.03 * s, 0.72 * s, 0.2 * s, 0.965 * s, 0.12 * s);
  c.lineTo(0.86 * s, 0.3 * s);
  c.lineTo(0.95 * s, 0.49 * s);
  c.bezierCurveTo(0.72 * s, 0.56 * s, 0.6 * s, 0.42 * s, pole + 0.034 * s, 0.5 * s);
  c.closePath();
  castShadow(c, 'rgba(40,10,50,0.35)', 0.03 * s, 0.02 * s);
  // Light and dark by turns across the cloth look like folds in the wind.
  const cloth = {
    0: '#c81c3a',
    0.2: '#f4404f',
    0.38: '#ff7672',
    0.62: '#f0354a',
    0.8: '#d21f3e',
    1: '#f4505c',
  };
  c.fillStyle = sideways(c, pole, 0.965 * s, cloth);
  c.fill();
  // Cleared before the outline, which would otherwise throw a second shadow onto the cloth.
  c.shadowColor = 'transparent';
  c.strokeStyle = '#7a0c24';
  c.lineWidth = 0.018 * s;
  c.stroke();
  // Comes last, to cover the upper end of the pole.
  const knob = c.createRadialGradient(pole - 0.015 * s, 0.06 * s, 0, pole, 0.075 * s, 0.06 * s);
  c.fillStyle = withStops(knob, { 0: '#fff4bd', 0.5: '#ffd23f', 1: '#d08a10' });
  c.beginPath();
  c.arc(pole, 0.075 * s, 0.055 * s, 0, 2 * Math.PI);
  c.fill();
}

export const flagSprite = (size: number) => sprite('flag', size, (c, s) => paintFlag(c, s));

/**
 * The colour is part of the name, as each colour needs a picture of its own. The glow has faded
 * out at half the width, so the corners stay clear and no square edge shows.
 */
export const glowSprite = (colour: string, size: number) =>
  sprite(`g${colour}`, size, (c, s) => {
    const m = s / 2;
    c.fillStyle = withStops(c.createRadialGradient(m, m, 0, m, m, m), {
      0: colour,
      1: 'rgba(255,200,90,0)',
    });
    c.fillRect(0, 0, s, s);
  });

/** A piece of broken ice. */
export const shardSprite = (kind: number, size: number) =>
  sprite(`shard${kind}`, size, (c, s) => {
    // One number shifts all four corners, which gives four shapes. For kind 0 it is 0.1, and the
    // corners are (0.1, 0.08), (0.92, 0.25), (0.85, 0.9) and (0.1, 0.85).
    const askew = [0.1, 0.24, 0.02, 0.3][kind % 4]!;
    c.beginPath();
    c.moveTo(askew * s, 0.08 * s);
    c.lineTo(0.92 * s, (0.2 + askew / 2) * s);
    c.lineTo((0.95 - askew) * s, 0.9 * s);
    c.lineTo(0.1 * s, (0.95 - askew) * s);
    c.closePath();
    c.fillStyle = withStops(c.createLinearGradient(0, 0, s, s), {
      0: '#ffffff',
      0.4: '#c9f1ff',
      1: '#4fb2e0',
    });
    c.fill();
    c.strokeStyle = 'rgba(255,255,255,0.8)';
    c.lineWidth = 0.05 * s;
    c.stroke();
  });

/** A goldfish from above, its head to the right; its body is `size` long and 0.3 wide. */
export const fishSprite = (size: number, isGold: boolean) =>
  kept.get(`fish${isGold}`, size, 0.56 * size, (c) => {
    const s = size;
    const [coat, patch, fin] = isGold
      ? (['#fff3d0', '#f7a928', 'rgba(255,205,110,0.75)'] as const)
      : (['#fffaf4', '#f4641e', 'rgba(255,180,140,0.75)'] as const);
    // Puts the spine at y = 0, half way down the picture of 0.56 * size. Both halves can then be
    // drawn with the same numbers, times -1 and 1.
    c.translate(0, 0.28 * s);
    c.fillStyle = fin;
    c.beginPath();
    // Tail and side fins come before the body, which covers the places where they join: the tail
    // runs to 0.3 of the length, the body begins at 0.2.
    c.moveTo(0.3 * s, 0);
    c.bezierCurveTo(0.2 * s, -0.05 * s, 0.12 * s, -0.2 * s, 0.01 * s, -0.17 * s);
    c.quadraticCurveTo(0.1 * s, -0.02 * s, 0.03 * s, 0.13 * s);
    c.bezierCurveTo(0.14 * s, 0.16 * s, 0.2 * s, 0.05 * s, 0.3 * s, 0);
    c.fill();
    for (const side of [-1, 1]) {
      c.beginPath();
      c.moveTo(0.74 * s, 0.1 * s * side);
      c.bezierCurveTo(0.7 * s, 0.26 * s * side, 0.58 * s, 0.28 * s * side, 0.52 * s, 0.25 * s * side);
      c.quadraticCurveTo(0.58 * s, 0.16 * s * side, 0.58 * s, 0.1 * s * side);
      c.fill();
    }
    c.beginPath();
    c.moveTo(0.2 * s, 0);
    c.bezierCurveTo(0.4 * s, -0.12 * s, 0.62 * s, -0.19 * s, 0.82 * s, -0.13 * s);
    c.bezierCurveTo(1.02 * s, -0.08 * s, 1.02 * s, 0.08 * s, 0.82 * s, 0.13 * s);
    c.bezierCurveTo(0.62 * s, 0.19 * s, 0.4 * s, 0.12 * s, 0.2 * s, 0);
    castShadow(c, 'rgba(0,8,26,0.5)', 0.05 * s, 0.04 * s);
    c.fillStyle = downward(c, -0.16 * s, 0.16 * s, {
      0: Kit.shade(coat, -0.1),
      0.4: coat,
      1: Kit.shade(coat, -0.3),
    });
    c.fill();
    c.shadowColor = 'transparent';
    c.save();
    // The patches reach past the body's edge in places; the clip cuts them to its outline.
    c.clip();
    c.fillStyle = patch;
    for (const [x, y, rx, ry, turn] of [
      [0.86, -0.02, 0.1, 0.1, 0.3],
      [0.62, 0.06, 0.11, 0.1, 0.5],
      [0.55, -0.1, 0.09, 0.06, -0.3],
      [0.36, 0.02, 0.08, 0.07, 0],
    ] as const) {
      c.beginPath();
      c.ellipse(x * s, y * s, rx * s, ry * s, turn, 0, 2 * Math.PI);
      c.fill();
    }
    c.strokeStyle = 'rgba(255,255,255,0.6)';
    c.lineWidth = 0.022 * s;
    c.lineCap = 'round';
    c.beginPath();
    c.moveTo(0.42 * s, -0.025 * s);
    c.quadraticCurveTo(0.6 * s, -0.06 * s, 0.76 * s, -0.03 * s);
    c.stroke();
    c.restore();
    // The eyes come after the restore, so the clip no longer applies to them.
    c.fillStyle = '#1a1420';
    for (const side of [-1, 1]) {
      c.beginPath();
      c.arc(0.88 * s, 0.085 * s * side, 0.022 * s, 0, 2 * Math.PI);
      c.fill();
    }
  });
