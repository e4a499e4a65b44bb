// The vehicles from behind, lit by the sun that sets ahead of them: cars, trucks and the player's own.
import { downward, sideways, withStops } from '../base/gradients.ts';
import { castShadow } from '../base/pictures.ts';
import { type Thing, thing } from './sized.ts';
import { CAR_COLORS, TRUCKS } from './traffic.ts';

/**
 * Builds the rear views of the traffic and of the player's car from a few shared helpers, and
 * paintVehicles wraps them as things that can be scaled. Each painter works from back to front:
 * shadow, tyres, bodywork, then lamps and trim, so the order of calls decides what hides what.
 * Coordinates are absolute in a picture 360 wide, with 180 as its middle. The tyres end at the
 * same share of the height that serves as the anchor, which keeps vehicles standing on the road.
 */
type Context = CanvasRenderingContext2D;

/** The player's car. */
const PLAYER = '#19d3ff';
const MAGENTA = '#ff2fa8';
const SUN = '#ffd0a8';
/** A car's picture; the player's has the same shape. */
const [W, H] = [360, 238] as const;
/** Where the tyres meet the road. */
const GROUND = 0.93;

/**
 * A round gradient of radius rx, pressed flat by ry / rx, so rx must not be 0. It keeps 80% of its
 * strength out to 0.62 of the radius and then fades to nothing at the rim.
 */
function softEllipse(
  c: Context,
  x: number,
  y: number,
  rx: number,
  ry: number,
  colour: string,
  alpha: number,
) {
  c.save();
  c.translate(x, y);
  c.scale(1, ry / rx);
  c.fillStyle = withStops(c.createRadialGradient(0, 0, 0, 0, 0, rx), {
    0: Kit.rgba(colour, alpha),
    0.62: Kit.rgba(colour, 0.8 * alpha),
    1: Kit.rgba(colour, 0),
  });
  c.fillRect(-rx, -rx, 2 * rx, 2 * rx);
  c.restore();
}

/**
 * A gradient passed as fill is in the picture's coordinates, not the box's, so callers build it
 * over the span that the box covers. The fill style stays set afterwards; code that fills by hand
 * next has to set its own.
 */
function box(
  c: Context,
  x: number,
  y: number,
  w: number,
  h: number,
  r: number,
  fill: string | CanvasGradient,
) {
  Kit.roundRect(c, x, y, w, h, r);
  c.fillStyle = fill;
  c.fill();
}

/**
 * Reaches from top down to ground. The bodywork is painted later and hides the upper part: on a
 * car the tyre runs from 150 to about 221, and the bumper ends at 205, so some 16 remain visible.
 */
function tyre(c: Context, x: number, w: number, top: number, ground: number): void {
  const h = ground - top;
  box(
    c,
    x,
    top,
    w,
    h,
    11,
    sideways(c, x, x + w, { 0: '#030207', 0.35: '#2b2638', 0.7: '#191522', 1: '#030207' }),
  );
  c.fillStyle = 'rgba(0,0,0,0.55)';
  // Three grooves, each centred on its share of the width and ending 2 above the ground.
  for (const share of [0.26, 0.5, 0.74]) c.fillRect(x + share * w - 1.5, top, 3, h - 2);
}

/** Light that glows out of a lamp, with a hot core. */
function lamp(c: Context, path: () => void, colour: string, glow: number): void {
  // The callback has to leave its shape as the current path, because both fills below work on
  // that.
  path();
  castShadow(c, colour, glow);
  c.fillStyle = colour;
  c.fill();
  // Filling twice doubles the shadow and so strengthens the glow.
  c.fill();
  // Without this, whatever is painted next would glow too.
  c.shadowColor = 'transparent';
}

