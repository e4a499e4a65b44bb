// The library's lists, downloaded and filed once for the window's whole life.
import { readPlaylist } from '../channels/sources.ts';
import { inSteps } from '../frame/steps.ts';
import { builtIn, type LibraryData, library } from './library.ts';
import { kind, sameTitleKey, showTitle, type Video } from './videos.ts';

/** The last load: done, or under way. */
let last: { mta: boolean; data: Promise<LibraryData> } | undefined;

/** Most of the filing is finding out what each video is: the answers are remembered. */
function* lookAt(videos: readonly Video[]): Generator<undefined, void> {
  for (const video of videos) {
    sameTitleKey(video);
    if (kind(video) === 'EPISODE') showTitle(video);
    yield;
  }
}

async function loadAll(mta: boolean, onMissing: () => void): Promise<LibraryData> {
  // All are on their way at once; one that fails is left out.
  const missing = (): Video[] => {
    onMissing();
    return [];
  };
  const coming = builtIn(mta).map((url) => ({
    url,
    loading: readPlaylist(`vod:${url}`, url).catch(missing),
  }));
  const lists = [];
  for (const { url, loading } of coming) {
    const videos = await loading;
    await inSteps(lookAt(videos));
    lists.push({ url, videos });
  }
  if (!lists.some(({ videos }) => videos.length)) throw new Error('No list of the library could be loaded');
  return library(lists);
}

/** Fails when there is nothing at all. When a list was missing, the next call after this load tries again. */
export function load(mta: boolean): Promise<LibraryData> {
  if (last?.mta === mta) return last.data;
  let isWhole = true;
  const data = loadAll(mta, () => {
    isWhole = false;
  });
  const load = { mta, data };
  last = load;
  const forget = () => {
    if (last === load) last = undefined;
  };
  data.then(() => isWhole || forget(), forget);
  return data;
}
