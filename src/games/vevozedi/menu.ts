// The menu of Mine Field: three sizes to choose from, over a field of the one that is chosen.

import { downward } from '../base/gradients.ts';
import { castShadow, copy, pictures } from '../base/pictures.ts';
import type { Point, Rect } from '../kit/input.ts';
import { outlined } from '../shared/paint/pills.ts';
import { write } from '../shared/paint/texts.ts';
import { clock, GOLD } from './round.ts';
import { LEVELS } from './rules.ts';
import type { BestTimes } from './saved.ts';
import { flagSprite, mineSprite } from './sprites.ts';

type Context = CanvasRenderingContext2D;

const MARGIN = 30;
const baked = pictures(8);

/** What all sizes of the menu and the result are counted in. */
export const unit = () => Math.min(Kit.W, 1.6 * Kit.H) / 30;

interface Places {
  isWide: boolean;
  u: number;
  cards: readonly Rect[];
}

function places(): Places {
  const { W, H } = Kit;
  const isWide = W > H;
  const u = unit();
  const w = isWide ? Math.min(0.25 * W, 8 * u) : Math.min(0.84 * W, 16 * u);
  const h = isWide ? 0.82 * w : Math.min(0.16 * H, 0.34 * w);
  const gap = 0.9 * u;
  const cards = LEVELS.map((_, place): Rect => {
    const from = (size: number) =>
      place * (size + gap) - (LEVELS.length * size + (LEVELS.length - 1) * gap) / 2;
    return isWide
      ? { x: W / 2 + from(w), y: 0.54 * H - h / 2, w, h }
      : { x: (W - w) / 2, y: 0.55 * H + from(h), w, h };
  });
  return { isWide, u, cards };
}

export const cardAt = (p: Point): number => Kit.hit(places().cards, p);

function paintCard(c: Context, { w, h }: Rect, u: number, isChosen: boolean): void {
  Kit.roundRect(c, 0, 0, w, h, 0.7 * u);
  castShadow(c, isChosen ? 'rgba(255,210,63,0.5)' : 'rgba(0,0,0,0.5)', 22, isChosen ? 0 : 8);
  c.fillStyle = downward(c, 0, h, { 0: isChosen ? '#1d587c' : '#123a55', 1: '#082031' });
  c.fill();
  c.shadowColor = 'transparent';
  c.save();
  c.clip();
  c.fillStyle = downward(c, 0, 0.4 * h, { 0: 'rgba(255,255,255,0.16)', 1: 'rgba(255,255,255,0)' });
  c.fillRect(0, 0, w, 0.4 * h);
  c.restore();
  c.strokeStyle = isChosen ? GOLD : 'rgba(140,220,255,0.35)';
  c.lineWidth = isChosen ? 4 : 2;
  c.stroke();
}

function drawCard(c: Context, place: number, { isWide, cards }: Places, best: number): void {
  const { w, h } = cards[place]!;
  const { icon, name, cols, rows, mines } = LEVELS[place]!;
  const size = `${cols} × ${rows}  ·  ${mines} mines`;
  const [record, colour] = best
    ? [`⏱ best ${clock(best)}`, GOLD]
    : ['not cleared yet', 'rgba(255,255,255,0.5)'];
  const room = 0.9 * w;
  if (isWide) {
    write(c, icon, 0, -0.26 * h, { size: 0.22 * h });
    write(c, name, 0, -0.02 * h, { size: 0.15 * h, weight: 800, room });
    write(c, size, 0, 0.16 * h, { size: 0.085 * h, colour: '#9be8ff', room });
    write(c, record, 0, 0.32 * h, { size: 0.085 * h, colour, room });
    return;
  }
  write(c, icon, -0.38 * w, 0, { size: 0.38 * h });
  write(c, name, -0.24 * w, -0.16 * h, { size: 0.24 * h, weight: 800, align: 'left' });
  write(c, size, -0.24 * w, 0.18 * h, { size: 0.14 * h, colour: '#9be8ff', align: 'left' });
  write(c, record, 0.45 * w, 0.3 * h, { size: 0.12 * h, colour, align: 'right' });
}

export function drawMenu(c: Context, t: number, chosen: number, wins: number, bestTimes: BestTimes): void {
  const { W, H } = Kit;
  const all = places();
  const { isWide, u, cards } = all;
  c.fillStyle = 'rgba(2,10,18,0.7)';
  c.fillRect(-20, -20, W + 40, H + 40);

  const first = cards[0]!;
  const last = cards.at(-1)!;
  const titleY = first.y - (isWide ? 4.4 : 3.6) * u;
  const size = 2.1 * u;
  outlined(c, 'MINE FIELD', W / 2, titleY, size, { top: '#e6fbff', bottom: '#3cc4e6', room: 0.7 * W });
  c.font = `700 ${size}px ${Kit.FONT}`;
  const half = Math.min(0.35 * W, c.measureText('MINE FIELD').width / 2) + 1.1 * size;
  const bob = 0.15 * u * Math.sin(3 * t);
  const side = 1.3 * size;
  copy(c, mineSprite(Math.round(side)), W / 2 - half - side / 2, titleY - side / 2 + bob);
  copy(c, flagSprite(Math.round(side)), W / 2 + half - side / 2, titleY - side / 2 - bob);

  const help = Kit.touchFirst() ? 'Tap a size to play' : '◀ ▶ choose  ·  OK play  ·  Back for games';
  write(c, help, W / 2, first.y - 1.4 * u, { size: 0.85 * u, colour: '#c9ecff', room: 0.94 * W });

  for (const [place, card] of cards.entries()) {
    const isChosen = place === chosen;
    const scale = isChosen ? 1.06 + 0.012 * Math.sin(5 * t) : 1;
    c.save();
    c.translate(card.x + card.w / 2, card.y + card.h / 2);
    c.scale(scale, scale);
    const made = baked.get(`card ${isChosen}`, card.w + 2 * MARGIN, card.h + 2 * MARGIN, (p) => {
      p.translate(MARGIN, MARGIN);
      paintCard(p, card, u, isChosen);
    });
    copy(c, made, -card.w / 2 - MARGIN, -card.h / 2 - MARGIN);
    drawCard(c, place, all, bestTimes[LEVELS[place]!.id]);
    c.restore();
  }

  const tips = [
    ...(Kit.touchFirst()
      ? ['Tap opens a tile', 'Press and hold plants a 🚩']
      : ['OK opens a tile', 'Hold OK plants a 🚩']),
    `🏆 Wins: ${wins}`,
  ];
  const below = last.y + last.h + (isWide ? 1.9 : 1.4) * u;
  for (const [line, tip] of (isWide ? [tips.join('   ·   ')] : tips).entries()) {
    write(c, tip, W / 2, below + 1.1 * line * u, { size: 0.8 * u, room: 0.94 * W });
  }
  const safe = 'Your first tile is always safe';
  write(c, safe, W / 2, below + (isWide ? 1.2 : 3.4) * u, { size: 0.7 * u, colour: '#9be8ff' });
}
