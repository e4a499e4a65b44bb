// Draws the field: the ripple of opening tiles, flags that drop, mines that go off.
import { now } from '../base/clock.ts';
import { withStops } from '../base/gradients.ts';
import { copy, picture, pixelRatio } from '../base/pictures.ts';
import type { Layout } from './layout.ts';
import { placeOf } from './place.ts';
import type { Round } from './round.ts';
import { flagSprite, glowSprite, iceSprite, mineSprite, numSprite, shadeSprite } from './sprites.ts';

type Context = CanvasRenderingContext2D;

/**
 * Seconds, compared with ages taken from `now`. `NUMBER_S` and `REST_S` are also the moments of
 * handing over: until then `drawField` animates a number or a flag, and from then on `stillOf` has
 * it painted into the table. Both sides must use the same limit, or it would vanish or show twice.
 */
const NUMBER_S = 0.28;
const FLY_S = 0.2;
const DROP_S = 0.45;
const REST_S = 0.6;
const FLASH_S = 0.4;
/** How far the ice goes dark round a mine that was hit, in tiles. */
const SOOT = 4.2;

/** A fall and two small rebounds, from 0 to 1. */
function bounce(t: number): number {
  if (t >= 1) return 1;
  // 7.5625 is 2.75 squared, so the fall reaches exactly 1 at t = 1 / 2.75, about 0.36. The
  // rebounds then dip to 0.75 at 0.55 and to 0.9375 at 0.82.
  const [n, d] = [7.5625, 2.75];
  if (t < 1 / d) return n * t * t;
  if (t < 2 / d) return n * (t - 1.5 / d) ** 2 + 0.75;
  return t < 2.5 / d ? n * (t - 2.25 / d) ** 2 + 0.9375 : n * (t - 2.625 / d) ** 2 + 0.984375;
}

function drawFlag(c: Context, x: number, y: number, cs: number, age: number): void {
  const share = Math.min(1, age / DROP_S);
  const raised = (1 - bounce(share)) * 1.4 * cs;
  // The wobble is back at 0 when the fall ends, so the flag stands still before the table takes it
  // over. Height is divided by what width is multiplied by, and the drawing below keeps the foot
  // on the tile's lower edge.
  const squash = 1 + 0.06 * Math.sin(3 * Math.PI * share) * (1 - age / REST_S);
  const [w, h] = [cs * squash, cs / squash];
  c.drawImage(flagSprite(cs), x + (cs - w) / 2, y - raised + (cs - h), w, h);
}

function drawCross(c: Context, x: number, y: number, cs: number): void {
  c.strokeStyle = '#ff3d58';
  c.lineWidth = 0.09 * cs;
  c.lineCap = 'round';
  c.beginPath();
  c.moveTo(x + 0.22 * cs, y + 0.22 * cs);
  c.lineTo(x + 0.78 * cs, y + 0.78 * cs);
  c.moveTo(x + 0.78 * cs, y + 0.22 * cs);
  c.lineTo(x + 0.22 * cs, y + 0.78 * cs);
  c.stroke();
}

/** The lake with the field as it stands still: only tiles whose look changes are painted anew. */
let table: { bare: HTMLCanvasElement; made: HTMLCanvasElement; shown: string[] } | undefined;

// The numbers on it are words, too.
document.fonts.addEventListener('loadingdone', () => {
  // The next `tableOf` then starts with an empty `shown`, so each tile is painted again.
  table = undefined;
});

function tableOf(layout: Layout): NonNullable<typeof table> {
  const bare = placeOf(layout);
  // The canvas itself is the key: when `placeOf` hands out another one, the old tiles no longer
  // fit and the table starts over.
  if (table?.bare !== bare) {
    const made = picture(Kit.W, Kit.H, (c) => copy(c, bare, 0, 0), undefined, false);
    table = { bare, made, shown: [] };
  }
  return table;
}

/** What a tile shows while nothing of it moves. Ice stands over the water to its right and below it. */
function stillOf(round: Round, tile: number, at: number): string {
  const { open, flag, mine, adj, cols } = round.field;
  // A tile can be open in the rules while its `openAt` still lies ahead. Until the ripple gets
  // there it counts as ice, for its own look and for the shade on its neighbours.
  const isOpen = (one: number) => open[one] === 1 && round.openAt[one]! <= at;
  // A flag that is still falling leaves plain ice here, because `drawField` draws it on top.
  if (!isOpen(tile)) return flag[tile] && at - round.flagAt[tile]! >= REST_S ? 'flag' : 'ice';
  const isLeft = tile % cols === 0;
  const above = tile >= cols && !isOpen(tile - cols);
  const left = !isLeft && !isOpen(tile - 1);
  const corner = tile >= cols && !isLeft && !isOpen(tile - cols - 1);
  const hasNumber = adj[tile] && !mine[tile] && at - round.openAt[tile]! >= NUMBER_S;
  // Four digits: the number, then ice above, to the left and at the corner. "3100" is a 3 with ice
  // above it only.
  return `${hasNumber ? adj[tile] : 0}${Number(above)}${Number(left)}${Number(corner)}`;
}

