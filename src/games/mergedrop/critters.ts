// The critters: glossy balls in their colours, each with a surface of its own and a face, awake or asleep.
import { withStops } from '../base/gradients.ts';
import { copy, pictures } from '../base/pictures.ts';
import { type Pattern, PIECES } from './pieces.ts';

type Context = CanvasRenderingContext2D;

/** Room round the ball: for the Sun's rays, for the others' shadows. */
const roomOf = (level: number) => (level === 10 ? 1.32 : 1.12);
/**
 * Upright critters, one name for each level awake and one asleep.
 */
const balls = pictures(90);
/** Those that lie still, each turned as it lies. */
const lying = pictures(160);

/**
 * Fills with the current fillStyle, so set that first. Without `ry` it is a circle.
 */
function disc(c: Context, x: number, y: number, rx: number, ry = rx, turn = 0): void {
  c.beginPath();
  c.ellipse(x, y, rx, ry, turn, 0, 2 * Math.PI);
  c.fill();
}

/** x, y and radii, in radii of the ball. */
type Spots = readonly (readonly [x: number, y: number, rx: number, ry?: number])[];

/**
 * Spots may reach past the ball's edge, as the second of `land` does; the clip in paintCritter
 * cuts them off.
 */
const SPOTS = {
  speck: [
    [-0.5, -0.45, 0.1],
    [0.55, -0.3, 0.07],
    [0.4, 0.6, 0.09],
    [-0.6, 0.45, 0.06],
  ],
  shine: [
    [-0.55, 0.5, 0.08],
    [0.6, 0.45, 0.06],
    [0.1, 0.72, 0.07],
  ],
  snow: [
    [-0.6, -0.4, 0.08],
    [0.5, -0.55, 0.06],
    [0.65, 0.35, 0.07],
    [-0.4, 0.62, 0.06],
    [0.1, -0.75, 0.05],
  ],
  crater: [
    [-0.55, -0.45, 0.16],
    [0.5, -0.5, 0.1],
    [0.55, 0.5, 0.14],
    [-0.45, 0.6, 0.09],
    [0.05, 0.75, 0.06],
  ],
  land: [
    [-0.55, -0.5, 0.35, 0.22],
    [0.6, 0.55, 0.3, 0.2],
    [-0.35, 0.7, 0.2, 0.12],
  ],
} satisfies Record<string, Spots>;

/**
 * Expects the state paintCritter sets up: a radius of 1 round the origin, clipped to the ball.
 * That is why bands and glow can fill plain rectangles. A pattern not named in the chain gets the
 * glow of the last branch.
 */
function paintPattern(c: Context, pattern: Pattern, colour: string, level: number): void {
  const { shade } = Kit;
  const spots = (places: Spots, fill: string) => {
    c.fillStyle = fill;
    for (const [x, y, rx, ry] of places) disc(c, x, y, rx, ry);
  };
  c.lineCap = 'round';
  if (pattern === 'speck') spots(SPOTS.speck, shade(colour, -0.3));
  else if (pattern === 'shine') spots(SPOTS.shine, 'rgba(255,255,255,0.5)');
  else if (pattern === 'snow') spots(SPOTS.snow, '#b9dcff');
  else if (pattern === 'land') {
    spots(SPOTS.land, '#3ccf7a');
    spots([[0.3, -0.78, 0.3, 0.08]], 'rgba(255,255,255,0.85)');
  } else if (pattern === 'crater') {
    spots(SPOTS.crater, shade(colour, -0.18));
    // Each has a rim that catches the light.
    c.lineWidth = 0.025;
    c.strokeStyle = 'rgba(255,255,255,0.3)';
    for (const [x, y, r] of SPOTS.crater) {
      c.beginPath();
      // Canvas angles run clockwise from the right, so 0.1π to 0.9π is the lower side of the
      // crater.
      c.arc(x, y, r, 0.1 * Math.PI, 0.9 * Math.PI);
      c.stroke();
    }
  } else if (pattern === 'swirl') {
    for (const [x, y, r, ink] of [
      [-0.2, 0.1, 0.75, 'rgba(255,255,255,0.4)'],
      [0.3, -0.2, 0.8, 'rgba(26,111,209,0.5)'],
    ] as const) {
      c.beginPath();
      // The arc whose centre is left of the middle shows its right side, the other one its left
      // side, so the two bend round each other across the ball.
      c.arc(x, y, r, x < 0 ? -1.2 : 1.9, x < 0 ? 1.4 : 4.5);
      c.lineWidth = 0.16;
      c.strokeStyle = ink;
      c.stroke();
    }
  } else if (pattern === 'bands') {
    // Level 8 gets bands darker than its colour and one dark spot; other banded critters get
    // lighter bands.
    const isGiant = level === 8;
    c.fillStyle = shade(colour, isGiant ? -0.18 : 0.25);
    for (const [top, high] of [
      [-0.62, 0.14],
      [-0.3, 0.1],
      [0.55, 0.14],
    ] as const)
      c.fillRect(-1, top, 2, high);
    if (isGiant) spots([[0.45, 0.72, 0.2, 0.1]], shade(colour, -0.35));
  } else if (pattern === 'ring') {
    for (const [ry, width, ink] of [
      [0.2, 0.12, '#fff0d0'],
      [0.28, 0.03, '#5b2bb0'],
    ] as const) {
      c.beginPath();
      // Half as wide as 1.1 while the ball is 1, so the clip cuts the ends and the ring seems to
      // run on round the back.
      c.ellipse(0, 0.42, 1.1, ry, -0.12, 0, 2 * Math.PI);
      c.lineWidth = width;
      c.strokeStyle = ink;
      c.stroke();
    }
  } else {
    const glow = c.createRadialGradient(0, 0, 0, 0, 0, 1);
    c.fillStyle = withStops(glow, {
      0: 'rgba(255,246,190,0.85)',
      0.6: 'rgba(255,206,60,0.3)',
      1: 'rgba(255,130,20,0.7)',
    });
    c.fillRect(-1, -1, 2, 2);
  }
}

