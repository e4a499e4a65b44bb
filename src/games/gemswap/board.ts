// The board in its golden frame, the stones on it, and everything that flashes between them.

import { downward, withStops } from '../base/gradients.ts';
import type { Point } from '../kit/input.ts';
import { paintGlint, softLight } from '../shared/paint/glints.ts';
import { goldFrame } from '../shared/paint/gold.ts';
import { type Slab, slab } from '../shared/paint/slab.ts';
import { type Layout, middleOf } from './layout.ts';
import { KINDS } from './levels.ts';
import { colourOf, DIE_S, FLASH_S, type Piece, type Round } from './round.ts';
import { columnOf, isOnBoard, N, RAINBOW, rowOf } from './rules.ts';
import { drawStone, drawStones, type Placed } from './stones.ts';

/**
 * Paints one frame of the board from a round that it only reads. drawBoard lays down the tray,
 * then the stones, a glint and the bursting stones inside a clip, and above them, free of that
 * clip, the flashes, the hint and the cursor or the stone in hand. Moments stored in the round,
 * such as landings and bursts, are measured against the round's own time, while the separate t
 * mostly drives endless pulses and turns.
 */
type Context = CanvasRenderingContext2D;

const REFUSED_S = 0.3;
/** How much of its end a stone that bursts shines. */
const LIT = 0.8;
/** Of more at once, each shines less far: together they are as bright. */
const FULL_LIGHTS = 14;

function paintTray(c: Context, { B, cell, frame }: Layout): void {
  goldFrame(c, B, frame);
  // The clip comes after the frame, which lies outside it. It isn't undone here, so the velvet,
  // the cells and the shade all stay within the board.
  c.beginPath();
  c.rect(0, 0, B, B);
  c.clip();
  const velvet = c.createRadialGradient(B / 2, 0.4 * B, 0.1 * B, B / 2, B / 2, 0.8 * B);
  c.fillStyle = withStops(velvet, { 0: '#4a1c66', 1: '#250b38' });
  c.fillRect(0, 0, B, B);
  for (let at = 0; at < N * N; at += 1) {
    const [x, y] = [columnOf(at) * cell, rowOf(at) * cell];
    // Alternate cells are lighter, as on a chessboard.
    const isLit = (columnOf(at) + rowOf(at)) % 2 === 0;
    Kit.roundRect(c, x + 0.05 * cell, y + 0.05 * cell, 0.9 * cell, 0.9 * cell, 0.16 * cell);
    c.fillStyle = downward(c, y, y + cell, {
      0: isLit ? 'rgba(20,4,34,0.62)' : 'rgba(14,2,26,0.72)',
      1: isLit ? 'rgba(120,70,160,0.42)' : 'rgba(96,50,134,0.36)',
    });
    c.fill();
    c.lineWidth = 1.5;
    c.strokeStyle = 'rgba(255,170,240,0.14)';
    c.stroke();
  }
  // The frame stands higher than the tray.
  const deep = 0.2 * cell;
  // The same stops serve the top and the left edge, so that both shadows are equally dark and fade
  // over the same depth.
  const shade = { 0: 'rgba(0,0,0,0.55)', 1: 'rgba(0,0,0,0)' };
  c.fillStyle = downward(c, 0, deep, shade);
  c.fillRect(0, 0, B, deep);
  c.fillStyle = withStops(c.createLinearGradient(0, 0, deep, 0), shade);
  c.fillRect(0, 0, deep, B);
}

export const makeTray = (layout: Layout): Slab =>
  slab(layout.B, layout.B, layout.frame + 50, (c) => paintTray(c, layout));

/**
 * A hint counts only in an idle round without a result, so the nudging and the frames stop as soon
 * as something moves, even if the hint is still stored.
 */
const isHinted = ({ hint, phase, result }: Round, cell: number): boolean =>
  phase === 'idle' && !result && (hint?.includes(cell) ?? false);

/** How far a refused stone stands aside, in cells. */
const shiver = ({ refused, time }: Round, cell: number): number => {
  const age = time - refused.at;
  // At 60 radians a second the stone makes nearly three swings in REFUSED_S, each 0.08 of a cell
  // to either side.
  return refused.cell === cell && age < REFUSED_S ? 0.08 * Math.sin(60 * age) : 0;
};

