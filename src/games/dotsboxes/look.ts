// Draws what happens on the paper: lines that a felt pen leaves, boxes coloured in by hand, and the highlight.
import { now } from '../base/clock.ts';
import { withStops } from '../base/gradients.ts';
import { castShadow, copies, copy, pictures } from '../base/pictures.ts';
import { outlined } from '../shared/paint/pills.ts';
import type { Player } from '../shared/seats/seats.ts';
import { clearDesk } from './desk.ts';
import { middleOf, type Places } from './layout.ts';
import type { Match, MatchPlay } from './match.ts';
import { clearPens, colouredBox, pen, STROKE, stroke } from './pens.ts';
import { FREE } from './rules.ts';

type Context = CanvasRenderingContext2D;

const kept = pictures(40);
/**
 * The desk and the pens keep pictures of their own, so all three stores have to be emptied
 * together.
 */
export function clearPictures(): void {
  kept.clear();
  clearDesk();
  clearPens();
}

function paintDot(c: Context, s: number): void {
  const m = s / 2;
  c.save();
  castShadow(c, 'rgba(20,20,40,0.5)', 0.1 * s, 0.06 * s);
  c.beginPath();
  c.arc(m, m, 0.22 * s, 0, 2 * Math.PI);
  c.fillStyle = '#16223f';
  c.fill();
  c.restore();
  // restore ended the shadow but left the path, so the fill below paints the same circle again,
  // now with its shine.
  const ball = c.createRadialGradient(m - 0.08 * s, m - 0.09 * s, 0, m, m, 0.23 * s);
  c.fillStyle = withStops(ball, { 0: '#6c7da8', 0.35: '#2a3a63', 1: '#101a33' });
  c.fill();
  c.beginPath();
  c.arc(m - 0.075 * s, m - 0.085 * s, 0.04 * s, 0, 2 * Math.PI);
  c.fillStyle = 'rgba(255,255,255,0.75)';
  c.fill();
}

/** A sticker in the player's colour, with the first letter of its name. */
export function drawChip(
  c: Context,
  { colour, name }: Pick<Player, 'colour' | 'name'>,
  x: number,
  y: number,
  size: number,
): void {
  const made = kept.get(`chip ${colour} ${name}`, size, size, (p) => {
    const m = size / 2;
    const { shade } = Kit;
    // The radius is a fraction of the chip's size: the cream disc of 0.48 leaves a rim of 0.06
    // around the coloured one.
    const disc = (r: number, fill: string | CanvasGradient) => {
      p.beginPath();
      p.arc(m, m, r * size, 0, 2 * Math.PI);
      p.fillStyle = fill;
      p.fill();
    };
    disc(0.48, '#fffaf0');
    disc(
      0.42,
      withStops(p.createLinearGradient(0, 0, size, size), {
        0: shade(colour, 0.25),
        1: shade(colour, -0.25),
      }),
    );
    p.font = `700 ${0.52 * size}px ${Kit.FONT}`;
    p.textAlign = 'center';
    p.textBaseline = 'middle';
    p.fillStyle = '#fff';
    p.fillText(name.charAt(0), m, 0.535 * size);
  });
  copy(c, made, x - size / 2, y - size / 2);
}

/**
 * Seconds a stroke takes to grow to its full length; the pen moves by the same time and so stays
 * at its tip.
 */
const GROW_S = 0.2;

