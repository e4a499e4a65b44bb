// The bowling hall in the evening: polished lanes, the one in play in the middle, and a wall with the hall's sign over
// the pins. It is painted once for each place of the camera.
import { rng } from '../base/chance.ts';
import { downward, type Stops, sideways, withStops } from '../base/gradients.ts';
import { picture } from '../base/pictures.ts';
import type { Point } from '../kit/input.ts';
import { write } from '../shared/paint/texts.ts';
import { GUTTER, HALF, HEAD_Z, PIN0, PIT_Z } from './physics.ts';
import { drawLaneBall, paintStanding } from './pieces.ts';
import { paintSign, signRect } from './sign.ts';
import {
  CAMERAS,
  type Layout,
  line3,
  type Place,
  proj,
  quad,
  type Span,
  type View,
  wallFoot,
} from './view.ts';

type Context = CanvasRenderingContext2D;

const LANE_GAP = 1.75;
const BOARD = 0.0273;
/** From the outermost to the one in play. */
const LANES = [-4, 4, -3, 3, -2, 2, -1, 1, 0] as const;
const EDGE = HALF + GUTTER;
const CAP = { high: 0.09, wide: LANE_GAP - 2 * EDGE };
const [MINT, CORAL, CREAM, BRASS] = ['#28c3b4', '#ff6a4d', '#ffeccb', '#d99b4c'] as const;

/** From the bowler to the pins. */
const along =
  (c: Context, stops: Stops) =>
  (near: Point, far: Point): CanvasGradient =>
    downward(c, near.y, far.y, stops);

const across = ([from, to]: Span): Span => (from < to ? [from, to] : [to, from]);

function paintBoards(c: Context, view: View, middle: number, span: Span, wide: number, random: () => number) {
  const count = Math.round((2 * wide) / BOARD);
  for (let board = 0; board < count; board += 1) {
    const x = middle - wide + board * BOARD;
    const tone = random();
    const colour = tone < 0.5 ? `rgba(110,52,16,${0.26 * tone})` : `rgba(255,236,190,${0.2 * (tone - 0.5)})`;
    quad(c, view, [x, x + BOARD], span, 0, colour);
  }
  c.beginPath();
  for (let board = 1; board < count; board += 1) line3(c, view, middle - wide + board * BOARD, ...span);
  c.lineWidth = Math.max(0.8, 1.1 * view.layout.k);
  c.strokeStyle = 'rgba(92,44,14,0.26)';
  c.stroke();
}

/** Half a pipe: its sides catch the light, its bottom lies in the dark. */
function paintGutter(c: Context, view: View, from: number, to: number): void {
  const strips = 14;
  for (let strip = 0; strip < strips; strip += 1) {
    const [a, b] = [strip / strips, (strip + 1) / strips];
    const depth = (share: number) => -0.07 * Math.sin(Math.PI * share);
    const light = 0.5 - 0.5 * Math.cos(Math.PI * (0.15 + 0.85 * a));
    const colour = Kit.shade('#2c4854', 0.42 * light - 0.62 * (1 - light));
    quad(c, view, [from + (to - from) * a, from + (to - from) * b], [0, PIT_Z], [depth(a), depth(b)], colour);
  }
}

function paintLane(c: Context, view: View, lane: number, random: () => number): void {
  const x = lane * LANE_GAP;
  const wood = along(c, { 0: '#b8834a', 0.25: '#cb9456', 0.6: '#dca35f', 0.85: '#e9bd7c', 1: '#f2d29b' });
  for (const side of [-1, 1]) paintGutter(c, view, x + side * HALF, x + side * EDGE);
  quad(c, view, [x - HALF, x + HALF], [0, PIT_Z + 0.15], 0, wood);
  paintBoards(c, view, x, [0, PIT_Z + 0.15], HALF, random);
}

/** The box between two lanes, with edges of brass. */
function paintCapping(c: Context, view: View, x: number): void {
  const [from, to] = [x - CAP.wide / 2, x + CAP.wide / 2];
  const { high } = CAP;
  const end = PIT_Z + 0.2;
  const wood = (stops: Stops) => along(c, stops);
  // The side that is seen from the middle.
  const inner = x < 0 ? to : from;
  quad(c, view, [inner, inner], [0, end], [0, high], wood({ 0: '#4a2415', 1: '#2d1409' }));
  quad(c, view, [from, to], [0, end], high, wood({ 0: '#8a4c2e', 0.5: '#7a4227', 1: '#5a2d18' }));
  const front = proj(view, from, 0, 0);
  if (front) {
    c.fillStyle = downward(c, front.y - high * front.s, front.y, { 0: '#6b381f', 1: '#33180c' });
    c.fillRect(front.x, front.y - high * front.s, CAP.wide * front.s, high * front.s);
  }
  const brass = 0.018;
  for (const edge of [from, to - brass])
    quad(c, view, [edge, edge + brass], [0, end], high, wood({ 0: '#e9b567', 0.6: BRASS, 1: '#8d5a26' }));
}

