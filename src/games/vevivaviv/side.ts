// Beside the board: shots, the best, the coins that have fallen, the power, and what the keys do.

import { downward, type Stops, sideways } from '../base/gradients.ts';
import { copy, pictures } from '../base/pictures.ts';
import type { Rect } from '../kit/input.ts';
import { plate } from '../shared/family/look.ts';
import { outlined } from '../shared/paint/pills.ts';
import { write } from '../shared/paint/texts.ts';
import { ACCENT } from './effects.ts';
import type { Layout } from './layout.ts';
import { powerColor } from './look.ts';
import type { Match } from './match.ts';
import { drawFace } from './pieces.ts';

type Context = CanvasRenderingContext2D;
type State = 'menu' | 'play' | 'won';

const PLATE = { top: '#5a2c15', bottom: '#2a1207', rim: 'rgba(255,179,71,0.35)', line: 3 };
const QUIET = 'rgba(255,243,214,0.8)';
const TITLE = { top: '#fff3d6', bottom: ACCENT };
const kept = pictures(12);

/**
 * A best of 0 stands for none so far.
 */
const bestOf = (best: number) => (best ? `👑 Best ${best} shots` : '👑 No best yet');

/**
 * Paints the whole scale once, and `drawMeter` shows a part of it. The upright stops are the flat
 * ones mirrored, 0.8 becoming 0.2, because `downward` starts at the top, where an upright bar has
 * its full power.
 */
const meterSprite = (w: number, h: number, isUpright: boolean) =>
  kept.get(`meter ${isUpright}`, w, h, (c) => {
    const stops: Stops = isUpright
      ? { 0: '#ff3b5c', 0.2: '#ff9f1c', 0.5: '#ffd23f', 1: '#3bdc84' }
      : { 0: '#3bdc84', 0.5: '#ffd23f', 0.8: '#ff9f1c', 1: '#ff3b5c' };
    const shade = { 0: 'rgba(255,255,255,0.4)', 0.4: 'rgba(255,255,255,0)', 1: 'rgba(0,0,0,0.35)' };
    Kit.roundRect(c, 0, 0, w, h, Math.min(w, h) / 2);
    // Both fills use the one path set above: first the colours, then light and shade across the
    // bar. In the other order the opaque colours would hide the shade.
    for (const fill of isUpright
      ? [downward(c, 0, h, stops), sideways(c, 0, w, shade)]
      : [sideways(c, 0, w, stops), downward(c, 0, h, shade)]) {
      c.fillStyle = fill;
      c.fill();
    }
  });

/** The bar is filled up to the power; `rect` is the whole of it. */
function drawMeter(c: Context, { x, y, w, h }: Rect, power: number): void {
  // The shape alone decides the direction: the side panel passes a tall bar, the strip a flat one.
  const isUpright = h > w;
  Kit.roundRect(c, x - 4, y - 4, w + 8, h + 8, Math.min(w, h) / 2 + 4);
  c.fillStyle = 'rgba(10,4,1,0.75)';
  c.fill();
  if (power > 0.005) {
    c.save();
    c.beginPath();
    // Clipping keeps each colour at its own power instead of squeezing the scale into the filled
    // part. At power 0.4 a bar 200 high is open from 120 down to 200.
    if (isUpright) c.rect(x, y + h * (1 - power), w, h * power);
    else c.rect(x, y, w * power, h);
    c.clip();
    copy(c, meterSprite(w, h, isUpright), x, y);
    c.restore();
    c.fillStyle = '#fff';
    if (isUpright) c.fillRect(x - 8, y + h * (1 - power) - 2, w + 16, 4);
  }
  c.fillStyle = 'rgba(255,255,255,0.28)';
  if (isUpright) for (const mark of [0.25, 0.5, 0.75]) c.fillRect(x, y + mark * h, w, 2);
}

/**
 * Outside a charge or a pull the meter reads 0, whatever `match.power` still holds.
 */
const powerOf = ({ match }: Match) =>
  match.phase === 'aim' && (match.charging || match.pulling) ? match.power : 0;

/** The middles of nine places: five, and four under them. */
const wellsOf = (x: number, y: number, w: number, size: number) =>
  Array.from({ length: 9 }, (_, slot) => {
    const pitch = 1.25 * size;
    const row = slot < 5 ? 0 : 1;
    // Slots 5 to 8 become 0.5 to 3.5, so after taking off 2 they lie at -1.5 to 1.5 pitches and
    // sit centred in the gaps of the five above.
    const at = row ? slot - 4.5 : slot;
    return [x + w / 2 + (at - 2) * pitch, y + size / 2 + row * pitch] as const;
  });

