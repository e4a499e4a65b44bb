// The treasure hall behind the board: tall windows at sunset, marble columns, crimson drapes, and heaps of gold.
import { rng } from '../base/chance.ts';
import { downward, sideways, withStops } from '../base/gradients.ts';
import { castShadow } from '../base/pictures.ts';
import { goldGrad } from '../shared/paint/gold.ts';
import { drawStone } from './stones.ts';

/**
 * Paints the hall as one still picture, from back to front: wall, windows, columns, floor, heaps
 * of gold, shafts of light, drapes, and a darkening over it all. paintHall sets the order and the
 * places, and the order matters because each layer covers parts of those before it. Sizes are
 * shares of the canvas for the most part, and the only randomness is seeded, so repainting doesn't
 * rearrange the coins.
 */
type Context = CanvasRenderingContext2D;

/**
 * The share of the height at which the wall ends and the floor begins.
 */
const FLOOR = 0.8;
const SEED = 41;

function paintWall(c: Context, W: number, H: number): void {
  c.fillStyle = downward(c, 0, FLOOR * H, { 0: '#2c1040', 0.6: '#43184f', 1: '#2a0e3a' });
  c.fillRect(0, 0, W, FLOOR * H);
  c.fillStyle = 'rgba(255,190,240,0.05)';
  for (let row = 0; row * 70 < FLOOR * H; row += 1) {
    // Odd rows are shifted by half a step, so the diamonds interlock. The row runs past the right
    // edge so that no gap is left there.
    for (let x = row % 2 ? 35 : 0; x < W + 35; x += 70) {
      const y = 20 + 70 * row;
      c.beginPath();
      c.moveTo(x, y - 14);
      c.quadraticCurveTo(x + 16, y, x, y + 14);
      c.quadraticCurveTo(x - 16, y, x, y - 14);
      c.fill();
    }
  }
}

/**
 * Leaves a path and paints nothing, so the caller can fill, clip or stroke it. The round top is a
 * half circle of radius w / 2, so the window must be taller than that.
 */
function arch(c: Context, x: number, w: number, top: number, bottom: number): void {
  c.beginPath();
  c.moveTo(x - w / 2, bottom);
  c.lineTo(x - w / 2, top + w / 2);
  c.arc(x, top + w / 2, w / 2, Math.PI, 0);
  c.lineTo(x + w / 2, bottom);
  c.closePath();
}

function paintWindow(c: Context, x: number, w: number, top: number, bottom: number): void {
  c.save();
  castShadow(c, 'rgba(255,170,90,0.65)', 0.5 * w);
  arch(c, x, w, top, bottom);
  c.fillStyle = downward(c, top, bottom, { 0: '#ffe2a0', 0.3: '#ffb35c', 0.62: '#f0657a', 1: '#7c2c78' });
  c.fill();
  // The shadow has done its work under the glass; left on, it would also darken or tint around the
  // sun and the bars. The clip then takes the arch that is still the current path, so it has to
  // come before the bars begin a new one.
  c.shadowColor = 'transparent';
  c.clip();
  const sun = c.createRadialGradient(
    x,
    top + 0.62 * (bottom - top),
    0,
    x,
    top + 0.62 * (bottom - top),
    1.2 * w,
  );
  c.fillStyle = withStops(sun, {
    0: 'rgba(255,250,220,0.9)',
    0.2: 'rgba(255,226,150,0.5)',
    1: 'rgba(255,200,120,0)',
  });
  c.fillRect(x - w, top, 2 * w, bottom - top);
  c.strokeStyle = 'rgba(60,18,52,0.85)';
  c.lineWidth = Math.max(2, 0.03 * w);
  c.beginPath();
  for (const side of [-1, 1]) {
    c.moveTo(x + (side * w) / 6, top);
    c.lineTo(x + (side * w) / 6, bottom);
  }
  // The crossbars start 0.9 w down, below the curve, which ends at 0.5 w.
  for (let y = top + 0.9 * w; y < bottom; y += 0.55 * w) {
    c.moveTo(x - w / 2, y);
    c.lineTo(x + w / 2, y);
  }
  c.stroke();
  c.restore();
  // The bars have replaced the arch as the path, so it is laid again. It is stroked after the
  // restore, because the clip would cut off the outer half of the golden frame.
  arch(c, x, w, top, bottom);
  c.lineWidth = Math.max(4, 0.07 * w);
  c.strokeStyle = goldGrad(c, x - w / 2, top, x + w / 2, bottom);
  c.stroke();
}

