// A stand-in for all services outside, on loopback, for tests and for a first start without servers. One port
// answers for every made-up host name, secured or not. It notes each request and can be told to misbehave.
import { createServer as createHttp, type IncomingMessage, type ServerResponse } from 'node:http';
import { createServer as createHttps } from 'node:https';
import { type AddressInfo, createServer, type Socket } from 'node:net';
import { certificate } from './certificate.ts';

export const DOMAIN = '.standin.test';

export interface Asked {
  /** The service: the host name's first word, as in "tv". */
  service: string;
  method: string;
  path: string;
  query: URLSearchParams;
  headers: Record<string, string>;
  body: string;
}

export interface Answer {
  status?: number;
  headers?: Record<string, string>;
  /** An object travels as JSON. */
  body?: string | Uint8Array | object;
}

/**
 * Answers a request, or leaves it to the next service. One that writes to the response itself answers "written".
 */
export type Service = (
  asked: Asked,
  response: ServerResponse,
) => Answer | 'written' | undefined | Promise<Answer | 'written' | undefined>;

export type Trouble =
  /** Takes the request and never answers. */
  | 'stall'
  /** Cuts the line. */
  | 'cut'
  | Answer;

export interface StandIn {
  port: number;
  /** SHA-256 of the certificate's public key, base64. */
  key: string;
  /** Every request since the start, oldest first. */
  requests: Asked[];
  /** Makes each request whose "service/path" begins with the text go wrong; undefined puts it right. */
  trouble(start: string, what: Trouble | undefined): void;
  close(): Promise<void>;
}

async function read(request: IncomingMessage): Promise<string> {
  const pieces: Buffer[] = [];
  for await (const piece of request) pieces.push(piece as Buffer);
  return Buffer.concat(pieces).toString('utf8');
}

function send(response: ServerResponse, answer: Answer): void {
  const { body = '' } = answer;
  const raw = typeof body === 'string' || body instanceof Uint8Array;
  response.writeHead(answer.status ?? 200, {
    'content-type': raw ? 'text/plain; charset=utf-8' : 'application/json; charset=utf-8',
    ...answer.headers,
  });
  response.end(raw ? body : JSON.stringify(body));
}

export async function startStandIn(services: readonly Service[], port = 0): Promise<StandIn> {
  const requests: Asked[] = [];
  const troubles = new Map<string, Trouble>();

  async function answer(request: IncomingMessage, response: ServerResponse): Promise<void> {
    // Requests of the host process come by number and name the service in a header.
    const host = String(request.headers['x-forwarded-host'] ?? request.headers.host);
    const url = new URL(request.url ?? '/', `http://${host}`);
    const asked: Asked = {
      service: url.hostname.replace(DOMAIN, ''),
      method: request.method ?? 'GET',
      path: decodeURIComponent(url.pathname),
      query: url.searchParams,
      headers: request.headers as Record<string, string>,
      body: await read(request),
    };
    requests.push(asked);
    const place = asked.service + asked.path;
    const trouble = [...troubles].find(([start]) => place.startsWith(start))?.[1];
    if (trouble === 'stall') return;
    if (trouble === 'cut') return void request.socket.destroy();
    if (trouble) return send(response, trouble);
    for (const service of services) {
      const found = await service(asked, response);
      if (found === 'written') return;
      if (found) return send(response, found);
    }
    send(response, { status: 404 });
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
