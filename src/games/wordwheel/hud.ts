// Round the game: the level's number, coins, bonus words, the buttons, and the line of help.
import { starPath } from '../shared/paint/glints.ts';
import { canvasScale } from '../shared/paint/scale.ts';
import { write } from '../shared/paint/texts.ts';
import { RIM } from './grid.ts';
import { BUTTONS, coinBox, coinPos } from './layout.ts';
import { drawCoin } from './pieces.ts';
import { HINT_COST } from './round.ts';
import type { Round } from './state.ts';

type Context = CanvasRenderingContext2D;

const PANEL = { tint: 'rgba(50,20,90,0.5)', edge: 'rgba(255,226,190,0.4)' };
/**
 * Both bounds are compared with introT, which update in round.ts raises by the frame time, so the
 * tip lives from 1.8 to 7 seconds into a level.
 */
const TIP_S = { from: 1.8, to: 7 };

/** Over the grid, or above all in a tall window. */
const titleX = ({ layout: { wide, grid }, level }: Round): number =>
  wide ? grid.x + (level.gw * grid.cs) / 2 : Kit.W / 2;

/**
 * The number drawn is shownCoins, not coins: update moves it toward the real sum, so a gain or a
 * price is seen counting instead of jumping. Rounding hides the fractions on the way.
 */
function drawCoins(c: Context, { shownCoins, coinBump }: Round): void {
  const { x, y, w, h } = coinBox();
  const [middle, centre] = [x + w / 2, y + h / 2];
  c.save();
  // Swells box, coin and number together about the middle of the box. A fresh bump of 1 gives a
  // scale of 1.12, and update lowers it by 3 a second, so it is gone after a third of a second.
  if (coinBump) {
    const k = 1 + 0.12 * coinBump;
    c.translate(middle, centre);
    c.scale(k, k);
    c.translate(-middle, -centre);
  }
  Kit.glass(c, x, y, w, h, h / 2, PANEL);
  const coin = coinPos();
  drawCoin(c, coin.x, coin.y, 0.42 * h);
  const size = Math.round(0.52 * h);
  Kit.title(c, String(Math.round(shownCoins)), middle + 0.13 * h, centre + 2, size, {
    color: '#fff1b0',
  });
  c.restore();
}

function drawBonus(c: Context, { bonusFound, level }: Round): void {
  const box = coinBox();
  const size = Math.round(Math.max(18, Math.min(0.03 * Kit.H, 24 * canvasScale())));
  const words = `Bonus ${bonusFound.size}/${level.bonus.size}`;
  // The font has to be set before measureText, since the plate is as wide as the words come out in
  // it.
  c.font = `600 ${size}px ${Kit.UI}`;
  const [w, h] = [c.measureText(words).width + 2.4 * size, 1.9 * size];
  // The plate hangs 14 pixels to the left of the coin box. Where that would bring it within 10
  // pixels of the window's left edge, it starts at 12 instead.
  const left = box.x - 14 - w;
  const [x, y] = [left > 10 ? left : 12, box.y + box.h / 2];
  Kit.glass(c, x, y - h / 2, w, h, h / 2, PANEL);
  starPath(c, x + 1.05 * size, y, 5, 0.5 * size, 0.23 * size);
  c.fillStyle = '#ffd23f';
  c.fill();
  write(c, words, x + 1.75 * size, y, { size, weight: 600, align: 'left' });
}

