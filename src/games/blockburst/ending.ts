// The panel at the end of a game: what was reached, and what can be done now.

import { now } from '../base/clock.ts';
import type { Point } from '../kit/input.ts';
import type { Goal } from '../shared/blocks/board.ts';
import { write } from '../shared/paint/texts.ts';
import { type Choice, choices } from '../shared/screens/choices.ts';
import { endPanel, panelRect } from '../shared/screens/panel.ts';
import { endRects, type Layout } from './layout.ts';
import type { End, Round } from './round.ts';
import type { Progress } from './saved.ts';

type Context = CanvasRenderingContext2D;

interface EndTexts {
  head: string;
  big: string;
  small: string;
}

/**
 * The two kinds of win return early; what is left gets the words for a lost game, with or without
 * goals.
 */
function endTexts({ mode, game, end, newBest }: Readonly<Round>, progress: Progress): EndTexts {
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
    // The month stands at places 5 and 6 of the day and counts from 1: "03" gives index 2.
    const month = Kit.daily.MONTHS[Number(mode.day.slice(5, 7)) - 1];
    return end?.trophy
      ? { head: '🏆 Month complete!', big: `${month} trophy`, small }
      : { head: 'Daily challenge done!', big: `✓ ${Kit.daily.prettyDay(mode.day)}`, small };
  }
  const head = 'Out of space!';
  // While the revive is unused, this line takes the place of the best score or the advice to try
  // again.
  const revival = game.revived ? undefined : 'One free revive clears the middle of the board';
  if (!game.goals) {
    const best = newBest ? '🎉 New best score!' : `👑 Best ${progress.best()}`;
    return { head, big: String(game.score), small: revival ?? best };
  }
  const sum = (of: (goal: Goal) => number) => game.goals?.reduce((all, goal) => all + of(goal), 0);
  // Gems beyond a goal's need don't count, or they would hide a lack elsewhere: 25 of 20 and 10 of
  // 20 give 30 / 40.
  const got = sum((goal) => Math.min(goal.got, goal.need));
  return {
    head,
    big: `${got} / ${sum(({ need }) => need)} gems`,
    small: revival ?? 'Try the same puzzle again',
  };
}

/**
 * The round is only read here; whatever changes the game goes through the callbacks.
 */
export interface EndingParts {
  round: Readonly<Round>;
  end: End;
  progress: Progress;
  layout(): Layout;
  revive(): void;
  retry(): void;
  toMenu(): void;
  openCalendar(day: string): void;
}

function buttonsOf({ round: { mode, game }, progress, ...parts }: EndingParts): Choice[] {
  const menu = { label: '☰  Menu', act: parts.toMenu };
  if (game.won) {
    const next =
      mode.kind === 'daily'
        ? { label: '📅  Calendar', act: () => parts.openCalendar(mode.day) }
        : { label: `Level ${progress.level()}  ▶`, act: parts.retry };
    return [next, menu];
  }
  const revive: Choice = {
    label: '♥  Revive, free',
    act: parts.revive,
    hi: ['#ff9ac1', '#ff4d8d'],
    ink: '#3d0018',
  };
  const again = { label: game.goals ? '⟳  Try again' : '⟳  Play again', act: parts.retry };
  return [...(game.revived ? [] : [revive]), again, menu];
}

/**
 * Words and buttons are settled once, as the panel opens, so a changed round needs a new ending.
 * The layout is asked for anew, so that sizes follow the window.
 */
export function openEnding(parts: EndingParts) {
  const { round, end, layout } = parts;
  const { head, big, small } = endTexts(round, parts.progress);
  const all = buttonsOf(parts);
  const buttons = choices(all, () => endRects(all.length, layout(), Kit.W, Kit.H));
  // Until then keys and presses are dropped and no buttons are drawn; otherwise a press still
  // meant for the board could choose one.
  const isReady = () => now() >= end.readyAt;
  const look = round.game.won
    ? ({ fill: ['#2fb574', '#0d4a39'], rays: '#a5ffcf' } as const)
    : ({ fill: ['#6a3bd0', '#2a1266'] } as const);

  return {
    key(key: string): void {
      if (isReady()) buttons.key(key);
    },
    down(p: Point): void {
      if (isReady()) buttons.down(p);
    },
    draw(c: Context): void {
      const { cs } = layout();
      // With cells of 40 the panel is 440 wide and 212 high; in a window 400 wide it narrows to
      // 368 and keeps its height.
      const [w, h] = [Math.min(0.92 * Kit.W, 11 * cs), 5.3 * cs];
      endPanel(c, now() - end.panelAt, { w, h, ...look }, () => {
        const { y } = panelRect({ w, h });
        const room = 0.9 * w;
        // A long heading shrinks to fit: at 368 by 212, 21 letters get 23.7 instead of 25.4.
        Kit.title(c, head, Kit.W / 2, y + 0.15 * h, Math.min(0.12 * h, (1.5 * room) / head.length));
        // "1234 pts" has 8 characters and is written large, "12 / 60 gems" has 12 and is written
        // smaller.
        const size = (big.length > 10 ? 0.15 : 0.22) * h;
        write(c, big, Kit.W / 2, y + 0.38 * h, { size, font: Kit.FONT, room });
        const quiet = { weight: 500, colour: 'rgba(255,255,255,0.88)' };
        write(c, small, Kit.W / 2, y + 0.58 * h, { ...quiet, size: 0.066 * h, room });
      });
      if (isReady()) buttons.draw(c, now());
    },
  };
}
export type Ending = ReturnType<typeof openEnding>;
