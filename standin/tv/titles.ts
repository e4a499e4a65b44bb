// Names for thousands of films, series and songs that nobody made, and a sentence about each.
import type { Chance } from './chance.ts';

/**
 * Nothing is trimmed: a space after a comma would become part of the word. Spaces inside an entry
 * are kept, which lets whole phrases stand in these lists.
 */
const list = (words: string) => words.split(',');

const ADJECTIVES = list(
  'Quiet,Paper,Second,Borrowed,Winter,Silver,Last,Crooked,Golden,Hidden,Long,Broken,Midnight,Painted,Hollow,Early,Distant,Velvet,Salt,Lantern,Northern,Patient,Copper,Wandering,Glass,Crimson,Lost,Ordinary,Restless,Sleeping,Seventh,Green,Honest,Forgotten,Open,Little,Thirsty,Burning,Perfect,Late,Amber,Frozen,Secret,Gentle,Scarlet,Weary,Bitter,Tangled,Faithful,Invisible,Spare,Northbound,Narrow,Third,Sunday',
);
const NOUNS = list(
  'Harbour,Letter,Orchard,Bridge,Station,Garden,Summer,Ferryman,Window,Mountain,Tailor,Road,River,Piano,Map,Neighbour,Clockmaker,Wedding,Island,Promise,Carnival,Lighthouse,Goodbye,Kitchen,Telegram,Valley,Detective,Photograph,Tide,Stranger,Market,Compass,Umbrella,Verdict,Parade,Witness,Season,Balcony,Thief,Circus,Ferry,Mirror,Baker,Shadow,Bicycle,Archive,Lantern,Juror,Cellist,Shoreline,Passenger,Notebook,Gardener,Winter,Crossing,Painter,Locket,Beekeeper,Staircase,Violin,Postman,Attic,Bakery,Rehearsal',
);
/**
 * Places bring their own article where they need one, because the title puts them straight after
 * "of".
 */
const PLACES = list(
  'Maple Street,the Old Mill,Willow Bay,Platform Nine,the North Shore,Lantern Hill,the Third Floor,Saltmarsh,the Long Bazaar,Granite Pass',
);
const NAMES = list(
  'Clara,Theo,Maya,Henry,Ruth,Oscar,Nora,Elias,Ivy,Samuel,Lena,Arthur,Rosa,Felix,June,Victor,Alma,Hugo,Edith,Leo,Nadia,Omar,Priya,Walter,Celia,Agnes,Martin,Iris,Jonah,Greta,Dev,Sofia',
);

/** Hindustani words, by the gender that the words in front of them follow. */
const MASCULINE = list(
  'Safar,Sheher,Ghar,Darwaza,Geet,Kinara,Mausam,Khwab,Chiragh,Rasta,Aangan,Saaya,Sitara,Qissa,Jungle,Pul,Dariya,Bazaar,Waada,Kaarwan,Aasman,Jharokha,Pinjra,Mela,Saahil',
);
const FEMININE = list(
  'Raat,Kahani,Baarish,Chaabi,Khushboo,Nadi,Khirki,Dastaan,Aawaz,Deewar,Galli,Shaam,Haveli,Chitthi,Subah,Manzil,Lakeer,Tasveer,Dhoop,Barsaat,Kashti,Dehleez,Umeed,Dhun,Pagdandi',
);
const OWNERS = list(
  'Chand,Ret,Barf,Dil,Sheher,Samundar,Shaam,Yaad,Ammi,Baba,Mitti,Hawa,Roshni,Dost,Parindey,Noor,Meera,Kabir,Zoya,Imran,Simran,Arjun,Rani,Bulbul,Badal,Gulab,Jugnu,Heer,Nadir,Laila,Sona,Parbat,Kohra',
);

/** The words that join the two, by language: for a man's word and for a woman's. */
const JOINS: Readonly<Record<string, readonly [string, string]>> = {
  Urdu: ['Ka', 'Ki'],
  Hindi: ['Ka', 'Ki'],
  Punjabi: ['Da', 'Di'],
};

