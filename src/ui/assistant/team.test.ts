/*
 * Sends questions to a simulated cloud and reads the answers back. The tests switch services off
 * through `down`, write the team's answers straight into the cloud's documents, and then compare
 * what is stored with what was said. Storage is cleared before each test, so the queue and the
 * lists of ids build up within one test.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { type Cloud, cloudProject } from '../../../standin/cloud.ts';
import type { Service } from '../../../standin/server.ts';
import { fetchFrom } from '../../../test/outside.ts';
import { get, set, storage } from '../frame/store.ts';
import { readAnswers, sendQueue, toTeam } from './team.ts';

let cloud: Cloud;
/** The services that are down. */
let down: readonly string[];
/**
 * Undefined leaves the request to the cloud. `down` is read per request, so a test can change it
 * midway.
 */
const outage: Service = ({ service }) => (down.includes(service) ? { status: 503 } : undefined);

beforeEach(() => {
  cloud = cloudProject();
  down = [];
  storage.clear();
  vi.stubGlobal('fetch', fetchFrom([outage, (asked, response) => cloud.service(asked, response)]));
  vi.stubGlobal('navigator', { language: 'en-CA' });
  vi.stubGlobal('pc', {
    protect: async (text: string) => `locked:${btoa(text)}`,
    unprotect: async (text: string) => (text.startsWith('locked:') ? atob(text.slice(7)) : null),
  });
});
afterEach(() => vi.unstubAllGlobals());

const questions = () =>
  [...cloud.documents].filter(([path]) => path.startsWith('assistantQuestions/')).map(([, fields]) => fields);
const answerAll = (answer: string) => {
  for (const fields of questions()) {
    fields.answer = { stringValue: answer };
    // The status has to change too: readAnswers passes over a document that is still 'new'.
    fields.status = { stringValue: 'answered' };
  }
};
const heard = async () => {
  const said: string[] = [];
  await readAnswers((question, answer) => said.push(`${question} ${answer}`));
  return said;
};

it('keeps questions until they can be sent, the last twenty in their order, and none twice', async () => {
  down = ['documents'];
  // Question 0 is pushed out when the twenty-first arrives, which leaves 1 to 20.
  for (let n = 0; n < 21; n += 1) await toTeam(` Question ${n} `, 'question', 'Browser: start page');
  expect(get('parli.queue', [])).toHaveLength(20);
  expect(questions()).toEqual([]);
  down = [];
  // The full queue drops the very question that is on its way.
  await Promise.all([sendQueue(), toTeam('Last', 'chat:team', '')]);
  await vi.waitFor(() => expect(get('parli.queue', [1])).toEqual([]));
  const sent = questions().map(({ question }) => question?.stringValue);
  // Question 1 had left the store but was already in sendQueue's hands, so 21 arrive from a queue
  // of 20.
  expect(sent).toEqual([...Array.from({ length: 20 }, (_, n) => `Question ${n + 1}`), 'Last']);
  expect(questions()[0]).toMatchObject({
    app: { stringValue: 'site:parlune-dudav' },
    at: { timestampValue: expect.any(String) },
    messages: { arrayValue: { values: [{ mapValue: { fields: { text: { stringValue: 'Question 1' } } } }] } },
  });
});

it('says an answer once, though the token service was down in between', async () => {
  await toTeam('Is it free?', 'question', '');
  expect(await heard()).toEqual([]);
  answerAll('Yes');
  down = ['token'];
  // The failed look marks nothing as said, so the next one can still find the answer.
  expect(await heard()).toEqual([]);
  down = [];
  // Two openings of the panel in a moment.
  expect((await Promise.all([heard(), heard()])).flat()).toEqual(['Is it free? Yes']);
  expect(await heard()).toEqual([]);
  expect(get('parli.login', '')).toBe(`locked:${btoa(cloud.refreshTokens()[0]!)}`);
});

it('goes on as a new guest when the old one is refused, and still hears of what it asks then', async () => {
  await toTeam('Before', 'question', '');
  // Without its prefix, unprotect gives null for this. The id of "Before" stays first in the list,
  // so its refusal must not end the look.
  set('parli.login', 'moved from another computer');
  await toTeam('After', 'question', '');
  answerAll('Yes');
  expect(await heard()).toEqual(['After Yes']);
});
