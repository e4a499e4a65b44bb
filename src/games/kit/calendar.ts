// The month calendar of a game's daily puzzles: days played, trophies, the run of days.

import { rgba, shade } from '../base/colours.ts';
import { type Book, dayKey, MONTHS, monthLength, today } from '../base/days.ts';
import { downward } from '../base/gradients.ts';
import { touchFirst } from '../base/host.ts';
import { clamp } from '../base/numbers.ts';
import { castShadow, copy, pictures } from '../base/pictures.ts';
import { button, DARK, title as drawTitle, FONT, roundRect, UI } from './drawing.ts';
import { type GameKey, hit, nav, type Point, type Rect } from './input.ts';
import { size } from './loop.ts';
import { sfx } from './sounds.ts';

/**
 * Shows one month as a panel of day circles, works out its own geometry and answers keys and taps.
 * The year and month on the returned object are the shared state: layout turns them into measures
 * and a list of rectangles, and both input and drawing run it first, so that hits and pictures
 * follow the present window. An activated item turns the month or calls back to the owner. Panel,
 * texts and days come from a kept picture, while the highlight and the buttons are drawn over it.
 */
type Context = CanvasRenderingContext2D;
type Pair = readonly [string, string];

export interface CalendarOptions {
  book: Book;
  title?: string;
  /**
   * Top and bottom of the fill of a played day. The first also colours the title and the ring
   * round today.
   */
  accent?: Pair;
  /** The colour of words on the accent. */
  ink?: string;
  panel?: Pair;
  /**
   * Gets the key of the chosen day; the button for today passes today's key.
   */
  onPlay(day: string): void;
  onClose(): void;
}

interface CalendarItem extends Rect {
  id: 'previous' | 'next' | 'day' | 'today' | 'back';
  /** Of a day. */
  day?: string;
  number?: number;
}

export interface Calendar {
  items: CalendarItem[];
  /**
   * An index into items. After open it is -1 until the next layout puts it on the button for
   * today.
   */
  focus: number;
  y: number;
  /**
   * Counted from 0, as Date does: January is 0.
   */
  m: number;
  /** Shows the month of that day, or of today. */
  open(day?: string): void;
  key(key: GameKey): void;
  down(p: Point): void;
  draw(c: Context, t: number): void;
}

/** Room round the panel for its shadow. */
const MARGIN = 40;
/**
 * Monday stands first, to match the shift of the first weekday in measure.
 */
const WEEKDAYS = ['Mon', 'Tue', 'Wed', 'Thu', 'Fri', 'Sat', 'Sun'] as const;
const counted = (count: number, noun: string) => `${count} ${noun}${count === 1 ? '' : 's'}`;

/** What has a largest size has it in a window 720 high or wide; in a larger one it grows, to be read from the sofa. */
const grown = (most: number) => most * Math.max(1, Math.min(size.W, size.H) / 720);

/** Where the panel and the parts of a month stand in the present window. */
function measure(year: number, month: number) {
  const { W, H } = size;
  const wide = W > H;
  // In a window of 1280 by 720 the width is min(1203, 900) = 900, and the height below is
  // min(676.8, 702) = 676.8.
  const pw = Math.min(0.94 * W, wide ? 1.25 * H : grown(560));
  const ph = Math.min(0.94 * H, pw * (wide ? 0.78 : 1.45));
  const [x, y] = [(W - pw) / 2, (H - ph) / 2];
  const [head, foot] = [ph * (wide ? 0.2 : 0.17), ph * (wide ? 0.17 : 0.2)];
  /** Weeks begin on Monday. */
  const first = (new Date(year, month, 1).getDay() + 6) % 7;
  // Between 4 and 6: a month of 31 days that begins on a Saturday has first = 5, and 36 cells need
  // 6 rows.
  const rows = Math.ceil((first + monthLength(year, month)) / 7);
  const [gx, gy] = [x + 0.06 * pw, y + head + 0.06 * ph];
  const cw = (0.88 * pw) / 7;
  // The rows share what head and foot leave. The cap keeps cells from growing taller than wide in
  // a month of few weeks.
  const ch = Math.min((ph - head - foot - 0.08 * ph) / rows, 0.95 * cw);
  return { x, y, pw, ph, head, foot, first, gx, gy, cw, ch };
}
type Measures = ReturnType<typeof measure>;

