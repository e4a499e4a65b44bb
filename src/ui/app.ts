// The window's entry: what runs once when its page has loaded.
import * as sponsors from './ads/sponsors.ts';
import { find, onChange, state } from './channels/channels.ts';
import * as own from './channels/own.ts';
import { reload, renew } from './channels/sources.ts';
import * as watching from './channels/watching.ts';
import * as account from './cloud/account.ts';
import * as features from './cloud/features.ts';
import { signInConfigured } from './cloud/project.ts';
import { startQuestions } from './cloud/questions.ts';
import { recordOpen, reportViewing } from './cloud/records.ts';
import { openSignIn } from './cloud/signin.ts';
import { installCorner } from './frame/corner.ts';
import * as theme from './frame/look/theme.ts';
import { install } from './frame/nav.ts';
import * as remote from './frame/remote.ts';
import { openStart } from './frame/start.ts';
import { openHome } from './home/home.ts';
import { holdPlayers } from './player/hold.ts';
import { loadLibraries } from './player/libraries.ts';
import { checkForUpdate } from './settings/update.ts';

const CHANNELS_MS = 10 * 60_000;
const SPONSORS_MS = 30 * 60_000;
const REPORT_MS = 10 * 60_000;
/** Nobody waits longer than this to leave. */
const LAST_REPORT_MS = 5_000;

let isHomeUp = false;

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

const report = () => reportViewing(sponsors.viewsStore);

async function leave(): Promise<void> {
  try {
    setForeground(false);
    await Promise.race([report(), new Promise((done) => setTimeout(done, LAST_REPORT_MS))]);
  } finally {
    // Whatever goes wrong here, the viewer can leave.
    pc?.quit?.();
  }
}

function showHome(): void {
  if (isHomeUp) return;
  isHomeUp = true;
  openHome(leave);
  void checkForUpdate();
  startQuestions();
}

const mustSignIn = () => signInConfigured && !account.user();

/** After every start and every sign-in, whichever way it came. */
async function greetViewer(): Promise<void> {
  if (!account.user()) return;
  await recordOpen();
  await sponsors.refresh(account);
}

function accountChanged(): void {
  if (account.user()) void greetViewer();
  else if (isHomeUp && mustSignIn()) openSignIn(holdPlayers());
}

async function main(): Promise<void> {
  installCorner();
  install();
  remote.install();
  theme.init();
  const info = await pc?.info?.().catch(() => undefined);
  account.setDevice(`PC · ${info?.os || 'PC'}`.trim());
  own.init();
  void reload();
  pc?.ready?.();
  void greetViewer();
  openStart(
    () => state.loading,
    () => (mustSignIn() ? openSignIn(showHome) : showHome()),
  );
  // While the channel list is on its way.
  void loadLibraries();
  onChange(() => void theme.follow(find(state.lastWatchedId)?.logo));
  account.onChange(accountChanged);
  addEventListener('online', () => {
    // A first start without a connection found no channels, or is still looking for them.
    if (state.error || !state.channels.length) void reload();
    else void own.refresh();
  });
  setInterval(own.refresh, CHANNELS_MS);
  setInterval(renew, CHANNELS_MS);
  setInterval(() => void sponsors.refresh(account), SPONSORS_MS);
  setInterval(report, REPORT_MS);
  document.addEventListener('visibilitychange', () => {
    setForeground(!document.hidden);
    if (document.hidden) void report();
  });
  addEventListener('pagehide', () => setForeground(false));
}

// Without a host nobody has made the name, and a mere look at it would fail.
globalThis.pc ??= undefined;
watchErrors();
void main();
