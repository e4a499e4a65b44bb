/*
 * Checks which slides `cp24Slides` makes of a forecast, in which order and with which words.
 * `FULL` has a value for each slide, and the cases replace single fields of it to reach a limit or
 * leave something out. `textOf` turns boxes and lines into short strings, so that whole slides can
 * be compared as plain lists.
 */
import { expect, it } from 'vitest';
import type { Forecast, ForecastDay } from './forecast.ts';
import { cp24Slides, type Slide } from './slides.ts';

const day = (dayOfMonth: number, changes: Partial<ForecastDay> = {}): ForecastDay => ({
  name: 'MON',
  icon: '☁',
  high: 13,
  low: -2,
  rain: 20,
  dayOfMonth,
  ...changes,
});
/**
 * Some values sit on a limit: `uv` 8 is the first that counts as high, and `todayRain` 0 has to
 * appear as "0%" and not pass for missing.
 */
const FULL: Forecast = {
  temperature: 12,
  feelsLike: 10,
  unit: 'C',
  icon: '🌦',
  days: Array.from({ length: 14 }, (_, index) => day(index + 1)),
  periods: ['EVE', 'NITE', 'MORN', 'AFT', 'EVE'].map((name) => ({ name, icon: '🌙', temperature: -6 })),
  humidity: 81,
  wind: 18,
  sunrise: '06:12',
  sunset: '18:40',
  uv: 8,
  todayHigh: 14,
  todayRain: 0,
};
const TOWNS = ['Markham', 'Vaughan', 'Oakville', 'Brampton', 'Ajax'].map((name) => ({
  name,
  icon: '☀',
  temperature: 9,
}));

const textOf = (slide: Slide) =>
  'lines' in slide
    ? slide.lines.map(({ text, isWarning }) => (isWarning ? `! ${text}` : text))
    : slide.boxes.map(({ title, day = '', value, isHigh }) => `${title}${day} ${value}${isHigh ? '!' : ''}`);

it('shows all there is to say, each slide with its share', () => {
  const slides = cp24Slides(FULL, TOWNS).map((slide) => [slide.header, textOf(slide)]);
  // `at` starts from 0 in each slice, so `from` is added back: `week(5, 10)` gives MON6 to MON10.
  const week = (from: number, to: number) =>
    FULL.days.slice(from, to).map((_, at) => `MON${from + at + 1} 13°`);
  expect(slides).toEqual([
    ['NEXT 24 HOURS', ['EVE −6°', 'NITE −6°', 'MORN −6°', 'AFT −6°', 'EVE −6°']],
    ['THIS WEEK', week(0, 5)],
    ['NEXT WEEK', week(5, 10)],
    ['2-WEEK FORECAST', week(10, 14)],
    ["TODAY'S SUN AND SKY", ['SUNRISE 6:12', 'SUNSET 6:40', 'HIGH 14°', 'RAIN 0%', 'UV 8!']],
    ['AROUND YOU NOW', ['MARKHAM 9°', 'VAUGHAN 9°', 'OAKVILLE 9°']],
    ['AROUND YOU NOW', ['BRAMPTON 9°', 'AJAX 9°']],
    ['NEXT 24 HOURS OUTLOOK', ['Tonight: −6°, Clear', 'Tomorrow: 13° / −2°, Cloudy']],
  ]);
  expect(cp24Slides(undefined, TOWNS, ['Wind warning'])).toEqual([]);
  // Sunrise and sunset remain, but two signs are fewer than the three that their slide needs.
  const poor = { ...FULL, periods: [], days: [], todayHigh: undefined, todayRain: undefined, uv: undefined };
  expect(cp24Slides(poor)).toEqual([]);
});

// Each row holds a name, tomorrow's changes, the alerts and the expected lines, where "…" stands
// for a line that must be there but isn't compared. Snow at 49 and 50 percent lies on both sides
// of the limit. With three alerts, two are kept, and tonight's line takes the last of the three
// places.
it.each<[string, Partial<ForecastDay>, string[], string[]]>([
  ['storm', { icon: '⛈', rain: 0 }, [], ['13° / −2°, Storms', '! Storms expected tomorrow']],
  ['light snow', { icon: '❄', rain: 49 }, [], ['13° / −2°, Snow, rain 49%']],
  ['snow', { icon: '❄', rain: 50 }, [], ['…', '! Snow likely tomorrow: roads may be slippery']],
  ['rain', { icon: '🌧', rain: 70 }, [], ['…', '! Rain very likely tomorrow: take an umbrella']],
  ['a sky without a word', { icon: '🌡', rain: 30 }, [], ['13° / −2°, rain 30%']],
  ['storm and a warning', { icon: '⛈', rain: 90 }, ['Wind warning'], ['! Wind warning', 'Tonight', '…']],
  ['three warnings', {}, ['A', 'B', 'C'], ['! A', '! B', 'Tonight']],
])(
  'warns of what tomorrow brings, unless there are official warnings: %s',
  (_, tomorrow, alerts, expected) => {
    const slides = cp24Slides({ ...FULL, days: [day(1, tomorrow)] }, [], alerts);
    const lines = textOf(slides.at(-1)!);
    expect(slides.at(-1)?.header).toBe(alerts.length ? 'WEATHER WARNING' : 'NEXT 24 HOURS OUTLOOK');
    // Without alerts the first line is tonight's, the same in each case, so it is left out of the
    // comparison.
    const ours = alerts.length ? lines : lines.slice(1);
    expect(ours).toHaveLength(expected.length);
    for (const [place, text] of expected.entries()) if (text !== '…') expect(ours[place]).toContain(text);
  },
);
