// What a signed-in viewer's account keeps in the cloud project: the start record, the answers to two questions,
// and the daily reports. Every failure is silent: the next start or report tries again.
import * as watching from '../channels/watching.ts';
import { addressPlace } from '../frame/outside.ts';
import { today } from '../frame/util.ts';
import * as account from './account.ts';
import { get, patch } from './client.ts';
import * as features from './features.ts';
import { BUILD } from './project.ts';
import type { Plain } from './values.ts';

export const HEARD_CHOICES: readonly (readonly [key: string, label: string])[] = [
  ['friend', 'A friend or family'],
  ['whatsapp', 'WhatsApp'],
  ['youtube', 'YouTube'],
  ['facebook', 'Facebook'],
  ['tiktok', 'TikTok'],
  ['instagram', 'Instagram'],
  ['google', 'Google search'],
  ['storiva', 'Storiva / App Quenlo'],
  ['downloader', 'The Downloader app'],
  ['other', 'Somewhere else'],
];

const appVersion = `PC ${BUILD.version}`;
const momentOf = (time: number | undefined) => new Date(time ?? Date.now());

/** The place of the internet connection, never of the viewer; the administrator's is not recorded. */
async function approximateLocation(): Promise<Plain> {
  if (account.isAdmin()) return {};
  try {
    const { city, region, countryCode } = await addressPlace();
    if (!countryCode) return {};
    return { city, region, countryCode: countryCode.toUpperCase(), locationAt: new Date() };
  } catch {
    return {};
  }
}

async function locationFields(): Promise<Plain> {
  const saved = account.savedAccount();
  if (!saved?.location) return {};
  const agreed = saved.location === 'yes';
  return {
    locationAgreed: agreed,
    locationAnsweredAt: momentOf(saved.locationAt),
    ...(agreed ? await approximateLocation() : {}),
  };
}

function heardFields(known: Plain | null): Plain {
  const saved = account.savedAccount();
  if (saved?.heard) {
    return account.isAdmin() ? {} : { heardFrom: saved.heard, heardAt: momentOf(saved.heardAt) };
  }
  // Answered on another device: not asked again here.
  if (typeof known?.heardFrom === 'string' && known.heardFrom) {
    const { heardFrom, heardAt } = known;
    account.keepAnswers({
      heard: heardFrom,
      ...(heardAt instanceof Date ? { heardAt: heardAt.getTime() } : {}),
    });
  }
  return {};
}

/** Writes the start record: who, on which device and version, last opened when. */
export async function recordOpen(): Promise<void> {
  const user = account.user();
  if (!user) return;
  try {
    const path = `users/${user.uid}`;
    const token = await account.token();
    const known = await get(path, token);
    const place = await locationFields();
    // Whoever signed in meanwhile has answers and a record of his own.
    if (account.user()?.uid !== user.uid) return;
    const record: Plain = {
      name: user.name,
      email: user.email,
      lastOpened: new Date(),
      appVersion,
      device: 'PC',
      model: account.deviceName(),
      signIn: account.usesPassword() ? 'Email' : 'Google',
      ...(known?.joined ? {} : { joined: new Date() }),
      ...place,
      ...heardFields(known),
    };
    await patch(path, record, token);
  } catch {
    // The next start or answer writes it again.
  }
}

export const locationAnswer = () => account.savedAccount()?.location ?? null;
export const heardFrom = () => account.savedAccount()?.heard ?? null;

export async function answerLocation(agree: boolean): Promise<void> {
  if (!account.savedAccount()) return;
  account.keepAnswers({ location: agree ? 'yes' : 'no', locationAt: Date.now() });
  await recordOpen();
}

export async function answerHeard(choice: string): Promise<void> {
  if (!account.savedAccount()) return;
  account.keepAnswers({ heard: choice, heardAt: Date.now() });
  await recordOpen();
}

const isEmpty = (map: object) => Object.keys(map).length === 0;

/** One day of use, as its document holds it; null when there is nothing to tell. */
function usageOf(
  uid: string,
  day: string,
  watched: watching.WatchTotals | undefined,
  used: object,
): Plain | null {
  const { channels = {}, programmes = {}, hours = {} } = watched ?? {};
  if (isEmpty(channels) && isEmpty(programmes) && isEmpty(used)) return null;
  const slots = Object.entries(hours).map(([key, seconds]) => [key.replace('|', '_'), seconds]);
  const now = day === today() ? watching.now() : undefined;
  return {
    uid,
    day,
    device: 'PC',
    appVersion,
    seconds: Object.values(channels).reduce((sum, { s }) => sum + s, 0),
    channels,
    updated: new Date(),
    ...(isEmpty(programmes) ? {} : { programmes, hours: Object.fromEntries(slots) }),
    ...(isEmpty(used) ? {} : { features: used }),
    ...(now ? { nowName: now.name, nowAt: new Date(now.at), nowLive: now.live } : {}),
  };
}

/** How often each sponsor was seen, by day. */
interface SponsorViews {
  totals(): readonly (readonly [day: string, sponsors: object])[];
  /** A day has been reported. */
  sent(day: string): void;
}

/** Sends each day's totals. A day is forgotten here only once it is over and was sent after its end. */
export async function reportViewing(views: SponsorViews): Promise<void> {
  const user = account.user();
  if (!user) return;
  // What is over when the totals are read can't grow any more; a day that ends meanwhile still may have.
  const readOn = today();
  const watched = new Map(watching.totals().map((totals) => [totals.day, totals]));
  const used = features.totals();
  const days = [...new Set([...watched.keys(), ...Object.keys(used)])].sort();
  const usage = days.flatMap((day) => {
    const report = usageOf(user.uid, day, watched.get(day), used[day] ?? {});
    return report ? [{ day, report }] : [];
  });
  const sponsorDays = views.totals().filter(([, sponsors]) => !isEmpty(sponsors));
  if (!usage.length && !sponsorDays.length) return;
  try {
    const token = await account.token();
    for (const [day, sponsors] of sponsorDays) {
      const report = { uid: user.uid, day, device: 'PC', sponsors, updated: new Date() };
      await patch(`sponsorViews/${day}_${user.uid}`, report, token);
      if (day < readOn) views.sent(day);
    }
    for (const { day, report } of usage) {
      await patch(`usage/${day}_${user.uid}`, report, token);
      if (day >= readOn) continue;
      watching.sent(day);
      features.sent(day);
    }
  } catch {
    // What was sent stays sent; the rest goes with the next report.
  }
}
