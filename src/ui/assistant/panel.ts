// The talk with Parli, in a box over any screen. It goes on while the box is closed: answers may come late.
import { button, dialog, h, toast } from '../frame/dom.ts';
import { focus, focusables, type Key, leaveSideways } from '../frame/nav.ts';
import { shorten } from '../frame/util.ts';
import {
  ask,
  back,
  linkOf,
  POLL_MS,
  pages,
  poll,
  remember,
  stillWaiting,
  type Talk,
  think,
  waiting,
} from './assistant.ts';
import { taughtAnswers } from './taught.ts';
import { readAnswers, sendQueue, toTeam } from './team.ts';

interface ParliOptions {
  /** The name of the screen that the viewer is on. */
  screen?(): string;
  /** Opens an answer's link; otherwise the system's browser does. */
  onLink?(url: string): void;
}

interface PanelMessage {
  text: string;
  /** By the viewer. */
  me: boolean;
  /** An address that may be offered, or nothing. */
  link: string;
  linkText: string;
}

const GREETING = "Hi, I'm Parli! Ask me anything about Parlune Dudav, and I'll find it for you.";
const UNKNOWN =
  "I don't know that one yet. I've sent it to our team. They'll teach me, and the answer will show here next time you open me.";
const MOST_SAID = 40;
const LAB_TOAST_MS = 9000;
/** How far an arrow moves the talk, as a part of what shows of it. */
const SCROLLED = 0.6;

/** What the live service sees of the talk. */
let talk: Talk = [];
let said: readonly PanelMessage[] = [];
/** The open panel's talk, and what closes it. */
let panel: { list: HTMLElement; close(): void } | undefined;
/** Questions that are being thought about, each with its row of dots. */
const pending = new Set<HTMLElement>();
let openLink: ParliOptions['onLink'];

function follow(url: string): void {
  // The page would open under the box.
  panel?.close();
  if (openLink) openLink(url);
  else pc?.openExternal?.(url);
}

function draw({ text, me, link, linkText }: PanelMessage): HTMLElement {
  const words = h('p', { dir: 'auto' }, text);
  if (me) return h('div.said.me', words);
  const offer = link && button(`Open: ${linkText || 'the page'} ›`, () => follow(link));
  return h('div.said', h('span.owl', '🦉'), h('div', words, offer));
}

function add(line: HTMLElement): void {
  panel?.list.append(line);
  panel?.list.scrollTo(0, panel.list.scrollHeight);
}

function say(text: string, { me = false, link = '', linkText = '' } = {}): void {
  const message = { text, me, link: linkOf(link) ?? '', linkText };
  said = [...said, message].slice(-MOST_SAID);
  add(draw(message));
}

/** Hands a question to the lab and says its answer, however late it comes. */
async function askLab(question: string, page: readonly string[]): Promise<void> {
  const ticket = await ask(fetch, question, talk, page);
  if (!ticket) return;
  say(waiting(ticket.live));
  const sentAt = Date.now();
  let isAnswered = false;
  const timer = setInterval(async () => {
    if (!stillWaiting(sentAt, Date.now())) {
      clearInterval(timer);
      return;
    }
    const answer = await poll(fetch, ticket.id);
    // Two questions may have been under way: only the first answer counts.
    if (!answer || isAnswered) return;
    isAnswered = true;
    clearInterval(timer);
    say(back(answer.a), answer);
    talk = remember(talk, ['n', answer.a]);
    if (!panel) toast(`🦉 ${back(answer.a)}`, LAB_TOAST_MS);
  }, POLL_MS);
}

async function answer(question: string, screen: string): Promise<void> {
  say(question, { me: true });
  const page = pages('Parlune Dudav for PC', screen);
  const dots = h('div.said.thinking', { 'aria-label': '…' }, h('span.owl', '🦉'), h('i'), h('i'), h('i'));
  pending.add(dots);
  add(dots);
  const decision = await think(fetch, question, { answers: await taughtAnswers(), talk, page });
  pending.delete(dots);
  dots.remove();
  if (decision.kind === 'taught') {
    const { a, link } = decision.answer;
    say(a, { link });
    talk = remember(talk, ['u', question], ['n', a]);
  } else if (decision.kind === 'brain') {
    const { a, team } = decision.reply;
    say(a, decision.reply);
    talk = remember(talk, ['u', question], ['n', a]);
    if (!team) return;
    void toTeam(question, 'chat:team', screen);
    void askLab(question, page);
  } else {
    say(UNKNOWN);
    void toTeam(question, 'question', screen);
  }
}

function sayTeamAnswer(question: string, text: string): void {
  say(`I checked with our team about "${shorten(question, 80)}": ${text}`);
  talk = remember(talk, ['n', text]);
}

export function openParli({ screen = () => '', onLink }: ParliOptions = {}): void {
  if (panel) return;
  openLink = onLink;
  const list = h('div.talk.scroll');
  const field = h('input', {
    type: 'text',
    focus: true,
    maxLength: 300,
    placeholder: 'Ask Parli anything about Parlune Dudav',
    spellcheck: 'false',
  });
  leaveSideways(field);
  const row = h('div.ask', field, button('Ask', send));

  function send(): void {
    const question = field.value.trim();
    field.value = '';
    if (question) void answer(question, screen());
  }

  /** Up and Down go from one link in sight to the next; where there is none, the talk moves. */
  function alongTalk(key: Key): boolean {
    const lit = document.activeElement as HTMLElement | null;
    const isInTalk = list.contains(lit);
    if (key === 'up' && !isInTalk && !row.contains(lit)) {
      focus(field);
      return true;
    }
    if ((key !== 'up' && key !== 'down') || !(isInTalk || row.contains(lit))) return false;
    const way = key === 'up' ? -1 : 1;
    const { top, bottom } = list.getBoundingClientRect();
    const inSight = focusables(list).filter((link) => {
      const box = link.getBoundingClientRect();
      return box.bottom > top && box.top < bottom;
    });
    const place = lit && isInTalk ? inSight.indexOf(lit) : inSight.length;
    const next = inSight[place + way];
    const room = way < 0 ? list.scrollTop : list.scrollHeight - list.clientHeight - list.scrollTop;
    if (next) focus(next);
    else if (room >= 1) {
      const by = way * Math.min(room, SCROLLED * list.clientHeight);
      list.scrollBy({ top: by, behavior: 'smooth' });
      const box = isInTalk && lit?.getBoundingClientRect();
      // OK must not open what has left the view.
      if (box && (box.bottom - by <= top || box.top - by >= bottom)) focus(field);
    } else if (way > 0 && isInTalk) focus(field);
    else return way < 0;
    return true;
  }

  const close = dialog({
    title: '🦉 Parli',
    wide: true,
    body: [list, row],
    buttons: [{ label: 'Close' }],
    focusIndex: -1,
    onKey(key) {
      if (key !== 'ok' || document.activeElement !== field) return alongTalk(key);
      send();
      return true;
    },
    onClose() {
      panel = undefined;
    },
  });
  panel = { list, close };
  if (said.length) list.append(...said.map(draw));
  else say(GREETING);
  list.append(...pending);
  list.scrollTo(0, list.scrollHeight);
  focus(field);
  void taughtAnswers();
  void sendQueue();
  void readAnswers(sayTeamAnswer);
}
