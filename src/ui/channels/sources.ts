// Where the channel list comes from: the playlists that the maker's server checks every day.
import { CONFIG } from '../../config.ts';
import { inSteps } from '../frame/steps.ts';
import { fetchCached, get, set } from '../frame/store.ts';
import { firstOfEach, nameKey, today, youtubeId } from '../frame/util.ts';
import { isShown } from './channels.ts';
import { MIX, pickedCountries, SOURCE_ALL, SOURCE_MIX } from './countries.ts';
import { isMta, isOldLink, LINKS_URL, live, useLinks } from './mta.ts';
import {
  isMine,
  MTA_FIRST,
  OTHERS_FIRST,
  onChange as onOwnChange,
  channels as ownChannels,
  refresh as refreshOwn,
} from './own.ts';
import { type Channel, convertChecked, parseM3u } from './playlist.ts';
import { type ChannelListState, change, FILTER_ALL, FILTER_FAVORITES, FILTER_MTA, state } from './state.ts';

export { MIX, pickedCountries, pickSource, SOURCE_ALL, SOURCE_MIX } from './countries.ts';

const NO_CHANNELS = 'No playable channels found for this source.';
const NO_SERVER = "Can't load the channels. Check the internet connection.";
const FAILED = 'Could not load the channel list.';

