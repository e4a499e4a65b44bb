// What the viewer has reached: the day's goals, the month's tiers, the year's badges.
import { MONTHS } from '../../base/days.ts';
import { make } from '../../shared/page/elements.ts';
import { counted } from '../../shared/paint/texts.ts';
import { goalOf, monthKey, type Progress, recordOf, TIERS, tierOf } from '../progress.ts';
import { shield } from '../table/cast.ts';
import { bar, monthName } from '../table/side.ts';
import type { Overlay } from './overlay.ts';

/**
 * Three sheets that only show something are built here from the progress. Each method reads its
 * numbers when it is called, makes a list of them and hands it to one shared helper, which adds
 * the Close button and lets back close the sheet. An open sheet is a snapshot: it isn't redrawn
 * when the numbers change.
 */
const TIER_NOTE =
  "Win a match: +100 (special match +150). Make your bid: +10. Set them: +10. Make a nil: +25. Points start again each month and your best tier becomes that month's badge.";

export interface ProgressSheets {
  showGoals(): void;
  showTiers(): void;
  showBadges(): void;
}

export function makeProgressSheets(overlay: Overlay, progress: Progress): ProgressSheets {
  const { profile } = progress;
  const show = (title: string, className: string, parts: readonly Node[]) =>
    overlay.show({ title, className, parts, buttons: [overlay.button('Close')], isOpenEnded: true });

  return {
    showGoals() {
      const rows = progress.todayGoals().map(({ id, have, done }) => {
        // The bar gets a share, not a count: 3 of 4 gives 0.75.
        const { text, needed, xp } = goalOf(id);
        return make(
          'li',
          { className: done ? 'done' : '' },
          make('div', {}, make('span', {}, `${done ? '✓ ' : ''}${text}`), bar(have / needed)),
          make('p', {}, make('b', {}, `${have}/${needed}`), make('small', {}, `+${xp} XP`)),
        );
      });
      show("Today's goals", 'goals', [make('ul', {}, ...rows), make('p', {}, 'New goals every day.')]);
    },

    showTiers() {
      const points = progress.seasonPts();
      // Rows are compared with this by identity, so tierOf has to return an object out of TIERS,
      // not a copy.
      const own = tierOf(points);
      // toReversed makes a new array; reverse would turn the shared TIERS round for everyone.
      const rows = TIERS.toReversed().map((tier) => {
        const words = `${tier.points} pts${tier === own ? ' · you are here' : ''}`;
        return make(
          'li',
          { className: tier === own ? 'own' : '' },
          shield(tier.points > own.points ? undefined : tier),
          make('b', {}, tier.name),
          make('span', {}, words),
        );
      });
      show(`${monthName()} season tiers`, 'tiers', [
        make('ul', {}, ...rows),
        make('p', {}, `You have ${points} points this month. ${TIER_NOTE}`),
        make('p', {}, `Record: ${recordOf(profile)}, ${counted(profile.nilsMade, 'nil')} made.`),
      ]);
    },

    showBadges() {
      const now = new Date();
      const months = MONTHS.map((name, month) => {
        // Day 1 exists in every month. Today's day wouldn't do: a 31st put into April rolls over
        // into May.
        const points = profile.season[monthKey(new Date(now.getFullYear(), month, 1))];
        // Only undefined means no season. A month with 0 points still gets a tier's shield, and
        // "0" on its ribbon.
        const badge = points === undefined ? shield(undefined) : shield(tierOf(points), String(points));
        return make(
          'li',
          { className: month === now.getMonth() ? 'own' : '' },
          badge,
          make('span', {}, name),
        );
      });
      show(`Season badges ${now.getFullYear()}`, 'badges', [make('ul', {}, ...months)]);
    },
  };
}