/** Fills a path as curved metal: light from above, dark below and towards both sides. */
function metal(c: Context, path: Path2D, top: number, bottom: number, colour: string): void {
  const { shade } = Kit;
  c.fillStyle = downward(c, top, bottom, {
    0: shade(colour, 0.7),
    0.12: shade(colour, 0.3),
    0.4: colour,
    0.74: shade(colour, -0.24),
    1: shade(colour, -0.58),
  });
  c.fill(path);
  // The clip keeps the dark wash inside the shape; restoring lifts it again, or later parts would
  // be cut off as well.
  c.save();
  c.clip(path);
  const dim = 'rgba(30,4,70,0.5)';
  // Runs across the whole picture, not across the path. The clear part lies between 57.6 and
  // 302.4, so a car's cabin, from 58 to 302, stays bright while the ends of its wider body darken.
  c.fillStyle = sideways(c, 0, W, { 0: dim, 0.16: 'rgba(30,4,70,0)', 0.84: 'rgba(30,4,70,0)', 1: dim });
  c.fillRect(0, 0, W, H);
  c.restore();
}

/** The sky over the driver's shoulder, in the rear window. */
function glass(c: Context, path: Path2D, top: number, bottom: number): void {
  // Seats and reflections are drawn larger than the window and cut to it. Their x positions are
  // fixed, so the window has to be centred on 180.
  c.save();
  c.fillStyle = downward(c, top, bottom, { 0: '#7b3268', 0.3: '#3b1a50', 1: '#0f0a20' });
  c.fill(path);
  c.clip(path);
  c.fillStyle = 'rgba(8,4,20,0.75)';
  for (const x of [112, 204]) {
    // In a car's window, from 30 to 110, the seats begin at 63.6 and would end at 123.6; the clip
    // takes off the rest.
    Kit.roundRect(c, x, top + 0.42 * (bottom - top), 44, 60, 15);
    c.fill();
  }
  for (const [x, w, light] of [
    [104, 36, 0.34],
    [150, 10, 0.2],
  ] as const) {
    c.beginPath();
    c.moveTo(x + 46, top - 4);
    c.lineTo(x + 46 + w, top - 4);
    c.lineTo(x + w - 8, bottom + 4);
    c.lineTo(x - 8, bottom + 4);
    c.fillStyle = `rgba(255,205,215,${light})`;
    c.fill();
  }
  // The frame is stroked after the clip is gone, since otherwise the outer half of its line would
  // be missing.
  c.restore();
  c.lineWidth = 2.5;
  c.strokeStyle = 'rgba(6,3,16,0.8)';
  c.stroke(path);
}

/**
 * Takes the line as SVG path data. Width, round caps and colour stay set on the context.
 */
function rim(c: Context, line: string, colour: string, wide: number): void {
  c.lineWidth = wide;
  c.lineCap = 'round';
  c.strokeStyle = colour;
  c.stroke(new Path2D(line));
}

function plate(c: Context, x: number, y: number, w: number, h: number): void {
  box(c, x - 2, y - 2, w + 4, h + 4, 5, '#0b0814');
  box(c, x, y, w, h, 3.5, downward(c, y, y + h, { 0: '#fffaf0', 1: '#cbc2cf' }));
  c.fillStyle = '#2a2140';
  // Blocks instead of characters, with a wider gap after the third: 0.11 of the width, where the
  // others are 0.05.
  for (const share of [0.12, 0.26, 0.4, 0.6, 0.74])
    c.fillRect(x + share * w, y + 0.24 * h, 0.09 * w, 0.52 * h);
}

/**
 * The colour tints the cabin and the body; the rest is the same for every car.
 */
