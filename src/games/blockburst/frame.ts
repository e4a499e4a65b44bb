// Red lacquer with gold: the frame of the board with a well for each cell, and the frames of the pieces and the cards.
import { downward, type Stops, withStops } from '../base/gradients.ts';
import { castShadow, copies, type Paint, picture, stamps } from '../base/pictures.ts';
import type { Rect } from '../kit/input.ts';
import { type Slab, slab } from '../shared/paint/slab.ts';
import type { Layout } from './layout.ts';
import { N } from './rules.ts';
import { COLORS } from './shapes.ts';

type Context = CanvasRenderingContext2D;

const GOLD = { 0: '#fff0bd', 0.35: '#ecb44c', 0.7: '#b97a22', 1: '#7a4612' } as const;
const across = (c: Context, { x, y, w, h }: Rect, stops: Stops) =>
  withStops(c.createLinearGradient(x, y, x + w, y + h), stops);

/** Red between two golden lines, or all gold; the dark inside begins `wide` further in. */
function paintFrame(c: Context, rect: Rect, wide: number, r: number, isGold: boolean): void {
  const { x, y, w, h } = rect;
  const round = (inset: number) =>
    Kit.roundRect(c, x + inset, y + inset, w - 2 * inset, h - 2 * inset, r - 0.7 * inset);
  const fill = (from: number, colour: CanvasGradient) => {
    round(from * wide);
    c.fillStyle = colour;
    c.fill();
  };
  castShadow(c, isGold ? 'rgba(255,196,80,0.85)' : 'rgba(4,0,18,0.7)', isGold ? 26 : 22, isGold ? 0 : 9);
  fill(0, across(c, rect, GOLD));
  c.shadowColor = 'transparent';
  const lacquer: Stops = isGold
    ? { 0: '#ffe49a', 0.4: '#ffcf5a', 1: '#c98c2a' }
    : { 0: '#ee4a62', 0.3: '#c2203f', 0.75: '#8a1030', 1: '#5a0a22' };
  fill(0.14, across(c, rect, lacquer));
  // A light along the upper edge, as on wet paint.
  round(0.26 * wide);
  c.lineWidth = 0.1 * wide;
  c.strokeStyle = downward(c, y, y + h, { 0: 'rgba(255,220,225,0.55)', 0.25: 'rgba(255,220,225,0)' });
  c.stroke();
  fill(0.84, across(c, rect, isGold ? { 0: '#8a5a1a', 1: '#5a3408' } : GOLD));
  fill(1, downward(c, y, y + h, { 0: '#120a30', 1: '#21104a' }));
}

/** A golden plate on the frame's upper left corner, which lies at (0, 0). */
function paintCorner(c: Context, wide: number): void {
  const [far, r] = [3.5 * wide, 1.1 * wide];
  castShadow(c, 'rgba(10,0,20,0.6)', 0.3 * wide, 0.1 * wide);
  c.beginPath();
  c.moveTo(0, far);
  c.lineTo(0, r);
  c.quadraticCurveTo(0, 0, r, 0);
  c.lineTo(far, 0);
  c.quadraticCurveTo(3.2 * wide, 0.75 * wide, 2.3 * wide, 1.02 * wide);
  c.quadraticCurveTo(1.25 * wide, 1.25 * wide, 1.02 * wide, 2.3 * wide);
  c.quadraticCurveTo(0.75 * wide, 3.2 * wide, 0, far);
  c.fillStyle = withStops(c.createLinearGradient(0, 0, 1.8 * wide, 1.8 * wide), {
    0: '#fff3c4',
    0.35: '#f6c95c',
    0.8: '#d8962c',
    1: '#a56a1c',
  });
  c.fill();
  c.shadowColor = 'transparent';
  c.strokeStyle = 'rgba(255,246,214,0.75)';
  c.lineWidth = 0.05 * wide;
  c.stroke();
  c.beginPath();
  c.arc(0.94 * wide, 0.94 * wide, 0.2 * wide, 0, 2 * Math.PI);
  c.fillStyle = '#7a4612';
  c.fill();
  c.beginPath();
  c.arc(0.9 * wide, 0.88 * wide, 0.11 * wide, 0, 2 * Math.PI);
  c.fillStyle = '#c98f3c';
  c.fill();
}

// ---- The board ----

/** Room round the cells for the frame and its shadow. */
const MARGIN = 70;

