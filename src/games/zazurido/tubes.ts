// What moves in the glass tubes: bubbles that rise, light that runs up to the crown when a sequence was repeated, and
// the dark after a mistake.
import { clamp, modulo } from '../base/numbers.ts';
import { copies, pictures } from '../base/pictures.ts';
import type { Game } from './game.ts';
import { type Layout, onArch } from './layout.ts';

type Context = CanvasRenderingContext2D;

const BUBBLES = 40;
/** Their radii, as shares of the tube's width. */
const SIZES = [0.045, 0.06, 0.08, 0.1];
/** Seconds from the foot to the crown, for the slowest. */
const WAY_S = 26;
const FULL_S = 0.5;
const LIT_S = 0.95;
const FADE_S = 0.4;

const kept = pictures(12);

const bubbleOf = (r: number): HTMLCanvasElement =>
  kept.get('bubble', 2 * r + 2, 2 * r + 2, (c) => {
    c.translate(r + 1, r + 1);
    c.beginPath();
    c.arc(0, 0, 0.86 * r, 0, 2 * Math.PI);
    c.fillStyle = 'rgba(255,214,160,0.22)';
    c.fill();
    c.lineWidth = Math.max(1, 0.16 * r);
    c.strokeStyle = 'rgba(255,232,200,0.85)';
    c.stroke();
    c.beginPath();
    c.arc(-0.3 * r, -0.32 * r, 0.2 * r, 0, 2 * Math.PI);
    c.fillStyle = '#fff';
    c.fill();
  });

/** The same place in each frame, from the bubble's number alone. */
const scattered = (index: number, seed: number) => modulo(Math.sin(index * 12.9898 + seed) * 43758.5453, 1);

function drawBubbles(c: Context, layout: Layout, t: number): void {
  const { w } = layout.arch;
  copies(c, (put) => {
    for (let index = 0; index < BUBBLES; index += 1) {
      const r = w * SIZES[index % SIZES.length]!;
      const share = modulo(scattered(index, 1) + (t / WAY_S) * (0.6 + 5 * (r / w)), 1);
      const { x, y } = onArch(layout, index % 2 ? 1 : -1, share);
      if (Kit.hit([layout.status], { x, y }) === 0) continue;
      const away = 0.3 * w * (2 * scattered(index, 5) - 1) + 0.04 * w * Math.sin(2 * t + index);
      // Across the tube, which bends towards the middle.
      const angle = Math.atan2(Math.min(0, y - layout.cy), x - layout.cx);
      put(bubbleOf(Math.round(r)), x + away * Math.cos(angle) - r, y + away * Math.sin(angle) - r);
    }
  });
}

/** Along both halves of the arch, from the foot up to a share of the way. */
function strokeUpTo(c: Context, { cx, cy, H, arch: { r } }: Layout, share: number): void {
  const [leg, bow] = [H - cy, (Math.PI / 2) * r];
  const along = share * (leg + bow);
  const turn = Math.max(0, along - leg) / r;
  c.beginPath();
  c.moveTo(cx - r, H + 10);
  c.lineTo(cx - r, H - Math.min(leg, along));
  if (turn) c.arc(cx, cy, r, Math.PI, Math.PI + turn);
  c.moveTo(cx + r, H + 10);
  c.lineTo(cx + r, H - Math.min(leg, along));
  if (turn) c.arc(cx, cy, r, 0, -turn, true);
  c.stroke();
}

/** The plate lies over the crown. */
function outsidePlate(c: Context, { W, H, status: { x, y, w, h } }: Layout, draw: () => void): void {
  c.save();
  c.beginPath();
  c.rect(0, 0, W, H);
  c.roundRect(x, y, w, h, h / 2);
  c.clip('evenodd');
  draw();
  c.restore();
}

export function drawTubes(c: Context, layout: Layout, game: Game, t: number): void {
  const { w } = layout.arch;
  const { state, failT, repeatedT } = game;
  if (state === 'fail' || state === 'over') {
    c.lineWidth = w;
    c.strokeStyle = `rgba(18,6,3,${0.8 * clamp(failT / 0.25, 0, 1)})`;
    outsidePlate(c, layout, () => strokeUpTo(c, layout, 1));
    return;
  }
  drawBubbles(c, layout, t);
  const strength = clamp(1 - (repeatedT - LIT_S) / FADE_S, 0, 1);
  if (!strength) return;
  const share = Kit.ease.inOut(clamp(repeatedT / FULL_S, 0, 1));
  outsidePlate(c, layout, () => {
    c.globalCompositeOperation = 'lighter';
    c.globalAlpha = strength;
    for (const [wide, colour] of [
      [1, 'rgba(255,120,30,0.42)'],
      [0.62, 'rgba(255,170,70,0.42)'],
      [0.28, 'rgba(255,240,200,0.6)'],
    ] as const) {
      c.lineWidth = wide * w;
      c.strokeStyle = colour;
      strokeUpTo(c, layout, share);
    }
  });
}
