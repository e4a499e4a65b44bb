// The score sheet across the top, and the map of the pins that stand.

import { downward } from '../base/gradients.ts';
import { copy, pictures } from '../base/pictures.ts';
import { plate } from '../shared/family/look.ts';
import { write } from '../shared/paint/texts.ts';
import type { Match } from './match.ts';
import { isStanding, PIN0 } from './physics.ts';
import { drawLaneBall } from './pieces.ts';
import { PLATE } from './plates.ts';
import { cumScores, FRAMES, marks, totalOf } from './rules.ts';
import type { Layout } from './view.ts';

type Context = CanvasRenderingContext2D;

/**
 * Marks that aren't listed are written in white.
 */
const INKS: Readonly<Record<string, string>> = { X: '#ffd23f', '/': '#7dffb0' };

const sheets = pictures(2);

/** It changes with a ball only: until then it is copied. */
export function drawScores(c: Context, layout: Layout, play: Match, isOn: boolean): void {
  const { seats, cur, frameIx } = play.match;
  // The key holds all that the sheet shows of the match: players, balls and, during play, whose
  // turn and which frame. Anything new that is painted from elsewhere must go in here too, or an
  // old picture stays.
  const key = JSON.stringify([isOn && [cur, frameIx], seats]);
  const paint = (p: Context) => paintScores(p, layout, play, isOn);
  copy(c, sheets.get(key, layout.W, layout.top, paint), 0, 0);
}

function paintScores(
  c: Context,
  { W, s, head: first, pitch, top }: Layout,
  { match }: Match,
  isOn: boolean,
): void {
  c.fillStyle = downward(c, 0, top, { 0: '#0c2027', 1: '#10303a' });
  c.fillRect(0, 0, W, top + 1);
  c.fillStyle = '#d99b4c';
  c.fillRect(0, top - 0.05 * s, W, 0.05 * s);
  const [left, names, totals] = [0.4 * s, 4.6 * s, 2.4 * s];
  // The frames share what the names and totals leave. At 1920 by 1080 `s` is 60, so each is (1920
  // - 48 - 276 - 144) / 10 = 145.2 wide.
  const wide = (W - 2 * left - names - totals) / FRAMES;
  const frameX = (index: number) => left + names + index * wide;
  /** In a wide frame the score stands beside the marks, not under them: so both are larger. */
  const isBeside = wide > 1.9 * pitch;
  const head = { size: 0.42 * s, colour: 'rgba(255,236,203,0.7)' };
  for (let index = 0; index < FRAMES; index += 1) {
    const colour = isOn && index === match.frameIx ? '#ffe36b' : head.colour;
    write(c, String(index + 1), frameX(index) + wide / 2, first / 2 + 0.03 * s, { ...head, colour });
  }
  write(c, 'Total', W - left - totals / 2, first / 2 + 0.03 * s, head);
  for (const [place, { player, frames }] of match.seats.entries()) {
    const isCurrent = isOn && place === match.cur;
    const [y, h] = [first + place * pitch, pitch - 0.1 * s];
    Kit.roundRect(c, left - 0.15 * s, y, W - 2 * left + 0.3 * s, h, 0.2 * h);
    c.fillStyle = isCurrent ? Kit.rgba(player.colour, 0.4) : 'rgba(255,255,255,0.07)';
    c.fill();
    if (isCurrent) {
      c.lineWidth = 3;
      c.strokeStyle = player.colour;
      c.stroke();
    }
    const ball = Math.min(0.6 * h, 0.8 * s);
    drawLaneBall(c, player.colour, left + 0.1 * s + ball / 2, y + h / 2, ball);
    const name = `${player.name}${player.tv ? ' 📺' : ''}`;
    const at = left + 0.3 * s + ball;
    // The name gets the space from the ball to the first frame, less a small gap.
    write(c, name, at, y + h / 2, {
      size: Math.min(0.46 * h, 0.6 * s),
      align: 'left',
      room: left + names - at - 0.2 * s,
    });
    // Worked out once for the row; frames that still wait for a bonus hold undefined.
    const scores = cumScores(frames);
    for (let index = 0; index < FRAMES; index += 1) {
      const x = frameX(index);
      Kit.roundRect(c, x + 2, y + 0.06 * h, wide - 4, 0.88 * h, 0.12 * h);
      c.fillStyle = isCurrent && index === match.frameIx ? 'rgba(255,206,107,0.34)' : 'rgba(5,14,20,0.55)';
      c.fill();
      // The last frame can have three balls.
      const boxes = index === FRAMES - 1 ? 3 : 2;
      const bh = (isBeside ? 0.52 : 0.45) * h;
      // Beside the score, the boxes together take at most 0.58 of the frame. With `wide` 145.2 and
      // `h` 63 a box is 32.76 wide, but in the last frame 0.58 * 145.2 / 3 = 28.07.
      const bw = Math.min(0.26 * wide, isBeside ? Math.min(bh, (0.58 * wide) / boxes) : 0.42 * h);
      const written = marks(frames[index] ?? [], index);
      for (let box = 0; box < boxes; box += 1) {
        // Counted from the right edge, so box 0 is the leftmost.
        const bx = x + wide - 4 - (boxes - box) * bw;
        c.fillStyle = 'rgba(255,255,255,0.1)';
        c.fillRect(bx + 1, y + 0.08 * h, bw - 2, bh - 2);
        const mark = written[box];
        // The box itself is already drawn. A strike before the last frame has an empty first mark,
        // which puts its X in the second box.
        if (!mark) continue;
        const look = { size: 0.92 * bh, font: Kit.FONT, colour: INKS[mark] ?? '#fff', room: bw };
        write(c, mark, bx + bw / 2, y + 0.08 * h + bh / 2, look);
      }
      const score = scores[index];
      // The marks show at once, the score only when its bonus balls have been thrown.
      if (score === undefined) continue;
      // Beside the boxes the score has what they leave of the width; under them it has 0.8 of the
      // frame.
      const free = isBeside ? wide - 4 - boxes * bw : 0.8 * wide;
      const [down, size] = isBeside ? [0.54, 0.54] : [0.74, 0.42];
      const look = { size: size * h, font: Kit.FONT, room: free - 0.1 * wide };
      write(c, String(score), x + 2 + free / 2, y + down * h, look);
    }
    const size = Math.min(0.7 * h, 1.1 * s);
    // The last running score that is settled, so a strike that waits for its bonus isn't in it
    // yet.
    write(c, String(totalOf(frames)), W - left - totals / 2, y + h / 2, { size, font: Kit.FONT });
  }
}

