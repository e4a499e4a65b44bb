// The four answers, the line under them, and the points that fly to the score.

import { stepped } from '../base/pictures.ts';
import { scaledAt } from '../shared/paint/motion.ts';
import { outlined } from '../shared/paint/pills.ts';
import { fitLines, LINE, write } from '../shared/paint/texts.ts';
import { answerButton, answerFrame, answerOut, glow } from './pieces.ts';
import { GOLD, PLATE, type Quiz, RED } from './round.ts';

type Context = CanvasRenderingContext2D;

/** The slots, A to D. */
const ANS = [
  { letter: 'A', colour: '#ff6a3d' },
  { letter: 'B', colour: '#2f86ff' },
  { letter: 'C', colour: '#f5a400' },
  { letter: 'D', colour: '#e83f8f' },
] as const;

const RIGHT = '#179344';

interface Look {
  colour: string;
  /** It is out: only its rim and its letter have a colour. */
  out?: boolean;
  /**
   * The colour of the light behind the button; without it none is drawn.
   */
  glow?: string;
  /** The highlight is on it. */
  isOn?: boolean;
  /**
   * Taken as 1 when it is absent.
   */
  scale?: number;
  /**
   * The letter of the slot, or a tick or cross once the answer is shown.
   */
  mark: string;
  ink: string;
}

/**
 * Chooses by state alone and draws nothing. In the reveal the right slot is tested before the
 * picked one, so a right pick turns green and never red.
 */
function lookOf(slot: number, t: number, { state, phaseT, cursor, picked, rightIx }: Quiz): Look {
  const { letter, colour } = ANS[slot]!;
  const plain = { colour, mark: letter, ink: Kit.shade(colour, -0.25) };
  const out = { colour, out: true, mark: letter, ink: '#d9d4f6' };
  if (state === 'reveal') {
    if (slot === rightIx) {
      // The pulse dies away over two seconds and leaves the button at 1.05.
      const scale = stepped(1.05 + 0.015 * Math.sin(8 * phaseT) * Math.max(0, 1 - phaseT / 2));
      return { colour: RIGHT, glow: '#7dffa8', scale, mark: '✓', ink: '#14833c' };
    }
    return slot === picked ? { colour: RED, glow: '#ff7a7a', mark: '✕', ink: '#c41f1f' } : out;
  }
  if (state === 'locked') {
    // Looks only at the pick, so that nothing gives away the right answer before the reveal.
    if (slot !== picked) return out;
    return { ...plain, colour: '#ffb21c', glow: '#ffe08a', scale: stepped(1.05 + 0.012 * Math.sin(22 * t)) };
  }
  if (slot !== cursor) return { ...plain, colour: Kit.shade(colour, -0.2) };
  if (state === 'intro') return { ...plain, isOn: true };
  return { ...plain, isOn: true, glow: '#ffffff', scale: stepped(1.04 + 0.01 * Math.sin(6 * t)) };
}

function drawAnswer(c: Context, t: number, slot: number, quiz: Quiz): void {
  const { layout, state, phaseT, answers, picked, rightIx } = quiz;
  const { u, wide, btn } = layout;
  const { x, y, w, h } = btn[slot]!;
  // Each slot starts 0.08 seconds after the one before: A comes in from 0.35 to 0.7, D from 0.59
  // to 0.94. Outside the intro they are all in place.
  const come = state === 'intro' ? Kit.clamp((phaseT - 0.35 - 0.08 * slot) / 0.35, 0, 1) : 1;
  if (come === 0) return;
  const look = lookOf(slot, t, quiz);
  const side = wide && slot % 2 ? 1 : -1;
  const isWrong = state === 'reveal' && slot === picked && slot !== rightIx;
  // A wrong pick shakes sideways, and is still again after 1 / 2.2, about 0.45 seconds.
  const shake = isWrong ? 12 * u * Math.sin(55 * phaseT) * Math.max(0, 1 - 2.2 * phaseT) : 0;
  const moved = side * (1 - Kit.ease.back(come)) * 120 * u + shake;
  // Opaque when two thirds of the way in, before the slide ends.
  const alpha = Math.min(1, 1.5 * come);

  if (look.glow) {
    const isWon = state === 'reveal' && slot === rightIx;
    c.globalAlpha = alpha * (isWon ? 0.75 + 0.25 * Math.sin(10 * t) : 0.65 + 0.25 * Math.sin(6 * t));
    glow(c, { x: x + moved, y, w, h }, look.glow);
  }
  c.globalAlpha = alpha;
  // From here on (0, 0) is the middle of the button, so it grows about its centre and its text
  // with it.
  scaledAt(c, x + w / 2 + moved, y + h / 2, look.scale ?? 1, () => {
    const rect = { x: -w / 2, y: -h / 2, w, h };
    if (look.out) answerOut(c, rect, look.colour);
    else answerButton(c, rect, look.colour);
    if (look.isOn) answerFrame(c, rect);
    const badge = { size: 0.36 * h, weight: 900, colour: look.ink };
    write(c, look.mark, 0.48 * h - w / 2, 2 * u - 0.04 * h, badge);
    // The text starts 0.95 h from the left edge, past the badge, and this leaves 0.2 h free at the
    // right.
    const room = w - 1.15 * h;
    const { lines, size } = fitLines(c, answers[slot]!, {
      size: 42 * u,
      smallest: 0.45,
      room,
      most: 2,
      weight: 800,
    });
    lines.forEach((line, row) => {
      const left = 0.95 * h - w / 2;
      // Centres the block: one line sits at the middle, two lie half a line above and below it.
      const middle = -0.04 * h + (row - (lines.length - 1) / 2) * LINE * size;
      const words = { size, weight: 800, align: 'left' } as const;
      if (!look.out) write(c, line, left + 2 * u, middle + 3 * u, { ...words, colour: 'rgba(0,0,0,0.35)' });
      write(c, line, left, middle, { ...words, colour: look.out ? '#b9b5ea' : '#fff' });
    });
  });
  // Later drawing shares this context and would otherwise inherit the fade.
  c.globalAlpha = 1;
}

