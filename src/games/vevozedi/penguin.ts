// The penguin beside the lake. He holds a flag and lifts it with each one that is planted, hops when the field is
// cleared, and covers his eyes when a mine goes off.
import { now } from '../base/clock.ts';
import { downward, sideways, withStops } from '../base/gradients.ts';
import { copyTurned, pictures, stepped } from '../base/pictures.ts';
import type { Point } from '../kit/input.ts';
import { longShadow } from './scenery.ts';

type Context = CanvasRenderingContext2D;

/** His feet, and his height without the flag. */
export interface Stand extends Point {
  h: number;
}

/**
 * Both times are compared with now() in drawPenguin, so they must come from that clock. The eyes'
 * target is a point on the canvas, not a direction.
 */
export interface Mood {
  is: 'calm' | 'happy' | 'afraid';
  /** When he began to be so, and when he last had a flag to lift. */
  since: number;
  liftedAt: number;
  /** What he looks at. */
  eyes: Point;
}

const kept = pictures(120);
const LIFT_S = 0.7;
/**
 * A calm penguin shuts his eyes for this long at the start of each 3.7 on the clock.
 */
const BLINK_S = 0.14;

function oval(c: Context, x: number, y: number, rx: number, ry: number, turn = 0): void {
  c.beginPath();
  c.ellipse(x, y, rx, ry, turn, 0, 2 * Math.PI);
}

