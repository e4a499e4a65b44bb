// The garden in the morning, from above: a terrace for the score, paving and flower beds round the lawn. With the lawn
// it is one picture for each way to play, and a blurred one for behind the menu.
import { type Random, rng } from '../../base/chance.ts';
import { downward, withStops } from '../../base/gradients.ts';
import { copy, picture } from '../../base/pictures.ts';
import type { Rect } from '../../kit/input.ts';
import { cutPlank, plankOf } from '../../shared/paint/grain.ts';
import { paintGarden } from '../garden.ts';
import type { Layout } from '../layout.ts';
import type { Run } from '../rules.ts';
import { paintPlant } from './flowers.ts';
import { paintBasket, paintHat } from './things.ts';

/**
 * Paints the still garden as one large picture and keeps the last few of these. placesOf works out
 * from the layout where beds, hat and basket go; paintPlace paints everything in order from the
 * ground up; openPlace finds a picture by key or has it made. The picture is larger than the
 * canvas by OVERHANG on every side, so painting is shifted inwards by that much and copying
 * outwards again. Other code asks placesOf for the same places to draw moving things over them.
 */
type Context = CanvasRenderingContext2D;

/** Beyond the canvas on every side, so that a shake shows no edge. */
const OVERHANG = 20;
const WOOD = { light: '#9c5c2e', dark: '#4a2510' } as const;
const PETALS = ['#b9a3ff', '#ff8fb0', '#fffaf0', '#ffc63f', '#ff6f7d', '#a98cf5', '#fff3f8'] as const;

interface Spot {
  x: number;
  y: number;
  r: number;
}

/**
 * In the layout's own coordinates, without the overhang. A narrow layout can leave out the hat,
 * the basket and even the beds, so whoever reads this must allow for that.
 */
export interface Places {
  /** The terrace's lower edge. */
  foot: number;
  /**
   * Order matters: the butterfly keeps to the first one.
   */
  beds: readonly Rect[];
  hat: Spot | undefined;
  basket: Spot | undefined;
}

/** Beds and things lie at the sides of the lawn, or above and below it where the sides are too narrow. */
export function placesOf({ W, H, bx, by, bw, bh, cs, bar }: Layout): Places {
  // The terrace ends below the score, but never lower than 0.62 of a cell above the board, where
  // the hedge needs its room.
  const foot = Math.min(bar.y + 0.86 * bar.size, by - 0.62 * cs);
  // The free width to the left of the hedge. The right side is taken to be as wide, which holds
  // because the board stands in the middle of the window.
  const side = bx - 0.62 * cs;
  const right = W - side;
  if (side > 0.08 * W) {
    // The centres lie at 0.47 of the side, so with at most 0.41 of it as radius hat and basket fit
    // between 0.06 and 0.88. The share of H keeps them small in a low window.
    const r = Math.min(0.41 * side, 0.09 * H);
    return {
      foot,
      beds: [
        { x: -OVERHANG, y: 0.437 * H, w: side * 0.84 + OVERHANG, h: 0.563 * H + OVERHANG },
        { x: right + 0.16 * side, y: foot + 0.032 * H, w: 0.84 * side + OVERHANG, h: 0.48 * H },
      ],
      hat: { x: 0.47 * side, y: 0.5 * (foot + 0.437 * H), r },
      basket: { x: W - 0.47 * side, y: 0.815 * H, r },
    };
  }
  // What is left under the hedge. Less than 1.3 cells is too little for anything.
  const below = H - by - bh - 0.6 * cs;
  if (below < 1.3 * cs) return { foot, beds: [], hat: undefined, basket: undefined };
  const y = H - below;
  // With below = 200 the radius is 88: the basket takes the last 176 of the board's width, and the
  // bed stops 264 before its end, which leaves a gap of 88 between them.
  const r = 0.44 * below;
  return {
    foot,
    beds: [{ x: bx, y: y + 0.1 * below, w: bw - 3 * r, h: below + OVERHANG }],
    hat: undefined,
    basket: { x: bx + bw - r, y: y + 0.5 * below, r },
  };
}

function paintPaving(c: Context, { W, H, cs }: Layout, from: number, random: Random): void {
  // This colour stays visible as the joints, since every stone is drawn 2 smaller on each side.
  c.fillStyle = '#fff2cf';
  c.fillRect(-OVERHANG, from, W + 2 * OVERHANG, H - from + OVERHANG);
  const high = 1.42 * cs;
  // The first row begins above the terrace's edge and is partly covered when the terrace is
  // painted later.
  for (let y = from - 0.4 * high; y < H + OVERHANG; y += high) {
    // A random start for each row keeps the joints from lining up. The loop has no step of its
    // own: x moves on by the stone's width at the end of the body.
    for (let x = -OVERHANG - 2 * cs * random(); x < W + OVERHANG; ) {
      const w = (2.3 + 1.1 * random()) * cs;
      const tone = random();
      Kit.roundRect(c, x + 2, y + 2, w - 4, high - 4, 0.22 * cs);
      // Relies on random staying below 1, so that the index is 0 to 3.
      c.fillStyle = ['#eed9ab', '#ead2a0', '#f1dfb6', '#e6cd99'][Math.floor(4 * tone)]!;
      c.fill();
      c.lineWidth = 2;
      c.strokeStyle = 'rgba(156,118,62,0.28)';
      c.stroke();
      for (let grain = 0; grain < 7; grain += 1) {
        c.fillStyle = grain % 2 ? 'rgba(150,112,60,0.28)' : 'rgba(255,255,255,0.4)';
        c.beginPath();
        c.arc(x + random() * w, y + random() * high, (0.02 + 0.04 * random()) * cs, 0, 2 * Math.PI);
        c.fill();
      }
      x += w;
    }
  }
  // The sun stands at the upper left.
  c.fillStyle = withStops(c.createLinearGradient(0, from, W, H), {
    0: 'rgba(255,250,224,0.3)',
    0.5: 'rgba(255,240,200,0)',
    1: 'rgba(146,92,30,0.3)',
  });
  c.fillRect(-OVERHANG, from, W + 2 * OVERHANG, H - from + OVERHANG);
}

