import { expect, it } from 'vitest';
import { cellAt, cellBeside, cellsOf, momentOf } from './cells.ts';

/** Cells and programmes as "A 0-5": name, begin and end. */
const programmes = (...texts: string[]) =>
  texts.map((text) => {
    const [title = '', start, end] = text.split(/[ -]/);
    return { title, start: Number(start), end: Number(end) };
  });
const cells = (...texts: string[]) => cellsOf(programmes(...texts), 10, 40);
const shown = (...texts: string[]) =>
  cells(...texts).map(({ programme, from, to }) => `${programme?.title ?? 'live'} ${from}-${to}`);

it('cuts programmes to the window, and shares out time that two of them claim', () => {
  expect(shown('Past 0-10', 'Now 5-15', 'Gap 20-30', 'Twice 25-35', 'Inside 26-28', 'Next 35-90')).toEqual([
    'Now 10-15',
    'Gap 20-30',
    'Twice 30-35',
    'Next 35-40',
  ]);
  expect(shown('Later 40-50')).toEqual(['live 10-40']);
});

it.each([
  [12, 0],
  [17, 1],
  [20, 1],
  [39, 1],
])('at %i the highlight comes to cell %i', (moment, place) => {
  expect(cellAt(cells('A 5-15', 'B 20-30'), moment)).toBe(place);
});

it.each([
  ['A 5-15', 0, 0],
  // It begins where the first one ends, and in a gap the nearest begin counts.
  ['B 15-30', 0, 1],
  ['C 19-25', 0, 2],
  ['D 32-40', 0, 3],
  // What is on now leads to what else is on now, whenever it began.
  ['E 5-40', 22, 2],
])('beside %s at %i', (text, now, place) => {
  const minutes = (cell: { from: number; to: number }) => ({
    programme: undefined,
    from: cell.from * 60_000,
    to: cell.to * 60_000,
  });
  const [lit] = cells(text);
  const row = cells('A 5-15', 'B 15-18', 'C 20-30', 'D 33-40').map(minutes);
  expect(cellBeside(row, momentOf(minutes(lit!), now * 60_000))).toBe(place);
});
