// The pins: their pictures, where each one stands now, and how they are drawn one before the other. They all watch the
// one that moves.

import { withStops } from '../base/gradients.ts';
import { copy, pictures } from '../base/pictures.ts';
import type { Point } from '../kit/input.ts';
import { starPath } from '../shared/paint/glints.ts';
import { dicePoint, type Layout } from './layout.ts';
import { FLY_S, HOP_S, type MatchPlay } from './match.ts';
import { COLOURS, HOME, isOnTrack, LANE, PINS, placeOf, squareOf, TINTS, YARD } from './rules.ts';

/**
 * Draws the pins of a match on a canvas and works out where each one is on the page. `drawPins`
 * does a whole frame: it takes the pins in drawing order from `standings`, lays the resting
 * shadows first, then calls `drawPin` for each with a mood and a gaze read from the match.
 * `pinPoint` turns hops and flights into a foot point and a separate height, and `standings`,
 * `watched` and the taps in play.ts build on it. Nothing here writes to the match; the pictures in
 * `kept` are the only state held between frames.
 */
type Context = CanvasRenderingContext2D;

/** A pin's height and the middle of its head, in its widths. */
const [TALL, HEAD] = [1.42, 0.38];
const GOLD = '#ffd23f';
const kept = pictures(60);

function paintPin(c: Context, colour: string, w: number): void {
  const { shade } = Kit;
  // From here on one unit is the pin's width, so line widths and gradients scale along. The parts
  // go from back to front: body, rim at the base, collar, head, highlight.
  c.scale(w, w);
  c.lineJoin = 'round';
  const edge = () => {
    c.lineWidth = 0.05;
    c.strokeStyle = shade(colour, -0.72);
    c.stroke();
  };
  const across = (left: number, right: number) =>
    withStops(c.createLinearGradient(left, 0, right, 0), {
      0: shade(colour, -0.12),
      0.26: shade(colour, 0.42),
      0.5: colour,
      1: shade(colour, -0.46),
    });
  c.beginPath();
  c.moveTo(0.37, 0.6);
  c.bezierCurveTo(0.4, 0.86, 0.34, 1, 0.16, 1.13);
  c.bezierCurveTo(0.08, 1.2, 0.1, 1.3, 0.24, 1.34);
  c.quadraticCurveTo(0.5, 1.41, 0.76, 1.34);
  c.bezierCurveTo(0.9, 1.3, 0.92, 1.2, 0.84, 1.13);
  c.bezierCurveTo(0.66, 1, 0.6, 0.86, 0.63, 0.6);
  c.closePath();
  c.fillStyle = across(0.12, 0.88);
  c.fill();
  edge();
  c.beginPath();
  c.moveTo(0.18, 1.15);
  c.quadraticCurveTo(0.5, 1.29, 0.82, 1.15);
  c.lineWidth = 0.035;
  c.strokeStyle = shade(colour, -0.5);
  c.stroke();
  c.beginPath();
  c.ellipse(0.5, 0.66, 0.2, 0.075, 0, 0, 2 * Math.PI);
  c.fillStyle = across(0.3, 0.7);
  c.fill();
  edge();
  c.beginPath();
  c.arc(0.5, HEAD, 0.355, 0, 2 * Math.PI);
  c.fillStyle = withStops(c.createRadialGradient(0.37, 0.2, 0.02, 0.5, HEAD, 0.39), {
    0: shade(colour, 0.62),
    0.35: shade(colour, 0.12),
    0.7: colour,
    1: shade(colour, -0.42),
  });
  c.fill();
  edge();
  c.fillStyle = 'rgba(255,255,255,0.8)';
  c.beginPath();
  c.ellipse(0.34, 0.145, 0.085, 0.045, -0.6, 0, 2 * Math.PI);
  c.fill();
}

