// What stands round the island: the score, the level with its colours, the button, the help, and the panel at the end.

import { wallNow } from '../base/clock.ts';
import { sideways } from '../base/gradients.ts';
import { dropBanner } from '../shared/paint/banner.ts';
import { outlined, pill } from '../shared/paint/pills.ts';
import { helpLine, write } from '../shared/paint/texts.ts';
import { SURE } from '../shared/screens/secondpress.ts';
import { drawDisc } from './discs.ts';
import type { Layout } from './layout.ts';
import { BUTTON, type Round } from './round.ts';
import { CLEAR, coloursAt, goalOf } from './rules.ts';

/**
 * Draws the words, bars and button of the running game over the still scene, and describes the
 * panel that follows it. `drawFront` is the way in: it paints score, level, button, help and
 * banner from the `Round`, which it only reads. The panels' rectangles come from the same `Layout`
 * that `paintGlass` uses for their glass, so mostly just the contents are drawn here. `resultOf`
 * paints nothing; it returns the texts and looks for the end of a game as data.
 */
type Context = CanvasRenderingContext2D;

const PINK = { top: '#ff7aa0', bottom: '#b81e56' } as const;
const GOLD = { top: '#fff6c8', bottom: '#ffc93a' } as const;
const PLAIN = 'rgba(255,255,255,0.85)';

function drawBar(c: Context, x: number, y: number, w: number, h: number, share: number): void {
  Kit.roundRect(c, x, y, w, h, h / 2);
  c.fillStyle = 'rgba(16,4,40,0.7)';
  c.fill();
  c.lineWidth = 1.5;
  c.strokeStyle = 'rgba(255,255,255,0.35)';
  c.stroke();
  if (share <= 0) return;
  // The fill sits 2 inside the track and is never shorter than it is high, so a small share still
  // shows as a round dot. For a bar of 200 by 20, a share of 0.05 would be 9.8 and becomes 16,
  // while 0.5 gives 98.
  const long = Math.max(h - 4, (w - 4) * share);
  Kit.roundRect(c, x + 2, y + 2, long, h - 4, h / 2 - 2);
  // The gradient spans the whole track, not the fill, so the colour at the tip tells how far along
  // it is.
  c.fillStyle = sideways(c, x, x + w, { 0: '#ff7a59', 0.5: '#ffd23f', 1: '#7cf0a0' });
  c.fill();
  // On the shortest fills the gleam would be narrower than it is high. The `+ 4` below makes up
  // for the inset at both ends, so the gleam keeps equal margins left and right.
  if (long < h) return;
  Kit.roundRect(c, x + 0.4 * h, y + 0.18 * h, long - 0.8 * h + 4, 0.22 * h, 0.11 * h);
  c.fillStyle = 'rgba(255,255,255,0.45)';
  c.fill();
}

function drawScore(c: Context, { score: panel, button, font, wide }: Layout, round: Round): void {
  const { x, y, w, h } = panel;
  const middle = x + w / 2;
  const { score, bump } = round.seen;
  write(c, 'SCORE', middle, y + 0.17 * h, { size: 0.85 * font, weight: 600, colour: PLAIN });
  // A bump of 1 adds a fifth: in a wide window with `font` 20, 50 becomes 60.
  const size = Math.round((wide ? 2.5 : 2.1) * font * (1 + 0.2 * bump));
  outlined(c, String(Math.round(score)), middle, y + 0.47 * h, size, { ...GOLD, room: 0.88 * w });
  const look = { size: 0.95 * font, weight: 600, font: Kit.FONT, colour: '#ffe9a8', room: 0.9 * w };
  write(c, `👑 ${round.best}`, middle, y + 0.81 * h, look);
  const lines = ['Same colours hop together.', `${CLEAR} on top burst!`];
  const hint = { size: 0.8 * font, weight: 600, colour: '#fff0dc' } as const;
  // In a tall window the two lines of rules go below the button, without a ground of their own; in
  // a wide one they get a box under the score panel.
  if (!wide) {
    const down = button.y + button.h + 1.05 * font;
    for (const [line, words] of lines.entries())
      write(c, words, button.x + button.w / 2, down + line * font, hint);
    return;
  }
  Kit.roundRect(c, x, y + h + 0.6 * font, w, 3 * font, 0.8 * font);
  c.fillStyle = 'rgba(24,8,56,0.5)';
  c.fill();
  for (const [line, words] of lines.entries())
    write(c, words, middle, y + h + font * (1.5 + 1.2 * line), { ...hint, room: 0.94 * w });
}

