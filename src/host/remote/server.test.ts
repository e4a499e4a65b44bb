/*
 * Drives a real server over loopback sockets, with plain arrays standing for the window. Each test
 * gets a fresh server on a free port, and what the server reports through its callbacks is
 * collected in `presses`, `codes` and `asked`. `phone` gives a client that writes lines and reads
 * the replies one at a time. The tests go from pairing and commands to limits on guessing, unread
 * answers and floods.
 */
import { connect, type Socket } from 'node:net';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { localAddress, serviceName } from './protocol.ts';
import { type Press, type RemoteServer, startRemoteServer } from './server.ts';

/**
 * This set outlives each test's server. "kept" lets a test greet as a phone that is already
 * paired.
 */
const tokens = new Set<string>(['kept']);
let presses: (Press | string)[] = [];
let codes: (string | null)[] = [];
let answer: readonly unknown[] = [];
let asked = 0;
let server: RemoteServer;
const sockets: Socket[] = [];

beforeEach(async () => {
  presses = [];
  codes = [];
  asked = 0;
  server = await startRemoteServer({
    name: 'the PC',
    tokens,
    press: (press) => presses.push(press),
    async ask() {
      asked += 1;
      return answer;
    },
    showCode: (code) => codes.push(code),
    // Volume keys go into the same array as the other presses, so their order among them is
    // checked too.
    volume: (key) => presses.push(key),
    ports: [0],
  });
});
afterEach(() => {
  vi.restoreAllMocks();
  // `splice(0)` empties the list while handing it over, so no socket is carried into the next
  // test.
  for (const socket of sockets.splice(0)) socket.destroy();
  server.stop();
});

/** A phone that speaks the protocol line by line. */
function phone() {
  const socket = connect(server.port, '127.0.0.1');
  sockets.push(socket);
  let text = '';
  let wake = () => {};
  socket.on('data', (bytes) => {
    text += bytes;
    wake();
  });
  // Without a listener, a connection reset by the server would be thrown as an uncaught error.
  socket.on('error', () => {});
  const closed = new Promise<void>((done) => socket.once('close', () => done()));
  return {
    socket,
    closed,
    say: (...lines: string[]) => socket.write(lines.map((line) => `${line}\n`).join('')),
    /** The next line that comes. */
    async hear(): Promise<string> {
      for (;;) {
        const end = text.indexOf('\n');
        if (end >= 0) {
          const line = text.slice(0, end);
          text = text.slice(end + 1);
          return line;
        }
        // No data can slip in between the search and this assignment, as nothing is awaited there.
        // Only one `wake` is kept, so a phone may have just one `hear` waiting.
        await new Promise<void>((done) => {
          wake = done;
        });
      }
    },
  };
}

const wrong = () => (codes.at(-1) === '0000' ? '1111' : '0000');

it('pairs a phone by the code on the screen, and knows it again', async () => {
  const first = phone();
  // Five lines, three answers: the unknown NEWS and the key of an unpaired phone get none. Both
  // greetings share one code, as `codes` shows below.
  first.say('NEWS\tof a later phone', 'PAIR\t', 'KEY\t19', 'HELLO\tphone\t\tMine', 'HELLO\tphone\t\tMine');
  expect(await first.hear()).toBe('BADCODE');
  expect(await first.hear()).toBe('NEEDCODE');
  expect(await first.hear()).toBe('NEEDCODE');
  first.say(`PAIR\t${wrong()}`);
  expect(await first.hear()).toBe('BADCODE');
  first.say(`PAIR\t${codes[0]}`, 'KEY\t20');
  const [, token = ''] = (await first.hear()).split('\t');
  expect(await first.hear()).toBe('WELCOME\tthe PC\tpc');
  expect(codes).toEqual([expect.stringMatching(/^\d{4}$/), null]);

  const again = phone();
  again.say(`HELLO\tphone\t${token}\tMine`, 'PING\r');
  expect(await again.hear()).toBe('WELCOME\tthe PC\tpc');
  expect(await again.hear()).toBe('PONG');
  expect(codes).toHaveLength(2);
  expect(presses).toEqual([{ cmd: 'key', arg: 20 }]);
});

