// What flies over every game: sparks, confetti and texts. The loop steps and draws them.
import { downward } from '../shared/gradients.ts';
import { copy, pictures } from '../shared/pictures.ts';
import { darker, FONT } from './drawing.ts';
import { type Overlay, size } from './loop.ts';
import { ease } from './numbers.ts';

interface Particle {
  x: number;
  y: number;
  vx: number;
  vy: number;
  life: number;
  max: number;
  size: number;
  color: string;
  rot: number;
  spin: number;
  square: boolean;
  /** Falls like paper. */
  flutter: boolean;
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
}

export interface FloatOptions {
  color?: string;
  size?: number;
  /** Seconds. */
  life?: number;
  /** Springs in and stays in its place. */
  big?: boolean;
}

const PAPER = ['#ff4d6d', '#ffd23f', '#3bceac', '#4ea8de', '#b388ff', '#ff9f1c'] as const;
const GRAVITY = 900;

const particles: Particle[] = [];
const texts: FloatingText[] = [];
const between = (low: number, high: number) => low + Math.random() * (high - low);

export function burst(x: number, y: number, color: string, n = 14, speed = 1): void {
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
      size: between(3, 9),
      color,
      rot: between(0, 6),
      spin: between(0, 6),
      square: Math.random() < 0.6,
      flutter: false,
    });
  }
}

export function confetti(n = 120): void {
  for (let index = 0; index < n; index += 1) {
    particles.push({
      x: between(0, size.W),
      y: -20 - between(0, 0.3 * size.H),
      vx: between(-60, 60),
      vy: between(80, 300),
      life: 0,
      max: between(2.4, 3.6),
      size: between(5, 12),
      color: PAPER[index % PAPER.length] as string,
      rot: between(0, 6),
      spin: between(-5, 5),
      square: true,
      flutter: true,
    });
  }
}

export function float(
  text: string,
  x: number,
  y: number,
  { color = '#fff', size = 34, life = 1.1, big = false }: FloatOptions = {},
): void {
  texts.push({ text, x, y, color, size, life: 0, max: life, big });
}

function fly(p: Particle, dt: number): void {
  if (p.flutter) {
    p.vx += Math.sin(5 * p.life + p.rot) * 40 * dt;
    p.vy = Math.min(p.vy + 60 * dt, 260);
  } else p.vy += GRAVITY * dt;
  p.x += p.vx * dt;
  p.y += p.vy * dt;
  p.rot += p.spin * dt;
}

/** Turned by numbers of their own: saving and restoring the context for each would take longer than the particle. */
function drawParticles(c: CanvasRenderingContext2D): void {
  if (!particles.length) return;
  const { a: k, e, f } = c.getTransform();
  let colour = '';
  const dip = (p: Particle) => {
    c.globalAlpha = Math.max(0, 1 - p.life / p.max);
    // Most come in swarms of one colour, and each new one must be read.
    if (p.color !== colour) c.fillStyle = p.color;
    colour = p.color;
  };
  for (const p of particles) {
    if (p.square) continue;
    dip(p);
    c.beginPath();
    c.arc(p.x, p.y, p.size / 2, 0, 2 * Math.PI);
    c.fill();
  }
  // A path that is left would be turned along with every square.
  c.beginPath();
  for (const p of particles) {
    if (!p.square) continue;
    dip(p);
    const h = p.flutter ? 0.55 * p.size : p.size;
    const [cos, sin] = [k * Math.cos(p.rot), k * Math.sin(p.rot)];
    c.setTransform(cos, sin, -sin, cos, e + k * p.x, f + k * p.y);
    c.fillRect(-p.size / 2, -h / 2, p.size, h);
  }
  c.setTransform(k, 0, 0, k, e, f);
}

/** Each text is painted once, for its outline is slow, and then copied as it pops in, rises and fades. */
const written = pictures(40);

function paintText(c: CanvasRenderingContext2D, { text, color, size }: FloatingText): void {
  c.lineJoin = 'round';
  c.lineWidth = 0.18 * size;
  c.strokeStyle = 'rgba(24,8,50,0.85)';
  c.strokeText(text, 0, 0);
  c.fillStyle = downward(c, -size / 2, size / 2, { 0: '#fff', 0.45: color, 1: darker(color, 0.25) });
  c.fillText(text, 0, 0);
}

function drawText(c: CanvasRenderingContext2D, float: FloatingText): void {
  const { text, x, y, color, size, life, max, big } = float;
  const k = life / max;
  const scale = big ? ease.elastic(Math.min(1, life / 0.5)) : ease.back(Math.min(1, life / 0.25));
  const setFont = (p: CanvasRenderingContext2D) => {
    p.font = `700 ${size}px ${FONT}`;
    p.textAlign = 'center';
    p.textBaseline = 'middle';
  };
  setFont(c);
  const [w, h] = [c.measureText(text).width + 0.4 * size, 1.5 * size];
  const picture = written.get(`${color} ${text}`, w, h, (p) => {
    p.translate(w / 2, h / 2);
    setFont(p);
    paintText(p, float);
  });
  c.save();
  c.translate(x, big ? y : y - 60 * k);
  c.scale(scale, scale);
  c.globalAlpha = k < 0.7 ? 1 : Math.max(0, (1 - k) / 0.3);
  copy(c, picture, -w / 2, -h / 2);
  c.restore();
}

export const effects: Overlay = {
  step(dt) {
    for (let index = particles.length - 1; index >= 0; index -= 1) {
      const p = particles[index] as Particle;
      p.life += dt;
      if (p.life > p.max) particles.splice(index, 1);
      else fly(p, dt);
    }
    for (let index = texts.length - 1; index >= 0; index -= 1) {
      const text = texts[index] as FloatingText;
      text.life += dt;
      if (text.life > text.max) texts.splice(index, 1);
    }
  },
  draw(c) {
    c.save();
    c.globalCompositeOperation = 'source-over';
    drawParticles(c);
    for (const text of texts) drawText(c, text);
    c.restore();
  },
};
