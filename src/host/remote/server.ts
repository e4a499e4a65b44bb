// The phone remote's server: the one door of the program that anybody on the home network can knock at. Whoever
// is not paired gets nothing but the pairing answers.
import { randomInt, randomUUID } from 'node:crypto';
import { createServer, type Server, type Socket } from 'node:net';
import { StringDecoder } from 'node:string_decoder';
import type { RemotePress } from '../../bridge.ts';
import {
  ALLOWED_KEYS,
  type Field,
  isChannelNumber,
  isModeId,
  line,
  MAX_CHANNELS,
  PORT,
  parse,
} from './protocol.ts';
import type { VolumeKey } from './volume.ts';

/** No phone sends more than a short line. */
const LONGEST_LINE = 65_536;
/** What the window has to answer. */
const QUESTIONS: ReadonlySet<string | undefined> = new Set(['LIST', 'MODES']);
const KEEP_ALIVE_MS = 60_000;
/** So many lines of a connection are handled at once, then others have their turn: no phone has more to say. */
const LINES_AT_ONCE = 50;
const TURN_MS = 50;
/** Connections that one device may have before it is paired. Further ones take the place of the oldest. */
const MOST_STRANGERS = 4;
/** Guessing has an end: so many wrong codes on one connection. */
const WRONG_CODES = 5;
/**
 * Nobody mistypes more often than this. Then no code counts for a second, whoever sends it, after the next wrong one
 * for two, then four: a night leaves time for fifty of the ten thousand.
 */
const MISTYPED = 10;
const FIRST_WAIT_MS = 1000;
const LONGEST_WAIT_MS = 15 * 60_000;

export type Press = Exclude<RemotePress, { id: number }>;
export type Question = Extract<RemotePress, { id: number }>['cmd'];

export interface Tokens {
  has(token: string): boolean;
  add(token: string): void;
}

interface RemoteServerParts {
  /** The name that phones see. */
  name: string;
  tokens: Tokens;
  press(press: Press): void;
  /** Entries of the window's answer; none when it doesn't answer. */
  ask(question: Question): Promise<readonly unknown[]>;
  /** The pairing code to show, or null to hide it. */
  showCode(code: string | null): void;
  volume(key: VolumeKey): void;
  /** Tried in turn; 0 is any free one. */
  ports?: readonly number[];
}

export interface RemoteServer {
  port: number;
  stop(): void;
}

const newCode = (): string => String(randomInt(10_000)).padStart(4, '0');

async function listen(server: Server, ports: readonly number[]): Promise<number> {
  for (const port of ports) {
    const problem = await new Promise<NodeJS.ErrnoException | undefined>((done) => {
      server.once('error', done);
      server.listen(port, '0.0.0.0', () => {
        server.off('error', done);
        done(undefined);
      });
    });
    const address = server.address();
    if (!problem && address && typeof address === 'object') return address.port;
    if (problem?.code !== 'EADDRINUSE') throw problem;
  }
  throw new Error('No port is free');
}

const fieldsOf = (entry: unknown): Record<string, Field> =>
  entry && typeof entry === 'object' ? (entry as Record<string, Field>) : {};

