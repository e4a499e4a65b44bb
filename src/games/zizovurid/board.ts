// Draws the grid: glazed tiles with digits that pop up, lights that run over them, and the cursor.
import { now } from '../base/clock.ts';
import { copy, picture } from '../base/pictures.ts';
import type { Point } from '../kit/input.ts';
import { drawDone } from './blossoms.ts';
import { DONE_S, type Game, isRight, isWrong } from './game.ts';
import { placeOf } from './garden.ts';
import { cellCenter, inBox, type Layout } from './layout.ts';
import { BOX, RC } from './maker.ts';
import { C, digitSprite, ORNAMENT_STEPS, ornamentSprite, type Tint, tileSprite } from './tiles.ts';

type Context = CanvasRenderingContext2D;

/**
 * All four are lengths in seconds: a digit popping up, a refused cell shaking, an ornament
 * growing, and its change from gold to blue.
 */
const POP_S = 0.35;
const SHAKE_S = 0.5;
const GROW_S = 0.45;
const BLUE_S = 0.8;

/**
 * The first match wins: a wrong digit keeps its tint even after the puzzle ends, while the tints
 * that depend on the cursor are for play alone.
 */
function tintOf(game: Game, i: number): Tint {
  if (isWrong(game, i)) return 'wrong';
  if (game.state !== 'play') return 'plain';
  const { cursor, grid } = game;
  // An empty cursor cell holds 0; without the middle test all other empty cells would count as
  // equal to it.
  if (i !== cursor && grid[cursor] && grid[i] === grid[cursor]) {
    return isWrong(game, cursor) ? 'wrong' : 'equal';
  }
  const [[row, column], [ownRow, ownColumn]] = [RC(i), RC(cursor)];
  const isNear = row === ownRow || column === ownColumn || BOX(i) === BOX(cursor);
  return isNear ? 'near' : 'plain';
}

/** How far a cell's ornaments have grown, and then turned from gold to blue, in steps. */
function ornamentOf({ ornT }: Game, i: number): number {
  // A cell without ornaments has ornT at infinity, so its age is minus infinity and the step stays
  // 0.
  const age = now() - ornT[i]!;
  if (age <= 0) return 0;
  // The blue share waits for DONE_S, long after growth has ended, so the sum runs from 0 to 1 and
  // then on to 2. At an age of 1.9 s it is 1 + 0.4 / 0.8 = 1.5, halfway from gold to blue.
  const blue = Kit.clamp((age - DONE_S) / BLUE_S, 0, 1);
  return Math.ceil(ORNAMENT_STEPS * (Math.min(1, age / GROW_S) + blue));
}

/** The size of a cell's digit, as a share of the cell; 0 while it is hidden. */
function scaleOf(game: Game, i: number): number {
  const at = now();
  let scale = 1 + 0.22 * game.glow[i]!;
  if (game.given[i] && game.state !== 'menu') {
    const [row, column] = RC(i);
    // Given digits appear in a diagonal sweep: the first corner starts at once, the last one 0.025
    // * 16 = 0.4 s later.
    const t = (at - game.introT - 0.025 * (row + column)) / POP_S;
    if (t <= 0) return 0;
    if (t < 1) scale *= Kit.ease.back(t);
  }
  const age = at - game.popT[i]!;
  if (age < 0) return 0;
  return age < POP_S ? scale * (0.4 + 0.6 * Kit.ease.back(age / POP_S)) : scale;
}

function digitOf(game: Game, i: number): { digit: number; colour: string; weight: number } {
  // After a loss the solution stands in for what was entered or left empty; lose() sets popT
  // ahead, so these digits stay hidden until their turn.
  if (game.state === 'lost' && !isRight(game, i)) {
    return { digit: game.sol[i]!, colour: C.reveal, weight: 700 };
  }
  const digit = game.grid[i]!;
  if (game.given[i]) return { digit, colour: C.given, weight: 800 };
  const colour = game.hinted[i] ? C.hint : isWrong(game, i) ? C.wrong : C.entered;
  return { digit, colour, weight: 700 };
}

/** The place with the grid as it stands still: only cells whose look changes are painted anew. */
let table: { bare: HTMLCanvasElement; made: HTMLCanvasElement; shown: string[] } | undefined;

// The digits are painted again in another typeface.
document.fonts.addEventListener('loadingdone', () => {
  table = undefined;
});

interface Moving {
  i: number;
  scale: number;
}

