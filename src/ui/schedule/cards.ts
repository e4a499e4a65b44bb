// The cards over an own channel's picture: today's shows, and what comes next.
import { type Child, h } from '../frame/dom.ts';
import { timeText } from '../frame/util.ts';
import { type CardState, cardAt, whenText } from './card-times.ts';
import { todaysShows, upNext } from './lists.ts';
import type { ChannelSettings } from './schedule.ts';

const TICK_MS = 1000;
const NO_NAME = 'ParluneTelvora';

/** A fixed text, followed on bilingual channels by the same in Urdu. */
const both = (settings: ChannelSettings, text: string, urdu: string, between = ' · '): Child => [
  text,
  settings.bilingual && [between, h('bdi', urdu)],
];

function todayCard(settings: ChannelSettings, now: number): HTMLElement[] {
  const lines = todaysShows(settings, now);
  const upcoming = lines.find(({ at }) => at > now);
  if (!lines.length) return [];
  const heading = `TODAY ON ${(settings.name || NO_NAME).toUpperCase()}`;
  return [
    h('div.bt-heading', both(settings, heading, 'آج کے پروگرام', '  ·  ')),
    ...lines.map((line) => {
      const isNow = line.at <= now;
      const row = h(
        'div.bt-row',
        h('span.bt-time', isNow ? both(settings, 'NOW', 'ابھی') : timeText(line.at)),
        h(
          'span.bt-show',
          h('bdi.bt-title', line.title),
          line.more > 0 &&
            h('span.bt-more', both(settings, `+${line.more} more today`, `آج مزید ${line.more}`)),
        ),
      );
      row.classList.toggle('now', isNow);
      row.classList.toggle('first', line === upcoming);
      return row;
    }),
  ];
}

function nextCard(settings: ChannelSettings, now: number): HTMLElement[] {
  const [first, second] = upNext(settings, now);
  if (!first) return [];
  const lines = [
    h('div.bt-heading', both(settings, 'UP NEXT', 'اگلا پروگرام', '  ·  ')),
    h('bdi.bt-title', first.title),
    h('div', `${timeText(first.at)} · ${whenText(first.at, now)}`),
  ];
  if (!second) return lines;
  const later = both(settings, 'Later', 'بعد میں');
  return [...lines, h('div.bt-later', later, `: ${timeText(second.at)}  `, h('bdi', second.title))];
}

/**
 * Adds the cards to a stage and returns their timer. Whoever closes the stage stops it.
 * `settingsNow` answers null while there is no schedule to tell of.
 */
export function mountCards(
  stage: HTMLElement,
  settingsNow: () => ChannelSettings | null,
): ReturnType<typeof setInterval> {
  const next = h('div.bt-card.bt-next');
  const today = h('div.bt-card.bt-today');
  stage.append(next, today);
  stage.classList.add('bt-stage');

  let shown: CardState | null = null;
  let shownFor: ChannelSettings | null = null;

  function tick(): void {
    const now = Date.now();
    const settings = settingsNow();
    const card = settings && settings.active !== false ? cardAt(settings, now) : null;
    // The cards leave the logo its side.
    const corner = settings?.logoCorner ?? 'tr';
    today.classList.toggle('right', corner === 'tl' || corner === 'bl');
    next.classList.toggle('right', corner === 'bl');

    // Two channels may have their cards at the same time.
    const isSame = settings === shownFor && card?.today === shown?.today && card?.until === shown?.until;
    if (settings && card && !isSame) {
      if (card.today) today.replaceChildren(...todayCard(settings, now));
      else next.replaceChildren(...nextCard(settings, now));
    }
    shown = card;
    shownFor = settings;
    today.classList.toggle('show', card?.today === true && today.hasChildNodes());
    next.classList.toggle('show', card?.today === false && next.hasChildNodes());
  }
  tick();
  return setInterval(tick, TICK_MS);
}
