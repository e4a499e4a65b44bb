// What flies over every game: light, shards, confetti and texts. The loop steps and draws them; the texts are drawn by the
// game's screens, which know what lies over them.

import { isHex, rgba, shade } from '../base/colours.ts';
import { downward, withStops } from '../base/gradients.ts';
import { ease } from '../base/numbers.ts';
import { copy, pictures } from '../base/pictures.ts';
import { DARK, darker, FONT } from './drawing.ts';
import { type Overlay, size } from './loop.ts';

type Context = CanvasRenderingContext2D;

interface Particle {
  x: number;
  y: number;
  vx: number;
  vy: number;
  life: number;
  max: number;
  size: number;
  tones: Tones;
  rot: number;
  spin: number;
  shape: 'shard' | 'spark' | 'paper';
}

interface Light {
  x: number;
  y: number;
  w: number;
  h: number;
  color: string;
  life: number;
  max: number;
}

interface FloatingText {
  text: string;
  x: number;
  y: number;
  color: string;
  size: number;
  life: number;
  max: number;
  big: boolean;
  turn: number;
}

export interface FloatOptions {
  color?: string;
  size?: number;
  /** Seconds. */
  life?: number;
  /** Springs in and stays in its place. */
  big?: boolean;
  /** Radians. */
  turn?: number;
  /** What was said at the same point goes at once. */
  instead?: boolean;
}

export interface LightOptions {
  /** Page pixels. Without a height it is round. */
  w?: number;
  h?: number;
  /** Seconds. */
  life?: number;
}

const PAPER: readonly string[] = ['#ff4d6d', '#ffd23f', '#3bceac', '#4ea8de', '#b388ff', '#ff9f1c'];
const GRAVITY = 900;
/** From so many particles on, a burst has a light of its own. */
const BRIGHT = 10;
/** Many bursts at once are bright enough with these. */
const MOST_LIGHTS = 5;

const particles: Particle[] = [];
const lights: Light[] = [];
const texts: FloatingText[] = [];
const between = (low: number, high: number) => low + Math.random() * (high - low);

/** What is seen well on a small canvas is a speck on a large one. */
const grown = () => Math.max(1, Math.min(size.W, size.H) / 640);

/** The colour as its sides show it while it turns: away from the light, towards it, and for a moment as a glint. */
type Tones = readonly [dark: string, plain: string, light: string, glint: string];
const known = new Map<string, Tones>();

function tonesOf(color: string): Tones {
  let tones = known.get(color);
  if (!tones) {
    tones = isHex(color)
      ? [shade(color, -0.35), color, shade(color, 0.3), shade(color, 0.75)]
      : [color, color, color, color];
    known.set(color, tones);
  }
  return tones;
}

export function light(x: number, y: number, color: string, options: LightOptions = {}): void {
  const { w = 200, h = w, life = 0.4 } = options;
  lights.push({ x, y, w, h, color: isHex(color) ? color : '#ffffff', life: 0, max: life });
}

export function burst(x: number, y: number, color: string, n = 14, speed = 1): void {
  const larger = grown();
  if (n >= BRIGHT && lights.length < MOST_LIGHTS) {
    light(x, y, color, { w: Math.min(240, 50 + 6 * n) * larger * Math.min(1, speed) });
  }
  for (let index = 0; index < n; index += 1) {
    const angle = between(0, 2 * Math.PI);
    const v = between(60, 320) * speed;
    particles.push({
      x,
      y,
      vx: Math.cos(angle) * v,
      vy: Math.sin(angle) * v - 120 * speed,
      life: 0,
      max: between(0.6, 1.1),
      size: between(3, 9) * larger,
      tones: tonesOf(color),
      rot: between(0, 6),
      spin: between(0, 6),
      shape: Math.random() < 0.6 ? 'shard' : 'spark',
    });
  }
}

export function confetti(n = 120, colours = PAPER): void {
  const larger = grown();
  for (let index = 0; index < n; index += 1) {
    particles.push({
      x: between(0, size.W),
      y: -20 - between(0, 0.3 * size.H),
      vx: between(-60, 60) * larger,
      vy: between(80, 300) * larger,
      life: 0,
      max: between(2.4, 3.6),
      size: between(5, 12) * larger,
      tones: tonesOf(colours[index % colours.length] as string),
      rot: between(0, 6),
      spin: between(-5, 5),
      shape: 'paper',
    });
  }
}

export function float(
  text: string,
  x: number,
  y: number,
  { color = '#fff', size = 34, life = 1.1, big = false, turn = 0, instead }: FloatOptions = {},
): void {
  if (instead) for (const before of texts) if (before.x === x && before.y === y) before.life = before.max;
  texts.push({ text, x, y, color, size, life: 0, max: life, big, turn });
}

function fly(p: Particle, dt: number): void {
  if (p.shape === 'paper') {
    const larger = grown();
    p.vx += Math.sin(5 * p.life + p.rot) * 40 * larger * dt;
    p.vy = Math.min(p.vy + 60 * larger * dt, 260 * larger);
  } else p.vy += GRAVITY * dt;
  p.x += p.vx * dt;
  p.y += p.vy * dt;
  p.rot += p.spin * dt;
}

/** Width and height, as shares of the size. */
const SIDES = { shard: [0.9, 1.1], spark: [0.5, 0.5], paper: [1, 0.6] } as const;

