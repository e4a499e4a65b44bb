// The page of a series, a show or a folder: what it is, and its episodes.
import { button, focusButton, h } from '../frame/dom.ts';
import { type Episode, isNew, type Show } from './library.ts';
import { episodesOf, playFrom, playTrailer } from './playing.ts';
import { grid, holds, type Item, picture } from './posters.ts';
import { keyOfShow, type PlaceId, toggleFav } from './saved.ts';
import type { LibraryScreen } from './state.ts';
import { extraSection } from './videos.ts';
import { addedLabel, day, episodeLabel, length, line, released, unit } from './words.ts';

/** The same things in another order, each as likely as any. */
function shuffled<Value>(values: readonly Value[], random: () => number = Math.random): Value[] {
  // Works on a copy, so the episodes' own order survives.
  const order = [...values];
  for (let last = order.length - 1; last > 0; last -= 1) {
    // Picks from the places up to and including the last; random must stay below 1. With A, B, C
    // and 0.5 each time, floor(0.5 × 3) = 1 swaps C and B, then floor(0.5 × 2) = 1 leaves the
    // rest: A, C, B.
    const other = Math.floor(random() * (last + 1));
    [order[last], order[other]] = [order[other]!, order[last]!];
  }
  return order;
}

function episodeRow(episode: Episode, tagDay: string, press: () => void): HTMLElement {
  const { name, desc, pub, mins, added } = episode.channel;
  const label = episodeLabel(episode);
  const online = day(pub);
  return focusButton(
    'row.episode',
    press,
    h('span.episode-sign', '▶'),
    h(
      'span.title-words',
      h('b.row-name', h('bdi', label)),
      name !== label && h('span.row-about.line', { dir: 'auto' }, name),
      desc && h('span.row-about.episode-desc', h('bdi', desc)),
    ),
    h(
      'span.row-about.row-mark',
      isNew(episode.channel, tagDay) && h('span.new', 'NEW'),
      h('span', line(online && `Online ${online}`, length(mins), addedLabel(added))),
    ),
  );
}

export function drawShow(screen: LibraryScreen, body: HTMLElement, show: Show, place: PlaceId): void {
  const { name, logo, episodes, genres, trailer } = show;
  const key = keyOfShow(show, place);
  // The first episode speaks for the whole show; without one, or without an extra section for it,
  // the show counts as a series.
  const section = (episodes[0] && extraSection(episodes[0].channel)) ?? 'SERIES';
  const hasSongs = section === 'SONGS';
  const inTurn = episodesOf(show);
  // An empty queue has no first video, so nothing is played.
  const playAll = (queue = inTurn, first = queue[0]) =>
    first && playFrom(screen, key, queue, first, hasSongs);
  // Only changes the stored favourite. The button draws afterwards itself; for a held row, the
  // screen's hold does.
  const toggle = () => toggleFav(key);

  const rowOf = (episode: Episode): Item => ({
    key: episode.channel.url,
    build() {
      // Queues the whole show and starts at this episode, so the others are in the queue too.
      const row = episodeRow(episode, screen.tagDay, () => playAll(inTurn, episode.channel));
      // Holding an episode's row stars the show, not that episode.
      holds.set(row, toggle);
      return row;
    },
  });
  const several = episodes.length > 1;
  const buttons = [
    several && button('▶ Play all', () => playAll()),
    several && hasSongs && button('🔀 Shuffle', () => playAll(shuffled(inTurn))),
    trailer && button('▶ Watch trailer', () => playTrailer(screen, name, trailer)),
    button(screen.favorites.has(key) ? '★ In Favorites' : '☆ Add to Favorites', () => {
      // Comes before render, which reads the favourites anew and so changes the button's label and
      // the star in the title.
      toggle();
      screen.render();
    }),
  ];
  const about = line(released(show.year, show.firstPub), unit(section, episodes.length), genres.join(', '));
  const scroller = h(
    'div.scroll',
    h(
      'div.show-head',
      h('div.show-picture', picture({ name, logo })),
      h('div', h('p', about), h('div.show-buttons', buttons)),
    ),
  );
  body.append(scroller);
  grid(screen, scroller, 'episodes', episodes, rowOf);
}
