// The sign-in screen: Google with a code typed on a phone, or an e-mail address and a password.
import { button, h } from '../frame/dom.ts';
import { focus, focusAgain, HEIGHT, push } from '../frame/nav.ts';
import { awaitGoogle, sendPasswordReset, signInWithEmail, signUpWithEmail, startGoogle } from './account.ts';

/**
 * Picks the form's texts, its fields and the account call that its main button makes.
 */
type EmailMode = 'in' | 'up' | 'reset';

const EMAIL_VIEWS = {
  in: { heading: 'Sign in with email', action: 'Sign in' },
  up: { heading: 'Create your Parlune Dudav account', action: 'Create account' },
  reset: { heading: 'Forgot your password?', action: 'Send reset email' },
} as const;

const textOf = (error: unknown) =>
  (error instanceof Error && error.message) || 'Something went wrong. Try again.';

/**
 * Set while the screen is up and cleared by its close: a second call gets the same handle, and
 * that call's onDone is not kept.
 */
let open: { close(): void } | undefined;

/** Opens the screen over everything; one at most. */
export function openSignIn(onDone?: () => void): { close(): void } {
  if (open) return open;
  // Taken before the screen moves the highlight, so that closing can give it back.
  const before = document.activeElement;
  const root = h('div.signin');
  // What the phone or a timer opens meanwhile waits under it.
  const removeLayer = push(root, (key) => key === 'back', HEIGHT.signIn);
  /** Moves on with every view: what an earlier one waited for is no longer wanted. */
  let generation = 0;
  let isClosed = false;

  // Ends the screen once, however often it is called. `open` is cleared before onDone runs, so
  // onDone could open a new screen; and since onDone runs however the screen was closed, it proves
  // no sign-in.
  function close(): void {
    if (isClosed) return;
    isClosed = true;
    open = undefined;
    generation += 1;
    removeLayer();
    root.remove();
    focusAgain(before);
    onDone?.();
  }

  // Puts a view in place of the last and answers its number. The first Google view gets 1 and an
  // email form after it 2, so a Google answer that still holds 1 knows that it is late.
  function show(...children: HTMLElement[]): number {
    root.replaceChildren(h('div.signin-box', h('img.signin-logo', { src: 'icon.png', alt: '' }), children));
    generation += 1;
    return generation;
  }

  // Shows the view at once with an empty place for the code, and fills it when startGoogle
  // answers.
  async function google(): Promise<void> {
    const where = h('p.signin-where');
    const code = h('div.signin-code');
    const status = h('p.signin-status', { role: 'status' }, 'Getting a code…');
    const other = button('Use email and password instead', () => email('in'));
    const mine = show(
      h('h1', 'Sign in to Parlune Dudav'),
      h('p', 'Parlune Dudav is free. Sign in once with your Google account:'),
      where,
      code,
      status,
      h('div.signin-buttons', other),
    );
    focus(other);
    const isOver = () => isClosed || mine !== generation;
    try {
      const device = await startGoogle();
      // The viewer may have changed to email while the code was fetched; then no waiting is begun
      // for it.
      if (isOver()) return;
      const link = button(device.url.replace(/^https?:\/\//, ''), () => pc?.openExternal?.(device.url), '');
      where.append('On your phone or this PC, open ', link, ' and type this code:');
      code.textContent = device.userCode;
      status.textContent = 'Waiting for you to approve it…';
      await awaitGoogle(device, isOver);
      // Whoever is signed in by now has nothing to do on any other view either.
      close();
    } catch (error) {
      // Without this the failure of a view already left could take the highlight from the one now
      // shown.
      if (isOver()) return;
      status.textContent = textOf(error);
      const again = button('Get a new code', () => void google());
      other.before(again);
      focus(again);
    }
  }

  function email(mode: EmailMode): void {
    const { heading, action } = EMAIL_VIEWS[mode];
    const status = h('p.signin-status', { role: 'status' });
    const main = button(action, () => void send(), 'signin-main');
    const field = (type: string, placeholder: string) =>
      h('input', {
        type,
        placeholder,
        focus: true,
        on: {
          keydown: (event) => {
            if (event.key !== 'Enter' && event.key !== 'Escape') return;
            event.preventDefault();
            event.stopPropagation();
            // Enter goes through the main button; a held key repeats its keydown, and the repeats
            // are not sent.
            if (event.key === 'Escape') void google();
            else if (!event.repeat) main.click();
          },
          // The release of Enter must not press what has the highlight by then.
          keyup: (event) => event.stopPropagation(),
        },
      });
    const name = field('text', 'Your name');
    const address = field('email', 'Email');
    const password = field('password', 'Password (at least 6 characters)');

    let isSending = false;
    async function send(): Promise<void> {
      // A second press would find the account that the first one is making.
      if (isSending) return;
      isSending = true;
      const mine = generation;
      status.textContent = 'Please wait…';
      try {
        if (mode === 'in') await signInWithEmail(address.value, password.value);
        else if (mode === 'up') await signUpWithEmail(name.value, address.value, password.value);
        else await sendPasswordReset(address.value);
        // A sign-in that succeeds closes the screen even if another view is up by now. A reset
        // signs nobody in, so its form stays.
        if (mode !== 'reset') close();
        else status.textContent = 'Check your email for a link to set a new password.';
      } catch (error) {
        if (mine === generation) status.textContent = textOf(error);
      }
      // Reached after a failure too, as the catch ends it, so the viewer can try again.
      isSending = false;
    }

    // Creating an account takes name, address and password, signing in the last two, a reset the
    // address alone.
    const fields = [...(mode === 'up' ? [name] : []), address, ...(mode === 'reset' ? [] : [password])];
    show(
      h('h1', heading),
      ...fields,
      main,
      status,
      h(
        'div.signin-buttons',
        mode === 'in'
          ? button('Create an account', () => email('up'))
          : button('I have an account', () => email('in')),
        mode !== 'reset' && button('Forgot password', () => email('reset')),
        button('Use Google instead', () => void google()),
      ),
    );
    focus(fields[0]);
  }

  // The root must be in the document before google() runs, as an element outside it can't take
  // focus.
  document.getElementById('app')?.append(root);
  open = { close };
  void google();
  return open;
}
