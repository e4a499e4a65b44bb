// The three tracks: their looks, and the points that their middle lines run through.

export interface Track {
  /**
   * Shown text only; no other field depends on it.
   */
  name: string;
  /** Metres across and along, before they are scaled up. */
  pts: readonly (readonly [x: number, z: number])[];
  sky: readonly [top: string, bottom: string];
  /**
   * On the two day tracks this is close to the lower sky colour, while on the night track it is
   * darker than that.
   */
  fog: string;
  ground: string;
  road: string;
  /** The stripes of the kerbs. */
  edge: readonly [string, string];
  /**
   * Only the second track sets it. The flag changes no colour in this table, so a night track also
   * needs its own dark sky, fog and ground.
   */
  night: boolean;
}

/**
 * The order of the points is the order of the line. Each list starts at [0, 0], heads towards
 * negative z and does not repeat its first point at the end.
 */
export const TRACKS: readonly Track[] = [
  {
    name: 'Desert Canyon',
    pts: [
      [0, 0],
      [0, -60],
      [-20, -110],
      [-70, -125],
      [-115, -95],
      [-120, -40],
      [-90, 0],
      [-100, 50],
      [-60, 85],
      [-10, 70],
    ],
    sky: ['#ff7a4a', '#ffd58a'],
    fog: '#ffc98a',
    ground: '#d9a35a',
    road: '#4a4a55',
    edge: ['#ff3b3b', '#ffffff'],
    night: false,
  },
  {
    name: 'Vavu Night',
    pts: [
      [0, 0],
      [10, -70],
      [60, -100],
      [110, -70],
      [100, -20],
      [50, -10],
      [60, 40],
      [110, 60],
      [90, 110],
      [20, 100],
    ],
    sky: ['#0a0230', '#40107a'],
    fog: '#1a0640',
    ground: '#0c0820',
    road: '#15122a',
    edge: ['#22e6ff', '#ff3fd2'],
    night: true,
  },
  {
    name: 'Snow Peak',
    pts: [
      [0, 0],
      [-10, -80],
      [30, -130],
      [90, -120],
      [100, -60],
      [60, -30],
      [80, 30],
      [40, 80],
      [-30, 90],
      [-40, 40],
    ],
    sky: ['#5aa8ff', '#e8f4ff'],
    fog: '#dfeeff',
    ground: '#f2f6fb',
    road: '#5a6170',
    edge: ['#2b7bff', '#ffffff'],
    night: false,
  },
];