/** In hundredths of his height, from his feet up. */
function paintBody(c: Context): void {
  // The feet come first, so that the coat covers their upper part.
  for (const x of [-10, 10]) {
    oval(c, x, -3.4, 10.5, 4.4);
    c.fillStyle = downward(c, -8, 1, { 0: '#ffb83e', 1: '#d9731a' });
    c.fill();
  }
  // Body and head are one coat, lit from the left and rimmed by the evening on the right.
  c.beginPath();
  c.moveTo(0, -88);
  c.bezierCurveTo(14, -88, 20.5, -78, 19.5, -66);
  c.bezierCurveTo(19, -58, 24.5, -50, 24.5, -32);
  c.bezierCurveTo(24.5, -12, 14, -3, 0, -3);
  c.bezierCurveTo(-14, -3, -24.5, -12, -24.5, -32);
  c.bezierCurveTo(-24.5, -50, -19, -58, -19.5, -66);
  c.bezierCurveTo(-20.5, -78, -14, -88, 0, -88);
  c.fillStyle = sideways(c, -25, 25, { 0: '#5b70b4', 0.16: '#2f4388', 0.55: '#1b2a63', 1: '#0d1640' });
  c.fill();
  // Clipped to the coat, the rim shows only its inner half, 0.8 of 1.6, and the outline doesn't
  // grow.
  c.save();
  c.clip();
  c.strokeStyle = 'rgba(255,214,190,0.55)';
  c.lineWidth = 1.6;
  c.stroke();
  c.restore();

  c.beginPath();
  c.moveTo(0, -52);
  c.bezierCurveTo(15, -52, 18.5, -38, 18.5, -26);
  c.bezierCurveTo(18.5, -12, 10, -4.6, 0, -4.6);
  c.bezierCurveTo(-10, -4.6, -18.5, -12, -18.5, -26);
  c.bezierCurveTo(-18.5, -38, -15, -52, 0, -52);
  const belly = c.createRadialGradient(-6, -32, 2, 0, -26, 27);
  c.fillStyle = withStops(belly, { 0: '#fffdf6', 0.55: '#efeef8', 1: '#a9b3da' });
  c.fill();

  // The face is two cheeks that meet over the beak.
  c.fillStyle = sideways(c, -16, 16, { 0: '#fffaf2', 0.6: '#f0f0fb', 1: '#c3cbea' });
  c.beginPath();
  c.moveTo(0, -76);
  c.bezierCurveTo(4, -83, 15.5, -80, 15, -68);
  c.bezierCurveTo(14.5, -59, 7, -55.5, 0, -55.5);
  c.bezierCurveTo(-7, -55.5, -14.5, -59, -15, -68);
  c.bezierCurveTo(-15.5, -80, -4, -83, 0, -76);
  c.fill();
  for (const x of [-10.6, 10.6]) {
    oval(c, x, -62.4, 3.1, 2.1);
    c.fillStyle = 'rgba(255,120,120,0.55)';
    c.fill();
  }

  // Scarf.
  c.beginPath();
  c.moveTo(-20.4, -57);
  c.bezierCurveTo(-10, -50.5, 10, -50.5, 20.4, -57);
  c.lineTo(21, -49.5);
  c.bezierCurveTo(10, -43, -10, -43, -21, -49.5);
  c.closePath();
  c.fillStyle = sideways(c, -21, 21, { 0: '#ff6a66', 0.5: '#dd3346', 1: '#9c1a38' });
  c.fill();
  c.strokeStyle = 'rgba(90,6,28,0.35)';
  c.lineWidth = 0.7;
  // The folds shorten towards the sides: the middle one runs 7.6 down, from -53 to -45.4, those at
  // 14 and -14 about 4.9.
  for (const x of [-14, -7, 0, 7, 14]) {
    c.beginPath();
    c.moveTo(x, -53 + 0.008 * x * x);
    c.lineTo(x + 1, -45.4 - 0.006 * x * x);
    c.stroke();
  }
  c.beginPath();
  c.moveTo(7.5, -48);
  c.lineTo(16.5, -50);
  c.lineTo(19.5, -28);
  c.lineTo(10.5, -26.5);
  c.closePath();
  c.fillStyle = downward(c, -50, -27, { 0: '#a81f3a', 0.3: '#dd3346', 1: '#b52440' });
  c.fill();
  c.strokeStyle = '#ff9a98';
  c.lineWidth = 0.9;
  c.beginPath();
  // The fringe follows the slanted lower edge of the scarf's end: each thread starts 1.8 further
  // right and 0.3 higher, the same slope as the edge's 9 across and 1.5 up.
  for (const place of [0, 1, 2, 3, 4]) {
    c.moveTo(11.4 + 1.8 * place, -26.7 - 0.3 * place);
    c.lineTo(11.7 + 1.8 * place, -23.4 - 0.3 * place);
  }
  c.stroke();

  // Hat.
  c.beginPath();
  c.moveTo(-18.5, -78);
  c.bezierCurveTo(-18, -98, 18, -98, 18.5, -78);
  c.closePath();
  const wool = c.createRadialGradient(-7, -90, 1, 0, -82, 21);
  c.fillStyle = withStops(wool, { 0: '#ff7d78', 0.5: '#e23a4c', 1: '#a31d3c' });
  c.fill();
  c.strokeStyle = 'rgba(110,8,32,0.3)';
  c.lineWidth = 0.8;
  // The ribs draw together towards the crown: one that starts at 12 on the hem ends at 4.2.
  for (const x of [-12, -6, 0, 6, 12]) {
    c.beginPath();
    c.moveTo(x, -78);
    c.quadraticCurveTo(0.9 * x, -88, 0.35 * x, -92.6);
    c.stroke();
  }
  c.beginPath();
  c.moveTo(-20, -80);
  c.quadraticCurveTo(0, -87, 20, -80);
  c.quadraticCurveTo(23, -77, 20.5, -74.5);
  c.quadraticCurveTo(0, -81.5, -20.5, -74.5);
  c.quadraticCurveTo(-23, -77, -20, -80);
  c.fillStyle = sideways(c, -21, 21, { 0: '#fffaf0', 0.6: '#eceaf6', 1: '#b9c2e6' });
  c.fill();
  const pom = c.createRadialGradient(-1.6, -97, 0, 0, -95.4, 5.6);
  c.fillStyle = withStops(pom, { 0: '#ffffff', 0.6: '#f0ecf6', 1: '#b6bee2' });
  oval(c, 0, -95.4, 5.4, 5.2);
  c.fill();
}

