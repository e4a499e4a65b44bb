// The weather now in a few letters, for the top bar: the sky and the temperature where the viewer's connection is.
import { CONFIG } from '../../../config.ts';
import { type AddressPlace, addressPlace, get } from '../../frame/outside.ts';
import { countsInFahrenheit, icon } from './signs.ts';

interface Current {
  temperature_2m: number;
  weather_code?: number;
  is_day?: number;
}

/** The coloured emoji of a sign. Beside a clock a night cloud is a plain one. */
function signOf({ weather_code, is_day }: Current): string {
  const sign = icon(weather_code, is_day === 1);
  if (sign === '🌙') return sign;
  return `${sign === '🌥' ? '☁' : sign}\ufe0f`;
}

export const weatherText = (current: Current, country: string) =>
  `${signOf(current)} ${Math.round(current.temperature_2m)}°${countsInFahrenheit(country) ? 'F' : 'C'}`;

/** Looked up once; a failed look-up is tried again at the next call. */
let place: AddressPlace | undefined;

async function findPlace(): Promise<AddressPlace> {
  const found = await addressPlace();
  if (Number.isNaN(found.latitude + found.longitude)) throw new Error('No place for this address');
  return found;
}

/** The text, or nothing when it can't be had. Never fails. */
export async function now(): Promise<string | undefined> {
  try {
    place ??= await findPlace();
    const { latitude, longitude, countryCode } = place;
    const query = new URLSearchParams({
      latitude: String(latitude),
      longitude: String(longitude),
      current: 'temperature_2m,weather_code,is_day',
    });
    if (countsInFahrenheit(countryCode)) query.set('temperature_unit', 'fahrenheit');
    const url = `${CONFIG.weatherService}/v1/forecast?${query}`;
    const { current } = await get<{ current: Current }>(url, true);
    return Number.isFinite(current.temperature_2m) ? weatherText(current, countryCode) : undefined;
  } catch {
    return undefined;
  }
}
