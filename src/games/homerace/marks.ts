// What lights up on the board: the yard of the colour to play, the way that a pin is about to go, the square of one that
// will be caught, and the yards of those who are home.

import type { Point } from '../kit/input.ts';
import { starPath } from '../shared/paint/glints.ts';
import { yardStars } from './board.ts';
import type { Layout } from './layout.ts';
import { HOP_S, type MatchPlay } from './match.ts';
import { turned } from './rules.ts';

type Context = CanvasRenderingContext2D;

/** Seconds until the light has gone on by one square. */
const LIGHT_S = 0.05;

function drawYardLight(c: Context, cell: number, colour: number, t: number): void {
  const middle = turned({ x: 3, y: 3 }, colour);
  const [x, y] = [(middle.x - 3) * cell, (middle.y - 3) * cell];
  const p = 0.5 + 0.5 * Math.sin(5 * t);
  c.lineJoin = 'round';
  for (const [width, ink] of [
    [0.3, `rgba(255,236,150,${0.18 + 0.22 * p})`],
    [0.13, `rgba(255,244,190,${0.6 + 0.4 * p})`],
  ] as const) {
    Kit.roundRect(c, x + 0.03 * cell, y + 0.03 * cell, 5.94 * cell, 5.94 * cell, 0.44 * cell);
    c.lineWidth = width * cell;
    c.strokeStyle = ink;
    c.stroke();
  }
}

/** The stars round a yard twinkle in turn. */
function drawTwinkles(c: Context, cell: number, colour: number, t: number): void {
  for (const [place, { x, y }] of yardStars(colour).entries()) {
    const k = Math.max(0, Math.sin(4 * t - 0.9 * place));
    if (k < 0.05) continue;
    starPath(c, x * cell, y * cell, 4, (0.15 + 0.17 * k) * cell, (0.045 + 0.03 * k) * cell);
    c.fillStyle = `rgba(255,250,220,${k})`;
    c.fill();
  }
}

/** From point to point as far as the light has come, in steps of half a square. */
function drawWay(c: Context, cell: number, points: readonly Point[], lit: number): void {
  const reach = Math.min(points.length - 1, lit);
  if (reach <= 0) return;
  const at = (place: number): Point => {
    const from = points[Math.floor(place)]!;
    const to = points[Math.ceil(place)]!;
    const k = place % 1;
    return { x: Kit.lerp(from.x, to.x, k) * cell, y: Kit.lerp(from.y, to.y, k) * cell };
  };
  c.beginPath();
  for (let place = 0; place < reach; place += 1) c.lineTo(at(place).x, at(place).y);
  c.lineTo(at(reach).x, at(reach).y);
  c.lineCap = c.lineJoin = 'round';
  for (const [width, ink] of [
    [0.5, 'rgba(255,176,32,0.24)'],
    [0.34, 'rgba(255,178,40,0.8)'],
  ] as const) {
    c.lineWidth = width * cell;
    c.strokeStyle = ink;
    c.stroke();
  }
  c.beginPath();
  for (let place = 0; place <= reach; place += 0.5) {
    const { x, y } = at(place);
    c.moveTo(x + 0.085 * cell, y);
    c.arc(x, y, 0.085 * cell, 0, 2 * Math.PI);
  }
  c.fillStyle = '#fff9dc';
  c.fill();
  c.lineWidth = 0.045 * cell;
  c.strokeStyle = '#4a2a08';
  c.stroke();
}

function drawDanger(c: Context, cell: number, { x, y }: Point, t: number): void {
  const p = 0.5 + 0.5 * Math.sin(12 * t);
  Kit.roundRect(c, (x - 0.5) * cell, (y - 0.5) * cell, cell, cell, 0.2 * cell);
  for (const [width, ink] of [
    [0.42, `rgba(255,30,60,${0.16 + 0.16 * p})`],
    [0.17, '#ff2c4c'],
    [0.05, '#ffe3e6'],
  ] as const) {
    c.lineWidth = width * cell;
    c.strokeStyle = ink;
    c.stroke();
  }
}

/** Under the pins. */
export function drawMarks(
  c: Context,
  { board, cell }: Layout,
  play: MatchPlay,
  isOn: boolean,
  t: number,
): void {
  const { match } = play;
  c.save();
  c.translate(board.x, board.y);
  for (const colour of match.ranks) {
    if (match.finishedAt[colour] !== undefined || match.ranks[0] === colour) drawTwinkles(c, cell, colour, t);
  }
  if (isOn && !match.ranks.includes(match.turn)) drawYardLight(c, cell, match.turn, t);
  const way = isOn ? play.way() : undefined;
  if (way) {
    const points = [way.from, ...way.path];
    // It stays before the pin, however soon that sets off.
    const gone = match.mover ? match.mover.hops + match.mover.age / HOP_S + 1.5 : 0;
    const lit = Math.max(gone, (match.time - match.chosenAt) / LIGHT_S);
    drawWay(c, cell, points, lit);
    if (way.victims.length && lit >= points.length - 1) drawDanger(c, cell, points.at(-1)!, t);
  }
  c.restore();
}
