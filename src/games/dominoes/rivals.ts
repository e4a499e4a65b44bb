// The others at the far edge of the table, each behind its own tiles, and the cards with everybody's name and points.

import { now } from '../base/clock.ts';
import { downward } from '../base/gradients.ts';
import { castShadow, copy, pictures } from '../base/pictures.ts';
import type { Point, Rect } from '../kit/input.ts';
import { type CastMember, castMember, type Face, type Pose } from '../shared/cast/cast.ts';
import type { Family } from '../shared/family/family.ts';
import { write } from '../shared/paint/texts.ts';
import type { Player } from '../shared/seats/seats.ts';
import { drawGlass, farGlass } from './garden.ts';
import { layout, rivalPlace } from './layout.ts';
import type { MatchPlay } from './match.ts';
import { centreOf, linePlaces } from './places.ts';
import { drawTile } from './tiles.ts';

type Context = CanvasRenderingContext2D;

const kept = pictures(40);
/**
 * Kept for as long as the module lives, so updateRivals and drawRivals meet the same figure with
 * its mood.
 */
const cast = new Map<string, CastMember>();

function memberFor({ tv, colour }: Player): CastMember {
  // Players alike in both parts of this key would share one figure.
  const key = `${tv} ${colour}`;
  const found = cast.get(key) ?? castMember(tv, colour);
  cast.set(key, found);
  return found;
}

/**
 * The first rule that applies wins: the result of the round, then the tile that landed in the last
 * 1.1 seconds, then the turn, and last the fear that somebody is nearly out.
 */
function moodOf({ match }: MatchPlay, seat: number): [Face, Pose] {
  const { phase, outcome, landed } = match;
  if (phase === 'round' && outcome) {
    if (outcome.winner === undefined) return ['think', 'shrug'];
    return outcome.winner === seat ? ['joy', 'up'] : ['worry', 'head'];
  }
  if (landed && now() - landed.at < 1.1) {
    if (landed.seat === seat) return ['sly', 'table'];
    // A plain tile of somebody else changes nothing, so the rules below still decide.
    if (landed.isDouble) return ['shock', 'table'];
  }
  if (match.seat === seat) return [match.passed ? 'worry' : 'think', 'table'];
  // One's own last tile is no reason to worry, hence the check of the seat.
  const isNearlyOut = match.hands.some((hand, other) => other !== seat && hand.length === 1);
  return [isNearlyOut ? 'worry' : 'smile', 'table'];
}

export function updateRivals(play: MatchPlay, { players }: Family, dt: number): void {
  // Includes who sits near and isn't drawn. Among several people the near seat changes, and the
  // figure then has its mood already.
  for (const player of players) {
    const member = memberFor(player);
    member.feel(...moodOf(play, player.seat));
    member.update(dt);
  }
}

/** A card of paper. Whose turn it is has a rim of gold. */
export function drawCard(
  c: Context,
  rect: Rect,
  { name, colour, tv }: Player,
  score: number,
  isNow: boolean,
): void {
  const { x, y, w, h } = rect;
  const room = 14;
  // Turn and score are in the key, so a change of either gets a picture of its own. The margin of
  // 14 on each side holds the shadow and the outer half of the rim.
  const made = kept.get(`${colour} ${isNow} ${name} ${score}`, w + 2 * room, h + 2 * room, (p) => {
    p.translate(room, room);
    castShadow(p, 'rgba(30,8,0,0.55)', 9, 4);
    Kit.roundRect(p, 0, 0, w, h, 12);
    p.fillStyle = downward(p, 0, h, { 0: '#fffdf2', 1: '#ecdcb8' });
    p.fill();
    // Otherwise the stripe, the rim and the words would cast shadows too.
    p.shadowColor = 'transparent';
    p.save();
    // Cuts the stripe to the card's round corners. Neither fillRect nor restore touches the
    // current path, so the stroke below still follows the card's outline.
    p.clip();
    p.fillStyle = downward(p, 0, h, { 0: Kit.shade(colour, 0.1), 1: Kit.shade(colour, -0.22) });
    p.fillRect(0, 0, 18, h);
    p.restore();
    p.lineWidth = isNow ? 6 : 2;
    p.strokeStyle = isNow ? '#ffd23f' : 'rgba(120,84,40,0.6)';
    p.stroke();
    const middle = h / 2 + 1;
    const words = `${name}${tv ? ' 📺' : ''}`;
    const look = { size: 0.46 * h, font: Kit.FONT, colour: '#24123a', align: 'left' } as const;
    write(p, words, 36, middle, { ...look, room: w - 170 });
    write(p, 'pts', w - 18, middle + 0.08 * h, { size: 27, colour: '#7d5a34', align: 'right' });
    const number = {
      size: 0.62 * h,
      font: Kit.FONT,
      colour: Kit.shade(colour, -0.12),
      align: 'right',
    } as const;
    write(p, String(score), w - 68, middle, number);
  });
  copy(c, made, x - room, y - room);
}

/**
 * The largest number of tiles drawn for one hand. Of 15, twelve are shown and "+3" stands beside
 * them.
 */
