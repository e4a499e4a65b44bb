// The phone remote as the window sees it: on or off, its presses and questions, and the code that pairs a phone.
import { hostname, networkInterfaces } from 'node:os';
import type { Events, RemoteState } from '../../bridge.ts';
import type { Secrets } from '../../shell/shell.ts';
import type { StateFile } from '../state.ts';
import { announce } from './announcer.ts';
import { localAddress, PORT, pcName } from './protocol.ts';
import { type Question, startRemoteServer, type Tokens } from './server.ts';
import { openTokens } from './tokens.ts';
import { windowsVolume } from './volume.ts';

const ANSWER_MS = 4000;
/** Codes that follow one another faster than anybody reads are not all shown. */
const CODE_MS = 1000;

interface RemoteParts {
  file: StateFile;
  send<Name extends keyof Events>(name: Name, payload: Events[Name]): void;
  secrets: Secrets;
}

export interface Remote {
  /** Turns it on or off, now and for the next starts. */
  remoteOn(on: boolean): Promise<void>;
  state(): RemoteState;
  reply(id: number, entries: unknown): void;
  stop(): Promise<void>;
}

interface Running {
  port: number;
  stop(): Promise<void>;
}

/** Where phones reach the PC now; the port only when it isn't the usual one. */
function addressOf(port: number): string | null {
  const ip = localAddress(networkInterfaces());
  if (!ip) return null;
  return port === PORT ? ip : `${ip}:${port}`;
}

export function createRemote({ file, send, secrets }: RemoteParts): Remote {
  const questions = new Map<number, (entries: readonly unknown[]) => void>();
  let lastQuestion = 0;
  let code: string | null = null;
  let codeTimer: NodeJS.Timeout | undefined;
  let running: Running | undefined;
  /** Read with the first start, and kept while it is off. */
  let tokens: Tokens | undefined;
  /** Turning on and off takes turns. */
  let turn: Promise<void> = Promise.resolve();

  const address = () => (running ? addressOf(running.port) : null);

  function showCode(next: string | null): void {
    code = next;
    if (codeTimer) return;
    send('remote-code', next === null ? null : { code: next, address: address() });
    codeTimer = setTimeout(() => {
      codeTimer = undefined;
      if (code !== next) showCode(code);
    }, CODE_MS);
  }

  function ask(cmd: Question): Promise<readonly unknown[]> {
    lastQuestion += 1;
    const id = lastQuestion;
    return new Promise((answer) => {
      const timer = setTimeout(() => finish([]), ANSWER_MS);
      function finish(entries: readonly unknown[]): void {
        clearTimeout(timer);
        questions.delete(id);
        answer(entries);
      }
      questions.set(id, finish);
      send('remote', { cmd, id });
    });
  }

  async function start(): Promise<Running> {
    tokens ??= await openTokens(file, secrets);
    const volume = windowsVolume();
    const server = await startRemoteServer({
      name: pcName(hostname()),
      tokens,
      press: (press) => send('remote', press),
      ask,
      showCode,
      volume: volume.press,
    });
    const takeBack = announce(server.port);
    return {
      port: server.port,
      async stop() {
        volume.close();
        server.stop();
        await takeBack();
      },
    };
  }

  async function change(on: boolean): Promise<void> {
    if (on && !running) {
      // It then counts as off; the choice stays, and the next start tries again.
      running = await start().catch((error) => {
        console.error('The phone remote could not start:', error);
        return undefined;
      });
    } else if (!on) {
      const was = running;
      running = undefined;
      await was?.stop();
    }
  }

  return {
    remoteOn(on) {
      if ((file.state.remoteOn ?? false) !== on) {
        file.state.remoteOn = on;
        file.save();
      }
      turn = turn.then(() => change(on));
      return turn;
    },
    state: () => ({ on: Boolean(running), address: address(), code }),
    reply: (id, entries) => questions.get(id)?.(Array.isArray(entries) ? entries : []),
    async stop() {
      await running?.stop();
    },
  };
}
