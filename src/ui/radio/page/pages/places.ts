// The way from the countries to a province and on to a city, each with its stations.
import { type Child, focusButton, h } from '../../../frame/dom.ts';
import { flag } from '../../../frame/look/flags.ts';
import { icon } from '../icons.ts';
import { countries } from '../stations/directory.ts';
import type { Province } from '../stations/matching.ts';
import { ccName, continentOf, country } from '../stations/places.ts';
import { countText, type Station } from '../stations/station.ts';
import { card, globe } from '../tiles.ts';
import { BRAND, type Screen } from './page.ts';

/**
 * The ids are compared with what continentOf() returns, so they have to be spelled as it spells
 * them. The names label the chips and the crumb.
 */
const CONTINENTS = [
  ['', 'All'],
  ['AS', 'Asia'],
  ['EU', 'Europe'],
  ['NA', 'North America'],
  ['SA', 'South America'],
  ['AF', 'Africa'],
  ['OC', 'Oceania'],
] as const;
/**
 * Derived from the table, so a new row there widens the type by itself.
 */
type ContinentId = (typeof CONTINENTS)[number][0];

/** These countries come first. */
const PINNED = ['PK', 'IN', 'CA', 'GB', 'US', 'AE', 'SA'];
/**
 * A pinned country gets its place in the list, PK 0 and CA 2; every other gets 7, the length of
 * the list, and so comes after them all.
 */
const rank = (code: string) => (PINNED.includes(code) ? PINNED.indexOf(code) : PINNED.length);

/**
 * Spreading splits by code point, so a character outside the basic plane isn't cut in half. Punjab
 * gives PU.
 */
const initials = (name: string) => [...name].slice(0, 2).join('').toUpperCase();

/** Up to ten cards have room to be large. */
const cardGrid = (cards: readonly HTMLElement[]) => h(`div.cards${cards.length > 10 ? '.many' : ''}`, cards);

interface Stations {
  /** Tells the card from its neighbours. */
  id: string;
  /**
   * Either plain text, such as the initials of a city, or something drawn, such as a flag or an
   * icon.
   */
  sign: Child;
  name: string;
  list: readonly Station[];
  isAll?: boolean;
}

/** A card that leads to its stations. */
function stationsCard(
  { lead }: Screen,
  crumbs: readonly string[],
  { id, sign, name, list, isAll = false }: Stations,
): HTMLElement {
  // The count is taken once and serves both the card and the heading of the page it opens.
  const about = countText(list.length);
  // Draws on the screen it is given when it runs, not on the one that holds the card, since each
  // drawing gets a new screen. The list is held here, so opening the page asks for nothing.
  const draw = ({ head, stations }: Screen) => {
    head(name, crumbs, about);
    stations(list);
  };
  // The id is also what gets the highlight on the way back, so it must be unique among the cards
  // of its page.
  return card({ id, sign, name, about, isAll, open: () => lead(id, { section: 'places', draw }) });
}

/** All countries, or those of a continent. */
const places =
  (continent: ContinentId) =>
  async ({ head, message, fill, open, lead, isCurrent }: Screen): Promise<void> => {
    head('Places', [BRAND]);
    message('Loading countries…');
    // A failure here isn't caught: it leaves through the promise, as a page's draw may.
    const all = await countries();
    if (!isCurrent()) return;
    // filter() makes a new array, so the sorting leaves the one from countries() as it was. CA
    // comes before GB (2 before 3) however many stations each has; two countries that aren't
    // pinned are both 7, so the larger station count goes first.
    const some = all
      .filter(({ iso_3166_1: code }) => !continent || continentOf(code) === continent)
      .sort((a, b) => rank(a.iso_3166_1) - rank(b.iso_3166_1) || b.stationcount - a.stationcount);
    const filter = CONTINENTS.find(([id]) => id === continent)?.[1];
    head('Pick a country', ['Places', filter], `${some.length} countries`);
    const chips = CONTINENTS.map(([id, name]) => {
      // Given both to the next page as its focus and to the chip as its id, so the same chip can
      // be highlighted after the redraw.
      const focus = `continent-${id}`;
      const chip = focusButton(
        `f.chip.filled${id === continent ? '.on' : ''}`,
        () => open({ section: 'places', draw: places(id), focus }),
        name,
      );
      chip.dataset.id = focus;
      return chip;
    });
    // The country's code is the card's id and the focus on the way back.
    const cards = some.map(({ iso_3166_1: code, name, stationcount }) =>
      card({
        id: code,
        sign: flag(code),
        name: ccName(code, name),
        about: countText(stationcount),
        open: () => lead(code, { section: 'places', draw: countryPage(code, ccName(code, name)) }),
      }),
    );
    fill(h('div.menu-chips', chips), h('div.cards.many', cards));
  };
