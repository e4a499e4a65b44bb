// A turn on the screen: who gets ready, the countdown, and the word with its clock.

import { withStops } from '../base/gradients.ts';
import { plate } from '../shared/family/look.ts';
import { scaledAt } from '../shared/paint/motion.ts';
import { outlined, pill } from '../shared/paint/pills.ts';
import { helpLine, write } from '../shared/paint/texts.ts';
import { COUNT_S, colourOf, type Game, isPractice, type Match } from './match.ts';
import { drawFlyingCard, drawTimer, drawWordCard, panel, scoreStrip, sprung } from './pieces.ts';
import { SKILLS, teamName } from './rules.ts';
import { tapTarget } from './taps.ts';

type Context = CanvasRenderingContext2D;

const roundLine = ({ round, nRounds }: Match) => `Round ${round} of ${nRounds}`;

/**
 * Draws the heading, the panel of rules and the prompt, then makes the whole window one target, so
 * that a tap anywhere starts the countdown.
 */
function drawHandOver(c: Context, game: Game): void {
  const { match, startCountdown } = game;
  const { layout, stateT, team, skill } = match;
  const { W, H, u } = layout;
  const colour = colourOf(match);
  const isAlone = isPractice(match);
  const name = teamName(team);
  scaledAt(c, W / 2, 0.28 * H, sprung(stateT, 0.45), () => {
    const words = isAlone ? 'Get ready!' : `Get ready, ${name}!`;
    outlined(c, words, 0, 0, 1.9 * u, { bottom: Kit.shade(colour, 0.4), room: W - 4 * u });
  });
  // At most 21 units wide, and in a narrow window one unit short of either edge. The four rows sit
  // at 1, 2.2, 3.4 and 4.6 units, so 5.6 leaves the same room below as above.
  const box = { w: Math.min(W - 2 * u, 21 * u), h: 5.6 * u };
  const [x, y] = [(W - box.w) / 2, 0.38 * H];
  panel(c, { x, y, ...box }, match);
  const lines = [
    ['🎭', 'Pick an actor: they hold the remote and stand next to the TV.'],
    ['🙈', `${isAlone ? 'Guessers' : name}: look at your actor, not the screen!`],
    ['🤫', 'Act out each word - no talking, no pointing at things in the room.'],
    ['🔘', 'OK = Got it!   ▶ = Skip   ◀ = Undo'],
  ] as const;
  lines.forEach(([sign, words], row) => {
    const middle = y + (1 + 1.2 * row) * u;
    write(c, sign, x + 1.1 * u, middle, { size: 0.7 * u });
    write(c, words, x + 2 * u, middle, { size: 0.6 * u, align: 'left', room: box.w - 2.8 * u });
  });
  const prompt = Kit.touchFirst()
    ? 'Tap to start the timer'
    : `Press OK to start the ${SKILLS[skill]!.time}-second timer`;
  // Pulses between half and full strength. The context keeps its alpha, so it is set back to 1
  // after the prompt, or whatever is drawn next would pulse as well.
  c.globalAlpha = 0.75 + 0.25 * Math.sin(5 * stateT);
  write(c, prompt, W / 2, y + box.h + 1.1 * u, {
    size: 0.75 * u,
    weight: 800,
    colour: '#ffd23f',
    room: W - 2 * u,
  });
  c.globalAlpha = 1;
  tapTarget({ x: 0, y: 0, w: W, h: H }, startCountdown);
}

