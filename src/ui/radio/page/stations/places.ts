// Where stations are, and where the viewer is.
import { addressPlace } from '../../../frame/outside.ts';
import { inSteps } from '../../../frame/steps.ts';
import { keepAnswers, searchPath, stationsFor } from './directory.ts';
import { type Matched, match, near, placesOf, type Region } from './matching.ts';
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

export const country = keepAnswers(async (code): Promise<Matched> => {
  const list = await stationsFor(searchPath(`countrycode=${encodeURIComponent(code)}`, MOST_IN_COUNTRY));
  return inSteps(match(list, placesOf(PLACES.places[code])));
});

const askPlace = keepAnswers(() => addressPlace());
export const whereAmI = () => askPlace('');

export async function nearList(): Promise<Station[]> {
  const place = await whereAmI();
  return place.countryCode ? near(await country(place.countryCode), place) : [];
}