function paintColumn(c: Context, x: number, w: number, H: number): void {
  const [top, foot] = [0.06 * H, FLOOR * H];
  c.save();
  castShadow(c, 'rgba(10,0,20,0.6)', 24, 4);
  c.fillStyle = sideways(c, x - w / 2, x + w / 2, {
    0: '#6b4a78',
    0.3: '#efdcf0',
    0.55: '#b795c2',
    1: '#452a56',
  });
  c.fillRect(x - w / 2, top, w, foot - top);
  c.restore();
  // Five grooves, each a dark strip with a light one right beside it, which makes them look
  // carved.
  for (let groove = 1; groove < 6; groove += 1) {
    const at = x - w / 2 + (groove * w) / 6;
    c.fillStyle = 'rgba(50,20,70,0.3)';
    c.fillRect(at, top, 0.035 * w, foot - top);
    c.fillStyle = 'rgba(255,255,255,0.2)';
    c.fillRect(at + 0.035 * w, top, 0.03 * w, foot - top);
  }
  // Two rings at the top and two at the foot; widths and heights are in column widths.
  for (const [y, wide, high] of [
    [top, 1.5, 0.32],
    [top + 0.32 * w, 1.25, 0.2],
    [foot - 0.24 * w, 1.25, 0.2],
    [foot - 0.04 * w, 1.55, 0.34],
  ] as const) {
    Kit.roundRect(c, x - (wide * w) / 2, y, wide * w, high * w, 0.08 * w);
    c.fillStyle = goldGrad(c, 0, y, 0, y + high * w);
    c.fill();
  }
}

function paintFloor(c: Context, W: number, H: number): void {
  const top = FLOOR * H;
  c.fillStyle = downward(c, top, H, { 0: '#1c0a28', 0.4: '#3a1a4a', 1: '#1a0826' });
  c.fillRect(0, top, W, H - top);
  // All the long floor lines run to this point, half the height above the floor's edge; the clip
  // hides the part over the wall. At the bottom they are W / 7 apart and reach far beyond both
  // sides, so the floor's upper corners are covered too.
  const away = { x: W / 2, y: top - 0.5 * H };
  c.save();
  c.beginPath();
  c.rect(0, top, W, H - top);
  c.clip();
  c.strokeStyle = 'rgba(255,214,250,0.09)';
  c.lineWidth = 1.5;
  for (let line = 0; line < 25; line += 1) {
    c.beginPath();
    c.moveTo(away.x, away.y);
    const x = ((line - 12) * W) / 7 + W / 2;
    c.lineTo(x, H);
    c.stroke();
  }
  for (let line = 0; line < 7; line += 1) {
    const y = top + (H - top) * (line / 7) ** 1.8;
    c.beginPath();
    c.moveTo(0, y);
    c.lineTo(W, y);
    c.stroke();
  }
  c.beginPath();
  // On an empty path the first lineTo only sets the starting point, so no moveTo is needed.
  for (const [x, y] of [
    [0.42, top],
    [0.58, top],
    [0.72, H],
    [0.28, H],
  ] as const)
    c.lineTo(x * W, y);
  c.closePath();
  c.fillStyle = downward(c, top, H, { 0: '#6e0f26', 1: '#b51d3c' });
  c.fill();
  c.lineWidth = Math.max(4, 0.008 * H);
  c.strokeStyle = '#e0aa42';
  c.stroke();
  c.restore();
}

function paintDrapes(c: Context, W: number, H: number): void {
  const count = 12;
  const [w, sag] = [W / count, 0.07 * H];
  c.save();
  castShadow(c, 'rgba(0,0,0,0.55)', 18, 6);
  for (let drape = 0; drape < count; drape += 1) {
    const x = drape * w;
    c.beginPath();
    c.moveTo(x, -9);
    c.lineTo(x + w, -9);
    c.lineTo(x + w, 0.25 * sag);
    // The curve passes halfway between its ends and its control point: the lowest point is (0.25 +
    // 1.9) / 2 = 1.075 sags down.
    c.quadraticCurveTo(x + w / 2, 1.9 * sag, x, 0.25 * sag);
    c.closePath();
    c.fillStyle = sideways(c, x, x + w, {
      0: '#4c0518',
      0.25: '#a81836',
      0.5: '#dc3654',
      0.75: '#a81836',
      1: '#4c0518',
    });
    c.fill();
  }
  c.restore();
  c.lineWidth = Math.max(3, 0.006 * H);
  c.strokeStyle = goldGrad(c, 0, 0, 0, 1.1 * sag);
  c.beginPath();
  for (let drape = 0; drape < count; drape += 1) {
    c.moveTo(drape * w, 0.25 * sag);
    c.quadraticCurveTo((drape + 0.5) * w, 1.9 * sag, (drape + 1) * w, 0.25 * sag);
  }
  c.stroke();
  // One bead more than there are drapes, so that both outer ends have one.
  for (let bead = 0; bead <= count; bead += 1) {
    const r = 0.011 * H;
    c.beginPath();
    c.arc(bead * w, 0.3 * sag, r, 0, 2 * Math.PI);
    c.fillStyle = goldGrad(c, bead * w - r, 0, bead * w + r, 2 * r);
    c.fill();
  }
}