function drawCountdown(c: Context, match: Match): void {
  const { layout, stateT, team } = match;
  const { W, H, u } = layout;
  const colour = colourOf(match);
  const words = isPractice(match) ? 'Actor, get ready…' : `${teamName(team)}, get ready…`;
  outlined(c, words, W / 2, 0.24 * H, 1.2 * u, { bottom: Kit.shade(colour, 0.4), room: W - 2 * u });
  // The part of the current second that is gone; it starts the number's shrinking and fading
  // afresh each second. At stateT = 1.25 it is 0.25: the alpha is 0.875, and the number is COUNT_S
  // - 1.
  const passed = stateT % 1;
  const [x, y] = [W / 2, 0.52 * H];
  const light = c.createRadialGradient(x, y, u, x, y, 4 * u);
  c.fillStyle = withStops(light, { 0: Kit.rgba(colour, 0.6), 1: Kit.rgba(colour, 0) });
  c.fillRect(x - 4 * u, y - 4 * u, 8 * u, 8 * u);
  c.globalAlpha = 1 - 0.5 * passed;
  scaledAt(c, x, y, 1.6 - 0.6 * Kit.ease.out(passed), () => {
    // Never below 1, so that a frame drawn at or after the end of the countdown doesn't show a 0.
    const number = String(Math.max(1, COUNT_S - Math.floor(stateT)));
    outlined(c, number, 0, 0, 4.4 * u, { bottom: Kit.shade(colour, 0.5) });
  });
  c.globalAlpha = 1;
}

export function drawReady(c: Context, game: Game): void {
  const { match } = game;
  const { W, u } = match.layout;
  const words = `${isPractice(match) ? 'Practice  ·  ' : ''}${roundLine(match)}`;
  write(c, words, W / 2, 2.7 * u, { size: 0.72 * u, weight: 800 });
  if (match.state === 'ready') drawHandOver(c, game);
  else drawCountdown(c, match);
  scoreStrip(c, match);
}

/** Cards got fly left and up, skipped ones right. */
function drawOutgoing(c: Context, match: Match): void {
  const { W, u, cardY, card } = match.layout;
  for (const { word, t, got } of match.outgoing) {
    const k = Kit.ease.inOut(t);
    const way = got ? -1 : 1;
    c.save();
    // Moves to the card's own place first, so that the turn below tilts it about its centre. With
    // W = 1000 and k = 0.5, a card that was got has gone from 500 to 200 and risen by 1.5 units.
    c.translate(W / 2 + 0.6 * way * k * W, cardY - (got ? 3 * k * u : 0));
    c.rotate(0.4 * way * k);
    c.globalAlpha = 1 - 0.7 * k;
    drawFlyingCard(c, word, match);
    // Lays a tint of the card's size over it, green for got and grey for skipped. It shares the
    // card's tilt and fading, as it is drawn before the restore.
    Kit.roundRect(c, -card.w / 2, -card.h / 2, card.w, card.h, 0.6 * u);
    c.fillStyle = got ? 'rgba(110,255,160,0.35)' : 'rgba(120,120,140,0.35)';
    c.fill();
    c.restore();
  }
}

function drawTeam(c: Context, match: Match): void {
  const { layout, team, turn } = match;
  const { u } = layout;
  const colour = colourOf(match);
  const [x, y, w, h] = [0.9 * u, 1.9 * u, 9 * u, 2.1 * u];
  const [top, bottom] = [Kit.shade(colour, 0.1), Kit.shade(colour, -0.5)];
  plate(c, x, y, w, h, { r: h / 2, top, bottom, rim: 'rgba(255,255,255,0.75)', line: 3 });
  const name = isPractice(match) ? 'Practice' : teamName(team);
  const left = { align: 'left', room: 5.2 * u } as const;
  write(c, name, x + 0.95 * u, y + 0.76 * u, { ...left, size: 0.92 * u, weight: 800 });
  write(c, roundLine(match), x + 0.95 * u, y + 1.5 * u, { ...left, size: 0.5 * u, weight: 600 });
  outlined(c, String(turn.turnScore), x + w - 1.5 * u, y + 0.53 * h, 1.5 * u);
}

/**
 * Empty where skips cost nothing. The count stops at 0 because skipsUsed goes on rising with the
 * paid skips: 5 used of 3 free would give -2.
 */
function skipNote({ skill, turn }: Match): string {
  const { freeSkips, cost } = SKILLS[skill]!;
  if (!cost) return '';
  return freeSkips ? `Free skips left: ${Math.max(0, freeSkips - turn.skipsUsed)}` : 'Skips cost 1 point';
}

/**
 * Draws the row of buttons, makes each one a target, and returns the y of the row's foot, below
 * which drawPlay writes the words that were got.
 */
