// The four friends round the board, each on a pouf: who they are, how they take what happens, how many of their pins are
// home, and the die before the one who rolls.

import { downward, sideways, withStops } from '../base/gradients.ts';
import { copy, pictures } from '../base/pictures.ts';
import { type CastMember, castMember, type Face, type Pose } from '../shared/cast/cast.ts';
import { starPath } from '../shared/paint/glints.ts';
import { write } from '../shared/paint/texts.ts';
import { atRest, drawDie } from '../shared/table/dice.ts';
import { drawPlaceWith } from './carpet.ts';
import { dicePoint, homeMark, isLeft, type Layout, onSeat, SEAT } from './layout.ts';
import { FLY_S, LIMIT_S, type MatchPlay, ROLL_S } from './match.ts';
import { drawMedal } from './medals.ts';
import { watched } from './pins.ts';
import { COLOURS, HOME, NAMES, PINS, TINTS } from './rules.ts';

type Context = CanvasRenderingContext2D;

const GOLD = '#ffd23f';
const kept = pictures(24);
/** Names are painted again in the typeface that has come. */
let fontsLoaded = 0;
// The count is part of the key in drawRoom. Without it, names painted before the typeface came
// would stay in the kept room until something else in that key changed.
document.fonts.addEventListener('loadingdone', () => {
  fontsLoaded += 1;
});
/** After a 6 the player hops for so long. */
const HOPS_S = 0.8;

let cast: { people: number; members: readonly CastMember[] } | undefined;

/**
 * The members carry their feelings from frame to frame, so the same four are handed out until the
 * number of people changes. That number alone decides who is a person and who a TV.
 */
function membersFor({ match, isPerson }: MatchPlay): readonly CastMember[] {
  if (cast?.people !== match.people) {
    const members = COLOURS.map((colour) => castMember(!isPerson(colour), TINTS[colour]!));
    cast = { people: match.people, members };
  }
  return cast.members;
}

/** `isOver`: the panel with the places is up. */
function moodOf(play: MatchPlay, colour: number, isOver: boolean): [Face, Pose] {
  const { match } = play;
  // This is -1 for as long as the colour has no rank.
  const place = match.ranks.indexOf(colour);
  // A telly is wide: its hands would hide its name.
  const cheer = play.isPerson(colour) ? 'up' : 'straight';
  // end in match.ts has ranked all four by now, so 0 is the winner and 3 the last. From here on
  // the first case that fits wins, so the order of the lines is the order of importance.
  if (isOver) return place === 0 ? ['joy', cheer] : [place === 3 ? 'worry' : 'smile', 'down'];
  // With a pin chosen but not yet moved this is the move that would be made, so a rival takes
  // fright while the player is still choosing.
  const way = play.way();
  if (way?.victims.some((other) => other.colour === colour)) return ['shock', 'head'];
  // A caught pin stays in the list for 0.75 s of flight and 1.6 s of dizziness. With several of
  // one colour, the first in the list sets the mood.
  const hit = match.caught.find((other) => other.colour === colour);
  if (hit) return ['worry', hit.age < FLY_S ? 'head' : 'down'];
  // The catcher is glad for as long as its victims are in that list, even when the turn has gone
  // on.
  if (match.caught.some(({ by }) => by === colour)) return ['joy', 'down'];
  if (place >= 0) return ['joy', 'down'];
  if (match.turn !== colour) return [way?.victims.length ? 'shock' : 'smile', 'down'];
  if (way?.victims.length) return ['sly', 'down'];
  // A fresh match also has dice at 6, but landedAt is then minus infinity, so nobody cheers before
  // a throw.
  if (match.dice === 6 && match.time - match.landedAt < HOPS_S) return ['joy', cheer];
  return [match.phase === 'pick' && !play.isPerson(colour) ? 'think' : 'smile', 'down'];
}

export function updatePeople(play: MatchPlay, isOver: boolean, dt: number): void {
  for (const [colour, member] of membersFor(play).entries()) {
    member.feel(...moodOf(play, colour, isOver));
    member.update(dt);
  }
}

// ---- The pouf ----

const { pouf } = SEAT;
const THICK = 32;
/**
 * Shared by the painted gold line and by drawClock, so that the clock runs exactly on the rim.
 */
const RIM = { x: 0.93 * pouf.rx, y: 0.9 * pouf.ry };

