// The viewer's own pages: what there is to hear at once, what is near, and what was kept or played.
import { h } from '../../../frame/dom.ts';
import { kit } from '../kit.ts';
import { searchPath, stationsFor } from '../stations/directory.ts';
import { ccName, nearList, whereAmI } from '../stations/places.ts';
import { countText, type Station } from '../stations/station.ts';
import { skeletons, stationRow } from '../tiles.ts';
import { BRAND, OFFLINE, type Screen } from './page.ts';

/**
 * Used twice: as the limit a directory row asks for unless it names its own, and as the cut that
 * home() makes once a list has come. A row that asks for 40 therefore still shows at most 30.
 */
const MOST_IN_ROW = 30;

/**
 * A list that rejects is treated by home() like an empty one: its row disappears.
 */
interface Row {
  name: string;
  list(screen: Screen): Promise<readonly Station[]>;
}

/**
 * The request waits until home() calls list(); building the table when the module loads asks for
 * nothing.
 */
const found = (name: string, which: string, limit = MOST_IN_ROW): Row => ({
  name,
  list: () => stationsFor(searchPath(which, limit)),
});

/**
 * Has a name of its own because home() recognises this very object when it adds the city to the
 * heading.
 */
const NEAR: Row = { name: 'Near you', list: nearList };
/**
 * The order here is the order on the screen. The lists that are already at hand are wrapped in
 * async functions, so that home() can treat them as promises like the rest.
 */
const ROWS: readonly Row[] = [
  NEAR,
  { name: 'Recently played', list: async ({ listening }) => listening.player.recent },
  { name: 'Your favourites', list: async ({ favourites }) => favourites() },
  found('Top in Pakistan', 'countrycode=PK'),
  found('Top in India', 'countrycode=IN'),
  found('Popular around the world', '', 40),
  found('News', 'tag=news'),
  found('Quran and naats', 'tag=quran'),
];

/** Each row stands from the first moment on and is filled when its list has come. */
export async function home(screen: Screen): Promise<void> {
  screen.head('Listen now', [BRAND]);
  // Heading and tiles are kept beside their section, so that finish() can fill them in place.
  const rows = ROWS.map((row) => {
    const heading = h('h2', row.name);
    const tiles = h('div.station-row.scroll', skeletons(6));
    return { row, heading, tiles, element: h('section.home-row', heading, tiles) };
  });
  // All sections go in before any list is awaited, so the order holds whichever answer comes
  // first.
  screen.fill(rows.map(({ element }) => element));
  const finish = async ({ row, heading, tiles, element }: (typeof rows)[number]) => {
    // A failed list becomes an empty one, so one row that fails doesn't stop the others.
    const list = (await row.list(screen).catch(() => [])).slice(0, MOST_IN_ROW);
    if (!screen.isCurrent()) return;
    if (list.length) {
      // Only the near row waits for the place; for the others this is false and the plain name
      // stays.
      const city = row === NEAR && (await whereAmI()).city;
      heading.replaceChildren(
        h('bdi', city ? `${row.name} · ${city}` : row.name),
        h('span.quiet', countText(list.length)),
      );
      tiles.replaceChildren(...stationRow(list, screen.listening));
    } else element.remove();
    // Replacing the placeholders or removing the row may take the highlighted element out of the
    // document. Only then is a new one chosen, so a highlight elsewhere stays where it is.
    if (!kit.focused?.isConnected) kit.ensure();
  };
  // The rows load side by side, and the check for an entirely empty page has to wait for the last
  // of them.
  await Promise.all(rows.map(finish));
  if (screen.isCurrent() && !rows.some(({ element }) => element.isConnected))
    screen.message(`${OFFLINE} press Home again.`);
}

export async function nearYou(screen: Screen): Promise<void> {
  screen.head('Near you', [BRAND]);
  screen.wait();
  const list = await nearList();
  // One check after both waits is enough, because nothing is drawn between them.
  const { city, region, country, countryCode } = await whereAmI();
  if (!screen.isCurrent()) return;
  screen.head(
    city ? `Near you · ${city}` : 'Near you',
    [BRAND, countryCode ? ccName(countryCode, country) : country, region],
    countText(list.length),
  );
  screen.stations(list, 'No stations found near you right now.');
}

/**
 * The list is already at hand, so nothing is awaited and isCurrent() needn't be asked. An empty
 * list leaves the total blank and shows the other text.
 */
function own(screen: Screen, name: string, list: readonly Station[], otherwise: string): void {
  screen.head(name, ['Your radio'], list.length ? countText(list.length) : '');
  screen.stations(list, otherwise);
}

/**
 * The list is read at each drawing, so a favourite added meanwhile is there when the page is drawn
 * again.
 */
export const favourites = (screen: Screen) =>
  own(
    screen,
    'Favourites',
    screen.favourites(),
    'No favourites yet. While a station plays, press the heart.',
  );

export const recent = (screen: Screen) =>
  own(screen, 'Recently played', screen.listening.player.recent, 'Stations you play show here.');
