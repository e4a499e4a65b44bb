// Texts that only this user of this computer can read again. The key is a cookie of a made-up host: the engine
// keeps its cookies encrypted by the system's own protection of the user.
import { createCipheriv, createDecipheriv, randomBytes } from 'node:crypto';
import { setTimeout as pause } from 'node:timers/promises';
import type { Engine } from './protocol.ts';
import type { Secrets } from './shell.ts';

const PLACE = { domain: 'key.shell.invalid', path: '/', secure: true, httpOnly: true };
/**
 * Without a date, it lasts whatever the computer's clock says, where the engine keeps such cookies: it does by
 * `restore_on_startup` in profile.ts.
 */
const LASTING = 'lasting';
/** The longest that the engine keeps the other one; each start begins it anew. */
const DATED_S = 400 * 86_400;
/** The engine writes its cookies when it is closed, and every half minute. */
const WRITTEN_MS = 40_000;
const IV_BYTES = 12;
const TAG_BYTES = 16;

interface Key {
  bytes: Buffer;
  /** What is protected earlier could never be opened again after a power cut. */
  isWritten: Promise<unknown>;
}

/** Makes the key where there is none yet. */
export async function findKey(engine: Engine): Promise<Key> {
  const { cookies } = await engine.send('Storage.getCookies', {});
  const kept = cookies.filter(({ domain }) => domain === PLACE.domain);
  const value = kept[0]?.value ?? randomBytes(32).toString('base64url');
  const cookie = { ...PLACE, name: 'key', value, expires: Math.floor(Date.now() / 1000) + DATED_S };
  // With a clock that is years behind, the new date would come before the old one.
  const isNewer = kept.every(({ expires }) => expires < cookie.expires);
  await engine.send('Storage.setCookies', {
    cookies: [{ ...PLACE, name: LASTING, value }, ...(isNewer ? [cookie] : [])],
  });
  return {
    bytes: Buffer.from(value, 'base64url'),
    isWritten: kept.length ? Promise.resolve() : pause(WRITTEN_MS, undefined, { ref: false }),
  };
}

export function keepSecrets(engine: Engine): Secrets {
  let key: Promise<Key> | undefined;
  const theKey = () => {
    key ??= findKey(engine).catch((error) => {
      key = undefined;
      throw error;
    });
    return key;
  };
  // Also a key that nothing needs today has to last.
  theKey().catch(() => {});
  return {
    async protect(text) {
      const { bytes, isWritten } = await theKey();
      await isWritten;
      const iv = randomBytes(IV_BYTES);
      const cipher = createCipheriv('aes-256-gcm', bytes, iv);
      const body = Buffer.concat([cipher.update(text, 'utf8'), cipher.final()]);
      return Buffer.concat([iv, cipher.getAuthTag(), body]).toString('base64');
    },
    async unprotect(text) {
      const bytes = Buffer.from(text, 'base64');
      // An engine that doesn't answer says nothing about the text.
      const opener = (await theKey()).bytes;
      try {
        const cipher = createDecipheriv('aes-256-gcm', opener, bytes.subarray(0, IV_BYTES));
        cipher.setAuthTag(bytes.subarray(IV_BYTES, IV_BYTES + TAG_BYTES));
        const body = cipher.update(bytes.subarray(IV_BYTES + TAG_BYTES));
        return Buffer.concat([body, cipher.final()]).toString('utf8');
      } catch {
        return null;
      }
    },
  };
}
