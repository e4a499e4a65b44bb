// The first screen of a game with several modes: its name, a hint, and one card for each mode.
import type { Book } from '../../base/days.ts';
import type { Rect } from '../../kit/input.ts';
import { write } from '../paint/texts.ts';

type Context = CanvasRenderingContext2D;

export interface ModeCard {
  name: string;
  tip: string;
  foot: string;
  /** The foot tells of something done. */
  done?: boolean;
  /** Draws round the middle of a square with sides of that size. */
  icon(c: Context, x: number, y: number, size: number): void;
}

export interface Menu {
  title: string;
  cards: readonly ModeCard[];
  /** The highlighted card. */
  focus: number;
  /** False while something lies over the menu: then no card is highlighted. */
  active?: boolean;
}

const isWide = () => Kit.W > 1.05 * Kit.H;

/** Between the hint and the lower edge, as shares of the height. */
const [HIGHEST, LOWEST] = [0.28, 0.97];

/** Where the cards stand: in a row, or one above the other in a narrow window. */
export function cardRects(count: number): Rect[] {
  const { W, H } = Kit;
  const unit = isWide() ? Math.min(W / 16, H / 9) : Math.min(W / 9, H / 16);
  const gap = 0.45 * unit;
  if (isWide()) {
    const w = Math.min((0.88 * W - (count - 1) * gap) / count, 4.2 * unit);
    const h = 1.08 * w;
    const x = (W - count * w - (count - 1) * gap) / 2;
    return Array.from({ length: count }, (_, index) => ({
      x: x + index * (w + gap),
      y: 0.58 * H - h / 2,
      w,
      h,
    }));
  }
  const w = Math.min(0.88 * W, 8 * unit);
  const gaps = (count - 1) * gap;
  const h = Math.min(0.17 * H, 0.36 * w, ((LOWEST - HIGHEST) * H - gaps) / count);
  const y = Math.max(HIGHEST * H, 0.6 * H - (count * h + gaps) / 2);
  return Array.from({ length: count }, (_, index) => ({ x: (W - w) / 2, y: y + index * (h + gap), w, h }));
}

/** The highlighted card is larger by this: by its measures, not by a scale, so that its glass can be copied as it is. */
const LIT = 1.06;

function drawCard(c: Context, t: number, rect: Rect, card: ModeCard, focus: boolean): void {
  const k = focus ? LIT : 1;
  const [cx, cy, w, h] = [rect.x + rect.w / 2, rect.y + rect.h / 2, k * rect.w, k * rect.h];
  const [x, y] = [cx - w / 2, cy - h / 2];
  c.save();
  const tint = focus ? 'rgba(255,210,63,0.26)' : 'rgba(255,255,255,0.10)';
  Kit.glass(c, x, y, w, h, Math.min(32, 0.12 * h), { focus, t, tint });
  const foot = { colour: card.done ? '#7dffb0' : '#ffd23f', weight: 700 };
  const tip = { colour: 'rgba(255,255,255,0.78)', weight: 500 };
  if (isWide()) {
    const room = 0.88 * w;
    card.icon(c, cx, y + 0.29 * h, 0.36 * h);
    write(c, card.name, cx, y + 0.595 * h, { size: 0.098 * h, font: Kit.FONT, room });
    write(c, card.tip, cx, y + 0.71 * h, { ...tip, size: 0.052 * h, room });
    write(c, card.foot, cx, y + 0.87 * h, { ...foot, size: 0.062 * h, room });
  } else {
    const left = x + 1.12 * h;
    const room = w - 1.12 * h - 0.05 * w;
    const align = 'left';
    card.icon(c, x + 0.56 * h, cy, 0.68 * h);
    write(c, card.name, left, y + 0.27 * h, { size: 0.24 * h, font: Kit.FONT, room, align });
    write(c, card.tip, left, y + 0.52 * h, { ...tip, size: 0.14 * h, room, align });
    write(c, card.foot, left, y + 0.77 * h, { ...foot, size: 0.16 * h, room, align });
  }
  c.restore();
}

export function drawMenu(c: Context, t: number, { title, cards, focus, active = true }: Menu): void {
  const { W, H } = Kit;
  const size = Math.min(0.13 * H, 0.14 * W);
  const touch = Kit.touchFirst();
  Kit.title(c, title, W / 2, 0.135 * H + 0.006 * H * Math.sin(1.6 * t), size);
  const hint = touch ? 'Tap a card to play' : 'Arrows choose  ·  OK play';
  write(c, hint, W / 2, 0.235 * H, {
    size: Math.min(0.03 * H, 0.042 * W),
    weight: 500,
    colour: 'rgba(255,255,255,0.75)',
  });
  // The highlighted card comes last: it is larger than its neighbours' gap.
  const rects = cardRects(cards.length);
  const isLit = (index: number) => active && !touch && index === focus;
  for (const lit of [false, true]) {
    for (const [index, card] of cards.entries()) {
      if (isLit(index) === lit) drawCard(c, t, rects[index] as Rect, card, lit);
    }
  }
}

/** A leaf of a calendar with the present day of the month. */
function drawCalendarLeaf(c: Context, x: number, y: number, size: number): void {
  const [w, h] = [0.82 * size, 0.88 * size];
  const [left, top] = [x - w / 2, y - h / 2];
  c.save();
  Kit.roundRect(c, left, top, w, h, 0.12 * size);
  c.fillStyle = '#fff6e4';
  c.fill();
  c.clip();
  c.fillStyle = '#ff4d6d';
  c.fillRect(left, top, w, 0.27 * h);
  c.fillStyle = 'rgba(0,0,0,0.12)';
  c.fillRect(left, top + 0.27 * h, w, 0.025 * h);
  c.fillStyle = 'rgba(255,255,255,0.85)';
  for (const side of [-1, 1]) {
    c.beginPath();
    c.arc(x + side * 0.24 * w, top + 0.135 * h, 0.045 * size, 0, 2 * Math.PI);
    c.fill();
  }
  c.restore();
  write(c, String(new Date().getDate()), x, y + 0.15 * h, {
    size: 0.48 * size,
    font: Kit.FONT,
    colour: '#3b1d5e',
  });
}

/** The card of the daily challenge: the day, and how the player stands. */
export function dailyCard(book: Book): ModeCard {
  const { today, prettyDay } = Kit.daily;
  const streak = book.streak();
  const done = book.done(today());
  const run = streak > 0 ? `🔥 ${streak} ${streak === 1 ? 'day' : 'days'} in a row` : 'New puzzle!';
  return {
    name: 'Daily challenge',
    tip: `${prettyDay(today())} · a new puzzle every day`,
    foot: done ? `✓ Done today${streak > 1 ? ` · 🔥 ${streak}` : ''}` : run,
    done,
    icon: drawCalendarLeaf,
  };
}
