// The board with its pipes of light and its dots. What stands still is painted into one picture, anew whenever the
// pipes change; a frame draws only what moves.
import { now } from '../base/clock.ts';
import { copy, picture } from '../base/pictures.ts';
import { softLight } from '../shared/paint/glints.ts';
import { type Slab, slab } from '../shared/paint/slab.ts';
import { COLORS } from './board.ts';
import { drawDots } from './dots.ts';
import { type Layout, middleOf } from './layout.ts';
import type { Round } from './round.ts';
import { complete } from './rules.ts';
import { marginOf, paintBoard } from './wells.ts';

type Context = CanvasRenderingContext2D;

/** Seconds. */
const [FLASH_S, LAY_S, REFUSED_S] = [0.8, 0.09, 0.3] as const;
/** How wide a pipe is, in cells: its light, its dark edge, its round body, and the gloss on it. */
const [EDGE, BODY] = [0.42, 0.35] as const;
/** The body gets lighter towards its middle in so many steps. */
const ROUND = 6;

/** The line through the cells' middles, bent as glass is. The last cell is reached as far as given. */
function trace(c: Context, layout: Layout, path: readonly number[], reach = 1): void {
  const points = path.map((at) => middleOf(layout, at));
  const [before, last] = [points.at(-2)!, points.at(-1)!];
  last.x = Kit.lerp(before.x, last.x, reach);
  last.y = Kit.lerp(before.y, last.y, reach);
  c.beginPath();
  c.moveTo(points[0]!.x, points[0]!.y);
  for (const [place, { x, y }] of points.entries()) {
    const next = points[place + 1];
    const bend = 0.34 * layout.cell * (next === last ? reach : 1);
    if (place && next) c.arcTo(x, y, next.x, next.y, bend);
    else if (place) c.lineTo(x, y);
  }
}

/** `flash` goes from 1 to 0 after a join. */
function drawPipe(
  c: Context,
  layout: Layout,
  path: readonly number[],
  colour: string,
  { flash = 0, reach = 1 } = {},
): void {
  const { cell } = layout;
  c.lineCap = 'round';
  c.lineJoin = 'round';
  trace(c, layout, path, reach);
  c.globalCompositeOperation = 'lighter';
  for (const [width, alpha] of [
    [0.86, 0.07],
    [0.7, 0.08],
    [0.55, 0.14],
  ] as const) {
    c.lineWidth = (width + 0.35 * flash) * cell;
    c.strokeStyle = Kit.rgba(colour, alpha + 0.25 * flash);
    c.stroke();
  }
  c.globalCompositeOperation = 'source-over';
  c.lineWidth = EDGE * cell;
  c.strokeStyle = Kit.shade(colour, -0.62);
  c.stroke();
  for (let ring = 0; ring < ROUND; ring += 1) {
    const k = ring / (ROUND - 1);
    c.lineWidth = BODY * cell * Math.sqrt(1 - 0.86 * k);
    c.strokeStyle = Kit.shade(colour, Kit.lerp(-0.25, 0.5 + 0.4 * flash, k));
    c.stroke();
  }
  // The light from the upper left.
  c.save();
  c.translate(-0.035 * cell, -0.045 * cell);
  trace(c, layout, path, reach);
  c.lineWidth = (0.045 + 0.05 * flash) * cell;
  c.strokeStyle = `rgba(255,255,255,${0.75 + 0.25 * flash})`;
  c.stroke();
  c.restore();
}

/** The wells under a pipe take on its colour. */
function lightWells(
  c: Context,
  layout: Layout,
  path: readonly number[],
  colour: string,
  isWhole: boolean,
): void {
  const { cell } = layout;
  c.fillStyle = Kit.rgba(colour, isWhole ? 0.2 : 0.11);
  for (const at of path) {
    const { x, y } = middleOf(layout, at);
    Kit.roundRect(c, x - 0.45 * cell, y - 0.45 * cell, 0.9 * cell, 0.9 * cell, 0.14 * cell);
    c.fill();
  }
}

