// The menu of Zizovu Rid: the game that was left, and three difficulties, over a grid that fills itself.

import { downward } from '../base/gradients.ts';
import { copy, pictures } from '../base/pictures.ts';
import type { Point, Rect } from '../kit/input.ts';
import { outlined } from '../shared/paint/pills.ts';
import { write } from '../shared/paint/texts.ts';
import type { Kept } from './game.ts';
import { DIFFS } from './maker.ts';
import { fmt } from './panel.ts';
import { C } from './tiles.ts';

type Context = CanvasRenderingContext2D;
export type Item = 'continue' | number;

const baked = pictures(8);

export const menuItems = ({ game }: Kept): Item[] => [
  ...(game ? (['continue'] as const) : []),
  ...DIFFS.keys(),
];

/** What the menu and the panel at the end are counted in. */
export const unit = () => Math.min(Kit.W / 16, Kit.H / 9);

function cards(count: number): Rect[] {
  const { W, H } = Kit;
  const u = unit();
  const gap = 0.45 * u;
  const wide = W > H;
  const w = wide ? Math.min((0.88 * W - gap * (count - 1)) / count, 3.6 * u) : Math.min(0.84 * W, 7 * u);
  const h = wide ? 1.05 * w : Math.min(0.13 * H, 0.32 * w);
  return Array.from({ length: count }, (_, place) => {
    const from = (size: number) => place * (size + gap) - (count * size + (count - 1) * gap) / 2;
    return wide
      ? { x: W / 2 + from(w), y: 0.53 * H - h / 2, w, h }
      : { x: (W - w) / 2, y: 0.55 * H + from(h), w, h };
  });
}

export const cardAt = (kept: Kept, p: Point): number => Kit.hit(cards(menuItems(kept).length), p);

function wordsOf(item: Item, kept: Kept) {
  if (item !== 'continue') {
    const { id, icon, name, tip } = DIFFS[item]!;
    const best = kept.bestTimes[id];
    return { icon, name, tip, foot: best ? `👑 ${fmt(best)}` : 'New' };
  }
  const { d, g, s, t } = kept.game!;
  const done = [...g].filter((digit, i) => digit === s[i]).length;
  const { icon, name } = DIFFS[d]!;
  return {
    icon: '▶',
    name: 'Continue',
    tip: `${icon} ${name}  ·  ${fmt(t)}`,
    foot: `${Math.round((100 * done) / s.length)}% done`,
  };
}

function drawCard(c: Context, { w, h }: Rect, item: Item, isChosen: boolean, kept: Kept): void {
  const made = baked.get(`card ${isChosen}`, w, h, (p) => {
    Kit.roundRect(p, 3, 3, w - 6, h - 6, 0.12 * Math.min(w, h));
    p.fillStyle = isChosen
      ? downward(p, 0, h, { 0: '#fff3ea', 1: '#ffd3b8' })
      : downward(p, 0, h, { 0: 'rgba(62,104,170,0.96)', 1: 'rgba(24,48,92,0.96)' });
    p.fill();
    p.strokeStyle = isChosen ? C.coral : 'rgba(190,215,255,0.35)';
    p.lineWidth = isChosen ? 5 : 2;
    p.stroke();
  });
  copy(c, made, -w / 2, -h / 2);
  const { icon, name, tip, foot } = wordsOf(item, kept);
  const colour = isChosen ? C.given : '#fff';
  const quiet = isChosen ? '#5c6b86' : 'rgba(214,228,255,0.75)';
  const gold = isChosen ? '#b4500f' : C.gold;
  const room = 0.88 * w;
  if (Kit.W > Kit.H) {
    write(c, icon, 0, -0.25 * h, { size: 0.2 * h, colour });
    write(c, name, 0, 0, { size: 0.14 * h, weight: 800, colour, room });
    write(c, tip, 0, 0.16 * h, { size: 0.075 * h, colour: quiet, room });
    write(c, foot, 0, 0.33 * h, { size: 0.085 * h, weight: 800, colour: gold, room });
    return;
  }
  write(c, icon, -0.36 * w, 0, { size: 0.4 * h, colour });
  write(c, name, -0.22 * w, -0.16 * h, { size: 0.26 * h, weight: 800, colour, align: 'left' });
  write(c, tip, -0.22 * w, 0.2 * h, { size: 0.15 * h, colour: quiet, align: 'left', room: 0.44 * w });
  write(c, foot, 0.44 * w, 0, { size: 0.18 * h, weight: 800, colour: gold, align: 'right' });
}

const TIPS = ['Every row, column and box holds 1 to 9', '3 mistakes and it is over', '💡 3 hints a game'];

export function drawMenu(c: Context, t: number, chosen: number, kept: Kept): void {
  const { W, H } = Kit;
  const u = unit();
  const wide = W > H;
  const items = menuItems(kept);
  const places = cards(items.length);
  const first = places[0]!;
  const last = places.at(-1)!;
  c.fillStyle = 'rgba(6,16,32,0.88)';
  c.fillRect(-20, -20, W + 40, H + 40);

  const y = (wide ? 0.37 : 0.35) * first.y + 0.05 * u * Math.sin(1.6 * t);
  outlined(c, '🔢 ZIZOVU RID', W / 2, y, (wide ? 0.95 : 0.8) * u, { bottom: C.peach, room: 0.9 * W });
  write(c, `👑 Wins: ${kept.wins}`, W / 2, y + 0.84 * u, { size: 0.33 * u, colour: C.gold, weight: 800 });
  const help = Kit.touchFirst() ? 'Tap a card to play' : '◀ ▶ choose  ·  OK play  ·  Back for games';
  write(c, help, W / 2, first.y - 0.4 * u, { size: 0.28 * u, colour: '#cfe0ff', room: 0.94 * W });

  for (const [place, rect] of places.entries()) {
    const isChosen = place === chosen;
    const scale = isChosen ? 1.06 + 0.012 * Math.sin(4 * t) : 1;
    c.save();
    c.translate(rect.x + rect.w / 2, rect.y + rect.h / 2);
    c.scale(scale, scale);
    drawCard(c, rect, items[place]!, isChosen, kept);
    c.restore();
  }
  const lines = wide ? [TIPS.join('   ·   ')] : TIPS;
  const below = last.y + last.h + (wide ? 0.75 : 0.6) * u;
  for (const [line, tip] of lines.entries()) {
    const colour = 'rgba(214,228,255,0.66)';
    write(c, tip, W / 2, below + 0.45 * line * u, { size: 0.28 * u, colour, room: 0.94 * W });
  }
}