/**
 * Levels whose face is drawn in brown ink instead of the dark violet.
 */
const PALE = new Set([3, 5, 10]);

/**
 * Drawn after the ball's clip is lifted and on top of its pattern. Eyes and cheeks are mirrored by
 * `side`; the mouth is the same awake and asleep.
 */
function paintFace(c: Context, level: number, isAsleep: boolean): void {
  const ink = PALE.has(level) ? '#4a2a10' : '#1d1030';
  c.strokeStyle = ink;
  c.lineWidth = 0.07;
  c.lineCap = 'round';
  const e = 0.15;
  for (const side of [-1, 1]) {
    const [x, y] = [0.33 * side, -0.06];
    if (isAsleep) {
      c.beginPath();
      // A closed eye is the lower part of a circle, a lid that hangs down.
      c.arc(x, y, e, 0.1 * Math.PI, 0.9 * Math.PI);
      c.stroke();
    } else {
      c.fillStyle = ink;
      disc(c, x, y, 0.88 * e, 1.12 * e);
      c.fillStyle = 'rgba(120,150,255,0.5)';
      disc(c, x, y + 0.5 * e, 0.55 * e, 0.42 * e);
      c.fillStyle = '#fff';
      // The glints are not mirrored by `side`: in both eyes the large one sits to the upper left,
      // where the ball's own light comes from.
      disc(c, x - 0.3 * e, y - 0.4 * e, 0.4 * e);
      disc(c, x + 0.32 * e, y + 0.38 * e, 0.16 * e);
    }
    const blush = c.createRadialGradient(0.55 * side, 0.2, 0, 0.55 * side, 0.2, 0.18);
    // Fades to the same colour with no alpha, so the cheek has no visible edge.
    c.fillStyle = withStops(blush, { 0: 'rgba(255,90,130,0.6)', 1: 'rgba(255,90,130,0)' });
    disc(c, 0.55 * side, 0.2, 0.18);
  }
  c.beginPath();
  c.arc(0, 0.13, 0.15, 0.12 * Math.PI, 0.88 * Math.PI);
  c.stroke();
}

