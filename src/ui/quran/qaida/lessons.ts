// The children's primer: twelve lessons from the letters to short surahs, and the cards of each.
import WORD_LIST from '../data/words.json';

/** What is shown, what the voice reads, and what stands under it; the last two may be empty. */
export interface Card {
  /**
   * Also tells cards apart in the quiz: quizPool keeps one card for each text.
   */
  text: string;
  /**
   * Two cards with the same value here are never offered in one question, since the ear couldn't
   * choose between them.
   */
  say: string;
  /**
   * The lesson screen puts this or the Urdu under the letter, by the language of the section. For
   * an empty one letterCard builds no label.
   */
  en: string;
  ur: string;
}

interface Letter {
  char: string;
  say: string;
  en: string;
  ur: string;
  /** Whether it joins the letter after it. */
  joins: boolean;
}

/**
 * Joining is the default, so only the letters that never reach out to the next one pass false.
 */
const letter = (char: string, say: string, en: string, ur: string, joins = true): Letter => ({
  char,
  say,
  en,
  ur,
  joins,
});

/**
 * The order here is the order of the cards in lessons 1 to 10. A letter added or removed changes
 * the counts that the test expects: 29 cards in lessons 1 and 2, and 27 or 81 in those made from
 * the voiced letters.
 */
export const LETTERS: readonly Letter[] = [
  letter('ا', 'أَلِف', 'Alif', 'الف', false),
  letter('ب', 'بَاء', 'Baa', 'با'),
  letter('ت', 'تَاء', 'Taa', 'تا'),
  letter('ث', 'ثَاء', 'Thaa', 'ثا'),
  letter('ج', 'جِيم', 'Jeem', 'جیم'),
  letter('ح', 'حَاء', 'Haa', 'حا'),
  letter('خ', 'خَاء', 'Khaa', 'خا'),
  letter('د', 'دَال', 'Daal', 'دال', false),
  letter('ذ', 'ذَال', 'Dhaal', 'ذال', false),
  letter('ر', 'رَاء', 'Raa', 'را', false),
  letter('ز', 'زَاي', 'Zaa', 'زا', false),
  letter('س', 'سِين', 'Seen', 'سین'),
  letter('ش', 'شِين', 'Sheen', 'شین'),
  letter('ص', 'صَاد', 'Saad', 'صاد'),
  letter('ض', 'ضَاد', 'Daad', 'ضاد'),
  letter('ط', 'طَاء', 'Taa (heavy)', 'طا'),
  letter('ظ', 'ظَاء', 'Zaa (heavy)', 'ظا'),
  letter('ع', 'عَيْن', 'Ain', 'عین'),
  letter('غ', 'غَيْن', 'Ghain', 'غین'),
  letter('ف', 'فَاء', 'Faa', 'فا'),
  letter('ق', 'قَاف', 'Qaaf', 'قاف'),
  letter('ك', 'كَاف', 'Kaaf', 'کاف'),
  letter('ل', 'لَام', 'Laam', 'لام'),
  letter('م', 'مِيم', 'Meem', 'میم'),
  letter('ن', 'نُون', 'Noon', 'نون'),
  letter('و', 'وَاو', 'Waw', 'واؤ', false),
  letter('ه', 'هَاء', 'Ha', 'ہا'),
  letter('ء', 'هَمْزَة', 'Hamza', 'ہمزہ', false),
  letter('ي', 'يَاء', 'Yaa', 'یا'),
];

/** Written as code points: a mark alone can't be seen. */
const ALIF = '\u0627';
/**
 * In longVowels this letter lengthens the sound of zer, as waw does for pesh and alif for zabar.
 */
const YAA = '\u064a';
const WAW = '\u0648';
/**
 * The zabar of lesson 3. Like every mark here it has to come after its letter in the string, as a
 * combining mark belongs to the character before it.
 */
const FATHA = '\u064e';
const KASRA = '\u0650';
const DAMMA = '\u064f';
/**
 * Two zabar, two zer, two pesh: the order of VOWELS, not that of the code points, so that lesson 7
 * runs like lesson 6.
 */
const TANWEEN = ['\u064b', '\u064d', '\u064c'];
const SUKUN = '\u0652';
const SHADDA = '\u0651';
/**
 * The zero-width joiner has no shape of its own, but makes the letter beside it take its joined
 * form. With baa, a joiner after it gives the start form, one on each side the middle form, and
 * one before it the end form.
 */
