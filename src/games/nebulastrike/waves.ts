// The waves of each mode: how hard they are, which ones are a carrier's or a bonus stage, and where they are fought.
import { chanceOf, hash, type Random } from '../base/chance.ts';

export type Mode = 'classic' | 'arcade' | 'adv' | 'daily';

export interface Wave {
  /** How hard it is. */
  d: number;
  boss: boolean;
  bonus: boolean;
}

/** What a wave is named by, beside its number. */
export interface Course {
  readonly mode: Mode;
  readonly level: number;
  readonly day: string;
}

export interface Sector {
  name: string;
  /** Of the nebula: deep, middle, bright. */
  nebula: readonly [deep: string, middle: string, bright: string];
  /** The planet's bands, from and to; without it there is a sun. */
  planet?: readonly [from: string, to: string];
  ring?: string;
  /** The light from the front and that from behind. */
  key: string;
  rim: string;
  rocks: boolean;
}

export const SECTORS: readonly Sector[] = [
  {
    name: 'NEBULA GATE',
    nebula: ['#0b0322', '#5a1890', '#ff4fb0'],
    planet: ['#ffb27a', '#6a2a8c'],
    ring: '#ffd9a8',
    key: '#ffc0f0',
    rim: '#ff4fd8',
    rocks: false,
  },
  {
    name: 'FROST RINGS',
    nebula: ['#020a1e', '#0e4a8c', '#7fe8ff'],
    planet: ['#d8f6ff', '#2f6fb3'],
    ring: '#bfeaff',
    key: '#d6f2ff',
    rim: '#39c8ff',
    rocks: true,
  },
  {
    name: 'SOLAR STORM',
    nebula: ['#140400', '#8a2a08', '#ffb43a'],
    key: '#ffe0b0',
    rim: '#ff8a2a',
    rocks: false,
  },
  {
    name: 'EMERALD DRIFT',
    nebula: ['#00120c', '#0b6a4a', '#7dffc0'],
    planet: ['#9dffd2', '#12604a'],
    key: '#d8ffe8',
    rim: '#2fffa0',
    rocks: true,
  },
  {
    name: 'CRIMSON CORE',
    nebula: ['#120008', '#7a0a26', '#ff6a3a'],
    planet: ['#ff9a7a', '#5a0a1a'],
    ring: '#ffb08a',
    key: '#ffd0c0',
    rim: '#ff3a4a',
    rocks: false,
  },
];

const DAILY_WAVES = 5;

function waveDifficulty({ mode, level }: Course, index: number): number {
  if (mode === 'arcade') return 1 + 0.55 * index;
  if (mode === 'adv') return 0.6 + 0.75 * level + 0.4 * index;
  return mode === 'daily' ? 3 + 0.6 * index : 1 + index;
}

/** All waves of a level or a mission; the other modes go on for ever. */
export function waveList(course: Course): Wave[] | undefined {
  const { mode, level } = course;
  if (mode !== 'adv' && mode !== 'daily') return undefined;
  const plain = mode === 'daily' ? DAILY_WAVES : 3 + Math.min(2, Math.floor((level - 1) / 5));
  const hasCarrier = mode === 'daily' || level % 5 === 0;
  return Array.from({ length: plain + Number(hasCarrier) }, (_, index) => ({
    d: waveDifficulty(course, index),
    boss: index === plain,
    bonus: false,
  }));
}

export function endlessWave(course: Course, index: number): Wave {
  const isArcade = course.mode === 'arcade';
  return {
    d: waveDifficulty(course, index),
    boss: !isArcade && (index + 1) % 5 === 0,
    bonus: isArcade && (index + 1) % 4 === 0,
  };
}

export function sectorIndex({ mode, level, day }: Course, index: number): number {
  const sector = {
    classic: Math.floor(index / 5),
    arcade: Math.floor(index / 4),
    adv: Math.floor((level - 1) / 5),
    daily: hash(`ns-day-${day}`),
  }[mode];
  return sector % SECTORS.length;
}

/** What a wave's formation is drawn from: the same for everyone in levels and missions. */
export function waveRng({ mode, level, day }: Course, index: number, random: Random): Random {
  if (mode === 'daily') return chanceOf(`ns-day-${day}:${index}`);
  return chanceOf(mode === 'adv' ? `ns-lv-${level}:${index}` : `ns-${random()}`);
}

/** The full strength of the carrier that comes with this wave. */
export function carrierStrength({ mode, level }: Course, index: number): number {
  const earlier = { classic: Math.floor(index / 5), arcade: 0, adv: Math.floor(level / 5) - 1, daily: 1 }[
    mode
  ];
  return 260 + 140 * earlier;
}
