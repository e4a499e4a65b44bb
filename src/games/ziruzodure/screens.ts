// The line above the game, the start, and what is said after each word.
import type { Rect } from '../kit/input.ts';
import { neonCard } from '../shared/arcade/signs.ts';
import { scaledAt } from '../shared/paint/motion.ts';
import { outlined } from '../shared/paint/pills.ts';
import { write } from '../shared/paint/texts.ts';
import { strip } from './board.ts';
import type { Layout } from './layout.ts';
import type { Run } from './run.ts';

type Context = CanvasRenderingContext2D;

const GOLD = '#ffe08a';
const CARD = ['#22609e', '#0b2a52'];
const RULES = [
  '🔤  Guess the hidden word, letter by letter',
  '🎈  Every wrong letter pops a balloon',
  '🌊  Pop all seven and it’s a big splash',
  '🔥  Solve words in a row for a streak',
] as const;

/** The box that turns the sound on and off. */
export const speakerAt = () => ({ x: Kit.W - 34, y: 32, size: 48 });

function drawStreak(c: Context, right: number, y: number, size: number, run: Run): void {
  // The displayed streak glides towards the real one, so the number changes when the glide passes
  // the half: from 0 to 1 at 0.5.
  const words = `🔥 ${Math.round(run.shown)}`;
  // measureText uses the font that is set at that moment, so each text is measured under its own.
  // The 1.5 sizes added below are half a size of margin at both ends and half a size between label
  // and number.
  c.font = `900 ${0.6 * size}px ${Kit.UI}`;
  const labelW = c.measureText('STREAK').width;
  c.font = `900 ${size}px ${Kit.UI}`;
  const w = c.measureText(words).width + labelW + 1.5 * size;
  strip(c, { x: right - w, y: y - 0.75 * size, w, h: 1.5 * size }, 0.75 * size, 0.55);
  const label = { size: 0.6 * size, weight: 900, colour: '#ffd166', align: 'left' } as const;
  write(c, 'STREAK', right - w + 0.5 * size, y, label);
  // The right end of the number is the fixed point, so the bump after a win, up to 1.25 times the
  // size, grows to the left and stays off the strip's right edge.
  scaledAt(c, right - 0.5 * size, y, 1 + 0.25 * run.bump, () =>
    write(c, words, 0, 0, { size, weight: 900, align: 'right' }),
  );
}

export function drawTop(c: Context, { wide, W, sx, topH }: Layout, run: Run): void {
  const size = 0.42 * topH;
  const y = 0.52 * topH;
  const isMenu = run.state === 'menu';
  if (wide || isMenu) outlined(c, 'ZIRU ZODURE', wide ? sx : 0.3 * W, y, size, { bottom: '#7fe3ff' });
  // The left edge of the speaker's box: its middle is at W − 34 and it is 48 wide. Both places
  // must change together.
  const speaker = W - 58;
  // The streak's right end is fixed 7.2 sizes from the speaker, and the strip for the best ends
  // 0.6 sizes from it. That leaves 6.6 sizes for the best before the two would touch.
  if (!isMenu) drawStreak(c, speaker - 7.2 * size, y, size, run);
  const words = `👑 Best ${run.best}`;
  c.font = `800 ${0.8 * size}px ${Kit.UI}`;
  const w = c.measureText(words).width + 1.2 * size;
  const x = speaker - 0.6 * size - w;
  strip(c, { x, y: y - 0.75 * size, w, h: 1.5 * size }, 0.75 * size, 0.55);
  write(c, words, x + w / 2, y, { size: 0.8 * size, weight: 800, colour: GOLD });
}

/** What the keys do, below the keyboard. */
export function drawHelp(c: Context, { kb, ks, H }: Layout): void {
  const words = Kit.touchFirst() ? 'Tap a letter' : 'Arrows pick a letter  ·  OK guesses  ·  or type it';
  const foot = kb.y + kb.h;
  // Halfway between the keyboard and the lower edge, but never closer to that edge than 0.45 of a
  // key.
  const y = Math.min((foot + H) / 2, H - 0.45 * ks);
  outlined(c, words, kb.x + kb.w / 2, y, 0.36 * ks, {
    bottom: '#e4f6ff',
    rim: 'rgba(5,30,55,0.8)',
    room: kb.w,
  });
}

/** It says what OK or a press does; x and y are its middle. */
const button = (c: Context, words: string, { x, y, w, h }: Rect, t: number): void =>
  Kit.button(c, { x: x - w / 2, y: y - h / 2, w, h }, words, { focus: true, t, size: 0.5 * h });

/**
 * With "Start" and "to start" it gives "OK  Start" or "Tap to start", so callers must hand in
 * wording for both ways of playing.
 */
const toStart = (then: string, tap: string) => (Kit.touchFirst() ? `Tap ${tap}` : `OK  ${then}`);

/** A card that pops up round its middle; what it holds is placed by shares of its size. */
function card(
  c: Context,
  { x, y, w, h }: Rect,
  { age, rim, round }: { age: number; rim: string; round: number },
  content: (line: (share: number) => number) => void,
): void {
  // The age counts in lengths of the pop-up, so 1 means fully grown. It may be negative while the
  // card has yet to wait; the clamp turns that into 0, and then neither the card nor its content
  // is drawn.
  const grown = Kit.ease.back(Kit.clamp(age, 0, 1));
  if (!grown) return;
  scaledAt(c, x + w / 2, y + h / 2, grown, () => {
    neonCard(c, { x: -w / 2, y: -h / 2, w, h }, round, rim, CARD);
    // The origin is the card's middle, so x = 0 is centred, and a share is counted from the top
    // edge: in a card 400 high, 0.14 gives −144 and 0.5 gives 0.
    content((share) => (share - 0.5) * h);
  });
}

