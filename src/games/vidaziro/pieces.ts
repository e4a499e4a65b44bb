// The pieces of the show: the word's card, the clock, the row of scores, the two masks.

import { downward } from '../base/gradients.ts';
import { castShadow, stamps } from '../base/pictures.ts';
import type { Rect } from '../kit/input.ts';
import { plate } from '../shared/family/look.ts';
import { scaledAt } from '../shared/paint/motion.ts';
import { outlined } from '../shared/paint/pills.ts';
import { fitLines, LINE, write } from '../shared/paint/texts.ts';
import { colourOf, type Match } from './match.ts';
import { type Entry, SKILLS, TEAM_COLORS, teamName } from './rules.ts';

/**
 * Paints the parts of the show, taking what they display from the match and its layout and
 * changing nothing there. The word's card and the masks go through stamps: a painter draws the
 * picture from (0, 0), and the rectangle beside the key says where it lands. paintCard serves both
 * the standing card and the flying one, which differ in their shadows. The clock, the scores and
 * the panel are drawn straight on the canvas.
 */
type Context = CanvasRenderingContext2D;

const cards = stamps(16, 48);
const masks = stamps(4, 8);

/** How far something has sprung in. */
export const sprung = (age: number, seconds: number): number => Kit.ease.back(Kit.clamp(age / seconds, 0, 1));

type Shadow = typeof castShadow;

/** From (0, 0). */
function paintCard(c: Context, { w: words, cat }: Entry, { layout, team }: Match, shadow: Shadow): void {
  const { u, card } = layout;
  const { w, h } = card;
  const colour = TEAM_COLORS[team]!;
  shadow(c, 'rgba(0,0,0,0.5)', 24, 10);
  Kit.roundRect(c, 0, 0, w, h, 0.6 * u);
  c.fillStyle = downward(c, 0, h, { 0: '#ffffff', 1: '#e9ddff' });
  c.fill();
  // A canvas shadow stays set until it is cleared, and the gloss, the border and the lettering
  // would each cast one.
  c.shadowColor = 'transparent';
  // The clip keeps the gloss inside the round corners. It must be lifted before the border, half
  // of whose width lies outside, and before the label, which rises over the top edge.
  c.save();
  c.clip();
  c.fillStyle = downward(c, 0, 0.4 * h, { 0: 'rgba(255,255,255,0.9)', 1: 'rgba(255,255,255,0)' });
  c.fillRect(0, 0, w, 0.4 * h);
  c.restore();
  c.lineWidth = 0.16 * u;
  c.strokeStyle = colour;
  // Still traces the card's outline: restore doesn't touch the current path, and fillRect adds
  // nothing to it.
  c.stroke();

  const label = `${cat.icon}  ${cat.name}`;
  // measureText goes by the current font, so this must agree with the size and weight written
  // below.
  c.font = `800 ${0.56 * u}px ${Kit.UI}`;
  const wide = c.measureText(label).width + 1.2 * u;
  shadow(c, 'rgba(0,0,0,0.4)', 8, 3);
  Kit.roundRect(c, (w - wide) / 2, -0.45 * u, wide, 0.9 * u, 0.45 * u);
  c.fillStyle = Kit.shade(colour, -0.2);
  c.fill();
  c.shadowColor = 'transparent';
  write(c, label, w / 2, 0.02 * u, { size: 0.56 * u, weight: 800 });

  const room = { room: 0.88 * w, high: 0.76 * h, font: Kit.FONT };
  const { lines, size } = fitLines(c, words.toUpperCase(), { ...room, size: 2.6 * u });
  lines.forEach((line, row) => {
    // Centres the lines round 0.54 of the height: two of them stand half a line above and half a
    // line below it, a single one right on it.
    const y = 0.54 * h + (row - (lines.length - 1) / 2) * LINE * size;
    write(c, line, w / 2, y, { size, font: Kit.FONT, colour: '#2a1050' });
  });
}

