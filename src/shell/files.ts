// Serves the program's own pages to the engine, on loopback. The engine installs them as one application
// under an address of its own, which stays the same whatever port is free: what the pages store stays theirs.
import { createHash } from 'node:crypto';
import { createReadStream } from 'node:fs';
import { stat } from 'node:fs/promises';
import { createServer, type IncomingMessage, type Server, type ServerResponse } from 'node:http';
import type { AddressInfo } from 'node:net';
import { extname, join, normalize, sep } from 'node:path';
import { pipeline } from 'node:stream';

/** The name under which the engine reaches this server. */
export const FILES_HOST = 'shell.localhost';

const TYPES: Record<string, string> = {
  '.html': 'text/html; charset=utf-8',
  '.js': 'text/javascript; charset=utf-8',
  '.css': 'text/css; charset=utf-8',
  '.json': 'application/json; charset=utf-8',
  '.svg': 'image/svg+xml',
  '.png': 'image/png',
  '.jpg': 'image/jpeg',
  '.webp': 'image/webp',
  '.woff2': 'font/woff2',
  '.wasm': 'application/wasm',
  '.mp3': 'audio/mpeg',
  '.m4a': 'audio/mp4',
  '.ogg': 'audio/ogg',
  '.mp4': 'video/mp4',
};

/** A feature that is not listed here is off in the pages. */
const ALLOWED = {
  'cross-origin-isolated': ['self'],
  'controlled-frame': ['self'],
  fullscreen: ['*'],
  autoplay: ['*'],
  'media-playback-while-not-visible': ['*'],
  'encrypted-media': ['*'],
  'picture-in-picture': ['*'],
  'clipboard-write': ['*'],
  'sync-xhr': ['self'],
  'window-management': ['self'],
};

/** What the application is installed with: one of the program's own pages, without scripts. */
export const BOOT_PAGE = 'boot.html';

/**
 * What every window begins with. It is never sent: the window waits for it until its session is ready for the window's
 * own page. A page that comes before that one costs a process, and time.
 */
export const NO_PAGE = 'none.html';

const sha256 = (input: string | Buffer) => createHash('sha256').update(input).digest();

function base32(bytes: Buffer): string {
  const bits = [...bytes].map((byte) => byte.toString(2).padStart(8, '0')).join('');
  const groups = bits.match(/.{1,5}/g) ?? [];
  return groups
    .map((group) => 'abcdefghijklmnopqrstuvwxyz234567'[parseInt(group.padEnd(5, '0'), 2)])
    .join('');
}

/** The application's address: a key of our choice and the mark for "unsigned, in development". */
const KEY = sha256('parlune-dudav');
export const ORIGIN = `isolated-app://${base32(Buffer.concat([KEY, Buffer.from([0, 0, 2])]))}`;

export const APP = `${ORIGIN}/`;

/** The engine's own name for the application: made from its address in this way for every web application. */
export const APP_ID = [...sha256(sha256(APP)).toString('hex').slice(0, 32)]
  .map((digit) => 'abcdefghijklmnop'[Number.parseInt(digit, 16)])
  .join('');

/** What the engine reads of the application when it installs the pages, and never again. */
export function manifest(title: string): string {
  return JSON.stringify({
    name: title,
    short_name: title,
    version: '1.0.0',
    id: '/',
    scope: '/',
    start_url: `/${BOOT_PAGE}`,
    display: 'standalone',
    display_override: ['unframed'],
    background_color: '#000000',
    theme_color: '#000000',
    icons: [{ src: '/icon.png', sizes: '256x256', type: 'image/png', purpose: 'any' }],
    permissions_policy: ALLOWED,
  });
}

function range(header: string | undefined, size: number): { start: number; end: number } | 'none' | 'bad' {
  const [, first = '', last = ''] = /^bytes=(\d*)-(\d*)$/.exec(header ?? '') ?? [];
  if (!first && !last) return 'none';
  const start = first ? Number(first) : Math.max(0, size - Number(last));
  const end = first && last ? Math.min(Number(last), size - 1) : size - 1;
  return start > end ? 'bad' : { start, end };
}

async function sendFile(root: string, request: IncomingMessage, response: ServerResponse): Promise<void> {
  const { pathname } = new URL(request.url ?? '/', 'http://files');
  const path = decodeURIComponent(pathname === '/' ? `/${BOOT_PAGE}` : pathname);
  const file = normalize(join(root, path));
  if (path === `/${NO_PAGE}`) return;
  const found = file.startsWith(root + sep) ? await stat(file).catch(() => null) : null;
  if (!found?.isFile()) {
    response.writeHead(404).end();
    return;
  }
  const part = range(request.headers.range, found.size);
  if (part === 'bad') {
    response.writeHead(416, { 'content-range': `bytes */${found.size}` }).end();
    return;
  }
  const whole = part === 'none';
  const { start, end } = whole ? { start: 0, end: found.size - 1 } : part;
  response.writeHead(whole ? 200 : 206, {
    'content-type': TYPES[extname(file)] ?? 'application/octet-stream',
    'content-length': end - start + 1,
    'accept-ranges': 'bytes',
    ...(whole ? {} : { 'content-range': `bytes ${start}-${end}/${found.size}` }),
  });
  if (request.method === 'HEAD' || found.size === 0) response.end();
  // Closes the file also when the page wants no more of it, as a player does that jumps. That is no fault.
  else pipeline(createReadStream(file, { start, end }), response, () => {});
}

/** The engine fetches for the application itself. What a web page asks for is marked as coming from a site. */
function isForApplication({ headers }: IncomingMessage): boolean {
  const { host, 'sec-fetch-site': site = 'none', 'sec-fetch-mode': mode } = headers;
  return host === FILES_HOST && site === 'none' && mode !== 'navigate';
}

export interface FilesServer {
  port: number;
  close(): void;
}

export async function serveFiles(root: string, title: string): Promise<FilesServer> {
  const server: Server = createServer((request, response) => {
    response.setHeader('cache-control', 'no-cache');
    if (!isForApplication(request)) {
      response.writeHead(403).end();
      return;
    }
    if (request.url === '/.well-known/manifest.webmanifest') {
      response.writeHead(200, { 'content-type': 'application/manifest+json' }).end(manifest(title));
      return;
    }
    sendFile(normalize(root), request, response).catch(() => response.writeHead(400).end());
  });
  await new Promise<void>((ready, fail) => server.once('error', fail).listen(0, '127.0.0.1', ready));
  return {
    port: (server.address() as AddressInfo).port,
    close: () => {
      server.close();
      server.closeAllConnections();
    },
  };
}
