// The engine shows the program's pages as one application, which it has installed in its profile.
import { existsSync } from 'node:fs';
import { readFile, writeFile } from 'node:fs/promises';
import { join } from 'node:path';
import { rename } from '../rename.ts';
import { startBrowser } from './browser.ts';
import { APP, APP_ID, FILES_HOST, manifest } from './files.ts';
import { askPowershell } from './powershell.ts';
import { freeProfile, profileOf, remove } from './profile.ts';
import { findKey } from './secrets.ts';
import { NoEngine, type ShellOptions } from './shell.ts';

/** A busy machine takes seconds. */
const LIMIT_MS = 30_000;

/** Holds the application's description as it was installed: the engine reads that once and never again. */
const noteOf = ({ userData }: ShellOptions) => join(profileOf(userData), 'installed.json');

/**
 * On Windows the engine puts icons for an installed application on the desktop and into the Start menu. They would
 * open its window without the program behind it.
 */
const REMOVE_ICONS = `
$shell = New-Object -ComObject WScript.Shell
$folders = 'Desktop', 'Programs' | ForEach-Object { [Environment]::GetFolderPath($_) }
$folders += "$env:APPDATA\\Microsoft\\Internet Explorer\\Quick Launch"
Get-ChildItem -LiteralPath $folders -Filter *.lnk -Recurse -ErrorAction SilentlyContinue |
  Where-Object { $shell.CreateShortcut($_.FullName).Arguments.Contains($env:PARLUNE_APP) } |
  Remove-Item -Force`;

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
  await remove(join(profile, 'Default', 'Sync Data'));
  const { engine, end } = await startBrowser({ ...options, debugPort: undefined }, filesPort, false);
  const timer = setTimeout(end, LIMIT_MS);
  try {
    await engine.send('PWA.install', { manifestId: APP, installUrlOrBundleUrl: `http://${FILES_HOST}/` });
    // Each start looks for it again.
    await findKey(engine).catch(() => {});
    await writeFile(noteOf(options), manifest(options.title));
  } catch (error) {
    throw new NoEngine(`This browser can't show the program's window. ${error}`);
  } finally {
    clearTimeout(timer);
    await end();
    // Icons that stay are no reason not to start.
    if (process.platform === 'win32')
      void askPowershell(REMOVE_ICONS, { PARLUNE_APP: APP_ID }).catch(() => {});
  }
}

/** Where the viewer's profile waits while a new one is tried. */
const oldOf = (userData: string) => `${profileOf(userData)}.old`;

/** Stands in a new profile that works. An old one beside it only waits to be deleted, as a scanner may hold it on Windows. */
const provenIn = (userData: string) => join(profileOf(userData), 'proven');

/** Tries with a new profile, and goes back to the old one when that is no better. */
export async function withNewProfile<Value>(userData: string, attempt: () => Promise<Value>): Promise<Value> {
  const [profile, old] = [profileOf(userData), oldOf(userData)];
  await remove(old);
  rename(profile, old);
  try {
    return await attempt();
  } catch (error) {
    await remove(profile);
    rename(old, profile);
    throw error;
  }
}

/** After a repair that was cut off: while the old one waits, no window has opened on a new one. */
export async function bringBackOld(userData: string): Promise<void> {
  const [profile, old] = [profileOf(userData), oldOf(userData)];
  if (!existsSync(old) || existsSync(provenIn(userData))) return;
  await freeProfile(profile);
  await remove(profile);
  rename(old, profile);
}

/** Once the program has started. */
export async function forgetOld(userData: string): Promise<void> {
  const old = oldOf(userData);
  if (!existsSync(old)) return;
  await writeFile(provenIn(userData), '');
  await remove(old);
}
