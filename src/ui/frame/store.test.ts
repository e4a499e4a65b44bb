/*
 * Pins down what callers of the store may count on when downloads fail, stall or grow too large,
 * when kept values are damaged, and when the storage is full. The tests replace the global
 * `fetch`, then look at the result and at the raw entries in `storage`, whose names carry the
 * prefix `tlv.`. Storage and stubs are shared by the tests, so both are reset after each one.
 * Within a test the order counts: later steps build on what earlier downloads left behind.
 */
import { afterEach, expect, it, vi } from 'vitest';
import { fetchCached, get, set, storage } from './store.ts';

afterEach(() => {
  vi.restoreAllMocks();
  vi.unstubAllGlobals();
  vi.useRealTimers();
  storage.clear();
});

const answer = (body: BodyInit | null, status = 200) =>
  vi.stubGlobal('fetch', async () => new Response(body, { status }));
const offline = () => vi.stubGlobal('fetch', () => Promise.reject(new TypeError('Failed to fetch')));

it('answers the last good download when there is no better one', async () => {
  offline();
  await expect(fetchCached('list', 'https://a')).rejects.toThrow('Failed to fetch');
  answer('', 404);
  await expect(fetchCached('list', 'https://a')).rejects.toThrow('HTTP 404');
  answer('{"good":1}');
  expect(await fetchCached('list', 'https://a', { json: true })).toEqual({ good: 1 });
  // Neither body is JSON or starts with a brace, so both checks turn it down, and the earlier copy
  // must survive despite status 200.
  for (const body of ['<html>', '']) {
    answer(body);
    expect(await fetchCached('list', 'https://a', { json: true })).toEqual({ good: 1 });
    expect(await fetchCached('list', 'https://a', { isGood: (text) => text.startsWith('{') })).toBe(
      '{"good":1}',
    );
  }
  offline();
  expect(await fetchCached('list', 'https://a')).toBe('{"good":1}');
  expect(get('cache.list')).toEqual({ good: 1 });
  storage.setItem('tlv.cache.list', '#EXTM3U');
  expect(get('cache.list', 'none')).toBe('none');
});

it('keeps a large download apart from what the viewer chose, whichever size it has the next day', async () => {
  const files = new Map<string, string>();
  // Keeps the text rather than the Response, whose body can be read just once.
  vi.stubGlobal('caches', {
    open: async () => ({
      put: async (address: string, body: Response) => void files.set(address, await body.text()),
      match: async (address: string) => files.has(address) && new Response(files.get(address)),
    }),
  });
  // The last round matters most: the 20 characters must win over the 200,000 kept elsewhere the
  // round before.
  for (const length of [10, 200_000, 20]) {
    answer('x'.repeat(length));
    await fetchCached('list', 'https://a');
    expect(storage.getItem('tlv.cache.list')?.length).toBe(length < 100 ? length : undefined);
    offline();
    await vi.waitFor(async () => expect(await fetchCached('list', 'https://a')).toHaveLength(length));
  }
});

it('answers a damaged value with the fallback', () => {
  const fallbacks = [0, '', true, [], {}];
  for (const kept of ['{', 'null', '1', '"a"', 'false', '[1]', '{"a":1}']) {
    storage.setItem('tlv.kept', kept);
    // A fallback that comes back itself means the kept value was refused. For `[1]` exactly one of
    // `[]` and `{}` may give way, though both are of type `object`.
    const good = fallbacks.filter((fallback) => get<unknown>('kept', fallback) !== fallback);
    expect(good.map((fallback) => typeof fallback)).toEqual(
      kept === '{' || kept === 'null' ? [] : [typeof JSON.parse(kept)],
    );
  }
  storage.setItem('tlv.kept', '['.repeat(9000) + ']'.repeat(9000));
  expect(get('kept', [])).toEqual([]);
});

it('gives up on a server that stops in the middle, not on a slow one', async () => {
  vi.useFakeTimers();
  let pass: ReadableStreamDefaultController<Uint8Array> | undefined;
  vi.stubGlobal('fetch', async (_: string, { signal }: RequestInit) => {
    const body = new ReadableStream<Uint8Array>({
      start(controller) {
        pass = controller;
        signal?.addEventListener('abort', () => controller.error(signal.reason));
      },
    });
    return new Response(body);
  });
  const download = fetchCached('slow', 'https://a').catch(String);
  // Five parts, 10 s apart, take 50 s without failing; only the 20 s of silence afterwards end the
  // download.
  for (let part = 0; part < 5; part += 1) {
    await vi.advanceTimersByTimeAsync(10_000);
    pass?.enqueue(new TextEncoder().encode('part'));
  }
  await vi.advanceTimersByTimeAsync(20_000);
  expect(await download).toContain('stopped answering');
});

it('gives up on what never ends', async () => {
  const part = new Uint8Array(5_000_000).fill(120);
  answer(new ReadableStream({ pull: (controller) => controller.enqueue(part) }));
  await expect(fetchCached('endless', 'https://a')).rejects.toThrow('too much');
});

it("lets downloads make room for the viewer's choices when the storage is full", async () => {
  const room = 400;
  const put = storage.setItem.bind(storage);
  vi.spyOn(storage, 'setItem').mockImplementation((name, text) => {
    const others = Array.from({ length: storage.length }, (_, at) => storage.key(at) ?? '').filter(
      (key) => key !== name,
    );
    // The entry's own old value doesn't count, as the new one replaces it.
    const used = others.reduce((sum, key) => sum + key.length + (storage.getItem(key)?.length ?? 0), 0);
    if (used + name.length + text.length > room) throw new DOMException('full', 'QuotaExceededError');
    put(name, text);
  });
  set('favorites', ['a']);
  for (const [key, length] of [
    ['small', 100],
    ['large', 200],
  ] as const) {
    answer('x'.repeat(length));
    await fetchCached(key, 'https://a');
  }
  answer('y'.repeat(300));
  expect(await fetchCached('large', 'https://a')).toHaveLength(300);
  // Takes 81 characters with its name. Beside `small` (115) and the old `large` (215) that would
  // be 411, over the 400; without `large` it is 196.
  set('favorites', ['a', 'b'.repeat(60)]);
  expect(get<string[]>('favorites')).toHaveLength(2);
  expect([storage.getItem('tlv.cache.small')?.length, storage.getItem('tlv.cache.large')]).toEqual([
    100,
    null,
  ]);
  expect(set('favorites', ['c'.repeat(400)])).toBe(false);
  expect(get<string[]>('favorites')).toHaveLength(2);
  // The businesses' pictures come with their list.
  expect(set('sponsors.list', ['d'.repeat(200)])).toBe(true);
  // Needs 221 characters, as does the sponsors' list: 442 together, so the list must go.
  expect(set('favorites', ['a', 'b'.repeat(200)])).toBe(true);
});
