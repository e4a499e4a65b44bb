// The weather's slides: what each of them says, worked out from the forecast alone.
import { twelveHours } from '../../frame/clock.ts';
import type { Forecast, ForecastDay, TownWeather } from './forecast.ts';
import { WORDS } from './signs.ts';

export interface Box {
  title: string;
  /** Stands behind the title, in lighter letters. */
  day?: number;
  icon: string;
  value: string;
  /** The icon is a sign, no sky that moves. */
  isSign?: boolean;
  isHigh?: boolean;
}

export interface Line {
  text: string;
  isWarning?: boolean;
}

/** Boxes side by side, or lines one below the other. */
export type Slide = { header: string } & ({ boxes: readonly Box[] } | { lines: readonly Line[] });

/** The forecast's days, from one to another; tomorrow is the first. */
const WEEKS = [
  { header: 'THIS WEEK', from: 0, to: 5 },
  { header: 'NEXT WEEK', from: 5, to: 10 },
  { header: '2-WEEK FORECAST', from: 10, to: 14 },
];
const FEWEST_SIGNS = 3;
const TOWNS_AT_ONCE = 3;
const MOST_ALERTS = 2;
const MOST_LINES = 3;
/** The index from which on nobody should be in the sun for long. */
const HIGH_UV = 8;

/** With a true minus sign, as long as the figures are wide. */
export const degrees = (temperature: number): string => `${temperature}°`.replace('-', '−');

function timeText(clock: string | undefined): string | undefined {
  if (!clock) return undefined;
  const [hours = 0, minutes = 0] = clock.split(':').map(Number);
  return twelveHours(hours * 60 + minutes).time;
}

function sunAndSky({ sunrise, sunset, todayHigh, todayRain, uv }: Forecast): Box[] {
  const signs = [
    { title: 'SUNRISE', icon: '🌅', value: timeText(sunrise) },
    { title: 'SUNSET', icon: '🌇', value: timeText(sunset) },
    { title: 'HIGH', icon: '🌡', value: todayHigh === undefined ? undefined : degrees(todayHigh) },
    { title: 'RAIN', icon: '☔', value: todayRain === undefined ? undefined : `${todayRain}%` },
    { title: 'UV', icon: '😎', value: uv?.toString(), isHigh: (uv ?? 0) >= HIGH_UV },
  ];
  return signs.flatMap(({ value, ...sign }) => (value ? [{ ...sign, value, isSign: true }] : []));
}

function warningFor({ icon, rain }: ForecastDay): string | undefined {
  if (icon === '⛈') return 'Storms expected tomorrow';
  if (icon === '❄' && rain >= 50) return 'Snow likely tomorrow: roads may be slippery';
  if (rain >= 70) return 'Rain very likely tomorrow: take an umbrella';
  return undefined;
}

function outlook({ periods, days: [tomorrow] }: Forecast, alerts: readonly string[]): Line[] {
  const lines: Line[] = alerts.slice(0, MOST_ALERTS).map((text) => ({ text, isWarning: true }));
  const tonight = periods.find(({ name }) => name === 'NITE');
  if (tonight)
    lines.push({ text: `Tonight: ${degrees(tonight.temperature)}, ${WORDS[tonight.icon] || '—'}` });
  if (tomorrow) {
    const { high, low, icon, rain } = tomorrow;
    const parts = [`${degrees(high)} / ${degrees(low)}`, WORDS[icon], rain >= 30 && `rain ${rain}%`];
    lines.push({ text: `Tomorrow: ${parts.filter(Boolean).join(', ')}` });
    const warning = alerts.length ? undefined : warningFor(tomorrow);
    if (warning) lines.push({ text: warning, isWarning: true });
  }
  return lines.slice(0, MOST_LINES);
}

/** In their order; a slide that has nothing to show is left out. */
export function cp24Slides(
  forecast: Forecast | undefined,
  nearby: readonly TownWeather[] = [],
  alerts: readonly string[] = [],
): Slide[] {
  if (!forecast) return [];
  const { periods, days } = forecast;
  const signs = sunAndSky(forecast);
  const boxes: { header: string; boxes: Box[] }[] = [
    {
      header: 'NEXT 24 HOURS',
      boxes: periods.map(({ name, icon, temperature }) => ({
        title: name,
        icon,
        value: degrees(temperature),
      })),
    },
    ...WEEKS.map(({ header, from, to }) => ({
      header,
      boxes: days.slice(from, to).map(({ name, dayOfMonth, icon, high }) => ({
        title: name,
        day: dayOfMonth,
        icon,
        value: degrees(high),
      })),
    })),
    { header: "TODAY'S SUN AND SKY", boxes: signs.length < FEWEST_SIGNS ? [] : signs },
  ];
  for (let first = 0; first < nearby.length; first += TOWNS_AT_ONCE) {
    const towns = nearby.slice(first, first + TOWNS_AT_ONCE);
    boxes.push({
      header: 'AROUND YOU NOW',
      boxes: towns.map(({ name, icon, temperature }) => ({
        title: name.toUpperCase(),
        icon,
        value: degrees(temperature),
      })),
    });
  }
  const lines = outlook(forecast, alerts);
  const header = alerts.length ? 'WEATHER WARNING' : 'NEXT 24 HOURS OUTLOOK';
  return [...boxes.filter(({ boxes }) => boxes.length), ...(lines.length ? [{ header, lines }] : [])];
}
