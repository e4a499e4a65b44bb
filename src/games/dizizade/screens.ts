// The choice of the TV's level, hints before a serve, and the end of a match.
import type { Rect } from '../kit/input.ts';
import { neonCard, neonText, veil } from '../shared/arcade/signs.ts';
import { pill } from '../shared/paint/pills.ts';
import { helpLine, write } from '../shared/paint/texts.ts';
import { endPanel, panelRect } from '../shared/screens/panel.ts';
import { CYAN, MAG, YELLOW } from './effects.ts';
import { type Layout, onPage } from './layout.ts';
import type { Match } from './match.ts';
import { LEVELS } from './rules.ts';

type Context = CanvasRenderingContext2D;

/** Seconds after the end until a press counts. */
export const READY_S = 1.2;
const BORDERS = [CYAN, '#b98bff', MAG] as const;
const DIM = 'rgba(255,255,255,0.72)';
const TIPS = [
  'Hold ▲ ▼ to move',
  'the ball speeds up every hit',
  "hit with the paddle's edge to angle it",
  'first to 7 wins',
] as const;

export type Wins = Readonly<Record<'easy' | 'normal' | 'hard', number>>;
export const totalWins = ({ easy, normal, hard }: Wins): number => easy + normal + hard;
const winsOf = (n: number) => `${n} ${n === 1 ? 'win' : 'wins'}`;

/** Of the three levels: side by side, or below each other in a tall window. */
export function cardRects({ W, H, s }: Layout): Rect[] {
  const isWide = W > H;
  const gap = 4 * s;
  const w = isWide ? Math.min(0.24 * W, 44 * s) : Math.min(0.86 * W, 130 * s);
  const h = isWide ? 0.72 * w : Math.min(0.15 * H, 0.32 * w);
  return LEVELS.map((_, at) =>
    isWide
      ? { x: W / 2 + (at - 1) * (w + gap) - w / 2, y: 0.52 * H - h / 2, w, h }
      : { x: (W - w) / 2, y: 0.5 * H + (at - 1) * (h + gap) - h / 2, w, h },
  );
}

function drawLevel(c: Context, { w, h }: Rect, at: number, wins: number, isWide: boolean): void {
  const { name, icon, tip } = LEVELS[at]!;
  if (isWide) {
    const room = 0.9 * w;
    write(c, icon, 0, -0.24 * h, { size: 0.26 * h });
    write(c, name, 0, 0.04 * h, { size: 0.16 * h, font: Kit.FONT, room });
    write(c, tip, 0, 0.2 * h, { size: 0.085 * h, colour: DIM, room });
    write(c, `🏆 ${winsOf(wins)}`, 0, 0.36 * h, { size: 0.1 * h, colour: YELLOW, room });
    return;
  }
  write(c, icon, -0.36 * w, 0, { size: 0.42 * h });
  write(c, name, -0.2 * w, -0.14 * h, { size: 0.26 * h, font: Kit.FONT, align: 'left' });
  write(c, tip, -0.2 * w, 0.2 * h, { size: 0.16 * h, colour: DIM, align: 'left' });
  write(c, `🏆 ${wins}`, 0.44 * w, 0, { size: 0.2 * h, colour: YELLOW, align: 'right' });
}

export function drawMenu(
  c: Context,
  layout: Layout,
  chosen: number,
  wins: Wins,
  rally: number,
  t: number,
): void {
  const { W, H, top, s } = layout;
  const isWide = W > H;
  // A tall window has room for larger words.
  const k = isWide ? s : 1.6 * s;
  veil(c, 'rgba(7,4,26,0.62)');
  const size = Math.min(0.62 * top, 0.1 * W);
  c.font = `700 ${size}px ${Kit.FONT}`;
  const gap = W / 2 + (c.measureText('DIZI').width - c.measureText('ZADE').width) / 2;
  neonText(c, 'DIZI', gap - 0.12 * size, top / 2, size, CYAN, 'right');
  neonText(c, 'ZADE', gap + 0.12 * size, top / 2, size, MAG, 'left');
  const cards = cardRects(layout);
  const touch = Kit.touchFirst();
  const asks = touch ? 'Tap how good the TV is' : '◀ ▶ how good is the TV  ·  OK play  ·  Back for games';
  write(c, asks, W / 2, cards[0]!.y - 1.8 * 3.6 * k * (isWide ? 0.93 : 0.7), {
    size: 3.6 * k,
    room: 0.94 * W,
  });
  for (const [at, rect] of cards.entries()) {
    const { x, y, w, h } = rect;
    const isChosen = at === chosen;
    c.save();
    c.translate(x + w / 2, y + h / 2);
    const grown = isChosen ? 1.06 + 0.012 * Math.sin(5 * t) : 1;
    if (isChosen) c.scale(grown, grown);
    const fill = isChosen ? ['#4a2590', '#1c0e48'] : ['#24124f', '#110829'];
    const place = { x: -w / 2, y: -h / 2, w, h };
    if (isChosen) {
      Kit.roundRect(c, place.x, place.y, w, h, 3 * s);
      c.lineWidth = 12 + 4 * Math.sin(6 * t);
      c.strokeStyle = Kit.rgba(BORDERS[at]!, 0.35);
      c.stroke();
    }
    neonCard(c, place, 3 * s, isChosen ? BORDERS[at]! : '#5a4690', fill);
    drawLevel(c, rect, at, wins[LEVELS[at]!.id], isWide);
    c.restore();
  }
  const last = cards[2]!;
  const foot = last.y + last.h;
  const tips = { size: 3 * k, weight: 600, colour: DIM, room: 0.94 * W };
  if (isWide) write(c, TIPS.join('  ·  '), W / 2, foot + 7 * s, tips);
  else for (const [row, tip] of TIPS.entries()) write(c, tip, W / 2, foot + (6 + 4 * row) * k, tips);
  const total = totalWins(wins);
  if (!total) return;
  const words = `🏆 ${winsOf(total)} in all  ·  longest rally ${rally}`;
  const y = isWide ? foot + 12 * s : foot + 23 * k;
  write(c, words, W / 2, y, { size: 3 * k, colour: YELLOW, room: 0.94 * W });
}

