// The theatre: a purple wall, a wooden floor, red velvet all round, and a spotlight that wanders. Painted once for
// each size of the window.
import { downward, sideways, withStops } from '../base/gradients.ts';
import { castShadow, copy, picture } from '../base/pictures.ts';
import type { Layout } from './layout.ts';

type Context = CanvasRenderingContext2D;

/**
 * The share of the height at which the wall ends and the floor begins; the footlights hang on it
 * too.
 */
const FLOOR = 0.8;
/**
 * FOLDS counts for one curtain. FOOTLIGHTS belongs with the step in paintFootlights: nine lamps
 * 0.0875 apart run from 0.15 to 0.85 of the width, which keeps them centred.
 */
const [BOARDS, FOLDS, SCALLOPS, FOOTLIGHTS] = [13, 7, 12, 9] as const;
const VELVET = { dark: '#4a0716', plain: '#a5142f', light: '#e23a55' } as const;
/** The spotlight's reach, in units. */
const REACH = 11;

function paintWall(c: Context, W: number, H: number): void {
  c.fillStyle = downward(c, 0, FLOOR * H, { 0: '#43206f', 0.6: '#2a1152', 1: '#1c0a3a' });
  c.fillRect(0, 0, W, H);
  const warm = c.createRadialGradient(W / 2, 0.42 * H, 0, W / 2, 0.42 * H, 0.55 * Math.max(W, H));
  c.fillStyle = withStops(warm, {
    0: 'rgba(255,176,110,0.3)',
    0.5: 'rgba(255,140,120,0.1)',
    1: 'rgba(255,140,120,0)',
  });
  c.fillRect(0, 0, W, H);
}

function paintFloor(c: Context, W: number, H: number): void {
  const top = FLOOR * H;
  const [left, right] = [0.06 * W, 0.94 * W];
  c.fillStyle = '#26120a';
  c.fillRect(0, top, W, H - top);
  c.beginPath();
  c.moveTo(left, top);
  c.lineTo(right, top);
  c.lineTo(W, H);
  c.lineTo(0, H);
  c.closePath();
  c.fillStyle = downward(c, top, H, { 0: '#8a5330', 0.35: '#6d3d22', 1: '#32190e' });
  c.fill();
  // The clip holds the boards and the pool of light inside the floor's slanted outline. The
  // restore below ends it together with the squeezed scale.
  c.save();
  c.clip();
  // Gives the point at a share of the way between two ends. With W = 1000 the first board is about
  // 68 wide at the back (880 / 13) and 77 at the front (1000 / 13), which gives the floor its
  // depth.
  const along = (share: number, from: number, to: number) => from + share * (to - from);
  for (let board = 0; board < BOARDS; board += 1) {
    const [a, b] = [board / BOARDS, (board + 1) / BOARDS];
    c.beginPath();
    c.moveTo(along(a, left, right), top);
    c.lineTo(along(b, left, right), top);
    c.lineTo(along(b, 0, W), H);
    c.lineTo(along(a, 0, W), H);
    c.fillStyle = ['rgba(255,210,150,0.06)', 'rgba(0,0,0,0.08)', 'rgba(255,190,120,0.02)'][board % 3]!;
    c.fill();
    c.beginPath();
    c.moveTo(along(a, left, right), top);
    c.lineTo(along(a, 0, W), H);
    c.strokeStyle = 'rgba(20,6,0,0.5)';
    c.lineWidth = 2;
    c.stroke();
  }
  c.translate(W / 2, 0.9 * H);
  // Squeezes the height to 0.22, so that the round gradient lies on the floor as a flat ellipse.
  c.scale(1, 0.22);
  const pool = c.createRadialGradient(0, 0, 0, 0, 0, 0.42 * W);
  c.fillStyle = withStops(pool, { 0: 'rgba(255,226,170,0.42)', 1: 'rgba(255,226,170,0)' });
  c.fillRect(-W, -W, 2 * W, 2 * W);
  c.restore();
  c.fillStyle = 'rgba(255,226,180,0.5)';
  c.fillRect(left, top - 1, right - left, 2);
}

/** The light on one fold of cloth, from its left to its right. */
const FOLD = { 0: VELVET.dark, 0.35: VELVET.plain, 0.5: VELVET.light, 0.68: VELVET.plain, 1: VELVET.dark };

/** The curtain at the left: its folds lean inwards towards the floor. */
function paintCurtain(c: Context, W: number, H: number): void {
  // Seven folds share a tenth of the width: at W = 1400 each is 20 wide and leans 5 to the right
  // at its foot.
  const fold = (0.1 * W) / FOLDS;
  const lean = 0.25 * fold;
  const foot = 0.93 * H;
  c.save();
  // One dark sheet behind the folds casts the shadow for the whole curtain. The shadow is switched
  // off before the folds are painted, or each would darken its neighbour.
  castShadow(c, 'rgba(0,0,0,0.6)', 30, 0);
  c.fillStyle = VELVET.dark;
  c.fillRect(-20, -20, 0.1 * W + 20, foot + 20);
  c.shadowColor = 'transparent';
  for (let index = 0; index < FOLDS; index += 1) {
    const x = index * fold;
    c.beginPath();
    c.moveTo(x, 0);
    c.lineTo(x + fold, 0);
    c.lineTo(x + fold + lean, foot);
    // The handle lies half a fold below the foot, so the hem sags by a quarter of a fold.
    // Neighbouring folds share their slanted edge and leave no gap.
    c.quadraticCurveTo(x + fold / 2 + lean, foot + 0.5 * fold, x + lean, foot);
    c.closePath();
    c.fillStyle = sideways(c, x, x + fold + lean, FOLD);
    c.fill();
  }
  c.fillStyle = downward(c, 0, H, {
    0: 'rgba(20,0,20,0.5)',
    0.35: 'rgba(20,0,20,0)',
    1: 'rgba(20,0,20,0.45)',
  });
  c.fillRect(0, 0, 0.1 * W + lean, foot);
  c.restore();
}

