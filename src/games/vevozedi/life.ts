// What moves while nobody plays: two goldfish under the open water, flakes beside the field, a glint on the ice.
import { hash } from '../base/chance.ts';
import { now } from '../base/clock.ts';
import { copy, copyTurned, pictures, stepped } from '../base/pictures.ts';
import type { Point, Rect } from '../kit/input.ts';
import { paintGlint } from '../shared/paint/glints.ts';
import type { Layout } from './layout.ts';
import type { Round } from './round.ts';
import { fishSprite } from './sprites.ts';

type Context = CanvasRenderingContext2D;

/** Where a tile's middle and the middles of its sides are counted from: its corner, in tiles. */
interface Fish {
  /** Of a tile. */
  long: number;
  isGold: boolean;
  /** Tiles a second. */
  speed: number;
  tile: number;
  /** Through which side it came into the tile and will leave it: a step across and down. */
  from: Point;
  to: Point;
  /** How far through the tile it is. */
  way: number;
  turn: number;
  since: number;
}

const KINDS = [
  { long: 1.45, isGold: false, speed: 0.62 },
  { long: 1.1, isGold: true, speed: 0.86 },
] as const;
const SIDES: readonly Point[] = [
  { x: 1, y: 0 },
  { x: 0, y: 1 },
  { x: -1, y: 0 },
  { x: 0, y: -1 },
];
/** So long after its opening a tile is plain water. */
const CALM_S = 0.6;

let water: Round | undefined;
let fish: Fish[] = [];

/** Fish keep to the tiles without a number. */
function isFree(round: Round, tile: number): boolean {
  const { open, adj, mine } = round.field;
  return open[tile] === 1 && !adj[tile] && !mine[tile] && now() - round.openAt[tile]! > CALM_S;
}

function ways(round: Round, tile: number): Point[] {
  const { cols, rows } = round.field;
  const [col, row] = [tile % cols, Math.floor(tile / cols)];
  return SIDES.filter(({ x, y }) => {
    const isInside = col + x >= 0 && col + x < cols && row + y >= 0 && row + y < rows;
    return isInside && isFree(round, tile + x + y * cols);
  });
}

const pick = <Item>(items: readonly Item[]): Item | undefined =>
  items[Math.floor(Math.random() * items.length)];

/** The second one needs water of its own. */
function bringFish(round: Round): void {
  const { cols, open } = round.field;
  const far = (a: number, b: number) =>
    Math.abs((a % cols) - (b % cols)) + Math.abs(Math.floor(a / cols) - Math.floor(b / cols));
  const free = Array.from(open.keys()).filter(
    (tile) => isFree(round, tile) && ways(round, tile).length && fish.every((one) => far(one.tile, tile) > 2),
  );
  const tile = pick(free);
  const to = tile === undefined ? undefined : pick(ways(round, tile));
  if (tile === undefined || !to) return;
  const from = { x: -to.x, y: -to.y };
  const kind = KINDS[fish.length]!;
  fish.push({ ...kind, tile, from, to, way: 0.5, turn: Math.atan2(to.y, to.x), since: now() });
}

/** Where it is in its tile, and where its head points: it rounds corners, and turns about where there is no way on. */
function course({ from, to, way }: Fish): { x: number; y: number; heading: number } {
  const [a, b, k] = [(1 - way) ** 2, way ** 2, 1 - way];
  const dx = -from.x * k + to.x * way;
  const dy = -from.y * k + to.y * way;
  return {
    x: 0.5 + 0.5 * (a * from.x + b * to.x),
    y: 0.5 + 0.5 * (a * from.y + b * to.y),
    heading: Math.atan2(dy, dx),
  };
}

