// The library's lists: films, series, songs and shows that play, some of them added in the last days.
import { type Chance, chanceOf } from './chance.ts';
import { PICTURES, streamOf } from './channels.ts';
import { PROGRAMMES, type Programme, videoId } from './programmes.ts';
import { sentence, titlesIn } from './titles.ts';

const DAY_MS = 86_400_000;

/**
 * One entry of a playlist, before it is written as text. All makers of films, series and folders
 * end in this shape, and write is the one place that turns it into lines.
 */
interface Item {
  title: string;
  minutes: number;
  scene: string;
  language: string;
  genre: string;
  group: string;
  poster: string;
  /** Days since it was added. */
  age: number;
  /**
   * Further attributes by the name they are written under. Those that are undefined are left out
   * of the line.
   */
  more?: Readonly<Record<string, string | number | undefined>>;
}

/**
 * Titles hold spaces and may hold signs with a meaning in an address, so they are encoded: "Kite
 * Season" becomes "Kite%20Season.svg".
 */
const posterOf = (title: string) => `${PICTURES}/posters/${encodeURIComponent(title)}.svg`;

function write(item: Item, now: number, chance: Chance): string {
  // The length travels in the address as well as in the attributes: 112 minutes become "6720.mp4".
  const seconds = item.minutes * 60;
  // About one entry in eight points to the video service and the rest to a stream file. The draw
  // comes from the chance that the whole list shares, so an entry put in early can change which
  // kind of address the later ones get.
  const address = chance.percent(12)
    ? `https://www.youtube.com/watch?v=${videoId(item.title, seconds, item.scene)}`
    : streamOf(item.scene, item.title, `${seconds}.mp4`);
  // The date is the UTC day of now minus the age, so age 0 means today. The item's own extras come
  // last and would replace an attribute of the same name.
  const attributes = {
    'tvg-logo': item.poster,
    'tvg-language': item.language,
    'tvg-genre': item.genre,
    'group-title': item.group,
    added: new Date(now - item.age * DAY_MS).toISOString().slice(0, 10),
    mins: item.minutes,
    ...item.more,
  };
  const written = Object.entries(attributes)
    .filter(([, value]) => value !== undefined)
    .map(([name, value]) => ` ${name}="${value}"`);
  // The -1 stands where the format expects a length; the real one is in "mins". The title follows
  // the last comma, and the address has a line to itself.
  return `#EXTINF:-1${written.join('')},${item.title}\n${address}`;
}

const playlist = (items: readonly Item[], now: number, seed: string) => {
  const chance = chanceOf(seed);
  return `#EXTM3U\n${items.map((item) => write(item, now, chance)).join('\n')}\n`;
};

/** Films with a poster of their own: the newest of all. */
export const POSTERS: readonly (readonly [
  poster: string,
  title: string,
  language: string,
  minutes: number,
  scene: string,
])[] = [
  ['boat', 'The Houseboat', 'English', 112, 'lake'],
  ['rain', 'Baarish Ke Baad', 'Urdu', 128, 'lane'],
  ['dune', 'Ret Ka Safar', 'Urdu', 97, 'valley'],
  ['kite', 'Kite Season', 'English', 84, 'meadow'],
  ['cups', 'Do Pyali Chai', 'Urdu', 104, 'kitchen'],
  ['mail', 'The Night Mail', 'English', 101, 'lane'],
  ['peak', 'Above the Clouds', 'English', 95, 'lake'],
  ['over', 'Final Over', 'Hindi', 92, 'cricket'],
  ['star', 'Star Watchers', 'English', 88, 'lake'],
];
/** The posters that are there as pictures. */
export const PAINTED = [...POSTERS.map(([poster]) => poster), 'door', 'mooli', 'song'];
/**
 * For posters that exist as pictures. A name given here should also be in PAINTED, as "door",
 * "mooli" and "song" are.
 */
const posterFile = (name: string) => `${PICTURES}/posters/${name}.webp`;

const GENRES = [
  'Drama',
  'Romance',
  'Comedy',
  'Thriller',
  'Family',
  'Adventure',
  'Mystery',
  'Historical',
  'Crime',
];
const SCENES = ['lane', 'lake', 'valley', 'stage', 'kitchen'];

function details(chance: Chance): Item['more'] {
  // Drawn even when it is left out of the result further down, because the trailer's title is made
  // from it.
  const year = 1962 + chance.below(65);
  // The two picks may be the same genre; the Set below then leaves it once, so there is no
  // "Drama;Drama".
  const genres = [chance.pick(GENRES), chance.pick(GENRES)];
  // Each field is missing for a share of the titles. A rating is built in tenths: a draw of 45
  // gives 3 + 4.5, written as "7.5". The fields draw from one chance in this order, so moving one
  // changes what the others get.
  return {
    desc: chance.percent(40) ? sentence(chance) : undefined,
    genres: [...new Set(genres)].join(';'),
    year: chance.percent(90) ? year : undefined,
    rating: chance.percent(70) ? (3 + chance.below(65) / 10).toFixed(1) : undefined,
    trailer: chance.percent(30) ? videoId(`${year} trailer`, 120, chance.pick(SCENES)) : undefined,
  };
}