function placed(layout: Layout, round: Round, piece: Piece, at: number, t: number): Placed {
  const { cell, x, y } = layout;
  const { time } = round;
  let [left, top] = [x + (piece.x + shiver(round, at)) * cell, y + piece.y * cell];
  let [scale, wide, high] = [1, 1, 1];
  // Runs from 0 to 1 in the 0.22 s after landing. The sine is zero at both ends, so the squash
  // starts and ends at the natural shape; halfway the stone is 1.12 wide and 0.86 high.
  const landed = (time - piece.landedAt) / 0.22;
  if (landed < 1) {
    const push = Math.sin(Math.PI * landed);
    [wide, high] = [1 + 0.12 * push, 1 - 0.14 * push];
  } else if (piece.speed > 4) [wide, high] = [0.94, 1.07];
  if (piece.special) {
    // A new special stone pops up over 0.35 s. Until its moment comes the scale is exactly 0,
    // which drawPieces also uses to leave out the glow of a bomb.
    const born = (time - piece.bornAt) / 0.35;
    if (born < 1) scale = born <= 0 ? 0 : Kit.ease.back(born);
  }
  if (isHinted(round, at)) {
    // The two nudge each other, again and again.
    const other = round.hint!.find((cell) => cell !== at)!;
    // Negative halves of the sine are cut off, so the two stones rest between nudges. The
    // differences below point from each stone to the other: a right-hand neighbour gives +1, and
    // the stone moves right by at most 0.07 of a cell.
    const push = 0.07 * Math.max(0, Math.sin(5 * time)) * cell;
    left += (columnOf(other) - columnOf(at)) * push;
    top += (rowOf(other) - rowOf(at)) * push;
  }
  const turn = piece.kind === RAINBOW ? 1.2 * t : 0;
  return { stone: piece, x: left, y: top, scale, wide, high, turn };
}

function drawPieces(c: Context, layout: Layout, round: Round, t: number): void {
  const { cell } = layout;
  // Leaves out empty cells, stones still a whole cell or more above the board, and the held stone,
  // which drawHeld paints later on top. The index is that of the board, so it still names the cell
  // after the filtering.
  const all = round.board.flatMap((piece, at) =>
    piece && at !== round.held && piece.y > -1 ? [placed(layout, round, piece, at, t)] : [],
  );
  // The bombs' glow is added beneath all the stones. Blending and alpha must be set back before
  // drawStones, or the stones would be added to the tray as faint light.
  c.globalCompositeOperation = 'lighter';
  c.globalAlpha = 0.35 + 0.25 * Math.sin(6 * t);
  for (const { stone, scale, x, y } of all) {
    if (stone.special === 'bomb' && scale) softLight(c, '#ffc850', x + cell / 2, y + cell / 2, 1.5 * cell);
  }
  c.globalAlpha = 1;
  c.globalCompositeOperation = 'source-over';
  drawStones(c, all, cell);
}

function drawDying(c: Context, layout: Layout, { dying, time }: Round): void {
  const { cell } = layout;
  // The radius shrinks with the root because brightness goes with area: 56 bursting stones give
  // sqrt(14 / 56) = 0.5, half the reach. An empty list gives 1, and the loop doesn't run.
  const reach = Math.min(1, Math.sqrt(FULL_LIGHTS / dying.length));
  for (const { piece, cell: at, at: begins } of dying) {
    const { x, y } = middleOf(layout, at);
    const k = (time - begins) / DIE_S;
    // A stone whose burst hasn't begun waits at full size. It then swells to 1.18 at k = 0.3,
    // where the second curve takes over from the same size and shrinks it to nothing.
    const scale = k <= 0 ? 1 : k < 0.3 ? 1 + 0.6 * k : 1.18 * (1 - Kit.ease.inOut((k - 0.3) / 0.7));
    c.globalAlpha = 1 - 0.3 * Math.max(0, k);
    drawStone(c, piece, x - cell / 2, y - cell / 2, cell, { scale });
    // The light is largest when hardly anything of it is left: it goes out before.
    if (k > 0 && k < LIT) {
      c.globalCompositeOperation = 'lighter';
      // Reaches zero just at LIT, so the light doesn't vanish with a jump when the condition ends
      // it.
      c.globalAlpha = 1 - k / LIT;
      softLight(c, colourOf(piece), x, y, 2 * cell * reach * (1 + 0.8 * k));
      c.globalCompositeOperation = 'source-over';
    }
    c.globalAlpha = 1;
  }
}

function drawBolt(c: Context, from: Point, to: Point, cell: number, seed: number): void {
  c.beginPath();
  c.moveTo(from.x, from.y);
  for (let step = 1; step <= 5; step += 1) {
    // The last of the five steps has no offset, so the bolt ends exactly on its target. The
    // offsets come from sines of the step and the seed, not from chance, so a bolt keeps its shape
    // from frame to frame.
    const off = step < 5 ? 0.12 * cell : 0;
    const x = Kit.lerp(from.x, to.x, step / 5) + off * Math.sin(7 * step + 40 * seed);
    const y = Kit.lerp(from.y, to.y, step / 5) + off * Math.cos(5 * step + 40 * seed);
    c.lineTo(x, y);
  }
  c.lineCap = 'round';
  // One path is stroked twice: a broad violet halo first, then the thin white core on top.
  c.strokeStyle = 'rgba(180,140,255,0.5)';
  c.lineWidth = 0.14 * cell;
  c.stroke();
  c.strokeStyle = '#fff';
  c.lineWidth = 3;
  c.stroke();
}

