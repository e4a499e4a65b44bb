// What the assistant can't answer goes to the maker's team: a queue that waits for a connection, and the answers,
// which may take days.
import { doc, postJson, get as readDocument } from '../cloud/client.ts';
import { isRefused } from '../cloud/tokens.ts';
import { encode, value } from '../cloud/values.ts';
import { get, getTexts, set } from '../frame/store.ts';
import { shorten } from '../frame/util.ts';
import { SITE } from './assistant.ts';
import { guest } from './guest.ts';

interface QueuedQuestion {
  q: string;
  /** "chat:team" when the live service has answered but wants the answer checked. */
  kind: 'question' | 'chat:team';
  /** The screen's name. */
  page: string;
  lang: string;
}

const QUEUE = 'parli.queue';
const MOST_WAITING = 20;
/** The documents of the questions that were sent from here. */
const MINE = 'parli.mine';
const MOST_MINE = 50;
/** Those whose answers have been said. */
const SEEN = 'parli.seen';
const MOST_SEEN = 100;
const LOOKED_AT = 20;
const COLLECTION = 'assistantQuestions';

const queue = () => get<QueuedQuestion[]>(QUEUE, []);
const keepLast = (name: string, most: number, id: string) => set(name, [...getTexts(name), id].slice(-most));

/** Writes a question's document and returns its id. */
async function send({ q, kind, page, lang }: QueuedQuestion): Promise<string> {
  const { uid, token } = await guest();
  const now = new Date();
  const fields = {
    ...encode({
      app: `site:${SITE}`,
      site: SITE,
      uid,
      question: q,
      kind,
      page,
      lang,
      contact: '',
      company: '',
      country: '',
      product: 'Parlune Dudav for PC',
      status: 'new',
      answer: '',
      at: now,
      updated: now,
    }),
    messages: { arrayValue: { values: [value({ from: 'user', text: q, at: now.toISOString() })] } },
  };
  const { name } = await postJson<{ name: string }>(doc(COLLECTION), { fields }, token);
  return name.split('/').at(-1) ?? '';
}

let isSending = false;

/** Sends what waits, until nothing does or it fails. */
export async function sendQueue(): Promise<void> {
  if (isSending) return;
  isSending = true;
  try {
    for (let [first] = queue(); first; [first] = queue()) {
      const id = await send(first);
      // A full queue may have dropped it meanwhile.
      const sent = JSON.stringify(first);
      const place = queue().findIndex((question) => JSON.stringify(question) === sent);
      if (place >= 0) set(QUEUE, queue().toSpliced(place, 1));
      keepLast(MINE, MOST_MINE, id);
    }
  } catch {
    // The question stays where it is, for the next time.
  } finally {
    isSending = false;
  }
}

export function toTeam(q: string, kind: QueuedQuestion['kind'], page: string): Promise<void> {
  const question: QueuedQuestion = {
    q: shorten(q.trim(), 500),
    kind,
    page: shorten(page, 80),
    lang: navigator.language.slice(0, 8) || 'en',
  };
  set(QUEUE, [...queue(), question].slice(-MOST_WAITING));
  return sendQueue();
}

/** Looks for answers that have not been said yet, and says them. */
export async function readAnswers(say: (question: string, answer: string) => void): Promise<void> {
  const isNew = (id: string) => !getTexts(SEEN).includes(id);
  const mine = getTexts(MINE).slice(-LOOKED_AT).filter(isNew);
  if (!mine.length) return;
  try {
    const { token } = await guest();
    for (const id of mine) {
      const document = await readDocument(`${COLLECTION}/${id}`, token).catch((error) => {
        // It belongs to a guest of before; those after it don't.
        if (isRefused(error)) return null;
        throw error;
      });
      const { question, answer, status } = document ?? {};
      // Another look may have said it meanwhile.
      if (!answer || status === 'new' || !isNew(id)) continue;
      say(String(question), String(answer));
      keepLast(SEEN, MOST_SEEN, id);
    }
  } catch {
    // They are looked for again at the next opening.
  }
}