/** In units, the middle of its top at (0, 0). */
function paintPouf(c: Context, colour: string): void {
  const { shade } = Kit;
  const { rx, ry } = pouf;
  // Made for a circle of radius 1; the scale below stretches it into a flat ellipse, since a
  // gradient follows the transform in force when it is filled.
  const shadow = c.createRadialGradient(0, 0, 0.3, 0, 0, 1);
  c.save();
  c.translate(24, THICK + 14);
  c.scale(1.12 * rx, 1.16 * ry);
  c.fillStyle = withStops(shadow, { 0: 'rgba(6,2,22,0.75)', 0.75: 'rgba(6,2,22,0.6)', 1: 'rgba(6,2,22,0)' });
  c.fillRect(-1, -1, 2, 2);
  c.restore();
  // A function because the outline is needed twice: to fill and clip, and again for the stroke
  // after the folds have replaced the path.
  const side = () => {
    c.beginPath();
    c.moveTo(-rx, 0);
    c.bezierCurveTo(-1.03 * rx, 0.5 * THICK, -rx, THICK, -0.84 * rx, THICK + 0.36 * ry);
    c.bezierCurveTo(-0.4 * rx, THICK + 1.05 * ry, 0.4 * rx, THICK + 1.05 * ry, 0.84 * rx, THICK + 0.36 * ry);
    c.bezierCurveTo(rx, THICK, 1.03 * rx, 0.5 * THICK, rx, 0);
    c.closePath();
  };
  side();
  c.fillStyle = sideways(c, -rx, rx, {
    0: shade(colour, -0.3),
    0.25: shade(colour, -0.12),
    0.6: shade(colour, -0.42),
    1: shade(colour, -0.68),
  });
  c.fill();
  c.save();
  // Holds the folds and the light inside the side. It is lifted before the outline is stroked, or
  // the outer half of that line would be cut off.
  c.clip();
  // Its folds, and the light along its upper edge.
  c.lineCap = 'round';
  for (const fold of [-0.78, -0.46, -0.1, 0.28, 0.62, 0.88]) {
    const x = fold * rx;
    // The front edge of the top at this fold: for -0.46 it is 38 * 0.89, about 34 units below the
    // middle. So the folds follow the curve of the rim.
    const top = ry * Math.sqrt(1 - fold ** 2);
    for (const [width, ink, by] of [
      [9, Kit.rgba(shade(colour, -0.8), 0.35), 0],
      [3, Kit.rgba(shade(colour, 0.1), 0.35), -6],
    ] as const) {
      c.lineWidth = width;
      c.strokeStyle = ink;
      c.beginPath();
      c.moveTo(x + by, top + 9);
      c.quadraticCurveTo(1.07 * x + by, top + 0.5 * THICK, 1.02 * x + by, top + 0.86 * THICK);
      c.stroke();
    }
  }
  c.beginPath();
  c.ellipse(0, 5, rx, ry, 0, 0.1, Math.PI - 0.1);
  c.lineWidth = 5;
  c.strokeStyle = shade(colour, 0.02);
  c.stroke();
  c.restore();
  side();
  c.lineWidth = 4;
  c.strokeStyle = shade(colour, -0.8);
  c.stroke();
  c.beginPath();
  c.ellipse(0, 0, rx, ry, 0, 0, 2 * Math.PI);
  c.fillStyle = downward(c, -ry, ry, {
    0: shade(colour, -0.38),
    0.6: shade(colour, -0.2),
    1: shade(colour, -0.02),
  });
  c.fill();
  // Still the width and dark ink of the side's outline.
  c.stroke();
  c.beginPath();
  c.ellipse(0, 0, RIM.x, RIM.y, 0, 0, 2 * Math.PI);
  c.lineWidth = 5;
  c.strokeStyle = '#e0b050';
  c.stroke();
  c.beginPath();
  c.ellipse(0, 6, 0.56 * rx, 0.46 * ry, 0, 0, 2 * Math.PI);
  c.fillStyle = 'rgba(10,0,20,0.26)';
  c.fill();
}

