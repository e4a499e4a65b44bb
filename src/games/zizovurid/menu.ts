// What the menu of Zizovu Rid and the panel at its end say: the game that was left, three difficulties on glazed tiles,
// and how a puzzle went.
import { withStops } from '../base/gradients.ts';
import { castShadow, copy, pictures } from '../base/pictures.ts';
import type { Rect } from '../kit/input.ts';
import type { Drawn } from '../shared/paint/icon.ts';
import { counted } from '../shared/paint/texts.ts';
import type { Card } from '../shared/screens/cards.ts';
import type { OutcomeOptions } from '../shared/screens/outcome.ts';
import { type Game, isRight, type Kept } from './game.ts';
import { paintLemon } from './lemons.ts';
import { DIFFS } from './maker.ts';
import { fmt } from './panel.ts';
import { HINTS } from './saved.ts';
import { C, paintOrnaments } from './tiles.ts';

type Context = CanvasRenderingContext2D;

const baked = pictures(16);

/**
 * A triangle that points right, set so that its weight lies near (x, y). The stroke in the same
 * colour is there for its round joins, which soften the corners and add 0.05 of the size all
 * round.
 */
const drawPlay: Drawn = (c, x, y, size) => {
  c.beginPath();
  c.moveTo(x - 0.22 * size, y - 0.32 * size);
  c.lineTo(x + 0.34 * size, y);
  c.lineTo(x - 0.22 * size, y + 0.32 * size);
  c.closePath();
  c.lineJoin = 'round';
  c.lineWidth = 0.1 * size;
  c.strokeStyle = C.coral;
  c.stroke();
  c.fillStyle = C.coral;
  c.fill();
};

const drawLemon: Drawn = (c, x, y, size) => {
  // The picture is 1.4 times the icon's size. The lemon's tip reaches 1.32 * 0.42, about 0.55 of
  // the size, from the middle, which leaves room for its shadow before the edge at 0.7.
  const made = baked.get('lemon', 1.4 * size, 1.4 * size, (p) => {
    p.translate(0.7 * size, 0.7 * size);
    p.rotate(-0.5);
    paintLemon(p, 0.42 * size);
  });
  copy(c, made, x - 0.7 * size, y - 0.7 * size);
};
export const BESIDE = ['🔢', drawLemon] as const;

/**
 * What the cards do when they are chosen; diffIx is a place in DIFFS.
 */
interface Ways {
  resume(): void;
  begin(diffIx: number): void;
}

/** The game that was left comes first, when there is one. */
export function cardsOf({ game, bestTimes }: Kept, { resume, begin }: Ways): Card[] {
  const levels = DIFFS.map(({ id, icon, name, tip }, diffIx): Card => {
    const best = bestTimes[id];
    // A missing best time and one of 0 both show as "New". Each card keeps its own diffIx, so the
    // Continue card in front of the levels doesn't shift what they start.
    return { icon, name, tip, foot: best ? `👑 ${fmt(best)}` : 'New', choose: () => begin(diffIx) };
  });
  if (!game) return levels;
  const { d, g, s, t } = game;
  // Counts each cell that agrees with the answer, the clues too, so a hard game with 27 clues
  // starts at 33%, not at 0. Wrong digits don't count.
  const done = [...g].filter((digit, i) => digit === s[i]).length;
  const { icon, name } = DIFFS[d]!;
  const left: Card = {
    icon: drawPlay,
    name: 'Continue',
    tip: `${icon} ${name}  ·  ${fmt(t)}`,
    foot: `${Math.round((100 * done) / s.length)}% done`,
    choose: resume,
  };
  return [left, ...levels];
}

/**
 * The numbers of mistakes and hints are written out in these words and don't follow HINTS or
 * MAX_MISTAKES, so a change there has to be made here as well.
 */
export const feetOf = (wins: number): string[][] => [
  ['Every row, column and box holds 1 to 9', '3 mistakes and it is over', '💡 3 hints a game'],
  [`👑 Wins: ${wins}`],
];

/** Words on the glaze are dark. */
export const INKS = { name: C.given, tip: '#41598a', foot: '#a8460a' } as const;

/**
 * Room on each side of the tile for its shadow or glow, which the edge of the baked picture would
 * otherwise cut off.
 */
const MARGIN = 30;

