// Draws the table: felt in a wooden rim, the players with their small hands, the piles, the suit to match, the order.

import { chanceOf } from '../base/chance.ts';
import { now } from '../base/clock.ts';
import { downward, withStops } from '../base/gradients.ts';
import { copy, picture, pictures } from '../base/pictures.ts';
import { write } from '../shared/paint/texts.ts';
import { drawAvatar } from '../shared/seats/avatar.ts';
import { isRed, SUITS, type Suit } from '../shared/table/deck.ts';
import { type Cards, type Extra, TALL } from '../shared/table/faces.ts';
import { inkSuit } from '../shared/table/suits.ts';
import { type Layout, seatSpot } from './layout.ts';
import type { MatchPlay } from './match.ts';
import { ACE, EIGHT, JACK, TWO } from './rules.ts';

type Context = CanvasRenderingContext2D;

const RAINBOW = ['#ff4d6d', '#ffb020', '#2ed573', '#3d8bff', '#b388ff'] as const;
/**
 * Five colours sit at 0, 0.25, 0.5, 0.75 and 1. The divisor is one less than their number, and a
 * stop beyond 1 would throw, so a sixth colour needs a new divisor.
 */
const rainbow = (c: Context, w: number, h: number) => {
  const gradient = c.createLinearGradient(0, 0, w, h);
  for (const [place, colour] of RAINBOW.entries()) gradient.addColorStop(place / 4, colour);
  return gradient;
};

const BADGES: Readonly<Record<number, { colour: string; sign: string }>> = {
  [ACE]: { colour: '#8a5cf0', sign: '⇄' },
  [TWO]: { colour: '#ff8a3c', sign: '+2' },
  [JACK]: { colour: '#14a5a0', sign: '✖' },
  [EIGHT]: { colour: '#ffb020', sign: '★' },
};

/** Cards that do something say so, and an 8 shines. */
export const MARKS: Extra = {
  // Coordinates start at the card's top left corner. The frame is inset by 0.035 of the width on
  // all four sides, also at top and bottom, so the border is even.
  under(c, { rank }, w, h) {
    if (rank !== EIGHT) return;
    Kit.roundRect(c, 0.035 * w, 0.035 * w, 0.93 * w, h - 0.07 * w, 0.08 * w);
    c.lineWidth = 0.035 * w;
    c.strokeStyle = rainbow(c, w, h);
    c.stroke();
  },
  over(c, { rank }, w, h) {
    const badge = BADGES[rank];
    if (!badge) return;
    const [x, y, r] = [0.85 * w, 0.095 * h, 0.105 * w];
    c.beginPath();
    c.arc(x, y, r, 0, 2 * Math.PI);
    c.fillStyle = rank === EIGHT ? rainbow(c, w, 0.3 * h) : badge.colour;
    c.fill();
    c.lineWidth = 0.016 * w;
    c.strokeStyle = '#fff';
    c.stroke();
    write(c, badge.sign, x, y + 0.01 * w, { size: 1.15 * r, font: Kit.FONT });
  },
};

const kept = pictures(30);
/**
 * Must run whenever the layout changes: neither the plates' names nor the felt tell for which size
 * they were painted, so old ones would simply be used again.
 */
export function clearTable(): void {
  kept.clear();
  felt = undefined;
}

