// One entry of a card or break on the screen: a sponsor's picture, or a video, with its bar and its keys.
import { h } from '../frame/dom.ts';
import { push } from '../frame/nav.ts';
import { deafAtFirst } from '../frame/unasked.ts';
import { isPromo, videoMs } from './plan.ts';
import { count, type Sponsor, site } from './sponsors.ts';

const SKIP_AFTER_MS = 5000;
const REDRAW_MS = 250;
const FIRST_PICTURE_MS = 20_000;
const VIDEO_GRACE_MS = 1000;

export interface EntryOptions {
  place: HTMLElement;
  /** The whole view, with a bar and its own keys; otherwise a small card. */
  full: boolean;
  asVideo: boolean;
  /** "Ad 1 of 2"; empty for the maker's own. */
  label: string;
  /** How long it may take at most. */
  limit: number;
}

const minutes = (ms: number) => {
  const seconds = Math.max(0, Math.ceil(ms / 1000));
  return `${Math.floor(seconds / 60)}:${String(seconds % 60).padStart(2, '0')}`;
};

/** Entries on the screen, each by what ends it. */
const showing = new Set<() => void>();

export function endAll(): void {
  for (const end of [...showing]) end();
}

/** Shows an entry until its time is up, it is skipped, or `endAll`. */
export function showEntry(entry: Sponsor, options: EntryOptions): Promise<void> {
  const { place, full, asVideo, label, limit } = options;
  const promo = isPromo(entry);
  const address = promo ? null : site(entry);
  const length = asVideo ? Math.min(videoMs(entry), limit) : limit;
  const begun = performance.now();
  const spent = () => performance.now() - begun;
  const maySkip = !promo && length > SKIP_AFTER_MS;

  function visit(): void {
    if (!address) return;
    count(entry, 'click');
    pc?.openExternal?.(address);
  }

  return new Promise((done) => {
    const timers: ReturnType<typeof setTimeout>[] = [];
    const time = h('span.ad-time');
    const skip = h('span.ad-skip');
    const about = [entry.name, asVideo ? '' : entry.contact].filter((text) => text.trim()).join(' · ');
    const picture = asVideo
      ? h('video.ad-picture', { src: entry.video, autoplay: true, playsinline: true })
      : h('img.ad-picture', { src: entry.image, alt: '' });
    const root = h(
      full ? 'div.ad.break' : 'div.ad.card',
      // The wheel changes no channel under it.
      { on: { click: visit, wheel: (event) => event.stopPropagation() } },
      picture,
      h(
        'div.ad-info',
        about && h('div.ad-name', about),
        full && address !== null && h('div.ad-visit', 'Press OK (or click) to visit their website'),
      ),
      full && h('div.ad-bar', time, skip),
    );

    place.append(root);
    const handle = deafAtFirst(root, (key) => {
      if (key === 'back') {
        if (maySkip && spent() >= SKIP_AFTER_MS) end();
        return true;
      }
      if (key === 'ok') visit();
      return /^(ok|up|down|left|right|chup|chdown)$/.test(key);
    });
    const removeLayer = full ? push(root, handle) : undefined;

    function end(): void {
      if (!showing.delete(end)) return;
      for (const timer of timers) clearTimeout(timer);
      removeLayer?.();
      if (picture instanceof HTMLVideoElement) {
        picture.removeAttribute('src');
        picture.load();
      }
      root.remove();
      done();
    }

    function redraw(): void {
      time.textContent = [label, minutes(length - spent())].filter(Boolean).join(' · ');
      if (!maySkip) return;
      const wait = Math.ceil((SKIP_AFTER_MS - spent()) / 1000);
      skip.textContent = wait > 0 ? `Skip in ${wait}` : 'Skip ad ▸ Esc';
    }

    showing.add(end);
    if (full) {
      redraw();
      timers.push(setInterval(redraw, REDRAW_MS));
    }
    timers.push(setTimeout(end, asVideo ? limit + VIDEO_GRACE_MS : limit));
    if (asVideo) {
      const tooLate = setTimeout(end, FIRST_PICTURE_MS);
      timers.push(tooLate);
      picture.addEventListener('playing', () => clearTimeout(tooLate));
      picture.addEventListener('ended', end);
      picture.addEventListener('error', end);
    }
  });
}
