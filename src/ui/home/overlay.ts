// What an own channel has over its picture: its logo in a corner, and a line of text that runs along the bottom.
import { h } from '../frame/dom.ts';
import type { ChannelSettings } from '../schedule/schedule.ts';

export interface OwnOverlay {
  /** Null where there is nothing to show: other channels, and those that play as a web page. */
  show(settings: ChannelSettings | null | undefined): void;
}

const CORNERS = new Set(['tl', 'tr', 'bl', 'br']);

export function ownOverlay(stage: HTMLElement): OwnOverlay {
  const logo = h('img.own-logo.hidden', { alt: '' });
  const words = h('span');
  const line = h('div.own-line.hidden', words);
  stage.append(logo, line);
  return {
    show(settings) {
      const corner = settings?.logoCorner || 'tr';
      const address = CORNERS.has(corner) ? settings?.logo : undefined;
      logo.classList.toggle('hidden', !address);
      if (address) {
        logo.dataset.corner = corner;
        if (logo.getAttribute('src') !== address) logo.src = address;
      }
      const text = settings?.tickerOn === false ? '' : (settings?.ticker ?? '').trim();
      line.classList.toggle('hidden', !text);
      // The same text runs on where it is.
      if (words.textContent !== text) words.textContent = text;
    },
  };
}
