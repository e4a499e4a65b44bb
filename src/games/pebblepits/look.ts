// Draws the match: the pebbles in the board, how many lie in each pit, and the highlight with a beginner's hints.
import { withStops } from '../base/gradients.ts';
import { castShadow, copy, pictures } from '../base/pictures.ts';
import type { Slab } from '../shared/paint/slab.ts';
import { write } from '../shared/paint/texts.ts';
import { makeBoard } from './board.ts';
import { type Layout, placeOf } from './layout.ts';
import type { MatchPlay } from './match.ts';
import { positionOf, spotOf } from './pebbles.ts';
import { isStore, ownerOf, STORE } from './rules.ts';

/**
 * Paints the match as it stands at one moment and changes nothing in it. drawBoard sets the order:
 * the carved board, the highlight, the pebbles, the counts, then the pointer and a beginner's
 * marks on top. The board, pebbles, badges and rings are painted into pictures that outlive the
 * frame and are copied from there; the rest is drawn afresh. Board units become canvas pixels
 * through placeOf, and t moves whatever pulses, sways or runs.
 */
type Context = CanvasRenderingContext2D;

/** A pebble in board units. */
const SIZE = 0.235;

const kept = pictures(90);
let board: { cell: number; slab: Slab } | undefined;

/** For a window of another size. */
export function clearPictures(): void {
  // The keys of these pictures hold colour and kind but no size, and badges and rings are drawn to
  // the cell of their time, so both stores are emptied together.
  kept.clear();
  board = undefined;
}

/** Polished glass: the light enters at the upper left and gathers inside, at the lower right. */
function paintPebble(c: Context, colour: string): void {
  const oval = (x: number, y: number, rx: number, ry: number, turn = 0) => {
    c.beginPath();
    c.ellipse(x, y, rx, ry, turn, 0, 2 * Math.PI);
  };
  // Painted with a radius of 1 round (0, 0), so the caller has to move and scale the canvas first.
  // The restore below ends both the squashing and the clip before the two highlights are set on
  // top.
  c.save();
  c.scale(1, 0.9);
  oval(0, 0, 1, 1);
  c.fillStyle = withStops(c.createRadialGradient(-0.3, -0.4, 0, 0, 0, 1), {
    0: Kit.shade(colour, 0.5),
    0.4: colour,
    0.8: Kit.shade(colour, -0.34),
    1: Kit.shade(colour, -0.62),
  });
  c.fill();
  // Keeps the inner light, filled as a square, within the glass.
  c.clip();
  c.fillStyle = withStops(c.createRadialGradient(0.38, 0.5, 0, 0.38, 0.5, 0.62), {
    0: Kit.rgba(Kit.shade(colour, 0.65), 0.95),
    0.5: Kit.rgba(Kit.shade(colour, 0.3), 0.5),
    1: Kit.rgba(colour, 0),
  });
  c.fillRect(-1, -1, 2, 2);
  c.restore();
  oval(-0.34, -0.42, 0.3, 0.15, -0.6);
  c.fillStyle = 'rgba(255,255,255,0.9)';
  c.fill();
  oval(-0.02, -0.62, 0.08, 0.05, -0.2);
  c.fill();
}

export function drawPebble(
  c: Context,
  colour: string,
  x: number,
  y: number,
  size: number,
  casts = false,
): void {
  // The size is the pebble's width, and the picture is half as wide again to hold the shadow. In
  // radii it reaches 1.5 from the middle, while the shadow ends at 0.24 + 1.16 = 1.4 at its
  // lowest. A size of 40 gives 60 pixels.
  const s = Math.round(1.5 * size);
  // With and without a shadow are two pictures, so the key must tell them apart.
  const made = kept.get(`pebble ${colour} ${casts}`, s, s, (p) => {
    p.translate(s / 2, s / 2);
    p.scale(size / 2, size / 2);
    if (casts) {
      p.fillStyle = withStops(p.createRadialGradient(0.12, 0.24, 0.4, 0.12, 0.24, 1.16), {
        0: 'rgba(12,4,0,0.8)',
        0.6: 'rgba(12,4,0,0.5)',
        1: 'rgba(12,4,0,0)',
      });
      p.fillRect(-1.5, -1.5, 3, 3);
    }
    paintPebble(p, colour);
  });
  copy(c, made, x - s / 2, y - s / 2);
}