it('takes what a paired phone may send, also in single bytes, and drops the rest', async () => {
  const { say, hear, socket } = phone();
  say('HELLO\t\tkept');
  await hear();
  // Key 24 is not in `ALLOWED_KEYS`, while "19 up" still counts as 19. The number 123456789 has
  // nine digits where eight are allowed, and "007" keeps its zeros because it stays text. The
  // hyphen rules out "cp-24".
  const lines = [
    ...['KEY\t24', 'KEY\t19 up', 'KEY\tx', 'VOL\tup', 'VOL\tloud', 'TEXT\t ', 'TEXT\t گھر ', 'SAY\tgeo news'],
    ...['GO\t123456789', 'GO\t007', 'MODE\tcp-24', 'MODE\tcp24', 'constructor\t1', '', 'PING'],
  ];
  // Single bytes also cut the Urdu letters in half, so the server has to join bytes before it
  // decodes them.
  for (const byte of Buffer.from(`${lines.join('\n')}\n`)) socket.write(Buffer.of(byte));
  expect(await hear()).toBe('PONG');
  expect(presses).toEqual([
    { cmd: 'key', arg: 19 },
    'up',
    { cmd: 'text', arg: ' گھر ' },
    { cmd: 'say', arg: 'geo news' },
    { cmd: 'go', arg: '007' },
    { cmd: 'mode', arg: 'cp24' },
  ]);
});

it('answers with the channels and the modes, at most a thousand, and with clean fields', async () => {
  const { say, hear } = phone();
  answer = [{ number: 1, name: 'A\tB\n', now: null }, null, ...Array(1500).fill({ number: 2 })];
  say('HELLO\t\tkept', 'LIST');
  await hear();
  expect(await hear()).toBe('CH\t1\tA B \t');
  // Starts at 1 because the first channel was read above.
  let count = 1;
  while ((await hear()) !== 'END') count += 1;
  expect(count).toBe(1000);
  // With an empty label, the mode's id is expected in its place.
  answer = [{ id: 'list', label: '', on: true }];
  say('MODES');
  expect([await hear(), await hear()]).toEqual(['MODEIS\tlist\tlist\t1', 'MODESEND']);
});

it('hides the code of a phone that leaves, but not the newer one of another', async () => {
  const [first, second] = [phone(), phone()];
  first.say('HELLO');
  await first.hear();
  second.say('HELLO');
  await second.hear();
  first.socket.destroy();
  await first.closed;
  second.say(`PAIR\t${codes[1]}`);
  expect(await second.hear()).toMatch(/^TOKEN/);
  // The first phone's leaving adds no null here; the only one comes from the second phone's
  // pairing.
  expect(codes).toEqual([codes[0], codes[1], null]);
});

it('ends guessing on one connection', async () => {
  const { say, hear, closed } = phone();
  say('HELLO', ...Array(5).fill('PAIR\tnone'));
  expect(await hear()).toBe('NEEDCODE');
  await closed;
  expect(codes).toEqual([expect.any(String), null]);
});