/** Most were added long ago, a few in the last days. */
const ageOf = (chance: Chance) => (chance.percent(0.4) ? chance.below(7) : 7 + chance.below(500));

/** How many films there are in each language. */
const FILMS = { English: 9600, Hindi: 3000, Urdu: 2600, Punjabi: 2600 };

function films(): Item[] {
  // The remainder by 6 gives the nine films the ages 0 to 5 and then 0 to 2, so they all count as
  // added within the last week. Their details are seeded by title and stay the same if the rows
  // are put in another order.
  const known = POSTERS.map(([poster, title, language, minutes, scene], index) => ({
    title,
    minutes,
    scene,
    language,
    genre: 'Movies',
    group: 'New films',
    poster: posterFile(poster),
    age: index % 6,
    more: details(chanceOf(title)),
  }));
  const made = Object.entries(FILMS).flatMap(([language, count]) => {
    // Each language has a seed of its own, so a new count for one leaves the draws of the others
    // alone.
    const chance = chanceOf(`films ${language}`);
    return titlesIn(language, count, chance).map((title) => ({
      title,
      minutes: 75 + chance.below(80),
      scene: chance.pick(SCENES),
      language,
      genre: 'Movies',
      group: chance.pick(['Classics', 'Free films', 'Festival films', 'Family films']),
      poster: posterOf(title),
      age: ageOf(chance),
      more: details(chance),
    }));
  });
  return [...known, ...made];
}

/**
 * What episodesOf needs to make a whole run of entries. Without a poster, one is addressed by the
 * serial's title, and all episodes share it.
 */
interface Serial {
  title: string;
  episodes: number;
  minutes: number;
  scene: string;
  language: string;
  genre: string;
  group: string;
  poster?: string;
  isComedy?: boolean;
}

function episodesOf(serial: Serial): Item[] {
  const chance = chanceOf(serial.title);
  // Year and genres are drawn once and belong to the whole serial; a description is drawn for each
  // episode apart.
  const { year, genres } = details(chance) ?? {};
  // The age of the last episode. Earlier ones are two days older each: with 24 episodes and a
  // newest age of 10, the first is 10 + 23 * 2 = 56 days old.
  const newest = ageOf(chance);
  return Array.from({ length: serial.episodes }, (_, index) => {
    // A season has twelve episodes. Index 13 gives season 2 and number 2, so "S2E02". Serials of
    // twelve or fewer are numbered without a season.
    const season = Math.floor(index / 12) + 1;
    const number = (index % 12) + 1;
    // The serial is spread first so that the episode's own title, minutes and poster replace the
    // serial's. Its other fields come along, but write does not read them.
    return {
      ...serial,
      title:
        serial.episodes > 12
          ? `${serial.title} S${season}E${String(number).padStart(2, '0')}`
          : `${serial.title} Episode ${number}`,
      minutes: serial.minutes + chance.below(5),
      poster: serial.poster ?? posterOf(serial.title),
      age: newest + (serial.episodes - 1 - index) * 2,
      more: {
        year,
        genres,
        desc: chance.percent(30) ? sentence(chance) : undefined,
        comedy: serial.isComedy ? 1 : undefined,
      },
    };
  });
}

function serials(
  count: number,
  language: string,
  genre: string,
  group: string,
  more: Partial<Serial> = {},
): Serial[] {
  // Calls that agree in group, genre and language would start from the same seed, so a new call
  // should differ in at least one of them.
  const chance = chanceOf(`${group} ${genre} ${language}`);
  // The extras come last and win over the drawn values. Those are drawn all the same: cartoons
  // draw a scene and a length before "meadow" and 12 replace them.
  return titlesIn(language, count, chance).map((title) => ({
    title,
    episodes: 4 + chance.below(24),
    minutes: 22 + chance.below(25),
    scene: chance.pick(SCENES),
    language,
    genre,
    group,
    ...more,
  }));
}

/**
 * Serials are gathered first and turned into episodes at the end, so the hand-written one goes
 * through the same steps as the made ones. Its 24 episodes fill two seasons.
 */
