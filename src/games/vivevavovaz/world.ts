// All that stands on the road and beside it, drawn far to near; the player's car, its smoke and the boost's streaks.
import { copy, pictures } from '../base/pictures.ts';
import { drawRoad } from './road.ts';
import { BOOST_T, type Run, tpos, ZP } from './rules.ts';
import { NEAR, paintScenery } from './scenery.ts';
import { paintAhead, place, type Thing } from './sized.ts';
import { bakeSky, drawBackdrop } from './sky.ts';
import { type Coin, LANES, type Vehicle } from './traffic.ts';
import { CAR_W, PLAYER_W, paintVehicles, TRUCK_W } from './vehicles.ts';
import { layOut, sxAt, syAt, view, ZFAR, ZNEAR } from './view.ts';

/**
 * Draws one frame of the drive from back to front and keeps the smoke of a crash. drawWorld paints
 * the backdrop and the road, then drawObjects gathers scenery, vehicles, coins and the player's
 * car as entries, sorts them by distance and hands each its scale, ground line and fade. Smoke and
 * the boost's streaks go on top. The projection reads the shared view, so layout must have run
 * with a real size before anything is drawn. stepSmoke moves the puffs that drawWorld only shows.
 */
type Context = CanvasRenderingContext2D;

/** From one post of the scenery to the next. */
const POST = 7;
/** Scenery fades out before it could cover the score. */
const NEAREST_POST = 4.5;

const vehicles = paintVehicles();
const scenery = paintScenery();
/**
 * The player's car leans in steps, in radians, each a picture of its own: one that is turned in each frame takes ten
 * times as long.
 */
const LEAN = 0.012;
const player = pictures(36, false);

export function layout(W: number, H: number): void {
  // A width or height of zero would make layOut divide by zero and leave an infinite or NaN camera
  // height.
  if (!W || !H) return;
  layOut(W, H);
  bakeSky();
}

/**
 * Something to draw at the distance zr. s is the number of pixels one road unit takes there,
 * ground the height of the road on the screen, and fade runs from 0 at ZFAR to 1 at 30 units
 * nearer.
 */
interface Entry {
  zr: number;
  draw(s: number, ground: number, fade: number): void;
}

const isSeen = (x: number, w: number) => x + w > 0 && x - w < view.W;

function post(c: Context, run: Run, zr: number, x: number, of: Thing, width: number): Entry {
  return {
    zr,
    draw(s, ground, fade) {
      // Nearer than NEAR the picture stops growing, though its position still follows the road.
      const [at, w] = [sxAt(run, x, zr), width * Math.min(s, view.F / NEAR)];
      if (zr < NEAREST_POST || !isSeen(at, w)) return;
      // Full strength from 8.5 units on, half at 6.5 and nothing at 4.5, so that a post doesn't
      // vanish at a stroke.
      c.globalAlpha = fade * Kit.clamp((zr - NEAREST_POST) / 4, 0, 1);
      place(c, of, at, ground, w);
    },
  };
}

/** The same distance always shows the same scenery. */
function posts(c: Context, run: Run): Entry[] {
  const { palm, lampL, lampR } = scenery;
  const all: Entry[] = [];
  // Posts stand at multiples of 7 along the road. At pos 0, k runs from 23 down to 1. Ending 4
  // short of ZFAR leaves room for the second palm, which stands 3 units farther.
  const first = Math.ceil((run.pos + ZNEAR + 0.5) / POST);
  for (let k = Math.floor((run.pos + ZFAR - 4) / POST); k >= first; k -= 1) {
    const zr = k * POST - run.pos;
    // r is a fraction that depends on k alone, so a palm keeps its place from frame to frame.
    const h = Math.sin(127.1 * k) * 43758.5453;
    const r = h - Math.floor(h);
    const side = k % 2 ? 1 : -1;
    // The kinds go round in fours: k = 1 is a lamp on the right, 2 a lamp on the left, 3 a palm on
    // the right, 4 a palm on the left.
    const isLamp = k % 4 === 1 || k % 4 === 2;
    if (isLamp) all.push(post(c, run, zr, 1.32 * side, side > 0 ? lampR : lampL, 1));
    else all.push(post(c, run, zr, side * (1.75 + 1.3 * r), palm, 1.5));
    if (r > 0.55) all.push(post(c, run, zr + 3, -side * (2.1 + 1.4 * r), palm, 1.5));
  }
  return all;
}