const FEWEST = 12;
/** Room for the tiles' shadows. */
const AROUND = 30;

/** Their backs, or, when the round is over, their faces: they topple one after the other. */
function drawTiles(
  c: Context,
  { match }: MatchPlay,
  seat: number,
  x: number,
  y: number,
  size: number,
  colour: string,
): number {
  const hand = match.hands[seat] ?? [];
  const [w, h] = [0.213 * size, 0.385 * size];
  const shown = hand.slice(0, FEWEST);
  // Tiles stand apart while there is room and overlap after that, never wider than 1.2 times the
  // size. At size 200 a tile is 42.6 wide: two stand 48.6 apart, twelve only about 17.9, which
  // makes 240 in all. One tile or none needs no step, which also avoids dividing by zero.
  const step = shown.length > 1 ? Math.min(1.14 * w, (1.2 * size - w) / (shown.length - 1)) : 0;
  const whole = step * Math.max(0, shown.length - 1) + w;
  // Seconds since the round ended: the age starts at minus `waits`, so the sum starts at 0. During
  // play it is -1, which keeps the backs up.
  const fallen = match.phase === 'round' && match.outcome ? match.outcome.age + match.outcome.waits : -1;
  if (fallen <= 0.5) {
    // Upright backs differ only in colour and number, so one picture does for the whole row.
    const made = kept.get(`backs ${colour} ${shown.length}`, whole + 2 * AROUND, h + 2 * AROUND, (p) => {
      for (const index of shown.keys()) drawTile(p, AROUND + step * index, AROUND, w, h, colour);
    });
    copy(c, made, x - whole / 2 - AROUND, y - AROUND);
  } else {
    for (const [index, { a: first, b: second }] of shown.entries()) {
      // Each tile starts 0.07 seconds after the one before and takes 0.25. The one with index 3
      // turns from 0.71 to 0.96 seconds.
      const k = Kit.clamp((fallen - 0.5 - 0.07 * index) / 0.25, 0, 1);
      const left = x - whole / 2 + step * index;
      if (k <= 0) {
        drawTile(c, left, y, w, h, colour);
        continue;
      }
      c.save();
      // The origin is the tile's lower edge, so it shrinks down to the table and rises from there.
      c.translate(left + w / 2, y + h);
      // The height falls to nearly nothing at k = 0.5 and grows again, and the face replaces the
      // back at that moment. At k = 0.25 and at 0.75 it is half; 0.06 keeps a thin edge visible in
      // between.
      c.scale(1, Math.max(0.06, Math.abs(1 - 2 * k)));
      drawTile(c, -w / 2, -h, w, h, k < 0.5 ? colour : { first, second });
      c.restore();
    }
  }
  if (hand.length > FEWEST) {
    const more = { size: 26, font: Kit.FONT, align: 'left', colour: '#fff6dc' } as const;
    write(c, `+${hand.length - FEWEST}`, x + whole / 2 + 8, y + h / 2, more);
  }
  return whole;
}

/** What everybody looks at: the tile that was laid last, or the middle of the cloth. */
function seenAt({ match }: MatchPlay): Point {
  const middle = centreOf(layout().cloth);
  if (!match.landed) return middle;
  const { first, arms } = linePlaces(match.line);
  const { step } = match.landed;
  // Step 0 is the middle tile; -3 is the third of the left arm, arms[0][2]. The place is worked
  // out anew each time, so the eyes follow when the line shrinks or shifts.
  const place = step ? arms[step > 0 ? 1 : 0][Math.abs(step) - 1] : first;
  return place ? centreOf(place) : middle;
}

export function drawRivals(c: Context, play: MatchPlay, { players, state }: Family): void {
  const { match } = play;
  const near = play.nearSeat();
  // The same order as in handPoint of the match, so a rival's tiles fly from and to the place
  // where that rival is drawn.
  const others = players.filter(({ seat }) => seat !== near);
  if (others.length === 1 && layout().rivals.card.x > 0) drawGlass(c, farGlass());
  const look = seenAt(play);
  for (const [index, player] of others.entries()) {
    const { seat, colour, tv } = player;
    const { x, y, size, card } = rivalPlace(index, others.length);
    const isNow = state === 'play' && seat === match.seat && match.phase !== 'round';
    // A remote control is taller than a telly, and must not lose its head.
    const figure = tv ? size : 0.8 * size;
    const tilesAt = y - 0.157 * size;
    const reach = 0.62 * size;
    // The hands lie on the table only during play. After a round moodOf gives poses other than
    // 'table', and no points are passed for them.
    const hands =
      match.phase === 'round' ? {} : { hands: [-1, 1].map((side) => ({ x: x + side * reach, y: y + 6 })) };
    // Drawn before the tiles and the card, which therefore cover the figure where they overlap.
    memberFor(player).draw(c, { x, y, size: figure, look, ...(hands as { hands?: [Point, Point] }) });
    drawTiles(c, play, seat, x, tilesAt, size, colour);
    drawCard(c, card, player, match.scores[seat] ?? 0, isNow);
  }
}
