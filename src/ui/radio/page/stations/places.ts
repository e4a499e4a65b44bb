// Where stations are, and where the viewer is.
import { addressPlace } from '../../../frame/outside.ts';
import { inSteps } from '../../../frame/steps.ts';
import countries from './countries.json' with { type: 'json' };
import { keepAnswers, searchPath, stationsFor } from './directory.ts';
import { type Matched, match, near, placesOf, type Region } from './matching.ts';
import type { Station } from './station.ts';

// scripts/places.js makes both tables.

const COUNTRIES = countries as unknown as Readonly<
  Record<string, readonly [name: string, continent: string]>
>;

export const continentOf = (code: string) => COUNTRIES[code]?.[1];
export const ccName = (code: string, fallback = '') => COUNTRIES[code]?.[0] ?? (fallback || code);

/** A file of its own, beside the page: it is large, and the page comes sooner without it. */
const loadRegions = keepAnswers(async (file): Promise<Readonly<Record<string, readonly Region[]>>> => {
  const answer = await fetch(file);
  return (await answer.json()).places;
});

const MOST_IN_COUNTRY = 2500;

export const country = keepAnswers(async (code): Promise<Matched> => {
  const [list, regions] = await Promise.all([
    stationsFor(searchPath(`countrycode=${encodeURIComponent(code)}`, MOST_IN_COUNTRY)),
    loadRegions('places.json'),
  ]);
  return inSteps(match(list, placesOf(regions[code])));
});

const askPlace = keepAnswers(() => addressPlace());
export const whereAmI = () => askPlace('');

export async function nearList(): Promise<Station[]> {
  const place = await whereAmI();
  return place.countryCode ? near(await country(place.countryCode), place) : [];
}
