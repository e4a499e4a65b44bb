// A radio station as the page keeps it, in lists and in storage.

export interface Station {
  stationuuid: string;
  name: string;
  /** The stream. */
  url_resolved: string;
  favicon?: string;
  country?: string;
  countrycode?: string;
  /** Whatever somebody wrote there: a region, a town, nothing. */
  state?: string;
  /** In kilobits a second; 0 when nobody knows. */
  bitrate?: number;
  codec?: string;
  tags?: string;
  lat?: number;
  lon?: number;
  city?: string;
}

/** A station as the directory sends it. */
export interface Listed extends Station {
  hls?: number | boolean;
  geo_lat?: number | null;
  geo_long?: number | null;
}

/** What the page keeps of a station; a kept one stays as it is. */
export function slim(s: Listed): Station {
  return {
    stationuuid: s.stationuuid,
    name: s.name.trim(),
    url_resolved: s.url_resolved,
    favicon: s.favicon,
    country: s.country,
    countrycode: s.countrycode,
    state: s.state,
    bitrate: s.bitrate,
    codec: s.codec,
    tags: s.tags,
    lat: s.geo_lat ?? s.lat,
    lon: s.geo_long ?? s.lon,
    city: s.city,
  };
}

const PLAYABLE = new Set(['MP3', 'AAC', 'AAC+', 'OGG', 'OPUS']);

/** No station has so many letters in all its texts: drawing them would stop the window. */
const MOST_LETTERS = 5000;
const lettersOf = (station: Listed) =>
  Object.values(station).reduce<number>(
    (sum, value) => sum + (typeof value === 'string' ? value.length : 0),
    0,
  );

/** The stations that the page can play, one for each name. */
export function clean(list: readonly Listed[]): Listed[] {
  const names = new Set<string>();
  return list.filter((station) => {
    const { url_resolved, hls, codec, name } = station;
    if (!url_resolved || hls || !PLAYABLE.has(String(codec).toUpperCase())) return false;
    // One careless entry must not cost the whole list.
    if (typeof name !== 'string' || lettersOf(station) > MOST_LETTERS) return false;
    const key = name.trim().toLowerCase();
    return !names.has(key) && Boolean(names.add(key));
  });
}

/** Longer ones are sentences, not names. */
const LONGEST_STATE = 28;
const LONGEST_COUNTRY = 24;

/** Where a station is and how good it sounds, in one line. */
export function where({ state, country, countrycode, bitrate }: Station): string {
  const place =
    (state && state.length < LONGEST_STATE && state) ||
    (country && country.length < LONGEST_COUNTRY && country) ||
    countrycode;
  return [place, bitrate && `${bitrate} kbps`].filter(Boolean).join(' · ');
}

/** The colour of its artwork, in degrees. */
export function hueOf({ name }: Pick<Station, 'name'>): number {
  return [...name].reduce((sum, letter) => sum + letter.charCodeAt(0), 0) % 360;
}

/** What stands on its artwork while there is no picture. */
export const letterOf = ({ name }: Pick<Station, 'name'>): string =>
  /[A-Za-z0-9\u0600-\u06ff\u0900-\u097f]/.exec(name)?.[0].toUpperCase() ?? '📻';

export const countText = (count: number) => `${count} ${count === 1 ? 'station' : 'stations'}`;
