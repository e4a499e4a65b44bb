// The cards: a coral back with a coin, a face with its picture in its own colour, and how they turn.

import { downward, withStops } from '../base/gradients.ts';
import { castShadow, copy, pictures } from '../base/pictures.ts';
import { drawLattice } from '../shared/table/lattice.ts';
import { GOLD } from './round.ts';
import { FACES } from './rules.ts';

/**
 * Paints a single card in any state, from lying still to turning, lifted, shaken or fading. The
 * costly parts (back, faces, blurred shadow) are painted once into a shared cache, and drawCard
 * puts them together. A card at rest takes a shortcut through one picture that already holds card
 * and shadow; any other is composed afresh with its turn, lift and tints. Both ways use the same
 * formulas for lift, shadow and position, and these must stay equal or a card would jump when it
 * comes to rest.
 */
type Context = CanvasRenderingContext2D;

const kept = pictures(60);
/**
 * After this the pictures are painted again when next asked for.
 */
export const clearCards = (): void => kept.clear();

const EMOJI = '"Game Emoji","Noto Color Emoji","Segoe UI Emoji",sans-serif';

/** The body of a card with its thickness; what `inside` paints lies on it, under a gloss. */
function slab(
  c: Context,
  w: number,
  h: number,
  [edge, top, bottom]: readonly [string, string, string],
  inside: (inset: number, r: number) => void,
): void {
  // The edge shows as a strip of 0.045h below the face. Elsewhere 0.955h is therefore the height
  // of the visible face and 0.4775h its middle.
  const [r, depth] = [0.14 * w, 0.045 * h];
  Kit.roundRect(c, 1, 1 + depth, w - 2, h - 2 - depth, r);
  c.fillStyle = edge;
  c.fill();
  Kit.roundRect(c, 1, 1, w - 2, h - 2 - depth, r);
  c.fillStyle = downward(c, 0, h, { 0: top, 1: bottom });
  c.fill();
  // Called before the gloss so that the gloss covers it. It must undo any clip of its own, or the
  // gloss would be cut as well.
  inside(0.08 * w, r);
  c.save();
  Kit.roundRect(c, 1, 1, w - 2, h - 2 - depth, r);
  c.clip();
  c.beginPath();
  c.ellipse(w / 2, -0.02 * h, 0.75 * w, 0.33 * h, 0, 0, 2 * Math.PI);
  c.fillStyle = downward(c, 0, 0.33 * h, { 0: 'rgba(255,255,255,0.45)', 1: 'rgba(255,255,255,0)' });
  c.fill();
  c.restore();
}

const backSprite = (w: number, h: number) =>
  kept.get('back', w, h, (c) =>
    slab(c, w, h, ['#8f1d45', '#ff9068', '#ee4468'], (inset, r) => {
      const high = 0.955 * h - 2 * inset;
      Kit.roundRect(c, inset, inset, w - 2 * inset, high, 0.7 * r);
      c.save();
      c.clip();
      c.strokeStyle = 'rgba(255,255,255,0.16)';
      c.lineWidth = Math.max(1, 0.016 * w);
      drawLattice(c, w, h, 0.2 * w);
      c.restore();
      // The lattice has used the path for its own lines, and restoring the context doesn't bring a
      // path back, so the frame is laid out again.
      Kit.roundRect(c, inset, inset, w - 2 * inset, high, 0.7 * r);
      c.strokeStyle = 'rgba(255,240,220,0.6)';
      c.lineWidth = Math.max(1.5, 0.02 * w);
      c.stroke();
      const [x, y, coin] = [w / 2, 0.4775 * h, 0.26 * w];
      c.fillStyle = 'rgba(110,10,40,0.55)';
      c.beginPath();
      c.arc(x, y + 0.03 * w, coin, 0, 2 * Math.PI);
      c.fill();
      const light = c.createRadialGradient(x - 0.3 * coin, y - 0.4 * coin, 0, x, y, coin);
      c.fillStyle = withStops(light, { 0: '#fff3b8', 0.45: GOLD, 1: '#e08a0b' });
      c.beginPath();
      c.arc(x, y, coin, 0, 2 * Math.PI);
      c.fill();
      c.strokeStyle = 'rgba(255,250,215,0.8)';
      c.lineWidth = 0.02 * w;
      c.stroke();
      c.font = `700 ${1.35 * coin}px ${Kit.FONT}`;
      c.textAlign = 'center';
      c.textBaseline = 'middle';
      c.fillStyle = '#a34b00';
      c.fillText('?', x, y + 0.06 * coin);
    }),
  );