/** The gold rim is the turn's clock: it runs off. */
function drawClock(c: Context, { match, isPerson }: MatchPlay): void {
  const isMine = isPerson(match.turn);
  const isCounting = match.phase === 'roll' || match.phase === 'pick';
  // These limits must match those in update of match.ts, or the rim would run out before or after
  // the turn goes on by itself.
  const limit = isMine ? LIMIT_S : match.think * (match.phase === 'roll' ? 1 : 0.8);
  // A person 16 s into the turn has 1 - 16 / 20 = 0.2 left, and the rim is red. While the die
  // rolls or a pin moves, the rim is full.
  const left = isCounting ? Kit.clamp(1 - match.since / limit, 0, 1) : 1;
  c.lineCap = 'round';
  for (const [width, ink] of [
    [13, 'rgba(255,224,110,0.35)'],
    [7, isMine && left < 0.25 ? '#ff5d5d' : '#ffe98a'],
  ] as const) {
    // The angle PI / 2 is the front, as y grows downwards. With a quarter left the arc runs from 0
    // to PI / 2, and with all left it goes once round.
    c.beginPath();
    // It ends in front, where the player hides nothing of it.
    c.ellipse(0, 0, RIM.x, RIM.y, 0, Math.PI / 2 - 2 * Math.PI * left, Math.PI / 2);
    c.lineWidth = width;
    c.strokeStyle = ink;
    c.stroke();
  }
}

function drawPouf(c: Context, layout: Layout, play: MatchPlay, colour: number, isActive: boolean): void {
  const { unit } = layout;
  const at = onSeat(layout, colour, pouf);
  const room = 60;
  // The room round the top holds the side and the shadow: that reaches 24 + 1.12 * 117 = 155 units
  // to the right, and half the width is 177.
  const [w, h] = [2 * (pouf.rx + room), 2 * (pouf.ry + room)];
  if (isActive) {
    // One picture serves whichever colour is to play. It is 200 units from its middle to its top
    // but is copied 230 higher than the pouf's middle, so the glow sits 30 units above it.
    const light = kept.get('light', 520 * unit, 400 * unit, (p) => {
      p.scale(260 * unit, 200 * unit);
      p.translate(1, 1);
      const glow = p.createRadialGradient(0, 0, 0, 0, 0, 1);
      p.fillStyle = withStops(glow, {
        0: 'rgba(255,224,170,0.55)',
        0.5: 'rgba(255,200,150,0.24)',
        1: 'rgba(255,200,150,0)',
      });
      p.fillRect(-1, -1, 2, 2);
    });
    copy(c, light, at.x - 260 * unit, at.y - 230 * unit);
  }
  const made = kept.get(`pouf ${colour}`, w * unit, h * unit, (p) => {
    p.scale(unit, unit);
    // The pouf is painted 20 units above the picture's middle because its side and shadow hang
    // below. The copy takes off the same 20, so the two must change together.
    p.translate(w / 2, h / 2 - 20);
    paintPouf(p, TINTS[colour]!);
  });
  copy(c, made, at.x - (w / 2) * unit, at.y - (h / 2 - 20) * unit);
  if (!isActive) return;
  c.save();
  c.translate(at.x, at.y);
  c.scale(unit, unit);
  // Drawn afresh and not kept, for it changes with each frame of the turn.
  drawClock(c, play);
  c.restore();
}

// ---- The player ----

function drawPlayer(
  c: Context,
  layout: Layout,
  play: MatchPlay,
  colour: number,
  isOver: boolean,
  t: number,
): void {
  const { match } = play;
  const { unit } = layout;
  const at = onSeat(layout, colour, SEAT.feet);
  const place = match.ranks.indexOf(colour);
  // HOPS_S stands for no hop here, as the test below asks for less than that.
  const sinceSix = match.turn === colour && match.dice === 6 ? match.time - match.landedAt : HOPS_S;
  const isDancing = isOver && place === 0;
  // From 0 on the pouf to 1 at the top. After a 6 there are two hops in 0.8 s, highest at 0.2 s
  // and 0.6 s.
  const hop = isDancing
    ? Math.abs(Math.sin(5 * t))
    : sinceSix < HOPS_S
      ? Math.abs(Math.sin((2 * Math.PI * sinceSix) / HOPS_S))
      : 0;
  const side = isLeft(colour) ? 1 : -1;
  // Only once the pin has landed in the yard; while it flies the player stands straight.
  const isBeaten = match.caught.some((other) => other.colour === colour && other.age >= FLY_S);
  const lean = isDancing ? 0.07 * Math.sin(5 * t) : isBeaten ? -0.1 * side : 0;
  // The shadow stays on the pouf, and gets smaller and fainter as the player rises.
  c.fillStyle = `rgba(10,2,24,${0.5 - 0.25 * hop})`;
  c.beginPath();
  c.ellipse(
    at.x + 8 * unit,
    at.y - 5 * unit,
    (72 - 14 * hop) * unit,
    (15 - 4 * hop) * unit,
    0,
    0,
    2 * Math.PI,
  );
  c.fill();
  // Gold is 0, so the tests must ask for undefined and not for a falsy value. The fourth gets no
  // medal.
  const medal = place >= 0 && place < 3 ? place : undefined;
  // Colours that end ranks without their having finished have no finishedAt. For them this is
  // infinite, and the medal is at full size at once.
  const since = match.time - (match.finishedAt[colour] ?? Number.NEGATIVE_INFINITY);
  const grown = isOver || since > 0.6 ? 1 : Kit.ease.back(Math.max(0, since) / 0.6);
  membersFor(play)[colour]!.draw(c, {
    x: at.x,
    y: at.y - 34 * unit * hop + (isBeaten ? 4 * unit : 0),
    size: SEAT.tall * unit,
    legs: true,
    turn: lean,
    look: isOver ? undefined : watched(layout, play),
    ...(medal !== undefined && {
      wear: (p) => {
        const [x, y, size] = play.isPerson(colour) ? [0, -122, 86] : [-20, 3, 70];
        // Moved first and scaled after, so that the medal grows round its own middle.
        p.translate(x, y);
        p.scale(grown, grown);
        drawMedal(p, medal, 0, 0, size);
      },
    }),
  });
}

