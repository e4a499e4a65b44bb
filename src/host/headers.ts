// The headers that stream servers expect of the window's requests: those that the channel list names for a
// server, otherwise the TV app's own name.
import type { ChannelHeaders } from '../bridge.ts';
import { CONFIG } from '../config.ts';
import { hostOf, inDomains } from '../domains.ts';
import type { Headers, Shell } from '../shell/shell.ts';
import { handleAll } from './handlers.ts';

/** The same that the maker's TV app and its daily check of the streams use. */
export const APP_UA = 'Vezaru-Dururiz/1.0';

const NOT_STREAMS = inDomains([...CONFIG.makerDomains, ...CONFIG.notStreams]);
const STREAM_TYPES = new Set(['xhr', 'fetch', 'media', 'other']);

type ChannelHeadersMap = Readonly<Record<string, ChannelHeaders>>;

/** Playlists come from outside: a value with a line break would be a second header. */
const usable = (value: unknown) =>
  // biome-ignore lint/suspicious/noControlCharactersInRegex: they are what is looked for
  typeof value === 'string' && !/[\x00-\x1f\x7f]/.test(value) ? value : undefined;

/** Gives the same object back when nothing changes. */
export function streamHeaders(
  url: string,
  resourceType: string,
  headers: Headers,
  channelHeaders: ChannelHeadersMap,
): Headers {
  if (!STREAM_TYPES.has(resourceType) || !/^https?:/i.test(url)) return headers;
  const host = hostOf(url);
  if (!host || NOT_STREAMS.test(host)) return headers;
  const own = Object.hasOwn(channelHeaders, host) ? channelHeaders[host] : undefined;
  const sent: Headers = { ...headers, 'User-Agent': usable(own?.ua) || APP_UA };
  const referrer = usable(own?.referrer);
  if (referrer) sent.Referer = referrer;
  return sent;
}

export function installStreamHeaders(shell: Shell): void {
  let channelHeaders: ChannelHeadersMap = {};
  shell.streamHeaders((url, type, headers) => streamHeaders(url, type, headers, channelHeaders));
  handleAll(shell, {
    'stream-headers': (map) => {
      channelHeaders = map ?? {};
    },
  });
}
