// The engine shows the program's pages as one application, which it has installed in its profile.
import { readFile, rename, rm, writeFile } from 'node:fs/promises';
import { join } from 'node:path';
import { startBrowser } from './browser.ts';
import { APP, FILES_HOST, manifest } from './files.ts';
import { freeProfile, profileOf } from './profile.ts';
import { NoEngine, type ShellOptions } from './shell.ts';

/** A busy machine takes seconds. */
const LIMIT_MS = 30_000;

/** Holds the application's description as it was installed: the engine reads that once and never again. */
const noteOf = ({ userData }: ShellOptions) => join(profileOf(userData), 'installed.json');

export async function isInstalled(options: ShellOptions): Promise<boolean> {
  return (await readFile(noteOf(options), 'utf8').catch(() => '')) === manifest(options.title);
}

/**
 * An engine of its own does it, which ends again: the window of an application that was only just installed would
 * be white at first.
 */
export async function install(options: ShellOptions, filesPort: number): Promise<void> {
  const profile = profileOf(options.userData);
  await freeProfile(profile);
  // The engine's list of applications. Another version's entry couldn't be changed there, and a damaged list
  // would hold the engine for ever. What the pages stored lies elsewhere and stays.
  await rm(join(profile, 'Default', 'Sync Data'), { recursive: true, force: true });
  const { engine, end } = await startBrowser({ ...options, debugPort: undefined }, filesPort, false);
  const timer = setTimeout(end, LIMIT_MS);
  try {
    await engine.send('PWA.install', { manifestId: APP, installUrlOrBundleUrl: `http://${FILES_HOST}/` });
    await writeFile(noteOf(options), manifest(options.title));
  } catch (error) {
    throw new NoEngine(`This browser can't show the program's window. ${error}`);
  } finally {
    clearTimeout(timer);
    await end();
  }
}

/** Tries with a new profile, and goes back to the old one when that is no better. */
export async function withNewProfile<Value>(userData: string, attempt: () => Promise<Value>): Promise<Value> {
  const profile = profileOf(userData);
  const old = `${profile}.old`;
  const remove = (folder: string) => rm(folder, { recursive: true, force: true });
  await remove(old);
  await rename(profile, old);
  try {
    const value = await attempt();
    void remove(old).catch(() => {});
    return value;
  } catch (error) {
    await remove(profile);
    await rename(old, profile);
    throw error;
  }
}
