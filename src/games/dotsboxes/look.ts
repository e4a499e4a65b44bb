// Draws the board: a dark slate with pearls, lines of light between them, and a tile of coloured glass in each box.
import { now } from '../base/clock.ts';
import { downward, withStops } from '../base/gradients.ts';
import { castShadow, copies, copy, pictures } from '../base/pictures.ts';
import type { Places } from '../shared/seats/places.ts';
import type { Player } from '../shared/seats/seats.ts';
import { middleOf } from './layout.ts';
import type { Match, MatchPlay } from './match.ts';
import { FREE } from './rules.ts';

type Context = CanvasRenderingContext2D;

const kept = pictures(60);
export const clearPictures = (): void => kept.clear();

/** Round the first and the last dot, in cells, and round the board for its shadow. */
const PAD = 0.55;
const AROUND = 0.45;

function paintBoard(c: Context, size: number, cell: number): void {
  const S = size * cell;
  const [edge, whole] = [0.08 * cell, S + 2 * PAD * cell];
  const r = 0.35 * cell;
  castShadow(c, 'rgba(0,0,0,0.6)', 0.3 * cell, 0.08 * cell);
  Kit.roundRect(c, edge, edge, whole - 2 * edge, whole - 2 * edge, r);
  c.fillStyle = downward(c, 0, whole, { 0: '#1d2358', 0.5: '#141a44', 1: '#0c1030' });
  c.fill();
  c.shadowColor = 'transparent';
  c.save();
  c.clip();
  const glow = c.createRadialGradient(0.25 * whole, 0.15 * whole, 0, 0.25 * whole, 0.15 * whole, whole);
  c.fillStyle = withStops(glow, { 0: 'rgba(150,110,255,0.28)', 1: 'rgba(150,110,255,0)' });
  c.fillRect(0, 0, whole, whole);
  c.strokeStyle = 'rgba(150,170,255,0.07)';
  c.lineWidth = 1;
  for (let at = (PAD * cell) % (cell / 4); at < whole; at += cell / 4) {
    c.beginPath();
    c.moveTo(at, 0);
    c.lineTo(at, whole);
    c.moveTo(0, at);
    c.lineTo(whole, at);
    c.stroke();
  }
  c.restore();
  c.strokeStyle = 'rgba(156,172,255,0.75)';
  c.lineWidth = 0.045 * cell;
  Kit.roundRect(c, edge, edge, whole - 2 * edge, whole - 2 * edge, r);
  c.stroke();
  c.strokeStyle = 'rgba(255,255,255,0.14)';
  c.lineWidth = 0.02 * cell;
  Kit.roundRect(c, 2 * edge, 2 * edge, whole - 4 * edge, whole - 4 * edge, 0.8 * r);
  c.stroke();
  c.translate(PAD * cell, PAD * cell);
  c.strokeStyle = 'rgba(170,186,255,0.34)';
  c.lineWidth = Math.max(1.5, 0.028 * cell);
  c.lineCap = 'round';
  c.setLineDash([0.03 * cell, 0.09 * cell]);
  for (let at = 0; at <= size; at += 1) {
    c.beginPath();
    c.moveTo(0, at * cell);
    c.lineTo(S, at * cell);
    c.moveTo(at * cell, 0);
    c.lineTo(at * cell, S);
    c.stroke();
  }
}

function paintDot(c: Context, s: number): void {
  const m = s / 2;
  c.fillStyle = withStops(c.createRadialGradient(m, m, 0, m, m, m), {
    0: 'rgba(214,224,255,0.6)',
    1: 'rgba(150,170,255,0)',
  });
  c.fillRect(0, 0, s, s);
  const pearl = c.createRadialGradient(m - 0.07 * s, m - 0.08 * s, 0, m, m, 0.2 * s);
  c.fillStyle = withStops(pearl, { 0: '#ffffff', 0.5: '#dfe6ff', 1: '#8e9bd6' });
  c.beginPath();
  c.arc(m, m, 0.19 * s, 0, 2 * Math.PI);
  c.fill();
}

