// Draws the grid: a sheet of warm paper with digits that pop up, lights that run over it, and the cursor.

import { now } from '../base/clock.ts';
import { withStops } from '../base/gradients.ts';
import { castShadow, copy, pictures } from '../base/pictures.ts';
import type { Point, Rect } from '../kit/input.ts';
import { type Game, isRight, isWrong } from './game.ts';
import { BOX, RC } from './maker.ts';

type Context = CanvasRenderingContext2D;

export const C = {
  given: '#25344d',
  entered: '#2f6fe0',
  wrong: '#e5484d',
  hint: '#c77700',
  reveal: '#a3adbd',
  coral: '#ff8a65',
  peach: '#ffd9c2',
  gold: '#ffc94d',
  mint: '#5fe3c0',
} as const;

export interface Layout {
  bx: number;
  by: number;
  bs: number;
  gx: number;
  gy: number;
  /** The side of a cell. */
  cs: number;
  panel: Rect;
  wide: boolean;
}

const kept = pictures(200);
const SIDE = 9;
const POP_S = 0.35;
const SHAKE_S = 0.45;

export function layOut(W: number, H: number): Layout {
  kept.clear();
  const wide = W / H > 1.15;
  const bs = wide ? Math.min(0.88 * H, 0.56 * W) : Math.min(0.94 * W, 0.62 * H);
  const gap = 0.06 * bs;
  const w = wide ? Math.min(0.3 * W, 0.62 * bs) : bs;
  const bx = Math.round(wide ? (W - bs - gap - w) / 2 : (W - bs) / 2);
  const by = Math.round(wide ? (H - bs) / 2 : 0.1 * H);
  const top = by + bs + 0.025 * H;
  const panel = wide
    ? { x: bx + bs + gap, y: by, w, h: bs }
    : { x: bx, y: top, w, h: Math.min(0.2 * H, H - top - 0.03 * H) };
  const pad = 0.03 * bs;
  return { bx, by, bs, gx: bx + pad, gy: by + pad, cs: (bs - 2 * pad) / SIDE, panel, wide };
}

export function cellCenter({ gx, gy, cs }: Layout, i: number): Point {
  const [row, column] = RC(i);
  return { x: gx + (column + 0.5) * cs, y: gy + (row + 0.5) * cs };
}

/** The cell at a point, or −1 outside the grid. */
export function cellAt({ gx, gy, cs }: Layout, { x, y }: Point): number {
  const [row, column] = [Math.floor((y - gy) / cs), Math.floor((x - gx) / cs)];
  return row >= 0 && row < SIDE && column >= 0 && column < SIDE ? SIDE * row + column : -1;
}

const digitSprite = (digit: number, colour: string, size: number, weight: number) =>
  kept.get(`${digit} ${colour} ${weight}`, size, size, (c) => {
    c.font = `${weight} ${0.66 * size}px ${Kit.UI}`;
    c.textAlign = 'center';
    c.textBaseline = 'middle';
    c.fillStyle = colour;
    c.fillText(String(digit), size / 2, 0.54 * size);
  });

const marginOf = (bs: number) => 0.06 * bs;

function boardBase({ bs, cs, gx, bx }: Layout): HTMLCanvasElement {
  const m = marginOf(bs);
  return kept.get('base', bs + 2 * m, bs + 2 * m, (c) => {
    c.translate(m, m);
    Kit.roundRect(c, 0, 0, bs, bs, 0.045 * bs);
    castShadow(c, 'rgba(0,0,0,0.5)', 0.05 * bs, 0.02 * bs);
    c.fillStyle = withStops(c.createLinearGradient(0, 0, bs, bs), {
      0: '#fffdf7',
      0.5: '#fbf4e6',
      1: '#efe2cb',
    });
    c.fill();
    c.shadowColor = 'transparent';
    const pad = gx - bx;
    c.fillStyle = 'rgba(70,120,200,0.085)';
    for (let box = 0; box < SIDE; box += 2) {
      const [x, y] = [pad + 3 * cs * (box % 3), pad + 3 * cs * Math.floor(box / 3)];
      Kit.roundRect(c, x + 2, y + 2, 3 * cs - 4, 3 * cs - 4, 0.16 * cs);
      c.fill();
    }
  });
}

function boardLines({ bs, cs, gx, bx }: Layout): HTMLCanvasElement {
  const m = marginOf(bs);
  return kept.get('lines', bs + 2 * m, bs + 2 * m, (c) => {
    c.translate(m, m);
    const pad = gx - bx;
    c.lineCap = 'round';
    for (let line = 1; line < SIDE; line += 1) {
      const isBorder = line % 3 === 0;
      c.strokeStyle = isBorder ? '#53627c' : 'rgba(83,98,124,0.35)';
      c.lineWidth = isBorder ? Math.max(2, 0.05 * cs) : Math.max(1, 0.018 * cs);
      const at = pad + line * cs;
      c.beginPath();
      c.moveTo(pad + 0.1 * cs, at);
      c.lineTo(pad + 8.9 * cs, at);
      c.moveTo(at, pad + 0.1 * cs);
      c.lineTo(at, pad + 8.9 * cs);
      c.stroke();
    }
    Kit.roundRect(c, 3, 3, bs - 6, bs - 6, 0.042 * bs);
    c.strokeStyle = 'rgba(255,255,255,0.9)';
    c.lineWidth = 2;
    c.stroke();
  });
}

