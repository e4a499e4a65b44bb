// A screen of its own for each program under test, so that they run side by side, each with its own focus.
import { type ChildProcess, spawn } from 'node:child_process';
import { once } from 'node:events';
import type { Readable } from 'node:stream';

/** Ends the processes when this one ends, however it does: the pipe closes with it. */
export function leash(...children: ChildProcess[]): void {
  const pids = children.map((child) => child.pid).join(' ');
  const guard = spawn('sh', ['-c', `cat; kill -9 ${pids} 2>/dev/null`], {
    stdio: ['pipe', 'ignore', 'ignore'],
    detached: true,
  });
  guard.unref();
  (guard.stdin as unknown as { unref(): void }).unref();
}

export interface Display {
  name: string;
  close(): void;
}

export async function openDisplay(width: number, height: number): Promise<Display> {
  const server = spawn(
    'Xvfb',
    ['-displayfd', '3', '-nolisten', 'tcp', '-screen', '0', `${width}x${height}x24`],
    { stdio: ['ignore', 'ignore', 'ignore', 'pipe'] },
  );
  const [number] = await once(server.stdio[3] as Readable, 'data');
  const name = `:${String(number).trim()}`;
  // Without a window manager nothing can be maximised, minimised or brought to the front.
  const manager = spawn('openbox', { env: { ...process.env, DISPLAY: name }, stdio: 'ignore' });
  leash(server, manager);
  return {
    name,
    close() {
      manager.kill('SIGKILL');
      server.kill('SIGKILL');
    },
  };
}