function paintBed(c: Context, { x, y, w, h }: Rect, cs: number, random: Random): void {
  Kit.roundRect(c, x, y, w, h, 0.5 * cs);
  c.fillStyle = '#a8a196';
  c.fill();
  // Leaves a stone border of 0.2 cells showing round the earth.
  const edge = 0.2 * cs;
  Kit.roundRect(c, x + edge, y + edge, w - 2 * edge, h - 2 * edge, 0.36 * cs);
  c.fillStyle = downward(c, y, y + h, { 0: '#7c4c22', 1: '#552c10' });
  c.fill();
  c.lineWidth = 0.05 * cs;
  c.strokeStyle = 'rgba(50,22,4,0.5)';
  c.stroke();
  // One clod for each 0.09 of a square cell, so beds of any size look equally rough: 3 by 6 cells
  // get 200.
  for (let clod = 0; clod < (w * h) / (0.09 * cs * cs); clod += 1) {
    c.fillStyle = clod % 2 ? 'rgba(40,16,2,0.25)' : 'rgba(190,130,74,0.2)';
    c.beginPath();
    const [px, py] = [x + edge + random() * (w - 2 * edge), y + edge + random() * (h - 2 * edge)];
    c.arc(px, py, (0.02 + 0.05 * random()) * cs, 0, 2 * Math.PI);
    c.fill();
  }
  // Plants in rows, each row between the ones before it.
  const r = 0.92 * cs;
  // A bed that starts at or beyond the left edge begins with the first colour, any other with the
  // fourth, so the two side beds do not repeat each other.
  let count = x > 0 ? 3 : 0;
  // A row is planted only if at least half a radius is left below its middle. A bed 5 cells high
  // gets three rows: the third needs 4.62 cells, a fourth would need 6.24.
  for (let row = 0; row * 1.62 * cs + 1.5 * r < h; row += 1) {
    // Odd rows start half a spacing further right.
    for (let px = x + (row % 2 ? 2.05 : 1) * r; px + 0.7 * r < x + w; px += 2.1 * r) {
      paintPlant(c, px, y + r + row * 1.62 * cs, r, PETALS[count % PETALS.length]!, random);
      count += 1;
    }
  }
}

function paintTerrace(c: Context, W: number, foot: number, random: Random): void {
  const wood = plankOf(WOOD, 21);
  const rows = 3;
  // Three rows of planks from above the canvas down to foot: with foot = 100 each is 40 high.
  const high = (foot + OVERHANG) / rows;
  for (let row = 0; row < rows; row += 1) {
    // Starts up to 300 outside the picture. The shortest plank is 480, so the first one still
    // reaches into view.
    for (let x = -OVERHANG - 300 * random(); x < W + OVERHANG; ) {
      const w = 480 + 460 * random();
      const y = -OVERHANG + row * high;
      cutPlank(c, wood, [x, y, w, high], random, false);
      // A wash of a different strength on each plank, as they are all cut from the same wood.
      c.fillStyle = `rgba(40,14,0,${0.08 + 0.22 * random()})`;
      c.fillRect(x, y, w, high);
      c.fillStyle = 'rgba(255,206,150,0.2)';
      c.fillRect(x, y, w, 2);
      c.fillStyle = 'rgba(30,10,0,0.7)';
      c.fillRect(x, y + high - 2, w, 2.5);
      c.fillRect(x + w - 1.5, y, 2.5, high);
      x += w;
    }
  }
  c.fillStyle = '#caa06a';
  c.fillRect(-OVERHANG, foot - 4, W + 2 * OVERHANG, 3);
  c.fillStyle = '#3c1c08';
  c.fillRect(-OVERHANG, foot - 1, W + 2 * OVERHANG, 4);
  // The terrace's shadow on the paving, fading out over 27.
  c.fillStyle = downward(c, foot + 3, foot + 30, { 0: 'rgba(70,36,6,0.5)', 1: 'rgba(70,36,6,0)' });
  c.fillRect(-OVERHANG, foot + 3, W + 2 * OVERHANG, 27);
}