function vehicle(c: Context, run: Run, car: Vehicle): Entry {
  const zr = car.z - tpos(run);
  const of = (car.truck ? vehicles.trucks : vehicles.cars)[car.pic]!;
  return {
    zr,
    draw(s, ground, fade) {
      const w = (car.truck ? TRUCK_W : CAR_W) * s;
      const x = sxAt(run, LANES[car.lane]!, zr);
      const { knock } = car;
      if (!knock) {
        c.globalAlpha = fade;
        if (isSeen(x, w)) place(c, of, x, ground, w);
        return;
      }
      const h = (w * of.h) / of.w;
      // The hop is highest, half the vehicle's height, at t = 1/3 and over at 2/3. The min then
      // holds the sine at zero, so it doesn't sink below the road.
      const hop = 0.5 * h * Math.sin(Math.PI * Math.min(1, 1.5 * knock.t));
      c.globalAlpha = fade * Kit.clamp(1.4 - knock.t, 0, 1);
      c.save();
      // The vehicle turns about a point 0.4 of its height above the ground, and place below takes
      // that offset back.
      c.translate(x + knock.x * s, ground - hop - 0.4 * h);
      c.rotate(0.15 * knock.rot);
      place(c, of, 0, 0.4 * h, w);
      c.restore();
    },
  };
}

function coin(c: Context, run: Run, { lane, z }: Coin, t: number): Entry {
  const zr = z - tpos(run);
  // Counts turns; its fraction picks the picture, so the index stays below the length. The share
  // of z puts coins along the road out of step with each other.
  const turn = (4 * t + 0.6 * z) / Math.PI;
  const of = scenery.coins[Math.floor((turn - Math.floor(turn)) * scenery.coins.length)]!;
  return {
    zr,
    draw(s, ground, fade) {
      const w = 0.3 * s;
      const x = sxAt(run, LANES[lane]!, zr);
      c.globalAlpha = 0.5 * fade;
      c.fillStyle = '#0a0416';
      c.beginPath();
      c.ellipse(x, ground, 0.36 * w, 0.08 * w, 0, 0, 2 * Math.PI);
      c.fill();
      c.globalAlpha = fade;
      place(c, of, x, ground - w - 0.08 * w * Math.sin(5 * t + z), w);
    },
  };
}

/** Its picture, turned by so many steps, and how far its middle and its wheels lie from the corner. */
function playerPicture(w: number, h: number, lean: number) {
  const { halves, foot } = vehicles.player;
  // Room for its corners.
  const out = Math.abs(lean) * LEAN * w;
  const [x, y] = [w / 2 + out, foot[1] * h + out];
  // The turning point is the middle of the wheels' line, so a lean leaves the wheels on the road.
  // It is returned because the caller must lay that very point on the car's position.
  const made = player.get(`${lean}`, w + 2 * out, h + 2 * out, (p) => {
    p.imageSmoothingQuality = 'high';
    p.translate(x, y);
    p.rotate(lean * LEAN);
    p.drawImage(halves[0]!, -w / 2, -foot[1] * h, w, h);
  });
  return { made, x, y };
}

function drawFlames(c: Context, w: number, h: number): void {
  const [large] = scenery.flame.halves;
  const wide = 0.09 * w;
  for (const side of [-0.2, 0.2]) {
    // A new length in each frame makes the flame flicker, between 0.44 and 0.66 of the car's
    // height.
    const long = 0.55 * h * (0.8 + 0.4 * Math.random());
    c.drawImage(large!, side * w - wide / 2, -0.2 * h, wide, long);
  }
}

function drawPlayer(c: Context, run: Run, isOver: boolean, t: number): void {
  const of = vehicles.player;
  const w = (PLAYER_W * view.F) / ZP;
  const h = (w * of.h) / of.w;
  const isCrashed = run.phase === 'crash';
  const isDriving = !isOver && (run.phase === 'play' || run.phase === 'demo');
  // A tilt of 0.04 gives step 3, drawn as 0.036 radians. A crashed car takes the upright picture
  // and is turned by its spin instead.
  const lean = isCrashed ? 0 : Math.round(run.tilt / LEAN);
  c.globalAlpha = 1;
  c.save();
  c.translate(sxAt(run, run.px, ZP), syAt(ZP) + (isDriving ? 0.02 * view.u * Math.sin(23 * t) : 0));
  if (run.boostT > 0 || (run.phase === 'play' && run.speed > 1.15 * run.base)) {
    c.save();
    // Flames have to be turned here, while the car's picture already holds its lean. The inner
    // save keeps the car from being turned twice.
    c.rotate(lean * LEAN);
    drawFlames(c, w, h);
    c.restore();
  }
  if (isCrashed) c.rotate(0.08 * run.spin);
  const { made, x, y } = playerPicture(w, h, lean);
  copy(c, made, -x, -y);
  c.restore();
}

