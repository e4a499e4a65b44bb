// The pieces: turned and lacquered, and for a king with a golden crown on top.

import { withStops } from '../base/gradients.ts';
import { picture } from '../base/pictures.ts';
import { carving, type Material, type Outline } from '../shared/boards/carving.ts';
import { coronet } from '../shared/boards/coronet.ts';
import { standing } from '../shared/boards/standing.ts';
import type { Drawn } from '../shared/paint/icon.ts';
import { KING } from './rules.ts';

/** One looks down on them, but still sees their edge. */
const TILT = 1.02;

const RED: Material = {
  tones: ['#3c050c', '#8c1019', '#cf2a2e', '#ff8f7a'],
  shine: 0.55,
  polish: 30,
  ink: '#2c0408',
};
const BLACK: Material = {
  tones: ['#050609', '#171a23', '#343a4a', '#8d98b0'],
  shine: 0.55,
  polish: 30,
  ink: '#020304',
};
const GOLD: Material = {
  tones: ['#6b3d05', '#c98a14', '#ffd050', '#fffbe0'],
  shine: 0.7,
  polish: 24,
  ink: '#4a2803',
};

/**
 * Runs from the outer foot up and in to the axis, distance from the axis first and height second.
 * The dips at 0.32 to 0.3 and 0.2 to 0.18 make two grooves round the top.
 */
const PUCK: Outline = [
  [0.385, 0],
  [0.405, 0.02],
  [0.405, 0.13],
  [0.39, 0.165],
  [0.335, 0.175],
  [0.32, 0.15],
  [0.3, 0.15],
  [0.285, 0.178],
  [0.215, 0.185],
  [0.2, 0.16],
  [0.18, 0.16],
  [0.165, 0.188],
  [0.12, 0.175],
  [0, 0.15],
];

/** Round its band, as shares of the picture. */
const GEMS = [
  [0.5, 0.645, '#ff4d6d'],
  [0.365, 0.62, '#4ea8de'],
  [0.635, 0.62, '#3bceac'],
] as const;

function crown(): HTMLCanvasElement {
  const form = carving(0.42, 0.7);
  form.turn([
    [0.24, 0],
    [0.255, 0.02],
    [0.255, 0.09],
    [0.24, 0.11],
    [0, 0.11],
  ]);
  // The foot at 0.235 lies within the band, and low at 0.08 is beneath the band's top of 0.11, so
  // the points grow out of it without a gap.
  coronet(form, { points: 6, low: 0.08, high: 0.36, foot: 0.235, rim: 0.33, ball: 0.042 });
  const made = form.lit(GOLD);
  return picture(
    made.width,
    made.height,
    (c) => {
      c.drawImage(made, 0, 0);
      // From here on the whole picture is 1 by 1, which lets the gems be given as shares. The form
      // is drawn before this, at its own size.
      c.scale(made.width, made.height);
      for (const [x, y, colour] of GEMS) {
        // The light's centre is a little up and left of the gem's, which puts the white glint
        // there.
        const light = c.createRadialGradient(x - 0.012, y - 0.014, 0, x, y, 0.032);
        c.fillStyle = withStops(light, { 0: '#ffffff', 0.35: colour, 1: Kit.shade(colour, -0.6) });
        c.beginPath();
        c.ellipse(x, y, 0.034, 0.03, 0, 0, 2 * Math.PI);
        c.fill();
      }
    },
    1,
  );
}

/** What the crown alone is kept under. */
const CROWN = 9;
const made = new Map<number, HTMLCanvasElement>();

/**
 * Makes both men and the crown on the first call, and a king when it is first asked for. Later
 * calls get the same canvas.
 */
function carved(piece: number): HTMLCanvasElement {
  if (!made.size) {
    const puck = carving(TILT, 0.54);
    puck.turn(PUCK);
    made.set(1, puck.lit(RED)).set(-1, puck.lit(BLACK)).set(CROWN, crown());
  }
  const found = made.get(piece);
  if (found) return found;
  // For 2 this asks for 1, for −2 for −1. Those and the crown are in the map by now, so the call
  // goes no deeper.
  const [man, top] = [carved(Math.sign(piece)), carved(CROWN)];
  const side = man.width;
  const king = picture(
    side,
    side,
    (c) => {
      c.drawImage(man, 0, 0);
      c.imageSmoothingQuality = 'high';
      // 0.08 on the left and 0.84 of width leave 0.08 on the right, so the crown sits in the
      // middle.
      c.drawImage(top, 0.08 * side, 0.01 * side, 0.84 * side, 0.84 * side);
    },
    1,
  );
  made.set(piece, king);
  return king;
}

export const pieces = standing({
  carved,
  shadow: [
    [0.56, 0.57, 0.5, 0.46, 0.3],
    [0.52, 0.55, 0.45, 0.43, 0.55],
  ],
});

export const crownIcon = pieces.iconOf(CROWN);
/**
 * Takes 1 or −1 and gives the king of that side, 2 or −2.
 */
export const kingIcon = (side: number): Drawn => pieces.iconOf(KING * side);
