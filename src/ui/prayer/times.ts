// The six times of a day at a place on the earth, worked out from where the sun stands.
import { radians } from '../frame/earth.ts';

export type PrayerId = 'Fajr' | 'Sunrise' | 'Zuhr' | 'Asr' | 'Maghrib' | 'Isha';

interface Named<Id> {
  id: Id;
  en: string;
  ur: string;
}

/** In the order of the day. Sunrise ends Fajr's time and is never called out. */
export const PRAYERS: readonly (Named<PrayerId> & { hasAzan: boolean })[] = [
  { id: 'Fajr', en: 'Fajr', ur: 'فجر', hasAzan: true },
  { id: 'Sunrise', en: 'Sunrise', ur: 'طلوعِ آفتاب', hasAzan: false },
  { id: 'Zuhr', en: 'Zuhr', ur: 'ظہر', hasAzan: true },
  { id: 'Asr', en: 'Asr', ur: 'عصر', hasAzan: true },
  { id: 'Maghrib', en: 'Maghrib', ur: 'مغرب', hasAzan: true },
  { id: 'Isha', en: 'Isha', ur: 'عشاء', hasAzan: true },
];
export const WITH_AZAN = PRAYERS.filter(({ hasAzan }) => hasAzan);

export const prayerById = (id: string) => PRAYERS.find((prayer) => prayer.id === id);

export type MethodId = 'Isna' | 'Karachi' | 'Mwl' | 'UmmAlQura' | 'Egypt';

interface Method extends Named<MethodId> {
  /** How many degrees below the horizon the sun stands at Fajr and at Isha. */
  fajr: number;
  isha: number;
  /** Above 0, Isha is so long after Maghrib instead. */
  ishaMinutes: number;
}

const MWL: Method = {
  id: 'Mwl',
  en: 'Muslim World League',
  ur: 'مسلم ورلڈ لیگ',
  fajr: 18,
  isha: 17,
  ishaMinutes: 0,
};
/** The ways of working out Fajr and Isha. */
export const METHODS: readonly Method[] = [
  { id: 'Isna', en: 'North America (ISNA)', ur: 'شمالی امریکہ (ISNA)', fajr: 15, isha: 15, ishaMinutes: 0 },
  {
    id: 'Karachi',
    en: 'Karachi (Pakistan, India)',
    ur: 'کراچی (پاکستان، بھارت)',
    fajr: 18,
    isha: 18,
    ishaMinutes: 0,
  },
  MWL,
  {
    id: 'UmmAlQura',
    en: 'Umm al-Qura (Makkah)',
    ur: 'ام القریٰ (مکہ)',
    fajr: 18.5,
    isha: 0,
    ishaMinutes: 90,
  },
  { id: 'Egypt', en: 'Egypt', ur: 'مصر', fajr: 19.5, isha: 17.5, ishaMinutes: 0 },
];

/** Where each method is usual. */
const COUNTRIES: Readonly<Partial<Record<MethodId, readonly string[]>>> = {
  Isna: ['US', 'CA'],
  Karachi: ['PK', 'IN', 'BD', 'AF'],
  UmmAlQura: ['SA', 'AE', 'QA', 'KW', 'BH', 'OM', 'YE'],
  Egypt: ['EG', 'SD', 'LY'],
};

const methodById = (id: string | null | undefined) => METHODS.find((method) => method.id === id);

/** The method that is usual in a country, given by its two letters. */
export const methodForCountry = (country: string): Method =>
  METHODS.find(({ id }) => COUNTRIES[id]?.includes(country.toUpperCase())) ?? MWL;

export type AsrId = 'Shafi' | 'Hanafi';

/** At Asr a thing's shadow is longer than at noon by so many times the thing's height. */
export const ASR: readonly (Named<AsrId> & { factor: number })[] = [
  { id: 'Shafi', en: 'Shafi (standard)', ur: 'شافعی (عام)', factor: 1 },
  { id: 'Hanafi', en: 'Hanafi', ur: 'حنفی', factor: 2 },
];

const sin = (degrees: number) => Math.sin(radians(degrees));
const cos = (degrees: number) => Math.cos(radians(degrees));
const tan = (degrees: number) => Math.tan(radians(degrees));
const inDegrees = (angle: number) => (angle * 180) / Math.PI;
/** The remainder, from 0 up also for what lies below. */
const wrap = (value: number, size: number) => ((value % size) + size) % size;

