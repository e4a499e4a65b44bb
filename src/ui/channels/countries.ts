// The countries that the channel list knows by name, and the keys of the lists that the viewer can choose.
import type { Channel } from './playlist.ts';

interface MixCountry {
  code: string;
  title: string;
  /** The languages kept; all of them when absent. */
  languages?: readonly string[];
}

/** The countries of the mixed list, in the order in which they are shown. */
export const MIX: readonly MixCountry[] = [
  { code: 'pk', title: 'Pakistani' },
  { code: 'in', title: 'Indian', languages: ['Hindi', 'Urdu', 'Punjabi'] },
  { code: 'ca', title: 'Canadian' },
  { code: 'uk', title: 'British' },
  { code: 'us', title: 'American' },
];

export const SOURCE_ALL = 'famelack:all';
export const SOURCE_MIX = 'famelack:mix';
const PICK = 'famelack:pick:';

export const pickSource = (codes: readonly string[]) => PICK + codes.join(',');

/** The country codes of a source that is a choice of countries. */
export function pickedCountries(source: string): string[] | undefined {
  if (!source.startsWith(PICK)) return undefined;
  return source
    .slice(PICK.length)
    .split(',')
    .flatMap((code) => code.trim() || []);
}

function countryOf({ country, group }: Channel): string {
  const code = (country || MIX.find(({ title }) => title === group)?.code || '').toLowerCase();
  return code === 'gb' ? 'uk' : code;
}

/** A channel's place among the countries of the mixed list; all others come after them. */
export function countryRank(channel: Channel): number {
  const code = countryOf(channel);
  const place = MIX.findIndex((country) => country.code === code);
  return place < 0 ? MIX.length : place;
}

const regions = new Intl.DisplayNames(['en'], { type: 'region', fallback: 'none' });
const headings = new Map<string, string | undefined>([
  ['uk', 'UK'],
  ['us', 'USA'],
  ['ae', 'UAE'],
]);

/** The name under which a channel's country stands in the list. */
export function countryHeading(channel: Channel): string | undefined {
  const code = countryOf(channel);
  if (!headings.has(code))
    headings.set(code, /^[a-z]{2}$/.test(code) ? regions.of(code.toUpperCase()) : undefined);
  return headings.get(code);
}
