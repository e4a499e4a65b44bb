// The menu over a game that plays itself: a card for each way to play. The game draws its name over them.
import type { Pointer, Rect } from '../../kit/input.ts';
import { write } from '../paint/texts.ts';
import type { Way, Ways } from './ways.ts';

type Context = CanvasRenderingContext2D;

interface MenuOptions<One extends Way> {
  ways: Ways<One>;
  /** Where the cards stand now. */
  cards(): readonly Rect[];
  /** The last line on a card. */
  foot(way: One): string;
  /** How far an arrow moves the highlight along the cards. */
  step?(key: 'left' | 'right' | 'up' | 'down'): number;
  start(): void;
}

export interface WaysMenu {
  key(key: string, repeat: boolean): void;
  down(p: Pointer): void;
  draw(c: Context, t: number): void;
}

/** The highlighted card is larger by this. */
const LIT = 1.07;
const GOLD = '#ffd27a';

/** Cards wider than so many heights have their sign at the left. */
const WIDE = 2;

function drawCard(c: Context, rect: Rect, way: Way, foot: string, focus: boolean, t: number): void {
  const { w, h } = rect;
  c.save();
  c.translate(rect.x + w / 2, rect.y + h / 2);
  if (focus) {
    const k = LIT + 0.012 * Math.sin(5 * t);
    c.scale(k, k);
  }
  const look = focus
    ? { tint: 'rgba(255,190,80,0.3)', edge: GOLD, glow: GOLD, t }
    : { tint: 'rgba(255,255,255,0.1)' };
  Kit.glass(c, -w / 2, -h / 2, w, h, Math.min(0.13 * h, 0.13 * w), look);
  const tip = { weight: 600, colour: 'rgba(255,235,222,0.85)' };
  const count = { weight: 800, colour: way.id === 'duo' ? '#a8ffe0' : GOLD };
  if (w > WIDE * h) {
    const left = -w / 2 + 1.05 * h;
    const room = 0.7 * w - 1.05 * h;
    write(c, way.icon, -w / 2 + 0.56 * h, 0, { size: 0.56 * h });
    write(c, way.name, left, -0.16 * h, { size: 0.3 * h, font: Kit.FONT, align: 'left', room });
    write(c, way.tip, left, 0.2 * h, { ...tip, size: 0.18 * h, align: 'left', room: w - 1.3 * h });
    write(c, foot, w / 2 - 0.24 * h, -0.14 * h, { ...count, size: 0.2 * h, align: 'right', room: 0.25 * w });
  } else {
    const room = 0.88 * w;
    write(c, way.icon, 0, -0.25 * h, { size: 0.27 * h });
    write(c, way.name, 0, 0.04 * h, { size: 0.15 * h, font: Kit.FONT, room });
    write(c, way.tip, 0, 0.19 * h, { ...tip, size: 0.085 * h, room });
    write(c, foot, 0, 0.36 * h, { ...count, size: 0.095 * h, room });
  }
  c.restore();
}

const forward = (key: string): number => (key === 'left' || key === 'up' ? -1 : 1);

export function waysMenu<One extends Way>({
  ways,
  cards,
  foot,
  step = forward,
  start,
}: MenuOptions<One>): WaysMenu {
  function choose(index: number): void {
    ways.chosen = index;
    Kit.sfx.move();
  }
  return {
    key(key, repeat) {
      if (key === 'left' || key === 'right' || key === 'up' || key === 'down')
        choose(ways.chosen + step(key));
      else if (key === 'ok' && !repeat) start();
    },
    down(p) {
      const card = Kit.hit(cards(), p);
      if (card === ways.chosen) start();
      else if (card >= 0) choose(card);
    },
    draw(c, t) {
      const rects = cards();
      // The highlighted card comes last: it is larger than the gap to its neighbours.
      for (const lit of [false, true]) {
        for (const [index, way] of ways.all.entries()) {
          if ((index === ways.chosen) === lit) drawCard(c, rects[index]!, way, foot(way), lit, t);
        }
      }
    },
  };
}