export function drawMenu(c: Context, layout: Layout, run: Run, t: number): void {
  const { wide, H, sc, rx, rw, topH, waterY } = layout;
  const w = wide ? 0.94 * rw : rw;
  const y = wide ? topH + 0.04 * H : waterY + 0.06 * sc;
  // On a wide screen the card ends at 0.86 H. Otherwise it keeps 0.04 H free below and is never
  // higher than it is wide.
  const h = wide ? 0.86 * H - y : Math.min(H - y - 0.04 * H, w);
  // All lettering on the card is measured by this, so it shrinks with whichever of height and
  // width is scarcer.
  const size = Math.min(h, 0.85 * w);
  const rect = { x: rx + (rw - w) / 2, y, w, h };
  // The menu is where the run's clock begins, so the card pops up during its first half second.
  card(c, rect, { age: run.now / 0.5, rim: '#7fe3ff', round: 0.04 * sc }, (line) => {
    const room = 0.9 * w;
    outlined(c, 'ZIRU ZODURE', 0, line(0.14), 0.12 * size, { bottom: '#7fe3ff', room });
    const soft = { size: 0.048 * size, colour: 'rgba(255,255,255,0.85)', room };
    write(c, 'Pop no more balloons than you must!', 0, line(0.26), soft);
    // The four rules stand at 0.39, 0.48, 0.57 and 0.66 of the height, and the best streak follows
    // at 0.76. A fifth would land at 0.75, on top of it.
    for (const [row, rule] of RULES.entries()) {
      write(c, rule, -0.4 * w, line(0.39 + 0.09 * row), {
        size: 0.046 * size,
        align: 'left',
        room: 0.82 * w,
      });
    }
    const best = { size: 0.055 * size, weight: 900, colour: GOLD };
    write(c, `👑 Best streak ${run.best}`, 0, line(0.76), best);
    const place = { x: 0, y: line(0.89), w: Math.min(0.5 * w, 0.5 * size), h: 0.1 * size };
    button(c, toStart('Start', 'to start'), place, t);
  });
}

/** How far the panel after a word has come up; from 1 on it stands still. */
const risen = ({ state, now, stateAt }: Run): number => (now - stateAt - (state === 'won' ? 0.5 : 0)) / 0.4;

/**
 * The keyboard has to be drawn until the panel stands still, as it can be seen around the growing
 * card. That is 0.9 s after the start of the party, or 0.4 s after a lost word is over.
 */
export const hidesKeyboard = (run: Run): boolean =>
  (run.state === 'won' || run.state === 'over') && risen(run) >= 1;

/** Over the keyboard: hint and word stay in view. */
export function drawResult(c: Context, layout: Layout, run: Run, t: number, isReady: boolean): void {
  const { kb, ks } = layout;
  const { state, streak, best, newBest, cur } = run;
  const isWon = state === 'won';
  // The panel reaches a little beyond the keyboard on every side, so it covers it wholly once
  // grown.
  const out = 0.15 * ks;
  const [w, h] = [kb.w + 2 * out, kb.h + 2 * out];
  const size = Math.min(h, 0.5 * w);
  const rect = { x: kb.x - out, y: kb.y - out, w, h };
  card(c, rect, { age: risen(run), rim: isWon ? '#ffd166' : '#ff8a8a', round: 0.4 * ks }, (line) => {
    const room = 0.9 * w;
    // The y is the button's middle, as the button helper expects, and not its upper edge.
    const place = { x: 0, y: line(0.83), w: 0.46 * w, h: 0.18 * size };
    if (isWon) {
      outlined(c, 'Rescued! 🎉', 0, line(0.2), 0.2 * size, { top: '#fff6c2', bottom: '#ffb703', room });
      write(c, `🔥 Streak ${streak}`, 0, line(0.45), { size: 0.15 * size, weight: 900 });
      const [words, colour] = newBest ? ['🎉 New best streak!', '#9ff0c8'] : [`👑 Best ${best}`, GOLD];
      write(c, words, 0, line(0.63), { size: 0.09 * size, weight: 800, colour });
      // Shown only once a press is accepted, so the button never invites a press that would be
      // ignored.
      if (isReady) button(c, toStart('Next word', 'for the next word'), place, t);
      return;
    }
    outlined(c, 'Splash! 💦', 0, line(0.19), 0.2 * size, { bottom: '#8fd8ff', room });
    write(c, `The word was ${cur.word}`, 0, line(0.41), { size: 0.1 * size, weight: 800, room });
    // The flag lasts until the next run starts, so a best set earlier in the streak is still
    // announced after the word that ended it.
    const note = newBest ? '🎉 New best!' : `👑 Best ${best}`;
    const look = { size: 0.09 * size, weight: 800, colour: GOLD, room };
    write(c, `🔥 Streak ${streak}   ·   ${note}`, 0, line(0.6), look);
    if (isReady) button(c, toStart('Play again', 'to play again'), { ...place, y: line(0.82) }, t);
  });
}