function drawTray(c: Context, { match }: Match, x: number, y: number, w: number, size: number): void {
  const d = Math.max(4, Math.round(0.92 * size));
  // Two rows take 1 + 1.25 sizes. The 4 extra pixels give the rims 2 above and 2 below, which is
  // why the wells are painted at 2 and the picture is copied to `y - 2`.
  const empty = kept.get(`tray ${size}`, w, 2.25 * size + 4, (p) => {
    p.fillStyle = 'rgba(10,4,1,0.5)';
    p.lineWidth = 2;
    p.strokeStyle = 'rgba(255,214,170,0.22)';
    for (const [px, py] of wellsOf(0, 2, w, size)) {
      p.beginPath();
      p.arc(px, py, size / 2, 0, 2 * Math.PI);
      p.fill();
      p.stroke();
    }
  });
  copy(c, empty, x, y - 2);
  for (const [slot, [px, py]] of wellsOf(x, y, w, size).entries()) {
    const coin = match.tray[slot];
    if (!coin) continue;
    // Runs from 0 to 1 in the 0.45 seconds after the coin reached the tray, measured on the
    // match's own time, and makes the coin grow into its well.
    const a = Kit.clamp((match.t - coin.t) / 0.45, 0, 1);
    drawFace(c, coin.kind, px, py, d, 0, 0.92 * size * Kit.ease.back(a));
  }
}

function drawCount(c: Context, { match }: Match, x: number, y: number, size: number, words: string): void {
  c.save();
  // Moving the origin to the number first makes the bump swell it round its own place. A bump of 1
  // draws it at 1.25 times its size.
  c.translate(x, y);
  if (match.bump) c.scale(1 + 0.25 * match.bump, 1 + 0.25 * match.bump);
  outlined(c, words, 0, 0, size, { top: '#ffffff', bottom: '#ffd9a0' });
  c.restore();
}

const HELP: Readonly<Record<'menu' | 'meter' | 'moving' | 'aim', readonly (readonly [string, string])[]>> = {
  menu: [
    ['OK', 'play'],
    ['◀ ▶', 'move striker'],
    ['▲ ▼', 'aim'],
    ['OK', 'power, OK shoot'],
  ],
  meter: [
    ['OK', 'shoot now!'],
    ['◀ ▶ ▲ ▼', 'still adjust'],
  ],
  moving: [['', 'rolling…']],
  aim: [
    ['◀ ▶', 'move striker'],
    ['▲ ▼', 'aim'],
    ['OK', 'power meter'],
    ['Back', 'games'],
  ],
};

function paintHelp(c: Context, lines: (typeof HELP)['menu'], w: number, h: number, size: number): void {
  for (const [row, [key, words]] of lines.entries()) {
    // Rows lie 1.9 sizes apart, starting one size down: 1, 2.9, 4.8 and 6.7.
    const middle = size * (1 + 1.9 * row);
    // Returning is enough, since the rows that follow would lie lower still.
    if (middle > h - 0.5 * size) return;
    c.font = `700 ${size}px ${Kit.UI}`;
    const chip = key ? c.measureText(key).width + 0.8 * size : 0;
    // Chip, gap and words are centred as one group; a row without a key has neither chip nor gap.
    const left = (w - chip - (key ? 0.4 * size : 0) - c.measureText(words).width) / 2;
    if (key) {
      Kit.roundRect(c, left, middle - 0.75 * size, chip, 1.5 * size, 0.4 * size);
      c.fillStyle = Kit.rgba(ACCENT, 0.24);
      c.fill();
      write(c, key, left + chip / 2, middle + 1, { size, colour: '#ffe0ae' });
    }
    write(c, words, left + (key ? chip + 0.4 * size : 0), middle + 1, { size, align: 'left', colour: QUIET });
  }
}

function drawHelp(
  c: Context,
  { x, y, w, h }: Rect,
  top: number,
  size: number,
  play: Match,
  state: State,
): void {
  const { charging, phase } = play.match;
  // The order matters: the menu's help wins over whatever the match behind it is doing, and a
  // running meter wins over the phase.
  const now = state === 'menu' ? 'menu' : charging ? 'meter' : phase === 'moving' ? 'moving' : 'aim';
  // The picture starts one size above `top` and ends at the foot of the plate, so the middle of
  // its first row falls exactly on `top`.
  const high = y + h - top + size;
  const made = kept.get(`help ${now}`, w, high, (p) => paintHelp(p, HELP[now], w, high, size));
  copy(c, made, x, top - size);
}

