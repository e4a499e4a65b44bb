// The pins: their pictures, where each one stands now, and how they are drawn one before the other.

import { withStops } from '../base/gradients.ts';
import { copy, pictures } from '../base/pictures.ts';
import type { Point } from '../kit/input.ts';
import type { Layout } from './layout.ts';
import { FLY_S, HOP_S, type MatchPlay } from './match.ts';
import { COLOURS, HOME, isOnTrack, LANE, PINS, placeOf, squareOf, TINTS, YARD } from './rules.ts';

type Context = CanvasRenderingContext2D;

const TALL = 1.3;
const kept = pictures(60);

function paintPin(c: Context, colour: string, w: number): void {
  const { shade } = Kit;
  c.scale(w, w);
  c.lineJoin = 'round';
  const edge = () => {
    c.lineWidth = 0.035;
    c.strokeStyle = shade(colour, -0.6);
    c.stroke();
  };
  const across = (left: number, right: number) =>
    withStops(c.createLinearGradient(left, 0, right, 0), {
      0: shade(colour, -0.3),
      0.32: shade(colour, 0.4),
      0.55: colour,
      1: shade(colour, -0.5),
    });
  c.beginPath();
  c.ellipse(0.5, 1.12, 0.36, 0.13, 0, 0, 2 * Math.PI);
  c.fillStyle = across(0.14, 0.86);
  c.fill();
  edge();
  c.beginPath();
  c.moveTo(0.36, 0.56);
  c.quadraticCurveTo(0.38, 0.9, 0.2, 1.08);
  c.quadraticCurveTo(0.5, 1.24, 0.8, 1.08);
  c.quadraticCurveTo(0.62, 0.9, 0.64, 0.56);
  c.closePath();
  c.fillStyle = across(0.2, 0.8);
  c.fill();
  edge();
  c.beginPath();
  c.arc(0.5, 0.36, 0.31, 0, 2 * Math.PI);
  c.fillStyle = withStops(c.createRadialGradient(0.4, 0.24, 0.03, 0.5, 0.36, 0.32), {
    0: shade(colour, 0.7),
    0.4: colour,
    1: shade(colour, -0.45),
  });
  c.fill();
  edge();
  c.beginPath();
  c.arc(0.5, 0.36, 0.17, 0, 2 * Math.PI);
  c.lineWidth = 0.055;
  c.strokeStyle = 'rgba(255,255,255,0.92)';
  c.stroke();
  c.fillStyle = 'rgba(255,255,255,0.75)';
  c.beginPath();
  c.ellipse(0.38, 0.19, 0.09, 0.05, -0.6, 0, 2 * Math.PI);
  c.fill();
}

/** With its foot at that point. */
export function drawPin(c: Context, colour: number, x: number, y: number, w: number): void {
  const made = kept.get(`${colour}`, w, TALL * w, (p) => paintPin(p, TINTS[colour]!, w));
  copy(c, made, x - w / 2, y - TALL * w + 0.08 * w);
}

interface Standing {
  colour: number;
  pin: number;
  /** On the page, at its foot. */
  x: number;
  y: number;
  lift: number;
  size: number;
}

/** A pin's foot, and how high it is in the air. */
export function pinPoint(
  layout: Layout,
  play: MatchPlay,
  colour: number,
  pin: number,
): Point & { lift: number } {
  const { board, mover, flying } = play.match;
  const { cell } = layout;
  const onPage = ({ x, y }: Point, lift: number) => ({
    x: layout.board.x + x * cell,
    y: layout.board.y + (y + 0.3) * cell,
    lift: lift * cell,
  });
  const between = (a: Point, b: Point, k: number) => ({ x: Kit.lerp(a.x, b.x, k), y: Kit.lerp(a.y, b.y, k) });
  const caught = flying.find((other) => other.colour === colour && other.pin === pin);
  if (mover?.colour === colour && mover.pin === pin) {
    const k = Kit.clamp(mover.age / HOP_S, 0, 1);
    const from = mover.path[mover.hops - 1] ?? mover.from;
    return onPage(between(from, mover.path[mover.hops]!, Kit.ease.inOut(k)), 0.55 * Math.sin(Math.PI * k));
  }
  if (caught) {
    const k = Kit.clamp(caught.age / FLY_S, 0, 1);
    const bounce = Math.abs(Math.sin(3 * Math.PI * k)) * (1 - k) * 0.4;
    const at = between(caught.from, placeOf(colour, pin, YARD), Kit.ease.out(k));
    return onPage(at, 2.2 * Math.sin(Math.PI * k) + bounce);
  }
  return onPage(placeOf(colour, pin, board[colour]![pin]!), 0);
}

