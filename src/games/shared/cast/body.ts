// The bodies of the cast: an old telly for a seat that the TV plays, a remote control for a person. Each is painted
// once for its colour and size; the face comes onto its dark screen later.

import { downward, withStops } from '../../base/gradients.ts';
import { castShadow } from '../../base/pictures.ts';
import type { Rect } from '../../kit/input.ts';
import { type Build, buildOf, oval } from './measures.ts';

type Context = CanvasRenderingContext2D;

/** Room for a body with its aerials, feet and shadow, in units. */
export const roomOf = (tv: boolean, legs: boolean): Rect => ({
  x: tv ? -148 : -98,
  y: tv ? -276 : -322,
  w: tv ? 296 : 196,
  h: (tv ? 276 : 322) + (legs ? 54 : 32),
});

const BRASS = { 0: '#fff3c4', 0.45: '#f2bd55', 1: '#a66a1a' };

/**
 * The bright point lies up and to the left, about 0.53 r from the middle. It must stay inside the
 * circle for the gradient to cover the whole ball.
 */
function ball(c: Context, x: number, y: number, r: number): void {
  oval(c, x, y, r, r);
  c.fillStyle = withStops(c.createRadialGradient(x - 0.35 * r, y - 0.4 * r, 0, x, y, r), BRASS);
  c.fill();
}

/**
 * The legs start 14 units above the case's lower edge and slant outwards by 10. Their upper ends
 * stay hidden because the case is painted afterwards.
 */
function drawFeet(c: Context, { feet }: Build, colour: string): void {
  for (const side of [-1, 1]) {
    c.lineCap = 'butt';
    c.lineWidth = 24;
    c.strokeStyle = Kit.shade(colour, -0.72);
    c.beginPath();
    c.moveTo(side * (feet.x - 14), -14);
    c.lineTo(side * (feet.x - 4), feet.y - 10);
    c.stroke();
    oval(c, side * feet.x, feet.y - 12, 27, 13);
    c.fillStyle = Kit.shade(colour, -0.82);
    c.fill();
    oval(c, side * feet.x, feet.y - 16, 20, 7);
    c.fillStyle = 'rgba(255,255,255,0.26)';
    c.fill();
  }
}

function drawAerials(c: Context, colour: string): void {
  c.lineCap = 'round';
  for (const side of [-1, 1]) {
    // The thin light stroke over the thick dark one leaves an outline of 1.75 units on both sides.
    for (const [width, ink] of [
      [8, '#33284a'],
      [4.5, '#e8e0f0'],
    ] as const) {
      c.lineWidth = width;
      c.strokeStyle = ink;
      c.beginPath();
      c.moveTo(side * 18, -206);
      c.lineTo(side * 60, -262);
      c.stroke();
    }
    // Covers the tip of the rod. Its top is at -274, just inside the -276 where roomOf begins, so
    // a longer aerial needs more room there.
    ball(c, side * 61, -263, 11);
  }
  // Painted after the rods, to cover their lower ends.
  oval(c, 0, -198, 33, 17);
  c.fillStyle = Kit.shade(colour, -0.58);
  c.fill();
}

/** The case with its light: brighter above, warm along the upper left edge. */
function drawCase(c: Context, { x, y, w, h, r }: Build['case'], colour: string): void {
  Kit.roundRect(c, x, y, w, h, r);
  // Saving and restoring keeps the shadow to this fill. The path is not part of the saved state,
  // so the stroke after the restore still follows the same outline.
  c.save();
  castShadow(c, 'rgba(8,4,24,0.5)', 16, 8);
  c.fillStyle = downward(c, y, y + h, {
    0: Kit.shade(colour, 0.24),
    0.3: colour,
    0.72: Kit.shade(colour, -0.12),
    1: Kit.shade(colour, -0.36),
  });
  c.fill();
  c.restore();
  c.lineWidth = 5;
  c.strokeStyle = Kit.shade(colour, -0.62);
  c.stroke();
  const rim = (ink: string, clear: string, from: number, to: number) => {
    Kit.roundRect(c, x + 5, y + 5, w - 10, h - 10, r - 4);
    c.lineWidth = 4;
    const light = c.createLinearGradient(x + from * w, y + from * h, x + to * w, y + to * h);
    c.strokeStyle = withStops(light, { 0: ink, 1: clear });
    c.stroke();
  };
  rim('rgba(255,240,208,0.85)', 'rgba(255,240,208,0)', 0, 0.62);
  rim('rgba(0,0,20,0.3)', 'rgba(0,0,20,0)', 1, 0.55);
}

