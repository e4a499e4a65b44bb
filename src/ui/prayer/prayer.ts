// What happens at each prayer by the viewer's settings, which of them comes next, and how its time is written.
// Every moment is on the computer's own clock, in the zone that it is set to.
import { twelveHours } from '../frame/clock.ts';
import { MINUTE } from '../frame/util.ts';
import {
  type AsrId,
  type DayTimes,
  METHODS,
  type MethodId,
  methodForCountry,
  PRAYERS,
  type PrayerId,
  prayerTimes,
  WITH_AZAN,
} from './times.ts';

export type ModeId = 'Azan' | 'Chime' | 'Message' | 'Off';

/** What happens at a prayer's time, in the order in which a bell goes through them. */
export const MODES: readonly { id: ModeId; en: string; ur: string }[] = [
  { id: 'Azan', en: 'Azan', ur: 'اذان' },
  { id: 'Chime', en: 'Chime', ur: 'گھنٹی' },
  { id: 'Message', en: 'Message', ur: 'پیغام' },
  { id: 'Off', en: 'Off', ur: 'بند' },
];

export interface Place {
  /** In degrees. */
  latitude: number;
  longitude: number;
  /** May be empty, as may the country, which is two letters. */
  city: string;
  country: string;
}

export interface AzanSettings {
  /** Read a prayer's mode with `modeOf`. */
  modes: Partial<Record<PrayerId, string>>;
  voiceId: string;
  /** Empty: the same as at the other prayers. */
  fajrVoiceId: string;
  /** In percent. */
  volume: number;
  /** So many minutes before each prayer; 0 for none. */
  reminder: number;
  /** Hours of the day, 0 to 23; none are quiet when they are the same. */
  quietFrom: number;
  quietTo: number;
  /** Null: the one that is usual in the place's country. */
  method: MethodId | null;
  asr: AsrId;
  /** Moves the Islamic date by so many days. */
  hijriAdjust: number;
  /** Null until it is known: there are no times before. */
  place: Place | null;
}

export const DEFAULTS: AzanSettings = {
  modes: {},
  voiceId: 'makkah',
  fajrVoiceId: '',
  volume: 80,
  reminder: 0,
  quietFrom: 0,
  quietTo: 0,
  method: null,
  asr: 'Shafi',
  hijriAdjust: 0,
  place: null,
};

export const nextMode = (mode: ModeId): ModeId =>
  MODES[(MODES.findIndex(({ id }) => id === mode) + 1) % MODES.length]!.id;

/** What the viewer chose for a prayer. Earlier versions wrote "Video" for the azan. */
export const modeOf = ({ modes }: AzanSettings, prayer: PrayerId): ModeId =>
  MODES.find(({ id }) => id === modes[prayer])?.id ?? 'Azan';

export const methodInUse = ({ method, place }: AzanSettings) =>
  METHODS.find(({ id }) => id === method) ?? methodForCountry(place?.country ?? '');

/** The times of the day that is so many days from today; null without a place. */
export function timesFor(settings: AzanSettings, days = 0, now = Date.now()): DayTimes | null {
  if (!settings.place) return null;
  const date = new Date(now);
  // Where the clocks change, noon has that day's own offset.
  const noon = new Date(date.getFullYear(), date.getMonth(), date.getDate() + days, 12);
  return prayerTimes(
    { year: noon.getFullYear(), month: noon.getMonth() + 1, day: noon.getDate() },
    settings.place,
    -noon.getTimezoneOffset(),
    methodInUse(settings).id,
    settings.asr,
  );
}

/** The moment at which the clock shows so many minutes after midnight, so many days from today. */
export function atMs(days: number, minutes: number, now = Date.now()): number {
  const date = new Date(now);
  return new Date(date.getFullYear(), date.getMonth(), date.getDate() + days, 0, minutes).getTime();
}

/** What the viewer chose, but without a sound in the quiet hours. */
function effectiveMode(settings: AzanSettings, prayer: PrayerId, at: number): ModeId {
  const mode = modeOf(settings, prayer);
  const { quietFrom, quietTo } = settings;
  if (quietFrom === quietTo || mode === 'Off') return mode;
  const hour = new Date(at).getHours();
  const isQuiet =
    quietFrom < quietTo ? hour >= quietFrom && hour < quietTo : hour >= quietFrom || hour < quietTo;
  return isQuiet ? 'Message' : mode;
}

export interface AzanEvent {
  prayer: PrayerId;
  at: number;
  mode: Exclude<ModeId, 'Off'>;
  /** It comes before the prayer, as a message. */
  reminder: boolean;
}

/** The first event after now, within the next two days. */
export function nextEvent(settings: AzanSettings, now = Date.now()): AzanEvent | null {
  const events: AzanEvent[] = [];
  for (const days of [0, 1, 2]) {
    const times = timesFor(settings, days, now);
    if (!times) return null;
    for (const { id: prayer } of WITH_AZAN) {
      const at = atMs(days, times[prayer], now);
      const mode = effectiveMode(settings, prayer, at);
      if (mode === 'Off') continue;
      events.push({ prayer, at, mode, reminder: false });
      if (settings.reminder > 0) {
        events.push({ prayer, at: at - settings.reminder * MINUTE, mode: 'Message', reminder: true });
      }
    }
  }
  return events.filter(({ at }) => at > now).sort((a, b) => a.at - b.at)[0] ?? null;
}

interface PrayerMoment {
  id: PrayerId;
  at: number;
}

/** The last of the six times that has come, and the one after it; null without a place. */
export function around(
  settings: AzanSettings,
  now = Date.now(),
): { current: PrayerMoment; next: PrayerMoment } | null {
  const moments = [-1, 0, 1].flatMap((days) => {
    const times = timesFor(settings, days, now);
    return times ? PRAYERS.map(({ id }) => ({ id, at: atMs(days, times[id], now) })) : [];
  });
  moments.sort((a, b) => a.at - b.at);
  const place = moments.findLastIndex(({ at }) => at <= now);
  const [current, next] = [moments[place], moments[place + 1]];
  return current && next ? { current, next } : null;
}

/** Minutes after midnight as "5:45 AM", or as "05:45". */
export function format(minutes: number, has24Hours = false): string {
  const { time, half } = twelveHours(minutes);
  if (!has24Hours) return `${time} ${half}`;
  const hour = String(Math.floor(minutes / 60) % 24).padStart(2, '0');
  return `${hour}:${time.split(':')[1]}`;
}

/** The time left as "1 h 0 min" or "41 min", in the viewer's words. A minute that has begun counts. */
export function countdown(ms: number, minuteWord = 'min', hourWord = 'h'): string {
  const minutes = Math.max(0, Math.ceil(ms / MINUTE));
  const rest = `${minutes % 60} ${minuteWord}`;
  return minutes < 60 ? rest : `${Math.floor(minutes / 60)} ${hourWord} ${rest}`;
}