function drawLines(
  c: Context,
  { size, cell, x, y }: Places,
  { board, players, drawnAt }: Readonly<Match>,
): void {
  const time = now();
  const [long, wide] = [Math.round(STROKE.long * cell), Math.round(STROKE.wide * cell)];
  // Strokes still growing wait here until the finished ones are drawn, and so lie on top of them.
  const growing: (() => void)[] = [];
  copies(c, (put) => {
    for (const [line, owner] of board.lines.entries()) {
      const player = players[owner];
      // The owner of a free line is no player's index, so free lines drop out here.
      if (!player) continue;
      const middle = middleOf(size, line);
      // The middle of a line across lies half a cell between two dots, as at 1.5; that of a line
      // down has a whole x.
      const across = middle.x % 1 !== 0;
      const made = stroke(player.colour, across, cell, line);
      const [w, h] = across ? [long, wide] : [wide, long];
      const [left, top] = [x + middle.x * cell - w / 2, y + middle.y * cell - h / 2];
      // The share of the stroke that is drawn, not yet limited to 1. After 0.1 s it is 0.5, and
      // half of the picture goes into half of the room. Cutting source and target alike keeps the
      // stroke from being squeezed.
      const k = (time - drawnAt[line]!) / GROW_S;
      if (k >= 1) put(made, left, top);
      else if (k > 0) {
        // From one end, as far as the pen has come.
        const [kx, ky] = across ? [k, 1] : [1, k];
        growing.push(() =>
          c.drawImage(made, 0, 0, kx * made.width, ky * made.height, left, top, kx * w, ky * h),
        );
      }
    }
  });
  for (const draw of growing) draw();
}

/**
 * Seconds the pen takes to fade once the stroke is complete.
 */
const LEAVE_S = 0.16;

/** It comes only for the stroke, and leaves at once: it covers what lies to its lower right. */
function drawPen(
  c: Context,
  { size, cell, x, y }: Places,
  { board, players, drawnAt }: Readonly<Match>,
): void {
  const time = now();
  // Lines not yet drawn have no time, and the comparison with NaN fails for them. If none is fresh
  // the index is −1, which leads through FREE to no player, and nothing is drawn.
  const line = drawnAt.findIndex((at) => time - at < GROW_S + LEAVE_S);
  const player = players[board.lines[line] ?? FREE];
  if (!player) return;
  const age = time - drawnAt[line]!;
  const middle = middleOf(size, line);
  // Runs from −0.5 to 0.5 of a cell along the line and then stays, while gone runs from 0 to 1. At
  // an age of 0.28 s, way is 0.5 and gone is 0.5: the pen is half transparent, 0.35 cells right of
  // the line's end and 0.3 below it.
  const way = Math.min(1, age / GROW_S) - 0.5;
  const gone = Math.max(0, (age - GROW_S) / LEAVE_S);
  const [dx, dy] = middle.x % 1 ? [way, 0] : [0, way];
  const { picture, x: tipX, y: tipY } = pen(player.colour, Math.round(2.3 * cell));
  c.globalAlpha = 1 - gone;
  const [left, top] = [middle.x + dx + 0.7 * gone, middle.y + dy + 0.6 * gone];
  copy(c, picture, x + left * cell - tipX, y + top * cell - tipY);
  c.globalAlpha = 1;
}

/**
 * Seconds in which a closed box swells up and settles.
 */
const SWELL_S = 0.5;

function drawBoxes(
  c: Context,
  { size, cell, x, y }: Places,
  { board, players, closedAt }: Readonly<Match>,
): void {
  const time = now();
  const side = Math.round(0.94 * cell);
  // Swelling boxes grow beyond their cell, so they are drawn after the settled ones, which would
  // otherwise cover their edges.
  const fresh: (() => void)[] = [];
  copies(c, (put) => {
    for (const [box, owner] of board.boxes.entries()) {
      const player = players[owner];
      if (owner === FREE || !player) continue;
      const k = Kit.clamp((time - closedAt[box]!) / SWELL_S, 0, 1);
      const made = colouredBox(side, player.colour, player.name.charAt(0), box);
      const [cx, cy] = [x + ((box % size) + 0.5) * cell, y + (Math.floor(box / size) + 0.5) * cell];
      if (k === 1) put(made, cx - side / 2, cy - side / 2);
      else if (k > 0) {
        // The first half grows to 1.16 of the side, the second shrinks back to 1. At k 0.75 the
        // factor is 1 + 0.16 × 0.5 = 1.08. Both halves have to meet at 1.16, or the box would
        // jump.
        const wide = side * (k < 0.5 ? 1.16 * Kit.ease.out(2 * k) : 1 + 0.16 * (2 - 2 * k));
        fresh.push(() => c.drawImage(made, cx - wide / 2, cy - wide / 2, wide, wide));
      }
    }
  });
  for (const draw of fresh) draw();
}

