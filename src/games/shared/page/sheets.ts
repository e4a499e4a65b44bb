// Sheets over a page: a dimmed cover with one box at a time, whose buttons have the highlight while it is open.
import { drawsByProcessor } from '../../base/processor.ts';
import { make } from './elements.ts';
import './page.css';

export interface SheetOptions {
  /** What it is called for screen readers. The same sheet filled anew doesn't rise again. */
  label: string;
  /** Gets the highlight; without it, the first button does. */
  focus?: HTMLElement;
  className?: string;
}

export interface Sheets {
  /** The box that is open. */
  readonly shown: HTMLElement | undefined;
  /** In place of whatever sheet is open. */
  open(parts: readonly (Node | string)[], options: SheetOptions): HTMLElement;
  close(): void;
  /** The buttons that can have the highlight, in their order. */
  buttons(): HTMLButtonElement[];
}

/** The sheets of a page, over all of `parent`. `pressedOutside` hears of a press on the cover beside the box. */
export function openSheets(parent: HTMLElement, pressedOutside: () => void = () => {}): Sheets {
  const cover = make('div', { className: 'sheets', hidden: true });
  parent.append(cover);
  requestIdleCallback(() => cover.classList.toggle('blurred', !drawsByProcessor()));
  let shown: HTMLElement | undefined;
  const buttons = () => [...(shown?.querySelectorAll<HTMLButtonElement>('button:enabled') ?? [])];

  cover.addEventListener('click', ({ target }) => {
    if (target === cover) pressedOutside();
  });
  // A press beside the buttons takes the highlight off them.
  let last: EventTarget | null = null;
  cover.addEventListener('focusin', ({ target }) => (last = target));
  cover.addEventListener('mouseup', () => {
    if (shown?.contains(document.activeElement)) return;
    (buttons().find((button) => button === last) ?? buttons()[0])?.focus();
  });

  return {
    get shown() {
      return shown;
    },
    open(parts, { label, focus, className = '' }) {
      const isSame = shown?.ariaLabel === label;
      shown = make('div', { className: `sheet ${className}`, role: 'dialog', ariaLabel: label }, ...parts);
      shown.classList.toggle('still', isSame);
      cover.replaceChildren(shown);
      cover.hidden = false;
      (focus ?? buttons()[0])?.focus();
      return shown;
    },
    close() {
      shown = undefined;
      cover.hidden = true;
      cover.replaceChildren();
    },
    buttons,
  };
}

export const sheetButton = (label: string, onclick: () => void, isMain = false): HTMLButtonElement =>
  make('button', { className: isMain ? 'btn main' : 'btn', onclick }, label);

export interface Choice<Value> {
  label: string;
  value: Value;
  /** A dot of this colour before the label. */
  swatch?: string;
}

/** A row of a settings sheet: its heading and a button for each choice, the current one marked. */
export function choiceRow<Value>(
  heading: string,
  choices: readonly Choice<Value>[],
  current: Value,
  choose: (value: Value) => void,
): HTMLElement {
  const buttons = choices.map(({ label, value, swatch }) => {
    const button = make('button', { className: 'choice', ariaPressed: String(value === current) }, label);
    if (swatch) {
      const dot = make('i');
      dot.style.background = swatch;
      button.prepend(dot);
    }
    button.addEventListener('click', () => {
      for (const other of buttons) other.ariaPressed = String(other === button);
      choose(value);
    });
    return button;
  });
  const row = make('div', { className: 'choices', role: 'group', ariaLabel: heading }, ...buttons);
  return make('section', { className: 'setting' }, make('h3', {}, heading), row);
}
