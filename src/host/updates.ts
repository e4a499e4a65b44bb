// New versions and the last good one: which there are, and the way from the download to the running installer.
import { createWriteStream, mkdtempSync, readdirSync, rmSync } from 'node:fs';
import { stat } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { pipeline } from 'node:stream/promises';
import { partsOf, readText } from '../body.ts';
import type { Installer, Installing, UpdateCheck } from '../bridge.ts';
import { CONFIG } from '../config.ts';
import type { Installers } from './signature.ts';

/**
 * isSetup measures the list's links against this folder, so moving it also changes which links are
 * accepted.
 */
const FOLDER = `${CONFIG.downloadHost}/apk`;
export const APPS = CONFIG.appList;
export const TEST_VERSIONS = `${FOLDER}/test/versions-pc.json`;
export const SETUP: Readonly<Record<Installer, string>> = {
  approved: `${FOLDER}/ParluneDudav-PC-Setup.exe`,
  test: `${FOLDER}/test/ParluneDudav-PC-Setup.exe`,
  rollback: `${FOLDER}/rollback/ParluneDudav-PC-Setup.exe`,
};

/** This program in the maker's lists. */
const APP = 'parlune-dudav-pc';
const TEST_APP = 'telvora-pc';

/**
 * The limit covers the whole request, reading the body included, not just the wait for the first
 * answer.
 */
const LIST_MS = 20_000;
/** Of the lists, and of an installer. */
const MOST_BYTES = { list: 5_000_000, installer: 1_000_000_000 };
/** A download that brings nothing for so long has failed. */
const SILENCE_MS = 30_000;
/** Half a second for the window to hear that the installer has started. */
const END_MS = 500;
/**
 * download makes its folders with this beginning and removeOld deletes whatever in the temporary
 * folder starts with it, so it must stay peculiar to this program.
 */
const PRIVATE = 'parlune-installer-';

interface UpdateParts {
  version: string;
  portable: boolean;
  installers: Installers;
  fetch(address: string, init?: RequestInit): Promise<Response>;
  openExternal(address: string): void;
  /** Ends the program. */
  end(): void;
  /** The last good version is on its way. */
  forgetCrashes(): void;
}

/**
 * Gets the share received so far, 1 at the end; it isn't called when the server states no length.
 */
type Progress = (part: number) => void;

export interface Updates {
  check(owner: boolean): Promise<UpdateCheck>;
  install(which: unknown, progress: Progress): Promise<Installing>;
  /** Puts back the last version that worked. */
  goBack(progress: Progress): Promise<Installing>;
}

/** Above 0 when `a` is the newer one, 0 when both are the same version. */
export function compareVersions(a?: string | null, b?: string | null): number {
  // "1.3b" becomes [1, 3], and a missing version becomes [0]. A piece that doesn't start with a
  // number counts as 0.
  const [left = [], right = []] = [a, b].map((version) =>
    (version ?? '0').split('.').map((piece) => Number.parseInt(piece, 10) || 0),
  );
  for (let place = 0; place < Math.max(left.length, right.length); place += 1) {
    // The first place that differs decides: 1.10.0 against 1.9.9 gives 10 - 9 = 1. The shorter one
    // is filled up with zeros, so 1.3 equals 1.3.0.
    const difference = (left[place] ?? 0) - (right[place] ?? 0);
    if (difference) return difference;
  }
  return 0;
}

/**
 * The list comes from the network, so its values stay unknown until String or isSetup has dealt
 * with them.
 */
interface AppEntry {
  id?: unknown;
  version?: unknown;
  links?: { windows?: unknown };
}

/** Installers of earlier times. One that is in use, or another user's, stays. */
function removeOld(): void {
  for (const name of readdirSync(tmpdir()).filter((name) => name.startsWith(PRIVATE))) {
    try {
      rmSync(join(tmpdir(), name), { recursive: true });
    } catch {
      // Its room is not worth a failed update.
    }
  }
}

