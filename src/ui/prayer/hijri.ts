// The Islamic date, by the calendar that is worked out from tables. Who goes by the moon's sighting moves it by days.

export const HIJRI_EN: readonly string[] = [
  'Muharram',
  'Safar',
  'Rabi al-Awwal',
  'Rabi al-Thani',
  'Jumada al-Ula',
  'Jumada al-Thani',
  'Rajab',
  'Shaban',
  'Ramadan',
  'Shawwal',
  'Dhul Qadah',
  'Dhul Hijjah',
];
export const HIJRI_UR: readonly string[] = [
  'محرم',
  'صفر',
  'ربیع الاول',
  'ربیع الثانی',
  'جمادی الاول',
  'جمادی الثانی',
  'رجب',
  'شعبان',
  'رمضان',
  'شوال',
  'ذوالقعدہ',
  'ذوالحجہ',
];

interface HijriDate {
  day: number;
  /** 1 to 12. */
  month: number;
  year: number;
}

const calendar = new Intl.DateTimeFormat('en-u-ca-islamic-civil-nu-latn', {
  timeZone: 'UTC',
  day: 'numeric',
  month: 'numeric',
  year: 'numeric',
});

/** The date of a Gregorian day, whose months count from 1, moved by so many days. */
export function hijri(year: number, month: number, day: number, adjust = 0): HijriDate {
  const parts = calendar.formatToParts(Date.UTC(year, month - 1, day + adjust));
  const number = (type: 'day' | 'month' | 'year') => Number(parts.find((part) => part.type === type)?.value);
  return { day: number('day'), month: number('month'), year: number('year') };
}
