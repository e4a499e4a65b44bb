// The engine's own folder. What stands in it may be old, damaged or half deleted: this puts right what would keep
// the next start from opening the program's window at once, in its own look.
import { existsSync } from 'node:fs';
import { mkdir, readFile, readlink, rm, symlink, writeFile } from 'node:fs/promises';
import { hostname } from 'node:os';
import { delimiter, dirname, join } from 'node:path';
import { rename } from '../rename.ts';
import { APP_ID } from './files.ts';
import { NoEngine } from './shell.ts';

/** How often, and how many times, it is looked whether an engine that was asked to end has done so. */
const LOOK_MS = 50;
const ENDING_LOOKS = 100;

export const profileOf = (userData: string) => join(userData, 'engine');

/**
 * What the engine writes before its window can open, in bytes: its settings, at a first start all of its profile. With
 * half of the settings' room it still opens, but deletes what the pages stored, as it can't open that any more.
 */
const NEEDED = { settings: 50_000, profile: 8_000_000 };

/**
 * Whether as much can be written where the engine will. A profile that isn't there stays away, as an older one may come
 * back in its place.
 */
export async function canKeepIn(userData: string): Promise<boolean> {
  const profile = profileOf(userData);
  const isThere = existsSync(profile);
  const probe = join(isThere ? profile : userData, 'probe');
  try {
    await mkdir(dirname(probe), { recursive: true });
    await writeFile(probe, 'x'.repeat(isThere ? NEEDED.settings : NEEDED.profile));
    return true;
  } catch {
    return false;
  } finally {
    await rm(probe, { force: true }).catch(() => {});
  }
}

/** Installing the pages as an application would write a menu entry for the user; these tools do that. */
const MENU_TOOLS = ['xdg-desktop-menu', 'xdg-icon-resource', 'update-desktop-database'];

const GTK = ['gtk-3.0', 'gtk-4.0'];
// The window's buttons are the program's own.
const SETTINGS = '[Settings]\ngtk-decoration-layout=:\n';
const THEME = 'parlune';
/**
 * All colours that the engine asks for, of hints, menus and chosen text: it would take longer to read a whole theme.
 * The bare window has the first one until its first picture.
 */
const COLOURS = `
* { background-color: #05070f; color: #eaf0ff; border-color: #33405f; }
menu, tooltip { background-color: #101a33; }
menuitem:hover, selection, *:selected { background-color: #2f5bd8; color: #ffffff; }
`;

/** On Linux the engine goes by the user's desktop in matters of look. It gets a desktop of its own. */
export async function desktopOf(profile: string): Promise<NodeJS.ProcessEnv> {
  if (process.platform !== 'linux') return {};
  const [tools, desktop] = [join(profile, 'tools'), join(profile, 'desktop')];
  async function addTool(name: string): Promise<void> {
    await mkdir(tools, { recursive: true });
    // It is there already but for a first start.
    await symlink('/bin/true', join(tools, name)).catch(() => {});
  }
  async function addFile(folder: string, name: string, text: string): Promise<void> {
    await mkdir(join(desktop, folder), { recursive: true });
    await writeFile(join(desktop, folder, name), text);
  }
  await Promise.all([
    ...MENU_TOOLS.map(addTool),
    ...GTK.map((folder) => addFile(folder, 'settings.ini', SETTINGS)),
    ...GTK.map((folder) => addFile(join('themes', THEME, folder), 'gtk.css', COLOURS)),
  ]);
  return {
    PATH: [tools, process.env.PATH].join(delimiter),
    XDG_CONFIG_HOME: desktop,
    XDG_DATA_DIRS: [desktop, process.env.XDG_DATA_DIRS || '/usr/local/share:/usr/share'].join(delimiter),
    GTK_THEME: THEME,
  };
}

interface Bounds {
  left?: number;
  top?: number;
  width?: number;
  height?: number;
}

/** Where a large window stands that nobody has seen small yet. */
const UNPLACED = { left: 0, top: 0, right: 1600, bottom: 900 };
export const isUnplaced = ({ left = 0, top = 0, width = 0, height = 0 }: Bounds) =>
  left === UNPLACED.left &&
  top === UNPLACED.top &&
  left + width === UNPLACED.right &&
  top + height === UNPLACED.bottom;

const WINDOW = `_crx_${APP_ID}`;

/** Whatever page asks for it, the engine would start the user's mail program. Here a site takes the mail: none. */
const MAIL = {
  protocol: 'mailto',
  url: 'https://mail.invalid/?%s',
  title: '',
  default: true,
  security_level: 0,
};

interface Preferences {
  custom_handlers?: object;
  browser?: { app_window_placement?: Record<string, object> };
  storage_partitions?: object;
  printing?: object;
  session?: object;
}

async function readPreferences(file: string): Promise<Preferences> {
  try {
    const found: unknown = JSON.parse(await readFile(file, 'utf8'));
    return found instanceof Object ? found : {};
  } catch {
    // The engine would complain of a damaged file in a box over the window.
    return {};
  }
}

export async function mendPreferences(profile: string): Promise<void> {
  const file = join(profile, 'Default', 'Preferences');
  const preferences = await readPreferences(file);
  // Once an application was removed, the next start would tidy up after it for three minutes first.
  delete preferences.storage_partitions;
  // Otherwise the window is small before it is large.
  const placement = { ...UNPLACED, ...preferences.browser?.app_window_placement?.[WINDOW], maximized: true };
  preferences.browser = { ...preferences.browser, app_window_placement: { [WINDOW]: placement } };
  preferences.custom_handlers = { enabled: true, registered_protocol_handlers: [MAIL] };
  // Foreign pages could otherwise hold the window with one box for printing after the other.
  preferences.printing = { enabled: false };
  // To go on where it ended: it opens no window by that, but keeps cookies without a date. On Windows nobody may set it.
  // One of them is the key to all sign-ins: see secrets.ts.
  if (process.platform === 'linux') preferences.session = { restore_on_startup: 1 };
  await mkdir(dirname(file), { recursive: true });
  await writeFile(`${file}.new`, JSON.stringify(preferences));
  rename(`${file}.new`, file);
}

/** Windows refuses to delete what a scanner or a process on its way out still holds, so it is tried for some seconds. */
export const remove = (path: string) => rm(path, { recursive: true, force: true, maxRetries: 10 });

/**
 * An engine that has outlived its program holds the profile, and a new one would hand its work over to it and end.
 * Only one program has this folder, so on Linux the old engine is ended.
 */
export async function freeProfile(profile: string): Promise<void> {
  // There is none but on Windows, where nobody can delete it while its engine runs.
  await remove(join(profile, 'lockfile')).catch(() => {
    throw new NoEngine(
      'A browser window holds the program. Please close all windows of Parlune Dudav first.',
    );
  });
  const lock = join(profile, 'SingletonLock');
  const [, computer, id] = /^(.*)-(\d+)$/.exec(await readlink(lock).catch(() => '')) ?? [];
  const isAlive = async () => {
    const command = await readFile(`/proc/${id}/cmdline`, 'utf8').catch(() => '');
    return command.includes(`--user-data-dir=${profile}`);
  };
  // Left under the computer's former name, it would hold for ever.
  if (computer !== hostname()) await rm(lock, { force: true });
  if (!(await isAlive())) return;
  process.kill(Number(id), 'SIGTERM');
  for (let look = 0; await isAlive(); look += 1) {
    if (look === ENDING_LOOKS) process.kill(Number(id), 'SIGKILL');
    await new Promise((next) => setTimeout(next, LOOK_MS));
  }
}
