// The pictures of Mine Field: crystal tiles, the wells under them, numbers, mines and flags.
import { downward, sideways, withStops } from '../base/gradients.ts';
import { type Pictures, pictures } from '../base/pictures.ts';

type Context = CanvasRenderingContext2D;

const kept: Pictures = pictures(80);
export const clearSprites = (): void => kept.clear();

/** A square picture, painted in sizes of one unit a side. */
const sprite = (name: string, size: number, paint: (c: Context, s: number) => void) =>
  kept.get(name, size, size, (c) => paint(c, size));

const NUM_COLORS = [
  '',
  '#4fc3ff',
  '#62e889',
  '#ff6b7a',
  '#c49bff',
  '#ffb84d',
  '#3ee8d6',
  '#ff8ad8',
  '#eef2ff',
] as const;
const WELLS = ['#16354d', '#132f45'] as const;
/** Under the tiles and wells. */
export const GROUNDS = ['#10293c', '#0e2536'] as const;

/** Cut glass: four facets that catch the light differently, round a flat table with a glint across it. */
function paintTile(c: Context, s: number, colour: string): void {
  const { shade, roundRect } = Kit;
  roundRect(c, 0.05 * s, 0.1 * s, 0.9 * s, 0.87 * s, 0.2 * s);
  c.fillStyle = shade(colour, -0.55);
  c.fill();
  roundRect(c, 0.05 * s, 0.04 * s, 0.9 * s, 0.87 * s, 0.2 * s);
  c.fillStyle = downward(c, 0, s, { 0: shade(colour, 0.45), 0.5: colour, 1: shade(colour, -0.2) });
  c.fill();
  c.save();
  c.clip();
  const [a, b, i, j] = [0.05 * s, 0.95 * s, 0.22 * s, 0.78 * s];
  const [top, foot] = [0.04 * s, 0.91 * s];
  const facets: [number, readonly (readonly [number, number])[]][] = [
    [
      0.5,
      [
        [a, top],
        [b, top],
        [j, 0.2 * s],
        [i, 0.2 * s],
      ],
    ],
    [
      0.2,
      [
        [a, top],
        [i, 0.2 * s],
        [i, 0.75 * s],
        [a, foot],
      ],
    ],
    [
      -0.16,
      [
        [b, top],
        [b, foot],
        [j, 0.75 * s],
        [j, 0.2 * s],
      ],
    ],
    [
      -0.34,
      [
        [a, foot],
        [i, 0.75 * s],
        [j, 0.75 * s],
        [b, foot],
      ],
    ],
  ];
  for (const [light, points] of facets) {
    c.beginPath();
    for (const [x, y] of points) c.lineTo(x, y);
    c.fillStyle = Kit.rgba(shade(colour, light), 0.75);
    c.fill();
  }
  roundRect(c, i, 0.2 * s, 0.56 * s, 0.55 * s, 0.1 * s);
  c.fillStyle = withStops(c.createLinearGradient(i, 0.2 * s, j, 0.75 * s), {
    0: shade(colour, 0.55),
    1: shade(colour, 0.05),
  });
  c.fill();
  c.strokeStyle = 'rgba(255,255,255,0.35)';
  c.lineWidth = 0.015 * s;
  c.stroke();
  c.clip();
  c.fillStyle = 'rgba(255,255,255,0.28)';
  c.beginPath();
  for (const [x, y] of [
    [0.3, 0.8],
    [0.62, 0.18],
    [0.76, 0.18],
    [0.44, 0.8],
  ] as const)
    c.lineTo(x * s, y * s);
  c.fill();
  c.restore();
  c.fillStyle = 'rgba(255,255,255,0.9)';
  c.beginPath();
  c.arc(0.2 * s, 0.15 * s, 0.035 * s, 0, 2 * Math.PI);
  c.fill();
}

export const tileSprite = (colour: string, size: number) =>
  sprite(`t${colour}`, size, (c, s) => paintTile(c, s, colour));

/** An opened well: light falls in from above. */
export const holeSprite = (parity: number, size: number) =>
  sprite(`h${parity}`, size, (c, s) => {
    Kit.roundRect(c, 0.04 * s, 0.04 * s, 0.92 * s, 0.92 * s, 0.16 * s);
    c.fillStyle = WELLS[parity] ?? WELLS[0];
    c.fill();
    c.save();
    c.clip();
    c.fillStyle = downward(c, 0.04 * s, 0.4 * s, { 0: 'rgba(0,0,0,0.5)', 1: 'rgba(0,0,0,0)' });
    c.fillRect(0, 0, s, 0.4 * s);
    c.restore();
    c.strokeStyle = 'rgba(150,220,255,0.14)';
    c.lineWidth = 0.02 * s;
    c.stroke();
  });

