// What the viewer plays from the library: a film, an episode with all that follow it, or a surprise.
import { openBrowser } from '../browser/browser.ts';
import { dialog, h, toast } from '../frame/dom.ts';
import type { Show } from './library.ts';
import { playerFor, trailerUrl } from './links.ts';
import { finished, keyOfShow, markEpisode, started, touchFav } from './saved.ts';
import { change, type LibraryScreen, openShow } from './state.ts';
import { playVideo } from './video.ts';
import { LANGUAGES, movieKey, type Video } from './videos.ts';

/** The key of the film or the series that a video is played as. A trailer has neither. */
interface As {
  film?: string;
  series?: string;
}

/** The next one in the queue: none at its end, unless it goes round. */
function following({ queue, isLooping }: LibraryScreen, { url }: Video): Video | undefined {
  // A video outside the queue has no follower. Films and trailers play with an empty queue, so
  // they always end here.
  const place = queue.findIndex((other) => other.url === url);
  if (place < 0) return undefined;
  // With three videos, the third is followed by the first when looping, and by nothing otherwise.
  return queue[place + 1] ?? (isLooping ? queue[0] : undefined);
}

/**
 * Notes what is being played, opens the player that suits the address, and calls itself for the
 * next video when one ends. Closing a video early stops the chain.
 */
export function play(screen: LibraryScreen, video: Video, as: As = {}): void {
  const { film, series } = as;
  if (series) {
    markEpisode(series, video, false);
    touchFav(series);
    // A looping queue is not entered among the begun titles, though its episode is still marked.
    if (!screen.isLooping) started(series);
  } else if (film) started(film);

  const target = playerFor(video);
  if (target.kind === 'site') {
    // The browser's `onClose` doesn't tell whether the video ended, so the episode stays marked as
    // begun and the queue does not go on.
    screen.closeVideo = openBrowser({
      url: target.url,
      onClose() {
        screen.closeVideo = undefined;
        screen.restoreHighlight();
      },
    });
    return;
  }
  screen.closeVideo = playVideo(screen.root, target, video.name, (hasEnded) => {
    screen.closeVideo = undefined;
    // The mark makes the series go on after this episode next time. If another follows at once,
    // its own `play` replaces the mark with a fresh one.
    if (hasEnded && series) markEpisode(series, video, true);
    if (hasEnded && film) finished(film);
    // The queue is read when the video ends, not when it starts, and a closed library starts
    // nothing more.
    const next = hasEnded && !screen.isClosed ? following(screen, video) : undefined;
    if (next) {
      screen.picked = next.url;
      play(screen, next, series ? { series } : {});
    } else screen.restoreHighlight();
  });
}

export const episodesOf = ({ episodes }: Show) => episodes.map(({ channel }) => channel);

/** Plays one of the videos, and then those after it. */
export function playFrom(
  screen: LibraryScreen,
  series: string,
  queue: readonly Video[],
  first: Video,
  isLooping: boolean,
): void {
  // The queue must be in place before playing, since `play` looks there for what follows.
  change(screen, { queue, isLooping, picked: first.url });
  play(screen, first, { series });
}

function playAlone(screen: LibraryScreen, video: Video, as: As = {}): void {
  // An empty queue keeps the episodes of an earlier series from following this video.
  change(screen, { queue: [], isLooping: false });
  play(screen, video, as);
}

export function playTrailer(screen: LibraryScreen, name: string, id: string): void {
  playAlone(screen, { name: `${name} (trailer)`, url: trailerUrl(id), alternates: [], number: 0 });
}

export function openMovie(screen: LibraryScreen, film: Video): void {
  const { name, desc, trailer } = film;
  const key = movieKey(film);
  const watch = () => playAlone(screen, film, { film: key });
  // Done even if the viewer then leaves the dialog without watching; a film that is no favourite
  // is not added.
  touchFav(key);
  if (!trailer) {
    watch();
    return;
  }
  dialog({
    title: name,
    body: desc && h('p', h('bdi', desc)),
    buttons: [
      { label: '▶  Watch', action: watch },
      { label: '🎬  Watch trailer', action: () => playTrailer(screen, name, trailer) },
    ],
    onClose: screen.restoreHighlight,
    wide: true,
  });
}

/**
 * In minutes. It also stands in for an unknown length, so such films stay in, while one of 45
 * minutes is left out.
 */
const SHORTEST_FILM = 60;

/**
 * With three values, 0.99 gives place 2. An empty list gives undefined, which the callers must
 * expect.
 */
const any = <Value>(values: readonly Value[], random: () => number) =>
  values[Math.floor(random() * values.length)];

/** The films and dramas that may come as a surprise. */
function candidates({ data: { shelves } }: LibraryScreen) {
  const films = LANGUAGES.flatMap(({ id }) => shelves[id].MOVIES);
  return {
    films: films.filter(({ mins = SHORTEST_FILM }) => mins >= SHORTEST_FILM),
    dramas: LANGUAGES.flatMap(({ id: place }) => shelves[place].SERIES.map((show) => ({ show, place }))),
  };
}

/** Names of what a surprise could be. */
export function surprises(screen: LibraryScreen, count: number, random: () => number = Math.random) {
  const { films, dramas } = candidates(screen);
  // Films take the even places and dramas the odd ones. A name drawn twice is kept once, so fewer
  // than `count` may come back.
  const names = Array.from({ length: count }, (_, place) =>
    place % 2 ? any(dramas, random)?.show.name : any(films, random)?.name,
  );
  return [...new Set(names)].filter((name) => name !== undefined);
}

/** Picks a film, or the beginning of a drama. */
export function surprise(screen: LibraryScreen, random: () => number = Math.random): void {
  const { films, dramas } = candidates(screen);
  // An even chance when there are both. Without dramas it is a film, and without films the drama
  // below is taken; with neither, nothing happens.
  const film = !dramas.length || random() < 0.5 ? any(films, random) : undefined;
  const drama = any(dramas, random);
  if (film) {
    toast(`🎲 ${film.name}`);
    openMovie(screen, film);
  } else if (drama) {
    const { show, place } = drama;
    toast(`🎲 ${show.name}`);
    openShow(screen, show, place, 'SERIES');
    const episodes = episodesOf(show);
    // Begins at the first episode even if the viewer had got further. A show must have at least
    // one episode here.
    playFrom(screen, keyOfShow(show, place), episodes, episodes[0]!, false);
  }
}