/** In widths of the pin: eyes that look that way. */
function drawEyes(c: Context, x: number, y: number, w: number, look: Point | undefined, open: number): void {
  // Never below 1, so a target right on the face doesn't divide by zero; the gaze just drifts back
  // to the middle.
  const far = look ? Math.max(Math.hypot(look.x - x, look.y - y), 1) : 1;
  const [dx, dy] = look ? [(look.x - x) / far, (look.y - y) / far] : [0, 0];
  // Both eyes shift a little towards the target, and the pupils go 0.05 further. At full reach a
  // pupil's edge is at 0.064 + 0.05 = 0.114, still inside the white's 0.122.
  const [cx, cy] = [x + 0.035 * w * dx, y + 0.03 * w * dy];
  for (const [rx, ry, ink, out] of [
    [0.122, 0.142, '#ffffff', 0],
    [0.064, 0.08, '#1c1030', 0.05],
  ] as const) {
    c.beginPath();
    for (const side of [-1, 1]) {
      const ex = cx + (side * 0.138 + out * dx) * w;
      // Starts a new subpath, or a line would join the two eyes.
      c.moveTo(ex + rx * w, cy);
      // A shut eye keeps a sliver of height, so it shows as a line and doesn't vanish.
      c.ellipse(ex, cy + out * dy * w, rx * w, Math.max(0.012, ry * open) * w, 0, 0, 2 * Math.PI);
    }
    c.fillStyle = ink;
    c.fill();
  }
}

/** A knock on the head: crosses for eyes, and stars that run round it. */
function drawDizzy(c: Context, x: number, y: number, w: number, t: number): void {
  c.lineWidth = 0.05 * w;
  c.lineCap = 'round';
  c.strokeStyle = '#fff';
  c.beginPath();
  for (const side of [-1, 1]) {
    const [ex, r] = [x + side * 0.12 * w, 0.065 * w];
    c.moveTo(ex - r, y - r);
    c.lineTo(ex + r, y + r);
    c.moveTo(ex + r, y - r);
    c.lineTo(ex - r, y + r);
  }
  c.stroke();
  for (let star = 0; star < 3; star += 1) {
    // The three stars stay a third of a turn apart. The sine counts for less than the cosine
    // below, which flattens the circle into a ring above the head.
    const angle = 5 * t + (2 * Math.PI * star) / 3;
    starPath(
      c,
      x + 0.48 * w * Math.cos(angle),
      y - (0.36 - 0.13 * Math.sin(angle)) * w,
      5,
      0.13 * w,
      0.06 * w,
    );
    c.fillStyle = GOLD;
    c.fill();
    c.lineWidth = 0.025 * w;
    c.strokeStyle = '#7a4a00';
    c.stroke();
  }
}

/** Afraid: drops fly off, and its mouth is open. */
function drawSweat(c: Context, x: number, y: number, w: number, t: number): void {
  c.fillStyle = '#3a0a1c';
  c.beginPath();
  c.ellipse(x, y + 0.19 * w, 0.05 * w, 0.06 * w, 0, 0, 2 * Math.PI);
  c.fill();
  for (const [side, up, from] of [
    [-1, 0.5, 0],
    [1, 0.5, 0.5],
    [1, 0.05, 0.25],
  ] as const) {
    // Each drop's life runs from 0 to 1 and starts over; `from` staggers the three so that they
    // don't leave together.
    const k = (1.6 * t + from) % 1;
    // The shift, the turn and the alpha belong to one drop; without the restore they would add up
    // over the loop and spoil what is drawn next.
    c.save();
    // The square term pulls the drop down again: with `up` 0.5 it starts 0.25 widths above the
    // middle of the head, peaks near 0.3 and ends at 0.2.
    c.translate(x + side * (0.42 + 0.2 * k) * w, y - (up * (0.5 + 0.5 * k) - 0.3 * k * k) * w);
    c.rotate(side * (0.5 + k));
    c.globalAlpha = 1 - k * k;
    c.beginPath();
    c.moveTo(0, -0.13 * w);
    c.bezierCurveTo(0.1 * w, 0, 0.07 * w, 0.08 * w, 0, 0.08 * w);
    c.bezierCurveTo(-0.07 * w, 0.08 * w, -0.1 * w, 0, 0, -0.13 * w);
    c.fillStyle = '#45b8f4';
    c.fill();
    c.lineWidth = 0.025 * w;
    c.strokeStyle = '#0d4f80';
    c.stroke();
    c.restore();
  }
}

