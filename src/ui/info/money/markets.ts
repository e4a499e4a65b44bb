// How the stock markets and gold stand.
import { CONFIG } from '../../../config.ts';
import { get } from '../../frame/outside.ts';
import { whole } from './rates.ts';

export interface Market {
  name: string;
  /** In points; gold in US dollars an ounce. */
  price: number;
  /** Since the last close, in percent. */
  change: number;
}

/** By the names that the quotes service has for them. */
const MARKETS: readonly { name: string; symbol: string }[] = [
  { name: 'TSX', symbol: '^GSPTSE' },
  { name: 'S&P 500', symbol: '^GSPC' },
  { name: 'Dow', symbol: '^DJI' },
  { name: 'KSE-100', symbol: '^KSE' },
  { name: 'Sensex', symbol: '^BSESN' },
  { name: 'Gold /oz', symbol: 'GC=F' },
];

interface Reply {
  chart?: { result?: readonly { meta?: Readonly<Record<string, unknown>> }[] | null };
}

const isNumber = (value: unknown): value is number => Number.isFinite(value);

export function parseMarket(name: string, { chart }: Reply): Market | undefined {
  const { regularMarketPrice: price, ...meta } = chart?.result?.[0]?.meta ?? {};
  if (!isNumber(price)) return undefined;
  const before = [meta.chartPreviousClose, meta.previousClose].find(isNumber) ?? price;
  return { name, price, change: before > 0 ? ((price - before) / before) * 100 : 0 };
}

/** Those that could be had. Never fails. */
export async function markets(): Promise<Market[]> {
  const loads = MARKETS.map(async ({ name, symbol }) => {
    const path = `/v8/finance/chart/${encodeURIComponent(symbol)}?range=1d&interval=1d`;
    return parseMarket(name, await get(`${CONFIG.marketsService}${path}`, true));
  });
  const results = await Promise.allSettled(loads);
  return results.flatMap((result) => (result.status === 'fulfilled' && result.value) || []);
}

export const marketPrice = ({ name, price }: Market) =>
  `${name.startsWith('Gold') ? '$' : ''}${whole(price)}`;

/** As in "▲ 0.4%". */
export const change = (percent: number) => `${percent >= 0 ? '▲' : '▼'} ${Math.abs(percent).toFixed(1)}%`;