function drawButtons(c: Context, t: number, { layout, word, coins, focus, order, won }: Round): void {
  // These flags only dim a button. A press still reaches round.ts, which answers a hint without
  // coins with its price, and a clear without letters with a sound.
  const isOff = { shuffle: false, hint: coins < HINT_COST, clear: !word.length };
  for (const [index, { id, label, sign }] of BUTTONS.entries()) {
    const { x, y, w, h } = layout.buttons[index]!;
    // Focus counts the slots of the wheel first and the buttons after them: with four letters,
    // Hint is lit at focus 5. Touch players and a won level get no highlight.
    const isLit = focus === order.length + index && !won && !Kit.touchFirst();
    const look = isLit ? { tint: 'rgba(255,200,80,0.92)', edge: '#fff3c4', focus: true, t } : PANEL;
    Kit.glass(c, x, y, w, h, h / 2, look);
    const size = Math.round(Math.min(0.4 * h, 0.15 * w));
    const price = id === 'hint' ? String(HINT_COST) : '';
    c.font = `700 ${size}px ${Kit.UI}`;
    const [icon, text, gap] = [1.15 * size, c.measureText(label).width, 0.3 * size];
    const cost = price ? 1.95 * size : 0;
    // Sign, gap, label and, for the hint, another gap with the price are centred as one group. The
    // variable then walks rightward as the pieces are drawn.
    let left = x + (w - icon - gap - text - (price ? gap + cost : 0)) / 2;
    const middle = y + h / 2;
    const colour = isLit ? '#3a1800' : '#ffffff';
    c.globalAlpha = isOff[id] ? 0.42 : 1;
    write(c, sign, left + icon / 2, middle, { size: icon, colour });
    left += icon + gap;
    write(c, label, left, middle, { size, align: 'left', colour });
    if (price) {
      left += text + gap;
      drawCoin(c, left + 0.42 * size, middle, 0.42 * size);
      write(c, price, left + 0.95 * size, middle, {
        size: 0.8 * size,
        font: Kit.FONT,
        align: 'left',
        colour,
      });
    }
    // Without this reset a dimmed button would also dim the glass of the next one and whatever is
    // drawn after it.
    c.globalAlpha = 1;
  }
}

function drawHelp(c: Context, { focus, order }: Round): void {
  const words = Kit.touchFirst()
    ? 'Swipe or tap letters · tap the word to enter it'
    : focus >= order.length
      ? '◀ ▶ move · OK press · ▲ back to the letters · Back exits'
      : '◀ ▶ choose a letter · OK add · ▼ enter word · ▲ remove letter · Back exits';
  const { W, H } = Kit;
  const full = Math.round(Math.max(18, Math.min(0.03 * H, 24 * canvasScale())));
  c.font = `600 ${full}px ${Kit.UI}`;
  const width = c.measureText(words).width;
  const room = 0.9 * W;
  // The plate follows the measured text up to nine tenths of the window, plus one text size at
  // either end. The same limit is handed to write along with the words.
  const [w, h] = [Math.min(width, room) + 2 * full, 1.8 * full];
  const y = H - 0.5 * full - h;
  Kit.glass(c, (W - w) / 2, y, w, h, h / 2, PANEL);
  write(c, words, W / 2, y + h / 2, { size: full, weight: 600, colour: 'rgba(255,240,225,0.92)', room });
}

export function drawHud(c: Context, t: number, round: Round): void {
  const { layout, number } = round;
  const { wide, grid } = layout;
  const { H } = Kit;
  const size = Math.round(Math.min(0.07 * H, 50 * canvasScale()));
  // In a wide window the title stands above the grid and its rim, but no higher than 7% of the
  // window's height, however tall the crossword is.
  const y = wide ? Math.max(0.07 * H, grid.y - RIM * grid.cs - 0.06 * H) : 0.12 * H;
  Kit.title(c, `Level ${number}`, titleX(round), y, size, { color: '#ffd27a', glow: 'rgba(255,160,80,0.6)' });
  drawCoins(c, round);
  drawBonus(c, round);
  drawButtons(c, t, round);
  drawHelp(c, round);
}

/** For the first levels, until the first letter. */
export function drawTip(c: Context, round: Round): void {
  const { number, introT, found, word, layout, level, won } = round;
  // A first letter, a found word or a win ends the tip at once, without the fade.
  if (number > 2 || introT <= TIP_S.from || introT >= TIP_S.to || found.size || word.length || won) return;
  const { grid } = layout;
  const { H } = Kit;
  // Fades over half a second at both ends: at 2.0 seconds the alpha is 2 × 0.2 = 0.4, from 2.3 to
  // 6.5 it is 1, and at 6.8 it is 0.4 again.
  c.globalAlpha = Math.min(1, 2 * (introT - TIP_S.from), 2 * (TIP_S.to - introT));
  const y = grid.y + (level.gh + RIM) * grid.cs + 0.035 * H;
  write(c, 'Make words from the wheel to fill the grid!', titleX(round), y, {
    size: Math.round(Math.max(20, Math.min(0.034 * H, 26 * canvasScale()))),
    colour: '#fff59d',
  });
  c.globalAlpha = 1;
}
