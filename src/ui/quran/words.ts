// Every word on the Quran section's screens, in its two languages.
import { CONFIG } from '../../config.ts';
import type { Pair } from '../frame/language.ts';

/**
 * The credits name the recitation service by its host, taken from the configuration so that both
 * languages follow when the service changes. `host` leaves out the scheme, path and query but
 * keeps a port that isn't the scheme's default. `new URL` throws on anything that isn't an
 * absolute address, and since this runs while the module loads, a bad setting breaks every module
 * that imports these words, not just the credits. It must stand above `WORDS`, whose `creditsText`
 * reads it as the object is built; below it, that read would throw.
 */
const recitations = new URL(CONFIG.recitationService).host;

/**
 * Each entry is found by its key, never by its text, because texts repeat: `pause` and `stop`
 * share one Urdu word. Keys are case-sensitive, and `Sabaq`, `Sabqi` and `Manzil` begin with a
 * capital, unlike the others. Entries have no places to fill in: `ayahs`, `seconds` and
 * `minutesShort` hold the bare word or unit, without a number. Only `creditsText` is put together,
 * once, at loading. `satisfies` checks each entry against `Pair` yet keeps the exact keys, which
 * `Word` needs. `as const` makes the entries read-only for the compiler alone; the object isn't
 * frozen at run time.
 */