function drawScreen(c: Context, { x, y, w, h, r }: Build['screen'], colour: string): void {
  Kit.roundRect(c, x - 3, y - 3, w + 6, h + 6, r + 3);
  // Dark above and light below, the reverse of the case, which makes the screen look sunken.
  c.fillStyle = downward(c, y, y + h, { 0: Kit.shade(colour, -0.45), 1: Kit.shade(colour, 0.18) });
  c.fill();
  // This one path serves the fill, the stroke and the clip. A new path begun between them would
  // change what is clipped.
  Kit.roundRect(c, x, y, w, h, r);
  const [cx, cy] = [x + 0.5 * w, y + 0.5 * h];
  const glass = c.createRadialGradient(cx, cy, 0, cx, cy, 0.72 * w);
  c.fillStyle = withStops(glass, { 0: '#23465f', 0.55: '#16324a', 1: '#081a2c' });
  c.fill();
  c.lineWidth = 4;
  c.strokeStyle = Kit.shade(colour, -0.72);
  c.stroke();
  c.save();
  c.clip();
  // The room mirrored in the glass.
  c.beginPath();
  c.moveTo(x, y);
  c.lineTo(x + 0.52 * w, y);
  c.quadraticCurveTo(x + 0.2 * w, y + 0.2 * h, x, y + 0.56 * h);
  c.fillStyle = downward(c, y, y + 0.56 * h, { 0: 'rgba(255,255,255,0.24)', 1: 'rgba(255,255,255,0.07)' });
  c.fill();
  // The middle lies near the lower right corner, partly past the glass, and the clip cuts off what
  // sticks out.
  oval(c, x + 0.98 * w, y + 1.02 * h, 0.28 * w, 0.2 * h);
  c.fillStyle = 'rgba(255,255,255,0.07)';
  c.fill();
  c.restore();
}

function drawKnobs(c: Context, colour: string): void {
  for (const [y, turn] of [
    [-160, 0.6],
    [-118, -0.5],
  ] as const) {
    oval(c, 96, y, 14, 14);
    c.fillStyle = downward(c, y - 14, y + 14, { 0: '#fff0ca', 1: '#bd9a62' });
    c.fill();
    c.lineWidth = 3;
    c.strokeStyle = Kit.shade(colour, -0.68);
    c.stroke();
    c.save();
    c.translate(96, y);
    // The pointer is drawn upwards and then turned: 0.6 leans it about 34 degrees to the right,
    // -0.5 about 29 to the left. It ends 4 units short of the knob's edge.
    c.rotate(turn);
    c.fillStyle = '#5b3716';
    c.fillRect(-2, -10, 4, 12);
    c.restore();
  }
  c.lineCap = 'round';
  c.lineWidth = 4;
  c.strokeStyle = Kit.shade(colour, -0.58);
  // Four slots centred under the knobs at x 96, at heights -80, -67.5, -55 and -42.5.
  for (let slot = 0; slot < 4; slot += 1) {
    c.beginPath();
    c.moveTo(85, -80 + 12.5 * slot);
    c.lineTo(107, -80 + 12.5 * slot);
    c.stroke();
  }
}

const KEYS = ['#ff4d6d', '#2ec66d', '#ffc02e', '#3f8cff'];

function drawKeys(c: Context, colour: string): void {
  const y = -113;
  oval(c, 0, y, 44, 44);
  c.fillStyle = downward(c, y - 44, y + 44, { 0: '#3a3552', 1: '#1b172b' });
  c.fill();
  c.lineWidth = 3;
  c.strokeStyle = Kit.shade(colour, -0.7);
  c.stroke();
  c.fillStyle = '#fff0d4';
  // One arrow turned by quarters round the middle of the ring. It lies 29 to 37 units out, between
  // the OK button's edge at 20.5 and the ring's at 44.
  for (let quarter = 0; quarter < 4; quarter += 1) {
    c.save();
    c.translate(0, y);
    c.rotate((quarter * Math.PI) / 2);
    c.beginPath();
    c.moveTo(-6.5, -29);
    c.lineTo(6.5, -29);
    c.lineTo(0, -37);
    c.fill();
    c.restore();
  }
  oval(c, 0, y, 20.5, 20.5);
  c.fillStyle = downward(c, y - 20, y + 20, { 0: '#fffaf0', 1: '#e6d3ad' });
  c.fill();
  c.font = `700 18px ${Kit.FONT}`;
  c.textAlign = 'center';
  c.textBaseline = 'middle';
  c.fillStyle = '#2b1b45';
  c.fillText('OK', 0, y + 1);
  for (const [index, key] of KEYS.entries()) {
    // The keys begin at -46.5, -22, 2.5 and 27. With a width of 19 the row ends at 46, nearly even
    // about the middle; a fifth key would need a smaller step.
    Kit.roundRect(c, -46.5 + 24.5 * index, -55, 19, 14, 5);
    c.fillStyle = key;
    c.fill();
    c.lineWidth = 2;
    c.strokeStyle = 'rgba(30,8,20,0.45)';
    c.stroke();
  }
  c.fillStyle = 'rgba(255,255,255,0.42)';
  for (const x of [-38, -9, 20]) {
    Kit.roundRect(c, x, -32, 18, 8, 4);
    c.fill();
  }
}

/** The lamp that a remote control sends its signal with. */
function drawLamp(c: Context): void {
  // The top at -310 leaves 12 units below the upper end of roomOf for a remote control.
  Kit.roundRect(c, -25, -310, 50, 16, 5);
  c.fillStyle = '#2a1020';
  c.fill();
  oval(c, 0, -302, 5.5, 5.5);
  c.fillStyle = '#ff6a58';
  c.fill();
}

/** In units, the middle of the case's lower edge at (0, 0). */
export function paintBody(c: Context, tv: boolean, colour: string, legs: boolean): void {
  const build = buildOf(tv);
  if (legs) drawFeet(c, build, colour);
  if (tv) drawAerials(c, colour);
  drawCase(c, build.case, colour);
  drawScreen(c, build.screen, colour);
  if (tv) {
    drawKnobs(c, colour);
    return;
  }
  drawKeys(c, colour);
  drawLamp(c);
}
