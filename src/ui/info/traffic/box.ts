// Road cameras that take turns: each new picture comes softly over the last. What has no cameras leaves its room to
// something else.
import { h } from '../../frame/dom.ts';
import { MINUTE, SECOND } from '../../frame/util.ts';
import { dotted } from '../panel.ts';
import { type Camera, nearby } from './highway.ts';
import { TRAFFIC_CAMERAS } from './toronto.ts';

const TRAFFIC_EACH_MS = 8 * SECOND;
/** Until the next try, once no camera has given a picture. */
const AGAIN_MS = 10 * MINUTE;
/** The new picture has fully come. */
const FADED_MS = 800;

interface TrafficBox {
  element: HTMLElement;
  stop(): void;
}

/** `fallback` makes what stands in the box while there is nothing to see. */
export function traffic(fallback: () => HTMLElement): TrafficBox {
  const words = h('div.road-words.dotted');
  const caption = h('div.road-caption.hidden', h('b.road-tag', 'TRAFFIC'), words);
  let [shown, coming] = [h('img.road', { alt: '' }), h('img.road', { alt: '' })];
  const cameras = h('div.road-cameras', h('div.road-pictures', shown, coming), caption);
  const element = h('div.info-traffic', cameras);

  let list = TRAFFIC_CAMERAS;
  let index = Math.floor(Math.random() * list.length);
  /** How many failed one after the other. */
  let failed = 0;
  let isAwaited = false;
  let hasShown = false;
  let isOver = false;
  let standIn: HTMLElement | undefined;
  let settling: ReturnType<typeof setTimeout> | undefined;
  let retry: ReturnType<typeof setTimeout> | undefined;

  function showFallback(on: boolean): void {
    if (on && !standIn) {
      standIn = fallback();
      element.append(standIn);
    }
    cameras.classList.toggle('hidden', on);
    standIn?.classList.toggle('hidden', !on);
  }

  /** The picture that has come is the one on screen, and the other is free for the next. */
  function settle(): void {
    clearTimeout(settling);
    if (!coming.classList.contains('coming')) return;
    coming.classList.replace('coming', 'shown');
    shown.classList.remove('shown');
    [shown, coming] = [coming, shown];
  }

  async function show(): Promise<void> {
    const camera = list[index];
    if (!camera) return;
    settle();
    const picture = coming;
    // Fresh once a minute: services don't take pictures more often.
    const address = `${camera.picture}?t=${Math.floor(Date.now() / MINUTE)}`;
    picture.src = address;
    isAwaited = true;
    const isLoaded = await picture.decode().then(
      () => true,
      () => false,
    );
    // Another camera has had its turn meanwhile.
    if (isOver || picture !== coming || picture.getAttribute('src') !== address) return;
    isAwaited = false;
    if (isLoaded) come(camera);
    else fail();
  }

  function come({ label, credit }: Camera): void {
    failed = 0;
    hasShown = true;
    showFallback(false);
    words.replaceChildren(...dotted([...label.split(' · '), credit].filter(Boolean)));
    caption.classList.remove('hidden');
    coming.classList.add('coming');
    settling = setTimeout(settle, FADED_MS);
  }

  function fail(): void {
    failed += 1;
    index = (index + 1) % list.length;
    if (failed < list.length) {
      void show();
      return;
    }
    showFallback(true);
    clearTimeout(retry);
    retry = setTimeout(() => {
      failed = 0;
      void show();
    }, AGAIN_MS);
  }

  function stop(): void {
    isOver = true;
    clearInterval(turns);
    clearTimeout(settling);
    clearTimeout(retry);
  }

  const turns = setInterval(() => {
    if (failed >= list.length) return;
    if (isAwaited) {
      // Who doesn't answer in time has failed, too. Others may be better, but nobody looks at an empty box meanwhile.
      if (!hasShown) showFallback(true);
      fail();
      return;
    }
    index = (index + 1) % list.length;
    void show();
  }, TRAFFIC_EACH_MS);

  void show();
  void nearby().then((near) => {
    if (isOver || !near) return;
    if (!near.length) {
      stop();
      showFallback(true);
      return;
    }
    list = near;
    index = 0;
    failed = 0;
    clearTimeout(retry);
    void show();
  });
  return { element, stop };
}