/**
 * This call only makes the drawing function; the countries are asked for when the page is drawn.
 */
export const allPlaces = places('');

/** A country's provinces; its stations at once where there is nothing to choose from. */
const countryPage =
  (code: string, name: string) =>
  async (screen: Screen): Promise<void> => {
    const { head, wait, fill, stations, lead, isCurrent } = screen;
    head(name, ['Places']);
    wait();
    const { list, provinces, other } = await country(code);
    if (!isCurrent()) return;
    // With one province or none, a page of cards would offer no real choice.
    if (provinces.length < 2) {
      head(name, ['Places'], countText(list.length));
      stations(list);
      return;
    }
    head(name, ['Places', 'Pick a province or state'], countText(list.length));
    const leadToStations = (some: Stations) => stationsCard(screen, ['Places', name], some);
    const provinceCard = (province: Province, place: number) => {
      // Numbered by place rather than named, so two provinces of the same name still differ. It
      // relies on the provinces coming in the same order when the page is drawn again.
      const id = `province-${place}`;
      // Counts only cities that have stations, as provincePage() shows no others: of three cities
      // with one empty, the card says 2 cities.
      const cities = province.cities.filter(({ stations }) => stations.length).length;
      return card({
        id,
        sign: initials(province.name),
        name: province.name,
        about: `${countText(province.stations.length)} · ${cities} ${cities === 1 ? 'city' : 'cities'}`,
        open: () => lead(id, { section: 'places', draw: provincePage(ccName(code), province) }),
      });
    };
    // The card for everything stands first, and the one for stations without a province last, only
    // when there are some.
    fill(
      cardGrid([
        leadToStations({ id: 'all', sign: flag(code), name: `All of ${name}`, list, isAll: true }),
        ...provinces.map(provinceCard),
        ...(other.length
          ? [leadToStations({ id: 'other', sign: globe(), name: 'Other places', list: other })]
          : []),
      ]),
    );
  };

/** A province's cities; its stations at once where there is nothing to choose from. */
const provincePage =
  (land: string, { name, cities, stations: list }: Province) =>
  (screen: Screen): void => {
    const { head, fill, stations } = screen;
    // Filtering first gives a copy to sort, so the province's own cities keep their order for the
    // next drawing.
    const withStations = cities
      .filter(({ stations }) => stations.length)
      .sort((a, b) => b.stations.length - a.stations.length);
    // Membership goes by object identity: a city must hold the very objects of the province's
    // list, or its stations would turn up again in the rest.
    const inCities = new Set(withStations.flatMap(({ stations }) => stations));
    const rest = list.filter((station) => !inCities.has(station));
    const total = countText(list.length);
    const [only] = withStations;
    // No city with stations, or one city that holds them all, leaves nothing to choose. One city
    // with 3 of 5 stations leaves a rest of 2, so the cards are shown.
    if (!only || (withStations.length === 1 && !rest.length)) {
      // The list is all that one city's, so the city becomes the title and the province moves up
      // into the crumbs.
      if (only) head(only.name, ['Places', land, name], total);
      else head(name, ['Places', land], total);
      stations(list);
      return;
    }
    head(name, ['Places', land, 'Pick a city'], total);
    const leadToStations = (some: Stations) => stationsCard(screen, ['Places', land, name], some);
    // Inside the map, name is the city's and hides the province's, which the first and last card
    // use.
    fill(
      cardGrid([
        leadToStations({ id: 'all', sign: icon('pin'), name: `All of ${name}`, list, isAll: true }),
        ...withStations.map(({ name, stations }, place) =>
          leadToStations({ id: `city-${place}`, sign: initials(name), name, list: stations }),
        ),
        ...(rest.length
          ? [leadToStations({ id: 'rest', sign: globe(), name: `Elsewhere in ${name}`, list: rest })]
          : []),
      ]),
    );
  };
