// What the viewer chooses for the call to prayer: what happens at each prayer, who is heard, and how the times are
// worked out.
import { h } from '../../frame/dom.ts';
import { type AzanSettings, format, MODES, modeOf } from '../../prayer/prayer.ts';
import { playSample, samplePlaying, stopSample } from '../../prayer/recording.ts';
import { settings as readSettings, refreshPlace, set, setMode } from '../../prayer/settings.ts';
import { ASR, METHODS, methodForCountry, WITH_AZAN } from '../../prayer/times.ts';
import { type AzanVoice, voices as readVoices, refreshVoices, voiceById } from '../../prayer/voices.ts';
import { choice, choiceRow, option, round, screenEl, stepper, topBar } from '../blocks.ts';
import type { Quran, Screen } from '../section.ts';

/**
 * Minutes; 0 means no reminder and is labelled as off.
 */
const REMINDERS = [0, 5, 10, 15, 30] as const;
/**
 * Pairs of full hours, from and to. Equal hours mean no quiet time, and 22 to 6 runs past
 * midnight.
 */
const QUIET_HOURS = [
  [0, 0],
  [22, 6],
  [23, 5],
  [0, 5],
] as const;
/**
 * Holds in both directions: the stepper goes from -2 to 2.
 */
const MOST_HIJRI_DAYS = 2;

/**
 * Draws the form from one reading of the settings, and each press writes its choice at once, so
 * there is nothing to confirm. The volume is kept in percent but stepped in tens: 80 becomes 8,
 * shown with the suffix 0%, and a step up stores 90.
 */
export function azanSettingsScreen(quran: Quran): Screen {
  const { t, tr } = quran;
  const settings = readSettings();
  const voices = readVoices();
  // The list may never have arrived. refreshVoices doesn't reject, and it tells the settings'
  // listeners when a list comes. While there is none, each drawing of this screen asks again.
  if (!voices.length) void refreshVoices();

  // A choice that stores one value in one field. The comparison is by identity, which suits text,
  // numbers and null but not the records in modes and place; isChosen can be given where the kept
  // value isn't the one that counts.
  const pick = <Field extends keyof AzanSettings>(
    key: string,
    label: string,
    field: Field,
    value: AzanSettings[Field],
    isChosen = settings[field] === value,
  ) => choice(key, h('bdi', label), isChosen, () => set(field, value));

  /** Lets a recording be heard. */
  function sample({ id }: AzanVoice, key: string): HTMLElement {
    // Fixed when the button is drawn: the same value decides its face and what a press does.
    const isPlaying = samplePlaying() === id;
    return round(`${key}-${id}-sample`, t(isPlaying ? 'stop' : 'testAzan'), isPlaying ? '■' : '▶', () => {
      if (isPlaying) stopSample();
      else playSample(id, quran.redraw);
      // Playing a sample changes no setting, so no listener hears of it and the button would keep
      // its old face without this.
      quran.redraw();
    });
  }

  // The same recording can stand in both lists, so the field is part of the key to keep the two
  // buttons apart.
  const voiceRow = (voice: AzanVoice, field: 'voiceId' | 'fajrVoiceId', chosen: string | undefined) =>
    h(
      'div.voice-row',
      sample(voice, field),
      pick(`${field}-${voice.id}`, tr(voice), field, voice.id, voice.id === chosen),
    );

  // Sunrise has no azan and so no row. The modes share one field, which is why setMode is used
  // here and not pick: it replaces one prayer's entry and keeps the others.
  const modes = WITH_AZAN.map((prayer) =>
    option(
      tr(prayer),
      choiceRow(
        MODES.map((mode) =>
          choice(`${prayer.id}-${mode.id}`, tr(mode), modeOf(settings, prayer.id) === mode.id, () =>
            setMode(prayer.id, mode.id),
          ),
        ),
      ),
    ),
  );
  // Resolved as it is for playing: if the kept id is no longer in the list, the first recording
  // that isn't Fajr's is shown as chosen.
  const chosenVoice = voiceById(voices, settings.voiceId)?.id;
  const { place } = settings;
  // Names the method that the country would bring: CA gives Isna. Without a place the empty
  // country matches no list, and MWL is named.
  const automatic = `${t('automatic')} (${tr(methodForCountry(place?.country ?? ''))})`;
  const area = [place?.city, place?.country].filter(Boolean).join(', ');

  const { el } = screenEl(
    topBar(t('azanSettings'), quran.back),
    h(
      'div.quran-form.azan-form',
      h('h2.hifz-title', t('namaz')),
      modes,
      option(
        t('muezzin'),
        !voices.length && h('p.quiet.no-voices', t('noVoices')),
        h(
          'div.voice-rows',
          voices.filter(({ fajr }) => !fajr).map((voice) => voiceRow(voice, 'voiceId', chosenVoice)),
        ),
      ),
      option(
        t('fajrMuezzin'),
        h(
          'div.voice-rows',
          h('div.voice-row', pick('fajr-same', t('sameAsOthers'), 'fajrVoiceId', '')),
          voices.map((voice) => voiceRow(voice, 'fajrVoiceId', settings.fajrVoiceId)),
        ),
      ),
      stepper(
        { key: 'volume', label: t('volume'), value: Math.round(settings.volume / 10), suffix: '0%' },
        [1, 10],
        (tens) => set('volume', tens * 10),
      ),
      option(
        t('reminder'),
        choiceRow(
          REMINDERS.map((minutes) =>
            pick(
              `reminder-${minutes}`,
              minutes ? `${minutes} ${t('minutesShort')}` : t('off'),
              'reminder',
              minutes,
            ),
          ),
        ),
      ),
      option(
        t('quiet'),
        choiceRow(
          QUIET_HOURS.map(([from, to]) => {
            // format takes minutes after midnight, so 22 is passed as 1320.
            const label = from === to ? t('off') : `${format(from * 60)} – ${format(to * 60)}`;
            // Both ends must match, since two of the pairs begin at 0.
            const isChosen = settings.quietFrom === from && settings.quietTo === to;
            // One press sets two fields, which pick can't do.
            return choice(`quiet-${from}-${to}`, h('bdi', label), isChosen, () => {
              set('quietFrom', from);
              set('quietTo', to);
            });
          }),
        ),
      ),
      option(
        t('method'),
        choiceRow(
          pick('method-auto', automatic, 'method', null),
          METHODS.map((method) => pick(`method-${method.id}`, tr(method), 'method', method.id)),
        ),
      ),
      option(t('asr'), choiceRow(ASR.map((rule) => pick(`asr-${rule.id}`, tr(rule), 'asr', rule.id)))),
      stepper(
        { key: 'hijri', label: t('hijriAdjust'), value: settings.hijriAdjust },
        [-MOST_HIJRI_DAYS, MOST_HIJRI_DAYS],
        (days) => set('hijriAdjust', days),
      ),
      option(
        t('place'),
        h('p.azan-place', place ? h('bdi', area) : t('findingPlace')),
        choiceRow(choice('find', t('findAgain'), false, () => void refreshPlace(true))),
      ),
      option(
        t('recordings'),
        voices.map(({ en, credit }) =>
          h('p.quran-credits', h('bdi', [en, credit].filter(Boolean).join(': '))),
        ),
      ),
    ),
  );
  // The highlight starts on the first mode of Fajr, the first prayer in WITH_AZAN; the heading
  // before it has no key and is passed over.
  return { el, first: modes[0]?.querySelector('[data-key]') ?? undefined, cleanup: quran.live() };
}
