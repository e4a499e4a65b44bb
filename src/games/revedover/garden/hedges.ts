// The maze as a garden of hedges: each level has a kind of its own, and the same stones lie between them.
import { rng } from '../../base/chance.ts';
import { downward, withStops } from '../../base/gradients.ts';
import { castShadow, copy, picture, pixelRatio } from '../../base/pictures.ts';
import type { Layout } from '../layout.ts';
import { isWall, MH, MW } from '../maze.ts';
import { isVault, PLOTS, paintPond, paintRoses, paintVault } from './landmarks.ts';
import { flower, leaf } from './plants.ts';

type Context = CanvasRenderingContext2D;

/**
 * Top and middle colour the leaves, side the body below them, and edge the thin light line along
 * the upper rim.
 */
export interface Hedge {
  top: string;
  middle: string;
  side: string;
  edge: string;
  flower: string;
}

const kind = (top: string, middle: string, side: string, edge: string, flower: string): Hedge => ({
  top,
  middle,
  side,
  edge,
  flower,
});

/**
 * Levels take these in turn and begin again after the last: with five, level 6 looks like level 1.
 * The garden names its pictures by the top colour, so no two kinds may share one. Levels count
 * from 1; a level of 0 would find nothing.
 */
const HEDGES: readonly Hedge[] = [
  /** Box. */
  kind('#3f9a50', '#23703d', '#0b3322', '#a9f0a0', '#ffffff'),
  /** Copper beech. */
  kind('#b8475f', '#86264a', '#3a0c26', '#ffb0b4', '#ffe3b0'),
  /** Blue spruce. */
  kind('#3f86b0', '#235a86', '#0b2440', '#b0e4ff', '#ffffff'),
  /** Golden privet. */
  kind('#b89a34', '#866a1e', '#3a2c0a', '#ffeea0', '#ffffff'),
  /** Heather. */
  kind('#8a5cc0', '#5e3a92', '#24123f', '#dcc0ff', '#ffe3f4'),
];
export const hedgeOf = (level: number): Hedge => HEDGES[(level - 1) % HEDGES.length]!;
/** All in flower, as a cleared maze blinks. */
export const BLOSSOM = kind('#ffffff', '#dfe8fb', '#8a97bd', '#ffffff', '#ffd9ea');

/**
 * The vault's walls are left out, since paintVault draws them.
 */
const isHedge = (x: number, y: number) => isWall(x, y) && !isVault(x, y);

/** Adds all hedges to the path, drawn in by `m` cells: smooth where cells join. */
function hedgeShape(c: Context, cs: number, m: number): void {
  const inset = m * cs;
  const w = cs - 2 * inset;
  // Half a pixel more than a cell, so that no seam shows where pieces meet.
  const wide = cs + 0.5;
  c.beginPath();
  for (let y = 0; y < MH; y += 1)
    for (let x = 0; x < MW; x += 1) {
      if (!isHedge(x, y)) continue;
      const [px, py] = [x * cs, y * cs];
      c.roundRect(px + inset, py + inset, w, w, 0.45 * w);
      // Looking only right and down joins each pair of neighbours once. With cells of 48 and an
      // inset of 0.13, each rounded square is about 35.5 wide, and a bar from its middle to the
      // next one bridges the gap.
      const [right, below] = [isHedge(x + 1, y), isHedge(x, y + 1)];
      if (right) c.rect(px + cs / 2, py + inset, wide, w);
      if (below) c.rect(px + inset, py + cs / 2, w, wide);
      // Where four cells meet in a block, the bars leave a hole in the middle; this square closes
      // it.
      if (right && below && isHedge(x + 1, y + 1)) c.rect(px + cs / 2, py + cs / 2, wide, wide);
    }
}
const INSET = 0.13;

const TILE = 288;

/** Covers everything with leaves: what leaves the tile on one side comes in on the other. */
function paintLeaves(c: Context, w: number, h: number, { top, middle }: Hedge, u: number): void {
  const { shade } = Kit;
  // The plain top colour stands here twice, so it is picked twice as often as each of the others.
  const tones = [shade(top, 0.26), shade(top, 0.08), top, top, middle, shade(middle, -0.2)];
  const tile = picture(TILE, TILE, (p) => {
    const random = rng(11);
    p.fillStyle = Kit.shade(middle, 0.06);
    p.fillRect(0, 0, TILE, TILE);
    // Leaves grow with u in both directions, so fewer are needed: 4200 at u = 1, but about 11,667
    // at 0.6. The cover stays about as dense.
    for (let place = 0; place < 4200 / u ** 2; place += 1) {
      const [x, y, turn] = [TILE * random(), TILE * random(), Math.PI * random()];
      const long = (3.6 + 2.6 * random()) * u;
      const tone = tones[Math.floor(tones.length * random())]!;
      // A leaf is at most 6.2 u long, so 8 u from the edge is enough to catch all that cross it.
      // At u = 1, one at x = 3 is painted again at 291, and one in a corner four times. Its random
      // values are drawn beforehand, so the copies match.
      for (const dx of x < 8 * u ? [0, TILE] : x > TILE - 8 * u ? [0, -TILE] : [0])
        for (const dy of y < 8 * u ? [0, TILE] : y > TILE - 8 * u ? [0, -TILE] : [0])
          leaf(p, x + dx, y + dy, long, turn, tone);
    }
  });
  for (let x = 0; x < w; x += TILE) for (let y = 0; y < h; y += TILE) copy(c, tile, x, y);
}

