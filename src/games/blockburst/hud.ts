// What stands beside the board: the score, the goals and a few lines of help.

import { now } from '../base/clock.ts';
import { copy, pictures } from '../base/pictures.ts';
import type { Point } from '../kit/input.ts';
import type { Goal } from '../shared/blocks/board.ts';
import { write } from '../shared/paint/texts.ts';
import { GEM_SIZE, gemPicture } from './blocks.ts';
import type { Layout } from './layout.ts';
import type { Round } from './round.ts';
import { GEMS } from './shapes.ts';

type Context = CanvasRenderingContext2D;

const GREEN = '#7dffb0';
/** Room for a goal's shadow. */
const PAD = 30;
/**
 * Both goalAt and drawGoals take the size from here, so the chips and the gaps between them grow
 * together.
 */
const chipSize = ({ wide, k }: Layout) => (wide ? { w: 190 * k, h: 74 * k } : { w: 128 * k, h: 46 * k });

/** Goals stand under the score, or in a row above the board. */
export function goalAt(layout: Layout, index: number, count: number): Point {
  // Gives the middle of the chip. In a row the index is counted from the centre: three goals stand
  // at -1, 0 and 1 times 1.08 widths. The count makes no difference in a wide window.
  const { wide, score, by, k } = layout;
  const { w, h } = chipSize(layout);
  if (wide) return { x: score.x, y: score.y + 140 * k + index * 1.2 * h };
  return { x: Kit.W / 2 + (index - (count - 1) / 2) * 1.08 * w, y: by - 45 * k };
}

/** Words that stay as they are for a while, painted once. */
const plates = pictures(30);

/**
 * Paints into a picture of its own, larger by PAD on each side, so everything is measured from
 * PAD; drawGoals takes it off again when it copies.
 */
function paintGoal(c: Context, w: number, h: number, { g, need, got }: Goal): void {
  const isMet = got >= need;
  const colour = isMet ? GREEN : '#fff';
  const [left, middle] = [PAD, PAD + h / 2];
  Kit.glass(c, left, PAD, w, h, h / 2, { edge: isMet ? GREEN : Kit.rgba(GEMS[g]!, 0.6) });
  const size = GEM_SIZE * h;
  c.drawImage(gemPicture(g, size), left + 0.24 * w - size / 2, middle - size / 2, size, size);
  const words = isMet ? '✓' : String(need - got);
  write(c, words, left + 0.67 * w, middle + 1, { size: 0.58 * h, font: Kit.FONT, colour });
}

function drawGoals(c: Context, layout: Layout, goals: readonly Goal[]): void {
  const { w, h } = chipSize(layout);
  for (const [index, goal] of goals.entries()) {
    const { x, y } = goalAt(layout, index, goals.length);
    const paint = (p: Context) => paintGoal(p, w, h, goal);
    // Holds the gem and the number left, which decide what the chip looks like at a given size. A
    // new value shown in paintGoal would have to go in here too.
    const key = `${goal.g} ${goal.need - goal.got}`;
    copy(c, plates.get(key, w + 2 * PAD, h + 2 * PAD, paint), x - w / 2 - PAD, y - h / 2 - PAD);
  }
}

/**
 * The first line of each list serves as its picture's key in drawHelp, so no two lists may begin
 * alike.
 */
const HELP = {
  drag: ['Drag a piece onto the board', 'Fill a row or column', 'to burst it!'],
  dragGems: ['Burst rows holding gems', 'to fill the goals!'],
  tray: ['▲ ▼  pick a piece', 'OK  take it to the board', '▲ ▼ past the pieces  Menu'],
  board: ['Arrows  move it', 'OK  drop it', '▶ off the edge  other pieces'],
} as const;

function drawHelp(c: Context, { score, by, B, bx, k }: Layout, lines: readonly string[]): void {
  const edge = 18 * k;
  // The height follows from the number of lines: three of them take 120 + 36 = 156 units. The
  // panel's foot is level with the board's.
  const [w, h] = [bx - 56 * k, 40 * k * lines.length + 2 * edge];
  const paint = (p: Context) => {
    Kit.roundRect(p, 0, 0, w, h, 22 * k);
    p.fillStyle = 'rgba(10,4,34,0.66)';
    p.fill();
    for (const [index, line] of lines.entries()) {
      const look = { size: 26 * k, weight: 500, colour: '#e2d8f5', room: w - 2 * edge };
      write(p, line, w / 2, edge + 40 * k * (index + 0.5), look);
    }
  };
  copy(c, plates.get(lines[0]!, w, h, paint), score.x - w / 2, by + B - h);
}

export function drawHud(
  c: Context,
  layout: Layout,
  { mode, game, shown, scoredAt }: Readonly<Round>,
  best: number,
  isOnBoard: boolean,
): void {
  const { wide, score, bx, k } = layout;
  // The score shown runs behind the real one while it counts up, and passes through fractions on
  // the way.
  const points = String(Math.round(shown));
  /** 1 as the score grows, and 0 a third of a second later. */
  const bump = Math.max(0, 1 - 3 * (now() - scoredAt));
  const room = wide ? bx - 50 * k : 0.56 * Kit.W;
  const at = (down: number) => score.y + down * k;

  if (mode.kind === 'classic') {
    const gold = { colour: '#ffd23f', weight: 600 };
    write(c, `👑 ${best}`, score.x, at(wide ? -66 : -36), { ...gold, size: (wide ? 34 : 21) * k });
    // The number swells by up to 18 percent as points come in. Its room grows by the same factor,
    // so the limit on its width doesn't hold the swelling back.
    const size = (wide ? 116 : 60) * k * (1 + 0.18 * bump);
    write(c, points, score.x, at(wide ? 14 : 10), { size, font: Kit.FONT, room: room * (1 + 0.18 * bump) });
    if (game.combo >= 2 && !game.over) {
      const size = (wide ? 38 : 22) * k;
      write(c, `🔥 Combo ×${game.combo}`, score.x, at(wide ? 102 : 54), { size, colour: '#ff9f5a', room });
    }
  } else {
    const name = mode.kind === 'adv' ? `Level ${mode.level}` : `Daily · ${Kit.daily.prettyDay(mode.day)}`;
    // A long name gets smaller letters: 20 characters in a room of 500 give at most 1.8 × 500 / 20
    // = 45.
    const size = Math.min((wide ? 64 : 34) * k, (1.8 * room) / name.length);
    const [w, h] = [room + 2 * PAD, 2 * size];
    // Each name has its own picture, with PAD to spare at both ends.
    const title = plates.get(name, w, h, (p) => Kit.title(p, name, w / 2, h / 2, size));
    copy(c, title, score.x - w / 2, at(wide ? -22 : -38) - h / 2);
    write(c, `${points} pts`, score.x, at(wide ? 50 : 0), {
      size: (wide ? 42 : 25) * k * (1 + 0.12 * bump),
      font: Kit.FONT,
    });
    drawGoals(c, layout, game.goals ?? []);
  }
  // A narrow window has no space beside the board, so the help is left out there.
  if (!wide) return;
  // By touch the help depends on whether the game has goals; with keys it depends on whether the
  // player is at the board or the tray.
  const byTouch = game.goals ? 'dragGems' : 'drag';
  drawHelp(c, layout, HELP[Kit.touchFirst() ? byTouch : isOnBoard ? 'board' : 'tray']);
}
