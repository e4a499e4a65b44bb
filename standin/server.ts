// A stand-in for all services outside, on loopback, for tests and for a first start without servers. One port
// answers for every made-up host name, secured or not. It notes each request and can be told to misbehave.
import { createServer as createHttp, type IncomingMessage, type ServerResponse } from 'node:http';
import { createServer as createHttps } from 'node:https';
import { type AddressInfo, createServer, type Socket } from 'node:net';
import { Readable } from 'node:stream';
import { pipeline } from 'node:stream/promises';
import { setTimeout as pause } from 'node:timers/promises';
import { certificate } from './certificate.ts';

export const DOMAIN = '.standin.test';

export interface Asked {
  /** The service: the host name's first word, as in "tv"; all servers of a kind are one, as "streams-3" is "streams". */
  service: string;
  method: string;
  path: string;
  query: URLSearchParams;
  headers: Record<string, string>;
  body: string;
}

/** A body that is made while it is sent, perhaps without an end. */
export type Pieces = Generator<Uint8Array> | AsyncGenerator<Uint8Array>;

export interface Answer {
  status?: number;
  headers?: Record<string, string>;
  /** Any other object travels as JSON. */
  body?: string | Uint8Array | Pieces | object;
}

/**
 * Answers a request, or leaves it to the next service. One that writes to the response itself answers "written".
 */
export type Service = (
  asked: Asked,
  response: ServerResponse,
) => Answer | 'written' | undefined | Promise<Answer | 'written' | undefined>;

type Trouble =
  /** Takes the request and never answers. */
  | 'stall'
  /** Cuts the line. */
  | 'cut'
  /** Sends what it would send, but slowly. */
  | { bytesPerSecond: number }
  | Answer;

export interface StandIn {
  port: number;
  /** SHA-256 of the certificate's public key, base64. */
  key: string;
  /** Every request since the start, oldest first. */
  requests: Asked[];
  /**
   * Makes each request whose "service/path" begins with the text go wrong, also in the middle of a long answer;
   * undefined puts it right.
   */
  trouble(start: string, what: Trouble | undefined): void;
  close(): Promise<void>;
}

const LINE_KEPT_MS = 120_000;

/** A program that runs for days asks for streams all the time. */
const REMEMBERED = 20_000;

async function read(request: IncomingMessage): Promise<string> {
  const pieces: Buffer[] = [];
  for await (const piece of request) pieces.push(piece as Buffer);
  return Buffer.concat(pieces).toString('utf8');
}

const isPieces = (body: unknown): body is Pieces => typeof (body as Partial<Pieces>).next === 'function';

/** How often a slow or stalled answer goes on. */
const TICK_MS = 50;

/** The body as the troubles of each moment let it through. */
async function* held(
  body: Iterable<Uint8Array> | Pieces,
  response: ServerResponse,
  look: () => Trouble | undefined,
) {
  for await (const piece of body) {
    for (let at = 0; at < piece.length && !response.destroyed; ) {
      const trouble = look();
      if (trouble === 'cut') response.destroy();
      if (trouble === 'stall') {
        await pause(TICK_MS);
        continue;
      }
      const isSlow = typeof trouble === 'object' && 'bytesPerSecond' in trouble;
      const size = isSlow ? Math.ceil((trouble.bytesPerSecond * TICK_MS) / 1000) : piece.length;
      yield piece.subarray(at, at + size);
      at += size;
      if (isSlow) await pause(TICK_MS);
    }
  }
}

async function send(
  response: ServerResponse,
  answer: Answer,
  look: () => Trouble | undefined = () => undefined,
): Promise<void> {
  const { body = '' } = answer;
  const isText = typeof body === 'string' || body instanceof Uint8Array || isPieces(body);
  const headers = {
    'content-type': isText ? 'text/plain; charset=utf-8' : 'application/json; charset=utf-8',
    ...answer.headers,
  };
  if (isPieces(body)) {
    response.writeHead(answer.status ?? 200, headers);
    // A viewer who leaves in the middle is no fault.
    await pipeline(Readable.from(held(body, response, look)), response).catch(() => {});
    return;
  }
  const bytes = Buffer.from(isText ? (body as string | Uint8Array) : JSON.stringify(body));
  response.writeHead(answer.status ?? 200, { ...headers, 'content-length': bytes.length });
  if (look()) await pipeline(Readable.from(held([bytes], response, look)), response).catch(() => {});
  else response.end(bytes);
}

export async function startStandIn(services: readonly Service[], port = 0): Promise<StandIn> {
  const requests: Asked[] = [];
  const troubles = new Map<string, Trouble>();

  async function answer(request: IncomingMessage, response: ServerResponse): Promise<void> {
    // Requests of the host process come by number and name the service in a header.
    const host = String(request.headers['x-forwarded-host'] ?? request.headers.host);
    const url = new URL(request.url ?? '/', `http://${host}`);
    const asked: Asked = {
      service: url.hostname.replace(DOMAIN, '').replace(/-.*/, ''),
      method: request.method ?? 'GET',
      path: decodeURIComponent(url.pathname),
      query: url.searchParams,
      headers: request.headers as Record<string, string>,
      body: await read(request),
    };
    requests.push(asked);
    if (requests.length > REMEMBERED) requests.shift();
    const place = asked.service + asked.path;
    const look = () => [...troubles].find(([start]) => place.startsWith(start))?.[1];
    const trouble = look();
    if (trouble === 'stall') return;
    if (trouble === 'cut') return void request.socket.destroy();
    if (trouble && !('bytesPerSecond' in trouble)) return send(response, trouble);
    for (const service of services) {
      const found = await service(asked, response);
      if (found === 'written') return;
      if (found) return send(response, found, look);
    }
    return send(response, { status: 404 });
  }

  const listener = (request: IncomingMessage, response: ServerResponse) => {
    answer(request, response).catch((error) => {
      if (!response.headersSent) response.writeHead(500);
      response.end(String(error));
    });
  };
  const { cert, key, keyHash } = await certificate(`*${DOMAIN}`);
  const plain = createHttp(listener);
  const secure = createHttps({ cert, key }, listener);
  // A line that is taken down at the moment of its next request fails that request.
  for (const server of [plain, secure]) server.keepAliveTimeout = LINE_KEPT_MS;
  const sockets = new Set<Socket>();
  const door = createServer((socket) => {
    sockets.add(socket);
    socket.on('close', () => sockets.delete(socket));
    socket.on('error', () => {});
    // A secured connection begins with the byte 22.
    socket.once('data', (first) => {
      socket.pause();
      socket.unshift(first);
      (first[0] === 22 ? secure : plain).emit('connection', socket);
      process.nextTick(() => socket.resume());
    });
  });
  await new Promise<void>((ready, fail) => door.once('error', fail).listen(port, '127.0.0.1', ready));
  return {
    port: (door.address() as AddressInfo).port,
    key: keyHash,
    requests,
    trouble(start, what) {
      if (what === undefined) troubles.delete(start);
      else troubles.set(start, what);
    },
    close() {
      for (const socket of sockets) socket.destroy();
      return new Promise((closed) => door.close(() => closed()));
    },
  };
}
