// The panel of the board: level, clock, best time, the rules and the buttons; and the line of help under it all.
import { now } from '../base/clock.ts';
import { downward } from '../base/gradients.ts';
import { castShadow, copy, pictures, stamps } from '../base/pictures.ts';
import { goldGrad } from '../shared/paint/gold.ts';
import { canvasScale } from '../shared/paint/scale.ts';
import { write } from '../shared/paint/texts.ts';
import { crownPic } from './jewels.ts';
import { BUTTONS, type Layout } from './layout.ts';
import type { Round } from './round.ts';

/**
 * Draws the panel of text and buttons and the help line, reading the round and its layout and
 * changing neither. The card and its rules are painted into a picture that is then copied into
 * place; the title, clock, facts and buttons go straight onto the canvas that is passed in.
 * Drawing the side ends by drawing the buttons too, but the card and the help line are calls of
 * their own. The card is opaque, so it has to be drawn before whatever lies on it.
 */
type Context = CanvasRenderingContext2D;

const CREAM = '#ffe9cf';
const INTRO_S = 8;
const RULES = ['1 per row and column', '1 in every colour', 'No touching, not even corners'] as const;
const baked = pictures(4);
const stamp = stamps(8, 4);

/** Minutes and seconds, as "1:23". */
export function fmt(seconds: number): string {
  // Fractions go before the split, so 83.9 gives "1:23". Minutes never turn into hours: 3725 gives
  // "62:05".
  const whole = Math.floor(seconds);
  return `${Math.floor(whole / 60)}:${String(whole % 60).padStart(2, '0')}`;
}

/** How wide a line is. */
function widthOf(c: Context, words: string, size: number): number {
  // The font stays set on the context afterwards. Its weight of 600 is that of the rules, so their
  // measured widths hold when they are written.
  c.font = `600 ${size}px ${Kit.UI}`;
  return c.measureText(words).width;
}

export function drawCard(c: Context, { layout }: Round): void {
  const { x, y, w, h } = layout.card;
  // Room inside the picture for the shadow to fall outside the card. The copy starts at x - m and
  // y - m, which brings the card itself back to x and y.
  const m = 40;
  const made = baked.get('card', w + 2 * m, h + 2 * m, (p) => {
    castShadow(p, 'rgba(0,0,0,0.55)', 26, 10);
    Kit.roundRect(p, m, m, w, h, 26);
    p.fillStyle = downward(p, m, m + h, { 0: '#7a1737', 0.3: '#560c28', 1: '#30041a' });
    p.fill();
    // From here on nothing casts a shadow, or the golden edge and the words would each get one.
    p.shadowColor = 'transparent';
    p.strokeStyle = goldGrad(p, m, m, m + w, m + h);
    p.lineWidth = 3;
    p.stroke();
    Kit.roundRect(p, m + 8, m + 8, w - 16, h - 16, 19);
    p.strokeStyle = 'rgba(255,214,140,0.4)';
    p.lineWidth = 1.2;
    p.stroke();
    // The rules are placed in the layout's coordinates. This shift puts the card's corner (x, y)
    // at (m, m) in the picture, so the same numbers work here.
    p.translate(m - x, m - y);
    drawRules(p, layout);
  });
  copy(c, made, x - m, y - m);
}

function drawRules(c: Context, { rules, font }: Layout): void {
  const { x, top, bottom, w } = rules;
  const first = Math.round(0.88 * font);
  const widest = Math.max(...RULES.map((rule) => widthOf(c, rule, first)));
  // Widths grow in step with the size, so one measurement at the first size is enough. A row takes
  // the widest rule plus 1.7 sizes for the crown: with first 22, widest 300 and w 280 this is 280
  // * 22 / 337.4, rounded down to 18.
  const size = Math.min(first, Math.floor((w * first) / (widest + 1.7 * first)));
  const line = 1.5 * size;
  // Rules that would be too small to read, or three rows that don't fit the height, are left out
  // altogether.
  if (size < 14 || bottom - top <= 3.1 * line) return;
  // Centres the widest row on x; the others start at the same left edge, so the crowns stand in
  // one column.
  const left = x - (widest * (size / first) + 1.7 * size) / 2;
  for (const [place, rule] of RULES.entries()) {
    const y = (top + bottom) / 2 + (place - 1) * line;
    const side = Math.round(1.25 * size);
    copy(c, crownPic(side), left, y - 0.55 * side);
    write(c, rule, left + 1.7 * size, y, { size, weight: 600, colour: CREAM, align: 'left' });
  }
}

