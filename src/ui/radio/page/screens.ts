// The pages of the radio, with the rail that leads to them and the way back.
import { type Child, focusButton, h } from '../../frame/dom.ts';
import { flag } from '../../frame/flags.ts';
import { icon as sharedIcon } from '../../frame/icons.ts';
import { icon } from './icons.ts';
import { kit, scrollTo } from './kit.ts';
import type { Player } from './player/player.ts';
import { countries, searchPath, stationsFor } from './stations/directory.ts';
import type { City, Province } from './stations/matching.ts';
import { ccName, continentOf, country, nearList, whereAmI } from './stations/places.ts';
import { countText, type Station } from './stations/station.ts';
import { card, globe, skeletons, stationGrid, stationRow } from './tiles.ts';

const BRAND = 'Sorvel Radio';

const NAV = [
  { id: 'home', name: 'Home', sign: () => sharedIcon('home') },
  { id: 'near', name: 'Near you', sign: () => icon('pin') },
  { id: 'places', name: 'Places', sign: globe },
  { id: 'langs', name: 'Languages', sign: () => icon('speech') },
  { id: 'genres', name: 'Genres', sign: () => icon('note') },
  { id: 'fav', name: 'Favourites', sign: () => icon('heart') },
  { id: 'recent', name: 'Recent', sign: () => sharedIcon('schedule') },
] as const;
type Section = (typeof NAV)[number]['id'];

const LANGS = [
  ['urdu', 'Urdu', 'اردو'],
  ['punjabi', 'Punjabi', 'ਪੰ'],
  ['hindi', 'Hindi', 'हि'],
  ['arabic', 'Arabic', 'عر'],
  ['english', 'English', 'En'],
  ['pashto', 'Pashto', 'پښ'],
  ['sindhi', 'Sindhi', 'سن'],
  ['bengali', 'Bengali', 'বা'],
  ['persian', 'Persian', 'فا'],
  ['turkish', 'Turkish', 'Tr'],
  ['french', 'French', 'Fr'],
  ['spanish', 'Spanish', 'Es'],
  ['tamil', 'Tamil', 'த'],
  ['german', 'German', 'De'],
] as const;

/** Each with the two colours of its card. */
const GENRES = [
  ['news', 'News', '📰', '#4a7dff', '#1c2f8f'],
  ['quran', 'Quran and naats', '🕌', '#1fb58f', '#0b4f52'],
  ['bollywood', 'Film songs', '🎬', '#ff6b5e', '#8c1d4f'],
  ['ghazal', 'Ghazals', '🎶', '#b06bff', '#4a1d8a'],
  ['classical', 'Classical', '🎻', '#c98a4b', '#5c2a1a'],
  ['pop', 'Pop', '🎤', '#ff5fa8', '#7d1f8c'],
  ['talk', 'Talk', '🎙️', '#3fb6d9', '#17497a'],
  ['sports', 'Sports', '⚽', '#5cbf52', '#14563a'],
  ['jazz', 'Jazz', '🎷', '#e0a02e', '#7a3510'],
  ['chillout', 'Chill and lounge', '🌙', '#6a78e8', '#221f66'],
  ['rock', 'Rock', '🎸', '#e5484d', '#541127'],
  ['folk', 'Folk', '🪕', '#d98a3d', '#6b3d12'],
] as const;

const CONT = [
  ['', 'All'],
  ['AS', 'Asia'],
  ['EU', 'Europe'],
  ['NA', 'North America'],
  ['SA', 'South America'],
  ['AF', 'Africa'],
  ['OC', 'Oceania'],
] as const;

const PINNED = ['PK', 'IN', 'CA', 'GB', 'US', 'AE', 'SA'];

const MOST_IN_ROW = 30;
const MOST_IN_CARD = 150;
const OFFLINE = "Can't reach the radio list. Check the TV is online, then";
const NOTHING_HERE = 'No stations found here right now.';

type Kind =
  | { kind: Section; cont?: string }
  | { kind: 'list'; title: string; crumbs: readonly string[]; path: string }
  | { kind: 'country'; cc: string; name: string }
  | { kind: 'prov'; cc: string; prov: Province }
  | { kind: 'stations'; title: string; crumbs: readonly string[]; list: readonly Station[] };

type Page = Kind & {
  /** The section that the rail marks. */
  nav: Section;
  /** What to highlight when the page shows again. */
  focus?: string;
};