function paintValance(c: Context, W: number, u: number): void {
  const wide = W / SCALLOPS;
  // Traces the lower edge, raised by the inset, and closes it 20 outside the window, so that the
  // trim's strokes at the sides and the top stay out of sight. It only builds the path; the caller
  // fills, clips or strokes it.
  const edge = (inset: number) => {
    c.beginPath();
    c.moveTo(-20, -20);
    c.lineTo(-20, u - inset);
    c.lineTo(0, u - inset);
    for (let index = 0; index < SCALLOPS; index += 1) {
      // The curve reaches half as far as its handle.
      c.quadraticCurveTo((index + 0.5) * wide, 2 * u - inset, (index + 1) * wide, u - inset);
    }
    c.lineTo(W + 20, u - inset);
    c.lineTo(W + 20, -20);
    c.closePath();
  };
  c.save();
  castShadow(c, 'rgba(0,0,0,0.6)', 22, 8);
  edge(0);
  c.fillStyle = VELVET.plain;
  c.fill();
  c.shadowColor = 'transparent';
  c.clip();
  // Three gathers to a scallop. Each strip is 1 wider than its share and the next one covers the
  // surplus, which hides the seams.
  for (let index = 0; index < 3 * SCALLOPS; index += 1) {
    const x = (index * wide) / 3;
    c.fillStyle = sideways(c, x, x + wide / 3, FOLD);
    c.fillRect(x, 0, wide / 3 + 1, 2 * u);
  }
  c.fillStyle = downward(c, 0, 1.5 * u, { 0: 'rgba(20,0,20,0.55)', 0.7: 'rgba(20,0,20,0)' });
  c.fillRect(0, 0, W, 2 * u);
  c.restore();
  c.lineJoin = 'round';
  // From wide to narrow: the dark band stays visible on both sides of the gold, and the gold
  // around its highlight. This needs the clip gone, as it would cut off the outer half of each
  // stroke.
  for (const [inset, width, colour] of [
    [0.05, 0.2, '#7a4a08'],
    [0.06, 0.14, '#ffc93d'],
    [0.09, 0.04, '#fff2b8'],
  ] as const) {
    edge(inset * u);
    c.lineWidth = width * u;
    c.strokeStyle = colour;
    c.stroke();
  }
}

function paintFootlights(c: Context, W: number, H: number, u: number): void {
  for (let index = 0; index < FOOTLIGHTS; index += 1) {
    const [x, y] = [W * (0.15 + 0.0875 * index), FLOOR * H + 0.15 * u];
    const light = c.createRadialGradient(x, y, 0, x, y, 0.9 * u);
    c.fillStyle = withStops(light, {
      0: 'rgba(255,244,200,0.95)',
      0.14: 'rgba(255,214,130,0.6)',
      1: 'rgba(255,180,80,0)',
    });
    c.fillRect(x - u, y - u, 2 * u, 2 * u);
  }
}

/**
 * Painted from back to front: the curtains cover the ends of the floor, and the valance comes last
 * to hide the tops of the curtains. The right curtain is the left one mirrored about the middle.
 */
function paintStage(c: Context, { W, H, u }: Layout): void {
  paintWall(c, W, H);
  paintFloor(c, W, H);
  paintFootlights(c, W, H, u);
  paintCurtain(c, W, H);
  c.save();
  c.translate(W, 0);
  c.scale(-1, 1);
  paintCurtain(c, W, H);
  c.restore();
  paintValance(c, W, u);
}

function paintSpot(c: Context, u: number): void {
  const r = REACH * u;
  c.fillStyle = withStops(c.createRadialGradient(r, r, u, r, r, r), {
    0: 'rgba(255,240,205,0.2)',
    1: 'rgba(255,240,205,0)',
  });
  c.fillRect(0, 0, 2 * r, 2 * r);
}

/**
 * The finished pictures and the layout they were made for. Layouts are compared by identity, so a
 * new size has to come as a new object; changing the old one in place would leave the old pictures
 * standing.
 */
let painted: { layout: Layout; stage: HTMLCanvasElement; spot: HTMLCanvasElement } | undefined;

export function drawStage(c: Context, t: number, layout: Layout): void {
  const { W, H, u } = layout;
  if (painted?.layout !== layout) {
    painted = {
      layout,
      stage: picture(W, H, (p) => paintStage(p, layout), undefined, false),
      spot: picture(2 * REACH * u, 2 * REACH * u, (p) => paintSpot(p, u)),
    };
  }
  copy(c, painted.stage, 0, 0);
  // The spot's picture is placed by its corner, hence the REACH taken off. Its centre swings 1.5
  // units to either side of the middle, and one full swing takes about 9 of t (2π / 0.7).
  copy(c, painted.spot, W / 2 + (1.5 * Math.sin(0.7 * t) - REACH) * u, H / 2 - REACH * u);
}
