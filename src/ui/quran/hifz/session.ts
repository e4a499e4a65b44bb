// A lesson or a revision: the passage is heard by its plan, with or without its text.
import { h, toast } from '../../frame/dom.ts';
import { NOT_KEPT } from '../../frame/store.ts';
import { arabic, btn, screenEl, topBar } from '../blocks.ts';
import type { Quran, Screen, ScreenRecord } from '../section.ts';
import { audioUrl, type Track } from '../sound/player.ts';
import { saveHifz } from '../state.ts';
import { ayahMark } from '../text.ts';
import { passageName } from './home.ts';
import { plan, today, withLearned } from './rules.ts';

const PEEK_MS = 3000;
/** Letters in parts of the size that the viewer chose: those of a long ayah are smaller. */
const LARGEST = 1.9;
const SMALLEST = 0.8;
const STEP = 0.1;

/**
 * Player, timer and buttons change a few variables here, and draw then brings the whole screen
 * into line with them. The text must be loaded, and plan throws on a bad range before anything is
 * built or played.
 */
export function hifzSessionScreen(quran: Quran, record: ScreenRecord<'hifzSession'>): Screen {
  const { player, state, t } = quran;
  const surah = quran.text!.surahs[record.surah - 1]!;
  const { folder } = quran.reciter();
  // One track for each step of the plan: ayahs 1 to 3, five times each and then three times
  // together, make 15 + 9 = 24 tracks.
  const tracks = plan(record).map(
    ({ ayah, round, rounds }): Track => ({
      surah: record.surah,
      ayah,
      url: audioUrl(folder, record.surah, ayah),
      label: `${round} / ${rounds}`,
    }),
  );
  let isFinished = false;
  // A revision begins with the text covered, a new lesson with it in view.
  let isHidden = record.revising;
  let isSaved = false;
  let peekTimer: ReturnType<typeof setTimeout> | undefined;

  const error = h('p.reading-error.hidden', { role: 'alert' }, t('noInternet'));
  const words = h('span');
  const round = h('bdi');
  const status = h('p.lesson-status', words, round);
  const bar = h('div.lesson-bar-done');
  const ayah = arabic('');
  const peek = btn('lesson-box', 'peek', look, ayah, h('span.lesson-peek', t('tapToPeek')));
  const play = btn('btn.icon.lesson-play', 'play', playPause);
  const hide = btn('btn.lesson-hide', 'hide', () => {
    isHidden = !isHidden;
    // A peek still running would otherwise keep the text uncovered after it is hidden again.
    endPeek();
    draw();
  });
  const save = btn('btn.on.lesson-save', 'memorized', learn, t('memorized'));

  function endPeek(): void {
    clearTimeout(peekTimer);
    // Clearing the timer isn't enough: draw takes an undefined peekTimer to mean that no peek is
    // on.
    peekTimer = undefined;
  }

  function look(): void {
    if (!isHidden) return;
    // A second tap starts the three seconds afresh instead of leaving two timers.
    endPeek();
    peekTimer = setTimeout(() => {
      endPeek();
      draw();
    }, PEEK_MS);
    draw();
  }

  function learn(): void {
    // Once saved, further presses do nothing. After a failed save isSaved stays false, so the
    // button can be tried again.
    if (isSaved) return;
    isSaved = saveHifz(state, withLearned(state.hifz, record, today()));
    if (!isSaved) toast(NOT_KEPT);
    draw();
  }

  function start(): void {
    isFinished = false;
    player.play(tracks, 0, record.gapSeconds * 1000, () => {
      isFinished = true;
      draw();
    });
  }

  function playPause(): void {
    // With no current track the plan is played from its first step, which is also how a finished
    // lesson is heard once more.
    if (player.current()) player.togglePause();
    else start();
  }

  /** So that the whole lesson is in view, if that can be. */
  function fit(): void {
    // Each size has to be set before the height is measured. If none fits, the last and smallest
    // one tried remains.
    for (let scale = LARGEST; scale >= SMALLEST; scale -= STEP) {
      ayah.style.setProperty('--scale', String(scale));
      if (body.scrollHeight <= body.clientHeight) return;
    }
  }

  function draw(): void {
    const now = player.current();
    // With no track playing, the last ayah stands there after the end and the first one before it.
    const shown = now?.track.ayah ?? (isFinished ? record.to : record.from);
    error.classList.toggle('hidden', !player.error);
    words.textContent = isFinished ? t('finished') : `${t('ayahWord')} ${shown} · ${t('repeat')} `;
    round.textContent = now?.track.label ?? '';
    // Position 5 of 24 tracks gives 6 / 24, a quarter of the bar; the end fills it.
    const share = isFinished ? 1 : ((now?.position ?? 0) + 1) / tracks.length;
    bar.style.transform = `scaleX(${share})`;
    const text = surah.ayahs[shown - 1]!;
    // Player changes and repeats of the same ayah come through here too; the text is replaced and
    // fitted again just when the ayah is another one.
    if (ayah.dataset.ayah !== String(shown)) {
      ayah.dataset.ayah = String(shown);
      ayah.replaceChildren(text, ' ', h('span.ayah-mark', ayahMark(shown)));
      fit();
    }
    peek.classList.toggle('covered', isHidden && peekTimer === undefined);
    play.textContent = isFinished ? '↻' : player.playing ? '❚❚' : '▶';
    play.title = t(player.playing ? 'pause' : 'play');
    play.ariaBusy = String(player.loading);
    hide.textContent = t(isHidden ? 'showText' : 'hideText');
    hide.classList.toggle('on', isHidden);
    save.textContent = t(isSaved ? 'savedToHifz' : 'memorized');
    save.classList.toggle('on', !isSaved);
  }

  const { el, body } = screenEl(
    topBar(`${t('hifz')} · ${passageName(surah.nameEn, record)}`, quran.back),
    h(
      'div.lesson',
      error,
      status,
      h('div.lesson-bar', bar),
      peek,
      h('div.lesson-buttons', play, hide, !record.revising && save),
    ),
  );
  const resizing = new ResizeObserver(fit);
  resizing.observe(body);
  // Set before start, so that no change from the first track on is missed. By now body exists,
  // too, which fit needs when draw calls it.
  player.onChange = draw;
  start();
  return {
    el,
    first: play,
    playPause,
    // A peek that ran out later would draw a screen that has been left.
    cleanup() {
      endPeek();
      resizing.disconnect();
    },
  };
}
