// Markets, rates and gold: a small line that takes turns, and a row of rates.
import { h } from '../../frame/dom.ts';
import { flag } from '../../frame/look/flags.ts';
import { goldOf, type InfoData } from '../data.ts';
import { dotted, filling, inTurn, isTurn, type Panel } from '../panel.ts';
import { prayersNow } from '../prayers/box.ts';
import { change, type Market, marketPrice } from './markets.ts';
import { type RateItem, rateItems, tolaItems } from './rates.ts';

/**
 * A change of exactly zero counts as up, in step with the arrow that change() chooses.
 */
export const changeMark = ({ change: percent }: Market): HTMLElement =>
  h(percent >= 0 ? 'span.up' : 'span.down', change(percent));

/** A rate behind its country's flag. */
export const rateMark = ({ money, text }: RateItem): HTMLElement =>
  h('span.rate', flag(money.country), ` ${text}`);

// ---- The small line ----

const ITEM_SECONDS = 8;

export interface SmallItem {
  label: string;
  /** Stands behind the label. */
  country?: string;
  /**
   * Ready to show, sign and code included.
   */
  value: string;
  /**
   * Given for markets alone; it adds the mark of the change behind the value.
   */
  market?: Market;
}

/**
 * The crawling line uses this also as the name by which it finds its piece again, so it must
 * differ from the market names and currency codes there.
 */
export const GOLD = 'GOLD 1 TOLA';

/** One of each kind in turn; a kind that has fewer begins again. */
export function smallItems(data: InfoData): SmallItem[] {
  // Asked for on each call, as the time left is part of the text.
  const next = prayersNow()?.next;
  const kinds: SmallItem[][] = [
    (data.markets ?? []).map((market) => ({
      label: market.name.toUpperCase(),
      value: marketPrice(market),
      market,
    })),
    rateItems(data.rates).map(({ money, text }) => ({
      label: `1 ${data.rates?.base}`,
      country: money.country,
      value: money.symbol ? `${text} ${money.code}` : text,
    })),
    next ? [{ label: 'NEXT PRAYER', value: `${next.name} ${next.time} · in ${next.left}` }] : [],
    tolaItems(data.rates, goldOf(data)).map((value) => ({ label: GOLD, value })),
  ].filter(({ length }) => length);
  // The longest kind sets the number of rounds; the zero covers the case that no kind has
  // anything.
  const turns = Math.max(0, ...kinds.map(({ length }) => length));
  // Kinds of 2, 3 and 3 items give 9 entries, and in the third round the first kind is at 2 % 2 =
  // 0 again. Empty kinds were filtered out above, so the remainder never divides by zero and the
  // index is in range.
  return Array.from({ length: turns }, (_, turn) => kinds.map((kind) => kind[turn % kind.length]!)).flat();
}

/**
 * The list is made anew at each turn, so values loaded meanwhile appear with the next item.
 */
export function smallLine(data: InfoData): Panel {
  const element = h('div.info-small');
  const fill = filling(element, ({ label, country, value, market }: SmallItem) => [
    h('b.small-label', label, country !== undefined && [' ', flag(country)]),
    h('b.line', value),
    ...(market ? [changeMark(market)] : []),
  ]);
  return {
    element,
    update() {
      if (isTurn(data, ITEM_SECONDS, element)) fill(inTurn(smallItems(data), data, ITEM_SECONDS)!);
    },
  };
}

// ---- The row of rates ----

const GROUP_SECONDS = 10;
/**
 * Twelve rates would come as 5, 5 and 2.
 */
const AT_ONCE = 5;

/**
 * Holds either rates or gold; infoRow tells them apart by whether rates are there.
 */
interface Group {
  heading: string;
  rates?: readonly RateItem[];
  gold?: readonly string[];
}

/** Rates in groups of five, then gold. */
export function rateGroups(data: InfoData): Group[] {
  const items = rateItems(data.rates);
  const gold = tolaItems(data.rates, goldOf(data));
  const groups: Group[] = [];
  for (let first = 0; first < items.length; first += AT_ONCE)
    groups.push({ heading: `1 ${data.rates?.base} =`, rates: items.slice(first, first + AT_ONCE) });
  // Gold gets a group of its own, and none when it has no price, so that no heading stands alone.
  if (gold.length) groups.push({ heading: GOLD, gold });
  return groups;
}

export function infoRow(data: InfoData): Panel {
  const element = h('div.info-rates');
  const fill = filling(element, ({ heading, rates, gold = [] }: Group) => {
    // The class sits on the lasting element, so it has to be taken off again when rates follow
    // gold.
    element.classList.toggle('gold', !rates);
    return [h('b', heading), h('div.dotted', dotted(rates?.map(rateMark) ?? gold))];
  });
  return {
    element,
    update() {
      // The groups turn on their own count of seconds, independent of the small line.
      if (isTurn(data, GROUP_SECONDS, element)) fill(inTurn(rateGroups(data), data, GROUP_SECONDS)!);
    },
  };
}
