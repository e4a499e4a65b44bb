// What the window shows while the channel list loads.
import { h } from './dom.ts';
import { push } from './nav.ts';

const LIMIT_MS = 15_000;
const LOOK_MS = 20;

/** Shows the start screen until nothing loads any more, or long enough, and then goes on. */
export function openStart(isLoading: () => boolean, done: () => void): void {
  // The page brings the screen with it, so that it is there before any script.
  const screen = document.querySelector('.start') ?? h('div.start', h('div.spinner'));
  document.getElementById('app')?.append(screen);
  const removeLayer = push(screen, () => true);
  const end = performance.now() + LIMIT_MS;
  const look = () => {
    if (isLoading() && performance.now() < end) {
      setTimeout(look, LOOK_MS);
      return;
    }
    removeLayer();
    screen.remove();
    done();
  };
  look();
}
