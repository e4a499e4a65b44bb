// A screen of its own for each program under test, so that they run side by side, each with its own focus.
import { type ChildProcess, spawn } from 'node:child_process';
import { once } from 'node:events';
import { closeSync, mkdtempSync, openSync, readSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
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
  /** The colours of a row of pixels as they are on the screen now, each as "rrggbb". */
  row(x: number, y: number, length: number): string[];
  close(): void;
}

export async function openDisplay(width: number, height: number): Promise<Display> {
  const folder = mkdtempSync(join(tmpdir(), 'screen-'));
  const server = spawn(
    'Xvfb',
    ['-displayfd', '3', '-nolisten', 'tcp', '-fbdir', folder, '-screen', '0', `${width}x${height}x24`],
    { stdio: ['ignore', 'ignore', 'ignore', 'pipe'] },
  );
  const [number] = await once(server.stdio[3] as Readable, 'data');
  const name = `:${String(number).trim()}`;
  // Without a window manager nothing can be maximised, minimised or brought to the front.
  const manager = spawn('openbox', { env: { ...process.env, DISPLAY: name }, stdio: 'ignore' });
  leash(server, manager);
  const screen = openSync(join(folder, 'Xvfb_screen0'), 'r');
  // A dump of the window system's own kind: a head, a table of 12 bytes for each colour, then 4 bytes a pixel.
  const head = Buffer.alloc(100);
  readSync(screen, head, 0, head.length, 0);
  const start = head.readUInt32BE(0) + head.readUInt32BE(76) * 12;
  return {
    name,
    row(x, y, length) {
      const pixels = Buffer.alloc(length * 4);
      readSync(screen, pixels, 0, pixels.length, start + (y * width + x) * 4);
      return Array.from({ length }, (_, pixel) =>
        (pixels.readUInt32LE(pixel * 4) & 0xffffff).toString(16).padStart(6, '0'),
      );
    },
    close() {
      closeSync(screen);
      manager.kill('SIGKILL');
      server.kill('SIGKILL');
      rmSync(folder, { recursive: true, force: true });
    },
  };
}
