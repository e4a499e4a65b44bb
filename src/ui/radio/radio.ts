// The Radio section: a page of its own in a frame. The section fetches the station directory's lists for it, tells
// it the window's colours, and closes when the page has nothing left to close.
import { CONFIG } from '../../config.ts';
import { h } from '../frame/dom.ts';
import { dispatch, focus, notePress } from '../frame/nav.ts';
import { openSection } from '../frame/section.ts';
import { download } from '../frame/store.ts';
import { onHold } from '../player/hold.ts';
import { type FromPage, FULL_SCREEN, messageFrom, type ToPage } from './messages.ts';

/** A mirror that brings nothing for this long is passed over for the next. */
const SILENCE_MS = 6000;

/** The page's colours: the window's variable that gives each, and the value when the window has none. */
const COLOURS: Readonly<Record<string, readonly [from: string, fallback: string]>> = {
  '--bg': ['--bg', '#121218'],
  '--bg2': ['--surface', '#1E1E2E'],
  '--card': ['--surface', '#1E1E2E'],
  '--card2': ['--surface2', '#2A2A3C'],
  '--text': ['--text', '#E6E1E5'],
  '--muted': ['--muted', '#CACAD8'],
  '--accent': ['--focus', '#FFD600'],
  '--accent2': ['--primary', '#E53935'],
  '--focus': ['--focus', '#FFD600'],
  '--glow': ['', 'rgba(255,255,255,.18)'],
  // Quieter words and plates, and what boxes are made of.
  '--muted2': ['--muted2', '#8FA6CF'],
  '--soft': ['--soft', '#B8C6E0'],
  '--home-bottom': ['--home-bottom', '#1A1F45'],
};

function themeVars(): Record<string, string> {
  const style = getComputedStyle(document.documentElement);
  const colours = Object.entries(COLOURS).map(([name, [from, fallback]]) => [
    name,
    (from && style.getPropertyValue(from).trim()) || fallback,
  ]);
  return Object.fromEntries(colours);
}

/** True for addresses of the station directory's mirrors, and of nobody else. */
export function allowedFeed(address: string): boolean {
  if (!URL.canParse(address)) return false;
  const { protocol, hostname } = new URL(address);
  return protocol === 'https:' && hostname.endsWith(`.api.${CONFIG.radioDirectory.domain}`);
}

/** An allowed server may not send the request on to another. */
async function fetchFeed(address: string): Promise<string> {
  if (!allowedFeed(address)) throw new Error(`Not the station directory: ${address}`);
  return download(address, { headers: { Accept: 'application/json' }, redirect: 'error' }, SILENCE_MS);
}

/** Returns what closes the section. */
export function openRadio({ onClose }: { onClose(): void }): () => void {
  const frame = h('iframe.radio-page', {
    title: 'Sorvel Radio',
    allow: 'autoplay',
    src: 'shared/radio/index.html',
    on: { load: enter },
  });
  const tell = (message: ToPage) => frame.contentWindow?.postMessage(message, '*');
  const forgetHold = onHold((hold) => tell({ radio: true, hold }));
  const tellColours = () => tell({ radio: true, theme: themeVars() });
  /** The window's colours fade to those of a channel's logo, perhaps only now. */
  const recolouring = new MutationObserver(tellColours);

  let isLoaded = false;

  const section = openSection({
    title: '📻 Radio',
    cls: 'radio',
    onBack() {
      // A page that is still loading hears nothing.
      if (!isLoaded) return false;
      tell({ radio: true, back: true });
      return true;
    },
    onKey(key) {
      if (key !== 'down') return false;
      focus(frame);
      return true;
    },
    onClose() {
      removeEventListener('message', hear);
      forgetHold();
      recolouring.disconnect();
      onClose();
    },
  });
  section.sub.textContent = 'Sorvel Radio: stations from every country';

  function enter(): void {
    isLoaded = true;
    tellColours();
    focus(frame);
  }

  async function answer(address: string, id: string): Promise<void> {
    const text = await fetchFeed(address).catch(() => null);
    tell({ radio: true, feedId: id, ok: text !== null, text: text ?? '' });
  }

  function hear(event: MessageEvent): void {
    const message = messageFrom<FromPage>(event, frame.contentWindow);
    if (!message) return;
    if ('exit' in message) section.close();
    else if ('feed' in message) void answer(String(message.feed), message.id);
    // The section's head would lie across it.
    else if ('box' in message) section.root.classList.toggle('boxed', message.box);
    else if ('pressed' in message) {
      notePress();
      if (message.pressed === FULL_SCREEN) dispatch('fullscreen');
    }
  }
  addEventListener('message', hear);
  recolouring.observe(document.documentElement, { attributeFilter: ['style'] });
  section.body.append(frame);
  return section.close;
}
