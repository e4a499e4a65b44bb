// The lettering: heavy, leaning forward, with an outline. Numbers that change all the time are laid from digits, each
// painted once.
import { downward } from '../base/gradients.ts';
import { copy, pictures } from '../base/pictures.ts';
import { outlined } from '../shared/paint/pills.ts';
import { view } from './view.ts';

type Context = CanvasRenderingContext2D;
type Tones = readonly [top: string, bottom: string];

export const TONES = {
  score: ['#fff7bd', '#ffab1f'],
  title: ['#fff3a0', '#ff4fa0'],
  orange: ['#ffffff', '#ff9a3c'],
  peach: ['#ffffff', '#ffc0a0'],
  cyan: ['#ffffff', '#45dcff'],
  coral: ['#ffffff', '#ff6b5e'],
  white: ['#ffffff', '#ffffff'],
} as const satisfies Record<string, Tones>;
export type Tone = keyof typeof TONES;

export const GOLD = '#ffd23f';
export const CYAN = '#7ff3ff';
const RIM = '#1d0836';
const ITALIC = 'italic 900';

export function bold(
  c: Context,
  words: string,
  x: number,
  y: number,
  size: number,
  tone: Tone,
  room?: number,
): void {
  const [top, bottom] = TONES[tone];
  outlined(c, words, x, y, Math.round(size), {
    top,
    bottom,
    rim: RIM,
    weight: ITALIC,
    font: Kit.UI,
    ...(room === undefined ? {} : { room }),
  });
}

/** A plain line that can be read on any ground. */
export function lined(
  c: Context,
  words: string,
  x: number,
  y: number,
  size: number,
  align: 'left' | 'center',
  room = view.W,
): void {
  const pale = { top: '#fff4fb', bottom: '#fff4fb', rim: 'rgba(36,8,64,0.75)' };
  outlined(c, words, x, y, Math.round(size), { ...pale, align, room, weight: '700', font: Kit.UI });
}

const digits = pictures(160);

/** A whole number. y is its middle; x is its left end, or its middle. */
export function writeNumber(
  c: Context,
  value: number,
  x: number,
  y: number,
  size: number,
  tone: Tone,
  align: 'left' | 'center' = 'left',
): void {
  const px = Math.round(size);
  const font = `${ITALIC} ${px}px ${Kit.UI}`;
  c.font = font;
  // All digits get the same room, so that the number doesn't tremble.
  const w = 0.91 * c.measureText('0').width;
  const room = 0.3 * px;
  const signs = [...String(value)];
  const left = align === 'left' ? x : x - (signs.length * w) / 2;
  const [top, bottom] = TONES[tone];
  // No outline lies over the digit beside it.
  for (const layer of ['outline', 'face'] as const) {
    for (const [place, sign] of signs.entries()) {
      const made = digits.get(`${layer} ${sign} ${tone}`, w + 2 * room, 1.4 * px, (p) => {
        p.font = font;
        p.textAlign = 'center';
        p.textBaseline = 'middle';
        p.lineJoin = 'round';
        p.lineWidth = 0.16 * px;
        p.strokeStyle = RIM;
        p.fillStyle = downward(p, 0.2 * px, 1.2 * px, { 0: top, 1: bottom });
        if (layer === 'outline') p.strokeText(sign, w / 2 + room, 0.7 * px);
        else p.fillText(sign, w / 2 + room, 0.7 * px);
      });
      copy(c, made, left + place * w - room, y - 0.7 * px);
    }
  }
}
