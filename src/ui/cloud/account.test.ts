import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { type Cloud, cloudProject } from '../../../standin/cloud.ts';
import { fetchFrom } from '../../../test/outside.ts';

// Vitest hoists this above the imports, and resetting the modules doesn't undo it.
vi.mock('../../build.ts', () => ({ BUILD: { version: '1.0.0', matches: '', tvClientSecret: 'secret' } }));

let cloud: Cloud;
let account: typeof import('./account.ts');
let storage: Storage;

beforeEach(async () => {
  vi.useFakeTimers();
  cloud = cloudProject();
  vi.stubGlobal('fetch', vi.fn(fetchFrom([cloud.service])));
  // Protection is a mere prefix with base64, enough to tell a protected token from a plain one.
  // Text without the prefix opens as null.
  vi.stubGlobal('pc', {
    protect: async (text: string) => `locked:${btoa(text)}`,
    unprotect: async (text: string) => (text.startsWith('locked:') ? atob(text.slice(7)) : null),
  });
  vi.resetModules();
  account = await import('./account.ts');
  // Imported after the reset, so that this is the same store instance that the account module
  // uses.
  ({ storage } = await import('../frame/store.ts'));
});
afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
});

/**
 * The spaces around name and address are there to be trimmed.
 */
const signUp = () => account.signUpWithEmail(' Amna ', ' amna@home.example ', 'secret7');

it('keeps a new account without its token in the clear, and tells who signed in', async () => {
  const told = vi.fn();
  account.onChange(told);
  expect(await signUp()).toMatchObject({ name: 'Amna', email: 'amna@home.example' });
  expect(told).toHaveBeenCalledOnce();
  expect(account.usesPassword()).toBe(true);
  expect(JSON.parse(storage.getItem('tlv.account') ?? '').refresh).toMatch(/^locked:/);
  account.signOut();
  // The second sign-out finds no account and tells nobody, which leaves two calls: one for signing
  // up, one for signing out.
  account.signOut();
  expect(told).toHaveBeenCalledTimes(2);
  expect(account.user()).toBeNull();
  // The name comes from the service this time, so signing up must have sent it there too.
  expect(await account.signInWithEmail('amna@home.example', 'secret7')).toMatchObject({ name: 'Amna' });
});

it.each([
  ['signInWithEmail', ['a@b.example', 'wrong'], 'The email or password is wrong. Check them and try again.'],
  ['signUpWithEmail', ['', 'a@b.example', 'short'], 'The password needs at least 6 characters.'],
  ['signUpWithEmail', ['', 'nobody', 'secret7'], "That doesn't look like an email address."],
  ['sendPasswordReset', ['a@b.example'], 'The email or password is wrong. Check them and try again.'],
] as const)('%s(%j) fails in plain words', async (call, words, message) => {
  // The functions take different parameters, so the cast gives them one common shape.
  await expect((account[call] as (...words: string[]) => Promise<unknown>)(...words)).rejects.toThrow(
    message,
  );
});

// The first matching pattern decides, and a code that matches none is shown as it is.
it.each([
  ['', 'Check the internet connection and try again.'],
  ['The operation was aborted', 'Check the internet connection and try again.'],
  ['SOMETHING_NEW', 'SOMETHING_NEW'],
  ['HTTP 503', 'Something went wrong. Try again.'],
  ['Unexpected token \'<\', "<html>" is not valid JSON', 'Check the internet connection and try again.'],
])('puts %j as "%s"', (code, text) => expect(account.friendly(code)).toBe(text));

it('renews a token in its last minute, once for all who ask', async () => {
  await signUp();
  const first = await account.token();
  // A token of one hour counts as fresh for 3,540,000 ms, a minute less than its life. This step
  // stops a second short of that, and the next one goes a second past it.
  vi.advanceTimersByTime(3_539_000);
  expect(await account.token()).toBe(first);
  vi.advanceTimersByTime(2000);
  // The second call comes while the first refresh is running and waits for the same promise.
  const [second, third] = await Promise.all([account.token(), account.token()]);
  expect(second).not.toBe(first);
  expect(third).toBe(second);
  // What came with the new one renews it in its turn.
  vi.advanceTimersByTime(3_541_000);
  expect(await account.token()).not.toBe(second);
});

it('renews a token in time, also after somebody has set the clock back', async () => {
  await signUp();
  const first = await account.token();
  vi.advanceTimersByTime(3_000_000);
  // The token is 50 minutes old and the clock now reads two hours earlier. Age taken from the
  // clock would be negative, and the token would seem fresh long after it ran out; measured as
  // elapsed time, it is stale ten minutes later.
  vi.setSystemTime(Date.now() - 7_200_000);
  expect(await account.token()).toBe(first);
  vi.advanceTimersByTime(600_000);
  expect(await account.token()).not.toBe(first);
});

