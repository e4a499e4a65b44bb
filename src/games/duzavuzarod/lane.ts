// The bowling hall by night: seven lanes, the one in play in the middle, and neon over the pins.
import { downward, withStops } from '../base/gradients.ts';
import { copy, picture } from '../base/pictures.ts';
import { write } from '../shared/paint/texts.ts';
import { GUTTER, HALF, HEAD_Z, PIT_Z } from './physics.ts';
import { line3, proj, quad, type View } from './view.ts';

/**
 * Draws the hall in two parts: a flat backdrop that is painted once into a canvas, and the lanes,
 * wall and lights that are projected anew for each view. There is no depth test, so the order of
 * painting decides what covers what: backdrop, floor, wall, lane beds, markings, gloss, bumpers.
 * Lane coordinates run across in x, up in y and from the foul line at z = 0 towards the pins.
 */
type Context = CanvasRenderingContext2D;

/**
 * From the middle of one lane to the middle of the next.
 */
const LANE_GAP = 1.75;
const BOARD = 0.0266;
/**
 * The outer lanes come first and the one in play last, so that its edges lie over its neighbours'.
 */
const LANES = [-3, 3, -2, 2, -1, 1, 0] as const;
const [PINK, CYAN] = ['#ff3fa4', '#3fd0ff'] as const;

export const bakeBackdrop = (W: number, H: number): HTMLCanvasElement =>
  picture(
    W,
    H,
    (c) => {
      c.fillStyle = downward(c, 0, H, { 0: '#241047', 0.4: '#3a1560', 1: '#0a0418' });
      c.fillRect(0, 0, W, H);
      c.lineWidth = 0.004 * W;
      for (let strip = 0; strip < 13; strip += 1) {
        const share = strip / 12;
        c.strokeStyle = `rgba(180,120,255,${0.1 + 0.08 * (strip % 2)})`;
        c.beginPath();
        // The thirteen strips fan out towards the top: for a W of 1000 the first runs from x =
        // -400 down to 250, the last from 1400 down to 750.
        c.moveTo((share - 0.5) * 1.8 * W + W / 2, -10);
        c.lineTo(W / 2 + (share - 0.5) * 0.5 * W, 0.8 * H);
        c.stroke();
      }
      for (const [x, colour] of [
        [0.12, PINK],
        [0.88, CYAN],
        [0.5, '#b65cff'],
      ] as const) {
        const glow = c.createRadialGradient(x * W, 0.32 * H, 0, x * W, 0.32 * H, 0.3 * W);
        c.fillStyle = withStops(glow, { 0: Kit.rgba(colour, 0.42), 1: Kit.rgba(colour, 0) });
        c.fillRect(0, 0, W, H);
      }
    },
    undefined,
    false,
  );

/** From the bowler to the pins. */
type Tones = Readonly<Record<number, string>>;
/**
 * A plain string is one flat colour; a record holds gradient stops, with 0 at the end near the
 * bowler and 1 at the far end.
 */
const LIT = {
  lane: { 0: '#f6d6a0', 0.45: '#e0ac69', 0.8: '#b87d47', 1: '#94623f' },
  approach: { 0: '#8f5d33', 0.5: '#c08a4f', 1: '#dcaa6c' },
  gutter: '#43346c',
  divider: '#7d5dc0',
} as const;
/** The lanes beside it lie in the dark, with the neon on their polish. */
const DARK = {
  lane: '#43284f',
  approach: '#2c1a3a',
  gutter: '#180d2b',
  divider: '#2d1c50',
} as const;

