/*
 * Feeds the body readers and four callers of web services answers that are too long, and checks
 * that each refuses them. Bounds are tried at the exact byte and one below. For the callers,
 * `fetch` is stubbed with a stream that never ends, so what proves a bound is that the stream gets
 * cancelled.
 */
import { afterEach, expect, it, vi } from 'vitest';
import { parseJson, partsOf, readText } from './body.ts';
import { createUpdates } from './host/updates.ts';
import { poll } from './ui/assistant/assistant.ts';
import * as cloud from './ui/cloud/client.ts';
import { get } from './ui/frame/outside.ts';

afterEach(() => void vi.unstubAllGlobals());

/** An answer that goes on for as long as anybody reads it; `onStop` is called when nobody does any more. */
const endless = (onStop = () => {}) => {
  const part = new Uint8Array(1_000_000).fill(49);
  // With a high-water mark of 0 nothing is queued ahead: a part is made only when somebody reads.
  return new Response(
    new ReadableStream({ pull: (stream) => stream.enqueue(part), cancel: onStop }, { highWaterMark: 0 }),
  );
};

it('reads a body up to its bound, and stops the server behind it', async () => {
  // Each letter takes two bytes in UTF-8, so 3000 letters make 6000 bytes: a bound that counted
  // characters would fail here.
  const text = 'گھر'.repeat(1000);
  const size = Buffer.byteLength(text);
  expect(await readText(new Response(text), size)).toBe(text);
  await expect(readText(new Response(text), size - 1)).rejects.toThrow('too much');
  expect(await readText(new Response(null), 0)).toBe('');
  const stopped = vi.fn();
  const read = async () => {
    // Five parts come to exactly 5,000,000 and pass; the sixth throws, and leaving the loop
    // cancels the stream.
    for await (const _ of partsOf(endless(stopped), 5_000_000));
  };
  await expect(read()).rejects.toThrow('too much');
  expect(stopped).toHaveBeenCalledOnce();
});

it('reads no answer of brackets, whichever way they stand', () => {
  const half = 2_000_000;
  // One text is nested, the other flat with a single "[", so that only the count of "{" stops it.
  for (const text of ['['.repeat(half) + ']'.repeat(half), `[${'{},'.repeat(half)}1]`]) {
    expect(() => parseJson(text)).toThrow('brackets');
  }
  expect(parseJson('[{"a":"[{"}]')).toEqual([{ a: '[{' }]);
});

const updates = () =>
  createUpdates({ version: '1', fetch, portable: false } as Parameters<typeof createUpdates>[0]);

it.each<[service: string, ask: () => Promise<unknown>]>([
  ['a public service', () => get('https://service.example', true)],
  ['the cloud project', () => cloud.get('users/1')],
  ['the assistant', () => poll(fetch, '1')],
  ['the list of versions', () => updates().check(false)],
])('reads no endless answer of %s', async (_service, ask) => {
  const stopped = vi.fn();
  vi.stubGlobal('fetch', async () => endless(stopped));
  // Whether a caller rejects or copes is its own affair; only the cancelling counts.
  await ask().catch(() => {});
  expect(stopped).toHaveBeenCalledOnce();
});
