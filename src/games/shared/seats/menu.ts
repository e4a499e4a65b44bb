// The menu before a game for several: a row for each choice (how many, who, how strong, and the game's own), and the
// button that starts. Rows are chosen with up and down, changed with left and right, and pressed.

import { copy, pictures, stepped } from '../../base/pictures.ts';
import type { Point, Rect } from '../../kit/input.ts';
import { outlined, pill } from '../paint/pills.ts';
import { write } from '../paint/texts.ts';
import type { Screen } from '../screens/screens.ts';

type Context = CanvasRenderingContext2D;

export interface RowChoice {
  label: string;
  colour?: string;
  on?: boolean;
  /** It can't be chosen now. */
  off?: boolean;
  /** A seat: who sits there stands under its name, beside its sign. */
  seat?: { tv: boolean; draw(c: Context, x: number, y: number, size: number): void };
}

export interface MenuRow {
  label(): string;
  /** A line under the choices. `isLit`: the highlight is in this row. */
  tip?(isLit: boolean): string;
  choices(): readonly RowChoice[];
  /** The choice that the highlight is on while it is in this row. */
  at(): number;
  /** One step left or right. False when there is nothing further: then nothing has changed. */
  step(by: -1 | 1): boolean;
  /** The choice was pressed. False refuses it. */
  take(choice: number): boolean;
  /** OK presses the choice that the highlight is on. In other rows it starts the game. */
  takesOk?: boolean;
}

export interface MenuOptions {
  title: string;
  /** The rules in a line. */
  how: string;
  /** What has been reached, on the panel's upper edge. */
  badge(): string;
  rows: readonly MenuRow[];
  /** The button that starts the game, and starting it. */
  start: { label?: string; act(): void };
  colours?: {
    /** The panel's fill, top and bottom; its rim; the lower edge of the title. */
    panel?: readonly [string, string];
    rim?: string;
    title?: string;
  };
  /** Something beside the title, at both of its ends: `side` is −1 or 1. */
  ornament?(c: Context, side: number, x: number, y: number, size: number, t: number): void;
  /** What the highlight starts on: the button, or the first row. */
  first?: 'start' | 'rows';
  /** The line at the foot, for the remote. */
  keys?: string;
  /** What was chosen, as a picture over the button. Its height is for a canvas of 1080. */
  preview?: { high: number; draw(c: Context, rect: Rect, u: number, t: number): void };
}

const POP_S = 0.45;
/** Sizes on a canvas of 1920 × 1080. */
const [HEAD, FOOT, START, LABEL, PILL, CARD, TIP, GAP] = [196, 74, 112, 46, 76, 104, 40, 22] as const;
const YELLOW = '#ffe36b';

const heightOf = (row: MenuRow, choices: readonly RowChoice[]) =>
  LABEL + (choices.some(({ seat }) => seat) ? CARD : PILL) + (row.tip ? TIP : 0) + GAP;

interface Places {
  u: number;
  panel: Rect;
  rows: { top: number; choices: Rect[] }[];
  preview: Rect;
  start: Rect;
}

function layOut(rows: readonly MenuRow[], extra: number): Places {
  const { W, H } = Kit;
  const all = rows.map((row) => row.choices());
  const heights = rows.map((row, index) => heightOf(row, all[index]!));
  const high = HEAD + heights.reduce((sum, height) => sum + height, 0) + extra + START + FOOT;
  const isWide = W > H;
  const u = Math.min(isWide ? W / 1920 : W / 1000, (0.95 * H) / high, (isWide ? 1.15 : 1.4) * (H / 1080));
  const [w, h] = [Math.min(0.96 * W, 1240 * u), high * u];
  const panel = { x: (W - w) / 2, y: (H - h) / 2 + 14 * u, w, h };
  let top = panel.y + HEAD * u;
  const places = rows.map((_, index) => {
    const choices = all[index]!;
    const isSeats = choices.some(({ seat }) => seat);
    const gap = 22 * u;
    const longest = Math.max(...choices.map(({ label }) => label.length));
    const wanted = isSeats
      ? (choices.length > 2 ? 262 : 340) * u
      : Math.max(130, Math.min(320, 60 + 22 * longest)) * u;
    const wide = Math.min(wanted, (w - 60 * u + gap) / choices.length - gap);
    const left = (W - choices.length * wide - (choices.length - 1) * gap) / 2;
    const tall = (isSeats ? CARD : PILL) * u;
    const row = {
      top,
      choices: choices.map((__, place) => ({
        x: left + place * (wide + gap),
        y: top + LABEL * u,
        w: wide,
        h: tall,
      })),
    };
    top += heights[index]! * u;
    return row;
  });
  const preview = { x: panel.x, y: top, w, h: extra * u };
  const start = { x: W / 2 - 190 * u, y: top + (extra + 6) * u, w: 380 * u, h: 92 * u };
  return { u, panel, rows: places, preview, start };
}