/** A tree beyond the upper right corner throws its shade. Soft shade needs no detail: it is painted small. */
function paintShade(c: Context, W: number, H: number): void {
  // Stretching the small picture enlarges its blur as well: 2.6 becomes about 16 on the canvas.
  const coarse = 6;
  const random = rng(77);
  const [w, h] = [W / coarse, H / coarse];
  const small = picture(
    w,
    h,
    (p) => {
      p.filter = 'blur(2.6px)';
      p.fillStyle = '#1a2206';
      p.beginPath();
      for (let leaf = 0; leaf < 170; leaf += 1) {
        // The power below 1 pushes leaves outwards (0.5 becomes 0.62). The angles run from
        // straight down to straight left, seen from the upper right corner.
        const [far, angle] = [random() ** 0.7, 1.55 + 1.65 * random()];
        const reach = far * 0.42 * Math.min(w, 1.4 * h);
        const [x, y] = [w + reach * Math.cos(angle) * 1.15, reach * Math.sin(angle) * 1.05];
        p.moveTo(x, y);
        p.ellipse(x, y, 0.018 * w, 0.0085 * w, angle + random() - 0.5, 0, 2 * Math.PI);
      }
      // All leaves are one path filled once, so where they overlap the shade gets no darker.
      p.fill();
    },
    1,
  );
  c.globalAlpha = 0.36;
  c.drawImage(small, 0, 0, W, H);
  c.globalAlpha = 1;
}

/**
 * The parts of a run that the painting needs, so that BARE can stand in for a run behind the menu.
 */
type Ground = Readonly<Pick<Run, 'mode' | 'rocks'>>;
const BARE: Ground = { mode: 'classic', rocks: new Set() };

function paintPlace(c: Context, layout: Layout, run: Ground): void {
  const { W, H, bx, by, cs } = layout;
  // One generator with a fixed seed goes through all the painters in turn, so the same layout
  // gives the same garden. An extra draw in one of them changes everything painted after it.
  const random = rng(51);
  const { foot, beds, hat, basket } = placesOf(layout);
  c.translate(OVERHANG, OVERHANG);
  paintPaving(c, layout, foot, random);
  for (const bed of beds) paintBed(c, bed, cs, random);
  if (hat) paintHat(c, hat.x, hat.y, hat.r);
  if (basket) paintBasket(c, basket.x, basket.y, basket.r);
  // After paving and beds, because it covers their upper ends; the lawn follows, and the tree's
  // shade goes over everything.
  paintTerrace(c, W, foot, random);
  c.save();
  c.translate(bx, by);
  paintGarden(c, layout, run.mode, run.rocks);
  c.restore();
  paintShade(c, W, H);
}

export function openPlace() {
  // Newest first and never more than four. Finding one does not move it forward, so the one
  // painted longest ago drops out, even if it is still in use.
  let made: { key: string; place: HTMLCanvasElement }[] = [];

  function keep(key: string, { W, H }: Layout, paint: (c: Context) => void): HTMLCanvasElement {
    const found = made.find((one) => one.key === key);
    if (found) return found.place;
    const place = picture(W + 2 * OVERHANG, H + 2 * OVERHANG, paint, undefined, false);
    made = [{ key, place }, ...made.slice(0, 3)];
    return place;
  }
  const sizeOf = ({ W, H, cols }: Layout) => `${W} ${H} ${cols}`;
  const placeOf = (layout: Layout, run: Ground) =>
    keep(`${run.mode} ${sizeOf(layout)}`, layout, (c) => paintPlace(c, layout, run));

  return {
    /** Ahead of the press that needs it. A picture is painted when it is copied for the first time. */
    prepare: (layout: Layout, run: Ground): void =>
      void picture(1, 1, (c) => copy(c, placeOf(layout, run), 0, 0)),
    // Moved back by the overhang, so the layout's (0, 0) falls on that of the canvas.
    draw: (c: Context, layout: Layout, run: Ground): void =>
      copy(c, placeOf(layout, run), -OVERHANG, -OVERHANG),
    /** Out of focus and darker, so that cards stand out from it. */
    drawBlurred(c: Context, layout: Layout): void {
      const blurred = keep(`blurred ${sizeOf(layout)}`, layout, (p) => {
        const [w, h] = [layout.W + 2 * OVERHANG, layout.H + 2 * OVERHANG];
        // Shrinking to a seventh, blurring a little and stretching again gives a wide blur of
        // about 8 from a small one.
        const coarse = 7;
        // Painted without rocks and always as the classic garden, so one blurred picture does for
        // all modes.
        const draft = picture(w, h, (q) => paintPlace(q, layout, BARE), 1, false);
        const small = picture(
          w / coarse,
          h / coarse,
          (q) => {
            q.filter = 'blur(1.2px)';
            q.drawImage(draft, 0, 0, w / coarse, h / coarse);
          },
          1,
          false,
        );
        p.drawImage(small, 0, 0, w, h);
        p.fillStyle = 'rgba(26,34,6,0.42)';
        p.fillRect(0, 0, w, h);
      });
      copy(c, blurred, -OVERHANG, -OVERHANG);
    },
  };
}