/** More would only turn the board white. */
const [MOST_BOLTS, MOST_RING_LIGHTS] = [36, 3] as const;

function drawFlashes(c: Context, layout: Layout, { flashes, time }: Round): void {
  const { cell, x, y, B } = layout;
  c.save();
  c.globalCompositeOperation = 'lighter';
  // The latest first.
  const now = flashes.filter(({ at }) => time > at && time < at + FLASH_S).reverse();
  // Keeps about one bolt in so many when there are too many: 80 zaps give ceil(80 / 36) = 3, so
  // only those whose cells add up to a multiple of 3 are drawn. Without zaps it is 0, but then the
  // remainder below is never taken.
  const each = Math.ceil(now.filter(({ kind }) => kind === 'zap').length / MOST_BOLTS);
  const lines = new Set<string>();
  let rings = 0;
  for (const flash of now) {
    const k = (time - flash.at) / FLASH_S;
    c.globalAlpha = 1 - k;
    if (flash.kind === 'zap') {
      if ((flash.from + flash.to) % each === 0)
        drawBolt(c, middleOf(layout, flash.from), middleOf(layout, flash.to), cell, flash.at);
      continue;
    }
    // A kind without an entry in KINDS flashes white.
    const colour = KINDS[flash.of]?.colour ?? '#ffffff';
    if (flash.kind === 'ring') {
      const middle = middleOf(layout, flash.cell);
      const r = cell * flash.reach * Kit.ease.out(k);
      // Every ring gets its outline, but only the first few get a light; as the list is reversed,
      // those are the latest.
      rings += 1;
      if (rings <= MOST_RING_LIGHTS) softLight(c, colour, middle.x, middle.y, 2.6 * r);
      c.beginPath();
      c.arc(middle.x, middle.y, r, 0, 2 * Math.PI);
      c.lineWidth = 0.22 * cell * (1 - k) + 2;
      c.strokeStyle = '#fff2c0';
      c.stroke();
      continue;
    }
    // Two blasters in one line light it up once.
    const line = `${flash.across} ${flash.line}`;
    // The key holds the direction too, so row 3 and column 3 are both drawn. Of two flashes in one
    // line the later one is kept.
    if (lines.has(line)) continue;
    lines.add(line);
    // The beam narrows from 1.1 cells to 0.4 while it fades. It is painted twice, as a wide
    // coloured band and a narrower white core.
    const thick = cell * (1.1 - 0.7 * k);
    for (const [share, ink, alpha] of [
      [1.6, colour, 0.5],
      [0.7, '#ffffff', 0.9],
    ] as const) {
      const half = (share * thick) / 2;
      const middle = (flash.across ? y : x) + (flash.line + 0.5) * cell;
      // The colour runs across the beam and is transparent at both sides, so that the rectangle
      // shows no hard edge.
      const stops = { 0: Kit.rgba(ink, 0), 0.5: Kit.rgba(ink, alpha), 1: Kit.rgba(ink, 0) };
      // The beam sticks out 0.3 of a cell beyond the board at both ends.
      const [from, long] = [-0.3 * cell, B + 0.6 * cell];
      if (flash.across) {
        c.fillStyle = withStops(c.createLinearGradient(0, middle - half, 0, middle + half), stops);
        c.fillRect(x + from, middle - half, long, 2 * half);
      } else {
        c.fillStyle = withStops(c.createLinearGradient(middle - half, 0, middle + half, 0), stops);
        c.fillRect(middle - half, y + from, 2 * half, long);
      }
    }
  }
  c.restore();
}

function drawCursor(c: Context, layout: Layout, at: number, isHeld: boolean, t: number): void {
  const { cell } = layout;
  const middle = middleOf(layout, at);
  const [x, y] = [middle.x - cell / 2, middle.y - cell / 2];
  const pulse = Math.sin(7 * t);
  const colour = isHeld ? '#ffffff' : '#ffe27a';
  // This outline serves both strokes below, the wide faint one and the sharp one on top, so no new
  // path may begin between them.
  Kit.roundRect(c, x - 4, y - 4, cell + 8, cell + 8, 0.2 * cell);
  c.lineWidth = 0.17 * cell;
  c.strokeStyle = Kit.rgba(colour, 0.3 + 0.1 * pulse);
  c.stroke();
  c.lineWidth = 4.5 + 1.2 * pulse;
  c.strokeStyle = colour;
  c.stroke();
  // Four corner brackets breathe in and out around the cell. The signs name the corner, and each
  // arm runs from it back towards the middle of a side.
  const [out, arm] = [7 + 2 * pulse, 0.22 * cell];
  c.beginPath();
  for (const [sx, sy] of [
    [-1, -1],
    [1, -1],
    [1, 1],
    [-1, 1],
  ] as const) {
    const [cx, cy] = [middle.x + sx * (cell / 2 + out), middle.y + sy * (cell / 2 + out)];
    c.moveTo(cx - sx * arm, cy);
    c.lineTo(cx, cy);
    c.lineTo(cx, cy - sy * arm);
  }
  c.lineWidth = 3;
  c.strokeStyle = '#fff';
  c.stroke();
}

