// The quiz of a lesson: ten times the voice says a card, and the child finds it among four.
import { h } from '../../frame/dom.ts';
import { focus } from '../../frame/nav.ts';
import { btn, round, screenEl, starsEl, topBar } from '../blocks.ts';
import type { Quran, Screen, ScreenRecord } from '../section.ts';
import { recordStars } from '../state.ts';
import { letterCard, voiceNote } from './cards.ts';
import { fitInk } from './ink.ts';
import { type Card, lessonById } from './lessons.ts';
import { newQuestion, QUIZ_LENGTH, type Question, quizPool, stars } from './questions.ts';
import { nightScenery } from './scenery.ts';

const ASK_MS = 300;
const PRAISE_MS = 1200;
/** How many fly up from the right answer. */
const FLYING_STARS = 8;

/** Stars fly up from the card and stay on both sides of the words. */
function celebrate(question: HTMLElement, card: HTMLElement): void {
  const [from, to] = [card.getBoundingClientRect(), question.getBoundingClientRect()];
  // How far the card's middle lies from the middle of the question, negative to the left. A card
  // from 100 to 300 in a question from 0 to 1000 gives 200 - 500 = -300.
  const middle = from.left + from.width / 2 - (to.left + to.width / 2);
  question.style.setProperty('--from', `${middle}px`);
  for (let star = 0; star < FLYING_STARS; star += 1) {
    question.append(h('span.flying-star', { style: { '--star': star } }, '★'));
  }
}

export function quizScreen(quran: Quran, { id }: ScreenRecord<'quiz'>): Screen {
  const { speaker, state, t, tr } = quran;
  const lesson = lessonById(id)!;
  const pool = quizPool(lesson);
  const note = voiceNote(quran);
  const place = h('div.quiz');
  // Questions already finished, so the one on screen is number + 1.
  let number = 0;
  // Adds up over the whole quiz, not for each question, and decides the stars at the end.
  let wrongPicks = 0;
  // Undefined once the quiz has ended, which makes say do nothing.
  let question: Question | undefined;
  let isAnswered = false;
  let askTimer: ReturnType<typeof setTimeout> | undefined;
  let nextTimer: ReturnType<typeof setTimeout> | undefined;

  const say = () => question && speaker.say(question.answer.say);

  // Only the latest call counts: a voice that becomes ready during the wait starts it anew instead
  // of saying the card twice.
  function ask(): void {
    clearTimeout(askTimer);
    askTimer = setTimeout(say, ASK_MS);
  }

  function begin(): void {
    number = 0;
    wrongPicks = 0;
    nextQuestion();
  }

  function nextQuestion(previous?: Card): void {
    question = newQuestion(pool, previous);
    isAnswered = false;
    const { answer, options } = question;
    const words = h('p.quiz-words', t('whichOne'));
    // Belongs to this question alone, so a card picked wrongly before can be picked again in a
    // later one.
    const wrong = new Set<Card>();
    const cards = options.map((card, option) => {
      const element = letterCard(card, option, () => pick(card, element));
      return element;
    });

    function pick(card: Card, element: HTMLElement): void {
      // A second press on the same wrong card costs nothing, and after the right answer no press
      // counts until the next question.
      if (isAnswered || wrong.has(card)) return;
      if (card !== answer) {
        wrong.add(card);
        wrongPicks += 1;
        element.classList.add('wrong');
        say();
        return;
      }
      isAnswered = true;
      words.textContent = t('wellDone');
      element.classList.add('right');
      // The parent is the question's own box, so the stars go away with it when the next question
      // replaces the content.
      celebrate(words.parentElement!, element);
      focus(element);
      nextTimer = setTimeout(() => {
        // Rises only after the praise, so the dots and the number don't move on early. The tenth
        // answer makes it 10, which ends the quiz.
        number += 1;
        if (number < QUIZ_LENGTH) nextQuestion(answer);
        else end();
      }, PRAISE_MS);
    }

    void fitInk(
      place,
      options.map(({ text }) => text),
    );
    place.replaceChildren(
      h('p.quiz-number', h('bdi', `${number + 1} / ${QUIZ_LENGTH}`)),
      h(
        'div.quiz-dots',
        Array.from({ length: QUIZ_LENGTH }, (_, dot) =>
          h(dot < number ? 'i.past' : dot === number ? 'i.now' : 'i'),
        ),
      ),
      h('div.quiz-question', words, round('again', t('listenAgain'), '🔊', say)),
      h('div.quiz-options', { dir: 'rtl' }, cards),
    );
    // The card that had the highlight has just been removed, so the highlight needs a new home.
    focus(cards[0]);
    ask();
  }

  function end(): void {
    // Keeps a voice that becomes ready later from asking about a question that is no longer there.
    question = undefined;
    const earned = stars(wrongPicks);
    recordStars(state, id, earned);
    const again = btn('btn.on', 'again', begin, t('playAgain'));
    place.replaceChildren(
      h('p.quiz-finished', t('finished')),
      starsEl(earned),
      h('p.quiz-words', t('wellDone')),
      h('div.lesson-buttons', again, btn('btn', 'done', quran.back, t('done'))),
    );
    focus(again);
  }

  speaker.onStatus = () => {
    note.draw();
    // The voice may come when the question is already on screen, and then the child hasn't heard
    // it yet.
    if (speaker.status === 'ready' && question && !isAnswered) ask();
  };
  note.draw();
  // Has to run before the screen is returned, because the first card is looked up in what it
  // draws.
  begin();
  const { el } = screenEl(topBar(`${t('quiz')} · ${tr(lesson)}`, quran.back), note.element, place);
  el.prepend(nightScenery());
  el.classList.add('quiz-screen');
  return {
    el,
    first: place.querySelector('.letter-card') ?? undefined,
    // Without this a waiting timer would speak, or draw the next question and take the highlight,
    // after the screen is gone.
    cleanup() {
      clearTimeout(askTimer);
      clearTimeout(nextTimer);
    },
  };
}
