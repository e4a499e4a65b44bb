// The weather's signs: each state of the sky is one emoji, without a variation selector.

/** Weather codes as the World Meteorological Organization numbers them; the first row that holds a code counts. */
const SKY: readonly { from: number; to: number; day: string; night?: string }[] = [
  { from: 0, to: 0, day: '☀', night: '🌙' },
  { from: 1, to: 2, day: '🌤', night: '🌥' },
  { from: 3, to: 3, day: '☁' },
  { from: 45, to: 45, day: '🌫' },
  { from: 48, to: 48, day: '🌫' },
  { from: 51, to: 67, day: '🌧' },
  { from: 71, to: 77, day: '❄' },
  { from: 85, to: 86, day: '❄' },
  { from: 80, to: 82, day: '🌦' },
  { from: 95, to: 99, day: '⛈' },
];
const UNKNOWN = '🌡';

export const WORDS: Readonly<Record<string, string>> = {
  '☀': 'Sunny',
  '🌙': 'Clear',
  '🌤': 'Partly cloudy',
  '🌥': 'Partly cloudy',
  '☁': 'Cloudy',
  '🌫': 'Fog',
  '🌧': 'Rain',
  '❄': 'Snow',
  '🌦': 'Showers',
  '⛈': 'Storms',
  [UNKNOWN]: '',
};

export function icon(code: number | undefined, isDay = true): string {
  const sky = SKY.find(({ from, to }) => code !== undefined && code >= from && code <= to);
  return (!isDay && sky?.night) || sky?.day || UNKNOWN;
}

const FAHRENHEIT = new Set(['US', 'LR', 'MM', 'BS', 'BZ', 'KY', 'PW', 'FM', 'MH']);

/** Whether a country, given by its two letters, counts in degrees Fahrenheit. */
export const countsInFahrenheit = (country: string) => FAHRENHEIT.has(country.toUpperCase());
