// The menu with its ghosts and skills, and the end of a game.
import type { Rect } from '../kit/input.ts';
import { veil } from '../shared/arcade/signs.ts';
import { outlined, pill } from '../shared/paint/pills.ts';
import { counted, helpLine, write } from '../shared/paint/texts.ts';
import type { OutcomeOptions } from '../shared/screens/outcome.ts';
import { drawEyes, drawGhost, drawGlow, drawOrb } from './figures.ts';
import { drawSlab } from './garden/slabs.ts';
import { DIFFS, GHOSTS } from './ghosts.ts';
import type { Layout } from './layout.ts';
import type { Match } from './match.ts';

type Context = CanvasRenderingContext2D;

const AMBER = { top: '#fff6c2', bottom: '#ffb703' } as const;
const GOLD = '#ffd23f';

function menuRect({ W, H, cs }: Layout): Rect {
  // The menu is sized in cells but leaves a margin in small windows. With W = 1920 and cs = 48 the
  // width is the smaller of 1804.8 and 960, so 960, and x is 480.
  const [w, h] = [Math.min(0.94 * W, 20 * cs), Math.min(0.9 * H, 16.5 * cs)];
  return { x: (W - w) / 2, y: (H - h) / 2 - 0.3 * cs, w, h };
}

const SPRING_S = 0.5;

function slabRect(layout: Layout): Rect {
  const { x, y, w, h } = menuRect(layout);
  const { cs } = layout;
  return { x, y: y - 0.2 * cs, w, h: h + 0.4 * cs };
}

/** What the menu hides once it stands still. */
export function hiddenBy(layout: Layout, age: number): Rect | undefined {
  // While the menu still springs, its size changes from frame to frame, so nothing counts as
  // hidden yet.
  if (age < SPRING_S) return undefined;
  const { x, y, w, h } = slabRect(layout);
  // Rounded inwards to whole pixels, so that nothing is reported as hidden which the slab leaves
  // in view. A slab from 480 to 1440 gives left 481 and width 958; at the top and bottom half a
  // cell is taken off as well.
  const corner = Math.ceil(layout.cs / 2);
  const [left, top] = [Math.ceil(x) + 1, Math.ceil(y) + corner];
  return { x: left, y: top, w: Math.floor(x + w) - 1 - left, h: Math.floor(y + h) - corner - top };
}

/** Without what is hidden: a see-through colour over the whole window takes long. */
function dim(c: Context, { W, H }: Layout, hidden: Rect | undefined): void {
  const colour = 'rgba(3,8,22,0.42)';
  if (!hidden) {
    veil(c, colour);
    return;
  }
  const { x, y, w, h } = hidden;
  const out = 20;
  // Four strips round the hidden part, the upper and lower ones over the full width. They meet but
  // must not overlap, because a see-through colour laid on twice would be darker there. `out`
  // carries them 20 past the edges of the window.
  c.fillStyle = colour;
  c.fillRect(-out, -out, W + 2 * out, y + out);
  c.fillRect(-out, y + h, W + 2 * out, H + out - y - h);
  c.fillRect(-out, y, x + out, h);
  c.fillRect(x + w, y, W + out - x - w, h);
}

/** Of the four skills. */
export function skillRects(layout: Layout): Rect[] {
  // Used for drawing and for taps alike, so the two agree. The row keeps 0.07 of the width free on
  // either side: for w = 960 the gap is 14.4 and a button 195.6 wide, and four buttons with three
  // gaps fill 825.6, which is 0.86 · 960. The 4 and the 3 have to fit the length of DIFFS.
  const { x, y, w, h } = menuRect(layout);
  const gap = 0.015 * w;
  const wide = (0.86 * w - 3 * gap) / 4;
  const high = 1.15 * layout.cs;
  return DIFFS.map((_, at) => ({
    x: x + 0.07 * w + at * (wide + gap),
    y: y + 0.665 * h - high / 2,
    w: wide,
    h: high,
  }));
}

function drawRoster(c: Context, { cs }: Layout, { x, y, w, h }: Rect, t: number): void {
  for (const [id, { name, color, style }] of GHOSTS.entries()) {
    // Two by two: even ids stand on the left and odd ones on the right, 0 and 1 in the upper row.
    // Adding `id` to the time below keeps them from bobbing in step.
    const column = x + w / 2 + (id % 2 ? 0.25 : -0.25) * w;
    const row = y + (0.5 + (id < 2 ? -0.175 : -0.05)) * h;
    const [gx, gy] = [column - 0.16 * w, row + 0.06 * cs * Math.sin(3 * t + id)];
    const size = 1.35 * cs;
    c.globalAlpha = 0.55;
    drawGlow(c, color, gx, gy, 2.1 * size);
    c.globalAlpha = 1;
    // The figure changes between 0 and 1 four times a second, and ghosts side by side show
    // opposite ones.
    drawGhost(c, id, Math.floor(4 * t + id) % 2, gx, gy, size);
    drawEyes(c, gx, gy, size, { x: Math.round(Math.sin(1.3 * t + id)), y: 0 });
    const left = { align: 'left', room: 0.34 * w } as const;
    write(c, name, column - 0.09 * w, row - 0.26 * cs, {
      size: 0.66 * cs,
      font: Kit.FONT,
      colour: color,
      ...left,
    });
    write(c, style, column - 0.09 * w, row + 0.36 * cs, { size: 0.51 * cs, weight: 600, ...left });
  }
}