const JOINER = '\u200d';
/**
 * Sets the order of the three cards for each letter in lessons 6, 9 and 10.
 */
const VOWELS = [FATHA, KASRA, DAMMA];

/** Alif and hamza have no sound of their own. */
const VOICED = LETTERS.filter(({ char }) => char !== 'ا' && char !== 'ء');

/** A letter alone, at the start, in the middle and at the end of a word. */
export const shapes = ({ char, joins }: Letter): string[] =>
  joins ? [char, char + JOINER, JOINER + char + JOINER, JOINER + char] : [char, JOINER + char];

/**
 * The second part is given only where the voice should read something other than what is shown;
 * sounds falls back to the text.
 */
type Syllable = readonly [text: string, say?: string];

/** A card for each syllable that the letters make. */
const sounds = (syllables: (char: string) => readonly Syllable[]): Card[] =>
  VOICED.flatMap(({ char, en, ur }) => syllables(char).map(([text, say = text]) => ({ text, say, en, ur })));

/**
 * Takes the marks first and returns what sounds asks for, a function of one letter. One mark makes
 * 27 cards from the 27 voiced letters, three marks make 81.
 */
const marked =
  (marks: readonly string[]) =>
  (char: string): Syllable[] =>
    marks.map((mark) => [char + mark]);

/**
 * Zer and pesh are followed by a yaa or waw that shows a sukun, while the voice gets the same
 * syllable without it. For baa the cards are بَا, بِيْ and بُوْ, and the last two are read from
 * بِي and بُو.
 */
const longVowels = (char: string): Syllable[] => [
  [char + FATHA + ALIF],
  [char + KASRA + YAA + SUKUN, char + KASRA + YAA],
  [char + DAMMA + WAW + SUKUN, char + DAMMA + WAW],
];

/**
 * A letter without a vowel can't begin a syllable, so an alif carries the vowel before it: ab, ib,
 * ub for baa.
 */
const jazm = (char: string): Syllable[] => VOWELS.map((vowel) => [ALIF + vowel + char + SUKUN]);
/**
 * Here the alif keeps its zabar and the vowel after the doubled letter changes: abba, abbi, abbu
 * for baa.
 */
const tashdeed = (char: string): Syllable[] => VOWELS.map((vowel) => [ALIF + FATHA + char + SHADDA + vowel]);

/**
 * The map opens the list of surahs for 'Surahs' and a lesson for the others, and breaks the sample
 * of 'Shapes' into two lines. The lesson screen hands the kind to the styles.
 */
export type LessonKind = 'Letters' | 'Shapes' | 'Sounds' | 'Words' | 'Surahs';

export interface Lesson {
  /**
   * The learner's stars are kept under this number, so a changed one would show the stars of
   * another lesson. The map also takes the tile's colour from it, counting from 1.
   */
  id: number;
  en: string;
  ur: string;
  tipEn: string;
  tipUr: string;
  kind: LessonKind;
  /**
   * Empty for 'Surahs', which has neither cards nor a quiz. Elsewhere the quiz needs at least four
   * cards that sound different to fill a question.
   */
  items: readonly Card[];
}

/**
 * The map shows its tiles in this order. The cards are made once, when the module loads, and the
 * quiz compares them by identity.
 */
