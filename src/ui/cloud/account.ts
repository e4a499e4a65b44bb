// The viewer's account: signing in with a code typed on a phone or with an e-mail address, and a valid token
// for the cloud project's services. The refresh token is kept only in the system's protected form.
import { CONFIG } from '../../config.ts';
import * as store from '../frame/store.ts';
import { listeners, SECOND, stopwatch } from '../frame/util.ts';
import { HttpError, postForm, postJson } from './client.ts';
import { FIREBASE } from './project.ts';
import { identity, protect, renew } from './tokens.ts';

export interface SavedAccount {
  uid: string;
  name: string;
  email: string;
  provider: 'google' | 'password';
  /** Protected. */
  refresh?: string;
  location?: 'yes' | 'no';
  locationAt?: number;
  /** A key of the choices offered, or "skip". */
  heard?: string;
  heardAt?: number;
}

export interface AccountUser {
  uid: string;
  name: string;
  email: string;
}

interface DeviceCode {
  userCode: string;
  url: string;
  deviceCode: string;
  /** Seconds between two questions. */
  interval: number;
  expiresAt: number;
}

interface SignedIn {
  localId: string;
  email?: string;
  displayName?: string;
  fullName?: string;
  idToken: string;
  refreshToken: string;
  expiresIn?: string;
}

const KEY = 'account';
const RENEW_BEFORE_MS = 60_000;
const HOUR_S = 3600;
const NO_CONNECTION = 'Check the internet connection and try again.';
const UNCLEAR = 'Something went wrong. Try again.';
const CODE_RAN_OUT = 'The code ran out. Try again for a new one.';

const changed = listeners();
export const onChange = changed.add;
let device = 'PC';
let idToken: { text: string; isFresh(): boolean } | undefined;
let refreshing: Promise<string> | undefined;
/** Moves on with every sign-in and sign-out: an answer meant for an earlier account is no longer wanted. */
let generation = 0;

/** A damaged one is none: the viewer signs in again. */
export function savedAccount(): SavedAccount | undefined {
  const account = store.get<Partial<SavedAccount>>(KEY, {});
  return account.uid && typeof account.email === 'string' ? (account as SavedAccount) : undefined;
}

export function user(): AccountUser | null {
  const account = savedAccount();
  return account?.refresh ? { uid: account.uid, name: account.name, email: account.email } : null;
}

export const isAdmin = () => savedAccount()?.email.toLowerCase() === FIREBASE.adminEmail;
export const usesPassword = () => savedAccount()?.provider === 'password';
export const deviceName = () => device;

export function setDevice(name: string): void {
  device = name || 'PC';
}

/** Changes the saved account, if there is one: the answers that the viewer gave. */
export function keepAnswers(answers: Partial<SavedAccount>): void {
  const account = savedAccount();
  if (account) store.set(KEY, { ...account, ...answers });
}

const FRIENDLY: readonly [RegExp, string][] = [
  [/^EMAIL_EXISTS/, "There's already an account with this email. Sign in instead, or use Forgot password."],
  [
    /^(INVALID_LOGIN_CREDENTIALS|INVALID_PASSWORD|EMAIL_NOT_FOUND)/,
    'The email or password is wrong. Check them and try again.',
  ],
  [/^(INVALID_EMAIL|MISSING_EMAIL)/, "That doesn't look like an email address."],
  [/^(WEAK_PASSWORD|MISSING_PASSWORD)/, 'The password needs at least 6 characters.'],
  [/^USER_DISABLED/, 'This account has been turned off. Please contact us.'],
  [/^TOO_MANY_ATTEMPTS/, 'Too many tries. Wait a few minutes and try again.'],
  [
    /^(OPERATION_NOT_ALLOWED|PASSWORD_LOGIN_DISABLED)/,
    "Email sign-in isn't switched on yet. Please use Google for now.",
  ],
  [/^$|^Failed to fetch$|abort|not valid JSON/i, NO_CONNECTION],
  // The service itself has said nothing.
  [/^HTTP \d+$/, UNCLEAR],
];

/** What an error of the identity service means, in plain words. */
export function friendly(code: string): string {
  return FRIENDLY.find(([pattern]) => pattern.test(code))?.[1] ?? code;
}

/**
 * The token service refuses the viewer's own token: only a new sign-in helps. Any other refusal, as of the program's
 * key, may pass, and would meet all viewers at once.
 */
const SIGNS_OUT = /^(INVALID_REFRESH_TOKEN|TOKEN_EXPIRED|USER_DISABLED|USER_NOT_FOUND|INVALID_GRANT)\b/i;

const textOf = (error: unknown) => (error instanceof Error ? error.message : String(error));

function keepToken(text: string, seconds: unknown): void {
  const age = stopwatch();
  const life = (Number(seconds) || HOUR_S) * SECOND - RENEW_BEFORE_MS;
  idToken = { text, isFresh: () => age() < life };
}

async function remember(
  answer: SignedIn,
  name: string,
  provider: SavedAccount['provider'],
): Promise<AccountUser> {
  if (!answer.localId || !answer.refreshToken) throw new Error(UNCLEAR);
  const account: SavedAccount = { uid: answer.localId, name, email: answer.email ?? '', provider };
  const refresh = await protect(answer.refreshToken);
  if (refresh === undefined) throw new Error("This computer can't keep the sign-in safely.");
  generation += 1;
  store.set(KEY, { ...account, refresh });
  keepToken(answer.idToken, answer.expiresIn);
  changed.tell();
  return { uid: account.uid, name, email: account.email };
}

