// The table at night, painted as one picture for each size and colour: the mahogany rail with its brass edge, what
// stands on it, and the felt with its ornament.
import { rng } from '../base/chance.ts';
import { rgba, shade } from '../base/colours.ts';
import { downward, withStops } from '../base/gradients.ts';
import { picture } from '../base/pictures.ts';
import { cutPlank, plankOf, type Wood } from '../shared/paint/grain.ts';
import { paintDates, paintTea } from './things.ts';

/**
 * Paints the whole table in layers on one canvas, and each layer covers what reaches under it.
 * paintPlace lays the wood over the full window, tints the strip above the felt, sets the things
 * on the wood and paints brass and cloth last. Measures and cloth colours come from the Place that
 * is handed through; the ratio matters to the wool alone. Random numbers start from fixed seeds on
 * each call, so the order in which they are drawn is part of the picture.
 */
type Context = CanvasRenderingContext2D;

interface Box {
  x: number;
  y: number;
  w: number;
  h: number;
}

/**
 * All measures share one set of units. The free width right of the dock is taken to equal dock.x,
 * so the dock must be centred.
 */
export interface Place {
  W: number;
  H: number;
  felt: Box;
  /** How round its corners are. */
  corner: number;
  /** The buttons below the felt, and where the last words under them end. */
  dock: Box;
  foot: number;
  /** A light centre, a middle tone and a dark edge. */
  colours: readonly [string, string, string];
}

const MAHOGANY: Wood = { light: '#7a3020', dark: '#300d08' };
const PLANK = 96;
const GOLD = '#ffe08a';
/**
 * The largest radius of a thing, and the least room it needs: more than 90 under the words, or
 * more than 180 beside the dock.
 */
const THING = { r: 88, least: 90 };

function paintRail(c: Context, { W, H }: Place): void {
  const wood = plankOf(MAHOGANY, 4);
  const random = rng(5);
  for (let y = 0; y < H; y += PLANK) {
    // Each row starts up to 500 left of the edge, which staggers the joints. At 0.5 the first
    // plank runs from -250 to 370; even at the extreme a 620 plank still covers 120 of the window.
    for (let x = -500 * random(); x < W; x += 620) {
      cutPlank(c, wood, [x, y, 620, PLANK], random, false);
      c.fillStyle = `rgba(20,4,0,${0.2 * random()})`;
      c.fillRect(x, y, 620, PLANK);
      c.fillStyle = 'rgba(14,2,0,0.6)';
      c.fillRect(x, y, 1.5, PLANK);
    }
    // The seam and the light line under it come after the row's planks, which would otherwise
    // paint over them.
    c.fillStyle = 'rgba(14,2,0,0.6)';
    c.fillRect(0, y, W, 1.5);
    c.fillStyle = 'rgba(255,190,140,0.1)';
    c.fillRect(0, y + 1.5, W, 1);
  }
  // The outer circle reaches past the corners, so they never get the full 0.72. At 1600 by 900 the
  // radii are 270 and 1138; a corner lies 918 out, about 0.75 of the way, and gets roughly 0.46.
  const lamp = c.createRadialGradient(W / 2, H / 2, 0.3 * H, W / 2, H / 2, 0.62 * Math.hypot(W, H));
  c.fillStyle = withStops(lamp, {
    0: 'rgba(255,150,80,0.1)',
    0.5: 'rgba(30,6,2,0.2)',
    1: 'rgba(10,1,0,0.72)',
  });
  c.fillRect(0, 0, W, H);
}

/** A rosette of sixteen petals between rings. */
function paintOrnament(c: Context, x: number, y: number, r: number): void {
  c.save();
  c.translate(x, y);
  c.strokeStyle = rgba(GOLD, 0.3);
  c.fillStyle = rgba(GOLD, 0.05);
  c.lineWidth = 0.012 * r;
  for (const far of [1, 0.955, 0.6, 0.2]) {
    c.beginPath();
    c.arc(0, 0, far * r, 0, 2 * Math.PI);
    c.stroke();
  }
  // Each row gives the count, both ends and the half width, as shares of r. The small petals lie
  // inside the large ones.
  for (const [many, from, to, wide] of [
    [16, 0.62, 0.93, 0.1],
    [16, 0.69, 0.85, 0.045],
    [8, 0.22, 0.58, 0.11],
    [8, 0.28, 0.48, 0.05],
  ] as const) {
    for (let petal = 0; petal < many; petal += 1) {
      c.save();
      c.rotate((2 * Math.PI * petal) / many);
      const middle = (from + to) / 2;
      c.beginPath();
      c.moveTo(from * r, 0);
      // A quadratic curve gets only halfway to its control point, hence the doubled width: with r
      // at 100 the first petals bulge 10 to each side.
      c.quadraticCurveTo(middle * r, -2 * wide * r, to * r, 0);
      c.quadraticCurveTo(middle * r, 2 * wide * r, from * r, 0);
      c.fill();
      c.stroke();
      c.restore();
    }
  }
  c.fillStyle = rgba(GOLD, 0.3);
  for (let bead = 0; bead < 32; bead += 1) {
    // The half step keeps beads off the petals' axes: they sit at 5.6 and 16.9 degrees, between
    // petals at 0 and 22.5.
    const angle = (Math.PI * (bead + 0.5)) / 16;
    c.beginPath();
    c.arc(1.055 * r * Math.cos(angle), 1.055 * r * Math.sin(angle), 0.013 * r, 0, 2 * Math.PI);
    c.fill();
  }
  c.restore();
}

