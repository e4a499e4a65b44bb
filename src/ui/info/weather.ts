// The weather now in a few letters, for the top bar: the sky and the temperature at the viewer's place.
import { CONFIG } from '../../config.ts';

const LIMIT_MS = 15_000;

/** Countries that count in degrees Fahrenheit. */
const FAHRENHEIT = new Set(['US', 'LR', 'MM', 'BS', 'BZ', 'KY', 'PW', 'FM', 'MH']);

/** The first row that holds the service's weather code counts. */
const SKY: readonly { from: number; to: number; day: string; night?: string }[] = [
  { from: 0, to: 0, day: '☀️', night: '🌙' },
  { from: 1, to: 2, day: '🌤️', night: '☁️' },
  { from: 3, to: 3, day: '☁️' },
  { from: 45, to: 48, day: '🌫️' },
  { from: 51, to: 67, day: '🌧️' },
  { from: 71, to: 77, day: '❄️' },
  { from: 85, to: 86, day: '❄️' },
  { from: 80, to: 82, day: '🌦️' },
  { from: 95, to: 99, day: '⛈️' },
];
const UNKNOWN_SKY = '🌡️';

interface Place {
  latitude: number;
  longitude: number;
  country_code?: string;
}
interface Current {
  temperature_2m: number;
  weather_code?: number;
  is_day?: number;
}

export function weatherText({ temperature_2m, weather_code = -1, is_day }: Current, country = ''): string {
  const sky = SKY.find(({ from, to }) => weather_code >= from && weather_code <= to);
  const sign = (is_day !== 1 && sky?.night) || sky?.day || UNKNOWN_SKY;
  // Adding 0 turns a rounded "-0" into "0".
  const degrees = Math.round(temperature_2m) + 0;
  return `${sign} ${degrees}°${FAHRENHEIT.has(country.toUpperCase()) ? 'F' : 'C'}`;
}

async function read<Value>(url: string): Promise<Value> {
  const answer = await fetch(url, { signal: AbortSignal.timeout(LIMIT_MS) });
  if (!answer.ok) throw new Error(`HTTP ${answer.status}`);
  return (await answer.json()) as Value;
}

/** Looked up once; a failed look-up is tried again at the next call. */
let place: Place | undefined;

/** The text, or nothing when it can't be had. Never fails. */
export async function now(): Promise<string | undefined> {
  try {
    place ??= await read<Place>(CONFIG.geolocation);
    const country = place.country_code ?? '';
    const query = new URLSearchParams({
      latitude: String(place.latitude),
      longitude: String(place.longitude),
      current: 'temperature_2m,weather_code,is_day',
    });
    if (FAHRENHEIT.has(country.toUpperCase())) query.set('temperature_unit', 'fahrenheit');
    const { current } = await read<{ current: Current }>(`${CONFIG.weatherService}/v1/forecast?${query}`);
    return Number.isFinite(current.temperature_2m) ? weatherText(current, country) : undefined;
  } catch {
    return undefined;
  }
}
