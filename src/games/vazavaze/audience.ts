// The people on the tiers at both sides of the hall, or below the answers in a tall window: seated while the clock runs,
// on their feet when an answer is right.

import { rng } from '../base/chance.ts';
import { sideways } from '../base/gradients.ts';
import { picture } from '../base/pictures.ts';
import type { Layout } from './layout.ts';

type Context = CanvasRenderingContext2D;

const SKIN = ['#f0b98c', '#d9986a', '#b8764a', '#8f5634', '#6f4028'] as const;
const HAIR = ['#1d1210', '#3a2116', '#55321c', '#2b1a2e'] as const;
const CLOTHES = [
  '#7d5cf0',
  '#2ba79c',
  '#d6477c',
  '#e08a3c',
  '#5878f0',
  '#a06ae0',
  '#c8ccf2',
  '#3f9a5c',
] as const;
const SCARVES = ['#22b0a0', '#e0649a', '#f0a83c', '#6a7cf4', '#b48cf0'] as const;

/** A row of a tier, on the page. */
export interface Row {
  x: number;
  /** Where its people's laps are. */
  y: number;
  w: number;
  /** The size of its people: 1 is 66 pixels from one to the next. */
  size: number;
  /** How far it is in the dark, from 0 to 1. */
  dim: number;
  /** The end of it that goes into the dark: the right one, the left one or none. */
  fades: 1 | -1 | 0;
}

const [APART, ABOVE, BELOW] = [66, 118, 34];

/** In wide windows up the sides, above the floor; in tall ones two rows below the answers. */
export function rowsOf({ W, H, wide, card, btn, u }: Layout, floor: number): Row[] {
  if (!wide) {
    const size = (0.92 * W) / 1080 + 0.4;
    const first = btn[3]!.y + btn[3]!.h + 150 * u;
    const apart = 58 * u;
    const count = Math.max(1, Math.ceil((floor - first) / apart) + 1);
    return Array.from({ length: count }, (_, row) => ({
      x: 0,
      y: first + apart * row,
      w: W,
      size,
      dim: 0.55 - (0.15 * row) / count,
      fades: 0,
    }));
  }
  const s = H / 1080;
  const w = 1.42 * card.x;
  const rows = 9;
  return Array.from({ length: rows }, (_, row) => {
    const at = { y: (196 + 88 * row) * s, w, size: (0.94 + 0.03 * row) * s, dim: 0.74 - 0.042 * row };
    return [
      { x: 0, ...at, fades: 1 },
      { x: W - w, ...at, fades: -1 },
    ] as const;
  }).flat();
}

const pick = <T>(from: readonly T[], random: () => number): T => from[Math.floor(from.length * random())]!;

/** In units, the middle of the lap at (0, 0). */
function paintOne(c: Context, isUp: boolean, random: () => number): void {
  const [skin, hair, cloth, scarf] = [
    pick(SKIN, random),
    pick(HAIR, random),
    pick(CLOTHES, random),
    pick(SCARVES, random),
  ];
  const [kind, reach, tilt] = [random(), random(), random() - 0.5];
  const { shade } = Kit;
  if (isUp) {
    c.lineCap = 'round';
    for (const side of [-1, 1]) {
      const hand = { x: side * (25 + 12 * reach), y: -98 - 12 * reach * (side > 0 ? 1 : 0.4) };
      c.beginPath();
      c.moveTo(side * 21, -22);
      c.quadraticCurveTo(side * (34 + 6 * reach), -56, hand.x, hand.y + 12);
      c.lineWidth = 12;
      c.strokeStyle = shade(cloth, -0.18);
      c.stroke();
      c.beginPath();
      c.arc(hand.x, hand.y, 7.5, 0, 2 * Math.PI);
      c.fillStyle = skin;
      c.fill();
    }
  }
  Kit.roundRect(c, -29, -36, 58, 80, 24);
  c.fillStyle = cloth;
  c.fill();
  Kit.roundRect(c, 6, -34, 23, 78, 20);
  c.fillStyle = 'rgba(10,4,50,0.22)';
  c.fill();
  c.save();
  c.translate(3 * tilt, -54);
  c.rotate(0.2 * tilt);
  const disc = (x: number, y: number, rx: number, ry: number, ink: string) => {
    c.beginPath();
    c.ellipse(x, y, rx, ry, 0, 0, 2 * Math.PI);
    c.fillStyle = ink;
    c.fill();
  };
  const isScarf = kind < 0.34;
  if (isScarf) {
    disc(0, 1, 23.5, 26, scarf);
    disc(0, 20, 20, 12, shade(scarf, -0.12));
  } else disc(0, -3, 21, kind < 0.6 ? 25 : 21.5, hair);
  disc(0, 3, isScarf ? 15.5 : 18, isScarf ? 18 : 19, skin);
  if (!isScarf) {
    c.beginPath();
    c.ellipse(0, -6, 19, 13, 0, Math.PI, 2 * Math.PI);
    c.fillStyle = hair;
    c.fill();
  }
  if (kind > 0.84) {
    c.beginPath();
    c.ellipse(0, 8, 17.5, 14.5, 0, 0, Math.PI);
    c.fillStyle = hair;
    c.fill();
  }
  c.fillStyle = '#1a0f26';
  for (const side of [-1, 1]) disc(side * 6.5, 1, 2.3, 2.8, '#1a0f26');
  c.beginPath();
  if (isUp) {
    c.ellipse(0, 8.5, 6.5, 6.5, 0, 0, Math.PI);
    c.fillStyle = kind > 0.84 ? '#fff2ee' : '#7a1c30';
    c.fill();
  } else {
    c.arc(0, 5.5, 6, 0.25, Math.PI - 0.25);
    c.lineWidth = 2;
    c.strokeStyle = kind > 0.84 ? '#ffe2d2' : 'rgba(70,14,30,0.9)';
    c.stroke();
  }
  c.restore();
}

/** The row from (0, 0), with room above for raised arms. */
export function paintRow(row: Row, isUp: boolean, seed: number): HTMLCanvasElement {
  const { w, size, dim, fades } = row;
  const random = rng(seed);
  return picture(w, (ABOVE + BELOW) * size, (c) => {
    c.save();
    c.scale(size, size);
    const from = (seed % 2 ? 0.5 : 0.05) * APART;
    for (let x = from; x < w / size + APART; x += APART) {
      c.save();
      c.translate(x + 8 * (random() - 0.5), ABOVE + 5 * (random() - 0.5));
      // Seated and on their feet they are the same people.
      const own = rng(Math.floor(1e6 * random()));
      paintOne(c, isUp, own);
      c.restore();
    }
    c.restore();
    c.globalCompositeOperation = 'source-atop';
    c.fillStyle = Kit.rgba('#1a1060', dim);
    // The last pixels may reach beyond its size.
    const all = [-1, -1, w + 3, (ABOVE + BELOW) * size + 3] as const;
    c.fillRect(...all);
    if (!fades) return;
    c.globalCompositeOperation = 'destination-out';
    const [near, far] = fades > 0 ? [0.6 * w, 0.98 * w] : [0.4 * w, 0.02 * w];
    c.fillStyle = sideways(c, near, far, { 0: 'rgba(0,0,0,0)', 1: '#000' });
    c.fillRect(...all);
  });
}

export const topOf = ({ y, size }: Row): number => y - ABOVE * size;
