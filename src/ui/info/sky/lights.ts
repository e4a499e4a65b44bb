// What shines: the sun, the moon with its stars, and lightning.
import { blend, disc, type Pen, press, type Sky, type Stamp, spread, TURN } from './stamps.ts';

// ---- The sun ----

const RAYS = 12;
/** Seconds for one round of the crown. */
const ROUND = TURN / 0.25;

/**
 * Measured in the sun's radius. The bounds equal the outer radius of the gradient, so the light
 * has faded out before the sheet ends.
 */
const GLOW: Stamp = {
  left: -2.2,
  top: -2.2,
  right: 2.2,
  bottom: 2.2,
  paint(pen) {
    // It begins nearly white: yellow light turns olive on a blue sky.
    pen.fillStyle = spread(
      pen,
      [0, 0, 0.6],
      [0, 0, 2.2],
      [
        [0, 'rgb(255 244 214 / 50%)'],
        [0.25, 'rgb(255 236 190 / 30%)'],
        [0.6, 'rgb(255 232 190 / 8%)'],
        [1, 'rgb(255 232 190 / 0%)'],
      ],
    );
    disc(pen, 0, 0, 2.2);
  },
};

/**
 * Inside the inner circle a radial gradient keeps its first colour, so this is a full disc. The
 * ball has to be pressed after it to cover the middle.
 */
const CORONA: Stamp = {
  left: -1.45,
  top: -1.45,
  right: 1.45,
  bottom: 1.45,
  paint(pen) {
    pen.fillStyle = spread(
      pen,
      [0, 0, 0.85],
      [0, 0, 1.45],
      [
        [0, 'rgb(255 238 150)'],
        [0.35, 'rgb(255 226 120 / 45%)'],
        [1, 'rgb(255 214 100 / 0%)'],
      ],
    );
    disc(pen, 0, 0, 1.45);
  },
};

const BALL: Stamp = {
  left: -1.05,
  top: -1.05,
  right: 1.05,
  bottom: 1.05,
  paint(pen) {
    pen.fillStyle = spread(
      pen,
      [-0.35, -0.4, 0.05],
      [0, 0, 1],
      [
        [0, '#fffdf0'],
        [0.3, '#ffe772'],
        [0.75, '#ffbd35'],
        [1, '#f99a1c'],
      ],
    );
    disc(pen, 0, 0, 1);
    // A second highlight over the shaded ball; it fades to nothing at its own edge and so leaves
    // no rim.
    pen.fillStyle = spread(
      pen,
      [-0.36, -0.4, 0],
      [-0.36, -0.4, 0.5],
      [
        [0, 'rgb(255 255 255 / 95%)'],
        [0.35, 'rgb(255 255 255 / 55%)'],
        [1, 'rgb(255 255 255 / 0%)'],
      ],
    );
    disc(pen, -0.36, -0.4, 0.5);
  },
};

/** Of rays round a sun whose radius is 1. */
let rayColour: CanvasGradient | undefined;

/**
 * The layers go from back to front: glow, rays, corona, ball. The rays begin at 0.92 of the
 * radius, so the ball hides their feet.
 */
export function sun(sky: Sky, x: number, y: number, radius: number, time: number): void {
  const { pen } = sky;
  press(sky, GLOW, x, y, radius);
  // A gradient follows the transform in force when it fills. Made for a radius of 1 round the
  // origin, this one serves any place and size once the pen is moved and scaled.
  rayColour ??= spread(
    pen,
    [0, 0, 0.9],
    [0, 0, 1.68],
    [
      [0, 'rgb(255 206 72)'],
      [0.6, 'rgb(255 214 96 / 92%)'],
      [1, 'rgb(255 220 120 / 50%)'],
    ],
  );
  pen.save();
  pen.translate(x, y);
  pen.scale(radius, radius);
  pen.rotate(((time % ROUND) / ROUND) * TURN);
  pen.fillStyle = rayColour;
  pen.beginPath();
  // Points are transformed as they are added, so turning the pen between rays gathers all of them
  // in one path for a single fill. The full circle of steps also brings the pen back to its angle.
  for (let ray = 0; ray < RAYS; ray += 1) {
    pen.rotate(TURN / RAYS);
    // Tips move between 1.43 and 1.67, just within the gradient's 1.68, each ray at its own
    // moment.
    const tip = 1.55 + 0.12 * Math.sin(2 * time + ray);
    pen.moveTo(-0.2, 0.92);
    pen.quadraticCurveTo(-0.03, 1.12, 0, tip);
    pen.quadraticCurveTo(0.03, 1.12, 0.2, 0.92);
  }
  pen.fill();
  pen.restore();
  const pulse = 0.5 + 0.5 * Math.sin(1.8 * time);
  // The alpha pulses from 0.6 to 0.9 while the size stays fixed: sheets are kept by size, so a
  // changing size would need new ones all the time. It is reset before the ball, which must be
  // opaque.
  pen.globalAlpha = 0.6 + 0.3 * pulse;
  press(sky, CORONA, x, y, radius);
  pen.globalAlpha = 1;
  press(sky, BALL, x, y, radius);
}

// ---- The moon ----

