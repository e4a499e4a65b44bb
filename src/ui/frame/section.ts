// The frame of the sections that open over the home screen: a head with a back button, a body, one way to close.
import { button, h } from './dom.ts';
import { type Key, type KeyHandler, move, push } from './nav.ts';

interface SectionOptions {
  title: string;
  /** An extra class of the root. */
  cls?: string;
  /** True when the section took the Back itself: it closed something inside, or went back a page. */
  onBack?: () => boolean | undefined;
  /** Gets every key but Back first. */
  onKey?: KeyHandler;
  onClose?: () => void;
}

export interface SectionFrame {
  root: HTMLElement;
  head: HTMLElement;
  title: HTMLElement;
  sub: HTMLElement;
  /** At the right end of the head, for the section's own buttons and fields. */
  actions: HTMLElement;
  body: HTMLElement;
  backButton: HTMLButtonElement;
  close(): void;
  /** Acts as the Back key. */
  back(): void;
}

export function openSection({ title, cls = '', onBack, onKey, onClose }: SectionOptions): SectionFrame {
  const backButton = button('←', back, 'icon');
  backButton.title = 'Back (Esc)';
  const heading = h('h1.section-title', title);
  const sub = h('div.section-sub');
  const actions = h('div.section-actions');
  const head = h('div.section-head', backButton, h('div.section-name', heading, sub), actions);
  const body = h('div.section-body');
  const root = h('div.section', head, body);
  if (cls) root.classList.add(...cls.split(' '));
  document.getElementById('app')?.append(root);
  const removeLayer = push(root, (key, event) => {
    if (key === 'back') back();
    else if (isWaiting()) return true;
    else if (!onKey?.(key, event)) return alongHead(key);
    return true;
  });
  let isOpen = true;

  /** There is nothing to choose yet: an arrow would light the back button, and OK would leave. */
  const isWaiting = () =>
    !root.contains(document.activeElement) && body.querySelector(':scope > .section-loading') !== null;

  /** The head is a row of its own, though what stands below it may be nearer. */
  function alongHead(key: Key): boolean {
    const isAlong = key === 'left' || key === 'right';
    return isAlong && head.contains(document.activeElement) && move(head, key);
  }
  function close(): void {
    if (!isOpen) return;
    isOpen = false;
    removeLayer();
    root.remove();
    onClose?.();
  }
  function back(): void {
    if (onBack?.() !== true) close();
  }
  return { root, head, title: heading, sub, actions, body, backButton, close, back };
}

export function loading(text = ''): HTMLElement {
  return h('div.section-loading', h('div.spinner.static'), text && h('p', text));
}

export function message(text: string): HTMLElement {
  return h('div.section-message', text);
}
