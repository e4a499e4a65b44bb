// What stands over a channel's picture: an own channel's logo in a corner, its line of text along the bottom and
// its programme cards; and a channel's number and name in large letters.
import { configOf, onChange } from '../channels/own.ts';
import type { Channel } from '../channels/playlist.ts';
import { h } from '../frame/dom.ts';
import type { Player } from '../player/player.ts';
import { mountCards } from '../schedule/cards.ts';

interface OwnOverlay {
  /** The player shows another channel. Changes of the channel's settings are noticed here. */
  draw(): void;
  destroy(): void;
}

const CORNERS = new Set(['tl', 'tr', 'bl', 'br']);

export function ownOverlay(stage: HTMLElement, player: Player): OwnOverlay {
  const logo = h('img.own-logo.hidden', { alt: '' });
  const words = h('span');
  const line = h('div.own-line.hidden', words);
  stage.append(logo, line);

  /** None for other channels, and for those that play as a page, which brings its own. */
  const settings = () => (player.channel && !player.isWeb ? configOf(player.channel) : undefined);

  function draw(): void {
    const own = settings();
    const corner = own?.logoCorner || 'tr';
    const address = CORNERS.has(corner) ? own?.logo : undefined;
    logo.classList.toggle('hidden', !address);
    if (address) {
      logo.dataset.corner = corner;
      if (logo.getAttribute('src') !== address) logo.src = address;
    }
    const text = own?.tickerOn === false ? '' : (own?.ticker ?? '').trim();
    line.classList.toggle('hidden', !text);
    // The same text runs on where it is.
    if (words.textContent !== text) words.textContent = text;
  }

  const stopListening = onChange(draw);
  let wasPage = player.isWeb;
  const cardsTimer = mountCards(stage, () => {
    // By its schedule an own channel goes from streams to pages and back.
    if (player.isWeb !== wasPage) draw();
    wasPage = player.isWeb;
    return settings() ?? null;
  });
  return {
    draw,
    destroy() {
      stopListening();
      clearInterval(cardsTimer);
    },
  };
}

interface PictureTitle {
  element: HTMLElement;
  draw(
    channel: Pick<Channel, 'number' | 'name'>,
    options?: { isFavorite?: boolean; about?: string | undefined },
  ): void;
}

/** A channel's number and name in large letters, and a second line when there is one. */
export function pictureTitle(): PictureTitle {
  const number = h('span.title-number');
  const name = h('bdi.title-name.line');
  const star = h('span.title-star.hidden', '★');
  const about = h('div.title-about');
  return {
    element: h('div.picture-title.shade', h('div.title-line', number, name, star), about),
    draw(channel, { isFavorite = false, about: second = '' } = {}) {
      number.textContent = channel.number > 0 ? `${channel.number}  ` : '';
      name.textContent = channel.name;
      star.classList.toggle('hidden', !isFavorite);
      about.textContent = second;
    },
  };
}
