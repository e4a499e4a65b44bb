// Totals by day, kept in the store until the usage report has sent them.
import { get, set } from './store.ts';
import { today } from './util.ts';

export type Days<Entry> = Record<string, Record<string, Entry>>;

/** What was not sent for this long is forgotten. */
const KEPT_DAYS = 7;

function daysAgo(days: number): string {
  const date = new Date();
  return today(date.setDate(date.getDate() - days));
}

interface DayTotals<Entry> {
  days: Days<Entry>;
  /** A day's entries, which may be added to. */
  of(day: string): Record<string, Entry>;
  save(): void;
  /** Forgets a day that the usage report has sent. Today's goes on. */
  sent(day: string): void;
}

export function dayTotals<Entry>(name: string): DayTotals<Entry> {
  const oldest = daysAgo(KEPT_DAYS);
  // A day further ahead comes from a clock that was wrong: it would be sent again and again until then.
  const newest = daysAgo(-1);
  const kept = Object.entries(get<Days<Entry>>(name, {}));
  const days: Days<Entry> = Object.fromEntries(
    kept.filter(([day, entries]) => day >= oldest && day <= newest && entries instanceof Object),
  );
  const save = () => set(name, days);
  return {
    days,
    of(day) {
      const entries = days[day] ?? {};
      days[day] = entries;
      return entries;
    },
    save,
    sent(day) {
      if (day >= today() || !(day in days)) return;
      delete days[day];
      save();
    },
  };
}