const faceSprite = (face: number, w: number, h: number) =>
  kept.get(`face${face}`, w, h, (c) =>
    slab(c, w, h, ['#b99a68', '#fffaf0', '#f3e2c2'], (inset, r) => {
      const { e, c: colour } = FACES[face]!;
      const [x, y] = [w / 2, 0.4775 * h];
      Kit.roundRect(c, inset, inset, w - 2 * inset, 0.955 * h - 2 * inset, 0.7 * r);
      c.fillStyle = withStops(c.createRadialGradient(x, y, 0, x, y, 0.62 * h), {
        0: Kit.shade(colour, 0.6),
        0.6: colour,
        1: Kit.shade(colour, -0.3),
      });
      c.fill();
      c.save();
      c.clip();
      c.fillStyle = 'rgba(255,255,255,0.17)';
      // Twelve rays, one every 30 degrees and each about 13 degrees wide. They are h long, past
      // the corners, and the clip cuts them to the face.
      for (let ray = 0; ray < 12; ray += 1) {
        const angle = (ray * Math.PI) / 6;
        c.beginPath();
        c.moveTo(x, y);
        c.arc(x, y, h, angle, angle + Math.PI / 14);
        c.fill();
      }
      c.restore();
      c.font = `${0.58 * w}px ${EMOJI}`;
      c.textAlign = 'center';
      c.textBaseline = 'middle';
      c.save();
      castShadow(c, 'rgba(40,20,0,0.45)', 0.05 * w, 0.03 * w);
      c.fillStyle = '#fff';
      c.fillText(e, x, y + 0.03 * w);
      c.restore();
    }),
  );

const shadowSprite = (w: number, h: number) =>
  kept.get('shadow', w, h, (c) => {
    // The rectangle stays 0.18w away from each side, more than twice the blur's 0.08w, so the soft
    // edge fades out before the picture ends.
    c.filter = `blur(${0.08 * w}px)`;
    Kit.roundRect(c, 0.18 * w, 0.18 * w, 0.64 * w, h - 0.36 * w, 0.1 * w);
    c.fillStyle = 'rgba(0,6,14,0.9)';
    c.fill();
  });

/** Under the highlight it stands a little higher. */
const HOVER = 0.07;

/** Room round a card for its shadow, as shares of its size. */
const ROOM = { w: 1.36, h: 1.3 };

/** A card that lies still, with its shadow, in one picture: a frame has thirty of them. */
const stillSprite = (face: number | undefined, w: number, h: number, hover = 0) => {
  const [lift, size] = [HOVER * hover, 1 + HOVER * hover];
  const [wide, high] = [ROOM.w * w * size, ROOM.h * h * size];
  // Each value of hover makes a picture of its own, so only 0 and 1 should come here; the steps
  // between would crowd the cache. The extra height of lift * h gives room to the shadow, which
  // slides down as the card rises.
  return kept.get(`still ${face} ${hover}`, wide, high + lift * h, (c) => {
    c.globalAlpha = 0.75 - 1.5 * lift;
    c.drawImage(shadowSprite(ROOM.w * w, ROOM.h * h), 0, h * (0.04 + 0.5 * lift), wide, high);
    c.globalAlpha = 1;
    const card = face === undefined ? backSprite(w, h) : faceSprite(face, w, h);
    c.drawImage(card, (wide - w * size) / 2, (high - h * size) / 2 - 0.35 * lift * h, w * size, h * size);
  });
};