const panels = pictures(4);
const MARGIN = 60;

function drawPanel(c: Context, { x, y, w, h }: Rect, u: number, colours: MenuOptions['colours']): void {
  const { panel = [Kit.shade(Kit.dark, 0.16), Kit.shade(Kit.dark, -0.35)], rim = '#ffd65a' } = colours ?? {};
  const paint = (p: Context) => {
    p.translate(MARGIN, MARGIN);
    const fill = p.createLinearGradient(0, 0, 0, h);
    fill.addColorStop(0, panel[0]);
    fill.addColorStop(1, panel[1]);
    p.shadowColor = 'rgba(0,0,0,0.55)';
    p.shadowBlur = 40;
    p.shadowOffsetY = 12;
    Kit.roundRect(p, 0, 0, w, h, 42 * u);
    p.fillStyle = fill;
    p.fill();
    p.shadowColor = 'transparent';
    const sheen = p.createLinearGradient(0, 0, 0, 120 * u);
    sheen.addColorStop(0, 'rgba(255,255,255,0.16)');
    sheen.addColorStop(1, 'rgba(255,255,255,0)');
    Kit.roundRect(p, 4, 4, w - 8, 120 * u, 38 * u);
    p.fillStyle = sheen;
    p.fill();
    Kit.roundRect(p, 2, 2, w - 4, h - 4, 40 * u);
    p.lineWidth = Math.max(2, 4 * u);
    p.strokeStyle = rim;
    p.stroke();
  };
  const made = panels.get(`${panel} ${rim}`, w + 2 * MARGIN, h + 2 * MARGIN, paint);
  copy(c, made, x - MARGIN, y - MARGIN);
}

function drawSeat(
  c: Context,
  { x, y, w, h }: Rect,
  { label, colour = '#fff', seat }: RowChoice,
  focus: boolean,
  t: number,
): void {
  c.save();
  c.translate(x + w / 2, y + h / 2);
  if (focus) {
    const k = stepped(1.05 + 0.012 * Math.sin(6 * t));
    c.scale(k, k);
  }
  c.translate(-w / 2, -h / 2);
  const tint = Kit.rgba(colour, focus ? 0.5 : 0.24);
  Kit.glass(c, 0, 0, w, h, 0.24 * h, {
    tint,
    edge: Kit.rgba(colour, 0.7),
    ...(focus && { glow: '#ffffff' }),
    t,
  });
  const size = Math.min(0.62 * h, 0.3 * w);
  seat?.draw(c, 0.16 * h + size / 2, h / 2, size);
  const left = 0.26 * h + size;
  const room = w - left - 0.18 * h;
  write(c, label, left, 0.33 * h, { size: 0.32 * h, font: Kit.FONT, align: 'left', room });
  const who = { size: 0.26 * h, align: 'left', room } as const;
  if (seat)
    write(c, seat.tv ? '📺 TV' : '🙂 Person', left, 0.7 * h, {
      ...who,
      colour: seat.tv ? '#aee3ff' : '#ffe9a8',
    });
  c.restore();
}

export interface SetupMenu extends Screen {
  draw(c: Context, t: number): void;
}

