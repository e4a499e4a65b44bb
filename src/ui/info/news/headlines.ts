// The top stories of three news feeds, which take turns.
import { CONFIG } from '../../../config.ts';
import { get } from '../../frame/outside.ts';

export interface Story {
  title: string;
  source: string;
}

const MOST_OF_A_FEED = 8;
/** What is longer is no headline, but a broken feed: on the screen it would stop the window. */
const LONGEST = 500;
const LAST_CODE_POINT = 0x10ffff;
/** A letter may be written as "&#x10ffff;". */
const LONGEST_REFERENCE = 10;

const codePoint = (base: number) => (_: string, digits: string) => {
  const code = Number.parseInt(digits, base);
  return code <= LAST_CODE_POINT ? String.fromCodePoint(code) : '';
};

/** The ampersand comes last: what it makes is no reference any more. */
const REFERENCES: readonly [RegExp, (all: string, digits: string) => string][] = [
  [/&#(\d+);/g, codePoint(10)],
  [/&#x([\da-f]+);/gi, codePoint(16)],
  [/&quot;/g, () => '"'],
  [/&apos;/g, () => "'"],
  [/&lt;/g, () => '<'],
  [/&gt;/g, () => '>'],
  [/&nbsp;/g, () => ' '],
  [/&amp;/g, () => '&'],
];

/** What stands in an item's title. Each step begins where the last one ended: a broken feed takes no longer. */
function titleOf(item: string): string {
  const tag = item.search(/<title[\s>]/);
  const begin = item.indexOf('>', tag) + 1;
  const end = item.indexOf('</title>', begin);
  return tag < 0 || !begin || end < 0 ? '' : item.slice(begin, end);
}

/** The titles of a feed's items, as plain text: they may hold signs of markup. */
export function parseRss(feed: string): string[] {
  const items = feed.split(/<item[\s>]/).slice(1);
  return items.flatMap((item) => {
    const title = titleOf(item.split('</item>', 1)[0] ?? '');
    if (title.length > LONGEST * LONGEST_REFERENCE) return [];
    const raw = title.replace('<![CDATA[', '').replace(']]>', '');
    const text = REFERENCES.reduce((before, [sign, letter]) => before.replace(sign, letter), raw);
    const words = text.replace(/\s+/g, ' ').trim();
    return words.length > LONGEST ? [] : words || [];
  });
}

/** One of each list in turn. */
function interleave<Item>(lists: readonly (readonly Item[])[]): Item[] {
  const longest = Math.max(0, ...lists.map(({ length }) => length));
  return Array.from({ length: longest }, (_, index) =>
    lists.flatMap((list) => list.slice(index, index + 1)),
  ).flat();
}

/** Those that could be had. Never fails. */
export async function headlines(): Promise<Story[]> {
  const feeds = CONFIG.newsFeeds.map(async ({ source, url }) => {
    const titles = parseRss(await get(url)).slice(0, MOST_OF_A_FEED);
    return titles.map((title) => ({ title, source }));
  });
  const results = await Promise.allSettled(feeds);
  return interleave(results.map((result) => (result.status === 'fulfilled' ? result.value : [])));
}
