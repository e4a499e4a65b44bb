// A finger or a mouse that draws a stroke: one for each press, as soon as it is long enough to be meant.
const STROKE_PX = 34;

export type Stroke = 'left' | 'right' | 'up' | 'down';

export function attachSwipe(swipe: (way: Stroke) => void): void {
  let press: { finger: number; x: number; y: number } | undefined;
  addEventListener('pointerdown', ({ pointerId, clientX, clientY, target }) => {
    if (target instanceof Element && target.closest('button')) return;
    press = { finger: pointerId, x: clientX, y: clientY };
  });
  addEventListener('pointermove', ({ pointerId, clientX, clientY }) => {
    if (press?.finger !== pointerId) return;
    const [dx, dy] = [clientX - press.x, clientY - press.y];
    if (Math.max(Math.abs(dx), Math.abs(dy)) <= STROKE_PX) return;
    press = undefined;
    if (Math.abs(dx) > Math.abs(dy)) swipe(dx > 0 ? 'right' : 'left');
    else swipe(dy > 0 ? 'down' : 'up');
  });
  for (const type of ['pointerup', 'pointercancel']) addEventListener(type, () => (press = undefined));
}