/** The foul line, the arrows and the dots on the lane in play. */
function paintMarkings(c: Context, view: View): void {
  const { s } = proj(view, 0, 0, 0) ?? { s: 0 };
  if (s) quad(c, view, [-HALF, HALF], [-0.05, 0], 0, '#8c1422');
  c.fillStyle = '#7a4227';
  c.beginPath();
  for (let board = -15; board <= 15; board += 5) {
    const [x, tip] = [board * 0.0266, 4.6 + 0.04 * Math.abs(board)];
    const [far, near] = [proj(view, x, 0, tip + 0.25), proj(view, x, 0, tip - 0.35)];
    if (far && near) {
      c.moveTo(far.x, far.y);
      c.lineTo(near.x + 0.026 * near.s, near.y);
      c.lineTo(near.x - 0.026 * near.s, near.y);
      c.closePath();
    }
    const dot = proj(view, x, 0, 2.1);
    if (!dot) continue;
    c.moveTo(dot.x, dot.y);
    c.ellipse(dot.x, dot.y, 0.012 * dot.s, 0.005 * dot.s, 0, 0, 2 * Math.PI);
  }
  c.fill();
}

/** The lamp over the pins, mirrored on the polish. */
function paintGloss(c: Context, view: View): void {
  const head = proj(view, 0, 0, HEAD_Z)!;
  const r = 1.25 * head.s;
  const light = withStops(c.createRadialGradient(head.x, head.y, 0, head.x, head.y, r), {
    0: 'rgba(255,250,226,0.8)',
    0.35: 'rgba(255,238,190,0.42)',
    0.7: 'rgba(255,226,160,0.12)',
    1: 'rgba(255,220,150,0)',
  });
  quad(c, view, [-HALF, HALF], [0.1, PIT_Z + 0.15], 0, () => light);
  // Long soft stripes, as polish draws a lamp out.
  for (const [x, wide, alpha] of [
    [-0.3, 0.1, 0.2],
    [0.02, 0.2, 0.3],
    [0.34, 0.08, 0.2],
  ] as const) {
    const stripe = along(c, { 0: 'rgba(255,244,214,0)', 1: `rgba(255,244,214,${alpha})` });
    quad(c, view, [x - wide / 2, x + wide / 2], [1.5, PIT_Z], 0, stripe);
  }
}

const TUBE = { r: 0.074, x: 0.607, y: 0.09, ring: 0.1 };

/** A round padded tube with rings, that keeps the ball out of the gutter. */
function paintBumper(c: Context, view: View, side: -1 | 1, colour: string): void {
  const { r, x, y, ring } = TUBE;
  const span: Span = [0, HEAD_Z - 0.4];
  // Its shadow on the lane, softer towards the middle.
  const shade = along(c, { 0: 'rgba(70,30,10,0.2)', 0.6: 'rgba(70,30,10,0.14)', 1: 'rgba(70,30,10,0)' });
  for (const wide of [0.05, 0.08, 0.11]) {
    quad(c, view, across([side * HALF, side * (HALF - wide)]), span, 0, shade);
  }
  const strips = 16;
  const tube = (from: number, to: number, base: string) => {
    for (let strip = 0; strip < strips; strip += 1) {
      const angle = (at: number) => -0.2 * Math.PI + (1.08 * Math.PI * at) / strips;
      const [a, b] = [angle(strip), angle(strip + 1)];
      // The light stands over the lane, a little to the left.
      const light = Math.cos((a + b) / 2 - 0.5 * Math.PI - 0.35 * side);
      const tone = light > 0 ? 0.34 * light ** 3 - 0.1 : 0.62 * light - 0.1;
      const at = (angle: number) => [side * x - side * r * Math.cos(angle), y + r * Math.sin(angle)] as const;
      const [[x0, y0], [x1, y1]] = [at(a), at(b)];
      quad(c, view, [x0, x1], [from, to], [y0, y1], Kit.shade(base, tone));
    }
  };
  tube(...span, colour);
  for (let z = 1.1; z < span[1]; z += 2.35) tube(z, z + ring / 0.36, CREAM);
  const end = proj(view, side * x, y, 0);
  if (!end) return;
  const disc = (share: number, fill: string | CanvasGradient) => {
    c.beginPath();
    c.arc(end.x, end.y, share * r * end.s, 0, 2 * Math.PI);
    c.fillStyle = fill;
    c.fill();
  };
  const [light, deep] = [Kit.shade(colour, 0.1), Kit.shade(colour, -0.35)];
  disc(1.02, downward(c, end.y - r * end.s, end.y + r * end.s, { 0: light, 1: deep }));
  disc(0.66, CREAM);
  disc(0.24, '#8a5a34');
}

