// The language that the Quran section and the call to prayer speak: the viewer's choice, or the system's own.
import { get } from './store.ts';

export type Language = 'en' | 'ur';

/** A word or a name in both languages. */
export type Pair = Readonly<Record<Language, string>>;

/** Read anew at each call: the viewer may change it at any time. */
export function language(): Language {
  const chosen = get<unknown>('quran.language');
  if (chosen === 'en' || chosen === 'ur') return chosen;
  return /^ur/i.test(navigator.language) ? 'ur' : 'en';
}