function drawObjects(c: Context, run: Run, isOver: boolean, t: number): void {
  const all: Entry[] = [
    ...posts(c, run),
    ...run.cars.map((car) => vehicle(c, run, car)),
    ...run.coins.map((one) => coin(c, run, one, t)),
    { zr: ZP, draw: () => drawPlayer(c, run, isOver, t) },
  ];
  // Far things first, so nearer ones cover them; the player's car takes its turn at ZP and is
  // covered by what has come nearer.
  for (const { zr, draw } of all.sort((a, b) => b.zr - a.zr)) {
    if (zr >= ZNEAR && zr <= ZFAR) draw(view.F / zr, syAt(zr), Kit.clamp((ZFAR - zr) / 30, 0, 1));
  }
  c.globalAlpha = 1;
}

/**
 * A puff lives in page pixels, not on the road: once made, it no longer follows the car.
 */
interface Puff {
  x: number;
  y: number;
  r: number;
  t: number;
  vx: number;
}
const PUFF_S = 1.2;
let puffs: Puff[] = [];
let untilPuff = 0;

export const clearSmoke = (): void => {
  puffs = [];
};

export function stepSmoke(run: Run, dt: number): void {
  const { u } = view;
  untilPuff -= dt;
  // The countdown runs on below zero between crashes, so the first puff of a later crash needn't
  // wait.
  if (run.phase === 'crash' && run.phaseT < 1.5 && untilPuff <= 0) {
    untilPuff = 0.06;
    const off = () => Math.random() - 0.5;
    puffs.push({
      x: sxAt(run, run.px, ZP) + off() * u,
      y: syAt(ZP) - 1.5 * u,
      r: 0.6 * u,
      t: 0,
      vx: 40 * off(),
    });
  }
  for (const puff of puffs) {
    puff.t += dt;
    puff.y -= 50 * dt;
    puff.x += puff.vx * dt;
    puff.r += 1.2 * u * dt;
  }
  // Removing puffs at this age also keeps the opacity in drawWorld, 1 - age / PUFF_S, above zero.
  puffs = puffs.filter(({ t }) => t < PUFF_S);
}

function drawSpeedLines(c: Context, run: Run): void {
  if (run.boostT <= 0) return;
  const { W, HY } = view;
  // With boostT falling from BOOST_T, the streaks come in over the first 0.25 and fade over the
  // last 0.5.
  const alpha = Math.min(1, 2 * run.boostT, 4 * (BOOST_T - run.boostT));
  // They spread from where the road's middle meets the far limit, so their centre shifts with the
  // bend.
  const x = sxAt(run, 0, ZFAR);
  c.lineWidth = 2;
  c.strokeStyle = `rgba(200,250,255,${0.45 * alpha})`;
  // Each by itself: one path across the window would take longer than all of them.
  for (let streak = 0; streak < 26; streak += 1) {
    const angle = 2 * Math.PI * Math.random();
    const from = (0.25 + 0.4 * Math.random()) * W;
    const to = from + (0.08 + 0.12 * Math.random()) * W;
    const [dx, dy] = [Math.cos(angle), 0.7 * Math.sin(angle)];
    c.beginPath();
    c.moveTo(x + from * dx, HY + from * dy);
    c.lineTo(x + to * dx, HY + to * dy);
    c.stroke();
  }
}

/** `isOver`: the car stands still. */
export function drawWorld(c: Context, run: Run, isOver: boolean, t: number): void {
  paintAhead();
  drawBackdrop(c, run.bgX);
  drawRoad(c, run, run.pos);
  drawObjects(c, run, isOver, t);
  for (const { x, y, r, t: age } of puffs) {
    c.globalAlpha = 1 - age / PUFF_S;
    place(c, scenery.puff, x, y, 2 * r);
  }
  c.globalAlpha = 1;
  drawSpeedLines(c, run);
}
