/*
 * Checks how a question finds its answer: first the word matching alone, then the choice between
 * taught answers and the live service, and last which links may be offered. The service is a mock
 * passed in as the fetch function, so its calls can be counted and their bodies read.
 */
import { describe, expect, it, vi } from 'vitest';
import { CONFIG } from '../../config.ts';
import { best, parseAnswers, words } from './answers.ts';
import { linkOf, poll, think } from './assistant.ts';

/**
 * Three entries survive: the blank answer and the null are dropped, and keys that are no array
 * become an empty list.
 */
const taught = parseAnswers({
  answers: [
    { q: 'How do I add a channel?', keys: ['favourites', 'prayer times'], a: 'Hold Enter.' },
    { q: 'Where are the channels?', a: 'In the list.', link: '/help' },
    { a: '  ' },
    null,
    { a: 'Anything', keys: 'no list' },
  ],
});

it.each([
  ['How do I use the app?', null, 0],
  ['CHANNELS؟', 'Hold Enter.', 1],
  ['prayer zebra', 'Hold Enter.', 0.5],
  // Short words must be equal.
  ['add ad', 'Hold Enter.', 0.5],
  ['zebra', null, 0],
])('finds for "%s" the answer %s with the score %d', (question, a, score) => {
  // "CHANNELS؟" scores 1 with both channel answers, and the earlier wins because a later one must
  // score higher. A question made only of stop words leaves nothing to match, hence null.
  const match = best(question, taught);
  expect([match?.answer.a ?? null, match?.score ?? 0]).toEqual([a, score]);
});

it('counts each word once, without signs and words that say nothing', () =>
  expect(words('Kya  channel, CHANNEL. aur a چینل، ہے؟')).toEqual(['channel', 'چینل', 'ہے']));

describe('with the live service', () => {
  // Builds a new Response for each call, since a body can be read only once.
  const service = (body: unknown, status = 200) =>
    vi.fn<typeof fetch>(async () => new Response(JSON.stringify(body), { status }));
  const said = { ok: true, a: ' Yes. ', link: '', linkText: '', team: 1 };

  // "zebra channel" scores 0.5: below 0.7, so the service is asked first, yet enough to fall back
  // on the taught answer when the service gives nothing.
  it.each([
    ['sure of its own answer', 'channel', said, 200, 'Hold Enter.'],
    ['the service knows more', 'zebra channel', said, 200, 'Yes.'],
    ['the service says nothing', 'zebra channel', { ...said, a: ' ' }, 200, 'Hold Enter.'],
    ['the service fails', 'zebra channel', said, 500, 'Hold Enter.'],
    ['nobody knows', 'zebra', { ok: false, a: 'No' }, 200, undefined],
  ])('answers when %s', async (_, question, body, status, expected) => {
    const fetchFn = service(body, status);
    const decision = await think(fetchFn, question, { answers: taught });
    const text =
      decision.kind === 'taught' ? decision.answer.a : decision.kind === 'brain' && decision.reply.a;
    // For a team decision text is false, which becomes undefined here.
    expect(text || undefined).toBe(expected);
    expect(fetchFn).toHaveBeenCalledTimes(question === 'channel' ? 0 : 1);
  });

  it('tells it the question, the last turns and the screen, and nothing else', async () => {
    const fetchFn = service(said);
    // Fourteen turns against a limit of twelve: the two oldest must be missing from the history.
    const talk = Array.from({ length: 14 }, (_, n) => ['u', String(n)] as const);
    await think(fetchFn, ` ${'x'.repeat(600)}`, { talk, page: ['Page: Home'] });
    const [url, init] = fetchFn.mock.calls[0]!;
    expect([url, init?.method]).toEqual([CONFIG.assistantService, 'POST']);
    expect(JSON.parse(String(init?.body))).toEqual({
      mode: 'chat',
      site: 'parlune-dudav',
      q: 'x'.repeat(500),
      history: talk.slice(2),
      page: ['Page: Home'],
    });
  });

  it('waits for the lab as long as it works', async () => {
    // Null means "ask again later" to the caller, so a pending reply must not look like an answer.
    expect(await poll(service({ pending: true }), 'a b')).toBeNull();
    const fetchFn = service(said);
    expect(await poll(fetchFn, 'a b')).toEqual({ a: 'Yes.', link: '', linkText: '' });
    expect(fetchFn.mock.calls[0]?.[0]).toBe(`${CONFIG.assistantService}answer?id=a%20b`);
  });
});

// Links are resolved against the TV site, so a mere path gets its host, while "//evil.example/"
// names a host of its own and is refused.
it.each([
  ['/help?a=1', `${CONFIG.tvHost}/help?a=1`],
  [' https://sub.pages.standin.test/x ', 'https://sub.pages.standin.test/x'],
  ['http://pages.standin.test/', null],
  ['https://notpages.standin.test/', null],
  ['//evil.example/', null],
  ['javascript:alert(1)', null],
  ['https://', null],
  ['', null],
])('offers for the link "%s" %s', (link, expected) => expect(linkOf(link)).toBe(expected));
