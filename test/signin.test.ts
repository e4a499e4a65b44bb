// Accounts in the running program: a build that can sign in, worked with the remote alone.
import { execFileSync } from 'node:child_process';
import { rmSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { afterAll, beforeAll, expect, it } from 'vitest';
import { type Cloud, cloudProject } from '../standin/cloud.ts';
import { type StandIn, startStandIn } from '../standin/server.ts';
import { SERVICES } from '../standin/services.ts';
import { newFolder, type Program, startProgram, tellPage, until } from './program.ts';

const SECRET = 'a-secret-of-the-build';
const folder = newFolder();
const dist = join(folder, 'dist');
let cloud: Cloud;
let standIn: StandIn;
let program: Program;

beforeAll(async () => {
  const config = join(folder, 'config.json');
  writeFileSync(
    config,
    JSON.stringify({ oauthService: 'https://oauth.standin.test', tvClientSecret: SECRET }),
  );
  execFileSync(process.execPath, ['scripts/build.js', dist], {
    env: { ...process.env, PARLUNE_CONFIG: config },
  });
  cloud = cloudProject();
  standIn = await startStandIn([cloud.service, ...SERVICES]);
  program = await startProgram({ dist, standIn, userData: join(folder, 'user') });
});
// The program goes first, as its user data lies in the folder that is removed at the end. The
// question marks let this run also when the preparation broke off halfway.
afterAll(async () => {
  await program?.stop();
  await standIn?.close();
  rmSync(folder, { recursive: true, force: true, maxRetries: 10 });
});

const shows = (selector: string) =>
  until(() => program.page.locator(selector).first().isVisible(), `${selector} on the screen`);
const said = (text: string) =>
  until(async () => (await program.page.locator('.signin-status').textContent())?.includes(text), text);

/** A hidden window sends its report, which needs a new token. */
function refuse(email: string): Promise<void> {
  // The page's clock is set two hours ahead and stays there, so the token it holds counts as run
  // out; the event then makes it ask for a new one, which the disabled account is denied. Clock
  // and hidden state last until the page is loaded anew.
  cloud.disable(email);
  return program.page.evaluate(() => {
    const later = Date.now() + 2 * 3_600_000;
    Date.now = () => later;
    Object.defineProperty(document, 'hidden', { value: true, configurable: true });
    document.dispatchEvent(new Event('visibilitychange'));
  });
}

it('signs in with a code typed on the phone, and keeps nothing of it in the clear', async () => {
  await shows('.signin');
  const code = await until(() => program.page.locator('.signin-code').textContent(), 'a code');
  cloud.answerCode(code, { email: 'amina@example.com', displayName: 'Amina' });
  await shows('.home');
  expect(await program.page.locator('.signin').count()).toBe(0);
  const record = await until(
    () => [...cloud.documents].find(([path]) => path.startsWith('users/'))?.[1],
    'the start record',
  );
  expect(record).toMatchObject({ name: { stringValue: 'Amina' }, signIn: { stringValue: 'Google' } });
  // What the engine has written so far, and what it holds.
  const stored = await program.page.evaluate(() => JSON.stringify({ ...localStorage }));
  const kept = cloud.refreshTokens();
  // Without this an empty list would let the loop below pass with nothing checked.
  expect(kept).toHaveLength(1);
  for (const token of kept) {
    expect(stored).not.toContain(token);
    // grep ends with 1 when it finds nothing, and execFileSync throws on that; -a makes it read
    // the engine's binary files as text.
    expect(() => execFileSync('grep', ['-rqa', token, program.userData])).toThrow();
  }
});

it('stays signed in when it is closed and started again', async () => {
  const { userData } = program;
  // Compared as text, since a new start writes the record again and something in it must differ.
  const opened = () => JSON.stringify([...cloud.documents].find(([path]) => path.startsWith('users/')));
  const before = opened();
  await program.stop();
  program = await startProgram({ dist, standIn, userData });
  await shows('.home');
  expect(await program.page.locator('.signin').count()).toBe(0);
  await until(() => opened() !== before, 'the next start record');
});

it('asks to sign in again over the home screen when the account is refused, also by e-mail', async () => {
  const { page } = program;
  const isPlaying = () =>
    page.evaluate(() => [...document.querySelectorAll('video')].some(({ paused }) => !paused));
  await tellPage(page, 'remote', { cmd: 'go', arg: '101' });
  await until(isPlaying, 'a picture');
  // Whatever is open then, the screen comes over it, and what the phone opens comes under it.
  await page.getByText('Settings').dispatchEvent('click');
  await refuse('amina@example.com');
  await shows('.signin');
  await said('Waiting');
  // A trial click presses nothing but fails if another element lies over the button, such as the
  // Settings box opened before.
  await page.getByText('Use email').click({ trial: true });
  await until(async () => !(await isPlaying()), 'the end of the sound');
  await tellPage(page, 'remote', { cmd: 'go', arg: '2' });
  await shows('.full');
  // The full player has just opened underneath, yet the keys must still go to the sign-in.
  await program.press('Enter');
  await program.page.keyboard.type('bilal@example.com');
  await program.press('ArrowDown');
  await program.page.keyboard.type('wrong');
  await program.press('Enter');
  await said('The email or password is wrong');
  await program.press('ArrowDown', 'ArrowDown', 'ArrowLeft', 'Enter');
  await until(
    () => program.page.getByText('Create your Parlune Dudav account').isVisible(),
    'the new account',
  );
  await program.page.keyboard.type('Bilal');
  await program.press('ArrowDown');
  await program.page.keyboard.type('bilal@example.com');
  await program.press('ArrowDown');
  await program.page.keyboard.type('a good one');
  await program.press('Enter');
  await until(async () => (await page.locator('.signin').count()) === 0, 'the end of the sign-in');
  // Once the sign-in has gone, the focus has to be in what stayed open under it, so that the
  // remote still has something to work on.
  expect(await page.evaluate(() => Boolean(document.activeElement?.closest('.full, .dialog')))).toBe(true);
});

it('silences a recitation, too, until somebody has signed in', async () => {
  const { page } = program;
  // Undoes the changed clock and hidden state that `refuse` left in the page.
  await page.reload();
  await shows('.home');
  await page.locator('.btn.bar', { hasText: 'Quran' }).click();
  for (const key of ['read', 'surah-2', 'ayah-4']) await page.locator(`[data-key="${key}"]`).click();
  await shows('[data-key=play][title=Pause]');
  await refuse('bilal@example.com');
  await shows('.signin');
  await shows('[data-key=play][title=Play]');
  const code = await until(() => page.locator('.signin-code').textContent(), 'a code');
  cloud.answerCode(code, { email: 'sara@example.com', displayName: 'Sara' });
  // The recitation was stopped by the refusal, not by a press, so it goes on by itself once
  // somebody is signed in, here even with another account.
  await shows('[data-key=play][title=Pause]');
  expect(await page.locator('.signin').count()).toBe(0);
});