/** Seen from behind the bowler: the floor, and the rack with the balls that wait. */
function paintApproach(c: Context, view: View, random: () => number): void {
  const { W, H } = view.layout;
  const foul = proj(view, 0, 0, 0);
  if (!foul) return;
  c.fillStyle = downward(c, foul.y, H, { 0: '#1c1012', 1: '#120a0d' });
  c.fillRect(0, foul.y, W, H - foul.y);
  const wide = HALF + GUTTER + CAP.wide / 2;
  quad(c, view, [-wide, wide], [-6, 0], 0, along(c, { 0: '#8a5429', 0.6: '#b07440', 1: '#c98d52' }));
  paintBoards(c, view, 0, [-6, 0], wide, random);
  c.fillStyle = downward(c, foul.y, foul.y + 0.04 * H, { 0: 'rgba(40,14,4,0.5)', 1: 'rgba(40,14,4,0)' });
  c.fillRect(0, foul.y, W, 0.04 * H);
}

const WAITING = ['#2b8f7c', '#b98324', '#7b2fa0', '#2f7fd0'] as const;

/** How wide it was drawn, where its right end lies in the drawing, and its foot. */
const RACK = { w: 338, right: -352, foot: 856 };

/** A walnut box with four balls in it, between what lies over the lane and the lane, if it finds room there. */
function paintRack(c: Context, view: View): void {
  const { top, k, u } = view.layout;
  const edge = proj(view, -TUBE.x - 1.1 * TUBE.r, 0, 0)!.x;
  const size = Math.min(k, (edge - 4.4 * u) / RACK.w);
  if (size < 0.7 * k) return;
  const at = (x: number, y: number) =>
    [edge + (x - RACK.right) * size, top + RACK.foot * k + (y - RACK.foot) * size] as const;
  const shape = (...corners: readonly (readonly [number, number])[]) => {
    c.beginPath();
    for (const corner of corners) c.lineTo(...at(...corner));
    c.closePath();
  };
  shape([-640, 860], [-400, 862], [-290, 700], [-330, 640]);
  c.fillStyle = 'rgba(0,0,0,0.4)';
  c.filter = `blur(${14 * size}px)`;
  c.fill();
  c.filter = 'none';
  shape([-420, 694], [-366, 604], [-366, 758], [-420, 856]);
  c.fillStyle = sideways(c, at(-420, 0)[0], at(-366, 0)[0], { 0: '#5a2d18', 1: '#3a1a0c' });
  c.fill();
  shape([-676, 694], [-420, 694], [-420, 856], [-676, 856]);
  c.fillStyle = downward(c, ...([at(0, 694)[1], at(0, 856)[1]] as const), { 0: '#8a4c2e', 1: '#4f2714' });
  c.fill();
  c.strokeStyle = 'rgba(28,10,4,0.85)';
  c.lineWidth = 7 * size;
  c.lineCap = 'round';
  for (let slot = 0; slot < 5; slot += 1) {
    c.beginPath();
    c.moveTo(...at(-612, 752 + 17 * slot));
    c.lineTo(...at(-484, 752 + 17 * slot));
    c.stroke();
  }
  shape([-682, 700], [-414, 700], [-360, 600], [-606, 600]);
  c.fillStyle = BRASS;
  c.fill();
  shape([-656, 688], [-426, 688], [-378, 610], [-596, 610]);
  c.fillStyle = '#1a0b06';
  c.fill();
  for (const [index, [x, y]] of [
    [-540, 588],
    [-446, 586],
    [-576, 624],
    [-472, 624],
  ].entries())
    drawLaneBall(c, WAITING[index]!, ...at(x!, y!), 104 * size);
  shape([-682, 700], [-414, 700], [-414, 686], [-682, 686]);
  c.fillStyle = downward(c, at(0, 686)[1], at(0, 700)[1], { 0: '#ffdf9d', 1: '#b97a35' });
  c.fill();
}

