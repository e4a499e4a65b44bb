/*
 * Gives rename mock moves that fail with chosen codes and counts the tries, so no file is touched.
 */
import { expect, it, vi } from 'vitest';
import { rename } from './rename.ts';

const failure = (code: string) => Object.assign(new Error(code), { code });

it('waits for whoever holds the file for a moment, and for nothing else', () => {
  const held = vi.fn();
  for (const code of ['EBUSY', 'EPERM', 'EACCES']) {
    held.mockImplementationOnce(() => {
      throw failure(code);
    });
  }
  // The three queued failures cost waits of 10, 20 and 40 ms; the fourth call succeeds.
  rename('a', 'b', held);
  expect(held).toHaveBeenCalledTimes(4);
  const missing = vi.fn(() => {
    throw failure('ENOENT');
  });
  expect(() => rename('a', 'b', missing)).toThrow('ENOENT');
  expect(missing).toHaveBeenCalledTimes(1);
});
