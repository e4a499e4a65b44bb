// The Browser section: an address field over one web view. Back goes back a page first.
import { createWebView, type WebView } from '../../shell/webview.ts';
import { h, toast } from '../frame/dom.ts';
import { focus } from '../frame/nav.ts';
import { message, openSection } from '../frame/section.ts';
import { siteUrl } from '../frame/util.ts';

/** The sites' own lasting store; the host gives this one its rules: no ads, secured pages only. */
const PARTITION = 'persist:browser';

interface BrowserOptions {
  onClose(): void;
  /** Opened at once; Back on this page then closes the section. */
  url?: string;
}

/** The open section's view, for links that ask for a window of their own. */
let shown: WebView | undefined;
globalThis.pc?.on?.('web-open', ({ id, url }) => {
  if (shown?.id === id) shown.navigate(url);
});

/** Returns what closes the section. */
export function openBrowser({ onClose, url }: BrowserOptions): () => void {
  const address = h('input.browser-address', {
    type: 'text',
    focus: true,
    placeholder: 'Type a website',
    spellcheck: 'false',
  });
  let view: WebView | undefined;
  const section = openSection({
    title: '🌐 Browser',
    cls: 'browser',
    onBack() {
      if (!view) return false;
      if (view.canGoBack()) view.back();
      else if (url) return false;
      else showStart();
      return true;
    },
    onKey(key) {
      if (key !== 'ok' || document.activeElement !== address) return false;
      const site = siteUrl(address.value);
      if (site) open(site);
      else toast('Type a website address, like bbc.com.');
      return true;
    },
    onClose() {
      view?.remove();
      if (shown === view) shown = undefined;
      onClose();
    },
  });
  section.actions.append(address);

  function showStart(): void {
    view?.remove();
    view = undefined;
    address.value = '';
    section.body.replaceChildren(message('Type a website at the top and press Enter.'));
    focus(address);
  }

  function open(site: string): void {
    address.value = site;
    if (view) {
      view.navigate(site);
    } else {
      view = createWebView({ partition: PARTITION, src: site });
      shown = view;
      view.on('navigated', (now) => {
        if (document.activeElement !== address) address.value = now;
      });
      view.on('fail', ({ reason }) => toast(`This page can't be opened: ${reason}`));
      section.body.replaceChildren(view.element);
    }
    view.focus();
  }

  if (url) open(url);
  else showStart();
  return section.close;
}