function drawLaneBed(c: Context, view: View, lane: number): void {
  const x = lane * LANE_GAP;
  const edge = HALF + GUTTER;
  const tones = lane === 0 ? LIT : DARK;
  // quad takes a colour or a function of the projected near and far ends. The gradient is laid
  // between those two heights on the screen, so its stops follow the camera.
  const across = (tones: Tones | string) =>
    typeof tones === 'string'
      ? tones
      : (near: { y: number }, far: { y: number }) =>
          withStops(c.createLinearGradient(0, near.y, 0, far.y), tones);
  quad(c, view, [x - edge, x - HALF], [-1, PIT_Z], -0.02, across(tones.gutter));
  quad(c, view, [x + HALF, x + edge], [-1, PIT_Z], -0.02, across(tones.gutter));
  // Each lane draws just the divider on its right. The left one of the lane in play therefore
  // belongs to lane -1, which has to be lit as well.
  const divider = lane === 0 || lane === -1 ? LIT.divider : DARK.divider;
  quad(c, view, [x + edge, x + LANE_GAP - edge], [-1, PIT_Z + 0.3], 0.02, across(divider));
  quad(c, view, [x - HALF, x + HALF], [-0.05, PIT_Z], 0, across(tones.lane));
  // Comes after the gutters, because they start at z = -1 and the approach has to cover their
  // stretch before the foul line.
  quad(c, view, [x - edge, x + edge], [-6, -0.05], 0, across(tones.approach));
}

function drawMarkings(c: Context, view: View): void {
  const { layout, cam } = view;
  c.beginPath();
  // Steps of two from -19 to 19 give twenty seams, two boards apart and even about the middle, all
  // in one path with one stroke.
  for (let board = -19; board <= 19; board += 2) line3(c, view, board * BOARD, -6, PIT_Z);
  c.lineWidth = 1;
  c.strokeStyle = 'rgba(90,46,14,0.34)';
  c.stroke();
  const left = proj(view, -HALF, 0, 0);
  if (left) {
    c.fillStyle = '#c4102d';
    // The line gets thinner with the camera's distance behind z = 0. The 0.3 keeps the division
    // bounded when the camera reaches or passes the foul line, and the line never gets thinner
    // than 2 pixels.
    const thick = Math.max(2, (0.018 * layout.f) / Math.max(0.3, -cam.z));
    c.fillRect(left.x, left.y - thick / 2, 2 * HALF * left.s, thick);
  }
  c.fillStyle = '#4a2410';
  c.beginPath();
  for (let board = -15; board <= 15; board += 5) {
    // The arrows form a V that opens towards the pins: the middle tip lies at 4.6, the tips at
    // boards -15 and 15 lie at 5.2.
    const [x, tip] = [board * BOARD, 4.6 + 0.04 * Math.abs(board)];
    const [far, near] = [proj(view, x, 0, tip), proj(view, x, 0, tip - 0.25)];
    if (far && near) {
      c.moveTo(far.x, far.y);
      c.lineTo(near.x + 0.025 * near.s, near.y);
      c.lineTo(near.x - 0.025 * near.s, near.y);
      c.closePath();
    }
    const dot = proj(view, x, 0, 2.1);
    if (!dot) continue;
    c.moveTo(dot.x, dot.y);
    c.ellipse(dot.x, dot.y, 0.014 * dot.s, 0.006 * dot.s, 0, 0, 2 * Math.PI);
  }
  c.fill();
}

/** The light over the pins on the polished lane. */
function drawGloss(c: Context, view: View): void {
  const head = proj(view, 0, 0, HEAD_Z);
  if (!head) return;
  const r = Math.max(40, 1.1 * head.s);
  const light = withStops(c.createRadialGradient(head.x, head.y, 0, head.x, head.y, r), {
    0: 'rgba(255,246,255,0.6)',
    0.45: 'rgba(255,200,240,0.22)',
    1: 'rgba(255,170,230,0)',
  });
  // The light is a circle on the screen around the head pin, so this function ignores the ends it
  // is handed; the quad only cuts the circle to the lane.
  quad(c, view, [-HALF, HALF], [12, PIT_Z], 0, () => light);
}

