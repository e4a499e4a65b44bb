/*
 * Checks how the information mode's data is fetched, read from raw replies and put into words,
 * from weather and news to money, prayers and polling. The loaders run against a replaced global
 * fetch, whose first service notes each request and can play a failing server, while the parsers
 * get small replies written out here. The tests share the list of requests and the list of
 * failures, so both are emptied before each test.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import type { Service } from '../../../standin/server.ts';
import { SERVICES } from '../../../standin/services.ts';
import { fetchFrom } from '../../../test/outside.ts';
import { DEFAULTS } from '../prayer/prayer.ts';
import { change, marketPrice, markets, parseMarket } from './money/markets.ts';
import { amount, parseRates, rateItems, rates, tolaItems } from './money/rates.ts';
import { headlines, parseRss } from './news/headlines.ts';
import { poll } from './poll.ts';
import { nextPrayer, today, untilText } from './prayers/today.ts';
import { alerts, parseCanada } from './weather/alerts.ts';
import { forecast, nearby, parseForecast, parseNearby } from './weather/forecast.ts';

const place = { latitude: 43.65, longitude: -79.38, city: 'Toronto', country: 'CA' };

/** Every request's path and query, as they left. */
let asked: string[] = [];
/**
 * Beginnings of service and path that answer with status 500. The query takes no part in the
 * comparison, so "news" fails everything whose service name begins that way.
 */
let down: string[] = [];
/**
 * Notes the request before deciding on a failure, so failed requests are listed too. Returning
 * undefined leaves the answer to the services behind it, which is why it must stand first in the
 * list.
 */
const watch: Service = ({ service, path, query }) => {
  asked.push(`${service}${path}?${query}`);
  return down.some((start) => `${service}${path}`.startsWith(start)) ? { status: 500 } : undefined;
};

beforeEach(() => {
  asked = [];
  down = [];
  vi.stubGlobal('fetch', fetchFrom([watch, ...SERVICES]));
});
// Real timers come back here and not in the polling test itself, so that they return even when
// that test fails halfway.
afterEach(() => {
  vi.unstubAllGlobals();
  vi.useRealTimers();
});

it('asks for the weather in the units of the place, and for all towns around at once', async () => {
  const here = await forecast(place);
  expect([here?.days.length, here?.periods.length, here?.unit]).toEqual([14, 5, 'C']);
  const around = 'Mississauga, Vaughan, Markham, Richmond Hill, Pickering, Brampton';
  expect((await nearby(place)).map(({ name }) => name).join(', ')).toBe(around);
  expect(asked.join()).not.toMatch(/fahrenheit|mph/);

  // Forgets the metric requests, so that the list below holds exactly one request from each
  // loader. The country is written once in small and once in capital letters, as its case must not
  // matter. The towns around show no wind, hence no mph in the second request.
  asked = [];
  await forecast({ ...place, country: 'us' });
  await nearby({ ...place, country: 'US' });
  expect(asked.map((request) => [/fahrenheit/.test(request), /mph/.test(request)])).toEqual([
    [true, true],
    [true, false],
  ]);
});

it('asks nobody without a place, nor where there is nothing to ask for', async () => {
  const doha = { latitude: 25.29, longitude: 51.53, city: 'Doha', country: 'QA' };
  // Without a place the forecast is undefined, while the two lists are empty.
  expect(await Promise.all([forecast(null), nearby(null), alerts(null)])).toEqual([undefined, [], []]);
  // This country has neither towns nor warnings to ask for, and the empty list of requests below
  // proves that the answer came without the network.
  expect(await Promise.all([nearby(doha), alerts(doha)])).toEqual([[], []]);
  expect(asked).toEqual([]);
});

/**
 * The hours of one day; the next day's 08:00 is added below, so that a morning is still ahead late
 * in the evening.
 */
