import {
  appendFileSync,
  mkdtempSync,
  readFileSync,
  rmSync,
  statSync,
  truncateSync,
  writeFileSync,
} from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { CHOICES_FILE, openChoices } from './choices.ts';

/** Letters that the disk takes with one write. */
const disk = vi.hoisted(() => ({ room: Number.POSITIVE_INFINITY }));
vi.mock('node:fs', async (original) => {
  const fs = await original<typeof import('node:fs')>();
  const writeFileSync = (file: number, text: string) => {
    fs.writeFileSync(file, text.slice(0, disk.room));
    if (text.length > disk.room) throw new Error('ENOSPC');
  };
  return { ...fs, writeFileSync };
});

let folder: string;
let file: string;
beforeEach(() => {
  folder = mkdtempSync(join(tmpdir(), 'choices-'));
  file = join(folder, CHOICES_FILE);
});
afterEach(() => rmSync(folder, { recursive: true }));

it('loses no more than the line that is damaged', () => {
  const first = openChoices(folder);
  first.add([1, 'a', 'اردو\n']);
  first.add([2, 'b', '1']);
  first.add([3, 'b', '2']);
  first.add([4, 'c', '3']);
  // A kill in the middle of the last line, and what a power cut leaves.
  truncateSync(file, statSync(file).size - 3);
  openChoices(folder).add([5, 'd', null]);
  appendFileSync(file, '\0\0\0\n{}\n[1]\n["x","y","z"]\n[7,"e",{}]');
  openChoices(folder).add([6, 'f', '']);
  expect(openChoices(folder).all()).toEqual([
    [1, 'a', 'اردو\n'],
    [3, 'b', '2'],
    [5, 'd', null],
    [6, 'f', ''],
  ]);
});

it('keeps its file small, and the last change of each key in it', () => {
  const choices = openChoices(folder, 1000);
  choices.add([1, 'old', 'kept']);
  for (let number = 2; number < 200; number += 1) choices.add([number, `k${number % 3}`, 'x'.repeat(50)]);
  expect(readFileSync(file).length).toBeLessThan(1500);
  writeFileSync(`${file}.tmp`, 'half');
  expect(openChoices(folder).all()).toEqual(choices.all());
  expect(choices.all()).toHaveLength(4);
});

it('keeps on a full disk what it had, and brings the rest when there is room', () => {
  const choices = openChoices(folder, 200);
  choices.add([1, 'a', '1']);
  disk.room = 20;
  for (let number = 2; number < 20; number += 1) choices.add([number, 'a', 'x'.repeat(number * 9)]);
  choices.add([20, 'b', '1'.repeat(30)]);
  expect(openChoices(folder).all()).toEqual([[1, 'a', '1']]);
  disk.room = Number.POSITIVE_INFINITY;
  choices.add([21, 'c', '1']);
  expect(openChoices(folder).all()).toEqual(choices.all());
});

it('has room for any number of keys', () => {
  const keys = Array.from({ length: 140_000 }, (_, number) => JSON.stringify([number, `${number}`, '1']));
  writeFileSync(file, keys.join('\n'));
  openChoices(folder, 1000).add([140_000, 'last', '1']);
  expect(openChoices(folder).all()).toHaveLength(140_001);
});
