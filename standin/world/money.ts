// Currency rates, and how the stock markets and gold stand: made up, and moving a little all day.
import type { Service } from '../server.ts';

/** What one US dollar buys. */
const DOLLAR: Readonly<Record<string, number>> = {
  USD: 1,
  CAD: 1.39,
  GBP: 0.745,
  AUD: 1.53,
  EUR: 0.86,
  AED: 3.6725,
  SAR: 3.75,
  QAR: 3.64,
  PKR: 282.6,
  INR: 88.1,
  BDT: 121.7,
  LKR: 302.4,
  NPR: 140.9,
  AFN: 67.2,
  PHP: 58.3,
  CNY: 7.12,
  MYR: 4.22,
};

/** The last close, and by how many percent a day moves it. */
const QUOTES: Readonly<Record<string, { close: number; swing: number }>> = {
  '^GSPTSE': { close: 30_140, swing: 0.7 },
  '^GSPC': { close: 6_672, swing: 0.9 },
  '^DJI': { close: 46_270, swing: 0.8 },
  '^KSE': { close: 164_180, swing: 1.4 },
  '^BSESN': { close: 82_630, swing: 1 },
  'GC=F': { close: 4_201, swing: 2.2 },
};

const HOUR_MS = 3_600_000;

/** Between -1 and 1, in waves of some hours that differ from name to name. */
function drift(name: string): number {
  const hours = Date.now() / HOUR_MS + name.length * 7 + name.charCodeAt(1);
  return (Math.sin(hours / 1.7) + Math.sin(hours * 2.3)) / 2;
}

export const rates: Service = ({ service, path }) => {
  const base = service === 'rates' && /^\/v6\/latest\/([A-Z]{3})$/.exec(path)?.[1];
  const own = base && DOLLAR[base];
  if (!own) return undefined;
  const all = Object.entries(DOLLAR).map(([code, value]) => [code, Number((value / own).toFixed(4))]);
  return { body: { result: 'success', base_code: base, rates: Object.fromEntries(all) } };
};

export const markets: Service = ({ service, path }) => {
  const symbol = service === 'markets' && /^\/v8\/finance\/chart\/(.+)$/.exec(path)?.[1];
  const quote = symbol && QUOTES[symbol];
  if (!quote) return undefined;
  const price = quote.close * (1 + (drift(symbol) * quote.swing) / 100);
  const meta = { symbol, regularMarketPrice: Number(price.toFixed(2)), chartPreviousClose: quote.close };
  return { body: { chart: { result: [{ meta }], error: null } } };
};
