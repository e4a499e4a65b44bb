// The lane at night: a brick wall, a kerb and wet ground, painted twice for each size: once lit by X's coral sign, once
// by O's turquoise one. Who is to move has the light.

import { rng } from '../base/chance.ts';
import { downward, type Stops, withStops } from '../base/gradients.ts';
import { copy, cover, picture } from '../base/pictures.ts';
import type { Point } from '../kit/input.ts';
import { forWindow } from '../shared/paint/ground.ts';
import type { Layout } from './layout.ts';
import type { Player } from './rules.ts';

type Context = CanvasRenderingContext2D;

/** The light of both signs on the wall: the one that is on, and what is left of the one that is off. */
const LIGHT: Readonly<Record<Player, { on: string; off: string }>> = {
  1: { on: '#f2421c', off: '#48221c' },
  2: { on: '#0fa8a2', off: '#173c46' },
};
/** A wall that no lamp reaches. */
const NIGHT = '#342b46';

/** Bricks as the sun would show them: the lamps come over them. */
function paintBricks(c: Context, W: number, bottom: number, high: number): void {
  const random = rng(7);
  c.fillStyle = '#7c5560';
  c.fillRect(0, 0, W, bottom);
  const [joint, wide] = [0.14 * high, 2.42 * high];
  for (let row = 0, y = -0.2 * high; y < bottom; row += 1, y += high) {
    for (let x = row % 2 ? -0.5 * wide : 0; x < W; x += wide) {
      const [w, h] = [wide - joint, high - joint];
      const tone = 158 + 34 * random();
      const warm = 0.72 + 0.06 * random();
      Kit.roundRect(c, x, y, w, h, 0.1 * high);
      c.fillStyle = `rgb(${tone},${warm * tone},${(warm + 0.06) * tone})`;
      c.fill();
      c.fillStyle = 'rgba(255,235,225,0.16)';
      c.fillRect(x + 0.08 * high, y, w - 0.16 * high, 0.05 * high);
      c.fillStyle = 'rgba(40,10,30,0.22)';
      c.fillRect(x + 0.08 * high, y + h - 0.07 * high, w - 0.16 * high, 0.07 * high);
      // Pores and chips.
      for (let pore = 0; pore < 26; pore += 1) {
        c.fillStyle = random() < 0.5 ? 'rgba(50,16,36,0.16)' : 'rgba(255,225,215,0.13)';
        const size = high * (0.02 + 0.035 * random());
        c.fillRect(x + 0.95 * w * random(), y + 0.9 * h * random(), 2.2 * size, size);
      }
    }
  }
}

/** Lays a round light over what is there, in the way that the context mixes colours. */
function paintLamp(c: Context, { x, y }: Point, r: number, stops: Stops, squeeze = 1): void {
  c.save();
  c.translate(x, y);
  c.scale(1, squeeze);
  c.fillStyle = withStops(c.createRadialGradient(0, 0, 0, 0, 0, r), stops);
  c.fillRect(-r, -r, 2 * r, 2 * r);
  c.restore();
}

/** What both signs throw on the wall, as a picture that the bricks are multiplied with. */
function paintLight(c: Context, { signs, size, x, y }: Layout, lit: Player, W: number, H: number): void {
  c.fillStyle = NIGHT;
  c.fillRect(0, 0, W, H);
  c.globalCompositeOperation = 'lighter';
  for (const player of [1, 2] as const) {
    const { on, off } = LIGHT[player];
    const sign = signs[player - 1] as (typeof signs)[0];
    const isOn = player === lit;
    const colour = isOn ? on : off;
    const at = { x: sign.x + sign.w / 2, y: sign.y + 1.16 * sign.h };
    const far = (isOn ? 0.78 : 0.5) * Math.max(H, 0.62 * W);
    paintLamp(c, at, far, {
      0: colour,
      0.2: Kit.rgba(colour, 0.72),
      0.5: Kit.rgba(colour, 0.3),
      1: Kit.rgba(colour, 0),
    });
  }
  // The board glows a little, too.
  paintLamp(c, { x, y }, 0.95 * size, { 0: 'rgba(255,130,90,0.35)', 1: 'rgba(255,130,90,0)' });
  c.globalCompositeOperation = 'source-over';
}

