// Where a library video plays: its address read as a page of one of the outside video services, or as a stream.
import { CONFIG } from '../../config.ts';
import type { Channel } from '../channels/playlist.ts';

export interface PlayTarget {
  /** A web page over the window, the web browser, or the program's own player. */
  kind: 'page' | 'site' | 'stream';
  url: string;
}

const { youtube, dailymotion, vimeo, bilibili } = CONFIG.videoServices;

interface Parts {
  host: string;
  path: string;
}

/** Host name and what follows it. Only web addresses have a service: others would run or read something here. */
function read(url: string): Parts | null {
  const rest = /^https?:\/\/(.*)/is.exec(url.trim())?.[1]?.split('://')[0];
  if (rest === undefined) return null;
  const host = rest.split(/[/?]/, 1)[0]?.toLowerCase() ?? '';
  const slash = rest.indexOf('/');
  return { host: host.replace(/^www\./, ''), path: slash < 0 ? '' : rest.slice(slash + 1) };
}

/** Each video is asked about by one service after the other. */
let last: { url: string; parts: Parts | null } | undefined;

function parts(url: string): Parts | null {
  if (last?.url !== url) last = { url, parts: read(url) };
  return last.parts;
}

const pathOf = (path: string) => path.split(/[?#]/)[0] ?? '';

export function youtubeId(url: string): string | null {
  const { host = '', path: whole = '' } = parts(url) ?? {};
  const [path = ''] = whole.split('#');
  const name = host.replace(/^m\./, '');
  let id: string | undefined;
  if (name === youtube.short) id = path.split('?')[0];
  else if (youtube.sites.includes(name)) {
    if (path.startsWith('watch')) {
      const query = path.split('?')[1]?.split('&');
      id = query?.find((parameter) => parameter.startsWith('v='))?.slice(2);
    } else id = /^(?:embed|shorts|live)\/([^/?]*)/.exec(path)?.[1];
  }
  return id && /^[\w-]{11}$/.test(id) ? id : null;
}

export function dailymotionId(url: string): string | null {
  const { host, path = '' } = parts(url) ?? {};
  let id: string | undefined;
  if (host === dailymotion.short) id = pathOf(path);
  else if (host && dailymotion.sites.includes(host)) id = /^(?:embed\/)?video\/(.*)/.exec(pathOf(path))?.[1];
  id = id?.split(/[/_]/)[0];
  return id && /^x[a-z\d]{4,12}$/i.test(id) ? id : null;
}

export function vimeoId(url: string): string | null {
  const { host, path = '' } = parts(url) ?? {};
  let id: string | undefined;
  if (host === vimeo.site) id = pathOf(path).split('/').filter(Boolean).at(-1);
  else if (host === vimeo.player)
    [id] = pathOf(path)
      .replace(/^video\//, '')
      .split('/');
  return id && /^\d{5,12}$/.test(id) ? id : null;
}

export function isBilibili(url: string): boolean {
  const { host, path = '' } = parts(url) ?? {};
  const isTheirs = host === bilibili || host?.endsWith(`.${bilibili}`);
  return Boolean(isTheirs) && /^(?:[a-z]{2}(?:-[a-z]{2})?\/)?(?:video|play)\/\d/i.test(pathOf(path));
}

export const isServicePage = (url: string) =>
  Boolean(youtubeId(url) ?? dailymotionId(url) ?? vimeoId(url)) || isBilibili(url);

/** Where the address of a trailer's YouTube video is. */
export const trailerUrl = (id: string) => `https://www.${youtube.sites[0]}/watch?v=${id}`;

export function playerFor({ url, name }: Pick<Channel, 'url' | 'name'>): PlayTarget {
  const youtubeVideo = youtubeId(url);
  if (youtubeVideo) {
    const title = encodeURIComponent(name);
    const page = `${CONFIG.tvHost}/channel/film.html?app=1&v=${youtubeVideo}&t=${title}&b=pc`;
    return { kind: 'page', url: page };
  }
  const dailymotionVideo = dailymotionId(url);
  if (dailymotionVideo) {
    const page = `https://www.${dailymotion.sites[0]}/embed/video/${dailymotionVideo}?autoplay=1`;
    return { kind: 'page', url: page };
  }
  const vimeoVideo = vimeoId(url);
  if (vimeoVideo) return { kind: 'page', url: `https://${vimeo.player}/video/${vimeoVideo}?autoplay=1` };
  return { kind: isBilibili(url) ? 'site' : 'stream', url };
}