/** Fails when the system lets it listen nowhere. */
export async function startRemoteServer(parts: RemoteServerParts): Promise<RemoteServer> {
  const { tokens } = parts;
  const sockets = new Set<Socket>();
  const strangers = new Set<Socket>();
  let codeShowing: string | null = null;
  /** Since a phone was paired. */
  let wrongCodes = 0;
  /** No code counts before. */
  let nextCode = 0;

  function show(code: string | null): void {
    codeShowing = code;
    parts.showCode(code);
  }

  function connected(socket: Socket): void {
    const decoder = new StringDecoder('utf8');
    let buffer = '';
    let isPaired = false;
    let code: string | undefined;
    let wrong = 0;
    let hasSpoken = false;
    /** The window is answering one of this phone's questions: the next one waits, as a phone may never read. */
    let isAsking = false;
    let turn: NodeJS.Timeout | undefined;

    function sendAll(lines: readonly string[]): void {
      if (!socket.destroyed) socket.write(lines.join(''));
    }
    const send = (...fields: Field[]) => sendAll([line(...fields)]);
    function welcome(): void {
      isPaired = true;
      strangers.delete(socket);
      send('WELCOME', parts.name, 'pc');
    }

    function forgetCode(): void {
      if (code !== undefined && code === codeShowing) show(null);
      code = undefined;
    }

    function pair(typed: string | undefined): void {
      const now = performance.now();
      const counts = code !== undefined && now >= nextCode;
      if (counts && typed === code) {
        wrongCodes = 0;
        const token = randomUUID();
        tokens.add(token);
        forgetCode();
        send('TOKEN', token);
        welcome();
        return;
      }
      if (counts) {
        wrongCodes += 1;
        const wait = Math.min(FIRST_WAIT_MS * 2 ** (wrongCodes - MISTYPED), LONGEST_WAIT_MS);
        if (wrongCodes >= MISTYPED) nextCode = now + wait;
      }
      wrong += 1;
      send('BADCODE');
      if (wrong < WRONG_CODES) return;
      forgetCode();
      socket.end();
    }

    async function answer(question: Question): Promise<void> {
      isAsking = true;
      const entries = (await parts.ask(question)).map(fieldsOf);
      isAsking = false;
      if (question === 'list') {
        const channels = entries.slice(0, MAX_CHANNELS);
        sendAll([...channels.map(({ number, name, now }) => line('CH', number, name, now)), line('END')]);
      } else {
        const modes = entries.map(({ id, label, on }) => line('MODEIS', id, label || id, on ? '1' : '0'));
        sendAll([...modes, line('MODESEND')]);
      }
      work();
    }

    const anybody: Record<string, (fields: string[]) => void> = {
      HELLO([, token = '']) {
        if (tokens.has(token)) {
          welcome();
          return;
        }
        code ??= newCode();
        if (code !== codeShowing) show(code);
        send('NEEDCODE');
      },
      PAIR: ([typed]) => pair(typed),
      PING: () => send('PONG'),
    };
    const paired: Record<string, (text: string) => void> = {
      KEY(text) {
        const key = Number.parseInt(text, 10);
        if (ALLOWED_KEYS.has(key)) parts.press({ cmd: 'key', arg: key });
      },
      VOL(text) {
        if (text === 'up' || text === 'down' || text === 'mute') parts.volume(text);
      },
      TEXT: (text) => text.trim() && parts.press({ cmd: 'text', arg: text }),
      SAY: (text) => text.trim() && parts.press({ cmd: 'say', arg: text }),
      GO: (text) => isChannelNumber(text) && parts.press({ cmd: 'go', arg: text }),
      MODE: (text) => isModeId(text) && parts.press({ cmd: 'mode', arg: text }),
      LIST: () => void answer('list'),
      MODES: () => void answer('modes'),
    };

    function handle([name = '', ...fields]: string[]): void {
      if (!name) return;
      // A web page can make a browser call at this port: its own words come second, after the browser's, as in
      // "GET / HTTP/1.1", which is no message's name.
      if (!hasSpoken && !/^[\w-]+$/.test(name)) socket.destroy();
      hasSpoken = true;
      if (Object.hasOwn(anybody, name)) anybody[name]?.(fields);
      else if (isPaired && Object.hasOwn(paired, name)) paired[name]?.(fields[0] ?? '');
    }

    /** Handles what has come. Nothing more is read before that is done, nor from whoever doesn't read himself. */
    function work(): void {
      clearTimeout(turn);
      socket.pause();
      for (let count = 0; count < LINES_AT_ONCE; count += 1) {
        if (socket.destroyed || socket.writableEnded || socket.writableNeedDrain) return;
        const end = buffer.indexOf('\n');
        if (end < 0) {
          if (buffer.length > LONGEST_LINE) socket.destroy();
          else socket.resume();
          return;
        }
        const message = parse(buffer.slice(0, end));
        if (isAsking && QUESTIONS.has(message[0])) return;
        buffer = buffer.slice(end + 1);
        handle(message);
      }
      turn = setTimeout(work, TURN_MS);
    }

    const alike = [...strangers].filter(({ remoteAddress }) => remoteAddress === socket.remoteAddress);
    if (alike.length >= MOST_STRANGERS) alike[0]?.destroy();
    strangers.add(socket);
    sockets.add(socket);
    socket.setNoDelay(true);
    socket.setKeepAlive(true, KEEP_ALIVE_MS);
    socket.on('data', (bytes) => {
      buffer += decoder.write(bytes);
      work();
    });
    socket.on('drain', work);
    // What goes wrong with a connection ends it, and that is all there is to say.
    socket.on('error', () => {});
    socket.on('close', () => {
      sockets.delete(socket);
      strangers.delete(socket);
      forgetCode();
    });
  }

  const server = createServer(connected);
  const port = await listen(server, parts.ports ?? [PORT, PORT + 1, 0]);
  server.on('error', (error) => console.error('The phone remote:', error));
  return {
    port,
    stop() {
      server.close();
      for (const socket of sockets) socket.destroy();
      if (codeShowing !== null) show(null);
    },
  };
}