function drawPebbles(c: Context, layout: Layout, { pebbles }: MatchPlay): void {
  const { cell } = layout;
  const size = SIZE * cell;
  // Worked out once, so that the three passes below agree on where each pebble is and whether it
  // flies.
  const places = pebbles.all.map((pebble) => ({ ...positionOf(pebble), colour: pebble.colour }));
  for (const { flies, colour, ...spot } of places) {
    if (flies) continue;
    const { x, y } = placeOf(layout, spot);
    drawPebble(c, colour, x, y, size, true);
  }
  const flying = places.filter(({ flies }) => flies);
  // All shadows come before the first flying pebble; drawn pebble by pebble, a shadow could fall
  // on one that is in the air.
  c.fillStyle = 'rgba(24,9,0,0.34)';
  for (const spot of flying) {
    const { x, y } = placeOf(layout, spot);
    c.beginPath();
    c.ellipse(x + 0.12 * spot.high * cell, y + 0.25 * size, 0.45 * size, 0.24 * size, 0, 0, 2 * Math.PI);
    c.fill();
  }
  for (const { high, colour, ...spot } of flying) {
    const { x, y } = placeOf(layout, spot);
    c.save();
    // Moving the origin makes the pebble grow round its own middle. With a cell of 100 and a
    // height of 0.5 it is drawn 50 pixels up and 1.25 times as large, while its shadow stays below
    // and slips 6 pixels to the right.
    c.translate(x, y - high * cell);
    c.scale(1 + 0.5 * high, 1 + 0.5 * high);
    drawPebble(c, colour, 0, 0, size);
    c.restore();
  }
}

/** How many pebbles lie there, on the board's edge. */
function drawCounts(c: Context, layout: Layout, { pebbles }: MatchPlay, colours: readonly string[]): void {
  const { cell } = layout;
  for (let i = 0; i <= STORE[1]; i += 1) {
    const owner = ownerOf(i);
    const strong = isStore(i);
    const colour = colours[owner]!;
    const r = (strong ? 0.2 : 0.15) * cell;
    const { x, y } = placeOf(layout, { x: spotOf(i).x, y: owner ? -0.12 : 2.12 });
    // Leaves 0.3 r on each side of the disc for its outline and shadow.
    const s = Math.ceil(2.6 * r);
    const badge = kept.get(`badge ${colour} ${strong}`, s, s, (p) => {
      p.translate(s / 2, s / 2);
      p.beginPath();
      p.arc(0, 0, r, 0, 2 * Math.PI);
      const light = p.createRadialGradient(-0.3 * r, -0.5 * r, 0, 0, 0, r);
      const [top, low] = strong ? [0.25, -0.35] : [-0.1, -0.6];
      p.fillStyle = withStops(light, { 0: Kit.shade(colour, top), 1: Kit.shade(colour, low) });
      castShadow(p, 'rgba(0,0,0,0.5)', 0.2 * r, 0.1 * r);
      p.fill();
      // Otherwise the outline would throw a shadow of its own onto the disc.
      p.shadowColor = 'transparent';
      p.lineWidth = Math.max(2, 0.12 * r);
      p.strokeStyle = strong ? '#fff' : 'rgba(255,255,255,0.65)';
      p.stroke();
    });
    copy(c, badge, x - s / 2, y - s / 2);
    // Asked of the pebbles, because match.pits keeps the state from before a move until the move
    // is over.
    write(c, String(pebbles.countIn(i)), x, y + 0.06 * r, { size: 1.2 * r, font: Kit.FONT });
  }
}

function drawStar(c: Context, x: number, y: number, r: number, t: number): void {
  const turn = 0.2 * Math.sin(2 * t);
  c.beginPath();
  // Even points lie on the full radius, odd ones at 0.45 of it. Angles count from straight up, so
  // without the sway point 0 is the top and point 1 a notch 36 degrees further.
  for (let point = 0; point < 10; point += 1) {
    const angle = turn + (Math.PI * point) / 5;
    const far = point % 2 ? 0.45 * r : r;
    c.lineTo(x + far * Math.sin(angle), y - far * Math.cos(angle));
  }
  c.closePath();
  c.fillStyle = '#ffd23f';
  c.fill();
  c.lineWidth = 2;
  c.strokeStyle = '#8a5a00';
  c.stroke();
}

/** Where a beginner's sowing would earn another turn. */
function drawHints(c: Context, layout: Layout, play: MatchPlay, seat: number, t: number): void {
  const { cell } = layout;
  // A sowing that ends in the seat's own store is the one that earns another turn.
  const again = play.landings(seat).filter(({ last }) => last === STORE[seat]);
  c.strokeStyle = `rgba(255,214,90,${0.6 + 0.3 * Math.sin(4 * t)})`;
  c.lineWidth = 0.05 * cell;
  c.setLineDash([0.06 * cell, 0.05 * cell]);
  c.lineDashOffset = -20 * t;
  for (const { pit } of again) {
    const { x, y } = placeOf(layout, spotOf(pit));
    c.beginPath();
    c.arc(x, y, 0.47 * cell, 0, 2 * Math.PI);
    c.stroke();
  }
  // The dashes belong to the canvas, and later outlines would be broken up, too.
  c.setLineDash([]);
}

/**
 * Marks the same pits as drawHints, but apart from it, since the rings belong under the pebbles
 * and the stars over them. The star sits on the side of the pit away from its count: above for
 * seat 0, below for seat 1.
 */