function paintIce(
  c: Context,
  { cs, bx, by, bw, bh }: Layout,
  round: Round,
  tile: number,
  x: number,
  y: number,
): void {
  // Covers what the tile showed before, such as a flag since taken away.
  c.fillStyle = '#0a3358';
  c.fillRect(x, y, cs, cs);
  // Dealt out by place, never by what is hidden.
  copy(c, iceSprite((tile * 7 + 3 * Math.floor(tile / round.field.cols)) % 12, cs), x, y);
  // The evening lies over all of it, so that no tile looks printed.
  c.globalCompositeOperation = 'multiply';
  // The gradient spans the whole field although one tile is filled, so the tones of neighbouring
  // tiles join.
  c.fillStyle = withStops(c.createLinearGradient(bx, by, bx + bw, by + bh), { 0: '#fff1f0', 1: '#93abea' });
  c.fillRect(x, y, cs, cs);
  const { hitCell, field } = round;
  if (hitCell >= 0) {
    const far = Math.hypot(
      (tile % field.cols) - (hitCell % field.cols),
      (y - by) / cs - Math.floor(hitCell / field.cols),
    );
    // Fades in a straight line: full on the hit tile, 0.5 at 2.1 tiles, giving an alpha of 0.45,
    // and nothing from 4.2 on.
    const soot = Math.max(0, 1 - far / SOOT);
    c.fillStyle = `rgba(34,30,66,${0.9 * soot})`;
    c.fillRect(x, y, cs, cs);
  }
  // The table's context is kept between calls, so a mode left on multiply would darken whatever is
  // painted next.
  c.globalCompositeOperation = 'source-over';
}

/** The lake, the field and all that stands still on it. */
export function drawLake(c: Context, layout: Layout, round: Round): void {
  const { bare, made, shown } = tableOf(layout);
  const { cs, bx, by } = layout;
  const { cols, open, adj } = round.field;
  const at = now();
  const p = made.getContext('2d')!;
  const ratio = pixelRatio();
  const soot = round.hitCell >= 0 ? `soot ${round.hitCell}` : '';
  for (const tile of open.keys()) {
    const still = stillOf(round, tile, at);
    // Only ice and flags carry the soot in their look. A hit, or a fresh field after one,
    // therefore repaints those and leaves open water alone.
    const look = still.length > 3 && still !== 'flag' ? still : still + soot;
    if (shown[tile] === look) continue;
    shown[tile] = look;
    const [x, y] = [bx + (tile % cols) * cs, by + Math.floor(tile / cols) * cs];
    if (still === 'ice' || still === 'flag') {
      paintIce(p, layout, round, tile, x, y);
      if (still === 'flag') copy(p, flagSprite(cs), x, y);
      continue;
    }
    // The source is given in device pixels and the target in layout units, hence the ratio on one
    // side only. The bare water wipes out the ice before shade and number go on.
    p.drawImage(bare, x * ratio, y * ratio, cs * ratio, cs * ratio, x, y, cs, cs);
    // Splitting into single digits works because a tile has at most eight neighbours.
    const [number, above, left, corner] = Array.from(still, Number);
    if (above || left || corner) copy(p, shadeSprite(!!above, !!left, !!corner, cs), x, y);
    if (number) copy(p, numSprite(adj[tile]!, cs), x, y);
  }
  copy(c, made, 0, 0);
}

/** A wave runs through the ice and lifts it a little. */
export function drawShimmer(c: Context, { cs, bx, by }: Layout, round: Round, t: number): void {
  const { cols, rows } = round.field;
  const ratio = pixelRatio();
  const made = table?.made;
  // The table is made by `drawLake`, so without an earlier call there is nothing to lift.
  if (!made) return;
  for (let tile = 0; tile < cols * rows; tile += 1) {
    const [col, row] = [tile % cols, Math.floor(tile / cols)];
    // The eighth power narrows the wave to its crest. With tiles of 50 the lift is at most 3
    // pixels; where the sine is 0.8 it is 1, and at 0.5 it rounds to 0 and the tile is skipped.
    const lift = Math.round(0.06 * cs * Math.max(0, Math.sin(2.2 * t - 0.45 * col - 0.3 * row)) ** 8);
    if (!lift) continue;
    const [x, y] = [bx + col * cs, by + row * cs];
    c.drawImage(made, x * ratio, y * ratio, cs * ratio, cs * ratio, x, y - lift, cs, cs);
  }
}

