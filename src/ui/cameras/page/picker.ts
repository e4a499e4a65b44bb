// The page's picker of cameras: a menu or list with ticks, and the control above the cameras that opens it.
import { name } from './boxes.ts';
import { isClickable, isVisible, outermost, textOf, visible } from './elements.ts';
import { memory } from './memory.ts';

const POPUPS =
  '[role=menu], [role=listbox], [role=dialog], .MuiPopover-paper, .MuiMenu-paper, .MuiDialog-paper, .MuiPopper-root, [data-popper-placement]';
const ITEMS = '[role=option], [role=menuitem], [role=menuitemcheckbox], [role=menuitemradio], li, label';
const BACKDROPS = '.MuiBackdrop-root, .MuiBackdrop-invisible';
const TICKS = '[aria-checked=true], [aria-selected=true], [class*=Mui-checked], [class*=Mui-selected]';
/** What a picker lists besides cameras. */
const NO_CAMERA = /^(?:clear|clear all|select all|all cameras|apply|done|cancel|ok|save|close)$/i;
const APPLY = /^(?:apply|done|ok|save|view|confirm)$/i;
const LONGEST_ITEM = 80;
const LONGEST_OPENER = 60;

export function items(popup: Element): HTMLElement[] {
  return outermost(visible(ITEMS, popup)).filter((item) => {
    const text = textOf(item);
    return text !== '' && text.length < LONGEST_ITEM && !NO_CAMERA.test(text);
  });
}

/** The open picker. */
export const popup = () => visible(POPUPS).findLast((element) => items(element).length > 0);

export const itemName = (item: Element) => textOf(item).split('\n')[0]!.trim();

export function checked(item: Element): boolean {
  const box = item.querySelector<HTMLInputElement>('input[type=checkbox], input[type=radio]');
  return box ? box.checked : item.matches(TICKS) || item.querySelector(TICKS) !== null;
}

export function closePopup(): void {
  const press = { key: 'Escape', code: 'Escape', keyCode: 27, bubbles: true };
  for (const target of [document.activeElement, popup(), document]) {
    target?.dispatchEvent(new KeyboardEvent('keydown', press));
  }
  if (popup()) [...document.querySelectorAll<HTMLElement>(BACKDROPS)].at(-1)?.click();
}

/** Presses what takes over the ticks, or closes the picker where nothing does. */
export function apply(open: Element): void {
  const button = visible('button, [role=button]', open).find((element) => APPLY.test(textOf(element)));
  if (button) button.click();
  else closePopup();
}

/** The control that opens the picker: small, above the cameras, and telling of them. */
export function trigger(boxes: readonly HTMLElement[]): HTMLElement | undefined {
  const line = boxes.length
    ? Math.min(...boxes.map((box) => box.getBoundingClientRect().top))
    : innerHeight / 2;
  const known = [...memory.names, ...boxes.map(name)].filter(Boolean);
  const isOpener = (element: HTMLElement) => {
    const { left, bottom, width, height } = element.getBoundingClientRect();
    const isAbove = bottom <= line + 2 && left >= 0.12 * innerWidth;
    if (!isAbove || width > innerWidth / 2 || height > 80) return false;
    const text = textOf(element);
    if (!text || text.length > LONGEST_OPENER || !isVisible(element) || !isClickable(element)) return false;
    return (
      /[·•]|camera/i.test(text) ||
      element.matches('[aria-haspopup], [role=combobox]') ||
      known.some((camera) => text.includes(camera))
    );
  };
  const candidates = document.querySelectorAll<HTMLElement>(
    'button, [role=button], [role=combobox], [aria-haspopup], div, span',
  );
  const rank = (element: Element) =>
    element.hasAttribute('aria-haspopup') ? 0 : element.querySelector('svg') ? 1 : 2;
  return outermost([...candidates].filter(isOpener)).sort((a, b) => rank(a) - rank(b))[0];
}