export const LESSONS: readonly Lesson[] = [
  {
    id: 1,
    en: 'Letters',
    ur: 'حروفِ تہجی',
    tipEn: 'Tap a letter to hear its name. Say it after the voice.',
    tipUr: 'حرف پر ٹیپ کریں اور اس کا نام سنیں۔ آواز کے بعد دہرائیں۔',
    kind: 'Letters',
    items: LETTERS.map(({ char, say, en, ur }) => ({ text: char, say, en, ur })),
  },
  {
    id: 2,
    en: 'Joined letters',
    ur: 'حروفِ مرکبات',
    tipEn: 'Letters change shape when they join: start, middle and end.',
    tipUr: 'حروف ملنے پر شکل بدلتے ہیں: شروع، درمیان اور آخر۔',
    kind: 'Shapes',
    items: LETTERS.map((one) => ({ text: shapes(one).join('  '), say: one.say, en: one.en, ur: one.ur })),
  },
  {
    id: 3,
    en: 'Zabar',
    ur: 'زبر',
    tipEn: 'Zabar is a small line above the letter. It makes an "a" sound: ba, ta, tha.',
    tipUr: 'زبر حرف کے اوپر چھوٹی لکیر ہے۔ اس سے "اَ" کی آواز آتی ہے: بَ، تَ، ثَ۔',
    kind: 'Sounds',
    items: sounds(marked([FATHA])),
  },
  {
    id: 4,
    en: 'Zer',
    ur: 'زیر',
    tipEn: 'Zer is a small line below the letter. It makes an "i" sound: bi, ti, thi.',
    tipUr: 'زیر حرف کے نیچے چھوٹی لکیر ہے۔ اس سے "اِ" کی آواز آتی ہے: بِ، تِ، ثِ۔',
    kind: 'Sounds',
    items: sounds(marked([KASRA])),
  },
  {
    id: 5,
    en: 'Pesh',
    ur: 'پیش',
    tipEn: 'Pesh is a small waw above the letter. It makes a "u" sound: bu, tu, thu.',
    tipUr: 'پیش حرف کے اوپر چھوٹی واؤ ہے۔ اس سے "اُ" کی آواز آتی ہے: بُ، تُ، ثُ۔',
    kind: 'Sounds',
    items: sounds(marked([DAMMA])),
  },
  {
    id: 6,
    en: 'Zabar, zer, pesh together',
    ur: 'زبر، زیر، پیش ایک ساتھ',
    tipEn: 'Read each letter three ways: ba, bi, bu.',
    tipUr: 'ہر حرف کو تین طرح پڑھیں: بَ، بِ، بُ۔',
    kind: 'Sounds',
    items: sounds(marked(VOWELS)),
  },
  {
    id: 7,
    en: 'Tanween',
    ur: 'تنوین',
    tipEn: 'Two zabar, two zer or two pesh add an "n" sound: ban, bin, bun.',
    tipUr: 'دو زبر، دو زیر یا دو پیش سے "ن" کی آواز آتی ہے: بًا، بٍ، بٌ۔',
    kind: 'Sounds',
    items: sounds(marked(TANWEEN)),
  },
  {
    id: 8,
    en: 'Long vowels (madd)',
    ur: 'حروفِ مدہ',
    tipEn: 'Alif, yaa and waw after a vowel make it long: baa, bee, boo.',
    tipUr: 'الف، یا اور واؤ آواز کو لمبا کرتے ہیں: بَا، بِیْ، بُوْ۔',
    kind: 'Sounds',
    items: sounds(longVowels),
  },
  {
    id: 9,
    en: 'Jazm (sukoon)',
    ur: 'جزم',
    tipEn: 'Jazm means the letter has no vowel; join it to the letter before: ab, ib, ub.',
    tipUr: 'جزم والا حرف پچھلے حرف سے مل کر پڑھا جاتا ہے: اَبْ، اِبْ، اُبْ۔',
    kind: 'Sounds',
    items: sounds(jazm),
  },
  {
    id: 10,
    en: 'Tashdeed',
    ur: 'تشدید',
    tipEn: 'Tashdeed doubles the letter: read it twice, once joined and once with its vowel.',
    tipUr: 'تشدید والا حرف دو بار پڑھا جاتا ہے: ایک بار ملا کر، ایک بار حرکت کے ساتھ۔',
    kind: 'Sounds',
    items: sounds(tashdeed),
  },
  {
    id: 11,
    en: 'Quran words',
    ur: 'قرآنی الفاظ',
    tipEn: 'Now read whole words from the Quran, and learn what they mean.',
    tipUr: 'اب قرآن کے پورے الفاظ پڑھیں اور ان کا مطلب سیکھیں۔',
    kind: 'Words',
    items: WORD_LIST.map(({ text, say, en, ur }) => ({ text, say, en, ur })),
  },
  {
    id: 12,
    en: 'Short surahs',
    ur: 'چھوٹی سورتیں',
    tipEn: 'Listen to the teacher read slowly, ayah by ayah, and repeat.',
    tipUr: 'استاد کی آہستہ تلاوت سنیں، آیت بہ آیت، اور دہرائیں۔',
    kind: 'Surahs',
    items: [],
  },
];

/**
 * Undefined for a number that no lesson has. The lesson and quiz screens don't check for that, so
 * their records must carry a number from this list.
 */
export const lessonById = (id: number): Lesson | undefined => LESSONS.find((lesson) => lesson.id === id);
