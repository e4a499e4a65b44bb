// The player's figure: it remembers the way that was wanted and takes it at the next opening.
import { canGo, D, isOpposite, type Mover, NONE, ORDER, reverse, START, type Way, wrap } from './maze.ts';

export interface Player extends Mover {
  /** Wanted until another way is. */
  want: Way;
  face: Way;
  /** Cells travelled: it bites once in each. */
  chomp: number;
  /** From 1 to 0 after a turn. */
  turnK: number;
}

export const placePlayer = (): Player => ({
  ...START,
  dir: NONE,
  t: 0,
  want: D.left,
  face: D.left,
  chomp: 0.3,
  turnK: 0,
});

export function playerChoose(player: Player): void {
  if (player.want !== NONE && canGo(player, player.want)) player.dir = player.want;
  else if (player.dir !== NONE && !canGo(player, player.dir)) player.dir = NONE;
  if (player.dir === NONE || player.dir === player.face) return;
  player.face = player.dir;
  player.turnK = 1;
}

/** So late a turn is still taken, as a share of a cell. */
const LATE = 0.18;

export function steer(player: Player, way: Way): void {
  player.want = way;
  if (isOpposite(way, player.dir)) {
    reverse(player);
    player.face = way;
    return;
  }
  const isAside = player.dir.x * way.x + player.dir.y * way.y === 0;
  if (player.dir === NONE || !isAside || player.t <= 0 || player.t >= LATE || !canGo(player, way)) return;
  Object.assign(player, { t: 0, dir: way, face: way, turnK: 1 });
}

/** For the game behind the menu: the first step to the nearest thing to eat that no ghost guards. */
export function wayToFood(
  player: Player,
  isFood: (x: number, y: number) => boolean,
  isBlocked: (x: number, y: number) => boolean,
): Way {
  const seen = new Set([player.y * 100 + player.x]);
  const list: { x: number; y: number; first: Way }[] = [{ x: player.x, y: player.y, first: NONE }];
  for (const { x, y, first } of list) {
    if (first !== NONE && isFood(x, y)) return first;
    for (const way of ORDER) {
      const [nx, ny] = [wrap(x + way.x), y + way.y];
      if (!canGo({ x, y }, way) || seen.has(ny * 100 + nx) || isBlocked(nx, ny)) continue;
      seen.add(ny * 100 + nx);
      list.push({ x: nx, y: ny, first: first === NONE ? way : first });
    }
  }
  const open = ORDER.filter((way) => canGo(player, way));
  return open.find((way) => !isOpposite(way, player.dir)) ?? open[0] ?? NONE;
}
