// The cloud project: sign-in, tokens that run out, and a document database with access rules, all with real state.
import { randomBytes } from 'node:crypto';
import { encode } from '../src/ui/cloud/values.ts';
import { DOCUMENTS } from './documents.ts';
import type { Answer, Asked, Service } from './server.ts';

/**
 * Each value is wrapped in an object whose key is its type, as in { uid: { stringValue: "abc" } }.
 */
type Fields = Record<string, { [type: string]: unknown }>;

interface Account {
  uid: string;
  email: string;
  /**
   * Missing for guests and for accounts first made through Google; signInWithPassword refuses
   * those whatever is sent.
   */
  password?: string;
  displayName?: string;
  disabled?: boolean;
}

interface DeviceLogin {
  userCode: string;
  expiresAt: number;
  /**
   * Milliseconds, starting at 0, so the first question is never too early.
   */
  lastAsked: number;
  /**
   * Missing until answerCode fills it, which the asking device sees as "pending".
   */
  answer?: { email: string; displayName: string } | 'denied';
}

export interface Cloud {
  service: Service;
  /** Documents by their path, as in "users/abc". */
  documents: Map<string, Fields>;
  /** Seconds that an identity token lasts. */
  tokenLife: number;
  /** What a viewer does on the phone with the code that the screen shows. */
  answerCode(userCode: string, answer: NonNullable<DeviceLogin['answer']>): void;
  /** Those that would still be taken. */
  refreshTokens(): string[];
  /** The account is gone: its refresh tokens are refused from now on. */
  disable(email: string): void;
}

const INTERVAL_S = 1;
const CODE_LIFE_S = 1800;
/**
 * Twelve random bytes give 16 characters, the 24 of a token give 32; base64url keeps them fit for
 * paths and forms.
 */
const id = (bytes = 12) => randomBytes(bytes).toString('base64url');
/** Four letters that nobody takes for others. */
const letters = () => [...randomBytes(4)].map((byte) => 'BCDFGHJKLMNPQRSTVWXZ'[byte % 20]).join('');
const refuse = (message: string, status = 400): Answer => ({
  status,
  body: { error: { message, code: status } },
});
/**
 * OAuth answers carry the error as a bare string, where the other services nest a message and a
 * code.
 */
const refuseOauth = (error: string, status = 400): Answer => ({ status, body: { error } });

/** Who may do what: strangers read nothing of others and write nowhere but in their own documents. */
function mayUse(path: string, uid: string | undefined, writes: boolean): boolean {
  // A query over a whole collection comes as "users/", with an empty name. No uid fits that, so
  // collections with an owner for each document can't be listed.
  const [collection, name = ''] = path.split('/');
  switch (collection) {
    case 'channel':
      return !writes;
    case 'sponsors':
      return !writes && uid !== undefined;
    case 'users':
      return uid === name;
    case 'usage':
    case 'sponsorViews':
      // The uid is the end of the name: "usage/x_abc" belongs to "abc".
      return uid !== undefined && name.endsWith(`_${uid}`);
    default:
      return false;
  }
}

const isOwnQuestion = (fields: Fields | undefined, uid: string | undefined) =>
  uid !== undefined && fields?.uid?.stringValue === uid;

/** Collections that take new documents, and from whom. */
const CREATED: Readonly<Record<string, (fields: Fields, uid: string | undefined) => boolean>> = {
  crashReports: () => true,
  assistantQuestions: isOwnQuestion,
};

/**
 * Keeps all state in maps of its own, so each call starts a fresh project. A device login leads
 * through them in order: oauth gives a code, answerCode settles it, the next question yields a
 * Google token, and signInWithIdp turns that into an account with tokens for the database. The
 * token maps hold the account object itself, so a change of name or a disabling shows through
 * tokens already given out.
 */
