// How Parli, the assistant, comes to an answer: from what it was taught, from the live service, or not at all.
// The service gets the question, the last turns of the talk and the screen's name, and nothing about the viewer.
import { readText } from '../../body.ts';
import { CONFIG } from '../../config.ts';
import { inDomains } from '../../domains.ts';
import { HOUR, shorten } from '../frame/util.ts';
import { answer, best, confident, type TaughtAnswer } from './answers.ts';

/** This program's name at the service and at the team. */
export const SITE = 'parlune-dudav';
/** How often the lab is asked whether it has an answer, and for how long. */
export const POLL_MS = 10_000;
const POLL_FOR_MS = 6 * HOUR;
const BRAIN = CONFIG.assistantService;
const TIMEOUT_MS = 15_000;
const MOST_BYTES = 1_000_000;
/** Turns of the talk that the service sees. */
const TURNS = 12;
const LONGEST_QUESTION = 500;

/** Who said it, the viewer or the assistant, and what. */
export type ChatTurn = readonly [who: 'u' | 'n', text: string];
export type Talk = readonly ChatTurn[];

interface LabAnswer {
  a: string;
  link: string;
  linkText: string;
}

interface ChatReply extends LabAnswer {
  /** The team should check it. */
  team: boolean;
}

interface LabTicket {
  id: string;
  /** Somebody is at work there now. */
  live: boolean;
  eta: number;
}

type Decision =
  { kind: 'taught'; answer: TaughtAnswer } | { kind: 'brain'; reply: ChatReply } | { kind: 'team' };

type Fetch = typeof fetch;
/** What the service said; nothing in it when it said nothing. */
type Said = Record<string, unknown>;

export const remember = (talk: Talk, ...turns: ChatTurn[]): Talk => [...talk, ...turns].slice(-TURNS);

/** The names of the screen that the viewer is on, the widest first. */
export function pages(...screens: string[]): string[] {
  return screens
    .map((name) => name.trim())
    .filter(Boolean)
    .map((name) => `Page: ${name}`);
}

async function request(fetchFn: Fetch, url: string, body?: object): Promise<Said> {
  const post = {
    method: 'POST',
    headers: { 'content-type': 'application/json' },
    body: JSON.stringify(body),
  };
  try {
    const answer = await fetchFn(url, {
      cache: 'no-store',
      signal: AbortSignal.timeout(TIMEOUT_MS),
      ...(body && post),
    });
    return answer.ok ? Object(JSON.parse(await readText(answer, MOST_BYTES))) : {};
  } catch {
    return {};
  }
}

const bodyOf =
  (mode: 'chat' | 'ask') =>
  (q: string, talk: Talk, page: readonly string[]): object => ({
    mode,
    site: SITE,
    q: shorten(q.trim(), LONGEST_QUESTION),
    history: talk.slice(-TURNS),
    page,
  });
const chatBody = bodyOf('chat');
const askBody = bodyOf('ask');
const answerUrl = (id: string) => `${BRAIN}answer?id=${encodeURIComponent(id)}`;

const textOf = (value: unknown) => String(value ?? '').trim();

function labAnswer({ ok, pending, a, link, linkText }: Said): LabAnswer | null {
  if (ok !== true || pending || !textOf(a)) return null;
  return { a: textOf(a), link: textOf(link), linkText: textOf(linkText) };
}

function reply(said: Said): ChatReply | null {
  const answer = labAnswer(said);
  return answer && { ...answer, team: Boolean(said.team) };
}

function ticket({ ok, id, live, eta }: Said): LabTicket | null {
  return ok === true && textOf(id) ? { id: textOf(id), live: Boolean(live), eta: Number(eta) || 0 } : null;
}

/** The live service's reply; null when it has none. */
const chat = async (fetchFn: Fetch, q: string, talk: Talk, page: readonly string[]) =>
  reply(await request(fetchFn, BRAIN, chatBody(q, talk, page)));

/** Hands a question to the lab, which takes its time; null when it doesn't take it. */
export const ask = async (fetchFn: Fetch, q: string, talk: Talk, page: readonly string[]) =>
  ticket(await request(fetchFn, BRAIN, askBody(q, talk, page)));

/** The lab's answer; null while there is none. */
export const poll = async (fetchFn: Fetch, id: string) => labAnswer(await request(fetchFn, answerUrl(id)));

export const stillWaiting = (sentAt: number, now: number) => now - sentAt < POLL_FOR_MS;

interface Known {
  answers?: readonly TaughtAnswer[];
  talk?: Talk;
  page?: readonly string[];
}

export async function think(
  fetchFn: Fetch,
  q: string,
  { answers = [], talk = [], page = [] }: Known,
): Promise<Decision> {
  const match = best(q, answers);
  if (confident(match)) return { kind: 'taught', answer: match.answer };
  const said = await chat(fetchFn, q, talk, page);
  if (said) return { kind: 'brain', reply: said };
  const halfSure = answer(q, answers);
  return halfSure ? { kind: 'taught', answer: halfSure } : { kind: 'team' };
}

const MAY_LINK = inDomains(CONFIG.assistantLinks);

/** The address that an answer may offer; null when it leads elsewhere. A mere path is one of the TV site's. */
export function linkOf(link: string): string | null {
  const text = link.trim();
  if (!text || !URL.canParse(text, CONFIG.tvHost)) return null;
  const { protocol, hostname, href } = new URL(text, CONFIG.tvHost);
  return protocol === 'https:' && MAY_LINK.test(hostname) ? href : null;
}

export const waiting = (live: boolean) =>
  live
    ? "I'm checking that with my lab right now. It usually takes about 2 minutes, and the answer will show up right here."
    : "I've sent that to my lab. Our team is away right now, so it may take a few hours; the answer will show up right here.";

export const back = (a: string) => `Back from the lab: ${a}`;
