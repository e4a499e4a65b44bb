// The window's side of the phone remote: its buttons are keys like the keyboard's, its other commands go to the
// home screen, and a new phone's pairing code shows above everything.
import type { Events, RemotePress } from '../../bridge.ts';
import { h } from './dom.ts';
import { type Digit, dispatch, isAzanOn, isInPage, isTextField, type Key } from './nav.ts';

interface PhoneChannel {
  number: number;
  name: string;
  /** What is on now. */
  now: string;
}
interface PhoneMode {
  id: string;
  label: string;
  on: boolean;
}

/** What the home screen does for the phone. */
export interface RemoteHost {
  /** Opens the channel of that number over whatever shows. */
  go(digits: string): void;
  /** Opens the channel that best fits the words. */
  say(words: string): void;
  home(): void;
  list(): readonly PhoneChannel[];
  modes(): readonly PhoneMode[];
  mode(id: string): void;
}

/** Android's codes of the phone's buttons. */
const KEYS: Readonly<Record<number, Key>> = {
  19: 'up',
  20: 'down',
  21: 'left',
  22: 'right',
  23: 'ok',
  66: 'ok',
  4: 'back',
  82: 'okhold',
  166: 'chup',
  167: 'chdown',
  229: 'last',
};
const HOME = 3;
const MOST_CHANNELS = 1000;

let host: RemoteHost | null = null;

/** The home screen, while there is one. */
export function setHost(next: RemoteHost | null): void {
  host = next;
}

/** Nothing opens under the call to prayer: only keys get there. */
const reached = () => (isAzanOn() ? null : host);

export function keyFor(code: number): Key | undefined {
  return code >= 7 && code <= 16 ? `digit:${String(code - 7) as Digit}` : KEYS[code];
}

const keyOf = (text: string) => text.toLowerCase().replace(/[^\p{L}\p{N}]+/gu, '');

interface Named {
  name: string;
}

/** The channel that best fits what was said, or none. */
export function bestMatch<Channel extends Named>(
  said: string,
  channels: readonly Channel[],
  isOwn: (channel: Channel) => boolean = () => false,
): Channel | undefined {
  const whole = said.trim().toLowerCase();
  if (!whole) return undefined;
  const key = keyOf(whole);
  const words = whole.split(/\s+/).filter((word) => word.length > 1 && word !== 'channel' && word !== 'tv');
  let best: Channel | undefined;
  // What has only the lead of an own channel doesn't fit.
  let most = 49;
  for (const channel of channels) {
    const name = channel.name.toLowerCase();
    const nameKey = keyOf(name);
    let score = isOwn(channel) ? 5 : 0;
    if (nameKey === key) score += 1000;
    if (key && nameKey.startsWith(key)) score += 500;
    if (name.includes(whole)) score += 300;
    for (const word of words) if (name.includes(word)) score += 50;
    if (score <= most) continue;
    most = score;
    best = channel;
  }
  return best;
}

export const listFor = (shown: readonly { number: number; name: string }[]): PhoneChannel[] =>
  shown
    .filter(({ number }) => number > 0)
    .slice(0, MOST_CHANNELS)
    .map(({ number, name }) => ({ number, name, now: '' }));

/** Into the field that is being typed in; else the words name a channel. Those of a foreign page are out of reach. */
function typed(text: string): void {
  if (isInPage()) return;
  const field = document.activeElement;
  if (!isTextField(field) || field.readOnly) {
    reached()?.say(text);
    return;
  }
  const { selectionStart: from, selectionEnd: to } = field;
  // An e-mail field tells of no selection.
  if (from === null || to === null) field.value += text;
  else field.setRangeText(text, from, to, 'end');
  field.dispatchEvent(new InputEvent('input', { bubbles: true }));
}

function pressed(code: number): void {
  if (code === HOME) reached()?.home();
  const key = keyFor(code);
  if (key) dispatch(key);
}

function handle(press: RemotePress): void {
  switch (press.cmd) {
    case 'list':
    case 'modes':
      pc?.remoteReply?.(press.id, [...(host?.[press.cmd]() ?? [])]);
      break;
    case 'key':
      pressed(press.arg);
      break;
    case 'text':
      typed(press.arg);
      break;
    case 'go':
    case 'say':
    case 'mode':
      reached()?.[press.cmd](press.arg);
  }
}

let card: HTMLElement | undefined;

function showCode(pairing: Events['remote-code']): void {
  card?.remove();
  card = undefined;
  if (!pairing) return;
  card = h(
    'div.pairing',
    h('div.pairing-title', 'Parlune Remote'),
    h('div', 'Type this code on your phone'),
    h('div.pairing-code', pairing.code),
    pairing.address && h('div.quiet', `PC address: ${pairing.address}`),
  );
  document.body.append(card);
}

export function install(): void {
  pc?.on?.('remote', (press) => {
    try {
      handle(press);
    } catch (error) {
      pc?.error?.((error as Error).message, (error as Error).stack);
    }
  });
  pc?.on?.('remote-code', showCode);
  pc?.remoteState?.().then(
    ({ code, address }) => code && showCode({ code, address }),
    () => {},
  );
}
