// The menu before a game: its name, a card for each way to play, and what else there is to know. A game says what
// stands on the cards and what lies behind them:
//
//      const menu = cardMenu({
//        title: 'MINE FIELD',
//        cards: () => SIZES.map((size) => ({ ...size, foot: bestOf(size), choose: () => start(size) })),
//        behind: (c) => drawField(c),
//      });
import type { Direction, Rect } from '../../kit/input.ts';
import { drawIcon, type Icon } from '../paint/icon.ts';
import { outlined } from '../paint/pills.ts';
import { write } from '../paint/texts.ts';
import type { Screen } from './screens.ts';

type Context = CanvasRenderingContext2D;

export interface Card {
  name: string;
  tip: string;
  icon: Icon;
  /** What has been reached this way; in green when it is something done. */
  foot?: string;
  done?: boolean;
  /** The card's own colour. */
  accent?: string;
  choose(): void;
}

type Words = string | readonly string[];

export interface CardMenuOptions {
  title: string;
  /** The colours of the title's upper and lower edge. */
  letters?: { top?: string; bottom?: string };
  /** On both sides of the title. */
  beside?: readonly [Icon, Icon];
  /** In place of the title in outlined letters: round that point, so high and at most so wide. */
  drawTitle?(c: Context, x: number, y: number, size: number, room: number, t: number): void;
  /** Asked for whenever the menu comes up. */
  cards(): readonly Card[];
  /** The card that is highlighted when the menu comes up; otherwise it stays where it was. */
  first?(): number;
  /** The highlight has moved: what lies behind the cards may follow it. */
  moved?(place: number): void;
  /** Above the cards; without it, what the arrows and OK do, or a finger. Several lines are one in a wide window. */
  head?(): Words;
  /** "choose" */
  arrows?: string;
  /** "Tap a card to play" */
  tap?: string;
  /** Below them, from the most to the least important. */
  feet?(): readonly Words[];
  /** What lies behind, and the colour that it is darkened with. */
  behind?(c: Context, t: number): void;
  veil?: string;
  /** The colour of strips under the words round the cards, where much lies behind them. */
  strip?: string;
  /** What the words below the cards stand on, drawn under all of them. */
  shelf?(c: Context, rect: Rect): void;
  update?(dt: number): void;
  /** Where an arrow leads from the card with the highlight, and its sound. Without it they go round and round. */
  leads?(cards: readonly Rect[], from: number, arrow: Direction): number;
  /** A press on a card that isn't highlighted chooses it at once: so for fingers none is. */
  atOnce?: boolean;
  /** In a tall window the cards stand two by two, not below each other. */
  pairs?: boolean;
  /** A card of the game's own paper: painted in place of the glass. */
  paper?(c: Context, rect: Rect, card: Card, isLit: boolean, t: number): void;
  /** The share of its width that the words on it may take: less where it has a wide edge. */
  room?: number;
  /** The colours of the words on it. */
  inks?: Partial<Inks>;
}

interface Inks {
  name: string;
  tip: string;
  foot: string;
  done: string;
  /** Under the title, and below the cards. */
  head: string;
  feet: string;
}

const INKS: Inks = {
  name: '#ffffff',
  tip: 'rgba(255,255,255,0.82)',
  foot: '#ffd23f',
  done: '#7dffb0',
  head: 'rgba(255,255,255,0.88)',
  feet: 'rgba(255,255,255,0.78)',
};

/** A highlighted card is larger by its measures, not by a scale: so its glass can be copied as it is. */
const LIT = 1.07;
const DOT = '  ·  ';

const isWide = () => Kit.W > 1.05 * Kit.H;
/** Those that lead from card to card. */
export const arrows = (): string => (isWide() ? '◀ ▶' : '▲ ▼');

interface Places {
  /** What everything is counted in. */
  u: number;
  title: number;
  head: number;
  cards: readonly Rect[];
  /** The middle of the first line below the cards. */
  feet: number;
  /** Round all lines there. */
  shelf: Rect;
}

/** Their size in u and how many stand side by side. */
function gridOf(count: number, pairs: boolean, across: number) {
  if (isWide()) {
    const w = Math.min(3.7, (0.92 * across - 0.42 * (count - 1)) / count);
    return { columns: count, w, h: Math.min(1.16 * w, 4) };
  }
  return pairs ? { columns: 2, w: 3.9, h: 3.9 } : { columns: 1, w: 8, h: count > 4 ? 1.75 : 2.15 };
}

