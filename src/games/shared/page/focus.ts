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

/** For rows of choices: left and right within its line, up and down to the line that follows; the same element at their ends. */
export function alongLines<Of extends Element>(elements: readonly Of[], from: Of, way: Way): Of {
  const place = (element: Element) => {
    const { left, top, width, height } = element.getBoundingClientRect();
    return { x: left + width / 2, y: top + height / 2, high: height / 2 };
  };
  const here = place(from);
  const isBack = way === 'left' || way === 'up';
  const others = elements.map((element) => ({ element, ...place(element) }));
  const inLine = (y: number) => others.filter((other) => Math.abs(other.y - y) < here.high);
  const ahead = (distance: number) => (isBack ? -distance : distance) > 1;
  if (way === 'left' || way === 'right') {
    const beside = inLine(here.y).filter(({ x }) => ahead(x - here.x));
    return closest(beside, ({ x }) => x - here.x)?.element ?? from;
  }
  const beyond = others.filter(({ y }) => Math.abs(y - here.y) >= here.high && ahead(y - here.y));
  const line = closest(beyond, ({ y }) => y - here.y);
  return line ? closest(inLine(line.y), ({ x }) => x - here.x)!.element : from;
}

const closest = <Of>(all: readonly Of[], distance: (one: Of) => number): Of | undefined =>
  all.toSorted((a, b) => Math.abs(distance(a)) - Math.abs(distance(b)))[0];