interface PinLook {
  /** What it looks at. */
  look?: Point | undefined;
  /** From 0 in the middle of a blink to 1. */
  open?: number;
  feels?: 'dizzy' | 'afraid' | undefined;
  t?: number;
}

/** With its foot at that point. */
export function drawPin(
  c: Context,
  colour: number,
  x: number,
  y: number,
  w: number,
  { look, open = 1, feels, t = 0 }: PinLook = {},
): void {
  // The picture is asked for by colour and width, and holds no face: eyes and moods change with
  // each frame and are drawn on top.
  const made = kept.get(`${colour}`, w, TALL * w, (p) => paintPin(p, TINTS[colour]!, w));
  // The foot is 0.1 widths above the picture's lower edge. With `w` 50 the picture starts 66 above
  // `y`, and the head's middle is 47 above it.
  const top = y - (TALL - 0.1) * w;
  copy(c, made, x - w / 2, top);
  const middle = top + HEAD * w;
  // Crosses replace the eyes, while fear keeps them and adds to them below.
  if (feels === 'dizzy') drawDizzy(c, x, middle, w, t);
  else drawEyes(c, x, middle - 0.01 * w, w, look, open);
  if (feels === 'afraid') drawSweat(c, x, middle, w, t);
}

interface Standing {
  colour: number;
  pin: number;
  /** On the page, at its foot. */
  x: number;
  y: number;
  /**
   * Kept apart from `y`, which stays on the ground, so that the shadow and the drawing order don't
   * follow a jump.
   */
  lift: number;
  /**
   * A factor on the cell's width: smaller at home and on a shared square.
   */
  size: number;
}

/** A pin's foot, and how high it is in the air. */
export function pinPoint(
  { board: { x: left, y: top }, cell }: Layout,
  { match: { board, mover, caught } }: MatchPlay,
  colour: number,
  pin: number,
): Point & { lift: number } {
  // From squares to the page. The foot is 0.3 squares below the middle of its square, so that the
  // body covers the square.
  const onPage = ({ x, y }: Point, lift: number) => ({
    x: left + x * cell,
    y: top + (y + 0.3) * cell,
    lift: lift * cell,
  });
  const between = (a: Point, b: Point, k: number) => ({ x: Kit.lerp(a.x, b.x, k), y: Kit.lerp(a.y, b.y, k) });
  if (mover?.colour === colour && mover.pin === pin) {
    // Age counts within the present hop; the clamp holds the pin at the landing point if a frame
    // comes late.
    const k = Kit.clamp(mover.age / HOP_S, 0, 1);
    // The first hop has no point before it in the path, so it leaves from where the pin stood.
    const from = mover.path[mover.hops - 1] ?? mover.from;
    // Half a sine wave: on the ground at both ends and 0.55 squares up halfway.
    return onPage(between(from, mover.path[mover.hops]!, Kit.ease.inOut(k)), 0.55 * Math.sin(Math.PI * k));
  }
  const flight = caught.find((other) => other.colour === colour && other.pin === pin);
  // A caught pin can stay in the list after its flight; from then on its place comes from the
  // board again.
  if (flight && flight.age < FLY_S) {
    const k = Kit.clamp(flight.age / FLY_S, 0, 1);
    // Three humps that fade out towards the yard, on top of the high arc of the flight.
    const bounce = Math.abs(Math.sin(3 * Math.PI * k)) * (1 - k) * 0.4;
    const at = between(flight.from, placeOf(colour, pin, YARD), Kit.ease.out(k));
    return onPage(at, 2.2 * Math.sin(Math.PI * k) + bounce);
  }
  return onPage(placeOf(colour, pin, board[colour]![pin]!), 0);
}