export function swim(round: Round, dt: number): void {
  if (water !== round) {
    water = round;
    fish = [];
  }
  if (fish.length < KINDS.length) bringFish(round);
  for (const one of fish) {
    one.way += one.speed * dt;
    if (one.way >= 1) {
      const { cols } = round.field;
      one.tile += one.to.x + one.to.y * cols;
      one.from = { x: -one.to.x, y: -one.to.y };
      one.way -= 1;
      const on = ways(round, one.tile).filter(({ x, y }) => x !== one.from.x || y !== one.from.y);
      one.to = pick(on) ?? one.from;
    }
    const { heading } = course(one);
    const off = Math.atan2(Math.sin(heading - one.turn), Math.cos(heading - one.turn));
    one.turn += Kit.clamp(off, -3.4 * dt, 3.4 * dt);
  }
}

const fishes = pictures(100, false);

export function drawFish(c: Context, { cs, bx, by }: Layout, { field: { cols } }: Round): void {
  for (const one of fish) {
    const { x, y } = course(one);
    const size = Math.round(one.long * cs);
    const sway = 0.02 * Math.round(5 * Math.sin(5 * now() + one.long));
    const box = { x: -0.6 * size, y: -0.3 * size, w: 1.2 * size, h: 0.6 * size };
    c.save();
    c.globalAlpha = Kit.clamp(1.5 * (now() - one.since), 0, 0.94);
    c.translate(bx + ((one.tile % cols) + x) * cs, by + (Math.floor(one.tile / cols) + y) * cs);
    copyTurned(c, fishes, `${one.isGold} ${sway}`, box, stepped(one.turn + 0.7 * sway), (p) => {
      // Its tail swings.
      p.transform(1, 0, 1.2 * sway, 1, 0, 0);
      p.drawImage(fishSprite(size, one.isGold), -0.55 * size, -0.28 * size, size, 0.56 * size);
    });
    c.restore();
  }
}

const FLAKES = Array.from({ length: 44 }, (_, place) => ({
  x: (hash(`x${place}`) % 1000) / 1000,
  y: (hash(`y${place}`) % 1000) / 1000,
  speed: 0.018 + (hash(`s${place}`) % 100) / 3500,
  r: 1.6 + (hash(`r${place}`) % 100) / 34,
}));

/** Snow falls everywhere but where something is read. */
export function drawFlakes(c: Context, t: number, dry: readonly Rect[]): void {
  const { W, H } = Kit;
  const grown = Math.max(1, Math.min(W, H) / 1080);
  c.fillStyle = 'rgba(255,252,250,0.72)';
  c.beginPath();
  for (const { x, y, speed, r } of FLAKES) {
    const at = {
      x: ((x + 0.006 * t + 0.012 * Math.sin(0.7 * t + 20 * y)) % 1) * W,
      y: ((y + speed * t) % 1) * H,
    };
    if (Kit.hit(dry, at) >= 0) continue;
    c.moveTo(at.x + r * grown, at.y);
    c.arc(at.x, at.y, r * grown, 0, 2 * Math.PI);
  }
  c.fill();
}

const glints = pictures(2);
const GLINT_S = 1.7;

/** Now and then the sun finds the upper left corner of a block. */
export function drawGlints(c: Context, t: number, { cs, bx, by }: Layout, { field }: Round): void {
  const size = Math.round(0.8 * cs);
  const star = glints.get('glint', size, size, (p) => paintGlint(p, size / 2, size / 2, 0.37 * size));
  for (let place = 0; place < 6; place += 1) {
    const turn = t / GLINT_S + 0.37 * place;
    const tile = hash(`${place} ${Math.floor(turn)}`) % field.open.length;
    if (field.open[tile] || field.flag[tile]) continue;
    const [x, y] = [bx + ((tile % field.cols) + 0.1) * cs, by + (Math.floor(tile / field.cols) + 0.12) * cs];
    c.globalAlpha = Math.sin(Math.PI * (turn % 1)) ** 2;
    copy(c, star, x - size / 2, y - size / 2);
  }
  c.globalAlpha = 1;
}
