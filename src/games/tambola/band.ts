// Over the counter: the called ball with its ring, the earlier ones, the prizes, and the board of all numbers.

import { downward, withStops } from '../base/gradients.ts';
import { copies, copy, pictures } from '../base/pictures.ts';
import type { Family } from '../shared/family/family.ts';
import { starPath } from '../shared/paint/glints.ts';
import { write } from '../shared/paint/texts.ts';
import { colourOf, drawBall } from './balls.ts';
import { drawCaller } from './caller.ts';
import { GAPS, type MatchPlay } from './match.ts';
import { boardCell, layout, middleOf } from './places.ts';
import { FULL_HOUSE, HIGHEST, PRIZES } from './rules.ts';
import { bulbs, prizeRow } from './stall.ts';

type Context = CanvasRenderingContext2D;

/**
 * What changes in play has to be part of a picture's key, such as a winner's colour or the list of
 * called numbers, or an outdated picture would be copied.
 */
const kept = pictures(40);
const [INK, GOLD] = ['#24123a', '#ffd667'] as const;

/**
 * A gold ring that grows clockwise from the top while `match.wait` runs down. With a gap of 6.2
 * seconds and 1.55 left, the share is 1 - 0.25 = 0.75, so three quarters are drawn. `hurry` cuts
 * the wait to 0.01, and the ring all but closes at once.
 */
function drawCountdown(c: Context, { match, isOn, isReady }: MatchPlay, skill: number): void {
  if (!isOn() || !isReady() || match.called.length === HIGHEST) return;
  const { x, y, r } = layout().ball;
  c.lineWidth = 9;
  c.lineCap = 'round';
  c.strokeStyle = GOLD;
  c.beginPath();
  const share = 1 - Kit.clamp(match.wait / GAPS[skill]!, 0, 1);
  c.arc(x, y, r + 13, -Math.PI / 2, -Math.PI / 2 + 2 * Math.PI * share);
  c.stroke();
}

/**
 * The order of the checks matters: `isReady` looks at the time alone, so the state is asked first.
 * A game that ends with no full house claimed falls through to 'Call 90 of 90'.
 */
function captionOf({ match, isOn, isReady }: MatchPlay, family: Family): string {
  if (family.state !== 'play') return 'Numbers 1 to 90';
  if (!isReady()) return 'Get ready…';
  if (!isOn() && match.winners[FULL_HOUSE]) return 'Full House!';
  return `Call ${match.called.length} of ${HIGHEST}`;
}

/** The dish in which the called ball lies. */
function paintDish(c: Context, r: number): void {
  const far = r + 18;
  c.beginPath();
  c.arc(far, far, far, 0, 2 * Math.PI);
  const deep = c.createRadialGradient(far, far, 0.7 * r, far, far, far);
  c.fillStyle = withStops(deep, { 0: '#120a22', 0.8: '#2a1a40', 1: '#3d2a56' });
  c.fill();
}

function drawCalled(c: Context, play: MatchPlay, family: Family): void {
  const { match } = play;
  const { ball, drum } = layout();
  const { x, y, r } = ball;
  const dish = kept.get('dish', 2 * r + 36, 2 * r + 36, (p) => paintDish(p, r));
  copy(c, dish, x - r - 18, y - r - 18);
  drawCountdown(c, play, family.skill);
  const number = match.called.at(-1);
  if (number === undefined) {
    // Counts 3, 2, 1: after 0.4 seconds 2.6 are left, rounded up to 3. That 3 has to match
    // `READY_S` in match.ts. From then until the first call a question mark stands here.
    const isCounting = family.state === 'play' && !play.isReady();
    const words = isCounting ? String(Math.ceil(3 - match.time)) : '?';
    write(c, words, x, y, { size: 96, font: Kit.FONT, colour: 'rgba(255,240,214,0.8)' });
    return;
  }
  const age = match.time - match.calledAt;
  const k = Math.min(1, age / 0.7);
  const gone = Kit.ease.out(k);
  const size = k < 1 ? Kit.lerp(26, r, Kit.ease.back(k)) : r;
  // The sine lifts the path by up to 45 at half time and is nil at both ends, so the ball still
  // lands on the dish's middle.
  const top = Kit.lerp(drum.y - 0.6 * drum.r, y, gone) - 45 * Math.sin(Math.PI * k);
  drawBall(c, number, Kit.lerp(drum.x, x, gone), top, size, r);
  // A ring spreads for half a second after the landing: at an age of 0.95 it is half transparent
  // and 30 outside the ball.
  if (k === 1 && age < 1.2) {
    c.lineWidth = 6;
    c.strokeStyle = `rgba(255,255,255,${(1.2 - age) / 0.5})`;
    c.beginPath();
    c.arc(x, y, r + 120 * (age - 0.7), 0, 2 * Math.PI);
    c.stroke();
  }
}

