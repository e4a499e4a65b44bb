// The window's colours, worked out from one: a channel logo's strongest colour, or one of four fixed looks.

/** Red, green and blue, 0 to 255. */
export type Colour = readonly [red: number, green: number, blue: number];
/** Style variables by name, as "--primary". */
export type Variables = Readonly<Record<string, string>>;

const HEX = /^#([\da-f]{2})([\da-f]{2})([\da-f]{2})$/i;

export function parseHex(text: string): Colour | undefined {
  const [, red, green, blue] = HEX.exec(text) ?? [];
  if (!red || !green || !blue) return undefined;
  return [Number.parseInt(red, 16), Number.parseInt(green, 16), Number.parseInt(blue, 16)];
}

export const toHex = (colour: Colour) =>
  `#${colour.map((part) => part.toString(16).padStart(2, '0')).join('')}`;

interface Hsv {
  /** Degrees. */
  hue: number;
  saturation: number;
  value: number;
}

export function hsv([red, green, blue]: Colour): Hsv {
  const most = Math.max(red, green, blue);
  const range = most - Math.min(red, green, blue);
  let hue = 0;
  if (range) {
    if (most === red) hue = ((green - blue) / range + 6) % 6;
    else if (most === green) hue = (blue - red) / range + 2;
    else hue = (red - green) / range + 4;
  }
  return { hue: 60 * hue, saturation: most && range / most, value: most / 255 };
}

export function rgb({ hue, saturation, value }: Hsv): Colour {
  const place = (hue % 360) / 60;
  const most = value * saturation;
  const between = most * (1 - Math.abs((place % 2) - 1));
  const [red, green, blue] = (
    [
      [most, between, 0],
      [between, most, 0],
      [0, most, between],
      [0, between, most],
      [between, 0, most],
      [most, 0, between],
    ] as const
  )[Math.floor(place)]!;
  const part = (share: number) => Math.round(255 * Math.min(1, share + value - most));
  return [part(red), part(green), part(blue)];
}

const BINS = 24;
const SOLID_ALPHA = 128;
const LEAST_SATURATION = 0.3;
const LEAST_VALUE = 0.25;
/** Of the logo's solid pixels: less colour than this is a speck, not the logo's colour. */
const LEAST_SHARE = 0.025;

/** The strongest colour of a picture, four bytes a pixel; none for a white, grey or black one. */
export function pick(pixels: ArrayLike<number>): Colour | undefined {
  const bins = Array.from({ length: BINS }, () => ({
    weight: 0,
    sums: [0, 0, 0] as [number, number, number],
  }));
  let solid = 0;
  for (let at = 0; at + 3 < pixels.length; at += 4) {
    if (pixels[at + 3]! < SOLID_ALPHA) continue;
    solid += 1;
    const colour: Colour = [pixels[at]!, pixels[at + 1]!, pixels[at + 2]!];
    const { hue, saturation, value } = hsv(colour);
    if (saturation < LEAST_SATURATION || value < LEAST_VALUE) continue;
    const weight = saturation * value;
    const bin = bins[Math.floor((hue * BINS) / 360)]!;
    bin.weight += weight;
    bin.sums[0] += weight * colour[0];
    bin.sums[1] += weight * colour[1];
    bin.sums[2] += weight * colour[2];
  }
  const best = bins.reduce((best, bin) => (bin.weight > best.weight ? bin : best));
  if (!best.weight || best.weight < LEAST_SHARE * solid) return undefined;
  const [red, green, blue] = best.sums.map((sum) => Math.round(sum / best.weight));
  return [red!, green!, blue!];
}

/** The program's own logo is drawn in this red, and turned from there to the hue of the main colour. */
const LOGO_HUE = hsv([0xe5, 0x39, 0x35]).hue;
const logoTurn = (hue: number) => `${Math.round(hue - LOGO_HUE)}deg`;

/** Saturation and value of each variable; "main" is the colour's own saturation, within bounds. */
const SHADES: Readonly<Record<string, readonly [saturation: number | 'main', value: number, turn?: number]>> =
  {
    '--primary': ['main', 1],
    '--secondary': ['main', 1, 35],
    '--focus': ['main', 1, 35],
    '--accent-blue': ['main', 0.55],
    '--bg': [0.55, 0.09],
    '--surface': [0.5, 0.16],
    '--surface2': [0.45, 0.24],
    '--text': [0.05, 1],
    '--muted': [0.15, 0.9],
    '--accent': [0.6, 0.22],
    '--panel': [0.55, 0.12],
    '--line': [0.45, 0.31],
    '--muted2': [0.25, 0.75],
    '--soft': [0.12, 0.92],
    '--home-top': [0.55, 0.11],
    '--home-bottom': [0.65, 0.3],
  };

/** All of the window's colours, dark enough for its words, in the hue of one. */
export function fromColor(colour: Colour): Variables {
  const { hue, saturation } = hsv(colour);
  const main = Math.min(0.85, Math.max(0.5, saturation));
  const shades = Object.entries(SHADES).map(([name, [share, value, turn = 0]]) => [
    name,
    toHex(rgb({ hue: hue + turn, saturation: share === 'main' ? main : share, value })),
  ]);
  return { ...Object.fromEntries(shades), '--logo-turn': logoTurn(hue) };
}

// biome-ignore format: a table
const LOOK_NAMES = [
  'primary', 'secondary', 'bg', 'surface', 'surface2', 'text', 'muted', 'accent', 'focus', 'panel', 'line', 'muted2', 'soft', 'home-top', 'home-bottom',
];

// biome-ignore format: a table
export const FIXED = {
  'Pure black': '#e53935 #ffb300 #000000 #101010 #1c1c1c #ededed #c4c4c4 #161616 #ffd600 #050505 #262626 #9a9a9a #c8c8c8 #000000 #111111',
  Midnight: '#e53935 #ffb300 #121218 #1e1e2e #2a2a3c #e6e1e5 #cacad8 #0d1b3a #ffd600 #0b1222 #1e2c4a #8fa6cf #b8c6e0 #0b1022 #1a1f45',
  Ocean: '#00a8c6 #ffd166 #051a24 #0b2a38 #123a4c #e0f4fa #c3e2ee #07303f #ffd166 #06202c #16455a #7fb3c7 #b8ddea #041620 #0b3648',
  Emerald: '#1fa463 #d4af37 #07140f #0f2a20 #163a2c #e3f2ea #c9e5d6 #0b3326 #f2c94c #08201a #1d4436 #86b8a0 #bfdccb #05140f #0f3326',
} as const;

export type FixedName = keyof typeof FIXED;

/** A fixed look's variables. */
export function fixedVars(name: FixedName): Variables {
  const colours = FIXED[name].split(' ');
  const primary = parseHex(colours[0] ?? '') ?? [0, 0, 0];
  const [red, green, blue] = primary.map((part) => Math.round(0.55 * part));
  return {
    ...Object.fromEntries(LOOK_NAMES.map((variable, place) => [`--${variable}`, colours[place] ?? ''])),
    '--accent-blue': toHex([red!, green!, blue!]),
    '--logo-turn': logoTurn(hsv(primary).hue),
  };
}
