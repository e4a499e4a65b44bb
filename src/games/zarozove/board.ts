// The board in its case on a wall of planks, under a lamp: painted once for a window.
import { rng } from '../base/chance.ts';
import { downward, withStops } from '../base/gradients.ts';
import { castShadow, picture } from '../base/pictures.ts';
import { cutPlank, plankOf } from '../shared/paint/grain.ts';
import { CASE, type Layout } from './layout.ts';
import { ORDER, R_BULL, R_D0, R_D1, R_EDGE, R_OUTER, R_T0, R_T1 } from './rules.ts';

type Context = CanvasRenderingContext2D;

const WALL = { light: '#6b4328', dark: '#2b160b' };
const OAK = { light: '#a9703e', dark: '#5a3115' };
const [BLACK, RED, CREAM, GREEN] = ['#1b1b1b', '#d9202f', '#f2e6c9', '#14904a'] as const;
/**
 * A twentieth of the circle, 18 degrees. ORDER must have 20 entries for the beds to close the
 * ring.
 */
const SECTOR = Math.PI / 10;
const SPECKS = 1400;
/** On a board of 1080. */
const PLANK = 132;

const disc = (c: Context, r: number) => {
  c.beginPath();
  c.arc(0, 0, r, 0, 2 * Math.PI);
};

function paintWall(c: Context, { W, H, cx, cy, R, u }: Layout): void {
  // A seeded source gives the same wall for the same layout. An extra call to random() anywhere in
  // the loop changes all the planks after it.
  const random = rng(20);
  const wide = (PLANK / 60) * u;
  const planks = plankOf(WALL, 8);
  for (let x = 0; x < W; x += wide) {
    // Boards of different lengths meet here and there.
    let y = -random() * 0.6 * H;
    while (y < H) {
      // Boards are 0.7 to 1.3 times the wall's height, and the first starts up to 0.6 H above the
      // top, so the joints of neighbouring columns rarely line up.
      const long = (0.7 + 0.6 * random()) * H;
      cutPlank(c, planks, [x, y, wide, long], random, true);
      // A faint wash of dark or warm brown gives each board its own tone.
      c.fillStyle = `rgba(${random() < 0.5 ? '10,4,0' : '120,70,30'},${0.16 * random()})`;
      c.fillRect(x, y, wide, long);
      c.fillStyle = 'rgba(0,0,0,0.55)';
      c.fillRect(x, y + long - 3, wide, 3);
      y += long;
    }
    c.fillStyle = 'rgba(0,0,0,0.6)';
    c.fillRect(x, 0, 3, H);
    c.fillStyle = 'rgba(255,220,180,0.09)';
    c.fillRect(x + 3, 0, 2, H);
  }
  // The light is centred a little above the board. Past 2.4 R the last stop holds, so the far
  // corners stay dark.
  const lamp = c.createRadialGradient(cx, cy - 0.2 * R, 0.3 * R, cx, cy - 0.2 * R, 2.4 * R);
  c.fillStyle = withStops(lamp, {
    0: 'rgba(255,214,140,0.34)',
    0.4: 'rgba(150,84,30,0.12)',
    0.7: 'rgba(18,8,3,0.55)',
    1: 'rgba(8,3,1,0.82)',
  });
  c.fillRect(0, 0, W, H);
}

function paintCase(c: Context, R: number): void {
  const r = CASE * R;
  disc(c, r);
  c.fillStyle = OAK.dark;
  castShadow(c, 'rgba(0,0,0,0.75)', 0.15 * R, 0.04 * R);
  c.fill();
  // Without this the shadow would be cast again by all that is painted later.
  c.shadowColor = 'transparent';
  // This clip to the round case trims the pieces, which reach to 1.02 r, and the square of light
  // laid over them. It must be lifted before the rims are stroked.
  c.save();
  disc(c, r);
  c.clip();
  const random = rng(4);
  // Bent from eight pieces.
  for (let piece = 0; piece < 8; piece += 1) {
    c.save();
    c.rotate((piece * Math.PI) / 4);
    c.beginPath();
    c.moveTo(0, 0);
    // Each piece is a wedge of 45 degrees about the top, turned into its place. The plank is 0.9 r
    // wide, more than the wedge's 0.77 r at the rim, so no gap is left.
    c.arc(0, 0, 1.02 * r, -Math.PI / 2 - Math.PI / 8, -Math.PI / 2 + Math.PI / 8);
    c.closePath();
    c.clip();
    cutPlank(c, plankOf(OAK, 12), [-0.45 * r, -r, 0.9 * r, 0.2 * r], random, false);
    c.restore();
  }
  const light = c.createLinearGradient(-r, -r, r, r);
  c.fillStyle = withStops(light, { 0: 'rgba(255,230,180,0.36)', 0.5: 'rgba(0,0,0,0)', 1: 'rgba(0,0,0,0.5)' });
  c.fillRect(-r, -r, 2 * r, 2 * r);
  c.restore();
  c.strokeStyle = 'rgba(255,222,170,0.5)';
  c.lineWidth = Math.max(2, 0.008 * R);
  disc(c, r - 0.012 * R);
  c.stroke();
  // The board lies deeper.
  c.strokeStyle = 'rgba(0,0,0,0.55)';
  c.lineWidth = 0.03 * R;
  disc(c, 1.01 * R);
  c.stroke();
}