/** Nearly black stones, so that ghosts and dots stand out. */
function paintGround(c: Context, w: number, h: number, cs: number): void {
  const r = 0.8 * cs;
  const edge = 0.45 * cs;
  castShadow(c, 'rgba(0,6,16,0.8)', 0.5 * cs, 0.15 * cs);
  Kit.roundRect(c, edge, edge, w - 2 * edge, h - 2 * edge, r);
  c.fillStyle = downward(c, 0, h, { 0: '#20232f', 1: '#101219' });
  c.fill();
  // Otherwise every stone below would cast the shadow too. The clip then takes the path just
  // filled, which keeps the stones inside the rounded edge.
  c.shadowColor = 'transparent';
  c.save();
  c.clip();
  const random = rng(3);
  const side = 0.45 * cs;
  for (let row = 0; row * side < h; row += 1)
    for (let x = -side * random(); x < w; ) {
      const wide = side * (0.7 + 0.75 * random());
      const tone = random();
      // Half the stones are darkened, by up to 0.15, and half lightened, by up to 0.08.
      c.fillStyle = tone < 0.5 ? `rgba(0,0,8,${0.3 * tone})` : `rgba(136,142,190,${0.16 * (tone - 0.5)})`;
      Kit.roundRect(c, x + 1, row * side + 1, wide - 2, side - 2, 0.24 * side);
      c.fill();
      x += wide;
    }
  c.restore();
}

function paintFlowers(c: Context, cs: number, colour: string): void {
  const random = rng(29);
  for (let y = 0; y < MH; y += 1)
    for (let x = 0; x < MW; x += 1) {
      // All five numbers are drawn before the cell is tested, so a cell's flower does not depend
      // on which cells before it are hedges. About three hedge cells in ten get one, at most 0.2
      // cells from the middle.
      const chance = random();
      const [dx, dy, turn, size] = [random(), random(), random(), random()];
      if (!isHedge(x, y) || chance > 0.3) continue;
      const at = (place: number, off: number) => (place + 0.5 + 0.4 * (off - 0.5)) * cs;
      flower(c, at(x, dx), at(y, dy), (0.115 + 0.05 * size) * cs, 6 * turn, colour);
    }
}

/** The picture begins a cell before the maze on every side. */
export function mazePicture({ cs, mw, mh }: Layout, hedge: Hedge): HTMLCanvasElement {
  const [w, h] = [mw + 2 * cs, mh + 2 * cs];
  const u = cs / 48;
  const [deep, rim] = [0.17 * cs, 0.085 * cs];
  const greens = picture(w, h, (c) => {
    // The floor of 0.6 keeps the number of leaves in bounds when cells are small.
    paintLeaves(c, w, h, hedge, Math.max(0.6, u));
    // Lighter where the moon reaches them.
    c.fillStyle = withStops(c.createLinearGradient(0, 0, mw, mh), {
      0: 'rgba(226,255,236,0.16)',
      0.5: 'rgba(120,160,200,0)',
      1: 'rgba(4,10,50,0.3)',
    });
    c.fillRect(0, 0, w, h);
    // From here a fill keeps only what lies under it. That is why the leaves have a picture of
    // their own: on the final one it would wipe out the stones as well.
    c.globalCompositeOperation = 'destination-in';
    c.fillStyle = '#000';
    // The upper edge is left to the light.
    for (const down of [0, rim]) {
      c.save();
      c.translate(cs, cs + down);
      hedgeShape(c, cs, INSET);
      c.fill();
      c.restore();
    }
  });
  return picture(w, h, (c) => {
    paintGround(c, w, h, cs);
    c.save();
    c.translate(cs, cs);
    c.save();
    castShadow(c, 'rgba(0,0,8,0.85)', 0.3 * cs, deep);
    // Shadow offsets ignore the canvas's scale, so this one is multiplied by the pixel ratio by
    // hand.
    c.shadowOffsetX = 0.1 * cs * pixelRatio();
    hedgeShape(c, cs, INSET);
    c.fillStyle = hedge.side;
    c.fill();
    c.restore();
    // Stacks the shape from the lowest layer up, a pixel at a time, each slightly lighter, which
    // gives the hedge its height. With cells of 48 it starts at 8.16 and takes nine layers.
    for (let down = deep; down > 0; down -= 1) {
      c.save();
      c.translate(0, down);
      hedgeShape(c, cs, INSET);
      c.fillStyle = Kit.shade(hedge.side, 0.1 * (1 - down / deep));
      c.fill();
      c.restore();
    }
    hedgeShape(c, cs, INSET);
    c.fillStyle = hedge.edge;
    c.fill();
    c.restore();
    // Drawn from the picture's own corner, after the restore, because the leaves already include
    // the extra cell around the maze.
    c.drawImage(greens, 0, 0, w, h);
    c.translate(cs, cs);
    paintFlowers(c, cs, hedge.flower);
    for (const { x, y, kind } of PLOTS) (kind === 'pond' ? paintPond : paintRoses)(c, x * cs, y * cs, cs);
    paintVault(c, cs);
  });
}