/** From the shoulder at (0, 0) upwards. */
function paintFlipper(c: Context): void {
  // Unturned it points straight up, so the resting flipper needs a turn of -2.72, nearly half a
  // circle, to hang down and a little outwards.
  c.beginPath();
  c.moveTo(-4.6, 2);
  c.bezierCurveTo(-7.6, -10, -6, -24, 0, -29);
  c.bezierCurveTo(6, -24, 7.6, -10, 4.6, 2);
  c.quadraticCurveTo(0, 6, -4.6, 2);
  c.fillStyle = sideways(c, -7, 7, { 0: '#4a5fa6', 0.3: '#243673', 1: '#101a48' });
  c.fill();
}

/** The pole's foot at (0, 0); the cloth blows to the left. */
function paintBanner(c: Context): void {
  c.fillStyle = sideways(c, -1.5, 1.5, { 0: '#d79a5e', 0.5: '#9a6237', 1: '#55321f' });
  c.fillRect(-1.5, -47, 3, 47);
  c.beginPath();
  c.moveTo(-1.4, -46);
  c.bezierCurveTo(-12, -50, -22, -40, -36, -43);
  c.lineTo(-28.5, -31);
  c.lineTo(-34, -19.5);
  c.bezierCurveTo(-22, -17, -12, -26, -1.4, -21);
  c.closePath();
  const cloth = { 0: '#d3243f', 0.22: '#ff6464', 0.45: '#ee3a4c', 0.68: '#ff7671', 1: '#c01a38' };
  c.fillStyle = sideways(c, -36, 0, cloth);
  c.fill();
  c.strokeStyle = '#7f0d26';
  c.lineWidth = 0.7;
  c.stroke();
  c.fillStyle = withStops(c.createRadialGradient(-1, -49.5, 0, 0, -48.6, 3.8), {
    0: '#fff2b8',
    1: '#e0a020',
  });
  oval(c, 0, -48.6, 3.6, 3.6);
  c.fill();
}

/** A part of him, painted round its own point. */
interface Part {
  left: number;
  top: number;
  w: number;
  h: number;
  paint(c: Context): void;
}

/**
 * Each box is in hundredths of his height and must hold all that its paint method draws, strokes
 * included. The body's reaches from -104 to 2, because the pompom ends at -100.6 and the feet at
 * 1. A shape that grows needs a larger box.
 */
const BODY: Part = { left: -30, top: -104, w: 60, h: 106, paint: paintBody };
const FLIPPER: Part = { left: -9, top: -31, w: 18, h: 38, paint: paintFlipper };
const FLAG: Part = { left: -38, top: -54, w: 43, h: 56, paint: paintBanner };

function put(
  c: Context,
  key: string,
  unit: number,
  part: Part,
  place: readonly [x: number, y: number],
  turn = 0,
) {
  // Box and place are turned from hundredths into canvas units here, and the painting is scaled by
  // the same unit inside the picture. The origin must already be at his feet; save and restore
  // keep one part's shift from moving the next.
  const box = { x: part.left * unit, y: part.top * unit, w: part.w * unit, h: part.h * unit };
  c.save();
  c.translate(place[0] * unit, place[1] * unit);
  copyTurned(c, kept, key, box, stepped(turn), (p) => {
    p.scale(unit, unit);
    part.paint(p);
  });
  c.restore();
}

/**
 * Drawn straight onto the canvas in hundredths, so the caller has to scale first. The gaze is at
 * most 1 long and moves the pupils by up to 0.9 across and 0.8 down; the white glints move with
 * them, 0.8 left of each pupil's middle.
 */
function drawFace(c: Context, eyes: Point, isShut: boolean): void {
  c.fillStyle = '#131a3c';
  for (const x of [-6.4, 6.4]) {
    if (isShut) c.fillRect(x - 2.7, -68.6, 5.4, 1.1);
    else {
      oval(c, x + 0.9 * eyes.x, -68.4 + 0.8 * eyes.y, 2.7, 3.7);
      c.fill();
    }
  }
  if (!isShut) {
    c.fillStyle = '#ffffff';
    for (const x of [-7.2, 5.6]) {
      oval(c, x + 0.9 * eyes.x, -69.9 + 0.8 * eyes.y, 1.05, 1.25);
      c.fill();
    }
  }
}