/** Seconds that rays and points stay, and how many rays there are. */
const REWARD_S = 1;
const RAYS = 16;

function paintRays(c: Context, colour: string, side: number): void {
  c.translate(side / 2, side / 2);
  for (let ray = 0; ray < RAYS; ray += 1) {
    const angle = (2 * Math.PI * ray) / RAYS;
    const isLong = ray % 2 === 0;
    // Every fourth ray, to the right, down, left and up, reaches 0.5 of the side. The other golden
    // ones reach 0.42, and those in the player's colour between them 0.4.
    const far = side * (isLong ? (ray % 4 ? 0.42 : 0.5) : 0.4);
    const half = isLong ? 0.055 : 0.045;
    const near = 0.26 * side;
    c.beginPath();
    c.moveTo(near * Math.cos(angle - half), near * Math.sin(angle - half));
    c.lineTo(far * Math.cos(angle), far * Math.sin(angle));
    c.lineTo(near * Math.cos(angle + half), near * Math.sin(angle + half));
    c.fillStyle = isLong ? '#ffc21f' : colour;
    c.fill();
  }
}

/** Where the points of closed boxes don't hide them: on a free neighbour, else on one that was closed before. */
function pointsPlace({ boxes, size }: Match['board'], closed: readonly number[]): number {
  // Steps down and right, in order of preference: the direct neighbours first, then the corners.
  // Each direction is tried for all closed boxes before the next one. With size 4 and box 3
  // closed, the candidates are 2, 7 and 6; if 2 is taken and 7 is free, the points go to 7.
  const around = [
    [0, 1],
    [-1, 0],
    [0, -1],
    [1, 0],
    [-1, 1],
    [-1, -1],
    [1, -1],
    [1, 1],
  ].flatMap(([down = 0, right = 0]) =>
    closed
      .map((box) => ({ row: Math.floor(box / size) + down, column: (box % size) + right }))
      .filter(({ row, column }) => Math.min(row, column) >= 0 && Math.max(row, column) < size)
      .map(({ row, column }) => row * size + column)
      .filter((box) => !closed.includes(box)),
  );
  // The fallback needs at least one neighbour outside the closed boxes, so a board must be larger
  // than what one line can close.
  return around.find((box) => boxes[box] === FREE) ?? around[0]!;
}

function drawRewards(
  c: Context,
  { size, cell, x, y }: Places,
  { board, players, closedAt }: Readonly<Match>,
): void {
  const time = now();
  // A box that was never closed has no time, and the comparison with NaN leaves it out.
  const fresh = [...board.boxes.keys()].filter((box) => time - closedAt[box]! < REWARD_S);
  for (const box of fresh) {
    const player = players[board.boxes[box]!];
    const k = (time - closedAt[box]!) / REWARD_S;
    // Rays are gone after 0.6 s, while the points stay for the whole second.
    if (!player || k > 0.6) continue;
    const wide = Math.round(2.2 * cell);
    const rays = kept.get(`rays ${player.colour}`, wide, wide, (p) => paintRays(p, player.colour, wide));
    // Starts at 0.6 of the width and is fully out at k 0.25. The fade follows from 0.4 to 0.6, so
    // at 0.5 half of the opacity is left.
    const shown = wide * (0.6 + 0.4 * Kit.ease.out(Math.min(1, 4 * k)));
    c.globalAlpha = Kit.clamp((0.6 - k) / 0.2, 0, 1);
    const [cx, cy] = [x + ((box % size) + 0.5) * cell, y + (Math.floor(box / size) + 0.5) * cell];
    c.drawImage(rays, cx - shown / 2, cy - shown / 2, shown, shown);
  }
  // Two boxes of one line have their points together.
  const last = Math.max(...fresh.map((box) => closedAt[box]!));
  const closed = fresh.filter((box) => closedAt[box] === last);
  // With no fresh box, last is −Infinity and closed is empty. The two fallbacks then end at FREE,
  // which gives no player, and the points are skipped.
  const player = players[board.boxes[closed[0] ?? -1] ?? FREE];
  if (player) {
    const k = (time - last) / REWARD_S;
    const place = pointsPlace(board, closed);
    c.globalAlpha = Kit.clamp((1 - k) / 0.25, 0, 1);
    // The climb ends at k of about 0.29, and takes the text from 0.7 to 0.5 of the cell's height.
    const rise = Kit.ease.back(Math.min(1, 3.5 * k));
    const across = x + ((place % size) + 0.5) * cell;
    const down = y + (Math.floor(place / size) + 0.7 - 0.2 * rise) * cell;
    outlined(c, closed.length > 1 ? '+2!' : '+1', across, down, 0.62 * cell, {
      top: '#fffdf0',
      bottom: '#ffe38a',
      rim: Kit.shade(player.colour, -0.4),
    });
  }
  c.globalAlpha = 1;
}

