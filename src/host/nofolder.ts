// When nothing can be written to the program's folder, a small window says so. Its engine gets a folder for that time.
import { mkdtemp } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { canKeepIn, type Shell, type ShellOptions, startShell } from '../shell/index.ts';
import { askPowershell } from '../shell/powershell.ts';
import { remove } from '../shell/profile.ts';

/** The first is mostly on the same disk, which may be full. The others are in memory; Windows has none of them. */
const PLACES = [tmpdir(), process.env.XDG_RUNTIME_DIR, '/dev/shm'];

/** Windows' own box, in front of all windows. */
const BOX = `
Add-Type -AssemblyName System.Windows.Forms
$front = New-Object System.Windows.Forms.Form -Property @{ TopMost = $true }
[System.Windows.Forms.MessageBox]::Show($front, $env:PARLUNE_TEXT, 'Parlune Dudav')`;

async function makeFolder(): Promise<string | null> {
  for (const place of PLACES) {
    const folder = place && (await mkdtemp(join(place, 'parlune-')).catch(() => null));
    if (!folder) continue;
    if (await canKeepIn(folder)) return folder;
    await remove(folder);
  }
  return null;
}

export async function tellOfFolder(
  folder: string,
  options: ShellOptions,
  restart: () => void,
): Promise<Shell> {
  const text = `Parlune Dudav can't start. Please allow writing to its folder, or make room on the disk: ${folder}`;
  console.error(text);
  const userData = await makeFolder();
  if (!userData) {
    if (process.platform === 'win32') await askPowershell(BOX, { PARLUNE_TEXT: text });
    throw new Error(text);
  }
  const page = `folder.html?${new URLSearchParams({ folder })}`;
  try {
    const shell = await startShell({ ...options, userData, temporary: userData });
    shell.handle('window-button', (name, from) => from.press(name as 'close'));
    shell.handle('rescue-try-again', restart);
    await shell.openWindow({ page, given: [], width: 720, height: 460, resizable: false });
    return { ...shell, quit: () => shell.quit().then(() => remove(userData)) };
  } catch (error) {
    await remove(userData);
    throw error;
  }
}
