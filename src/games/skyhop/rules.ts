// A climb: Dez, a ball, kicks from wall to wall up the shaft while the floor below rises ever faster. The score is the
// height in whole metres. Time is an argument, and whatever shall be seen or heard is told as it happens.
import { generateTo, type Kind, type Ledge, type Piece, type Shaft } from './chunks.ts';
import { centreX, halfGap, type Side, wallX } from './shaft.ts';
import { world, worldAt } from './worlds.ts';

export const RADIUS = 0.55;
const START_X = -(3.4 - RADIUS);
const [ACROSS, UP] = [9.5, 15];
const [GRAVITY, SUPER_GRAVITY] = [28, 12];
/** So long after a kick the held button makes it higher. */
const SUPER_S = 0.34;
const FASTEST_FALL = 18;
const CRUMBLE_S = 0.7;
const ROCKET_UP = 15;
/** How far above and below the middle of the view things are made and left behind. */
const [AHEAD, AHEAD_AT_START, BEHIND] = [32, 40, 22];
const MOST_OBJECTS = 200;
/** The floor is never further below the middle of the view. */
const FLOOR_BELOW = 16;

export type Mode = 'ground' | 'wall' | 'ledge' | 'air' | 'rocket';

/** What happens in a climb, for eyes and ears. */
export type Happening =
  | 'jump'
  | 'turn'
  | 'stick'
  | 'land'
  | 'bump'
  | 'gem'
  | 'shield lost'
  | { power: Kind }
  | { world: number; before: number }
  /** The end, and its cause in capitals. */
  | { death: string };

export type Tell = (what: Happening) => void;

export interface Climb extends Shaft {
  x: number;
  y: number;
  vx: number;
  vy: number;
  mode: Mode;
  /** The wall that Dez clings to or last clung to. */
  side: Side;
  ledge?: Ledge;
  /** −1 or 1: the way that Dez last jumped, turned or came from. */
  facing: number;
  /** Seconds since the last jump. */
  air: number;
  /** Dez can still turn round in this jump. */
  canTurn: boolean;
  /** The button is down. */
  held: boolean;
  /** The most metres so far. */
  height: number;
  /** Picked up and not banked yet. */
  gems: number;
  shield: boolean;
  /** Seconds left. */
  magnet: number;
  rocket: number;
  invulnerable: number;
  /** The top of what rises. */
  floor: number;
  /** The height in the middle of the view. */
  view: number;
  world: number;
  continued: boolean;
  daily: boolean;
  /** Nothing hurts: for trying things out. */
  immune: boolean;
  over: boolean;
}

export const newClimb = (seed: number, daily: boolean, ahead = AHEAD_AT_START): Climb => {
  const climb: Climb = {
    seed,
    cursor: 0,
    objects: [],
    x: START_X,
    y: RADIUS,
    vx: 0,
    vy: 0,
    mode: 'ground',
    side: -1,
    facing: 1,
    air: 0,
    canTurn: false,
    held: false,
    height: 0,
    gems: 0,
    shield: false,
    magnet: 0,
    rocket: 0,
    invulnerable: 0,
    floor: -8,
    view: 4,
    world: 0,
    continued: false,
    daily,
    immune: false,
    over: false,
  };
  generateTo(climb, ahead);
  return climb;
};

export const metres = ({ height }: Climb): number => Math.floor(height);

function jump(climb: Climb, way: number, tell: Tell): void {
  Object.assign(climb, { mode: 'air', vx: ACROSS * way, vy: UP, air: 0, canTurn: true, facing: way });
  climb.ledge = undefined;
  tell('jump');
}

/** The button went down. */
export function kick(climb: Climb, tell: Tell): void {
  if (climb.over) return;
  if (climb.mode === 'wall' || climb.mode === 'ground') jump(climb, -climb.side, tell);
  else if (climb.mode === 'ledge' && climb.ledge) jump(climb, -climb.ledge.side, tell);
  else if (climb.mode === 'air' && climb.canTurn) {
    climb.canTurn = false;
    climb.vx = -climb.vx;
    climb.vy = Math.max(climb.vy, 9);
    climb.facing = Math.sign(climb.vx) || climb.facing;
    tell('turn');
  }
}

function hit(climb: Climb, cause: string, tell: Tell): void {
  if (climb.over || climb.immune || climb.invulnerable > 0) return;
  if (climb.shield) {
    climb.shield = false;
    climb.invulnerable = 1.2;
    if (climb.mode === 'air') climb.vy = Math.max(climb.vy, 6);
    tell('shield lost');
    return;
  }
  climb.over = true;
  tell({ death: cause });
}

/** Away from what Dez stood on, with the one turn to use again. */
function fallOff(climb: Climb, vx: number, vy: number): void {
  Object.assign(climb, { mode: 'air', vx, vy, canTurn: true });
  climb.ledge = undefined;
}