/** A glazed tile with ornaments in its corners; the chosen one lies in the cursor's frame. */
export function drawTileCard(c: Context, { x, y, w, h }: Rect, _card: Card, isLit: boolean): void {
  // The key includes isLit because the painter picks its colours, shadow and rim by it.
  const made = baked.get(`card ${isLit}`, w + 2 * MARGIN, h + 2 * MARGIN, (p) => {
    p.translate(MARGIN, MARGIN);
    const unit = Math.min(w, h);
    const r = 0.08 * unit;
    Kit.roundRect(p, 0, 0, w, h, r);
    castShadow(p, isLit ? 'rgba(255,122,69,0.95)' : 'rgba(24,2,10,0.65)', isLit ? 26 : 18, isLit ? 0 : 8);
    p.fillStyle = withStops(
      p.createLinearGradient(0, 0, w, h),
      isLit ? { 0: '#ffffff', 0.5: '#fffaf0', 1: '#ffe3cd' } : { 0: '#f7f5ee', 0.5: '#e6e7ea', 1: '#bcc6dd' },
    );
    p.fill();
    // Only the tile itself casts a shadow; the sheen, the ornaments and the rim are painted
    // without one.
    p.shadowColor = 'transparent';
    p.save();
    p.clip();
    p.beginPath();
    // A sheen over the upper left: the arc around the lower right corner is its inner border, and
    // the lines through the other corners close it. At 300 by 200 the radius is 315, while the
    // upper left corner is about 361 away and so lies in the light.
    p.arc(w, h, 1.05 * Math.max(w, h), Math.PI, 1.5 * Math.PI);
    p.lineTo(0, 0);
    p.lineTo(0, h);
    p.fillStyle = 'rgba(255,255,255,0.5)';
    p.fill();
    paintOrnaments(p, [w, h], 0.6 * unit, isLit ? '#e9a400' : 'rgba(74,134,220,0.6)');
    p.restore();
    const line = (isLit ? 0.024 : 0.014) * unit;
    // Moved in by half the line's width, so the rim's outer side meets the tile's edge. It comes
    // after the restore, free of the clip.
    Kit.roundRect(p, line / 2, line / 2, w - line, h - line, r);
    p.strokeStyle = isLit ? C.coral : 'rgba(255,255,255,0.9)';
    p.lineWidth = line;
    p.stroke();
  });
  // Takes the margin off again, so the tile and not its shadow starts at (x, y).
  copy(c, made, x - MARGIN, y - MARGIN);
}

/** What the panel at the end says. */
export function resultOf(game: Game, kept: Kept) {
  const { icon, name, id } = DIFFS[game.diffIx]!;
  const common = { ready: 1.8, next: 'new puzzle', tap: 'Tap for a new puzzle', other: 'change difficulty' };
  // Any state other than 'won' gets the words for a lost game.
  if (game.state !== 'won') {
    // Clues are left out here, unlike in the Continue card's share: the player is told only about
    // the cells that were theirs to fill.
    const open = game.given.flatMap((isGiven, i) => (isGiven ? [] : [i]));
    const right = open.filter((i) => isRight(game, i)).length;
    return {
      ...common,
      outcome: 'lost',
      title: 'Out of tries',
      comes: 1.6,
      lines: [
        '3 mistakes. The answer is on the board.',
        `You got ${right} of ${open.length} squares right`,
        `${icon} ${name}  ·  ⏱ ${fmt(game.time)}  ·  👑 Wins: ${kept.wins}`,
      ],
      look: { fill: ['#5a3550', '#1e1030'], rim: '#ff9db0', letters: { bottom: '#ffb3c4' } },
    } satisfies Partial<OutcomeOptions>;
  }
  const record = game.newBest
    ? { words: `🎉 New best time on ${name}!`, isNew: true }
    : `👑 Best ${fmt(kept.bestTimes[id])} on ${name}`;
  // game.hints is what remains, so the hints used are the difference from HINTS.
  const facts = `✕ ${counted(game.mistakes, 'mistake')}   ·   💡 ${counted(HINTS - game.hints, 'hint')}`;
  return {
    ...common,
    outcome: 'won',
    title: 'Solved!',
    comes: 1.3,
    // The time counts up from zero. It stands still until age 0.3 and reaches the full time at
    // 1.3, as the clamp holds the share between 0 and 1.
    figure: (age: number) => `⏱ ${fmt(game.time * Kit.ease.out(Kit.clamp(age - 0.3, 0, 1)))}`,
    lines: [record, `👑 Wins: ${kept.wins}   ·   ${facts}`],
    look: { fill: ['#2f66bd', '#102f70'], rim: C.gold, rays: '#ffd9a0', letters: { bottom: C.peach } },
  } satisfies Partial<OutcomeOptions>;
}
