// The floating island with its honeycomb of sockets, and all else that stands still: painted once for each size.
import { nextRandom } from '../base/chance.ts';
import { downward, withStops } from '../base/gradients.ts';
import { picture } from '../base/pictures.ts';
import { addHexagon, hexagon } from './discs.ts';
import { cellPlace, type Layout, onPage, SQ, slotRect } from './layout.ts';
import { CELLS, SLOTS } from './rules.ts';
import { paintSunset } from './sunset.ts';

/**
 * Paints everything that does not move into one canvas: sky, dusk, island with its sockets, and
 * the glass of panels, tray and button. `paintScene` runs these from back to front, and each step
 * covers part of the one before. The picture is larger than the page by `OVERHANG` on every side,
 * so page point (0, 0) lies at (14, 14) in it and whoever copies it has to shift it back by that
 * much. Places come from `Layout`, so a new layout needs a new picture.
 */
type Context = CanvasRenderingContext2D;

/** The picture reaches beyond the canvas, so that a shake shows no edge. */
export const OVERHANG = 14;
/**
 * Each painting starts again from this seed, so the wood grain comes out the same after a change
 * of size.
 */
const SEED = 3;

function paintIsland(c: Context, layout: Layout): void {
  const { R, cx, cy } = layout;
  const state = { seed: SEED };
  const random = () => nextRandom(state);
  // The middles of the rows with `gy` −2 and 2, since `cellPlace` puts a row at 1.5 × `gy` × `SQ`
  // radii.
  const [top, foot] = [cy - 3 * R * SQ, cy + 3 * R * SQ];
  const places = [...CELLS.keys()].map((cell) => onPage(layout, cellPlace(cell)));
  // One path holds a hexagon for each cell. They just touch at `r` 1, so anything larger overlaps,
  // and a single fill joins them without seams.
  const all = (r: number, down = 0) => {
    c.beginPath();
    for (const { x, y } of places) addHexagon(c, x, y + down, r * R);
  };

  // What it casts on the water, and the rings round it.
  for (const [wide, high, alpha] of [
    [5.9, 0.75, 0.16],
    [5.5, 0.62, 0.2],
    [5, 0.5, 0.26],
  ] as const) {
    // The ellipses lie on one another, the widest first, so the shadow deepens inwards to about
    // half opaque where all three meet.
    c.beginPath();
    c.ellipse(cx, foot + 1.75 * R, wide * R, high * R, 0, 0, 2 * Math.PI);
    c.fillStyle = `rgba(24,8,54,${alpha})`;
    c.fill();
  }
  c.lineWidth = 0.03 * R;
  for (const [grown, alpha] of [
    [1, 0.4],
    [1.12, 0.2],
  ] as const) {
    c.beginPath();
    c.ellipse(cx, foot + 1.5 * R, 5.4 * R * grown, 0.6 * R * grown, 0, 0, 2 * Math.PI);
    c.strokeStyle = `rgba(255,214,220,${alpha})`;
    c.stroke();
  }

  // The slab: its outline again and again, from below up to the top.
  const depth = 0.72 * R;
  // Twenty layers from the lowest up, each hiding most of the one below. The radius grows from
  // 1.07 at the foot to nearly 1.12 at the top, and the lowest four (`k` 1 to 0.85) get the
  // darkest brown.
  for (let down = depth; down > 0; down -= depth / 20) {
    const k = down / depth;
    all(1.12 - 0.05 * k * k, down);
    c.fillStyle = k > 0.82 ? '#3a1a16' : Kit.shade('#a8623a', -0.62 * k);
    c.fill();
  }
  // Two greens go down before the wood: its smaller radius of 1.08 leaves them showing as a rim.
  all(1.15, 0.1 * depth);
  c.fillStyle = '#3f8f3e';
  c.fill();
  all(1.135, 0.03 * depth);
  c.fillStyle = '#86d058';
  c.fill();
  all(1.08);
  c.fillStyle = downward(c, top - R, foot + R, { 0: '#f6c98a', 0.5: '#dd9c5c', 1: '#bf7840' });
  c.fill();
  c.save();
  // The clip takes the path that `all(1.08)` left behind, so no other path may begin in between.
  // It keeps grain and glow on the wood until the `restore`.
  c.clip();
  c.lineCap = 'round';
  for (let grain = 0; grain < 120; grain += 1) {
    const [x, y] = [cx + (random() - 0.5) * 11.5 * R, top - R + random() * (foot - top + 2 * R)];
    const long = (0.5 + 2 * random()) * R;
    c.beginPath();
    c.moveTo(x, y);
    c.quadraticCurveTo(x + long / 2, y + 0.08 * R * (random() - 0.5), x + long, y);
    c.lineWidth = 0.022 * R;
    c.strokeStyle = random() < 0.6 ? 'rgba(120,62,26,0.35)' : 'rgba(255,230,180,0.35)';
    c.stroke();
  }
  const glow = c.createRadialGradient(cx, top - R, 0, cx, top - R, 6 * R);
  c.fillStyle = withStops(glow, { 0: 'rgba(255,240,190,0.6)', 1: 'rgba(255,220,150,0)' });
  c.fillRect(cx - 6 * R, top - 2 * R, 12 * R, foot - top + 4 * R);
  c.restore();

  for (const { x, y } of places) {
    // The light hexagon is larger and sits lower than the dark one over it, so its edge shows at
    // the sides and about 0.07 R at the bottom corner, but not at the top one.
    hexagon(c, x, y + 0.03 * R, 0.945 * R);
    c.fillStyle = 'rgba(255,236,196,0.75)';
    c.fill();
    hexagon(c, x, y - 0.01 * R, 0.9 * R);
    c.fillStyle = downward(c, y - 0.65 * R, y + 0.65 * R, { 0: '#5b2d1c', 0.35: '#85482a', 1: '#b06c40' });
    c.fill();
    c.save();
    c.clip();
    // The near wall of the socket lies in the light, the far one in the shade.
    for (const [r, alpha] of [
      [0.86, 0.1],
      [0.82, 0.1],
      [0.78, 0.1],
    ] as const) {
      c.beginPath();
      c.rect(x - R, y - R, 2 * R, 2 * R);
      // With `evenodd` the rectangle is filled except for the hexagon. That lies 0.11 R lower than
      // the socket, so the shade falls at the upper edge, and the three sizes step it up to about
      // 0.27.
      addHexagon(c, x, y + 0.11 * R, r * R);
      c.fillStyle = `rgba(40,12,10,${alpha})`;
      c.fill('evenodd');
    }
    // Without this the clips would pile up, and the next socket would be cut away by the last.
    c.restore();
  }
}