function drawBumpers(c: Context, view: View): void {
  for (const [side, colour] of [
    [-1, PINK],
    [1, CYAN],
  ] as const) {
    const [inner, outer] = [side * HALF, side * (HALF + 0.08)];
    // On the left side the outer edge has the smaller x, so the pair is sorted to run from left to
    // right on both sides.
    const across = [Math.min(inner, outer), Math.max(inner, outer)] as const;
    quad(c, view, across, [0, HEAD_Z - 0.4], 0.07, colour);
    c.beginPath();
    line3(c, view, inner, 0, HEAD_Z - 0.4, 0.07);
    c.lineWidth = 3;
    c.strokeStyle = 'rgba(255,255,255,0.9)';
    c.stroke();
  }
}

/** The wall over the pins with a sign for each lane. */
function drawWall(c: Context, view: View): void {
  const z = PIT_Z + 0.9;
  // The wall's upper and lower edges and the end of the pit; if one of them can't be projected,
  // the whole wall is left out.
  const [high, low, foot] = [proj(view, -14, 1.35, z), proj(view, 14, 0.45, z), proj(view, 0, -0.05, PIT_Z)];
  if (!high || !low || !foot) return;
  // Only the screen's own width: what lies beyond it costs time all the same.
  const across = (top: number, bottom: number, colour: string | CanvasGradient) => {
    c.fillStyle = colour;
    c.fillRect(-20, top, view.layout.W + 40, bottom - top);
  };
  const tall = low.y - high.y;
  across(high.y, low.y, '#28124a');
  across(high.y, high.y + 0.12 * tall, '#3b1a66');
  // Behind the pins it is dark, with a lamp under the wall's edge.
  across(low.y, foot.y, '#0d0618');
  const lamp = 0.3 * (foot.y - low.y);
  across(
    low.y,
    low.y + lamp,
    downward(c, low.y, low.y + lamp, { 0: '#9a55d8', 0.3: '#3a1a5e', 1: '#0d0618' }),
  );
  for (const lane of LANES) {
    const at = proj(view, lane * LANE_GAP, 1.15, z)!;
    // A sign is 1.4 wide against a lane gap of 1.75, so 0.35 stays free between neighbours.
    const [w, h] = [1.4 * at.s, 0.53 * at.s];
    const isMain = lane === 0;
    const [x, y] = [at.x - w / 2, at.y];
    const [colour, wide] = isMain ? [PINK, 0.05 * h] : [CYAN, 0.03 * h];
    Kit.roundRect(c, x, y, w, h, 0.24 * h);
    c.fillStyle = isMain ? 'rgba(255,63,164,0.3)' : 'rgba(63,208,255,0.07)';
    c.fill();
    // The glow is built from strokes, widest and faintest first. With an h of 100 the main sign
    // gets 26, 16 and 6 pixels; the others get a single stroke of 4.
    for (const [grown, light] of isMain
      ? ([
          [5, 0.16],
          [3, 0.3],
          [1, 1],
        ] as const)
      : ([[1, 0.4]] as const)) {
      c.lineWidth = wide * grown + 1;
      c.strokeStyle = Kit.rgba(colour, light);
      c.stroke();
    }
    // The lanes from -3 to 3 are numbered 2 to 8, but the middle one shows the name in place of
    // its 5.
    const words = isMain ? '★ DUZAVU ZAROD ★' : String(5 + lane);
    const look = isMain ? { colour: '#ffe36b', room: 0.85 * w } : { colour: 'rgba(150,230,255,0.65)' };
    write(c, words, at.x, y + 0.53 * h, { size: 0.42 * h, font: Kit.FONT, ...look });
  }
}

export function drawHall(c: Context, view: View, backdrop: HTMLCanvasElement, bumpers: boolean): void {
  const { layout } = view;
  // Without a projected end of the pit, the floor starts at the layout's hy.
  const floor = proj(view, 0, 0, PIT_Z)?.y ?? layout.hy;
  copy(c, backdrop, 0, layout.top);
  c.fillStyle = '#120824';
  c.fillRect(-20, floor, layout.W + 40, layout.H - floor + 20);
  drawWall(c, view);
  for (const lane of LANES) drawLaneBed(c, view, lane);
  // Markings and gloss must follow the beds, whose fills would cover them.
  drawMarkings(c, view);
  drawGloss(c, view);
  if (bumpers) drawBumpers(c, view);
}
