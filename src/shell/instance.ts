// One running copy for each user-data folder, whoever starts first. The system frees the name when a copy
// ends, however it ends, so nothing is ever left over.
import { createHash } from 'node:crypto';
import { connect, createServer } from 'node:net';
import { resolve } from 'node:path';

export interface Instance {
  release(): Promise<void>;
}

function address(userData: string): string {
  const id = createHash('sha256').update(resolve(userData)).digest('hex').slice(0, 32);
  return process.platform === 'win32' ? `\\\\.\\pipe\\parlune-${id}` : `\0parlune-${id}`;
}

/** Null when another copy has the folder; that copy is told of this start. */
export function takeInstance(userData: string, onSecondStart: () => void): Promise<Instance | null> {
  return new Promise((done, fail) => {
    const server = createServer((socket) => {
      socket.on('error', () => {});
      socket.end();
      onSecondStart();
    });
    server.on('error', (error: NodeJS.ErrnoException) => {
      if (error.code !== 'EADDRINUSE') return fail(error);
      const socket = connect(address(userData));
      socket.on('connect', () => socket.end());
      socket.on('error', () => {});
      socket.on('close', () => done(null));
    });
    server.listen(address(userData), () => {
      done({ release: () => new Promise((closed) => server.close(() => closed())) });
    });
  });
}
