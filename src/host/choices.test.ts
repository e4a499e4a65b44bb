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
import { afterEach, beforeEach, expect, it } from 'vitest';
import { CHOICES_FILE, openChoices } from './choices.ts';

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
