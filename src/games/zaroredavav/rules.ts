// The field and all that flies in it, the aliens of each wave, and what makes a wave harder than the one before.
// Places are units of the field, from its top left corner; times are seconds.

export interface Bunker {
  x0: number;
  y0: number;
  /** Row by row from the top: 1 is solid, 0 is gone. */
  cells: Uint8Array;
  /** It looks different from the last time it was drawn. */
  dirty: boolean;
}

export const [FW, FH, SHIP_Y] = [160, 100, 91] as const;
/** An alien's box, and the way from one place of the formation to the next. */
export const [AW, AH, GX, GY] = [9, 7, 13, 9] as const;
/** Above the field, where the aliens wait. */
export const WAIT_Y = -15;
/** Units a second: the ship at its fastest, and what it shoots. */
export const [SPEED, SHOT_SPEED] = [88, 175] as const;
/** The colour of each kind of alien. */
export const TYPES = ['#9b7bff', '#ff4fd8', '#ff9a3c', '#7dff6a'] as const;
/** How long a capsule doubles the shots, and from when on its end shows. */
export const [DOUBLE_S, ENDING_S] = [12, 3] as const;
export const LIVES = 3;

export interface Alien {
  /** Its place in the formation: row from the top, column from the left. */
  r: number;
  c: number;
  type: number;
  pts: number;
  alive: boolean;
  mode: 'enter' | 'form' | 'dive' | 'return';
  /** How far it has come on its way in or back, from 0 to 1; below 0 it still waits. */
  k: number;
  x: number;
  y: number;
  rot: number;
  /** The half of the formation that it belongs to, and where its way in begins. */
  side: -1 | 1;
  ex: number;
  /** Of the dive: its time, the height it began at, the line it weaves round, its first way across, its shots. */
  t: number;
  y0: number;
  bx: number;
  dir: -1 | 1;
  shots: number;
  /** Where it comes back in at the top. */
  rx: number;
}

export interface Boss {
  x: number;
  y: number;
  t: number;
  hp: number;
  max: number;
  /** Seconds left: of the white flash of a hit, until the next attack, until the next shot of a burst. */
  flash: number;
  atk: number;
  burstT: number;
  /** Attacks begun, and the shots left in the present burst. */
  pattern: number;
  burst: number;
  /** Seconds left of its end, and until the next explosion in it; 0 while it is whole. */
  dying: number;
  boomT: number;
}

export interface Place {
  x: number;
  y: number;
}

export interface Bomb extends Place {
  vx: number;
  vy: number;
  /** From the mothership. */
  big: boolean;
}

export interface Ring extends Place {
  t: number;
  max: number;
  r: number;
  color: string;
  /** With light in it, or light alone. */
  flash?: boolean;
  only?: boolean;
}

export interface Game {
  state: 'menu' | 'intro' | 'play' | 'clear' | 'paused' | 'dying' | 'over';
  pausedFrom: 'intro' | 'play' | 'clear';
  /** Seconds since the page opened, pauses included; the same when the wave began, was cleared, the game ended. */
  stateT: number;
  waveT: number;
  clearT: number;
  deathT: number;
  /** Seconds that were played. */
  gameT: number;
  score: number;
  /** The score as it is shown; from 1 to 0 after points, and after a ship was lost. */
  shown: number;
  bump: number;
  livesFlash: number;
  lives: number;
  wave: number;
  kills: number;
  newBest: boolean;
  overReason: string;
  /** `dead` is the time until it comes back, without end once the game is over; `inv` that of its protection. */
  ship: { x: number; vx: number; tilt: number; cool: number; dead: number; inv: number };
  aliens: Alien[];
  boss: Boss | undefined;
  bunkers: readonly Bunker[];
  shots: Place[];
  bombs: Bomb[];
  drops: (Place & { t: number })[];
  rings: Ring[];
  /** The formation's left and upper edge, and where it is in its sway. */
  fx: number;
  fy: number;
  swayPh: number;
  /** Seconds left of the double shot, and until the next dive. */
  doubleT: number;
  diveT: number;
  /** Shots that the formation owes. */
  fireAcc: number;
  /** Aliens shot since the last capsule fell. */
  sinceDrop: number;
  /** How fast the stars race, from 0 to 1. */
  warp: number;
}

export const isBossWave = (wave: number): boolean => wave % 5 === 0;

export function buildAliens(wave: number): Alien[] {
  const isBoss = isBossWave(wave);
  const cols = isBoss ? 8 : Math.min(10, 8 + Math.floor((wave - 1) / 3));
  const rows = isBoss ? 2 : wave < 4 ? 4 : 5;
  return Array.from({ length: rows * cols }, (_, at) => {
    const [r, c] = [Math.floor(at / cols), at % cols];
    const side = c < cols / 2 ? -1 : 1;
    return {
      r,
      c,
      type: (r + Number(isBoss)) % TYPES.length,
      pts: 10 * (rows - r),
      alive: true,
      mode: 'enter',
      k: -(0.12 * r + 0.05 * c),
      x: FW / 2,
      y: WAIT_Y,
      rot: 0,
      side,
      ex: FW / 2 + side * (70 + 6 * r),
      t: 0,
      y0: 0,
      bx: 0,
      dir: 1,
      shots: 0,
      rx: 0,
    };
  });
}

export function buildBoss(wave: number): Boss {
  const hp = 30 + 3 * wave;
  const rest = { t: 0, flash: 0, atk: 2.4, burstT: 0, pattern: 0, burst: 0, dying: 0, boomT: 0 };
  return { x: FW / 2, y: -26, hp, max: hp, ...rest };
}

/** The formation sways and comes down faster with each wave, and with each alien that is gone from it. */
export const swaySpeed = (wave: number, killed: number): number =>
  0.55 + 0.04 * Math.min(wave, 12) + 1.1 * killed;
export const creepSpeed = (wave: number, killed: number): number =>
  0.16 + 0.025 * Math.min(wave, 15) + 0.4 * killed;

export const diveSpeed = (wave: number): number => Math.min(62, 38 + 2.2 * wave);
export const divePause = (wave: number): number => Math.max(0.45, 1 - 0.07 * wave);
export const mostDivers = (wave: number): number => Math.min(4, 1 + Math.floor(wave / 2));
/** What the formation shoots in a second, and how fast that falls. */
export const fireRate = (wave: number): number => Math.min(3.2, 0.7 + 0.22 * wave);
export const fallSpeed = (wave: number): number => Math.min(72, 40 + 3 * wave);
