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

/** The video service's own ads play as they come. */
export function adBlocked(url: string, pageUrl: string): boolean {
  return ADS.test(hostOf(url)) && !YOUTUBE.test(hostOf(pageUrl));
}

function request({ partition, page, url, isMainDocument }: ViewRequest): ViewVerdict {
  // No screen of the video service ever shows but in the browser: its own player would lead there.
  if (kindOf(partition) !== 'browser') {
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
    else if ('signal' in event) windows.send('web-signal', { id, signal: event.signal });
    else if ('ended' in event) {
      // A channel whose page died plays as if the video service had refused it.
      windows.send('web-signal', { id, signal: kind === 'page' ? 'fallback' : 'gone' });
    } else if (kind === 'browser' && /^https?:\/\//i.test(event.open)) {
      windows.send('web-open', { id, url: event.open });
    }
  });
}