function paintFelt(c: Context, { W, H, u, deck }: Layout): void {
  c.fillStyle = '#120a05';
  c.fillRect(0, 0, W, H);
  Kit.roundRect(c, 0.25 * u, 0.25 * u, W - 0.5 * u, H - 0.5 * u, 2.2 * u);
  c.fillStyle = downward(c, 0, H, { 0: '#8a5428', 0.5: '#5f3515', 1: '#3a1e0a' });
  c.fill();
  c.lineWidth = 0.06 * u;
  c.strokeStyle = 'rgba(255,214,160,0.4)';
  c.stroke();
  const edge = 0.8 * u;
  Kit.roundRect(c, edge, edge, W - 2 * edge, H - 2 * edge, 1.8 * u);
  const light = c.createRadialGradient(W / 2, 0.45 * H, 0, W / 2, 0.45 * H, 0.62 * Math.hypot(W, H));
  c.fillStyle = withStops(light, { 0: '#2fa36c', 0.45: '#16774a', 1: '#0a4128' });
  c.fill();
  c.save();
  // Clips to the felt's outline, which is still the current path, so this has to come before
  // another path is begun. Fibres and shadow then stay off the wood, and the restore below lifts
  // both clip and shadow.
  c.clip();
  // A fixed seed puts the fibres of a given size in the same places at every repaint.
  const random = chanceOf('felt');
  // One fibre for every 700 square pixels, so larger tables look equally dense: 1920 by 1080 gets
  // about 2960.
  for (let fibre = 0; fibre < (W * H) / 700; fibre += 1) {
    c.fillStyle = random() < 0.5 ? 'rgba(255,255,255,0.05)' : 'rgba(0,0,0,0.07)';
    c.fillRect(random() * W, random() * H, 1.5, 1.5);
  }
  c.shadowColor = 'rgba(0,0,0,0.7)';
  c.shadowBlur = u;
  c.lineWidth = 0.5 * u;
  c.strokeStyle = 'rgba(0,0,0,0.45)';
  // The ring's middle lies 0.2 units outside the felt and its line reaches 0.25 to each side, so a
  // mere 0.05 units show inside. What darkens the edge is mainly its blurred shadow.
  Kit.roundRect(c, edge - 0.2 * u, edge - 0.2 * u, W - 2 * edge + 0.4 * u, H - 2 * edge + 0.4 * u, 1.9 * u);
  c.stroke();
  c.restore();
  c.strokeStyle = 'rgba(255,255,255,0.16)';
  c.lineWidth = 0.05 * u;
  c.beginPath();
  c.ellipse(W / 2, deck.y, 6.4 * u, 3.4 * u, 0, 0, 2 * Math.PI);
  c.stroke();
  c.setLineDash([0.2 * u, 0.2 * u]);
  c.beginPath();
  c.ellipse(W / 2, deck.y, 6.8 * u, 3.7 * u, 0, 0, 2 * Math.PI);
  c.stroke();
}

/** Beyond the canvas, so that a shake shows no edge. */
const OVERHANG = 20;

let felt: HTMLCanvasElement | undefined;

/**
 * Paints the felt once and then only copies it, as thousands of fibres per frame would be costly.
 * While a picture is kept the layout passed in changes nothing about it; clearTable has to drop it
 * first.
 */
export function drawFelt(c: Context, layout: Layout): void {
  const [w, h] = [layout.W + 2 * OVERHANG, layout.H + 2 * OVERHANG];
  const paint = (p: Context) => {
    p.fillStyle = '#120a05';
    p.fillRect(0, 0, w, h);
    // Moves the layout's origin inward by the overhang, which the copy at minus the overhang takes
    // back, so the felt lines up with cards and seats.
    p.translate(OVERHANG, OVERHANG);
    paintFelt(p, layout);
  };
  felt ??= picture(w, h, paint, undefined, false);
  copy(c, felt, -OVERHANG, -OVERHANG);
}

