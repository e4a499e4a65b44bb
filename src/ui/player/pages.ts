// The maker's locked pages in a player's box: pages that play videos without letting the viewer leave them.
import { createWebView, type WebView } from '../../shell/webview.ts';

/** A page that isn't there after this long has failed, as a stream without a picture has. */
const DOCUMENT_MS = 25_000;
const CANT_PLAY = /can.t play/i;
const CANT_PLAY_LOOKS = 20;
const CANT_PLAY_EVERY_MS = 1000;

/**
 * For a page that was opened without sound: its own player, or the video service's in a frame, is silent. Either may
 * come some seconds after the document.
 */
const UNMUTE = `(function unmute(times) {
  for (const media of document.querySelectorAll('video, audio')) media.muted = false;
  for (const frame of document.querySelectorAll('iframe'))
    frame.contentWindow.postMessage('{"event":"command","func":"unMute","args":[]}', '*');
  if (times > 1) setTimeout(unmute, 1000, times - 1);
})(10)`;

/** Ends when a video begins to play: the page's own, or the video service's in a frame, which tells it by messages. */
const BEGINS = `new Promise((begin) => {
  addEventListener('playing', () => begin(), true);
  addEventListener('message', ({ data }) => /"(onStateChange","info|playerState)":1\\b/.test(data) && begin());
})`;
/** Ends at once when one plays already. */
const PLAYS = `[...document.querySelectorAll('video')].some((video) => !video.paused && video.readyState > 2) || ${BEGINS}`;

interface PageOptions {
  /** The page starts without sound by itself. */
  isSilent: boolean;
  /** A video plays, as far as the page lets one see that. */
  onPlaying(): void;
  /** The page tells something: "fallback" when it can't play, "done" when its run of videos is over. */
  onSignal(signal: string): void;
  onCantPlay(): void;
}

export interface Page {
  readonly element: HTMLElement;
  /** The address it was opened with, or last switched to; its sound is no part of it. */
  readonly url: string;
  mute(on: boolean): void;
  /** Tells once more that a video plays. */
  tellPlaying(): void;
  /** Lets the page change to another station in place; false when it can't. */
  switchTo(url: string): Promise<boolean>;
  remove(): void;
}

/** What hears the signals of each page in the window, by its view's id. */
const webviews = new Map<number, (signal: string) => void>();
globalThis.pc?.on?.('web-signal', ({ id, signal }) => webviews.get(id)?.(signal));

/** Opens a page that plays videos: all of them share one store of cookies. Its signals are heard until it is removed. */
export function pageView(src: string, onSignal: (signal: string) => void): WebView {
  const view = createWebView({ partition: 'persist:pages', src });
  webviews.set(view.id, onSignal);
  return {
    ...view,
    remove() {
      webviews.delete(view.id);
      view.remove();
    },
  };
}

const silent = (url: string): string => `${url}${url.includes('?') ? '&' : '?'}mute=1`;

/** The station and its list that an own station's page shows; none for any other page. */
export function ytcOf(url: string): readonly [station: string, list: string] | undefined {
  if (!URL.canParse(url)) return undefined;
  const { pathname, searchParams } = new URL(url);
  const station = searchParams.get('c');
  if (!pathname.endsWith('/channel/ytc.html') || !station) return undefined;
  return [station, searchParams.get('num') ?? ''];
}

export function openPage(address: string, { isSilent, onPlaying, onSignal, onCantPlay }: PageOptions): Page {
  const view = pageView(isSilent ? silent(address) : address, onSignal);
  let url = address;
  let isOpen = true;
  let isReady = false;
  let looks = 0;
  let lookTimer: ReturnType<typeof setTimeout> | undefined;
  const documentTimer = setTimeout(() => onSignal('fallback'), DOCUMENT_MS);

  function waitFor(picture: string): void {
    view.run(picture).then(
      () => isOpen && onPlaying(),
      () => {},
    );
  }

  async function look(): Promise<void> {
    looks += 1;
    const text = await view.run('document.body.innerText').catch(() => '');
    if (!isOpen) return;
    if (CANT_PLAY.test(String(text))) onCantPlay();
    else if (looks < CANT_PLAY_LOOKS) lookTimer = setTimeout(look, CANT_PLAY_EVERY_MS);
  }

  view.element.classList.add('webpage');
  view.on('ready', () => {
    isReady = true;
    clearTimeout(documentTimer);
    waitFor(PLAYS);
    if (lookTimer === undefined && address.includes('/channel/yt.html'))
      lookTimer = setTimeout(look, CANT_PLAY_EVERY_MS);
  });
  view.on('fail', () => isOpen && onSignal('fallback'));

  return {
    element: view.element,
    get url() {
      return url;
    },
    mute(on) {
      view.mute(on);
      if (on || !isSilent) return;
      isSilent = false;
      if (isReady) view.run(UNMUTE).catch(() => {});
      else view.navigate(url);
    },
    tellPlaying() {
      if (isReady) waitFor(PLAYS);
    },
    async switchTo(next) {
      url = next;
      waitFor(BEGINS);
      const values = ytcOf(next)
        ?.map((value) => JSON.stringify(value))
        .join();
      return (await view.run(`switchTo(${values})`).catch(() => false)) === true;
    },
    remove() {
      isOpen = false;
      clearTimeout(documentTimer);
      clearTimeout(lookTimer);
      view.remove();
    },
  };
}
