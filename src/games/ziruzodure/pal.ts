// The pal in the basket: its face says how things stand.

import { copy } from '../base/pictures.ts';
import { scaledAt } from '../shared/paint/motion.ts';
import { headPicture } from './pieces.ts';
import { isCheering, MAX, type Run } from './run.ts';

/**
 * Draws the head, its face and the paws round the middle of the basket's rim, in shares of the
 * head's radius. moodOf reads the run once for each head, and this mood then decides eyes, mouth
 * and bobbing. The head is a ready picture, while the face is drawn fresh over it, because it
 * blinks and changes. drawPal and drawPaws are separate calls, so a caller can put something
 * between head and paws.
 */
type Context = CanvasRenderingContext2D;
type Mood = 'joy' | 'shock' | 'wet' | 'worried' | 'happy';

const INK = '#2b1a12';
const MOUTH = '#7a2e2e';
const PAW = '#ffa463';

/**
 * The order decides: cheering comes before everything else, and during a fall the splash turns
 * shock into wet. While playing, worry begins with two balloons left.
 */
function moodOf(run: Run): Mood {
  if (isCheering(run)) return 'joy';
  if (run.state === 'sinking' || run.state === 'over') return run.splashed ? 'wet' : 'shock';
  return run.state === 'play' && MAX - run.wrong <= 2 ? 'worried' : 'happy';
}

function line(c: Context, ...points: readonly (readonly [x: number, y: number])[]): void {
  c.beginPath();
  // The first lineTo on an empty path acts as a moveTo. Colour and width are the caller's.
  for (const [x, y] of points) c.lineTo(x, y);
  c.stroke();
}

/** One eye round (0, 0); `side` is −1 for the left one. */
function drawEye(c: Context, r: number, side: number, mood: Mood, run: Run): void {
  c.lineWidth = 0.09 * r;
  if (mood === 'joy') {
    c.beginPath();
    c.arc(0, 0.05 * r, 0.14 * r, Math.PI, 2 * Math.PI);
    c.stroke();
  } else if (mood === 'wet') {
    // The side mirrors the angle, so that both tips point outwards.
    line(c, [-0.1 * side * r, -0.1 * r], [0.1 * side * r, 0], [-0.1 * side * r, 0.1 * r]);
  } else if (run.blinkT < 0) line(c, [-0.12 * r, 0.02 * r], [0.12 * r, 0.02 * r]);
  else {
    const look = run.state === 'play' ? 0.04 * r : 0;
    scaledAt(c, look, 0, mood === 'shock' ? 1.25 : 1, () => {
      c.beginPath();
      c.ellipse(0, 0, 0.11 * r, 0.14 * r, 0, 0, 2 * Math.PI);
      c.fillStyle = INK;
      c.fill();
      c.beginPath();
      c.arc(0.04 * r, -0.05 * r, 0.045 * r, 0, 2 * Math.PI);
      c.fillStyle = '#fff';
      c.fill();
    });
  }
  if (mood !== 'worried') return;
  c.lineWidth = 0.07 * r;
  // The brow's inner end is the higher one on both sides, which makes the look worried.
  line(c, [-0.12 * side * r, -0.32 * r], [0.14 * side * r, -0.22 * r]);
}

/** Round (0, 0). */
function drawMouth(c: Context, r: number, mood: Mood): void {
  c.lineWidth = 0.07 * r;
  c.fillStyle = MOUTH;
  c.beginPath();
  if (mood === 'joy') {
    c.arc(0, -0.06 * r, 0.2 * r, 0, Math.PI);
    c.closePath();
    c.fill();
    c.save();
    // The mouth's path is still the current one after the fill, so the tongue is cut to its shape.
    // The restore lifts that limit again.
    c.clip();
    c.beginPath();
    c.ellipse(0, 0.13 * r, 0.12 * r, 0.09 * r, 0, 0, 2 * Math.PI);
    c.fillStyle = '#ff7a8a';
    c.fill();
    c.restore();
  } else if (mood === 'shock' || mood === 'worried') {
    const [rx, ry] = mood === 'shock' ? [0.11, 0.17] : [0.09, 0.07];
    c.ellipse(0, 0.02 * r, rx * r, ry * r, 0, 0, 2 * Math.PI);
    c.fill();
  } else if (mood === 'wet') {
    for (let step = 0; step <= 12; step += 1) {
      // Thirteen points from −0.2 r to 0.2 r; the last angle is 12.6, close to 4π, so the mouth
      // makes two full waves.
      c.lineTo(((0.4 * step) / 12 - 0.2) * r, 0.045 * r * Math.sin(step * 1.05));
    }
    c.stroke();
  } else {
    c.arc(-0.09 * r, -0.06 * r, 0.09 * r, 0, Math.PI);
    c.stroke();
    // A new path, or a line would join the two arcs.
    c.beginPath();
    c.arc(0.09 * r, -0.06 * r, 0.09 * r, 0, Math.PI);
    c.stroke();
  }
}

/** The head above the rim's middle at (0, 0); r is its radius. */
export function drawPal(c: Context, r: number, t: number, run: Run): void {
  const mood = moodOf(run);
  const y = -0.72 * r - (mood === 'joy' ? 0.15 * r * Math.abs(Math.sin(6 * t)) : 0);
  copy(c, headPicture(r), -1.3 * r, y - 1.4 * r);
  // Set before eyes and mouth, which stroke with this colour and these round ends without setting
  // them.
  c.strokeStyle = INK;
  c.lineCap = c.lineJoin = 'round';
  for (const side of [-1, 1]) {
    // With a scale of 1 this just moves the origin to the eye.
    scaledAt(c, 0.36 * side * r, y - 0.05 * r, 1, () => drawEye(c, r, side, mood, run));
  }
  scaledAt(c, 0, y + 0.42 * r, 1, () => drawMouth(c, r, mood));
}

function drawPaw(c: Context, x: number, y: number, r: number): void {
  c.beginPath();
  c.arc(x, y, r, 0, 2 * Math.PI);
  c.fillStyle = PAW;
  c.fill();
  c.lineWidth = 0.14 * r;
  c.strokeStyle = 'rgba(170,80,25,0.7)';
  c.stroke();
}

/** On the rim; the right one waves after a win. */
export function drawPaws(c: Context, r: number, t: number, run: Run): void {
  drawPaw(c, -0.62 * r, 0, 0.2 * r);
  if (!isCheering(run)) {
    drawPaw(c, 0.62 * r, 0, 0.2 * r);
    return;
  }
  // The arm swings between −1.65 and −0.75 radians; as y grows downwards, negative angles point
  // up.
  const angle = -1.2 + 0.45 * Math.sin(12 * t);
  const [x, y] = [0.75 * r, -0.15 * r];
  const [endX, endY] = [x + 1.1 * r * Math.cos(angle), y + 1.1 * r * Math.sin(angle)];
  c.lineWidth = 0.32 * r;
  c.lineCap = 'round';
  c.strokeStyle = '#f58d4c';
  line(c, [x, y], [endX, endY]);
  // Drawn after the arm, so that the paw covers its end.
  drawPaw(c, endX, endY, 0.22 * r);
}
