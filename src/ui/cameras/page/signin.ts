// Signs in on the camera maker's own pages, and keeps the viewer signed in.
import { textOf, visible } from './elements.ts';
import { memory, note, recent } from './memory.ts';

/** The maker's domain and the host of its live page. The window writes them in front of the script. */
declare const DOMAIN: string;
declare const LIVE_HOST: string;

const TYPED_MS = 6000;
const LOGINS = '__lcLogins';
const LOGINS_MS = 300_000;
const MOST_LOGINS = 2;
const PRESS_MS = 300;
const PRESSED = '__liveCamAutoLogin';
const PRESSED_MS = 60_000;
const SESSION = '__liveCamSession';
const SAVE_MS = 5000;

const LOG_IN = /log\s*in/i;
const SEND = /(?:log|sign)\s*in|continue|next|submit/i;
const BUTTONS = 'button, input[type=submit], [role=button]';
const SIGN_IN_PATH = /log-?in|sign-?in|auth/i;

function isSignInPage(): boolean {
  const { hostname, pathname } = location;
  if (hostname !== DOMAIN && !hostname.endsWith(`.${DOMAIN}`)) return false;
  return (
    /^(?:auth\.|login\.|account)/.test(hostname) ||
    SIGN_IN_PATH.test(pathname) ||
    visible('input[type=password]').length > 0
  );
}

function emailField(): HTMLInputElement | undefined {
  return visible<HTMLInputElement>('input').find((field) => {
    const { type, autocomplete, name, id } = field;
    return (
      type === 'email' ||
      autocomplete === 'username' ||
      autocomplete === 'email' ||
      /mail/i.test(`${name} ${id}`) ||
      field.getAttribute('type') === 'text'
    );
  });
}

/** As if somebody typed it: the page's own program hears of it. */
function typeInto(field: HTMLInputElement, text: string): void {
  field.focus();
  const own = Object.getOwnPropertyDescriptor(Object.getPrototypeOf(field), 'value');
  const plain = Object.getOwnPropertyDescriptor(HTMLInputElement.prototype, 'value');
  (own?.set ?? plain?.set)?.call(field, text);
  for (const name of ['input', 'change']) field.dispatchEvent(new Event(name, { bubbles: true }));
}

export function login(email: string, password: string): 'no form' | 'typed' | 'wait' | 'gave up' {
  if (!isSignInPage()) return 'no form';
  const [secret] = visible<HTMLInputElement>('input[type=password]');
  const address = emailField();
  if (!secret && !address) return 'no form';
  if (Date.now() - memory.loginAt < TYPED_MS) return 'wait';
  if (secret && recent(LOGINS, LOGINS_MS).length >= MOST_LOGINS) return 'gave up';
  if (address && address.value !== email) typeInto(address, email);
  if (secret && secret.value !== password) typeInto(secret, password);
  const form = secret?.form ?? address?.form;
  const button = visible<HTMLInputElement>(BUTTONS, form ?? document).find((element) =>
    SEND.test(`${textOf(element)} ${element.value ?? ''}`),
  );
  memory.loginAt = Date.now();
  if (secret) note(LOGINS, LOGINS_MS);
  setTimeout(() => (button ? button.click() : form?.requestSubmit()), PRESS_MS);
  return 'typed';
}

/** Presses the landing page's link for logging in, at most once a minute. */
export function autoLogin(): 'auto login' | '' {
  if (location.host !== LIVE_HOST || location.pathname !== '/') return '';
  if (Date.now() - (Number(localStorage.getItem(PRESSED)) || 0) < PRESSED_MS) return '';
  const link = [...document.querySelectorAll<HTMLElement>('a, button')].find((element) => {
    const { width, height } = element.getBoundingClientRect();
    return width > 0 && height > 0 && LOG_IN.test(textOf(element));
  });
  if (!link) return '';
  localStorage.setItem(PRESSED, String(Date.now()));
  link.click();
  return 'auto login';
}

function saveSession(): void {
  try {
    localStorage.setItem(SESSION, JSON.stringify({ ...sessionStorage }));
  } catch {
    // The copy of before must do.
  }
}

/** Whether something was kept of an earlier visit. */
export const hasSession = (): boolean => (localStorage.getItem(SESSION) ?? '{}') !== '{}';

/** What the page keeps for as long as it is open outlasts a restart of the program. */
export function keepSession(): void {
  if (memory.keepsSession) return;
  memory.keepsSession = true;
  const kept = localStorage.getItem(SESSION);
  if (kept && !sessionStorage.length) {
    for (const [key, value] of Object.entries(JSON.parse(kept))) sessionStorage.setItem(key, String(value));
  }
  const { prototype } = Storage;
  for (const name of ['setItem', 'removeItem', 'clear'] as const) {
    const own = prototype[name] as (this: Storage, ...words: string[]) => void;
    prototype[name] = function (this: Storage, ...words: string[]) {
      own.apply(this, words);
      if (this === sessionStorage) saveSession();
    };
  }
  addEventListener('pagehide', saveSession);
  setInterval(saveSession, SAVE_MS);
}
