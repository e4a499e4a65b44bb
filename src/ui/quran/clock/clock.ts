// The Azan Clock: today's prayer times on a line, with a bell beside each, and where on the line we are.

import { minutesOfDay } from '../../frame/clock.ts';
import { type Child, h } from '../../frame/dom.ts';
import { momentText } from '../../frame/util.ts';
import { HIJRI_EN, HIJRI_UR, hijri } from '../../prayer/hijri.ts';
import {
  type AzanSettings,
  around,
  atMs,
  format,
  MODES,
  type ModeId,
  methodInUse,
  modeOf,
  nextMode,
  timesFor,
} from '../../prayer/prayer.ts';
import { settings as readSettings, refreshPlace, setMode } from '../../prayer/settings.ts';
import { PRAYERS, type PrayerId, prayerById } from '../../prayer/times.ts';
import { round, screenEl, topBar } from '../blocks.ts';
import type { Quran, Screen } from '../section.ts';
import { progress } from './progress.ts';

/**
 * The Record type demands an icon for every mode, so a new ModeId won't compile without one.
 */
const MODE_ICON: Readonly<Record<ModeId, string>> = { Azan: '🔊', Chime: '🔔', Message: '💬', Off: '🔕' };

/** Times keep their own direction. */
const time = (text: string) => h('bdi.clock-time', { dir: 'ltr' }, text);

/** Where the viewer is, and by which rule the times are worked out; nothing while the place isn't known. */
function placeLine({ tr }: Quran, settings: AzanSettings): Child {
  if (!settings.place) return null;
  const { city, country } = settings.place;
  // A missing city or country drops out together with its comma.
  const where = [city, country].filter(Boolean).join(', ');
  return h('p.clock-place', '📍 ', h('bdi', where), ' · ', h('bdi', tr(methodInUse(settings))));
}

/**
 * Shows the mode that holds now; a press stores the one that nextMode gives after it. The key
 * carries the prayer's id, by which clockScreen finds Fajr's bell again.
 */
function bell(quran: Quran, settings: AzanSettings, prayer: PrayerId): HTMLElement {
  const mode = modeOf(settings, prayer);
  const name = quran.tr(MODES.find(({ id }) => id === mode)!);
  const element = round(`bell-${prayer}`, name, MODE_ICON[mode], () => setMode(prayer, nextMode(mode)));
  element.classList.toggle('silent', mode === 'Off');
  return element;
}

type Around = NonNullable<ReturnType<typeof around>>;

/** The stretch from the last time to the next, with the present moment on it. */
function progressGap(quran: Quran, { current, next }: Around, now: number): HTMLElement {
  // Both values go to the stylesheet as custom properties. Halfway between two prayers, share is
  // 0.5 and the colour is already the second one.
  const { share, colour } = progress(current.at, next.at, now);
  const arrow = quran.state.lang === 'ur' ? '▸' : '◂';
  return h(
    'div.clock-gap.running',
    { style: { '--share': share, '--now': colour } },
    h(
      'div.clock-now',
      time(format(minutesOfDay(now))),
      h('span.clock-dot'),
      h(
        'span.clock-left',
        h('span.clock-arrow', arrow),
        ` ${quran.t('now')} · `,
        h('bdi', quran.countdown(next.at - now)),
      ),
    ),
  );
}

/**
 * Builds the rows from top to bottom, with a gap after each but the last: six rows and five gaps.
 * Gives null when there are no times to show, which clockScreen takes as the sign to look for the
 * place.
 */