function paintCar(c: Context, colour: string): void {
  softEllipse(c, 180, 0.93 * H, 176, 15, '#05010f', 0.85);
  tyre(c, 38, 58, 150, GROUND * H);
  tyre(c, 264, 58, 150, GROUND * H);
  metal(c, new Path2D('M58 116C70 62 88 24 118 17Q180 8 242 17C272 24 290 62 302 116Z'), 12, 116, colour);
  rim(c, 'M96 33Q106 20 122 18Q180 9 238 18Q254 20 264 33', Kit.rgba(SUN, 0.95), 3.5);
  glass(
    c,
    new Path2D('M84 106C93 66 106 37 127 33Q180 26 233 33C254 37 267 66 276 106Q180 115 84 106Z'),
    30,
    110,
  );
  const body = new Path2D(
    'M20 152C19 122 36 106 64 104Q180 94 296 104C324 106 341 122 340 152L336 188Q333 203 316 203L44 203Q27 203 24 188Z',
  );
  // Painted after the cabin and window, whose lower edges it covers: the window reaches down to
  // about 110, while the body begins near 99 in the middle.
  metal(c, body, 96, 204, colour);
  rim(c, 'M44 114Q60 106 82 105Q180 97 278 105Q300 106 316 114', 'rgba(255,240,230,0.85)', 3);
  // The boot's lid.
  rim(c, 'M92 108L101 150Q180 156 259 150L268 108', 'rgba(12,4,30,0.42)', 2.5);
  rim(c, 'M101 153Q180 159 259 153', 'rgba(255,255,255,0.25)', 1.5);
  box(c, 30, 176, 300, 29, 12, downward(c, 176, 205, { 0: '#3a3148', 0.25: '#1b1626', 1: '#08060f' }));
  rim(c, 'M42 178H318', 'rgba(255,255,255,0.22)', 2);
  for (const x of [58, 278]) box(c, x, 187, 24, 7, 3, '#a3122f');
  plate(c, 145, 160, 70, 21);
  // One lamp is drawn from its outer end inwards and mirrored for the other side. 32 and 328 add
  // up to the width of 360, so the pair is symmetrical.
  for (const [x, flip] of [
    [32, 1],
    [328, -1],
  ] as const) {
    c.save();
    c.translate(x, 0);
    c.scale(flip, 1);
    box(c, -3, 120, 68, 32, 13, '#22060f');
    lamp(c, () => Kit.roundRect(c, 0, 123, 62, 26, 11), '#ff2344', 26);
    box(c, 7, 128, 46, 6, 3, '#ffd9d2');
    box(c, 7, 138, 34, 5, 2.5, '#ff8d8d');
    c.restore();
  }
}

