// The radio's page: its start, and what holds its parts together.
import './bridge.ts';
import { h } from '../../frame/dom.ts';
import { oncePerPress } from '../../frame/mediakeys.ts';
import { NOT_KEPT } from '../../frame/store.ts';
import { kit } from './kit.ts';
import { startBars } from './player/bars.ts';
import { listenTo } from './player/ear.ts';
import { sleepMenu, styleMenu } from './player/menus.ts';
import { nowPlaying } from './player/now.ts';
import { createPlayer } from './player/player.ts';
import { createScreens } from './screens.ts';
import { countPlay, isReachable, renewServers } from './stations/directory.ts';
import type { Station } from './stations/station.ts';
import { markTiles } from './tiles.ts';

/** The page needs this long to stand. */
const READY_MS = 60;

/** Stations that were kept; whatever else stands there is nothing to go by. */
function keptStations(key: string): readonly Station[] {
  // Object() lets null or a plain number in the list be asked for a property without throwing, so
  // a damaged entry is dropped and the others stay. Anything but an array counts as no stations.
  const kept = kit.load<unknown>(key, []);
  return Array.isArray(kept) ? kept.filter((one) => Object(one).stationuuid && Object(one).name) : [];
}

const audio = new Audio();
const player = createPlayer({
  audio,
  recent: keptStations('recent'),
  keepRecent: (stations) => kit.save('recent', stations),
  count: countPlay,
  isReachable,
});

let favs = keptStations('favs');
const isFavourite = (station: Station | undefined) =>
  favs.some(({ stationuuid }) => stationuuid === station?.stationuuid);

function fav(): void {
  const { current } = player;
  if (!current) return;
  const wasSaved = isFavourite(current);
  const changed = wasSaved
    ? favs.filter(({ stationuuid }) => stationuuid !== current.stationuuid)
    : [...favs, current];
  // Storage comes first: when the save fails, favs is left as it was, and neither the button nor
  // the list shows a change that would be gone at the next start.
  if (!kit.save('favs', changed)) {
    kit.toast(NOT_KEPT);
    return;
  }
  // Must happen before the redraws below, since isFavourite and the screens read favs afresh at
  // each call.
  favs = changed;
  now.showNow();
  kit.toast(wasSaved ? 'Removed from favourites' : 'Added to favourites');
  screens.favouritesChanged();
}

const sleep = sleepMenu(player);
const styles = styleMenu();
/**
 * fav uses now and screens, so it may run only once both constants exist; nothing may call it
 * while these parts are still being made.
 */
const now = nowPlaying({ player, isFavourite, fav, openSleep: sleep.open, openStyles: styles.open });
const screens = createScreens({
  player,
  favourites: () => favs,
  pick(station, list) {
    if (!player.play(station, list)) now.openFull();
  },
});
player.onChange(() => markTiles(player));

// One press undoes one thing: an open menu first, then the full view, then a page. With nothing
// open on Home, screens.back() gives false and this passes it on.
kit.onBack = () => {
  if (!sleep.root.hidden) sleep.close();
  else if (!styles.root.hidden) styles.close();
  else if (!now.full.hidden) now.closeFull();
  else return screens.back();
  return true;
};

kit.onHold = player.hold;

const playPause = oncePerPress(player.toggle);
/** The remote's keys for music, by name or by number; the system gives some of them to whoever plays. */
const KEYS: readonly (readonly [
  press: ReturnType<typeof oncePerPress>,
  keys: readonly (string | number)[],
  action: MediaSessionAction,
])[] = [
  [playPause, ['MediaPlayPause', 85, 179], 'play'],
  [oncePerPress(() => now.step(1)), ['MediaTrackNext', 'ChannelUp', 87, 166], 'nexttrack'],
  [oncePerPress(() => now.step(-1)), ['MediaTrackPrevious', 'ChannelDown', 88, 167], 'previoustrack'],
];
kit.onKey = ({ key, keyCode, repeat }) => {
  const found = KEYS.find(([, keys]) => keys.includes(key) || keys.includes(keyCode));
  // Held down, it would start station after station.
  if (!repeat) found?.[0].key();
  // Repeats of a held key also give true, although nothing is done for them.
  return Boolean(found);
};
for (const [press, , action] of KEYS) navigator.mediaSession.setActionHandler(action, press.action);
// A row of KEYS has room for one action, so 'pause' is added here; it shares the toggle with
// 'play'.
navigator.mediaSession.setActionHandler('pause', playPause.action);

document.documentElement.dataset.theme = kit.load<string>('theme', '');
document.body.append(
  screens.root,
  now.panel,
  now.full,
  sleep.root,
  styles.root,
  h('div#toast.toast.hidden', { role: 'status' }),
);
startBars({ isOn: () => player.isLive, heard: listenTo(audio) });
now.showNow();
// Not awaited: the first page starts with the configured mirrors, and later requests take the list
// as it stands when they begin.
void renewServers();
screens.start();
// start() draws the rail before its first wait, so the Home button exists when this timer fires.
setTimeout(() => kit.ensure(screens.railButton('home')), READY_MS);