function flyRocket(climb: Climb, dt: number): void {
  climb.rocket -= dt;
  Object.assign(climb, { vx: 0, vy: ROCKET_UP });
  climb.x += (centreX(climb.y) - climb.x) * Math.min(1, 4 * dt);
  climb.y += ROCKET_UP * dt;
  if (climb.rocket > 0) return;
  fallOff(climb, -5.7 * climb.side, 6);
  climb.facing = -climb.side;
  climb.invulnerable = Math.max(climb.invulnerable, 0.8);
}

function fly(climb: Climb, dt: number, tell: Tell): void {
  climb.air += dt;
  const isSuper = climb.held && climb.air < SUPER_S && climb.vy > 0;
  climb.vy = Math.max(-FASTEST_FALL, climb.vy - (isSuper ? SUPER_GRAVITY : GRAVITY) * dt);
  climb.x += climb.vx * dt;
  climb.y += climb.vy * dt;
  const off = climb.x - centreX(climb.y);
  if (Math.abs(off) < halfGap(climb.y) - RADIUS) return;
  climb.side = off < 0 ? -1 : 1;
  climb.x = wallX(climb.side, climb.y) - RADIUS * climb.side;
  Object.assign(climb, { mode: 'wall', vx: 0, vy: 0, facing: -climb.side });
  tell('stick');
}

function move(climb: Climb, dt: number, tell: Tell): void {
  const { mode, ledge, side } = climb;
  if (mode === 'rocket') flyRocket(climb, dt);
  else if (mode === 'air') fly(climb, dt, tell);
  else if (mode === 'wall') {
    climb.y -= world(climb.world).slide * dt;
    climb.x = wallX(side, climb.y) - RADIUS * side;
  } else if (mode === 'ledge' && ledge) {
    if (ledge.live) climb.y = ledge.y + ledge.h + RADIUS;
    else fallOff(climb, 2 * ledge.side, 0);
  }
}

/** The ground catches a fall as long as nothing has risen over it. */
function meetGround(climb: Climb): void {
  if (climb.y >= RADIUS) return;
  if (climb.mode === 'wall') Object.assign(climb, { mode: 'ground', y: RADIUS });
  else if (climb.mode === 'air' && climb.floor < 0) {
    const side = climb.x > 0 ? 1 : -1;
    Object.assign(climb, { mode: 'ground', y: RADIUS, vx: 0, vy: 0, side, facing: -side });
  }
}

/** Whether a ball touches a box, both sizes from the middle. */
function circleHitsBox(x: number, y: number, r: number, box: Pick<Ledge, 'x' | 'y' | 'w' | 'h'>) {
  const across = Math.max(0, Math.abs(x - box.x) - box.w);
  const along = Math.max(0, Math.abs(y - box.y) - box.h);
  return across ** 2 + along ** 2 < r ** 2;
}

function meetLedge(climb: Climb, ledge: Ledge, before: number, dt: number, tell: Tell): void {
  if (ledge.crumble && ledge.timer >= 0) {
    ledge.timer += dt;
    if (ledge.timer > CRUMBLE_S) {
      ledge.live = false;
      return;
    }
  }
  const inAir = climb.mode === 'air';
  if (!inAir && climb.mode !== 'wall') return;
  if (!circleHitsBox(climb.x, climb.y, 0.95 * RADIUS, ledge)) return;
  const [top, bottom] = [ledge.y + ledge.h, ledge.y - ledge.h];
  if ((!inAir || climb.vy <= 0) && before - RADIUS >= top - 0.12) {
    Object.assign(climb, { mode: 'ledge', ledge, vx: 0, vy: 0, y: top + RADIUS, facing: -ledge.side });
    if (ledge.crumble && ledge.timer < 0) ledge.timer = 0;
    tell('land');
  } else if (!inAir) return;
  else if (climb.vy > 0 && before + RADIUS <= bottom + 0.2) {
    climb.vy = -1;
    climb.y = bottom - RADIUS;
    tell('bump');
  } else {
    climb.vx *= -0.4;
    climb.x += 2 * climb.vx * dt;
  }
}

function takePower(climb: Climb, kind: Kind, tell: Tell): void {
  if (kind === 'shield') climb.shield = true;
  else if (kind === 'magnet') climb.magnet = 8;
  else Object.assign(climb, { mode: 'rocket', rocket: 2.2, invulnerable: 3, ledge: undefined });
  tell({ power: kind });
}

