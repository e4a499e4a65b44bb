/*
 * Checks which address typed text leads to, how the film list is read, and what is kept of saved
 * sites and visits. Hosts come from the configuration, as in the code under test. The store is
 * emptied before each test, and the last two tests build it up call by call.
 */
import { beforeEach, expect, it, vi } from 'vitest';
import { CONFIG } from '../../config.ts';
import { set, storage } from '../frame/store.ts';
import {
  addressOf,
  freeMovies,
  mostVisited,
  remember,
  removeSite,
  SEARCH,
  saveSite,
  sites,
} from './sites.ts';

const { tvHost, oldTvHost, appsHost, oldAppsHost, controlHost, makerDomain } = CONFIG;

beforeEach(() => storage.clear());

// Text without a scheme counts as an address when it has a dot and no space: localhost lacks the
// dot and the bbc.com question has spaces, so both are searched. The maker's bare domain moves
// even with slashes behind it, but not with a path.
it.each([
  ['  ', null],
  [' HTTP://Site.example/A?b#c ', 'https://Site.example/A?b#c'],
  ['HTTPS://site.example', 'HTTPS://site.example'],
  ['site.example/a', 'https://site.example/a'],
  ['localhost', `${SEARCH}localhost`],
  ['is bbc.com/urdu free?', `${SEARCH}is%20bbc.com%2Furdu%20free%3F`],
  [`${oldTvHost}/control-room/1`, `${controlHost}/`],
  [oldTvHost.replace('https:', 'http:'), `${tvHost}/`],
  [`${oldTvHost}/help?q=1`, `${tvHost}/help?q=1`],
  [`${oldAppsHost}/a`, `${appsHost}/a`],
  [`www.${makerDomain}//`, `${tvHost}/rero/`],
  [`https://${makerDomain}/a`, `https://${makerDomain}/a`],
])('opens for "%s" the address %s', (typed, address) => expect(addressOf(typed)).toBe(address));

it("reads the list of film sites, and nothing from what isn't one", () => {
  const good = Array.from({ length: 25 }, (_, n) => ({ title: ` Site ${n} `, url: `https://${n}.example` }));
  const bad = [
    null,
    'text',
    { title: 'No address' },
    { title: 'Open', url: 'http://a.example' },
    { url: 'https://b' },
  ];
  // The five bad entries stand first but are filtered out before the cut to 20, so they use up no
  // places.
  expect(freeMovies({ sites: [...bad, ...good] })).toEqual(
    good.slice(0, 20).map(({ url }, n) => [`Site ${n}`, url]),
  );
  for (const other of [null, 'text', {}, { sites: 'none' }]) expect(freeMovies(other)).toEqual([]);
});

it("keeps the viewer's sites: none twice, none lost to a full list, and none come back", () => {
  const defaults = sites().length;
  // With no title the name is the address's host, port included.
  expect(saveSite('', 'https://a.example:81/b')).toBe('Saved "a.example:81" on your start page.');
  expect(saveSite('Again', 'https://a.example:81/b')).toBe('Already on your start page.');
  for (let n = sites().length; n < 40; n += 1) saveSite(`Site ${n}`, `https://${n}.example`);
  expect(saveSite('One more', 'https://more.example')).toMatch(/full/);
  expect(sites()).toHaveLength(40);
  expect(sites()[defaults]).toEqual(['a.example:81', 'https://a.example:81/b']);
  for (const [, url] of sites()) removeSite(url);
  // A stored empty list stays empty and doesn't bring the default sites back.
  expect(sites()).toEqual([]);
});

it('puts first what was visited most, and then what was visited last', () => {
  vi.useFakeTimers();
  for (const [url, title] of [
    ['https://often', 'Often'],
    ['https://once', 'Once'],
    ['https://often', ''],
    ['http://open', 'Not kept'],
    [`https://long/?${'x'.repeat(60_000)}`, 'Not kept'],
    ['https://late', ''],
  ] as const) {
    remember(url, title);
    // The clock must move between visits, or the two pages visited once would tie.
    vi.advanceTimersByTime(1);
  }
  expect(mostVisited()).toEqual([
    ['Often', 'https://often'],
    ['https://late', 'https://late'],
    ['Once', 'https://once'],
  ]);
  // The page counted least recently makes room.
  for (let n = 0; n < 198; n += 1) remember(`https://${n}`, '');
  expect(mostVisited(999)).toHaveLength(200);
  // 198 more make 201 pages. "Once" stands last in the stored list and falls off, while the second
  // visit had moved "Often" ahead of it.
  expect(mostVisited(999).map(([title]) => title)).not.toContain('Once');
  set('browser.history', 'damaged');
  expect(mostVisited()).toEqual([]);
  vi.useRealTimers();
});
