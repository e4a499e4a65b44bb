// Sorts a country's stations into its regions and towns, by whatever each station tells of its place.
import { km } from '../../../frame/earth.ts';
import type { AddressPlace } from '../../../frame/outside.ts';
import type { Station } from './station.ts';

export interface City {
  name: string;
  key: string;
  lat: number;
  lon: number;
  province: Province;
  stations: Station[];
}

export interface Province {
  name: string;
  key: string;
  cities: City[];
  stations: Station[];
}

export interface Matched {
  /** All of the country's, the most clicked first. */
  list: readonly Station[];
  /** Those with stations, most stations first. */
  provinces: Province[];
  /** Stations in no region that is known. */
  other: Station[];
}

/** A region with its towns, the largest first, as the table of places has them. */
export type Region = readonly [
  name: string,
  towns: readonly (readonly [name: string, lat: number, lon: number])[],
];

const COMMON_WORDS =
  /\b(province|state|region|territory|of|the|division|capital|oblast|governorate|prefecture|department)\b/g;

/** What is left of a name when it is written without accents, capitals, signs and words such as "province". */
export const norm = (name: string | undefined): string =>
  (name ?? '')
    .normalize('NFD')
    .replace(/[\u0300-\u036f]/g, '')
    .toLowerCase()
    .replace(COMMON_WORDS, ' ')
    .replace(/[^a-z0-9]+/g, ' ')
    .trim();

export const placesOf = (regions: readonly Region[] = []): Province[] =>
  regions.map(([name, towns]) => {
    const province: Province = { name, key: norm(name), cities: [], stations: [] };
    province.cities = towns.map(([name, lat, lon]) => ({
      name,
      key: norm(name),
      lat,
      lon,
      province,
      stations: [],
    }));
    return province;
  });

/** Many stations write a zero where they know nothing. */
export const hasPosition = (station: Station): station is Station & { lat: number; lon: number } =>
  typeof station.lat === 'number' &&
  typeof station.lon === 'number' &&
  (station.lat !== 0 || station.lon !== 0);

/** A station further away belongs to no town. */
const NEAR_KM = 40;
/** Degrees to the north or south; what is further is not worth measuring. */
const NEAR_DEGREES = 0.37;

function nearest(cities: readonly City[], { lat, lon }: { lat: number; lon: number }): City | undefined {
  let found: City | undefined;
  let least = NEAR_KM;
  for (const city of cities) {
    if (Math.abs(city.lat - lat) > NEAR_DEGREES) continue;
    const away = km(lat, lon, city.lat, city.lon);
    if (away >= least) continue;
    found = city;
    least = away;
  }
  return found;
}

const SHORTEST_IN_NAME = 4;

/** Finds towns by their names inside longer texts. */
function townsInTexts(cities: readonly City[]) {
  const places = new Map<string, number>();
  let mostWords = 1;
  for (const [place, { key }] of cities.entries()) {
    if (key.length < SHORTEST_IN_NAME || places.has(key)) continue;
    places.set(key, place);
    mostWords = Math.max(mostWords, key.split(' ').length);
  }
  /** The first town of the table that the text names. */
  return (text: string): City | undefined => {
    const words = text.split(' ');
    let first = Number.POSITIVE_INFINITY;
    for (let from = 0; from < words.length; from += 1) {
      let some = '';
      for (const word of words.slice(from, from + mostWords)) {
        some = some ? `${some} ${word}` : word;
        first = Math.min(first, places.get(some) ?? first);
      }
    }
    return cities[first];
  };
}

/** Works in small steps: between two of them the page can draw. */
export function* match(list: readonly Station[], provinces: Province[]): Generator<void, Matched> {
  const cities = provinces.flatMap((province) => province.cities);
  const provinceOf = new Map(provinces.map((province) => [province.key, province]));
  const cityOf = new Map([...cities].reverse().map((city) => [city.key, city]));
  yield;
  const inTexts = new Map<Province | undefined, ReturnType<typeof townsInTexts>>();
  const other: Station[] = [];

  /** Also when more words follow its name ("Punjab, Pakistan"), or some are missing ("Khyber"). */
  function findProvince(key: string): Province | undefined {
    if (!key) return undefined;
    if (provinceOf.has(key)) return provinceOf.get(key);
    const found = provinces.find(
      (province) => `${key} `.startsWith(`${province.key} `) || province.key.startsWith(`${key} `),
    );
    if (found) provinceOf.set(key, found);
    return found;
  }

  function townNamed(name: string, province: Province | undefined): City | undefined {
    let find = inTexts.get(province);
    if (!find) {
      find = townsInTexts(province?.cities ?? cities);
      inTexts.set(province, find);
    }
    return find(norm(name));
  }

  for (const station of list) {
    const state = norm(station.state);
    let province = findProvince(state);
    let city: City | undefined;
    if (!province && state) city = cityOf.get(state);
    else if (province && province.key !== state) city = province.cities.find(({ key }) => key === state);
    if (!city && hasPosition(station)) city = nearest(province?.cities ?? cities, station);
    city ??= townNamed(station.name, province);
    province ??= city?.province;
    city?.stations.push(station);
    (province?.stations ?? other).push(station);
    yield;
  }
  const found = provinces
    .filter(({ stations }) => stations.length)
    .sort((a, b) => b.stations.length - a.stations.length);
  return { list, provinces: found, other };
}

const AROUND_KM = 60;
/** With fewer stations the search goes on further afield. */
const ENOUGH = 8;
const FROM_COUNTRY = 60;
const MOST_NEAR = 120;

/** The stations of a country that are near a place in it. */
export function near(
  { list, provinces }: Matched,
  { latitude, longitude, city, region }: AddressPlace,
): Station[] {
  const found = new Set<Station>();
  const add = (some: readonly Station[] = []) => {
    for (const station of some) found.add(station);
  };
  if (latitude || longitude) {
    add(
      list.filter(
        (station) => hasPosition(station) && km(latitude, longitude, station.lat, station.lon) < AROUND_KM,
      ),
    );
  }
  const cityKey = norm(city);
  const regionKey = norm(region);
  if (cityKey) add(provinces.flatMap(({ cities }) => cities).find(({ key }) => key === cityKey)?.stations);
  if (found.size < ENOUGH && regionKey) add(provinces.find(({ key }) => key === regionKey)?.stations);
  if (found.size < ENOUGH) add(list.slice(0, FROM_COUNTRY));
  return list.filter((station) => found.has(station)).slice(0, MOST_NEAR);
}
