/*
 * Runs the announcer in a separate Node process inside a network namespace, where a network card
 * can be removed and plugged in again. The script is bundled in memory, handed over as an
 * argument, and reports one number on its standard output. Where such a namespace can't be made,
 * the test is skipped.
 */
import { spawnSync } from 'node:child_process';
import { buildSync } from 'esbuild';
import { expect, it } from 'vitest';

/** Runs in a network of its own: counts the cards on which the phones' questions come in. */
const TRIAL = `
import { execSync } from 'node:child_process';
import { readFileSync } from 'node:fs';
import { announce } from './announcer.ts';

const { setInterval } = globalThis;
globalThis.setInterval = (look, ms) => setInterval(look, ms / 50);
const plugIn = () =>
  execSync('ip link add card type veth peer far; ip addr add 192.168.7.2/24 dev card; ip link set card up; ip link set far up');
const listening = () => readFileSync('/proc/net/igmp', 'utf8').split('FB0000E0').length - 1;
const wait = () => new Promise((done) => setTimeout(done, 1000));

plugIn();
announce(8737);
await wait();
execSync('ip link del card');
await wait();
const without = listening();
plugIn();
await wait();
console.log(listening() - without);
process.exit();
`;

/** Not every system gives one to everybody. */
const inOwnNetwork = (...command: string[]) =>
  spawnSync('unshare', ['-rn', ...command], { encoding: 'utf8' });

it.runIf(inOwnNetwork('ip', 'link').status === 0)('is found again when the network was away', () => {
  // `resolveDir` is relative, so the tests must be started from the project's root.
  const { outputFiles } = buildSync({
    stdin: { contents: TRIAL, resolveDir: 'src/host/remote' },
    bundle: true,
    write: false,
    platform: 'node',
    format: 'esm',
    banner: { js: "import { createRequire } from 'node:module'; const require = createRequire('/');" },
  });
  const { stdout } = inOwnNetwork('node', '--input-type=module', '--eval', outputFiles[0]?.text ?? '');
  // The script divides intervals by 50, so the announcer looks every 100 ms and each wait of a
  // second covers several looks. It prints the count after the return minus the count while away:
  // 0 would mean deaf, 2 joined twice.
  expect(stdout).toBe('1\n');
});
