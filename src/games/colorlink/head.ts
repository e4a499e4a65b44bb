// What stands round the board: the level, how far it is, tips, and the name of a level as it begins.
import { now } from '../base/clock.ts';
import { fadeInOut } from '../shared/paint/motion.ts';
import { canvasScale } from '../shared/paint/scale.ts';
import { write } from '../shared/paint/texts.ts';
import type { Layout } from './layout.ts';
import type { Round } from './round.ts';
import { filled, flowsDone } from './rules.ts';

type Context = CanvasRenderingContext2D;

const [GREEN, YELLOW, SOFT] = ['#7dff9a', '#ffe45c', 'rgba(214,228,255,0.82)'] as const;
/**
 * The level's name stands whole until 1.4 s and is gone at 1.8 s, both counted from startedAt.
 */
const [INTRO_S, INTRO_REST_S] = [1.8, 1.4] as const;
/**
 * Counted from startedAt too, so the tip has what the name leaves of it: from 1.8 s to 7 s.
 */
const TIP_S = 7;

/**
 * The first case that fits wins: touch before all else, since the other tips speak of keys, then a
 * pipe in hand, then a cursor on the buttons.
 */
function tips({ wide }: Layout, { game, cursor }: Readonly<Round>): readonly string[] {
  if (Kit.touchFirst()) return ['Drag from a dot to its twin', 'Fill every cell!'];
  if (game.held !== undefined) return ['Arrows lay the pipe', 'Go back to pull it back', 'OK lets go'];
  // The cursor counts cells first and buttons after them: on a board of 5 × 5 the cells are 0 to
  // 24, and 25 is the first button.
  if (cursor >= game.owner.length) {
    return [wide ? '◀ back to the board' : '▲ back to the board', 'OK press', 'Back exits'];
  }
  const edge = wide ? '▶ off the edge: buttons' : '▼ off the edge: buttons';
  return ['Arrows move · OK on a dot', 'grabs its colour', edge, 'Back exits'];
}

/**
 * A share of 0 leaves just the empty groove. The share runs from 0 to 1.
 */
function drawBar(c: Context, x: number, y: number, w: number, h: number, share: number): void {
  Kit.roundRect(c, x, y, w, h, h / 2);
  c.fillStyle = 'rgba(0,0,0,0.45)';
  c.fill();
  c.lineWidth = 1.5;
  c.strokeStyle = 'rgba(160,200,255,0.3)';
  c.stroke();
  if (!share) return;
  // Never shorter than it is high, so that both round ends fit: 2% of a bar of 300 by 10 would be
  // 6 long and is drawn as 10.
  const long = Math.max(h, share * w);
  Kit.roundRect(c, x, y, long, h, h / 2);
  // The comparison can be exact, because a count divided by itself gives exactly 1.
  c.fillStyle = share === 1 ? GREEN : '#22d3ff';
  c.fill();
  Kit.roundRect(c, x + 0.35 * h, y + 0.16 * h, long - 0.7 * h, 0.24 * h, 0.12 * h);
  c.fillStyle = 'rgba(255,255,255,0.55)';
  c.fill();
}

