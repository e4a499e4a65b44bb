// The districts of the city, a kilometre each, and their colours as shares of red, green and blue.

type Light = readonly [red: number, green: number, blue: number];

export interface District {
  name: string;
  /** The sun's foot and its top. */
  sunA: Light;
  sunB: Light;
  /** The sky at the horizon. */
  sky: Light;
  /** The road's cross lines and its rails. */
  grid: Light;
}

export const DISTRICTS: readonly District[] = [
  {
    name: 'VAVU CITY',
    sunA: [1, 0.15, 0.6],
    sunB: [1, 0.85, 0.25],
    sky: [0.22, 0.03, 0.3],
    grid: [1, 0.25, 0.82],
  },
  {
    name: 'CYBER BAY',
    sunA: [0.1, 0.5, 1],
    sunB: [0.4, 1, 0.9],
    sky: [0.02, 0.12, 0.3],
    grid: [0.2, 0.9, 1],
  },
  {
    name: 'SUNSET DISTRICT',
    sunA: [1, 0.3, 0.1],
    sunB: [1, 0.8, 0.3],
    sky: [0.35, 0.08, 0.06],
    grid: [1, 0.55, 0.15],
  },
  {
    name: 'TOXIC ALLEY',
    sunA: [0.3, 1, 0.2],
    sunB: [0.9, 1, 0.4],
    sky: [0.04, 0.2, 0.08],
    grid: [0.4, 1, 0.3],
  },
];

export const districtAt = (index: number): District => DISTRICTS[index % DISTRICTS.length] as District;
