// When sponsor cards and ad breaks come: a small card on a channel change, and a break of at most a minute
// in the full view, which pauses the channel and gives it back live.
import { ADS_URL, GURBANI_URL, URL as TV1_URL } from '../channels/own.ts';
import type { Channel } from '../channels/playlist.ts';
import * as store from '../frame/store.ts';
import { arePlayersHeld } from '../player/hold.ts';
import type { Player } from '../player/player.ts';
import { endAll, showEntry } from './entry.ts';
import { BREAK_MS, isPromo, PICTURE_MS, planBreak, promoEntry } from './plan.ts';
import { count, next, type Sponsor, site } from './sponsors.ts';

const CARD_MS = 5000;
const CARD_SITE_MS = 8000;
const CARD_EVERY_MS = 3 * 60_000;
const CARD_NOT_BEFORE_MS = 3 * 60_000;
const BREAK_EVERY_MS = 15 * 60_000;
const VIDEO_EVERY_MS = 30 * 60_000;
/** After a channel change, so that its picture comes first. */
const WAIT_MS = 1500;
const LEAST_LEFT_MS = 5000;
const ARM_MS = 1000;
const BUSY_MS = 10_000;
const NOTHING_MS = 60_000;

/** Nothing shows after a change to these. */
const WITHOUT_ADS = new Set<string | undefined>([TV1_URL, ADS_URL, GURBANI_URL]);

interface AdPlace {
  /** The full-screen view: breaks come here, and pause its player. */
  full?: boolean;
  player?: Player;
  /** A break begins (true) or has ended (false). */
  onBreak?(isOn: boolean): void;
}

type Host = AdPlace & { element: HTMLElement };

let host: Host | undefined;
let isBusy = false;
let lastChannel: string | undefined;
/** When the last card or break began, by a clock that nobody sets. */
let lastCard = performance.now() - CARD_EVERY_MS + CARD_NOT_BEFORE_MS;
let breakTimer: ReturnType<typeof setTimeout> | undefined;

const sinceCard = () => performance.now() - lastCard;
const pause = (ms: number) => new Promise((done) => setTimeout(done, ms));

function isVideoDue(): boolean {
  const since = Date.now() - store.get('ads.videoAt', 0);
  // A time that lies ahead was kept while the clock was wrong.
  return since >= VIDEO_EVERY_MS || since < 0;
}

function nextPromo(): Sponsor {
  const turn = store.get('ads.promoNext', 0);
  store.set('ads.promoNext', turn + 1);
  return promoEntry(turn);
}

function plan(full: boolean): Sponsor[] {
  const first = next('card');
  if (!full) return first ? [first] : [];
  const second = first && next('card');
  const sponsors = [first, second && second.id !== first?.id ? second : undefined];
  return planBreak(
    sponsors.filter((sponsor) => sponsor !== undefined),
    isVideoDue(),
    nextPromo,
  );
}

async function showAll(here: Host, entries: readonly Sponsor[]): Promise<void> {
  const full = here.full === true;
  let left = BREAK_MS;
  let shown = 0;
  for (const entry of entries) {
    if (host !== here || (full && left < LEAST_LEFT_MS)) return;
    const promo = isPromo(entry);
    const fits = entry.videoSecs * 1000 <= left;
    const asVideo = full && entry.popupVideo && entry.video !== '' && fits && (promo || isVideoDue());
    if (promo && !asVideo) continue;
    if (full && !asVideo && shown > 0 && PICTURE_MS > left) continue;
    shown += 1;
    const place = entries.length > 1 ? ` ${shown} of ${entries.length}` : '';
    if (!promo) count(entry, 'card');
    if (asVideo && !promo) store.set('ads.videoAt', Date.now());
    const cardMs = site(entry) ? CARD_SITE_MS : CARD_MS;
    const pictureMs = full ? Math.min(PICTURE_MS, left) : cardMs;
    const begun = performance.now();
    await showEntry(entry, {
      place: here.element,
      full,
      asVideo,
      label: promo ? '' : `Ad${place}`,
      limit: asVideo ? left : pictureMs,
    });
    left -= Math.max(1000, performance.now() - begun);
  }
}

/** Starts a card or break after the wait; false when there is nothing to show. */
function start(waitMs: number): boolean {
  const here = host;
  if (!here || isBusy || WITHOUT_ADS.has(lastChannel)) return false;
  const entries = plan(here.full === true);
  if (!entries.length) return false;
  // Taken before any wait, so that no second one can start.
  lastCard = performance.now();
  isBusy = true;
  void (async () => {
    try {
      await pause(waitMs);
      // Whoever changed channel again meanwhile may have come to a page, and no break comes over those.
      if (host !== here || (here.full && here.player?.isWeb)) return;
      if (here.full) {
        here.onBreak?.(true);
        here.player?.pause();
      }
      await showAll(here, entries);
      if (here.full && host === here) {
        here.player?.resume();
        here.onBreak?.(false);
      }
    } finally {
      isBusy = false;
    }
  })();
  return true;
}

function armBreak(atLeastMs = 0): void {
  clearTimeout(breakTimer);
  const wait = Math.max(ARM_MS, BREAK_EVERY_MS - sinceCard());
  breakTimer = setTimeout(lookForBreak, atLeastMs + wait);
}

function lookForBreak(): void {
  if (!host?.full) return;
  if (sinceCard() < BREAK_EVERY_MS) armBreak();
  else if (document.hidden || arePlayersHeld() || isBusy || host.player?.isWeb) armBreak(BUSY_MS);
  else armBreak(start(0) ? 0 : NOTHING_MS);
}

/** The screen that shows channels now; it takes the place of the one before. */
export function attach(element: HTMLElement, place: AdPlace = {}): void {
  host = { ...place, element };
  clearTimeout(breakTimer);
  if (place.full) armBreak();
  else endAll();
}

/** The screen is covered or closed: whatever shows on it ends at once. */
export function detach(element: HTMLElement): void {
  if (host?.element !== element) return;
  host = undefined;
  clearTimeout(breakTimer);
  endAll();
}

/** A screen changed to this channel. */
export function channelChanged(channel: Channel): void {
  if (!channel.url || channel.url === lastChannel) return;
  lastChannel = channel.url;
  const every = host?.full ? BREAK_EVERY_MS : CARD_EVERY_MS;
  if (isBusy || sinceCard() < every || (host?.full && host.player?.isWeb)) return;
  start(WAIT_MS);
}
