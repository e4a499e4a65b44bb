// What stands beside the board: score, goals, help lines, and the panel at the end.
import { endPanel, panelRect } from '../shared/panel.ts';
import { write } from '../shared/texts.ts';
import { drawGem } from './blocks.ts';
import type { Layout } from './layout.ts';
import type { Game, Goal } from './rules.ts';
import type { Mode, Progress } from './saved.ts';
import { GEMS } from './shapes.ts';

type Context = CanvasRenderingContext2D;

export interface Hud {
  mode: Mode;
  game: Game;
  /** The score as it counts up, and how much it swells. */
  shown: number;
  bump: number;
  best: number;
  /** The piece is out on the board. */
  onBoard: boolean;
}

const CHIP = { w: 132, h: 54, gap: 12 };

/** Goals stand under the score, or in a row above the board. */
export function chipAt({ wide, score, by }: Layout, index: number, count: number): { x: number; y: number } {
  if (wide) return { x: score.x, y: score.y + 120 + index * (CHIP.h + CHIP.gap) };
  const x = Kit.W / 2 + (index - (count - 1) / 2) * (CHIP.w + CHIP.gap);
  return { x, y: by - 42 };
}

function drawChip(c: Context, { x, y }: { x: number; y: number }, { g, need, got }: Goal): void {
  const isMet = got >= need;
  Kit.glass(c, x - CHIP.w / 2, y - CHIP.h / 2, CHIP.w, CHIP.h, CHIP.h / 2, {
    edge: isMet ? '#7dffb0' : Kit.rgba(GEMS[g] ?? '#fff', 0.6),
  });
  drawGem(c, x - 0.26 * CHIP.w, y, 44, g);
  write(c, isMet ? '✓' : String(need - got), x + 0.16 * CHIP.w, y + 1, {
    size: 30,
    font: Kit.FONT,
    colour: isMet ? '#7dffb0' : '#fff',
  });
}

function helpLines({ game, onBoard }: Hud): readonly string[] {
  if (Kit.touchFirst()) {
    return game.goals
      ? ['Burst rows holding gems', 'to fill the goals!']
      : ['Drag a piece onto the board', 'Fill a row or column', 'to burst it!'];
  }
  return onBoard
    ? ['Arrows  move it', 'OK  drop it', '▶ off the edge  other pieces']
    : ['▲ ▼  pick a piece', 'OK  take it to the board', '▲ ▼ past the pieces  Menu'];
}

function drawScore(c: Context, text: string, x: number, y: number, size: number, scale: number): void {
  c.save();
  c.translate(x, y);
  c.scale(scale, scale);
  write(c, text, 0, 0, { size, font: Kit.FONT });
  c.restore();
}

export function drawHud(c: Context, layout: Layout, hud: Hud): void {
  const { wide, score, bx, by, B } = layout;
  const { mode, game, bump } = hud;
  const shown = String(Math.round(hud.shown));
  const room = wide ? Math.max(160, bx - 50) : 0.6 * Kit.W;
  if (game.goals && mode.kind !== 'classic') {
    const name = mode.kind === 'adv' ? `Level ${mode.level}` : `Daily · ${Kit.daily.prettyDay(mode.day)}`;
    const size = Math.min(wide ? 46 : 34, 0.15 * room);
    Kit.title(c, name, score.x, score.y - (wide ? 10 : 16), size);
    drawScore(c, `${shown} pts`, score.x, score.y + (wide ? 44 : 18), wide ? 30 : 24, 1 + 0.12 * bump);
    for (const [index, goal] of game.goals.entries())
      drawChip(c, chipAt(layout, index, game.goals.length), goal);
  } else {
    const best = { size: wide ? 26 : 20, colour: '#ffd23f', weight: 600 };
    write(c, `👑 ${hud.best}`, score.x, score.y - (wide ? 52 : 34), best);
    const size = Math.min(wide ? 88 : 56, (1.5 * room) / Math.max(3, shown.length));
    drawScore(c, shown, score.x, score.y + 8, size, 1 + 0.18 * bump);
    if (game.combo >= 2 && !game.over) {
      const combo = { size: wide ? 30 : 22, colour: '#ff9f5a' };
      write(c, `🔥 Combo ×${game.combo}`, score.x, score.y + (wide ? 78 : 48), combo);
    }
  }
  if (!wide) return;
  const lines = helpLines(hud);
  for (const [index, line] of lines.entries()) {
    write(c, line, score.x, by + B - 36 * (lines.length - 1 - index) - 20, {
      size: 23,
      weight: 500,
      colour: 'rgba(255,255,255,0.62)',
      room,
    });
  }
}

// ---- The end ----

export interface End {
  head: string;
  big: string;
  small: string;
}

export function endTexts(mode: Mode, game: Game, progress: Progress, trophy: boolean, newBest: boolean): End {
  if (game.won && mode.kind === 'adv') {
    return {
      head: `Level ${mode.level} complete!`,
      big: `${game.score} pts`,
      small: 'Every gem goal filled',
    };
  }
  if (game.won && mode.kind === 'daily') {
    const streak = progress.book.streak();
    const run = streak > 1 ? ` · 🔥 ${streak} days in a row` : '';
    const small = `${game.score} point${game.score === 1 ? '' : 's'}${run}`;
    const month = Kit.daily.MONTHS[Number(mode.day.slice(5, 7)) - 1];
    return trophy
      ? { head: '🏆 Month complete!', big: `${month} trophy`, small }
      : { head: 'Daily challenge done!', big: `✓ ${Kit.daily.prettyDay(mode.day)}`, small };
  }
  const second = game.revived ? undefined : 'One free revive clears the middle of the board';
  const head = 'Out of space!';
  if (!game.goals) {
    const best = newBest ? '🎉 New best score!' : `👑 Best ${progress.best()}`;
    return { head, big: String(game.score), small: second ?? best };
  }
  const sum = (of: (goal: Goal) => number) => game.goals?.reduce((all, goal) => all + of(goal), 0) ?? 0;
  const got = sum((goal) => Math.min(goal.got, goal.need));
  return {
    head,
    big: `${got} / ${sum(({ need }) => need)} gems`,
    small: second ?? 'Try the same puzzle again',
  };
}

/** `age` is the seconds since the panel came up. `buttons` draws over it. */
export function drawEnd(
  c: Context,
  age: number,
  { cs }: Layout,
  { head, big, small }: End,
  won: boolean,
  buttons: () => void,
): void {
  const [w, h] = [Math.min(0.92 * Kit.W, 11 * cs), 5.3 * cs];
  const fill = won ? (['#2fb574', '#0d4a39'] as const) : (['#6a3bd0', '#2a1266'] as const);
  endPanel(c, age, { w, h, fill }, () => {
    const { y } = panelRect({ w, h });
    const room = 0.9 * w;
    Kit.title(c, head, Kit.W / 2, y + 0.15 * h, Math.min(0.11 * h, (1.5 * room) / head.length));
    write(c, big, Kit.W / 2, y + 0.38 * h, {
      size: (big.length > 10 ? 0.15 : 0.22) * h,
      font: Kit.FONT,
      room,
    });
    write(c, small, Kit.W / 2, y + 0.58 * h, {
      size: 0.062 * h,
      weight: 500,
      room,
      colour: 'rgba(255,255,255,0.85)',
    });
  });
  buttons();
}
