// The information mode: one large channel, framed by the time, the day and the weather.
import { find, next, state, visibleChannels } from '../channels/channels.ts';
import type { Channel } from '../channels/playlist.ts';
import { h } from '../frame/dom.ts';
import { focus, type Key } from '../frame/nav.ts';
import { momentText, timeText } from '../frame/util.ts';
import { runClock, runWeather } from '../home/brand.ts';
import { countText } from '../home/chips.ts';
import { barsAtTop, favoriteMenu } from '../home/common.ts';
import type { Mode, ModeContext } from '../home/modes/mode.ts';
import { preview } from '../home/modes/preview.ts';
import { pictureTitle } from '../home/overlay.ts';

type InfoKind = 'cp24';

const dayText = (moment: number) => momentText(moment, { weekday: 'long', month: 'long', day: 'numeric' });

/**
 * Builds the mode into the context's content at once and starts a channel before it returns. The
 * channel in "current" is what the keys, the title and the click on the picture go by.
 */
export function infoMode(context: ModeContext, kind: InfoKind): Mode {
  const picture = h('div.picture.info-picture', { focus: true, on: { click: openCurrent } });
  const time = h('div.info-time');
  const day = h('div.info-day');
  const weather = h('div.info-weather');
  const title = pictureTitle();
  const root = h('div.info-mode', picture, h('div.info-side', time, day, weather), title.element);
  root.classList.add(kind);
  context.content.append(root);

  const live = preview(picture, context);
  const stops = [runClock(time, timeText), runClock(day, dayText), runWeather(weather)];
  barsAtTop(root, context);
  let current: Channel | undefined;
  let isPaused = false;

  // Without a channel nothing changes, so an empty list leaves the running picture alone. The
  // channel is set before the title is drawn, since drawTitle reads it.
  function play(channel: Channel | undefined): void {
    if (!channel) return;
    current = channel;
    live.play(channel);
    drawTitle();
  }

  function drawTitle(): void {
    if (!current) title.draw({ number: 0, name: countText() });
    else title.draw(current, { isFavorite: state.favorites.has(current.url), about: current.group });
  }

  function openCurrent(): void {
    if (current) context.openChannel(current);
  }

  // Bare goes together with focus on the picture; the back key takes it away again before it moves
  // to the top bar.
  function focusFirst(): void {
    focus(picture);
    context.setBare(true);
  }

  const KEYS: Partial<Record<Key, () => void>> = {
    back: () => {
      context.setBare(false);
      context.toTopBar();
    },
    up: () => play(next(current, -1)),
    chup: () => play(next(current, -1)),
    down: () => play(next(current, 1)),
    chdown: () => play(next(current, 1)),
    // Left and right do nothing, but must be listed: an entry here makes key() report the key as
    // handled.
    left: () => {},
    right: () => {},
    ok: openCurrent,
    okhold: () => current && favoriteMenu(current),
  };

  drawTitle();
  play(find(state.lastWatchedId) ?? visibleChannels()[0]);
  return {
    refresh() {
      // Starts a channel just when none has been found so far, and not during a pause, when it
      // would begin to play unasked.
      if (!current && !isPaused) play(visibleChannels()[0]);
      drawTitle();
    },
    focusFirst,
    setSound: live.setSound,
    key(key) {
      // With the focus elsewhere no key is taken, and the false result tells the caller so.
      const action = document.activeElement === picture ? KEYS[key] : undefined;
      action?.();
      return action !== undefined;
    },
    pause() {
      isPaused = true;
      live.pause();
    },
    resume(last) {
      isPaused = false;
      // The channel handed over goes first, then the one from before the pause.
      play(last ?? current ?? visibleChannels()[0]);
      focusFirst();
    },
    destroy() {
      // The clocks and the weather have to be stopped one by one; removing the elements does not
      // end them.
      for (const stop of stops) stop();
      live.destroy();
      root.remove();
    },
  };
}
