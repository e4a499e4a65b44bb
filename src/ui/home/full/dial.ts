// Typing a channel's number in the full view: the digits in large letters, and a pad of keys for the mouse and
// for remotes without digits.
import { button, h } from '../../frame/dom.ts';
import { focus, push } from '../../frame/nav.ts';

const MOST_DIGITS = 8;
/** After the last digit the number counts as typed. */
const TYPED_MS = 2000;
const KEYS = ['1', '2', '3', '4', '5', '6', '7', '8', '9', '⌫', '0', 'Go'] as const;

interface DialActions {
  /** A digit was taken. */
  onTyped(): void;
  go(digits: string): void;
  onPadClosed(): void;
}

interface NumberDial {
  typed: HTMLElement;
  pad: HTMLElement;
  type(digit: string): void;
  /** Goes to what was typed at once; false when there was nothing. */
  go(): boolean;
  /** Forgets what was typed; false when there was nothing. */
  clear(): boolean;
  openPad(): void;
  isPadOpen(): boolean;
  destroy(): void;
}

export function numberDial(actions: DialActions): NumberDial {
  const typed = h('div.typed-number.shade.hidden');
  const keys = KEYS.map((key) => button(key, () => press(key), 'icon'));
  const pad = h('div.number-pad.hidden', keys);
  let digits = '';
  let timer: ReturnType<typeof setTimeout> | undefined;
  let removeLayer: (() => void) | undefined;

  function set(next: string): void {
    digits = next;
    typed.textContent = next;
    typed.classList.toggle('hidden', !next);
    clearTimeout(timer);
    if (next) timer = setTimeout(go, TYPED_MS);
  }

  function type(digit: string): void {
    if (digits.length >= MOST_DIGITS) return;
    set(digits + digit);
    actions.onTyped();
  }

  function go(): boolean {
    const number = digits;
    set('');
    if (number) actions.go(number);
    return number !== '';
  }

  function press(key: (typeof KEYS)[number]): void {
    if (key === '⌫') set(digits.slice(0, -1));
    else if (key === 'Go') {
      go();
      closePad();
    } else type(key);
  }

  function closePad(): void {
    if (!removeLayer) return;
    removeLayer();
    removeLayer = undefined;
    pad.classList.add('hidden');
    actions.onPadClosed();
  }

  return {
    typed,
    pad,
    type,
    go,
    clear() {
      const hadDigits = digits !== '';
      set('');
      return hadDigits;
    },
    openPad() {
      if (removeLayer) return;
      pad.classList.remove('hidden');
      removeLayer = push(pad, (key) => {
        if (key === 'back') closePad();
        else if (key.startsWith('digit:')) type(key.slice(-1));
        else return false;
        return true;
      });
      actions.onTyped();
      focus(keys[0]);
    },
    isPadOpen: () => removeLayer !== undefined,
    destroy() {
      clearTimeout(timer);
      removeLayer?.();
    },
  };
}