/**
 * Needs a current seat, so it is drawn only during play.
 */
export function drawPinMap(c: Context, { W, u, top }: Layout, play: Match): void {
  const { match } = play;
  const [x, y] = [W - 2.2 * u, top + 1.9 * u];
  const look = { r: 0.3 * u, ...PLATE };
  plate(c, x - 1.7 * u, y - 1.3 * u, 3.4 * u, 2.6 * u, look);
  const thrown = play.seat().frames[match.frameIx]?.length ?? 0;
  // While the result shows, the ball just thrown is the one to name; otherwise it is the next.
  // With one ball in the frame that is Ball 1 during the result and Ball 2 after it.
  const ball = Kit.clamp(match.phase === 'result' ? thrown : thrown + 1, 1, 3);
  const words = `Frame ${match.frameIx + 1} · Ball ${ball}`;
  write(c, words, x, y - 0.95 * u, { size: 0.4 * u, room: 3.1 * u });
  const unit = 0.42 * u;
  // `PIN0` and `match.pins` must keep the same order, because the index joins a place on the map
  // to its pin.
  for (const [index, { x: px, n }] of PIN0.entries()) {
    // Pin 1 is row 0, pins 2 and 3 row 1, 4 to 6 row 2, and 7 to 10 row 3.
    const row = n === 1 ? 0 : n < 4 ? 1 : n < 7 ? 2 : 3;
    c.beginPath();
    const across = x + (px / 0.1524) * 0.75 * unit;
    // Higher rows lie further up the map, with pin 1 at the bottom, as the bowler sees them.
    c.arc(across, y + 0.98 * u - 1.1 * row * unit, 0.17 * u, 0, 2 * Math.PI);
    const stands = isStanding(match.pins[index]!);
    c.fillStyle = stands ? '#ffffff' : 'rgba(255,255,255,0.14)';
    c.fill();
    // A fallen pin stays as a faint dot without a ring.
    if (!stands) continue;
    c.lineWidth = 3;
    c.strokeStyle = '#e8213a';
    c.stroke();
  }
}
