// The hall round the arena: rows of people, seen from above, who all look at the court. They are painted twice, seated
// and with their arms up, together with the court: whoever gets up is copied from the second picture.

import { type Random, rng } from '../base/chance.ts';
import { sideways, withStops } from '../base/gradients.ts';
import { copy, cover, picture } from '../base/pictures.ts';
import { forWindow } from '../shared/paint/ground.ts';
import { paintCourt, RIM } from './court.ts';
import type { Layout } from './layout.ts';

type Context = CanvasRenderingContext2D;

/** Of each half: its people's clothes, and the ground under their feet. */
const SIDES = {
  '-1': { clothes: ['#23a9d8', '#1f8fc0', '#2bb8dc', '#d9e6f4'], ground: '#123a5e' },
  '1': { clothes: ['#e23fa6', '#c42f93', '#f04fb4', '#f0ddec'], ground: '#4a1656' },
} as const;
const SKIN = ['#f0c19a', '#d99a6c', '#a8663c', '#7a4526', '#c98658'];
const HAIR = ['#17121c', '#2b1a14', '#4a2a18', '#7a2e1c', '#c8842e', '#d8d2cc', '#101018'];
const NIGHT = '#06061e';

/** Seconds of a wave round the hall, and how much of the way is up at once. */
const WAVE = { lasts: 2.4, wide: 0.075 } as const;
/** People stay up for a point, and change places in turn behind the panel of a win. */
const [POINT_S, CHEER_S] = [1.2, 0.55] as const;

interface Seat {
  /** The middle, and the rectangle that belongs to nobody else. */
  x: number;
  y: number;
  cell: readonly [x: number, y: number, w: number, h: number];
  /** Which way the person looks, in radians: 0 is to the right. */
  turn: number;
  row: number;
  side: -1 | 1;
  /** The place on the way of a wave, from 0 to 1. */
  at: number;
}

interface Pictures {
  seated: HTMLCanvasElement;
  standing: HTMLCanvasElement;
  seats: readonly Seat[];
  /** The window that they were painted for. */
  W: number;
  H: number;
}

/** Rows on all four sides, as many as the window shows. */
function seatsIn({ W, H, ax, ay, aw, ah, s }: Layout): Seat[] {
  const row = Math.round(7.05 * s);
  const pitch = Math.round(7.3 * s);
  const rim = Math.round(RIM * s);
  const [left, top, right, bottom] = [ax - rim, ay - rim, ax + aw + rim, ay + ah + rim];
  const seats: Seat[] = [];
  const add = (x: number, y: number, w: number, h: number, turn: number, number: number) => {
    const middle = { x: x + w / 2, y: y + h / 2 };
    // From the lower left corner over the top to the lower right one.
    const angle = Math.atan2(middle.y - (ay + ah / 2), middle.x - W / 2);
    const round = (angle + 1.5 * Math.PI) % (2 * Math.PI);
    const side = middle.x < W / 2 ? -1 : 1;
    seats.push({ ...middle, cell: [x, y, w, h], turn, row: number, side, at: round / (2 * Math.PI) });
  };
  for (let number = 0; number * row < left + row / 2; number += 1) {
    const shift = Math.round((number % 2) * 0.5 * pitch) - pitch;
    for (let y = shift; y < H; y += pitch) {
      add(left - (number + 1) * row, y, row, pitch, 0, number);
      add(right + number * row, y, row, pitch, Math.PI, number);
    }
  }
  const fitting = Math.ceil((right - left) / pitch);
  const long = (right - left) / fitting;
  for (let place = 0; place < fitting; place += 1) {
    const [from, to] = [Math.round(left + place * long), Math.round(left + (place + 1) * long)];
    for (let number = 0; number * row < top + row / 2; number += 1) {
      add(from, top - (number + 1) * row, to - from, row, Math.PI / 2, number);
    }
    for (let number = 0; number * row < H - bottom; number += 1) {
      add(from, bottom + number * row, to - from, row, -Math.PI / 2, number);
    }
  }
  return seats;
}

const pick = (from: readonly string[], random: Random) => from[Math.floor(random() * from.length)]!;

/** A person from above who looks to the right, in units of the arena. */
function paintPerson(c: Context, side: -1 | 1, isUp: boolean, random: Random): void {
  const [clothes, skin, hair] = [pick(SIDES[side].clothes, random), pick(SKIN, random), pick(HAIR, random)];
  const oval = (x: number, y: number, rx: number, ry: number, fill: string) => {
    c.beginPath();
    c.ellipse(x, y, rx, ry, 0, 0, 2 * Math.PI);
    c.fillStyle = fill;
    c.fill();
  };
  oval(-0.9, 0.6, 2.5, 3.3, 'rgba(4,4,24,0.42)');
  if (isUp) {
    c.lineCap = 'round';
    c.lineWidth = 1.35;
    c.strokeStyle = clothes;
    for (const hand of [-1, 1]) {
      c.beginPath();
      c.moveTo(-0.8, hand * 2.2);
      c.quadraticCurveTo(0.8, hand * 3.3, 2.5, hand * 2.5);
      c.stroke();
      oval(2.9, hand * 2.35, 0.72, 0.72, skin);
    }
  }
  oval(-0.5, 0, 1.95, 2.95, clothes);
  oval(-0.85, -0.3, 1.2, 2.3, 'rgba(255,255,255,0.12)');
  // The hair hides all of the head but the brow.
  oval(0.35, 0, 1.72, 1.72, skin);
  c.save();
  c.beginPath();
  c.rect(-4, -4, 4.9, 8);
  c.clip();
  oval(0.3, 0, 1.76, 1.76, hair);
  oval(-0.2, -0.5, 0.7, 0.8, 'rgba(255,255,255,0.1)');
  c.restore();
}