export const numSprite = (number: number, size: number) =>
  sprite(`n${number}`, size, (c, s) => {
    const colour = NUM_COLORS[number] ?? '#ffffff';
    c.font = `700 ${0.66 * s}px ${Kit.FONT}`;
    c.textAlign = 'center';
    c.textBaseline = 'middle';
    c.lineJoin = 'round';
    c.lineWidth = 0.1 * s;
    c.strokeStyle = 'rgba(2,12,22,0.85)';
    c.strokeText(String(number), s / 2, 0.54 * s);
    c.fillStyle = downward(c, 0.25 * s, 0.8 * s, {
      0: Kit.shade(colour, 0.45),
      0.5: colour,
      1: Kit.shade(colour, -0.2),
    });
    c.fillText(String(number), s / 2, 0.54 * s);
  });

export const mineSprite = (size: number) =>
  sprite('mine', size, (c, s) => {
    const m = s / 2;
    c.strokeStyle = '#7786a8';
    c.lineWidth = 0.08 * s;
    c.lineCap = 'round';
    for (let spike = 0; spike < 8; spike += 1) {
      const [dx, dy] = [Math.cos((spike * Math.PI) / 4), Math.sin((spike * Math.PI) / 4)];
      c.beginPath();
      c.moveTo(m + 0.18 * s * dx, m + 0.18 * s * dy);
      c.lineTo(m + 0.4 * s * dx, m + 0.4 * s * dy);
      c.stroke();
    }
    const ball = c.createRadialGradient(0.4 * s, 0.38 * s, 0, m, m, 0.27 * s);
    c.fillStyle = withStops(ball, { 0: '#b9c6e2', 0.35: '#5d6988', 1: '#1b2233' });
    c.beginPath();
    c.arc(m, m, 0.27 * s, 0, 2 * Math.PI);
    c.fill();
    c.fillStyle = '#ff4d5e';
    c.beginPath();
    c.arc(m, m, 0.07 * s, 0, 2 * Math.PI);
    c.fill();
    c.fillStyle = 'rgba(255,255,255,0.85)';
    c.beginPath();
    c.ellipse(0.4 * s, 0.37 * s, 0.06 * s, 0.035 * s, -0.7, 0, 2 * Math.PI);
    c.fill();
  });

export const flagSprite = (size: number) =>
  sprite('flag', size, (c, s) => {
    c.fillStyle = 'rgba(0,20,34,0.4)';
    c.beginPath();
    c.ellipse(0.42 * s, 0.82 * s, 0.2 * s, 0.05 * s, 0, 0, 2 * Math.PI);
    c.fill();
    c.lineCap = 'round';
    c.lineWidth = 0.06 * s;
    c.strokeStyle = sideways(c, 0.35 * s, 0.41 * s, { 0: '#ffffff', 1: '#b9cbd8' });
    c.beginPath();
    c.moveTo(0.38 * s, 0.18 * s);
    c.lineTo(0.38 * s, 0.8 * s);
    c.stroke();
    c.beginPath();
    c.moveTo(0.4 * s, 0.18 * s);
    c.quadraticCurveTo(0.56 * s, 0.12 * s, 0.78 * s, 0.32 * s);
    c.quadraticCurveTo(0.58 * s, 0.38 * s, 0.4 * s, 0.5 * s);
    c.closePath();
    c.fillStyle = downward(c, 0.16 * s, 0.5 * s, { 0: '#ff7d8c', 0.5: '#f0344c', 1: '#b3152c' });
    c.fill();
    c.strokeStyle = '#7a0c1d';
    c.lineWidth = 0.02 * s;
    c.stroke();
    c.fillStyle = '#ffd23f';
    c.beginPath();
    c.arc(0.38 * s, 0.16 * s, 0.05 * s, 0, 2 * Math.PI);
    c.fill();
  });

export const glowSprite = (colour: string, size: number) =>
  sprite(`g${colour}`, size, (c, s) => {
    const m = s / 2;
    c.fillStyle = withStops(c.createRadialGradient(m, m, 0, m, m, m), {
      0: colour,
      1: 'rgba(255,200,90,0)',
    });
    c.fillRect(0, 0, s, s);
  });

/** The frame round the field, and a well for each tile. */
export function boardSprite(cols: number, rows: number, cs: number): HTMLCanvasElement {
  const pad = 0.3 * cs;
  const [w, h] = [cols * cs + 2 * pad, rows * cs + 2 * pad];
  return kept.get(`board ${cols}`, w, h, (c) => {
    Kit.roundRect(c, 2, 2, w - 4, h - 4, 0.45 * cs);
    c.fillStyle = downward(c, 0, h, { 0: '#0d2c42', 1: '#061724' });
    c.fill();
    c.strokeStyle = 'rgba(140,220,255,0.45)';
    c.lineWidth = 3;
    c.stroke();
    for (let tile = 0; tile < cols * rows; tile += 1) {
      const [col, row] = [tile % cols, Math.floor(tile / cols)];
      c.fillStyle = GROUNDS[(col + row) % 2]!;
      c.fillRect(pad + col * cs, pad + row * cs, cs, cs);
    }
  });
}
