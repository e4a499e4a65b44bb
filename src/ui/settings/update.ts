// New versions: an installed copy takes each approved one by itself, once; otherwise the viewer is asked.
import { isAdmin } from '../cloud/account.ts';
import { dialog, h, toast } from '../frame/dom.ts';
import { get, set } from '../frame/store.ts';
import { quiet } from '../frame/unasked.ts';

/** The version whose installer was started last: it never comes again by itself. */
const TRIED = 'autoUpdateTried';
const NOTE_MS = 60_000;

interface UpdateOptions {
  /** Asked by the viewer, who then gets an answer in any case. */
  manual?: boolean;
  /** The owner's test version. */
  test?: boolean;
}

/** The filled part of the line that shows a download, while there is one. */
let filled: HTMLElement | undefined;
globalThis.pc?.on?.('install-progress', (part) => {
  if (filled) filled.style.width = `${Math.round((part || 0) * 100)}%`;
});

async function installAlone(version: string): Promise<void> {
  set(TRIED, version);
  toast(`Updating Parlune Dudav to ${version}. It opens again by itself.`, NOTE_MS);
  try {
    await pc?.install?.('approved');
  } catch {
    toast("The update couldn't download. Try Settings, Check for updates.");
  }
}

function offer(version: string, running: string, isTest: boolean, unasked: boolean): void {
  const part = h('div.bar');
  const progress = h('div.progress.hidden', part);
  const text = isTest
    ? `Test version ${version} is ready (you have ${running}). It goes to everyone only after you approve it.`
    : `Parlune Dudav for PC ${version} is ready (you have ${running}).`;

  async function install(): Promise<void> {
    progress.classList.remove('hidden');
    if (!isTest) set(TRIED, version);
    try {
      const answer = await pc?.install?.(isTest ? 'test' : 'approved');
      if (!answer || 'started' in answer) return;
      toast('The download page is open in your browser.');
    } catch {
      toast("The update couldn't download. Try again later.");
    }
    close();
  }

  filled = part;
  const close = dialog({
    unasked,
    title: isTest ? 'Try the test version?' : 'New update available',
    body: h('div.steps', h('p', text), progress),
    buttons: [{ label: 'Update now', action: () => void install(), keepOpen: true }, { label: 'Later' }],
    onClose() {
      filled = undefined;
    },
  });
}

export async function checkForUpdate({ manual = false, test = false }: UpdateOptions = {}): Promise<void> {
  const answer = await pc?.checkUpdate?.(isAdmin()).catch(() => undefined);
  if (!answer) return;
  const version = test ? answer.test : answer.newer;
  if (!version) {
    if (!manual) return;
    if (test) toast('There is no test version right now.');
    else if (answer.error) toast("Couldn't check for updates. Check the internet connection.");
    else toast(`You have the newest version (${answer.version}).`);
  } else if (!manual && !test && !answer.portable && get(TRIED) !== version) await installAlone(version);
  else {
    if (!manual) await quiet();
    offer(version, answer.version, test, !manual);
  }
}
