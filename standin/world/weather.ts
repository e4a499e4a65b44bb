// The weather at any place of the earth, made up: it fits the season and the hour, and changes with the days.
import { radians } from '../../src/ui/frame/earth.ts';
import type { Service } from '../server.ts';
import { type Chance, chanceOf } from '../tv/chance.ts';

const HOUR_MS = 3_600_000;
const DAY_MS = 24 * HOUR_MS;

/** Skies by the World Meteorological Organization's numbers, with the chance of rain that goes with each. */
const SKIES = [
  { code: 0, rain: 0 },
  { code: 1, rain: 5 },
  { code: 2, rain: 15 },
  { code: 3, rain: 25 },
  { code: 45, rain: 10 },
  { code: 61, rain: 75 },
  { code: 63, rain: 90 },
  { code: 80, rain: 55 },
  { code: 95, rain: 85 },
];
/** What falls as snow when it freezes. */
const FROZEN: Readonly<Record<number, number>> = { 61: 71, 63: 73, 80: 85, 95: 75 };

type Values = Readonly<Record<string, unknown>>;

/**
 * Degrees count north and east as positive: the sign of the latitude turns the seasons round, and
 * the longitude gives the hour by the sun.
 */
interface Wishes {
  latitude: number;
  longitude: number;
  inFahrenheit: boolean;
  inMiles: boolean;
}

/** Minutes ahead of UTC: the computer's own zone where it fits the place, else by the sun. */
function offsetOf(longitude: number): number {
  // getTimezoneOffset counts the minutes behind UTC, so its sign is turned: 300 in a Toronto
  // winter becomes -300.
  const own = -new Date().getTimezoneOffset();
  // The sun takes 4 minutes for a degree. Longitude -79.38 makes about -318, only 18 from -300, so
  // the computer's zone is kept. For 139.7 on the same computer the gap is far over 90, and the
  // sun's whole hours count: 9 * 60 = 540.
  return Math.abs(own - longitude * 4) <= 90 ? own : Math.round(longitude / 15) * 60;
}

function weatherOf({ latitude, longitude, inFahrenheit, inMiles }: Wishes) {
  // The key holds the place to a tenth of a degree and the number of the stretch, so all moments
  // of one stretch ask with the same key. With stretches of 6 hours, 07:00 and 11:00 share one and
  // 12:00 begins the next.
  const chanceAt = (moment: number, stretch: number): Chance =>
    chanceOf(`${latitude.toFixed(1)} ${longitude.toFixed(1)} ${Math.floor(moment / stretch)}`);
  // Runs from 1 at the height of summer to -1 half a year later. Day 200 after the start of 1970
  // falls in July, so the cosine peaks in the northern summer; a southern latitude turns the sign,
  // and the equator gives 0 all year.
  const seasonOf = (moment: number) =>
    Math.sign(latitude) * Math.cos(((new Date(moment).getTime() / DAY_MS - 200) / 365.25) * 2 * Math.PI);
  /** In degrees Celsius, in the middle of the day's course. */
  const mildness = (moment: number) =>
    29 - Math.abs(latitude) * (0.42 - 0.28 * seasonOf(moment)) + chanceAt(moment, DAY_MS).below(7) - 3;
  // toFixed gives a string, so Number turns it back: 20 degrees become 68 in Fahrenheit, not
  // "68.0".
  const degrees = (celsius: number) => Number((inFahrenheit ? celsius * 1.8 + 32 : celsius).toFixed(1));
  /** Hours of the place's own day, either side of noon. */
  const halfDay = (moment: number) => {
    // seasonOf has the sign of the latitude in it already. The second one cancels it, so both
    // halves of the earth get the same declination, as they must on the same day.
    const declination = 23.4 * Math.sign(latitude) * seasonOf(moment);
    const part = -Math.tan(radians(latitude)) * Math.tan(radians(declination));
    // Near the poles the product of the tangents leaves the range of acos, which would give NaN.
    // Held to -1 and 1, it means 12 hours either side of noon or none. At latitude 43.65 in
    // midsummer it gives about 7.6.
    return (Math.acos(Math.max(-1, Math.min(1, part))) / Math.PI) * 12;
  };
  // Hours with a fraction become a time, with the minutes rounded down: 4.875 gives 04:52.
  const clock = (hours: number) =>
    `${String(Math.floor(hours)).padStart(2, '0')}:${String(Math.floor((hours % 1) * 60)).padStart(2, '0')}`;
  const dateOf = (moment: number) => new Date(moment).toISOString().slice(0, 10);

  /** Every moment is on the place's own clock, as if that were UTC. */
  const hour = (moment: number): Values => {
    const time = (moment % DAY_MS) / HOUR_MS;
    // Warmest at 15:00, where the cosine is 1, and coldest at 03:00. The swing of 4 degrees is the
    // same that day() adds and takes for its extremes, so the two series fit together.
    const celsius = mildness(moment) + 4 * Math.cos(((time - 15) / 12) * Math.PI);
    // The sky holds for six hours, while wind and humidity are drawn anew for each hour.
    const { code } = chanceAt(moment, 6 * HOUR_MS).pick(SKIES);
    const wind = 4 + chanceAt(moment, HOUR_MS).below(26);
    // The wind chill and the test for frost work on Celsius and kilometres; the wished units come
    // in only at the end. A sky that FROZEN doesn't list keeps its code in the frost: 61 becomes
    // 71 at 0 degrees, but 2 stays 2. Noon by the sun is taken as 12:30, here as in day().
    return {
      time: new Date(moment).toISOString().slice(0, 16),
      temperature_2m: degrees(celsius),
      apparent_temperature: degrees(celsius - wind / 9),
      weather_code: (celsius < 1 && FROZEN[code]) || code,
      is_day: Math.abs(time - 12.5) < halfDay(moment) ? 1 : 0,
      relative_humidity_2m: 40 + chanceAt(moment, HOUR_MS).below(50),
      wind_speed_10m: inMiles ? Math.round(wind / 1.609) : wind,
    };
  };
  // Expects the midnight that begins the day on the place's clock. The UV index follows the season
  // alone, from 1 in midwinter to 9 in midsummer.
  const day = (moment: number): Values => {
    const { code, rain } = chanceAt(moment, DAY_MS).pick(SKIES);
    const celsius = mildness(moment);
    return {
      time: dateOf(moment),
      weather_code: (celsius < 1 && FROZEN[code]) || code,
      temperature_2m_max: degrees(celsius + 4),
      temperature_2m_min: degrees(celsius - 4),
      precipitation_probability_max: rain,
      sunrise: `${dateOf(moment)}T${clock(12.5 - halfDay(moment))}`,
      sunset: `${dateOf(moment)}T${clock(12.5 + halfDay(moment))}`,
      uv_index_max: Number((5 + 4 * seasonOf(moment)).toFixed(1)),
    };
  };
  return { hour, day };
}