function drawSides(c: Context, { first, second, fu }: Layout, play: Match, state: State, best: number): void {
  const { match } = play;
  for (const { x, y, w, h } of [first, second]) plate(c, x, y, w, h, { ...PLATE, r: 0.8 * fu });
  const isMenu = state === 'menu';
  const middle = first.x + first.w / 2;
  // `y` walks down the panel; each step is a multiple of `fu`, so the column scales as a whole.
  let y = first.y + 1.6 * fu;
  outlined(c, 'CARROM', middle, y, 1.9 * fu, { ...TITLE, room: 0.8 * first.w });
  y += 2 * fu;
  write(c, isMenu ? 'BEST' : 'SHOTS', middle, y, { size: 0.75 * fu, colour: QUIET });
  y += 1.9 * fu;
  drawCount(c, play, middle, y, 3 * fu, isMenu ? String(best || '?') : String(Math.round(match.shownShots)));
  y += 2 * fu;
  const goal = best ? 'shots to clear the board' : 'clear the board to set one';
  const look = isMenu ? { size: 0.72 * fu, colour: QUIET } : { size: 0.85 * fu, colour: '#ffd23f' };
  write(c, isMenu ? goal : bestOf(best), middle, y, { ...look, room: 0.88 * first.w });
  y += 1.3 * fu;
  c.fillStyle = 'rgba(255,214,170,0.25)';
  c.fillRect(first.x + 0.12 * first.w, y, 0.76 * first.w, 2);
  y += 1.1 * fu;
  write(c, `POCKETED  ${match.tray.length}/9`, middle, y, { size: 0.75 * fu, colour: QUIET });
  // The tray is 6 sizes wide, four pitches of 1.25 and one well, so dividing by 6.2 leaves a
  // little air at the sides.
  drawTray(c, play, first.x, y + 0.9 * fu, first.w, Math.min(1.5 * fu, (0.86 * first.w) / 6.2));

  const centre = second.x + second.w / 2;
  const power = powerOf(play);
  write(c, 'POWER', centre, second.y + 1.3 * fu, { size: 0.8 * fu, colour: QUIET });
  const meter = { x: centre - 0.65 * fu, y: second.y + 2.2 * fu, w: 1.3 * fu, h: 0.42 * second.h };
  drawMeter(c, meter, power);
  const foot = meter.y + meter.h;
  const colour = power ? powerColor(power) : 'rgba(255,255,255,0.4)';
  write(c, `${Math.round(100 * power)}%`, centre, foot + 1.1 * fu, {
    size: 1.1 * fu,
    font: Kit.FONT,
    colour,
  });
  c.font = `700 ${fu}px ${Kit.UI}`;
  const wide = c.measureText('◀ ▶ ▲ ▼ still adjust').width + 1.2 * fu;
  // `wide` is measured at size `fu` and shrinks in proportion. With `fu` 20, a panel 200 wide and
  // `wide` 240, the limit is 14.3 rather than 15.6, and the row then takes 172, which is 0.86 of
  // the panel.
  const size = Math.min(0.78 * fu, (0.86 * second.w * fu) / wide);
  drawHelp(c, second, foot + 2.6 * fu, size, play, state);
}

/**
 * The narrow form has room for neither the key help nor the pocketed count; the tray alone shows
 * what has fallen.
 */
function drawStrips(c: Context, { first, second, fu }: Layout, play: Match, best: number): void {
  const { match } = play;
  for (const { x, y, w, h } of [first, second]) plate(c, x, y, w, h, { ...PLATE, r: 0.6 * fu });
  const middle = first.y + first.h / 2;
  const left = first.x + 0.6 * fu;
  outlined(c, 'CARROM', left, middle - 0.12 * first.h, 1.7 * fu, { ...TITLE, align: 'left' });
  write(c, bestOf(best), left, middle + 0.24 * first.h, { size: 0.8 * fu, colour: '#ffd23f', align: 'left' });
  const right = first.x + first.w - 2.4 * fu;
  drawCount(c, play, right, middle - 0.1 * fu, 2.4 * fu, String(Math.round(match.shownShots)));
  write(c, 'SHOTS', right, middle + 0.32 * first.h, { size: 0.6 * fu, colour: QUIET });
  const thick = Math.max(10, 0.7 * fu);
  const meter = { x: second.x + 0.1 * second.w, y: second.y + 0.7 * fu, w: 0.8 * second.w, h: thick };
  drawMeter(c, meter, powerOf(play));
  // Two rows of wells need 2.25 sizes, so at 0.29 they fill at most about 0.65 of the strip's
  // height.
  const size = Math.min(1.5 * fu, 0.29 * second.h);
  drawTray(c, play, second.x, meter.y + thick + 0.5 * fu, second.w, size);
}

export function drawPanels(c: Context, layout: Layout, play: Match, state: State, best: number): void {
  if (layout.wide) drawSides(c, layout, play, state, best);
  else drawStrips(c, layout, play, best);
}
