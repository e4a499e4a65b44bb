// The highlight's way among page elements.
import { nearest } from '../../base/nearest.ts';

export type Way = 'left' | 'right' | 'up' | 'down';

export const WAYS: Readonly<Record<string, Way>> = {
  ArrowLeft: 'left',
  ArrowRight: 'right',
  ArrowUp: 'up',
  ArrowDown: 'down',
};

/** Escape, and what remotes and browsers send for Back. */
export const BACK: readonly string[] = ['Escape', 'Backspace', 'GoBack', 'BrowserBack'];

/**
 * The element whose middle is nearest that way, or the same one when there is none. What lies aside counts so many
 * times; what lies no more than `beyond` pixels that way doesn't count.
 */
export function nearestElement<Of extends Element>(
  elements: readonly Of[],
  from: Of,
  way: Way,
  sideWeight: number,
  beyond: number,
): Of {
  const middles = elements.map((element) => {
    const { left, top, width, height } = element.getBoundingClientRect();
    return { x: left + width / 2, y: top + height / 2 };
  });
  const found = nearest(middles, elements.indexOf(from), way, { sideWeight, beyond });
  return elements[found] as Of;
}
