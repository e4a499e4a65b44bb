// A film or a show on the screen: its words, and what pressing and holding it do.
import { isNew, newEpisodes, type Show } from './library.ts';
import { openMovie } from './playing.ts';
import { type Item, titleButton } from './posters.ts';
import { keyOfShow, type PlaceId, toggleFav } from './saved.ts';
import { change, type LibraryScreen } from './state.ts';
import { movieKey, type Section, type SectionId, type Video } from './videos.ts';
import { addedLabel, length, line, rating, released, unit } from './words.ts';

export const aboutFilm = ({ mins, year, pub, rating: stars }: Video) =>
  line(length(mins), released(year, pub), rating(stars));

export const aboutNewFilm = ({ mins, year, pub }: Video) => line('Movies', length(mins), released(year, pub));

export const filmItem = (screen: LibraryScreen, film: Video, about: (film: Video) => string): Item => ({
  key: film.url,
  // The words, star and NEW mark are worked out when the item is built, from the state at that
  // moment.
  build() {
    const { name, logo, added, desc } = film;
    // Two keys are in use: the address finds the film in the drawing, this one finds it among the
    // favourites.
    const key = movieKey(film);
    return titleButton(screen, {
      name,
      logo,
      desc,
      isFavorite: screen.favorites.has(key),
      about: about(film),
      added: addedLabel(added),
      isNew: isNew(film, screen.tagDay),
      press() {
        // Set before the film opens, so that restoreHighlight can return to its tile afterwards.
        screen.picked = film.url;
        openMovie(screen, film);
      },
      hold: () => toggleFav(key),
    });
  },
});

export function aboutShow(section: SectionId, show: Show, tagDay: string): string {
  // Both optional parts need a guard: without a usual length there is no "each", and 0 fresh
  // episodes give false instead of "0 new".
  const usual = length(show.episodeMins);
  const fresh = newEpisodes(show, tagDay);
  return line(
    unit(section, show.episodes.length),
    usual && `${usual} each`,
    fresh > 0 && `${fresh} new`,
    released(show.year, show.firstPub),
  );
}

export function aboutNewShow({ label }: Section, show: Show, weekDay: string): string {
  const fresh = newEpisodes(show, weekDay);
  // 1 gives "1 new episode", 3 gives "3 new episodes".
  const news = `${fresh} new ${fresh === 1 ? 'episode' : 'episodes'}`;
  return line(label, news, released(show.year, show.firstPub));
}

export const showItem = (
  screen: LibraryScreen,
  show: Show,
  { id, extra }: Section,
  about: () => string,
): Item => ({
  key: show.name,
  build() {
    const { name, logo, desc, episodes } = show;
    // The cast relies on a shelf being open, as the page becomes part of the favourite's key. The
    // count of episodes below shows for several episodes, and in extra sections even for one.
    const key = keyOfShow(show, screen.page as PlaceId);
    return titleButton(screen, {
      name,
      logo,
      desc,
      isFavorite: screen.favorites.has(key),
      about: about(),
      isNew: isNew(show, screen.tagDay),
      holds: extra || episodes.length > 1 ? unit(id, episodes.length) : undefined,
      press() {
        // The page stays as it is; with a show set, the next drawing takes drawShow instead of the
        // shelf.
        change(screen, { picked: name, show });
        screen.render();
      },
      hold: () => toggleFav(key),
    });
  },
});
