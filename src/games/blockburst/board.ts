// The board on the canvas: its wells, the blocks that lie there or burst, and the gems that fly to their goals.
import { copy, pictures } from '../shared/pictures.ts';
import { drawBlock, drawGem, GEM_SIZE } from './blocks.ts';
import type { Layout } from './layout.ts';
import { type Burst, type Game, type Lines, N } from './rules.ts';
import { COLORS, GEMS } from './shapes.ts';

type Context = CanvasRenderingContext2D;

const BOUNCE_S = 0.3;
const BURST_S = 0.45;
const FLY_S = 0.7;
const GREY = '#5b5670';
/** All blocks are grey this long after the end. */
const SWEEP_S = 1.2;

interface Bursting extends Burst {
  colour: string;
  at: number;
  hasFlecks: boolean;
}
interface Flying {
  kind: number;
  x: number;
  y: number;
  at: number;
}

const baked = pictures(4);

function paintWells(c: Context, B: number, margin: number): void {
  const cs = B / N;
  const scale = c.getTransform().a;
  const pad = 0.16 * cs;
  c.shadowColor = 'rgba(0,0,0,0.55)';
  c.shadowBlur = 30 * scale;
  c.shadowOffsetY = 10 * scale;
  Kit.roundRect(c, margin - pad, margin - pad, B + 2 * pad, B + 2 * pad, 0.34 * cs);
  const fill = c.createLinearGradient(0, margin, 0, margin + B);
  fill.addColorStop(0, 'rgba(26,14,66,0.94)');
  fill.addColorStop(1, 'rgba(12,6,36,0.94)');
  c.fillStyle = fill;
  c.fill();
  c.shadowColor = 'transparent';
  c.lineWidth = 3;
  c.strokeStyle = 'rgba(178,148,255,0.34)';
  c.stroke();
  for (let cell = 0; cell < N * N; cell += 1) {
    const [x, y] = [margin + (cell % N) * cs, margin + Math.floor(cell / N) * cs];
    Kit.roundRect(c, x + 0.05 * cs, y + 0.05 * cs, 0.9 * cs, 0.9 * cs, 0.18 * cs);
    c.fillStyle = 'rgba(255,255,255,0.045)';
    c.fill();
    c.lineWidth = 1;
    c.strokeStyle = 'rgba(255,255,255,0.05)';
    c.stroke();
  }
}

export interface BoardView {
  /** Forgets all motion. With a start, the blocks of a new board land one after the other. */
  reset(game: Game, time?: number): void;
  landed(cells: readonly (readonly [row: number, column: number])[], time: number): void;
  /** `waits` gives each burst's seconds until it starts. */
  burst(
    bursts: readonly Burst[],
    colour: (burst: Burst) => string,
    waits: (burst: Burst) => number,
    time: number,
  ): void;
  draw(c: Context, time: number, layout: Layout, game: Game, options: BoardOptions): void;
  /** Above everything on the board. */
  drawFlights(
    c: Context,
    time: number,
    layout: Layout,
    chipOf: (kind: number) => { x: number; y: number },
  ): void;
}

export interface BoardOptions {
  /** Lines that the piece shown would fill, and its colour. */
  glow?: { lines: Lines; colour: string } | undefined;
  /** When the game ran out of space. */
  endedAt?: number | undefined;
}

