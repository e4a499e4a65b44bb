// The buttons of a puzzle: pills of glass, each with a drawn sign and its word.
import { stamps } from '../../base/pictures.ts';
import type { Rect } from '../../kit/input.ts';
import { write } from '../paint/texts.ts';

type Context = CanvasRenderingContext2D;

export type IconId = 'hint' | 'restart';

interface IconButton {
  id: IconId;
  text: string;
}

/** In their order on the screen. */
export const BUTTONS: readonly IconButton[] = [
  { id: 'hint', text: 'Hint' },
  { id: 'restart', text: 'Restart' },
];

const COLOURS: Readonly<Record<IconId, string>> = { hint: '#ffe45c', restart: '#8ff7ff' };

/**
 * Each sign is drawn round (0, 0) in a square with sides of the given size, in the stroke and fill
 * colours and the line width that are set already. So the caller has to move the origin and choose
 * the styles first.
 */
const SIGNS: Readonly<Record<IconId, (c: Context, size: number) => void>> = {
  /** A light bulb. */
  hint(c, s) {
    const r = 0.3 * s;
    c.beginPath();
    c.moveTo(-0.13 * s, 0.24 * s);
    c.quadraticCurveTo(-0.13 * s, 0.12 * s, -0.2 * s, 0.06 * s);
    // Clockwise over the top, from lower left to lower right: a sweep of 1.52π that leaves the
    // bottom open for the neck.
    c.arc(0, -0.14 * s, r, 0.74 * Math.PI, 0.26 * Math.PI);
    c.quadraticCurveTo(0.13 * s, 0.12 * s, 0.13 * s, 0.24 * s);
    c.closePath();
    // Multiplied and divided back, not set, so that an alpha from outside still counts for the
    // outline.
    c.globalAlpha *= 0.35;
    c.fill();
    c.globalAlpha /= 0.35;
    c.stroke();
    c.beginPath();
    c.moveTo(-0.1 * s, 0.42 * s);
    c.lineTo(0.1 * s, 0.42 * s);
    c.stroke();
  },
  /** An arrow that goes round. */
  restart(c, s) {
    const r = 0.33 * s;
    const end = 1.72 * Math.PI;
    c.beginPath();
    c.arc(0, 0, r, 0.1 * Math.PI, end);
    c.stroke();
    const [x, y] = [r * Math.cos(end), r * Math.sin(end)];
    c.save();
    c.translate(x, y);
    // Now x points away from the middle and y along the way round, so the tip at +y carries on the
    // arc's turn.
    c.rotate(end);
    c.beginPath();
    c.moveTo(-0.22 * s, 0);
    c.lineTo(0.22 * s, 0);
    c.lineTo(0, 0.26 * s);
    c.closePath();
    c.fill();
    c.restore();
  },
};

const stamp = stamps(8, 0);

interface Look {
  focus: boolean;
  t: number;
  /** The light round the highlighted button. */
  glow: string;
}

export function drawIconButtons(
  c: Context,
  places: readonly Rect[],
  focused: number,
  t: number,
  glow = '#7ef9ff',
): void {
  // `places` needs a rectangle for each button, in the same order. An index outside the list, such
  // as -1, highlights none.
  for (const [index, button] of BUTTONS.entries()) {
    drawIconButton(c, places[index]!, button, { focus: index === focused, t, glow });
  }
}

function drawIconButton(
  c: Context,
  { x, y, w, h }: Rect,
  { id, text }: IconButton,
  { focus, t, glow }: Look,
): void {
  if (focus) {
    Kit.roundRect(c, x, y, w, h, h / 2);
    c.fillStyle = Kit.shade(glow, -0.35);
    c.fill();
  }
  const look = focus
    ? { tint: Kit.rgba(glow, 0.4), edge: '#fff', glow, t }
    : { tint: 'rgba(120,150,255,0.16)' };
  Kit.glass(c, x, y, w, h, h / 2, look);
  // Painted from the button's own corner, without x and y. What moves with `t` belongs to the
  // glass, outside this picture.
  stamp(c, `${id} ${focus}`, { x, y, w, h }, (p) => {
    const size = Math.round(Math.min(0.42 * h, 0.13 * w));
    const icon = 1.25 * size;
    p.font = `700 ${size}px ${Kit.UI}`;
    // The font has to be set before measuring. With w = 200, h = 60 and a word 50 wide, size is
    // 25, icon 31.25 and whole 93.75, so 53.125 stays free on both sides.
    const whole = icon + 0.5 * size + p.measureText(text).width;
    const left = (w - whole) / 2;
    p.save();
    p.translate(left + icon / 2, h / 2);
    p.strokeStyle = focus ? '#fff' : COLOURS[id];
    p.fillStyle = p.strokeStyle;
    p.lineWidth = 0.12 * icon;
    p.lineCap = 'round';
    p.lineJoin = 'round';
    SIGNS[id](p, icon);
    p.restore();
    write(p, text, left + icon + 0.5 * size, h / 2 + 1, { size, align: 'left' });
  });
}