const dramas = (): Item[] =>
  [
    {
      title: 'Neela Darwaza',
      episodes: 24,
      minutes: 41,
      scene: 'lane',
      language: 'Urdu',
      genre: 'Series',
      group: 'Urdu dramas',
      poster: posterFile('door'),
    },
    ...serials(130, 'Urdu', 'Series', 'Urdu dramas'),
    ...serials(30, 'Urdu', 'Shows', 'Talk and games'),
    ...serials(25, 'Urdu', 'Series', 'Comedy', { isComedy: true }),
    ...serials(25, 'Urdu', 'Series', 'Turkish dramas'),
    ...serials(25, 'Hindi', 'Series', 'Korean dramas'),
  ].flatMap(episodesOf);

/**
 * The films stand first and are already entries; only the serials go through episodesOf.
 */
const free = (): Item[] => [
  ...films(),
  ...[
    ...serials(60, 'Hindi', 'Series', 'Hindi series'),
    ...serials(25, 'Punjabi', 'Series', 'Punjabi series'),
    ...serials(50, 'English', 'Series', 'English series'),
    ...serials(20, 'English', 'Shows', 'Shows'),
    ...serials(20, 'Hindi', 'Shows', 'Shows', { isComedy: true }),
  ].flatMap(episodesOf),
];

/** The sections whose titles stand in folders: what they are filed under, and what there is to see. */
const FOLDERS: readonly (readonly [
  genre: string,
  programmes: readonly Programme[],
  folders: number,
  each: number,
])[] = [
  ['Songs', PROGRAMMES.music, 40, 30],
  ['Cooking', PROGRAMMES.cooking, 16, 20],
  ['Islamic', PROGRAMMES.poetry, 12, 20],
  ['Documentaries', PROGRAMMES.travel, 16, 16],
  ['Learning', PROGRAMMES.kids, 12, 18],
  ['Podcasts', PROGRAMMES.news, 12, 20],
  ['Travel', PROGRAMMES.travel, 12, 16],
];

function folders(): Item[] {
  return FOLDERS.flatMap(([genre, programmes, count, each]) =>
    Array.from({ length: count }, (_, folder) => {
      // Seeded by section and folder number, so two sections that use the same programmes, such as
      // Documentaries and Travel, still draw from different seeds.
      const chance = chanceOf(`${genre} ${folder}`);
      const language = chance.pick(['Urdu', 'Hindi', 'Punjabi', 'English']);
      const { title: name, scene } = programmes[folder % programmes.length]!;
      // There can be more folders than programmes, so the names go round again with a number. With
      // ten programmes, folder 3 has the plain name, folder 13 the same name with " 2" and folder
      // 23 with " 3".
      const group =
        folder < programmes.length ? name : `${name} ${Math.floor(folder / programmes.length) + 1}`;
      const poster = group === 'Sur Aur Saaz' ? posterFile('song') : posterOf(group);
      return titlesIn(language, each, chance).map((title) => {
        // Songs last a few minutes; entries of the other sections start at eight.
        const minutes = genre === 'Songs' ? 3 + chance.below(5) : 8 + chance.below(45);
        return { title, minutes, scene, language, genre, group, poster, age: ageOf(chance) };
      });
    }).flat(),
  );
}

/**
 * Captain Mooli's 52 episodes run to "S5E04". The made cartoons have their scene and length fixed
 * by the extras.
 */
const more = (): Item[] => [
  ...folders(),
  ...[
    {
      title: 'Captain Mooli',
      episodes: 52,
      minutes: 21,
      scene: 'meadow',
      language: 'Urdu',
      genre: 'Kids',
      group: 'Cartoons',
      poster: posterFile('mooli'),
    },
    ...['Urdu', 'Hindi', 'English'].flatMap((language) =>
      serials(20, language, 'Kids', 'Cartoons', { scene: 'meadow', minutes: 12 }),
    ),
  ].flatMap(episodesOf),
];

/**
 * Each programme becomes a serial of 60 episodes, five seasons, whose first is 118 days older than
 * its last.
 */
const archive = (programmes: readonly Programme[], language: string, group: string): Item[] =>
  programmes.flatMap(({ title, minutes, scene }) =>
    episodesOf({ title, minutes, scene, language, genre: 'Shows', group, episodes: 60 }),
  );

/** By path on the maker's TV host; the moment decides what is new. */
export const LIBRARY: Readonly<Record<string, (now: number) => string>> = {
  '/Dramas.m3u': (now) => playlist(dramas(), now, 'dramas'),
  '/Free.m3u': (now) => playlist(free(), now, 'free'),
  '/More.m3u': (now) => playlist(more(), now, 'more'),
  '/NewsArchive.m3u': (now) => playlist(archive(PROGRAMMES.news, 'English', 'News archive'), now, 'archive'),
  '/MTA.m3u': (now) => playlist(archive(PROGRAMMES.poetry, 'Urdu', 'Programmes'), now, 'mta'),
};