/** All of it is one column in the middle of the window, with its parts as far apart as they are drawn. */
function placesOf(count: number, heads: number, feet: number, pairs: boolean, hasShelf: boolean): Places {
  const { W, H } = Kit;
  const gap = 0.42;
  const across = isWide() ? 16 : 9;
  const { columns, w, h } = gridOf(count, pairs, across);
  const rows = Math.ceil(count / columns);
  const high = rows * h + (rows - 1) * gap;
  const [title, head, line] = [1.5, 0.52 * heads, 0.5];
  // From the cards to the words below them, and under those.
  const [apart, under] = hasShelf ? [0.66, 0.2] : [0.42, 0];
  const all = title + head + 0.45 + high + (feet ? apart + line * feet + under : 0);
  // A very wide window shows it as a wide one does: what lies behind keeps its room.
  const u = Math.min(W / across, isWide() ? H / 9 : H, (0.94 * H) / all);
  const top = (H - all * u) / 2;
  const first = top + (title + head + 0.45) * u;
  const wide = (columns * w + (columns - 1) * gap) * u;
  const left = (W - wide) / 2;
  const below = first + (high + apart) * u;
  const long = Math.min(0.95 * W, wide + 1.2 * u);
  return {
    u,
    title: top + 0.72 * u,
    head: top + (title + 0.2) * u,
    cards: Array.from({ length: count }, (_, place) => ({
      x: left + (place % columns) * (w + gap) * u,
      y: first + Math.floor(place / columns) * (h + gap) * u,
      w: w * u,
      h: h * u,
    })),
    feet: below + (line / 2) * u,
    shelf: { x: (W - long) / 2, y: below - under * u, w: long, h: (line * feet + 2 * under) * u },
  };
}

function drawGlass(c: Context, { x, y, w, h }: Rect, { accent }: Card, isLit: boolean, t: number): void {
  const tint = accent
    ? Kit.rgba(accent, isLit ? 0.36 : 0.16)
    : isLit
      ? 'rgba(255,210,63,0.26)'
      : 'rgba(255,255,255,0.1)';
  const edge = accent ? { edge: Kit.rgba(accent, 0.55) } : {};
  Kit.glass(c, x, y, w, h, 0.12 * Math.min(w, h), { tint, ...edge, ...(isLit && { focus: true, t }) });
  if (!accent || w > 1.5 * h) return;
  Kit.roundRect(c, x + 0.2 * w, y + 0.022 * h, 0.6 * w, 0.014 * h, 0.007 * h);
  c.fillStyle = accent;
  c.fill();
}

function drawWords(c: Context, { x, y, w, h }: Rect, card: Card, inks: Inks, share: number): void {
  const { name, tip, foot = '', done, icon } = card;
  const small = { colour: inks.tip, weight: 500 };
  const reached = { colour: done ? inks.done : inks.foot, weight: 700 };
  const middle = y + h / 2;
  if (w > 1.5 * h) {
    const left = x + 1.06 * h;
    const align = 'left';
    // A long foot takes a line of its own; a short one stands at the right end.
    const isShort = foot.length < 9;
    const beside = isShort && foot ? 0.24 * w : 0;
    const room = w - 1.06 * h - 0.05 * w;
    const [first, second] = isShort ? [0.34, 0.67] : [0.25, 0.52];
    drawIcon(c, icon, x + 0.56 * h, middle, 0.7 * h);
    write(c, name, left, y + first * h, {
      size: 0.27 * h,
      font: Kit.FONT,
      colour: inks.name,
      align,
      room: room - beside,
    });
    write(c, tip, left, y + second * h, { ...small, size: 0.165 * h, align, room });
    if (isShort)
      write(c, foot, x + 0.95 * w, y + first * h, {
        ...reached,
        size: 0.2 * h,
        align: 'right',
        room: 0.22 * w,
      });
    else write(c, foot, left, y + 0.78 * h, { ...reached, size: 0.165 * h, align, room });
    return;
  }
  const [cx, room] = [x + w / 2, share * w];
  // Narrow cards keep their words as large as wide ones.
  const k = Math.min(h, 1.16 * w);
  // Without a last line, the others stand in the middle.
  const top = card.foot === undefined ? y + 0.065 * h : y;
  drawIcon(c, icon, cx, top + 0.29 * h, 0.38 * k);
  write(c, name, cx, top + 0.6 * h, { size: 0.125 * k, font: Kit.FONT, colour: inks.name, room });
  write(c, tip, cx, top + 0.73 * h, { ...small, size: 0.07 * k, room });
  write(c, foot, cx, top + 0.87 * h, { ...reached, size: 0.078 * k, room });
}

const joined = (words: Words): readonly string[] => {
  const lines = typeof words === 'string' ? [words] : words;
  return isWide() ? [lines.join(DOT)] : lines;
};

export interface CardMenu extends Screen {
  readonly focus: number;
  /** Highlights a card, as when the menu is come back to from what it began. */
  point(place: number): void;
  /** The menu under something that lies over it: no card is highlighted. */
  drawResting(c: Context, t: number): void;
}