/** After a win the ice that is left flashes, and flags go up along the bank. */
function drawTriumph(c: Context, { cs, bx, by, bw }: Layout, { field, cheersFrom }: Round): void {
  const age = now() - cheersFrom;
  const { cols, rows, open } = field;
  for (const tile of open.keys()) {
    const [col, row] = [tile % cols, Math.floor(tile / cols)];
    // The flash runs along the diagonals and lasts 0.4 seconds on each tile. On a field of 10 by
    // 10 the tile at column 5, row 5 starts after 0.45 seconds.
    const k = (age - (0.9 * (col + row)) / (cols + rows)) / 0.4;
    if (open[tile] || k <= 0 || k >= 1) continue;
    c.fillStyle = `rgba(255,255,255,${0.85 * Math.sin(Math.PI * k)})`;
    Kit.roundRect(c, bx + col * cs, by + row * cs, cs, 0.95 * cs, 0.13 * cs);
    c.fill();
  }
  const flag = flagSprite(cs);
  for (let row = 0; row < rows; row += 1) {
    const k = Kit.ease.back((age - 0.3 - 0.07 * row) / 0.35);
    if (k <= 0) continue;
    const foot = by + (row + 0.9) * cs;
    for (const [side, x] of [
      [-1, bx - 0.3 * cs],
      [1, bx + bw + 0.3 * cs],
    ] as const) {
      c.save();
      // With the origin at the foot, the scaling makes the flag grow up from the ground.
      c.translate(x, foot);
      // The cloth blows away from the field.
      c.scale(side, k);
      c.drawImage(flag, -0.4 * cs, -0.8 * cs, cs, cs);
      c.restore();
    }
  }
}

/** What moves lies over what stands still. */
export function drawField(c: Context, layout: Layout, round: Round): void {
  const { cs, bx, by } = layout;
  const at = now();
  const { field, openAt, flagAt, hitCell } = round;
  const { cols, open, flag, mine, adj } = field;
  // Wrong flags are crossed out only once the field is lost, from the first blast on.
  const showsMines = round.state === 'boom' || (round.state === 'over' && !round.won);
  for (const tile of open.keys()) {
    const [x, y] = [bx + (tile % cols) * cs, by + Math.floor(tile / cols) * cs];
    const age = at - openAt[tile]!;
    // A negative age means that the ripple has not reached the tile yet.
    if (open[tile] && age >= 0) {
      if (tile === hitCell) {
        Kit.roundRect(c, x + 0.04 * cs, y + 0.04 * cs, 0.92 * cs, 0.92 * cs, 0.16 * cs);
        c.fillStyle = '#c4243c';
        c.fill();
      }
      // Being open is not enough: a mine shows once its own blast is marked as done.
      if (mine[tile] && round.boomDone[tile]) copy(c, mineSprite(cs), x, y);
      if (!mine[tile] && age < NUMBER_S) {
        const size = cs * Kit.ease.back(age / NUMBER_S);
        const middle = { x: x + cs / 2, y: y + cs / 2 };
        if (adj[tile] && size > 1) {
          c.drawImage(numSprite(adj[tile]!, cs), middle.x - size / 2, middle.y - size / 2, size, size);
        }
        // The loose ice is drawn after the number, so it flies off over it. The number goes on
        // growing for another 0.08 seconds after the ice has gone.
        if (age < FLY_S) {
          const k = age / FLY_S;
          const flying = cs * (1 - 0.6 * k);
          c.globalAlpha = 1 - k;
          const ice = iceSprite(tile * 7, cs);
          c.drawImage(ice, middle.x - flying / 2, middle.y - flying / 2 - 0.3 * k * cs, flying, flying);
          c.globalAlpha = 1;
        }
      }
    }
    // A flag may be set with a time still ahead; until then the tile keeps its ice.
    if (!flag[tile] || flagAt[tile]! > at) continue;
    if (at - flagAt[tile]! < REST_S) drawFlag(c, x, y, cs, at - flagAt[tile]!);
    if (showsMines && !mine[tile]) drawCross(c, x, y, cs);
  }
  if (round.won) drawTriumph(c, layout, round);
  for (const { x, y, t, r } of round.flashes) {
    const k = (at - t) / FLASH_S;
    // In steps, so that it is copied and not stretched.
    const size = 16 * Math.round((r * (0.6 + 0.8 * k)) / 8);
    c.globalAlpha = Kit.clamp(1 - k, 0, 1);
    copy(c, glowSprite('rgba(255,200,90,1)', size), x - size / 2, y - size / 2);
    c.globalAlpha = 1;
  }
}
