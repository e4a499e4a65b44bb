// What the screens of an arcade game are made of: a title whose letters bob, cards with a neon rim, the pause.

import { downward } from '../../base/gradients.ts';
import { castShadow, copy, pictures, stamps } from '../../base/pictures.ts';
import type { Rect } from '../../kit/input.ts';
import { outlined } from '../paint/pills.ts';
import { write } from '../paint/texts.ts';

/**
 * Draws the signs of arcade screens straight onto the game's canvas. Cards and neon words are
 * costly to light, so they are painted into kept pictures and copied; the bobbing title moves with
 * the time and is drawn letter by letter. The pause lays the veil down first and its words over
 * it.
 */
type Context = CanvasRenderingContext2D;

const kept = pictures(8);
/**
 * Room round a card for its glow, which would otherwise be cut off at the picture's edge.
 */
const MARGIN = 40;

/** Each letter has its own colour, or takes the next one in turn. */
export function bobbingTitle(
  c: Context,
  words: string,
  colours: readonly string[],
  { x, y, size, room, t }: { x: number; y: number; size: number; room: number; t: number },
): void {
  c.font = `700 ${size}px ${Kit.FONT}`;
  const full = c.measureText(words).width;
  // Shrinks words that are too wide but doesn't stretch short ones: 400 wide in a room of 300
  // gives 0.75, so a size of 80 becomes 60.
  const k = Math.min(1, room / full);
  const letter = size * k;
  c.font = `700 ${letter}px ${Kit.FONT}`;
  const places = Array.from(words, (_, at) => {
    // The middle of a letter is the width up to its end less half its own. Measuring the whole
    // beginning keeps the spacing between letters.
    const upTo = c.measureText(words.slice(0, at + 1)).width;
    return upTo - c.measureText(words[at]!).width / 2;
  });
  for (const [at, sign] of Array.from(words).entries()) {
    // A space draws nothing but still uses up its turn among the colours.
    if (sign === ' ') continue;
    // Each letter is half a radian ahead of the one before, so a wave runs through the words.
    const up = 0.08 * letter * Math.sin(3 * t + 0.5 * at);
    outlined(c, sign, x - (full * k) / 2 + places[at]!, y + up, letter, {
      bottom: colours[at % colours.length]!,
    });
  }
}

/** A dark card with light round its edge. */
export function neonCard(
  c: Context,
  { x, y, w, h }: Rect,
  r: number,
  rim: string,
  fill = ['#17225c', '#0a0f33'],
) {
  const made = kept.get(`${rim} ${fill} ${r}`, w + 2 * MARGIN, h + 2 * MARGIN, (p) => {
    p.translate(MARGIN, MARGIN);
    Kit.roundRect(p, 0, 0, w, h, r);
    p.fillStyle = downward(p, 0, h, { 0: fill[0]!, 1: fill[1]! });
    castShadow(p, Kit.rgba(rim, 0.7), 26);
    p.fill();
    p.shadowColor = 'transparent';
    // The clip keeps the gloss on the upper part inside the round corners; restore lifts it before
    // the rim is drawn.
    p.save();
    p.clip();
    p.fillStyle = downward(p, 0, 0.4 * h, { 0: 'rgba(255,255,255,0.12)', 1: 'rgba(255,255,255,0)' });
    p.fillRect(0, 0, w, 0.4 * h);
    p.restore();
    // Moved in by half the line's width, so that the rim's outer side meets the card's edge.
    Kit.roundRect(p, 1.5, 1.5, w - 3, h - 3, r - 1.5);
    p.lineWidth = 3;
    p.strokeStyle = rim;
    p.stroke();
  });
  copy(c, made, x - MARGIN, y - MARGIN);
}

/** A dark veil over the whole game. */
export function veil(c: Context, colour: string): void {
  c.fillStyle = colour;
  c.fillRect(-20, -20, Kit.W + 40, Kit.H + 40);
}

/** Nothing moves until somebody wants it to. */
export function drawPaused(c: Context, size: number, colour: string, words: string): void {
  const { W, H } = Kit;
  veil(c, 'rgba(3,5,20,0.65)');
  outlined(c, 'Paused', W / 2, 0.42 * H, 1.6 * size, { bottom: colour });
  write(c, words, W / 2, 0.56 * H, { size: 0.55 * size, room: 0.9 * W });
}

const glowing = stamps(80, 30);

/** Words of neon: their colour glows round them. */
export function neonText(
  c: Context,
  words: string,
  x: number,
  y: number,
  size: number,
  colour: string,
  align: 'left' | 'center' | 'right' = 'center',
): void {
  c.font = `700 ${size}px ${Kit.FONT}`;
  const w = c.measureText(words).width;
  const h = 1.3 * size;
  // The stamp is painted from its left edge, so the alignment is settled here: at x = 200, words
  // 120 wide start at 140 when centred and at 80 when set right.
  const left = align === 'left' ? x : align === 'right' ? x - w : x - w / 2;
  // The key names what changes the look; the alignment moves the stamp and so stays out.
  glowing(c, `${words} ${Math.round(size)} ${colour}`, { x: left, y: y - h / 2, w, h }, (p) => {
    p.font = `700 ${size}px ${Kit.FONT}`;
    p.textAlign = 'left';
    p.textBaseline = 'middle';
    p.lineJoin = 'round';
    // From wide and faint to narrow and strong: the layers add up, so the glow grows towards the
    // letters.
    for (const [wide, alpha] of [
      [0.3, 0.16],
      [0.2, 0.26],
      [0.1, 0.55],
    ] as const) {
      p.lineWidth = wide * size;
      p.strokeStyle = Kit.rgba(colour, alpha);
      p.strokeText(words, 0, h / 2);
    }
    const stops = { 0: '#ffffff', 0.45: Kit.shade(colour, 0.6), 1: colour };
    p.fillStyle = downward(p, (h - size) / 2, (h + size) / 2, stops);
    // The letters come last, or the strokes would cover their bright faces.
    p.fillText(words, 0, h / 2);
  });
}