/** Only what was asked for. */
const picked = (values: Values, names: string) =>
  Object.fromEntries(['time', ...names.split(',')].map((name) => [name, values[name]]));

/**
 * Turns rows into columns: one list for each name, all in the order of the rows, so the same index
 * means the same moment in every list. The times are there even if nobody asked for them.
 */
function series(rows: readonly Values[], names: string) {
  return Object.fromEntries(
    ['time', ...names.split(',')].map((name) => [name, rows.map((values) => values[name])]),
  );
}

export const weather: Service = ({ service, path, query }) => {
  if (service !== 'weather' || path !== '/v1/forecast') return undefined;
  // Latitudes and longitudes come as two lists that belong together by index; a latitude without a
  // partner gets longitude 0.
  const longitudes = (query.get('longitude') ?? '').split(',').map(Number);
  const places = (query.get('latitude') ?? '').split(',').map((latitude, index) => {
    const longitude = longitudes[index] ?? 0;
    const { hour, day } = weatherOf({
      latitude: Number(latitude),
      longitude,
      inFahrenheit: query.get('temperature_unit') === 'fahrenheit',
      inMiles: query.get('wind_speed_unit') === 'mph',
    });
    // Shifted by the offset, so that the UTC methods of Date read the place's own clock. At 02:00
    // UTC and -300 minutes it is 21:00 of the day before, and midnight below is that day's.
    const now = Date.now() + offsetOf(longitude) * 60_000;
    const midnight = now - (now % DAY_MS);
    const days = Number(query.get('forecast_days') ?? 7);
    // A series that wasn't asked for is null here, and spreading null below adds nothing to the
    // answer.
    const [current, hourly, daily] = ['current', 'hourly', 'daily'].map((name) => query.get(name));
    return {
      ...(current && { current: picked(hour(now), current) }),
      ...(hourly && {
        hourly: series(
          Array.from({ length: days * 24 }, (_, index) => hour(midnight + index * HOUR_MS)),
          hourly,
        ),
      }),
      ...(daily && {
        daily: series(
          Array.from({ length: days }, (_, index) => day(midnight + index * DAY_MS)),
          daily,
        ),
      }),
    };
  });
  // One place is answered as a bare object, several as a list in the order of the request.
  return { body: places.length === 1 ? places[0]! : places };
};
