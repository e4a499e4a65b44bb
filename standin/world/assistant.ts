// The assistant: its help files, the help pages that they lead to, the live chat, and the lab, which takes a while.
import { randomBytes } from 'node:crypto';
import type { Answer, Asked, Service } from '../server.ts';
import { page } from './sites.ts';

/**
 * These entries are sent as they stand, so a renamed field changes the JSON that the client reads.
 */
interface Help {
  q: string;
  keys: readonly string[];
  a: string;
  link?: string;
}

/**
 * Keyed by the file name in /assets/site-help/<name>.json. A key with an empty list still counts:
 * an empty array is truthy, so parlune-home is answered with no entries instead of falling through
 * to PAGES.
 */
const HELP: Readonly<Record<string, readonly Help[]>> = {
  'parlune-dudav': [
    {
      q: 'How do I keep a channel in my favourites?',
      keys: ['favorites', 'favorite', 'star', 'save', 'پسندیدہ'],
      a: 'Hold Enter on the channel in the list, or press ☆ at the top while it fills the window. You’ll find it under Favorites, first in the list.',
      link: '/help/favourites',
    },
    {
      q: 'How do I use my phone as the remote?',
      keys: ['mobile', 'control', 'pair'],
      a: 'Open Settings and press “Phone remote”. Then open the Parlune Remote app on your phone, in the same Wi-Fi, and type the code that shows here.',
      link: '/help/phone',
    },
    {
      q: 'How do I watch four channels at once?',
      keys: ['modes', 'mode', 'grid', 'many', 'several'],
      a: 'Press Modes at the top and pick 2×2 or 2×3. The picture with the frame is the one you hear.',
    },
    {
      q: 'Which languages can I pick?',
      keys: ['language', 'urdu', 'hindi', 'english', 'punjabi'],
      a: 'Settings > Languages: tick the ones your family speaks, and the list shows only those channels.',
    },
    {
      q: 'Why are some channels louder?',
      keys: ['volume', 'loud', 'quiet', 'sound'],
      a: 'Settings > Equal volume evens them out. It is on unless you switch it off.',
    },
  ],
  'parlune-browser': [
    {
      q: 'How do I save a site?',
      keys: ['website', 'bookmark', 'remove', 'page'],
      a: 'Open the page and press ★ at the top. It then stands on the start page; hold Enter on it there to take it off again.',
    },
  ],
  'parlune-home': [],
  tovella: [
    {
      q: 'What is Tovella?',
      keys: ['stories', 'read', 'aloud'],
      a: 'Our site that reads stories aloud.',
      link: '/tovella/',
    },
  ],
  storiva: [
    {
      q: 'Where are your other apps?',
      keys: ['store', 'apps', 'android'],
      a: 'In Storiva, our app store.',
      link: 'https://store.standin.test/',
    },
  ],
  general: [
    {
      q: 'Is it free?',
      keys: ['cost', 'price', 'pay', 'money'],
      a: 'Yes, all of it, for the whole family.',
    },
  ],
};

/**
 * Built once when the module loads and looked up by the exact path. The /help/ links in HELP, and
 * the one in the lab's answer, need their page here.
 */
const PAGES: Readonly<Record<string, Answer>> = {
  '/help/favourites': page(
    'Favourites, step by step',
    '<ol><li>Bring the highlight to a channel.</li><li>Hold Enter.</li><li>Press “Add to favorites”.</li></ol>',
  ),
  '/help/phone': page(
    'The phone as a remote',
    '<ol><li>Settings, then “Phone remote”.</li><li>Open the app on your phone.</li><li>Type the code.</li></ol>',
  ),
};

const LAB_MS = 25_000;
/**
 * The word boundaries keep "this" from counting as "hi". Without the g flag, test() keeps no
 * position between calls, so one shared expression will do.
 */
const SMALL_TALK = /\b(hello|hi|hey|thanks|thank you|salam|shukriya)\b/i;

/** The lab's questions, with the time when each will be answered. */
const tickets = new Map<string, { q: string; at: number }>();

/**
 * A question posted to "/" in the mode "ask" gets an id. The client then asks /answer with that
 * id, hears "pending" until the time is up, and gets the text after that.
 */
function live({ path, method, query, body }: Asked): Answer | undefined {
  if (path === '/answer') {
    // A request without an id is looked up like one with an unknown id, and both end in the 404
    // below.
    const ticket = tickets.get(query.get('id') ?? '');
    if (!ticket) return { status: 404 };
    // The ticket stays in the map once it is due, so asking again brings the same answer.
    if (Date.now() < ticket.at) return { body: { pending: true } };
    const a = `About “${ticket.q}”: we tried it here, and it works as I said.`;
    return { body: { ok: true, a, link: '/help/favourites', linkText: 'Step by step' } };
  }
  // This has to stand before the parsing below, since JSON.parse throws on a body that is not
  // JSON.
  if (path !== '/' || method !== 'POST') return undefined;
  const { mode, q } = JSON.parse(body) as { mode: string; q: string };
  if (mode === 'ask') {
    const id = randomBytes(6).toString('hex');
    // The due time is fixed here, and no timer runs: /answer just compares it with the clock. The
    // client is told the same wait in seconds, 25000 / 1000 = 25.
    tickets.set(id, { q, at: Date.now() + LAB_MS });
    return { body: { ok: true, id, live: true, eta: LAB_MS / 1000 } };
  }
  // Reached only outside the mode "ask", so a greeting sent to the lab gets a ticket like any
  // other question.
  if (SMALL_TALK.test(q)) return { body: { ok: true, a: 'You’re welcome here! What are you looking for?' } };
  return { body: { ok: true, a: 'I believe so, but let me make sure.', team: true } };
}

export const assistant: Service = (asked) => {
  const { service, path } = asked;
  if (service === 'assistant') return live(asked);
  if (service !== 'tv') return undefined;
  // A path that names no help list goes on to PAGES, and one that is not there either gives
  // undefined.
  const answers = HELP[/^\/assets\/site-help\/([\w-]+)\.json$/.exec(path)?.[1] ?? ''];
  return answers ? { body: { answers } } : PAGES[path];
};
