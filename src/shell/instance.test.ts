/*
 * Runs several copies inside one process, against the system's real named endpoints. The mocked
 * callback plays the first copy's answer: true means it stays, false that it is ending.
 */
import { expect, it, vi } from 'vitest';
import { takeInstance } from './instance.ts';

it('turns a second copy away, and lets one that comes while the first is ending take its place', async () => {
  const folder = `/nowhere/${crypto.randomUUID()}`;
  const told = vi.fn(() => true);
  const first = await takeInstance(folder, told);
  expect(await takeInstance(folder, told)).toBeNull();
  told.mockReturnValue(false);
  const next = takeInstance(folder, told);
  // Release only once the second copy has been asked and waits; released sooner, the name would
  // simply be free and no waiting tested.
  await vi.waitFor(() => expect(told).toHaveBeenCalledTimes(2), 10_000);
  await first?.release();
  await (await next)?.release();
  expect(await next).not.toBeNull();
});

it('gives up on a copy that never ends', async () => {
  const folder = `/nowhere/${crypto.randomUUID()}`;
  const hung = await takeInstance(folder, () => false);
  await expect(takeInstance(folder, () => false, 100)).rejects.toThrow('does not answer');
  await hung?.release();
});
