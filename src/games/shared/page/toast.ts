// A short message over a page that goes by itself.
import { make } from './elements.ts';
import './page.css';

/** Shows a text for that long. A new one takes the place of the old one, for its full time. */
export function openToast(parent: HTMLElement, shownMs: number): (text: string) => void {
  const box = make('div', { className: 'toast', role: 'status' });
  parent.append(box);
  let timer: number | undefined;
  return (text) => {
    box.textContent = text;
    box.classList.add('on');
    clearTimeout(timer);
    timer = window.setTimeout(() => box.classList.remove('on'), shownMs);
  };
}
