// The window's entry: what runs once when its page has loaded.
import { find, onChange, state } from './channels/channels.ts';
import * as own from './channels/own.ts';
import { reload } from './channels/sources.ts';
import * as watching from './channels/watching.ts';
import { setDevice } from './cloud/account.ts';
import * as features from './cloud/features.ts';
import { maybeAsk } from './cloud/sharing.ts';
import { install } from './frame/nav.ts';
import { openStart } from './frame/start.ts';
import * as theme from './frame/theme.ts';
import { openHome } from './home/home.ts';

const OWN_CHANNELS_MS = 10 * 60_000;
const SHARE_MS = 90_000;

function watchErrors(): void {
  addEventListener('error', ({ error, message }) => pc?.error?.(message, error?.stack ?? ''));
  addEventListener('unhandledrejection', ({ reason }) => {
    const message = String(reason?.message ?? reason);
    // A request that failed is the network's affair, not the program's.
    if (reason?.name === 'AbortError' || /fetch|network/i.test(message)) return;
    pc?.error?.(message, reason?.stack ?? '');
  });
}

function setForeground(on: boolean): void {
  watching.setForeground(on);
  features.setForeground(on);
}

function showHome(): void {
  openHome(() => {
    setForeground(false);
    pc?.quit?.();
  });
  setTimeout(maybeAsk, SHARE_MS);
}

async function main(): Promise<void> {
  install();
  theme.init();
  const info = await pc?.info?.().catch(() => undefined);
  setDevice(`PC · ${info?.os || 'PC'}`.trim());
  own.init();
  void reload();
  void own.refresh();
  pc?.ready?.();
  openStart(() => state.loading, showHome);
  onChange(() => void theme.follow(find(state.lastWatchedId)?.logo));
  setInterval(own.refresh, OWN_CHANNELS_MS);
  document.addEventListener('visibilitychange', () => setForeground(!document.hidden));
  addEventListener('pagehide', () => setForeground(false));
}

watchErrors();
void main();
