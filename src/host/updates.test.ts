/*
 * Runs the whole way from the lists to the started installer against a local HTTP server that
 * plays every address. The fetch handed to createUpdates sends each request there and names the
 * wanted address in a header; the server notes it in `asked` and replies with what `answers` holds
 * for it. Downloads really land in the temporary folder, where a stand-alone check of signer and
 * sum takes the place of the Windows signature. Both collections and the mocks' calls are shared
 * by all tests, so they are emptied before each one.
 */
import { createHash } from 'node:crypto';
import { existsSync, mkdtempSync, readdirSync, readFileSync, rmdirSync } from 'node:fs';
import { createServer, type ServerResponse } from 'node:http';
import type { AddressInfo } from 'node:net';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterAll, beforeAll, beforeEach, describe, expect, it, vi } from 'vitest';
import { CONFIG } from '../config.ts';
import { APPS, compareVersions, createUpdates, SETUP, TEST_VERSIONS } from './updates.ts';

/** What the maker's servers answer, by address: a text, or a function that answers itself. */
const answers = new Map<string, string | ((answer: ServerResponse) => void)>();
/**
 * In the order of arrival, so a test can tell what was fetched last, how often, or that nothing
 * was.
 */
const asked: string[] = [];
const server = createServer((request, answer) => {
  const address = String(request.headers['x-address']);
  asked.push(address);
  const found = answers.get(address);
  if (typeof found === 'function') found(answer);
  else {
    // An address without an answer gets 404, so a test makes a list fail by leaving it out.
    answer.statusCode = found === undefined ? 404 : 200;
    answer.end(found);
  }
});
beforeAll(() => new Promise<void>((ready) => void server.listen(0, '127.0.0.1', ready)));
afterAll(() => void server.close());

/** An installer with a signature that this test can check: the signer, and the sum of what comes before. */
function installer(content = 'setup', signer = CONFIG.publisher): string {
  // The three pieces are split at the bars again in verify, so content must hold no bar. Another
  // content under the old sum fails there, as does another signer.
  return `${content}|${signer}|${createHash('sha256').update(content).digest('hex')}`;
}
/**
 * verify reads the file from the disk and so judges what the download wrote. run checks that the
 * file is still there at the moment it is started.
 */
const installers = {
  async verify(file: string) {
    const [content = '', signer, sum] = readFileSync(file, 'utf8').split('|');
    return signer === CONFIG.publisher && sum === createHash('sha256').update(content).digest('hex');
  },
  run: vi.fn(async (file: string) => expect(existsSync(file)).toBe(true)),
};
const openExternal = vi.fn();
const forgetCrashes = vi.fn();

/**
 * Each call makes a new instance with no download running; two presses share one download just
 * when they use the same instance.
 */
const updates = (version = '1.3.35', portable = false, end = () => {}) =>
  createUpdates({
    version,
    portable,
    installers,
    openExternal,
    end,
    forgetCrashes,
    // The caller's init is spread first, so its abort signal stays in force, and its headers are
    // merged with the added one instead of being replaced.
    fetch: (address, init) =>
      fetch(`http://127.0.0.1:${(server.address() as AddressInfo).port}`, {
        ...init,
        headers: { ...(init?.headers as object), 'x-address': address },
      }),
  });

/**
 * Without arguments the entry has neither version nor link, as JSON leaves out undefined fields.
 * The foreign entry comes first, so taking the first of the list would fail.
 */
const approve = (version?: string, windows?: string) =>
  answers.set(
    APPS,
    JSON.stringify({ apps: [{ id: 'other' }, { id: 'parlune-dudav-pc', version, links: { windows } }] }),
  );

// The array is emptied in place because the server keeps pushing into this same one.
beforeEach(() => {
  answers.clear();
  asked.length = 0;
  vi.clearAllMocks();
});

it('compares versions by their numbers', () => {
  // Compared as texts, 1.10.0 would come before 1.9.9. A missing place counts as 0, letters after
  // a number are dropped, and null stands for version 0.
  const cases = [
    ['1.10.0', '1.9.9', 1],
    ['1.3', '1.3.0', 0],
    ['1.3b', '1.3', 0],
    [null, '0.1', -1],
  ] as const;
  for (const [a, b, sign] of cases) expect(Math.sign(compareVersions(a, b))).toBe(sign);
});

describe('the check', () => {
  it('names what is newer, and the test version to its owner alone', async () => {
    approve('1.4');
    answers.set(TEST_VERSIONS, '{"telvora-pc":"1.5"}');
    expect(await updates().check(false)).toEqual({
      version: '1.3.35',
      approved: '1.4',
      newer: '1.4',
      portable: false,
    });
    // 1.4.0 equals the approved 1.4, so nothing is newer, while 1.5 is above both.
    expect(await updates('1.4.0').check(true)).toMatchObject({ newer: null, test: '1.5' });
    // The list may also be a bare array, and an entry without a version means that none is
    // approved.
    answers.set(APPS, JSON.stringify([{ id: 'parlune-dudav-pc' }]));
    expect(await updates().check(false)).toMatchObject({ approved: null, newer: null });
  });

  it('says why it failed', async () => {
    // Both lists answer 404 here. The error tells of the approved one; the test list's failure
    // just leaves its field out.
    const answer = await updates().check(true);
    expect(answer).toEqual({ version: '1.3.35', error: 'HTTP 404', newer: null, portable: false });
  });
});