/** `before` is Dez's height at the start of the frame. */
function meet(climb: Climb, piece: Piece, before: number, dt: number, clock: number, tell: Tell): void {
  const squaredTo = (x: number, y: number) => (x - climb.x) ** 2 + (y - climb.y) ** 2;
  const cuts = ({ x, y, r }: { x: number; y: number; r: number }) =>
    squaredTo(x, y) < (r + 0.75 * RADIUS) ** 2;
  const take = () => Object.assign(piece, { live: false, shown: false });

  if (piece.t === 'gem') {
    if (climb.magnet > 0 && squaredTo(piece.x, piece.y) < 25) {
      const pull = Math.min(1, 8 * dt);
      piece.x += (climb.x - piece.x) * pull;
      piece.y += (climb.y - piece.y) * pull;
    }
    if (squaredTo(piece.x, piece.y) >= 0.8) return;
    take();
    climb.gems += 1;
    tell('gem');
  } else if (piece.t === 'spikes') {
    const off = climb.x - centreX(climb.y);
    const isAtWall =
      climb.mode === 'wall' || (climb.mode === 'air' && Math.abs(off) > halfGap(climb.y) - 1.05);
    const isBeside = climb.y + 0.33 > piece.y0 && climb.y - 0.33 < piece.y1;
    if (isAtWall && isBeside && Math.sign(off) === piece.side) hit(climb, 'SPIKED!', tell);
  } else if (piece.t === 'saw') {
    if (piece.amp) piece.y = piece.by + piece.amp * Math.sin(clock * piece.spd + piece.ph);
    if (cuts(piece)) hit(climb, 'SAWED!', tell);
  } else if (piece.t === 'bird') {
    piece.x = centreX(piece.y) + (halfGap(piece.y) - 0.9) * Math.sin(clock * piece.spd + piece.ph);
    if (cuts(piece)) hit(climb, 'BONK!', tell);
  } else if (piece.t === 'ledge') meetLedge(climb, piece, before, dt, tell);
  else if (squaredTo(piece.x, piece.y) < 1.1) {
    take();
    takePower(climb, piece.kind, tell);
  }
}

function raiseFloor(climb: Climb, dt: number, tell: Tell): void {
  if (climb.height > 4) climb.floor += (0.45 + Math.min(1.25, 0.004 * climb.height)) * dt;
  climb.floor = Math.max(climb.floor, climb.view - FLOOR_BELOW);
  if (climb.y - RADIUS / 2 >= climb.floor) return;
  hit(climb, `${world(climb.world).floorName.replace('RISING ', '')}!`, tell);
  if (climb.over) return;
  climb.y = climb.floor + RADIUS;
  if (climb.mode === 'air') climb.vy = 8;
}

/** Where a piece ends upward. */
const topOf = (piece: Piece) => (piece.t === 'spikes' ? piece.y1 : piece.y);

function leaveBehind(climb: Climb, dt: number): void {
  for (const piece of climb.objects) {
    if (piece.t === 'ledge' && !piece.live && piece.shown) {
      piece.fall += dt;
      if (piece.fall > 1.5) piece.shown = false;
    }
    if (piece.shown && topOf(piece) < climb.view - BEHIND)
      Object.assign(piece, { live: false, shown: false });
  }
  if (climb.objects.length > MOST_OBJECTS) climb.objects = climb.objects.filter(({ shown }) => shown);
}

/** One frame. The clock is the page's own: it runs on from climb to climb. */
export function stepClimb(climb: Climb, dt: number, clock: number, tell: Tell): void {
  const before = climb.y;
  climb.invulnerable = Math.max(0, climb.invulnerable - dt);
  climb.magnet = Math.max(0, climb.magnet - dt);
  move(climb, dt, tell);
  meetGround(climb);
  for (const piece of climb.objects) {
    if (piece.live) meet(climb, piece, before, dt, clock, tell);
    if (climb.over) return;
  }
  climb.height = Math.max(climb.height, climb.y - RADIUS);
  const reached = worldAt(climb.height, climb.daily);
  if (reached !== climb.world) {
    const last = climb.world;
    climb.world = reached;
    tell({ world: reached, before: last });
  }
  raiseFloor(climb, dt, tell);
  if (climb.over) return;
  generateTo(climb, climb.view + AHEAD);
  leaveBehind(climb, dt);
}

/** The view rises quickly and sinks slowly. */
export function followDez(climb: Climb, dt: number, isTall: boolean): void {
  const target = climb.y + (isTall ? 3 : 2.5);
  const way = target - climb.view;
  climb.view += way > 0 ? way * Math.min(1, 4 * dt) : Math.max(way, -2.5 * dt);
}

/** Once in a climb Dez may go on where it ended, with what was dangerous there cleared away. */
export function continueClimb(climb: Climb): void {
  const y = Math.max(climb.y, climb.floor + 6);
  for (const piece of climb.objects) {
    if (piece.t !== 'spikes' && piece.t !== 'saw' && piece.t !== 'bird') continue;
    const at = piece.t === 'spikes' ? piece.y0 : piece.y;
    if (Math.abs(at - y) < 7) Object.assign(piece, { live: false, shown: false });
  }
  Object.assign(climb, { over: false, continued: true, gems: 0, held: false });
  Object.assign(climb, { side: -1, mode: 'wall', y, x: wallX(-1, y) + RADIUS, vx: 0, vy: 0, facing: 1 });
  climb.invulnerable = 2.5;
  climb.floor = Math.min(climb.floor, y - 12);
}

/** Puts Dez at a height, with the floor well below and the shaft made. */
export function warp(climb: Climb, y: number): void {
  Object.assign(climb, { y, view: y + 2.5, floor: y - 14, cursor: Math.max(climb.cursor, y - 10) });
  generateTo(climb, y + AHEAD);
}
