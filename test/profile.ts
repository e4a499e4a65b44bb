// A profile with the program's pages installed, made once: programs under test start from copies of it, which
// spares each of them the longer first start.
import { cpSync, existsSync, mkdirSync, renameSync, rmSync } from 'node:fs';
import { join } from 'node:path';
import { serveFiles } from '../src/shell/files.ts';
import { install, isInstalled } from '../src/shell/install.ts';
import { openDisplay } from './display.ts';

const FOLDER = 'node_modules/.cache/profile-with-key';

/** Run by the test runner before any test. */
export default async function makeProfile(): Promise<void> {
  const options = {
    title: 'Parlune Dudav',
    files: 'dist/ui',
    preload: '',
    viewScript: '',
    userAgent: '',
  };
  if (await isInstalled({ ...options, userData: FOLDER })) return;
  const userData = `${FOLDER}.new`;
  for (const folder of [FOLDER, userData]) rmSync(folder, { recursive: true, force: true });
  const display = await openDisplay(1920, 1080);
  const files = await serveFiles(options.files, options.title);
  process.env.DISPLAY = display.name;
  await install({ ...options, userData }, files.port);
  files.close();
  display.close();
  renameSync(userData, FOLDER);
}

/** Nothing happens to a folder that a program has used, nor where no test runner has made the profile. */
export function copyProfile(userData: string): void {
  const [from, to] = [FOLDER, userData].map((folder) => join(folder, 'engine')) as [string, string];
  if (existsSync(to) || !existsSync(from)) return;
  mkdirSync(userData, { recursive: true });
  cpSync(from, to, { recursive: true, filter: (file) => !file.endsWith('BrowserMetrics') });
}