/**
 * What follows the folder and its slash must be one plain file name: "Setup-1.4.exe" passes, while
 * a further slash, a blank or a query does not. So a link into a subfolder is refused, too.
 */
const isSetup = (address: unknown): address is string =>
  typeof address === 'string' &&
  address.startsWith(`${FOLDER}/`) &&
  address.startsWith('https://') &&
  /^[\w.-]+\.exe$/.test(address.slice(FOLDER.length + 1));

export function createUpdates(parts: UpdateParts): Updates {
  const { version, portable } = parts;
  /** One download at a time: a second press gets the answer of the first. */
  let running: Promise<Installing> | undefined;

  async function fetchJson(address: string): Promise<unknown> {
    const answer = await parts.fetch(address, {
      headers: { 'cache-control': 'no-cache' },
      signal: AbortSignal.timeout(LIST_MS),
    });
    // A refused request rejects, and check passes this message on as its error.
    if (!answer.ok) throw new Error(`HTTP ${answer.status}`);
    return JSON.parse(await readText(answer, MOST_BYTES.list));
  }

  async function entry(): Promise<AppEntry | undefined> {
    // The list is either a bare array or an object with the array in `apps`. Anything else counts
    // as a list without this program.
    const list = (await fetchJson(APPS)) as AppEntry[] | { apps?: AppEntry[] } | null;
    const apps = Array.isArray(list) ? list : list?.apps;
    return Array.isArray(apps) ? apps.find((app) => app?.id === APP) : undefined;
  }

  // Null means that the list was read and names no version; a list that can't be read rejects.
  // goBack treats the two differently.
  async function approvedVersion(): Promise<string | null> {
    const found = (await entry())?.version;
    return found ? String(found) : null;
  }

  async function approvedSetup(): Promise<string> {
    // An unreadable list doesn't stop an install: like a missing or refused link, it leads to the
    // fixed address.
    const address = await entry().then(
      (app) => app?.links?.windows,
      () => undefined,
    );
    return isSetup(address) ? address : SETUP.approved;
  }

  async function testVersion(): Promise<string | null> {
    const versions = (await fetchJson(TEST_VERSIONS)) as Record<string, unknown> | null;
    const found = versions?.[TEST_APP];
    // Null says that there is no test version above the running one, not that the list failed.
    return found && compareVersions(String(found), version) > 0 ? String(found) : null;
  }

  /** Into a new folder that belongs to this user alone. */
  async function download(address: string, name: string, progress: Progress): Promise<string> {
    const silence = new AbortController();
    // The clock starts before the request, so it also covers the wait for the answer. Each chunk
    // sets it back, so a slow download may take any time as long as something keeps coming.
    const timer = setTimeout(() => silence.abort(new Error('The download stopped.')), SILENCE_MS);
    try {
      // "identity" asks for an uncompressed body. With a compressed one, fetch would unpack it,
      // and the bytes counted would no longer match content-length.
      const answer = await parts.fetch(address, {
        headers: { 'cache-control': 'no-cache', 'accept-encoding': 'identity' },
        signal: silence.signal,
      });
      if (!answer.ok) throw new Error(`The download failed (HTTP ${answer.status}).`);
      // A missing or unreadable length becomes 0, which turns off both the progress and the size
      // check below.
      const expected = Number(answer.headers.get('content-length')) || 0;
      const file = join(mkdtempSync(join(tmpdir(), PRIVATE)), name);
      let received = 0;
      // Resolves when the file is written out, and rejects when reading or writing fails, closing
      // the streams in either case.
      await pipeline(
        partsOf(answer, MOST_BYTES.installer),
        async function* (chunks: AsyncIterable<Uint8Array>) {
          for await (const chunk of chunks) {
            timer.refresh();
            received += chunk.length;
            if (expected) progress(received / expected);
            yield chunk;
          }
        },
        createWriteStream(file),
      );
      // The size on the disk is compared, not the count of received bytes, so a file written short
      // is noticed as well.
      if (expected && (await stat(file)).size !== expected) {
        throw new Error('The download was incomplete. Please try again.');
      }
      return file;
    } finally {
      // After success and failure alike, so that no timer is left running for a download that is
      // over.
      clearTimeout(timer);
    }
  }

  async function downloadSigned(address: string, name: string, progress: Progress): Promise<string> {
    // A started installer stays in its folder, since it is in use while the program ends. The next
    // download clears it away here.
    removeOld();
    try {
      const file = await download(address, name, progress);
      // The file's path leaves this function only after the check, and whatever goes to
      // runInstaller comes from here.
      if (await parts.installers.verify(file)) return file;
      throw new Error("The installer isn't the maker's own.");
    } catch (error) {
      // What filled the disk would keep it full.
      removeOld();
      throw error;
    }
  }

  async function runInstaller(file: string): Promise<Installing> {
    // Waits for the installer to start. If that fails, the next line isn't reached and the program
    // stays open.
    await parts.installers.run(file);
    setTimeout(parts.end, END_MS);
    return { started: true };
  }

  function open(address: string): Installing {
    parts.openExternal(address);
    return { opened: true };
  }

  async function install(which: Installer, progress: Progress): Promise<Installing> {
    // A portable copy is not replaced by an installer: the browser gets the address, and nothing
    // is downloaded here.
    if (portable) return open(SETUP[which]);
    const address = which === 'approved' ? await approvedSetup() : SETUP[which];
    // `which` becomes part of a file name, so it must already be one of the three known words; the
    // returned install sees to that.
    return runInstaller(await downloadSigned(address, `Telvora-PC-${which}-Setup.exe`, progress));
  }

  async function goBack(progress: Progress): Promise<Installing> {
    // When the running version is the approved one, or none is approved, the approved installer
    // would not help and the rollback is taken. Any other approved version, older or newer, is
    // taken itself, and so it is when the list can't be read.
    const isApproved = await approvedVersion().then(
      (approved) => approved === null || compareVersions(approved, version) === 0,
      () => false,
    );
    const address = SETUP[isApproved ? 'rollback' : 'approved'];
    if (portable) return open(address);
    const file = await downloadSigned(address, 'Telvora-PC-LastGood-Setup.exe', progress);
    const started = await runInstaller(file);
    // Comes after the start, because a failed download or start must leave the crash record as it
    // was.
    parts.forgetCrashes();
    return started;
  }

  function once(start: () => Promise<Installing>): Promise<Installing> {
    // Cleared after a failure, too, so that the next press tries again. install and goBack share
    // this one place: a goBack during an install gets the install's answer, and its own progress
    // function goes unused.
    running ??= start().finally(() => {
      running = undefined;
    });
    return running;
  }

  return {
    // Doesn't reject when a list fails: the result then carries `error`, and `newer` stays null.
    // It doesn't go through once, so it can run beside a download.
    async check(owner) {
      const answer: UpdateCheck = { version, newer: null, portable };
      try {
        answer.approved = await approvedVersion();
        // With 1.3.35 running, 1.4 is newer because 4 - 3 = 1 at the second place; an equal or
        // older approved version is reported but not offered.
        if (answer.approved && compareVersions(answer.approved, version) > 0) answer.newer = answer.approved;
      } catch (error) {
        answer.error = String((error as Error).message);
      }
      if (owner) {
        // Undefined stands for a list that couldn't be read and leaves the field out, while null
        // is passed on as "none newer".
        const test = await testVersion().catch(() => undefined);
        if (test !== undefined) answer.test = test;
      }
      return answer;
    },
    install(which, progress) {
      // Takes any value and reduces it to one of three words, which then pick the address and the
      // file name.
      const kind = which === 'test' || which === 'rollback' ? which : 'approved';
      return once(() => install(kind, progress));
    },
    goBack: (progress) => once(() => goBack(progress)),
  };
}