export function cardMenu(options: CardMenuOptions): CardMenu {
  const { title, letters, beside, behind, veil, first, moved, leads, atOnce, pairs = false } = options;
  const inks = { ...INKS, ...options.inks };
  const hasShelf = options.shelf !== undefined;
  let shown: readonly Card[] = [];
  let focus = 0;

  function usualHead(): string {
    if (Kit.touchFirst()) return options.tap ?? 'Tap a card to play';
    return `${pairs ? '◀ ▶' : arrows()} ${options.arrows ?? 'choose'}${DOT}OK play${DOT}${Kit.standalone ? 'Back exits' : 'Back for games'}`;
  }
  function words() {
    const head = joined(options.head?.() ?? usualHead()).filter(Boolean);
    const feet = (options.feet?.() ?? []).flatMap((foot, place) =>
      joined(foot).map((line) => ({ line, isFirst: place === 0 })),
    );
    return { head, feet, places: placesOf(shown.length, head.length, feet.length, pairs, hasShelf) };
  }

  function goRound(arrow: Direction): number {
    const below = pairs && !isWide() ? 2 : 1;
    const step = { left: -1, right: 1, up: -below, down: below }[arrow];
    Kit.sfx.move();
    return (focus + step + shown.length) % shown.length;
  }

  function point(place: number): void {
    if (place === focus) return;
    focus = place;
    moved?.(place);
  }

  function drawTitle(c: Context, { u, title: y }: Places, t: number): void {
    const x = Kit.W / 2;
    const size = 1.12 * u;
    const room = 0.66 * Kit.W;
    if (options.drawTitle) {
      options.drawTitle(c, x, y, size, room, t);
      return;
    }
    outlined(c, title, x, y, size, { ...letters, room });
    if (!beside) return;
    c.font = `700 ${size}px ${Kit.FONT}`;
    const half = Math.min(room, c.measureText(title).width) / 2 + 0.8 * size;
    const bob = 0.05 * size * Math.sin(2.2 * t);
    drawIcon(c, beside[0], x - half, y - bob, 1.25 * size);
    drawIcon(c, beside[1], x + half, y + bob, 1.25 * size);
  }

  function drawCard(c: Context, rect: Rect, card: Card, isLit: boolean, t: number): void {
    const k = isLit ? LIT : 1;
    const [w, h] = [k * rect.w, k * rect.h];
    const place = { x: rect.x + (rect.w - w) / 2, y: rect.y + (rect.h - h) / 2, w, h };
    c.save();
    (options.paper ?? drawGlass)(c, place, card, isLit, t);
    drawWords(c, place, card, inks, options.room ?? 0.9);
    c.restore();
  }

  function draw(c: Context, t: number, isActive: boolean): void {
    const { W, H } = Kit;
    behind?.(c, t);
    if (veil) {
      c.fillStyle = veil;
      c.fillRect(-20, -20, W + 40, H + 40);
    }
    const { head, feet, places } = words();
    const { u, cards } = places;
    drawTitle(c, places, t);
    const say = (said: string, y: number, size: number, colour: string, shelf?: Rect) => {
      const look = { size, colour, weight: 600, room: shelf ? shelf.w - 1.1 * u : 0.94 * W };
      if (options.strip && !shelf) {
        c.font = `600 ${size}px ${Kit.UI}`;
        const w = Math.min(look.room, c.measureText(said).width) + 1.3 * size;
        Kit.roundRect(c, (W - w) / 2, y - 0.74 * size, w, 1.48 * size, 0.74 * size);
        c.fillStyle = options.strip;
        c.fill();
      }
      write(c, said, W / 2, y, look);
    };
    for (const [line, said] of head.entries()) say(said, places.head + 0.52 * line * u, 0.33 * u, inks.head);
    // The highlighted card comes last: it is larger than its neighbours' gap.
    for (const lit of [false, true]) {
      for (const [place, card] of shown.entries()) {
        const isLit = isActive && place === focus && !(atOnce && Kit.touchFirst());
        if (isLit === lit) drawCard(c, cards[place]!, card, isLit, t);
      }
    }
    const shelf = hasShelf && feet.length ? places.shelf : undefined;
    if (shelf) options.shelf?.(c, shelf);
    for (const [line, { line: said, isFirst }] of feet.entries()) {
      const [size, colour] = isFirst ? [0.32, inks.head] : [0.29, inks.feet];
      say(said, places.feet + 0.5 * line * u, size * u, colour, shelf);
    }
  }

  return {
    get focus() {
      return focus;
    },
    point,
    enter() {
      shown = options.cards();
      point(Kit.clamp(first?.() ?? focus, 0, shown.length - 1));
    },
    key(key, repeat) {
      if (key === 'ok') {
        if (!repeat) shown[focus]?.choose();
      } else if (key !== 'undo' && key !== 'restart') {
        point(leads?.(words().places.cards, focus, key) ?? goRound(key));
      }
    },
    down(p) {
      const place = Kit.hit(words().places.cards, p);
      if (place < 0) return;
      if (place === focus || atOnce) {
        point(place);
        shown[place]!.choose();
      } else {
        Kit.sfx.move();
        point(place);
      }
    },
    ...(options.update && { update: options.update }),
    draw: (c, t) => draw(c, t, true),
    drawResting: (c, t) => draw(c, t, false),
  };
}
