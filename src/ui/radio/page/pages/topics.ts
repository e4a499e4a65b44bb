// The languages and the genres, each with its stations.
import { focusButton, h } from '../../../frame/dom.ts';
import { searchPath, stationsFor } from '../stations/directory.ts';
import { countText } from '../stations/station.ts';
import { card } from '../tiles.ts';
import { BRAND, type Page, type Screen, type SectionId } from './page.ts';

/**
 * The first entry goes into the directory query, as in language=urdu, and is also the card's id;
 * changing it changes what is searched for. The second is the title, the third the sign on the
 * card.
 */
const LANGS = [
  ['urdu', 'Urdu', 'اردو'],
  ['punjabi', 'Punjabi', 'ਪੰ'],
  ['hindi', 'Hindi', 'हि'],
  ['arabic', 'Arabic', 'عر'],
  ['english', 'English', 'En'],
  ['pashto', 'Pashto', 'پښ'],
  ['sindhi', 'Sindhi', 'سن'],
  ['bengali', 'Bengali', 'বা'],
  ['persian', 'Persian', 'فا'],
  ['turkish', 'Turkish', 'Tr'],
  ['french', 'French', 'Fr'],
  ['spanish', 'Spanish', 'Es'],
  ['tamil', 'Tamil', 'த'],
  ['german', 'German', 'De'],
] as const;

/** Each with the two colours of its card. */
const GENRES = [
  ['news', 'News', '📰', '#4a7dff', '#1c2f8f'],
  ['quran', 'Quran and naats', '🕌', '#1fb58f', '#0b4f52'],
  ['bollywood', 'Film songs', '🎬', '#ff6b5e', '#8c1d4f'],
  ['ghazal', 'Ghazals', '🎶', '#b06bff', '#4a1d8a'],
  ['classical', 'Classical', '🎻', '#c98a4b', '#5c2a1a'],
  ['pop', 'Pop', '🎤', '#ff5fa8', '#7d1f8c'],
  ['talk', 'Talk', '🎙️', '#3fb6d9', '#17497a'],
  ['sports', 'Sports', '⚽', '#5cbf52', '#14563a'],
  ['jazz', 'Jazz', '🎷', '#e0a02e', '#7a3510'],
  ['chillout', 'Chill and lounge', '🌙', '#6a78e8', '#221f66'],
  ['rock', 'Rock', '🎸', '#e5484d', '#541127'],
  ['folk', 'Folk', '🪕', '#d98a3d', '#6b3d12'],
] as const;

/**
 * The limit that goes into each query here. The total in the heading counts the stations that
 * came, not all that the directory may have.
 */
const MOST_STATIONS = 150;

/** The stations that the directory finds for a card of a section. */
const found = (section: SectionId, title: string, crumb: string, which: string): Page => ({
  section,
  // Asks the directory each time the page is drawn. A failure isn't caught here but rejects the
  // drawing, so it doesn't pass for an empty list.
  async draw(screen) {
    screen.head(title, [crumb]);
    screen.wait();
    const list = await stationsFor(searchPath(which, MOST_STATIONS));
    // The viewer may have opened another page during the wait; without this check the late list
    // would overwrite it.
    if (!screen.isCurrent()) return;
    screen.head(title, [crumb], countText(list.length));
    screen.stations(list);
  },
});

/**
 * Built from the table alone, so it stands at once without a request.
 */
export function languages({ head, fill, lead }: Screen): void {
  head('Languages', [BRAND]);
  // The bdi element keeps a sign written from right to left, such as the Urdu one, from disturbing
  // the text around it.
  const cards = LANGS.map(([id, name, sign]) =>
    card({
      id,
      sign: h('bdi', sign),
      name,
      // The query goes out when the page opens, not when the card is made.
      open: () => lead(id, found('langs', name, 'Languages', `language=${id}`)),
    }),
  );
  fill(h('div.cards.many', cards));
}

export function genres({ head, fill, lead }: Screen): void {
  head('Genres', [BRAND]);
  const cards = GENRES.map(([tag, name, sign, from, to]) => {
    // Built by hand rather than with card(), because the cover needs its two colours. They are set
    // as style variables on the cover itself, so each card has its own pair.
    const made = focusButton(
      'f.genre',
      () => lead(tag, found('genres', name, 'Genres', `tag=${tag}`)),
      h('span.genre-cover', { style: { '--from': from, '--to': to } }, h('span.genre-sign', sign)),
      h('span.genre-name', name),
    );
    // Must equal the first argument of lead() above, which names the control to highlight on the
    // way back.
    made.dataset.id = tag;
    return made;
  });
  fill(h('div.genres', cards));
}
