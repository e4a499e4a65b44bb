// Finds the Chromium browser that the program runs on: a setting, then the usual names on PATH, then the
// usual places on Windows, where Edge is always there.
import { accessSync, constants } from 'node:fs';
import { delimiter, join } from 'node:path';

const NAMES = ['chromium', 'chromium-browser', 'google-chrome-stable', 'google-chrome', 'microsoft-edge'];
const WINDOWS_PLACES = [
  'Google/Chrome/Application/chrome.exe',
  'Chromium/Application/chrome.exe',
  'Microsoft/Edge/Application/msedge.exe',
];

/** @param {string} file */
function runs(file) {
  try {
    accessSync(file, constants.X_OK);
    return true;
  } catch {
    return false;
  }
}

/**
 * A command's full path, or undefined when PATH doesn't have it.
 * @param {string} name
 */
export function which(name) {
  const folders = (process.env.PATH ?? '').split(delimiter).filter(Boolean);
  return folders.map((folder) => join(folder, name)).find(runs);
}

/** @returns {string | undefined} */
export function findBrowser() {
  const chosen = process.env.PARLUNE_BROWSER;
  if (chosen) return runs(chosen) ? chosen : which(chosen);
  if (process.platform !== 'win32') return NAMES.map(which).find(Boolean);
  const roots = [process.env.LOCALAPPDATA, process.env.PROGRAMFILES, process.env['PROGRAMFILES(X86)']];
  return WINDOWS_PLACES.flatMap((place) => roots.map((root) => join(root ?? '', place))).find(runs);
}

/** What to say when there is none. */
export function noBrowser() {
  const chosen = process.env.PARLUNE_BROWSER;
  return chosen
    ? `PARLUNE_BROWSER names no program: ${chosen}`
    : 'No Chromium browser was found. Install one, or name it in PARLUNE_BROWSER.';
}
