// Those who learn: what they are called, and the box in which one is added, renamed or removed.
import { dialog, h, toast } from '../frame/dom.ts';
import { focus } from '../frame/nav.ts';
import { NOT_KEPT } from '../frame/store.ts';
import type { Quran } from './section.ts';
import { deleteProfile, type Learner, LONGEST_NAME, saveProfile } from './state.ts';

/** One without a name is counted. */
export const profileName = ({ state, t }: Quran, learner: Learner): string =>
  learner.name || `${t('learner')} ${state.profiles.findIndex(({ id }) => id === learner.id) + 1}`;

/** For a new learner when none is given. */
export function profileDialog(quran: Quran, learner?: Learner): void {
  const { state, t, redraw } = quran;
  const field = h('input.quran-name', {
    type: 'text',
    focus: true,
    placeholder: t('name'),
    maxLength: LONGEST_NAME,
    spellcheck: 'false',
    value: learner?.name ?? '',
    // Enter ends the typing: the first button saves.
    on: { keyup: ({ key }) => key === 'Enter' && box.querySelector('button')?.click() },
  });
  const save = () => {
    if (!saveProfile(state, learner, field.value)) toast(NOT_KEPT);
    redraw();
  };
  const erase = () => {
    deleteProfile(state, learner!);
    redraw();
  };
  const isOneOfSeveral = learner && state.profiles.length > 1;
  dialog({
    title: t(learner ? 'name' : 'addProfile'),
    body: field,
    buttons: [
      { label: t('save'), action: save },
      ...(isOneOfSeveral ? [{ label: t('delete'), action: erase }] : []),
      { label: t('cancel') },
    ],
  });
  const box = field.closest<HTMLElement>('.dialog')!;
  box.classList.add('quran-box');
  Object.assign(box, { dir: state.lang === 'ur' ? 'rtl' : 'ltr', lang: state.lang });
  focus(field);
}
