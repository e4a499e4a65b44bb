// A foreign page inside the program's window, in an engine view of its own: `createWebView` for the screens.

/** What a view tells of the page it shows; sub frames are never meant. */
export interface WebViewEvents {
  /** A page begins to load: its address. */
  start: string;
  /** The document of another page is there, and `run` reaches it: its address. */
  ready: string;
  /** Nothing loads any more, however it ended: the address shown. */
  stop: string;
  /** A page can't be loaded. Not for a load that was given up for another one. */
  fail: { url: string; reason: string };
  /** The address changed, to another page or within the page. */
  navigated: string;
  title: string;
}

export interface WebViewOptions {
  /** The named store of cookies and storage that the view works with, as "persist:pages"; it lasts. */
  partition: string;
  src: string;
}

export interface WebView {
  /** The `id` in the host's events "web-signal", "web-key" and "web-open". */
  readonly id: number;
  /** Loads once it stands in the document and is laid out. Moving it elsewhere loads its page anew. */
  readonly element: HTMLElement;
  /** The address shown; empty before the first page. */
  url(): string;
  navigate(url: string): void;
  back(): void;
  forward(): void;
  canGoBack(): boolean;
  canGoForward(): boolean;
  reload(): void;
  stop(): void;
  mute(on: boolean): void;
  /** Gives the page the keyboard. */
  focus(): void;
  /** Ends the view; everything after it does nothing. */
  remove(): void;
  /** Runs a script in the page, which gives its last value; fails when there is no page. */
  run(code: string): Promise<unknown>;
  on<Name extends keyof WebViewEvents>(event: Name, listener: (payload: WebViewEvents[Name]) => void): void;
}

/** The engine's view element. */
interface Frame extends HTMLElement {
  src: string;
  partition: string;
  back(): Promise<void>;
  forward(): Promise<void>;
  canGoBack(): boolean;
  canGoForward(): boolean;
  reload(): void;
  stop(): void;
  setAudioMuted(on: boolean): void;
  executeScript(script: { code: string }): Promise<unknown[]>;
}

let lastId = 0;

export function createWebView({ partition, src }: WebViewOptions): WebView {
  lastId += 1;
  const id = lastId;
  const frame = document.createElement('controlledframe') as Frame;
  frame.partition = partition;
  frame.src = src;
  return {
    id,
    element: frame,
    url: () => frame.src,
    navigate(url) {
      frame.src = url;
    },
    back: () => void frame.back(),
    forward: () => void frame.forward(),
    canGoBack: () => frame.canGoBack(),
    canGoForward: () => frame.canGoForward(),
    reload: () => frame.reload(),
    stop: () => frame.stop(),
    mute: (on) => frame.setAudioMuted(on),
    focus: () => frame.focus(),
    remove: () => frame.remove(),
    async run(code) {
      const [value] = await frame.executeScript({ code });
      return value;
    },
    on(event, listener) {
      const names: Partial<Record<keyof WebViewEvents, string>> = {
        start: 'loadstart',
        ready: 'contentload',
        stop: 'loadstop',
        navigated: 'loadcommit',
      };
      frame.addEventListener(names[event] ?? event, () => listener(frame.src as never));
    },
  };
}
