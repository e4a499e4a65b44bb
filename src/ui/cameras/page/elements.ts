// What can be told of a page's elements without knowing the page.

export interface Rect {
  x: number;
  y: number;
  width: number;
  height: number;
}

/** An element's text as it shows, with its line breaks. */
export function textOf(element: Element): string {
  // biome-ignore lint/performance/useDomNodeTextContent: What is hidden doesn't count, and lines tell names apart.
  const text = (element as HTMLElement).innerText || element.textContent || '';
  return text.replace(/[ \t]+/g, ' ').trim();
}

export function isVisible(element: Element): boolean {
  const { width, height } = element.getBoundingClientRect();
  if (!element.isConnected || width < 4 || height < 4) return false;
  const { display, visibility, opacity } = getComputedStyle(element);
  return display !== 'none' && visibility !== 'hidden' && Number(opacity) > 0.05;
}

export function visible<Found extends Element = HTMLElement>(
  selector: string,
  root: ParentNode = document,
): Found[] {
  return [...root.querySelectorAll<Found>(selector)].filter(isVisible);
}

/** Those that lie inside none of the others. */
export const outermost = <Found extends Element>(elements: readonly Found[]) =>
  elements.filter((element) => !elements.some((other) => other !== element && other.contains(element)));

const CLICKED = 'button, a, [role=button], [role=combobox], [aria-haspopup], [tabindex]';

export const isClickable = (element: Element) =>
  element.matches(CLICKED) || getComputedStyle(element).cursor === 'pointer';

/** Over the page's own styles, and only where something changes, so that a look at the page costs it nothing. */
export function style(element: HTMLElement, values: Readonly<Record<string, string>>): void {
  for (const [name, value] of Object.entries(values)) {
    if (element.style.getPropertyValue(name) !== value) element.style.setProperty(name, value, 'important');
  }
}

export function unstyle(element: HTMLElement, names: readonly string[]): void {
  for (const name of names) element.style.removeProperty(name);
}