function drawSeat(
  c: Context,
  layout: Layout,
  { match, turns }: MatchPlay,
  cards: Cards,
  seat: number,
  t: number,
): void {
  const player = match.players[seat]!;
  const hand = match.hands[seat]!;
  const { x, y, w, h } = layout.seats[seat]!;
  const isMoving = match.phase !== 'deal' && match.phase !== 'over' && turns.player === player;
  // Goes from 1 to 0 in a third of a second after the seat was given cards: 0.1 seconds later it
  // is 0.7. A seat that was never given any counts as infinitely long ago, which ends at 0.
  const given = Math.max(0, 1 - 3 * (now() - (match.givenAt[seat] ?? Number.NEGATIVE_INFINITY)));
  c.save();
  c.translate(x + w / 2, y + h / 2);
  // The seat on turn breathes steadily, and the others swell by up to 5% when cards arrive. The
  // moves before and after the scaling make the plate grow from its centre.
  const k = isMoving ? 1.03 + 0.008 * Math.sin(4 * t) : 1 + 0.05 * given;
  c.scale(k, k);
  c.translate(-w / 2, -h / 2);
  const { colour, name, tv } = player;
  // The picture has 12 pixels to spare on each side, because the glow lies outside the plate: its
  // line is 7 wide around a frame 5 pixels out, so it reaches 8.5. The name holds whatever changes
  // the look, save the size; a new variation must go into it too.
  const plate = kept.get(`plate ${colour} ${isMoving}`, w + 24, h + 24, (p) => {
    p.translate(12, 12);
    if (isMoving) {
      p.lineWidth = 7;
      p.strokeStyle = Kit.rgba(colour, 0.45);
      Kit.roundRect(p, -5, -5, w + 10, h + 10, 0.22 * h);
      p.stroke();
    }
    Kit.roundRect(p, 0, 0, w, h, 0.18 * h);
    const [top, bottom] = isMoving
      ? [Kit.shade(colour, -0.35), Kit.shade(colour, -0.72)]
      : ['#1c5a41', '#0a2c1e'];
    p.fillStyle = downward(p, 0, h, { 0: top, 1: bottom });
    p.fill();
    p.lineWidth = 3;
    p.strokeStyle = isMoving ? colour : 'rgba(255,255,255,0.28)';
    p.stroke();
  });
  copy(c, plate, -12, -12);
  const size = 0.6 * h;
  drawAvatar(c, player, 0.12 * h + size / 2, h / 2, size);
  const left = 0.24 * h + size;
  // Texts end at 0.62 of the plate's width, which leaves the right part to the small cards.
  const room = 0.62 * w - left;
  write(c, name, left, 0.34 * h, { size: 0.24 * h, font: Kit.FONT, align: 'left', room });
  const isLast = hand.length === 1;
  write(c, isLast ? '1 card!' : `${hand.length} cards`, left, 0.69 * h, {
    size: 0.17 * h,
    align: 'left',
    room,
    colour: isLast ? '#ffd23f' : 'rgba(255,255,255,0.85)',
  });
  if (tv) write(c, '📺', w - 0.14 * h, 0.16 * h, { size: 0.15 * h });
  c.restore();
  // The small cards come after the restore, since seatSpot gives places on the canvas, not on the
  // plate. Nine at most are drawn; the text tells the real number.
  const shown = Math.min(9, hand.length);
  const small = 0.34 * layout.card;
  // A single card has no gap, and the check avoids dividing by 0. With more, the gaps shrink until
  // the row fits into a third of the plate.
  const apart = shown > 1 ? Math.min(0.28 * small, (0.33 * w - small) / (shown - 1)) : 0;
  const at = seatSpot(layout, seat);
  for (let card = 0; card < shown; card += 1) {
    const off = card - (shown - 1) / 2;
    // Cards lean away from the middle, less each when there are many: of five, the outermost turns
    // by 2 * 0.13 = 0.26, of nine by 4 * 0.089 = 0.36. The outer ones also sit a little lower,
    // which makes a fan.
    const turn = off * Math.min(0.13, 0.8 / shown);
    // No card is handed over, so a seat cannot give away what it holds.
    cards.draw(c, undefined, {
      x: at.x + off * apart,
      y: at.y + Math.abs(turn) * 0.3 * small,
      w: small,
      turn,
    });
  }
}

function drawSuitToMatch(c: Context, { u, deck, wide, W }: Layout, suit: Suit, age: number): void {
  const [x, y] = wide ? [W / 2 + 5.6 * u, deck.y - 0.1 * u] : [W / 2 + 7.2 * u, deck.y - 0.1 * u];
  // After a suit is named the disc starts at 1.4 times its size and settles within 0.6 seconds.
  // The clamp keeps it at rest from then on.
  const k = 1 + 0.4 * (1 - Kit.ease.out(Kit.clamp(age / 0.6, 0, 1)));
  const r = 1.05 * u * k;
  write(c, 'Suit', x, y - 1.65 * u, { size: 0.42 * u, colour: 'rgba(255,255,255,0.85)' });
  c.fillStyle = '#fbf6ea';
  c.beginPath();
  c.arc(x, y, r, 0, 2 * Math.PI);
  c.fill();
  c.lineWidth = 0.1 * r;
  c.strokeStyle = isRed(suit) ? '#ff6b81' : '#7d8cff';
  c.stroke();
  inkSuit(c, suit, x, y, 0.55 * r);
  write(c, SUITS[suit], x, y + 1.65 * u, { size: 0.42 * u });
}