/** The same answer; when it fails, it does so in plain words. */
const plainly = <Answer>(answer: Promise<Answer>): Promise<Answer> =>
  answer.catch((error) => {
    throw new Error(friendly(textOf(error)));
  });

const signIn = (call: string, body: object) => plainly(postJson<SignedIn>(identity(call), body));

export async function startGoogle(): Promise<DeviceCode> {
  const answer = await plainly(
    postForm<Record<string, string>>(`${CONFIG.oauthService}/device/code`, {
      client_id: FIREBASE.tvClientId,
      scope: 'openid email profile',
    }),
  );
  // Nobody would ever answer a code that isn't there.
  if (!answer.user_code || !answer.device_code) throw new Error(UNCLEAR);
  return {
    userCode: answer.user_code,
    url: answer.verification_url || CONFIG.devicePage,
    deviceCode: answer.device_code,
    interval: Math.max(1, Number(answer.interval) || 5),
    expiresAt: Date.now() + (Number(answer.expires_in) || 1800) * SECOND,
  };
}

/** The phone's answer to the code, or nothing while the viewer still types it. */
async function askDevice(code: DeviceCode): Promise<{ id_token: string } | 'wait' | 'slower'> {
  try {
    return await postForm(`${CONFIG.oauthService}/token`, {
      client_id: FIREBASE.tvClientId,
      client_secret: FIREBASE.tvClientSecret,
      device_code: code.deviceCode,
      grant_type: 'urn:ietf:params:oauth:grant-type:device_code',
    });
  } catch (error) {
    const message = textOf(error);
    if (message === 'slow_down') return 'slower';
    if (message === 'authorization_pending' || (error instanceof HttpError && error.code === 428))
      return 'wait';
    if (message === 'access_denied') throw new Error('Sign-in was cancelled on the phone.');
    if (message === 'expired_token') throw new Error(CODE_RAN_OUT);
    throw new Error(friendly(message));
  }
}

/** Waits until the viewer has approved the code on the phone. */
export async function awaitGoogle(code: DeviceCode, cancelled: () => boolean): Promise<AccountUser> {
  const stopIfCancelled = () => {
    if (cancelled()) throw new Error('cancelled');
  };
  let pause = code.interval;
  while (Date.now() < code.expiresAt) {
    await new Promise((next) => setTimeout(next, pause * 1000));
    stopIfCancelled();
    const approved = await askDevice(code);
    if (approved === 'slower') pause += 5;
    if (approved === 'slower' || approved === 'wait') continue;
    const answer = await signIn('signInWithIdp', {
      postBody: `id_token=${encodeURIComponent(approved.id_token)}&providerId=google.com`,
      requestUri: CONFIG.website,
      returnSecureToken: true,
      returnIdpCredential: true,
    });
    stopIfCancelled();
    return remember(answer, answer.displayName || answer.fullName || '', 'google');
  }
  throw new Error(CODE_RAN_OUT);
}

export async function signInWithEmail(email: string, password: string): Promise<AccountUser> {
  const body = { email: email.trim(), password, returnSecureToken: true };
  const answer = await signIn('signInWithPassword', body);
  return remember(answer, answer.displayName ?? '', 'password');
}

export async function signUpWithEmail(name: string, email: string, password: string): Promise<AccountUser> {
  const displayName = name.trim();
  const answer = await signIn('signUp', { email: email.trim(), password, returnSecureToken: true });
  // The account stands whether or not its name could be set.
  if (displayName)
    await postJson(identity('update'), { idToken: answer.idToken, displayName }).catch(() => {});
  return remember(answer, displayName, 'password');
}

export async function sendPasswordReset(email: string): Promise<void> {
  await signIn('sendOobCode', { requestType: 'PASSWORD_RESET', email: email.trim() });
}

export function signOut(): void {
  if (!savedAccount()) return;
  generation += 1;
  idToken = undefined;
  refreshing = undefined;
  store.remove(KEY);
  changed.tell();
}

async function refresh(): Promise<string> {
  const asked = generation;
  const stillWanted = () => {
    if (asked !== generation) throw new Error('Not signed in');
  };
  const kept = await pc?.unprotect?.(savedAccount()?.refresh ?? '');
  stillWanted();
  if (!kept) {
    // A token that no longer opens would leave a viewer who can never be asked to sign in again.
    signOut();
    throw new Error('Not signed in');
  }
  const answer = await renew(kept).catch((error) => {
    stillWanted();
    if (SIGNS_OUT.test(textOf(error))) signOut();
    throw error;
  });
  stillWanted();
  const next = await protect(answer.refresh_token ?? kept);
  stillWanted();
  if (next) keepAnswers({ refresh: next });
  const text = answer.id_token ?? '';
  keepToken(text, answer.expires_in);
  return text;
}

/** A valid ID token. Callers at the same moment share one refresh. */
export async function token(): Promise<string> {
  if (idToken?.isFresh()) return idToken.text;
  if (!savedAccount()?.refresh) throw new Error('Not signed in');
  const running = refreshing ?? refresh();
  refreshing = running;
  try {
    return await running;
  } finally {
    if (refreshing === running) refreshing = undefined;
  }
}