function timeline(quran: Quran, settings: AzanSettings, now: number): HTMLElement | null {
  const times = timesFor(settings, 0, now);
  if (!times) return null;
  const pair = around(settings, now);
  // Minutes after midnight become moments of today, to be compared with now and with the pair's
  // own moments.
  const moments = PRAYERS.map((prayer) => ({ prayer, at: atMs(0, times[prayer.id], now) }));
  // The id alone isn't enough: after Isha the next time is tomorrow's Fajr, and today's Fajr row
  // must not be marked for it.
  const isOne = (of: Around['current'] | undefined, id: PrayerId, at: number) =>
    of?.id === id && of.at === at;
  const rows = moments.flatMap(({ prayer, at }, place): Child[] => {
    const isCurrent = isOne(pair?.current, prayer.id, at);
    // The current prayer's time has gone by as well, but its row is to stand out, not to fade.
    const isPast = at < now && !isCurrent;
    const row = h(
      'div.clock-row',
      prayer.hasAzan ? bell(quran, settings, prayer.id) : h('span'),
      time(format(times[prayer.id])),
      h('span.clock-sky', { 'data-time': prayer.id }),
      h('span.clock-prayer', quran.tr(prayer)),
    );
    // Both ends of the running stretch are marked. At 14:00, with Zuhr at 12:30 and Asr at 16:00,
    // those two rows are marked and the gap between them runs.
    row.classList.toggle('marked', isCurrent || isOne(pair?.next, prayer.id, at));
    row.classList.toggle('past', isPast);
    // Nothing follows the last row here; the stretch after Isha is added below as night.
    if (place === moments.length - 1) return [row];
    const plain = h('div.clock-gap');
    plain.classList.toggle('past', at < now);
    // The gap under the current prayer is the one that shows the present moment. Testing pair as
    // well tells the type checker that it is there.
    return [row, isCurrent && pair ? progressGap(quran, pair, now) : plain];
  });
  // After Isha the next time is tomorrow's.
  const isNight = pair?.current.id === 'Isha' && pair.next.id === 'Fajr';
  // Isha's row has no gap of its own, so the running one comes here, followed by a row for the
  // coming Fajr. Its time is taken from the pair, since times holds only today's. An empty span
  // stands where the bell would be.
  const night = isNight && [
    progressGap(quran, pair, now),
    h(
      'div.clock-row.tomorrow',
      h('span'),
      time(format(minutesOfDay(pair.next.at))),
      h('span.clock-sky', { 'data-time': 'Fajr' }),
      h('span.clock-prayer', quran.tr(prayerById('Fajr')!)),
    ),
  ];
  const line = h('div.clock-line', rows, night);
  line.classList.toggle('long', isNight);
  return line;
}

function dateCard({ state }: Quran, settings: AzanSettings, now: number): HTMLElement {
  const date = new Date(now);
  // Date counts months from 0 and hijri from 1, hence the 1 added here and the 1 taken off when
  // the month's name is looked up.
  const islamic = hijri(date.getFullYear(), date.getMonth() + 1, date.getDate(), settings.hijriAdjust);
  const months = state.lang === 'ur' ? HIJRI_UR : HIJRI_EN;
  return h(
    'div.clock-card',
    h('p.clock-weekday', h('bdi', momentText(now, { weekday: 'long' }))),
    h('p.clock-date', h('bdi', momentText(now, { year: 'numeric', month: 'long', day: 'numeric' }))),
    h('p.clock-hijri', `${islamic.day} ${months[islamic.month - 1]} ${islamic.year}`),
  );
}

/**
 * The countdown is worked out from the now that was passed in, so it agrees with the one on the
 * line.
 */
function nextCard(quran: Quran, next: Around['next'], now: number): HTMLElement {
  const { t, tr, countdown } = quran;
  return h(
    'div.clock-card.clock-next-card',
    h('p.clock-label', t('next')),
    h('p.clock-next', `${tr(prayerById(next.id)!)} · `, time(format(minutesOfDay(next.at)))),
    h('p.clock-date', `${t('comingUp')} ${countdown(next.at - now)}`),
  );
}

export function clockScreen(quran: Quran): Screen {
  const { t } = quran;
  // Read once and handed to every part, so that the line and the cards can't disagree about the
  // moment or the settings.
  const [settings, now] = [readSettings(), Date.now()];
  const gear = round('azanSettings', t('azanSettings'), '⚙', () =>
    quran.open({ name: 'azanSettings', ret: 'azanSettings' }),
  );
  const bar = topBar(t('namaz'), quran.back, gear);
  // Called before the screen splits in two, because both returns hand its cleanup on.
  const cleanup = quran.live();
  const line = timeline(quran, settings, now);
  if (!line) {
    // Needs no waiting or catching, as refreshPlace never rejects. Drawing again during a look-up
    // joins the one that runs. A place that is found is told to the settings' listeners; a failed
    // look-up tells nobody, and the next drawing tries again.
    void refreshPlace();
    const { el } = screenEl(bar, h('p.clock-finding', t('findingPlace')));
    return { el, first: gear, cleanup };
  }
  // Without a next time the card is left out.
  const next = around(settings, now)?.next;
  const { el } = screenEl(
    bar,
    h(
      'div.clock',
      line,
      h(
        'div.clock-side',
        dateCard(quran, settings, now),
        next && nextCard(quran, next, now),
        h('div.clock-notes', h('p', t('tapBell')), h('p', t('pcNote')), placeLine(quran, settings)),
      ),
    ),
  );
  // The highlight starts on today's Fajr bell; tomorrow's row has none that could be found
  // instead.
  return { el, first: line.querySelector('[data-key="bell-Fajr"]') ?? gear, cleanup };
}
