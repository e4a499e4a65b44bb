// The Adventure's level map: twenty bubbles a page, and how many stars each level was won with.

import { type Stops, withStops } from '../base/gradients.ts';
import { copy, pictures } from '../base/pictures.ts';
import type { Rect } from '../kit/input.ts';
import { write, writeStars } from '../shared/paint/texts.ts';
import { moved } from '../shared/screens/choices.ts';
import type { Screen } from '../shared/screens/screens.ts';
import { isMystery } from './rules.ts';
import type { Progress } from './saved.ts';

type Context = CanvasRenderingContext2D;

/**
 * Only bubbles carry a level. An item that is off can't be chosen: a bubble is then drawn locked,
 * and an arrow is not drawn at all.
 */
interface MapItem extends Rect {
  id: 'level' | 'previous' | 'next' | 'play' | 'back';
  level?: number;
  off: boolean;
}

/**
 * Both grids of layOutPage, 5 × 4 and 4 × 5, hold exactly this many, so a change here needs new
 * grids too.
 */
const PAGE = 20;
const baked = pictures(40);
const isWide = () => Kit.W > 1.05 * Kit.H;

/**
 * The keys also name the painted bubbles in the cache, so each look is painted once for a size and
 * then copied.
 */
const LOOKS = {
  won: ['#8fe3ff', '#2f7df6'],
  open: ['#fff0a8', '#ffb703'],
  locked: ['#5a6a92', '#33406a'],
} as const;

function paintBubble(c: Context, r: number, look: Stops): void {
  c.beginPath();
  c.arc(r, r, r - 1, 0, 2 * Math.PI);
  c.fillStyle = withStops(c.createRadialGradient(0.7 * r, 0.6 * r, 0.1 * r, r, r, r), look);
  c.fill();
  c.lineWidth = Math.max(2, 0.05 * r);
  c.strokeStyle = 'rgba(255,255,255,0.5)';
  c.stroke();
  c.beginPath();
  c.ellipse(r, 0.5 * r, 0.52 * r, 0.26 * r, 0, 0, 2 * Math.PI);
  c.fillStyle = 'rgba(255,255,255,0.28)';
  c.fill();
}

interface MapParts {
  progress: Progress;
  play(level: number): void;
  back(): void;
}

/**
 * The page, the highlight and the last layout live in this closure. Drawing and keys go through
 * settled(), which mends the highlight first. It is an index into the items, so their order must
 * be the same on every page.
 */