export function boardView(): BoardView {
  let landings = new Map<number, number>();
  let bursting: Bursting[] = [];
  let flying: Flying[] = [];

  function drawCell(
    c: Context,
    x: number,
    y: number,
    cs: number,
    colour: string,
    gem: number,
    scale = 1,
  ): void {
    if (scale !== 1) {
      c.save();
      c.translate(x + cs / 2, y + cs / 2);
      c.scale(scale, scale);
      c.translate(-x - cs / 2, -y - cs / 2);
    }
    drawBlock(c, x, y, cs, colour);
    if (gem >= 0) drawGem(c, x + cs / 2, y + cs / 2, GEM_SIZE * cs, gem);
    if (scale !== 1) c.restore();
  }

  function drawBurst(c: Context, time: number, { cs, bx, by }: Layout, cell: Bursting): void {
    const age = time - cell.at;
    const [x, y] = [bx + cell.column * cs, by + cell.row * cs];
    if (age < 0) {
      drawBlock(c, x, y, cs, cell.colour);
      return;
    }
    if (!cell.hasFlecks) {
      cell.hasFlecks = true;
      Kit.burst(x + cs / 2, y + cs / 2, cell.colour, 6);
    }
    const k = Math.min(1, age / BURST_S);
    c.save();
    c.translate(x + cs / 2, y + cs / 2);
    c.rotate(1.2 * k);
    c.scale(1 - 0.9 * k, 1 - 0.9 * k);
    c.globalAlpha = 1 - k;
    drawBlock(c, -cs / 2, -cs / 2, cs, cell.colour);
    c.globalAlpha = Math.max(0, 0.9 - 3 * k);
    c.fillStyle = '#fff';
    Kit.roundRect(c, -cs / 2, -cs / 2, cs, cs, 0.2 * cs);
    c.fill();
    c.restore();
  }

  return {
    reset({ grid }, time) {
      bursting = [];
      flying = [];
      landings = new Map();
      if (time === undefined) return;
      for (const [row, cells] of grid.entries()) {
        for (const column of cells.keys()) landings.set(row * N + column, time + 0.03 * (row + column));
      }
    },
    landed(cells, time) {
      for (const [row, column] of cells) landings.set(row * N + column, time);
    },
    burst(bursts, colour, waits, time) {
      bursting.push(
        ...bursts.map((cell) => ({
          ...cell,
          colour: colour(cell),
          at: time + waits(cell),
          hasFlecks: false,
        })),
      );
      flying.push(
        ...bursts.flatMap((cell) =>
          cell.gem === undefined
            ? []
            : [{ kind: cell.gem, x: cell.column + 0.5, y: cell.row + 0.5, at: time + waits(cell) }],
        ),
      );
    },
    draw(c, time, layout, { grid, gems }, { glow, endedAt }) {
      const { bx, by, cs, B } = layout;
      const margin = 60;
      copy(
        c,
        baked.get('wells', B + 2 * margin, B + 2 * margin, (p) => paintWells(p, B, margin)),
        bx - margin,
        by - margin,
      );
      const greyRows = endedAt === undefined ? 0 : (N * (time - endedAt)) / SWEEP_S;
      for (const [row, cells] of grid.entries()) {
        for (const [column, index] of cells.entries()) {
          if (index < 0) continue;
          const age = time - (landings.get(row * N + column) ?? 0);
          if (age < 0) continue;
          const isLit = glow && (glow.lines.rows.includes(row) || glow.lines.columns.includes(column));
          const colour = row < greyRows ? GREY : isLit ? glow.colour : (COLORS[index] ?? GREY);
          const scale = age < BOUNCE_S ? 1 + 0.14 * Math.sin((Math.PI * age) / BOUNCE_S) : 1;
          const [x, y] = [bx + column * cs, by + row * cs];
          drawCell(c, x, y, cs, colour, gems[row]?.[column] ?? -1, scale);
          if (!isLit) continue;
          c.fillStyle = `rgba(255,255,255,${0.22 + 0.18 * Math.sin(9 * time)})`;
          Kit.roundRect(c, x + 0.035 * cs, y + 0.035 * cs, 0.93 * cs, 0.93 * cs, 0.2 * cs);
          c.fill();
        }
      }
      bursting = bursting.filter(({ at }) => time - at < BURST_S);
      for (const cell of bursting) drawBurst(c, time, layout, cell);
    },
    drawFlights(c, time, { bx, by, cs }, chipOf) {
      for (const flight of [...flying]) {
        const k = (time - flight.at) / FLY_S;
        const chip = chipOf(flight.kind);
        if (k >= 1) {
          flying.splice(flying.indexOf(flight), 1);
          Kit.burst(chip.x, chip.y, GEMS[flight.kind] ?? '#fff', 14);
          Kit.tone(1200 + 200 * flight.kind, { dur: 0.12, vol: 0.14 });
          continue;
        }
        if (k < 0) continue;
        const t = Kit.ease.inOut(k);
        const x = Kit.lerp(bx + flight.x * cs, chip.x, t);
        const y = Kit.lerp(by + flight.y * cs, chip.y, t) - 1.5 * cs * Math.sin(Math.PI * t);
        const scale = Kit.lerp(1.1, 0.7, t);
        c.save();
        c.translate(x, y);
        c.scale(scale, scale);
        drawGem(c, 0, 0, cs, flight.kind);
        c.restore();
      }
    },
  };
}
