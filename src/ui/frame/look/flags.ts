// The countries' flags as small pictures: not every system's letters have them.
import { h } from '../dom.ts';

/** A flag, 3 wide and 2 high; the country's two letters where there is no picture. */
export function flag(countryCode: string): HTMLElement {
  const code = countryCode.toUpperCase();
  const element = h('span.flag', { 'aria-hidden': 'true' });
  if (!/^[A-Z]{2}$/.test(code)) return element;
  const picture = h('img', { alt: '', src: `/flags/${code}.svg` });
  picture.addEventListener('error', () => element.replaceChildren(code));
  element.append(picture);
  return element;
}