/** What everybody looks at: the pin that moves or is about to, one that flies home, or the die. */
export function watched(layout: Layout, play: MatchPlay): Point {
  const { match } = play;
  const one = play.way() ?? match.caught.find(({ age }) => age < FLY_S);
  if (!one) return dicePoint(layout, match.turn);
  const { x, y, lift } = pinPoint(layout, play, one.colour, one.pin);
  // Raised from the foot to about the head, so that the others look it in the face.
  return { x, y: y - lift - 0.8 * layout.cell };
}

/** Pins that share a square make room for each other. */
function standings(layout: Layout, play: MatchPlay): Standing[] {
  const { board, mover, caught } = play.match;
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
      // Pins on the move or in the caught list take no room on a square, so those standing there
      // don't shift for them.
      const isMoving = [mover, ...caught].some((other) => other?.colour === colour && other.pin === pin);
      // Track squares are named by their number, so different colours meet: Green's 42 and Red's 3
      // are both "3". Lane squares carry the colour as well. Yard and home give an empty name, as
      // each pin has a spot of its own there.
      const square = isOnTrack(progress)
        ? `${squareOf(colour, progress)}`
        : progress >= LANE && progress < HOME
          ? `${colour} ${progress}`
          : '';
      // The group holds the same objects as `all`, so the shifts below reach the list that is
      // returned.
      if (square && !isMoving) groups.set(square, [...(groups.get(square) ?? []), standing]);
      return standing;
    }),
  );
  for (const group of groups.values()) {
    if (group.length < 2) continue;
    for (const [place, standing] of group.entries()) {
      // Spread evenly round a flat ring, starting 45 degrees off the axis. Two pins get -45 and
      // 135 degrees: one up and to the right, the other down and to the left.
      const angle = (2 * Math.PI * place) / group.length - Math.PI / 4;
      standing.x += 0.2 * layout.cell * Math.cos(angle);
      standing.y += 0.16 * layout.cell * Math.sin(angle);
      standing.size = 0.78;
    }
  }
  // Pins in the air come last and so cover the others; the rest go from the top of the page down,
  // so that a nearer pin covers one behind it.
  return all.sort((a, b) => Number(a.lift > 0) - Number(b.lift > 0) || a.y - b.y);
}

function drawGlow(c: Context, x: number, y: number, cell: number, isChosen: boolean, t: number): void {
  const p = 0.5 + 0.5 * Math.sin(6 * t);
  c.beginPath();
  c.ellipse(x, y - 0.08 * cell, (0.46 + 0.08 * p) * cell, (0.22 + 0.04 * p) * cell, 0, 0, 2 * Math.PI);
  c.fillStyle = `rgba(255,215,70,${0.45 + 0.3 * p})`;
  c.fill();
  // The dark stroke is wider than the bright one after it, which leaves a dark rim on both sides.
  c.lineWidth = (isChosen ? 0.16 : 0.1) * cell;
  c.strokeStyle = 'rgba(60,30,0,0.55)';
  c.stroke();
  c.lineWidth = (isChosen ? 0.09 : 0.05) * cell;
  c.strokeStyle = isChosen ? '#ffffff' : '#ffe680';
  c.stroke();
}

/** Points down at the chosen pin. */
function drawArrow(c: Context, x: number, y: number, cell: number, t: number): void {
  // The tip bounces between 0.12 and 0.24 cells above the given point.
  const top = y - (0.12 + 0.12 * Math.abs(Math.sin(5 * t))) * cell;
  c.beginPath();
  c.moveTo(x - 0.26 * cell, top - 0.34 * cell);
  c.lineTo(x + 0.26 * cell, top - 0.34 * cell);
  c.lineTo(x, top);
  c.closePath();
  c.fillStyle = GOLD;
  c.fill();
  c.lineJoin = 'round';
  c.lineWidth = 0.06 * cell;
  c.strokeStyle = '#5a3300';
  c.stroke();
}

/** Each blinks at a time of its own. */
const openAt = (t: number, colour: number, pin: number): number =>
  Kit.clamp(Math.abs((((t + 0.83 * colour + 1.37 * pin) % 4.3) / 0.16 - 0.5) * 2), 0, 1);