function paintBeds(c: Context, k: number): void {
  const bed = (place: number, from: number, to: number, colour: string) => {
    // Angle 0 of a canvas points right; a quarter turn back puts place 0 at the top, and places
    // then run clockwise.
    const middle = place * SECTOR - Math.PI / 2;
    c.beginPath();
    c.arc(0, 0, to * k, middle - SECTOR / 2, middle + SECTOR / 2);
    // The inner arc runs backwards, so the outline goes round one piece of a ring and does not
    // cross itself.
    c.arc(0, 0, from * k, middle + SECTOR / 2, middle - SECTOR / 2, true);
    c.fillStyle = colour;
    c.fill();
  };
  for (let place = 0; place < ORDER.length; place += 1) {
    const [plain, narrow] = place % 2 ? [CREAM, GREEN] : [BLACK, RED];
    bed(place, R_OUTER, R_T0, plain);
    bed(place, R_T1, R_D0, plain);
    bed(place, R_T0, R_T1, narrow);
    bed(place, R_D0, R_D1, narrow);
  }
  // The two discs go from large to small: the bull must be painted over the outer one.
  disc(c, R_OUTER * k);
  c.fillStyle = GREEN;
  c.fill();
  disc(c, R_BULL * k);
  c.fillStyle = RED;
  c.fill();
}

/** Each wire throws a thin shadow on the sisal. */
function paintWires(c: Context, k: number): void {
  const line = () => {
    for (const r of [R_BULL, R_OUTER, R_T0, R_T1, R_D0, R_D1]) {
      disc(c, r * k);
      c.stroke();
    }
    c.beginPath();
    for (let place = 0; place < ORDER.length; place += 1) {
      // The half step puts the wires between the beds: the first lies 9 degrees to the right of
      // the top.
      const angle = (place + 0.5) * SECTOR;
      c.moveTo(Math.sin(angle) * R_OUTER * k, -Math.cos(angle) * R_OUTER * k);
      c.lineTo(Math.sin(angle) * R_D1 * k, -Math.cos(angle) * R_D1 * k);
    }
    c.stroke();
  };
  c.lineWidth = Math.max(1, 1.1 * k);
  c.save();
  // The same lines are drawn twice, first dark and moved down to the right, then in metal on top.
  c.translate(0.8 * k, 1.2 * k);
  c.strokeStyle = 'rgba(0,0,0,0.45)';
  line();
  c.restore();
  const metal = c.createLinearGradient(-R_D1 * k, -R_D1 * k, R_D1 * k, R_D1 * k);
  c.strokeStyle = withStops(metal, { 0: '#ffffff', 0.35: '#b9bec6', 0.6: '#e9edf2', 1: '#8b9099' });
  line();
}

/** About the origin; k is the pixels to a millimetre. */
export function drawBoard(c: Context, k: number): void {
  const edge = R_EDGE * k;
  disc(c, edge);
  const ring = c.createRadialGradient(0, 0, R_D1 * k, 0, 0, edge);
  c.fillStyle = withStops(ring, { 0: '#17171a', 0.75: '#0d0d0f', 1: '#232327' });
  c.fill();
  paintBeds(c, k);
  for (let speck = 0; speck < SPECKS; speck += 1) {
    // The root spreads the specks evenly over the area; without it they would crowd the middle. A
    // random 0.25 gives half the radius, and that inner circle holds a quarter of the area. These
    // specks are not seeded, so they differ with each painting.
    const [angle, r] = [2 * Math.PI * Math.random(), R_D1 * k * Math.sqrt(Math.random())];
    c.fillStyle = Math.random() < 0.5 ? 'rgba(255,255,255,0.1)' : 'rgba(0,0,0,0.16)';
    c.fillRect(r * Math.cos(angle), r * Math.sin(angle), 2, 2);
  }
  paintWires(c, k);
  c.font = `700 ${Math.round(28 * k)}px ${Kit.FONT}`;
  c.textAlign = 'center';
  c.textBaseline = 'middle';
  for (const [place, n] of ORDER.entries()) {
    const angle = place * SECTOR;
    // The numbers stand upright on a circle of 198 mm, moved down by 1 mm.
    const [x, y] = [198 * k * Math.sin(angle), k - 198 * k * Math.cos(angle)];
    c.fillStyle = 'rgba(0,0,0,0.8)';
    c.fillText(String(n), x + 1.4 * k, y + 2 * k);
    c.fillStyle = '#f7f7f5';
    c.fillText(String(n), x, y);
  }
  // Laid on after wires and numbers, so that one light falls over all of them.
  const gloss = c.createRadialGradient(-0.35 * edge, -0.45 * edge, 0, -0.1 * edge, -0.1 * edge, 1.15 * edge);
  c.fillStyle = withStops(gloss, {
    0: 'rgba(255,246,220,0.26)',
    0.45: 'rgba(255,255,255,0.03)',
    0.75: 'rgba(0,0,0,0.08)',
    1: 'rgba(0,0,0,0.46)',
  });
  disc(c, edge);
  c.fill();
  c.lineWidth = 4 * k;
  c.strokeStyle = downward(c, -edge, edge, { 0: '#8f939b', 0.5: '#4b4e55', 1: '#2c2e33' });
  // The stroke is 4 k wide, so its middle lies 2 k inside and its outer side meets the edge
  // exactly.
  disc(c, edge - 2 * k);
  c.stroke();
}

export const bakeScene = (layout: Layout): HTMLCanvasElement =>
  picture(
    layout.W,
    layout.H,
    (c) => {
      paintWall(c, layout);
      // The wall is painted in window coordinates, while case and board are drawn about the
      // origin, so the move has to come between them.
      c.translate(layout.cx, layout.cy);
      paintCase(c, layout.R);
      drawBoard(c, layout.k);
    },
    undefined,
    false,
  );
