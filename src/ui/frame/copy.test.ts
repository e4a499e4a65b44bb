/*
 * Checks how a start of the window brings the engine's storage and the host's copy back together.
 * `disk` plays the storage and `copies` the host; both live on between starts, while the store is
 * loaded anew each time and does its comparing as it loads. Between two starts a test spoils one
 * side, then compares what `start` answers, which is the disk without its counter, and what the
 * host was told. Each test begins with both sides empty.
 */
import { beforeEach, expect, it, vi } from 'vitest';
import type { Change } from '../../bridge.ts';

/** The engine's storage as it lies on its disk. */
let disk: Record<string, string>;
/** Letters, as many as the engine takes. */
const ROOM = 5 * 1024 * 1024;
/** The host's copy. */
let copies: Map<string, Change>;
let set: (name: string, value: unknown) => void;
let remove: (name: string) => void;

/** A start of the window, with what both sides kept. */
async function start(): Promise<Record<string, string>> {
  // Without it the import below would answer the store already loaded, and nothing would be
  // compared.
  vi.resetModules();
  vi.stubGlobal('pc', {
    kept: [...copies.values()],
    // One change for each key, the latest; a Map keeps a key's first place, so `kept` need not be
    // in number order.
    keep: (change: Change) => copies.set(change[1], change),
  });
  vi.stubGlobal('localStorage', {
    get length() {
      return Object.keys(disk).length;
    },
    key: (index: number) => Object.keys(disk)[index] ?? null,
    getItem: (key: string) => disk[key] ?? null,
    setItem(key: string, text: string) {
      const others = Object.entries(disk).filter(([other]) => other !== key);
      const used = others.reduce((sum, [other, kept]) => sum + other.length + kept.length, 0);
      if (used + key.length + text.length > ROOM) throw new DOMException('full', 'QuotaExceededError');
      disk[key] = text;
    },
    removeItem: (key: string) => void delete disk[key],
  });
  vi.stubGlobal('addEventListener', () => {});
  ({ set, remove } = await import('./store.ts'));
  const { changes, ...chosen } = disk;
  return chosen;
}
const copied = () => Object.fromEntries([...copies.values()].map(([, key, text]) => [key, text]));

beforeEach(() => {
  disk = {};
  copies = new Map();
});

it('puts back what the engine had not yet written, and what it lost altogether', async () => {
  await start();
  set('kept', 1);
  set('changed', 1);
  set('removed', 1);
  const written = { ...disk };
  set('changed', 2);
  remove('removed');
  set('added', 3);
  const chosen = { 'tlv.kept': '1', 'tlv.changed': '2', 'tlv.added': '3' };
  for (const left of [written, {}, { 'tlv.cache.list': 'a' }]) {
    disk = { ...left };
    expect(await start()).toMatchObject(chosen);
    expect(disk).not.toHaveProperty(['tlv.removed']);
  }
});

it('gives the host what it has not heard of, and no download', async () => {
  disk = {
    'tlv.favorites': '["a"]',
    'blockburst.best': '9',
    'tlv.cache.list': 'long',
    'tlv.mychannels': '{}',
  };
  const before = { ...disk };
  expect(await start()).toEqual(before);
  expect(copied()).toEqual({ 'tlv.favorites': '["a"]', 'blockburst.best': '9' });
  // A version that tells the host nothing ran in between.
  disk['tlv.favorites'] = '["b"]';
  // The counter on the disk is still level with the host's newest number, so the disk's text wins.
  await start();
  expect(copied()['tlv.favorites']).toBe('["b"]');
  // The host's last second was lost, with a removal in it.
  const old = new Map(copies);
  remove('favorites');
  copies = old;
  // Now the disk's counter is ahead of the host's, so the missing entry counts as removed and not
  // as lost.
  expect(await start()).toEqual({ 'blockburst.best': '9', 'tlv.cache.list': 'long', 'tlv.mychannels': '{}' });
  expect(copied()['tlv.favorites']).toBeNull();
});

it("starts on a storage that visited pages have filled, with room for saved games, and without the engine's profile", async () => {
  // Names count too: 70 less 19 for the history's name, 12 for the game's entry and 8 for the
  // counter leaves 31 letters free in `full`.
  const history = 'x'.repeat(ROOM - 70);
  const chosen = { 'tlv.favorites': '["a"]', 'a-game.best': '9' };
  const full = { 'tlv.browser.history': history, 'a-game.best': '9', changes: '2' };
  for (const left of [full, {}]) {
    disk = { ...left };
    copies = new Map([
      ['tlv.browser.history', [1, 'tlv.browser.history', history]],
      ['a-game.best', [2, 'a-game.best', '9']],
      ['tlv.favorites', [3, 'tlv.favorites', '["a"]']],
    ]);
    expect(await start()).toEqual(chosen);
    expect(copied()).toEqual({ ...chosen, 'tlv.browser.history': null });
  }
});

it('starts with any number of keys', async () => {
  // So many that handing them to one call as separate arguments could overflow the stack.
  for (let key = 0; key < 140_000; key += 1) copies.set(`${key}`, [key, `${key}`, null]);
  copies.set('tlv.kept', [140_000, 'tlv.kept', '1']);
  expect(await start()).toEqual({ 'tlv.kept': '1' });
});
