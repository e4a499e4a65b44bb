// What the menu says: three ways to play, each on a card of paper with a small lawn that shows it.
import { rng } from '../base/chance.ts';
import { downward } from '../base/gradients.ts';
import { castShadow, copy, pictures } from '../base/pictures.ts';
import type { Rect } from '../kit/input.ts';
import { cutPlank, plankOf } from '../shared/paint/grain.ts';
import type { Drawn } from '../shared/paint/icon.ts';
import type { Card } from '../shared/screens/cards.ts';
import { applePicture } from './food.ts';
import { paintGarden, paintRock } from './garden.ts';
import { MODES, type Mode } from './rules.ts';
import { paintSnake } from './snake.ts';

/**
 * Paints the menu's cards, the small scenes on them and a wooden plank. cardsOf makes a card for
 * each entry of MODES, whose icon, from sceneOf, looks up a picture of the scene by mode and size
 * and has paintScene fill it. drawPaperCard and drawPlank do the same for the surfaces, with a
 * margin round them for the shadow. All three take their pictures from kept, so their keys must
 * stay different from one another.
 */
type Context = CanvasRenderingContext2D;

const kept = pictures(24, false);
/**
 * Room on every side of a card or plank for its shadow or glow, which the picture's edge would
 * otherwise cut off. What is painted starts at (MARGIN, MARGIN), and the copy goes that much up
 * and to the left to make up for it.
 */
const MARGIN = 40;
export const INKS = {
  name: '#3a1a05',
  tip: '#5a3414',
  foot: '#9a5600',
  head: '#ffffff',
  feet: '#fff3dc',
} as const;
export const LETTERS = { top: '#fffbe2', bottom: '#ffc02e' } as const;

/** Of each way to play: the snake's cells, head first, and the rocks, in cells from the lawn's middle. */
const SCENES: Readonly<
  Record<
    Mode,
    { snakes: readonly (readonly (readonly [number, number])[])[]; apple: readonly [number, number] }
  >
> = {
  classic: {
    snakes: [
      [
        [1, 0],
        [0, 0],
        [-1, 0],
        [-2, 0],
        [-2, 1],
        [-1, 1],
      ],
    ],
    apple: [2.6, 0.1],
  },
  wrap: {
    snakes: [
      [
        [-1, 0],
        [-2, 0],
        [-3, 0],
        [-4, 0],
        [-5, 0],
      ],
      [
        [5, 0],
        [4, 0],
        [3, 0],
        [2, 0],
        [2, 1],
      ],
    ],
    apple: [0.7, 0],
  },
  maze: {
    snakes: [
      [
        [1, 0],
        [0, 0],
        [-1, 0],
        [-2, 0],
        [-3, 0],
      ],
    ],
    apple: [2.8, 0],
  },
};
const ROCKS = [
  [-2.6, -1.3],
  [-1.7, -1.3],
  [-0.8, -1.3],
  [1.5, -1.3],
  [2.4, -1.3],
  [-2.6, 1.35],
  [-1.7, 1.35],
  [0.8, 1.35],
  [1.7, 1.35],
  [2.6, 1.35],
] as const;

function paintScene(c: Context, w: number, h: number, mode: Mode): void {
  // The scene is 4.1 cells high whatever its size: at h = 205 a cell is 50. In a wide window it is
  // about 7.5 cells wide, so the cells at -5 and 5 in the wrap scene lie outside and the snake
  // seems to run through the edges.
  const cs = h / 4.1;
  const r = 0.07 * h;
  Kit.roundRect(c, 0, 0, w, h, r);
  c.save();
  c.clip();
  const edge = mode === 'classic' ? 0.46 * cs : 0;
  const lawn = { cs, cols: Math.ceil(w / cs), rows: 5, bw: w - 2 * edge, bh: h - 2 * edge };
  // A second save inside the first: its restore takes back the shift for the hedge but leaves the
  // round clip in force for the rest of the scene.
  c.save();
  c.translate(edge, edge);
  // Only the first lawn has its hedge.
  paintGarden(c, lawn, mode === 'classic' ? 'classic' : 'wrap', new Set());
  c.restore();
  if (mode === 'wrap') {
    c.setLineDash([0.32 * cs, 0.22 * cs]);
    c.lineWidth = 0.09 * cs;
    c.strokeStyle = '#ffffff';
    c.strokeRect(0.4 * cs, 0.4 * cs, w - 0.8 * cs, h - 0.8 * cs);
    c.setLineDash([]);
  }
  // From here on the middle of the lawn is (0, 0), as SCENES and ROCKS expect.
  c.translate(w / 2, h / 2);
  const { snakes, apple } = SCENES[mode];
  if (mode === 'maze') {
    const random = rng(3);
    for (const [x, y] of ROCKS) {
      c.save();
      c.translate((x - 1) * cs, (y - 1) * cs);
      paintRock(c, cs, random);
      c.restore();
    }
  }
  const size = 0.95 * cs;
  c.drawImage(applePicture(size), apple[0] * cs - size / 2, apple[1] * cs - size / 2, size, size);
  // Now one unit is a cell, so the snake's cells go in as they stand. Rocks and apple come before
  // this, since their sizes are in pixels.
  c.scale(cs, cs);
  // The flag is true for the first list of cells alone; in the wrap scene the second list passes
  // false.
  for (const [place, cells] of snakes.entries())
    paintSnake(
      c,
      cells.map(([x, y]) => ({ x, y })),
      !place,
    );
  c.restore();
  // The path is laid anew because everything painted since has replaced it. The stroke waits for
  // the restore, which ends the clip and brings back the corner as (0, 0); under the clip the
  // outer half of the line would be lost at the round corners.
  Kit.roundRect(c, 0, 0, w, h, r);
  c.lineWidth = Math.max(1.5, 0.014 * h);
  c.strokeStyle = 'rgba(70,40,10,0.75)';
  c.stroke();
}