function drawButtons(c: Context, t: number, { layout, cursor, P, history, won }: Round): void {
  for (const [index, { id, label, sign }] of BUTTONS.entries()) {
    const { x, y, w, h } = layout.buttons[index]!;
    // The cursor counts on from the cells to the buttons: on a board of 7 the cells are 0 to 48
    // and the first button is 49. The order of BUTTONS therefore has to match that of the layout's
    // buttons.
    const focus = cursor.at === P.N ** 2 + index && !won && !Kit.touchFirst();
    Kit.glass(c, x, y, w, h, h / 2, {
      tint: focus ? 'rgba(255,190,60,0.62)' : 'rgba(255,160,150,0.16)',
      edge: focus ? '#fff0b8' : 'rgba(255,214,150,0.5)',
      focus,
      t,
    });
    // Set after the glass, so only the sign and label of an undo with nothing to take back turn
    // pale. It goes back to 1 below, or the next button would be pale too.
    c.globalAlpha = id === 'undo' && !history.length ? 0.45 : 1;
    stamp(c, id, { x, y, w, h }, (p) => {
      const size = Math.round(Math.min(0.42 * h, 0.12 * w));
      const icon = 1.25 * size;
      // Sign, gap and label are centred as one group, measured from the button's own left edge.
      const left = (w - icon - 0.5 * size - widthOf(p, label, size)) / 2;
      write(p, sign, left + icon / 2, h / 2, { size: icon, colour: '#ffe08a' });
      write(p, label, left + icon + 0.5 * size, 0.52 * h, { size, align: 'left' });
    });
    c.globalAlpha = 1;
  }
}

export function drawSide(c: Context, t: number, round: Round): void {
  const { layout, level, P, time, best, hints } = round;
  const { font: fs, facts: column } = layout;
  const { x, w: pw } = column;
  // Every row below hangs on this one, in steps of the font size. With a font of 20 and a column
  // top of 100, the title is at 132, the words at 165, the clock at 200 and the facts at 239.
  const top = column.top + 1.6 * fs;
  const size = Math.round(Math.min(0.072 * Kit.H, 52 * canvasScale(), 0.2 * pw));
  Kit.title(c, `Level ${level}`, x, top, size, { glow: 'rgba(255,170,60,0.55)' });

  const words = `${P.N} × ${P.N}  ·  ${P.N} crowns`;
  const side = Math.round(1.2 * fs);
  // The words may be squeezed to the room beside the crown, so the width is capped likewise. That
  // keeps crown, gap and words centred together on x.
  const width = Math.min(widthOf(c, words, fs), pw - side) + 0.3 * fs;
  const line = top + 1.65 * fs;
  copy(c, crownPic(side), x - (width + side) / 2, line - 0.55 * side);
  write(c, words, x + side / 2 + 0.15 * fs, line, { size: fs, weight: 600, colour: CREAM, room: pw - side });

  const [w, h] = [Math.min(0.78 * pw, 7 * fs), 2 * fs];
  const clock = top + 3.4 * fs;
  Kit.glass(c, x - w / 2, clock - h / 2, w, h, h / 2, {
    tint: 'rgba(30,2,16,0.6)',
    edge: 'rgba(255,214,150,0.45)',
  });
  stamp(c, 'clock', { x: x - 2.5 * fs, y: clock - h / 2, w: 1.5 * fs, h }, (p) =>
    write(p, '⏱', 0.75 * fs, h / 2, { size: 1.25 * fs }),
  );
  write(c, fmt(time), x + 0.75 * fs, clock + 0.05 * fs, { size: 1.35 * fs, font: Kit.FONT, room: 0.6 * w });

  // With no best time for this size, or one of 0, only the hints are shown.
  const record = best[P.N];
  const facts = record ? `Best ${P.N}×${P.N}: ${fmt(record)}  ·  Hints ${hints}` : `Hints used: ${hints}`;
  const foot = clock + h / 2 + 0.95 * fs;
  write(c, facts, x, foot, { size: 0.82 * fs, weight: 600, colour: CREAM, room: 1.05 * pw });
  drawButtons(c, t, round);
}

export function drawTip(c: Context, t: number, { level, history }: Round): void {
  // The first two levels open with the goal of the game; a first entry in the history ends it
  // before the time is up.
  const isIntro = now() < INTRO_S && level <= 2 && !history.length;
  const help = Kit.touchFirst()
    ? 'Tap a cell: ✕ → crown → empty · one crown per row, column and colour'
    : 'Arrows move · OK: ✕ → crown → empty · One per row, column, colour · No touching · Back exits';
  const words = isIntro
    ? 'One crown in every row, column and colour · crowns never touch, not even corners'
    : help;
  // The size never falls below 20, however low the canvas; the room keeps a long line within it.
  // The opening line pulses between an opacity of 0.4 and 1.
  write(c, words, Kit.W / 2, 0.958 * Kit.H, {
    size: Math.round(Math.max(20, Math.min(0.031 * Kit.H, 26 * canvasScale()))),
    weight: isIntro ? 700 : 500,
    colour: isIntro ? `rgba(255,214,110,${0.7 + 0.3 * Math.sin(4 * t)})` : 'rgba(255,233,207,0.85)',
    room: 0.95 * Kit.W,
  });
}