export function drawServe(c: Context, layout: Layout, { match }: Match): void {
  const { s, W, H } = layout;
  const wait = match.t - match.markT;
  if (!match.you && !match.tv) {
    const k = Kit.ease.back(Kit.clamp((wait % 0.9) / 0.3, 0, 1));
    const at = onPage(layout, 80, 27);
    c.save();
    c.translate(at.x, at.y);
    if (k !== 1) c.scale(k, k);
    neonText(c, wait < 0.9 ? 'Get ready' : 'Go!', 0, 0, 8 * s, YELLOW);
    c.restore();
  }
  const words = Kit.touchFirst()
    ? 'Drag to move  ·  tap to serve'
    : 'Hold ▲ ▼ to move  ·  OK serves  ·  Back for games';
  // The line across the arena would run through the words.
  helpLine(c, words, onPage(layout, 80, 64.8).y, (W > H ? 3.6 : 4.6) * s, 'rgba(12,6,38,0.8)');
}

/** The end panel's size, and the button that leads back to the levels. */
function endRects({ W, H, s }: Layout): { w: number; h: number; button: Rect } {
  const k = W > H ? s : 1.6 * s;
  const [w, h] = [Math.min(0.86 * W, 80 * k), Math.min(0.86 * H, 72 * k)];
  const { x, y } = panelRect({ w, h });
  const wide = Math.min(0.6 * w, 44 * k);
  return { w, h, button: { x: x + (w - wide) / 2, y: y + 0.855 * h, w: wide, h: 0.1 * h } };
}
export const levelButton = (layout: Layout): Rect => endRects(layout).button;

export function drawOver(c: Context, layout: Layout, { match }: Match, wins: Wins, rally: number): void {
  const { won, level, you, tv } = match;
  const { w, h, button } = endRects(layout);
  const age = match.t - match.markT;
  const colour = won ? CYAN : MAG;
  const fill = won ? (['#123f78', '#0b1236'] as const) : (['#5a1460', '#1c0930'] as const);
  endPanel(c, age, { w, h, fill, rim: colour, ...(won && { rays: YELLOW }) }, () => {
    const middle = layout.W / 2;
    const line = (share: number) => layout.H / 2 + share * h;
    const room = 0.92 * w;
    neonText(c, won ? 'You win!' : 'The TV wins', middle, line(-0.36), 0.12 * h, won ? YELLOW : MAG);
    const size = 0.2 * h;
    neonText(c, String(you), middle - 0.75 * size, line(-0.12), size, CYAN);
    neonText(c, String(tv), middle + 0.75 * size, line(-0.12), size, MAG);
    write(c, '–', middle, line(-0.12), { size: 0.6 * size, colour: DIM });
    const words = won
      ? `🏆 Wins: ${totalWins(wins)}   (${level.name}: ${wins[level.id]})`
      : `TV level: ${level.name}   ·   🏆 Wins: ${totalWins(wins)}`;
    write(c, words, middle, line(0.07), { size: 0.055 * h, room });
    const rallies = match.newRally
      ? `🎉 New longest rally: ${match.longest}`
      : `Longest rally ${match.longest}   ·   best ${rally}`;
    write(c, rallies, middle, line(0.17), { size: 0.045 * h, colour: match.newRally ? YELLOW : DIM, room });
    const touch = Kit.touchFirst();
    c.globalAlpha = age < READY_S ? 0.4 : 1;
    const again = touch ? 'Tap to play again' : 'OK  play again';
    write(c, again, middle, line(0.29), { size: 0.06 * h, colour: '#bfefff' });
    pill(c, button, touch ? 'Change TV level' : 'Arrows  change TV level');
    c.globalAlpha = 1;
  });
}