/** The wall over the pins: a sun that goes down behind hills, the lanes' numbers, and the sign. */
function paintWall(c: Context, view: View): void {
  const { W, top, cx, k, u } = view.layout;
  const foot = wallFoot(view);
  const tall = foot - top;
  c.save();
  c.beginPath();
  c.rect(0, top, W, tall);
  c.clip();
  c.fillStyle = '#123843';
  c.fillRect(0, top, W, tall);
  const far = 0.55 * Math.max(W, 1600 * k);
  const rays = 34;
  for (let ray = 0; ray < rays; ray += 1) {
    const angle = Math.PI + (Math.PI * ray) / rays;
    c.beginPath();
    c.moveTo(cx, foot + 0.25 * tall);
    c.arc(cx, foot + 0.25 * tall, far, angle, angle + Math.PI / rays);
    c.fillStyle = ['#8e3b2c', '#a5803c', '#7a2c28', '#8b7a45'][ray % 4]!;
    c.fill();
  }
  c.fillStyle = withStops(c.createRadialGradient(cx, foot, 0, cx, foot, far), {
    0: 'rgba(255,190,90,0.34)',
    0.5: 'rgba(30,20,20,0.2)',
    1: 'rgba(8,20,26,0.95)',
  });
  c.fillRect(0, top, W, tall);
  for (const [level, swing, colour] of [
    [0.42, 0.13, '#154a52'],
    [0.64, 0.1, '#0f3a43'],
    [0.84, 0.07, '#0b2c35'],
  ] as const) {
    c.beginPath();
    c.moveTo(0, foot);
    for (let x = 0; x <= W + 20; x += 20) {
      const dip = 0.22 * Math.exp(-(((x - cx) / (0.23 * far)) ** 2));
      c.lineTo(x, top + (level + dip + swing * Math.sin((x - cx) / (0.12 * far) + 9 * level)) * tall);
    }
    c.lineTo(W + 20, foot);
    c.fillStyle = colour;
    c.fill();
  }
  c.fillStyle = downward(c, top, foot, {
    0: 'rgba(4,14,18,0.62)',
    0.5: 'rgba(4,14,18,0.05)',
    1: 'rgba(4,14,18,0.3)',
  });
  c.fillRect(0, top, W, tall);
  c.restore();
  const sign = signRect(view);
  for (const lane of LANES) {
    const at = proj(view, lane * LANE_GAP, 0, PIT_Z + 0.6)!;
    const r = Math.min(0.14 * at.s, 0.3 * tall);
    const [x, y] = [at.x, top + 0.5 * tall];
    // Not under the map of the pins.
    if (!lane || Math.abs(x - cx) < sign.w / 2 + 1.3 * r || x + r > W - 4 * u) continue;
    c.beginPath();
    c.arc(x, y, r, 0, 2 * Math.PI);
    c.fillStyle = 'rgba(9,30,37,0.85)';
    c.fill();
    c.lineWidth = 0.1 * r;
    c.strokeStyle = BRASS;
    c.stroke();
    write(c, String(5 + lane), x, y + 0.04 * r, { size: 1.15 * r, colour: '#e6d3ad', font: Kit.FONT });
  }
  // Its lower edge is a brass rail that throws a shadow on what is behind the pins.
  const rail = 12 * k;
  c.fillStyle = downward(c, foot, foot + 0.3 * tall, { 0: 'rgba(0,0,0,0.75)', 1: 'rgba(0,0,0,0)' });
  c.fillRect(0, foot, W, 0.3 * tall);
  c.fillStyle = downward(c, foot - rail, foot, { 0: '#f2c67c', 0.4: BRASS, 1: '#6b4018' });
  c.fillRect(0, foot - rail, W, rail);
  paintSign(c, sign, false);
}