function itemsOf(year: number, month: number, at: Measures): CalendarItem[] {
  const { x, y, pw, ph, head, foot, first, gx, gy, cw, ch } = at;
  const now = today();
  // The key up to its last dash. With the day padded to two digits, keys compare as text in the
  // order of time, which the tests for future days and months rely on.
  const start = dayKey(new Date(year, month, 1)).slice(0, 8);
  const nb = Math.min(0.42 * head, grown(54));
  const arrow = { y: y + 0.62 * head - nb / 2, w: 1.3 * nb, h: nb };
  const days = Array.from({ length: monthLength(year, month) }, (_, index): CalendarItem => {
    // With first = 2 the 10th has index 9 and cell 11: column 4 of the second row.
    const cell = first + index;
    const day = start + String(index + 1).padStart(2, '0');
    return {
      id: 'day',
      day,
      number: index + 1,
      x: gx + ((cell % 7) + 0.06) * cw,
      y: gy + (Math.floor(cell / 7) + 0.06) * ch,
      w: 0.88 * cw,
      h: 0.88 * ch,
      off: day > now,
    };
  });
  const [bw, bh] = [Math.min(0.4 * pw, grown(280)), Math.min(0.45 * foot, grown(60))];
  const by = y + ph - 0.42 * foot - bh / 2;
  const [centre, gap] = [size.W / 2, grown(12)];
  // The arrows come before the days, so their indexes stay the same in months of any length and
  // the focus remains on an arrow while it turns pages.
  return [
    { ...arrow, id: 'previous', x: x + 0.05 * pw },
    { ...arrow, id: 'next', x: x + 0.95 * pw - 1.3 * nb, off: start.slice(0, 7) >= now.slice(0, 7) },
    ...days,
    { id: 'today', x: centre - gap - bw, y: by, w: bw, h: bh },
    { id: 'back', x: centre + gap, y: by, w: 0.7 * bw, h: bh },
  ];
}