function drawStars(c: Context, layout: Layout, play: MatchPlay, seat: number, t: number): void {
  const { cell } = layout;
  for (const { pit, last } of play.landings(seat)) {
    if (last !== STORE[seat]) continue;
    const { x, y } = placeOf(layout, spotOf(pit));
    drawStar(c, x + 0.33 * cell, y + (seat ? 0.33 : -0.33) * cell, 0.13 * cell, t);
  }
}

function drawCursor(
  c: Context,
  layout: Layout,
  play: MatchPlay,
  seat: number,
  colour: string,
  t: number,
): void {
  const { cell } = layout;
  const pit = play.chosenOf(seat);
  const isFull = play.match.pits[pit]! > 0;
  const shown = isFull ? colour : '#ffffff';
  const { x, y } = placeOf(layout, spotOf(pit));
  const pulse = 0.5 + 0.5 * Math.sin(6 * t);
  const s = Math.round(1.5 * cell);
  // An empty pit is shown in white and a full one in the player's colour, so the colour is enough
  // for a key.
  const ring = kept.get(`cursor ${shown}`, s, s, (p) => {
    p.beginPath();
    p.arc(s / 2, s / 2, 0.455 * cell, 0, 2 * Math.PI);
    castShadow(p, shown, 0.2 * cell);
    p.strokeStyle = isFull ? Kit.shade(shown, 0.2) : 'rgba(255,255,255,0.6)';
    p.lineWidth = 0.07 * cell;
    p.stroke();
    // The second stroke lays the glow on twice and makes it stronger.
    p.stroke();
    p.shadowColor = 'transparent';
    p.beginPath();
    p.arc(s / 2, s / 2, 0.418 * cell, 0, 2 * Math.PI);
    p.strokeStyle = 'rgba(255,255,255,0.95)';
    p.lineWidth = 0.02 * cell;
    p.stroke();
  });
  c.globalAlpha = 0.75 + 0.25 * pulse;
  copy(c, ring, x - s / 2, y - s / 2);
  // Pebbles and counts are drawn next and would be see-through as well.
  c.globalAlpha = 1;
}

/** Points at the pit from its player's side. */
function drawPointer(c: Context, layout: Layout, play: MatchPlay, seat: number, colour: string, t: number) {
  const { cell } = layout;
  const { x, y } = placeOf(layout, spotOf(play.chosenOf(seat)));
  // Seat 0 has its counts below and seat 1 above; the sign turns both the distance and the arrow
  // round.
  const way = seat ? -1 : 1;
  // Beyond the number on the board's edge.
  const tip = y + way * (0.81 + 0.02 * Math.sin(6 * t)) * cell;
  c.beginPath();
  c.moveTo(x, tip);
  c.lineTo(x - 0.12 * cell, tip + way * 0.14 * cell);
  c.lineTo(x + 0.12 * cell, tip + way * 0.14 * cell);
  c.closePath();
  c.fillStyle = colour;
  c.fill();
  c.lineWidth = 0.02 * cell;
  c.strokeStyle = '#fff';
  c.stroke();
}

function drawLanding(c: Context, layout: Layout, play: MatchPlay, seat: number, colour: string, t: number) {
  const chosen = play.landings(seat).find(({ pit }) => pit === play.chosenOf(seat));
  // An empty pit has no landing, so there is nothing to mark.
  if (!chosen) return;
  const { x, y, cell } = placeOf(layout, spotOf(chosen.last));
  c.beginPath();
  c.arc(x, y, 0.09 * cell, 0, 2 * Math.PI);
  c.fillStyle = Kit.rgba(colour, 0.6 + 0.3 * Math.sin(6 * t));
  c.fill();
  c.lineWidth = 3;
  c.strokeStyle = '#fff';
  c.stroke();
}

export function drawBoard(
  c: Context,
  layout: Layout,
  play: MatchPlay,
  colours: readonly string[],
  t: number,
): void {
  const { cell, x, y } = layout;
  const { turns, match } = play;
  // Only the cell is compared: new colours of the seats reach the inlay after clearPictures.
  if (board?.cell !== cell) board = { cell, slab: makeBoard(cell, colours) };
  board.slab(c, x, y);
  const player = match.isOver ? undefined : turns.player;
  // Compared with false, so that a finished match, which has no player here, does not count as
  // asking. While a move runs nobody is asked, and the hints, which rest on the pits from before
  // it, stay away.
  const isAsked = player?.tv === false && !turns.isBusy;
  const isHelped = isAsked && !match.skill;
  // The highlight and the pointer also show while a choice is being aimed, not only when a person
  // is asked.
  const shows = player && (isAsked || turns.isAiming);
  if (isHelped) drawHints(c, layout, play, player.seat, t);
  if (shows) drawCursor(c, layout, play, player.seat, player.colour, t);
  drawPebbles(c, layout, play);
  drawCounts(c, layout, play, colours);
  if (shows) drawPointer(c, layout, play, player.seat, player.colour, t);
  if (!isHelped) return;
  drawStars(c, layout, play, player.seat, t);
  drawLanding(c, layout, play, player.seat, player.colour, t);
}