/** Dark cloth in folds; behind the lane in play a lamp shines on it. */
function paintCurtain(c: Context, view: View): void {
  const { W, cx, k } = view.layout;
  const [from, to] = [wallFoot(view) - 5, proj(view, 0, 0, PIT_Z + 0.1)!.y];
  c.fillStyle = '#081a20';
  c.fillRect(0, from, W, to - from + 4);
  const { s } = proj(view, 0, 0, PIT_Z + 0.6)!;
  const half = 0.6 * s;
  const fold = 20 * k * view.zoom;
  for (let x = cx - Math.ceil(cx / fold) * fold; x < W; x += fold) {
    const isLit = x + fold / 2 > cx - half && x + fold / 2 < cx + half;
    c.fillStyle = sideways(c, x, x + fold, {
      0: 'rgba(0,0,0,0.35)',
      0.45: isLit ? 'rgba(90,190,190,0.36)' : 'rgba(50,100,116,0.13)',
      1: 'rgba(0,0,0,0.35)',
    });
    c.fillRect(x, from, fold, to - from);
  }
  const lamp = c.createRadialGradient(cx, to, 0, cx, to, 1.5 * half);
  c.fillStyle = withStops(lamp, {
    0: 'rgba(255,230,160,0.42)',
    0.5: 'rgba(80,170,170,0.2)',
    1: 'rgba(20,60,70,0)',
  });
  c.fillRect(cx - 1.5 * half, from, 3 * half, to - from);
}

/** All lanes but the one in play: the same wood in the dark, with pins of their own. */
function paintNeighbours(c: Context, view: View, random: () => number): void {
  const { W, H, cx } = view.layout;
  const deck = proj(view, 0, 0, PIT_Z + 0.15)!.y;
  c.fillStyle = '#241318';
  c.fillRect(0, deck, W, H - deck);
  for (const lane of LANES) if (lane) paintLane(c, view, lane, random);
  for (const lane of LANES) if (lane) paintCapping(c, view, (lane + 0.5 * Math.sign(lane)) * LANE_GAP);
  c.save();
  c.globalCompositeOperation = 'multiply';
  c.fillStyle = '#7a5560';
  c.fillRect(0, deck - 2, W, H);
  c.fillStyle = sideways(c, 0, W, { 0: '#a59aa8', 0.5: '#f4e6e2', 1: '#a59aa8' });
  c.fillRect(0, deck - 2, W, H);
  c.restore();
  for (const lane of LANES) {
    if (!lane) continue;
    for (const { x, z } of [...PIN0].reverse()) {
      const at = proj(view, lane * LANE_GAP + x, 0, z)!;
      if (Math.abs(at.x - cx) < W) paintStanding(c, at.x, at.y, at.s);
    }
  }
  // A veil over the neighbours' pins: the light belongs to the middle.
  const from = wallFoot(view);
  c.fillStyle = 'rgba(16,22,34,0.3)';
  c.fillRect(0, from, W, H - from);
}

function paintHall(c: Context, view: View, bumpers: boolean): void {
  const { W, H, top, cx, hy } = view.layout;
  const random = rng(31);
  paintCurtain(c, view);
  paintNeighbours(c, view, random);
  paintApproach(c, view, random);
  // Behind the pins of the lane in play the lamp is on.
  const [deck, from] = [proj(view, 0, 0, PIT_Z + 0.15)!, wallFoot(view)];
  c.save();
  c.beginPath();
  c.rect(deck.x - 0.62 * deck.s, from, 1.24 * deck.s, deck.y - from);
  c.clip();
  paintCurtain(c, view);
  c.restore();
  paintLane(c, view, 0, random);
  paintMarkings(c, view);
  paintGloss(c, view);
  for (const side of [-1, 1]) paintCapping(c, view, 0.5 * side * LANE_GAP);
  if (bumpers) {
    paintBumper(c, view, -1, CORAL);
    paintBumper(c, view, 1, MINT);
  }
  paintWall(c, view);
  if (view.z < 0) paintRack(c, view);
  const dark = c.createRadialGradient(cx, hy + 0.5 * H, 0.3 * H, cx, hy + 0.5 * H, 0.62 * Math.hypot(W, H));
  c.fillStyle = withStops(dark, { 0: 'rgba(4,8,14,0)', 1: 'rgba(4,8,14,0.66)' });
  c.fillRect(0, top, W, H - top);
}

/** From the score sheet's lower edge on. */
export function bakeHall(layout: Layout, place: Place, bumpers: boolean): HTMLCanvasElement {
  const { W, H, top } = layout;
  const paint = (c: Context) => {
    c.translate(0, -top);
    paintHall(c, { layout, ...CAMERAS[place] }, bumpers);
  };
  return picture(W, H - top, paint, undefined, false);
}