/** As with a yellow marker. */
function drawHints(c: Context, { size, cell, x, y }: Places, hints: readonly number[], t: number): void {
  if (!hints.length) return;
  c.strokeStyle = `rgba(255,190,0,${0.6 + 0.25 * Math.sin(5 * t)})`;
  c.lineWidth = 0.17 * cell;
  // All hints go into one path and one stroke, so the translucent colour doesn't get denser where
  // two of them overlap.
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
  /**
   * In cells from the first dot, as middleOf gives it, and not in pixels.
   */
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
  const [w, h] = view.across ? [0.88 * cell, 0.19 * cell] : [0.19 * cell, 0.88 * cell];
  const [cx, cy] = [x + view.x * cell, y + view.y * cell];
  const margin = Math.round(0.3 * cell);
  // The margin leaves room for the glow, which would be cut off at the picture's edge. Colour,
  // direction and state are in the key because each changes the picture.
  const glow = kept.get(`cursor ${colour} ${view.across} ${isFree}`, w + 2 * margin, h + 2 * margin, (p) => {
    Kit.roundRect(p, margin, margin, w, h, 0.095 * cell);
    p.strokeStyle = isFree ? Kit.shade(colour, -0.4) : '#46506e';
    p.lineWidth = (isFree ? 0.02 : 0.035) * cell;
    if (isFree) {
      castShadow(p, colour, 0.2 * cell);
      p.fillStyle = colour;
      p.fill();
      // The second fill lays the blurred shadow down once more and makes the glow stronger.
      p.fill();
      p.shadowColor = 'transparent';
    }
    p.stroke();
  });
  c.globalAlpha = 0.7 + 0.3 * pulse;
  copy(c, glow, cx - w / 2 - margin, cy - h / 2 - margin);
  c.globalAlpha = 1;
  // A line that is drawn already can be seen in the frame.
  if (!isFree) return;
  c.strokeStyle = '#fff';
  c.lineWidth = 0.04 * cell;
  c.lineCap = 'butt';
  c.setLineDash([0.07 * cell, 0.07 * cell]);
  // A falling offset moves the dashes forward, to the right or downwards, by 30 pixels a second.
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
  places: Places,
  play: MatchPlay,
  view: View | undefined,
  t: number,
): void {
  const { match, turns } = play;
  const { size, cell, x, y } = places;
  // The order makes the layers: colouring at the bottom, then hints, strokes and highlight. The
  // dots come after them and cover the ends of the strokes; rewards and the pen lie over
  // everything.
  drawBoxes(c, places, match);
  drawHints(c, places, play.hints(), t);
  drawLines(c, places, match);
  // Without a player there is no highlight, so it stays away while the turns are busy.
  const player = turns.isBusy ? undefined : turns.player;
  const isFree = play.isCursorFree();
  // It never lies on the line that was drawn last, unless a person leads it back there.
  if (view && player && (isFree || !player.tv)) drawCursor(c, places, view, player.colour, isFree, t);
  const side = Math.round(0.5 * cell);
  // The ball itself is only about 0.22 cells wide; the rest of the picture is room for its shadow.
  const dot = kept.get('dot', side, side, (p) => paintDot(p, side));
  copies(c, (put) => {
    for (let row = 0; row <= size; row += 1) {
      for (let column = 0; column <= size; column += 1) {
        put(dot, x + column * cell - side / 2, y + row * cell - side / 2);
      }
    }
  });
  drawRewards(c, places, match);
  drawPen(c, places, match);
}