/** Round (0, 0). */
export function drawWordCard(c: Context, word: Entry, match: Match): void {
  const { card } = match.layout;
  const rect = { x: -card.w / 2, y: -card.h / 2, ...card };
  // The team is in the key because its colour is in the picture, and a word left over by one team
  // comes up again for the next.
  cards(c, `${word.w} ${match.team}`, rect, (p) => paintCard(p, word, match, castShadow));
}

/** Painted anew, without its shadows: a picture that is turned in each frame takes five times as long. */
export function drawFlyingCard(c: Context, word: Entry, match: Match): void {
  const { w, h } = match.layout.card;
  c.save();
  c.translate(-w / 2, -h / 2);
  paintCard(c, word, match, () => {});
  c.restore();
}

export function drawTimer(c: Context, t: number, x: number, y: number, r: number, match: Match): void {
  const { timeLeft, skill } = match;
  const left = Kit.clamp(timeLeft / SKILLS[skill]!.time, 0, 1);
  const isLow = timeLeft <= 10;
  const arc = (radius: number, share: number) => {
    c.beginPath();
    // Starts at twelve o'clock and runs clockwise. A share of 0.25 ends at angle 0, which is three
    // o'clock; a share of 1 ends at 1.5 π, a full circle.
    c.arc(0, 0, radius, -Math.PI / 2, (2 * share - 0.5) * Math.PI);
  };
  scaledAt(c, x, y, isLow ? 1 + 0.04 * Math.sin(10 * t) : 1, () => {
    arc(1.08 * r, 1);
    c.fillStyle = 'rgba(0,0,0,0.4)';
    c.fill();
    arc(r, 1);
    c.fillStyle = isLow ? '#4a1038' : '#2a1152';
    c.fill();
    c.lineWidth = 0.18 * r;
    arc(0.86 * r, 1);
    c.strokeStyle = 'rgba(255,255,255,0.14)';
    c.stroke();
    if (left > 0) {
      c.lineCap = 'round';
      arc(0.86 * r, left);
      // Red goes by seconds, amber by share: in a turn of 60 seconds amber begins under 24 and red
      // at 10.
      c.strokeStyle = isLow ? '#ff4d6d' : left < 0.4 ? '#ffb020' : '#7dffb0';
      c.stroke();
    }
    const bottom = isLow ? '#ff9db0' : '#d9c8ff';
    // Rounded up as in runTurn, so the number changes together with the tick and 0 shows only when
    // the time is up.
    outlined(c, String(Math.ceil(timeLeft)), 0, 0.04 * r, 0.86 * r, { bottom });
  });
}

/** The teams that lead. Nobody does while all have the same. */
const leaders = (scores: readonly number[]): boolean[] => {
  const top = Math.max(...scores);
  // Scores of 4, 4 and 1 crown the first two; 3 and 3 crown nobody, and a single team never leads.
  return scores.map((score) => score === top && scores.some((other) => other < top));
};

/** Every team's total at the foot of the screen; the acting team is lit, and a crown stands with whoever leads. */
export function scoreStrip(c: Context, { layout, scores, team }: Match): void {
  const { W, H, u } = layout;
  const count = scores.length;
  const [w, h, gap] = [Math.min(6.2 * u, (W - 2 * u) / count - 0.3 * u), 1.3 * u, 0.3 * u];
  const leading = leaders(scores);
  const y = H - 1.85 * u;
  scores.forEach((score, index) => {
    // Centres the row: with two teams, the first plate ends half a gap left of the middle and the
    // second begins half a gap right of it.
    const x = W / 2 + (index - count / 2) * (w + gap) + gap / 2;
    const isLit = index === team;
    const colour = TEAM_COLORS[index]!;
    plate(c, x, y, w, h, {
      r: h / 2,
      top: Kit.shade(colour, isLit ? 0.1 : -0.3),
      bottom: Kit.shade(colour, isLit ? -0.35 : -0.65),
      rim: isLit ? '#fff' : 'rgba(255,255,255,0.3)',
      line: isLit ? 4 : 2,
    });
    const number = `${leading[index] ? '👑 ' : ''}${score}`;
    const middle = y + 0.52 * h;
    const look = { size: 0.54 * u, weight: 800, align: 'left', room: 0.5 * w } as const;
    write(c, teamName(index), x + 0.5 * h, middle, look);
    const total = { size: 0.78 * u, font: Kit.FONT, align: 'right', room: 0.36 * w } as const;
    write(c, number, x + w - 0.45 * h, middle, total);
  });
}

