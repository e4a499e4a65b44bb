// May a foreign page have the keyboard? Nothing but a key leads out of a page, so one that hears none would keep the
// viewer: because it hangs, or because it goes on to another page again and again.
import type { Session } from './protocol.ts';

/** On a weak PC a page is busy for up to three seconds now and then. It gets all that was typed meanwhile. */
export const PATIENCE_MS = 3700;
const LOOK_MS = 250;
/** Until its first picture, which may take so long, a page hears no key. */
const DRAWN_MS = 600;
const ASK_AGAIN_MS = 500;

const after = <Value>(ms: number, value: Value) => new Promise<Value>((done) => setTimeout(done, ms, value));

export interface Guard {
  /** The answer of the last look. */
  mayHaveKeyboard(): boolean;
  /** Looks at once. It happens by itself while the page has the keyboard. */
  look(): Promise<void>;
}

/** In the window: takes the keyboard from the page's frame until it would hear a key. `hears` ends once it would. */
export function guardKeyboard(frame: HTMLElement, hears: () => Promise<unknown>): Guard {
  let isAllowed = true;

  async function look(): Promise<void> {
    const answer = hears();
    isAllowed = await Promise.race([answer.then(() => true), after(PATIENCE_MS, false)]);
    if (isAllowed) return;
    void answer.then(() => {
      isAllowed = true;
      if (document.activeElement === document.body) frame.focus();
    });
  }

  async function watch(): Promise<void> {
    while (frame.isConnected) {
      if (document.activeElement === frame) {
        if (isAllowed) await look();
        // A click gives it also to a page that hangs.
        if (!isAllowed) frame.blur();
      }
      await after(LOOK_MS, undefined);
    }
  }
  void watch();
  return { mayHaveKeyboard: () => isAllowed, look };
}

/** What the host knows of a page in a view. */
interface Page {
  readonly session: Session;
  /** Those of frames that have a process of their own. */
  readonly frames: ReadonlySet<Session>;
  /** When it last went on to another page by itself. */
  readonly strayed: number;
}

/** The site's own frames answer with their page, so it tells for them, too. */
const IS_IN_FRAME = `(function isInFrame({ activeElement: lit }) {
  return lit?.contentDocument ? isInFrame(lit.contentDocument) : lit?.matches('iframe, frame, embed, object') === true;
})(document)`;

/** In the host: whether the page would hear a key. One that hangs is given up soon, and can be asked again. */
export async function hearsKey({ session, frames, strayed }: Page): Promise<boolean> {
  const ask = async (frame: Session, expression: string) => {
    const { result } = await frame.send('Runtime.evaluate', { expression });
    return result.value === true;
  };
  async function answers(): Promise<boolean> {
    if (!(await ask(session, `document.hasFocus() && ${IS_IN_FRAME}`))) return true;
    // An advertisement that hangs is no matter while another frame has the keyboard.
    const all = [...frames].map((frame) => ask(frame, `document.hasFocus() && !${IS_IN_FRAME}`));
    const owner = all.map(async (answer) => (await answer) || Promise.reject());
    await Promise.any([...owner, Promise.all(all)]);
    return true;
  }
  if (performance.now() - strayed < DRAWN_MS) return after(LOOK_MS, false);
  return Promise.race([answers().catch(() => after(LOOK_MS, false)), after(ASK_AGAIN_MS, false)]);
}
