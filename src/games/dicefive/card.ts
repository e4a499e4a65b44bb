// The score card: a column for each player, a row for each box.

import { copy, pictures } from '../base/pictures.ts';
import type { Family } from '../shared/family/family.ts';
import { plate, ring, token } from '../shared/family/look.ts';
import { write } from '../shared/paint/texts.ts';
import { paintFace } from '../shared/table/dice.ts';
import { cardRect, cellOf, columnWidth, LABELS, ROW, ROWS, rowTop } from './layout.ts';
import type { MatchPlay } from './match.ts';
import { BONUS, BOXES, bonusOf, ENOUGH, scoresOf, UPPER, upperOf } from './rules.ts';

/**
 * Draws the score card in two layers. The paper, the labels and the settled scores go into a kept
 * picture that is made anew only when its key changes. drawCard copies that picture in each frame
 * and puts on top what moves or depends on the dice: the points on offer, the highlight, the
 * running totals and the question before a zero. Both layers take their places from the layout, so
 * they stay aligned.
 */
type Context = CanvasRenderingContext2D;

/**
 * Room around the card inside the kept picture. The shift in paintCard and the place of the copy
 * in drawCard both rely on it and have to change together.
 */
const MARGIN = 44;
const [NAVY, FAINT, BROWN] = ['#1d2547', 'rgba(29,37,71,0.5)', '#8a5200'] as const;
const kept = pictures(4);

function paintCard(c: Context): void {
  const { x, y, w, h } = cardRect();
  // Brings the card's corner to the margin, so the rest can be painted in the coordinates of the
  // stage.
  c.translate(MARGIN - x, MARGIN - y);
  plate(c, x, y, w, h, { r: 34, top: '#fffaf0', bottom: '#efe6d2', rim: 'rgba(255,255,255,0.8)', line: 3 });
  const heading = { size: 34, font: Kit.FONT, colour: NAVY, align: 'left' } as const;
  write(c, 'Score card', x + 30, y + 50, heading);
  for (const [place, row] of ROWS.entries()) {
    const [top, middle] = [rowTop(row), rowTop(row) + ROW / 2];
    // The two sums are strings in the list of rows and boxes are numbers. The check for strings
    // has to come before the comparison with UPPER below.
    const isSum = typeof row === 'string';
    if (isSum || place % 2 === 0) {
      c.fillStyle = isSum ? 'rgba(255,178,40,0.2)' : 'rgba(60,70,140,0.06)';
      c.fillRect(x + 8, top, w - 16, ROW);
    }
    c.fillStyle = 'rgba(60,50,30,0.16)';
    c.fillRect(x + 8, top + ROW - 1, w - 16, 2);
    const hint = { size: 24, weight: 600, align: 'right', colour: FAINT } as const;
    const left = x + 26;
    if (row === 'bonus') {
      write(c, 'Bonus', left, middle, { size: 29, weight: 800, align: 'left', colour: BROWN });
      write(c, '63+ → 35', x + 304, middle, hint);
    } else if (row === 'total') {
      write(c, 'Total', left, middle, { size: 34, font: Kit.FONT, align: 'left', colour: BROWN });
    } else if (row < UPPER) {
      c.save();
      c.translate(x + 26, middle - 18);
      // Boxes count from 0 and faces from 1, so box 0 shows a single pip.
      paintFace(c, row + 1, 36);
      c.lineWidth = 1.5;
      c.strokeStyle = 'rgba(60,50,90,0.35)';
      Kit.roundRect(c, 0.7, 0.7, 34.6, 34.6, 7);
      c.stroke();
      c.restore();
      write(c, BOXES[row]!.name, x + 78, middle, { size: 30, align: 'left', colour: NAVY });
    } else {
      // A box without a short name shows its full one, and one without a hint shows nothing there.
      const { name, short = name, hint: words = '' } = BOXES[row]!;
      write(c, short, left, middle, { size: 29, align: 'left', colour: NAVY, room: 220 });
      write(c, words, x + 304, middle, hint);
    }
  }
  c.fillStyle = 'rgba(60,50,30,0.22)';
  c.fillRect(x + LABELS - 2, y + 14, 2, h - 28);
}

/** "0 points here?" */
function drawQuestion(c: Context, box: number): void {
  // The plate is 32 higher than a row and starts 16 above it when it stands beside the card, so it
  // is centred on the box. With the card at x = 1150 it begins at 630; with the card at 46 it has
  // to lie over the rows above.
  const [h, { x: left }] = [ROW + 32, cardRect()];
  // Above the box where nothing stands beside the card.
  const [x, y] = left > 520 ? [left - 520, rowTop(box) - 16] : [left + 20, rowTop(box) - h - 4];
  plate(c, x, y, 500, h, { r: 24, top: '#5a1d2f', bottom: '#2a0d18', rim: '#ff9aa8', line: 3 });
  write(c, '0 points here?  OK again to confirm', x + 250, y + h / 2, { size: 28, weight: 800, room: 460 });
}

