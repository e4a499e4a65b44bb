// Stands in for the system's browser, and keeps what it is asked to open.
import { readFileSync, rmSync, writeFileSync } from 'node:fs';
import { delimiter, join } from 'node:path';
import { newFolder } from './program.ts';

interface SystemBrowser {
  /** For the program's environment. */
  env: Record<string, string>;
  /** The addresses so far. One that came as several words has their number before it. */
  opened(): string[];
  remove(): void;
}

export function systemBrowser(): SystemBrowser {
  const folder = newFolder();
  const list = join(folder, 'opened');
  const script = `#!/bin/sh\nprintf '%s %s\\n' "$#" "$1" >> ${list}\n`;
  for (const tool of ['xdg-open', 'xdg-email']) writeFileSync(join(folder, tool), script, { mode: 0o755 });
  return {
    env: { PATH: folder + delimiter + process.env.PATH },
    opened() {
      const text = readFileSync(list, { encoding: 'utf8', flag: 'a+' });
      return text.split('\n').flatMap((line) => (line ? line.replace(/^1 /, '') : []));
    },
    remove: () => rmSync(folder, { recursive: true }),
  };
}
