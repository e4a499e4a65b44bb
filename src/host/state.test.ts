/*
 * Writes store files by hand into fresh temporary folders and checks what openState makes of them
 * and what save leaves on the disk.
 */
import { mkdtempSync, readFileSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { expect, it } from 'vitest';
import { openState, STORE_FILE } from './state.ts';

const folder = () => mkdtempSync(join(tmpdir(), 'parlune-state-'));

// The cut and the empty text don't parse, the next four parse but are no plain object, and the
// last two lose just their remoteOn, which is no boolean.
it.each(['{"remoteOn": tr', 'null', '[1]', '"text"', '7', '', '{"remoteOn": "no"}', '{"remoteOn": 1}'])(
  'takes a file holding %j for no file',
  (text) => {
    const place = folder();
    writeFileSync(join(place, STORE_FILE), text);
    const { state, save } = openState(place);
    expect(state).toEqual({});
    state.remoteOn = true;
    save();
    expect(openState(place).state).toEqual({ remoteOn: true });
  },
);

it('writes back what it does not know, and never reads what an interrupted save left', () => {
  const place = folder();
  writeFileSync(join(place, STORE_FILE), '{"other": [1], "remoteOn": false}');
  writeFileSync(join(place, `${STORE_FILE}.tmp`), '{"half": ');
  const { state, save } = openState(place);
  state.remoteOn = true;
  save();
  // A changed field keeps its place, and the text is indented by one space.
  expect(readFileSync(join(place, STORE_FILE), 'utf8')).toBe(
    '{\n "other": [\n  1\n ],\n "remoteOn": true\n}',
  );
});
