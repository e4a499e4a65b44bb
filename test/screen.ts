// Opens one screen alone in the program's window, also one that no other screen opens.
import { build } from 'esbuild';
import { BUILD } from '../src/build.ts';
import type { Program } from './program.ts';

/** Runs code that may import the window's modules, on a page with the window's styles and nothing else. */
export async function openAlone({ page }: Program, code: string): Promise<void> {
  const made = await build({
    stdin: { contents: code, resolveDir: 'src/ui', loader: 'ts' },
    bundle: true,
    write: false,
    define: { BUILD_RECORD: JSON.stringify(BUILD), SUPPLIED_CONFIG: '{}' },
  });
  await page.goto(new URL('/boot.html', page.url()).href);
  await page.evaluate(() => {
    document.querySelector('.start')?.remove();
    for (const name of ['frame', 'screens']) {
      const sheet = document.createElement('link');
      sheet.rel = 'stylesheet';
      sheet.href = `${name}.css`;
      document.head.append(sheet);
    }
  });
  await page.evaluate(made.outputFiles[0]?.text ?? '');
}