/** Paints what is behind everything, and says whose digits move. */
export function drawTable(c: Context, layout: Layout, game: Game): readonly Moving[] {
  const bare = placeOf(layout, game.state !== 'menu');
  // placeOf hands back the same canvas while nothing about the place changes, so comparing
  // identity is enough. A new one starts with an empty `shown`, which makes every cell be painted
  // again.
  if (table?.bare !== bare) {
    const made = picture(Kit.W, Kit.H, (p) => copy(p, bare, 0, 0), undefined, false);
    table = { bare, made, shown: [] };
  }
  const { made, shown } = table;
  const p = made.getContext('2d')!;
  const { gx, gy, cs } = layout;
  const moving: Moving[] = [];
  for (const i of game.grid.keys()) {
    const { digit, colour, weight } = digitOf(game, i);
    const scale = digit ? scaleOf(game, i) : 0;
    // The exact comparison works because scaleOf returns precisely 1 once the glow is 0 and the
    // pop is over. An empty cell has scale 0, so it is neither still nor moving.
    const isStill = scale === 1 && now() - game.shakeT[i]! >= SHAKE_S;
    if (!isStill && scale > 0.02) moving.push({ i, scale });
    const [tint, ornament] = [tintOf(game, i), ornamentOf(game, i)];
    // The digit is part of the look only while it rests. When it starts to move, the look changes
    // and the tile is painted without it, or it would be seen twice; at rest it is painted in
    // again.
    const look = `${tint}${ornament}${isStill ? digit + colour : ''}`;
    if (shown[i] === look) continue;
    shown[i] = look;
    const [row, column] = RC(i);
    const [x, y] = [gx + column * cs, gy + row * cs];
    copy(p, tileSprite(tint, inBox(column), inBox(row), cs), x, y);
    if (ornament) copy(p, ornamentSprite(ornament, cs), x, y);
    if (isStill) copy(p, digitSprite(digit, colour, cs, weight), x, y);
  }
  copy(c, made, 0, 0);
  return moving;
}

function drawCursor(c: Context, { gx, gy, cs }: Layout, { x, y }: Point): void {
  const pulse = 0.5 + 0.5 * Math.sin(4 * now());
  const frame = (inset: number, colour: string, wide: number) => {
    const side = cs - 2 * inset;
    Kit.roundRect(c, gx + x * cs + inset, gy + y * cs + inset, side, side, 0.13 * cs - 0.4 * inset);
    c.strokeStyle = colour;
    c.lineWidth = wide;
    c.stroke();
  };
  // Three strokes from wide to narrow, each over the last: a soft halo, the coral frame and a thin
  // bright line. The negative inset puts the halo slightly outside the cell.
  frame(-0.02 * cs, Kit.rgba(C.coral, 0.22 + 0.1 * pulse), 0.2 * cs);
  frame(0, C.coral, 0.085 * cs + pulse);
  frame(0.002 * cs, '#ffe0cc', Math.max(1, 0.022 * cs));
}

/** What moves over the table. `cursor` is where the highlight stands, in cells: it glides. */
export function drawBoard(
  c: Context,
  layout: Layout,
  game: Game,
  cursor: Point,
  moving: readonly Moving[],
): void {
  const { gx, gy, cs } = layout;
  const at = now();
  for (const i of game.grid.keys()) {
    const [row, column] = RC(i);
    const light = (colour: string) => {
      Kit.roundRect(c, gx + column * cs + 2, gy + row * cs + 2, cs - 4, cs - 4, 0.075 * cs);
      c.fillStyle = colour;
      c.fill();
    };
    const refused = at - game.shakeT[i]!;
    // The red fades evenly: 0.4 at first, 0.2 after a quarter of a second.
    if (refused < SHAKE_S) light(`rgba(229,72,77,${0.4 * (1 - refused / SHAKE_S)})`);
    if (game.glow[i]! > 0.02) light(Kit.rgba(C.mint, Math.min(0.4, 0.3 * game.glow[i]!)));
  }
  // Drawn after the lights, so that a digit lies over the glow of its own cell.
  for (const { i, scale } of moving) {
    const { digit, colour, weight } = digitOf(game, i);
    const { x, y } = cellCenter(layout, i);
    const age = at - game.shakeT[i]!;
    // About nine swings a second, at most 0.09 of a cell to each side, dying away to nothing as
    // SHAKE_S ends.
    const push = age < SHAKE_S ? Math.sin(55 * age) * 0.09 * cs * (1 - age / SHAKE_S) : 0;
    const size = cs * scale;
    c.drawImage(digitSprite(digit, colour, cs, weight), x + push - size / 2, y - size / 2, size, size);
  }
  drawDone(c, layout, game);
  if (game.state === 'play') drawCursor(c, layout, cursor);
}