function paintGlass(c: Context, layout: Layout): void {
  const { R, score, level, button } = layout;
  const tint = 'rgba(120,70,200,0.34)';
  // These must be the rectangles that `drawFront` writes in.
  const panes = [
    ...[score, level].map((rect) => ({ rect, r: 22 })),
    ...Array.from({ length: SLOTS }, (_, slot) => ({ rect: slotRect(layout, slot), r: 0.42 * R })),
    { rect: button, r: button.h / 2 },
  ];
  for (const { rect, r } of panes) {
    const { x, y, w, h } = rect;
    Kit.roundRect(c, x, y, w, h, r);
    c.fillStyle = 'rgba(40,14,84,0.5)';
    c.fill();
    Kit.glass(c, x, y, w, h, r, { tint, edge: 'rgba(255,214,240,0.5)' });
  }
}

export function paintScene(layout: Layout): HTMLCanvasElement {
  const { W, H } = layout;
  const paint = (c: Context) => {
    c.save();
    // Stretches the sky alone over the overhang. The `restore` comes before the `translate`, so
    // the island and the glass keep their true size: 1000 across would otherwise become 1028.
    c.scale((W + 2 * OVERHANG) / W, (H + 2 * OVERHANG) / H);
    paintSunset(c, W, H);
    c.restore();
    c.translate(OVERHANG, OVERHANG);
    const far = 0.75 * Math.max(W, H);
    const dusk = c.createRadialGradient(W / 2, 0.48 * H, 0.35 * Math.min(W, H), W / 2, 0.48 * H, far);
    c.fillStyle = withStops(dusk, { 0: 'rgba(22,6,50,0)', 1: 'rgba(22,6,50,0.6)' });
    c.fillRect(-OVERHANG, -OVERHANG, W + 2 * OVERHANG, H + 2 * OVERHANG);
    paintIsland(c, layout);
    paintGlass(c, layout);
  };
  return picture(W + 2 * OVERHANG, H + 2 * OVERHANG, paint, undefined, false);
}
