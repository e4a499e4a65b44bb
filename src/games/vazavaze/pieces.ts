// The pieces of the show, painted once and copied: buttons, the question's card and its back, bulbs, menu cards.

import { downward, withStops } from '../base/gradients.ts';
import { castShadow, copy, pictures, stamps } from '../base/pictures.ts';
import type { Rect } from '../kit/input.ts';

/**
 * Paints the show's flat pieces from their size and colour and puts them on the canvas as pictures
 * kept under a key. Most go through `stamp`, which is given place, size and painter at once; the
 * two lights and the bulbs use `kept`, whose canvas is then copied here or handed to the caller.
 * Inside a painter (0, 0) is the picture's upper left corner, even for pieces placed round their
 * middle. Whatever changes the look without changing the size has to be in the key.
 */
type Context = CanvasRenderingContext2D;

const stamp = stamps(90, 12);
const kept = pictures(24);

/** A line from corner to corner. */
const slanting = (c: Context, w: number, h: number) => c.createLinearGradient(0, 0, w, h);

/**
 * Built from the back to the front: a dark base, the face, a gloss and the badge. The base reaches
 * down to h and the face only to 0.92 h, so a button 100 high shows a dark edge of 8 below.
 */
function paintButton(c: Context, w: number, h: number, colour: string): void {
  const { shade, roundRect } = Kit;
  castShadow(c, 'rgba(0,0,10,0.5)', 8, 3);
  roundRect(c, 0, 0.06 * h, w, 0.94 * h, 0.3 * h);
  c.fillStyle = shade(colour, -0.55);
  c.fill();
  c.shadowColor = 'transparent';

  // At least 2 wide, so it stays visible on small buttons. The path is set in by half of it, which
  // keeps the stroke inside the picture.
  const line = Math.max(2, 0.025 * h);
  roundRect(c, line / 2, line / 2, w - line, 0.92 * h - line, 0.3 * h);
  c.fillStyle = downward(c, 0, 0.92 * h, { 0: shade(colour, 0.22), 0.55: colour, 1: shade(colour, -0.3) });
  c.fill();
  c.lineWidth = line;
  c.strokeStyle = shade(colour, 0.45);
  c.stroke();

  roundRect(c, 0.08 * h, 0.05 * h, w - 0.16 * h, 0.4 * h, 0.2 * h);
  c.fillStyle = downward(c, 0.05 * h, 0.45 * h, { 0: 'rgba(255,255,255,0.38)', 1: 'rgba(255,255,255,0.02)' });
  c.fill();

  castShadow(c, 'rgba(0,0,20,0.45)', 0.05 * h, 0.03 * h);
  c.beginPath();
  // On a button 100 high the badge spans 19 to 77 from the left edge.
  c.arc(0.48 * h, 0.46 * h, 0.29 * h, 0, 2 * Math.PI);
  c.fillStyle = downward(c, 0.17 * h, 0.75 * h, { 0: '#fff', 1: '#dfe6ff' });
  c.fill();
}

/** An answer's button from (0, 0), with an empty badge at its left. */
export const answerButton = (c: Context, { x, y, w, h }: Rect, colour: string): void =>
  stamp(c, `button ${colour}`, { x, y, w, h }, (p) => paintButton(p, w, h, colour));

/** The highlight: the same white line round whichever answer it is on. */
export function answerFrame(c: Context, { x, y, w, h }: Rect): void {
  // At a height of 100 the line is 5.5 wide and the picture begins that far outside the button.
  // The stroke fills just this margin, so it touches the button without covering it.
  const line = 0.055 * h;
  stamp(c, 'frame', { x: x - line, y: y - line, w: w + 2 * line, h: h + 2 * line }, (p) => {
    Kit.roundRect(p, line / 2, line / 2, w + line, h + line, 0.33 * h);
    p.lineWidth = line;
    p.strokeStyle = '#fff';
    p.stroke();
  });
}

/** The face of an answer that is out: nothing of the hall shines through it. */
const OUT = '#2b2480';

