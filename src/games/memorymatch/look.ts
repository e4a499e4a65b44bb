// Draws the table: the cards as they are dealt, turn, shake and are found, and the line above them.
import { now } from '../base/clock.ts';
import { cornerLeft } from '../base/corner.ts';
import { copy, pictures } from '../base/pictures.ts';
import { outlined } from '../shared/paint/pills.ts';
import { write, writeStars } from '../shared/paint/texts.ts';
import { drawCard } from './cards.ts';
import { cardXY, type Layout, unit } from './layout.ts';
import { GOLD, pairsFound, type Round } from './round.ts';
import { LEVELS, pairsOf, starsFor } from './rules.ts';

/**
 * Turns the state of a round into a frame: the mat and cards, the line of figures above them, and
 * a hint during the deal. The three exported painters are independent of each other and leave the
 * round as it is. Movement isn't stored here but worked out each time from the age of an event,
 * such as a match or a shake, or from the running time of the deal.
 */
type Context = CanvasRenderingContext2D;

const mats = pictures(1);

/** What the cards lie on. */
function matOf({ bw, bh, cw, gap }: Layout): HTMLCanvasElement {
  // The mat reaches 1.4 gaps past the cards on each side, and one more pixel makes room for its
  // outline. drawBoard takes off the same sum as edge, so the two must change together.
  const [w, h] = [bw + 2.8 * gap, bh + 2.8 * gap];
  return mats.get('mat', w + 2, h + 2, (c) => {
    Kit.roundRect(c, 1, 1, w, h, 0.22 * cw);
    c.fillStyle = 'rgba(3,14,24,0.45)';
    c.fill();
    c.strokeStyle = 'rgba(120,230,255,0.16)';
    c.lineWidth = 2;
    c.stroke();
  });
}

export function drawBoard(c: Context, layout: Layout, round: Round, t: number): void {
  const { bx, by, cw, ch, gap } = layout;
  const { clamp, ease } = Kit;
  // The times of matches and shakes are compared with this clock; t only drives the pulse of the
  // ring.
  const at = now();
  const edge = 1.4 * gap + 1;
  copy(c, matOf(layout), bx - edge, by - edge);

  const isPlay = round.state === 'play';
  // The cursor's card comes last: its ring lies over its neighbours.
  const order = [...round.cards.keys()].filter((card) => card !== round.cursor);
  // The cursor must point at a card even when its ring is hidden, since its place is looked up in
  // any case.
  for (const place of [...order, round.cursor]) {
    const card = round.cards[place]!;
    // Each card takes 0.45 seconds, beginning at its own delay: with a delay of 0.3 it is in place
    // when dealT reaches 0.75. Before its start it isn't painted at all.
    const dealt = clamp((round.dealT - card.delay) / 0.45, 0, 1);
    if (!dealt) continue;
    const { x, y } = cardXY(layout, place);
    const found = at - card.matchT;
    const shaken = at - card.shakeT;
    const shake = shaken < 0.5 ? 1 - shaken / 0.5 : 0;
    // A pair that is still turning isn't found for the eye yet.
    const faded = found < Number.POSITIVE_INFINITY ? clamp((found - 0.7) / 0.5, 0, 1) : 0;
    const swell = found < 0.35 ? 1 + 0.2 * Math.sin((Math.PI * found) / 0.35) : 1;
    drawCard(c, {
      x,
      y: y + (1 - ease.out(dealt)) * 0.6 * Kit.H,
      w: cw,
      h: ch,
      face: card.face,
      f: card.f,
      hover: card.hover * (card.matched ? 0.4 : 1),
      scale: (dealt < 1 ? ease.back(dealt) * (0.6 + 0.4 * dealt) : 1) * swell,
      alpha: Math.min(1, 2 * dealt) * (1 - 0.62 * faded),
      dx: shake && Math.sin(48 * shaken) * 0.09 * cw * shake,
      red: shake,
      flash: found < 0.3 ? 1 - found / 0.3 : 0,
      ring: isPlay && place === round.cursor ? 0.7 + 0.3 * Math.sin(6 * t) : 0,
    });
    // A gold circle spreads from 0.5 to 1.3 card widths in half a second, thinning from 5 to 1.
    // Cards later in the order are painted over it.
    if (found >= 0.5) continue;
    c.strokeStyle = Kit.rgba(GOLD, 1 - found / 0.5);
    c.lineWidth = 5 - 8 * found;
    c.beginPath();
    c.arc(x, y, (0.5 + 1.6 * found) * cw, 0, 2 * Math.PI);
    c.stroke();
  }
}

