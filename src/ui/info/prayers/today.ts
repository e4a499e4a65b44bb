// Today's prayers, the next of them and the Islamic date, as the information mode shows them.
import { twelveHours } from '../../frame/clock.ts';
import { durationText } from '../../frame/util.ts';
import { HIJRI_EN, hijri } from '../../prayer/hijri.ts';
import { type AzanSettings, timesFor } from '../../prayer/prayer.ts';
import { WITH_AZAN } from '../../prayer/times.ts';

interface PrayerTime {
  name: string;
  /** After midnight. */
  minutes: number;
}

export interface PrayerDay {
  /** The five, in the order of the day. */
  prayers: PrayerTime[];
  hijri: {
    day: number;
    /** 1 to 12. */
    month: number;
    year: number;
    /** As in "14 Ramadan 1446 AH". */
    label: string;
  };
}

/** Nothing as long as the viewer's place isn't known. */
export function today(settings: AzanSettings, now = Date.now()): PrayerDay | undefined {
  const times = timesFor(settings, 0, now);
  if (!times) return undefined;
  const day = new Date(now);
  const date = hijri(day.getFullYear(), day.getMonth() + 1, day.getDate(), settings.hijriAdjust);
  return {
    prayers: WITH_AZAN.map(({ id, en }) => ({ name: en, minutes: times[id] })),
    hijri: { ...date, label: `${date.day} ${HIJRI_EN[date.month - 1]} ${date.year} AH` },
  };
}

const DAY_MINUTES = 1440;

/** The next one from a minute of the day on, and in how many minutes it comes. In summer the last may be after midnight. */
export function nextPrayer(
  prayers: readonly PrayerTime[],
  minuteNow: number,
): (PrayerTime & { until: number }) | undefined {
  return prayers
    .map((prayer) => {
      const later = prayer.minutes - minuteNow;
      return { ...prayer, until: later > 0 ? later : later + DAY_MINUTES };
    })
    .sort((a, b) => a.until - b.until)[0];
}

/** Minutes as "41 min", "2 h" or "1 h 20 min". */
export const untilText = durationText;

/** Minutes after midnight as "5:45". */
export const shownTime = (minutes: number) => twelveHours(minutes).time;
