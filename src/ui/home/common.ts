// What the home screen's modes share: a channel's logo and its label.
import type { Channel } from '../channels/playlist.ts';
import { h } from '../frame/dom.ts';
import { initials } from '../frame/util.ts';

/** The channel's picture, or its initials where none loads. */
export function logo({ logo, name }: Channel): HTMLElement {
  const letters = () => h('div.initials', initials(name));
  if (!logo) return letters();
  const picture = h('img.chlogo', { alt: '', loading: 'lazy', src: logo });
  picture.addEventListener('error', () => picture.replaceWith(letters()), { once: true });
  return picture;
}

export function tileLabel({ number, name }: Channel): HTMLElement {
  // A name's own direction must not reorder the number.
  return h('div.tile-label', number > 0 && `${number}  `, h('bdi', name));
}
