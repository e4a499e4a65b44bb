// What is said of a prayer, in the language of the Quran section.
import { minutesOfDay } from '../frame/clock.ts';
import type { Language } from '../frame/language.ts';
import { MINUTE } from '../frame/util.ts';
import { type AzanEvent, format } from './prayer.ts';
import { prayerById } from './times.ts';

export interface Announcement {
  language: Language;
  title: string;
  /** The prayer's own time, also in a reminder. It is written from left to right. */
  time: string;
}

const TITLES: Record<Language, (prayer: string, minutes: number) => string> = {
  en: (prayer, minutes) => (minutes ? `${prayer} in ${minutes} min` : `It's time for ${prayer}`),
  ur: (prayer, minutes) => (minutes ? `${prayer} میں ${minutes} منٹ` : `${prayer} کا وقت ہو گیا ہے`),
};

/** @param reminder how many minutes a reminder comes before the prayer */
export function announcementOf(event: AzanEvent, reminder: number, language: Language): Announcement {
  const minutes = event.reminder ? reminder : 0;
  return {
    language,
    title: TITLES[language](prayerById(event.prayer)?.[language] ?? '', minutes),
    time: format(minutesOfDay(event.at + minutes * MINUTE)),
  };
}