/** With a radius of 1, round the middle. */
function paintCritter(c: Context, level: number, isAsleep: boolean): void {
  // Paints from back to front: corona or shadow, ball, pattern, shading, face, gloss and rim. The
  // order matters, since each layer covers or tints those before it.
  const { colour, pattern } = PIECES[level]!;
  const { shade, rgba } = Kit;
  if (pattern === 'sun') {
    const corona = c.createRadialGradient(0, 0, 0.8, 0, 0, 1.32);
    c.fillStyle = withStops(corona, { 0: 'rgba(255,190,40,0.85)', 1: 'rgba(255,170,20,0)' });
    // A square of 2.64 is twice the Sun's room of 1.32, so the corona fades out just at the
    // picture's edge.
    c.fillRect(-1.32, -1.32, 2.64, 2.64);
    c.fillStyle = '#ffb020';
    // Twelve rays, 30 degrees apart. They start at 0.92, under the ball painted later, so no gap
    // shows. The curve's tip lies at 0.46 + 0.67 = 1.13, within the room.
    for (let ray = 0; ray < 12; ray += 1) {
      c.save();
      c.rotate((Math.PI * ray) / 6);
      c.beginPath();
      c.moveTo(0.92, -0.16);
      c.quadraticCurveTo(1.34, 0, 0.92, 0.16);
      c.fill();
      c.restore();
    }
  } else {
    const shadow = c.createRadialGradient(0, 0.08, 0.7, 0, 0.08, 1.1);
    c.fillStyle = withStops(shadow, { 0: 'rgba(0,4,20,0.55)', 1: 'rgba(0,4,20,0)' });
    disc(c, 0, 0.04, 1.1);
  }
  c.save();
  c.beginPath();
  c.arc(0, 0, 1, 0, 2 * Math.PI);
  // The bright centre sits to the upper left; dusk, gloss and the rim's light below follow the
  // same side.
  const light = c.createRadialGradient(-0.4, -0.48, 0.05, -0.1, -0.1, 1.18);
  c.fillStyle = withStops(light, {
    0: shade(colour, 0.55),
    0.42: colour,
    0.82: shade(colour, -0.35),
    1: shade(colour, -0.55),
  });
  c.fill();
  c.clip();
  paintPattern(c, pattern, colour, level);
  const dusk = c.createRadialGradient(-0.35, -0.4, 0.7, -0.35, -0.4, 1.75);
  c.fillStyle = withStops(dusk, { 0: 'rgba(10,0,40,0)', 1: 'rgba(10,0,40,0.55)' });
  c.fillRect(-1, -1, 2, 2);
  // From here colours are added to what is there, so the bounce can only brighten the lower right.
  // The restore below ends this together with the clip, before the face is drawn.
  c.globalCompositeOperation = 'lighter';
  const bounce = c.createRadialGradient(0.45, 0.8, 0, 0.45, 0.8, 0.6);
  c.fillStyle = withStops(bounce, { 0: rgba(colour, 0.4), 1: rgba(colour, 0) });
  c.fillRect(-1, -1, 2, 2);
  c.restore();
  paintFace(c, level, isAsleep);
  const gloss = c.createLinearGradient(0, -0.85, 0, -0.15);
  c.fillStyle = withStops(gloss, { 0: 'rgba(255,255,255,0.62)', 1: 'rgba(255,255,255,0)' });
  disc(c, -0.3, -0.52, 0.5, 0.28, -0.5);
  c.fillStyle = 'rgba(255,255,255,0.92)';
  disc(c, -0.5, -0.56, 0.12, 0.07, -0.6);
  c.beginPath();
  c.arc(0, 0, 1, 0, 2 * Math.PI);
  c.lineWidth = 0.04;
  c.strokeStyle = shade(colour, -0.6);
  c.stroke();
  c.beginPath();
  c.arc(0, 0, 0.93, 1.05 * Math.PI, 1.55 * Math.PI);
  c.lineWidth = 0.04;
  c.strokeStyle = 'rgba(255,255,255,0.6)';
  c.stroke();
}

/**
 * Gives the upright picture of a critter. The context is moved to the middle and scaled by r, so
 * the painters can count in radii. With r 50 a side is 2 × 50 × 1.12 = 112 pixels, and 132 for
 * level 10.
 */
function ball(level: number, r: number, isAsleep: boolean): HTMLCanvasElement {
  const side = 2 * r * roomOf(level);
  return balls.get(`${level} ${isAsleep}`, side, side, (c) => {
    c.translate(side / 2, side / 2);
    c.scale(r, r);
    paintCritter(c, level, isAsleep);
  });
}

interface Pose {
  turn?: number;
  scale?: number;
  isAsleep?: boolean;
  /** Wider and flatter, upright however it is turned. */
  wide?: number;
  flat?: number;
  /** It lies still or only rocks, and is drawn like this again and again: its name among them. */
  lies?: number;
}

/** Names of those outside the jar begin here and go down with their level: the ring's, and the one that is held. */
export const [RINGED, HELD] = [-1, -101] as const;

/** Round that point; r is in whole page pixels. */
export function drawCritter(
  c: Context,
  level: number,
  x: number,
  y: number,
  radius: number,
  pose: Pose = {},
): void {
  const { turn = 0, scale = 1, isAsleep = false, wide = 1, flat = 1, lies } = pose;
  // A whole radius of at least 1, so the picture is never empty and tiny changes of size don't ask
  // for a new one.
  const r = Math.max(1, Math.round(radius));
  const made = ball(level, r, isAsleep);
  const side = 2 * r * roomOf(level);
  // The cheapest way, and the usual one for an upright critter: the picture is copied as it is.
  if (!turn && scale === 1 && wide === 1 && flat === 1) {
    copy(c, made, x - side / 2, y - side / 2);
    return;
  }
  const draw = (p: Context) => {
    // Canvas applies the last transform first: the picture is turned, then stretched. So a rolled
    // ball is still flattened from top to bottom.
    p.scale(scale * wide, scale * flat);
    p.rotate(turn);
    p.drawImage(made, -side / 2, -side / 2, side, side);
  };
  if (lies !== undefined && scale === 1 && wide === 1) {
    // The turn is rounded to hundredths, so 0.312 and 0.314 share one picture. The level is not
    // part of the name, hence `lies` must differ between critters shown together.
    const still = lying.get(`${lies} ${turn.toFixed(2)} ${isAsleep}`, side, side, (p) => {
      p.translate(side / 2, side / 2);
      draw(p);
    });
    copy(c, still, x - side / 2, y - side / 2);
    return;
  }
  // Whatever moves, grows or is squashed is drawn afresh each time, as keeping a picture of each
  // step would fill the store with ones used once.
  c.save();
  c.translate(x, y);
  draw(c);
  c.restore();
}

export function clearCritters(): void {
  // Both go together, as the lying pictures are made from the balls.
  balls.clear();
  lying.clear();
}