/** Pins that share a square make room for each other. */
function standings(layout: Layout, play: MatchPlay): Standing[] {
  const { board, mover, flying } = play.match;
  const groups = new Map<string, Standing[]>();
  const all = COLOURS.flatMap((colour) =>
    Array.from({ length: PINS }, (_, pin) => {
      const progress = board[colour]![pin]!;
      const standing = {
        colour,
        pin,
        ...pinPoint(layout, play, colour, pin),
        size: progress === HOME ? 0.62 : 1,
      };
      const isMoving = [mover, ...flying].some((other) => other?.colour === colour && other.pin === pin);
      const square = isOnTrack(progress)
        ? `${squareOf(colour, progress)}`
        : progress >= LANE && progress < HOME
          ? `${colour} ${progress}`
          : '';
      if (square && !isMoving) groups.set(square, [...(groups.get(square) ?? []), standing]);
      return standing;
    }),
  );
  for (const group of groups.values()) {
    if (group.length < 2) continue;
    for (const [place, standing] of group.entries()) {
      const angle = (2 * Math.PI * place) / group.length - Math.PI / 4;
      standing.x += 0.2 * layout.cell * Math.cos(angle);
      standing.y += 0.16 * layout.cell * Math.sin(angle);
      standing.size = 0.78;
    }
  }
  return all.sort((a, b) => Number(a.lift > 0) - Number(b.lift > 0) || a.y - b.y);
}

function drawGlow(c: Context, x: number, y: number, cell: number, isChosen: boolean, t: number): void {
  const p = 0.5 + 0.5 * Math.sin(6 * t);
  c.beginPath();
  c.ellipse(x, y - 0.08 * cell, (0.44 + 0.08 * p) * cell, (0.21 + 0.04 * p) * cell, 0, 0, 2 * Math.PI);
  c.fillStyle = `rgba(255,215,70,${0.4 + 0.3 * p})`;
  c.fill();
  c.lineWidth = (isChosen ? 0.16 : 0.1) * cell;
  c.strokeStyle = 'rgba(60,30,0,0.55)';
  c.stroke();
  c.lineWidth = (isChosen ? 0.09 : 0.05) * cell;
  c.strokeStyle = isChosen ? '#ffffff' : '#ffe680';
  c.stroke();
}

/** Points down at the chosen pin. */
function drawArrow(c: Context, x: number, y: number, cell: number, t: number): void {
  const top = y - (0.12 + 0.12 * Math.abs(Math.sin(5 * t))) * cell;
  c.beginPath();
  c.moveTo(x - 0.26 * cell, top - 0.34 * cell);
  c.lineTo(x + 0.26 * cell, top - 0.34 * cell);
  c.lineTo(x, top);
  c.closePath();
  c.fillStyle = '#ffd23f';
  c.fill();
  c.lineJoin = 'round';
  c.lineWidth = 0.06 * cell;
  c.strokeStyle = '#5a3300';
  c.stroke();
}

/** `isOn`: the game is being played, not only looked at. */
export function drawPins(c: Context, layout: Layout, play: MatchPlay, isOn: boolean, t: number): void {
  const { match } = play;
  const { cell } = layout;
  const isPicking = isOn && match.phase === 'pick';
  for (const { colour, pin, x, y, lift, size } of standings(layout, play)) {
    const isMovable = isPicking && colour === match.turn && match.movable.includes(pin);
    const isChosen = isMovable && pin === match.at && play.isPerson(colour);
    if (isMovable) drawGlow(c, x, y, cell, isChosen, t);
    const bob = isMovable ? Math.abs(Math.sin(5 * t + pin)) * cell * (isChosen ? 0.22 : 0.1) : 0;
    const w = 0.92 * cell * size * (isChosen ? 1.15 : 1);
    const far = 1 - Math.min(0.6, lift / (3 * cell));
    c.beginPath();
    c.ellipse(x, y - 0.04 * cell, 0.36 * w * far, 0.12 * w * far, 0, 0, 2 * Math.PI);
    c.fillStyle = `rgba(20,10,50,${0.32 * far})`;
    c.fill();
    drawPin(c, colour, x, y - lift - bob, w);
    if (isChosen) drawArrow(c, x, y - TALL * w - bob, cell, t);
  }
}
