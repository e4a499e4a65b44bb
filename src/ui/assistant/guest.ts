// The account under which the assistant writes to the maker's team: its own, never the viewer's.
import { postJson } from '../cloud/client.ts';
import { identity, isRefused, protect, renew } from '../cloud/tokens.ts';
import { get, set } from '../frame/store.ts';

/** Keeps the refresh token, protected. */
const LOGIN = 'parli.login';

interface Guest {
  uid: string;
  token: string;
}

async function keep(refreshToken: string): Promise<void> {
  const text = await protect(refreshToken);
  // What such a guest asks could never be read again.
  if (text === undefined) throw new Error("This computer can't keep the guest account safely.");
  set(LOGIN, text);
}

/** The account of before; null when there is none that is still good. */
async function known(): Promise<Guest | null> {
  const kept = get(LOGIN, '');
  const refreshToken = kept && (await pc?.unprotect?.(kept));
  if (!refreshToken) return null;
  try {
    const answer = await renew(refreshToken);
    if (answer.refresh_token) await keep(answer.refresh_token);
    return { uid: answer.user_id, token: answer.id_token };
  } catch (error) {
    // A service that is down for a minute must not cost the answers to all that was asked so far.
    if (isRefused(error)) return null;
    throw error;
  }
}

async function create(): Promise<Guest> {
  const answer = await postJson<Record<'localId' | 'idToken' | 'refreshToken', string>>(identity('signUp'), {
    returnSecureToken: true,
  });
  await keep(answer.refreshToken);
  return { uid: answer.localId, token: answer.idToken };
}

let entering: Promise<Guest> | undefined;

/** Callers at the same moment share one call: a refresh token may be good only once. */
export function guest(): Promise<Guest> {
  entering ??= known()
    .then((found) => found ?? create())
    .finally(() => {
      entering = undefined;
    });
  return entering;
}
