// One running copy for each user-data folder, whoever starts first. The system frees the name when a copy
// ends, however it ends, so nothing is ever left over.
import { createHash } from 'node:crypto';
import { connect, createServer, type Socket } from 'node:net';
import { resolve } from 'node:path';
import { askPowershell } from './powershell.ts';

export interface Instance {
  release(): Promise<void>;
}

function address(userData: string): string {
  const id = createHash('sha256').update(resolve(userData)).digest('hex').slice(0, 32);
  return process.platform === 'win32' ? `\\\\.\\pipe\\parlune-${id}` : `\0parlune-${id}`;
}

/** How soon a copy that met one on its way out tries again. */
const AGAIN_MS = 50;
/** A copy that ends writes for some seconds what it keeps. */
const ENDING_MS = 25_000;

/** Windows lets only the program that was started last come to the front, and this one may say who does it instead. */
const PASS_ON_FRONT = `
Add-Type -Namespace Parlune -Name Front -MemberDefinition '[DllImport("user32.dll")] public static extern bool AllowSetForegroundWindow(int process);'
[Parlune.Front]::AllowSetForegroundWindow(-1)`;

async function passOnFront(): Promise<void> {
  if (process.platform === 'win32') await askPowershell(PASS_ON_FRONT).catch(() => {});
}

/**
 * Null when another copy has the folder. That copy is told of this start, and says whether it stays: while it is
 * ending, this one waits for its place, but not for ever.
 */
export function takeInstance(
  userData: string,
  onSecondStart: () => boolean,
  limitMs = ENDING_MS,
): Promise<Instance | null> {
  const waiting = new Set<Socket>();
  return new Promise((done, fail) => {
    const server = createServer((socket) => {
      socket.on('error', () => {});
      if (onSecondStart()) socket.end('here');
      else waiting.add(socket);
    });
    function ask(): void {
      let isThere = false;
      const socket = connect(address(userData));
      socket.on('data', () => {
        isThere = true;
      });
      socket.on('error', () => {});
      socket.on('close', () => (isThere ? done(null) : setTimeout(listen, AGAIN_MS)));
    }
    const listen = () => server.listen(address(userData));
    const giveUp = () =>
      fail(new Error('The program is open already and does not answer. Please end it first.'));
    setTimeout(giveUp, limitMs).unref();
    server.on('error', (error: NodeJS.ErrnoException) => {
      if (error.code === 'EADDRINUSE') void passOnFront().then(ask);
      else fail(error);
    });
    server.on('listening', () => {
      const release = () =>
        new Promise<void>((closed) => {
          server.close(() => closed());
          for (const socket of waiting) socket.destroy();
        });
      done({ release });
    });
    listen();
  });
}
