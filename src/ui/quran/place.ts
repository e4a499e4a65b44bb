// The viewer's place in a screen that scrolls, which a change of its lengths must not lose.
import { focusables } from '../frame/nav.ts';

/** What has a key and is in view, from the top. */
export function inView(body: HTMLElement): HTMLElement[] {
  const view = body.getBoundingClientRect();
  return [...body.querySelectorAll<HTMLElement>('[data-key]')].filter((element) => {
    const { top, bottom } = element.getBoundingClientRect();
    return bottom > view.top && top < view.bottom;
  });
}

/** Notes the place in one body; the function returned finds it again in the same one or in what took its place. */
export function notePlace(body: HTMLElement): (after: HTMLElement) => void {
  const seen = inView(body);
  const anchor =
    seen.find(({ ariaCurrent }) => ariaCurrent === 'true') ??
    seen.find((element) => element.contains(document.activeElement)) ??
    seen[0];
  const [scrolled, top] = [body.scrollTop, anchor?.getBoundingClientRect().top ?? 0];
  return (after) => {
    after.scrollTop = scrolled;
    const key = CSS.escape(anchor?.dataset.key ?? '');
    const found = after.querySelector(`[data-key="${key}"]`);
    if (!found) return;
    // A very large window shows everything larger than it says itself.
    const zoom = after.getBoundingClientRect().height / after.offsetHeight;
    after.scrollTop += (found.getBoundingClientRect().top - top) / zoom;
  };
}

/** Of the view: the last lines that were read stay in sight. */
const PAGE = 0.75;

export const turnPage = (body: HTMLElement, key: 'up' | 'down'): void =>
  body.scrollBy({ top: (key === 'up' ? -PAGE : PAGE) * body.clientHeight, behavior: 'smooth' });

/** Whether something is longer than the view, and goes on beyond it that way. */
export function goesOn(body: HTMLElement, element: Element, key: 'up' | 'down'): boolean {
  const [{ top, bottom, height }, view] = [element.getBoundingClientRect(), body.getBoundingClientRect()];
  if (height < view.height || !body.contains(element)) return false;
  return key === 'up' ? top < view.top - 1 : bottom > view.bottom + 1;
}

/** Whether something lies so far beyond the view that a step to it would pass over what is to be read between. */
export function isFar(body: HTMLElement, element: Element, key: 'up' | 'down'): boolean {
  const [{ top, bottom }, view] = [element.getBoundingClientRect(), body.getBoundingClientRect()];
  return (key === 'up' ? view.top - top : bottom - view.bottom) > view.height;
}

/** The nearest in a form's next line that way: none is passed over, however far to the side its choices stand. */
export function inNextLine(form: HTMLElement, from: Element, key: 'up' | 'down'): HTMLElement | undefined {
  const way = key === 'up' ? -1 : 1;
  const middle = (element: Element) => {
    const { left, top, width, height } = element.getBoundingClientRect();
    return { x: left + width / 2, y: top + height / 2, half: height / 2 };
  };
  const here = middle(from);
  const beyond = focusables(form)
    .map((element) => ({ element, ...middle(element) }))
    .filter(({ y, half }) => way * (y - here.y) > half);
  const [first] = beyond.toSorted((a, b) => way * (a.y - b.y));
  return beyond
    .filter(({ y }) => first && Math.abs(y - first.y) < first.half)
    .toSorted((a, b) => Math.abs(a.x - here.x) - Math.abs(b.x - here.x))[0]?.element;
}
