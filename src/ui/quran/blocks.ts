// What every screen of the Quran section is made of. A key names an element, so that a screen that is drawn again,
// or come back to, can highlight it.
import { type Child, focusButton, h } from '../frame/dom.ts';

/** Anything that can be pressed. */
export function btn(
  classes: string,
  key: string,
  press: () => void,
  ...children: readonly Child[]
): HTMLButtonElement {
  const element = focusButton(classes, press, ...children);
  element.dataset.key = key;
  return element;
}

/** A circular button: what it shows, and what it does in words. */
export function round(key: string, label: string, face: Child, press: () => void): HTMLButtonElement {
  const element = btn('btn.icon', key, press, face);
  element.title = label;
  return element;
}

/** The arrow turns with the direction of the section. */
export const backButton = (back: () => void): HTMLButtonElement =>
  round('back', 'Back (Esc)', h('span.quran-back', '←'), back);

/** Across the top of every screen but the first. */
export const topBar = (title: string, back: () => void, ...actions: readonly Child[]): HTMLElement =>
  h('div.quran-bar', backButton(back), h('h1.quran-title', h('span.line', h('bdi', title))), ...actions);

/** A choice among several; `selected` marks the one that holds. */
export function choice(key: string, label: Child, selected: boolean, press: () => void): HTMLButtonElement {
  const element = btn('chip.filled', key, press, selected && h('span.quran-tick', '✓'), label);
  element.classList.toggle('on', selected);
  element.setAttribute('aria-pressed', String(selected));
  return element;
}

export const choiceRow = (...choices: readonly Child[]): HTMLElement => h('div.quran-choices', ...choices);

/** Arabic in the letters of the Quran, at the size that the viewer chose. */
export const arabic = (text: Child, classes = ''): HTMLElement =>
  h(`div.arabic${classes && `.${classes}`}`, { lang: 'ar', dir: 'rtl' }, text);

export const starsEl = (count: number): HTMLElement =>
  h(
    'span.quran-stars',
    [1, 2, 3].map((place) => (place <= count ? h('span.earned', '★') : h('span', '☆'))),
  );

export const heading = (text: string): HTMLElement => h('h2.quran-heading', text);

/** A heading beside what belongs to it. */
export const option = (title: string, ...content: readonly Child[]): HTMLElement =>
  h('div.option', heading(title), h('div.option-content', ...content));

/** A number between two buttons. `change` draws the screen again. */
export function stepper(
  { key, label, value, suffix = '' }: { key: string; label: string; value: number; suffix?: string },
  [lowest, highest]: readonly [lowest: number, highest: number],
  change: (value: number) => void,
): HTMLElement {
  const step = (sign: string, by: number) =>
    btn(
      'btn.icon',
      `${key}${sign === '+' ? '+' : '-'}`,
      () => {
        const next = value + by;
        if (next >= lowest && next <= highest) change(next);
      },
      sign,
    );
  return h(
    'div.quran-stepper',
    h('span.quran-stepper-label', label),
    step('−', -1),
    h('bdi.quran-stepper-value', `${value}${suffix}`),
    step('+', 1),
  );
}

/** A screen: its bar, and under it a body that scrolls by itself. */
export function screenEl(
  bar: HTMLElement,
  ...content: readonly Child[]
): { el: HTMLElement; body: HTMLElement } {
  const body = h('div.quran-body.scroll', ...content);
  return { el: h('div.quran-screen', bar, body), body };
}

/** A tile across the whole screen. */
export const wideTile = (
  key: string,
  title: string,
  sub: Child,
  picture: Child,
  press: () => void,
): HTMLButtonElement =>
  btn(
    'wide-tile',
    key,
    press,
    picture,
    h('span.wide-tile-words', h('span.wide-tile-title', title), h('span.quiet', sub)),
  );