const hours = ['08:00', '12:00', '13:00', '18:00', '23:00'].map((time) => `2027-03-01T${time}`);
const hourly = {
  time: [...hours, '2027-03-02T08:00'],
  temperature_2m: [1, 2, 3, 4, 5, -2.5],
  weather_code: [0, 0, 0, 1, 0, 71],
  is_day: [1, 1, 1, 0, 0, 1],
};
const daily = {
  time: ['2027-03-01', '2027-03-02', '2027-03-03'],
  weather_code: [3, 85, 2],
  temperature_2m_max: [7, 2.5, null],
  temperature_2m_min: [1, -2.5, null],
  precipitation_probability_max: [20, null, 10],
  sunrise: ['2027-03-01T06:52'],
};

// At 13:00 the hours 18:00, 23:00 and the next 08:00 are still ahead; at 23:30 just the last of
// them is. Halves round upwards, so -2.5 is written as -2.
it.each([
  ['2027-03-01T13:00', 'EVE 🌥 4, NITE 🌙 5, MORN ❄ -2'],
  ['2027-03-01T23:30', 'MORN ❄ -2'],
])('at %s the next parts of the day are %s', (time, expected) => {
  const { periods } = parseForecast({ current: { time, temperature_2m: 3 }, daily, hourly }, 'C');
  const text = periods.map(({ name, icon, temperature }) => `${name} ${icon} ${temperature}`).join(', ');
  expect(text).toBe(expected);
});

// Gaps have their own fallbacks: without a felt temperature the measured one stands in, and
// without hourly values there are no periods.
it('reads a forecast with gaps, and fails without what everybody looks for', () => {
  const current = { time: '2027-03-01T13:00', temperature_2m: -0.4, weather_code: 0, is_day: 0 };
  const read = parseForecast({ current, daily }, 'C');
  expect(read).toMatchObject({
    feelsLike: read.temperature,
    icon: '🌙',
    periods: [],
    sunrise: '06:52',
    todayRain: 20,
  });
  expect([read.sunset, read.uv, read.wind]).toEqual([undefined, undefined, undefined]);
  // The first day is today and is not listed, and the third has no temperatures and is dropped. In
  // the one that stays, 2.5 becomes 3, -2.5 becomes -2, and the missing chance of rain counts as
  // 0.
  expect(read.days).toEqual([{ name: 'TUE', icon: '❄', high: 3, low: -2, rain: 0, dayOfMonth: 2 }]);
  // A reply without the days, without the current weather or without its temperature must throw,
  // so that the caller sees a failed load and not a hollow forecast.
  for (const reply of [{ current }, { daily }, { current: {}, daily }])
    expect(() => parseForecast(reply, 'C')).toThrow();
  // Replies and names are paired by position. Leeds has an empty reply and drops out without
  // shifting Bradford, and the fourth reply has no name to go with.
  const towns = [{ current: { temperature_2m: 1.5 } }, {}, { current: { temperature_2m: 2 } }, { current }];
  expect(parseNearby(towns, ['London UK', 'Leeds', 'Bradford'])).toEqual([
    { name: 'London', icon: '🌡', temperature: 2 },
    { name: 'Bradford', icon: '🌡', temperature: 2 },
  ]);
});

it('puts warnings first, each once, and leaves out those that have ended', () => {
  const alert = (alert_type: string, title: object, status_en = 'issued') => ({
    properties: { alert_type, status_en, ...title },
  });
  // The statement comes first here but last in the result, and its blank name gives way to the
  // headline. The two snowfall warnings differ in the case of their type and in the field of their
  // name, yet count as one. The ended one and the one without a title vanish.
  const features = [
    alert('statement', { alert_name_en: ' ', headline_en: 'air quality' }),
    alert('warning', { alert_name_en: 'snowfall warning' }),
    alert('Warning', { name_en: 'snowfall warning' }),
    alert('warning', { name_en: 'wind warning' }, 'Ended'),
    alert('warning', {}),
  ];
  expect(parseCanada({ features })).toEqual(['Snowfall warning', 'Air quality']);
  expect(parseCanada({})).toEqual([]);
});