const MOON: Stamp = {
  left: -2,
  top: -2,
  right: 2,
  bottom: 2,
  paint(pen) {
    pen.fillStyle = spread(
      pen,
      [-0.4, -0.3, 0.1],
      [0, 0, 1],
      [
        [0, '#ffffff'],
        [0.6, '#eceffb'],
        [1, '#a9b6d6'],
      ],
    );
    disc(pen, 0, 0, 1);
    // Cuts a smaller disc out of the upper right, which leaves a crescent. This works because the
    // stamp has its own sheet; on the picture it would erase what lies there. The halo comes after
    // the cut and goes beneath, so it also fills the opening.
    pen.globalCompositeOperation = 'destination-out';
    disc(pen, 0.6, -0.38, 0.82);
    pen.globalCompositeOperation = 'destination-over';
    pen.fillStyle = spread(
      pen,
      [0, 0, 0.5],
      [0, 0, 2],
      [
        [0, 'rgb(190 210 255 / 40%)'],
        [0.5, 'rgb(170 196 255 / 16%)'],
        [1, 'rgb(150 180 255 / 0%)'],
      ],
    );
    disc(pen, 0, 0, 2);
  },
};

const STARS = [
  { x: 70, y: 22, phase: 0 },
  { x: 82, y: 40, phase: 1.7 },
  { x: 62, y: 12, phase: 3.1 },
  { x: 86, y: 18, phase: 4.4 },
];
const POINTS = 8;

/** With four points, the first straight up. */
function star(pen: Pen, x: number, y: number, size: number): void {
  pen.beginPath();
  for (let corner = 0; corner < POINTS; corner += 1) {
    // Even corners reach the full size and odd ones 0.28 of it. As y grows downwards, the quarter
    // turn taken off puts corner 0 straight up.
    const angle = (corner / POINTS) * TURN - TURN / 4;
    const reach = corner % 2 ? 0.28 * size : size;
    pen.lineTo(x + reach * Math.cos(angle), y + reach * Math.sin(angle));
  }
  pen.fill();
}

export function moon(sky: Sky, x: number, y: number, radius: number, time: number): void {
  const { pen } = sky;
  press(sky, MOON, x, y, radius);
  pen.fillStyle = 'rgb(255 255 240)';
  // These x and y hide the moon's: the stars have fixed places in the picture and don't move with
  // it.
  for (const { x, y, phase } of STARS) {
    pen.globalAlpha = 0.35 + 0.65 * Math.abs(Math.sin(1.6 * time + phase));
    // The size follows the alpha just set, from about 2.1 at the faintest to 4.2 at the brightest.
    star(pen, x, y, 3.2 * pen.globalAlpha + 1);
  }
  pen.globalAlpha = 1;
}

// ---- Lightning ----

/** Seconds from one flash to the next. */
const BETWEEN = 2.6;

/** The clouds are lit. */
export const isFlash = (time: number): boolean => time % BETWEEN < 0.32;

/**
 * The bolt strikes twice within one flash, with a gap from 0.12 to 0.22 while the clouds stay lit.
 * At 2.7 seconds the moment is 0.1, so it shows.
 */
const isBolt = (time: number): boolean => {
  const moment = time % BETWEEN;
  return moment < 0.12 || (moment >= 0.22 && moment < 0.32);
};

const FLASH: Stamp = {
  left: 0,
  top: 0,
  right: 1,
  bottom: 1,
  paint(pen) {
    pen.fillStyle = spread(
      pen,
      [0.5, 0.5, 0.02],
      [0.5, 0.5, 0.34],
      [
        [0, 'rgb(255 250 236 / 75%)'],
        [0.5, 'rgb(255 248 230 / 32%)'],
        [1, 'rgb(255 248 230 / 0%)'],
      ],
    );
    disc(pen, 0.5, 0.5, 0.34);
  },
};

const BOLT: Stamp = {
  left: 0.2,
  top: 0.4,
  right: 0.8,
  bottom: 1.02,
  paint(pen) {
    // From here on the numbers are the picture's own units, since the stamp is pressed at a size
    // of 100 from the corner.
    pen.scale(0.01, 0.01);
    pen.fillStyle = spread(
      pen,
      [51, 74, 2],
      [51, 74, 26],
      [
        [0, 'rgb(255 245 170 / 55%)'],
        [1, 'rgb(255 245 170 / 0%)'],
      ],
    );
    disc(pen, 51, 74, 26);
    // A shadow's blur is counted in pixels, whatever the scale.
    pen.shadowColor = 'rgb(255 240 120 / 95%)';
    pen.shadowBlur = 5 * pen.getTransform().a;
    pen.lineCap = 'round';
    pen.lineJoin = 'round';
    pen.strokeStyle = 'rgb(255 250 200 / 90%)';
    // The side branches go first, so that the main bolt lies over their beginnings.
    pen.stroke(new Path2D('M47 70L38 76L35 84M56 74L64 82'));
    pen.fillStyle = blend(
      pen,
      [50, 58],
      [46, 96],
      [
        [0, '#ffffff'],
        [0.4, '#fff3a0'],
        [1, '#ffb800'],
      ],
    );
    pen.fill(new Path2D('M55 56L42 78H50L44 97L61 71H52L59 56Z'));
  },
};

/**
 * Call it after the clouds are drawn: source-atop lights only pixels that are already there. The
 * mode is set back before the bolt, which also has to show below the cloud.
 */
export function lightning(sky: Sky, time: number): void {
  if (isFlash(time)) {
    // It lights the cloud from within, not the air round it.
    sky.pen.globalCompositeOperation = 'source-atop';
    press(sky, FLASH, 0, 0, 100);
    sky.pen.globalCompositeOperation = 'source-over';
  }
  if (isBolt(time)) press(sky, BOLT, 0, 0, 100);
}