function hintOf({ state, picked, rightIx, answers }: Quiz) {
  const soft = { colour: 'rgba(200,215,255,0.8)', weight: 700 };
  if (state === 'locked') return { text: 'Final answer…', colour: '#ffd76a', weight: 800 };
  if (state !== 'reveal') {
    const text = Kit.touchFirst() ? 'Tap an answer' : 'Arrows pick an answer  ·  OK locks it in';
    return { text, ...soft };
  }
  // No line after a right answer; the caller then draws no plate either.
  if (picked === rightIx) return undefined;
  const text = `The answer is ${ANS[rightIx]!.letter}: ${answers[rightIx]}`;
  return { text, colour: '#9dffbb', weight: 800 };
}

export function drawAnswers(c: Context, t: number, quiz: Quiz): void {
  const { W, u, btn } = quiz.layout;
  for (const slot of ANS.keys()) drawAnswer(c, t, slot, quiz);
  const hint = hintOf(quiz);
  const last = btn.at(-1)!;
  if (!hint) return;
  const [size, y] = [26 * u, last.y + last.h + 34 * u];
  // Has to be set before measureText, which uses the current font.
  c.font = `${hint.weight} ${size}px ${Kit.UI}`;
  // The plate is 0.8 of the text size wider on each side, up to 96% of the window. The text itself
  // stops at 92%, so it stays inside.
  const w = Math.min(0.96 * W, c.measureText(hint.text).width + 1.6 * size);
  Kit.roundRect(c, (W - w) / 2, y - 0.8 * size, w, 1.6 * size, 0.8 * size);
  c.fillStyle = PLATE;
  c.fill();
  write(c, hint.text, W / 2, y, { ...hint, size, room: 0.92 * W });
}

const TRAIL = [1, 2, 3, 4] as const;

/**
 * Here `t` is the share of the flight, from 0 to 1. Finished flyers are skipped, not removed.
 */
export function drawFlyers(c: Context, { flyers, layout }: Quiz): void {
  const { u, score } = layout;
  for (const { from, t, pts } of flyers) {
    if (t >= 1) continue;
    const placeAt = (at: number) => {
      // Dots of the trail ask for earlier moments. At t = 0.1 the fourth wants -0.06, so it waits
      // at the start instead of going behind it.
      const k = Kit.ease.inOut(Math.max(0, at));
      // Highest halfway, at 120 units; it is subtracted below because y grows downwards.
      const arc = 120 * u * Math.sin(k * Math.PI);
      return { k, x: Kit.lerp(from.x, score.x + 60 * u, k), y: Kit.lerp(from.y, score.y, k) - arc };
    };
    c.globalAlpha = 0.6;
    c.fillStyle = GOLD;
    for (const dot of TRAIL) {
      const { x, y } = placeAt(t - 0.04 * dot);
      c.beginPath();
      // They shrink with distance from the number, from 6.6 units to 2.4.
      c.arc(x, y, (8 - 1.4 * dot) * u, 0, 2 * Math.PI);
      c.fill();
    }
    c.globalAlpha = 1;
    const { k, x, y } = placeAt(t);
    scaledAt(c, x, y, 1 - 0.45 * k, () =>
      outlined(c, `+${pts}`, 0, 0, 46 * u, { top: '#fff6c2', bottom: '#ffb703' }),
    );
  }
}