it('lets the feeds take turns, without the one that is down', async () => {
  const sources = async () => (await headlines()).slice(0, 4).map(({ source }) => source);
  expect(await sources()).toEqual(['Dawn', 'CBC News', 'NDTV', 'Dawn']);
  // Three feeds give at most eight stories each, which makes 24.
  expect((await headlines()).length).toBe(24);
  down = ['news/webfeed'];
  expect(await sources()).toEqual(['Dawn', 'NDTV', 'Dawn', 'NDTV']);
  // This beginning fits all the feeds. Even then the promise resolves, with an empty list.
  down = ['news'];
  expect(await headlines()).toEqual([]);
});

// An ampersand is decoded once, so "&amp;amp;" ends as "&amp;". A tag that merely begins like an
// item is none, and a code point beyond the last one is left out. The 80 letters take 560
// characters as references, more than a title may have, but the limit for text applies after
// decoding.
it.each([
  ['<item><title>A &amp;amp; B</title></item>', ['A &amp; B']],
  [
    '<title>Feed</title><item a="1">\n<title type="x"><![CDATA[ C&#8217;s\n&lt;b&gt; ]]></title></item>',
    ['C’s <b>'],
  ],
  ['<items><title>no</title></items><item><link/></item><title>no</title><item><title> </title></item>', []],
  ['<item><title>&#99999999;A&#x41;</title></item>', ['AA']],
  [`<item><title>${'&#2346;'.repeat(80)}</title></item>`, ['प'.repeat(80)]],
])('reads the titles of %s', (feed, titles) => {
  expect(parseRss(feed)).toEqual(titles);
});

it.each(['<title>', '<title ', '<title></', '&#'])('gets through a damaged feed that repeats %s', (sign) => {
  // Long enough that a search starting over at each sign would take quadratic time and run into
  // the test's time limit.
  const many = sign.repeat(1_500_000);
  const good = '<item><title>Good</title></item>';
  // The first item has no complete title, and the last one's is far too long; the good one between
  // them must survive both.
  expect(parseRss(`<item>${many}</item>${good}<item><title>${many}</title></item>`)).toEqual(['Good']);
});

it('writes rates and gold in the viewer’s money', async () => {
  const dollars = parseRates({ rates: { USD: 1, PKR: 282.6, AED: 3.6725, INR: 88.12, MYR: 'x' } }, 'USD');
  // The dollar is not among the currencies shown, and the value that is no number was dropped in
  // parsing. A tola is about 0.375 of an ounce, so 2000 dollars an ounce make 750 a tola, and 750
  // × 282.6 gives the 211,950 rupees.
  expect(rateItems(dollars).map(({ text }) => text)).toEqual(['Rs 283', '₹88.1', '3.67 AED']);
  expect(tolaItems(dollars, 2000)).toEqual(['$750 USD', 'Rs 211,950 PKR', '₹66,090 INR']);
  // Gold is quoted in dollars, so without a dollar rate no currency can have a price, not even the
  // rupee whose rate is known.
  expect(tolaItems(parseRates({ rates: { PKR: 200 } }, 'CAD'), 2000)).toEqual([]);
  expect(tolaItems(parseRates({ rates: { USD: 1.25 } }, 'GBP'), 2000)).toEqual(['£600 GBP']);
  // The number of decimals is chosen before rounding: 99.96 is below 100, keeps one decimal and
  // becomes "100.0".
  expect([99.96, 9.996, 194.4].map(amount)).toEqual(['100.0', '10.00', '194']);
  const dirhams = await rates('ae');
  // Eleven of the twelve currencies remain, because the viewer's own is left out.
  expect([dirhams.base, rateItems(dirhams).length, tolaItems(dirhams, 2000)[0]]).toEqual([
    'AED',
    11,
    '2,754 AED',
  ]);
});

