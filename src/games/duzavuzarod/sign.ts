// The hall's sign over the pins: its bulbs take turns, run round after a good ball, and the whole sign turns to gold
// after a strike.
import { downward } from '../base/gradients.ts';
import { castShadow, copies, copy, pictures } from '../base/pictures.ts';
import type { Rect } from '../kit/input.ts';
import { starPath } from '../shared/paint/glints.ts';
import { drawRays } from '../shared/paint/rays.ts';
import { write } from '../shared/paint/texts.ts';
import { PIT_Z } from './physics.ts';
import { proj, type View, wallFoot } from './view.ts';

type Context = CanvasRenderingContext2D;

/** Along the upper and the lower edge, and how long the bulbs take to run once round. */
const BULBS = 8;
const ROUND_S = 1;
/**
 * Room around the gold sign's picture for its glow, whose blur of 26 would otherwise be cut off at
 * the edge.
 */
const MARGIN = 30;
const kept = pictures(12);

/** In the middle of the wall that is left under the score sheet, beside the map of the pins. */
export function signRect(view: View): Rect {
  // The sign takes the smallest of three sizes: by perspective, by the height of the wall, and by
  // the width beside the map. The map's plate begins 3.9 u from the right edge, and a centred sign
  // of at most W - 8.4 u ends 4.2 u from it, so 0.3 u stays free.
  const { W, top, cx, u } = view.layout;
  const tall = wallFoot(view) - top;
  const metre = Math.min(proj(view, 0, 0, PIT_Z + 0.6)!.s * 1.5, (0.76 * tall) / 0.41, (W - 8.4 * u) / 2.02);
  const [w, h] = [2.02 * metre, 0.41 * metre];
  return { x: cx - w / 2, y: top + 0.48 * tall - h / 2, w, h };
}

/**
 * Paints the plate, its rim, the words and two stars, but no bulbs: those change with time and are
 * laid over it by `drawSign`.
 */
export function paintSign(c: Context, { x, y, w, h }: Rect, isGold: boolean): void {
  const [r, rim] = [0.3 * h, 0.08 * h];
  castShadow(
    c,
    isGold ? 'rgba(255,200,80,0.9)' : 'rgba(0,0,0,0.7)',
    isGold ? 26 : 0.2 * h,
    isGold ? 0 : 0.06 * h,
  );
  Kit.roundRect(c, x, y, w, h, r);
  c.fillStyle = downward(c, y, y + h, { 0: '#ffd591', 0.5: '#d99b4c', 1: '#8a5423' });
  c.fill();
  // Only the rim casts the shadow or glow; left on, it would also blur round the inner plate and
  // the words.
  c.shadowColor = 'transparent';
  Kit.roundRect(c, x + rim, y + rim, w - 2 * rim, h - 2 * rim, r - rim);
  c.fillStyle = isGold
    ? downward(c, y, y + h, { 0: '#fff3cf', 0.5: '#ffdc8a', 1: '#ffc14d' })
    : downward(c, y, y + h, { 0: '#0c2830', 1: '#17424b' });
  c.fill();
  const ink = isGold ? '#a8261c' : '#ffeccb';
  write(c, 'DUZAVU ZAROD', x + w / 2, y + 0.53 * h, {
    size: 0.44 * h,
    colour: ink,
    font: Kit.FONT,
    room: 0.68 * w,
  });
  // The stars stand at 0.41 of the width from the middle, clear of the words, which end by 0.34.
  for (const side of [-1, 1]) {
    starPath(c, x + w / 2 + 0.41 * side * w, y + 0.5 * h, 5, 0.17 * h, 0.08 * h);
    c.fillStyle = ink;
    c.fill();
  }
}

/**
 * Both kinds of bulb are pictures of the same size with the bulb in the middle, so that they can
 * change places without a jump.
 */
const bulbOf = (size: number, isLit: boolean): HTMLCanvasElement =>
  kept.get(isLit ? 'lit' : 'dark', size, size, (c) => {
    const r = size / 2;
    c.translate(r, r);
    if (isLit) {
      const glow = c.createRadialGradient(0, 0, 0, 0, 0, r);
      glow.addColorStop(0, '#ffffff');
      glow.addColorStop(0.22, '#fff4c0');
      glow.addColorStop(0.36, 'rgba(255,214,110,0.55)');
      glow.addColorStop(1, 'rgba(255,190,70,0)');
      c.fillStyle = glow;
      // The glow is wholly clear at the radius, so the corners of this square don't show.
      c.fillRect(-r, -r, size, size);
      return;
    }
    c.beginPath();
    c.arc(0, 0, 0.28 * r, 0, 2 * Math.PI);
    c.fillStyle = '#a9702f';
    c.fill();
  });

interface Moment {
  t: number;
  /** Seconds since a good ball; none otherwise. */
  cheersT?: number | undefined;
  /** After a strike. */
  isGold: boolean;
}

export function drawSign(c: Context, view: View, { t, cheersT, isGold }: Moment): void {
  const rect = signRect(view);
  const { x, y, w, h } = rect;
  // Only the gold plate is painted here; without a strike this function adds just the bulbs.
  if (isGold) {
    const made = kept.get('gold', w + 2 * MARGIN, h + 2 * MARGIN, (p) =>
      paintSign(p, { x: MARGIN, y: MARGIN, w, h }, true),
    );
    // The picture is larger by the margin on each side, so it starts that much further up and
    // left.
    copy(c, made, x - MARGIN, y - MARGIN);
  }
  const size = Math.max(8, Math.round(0.34 * h));
  const count = 2 * BULBS;
  const runs = cheersT !== undefined && cheersT < ROUND_S;
  copies(c, (put) => {
    for (let bulb = 0; bulb < count; bulb += 1) {
      const isUpper = bulb < BULBS;
      // The upper row counts from left to right and the lower one back: bulbs 7 and 8 share the
      // right end, 0 and 15 the left. So the light runs round.
      const along = ((isUpper ? bulb : count - 1 - bulb) + 0.5) / BULBS;
      // How many bulbs the running light has passed since this one. After half a second it is 8
      // less the bulb's number, so bulbs 4 to 7 are lit.
      const behind = runs ? (cheersT / ROUND_S) * count - bulb : 0;
      // When nothing runs, every second bulb is lit, and the two halves swap about every 0.7
      // seconds.
      const isLit = runs ? behind > 0 && behind < 5 : (bulb + Math.floor(1.4 * t)) % 2 === 0;
      const [bx, by] = [x + 0.1 * w + 0.8 * along * w, isUpper ? y + 0.04 * h : y + 0.96 * h];
      put(bulbOf(size, isLit), bx - size / 2, by - size / 2);
    }
  });
}

/** Behind the pins of a strike. */
export function drawBeams(c: Context, view: View, age: number): void {
  const { x, y, s } = proj(view, 0, 0.1, PIT_Z)!;
  // The beams reach their full length after a third of a second.
  const reach = 1.1 * s * Kit.ease.out(Math.min(1, 3 * age));
  const look = { x, y, reach, colour: '#ffe08a' };
  // Many thin rays and a few wide ones turn against each other.
  drawRays(c, { ...look, count: 22, alpha: 0.95, half: 0.035, turn: 0.1 * age });
  drawRays(c, { ...look, count: 9, alpha: 0.6, half: 0.09, turn: 0.3 - 0.1 * age });
}