export const WORDS = {
  // The home screen and settings
  appName: { en: 'Melvo Quran', ur: 'میلوو قرآن' },
  tagline: { en: 'Learn, read and memorize the Quran', ur: 'قرآن سیکھیں، پڑھیں اور حفظ کریں' },
  kids: { en: 'Kids Qaida', ur: 'بچوں کا قاعدہ' },
  kidsSub: { en: 'From alif to reading the Quran', ur: 'الف سے قرآن پڑھنے تک' },
  read: { en: 'Read Quran', ur: 'قرآن پڑھیں' },
  readSub: { en: 'With audio and translation', ur: 'تلاوت اور ترجمے کے ساتھ' },
  hifz: { en: 'Hifz', ur: 'حفظ' },
  hifzSub: { en: 'Memorize and revise', ur: 'یاد کریں اور دہرائیں' },
  settings: { en: 'Settings', ur: 'ترتیبات' },
  continueReading: { en: 'Continue reading', ur: 'جہاں چھوڑا تھا وہاں سے پڑھیں' },
  loading: { en: 'Loading the Quran…', ur: 'قرآن لوڈ ہو رہا ہے…' },
  profiles: { en: 'Who is learning?', ur: 'کون سیکھ رہا ہے؟' },
  addProfile: { en: 'Add child', ur: 'بچہ شامل کریں' },
  learner: { en: 'Learner', ur: 'طالب علم' },
  language: { en: 'App language', ur: 'ایپ کی زبان' },
  credits: { en: 'Sources', ur: 'ذرائع' },

  // A learner's name
  name: { en: 'Name', ur: 'نام' },
  save: { en: 'Save', ur: 'محفوظ کریں' },
  cancel: { en: 'Cancel', ur: 'منسوخ' },
  delete: { en: 'Delete', ur: 'حذف کریں' },

  // Reading
  surahs: { en: 'Surahs', ur: 'سورتیں' },
  shortSurahs: { en: 'Short surahs', ur: 'چھوٹی سورتیں' },
  surahLesson: { en: 'Pick a surah to learn', ur: 'سیکھنے کے لیے سورت چنیں' },
  ayahs: { en: 'ayahs', ur: 'آیات' },
  ayahWord: { en: 'Ayah', ur: 'آیت' },
  makki: { en: 'Makki', ur: 'مکی' },
  madani: { en: 'Madani', ur: 'مدنی' },
  play: { en: 'Play', ur: 'چلائیں' },
  pause: { en: 'Pause', ur: 'روکیں' },
  reciter: { en: 'Reciter', ur: 'قاری' },
  kidsReciter: { en: 'Teacher voice for kids', ur: 'بچوں کے لیے استاد کی آواز' },
  translation: { en: 'Translation', ur: 'ترجمہ' },
  none: { en: 'None', ur: 'کوئی نہیں' },
  textSize: { en: 'Text size', ur: 'لکھائی کا سائز' },
  lineSpacing: { en: 'Line spacing', ur: 'سطروں کا فاصلہ' },
  normal: { en: 'Normal', ur: 'عام' },
  wide: { en: 'Wide', ur: 'زیادہ' },
  wider: { en: 'Wider', ur: 'اور زیادہ' },
  noInternet: {
    en: 'Could not play the audio. Check the internet.',
    ur: 'تلاوت نہیں چل سکی۔ انٹرنیٹ چیک کریں۔',
  },

  // Kids Qaida
  quiz: { en: 'Quiz', ur: 'سوالات' },
  playAll: { en: 'Play all', ur: 'سب سنیں' },
  stop: { en: 'Stop', ur: 'روکیں' },
  whichOne: { en: 'Which one did you hear?', ur: 'آپ نے کون سا سنا؟' },
  listenAgain: { en: 'Listen again', ur: 'دوبارہ سنیں' },
  wellDone: { en: 'Well done!', ur: 'شاباش!' },
  finished: { en: 'Lesson finished', ur: 'سبق مکمل' },
  playAgain: { en: 'Play again', ur: 'دوبارہ کھیلیں' },
  done: { en: 'Done', ur: 'ٹھیک ہے' },
  noArabicVoice: {
    en: 'This PC has no Arabic voice yet. Add one in Windows Settings > Time & language > Speech (Arabic), then come back.',
    ur: 'اس کمپیوٹر پر عربی آواز موجود نہیں۔ ونڈوز سیٹنگز > ٹائم اینڈ لینگویج > اسپیچ میں عربی آواز شامل کریں، پھر واپس آئیں۔',
  },

  // Hifz
  newLesson: { en: 'New lesson (Sabaq)', ur: 'نیا سبق' },
  newLessonSub: { en: 'Pick a surah and the ayahs to learn', ur: 'سورت اور آیات چنیں' },
  todaysRevision: { en: "Today's revision", ur: 'آج کی دہرائی' },
  nothingDue: {
    en: 'Nothing to revise today. Start a new lesson!',
    ur: 'آج دہرانے کو کچھ نہیں۔ نیا سبق شروع کریں!',
  },
  Sabaq: { en: 'Sabaq (today)', ur: 'سبق (آج)' },
  Sabqi: { en: 'Sabqi (this week)', ur: 'سبقی (اس ہفتے)' },
  Manzil: { en: 'Manzil (older)', ur: 'منزل (پرانا)' },
  memorizedList: { en: 'Memorized', ur: 'یاد کیا ہوا' },
  juzMap: { en: 'My 30 juz', ur: 'میرے 30 پارے' },
  fromAyah: { en: 'From ayah', ur: 'آیت سے' },
  toAyah: { en: 'To ayah', ur: 'آیت تک' },
  repeatEach: { en: 'Repeat each ayah', ur: 'ہر آیت دہرائیں' },
  repeatAll: { en: 'Then repeat all together', ur: 'پھر سب ایک ساتھ' },
  gap: { en: 'Pause after each ayah', ur: 'ہر آیت کے بعد وقفہ' },
  seconds: { en: 's', ur: 'سیکنڈ' },
  start: { en: 'Start', ur: 'شروع کریں' },
  hideText: { en: 'Hide text', ur: 'عبارت چھپائیں' },
  showText: { en: 'Show text', ur: 'عبارت دکھائیں' },
  tapToPeek: { en: 'Click to peek', ur: 'دیکھنے کے لیے کلک کریں' },
  memorized: { en: 'I memorized it', ur: 'میں نے یاد کر لیا' },
  good: { en: 'Good', ur: 'اچھا یاد ہے' },
  weak: { en: 'Weak', ur: 'کمزور ہے' },
  repeat: { en: 'Repeat', ur: 'دہرائیں' },
  savedToHifz: { en: 'Added to your Hifz revision.', ur: 'آپ کی حفظ دہرائی میں شامل ہو گیا۔' },

  // The Azan Clock
  namaz: { en: 'Azan Clock', ur: 'اذان گھڑی' },
  namazSub: { en: 'Prayer times and Azan', ur: 'نماز کے اوقات اور اذان' },
  now: { en: 'NOW', ur: 'اب' },
  next: { en: 'Next', ur: 'اگلی' },
  comingUp: { en: 'coming up in', ur: 'باقی وقت' },
  azanSettings: { en: 'Azan settings', ur: 'اذان کی ترتیبات' },
  findingPlace: {
    en: 'Finding your area for the prayer times…',
    ur: 'نماز کے اوقات کے لیے آپ کا علاقہ معلوم کیا جا رہا ہے…',
  },
  tapBell: {
    en: 'Press the bell beside a prayer to choose: Azan, chime, message or off.',
    ur: 'ہر نماز کے ساتھ گھنٹی دبا کر چنیں: اذان، گھنٹی، پیغام یا بند۔',
  },
  pcNote: {
    en: 'The Azan plays while Parlune Dudav is open on this PC, with a Windows notification.',
    ur: 'اذان اس وقت چلتی ہے جب یہ کمپیوٹر پر Parlune Dudav کھلا ہو، ساتھ ونڈوز کی اطلاع بھی آتی ہے۔',
  },
  muezzin: { en: 'Muezzin (Azan voice)', ur: 'مؤذن (اذان کی آواز)' },
  fajrMuezzin: { en: 'Fajr Azan', ur: 'فجر کی اذان' },
  sameAsOthers: { en: 'Same as the others', ur: 'باقی نمازوں جیسی' },
  testAzan: { en: 'Hear it', ur: 'سنیں' },
  noVoices: {
    en: 'The Azan recordings are loading. Check the internet.',
    ur: 'اذان کی ریکارڈنگز لوڈ ہو رہی ہیں۔ انٹرنیٹ چیک کریں۔',
  },
  volume: { en: 'Azan volume', ur: 'اذان کی آواز' },
  reminder: { en: 'Reminder before each prayer', ur: 'ہر نماز سے پہلے یاد دہانی' },
  off: { en: 'Off', ur: 'بند' },
  minutesShort: { en: 'min', ur: 'منٹ' },
  quiet: { en: 'Quiet hours (Azan becomes a message)', ur: 'خاموش اوقات (اذان کی جگہ صرف پیغام)' },
  method: { en: 'Fajr and Isha calculation', ur: 'فجر اور عشاء کا حساب' },
  automatic: { en: 'Automatic', ur: 'خودکار' },
  asr: { en: 'Asr time', ur: 'عصر کا وقت' },
  hijriAdjust: { en: 'Islamic date: move by days', ur: 'اسلامی تاریخ: دنوں میں تبدیلی' },
  place: { en: 'Your area', ur: 'آپ کا علاقہ' },
  findAgain: { en: 'Find my area again', ur: 'علاقہ دوبارہ معلوم کریں' },
  recordings: { en: 'Azan recordings', ur: 'اذان کی ریکارڈنگز' },

  creditsText: {
    en: `Quran text in Uthmani script: The Noble Qur'an Encyclopedia (quranenc.com), prepared by Risan Bagja Pradana (quran-json, CC BY-SA 4.0). Translations: Tanzil (tanzil.net), Urdu by Abul A'la Maududi, English by Saheeh International, other languages as named. Recitations: ${recitations}. Quran font: "Scheherazade New" by SIL, Open Font License.`,
    ur: `قرآن کا متن عثمانی رسم الخط میں: دی نوبل قرآن انسائیکلوپیڈیا (quranenc.com)، تیاری: رسان بگجا پرادانا (quran-json، CC BY-SA 4.0)۔ تراجم: تنزیل (tanzil.net)، اردو ترجمہ: ابوالاعلیٰ مودودی، انگریزی ترجمہ: صحیح انٹرنیشنل۔ تلاوت: ${recitations}۔ قرآن کا فونٹ: SIL کا "Scheherazade New"، اوپن فونٹ لائسنس۔`,
  },
} as const satisfies Record<string, Pair>;

/**
 * The union of the keys above, so a new entry extends it by itself, and renaming or removing one
 * makes the compiler point at each place that still uses the old key as a `Word`. This works
 * because `WORDS` has no type annotation: declared as `Record<string, Pair>`, its `keyof` would be
 * `string`, and a misspelt key would compile. The type is gone at run time, so a string forced
 * into it isn't checked: 'sabaq' instead of 'Sabaq' finds undefined, and reading a language from
 * that throws.
 */
export type Word = keyof typeof WORDS;
