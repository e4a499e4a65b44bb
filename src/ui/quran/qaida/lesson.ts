// One lesson of the primer: cards that are read aloud, one by one or all in turn.
import { h } from '../../frame/dom.ts';
import { round, screenEl, topBar } from '../blocks.ts';
import type { Quran, Screen, ScreenRecord } from '../section.ts';
import { letterCard, voiceNote } from './cards.ts';
import { fitInk } from './ink.ts';
import { lessonById } from './lessons.ts';
import { nightScenery } from './scenery.ts';

/** A voice that never tells its end holds nobody up for longer. */
const LONGEST_SPOKEN_MS = 6000;
/**
 * Used when the voice is not ready. A silent run then gives a card at most 800 ms and 1500 ms for
 * repeating, 2300 ms in all.
 */
const WITHOUT_VOICE_MS = 800;
/** For the child to repeat it. */
const REPEAT_MS = 1500;

export function lessonScreen(quran: Quran, record: ScreenRecord<'lesson'>): Screen {
  const { speaker, state, t, tr } = quran;
  const { id } = record;
  const lesson = lessonById(id)!;
  /** Ends the run through all cards, if there is one. */
  let stopRun: (() => void) | undefined;

  const all = round('all', t('playAll'), '▶', playAll);
  const quiz = round('quiz', t('quiz'), '?', () => quran.replace({ name: 'quiz', id, ret: record.ret }));
  const note = voiceNote(quran);
  const cards = lesson.items.map((card, place) =>
    letterCard(card, place, () => read(place), state.lang === 'ur' ? card.ur : card.en),
  );

  function drawRun(): void {
    all.textContent = stopRun ? '■' : '▶';
    all.title = t(stopRun ? 'stop' : 'playAll');
  }

  function select(place: number | undefined): void {
    for (const [other, card] of cards.entries()) card.classList.toggle('spoken', other === place);
  }

  // A tap ends a run in progress first, or the run's next step would take the mark away from the
  // tapped card.
  function read(place: number): void {
    endRun();
    select(place);
    speaker.say(lesson.items[place]!.say);
  }

  // Cancels the step that is waiting and puts the button back to play. It leaves the voice alone,
  // so playAll stops the speaker itself when the child presses stop.
  function endRun(): void {
    stopRun?.();
    stopRun = undefined;
    drawRun();
  }

  function playAll(): void {
    if (stopRun) {
      endRun();
      speaker.stop();
      return;
    }
    let timer: ReturnType<typeof setTimeout>;
    // Reads the variable when it is called, so this one function cancels whichever step is
    // waiting, however far the run has come.
    stopRun = () => clearTimeout(timer);
    drawRun();
    const next = (place: number) => {
      const card = lesson.items[place];
      // Past the last card there is nothing at this place, which is how the run ends.
      if (!card) {
        endRun();
        return;
      }
      select(place);
      cards[place]!.scrollIntoView({ behavior: 'smooth', block: 'nearest' });
      const isReady = speaker.status === 'ready';
      // Called by the voice when it ends or by the timer when it doesn't, whichever is first.
      // Clearing the timer keeps the later one from starting the next card a second time.
      const go = () => {
        clearTimeout(timer);
        timer = setTimeout(next, REPEAT_MS, place + 1);
      };
      timer = setTimeout(go, isReady ? LONGEST_SPOKEN_MS : WITHOUT_VOICE_MS);
      speaker.say(card.say, go);
    };
    next(0);
  }

  addEventListener('azan-start', endRun);
  speaker.onStatus = note.draw;
  note.draw();
  const { el, body } = screenEl(
    topBar(`${id}. ${tr(lesson)}`, quran.back, all, quiz),
    h('div.letter-cards', { dir: 'rtl' }, cards),
  );
  el.prepend(nightScenery());
  body.before(h('div.lesson-tip', h('p', state.lang === 'ur' ? lesson.tipUr : lesson.tipEn), note.element));
  void fitInk(
    el,
    lesson.items.map(({ text }) => text),
  );
  el.dataset.kind = lesson.kind;
  el.classList.toggle('many', lesson.items.length > 30);
  return {
    el,
    first: cards[0],
    // The listener sits on the window and would outlive the screen, as would a waiting step of the
    // run.
    cleanup() {
      removeEventListener('azan-start', endRun);
      stopRun?.();
    },
  };
}