export function drawHud(c: Context, { top }: Layout, round: Round, best: number): void {
  const { W } = Kit;
  const [cols, rows] = LEVELS[round.level]!;
  const pairs = pairsOf(round.level);
  const size = Math.min(0.44 * top, 0.05 * W);
  const y = top / 2;
  // Keeps clear of whatever cornerLeft reports, and of the edge in any case.
  const left = Math.max(20, cornerLeft(), 0.04 * W);
  const dim = 'rgba(214,240,255,0.7)';
  outlined(c, `Level ${round.level + 1}`, left, y - 0.15 * size, 0.85 * size, {
    bottom: '#9beeff',
    align: 'left',
  });
  const facts = `${cols}×${rows}  ·  ${pairsFound(round)} of ${pairs} pairs`;
  write(c, facts, left, y + 0.64 * size, { size: 0.42 * size, colour: dim, align: 'left' });

  c.save();
  c.translate(W / 2, y - 0.08 * size);
  c.scale(1 + 0.2 * round.bump, 1 + 0.2 * round.bump);
  outlined(c, String(Math.round(round.shown)), 0, 0, 1.05 * size, { top: '#fff7c9', bottom: '#ffb52e' });
  c.restore();
  const since = now() - round.comboT;
  if (round.combo >= 2 && since < 2.5) {
    // Full for the first 1.67 seconds, then fading to nothing at 2.5.
    c.globalAlpha = Math.min(1, 3 * (1 - since / 2.5));
    write(c, `combo ×${round.combo}`, W / 2, y + 0.72 * size, { size: 0.42 * size, colour: '#7fe6ff' });
    c.globalAlpha = 1;
  }
  const right = W - 76;
  const star = 0.62 * size;
  // Worked out from the moves made so far, so the rating follows the round while it is being
  // played.
  writeStars(c, starsFor(round.moves, pairs), right - 1.7 * star, y - 0.15 * size, 0.82 * star);
  write(c, `Moves ${round.moves}   👑 ${best}/${LEVELS.length}`, right, y + 0.64 * size, {
    size: 0.42 * size,
    colour: dim,
    align: 'right',
  });
}

/** What to do, while the cards are dealt. */
export function drawHelp(c: Context, { by, bh }: Layout, { dealT, dealEnd }: Round): void {
  const end = dealEnd + 1.2;
  // dealT has to run on past dealEnd for the hint to go away. With dealEnd at 2 it leaves at 3.2,
  // and is half faded at 3.0. This test also keeps the alpha below from going negative, a value
  // which a canvas ignores.
  if (dealT <= 0.6 || dealT >= end) return;
  const u = unit();
  const [w, h] = [Math.min(0.94 * Kit.W, 17 * u), 1.4 * u];
  const y = by + 0.62 * bh;
  c.globalAlpha = Math.min(1, (dealT - 0.6) / 0.3, (end - dealT) / 0.4);
  Kit.roundRect(c, (Kit.W - w) / 2, y - h / 2, w, h, h / 2);
  c.fillStyle = 'rgba(2,12,22,0.86)';
  c.fill();
  const help = Kit.touchFirst()
    ? 'Tap two cards to find a pair'
    : 'Arrows move  ·  OK flips  ·  find the pairs';
  write(c, help, Kit.W / 2, y, { size: 0.6 * u, room: 0.9 * w });
  c.globalAlpha = 1;
}
