// The board on the canvas: its wells, the blocks that lie there or burst, and the gems that fly to their goals.

import { now } from '../base/clock.ts';
import { copies, pixelRatio } from '../base/pictures.ts';
import type { Point } from '../kit/input.ts';
import type { Burst, Lines } from '../shared/blocks/board.ts';
import { blockPicture, burstPicture, flashPicture, GEM_SIZE, gemPicture } from './blocks.ts';
import { openBoardFrame } from './frame.ts';
import type { Layout } from './layout.ts';
import { type Game, N } from './rules.ts';
import { COLORS, GEMS, GREY } from './shapes.ts';
import { openSparks } from './sparks.ts';

type Context = CanvasRenderingContext2D;

const BOUNCE_S = 0.3;
const BURST_S = 0.45;
const FLY_S = 0.7;
/** All blocks are grey this long after the end. */
const SWEEP_S = 1.2;

interface Bursting extends Burst {
  colour: string;
  at: number;
  hasSparks: boolean;
}

export interface Glow {
  /** Lines that the piece in hand would fill. */
  lines: Lines;
  colour: string;
}

export interface BoardView {
  /** Forgets all motion. With a start, the blocks of a new board land one after the other. */
  reset(game: Game, start?: number): void;
  land(row: number, column: number): void;
  /** After so many seconds. */
  burst(cell: Burst, colour: string, wait: number): void;
  /** `endedAt` is when the game ran out of space. */
  draw(c: Context, layout: Layout, game: Game, glow?: Glow, endedAt?: number): void;
  /** Above everything on the board. */
  drawFlights(c: Context, layout: Layout, goalOf: (kind: number) => Point): void;
}

/** How much a block swells as it lands; nothing before it does. */
function swell(age: number): number {
  if (age < 0) return 0;
  return age < BOUNCE_S ? 1 + 0.14 * Math.sin((Math.PI * age) / BOUNCE_S) : 1;
}

export function boardView(): BoardView {
  /** By row × 8 + column. */
  const landedAt = Array<number>(N * N).fill(0);
  let bursting: Bursting[] = [];

  /** What flies is what has burst and counted. */
  let flying: Bursting[] = [];
  const frame = openBoardFrame();
  const sparks = openSparks();

  const greyRowsAt = (endedAt?: number) => (endedAt === undefined ? 0 : (N * (now() - endedAt)) / SWEEP_S);

  /** The colours of the blocks that lie there and shine. */
  const shining = ({ grid }: Game, endedAt?: number): number[] => {
    const [time, greyRows] = [now(), greyRowsAt(endedAt)];
    return grid.flatMap((cells, row) =>
      cells.map((colour, column) => (row < greyRows || time < landedAt[row * N + column]! ? -1 : colour)),
    );
  };

  function drawBlocks(c: Context, layout: Layout, { grid, gems }: Game, glow?: Glow, endedAt?: number): void {
    const { bx, by, cs } = layout;
    const time = now();
    const greyRows = greyRowsAt(endedAt);
    const pulse = 0.26 + 0.2 * Math.sin(9 * time);
    copies(c, (put) => {
      for (let row = 0; row < N; row += 1) {
        for (let column = 0; column < N; column += 1) {
          const index = grid[row]![column]!;
          const size = index < 0 ? 0 : swell(time - landedAt[row * N + column]!) * cs;
          if (!size) continue;
          const isLit = glow && (glow.lines.rows.includes(row) || glow.lines.columns.includes(column));
          const colour = row < greyRows ? GREY.over : isLit ? glow.colour : COLORS[index]!;
          const [x, y] = [bx + (column + 0.5) * cs, by + (row + 0.5) * cs];
          put(blockPicture(colour, cs), x - size / 2, y - size / 2, size);
          if (isLit) {
            c.globalAlpha = pulse;
            put(flashPicture(cs), x - cs / 2, y - cs / 2);
            c.globalAlpha = 1;
          }
          const gem = gems[row]![column]!;
          const wide = GEM_SIZE * size;
          if (gem >= 0) put(gemPicture(gem, GEM_SIZE * cs), x - wide / 2, y - wide / 2, wide);
        }
      }
    });
  }

  function drawBursts(c: Context, layout: Layout, game: Game): void {
    const { cs, bx, by } = layout;
    const time = now();
    copies(c, (put) => {
      for (const { at, row, column, colour, gem, counts } of bursting) {
        const k = Kit.clamp((time - at) / BURST_S, 0, 1);
        const [x, y] = [bx + column * cs, by + row * cs];
        const made = burstPicture(colour, cs, k);
        const inset = (cs - made.width / pixelRatio()) / 2;
        put(made, x + inset, y + inset);
        // A gem that counts is on its way from the moment that its block bursts.
        if (gem < 0 || (counts && k)) continue;
        const size = GEM_SIZE * cs * (1 - k);
        put(gemPicture(gem, GEM_SIZE * cs), x + (cs - size) / 2, y + (cs - size) / 2, size);
      }
    });
    for (const cell of bursting) {
      if (cell.hasSparks || time <= cell.at) continue;
      cell.hasSparks = true;
      sparks.fly(cell.row, cell.column, cell.colour, game, layout);
      if (cell.counts) flying.push(cell);
    }
  }

  return {
    reset({ grid }, start) {
      bursting = [];
      flying = [];
      sparks.clear();
      for (const row of grid.keys()) {
        for (let column = 0; column < N; column += 1) {
          landedAt[row * N + column] = start === undefined ? 0 : start + 0.03 * (row + column);
        }
      }
    },
    land(row, column) {
      landedAt[row * N + column] = now();
    },
    burst(cell, colour, wait) {
      bursting.push({ ...cell, colour, at: now() + wait, hasSparks: false });
    },
    draw(c, layout, game, glow, endedAt) {
      frame.draw(c, layout, shining(game, endedAt));
      drawBlocks(c, layout, game, glow, endedAt);
      if (bursting.length) {
        drawBursts(c, layout, game);
        bursting = bursting.filter(({ at }) => now() - at < BURST_S);
      }
      sparks.draw(c, layout);
    },
    drawFlights(c, { bx, by, cs }, goalOf) {
      if (!flying.length) return;
      const time = now();
      copies(c, (put) => {
        for (const { at, gem, row, column } of flying) {
          const t = Kit.ease.inOut(Kit.clamp((time - at) / FLY_S, 0, 1));
          const goal = goalOf(gem);
          const x = Kit.lerp(bx + (column + 0.5) * cs, goal.x, t);
          const y = Kit.lerp(by + (row + 0.5) * cs, goal.y, t) - 1.5 * cs * Math.sin(Math.PI * t);
          // In steps, so that each size is painted once.
          const size = Math.round((Kit.lerp(1.1, 0.7, t) * cs) / 4) * 4;
          put(gemPicture(gem, size), x - size / 2, y - size / 2);
        }
      });
      const arrived = flying.filter(({ at }) => time - at >= FLY_S);
      if (!arrived.length) return;
      flying = flying.filter(({ at }) => time - at < FLY_S);
      for (const { gem } of arrived) {
        const { x, y } = goalOf(gem);
        Kit.burst(x, y, GEMS[gem]!, 8);
        Kit.tone(1200 + 200 * gem, { dur: 0.12, vol: 0.14 });
      }
    },
  };
}