/** What is settled in the players' columns. It changes once in a turn. */
function paintColumns(
  c: Context,
  { players }: Family,
  cards: MatchPlay['match']['cards'],
  now: number,
): void {
  const { y: top, h } = cardRect();
  const wide = columnWidth(players.length);
  for (const [seat, { name, colour }] of players.entries()) {
    const card = cards[seat];
    // Before the first game there are players but no cards yet.
    if (!card) continue;
    const { x: middle } = cellOf(0, seat, players.length);
    if (seat === now) {
      Kit.roundRect(c, middle - wide / 2 + 3, top + 10, wide - 6, h - 20, 18);
      c.fillStyle = Kit.rgba(colour, 0.14);
      c.fill();
      c.lineWidth = 3;
      c.strokeStyle = Kit.rgba(colour, 0.7);
      c.stroke();
    }
    token(c, middle, top + 34, 18, colour);
    write(c, name, middle, top + 74, { size: 25, weight: 800, colour: NAVY, room: wide - 10 });
    for (const [box, score] of card.entries()) {
      // null is an open box, while 0 is a settled score and gets written, only fainter.
      if (score === null) continue;
      const { y } = cellOf(box, seat, players.length);
      write(c, String(score), middle, y, { font: Kit.FONT, size: 34, colour: score ? NAVY : FAINT });
    }
    const bonus = cellOf('bonus', seat, players.length);
    // Until the bonus is earned, the cell shows how far the upper boxes have come.
    if (bonusOf(card))
      write(c, String(BONUS), middle, bonus.y, { size: 34, font: Kit.FONT, colour: '#c77800' });
    else write(c, `${upperOf(card)}/${ENOUGH}`, middle, bonus.y, { size: 24, colour: 'rgba(110,66,0,0.7)' });
  }
}

export function drawCard(c: Context, { match, dice }: MatchPlay, family: Family, t: number): void {
  const { x: edge, y: top, w, h } = cardRect();
  const { players } = family;
  const isOn = family.state === 'play';
  const now = isOn ? match.seat : -1;
  const names = players.map(({ name, colour }) => `${name} ${colour}`);
  // Whatever the picture shows has to be part of the key, or an old picture would stay on the
  // screen. Open boxes join as nothing and zeros as 0, so [null, 3] gives ",3" and [0, 3] gives
  // "0,3", and striking out a box is noticed too.
  const made = kept.get(`${names} ${match.cards.join(' ')} ${now}`, w + 2 * MARGIN, h + 2 * MARGIN, (p) => {
    paintCard(p);
    paintColumns(p, family, match.cards, now);
  });
  copy(c, made, edge - MARGIN, top - MARGIN);
  const wide = columnWidth(players.length);
  // While dice are in the air there is nothing on offer, because their values are already the new
  // ones and would give the throw away.
  const offers = isOn && match.phase === 'turn' && match.hasRolled ? scoresOf(dice.values) : undefined;
  for (const [seat, { colour, tv }] of players.entries()) {
    const card = match.cards[seat];
    if (!card) continue;
    const isNow = seat === now;
    const { x: middle } = cellOf(0, seat, players.length);
    const left = middle - wide / 2;
    const isChoosing = isNow && match.area === 'card' && match.phase === 'turn';
    for (const [box, score] of card.entries()) {
      if (!isNow || score !== null) continue;
      const { y } = cellOf(box, seat, players.length);
      if (offers) {
        if (!tv && family.skill === 0 && box === match.bestBox) {
          Kit.roundRect(c, left + 8, rowTop(box) + 4, wide - 16, ROW - 8, 14);
          // The strength swings between 0.18 and 0.5.
          c.fillStyle = `rgba(38,214,120,${0.34 + 0.16 * Math.sin(5 * t)})`;
          c.fill();
        }
        const offered = offers[box]!;
        const colour = offered ? 'rgba(13,140,72,0.95)' : 'rgba(13,140,72,0.35)';
        write(c, String(offered), middle, y, { font: Kit.FONT, size: 32, colour });
      }
      if (isChoosing && box === match.box) {
        c.fillStyle = 'rgba(255,159,28,0.2)';
        c.fillRect(edge + 8, rowTop(box), LABELS - 10, ROW);
        // This is the player's colour again; the green of the offered points ends with the block
        // above.
        const look = { r: 12, t, colour: tv ? colour : '#ff8a00' };
        ring(c, left + 9, rowTop(box) + 6, wide - 18, ROW - 12, look);
      }
    }
    const { y } = cellOf('total', seat, players.length);
    // The totals glide towards the real ones and pass through fractions. They change from frame to
    // frame in the meantime, so they are kept out of the picture.
    const total = String(Math.round(match.totals[seat] ?? 0));
    write(c, total, middle, y, { size: 40, font: Kit.FONT, colour: '#a35a00' });
    if (isChoosing && !tv && match.asks) drawQuestion(c, match.box);
  }
}