function paintMask(c: Context, r: number, isHappy: boolean): void {
  const [light, plain, dark] = isHappy
    ? ['#fff0a8', '#ffc93d', '#b8730a']
    : ['#e2f3ff', '#8cc4ff', '#3767b0'];
  c.translate(r, r);
  c.beginPath();
  c.moveTo(-0.86 * r, -0.72 * r);
  c.quadraticCurveTo(0, -1.08 * r, 0.86 * r, -0.72 * r);
  c.bezierCurveTo(0.98 * r, 0.2 * r, 0.6 * r, 0.8 * r, 0, r);
  c.bezierCurveTo(-0.6 * r, 0.8 * r, -0.98 * r, 0.2 * r, -0.86 * r, -0.72 * r);
  c.closePath();
  const shine = c.createRadialGradient(-0.35 * r, -0.45 * r, 0.1 * r, 0, 0, 1.2 * r);
  shine.addColorStop(0, light!);
  shine.addColorStop(0.5, plain!);
  shine.addColorStop(1, dark!);
  castShadow(c, 'rgba(0,0,0,0.5)', 8, 4);
  c.fillStyle = shine;
  c.fill();
  c.shadowColor = 'transparent';
  c.lineWidth = 0.06 * r;
  c.strokeStyle = dark!;
  c.stroke();

  c.fillStyle = '#2a1050';
  c.lineCap = 'round';
  for (const side of [-1, 1]) {
    c.beginPath();
    const tilt = side * (isHappy ? -0.2 : 0.35);
    c.ellipse(0.38 * side * r, -0.22 * r, 0.2 * r, 0.13 * r, tilt, 0, 2 * Math.PI);
    c.fill();
  }
  // One sign turns the mouth over. Both curves share their ends; the first is pulled by 0.75 r and
  // the way back by 0.25 r, and the space between them is filled, downward for a smile and upward
  // for a frown.
  const down = isHappy ? 1 : -1;
  const y = (isHappy ? 0.2 : 0.62) * r;
  c.beginPath();
  c.moveTo(-0.45 * r, y);
  c.quadraticCurveTo(0, y + 0.75 * down * r, 0.45 * r, y);
  c.quadraticCurveTo(0, y + 0.25 * down * r, -0.45 * r, y);
  c.fill();
}

export function drawMask(c: Context, t: number, x: number, y: number, r: number, isHappy: boolean): void {
  c.save();
  c.translate(x, y);
  // The two masks lean opposite ways and sway by 0.06 radians, a phase of 1 apart, so that they
  // don't nod in step.
  c.rotate((isHappy ? -0.2 : 0.2) + 0.06 * Math.sin(2 * t + (isHappy ? 0 : 1)));
  masks(c, `${isHappy}`, { x: -r, y: -r, w: 2 * r, h: 2 * r }, (p) => paintMask(p, r, isHappy));
  c.restore();
}

/** A panel of the theatre, in the acting team's colour or in another one. */
export function panel(
  c: Context,
  { x, y, w, h }: Rect,
  match: Match,
  rim = colourOf(match),
  fill?: readonly [string, string],
) {
  const [top, bottom] = fill ?? ['#43206f', '#1a0b33'];
  plate(c, x, y, w, h, { r: 0.65 * match.layout.u, top, bottom, rim, line: 4 });
}