/** Turned by numbers of their own: saving and restoring the context for each would take longer than the particle. */
function drawParticles(c: Context): void {
  if (!particles.length) return;
  const { a: k, e, f } = c.getTransform();
  let colour = '';
  for (const { x, y, life, max, size, tones, rot, shape } of particles) {
    // Bright for the first half, so that all of them are seen.
    c.globalAlpha = Math.min(1, 2 - (2 * life) / max);
    // It also turns about an axis across the canvas: its width and its light come from there.
    const turn = Math.cos(3 * rot + 5 * life);
    const tone = shape === 'spark' ? tones[2] : tones[turn > 0.86 ? 3 : turn > 0.2 ? 2 : turn > -0.5 ? 1 : 0];
    if (tone !== colour) c.fillStyle = tone;
    colour = tone;
    const [cos, sin] = [k * Math.cos(rot), k * Math.sin(rot)];
    const thin = shape === 'spark' ? 1 : Math.max(0.25, Math.abs(turn));
    // Splinters are rectangles pulled askew: far quicker than a path for each.
    const askew = shape === 'shard' ? 0.7 : 0;
    c.setTransform(cos * thin, sin * thin, askew * cos - sin, askew * sin + cos, e + k * x, f + k * y);
    const [w, h] = [SIDES[shape][0] * size, SIDES[shape][1] * size];
    c.fillRect(-w / 2, -h / 2, w, h);
  }
  c.setTransform(k, 0, 0, k, e, f);
}

const glows = pictures(24);

function drawLights(c: Context): void {
  if (!lights.length) return;
  c.globalCompositeOperation = 'lighter';
  for (const { x, y, w, h, color, life, max } of lights) {
    // Copied as it was painted, not stretched: so its size is a rough one.
    const [across, down] = [w, h].map((side) => Math.ceil(side / 16) * 16) as [number, number];
    const glow = glows.get(color, across, down, (p) => {
      const colours = {
        0: '#fff',
        0.12: rgba(shade(color, 0.5), 0.85),
        0.4: rgba(color, 0.3),
        1: rgba(color, 0),
      };
      p.scale(across / 2, down / 2);
      p.fillStyle = withStops(p.createRadialGradient(1, 1, 0, 1, 1, 1), colours);
      p.fillRect(0, 0, 2, 2);
    });
    c.globalAlpha = Math.min(1, (8 * life) / max) * (1 - life / max) ** 1.5;
    copy(c, glow, x - across / 2, y - down / 2);
  }
  c.globalCompositeOperation = 'source-over';
}

/** Each text is painted once, for its outline is slow, and then copied as it pops in, rises and fades. */
const written = pictures(40);

function paintText(c: Context, { text, color, size }: FloatingText): void {
  c.lineJoin = 'round';
  c.lineWidth = 0.18 * size;
  c.strokeStyle = rgba(DARK, 0.85);
  c.strokeText(text, 0, 0);
  c.fillStyle = downward(c, -size / 2, size / 2, { 0: '#fff', 0.45: color, 1: darker(color, 0.25) });
  c.fillText(text, 0, 0);
}

const within = (room: number, middle: number, long: number): number =>
  long > room ? room / 2 : Math.min(room - long / 2, Math.max(long / 2, middle));
/** The middle of a text, moved so far that all of it is on the canvas. */
const inside = (x: number, y: number, w: number, h: number) =>
  [within(size.W, x, w), within(size.H, y, h)] as const;

function drawText(c: Context, float: FloatingText): void {
  const { text, x, y, color, size, life, max, big, turn } = float;
  c.save();
  const k = life / max;
  const scale = big ? ease.elastic(Math.min(1, life / 0.5)) : ease.back(Math.min(1, life / 0.25));
  const setFont = (p: Context) => {
    p.font = `700 ${size}px ${FONT}`;
    p.textAlign = 'center';
    p.textBaseline = 'middle';
  };
  setFont(c);
  const w = c.measureText(text).width + 0.4 * size;
  // The turn is in the picture: copies that are turned are slow.
  const h = 1.5 * size + w * Math.abs(Math.sin(turn));
  const picture = written.get(`${color} ${turn} ${text}`, w, h, (p) => {
    p.translate(w / 2, h / 2);
    p.rotate(turn);
    setFont(p);
    paintText(p, float);
  });
  c.translate(...inside(x, big ? y : y - 60 * k, w, h));
  c.scale(scale, scale);
  // Stretched roughly while it springs: many may do so at once, and smoothly each takes three times as long.
  c.imageSmoothingEnabled = scale === 1;
  c.globalAlpha = k < 0.7 ? 1 : Math.max(0, (1 - k) / 0.3);
  copy(c, picture, -w / 2, -h / 2);
  c.restore();
}

/** True when there are any. */
export function drawTexts(c: Context): boolean {
  for (const text of texts) drawText(c, text);
  return texts.length > 0;
}

/** Nothing flies any more. */
export function settle(): void {
  for (const all of [particles, lights, texts]) all.length = 0;
}

/** Those whose time is up go. */
function age(all: { life: number; max: number }[], dt: number): void {
  for (let index = all.length - 1; index >= 0; index -= 1) {
    const one = all[index]!;
    one.life += dt;
    if (one.life > one.max) all.splice(index, 1);
  }
}

export const effects: Overlay = {
  step(dt) {
    for (const all of [particles, lights, texts]) age(all, dt);
    for (const particle of particles) fly(particle, dt);
  },
  draw(c) {
    c.save();
    c.globalCompositeOperation = 'source-over';
    drawLights(c);
    drawParticles(c);
    c.restore();
  },
};
