// The four worlds that a climb passes through, one every 120 metres.

interface Palette {
  top: string;
  bot: string;
  fog: string;
  wall: string;
  moss: string;
  ledge: string;
  gem: string;
  haz: string;
  floor: string;
  pillar: string;
  cloud: string;
}

export interface World extends Palette {
  name: string;
  floorName: string;
  /** How fast Dez slides down its walls, in metres per second. */
  slide: number;
  /** 1 where things shine by themselves. */
  glow: number;
}

export const WORLDS: readonly World[] = [
  {
    name: 'SUNSET JUNGLE',
    floorName: 'RISING WATER',
    slide: 0.75,
    glow: 0,
    top: '#ff7a3d',
    bot: '#ffe2a0',
    fog: '#ffc98a',
    wall: '#8a5a3a',
    moss: '#46c24f',
    ledge: '#8ad64a',
    gem: '#ffd447',
    haz: '#ff3b5c',
    floor: '#7fd8ff',
    pillar: '#6a4630',
    cloud: '#ffffff',
  },
  {
    name: 'ICE PEAK',
    floorName: 'RISING SNOW',
    slide: 1.6,
    glow: 0,
    top: '#2a6df4',
    bot: '#e6f6ff',
    fog: '#bfe3ff',
    wall: '#9cc2e0',
    moss: '#f2fbff',
    ledge: '#bff0ff',
    gem: '#7af7ff',
    haz: '#ff4f9a',
    floor: '#d8f4ff',
    pillar: '#7fa6c8',
    cloud: '#ffffff',
  },
  {
    name: 'LAVA CORE',
    floorName: 'RISING LAVA',
    slide: 0.9,
    glow: 1,
    top: '#8a1e0a',
    bot: '#ff7a3a',
    fog: '#8a2a10',
    wall: '#4a3434',
    moss: '#ff6a1a',
    ledge: '#ff9a2e',
    gem: '#ffcf3a',
    haz: '#ff2a1a',
    floor: '#ff4a00',
    pillar: '#2a1a1a',
    cloud: '#3a1a14',
  },
  {
    name: 'VAVU CITY',
    floorName: 'RISING GLOW',
    slide: 1,
    glow: 1,
    top: '#0d0630',
    bot: '#5a2a9a',
    fog: '#1a0b45',
    wall: '#5a64b0',
    moss: '#2dfcff',
    ledge: '#ff3df2',
    gem: '#2dfcff',
    haz: '#ff2a6a',
    floor: '#b38cff',
    pillar: '#161a38',
    cloud: '#2a1f5a',
  },
];

const WORLD_HEIGHT = 120;

export const world = (index: number): World => WORLDS[index] as World;

/** A climb ends in the last world; the daily one passes through all of them again and again. */
export function worldAt(height: number, daily: boolean): number {
  const passed = Math.floor(height / WORLD_HEIGHT);
  return daily ? passed % WORLDS.length : Math.min(WORLDS.length - 1, passed);
}