/** One that is out: of its own colour only the rim and the badge are left. */
export function answerOut(c: Context, { x, y, w, h }: Rect, colour: string): void {
  const { shade, roundRect } = Kit;
  stamp(c, `out ${colour}`, { x, y, w, h }, (p) => {
    castShadow(p, 'rgba(0,0,10,0.5)', 8, 3);
    roundRect(p, 0, 0.06 * h, w, 0.94 * h, 0.3 * h);
    p.fillStyle = shade(OUT, -0.6);
    p.fill();
    p.shadowColor = 'transparent';
    roundRect(p, 1, 1, w - 2, 0.92 * h - 2, 0.3 * h);
    p.fillStyle = downward(p, 0, 0.92 * h, { 0: shade(OUT, 0.2), 0.5: OUT, 1: shade(OUT, -0.28) });
    p.fill();
    p.lineWidth = Math.max(2, 0.022 * h);
    p.strokeStyle = Kit.rgba(colour, 0.6);
    p.stroke();
    p.beginPath();
    p.arc(0.48 * h, 0.46 * h, 0.29 * h, 0, 2 * Math.PI);
    p.fillStyle = Kit.rgba(colour, 0.55);
    p.fill();
  });
}

/** Light round a button. The context's own opacity holds. */
export function glow(c: Context, { x, y, w, h }: Rect, colour: string): void {
  // Room for the light to fade: at a height of 100 the pad is 45 and the wider blur 35. Without it
  // the glow would be cut off in a straight edge.
  const pad = Math.ceil(0.45 * h);
  const made = kept.get(`glow ${colour}`, w + 2 * pad, h + 2 * pad, (p) => {
    p.translate(pad, pad);
    Kit.roundRect(p, 0, 0, w, 0.96 * h, 0.3 * h);
    p.strokeStyle = colour;
    p.lineWidth = 0.06 * h;
    // The same outline is stroked twice, with a wide and then a narrow blur, which makes the light
    // denser near the button.
    for (const blur of [0.35, 0.15]) {
      castShadow(p, colour, blur * h);
      p.stroke();
    }
  });
  copy(c, made, x - pad, y - pad);
}

/** The question's card, round (0, 0). */
export function questionCard(c: Context, { w, h }: Rect): void {
  stamp(c, 'card', { x: -w / 2, y: -h / 2, w, h }, (p) => {
    const rim = 0.035 * h;
    castShadow(p, 'rgba(0,0,12,0.6)', 10, 4);
    Kit.roundRect(p, rim / 2, rim / 2, w - rim, h - rim, 0.16 * h);
    p.fillStyle = downward(p, 0, h, { 0: '#1d2f7a', 1: '#0b1440' });
    p.fill();
    p.shadowColor = 'transparent';
    // The clip keeps the sheen inside the round corners. Restoring removes the clip but not the
    // path, so the rim below still strokes the card's outline, over the edge of the sheen.
    p.save();
    p.clip();
    p.fillStyle = downward(p, 0, h / 2, { 0: 'rgba(150,180,255,0.2)', 1: 'rgba(150,180,255,0.03)' });
    p.fillRect(0, 0, w, h / 2);
    p.restore();
    p.lineWidth = rim;
    p.strokeStyle = withStops(slanting(p, w, h), { 0: '#ffe7a0', 0.5: '#ffb81c', 1: '#ffe7a0' });
    p.stroke();
    Kit.roundRect(p, 0.06 * h, 0.06 * h, w - 0.12 * h, 0.88 * h, 0.12 * h);
    p.lineWidth = 1.5;
    p.strokeStyle = 'rgba(140,170,255,0.28)';
    p.stroke();
  });
}