/**
 * Binds a mode and returns the function that draws its scene round (x, y). With size = 100 the
 * scene is 212 by 116 in a window clearly wider than high, and 102 by 102 otherwise. Both sides
 * are whole numbers, as they are the size of the picture.
 */
const sceneOf =
  (mode: Mode): Drawn =>
  (c, x, y, size) => {
    const isWide = Kit.W > 1.05 * Kit.H;
    const [w, h] = [(isWide ? 2.12 : 1.02) * size, (isWide ? 1.16 : 1.02) * size].map(Math.round) as [
      number,
      number,
    ];
    copy(
      c,
      kept.get(mode, w, h, (p) => paintScene(p, w, h, mode)),
      x - w / 2,
      y - h / 2,
    );
  };

/** `best` holds the best score of each way to play. */
export const cardsOf = (best: Readonly<Record<Mode, number>>, choose: () => void): Card[] =>
  MODES.map(({ id, name, tip }) => ({ name, tip, foot: `👑 ${best[id]}`, icon: sceneOf(id), choose }));

export const TIPS = [
  '🍎 makes you longer and faster',
  '⭐ is worth 50 before it fades',
  'eat fast for a combo',
] as const;

export function drawPaperCard(c: Context, { x, y, w, h }: Rect, _card: Card, isLit: boolean): void {
  // Neither the key nor the painting uses the card's text, so cards of one size and state ask for
  // the same picture. Lit and plain ones need separate keys.
  const made = kept.get(`card ${isLit}`, w + 2 * MARGIN, h + 2 * MARGIN, (p) => {
    const r = 0.055 * Math.min(w, h);
    Kit.roundRect(p, MARGIN, MARGIN, w, h, r);
    castShadow(p, isLit ? 'rgba(255,198,40,0.95)' : 'rgba(20,20,0,0.6)', isLit ? 34 : 22, isLit ? 0 : 9);
    p.fillStyle = downward(
      p,
      MARGIN,
      MARGIN + h,
      isLit ? { 0: '#fffef4', 1: '#fff0c4' } : { 0: '#f2e6ca', 1: '#dcc59a' },
    );
    p.fill();
    // The shadow is still set, so a second fill lays the glow down again and makes it stronger;
    // the paper itself is opaque and looks the same.
    if (isLit) p.fill();
    p.shadowColor = 'transparent';
    Kit.roundRect(p, MARGIN + 2, MARGIN + 2, w - 4, h - 4, r - 2);
    p.lineWidth = isLit ? 6 : 2;
    p.strokeStyle = isLit ? '#ffc62e' : 'rgba(255,255,255,0.6)';
    p.stroke();
  });
  copy(c, made, x - MARGIN, y - MARGIN);
}

/** A plank of the terrace's wood, nailed at both ends. */
export function drawPlank(c: Context, { x, y, w, h }: Rect): void {
  const made = kept.get('plank', w + 2 * MARGIN, h + 2 * MARGIN, (p) => {
    // Corners and nails grow with the height only up to 80, so a tall plank keeps modest ones: at
    // h = 120 the radius is 16 and the nails sit 28.8 from the ends.
    const r = 0.2 * Math.min(h, 80);
    Kit.roundRect(p, MARGIN, MARGIN, w, h, r);
    castShadow(p, 'rgba(20,14,0,0.65)', 20, 9);
    // This plain fill is there to throw the shadow. The shadow then goes off before the grain is
    // cut, and the same path becomes the clip that keeps the grain inside the round corners.
    p.fillStyle = '#5a2f14';
    p.fill();
    p.shadowColor = 'transparent';
    p.save();
    p.clip();
    cutPlank(p, plankOf({ light: '#9c5c2e', dark: '#4a2510' }, 21), [MARGIN, MARGIN, w, h], rng(2), false);
    p.fillStyle = 'rgba(44,16,2,0.42)';
    p.fillRect(MARGIN, MARGIN, w, h);
    p.restore();
    Kit.roundRect(p, MARGIN + 1, MARGIN + 1, w - 2, h - 2, r);
    p.lineWidth = 2.5;
    p.strokeStyle = 'rgba(214,150,88,0.75)';
    p.stroke();
    for (const side of [MARGIN + 0.36 * Math.min(h, 80), MARGIN + w - 0.36 * Math.min(h, 80)]) {
      p.beginPath();
      p.arc(side, MARGIN + h / 2, 8, 0, 2 * Math.PI);
      p.fillStyle = '#d9a24a';
      p.fill();
      p.beginPath();
      p.arc(side - 2, MARGIN + h / 2 - 2, 3.5, 0, 2 * Math.PI);
      p.fillStyle = '#fff2c4';
      p.fill();
    }
  });
  copy(c, made, x - MARGIN, y - MARGIN);
}
