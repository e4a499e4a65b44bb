// When nothing can be written to the program's folder, a small window says so. Its engine gets a folder for that time.
import { mkdtemp, rm } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { type Shell, type ShellOptions, startShell } from '../shell/index.ts';

export async function tellOfFolder(
  folder: string,
  options: ShellOptions,
  restart: () => void,
): Promise<Shell> {
  console.error(`Parlune Dudav can't start: it needs to write to its folder, ${folder}`);
  const userData = await mkdtemp(join(tmpdir(), 'parlune-'));
  const forget = () => rm(userData, { recursive: true, force: true, maxRetries: 10 });
  const page = `folder.html?${new URLSearchParams({ folder })}`;
  try {
    const shell = await startShell({ ...options, userData, page });
    shell.handle('window-button', (name, from) => from.press(name as 'close'));
    shell.handle('rescue-try-again', restart);
    await shell.openWindow({ page, given: [], width: 720, height: 460, resizable: false });
    return { ...shell, quit: () => shell.quit().then(forget) };
  } catch (error) {
    await forget();
    throw error;
  }
}