/** The menu as a screen. What lies behind it is drawn before. */
export function setupMenu(options: MenuOptions): SetupMenu {
  const { title, how, badge, rows, start, colours, ornament, first = 'start' } = options;
  const { preview } = options;
  const { keys = '▲▼ choose a row  ·  ◀ ▶ change  ·  OK play  ·  Back for games' } = options;
  /** The last one is the button. */
  const initial = first === 'start' ? rows.length : 0;
  let focus = initial;
  let openedAt = Number.NaN;

  const answer = (isDone: boolean) => (isDone ? Kit.sfx.move() : Kit.sfx.nope());
  /** A seat that changes hands sounds different from a highlight that moves. */
  const press = (row: MenuRow, choice: number) => {
    if (!row.take(choice)) Kit.sfx.nope();
    else if (row.takesOk) Kit.sfx.pick();
    else Kit.sfx.move();
  };

  return {
    enter() {
      focus = initial;
      openedAt = Number.NaN;
    },
    key(key, repeat) {
      // A held OK belongs to what came before: it would start a game that nobody asked for.
      if (repeat && key === 'ok') return;
      const row = rows[focus];
      if (key === 'up' || key === 'down') {
        const all = rows.length + 1;
        focus = (focus + (key === 'up' ? all - 1 : 1)) % all;
        Kit.sfx.move();
      } else if (key === 'ok') {
        if (row?.takesOk) press(row, row.at());
        else start.act();
      } else if (row && (key === 'left' || key === 'right')) answer(row.step(key === 'left' ? -1 : 1));
    },
    down(p: Point) {
      const places = layOut(rows, preview?.high ?? 0);
      if (Kit.hit([places.start], p) >= 0) start.act();
      for (const [index, row] of rows.entries()) {
        const choice = Kit.hit(places.rows[index]!.choices, p);
        if (choice < 0) continue;
        focus = index;
        press(row, choice);
      }
    },
    draw(c, t) {
      if (Number.isNaN(openedAt)) openedAt = t;
      const { W, H } = Kit;
      const places = layOut(rows, preview?.high ?? 0);
      const { u, panel } = places;
      c.save();
      c.fillStyle = Kit.rgba(Kit.shade(Kit.dark, -0.6), 0.58);
      c.fillRect(-20, -20, W + 40, H + 40);
      const k = Kit.ease.back(Math.min(1, (t - openedAt) / POP_S));
      if (k !== 1) {
        c.translate(W / 2, H / 2);
        c.scale(k, k);
        c.translate(-W / 2, -H / 2);
      }
      drawPanel(c, panel, u, colours);

      const size = 92 * u;
      const room = panel.w - (ornament ? 420 : 100) * u;
      outlined(c, title, W / 2, panel.y + 88 * u, size, { bottom: colours?.title ?? '#ffd23f', room });
      if (ornament) {
        c.font = `700 ${size}px ${Kit.FONT}`;
        const half = Math.min(room, c.measureText(title).width) / 2;
        for (const side of [-1, 1])
          ornament(c, side, W / 2 + side * (half + 90 * u), panel.y + 88 * u, size, t);
      }
      write(c, how, W / 2, panel.y + 160 * u, {
        size: 32 * u,
        weight: 600,
        colour: 'rgba(255,255,255,0.88)',
        room: panel.w - 60 * u,
      });

      const touch = Kit.touchFirst();
      for (const [index, row] of rows.entries()) {
        const { top, choices: rects } = places.rows[index]!;
        const isFocused = index === focus && !touch;
        const colour = isFocused ? YELLOW : 'rgba(222,230,255,0.86)';
        write(c, row.label(), W / 2, top + 20 * u, { size: 31 * u, colour, room: panel.w - 60 * u });
        const choices = row.choices();
        const at = row.at();
        for (const [place, choice] of choices.entries()) {
          const rect = rects[place]!;
          const isLit = isFocused && place === at;
          if (choice.seat) drawSeat(c, rect, choice, isLit, t);
          else {
            const { on = false, off = false, colour = '#6c7bff' } = choice;
            pill(c, rect, choice.label, { on, off, colour, focus: isLit, t });
          }
        }
        const tip = row.tip?.(isFocused);
        const under = rects[0] ? rects[0].y + rects[0].h + 24 * u : top;
        if (tip)
          write(c, tip, W / 2, under, {
            size: 26 * u,
            weight: 600,
            colour: 'rgba(255,255,255,0.74)',
            room: panel.w - 60 * u,
          });
      }

      preview?.draw(c, places.preview, u, t);
      const isReady = focus === rows.length && !touch;
      pill(c, places.start, start.label ?? '▶  Play', { on: true, focus: isReady, t, colour: '#20c46a' });
      write(
        c,
        touch ? `Tap to choose  ·  tap ${(start.label ?? 'Play').replace(/^\W+/, '')}` : keys,
        W / 2,
        panel.y + panel.h - 34 * u,
        {
          size: 25 * u,
          weight: 600,
          colour: 'rgba(255,255,255,0.66)',
          room: panel.w - 60 * u,
        },
      );

      const words = badge();
      c.font = `700 ${32 * u}px ${Kit.UI}`;
      const wide = c.measureText(words).width + 64 * u;
      const plate = { x: (W - wide) / 2, y: panel.y - 29 * u, w: wide, h: 58 * u };
      Kit.roundRect(c, plate.x, plate.y, plate.w, plate.h, 29 * u);
      c.fillStyle = Kit.dark;
      c.fill();
      c.lineWidth = 3 * u;
      c.strokeStyle = colours?.rim ?? '#ffd65a';
      c.stroke();
      write(c, words, W / 2, panel.y + u, { size: 32 * u, colour: '#ffd23f' });
      c.restore();
    },
  };
}
