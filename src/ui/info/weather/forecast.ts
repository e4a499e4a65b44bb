// The weather now and in the days to come, at the viewer's place and in the towns around it.
import { CONFIG } from '../../../config.ts';
import { get } from '../../frame/outside.ts';
import type { Place } from '../../prayer/prayer.ts';
import { countsInFahrenheit, icon } from './signs.ts';
import { around } from './towns.ts';

/** Degrees are whole, and in the place's own unit. What the service leaves out is undefined. */
export interface Forecast {
  temperature: number;
  feelsLike: number;
  unit: 'C' | 'F';
  /** A sign of the sky, as everywhere below: `WORDS` has its word. */
  icon: string;
  /** The fourteen days after today. */
  days: ForecastDay[];
  /** The next parts of the day, at most five. */
  periods: ForecastPeriod[];
  /** In percent. */
  humidity: number | undefined;
  /** In km/h, or in miles an hour with degrees Fahrenheit. */
  wind: number | undefined;
  /** As in "06:12", on the place's own clock. */
  sunrise: string | undefined;
  sunset: string | undefined;
  uv: number | undefined;
  todayHigh: number | undefined;
  /** The chance in percent. */
  todayRain: number | undefined;
}

export interface ForecastDay {
  /** As in "MON". */
  name: string;
  icon: string;
  high: number;
  low: number;
  /** The chance in percent. */
  rain: number;
  dayOfMonth: number;
}

interface ForecastPeriod {
  /** "MORN", "AFT", "EVE" or "NITE". */
  name: string;
  icon: string;
  temperature: number;
}

export interface TownWeather {
  name: string;
  icon: string;
  temperature: number;
}

const DAY_NAMES = ['SUN', 'MON', 'TUE', 'WED', 'THU', 'FRI', 'SAT'];
/** By the hour at which each is looked at. */
const PERIODS: Readonly<Record<number, string>> = { 8: 'MORN', 13: 'AFT', 18: 'EVE', 23: 'NITE' };
const MOST_PERIODS = 5;
const DAYS = 15;
const FEWEST_TOWNS = 3;

type Values = Readonly<Record<string, unknown>>;
/** One list for each quantity, with a value for each day or hour. */
type Series = Readonly<Record<string, readonly unknown[] | undefined>>;
interface Reply {
  current?: Values;
  daily?: Series;
  hourly?: Series;
}

const numberOf = (value: unknown) => (typeof value === 'number' ? value : undefined);
const rounded = (value: unknown) => (typeof value === 'number' ? Math.round(value) : undefined);
const timeOf = (moment: unknown) => (typeof moment === 'string' ? moment.split('T')[1] : undefined);
const skyOf = ({ weather_code, is_day }: Values) => icon(numberOf(weather_code), (is_day ?? 1) === 1);

/** The values that all series have at one position. */
const at = (series: Series, index: number): Values =>
  Object.fromEntries(Object.entries(series).map(([name, values]) => [name, values?.[index]]));
const all = (series: Series | undefined) => (series?.time ?? []).map((_, index) => at(series!, index));

function dayOf(day: Values): ForecastDay | undefined {
  const date = new Date(`${day.time}T00:00Z`);
  const [high, low] = [rounded(day.temperature_2m_max), rounded(day.temperature_2m_min)];
  // The service may know less of the last days.
  if (high === undefined || low === undefined) return undefined;
  return {
    name: DAY_NAMES[date.getUTCDay()] ?? '',
    icon: skyOf(day),
    high,
    low,
    rain: numberOf(day.precipitation_probability_max) ?? 0,
    dayOfMonth: date.getUTCDate(),
  };
}

function periodOf(hour: Values): ForecastPeriod | undefined {
  const name = PERIODS[Number(timeOf(hour.time)?.split(':')[0])];
  const temperature = rounded(hour.temperature_2m);
  return name && temperature !== undefined ? { name, icon: skyOf(hour), temperature } : undefined;
}

const isThere = <Value>(value: Value | undefined): value is Value => value !== undefined;

/** Fails when the reply lacks the weather now or the days. */
export function parseForecast({ current, daily, hourly }: Reply, unit: 'C' | 'F'): Forecast {
  const temperature = rounded(current?.temperature_2m);
  if (!current || !daily || temperature === undefined) throw new Error('No forecast in the reply');
  const today = at(daily, 0);
  const later = all(hourly).filter(({ time }) => String(time) > String(current.time));
  return {
    temperature,
    feelsLike: rounded(current.apparent_temperature) ?? temperature,
    unit,
    icon: skyOf(current),
    days: all(daily).slice(1).map(dayOf).filter(isThere),
    periods: later.map(periodOf).filter(isThere).slice(0, MOST_PERIODS),
    humidity: rounded(current.relative_humidity_2m),
    wind: rounded(current.wind_speed_10m),
    sunrise: timeOf(today.sunrise),
    sunset: timeOf(today.sunset),
    uv: rounded(today.uv_index_max),
    todayHigh: rounded(today.temperature_2m_max),
    todayRain: numberOf(today.precipitation_probability_max),
  };
}

const ask = <Answer>(query: Record<string, string>) =>
  get<Answer>(`${CONFIG.weatherService}/v1/forecast?${new URLSearchParams(query)}`, true);

export async function forecast(place: Place | null | undefined): Promise<Forecast | undefined> {
  if (!place) return undefined;
  const inFahrenheit = countsInFahrenheit(place.country);
  const reply = await ask<Reply>({
    latitude: String(place.latitude),
    longitude: String(place.longitude),
    current: 'temperature_2m,apparent_temperature,weather_code,is_day,relative_humidity_2m,wind_speed_10m',
    hourly: 'temperature_2m,weather_code,is_day',
    daily:
      'weather_code,temperature_2m_max,temperature_2m_min,precipitation_probability_max,sunrise,sunset,uv_index_max',
    forecast_days: String(DAYS),
    timezone: 'auto',
    ...(inFahrenheit && { temperature_unit: 'fahrenheit', wind_speed_unit: 'mph' }),
  });
  return parseForecast(reply, inFahrenheit ? 'F' : 'C');
}

/** Reads the reply for several towns, whose names are given in the order in which they were asked for. */
export function parseNearby(reply: Reply | readonly Reply[], names: readonly string[]): TownWeather[] {
  const towns: readonly Reply[] = Array.isArray(reply) ? reply : [reply];
  return towns.flatMap(({ current }, index) => {
    const name = names[index];
    const temperature = rounded(current?.temperature_2m);
    if (!current || !name || temperature === undefined) return [];
    return [{ name: name.replace(/ (UK|PK)$/, ''), icon: skyOf(current), temperature }];
  });
}

/** The weather now in up to six towns around; none where only one or two lie near. */
export async function nearby(place: Place | null | undefined): Promise<TownWeather[]> {
  const towns = place ? around(place.latitude, place.longitude, place.city) : [];
  if (!place || towns.length < FEWEST_TOWNS) return [];
  const reply = await ask<Reply | Reply[]>({
    latitude: towns.map(({ latitude }) => latitude.toFixed(2)).join(),
    longitude: towns.map(({ longitude }) => longitude.toFixed(2)).join(),
    current: 'temperature_2m,weather_code,is_day',
    timezone: 'auto',
    ...(countsInFahrenheit(place.country) && { temperature_unit: 'fahrenheit' }),
  });
  return parseNearby(
    reply,
    towns.map(({ name }) => name),
  );
}