it('leaves out the market that can’t be had', async () => {
  down = ['markets/v8/finance/chart/^DJI'];
  const names = (await markets()).map(({ name }) => name);
  expect(names).toEqual(['TSX', 'S&P 500', 'KSE-100', 'Sensex', 'Gold /oz']);
  const meta = { regularMarketPrice: 1980, previousClose: 2000 };
  const gold = parseMarket('Gold /oz', { chart: { result: [{ meta }] } });
  expect([gold && marketPrice(gold), gold && change(gold.change)]).toEqual(['$1,980', '▼ 1.0%']);
  // Without an earlier close the price is compared with itself, which gives a change of 0.
  expect(parseMarket('Dow', { chart: { result: [{ meta: { regularMarketPrice: 5 } }] } })?.change).toBe(0);
  expect(parseMarket('Dow', { chart: { result: null } })).toBeUndefined();
});

it('knows the next prayer, also after the last, and the Islamic date', () => {
  const prayers = [
    { name: 'Fajr', minutes: 330 },
    { name: 'Isha', minutes: 1200 },
  ];
  const next = (minute: number) => {
    const found = nextPrayer(prayers, minute);
    return found && `${found.name} in ${untilText(found.until)}`;
  };
  // A prayer whose minute has come is no longer the next one: at 330 it is Isha, 870 minutes on.
  // At 1380 the count runs over midnight: 60 + 330 = 390 minutes.
  expect([0, 330, 1380].map(next)).toEqual([
    'Fajr in 5 h 30 min',
    'Isha in 14 h 30 min',
    'Fajr in 6 h 30 min',
  ]);
  // In a northern summer Isha comes after midnight.
  const late = [prayers[0]!, { name: 'Isha', minutes: 20 }];
  // The shortest wait decides, not the order in the list: at 1380 Isha is 60 + 20 = 80 minutes
  // away, well before Fajr.
  expect([1380, 10, 20].map((minute) => nextPrayer(late, minute)?.until)).toEqual([80, 10, 310]);
  expect(nextPrayer([], 0)).toBeUndefined();
  const day = today({ ...DEFAULTS, place, hijriAdjust: 1 }, new Date(2025, 1, 28, 12).getTime());
  expect(day?.hijri.label).toBe('1 Ramadan 1446 AH');
  expect(day?.prayers.map(({ name }) => name).join()).toBe('Fajr,Zuhr,Asr,Maghrib,Isha');
  expect(today(DEFAULTS)).toBeUndefined();
});

it('loads sooner until there is a first value, and never gives a worse one', async () => {
  vi.useFakeTimers();
  // What the loads meet, in order. A failure and an empty list are both passed over, before the
  // first value as well as after it.
  const answers: (string[] | Error)[] = [
    new Error('down'),
    [],
    ['a'],
    new Error('down'),
    [],
    ['b'],
    ['late'],
  ];
  const began = Date.now();
  const got: string[] = [];
  const load = async () => {
    const answer = answers.shift();
    if (answer instanceof Error) throw answer;
    return answer;
  };
  const stop = poll(load, 30 * 60_000, ([value]) =>
    got.push(`${value} after ${(Date.now() - began) / 60_000}`),
  );
  await vi.advanceTimersByTimeAsync(110 * 60_000);
  // The third load comes after 10 minutes already. From then on the full 30 minutes apply: those
  // at 40 and 70 bring nothing, and the one at 100 brings "b".
  expect(got).toEqual(['a after 10', 'b after 100']);
  // Advancing without awaiting starts the load at 130 minutes but leaves its promise unsettled, so
  // stop() falls between question and answer. The answer has been taken from the list, yet must
  // not be delivered.
  vi.advanceTimersByTime(20 * 60_000);
  stop();
  await vi.advanceTimersByTimeAsync(60 * 60_000);
  expect([got.length, answers.length]).toEqual([2, 0]);
});
