// Three news feeds with made-up stories, each written as its publisher writes: plain, in CDATA, with references.
import type { Service } from '../server.ts';

const HOUR_MS = 3_600_000;

/**
 * Titles are kept as plain text and pass through write only when the feed is built, so they must
 * not be escaped in the lists.
 */
interface Feed {
  titles: readonly string[];
  /** How a title stands in the feed. */
  write(title: string): string;
}

/**
 * The ampersand has to go first. The other way round, "<" would become "&lt;" and then "&amp;lt;",
 * and the reader would see the code instead of the sign.
 */
const escaped = (text: string) => text.replace(/&/g, '&amp;').replace(/</g, '&lt;');

const FEEDS: Readonly<Record<string, Feed>> = {
  '/feeds/home': {
    write: escaped,
    titles: [
      'Lahore schools to open an hour later from Monday as the smog season begins early this year',
      'Karachi’s new ferry carries its first passengers across the harbour',
      'Mango growers in Multan hope for a record harvest after a mild spring',
      'Skardu airport adds winter flights for visitors to the frozen lakes',
      'Peshawar museum shows 300 restored coins from the old bazaar',
      'Solar pumps bring water back to forty villages in Tharparkar',
      'Young cricketers from Quetta win the national schools cup',
      'Road over Babusar Pass reopens two weeks ahead of plan',
      'Sialkot workshop makes the footballs for three leagues at once',
      'Hunza’s apricot blossom draws walkers from all over the country',
    ],
  },
  '/webfeed/rss/rss-topstories': {
    // Inside CDATA, markup signs stand for themselves, so "skates & sleds" goes out unescaped. A
    // title must not contain "]]>", which would end the section early. The blanks on both sides
    // become part of the title's text.
    write: (title) => `<![CDATA[ ${title} ]]>`,
    titles: [
      'Toronto opens the first part of its new waterfront streetcar line',
      'Ferry service to the islands is back after a week of high wind',
      'Library in Halifax lends snowshoes, skates & sleds this winter',
      'Volunteers count a record number of owls around Lake Simcoe',
      'Night trains between Montreal and Toronto to return next summer',
      'Bakery in Winnipeg gives away its 100-year-old sourdough',
      'Northern lights seen as far south as Windsor for a second night',
      'Students in Guelph build a bridge from recycled hockey sticks',
      'Calgary’s river surfers get a wave of their own',
      'Maple syrup season begins early after a warm February',
    ],
  },
  '/ndtvnews-top-stories': {
    // Escaping comes before the references are put in, or their own ampersands would be escaped
    // too. "Mumbai’s" becomes "Mumbai&#8217;s", and "125 years & a new engine" gets "&amp;".
    write: (title) => escaped(title).replace(/’/g, '&#8217;').replace(/"/g, '&quot;'),
    titles: [
      'Monsoon reaches Kerala three days early, farmers start sowing',
      'Mumbai’s last double-decker bus becomes a reading room for children',
      'Delhi metro to run all night on the festival weekend',
      'Tea gardens in Assam open their doors to walkers',
      '"A dream since school": Pune student discovers a new comet',
      'Jaipur kite makers prepare for the busiest week of the year',
      'Chennai beach clean-up brings together 12,000 volunteers',
      'Bengaluru’s lakes fill up after the wettest month in ten years',
      'Train through the Nilgiri hills celebrates 125 years & a new engine',
      'Women’s hockey team returns home to a parade in Ranchi',
    ],
  },
};

export const news: Service = ({ service, path }) => {
  // For another service this is false, and for an unknown path undefined; the next line turns both
  // into undefined.
  const feed = service === 'news' && FEEDS[path];
  if (!feed) return undefined;
  // Each hour another story is the newest.
  const first = Math.floor(Date.now() / HOUR_MS) % feed.titles.length;
  // The list is turned, not cut, so all titles stay in the feed. With ten titles and an hour count
  // that ends in 3, the order is 3 to 9, then 0 to 2. An hour later, title 3 has moved from the
  // front to the end.
  const titles = [...feed.titles.slice(first), ...feed.titles.slice(0, first)];
  const items = titles.map((title) => `<item>\n<title>${feed.write(title)}</title>\n</item>`);
  // The first feed sends "’" as a raw character, so the charset has to match how the text is
  // encoded.
  return {
    headers: { 'content-type': 'application/rss+xml; charset=utf-8' },
    body: `<?xml version="1.0"?>\n<rss version="2.0"><channel><title>Top stories</title>\n${items.join('\n')}\n</channel></rss>`,
  };
};
