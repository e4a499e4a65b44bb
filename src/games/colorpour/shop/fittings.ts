// What is mounted on the wall: shelves of walnut on brackets of brass, signs, and plates for the buttons.
import { rng } from '../../base/chance.ts';
import { downward, sideways, withStops } from '../../base/gradients.ts';
import { castShadow } from '../../base/pictures.ts';
import type { Rect } from '../../kit/input.ts';
import { cutPlank, plankOf } from '../../shared/paint/grain.ts';

type Context = CanvasRenderingContext2D;

const BRASS = { 0: '#ffe6a0', 0.4: '#e8b04a', 1: '#7a4a14' } as const;
const WALNUT = { light: '#a8673a', dark: '#5a2f1b' } as const;

/** How thick a shelf is: what one sees of its upper side, and its front. */
export const shelfHigh = (H: number) => ({ top: 0.019 * H, front: 0.033 * H });

export function paintBracket(c: Context, x: number, y: number, h: number): void {
  const w = 0.44 * h;
  Kit.roundRect(c, x - w / 2, y, w, h, 0.12 * h);
  castShadow(c, 'rgba(0,8,12,0.7)', 0.16 * h, 0.06 * h);
  c.fillStyle = sideways(c, x - w / 2, x + w / 2, { 0: '#8a5c1e', 0.35: '#d9a548', 1: '#6b4210' });
  c.fill();
  c.shadowColor = 'transparent';
  for (const place of [0.27, 0.75]) {
    c.beginPath();
    c.arc(x, y + place * h, 0.085 * h, 0, 2 * Math.PI);
    c.fillStyle = '#f3dca0';
    c.fill();
    c.strokeStyle = 'rgba(60,32,4,0.8)';
    c.lineWidth = 0.035 * h;
    c.stroke();
  }
}

/** A board of walnut whose front edge is w wide; y is where its upper side meets the wall. */
export function paintShelf(c: Context, x: number, y: number, w: number, H: number): void {
  const { top, front } = shelfHigh(H);
  const random = rng(Math.round(y));
  // Its shadow on the wall is softer towards its ends.
  const [under, deep] = [y + top + front, 0.062 * H];
  c.fillStyle = downward(c, under, under + deep, { 0: 'rgba(0,8,12,0.2)', 1: 'rgba(0,8,12,0)' });
  for (let step = 0; step < 5; step += 1) {
    const aside = (0.2 + step) * 0.014 * H;
    c.fillRect(x + aside, under, w - 2 * aside, deep);
  }
  const inset = 0.75 * top;
  c.save();
  c.beginPath();
  c.moveTo(x + inset, y);
  c.lineTo(x + w - inset, y);
  c.lineTo(x + w, y + top);
  c.lineTo(x, y + top);
  c.clip();
  const wood = plankOf(WALNUT, 21);
  for (let at = x; at < x + w; at += 0.42 * H) {
    cutPlank(c, wood, [at, y, Math.min(0.42 * H, x + w - at) + 1, top], random, false);
  }
  c.fillStyle = downward(c, y, y + top, {
    0: 'rgba(40,14,4,0.4)',
    0.4: 'rgba(255,190,110,0.1)',
    1: 'rgba(255,200,120,0.24)',
  });
  c.fillRect(x, y, w, top);
  c.restore();
  c.save();
  Kit.roundRect(c, x, y + top, w, front, 0.14 * front);
  c.clip();
  for (let at = x; at < x + w; at += 0.5 * H) {
    cutPlank(c, wood, [at, y + top, Math.min(0.5 * H, x + w - at) + 1, front], random, false);
  }
  c.fillStyle = downward(c, y + top, y + top + front, {
    0: 'rgba(255,206,140,0.34)',
    0.08: 'rgba(74,34,16,0.3)',
    0.5: 'rgba(62,28,14,0.42)',
    1: 'rgba(24,8,6,0.78)',
  });
  c.fillRect(x, y + top, w, front);
  c.restore();
  // The lamp reaches its middle, not its ends.
  c.beginPath();
  c.moveTo(x + inset, y);
  c.lineTo(x + w - inset, y);
  c.lineTo(x + w, y + top);
  c.lineTo(x + w, y + top + front);
  c.lineTo(x, y + top + front);
  c.lineTo(x, y + top);
  c.fillStyle = sideways(c, x, x + w, {
    0: 'rgba(4,8,14,0.55)',
    0.3: 'rgba(4,8,14,0)',
    0.7: 'rgba(4,8,14,0)',
    1: 'rgba(4,8,14,0.55)',
  });
  c.fill();
}

/** A plate in a frame of brass that hangs on two rods. */
export function paintSign(c: Context, { x, y, w, h }: Rect): void {
  for (const place of [0.15, 0.85]) {
    c.fillStyle = '#c08a3a';
    c.fillRect(x + place * w - 2, 0, 4, y + 4);
  }
  const r = 0.16 * h;
  castShadow(c, 'rgba(0,10,14,0.6)', 0.16 * h, 0.07 * h);
  Kit.roundRect(c, x, y, w, h, r);
  c.fillStyle = withStops(c.createLinearGradient(x, y, x + 0.4 * w, y + h), BRASS);
  c.fill();
  c.shadowColor = 'transparent';
  const rim = Math.max(3, 0.035 * h);
  Kit.roundRect(c, x + rim, y + rim, w - 2 * rim, h - 2 * rim, r - rim);
  c.fillStyle = downward(c, y, y + h, { 0: '#174145', 0.5: '#0f3033', 1: '#0b2428' });
  c.fill();
  const line = 0.11 * h;
  Kit.roundRect(c, x + line, y + line, w - 2 * line, h - 2 * line, 0.6 * r);
  c.strokeStyle = 'rgba(232,190,110,0.34)';
  c.lineWidth = Math.max(1, 0.012 * h);
  c.stroke();
}

/** Where a button will lie: dark glass with a rim of brass. */
export function paintButtonPlate(c: Context, { x, y, w, h }: Rect): void {
  Kit.roundRect(c, x, y, w, h, Math.min(h / 2, 22));
  castShadow(c, 'rgba(0,10,14,0.5)', 10, 4);
  c.fillStyle = downward(c, y, y + h, { 0: '#1d4b4b', 1: '#0a2a2e' });
  c.fill();
  c.shadowColor = 'transparent';
  c.strokeStyle = 'rgba(232,186,96,0.85)';
  c.lineWidth = 3;
  c.stroke();
}