function drawOrder(c: Context, { u, deck, wide, W }: Layout, way: 1 | -1, t: number): void {
  const [x, y] = wide ? [W / 2 - 5.6 * u, deck.y] : [W / 2 - 7.2 * u, deck.y];
  const r = u;
  c.save();
  c.translate(x, y);
  // Mirroring comes before the rotation, so for way -1 the arrows point the other way and also
  // turn the other way.
  c.scale(way, 1);
  c.rotate(0.8 * t);
  c.lineCap = 'round';
  for (const turn of [0, Math.PI]) {
    // Rotations add up: the first pass turns by 0 and the second by half a circle, which puts the
    // two arrows opposite each other.
    c.rotate(turn);
    c.lineWidth = 0.16 * r;
    c.strokeStyle = 'rgba(255,255,255,0.55)';
    c.beginPath();
    c.arc(0, 0, r, 0.15, Math.PI - 0.5);
    c.stroke();
    const end = Math.PI - 0.5;
    c.save();
    c.translate(r * Math.cos(end), r * Math.sin(end));
    // At the arc's end a quarter turn more gives the direction of travel, so the tip, drawn
    // towards positive x, points onward.
    c.rotate(end + Math.PI / 2);
    c.fillStyle = 'rgba(255,255,255,0.8)';
    c.beginPath();
    c.moveTo(0.42 * r, 0);
    c.lineTo(-0.05 * r, -0.27 * r);
    c.lineTo(-0.05 * r, 0.27 * r);
    c.fill();
    c.restore();
  }
  c.restore();
  write(c, 'Order', x, y + 1.7 * u, { size: 0.42 * u, colour: 'rgba(255,255,255,0.8)' });
}

function drawEmptyPlace(c: Context, { x, y }: { x: number; y: number }, w: number): void {
  c.save();
  c.setLineDash([10, 8]);
  c.lineWidth = 3;
  c.strokeStyle = 'rgba(255,255,255,0.3)';
  Kit.roundRect(c, x - w / 2, y - (TALL * w) / 2, w, TALL * w, 0.1 * w);
  c.stroke();
  c.restore();
}

export function drawTable(c: Context, layout: Layout, play: MatchPlay, cards: Cards, t: number): void {
  // isAsked is called on its own below, without play in front, so it must not rely on "this".
  const { match, isAsked } = play;
  const { card, deck, pile, u } = layout;
  for (const seat of match.players.keys()) drawSeat(c, layout, play, cards, seat, t);

  // One back stands for up to eight cards, five at most: 1 card shows one, 9 show two, 33 or more
  // show five. Only an empty deck gives 0 and the dashed outline.
  const backs = Math.min(5, Math.ceil(match.deck.length / 8));
  if (!backs) drawEmptyPlace(c, deck, card);
  // From the lowest to the top one, so that each covers the one before and the last lies exactly
  // on the deck's spot, where taps are measured.
  for (let back = backs - 1; back >= 0; back -= 1) {
    cards.draw(c, undefined, { x: deck.x - 1.5 * back, y: deck.y - 2.5 * back, w: card });
  }
  const isChosen = match.onDeck && isAsked() && !Kit.touchFirst();
  if (isChosen) {
    c.lineWidth = 6;
    c.strokeStyle = `rgba(255,215,64,${0.7 + 0.3 * Math.sin(6 * t)})`;
    Kit.roundRect(
      c,
      deck.x - card / 2 - 9,
      deck.y - (TALL * card) / 2 - 14,
      card + 18,
      TALL * card + 24,
      0.14 * card,
    );
    c.stroke();
  }
  const [w, h, y] = [2.9 * u, 0.78 * u, deck.y + (TALL * card) / 2 + 0.25 * u];
  Kit.roundRect(c, deck.x - w / 2, y, w, h, h / 2);
  c.fillStyle = isChosen ? '#ffd23f' : 'rgba(0,0,0,0.45)';
  c.fill();
  // Once a card has been drawn this turn, the same pile serves for passing.
  write(c, `${match.drawn ? 'Pass' : 'Draw'} (${match.deck.length})`, deck.x, y + h / 2, {
    size: 0.42 * u,
    colour: isChosen ? '#2b1600' : '#fff',
  });

  if (!match.pile.length) drawEmptyPlace(c, pile, card);
  // The last four are enough to look like a heap. Each keeps the turn it was laid with, so the
  // heap does not jitter, and the newest is drawn last.
  for (const laid of match.pile.slice(-4)) cards.draw(c, laid.card, { ...pile, w: card, turn: laid.turn });
  if (match.top) drawSuitToMatch(c, layout, match.top.suit, now() - match.namedAt);
  // Between two players both ways lead to the same seat, so the arrows would say nothing.
  if (match.players.length > 2) drawOrder(c, layout, match.way, t);
}