function drawEarlier(c: Context, play: MatchPlay, family: Family): void {
  const { before, count } = layout();
  const at = middleOf(count);
  write(c, captionOf(play, family), at.x, at.y + 1, { size: 28, colour: INK, room: count.w - 24 });
  // The newest is left out, as it lies in the dish; up to six before it follow, latest first.
  // After ten calls these are the ninth down to the fourth, after one call none.
  const earlier = play.match.called.slice(-7, -1).reverse();
  // Narrow rows move the balls closer: a width of 600 gives 410 / 5.35, about 77 a step, and the
  // sixth ball's middle lies at 543.
  const step = Math.min(90, (before.w - 190) / 5.35);
  for (const [place, number] of earlier.entries())
    drawBall(c, number, before.x + 160 + step * place, before.y + before.h / 2, 33);
}

/** A rosette of ribbon in the winner's colour. */
const rosette = (colour: string): HTMLCanvasElement =>
  kept.get(`rosette ${colour}`, 44, 52, (c) => {
    c.translate(22, 20);
    c.fillStyle = Kit.shade(colour, -0.3);
    for (const side of [-1, 1]) {
      c.beginPath();
      c.moveTo(side * 2, 6);
      c.lineTo(side * 14, 28);
      c.lineTo(side * 7, 26);
      c.lineTo(side * 2, 31);
      c.fill();
    }
    starPath(c, 0, 0, 14, 19, 15.5);
    c.fillStyle = downward(c, -18, 18, { 0: Kit.shade(colour, 0.3), 1: Kit.shade(colour, -0.15) });
    c.fill();
    c.beginPath();
    c.arc(0, 0, 10, 0, 2 * Math.PI);
    c.fillStyle = '#fff6e0';
    c.fill();
  });

const coin = (): HTMLCanvasElement =>
  kept.get('coin', 48, 48, (c) => {
    const disc = (r: number, fill: CanvasGradient | string) => {
      c.beginPath();
      c.arc(24, 24, r, 0, 2 * Math.PI);
      c.fillStyle = fill;
      c.fill();
    };
    // From the largest to the smallest, as each disc hides the middle of the one before and leaves
    // a rim.
    disc(22.5, '#6e3f0a');
    disc(21, downward(c, 2, 46, { 0: '#fff0b0', 0.5: '#f6bf45', 1: '#b9781c' }));
    disc(16.5, downward(c, 8, 40, { 0: '#e9a52c', 1: '#ffd667' }));
  });

/** Seconds that a row stays lit after its prize was won. */
const LIT_S = 2.4;

function paintPrizes(c: Context, { winners }: MatchPlay['match']): void {
  for (const [place, { name, points }] of PRIZES.entries()) {
    const winner = winners[place]?.player;
    const { x, y, w, h } = prizeRow(place);
    const middle = y + h / 2;
    const words = winner ? `✔ ${name}` : name;
    const colour = winner ? '#fff' : '#ffe7a3';
    const who = x + 0.48 * w;
    write(c, words, x + 12, middle, { size: 29, align: 'left', colour, room: 0.46 * w - 12 });
    if (winner) {
      copy(c, rosette(winner.colour), who, middle - 22);
      // The name starts at 0.48w + 50 and has 0.52w - 112 of room, so it ends by w - 62, before
      // the coin at w - 55.
      write(c, winner.name, who + 50, middle, { size: 28, align: 'left', room: w - 0.48 * w - 112 });
    } else write(c, 'open', who + 50, middle, { size: 25, align: 'left', colour: '#a48fb2' });
    copy(c, coin(), x + w - 55, middle - 24);
    const number = { size: 25, font: Kit.FONT, colour: '#4a2606' };
    write(c, String(points), x + w - 31, middle + 1, number);
  }
}

