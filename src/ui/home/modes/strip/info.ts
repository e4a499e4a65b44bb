// The words over the strip mode's large picture: the channel, the time and the weather, for a moment after each press.
import { state } from '../../../channels/channels.ts';
import type { Channel } from '../../../channels/playlist.ts';
import { h } from '../../../frame/dom.ts';
import { runClock, runWeather } from '../../brand.ts';
import { countText } from '../../chips.ts';
import { pictureTitle } from '../../overlay.ts';

/**
 * Milliseconds from the last touch until the words get the class `gone`.
 */
const INFO_MS = 6000;

interface StripInfo {
  element: HTMLElement;
  draw(playing: Channel | undefined): void;
  /** Somebody is there: the words show, or stay. */
  touch(): void;
  destroy(): void;
}

/**
 * The clock and the weather start right here, so `destroy` has to be called to stop them. The
 * caller places the element and removes it.
 */
export function stripInfo(): StripInfo {
  const title = pictureTitle();
  const clock = h('div.strip-time');
  const weather = h('div.title-about');
  const element = h('div.strip-info.veil', title.element, h('div.picture-title.shade', clock, weather));
  const stops = [runClock(clock), runWeather(weather)];
  let timer: ReturnType<typeof setTimeout> | undefined;

  return {
    element,
    draw(playing) {
      if (!playing) {
        title.draw({ number: 0, name: countText() });
        return;
      }
      // Missing values are filtered out and the set keeps one of each: News, News and English
      // become "News · English".
      const about = new Set([playing.group, playing.category, playing.language].filter(Boolean));
      title.draw(playing, { isFavorite: state.favorites.has(playing.url), about: [...about].join(' · ') });
    },
    touch() {
      element.classList.remove('gone');
      // The wait begins again with each touch; otherwise an older timer would hide the words too
      // early.
      clearTimeout(timer);
      timer = setTimeout(() => element.classList.add('gone'), INFO_MS);
    },
    destroy() {
      clearTimeout(timer);
      for (const stop of stops) stop();
    },
  };
}