function drawButtons(c: Context, { match, undo, gotIt, skipIt }: Game): number {
  const { layout, turn, skill } = match;
  const { W, u, cardY, card } = layout;
  const { freeSkips, cost } = SKILLS[skill]!;
  // Tells the price of the next skip, not of the last. skipWord counts first and then compares
  // with >, so here it takes >=: at Normal, after 3 skips, the button already shows the price that
  // the fourth will take.
  const costs = cost > 0 && turn.skipsUsed >= freeSkips;
  const buttons = [
    { label: '◀  Undo', w: 4.6, colour: '#a58bf0', act: undo, off: !turn.history.length },
    { label: 'OK  Got it!', w: 6.8, colour: '#32d583', act: gotIt },
    { label: costs ? 'Skip (-1)  ▶' : 'Skip  ▶', w: 5.2, colour: '#ff9d4d', act: skipIt },
  ];
  const gap = 0.6 * u;
  const y = cardY + card.h / 2 + 0.9 * u;
  // Centres the row: 4.6 + 6.8 + 5.2 and two gaps of 0.6 make 17.8 units, so it starts 8.9 units
  // left of the middle. Widths in the list are in units.
  let x = W / 2 - (buttons.reduce((sum, { w }) => sum + w * u, 0) + 2 * gap) / 2;
  for (const { label, w, colour, act, off = false } of buttons) {
    const rect = { x, y, w: w * u, h: 1.5 * u };
    pill(c, rect, label, { on: true, colour, ink: '#241040', off });
    // The same rectangle as the drawn pill, so the place to tap moves with the picture.
    tapTarget(rect, act);
    x += rect.w + gap;
  }
  return y + 1.5 * u;
}

/**
 * How many of the latest words that were got are listed under the buttons; older ones drop out at
 * the front.
 */
const SHOWN_WORDS = 6;

export function drawPlay(c: Context, t: number, game: Game): void {
  const { match } = game;
  const { layout, turn, cardAnim, timeLeft } = match;
  const { W, H, u, cardY } = layout;
  // Cards that are leaving come first, so that the new card lies over them.
  drawOutgoing(c, match);
  drawTeam(c, match);
  drawTimer(c, t, W - 3.2 * u, 3.5 * u, 1.9 * u, match);
  const note = skipNote(match);
  const tall = H > W;
  // In a window taller than wide the note stands to the left of the timer, otherwise below it.
  write(c, note, W - (tall ? 5.6 : 0.9) * u, (tall ? 2.7 : 5.95) * u, { size: 0.48 * u, align: 'right' });
  if (turn.word) {
    // As cardAnim goes from 0 to 1, the card slides in from 2 units to the right and grows from
    // 0.6 of its size. It is fully opaque at the halfway point already.
    const come = Kit.ease.back(cardAnim);
    c.save();
    c.translate(W / 2 + 2 * (1 - come) * u, cardY + 0.08 * u * Math.sin(2 * t));
    if (cardAnim < 1) c.scale(0.6 + 0.4 * come, 0.6 + 0.4 * come);
    // Stretched roughly: nobody sees it in that time.
    c.imageSmoothingEnabled = cardAnim === 1;
    c.globalAlpha = Math.min(1, 2 * cardAnim);
    drawWordCard(c, turn.word, match);
    c.restore();
  }
  const foot = drawButtons(c, game);
  const got = turn.history.filter(({ type }) => type === 'got').slice(-SHOWN_WORDS);
  const words = got.map(({ word }) => `✓ ${word.w}`).join('  ·  ');
  if (words) helpLine(c, words, foot + 0.78 * u, 0.52 * u, 'rgba(24,10,44,0.72)');
  scoreStrip(c, match);
  // Painted last, so that the red lies over everything. Its alpha swings between 0.02 and 0.14 and
  // never hides the word.
  if (timeLeft < 5) {
    c.fillStyle = `rgba(255,40,80,${0.08 + 0.06 * Math.sin(12 * t)})`;
    c.fillRect(-20, -20, W + 40, H + 40);
  }
}
