// A run as it stands: the ship, everything that flies against it, and what is told of it. The field lies flat: x runs to
// the right, z down the screen. Lengths are scene units, times seconds.
import type { Random } from '../base/chance.ts';
import type { Mode, Sector, Wave } from './waves.ts';

export interface Field {
  /** Half the playable width. */
  W: number;
  /** The edges of the view. */
  zTop: number;
  zBot: number;
}

export const KINDS = {
  drone: { hp: 1, r: 0.9, pts: 100 },
  stinger: { hp: 2, r: 1, pts: 150 },
  warden: { hp: 4, r: 1.15, pts: 300 },
  splitter: { hp: 3, r: 1, pts: 200 },
} as const;
export type Kind = keyof typeof KINDS;

/** The four points of a curve: x, z, x, z … */
export type Path = readonly number[];

export interface Enemy {
  type: Kind;
  hp: number;
  r: number;
  pts: number;
  /** Its place in the formation, before the sway. */
  sx: number;
  sz: number;
  st: 'wait' | 'enter' | 'form' | 'dive' | 'return' | 'fly';
  /** How far along its path, from 0 to 1, and the seconds that the whole of it takes. */
  u: number;
  dur: number;
  delay: number;
  path: Path;
  x: number;
  z: number;
  /** Where it looks (0 is down the screen) and how it leans into its turns. */
  yaw: number;
  bank: number;
  /** Seconds to its next shot, and the shots left in this dive. */
  fire: number;
  shots: number;
  flash: number;
  /** It has no place in the formation: it is gone when its dive ends. */
  free: boolean;
  bonus: boolean;
  listed: boolean;
}

export interface Shot {
  x: number;
  z: number;
  vx: number;
  vz: number;
  dmg: number;
}

/** The first `count` of them are in flight. The others wait for their turn: nothing is made while the fight goes on. */
export interface Shots {
  readonly all: readonly Shot[];
  count: number;
}

export interface Rock {
  x: number;
  z: number;
  vx: number;
  vz: number;
  hp: number;
  r: number;
  size: number;
  /** Radians per second about two axes, and how far it has turned. */
  spinX: number;
  spinZ: number;
  turnX: number;
  turnZ: number;
}

export type Letter = 'W' | 'S' | 'B' | 'H';

export interface Token {
  k: Letter;
  x: number;
  z: number;
}

export interface Carrier {
  hp: number;
  max: number;
  x: number;
  z: number;
  /** Its age. */
  t: number;
  /** The attack, the seconds left of it, and its volleys so far. */
  pat: number;
  patT: number;
  fired: number;
  /** Seconds left of the spiral, and to its next shots. */
  spiral: number;
  sp: number;
  flash: number;
  /** Seconds left of its end; 0 while it lives. */
  dying: number;
}

export interface Ship {
  x: number;
  z: number;
  vx: number;
  vz: number;
  /** Where a finger wants it. */
  tx?: number;
  tz?: number;
}

/** What happens, for eyes and ears. */
export type Happening =
  | { what: 'intro' }
  | { what: 'volley' }
  | { what: 'missiles' }
  | { what: 'enemy hit' }
  | { what: 'enemy down'; enemy: Enemy; points: number }
  | { what: 'warden fires' }
  | { what: 'diver fires' }
  | { what: 'rock broken'; rock: Rock }
  | { what: 'token'; token: Token; word: string }
  | { what: 'extra ship' }
  /** Before the bullets go. */
  | { what: 'bomb' }
  | { what: 'shield lost' }
  | { what: 'ship lost' }
  | { what: 'clean wave' }
  | { what: 'bonus stage done' }
  | { what: 'carrier comes' }
  | { what: 'carrier ring' }
  | { what: 'carrier turrets' }
  | { what: 'carrier falls' }
  | { what: 'carrier blast'; x: number; z: number }
  | { what: 'carrier down'; carrier: Carrier; points: number }
  | { what: 'over' };

export type Tell = (happening: Happening) => void;

export interface Battle {
  readonly mode: Mode;
  readonly level: number;
  readonly day: string;
  readonly field: Field;
  readonly random: Random;
  readonly tell: Tell;
  /** The page's running time: sway and the like read it. */
  clock: number;
  /** `dying`: the last ship explodes. `lost` and `won`: the result shows. */
  state: 'play' | 'dying' | 'lost' | 'won';
  /** To the result, once the end is certain. */
  endIn: number;

  ship: Ship;
  /** Where the keys steer, −1 to 1, and whether fire is held. */
  steer: { x: number; z: number; fire: boolean };
  score: number;
  lives: number;
  /** Of the weapons, 1 to 5. */
  power: number;
  bombs: number;
  /** Seconds left of the shield, and of the time in which nothing harms. */
  shield: number;
  safe: number;
  livesLost: number;
  canRevive: boolean;
  /** In arcade, the score that gives the next ship. */
  nextShip: number;
  cooldown: number;
  missileIn: number;

  /** From 0. */
  index: number;
  /** Only levels and missions have an end. */
  readonly waveList: readonly Wave[] | undefined;
  wave: Wave;
  sector: Sector;
  phase: 'intro' | 'fight' | 'done';
  introIn: number;
  waveHit: boolean;
  diveIn: number;
  carriers: number;
  bonusDown: number;
  bonusSent: number;

  /** What all places of the formation move by. */
  sway: { x: number; z: number };
  enemies: Enemy[];
  rocks: Rock[];
  tokens: Token[];
  carrier: Carrier | undefined;
  readonly shots: Shots;
  readonly missiles: Shots;
  readonly bullets: Shots;

  /** For trying things out: nothing harms; the ship flies itself. */
  god: boolean;
  bot: boolean;
}

export const CAPACITY = { shots: 220, missiles: 40, bullets: 160 } as const;

export const makeShots = (most: number): Shots => ({
  all: Array.from({ length: most }, () => ({ x: 0, z: 0, vx: 0, vz: 0, dmg: 0 })),
  count: 0,
});

/** A full list takes no more. */
export function launch(shots: Shots, x: number, z: number, vx: number, vz: number, dmg = 1): void {
  const shot = shots.all[shots.count];
  if (!shot) return;
  shots.count += 1;
  shot.x = x;
  shot.z = z;
  shot.vx = vx;
  shot.vz = vz;
  shot.dmg = dmg;
}

/** The last one in flight takes its place: go through them from the end. */
export function remove(shots: Shots, index: number): void {
  const all = shots.all as Shot[];
  const gone = all[index] as Shot;
  shots.count -= 1;
  all[index] = all[shots.count] as Shot;
  all[shots.count] = gone;
}

export const between = ({ random }: Battle, low: number, high: number): number =>
  low + random() * (high - low);

/** Empties the field. */
export function clearField(battle: Battle): void {
  for (const enemy of battle.enemies) enemy.listed = false;
  battle.enemies.length = battle.rocks.length = battle.tokens.length = 0;
  battle.carrier = undefined;
  battle.shots.count = battle.missiles.count = battle.bullets.count = 0;
}