export function levelMap({ progress, play, back }: MapParts): Screen {
  let page = 0;
  let focus = 0;
  // Page −1 matches no real page, so the first call of items() lays the page out.
  let laidOut = { W: 0, H: 0, page: -1, items: [] as readonly MapItem[] };

  function items(): readonly MapItem[] {
    const { W, H } = Kit;
    // The items keep their off flags until the size or the page changes. Newly opened levels alone
    // don't cause a new layout, which is why enter() has to force one.
    if (laidOut.W !== W || laidOut.H !== H || laidOut.page !== page) {
      laidOut = { W, H, page, items: layOutPage(W, H) };
    }
    return laidOut.items;
  }

  function layOutPage(W: number, H: number): MapItem[] {
    const [columns, rows] = isWide() ? [5, 4] : [4, 5];
    const [top, bottom] = [0.23 * H, 0.83 * H];
    const cell = Math.min((0.76 * W) / columns, (bottom - top) / rows);
    // Columns may be up to half as wide again as a row is high. On 1920 × 1080 a row is 162 high,
    // a column 243 wide and a bubble 113 across.
    const wide = Math.min((0.76 * W) / columns, 1.5 * cell);
    const size = 0.7 * cell;
    const left = W / 2 - (columns * wide) / 2;
    const open = progress.open();
    const bubbles = Array.from({ length: PAGE }, (_, index): MapItem => {
      // Pages count from 0 and levels from 1: index 3 on page 1 is level 24.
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
    // Bubbles take the indexes 0 to 19, then come the arrows, Play and Back. The arrow onward is
    // off until the first level of the next page is open: with 20 levels open page 0 has none,
    // with 21 it has.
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
      { id: 'play', off: false, x: W / 2 - w - 10, y, w, h },
      { id: 'back', off: false, x: W / 2 + 10, y, w, h },
    ];
  }

  /** What is on the page, and a highlight that is never on what can't be chosen. */
  function settled(): readonly MapItem[] {
    const all = items();
    // Compared with false so that a missing item, as with a highlight of −1, is caught as well as
    // one that is off. The highlight then goes to the newest open level, or to Play if that level
    // is on another page.
    if (all[focus]?.off !== false) {
      const newest = all.findIndex(({ level }) => level === progress.open());
      focus = newest >= 0 ? newest : all.findIndex(({ id }) => id === 'play');
    }
    return all;
  }

  // Does not check the page's range itself: choose() stops at an arrow that is off, and that keeps
  // the page within bounds.
  function turn(by: 1 | -1): void {
    page += by;
    // The arrow may be gone on the new page.
    if (items()[focus]?.off) focus = items().findIndex(({ id }) => id === 'play');
    Kit.sfx.move();
  }

  function choose(item: MapItem | undefined): void {
    if (!item || item.off) return;
    if (item.id === 'back') back();
    else if (item.id === 'previous') turn(-1);
    else if (item.id === 'next') turn(1);
    else play(item.level ?? progress.open());
  }

  function drawBubble(c: Context, t: number, item: MapItem, isLit: boolean): void {
    const { level = 0, x, y, w, off } = item;
    const stars = progress.starsOf(level);
    // A level counts as won once it has stars; an open one without any keeps the yellow look.
    const look = off ? 'locked' : stars ? 'won' : 'open';
    const [cx, cy, r] = [x + w / 2, y + w / 2, w / 2];
    c.save();
    // Drawn before the alpha is lowered, so the ring keeps its full strength. Its radius swings
    // between 3 and 7 pixels outside the bubble.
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
    if (!off && isMystery(level)) {
      c.beginPath();
      c.arc(x + 0.88 * w, y + 0.14 * w, 0.19 * w, 0, 2 * Math.PI);
      c.fillStyle = '#fff';
      c.fill();
      write(c, '❓', x + 0.88 * w, y + 0.15 * w, { size: 0.25 * w });
    }
    if (stars) writeStars(c, stars, cx, y + 1.15 * w, 0.24 * w);
    c.restore();
  }

  // A function, so that the number on Play is read afresh whenever the buttons are drawn.
  const labels = () => ({
    previous: '◀',
    next: '▶',
    play: `▶  Play level ${progress.open()}`,
    back: '↩  Back',
  });

  return {
    /** At the page with the newest open level, highlighted. */
    enter() {
      // One is taken off first, so that level 20 still opens page 0 and level 21 opens page 1.
      page = Math.floor((progress.open() - 1) / PAGE);
      // No item has this index, so settled() picks the newest level at the next key or frame.
      focus = -1;
      // More levels may be open than before.
      laidOut.page = -1;
    },
    key(key) {
      const all = settled();
      if (key === 'ok') choose(all[focus]);
      else focus = moved(all, focus, key);
    },
    down(p) {
      const all = items();
      const index = Kit.hit(all, p);
      if (index < 0) return;
      // The highlight may land on a locked bubble here; choose() ignores the press, and settled()
      // moves the highlight away before the next frame is drawn.
      focus = index;
      choose(all[index]);
    },
    back,
    draw(c, t) {
      const { W, H } = Kit;
      Kit.title(c, 'Adventure', W / 2, 0.085 * H, Math.min(0.085 * H, 0.11 * W));
      const first = page * PAGE + 1;
      const line = `Levels ${first}–${first + PAGE - 1}  ·  ⭐ ${progress.allStars()}  ·  ❓ = mystery tubes`;
      const size = Math.min(0.03 * H, 0.04 * W);
      const look = { size, weight: 500, colour: 'rgba(255,255,255,0.8)', room: 0.92 * W };
      write(c, line, W / 2, 0.165 * H, look);
      for (const [index, item] of settled().entries()) {
        const isLit = index === focus && !Kit.touchFirst();
        if (item.id === 'level') drawBubble(c, t, item, isLit);
        else if (!item.off) {
          // One sign has the room of a word.
          const size = item.id === 'previous' || item.id === 'next' ? 0.45 * item.h : 0;
          Kit.button(c, item, labels()[item.id], { focus: isLit, t, size });
        }
      }
    },
  };
}