/** The stone in hand, with an arrow to each neighbour. */
function drawHeld(c: Context, layout: Layout, round: Round, at: number, t: number): void {
  const piece = round.board[at];
  if (!piece) return;
  const { cell } = layout;
  const { x, y } = middleOf(layout, at);
  const pulse = Math.sin(7 * t);
  c.globalCompositeOperation = 'lighter';
  c.globalAlpha = 0.5 + 0.2 * pulse;
  softLight(c, colourOf(piece), x, y, 1.9 * cell);
  c.globalAlpha = 1;
  c.globalCompositeOperation = 'source-over';
  const left = x - cell / 2 + shiver(round, at) * cell;
  const turn = piece.kind === RAINBOW ? 1.2 * t : 0;
  // The normal top would be half a cell above the middle, so the held stone is lifted by a tenth
  // of a cell as well as enlarged.
  drawStone(c, piece, left, y - 0.6 * cell, cell, { scale: 1.18, turn });
  for (const [dx, dy] of [
    [1, 0],
    [-1, 0],
    [0, 1],
    [0, -1],
  ] as const) {
    if (!isOnBoard(rowOf(at) + dy, columnOf(at) + dx)) continue;
    const [ax, ay, s] = [x + 0.66 * cell * dx, y + 0.66 * cell * dy, 0.13 * cell + 1.5 * pulse];
    c.beginPath();
    // The tip lies ahead in the arrow's direction. Swapping dx and dy gives the sideways offset of
    // the two rear corners: for (1, 0) they are 0.6 s behind and s above and below.
    c.moveTo(ax + dx * s, ay + dy * s);
    c.lineTo(ax - dx * 0.6 * s + dy * s, ay - dy * 0.6 * s + dx * s);
    c.lineTo(ax - dx * 0.6 * s - dy * s, ay - dy * 0.6 * s - dx * s);
    c.closePath();
    c.lineJoin = 'round';
    c.lineWidth = 5;
    c.strokeStyle = '#5a2c00';
    c.stroke();
    c.fillStyle = '#fff';
    c.fill();
  }
}

/** `isAimed`: the highlight is on the board. */
export function drawBoard(
  c: Context,
  layout: Layout,
  tray: Slab,
  round: Round,
  isAimed: boolean,
  t: number,
): void {
  const { x, y, B, cell } = layout;
  tray(c, x, y);
  c.save();
  c.beginPath();
  // There is a little room at the sides and below for stones that sway or swell, but none at the
  // top, where falling stones must appear from under the edge.
  c.rect(x - 0.1 * cell, y, B + 0.2 * cell, B + 0.1 * cell);
  c.clip();
  drawPieces(c, layout, round, t);
  // Here and there one catches the light.
  const twinkle = Math.floor(2.2 * t);
  const middle = middleOf(layout, (twinkle * 29) % (N * N));
  const age = 2.2 * t - twinkle;
  if (round.phase === 'idle')
    paintGlint(c, middle.x - 0.18 * cell, middle.y - 0.2 * cell, 0.3 * cell * Math.sin(Math.PI * age));
  drawDying(c, layout, round);
  c.restore();
  // Comes after the restore, because beams and rings may reach over the frame.
  drawFlashes(c, layout, round);
  if (round.hint && isHinted(round, round.hint[0])) {
    c.lineWidth = 4;
    c.strokeStyle = `rgba(255,255,255,${0.5 + 0.35 * Math.sin(6 * t)})`;
    for (const at of round.hint) {
      const { x, y } = middleOf(layout, at);
      Kit.roundRect(c, x - cell / 2 + 4, y - cell / 2 + 4, cell - 8, cell - 8, 0.22 * cell);
      c.stroke();
    }
  }
  const isFocused = isAimed && !round.result && !Kit.touchFirst();
  // Compared with undefined because cell 0 is a valid cell. A held stone is shown even when the
  // highlight is elsewhere or the player uses touch.
  if (round.held !== undefined) {
    drawCursor(c, layout, round.held, true, t);
    drawHeld(c, layout, round, round.held, t);
  } else if (isFocused) drawCursor(c, layout, round.cursor, false, t);
}