/** The light on it behind a praise, round (0, 0). */
export function cheerLight(c: Context, { w, h }: Rect): void {
  const [across, down] = [0.6 * w, 0.8 * h];
  const made = kept.get('cheer', across, down, (p) => {
    p.translate(across / 2, down / 2);
    // After this scaling the picture reaches from -1 to 1 both ways, so a round gradient of radius
    // 1 comes out as an ellipse that fades at the edges.
    p.scale(across / 2, down / 2);
    const light = p.createRadialGradient(0, 0, 0, 0, 0, 1);
    p.fillStyle = withStops(light, {
      0: 'rgba(70,240,170,0.62)',
      0.5: 'rgba(50,200,170,0.3)',
      1: 'rgba(40,160,180,0)',
    });
    p.fillRect(-1, -1, 2, 2);
  });
  copy(c, made, -across / 2, -down / 2);
}

/** Its back, round (0, 0). */
export function cardBack(c: Context, { w, h }: Rect): void {
  stamp(c, 'back', { x: -w / 2, y: -h / 2, w, h }, (p) => {
    const rim = 0.035 * h;
    Kit.roundRect(p, rim / 2, rim / 2, w - rim, h - rim, 0.16 * h);
    p.fillStyle = withStops(slanting(p, w, h), { 0: '#ffcf4a', 1: '#e8890c' });
    p.fill();
    p.lineWidth = rim;
    p.strokeStyle = '#fff1c4';
    p.stroke();
    p.font = `700 ${0.6 * h}px ${Kit.FONT}`;
    p.textAlign = 'center';
    p.textBaseline = 'middle';
    p.fillStyle = 'rgba(120,60,0,0.5)';
    // The darker mark goes first, a little to the right and below, and serves as the shadow of the
    // light one.
    p.fillText('?', w / 2 + 0.03 * h, h / 2 + 0.05 * h);
    p.fillStyle = '#fffbe8';
    p.fillText('?', w / 2, h / 2);
  });
}

/**
 * Returns the picture and leaves the copying to the caller. Lit or not, it is `s` wide with the
 * bulb in its middle, so the two can be swapped in place; at s = 20 the lit one has a radius of
 * 10, the other 3.
 */
export const bulb = (isLit: boolean, s: number): HTMLCanvasElement =>
  kept.get(`bulb ${isLit}`, s, s, (p) => {
    const r = s / 2;
    const light = p.createRadialGradient(r, r, 0, r, r, isLit ? r : 0.3 * r);
    p.fillStyle = withStops(
      light,
      isLit
        ? { 0: '#fff', 0.25: '#fff0b0', 0.45: 'rgba(255,190,70,0.55)', 1: 'rgba(255,160,40,0)' }
        : { 0: '#8a6a2a', 1: '#5a4420' },
    );
    p.beginPath();
    p.arc(r, r, isLit ? r : 0.3 * r, 0, 2 * Math.PI);
    p.fill();
  });

/** A category's card, round (0, 0), with what `write` writes on it from its upper left corner. */
export function menuCard(
  c: Context,
  key: string,
  { w, h }: Rect,
  colour: string,
  write: (p: Context) => void,
) {
  // `write` runs as part of painting the picture, so everything its text depends on must be in
  // `key`, or an older text stays.
  stamp(c, `menu ${key}`, { x: -w / 2, y: -h / 2, w, h }, (p) => {
    castShadow(p, 'rgba(0,0,12,0.55)', 10, 4);
    Kit.roundRect(p, 0, 0, w, h, 0.14 * h);
    p.fillStyle = downward(p, 0, h, { 0: '#1d2f7a', 1: '#0c1546' });
    p.fill();
    p.shadowColor = 'transparent';
    p.save();
    p.clip();
    p.fillStyle = downward(p, 0, h / 2, { 0: Kit.rgba(colour, 0.45), 1: Kit.rgba(colour, 0) });
    p.fillRect(0, 0, w, h / 2);
    p.fillStyle = colour;
    // Still inside the clip, so the strip of colour follows the round upper corners.
    p.fillRect(0, 0, w, 0.04 * h);
    p.restore();
    p.lineWidth = 2;
    p.strokeStyle = Kit.rgba(colour, 0.6);
    p.stroke();
    write(p);
  });
}
