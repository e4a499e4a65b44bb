// All that moves over the board: blocks that land or fly off, and the pieces of the tray.
import { Vector3 } from 'three';
import type { BlockShape, Burst } from '../shared/blocks/board.ts';
import { SIZE } from '../shared/blocks/gems.ts';
import { between, lerp, type ParticlePool, TOUCH } from '../three/kit3d.ts';
import type { Blocks } from './blocks.ts';
import { type Carried, carried, type Hand } from './hand.ts';
import type { Layout } from './layout.ts';
import { fits, type Game, type Piece, shapeOf } from './rules.ts';
import { BLOCK_COLORS } from './shapes.ts';

/**
 * Height of a block that lies still on the board; every raised block sinks back to it.
 */
const REST = 0.45;
const TRAY_HEIGHT = 0.4;
const CARRY_HEIGHT = 1.6;
/** Of a carried piece: being nearer to the eye, it looks as large as the cells that it would fill. */
const CARRIED = 0.93;
/** Where the marker of those cells lies: on the board. */
const FLOOR = -0.1;
const DROP_HEIGHT = 1.4;
const GEM_HEIGHT = 0.66;
const GRAVITY = 22;
/** Sizes of a piece in the tray: as it lies there, and with the highlight. */
const [SMALL, CHOSEN] = [0.6, 0.72];

/** The middle of a cell, in scene units. */
export const cellX = (column: number): number => column - 3.5;
/**
 * Row 0 lies at -3.5 and row 7 at 3.5, so the middle of the board is 0.
 */
export const cellZ = (row: number): number => row - 3.5;

/** The sides of a cell of a piece that no other of its cells touches, as the marker counts them. */
const openSides = ({ cells }: BlockShape, row: number, column: number): number[] =>
  [
    [1, 0],
    [0, 1],
    [-1, 0],
    [0, -1],
  ].flatMap(([down = 0, right = 0], side) =>
    cells.some(([r, c]) => r === row + down && c === column + right) ? [] : [side],
  );

/**
 * A block that has left the board. It carries its own colour and gem, because its cell may be
 * empty or filled anew while it still flies.
 */
interface Flying {
  at: Vector3;
  speed: Vector3;
  turn: Vector3;
  /**
   * Radians per second, added to the turn on every frame.
   */
  spin: Vector3;
  size: number;
  /** Seconds until it goes. */
  wait: number;
  colour: number;
  gem: number;
  glitter: string;
}

export interface Scene3D {
  game: Game;
  hand: Hand;
  layout: Layout;
  /** The tray can be chosen from. */
  isOn: boolean;
}

export interface Pieces {
  /** The blocks of a new board come down one after another. */
  begin(): void;
  land(piece: Piece, row: number, column: number): void;
  /** Blocks fly up from their cells, one after another. */
  blast(bursts: readonly Burst[], colourAt: (row: number, column: number) => number): void;
  /** Those of the middle fly apart, all at once. */
  scatter(before: Game, after: Game): void;
  draw(dt: number, t: number, now: Scene3D): void;
}

/**
 * Keeps only what the rules don't know: how high each block is, where the tray's pieces are on
 * their way, and which blocks fly. What lies on the board and in the tray is read from the game at
 * each draw.
 */
