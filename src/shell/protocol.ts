// The engine's control protocol over its pipe: calls with answers, and events, for the whole browser or for
// one session (a window's page, a web view, a frame inside it).
import type { Readable, Writable } from 'node:stream';
import type ProtocolMapping from 'devtools-protocol/types/protocol-mapping.js';

type Commands = ProtocolMapping.Commands;
type Events = ProtocolMapping.Events;
type Listener = (params: never) => void;

export interface Session {
  send<M extends keyof Commands>(
    method: M,
    ...params: Commands[M]['paramsType']
  ): Promise<Commands[M]['returnType']>;
  /** Sends without waiting; a refusal is ignored. For what may come too late, as when a window closes. */
  tell<M extends keyof Commands>(method: M, ...params: Commands[M]['paramsType']): void;
  on<E extends keyof Events>(event: E, listener: (params: Events[E][0]) => void): void;
  onEnded(listener: () => void): void;
}

export interface Engine extends Session {
  session(id: string): Session;
}

/** Nobody can answer any more: the window or view was closed, or the engine ended. */
export class PageGone extends Error {
  override name = 'PageGone';
  constructor(method: string) {
    super(`${method}: the page is gone`);
  }
}

interface Message {
  id?: number;
  sessionId?: string;
  method?: string;
  params?: { sessionId?: string };
  result?: unknown;
  error?: { message: string };
}

interface Call {
  session: string;
  method: string;
  resolve(result: never): void;
  reject(error: Error): void;
}

/** Events of the browser itself carry no session id; they are filed under this one. */
const BROWSER = '';

export function connect(input: Writable, output: Readable): Engine {
  const calls = new Map<number, Call>();
  const listeners = new Map<string, Map<string, Set<Listener>>>();
  const ended = new Map<string, Set<() => void>>();
  const gone = new Set<string>();
  let lastId = 0;
  let kept: Buffer[] = [];

  function endSession(id: string): void {
    if (gone.has(id)) return;
    gone.add(id);
    listeners.delete(id);
    for (const [callId, call] of calls) {
      if (call.session !== id) continue;
      calls.delete(callId);
      call.reject(new PageGone(call.method));
    }
    for (const listener of ended.get(id) ?? []) listener();
    ended.delete(id);
  }

  function receive(text: string): void {
    const message = JSON.parse(text) as Message;
    if (message.id !== undefined) {
      const call = calls.get(message.id);
      calls.delete(message.id);
      if (message.error) call?.reject(new Error(`${call.method}: ${message.error.message}`));
      else call?.resolve(message.result as never);
      return;
    }
    const session = message.sessionId ?? BROWSER;
    for (const listener of listeners.get(session)?.get(message.method ?? '') ?? []) {
      listener(message.params as never);
    }
    if (message.method === 'Target.detachedFromTarget' && message.params?.sessionId) {
      endSession(message.params.sessionId);
    }
  }

  // Messages end with a zero byte and may arrive in any pieces.
  output.on('data', (chunk: Buffer) => {
    let rest = chunk;
    for (let end = rest.indexOf(0); end >= 0; end = rest.indexOf(0)) {
      const text = Buffer.concat([...kept, rest.subarray(0, end)]).toString('utf8');
      kept = [];
      rest = rest.subarray(end + 1);
      try {
        receive(text);
      } catch (error) {
        // A fault of the program like any other, but the messages behind this one must not be lost with it.
        queueMicrotask(() => {
          throw error;
        });
      }
    }
    if (rest.length) kept.push(rest);
  });
  const lost = () => {
    for (const id of [...ended.keys(), ...new Set([...calls.values()].map((call) => call.session))]) {
      endSession(id);
    }
    endSession(BROWSER);
  };
  output.on('close', lost);
  output.on('error', lost);
  input.on('error', lost);

  function session(id: string): Session {
    const send: Session['send'] = (method, ...params) =>
      new Promise((resolve, reject) => {
        if (gone.has(id) || gone.has(BROWSER)) {
          reject(new PageGone(method));
          return;
        }
        lastId += 1;
        calls.set(lastId, { session: id, method, resolve, reject });
        const message = { id: lastId, method, params: params[0] ?? {}, sessionId: id || undefined };
        input.write(`${JSON.stringify(message)}\0`);
      });
    return {
      send,
      tell: (method, ...params) => void send(method, ...params).catch(() => {}),
      on(event, listener) {
        const events = listeners.get(id) ?? new Map<string, Set<Listener>>();
        listeners.set(id, events);
        events.set(event, (events.get(event) ?? new Set()).add(listener as Listener));
      },
      onEnded(listener) {
        if (gone.has(id)) listener();
        else ended.set(id, (ended.get(id) ?? new Set()).add(listener));
      },
    };
  }

  return { ...session(BROWSER), session };
}
