// The highlight on the tickets that people mark: over their numbers, from ticket to ticket, and up to the button.
import type { Ticket } from './match.ts';

export interface Cursor {
  ticket: number;
  row: number;
  column: number;
  /** On the button. */
  claim: boolean;
}

const columnsOf = ({ grid }: Ticket, row: number): number[] =>
  [...grid[row]!.keys()].filter((column) => grid[row]![column]);

/** The number of that row that is nearest to the column, the left one of two. */
export const snap = (ticket: Ticket, row: number, column: number): number =>
  columnsOf(ticket, row).reduce((best, other) =>
    Math.abs(other - column) < Math.abs(best - column) ? other : best,
  );

export const startAt = (tickets: readonly Ticket[], ticket: number): Cursor => ({
  ticket,
  row: 0,
  column: columnsOf(tickets[ticket]!, 0)[0]!,
  claim: false,
});

interface Step {
  cursor: Cursor;
  kind: 'move' | 'ticket' | 'none';
}

/** One step with an arrow. `own` are the tickets that people mark. */
export function step(
  tickets: readonly Ticket[],
  own: readonly number[],
  cursor: Cursor,
  key: 'left' | 'right' | 'up' | 'down',
): Step {
  const { ticket, row, column, claim } = cursor;
  const stay: Step = { cursor, kind: 'none' };
  const to = (change: Partial<Cursor>, kind: Step['kind'] = 'move') => ({
    cursor: { ...cursor, ...change },
    kind,
  });
  const toRow = (next: number) =>
    to({ row: next, column: snap(tickets[ticket]!, next, column), claim: false });
  if (key === 'up') return claim ? stay : row ? toRow(row - 1) : to({ claim: true });
  if (key === 'down') return claim ? toRow(0) : row < 2 ? toRow(row + 1) : stay;
  const by = key === 'left' ? -1 : 1;
  if (!claim) {
    const columns = columnsOf(tickets[ticket]!, row);
    const next = columns[columns.indexOf(column) + by];
    if (next !== undefined) return to({ column: next });
  }
  if (own.length < 2) return stay;
  const other = own[(own.indexOf(ticket) + by + own.length) % own.length]!;
  const there = columnsOf(tickets[other]!, row);
  return to({ ticket: other, column: there.at(by < 0 ? -1 : 0)! }, 'ticket');
}
