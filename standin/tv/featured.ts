// The channels that a viewer meets first, each with a logo of its own.
import type { Genre } from './words.ts';

/**
 * A row of the table below with its country's code added, so that the flat list can still be told
 * apart by country.
 */
interface Featured {
  code: string;
  name: string;
  /** A drawing under "logos"; the others get a made-up one. */
  logo?: string;
  language: string;
  genre: Genre;
  scene: string;
}

/**
 * The cells go by position, and four of the five are plain strings, so the compiler would not
 * notice two of them swapped. Only the genre is checked against a fixed set.
 */
type Row = [name: string, logo: string, language: string, genre: Genre, scene: string];

/**
 * Filed under country codes from the table of countries. A language is spelled as that country's
 * row spells it: "Punjabi" under pk, but "Panjabi" under in.
 */
const ROWS: Readonly<Record<string, readonly Row[]>> = {
  pk: [
    ['Subh News', 'subh', 'Urdu', 'News', 'studio'],
    ['Dastaan Entertainment', 'dastaan', 'Urdu', 'Entertainment', 'lane'],
    ['دریچہ', 'dareecha', 'Urdu', 'General', 'lake'],
    ['Patang Kids', 'patang', 'Urdu', 'Kids', 'meadow'],
    ['خبر چوک', 'khabar', 'Urdu', 'News', 'studio'],
    ['Mehfil Music', 'mehfil', 'Urdu', 'Music', 'stage'],
    ['Rasoi Studio', 'rasoi', 'Urdu', 'Cooking', 'kitchen'],
    ['Safarnama World', 'safar', 'Urdu', 'Travel', 'lake'],
    ['چراغ ڈراما', 'chiragh', 'Urdu', 'Series', 'lane'],
    ['Vaadi Regional', 'vaadi', 'Punjabi', 'General', 'valley'],
    ['Fieldside Sports', 'field', 'Urdu', 'Sports', 'cricket'],
    ['Sitara News', '', 'Urdu', 'News', 'studio'],
    ['Manzil News HD', '', 'Urdu', 'News', 'studio'],
    ['Roshni TV', '', 'Urdu', 'General', 'valley'],
    ['Lehar 24', '', 'Urdu', 'News', 'studio'],
    ['Kinara Sports', '', 'Urdu', 'Sports', 'cricket'],
  ],
  in: [
    ['झरोखा', 'jharokha', 'Hindi', 'Entertainment', 'lane'],
    ['नटखट टीवी', 'natkhat', 'Hindi', 'Kids', 'meadow'],
    ['किस्सा घर', 'kissa', 'Hindi', 'Series', 'lane'],
    ['Studio Nau', 'studio9', 'Hindi', 'Movies', 'lake'],
    ['Rangmanch Punjabi', '', 'Panjabi', 'Music', 'stage'],
  ],
  ca: [
    ['Northlight News', 'north', 'English', 'News', 'studio'],
    ['Great Lakes One', '', 'English', 'General', 'lake'],
  ],
  uk: [
    ['Harbour One', 'harbour', 'English', 'General', 'lake'],
    ['Puddle Club', 'puddle', 'English', 'Kids', 'meadow'],
  ],
  us: [['Old Reel Cinema', 'reel', 'English', 'Movies', 'lane']],
};

/**
 * Countries follow one another in the order they are written above, and rows keep their order
 * within a country: 16 for pk, then 5, 2, 2 and 1, 26 in all. A row moved above therefore moves
 * here too. A channel without a drawing has its logo left undefined, as the optional field
 * expects.
 */
export const FEATURED: readonly Featured[] = Object.entries(ROWS).flatMap(([code, rows]) =>
  rows.map(([name, logo, language, genre, scene]) => ({
    code,
    name,
    logo: logo || undefined,
    language,
    genre,
    scene,
  })),
);
