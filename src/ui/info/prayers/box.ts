// Today's prayers, with the next of them.
import { minutesOfDay } from '../../frame/clock.ts';
import { h } from '../../frame/dom.ts';
import { settings } from '../../prayer/settings.ts';
import { filling, type Panel } from '../panel.ts';
import { nextPrayer, type PrayerDay, shownTime, today, untilText } from './today.ts';

/**
 * Both times are finished texts rather than numbers, so the JSON that filling compares changes
 * only when something visible does, not every second.
 */
interface Next {
  name: string;
  /** As in "5:13". */
  time: string;
  /** As in "1 h 5 min". */
  left: string;
}

/** Today's prayers and the next one; nothing as long as the viewer's place isn't known. */
export function prayersNow(): { day: PrayerDay; next: Next } | undefined {
  // Without a place `day` is undefined and the && passes that on. At 23:00 (minute 1380) a first
  // prayer at 5:13 (313) gives 313 - 1380 + 1440, so 373 minutes are left.
  const day = today(settings());
  const next = day && nextPrayer(day.prayers, minutesOfDay());
  if (!next) return undefined;
  return { day, next: { name: next.name, time: shownTime(next.minutes), left: untilText(next.until) } };
}

export function prayerBox(): Panel {
  const element = h('div.info-prayers');
  const fill = filling(element, ({ day, next }: { day?: PrayerDay; next?: Next }) => [
    h('b.prayers-title', "TODAY'S PRAYERS"),
    ...(day && next
      ? [
          h(
            'div.prayer-tiles',
            day.prayers.map(({ name, minutes }) =>
              h(
                name === next.name ? 'div.prayer-tile.next' : 'div.prayer-tile',
                h('b', name.toUpperCase()),
                h('span', shownTime(minutes)),
              ),
            ),
          ),
          h('b.prayers-next', `${next.name} in ${next.left}`),
          h('span.prayers-date', `☪ ${day.hijri.label}`),
        ]
      : [h('span.prayers-date', 'Loading…')]),
  ]);
  // An empty object stands for an unknown place: its build shows the title and "Loading…". Passing
  // undefined on would make filling leave the box empty.
  return { element, update: () => fill(prayersNow() ?? {}) };
}