describe('installing', () => {
  it('runs the installer that the list names, once for two presses', async () => {
    const address = `${CONFIG.downloadHost}/apk/Setup-1.4.exe`;
    approve('1.4', address);
    answers.set(address, installer());
    const parts: number[] = [];
    const end = vi.fn();
    const { install } = updates('1.3.35', false, end);
    // Both calls are made before either is awaited, so the second finds the first one's promise
    // and its own progress function is never called.
    const presses = [install('approved', (part) => parts.push(part)), install('approved', () => {})];
    expect(await Promise.all(presses)).toEqual([{ started: true }, { started: true }]);
    expect(installers.run).toHaveBeenCalledOnce();
    expect(asked.filter((name) => name === address)).toHaveLength(1);
    // The server states the length of a text it sends whole, so the last part is received /
    // expected = 1.
    expect(parts.at(-1)).toBe(1);
    // The program ends half a second after the installer's start, so the test has to wait for it.
    await vi.waitFor(() => expect(end).toHaveBeenCalledOnce(), 10_000);
  });

  it('never starts what is cut, foreign, unsigned or changed, and keeps nothing of it', async () => {
    const folder = mkdtempSync(join(tmpdir(), 'updates-'));
    // Where tmpdir() follows TMPDIR, it reads it at each call, so the downloads go into this
    // folder and leftovers would show in it.
    vi.stubEnv('TMPDIR', folder);
    const whole = installer();
    const bad: [string | ((answer: ServerResponse) => void), RegExp][] = [
      [(answer) => answer.writeHead(503).end(), /HTTP 503/],
      [installer('setup', 'Somebody'), /maker/],
      ['setup', /maker/],
      [whole.replace('setup', 'virus'), /maker/],
      [
        (answer) => {
          // The content is properly signed but far shorter than the 1000 bytes announced, so it is
          // the broken connection that must stop it. The message is left open, as its wording
          // comes from fetch.
          answer.writeHead(200, { 'content-length': 1000 }).write(whole);
          setTimeout(() => answer.destroy(), 20);
        },
        /./,
      ],
    ];
    const end = vi.fn();
    for (const [content, message] of bad) {
      answers.set(SETUP.test, content);
      await expect(updates('1', false, end).install('test', () => {})).rejects.toThrow(message);
    }
    expect(installers.run).not.toHaveBeenCalled();
    expect(end).not.toHaveBeenCalled();
    expect(readdirSync(folder)).toEqual([]);
    vi.unstubAllEnvs();
    // rmdirSync removes empty folders only, so it would fail on a leftover as well.
    rmdirSync(folder);
  });

  it('takes no address outside the download folder, and no word for a path', async () => {
    // The links are another host, a name with a blank and a relative path. Each one is refused and
    // the fixed address takes its place, hence three requests for it.
    answers.set(SETUP.approved, installer());
    for (const link of [
      'https://elsewhere.test/apk/a.exe',
      `${CONFIG.downloadHost}/apk/a b.exe`,
      '../x.exe',
    ]) {
      approve('1.4', link);
      // An unknown word counts as "approved", so it never becomes part of the file's name.
      await updates().install('../../x', () => {});
    }
    expect(asked.filter((address) => address === SETUP.approved)).toHaveLength(3);
  });

  it('opens the page for a portable copy', async () => {
    expect(await updates('1', true).install('test', () => {})).toEqual({ opened: true });
    expect(openExternal).toHaveBeenCalledWith(SETUP.test);
    // Not even the list is asked: the portable case is decided before any request.
    expect(asked).toEqual([]);
  });
});

describe('going back', () => {
  it('takes the version before the approved one, or the approved one itself', async () => {
    for (const address of [SETUP.rollback, SETUP.approved]) answers.set(address, installer());
    const cases: [() => unknown, string][] = [
      [() => approve('1.3.35.0'), SETUP.rollback],
      [() => approve('1.3.34'), SETUP.approved],
      [() => answers.delete(APPS), SETUP.approved],
    ];
    for (const [prepare, address] of cases) {
      prepare();
      await updates().goBack(() => {});
      // The list is asked first and the installer after it, so the last address is the download's.
      expect(asked.at(-1)).toBe(address);
    }
    expect(forgetCrashes).toHaveBeenCalledTimes(cases.length);
  });

  it('keeps the crash on record when the installer does not start', async () => {
    answers.set(SETUP.approved, installer());
    // This refusal holds for one call; after it the mock's usual check applies again.
    installers.run.mockRejectedValueOnce(new Error('refused'));
    await expect(updates().goBack(() => {})).rejects.toThrow('refused');
    expect(forgetCrashes).not.toHaveBeenCalled();
  });
});
