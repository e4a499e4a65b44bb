// The room: a table of green cloth with a leather rail, on dark wood.
import { withStops } from '../../base/gradients.ts';
import { drawing, grain, make } from '../../shared/page/elements.ts';

/** Of the picture of the wood, in units. It lies across a tall stage. */
const [W, H] = [1280, 720] as const;
const GRAINS = 260;
const STEP = 16;
const KNOTS = 5;

const between = (from: number, to: number) => from + (to - from) * Math.random();

/** Wavy lines along the boards, dark ones and fewer light ones, and some knots. */
function paintWood(c: CanvasRenderingContext2D): void {
  const [w, h] = [W, H];
  c.fillStyle = withStops(c.createLinearGradient(0, 0, 0, h), { 0: '#3f2616', 0.5: '#2f1b10', 1: '#1f110a' });
  c.fillRect(0, 0, w, h);
  for (let line = 0; line < GRAINS; line += 1) {
    const [y, high, often, shift] = [between(0, h), between(3, 17), between(0.002, 0.012), between(0, 7)];
    const opacity = between(0.02, 0.11);
    const isDark = line % 2 === 0;
    c.strokeStyle = isDark ? `rgba(8,3,0,${2 * opacity})` : `rgba(255,178,110,${0.6 * opacity})`;
    c.lineWidth = between(0.4, 2.6);
    c.beginPath();
    for (let x = 0; x <= w + STEP; x += STEP) {
      const angle = x * often + shift;
      c.lineTo(x, y + high * (Math.sin(angle) + 0.25 * Math.sin(3.1 * angle)));
    }
    c.stroke();
  }
  for (let knot = 0; knot < KNOTS; knot += 1) {
    c.beginPath();
    c.ellipse(between(0, w), between(0, h), between(18, 38), between(6, 11), 0, 0, 2 * Math.PI);
    c.fillStyle = 'rgba(10,4,0,0.22)';
    c.fill();
  }
  c.fillStyle = withStops(c.createRadialGradient(w / 2, 0.42 * h, 200, w / 2, h / 2, 0.62 * w), {
    0: 'rgba(0,0,0,0)',
    1: 'rgba(0,0,0,0.62)',
  });
  c.fillRect(0, 0, w, h);
}

export function makeRoom(): HTMLElement {
  const wood = make('canvas', { className: 'wood', width: W, height: H });
  const c = wood.getContext('2d');
  if (c) paintWood(c);
  const felt = make('div', { className: 'felt' }, drawing('0 0 100 100', '<use href="#ss"/>'));
  felt.style.setProperty('--grain', grain(180, 21 / 255));
  const words = make('p', { className: 'words' }, 'Parlune Dudav Spades');
  return make('div', { className: 'room' }, wood, make('div', { className: 'rail' }), felt, words);
}