/**
 * Pairs are read by the same number as those in JOINS, the man's form at 0 and the woman's at 1. A
 * word that doesn't change is written twice so that both places are filled.
 */
const BEFORE: readonly (readonly [string, string])[] = [
  ['Mera', 'Meri'],
  ['Purana', 'Purani'],
  ['Naya', 'Nayi'],
  ['Aakhri', 'Aakhri'],
  ['Pehla', 'Pehli'],
  ['Anjaan', 'Anjaan'],
  ['Khoya Hua', 'Khoyi Hui'],
];

/**
 * A language without an entry in JOINS gets an English title. The others get a noun whose gender
 * also settles the form of the words round it.
 */
function titleIn(language: string, chance: Chance): string {
  const joins = JOINS[language];
  if (!joins) {
    const noun = chance.pick(NOUNS);
    // The ten values are shared out by the limits below: one each for the first two patterns, two
    // (2 and 3) for the owner's name, three (4 to 6) for the pair of nouns, and the last three for
    // an adjective.
    const form = chance.below(10);
    if (form === 0) return `The ${noun} of ${chance.pick(PLACES)}`;
    // The article goes by the first letter and not by the sound, which suits the nouns listed
    // above: "An Orchard for Clara", but "A Harbour for Clara".
    if (form === 1) return `${/^[AEIOU]/.test(noun) ? 'An' : 'A'} ${noun} for ${chance.pick(NAMES)}`;
    if (form < 4) return `${chance.pick(NAMES)}’s ${noun}`;
    // The first noun is taken out before the second is picked, so a title can't name the same
    // thing twice.
    if (form < 7) return `The ${noun} and the ${chance.pick(NOUNS.filter((other) => other !== noun))}`;
    return `The ${chance.pick(ADJECTIVES)} ${noun}`;
  }
  // One number serves as the choice of list and as the index into each pair: with 1, "Raat" and
  // "Chand" make "Chand Ki Raat" in Urdu and "Chand Di Raat" in Punjabi; with 0, "Safar" makes
  // "Chand Ka Safar".
  const gender = chance.below(2);
  const noun = chance.pick(gender ? FEMININE : MASCULINE);
  const form = chance.below(5);
  if (form === 0) return `${chance.pick(BEFORE)[gender]} ${noun}`;
  // The second noun comes from the other gender's list. The two lists have no word in common, so
  // the halves always differ.
  if (form === 1) return `${noun} Aur ${chance.pick(gender ? MASCULINE : FEMININE)}`;
  return `${chance.pick(OWNERS)} ${joins[gender]} ${noun}`;
}

/** So many titles, none of them twice. */
export function titlesIn(language: string, count: number, chance: Chance): string[] {
  // A repeated title leaves the set as it was but still uses up a try, so a request for 5 ends
  // after 50 tries at the latest. The result keeps the order in which titles were first drawn.
  const titles = new Set<string>();
  // There are only so many: a list that asks for more gets fewer.
  for (let tries = 0; titles.size < count && tries < count * 10; tries += 1)
    titles.add(titleIn(language, chance));
  return [...titles];
}

const WHO = list(
  'A ferryman,A young tailor,A seamstress,A retired judge,A village teacher,A night guard,An honest thief,A lonely pianist,An old friend,A train driver,A stubborn grandmother,A cricket umpire',
);
const FINDS = list(
  'finds a letter,opens the wrong door,comes home after twenty years,loses a bet,inherits a tea stall,takes the last train,answers a stranger’s call,buries a secret,wins a house,misses a wedding',
);
const THEN = list(
  'and the whole street wants to know why,and nothing stays as it was,while the river rises,just before the first snow,and learns what silence costs,and laughs last,until an old song gives it away,with one night to put it right',
);

/**
 * The three lists fit in any combination: a person with a capital letter, a verb in the singular,
 * and an ending that brings its own joining word. That makes 12 × 10 × 8 = 960 sentences, so long
 * lists will repeat some.
 */
export const sentence = (chance: Chance) => `${chance.pick(WHO)} ${chance.pick(FINDS)} ${chance.pick(THEN)}.`;