function paintStands(c: Context, { W, H, s }: Layout, seats: readonly Seat[], isUp: boolean): void {
  c.fillStyle = sideways(c, 0, W, { 0: '#123a5e', 0.42: '#1b1c50', 0.58: '#261a50', 1: '#4a1656' });
  c.fillRect(0, 0, W, H);
  for (const { cell, turn } of seats) {
    const [x, y, w, h] = cell;
    // The edge of each step.
    c.fillStyle = 'rgba(190,200,255,0.11)';
    const isColumn = Math.abs(Math.cos(turn)) > 0.5;
    if (isColumn) c.fillRect(turn ? x : x + w - 3, y, 3, h);
    else c.fillRect(x, turn > 0 ? y + h - 3 : y, w, 3);
  }
  const random = rng(19);
  for (const { x, y, turn, side } of seats) {
    c.save();
    c.translate(x, y);
    c.rotate(turn);
    c.scale(s, s);
    // The same person in both pictures.
    const person = rng(Math.floor(1e9 * random()));
    const isLively = person() < 0.07;
    paintPerson(c, side, isUp || isLively, person);
    c.restore();
  }
  for (const { cell, row } of seats) {
    const [x, y, w, h] = cell;
    c.fillStyle = Kit.rgba(NIGHT, row < 3 ? 0.1 + 0.2 * row : Math.min(0.78, 0.5 + 0.05 * (row - 2)));
    c.fillRect(x, y, w, h);
  }
}

function bake(layout: Layout): Pictures {
  const { W, H, ax, ay, aw, ah } = layout;
  const seats = seatsIn(layout);
  const paint = (isUp: boolean) =>
    picture(
      W,
      H,
      (c) => {
        paintStands(c, layout, seats, isUp);
        // The lamp over the court reaches the first rows.
        const lamp = c.createRadialGradient(
          ax + aw / 2,
          ay + ah / 2,
          0.3 * aw,
          ax + aw / 2,
          ay + ah / 2,
          0.75 * aw,
        );
        c.fillStyle = withStops(lamp, { 0: 'rgba(150,170,255,0.12)', 1: 'rgba(6,6,30,0.3)' });
        c.fillRect(0, 0, W, H);
        paintCourt(c, layout);
      },
      undefined,
      false,
    );
  return { seated: paint(false), standing: paint(true), seats, W, H };
}

/** What the people take part in: when the last wave began, who scored last and when, and who has won the match. */
export interface Mood {
  wave: number;
  point: { side: number; t: number };
  won: number | undefined;
}

/** `isDim`: behind the menu. */
type Hall = (c: Context, mood: Mood, now: number, isDim: boolean) => void;

/** How much of its light is left behind the menu, and what takes the place of the rest. */
export const DIM = 0.34;
const VEIL = `rgba(7,4,26,${1 - DIM})`;

/** The same pictures under a veil: one that is laid over every frame takes three times as long as a copy. */
function dimmed({ seated, standing, ...rest }: Pictures): Pictures {
  const { W, H } = rest;
  const under = (from: HTMLCanvasElement) =>
    picture(
      W,
      H,
      (c) => {
        copy(c, from, 0, 0);
        c.fillStyle = VEIL;
        c.fillRect(0, 0, W, H);
      },
      undefined,
      false,
    );
  return { seated: under(seated), standing: under(standing), ...rest };
}

export function openHall(layout: () => Layout): Hall {
  const pictures = forWindow(() => bake(layout()), true);
  let dim: { of: Pictures; made: Pictures } | undefined;
  return (c, mood, now, isDim) => {
    const bright = pictures();
    if (isDim && dim?.of !== bright) dim = { of: bright, made: dimmed(bright) };
    const { seated, standing, seats, W, H } = isDim ? dim!.made : bright;
    cover(c, seated);
    const front = ((now - mood.wave) / WAVE.lasts) * (1 + 2 * WAVE.wide) - WAVE.wide;
    const isPoint = now - mood.point.t < POINT_S;
    const isCalm = front > 1 + WAVE.wide && !isPoint && !mood.won;
    if (isCalm || W !== Kit.W || H !== Kit.H) return;
    const isCheering = Math.floor(now / CHEER_S) % 2 === 0;
    const ratio = standing.width / W;
    for (const { cell, side, at } of seats) {
      const isUp =
        Math.abs(at - front) < WAVE.wide ||
        (isPoint && side === mood.point.side) ||
        (mood.won === side && isCheering);
      if (!isUp) continue;
      const [x, y, w, h] = cell;
      const [left, top] = [Math.max(0, x), Math.max(0, y)];
      const [wide, high] = [Math.min(W, x + w) - left, Math.min(H, y + h) - top];
      if (wide <= 0 || high <= 0) continue;
      c.drawImage(standing, left * ratio, top * ratio, wide * ratio, high * ratio, left, top, wide, high);
    }
  };
}
