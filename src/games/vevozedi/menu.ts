// What the menu of Mine Field and the panel at its end say: three sizes on blocks of ice, and how a field went.
import { downward, withStops } from '../base/gradients.ts';
import { castShadow, copy, pictures } from '../base/pictures.ts';
import type { Rect } from '../kit/input.ts';
import type { Drawn } from '../shared/paint/icon.ts';
import type { Card } from '../shared/screens/cards.ts';
import type { OutcomeOptions } from '../shared/screens/outcome.ts';
import { clock, GOLD, type Round } from './round.ts';
import { LEVELS, safeTiles } from './rules.ts';
import type { BestTimes } from './saved.ts';
import { paintSnowCap } from './scenery.ts';
import { flagSprite, mineSprite } from './sprites.ts';

type Context = CanvasRenderingContext2D;

/**
 * The sprite maker is asked for a whole size, so 47.6 fetches the picture of 48, while the offsets
 * keep the unrounded size and start it 23.8 left of and above the point. That point is the
 * picture's middle, not its corner.
 */
const sprite =
  (of: (size: number) => HTMLCanvasElement): Drawn =>
  (c, x, y, size) =>
    copy(c, of(Math.round(size)), x - size / 2, y - size / 2);
export const BESIDE = [sprite(mineSprite), sprite(flagSprite)] as const;

/**
 * Cards come in the order of LEVELS and share one choose callback, which takes no argument. A best
 * time that is missing or 0 counts as not cleared.
 */
export const cardsOf = (best: BestTimes, choose: () => void): Card[] =>
  LEVELS.map(({ id, name, icon, cols, rows, mines }) => ({
    name,
    icon,
    tip: `${cols} × ${rows}  ·  ${mines} mines`,
    foot: best[id] ? `⏱ best ${clock(best[id])}` : 'not cleared yet',
    choose,
  }));

export const feetOf = (wins: number): string[][] => [
  [
    ...(Kit.touchFirst()
      ? ['Tap opens a tile', 'Press and hold plants a 🚩']
      : ['OK opens a tile', 'Hold OK plants a 🚩']),
    `🏆 Wins: ${wins}`,
  ],
  ['Your first tile is always safe'],
];

/** Words on ice are dark. */
export const INKS = { name: '#0d2f57', tip: '#24527e', foot: '#8a4a00' } as const;

const baked = pictures(8);
const MARGIN = 30;

/** A block of ice with snow on it, in a golden frame when it is the one chosen. */
export function drawIceCard(c: Context, { x, y, w, h }: Rect, _card: Card, isLit: boolean): void {
  // The card's words aren't painted here, so the key needs only the lit state and one picture
  // serves all cards of the same size and state.
  const made = baked.get(`card ${isLit}`, w + 2 * MARGIN, h + 2 * MARGIN, (p) => {
    p.translate(MARGIN, MARGIN);
    const unit = Math.min(w, h);
    const r = 0.09 * unit;
    // The face stops this far above the card's foot, so a strip of the darker block shows below
    // it: 8 high on a card whose shorter side is 200.
    const front = 0.04 * unit;
    Kit.roundRect(p, 0, 0, w, h, r);
    castShadow(p, isLit ? 'rgba(255,210,63,0.9)' : 'rgba(4,14,48,0.6)', isLit ? 26 : 18, isLit ? 0 : 8);
    p.fillStyle = downward(p, h - 3 * front, h, { 0: '#4ea6d6', 1: '#14507f' });
    p.fill();
    // Without this the ice face and the streaks would each cast the shadow again.
    p.shadowColor = 'transparent';
    Kit.roundRect(p, 0, 0, w, h - front, r);
    const ice = p.createLinearGradient(0.1 * w, 0, 0.9 * w, h);
    const faces = isLit
      ? { 0: '#ffffff', 0.4: '#e6f8ff', 1: '#a5def6' }
      : { 0: '#e4f3fc', 0.4: '#bcdcf2', 1: '#83b4de' };
    p.fillStyle = withStops(ice, faces);
    p.fill();
    p.save();
    // The clip holds the slanted streaks on the ice and hides the outer half of the pale outline,
    // so 0.015 of the unit shows.
    p.clip();
    p.fillStyle = 'rgba(255,255,255,0.3)';
    for (const [from, wide] of [
      [0.1, 0.24],
      [0.46, 0.08],
    ] as const) {
      p.beginPath();
      p.moveTo((from + 0.4) * w, 0);
      p.lineTo((from + wide + 0.4) * w, 0);
      p.lineTo((from + wide) * w, h);
      p.lineTo(from * w, h);
      p.fill();
    }
    Kit.roundRect(p, 0, 0, w, h - front, r);
    p.strokeStyle = downward(p, 0, h, { 0: 'rgba(255,255,255,0.95)', 1: 'rgba(20,90,150,0.4)' });
    p.lineWidth = 0.03 * unit;
    p.stroke();
    p.restore();
    if (isLit) {
      // The frame has to wait until the clip is gone. Centred 3 outside the edge and 6 wide, it
      // reaches from the edge to 6 beyond, which MARGIN leaves room for.
      Kit.roundRect(p, -3, -3, w + 6, h + 6, r + 3);
      p.strokeStyle = GOLD;
      p.lineWidth = 6;
      p.stroke();
    }
    p.translate(0.05 * w, 0);
    paintSnowCap(p, 0.9 * w, 0.055 * unit, 5);
  });
  copy(c, made, x - MARGIN, y - MARGIN);
}

/** What the panel at the end says. */
export function resultOf(round: Round, wins: number, best: number) {
  // The share cleared is rounded down, so 70 of 71 safe tiles give 98% and 100% needs every one.
  // best is read only after a win that set no new time.
  const { field, won, newBestTime } = round;
  const { icon, name } = field.level;
  const time = clock(round.elapsed);
  const count = `${icon} ${name}   ·   🏆 Wins: ${wins}`;
  const common = { ready: 0.9, other: 'choose another size' };
  if (!won) {
    return {
      ...common,
      outcome: 'lost',
      title: 'Boom!',
      figure: `${Math.floor((100 * field.opened) / safeTiles(field))}%`,
      lines: [`of the field cleared  ·  ⏱ ${time}`, count],
    } satisfies Partial<OutcomeOptions>;
  }
  return {
    ...common,
    outcome: 'won',
    title: 'Field cleared!',
    figure: time,
    lines: [newBestTime ? { words: '🎉 New best time!', isNew: true } : `⏱ Best ${clock(best)}`, count],
    look: { fill: ['#1c5f83', '#0a2b40'], rim: GOLD, rays: '#7fe3ff' },
  } satisfies Partial<OutcomeOptions>;
}
