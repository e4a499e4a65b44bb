// Pages to open in the browser: a search, film services, and the maker's own sites.
import type { Answer, Service } from '../server.ts';
import { PICTURES, streamOf } from '../tv/channels.ts';
import { POSTERS } from '../tv/library.ts';

/** By the second word of their host names, as in "films-lantern". */
const FILM_SITES: Readonly<Record<string, string>> = {
  lantern: 'Lantern Films',
  balcony: 'The Balcony',
  reel: 'Reel & Ride',
  sitara: 'Sitara Free',
  matinee: 'Maple Matinee',
  attic: 'Attic Cinema',
};
/**
 * The name goes into the host, where sites finds it again: "lantern" gives
 * films-lantern.standin.test, and its pattern takes "lantern" back out.
 */
const filmSite = (name: string) => `https://films-${name}.standin.test/`;

/**
 * Turns the signs that HTML would read as its own into numbered references, so "&" becomes
 * "&#38;". All are replaced in one pass, so the "&" of a new reference is not escaped again.
 */
const text = (words: string) => words.replace(/[&<>"]/g, (sign) => `&#${sign.charCodeAt(0)};`);

/**
 * Escapes the title itself but puts the body in as it comes. Words from a request must therefore
 * go through text() before they enter a body, as search() does.
 */
export function page(title: string, body: string): Answer {
  return {
    headers: { 'content-type': 'text/html; charset=utf-8' },
    body: `<!doctype html><meta charset="utf-8"><title>${text(title)}</title>
<style>
  body { margin: 0 auto; max-width: 1100px; padding: 48px 32px; font: 20px/1.5 system-ui, sans-serif; color: #1d2430; background: #f6f4ef }
  h1 { font-size: 44px; line-height: 1.1 }
  a { color: #0b5b73 }
  .films { display: grid; grid-template-columns: repeat(auto-fill, minmax(170px, 1fr)); gap: 24px }
  .films a { color: inherit; text-decoration: none }
  .films img { width: 100%; border-radius: 10px }
  video { width: 100%; border-radius: 10px; background: #000 }
</style>
<h1>${text(title)}</h1>${body}`,
  };
}

function films(name: string, path: string): Answer | undefined {
  const site = FILM_SITES[name];
  // A host that doesn't fit the pattern arrives as an empty name, finds no site and ends here.
  if (!site) return undefined;
  if (path === '/') {
    // The links name no host, so each site shows the same films and "/boat" stays on the site
    // where it was clicked.
    const all = POSTERS.map(
      ([poster, title]) =>
        `<a href="/${poster}"><img src="${PICTURES}/posters/${poster}.webp" alt="">${text(title)}</a>`,
    );
    return page(site, `<p>Free films, no account needed.</p><div class="films">${all.join('')}</div>`);
  }
  const film = POSTERS.find(([poster]) => path === `/${poster}`);
  if (!film) return undefined;
  const [, title, language, minutes, scene] = film;
  // The file name of the stream carries the length in seconds: a film of 90 minutes asks for
  // 5400.mp4.
  return page(
    `${title} · ${site}`,
    `<p>${language}, ${minutes} minutes</p>
    <video controls autoplay src="${streamOf(scene, title, `${minutes * 60}.mp4`)}"></video>
    <p><a href="/">All films</a> · <a href="${filmSite('attic')}" target="_blank">More at Attic Cinema</a></p>`,
  );
}

function search(words: string): Answer {
  const results = Object.entries(FILM_SITES).map(
    ([name, site]) =>
      `<p><a href="${filmSite(name)}">${text(site)}</a><br>${text(words)}: films to watch free of charge</p>`,
  );
  // The words go in raw because page() escapes its title; escaping them here too would show the
  // references as text.
  return page(`${words} - Search`, results.join(''));
}

const MAKERS: Readonly<Record<string, Answer>> = {
  'tv/tovella/': page('Tovella', '<p>Stories that are read aloud.</p>'),
  'tv/rero/': page('Corvanta', '<p>The makers of Parlune Dudav.</p>'),
  'store/': page('Storiva', '<p>Our apps.</p>'),
  'tv/browser/free-movies.json': {
    body: { sites: Object.entries(FILM_SITES).map(([name, title]) => ({ title, url: filmSite(name) })) },
  },
};

export const sites: Service = ({ service, path, query, headers }) => {
  if (service === 'search') return search(query.get('q') ?? '');
  if (service === 'films') return films(/^films-(\w+)/.exec(headers.host ?? '')?.[1] ?? '', path);
  // The path brings its own slash, so "tv" and "/rero/" make the key "tv/rero/". A key that isn't
  // listed gives undefined, as an unknown film does.
  return MAKERS[service + path];
};
