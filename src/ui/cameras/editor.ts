// The box in which a camera account is typed.
import { dialog, h, toast } from '../frame/dom.ts';
import { dispatch, isTextField } from '../frame/nav.ts';
import { accountOf, type Camera, withAccount } from './entries.ts';

/**
 * Asks for an account in a dialog and hands the caller a copy of the entry with that account
 * protected. The fields of a known entry fill in a little later, once its account has been read.
 * Save leaves the box open until the protecting has succeeded, while Delete goes straight to the
 * caller.
 */
interface EditorOptions {
  /** Whether it is in the list already. */
  isKnown: boolean;
  save(camera: Camera): void;
  remove(): void;
}

export function openEditor(camera: Camera, { isKnown, save, remove }: EditorOptions): void {
  const field = (label: string, type: string, placeholder: string) => {
    const input = h('input', { type, placeholder, focus: true, spellcheck: 'false', autocomplete: 'off' });
    return [input, h('label.camera-field', h('span', label), input)] as const;
  };
  const [email, emailLine] = field('Wyze email', 'email', 'name@example.com');
  const [password, passwordLine] = field('Wyze password', 'password', '');
  void accountOf(camera).then((account) => {
    // Whatever was typed while the account was still being read stays.
    email.value ||= account.email;
    password.value ||= account.password;
  });

  let isSaving = false;
  async function keep(): Promise<void> {
    // A second press during the wait would hand over the entry twice, and the caller would add a
    // new camera twice.
    if (isSaving) return;
    // Spaces alone are no email, but they may be a password.
    if (!email.value.trim() || !password.value) {
      toast('Type your Wyze email and password.');
      return;
    }
    isSaving = true;
    try {
      const account = { email: email.value, password: password.value };
      const kept = await withAccount({ ...camera, name: camera.name || 'Wyze cameras' }, account);
      // The box goes first, because the caller draws the wall and may open the live view at once.
      close();
      save(kept);
    } catch (error) {
      toast((error as Error).message);
    }
    isSaving = false;
  }

  const close = dialog({
    title: isKnown ? 'Change camera' : 'Add a camera',
    wide: true,
    body: [
      emailLine,
      passwordLine,
      h(
        'p',
        "Wyze's own live page opens with this account (the same as the Wyze app). Which cameras play depends on your Wyze plan.",
      ),
    ],
    buttons: [
      { label: 'Save', action: () => void keep(), keepOpen: true },
      ...(isKnown ? [{ label: 'Delete', action: remove }] : []),
      { label: 'Cancel' },
    ],
    // Enter leads from one field to the next, and then to Save.
    onKey: (key) => key === 'ok' && isTextField(document.activeElement) && dispatch('down'),
  });
}
