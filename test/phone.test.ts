// The phone remote and Settings in the running program, with a phone that speaks over the home network's socket.
import { connect, type Socket } from 'node:net';
import { afterAll, beforeAll, it } from 'vitest';
import { type Program, startProgram, until } from './program.ts';

let program: Program;
let socket: Socket;
let heard = '';

beforeAll(async () => {
  program = await startProgram();
  await program.page.waitForSelector('.list-mode .channel');
});
afterAll(async () => {
  socket?.destroy();
  await program?.stop();
});

const say = (...lines: string[]) => socket.write(lines.map((line) => `${line}\n`).join(''));
const hear = (pattern: RegExp) => until(() => pattern.exec(heard), String(pattern));
const text = (selector: string) => program.page.locator(selector).first().textContent();
const litText = () => program.page.evaluate(() => document.activeElement?.textContent);
const litReads = (words: string) => until(async () => (await litText())?.includes(words), `${words} lit`);

it('is turned on in Settings, and pairs a phone by the code on the screen', async () => {
  await program.page.getByText('Settings').click();
  await litReads('Choose countries');
  while (!(await litText())?.includes('Phone remote')) await program.press('ArrowDown');
  await program.press('Enter');
  await litReads('Turn on');
  await program.press('Enter');
  const note = await until(
    async () => /on \(PC address (\S+?)\)/.exec((await text('#toast')) ?? ''),
    'the address',
  );
  const [, port = '8737'] = (note[1] ?? '').split(':');
  socket = connect(Number(port), '127.0.0.1');
  socket.on('data', (bytes) => {
    heard += bytes;
  });
  say('HELLO\tphone\t\tMine');
  const code = await until(() => program.page.locator('.pairing-code').textContent(), 'the code');
  say(`PAIR\t${code}`);
  await hear(/TOKEN\t\S+\nWELCOME\tParlune Dudav on .*\tpc\n/);
  await until(async () => (await program.page.locator('.pairing').count()) === 0, 'the end of the card');
});

it('lists the channels and the modes, opens a channel by its number, and goes back with the phone', async () => {
  say('MODES', 'LIST');
  await hear(/MODEIS\tlist\tHome\t1\n(MODEIS.*\n)+MODESEND/);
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
