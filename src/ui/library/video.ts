// One video over the whole window: a service's page in a web view, or a stream in the program's own player.

import { clearCorner } from '../frame/corner.ts';
import { button, h, toast } from '../frame/dom.ts';
import { focus, type Key, push } from '../frame/nav.ts';
import { arePlayersHeld, onHold } from '../player/hold.ts';
import { pageView } from '../player/pages.ts';
import { createPlayer } from '../player/player.ts';
import type { PlayTarget } from './links.ts';

const BAR_MS = 4000;
const SKIP_SECONDS = 10;
const CANT_PLAY_MS = 5000;

/**
 * Returns what closes the video; `onClose` hears whether it played to its end. It is a part of its screen: one that
 * follows another by itself comes under a box that shows already.
 */
export function playVideo(
  screen: Element,
  target: PlayTarget,
  title: string,
  onClose: (hasEnded: boolean) => void,
): () => void {
  let isOpen = true;
  let timer: ReturnType<typeof setTimeout> | undefined;
  const back = button('←', () => close(), 'icon');
  const bar = h('div.video-bar', back, h('h1.section-title.line', { dir: 'auto' }, title));
  const stage = h('div.video', { on: { mousemove: wake } });
  screen.append(stage);
  const content = target.kind === 'page' ? page() : stream();
  stage.append(bar);
  clearCorner(stage, true);
  const removeLayer = push(stage, (key) => {
    if (key === 'back') close();
    else if (key === 'fullscreen') pc?.fullscreen?.('toggle');
    else if (!content.use(key)) wake();
    return true;
  });
  wake();

  function page() {
    const view = pageView(target.url, (signal) => {
      if (signal === 'done') close(true);
      if (signal !== 'fallback') return;
      toast("This video can't play right now. Please pick another one.", CANT_PLAY_MS);
      close();
    });
    view.element.classList.add('video-page');
    // The page works some keys itself, as the pause.
    view.on('ready', () => focus(view.element));
    stage.append(view.element);
    const forgetHold = onHold(view.hold);
    if (arePlayersHeld()) view.hold(true);
    return {
      use: () => false,
      end() {
        forgetHold();
        view.remove();
      },
    };
  }

  function stream() {
    const player = createPlayer(stage);
    const { video } = player;
    video.addEventListener('ended', () => close(true));
    player.play({ name: title, url: target.url, alternates: [], number: 0 });
    return {
      use(key: Key) {
        if (key === 'ok' && player.hasGivenUp) player.retry();
        else if (key === 'ok') player.freeze(!video.paused);
        if (key === 'left' || key === 'right') {
          const step = key === 'left' ? -SKIP_SECONDS : SKIP_SECONDS;
          video.currentTime = Math.max(0, video.currentTime + step);
        }
        return key === 'ok';
      },
      end: player.destroy,
    };
  }

  function wake(): void {
    bar.classList.remove('away');
    clearTimeout(timer);
    timer = setTimeout(() => {
      if (!bar.contains(document.activeElement)) bar.classList.add('away');
    }, BAR_MS);
  }

  function close(hasEnded = false): void {
    if (!isOpen) return;
    isOpen = false;
    clearTimeout(timer);
    removeLayer();
    content.end();
    clearCorner(stage, false);
    stage.remove();
    onClose(hasEnded);
  }
  return () => close();
}
