// Draws the field: the ripple of opening tiles, flags that drop, mines that go off, and the cursor.
import { now } from '../base/clock.ts';
import { cornerLeft } from '../base/corner.ts';
import { copies, copy, picture } from '../base/pictures.ts';
import { write } from '../shared/paint/texts.ts';
import type { Layout } from './layout.ts';
import { clock, GOLD, type Round, TILE_A, TILE_B } from './round.ts';
import {
  boardSprite,
  flagSprite,
  GROUNDS,
  glowSprite,
  holeSprite,
  mineSprite,
  numSprite,
  tileSprite,
} from './sprites.ts';

type Context = CanvasRenderingContext2D;

/** Where the highlight is, in tiles; it glides after the cursor. */
export interface Cursor {
  tile: number;
  x: number;
  y: number;
  /** From 1 down to 0 after something that can't be done. */
  bump: number;
}

/** The press that may become a flag: how far it is, from 0 to 1. */
export interface Hold {
  tile: number;
  share: number;
}

const NUMBER_S = 0.28;
const FLY_S = 0.2;
const DROP_S = 0.45;
const FLASH_S = 0.4;

/** A fall and two small rebounds, from 0 to 1. */
function bounce(t: number): number {
  if (t >= 1) return 1;
  const [n, d] = [7.5625, 2.75];
  if (t < 1 / d) return n * t * t;
  if (t < 2 / d) return n * (t - 1.5 / d) ** 2 + 0.75;
  return t < 2.5 / d ? n * (t - 2.25 / d) ** 2 + 0.9375 : n * (t - 2.625 / d) ** 2 + 0.984375;
}