function drawPrizes(c: Context, { match }: MatchPlay): void {
  for (const place of PRIZES.keys()) {
    const { x, y, w, h } = prizeRow(place);
    // A prize that is still open has no moment, so its age becomes infinite and its row is
    // skipped.
    const age = match.time - (match.wonAt[place] ?? Number.NEGATIVE_INFINITY);
    if (!match.winners[place] || age >= LIT_S) continue;
    Kit.roundRect(c, x, y, w, h, 12);
    // Full strength until 1.9 seconds, then fading to nothing at 2.4; at 2.15 it is 0.5.
    c.globalAlpha = Math.min(1, 2 * (LIT_S - age));
    c.fillStyle = 'rgba(255,196,110,0.3)';
    c.fill();
    c.lineWidth = 3;
    c.strokeStyle = GOLD;
    c.stroke();
    c.globalAlpha = 1;
  }
  const { prizes } = layout();
  // The winners' names and colours form the key, with an empty place for an open prize, so the
  // table is painted again when a prize is won. The light changes by the frame and therefore stays
  // out of the picture, beneath the words.
  const won = PRIZES.map((_, place) => {
    const winner = match.winners[place]?.player;
    return winner && `${winner.name} ${winner.colour}`;
  });
  const made = kept.get(`prizes ${won}`, prizes.w, prizes.h, (p) => {
    p.translate(-prizes.x, -prizes.y);
    paintPrizes(p, match);
  });
  copy(c, made, prizes.x, prizes.y);
}

function drawBoard(c: Context, { match: { called } }: MatchPlay, t: number): void {
  // The frame below needs a last number, and before the first call there is none.
  if (!called.length) return;
  const { board } = layout();
  // Painted anew with each call only.
  const made = kept.get(`${called}`, board.w, board.h, (p) => {
    p.translate(-board.x, -board.y);
    for (const number of called) {
      const { x, y, w, h } = boardCell(number);
      Kit.roundRect(p, x, y, w, h, 8);
      const colour = colourOf(number);
      p.fillStyle = downward(p, y, y + h, { 0: Kit.shade(colour, 0.25), 1: Kit.shade(colour, -0.12) });
      p.fill();
      write(p, String(number), x + w / 2, y + h / 2 + 1, { size: 24, font: Kit.FONT, colour: INK });
    }
  });
  copy(c, made, board.x, board.y);
  const { x, y, w, h } = boardCell(called.at(-1)!);
  Kit.roundRect(c, x - 2, y - 2, w + 4, h + 4, 9);
  c.lineWidth = 3 + 1.5 * Math.sin(6 * t);
  c.strokeStyle = '#fff';
  c.stroke();
}

const GLOW = 96;
const bulb = (isLit: boolean): HTMLCanvasElement =>
  kept.get(`bulb ${isLit}`, GLOW, GLOW, (c) => {
    c.translate(GLOW / 2, GLOW / 2);
    if (isLit) {
      const glow = c.createRadialGradient(0, 6, 0, 0, 6, 42);
      const light = { 0: 'rgba(255,214,130,0.7)', 0.35: 'rgba(255,190,90,0.22)', 1: 'rgba(255,180,80,0)' };
      c.fillStyle = withStops(glow, light);
      c.fillRect(-GLOW / 2, -GLOW / 2, GLOW, GLOW);
    }
    c.fillStyle = '#5b3a20';
    c.fillRect(-4, -12, 8, 9);
    c.beginPath();
    c.ellipse(0, 5, 8, 10, 0, 0, 2 * Math.PI);
    c.fillStyle = isLit ? downward(c, -4, 14, { 0: '#fffbe6', 1: '#ffd27a' }) : '#7a5a3a';
    c.fill();
  });

/** They shine all evening; after a full house they take turns. */
function drawBulbs(c: Context, { match, isOn }: MatchPlay, family: Family, t: number): void {
  // In play but no longer on means the short pause after the end. If nobody claimed the full
  // house, all bulbs stay lit.
  const runs = family.state === 'play' && !isOn() && match.winners[FULL_HOUSE] !== undefined;
  copies(c, (put) => {
    for (const [index, { x, y }] of bulbs().entries()) {
      // One bulb in three is dark: 0, 3, 6 while the floor is 0, then 2, 5, 8 while it is 1, so
      // the gap wanders towards the lower places.
      const isLit = !runs || (index + Math.floor(9 * t)) % 3 > 0;
      put(bulb(isLit), x - GLOW / 2, y - GLOW / 2 + 6);
    }
  });
}

/**
 * The order is the layering: the called ball flies out over the drum, and the caller's hand lies
 * over the ball. The ball and the prizes' light move by `match.time`, the bulbs and the board's
 * frame by `t`.
 */
export function drawBand(c: Context, play: MatchPlay, family: Family, drawDrum: () => void, t: number): void {
  drawBulbs(c, play, family, t);
  drawDrum();
  drawCalled(c, play, family);
  drawCaller(c, play);
  drawEarlier(c, play, family);
  drawPrizes(c, play);
  drawBoard(c, play, t);
}