export function makePieces(blocks: Blocks, sparks: ParticlePool): Pieces {
  // One height for each cell, row after row: row 2, column 3 is at 2 * SIZE + 3.
  const heights = new Float32Array(SIZE * SIZE).fill(REST);
  const tray = [0, 1, 2].map(() => ({ at: new Vector3(), size: 0 }));
  const target = new Vector3();
  let flying: Flying[] = [];
  /** The deal that the tray shows. */
  let shownDeal = 0;

  function fly(row: number, column: number, block: Pick<Flying, 'colour' | 'gem' | 'speed'>, wait = 0): void {
    flying.push({
      ...block,
      at: new Vector3(cellX(column), heights[row * SIZE + column], cellZ(row)),
      turn: new Vector3(),
      spin: new Vector3(between(0, 8), between(0, 8), 0),
      size: 1,
      wait,
      glitter: BLOCK_COLORS[block.colour] as string,
    });
  }

  function drawBoard({ grid, gems }: Game, dt: number, t: number): void {
    for (let row = 0; row < SIZE; row += 1) {
      for (let column = 0; column < SIZE; column += 1) {
        const colour = grid[row]?.[column] ?? -1;
        if (colour < 0) continue;
        const cell = row * SIZE + column;
        const height = heights[cell] as number;
        // Covers a share of the remaining way on each frame: at 60 frames a second 0.3 of it, so
        // 1.4 becomes 1.115. The cap of 1 keeps a long frame from throwing the block below its
        // rest, and the last hundredth is skipped so that it really arrives.
        heights[cell] = height - REST < 0.01 ? REST : height + (REST - height) * Math.min(1, 18 * dt);
        drawBlock(cellX(column), heights[cell] as number, cellZ(row), colour, gems[row]?.[column] ?? -1, t);
      }
    }
  }

  function drawBlock(
    x: number,
    y: number,
    z: number,
    colour: number,
    gem: number,
    t: number,
    size = 1,
  ): void {
    // One shared place is moved from block to block. Position and size are set here each time, but
    // the rotation is the caller's and must be put back by whoever changes it.
    const { place } = blocks;
    place.position.set(x, y, z);
    place.scale.setScalar(size);
    blocks.block(colour);
    if (gem < 0) return;
    place.position.y += GEM_HEIGHT * size;
    place.rotation.y += 1.6 * t;
    blocks.gem(gem);
    // Takes back the gem's own turn, or the next block drawn would stand turned, too.
    place.rotation.y -= 1.6 * t;
  }

  function drawFlying(dt: number, t: number): void {
    for (const block of flying) {
      const { at, speed, turn, spin, colour, gem } = block;
      // While it waits, the block hangs over its cell, slightly swollen. The sparks burst in the
      // frame in which the wait runs out, so a block that starts with a wait of 0 would fly
      // without any.
      if (block.wait > 0) {
        block.wait -= dt;
        block.size = 1.15;
        if (block.wait <= 0) sparks.burst(at, block.glitter, 8, 7, 1.4, 0.9);
      } else {
        speed.y -= GRAVITY * dt;
        at.addScaledVector(speed, dt);
        turn.addScaledVector(spin, dt);
        block.size *= 1 - 1.2 * dt;
      }
      blocks.place.rotation.set(turn.x, turn.y, turn.z);
      drawBlock(at.x, at.y, at.z, colour, gem, t, block.size);
    }
    // The board and the tray count on an unturned place, and the last flying block leaves it
    // tilted.
    blocks.place.rotation.set(0, 0, 0);
    // A block is dropped once it has fallen far below the board or shrunk to almost nothing.
    flying = flying.filter(({ at, size }) => at.y > -6 && size > 0.05);
  }

  function drawMark(game: Game, { slot, row, column }: Carried, piece: Piece): void {
    const isRoom = fits(game, slot, row, column);
    blocks.place.scale.setScalar(1);
    for (const [down, right] of shapeOf(piece).cells) {
      // A piece may hang over the edge while it is carried; its cells out there get no marker.
      if (game.grid[row + down]?.[column + right] === undefined) continue;
      blocks.place.position.set(cellX(column + right), FLOOR, cellZ(row + down));
      blocks.mark(isRoom, openSides(shapeOf(piece), down, right));
    }
  }

  function drawTray({ game, hand, layout, isOn }: Scene3D, dt: number, t: number): void {
    const moving = carried(hand, game);
    for (const [slot, piece] of game.tray.entries()) {
      const shown = tray[slot] as (typeof tray)[number];
      if (!piece) continue;
      const isCarried = moving?.slot === slot;
      const isChosen = !TOUCH && isOn && hand.focus === slot && !hand.held && !hand.dragged;
      if (isCarried) {
        // On the line from the eye to those cells, so that it covers them and no others.
        const nearer = (CARRY_HEIGHT - FLOOR) / (layout.eye.y - FLOOR);
        // With the eye at height 21, nearer is 1.7 / 21.1, about 0.08: a piece meant for x = 3
        // under an eye at x = 0 is drawn at about 2.76.
        target.set(lerp(moving.x, layout.eye.x, nearer), CARRY_HEIGHT, lerp(moving.z, layout.eye.z, nearer));
        drawMark(game, moving, piece);
      } else {
        const { x, z } = layout.tray[slot] as Layout['tray'][number];
        // Each piece bobs a little out of step with its neighbours, by its slot number.
        target.set(x, TRAY_HEIGHT + 0.08 * Math.sin(2 * t + slot), z);
      }
      // The piece glides to its target instead of jumping, also on its way back to the tray after
      // it was let go.
      shown.at.lerp(target, Math.min(1, 16 * dt));
      const size = isCarried ? CARRIED : isChosen ? CHOSEN : SMALL;
      shown.size += (size - shown.size) * Math.min(1, 12 * dt);

      const rock = isChosen ? 0.15 * Math.sin(3 * t) : 0;
      const { cells, w, h } = shapeOf(piece);
      blocks.place.rotation.y = rock;
      for (const [index, [row, column]] of cells.entries()) {
        // Counted from the middle of the piece: in one three cells wide, column 0 lies one block's
        // size to the left.
        const [x, z] = [shown.size * (column - (w - 1) / 2), shown.size * (row - (h - 1) / 2)];
        const gem = piece.gem?.at === index ? piece.gem.g : -1;
        const { at } = shown;
        // The rotation set above turns each block only about itself. This moves the blocks round
        // the middle of the piece by the same angle, so that it rocks as one.
        const across = x * Math.cos(rock) + z * Math.sin(rock);
        const along = z * Math.cos(rock) - x * Math.sin(rock);
        drawBlock(at.x + across, at.y, at.z + along, piece.colour, gem, t, shown.size);
      }
      blocks.place.rotation.y = 0;
    }
  }

  return {
    begin() {
      flying = [];
      // Makes the next draw take the deal for a new one, even if its number is that of the game
      // before.
      shownDeal = 0;
      for (let row = 0; row < SIZE; row += 1) {
        for (let column = 0; column < SIZE; column += 1) {
          // From 1.4 in one corner up to 3.5 in the opposite one; what starts higher settles
          // later.
          heights[row * SIZE + column] = DROP_HEIGHT + 0.15 * (row + column);
        }
      }
    },
    land(piece, row, column) {
      for (const [down, right] of shapeOf(piece).cells) {
        heights[(row + down) * SIZE + column + right] = DROP_HEIGHT;
      }
    },
    blast(bursts, colourAt) {
      for (const [index, { row, column, gem }] of bursts.entries()) {
        // Undoes the height that land has just given to cells of the piece, so blast has to come
        // after land. The block then takes off from its rest.
        heights[row * SIZE + column] = REST;
        const speed = new Vector3(between(-3, 3), between(6, 12), between(-3, 3));
        // The first block goes at once and the eighth about 0.08 seconds later.
        fly(row, column, { colour: colourAt(row, column), gem, speed }, 0.001 + 0.012 * index);
      }
    },
    scatter(before, after) {
      for (const [row, cells] of before.grid.entries()) {
        for (const [column, colour] of cells.entries()) {
          // Only cells that were filled and changed fly off; what the revive left alone stays.
          if (colour < 0 || after.grid[row]?.[column] === colour) continue;
          // Outwards from the middle, and faster the farther out: column 4 gets 1 to the right,
          // column 0 gets 7 to the left.
          const speed = new Vector3(2 * cellX(column), between(7, 11), 2 * cellZ(row));
          fly(row, column, { colour, gem: before.gems[row]?.[column] ?? -1, speed }, 0.001);
          // The block that fly has just added. Its sparks burst only at a later draw, so the
          // colour can still be changed here.
          (flying.at(-1) as Flying).glitter = '#ff8de3';
        }
      }
    },
    draw(dt, t, now) {
      // Pieces of a new deal start at their places in the tray with size 0 and grow, rather than
      // gliding in from where the last ones were.
      if (now.game.deals !== shownDeal) {
        shownDeal = now.game.deals;
        for (const [slot, shown] of tray.entries()) {
          const { x, z } = now.layout.tray[slot] as Layout['tray'][number];
          shown.at.set(x, TRAY_HEIGHT, z);
          shown.size = 0;
        }
      }
      // Everything is placed anew on each frame, so this has to come before the three draws.
      blocks.clear();
      drawBoard(now.game, dt, t);
      drawFlying(dt, t);
      drawTray(now, dt, t);
    },
  };
}
