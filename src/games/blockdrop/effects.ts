// What is heard, read and thrown about as the game goes on.
import { after } from '../base/clock.ts';
import type { Layout } from './layout.ts';
import { COLS, type Game, type Listener, SHAPES, SQUARE } from './rules.ts';

const { tone, noise, sfx } = Kit;

/** One for each level, and then again from the first. */
const ACCENTS = ['#22e0ff', '#4e7cff', '#b46bff', '#ff6bd6', '#ff9f1c', '#ffd23f', '#3ee08f'] as const;
/**
 * Levels count from 1, so one is taken off before the remainder: level 7 gives the last colour,
 * and level 8 gives 7 % 7 = 0, the first again.
 */
export const accentOf = (level: number): string => ACCENTS[(level - 1) % ACCENTS.length]!;

export const GOLD = '#ffd23f';
export const PINK = '#ff6bd6';
const DUST = '#c8e6ff';
/** For two, three and four rows at once. */
const WORDS = [
  { words: 'Double!', color: '#3ee08f', size: 1.5 },
  { words: 'Triple!', color: '#22e0ff', size: 1.5 },
  { words: 'TETRA!', color: GOLD, size: 2.1 },
] as const;

interface EffectParts {
  game(): Readonly<Game>;
  layout(): Layout;
}

/**
 * Both parts are functions, asked anew at each event: the layout is replaced when the window
 * changes, and play.ts calls this while the game that it names is still being made.
 */
export function effects({ game, layout }: EffectParts): Listener {
  /** In the middle of the well, at a share of its height, and so many cells lower. Sizes are in cells. */
  function say(words: string, down: number, color: string, size: number, life: number, lower = 0): void {
    const { bx, by, bw, bh, cs } = layout();
    Kit.float(words, bx + bw / 2, by + down * bh + lower * cs, { color, size: size * cs, life, big: true });
  }
  /** Points rise from where they were made. */
  function count(points: number, down: number, size: number): void {
    const { bx, by, bw, cs } = layout();
    Kit.float(`+${points}`, bx + bw / 2, by + down * cs, { size: size * cs });
  }

  return {
    began() {
      sfx.pick();
      say('Go!', 0.4, accentOf(1), 2, 1);
    },
    moved: () => tone(620, { type: 'triangle', dur: 0.045, vol: 0.07 }),
    turned({ k }) {
      if (k === SQUARE) tone(880, { type: 'triangle', dur: 0.06, vol: 0.08, slide: 1.3 });
      else tone(760, { type: 'triangle', dur: 0.07, vol: 0.1, slide: 1.35 });
    },
    jammed: sfx.nope,
    dropped({ cells, x, y }, rows) {
      noise({ dur: 0.1, vol: 0.1, freq: 700, q: 0.8, sweep: 3 });
      sfx.drop();
      Kit.shake(3 + 0.25 * Math.min(rows, 18), 0.18);
      const { bx, by, cs } = layout();
      // Rows count downward, so the largest row in each column is the piece's underside there. A T
      // as it comes in has rows 0 and 1 in its middle column and keeps 1, so dust rises from three
      // places and not four.
      const lowest = new Map<number, number>();
      for (const [column, row] of cells) lowest.set(column, Math.max(row, lowest.get(column) ?? row));
      for (const [column, row] of lowest) {
        Kit.burst(bx + (x + column + 0.5) * cs, by + (y + row + 1) * cs, DUST, 3, 0.45);
      }
    },
    locked(_, wasDropped) {
      // A hard drop tells of `dropped` just before `locked`, and has made its sound there.
      if (wasDropped) return;
      tone(210, { dur: 0.09, vol: 0.28, slide: 0.6 });
      noise({ dur: 0.04, vol: 0.06, freq: 2600, q: 0.8 });
    },
    filled(rows, points) {
      // The full rows are still on the board here, and the run already counts this clear; the rows
      // go later, in `finishClear`.
      const { board, combo } = game();
      const { bx, by, cs } = layout();
      const [count4, isMost] = [rows.length, rows.length === 4];
      sfx.clear(count4, combo - 1);
      if (isMost) {
        tone(110, { dur: 0.5, vol: 0.4, slide: 0.5 });
        after(0.12, sfx.win);
        Kit.confetti(70);
      }
      Kit.shake(isMost ? 16 : 2 + 3 * count4, 0.2 + 0.07 * count4);
      for (const row of rows) {
        for (let column = 0; column < COLS; column += 1) {
          const { color } = SHAPES[board[row * COLS + column]! - 1]!;
          Kit.burst(bx + (column + 0.5) * cs, by + (row + 0.5) * cs, color, isMost ? 5 : 3, 0.9);
        }
      }
      // One row gives index −1 and so no word; four rows give 2, the last.
      const word = WORDS[count4 - 2];
      if (word) say(word.words, 0.36, word.color, word.size, 1.4);
      // Halfway between the top edge of the first row and the bottom edge of the last: rows 16 to
      // 19 give (16 + 19 + 1) / 2 = 18 cells down.
      count(points, (rows[0]! + rows.at(-1)! + 1) / 2, 0.95);
      if (combo >= 2) say(`Combo ×${combo}`, 0.36, PINK, 0.9, 1.3, word ? 1.6 : 0);
    },
    emptied(points) {
      sfx.win();
      Kit.confetti(80);
      say('ALL CLEAR!', 0.55, '#22e0ff', 1.4, 1.8);
      // `say` takes a share of the height but `count` takes cells: 0.55 of 20 rows is 11, and 1.7
      // more puts the points below the words.
      count(points, 0.55 * 20 + 1.7, 1);
    },
    rose() {
      const { level } = game();
      after(0.2, sfx.chime);
      say(`Level ${level}!`, 0.8, accentOf(level), 1.2, 1.6);
    },
    beaten() {
      sfx.chime();
      const { score, cs } = layout();
      const [x, y] = [score.x + score.w / 2, score.y + score.h + 0.8 * cs];
      Kit.float('New best!', x, y, { color: GOLD, size: 0.9 * cs, life: 1.6, big: true });
    },
    ended() {
      Kit.shake(10, 0.4);
      after(0.25, sfx.over);
    },
  };
}