interface Parts {
  player: Player;
  favourites(): readonly Station[];
  pick(station: Station, list: readonly Station[]): void;
}

export function createScreens({ player, favourites, pick }: Parts) {
  const listening = { player, pick };
  const railRow = h('div.rail-buttons');
  const crumbLine = h('div.crumbs');
  const title = h('h1');
  const count = h('div.count');
  const content = h('main.content.scroll');
  const root = h(
    'div.page',
    h('nav.rail', h('div.brand', sharedIcon('radio'), h('span', BRAND)), railRow),
    h('header.head', h('div', crumbLine, title), count),
    content,
  );

  // The kit moves the row sideways; the row itself comes into view with its heading.
  content.addEventListener('kitfocus', ({ target }) => {
    const row = (target as Element).closest('.home-row');
    if (row) scrollTo(row, content);
  });

  let page: Page = { kind: 'home', nav: 'home' };
  let stack: Page[] = [];
  /** Counts the pages: a page that is ready after another one was opened leaves the screen alone. */
  let token = 0;

  function head(name: string, crumbs: readonly (string | undefined)[], total = ''): void {
    title.replaceChildren(h('bdi', name));
    crumbLine.textContent = crumbs.filter(Boolean).join(' › ');
    count.textContent = total;
  }
  const fill = (...children: Child[]) => content.replaceChildren(...h('div', children).childNodes);
  const message = (text: string) => fill(h('p.section-message', text));
  const wait = () => fill(h('div.stations', skeletons(12)));

  function showStations(list: readonly Station[], otherwise: string): void {
    if (list.length) fill(stationGrid(list, listening));
    else message(otherwise);
  }

  function rail(): void {
    railRow.replaceChildren(
      ...NAV.map(({ id, name, sign }) => {
        const button = focusButton(
          `f.rail-button${id === page.nav ? '.on' : ''}`,
          () => openSection(id),
          sign(),
          name,
        );
        button.dataset.nav = id;
        return button;
      }),
    );
  }
  const railButton = (id: Section) => railRow.querySelector<HTMLElement>(`[data-nav=${id}]`);

  function openSection(id: Section): void {
    stack = [];
    void go({ kind: id, nav: id });
  }

  async function go(next: Page, push = false): Promise<void> {
    if (push) stack.push(page);
    page = next;
    token += 1;
    const mine = token;
    const isCurrent = () => mine === token;
    const wasOnRail = railRow.contains(kit.focused ?? null);
    rail();
    if (wasOnRail) kit.ensure(railButton(next.nav));
    content.scrollTop = 0;
    try {
      await render(next, isCurrent);
    } catch {
      if (isCurrent()) message(`${OFFLINE} pick again.`);
    }
    if (!isCurrent()) return;
    const remembered = next.focus && content.querySelector(`[data-id="${CSS.escape(next.focus)}"]`);
    const kept = kit.focused?.isConnected ? kit.focused : undefined;
    kit.ensure(remembered || kept || content.querySelector('.f'));
  }

  /** Opens a page from a control of this one, which gets the highlight again on the way back. */
  function lead(focus: string, next: Page): void {
    page.focus = focus;
    void go(next, true);
  }

  function back(): boolean {
    const before = stack.pop();
    if (before) void go(before);
    return Boolean(before);
  }

  const HOME_ROWS: readonly (readonly [name: string, list: () => Promise<readonly Station[]>])[] = [
    ['Near you', nearList],
    ['Recently played', async () => player.recent],
    ['Your favourites', async () => favourites()],
    ...(
      [
        ['Top in Pakistan', 'countrycode=PK', MOST_IN_ROW],
        ['Top in India', 'countrycode=IN', MOST_IN_ROW],
        ['Popular around the world', '', 40],
        ['News', 'tag=news', MOST_IN_ROW],
        ['Quran and naats', 'tag=quran', MOST_IN_ROW],
      ] as const
    ).map(([name, which, limit]) => [name, () => stationsFor(searchPath(which, limit))] as const),
  ];

  async function home(isCurrent: () => boolean): Promise<void> {
    head('Listen now', [BRAND]);
    const rows = HOME_ROWS.map(([name, ask]) => {
      const heading = h('h2', name);
      const tiles = h('div.station-row.scroll', skeletons(6));
      return { name, ask, heading, tiles, element: h('section.home-row', heading, tiles) };
    });
    fill(rows.map(({ element }) => element));
    const finish = async ({ name, ask, heading, tiles, element }: (typeof rows)[number]) => {
      const list = (await ask().catch(() => [])).slice(0, MOST_IN_ROW);
      if (!isCurrent()) return;
      if (list.length) {
        const city = ask === nearList && (await whereAmI()).city;
        heading.replaceChildren(
          h('bdi', city ? `${name} · ${city}` : name),
          h('span.quiet', countText(list.length)),
        );
        tiles.replaceChildren(...stationRow(list, listening));
      } else element.remove();
      if (!kit.focused?.isConnected) kit.ensure();
    };
    await Promise.all(rows.map(finish));
    if (isCurrent() && !content.querySelector('.home-row')) message(`${OFFLINE} press Home again.`);
  }

  async function nearYou(isCurrent: () => boolean): Promise<void> {
    head('Near you', [BRAND]);
    wait();
    const list = await nearList();
    const place = await whereAmI();
    if (!isCurrent()) return;
    head(
      place.city ? `Near you · ${place.city}` : 'Near you',
      [BRAND, place.countryCode ? ccName(place.countryCode, place.country) : place.country, place.region],
      countText(list.length),
    );
    showStations(list, 'No stations found near you right now.');
  }

  function own(name: string, list: readonly Station[], otherwise: string): void {
    head(name, ['Your radio'], list.length ? countText(list.length) : '');
    showStations(list, otherwise);
  }

  const search = (nav: Section, name: string, crumb: string, which: string): Page => ({
    kind: 'list',
    nav,
    title: name,
    crumbs: [crumb],
    path: searchPath(which, MOST_IN_CARD),
  });

  function langs(): void {
    head('Languages', [BRAND]);
    const cards = LANGS.map(([id, name, sign]) =>
      card({
        id,
        sign: h('bdi', sign),
        name,
        open: () => lead(id, search('langs', name, 'Languages', `language=${id}`)),
      }),
    );
    fill(h('div.cards.many', cards));
  }

  function genres(): void {
    head('Genres', [BRAND]);
    const cards = GENRES.map(([tag, name, sign, from, to]) => {
      const made = focusButton(
        'f.genre',
        () => lead(tag, search('genres', name, 'Genres', `tag=${tag}`)),
        h('span.genre-cover', { style: { '--from': from, '--to': to } }, h('span.genre-sign', sign)),
        h('span.genre-name', name),
      );
      made.dataset.id = tag;
      return made;
    });
    fill(h('div.genres', cards));
  }

  async function places(shown: Page, isCurrent: () => boolean): Promise<void> {
    const cont = ('cont' in shown && shown.cont) || '';
    const filter = CONT.find(([id]) => id === cont)?.[1];
    head('Places', [BRAND]);
    message('Loading countries…');
    const all = await countries();
    if (!isCurrent()) return;
    const rank = ({ iso_3166_1: code }: { iso_3166_1: string }) =>
      PINNED.includes(code) ? PINNED.indexOf(code) : PINNED.length;
    const some = all.filter(({ iso_3166_1: code }) => !cont || continentOf(code) === cont);
    some.sort((a, b) => rank(a) - rank(b) || b.stationcount - a.stationcount);
    head('Pick a country', ['Places', filter], `${some.length} countries`);
    const chips = CONT.map(([id, name]) => {
      const chip = focusButton(
        `f.chip.filled${id === cont ? '.on' : ''}`,
        () => void go({ kind: 'places', nav: 'places', cont: id, focus: `cont-${id}` }),
        name,
      );
      chip.dataset.id = `cont-${id}`;
      return chip;
    });
    const cards = some.map(({ iso_3166_1: code, name, stationcount }) =>
      card({
        id: code,
        sign: flag(code),
        name: ccName(code, name),
        about: countText(stationcount),
        open: () => lead(code, { kind: 'country', nav: 'places', cc: code, name: ccName(code, name) }),
      }),
    );
    fill(h('div.menu-chips', chips), h('div.cards.many', cards));
  }

  const initials = (name: string) => [...name].slice(0, 2).join('').toUpperCase();
  /** Up to ten cards have room to be large. */
  const cardGrid = (cards: readonly HTMLElement[]) =>
    h(`div.cards${cards.length > 10 ? '.many' : ''}`, cards);

  async function countryPage(
    { cc, name }: Page & { kind: 'country' },
    isCurrent: () => boolean,
  ): Promise<void> {
    head(name, ['Places']);
    wait();
    const { list, provs, other } = await country(cc);
    if (!isCurrent()) return;
    if (provs.length < 2) {
      head(name, ['Places'], countText(list.length));
      showStations(list, NOTHING_HERE);
      return;
    }
    head(name, ['Places', 'Pick a province or state'], countText(list.length));
    const open = (id: string, title: string, list: readonly Station[]) => () =>
      lead(id, { kind: 'stations', nav: 'places', title, crumbs: ['Places', name], list });
    const all = `All of ${name}`;
    fill(
      cardGrid([
        card({
          id: 'all',
          sign: flag(cc),
          name: all,
          about: countText(list.length),
          isAll: true,
          open: open('all', all, list),
        }),
        ...provs.map((prov, place) => {
          const cities = prov.cities.filter(({ stations }) => stations.length).length;
          return card({
            id: `prov-${place}`,
            sign: initials(prov.name),
            name: prov.name,
            about: `${countText(prov.stations.length)} · ${cities} ${cities === 1 ? 'city' : 'cities'}`,
            open: () => lead(`prov-${place}`, { kind: 'prov', nav: 'places', cc, prov }),
          });
        }),
        ...(other.length
          ? [
              card({
                id: 'other',
                sign: globe(),
                name: 'Other places',
                about: countText(other.length),
                open: open('other', 'Other places', other),
              }),
            ]
          : []),
      ]),
    );
  }

  function provPage({ cc, prov }: Page & { kind: 'prov' }): void {
    const land = ccName(cc);
    const cities = prov.cities
      .filter(({ stations }) => stations.length)
      .sort((a, b) => b.stations.length - a.stations.length);
    const inCities = new Set(cities.flatMap(({ stations }) => stations));
    const rest = prov.stations.filter((station) => !inCities.has(station));
    const total = countText(prov.stations.length);
    const [only] = cities;
    if (!only || (cities.length === 1 && !rest.length)) {
      if (only) head(only.name, ['Places', land, prov.name], total);
      else head(prov.name, ['Places', land], total);
      showStations(prov.stations, NOTHING_HERE);
      return;
    }
    head(prov.name, ['Places', land, 'Pick a city'], total);
    const stationsCard = (id: string, sign: Child, name: string, list: readonly Station[], isAll = false) =>
      card({
        id,
        sign,
        name,
        about: countText(list.length),
        isAll,
        open: () =>
          lead(id, {
            kind: 'stations',
            nav: 'places',
            title: name,
            crumbs: ['Places', land, prov.name],
            list,
          }),
      });
    const cityCard = ({ name, stations }: City, place: number) =>
      stationsCard(`city-${place}`, initials(name), name, stations);
    fill(
      cardGrid([
        stationsCard('all', icon('pin'), `All of ${prov.name}`, prov.stations, true),
        ...cities.map(cityCard),
        ...(rest.length ? [stationsCard('rest', globe(), `Elsewhere in ${prov.name}`, rest)] : []),
      ]),
    );
  }

  /** Fills the page; fails when a list that it needs can't be had. */
  async function render(shown: Page, isCurrent: () => boolean): Promise<void> {
    switch (shown.kind) {
      case 'home':
        return home(isCurrent);
      case 'near':
        return nearYou(isCurrent);
      case 'fav':
        return own('Favourites', favourites(), 'No favourites yet. While a station plays, press the heart.');
      case 'recent':
        return own('Recently played', player.recent, 'Stations you play show here.');
      case 'langs':
        return langs();
      case 'genres':
        return genres();
      case 'places':
        return places(shown, isCurrent);
      case 'country':
        return countryPage(shown, isCurrent);
      case 'prov':
        return provPage(shown);
      case 'stations':
        head(shown.title, shown.crumbs, countText(shown.list.length));
        return showStations(shown.list, NOTHING_HERE);
      case 'list': {
        head(shown.title, shown.crumbs);
        wait();
        const list = await stationsFor(shown.path);
        if (!isCurrent()) return;
        head(shown.title, shown.crumbs, countText(list.length));
        showStations(list, NOTHING_HERE);
      }
    }
  }

  return {
    root,
    start: () => void go(page),
    railButton,
    /** One page back, or to Home. False on Home itself. */
    back(): boolean {
      if (back()) return true;
      if (page.kind === 'home') return false;
      openSection('home');
      return true;
    },
    /** The favourites are others now. */
    favouritesChanged(): void {
      if (page.kind === 'fav') void go(page);
    },
  };
}
