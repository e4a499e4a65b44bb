// The engine has keys of its own: to print, to find, to zoom, to load anew, to open windows. None of them may
// work in the program, whoever has the keyboard.

const ALONE = /^(F[1356-9]|F1[02]|Browser.*)$/;
/** With Ctrl or Cmd, and with Alt. What is left edits text. */
const TOGETHER = /^([bd-uw]|\d|[-+=]|Tab|F\d+)$/i;
const TOGETHER_SHIFTED = /^([a-z]|Delete)$/i;
const WITH_ALT = /^([a-z]|Home|Arrow(Left|Right)|F\d+)$/i;

export function dropEngineKeys(): void {
  addEventListener(
    'keydown',
    (event) => {
      const { key, shiftKey, altKey } = event;
      const isTogether = event.ctrlKey || event.metaKey;
      const isEngines =
        ALONE.test(key) ||
        (isTogether && (TOGETHER.test(key) || (shiftKey && TOGETHER_SHIFTED.test(key)))) ||
        (altKey && !isTogether && WITH_ALT.test(key));
      if (isEngines) event.preventDefault();
    },
    true,
  );
}
