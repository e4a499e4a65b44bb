// The businesses shown in cards and breaks: who shows today, whose turn it is, and how often each was seen.
import { CONFIG } from '../../config.ts';
import { list } from '../cloud/client.ts';
import type { Plain } from '../cloud/values.ts';
import { dayTotals } from '../frame/days.ts';
import * as store from '../frame/store.ts';
import { shorten, siteUrl, today } from '../frame/util.ts';

export interface Sponsor {
  id: string;
  name: string;
  line: string;
  /** A phone number or a web address. */
  contact: string;
  /** First and last day shown, "yyyy-MM-dd", or empty. */
  start: string;
  end: string;
  active: boolean;
  image: string;
  video: string;
  website: string;
  /** It booked its video for the breaks. */
  popupVideo: boolean;
  videoSecs: number;
}

export type Place = 'card' | 'click';
export type ViewCount = { n: string } & Partial<Record<Place, number>>;

/** No sponsor: the text of a scrolling line that the TV app shows. */
const TICKER = '_ticker';
const MOST = 50;
const NAME_LENGTH = 80;
/** What a report holds for every one of the maker's apps; the places that this one lacks stay 0. */
const REPORTED = ['start', 'strip', 'card', 'bar', 'click'] as const;

function sponsorOf(id: string, data: Plain): Sponsor {
  const text = (name: string) => (typeof data[name] === 'string' ? (data[name] as string) : '');
  const active = Boolean(data.active);
  const video = text('video').trim();
  return {
    id,
    name: text('name'),
    line: text('line'),
    contact: text('contact'),
    start: text('start'),
    end: text('end'),
    active,
    image: active ? text('image') : '',
    video: video.startsWith('https://') ? video : '',
    website: text('website').trim(),
    popupVideo: data.popup === 'video',
    videoSecs: Math.round(Number(data.videoSecs)) || 0,
  };
}

let sponsors = store.get<Sponsor[]>('sponsors.list', []).filter((sponsor) => sponsor?.id);

const views = dayTotals<ViewCount>('sponsors.views');

export interface Viewer {
  user(): unknown;
  token(): Promise<string>;
}

/** Fetches the list for a signed-in viewer. Whatever fails leaves the last one in place. */
export async function refresh(account: Viewer): Promise<void> {
  if (!account.user()) return;
  try {
    const documents = await list('sponsors', { limit: MOST, token: await account.token() });
    sponsors = documents.filter(([id]) => id !== TICKER).map(([id, data]) => sponsorOf(id, data));
    store.set('sponsors.list', sponsors);
  } catch {
    // The next refresh comes in half an hour.
  }
}

/** Today's sponsors, in the list's order. */
export function current(day: string = today()): Sponsor[] {
  return sponsors.filter(
    ({ active, image, start, end }) => active && image && (!start || start <= day) && (!end || end >= day),
  );
}

/** The sponsor whose turn it is at a place; the turn goes on over a changed list. */
export function next(place: Place): Sponsor | undefined {
  const showing = current();
  const key = `sponsors.next.${place}`;
  if (!showing.length) return undefined;
  const turn = store.get(key, 0);
  store.set(key, turn + 1);
  return showing[turn % showing.length];
}

/** The address that OK opens. */
export function site(sponsor: Sponsor): string | null {
  const business = /hadrell/i.test(sponsor.name) ? CONFIG.businessSite : null;
  return siteUrl(sponsor.website) ?? siteUrl(sponsor.contact) ?? business;
}

export function count(sponsor: Sponsor, place: Place): void {
  const seen = views.of(today());
  const counts: ViewCount = { ...seen[sponsor.id], n: shorten(sponsor.name, NAME_LENGTH) };
  counts[place] = (counts[place] ?? 0) + 1;
  seen[sponsor.id] = counts;
  views.save();
}

type SponsorDay = Record<string, { n: string } & Record<(typeof REPORTED)[number], number>>;

/** What the usage report sends. */
export const viewsStore = {
  totals(): [day: string, sponsors: SponsorDay][] {
    return Object.entries(views.days)
      .sort(([a], [b]) => (a < b ? -1 : 1))
      .map(([day, counted]) => {
        const rows = Object.entries(counted).map(([id, counts]) => {
          const numbers = REPORTED.map((place) => [
            place,
            (counts as Partial<Record<string, number>>)[place] ?? 0,
          ]);
          return [id, { n: counts.n, ...Object.fromEntries(numbers) }];
        });
        return [day, Object.fromEntries(rows) as SponsorDay];
      });
  },
  sent: views.sent,
};