/** Adds the shadow of a pin that stands there to the path. */
function shadow(c: Context, x: number, y: number, w: number, far: number): void {
  const [middle, rx] = [x + 0.128 * w, 0.42 * w * far];
  // The ellipse is tilted by 0.12, so this is where its outline begins. Starting elsewhere would
  // add a stray line to a path shared by many shadows.
  c.moveTo(middle + rx * Math.cos(0.12), y + rx * Math.sin(0.12));
  c.ellipse(middle, y, rx, 0.14 * w * far, 0.12, 0, 2 * Math.PI);
}

/** `isOn`: the game is being played, not only looked at. */
export function drawPins(c: Context, layout: Layout, play: MatchPlay, isOn: boolean, t: number): void {
  const { match } = play;
  const { cell } = layout;
  const isPicking = isOn && match.phase === 'pick';
  const way = isOn ? play.way() : undefined;
  const look = isOn ? watched(layout, play) : undefined;
  // The mover itself looks at the last square of its way, not at what the others watch.
  const ends = way && way.path.at(-1)!;
  const ahead = ends && { x: layout.board.x + ends.x * cell, y: layout.board.y + ends.y * cell };
  const canMove = ({ colour, pin }: Standing) =>
    isPicking && colour === match.turn && match.movable.includes(pin);
  const all = standings(layout, play);
  // The shadows of those that stand are one path: far quicker than a path for each.
  c.beginPath();
  for (const standing of all) {
    const { x, y, lift, size } = standing;
    // Pins that are up or glowing get their shadow in the second loop, where it can shrink and lie
    // over the glow.
    if (!lift && !canMove(standing)) shadow(c, x, y - 0.02 * cell, cell * size, 1);
  }
  c.fillStyle = 'rgba(24,10,40,0.4)';
  c.fill();
  for (const standing of all) {
    const { colour, pin, x, y, lift, size } = standing;
    const isMovable = canMove(standing);
    // The computer's own choice gets no arrow; only a person has something to pick.
    const isChosen = isMovable && pin === match.at && play.isPerson(colour);
    if (isMovable) drawGlow(c, x, y, cell, isChosen, t);
    // The pin number shifts the phase, so movable pins don't bob in step.
    const bob = isMovable ? Math.abs(Math.sin(5 * t + pin)) * cell * (isChosen ? 0.22 : 0.1) : 0;
    const isMover = way?.colour === colour && way.pin === pin;
    const w = cell * size * (isChosen || (isMover && match.mover) ? 1.15 : 1);
    if (lift || isMovable) {
      // The higher the pin, the smaller and paler its shadow: a lift of 0.55 cells gives about
      // 0.82, and from 1.8 cells on it stays at 0.4.
      const far = 1 - Math.min(0.6, lift / (3 * cell));
      c.beginPath();
      shadow(c, x + 0.4 * lift, y - 0.02 * cell + 0.3 * lift, w, far);
      c.fillStyle = `rgba(24,10,40,${0.4 * far})`;
      c.fill();
    }
    // The victims are known from the way before anything is caught, so they tremble while the
    // mover is still coming.
    const isAfraid = way?.victims.some((other) => other.colour === colour && other.pin === pin);
    const isDizzy = match.caught.some((other) => other.colour === colour && other.pin === pin);
    const at = { x: x + (isAfraid ? 0.022 * cell * Math.sin(70 * t) : 0), y: y - lift - bob };
    // The eyes shut briefly once in every 4.3 units of `t`. Dizziness wins over fear if both hold.
    drawPin(c, colour, at.x, at.y, w, {
      look: isMover ? ahead : look,
      open: openAt(t, colour, pin),
      feels: isDizzy ? 'dizzy' : isAfraid ? 'afraid' : undefined,
      t,
    });
    // Measured from the top of the pin and with its bob, so the arrow rides along.
    if (isChosen) drawArrow(c, x, y - TALL * w - bob, cell, t);
  }
}