export function calendar({
  book,
  title = 'Daily challenge',
  accent = ['#ffe45c', '#ffb703'],
  ink = '#2b1600',
  panel = ['#3b1d8f', '#1a0b4a'],
  onPlay,
  onClose,
}: CalendarOptions): Calendar {
  let at: Measures;

  function layout(): void {
    at = measure(made.y, made.m);
    made.items = itemsOf(made.y, made.m, at);
    const focused = made.items[made.focus];
    // Catches -1, an index beyond a shorter list, and an item that is now off, such as the next
    // arrow once the present month is reached.
    if (!focused || focused.off) made.focus = made.items.findIndex(({ id }) => id === 'today');
  }

  function turn(months: number): void {
    // Date carries the overflow: month -1 of 2025 becomes December 2024.
    const first = new Date(made.y, made.m + months, 1);
    [made.y, made.m] = [first.getFullYear(), first.getMonth()];
    sfx.move();
    layout();
  }

  function act(item: CalendarItem | undefined): void {
    if (!item || item.off) sfx.nope();
    else if (item.id === 'previous') turn(-1);
    else if (item.id === 'next') turn(1);
    else if (item.id === 'back') {
      sfx.move();
      onClose();
    } else {
      sfx.pick();
      // Only day items carry a key, so the button for today falls back to today's.
      onPlay(item.day ?? today());
    }
  }

  /** The panel with all that stays as it is while the highlight moves. */
  const month = pictures(2);

  // Only lays the path and returns its radius; the caller fills or strokes it, as often as it
  // likes.
  const circle = (c: Context, { x, y, w, h }: Rect, k = 1) => {
    const r = 0.92 * (Math.min(w, h) / 2) * k;
    c.beginPath();
    c.arc(x + w / 2, y + h / 2, r, 0, 2 * Math.PI);
    return r;
  };
  const stroke = (c: Context, width: number, colour: string) => {
    c.lineWidth = width;
    c.strokeStyle = colour;
    c.stroke();
  };

  function drawDay(c: Context, item: CalendarItem): void {
    const isDone = book.done(item.day ?? '');
    const r = circle(c, item);
    const [cx, cy] = [item.x + item.w / 2, item.y + item.h / 2];
    const resting = `rgba(255,255,255,${item.off ? 0.03 : 0.1})`;
    c.fillStyle = isDone ? downward(c, cy - r, cy + r, accent) : resting;
    c.fill();
    if (item.day === today()) stroke(c, 2.5, accent[0]);
    c.textAlign = 'center';
    c.textBaseline = 'middle';
    c.font = `800 ${Math.round(0.8 * r)}px ${FONT}`;
    c.fillStyle = isDone ? ink : item.off ? 'rgba(255,255,255,0.25)' : '#fff';
    c.fillText(isDone ? '✓' : String(item.number), cx, cy + 1);
  }

  function drawPanel(c: Context): void {
    const { x, y, pw, ph } = at;
    castShadow(c, 'rgba(0,0,0,0.5)', 40);
    roundRect(c, x, y, pw, ph, 28);
    c.fillStyle = downward(c, y, y + ph, panel);
    c.fill();
    // Without this the edge stroked below would cast a shadow too.
    c.shadowColor = 'transparent';
    c.lineWidth = 2;
    c.strokeStyle = 'rgba(255,255,255,0.18)';
    c.stroke();
  }

  function drawTexts(c: Context): void {
    const { y, pw, ph, head, foot, gx, gy, cw, ch } = at;
    const centre = size.W / 2;
    const fs = Math.min(0.3 * head, grown(40));
    drawTitle(c, title, centre, y + 0.3 * head, fs, { color: accent[0] });
    c.textAlign = 'center';
    c.textBaseline = 'middle';
    c.fillStyle = '#fff';
    c.font = `800 ${0.72 * fs}px ${FONT}`;
    const cup = book.monthFull(made.y, made.m) ? '🏆 ' : '';
    c.fillText(`${cup}${MONTHS[made.m]} ${made.y}`, centre, y + 0.62 * head);
    c.font = `700 ${Math.min(0.24 * ch, grown(16))}px ${UI}`;
    c.fillStyle = 'rgba(255,255,255,0.55)';
    for (const [column, name] of WEEKDAYS.entries()) {
      c.fillText(
        cw > 46 ? name : name.charAt(0),
        gx + (column + 0.5) * cw,
        gy - Math.min(0.28 * ch, grown(18)),
      );
    }
    c.font = `700 ${Math.min(0.16 * foot, grown(18))}px ${UI}`;
    c.fillStyle = 'rgba(255,255,255,0.8)';
    const cups = book.trophies().length;
    const trophies = `🏆 ${cups} ${cups === 1 ? 'trophy' : 'trophies'}`;
    const line = `${trophies}   ·   🔥 ${counted(book.streak(), 'day')} in a row   ·   ✓ ${book.count()} played`;
    // The last argument squeezes a longer line into the panel's width.
    c.fillText(line, centre, y + ph - 0.85 * foot, 0.92 * pw);
  }

  const made: Calendar = {
    items: [],
    focus: -1,
    y: 0,
    m: 0,
    // "2025-03-14" gives the year 2025 and month 2. Nothing is laid out here, since key, down and
    // draw each do that first.
    open(day = today()) {
      [made.y, made.m] = [Number(day.slice(0, 4)), clamp(Number(day.slice(5, 7)) - 1, 0, 11)];
      made.focus = -1;
    },
    key(key) {
      layout();
      if (key === 'ok') return act(made.items[made.focus]);
      const next = nav(made.items, made.focus, key);
      if (next === made.focus) return;
      made.focus = next;
      sfx.move();
    },
    down(p) {
      layout();
      const index = hit(made.items, p);
      if (index < 0) return;
      made.focus = index;
      act(made.items[index]);
    },
    draw(c, t) {
      layout();
      const { x, y, pw, ph } = at;
      const now = today();
      // All that can change the picture must be in its name: the count stands for newly played
      // days, and the date moves today's ring and the future days at midnight.
      const name = [made.y, made.m, now, book.count(), size.W, size.H].join();
      const still = month.get(name, pw + 2 * MARGIN, ph + 2 * MARGIN, (p) => {
        // Drawing goes on in window coordinates: the panel's corner lands at MARGIN, with room for
        // the shadow around it.
        p.translate(MARGIN - x, MARGIN - y);
        drawPanel(p);
        drawTexts(p);
        for (const item of made.items) if (item.id === 'day') drawDay(p, item);
      });
      c.save();
      c.fillStyle = rgba(shade(DARK, -0.6), 0.6);
      c.fillRect(-20, -20, size.W + 40, size.H + 40);
      copy(c, still, x - MARGIN, y - MARGIN);
      const labels = {
        previous: '◀',
        next: '▶',
        today: book.done(now) ? '▶ Play today again' : '▶ Play today',
        back: '↩ Back',
      };
      for (const [index, item] of made.items.entries()) {
        const focus = index === made.focus && !touchFirst();
        if (item.id === 'day') {
          if (!focus) continue;
          circle(c, item, 1.02);
          // Wide faint strokes first, then narrower ones on the same path, make a glow with a
          // white ring on top.
          stroke(c, 18, rgba(accent[0], 0.18));
          stroke(c, 10, rgba(accent[0], 0.35));
          stroke(c, 3.5, '#fff');
        } else if (!item.off) {
          // Size 0 lets the button fit its label; the arrows get a size from their height.
          const isArrow = item.id === 'previous' || item.id === 'next';
          button(c, item, labels[item.id], { focus, t, hi: accent, ink, size: isArrow ? 0.45 * item.h : 0 });
        }
      }
      c.restore();
    },
  };
  // Sets a real year and month before the caller can use the object; until then both are 0.
  made.open();
  return made;
}