interface CardLook {
  /**
   * The middle of the card, not its corner.
   */
  x: number;
  y: number;
  w: number;
  h: number;
  face: number;
  /** How far it has turned. */
  f: number;
  hover?: number;
  scale?: number;
  alpha?: number;
  /** Pushed to the side. */
  dx?: number;
  /**
   * Strengths from 0 to 1 of a red and a white film over the card.
   */
  red?: number;
  flash?: number;
  /** How bright the cursor's ring is. */
  ring?: number;
}

function drawRing(c: Context, x: number, y: number, w: number, h: number, ring: number): void {
  Kit.roundRect(c, x - w / 2 - 6, y - h / 2 - 6, w + 12, 0.955 * h + 12, 0.18 * w);
  // Both strokes run along the same path: a wide faint one as a glow and a narrow bright one on
  // top.
  for (const [width, share] of [
    [10, 0.25],
    [4, 1],
  ] as const) {
    c.strokeStyle = Kit.rgba(GOLD, share * ring);
    c.lineWidth = width;
    c.stroke();
  }
}

export function drawCard(
  c: Context,
  { x, y, w, h, face, f, hover = 0, scale = 1, alpha = 1, dx = 0, red = 0, flash = 0, ring = 0 }: CardLook,
): void {
  const e = Kit.ease.inOut(Kit.clamp(f, 0, 1));
  // The width follows the cosine of half a turn: at e = 0.25 it is 0.71, at 0.5 the card stands on
  // edge. The floor of 0.03 keeps a sliver visible there.
  const turn = Math.max(0.03, Math.abs(Math.cos(Math.PI * e)));
  const lift = 0.09 * Math.sin(Math.PI * e) + HOVER * hover;
  const size = (1 + lift) * scale;
  // Alpha and ring don't rule out the shortcut, as they can be applied to the finished picture.
  // Whatever changes the card's shape, place or tint does, and so does a hover between 0 and 1.
  const isStill =
    (e === 0 || e === 1) && (hover === 0 || hover === 1) && scale === 1 && !dx && !red && !flash;
  if (isStill) {
    c.globalAlpha = alpha;
    const made = stillSprite(e ? face : undefined, w, h, hover);
    copy(c, made, x - (ROOM.w / 2) * w * size, y - (ROOM.h / 2) * h * size);
    c.globalAlpha = 1;
    if (ring) drawRing(c, x, y - 0.35 * lift * h, w * size, h * size, ring);
    return;
  }
  c.save();
  c.translate(x, y);
  c.globalAlpha = Math.max(0, alpha * (0.75 - 1.5 * lift));
  // The shadow narrows with the turning card but keeps its full height.
  const [sw, sh] = [ROOM.w * w * turn * size, ROOM.h * h * size];
  c.drawImage(shadowSprite(ROOM.w * w, ROOM.h * h), -sw / 2, -sh / 2 + h * (0.04 + 0.5 * lift), sw, sh);
  c.globalAlpha = alpha;
  // Only now, after the shadow, does the origin move: a shaken card slides over a shadow that
  // stays where it is.
  c.translate(dx, -0.35 * lift * h);
  c.scale(turn * size, size);
  // The pictures change places when the card is at its narrowest, so the swap isn't seen.
  c.drawImage(e > 0.5 ? faceSprite(face, w, h) : backSprite(w, h), -w / 2, -h / 2, w, h);
  const over = (colour: string) => {
    Kit.roundRect(c, -w / 2, -h / 2, w, 0.955 * h, 0.14 * w);
    c.fillStyle = colour;
    c.fill();
  };
  if (red > 0) over(`rgba(255,40,70,${0.35 * red})`);
  if (flash > 0) over(`rgba(255,255,255,${0.6 * flash})`);
  // The cursor may rest on a pair that has faded.
  c.globalAlpha = 1;
  if (ring > 0) drawRing(c, 0, 0, w, h, ring);
  c.restore();
}