/**
 * The beak is a part of its own because it goes on after the eyes, whose inner edges it overlaps
 * when they look down.
 */
function paintBeak(c: Context): void {
  c.beginPath();
  c.moveTo(-4.8, -64.4);
  c.quadraticCurveTo(0, -68.4, 4.8, -64.4);
  c.quadraticCurveTo(3, -58.6, 0, -57);
  c.quadraticCurveTo(-3, -58.6, -4.8, -64.4);
  c.fillStyle = downward(c, -67, -57, { 0: '#ffc64a', 1: '#e07c18' });
  c.fill();
}
const BEAK: Part = { left: -6, top: -69, w: 12, h: 13, paint: paintBeak };

/** His shadow lies still on the snow, whatever he does. */
export function paintPenguinShadow(c: Context, h: number): void {
  // Expects the origin at his feet. place.ts paints it into the still background, so drawPenguin
  // leaves it out.
  longShadow(c, 0.34 * h, 0.62 * h);
}

export function drawPenguin(c: Context, { x, y, h }: Stand, { is, since, liftedAt, eyes }: Mood): void {
  const at = now();
  const unit = h / 100;
  // The absolute sine makes bounces that start from the ground at since, one about every 0.57, up
  // to 13 hundredths of his height. Above 9 his eyes close.
  const hop = is === 'happy' ? Math.abs(Math.sin(5.5 * (at - since))) * 13 : 0;
  // Goes from 0 up to 1 halfway through LIFT_S and back. The clamp holds it at rest afterwards,
  // where the bare sine would go on lifting the flag.
  const lift = Math.sin(Math.PI * Kit.clamp((at - liftedAt) / LIFT_S, 0, 1));
  // His eyes are about 0.68 of his height above his feet. If the target is exactly there the
  // distance is 0, and the 1 in its place gives a gaze of (0, 0) instead of a division by zero.
  const far = Math.hypot(eyes.x - x, eyes.y - (y - 0.68 * h)) || 1;
  const gaze = { x: (eyes.x - x) / far, y: (eyes.y - (y - 0.68 * h)) / far };
  // Without a clock's regularity: two sines that seldom meet.
  const isShut = hop > 9 || (at % 3.7 < BLINK_S && is === 'calm');
  c.save();
  c.translate(x, y - hop * unit);
  // Flag and left flipper are put before the body, so that the coat hides the shoulder. Afraid, he
  // lets go of the flag, which stands beside him with its foot level with his.
  if (is === 'afraid') put(c, 'flag', unit, FLAG, [34, hop], 0.06);
  else {
    const turn =
      is === 'happy' ? 0.22 * Math.sin(11 * (at - since)) : 0.03 * Math.sin(1.4 * at) - 0.06 * lift;
    put(c, 'flag', unit, FLAG, [33, -44 - 13 * lift], turn);
  }
  if (is !== 'afraid') put(c, 'flipper', unit, FLIPPER, [-20.5, -47], is === 'happy' ? -0.9 : -2.72);
  put(c, 'body', unit, BODY, [0, 0]);
  c.save();
  c.scale(unit, unit);
  drawFace(c, gaze, isShut);
  c.restore();
  put(c, 'beak', unit, BEAK, [0, 0]);
  if (is === 'afraid') {
    // The trembling fades evenly to nothing over 2.5: halfway, at 1.25, it is half as strong.
    const shake = 0.03 * Math.sin(40 * at) * Math.max(0, 1 - (at - since) / 2.5);
    // These go on last to cover the face. Turned by 0.45, the left flipper leans inwards from its
    // shoulder at -16.5 and passes x of about -7 at the height of the eye, which sits at -6.4; the
    // right one mirrors it.
    put(c, 'flipper', unit, FLIPPER, [-16.5, -49], 0.45 + shake);
    put(c, 'flipper', unit, FLIPPER, [16.5, -49], -0.45 - shake);
  } else put(c, 'flipper', unit, FLIPPER, [20.5, -46], 0.5 - 0.16 * lift);
  c.restore();
}
