// The rules for foreign pages in the window: where they may go, what they may load, and what becomes of what
// they tell.
import { CONFIG } from '../config.ts';
import { hostOf, inDomains } from '../domains.ts';
import type { Shell, ViewRequest, ViewVerdict } from '../shell/shell.ts';
import { kindOf, signalOf, WYZE_PARTITION } from './viewkeys.ts';
import type { Windows } from './windows.ts';

const { sites, short } = CONFIG.videoServices.youtube;
const YOUTUBE = inDomains([...sites, short]);
const ADS = inDomains(CONFIG.adHosts);
const CAMERAS = inDomains([CONFIG.cameraDomain]);
const SIGNED_IN_DAYS = 30;
/** The host's own word for a page that ended. An advertisement could say it, too, so it counts from no page. */
const GONE = 'gone';

/** Nothing is blocked on the video service's pages: its ads are part of the videos. */
export function adBlocked(url: string, pageUrl: string): boolean {
  return ADS.test(hostOf(url)) && !YOUTUBE.test(hostOf(pageUrl));
}

function request({ partition, page, url, isMainDocument }: ViewRequest): ViewVerdict {
  if (kindOf(partition) !== 'browser') {
    // The videos in a channel's page have links to the service's site. Followed, they would take the channel's place.
    return isMainDocument && YOUTUBE.test(hostOf(url)) ? 'stay' : 'allow';
  }
  if (!isMainDocument) return adBlocked(url, page) ? 'block' : 'allow';
  return /^http:/i.test(url) ? { redirect: `https:${url.slice('http:'.length)}` } : 'allow';
}

export function setUpPagePartitions(shell: Shell, windows: Windows): void {
  shell.viewRules({
    watched: CONFIG.adHosts,
    request,
    signal: signalOf,
    lasting: { partitions: WYZE_PARTITION, isMeant: (host) => CAMERAS.test(host), days: SIGNED_IN_DAYS },
  });
  shell.onView((event) => {
    const { id, partition } = event;
    const kind = kindOf(partition);
    if ('key' in event) windows.send('web-key', { id, key: event.key, repeat: event.repeat });
    else if ('signal' in event) {
      if (event.signal !== GONE) windows.send('web-signal', { id, signal: event.signal });
    } else if ('ended' in event) {
      // "fallback" is also what a channel's page says when its videos can't play: the player then shows something else.
      windows.send('web-signal', { id, signal: kind === 'page' ? 'fallback' : GONE });
    } else if (kind === 'browser' && /^https?:\/\//i.test(event.open)) {
      windows.send('web-open', { id, url: event.open });
    }
  });
}
