// The phone remote and Settings in the running program, with a phone that speaks over the home network's socket.

import { rmSync } from 'node:fs';
import { connect, type Socket } from 'node:net';
import { afterAll, beforeAll, it } from 'vitest';
import { newFolder, type Program, startProgram, until } from './program.ts';

/**
 * The folder outlasts one run of the program: the last test starts it anew on the same data and
 * expects the phone to be known still.
 */
const userData = newFolder();
let program: Program;
let socket: Socket;
/**
 * Gathers everything since the last greeting. `hear` searches all of it, so a pattern can also
 * match an answer to an earlier command.
 */
let heard = '';
let token = '';

async function start(): Promise<void> {
  program = await startProgram({ userData });
  await program.page.waitForSelector('.list-mode .channel');
}
beforeAll(start);
// The program stops before its folder goes, and a removal that fails because files are still busy
// is tried again. The question marks are for a start that failed and left nothing to close.
afterAll(async () => {
  socket?.destroy();
  await program?.stop();
  rmSync(userData, { recursive: true, force: true, maxRetries: 10 });
});

const say = (...lines: string[]) => socket.write(lines.map((line) => `${line}\n`).join(''));
const hear = (pattern: RegExp) => until(() => pattern.exec(heard), String(pattern));
const text = (selector: string) => program.page.locator(selector).first().textContent();
const litText = () => program.page.evaluate(() => document.activeElement?.textContent);
const litReads = (words: string) => until(async () => (await litText())?.includes(words), `${words} lit`);

/** Opens a line to where the program says that it listens. */
async function greet(token = ''): Promise<void> {
  const address = await until(
    () => program.page.evaluate(async () => (await pc?.remoteState?.())?.address),
    'the address',
  );
  // The host is dropped, since the test runs on the same machine. An address without a colon
  // leaves the port at 8737.
  const [, port = '8737'] = address.split(':');
  socket = connect(Number(port), '127.0.0.1');
  // Has to be empty for each new line: the last test wants WELCOME at the very beginning of what
  // it hears.
  heard = '';
  socket.on('data', (bytes) => {
    heard += bytes;
  });
  say(`HELLO\tphone\t${token}\tMine`);
}

it('is turned on in Settings, and pairs a phone by the code on the screen', async () => {
  await program.page.getByText('Settings').click();
  await litReads('Choose countries');
  // Goes by the words under the highlight and not by a count of presses, so other entries may come
  // and go above this one.
  while (!(await litText())?.includes('Phone remote')) await program.press('ArrowDown');
  await program.press('Enter');
  await litReads('Turn on');
  await program.press('Enter');
  await until(async () => /on \(PC address \S+?\)/.test((await text('#toast')) ?? ''), 'the message');
  await greet();
  const code = await until(() => program.page.locator('.pairing-code').textContent(), 'the code');
  say(`PAIR\t${code}`);
  // Skips the whole match and keeps the first group. The last test greets with this token, so it
  // depends on this one having run.
  [, token = ''] = await hear(/TOKEN\t(\S+)\nWELCOME\tParlune Dudav on .*\tpc\n/);
  await until(async () => (await program.page.locator('.pairing').count()) === 0, 'the end of the card');
});

it('lists the channels and the modes, opens a channel by its number, and goes back with the phone', async () => {
  say('MODES', 'LIST');
  await hear(/MODEIS\tlist\tHome\t1\n(MODEIS.*\n)+MODESEND/);
  // Takes the first channel whose field after the name is empty.
  const [, number = ''] = await hear(/CH\t(\d+)\t[^\t]+\t\n/);
  await hear(/END\n$/);
  say(`GO\t${number}`);
  await until(() => program.page.locator('.full').isVisible(), 'the full view');
  say('KEY\t4');
  await until(async () => (await program.page.locator('.full').count()) === 0, 'the end of the full view');
  await until(() => program.page.locator('.home').isVisible(), 'the home screen');
  say('GO\t99999999');
  await until(async () => (await text('#toast'))?.includes("There's no channel 99999999."), 'the message');
});

it('types into the search of the home screen', async () => {
  await program.page.getByText('Search', { exact: true }).click();
  say('TEXT\tshayari');
  // Waits for the search to have worked through the text before the key leaves it.
  await until(async () => (await text('.count')) === '1 channel', 'the channel that is meant');
  say('KEY\t4');
});

it('knows its phones after it was off, and after a new start', async () => {
  // The inner function runs in the page and can't see the test's variables, so `on` travels as an
  // argument.
  const turn = (on: boolean) => program.page.evaluate((on) => pc?.remoteSet?.(on), on);
  await turn(false);
  await turn(true);
  await program.stop();
  await start();
  // Greets with the token of the first test. No new TOKEN line may come before the welcome, or the
  // pattern's anchor fails.
  await greet(token);
  await hear(/^WELCOME/);
});
