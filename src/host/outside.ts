// The way to services outside. When this build was given no servers of its own, its made-up host names lead to
// a small stand-in on this machine.
import { spawn } from 'node:child_process';
import { existsSync } from 'node:fs';
import { join } from 'node:path';
import { CONFIG } from '../config.ts';

export const STAND_IN_DOMAIN = '.standin.test';

export interface StandIn {
  port: number;
  /** SHA-256 of its certificate's public key, base64. */
  key: string;
}

let standIn: StandIn | undefined;

/** Uses the stand-in that PARLUNE_STANDIN names as "<port>:<key>", or starts one that ends with this process. */
export async function findStandIn(folder: string): Promise<StandIn | undefined> {
  const [port, key] = process.env.PARLUNE_STANDIN?.split(':') ?? [];
  const program = join(folder, 'standin', 'main.js');
  if (port && key) standIn = { port: Number(port), key };
  else if (JSON.stringify(CONFIG).includes(STAND_IN_DOMAIN) && existsSync(program)) {
    const child = spawn(process.execPath, [program], {
      stdio: ['ignore', 'inherit', 'inherit', 'ipc'],
      windowsHide: true,
    });
    standIn = await new Promise<StandIn>((ready, fail) => {
      child.once('message', (message) => ready(message as StandIn));
      child.once('error', fail);
      child.once('exit', (code) => fail(new Error(`The stand-in ended with code ${code}`)));
    });
    child.unref();
    child.channel?.unref();
  }
  return standIn;
}

/** `fetch` for the host's own requests. */
export function fetchOutside(address: string, init: RequestInit = {}): Promise<Response> {
  const url = new URL(address);
  if (!standIn || !url.hostname.endsWith(STAND_IN_DOMAIN)) return fetch(url, init);
  const headers = new Headers(init.headers);
  headers.set('x-forwarded-host', url.hostname);
  return fetch(`http://127.0.0.1:${standIn.port}${url.pathname}${url.search}`, { ...init, headers });
}