export function drawHead(c: Context, layout: Layout, round: Readonly<Round>): void {
  const { W, H } = Kit;
  const { game, level } = round;
  const { N, K } = game.puzzle;
  // The share stays unrounded for the bar, while the texts use whole percents: 6 of 25 cells are
  // 0.24, or 24%.
  const [done, share] = [flowsDone(game), filled(game) / game.owner.length];
  const percent = Math.round(100 * share);
  const lines = tips(layout, round);
  const { panel, buttons } = layout;
  // A tall screen has its texts above the board and the tips in one line under the buttons, so
  // this branch returns before the panel is drawn.
  if (!layout.wide) {
    Kit.title(c, `Level ${level}`, W / 2, 0.055 * H, Math.round(Math.min(0.05 * H, 0.1 * W)), {
      color: '#8ff7ff',
    });
    const counts = `Flows ${done}/${K}   ·   Filled ${percent}%`;
    const size = Math.min(0.026 * H, 0.05 * W);
    write(c, counts, W / 2, 0.11 * H, { size, colour: percent === 100 && done === K ? GREEN : YELLOW });
    const foot = buttons[0]!.y + buttons[0]!.h;
    const look = { size: Math.min(0.02 * H, 0.038 * W), colour: SOFT, weight: 500, room: 0.94 * W };
    // Halfway between the buttons' lower edge and the screen's, but not below 97% of the height.
    write(c, lines.join(' · '), W / 2, Math.min(0.97 * H, (foot + H) / 2), look);
    return;
  }
  const { x, w, middle } = panel;
  const room = 0.84 * w;
  // Labels start at this edge, values end at left + room, and the bar spans the same width, so all
  // three line up.
  const left = middle - room / 2;
  Kit.glass(c, x, 0.05 * H, w, 0.9 * H, 0.035 * H, {
    tint: 'rgba(60,90,220,0.2)',
    edge: 'rgba(126,249,255,0.45)',
  });
  const size = Math.min(0.068 * H, 0.2 * w);
  Kit.title(c, `Level ${level}`, middle, 0.13 * H, Math.round(size), { color: '#8ff7ff', glow: '#26d9ff' });
  write(c, `${N} × ${N}`, middle, 0.2 * H, { size: 0.5 * size, colour: SOFT, weight: 600 });
  const row = Math.min(0.042 * H, 0.11 * w);
  for (const [place, [label, value, full]] of (
    [
      ['Flows', `${done}/${K}`, done === K],
      ['Filled', `${percent}%`, percent === 100],
    ] as const
  ).entries()) {
    const y = 0.3 * H + 1.5 * row * place;
    write(c, label, left, y, { size: row, weight: 600, align: 'left' });
    write(c, value, left + room, y, {
      size: row,
      align: 'right',
      font: Kit.FONT,
      colour: full ? GREEN : YELLOW,
    });
  }
  // The second row of text is at 1.5 rows, so 2.45 puts the bar just under it.
  drawBar(c, left, 0.3 * H + 2.45 * row, room, 0.36 * row, share);
  const last = buttons.at(-1)!;
  const top = last.y + last.h;
  // A fifth of the space under the last button, at most. Four tips then span about 4 of these from
  // first to last, which still fits.
  const line = Math.min(0.2 * (0.93 * H - top), 0.034 * H);
  for (const [place, words] of lines.entries()) {
    // Spreads the lines evenly about the middle of that space: four of them get the offsets −1.5,
    // −0.5, 0.5 and 1.5, times 1.35 line heights.
    const y = (top + 0.95 * H) / 2 + 1.35 * line * (place - (lines.length - 1) / 2);
    write(c, words, middle, y, { size: line, colour: SOFT, weight: 500, room: 0.9 * w });
  }
}

/** For the first levels: what this is about. */
export function drawTip(
  c: Context,
  { wide, panel }: Layout,
  { level, game, startedAt }: Readonly<Round>,
): void {
  // Starts at the end of the name's time and is negative before it, so that the tip and the name
  // never show together.
  const age = now() - startedAt - INTRO_S;
  // Taking up a pipe hides the tip at once. It can come back if the pipe is let go with no pair
  // joined and time is left.
  const isTaught = wide && level <= 2 && game.held === undefined && !flowsDone(game);
  if (!isTaught || age < 0 || age > TIP_S - INTRO_S) return;
  const size = Math.max(20, Math.min(0.034 * Kit.H, 26 * canvasScale()));
  c.globalAlpha = fadeInOut(age, TIP_S - INTRO_S);
  const look = { size, colour: '#ffe9a8', room: panel.w - 20 };
  write(c, 'Join the pairs · fill the board!', panel.middle, 0.465 * Kit.H, look);
  // There is no save and restore here, so the alpha is set back by hand; otherwise what is drawn
  // next would be faded as well.
  c.globalAlpha = 1;
}

/** The level's name over the board as it begins. */
export function drawIntro(
  c: Context,
  { x, side }: Layout,
  { level, game, startedAt }: Readonly<Round>,
): void {
  const age = now() - startedAt;
  if (age >= INTRO_S) return;
  const { N, K } = game.puzzle;
  const k = canvasScale();
  const [w, h] = [Math.min(0.5 * Kit.W, 440 * k), Math.min(0.17 * Kit.H, 120 * k)];
  // 0 until 1.4 s, then up to 1: at 1.6 s it is 0.5, which makes the card half transparent and
  // shrinks it to 0.8.
  const gone = Kit.clamp((age - INTRO_REST_S) / (INTRO_S - INTRO_REST_S), 0, 1);
  const scale = Kit.ease.back(Math.min(1, age / 0.35)) * (1 - 0.4 * gone);
  c.save();
  c.globalAlpha = 1 - gone;
  // With the origin in the middle of the board's width, the card grows and shrinks about its own
  // centre, and its parts are placed round 0, 0.
  c.translate(x + side / 2, 0.48 * Kit.H);
  if (scale !== 1) c.scale(scale, scale);
  Kit.roundRect(c, -w / 2, -h / 2, w, h, 0.3 * h);
  c.fillStyle = 'rgba(22,16,84,0.88)';
  c.fill();
  Kit.glass(c, -w / 2, -h / 2, w, h, 0.3 * h, { edge: '#7ef9ff' });
  Kit.title(c, `Level ${level}`, 0, -0.16 * h, Math.round(0.42 * h), { color: '#8ff7ff' });
  write(c, `${N} × ${N} · ${K} flows`, 0, 0.25 * h, { size: 0.21 * h, weight: 600, room: 0.9 * w });
  c.restore();
}