export function drawMenu(c: Context, layout: Layout, play: Match, age: number, t: number): void {
  const { W, H, cs } = layout;
  const rect = menuRect(layout);
  const { y, w, h } = rect;
  const touch = Kit.touchFirst();
  const middle = W / 2;
  // Shares count from the middle of the menu: −0.5 is its upper edge, 0.5 its lower one, and −0.39
  // lies 11% down.
  const line = (share: number) => y + (0.5 + share) * h;
  // Drawn before the scaling begins, so the dimming covers the window from the first frame and
  // does not spring along.
  dim(c, layout, hiddenBy(layout, age));
  c.save();
  const k = Kit.ease.back(Math.min(1, age / SPRING_S));
  if (k !== 1) {
    // Moving the middle of the menu to the origin and back makes it grow from its own centre, not
    // from the corner of the window.
    c.translate(middle, y + h / 2);
    c.scale(k, k);
    c.translate(-middle, -y - h / 2);
  }
  drawSlab(c, slabRect(layout), cs / 48);
  outlined(c, 'REVE DOVER', middle, line(-0.39), 1.65 * cs, { ...AMBER, room: 0.9 * w });
  write(c, 'Eat every dot. Dodge the ghosts.', middle, line(-0.29), { size: 0.6 * cs });
  drawRoster(c, layout, rect, t);
  const tip = 'Power orbs turn ghosts blue: munch them!';
  const size = 0.52 * cs;
  write(c, tip, middle + 0.4 * cs, line(0.03), { size, colour: '#ff9fe0' });
  // `measureText` goes by the font that the context holds at that moment, so this has to stay
  // right behind the writing of the tip. The tip is set 0.4 cells to the right to make room for
  // the orb.
  drawOrb(c, middle - c.measureText(tip).width / 2 - 0.4 * cs, line(0.03), 1.5 * cs, 1.3 * cs);
  const asks = touch ? 'Tap a skill' : '◀  ▶  choose your skill';
  write(c, asks, middle, line(0.165) - 1.05 * cs, { size: 0.52 * cs, colour: '#9fe8ff' });
  for (const [at, place] of skillRects(layout).entries()) {
    const on = at === play.match.diffIx;
    pill(c, place, DIFFS[at]!.name, { on, focus: on, t, colour: '#20c46a' });
  }
  write(c, play.diff().tip, middle, line(0.165) + 1.1 * cs, { size: 0.54 * cs, room: 0.9 * w });
  // Only a picture of a button: taps are not checked against it, as any tap that doesn't pick
  // another skill starts the game.
  const button = { x: middle - 3.25 * cs, y: line(0.355) - 0.625 * cs, w: 6.5 * cs, h: 1.25 * cs };
  pill(c, button, touch ? 'Tap to play' : 'OK  Play', {
    on: true,
    focus: true,
    t,
    colour: '#ffb703',
    ink: '#3a1a04',
  });
  const best = `👑 Best (${play.diff().name}) ${play.match.best}`;
  write(c, best, middle, line(0.45), { size: 0.6 * cs, colour: GOLD });
  c.restore();
  if (touch) return;
  // Just below the menu, but at least half a cell above the lower edge of the window.
  const foot = Math.min(y + h + 0.7 * cs, H - 0.5 * cs);
  const keys = '◀ ▶ skill  ·  Arrows steer  ·  OK pauses  ·  Back for games';
  helpLine(c, keys, foot, 0.54 * cs, 'rgba(3,5,20,0.85)');
}

/** What the panel at the end says. */
export function resultOf({ match, diff }: Match) {
  // Read when the panel opens, so its words keep the numbers of that moment. What to do on playing
  // again or going to the menu is added by the caller, hence the `Partial` below.
  const { level, ghostsEaten, score, best, newBest } = match;
  const { name } = diff();
  return {
    outcome: 'over',
    title: 'Game over',
    figure: String(score),
    lines: [
      newBest ? { words: `🎉 New ${name} best!`, isNew: true } : `👑 Best (${name}) ${best}`,
      `Level ${level}  ·  ${counted(ghostsEaten, 'ghost')} munched`,
    ],
    look: {
      fill: ['#39405f', '#12141f'],
      rim: '#b9bee2',
      letters: { bottom: '#9fe8ff' },
      ...(newBest && { rays: GOLD }),
    },
    ready: 1.2,
    other: 'change skill',
  } satisfies Partial<OutcomeOptions>;
}
