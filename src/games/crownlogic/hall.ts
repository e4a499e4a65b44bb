// The hall round the board: a red wall with gilded leaves, beams of light, and curtains of velvet.
import { rng } from '../base/chance.ts';
import { downward, type Stops, sideways, withStops } from '../base/gradients.ts';
import { castShadow, copy, picture } from '../base/pictures.ts';
import { gem, goldGrad } from '../shared/paint/gold.ts';

/**
 * Paints the whole hall once into a picture of the canvas's size and then only copies it, frame
 * after frame. drawHall paints it anew when the width or height has changed. paintHall works from
 * back to front: wall, beams, darkened corners, the two curtains, and the valance over their tops.
 * All measures are taken from W and H, and chance comes from a fixed seed, so the same size gives
 * the same hall.
 */
type Context = CanvasRenderingContext2D;

/** Beams and folds always fall the same way. */
const SEED = 77;
/** Where the curtains are tied, as a share of the height. */
const TIE = 0.58;

function paintWall(c: Context, W: number, H: number): void {
  // About one band for every 110 pixels, but at least 10. A width of 1320 gives 12 bands and 25
  // stops, light on the even ones and dark on the odd, so both edges end light.
  const bands = Math.max(10, Math.round(W / 110));
  const stripes: Record<number, string> = {};
  for (let band = 0; band <= 2 * bands; band += 1) {
    stripes[band / (2 * bands)] = band % 2 ? '#4a0d22' : '#6a1630';
  }
  c.fillStyle = sideways(c, 0, W, stripes);
  c.fillRect(0, 0, W, H);
  // A flower of four gilded leaves, again and again.
  const gap = Math.max(70, 0.12 * H);
  const leaf = 0.17 * gap;
  c.fillStyle = 'rgba(255,205,110,0.11)';
  // Rows lie 0.6 of a gap apart, and odd rows are shifted by half a gap, so the flowers are
  // staggered. Both loops run past the edges, so that no flower is missing there.
  for (let row = 0; row * gap * 0.6 < H + gap; row += 1) {
    for (let x = row % 2 ? gap / 2 : 0; x < W + gap; x += gap) {
      const y = row * gap * 0.6;
      c.beginPath();
      for (const [dx, dy] of [
        [0, -1],
        [1, 0],
        [0, 1],
        [-1, 0],
      ] as const) {
        const [px, py] = [x + dx * leaf, y + dy * leaf];
        c.moveTo(x, y);
        // One curve goes out to the tip and the next comes back, bulging to opposite sides. For
        // the leaf that points up, the control points lie up left and up right of the middle.
        c.quadraticCurveTo(x + 0.75 * (dx + dy) * leaf, y + 0.75 * (dy + dx) * leaf, px, py);
        c.quadraticCurveTo(x + 0.75 * (dx - dy) * leaf, y + 0.75 * (dy - dx) * leaf, x, y);
      }
      c.fill();
    }
  }
  c.fillStyle = downward(c, 0, H, {
    0: 'rgba(12,0,16,0.75)',
    0.45: 'rgba(12,0,16,0)',
    1: 'rgba(12,0,16,0.78)',
  });
  c.fillRect(0, 0, W, H);
}

function paintBeams(c: Context, W: number, H: number): void {
  // The generator starts afresh at each painting, so a new canvas size keeps the same beams in
  // proportion. Adding or moving a call to random changes all beams after it.
  const random = rng(SEED);
  c.save();
  c.globalCompositeOperation = 'lighter';
  for (let beam = 0; beam < 4; beam += 1) {
    const x = W * (0.14 + 0.24 * beam + 0.08 * random());
    const [w, lean] = [W * (0.03 + 0.03 * random()), W * (0.1 - 0.22 * random())];
    c.fillStyle = downward(c, 0, 0.95 * H, { 0: 'rgba(255,214,140,0.26)', 1: 'rgba(255,190,110,0)' });
    // Many thin layers give it soft sides.
    for (let layer = 1; layer <= 4; layer += 1) {
      // The layers are a quarter, a half, three quarters and all of the width. Their light adds
      // up, so the middle gets all four and the rim only one.
      const half = (w * layer) / 4;
      c.globalAlpha = 0.42;
      c.beginPath();
      c.moveTo(x - 0.35 * half, 0);
      c.lineTo(x + 0.35 * half, 0);
      c.lineTo(x + lean + 2.4 * half, H);
      c.lineTo(x + lean - 2.4 * half, H);
      c.fill();
    }
  }
  c.restore();
}

const FOLD: Stops = { 0: '#3a0414', 0.3: '#a51636', 0.48: '#d8304f', 0.66: '#8c102c', 1: '#33030f' };

