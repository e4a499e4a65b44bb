// Texts that only this user of this computer can read again. The key is a cookie of a made-up host: the engine
// keeps its cookies encrypted by the system's own protection of the user.
import { createCipheriv, createDecipheriv, randomBytes } from 'node:crypto';
import type { Engine } from './protocol.ts';
import type { Secrets } from './shell.ts';

const COOKIE = { name: 'key', domain: 'key.shell.invalid', path: '/' };
/** The longest that the engine keeps a cookie; each start begins it anew. */
const KEPT_S = 400 * 86_400;
const IV_BYTES = 12;
const TAG_BYTES = 16;

async function readKey(engine: Engine): Promise<Buffer> {
  const { cookies } = await engine.send('Storage.getCookies', {});
  const kept = cookies.find((cookie) => cookie.name === COOKIE.name && cookie.domain === COOKIE.domain);
  const value = kept?.value ?? randomBytes(32).toString('base64url');
  const expires = Math.floor(Date.now() / 1000) + KEPT_S;
  const cookie = { ...COOKIE, value, expires, secure: true, httpOnly: true };
  await engine.send('Storage.setCookies', { cookies: [cookie] });
  return Buffer.from(value, 'base64url');
}

export function keepSecrets(engine: Engine): Secrets {
  let key: Promise<Buffer> | undefined;
  const theKey = () => {
    key ??= readKey(engine).catch((error) => {
      key = undefined;
      throw error;
    });
    return key;
  };
  return {
    async protect(text) {
      const iv = randomBytes(IV_BYTES);
      const cipher = createCipheriv('aes-256-gcm', await theKey(), iv);
      const body = Buffer.concat([cipher.update(text, 'utf8'), cipher.final()]);
      return Buffer.concat([iv, cipher.getAuthTag(), body]).toString('base64');
    },
    async unprotect(text) {
      const bytes = Buffer.from(text, 'base64');
      // An engine that doesn't answer says nothing about the text.
      const opener = await theKey();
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