/** The colour that a cell has under its digit, if any. */
function fillOf(game: Game, i: number): string | undefined {
  if (isWrong(game, i) && game.state !== 'lost') return 'rgba(229,72,77,0.16)';
  if (isWrong(game, i)) return 'rgba(229,72,77,0.13)';
  if (game.state !== 'play') return undefined;
  const { cursor, grid } = game;
  if (i !== cursor && grid[cursor] && grid[i] === grid[cursor]) {
    return isWrong(game, cursor) ? 'rgba(229,72,77,0.22)' : 'rgba(47,111,224,0.24)';
  }
  const [[row, column], [ownRow, ownColumn]] = [RC(i), RC(cursor)];
  const isNear = row === ownRow || column === ownColumn || BOX(i) === BOX(cursor);
  return isNear ? 'rgba(90,160,255,0.11)' : undefined;
}

/** The size of a cell's digit, as a share of the cell; 0 while it is hidden. */
function scaleOf(game: Game, i: number): number {
  const at = now();
  let scale = 1 + 0.22 * game.glow[i]!;
  if (game.given[i] && game.state !== 'menu') {
    const [row, column] = RC(i);
    const t = (at - game.introT - 0.025 * (row + column)) / POP_S;
    if (t <= 0) return 0;
    if (t < 1) scale *= Kit.ease.back(t);
  }
  const age = at - game.popT[i]!;
  if (age < 0) return 0;
  return age < POP_S ? scale * (0.4 + 0.6 * Kit.ease.back(age / POP_S)) : scale;
}

function digitOf(game: Game, i: number): { digit: number; colour: string; weight: number } {
  if (game.state === 'lost' && !isRight(game, i)) {
    return { digit: game.sol[i]!, colour: C.reveal, weight: 600 };
  }
  const digit = game.grid[i]!;
  if (game.given[i]) return { digit, colour: C.given, weight: 800 };
  const colour = game.hinted[i] ? C.hint : isWrong(game, i) ? C.wrong : C.entered;
  return { digit, colour, weight: 600 };
}

/** `cursor` is where the highlight stands, in cells: it glides. */
export function drawBoard(c: Context, layout: Layout, game: Game, cursor: Point): void {
  const { bx, by, bs, gx, gy, cs } = layout;
  const at = now();
  const m = marginOf(bs);
  copy(c, boardBase(layout), bx - m, by - m);
  for (let i = 0; i < game.grid.length; i += 1) {
    const [row, column] = RC(i);
    const fill = (colour: string) => {
      c.fillStyle = colour;
      c.fillRect(gx + column * cs, gy + row * cs, cs, cs);
    };
    const under = fillOf(game, i);
    if (under) fill(under);
    const refused = at - game.shakeT[i]!;
    if (refused < 0.5) fill(`rgba(229,72,77,${0.4 * (1 - refused / 0.5)})`);
    if (game.glow[i]! > 0.02) fill(Kit.rgba(C.mint, Math.min(0.55, 0.45 * game.glow[i]!)));
  }
  const frame = () =>
    Kit.roundRect(c, gx + cursor.x * cs + 2, gy + cursor.y * cs + 2, cs - 4, cs - 4, 0.16 * cs);
  if (game.state === 'play') {
    frame();
    c.fillStyle = 'rgba(255,214,170,0.55)';
    c.fill();
  }
  copy(c, boardLines(layout), bx - m, by - m);
  if (game.state === 'play') {
    frame();
    c.strokeStyle = C.coral;
    c.lineWidth = Math.max(3, 0.06 * cs) + 0.75 * (Math.sin(4 * at) + 1);
    c.stroke();
  }
  for (let i = 0; i < game.grid.length; i += 1) {
    const { digit, colour, weight } = digitOf(game, i);
    const scale = digit ? scaleOf(game, i) : 0;
    if (scale <= 0.02) continue;
    const { x, y } = cellCenter(layout, i);
    const age = at - game.shakeT[i]!;
    const push = age < SHAKE_S ? Math.sin(55 * age) * 0.09 * cs * (1 - age / SHAKE_S) : 0;
    const picture = digitSprite(digit, colour, Math.round(cs), weight);
    const size = cs * scale;
    if (scale === 1) copy(c, picture, x + push - Math.round(cs) / 2, y - Math.round(cs) / 2);
    else c.drawImage(picture, x + push - size / 2, y - size / 2, size, size);
  }
}