// The rows fit a wait that starts at 1000 ms with the tenth wrong code and doubles: three more
// give 1000 × 2³ = 8000. It stops growing at 900,000.
it.each([
  [9, 0],
  [10, 1000],
  [13, 8000],
  [30, 900_000],
])('after %i wrong codes in a row lets none count for %i ms', async (count, waitMs) => {
  // Time stands still for the server unless a test moves `now`.
  let now = 0;
  vi.spyOn(performance, 'now').mockImplementation(() => now);
  // Each guess comes from a new connection, so the limit for a single one isn't reached. The code
  // is passed as a function because it is shown only after HELLO.
  const type = async (code: () => string | null | undefined) => {
    const { say, hear } = phone();
    say('HELLO');
    await hear();
    say(`PAIR\t${code()}`);
    return hear();
  };
  const right = () => codes.at(-1);
  for (let tries = 0; tries < count; tries += 1) {
    // As long as the longest wait, so every wrong code counts.
    now += 900_000;
    await type(wrong);
  }
  // One millisecond early, even the right code is refused. That it works a millisecond later shows
  // that the early try didn't lengthen the wait.
  now += waitMs - 1;
  if (waitMs) expect(await type(right)).toBe('BADCODE');
  now += 1;
  expect(await type(right)).toMatch(/^TOKEN/);
  // After a success the count starts afresh: one wrong code brings no wait.
  await type(wrong);
  expect(await type(right)).toMatch(/^TOKEN/);
});

it.each([
  ['no end of a line', 'x'.repeat(70_000)],
  ['what a browser says before the words of a web page', 'POST / HTTP/1.1\r\n\r\nHELLO\nPAIR\t0000\n'],
])('closes a connection that sends %s', async (_what, text) => {
  const stranger = phone();
  stranger.socket.write(text);
  await stranger.closed;
  expect(codes).toEqual([]);
});

it('answers one question of a phone after the other, and none that it leaves unread', async () => {
  // One answer is over a megabyte, so fifty can't vanish into the sockets' buffers.
  answer = Array(1000).fill({ number: 1, name: 'n'.repeat(500), now: 'n'.repeat(500) });
  const deaf = phone();
  deaf.say('HELLO\t\tkept');
  await deaf.hear();
  deaf.socket.pause();
  deaf.say(...Array(50).fill('LIST'));
  const { say, hear } = phone();
  say('HELLO\t\tkept', 'LIST');
  for (let line = ''; line !== 'END'; line = await hear());
  // Of 51 questions sent, fewer than 20 may have reached `ask` while the first phone isn't
  // reading.
  expect(asked).toBeLessThan(20);
  // Whoever reads in the end gets all of it.
  deaf.socket.resume();
  for (let ends = 0; ends < 50; ) if ((await deaf.hear()) === 'END') ends += 1;
});

it('has time for others while strangers flood it, and room for one more', async () => {
  const flood = Array.from({ length: 30 }, () => phone());
  for (const { socket, say } of flood) {
    socket.pause();
    say(...Array(10_000).fill('PING'));
  }
  const { say, hear } = phone();
  say('HELLO\t\tkept', 'KEY\t19');
  expect(await hear()).toMatch(/^WELCOME/);
  // A key press gets no reply to wait for, so this polls.
  await vi.waitFor(() => expect(presses).toHaveLength(1));
  // A connection that was ended notices it once it reads.
  for (const { socket } of flood) socket.resume();
  await vi.waitFor(() => expect(flood.filter(({ socket }) => !socket.closed).length).toBeLessThan(5));
});

it('is found by names and addresses that the network takes', () => {
  const host = (address: string, internal = false) => ({ address, internal, family: 'IPv4' }) as never;
  const lan = [host('127.0.0.1', true), host('169.254.1.1'), host('172.32.0.1'), host('10.0.0.2')];
  expect(localAddress({ a: lan })).toBe('10.0.0.2');
  expect(localAddress({ a: lan, b: [host('192.168.1.5')] })).toBe('192.168.1.5');
  expect(localAddress({ a: lan.slice(0, 3) })).toBe('169.254.1.1');
  expect(localAddress({ a: lan.slice(0, 1) })).toBeUndefined();
  expect(serviceName('')).toBe('Parlune Dudav on this PC (PC)');
  // The fixed words take 22 bytes, which leaves 41. At two bytes a letter 20 letters fit, 62 bytes
  // in all.
  expect(Buffer.byteLength(serviceName('کمپیوٹر'.repeat(9)))).toBeLessThanOrEqual(63);
});