/** Cut like a stone: four sides that catch the light differently round a flat face with the owner's letter. */
function paintTile(c: Context, s: number, colour: string, letter: string): void {
  const { shade, roundRect } = Kit;
  const [out, inner] = [0.08 * s, 0.2 * s];
  roundRect(c, out, out, s - 2 * out, s - 2 * out, 0.13 * s);
  c.fillStyle = colour;
  c.fill();
  c.save();
  c.clip();
  const [a, b] = [out, s - out];
  const [i, j] = [inner, s - inner];
  const sides: [number, readonly (readonly [number, number])[]][] = [
    [
      0.42,
      [
        [a, a],
        [b, a],
        [j, i],
        [i, i],
      ],
    ],
    [
      0.16,
      [
        [a, a],
        [i, i],
        [i, j],
        [a, b],
      ],
    ],
    [
      -0.2,
      [
        [b, a],
        [b, b],
        [j, j],
        [j, i],
      ],
    ],
    [
      -0.42,
      [
        [a, b],
        [i, j],
        [j, j],
        [b, b],
      ],
    ],
  ];
  for (const [light, points] of sides) {
    c.beginPath();
    for (const [x, y] of points) c.lineTo(x, y);
    c.fillStyle = shade(colour, light);
    c.fill();
  }
  c.restore();
  const face = c.createLinearGradient(i, i, j, j);
  c.fillStyle = withStops(face, { 0: shade(colour, 0.22), 0.5: colour, 1: shade(colour, -0.25) });
  c.fillRect(i, i, j - i, j - i);
  c.fillStyle = 'rgba(255,255,255,0.2)';
  c.beginPath();
  for (const [x, y] of [
    [i, i],
    [i + 0.34 * s, i],
    [i, i + 0.34 * s],
  ] as const)
    c.lineTo(x, y);
  c.fill();
  c.font = `700 ${0.44 * s}px ${Kit.FONT}`;
  c.textAlign = 'center';
  c.textBaseline = 'middle';
  c.fillStyle = 'rgba(0,0,0,0.25)';
  c.fillText(letter, s / 2, s / 2 + 0.045 * s);
  c.fillStyle = '#fff';
  c.fillText(letter, s / 2, s / 2 + 0.02 * s);
}

/** A round counter in the player's colour, with the first letter of its name. */
export function drawChip(
  c: Context,
  { colour, name }: Pick<Player, 'colour' | 'name'>,
  x: number,
  y: number,
  size: number,
): void {
  const made = kept.get(`chip ${colour} ${name}`, size, size, (p) => {
    const m = size / 2;
    const light = p.createRadialGradient(0.36 * size, 0.3 * size, 0, m, m, m);
    const { shade } = Kit;
    p.fillStyle = withStops(light, { 0: shade(colour, 0.55), 0.55: colour, 1: shade(colour, -0.45) });
    p.beginPath();
    p.arc(m, m, 0.47 * size, 0, 2 * Math.PI);
    p.fill();
    p.font = `700 ${0.52 * size}px ${Kit.FONT}`;
    p.textAlign = 'center';
    p.textBaseline = 'middle';
    p.fillStyle = '#fff';
    p.fillText(name.charAt(0), m, 0.53 * size);
  });
  copy(c, made, x - size / 2, y - size / 2);
}

/** A line of light from dot to dot, with room round it for its halo. */
function lineOfLight(colour: string, across: boolean, cell: number): HTMLCanvasElement {
  const [long, wide] = [Math.round(1.3 * cell), Math.round(0.3 * cell)];
  const [w, h] = across ? [long, wide] : [wide, long];
  return kept.get(`line ${colour} ${across}`, w, h, (p) => {
    if (!across) p.transform(0, 1, 1, 0, 0, 0);
    const stroke = (width: number, ink: string, part = 1, aside = 0) => {
      p.beginPath();
      p.moveTo(long / 2 - 0.5 * cell * part, wide / 2 - aside);
      p.lineTo(long / 2 + 0.5 * cell * part, wide / 2 - aside);
      p.lineWidth = width * cell;
      p.strokeStyle = ink;
      p.stroke();
    };
    p.lineCap = 'round';
    stroke(0.26, Kit.rgba(colour, 0.26));
    stroke(0.11, colour);
    stroke(0.033, 'rgba(255,255,255,0.6)', 0.9, 0.02 * cell);
  });
}

const GROW_S = 0.2;

function drawLines(c: Context, { size, cell, x, y }: Places, match: Readonly<Match>): void {
  const { board, players, drawnAt } = match;
  const time = now();
  const growing: [HTMLCanvasElement, number, number, boolean, number][] = [];
  copies(c, (put) => {
    for (const [line, owner] of board.lines.entries()) {
      const player = players[owner];
      if (!player) continue;
      const middle = middleOf(size, line);
      const across = middle.x % 1 !== 0;
      const made = lineOfLight(player.colour, across, cell);
      const [cx, cy] = [x + middle.x * cell, y + middle.y * cell];
      const age = (time - drawnAt[line]!) / GROW_S;
      const [long, wide] = [Math.round(1.3 * cell), Math.round(0.3 * cell)];
      if (age >= 1) put(made, cx - (across ? long : wide) / 2, cy - (across ? wide : long) / 2);
      else growing.push([made, cx, cy, across, Kit.ease.out(Math.max(0, age))]);
    }
  });
  for (const [made, cx, cy, across, k] of growing) {
    const [long, wide] = [1.3 * cell * k, 0.3 * cell];
    const [w, h] = across ? [long, wide] : [wide, long];
    if (k) c.drawImage(made, cx - w / 2, cy - h / 2, w, h);
  }
}