function drawFlag(c: Context, x: number, y: number, cs: number, age: number): void {
  const share = Math.min(1, age / DROP_S);
  const raised = (1 - bounce(share)) * 1.4 * cs;
  const squash = age < 0.6 ? 1 + 0.06 * Math.sin(3 * Math.PI * share) * (1 - age / 0.6) : 1;
  const flag = flagSprite(cs);
  if (age >= 0.6) copy(c, flag, x, y);
  else {
    const [w, h] = [cs * squash, cs / squash];
    c.drawImage(flag, x + (cs - w) / 2, y - raised + (cs - h), w, h);
  }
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

/** What a tile shows while nothing of it moves. */
type Still = 'closed' | 'well' | 'number';

/** The field as it stands still, in one picture: only tiles that change are painted anew. */
let table: { of: Round; cs: number; made: HTMLCanvasElement; shown: (Still | undefined)[] } | undefined;

function tableOf(round: Round, cs: number): NonNullable<typeof table> {
  if (table?.of !== round || table.cs !== cs) {
    const { cols, rows } = round.field;
    const pad = 0.3 * cs;
    const board = boardSprite(cols, rows, cs);
    const made = picture(cols * cs + 2 * pad, rows * cs + 2 * pad, (c) => copy(c, board, 0, 0));
    table = { of: round, cs, made, shown: [] };
  }
  return table;
}

interface Tile {
  tile: number;
  parity: number;
  x: number;
  y: number;
  isOpen: boolean;
}

function paintStill(
  round: Round,
  cs: number,
  tiles: readonly Tile[],
  bx: number,
  by: number,
): HTMLCanvasElement {
  const { made, shown } = tableOf(round, cs);
  const c = made.getContext('2d')!;
  const { adj, mine } = round.field;
  const pad = 0.3 * cs;
  for (const { tile, parity, x, y, isOpen } of tiles) {
    const hasNumber = adj[tile] && !mine[tile] && now() - round.openAt[tile]! >= NUMBER_S;
    const still = !isOpen ? 'closed' : hasNumber ? 'number' : 'well';
    if (still === shown[tile]) continue;
    shown[tile] = still;
    const [left, top] = [x - bx + pad, y - by + pad];
    c.fillStyle = GROUNDS[parity]!;
    c.fillRect(left, top, cs, cs);
    copy(c, isOpen ? holeSprite(parity, cs) : tileSprite(parity ? TILE_B : TILE_A, cs), left, top);
    if (still === 'number') copy(c, numSprite(adj[tile]!, cs), left, top);
  }
  return made;
}

/** `shimmer` lifts the closed tiles in a wave across the field, with the time given. */
export function drawField(c: Context, { cs, bx, by }: Layout, round: Round, shimmer?: number): void {
  const at = now();
  const { field, openAt, hitCell } = round;
  const { cols, rows, open, flag, mine, adj } = field;
  const closed = [tileSprite(TILE_A, cs), tileSprite(TILE_B, cs)] as const;
  const tiles = Array.from(open.keys(), (tile): Tile => {
    const [col, row] = [tile % cols, Math.floor(tile / cols)];
    const isOpen = open[tile] === 1 && openAt[tile]! <= at;
    return { tile, parity: (col + row) % 2, x: bx + col * cs, y: by + row * cs, isOpen };
  });
  if (shimmer === undefined) {
    copy(c, paintStill(round, cs, tiles, bx, by), bx - 0.3 * cs, by - 0.3 * cs);
  } else {
    copy(c, boardSprite(cols, rows, cs), bx - 0.3 * cs, by - 0.3 * cs);
    copies(c, (put) => {
      for (const { tile, parity, x, y } of tiles) {
        const wave = Math.sin(2.2 * shimmer - 0.45 * (tile % cols) - 0.3 * Math.floor(tile / cols));
        put(closed[parity]!, x, y - 0.06 * cs * Math.max(0, wave) ** 8);
      }
    });
  }
  // What moves lies over what stands still.
  for (const { tile, parity, x, y, isOpen } of tiles) {
    const age = at - openAt[tile]!;
    if (isOpen && tile === hitCell) {
      Kit.roundRect(c, x + 0.04 * cs, y + 0.04 * cs, 0.92 * cs, 0.92 * cs, 0.16 * cs);
      c.fillStyle = '#c4243c';
      c.fill();
    }
    if (isOpen && mine[tile] && round.boomDone[tile]) copy(c, mineSprite(cs), x, y);
    if (isOpen && !mine[tile] && age < NUMBER_S) {
      const size = cs * Kit.ease.back(Math.max(0, age / NUMBER_S));
      if (adj[tile] && size > 1) {
        c.drawImage(numSprite(adj[tile]!, cs), x + (cs - size) / 2, y + (cs - size) / 2, size, size);
      }
      if (age < FLY_S) {
        const k = age / FLY_S;
        const flying = cs * (1 - 0.6 * k);
        c.globalAlpha = 1 - k;
        c.drawImage(
          closed[parity]!,
          x + (cs - flying) / 2,
          y + (cs - flying) / 2 - 0.3 * k * cs,
          flying,
          flying,
        );
        c.globalAlpha = 1;
      }
    }
    if (!flag[tile] || round.flagAt[tile]! > at) continue;
    drawFlag(c, x, y, cs, at - round.flagAt[tile]!);
    const showsMines = round.state === 'boom' || (round.state === 'over' && !round.won);
    if (showsMines && !mine[tile]) drawCross(c, x, y, cs);
  }
  const glow = glowSprite('rgba(255,200,90,1)', 128);
  for (const { x, y, t, r } of round.flashes) {
    const k = (at - t) / FLASH_S;
    const half = r * (0.6 + 0.8 * k);
    c.globalAlpha = Kit.clamp(1 - k, 0, 1);
    c.drawImage(glow, x - half, y - half, 2 * half, 2 * half);
    c.globalAlpha = 1;
  }
}

export function drawCursor(c: Context, { cs, bx, by }: Layout, cursor: Cursor, t: number): void {
  const grown = cs * (0.02 + 0.02 * Math.sin(6 * t) + 0.08 * cursor.bump);
  const size = cs + 2 * grown;
  const [x, y] = [bx + cursor.x * cs - grown, by + cursor.y * cs - grown];
  for (const [colour, width] of [
    [Kit.rgba(GOLD, 0.35), 0.2],
    ['#fff3b0', 0.07],
  ] as const) {
    Kit.roundRect(c, x, y, size, size, 0.24 * cs);
    c.strokeStyle = colour;
    c.lineWidth = width * cs;
    c.stroke();
  }
}

/** A ring that fills while OK is held, and the flag that is about to come. */
export function drawHold(
  c: Context,
  { cs }: Layout,
  { x, y }: { x: number; y: number },
  share: number,
): void {
  c.fillStyle = 'rgba(3,12,22,0.72)';
  c.beginPath();
  c.arc(x, y, 0.36 * cs, 0, 2 * Math.PI);
  c.fill();
  c.strokeStyle = '#ff5a6e';
  c.lineWidth = 0.09 * cs;
  c.lineCap = 'round';
  c.beginPath();
  c.arc(x, y, 0.3 * cs, -Math.PI / 2, -Math.PI / 2 + 2 * Math.PI * share);
  c.stroke();
  c.drawImage(flagSprite(cs), x - 0.3 * cs, y - 0.3 * cs, 0.6 * cs, 0.6 * cs);
}

/** The bar above the field and the hint below it. */
export function drawBar(c: Context, layout: Layout, round: Round, wins: number): void {
  const { bw, cs, top, bottom } = layout;
  const { W, H } = Kit;
  const { level, flagsUsed } = round.field;
  const size = Math.min(0.42 * top, 0.05 * H, 0.036 * W, (W / 2 - cornerLeft()) / 10.4);
  // A narrow field is no measure for the bar: its texts would lie over each other.
  const half = Math.max(bw / 2, 10.4 * size);
  const y = top / 2;
  const left = Math.max(W / 2 - half, cornerLeft());
  write(c, `💣 ${level.mines - flagsUsed}`, left, y, { size, weight: 800, align: 'left' });
  write(c, `⏱ ${clock(round.elapsed)}`, left + 3.6 * size, y, {
    size,
    colour: '#9be8ff',
    weight: 800,
    align: 'left',
  });
  write(c, `${level.icon} ${level.name}`, W / 2, y, { size: 0.85 * size, colour: 'rgba(255,255,255,0.75)' });
  write(c, `🏆 ${wins}`, Math.min(W / 2 + half, W - 70), y, {
    size: 0.9 * size,
    colour: GOLD,
    weight: 800,
    align: 'right',
  });
  const hint = Kit.touchFirst()
    ? 'Tap opens  ·  press and hold plants a 🚩 flag'
    : 'OK opens  ·  hold OK for a 🚩 flag  ·  OK on a number opens around it';
  const colour = 'rgba(255,255,255,0.8)';
  write(c, hint, W / 2, H - bottom / 2, { size: Math.min(0.42 * bottom, 0.5 * cs), colour, room: 0.94 * W });
}