/** Coins with stones on top, round its foot's middle. */
function paintHeap(c: Context, x: number, y: number, w: number): void {
  // Each heap starts anew from the same seed, so the two are alike.
  const random = rng(SEED);
  const coins = Array.from({ length: 90 }, () => {
    const up = random();
    // The higher the coin, the nearer to the middle: at the bottom they spread over the whole
    // width, at the top over a quarter of it. The sort puts the highest first, so lower coins
    // overlap them as if they lay in front.
    return { up, at: (random() - 0.5) * (1 - 0.75 * up) };
  }).sort((a, b) => b.up - a.up);
  const r = 0.045 * w;
  for (const { up, at } of coins) {
    const [cx, cy] = [x + at * w, y - 0.38 * up * w];
    c.beginPath();
    // A dark ellipse slightly lower gives the coin its thickness.
    c.ellipse(cx, cy + 0.35 * r, r, 0.5 * r, 0, 0, 2 * Math.PI);
    c.fillStyle = '#7a4204';
    c.fill();
    c.beginPath();
    c.ellipse(cx, cy, r, 0.5 * r, 0, 0, 2 * Math.PI);
    c.fillStyle = goldGrad(c, cx - r, cy - r, cx + r, cy + r);
    c.fill();
  }
  const size = 0.17 * w;
  for (const kind of [0, 1, 2, 3]) {
    // The four stones are centred on the heap, and the odd kinds sit 0.07 w higher.
    const left = x + (kind - 1.5) * 0.17 * w - size / 2;
    drawStone(c, { kind, special: null }, left, y - (0.36 + (kind % 2 ? 0.07 : 0)) * w, size);
  }
}

export function paintHall(c: Context, W: number, H: number): void {
  paintWall(c, W, H);
  const six = [0, 1, 2, 3, 4, 5];
  for (const place of six)
    paintWindow(c, ((place + 0.5) * W) / 6, (0.42 * W) / 6, 0.1 * H, (FLOOR - 0.06) * H);
  // Seven columns stand on the borders between the six windows, the outermost half outside the
  // canvas.
  for (const place of [...six, 6]) paintColumn(c, (place * W) / 6, Math.max(26, 0.04 * W), H);
  paintFloor(c, W, H);
  for (const x of [0.06, 0.94]) paintHeap(c, x * W, 0.99 * H, 0.16 * W);
  c.save();
  c.globalCompositeOperation = 'lighter';
  for (const place of six) {
    const x = ((place + 0.5) * W) / 6;
    const half = 0.03 * W;
    c.beginPath();
    // Each shaft starts at its window's middle, widens from 2 to 4.2 halves and drifts right by
    // 0.08 W on its way down.
    for (const [at, y] of [
      [x - half, 0.16 * H],
      [x + half, 0.16 * H],
      [x + 3.4 * half + 0.08 * W, H],
      [x - 0.8 * half + 0.08 * W, H],
    ] as const)
      c.lineTo(at, y);
    c.fillStyle = downward(c, 0.16 * H, H, { 0: 'rgba(255,190,120,0.2)', 1: 'rgba(255,170,110,0)' });
    c.fill();
  }
  c.restore();
  paintDrapes(c, W, H);
  // A corner is 0.5 of the diagonal from the middle, short of this radius, so even the corners get
  // only about 70% of the way to the darkest tone.
  const r = 0.62 * Math.hypot(W, H);
  const dusk = c.createRadialGradient(W / 2, H / 2, 0.35 * r, W / 2, H / 2, r);
  c.fillStyle = withStops(dusk, { 0: 'rgba(20,4,32,0.28)', 1: 'rgba(14,2,24,0.82)' });
  c.fillRect(0, 0, W, H);
}
