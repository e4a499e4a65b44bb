// The information mode: one large channel, framed by the time, the weather, the prayers, the news and the markets.
import { find, next, round, state, visibleChannels } from '../../channels/channels.ts';
import type { Channel } from '../../channels/playlist.ts';
import { h } from '../../frame/dom.ts';
import { focus, type Key } from '../../frame/nav.ts';
import { SECOND } from '../../frame/util.ts';
import { type InfoData, loadInfo } from '../../info/data.ts';
import { crawl } from '../../info/money/crawl.ts';
import { infoRow, smallLine } from '../../info/money/panels.ts';
import { storyBand } from '../../info/news/story.ts';
import type { Panel } from '../../info/panel.ts';
import { prayerBox } from '../../info/prayers/box.ts';
import { sizes } from '../../info/sizes.ts';
import { traffic } from '../../info/traffic/box.ts';
import { clockBar, dateBar, feelsLine, rightNow, slideBox } from '../../info/weather/panels.ts';
import { onChange, settings } from '../../prayer/settings.ts';
import { barsAtTop, favoriteMenu, wheelStep } from '../common.ts';
import type { Mode, ModeContext } from './mode.ts';
import { preview } from './preview.ts';

const HINT_MS = 10 * SECOND;

/**
 * Builds the screen, then starts the loading and the clock. `data` is one object handed to the
 * loader and to most panels, so it is changed in place: a replacement would never reach panels
 * that are already built.
 */