/** A place for each pin: a gold star for one that is home. */
function drawHomeMarks(c: Context, layout: Layout, { match }: MatchPlay, colour: number): void {
  const r = SEAT.home.r * layout.unit;
  // Only the number counts, not which pins are home. The marks fill from the first on, as the
  // burst in say.home expects.
  const home = match.board[colour]!.filter((progress) => progress === HOME).length;
  for (let pin = 0; pin < PINS; pin += 1) {
    const { x, y } = homeMark(layout, colour, pin);
    const isHome = pin < home;
    // Two pictures serve all the seats, since a mark does not depend on the colour. A width of 3
    // radii leaves room for the ring's line.
    const made = kept.get(`home ${isHome}`, 3 * r, 3 * r, (p) => {
      p.scale(r, r);
      p.translate(1.5, 1.5);
      p.beginPath();
      p.arc(0, 0, 1, 0, 2 * Math.PI);
      p.fillStyle = isHome ? '#3b2408' : 'rgba(10,6,36,0.8)';
      p.fill();
      p.lineWidth = 0.2;
      p.strokeStyle = isHome ? '#ffd23f' : '#7d74a8';
      p.stroke();
      if (!isHome) return;
      starPath(p, 0, 0.03, 5, 0.78, 0.36);
      p.fillStyle = downward(p, -0.8, 0.8, { 0: '#fff0a8', 0.5: GOLD, 1: '#f0a010' });
      p.fill();
    });
    copy(c, made, x - 1.5 * r, y - 1.5 * r);
  }
}

function drawNames(c: Context, layout: Layout, play: MatchPlay, colour: number): void {
  const { unit } = layout;
  // onSeat mirrors only the point, so at the right the words must also run the other way, towards
  // the player.
  const align = isLeft(colour) ? 'left' : 'right';
  // Names begin 273 units into a seat that is 420 wide, which leaves 147.
  const room = 146 * unit;
  const name = onSeat(layout, colour, SEAT.name);
  const look = { size: SEAT.name.size * unit, font: Kit.FONT, align, room } as const;
  write(c, play.labelOf(colour), name.x, name.y, look);
  const below = onSeat(layout, colour, SEAT.colour);
  const tint = Kit.shade(TINTS[colour]!, 0.42);
  const quiet = { size: SEAT.colour.size * unit, weight: 800, colour: tint, align, room } as const;
  write(c, NAMES[colour]!.toUpperCase(), below.x, below.y, quiet);
}

// ---- The die ----