function drawLevel(c: Context, { level: panel, font, wide, R }: Layout, { game, seen }: Round): void {
  const { x, y, w, h } = panel;
  const middle = x + w / 2;
  const { level } = game;
  // The bar covers only this level's stretch, while the words below show the whole score. Were the
  // goals 100 and 250, a score of 175 would fill half and read 175 / 250. Level 1 starts from 0,
  // so `goalOf(0)` is never asked for.
  const [from, goal] = [level > 1 ? goalOf(level - 1) : 0, goalOf(level)];
  const share = Kit.clamp((seen.score - from) / (goal - from), 0, 1);
  // Heights of the title, bar, goal, the word "Colours" and the discs, as shares of the panel. The
  // fourth is read only when wide.
  const rows = wide ? [0.12, 0.24, 0.37, 0.52, 0.66] : [0.19, 0.38, 0.61, 0.61, 0.82];
  const at = (row: number) => y + rows[row]! * h;
  outlined(c, `Level ${level}`, middle, at(0), (wide ? 1.45 : 1.2) * font, { bottom: '#9fe8ff' });
  const high = Math.max(16, 0.75 * font);
  drawBar(c, middle - 0.4 * w, at(1) - high / 2, 0.8 * w, high, share);
  const words = { size: 0.82 * font, weight: 600, room: 0.9 * w };
  write(c, `Goal  ${Math.round(seen.score)} / ${goal}`, middle, at(2), words);
  if (wide) write(c, 'Colours', middle, at(3), { ...words, size: 0.78 * font, colour: PLAIN });
  const count = coloursAt(level);
  // More than four colours take two rows in a wide window, the longer one first. Seven give four
  // and three, and each row is centred by its own count, so the second has places −1, 0 and 1.
  const across = wide && count > 4 ? Math.ceil(count / 2) : count;
  const r = 1.15 * Math.min(0.5 * R, (0.84 * w) / across / 1.85);
  for (let colour = 0; colour < count; colour += 1) {
    const row = Math.floor(colour / across);
    const inRow = row ? count - across : across;
    const place = (colour % across) - (inRow - 1) / 2;
    // The loop's number is the index into `COLOURS`, so `coloursAt` must not exceed its eight
    // entries. The whole-number radius goes to `drawDisc`, which keeps its pictures by size.
    drawDisc(c, colour, middle + place * 1.65 * r, at(4) + row * 1.5 * r, Math.round(r));
  }
}

function helpFor({ held, focus }: Round): string {
  // The order matters: touch comes before any key help, and a held stack before the focused
  // button.
  if (Kit.touchFirst()) return 'Tap a stack, then tap a cell';
  if (held()) return 'Arrows move it  ·  OK sets it down  ·  ▼ off the board puts it back';
  if (focus === BUTTON) return 'OK twice starts a new game  ·  Back exits';
  return '◀ ▶ pick a stack  ·  OK lifts it  ·  Back exits';
}

export function drawFront(c: Context, layout: Layout, round: Round, t: number): void {
  drawScore(c, layout, round);
  drawLevel(c, layout, round);
  const on = round.focus === BUTTON && !round.isOver && !Kit.touchFirst();
  pill(c, layout.button, round.isAsking() ? SURE : '⟳  New game', {
    on,
    focus: on,
    t,
    colour: '#ffb627',
    ink: '#3a1c00',
  });
  const { W, H, R, font, wide } = layout;
  helpLine(c, helpFor(round), 0.972 * H, 0.8 * font, 'rgba(24,8,56,0.78)');
  // After the game only the banner is left out; all above it is still drawn. `age` is the smaller
  // of two spans, so the later event sets the banner: 40 since the page came up and 3 since the
  // level give 3.
  if (round.isOver) return;
  // When the page comes up, and with every new level.
  const age = Math.min(round.seen.intro, wallNow() - round.seen.levelAt);
  // In a tall window the panels end at 0.21 of the height, so the banner hangs below them; in a
  // wide one the top middle is free.
  const banner = {
    words: `Level ${round.game.level}`,
    y: (wide ? 0.075 : 0.25) * H,
    w: Math.min(0.5 * W, 6.5 * R),
  };
  dropBanner(c, age, { ...banner, cloth: PINK });
}

/** What the panel after a game says. */
export const resultOf = ({ isNewBest, best, game }: Round) =>
  ({
    outcome: 'over',
    title: 'Board full!',
    cloth: PINK,
    caption: 'YOUR SCORE',
    figure: String(game.score),
    lines: [
      isNewBest ? { words: '👑 New best score!', isNew: true } : `👑 Best ${best}  ·  Level ${game.level}`,
    ],
    look: { fill: ['#6a34b0', '#2a0f55'], rays: '#ffe08a', letters: { top: '#ffffff', bottom: '#ffe3ee' } },
    comes: 0.6,
    ready: 1.4,
    next: 'Play again',
    tap: 'Tap to play again',
  }) as const;
