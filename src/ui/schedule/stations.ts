// The maker's own channels, in the order in which they load.
import { CONFIG } from '../../config.ts';

export interface OwnStation {
  id: string;
  /** Its number on the maker's website: gives the language and the order within it. */
  dial: string;
  name: string;
  logo: string;
  /** Address of the schedule that plays for as long as the owner has saved none. */
  ready: string;
  /** The ready-made schedule is another station's free films. */
  backup: boolean;
  /** Official YouTube videos on the maker's locked page; the schedule plays only when those refuse. */
  yt: boolean;
}

/**
 * "schedule" plays in the window's own player, the others on YouTube; "borrowed" has another station's films
 * for the times when YouTube refuses.
 */
type Kind = 'schedule' | 'youtube' | 'borrowed';

const ROWS: readonly [dial: string, id: string, name: string, logo: string, ready: string, kind: Kind][] = [
  ['0', 'pone', 'ParluneDudav One', 'plc-one', 'play/pone', 'schedule'],
  ['1', 'main', 'ParluneTelvora', 'plc-tv', 'test-schedule', 'schedule'],
  ['2', 'dramas', 'ParluneDudav Dramas Urdu', 'plc-dramas', 'filmein-schedule', 'borrowed'],
  ['3', 'musicur', 'ParluneDudav Music Urdu', 'plc-musicur', 'sur-schedule', 'borrowed'],
  ['4', 'cookingur', 'ParluneDudav Cooking Urdu', 'plc-cookingur', 'filmein-schedule', 'borrowed'],
  ['5', 'shayari', 'ParluneDudav Shayari', 'plc-shayari', 'filmein-schedule', 'borrowed'],
  ['21', 'filmein', 'ParluneDudav Cinema', 'plc-cinema', 'filmein-schedule', 'youtube'],
  ['22', 'hindi', 'ParluneDudav Movies Hindi', 'plc-hindi', 'filmein-schedule', 'borrowed'],
  ['24', 'hindidramas', 'ParluneDudav Dramas Hindi', 'plc-dramas-hindi', 'filmein-schedule', 'borrowed'],
  ['25', 'comedy', 'ParluneDudav Comedy Hindi', 'plc-comedy', 'comedy-schedule', 'youtube'],
  ['26', 'cooking', 'ParluneDudav Cooking Hindi', 'plc-cooking', 'filmein-schedule', 'borrowed'],
  ['27', 'kavi', 'ParluneDudav Kavi Sammelan', 'plc-kavi', 'filmein-schedule', 'borrowed'],
  ['28', 'kidshi', 'ParluneDudav Kids Hindi', 'plc-kidshi', 'kids-schedule', 'borrowed'],
  ['30', 'teenshi', 'ParluneDudav Teens Hindi', 'plc-teenshi', 'filmein-schedule', 'borrowed'],
  ['32', 'autohi', 'ParluneDudav Auto Hindi', 'plc-auto-hindi', 'sports-schedule', 'borrowed'],
  ['41', 'english', 'ParluneDudav Movies English', 'plc-english', 'filmein-schedule', 'borrowed'],
  ['42', 'trailers', 'Trailers English', 'trailers-english', 'filmein-schedule', 'borrowed'],
  ['43', 'kids', 'ParluneDudav Kids English', 'plc-kids', 'kids-schedule', 'youtube'],
  ['44', 'teens', 'ParluneDudav Teens English', 'plc-teens', 'filmein-schedule', 'borrowed'],
  ['45', 'travel', 'ParluneDudav Travel', 'plc-travel', 'travel-schedule', 'youtube'],
  ['46', 'sports', 'ParluneDudav Sports', 'plc-sports', 'sports-schedule', 'youtube'],
  ['9', 'comedyur', 'ParluneDudav Comedy Urdu', 'plc-comedyur', 'comedy-schedule', 'borrowed'],
  ['49', 'comedyen', 'ParluneDudav Comedy English', 'plc-comedyen', 'comedy-schedule', 'borrowed'],
  ['47', 'auto', 'ParluneDudav Auto', 'plc-auto', 'sports-schedule', 'borrowed'],
  ['50', 'wrestling', 'ParluneDudav Wrestling', 'plc-wrestling', 'sports-schedule', 'borrowed'],
  ['61', 'sur', 'ParluneDudav Music Punjabi', 'plc-music', 'sur-schedule', 'youtube'],
  ['62', 'gurbani', 'ParluneDudav Gurbani', 'plc-gurbani', 'gurbani-schedule', 'youtube'],
  ['63', 'moviespa', 'ParluneDudav Movies Punjabi', 'plc-moviespa', 'filmein-schedule', 'borrowed'],
  ['64', 'sufi', 'ParluneDudav Sufi Qawwali', 'plc-sufi', 'sur-schedule', 'borrowed'],
  ['65', 'comedypa', 'ParluneDudav Comedy Punjabi', 'plc-comedypa', 'comedy-schedule', 'borrowed'],
  ['6', 'trailersur', 'Trailers Urdu', 'trailers-urdu', 'filmein-schedule', 'borrowed'],
  ['7', 'foreignur', 'ParluneDudav Foreign Dramas', 'plc-foreignur', 'filmein-schedule', 'borrowed'],
  ['8', 'news', 'ParluneDudav News', 'plc-news', 'news-schedule', 'schedule'],
  ['31', 'trailershi', 'Trailers Hindi', 'trailers-hindi', 'filmein-schedule', 'borrowed'],
  ['66', 'trailerspa', 'Trailers Punjabi', 'trailers-punjabi', 'filmein-schedule', 'borrowed'],
];

export const STATIONS: readonly OwnStation[] = ROWS.map(([dial, id, name, logo, ready, kind]) => ({
  id,
  dial,
  name,
  logo: `${CONFIG.channelHost}/channel/logos/${logo}.png`,
  ready: `${CONFIG.channelHost}/channel/${ready}.json`,
  backup: kind === 'borrowed',
  yt: kind !== 'schedule',
}));

/** The ready-made schedule of the station "main". */
export const TEST_SCHEDULE_URL = `${CONFIG.channelHost}/channel/test-schedule.json`;
