// The browser's start page: the sites to pick from, in groups.
import { focusButton, h } from '../frame/dom.ts';
import { shorten } from '../frame/util.ts';
import { FREE_MOVIES, mostVisited, type SitePair, sites, VIDEO_SITES } from './sites.ts';

const LONGEST_PAGE_TITLE = 22;

interface StartPage {
  element: HTMLElement;
  /** With the film sites of the maker's list, when there are any. */
  draw(filmSites: readonly SitePair[]): void;
  first(): HTMLElement | null;
  firstOwn(): HTMLElement | null;
}

/** The address of one of the viewer's own sites, when that is what the element shows. */
export const ownSite = (element: Element | null) => element?.getAttribute('data-own');

export function startPage(open: (url: string) => void): StartPage {
  const element = h('div.start-page.scroll');

  function group(icon: string, name: string, list: readonly SitePair[], cls = ''): HTMLElement {
    const tiles = list.map(([title, url]) => {
      const tile = focusButton('site', () => open(url), h('span.site-icon', icon), h('bdi.site-name', title));
      tile.title = url;
      if (cls === 'own') tile.dataset.own = url;
      return tile;
    });
    const rows = h('div.sites', tiles);
    if (cls) rows.classList.add(cls);
    return h('section', h('h2', h('span', icon), ` ${name}`), rows);
  }

  return {
    element,
    draw(filmSites) {
      const visited = mostVisited().map(([title, url]) => [shorten(title, LONGEST_PAGE_TITLE), url] as const);
      element.replaceChildren(
        h('h1', 'Parlune Browser'),
        h(
          'p',
          'Pick a site, or search at the top. ★ on any page keeps it here. Hold Enter (or right click) on your own site to remove it. Esc goes back a page.',
        ),
        group('▶', 'Video sites', VIDEO_SITES),
        group('🎬', 'Free movies', filmSites.length ? filmSites : FREE_MOVIES),
        ...(visited.length ? [group('🕘', 'Most visited', visited, 'visited')] : []),
        group('★', 'Your sites', sites(), 'own'),
      );
    },
    first: () => element.querySelector<HTMLElement>('.site'),
    firstOwn: () => element.querySelector<HTMLElement>('.own > .site'),
  };
}
