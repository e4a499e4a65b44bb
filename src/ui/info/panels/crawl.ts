// The line of markets, rates and gold that moves along the bottom without end.
import { h } from '../../frame/dom.ts';
import { goldOf, type InfoData } from '../data.ts';
import { marketPrice } from '../news/markets.ts';
import { rateItems, tolaItems } from '../news/money.ts';
import { changeMark, rateMark } from './money.ts';
import type { Panel } from './panel.ts';

const LETTERS_A_SECOND = 5;
const SHORTEST_MS = 20_000;

/** What the line says, piece by piece; a name finds a piece again once the text has changed. */
function pieces(data: InfoData): HTMLElement[] {
  const markets = (data.markets ?? []).map((market) =>
    h(
      'span.crawl-piece',
      { 'data-name': market.name },
      `${market.name.toUpperCase()} `,
      h('b', marketPrice(market)),
      ' ',
      changeMark(market),
    ),
  );
  const rates = rateItems(data.rates).map((item) =>
    h('span.crawl-piece', { 'data-name': item.money.code }, rateMark(item)),
  );
  const gold = tolaItems(data.rates, goldOf(data));
  if (rates.length) rates[0]?.prepend(`1 ${data.rates?.base} = `);
  if (gold.length)
    rates.push(h('span.crawl-piece', { 'data-name': 'gold' }, 'GOLD 1 TOLA ', h('b', gold.join('  ·  '))));
  return [...markets, ...rates];
}

interface Crawl extends Panel {
  /** The mode has another size. */
  fit(): void;
}

export function crawl(data: InfoData): Crawl {
  const words = h('div.crawl-words');
  const element = h('div.info-crawl', words);
  let animation: Animation | undefined;
  let madeOf = '';
  /** Pixels from one beginning to the next. */
  let way = 0;

  /** How far the line has come, in pixels. */
  function gone(): number {
    const { duration = 0 } = animation?.effect?.getTiming() ?? {};
    return animation ? ((Number(animation.currentTime) % Number(duration)) / Number(duration)) * way : 0;
  }

  /** Goes on from there. */
  function run(from: number): void {
    const width = element.clientWidth;
    const length = words.offsetWidth;
    if (!width || !length) return;
    way = width + length;
    const duration = Math.max(SHORTEST_MS, ((words.textContent?.length ?? 0) / LETTERS_A_SECOND) * 1000);
    const before = animation;
    animation = words.animate(
      { transform: [`translateX(${width}px)`, `translateX(${-length}px)`] },
      { duration, iterations: Number.POSITIVE_INFINITY },
    );
    animation.startTime = Number(document.timeline.currentTime) - (from / way) * duration;
    before?.cancel();
  }

  function refill(): void {
    const from = gone();
    // What the viewer reads stays where it is, also when something before it has become longer.
    const left = from - element.clientWidth;
    const read = [...words.children].find(
      (piece) => (piece as HTMLElement).offsetLeft + (piece as HTMLElement).offsetWidth > left,
    ) as HTMLElement | undefined;
    const place = read?.offsetLeft ?? 0;
    words.replaceChildren(...pieces(data));
    const same = [...words.children].find(
      (piece) => (piece as HTMLElement).dataset.name === read?.dataset.name,
    ) as HTMLElement | undefined;
    run(Math.max(0, from + (same ? same.offsetLeft - place : 0)));
  }

  return {
    element,
    update() {
      const key = JSON.stringify([data.markets, data.rates?.base, goldOf(data)]);
      if (key === madeOf) return;
      madeOf = key;
      refill();
    },
    fit: () => run(gone()),
  };
}