/** Low and wide, with a wing on two posts. */
function paintPlayer(c: Context): void {
  softEllipse(c, 180, 0.94 * H, 178, 16, '#04010c', 0.95);
  // A glow in the car's own colour, laid over the dark shadow on the road.
  softEllipse(c, 180, 0.93 * H, 180, 20, PLAYER, 0.75);
  tyre(c, 18, 76, 148, GROUND * H);
  tyre(c, 266, 76, 148, GROUND * H);
  const cabin = new Path2D('M82 112C98 74 112 44 136 38Q180 32 224 38C248 44 262 74 278 112Z');
  metal(c, cabin, 34, 114, PLAYER);
  glass(c, new Path2D('M106 108C116 78 126 56 143 52Q180 47 217 52C234 56 244 78 254 108Z'), 48, 108);
  const body = new Path2D(
    'M8 160C6 128 22 112 58 108Q96 98 180 98Q264 98 302 108C338 112 354 128 352 160L346 190Q342 204 324 204L36 204Q18 204 14 190Z',
  );
  metal(c, body, 97, 206, PLAYER);
  c.save();
  // The stripes start at 90, above the body's edge, so that the clip can trim them to its curve.
  c.clip(body);
  for (const x of [150, 190]) {
    c.fillStyle = downward(c, 97, 170, { 0: '#ff9bd6', 0.3: MAGENTA, 1: '#8c0f66' });
    c.fillRect(x, 90, 20, 90);
  }
  c.restore();
  // The stripes go on over the roof, a little narrower there: 17 instead of 20.
  for (const x of [152, 191]) box(c, x, 37, 17, 11, 2, MAGENTA);
  rim(c, 'M34 120Q44 111 62 110Q98 100 180 100Q262 100 298 110Q316 111 326 120', 'rgba(236,255,255,0.95)', 3);
  // The wing throws its shadow on the car.
  box(c, 44, 96, 272, 8, 4, 'rgba(4,12,40,0.45)');
  // The posts come before the wing, which covers their top 5.
  for (const x of [100, 246]) box(c, x, 78, 14, 30, 3, downward(c, 78, 108, { 0: '#3a3354', 1: '#0e0a1c' }));
  box(
    c,
    22,
    66,
    316,
    17,
    7,
    downward(c, 66, 83, { 0: '#c8fbff', 0.22: '#2fdcff', 0.6: '#0a86c0', 1: '#06365f' }),
  );
  for (const x of [16, 330])
    box(c, x, 56, 14, 40, 5, downward(c, 56, 96, { 0: '#ff8fd2', 0.3: MAGENTA, 1: '#70094f' }));
  rim(c, 'M32 68H328', 'rgba(255,255,255,0.85)', 2);
  // One bar of light from side to side.
  box(c, 26, 124, 308, 22, 11, '#1c0510');
  lamp(c, () => Kit.roundRect(c, 32, 128, 296, 13, 6.5), '#ff1f4b', 12);
  box(c, 42, 132, 276, 4.5, 2, '#ffe6de');
  // Underneath: the diffuser with its fins, and two pipes.
  c.fillStyle = downward(c, 166, 212, { 0: '#2c2540', 0.3: '#120e1f', 1: '#05030b' });
  c.fill(new Path2D('M40 170H320L308 210Q306 213 300 213H60Q54 213 52 210Z'));
  rim(c, 'M46 171H314', 'rgba(120,230,255,0.5)', 2);
  // Fins spread towards the bottom in proportion to their distance from the middle: 140 ends at
  // 135.2, while 180 stays upright.
  for (const x of [140, 160, 180, 200, 220]) rim(c, `M${x} 190L${180 + 1.12 * (x - 180)} 211`, '#3c3456', 3);
  // Comes after the diffuser, whose top edge at 170 would otherwise cut into the plate, which ends
  // at 172.
  plate(c, 148, 152, 64, 20);
  for (const x of [108, 252]) {
    c.beginPath();
    c.arc(x, 191, 14, 0, 2 * Math.PI);
    c.fillStyle = downward(c, 177, 205, { 0: '#f3f0ff', 0.5: '#8d86a8', 1: '#3a3450' });
    c.fill();
    c.beginPath();
    c.arc(x, 191.5, 9.5, 0, 2 * Math.PI);
    c.fillStyle = downward(c, 182, 201, { 0: '#030208', 1: '#15506e' });
    c.fill();
  }
}

/**
 * Works in a square of 360, as paintVehicles orders it, so the ground is at 334.8 here and not at
 * the cars' 221.
 */
