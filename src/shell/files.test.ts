import { mkdtempSync, rmSync, writeFileSync } from 'node:fs';
import { get } from 'node:http';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { expect, it } from 'vitest';
import { BOOT_PAGE, FILES_HOST, serveFiles } from './files.ts';

it("keeps a window's page back until its session is ready, but not the page that it begins with", async () => {
  const folder = mkdtempSync(join(tmpdir(), 'parlune-'));
  for (const name of [BOOT_PAGE, 'index.html']) writeFileSync(join(folder, name), 'a page');
  let ready = () => {};
  const isReady = new Promise<void>((done) => {
    ready = done;
  });
  const files = await serveFiles(folder, 'Test', isReady);
  const answered: string[] = [];
  const ask = (path: string) =>
    new Promise<void>((done) => {
      get({ port: files.port, path, headers: { host: FILES_HOST } }, (answer) => {
        answered.push(`${path} ${answer.statusCode}`);
        answer.resume().on('end', done);
      });
    });
  const page = ask('/index.html');
  await ask('/');
  await ask(`/${BOOT_PAGE}`);
  expect(answered).toEqual(['/ 200', `/${BOOT_PAGE} 200`]);
  ready();
  await page;
  expect(answered).toContain('/index.html 200');
  files.close();
  rmSync(folder, { recursive: true });
});