const DAY_MS = 86_400_000;
/** Noon in Greenwich, from which the sun's course is counted. */
const EPOCH = Date.UTC(2000, 0, 1, 12);

/**
 * Where the sun stands so many days after the epoch: its declination in degrees, and by how many hours a sundial is
 * ahead of the clock. The U.S. Naval Observatory's approximation, good to a hundredth of a degree.
 */
function sun(days: number): { declination: number; equation: number } {
  const anomaly = 357.529 + 0.98560028 * days;
  const mean = 280.459 + 0.98564736 * days;
  const longitude = mean + 1.915 * sin(anomaly) + 0.02 * sin(2 * anomaly);
  const tilt = 23.439 - 0.00000036 * days;
  const ascension = inDegrees(Math.atan2(cos(tilt) * sin(longitude), cos(longitude)));
  return {
    declination: inDegrees(Math.asin(sin(tilt) * sin(longitude))),
    equation: wrap((mean - ascension) / 15 + 12, 24) - 12,
  };
}

/** How far below the horizon the sun's middle stands as its rim touches it: its own size, and the air's bending. */
const RISING = 0.833;
/** Timetables give Zuhr a little after the sun's highest point. */
const AFTER_NOON_HOURS = 2 / 60;

/** Whole minutes after midnight on the local clock, below 1440. */
export type DayTimes = Record<PrayerId, number>;

interface Day {
  year: number;
  /** 1 to 12. */
  month: number;
  day: number;
}
interface Position {
  latitude: number;
  longitude: number;
}

/**
 * A time past midnight stands at the beginning of the same day. Where the sun doesn't reach an angle all day, the
 * moment nearest to it counts.
 * @param offset minutes by which the local clock is ahead of UTC that day
 */
export function prayerTimes(
  { year, month, day }: Day,
  { latitude, longitude }: Position,
  offset: number,
  methodId?: string,
  asrId?: string,
): DayTimes {
  const method = methodById(methodId) ?? MWL;
  const { factor } = ASR.find(({ id }) => id === asrId) ?? ASR[0]!;
  const midnight = (Date.UTC(year, month - 1, day) - EPOCH) / DAY_MS - longitude / 360;
  // In hours of the sun's own time, as is all that follows.
  const sunAt = (hour: number) => sun(midnight + hour / 24);
  const noon = (hour: number) => 12 - sunAt(hour).equation;
  /** How long before or after noon the sun stands so many degrees below the horizon. */
  const fromNoon = (hour: number, angle: number) => {
    const { declination } = sunAt(hour);
    const part = (-sin(angle) - sin(declination) * sin(latitude)) / (cos(declination) * cos(latitude));
    return inDegrees(Math.acos(Math.min(1, Math.max(-1, part)))) / 15;
  };
  const before = (angle: number) => (hour: number) => noon(hour) - fromNoon(hour, angle);
  const after = (angle: number) => (hour: number) => noon(hour) + fromNoon(hour, angle);
  const asr = (hour: number) => {
    const altitude = inDegrees(Math.atan(1 / (factor + tan(Math.abs(latitude - sunAt(hour).declination)))));
    return after(-altitude)(hour);
  };
  /** The sun moves on meanwhile: a first estimate gives a better one, and that one the time. */
  const settle = (estimate: number, time: (hour: number) => number) => time(time(estimate));

  const maghrib = settle(18, after(RISING));
  const hours: DayTimes = {
    Fajr: settle(5, before(method.fajr)),
    Sunrise: settle(6, before(RISING)),
    Zuhr: settle(12, noon) + AFTER_NOON_HOURS,
    Asr: settle(13, asr),
    Maghrib: maghrib,
    Isha: method.ishaMinutes ? maghrib + method.ishaMinutes / 60 : settle(18, after(method.isha)),
  };
  const toClock = offset - longitude * 4;
  const minutes = (hour: number) => wrap(Math.round(hour * 60 + toClock), 1440);
  return Object.fromEntries(Object.entries(hours).map(([id, hour]) => [id, minutes(hour)])) as DayTimes;
}
