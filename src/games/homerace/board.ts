// The board: a golden frame, the track, the yards, the lanes and home, painted once for each size.

import { downward, withStops } from '../base/gradients.ts';
import { castShadow } from '../base/pictures.ts';
import { starPath } from '../shared/paint/glints.ts';
import { type Slab, slab } from '../shared/paint/slab.ts';
import { COLOURS, LANE, PINS, placeOf, SIDE, starOf, startOf, TINTS, TRACK, turned, YARD } from './rules.ts';

type Context = CanvasRenderingContext2D;

/** All of these draw in squares. */
function paintCell(c: Context, x: number, y: number, colour?: string): void {
  Kit.roundRect(c, x - 0.47, y - 0.47, 0.94, 0.94, 0.18);
  const { shade } = Kit;
  c.fillStyle = colour
    ? downward(c, y - 0.5, y + 0.5, { 0: shade(colour, 0.3), 1: shade(colour, -0.12) })
    : downward(c, y - 0.5, y + 0.5, { 0: '#ffffff', 1: '#f0ece2' });
  c.fill();
  c.lineWidth = 0.035;
  c.strokeStyle = colour ? shade(colour, -0.3) : '#cfc8b8';
  c.stroke();
}

function paintStar(c: Context, x: number, y: number, r: number, isGold: boolean): void {
  starPath(c, x, y, 5, r, 0.44 * r);
  c.fillStyle = isGold ? downward(c, y - r, y + r, { 0: '#ffe680', 1: '#f0a000' }) : '#ffffff';
  c.fill();
  c.lineJoin = 'round';
  c.lineWidth = 0.05;
  c.strokeStyle = isGold ? '#b06a00' : 'rgba(0,0,0,0.18)';
  c.stroke();
}

/** Red's; the others are the same, turned. The light stays where it is. */
function paintYard(c: Context, colour: number): void {
  const tint = TINTS[colour]!;
  const { shade, roundRect } = Kit;
  const corner = turned({ x: 3, y: 3 }, colour);
  const [x, y] = [corner.x - 3, corner.y - 3];
  roundRect(c, x + 0.06, y + 0.06, 5.88, 5.88, 0.5);
  const light = c.createLinearGradient(x, y, x + 6, y + 6);
  c.fillStyle = withStops(light, { 0: shade(tint, 0.32), 0.5: tint, 1: shade(tint, -0.3) });
  c.fill();
  c.lineWidth = 0.1;
  c.strokeStyle = shade(tint, -0.4);
  c.stroke();
  roundRect(c, x + 0.3, y + 0.2, 5.4, 0.3, 0.15);
  c.fillStyle = 'rgba(255,255,255,0.3)';
  c.fill();
  castShadow(c, 'rgba(0,0,0,0.35)', 0.25, 0.1);
  roundRect(c, x + 0.85, y + 0.85, 4.3, 4.3, 0.9);
  c.fillStyle = downward(c, y + 0.85, y + 5.15, { 0: '#fffdf8', 1: '#ece5d6' });
  c.fill();
  c.shadowColor = 'transparent';
  for (let pin = 0; pin < PINS; pin += 1) {
    const spot = placeOf(colour, pin, YARD);
    const hollow = c.createRadialGradient(spot.x, spot.y - 0.12, 0.05, spot.x, spot.y, 0.62);
    c.fillStyle = withStops(hollow, {
      0: shade(tint, -0.35),
      0.75: shade(tint, -0.05),
      1: shade(tint, 0.25),
    });
    c.beginPath();
    c.arc(spot.x, spot.y, 0.62, 0, 2 * Math.PI);
    c.fill();
    c.lineWidth = 0.05;
    c.strokeStyle = 'rgba(255,255,255,0.75)';
    c.stroke();
  }
}

function paintHome(c: Context): void {
  for (const colour of COLOURS) {
    const corners = [
      { x: 6, y: 6 },
      { x: 6, y: 9 },
      { x: 7.5, y: 7.5 },
    ].map((point) => turned(point, colour));
    c.beginPath();
    for (const { x, y } of corners) c.lineTo(x, y);
    c.closePath();
    const tint = TINTS[colour]!;
    const light = c.createRadialGradient(7.5, 7.5, 0.2, 7.5, 7.5, 2.1);
    c.fillStyle = withStops(light, { 0: Kit.shade(tint, 0.4), 1: Kit.shade(tint, -0.15) });
    c.fill();
    c.lineJoin = 'round';
    c.lineWidth = 0.07;
    c.strokeStyle = '#fff';
    c.stroke();
  }
  castShadow(c, 'rgba(0,0,0,0.4)', 0.2, 0.08);
  paintStar(c, 7.5, 7.5, 0.5, true);
  c.shadowColor = 'transparent';
}

function paintBoard(c: Context, cell: number): void {
  const { roundRect } = Kit;
  c.scale(cell, cell);
  const frame = (fill: string | CanvasGradient, out: number, down: number, r: number) => {
    roundRect(c, -out, down - out, SIDE + 2 * out, SIDE + 2 * out, r);
    c.fillStyle = fill;
    c.fill();
  };
  castShadow(c, 'rgba(0,0,0,0.55)', 0.5, 0.25);
  frame('#0a1a4a', 0.35, 0.2, 0.7);
  c.shadowColor = 'transparent';
  frame(downward(c, 0, SIDE, { 0: '#ffe58a', 0.5: '#f5b82e', 1: '#c97c12' }), 0.35, 0, 0.7);
  frame('#7a4a0c', 0.08, 0, 0.46);
  frame('#f4f1ea', 0, 0, 0.4);
  c.save();
  c.clip();
  c.fillStyle = '#dcd6c8';
  c.fillRect(6, 0, 3, SIDE);
  c.fillRect(0, 6, SIDE, 3);
  for (const { x, y } of TRACK) paintCell(c, x, y);
  for (const colour of COLOURS) {
    const tint = TINTS[colour]!;
    for (let step = 0; step < 5; step += 1) {
      const { x, y } = placeOf(colour, 0, LANE + step);
      paintCell(c, x, y, tint);
    }
    const start = TRACK[startOf(colour)]!;
    paintCell(c, start.x, start.y, tint);
    paintStar(c, start.x, start.y, 0.34, false);
    const star = TRACK[starOf(colour)]!;
    paintStar(c, star.x, star.y, 0.36, true);
    paintYard(c, colour);
  }
  paintHome(c);
  const dusk = c.createRadialGradient(7, 6, 5, 7.5, 7.5, 11);
  c.fillStyle = withStops(dusk, { 0: 'rgba(90,50,0,0)', 1: 'rgba(90,50,0,0.22)' });
  c.fillRect(0, 0, SIDE, SIDE);
  c.restore();
}

export const makeBoard = (cell: number): Slab =>
  slab(SIDE * cell, SIDE * cell, cell, (c) => paintBoard(c, cell));
