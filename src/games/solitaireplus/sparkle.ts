// What a good move shows for a moment: its points, which fly to the score, and gold stars round a card that came home.
import { drawing, make } from '../shared/page/elements.ts';
import type { Layout } from './layout.ts';

export interface Point {
  x: number;
  y: number;
}

/** Shows an element at that point of the board until its motion ends. */
function fly(
  element: Element & ElementCSSInlineStyle,
  { x, y }: Point,
  frames: Keyframe[],
  duration: number,
) {
  Object.assign(element.style, { left: `${x}px`, top: `${y}px` });
  element.animate(frames, { duration, fill: 'both' }).onfinish = () => element.remove();
}

const POINTS_MS = 1100;

export function popScore(board: HTMLElement, gain: number, from: Point, purse: Point): void {
  const points = make('div', { className: 'points' }, `+${gain}`);
  board.append(points);
  const at = (share: number, scale: number) =>
    `translate(calc(-50% + ${share * (purse.x - from.x)}px), calc(-50% + ${share * (purse.y - from.y)}px)) scale(${scale})`;
  const frames = [
    { transform: at(0, 0.5), opacity: 0, easing: 'ease-out' },
    { transform: at(0, 1), opacity: 1, offset: 0.12, easing: 'ease-in-out' },
    { transform: at(1, 1.15), opacity: 1, offset: 0.42 },
    { transform: at(1, 1), opacity: 1, offset: 0.82 },
    { transform: at(1, 0.7), opacity: 0 },
  ];
  fly(points, from, frames, POINTS_MS);
}

/** Where stars stand round a card: beside it and below it, in shares of its height and width, and their sizes. */
const BESIDE = [
  [-1, -0.36, 0.8],
  [-1, 0.02, 1.1],
  [-1, 0.37, 0.75],
  [1, -0.28, 0.75],
  [1, 0.08, 1.1],
  [1, 0.4, 0.85],
] as const;
const BELOW = [
  [-0.28, 0.8],
  [0, 0.6],
  [0.25, 1],
] as const;

/** In the gaps round the card with that middle, never over a neighbour's rank. */
export function scatter(board: HTMLElement, { x, y }: Point, { cw, ch, gap, topY, tabY }: Layout): void {
  const under = tabY - topY - ch;
  const stars = [
    ...BESIDE.map(([side, down, size]) => ({ dx: (side * (cw + gap)) / 2, dy: down * ch, size: size * gap })),
    ...BELOW.map(([aside, size]) => ({ dx: aside * cw, dy: (ch + under) / 2, size: size * under })),
  ];
  for (const [order, { dx, dy, size }] of stars.entries()) {
    const star = drawing('0 0 24 24', '<use href="#gold-star"/>');
    star.classList.add('star');
    const side = Math.max(9, Math.min(size, 0.27 * cw));
    Object.assign(star.style, { width: `${side}px`, height: `${side}px`, margin: `${-side / 2}px` });
    board.append(star);
    const turn = 40 * Math.sin(5 * order);
    const frames = [
      {
        transform: `translate(${-0.4 * dx}px, ${-0.3 * dy}px) rotate(${turn - 120}deg) scale(0.2)`,
        opacity: 0,
      },
      { transform: `rotate(${turn}deg) scale(1.25)`, opacity: 1, offset: 0.3, easing: 'ease-out' },
      { transform: `rotate(${turn + 12}deg) scale(1)`, opacity: 1, offset: 0.7 },
      { transform: `translateY(${0.1 * ch}px) rotate(${turn + 40}deg) scale(0.3)`, opacity: 0 },
    ];
    fly(star, { x: x + dx, y: y + dy }, frames, 760 + 50 * (order % 4));
  }
}
