// The passengers: small people in caps of the colour that they wait for.
import { downward } from '../base/gradients.ts';
import { copy, pictures } from '../base/pictures.ts';
import { COLOURS } from './rules.ts';

type Context = CanvasRenderingContext2D;

const kept = pictures(240);
export const clearPeople = (): void => kept.clear();

const SKINS = ['#ffdcc0', '#e8b48c', '#b97a50', '#ffe6cf'] as const;
/** A hop goes in such steps, so that each figure is a copy of a picture. */
const STEPS = 5;

function oval(
  c: Context,
  x: number,
  y: number,
  rx: number,
  ry: number,
  ink: string | CanvasGradient,
  turn = 0,
) {
  c.beginPath();
  c.ellipse(x, y, rx, ry, turn, 0, 2 * Math.PI);
  c.fillStyle = ink;
  c.fill();
}

/** With its feet at (0, 0); 2.5 high. `hop` is from 0, on the ground, to 1. */
function paintPerson(c: Context, colour: string, skin: string, hop: number): void {
  const { shade } = Kit;
  const [dark, light] = [shade(colour, -0.45), shade(colour, 0.35)];
  c.lineCap = 'round';
  // Legs, then arms, which go up with the hop.
  c.lineWidth = 0.24;
  c.strokeStyle = '#2b3350';
  for (const side of [-1, 1]) {
    c.beginPath();
    c.moveTo(0.2 * side, -0.42);
    c.lineTo((0.22 + 0.08 * hop) * side, -0.1);
    c.stroke();
  }
  c.lineWidth = 0.22;
  c.strokeStyle = dark;
  for (const side of [-1, 1]) {
    const hand = { x: (0.74 + 0.02 * hop) * side, y: -0.62 - 0.75 * hop };
    c.beginPath();
    c.moveTo(0.4 * side, -1.05);
    c.lineTo(hand.x, hand.y);
    c.stroke();
    oval(c, hand.x, hand.y, 0.12, 0.12, skin);
  }
  c.beginPath();
  c.roundRect(-0.52, -1.32, 1.04, 1.02, [0.42, 0.42, 0.32, 0.32]);
  c.fillStyle = downward(c, -1.32, -0.3, { 0: light, 0.4: colour, 1: shade(colour, -0.3) });
  c.fill();
  c.lineWidth = 0.06;
  c.strokeStyle = dark;
  c.stroke();
  // The head, and the cap with its peak to the right.
  oval(c, 0, -1.68, 0.56, 0.54, dark);
  oval(c, 0, -1.68, 0.51, 0.49, skin);
  c.beginPath();
  c.moveTo(-0.54, -1.76);
  c.bezierCurveTo(-0.56, -2.5, 0.56, -2.5, 0.54, -1.8);
  c.quadraticCurveTo(0, -1.98, -0.54, -1.76);
  c.fillStyle = downward(c, -2.4, -1.76, { 0: light, 1: colour });
  c.fill();
  c.lineWidth = 0.05;
  c.strokeStyle = dark;
  c.stroke();
  oval(c, 0.52, -1.83, 0.3, 0.085, dark, 0.08);
  for (const x of [-0.1, 0.27]) {
    oval(c, x, -1.62, 0.065, 0.095, '#24222e');
    oval(c, x + 0.02, -1.66, 0.022, 0.03, '#ffffff');
  }
  for (const x of [-0.26, 0.42]) oval(c, x, -1.46, 0.09, 0.06, 'rgba(255,110,110,0.45)');
  c.beginPath();
  c.arc(0.085, -1.5, 0.13, 0.15 * Math.PI, 0.85 * Math.PI);
  c.lineWidth = 0.05;
  c.strokeStyle = '#7a2c2c';
  c.stroke();
}

/** With its feet at (x, y) when it stands; `who` is its number in the queue. */
export function drawPerson(
  c: Context,
  colour: number,
  who: number,
  x: number,
  y: number,
  cell: number,
  hop = 0,
): void {
  const u = 0.27 * cell;
  const [w, h, foot] = [Math.ceil(2.2 * u), Math.ceil(3.2 * u), 0.4 * u];
  const step = Math.round(hop * STEPS) / STEPS;
  const made = kept.get(`${colour} ${who % SKINS.length} ${step}`, w, h, (p) => {
    p.translate(w / 2, h - foot);
    p.scale(u, u);
    p.scale(1 / (1 - 0.06 * step), 1 - 0.06 * step);
    paintPerson(p, COLOURS[colour]!, SKINS[who % SKINS.length]!, step);
  });
  const shadow = kept.get('shadow', w, 2 * foot, (p) => {
    p.translate(w / 2, foot);
    p.scale(u, u);
    for (const r of [0.62, 0.52, 0.42]) oval(p, 0, 0, r, 0.4 * r, 'rgba(20,20,30,0.16)');
  });
  copy(c, shadow, x - w / 2, y - foot);
  copy(c, made, x - w / 2, y - h + foot - 0.12 * cell * hop);
}
