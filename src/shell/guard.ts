// May a foreign page have the keyboard? Nothing but a key leads out of a page, so one that hears none would keep the
// viewer: because it hangs, has nothing in it, or goes on to another page again and again.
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
  pageAnswers(): boolean;
  /** Looks at once. It happens by itself while the page has the keyboard. */
  look(): Promise<void>;
}

/** The engine's view element, which passes a question on at any time. */
export interface GuardedFrame extends HTMLElement {
  executeScript(script: { code: string; runAt: 'document_start' }): Promise<unknown[]>;
}

/** In the window: takes the keyboard from the page's frame until it would hear a key. The host answers by `hearsKey`. */
export function guardKeyboard(
  frame: GuardedFrame,
  askHost: (isInFrame?: boolean) => Promise<unknown>,
): Guard {
  let isAllowed = true;

  /** Ends once the page would hear a key. */
  async function hears(): Promise<void> {
    let isInFrame: boolean | undefined;
    for (;;) {
      const answer = await askHost(isInFrame);
      if (answer) return;
      isInFrame = undefined;
      if (answer === false) continue;
      // None when the engine lets nobody ask this document.
      const answers = await frame
        .executeScript({ code: HAS_FRAME_KEYS, runAt: 'document_start' })
        .catch(() => []);
      if (typeof answers[0] === 'boolean') isInFrame = answers[0];
    }
  }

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
  return { pageAnswers: () => isAllowed, look };
}

/** What the host knows of a page in a view. */
interface Page {
  readonly session: Session;
  /** Those of frames that have a process of their own. */
  readonly frames: ReadonlySet<Session>;
  /** When it last went on to another page by itself. */
  readonly strayed: number;
}

/**
 * Whether a frame inside has the keyboard. The site's own frames answer with their page, so it tells for them, too. Null
 * when it is in a document without elements, which the engine hands no key: a page may remove them all, or open its text
 * anew and write none.
 */
const IS_IN_FRAME = `(function isInFrame({ documentElement, activeElement: lit }) {
  if (!documentElement) return null;
  return lit?.contentDocument ? isInFrame(lit.contentDocument) : lit?.matches('iframe, frame, embed, object') === true;
})(document)`;
const HAS_FRAME_KEYS = `${IS_IN_FRAME} && document.hasFocus()`;

/**
 * In the host: whether the page would hear a key. One that hangs is given up soon, and can be asked again. Undefined when
 * the document itself doesn't answer: while its next page is on its way, the engine passes nothing of the host's on to
 * it. The window can ask it then, and tells whether a frame in it has the keyboard.
 */
export async function hearsKey(
  { session, frames, strayed }: Page,
  told?: boolean,
): Promise<boolean | undefined> {
  let isInFrame: boolean | null | undefined = told;
  const ask = async (frame: Session, expression: string) => {
    const { result } = await frame.send('Runtime.evaluate', { expression });
    return result.value as boolean | null;
  };
  async function answers(): Promise<boolean> {
    isInFrame ??= await ask(session, HAS_FRAME_KEYS);
    if (isInFrame === null) return after(LOOK_MS, false);
    if (!isInFrame) return true;
    // An advertisement that hangs is no matter while another frame has the keyboard.
    const all = [...frames].map((frame) => ask(frame, `!document.hasFocus() || ${IS_IN_FRAME}`));
    const owner = all.map(async (answer) => (await answer) === false || Promise.reject());
    const others = Promise.all(all).then((answers) => !answers.includes(null) || after(LOOK_MS, false));
    return Promise.any([...owner, others]);
  }
  if (performance.now() - strayed < DRAWN_MS) return after(LOOK_MS, false);
  const answer = await Promise.race([
    answers().catch(() => after(LOOK_MS, false)),
    after(ASK_AGAIN_MS, false),
  ]);
  return answer || (isInFrame === undefined ? undefined : false);
}
