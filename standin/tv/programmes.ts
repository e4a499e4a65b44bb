// What is on the made-up television: programmes by topic, each with its length in minutes.
import { hash } from '../../src/chance.ts';
import { SCENES } from '../media/clips.ts';

export interface Programme {
  title: string;
  minutes: number;
  /** What its pictures show. */
  scene: string;
}

/** Titles with their minutes. */
function list(scene: string, titles: string): Programme[] {
  // The title runs up to the first bar that has digits after it, so commas inside it survive, as
  // in "One Song, Ten Voices|33". The leading \s* swallows line breaks and indentation, which lets
  // the lists wrap freely between entries.
  return [...titles.matchAll(/\s*(.+?)\|(\d+),?/g)].map(([, title = '', minutes]) => ({
    title,
    minutes: Number(minutes),
    scene,
  }));
}

/**
 * The check by satisfies keeps the exact keys, from which Topic is made; a plain Record annotation
 * would widen them to string. The first argument of each list should be a key of SCENES, as
 * videoId turns an unknown scene into the first one.
 */
export const PROGRAMMES = {
  drama: list(
    'lane',
    `Dhoop Kinare Ki Baat|44, The Glass Bangle|46, Raat Ki Rani|58, Khat Jo Na Mila|42, Neela Darwaza|41,
    Do Pyali Chai|39, Aangan Mein Chand|47, The Tailor's Daughter|52, Kachi Deewar|44, Saat Khirkiyan|40,
    The Lighthouse Letters|55, Purani Haveli|61`,
  ),
  dramaUrdu: list(
    'lane',
    `نیلا دروازہ|41, بارش کے بعد|62, دو پیالی چائے|39, ریت کا سفر|97, آنگن میں چاند|47, پرانی حویلی|61,
    سات کھڑکیاں|40, کچی دیوار|44`,
  ),
  dramaHindi: list(
    'lane',
    `नीला दरवाज़ा|41, बारिश के बाद|62, दो प्याली चाय|39, आँगन में चाँद|47, पुरानी हवेली|61, सात खिड़कियाँ|40`,
  ),
  music: list(
    'stage',
    `Mehfil Live|31, Old Gold Ghazals|45, Studio Courtyard|52, Sur Aur Saaz|38, Strings at Dusk|28,
    Folk of the Five Rivers|47, One Song, Ten Voices|33, The Harmonium Hour|60, Monsoon Ragas|54`,
  ),
  filmSongs: list(
    'lake',
    `Jheel Ke Us Paar|6, Teri Kashti Mera Kinara|5, Chand Bhi Sunta Hai|7, Shaam Dhale|5, O Naav Wale|6,
    Pahaadon Ki Raat|6, Diya Jale Paani Mein|5, Laut Aa|4`,
  ),
  cooking: list(
    'kitchen',
    `Ammi's Kitchen|30, Ten-Minute Tiffin|24, Biryani City by City|58, Sweet Things|35, The Spice Drawer|41,
    Bread from Everywhere|38, Pickle Season|27, Supper for Six|44`,
  ),
  poetry: list(
    'lake',
    `Mushaira by the River|62, One Poem, One Cup|43, Letters of the Poets|51, Ghazal Evening|37,
    The Walled City Recital|66, Verses for the Rain|29`,
  ),
  news: list(
    'studio',
    `Headlines|15, The Evening Hour|60, Weather|12, Five Questions|45, World This Morning|55, Market Watch|25,
    Northern Report|30, Late Bulletin|20, The Round Table|50, City Desk|28`,
  ),
  kids: list(
    'meadow',
    `Captain Mooli|22, The Owl Who Couldn't Sleep|27, Bilal's Letters|25, Kite Season|84, Sheep on the Roof|18,
    Numbers in the Garden|15, The Paper Boat Club|24, Moon Bakery|21, Little Rickshaw|26`,
  ),
  travel: list(
    'valley',
    `Lakes of the High North|65, Night Boats|52, Bread Roads|48, The Slow Train|57, Above the Clouds|61,
    Islands of Salt|44, Valleys Without Roads|50, Bazaar Walks|33`,
  ),
  sports: list(
    'cricket',
    `Live: Lions v Falcons, 2nd T20|185, The Dressing Room|55, Final Over|92, Great Catches|28, Street Cricket|36,
    Hockey Classics|48, The Long Run|62, Kabaddi Night|75`,
  ),
  cinema: list(
    'lake',
    `The Houseboat|112, Baarish Ke Baad|128, Ret Ka Safar|97, The Night Mail|101, Star Watchers|88,
    Kite Season|84, A Lantern for Noor|119, The Last Tonga|106, Snow on the Pass|94, Two Umbrellas|99`,
  ),
  comedy: list(
    'stage',
    `Chacha's Garage|27, The Wrong Wedding|34, Neighbours Upstairs|25, Laugh Till Tea|42, Office Samosa|29,
    The Lost Goat|31, Stand Up, Sit Down|48`,
  ),
  cars: list(
    'valley',
    `Mountain Hairpins|38, Old Engines, New Hands|44, The Truck Painters|32, First Drive|26, Desert Rally Diary|56,
    Garage at Midnight|41`,
  ),
  wrestling: list(
    'stage',
    `Akhara Nights|95, The Clay Ring|48, Titans of the Mat|72, Masks and Legends|55, Ringside|34`,
  ),
} as const satisfies Record<string, readonly Programme[]>;

export type Topic = keyof typeof PROGRAMMES;

/**
 * The place of a scene in this list is its letter in a video id, so reordering SCENES changes what
 * ids already handed out will show.
 */
const NAMES = Object.keys(SCENES);

/** An id as the video service gives them, which tells us later what to show and for how long. */
export function videoId(title: string, seconds: number, scene: string): string {
  // Padding to seven and keeping the last six gives this part a fixed width, so the id has 1 + 4 +
  // 6 = 11 characters as long as the seconds fit four base-36 digits. A programme of 44 minutes in
  // the second scene has 2640 seconds and begins with "B021c". This part only tells titles apart:
  // videoOf does not read it from a well-formed id.
  const name = hash(title).toString(36).padStart(7, '0').slice(-6);
  return (
    String.fromCharCode(65 + Math.max(0, NAMES.indexOf(scene))) +
    Math.round(seconds).toString(36).padStart(4, '0') +
    name
  );
}

/** Any other id gives some video too. */
export function videoOf(id: string): { scene: string; seconds: number } {
  // Undoes videoId: "021c" is 2640 again. Where the first of these characters is no base-36 digit,
  // or the id is too short to have any, this is NaN, which fails both comparisons below and so
  // leads to the fallback.
  const seconds = Number.parseInt(id.slice(1, 5), 36);
  // A first character outside the range of scenes gives undefined. The scene is then picked by the
  // hash of the whole id and the length is 240 seconds, so the same id keeps giving the same
  // video.
  const known = NAMES[id.charCodeAt(0) - 65];
  return known && seconds > 0 && seconds < 20_000
    ? { scene: known, seconds }
    : { scene: NAMES[hash(id) % NAMES.length]!, seconds: 240 };
}
