// The full view's channel bar, and the number that stays in the corner for a moment when the bar is gone.
import { state } from '../../channels/channels.ts';
import type { Channel } from '../../channels/playlist.ts';
import { button, h } from '../../frame/dom.ts';
import { focus, focusables } from '../../frame/nav.ts';
import { pictureTitle } from '../overlay.ts';

const BAR_MS = 10_000;
const NUMBER_MS = 5000;

interface BarActions {
  close(): void;
  openPad(): void;
  toggleFavorite(): void;
  /** While the number pad is open, the bar stays. */
  isHeld(): boolean;
  /** The bar goes away with the highlight in it. */
  leave(): void;
}

interface ChannelBar {
  element: HTMLElement;
  number: HTMLElement;
  draw(channel: Channel): void;
  show(): void;
  /** Shows the bar with the highlight on its first button. */
  enter(): void;
  /** Only the number, for a moment. */
  showNumber(): void;
  isShown(): boolean;
  hasHighlight(): boolean;
  destroy(): void;
}

export function channelBar(actions: BarActions): ChannelBar {
  const title = pictureTitle();
  const star = button('☆', actions.toggleFavorite, 'icon');
  const element = h(
    'div.channel-bar.veil.hidden',
    button('←', actions.close, 'icon'),
    title.element,
    button('123', actions.openPad, 'icon'),
    star,
  );
  const number = h('div.corner-number.shade.hidden');
  let barTimer: ReturnType<typeof setTimeout> | undefined;
  let numberTimer: ReturnType<typeof setTimeout> | undefined;

  const isShown = () => !element.classList.contains('hidden');
  const hasHighlight = () => isShown() && element.contains(document.activeElement);

  function stopTimers(): void {
    clearTimeout(barTimer);
    clearTimeout(numberTimer);
  }

  function show(): void {
    stopTimers();
    element.classList.remove('hidden');
    number.classList.add('hidden');
    if (!actions.isHeld()) barTimer = setTimeout(showNumber, BAR_MS);
  }

  function showNumber(): void {
    stopTimers();
    if (hasHighlight()) actions.leave();
    element.classList.add('hidden');
    number.classList.toggle('hidden', !number.textContent);
    numberTimer = setTimeout(() => number.classList.add('hidden'), NUMBER_MS);
  }

  return {
    element,
    number,
    draw(channel) {
      title.draw(channel, { about: channel.group });
      star.textContent = state.favorites.has(channel.url) ? '★' : '☆';
      number.textContent = channel.number > 0 ? String(channel.number) : '';
    },
    show,
    enter() {
      show();
      focus(focusables(element)[0]);
    },
    showNumber,
    isShown,
    hasHighlight,
    destroy: stopTimers,
  };
}
