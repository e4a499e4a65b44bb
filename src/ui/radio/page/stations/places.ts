// Where stations are, and where the viewer is.
import { km } from '../../../frame/earth.ts';
import { type AddressPlace, addressPlace } from '../../../frame/outside.ts';
import { inSteps } from '../../../frame/steps.ts';
import { keepAnswers, searchPath, stationsFor } from './directory.ts';
import { hasPosition, type Matched, match, norm, placesOf, type Region } from './matching.ts';
import table from './places.json' with { type: 'json' };
import type { Station } from './station.ts';

/** scripts/places.js makes it. */
const PLACES = table as unknown as {
  countries: Readonly<Record<string, readonly [name: string, continent: string]>>;
  places: Readonly<Record<string, readonly Region[]>>;
};

export const continentOf = (code: string) => PLACES.countries[code]?.[1];
export const ccName = (code: string, fallback = '') => PLACES.countries[code]?.[0] ?? (fallback || code);

const MOST_IN_COUNTRY = 2500;

export interface CountryStations extends Matched {
  cc: string;
  /** All of them, the most clicked first. */
  list: readonly Station[];
}

export const country = keepAnswers(async (cc): Promise<CountryStations> => {
  const list = await stationsFor(searchPath(`countrycode=${encodeURIComponent(cc)}`, MOST_IN_COUNTRY));
  return { cc, list, ...(await inSteps(match(list, placesOf(PLACES.places[cc])))) };
});

const askPlace = keepAnswers(() => addressPlace());
export const whereAmI = () => askPlace('');

const NEAR_KM = 60;
/** With fewer stations the search goes on further afield. */
const ENOUGH = 8;
const FROM_COUNTRY = 60;
const MOST_NEAR = 120;

/** The stations of a country that are near a place in it. */
export function near(
  { list, provs }: Pick<CountryStations, 'list' | 'provs'>,
  { latitude, longitude, city, region }: AddressPlace,
): Station[] {
  const found = new Set<Station>();
  const add = (some: readonly Station[] = []) => {
    for (const station of some) found.add(station);
  };
  if (latitude || longitude) {
    add(
      list.filter(
        (station) => hasPosition(station) && km(latitude, longitude, station.lat, station.lon) < NEAR_KM,
      ),
    );
  }
  const cityKey = norm(city);
  const regionKey = norm(region);
  if (cityKey) add(provs.flatMap(({ cities }) => cities).find(({ key }) => key === cityKey)?.stations);
  if (found.size < ENOUGH && regionKey) add(provs.find(({ key }) => key === regionKey)?.stations);
  if (found.size < ENOUGH) add(list.slice(0, FROM_COUNTRY));
  return list.filter((station) => found.has(station)).slice(0, MOST_NEAR);
}

export async function nearList(): Promise<Station[]> {
  const place = await whereAmI();
  return place.countryCode ? near(await country(place.countryCode), place) : [];
}
