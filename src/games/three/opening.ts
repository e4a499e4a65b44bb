// How a 3D game opens. Its title stands and answers the arrows before the scene is made, which takes the better part of
// a second without a graphics card. Buttons that are pressed meanwhile go down at once, and act when the scene is there.
import { openHook } from '../base/hook.ts';
import { type Key3D, keyOf } from './input.ts';

let end = () => {};

/** From now on all keys belong to the title. */
export function beginOpening(menuKey: (key: Key3D) => void): void {
  const pressed: HTMLButtonElement[] = [];
  const hearKey = (event: KeyboardEvent) => {
    const key = keyOf(event);
    if (!key) return;
    event.preventDefault();
    event.stopImmediatePropagation();
    if (!event.repeat) menuKey(key);
  };
  const keepPress = (event: MouseEvent) => {
    event.stopImmediatePropagation();
    const button = event.target instanceof Element && event.target.closest('button');
    if (!button) return;
    pressed.push(button);
    button.classList.add('pressed');
  };
  addEventListener('keydown', hearKey, true);
  addEventListener('click', keepPress, true);
  // The games screen closes the page with Escape already now.
  openHook('__game', { state: () => 'title' }, {});
  // For whoever drives the page from outside.
  const opened = new Promise<void>((resolve) => {
    end = () => {
      removeEventListener('keydown', hearKey, true);
      removeEventListener('click', keepPress, true);
      for (const button of pressed) {
        button.classList.remove('pressed');
        // One before it may have begun the game.
        if (!document.querySelector('#title.hide')) button.click();
      }
      resolve();
    };
  });
  Object.assign(window, { opened });
}

/** The first picture is on the screen. */
export const endOpening = (): void => end();

/** Nothing can draw the scene: the title says so in place of its buttons, and what would come after it never does. */
export function stayClosed(): Promise<never> {
  for (const button of document.querySelectorAll('#title button')) button.remove();
  const tips = document.getElementById('tips') as HTMLElement;
  tips.textContent =
    'This game needs 3D graphics, and this computer offers none. A newer graphics driver may help.';
  return new Promise(() => {});
}

/** Resolves when the title is on the screen, and has the keys that the games screen gives to a loaded page. */
export async function titleStands(): Promise<void> {
  if (document.readyState !== 'complete') await new Promise((loaded) => addEventListener('load', loaded));
  await new Promise((drawn) => requestAnimationFrame(() => setTimeout(drawn)));
}
