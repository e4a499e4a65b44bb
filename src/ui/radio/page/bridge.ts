// The page's line to the section that shows it. Loaded before all else, so that Back comes here first.
import { type FromPage, FULL_SCREEN, messageFrom, type ToPage } from '../messages.ts';

interface Page {
  /** The answer to a request. */
  onFeed(id: string, ok: boolean, text: string): void;
  /** True when the page closed something itself. */
  kitBack(): boolean;
  onHold(isHeld: boolean): void;
}

let page: Page | undefined;

const isFramed = window.parent !== window;
const tell = (message: FromPage) => window.parent.postMessage(message, '*');

export const TV = {
  /** Who answers for the page. */
  serve(next: Page): void {
    page = next;
  },
  /** Asks for an address of the station directory; false when nobody is there to fetch it. */
  feed(address: string, id: string): boolean {
    if (isFramed) tell({ radio: true, feed: String(address), id: String(id) });
    return isFramed;
  },
  /** Tells whether a box lies over the page. */
  box(isOpen: boolean): void {
    tell({ radio: true, box: isOpen });
  },
};

function back(): void {
  if (!page?.kitBack()) tell({ radio: true, exit: true });
}

addEventListener('message', (event) => {
  const message = messageFrom<ToPage>(event, isFramed ? window.parent : null);
  if (!message) return;
  if ('feedId' in message) page?.onFeed(message.feedId, Boolean(message.ok), message.text ?? '');
  else if ('back' in message) back();
  else if ('hold' in message) page?.onHold(message.hold);
  else if ('theme' in message) {
    const { style } = document.documentElement;
    for (const [name, value] of Object.entries(message.theme)) style.setProperty(name, value);
  }
});

const isBack = ({ key, target }: KeyboardEvent) =>
  key === 'Escape' ||
  key === 'BrowserBack' ||
  (key === 'Backspace' && !(target as Element | null)?.matches?.('input, textarea'));

addEventListener('pointerdown', () => tell({ radio: true, pressed: '' }), true);
addEventListener(
  'keydown',
  (event) => {
    tell({ radio: true, pressed: event.key });
    if (event.key === FULL_SCREEN) event.preventDefault();
    if (!isBack(event)) return;
    event.preventDefault();
    event.stopImmediatePropagation();
    back();
  },
  true,
);
