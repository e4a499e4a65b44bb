/*
 * Replaces the global fetch with prepared answers, so that the client and its value encoding run
 * without a network. `answer` installs the replacement and returns it, which lets a test look at
 * the address and headers that were sent. Both fetch and the clock are global, so they are put
 * back after each test.
 */
import { afterEach, expect, it, vi } from 'vitest';
import { get, HttpError, list, patch, postForm, postJson } from './client.ts';
import { decode, encode } from './values.ts';

const answer = (text: string, status = 200) => {
  // A Response's body can be read only once, so each call gets a new one. The unused parameters
  // give `mock.calls` its types.
  const asked = vi.fn((_url: string, _init?: RequestInit) => Promise.resolve(new Response(text, { status })));
  vi.stubGlobal('fetch', asked);
  return asked;
};
afterEach(() => {
  vi.unstubAllGlobals();
  vi.useRealTimers();
});

it('types plain values as they are stored elsewhere, and reads every type', () => {
  const date = new Date(Date.UTC(2026, 0, 2, 3, 4, 5, 6));
  const typed = encode({
    date,
    whole: 3,
    part: 2.5,
    yes: true,
    none: null,
    list: ['a', 'b'],
    inner: { x: 1 },
  });
  // Not everything comes back as it went in: null is stored as an empty string, and a list as a
  // map keyed by index.
  expect(typed).toEqual({
    date: { timestampValue: '2026-01-02T03:04:05.006Z' },
    whole: { integerValue: '3' },
    part: { doubleValue: 2.5 },
    yes: { booleanValue: true },
    none: { stringValue: '' },
    list: { mapValue: { fields: { 0: { stringValue: 'a' }, 1: { stringValue: 'b' } } } },
    inner: { mapValue: { fields: { x: { integerValue: '1' } } } },
  });
  expect(decode({ mapValue: { fields: typed } })).toMatchObject({
    date,
    whole: 3,
    list: { 0: 'a' },
    none: '',
  });
  expect([decode({ nullValue: null }), decode({ arrayValue: {} }), decode({ mapValue: {} })]).toEqual([
    null,
    [],
    {},
  ]);
});

it.each([
  [400, '{"error": "slow_down"}', 'slow_down'],
  [403, '{"error": {"message": "PERMISSION_DENIED"}}', 'PERMISSION_DENIED'],
  [500, '<html>', 'HTTP 500'],
])('a %i with %s fails with "%s"', async (status, text, message) => {
  answer(text, status);
  await expect(get('users/1')).rejects.toEqual(new HttpError(status, message));
});

it('tells a missing document from a failure, and an empty answer from none', async () => {
  answer('{}', 404);
  expect(await get('users/1')).toBeNull();
  // An empty body is not JSON; the client must give {} for it without parsing.
  answer('');
  expect(await postForm('https://x.example', { a: 'b c' })).toEqual({});
});

it('names only the fields it sets, and lists documents by their ids', async () => {
  const asked = answer('{}');
  await patch('usage/1', { 'a b': 1, c: 'x' }, 'secret');
  expect(asked.mock.calls[0]?.[0]).toMatch(
    /\/usage\/1\?updateMask.fieldPaths=a%20b&updateMask.fieldPaths=c$/,
  );
  expect(asked.mock.calls[0]?.[1]?.headers).toMatchObject({ authorization: 'Bearer secret' });
  // A query row may hold only a read time. It is skipped, and s1 is the last part of the other
  // row's name.
  answer(
    '[{"readTime": "now"}, {"document": {"name": "p/documents/sponsors/s1", "fields": {"n": {"integerValue": "2"}}}}]',
  );
  expect(await list('sponsors')).toEqual([['s1', { n: 2 }]]);
});

it('gives up on a body that stalls', async () => {
  vi.useFakeTimers();
  vi.stubGlobal('fetch', (_url: string, { signal }: RequestInit) => {
    const body = new ReadableStream({
      start: (stream) => signal?.addEventListener('abort', () => stream.error(signal.reason)),
    });
    return Promise.resolve(new Response(body));
  });
  // The expectation is attached before the clock moves, or the rejection would come while nobody
  // handles it.
  const failed = expect(postJson('https://x.example', {})).rejects.toMatchObject({ name: 'AbortError' });
  await vi.advanceTimersByTimeAsync(20_000);
  await failed;
});