function drawTruck(c: Context, colour: string): void {
  const { shade, rgba } = Kit;
  const size = 360;
  const ground = GROUND * size;
  softEllipse(c, 180, ground, 178, 18, '#05010f', 0.9);
  tyre(c, 34, 66, 0.78 * size, ground);
  tyre(c, 260, 66, 0.78 * size, ground);
  box(c, 92, 284, 176, 26, 4, '#07050d');
  const tones = {
    0: shade(colour, -0.45),
    0.09: colour,
    0.45: shade(colour, 0.18),
    0.9: shade(colour, -0.2),
  };
  // A gradient shades along one direction, so the box is filled twice: first from side to side,
  // then with a transparent dark that deepens downwards.
  box(c, 16, 10, 328, 282, 13, sideways(c, 16, 344, { ...tones, 1: shade(colour, -0.58) }));
  // It grows dark towards the road.
  box(
    c,
    16,
    10,
    328,
    282,
    13,
    downward(c, 10, 292, { 0: 'rgba(24,6,50,0)', 0.4: 'rgba(24,6,50,0.1)', 1: 'rgba(24,6,50,0.62)' }),
  );
  c.lineWidth = 5;
  c.strokeStyle = shade(colour, -0.6);
  Kit.roundRect(c, 18, 12, 324, 278, 11);
  c.stroke();
  rim(c, 'M30 13H330', rgba(SUN, 0.95), 4);
  // Each groove is a dark line with a light one 3 below it.
  for (const y of [72, 128, 184, 240]) {
    rim(c, `M26 ${y}H334`, 'rgba(20,6,44,0.3)', 3);
    rim(c, `M26 ${y + 3}H334`, 'rgba(255,255,255,0.2)', 1.5);
  }
  rim(c, 'M180 20V282', 'rgba(16,4,36,0.72)', 5);
  for (const x of [150, 210]) {
    rim(c, `M${x} 26V278`, 'rgba(236,232,248,0.65)', 5);
    rim(c, `M${x + 2.5} 26V278`, 'rgba(16,4,36,0.4)', 2);
    box(c, x - 12, 196, 24, 9, 3, '#cfcbe0');
  }
  for (const y of [44, 156, 258]) for (const x of [20, 324]) box(c, x, y, 16, 12, 3, 'rgba(16,6,36,0.55)');
  // Stripes that warn, on the bumper.
  box(c, 20, 282, 320, 30, 6, downward(c, 282, 312, { 0: '#3c3450', 0.3: '#1a1526', 1: '#07050d' }));
  c.save();
  Kit.roundRect(c, 112, 288, 136, 17, 3);
  c.clip();
  c.fillStyle = '#f6efe4';
  c.fillRect(112, 288, 136, 17);
  c.fillStyle = '#e3214a';
  // Stripes are 13 wide and repeat every 27. The first starts at 104 and the last reaches 265,
  // past both ends of the strip from 112 to 248, so the clip leaves no bare corner.
  for (let x = 104; x < 252; x += 27) c.fill(new Path2D(`M${x} 305L${x + 13} 288H${x + 26}L${x + 13} 305Z`));
  c.restore();
  for (const x of [30, 280]) {
    lamp(c, () => Kit.roundRect(c, x, 287, 50, 19, 6), '#ff2344', 28);
    box(c, x + 7, 292, 36, 5, 2.5, '#ffd9d2');
  }
  for (const x of [34, 306]) lamp(c, () => Kit.roundRect(c, x, 22, 20, 10, 4), '#ffb02e', 20);
}

/**
 * The anchor is the line where the tyres touch the road. The largest width that steps are kept for
 * is a third of the vehicle's, in focal lengths: 0.18 for a truck.
 */
const standing = (width: number) => ({ foot: [0.5, GROUND] as const, widest: width / 3 });

/**
 * Cars and trucks keep the order of their colour lists. A vehicle's pic is drawn from the length
 * of the same lists, so it is a valid index here.
 */
export interface Vehicles {
  cars: readonly Thing[];
  trucks: readonly Thing[];
  player: Thing;
}

/** Shares of the road's half width. */
export const [CAR_W, TRUCK_W, PLAYER_W] = [0.5, 0.54, 0.58] as const;

/**
 * The player's widest is 0, so no stepped copies are made of it and place() scales it directly.
 */
export const paintVehicles = (): Vehicles => ({
  cars: CAR_COLORS.map((colour) => thing({ w: W, h: H, ...standing(CAR_W) }, (c) => paintCar(c, colour))),
  trucks: TRUCKS.map((colour) =>
    thing({ w: 360, h: 360, ...standing(TRUCK_W) }, (c) => drawTruck(c, colour)),
  ),
  player: thing({ w: W, h: H, foot: [0.5, GROUND], widest: 0 }, paintPlayer),
});
