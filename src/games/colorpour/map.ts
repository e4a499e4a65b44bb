// The Adventure's level map: twenty bubbles a page, and how many stars each level was won with.
import type { Rect } from '../kit/input.ts';
import { copy, pictures } from '../shared/pictures.ts';
import { write } from '../shared/texts.ts';
import { isMystery } from './rules.ts';
import type { Progress } from './saved.ts';

type Context = CanvasRenderingContext2D;

export interface MapItem extends Rect {
  id: 'level' | 'previous' | 'next' | 'play' | 'back';
  level?: number;
}

const PAGE = 20;
const baked = pictures(40);
const isWide = () => Kit.W > 1.05 * Kit.H;

const LOOKS = {
  won: ['#8fe3ff', '#2f7df6'],
  open: ['#fff0a8', '#ffb703'],
  locked: ['#5a6a92', '#33406a'],
} as const;

function paintBubble(c: Context, r: number, [light, dark]: readonly [string, string]): void {
  const fill = c.createRadialGradient(0.7 * r, 0.6 * r, 0.1 * r, r, r, r);
  fill.addColorStop(0, light);
  fill.addColorStop(1, dark);
  c.beginPath();
  c.arc(r, r, r - 1, 0, 2 * Math.PI);
  c.fillStyle = fill;
  c.fill();
  c.lineWidth = Math.max(2, 0.05 * r);
  c.strokeStyle = 'rgba(255,255,255,0.5)';
  c.stroke();
  c.beginPath();
  c.ellipse(r, 0.5 * r, 0.52 * r, 0.26 * r, 0, 0, 2 * Math.PI);
  c.fillStyle = 'rgba(255,255,255,0.28)';
  c.fill();
}

export function levelMap(progress: Progress) {
  let page = 0;
  let focus = 0;

  function items(): MapItem[] {
    const { W, H } = Kit;
    const [columns, rows] = isWide() ? [5, 4] : [4, 5];
    const [top, bottom] = [0.23 * H, 0.83 * H];
    const cell = Math.min((0.76 * W) / columns, (bottom - top) / rows);
    const wide = Math.min((0.76 * W) / columns, 1.5 * cell);
    const size = 0.7 * cell;
    const left = W / 2 - (columns * wide) / 2;
    const open = progress.open();
    const bubbles = Array.from({ length: PAGE }, (_, index): MapItem => {
      const level = page * PAGE + index + 1;
      return {
        id: 'level',
        level,
        off: level > open,
        x: left + (index % columns) * wide + (wide - size) / 2,
        y: top + Math.floor(index / columns) * cell + 0.04 * cell,
        w: size,
        h: size,
      };
    });
    const arrow = Math.min(64, 0.09 * W);
    const middle = (top + bottom) / 2 - arrow / 2;
    const [w, h] = [Math.min(0.42 * W, 300), Math.max(44, Math.min(0.075 * H, 58))];
    const y = 0.96 * H - h;
    return [
      ...bubbles,
      { id: 'previous', off: page === 0, x: Math.max(8, left - 1.5 * arrow), y: middle, w: arrow, h: arrow },
      {
        id: 'next',
        off: (page + 1) * PAGE + 1 > open,
        x: Math.min(W - arrow - 8, left + columns * wide + 0.5 * arrow),
        y: middle,
        w: arrow,
        h: arrow,
      },
      { id: 'play', x: W / 2 - w - 10, y, w, h },
      { id: 'back', x: W / 2 + 10, y, w, h },
    ];
  }

  /** The highlight never stays on what can't be chosen. */
  function settle(all: readonly MapItem[]): void {
    const lit = all[focus];
    if (lit && !lit.off) return;
    const bubble = all.findIndex(({ level }) => level === progress.open());
    focus = bubble >= 0 ? bubble : all.findIndex(({ id }) => id === 'play');
  }

  function drawBubble(c: Context, t: number, item: MapItem, isLit: boolean): void {
    const { level = 0, x, y, w, off } = item;
    const stars = progress.starsOf(level);
    const look = off ? 'locked' : stars ? 'won' : 'open';
    const [cx, cy, r] = [x + w / 2, y + w / 2, w / 2];
    c.save();
    if (isLit || level === progress.open()) {
      c.beginPath();
      c.arc(cx, cy, r + 5 + 2 * Math.sin(4 * t), 0, 2 * Math.PI);
      c.lineWidth = isLit ? 6 : 3;
      c.strokeStyle = isLit ? '#fff' : 'rgba(255,210,63,0.75)';
      c.stroke();
    }
    c.globalAlpha = off ? 0.5 : 1;
    copy(
      c,
      baked.get(look, w, w, (p) => paintBubble(p, r, LOOKS[look])),
      x,
      y,
    );
    const ink = look === 'open' ? '#4a2a00' : '#fff';
    write(c, off ? '🔒' : String(level), cx, cy, {
      size: (off ? 0.36 : 0.46) * w,
      font: Kit.FONT,
      colour: ink,
    });
    if (!off && isMystery(level)) write(c, '❓', x + 0.9 * w, y + 0.14 * w, { size: 0.3 * w });
    if (stars) {
      write(c, '⭐'.repeat(stars) + '☆'.repeat(3 - stars), cx, y + 1.15 * w, {
        size: 0.22 * w,
        colour: '#ffd23f',
      });
    }
    c.restore();
  }

  return {
    /** Shows the page with the newest open level, highlighted. */
    open(): void {
      page = Math.floor((progress.open() - 1) / PAGE);
      focus = -1;
      settle(items());
    },
    move(direction: string): void {
      const all = items();
      settle(all);
      focus = Kit.nav(all, focus, direction);
      Kit.sfx.move();
    },
    focused(): MapItem | undefined {
      const all = items();
      settle(all);
      return all[focus];
    },
    at: (p: { x: number; y: number }): MapItem | undefined => items()[Kit.hit(items(), p)],
    turn(by: 1 | -1): void {
      page += by;
      const all = items();
      const arrow = all.findIndex(({ id }) => id === (by > 0 ? 'next' : 'previous'));
      focus = all[arrow]?.off ? all.findIndex(({ id }) => id === 'play') : arrow;
    },
    draw(c: Context, t: number): void {
      const { W, H } = Kit;
      const all = items();
      settle(all);
      Kit.title(c, 'Adventure', W / 2, 0.085 * H, Math.min(0.085 * H, 0.11 * W));
      const first = page * PAGE + 1;
      write(
        c,
        `Levels ${first}–${first + PAGE - 1}  ·  ⭐ ${progress.allStars()}  ·  ❓ = mystery tubes`,
        W / 2,
        0.165 * H,
        { size: Math.min(0.03 * H, 0.04 * W), weight: 500, colour: 'rgba(255,255,255,0.8)', room: 0.92 * W },
      );
      for (const [index, item] of all.entries()) {
        const isLit = index === focus && !Kit.touchFirst();
        if (item.id === 'level') drawBubble(c, t, item, isLit);
        else if (!item.off) {
          const labels = {
            previous: '◀',
            next: '▶',
            play: `▶  Play level ${progress.open()}`,
            back: '↩  Back',
          };
          Kit.button(c, item, labels[item.id], { focus: isLit, t });
        }
      }
    },
  };
}
