// What the players say.

import { make } from '../../shared/page/elements.ts';
import type { Seat } from '../seats.ts';
import { layout } from './places.ts';

const SHOWN_MS = 1600;
const FADE_MS = 300;

/** `speed` is what times are multiplied by. */
export function makeBubbles(stage: HTMLElement, speed: () => number): (seat: Seat, text: string) => void {
  const area = make('div', { className: 'bubbles' });
  stage.append(area);
  const last = new Map<Seat, HTMLElement>();
  return (seat, text) => {
    // Who speaks again has finished the sentence before.
    last.get(seat)?.remove();
    const bubble = make('p', {}, text);
    last.set(seat, bubble);
    const { x, y } = layout().bubbles[seat];
    Object.assign(bubble.style, { left: `${x}px`, top: `${y}px` });
    area.append(bubble);
    const fade = { delay: SHOWN_MS * Math.max(0.5, speed()), duration: FADE_MS, fill: 'forwards' } as const;
    bubble.animate([{}, { opacity: 0 }], fade).onfinish = () => bubble.remove();
  };
}