it('signs out when the account is gone, and only then', async () => {
  await signUp();
  vi.advanceTimersByTime(3_600_000);
  const working = globalThis.fetch;
  vi.stubGlobal('fetch', async () => new Response('', { status: 503 }));
  await expect(account.token()).rejects.toThrow('HTTP 503');
  expect(account.user()).not.toBeNull();
  vi.stubGlobal('fetch', working);
  cloud.disable('amna@home.example');
  await expect(account.token()).rejects.toThrow('USER_DISABLED');
  expect(account.user()).toBeNull();
});

// Only a message that begins with one of the listed codes signs out, in upper or lower case. "API
// key expired" concerns the program's key and not the viewer's token, and a hotel's sign-in page
// says nothing about the account.
it.each([
  [400, '{"error":{"message":"API key expired. Please renew the API key."}}', true],
  [403, '{"error":{"message":"Quota exceeded for quota metric \'Token requests\'"}}', true],
  [403, '<h1>Sign in to the hotel</h1>', true],
  [400, '{"error":{"message":"TOKEN_EXPIRED : The credential is no longer valid."}}', false],
  [400, '{"error":"invalid_grant"}', false],
])('after a %i with %s the viewer is still signed in: %s', async (status, body, isIn) => {
  await signUp();
  vi.advanceTimersByTime(3_600_000);
  vi.stubGlobal('fetch', async () => new Response(body, { status }));
  await expect(account.token()).rejects.toThrow();
  expect(account.user() !== null).toBe(isIn);
});

it('leaves a new sign-in alone when the answer to an older refresh comes late', async () => {
  await signUp();
  vi.advanceTimersByTime(3_600_000);
  // The refresh has noted the current generation before the sign-out below moves it on, so it
  // gives up once it resumes. The expectation is attached at once, or the rejection would be
  // unhandled while the new sign-up is awaited.
  const late = expect(account.token()).rejects.toThrow('Not signed in');
  account.signOut();
  await account.signUpWithEmail('', 'bilal@home.example', 'secret8');
  await late;
  expect(account.user()?.email).toBe('bilal@home.example');
  await expect(account.token()).resolves.toBeTruthy();
});

it('asks to sign in again when the kept token no longer opens', async () => {
  // Written straight to storage, with a token that unprotect can't open. The uid must not be
  // empty, or the account would count as damaged and never get as far as opening the token.
  storage.setItem(
    'tlv.account',
    JSON.stringify({ uid: 'u', name: '', email: '', provider: 'google', refresh: 'x' }),
  );
  await expect(account.token()).rejects.toThrow('Not signed in');
  expect(account.user()).toBeNull();
});

async function waitForGoogle(answer?: Parameters<Cloud['answerCode']>[1], cancelled = () => false) {
  const code = await account.startGoogle();
  // Both outcomes become text here, so a rejection is already handled when it happens while the
  // timers advance.
  const result = account.awaitGoogle(code, cancelled).then(
    (user) => user.email,
    (error) => error.message,
  );
  await vi.advanceTimersByTimeAsync(2500);
  if (answer) cloud.answerCode(code.userCode, answer);
  // Long enough for a code that nobody answers to run out. The async form lets the promises
  // between two polls settle.
  await vi.advanceTimersByTimeAsync(1_900_000);
  return result;
}

// The calls are wrapped in functions because the account module is loaded only when a test begins.
it.each([
  ['for a code', () => account.startGoogle()],
  ['by e-mail', () => account.signInWithEmail('a@b.example', 'secret7')],
])('says so when there is no connection to ask %s, or an answer with nothing in it', async (_what, ask) => {
  vi.stubGlobal('fetch', () => Promise.reject(new TypeError('Failed to fetch')));
  await expect(ask()).rejects.toThrow('Check the internet connection and try again.');
  vi.stubGlobal('fetch', async () => Response.json({}));
  await expect(ask()).rejects.toThrow('Something went wrong. Try again.');
});

it('waits for the code on the phone, however that ends', async () => {
  expect(await waitForGoogle({ email: 'sara@mail.example', displayName: 'Sara' })).toBe('sara@mail.example');
  expect(account.usesPassword()).toBe(false);
  expect(await waitForGoogle('denied')).toBe('Sign-in was cancelled on the phone.');
  expect(await waitForGoogle()).toBe('The code ran out. Try again for a new one.');
  // Cancelling is noticed after the first pause, before the service is asked, so the approval is
  // never used.
  expect(await waitForGoogle({ email: 'x@y.example', displayName: '' }, () => true)).toBe('cancelled');
  // None of the three failures has touched the earlier sign-in.
  expect(account.user()?.email).toBe('sara@mail.example');
});