/** A server in trouble may send a web page, a sentence or nothing at all in place of a list. */
const isList = (text: string) =>
  /^\s*[^\s<]/.test(text) && /^[ \t]*(#EXT|[a-z][a-z\d+.-]*:\/\/)/im.test(text);

/** The viewer's channels are never given up for an empty list. */
const hasChannels = (text: string) => isList(text) && /^[ \t]*[^\s#]/m.test(text);

/** A broken file can have a line of any length, which would stop the window as a name or a chip on the screen. */
const MOST_LETTERS = 5000;

const lettersOf = ({ name, url, group = '', category = '', language = '' }: Channel) =>
  name.length + url.length + group.length + category.length + language.length;

/** As many letters of a list as are read at once: the library's lists have millions. */
const PIECE = 200_000;

function* read(text: string): Generator<undefined, Channel[]> {
  const channels: Channel[] = [];
  for (let begin = 0; begin < text.length; ) {
    // Nothing that stands before such a line belongs to what follows it.
    const next = text.indexOf('\n#EXTINF', begin + PIECE);
    const end = next < 0 ? text.length : next;
    for (const channel of parseM3u(text.slice(begin, end))) {
      if (lettersOf(channel) < MOST_LETTERS) channels.push(channel);
    }
    begin = end;
    yield;
  }
  return channels;
}

/** Downloads a playlist, or takes the last good copy. */
export async function readPlaylist(
  key: string,
  url: string,
  isGood = isList,
  onOldCopy = () => {},
): Promise<Channel[]> {
  return inSteps(read(await fetchCached(key, url, { isGood, onOldCopy })));
}

/** The channels are an earlier run's: the server couldn't be reached. */
let isOld = false;

async function readChecked(key: string, file: string): Promise<Channel[]> {
  const onOldCopy = () => {
    isOld = true;
  };
  return convertChecked(await readPlaylist(key, CONFIG.tvHost + file, hasChannels, onOldCopy));
}

/** The channels of a source, as its key says. */
async function readSource(source: string): Promise<Channel[]> {
  const codes = pickedCountries(source);
  const [, only] = /^famelack:([^:]+)$/.exec(source) ?? [];
  if (!codes && (!only || source === SOURCE_MIX)) {
    return readChecked('checked:mix', '/Orbvue.m3u');
  }
  const all = await readChecked('checked:all', '/AllChannels.m3u');
  if (source === SOURCE_ALL) return all;
  if (!codes) return all.filter(({ country }) => country === only);
  return codes.flatMap((code) => {
    const own = all.filter(({ country }) => country === code);
    const row = MIX.find((country) => country.code === code);
    if (!row) return own;
    return own
      .filter(({ language = '' }) => row.languages?.includes(language) ?? true)
      .map((channel) => ({ ...channel, group: row.title }));
  });
}

/** Puts Pakistani channels' live broadcasts in the place of those channels. */
function withPakistaniLive(list: readonly Channel[], broadcasts: readonly Channel[]): Channel[] {
  const isPakistani = ({ country }: Channel) => country === 'pk';
  const last = list.findLast(isPakistani);
  const fresh = broadcasts.filter(({ url }) => youtubeId(url));
  if (!last || !fresh.length) return [...list];
  const names = new Set(fresh.map(({ name }) => nameKey(name)));
  // One channel that is written in two ways.
  if (names.has('aajnews')) names.add('aajtv');
  const rest = list.filter((channel) => !isPakistani(channel) || !names.has(nameKey(channel.name)));
  const place = rest.findLastIndex(isPakistani) + 1;
  return rest.toSpliced(
    place,
    0,
    ...fresh.map((channel) => ({ ...channel, group: last.group ?? channel.group })),
  );
}

/** Numbers without gaps, in list order: MTA's channels have their own. */
export function numberOthers(list: readonly Channel[]): Channel[] {
  let mta = MTA_FIRST;
  let other = OTHERS_FIRST;
  return list.map((channel) => ({ ...channel, number: isMta(channel) ? mta++ : other++ }));
}

const withoutOwn = (list: readonly Channel[]) => list.filter((channel) => !isMine(channel));

/** The own channels lead a list; nothing leads an empty one. */
const withOwn = (others: readonly Channel[]) => (others.length ? [...ownChannels(), ...others] : []);

/** An extra file that the list can do without. */
const orNothing = <Value>(file: Promise<Value>) => file.catch(() => undefined);

async function loadList(source: string, showMta: boolean): Promise<Channel[]> {
  // All are on their way at once: one that is slow holds up no other.
  const broadcasts = orNothing(readPlaylist('pakistan-live', `${CONFIG.tvHost}/PakistanLive.m3u`));
  const links = showMta ? orNothing(fetchCached('mta-live', LINKS_URL, { json: true })) : undefined;
  const list = await readSource(source);
  if (!list.length) throw new Error(NO_CHANNELS);

  const current = withPakistaniLive(
    list.filter(({ url }) => !isOldLink(url)),
    (await broadcasts) ?? [],
  );
  useLinks(await links);
  const all = showMta ? [...live, ...current] : current;
  return numberOthers(firstOfEach(withoutOwn(all), ({ url }) => url));
}

function messageFor(error: unknown): string {
  const text = error instanceof Error ? error.message : '';
  return /failed to fetch|network|stopped answering|something else/i.test(text) ? NO_SERVER : text || FAILED;
}

/** The first list of the run chooses the channel that the program opens on. */
let isOpening = true;

function opening(channels: readonly Channel[]): Partial<ChannelListState> {
  const favorites = channels.filter((channel) => state.favorites.has(channel.url) && isShown(channel));
  const candidates = favorites.length ? favorites : channels;
  const last = candidates.find(({ url }) => url === state.lastWatchedId);
  if (!favorites.length) return { lastWatchedId: last?.url };
  return { lastWatchedId: (last ?? favorites[0])?.url, filter: FILTER_FAVORITES, category: undefined };
}

/** Only the newest load may write: an older one may be for a list that the viewer has left. */
let newest = 0;

/** While there are no channels of today, each try waits this much longer than the one before. */
const AGAIN_MS = 5000;
let againTimer: ReturnType<typeof setTimeout> | undefined;
/** The day on which they were asked for last. */
let askedOn: string;

async function fill(wait = AGAIN_MS): Promise<void> {
  clearTimeout(againTimer);
  askedOn = today();
  newest += 1;
  const turn = newest;
  let result: Partial<ChannelListState>;
  isOld = false;
  try {
    const channels = withOwn(await loadList(state.source, state.showMta));
    if (turn !== newest) return;
    result = { channels, error: undefined, ...(isOpening ? opening(channels) : {}) };
    isOpening = false;
  } catch (error) {
    result = { error: messageFor(error) };
    // Whoever didn't ask for another list goes on with the one that is there.
    isOld ||= !state.loading && state.channels.length > 0;
  }
  if (turn !== newest) return;
  // A screen is drawn anew only for what is new.
  if (state.loading || !isOld) change({ ...result, loading: false });
  if (state.channels.length && !isOld) return;
  // After a power cut the computer is up before its connection, and the engine tells nothing of a cable's.
  againTimer = setTimeout(() => {
    void refreshOwn();
    void fill(wait + AGAIN_MS);
  }, wait);
}

/** For a program that runs for days: the list of a new day is asked for as a missing one is. */
export function renew(): void {
  if (askedOn !== today()) void fill();
}

function load(values: Partial<ChannelListState> = {}): Promise<void> {
  change({ ...values, loading: true, error: undefined });
  return fill();
}

/** Loads the list anew, and the own channels beside it. Never fails: what went wrong stands in the list's state. */
export function reload(): Promise<void> {
  void refreshOwn();
  return load();
}

export function setSource(source: string): Promise<void> {
  const chosen = source || SOURCE_ALL;
  set('source', chosen);
  return load({ source: chosen, filter: FILTER_ALL, category: undefined });
}

export async function setShowMta(showMta: boolean): Promise<void> {
  if (showMta === state.showMta) return;
  set('mta', showMta);
  if (showMta) useLinks(get('cache.mta-live'));
  const filter = !showMta && state.filter === FILTER_MTA ? FILTER_ALL : state.filter;
  await load({ showMta, filter, category: undefined });
}

onOwnChange(() => change({ channels: withOwn(withoutOwn(state.channels)) }));