/** From the canvas's left edge: folds that run together at the tie. */
function paintCurtain(c: Context, W: number, H: number): void {
  const folds = 6;
  const [wide, tied, low] = [0.088 * W, 0.036 * W, 0.08 * W];
  const tie = TIE * H;
  // The edge of a fold: down to the tie, and out again below it.
  const edge = (share: number) => {
    c.bezierCurveTo(share * wide, 0.34 * H, share * wide, 0.44 * H, share * tied, tie);
  };
  c.save();
  castShadow(c, 'rgba(0,0,0,0.65)', 0.02 * W);
  c.beginPath();
  // The outline runs 9 pixels outside the canvas at the top, left and bottom, so that only its
  // right side shows as an edge.
  c.moveTo(-9, -9);
  c.lineTo(wide, -9);
  c.lineTo(wide, 0);
  edge(1);
  c.bezierCurveTo(1.25 * tied, 0.68 * H, low, 0.74 * H, low, H + 9);
  c.lineTo(-9, H + 9);
  c.fillStyle = '#5c0a1e';
  c.fill();
  c.restore();
  for (let fold = 0; fold < folds; fold += 1) {
    // The two sides of the fold as shares of the curtain's width. Fold 2 runs from 1/3 to 1/2,
    // which at the tie is 0.012 to 0.018 of W.
    const [a, b] = [fold / folds, (fold + 1) / folds];
    // The same curve as edge, but upwards, with its control points in reverse order. So the right
    // side of one fold fits the left side of the next without a gap.
    const back = (share: number) => {
      c.bezierCurveTo(share * wide, 0.44 * H, share * wide, 0.34 * H, share * wide, 0);
    };
    c.beginPath();
    c.moveTo(a * wide, 0);
    edge(a);
    c.lineTo(b * tied, tie);
    back(b);
    c.fillStyle = sideways(c, a * wide, b * wide, FOLD);
    c.fill();
    c.beginPath();
    c.moveTo(a * tied, tie);
    c.bezierCurveTo(1.25 * a * tied, 0.68 * H, a * low, 0.74 * H, a * low, H);
    c.lineTo(b * low, H);
    c.bezierCurveTo(b * low, 0.74 * H, 1.25 * b * tied, 0.68 * H, b * tied, tie);
    c.fillStyle = sideways(c, a * low, b * low, FOLD);
    c.fill();
  }
  // The folds crowd together here and lie in their own shade.
  c.save();
  c.beginPath();
  c.rect(0, tie - 0.13 * H, 1.4 * tied, 0.26 * H);
  c.clip();
  c.fillStyle = downward(c, tie - 0.13 * H, tie + 0.13 * H, {
    0: 'rgba(24,0,10,0)',
    0.5: 'rgba(24,0,10,0.55)',
    1: 'rgba(24,0,10,0)',
  });
  c.fillRect(0, tie - 0.13 * H, 1.02 * tied, 0.26 * H);
  c.restore();
  const h = 0.022 * H;
  // The gold band starts left of the canvas, so its round left end is hidden and only the right
  // one shows.
  Kit.roundRect(c, -h, tie - h / 2, tied + 1.6 * h, h, h / 2);
  c.fillStyle = goldGrad(c, 0, tie - h / 2, 0, tie + h / 2);
  c.fill();
  gem(c, tied + 0.4 * h, tie, 0.8 * h, '#d92a4a');
}

/** The strip along the top hangs in bows with a golden hem. */
function paintValance(c: Context, W: number, H: number): void {
  const bows = Math.max(6, Math.round(W / 160));
  const [w, h] = [W / bows, 0.05 * H];
  // Only adds the curve to the current path: the cloth closes and fills it, and the trim strokes
  // it a little higher. Bows meet at 0.55 h and hang down to h, halfway between 0.55 and the
  // control point's 1.45.
  const hem = (down: number) => {
    c.moveTo(0, 0.55 * h + down);
    for (let bow = 0; bow < bows; bow += 1) {
      c.quadraticCurveTo((bow + 0.5) * w, 1.45 * h + down, (bow + 1) * w, 0.55 * h + down);
    }
  };
  c.save();
  castShadow(c, 'rgba(0,0,0,0.6)', 18, 6);
  c.beginPath();
  hem(0);
  c.lineTo(W, -9);
  c.lineTo(0, -9);
  c.fillStyle = '#7d1029';
  c.fill();
  // The path of the cloth is still the current one, so it serves as the clip too. The shadow has
  // to go first, or the strips painted next would cast it on the cloth.
  c.shadowColor = 'transparent';
  c.clip();
  for (let bow = 0; bow < bows; bow += 1) {
    c.fillStyle = sideways(c, bow * w, (bow + 1) * w, { 0: '#430617', 0.5: '#c22845', 1: '#430617' });
    // One pixel wider than the bow, so no seam shows between neighbours.
    c.fillRect(bow * w, -9, w + 1, 2 * h);
  }
  c.fillStyle = downward(c, 0, h, { 0: 'rgba(10,0,8,0.7)', 0.7: 'rgba(10,0,8,0)' });
  c.fillRect(0, 0, W, 1.2 * h);
  c.restore();
  c.beginPath();
  hem(-0.05 * h);
  c.lineWidth = Math.max(2.5, 0.09 * h);
  c.strokeStyle = goldGrad(c, 0, 0.5 * h, 0, 1.05 * h);
  c.stroke();
}

function paintHall(c: Context, W: number, H: number): void {
  paintWall(c, W, H);
  paintBeams(c, W, H);
  const r = 0.62 * Math.hypot(W, H);
  // Clear in the middle and dark towards the corners. It comes before the curtains, so they are
  // not darkened by it.
  c.fillStyle = withStops(c.createRadialGradient(W / 2, 0.46 * H, 0.3 * r, W / 2, 0.46 * H, r), {
    0: 'rgba(8,0,12,0)',
    1: 'rgba(8,0,12,0.72)',
  });
  c.fillRect(0, 0, W, H);
  paintCurtain(c, W, H);
  c.save();
  // Mirrors the canvas, so that x = 0 lands on the right edge and the same code paints the other
  // curtain.
  c.translate(W, 0);
  c.scale(-1, 1);
  paintCurtain(c, W, H);
  c.restore();
  paintValance(c, W, H);
}

let hall: { W: number; H: number; made: HTMLCanvasElement } | undefined;

export function drawHall(c: Context): void {
  const { W, H } = Kit;
  // Before the first drawing hall is undefined, so the first comparison is already true and hall.H
  // is not read.
  if (hall?.W !== W || hall.H !== H) {
    hall = { W, H, made: picture(W, H, (p) => paintHall(p, W, H), undefined, false) };
  }
  copy(c, hall.made, 0, 0);
}