export function infoMode(context: ModeContext): Mode {
  const data: InfoData = { nearby: [], alerts: [], sec: 0 };
  const panels: Panel[] = [];
  // A panel gets its updates only if it passes through here. It is handed back so that it can be
  // made right where its element is needed.
  const add = <Made extends Panel>(panel: Made): Made => {
    panels.push(panel);
    return panel;
  };
  let selected: Channel | undefined;

  // ---- The picture ----

  const menu = h('div.info-chip.info-menu', { on: { click: leaveByClick } }, '☰  Menu');
  const hint = h('div.info-hint', 'Up/Down change channel · Enter full screen · Esc for the menu');
  const sound = h('div.info-chip.info-sound', '🔊');
  const number = h('span.info-number');
  const name = h('bdi.line');
  const star = h('span.info-star', '★');
  const chip = h('div.info-chip.info-channel', h('b.info-live', 'LIVE'), number, name, star);
  const picture = h('div.picture.info-picture', {
    focus: true,
    on: { click: openSelected, focus: () => context.setBare(true), wheel: turnWheel },
  });
  const live = preview(picture, context);
  picture.append(menu, hint, sound, chip);
  const hintTimer = setTimeout(() => hint.classList.add('gone'), HINT_MS);

  // ---- The panels ----

  const line = add(crawl(data));
  // A function, since a change of place needs a fresh box. The row made inside is updated at once,
  // or it would stay unfilled until the next redraw.
  const newRoads = () =>
    traffic(() => {
      const rates = add(infoRow(data));
      rates.update();
      return rates.element;
    });
  let roads = newRoads();
  const numberBox = h('b.info-number-box');
  const column = h(
    'div.info-column',
    [dateBar(data), clockBar(), slideBox(data), feelsLine(data), rightNow(data)].map(
      (panel) => add(panel).element,
    ),
    h('div.info-big', roads.element, add(prayerBox()).element),
    add(smallLine(data)).element,
  );
  const layout = h(
    'div.info-layout',
    h('div.info-main', picture, add(storyBand(data)).element),
    column,
    line.element,
    h('div.info-bottom', numberBox),
  );
  const root = h('div.info-mode', layout);
  context.content.append(root);
  barsAtTop(root, context);

  const broken = new Set<Panel>();
  function redraw(): void {
    for (const panel of panels) {
      try {
        // A panel that failed is still tried at every redraw, so it can recover once its data is
        // right.
        panel.update();
      } catch (error) {
        // The others go on. One report says it all, not one a second.
        if (!broken.has(panel)) reportError(error);
        broken.add(panel);
      }
    }
  }

  // ---- Its size ----

  function fit(): void {
    const { clientWidth: width, clientHeight: height } = root;
    // Without a size the last measures stay; the observer calls again when the size changes.
    if (!width || !height) return;
    const { unit, picture, columnUnit, isTall } = sizes(width, height);
    layout.classList.toggle('tall', isTall);
    layout.style.setProperty('--unit', `${unit}px`);
    layout.style.setProperty('--picture-width', `${picture}px`);
    // The column sets its own `--unit`, which overrides for its children the one inherited from
    // the layout.
    column.style.setProperty('--unit', `${columnUnit}px`);
    line.fit();
  }
  const watcher = new ResizeObserver(fit);
  watcher.observe(root);

  // ---- The channel ----

  function drawChannel(): void {
    const shown = selected?.number ? String(selected.number) : '';
    number.textContent = shown;
    numberBox.textContent = shown;
    name.textContent = selected?.name ?? '';
    star.classList.toggle('hidden', !selected || !state.favorites.has(selected.url));
    chip.classList.toggle('hidden', !selected);
  }

  // Without a channel whatever plays now goes on, so callers may pass the result of a search that
  // found nothing.
  function play(channel: Channel | undefined): void {
    if (!channel) return;
    selected = channel;
    live.play(channel);
    drawChannel();
  }

  function step(by: 1 | -1): void {
    const channels = round();
    // A selected channel that the chips have filtered out has no neighbours, so either direction
    // leads to the first of the round. An empty round changes nothing.
    const isAmong = channels.some(({ url }) => url === selected?.url);
    const neighbour = isAmong ? next(selected, by) : channels[0];
    // Stepping onto the same channel does not restart it, unless the player holds none.
    if (neighbour?.url !== selected?.url || !live.player.channel) play(neighbour);
  }

  function openSelected(): void {
    focus(picture);
    if (selected) context.openChannel(selected);
  }

  // ---- Keys and the mouse ----

  function focusFirst(): void {
    focus(picture);
    // Said outright, because a picture that already has the focus fires no focus event to hide the
    // bars.
    context.setBare(true);
  }

  function leave(): void {
    // The bars come back before the highlight moves into them.
    context.setBare(false);
    context.toTopBar();
  }

  function leaveByClick(event: Event): void {
    // The menu chip lies inside the picture, whose own click would otherwise open the channel in
    // full.
    event.stopPropagation();
    leave();
  }

  function turnWheel(event: WheelEvent): void {
    const by = wheelStep(event);
    if (by) step(by);
  }

  const KEYS: Partial<Record<Key, () => void>> = {
    back: leave,
    up: () => step(-1),
    chup: () => step(-1),
    down: () => step(1),
    chdown: () => step(1),
    // Left and right do nothing, yet count as used: `key` then answers true, as it does for every
    // entry here.
    left: () => {},
    right: () => {},
    ok: openSelected,
    okhold: () => selected && favoriteMenu(selected, drawChannel),
  };

  // ---- Time ----

  let timer: ReturnType<typeof setTimeout> | undefined;
  /** Comes just after the clock's next second has begun. */
  function tick(): void {
    // Each wait is measured anew from the clock, so delays do not add up: 250 ms into a second it
    // waits 760 ms and lands 10 ms past the next one.
    timer = setTimeout(
      () => {
        data.sec += 1;
        redraw();
        // Set again only after the redraw, which catches what panels throw; an error escaping
        // there would stop the clock.
        tick();
      },
      SECOND + 10 - (Date.now() % SECOND),
    );
  }

  let stopLoading = loadInfo(data, redraw);
  // Compared as text, so a settings change that leaves the place's content alone reloads nothing.
  const placeNow = () => JSON.stringify(settings().place);
  let place = placeNow();
  const forgetSettings = onChange(() => {
    const before = place;
    place = placeNow();
    // The first place is what all that is loaded waits for.
    if (place === before || before === 'null') return;
    // The old loading ends before the new one begins, as both are given the same `data`.
    stopLoading();
    stopLoading = loadInfo(data, redraw);
    roads.stop();
    const others = newRoads();
    roads.element.replaceWith(others.element);
    // `destroy` stops whatever `roads` names, so it must name the box now on the screen.
    roads = others;
  });
  sound.classList.toggle('hidden', !context.sound());
  fit();
  // `play` draws nothing when there is no channel at all; this call hides the channel chip in that
  // case.
  drawChannel();
  play(find(state.lastWatchedId) ?? visibleChannels()[0]);
  redraw();
  tick();

  return {
    refresh() {
      const channels = visibleChannels();
      // Covers a channel list that arrives after the mode was built. A channel already chosen
      // keeps playing, even when the chips now hide it.
      if (!selected) play(channels[0]);
      // With the number that its row has now.
      selected = channels.find(({ url }) => url === selected?.url) ?? selected;
      drawChannel();
    },
    focusFirst,
    setSound(on) {
      live.setSound(on);
      sound.classList.toggle('hidden', !on);
    },
    key(key) {
      // The keys work only while the picture itself has the focus; otherwise the answer is false
      // and the key stays unused.
      const action = document.activeElement === picture ? KEYS[key] : undefined;
      action?.();
      return action !== undefined;
    },
    pause: live.pause,
    resume(last) {
      // Takes up the channel the full view ended on, so both show the same one.
      play(last ?? selected ?? visibleChannels()[0]);
      focusFirst();
    },
    destroy() {
      clearTimeout(timer);
      clearTimeout(hintTimer);
      forgetSettings();
      stopLoading();
      roads.stop();
      watcher.disconnect();
      live.destroy();
      root.remove();
    },
  };
}