export function cloudProject(): Cloud {
  const accounts = new Map<string, Account>();
  const logins = new Map<string, DeviceLogin>();
  const refreshTokens = new Map<string, Account>();
  const idTokens = new Map<string, { account: Account; expiresAt: number }>();
  const googleTokens = new Map<string, { email: string; displayName: string }>();
  const documents = new Map<string, Fields>(
    Object.entries(DOCUMENTS).map(([path, fields]) => [path, encode(fields)]),
  );

  function tokensFor(account: Account): { idToken: string; refreshToken: string; expiresIn: string } {
    const [idToken, refreshToken] = [id(24), id(24)];
    // Reads tokenLife at the moment of issue: changing it affects only later tokens. With 3600 the
    // token runs out 3,600,000 ms from now, and the caller is told "3600".
    idTokens.set(idToken, { account, expiresAt: Date.now() + cloud.tokenLife * 1000 });
    refreshTokens.set(refreshToken, account);
    return { idToken, refreshToken, expiresIn: String(cloud.tokenLife) };
  }
  const signedIn = (account: Account): Answer => ({
    body: {
      localId: account.uid,
      email: account.email,
      displayName: account.displayName,
      ...tokensFor(account),
    },
  });

  const identity: Record<string, (body: Record<string, string>) => Answer> = {
    signUp({ email, password = '' }) {
      // A guest, whom nobody knows.
      if (email === undefined) return signedIn({ uid: id(), email: '' });
      if (!/.@./.test(email)) return refuse('INVALID_EMAIL');
      if (password.length < 6) return refuse('WEAK_PASSWORD : Password should be at least 6 characters');
      // The key is the address in small letters, so "A@b" and "a@b" are the same account, while
      // the account keeps the spelling it was given.
      if (accounts.has(email.toLowerCase())) return refuse('EMAIL_EXISTS');
      const account = { uid: id(), email, password };
      accounts.set(email.toLowerCase(), account);
      return signedIn(account);
    },
    signInWithPassword({ email = '', password }) {
      const account = accounts.get(email.toLowerCase());
      // The first check matters where neither side has a password: two undefined values would
      // count as equal.
      if (!account?.password || account.password !== password) return refuse('INVALID_LOGIN_CREDENTIALS');
      return account.disabled ? refuse('USER_DISABLED') : signedIn(account);
    },
    signInWithIdp({ postBody }) {
      // postBody is a form inside the JSON body and has to be parsed by itself.
      const person = googleTokens.get(new URLSearchParams(postBody).get('id_token') ?? '');
      if (!person) return refuse('INVALID_IDP_RESPONSE');
      // A known address keeps its account and uid, so its documents stay within reach; a new one
      // gets an account without a password.
      const known = accounts.get(person.email) ?? { uid: id(), ...person };
      accounts.set(person.email, known);
      return signedIn(known);
    },
    update({ idToken = '', displayName = '' }) {
      const holder = idTokens.get(idToken);
      if (!holder) return refuse('INVALID_ID_TOKEN');
      holder.account.displayName = displayName;
      return { body: { localId: holder.account.uid, displayName } };
    },
    sendOobCode({ email = '' }) {
      return accounts.has(email.toLowerCase()) ? { body: { email } } : refuse('EMAIL_NOT_FOUND');
    },
  };

  // Any path other than /device/code counts as the device asking whether its code has been
  // answered.
  function oauth({ path, body }: Asked): Answer {
    const form = new URLSearchParams(body);
    if (path === '/device/code') {
      const deviceCode = id();
      // Two groups of four letters, as in "BCDF-GHJK".
      const userCode = [0, 1].map(letters).join('-');
      logins.set(deviceCode, { userCode, expiresAt: Date.now() + CODE_LIFE_S * 1000, lastAsked: 0 });
      return {
        body: {
          device_code: deviceCode,
          user_code: userCode,
          verification_url: 'https://oauth.standin.test/device',
          interval: INTERVAL_S,
          expires_in: CODE_LIFE_S,
        },
      };
    }
    const login = logins.get(form.get('device_code') ?? '');
    if (!login || !form.get('client_secret')) return refuseOauth('invalid_client', 401);
    // Allows a tenth less than the interval, for timers that fire a little early: with 1 second,
    // asking again after 800 ms is too soon and after 950 ms is fine.
    const isHasty = Date.now() - login.lastAsked < INTERVAL_S * 900;
    // Set before the refusal, so a hasty question starts the wait anew.
    login.lastAsked = Date.now();
    if (isHasty) return refuseOauth('slow_down', 403);
    if (login.expiresAt < Date.now()) return refuseOauth('expired_token');
    if (!login.answer) return refuseOauth('authorization_pending', 428);
    if (login.answer === 'denied') return refuseOauth('access_denied', 403);
    const idToken = id(24);
    // Kept apart from idTokens: the database doesn't take this token, only signInWithIdp does.
    googleTokens.set(idToken, login.answer);
    return { body: { id_token: idToken } };
  }

  function renew({ body }: Asked): Answer {
    const old = new URLSearchParams(body).get('refresh_token') ?? '';
    const account = refreshTokens.get(old);
    if (!account) return refuse('INVALID_REFRESH_TOKEN');
    if (account.disabled) return refuse('USER_DISABLED');
    // A refresh token works once. The caller must keep the new one from this answer, as the old
    // one is refused from here on.
    refreshTokens.delete(old);
    const { idToken, refreshToken, expiresIn } = tokensFor(account);
    return {
      body: {
        id_token: idToken,
        refresh_token: refreshToken,
        expires_in: expiresIn,
        user_id: account.uid,
      },
    };
  }

  function database({ path, method, query, body, headers }: Asked): Answer | undefined {
    // The lookahead leaves the separator in place: "/v1/p/documents/users/abc" gives "/v1/p" and
    // "/users/abc", and "/v1/p/documents:runQuery" gives ":runQuery".
    const [root = '', place = ''] = path.split(/\/documents(?=[:/]|$)/);
    if (!root) return undefined;
    const holder = idTokens.get(headers.authorization?.replace('Bearer ', '') ?? '');
    // Without the header the caller goes on as a stranger. With one, an unknown token counts as
    // run out at 0 and gets the same 401 as an old one.
    if (headers.authorization && (holder?.expiresAt ?? 0) < Date.now()) return refuse('UNAUTHENTICATED', 401);
    const uid = holder?.account.uid;
    const name = (document: string) => `${root.replace('/v1/', '')}/documents/${document}`;
    if (place === ':runQuery') {
      const { structuredQuery } = JSON.parse(body);
      const collection = String(structuredQuery.from[0].collectionId);
      if (!mayUse(`${collection}/`, uid, false)) return refuse('PERMISSION_DENIED', 403);
      // The slash belongs to the prefix, or a collection would also match others whose names begin
      // the same.
      const found = [...documents].filter(([document]) => document.startsWith(`${collection}/`));
      return {
        body: found.slice(0, structuredQuery.limit).map(([document, fields]) => ({
          document: { name: name(document), fields },
        })),
      };
    }
    const document = place.slice(1);
    // Here the place is a bare collection and the id is made below. A POST that CREATED doesn't
    // accept falls through to the rules for single documents.
    if (method === 'POST' && CREATED[document]?.(JSON.parse(body).fields, uid)) {
      const created = `${document}/${id()}`;
      documents.set(created, JSON.parse(body).fields);
      return { body: { name: name(created) } };
    }
    const known = documents.get(document);
    // mayUse knows no assistantQuestions, so this is the one way to read such a document, and only
    // for the uid written in it.
    const isTheirs =
      method === 'GET' && isOwnQuestion(known, uid) && document.startsWith('assistantQuestions/');
    if (!isTheirs && !mayUse(document, uid, method !== 'GET')) {
      return refuse('PERMISSION_DENIED', 403);
    }
    if (method === 'PATCH') {
      const { fields = {} } = JSON.parse(body) as { fields?: Fields };
      // A copy, empty where there was no document, so a PATCH also creates one.
      const changed: Fields = { ...known };
      // Only fields in the mask change. One that the body leaves out is deleted: with a mask of a
      // and b and a body holding only a, a is replaced, b goes and c stays.
      for (const path of query.getAll('updateMask.fieldPaths')) {
        const value = fields[path];
        if (value) changed[path] = value;
        else delete changed[path];
      }
      documents.set(document, changed);
      return { body: { name: name(document), fields: changed } };
    }
    // Comes after the access check, so who may not read a document gets 403 whether it exists or
    // not.
    if (!known) return refuse('NOT_FOUND', 404);
    return { body: { name: name(document), fields: known, updateTime: new Date().toISOString() } };
  }

  const cloud: Cloud = {
    documents,
    tokenLife: 3600,
    answerCode(userCode, answer) {
      for (const login of logins.values()) if (login.userCode === userCode) login.answer = answer;
    },
    refreshTokens: () => [...refreshTokens.keys()],
    disable(email) {
      const account = accounts.get(email);
      if (account) account.disabled = true;
    },
    service(asked) {
      const { service, path, body } = asked;
      // Known under its public name too, where a test puts this in place of the network.
      if (service.startsWith('oauth')) return oauth(asked);
      if (service === 'token') return renew(asked);
      if (service === 'documents') return database(asked);
      if (service !== 'identity') return undefined;
      // The method is what follows the colon: a path ending in ":signUp" calls signUp. For an
      // unknown one the result is undefined and the body isn't even parsed.
      return identity[path.split(':')[1] ?? '']?.(JSON.parse(body));
    },
  };
  return cloud;
}