/** The first cell is at (0, 0). */
function paintBoard(c: Context, { B, cs, bx }: Layout): void {
  // Where the board fills the window's width, its frame keeps within the window.
  const out = Math.min(0.27 * cs, bx - 2);
  const wide = out - 0.04 * cs;
  const side = B + 2 * out;
  paintFrame(c, { x: -out, y: -out, w: side, h: side }, wide, 0.3 * cs, false);
  Kit.roundRect(c, -0.04 * cs, -0.04 * cs, B + 0.08 * cs, B + 0.08 * cs, 0.12 * cs);
  c.fillStyle = '#080318';
  c.fill();
  for (let cell = 0; cell < N * N; cell += 1) {
    const [x, y] = [(cell % N) * cs, Math.floor(cell / N) * cs];
    const share = y / B;
    Kit.roundRect(c, x + 0.025 * cs, y + 0.025 * cs, 0.95 * cs, 0.95 * cs, 0.17 * cs);
    c.fillStyle = downward(c, y, y + cs, { 0: Kit.shade('#150b33', 0.02 * share), 1: '#221348' });
    c.fill();
    c.lineWidth = 0.016 * cs;
    c.strokeStyle = downward(c, y, y + cs, {
      0: 'rgba(0,0,0,0.5)',
      0.4: 'rgba(134,96,214,0.1)',
      1: 'rgba(150,112,232,0.42)',
    });
    c.stroke();
  }
  for (let corner = 0; corner < 4; corner += 1) {
    c.save();
    c.translate(B / 2, B / 2);
    c.rotate((corner * Math.PI) / 2);
    c.translate(-side / 2, -side / 2);
    paintCorner(c, wide);
    c.restore();
  }
}

/** How far the light of a block reaches, in cells. */
const GLOW = 1.7;

function paintGlow(c: Context, size: number, colour: string): void {
  const r = size / 2;
  c.fillStyle = withStops(c.createRadialGradient(r, r, 0, r, r, r), {
    0: Kit.rgba(colour, 0.4),
    0.55: Kit.rgba(colour, 0.27),
    1: Kit.rgba(colour, 0),
  });
  c.fillRect(0, 0, size, size);
}

/** The board without its blocks, but with the light that they throw into the wells. */
export function openBoardFrame() {
  let size = 0;
  let bare: Slab;
  let glows: HTMLCanvasElement[];
  let lit: HTMLCanvasElement;
  let shown = '';

  function resize(layout: Layout): void {
    const { B, cs } = layout;
    size = B;
    shown = '';
    bare = slab(B, B, MARGIN, (p) => paintBoard(p, layout));
    const side = GLOW * cs;
    glows = COLORS.map((colour) => picture(side, side, (p) => paintGlow(p, side, colour)));
  }

  function paintInside(c: Context, cs: number, blocks: readonly number[]): void {
    bare(c, 0, 0);
    const aside = ((GLOW - 1) / 2) * cs;
    copies(c, (put) => {
      for (const [cell, colour] of blocks.entries()) {
        if (colour < 0) continue;
        put(glows[colour]!, (cell % N) * cs - aside, Math.floor(cell / N) * cs - aside);
      }
    });
  }

  return {
    /** `blocks` names the colour of each cell that shines, row by row, or −1. */
    draw(c: Context, layout: Layout, blocks: readonly number[]): void {
      const { bx, by, B, cs } = layout;
      if (size !== B) resize(layout);
      const look = blocks.join();
      if (look !== shown) {
        shown = look;
        const side = Math.floor(B);
        lit = picture(side, side, (p) => paintInside(p, cs, blocks), undefined, false);
      }
      bare(c, bx, by, lit);
    },
  };
}

// ---- Pieces and cards ----

const stamp = stamps(24, 40);

/** A frame of its own, golden for what is chosen. */
export function drawFrame(c: Context, rect: Rect, wide: number, isGold: boolean): void {
  const { w, h } = rect;
  const paint: Paint = (p) => paintFrame(p, { x: 0, y: 0, w, h }, wide, 1.5 * wide, isGold);
  stamp(c, `${wide} ${isGold}`, rect, paint);
}

/** Two ropes from the upper edge to the lower one. */
export function drawRopes(c: Context, { x, y, w, h }: Rect, wide: number): void {
  if (h <= 0) return;
  for (const share of [0.18, 0.82]) {
    const left = x + share * w - wide / 2;
    c.fillStyle = '#5e3212';
    c.fillRect(left, y, wide, h);
    c.fillStyle = '#d8964a';
    c.fillRect(left + 0.2 * wide, y, 0.4 * wide, h);
  }
}
