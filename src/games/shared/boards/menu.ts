// The menu of a board game: its name between two pieces, and a card for each way to play.
import type { Point, Rect } from '../../kit/input.ts';
import { outlined } from '../paint/pills.ts';
import { write } from '../paint/texts.ts';

type Context = CanvasRenderingContext2D;
/** Draws round the middle of a square with sides of that size. */
export type Icon = (c: Context, x: number, y: number, size: number) => void;

export interface WayCard {
  name: string;
  tip: string;
  /** What has been reached this way. */
  foot?: string;
  accent: string;
  icon: Icon;
}

interface Menu {
  title: string;
  /** On both sides of the title. */
  pieces: readonly [Icon, Icon];
  cards: readonly WayCard[];
  /**
   * The place in cards of the highlighted one. A number that matches no place leaves the cards
   * plain.
   */
  focus: number;
  /** Under the title, and under the cards. */
  head: string;
  feet: readonly string[];
}

const GOLD = '#f2c14e';
/**
 * Asked anew at each call, so the card rectangles, the inside of a card and the title turn
 * together when the screen changes. 1920 by 1080 is wide; a square of 1000 is not, as 1000 is
 * below 1150.
 */
const isWide = () => Kit.W > 1.15 * Kit.H;
const titleSize = () => Math.min(0.1 * Kit.W, 0.13 * Kit.H);

/**
 * Wide screens get a row, others a column, centred on 0.56 of the height. At 1920 by 1080, four
 * cards keep the full 326.4 pixels of width; six shrink to 265.6, so that with their gaps they
 * fill 92 % of the width.
 */
function cardRects(count: number): Rect[] {
  const { W, H } = Kit;
  const wide = isWide();
  const gap = wide ? 0.018 * W : 0.015 * H;
  const w = wide ? Math.min(0.17 * W, (0.92 * W - gap * (count - 1)) / count) : Math.min(0.86 * W, 0.5 * H);
  const h = wide ? Math.min(1.25 * w, 0.42 * H) : Math.min(0.11 * H, 0.3 * w);
  return Array.from({ length: count }, (_, place) => {
    // Offset from the middle of the row or column to the near edge of a card. Three cards of 326.4
    // with gaps of 34.56 begin at -524.16, -163.2 and 197.76.
    const from = (size: number) => place * (size + gap) - (count * size + (count - 1) * gap) / 2;
    return wide
      ? { x: W / 2 + from(w), y: 0.56 * H - h / 2, w, h }
      : { x: (W - w) / 2, y: 0.56 * H + from(h), w, h };
  });
}

/**
 * Tests the rectangles that drawMenu starts from, without the growth of the highlighted card. The
 * count must be the number of cards drawn, or the places shift.
 */
export const cardAt = (count: number, p: Point): number => Kit.hit(cardRects(count), p);

/**
 * Draws round (0, 0), so the caller moves the origin to the card's middle first. Sizes inside come
 * from w and h, which makes the contents grow with a highlighted card.
 */
function drawCard(c: Context, { w, h }: Rect, card: WayCard, isChosen: boolean, t: number): void {
  const { name, tip, foot = '', accent, icon } = card;
  const r = 0.12 * Math.min(w, h);
  const tint = Kit.rgba(accent, isChosen ? 0.34 : 0.16);
  const edge = Kit.rgba(accent, 0.55);
  Kit.glass(c, -w / 2, -h / 2, w, h, r, isChosen ? { tint, edge, glow: GOLD, t } : { tint, edge });
  const quiet = { weight: 500, colour: 'rgba(255,255,255,0.78)' };
  if (isWide()) {
    const room = 0.88 * w;
    c.fillStyle = accent;
    Kit.roundRect(c, -0.3 * w, 0.022 * h - h / 2, 0.6 * w, 0.014 * h, 0.007 * h);
    c.fill();
    icon(c, 0, -0.19 * h, 0.46 * h);
    write(c, name, 0, 0.13 * h, { size: 0.1 * h, font: Kit.FONT, room });
    write(c, tip, 0, 0.25 * h, { ...quiet, size: 0.055 * h, room });
    write(c, foot, 0, 0.38 * h, { size: 0.065 * h, colour: GOLD, room });
    return;
  }
  // The icon ends 0.97 h from the left edge, so the words begin just after it.
  const left = 1.05 * h - w / 2;
  const align = 'left';
  icon(c, 0.55 * h - w / 2, 0, 0.84 * h);
  write(c, name, left, -0.15 * h, { size: 0.3 * h, font: Kit.FONT, align, room: w - 2.2 * h });
  write(c, tip, left, 0.19 * h, { ...quiet, size: 0.18 * h, align, room: w - 2.2 * h });
  write(c, foot, w / 2 - 0.25 * h, 0, { size: 0.22 * h, colour: GOLD, align: 'right', room: h });
}

/** Over the darkened board. */
export function drawMenu(c: Context, t: number, menu: Menu): void {
  const { W, H } = Kit;
  const { title, pieces, cards, focus, head, feet } = menu;
  c.fillStyle = Kit.rgba(Kit.shade(Kit.dark, -0.5), 0.8);
  c.fillRect(-20, -20, W + 40, H + 40);

  const wide = isWide();
  const size = titleSize();
  const y = (wide ? 0.16 : 0.12) * H;
  outlined(c, title, W / 2, y, size, { top: '#fff3cf', bottom: '#e0a630', room: 0.62 * W });
  c.font = `700 ${size}px ${Kit.FONT}`;
  // The title may fill 0.62 of the width, hence the cap at half of that. The pieces reach 0.65 of
  // the title size from their middles, which leaves a gap of 0.1.
  const half = Math.min(0.31 * W, c.measureText(title).width / 2) + 0.75 * size;
  const bob = 0.04 * size * Math.sin(2 * t);
  pieces[0](c, W / 2 - half, y - bob, 1.3 * size);
  pieces[1](c, W / 2 + half, y + bob, 1.3 * size);
  const line = { size: 0.27 * size, colour: GOLD, room: 0.92 * W };
  write(c, head, W / 2, y + 0.9 * size, line);

  const rects = cardRects(cards.length);
  // The highlighted card comes last: it is larger than its neighbours' gap.
  for (const lit of [false, true]) {
    for (const [place, rect] of rects.entries()) {
      // With focus 2 of four cards, the first pass draws 0, 1 and 3, the second draws 2 over them.
      if ((place === focus) !== lit) continue;
      const k = lit ? 1.06 : 1;
      c.save();
      c.translate(rect.x + rect.w / 2, rect.y + rect.h / 2);
      drawCard(c, { ...rect, w: k * rect.w, h: k * rect.h }, cards[place]!, lit, t);
      c.restore();
    }
  }
  // In a column this is the lowest card; in a row they share one lower edge. Feet therefore need
  // at least one card.
  const last = rects.at(-1)!;
  // The width counts on narrow screens: 390 by 844 gives 0.03 of 585, about 17.6 pixels, and 16 is
  // the least.
  const small = Math.max(16, 0.03 * Math.min(H, 1.5 * W));
  for (const [place, foot] of feet.entries()) {
    const below = last.y + last.h + (wide ? 0.065 : 0.035) * H + 1.5 * place * small;
    const colour = place === 0 ? '#dfe8ff' : 'rgba(255,255,255,0.66)';
    write(c, foot, W / 2, Math.min(below, H - 24), { size: small, weight: 500, colour, room: 0.94 * W });
  }
}
