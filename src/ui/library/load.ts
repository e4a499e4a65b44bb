// The library's lists, downloaded and filed once for the window's whole life.
import { parseM3u } from '../channels/playlist.ts';
import { fetchCached } from '../frame/store.ts';
import { builtIn, type LibraryData, library } from './library.ts';
import { sameTitleKey, type Video } from './videos.ts';

/** The last load: done, or under way. */
let last: { mta: boolean; data: Promise<LibraryData> } | undefined;

/** Lets the window draw, and answer keys. */
const breathe = () => new Promise((done) => setTimeout(done));

async function fetchVideos(url: string): Promise<Video[]> {
  try {
    // A web page in place of a list is no list.
    return parseM3u(await fetchCached(`vod:${url}`, url, { isGood: (text) => !/^\s*</.test(text) }));
  } catch {
    return [];
  }
}

async function loadAll(mta: boolean): Promise<LibraryData> {
  const lists = [];
  for (const { url, coming } of builtIn(mta).map((url) => ({ url, coming: fetchVideos(url) }))) {
    const videos = await coming;
    await breathe();
    // Most of the filing is finding out what each video is: done here, it is spread over the lists.
    videos.forEach(sameTitleKey);
    await breathe();
    lists.push({ url, videos });
  }
  if (!lists.some(({ videos }) => videos.length)) throw new Error('No list of the library could be loaded');
  return library(lists);
}

/** Fails when there is nothing at all; the next call then tries again. */
export function load(mta: boolean): Promise<LibraryData> {
  if (last?.mta === mta) return last.data;
  const data = loadAll(mta);
  const load = { mta, data };
  last = load;
  data.catch(() => {
    if (last === load) last = undefined;
  });
  return data;
}
