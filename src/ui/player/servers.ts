// What the stream servers of all channels that play now expect: the host puts it on the window's requests.
import type { ChannelHeaders } from '../../bridge.ts';
import type { Channel } from '../channels/playlist.ts';

/** Of each player, by the host name of its channel's address. */
const headers = new Map<object, Record<string, ChannelHeaders>>();

function shareHeaders(): void {
  globalThis.pc?.setStreamHeaders?.(Object.assign({}, ...headers.values()));
}

export function expectHeaders(player: object, { url, userAgent: ua, referrer }: Channel): void {
  const isKnown = Boolean(ua || referrer) && URL.canParse(url);
  headers.set(player, isKnown ? { [new URL(url).hostname]: { ua, referrer } } : {});
  shareHeaders();
}

export function forgetHeaders(player: object): void {
  headers.delete(player);
  shareHeaders();
}