/** The kerb and the wet ground with what is mirrored in it. */
function paintGround(
  c: Context,
  { ground, players, x, size }: Layout,
  lit: Player,
  W: number,
  H: number,
): void {
  const kerb = 0.02 * H;
  c.fillStyle = downward(c, ground - kerb, ground, { 0: '#4a3560', 0.25: '#2c1d42', 1: '#0d0718' });
  c.fillRect(0, ground - kerb, W, kerb);
  c.fillStyle = downward(c, ground, H, { 0: '#2a1a30', 0.4: '#180e22', 1: '#0a0512' });
  c.fillRect(0, ground, W, H - ground);
  c.save();
  c.beginPath();
  c.rect(0, ground, W, H - ground);
  c.clip();
  c.globalCompositeOperation = 'lighter';
  const high = H - ground;
  const pools = [
    { x: players[0].x, colour: lit === 1 ? '#ff4a30' : '#4a2028', r: 0.24 * W },
    { x: players[1].x, colour: lit === 2 ? '#18c8bc' : '#144450', r: 0.24 * W },
    { x, colour: '#7a4230', r: 0.62 * size },
  ];
  for (const { x, colour, r } of pools) {
    const stops = { 0: Kit.rgba(colour, 0.62), 0.5: Kit.rgba(colour, 0.24), 1: Kit.rgba(colour, 0) };
    paintLamp(c, { x, y: ground + 0.3 * high }, r, stops, (1.1 * high) / r);
  }
  const random = rng(11);
  for (let streak = 0; streak < 130; streak += 1) {
    const [at, depth] = [W * random(), random()];
    const nearest = pools.reduce((best, one) =>
      Math.abs(one.x - at) / one.r < Math.abs(best.x - at) / best.r ? one : best,
    );
    const long = (0.015 + 0.07 * random()) * Math.max(W, H);
    Kit.roundRect(c, at - long / 2, ground + 4 + (high - 8) * depth, long, 0.0022 * H + 1, 2);
    c.fillStyle = Kit.rgba(Kit.shade(nearest.colour, 0.35), 0.06 + 0.26 * random() * (1 - 0.5 * depth));
    c.fill();
  }
  c.restore();
}

function paintLane(
  c: Context,
  layout: Layout,
  lit: Player,
  bricks: HTMLCanvasElement,
  W: number,
  H: number,
): void {
  copy(c, bricks, 0, 0);
  c.globalCompositeOperation = 'multiply';
  const light = picture(W, H, (p) => paintLight(p, layout, lit, W, H), 0.25, false);
  c.drawImage(light, 0, 0, W, H);
  c.globalCompositeOperation = 'source-over';
  c.fillStyle = downward(c, 0, H, {
    0: 'rgba(10,4,26,0.42)',
    0.2: 'rgba(10,4,26,0.08)',
    0.6: 'rgba(10,4,26,0)',
    0.9: 'rgba(10,4,26,0.45)',
  });
  c.fillRect(0, 0, W, H);
  paintGround(c, layout, lit, W, H);
}

export interface Place {
  /** `light` goes from 0 for X's side to 1 for O's. */
  draw(c: Context, light: number): void;
}

export function openPlace(layout: () => Layout): Place {
  const lanes = forWindow(() => {
    const { W, H } = Kit;
    const at = layout();
    const high = H / (at.wide ? 25 : 36);
    const bricks = picture(W, H, (c) => paintBricks(c, W, at.ground, high), undefined, false);
    const lane = (lit: Player) => picture(W, H, (c) => paintLane(c, at, lit, bricks, W, H), undefined, false);
    return { 1: lane(1), 2: lane(2) };
  });
  return {
    draw(c, light) {
      const { 1: left, 2: right } = lanes();
      cover(c, light < 1 ? left : right);
      if (light <= 0 || light >= 1) return;
      c.globalAlpha = light;
      cover(c, right);
      c.globalAlpha = 1;
    },
  };
}

/** Two rods hold the board. */
export function drawRods(c: Context, { size }: Layout, board: Point & { scale: number }): void {
  const half = 0.516 * size * board.scale;
  const top = board.y - half;
  for (const side of [-1, 1]) {
    const x = board.x + side * 0.423 * size * board.scale;
    for (const [width, ink] of [
      [13, '#0b0614'],
      [8, '#4d3d62'],
      [3, '#a18fb4'],
    ] as const) {
      c.fillStyle = ink;
      c.fillRect(x - width / 2, 0, width, top + 2);
    }
  }
}

/** In a wide window a cable leads from each sign to the board. */
export function drawCables(
  c: Context,
  { signs, wide, size }: Layout,
  board: Point & { scale: number },
): void {
  if (!wide) return;
  const half = 0.516 * size * board.scale;
  c.lineCap = 'round';
  for (const [index, { x, y, w, h }] of signs.entries()) {
    const side = index ? -1 : 1;
    const from = { x: side > 0 ? x + w : x, y: y + 0.62 * h };
    const to = { x: board.x - side * half, y: board.y - 0.14 * size * board.scale };
    const bend = 0.55 * (to.x - from.x);
    const hang = Math.max(from.y, to.y) + 0.01 * size;
    c.beginPath();
    c.moveTo(from.x, from.y);
    c.bezierCurveTo(from.x + 0.6 * bend, from.y + 0.05 * size, from.x + bend, hang, to.x, to.y);
    for (const [width, ink] of [
      [8, '#0a0512'],
      [2.5, '#3b2c50'],
    ] as const) {
      c.lineWidth = width;
      c.strokeStyle = ink;
      c.stroke();
    }
  }
}
