// What lies over the field: the cursor, the flag that a held OK plants, the figures on the plank and the hint.
import { helpLine, write } from '../shared/paint/texts.ts';
import type { Layout } from './layout.ts';
import { bankFoot, drawPlank, plankRect, standing } from './place.ts';
import { clock, GOLD, type Round } from './round.ts';
import { flagSprite } from './sprites.ts';

type Context = CanvasRenderingContext2D;

/** Where the highlight is, in tiles; it glides after the cursor. */
export interface Cursor {
  tile: number;
  x: number;
  y: number;
  /** From 1 down to 0 after something that can't be done. */
  bump: number;
}

export function drawCursor(c: Context, { cs, bx, by }: Layout, cursor: Cursor, t: number): void {
  const grown = cs * (0.02 + 0.02 * Math.sin(6 * t) + 0.08 * cursor.bump);
  const size = cs + 2 * grown;
  const [x, y] = [bx + cursor.x * cs - grown, by + cursor.y * cs - grown];
  for (const [colour, width] of [
    [Kit.rgba(GOLD, 0.35), 0.2],
    ['#fff3b0', 0.07],
  ] as const) {
    Kit.roundRect(c, x, y, size, size, 0.24 * cs);
    c.strokeStyle = colour;
    c.lineWidth = width * cs;
    c.stroke();
  }
}

/** A ring that fills while OK is held, and the flag that is about to come. */
export function drawHold(
  c: Context,
  { cs }: Layout,
  { x, y }: { x: number; y: number },
  share: number,
): void {
  c.fillStyle = 'rgba(3,12,22,0.72)';
  c.beginPath();
  c.arc(x, y, 0.36 * cs, 0, 2 * Math.PI);
  c.fill();
  c.strokeStyle = '#ff5a6e';
  c.lineWidth = 0.09 * cs;
  c.lineCap = 'round';
  c.beginPath();
  c.arc(x, y, 0.3 * cs, -Math.PI / 2, -Math.PI / 2 + 2 * Math.PI * share);
  c.stroke();
  c.drawImage(flagSprite(cs), x - 0.3 * cs, y - 0.3 * cs, 0.6 * cs, 0.6 * cs);
}

/** The figures on the plank above the field, and the hint below it. */
export function drawBar(c: Context, layout: Layout, round: Round, wins: number): void {
  const { level, flagsUsed } = round.field;
  drawPlank(c, layout);
  const plank = plankRect(layout);
  const size = Math.min(0.56 * plank.h, plank.w / 17.5);
  const y = plank.y + 0.57 * plank.h;
  const at = (share: number) => plank.x + share * plank.w;
  write(c, `💣 ${level.mines - flagsUsed}`, at(0.045), y, { size, weight: 800, align: 'left' });
  write(c, `⏱ ${clock(round.elapsed)}`, at(0.235), y, {
    size,
    colour: '#9be8ff',
    weight: 800,
    align: 'left',
  });
  write(c, `${level.icon} ${level.name}`, at(0.6), y, { size: 0.9 * size });
  write(c, `🏆 ${wins}`, at(0.958), y, { size, colour: GOLD, weight: 800, align: 'right' });

  drawHint(c, layout);
}

const HINTS = {
  touch: ['Tap opens', 'press and hold plants a 🚩 flag'],
  keys: ['OK opens', 'hold OK for a 🚩 flag', 'OK on a number opens around it'],
} as const;

/** On one line, or on two where that makes it larger: below a narrow field it shares its room with the penguin. */
function drawHint(c: Context, layout: Layout): void {
  const { W, H } = Kit;
  const parts = HINTS[Kit.touchFirst() ? 'touch' : 'keys'];
  const { penguin, isBelow } = standing(layout);
  const room = isBelow ? W - 2.2 * penguin.h : 0.94 * W;
  const band = H - bankFoot(layout);
  const [size, lines] = [[parts], [parts.slice(0, -1), parts.slice(-1)]]
    .map((split) => {
      const lines = split.map((some) => some.join('  ·  '));
      c.font = `600 10px ${Kit.UI}`;
      const widest = Math.max(...lines.map((line) => c.measureText(line).width / 10 + 2));
      return [Math.min(0.36 * layout.bottom, room / widest, band / (2 * lines.length + 0.3)), lines] as const;
    })
    .reduce((one, two) => (two[0] > 1.1 * one[0] ? two : one));
  for (const [line, words] of lines.entries()) {
    const y = H - band / 2 + 1.9 * size * (line - (lines.length - 1) / 2);
    helpLine(c, words, y, size, 'rgba(18,22,70,0.82)');
  }
}