/** Specks of wool, lighter and darker than the cloth. */
function wool(ratio: number): HTMLCanvasElement {
  const side = 192;
  return picture(
    side,
    side,
    (c) => {
      const random = rng(3);
      for (let hair = 0; hair < 5200; hair += 1) {
        const [x, y, turn] = [random() * side, random() * side, random() * Math.PI];
        const isLight = random() < 0.5;
        c.strokeStyle = isLight ? `rgba(255,255,255,${0.08 * random()})` : `rgba(0,10,6,${0.15 * random()})`;
        c.beginPath();
        c.moveTo(x, y);
        c.lineTo(x + 2.2 * Math.cos(turn), y + 2.2 * Math.sin(turn));
        c.stroke();
      }
    },
    ratio,
  );
}

function paintFelt(c: Context, { felt, corner, colours }: Place, ratio: number): void {
  const { x, y, w, h } = felt;
  const [light, middle, dark] = colours;
  // Traces the felt's outline, grown by "out" on each side or shrunk if negative. The corner
  // changes with it, so all borders run parallel.
  const edge = (out: number) => {
    c.beginPath();
    c.roundRect(x - out, y - out, w + 2 * out, h + 2 * out, corner + out);
  };
  // The brass lies on the wood and throws a shadow.
  for (let step = 5; step > 0; step -= 1) {
    edge(2 + 2.4 * step);
    c.fillStyle = 'rgba(8,1,0,0.17)';
    c.fill();
  }
  edge(5);
  c.fillStyle = withStops(c.createLinearGradient(x, y, x + w, y + h), {
    0: GOLD,
    0.14: '#d0912f',
    0.3: '#ffe9a8',
    0.5: '#a86a1c',
    0.72: '#f2c25a',
    0.88: '#9c5f16',
    1: '#e5ad48',
  });
  c.fill();
  edge(0.8);
  c.fillStyle = '#2a1004';
  c.fill();
  c.save();
  // The clip stops short of the dark fill, which leaves a thin line between brass and cloth. It
  // holds until the restore.
  edge(-0.6);
  c.clip();
  const lamp = c.createRadialGradient(
    x + w / 2,
    y + 0.36 * h,
    0,
    x + w / 2,
    y + 0.42 * h,
    0.62 * Math.max(w, h),
  );
  c.fillStyle = withStops(lamp, { 0: shade(light, 0.06), 0.3: light, 0.62: middle, 1: dark });
  c.fillRect(x, y, w, h);
  const grain = c.createPattern(wool(ratio), 'repeat') as CanvasPattern;
  // A pattern repeats by the tile's own pixels, so at ratio 2 each one is drawn half a unit wide.
  grain.setTransform(new DOMMatrix().scale(1 / ratio));
  c.fillStyle = grain;
  c.fillRect(x, y, w, h);
  // On a felt of 1000 by 600, r is 144 and the outer ring ends 45 above the lower edge; the beads
  // reach about 10 farther.
  const r = Math.min(0.24 * h, 0.34 * w);
  paintOrnament(c, x + w / 2, y + h - r - 0.075 * h, r);
  // The rail stands higher than the felt.
  for (let step = 1; step <= 9; step += 1) {
    edge(0);
    c.lineWidth = 4 * step;
    c.strokeStyle = 'rgba(0,12,8,0.085)';
    c.stroke();
  }
  c.restore();
  edge(-15);
  c.setLineDash([13, 8]);
  c.lineWidth = 1.8;
  c.strokeStyle = rgba('#fff0c0', 0.3);
  c.stroke();
  // The dashes were set outside the save and restore, so they would stay on for later strokes.
  c.setLineDash([]);
}

/** Beside the buttons, or below them where a tall window has room. */
function paintThings(c: Context, { W, H, dock, foot }: Place): void {
  const below = H - foot;
  // With dock.x at 300, r is 81 and the things stand 135 from either side. If neither place has
  // room, none are painted.
  if (dock.x > 2 * THING.least) {
    const r = Math.min(THING.r, 0.27 * dock.x);
    paintDates(c, 0.45 * dock.x, H - 0.28 * r, r);
    paintTea(c, W - 0.45 * dock.x, H - 0.28 * r, r);
  } else if (below > THING.least) {
    const r = Math.min(THING.r, 0.44 * below);
    paintDates(c, 0.27 * W, foot + 0.5 * below, r);
    paintTea(c, 0.73 * W, foot + 0.5 * below, r);
  }
}

export function paintPlace(c: Context, place: Place, ratio: number): void {
  const { W, felt } = place;
  paintRail(c, place);
  // The rail's inner side falls off towards the window's edges.
  c.fillStyle = downward(c, 0, felt.y, {
    0: 'rgba(0,0,0,0.35)',
    0.5: 'rgba(0,0,0,0)',
    1: 'rgba(255,170,100,0.08)',
  });
  c.fillRect(0, 0, W, felt.y);
  paintThings(c, place);
  paintFelt(c, place, ratio);
}
