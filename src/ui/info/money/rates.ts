// What the viewer's money buys of other currencies, and what a tola of gold costs.
import { CONFIG } from '../../../config.ts';
import { get } from '../../frame/outside.ts';

interface Money {
  code: string;
  /** Stands ahead of an amount, with its blank where it has one; empty when the code stands behind instead. */
  symbol: string;
  /** Two letters, for the flag. */
  country: string;
}

/** The currencies that are shown against the viewer's own. */
const ASIAN: readonly Money[] = [
  { code: 'PKR', symbol: 'Rs ', country: 'PK' },
  { code: 'INR', symbol: '₹', country: 'IN' },
  { code: 'BDT', symbol: '৳', country: 'BD' },
  { code: 'LKR', symbol: 'Rs ', country: 'LK' },
  { code: 'NPR', symbol: 'Rs ', country: 'NP' },
  // The sign belongs to a script that runs to the left: the mark behind it keeps the amount on its right.
  { code: 'AFN', symbol: '؋\u200e', country: 'AF' },
  { code: 'AED', symbol: '', country: 'AE' },
  { code: 'SAR', symbol: '', country: 'SA' },
  { code: 'QAR', symbol: '', country: 'QA' },
  { code: 'PHP', symbol: '₱', country: 'PH' },
  { code: 'CNY', symbol: '¥', country: 'CN' },
  { code: 'MYR', symbol: 'RM ', country: 'MY' },
];

const MONEY_OF: Readonly<Record<string, string>> = { US: 'USD', GB: 'GBP', AU: 'AUD', AE: 'AED' };

/** The code of the viewer's own money. */
const baseFor = (country = '') => MONEY_OF[country.toUpperCase()] ?? 'CAD';

export interface Rates {
  /** The code of the viewer's own money. */
  base: string;
  /** How much of each currency, by its code, one unit of the base buys. */
  values: Readonly<Record<string, number>>;
}

export function parseRates(reply: { rates?: Readonly<Record<string, unknown>> }, base: string): Rates {
  const values = Object.entries(reply.rates ?? {}).filter((entry): entry is [string, number] =>
    Number.isFinite(entry[1]),
  );
  return { base, values: Object.fromEntries(values) };
}

export async function rates(country: string | undefined): Promise<Rates> {
  const base = baseFor(country);
  return parseRates(await get(`${CONFIG.ratesService}/v6/latest/${base}`, true), base);
}

const grouped = new Intl.NumberFormat('en-US', { maximumFractionDigits: 0 });

/** A large amount, as in "4,060". */
export const whole = (value: number) => grouped.format(value);

/** A rate with as many decimals as its size asks for: "194", "61.3", "2.68". */
export function amount(value: number): string {
  if (value >= 100) return whole(value);
  return value.toFixed(value >= 10 ? 1 : 2);
}

export interface RateItem {
  money: Money;
  /** As in "Rs 194" or "2.68 AED". */
  text: string;
}

export function rateItems(rates: Rates | undefined): RateItem[] {
  if (!rates) return [];
  return ASIAN.flatMap((money) => {
    const { code, symbol } = money;
    const value = rates.values[code];
    if (code === rates.base || value === undefined) return [];
    return [{ money, text: `${symbol}${amount(value)}${symbol ? '' : ` ${code}`}` }];
  });
}

const TOLA_GRAMS = 11.6638;
const OUNCE_GRAMS = 31.1035;

/** A tola's price in a currency, from an ounce's in US dollars. */
function goldTola(gold: number | undefined, rates: Rates, code: string): number | undefined {
  const dollars = rates.values.USD;
  const wanted = code === rates.base ? 1 : rates.values[code];
  if (!gold || !dollars || dollars < 0 || wanted === undefined) return undefined;
  return ((gold / dollars) * wanted * TOLA_GRAMS) / OUNCE_GRAMS;
}

/** The signs of the viewers' own moneys that are no dollars; the dirham has none. */
const SIGNS: Readonly<Record<string, string>> = { GBP: '£', AED: '' };

/** A tola's price in the viewer's money, in Pakistan's and in India's, as in "$4,060 CAD". */
export function tolaItems(rates: Rates | undefined, gold: number | undefined): string[] {
  if (!rates) return [];
  const moneys = [
    [SIGNS[rates.base] ?? '$', rates.base],
    ['Rs ', 'PKR'],
    ['₹', 'INR'],
  ] as const;
  return moneys.flatMap(([symbol, code]) => {
    const price = goldTola(gold, rates, code);
    return price === undefined ? [] : [`${symbol}${whole(price)} ${code}`];
  });
}
