// What a good move shows for a moment: the points it earned, and gold dots round a foundation.
import { make } from '../shared/page/elements.ts';

const DOTS = 12;

/** Shows an element round that point of the board until its motion ends. */
function fly(
  element: HTMLElement,
  x: number,
  y: number,
  frames: Keyframe[],
  duration: number,
  easing: string,
) {
  Object.assign(element.style, { left: `${x}px`, top: `${y}px` });
  element.animate(frames, { duration, easing, fill: 'forwards' }).onfinish = () => element.remove();
}

export function popScore(board: HTMLElement, gain: number, x: number, y: number): void {
  const points = make('div', { className: 'points' }, `+${gain}`);
  board.append(points);
  const rise = [
    { transform: 'translate(-50%, -50%) scale(0.7)', opacity: 0 },
    { transform: 'translate(-50%, calc(-50% - 10px)) scale(1.15)', opacity: 1, offset: 0.16 },
    { transform: 'translate(-50%, calc(-50% - 30px))', opacity: 1, offset: 0.6 },
    { transform: 'translate(-50%, calc(-50% - 46px))', opacity: 0 },
  ];
  fly(points, x, y, rise, 900, 'linear');
}

/** From a card's middle, as far as the card is wide. */
export function scatter(board: HTMLElement, x: number, y: number, cardWidth: number): void {
  for (let place = 0; place < DOTS; place += 1) {
    const angle = (2 * Math.PI * place) / DOTS;
    const far = cardWidth * (0.55 + 0.35 * Math.random());
    const dot = make('i', { className: place % 3 === 2 ? 'dot white' : 'dot' });
    board.append(dot);
    const away = `translate(${far * Math.cos(angle)}px, ${far * Math.sin(angle)}px) scale(0.2)`;
    fly(dot, x, y, [{}, { transform: away, opacity: 0 }], 600, 'cubic-bezier(.15,.7,.4,1)');
  }
}
