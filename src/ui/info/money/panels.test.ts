/*
 * Checks how the panels order their numbers: the small line mixes the kinds, the row of rates
 * groups them. Both work on plain data, without drawing anything.
 */
import { expect, it } from 'vitest';
import type { InfoData } from '../data.ts';
import { rateGroups, smallItems } from './panels.ts';

const market = (name: string, price: number) => ({ name, price, change: 0.5 });
const DATA: InfoData = {
  nearby: [],
  alerts: [],
  sec: 0,
  markets: [market('TSX', 30_000), market('Gold /oz', 4000)],
  rates: { base: 'CAD', values: { USD: 0.72, PKR: 203, INR: 63.4, AED: 2.64 } },
};

it('lets each kind of number have its turn, and begins again with the kind that has fewer', () => {
  const items = smallItems(DATA).map(({ label, value }) => `${label}: ${value}`);
  const gold = ['$2,083 CAD', 'Rs 422,916 PKR', '₹132,083 INR'].map((value) => `GOLD 1 TOLA: ${value}`);
  // Two markets, three rates and three gold prices make three rounds, so TSX returns in the third.
  // Gold in Canadian dollars is 4000 / 0.72 × 0.375, about 2,083.
  expect(items).toEqual([
    ...['TSX: 30,000', '1 CAD: Rs 203 PKR', gold[0]],
    ...['GOLD /OZ: $4,000', '1 CAD: ₹63.4 INR', gold[1]],
    ...['TSX: 30,000', '1 CAD: 2.64 AED', gold[2]],
  ]);
  expect(smallItems({ nearby: [], alerts: [], sec: 0 })).toEqual([]);
});

// The second case knows the dollar alone, which is no currency of the row but is enough to price
// gold.
it.each([
  ['five rates at a time, then gold', DATA.rates, ['1 CAD = 3', 'GOLD 1 TOLA 3']],
  ['gold by its own name where it stands alone', { base: 'CAD', values: { USD: 0.72 } }, ['GOLD 1 TOLA 1']],
  ['nothing without rates', undefined, []],
])('shows %s', (_, rates, expected) => {
  const groups = rateGroups({ ...DATA, rates });
  expect(groups.map(({ heading, rates, gold }) => `${heading} ${(rates ?? gold)?.length}`)).toEqual(expected);
});
