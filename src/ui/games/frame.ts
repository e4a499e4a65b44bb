// A game's page in a frame over the whole window: it has the keys until the player goes back out of it.
import { clearCorner, showCorner } from '../frame/corner.ts';
import { h } from '../frame/dom.ts';
import { focus, isAzanOn, isOnTop, notePress, push } from '../frame/nav.ts';

/** What a game's page has on its window, when it is a 3D one. */
interface GameWindow extends Window {
  __game?: { state?: unknown };
}

const isBack = (event: KeyboardEvent, page: GameWindow) =>
  event.key === 'Backspace' ||
  event.key === 'BrowserBack' ||
  (event.key === 'Escape' && page.__game?.state === 'title');

export interface OpenGame {
  frame: HTMLIFrameElement;
  close(): void;
}

/** `leave` is called when the player goes back out of it. */
export function openGame(game: { id: string; name: string }, leave: () => void): OpenGame {
  const frame = h('iframe.game', {
    title: game.name,
    src: `shared/games/${game.id}.html`,
    on: { load: enter },
  });
  const failed = h('div.game-failed', "This game can't open right now.");

  /**
   * The game's window, which has the keys now, or once nothing lies over it. None when its page can't be reached: then
   * they stay here.
   */
  function giveKeys(): GameWindow | undefined {
    try {
      const page = frame.contentWindow as GameWindow;
      const canvas = page.document.getElementById('game');
      focus(frame);
      if (isOnTop(frame)) canvas?.focus();
      return page;
    } catch {
      return undefined;
    }
  }

  /** The engine takes the highlight from the game's buttons whenever the keys leave the frame, or are given to it. */
  function keepLit(page: Document): void {
    let lit = page.activeElement as HTMLElement | null;
    page.addEventListener('focusin', ({ target }) => {
      lit = target as HTMLElement;
    });
    page.defaultView?.addEventListener('focus', () => {
      if (page.activeElement === page.body) lit?.focus();
    });
  }

  /** Called when the game's page has loaded, or the engine's own page about its failure. */
  function enter(): void {
    if (frame.contentDocument) keepLit(frame.contentDocument);
    const page = giveKeys();
    if (!page) {
      frame.after(failed);
      closeButton.focus();
      return;
    }
    // Something may have opened while the page was loading.
    setHidden(!isOnTop(frame));
    page.addEventListener('blur', () => !isOnTop(frame) && setHidden(true));
    page.addEventListener('focus', () => setHidden(isAzanOn()));
    page.addEventListener('mousemove', showCorner);
    // What opens by itself waits for a pause in the game, too.
    for (const press of ['keydown', 'pointerdown']) page.addEventListener(press, notePress, true);
    // Only now, so that a game that listens in this phase itself comes first and can keep the key.
    page.addEventListener(
      'keydown',
      (event) => {
        if (!isBack(event, page)) return;
        event.preventDefault();
        event.stopImmediatePropagation();
        // The press that has closed something else may still be held.
        if (!event.repeat) leave();
      },
      true,
    );
  }

  /** Under a box, a reminder or the azan the game takes its page for hidden, and pauses as when the window is minimised. */
  function setHidden(isHidden: boolean): void {
    const page = frame.contentDocument;
    if (!page || isHidden === Object.hasOwn(page, 'hidden')) return;
    if (isHidden) Object.defineProperty(page, 'hidden', { value: true, configurable: true });
    // From then on it knows by itself again when the window is minimised.
    else Reflect.deleteProperty(page, 'hidden');
    page.dispatchEvent(new Event('visibilitychange'));
  }
  const azan = { 'azan-start': () => setHidden(true), 'azan-end': () => setHidden(!isOnTop(frame)) };
  for (const [type, hear] of Object.entries(azan)) addEventListener(type, hear);

  /** A game that pauses, has just loaded or waits for its player takes the keys by itself: what lies over it gets them back. */
  function giveBack({ target }: FocusEvent): void {
    setTimeout(() => {
      const isTaken = document.activeElement === frame && !frame.matches(':active');
      if (isTaken && !isOnTop(frame)) (target as HTMLElement).focus();
    });
  }
  addEventListener('focusout', giveBack);

  const closeButton = h(
    'button.game-close',
    { type: 'button', tabIndex: -1, on: { click: leave } },
    '✕  Games',
  );
  document.body.append(frame, closeButton);
  clearCorner(frame, true);
  const removeLayer = push(frame, (key) => {
    if (key === 'back' || (key === 'ok' && failed.isConnected)) leave();
    // Something else had the keys, a notice for instance. The game takes the next one.
    else giveKeys();
    return true;
  });
  return {
    frame,
    close() {
      for (const [type, hear] of Object.entries(azan)) removeEventListener(type, hear);
      removeEventListener('focusout', giveBack);
      removeLayer();
      clearCorner(frame, false);
      for (const element of [frame, failed, closeButton]) element.remove();
    },
  };
}