function drawBoxes(
  c: Context,
  { size, cell, x, y }: Places,
  { board, players, closedAt }: Readonly<Match>,
): void {
  const time = now();
  const tile = Math.round(0.94 * cell);
  copies(c, (put) => {
    for (const [box, owner] of board.boxes.entries()) {
      const player = players[owner];
      if (owner === FREE || !player) continue;
      const wide = tile * Kit.ease.back(Kit.clamp((time - closedAt[box]!) / 0.35, 0, 1));
      if (wide < 1) continue;
      const letter = player.name.charAt(0);
      const made = kept.get(`tile ${player.colour} ${letter}`, tile, tile, (p) =>
        paintTile(p, tile, player.colour, letter),
      );
      const [cx, cy] = [x + ((box % size) + 0.5) * cell, y + (Math.floor(box / size) + 0.5) * cell];
      put(made, cx - wide / 2, cy - wide / 2, wide);
    }
  });
}

function drawHints(c: Context, { size, cell, x, y }: Places, hints: readonly number[], t: number): void {
  if (!hints.length) return;
  c.strokeStyle = `rgba(255,214,90,${0.4 + 0.25 * Math.sin(5 * t)})`;
  c.lineWidth = 0.13 * cell;
  c.beginPath();
  for (const line of hints) {
    const middle = middleOf(size, line);
    const [cx, cy] = [x + middle.x * cell, y + middle.y * cell];
    const [dx, dy] = middle.x % 1 ? [0.42 * cell, 0] : [0, 0.42 * cell];
    c.moveTo(cx - dx, cy - dy);
    c.lineTo(cx + dx, cy + dy);
  }
  c.stroke();
}

/** Where the highlight is drawn; it glides after the cursor. */
export interface View {
  x: number;
  y: number;
  across: boolean;
}

function drawCursor(
  c: Context,
  { cell, x, y }: Places,
  view: View,
  colour: string,
  isFree: boolean,
  t: number,
): void {
  const pulse = 0.5 + 0.5 * Math.sin(6 * t);
  const [w, h] = view.across ? [0.88 * cell, 0.17 * cell] : [0.17 * cell, 0.88 * cell];
  const [cx, cy] = [x + view.x * cell, y + view.y * cell];
  const shown = isFree ? colour : '#9aa3c8';
  const margin = Math.round(0.3 * cell);
  const glow = kept.get(`cursor ${shown} ${view.across}`, w + 2 * margin, h + 2 * margin, (p) => {
    castShadow(p, shown, 0.24 * cell);
    Kit.roundRect(p, margin, margin, w, h, 0.085 * cell);
    p.fillStyle = shown;
    p.fill();
    p.fill();
  });
  c.globalAlpha = isFree ? 0.55 + 0.3 * pulse : 0.35;
  copy(c, glow, cx - w / 2 - margin, cy - h / 2 - margin);
  c.globalAlpha = 1;
  c.strokeStyle = '#fff';
  c.lineWidth = 0.035 * cell;
  c.setLineDash([0.07 * cell, 0.07 * cell]);
  c.lineDashOffset = -30 * t;
  c.beginPath();
  const long = 0.38 * cell;
  c.moveTo(cx - (view.across ? long : 0), cy - (view.across ? 0 : long));
  c.lineTo(cx + (view.across ? long : 0), cy + (view.across ? 0 : long));
  c.stroke();
  c.setLineDash([]);
}

export function drawBoard(
  c: Context,
  layout: Places,
  play: MatchPlay,
  view: View | undefined,
  t: number,
): void {
  const { match, turns } = play;
  const { size, cell, x, y } = layout;
  const [whole, corner] = [(size + 2 * (PAD + AROUND)) * cell, (PAD + AROUND) * cell];
  const slate = kept.get('slate', whole, whole, (p) => {
    p.translate(AROUND * cell, AROUND * cell);
    paintBoard(p, size, cell);
  });
  copy(c, slate, x - corner, y - corner);
  drawBoxes(c, layout, match);
  drawHints(c, layout, play.hints(), t);
  drawLines(c, layout, match);
  if (view && turns.player) drawCursor(c, layout, view, turns.player.colour, play.isCursorFree(), t);
  const dot = Math.round(0.55 * cell);
  const pearl = kept.get('dot', dot, dot, (p) => paintDot(p, dot));
  copies(c, (put) => {
    for (let row = 0; row <= size; row += 1) {
      for (let column = 0; column <= size; column += 1) {
        put(pearl, x + column * cell - dot / 2, y + row * cell - dot / 2);
      }
    }
  });
}