function drawDice(c: Context, layout: Layout, { match, isPerson }: MatchPlay, t: number): void {
  const { x, y, size } = dicePoint(layout, match.turn);
  const isWaiting = match.phase === 'roll';
  const isRolling = match.phase === 'rolling' && match.throw !== undefined;
  // How far the throw has come, from 0 to 1. At rest it is 1, which gives the attitude in which
  // the die landed.
  const k = isRolling ? Math.min(1, match.since / ROLL_S) : 1;
  const lift = isRolling ? match.throw!.height(k) * 1.1 * size : 0;
  if (isWaiting && isPerson(match.turn)) {
    const p = 0.5 + 0.5 * Math.sin(6 * t);
    c.beginPath();
    c.arc(x, y, (0.68 + 0.06 * p) * size, 0, 2 * Math.PI);
    c.fillStyle = `rgba(255,236,150,${0.16 + 0.14 * p})`;
    c.fill();
    c.lineWidth = 0.045 * size;
    c.strokeStyle = `rgba(255,236,150,${0.6 + 0.4 * p})`;
    c.stroke();
  }
  // The higher the die, the smaller and fainter its shadow: at a lift of half its size this is
  // 0.5. The shadow also slides away to the right.
  const far = 1 / (1 + (2 * lift) / size);
  c.beginPath();
  // The end angle 7 is more than 2 * PI, so the ellipse is closed.
  c.ellipse(
    x + 0.12 * size + 0.5 * lift,
    y + 0.5 * size + 0.2 * lift,
    0.56 * size * far,
    0.17 * size * far,
    0.1,
    0,
    7,
  );
  c.fillStyle = `rgba(4,0,20,${0.5 * far})`;
  c.fill();
  // While a roll is awaited the last throw is passed over, and a gently swaying 6 is shown
  // instead.
  const attitude = match.throw && !isWaiting ? match.throw.at(k) : atRest(6, 0.35 + 0.08 * Math.sin(3 * t));
  const breath = isWaiting ? 1 + 0.04 * Math.sin(5 * t) : 1;
  const age = match.time - match.landedAt;
  // For 0.35 s after landing the die springs back into shape: at 0 it is 1.15 wide and 0.85 high,
  // at 1 it is plain.
  const squash = age < 0.35 && !isWaiting ? Kit.ease.elastic(age / 0.35) : 1;
  // Once the die lies still it is painted one time and then copied. The time of landing is the
  // key, so the next throw gets a picture of its own.
  if (match.throw && !isWaiting && !isRolling && squash === 1) {
    const made = kept.get(`die ${match.landedAt}`, 2 * size, 2 * size, (p) =>
      drawDie(p, attitude, size, size, 0.94 * size),
    );
    copy(c, made, x - size, y - size);
    return;
  }
  c.save();
  // Only the die is lifted; its shadow and the ring round it stay at the place where it lies.
  c.translate(x, y - lift);
  c.scale(breath * (1.15 - 0.15 * squash), breath * (0.85 + 0.15 * squash));
  drawDie(c, attitude, 0, 0, 0.94 * size);
  c.restore();
}

/** In the menu and after the end nobody rolls. */
export type State = 'menu' | 'on' | 'over';

/**
 * A colour that has just finished keeps the turn until the next one begins, so the ranks are asked
 * too. Its seat then goes without clock and die.
 */
const isToPlay = ({ match }: MatchPlay, state: State, colour: number): boolean =>
  state === 'on' && match.turn === colour && !match.ranks.includes(colour);

function drawSeat(c: Context, layout: Layout, play: MatchPlay, colour: number, isActive: boolean): void {
  drawPouf(c, layout, play, colour, isActive);
  drawHomeMarks(c, layout, play, colour);
  drawNames(c, layout, play, colour);
}

/** Carpet, board, and the seats where nothing moves. */
export function drawRoom(c: Context, layout: Layout, play: MatchPlay, state: State): void {
  const still = COLOURS.filter((colour) => !isToPlay(play, state, colour));
  const { people, board } = play.match;
  const home = board.map((pins) => pins.filter((progress) => progress === HOME).length);
  // The key must name whatever these seats show: who is still, the number of people for the
  // labels, the pins at home and the typeface. A seat that came to show anything more would need
  // it in here, or the kept picture would go stale.
  drawPlaceWith(c, `${still} ${people} ${home} ${fontsLoaded}`, (p) => {
    for (const colour of still) drawSeat(p, layout, play, colour, false);
  });
}

/** After the end they stand in the light, before the dimmed room, and so do their seats. */
export function drawPeople(c: Context, layout: Layout, play: MatchPlay, state: State, t: number): void {
  for (const colour of COLOURS) {
    const isActive = isToPlay(play, state, colour);
    // Seats at rest are already in the picture from drawRoom. Only the one to play is drawn live,
    // until the end, when all four are drawn again over the dimmed room.
    if (isActive || state === 'over') drawSeat(c, layout, play, colour, isActive);
    // After the seat, so that the player covers the pouf, and before the die, which lies in front.
    drawPlayer(c, layout, play, colour, state === 'over', t);
    if (isActive) drawDice(c, layout, play, t);
  }
}