export function openPipes() {
  let board: Slab | undefined;
  let face: HTMLCanvasElement | undefined;
  let seen = '';
  let still: { key: string; made: HTMLCanvasElement } | undefined;

  const flashOf = (round: Readonly<Round>, colour: number) =>
    Math.max(0, 1 - (now() - round.flash[colour]!) / FLASH_S);
  /** It changes with every frame. */
  const isLive = (round: Readonly<Round>, colour: number) =>
    colour === round.game.held || flashOf(round, colour) > 0;

  function paintStill(c: Context, layout: Layout, round: Readonly<Round>): void {
    const { paths } = round.game;
    copy(c, face!, 0, 0);
    c.translate(-layout.x, -layout.y);
    const shown = [...paths.entries()].filter(([colour, path]) => path.length > 1 && !isLive(round, colour));
    for (const [colour, path] of shown)
      lightWells(c, layout, path, COLORS[colour]!, complete(round.game, colour));
    for (const [colour, path] of shown) drawPipe(c, layout, path, COLORS[colour]!);
  }

  /** A spark that runs through each pipe that is whole. */
  function drawSparks(c: Context, layout: Layout, { game }: Readonly<Round>, t: number): void {
    const size = 0.8 * layout.cell;
    c.globalCompositeOperation = 'lighter';
    for (const [colour, path] of game.paths.entries()) {
      if (!complete(game, colour)) continue;
      const along = ((0.6 * t + 0.37 * colour) % 1) * (path.length - 1);
      const from = middleOf(layout, path[Math.floor(along)]!);
      const to = middleOf(layout, path[Math.floor(along) + 1]!);
      const k = along % 1;
      c.globalAlpha = 0.8 * Math.min(1, 4 * along, 4 * (path.length - 1 - along));
      softLight(c, '#eef8ff', Kit.lerp(from.x, to.x, k), Kit.lerp(from.y, to.y, k), size);
    }
    c.globalAlpha = 1;
    c.globalCompositeOperation = 'source-over';
  }

  return {
    /** The board has another size. */
    clear(): void {
      board = undefined;
      face = undefined;
      still = undefined;
      seen = '';
    },
    draw(c: Context, layout: Layout, round: Readonly<Round>, t: number): void {
      const { x, y, side } = layout;
      const { paths, held } = round.game;
      board ??= slab(side, side, marginOf(layout), (p) => paintBoard(p, layout));
      face ??= picture(side, side, (p) => paintBoard(p, layout), undefined, false);
      const live = [...paths.keys()].filter((colour) => paths[colour]!.length > 1 && isLive(round, colour));
      const change = `${round.level} ${round.changes} ${live}`;
      if (change !== seen) {
        seen = change;
        // While a pipe is laid, the others mostly stay as they are.
        const key = paths.map((path, colour) => (live.includes(colour) ? '' : path.join())).join(';');
        if (still?.key !== key) {
          still = { key, made: picture(side, side, (p) => paintStill(p, layout, round), undefined, false) };
        }
      }
      board(c, x, y, still!.made);
      for (const colour of live) {
        lightWells(c, layout, paths[colour]!, COLORS[colour]!, complete(round.game, colour));
        const laid = colour === held ? Math.min(1, (now() - round.steppedAt) / LAY_S) : 1;
        drawPipe(c, layout, paths[colour]!, COLORS[colour]!, {
          flash: flashOf(round, colour),
          reach: Kit.ease.out(laid),
        });
      }
      drawSparks(c, layout, round, t);
      drawDots(c, layout, round, t);
    },
  };
}

/** Round the cell that the remote is on, in the colour in hand. */
export function drawCursor(
  c: Context,
  layout: Layout,
  round: Readonly<Round>,
  t: number,
  place: { x: number; y: number },
): void {
  const { cell } = layout;
  const { held } = round.game;
  const colour = held === undefined ? '#ffe45c' : COLORS[held]!;
  const refused = now() - round.refusedAt;
  const aside = refused < REFUSED_S ? 0.08 * cell * Math.sin(60 * refused) : 0;
  c.save();
  c.translate(place.x + aside, place.y);
  const half = cell / 2 - 3;
  Kit.roundRect(c, -half, -half, 2 * half, 2 * half, 0.18 * cell);
  for (const [width, alpha] of [
    [0.2, 0.22],
    [0.11, 0.35],
    [0.05, 1],
  ] as const) {
    c.lineWidth = Math.max(3, width * cell);
    c.strokeStyle = Kit.rgba(colour, alpha);
    c.stroke();
  }
  const out = cell / 2 + 4 + 2 * Math.sin(6 * t);
  const leg = 0.24 * cell;
  c.beginPath();
  for (const sx of [-1, 1]) {
    for (const sy of [-1, 1]) {
      c.moveTo(sx * (out - leg), sy * out);
      c.lineTo(sx * out, sy * out);
      c.lineTo(sx * out, sy * (out - leg));
    }
  }
  c.lineWidth = Math.max(4, 0.05 * cell);
  c.lineCap = 'round';
  c.lineJoin = 'round';
  c.strokeStyle = '#fff';
  c.stroke();
  c.restore();
}
