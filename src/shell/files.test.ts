/*
 * Starts the real file server over a temporary folder and asks it for pages over HTTP, noting each
 * answer as path and status.
 */
import { mkdtempSync, rmSync, writeFileSync } from 'node:fs';
import { get } from 'node:http';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { expect, it } from 'vitest';
import { BOOT_PAGE, FILES_HOST, NO_PAGE, serveFiles } from './files.ts';

it('sends the pages, but never the one that a window waits with until its session is ready', async () => {
  const folder = mkdtempSync(join(tmpdir(), 'parlune-'));
  for (const name of [BOOT_PAGE, 'index.html']) writeFileSync(join(folder, name), 'a page');
  const files = await serveFiles(folder, 'Test');
  const answered: string[] = [];
  const ask = (path: string) =>
    new Promise<void>((done) => {
      // With another host the server would answer 403.
      const request = get({ port: files.port, path, headers: { host: FILES_HOST } }, (answer) => {
        answered.push(`${path} ${answer.statusCode}`);
        answer.resume().on('end', done);
      });
      request.on('error', () => done());
    });
  const waiting = ask(`/${NO_PAGE}`);
  for (const path of ['/', `/${BOOT_PAGE}`, '/index.html']) await ask(path);
  // Closing also cuts the connection still held for NO_PAGE. Its request then fails, which settles
  // the promise without noting an answer; awaited any earlier, it would hang.
  files.close();
  await waiting;
  expect(answered).toEqual(['/ 200', `/${BOOT_PAGE} 200`, '/index.html 200']);
  rmSync(folder, { recursive: true });
});
