// The engine has keys of its own: to print, to find, to zoom, to load anew, to open windows. None of them may
// work in the program, whoever has the keyboard.

const ALONE = /^(F[1356-9]|F1[02]|Browser.*)$/;
/** With Ctrl or Cmd, and with Alt. What is left edits text, puts the size right again, or closes the window. */
const TOGETHER = /^([bd-uw1-9]|[-+=]|Tab|F\d+)$/i;
const TOGETHER_SHIFTED = /^([a-z]|Delete)$/i;
const WITH_ALT = /^([a-z]|Home|Arrow(Left|Right)|F(?!4$)\d+)$/i;

const isTogether = (event: KeyboardEvent | PointerEvent) => event.ctrlKey || event.metaKey;

/** The engine goes by the key, whatever letter the keyboard's language gives it. Ctrl and Alt together type signs. */
function keyOf({ key, keyCode, ctrlKey, altKey }: KeyboardEvent): string {
  const isLetter = keyCode >= 65 && keyCode <= 90;
  return isLetter && !(ctrlKey && altKey) ? String.fromCharCode(keyCode) : key;
}

function isEngines(event: KeyboardEvent): boolean {
  const { shiftKey, altKey } = event;
  const key = keyOf(event);
  if (ALONE.test(key)) return true;
  if (isTogether(event)) return TOGETHER.test(key) || (shiftKey && TOGETHER_SHIFTED.test(key));
  return altKey && WITH_ALT.test(key);
}

const dropKey = (event: KeyboardEvent) => void (isEngines(event) && event.preventDefault());

// With Ctrl the wheel zooms. A page whose wheel is listened to scrolls less smoothly, so it is only then.
const still = (event: WheelEvent) => event.preventDefault();
function watchWheel(event: KeyboardEvent | PointerEvent): void {
  if (isTogether(event)) addEventListener('wheel', still, { passive: false });
  else removeEventListener('wheel', still);
}

/** Called again, it changes nothing. */
export function dropEngineKeys(): void {
  addEventListener('keydown', dropKey, true);
  for (const name of ['keydown', 'keyup', 'pointermove'] as const) addEventListener(name, watchWheel, true);
}
